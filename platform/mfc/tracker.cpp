/*
 * Shows a rectangle with handles and lets the mouse resize or move it. The geometry part works out
 * from m_rect and m_nStyle where the handles lie and which of them a point hits; drawing and
 * tracking both rest on it. Track and TrackRubberBand lead into TrackHandle, which runs its own
 * message loop, changes the sides of m_rect in place and has DrawTrackerRect keep a drag frame on
 * the screen. Since m_rect may be turned over, a handle's number names the sides it moves, not the
 * place where it is seen.
 */
#include "platform/mfc/frame.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"

#include <cstdlib>
#include <utility>

namespace {

// PtInRect finds no point in a rectangle that is turned over, and inflating one would shrink it,
// so geometry and drawing go through this first.
RECT rcNormalise(RECT rc)
{
    if (rc.left > rc.right) std::swap(rc.left, rc.right);
    if (rc.top > rc.bottom) std::swap(rc.top, rc.bottom);
    return rc;
}

RECT rcGonfle(RECT rc, int n)
{
    ::InflateRect(&rc, n, n);
    return rc;
}

// For each handle the sides that it moves, and its number when the rectangle is turned over.
struct stPOIGNEE
{
    // Null where the handle leaves that axis alone: the one in the middle of the top has no pX and
    // so never changes the width.
    LONG RECT::*pX;
    LONG RECT::*pY;
    int nMiroirX, nMiroirY;
    UINT nCurseur;
};
// The index is the handle's number: corners 0 to 3 clockwise from the top left, then the middles
// of top, right, bottom and left. Entry 8 moves the whole; it shifts left and top, and TrackHandle
// brings the other two sides after them.
constexpr stPOIGNEE s_tabPoignees[] = {
    {&RECT::left, &RECT::top, 1, 3, IDC_SIZENWSE},     {&RECT::right, &RECT::top, 0, 2, IDC_SIZENESW},
    {&RECT::right, &RECT::bottom, 3, 1, IDC_SIZENWSE}, {&RECT::left, &RECT::bottom, 2, 0, IDC_SIZENESW},
    {nullptr, &RECT::top, 4, 6, IDC_SIZENS},           {&RECT::right, nullptr, 7, 5, IDC_SIZEWE},
    {nullptr, &RECT::bottom, 6, 4, IDC_SIZENS},        {&RECT::left, nullptr, 5, 7, IDC_SIZEWE},
    {&RECT::left, &RECT::top, 8, 8, IDC_SIZEALL},
};
// Leaves out entry 8, so loops over the handles skip the move, while GetModifyPointers may use
// this very number as its highest index.
constexpr int NB_POIGNEES = 8;

} // namespace

// ---- Geometry -------------------------------------------------------------------------------------------------------

int CRectTracker::GetHandleSize(const RECT* lpRect) const
{
    if (m_nStyle & resizeOutside) return m_nHandleSize;
    // Inside, two of them must fit along each side.
    const RECT& rc = lpRect ? *lpRect : m_rect;
    const int nCote = std::min(std::abs(rc.nLargeur()), std::abs(rc.nHauteur()));
    // With m_nHandleSize 8 and a shorter side of 10 this gives 5: opposite handles touch but do
    // not overlap.
    return std::min(m_nHandleSize, nCote / 2);
}

void CRectTracker::GetTrueRect(RECT* lpTrueRect) const
{
    int nMarge = 0;
    // Size 6 gives a margin of 5, so handles outside overlap the rectangle by one pixel; with a
    // line the margin is 6 and they cover the line instead.
    if (m_nStyle & (resizeOutside | hatchedBorder)) nMarge += GetHandleSize() - 1;
    if (m_nStyle & (solidLine | dottedLine)) nMarge++;
    *lpTrueRect = rcGonfle(rcNormalise(m_rect), nMarge);
}

// Turns a number that names sides into the one that names the place on the screen. With left
// beyond right, handle 0 is seen at the top right, as 1; with top beyond bottom as well, 1 becomes
// 2. hitMiddle and the negative codes pass through unchanged.
int CRectTracker::NormalizeHit(int nHandle) const
{
    if (nHandle < 0 || nHandle >= NB_POIGNEES) return nHandle;
    if (m_rect.left > m_rect.right) nHandle = s_tabPoignees[nHandle].nMiroirX;
    if (m_rect.top > m_rect.bottom) nHandle = s_tabPoignees[nHandle].nMiroirY;
    return nHandle;
}

void CRectTracker::GetHandleRect(int nHandle, RECT* pHandleRect) const
{
    const int nTaille = GetHandleSize();
    int nMarge = m_nStyle & (solidLine | dottedLine) ? 1 : 0;
    if (m_nStyle & resizeOutside) nMarge += nTaille - 1;
    const RECT rc = rcGonfle(rcNormalise(m_rect), nMarge);

    const stPOIGNEE& stPoignee = s_tabPoignees[std::clamp(NormalizeHit(nHandle), 0, NB_POIGNEES - 1)];
    const auto nPlace = [nTaille](LONG nDebut, LONG nFin, bool bDebut, bool bFin) {
        // A handle that moves neither side of this axis is centred: from 0 to 100 with size 6 it
        // starts at 47.
        return bDebut ? nDebut : bFin ? nFin - nTaille : nDebut + (nFin - nDebut - nTaille) / 2;
    };
    const int x = nPlace(rc.left, rc.right, stPoignee.pX == &RECT::left, stPoignee.pX == &RECT::right);
    const int y = nPlace(rc.top, rc.bottom, stPoignee.pY == &RECT::top, stPoignee.pY == &RECT::bottom);
    *pHandleRect = {x, y, x + nTaille, y + nTaille};
}

UINT CRectTracker::GetHandleMask() const
{
    // Along a side too short for three handles, the middle one goes.
    UINT nMasque = 0x0F;
    // Outside, the corner handles lie beyond the side, so it need only exceed one handle; inside,
    // it holds all three. For size 6 the limits are 6 and 18.
    const int nPlace = m_nStyle & resizeOutside ? m_nHandleSize : m_nHandleSize * 3;
    // Bit i stands for handle i: 0x50 is 4 and 6, which need width, and 0xA0 below is 5 and 7,
    // which need height.
    if (std::abs(m_rect.nLargeur()) > nPlace) nMasque |= 0x50;
    if (std::abs(m_rect.nHauteur()) > nPlace) nMasque |= 0xA0;
    return nMasque;
}

int CRectTracker::HitTestHandles(POINT point) const
{
    RECT rc;
    GetTrueRect(&rc);
    if (!::PtInRect(&rc, point)) return hitNothing;
    const UINT nMasque = m_nStyle & (resizeInside | resizeOutside) ? GetHandleMask() : 0;
    for (int i = 0; i < NB_POIGNEES; i++) {
        GetHandleRect(i, &rc);
        // Corners have the lower numbers, so they win where handles overlap. The result names
        // sides of m_rect and suits GetModifyPointers as it is; only the cursor needs
        // NormalizeHit.
        if ((nMasque >> i & 1) && ::PtInRect(&rc, point)) return i;
    }
    if (m_nStyle & hatchedBorder) return hitMiddle;
    // One pixel more, so that the line around the rectangle counts as its middle. The gaps between
    // outside handles still hit nothing.
    rc = rcGonfle(rcNormalise(m_rect), 1);
    return ::PtInRect(&rc, point) ? hitMiddle : hitNothing;
}

int CRectTracker::HitTest(POINT point) const { return HitTestHandles(point); }

// Gives pointers into m_rect for the sides that move, and turns the point in px and py into its
// distance from them. Left at 20 and a click at 23 leave 3; with the mouse at 50 TrackHandle then
// puts left at 47, so the side does not jump to the cursor.
void CRectTracker::GetModifyPointers(int nHandle, int** ppx, int** ppy, int* px, int* py)
{
    const stPOIGNEE& stPoignee = s_tabPoignees[std::clamp(nHandle, 0, NB_POIGNEES)];
    int* pX = stPoignee.pX ? &(m_rect.*stPoignee.pX) : nullptr;
    int* pY = stPoignee.pY ? &(m_rect.*stPoignee.pY) : nullptr;
    if (px && pX) *px -= *pX;
    if (py && pY) *py -= *pY;
    if (ppx) *ppx = pX;
    if (ppy) *ppy = pY;
}

void CRectTracker::AdjustRect(int nHandle, RECT* lpRect)
{
    if (nHandle < 0 || nHandle >= NB_POIGNEES) return;
    // Too small a side grows again, away from the one that stays.
    const auto Ajuste = [this](LONG& nDebut, LONG& nFin, bool bDebutBouge, int nMin) {
        const int nTaille = nFin - nDebut;
        if (m_bAllowInvert ? std::abs(nTaille) >= nMin : nTaille >= nMin) return;
        // Keeps the direction of a side that is turned over: with a minimum of 10, a width of -4
        // becomes -10. Without inversion any negative width becomes +10, which stops the moving
        // side short of the fixed one.
        const int nVoulue = m_bAllowInvert && nTaille < 0 ? -nMin : nMin;
        if (bDebutBouge)
            nDebut = nFin - nVoulue;
        else
            nFin = nDebut + nVoulue;
    };
    const stPOIGNEE& stPoignee = s_tabPoignees[nHandle];
    if (stPoignee.pX) Ajuste(lpRect->left, lpRect->right, stPoignee.pX == &RECT::left, m_sizeMin.cx);
    if (stPoignee.pY) Ajuste(lpRect->top, lpRect->bottom, stPoignee.pY == &RECT::top, m_sizeMin.cy);
}

// Runs after the old frame is marked for erasing and before the new one is drawn. m_rect is new
// already, the argument is the former one, and an override may still correct m_rect.
void CRectTracker::OnChangedRect(const RECT&) {}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CRectTracker::Draw(CDC* pDC) const
{
    pDC->SaveDC();
    // m_rect is in pixels of the client area, so the caller's mapping and origins are put aside
    // until the RestoreDC at the end.
    pDC->SetMapMode(MM_TEXT);
    pDC->SetViewportOrg(0, 0);
    pDC->SetWindowOrg(0, 0);
    pDC->SetBkMode(TRANSPARENT);

    const RECT rc = rcNormalise(m_rect);
    if (m_nStyle & (solidLine | dottedLine)) {
        CPen clPen(m_nStyle & dottedLine ? PS_DOT : PS_SOLID, 0, ::GetSysColor(COLOR_WINDOWTEXT));
        pDC->SelectObject(&clPen);
        pDC->SelectStockObject(NULL_BRUSH);
        const RECT rcLigne = rcGonfle(rc, 1);
        pDC->Rectangle(&rcLigne);
        // Takes clPen out of the device context before it is destroyed, since GDI does not delete
        // a pen that is still selected.
        pDC->SelectStockObject(BLACK_PEN);
    }
    if (m_nStyle & (hatchInside | hatchedBorder)) {
        CBrush clHachure(HS_BDIAGONAL, ::GetSysColor(COLOR_WINDOWTEXT));
        RECT rcVraie;
        GetTrueRect(&rcVraie);
        pDC->SaveDC();
        // Keeps the hatching to the border. The inner SaveDC pair lifts this clipping again, or
        // the handles inside would vanish.
        if (!(m_nStyle & hatchInside)) pDC->ExcludeClipRect(&rc);
        pDC->FillRect(m_nStyle & hatchedBorder ? &rcVraie : &rc, &clHachure);
        pDC->RestoreDC(-1);
    }
    if (m_nStyle & (resizeInside | resizeOutside)) {
        const UINT nMasque = GetHandleMask();
        for (int i = 0; i < NB_POIGNEES; i++) {
            RECT rcPoignee;
            GetHandleRect(i, &rcPoignee);
            if (nMasque >> i & 1) pDC->FillSolidRect(&rcPoignee, ::GetSysColor(COLOR_WINDOWTEXT));
        }
    }
    pDC->RestoreDC(-1);
}

void CRectTracker::DrawTrackerRect(const RECT* lpRect, CWnd* pWndClipTo, CDC* pDC, CWnd* pWnd)
{
    if (m_bErase && m_sizeLast.cy < 1) return; // nothing was drawn yet
    RECT rc = rcNormalise(*lpRect);
    if (pWndClipTo) pWnd->MapWindowPoints(pWndClipTo, &rc);
    const SIZE szTrait = m_bFinalErase ? SIZE{0, 0} : SIZE{1, 1};
    // An ordinary erase draws nothing and just notes the old frame; the next call wipes it and
    // draws the new one in a single step, without flicker. The final erase has thickness 0, so
    // that the old frame goes and no new one comes.
    if (m_bFinalErase || !m_bErase) pDC->DrawDragRect(&rc, szTrait, &m_rectLast, m_sizeLast);
    m_rectLast = rc;
    m_sizeLast = szTrait;
}

BOOL CRectTracker::SetCursor(CWnd* pWnd, UINT nHitTest) const
{
    if (nHitTest != static_cast<UINT>(HTCLIENT)) return FALSE;
    POINT pt;
    ::GetCursorPos(&pt);
    pWnd->ScreenToClient(&pt);
    // The arrow must fit the corner where the handle is seen, hence the normalised number here.
    const int nHandle = NormalizeHit(HitTestHandles(pt));
    if (nHandle < 0) return FALSE;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(s_tabPoignees[nHandle].nCurseur)));
    return TRUE;
}

// ---- Tracking -------------------------------------------------------------------------------------------------------

BOOL CRectTracker::Track(CWnd* pWnd, POINT point, BOOL bAllowInvert, CWnd* pWndClipTo)
{
    const int nHandle = HitTestHandles(point);
    if (nHandle < 0) return FALSE;
    m_bAllowInvert = bAllowInvert;
    return TrackHandle(nHandle, pWnd, point, pWndClipTo);
}

BOOL CRectTracker::TrackRubberBand(CWnd* pWnd, POINT point, BOOL bAllowInvert)
{
    m_bAllowInvert = bAllowInvert;
    // Starts empty at the point, so the offsets come out as 0 and the right and bottom sides
    // follow the mouse exactly.
    m_rect = {point.x, point.y, point.x, point.y};
    return TrackHandle(hitBottomRight, pWnd, point, nullptr);
}

namespace {

// What a drag holds for as long as it runs: the mouse, and a frame to be wiped out.
class CPriseSouris
{
public:
    explicit CPriseSouris(CWnd& clWnd) : m_hWnd(clWnd.m_hWnd) { clWnd.SetCapture(); }
    ~CPriseSouris()
    {
        // Another window may have taken the mouse meanwhile; releasing it then would take it away
        // from that one.
        if (bTenue()) ::ReleaseCapture();
    }
    CPriseSouris(const CPriseSouris&) = delete;
    CPriseSouris& operator=(const CPriseSouris&) = delete;
    bool bTenue() const { return ::GetCapture() == m_hWnd; }

private:
    HWND m_hWnd;
};

} // namespace

BOOL CRectTracker::TrackHandle(int nHandle, CWnd* pWnd, POINT point, CWnd* pWndClipTo)
{
    if (::GetCapture()) return FALSE;
    const CPriseSouris clPrise(*pWnd);
    // Pending painting is done first, as it would otherwise run over the drag frame later and
    // leave pieces of it behind.
    pWnd->UpdateWindow();
    if (pWndClipTo) pWndClipTo->UpdateWindow();

    const RECT rcDebut = m_rect;
    const SIZE szDebut = rcDebut.GetTaille();
    int *px, *py, nDecalageX = point.x, nDecalageY = point.y;
    GetModifyPointers(nHandle, &px, &py, &nDecalageX, &nDecalageY);
    m_sizeLast = {};

    CClientDC clDC(pWndClipTo ? pWndClipTo : pWnd);
    const auto Dessine = [&](const RECT& rc, BOOL bEfface) {
        m_bErase = bEfface;
        DrawTrackerRect(&rc, pWndClipTo, &clDC, pWnd);
    };
    bool bBouge = false, bAnnule = false;
    for (bool bFin = false; !bFin && !bAnnule;) {
        MSG stMessage;
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam)); // the loops outside want it too
            bAnnule = true;
        } else if (!clPrise.bTenue()) {
            ::DispatchMessageW(&stMessage);
            bAnnule = true;
        } else if (stMessage.message == WM_RBUTTONDOWN || bToucheRenonce(stMessage)) {
            bAnnule = true;
        } else if (stMessage.message == WM_MOUSEMOVE || stMessage.message == WM_LBUTTONUP) {
            const RECT rcAvant = m_rect;
            // The macro keeps the sign: with the mouse captured, positions left of or above the
            // client area are negative.
            if (px) *px = GET_X_LPARAM(stMessage.lParam) - nDecalageX;
            if (py) *py = GET_Y_LPARAM(stMessage.lParam) - nDecalageY;
            if (nHandle == hitMiddle) m_rect.right = m_rect.left + szDebut.cx, m_rect.bottom = m_rect.top + szDebut.cy;
            AdjustRect(nHandle, &m_rect);

            m_bFinalErase = bFin = stMessage.message == WM_LBUTTONUP;
            // Without a change there is nothing to redraw, but the release of the button must go
            // on, to wipe the last frame.
            if (!bFin && m_rect == rcAvant) continue;
            if (bBouge) Dessine(rcAvant, TRUE);
            OnChangedRect(rcAvant);
            // Compared afresh because OnChangedRect may have put the rectangle back.
            bBouge = bBouge || m_rect != rcAvant;
            if (!bFin && m_rect != rcAvant) Dessine(m_rect, FALSE);
        } else if (stMessage.message != WM_KEYDOWN)
            ::DispatchMessageW(&stMessage);
    }
    if (bAnnule) {
        m_bFinalErase = TRUE;
        if (bBouge) Dessine(m_rect, TRUE);
        // Giving up restores the start, so the result below is FALSE, as it is for a click that
        // moved nothing.
        m_rect = rcDebut;
    }
    m_bErase = m_bFinalErase = FALSE;
    return m_rect != rcDebut;
}
