// The menu of the right button: which element it is about, and which commands it offers there.
#include "view/editview/window_view.h"

#include "base/ui/menus.h"
#include "editing/window_handle_layer.h"
#include "elements/base/window_element.h"
#include "module/resource_strings.h"
#include "view/editview/window_view_commands.h"
#include "view/window_document.h"

#include <algorithm>

namespace {
constexpr UINT MENU_VUE = 2599, ID_TITRE = 35360, ID_DESCRIPTION = 32900, ID_CHOISITSTYLE = 33583;
constexpr int GENRE_FENETRE = 0, GENRE_CHAMPSEUL = 1, GENRE_MULTI = 2, GENRE_COLONNE = 4; // submenus

// What the menu is asked for.
struct stDEMANDE
{
    const CEBase* pclElement; // null for several
    int nGenre;
    int nNbSelection;
    bool bDansCourant; // the element lies in what is edited, and isn't that itself

    bool bType(int nType) const { return bDansCourant && pclElement->nGetTypeElement() == nType; }
};

constexpr int TYPE_BOUTON = 4, TYPE_IMAGE = 8, TYPE_TABLE = 9, TYPE_BARREOUTILS = 22, TYPE_FLUX = 25, TYPE_TIROIR = 34,
              TYPE_TABLEHIERARCHIQUE = 35, TYPE_COLONNE = 56;

bool bTable(const stDEMANDE& st)
{
    return (st.nGenre == GENRE_CHAMPSEUL || st.nGenre == GENRE_COLONNE) &&
           (st.bType(TYPE_TABLE) || st.bType(TYPE_TABLEHIERARCHIQUE));
}
bool bIssuModele(const stDEMANDE& st) { return st.bDansCourant && st.pclElement->bHeriteDeGabarit(); }

// Commands that only some elements have, in the order in which they join the menu: before the first separator, or
// beside another command.
enum eOU
{
    AVANT_SEPARATEUR,
    GROUPE_A_PART, // the same, behind a separator of their own
    AVANT,
    APRES
};
struct stAJOUTMENU
{
    UINT nId, nTexte;
    eOU eOu;
    UINT nAutre;
    bool (*pfnOffert)(const stDEMANDE&);
};
constexpr stAJOUTMENU s_tabAjouts[] = {
    {33269, 6479, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) { return st.pclElement && st.pclElement->bTesteEtat(ETAT_VERROUILLE); }},
    {35698, 40811, APRES, ID_CHOISITSTYLE, [](const stDEMANDE& st) { return st.nNbSelection == 1; }},
    {35698, 40812, APRES, ID_CHOISITSTYLE, [](const stDEMANDE& st) { return st.nNbSelection == 2; }},
    {33718, 6760, GROUPE_A_PART, 0,
     [](const stDEMANDE& st) {
         const CEBase* pclParent = st.bDansCourant ? st.pclElement->pGetParentBase() : nullptr;
         return pclParent && pclParent->nGetTypeElement() == TYPE_BARREOUTILS;
     }},
    {34180, 10677, GROUPE_A_PART, 0, [](const stDEMANDE& st) { return st.bType(TYPE_FLUX); }},
    {33935, 9246, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_FLUX); }},
    {34709, 14193, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_TIROIR); }},
    {34755, 14407, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_BOUTON); }},
    {34956, 16831, AVANT_SEPARATEUR, 0, bTable},
    {35213, 21399, AVANT_SEPARATEUR, 0, bTable},
    {35593, 40495, AVANT, ID_DESCRIPTION, [](const stDEMANDE& st) { return st.bType(TYPE_COLONNE); }},
    {33734, 24884, AVANT_SEPARATEUR, 0,
     [](const stDEMANDE& st) { return st.bType(TYPE_BOUTON) || st.bType(TYPE_IMAGE); }},
    {33742, 24885, AVANT_SEPARATEUR, 0, [](const stDEMANDE& st) { return st.bType(TYPE_IMAGE); }},
    {33950, 14840, GROUPE_A_PART, 0, bIssuModele},
    {34707, 14839, AVANT, 33950, bIssuModele},
    {34739, 14310, AVANT, 34707, bIssuModele},
};

void Ajoute(CMenuEx& clMenu, const stAJOUTMENU& st)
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
    CXYString sTexte;
    ChargeChaineDansXYString(st.nTexte, sTexte);
    clMenu.InsertMenu(nPosition, MF_BYPOSITION | MF_STRING, st.nId, sTexte);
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
} // namespace

// By the keyboard it opens at the first selected element, which is brought into view.
void CVueFenetre::OnContextMenu(CWnd*, POINT ptEcran)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    CEBase* pclElement = nullptr;
    POINT pt;
    if (ptEcran == POINT{-1, -1}) {
        pclElement = dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal());
        if (!pclElement) pclElement = pGetElementCourant();
        AssureVisible(pclElement);
        RECT rc = pclElement->GetRect();
        pt = {rc.left, rc.top};
        ConvertitRectClient(rc);
        ptEcran = {rc.left, rc.top};
        ClientToScreen(&ptEcran);
    } else {
        pt = ptEcran;
        ScreenToClient(&pt);
        pt = ptFenetre(pt);
        pclElement = pElementMenu(pt);
        if (!clGarde->bVivant()) return;
    }
    const int nGenre = pclElement ? pclElement->nGetMenuContextuel(pt) : GENRE_MULTI;
    const UINT nCommande = nMenuContextuel(pclElement, nGenre, ptEcran, pt);
    if (nCommande && clGarde->bVivant()) PosteCommande(nCommande);
}

// The selected element there, or what a click there selects. Null: several are selected.
CEBase* CVueFenetre::pElementMenu(POINT pt)
{
    if (CElementSelection* pcl = m_pclCalquePoignee->pElementSurCadre(pt)) return dynamic_cast<CEBase*>(pcl);
    constexpr DWORD AVEC_VERROUILLES = 0x20;
    constexpr DWORD MODE = SELECTION_CYCLE | SELECTION_LISTE | AVEC_VERROUILLES;
    const UINT nTouches = (GetKeyState(VK_CONTROL) < 0 ? MK_CONTROL : 0) | (GetKeyState(VK_SHIFT) < 0 ? MK_SHIFT : 0);
    bSelectionneSousPoint(nTouches, MODE, pt);
    if (!m_pclCalquePoignee->nGetNbSelection()) bSelectionneSousPoint(nTouches, MODE | TOUCHE_TOUSCONTENEURS, pt);
    if (m_pclCalquePoignee->nGetNbSelection() > 1) return nullptr;

    CElementSelection* pclPrincipal = m_pclCalquePoignee->pGetPrincipal();
    CEBase* pclElement = pclPrincipal ? dynamic_cast<CEBase*>(pclPrincipal) : pGetElementCourant();
    std::unique_ptr<CFoncUtil> pclFonc; // it may select a part of its own
    if (pclElement->bGereClicInterne(m_pclCalquePoignee.get(), pt, nTouches, m_nZoom, false, pclFonc)) {
        if (pclFonc)
            pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
        else
            GetDocument()->UpdateAllViews(nullptr);
    }
    return pclElement;
}

UINT CVueFenetre::nMenuContextuel(const CEBase* pclElement, int nGenre, POINT ptEcran, POINT pt)
{
    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU_VUE) || !clMenu.bSelectionneSousMenu(nGenre)) return 0;
    const CEBase* pclCourant = pGetElementCourant();
    const stDEMANDE stDemande{pclElement, nGenre, m_pclCalquePoignee->nGetNbSelection(),
                              pclElement && pclElement != pclCourant && pclElement->bEstDescendantDe(pclCourant)};
    if (pclElement) AjouteTitre(clMenu, pclElement->sGetNom());
    for (const stAJOUTMENU& st : s_tabAjouts)
        if (st.pfnOffert(stDemande)) Ajoute(clMenu, st);
    clMenu.SetDefaultItem(stGetReglagesClic().nCommandeDoubleClic);

    m_ptDernierClic = pt; // for commands that do something here
    const UINT nCommande =
        nAfficheMenuContextuel(clMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, GetParentFrame());
    if (!nCommande) m_ptDernierClic = {-1, -1};
    return nCommande;
}
