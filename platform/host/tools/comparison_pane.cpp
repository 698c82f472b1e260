/*
 * Runs the comparison pane as a dialogue window whose events reach Recoit by name. Paths that are
 * typed, chosen or proposed are resolved by sChemin; Compare opens one difference object per
 * version, builds m_pclComparaison from them and lets Montre fill the table. Reporte, Enregistre
 * and AllerA then work on that same object. bFerme has to come before a comparison is replaced, as
 * it asks about unsaved changes and drops the old object. OnIdle renews or drops a comparison that
 * is out of date, and the service at the end turns explorer entries into paths and parts for
 * Propose.
 */
#include "platform/host/tools/comparison_pane.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "autres/commun_editeur/undo/change_counter.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/editor_interface.h"
#include "elements/base/control_type_table.h"
#include "module/interface/window_editor.h"
#include "module/services/ed_module_target.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/project.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>

// MFC sends this message whenever the application falls idle, so OnIdle runs often and has to
// return quickly while nothing has changed.
BEGIN_MESSAGE_MAP(CVoletComparaison, CVoletModule)
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CVoletComparaison::OnIdle)
END_MESSAGE_MAP()

namespace {
// Both tables are indexed by the VERSION_ constants, so their order of left, right, ancestor has
// to match these.
constexpr const char16_t *s_tabChamps[] = {u"sai_gauche", u"sai_droite", u"sai_ancetre"},
                         *s_tabColonnes[] = {u"col_gauche", u"col_droite", u"col_ancetre"};

std::u16string sTexteModules(UINT nId) { return CApplicationHote::clGet().sGetTexteModules(nId); }

std::u16string sNomFichier(const std::u16string& sChemin)
{
    // Either separator counts: "C:\p/a.sty" gives "a.sty", and a string without one is returned
    // whole.
    const std::size_t n = sChemin.find_last_of(u"\\/");
    return n == sChemin.npos ? sChemin : sChemin.substr(n + 1);
}

// The editor of an open window that was never saved, and is compared by its name.
IEditeurFenetre* pGetEditeurNouvelle(CApplicationHote& clHote, const std::u16string& sNom)
{
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    // A name that the project resolves to a path belongs to a saved element, which is read through
    // its path instead. Without a project the name goes straight to the open windows.
    if (sNom.empty() || (pclProjet && !pclProjet->sGetCheminElement(sNom.c_str()).bEstVide())) return nullptr;
    for (const int nType :
         {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE, TYPEELEMENT_MODELE, TYPEELEMENT_MODELECHAMPS})
        if (IEditeurFenetre* pcl = clHote.clGetModules().pGetEditeurFenetre(nType);
            pcl && pcl->bFenetreOuverte(sNom.c_str()))
            return pcl;
    return nullptr;
}
} // namespace

CTReference<IDiffObjetManager> clOuvreVersion(CApplicationHote& clHote, const std::u16string& sChemin, bool bSurDisque)
{
    // Here sChemin is a bare name. There is no saved state to choose, so bSurDisque has no effect
    // on this way.
    if (IEditeurFenetre* pcl = pGetEditeurNouvelle(clHote, sChemin))
        return CTReference<IDiffObjetManager>::Adopte(pcl->pGetEditeurObjet()->pCreeDiffSimple(sChemin.c_str(), {}));
    constexpr int VERSION_MODULE = 7, INTERFACE_EDITEUR = 1;
    // The type number travels in a pointer argument below. With 0 no module is asked and the
    // result is null.
    const std::uintptr_t nType = static_cast<std::uintptr_t>(nTypeElementFichier(sChemin.c_str()));
    // The repository's own version changes when somebody hands it in, which it has to be free for.
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    const bool bPartage = pclDepot && bCheminDansRepertoire(pclDepot->sGetRepertoire().c_str(), sChemin.c_str());
    const DWORD dwOptions =
        (bPartage ? IEdEditeurObjet::DIFF_LECTURESEULE : 0) | (bSurDisque ? IEdEditeurObjet::DIFF_DISQUE : 0);
    // The modules are tried in their order. One without such an editor, or whose editor returns
    // null, leaves the turn to the next.
    for (const auto& pclModule : clHote.clGetModules().tabGetModules()) {
        IEdModuleTarget* pclCible = pclModule->pGetModule()->pGetInterfaceModule(VERSION_MODULE);
        auto* pclEditeur = dynamic_cast<IEdEditeurObjet*>(
            pclCible && nType
                ? pclCible->pGetInterfaceObjet(reinterpret_cast<void*>(nType), CHOSE_TYPE, INTERFACE_EDITEUR, nullptr)
                : nullptr);
        if (!pclEditeur) continue;
        if (IDiffObjetManager* pcl = pclEditeur->pCreeDiff({}, sChemin.c_str(), dwOptions))
            return CTReference<IDiffObjetManager>::Adopte(pcl);
    }
    return nullptr;
}

CVoletComparaison::CVoletComparaison(CApplicationHote& clHote)
    : CVoletModule({.sTitre = sTexteHote(TEXTEOUTILS_COMPARAISON), .pfnOuvre = [this](HWND h) { return hOuvre(h); }}),
      m_clHote(clHote)
{
}

CVoletComparaison::~CVoletComparaison() = default;

HWND CVoletComparaison::hOuvre(HWND hParent)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    // The client has to be set before the window opens: Recoit fills m_pclFenetre on the
    // "Creation" event, and the return value below is null if that hasn't happened.
    clExecuteur.FixeClient({Recoit, this});
    clExecuteur.FixeParent(hParent);
    clExecuteur.clOuvre(eOUVERTURE::Libre, u"VoletComparaison");
    return m_pclFenetre ? m_pclFenetre->clGetVue().hGetFenetre() : nullptr;
}

CChampDialogue& CVoletComparaison::clChamp(const char16_t* pszNom) const
{
    // Needs an open window and the name of a field that exists in it. The cast to a reference
    // throws if the object is of another kind.
    return dynamic_cast<CChampDialogue&>(*m_pclFenetre->pclChercheIci(pszNom));
}

void CVoletComparaison::Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& cl = *static_cast<CVoletComparaison*>(pCookie);
    const std::u16string_view s = pszEvenement;
    if (s == u"Creation") {
        // Everything that goes through clChamp depends on this pointer, so it is taken before any
        // other work.
        cl.m_pclFenetre = CExecuteur::clGet().pclGetFenetreCourante();
        const HWND hFenetre = cl.m_pclFenetre->clGetVue().hGetFenetre();
        // The window was opened as a free one with its own frame. SetParent doesn't change style
        // bits, so WS_POPUP and the frame have to give way to WS_CHILD before the pane becomes the
        // parent.
        const LONG_PTR nStyle = ::GetWindowLongPtrW(hFenetre, GWL_STYLE);
        constexpr LONG_PTR CADRE = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME;
        ::SetWindowLongPtrW(hFenetre, GWL_STYLE, (nStyle & ~CADRE) | WS_CHILD);
        ::SetParent(hFenetre, cl.m_hWnd);
    } else if (s == u"FICHIERGAUCHE")
        cl.ChoisitFichier(VERSION_GAUCHE);
    else if (s == u"FICHIERDROITE")
        cl.ChoisitFichier(VERSION_DROITE);
    else if (s == u"FICHIERANCETRE")
        cl.ChoisitFichier(VERSION_ANCETRE);
    else if (s == u"COMPARE") {
        // The first side without a path opens the file dialogue instead. ChoisitFichier starts the
        // comparison itself once both sides are filled.
        for (const int n : {VERSION_GAUCHE, VERSION_DROITE})
            if (cl.sChemin(n).empty()) return cl.ChoisitFichier(n);
        // Started by hand, the comparison covers whole elements; the parts that Propose had set no
        // longer apply.
        cl.m_tabParties = {};
        cl.Compare();
    } else if (s == u"ENREGISTRE")
        cl.Enregistre();
    else if (s == u"LIGNE")
        cl.MetAJourBoutons();
    else if (s == u"MONTRE")
        cl.AllerA();
    else if (s == u"VERSGAUCHE" || s == u"TOUTGAUCHE")
        cl.Reporte(VERSION_GAUCHE, s == u"TOUTGAUCHE");
    else if (s == u"VERSDROITE" || s == u"TOUTDROITE")
        cl.Reporte(VERSION_DROITE, s == u"TOUTDROITE");
}

// ---- Which versions -------------------------------------------------------------------------------------------------

std::u16string CVoletComparaison::sChemin(int nVersion) const
{
    // The text is tried as an element of the project, then as an open window without a file, and
    // last as a path, which is made absolute from the current directory. An empty field gives an
    // empty result.
    const std::u16string s = sTexteDe(clChamp(s_tabChamps[nVersion]).clLit(VALEUR_CHAMP, 0));
    IProjetHote* pclProjet = m_clHote.clGetEnvironnement().pGetProjetCourant();
    const CXYString sElement = pclProjet ? pclProjet->sGetCheminElement(s.c_str()) : CXYString();
    if (!sElement.bEstVide()) return sElement.sGetChaine(); // the name of a window is enough
    if (pGetEditeurNouvelle(m_clHote, s)) return s;
    char16_t szComplet[nTAILLE_CHEMIN];
    return !s.empty() && ::GetFullPathNameW(s.c_str(), nTAILLE_CHEMIN, szComplet, nullptr) ? szComplet : s;
}

// The path as people write it on their machine.
void CVoletComparaison::FixeChemin(int nVersion, const std::u16string& s)
{
    // An empty text or the name of an unsaved window has no file behind it, so it is written as it
    // stands.
    const bool bNom = s.empty() || pGetEditeurNouvelle(m_clHote, s);
    clChamp(s_tabChamps[nVersion]).Ecrit(VALEUR_CHAMP, 0, bNom ? s : sLarge(sCheminReel(s)));
}

void CVoletComparaison::ChoisitFichier(int nVersion)
{
    CFileDialog clDialogue(TRUE, nullptr, nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                           (sTexteHote(TEXTEOUTILS_FILTREFENETRES) + sTexteHote(TEXTESHELL_FILTRECOPIES)).c_str(),
                           m_clHote.m_pMainWnd);
    IProjetHote* pclProjet = m_clHote.clGetEnvironnement().pGetProjetCourant();
    // The folder set by FixeRepertoire comes first, then the project's. Without either the
    // dialogue chooses its own. The dialogue only holds a pointer to the text, so sDossier has to
    // live until DoModal returns.
    const CXYString sDossier = m_sRepertoire.bEstVide() && pclProjet ? pclProjet->sGetRepertoire() : m_sRepertoire;
    if (!sDossier.bEstVide()) clDialogue.m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    if (clDialogue.DoModal() != IDOK) return;
    FixeChemin(nVersion, clDialogue.GetPathName().GetString());
    // After the first of two files nothing is compared yet; the second choice starts it.
    if (!sChemin(VERSION_GAUCHE).empty() && !sChemin(VERSION_DROITE).empty()) Compare();
}

void CVoletComparaison::Propose(const stVERSION& stGauche, const stVERSION& stDroite)
{
    static_cast<CFenetreHote*>(m_clHote.m_pMainWnd)->MontreVolet(ID_HOTE_COMPARAISON, true);
    // The window is tested only after the pane was told to show. If it is missing, or the user
    // cancels in bFerme, the fields and the old comparison stay as they are.
    if (!m_pclFenetre || !bFerme()) return;
    FixeChemin(VERSION_GAUCHE, stGauche.sChemin);
    FixeChemin(VERSION_DROITE, stDroite.sChemin);
    FixeChemin(VERSION_ANCETRE, {});
    // Set before either call below, since Compare reads the parts. Without a path on the right,
    // the file that the user chooses is still compared by these parts only.
    m_tabParties = {stGauche.sPartie, stDroite.sPartie};
    stDroite.sChemin.empty() ? ChoisitFichier(VERSION_DROITE) : Compare();
}

void CVoletComparaison::Compare()
{
    // This also drops the old comparison, so that each early return below leads to a Montre that
    // empties the table and greys the buttons.
    if (!bFerme()) return;
    m_bAEnregistrer = false;
    std::array<CTReference<IDiffObjetManager>, NB_VERSIONS> tab;
    for (int n = 0; n < NB_VERSIONS; ++n) {
        const std::u16string s = sChemin(n);
        // Only the ancestor may be missing; its reference then stays null.
        if (s.empty() && n == VERSION_ANCETRE) continue;
        // With itself, an open window is compared as it was saved. Two of its parts are both compared as they are.
        const bool bMeme =
            n != VERSION_GAUCHE && m_tabParties[0].empty() && bMemeChemin(s.c_str(), sChemin(VERSION_GAUCHE).c_str());
        // Noted when the window has unsaved changes and the other side is its saved state. With
        // FEN_A on both sides and no parts, the left is read as edited and the right with
        // bSurDisque set. Saving makes that second state obsolete, which OnIdle watches for.
        m_bAEnregistrer |= bMeme && bNonEnregistre(s.c_str());
        tab[n] = clOuvreVersion(m_clHote, s, bMeme);
        if (tab[n]) continue;
        AfxMessageBox(sTexteHote(TEXTEOUTILS_ILLISIBLE, s.c_str()).c_str(), MB_OK | MB_ICONEXCLAMATION);
        return Montre();
    }
    // A style sheet can only be compared with another one. The extension decides, whatever its
    // case, and two versions that are both no style sheets pass.
    const auto bFeuille = [&](int n) { return _wcsicmp(::pGetExtension(sChemin(n).c_str()), u".sty") == 0; };
    for (const int n : {VERSION_DROITE, VERSION_ANCETRE}) {
        if (!tab[n] || bFeuille(n) == bFeuille(VERSION_GAUCHE)) continue;
        const std::u16string sGauche = sChemin(VERSION_GAUCHE), sAutre = sChemin(n);
        AfxMessageBox(sTexteHote(TEXTEOUTILS_INCOMPARABLES, sGauche.c_str(), sAutre.c_str()).c_str(),
                      MB_OK | MB_ICONEXCLAMATION);
        return Montre();
    }
    m_pclComparaison = std::make_unique<CComparaisonVersions>(tab[0], tab[1], tab[2], sTexteModules);
    // The left part alone decides whether the comparison is narrowed. This has to happen before
    // Montre reads the differences.
    if (!m_tabParties[0].empty()) m_pclComparaison->Restreint(m_tabParties[0], m_tabParties[1]);
    Montre();
}

// A window that was closed is let go, as it would be opened again as it is here. So are all when the pane closes, and
// what an open window was compared with once that is saved.
LRESULT CVoletComparaison::OnIdle(WPARAM, LPARAM)
{
    if (!m_pclComparaison) return 0;
    const bool bMontre = static_cast<CFenetreHote*>(m_clHote.m_pMainWnd)->bVoletMontre(ID_HOTE_COMPARAISON);
    // Turns true once the window has been saved, when the state that it was compared with has been
    // replaced.
    const bool bEnregistree = m_bAEnregistrer && !bNonEnregistre(sChemin(VERSION_GAUCHE).c_str());
    // As long as the pane is shown and the comparison still holds, only edits need following.
    if (bMontre && !m_pclComparaison->bPerime() && !bEnregistree) return SuitChangements(), 0;
    // Nobody asked for this, so it can't be cancelled: the old comparison goes even if saving
    // fails.
    bFerme(false);
    const auto bLa = [&](int n) { // a window that was never saved goes as it is closed
        return bFichierExiste(sChemin(n).c_str()) || pGetEditeurNouvelle(m_clHote, sChemin(n));
    };
    // Both sides must still be there, as a file or as an open window. Otherwise Compare would put
    // up its message while the application is idle.
    if (bMontre && bLa(VERSION_GAUCHE) && bLa(VERSION_DROITE)) Compare();
    return 0;
}

// Values that are edited meanwhile. Comparing large windows takes a moment: that waits until nobody has typed for
// longer.
void CVoletComparaison::SuitChangements()
{
    const unsigned nChangements = nGetNbChangements();
    const DWORD nDebut = ::GetTickCount();
    if (nChangements == m_nMontres) return;
    // Each new change starts the wait again from this moment.
    if (std::exchange(m_nVus, nChangements) != nChangements) m_nDepuis = nDebut;
    // The wait is twice the time that the last comparison took: after one of 300 ms, nothing
    // happens until 600 ms have passed without a change. At first m_nDuree is 0 and there is no
    // wait. The unsigned subtraction stays right when the tick count wraps round.
    if (nDebut - m_nDepuis < 2 * m_nDuree) return;
    // With neither side open there is nothing to renew, and the change is only marked as dealt
    // with.
    if (m_pclComparaison->clGetVersion(VERSION_GAUCHE).bOuvert() ||
        m_pclComparaison->clGetVersion(VERSION_DROITE).bOuvert())
    {
        // Renews the differences within the same object, so the marks in m_tabModifiees stay
        // valid. The pane's own Compare would go through bFerme and open the versions again.
        m_pclComparaison->Compare();
        m_nDuree = ::GetTickCount() - nDebut;
        Montre();
    }
    // Replaces what Montre has just noted by the count read before comparing, so that a change
    // which came in meanwhile is still followed.
    m_nMontres = nChangements;
}

// ---- What differs ---------------------------------------------------------------------------------------------------

// The icon of the part's type, for parts that have one.
std::u16string CVoletComparaison::sImage(const stDIFFERENCE& st) const
{
    // The left version is asked first; a part that exists only on the right gets its icon from
    // there. The index merely tells whether there is an icon, which is then looked up by type.
    for (const int n : {VERSION_GAUCHE, VERSION_DROITE}) {
        IDiffObjetManager& cl = m_pclComparaison->clGetVersion(n);
        stIMAGEPARTIE stImage;
        if (st.tabParties[n]) cl.GetImage(st.tabParties[n], stImage);
        if (stImage.nIndice > 0) return sImageTypeChamp(cl.nGetType(st.tabParties[n])).sGetChaine();
    }
    return {};
}

void CVoletComparaison::Montre()
{
    CMagasinLignes& clLignes = clChamp(u"table_diff").clGetLignes();
    clLignes.Vide();
    std::u16string sEtat;
    // What is shown from here on counts as current, so SuitChangements rests until the next
    // change.
    m_nMontres = nGetNbChangements();
    if (m_pclComparaison) {
        const auto& tab = m_pclComparaison->tabGetDifferences();
        const bool bAncetre = m_pclComparaison->bAncetre();
        // One row for each difference, in the order of the list: AllerA and Reporte find a
        // difference by its row number less one.
        for (const stDIFFERENCE& st : tab)
            clLignes.nInsere({sImage(st) + st.sPartie,
                              st.sPropriete + (st.bConflit(bAncetre) ? sTexteHote(TEXTEOUTILS_CONFLIT) : u""),
                              st.tabTextes[0], st.tabTextes[1], st.tabTextes[2], st.sRubrique});
        clChamp(s_tabColonnes[VERSION_ANCETRE]).Ecrit(PROP_VISIBLE, 0, bAncetre);
        sEtat = tab.empty() ? sTexteHote(TEXTEOUTILS_IDENTIQUES)
                            : sTexteHote(TEXTEOUTILS_DIFFERENCES, static_cast<int>(tab.size()));
        std::u16string sRaison;
        // The reason why nothing can be carried over goes on a second line below the count.
        if (!m_pclComparaison->bFusionPossible(&sRaison)) sEtat += u"\n" + sRaison;
    }
    // Without a comparison this clears the text.
    clChamp(u"lib_etat").Ecrit(VALEUR_CHAMP, 0, sEtat);
    MetAJourBoutons();
}

void CVoletComparaison::MetAJourBoutons()
{
    // Merging must be possible and at least one difference must be fit for it, or all four buttons
    // that carry over are grey.
    const bool bTout = m_pclComparaison && m_pclComparaison->bFusionPossible() &&
                       std::ranges::any_of(m_pclComparaison->tabGetDifferences(), &stDIFFERENCE::bReportable);
    const bool bLignes = bTout && !clChamp(u"table_diff").clGetLignes().tabSelection().empty();
    const auto Active = [&](const char16_t* psz, bool b) {
        clChamp(psz).Ecrit(PROP_ETAT, 0, static_cast<std::int64_t>(b ? ETAT_ACTIF : ETAT_GRISE));
    };
    const auto bRecoit = [&](int nVersion) { // and has a folder for the pictures that come
        return bTout && m_pclComparaison->clGetVersion(nVersion).bEtatObjet2() &&
               !m_pclComparaison->clGetVersion(nVersion).GetNomObjet().bEstVide();
    };
    const bool bGauche = bRecoit(VERSION_GAUCHE), bDroite = bRecoit(VERSION_DROITE);
    // Carrying over chosen rows needs a selection as well; carrying over everything only needs a
    // side that can receive it.
    Active(u"btn_versgauche", bLignes && bGauche);
    Active(u"btn_versdroite", bLignes && bDroite);
    Active(u"btn_toutgauche", bGauche);
    Active(u"btn_toutdroite", bDroite);
    // Depends on the marks alone, so changes can be saved whatever is selected.
    Active(u"btn_enregistre", m_tabModifiees[0] || m_tabModifiees[1]);
}

void CVoletComparaison::AllerA()
{
    // Rows count from 1 and 0 means that none is current, which becomes -1 here and is refused
    // below. Row 3 is difference 2.
    const int n = clChamp(u"table_diff").clGetLignes().nCourante() - 1;
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!m_pclComparaison || !pclEditeur || n < 0 || n >= std::ssize(m_pclComparaison->tabGetDifferences())) return;
    const stDIFFERENCE& st = m_pclComparaison->tabGetDifferences()[n];
    // The right version gets its turn when the part is missing on the left or the editor can't
    // show it there.
    for (const int nVersion : {VERSION_GAUCHE, VERSION_DROITE}) {
        CXYString sNom;
        if (!st.tabParties[nVersion]) continue;
        m_pclComparaison->clGetVersion(nVersion).GetNomComplet(st.tabParties[nVersion], sNom);
        if (pclEditeur->bMontreChampQualifie(sNom)) return;
    }
}

// ---- Carrying over --------------------------------------------------------------------------------------------------

void CVoletComparaison::Reporte(int nVers, bool bTout)
{
    if (!m_pclComparaison) return;
    const int nDe = nVers == VERSION_GAUCHE ? VERSION_DROITE : VERSION_GAUCHE;
    _CXErrorModule355 clErreur;
    // Stays true when everything is carried over; there only a text in clErreur tells of trouble.
    bool bFait = true;
    if (bTout)
        m_pclComparaison->nReporteTout(nDe, clErreur);
    else {
        // Holds copies, so that carrying over may change the comparison's own list without
        // touching what was chosen.
        std::vector<stDIFFERENCE> tab;
        for (const int n : clChamp(u"table_diff").clGetLignes().tabSelection())
            tab.push_back(m_pclComparaison->tabGetDifferences()[n - 1]);
        if (tab.empty()) return;
        bFait = m_pclComparaison->bReporte(tab, nDe, clErreur);
    }
    // Set even when bReporte failed, so that the user can still save this side and is asked about
    // it on closing.
    m_tabModifiees[nVers] = true;
    Montre();
    // A success may still bring a message, which is shown like a failure but as a non-fatal error.
    if (bFait && !*clErreur.sGetMessage()) return;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    // A failure without a text of its own gets a general one.
    if (!*clErreur.sGetMessage()) clErreur.AjouteLigneMessage(sTexteHote(TEXTEOUTILS_NONREPORTE).c_str());
    m_clHote.AfficheErreur(clErreur);
}

void CVoletComparaison::Enregistre()
{
    for (const int n : {VERSION_GAUCHE, VERSION_DROITE}) {
        if (!m_pclComparaison || !m_tabModifiees[n]) continue;
        // A side that can't be saved keeps its mark: the button stays active and bFerme asks about
        // it later. The other side is saved independently.
        m_tabModifiees[n] = !m_pclComparaison->clGetVersion(n).bSauve();
        if (m_tabModifiees[n])
            AfxMessageBox(sTexteHote(TEXTEOUTILS_NONENREGISTRE, sNomFichier(sChemin(n)).c_str()).c_str(),
                          MB_OK | MB_ICONEXCLAMATION);
    }
    MetAJourBoutons();
}

bool CVoletComparaison::bFerme(bool bAnnulable)
{
    for (const int n : {VERSION_GAUCHE, VERSION_DROITE}) {
        // The question is put only for a changed side that isn't open.
        if (!m_pclComparaison || !m_tabModifiees[n] || m_pclComparaison->clGetVersion(n).bOuvert()) continue;
        const std::u16string sNom = sNomFichier(m_pclComparaison->clGetVersion(n).GetNomObjet().sGetChaine());
        const int nReponse = AfxMessageBox(sTexteHote(TEXTEOUTILS_MODIFIES, sNom.c_str()).c_str(),
                                           bAnnulable ? MB_YESNOCANCEL : MB_YESNO);
        // The comparison and its marks are kept, though the first side may have been saved by
        // then.
        if (nReponse == IDCANCEL) return false;
        // A failed save stops the closing only where the user could cancel. From OnIdle the
        // changes are given up.
        if (nReponse == IDYES && !m_pclComparaison->clGetVersion(n).bSauve() && bAnnulable) return false;
    }
    m_tabModifiees = {};
    // The member is null before Montre runs, so the table is emptied. Without a comparison Montre
    // isn't called, which lets bFerme work before the window exists.
    if (std::exchange(m_pclComparaison, nullptr)) Montre();
    return true;
}

void CVoletComparaison::Vide()
{
    // Only empties the fields; a comparison that is still shown is left to bFerme. Before the
    // window exists there are no fields to empty.
    for (int n = 0; m_pclFenetre && n < NB_VERSIONS; ++n) FixeChemin(n, {});
}

// ---- The service ----------------------------------------------------------------------------------------------------

namespace {
// The name of a control begins with that of its window.
CVoletComparaison::stVERSION stGetVersion(CApplicationHote& clHote, const STInfoExplorateur& st)
{
    CVoletComparaison::stVERSION stVersion;
    if (st.pszNomPhysique) stVersion.sChemin = st.pszNomPhysique;
    const std::u16string sNom = st.pszNom ? st.pszNom : u"";
    // "FEN_A.SAI_B.X" gives the window "FEN_A" and the part "SAI_B.X", as only the first point
    // divides. Without a point the whole name is the window's and the part stays empty.
    const std::size_t nPoint = sNom.find(u'.');
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    // The physical name wins if there is one, then the project's path. What remains is the bare
    // name, by which clOuvreVersion finds the window among the open ones.
    if (stVersion.sChemin.empty() && pclProjet)
        stVersion.sChemin = pclProjet->sGetCheminElement(sNom.substr(0, nPoint).c_str()).sGetChaine();
    if (stVersion.sChemin.empty()) stVersion.sChemin = sNom.substr(0, nPoint); // never saved
    if (nPoint != sNom.npos) stVersion.sPartie = sNom.substr(nPoint + 1);
    return stVersion;
}

CVoletComparaison* pGetVolet(CApplicationHote& clHote)
{
    auto* pclFenetre = static_cast<CFenetreHote*>(clHote.m_pMainWnd);
    // Without a main window the three service methods do nothing.
    return pclFenetre ? &pclFenetre->clGetComparaison() : nullptr;
}
} // namespace

void CComparateurHote::Compare(const STInfoExplorateur& stElement)
{
    CVoletComparaison::stVERSION st = stGetVersion(m_clHote, stElement);
    // The right side has the same part but no path, which makes Propose ask for the file.
    if (CVoletComparaison* pcl = pGetVolet(m_clHote)) pcl->Propose(st, {{}, st.sPartie});
}

void CComparateurHote::CompareDeux(const STInfoExplorateur& stElement, const STInfoExplorateur& stAutre)
{
    if (CVoletComparaison* pcl = pGetVolet(m_clHote))
        pcl->Propose(stGetVersion(m_clHote, stElement), stGetVersion(m_clHote, stAutre));
}

void CComparateurHote::FixeRepertoire(const CXYString& sRepertoire)
{
    if (CVoletComparaison* pcl = pGetVolet(m_clHote)) pcl->FixeRepertoire(sRepertoire);
}
