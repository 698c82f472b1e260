/*
 * Holds the elements of an edited window and passes changes of its children, menus and settings on
 * to the live object that stands for it. The constructor gets that object from the gateway and the
 * destructor gives it back; without one, the name and the outer size are empty. Live windows are
 * made later, under a view through CreeFenetreLive or under another parent through
 * CreeFenetreDansParent. Coordinates start at the client corner, so whatever changes the frame
 * must call MajMargesCadre before positions are applied. Separate functions work out the room that
 * docked bars leave.
 */
#include "elements/window/window_element.h"

#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "editing/trackers/window_resize_tracker.h"
#include "elements/base/anchored_children.h"
#include "elements/base/container_element.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/window/docked_bars.h"
#include "elements/window/message_bar_element.h"
#include "modifications/geometry/window_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <ranges>

CEFenetre::CEFenetre(CObjetFenetre* pclObjet)
    : CEBase(nullptr), m_pclObjet(pclObjet), m_pclAgencements(std::make_unique<CAgencementEdManager>(*this))
{
    // The live object must be there before the margins are read from it; without a gateway they
    // stay at zero.
    if (g_pclPasserelle) m_pclVivante = g_pclPasserelle->pDonneFenetre();
    MajMargesCadre();
}

CEFenetre::~CEFenetre()
{
    // The live windows go first, then the elements, and last the live object is given back, so
    // that it outlives the elements that are tied to it.
    if (m_pclVivante) m_pclVivante->DetruitFenetre();
    m_tabMenus.clear();
    m_pclMenu.reset();
    m_pclBarreMessage.reset();
    m_pclActionBar.reset();
    m_tabEnfants.RelacheTout();
    if (m_pclVivante && g_pclPasserelle) g_pclPasserelle->ReprendObjet(m_pclVivante);
}

CXYString CEFenetre::sGetNom() const { return m_pclVivante ? m_pclVivante->sGetNom() : CXYString(); }

void CEFenetre::FixeNom(const CXYString& sNom)
{
    if (m_pclVivante) m_pclVivante->FixeNom(sNom);
}

// ---- Tree -----------------------------------------------------------------------------------------------------------

CElementSelection* CEFenetre::pGetEnfant(int nIndice) const
{
    return nIndice >= 0 && nIndice < m_tabEnfants.nGetNb() ? m_tabEnfants[nIndice] : nullptr;
}

int CEFenetre::nIndiceEnfant(const CElementSelection* pclEnfant) const
{
    // The last child is tried before the list is searched, which spares the scan for one that was
    // just appended. A stranger gives -1.
    if (const int nDernier = nGetNbEnfants() - 1; nDernier >= 0 && m_tabEnfants[nDernier] == pclEnfant) return nDernier;
    const auto it = std::ranges::find(m_tabEnfants, pclEnfant);
    return it == m_tabEnfants.end() ? -1 : static_cast<int>(it - m_tabEnfants.begin());
}

void CEFenetre::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    auto* pclElement = static_cast<CEBase*>(pclEnfant);
    // With 3 children, an index of 3 or 7 becomes -1: the element goes to the end of the tree, and
    // the live list is told -1 rather than a position that it lacks.
    if (nIndice < 0 || nIndice >= nGetNbEnfants()) nIndice = -1;
    m_tabEnfants.Insere(pclElement, nIndice < 0 ? nGetNbEnfants() : nIndice);
    InsereVivant(m_pclVivante, eListeVivante::CHAMPS, nIndice, *pclElement);
}

int CEFenetre::RetireEnfant(CElementSelection* pclEnfant)
{
    const int nIndice = nIndiceEnfant(pclEnfant);
    if (nIndice < 0) return -1;
    // Taken before the entry is removed, as the live list still has to be told which element goes.
    CEBase* pclElement = m_tabEnfants[nIndice];
    m_tabEnfants.nSupprime(nIndice);
    RetireVivant(m_pclVivante, eListeVivante::CHAMPS, *pclElement);
    return nIndice;
}

int CEFenetre::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAncien = nIndiceEnfant(pclEnfant);
    if (nAncien < 0) return -1;
    CEBase* pclElement = m_tabEnfants[nAncien];
    // With 4 children, both -1 and 9 mean index 3.
    nIndice = nIndice < 0 ? nGetNbEnfants() - 1 : std::min(nIndice, nGetNbEnfants() - 1);
    m_tabEnfants.DeplaceElement(nAncien, nIndice);
    // The property counts from 1, so index 3 is written as 4. The live side gets its new order
    // through this value.
    pclElement->bEcritProp(PROP_ZORDER, nIndice + 1);
    return nAncien;
}

CElementSelection* CEFenetre::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    while (stPosition.nIndice < nGetNbEnfants()) {
        // The position moves on before the test, so that the next call resumes behind this child
        // whether it was returned or skipped. With plane 0 no child is filtered out.
        CEBase* pclEnfant = m_tabEnfants[stPosition.nIndice++];
        if (m_nPlan == 0 || bSurPlan(pclEnfant->LitPropValeur(PROP_PLAN), m_nPlan)) return pclEnfant;
    }
    // The action bar follows the children once. With 3 children it is returned at position 3,
    // which then becomes 4, and later calls give null.
    return stPosition.nIndice++ == nGetNbEnfants() && bAvecActionBar() ? m_pclActionBar.get() : nullptr;
}

bool CEFenetre::bAccepteEnfantType(int nType) const
{
    // Panes, columns, options and cells only live in their containers.
    constexpr int SOUS_ELEMENTS[] = {1,  41, 50, 51, 55, 56,  57,  62,  63,  65, 68,
                                     88, 89, 94, 96, 98, 106, 108, 112, 127, 133};
    // The binary search needs the list above in ascending order; a type added out of place could
    // be missed or hide others. Types of 0 and below are refused too.
    return nType > 0 && !std::ranges::binary_search(SOUS_ELEMENTS, nType);
}

bool CEFenetre::bConstruitArbre(PFNCREEELEMENT pfnCree)
{
    // Emptied first, so that building the tree again doesn't double the children.
    VideEnfants();
    bool bTous = true;
    for (int i = 0; m_pclVivante && i < m_pclVivante->nGetNbEnfants(); ++i) {
        const stDESCENFANTVIVANT stEnfant = m_pclVivante->stGetEnfant(i);
        // A live child for which no element can be made is left out and turns the answer to false,
        // but those after it are still built.
        if (CEBase* pclElement = pfnCree(stEnfant.nType, this, stEnfant.pclObjet, true))
            AjouteElement(pclElement);
        else
            bTous = false;
    }
    return bTous;
}

void CEFenetre::VideEnfants() { m_tabEnfants.RelacheTout(); }

// ---- Menus and bars -------------------------------------------------------------------------------------------------

void CEFenetre::FixeMenu(std::unique_ptr<CEBase> pclMenu)
{
    // The live window is given the new menu, or none, before the assignment below destroys the old
    // element.
    if (m_pclVivante) m_pclVivante->FixeMenu(pclMenu ? pclMenu->pGetObjetAssocie() : nullptr);
    m_pclMenu = std::move(pclMenu);
}

void CEFenetre::AjouteMenuContextuelListe(std::unique_ptr<CEBase> pclMenu, int nIndice)
{
    const int nNb = nGetNbMenusContextuels();
    // An index outside the list means the end.
    if (nIndice < 0 || nIndice > nNb) nIndice = nNb;
    IObjetVivant* pclVivant = pclMenu->pGetObjetAssocie();
    // An element made around a live menu finds it in its place.
    if (m_pclVivante && pclVivant && pclVivant->pGetParent() != m_pclVivante)
        m_pclVivante->AjouteMenuContextuel(pclVivant, nIndice);
    m_tabMenus.insert(m_tabMenus.begin() + nIndice, std::move(pclMenu));
}

std::unique_ptr<CEBase> CEFenetre::pRetireMenuContextuelListe(const CEBase* pclMenu)
{
    const int nIndice = nIndiceMenuContextuelListe(pclMenu);
    if (nIndice < 0) return nullptr;
    // Moved out before the entry is erased, which would otherwise destroy the menu; the caller
    // owns it from here on.
    std::unique_ptr<CEBase> pclRetire = std::move(m_tabMenus[nIndice]);
    m_tabMenus.erase(m_tabMenus.begin() + nIndice);
    IObjetVivant* pclVivant = pclRetire->pGetObjetAssocie();
    if (m_pclVivante && pclVivant) m_pclVivante->RetireMenuContextuel(pclVivant);
    return pclRetire;
}

int CEFenetre::nIndiceMenuContextuelListe(const CEBase* pclMenu) const
{
    for (int i = 0; i < nGetNbMenusContextuels(); ++i)
        if (m_tabMenus[i].get() == pclMenu) return i;
    return -1;
}

CEOptionMenu* CEFenetre::pGetElementListe(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbMenusContextuels() ? m_tabMenus[nIndice]->pCastCEOptionMenu() : nullptr;
}

CEBase* CEFenetre::pChercheMenuContextuel(const char16_t* pszNom) const
{
    // Case and accents don't count, and the first match in the list wins.
    for (const auto& pclMenu : m_tabMenus)
        if (nCompareChaine(pclMenu->sGetNom(), pszNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
            return pclMenu.get();
    return nullptr;
}

CEOptionMenu* CEFenetre::pChercheElementListe(const char16_t* pszNom) const
{
    CEBase* pclMenu = pChercheMenuContextuel(pszNom);
    return pclMenu ? pclMenu->pCastCEOptionMenu() : nullptr;
}

// Finds the first run of nNb free numbers in a row, from nDepuis on, and returns its start, or -1
// when none fits up to 65535. nNb must be at least 1.
int CEFenetre::nNouvelIdMenu(int nDepuis, int nNb) const
{
    constexpr int DERNIER = 0xFFFF, RESERVE_DEBUT = 1000, RESERVE_FIN = 1200, RESERVE_MOBILE = 11;
    const bool bMobile = bPlateformeMobile();
    int nSuite = 0;
    for (int n = std::max(nDepuis, 1); n <= DERNIER; ++n) {
        const bool bReserve = (n >= RESERVE_DEBUT && n <= RESERVE_FIN) || (bMobile && n == RESERVE_MOBILE);
        // A reserved or used number breaks the run. Two numbers from 999 on: 999 counts 1, 1000 to
        // 1200 set the count back to 0, and if 1201 and 1202 are free the count reaches 2 at 1202,
        // which gives 1202 - 2 + 1 = 1201.
        nSuite = bReserve || (m_pclVivante && !m_pclVivante->bNumeroMenuLibre(n)) ? 0 : nSuite + 1;
        if (nSuite == nNb) return n - nNb + 1;
    }
    return -1;
}

void CEFenetre::MajApresModifMenu()
{
    if (!m_pclVivante) return;
    // Without options there is no main menu, neither shown nor stored.
    IObjetVivant* pclMenu = m_pclMenu && m_pclMenu->nGetNbEnfants() ? m_pclMenu->pGetObjetAssocie() : nullptr;
    // Set only when it differs: adding the first option brings the menu back, and removing the
    // last takes it away.
    if (pclMenu != m_pclVivante->pGetMenu()) m_pclVivante->FixeMenu(pclMenu);
    m_pclVivante->MajBarreMenu();
    // The menu bar can change the frame, so the margins are read after its update and before the
    // children are placed.
    MajMargesCadre();
    AppliquePosition(false);
}

bool CEFenetre::bAvecActionBar() const
{
    // The element may exist without being in use: it counts only on a mobile platform, with both
    // the title bar and the action bar switched on.
    return m_pclActionBar && bPlateformeMobile() && nLitProp(PROP_ATTBARREDETITRE) && nLitProp(PROP_ATTACTIONBAR);
}

std::vector<CEBase*> CEFenetre::tabGetMenusEtBarre() const
{
    // The pointers are borrowed and hold only as long as the window keeps those menus.
    std::vector<CEBase*> tab;
    if (m_pclMenu) tab.push_back(m_pclMenu.get());
    for (const auto& pclMenu : m_tabMenus) tab.push_back(pclMenu.get());
    if (bAvecActionBar()) tab.push_back(m_pclActionBar.get());
    return tab;
}

// ---- Live window ----------------------------------------------------------------------------------------------------

void CEFenetre::CreeFenetreLive(CView* pclVue, int x, int y)
{
    // Only the first view creates the windows; another one takes them over through
    // FixeVueCourante.
    if (m_pclVue) return;
    m_pclVue = pclVue;
    CreeFenetreDansParent(pclVue->m_hWnd, {x, y});
}

void CEFenetre::CreeFenetreDansParent(HWND hwndParent, POINT pt)
{
    if (!m_pclVivante) return;
    // While this is set DessineDans draws nothing, since the windows are only partly there.
    m_bCreation = true;
    if (!bFenetreExiste() && m_pclVivante->bCreeFenetre(hwndParent, false)) {
        const HWND hwnd = m_pclVivante->hGetFenetre();
        EnableWindow(hwnd, FALSE); // the editor's view takes the mouse and the keys
        SetWindowPos(hwnd, nullptr, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        m_pclVivante->FixeGrille(m_nPasGrilleX, m_nPasGrilleY, m_clGrille, m_bGrille);
        // The children come after the window itself, as they need its handle for a parent.
        for (CEBase* pclEnfant : m_tabEnfants) pclEnfant->bCreeFenetre(pGetHwnd(pclEnfant));
        if (m_pclActionBar) m_pclActionBar->bCreeFenetre(hwnd);
        // The tracker must exist before the margins are updated, because MajMargesCadre sets its
        // rectangle and its shift as well.
        CreeTracker();
        MajMargesCadre();
        AppliquePosition(false);
    }
    m_bCreation = false;
}

void CEFenetre::FixeVueCourante(CView* pclVue)
{
    if (!pclVue || pclVue == m_pclVue) return;
    // Must come before the view is replaced, as AfficheFenetreLive acts for the current view only.
    // The window stays hidden until it is shown for the new one.
    AfficheFenetreLive(m_pclVue, false);
    m_pclVue = pclVue;
    if (bFenetreExiste()) SetParent(pGetHwnd(), pclVue->m_hWnd);
}

void CEFenetre::AfficheFenetreLive(CView* pclVue, bool bAffiche)
{
    if (pclVue == m_pclVue && bFenetreExiste()) ShowWindow(pGetHwnd(), bAffiche ? SW_SHOWNA : SW_HIDE);
}

void CEFenetre::OublieVue(CView* pclVue)
{
    // Closing a view that doesn't show the window leaves the live windows alone.
    if (!pclVue || pclVue != m_pclVue) return;
    m_pclVue = nullptr;
    DetruitFenetre();
}

HWND CEFenetre::pGetHwnd(const CEBase*) const { return m_pclVivante ? m_pclVivante->hGetFenetre() : nullptr; }

// Also false for a handle whose window is already gone, not just for a null one.
bool CEFenetre::bFenetreExiste() const { return IsWindow(pGetHwnd()); }

void CEFenetre::DetruitFenetre()
{
    for (CEBase* pclEnfant : m_tabEnfants | std::views::reverse) // where windows are looked for
        pclEnfant->DetruitFenetre();
    if (m_pclVivante) m_pclVivante->DetruitFenetre();
    CEBase::DetruitFenetre();
}

void CEFenetre::DessineDans(CDC* pclDC, POINT pt, DWORD dwOptions)
{
    if (m_pclVivante && !m_bCreation) m_pclVivante->DessineFenetre(*pclDC, pt, dwOptions);
}

int CEFenetre::nTestePointCadre(POINT pt) const
{
    constexpr int DEHORS = -2;
    return m_pclVivante ? m_pclVivante->nTesteCadre(pt) : DEHORS;
}

int CEFenetre::nGetMenuContextuel(POINT pt) const
{
    constexpr int FENETRE = 0, BARRE_MESSAGE = 10, BOUTON_SYSTEME = 13; // submenus
    constexpr int CADRE_FERMETURE = 20;
    const CEBarreMessage* pclBarre = pGetBarreMessage();
    // The cells are tested before the frame, so a point on one gets the menu of the message bar on
    // mobile platforms too.
    if (pclBarre && pclBarre->nCaseSousPoint(pt) != -1) return BARRE_MESSAGE;
    return bPlateformeMobile() && nTestePointCadre(pt) == CADRE_FERMETURE ? BOUTON_SYSTEME : FENETRE;
}

void CEFenetre::FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bActive)
{
    // Steps below 1 are raised to 1. The values are kept because CreeFenetreDansParent hands them
    // to the live window again.
    m_nPasGrilleX = std::max(nPasX, 1);
    m_nPasGrilleY = std::max(nPasY, 1);
    m_clGrille = clGrille;
    m_bGrille = bActive;
    if (m_pclVivante) m_pclVivante->FixeGrille(m_nPasGrilleX, m_nPasGrilleY, m_clGrille, m_bGrille);
}

// ---- Sizes ----------------------------------------------------------------------------------------------------------

SIZE CEFenetre::GetTailleFenetre() const { return m_pclVivante ? m_pclVivante->GetTaille() : SIZE{}; }

RECT CEFenetre::GetRect() const
{
    const SIZE taille = GetTailleFenetre();
    // The origin is the corner inside the margins. A window of 400 by 300 with margins of 8 on the
    // left and 30 at the top gives -8, -30, 392, 270.
    return {-m_rcMarges.left, -m_rcMarges.top, taille.cx - m_rcMarges.left, taille.cy - m_rcMarges.top};
}

RECT CEFenetre::GetRectLocal() const
{
    // A platform answers for the client area in place of the live window.
    if (m_clPlateforme) return m_clPlateforme->GetRectClient(*this);
    const SIZE taille = m_pclVivante ? m_pclVivante->GetTailleClient() : SIZE{};
    return {0, 0, taille.cx, taille.cy};
}

bool CEFenetre::bGetRectClient(RECT& rc, int) const
{
    rc = GetRectLocal();
    return true;
}

static RECT rcPourBarresOutil(const CEFenetre& clFenetre)
{
    const IObjetVivant* pclVivante = clFenetre.pGetObjetAssocie();
    return pclVivante ? rcEntrePanneaux(*pclVivante) : RECT{};
}

RECT rcRuban(const CEFenetre& clFenetre, LONG nHauteur)
{
    RECT rc = rcPourBarresOutil(clFenetre);
    rc.bottom = rc.top + nHauteur;
    return rc;
}

// The bars that are seen. Ribbons are docked at the top.
static std::vector<stBARREANCREE> tabGetBarres(const CEFenetre& clFenetre, std::span<const CEBase* const> tabSauf)
{
    std::vector<stBARREANCREE> tab;
    for (int i = 0; const CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
        const bool bRuban = pcl->nGetTypeElement() == TYPE_RUBAN;
        if ((bRuban || pcl->nGetTypeElement() == TYPE_BARREOUTIL) && pcl->bTesteEtat(ETAT_VISIBLE) &&
            !std::ranges::count(tabSauf, pcl))
            tab.push_back({bRuban ? int{BORD_HAUT} : pcl->nLitProp(PROP_ATTPOSITIONDOCK), pcl->GetRect()});
    }
    return tab;
}

RECT rcBarreAncreeSans(const CEFenetre& clFenetre, const CEBase& clBarre, const RECT& rc,
                       std::span<const CEBase* const> tabAbsentes)
{
    const int nCote = clBarre.nLitProp(PROP_ATTPOSITIONDOCK);
    // A bar in another container, or one that isn't docked to one of the four sides, keeps the
    // rectangle it was given.
    if (clBarre.pGetParent() != &clFenetre || nCote < BORD_HAUT || nCote > BORD_DROITE) return rc;
    // The bar itself is left out, or it would have to make room for its own present place.
    std::vector<const CEBase*> tabSauf{&clBarre};
    tabSauf.insert(tabSauf.end(), tabAbsentes.begin(), tabAbsentes.end());
    return rcBarreAncree({nCote, rc}, rcPourBarresOutil(clFenetre), tabGetBarres(clFenetre, tabSauf));
}

void CEFenetre::AjustePositionBarreOutil(RECT& rc, const CEBase& clBarre) const
{
    rc = rcBarreAncreeSans(*this, clBarre, rc, {});
}

RECT rcEntreBarresSans(const CEFenetre& clFenetre, std::span<const CEBase* const> tabAbsentes)
{
    RECT rcLibre = rcPourBarresOutil(clFenetre);
    // Each bar is taken off what the ones before it left, in the order of the children.
    for (const stBARREANCREE& st : tabGetBarres(clFenetre, tabAbsentes)) rcLibre = rcSansBarre(rcLibre, st);
    return rcLibre;
}

// The span covers the parameter itself; a null pointer matches no bar, and then each visible one
// takes its room.
RECT CEFenetre::GetZoneEntreBarres(const CEBase* pclSauf) const { return rcEntreBarresSans(*this, {&pclSauf, 1}); }

RECT CEFenetre::LitRectFenetre() const
{
    if (!m_pclVivante) return {};
    const POINT pt = m_pclVivante->GetPosition();
    const SIZE taille = GetTailleFenetre();
    // The position and outer size as the live window gives them, without the shift by the margins
    // that GetRect applies.
    return {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
}

void CEFenetre::ModifieRect(const RECT& rc)
{
    if (m_pclVivante) m_pclVivante->FixeTaille(rc.GetTaille());
    // Only the size of the rectangle passed in is used. The base gets the one worked out again
    // from the size that the live window now has.
    CEBase::ModifieRect(GetRect());
    if (m_pclActionBar) m_pclActionBar->AppliquePosition(false); // the bar's frame is as wide as the window
    // Left to the end, when the window has its new size.
    RecalculePanneauxDockables(*this);
}

void CEFenetre::ModifieTaille(SIZE taille, bool bAncre)
{
    const auto Borne = [&](int nId, int n, bool bMin) {
        bool bTrouve;
        const int nBorne = nLitProp(nId, &bTrouve);
        // A limit gives way only when it is crossed: for a new width of 250, a minimum of 300
        // becomes 250 and one of 200 stays. This is done before the resize, so that the old limits
        // don't stand against it.
        if (bTrouve && (bMin ? nBorne > n : nBorne < n)) bEcritPropBase(nId, CAny(n));
    };
    Borne(PROP_LARGEURMIN, taille.cx, true);
    Borne(PROP_HAUTEURMIN, taille.cy, true);
    Borne(PROP_LARGEURMAX, taille.cx, false);
    Borne(PROP_HAUTEURMAX, taille.cy, false);

    // Measured before and after, so that anchored children follow the change really made, even if
    // the live window didn't take the size asked for.
    const SIZE tailleAvant = GetTailleFenetre();
    ModifieRect({0, 0, taille.cx, taille.cy});
    for (CEBase* pclEnfant : m_tabEnfants)
        if (pclEnfant->pCastCESupportFenetreInterne() || pclEnfant->pCastCESupportModeleChamps())
            pclEnfant->ModifieRect({0, 0, taille.cx, taille.cy}); // the support stands for the window
    if (!bAncre) return;
    const SIZE tailleApres = GetTailleFenetre();
    AncreEnfants(*this, {tailleApres.cx - tailleAvant.cx, tailleApres.cy - tailleAvant.cy});
}

void CEFenetre::AppliquePosition(bool bTransmet)
{
    CEBase::AppliquePosition(bTransmet);
    for (CEBase* pclEnfant : m_tabEnfants) pclEnfant->AppliquePosition(false);
    if (m_pclActionBar) m_pclActionBar->AppliquePosition(false);
}

void CEFenetre::MajMargesCadre()
{
    m_rcMarges = m_pclVivante ? m_pclVivante->GetMargesCadre() : RECT{};
    // There is no tracker until the live windows are made, as when the constructor calls this;
    // then only the margins are stored.
    if (!pGetTracker()) return;
    pGetTracker()->FixeRect(GetRect());
    // Margins of 8 left, 30 top, 8 right and 8 bottom give a shift of -16 and -38.
    pGetTracker()->FixeDecalageAffiche({-(m_rcMarges.left + m_rcMarges.right), -(m_rcMarges.top + m_rcMarges.bottom)});
}

std::unique_ptr<CCadreTracker> CEFenetre::pCreeTrackerCadre()
{
    return std::make_unique<CCadreTrackerRedimRegle>(GetRect());
}

// Anchored controls follow, unless Shift is held; then the others keep their place on the screen.
std::unique_ptr<CFoncUtil> CEFenetre::pCreeModifSuivi()
{
    const RECT rc = pGetTracker()->GetRect(), rcAvant = GetRect();
    // True when the left or top edge was dragged, which moves the corner from which the children
    // are measured.
    const bool bCoin = rc.left != rcAvant.left || rc.top != rcAvant.top;
    const bool bMaj = dwGetTouchesSuivi() & SUIVI_MAJ;
    const DWORD dwCoin = TAILLEFENETRE_DEFILE | (bMaj ? TAILLEFENETRE_DECALE : 0);
    // Dragging the right or bottom edge gives TAILLEFENETRE_ANCRE alone, or 0 with Shift. From the
    // left or top, TAILLEFENETRE_DEFILE is added, and with Shift TAILLEFENETRE_DECALE replaces the
    // anchoring.
    return std::make_unique<CChangeTailleFenetre>(rc.GetTaille(),
                                                  (bMaj ? 0 : TAILLEFENETRE_ANCRE) | (bCoin ? dwCoin : 0));
}

// ---- Platform -------------------------------------------------------------------------------------------------------

void CEFenetre::SetPlateforme(CFenPlateformeBase* pclPlateforme)
{
    m_clPlateforme = CTReference<CFenPlateformeBase>(pclPlateforme);
    if (!m_pclVivante) return;
    // Code 0 stands for no platform.
    m_pclVivante->FixePlateforme(pclPlateforme ? pclPlateforme->nGetCodePlateforme() : 0);
    constexpr int ECHELLE_NORMALE = 100;
    const int nEchelle = nGetPourcentageTextes(this);
    // The normal scale is written as an empty value, so that a percentage from an earlier platform
    // doesn't stay behind.
    m_pclVivante->FixeReglage(REGLAGE_POURCENTAGE, nEchelle == ECHELLE_NORMALE ? CAny() : CAny(nEchelle));
    const CFenPlateformeMobile* pclMobile =
        pclPlateforme ? std::as_const(*pclPlateforme).pGetPlateformeMobile() : nullptr;
    const bool bMenu = pclMobile && pclMobile->bAvecBarreMenuBas();
    // 2 puts the menu at the bottom and 1 is for the other place; the value is empty when the
    // platform has no such bar.
    m_pclVivante->FixeReglage(REGLAGE_PLACEMENU, bMenu ? CAny(pclMobile->bMenuEnBas() ? 2 : 1) : CAny());
    // The platform can change the frame, so the margins are read again before anything is placed
    // by them.
    MajMargesCadre();
    AppliquePosition(false);
}

void CEFenetre::VideAgencements() { m_pclAgencements->SupprimeTout(); }

bool CEFenetre::bAccepteAgencements(int nGenreObjet) const
{
    constexpr int OBJET_FENETRE = 2, OBJET_FENETRE_INTERNE = 8;
    constexpr int OUVERTURE_POPOVER = 5;
    if (nGenreObjet != OBJET_FENETRE && nGenreObjet != OBJET_FENETRE_INTERNE) return false;
    // The popover option alone doesn't rule layouts out; the opening mode must be the popover one
    // as well.
    const bool bPopover = nLitProp(PROP_ATTFENPOPOVER) && nLitProp(PROP_ATTMODEOUVREMOBILE) == OUVERTURE_POPOVER;
    return !bPopover && !nLitProp(PROP_ATTMODEWIDGETANDROID);
}

CXYString CEFenetre::sGetNomPlan(int nPlan) const
{
    return m_pclVivante ? m_pclVivante->sGetNomPlan(nPlan) : CXYString();
}

void CEFenetre::FixeNomPlan(int nPlan, const CXYString& sNom)
{
    if (m_pclVivante) m_pclVivante->FixeNomPlan(nPlan, sNom);
}

bool CEFenetre::bGetMarqueMajGabarit(bool& bOui) const
{
    // The mark has three states: 0 means that none was set, 1 is yes and another value is no. bOui
    // has a meaning only when the method returns true.
    bOui = m_nMarqueGabarit == 1;
    return m_nMarqueGabarit != 0;
}
