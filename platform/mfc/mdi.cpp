/*
 * Runs a main window with several document windows inside an area class of its own rather than the
 * system's MDI client. The frame keeps the active child in m_hWndActif and the common maximised
 * state in m_bMaximise. Changes of the active child pass through CMDIFrameWnd::Active, which
 * notifies both children and then sets menu and title. Children report clicks, size changes and
 * their end back to the frame. CreateClient must have succeeded before a child can be created,
 * since the area is its parent.
 */
#include "platform/mfc/doc.h"
#include "platform/windows/gdi.h"

#include <map>
#include <utility>

IMPLEMENT_DYNCREATE(CMDIFrameWnd, CFrameWnd)
IMPLEMENT_DYNCREATE(CMDIChildWnd, CFrameWnd)

BEGIN_MESSAGE_MAP(CMDIFrameWnd, CFrameWnd)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CMDIChildWnd, CFrameWnd)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_SIZE()
ON_WM_MDIACTIVATE()
ON_WM_MOUSEACTIVATE()
END_MESSAGE_MAP()

// ---- The main window ------------------------------------------------------------------------------------------------

namespace {

// The area that holds the children. It ends with its window, like them.
class CZoneEnfants : public CWnd
{
public:
    // A child has the place that its user gave it, as far as there is room: its title and buttons stay in reach. A
    // maximised one fills the area.
    void Place(HWND hEnfant)
    {
        RECT rcZone, rc;
        GetClientRect(&rcZone);
        // An empty area, as under a minimised main window, would squeeze the child to nothing.
        if (::IsRectEmpty(&rcZone) || ::IsIconic(hEnfant)) return;
        if (::IsZoomed(hEnfant)) {
            ::SetWindowPos(hEnfant, nullptr, 0, 0, rcZone.right, rcZone.bottom, SWP_NOZORDER | SWP_NOACTIVATE);
            // Leaves the recorded place alone, since maximised bounds are not a place that the
            // user chose.
            return;
        }
        ::GetWindowRect(hEnfant, &rc);
        ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(&rc), 2);
        // A new child gets an entry of empty rectangles here, so the next line takes its present
        // place as the wished one.
        stPLACE& st = m_tabPlaces[hEnfant];
        // A child that is not where the area last put it was moved by someone else, and that is
        // the new wish. Say it stands at 300, 400 wide, in an area of 800. Narrowed to 500, the
        // area puts it at 100; widened again, it finds the child still at 100, keeps the wish of
        // 300 and moves it back.
        if (rc != st.rcPrise) st.rcVoulue = rc;
        // The size is cut first, so that the upper bounds given to clamp below cannot be negative.
        const SIZE taille{std::min(st.rcVoulue.nLargeur(), rcZone.right),
                          std::min(st.rcVoulue.nHauteur(), rcZone.bottom)};
        const POINT pt{std::clamp<LONG>(st.rcVoulue.left, 0, rcZone.right - taille.cx),
                       std::clamp<LONG>(st.rcVoulue.top, 0, rcZone.bottom - taille.cy)};
        st.rcPrise = {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
        ::SetWindowPos(hEnfant, nullptr, pt.x, pt.y, taille.cx, taille.cy, SWP_NOZORDER | SWP_NOACTIVATE);
    }

    // Created with new in CreateClient, the object frees itself once its window has ended.
    void PostNcDestroy() override { delete this; }
    LRESULT WindowProc(UINT nMessage, WPARAM wParam, LPARAM lParam) override
    {
        const LRESULT nResultat = CWnd::WindowProc(nMessage, wParam, lParam);
        if (nMessage == WM_SIZE) {
            // Nothing tells the map when a child ends, so dead handles are swept out at each size
            // change.
            std::erase_if(m_tabPlaces, [](const auto& st) { return !::IsWindow(st.first); });
            // Place leaves the order of the windows alone, which this walk from sibling to sibling
            // depends on.
            for (HWND h = ::GetWindow(m_hWnd, GW_CHILD); h; h = ::GetWindow(h, GW_HWNDNEXT)) Place(h);
        }
        return nResultat;
    }

private:
    struct stPLACE
    {
        // Both in client coordinates of the area.
        RECT rcVoulue{}, rcPrise{}; // the user's, and what the area had room for
    };
    std::map<HWND, stPLACE> m_tabPlaces;
};

// Null for a window without a lasting object or of another class, which makes it the test for a
// child in tabEnfants too.
CMDIChildWnd* pEnfant(HWND hWnd) { return DYNAMIC_DOWNCAST(CMDIChildWnd, CWnd::FromHandlePermanent(hWnd)); }

} // namespace

BOOL CMDIFrameWnd::OnCreateClient(CREATESTRUCTW* lpcs, CCreateContext*) { return CreateClient(lpcs); }

BOOL CMDIFrameWnd::CreateClient(CREATESTRUCTW*)
{
    const LPCWSTR pszClasse = AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                                  ::GetSysColorBrush(COLOR_APPWORKSPACE));
    auto* pZone = new CZoneEnfants;
    // Starts with an empty rectangle; Place does nothing until the area has been given a size.
    if (!pZone->CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_CLIPSIBLINGS, RECT{}, this,
                         AFX_IDW_PANE_FIRST))
        return FALSE;
    m_hWndMDIClient = pZone->m_hWnd;
    return TRUE;
}

// Front to back. Active raises the child it chooses, so the first entry is normally the one used
// last. Minimised children are included, hidden ones are not.
std::vector<HWND> CMDIFrameWnd::tabEnfants() const
{
    std::vector<HWND> tab;
    for (HWND h = ::GetTopWindow(m_hWndMDIClient); h; h = ::GetWindow(h, GW_HWNDNEXT))
        if (pEnfant(h) && (::GetWindowLongW(h, GWL_STYLE) & WS_VISIBLE)) tab.push_back(h);
    return tab;
}

CMDIChildWnd* CMDIFrameWnd::MDIGetActive(BOOL* pbMaximized) const
{
    if (pbMaximized) *pbMaximized = m_hWndActif && ::IsZoomed(m_hWndActif);
    return pEnfant(m_hWndActif);
}

CFrameWnd* CMDIFrameWnd::GetActiveFrame()
{
    CMDIChildWnd* pActif = MDIGetActive();
    // Without a child the main window answers for itself, so the result is never null.
    return pActif ? pActif : static_cast<CFrameWnd*>(this);
}

CDocument* CMDIFrameWnd::GetActiveDocument()
{
    CMDIChildWnd* pActif = MDIGetActive();
    return pActif ? pActif->GetActiveDocument() : CFrameWnd::GetActiveDocument();
}

// The old child hears of the change before the new one, and both messages carry the same pair of
// handles. Null leaves no child active and brings back the default menu.
void CMDIFrameWnd::Active(HWND hWndEnfant)
{
    const HWND hAvant = m_hWndActif;
    // Also ends the recursion when a handler activates the same child again.
    if (hAvant == hWndEnfant) return;
    // Set before any message goes out, so that handlers already see the new child and a nested
    // call can be noticed below.
    m_hWndActif = hWndEnfant;
    const WPARAM wAvant = reinterpret_cast<WPARAM>(hAvant);
    const LPARAM lApres = reinterpret_cast<LPARAM>(hWndEnfant);
    if (hAvant) {
        ::SendMessageW(hAvant, WM_NCACTIVATE, FALSE, 0);
        ::SendMessageW(hAvant, WM_MDIACTIVATE, wAvant, lApres);
    }
    if (m_hWndActif != hWndEnfant) return; // a handler chose another

    if (hWndEnfant) {
        // The maximised state belongs to the area, not to one child: coming from a maximised
        // child, a normal one is maximised as well. A minimised child stays an icon.
        if (m_bMaximise != (::IsZoomed(hWndEnfant) != 0) && !::IsIconic(hWndEnfant))
            ::ShowWindow(hWndEnfant, m_bMaximise ? SW_SHOWMAXIMIZED : SW_RESTORE);
        ::SetWindowPos(hWndEnfant, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
        ::SendMessageW(hWndEnfant, WM_NCACTIVATE, TRUE, 0);
        ::SendMessageW(hWndEnfant, WM_MDIACTIVATE, wAvant, lApres);
        // The messages above may have led to another choice, and that child then has the focus.
        if (m_hWndActif == hWndEnfant) ::SetFocus(hWndEnfant);
    }
    if (!::IsWindow(m_hWnd)) return;
    // Each kind of document brings its menu.
    const CMDIChildWnd* pActif = MDIGetActive();
    const HMENU hMenu = pActif && pActif->m_hMenuShared ? pActif->m_hMenuShared : m_hMenuDefault;
    // SetMenu redraws the menu bar, so it is spared when both children share a menu.
    if (hMenu != ::GetMenu(m_hWnd)) ::SetMenu(m_hWnd, hMenu);
    OnUpdateFrameTitle(TRUE);
}

void CMDIFrameWnd::MDIActivate(CWnd* pWndActivate) { Active(hDe(pWndActivate)); }

// Sends the front child to the back and activates the second. From A, B, C the order becomes B, C,
// A, then C, A, B, so repeated calls reach each child. The list was taken before the move, hence
// index 1.
void CMDIFrameWnd::MDINext()
{
    const std::vector<HWND> tab = tabEnfants();
    if (tab.size() < 2) return;
    ::SetWindowPos(tab.front(), HWND_BOTTOM, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    Active(tab[1]);
}

RECT CMDIFrameWnd::rcProchainEnfant()
{
    // Each child stands a step below the one before, and back in the corner before the lower edge.
    RECT rc;
    ::GetClientRect(m_hWndMDIClient, &rc);
    const int nPas = ::GetSystemMetrics(SM_CYCAPTION) + ::GetSystemMetrics(SM_CYFRAME);
    // With a height of 600 and a step of 30, 600 / 4 / 30 gives 5 places: 0, 30, 60, 90, 120, then
    // 0 again. The minimum of 1 avoids a remainder by zero in a low area.
    const int nDecalage = m_nCascade++ % std::max(1, rc.bottom / 4 / nPas) * nPas;
    // The offset stays below a quarter of the height, so three quarters still fit above the lower
    // edge: 120 + 450 = 570 of 600.
    return {nDecalage, nDecalage, nDecalage + rc.right * 3 / 4, nDecalage + rc.bottom * 3 / 4};
}

void CMDIFrameWnd::MDICascade()
{
    m_nCascade = 0;
    const std::vector<HWND> tab = tabEnfants();
    // From back to front, so that the front child takes the last step and the title bars behind it
    // stay visible.
    for (auto it = tab.rbegin(); it != tab.rend(); ++it) {
        // Skipped before a place is drawn, so icons leave no gap in the steps.
        if (::IsIconic(*it)) continue;
        const RECT rc = rcProchainEnfant();
        ::ShowWindow(*it, SW_RESTORE);
        ::SetWindowPos(*it, nullptr, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), SWP_NOZORDER | SWP_NOACTIVATE);
    }
}

void CMDIFrameWnd::MDITile(BOOL bVertical)
{
    RECT rc;
    ::GetClientRect(m_hWndMDIClient, &rc);
    std::vector<HWND> tab = tabEnfants();
    std::erase_if(tab, [](HWND h) { return ::IsIconic(h); });
    const int nNombre = static_cast<int>(tab.size());
    for (int i = 0; i < nNombre; i++) {
        // Each edge is computed from the whole, so rounding leaves no gaps: 100 pixels for 3
        // children give 0 to 33, 33 to 66 and 66 to 100. With no children the loop does not run
        // and nothing is divided by zero.
        const RECT rcPart = bVertical ? RECT{rc.right * i / nNombre, 0, rc.right * (i + 1) / nNombre, rc.bottom}
                                      : RECT{0, rc.bottom * i / nNombre, rc.right, rc.bottom * (i + 1) / nNombre};
        ::ShowWindow(tab[i], SW_RESTORE);
        ::SetWindowPos(tab[i], nullptr, rcPart.left, rcPart.top, rcPart.nLargeur(), rcPart.nHauteur(),
                       SWP_NOZORDER | SWP_NOACTIVATE);
    }
}

BOOL CMDIFrameWnd::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    CMDIChildWnd* pActif = MDIGetActive();
    // The active child and what it routes to come first; the main window gets only what they
    // leave.
    if (pActif && pActif->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    return CFrameWnd::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
}

BOOL CMDIFrameWnd::PreTranslateMessage(MSG* pMsg)
{
    // Whatever the base class takes never reaches the keys below.
    if (CFrameWnd::PreTranslateMessage(pMsg)) return TRUE;
    CMDIChildWnd* pActif = MDIGetActive();
    const bool bTouche = pMsg->message == WM_KEYDOWN || pMsg->message == WM_SYSKEYDOWN; // F10 belongs to the menu
    // GetKeyState is negative while a key is down. The main window is disabled during a modal
    // dialog, when these keys are not meant for it.
    if (!pActif || !bTouche || ::GetKeyState(VK_CONTROL) >= 0 || !::IsWindowEnabled(m_hWnd)) return FALSE;
    switch (pMsg->wParam) {
    case VK_F4:
        // The same way as the close button, so the child can still ask or refuse.
        pActif->SendMessage(WM_SYSCOMMAND, SC_CLOSE);
        return TRUE;
    case VK_F5:
        pActif->MDIRestore();
        return TRUE; // maximised, it has no buttons to be restored by
    case VK_F6:
    case VK_TAB:
        if (pMsg->hwnd != m_hWnd && !::IsChild(m_hWnd, pMsg->hwnd)) return FALSE; // a dialog turns its own panes
        // The reverse of MDINext: from B, C, A the last one comes forward again, giving A, B, C.
        if (::GetKeyState(VK_SHIFT) < 0)
            Active(tabEnfants().back());
        else
            MDINext();
        return TRUE;
    case VK_F10:
        pActif->MDIMaximize();
        return TRUE;
    default:
        return FALSE;
    }
}

void CMDIFrameWnd::OnUpdateFrameTitle(BOOL bAddToTitle)
{
    if (!(GetStyle() & FWS_ADDTOTITLE)) return;
    // MDIGetActive sets it in either case, to FALSE when there is no child.
    BOOL bMaximise;
    CMDIChildWnd* pActif = MDIGetActive(&bMaximise);
    CDocument* pDoc = GetActiveDocument();
    // A maximised child shows no title of its own.
    const bool bNomme = bAddToTitle && pDoc && (!pActif || bMaximise);
    UpdateFrameTitleForDocument(bNomme ? pDoc->GetTitle().GetString() : nullptr);
}

// ---- Children -------------------------------------------------------------------------------------------------------

CMDIFrameWnd* CMDIChildWnd::GetMDIFrame() const
{
    // The area between the two is no frame.
    return DYNAMIC_DOWNCAST(CMDIFrameWnd, CWnd::FromHandlePermanent(::GetParent(::GetParent(m_hWnd))));
}

// WS_CLIPSIBLINGS keeps overlapping children from painting over each other.
BOOL CMDIChildWnd::PreCreateWindow(CREATESTRUCTW& cs)
{
    cs.style |= static_cast<LONG>(WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN);
    cs.dwExStyle |= WS_EX_MDICHILD;
    return CFrameWnd::PreCreateWindow(cs);
}

BOOL CMDIChildWnd::Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect,
                          CMDIFrameWnd* pParentWnd, CCreateContext* pContext)
{
    if (!pParentWnd) pParentWnd = DYNAMIC_DOWNCAST(CMDIFrameWnd, AfxGetMainWnd());
    if (!pParentWnd || !pParentWnd->m_hWndMDIClient) {
        // No window came into being, so no message will ever trigger this cleanup. The object may
        // delete itself here; do not use it after FALSE.
        PostNcDestroy();
        return FALSE;
    }
    // The window is shown only once it is whole, and then in front.
    const RECT rcPlace = rect.left == CW_USEDEFAULT ? pParentWnd->rcProchainEnfant() : rect;
    if (!CFrameWnd::Create(lpszClassName, lpszWindowName, dwStyle & ~WS_VISIBLE, rcPlace,
                           CWnd::FromHandle(pParentWnd->m_hWndMDIClient), nullptr, 0, pContext))
        return FALSE;
    // Shows the finished window and makes it the active child.
    if (dwStyle & WS_VISIBLE) ActivateFrame();
    return TRUE;
}

BOOL CMDIChildWnd::LoadFrame(UINT nIDResource, DWORD dwDefaultStyle, CWnd* pParentWnd, CCreateContext* pContext)
{
    CString clTexte;
    clTexte.LoadString(nIDResource);
    // The title is the part of the resource text before the first line break. A parent of another
    // class turns into null, and Create then falls back on the main window. The child stays hidden
    // until ActivateFrame.
    return Create(nullptr, clTexte.SpanExcluding(u"\n"), dwDefaultStyle & ~WS_VISIBLE, rectDefault,
                  DYNAMIC_DOWNCAST(CMDIFrameWnd, pParentWnd), pContext);
}

int CMDIChildWnd::OnCreate(CREATESTRUCTW* lpcs) { return CFrameWnd::OnCreate(lpcs); }

// Call it before the child is activated: Active reads the menu only when the active child changes.
void CMDIChildWnd::SetHandles(HMENU hMenu, HACCEL hAccel)
{
    m_hMenuShared = hMenu;
    m_hAccelTable = hAccel;
}

void CMDIChildWnd::ActivateFrame(int nCmdShow)
{
    CMDIFrameWnd* pFrame = GetMDIFrame();
    // With -1 a hidden child appears in the area's state, an icon is restored, and a visible
    // window stays as it is.
    if (nCmdShow == -1) {
        if (!(GetStyle() & WS_VISIBLE))
            nCmdShow = pFrame && pFrame->m_bMaximise ? SW_SHOWMAXIMIZED : SW_SHOWNORMAL;
        else if (IsIconic())
            nCmdShow = SW_RESTORE;
    }
    if (nCmdShow != -1) {
        // The area goes on as this one shows, or activating it would change it back.
        if (pFrame) pFrame->m_bMaximise = nCmdShow == SW_SHOWMAXIMIZED;
        ShowWindow(nCmdShow);
    }
    // Done after showing, so that the child is fitted to the area in its final state.
    if (auto* pZone = dynamic_cast<CZoneEnfants*>(CWnd::FromHandlePermanent(::GetParent(m_hWnd)))) pZone->Place(m_hWnd);
    MDIActivate();
}

void CMDIChildWnd::MDIActivate()
{
    if (CMDIFrameWnd* pFrame = GetMDIFrame()) pFrame->MDIActivate(this);
}
// The frame learns of this through OnSize.
void CMDIChildWnd::MDIMaximize() { ShowWindow(SW_SHOWMAXIMIZED); }
void CMDIChildWnd::MDIRestore() { ShowWindow(SW_RESTORE); }

BOOL CMDIChildWnd::DestroyWindow()
{
    if (!m_hWnd) return FALSE;
    // The next one takes over before this one goes.
    CMDIFrameWnd* pFrame = GetMDIFrame();
    if (pFrame && pFrame->m_hWndActif == m_hWnd) {
        std::vector<HWND> tab = pFrame->tabEnfants();
        // This child is still visible and would be its own successor. Of the rest, the front one
        // takes over; with none left, the main window returns to its default menu.
        std::erase(tab, m_hWnd);
        pFrame->Active(tab.empty() ? nullptr : tab.front());
    }
    return CFrameWnd::DestroyWindow();
}

void CMDIChildWnd::OnDestroy()
{
    CMDIFrameWnd* pFrame = GetMDIFrame();
    // Here DestroyWindow did not run first. The handle is only cleared, as the siblings are ending
    // too and need no activation.
    if (pFrame && pFrame->m_hWndActif == m_hWnd) pFrame->m_hWndActif = nullptr; // ended by its parent
    CFrameWnd::OnDestroy();
}

void CMDIChildWnd::OnSize(UINT nType, int cx, int cy)
{
    CFrameWnd::OnSize(nType, cx, cy);
    CMDIFrameWnd* pFrame = GetMDIFrame();
    // Only the active child speaks for the area, and minimising it says nothing about the
    // maximised state.
    if (!pFrame || pFrame->m_hWndActif != m_hWnd || nType == SIZE_MINIMIZED) return;
    const bool bMaximise = IsZoomed();
    // The document's name moves between the two title bars when this state changes, hence the
    // update.
    if (std::exchange(pFrame->m_bMaximise, bMaximise) != bMaximise) pFrame->OnUpdateFrameTitle(TRUE);
}

void CMDIChildWnd::OnMDIActivate(BOOL bActivate, CWnd*, CWnd*)
{
    // On activation the view stands in both places, which tells it that the frame changed and not
    // the view within it.
    if (CView* pView = GetActiveView()) pView->OnActivateView(bActivate, bActivate ? pView : nullptr, pView);
}

int CMDIChildWnd::OnMouseActivate(CWnd* pDesktopWnd, UINT nHitTest, UINT message)
{
    const int nResult = CFrameWnd::OnMouseActivate(pDesktopWnd, nHitTest, message);
    // The base class decides first; a click that must not activate leaves the present child in
    // charge.
    if (nResult != MA_NOACTIVATE && nResult != MA_NOACTIVATEANDEAT) MDIActivate();
    return nResult;
}

void CMDIChildWnd::OnUpdateFrameTitle(BOOL bAddToTitle)
{
    // Comes before the style test, so the main title is updated even if this child keeps a fixed
    // one.
    if (CMDIFrameWnd* pFrame = GetMDIFrame()) pFrame->OnUpdateFrameTitle(bAddToTitle);
    if (!(GetStyle() & FWS_ADDTOTITLE)) return;
    CDocument* pDoc = GetActiveDocument();
    CString clTitre(m_strTitle);
    if (pDoc && bAddToTitle) {
        clTitre = pDoc->GetTitle();
        // The second window on a document named Report shows Report:2.
        if (m_nWindow > 0) clTitre.AppendFormat(u":%d", m_nWindow);
    }
    CString clActuel;
    GetWindowText(clActuel);
    // Compared first, to spare the title bar a needless repaint.
    if (clActuel != clTitre) SetWindowText(clTitre);
}

BOOL CMDIChildWnd::PreTranslateMessage(MSG* pMsg)
{
    if (CWnd::PreTranslateMessage(pMsg)) return TRUE;
    if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
    // Commands begin their way at the main window.
    const CMDIFrameWnd* pFrame = GetMDIFrame();
    const HACCEL hAccel = GetDefaultAccelerator();
    // WM_COMMAND goes to the main window, whose OnCmdMsg asks the active child first, so the child
    // still gets its own commands.
    return pFrame && hAccel && ::TranslateAcceleratorW(pFrame->m_hWnd, hAccel, pMsg);
}
