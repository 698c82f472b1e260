// Where the bars of a menu lie, and how they look.
#include "view/menus/menu_bar.h"
#include "templates/model/template_layer_places.h"

#include "base/drawing/saved_dc.h"
#include "base/text/dates_and_colours.h"
#include "base/ui/zoom.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/host/interface/tools/in_place_text_editor.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/phone_menu_bar.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/mfc/gdi.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/menus/menu_view.h"

#include <algorithm>

namespace {
// Sizes before zoom, like m_rc and the slots: Place scales the window and OnPaint scales the
// drawing.
constexpr int MARGE = 6, MARGE_PLATE = 7, CADRE = 2, LARGEUR_BASCULE = 18;
// The slot of an option that is still being typed, and the least width of one whose text is being
// edited.
constexpr SIZE TAILLE_SAISIE{100, 20};

// Without a colour of its own a menu shows what is behind it.
COLORREF clGetFond(const CEBase& clElement, std::initializer_list<int> tabParties = {PARTIE_MENU},
                   COLORREF clSans = RGB(255, 255, 255))
{
    // The first part in the list that has a colour wins; the later ones aren't asked. Without an
    // appearance, or when no part has a colour, clSans is the answer.
    IApparence* pclApparence = clElement.pGetObjetChamp();
    COLORREF cl1, cl2, clFond = COULEUR_AUCUNE;
    for (const int nPartie : tabParties)
        if (pclApparence && clFond == COULEUR_AUCUNE)
            CTReference<ICadre>::Adopte(pclApparence->pGetCadre(nPartie))->GetCouleurs(cl1, cl2, clFond);
    return clFond == COULEUR_AUCUNE ? clSans : nResoutCouleur(clFond);
}

// Fills everything with the line colour, then all but a border of 1 with the background.
void Encadre(CDC& clDC, RECT rc, COLORREF clTrait, COLORREF clFond)
{
    clDC.FillSolidRect(&rc, clTrait);
    InflateRect(&rc, -1, -1);
    clDC.FillSolidRect(&rc, clFond);
}
} // namespace

BEGIN_MESSAGE_MAP(CBarreMenu, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_NCHITTEST()
ON_WM_SETFOCUS()
ON_WM_KILLFOCUS()
ON_WM_KEYDOWN()
ON_WM_CHAR()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_MOUSEMOVE()
ON_WM_TIMER()
ON_WM_CONTEXTMENU()
ON_MESSAGE(WM_PRINTCLIENT, &CBarreMenu::OnPrintClient)
ON_COMMAND(ID_EDITELIBELLE, &CBarreMenu::OnEditeLibelle)
ON_REGISTERED_MESSAGE(g_nMsgValidModifEditInPlace, &CBarreMenu::OnValidModifEditInPlace)
ON_REGISTERED_MESSAGE(g_nMsgAnnuleModifEditInPlace, &CBarreMenu::OnAnnuleModifEditInPlace)
END_MESSAGE_MAP()

CBarreMenu::CBarreMenu(CVueMenu& clVue, CBarreMenu* pclDessus) : m_clVue(clVue), m_pclDessus(pclDessus)
{
    // The window is made hidden, with a size that only serves until Place gives the real one. Its
    // parent is the view even for a sub-bar, so bars are siblings and not nested windows.
    CreateEx(0, pszGetClasseBarreMenu(), u"EditMenu", WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, {0, 0, 10, 10},
             &clVue, 1);
    EnableToolTips();
    // Only a top bar is registered with its menu; a sub-bar belongs to the bar above it.
    if (CEOptionMenu* pclMenu = pclDessus ? nullptr : pGetMenu()) pclMenu->FixeBarreMenu(this);
}

// The menu may have another number by now.
CBarreMenu::~CBarreMenu()
{
    // The editor and the sub-bar go first, while this bar is still whole: the sub-bar finds its
    // menu through this one, and as its window is a child of the view, destroying this window
    // wouldn't take it along.
    m_pclEditeur.reset();
    m_pclSousBarre.reset();
    if (m_hWnd) DestroyWindow();
    const CObjetFenetre* pclObjet = m_pclDessus ? nullptr : m_clVue.pGetObjetFenetre();
    if (!pclObjet || !pclObjet->pGetFenetre()) return;
    // All menus are searched for the one that points here, so none keeps a pointer to a bar that
    // is gone.
    for (CEBase* pclElement : pclObjet->pGetFenetre()->tabGetMenusEtBarre())
        if (CEOptionMenu* pclMenu = pclElement->pCastCEOptionMenu(); pclMenu && pclMenu->pGetBarreMenu() == this)
            pclMenu->FixeBarreMenu(nullptr);
}

// ---- What it shows --------------------------------------------------------------------------------------------------

CDocFenetre& CBarreMenu::clDoc() const { return *m_clVue.pGetDocFenetre(); }

// Worked out at each call and never stored. A sub-bar shows the option selected in the bar above,
// so it changes with that selection and has no menu once it is closed. Null is an ordinary answer
// that callers must expect.
CEOptionMenu* CBarreMenu::pGetMenu() const
{
    if (m_pclDessus) return m_pclDessus->m_bSousBarre ? m_pclDessus->pGetOptionSelectionnee() : nullptr;
    const CObjetFenetre* pclObjet = m_clVue.pGetObjetFenetre();
    const CEFenetre* pclFenetre = pclObjet ? pclObjet->pGetFenetre() : nullptr;
    if (!pclFenetre) return nullptr;
    const int nMenu = m_clVue.nGetMenu();
    return nMenu == CVueMenu::MENU_PRINCIPAL ? pclFenetre->pGetElementMenu() : pclFenetre->pGetElementListe(nMenu);
}

int CBarreMenu::nGetNbOptions() const
{
    const CEOptionMenu* pclMenu = pGetMenu();
    return pclMenu ? pclMenu->nGetNbEnfants() : 0;
}

// Turns a slot on the bar into an option. While a new option is typed, its slot has none and those
// after it are shifted: with options A, B, C and a new one at slot 1, slots 0 to 3 give A, null,
// B, C.
CEOptionMenu* CBarreMenu::pGetOptionCase(int nCase) const
{
    const CEOptionMenu* pclMenu = pGetMenu();
    const bool bTrou = m_eEdition == eEDITION::NOUVELLE;
    if (!pclMenu || nCase < 0 || (bTrou && nCase == m_nSelection)) return nullptr;
    return pclMenu->pGetOption(bTrou && nCase > m_nSelection ? nCase - 1 : nCase);
}

CEOptionMenu* CBarreMenu::pGetOptionSelectionnee() const { return pGetOptionCase(m_nSelection); }

// The deepest open bar in which something is selected. An open sub-bar without a selection doesn't
// count, so the bar above it stays the one worked on. Null if this bar is inactive or has no menu.
const CBarreMenu* CBarreMenu::pGetBarreTravaillee() const
{
    const CBarreMenu* pcl = m_bActive && pGetMenu() ? this : nullptr;
    while (pcl && pcl->m_bSousBarre && pcl->m_pclSousBarre->m_nSelection >= 0) pcl = pcl->m_pclSousBarre.get();
    return pcl;
}

CEOptionMenu* CBarreMenu::pGetOptionTravaillee() const
{
    const CBarreMenu* pcl = pGetBarreTravaillee();
    return pcl ? pcl->pGetOptionSelectionnee() : nullptr;
}

// Only the main menu lies flat, and only in a window without an action bar; sub-bars and other
// menus are columns.
bool CBarreMenu::bHorizontale() const
{
    return !m_pclDessus && m_clVue.nGetMenu() == CVueMenu::MENU_PRINCIPAL &&
           !clDoc().pGetElementRacine()->bAvecActionBar();
}

// Phones that show no menu by themselves have it below their window here.
int CBarreMenu::nPlacement() const
{
    // A setting other than 0 wins. Otherwise the answer is 0 without mobile rules, 2 when these
    // put the menu at the bottom, and 1 for the other mobile rules.
    const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    if (const int nPlace = clFenetre.pGetObjetAssocie()->nReglage(REGLAGE_PLACEMENU)) return nPlace;
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    return !pclMobile ? 0 : pclMobile->bMenuEnBas() ? 2 : 1;
}

bool CBarreMenu::bEnBas() const { return bHorizontale() && nPlacement() == 2; }

bool CBarreMenu::bDansActionBar() const
{
    return !m_pclDessus && m_clVue.nGetMenu() == CVueMenu::MENU_PRINCIPAL &&
           clDoc().pGetElementRacine()->bAvecActionBar();
}

// The look is an attribute of the whole menu, so a sub-bar asks the topmost bar. Except on mobile
// platforms, that bar must have a menu.
bool CBarreMenu::bLookXP() const
{
    const CBarreMenu* pcl = this;
    while (pcl->m_pclDessus) pcl = pcl->m_pclDessus;
    return clDoc().pGetElementRacine()->bPlateformeMobile() || pcl->pGetMenu()->nLitProp(PROP_ATTMENUOFFICEXP);
}

void CBarreMenu::OuvreSousBarre()
{
    if (m_bSousBarre) return;
    // The sub-bar is made once and then used again, so what it had selected must be reset at each
    // opening.
    if (!m_pclSousBarre) m_pclSousBarre = std::make_unique<CBarreMenu>(m_clVue, this);
    // Set before Place, because the sub-bar's pGetMenu gives null as long as this is false, and
    // Place would then do nothing.
    m_bSousBarre = true;
    m_pclSousBarre->m_nSelection = m_pclSousBarre->m_nDernierClic = -1;
    m_pclSousBarre->m_nSelectionSauvee = 0;
    m_pclSousBarre->Place();
    m_pclSousBarre->BringWindowToTop();
    // Shows the window without activating it, so the keyboard stays where it was.
    m_pclSousBarre->ShowWindow(SW_SHOWNA);
}

// Closes the deepest bar first. The focus is noted before the editor closes, and comes back to
// this bar if the sub-bar had it or was being edited.
void CBarreMenu::FermeSousBarre()
{
    if (!m_bSousBarre) return;
    m_pclSousBarre->FermeSousBarre();
    const bool bFocus = ::GetFocus() == m_pclSousBarre->m_hWnd;
    if (m_pclSousBarre->eFermeEditeur() != eEDITION::AUCUNE || bFocus) SetFocus();
    // Cleared only after the editor has closed, because from here on the sub-bar has no menu.
    m_bSousBarre = false;
    m_pclSousBarre->ShowWindow(SW_HIDE);
}

// ---- Place ----------------------------------------------------------------------------------------------------------

std::vector<SIZE> CBarreMenu::tabMesureOptions() const
{
    // One size for each slot, with one more slot while an option is added. A text of 50 by 16
    // takes 62 by 18 in a plain horizontal bar, 64 by 18 in a flat one and 56 by 16 in a column.
    const bool bBarre = bHorizontale();
    const IFenetreVivante* pclVivante = clDoc().pGetElementRacine()->pGetFenetreVivante();
    const bool bAppareil = pclVivante && pclVivante->nGetPlateforme(); // options of a device have room of their own
    const int nMarge = bAppareil ? 0 : bBarre && bLookXP() ? MARGE_PLATE : MARGE;
    std::vector<SIZE> tabTailles;
    for (int i = 0, nNb = nGetNbOptions() + (m_eEdition == eEDITION::NOUVELLE); i < nNb; ++i) {
        SIZE taille = TAILLE_SAISIE;
        if (const CEOptionMenu* pclOption = pGetOptionCase(i)) {
            pclOption->pGetObjetAssocie()->bGetTailleContenu(taille);
            taille = bBarre ? SIZE{taille.cx + 2 * nMarge, taille.cy + 2} : SIZE{taille.cx + nMarge, taille.cy};
            // Separators take no room in a horizontal bar, but keep an empty slot so that slots
            // and options stay in step.
            if (bBarre && pclOption->nLitProp(PROP_ATTMENUSEPARATEUR)) taille = {};
        }
        if (m_eEdition != eEDITION::AUCUNE && i == m_nSelection) taille.cx = std::max(taille.cx, TAILLE_SAISIE.cx);
        tabTailles.push_back(taille);
    }
    return tabTailles;
}

// Places the options as the window does: on further lines where they don't fit, but the last option stays on its line.
SIZE CBarreMenu::DisposeHorizontal()
{
    RECT rcPlace{};
    // The window's own menu zone sets the width; if it gives none, the width of the whole window
    // does.
    if (!clDoc().pGetElementRacine()->pGetObjetAssocie()->bGetRectZone(HTMENU, -1, rcPlace))
        rcPlace = {0, 0, clDoc().pGetElementRacine()->GetTaille().cx, 0};
    const LONG nPlace = rcPlace.nLargeur();
    const std::vector<SIZE> tabTailles = tabMesureOptions();
    const bool bMobile = clDoc().pGetElementRacine()->bPlateformeMobile(); // on phones one line, whatever its length
    LONG x = 0, y = 0, nLigne = 0, nLargeur = 0;
    for (const SIZE& taille : tabTailles) {
        // On a place of 200, four options of 90 make two lines of two. With three, the last stays
        // on the first line, which gets 270 long and overflows. Addresses are compared because
        // other options may have the same size as the last. With x at 0 there is no break, so no
        // line is left empty.
        if (!bMobile && x > 0 && x + taille.cx > nPlace && &taille != &tabTailles.back()) {
            x = 0;
            y += std::exchange(nLigne, 0);
        }
        m_tabCases.push_back({x, y, x + taille.cx, y + taille.cy});
        x += taille.cx;
        nLigne = std::max(nLigne, taille.cy);
        nLargeur = std::max(nLargeur, x);
    }
    m_bDeborde = nLargeur > nPlace;
    // An overflowing bar shows its full length while it is extended or being edited. In the
    // example above it is 288 wide then, and 218 otherwise, the toggle included.
    const bool bEntiere = m_bEtendue || m_eEdition != eEDITION::AUCUNE;
    return {m_bDeborde ? (bEntiere ? nLargeur : nPlace) + LARGEUR_BASCULE : nPlace,
            std::max(y + nLigne, rcPlace.nHauteur())};
}

// All slots get the width of the widest option. Options of 60 by 16 and 80 by 16 give slots from 2
// to 82 across, at 2 and 18 down, in a bar of 84 by 36.
SIZE CBarreMenu::DisposeVertical()
{
    const std::vector<SIZE> tabTailles = tabMesureOptions();
    LONG nLargeur = 0, y = CADRE;
    for (const SIZE& taille : tabTailles) nLargeur = std::max(nLargeur, taille.cx);
    for (const SIZE& taille : tabTailles) {
        m_tabCases.push_back({CADRE, y, CADRE + nLargeur, y + taille.cy});
        y += taille.cy;
    }
    m_bDeborde = false;
    return {nLargeur + 2 * CADRE, y + CADRE};
}

// Below the option of a horizontal bar, or above it at the bottom of a screen; beside that of another.
POINT CBarreMenu::GetPosition(SIZE taille) const
{
    if (!m_pclDessus) return m_clVue.GetMargeMenu();
    RECT rc = m_pclDessus->GetRectOption(m_pclDessus->m_nSelection);
    // Slots count from the corner of their bar, so its place is added to get the view's unzoomed
    // coordinates.
    OffsetRect(&rc, m_pclDessus->m_rc.left, m_pclDessus->m_rc.top);
    // The 1 makes both share a line: above an option at 400, a bar 100 high goes from 301 to 401.
    if (m_pclDessus->bEnBas()) return {rc.left, rc.top + 1 - taille.cy};
    const bool bMobile = clDoc().pGetElementRacine()->bPlateformeMobile();
    // Flat menus leave a gap of 1, others touch, and on phones they overlap by 1. Taking off CADRE
    // lines the first option up with the one that opens the bar.
    if (!m_pclDessus->bHorizontale()) return {rc.right + (bMobile ? -1 : bLookXP()), rc.top - CADRE};
    return {rc.left, rc.bottom - (bLookXP() ? 2 : 1)}; // flat menus share a line with what opens them
}

// Lays out this bar and then the open ones below it. The order counts: the slots give the size,
// the size gives the position, and a sub-bar takes its own from m_rc and the slots of this bar.
void CBarreMenu::Place()
{
    if (!m_hWnd || !pGetMenu()) return;
    // Options may have gone since, so the selection is held to the last one, or to -1 when none is
    // left. A new option is let be, as its slot may lie just past the last.
    if (m_eEdition != eEDITION::NOUVELLE) m_nSelection = std::min(m_nSelection, nGetNbOptions() - 1);
    m_tabCases.clear();
    const SIZE taille = bHorizontale() ? DisposeHorizontal() : DisposeVertical();
    const POINT pt = GetPosition(taille), ptDefile = m_clVue.GetDeviceScrollPosition();
    RECT rc{pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    // m_rc stays unzoomed and free of scrolling; only the copy in rc is scaled and shifted for the
    // window.
    const bool bAutre = std::exchange(m_rc, rc) != rc;
    ZoomRect(rc, m_clVue.nGetZoom());
    SetWindowPos(nullptr, rc.left - ptDefile.x, rc.top - ptDefile.y, rc.nLargeur(), rc.nHauteur(),
                 SWP_NOZORDER | SWP_NOACTIVATE);
    Invalidate();
    if (m_bSousBarre) {
        const CEOptionMenu* pclOption = pGetOptionSelectionnee();
        // An option without a submenu keeps its sub-bar open while the first entry is being typed
        // there.
        if (pclOption && (pclOption->bASousMenu() || m_pclSousBarre->m_eEdition == eEDITION::NOUVELLE))
            m_pclSousBarre->Place();
        else
            FermeSousBarre();
    }
    if (bAutre) m_clVue.MajTailleScroll();
}

// Takes in the open sub-bars one after the other. UnionRect ignores an empty rectangle, so a
// closed one doesn't stretch the result to the corner of the view.
RECT CBarreMenu::GetRectContenu() const
{
    const RECT rcSuite = m_bSousBarre ? m_pclSousBarre->GetRectContenu() : RECT{};
    RECT rc;
    UnionRect(&rc, &m_rc, &rcSuite);
    return rc;
}

RECT CBarreMenu::GetRectOption(int nIndice) const
{
    return nIndice >= 0 && nIndice < std::ssize(m_tabCases) ? m_tabCases[static_cast<std::size_t>(nIndice)] : RECT{};
}

// The strip at the right end: from 200 to 218 in a bar 218 wide. Empty when the options fit, so no
// point can hit it.
RECT CBarreMenu::rcBascule() const
{
    const LONG nLargeur = m_rc.nLargeur();
    return m_bDeborde ? RECT{nLargeur - LARGEUR_BASCULE, 0, nLargeur, m_rc.nHauteur()} : RECT{};
}

int CBarreMenu::nOptionSousPoint(POINT pt) const
{
    DezoomPoint(pt, m_clVue.nGetZoom());
    // Tested before the slots, because in a cut bar an option can go on beneath the toggle.
    if (const RECT rc = rcBascule(); PtInRect(&rc, pt)) return -1;
    const auto it = std::ranges::find_if(m_tabCases, [&](const RECT& rc) { return PtInRect(&rc, pt); });
    return it == m_tabCases.end() ? -1 : static_cast<int>(it - m_tabCases.begin());
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CBarreMenu::OnPaint()
{
    // Made even when there is nothing to draw: it validates the window, which would otherwise go
    // on getting WM_PAINT.
    CPaintDC clDC(this);
    if (!pGetMenu()) return;
    const CEtatDC clEtat(&clDC);
    RECT rc;
    GetClientRect(&rc);
    clDC.FillSolidRect(&rc, clGetFond(*pGetMenu())); // what rounding leaves
    // From here 100 units make as many pixels as the zoom, so at 150 a height of 20 is drawn as
    // 30. The mode has to be set before the extents, and the window's extent before the
    // viewport's.
    clDC.SetMapMode(MM_ISOTROPIC);
    clDC.SetWindowExt(100, 100);
    clDC.SetViewportExt(m_clVue.nGetZoom(), m_clVue.nGetZoom());
    Dessine(clDC);
}

// Draws at the scale of the given context, without applying the zoom itself. Sub-bars aren't child
// windows of this one, so they are drawn by hand, each shifted by the distance between the two
// corners; clEtat then undoes the shift.
LRESULT CBarreMenu::OnPrintClient(WPARAM wParam, LPARAM lParam)
{
    if (!pGetMenu()) return 0;
    CDC& clDC = *CDC::FromHandle(reinterpret_cast<HDC>(wParam));
    Dessine(clDC);
    if (!(lParam & PRF_CHILDREN) || !m_bSousBarre) return 0;
    const CEtatDC clEtat(&clDC);
    clDC.OffsetViewportOrg(m_pclSousBarre->m_rc.left - m_rc.left, m_pclSousBarre->m_rc.top - m_rc.top);
    return m_pclSousBarre->OnPrintClient(wParam, lParam);
}

// Needs a menu, which both callers check. A horizontal bar is one plain surface; a column has a
// border, to which menus without the flat look add two raised edges.
void CBarreMenu::DessineFond(CDC& clDC) const
{
    const RECT rc{0, 0, m_rc.nLargeur(), m_rc.nHauteur()};
    const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    const int nPlace = nPlacement();
    if (bHorizontale() && nPlace)
        return clDC.FillSolidRect(&rc, clGetFond(clFenetre, {PARTIE_MENU}, clBarreMenuSysteme(nPlace)));
    const IApparence* pclMenu = pGetMenu()->pGetObjetChamp();
    const bool bPropre = pclMenu && pclMenu->bModifiee(PARTIE_MENU); // else it shows the window's colour
    if (bHorizontale())
        return clDC.FillSolidRect(&rc, bPropre ? clGetFond(*pGetMenu())
                                               : clGetFond(clFenetre, {PARTIE_MENU, PARTIE_LIBELLE}));
    Encadre(clDC, rc, GetSysColor(COLOR_3DSHADOW),
            nPlace ? clGetFond(*pGetMenu(), {PARTIE_MENU}, clBarreMenuSysteme(nPlace)) : clGetFond(*pGetMenu()));
    if (bLookXP()) return;
    clDC.Draw3dRect(&rc, GetSysColor(COLOR_3DLIGHT), GetSysColor(COLOR_3DDKSHADOW));
    clDC.Draw3dRect(1, 1, rc.right - 2, rc.bottom - 2, GetSysColor(COLOR_3DHIGHLIGHT), GetSysColor(COLOR_3DSHADOW));
}

void CBarreMenu::Dessine(CDC& clDC)
{
    constexpr COLORREF FOND_ACTIONBAR = RGB(180, 180, 180), CHOISIE_ACTIONBAR = RGB(255, 255, 0);
    DessineFond(clDC);
    // A horizontal bar shows its selection only while it is active, a column at all times.
    const bool bMontre = !bHorizontale() || m_bActive, bActionBar = bDansActionBar();
    for (int i = 0; i < std::ssize(m_tabCases); ++i) {
        const CEOptionMenu* pclOption = pGetOptionCase(i);
        const RECT rcOption = GetRectOption(i);
        // Skips the slot of an option being typed, and separators in a horizontal bar.
        if (!pclOption || IsRectEmpty(&rcOption)) continue;
        const bool bChoisie = bMontre && i == m_nSelection;
        if (bActionBar) clDC.FillSolidRect(&rcOption, FOND_ACTIONBAR); // behind options that have no colour
        if (bChoisie && pclOption->nLitProp(PROP_ATTMENUSEPARATEUR))
            clDC.FillSolidRect(&rcOption, GetSysColor(COLOR_HIGHLIGHT));
        IObjetVivant& clVivant = *pclOption->pGetObjetAssocie();
        // The live object is drawn as selected or not just for this call, then gets its former
        // state back.
        const int nEtat = clVivant.nGetEtatDessin();
        clVivant.FixeEtatDessin(bChoisie);
        clVivant.Dessine(clDC.m_hDC, rcOption);
        clVivant.FixeEtatDessin(nEtat);
        // Two frames, one inside the other, make a border 2 thick.
        for (int n = 1; bActionBar && bChoisie && n <= 2; ++n) {
            const RECT rcCadre{rcOption.left + n, rcOption.top + n, rcOption.right - n, rcOption.bottom - n};
            clDC.Draw3dRect(&rcCadre, CHOISIE_ACTIONBAR, CHOISIE_ACTIONBAR);
        }
        DessineMarqueModele(clDC, *pclOption, {rcOption.left, rcOption.top});
    }
    // Drawn last, so that it covers the options that go on beneath it.
    if (m_bDeborde) DessineBascule(clDC);
}

// An arrow that points where a click moves the end of the bar.
void CBarreMenu::DessineBascule(CDC& clDC) const
{
    constexpr int FLECHE = 5;
    const RECT rc = rcBascule();
    Encadre(clDC, rc, RGB(0, 0, 0), GetSysColor(COLOR_BTNFACE));
    const LONG x = (rc.left + rc.right - FLECHE) / 2, y = rc.bottom / 2;
    for (int i = 0; i < FLECHE; ++i) {
        // Half the height of each column. Extended, the columns are 1, 3, 5, 7 and 9 high and the
        // arrow points left; otherwise they run the other way and it points right.
        const int nDemi = m_bEtendue ? i : FLECHE - 1 - i;
        const RECT rcTrait{x + i, y - nDemi, x + i + 1, y + nDemi + 1};
        clDC.FillSolidRect(&rcTrait, RGB(0, 0, 0));
    }
}
