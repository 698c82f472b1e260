// Where the edited window lies in its view: zoom, place, scrolling.
#include "view/editview/view_3d.h"
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "dialogs/tools/zoom_dialog.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/live_scroll_bar.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/window/window_element.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "templates/model/window_rad_information.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/selection_frame_editor.h"
#include "view/frame/editor_frame.h"
#include "view/frame/layout_title_bar.h"

#include <algorithm>
#include <array>
#include <climits>

namespace {
// MARGE is the margin at 100 %, which FixeZoom turns into m_nMarge in window units. ETENDUE_MAX
// caps the window's extent in GetTailleContenu and how far a drag may grow the view.
constexpr int MARGE = 15, ZOOM_MAX = 1000, ETENDUE_MAX = 32767;
// Has to stay in ascending order, since nEtapeZoom searches it with upper_bound and lower_bound.
constexpr std::array ETAPES_ZOOM{25, 50, 75, 100, 150, 200, 500};
constexpr UINT ID_CURSEUR_MAIN = 17069;

struct stCOMMANDEZOOM
{
    UINT nId;
    int nZoom;
};
constexpr stCOMMANDEZOOM s_tabZooms[] = {{ID_ZOOM_500, 500}, {ID_ZOOM_200, 200}, {ID_ZOOM_150, 150}, {ID_ZOOM_100, 100},
                                         {ID_ZOOM_75, 75},   {ID_ZOOM_50, 50},   {ID_ZOOM_25, 25}};

// A frame that would be larger than the room for documents fills it.
void GardeCadreDansZone(CWnd& clCadre)
{
    RECT rc, rcZone;
    clCadre.GetWindowRect(&rc);
    clCadre.GetParent()->ScreenToClient(&rc);
    clCadre.GetParent()->GetClientRect(&rcZone);
    // The size is cut before the place is clamped, so the upper bound of each clamp can't fall
    // below 0: a frame 900 wide in a zone of 800 becomes 800 wide, and its left is clamped between
    // 0 and 0.
    const int cx = std::min(rc.nLargeur(), rcZone.right), cy = std::min(rc.nHauteur(), rcZone.bottom);
    clCadre.SetWindowPos(nullptr, std::clamp(rc.left, 0, rcZone.right - cx), std::clamp(rc.top, 0, rcZone.bottom - cy),
                         cx, cy, SWP_NOZORDER | SWP_NOACTIVATE);
}

// What the view shows, without the frame: of another layout than the one that is worked in, its picture.
RECT rcMontre(const CVueFenetre& clVue, const CEBase& clRacine)
{
    const IImagePeinture* pclImage = pGetImageAutreAgencement(clVue);
    if (!pclImage) return clRacine.GetRectEnglobant();
    const RECT rc = GetRectImageAgencement(clVue, *pclImage);
    return {0, 0, rc.right, rc.bottom};
}

// Precondition: nId has a row in s_tabZooms. The search result is dereferenced untested, so a
// command that is routed to OnCmdZoom or OnUpdateZoom needs its row there.
int nZoomDeCommande(UINT nId) { return std::ranges::find(s_tabZooms, nId, &stCOMMANDEZOOM::nId)->nZoom; }

// The next step in a direction; 0 when there is none.
int nEtapeZoom(int nZoom, bool bPlus)
{
    if (bPlus) {
        // Strictly greater, so a zoom between two steps goes to the next one: 100 and 110 both
        // give 150, and 500 gives 0.
        const auto it = std::ranges::upper_bound(ETAPES_ZOOM, nZoom);
        return it == ETAPES_ZOOM.end() ? 0 : *it;
    }
    // The first step that isn't smaller, then the one before it: 110 finds 150 and gives 100, 100
    // finds itself and gives 75, 25 has nothing before it and gives 0.
    const auto it = std::ranges::lower_bound(ETAPES_ZOOM, nZoom);
    return it == ETAPES_ZOOM.begin() ? 0 : *std::prev(it);
}
} // namespace

// ---- Zoom -----------------------------------------------------------------------------------------------------------

// What fits the window into the view, in tens.
int CVueFenetre::nZoomAjuste() const
{
    const RECT rc = rcMontre(*this, *pGetElementRacine());
    const POINT ptCoin = ConvertitFenetreVersVue();
    RECT rcVue;
    GetWindowRect(&rcVue);
    const auto nPourcent = [](int nPlace, int nBesoin) { return MulDiv(100, nPlace, std::max(nBesoin, 1)); };
    const int nZoom =
        std::min(nPourcent(rcVue.nLargeur() - GetSystemMetrics(SM_CXFRAME), ptCoin.x + MARGE + rc.right),
                 nPourcent(rcVue.nHauteur() - GetSystemMetrics(SM_CYFRAME), ptCoin.y + MARGE + rc.bottom));
    // Rounded down so that the window still fits: 87 gives 80. Below 10 the rounding would give 0,
    // by which FixeZoom then divides, so 10 is the least.
    return std::max(nZoom - nZoom % 10, 10);
}

void CVueFenetre::FixeZoom(int nZoom)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre() || nZoom < 0 || bMode3DActif()) return;
    nZoom = nZoom == 0 ? nZoomAjuste() : std::min(nZoom, ZOOM_MAX);
    // The box may show another number than the one in force: 2000 asked for at a zoom of 1000 is
    // capped to 1000 and ends here, and the box has to go back to 1000.
    if (nZoom == m_nZoom) return SynchroniseBoiteZoom();

    // The corner of the window stays where it is on the screen.
    POINT ptOrigine = m_ptOrigine;
    ZoomPoint(ptOrigine, m_nZoom);
    DezoomPoint(ptOrigine, nZoom);
    // Needed before the window is placed below, because FixeOrigineFenetre clamps against it. At
    // 50 % it is 30, at 200 % 7.5, which MulDiv rounds to 8.
    m_nMarge = MulDiv(MARGE, 100, nZoom);
    m_nZoom = nZoom;
    OnValidModifEditInPlace(0, 0); // a text that is being typed would be at the wrong place
    m_pclCalqueInfo->SetZoom(nZoom);
    m_pclCalquePoignee->SetZoom(nZoom);
    if (m_bCentre)
        DisposeFenetre();
    else
        FixeOrigineFenetre(ptOrigine.x, ptOrigine.y, false);
    // FixeOrigineFenetre stops early when the origin stays equal, and was told to leave scroll
    // sizes and layers alone. Both depend on the zoom, so they are brought up to date here in any
    // case.
    MajDefilementVue();
    PlaceCalques();
    ReplaceBarreMenu();
    Redessine();
    SynchroniseBoiteZoom();
}

void CVueFenetre::SynchroniseBoiteZoom()
{
    if (auto* pclBoite = dynamic_cast<IBoiteZoomHote*>(AfxGetMainWnd())) pclBoite->FixeZoom(nullptr, m_nZoom);
}

void CVueFenetre::AppliqueBoiteZoom(HWND hBoite)
{
    auto* pclBoite = dynamic_cast<IBoiteZoomHote*>(AfxGetMainWnd());
    if (!pclBoite) return;
    FixeZoom(pclBoite->nGetZoom(hBoite));
    pclBoite->FixeZoom(hBoite, m_nZoom);
}

void CVueFenetre::OnZoomPerso()
{
    CFZoomPerso clDialogue(hGetFenetrePrincipale(), m_nZoom);
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) FixeZoom(clDialogue.nGetZoom());
}

BOOL CVueFenetre::OnCmdZoom(UINT nId)
{
    FixeZoom(nZoomDeCommande(nId));
    return TRUE;
}

void CVueFenetre::OnUpdateZoom(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetRadio(m_nZoom == nZoomDeCommande(pCmdUI->m_nID));
}

void CVueFenetre::OnZoomBascule() { FixeZoom(m_nZoom == 100 ? 200 : m_nZoom == 200 ? 0 : 100); }

BOOL CVueFenetre::OnZoomPas(UINT nId)
{
    if (bMode3DActif()) {
        m_pclVue3D->ChangeDistance(nId == ID_ZOOM_PLUS ? 1 : -1);
        return TRUE;
    }
    const int nZoom = nEtapeZoom(m_nZoom, nId == ID_ZOOM_PLUS);
    // At the end of the steps nZoom is 0 and must not reach FixeZoom, which would fit the window
    // instead.
    if (!nZoom) return TRUE;
    FixeZoom(nZoom);
    AdapteFenetre();
    return TRUE;
}

void CVueFenetre::OnUpdateZoomPas(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(nEtapeZoom(m_nZoom, pCmdUI->m_nID == ID_ZOOM_PLUS) != 0);
}

// ---- Place of the window --------------------------------------------------------------------------------------------

void CVueFenetre::DecaleOrigineFenetre(int dx, int dy, bool bRedessine)
{
    if (dx || dy) m_bCentre = false; // the user has put it somewhere
    // A move starts from where the window really lies. Without one, the place last asked for is
    // tried again, so a window that FixeOrigineFenetre had pushed away can come back.
    const POINT pt = dx || dy ? m_ptOrigine : m_ptDerniereOrigine;
    FixeOrigineFenetre(pt.x + dx, pt.y + dy, bRedessine);
}

void CVueFenetre::FixeOrigineFenetre(int x, int y, bool bRedessine)
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return;
    // Nothing of the window lies left of the margin or above it. What pushes it away may go again: it comes back then.
    m_ptDerniereOrigine = {x, y};
    const RECT rc = rcMontre(*this, *pGetElementRacine()), rcMarges = pclFenetre->GetMargesCadre();
    const POINT pt{std::max(x, m_nMarge - rc.left - rcMarges.left), std::max(y, m_nMarge - rc.top - rcMarges.top)};
    if (pt == m_ptOrigine) return;
    m_ptOrigine = pt;
    if (m_stTexteEdite.pclElement) // a text that is being typed is at the wrong place now; another change may run
        PostMessage(g_nMsgValidModifEditInPlace);
    if (bRedessine) {
        MajDefilementVue();
        PlaceCalques();
    }
    Redessine();
    ReplaceBarreMenu();
}

void CVueFenetre::DisposeFenetre()
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    const bool bMaximise = pclCadre && pclCadre->IsZoomed();
    // AdapteFenetre and AdapteMax clear m_bDisposee, so the next placement counts as the first one
    // again and may resize the frame.
    const bool bPremiere = !std::exchange(m_bDisposee, true);
    // Centring inside the view applies when the frame keeps its size: maximised, or already placed
    // before. A first placement in a restored frame goes on below, where the frame is fitted to
    // the window.
    if (m_bCentre && (bMaximise || !bPremiere)) {
        const RECT rc = rcMontre(*this, *pGetElementRacine());
        RECT rcVue;
        GetClientRect(&rcVue);
        // Brings the view into window units: 800 pixels at 200 % are 400, so a window 300 wide
        // starts at 50. For a window 500 wide the result is -50, which FixeOrigineFenetre raises
        // to the margin.
        DezoomRect(rcVue, m_nZoom);
        FixeOrigineFenetre((rcVue.right - rc.nLargeur()) / 2, (rcVue.bottom - rc.nHauteur()) / 2, true);
        return;
    }
    FixeOrigineFenetre(0, 0, false);
    MajDefilementVue();
    PlaceCalques();
    if (!pclCadre || bMaximise || !(m_bCentre || bPremiere)) return;
    // Has to follow MajDefilementVue, because the fit is made to the scroll sizes set there. FALSE
    // lets the frame grow as well as shrink, so GardeCadreDansZone then cuts what is too large.
    ResizeParentToFit(FALSE);
    GardeCadreDansZone(*pclCadre);
    pclCadre->RecalcLayout();
}

void CVueFenetre::AdapteFenetre()
{
    m_bDisposee = false;
    DisposeFenetre();
}

void CVueFenetre::ResteEntiere()
{
    MajDefilementVue();
    if (!bMontreEntiere()) AdapteFenetre();
}

void CVueFenetre::OnUpdateAdapteFenetre(CCmdUI* pCmdUI)
{
    const CFrameFenetre* pclCadre = pGetFrameFenetre();
    pCmdUI->Enable(pclCadre && !pclCadre->IsZoomed());
}

void CVueFenetre::AdapteMax()
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    if (!pclCadre || !pGetElementFenetre()) return;
    // While this is false, RecalculeDisposition leaves the window alone on an ordinary change of
    // size, so the resizing below doesn't move it, and the next DisposeFenetre counts as a first
    // placement.
    m_bDisposee = false;
    if (pclCadre->IsZoomed()) pclCadre->MDIRestore();
    FixeOrigineFenetre(0, 0, false);
    MajDefilementVue();
    PlaceCalques();
    RECT rc;
    pclCadre->GetParent()->GetClientRect(&rc);
    pclCadre->SetWindowPos(nullptr, 0, 0, rc.right, rc.bottom, SWP_NOZORDER | SWP_NOACTIVATE);
    pclCadre->RecalcLayout();
}

void CVueFenetre::RecalculeDisposition(UINT nRaison)
{
    if (!pGetElementFenetre() || !m_pclCalquePoignee || !IsWindowVisible()) return;
    const bool bMaximise = nRaison == SIZE_MAXIMIZED;
    if (!bMaximise && !(m_bActive && m_bDisposee)) return;
    DisposeFenetre();
    Redessine();
}

// ---- Extent and layers ----------------------------------------------------------------------------------------------

SIZE CVueFenetre::GetTailleContenu()
{
    if (bMode3DActif()) return {};
    const SIZE tailleMenu = CVueMenu::GetTailleContenu();
    const CEBase* pclRacine = pGetElementRacine();
    if (!pclRacine) return tailleMenu;
    RECT rc = rcMontre(*this, *pclRacine);
    if (bModeGabarit()) {
        const RECT rcZones = pGetObjetFenetre()->pGetGabaritInfo()->GetRectEnglobant();
        UnionRect(&rc, &rc, &rcZones);
    }
    const POINT ptCoin = ConvertitFenetreVersVue();
    const auto nBesoin = [&](int nCoin, int nFin, int nMenu) {
        // The cap applies in window units, before the zoom. With a corner at 8, a margin of 8 and
        // a window 400 wide, 416 units give 832 pixels at 200 %. The menu's size is taken without
        // zoom.
        const int n = nZoomValeur(nCoin + m_nMarge + std::min(nFin, ETENDUE_MAX), m_nZoom);
        return std::max(n, nMenu);
    };
    return {nBesoin(ptCoin.x, rc.right, tailleMenu.cx), nBesoin(ptCoin.y, rc.bottom, tailleMenu.cy)};
}

RECT CVueFenetre::GetRectVisible() const
{
    RECT rc;
    GetClientRect(&rc);
    const SIZE taille = GetTotalSize();
    // Covers the whole scrollable area in client coordinates, not just the part in sight: with a
    // client width of 500, a total of 1200 and a scroll position of 300 it reaches from -300 to
    // 900.
    rc = {0, 0, std::max(rc.right, taille.cx), std::max(rc.bottom, taille.cy)};
    const POINT pt = GetDeviceScrollPosition();
    OffsetRect(&rc, -pt.x, -pt.y);
    return rc;
}

void CVueFenetre::MajDefilementVue()
{
    MajTailleScroll();
    m_dwDebutExtension = 0;
}

void CVueFenetre::PlaceCalques()
{
    if (!m_pclCalquePoignee || !m_pclCalquePoignee->m_hWnd) return;
    const POINT pt = ConvertitFenetreVersEcranVue();
    // Each layer is brought to the top in turn, so the order here is the stacking order:
    // information lowest, then the handles, the menu above both.
    const std::array<CCalque*, 3> tabCalques{m_pclCalqueInfo.get(), m_pclCalquePoignee.get(), m_pclCalqueMenu.get()};
    for (CCalque* pclCalque : tabCalques) {
        if (!pclCalque) continue;
        if (pclCalque != m_pclCalqueMenu.get()) pclCalque->FixeOrigine(-pt.x, -pt.y);
        PlaceCalque(*pclCalque);
        pclCalque->BringWindowToTop();
    }
    if (m_pclEditionCadre) m_pclEditionCadre->Replace();
    ReplacePersoNotes();
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->RecalculeRegles();
}

void CVueFenetre::OnSize(UINT nType, int cx, int cy)
{
    CVueMenu::OnSize(nType, cx, cy);
    PlaceCalques();
}

// ---- Scrolling ------------------------------------------------------------------------------------------------------

// Where a move leads in one direction. What is dragged may go past the end of the view, which grows then; without a
// scroll bar only once the mouse has waited at the edge.
int CVueFenetre::nPositionApres(int nBar, int nPlus, bool bDefile, bool& bAgrandie)
{
    constexpr DWORD ATTENTE = 800, OUBLI = 1200;
    const int nAvant = GetScrollPos(nBar);
    SIZE taille = GetTotalSize();
    LONG& nTaille = nBar == SB_HORZ ? taille.cx : taille.cy;
    if (!(GetStyle() & (nBar == SB_HORZ ? WS_HSCROLL : WS_VSCROLL))) {
        if (bDefile || nPlus <= 0) return nAvant;
        const DWORD dwMaintenant = GetTickCount();
        // The first try starts the clock. A try after 500 ms changes nothing, one after 900 ms
        // grows the view; a try more than 1200 ms after the start begins a new wait.
        if (!m_dwDebutExtension || dwMaintenant - m_dwDebutExtension > OUBLI) m_dwDebutExtension = dwMaintenant;
        if (dwMaintenant - m_dwDebutExtension < ATTENTE) return nAvant;
        RECT rc;
        GetClientRect(&rc);
        nTaille = nBar == SB_HORZ ? rc.right : rc.bottom;
    }
    const int nApres = static_cast<int>(std::clamp<LONGLONG>(static_cast<LONGLONG>(nAvant) + nPlus, 0, INT_MAX));
    const int nLimite = GetScrollLimit(nBar);
    if (nApres <= nLimite) return nApres;
    // A real scroll stops at the limit; growth happens only in the trial call of OnScrollBy, whose
    // bDoScroll is FALSE.
    if (bDefile || nTaille >= ETENDUE_MAX) return nLimite;
    nTaille = std::min<LONG>(nTaille + nPlus, ETENDUE_MAX);
    SetScrollSizes(MM_TEXT, taille);
    bAgrandie = true;
    return nApres;
}

BOOL CVueFenetre::OnScrollBy(SIZE sizeScroll, BOOL bDoScroll)
{
    const POINT ptAvant = GetDeviceScrollPosition();
    bool bAgrandie = false;
    // The horizontal call is evaluated first, as braces guarantee, and the vertical one reads the
    // total size anew: growth in both directions adds up.
    const POINT pt{nPositionApres(SB_HORZ, sizeScroll.cx, bDoScroll, bAgrandie),
                   nPositionApres(SB_VERT, sizeScroll.cy, bDoScroll, bAgrandie)};
    if (bAgrandie) {
        PlaceCalques();
        m_dwDebutExtension = 0;
    }
    if (pt == ptAvant) return FALSE;
    if (!bDoScroll) return TRUE;
    m_dwDebutExtension = 0;
    Defile(pt);
    return TRUE;
}

void CVueFenetre::Defile(POINT pt)
{
    const POINT ptAvant = GetDeviceScrollPosition();
    OnValidModifEditInPlace(0, 0); // a text that is being typed would stay behind
    CVueMenu::Defile(pt);
    if (m_pclCalqueInfo && pt.x != ptAvant.x) m_pclCalqueInfo->DefileHorizontal(ptAvant.x);
    if (m_pclCalqueInfo && pt.y != ptAvant.y) m_pclCalqueInfo->DefileVertical(ptAvant.y);
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->RecalculeRegles();
}

void CVueFenetre::DefileDe(int dx, int dy)
{
    const POINT pt = GetDeviceScrollPosition();
    ScrollToPosition({pt.x + dx, pt.y + dy});
}

void CVueFenetre::CentreSur(POINT pt)
{
    RECT rc;
    GetClientRect(&rc);
    // pt counts from the start of the scrollable area, so callers add the scroll position to
    // client coordinates. 900 in a view 600 wide asks for position 600.
    ScrollToPosition({pt.x - rc.right / 2, pt.y - rc.bottom / 2});
}

// Columns may lie beyond what their table shows.
static void DefileJusqua(CVueFenetre& clVue, const CEColonneDeTable& clColonne)
{
    CEChampTableBase& clTable = *clColonne.pGetTable();
    const RECT rc = clColonne.GetRect();
    RECT rcVue = clTable.GetRectCorps(), rcFixes;
    const bool bCoteACote = clTable.bSensVertical();
    if (clTable.bGetRectZone(ZONE_COLONNESFIXES, -1, rcFixes)) {
        if (clColonne.nLitProp(PROP_ATTFIXEAGAUCHE)) return;
        (bCoteACote ? rcVue.left : rcVue.top) = bCoteACote ? rcFixes.right : rcFixes.bottom;
    }
    const int nAvant = bCoteACote ? rc.left - rcVue.left : rc.top - rcVue.top;
    const int nApres = bCoteACote ? rc.right - rcVue.right : rc.bottom - rcVue.bottom;
    // Negative when the column starts before the visible part, positive when it ends after it, 0
    // when it is in sight. For 100 to 400 visible, a column from 450 to 550 gives 150 and one from
    // 20 to 80 gives -80. One from 150 to 600 is too wide and gives 50, so its start is shown
    // rather than its end.
    const int nDe = std::min(nAvant, std::max(nApres, 0));
    if (!nDe) return;
    CAscenseurVivant clAscenseur = clTable.clGetAscenseurPrincipal();
    clAscenseur.FixePosition(clAscenseur.nGetPosition() + nDe);
    clTable.AppliquePosition(false);
    clVue.RedessineZoneAvecEnfants(clTable.GetRect());
}

void CVueFenetre::AssureVisible(CElementSelection* pclElement)
{
    // Both steps can change where the element lies, so they come before its rectangle is read. A
    // null element passes through them, because dynamic_cast of null is null, and the current one
    // stands in afterwards.
    if (auto* pclBase = dynamic_cast<CEBase*>(pclElement)) AmeneAuPremierPlan(*pclBase);
    if (const auto* pclColonne = dynamic_cast<CEColonneDeTable*>(pclElement)) DefileJusqua(*this, *pclColonne);
    if (!pclElement) pclElement = pGetElementCourant();
    if (!pclElement) return;
    RECT rc = pclElement->GetRect(), rcVue;
    ConvertitRectClient(rc);
    GetClientRect(&rcVue);
    if (PtInRect(&rcVue, {rc.left, rc.top})) return;
    const POINT ptDefile = GetDeviceScrollPosition();
    CentreSur({rc.left + ptDefile.x, rc.top + ptDefile.y});
}

void CVueFenetre::DeplaceVueALaMain()
{
    if (::GetCapture()) return;
    const auto ptSouris = [this] {
        POINT pt;
        GetCursorPos(&pt);
        ScreenToClient(&pt);
        return pt;
    };
    const POINT ptDebut = GetDeviceScrollPosition();
    POINT ptAvant = ptSouris();
    SetCapture();
    SetCursor(LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(ID_CURSEUR_MAIN)));
    MSG stMsg;
    // Runs its own message loop until the button is released, the right button or Escape takes the
    // scrolling back, the capture goes elsewhere or the application quits.
    while (::GetCapture() == m_hWnd && GetMessageW(&stMsg, nullptr, 0, 0)) {
        const bool bTouche = stMsg.message >= WM_KEYFIRST && stMsg.message <= WM_KEYLAST;
        const bool bEchappe = bTouche && stMsg.wParam == VK_ESCAPE; // with or without Alt
        if (stMsg.message == WM_MOUSEMOVE || stMsg.message == WM_LBUTTONUP) {
            const POINT pt = ptSouris();
            // Without Alt the reference point still follows the mouse, so the view doesn't jump
            // when Alt is pressed again.
            if (GetKeyState(VK_MENU) < 0) DefileDe(ptAvant.x - pt.x, ptAvant.y - pt.y);
            ptAvant = pt;
            if (stMsg.message == WM_LBUTTONUP) break;
        } else if (stMsg.message == WM_RBUTTONDOWN || bEchappe) {
            ScrollToPosition(ptDebut);
            break;
        } else if (!bTouche)
            DispatchMessageW(&stMsg);
    }
    if (::GetCapture() == m_hWnd) ReleaseCapture();
}
