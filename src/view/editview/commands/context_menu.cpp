// The menu of the right button: which element it is about, and which commands it offers there.
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/ui/command_state_probe.h"
#include "base/ui/modifier_keys.h"
#include "binding/model/binding_paths.h"
#include "dialogs/runtime/menus.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/commands/rules.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/menus/menu_bar.h"

#include <algorithm>

namespace {
constexpr UINT ID_TITRE = 35360, ID_EXTRAIRE = 33777, TEXTE_COLONNE = 40494, TEXTE_TABLE = 40495;

// Submenus.
constexpr int GENRE_FENETRE = 0, GENRE_CHAMPSEUL = 1, GENRE_MULTI = 2, GENRE_COLONNE = 4, GENRE_BARREMESSAGE = 10,
              GENRE_REQUETE = 15, GENRE_MODELE = 19, GENRE_AJOUTCOLONNE = 20, GENRE_AGENCEMENTS = 22;

// What the menu is asked for.
struct stDEMANDE
{
    CVueFenetre& clVue;
    CEBase* pclElement; // null for several
    int nGenre;
    POINT pt;
    int nNbSelection;
    int nNbSuperposes;

    bool bRacine() const { return !pclElement || pclElement == clVue.pGetElementCourant(); }
    bool bDansCourant() const { return !bRacine() && pclElement->bEstDescendantDe(clVue.pGetElementCourant()); }
    bool bType(int nType) const { return bDansCourant() && pclElement->nGetTypeElement() == nType; }
    bool bGenreChamp() const { return nGenre == GENRE_CHAMPSEUL || nGenre == GENRE_COLONNE; }
};

bool bTable(const stDEMANDE& st)
{
    return st.bGenreChamp() && (st.bType(TYPE_TABLE) || st.bType(TYPE_TABLEHIERARCHIQUE));
}
bool bSurColonne(const stDEMANDE& st)
{
    const CEBase* pclPartie = bTable(st) ? st.pclElement->pGetSousElementSousPoint(st.pt) : nullptr;
    return pclPartie && pclPartie->nGetTypeElement() == TYPE_COLONNE;
}
bool bColonne(const stDEMANDE& st) { return st.bGenreChamp() && st.bType(TYPE_COLONNE); }
bool bSansEntetes(const stDEMANDE& st)
{
    constexpr int AUCUN = 2;
    return st.bType(TYPE_ONGLET) && st.pclElement->nLitProp(PROP_ATTMODEBOUTONONGLET) == AUCUN;
}
bool bLibelleEtPicto(const stDEMANDE& st)
{
    return st.bType(TYPE_BOUTON) && !st.pclElement->sLitProp(PROP_LIBELLE).bEstVide() &&
           !st.pclElement->sLitProp(PROP_IMAGE).bEstVide();
}
bool bSurRequete(const stDEMANDE& st)
{
    return st.bDansCourant() && bEstLiaisonRequete(st.pclElement->sLitProp(PROP_FICHIERPARCOURU).sGetChaine());
}
bool bIssuModele(const stDEMANDE& st)
{
    return st.bDansCourant() && st.nGenre != GENRE_MODELE &&
           (st.pclElement->bHeriteDeGabarit() ||
            (st.pclElement->bACalque() && st.pclElement->bTesteEtat(ETAT_LIE_MODELE)));
}
bool bAvecAgencements(const stDEMANDE& st)
{
    return st.nGenre != GENRE_FENETRE && st.clVue.pGetElementFenetre()->clGetAgencements().bAAgencements();
}

// Commands that only some elements have, in the order in which they join the menu: before the first separator, or
// beside another command.
enum eOU
{
    AVANT_SEPARATEUR,
    GROUPE_A_PART, // before the separator, as a group of their own
    AVANT,
    APRES
};
struct stAJOUTMENU
{
    UINT nId;    // below the number of submenus: a copy of that one
    UINT nTexte; // 0: the element tells it
    eOU eOu;
    UINT nAutre;
    bool (*pfnOffert)(const stDEMANDE&);
};
constexpr stAJOUTMENU s_tabAjouts[] = {
    {ID_DEVERROUILLE, 6479, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.pclElement && st.pclElement->bTesteEtat(ETAT_VERROUILLE); }},
    {35698, 40811, APRES, ID_CHOISIT_STYLE, [](const stDEMANDE& st) { return st.nNbSelection == 1; }},
    {35698, 40812, APRES, ID_CHOISIT_STYLE, [](const stDEMANDE& st) { return st.nNbSelection == 2; }},
    {33718, 6760, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) {
         const CEBase* pclParent = st.bDansCourant() ? st.pclElement->pGetParentBase() : nullptr;
         return pclParent && pclParent->nGetTypeElement() == TYPE_BARREOUTIL;
     }},
    {34180, 10677, GROUPE_A_PART, 0, [](const stDEMANDE& st) { return st.bType(TYPE_CONFERENCE); }},
    {33935, 9246, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_CONFERENCE); }},
    {34709, 14193, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_TIROIR); }},
    {33646, 91100, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_SUPERCHAMP); }},
    {34755, 14407, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_BOUTON); }},
    {ID_POSITION_LIBELLE_PICTO, 24467, AVANT_SEPARATEUR, 0, bLibelleEtPicto},
    {ID_COLONNE_MENU, 16831, AVANT_SEPARATEUR, 0, bTable},
    {ID_COLONNES_TOUTES, 21399, AVANT_SEPARATEUR, 0, bTable},
    {ID_DESCRIPTION_FILS, TEXTE_COLONNE, APRES, ID_DESCRIPTION, bSurColonne},
    {ID_DESCRIPTION_PARENT, TEXTE_TABLE, AVANT, ID_DESCRIPTION, bColonne},
    {ID_VOLET_SUIVANT, 23109, AVANT_SEPARATEUR, 0, bSansEntetes},
    {ID_VOLET_PRECEDENT, 23110, AVANT_SEPARATEUR, 0, bSansEntetes},
    {ID_EDITE_IMAGE, 24884, AVANT_SEPARATEUR, 0,
     [](const stDEMANDE& st) { return st.bType(TYPE_BOUTON) || st.bType(TYPE_IMAGE); }},
    {ID_CHOISIT_IMAGE, 24885, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_IMAGE); }},
    {GENRE_REQUETE, 11282, GROUPE_A_PART, 0, bSurRequete},
    {33950, 14840, GROUPE_A_PART, 0, bIssuModele},
    {34707, 14839, AVANT, 33950, bIssuModele},
    {34739, 14310, AVANT, 34707, bIssuModele},
    {ID_EDITION_SPECIFIQUE, 0, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.pclElement && st.pclElement->nGetEditionSpecifique() != 0; }},
    {GENRE_AGENCEMENTS, 23953, GROUPE_A_PART, 0, bAvecAgencements},
    {ID_SUPERPOSES, 41246, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.nGenre != GENRE_FENETRE && st.nNbSuperposes > 1; }},
    {ID_ABONNEMENT, 6837, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) {
         return nAppelleApplicationHote<IEtatAbonnementHote>(SERVICE_GROUPES) &&
                (st.pclElement ? st.pclElement : st.clVue.pGetElementCourant())->bAIdentifiantSuivi();
     }},
    {33778, 7230, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.bRacine() && st.clVue.pGetObjetFenetre()->nEtatStockage() == ETAT_EXTRAIT; }},
    {ID_EXTRAIRE, 11496, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.bRacine() && CCmdUIGetEnabled(ID_EXTRAIRE).bActive(); }},
};

void InsereSousMenu(CMenuEx& clMenu, int nPosition, int nGenre, const char16_t* pszTexte)
{
    CSubMenuEx clSource;
    CMenuEx clCopie;
    if (clSource.LoadMenu(MENU_CONTEXTUEL) && clSource.bSelectionneSousMenu(nGenre) && clCopie.CreatePopupMenu() &&
        clCopie.bCopieMenu(clSource, -1))
        clMenu.InsertMenu(nPosition, MF_BYPOSITION | MF_POPUP, reinterpret_cast<UINT_PTR>(clCopie.Detach()), pszTexte);
}

void Ajoute(CMenuEx& clMenu, const stAJOUTMENU& st, const CEBase* pclElement)
{
    int nPosition = 0;
    if (st.eOu == AVANT || st.eOu == APRES) {
        nPosition = clMenu.nChercheCommande(st.nAutre);
        if (nPosition < 0) return;
        nPosition += st.eOu == APRES;
    } else {
        const int nNombre = static_cast<int>(clMenu.GetMenuItemCount());
        while (nPosition < nNombre && !clMenu.bEstSeparateur(nPosition)) ++nPosition;
        if (nPosition == nNombre) return;
        if (st.eOu == GROUPE_A_PART) clMenu.bInsereSeparateur(nPosition++);
    }
    const CXYString s =
        sTexteRessource(st.nTexte ? st.nTexte : static_cast<UINT>(pclElement->nGetLibelleEditionSpecifique()));
    if (st.nId <= GENRE_AGENCEMENTS)
        InsereSousMenu(clMenu, nPosition, static_cast<int>(st.nId), s);
    else
        clMenu.InsertMenu(nPosition, MF_BYPOSITION | MF_STRING, st.nId, s);
}

// The kinds of columns open from the commands that add one: titles have two.
void DeplieColonnes(CMenuEx& clMenu)
{
    for (int nPosition; (nPosition = clMenu.nChercheCommande(ID_COLONNE_MENU)) >= 0;) {
        CString sLibelle;
        clMenu.GetMenuString(nPosition, sLibelle, MF_BYPOSITION);
        clMenu.DeleteMenu(nPosition, MF_BYPOSITION);
        InsereSousMenu(clMenu, nPosition, GENRE_AJOUTCOLONNE, sLibelle);
    }
}

// Where Space leads into the control, its caption has no key.
void RetireToucheLibelle(CMenuEx& clMenu, const CEBase& clElement)
{
    constexpr int TOUCHES = 0x3, PAR_ENTREE = 0x2;
    const int nMode = clElement.nGetEditionSpecifique(), nPosition = clMenu.nChercheCommande(ID_EDITELIBELLE);
    if (!nMode || (nMode & TOUCHES) == PAR_ENTREE || nPosition < 0) return;
    CString sTexte;
    clMenu.GetMenuString(nPosition, sTexte, MF_BYPOSITION);
    if (const int nTouche = sTexte.Find(u'\t'); nTouche >= 0) clMenu.bFixeTexte(nPosition, sTexte.Left(nTouche));
}

int nGetGenre(const CEBase* pclElement, POINT pt)
{
    if (!pclElement) return GENRE_MULTI;
    if (pclElement->nGetTypeElement() == TYPE_CASE) return GENRE_BARREMESSAGE;
    return pclElement->nGetTypeElement() == TYPE_COLONNE ? GENRE_COLONNE : pclElement->nGetMenuContextuel(pt);
}

// The name of what the menu is about stands over it.
void AjouteTitre(CMenuEx& clMenu, CXYString sNom)
{
    constexpr int LONGUEUR_MAX = 40;
    if (sNom.bEstVide()) return;
    if (sNom.nGetLongueur() > LONGUEUR_MAX) {
        sNom.Tronque(LONGUEUR_MAX);
        sNom.nAjoute(u"...");
    }
    clMenu.InsertMenu(0, MF_BYPOSITION | MF_STRING | MF_GRAYED, ID_TITRE, sNom);
}

// The element that follows its template, whose menu it has then; null for any other.
CEBase* pGetSelonModele(CEBase* pclElement)
{
    if (!pclElement || !pclElement->pGetTemplate() || pclElement->bTesteEtat(ETAT_LIE_MODELE)) return nullptr;
    return pclElement->bEstInterne() ? pclElement->pGetParentBase() : pclElement;
}

// Beside its options the window's menu leaves the mouse to the view, but the menu asked for there is its own.
bool bSurFondBarreMenu(CVueFenetre& clVue, POINT ptEcran, POINT pt)
{
    const CWnd* pclBarre = clVue.pGetBarreMenu();
    if (!pclBarre || !pclBarre->IsWindowVisible() || clVue.pGetCalquePoignee()->bSurCadre(pt)) return false;
    RECT rc;
    pclBarre->GetWindowRect(&rc);
    return PtInRect(&rc, ptEcran);
}
} // namespace

// By the keyboard it opens at the first selected element, which is brought into view.
void CVueFenetre::OnContextMenu(CWnd*, POINT ptEcran)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre() || bModeGabarit() || bMode3DActif()) return;
    if (bAfficheMenuPictoRegle(*this, ptEcran)) return;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    CEBase *pclElement = nullptr, *pclContexte = nullptr;
    POINT pt = ptEcran;
    if (ptEcran == POINT{-1, -1}) {
        pclElement = pGetCible();
        if (m_pclCalquePoignee->GetSelection().GetSize() == 1) pclContexte = pGetSelonModele(pGetPremier());
        if (pclContexte) pclElement = pclContexte;
        AssureVisible(pclElement);
        RECT rc = pclElement == pGetElementFenetre() ? pclElement->GetRectLocal() : pclElement->GetRect();
        pt = {rc.left, rc.top};
        ConvertitRectClient(rc);
        ptEcran = {rc.left, rc.top};
        ClientToScreen(&ptEcran);
    } else {
        ScreenToClient(&pt);
        pt = ptFenetre(pt);
        if (bSurFondBarreMenu(*this, ptEcran, pt)) return CVueMenu::OnContextMenu(this, ptEcran);
        pclElement = pElementMenu(pt, pclContexte);
        if (pclElement && !pclContexte) {
            if (!bClicDroitElement(*pclElement, pt)) return;
            pclElement = pGetCible();
        }
    }
    const int nGenre = pclContexte ? GENRE_MODELE : nGetGenre(pclElement, pt);
    if (pclContexte) ModifieEtatEtRedessine(*pclContexte, ETAT_CALQUE_8, true);
    const UINT nCommande = ConstruitMenuContextuel(pclElement, nGenre, ptEcran, pt, pclContexte);
    if (!clGarde->bVivant()) return;
    if (pclContexte) ModifieEtatEtRedessine(*pclContexte, ETAT_CALQUE_8, false);
    if (nCommande) PosteCommande(nCommande);
}

// What is selected there, or what a click there selects, or else what is edited. Null: several are selected. Of an
// element that follows its template, the menu is the template's; that element is the context then.
CEBase* CVueFenetre::pElementMenu(POINT pt, CEBase*& pclContexte)
{
    constexpr DWORD AVEC_VERROUILLES = 0x20;
    constexpr DWORD MODE = SELECTION_CYCLE | SELECTION_LISTE | AVEC_VERROUILLES;
    const CElementSelectionArrayEx& tabSelection = m_pclCalquePoignee->GetSelection();
    auto* pclDessus =
        dynamic_cast<CEBase*>(pGetElementCourant()->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES));
    const auto bVise = [&](const CElementSelection* pcl) { // itself, rather than a control that it holds
        return pcl->bPointDans(pt) &&
               (!pclDessus || pclDessus == pcl || pclDessus->bEstInterne() || !pclDessus->bEstDescendantDe(pcl));
    };
    if (!m_pclCalquePoignee->bSurCadre(pt) && std::ranges::none_of(tabSelection, bVise)) {
        bSelectionneSousPoint(nGetTouchesClavier(), MODE, pt);
        if (tabSelection.IsEmpty()) bSelectionneSousPoint(nGetTouchesClavier(), MODE | TOUCHE_TOUSCONTENEURS, pt);
    }
    if (tabSelection.GetSize() > 1) return tabSelection[0]->bEstInterne() ? pGetPremier() : nullptr;

    CEBase* pclElement = pGetPremier();
    if (!pclElement)
        pclElement =
            dynamic_cast<CEBase*>(pGetElementCourant()->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES));
    else if (pclDessus && pclDessus->pGetTemplate() && pclDessus->bEstDescendantDe(pclElement) &&
             !m_pclCalquePoignee->bSurCadre(pt))
    {
        pclElement = &clGetProprietaire(*pclDessus); // a click stops at the instance that holds it
        if (pclElement->bTesteEtat(ETAT_LIE_MODELE) && pclElement != pGetPremier())
            ::SelectionneElement(this, *pclElement);
    }
    pclContexte = pGetSelonModele(pclElement);
    return pclContexte ? pclContexte : pGetCible();
}

// The click may select a part of the element. False: the document is gone.
bool CVueFenetre::bClicDroitElement(CEBase& clElement, POINT pt)
{
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!clElement.bGereClicInterne(m_pclCalquePoignee.get(), pt, nGetTouchesClavier(), m_nZoom, false, pclFonc))
        return true;
    if (pclFonc && pGetDocFenetre()->bEstModifiable()) return eExecute(std::move(pclFonc)) != eEXECUTION::PERDU;
    GetDocument()->UpdateAllViews(nullptr);
    return true;
}

UINT CVueFenetre::ConstruitMenuContextuel(CEBase* pclElement, int nGenre, POINT ptEcran, POINT pt, CEBase* pclContexte)
{
    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU_CONTEXTUEL) || !clMenu.bSelectionneSousMenu(nGenre)) return 0;
    const stDEMANDE stDemande{*this, pclElement, nGenre, pt, nGetNbSelection(), tabGetSuperposes(pt).GetSize()};
    if (pclElement) AjouteTitre(clMenu, sNomPropre(pclContexte ? *pclContexte : *pclElement));
    for (const stAJOUTMENU& st : s_tabAjouts)
        if (st.pfnOffert(stDemande)) Ajoute(clMenu, st, pclElement);
    if (bSurColonne(stDemande) || bColonne(stDemande))
        clMenu.bFixeTexteDescription(sTexteRessource(bColonne(stDemande) ? TEXTE_COLONNE : TEXTE_TABLE));
    DeplieColonnes(clMenu);
    if (pclElement) RetireToucheLibelle(clMenu, *pclElement);
    CDocFenTemplate::FiltreSousMenu(clMenu.m_hMenu);
    clMenu.SetDefaultItem(stGetReglagesClic().nCommandeDoubleClic);

    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    m_ptDernierClic = pt; // for commands that do something here
    const UINT nCommande =
        nAfficheMenuContextuel(clMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, GetParentFrame());
    if (!nCommande && clGarde->bVivant()) m_ptDernierClic = {-1, -1};
    return nCommande;
}
