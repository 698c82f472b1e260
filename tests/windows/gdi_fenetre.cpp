/*
 * Checks how parent and child windows repaint through the Win32 painting calls, by reading back
 * single pixels. The window procedure answers WM_PAINT with the colour last put into s_crPeinture
 * and leaves the box of the requested area in s_rcAPeindre. So the test sets the colour before
 * UpdateWindow brings on the paint, and reads the box right after it.
 */
#include "platform/windows/desk.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <gtest/gtest.h>

namespace {

constexpr COLORREF PREMIERE = RGB(200, 0, 0), SECONDE = RGB(0, 0, 200);
COLORREF s_crPeinture;
RECT s_rcAPeindre;

// Paints as the views do: off screen, clipped to what the system asks for, then in one copy.
void Peint(HWND hWnd)
{
    PAINTSTRUCT ps;
    const HDC hDC = BeginPaint(hWnd, &ps);
    RECT rc;
    GetClientRect(hWnd, &rc);
    const HDC hMem = CreateCompatibleDC(hDC);
    const HBITMAP hBitmap = CreateCompatibleBitmap(hDC, rc.right, rc.bottom);
    SelectObject(hMem, hBitmap);

    const HRGN hRgn = CreateRectRgn(0, 0, 0, 0);
    EXPECT_EQ(GetRandomRgn(hDC, hRgn, SYSRGN), 1);
    // SYSRGN comes in screen coordinates, so mapping the screen's origin into the window gives the
    // shift. With the client area at (70, 50), pt becomes (-70, -50) and a region starting at (80,
    // 62) moves to (10, 12).
    POINT pt{};
    MapWindowPoints(nullptr, hWnd, &pt, 1);
    OffsetRgn(hRgn, pt.x, pt.y);
    SelectClipRgn(hMem, hRgn);
    GetRgnBox(hRgn, &s_rcAPeindre);

    const HBRUSH hBrosse = CreateSolidBrush(s_crPeinture);
    FillRect(hMem, &rc, hBrosse);
    // The whole bitmap is copied though only its clipped part was filled; the clipping BeginPaint
    // set on hDC keeps the rest off the window.
    BitBlt(hDC, 0, 0, rc.right, rc.bottom, hMem, 0, 0, SRCCOPY);
    for (const HGDIOBJ h : {HGDIOBJ(hBrosse), HGDIOBJ(hRgn), HGDIOBJ(hBitmap)}) DeleteObject(h);
    DeleteDC(hMem);
    EndPaint(hWnd, &ps);
}

LRESULT Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg != WM_PAINT) return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    Peint(hWnd);
    return 0;
}

} // namespace

TEST(GdiFenetre, PeintCeQuiEstDemande)
{
    bureau::Commence();
    WNDCLASSW classe{};
    classe.lpfnWndProc = Procedure;
    classe.lpszClassName = u"EssaiGdi";
    classe.style = CS_OWNDC;
    RegisterClassW(&classe);
    const HWND hParent = CreateWindowExW(0, u"EssaiGdi", u"", WS_POPUP | WS_VISIBLE, 50, 40, 200, 100, nullptr, nullptr,
                                         nullptr, nullptr);
    const HWND hWnd = CreateWindowExW(0, u"EssaiGdi", u"", WS_CHILD | WS_VISIBLE, 20, 10, 100, 80, hParent, nullptr,
                                      nullptr, nullptr);
    s_crPeinture = PREMIERE;
    UpdateWindow(hParent);
    UpdateWindow(hWnd);
    EXPECT_EQ(s_rcAPeindre, (RECT{0, 0, 100, 80}));

    s_crPeinture = SECONDE;
    const RECT rc{10, 12, 30, 40};
    InvalidateRect(hWnd, &rc, FALSE);
    UpdateWindow(hWnd);
    EXPECT_EQ(s_rcAPeindre, rc);
    // Right and bottom edges are exclusive: x = 10 is repainted, 9 and 30 are not.
    EXPECT_EQ(bureau::nPixel(hWnd, 10, 12), SECONDE);
    EXPECT_EQ(bureau::nPixel(hWnd, 9, 12), PREMIERE);
    EXPECT_EQ(bureau::nPixel(hWnd, 30, 39), PREMIERE);

    // Windows that paint after those inside them leave them alone, also where only one between them clips children out.
    const HWND hBoite = CreateWindowExW(0, u"EssaiGdi", u"", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 130, 10, 60, 60,
                                        hParent, nullptr, nullptr, nullptr);
    const HWND hDedans =
        CreateWindowExW(0, u"EssaiGdi", u"", WS_CHILD | WS_VISIBLE, 10, 10, 40, 40, hBoite, nullptr, nullptr, nullptr);
    RedrawWindow(hParent, nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN);
    s_crPeinture = PREMIERE;
    UpdateWindow(hDedans);
    s_crPeinture = SECONDE;
    UpdateWindow(hParent);
    // hDedans starts at (10, 10) in a box at (130, 10), thus at (140, 20) in hParent; x = 139 is
    // still the box.
    EXPECT_EQ(bureau::nPixel(hParent, 139, 20), SECONDE);
    EXPECT_EQ(bureau::nPixel(hParent, 140, 20), PREMIERE);
    DestroyWindow(hBoite);

    // The window's own DC keeps its state, also when the window moves and grows.
    HDC hDC = GetDC(hWnd);
    SetWindowOrgEx(hDC, -5, -6, nullptr);
    ReleaseDC(hWnd, hDC);
    SetWindowPos(hParent, nullptr, 70, 60, 300, 200, SWP_NOZORDER);
    SetWindowPos(hWnd, nullptr, 40, 30, 0, 0, SWP_NOZORDER | SWP_NOSIZE);
    UpdateWindow(hWnd);
    hDC = GetDC(hWnd);
    POINT pt;
    GetWindowOrgEx(hDC, &pt);
    EXPECT_EQ(pt, (POINT{-5, -6}));
    // With the origin at (-5, -6), logical (0, 0) falls on device (5, 6). The colour is one off
    // PREMIERE, so no earlier paint can pass for it.
    SetPixel(hDC, 0, 0, PREMIERE + 1);
    EXPECT_EQ(bureau::nPixel(hWnd, 5, 6), PREMIERE + 1);
    ReleaseDC(hWnd, hDC);
    DestroyWindow(hParent);
    // Destroying the parent destroys the child as well, and its own DC with it.
    EXPECT_EQ(GetObjectType(hDC), 0u);
    EXPECT_EQ(bureau::sBilan(), "");
}
