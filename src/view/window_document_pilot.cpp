// What automation scripts can do with the window in which the user works, beside the changes that have names.

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "conversion/services/multi_view_frame.h"
#include "editing/frame_rulers.h"
#include "editing/layout_manager.h"
#include "editing/selection_frame_tracker.h"
#include "editing/window_handle_layer.h"
#include "elements/base/window_element.h"
#include "elements/properties/property_records.h"
#include "modifications/control_property_change.h"
#include "module/module_state.h"
#include "platform/host/interface/environnement_hote.h"
#include "platform/host/interface/pilote_commande.h"
#include "platform/live/interface/composant_image.h"
#include "view/editview/window_view.h"
#include "view/window_document.h"

#include <algorithm>
#include <string>

namespace {
constexpr const char16_t *s_pszInactive = u"Commande inactive", *s_pszProprieteInconnue = u"Propriete inconnue",
                         *s_pszChampInconnu = u"Le champ '%s' est inconnu",
                         *s_pszPasVariable = u"Le paramètre 2 n'est pas une variable";

// Returns false in every case, so a command can set its error and fail in one return, or after ||
// when a call did not succeed.
bool bEchec(IPiloteCommande& clCommande, const char16_t* pszErreur)
{
    clCommande.FixeErreur(pszErreur);
    return false;
}

// Null for no view as well as for a view of another class, which lets the helpers below take
// whatever view the command was given.
CVueFenetre* pVueFenetre(CView* pclVue) { return DYNAMIC_DOWNCAST(CVueFenetre, pclVue); }

CCalquePoigneeFenetre* pCalque(CView* pclVue)
{
    const CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    return pclVueFenetre ? pclVueFenetre->pGetCalquePoignee() : nullptr;
}

// Zero also stands for no view or no handle layer; a result above zero therefore proves that
// pCalque is not null.
int nSelection(CView* pclVue)
{
    const CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    return pclCalque ? pclCalque->nGetNbSelection() : 0;
}

CEBase* pPremierSelectionne(CView* pclVue)
{
    return nSelection(pclVue) ? static_cast<CEBase*>(pCalque(pclVue)->pGetPrincipal()) : nullptr;
}

// The index is tested before the type is asked, so a parameter that was not given matches no type.
bool bTypeParametre(IPiloteCommande& clCommande, int nIndice, eTYPEPARAMETRE eType)
{
    return nIndice < clCommande.nGetNbParametre() && clCommande.nGetTypeParametre(nIndice) == eType;
}

// By its whole name first.
CEBase* pCherche(const CDocFenetre& clDoc, const CXYString& sNom)
{
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEBase* pclElement = clObjet.pChercheElementParNom(sNom, true);
    return pclElement ? pclElement : clObjet.pChercheElementParNom(sNom);
}

// A property by its name or number; -1 without.
int nPropriete(IPiloteCommande& clCommande, int nIndice)
{
    return bTypeParametre(clCommande, nIndice, TYPEPARAMETRE_TEXTE)
               ? nIdProprieteParNom(clCommande.sGetParametre(nIndice))
               : clCommande.nGetParametreEntier(nIndice);
}

// ---- Commands of the menus -------------------------------------------------------------------------------------

template <UINT nId>
bool bCommandeVue(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    // Each id makes its own function of the common signature, so s_tabCommandes can name a menu
    // command without a handler written for it. s_pszInactive is the answer when there is no view
    // or nothing takes the id.
    return (pclVue && pclVue->OnCmdMsg(nId, CN_COMMAND, nullptr, nullptr)) || bEchec(clCommande, s_pszInactive);
}

template <UINT nId>
bool bCommandeDocFenetre(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    return clDoc.OnCmdMsg(nId, CN_COMMAND, nullptr, nullptr) || bEchec(clCommande, s_pszInactive);
}

// What needs something that this editor doesn't have.
bool bInactive(CDocFenetre&, IPiloteCommande& clCommande, CView*) { return bEchec(clCommande, s_pszInactive); }

// ---- Selection -------------------------------------------------------------------------------------------------

bool bSelectionneNoms(CDocFenetre& clDoc, IPiloteCommande& clCommande, CVueFenetre& clVue)
{
    int nNoms = clCommande.nGetNbParametre();
    DWORD dwMode = SELECTION_REMPLACE;
    // With ("A", "B", 1) the count falls from 3 to 2 and 1 becomes the mode. A single parameter is
    // never read as a mode, so it is taken as a name. The mask lets no other selection bits in.
    if (nNoms >= 2 && bTypeParametre(clCommande, nNoms - 1, TYPEPARAMETRE_ENTIER))
        dwMode = static_cast<DWORD>(clCommande.nGetParametreEntier(--nNoms)) & SELECTION_MODE;
    // All names are looked up before the selection is touched, so one unknown name fails the
    // command and leaves the selection as it was.
    CElementSelectionArrayEx tabElements;
    for (int i = 0; i < nNoms; ++i) {
        CEBase* pclElement = pCherche(clDoc, clCommande.sGetParametre(i));
        if (!pclElement) return bEchec(clCommande, u"Champ introuvable");
        tabElements.Add(pclElement);
    }
    clVue.bModifieSelection(tabElements, dwMode | SELECTION_LISTE);
    if (!tabElements.IsEmpty()) clVue.AssureVisible(tabElements[0]);
    return true;
}

// Selection(Rect(...)[, only what lies inside[, added]]), Selection(1) for everything, Selection(0), or names and how
// they join what is selected.
bool bSelection(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    if (!pclCalque) return bEchec(clCommande, s_pszInactive);
    RECT rc;
    // The rectangle is tried first, then an integer; whatever else is there is taken as names.
    // Without parameters the integer test fails too, so bSelectionneNoms gets no names and
    // replaces the selection with an empty list. A handle layer proves that the view is a
    // CVueFenetre, which makes the dereference of pVueFenetre valid.
    if (clCommande.bGetParametreRect(0, rc))
        pclCalque->SelectionneDansRect(rc, clCommande.nGetParametreEntier(1) != 0,
                                       clCommande.nGetParametreEntier(2) != 0);
    else if (!bTypeParametre(clCommande, 0, TYPEPARAMETRE_ENTIER))
        return bSelectionneNoms(clDoc, clCommande, *pVueFenetre(pclVue));
    else if (clCommande.nGetParametreEntier(0))
        pclCalque->SelectionneTout();
    else
        pclCalque->RafraichitEtatCommandes();
    return true;
}

bool bNomComplet(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    // The count of one must be tested before pPremierSelectionne, which gives null for an empty
    // selection.
    return clCommande.nGetNbParametre() == 1 && nSelection(pclVue) == 1 &&
           clCommande.bFixeVariable(0, pPremierSelectionne(pclVue)->NomComplet());
}

bool bRectTracker(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    const CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    if (!pclCalque || !bTypeParametre(clCommande, 0, TYPEPARAMETRE_VARIABLE)) return false;
    if (pclCalque->nGetNbSelection() > 1) return bEchec(clCommande, u"Sélection multiple interdite dans ce pilotage");
    const CElementSelection* pclElement = pclCalque->pGetPrincipal();
    const CCadreTracker* pclTracker = pclElement ? pclElement->pGetTracker() : nullptr;
    if (!pclTracker) return bEchec(clCommande, u"Tracker non trouvé");
    const RECT rc = pclTracker->GetRect();
    // A tracker from (10, 20) to (110, 44) gives "10,20,110,44": the edges, not a width and a
    // height.
    return clCommande.bFixeVariable(0, sChaineFormatee(u"%d,%d,%d,%d", rc.left, rc.top, rc.right, rc.bottom));
}

// A click on a part inside the control that lies there.
bool bClicAction(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    POINT pt;
    CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    // pt is filled by bGetParametrePoint here, so this test must stay ahead of the first use of
    // the point.
    if (clCommande.nGetNbParametre() != 1 || !clCommande.bGetParametrePoint(0, pt) || !pclVueFenetre) return false;
    auto* pclElement = static_cast<CEBase*>(clDoc.pGetElementRacine()->pElementSousPoint(pt, 0));
    CCalquePoigneeFenetre* pclCalque = pclVueFenetre->pGetCalquePoignee();
    std::unique_ptr<CFoncUtil> pclFonc;
    // A click that hits no element, or one that the element does not handle, is no error: the
    // script gets true and nothing is selected.
    if (!pclElement || !pclElement->bGereClicInterne(pclCalque, pt, 0, pclCalque->nGetZoom(), true, pclFonc))
        return true;
    pclVueFenetre->SelectionneElement(pclElement, SELECTION_REMPLACE);
    // The element either hands back a change, which the document runs here, or has dealt with the
    // click itself. In that case all views are told to update, as null names no view to leave out.
    if (pclFonc) return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
    clDoc.UpdateAllViews(nullptr);
    return true;
}

bool bActiveAgencement(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    if (clCommande.nGetNbParametre() != 1 || !pVueFenetre(pclVue)) return false;
    const auto* pcl = clDoc.pGetElementRacine()->clGetAgencements().pGetAgencement(clCommande.nGetParametreEntier(0));
    if (pcl) AfficheAgencement(clDoc, pcl->qwGetIdentifiant());
    return pcl != nullptr;
}

bool bActivePlan(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    if (clCommande.nGetNbParametre() != 1 || !pclVueFenetre) return false;
    pclVueFenetre->FixePlan(clCommande.nGetParametreEntier(0), true);
    return true;
}

bool bSetRegleMarge(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    RECT rc;
    // GetParentFrame is asked only for a window view, so pclVue is not null there. A frame of
    // another class gives null and the command fails.
    auto* pclCadre = pVueFenetre(pclVue) ? DYNAMIC_DOWNCAST(CMDIRulerChildFrame, pclVue->GetParentFrame()) : nullptr;
    if (!pclCadre || !clCommande.bGetParametreRect(0, rc)) return false;
    // The rectangle carries four margins: left and right go to the horizontal ruler, top and
    // bottom to the vertical one, and one redraw follows both.
    pclCadre->clGetRegles().clGetBarreH().FixeMarges(rc.left, rc.right);
    pclCadre->clGetRegles().clGetBarreV().FixeMarges(rc.top, rc.bottom);
    pclCadre->RedessineRegles();
    return true;
}

// ---- The document ----------------------------------------------------------------------------------------------

// Without a path, under its own name; a new window in the folder of the project.
bool bSauveFenetre(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    // The path comes from the first source that has one: the parameter, the file of a window that
    // is not new, then the project folder with the title. A folder "C:\P", the title "FEN_A" and
    // the filter extension ".x" give "C:\P\FEN_A.x".
    CXYString sChemin = clCommande.sGetParametre(0);
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (sChemin.bEstVide() && !clObjet.bEstNouveau()) sChemin = clObjet.sGetCheminFichier();
    if (sChemin.bEstVide()) {
        IProjetHote* pclProjet = clDoc.pGetProjet();
        CCheminLong clChemin;
        if (pclProjet) clChemin = pclProjet->sGetRepertoire();
        clChemin.AjouteChemin(clDoc.GetTitle());
        CString sExtension;
        clDoc.GetDocTemplate()->GetDocString(sExtension, CDocTemplate::filterExt);
        sChemin = clChemin.pszGetTexte();
        sChemin.nAjoute(sExtension);
    }
    return clDoc.DoSave(sChemin, TRUE);
}

bool bFermeFenetre(CDocFenetre& clDoc, IPiloteCommande&, CView*)
{
    // Closing can destroy the document, so clDoc must not be used after this line. The true that
    // follows says that the close was asked for, not that it happened: a question about saving can
    // still stop it.
    clDoc.OnFileClose();
    return true;
}

bool bEtatModifieur(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (clCommande.nGetNbParametre() != 1) return false;
    clDoc.FixeOptionModifieur(clCommande.nGetParametreEntier(0) != 0);
    return true;
}

bool bEtatVisuCode(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (clCommande.nGetNbParametre() != 1) return false;
    clDoc.FixeOptionVisuCode(clCommande.nGetParametreEntier(0) != 0);
    return true;
}

bool bFenHardCopy(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    constexpr DWORD FOND_BLANC = 0x100; // else internal windows have holes
    CWnd* pclPrincipale = AfxGetMainWnd();
    if (clCommande.nGetNbParametre() < 1 || !pclPrincipale) return false;
    CClientDC clDC(pclPrincipale);
    const auto clImage = clDoc.pGetObjetFenetre()->pCreeImageFenetre(clDC, pclPrincipale->m_hWnd, FOND_BLANC);
    if (!clImage) return false;
    clImage->FixeRectangle({0, 0, clImage->nGetLargeur(), clImage->nGetHauteur()});
    return clImage->bSauve(clCommande.sGetParametre(0), FORMATIMAGE_EXTENSION);
}

// The first time it is the one with which the project begins, the second time no window is.
bool bPremiereFenetreProjet(CDocFenetre& clDoc, IPiloteCommande&, CView*)
{
    IProjetHote* pclProjet = clDoc.pGetProjet();
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (!pclProjet || !clDoc.bEstDansProjet() || clObjet.bEstModele()) return false;
    const bool bDeja =
        !nCompareChaine(pclProjet->sGetPremiereFenetre(), clObjet.sGetNom(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
    return pclProjet->bFixePremiereFenetre(bDeja ? CXYString() : clObjet.sGetNom());
}

// What the window says in one language is what it says in the other from now on.
bool bPatchLangue(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    const int nAncienne = nLangueDepuisNation(clCommande.nGetParametreEntier(0)),
              nNouvelle = nLangueDepuisNation(clCommande.nGetParametreEntier(1));
    CListeLangue& clLangues = *clDoc.pGetListeLangues();
    if (!nNouvelle || clLangues.nChercheLangue(nAncienne) < 0) return false;
    // Must come before the removals: with the same language on both sides, the next steps would
    // remove the texts that are to be kept.
    if (nAncienne == nNouvelle) return true;

    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // The order matters. Whatever the new language held goes first, the old one is current while
    // the new one is added, and the old one is removed last, once the new one is current. If the
    // addition fails, the old language has not been removed.
    clObjet.bSupprimeLangue(nNouvelle);
    clLangues.SupprimeLangue(nNouvelle);
    clDoc.FixeLangueCourante(nAncienne);
    if (!clObjet.bAjouteLangue(nNouvelle)) return false;
    clLangues.nAjouteLangue(nNouvelle);
    clDoc.FixeLangueCourante(nNouvelle);
    clObjet.bSupprimeLangue(nAncienne);
    clLangues.SupprimeLangue(nAncienne);
    clDoc.SetModifiedFlag(TRUE);
    return true;
}

bool bPatch(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    enum eCODE
    {
        DECLARE = 0,
        REPARE = 1,
        COULEURS = 2,
        DISSOCIE = 4,
        VARIABLE = 9
    };
    constexpr int REPARE_TOUT = 0xFFF, s_tabEntretien[] = {COULEURS, DISSOCIE, 26, 27, 30, 31, 40, 50, 51, 52};
    const int nCode = clCommande.nGetParametreEntier(0);
    // The tests are independent, and the last line gives the result for all codes but 9: 0 does
    // its work and returns true, 26 is in the table and fails as inactive, while 99, known to no
    // test, returns true and does nothing.
    if (nCode == DECLARE) clDoc.pGetObjetFenetre()->RedeclareTout();
    if (nCode == REPARE)
        clDoc.VerifieFenetre(clCommande.nGetNbParametre() > 1 ? clCommande.nGetParametreEntier(1) : REPARE_TOUT);
    if (nCode == VARIABLE) return clCommande.bFixeVariable(1, clCommande.sGetParametre(2));
    return std::ranges::count(s_tabEntretien, nCode) == 0 || bInactive(clDoc, clCommande, pclVue);
}

// ---- Properties ------------------------------------------------------------------------------------------------

// The control named, which may be "container,index"; null with the error when there is none.
CEBase* pElementNomme(CDocFenetre& clDoc, IPiloteCommande& clCommande, int nIndice)
{
    // "TABLE,2" gives the third child of TABLE, since ranks begin at zero. A rank outside the
    // children gives the container itself, and text that is no number counts as 0, which is what
    // _wtoi gives. The rank is ignored for an element that is no container.
    const CXYString sTout = clCommande.sGetParametre(nIndice);
    CXYString sNom, sRang;
    sTout.bChamp(0, u",", sNom);
    CEBase* pclElement = pCherche(clDoc, sNom);
    if (!pclElement) {
        clCommande.FixeErreurFormat(s_pszChampInconnu, Arguments(sNom.sGetChaine()));
        return nullptr;
    }
    if (!sTout.bChamp(1, u",", sRang) || !pclElement->bEstConteneur()) return pclElement;
    const int nRang = _wtoi(sRang);
    return nRang >= 0 && nRang < pclElement->nGetNbEnfants() ? pclElement->pGetEnfantBase(nRang) : pclElement;
}

// ValeurPropriete(property, variable[, control[, language]]): of the selected control or of the window without one.
bool bValeurPropriete(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const int nId = nPropriete(clCommande, 0);
    if (nId == -1) return bEchec(clCommande, s_pszProprieteInconnue);
    if (!bTypeParametre(clCommande, 1, TYPEPARAMETRE_VARIABLE)) return bEchec(clCommande, s_pszPasVariable);
    CEBase* pclElement = pPremierSelectionne(pclVue);
    // A named control comes before the selection, so the refusal of a multiple selection applies
    // only when no name was given.
    if (!clCommande.sGetParametre(2).bEstVide()) {
        pclElement = pElementNomme(clDoc, clCommande, 2);
        if (!pclElement) return false;
    } else if (nSelection(pclVue) > 1) {
        return false;
    }
    if (!pclElement) pclElement = clDoc.pGetElementRacine();

    const int nLangue = clCommande.nGetNbParametre() > 3 ? nLangueDepuisNation(clCommande.nGetParametreEntier(3))
                                                         : clDoc.nGetLangueCourante();
    CAny clValeur;
    CXYString sValeur;
    // A property that cannot be read leaves sValeur empty, and the variable is still written, with
    // an empty text.
    if (pclElement->LitPropAgencement(nId, nLangue, clValeur)) clValeur.nLitChaineW(&sValeur);
    return clCommande.bFixeVariable(1, sValeur);
}

// Writes over every place where the text stands, whatever its case; the length stays.
bool bRemplaceTexte(std::u16string& sValeur, const CXYString& sCherche, const CXYString& sNouveau)
{
    // The search runs on upper-case copies and the writing on sValeur, so a position must mean the
    // same character in both. MajusculeChaine works in place, and each replacement keeps the
    // length.
    std::u16string sHaut = sValeur, sCherchee = sCherche.sGetChaine();
    MajusculeChaine(sHaut.data());
    MajusculeChaine(sCherchee.data());
    // An empty text would be found at every position.
    if (sCherchee.empty()) return false;
    bool bTrouve = false;
    // sHaut is not changed by the replacements, so text just written is not searched again. n goes
    // on by one, so overlapping places count: "aa" stands in "aaa" at 0 and at 1.
    for (std::size_t n = 0; (n = sHaut.find(sCherchee, n)) != sHaut.npos; ++n) {
        // In "Nom client", "client" stands at 4 and leaves 6 characters: "fournisseur" is cut from
        // 11 to 6 and gives "Nom fourni", while "ami" writes 3 and gives "Nom amient".
        const std::size_t nTaille = std::min<std::size_t>(sNouveau.nGetLongueur(), sValeur.size() - n);
        sValeur.replace(n, nTaille, sNouveau.sGetChaine(), nTaille);
        bTrouve = true;
    }
    return bTrouve;
}

bool bProprieteRemplace(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const int nId = nPropriete(clCommande, 0);
    if (nId == -1) return bEchec(clCommande, s_pszProprieteInconnue);
    CEBase* pclElement = pPremierSelectionne(pclVue);
    if (!pclElement) pclElement = clDoc.pGetElementRacine();
    CAny clValeur;
    CXYString sTexte;
    // A property that cannot be read, or whose value is no text, is left alone and is no error,
    // just like a text in which nothing is found.
    if (!pclElement->LitPropElement(nId, clValeur) ||
        (clValeur.nGetType() != TYPEANY_DSTRW && clValeur.nGetType() != TYPEANY_PSTRW))
        return true;
    clValeur.nLitChaineW(&sTexte);
    std::u16string sNouvelle = sTexte.sGetChaine();
    if (!bRemplaceTexte(sNouvelle, clCommande.sGetParametre(1), clCommande.sGetParametre(2))) return true;
    auto pclFonc = pCreeModifPropChamp(*pclElement, nId, CAny(sNouvelle.c_str()), 0);
    if (!pclFonc) return bEchec(clCommande, s_pszInactive);
    return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
}

// ---- All of them -----------------------------------------------------------------------------------------------

template <bool (*pfn)(CDocFenetre&, IPiloteCommande&, CView*)>
bool bPilote(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    // The cast is valid because this table is handed out by CDocFenetre alone, so the document
    // that runs a row is a CDocFenetre.
    return pfn(static_cast<CDocFenetre&>(clDoc), clCommande, pclVue);
}

constexpr stCOMMANDEDOCUMENT s_tabCommandes[] = {
    {u"Selection", bPilote<bSelection>},
    {u"AdapteVue", bPilote<bCommandeVue<32901>>},
    {u"SauveFenetre", bPilote<bSauveFenetre>},
    {u"FermeFenetre", bPilote<bFermeFenetre>},
    {u"ActivePlan", bPilote<bActivePlan>},
    {u"ClicAction", bPilote<bClicAction>},
    {u"ActiveVolet", bPilote<bInactive>},
    {u"EtatModifieur", bPilote<bEtatModifieur>},
    {u"EtatVisuCode", bPilote<bEtatVisuCode>},
    {u"EditeSelection", bPilote<bCommandeVue<32900>>},
    {u"EditeBarreMessage", bPilote<bCommandeVue<34164>>},
    {u"ChangeAspect", bPilote<bCommandeVue<33583>>},
    {u"ProprieteRemplace", bPilote<bProprieteRemplace>},
    {u"PTChampFenetre", bPilote<bInactive>},
    {u"AdapteTaille", bPilote<bCommandeVue<33247>>},
    {u"Patch", bPilote<bPatch>},
    {u"GoFenetre", bPilote<bCommandeDocFenetre<33326>>},
    {u"AjouteDico", bPilote<bInactive>},
    {u"ColleDepuisDico", bPilote<bInactive>},
    {u"ExporteVersGabarit", bPilote<bInactive>},
    {u"PatchLangue", bPilote<bPatchLangue>},
    {u"EditeAncrage", bPilote<bCommandeVue<33678>>},
    {u"EditeStyleUtil", bPilote<bInactive>},
    {u"PremiereFenetreProjet", bPilote<bPremiereFenetreProjet>},
    {u"ValeurPropriete", bPilote<bValeurPropriete>},
    {u"AppliqueGabarit", bPilote<bInactive>},
    {u"NomComplet", bPilote<bNomComplet>},
    {u"FenHardCopy", bPilote<bFenHardCopy>},
    {u"CompareStyleSurcharge", bPilote<bInactive>},
    {u"ListeHeritageStyle", bPilote<bInactive>},
    {u"RemplaceStyleChamps", bPilote<bInactive>},
    {u"ListeLiaisonOB", bPilote<bInactive>},
    {u"ActiveAgencement", bPilote<bActiveAgencement>},
    {u"SetRegleMarge", bPilote<bSetRegleMarge>},
    {u"GetRectTracker", bPilote<bRectTracker>},
    {u"ColleDepuisPressePapier", bPilote<bInactive>},
    {u"ColleChampMetier", bPilote<bInactive>},
};
} // namespace

std::span<const stCOMMANDEDOCUMENT> CDocFenetre::pGetTableCommandesPilote(int nNiveau)
{
    // This class takes level 0 for itself and passes the others down less one: level 2 here is
    // level 1 of the base class.
    return nNiveau == 0 ? s_tabCommandes : CDocumentObjetKX::pGetTableCommandesPilote(nNiveau - 1);
}
