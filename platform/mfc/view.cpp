/*
 * Connects a window to its document and frame, and adds scrolling in device pixels. CView joins
 * the document when it is created, leaves it in its destructor, paints through OnPrepareDC and
 * then OnDraw, and hands commands it does not handle to the document. In CScrollView the bars, the
 * wheel and calls from outside end in Defile, which sets the bars and moves the pixels together.
 * UpdateBars recomputes bars and position whenever the content or the client area changes size;
 * OnPrepareDC shifts the drawing by the position.
 */
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <climits>
#include <utility>

IMPLEMENT_DYNAMIC(CView, CWnd)
IMPLEMENT_DYNAMIC(CScrollView, CView)

BEGIN_MESSAGE_MAP(CView, CWnd)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_PAINT()
ON_WM_MOUSEACTIVATE()
ON_MESSAGE(WM_INITIALUPDATE, &CView::OnInitialUpdateMsg)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CScrollView, CView)
ON_WM_SIZE()
ON_WM_HSCROLL()
ON_WM_VSCROLL()
ON_WM_MOUSEWHEEL()
END_MESSAGE_MAP()

// ---- Views ----------------------------------------------------------------------------------------------------------

CView::~CView()
{
    // Outlives the window's end on purpose of order: the document keeps a pointer to this view
    // until the object itself goes.
    if (m_pDocument) m_pDocument->RemoveView(this);
}

BOOL CView::PreCreateWindow(CREATESTRUCTW& cs)
{
    if (!cs.lpszClass)
        cs.lpszClass =
            AfxRegisterWndClass(CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW,
                                ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_WINDOW));
    // A plain border is exchanged for the sunken edge, so a view asked for with WS_BORDER never
    // has both.
    if (cs.style & static_cast<LONG>(WS_BORDER)) {
        cs.style &= ~static_cast<LONG>(WS_BORDER);
        cs.dwExStyle |= WS_EX_CLIENTEDGE;
    }
    return CWnd::PreCreateWindow(cs);
}

int CView::OnCreate(CREATESTRUCTW* lpcs)
{
    // The default handling comes first, and a refusal there keeps the view from joining the
    // document.
    if (Default() == -1) return -1;
    // Whatever is passed as creation parameter must be a CCreateContext or null, since the cast
    // checks nothing.
    const auto* pContexte = static_cast<const CCreateContext*>(lpcs->lpCreateParams);
    if (pContexte && pContexte->m_pCurrentDoc) pContexte->m_pCurrentDoc->AddView(this);
    return 0;
}

void CView::OnDestroy()
{
    CFrameWnd* pFrame = GetParentFrame();
    // The frame must forget the view while it is still whole; otherwise it would go on sending
    // commands to a window that is ending.
    if (pFrame && pFrame->GetActiveView() == this) pFrame->SetActiveView(nullptr);
    Default();
}

LRESULT CView::OnInitialUpdateMsg(WPARAM, LPARAM)
{
    OnInitialUpdate();
    return 0;
}

void CView::OnInitialUpdate() { OnUpdate(nullptr, 0, nullptr); }

void CView::OnUpdate(CView*, LPARAM, CObject*) { Invalidate(); }

void CView::OnActivateView(BOOL bActivate, CView*, CView*)
{
    // The focus comes along, but not from another program.
    const CFrameWnd* pPrincipale = GetTopLevelFrame();
    const HWND hWndActive = ::GetActiveWindow();
    // Compares the root owner, so a dialog that belongs to the main frame still counts as the same
    // program.
    if (bActivate && pPrincipale && hWndActive && ::GetAncestor(hWndActive, GA_ROOTOWNER) == pPrincipale->m_hWnd)
        SetFocus();
}

void CView::OnPaint()
{
    CPaintDC clDC(this);
    OnPrepareDC(&clDC);
    OnDraw(&clDC);
}

int CView::OnMouseActivate(CWnd* pDesktopWnd, UINT nHitTest, UINT message)
{
    const int nResult = CWnd::OnMouseActivate(pDesktopWnd, nHitTest, message);
    if (nResult == MA_NOACTIVATE || nResult == MA_NOACTIVATEANDEAT) return nResult;
    CFrameWnd* pFrame = GetParentFrame();
    if (!pFrame) return nResult;
    const HWND hWndFocus = ::GetFocus();
    // A click on the active view, while the focus is neither on it nor on a child of it, calls
    // OnActivateView directly to fetch the focus back. Otherwise the frame is told which view is
    // active now.
    if (pFrame->GetActiveView() == this && m_hWnd != hWndFocus && !::IsChild(m_hWnd, hWndFocus))
        OnActivateView(TRUE, this, this); // the view was active, but something else had the focus
    else
        pFrame->SetActiveView(this);
    return nResult;
}

BOOL CView::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The view and its own handlers come first; the document is asked just when they decline.
    return CWnd::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo) ||
           (m_pDocument && m_pDocument->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo));
}

BOOL CView::OnScroll(UINT, UINT, BOOL) { return FALSE; }
BOOL CView::OnScrollBy(SIZE, BOOL) { return FALSE; }

DROPEFFECT CView::OnDragEnter(COleDataObject*, DWORD, POINT) { return DROPEFFECT_NONE; }
DROPEFFECT CView::OnDragOver(COleDataObject*, DWORD, POINT) { return DROPEFFECT_NONE; }
BOOL CView::OnDrop(COleDataObject*, DROPEFFECT, POINT) { return FALSE; }
DROPEFFECT CView::OnDropEx(COleDataObject*, DROPEFFECT, DROPEFFECT, POINT) { return static_cast<DROPEFFECT>(-1); }
DROPEFFECT CView::OnDragScroll(DWORD, POINT) { return DROPEFFECT_SCROLL; }

// ---- Scrolling: sizes and bars --------------------------------------------------------------------------------------

const SIZE CScrollView::sizeDefault = {0, 0};

// Sizes are in pixels, and a zero page or line is a tenth of the next larger unit: a total of 2000
// gives pages of 200 and lines of 20. Without a window the values are merely stored, and the first
// WM_SIZE sets up the bars.
void CScrollView::SetScrollSizes(int nMapMode, SIZE sizeTotal, const SIZE& sizePage, const SIZE& sizeLine)
{
    const bool bRepeint = std::exchange(m_nMapMode, nMapMode) != nMapMode;
    m_totalDev = sizeTotal;
    m_pageDev = {sizePage.cx ? sizePage.cx : sizeTotal.cx / 10, sizePage.cy ? sizePage.cy : sizeTotal.cy / 10};
    m_lineDev = {sizeLine.cx ? sizeLine.cx : m_pageDev.cx / 10, sizeLine.cy ? sizeLine.cy : m_pageDev.cy / 10};
    if (!m_hWnd) return;
    UpdateBars();
    if (bRepeint) Invalidate();
}

void CScrollView::CheckScrollBars(BOOL& bHasHorzBar, BOOL& bHasVertBar) const
{
    bHasHorzBar = (GetStyle() & WS_HSCROLL) != 0;
    bHasVertBar = (GetStyle() & WS_VSCROLL) != 0;
}

// Gives the client area as it would be with no bars, by adding back those that are there now.
// UpdateBars can so decide from the same numbers whatever is showing. sizeSb holds the width of
// the vertical bar and the height of the horizontal one.
BOOL CScrollView::GetTrueClientSize(SIZE& size, SIZE& sizeSb)
{
    RECT rc;
    GetClientRect(&rc);
    sizeSb = {::GetSystemMetrics(SM_CXVSCROLL), ::GetSystemMetrics(SM_CYHSCROLL)};
    size = {rc.right, rc.bottom};
    if (GetStyle() & WS_VSCROLL) size.cx += sizeSb.cx;
    if (GetStyle() & WS_HSCROLL) size.cy += sizeSb.cy;
    return size.cx > sizeSb.cx && size.cy > sizeSb.cy; // room for bars
}

void CScrollView::UpdateBars()
{
    if (m_bInsideUpdate) return; // a bar that comes or goes changes the client area
    m_bInsideUpdate = TRUE;
    SIZE szClient, szBarre;
    const bool bPlace = GetTrueClientSize(szClient, szBarre);
    bool bHorz = bPlace && m_totalDev.cx > szClient.cx;
    const bool bVert = bPlace && m_totalDev.cy > szClient.cy - (bHorz ? szBarre.cy : 0);
    // With a client area of 100 by 100, bars of 16 and content of 95 by 120, the width fits at
    // first. The vertical bar then leaves 84, and the horizontal one is needed after all.
    if (bVert) bHorz = m_totalDev.cx > szClient.cx - szBarre.cx; // the one takes room from the other
    if (bHorz) szClient.cy -= szBarre.cy;
    if (bVert) szClient.cx -= szBarre.cx;

    const POINT ptMax{bHorz ? std::max(0, m_totalDev.cx - szClient.cx) : 0,
                      bVert ? std::max(0, m_totalDev.cy - szClient.cy) : 0};
    const POINT ptAvant = GetDeviceScrollPosition();
    const POINT pt{std::min(ptAvant.x, ptMax.x), std::min(ptAvant.y, ptMax.y)};
    // Done while the old range still holds. A smaller range set first would make Windows pull the
    // position in by itself, and the pixels would stay where they were.
    if (pt != ptAvant) Defile(pt);

    const auto Barre = [this](int nBar, bool bMontre, int nTotal, int nPage) {
        ShowScrollBar(nBar, bMontre);
        SCROLLINFO stInfo{};
        stInfo.fMask = SIF_RANGE | SIF_PAGE;
        // Range and page are set so that the last position shows the end of the content: 95 over a
        // page of 84 ends at 11. A hidden bar gets an empty range, which keeps its position at 0.
        stInfo.nMax = bMontre ? nTotal - 1 : 0;
        stInfo.nPage = bMontre ? nPage : 0;
        SetScrollInfo(nBar, &stInfo);
    };
    Barre(SB_HORZ, bHorz, m_totalDev.cx, szClient.cx);
    Barre(SB_VERT, bVert, m_totalDev.cy, szClient.cy);
    m_bInsideUpdate = FALSE;
}

void CScrollView::OnSize(UINT nType, int, int)
{
    Default();
    // A minimised window has no client area, and adapting to that would lose the scroll position.
    if (nType != SIZE_MINIMIZED) UpdateBars();
}

void CScrollView::CalcWindowRect(RECT* lpClientRect, UINT nAdjustType)
{
    CView::CalcWindowRect(lpClientRect, nAdjustType);
    if (nAdjustType == 0) return;
    if (GetStyle() & WS_VSCROLL) lpClientRect->right += ::GetSystemMetrics(SM_CXVSCROLL);
    if (GetStyle() & WS_HSCROLL) lpClientRect->bottom += ::GetSystemMetrics(SM_CYHSCROLL);
}

// Adds the difference between content and client area to the outer size of the frame, so
// SetScrollSizes must have run before.
void CScrollView::ResizeParentToFit(BOOL bShrinkOnly)
{
    CFrameWnd* pFrame = GetParentFrame();
    if (!pFrame) return;
    SIZE szClient, szBarre;
    GetTrueClientSize(szClient, szBarre);
    SIZE szPlus{m_totalDev.cx - szClient.cx, m_totalDev.cy - szClient.cy};
    if (bShrinkOnly) szPlus = {std::min(szPlus.cx, 0), std::min(szPlus.cy, 0)};
    RECT rc, rcZone;
    pFrame->GetWindowRect(&rc);
    // Larger than the area around it, the frame is about to be cut there, and needs room for a scroll bar.
    if (const CWnd* pZone = pFrame->GetStyle() & WS_CHILD ? pFrame->GetParent() : nullptr) {
        pZone->GetClientRect(&rcZone);
        // The directions cross over: too high calls for a vertical bar, which costs width, and too
        // wide for a horizontal one, which costs height.
        const bool bHaut = rc.nHauteur() + szPlus.cy > rcZone.bottom, bLarge = rc.nLargeur() + szPlus.cx > rcZone.right;
        szPlus.cx += bHaut ? szBarre.cx : 0;
        szPlus.cy += bLarge ? szBarre.cy : 0;
    }
    pFrame->SetWindowPos(nullptr, 0, 0, rc.nLargeur() + szPlus.cx, rc.nHauteur() + szPlus.cy,
                         SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// ---- Scrolling: moving ----------------------------------------------------------------------------------------------

void CScrollView::Defile(POINT pt)
{
    // Expects a position within the limits; the callers clamp it. The old one is read before the
    // bars change, because the shift is old minus new: going from 0 to 20 moves the contents by
    // -20.
    const POINT ptAvant = GetDeviceScrollPosition();
    if (pt == ptAvant) return;
    SetScrollPos(SB_HORZ, pt.x);
    SetScrollPos(SB_VERT, pt.y);
    ScrollWindow(ptAvant.x - pt.x, ptAvant.y - pt.y);
}

void CScrollView::ScrollToPosition(POINT pt)
{
    Defile({std::clamp(pt.x, 0, GetScrollLimit(SB_HORZ)), std::clamp(pt.y, 0, GetScrollLimit(SB_VERT))});
}

void CScrollView::OnPrepareDC(CDC* pDC, void*)
{
    pDC->SetMapMode(m_nMapMode);
    const POINT pt = GetDeviceScrollPosition();
    // The viewport origin is in pixels like the position, so this holds in whatever mapping mode
    // was set above.
    pDC->SetViewportOrg(-pt.x, -pt.y);
}

BOOL CScrollView::OnScrollBy(SIZE sizeScroll, BOOL bDoScroll)
{
    BOOL bHorz, bVert;
    CheckScrollBars(bHorz, bVert);
    const auto nNouvelle = [this](int nBar, BOOL bBarre, int nAvant, int nPlus) {
        if (!bBarre) return nAvant;
        // In 64 bits, since SB_BOTTOM adds INT_MAX to the position and would overflow an int. The
        // clamp then brings it to the limit.
        const LONGLONG nApres = static_cast<LONGLONG>(nAvant) + nPlus;
        return static_cast<int>(std::clamp<LONGLONG>(nApres, 0, GetScrollLimit(nBar)));
    };
    const POINT ptAvant = GetDeviceScrollPosition();
    const POINT pt{nNouvelle(SB_HORZ, bHorz, ptAvant.x, sizeScroll.cx),
                   nNouvelle(SB_VERT, bVert, ptAvant.y, sizeScroll.cy)};
    if (pt == ptAvant) return FALSE;
    // With bDoScroll FALSE the caller just learns whether there is anywhere left to go.
    if (bDoScroll) Defile(pt);
    return TRUE;
}

BOOL CScrollView::OnScroll(UINT nScrollCode, UINT nPos, BOOL bDoScroll)
{
    // A code for each direction; 0xFF is none.
    const auto nPlus = [nPos](UINT nCode, int nAvant, int nLigne, int nPage) -> int {
        switch (nCode) {
        case SB_TOP:
            return -nAvant;
        case SB_BOTTOM:
            return INT_MAX;
        case SB_LINEUP:
            return -nLigne;
        case SB_LINEDOWN:
            return nLigne;
        case SB_PAGEUP:
            return -nPage;
        case SB_PAGEDOWN:
            return nPage;
        case SB_THUMBTRACK:
            // Each branch answers with a distance, not a target: a thumb at 300 with the position
            // at 120 gives 180.
            return static_cast<int>(nPos) - nAvant;
        default:
            return 0;
        }
    };
    const POINT ptAvant = GetDeviceScrollPosition();
    const SIZE sz{nPlus(LOBYTE(nScrollCode), ptAvant.x, m_lineDev.cx, m_pageDev.cx),
                  nPlus(HIBYTE(nScrollCode), ptAvant.y, m_lineDev.cy, m_pageDev.cy)};
    const BOOL bResult = OnScrollBy(sz, bDoScroll);
    // Paints the uncovered strip at once, so the contents keep up while the thumb is dragged.
    if (bResult && bDoScroll) UpdateWindow();
    return bResult;
}

void CScrollView::OnHScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar)
{
    if (pScrollBar) return CView::OnHScroll(nSBCode, nPos, pScrollBar); // a control, not the view's own
    OnScroll(MAKEWORD(static_cast<int>(nSBCode), 0xFF), nPosition(SB_HORZ, nSBCode, nPos));
}

void CScrollView::OnVScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar)
{
    if (pScrollBar) return CView::OnVScroll(nSBCode, nPos, pScrollBar);
    OnScroll(MAKEWORD(0xFF, static_cast<int>(nSBCode)), nPosition(SB_VERT, nSBCode, nPos));
}

UINT CScrollView::nPosition(int nBar, UINT nSBCode, UINT nPos) const
{
    // The message has room for 16 bits of it only.
    SCROLLINFO stInfo{};
    // Asked for during tracking alone; for the other codes, or when the call fails, the message's
    // own number stands.
    const bool bSuivi = nSBCode == SB_THUMBTRACK && GetScrollInfo(nBar, &stInfo, SIF_TRACKPOS);
    return bSuivi ? static_cast<UINT>(stInfo.nTrackPos) : nPos;
}

BOOL CScrollView::OnMouseWheel(UINT, short zDelta, POINT)
{
    BOOL bHorz, bVert;
    CheckScrollBars(bHorz, bVert);
    if (!bHorz && !bVert) return FALSE;
    UINT nLignes = 3;
    ::SystemParametersInfoW(SPI_GETWHEELSCROLLLINES, 0, &nLignes, 0);
    // Turning away from the user is positive and goes up, hence the minus. One notch of 120 with 3
    // lines of 20 pixels gives -60, and a third of a notch -20.
    const auto nPlus = [&](int nLigne) { return ::MulDiv(-zDelta, static_cast<int>(nLignes) * nLigne, WHEEL_DELTA); };
    // The vertical bar has precedence; the wheel moves sideways just when there is no other bar.
    OnScrollBy(bVert ? SIZE{0, nPlus(m_lineDev.cy)} : SIZE{nPlus(m_lineDev.cx), 0});
    return TRUE;
}
