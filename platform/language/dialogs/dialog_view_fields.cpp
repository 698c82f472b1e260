/*
 * Gives the controls of a dialog their native windows and keeps the two sides in step. hGetChamp
 * and ActualiseChamp make a window when it is first needed and push place, options, rows, value,
 * look and visibility into it. In the other direction, TraiteChamp takes what a field reports and
 * hands it on as a gesture or as an event for the executor. Events run program code that may close
 * the dialog or destroy the control, which is why bVivant, bOuverte or m_hWnd is tested again in
 * many places. Rows count from 0 in the windows and from 1 in the row store, hence the many steps
 * of one.
 */
#include "platform/language/dialogs/dialog_layout.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/number_input.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"
#include "platform/windows/user/window.h"

#include <algorithm>

// The fields: made when first seen, brought in line with their controls, and listened to.

namespace {
// These kinds take the path through ActualiseLignes. ActualiseChamp asks bAPlusieursOptions first,
// so a control that is shown as separate options doesn't get here. The search for the first focus
// uses the same list, but leaves tab strips out.
bool bAvecLignes(enCHAMP e)
{
    return e == enCHAMP::Liste || e == enCHAMP::Table || e == enCHAMP::Arbre || e == enCHAMP::Combo ||
           e == enCHAMP::Onglet;
}

std::u16string sVu(const tVALEUR& cl) { return stLitLigne(sTexteLu(cl)).sTexte; }

// The condition covers both tests: either a complement that names a file or the word "path" is
// enough to have the text rewritten with real paths.
std::u16string sVuDans(const CChampDialogue& cl, const std::u16string& sTexte)
{
    const bool bFichier = cl.m_pclComplement && cl.m_pclComplement->bNommeFichier();
    return bFichier || cl.stGetDescription().bMot(u"path") ? sAvecCheminsReels(sTexte) : sTexte;
}

// Enter presses the button that is marked so, else the one that says yes, else the one that leaves a dialog without.
int nRangDefaut(const stDESCCHAMP& st)
{
    // Ranks are compared by size, so the highest one in the dialog wins; 0 means that a field is
    // no candidate at all.
    constexpr int MARQUE = 3, VALIDE = 2, FERME = 1;
    const auto it = st.tabActions.find(EVT_CLIC);
    if (st.pstGenre->eChamp != enCHAMP::Bouton) return 0;
    // Asked before the click action is looked at, so a marked button keeps its rank even if it has
    // no such action.
    if (st.uOptions & CHAMP_DEFAUT) return MARQUE;
    if (it == st.tabActions.end()) return 0;
    return it->second == u"RET" ? VALIDE : it->second == u"ESC" ? FERME : 0;
}

// Goes down through tabFils, so a button deep inside a group counts like one at the top. With one
// "RET" and one "ESC" button the result is 2 and only the first can be the default; a marked
// button anywhere raises it to 3 and puts both out.
int nRangDefaut(const std::vector<stDESCCHAMP>& tabChamps)
{
    int n = 0;
    for (const stDESCCHAMP& st : tabChamps) n = std::max({n, nRangDefaut(st), nRangDefaut(st.tabFils)});
    return n;
}

// Of several that are marked, the first that can be pressed: "Suivant", and on the last page "Terminer".
bool bAutreAvant(const CChampDialogue& cl)
{
    // The order of tabGetChamps decides: the walk ends at the control itself, so only those before
    // it can take its place. A marked button that is hidden or grey is passed over, which lets the
    // next marked one step in.
    for (const auto& pcl : cl.clGetFenetre().tabGetChamps()) {
        if (pcl.get() == &cl) return false;
        if ((pcl->stGetDescription().uOptions & CHAMP_DEFAUT) && pcl->bAffiche() && pcl->bActif()) return true;
    }
    return false;
}

// The result depends on whether other buttons are shown and active, so it can change while the
// dialog is open. ActualiseChamp therefore compares it with the options of the existing window at
// each refresh.
UINT uOptionsChamp(const CChampDialogue& cl)
{
    const int nRang = nRangDefaut(cl.stGetDescription());
    const CFenetreDialogue& clFenetre = cl.clGetFenetre();
    // A button that merely leaves is the default in modal dialogs only; elsewhere Enter finds no
    // default rather than closing the window.
    const bool bFerme = nRang == 1 && clFenetre.eGetGenre() != eOUVERTURE::Modale;
    const bool bDefaut = nRang && !bFerme && nRang == nRangDefaut(clFenetre.stGetDescription().tabChamps);
    // The flag is also taken away from a button whose description carries it, so that two marked
    // buttons aren't both default at once.
    if (!bDefaut || bAutreAvant(cl)) return uOptionsVoulues(cl) & ~UINT{CHAMP_DEFAUT};
    return uOptionsVoulues(cl) | CHAMP_DEFAUT;
}
} // namespace

// ---- Making them --------------------------------------------------------------------------------

HWND CVueDialogue::hGetChamp(CChampDialogue& clVoulu, int nPartie)
{
    // A column has no window of its own and answers with that of its table.
    CChampDialogue& cl = clVoulu.pclGetTable() ? *clVoulu.pclGetTable() : clVoulu;
    if (cl.pclGetInterne()) return cl.pclGetInterne()->clGetVue().hGetFenetre();
    if (!m_hWnd) return nullptr;
    stCHAMPVU& st = stGetPlace(cl);
    // The places must be up to date before CreeChamp reads st.rc.
    if (m_bToutChange) ActualiseZones();
    // Unlike ActualiseChamp, this makes the window even for a control that is hidden just now,
    // since the caller needs a handle.
    if (!st.hWnd) CreeChamp(cl, st);
    ActualiseChamp(cl, st);
    if (CGrilleLignes* pclGrille = CGrilleLignes::pclDe(st.hWnd); pclGrille && pclGrille->hGetChamp(clVoulu))
        return pclGrille->hGetChamp(clVoulu);
    // Parts count from 1. With three options, nPartie 2 gives tabOptions[1]; 0 or 4 gives the
    // window around them.
    const bool bPartie = nPartie >= 1 && nPartie <= static_cast<int>(st.tabOptions.size());
    return bPartie ? st.tabOptions[nPartie - 1] : st.hWnd;
}

void CVueDialogue::CreeChamp(CChampDialogue& cl, stCHAMPVU& st)
{
    const stGENRECHAMP& stGenre = cl.stGetGenre();
    // Made without WS_VISIBLE, and ActualiseChamp returns before its ShowWindow for a group, so
    // this window stays hidden and only holds its place.
    const bool bCadre = stGenre.eChamp == enCHAMP::Groupe; // painted by the window
    const RECT rc = rcDansParent(cl, st.rc);
    if (bCadre || bAPlusieursOptions(cl)) {
        // Options stand in a window of their own: radio buttons go by their parent.
        st.hWnd =
            CreateWindowExW(WS_EX_CONTROLPARENT, u"STATIC", nullptr, WS_CHILD | (bCadre ? 0 : WS_VISIBLE), rc.left,
                            rc.top, rc.nLargeur(), rc.nHauteur(), hParent(cl), nullptr, nullptr, nullptr);
    } else if (bGenre(cl, u"surface")) {
        // Surfaces and row grids are only watched for mouse and keys; they aren't connected to
        // TraiteChamp as the ordinary fields below are.
        st.hWnd = hCreeSurface(hParent(cl), rc);
        Surveille(cl, st.hWnd);
    } else if (CGrilleLignes::bPour(cl)) {
        st.hWnd = CGrilleLignes::hCree(cl, hParent(cl), rc);
        Surveille(cl, st.hWnd);
    } else {
        st.hWnd = hCreeChamp(stGenre.eChamp, hParent(cl), 0, rc, uOptionsChamp(cl));
        Ecoute(cl, st.hWnd, 0);
    }
    RangeChamp(cl, st.hWnd);
}

void CVueDialogue::Ecoute(CChampDialogue& cl, HWND hWnd, int nOption)
{
    // Mouse and keys go through Surveille, the field's own reports through the function given to
    // EcouteChamp. nOption is 0 for a whole field and counts from 1 for one option of several.
    Surveille(cl, hWnd);
    // The control is held by a plain pointer and the window by a weak one. A report may come when
    // either has gone, so the window is locked first and the pointer is tested before it is
    // followed; the lock also keeps the window object alive while TraiteChamp runs.
    EcouteChamp(hWnd, [this, pcl = &cl, pclFenetre = m_clFenetre.weak_from_this(), nOption](const stEVTCHAMP& st) {
        const auto pclVivante = pclFenetre.lock();
        if (pclVivante && pclVivante->bOuverte() && CElementDialogue::bVivant(pcl)) TraiteChamp(*pcl, st, nOption);
    });
}

// ---- Bringing them in line ----------------------------------------------------------------------

void CVueDialogue::ActualiseChamp(CChampDialogue& cl, stCHAMPVU& st)
{
    RECT rc = rcDansParent(cl, st.rc);
    // Three things must agree: the layout has given it a place, the control itself is shown, and
    // its description doesn't mark it as PLACE_NU or PLACE_DESSOUS.
    const bool bAffiche = bPlace(st) && cl.bAffiche() && !(cl.stGetDescription().uPlace & (PLACE_NU | PLACE_DESSOUS));
    // A control that carries an inner dialog has no field window: the inner window is placed and
    // shown instead, and its own view refreshes what is in it.
    if (CFenetreDialogue* pclInterne = cl.pclGetInterne()) {
        const HWND hWnd = pclInterne->clGetVue().hGetFenetre();
        PlaceFenetreDialogue(hWnd, rc);
        ShowWindow(hWnd, bAffiche ? SW_SHOWNA : SW_HIDE);
        pclInterne->clGetVue().m_bToutChange = true; // whether it can be used depends on the control around it
        return pclInterne->clGetVue().Actualise();
    }
    const bool bCadre = cl.stGetGenre().eChamp == enCHAMP::Groupe;
    // Options are handed over when a window is made, so a difference means a new window. The next
    // step makes it at once if the control is shown; a hidden one stays without until it appears.
    if (bEstChamp(st.hWnd) && uOptionsChamp(st.hWnd) != uOptionsChamp(cl))
        DestroyWindow(std::exchange(st.hWnd, nullptr));
    if (!st.hWnd && bAffiche && !bCadre) CreeChamp(cl, st);
    if (!st.hWnd) return;
    // Only the strip is a window, cut to HAUTEUR_ONGLETS. The minimum keeps a control that is
    // lower than that from growing.
    if (cl.stGetGenre().eChamp == enCHAMP::Onglet)
        rc.bottom = std::min(rc.bottom, rc.top + HAUTEUR_ONGLETS); // the frame is painted
    PlaceFenetreDialogue(st.hWnd, rc);
    if (bCadre) return;

    const bool bSaisie = cl.stGetGenre().eChamp == enCHAMP::Saisie;
    // An edit in the state ETAT_INACTIF is made read-only but stays enabled, so that its text can
    // still be reached. Other kinds are disabled as soon as bActif says no.
    const bool bLectureSeule = bSaisie && cl.nGetEtat() == ETAT_INACTIF;
    if (bSaisie) bFixeLectureSeule(st.hWnd, bLectureSeule || (cl.stGetDescription().uOptions & CHAMP_LECTURE));
    EnableWindow(st.hWnd, bLectureSeule || cl.bActif());
    if (bAPlusieursOptions(cl))
        ActualiseOptions(cl, st);
    else if (bAvecLignes(cl.stGetGenre().eChamp))
        ActualiseLignes(cl, st);
    else if (bEstChamp(st.hWnd))
        ActualiseValeur(cl, st.hWnd);

    // Refreshing rows can run program code, for instance the event that ActualiseOnglets sends. If
    // that has removed the control, st may be gone as well, so nothing below may touch either.
    if (!CElementDialogue::bVivant(&cl) || !m_hWnd) return;
    ActualiseAspect(cl, st.hWnd);
    // The comparison serves as a number: a single check box asks for the letter of option 1, other
    // controls for that of 0, their own title.
    FixeLettreAcces(st.hWnd, clGetLettres().nPosition(cl, cl.stGetGenre().eChamp == enCHAMP::Case));
    // Comes last, when text and look are already set; SW_SHOWNA shows the window without
    // activating it.
    ShowWindow(st.hWnd, bAffiche ? SW_SHOWNA : SW_HIDE);
}

void CVueDialogue::ActualiseOptions(CChampDialogue& cl, stCHAMPVU& st)
{
    const std::vector<RECT> tabPlaces = tabPlaceOptions(cl);
    const int nNombre = cl.clGetLignes().nNombre();
    // Surplus options go from the end, so the remaining ones keep their numbers.
    while (static_cast<int>(st.tabOptions.size()) > nNombre) {
        DestroyWindow(st.tabOptions.back());
        st.tabOptions.pop_back();
    }
    for (int i = 1; i <= nNombre; ++i) {
        // Since i rises by one, a missing option is always the next in order and push_back puts it
        // at i - 1. With two windows and four rows, the turns 3 and 4 each make one. It starts
        // with an empty rectangle and gets its place just below.
        if (static_cast<int>(st.tabOptions.size()) < i) {
            st.tabOptions.push_back(hCreeChamp(cl.stGetGenre().eChamp, st.hWnd, i, {}, cl.stGetDescription().uOptions));
            Ecoute(cl, st.tabOptions.back(), i);
        }
        const HWND hWnd = st.tabOptions[i - 1];
        PlaceFenetreDialogue(hWnd, tabPlaces[i - 1]);
        const bool bRadio = cl.stGetGenre().eChamp == enCHAMP::Radio;
        SetWindowTextW(hWnd, sVu(cl.clLit(PROP_LIBELLE, i)).c_str());
        FixeLettreAcces(hWnd, clGetLettres().nPosition(cl, i));
        // Radio buttons share one value at index 0, the number of the chosen one: 3 sets the third
        // and clears the others. Check boxes have a value each, at their own index.
        bFixeValeurChamp(hWnd,
                         bRadio ? nEntierDe(cl.clLit(VALEUR_CHAMP, 0)) == i : nEntier32De(cl.clLit(VALEUR_CHAMP, i)));
        // An option can be used only if both the whole control and its own row are active.
        EnableWindow(hWnd, cl.bActif() && nEntierDe(cl.clLit(PROP_ETAT, i)) == ETAT_ACTIF);
        ShowWindow(hWnd, nEntierDe(cl.clLit(PROP_VISIBLE, i)) ? SW_SHOWNA : SW_HIDE);
    }
}

void CVueDialogue::ActualiseColonnes(CChampDialogue& cl, HWND hWnd)
{
    std::vector<stCOLONNECHAMP> tab;
    RECT rc{};
    GetClientRect(hWnd, &rc);
    // With a client width of 500, one column of 120 and two without a width, 480 - 120 = 360 is
    // left and each of the two gets 180.
    int nLibre = rc.right - 20, nSouples = 0; // columns without a width share what the others leave
    for (const CChampDialogue* pcl : cl.tabGetFils()) {
        if (!pcl->bVisible()) continue;
        nLibre -= pcl->nGetPropriete(PROP_LARGEURVIVANTE, 0);
        nSouples += !pcl->pclGetPropriete(PROP_LARGEURVIVANTE);
    }
    // The share doesn't fall below 60, even if the columns are then wider than the table together.
    // The inner maximum avoids a division by zero when each visible column has a width.
    const int nLargeur = std::max(60, nLibre / std::max(nSouples, 1));
    // Hidden columns took no part in the shares, but they are still handed over, so that a column
    // number of the window is also an index into tabGetFils. TraiteChamp and ActualiseLignes count
    // on that.
    for (CChampDialogue* pcl : cl.tabGetFils()) {
        const bool bSaisie = (pcl->stGetDescription().uOptions & CHAMP_SAISIE) && pcl->bActif();
        tab.push_back({sVu(pcl->sTitre()), pcl->nGetPropriete(PROP_LARGEURVIVANTE, nLargeur), pcl->bVisible(), bSaisie,
                       uAlignementDe(*pcl), (pcl->stGetDescription().uOptions & CHAMP_CASES) != 0});
        tab.back().bMultiligne = pcl->stGetDescription().uOptions & CHAMP_MULTILIGNE;
        tab.back().bBouton = pcl->stGetDescription().tabActions.contains(EVT_CLIC);
        tab.back().bSuite = pcl->stGetDescription().bMot(u"next");
        // A column with rows of its own offers them as choices for its cells; without a row store
        // the loop ends before it starts.
        for (int i = 1; pcl->pclGetLignes() && i <= pcl->pclGetLignes()->nNombre(); ++i)
            tab.back().tabChoix.push_back(sVu(pcl->pclGetLignes()->pstLigne(i)->sTexte()));
    }
    if (!tab.empty()) bFixeColonnes(hWnd, tab);
}

namespace {
bool bLigneEnVue(HWND hWnd, int nLigne)
{
    // Only the upper edge counts, so a row that is cut off at the bottom is still in view. A row
    // for which bRectLigne finds no place isn't.
    RECT rc{}, rcChamp{};
    GetClientRect(hWnd, &rcChamp);
    return nLigne >= 0 && bRectLigne(hWnd, nLigne, rc) && rc.top >= 0 && rc.top < rcChamp.bottom;
}
} // namespace

void CVueDialogue::ActualiseLignes(CChampDialogue& cl, stCHAMPVU& st)
{
    // This may end with the control or the window gone, so both are tested before the rows are
    // read.
    gestes::AfficheLignes(cl);
    if (!CElementDialogue::bVivant(&cl) || !m_hWnd) return;
    if (CGrilleLignes* pclGrille = CGrilleLignes::pclDe(st.hWnd)) return pclGrille->Actualise();
    CMagasinLignes& clLignes = cl.clGetLignes();
    const auto stChangements = clLignes.stPrendChangements();
    const HWND hWnd = st.hWnd;
    // A list without columns is treated as one column, which is the control itself.
    const int nColonnesVues = std::max<int>(1, static_cast<int>(cl.tabGetFils().size()));
    const auto tabTextes = [&](const stLIGNEMAGASIN& stLigne) {
        std::vector<std::u16string> tab;
        for (int i = 0; i < nColonnesVues; ++i) {
            CChampDialogue& clColonne = cl.tabGetFils().empty() ? cl : *cl.tabGetFils()[i];
            tab.push_back(sVuDans(clColonne, sVu(sTexteCellule(clColonne, stLigne.clCellule(i)))));
        }
        return tab;
    };
    // The store gives 0 when no row is current, which becomes -1 here.
    const auto Selectionne = [&] {
        bFixeLigneCourante(hWnd, clLignes.nCourante() - 1);
        if (clLignes.bMultiselection())
            for (const int n : clLignes.tabSelection()) bSelectionneLigne(hWnd, n - 1, true);
    };
    ActualiseColonnes(cl, hWnd);
    // All rows are put in afresh when the store reports it or when the counts differ; otherwise
    // the loop over tabModifiees below only rewrites single rows.
    if (stChangements.bLignes || nLignesChamp(hWnd) != clLignes.nNombre()) {
        // The old scroll position is kept only if the selection hasn't been changed from the
        // program's side. The text of the top row is remembered with it, to tell later whether the
        // same row still stands there.
        const int nHaut = stChangements.bSelection ? -1 : nPremiereLigne(hWnd);
        const std::u16string sHaut = nHaut < 0 ? u"" : sCellule(hWnd, nHaut, 0);
        const bool bVue = nHaut >= 0 && bLigneEnVue(hWnd, nLigneCourante(hWnd));
        bVideLignes(hWnd);
        for (int i = 1; i <= clLignes.nNombre(); ++i)
            nInsereLigne(hWnd, i - 1, tabTextes(*clLignes.pstLigne(i)), clLignes.pstLigne(i)->nProfondeur);
        if (!stChangements.bSelection) Selectionne(); // before the folds, which may hide it
        // A second pass, because a row can be folded only when those beneath it are there.
        for (int i = 1; i <= clLignes.nNombre(); ++i) bPlieLigne(hWnd, i - 1, clLignes.pstLigne(i)->bPliee);
        // Rows that came below leave those above in their place.
        if (nHaut >= 0 && nHaut < clLignes.nNombre() && sCellule(hWnd, nHaut, 0) == sHaut)
            bMontreLigne(hWnd, nHaut, true);
        // Only if the current row was in view before: whoever had scrolled away from it isn't
        // pulled back.
        if (bVue) bMontreLigne(hWnd, clLignes.nCourante() - 1); // the current row may have moved
    }
    for (const stLIGNEMAGASIN* pst : stChangements.tabModifiees) {
        const int n = clLignes.nIndice(pst) - 1;
        const auto tab = tabTextes(*pst);
        for (int i = 0; i < nColonnesVues; ++i) bFixeCellule(hWnd, n, i, tab[i].c_str());
        bPlieLigne(hWnd, n, pst->bPliee);
    }
    bFixeAspectCellules(hWnd, pfnAspectCellules(cl));
    if (cl.stGetGenre().eChamp == enCHAMP::Onglet) return ActualiseOnglets(cl, hWnd);
    // A row without this property is left as it is; only an explicit value hides or shows it.
    for (int i = 1; i <= clLignes.nNombre(); ++i)
        if (const tVALEUR* pcl = cl.pclGetProprieteLigne(PROP_VISIBLE, i)) bCacheLigne(hWnd, i - 1, !nEntierDe(*pcl));
    // The window's own selection stands unless it is empty, as it may be after a refill, or the
    // program has set another.
    if (tabLignesSelectionnees(hWnd).empty() || stChangements.bSelection) Selectionne();
    const bool bTapee = cl.stGetGenre().eChamp == enCHAMP::Combo && (cl.stGetDescription().uOptions & CHAMP_SAISIE);
    // Text that was refused stays in the box for correction, in place of the stored value.
    const std::u16string sTexte = bTapee ? cl.m_sSaisieRefusee.value_or(sVu(cl.clLit(VALEUR_CHAMP, 0))) : u"";
    // Written only when it differs, so that a refresh during typing leaves the box alone.
    if (bTapee && sTexteChamp(hWnd) != sTexte) SetWindowTextW(hWnd, sTexte.c_str());
}

void CVueDialogue::ActualiseValeur(CChampDialogue& cl, HWND hWnd)
{
    const tVALEUR clValeur = cl.clLit(VALEUR_CHAMP, 0);
    std::u16string sTexte = sVu(clValeur);
    switch (cl.stGetGenre().eChamp) {
    case enCHAMP::Case:
        // The value becomes the tick, while the text comes from the label.
        bFixeValeurChamp(hWnd, nEntier32De(clValeur));
        sTexte = sVu(cl.clLit(PROP_LIBELLE, 0));
        break;
    case enCHAMP::Bouton:
        if (cl.stGetDescription().uOptions & CHAMP_BASCULE)
            bFixeValeurChamp(hWnd, cl.nGetPropriete(PROP_ENFONCE, 0) != 0);
        sTexte = cl.stGetGenre().bTitreDevant ? u"" : sVu(cl.sTitre());
        break;
    case enCHAMP::Curseur:
    case enCHAMP::Compteur:
    case enCHAMP::Jauge:
        // The bounds go in before the value that lies between them. These kinds return here, as
        // they have no text to set.
        bFixeBornesChamp(hWnd, cl.nGetPropriete(PROP_BORNEMIN, 0), cl.nGetPropriete(PROP_BORNEMAX, 100));
        bFixeValeurChamp(hWnd, nEntier32De(clValeur));
        return;
    case enCHAMP::Image:
        return;
    case enCHAMP::Saisie:
        if (const int nTaille = cl.nGetPropriete(PROP_TAILLE, 0); nTaille > 0) bFixeTailleSaisie(hWnd, nTaille);
        sTexte = cl.m_sSaisieRefusee ? *cl.m_sSaisieRefusee : sTexteLu(clValeur);
        // A value equal to the one given with "empty" is shown as a blank field: with "empty" set
        // to 0, a stored 0 shows nothing.
        if (cl.stGetDescription().bMot(u"empty") && sTexte == cl.stGetDescription().sGetMot(u"empty")) sTexte.clear();
        break;
    default:
        break;
    }
    sTexte = sVuDans(cl, sTexte);
    // Setting the same text again could disturb the caret and the selection, so nothing is written
    // then.
    if (sTexteChamp(hWnd) == sTexte) return;
    SetWindowTextW(hWnd, sTexte.c_str());
    const int nFin = static_cast<int>(sTexte.size());
    if (cl.stGetDescription().bMot(u"path")) bSelectionneTexte(hWnd, nFin, nFin); // folders say less than the file
}

// ---- Listening to them --------------------------------------------------------------------------

void CVueDialogue::TraiteValeur(CChampDialogue& cl, const stEVTCHAMP& st)
{
    const HWND hWnd = st.hWnd;
    // Typed text goes to Saisit, a chosen row to Choisit with one added, since index 3 in the
    // window is row 4 of the store. Sliders and counters pass their value unchanged.
    switch (cl.stGetGenre().eChamp) {
    case enCHAMP::Saisie:
        return gestes::Saisit(cl, sTexteChamp(hWnd));
    case enCHAMP::Combo:
        // While somebody types, the row that was chosen before stays the current one.
        if ((cl.stGetDescription().uOptions & CHAMP_SAISIE) && st.nLigne < 0)
            return gestes::Saisit(cl, sTexteChamp(hWnd));
        [[fallthrough]];
    case enCHAMP::Onglet:
        return gestes::Choisit(cl, nValeurChamp(hWnd) + 1);
    case enCHAMP::Curseur:
    case enCHAMP::Compteur:
        return gestes::Regle(cl, nValeurChamp(hWnd));
    default:
        return;
    }
}

namespace {
// A click on a box in a row doesn't choose the row by itself, but those who are told of it ask for the current one.
void EcritCellule(CChampDialogue& clTable, CChampDialogue& clColonne, const stEVTCHAMP& st)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    const int nLigne = st.nLigne + 1;
    // Read before the row is selected, since that can run program code which changes the table.
    const std::u16string sTexte = sCellule(st.hWnd, st.nLigne, st.nColonne);
    const stLIGNEMAGASIN* pstLigne = clTable.clGetLignes().pstLigne(nLigne);
    if (pstLigne && !pstLigne->bSelection && (clColonne.stGetDescription().uOptions & CHAMP_CASES))
        gestes::SelectionneLignes(clTable, {nLigne}, nLigne);
    if (CElementDialogue::bVivant(&clColonne))
        gestes::EcritCellule(clColonne, nLigne, sTexte, st.eGenre == enEVTCHAMP::CelluleSuivante);
}
} // namespace

// Whoever goes on to a button has his numbers checked by what that does, or wants to leave it all.
void CVueDialogue::Quitte(CChampDialogue& cl)
{
    // What concerns the focus is kept in the root's view, so that inner dialogs share it.
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    const HWND hFocus = GetFocus();
    const bool bChamp = hFocus != clRacine.m_hWnd && IsChild(clRacine.m_hWnd, hFocus) && bEstChamp(hFocus),
               bBouton = bChamp && eGenreChamp(hFocus) == enCHAMP::Bouton,
               bEnfonce = bBouton && GetAsyncKeyState(VK_LBUTTON) < 0;
    // Numbers are checked only when the focus moves to another field that isn't a button. If the
    // number is refused, the field isn't told that it was left.
    if (bChamp && !bBouton && bRefuseNombre(cl)) return;
    if (!cl.m_sSaisieRefusee) cl.m_clAvantSaisie.reset();
    const auto pclVivante = m_clFenetre.clGetRacine().shared_from_this();
    // Cleared before the event, because FixeFocus sets it when the program moves the focus during
    // it. If it is still null afterwards, the interrupted click on the button may be made up for.
    clRacine.m_hRepris = nullptr;
    CExecuteur::clGet().Evenement(cl, EVT_SORTIE);
    // A message has taken the other half of the click that led to the button.
    if (bEnfonce && GetAsyncKeyState(VK_LBUTTON) >= 0 && pclVivante->bOuverte() && !clRacine.m_hRepris)
        PostMessageW(hFocus, BM_CLICK, 0, 0);
}

void CVueDialogue::TraiteChamp(CChampDialogue& cl, const stEVTCHAMP& st, int nOption)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    const enCHAMP eChamp = cl.stGetGenre().eChamp;
    const bool bTableau = eChamp == enCHAMP::Liste || eChamp == enCHAMP::Table || eChamp == enCHAMP::Arbre;
    // The column number is tested against the columns that exist; clicks beside them give null and
    // count for the table as a whole.
    CChampDialogue* pclColonne = bTableau && st.nColonne >= 0 && st.nColonne < std::ssize(cl.tabGetFils())
                                     ? cl.tabGetFils()[st.nColonne]
                                     : nullptr;
    // A column with a click action behaves like a button: a click goes to the cell, and a double
    // click isn't reported for the table.
    const bool bBouton = pclColonne && pclColonne->stGetDescription().tabActions.contains(EVT_CLIC);
    switch (st.eGenre) {
    case enEVTCHAMP::Entree:
        m_clFenetre.clGetRacine().clGetVue().m_hFocus = st.hWnd;
        return clExecuteur.Evenement(cl, EVT_ENTREE);
    case enEVTCHAMP::Sortie:
        return Quitte(cl);
    case enEVTCHAMP::Modification:
        if (eChamp == enCHAMP::Case) return gestes::Coche(cl, std::max(nOption, 1), nValeurChamp(st.hWnd));
        if (eChamp == enCHAMP::Radio) return gestes::Choisit(cl, nOption);
        return TraiteValeur(cl, st);
    case enEVTCHAMP::Clic:
        // The field that still has the focus is left first. It may take the focus back, and then
        // the button isn't pressed; it may also have closed the dialog, hence the test that
        // follows.
        if (eChamp == enCHAMP::Bouton && !bQuitteChampActif(st.hWnd)) return;
        if (!CElementDialogue::bVivant(&cl) || !m_clFenetre.bOuverte()) return;
        if (!cl.tabGetFils().empty() && eChamp == enCHAMP::Bouton)
            return OuvreMenu(cl, {rcEcran(cl).left, rcEcran(cl).bottom});
        if (eChamp == enCHAMP::Bouton) return gestes::Clique(cl);
        if (bBouton) return gestes::CliqueCellule(*pclColonne, st.nLigne + 1);
        if (bTableau || eChamp == enCHAMP::Image || eChamp == enCHAMP::Libelle) clExecuteur.Evenement(cl, EVT_CLIC);
        return;
    case enEVTCHAMP::DoubleClic:
        return bBouton ? void() : clExecuteur.Evenement(cl, EVT_DOUBLECLIC);
    case enEVTCHAMP::Ligne: {
        // Rows 0 and 4 of the window become 1 and 5 for the store.
        std::vector<int> tab = tabLignesSelectionnees(st.hWnd);
        for (int& n : tab) ++n;
        return gestes::SelectionneLignes(cl, tab, nLigneCourante(st.hWnd) + 1);
    }
    case enEVTCHAMP::Entete:
        return clExecuteur.Evenement(cl, EVT_TRI);
    case enEVTCHAMP::Cellule:
    case enEVTCHAMP::CelluleSuivante:
        if (pclColonne) EcritCellule(cl, *pclColonne, st);
        return;
    case enEVTCHAMP::CelluleAbandon:
        return pclColonne ? clExecuteur.Evenement(*pclColonne, EVT_ABANDON) : void();
    case enEVTCHAMP::Accessoire:
        return CliqueAccessoire(cl, st.hWnd, st.nColonne);
    case enEVTCHAMP::Pli:
        return gestes::Plie(cl, st.nLigne + 1, bLignePliee(st.hWnd, st.nLigne));
    }
}

void CVueDialogue::OuvreMenu(CChampDialogue& cl, POINT ptEcran)
{
    // The program can still set titles, ticks and states here, before the entries are read.
    CExecuteur::clGet().Evenement(cl, EVT_DEROULE);
    const HMENU hMenu = CreatePopupMenu();
    const auto& tab = cl.tabGetFils();
    // Numbers follow the position in tabGetFils, hidden entries included: if the second of three
    // is hidden, the others get 1 and 3, and a choice of 3 leads back to tab[2]. They start at 1
    // because TrackPopupMenu returns 0 when nothing is chosen.
    for (int i = 0; i < static_cast<int>(tab.size()); ++i) {
        if (!tab[i]->bVisible()) continue;
        const UINT uEtat = (tab[i]->bActif() ? 0 : MF_GRAYED) | (tab[i]->nGetPropriete(PROP_COCHE, 0) ? MF_CHECKED : 0);
        AppendMenuW(hMenu, MF_STRING | uEtat, static_cast<UINT_PTR>(i + 1), sVu(tab[i]->sTitre()).c_str());
    }
    const int nChoix = TrackPopupMenu(hMenu, TPM_RETURNCMD, ptEcran.x, ptEcran.y, 0, m_hWnd, nullptr);
    DestroyMenu(hMenu);
    CExecuteur::clGet().Evenement(cl, EVT_SORTIE);
    // The event before may have destroyed the control, and tab refers into it.
    if (nChoix > 0 && CElementDialogue::bVivant(&cl)) gestes::Clique(*tab[nChoix - 1]);
}

void CVueDialogue::FixeFocus(CChampDialogue& cl)
{
    if (!cl.bVisible()) return; // what is typed would be lost
    const HWND hWnd = hGetChamp(cl);
    DonneFocusChamp(hWnd);
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    // Noting it in m_hRepris lets Quitte and bQuitteChampActif see that the program has moved the
    // focus.
    clRacine.m_hRepris = clRacine.m_hFocus = hWnd;
    const CChampDialogue* pclTable = cl.pclGetTable();
    if (!pclTable) return;
    // For a column the cell of the current row is opened, so the table must first show the rows
    // and the current row of the store.
    Actualise();
    bEditeCellule(hWnd, const_cast<CChampDialogue*>(pclTable)->clGetLignes().nCourante() - 1, cl.nGetColonne());
}

namespace {
// A button that has just turned grey leaves the focus to nobody.
bool bSansFocus(HWND hDialogue)
{
    const HWND hFocus = GetFocus();
    // The first test matters: without it, a dialog that has no window would match when nobody has
    // the focus.
    return hDialogue && (hFocus == hDialogue || (!hFocus && GetActiveWindow() == hDialogue));
}
} // namespace

// While no field has the focus, the first one in which one types or chooses takes it. Buttons don't, so that Enter
// accepts the window.
void CVueDialogue::FocusAuPremier()
{
    if (bSansFocus(m_hWnd) && IsChild(m_hWnd, m_hFocus) && IsWindowVisible(m_hFocus))
        SetFocus(m_hFocus); // a dialog of the host took it from there, or it wasn't to be seen yet
    if (bSansFocus(m_hWnd)) bFocusAuPremier();
}

void CVueDialogue::FocusNouvellePage()
{
    Actualise();
    const auto it = std::ranges::find(m_tabChamps, GetFocus(), [](const auto& vu) { return vu.second.hWnd; });
    // After a button such as "Suivant" the keyboard goes on to the new page; any other field that
    // has the focus keeps it.
    const bool bBouton = it != m_tabChamps.end() && it->first->stGetGenre().eChamp == enCHAMP::Bouton;
    if (bSansFocus(m_hWnd) || bBouton) bFocusAuPremier();
}

bool CVueDialogue::bFocusAuPremier()
{
    // True as soon as a field has taken the focus, which ends the search. An inner dialog is
    // searched in the same way before its carrier is judged.
    const auto bPrend = [this](const auto& pcl) {
        if (pcl->pclGetInterne() && pcl->bAffiche() && pcl->pclGetInterne()->clGetVue().bFocusAuPremier()) return true;
        const enCHAMP e = pcl->stGetGenre().eChamp;
        const bool bSaisie =
            (e == enCHAMP::Saisie || e == enCHAMP::Compteur) && !(pcl->stGetDescription().uOptions & CHAMP_LECTURE);
        const bool bLignes = bAvecLignes(e) && e != enCHAMP::Onglet;
        const bool bOption = e == enCHAMP::Case || e == enCHAMP::Radio;
        if (!(bSaisie || bLignes || bOption) || pcl->pclGetTable() || !pcl->bAffiche() || !pcl->bActif()) return false;
        // Among radio buttons the chosen one takes the focus, or the first if none is chosen.
        const int nOption = e == enCHAMP::Radio ? nEntier32De(pcl->clLit(VALEUR_CHAMP, 0)) : 1;
        const HWND hWnd = hGetChamp(*pcl, bOption ? std::max(1, nOption) : 0);
        int nDebut = 0, nFin = 0;
        // A multiline text whose caret is already past the start keeps it, so it gets the plain
        // SetFocus.
        const bool bCurseurPlace =
            pcl->stGetDescription().uOptions & CHAMP_MULTILIGNE && bLitSelectionTexte(hWnd, nDebut, nFin) && nDebut > 0;
        bCurseurPlace ? static_cast<void>(SetFocus(hWnd)) : DonneFocusChamp(hWnd);
        return true;
    };
    // Who finds a later pane open goes on there, not in what stands beside all panes.
    const auto& tab = m_clFenetre.tabGetChamps();
    const auto itVolets = std::ranges::find_if(tab, [](const auto& pcl) {
        return pcl->stGetGenre().eChamp == enCHAMP::Onglet && pcl->bAffiche() &&
               nEntier32De(pcl->clLit(VALEUR_CHAMP, 0)) > 1;
    });
    // From the open tab control to the end, then what stands before it. For a search field, a tab
    // control on pane 2 and a name field, the name comes first. Without such a tab control the
    // first range is empty and the second covers all fields.
    return std::any_of(itVolets, tab.end(), bPrend) || std::any_of(tab.begin(), itVolets, bPrend);
}
