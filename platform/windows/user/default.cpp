/*
 * Supplies the answers to messages that a window procedure hands on. DefWindowProcW finds the
 * window's record and picks a helper by message: frame, text, printing, colours, placing, and the
 * rest to EntreeParDefaut. Many answers are new messages to the same window or its parent, so the
 * program's own procedure can step in between; Alt+F4 passes through WM_SYSCOMMAND and WM_CLOSE
 * before DestroyWindow. Such a message can also destroy the window, which is why AnnoncePlace and
 * Imprime look the record up again by handle after sending.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/canvas.h"
#include "platform/windows/user/window.h"

#include <algorithm>

// What a window does with messages that its procedure leaves alone.

namespace {
// Lengths count UTF-16 units without the closing zero, both in the answers and in the stored text.
LRESULT TexteParDefaut(CFenetre& fen, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg == WM_GETTEXTLENGTH) return static_cast<LRESULT>(fen.sTexte.size());
    if (uMsg == WM_GETTEXT) {
        const auto psz = reinterpret_cast<LPWSTR>(lParam);
        if (!psz || !wParam) return 0;
        // wParam counts the place for the closing zero too: with room for 5, "Bonjour" gives four
        // units, psz[4] = 0 and the answer 4. A wParam of 0 has to be gone by now, or the
        // subtraction would wrap.
        const size_t n = std::min<size_t>(wParam - 1, fen.sTexte.size());
        std::copy_n(fen.sTexte.data(), n, psz);
        psz[n] = 0;
        return static_cast<LRESULT>(n);
    }
    // Only WM_SETTEXT gets this far; a null pointer empties the title.
    const auto psz = reinterpret_cast<LPCWSTR>(lParam);
    fen.sTexte = psz ? psz : u"";
    if (fen.pToile) fen.pToile->setWindowTitle(QString::fromStdU16String(fen.sTexte));
    // WS_CAPTION is two bits, WS_BORDER among them. Without the comparison a window with a mere
    // border would pass for one with a title.
    if ((fen.dwStyle & WS_CAPTION) == WS_CAPTION && bVisible(fen)) SendMessageW(fen.hWnd, WM_NCPAINT, 1, 0);
    return TRUE;
}

// The answer 0 tells the sender that the background is still to be erased, as with a class that
// has no brush. Filling the clip box keeps the work to the part being repainted.
LRESULT Efface(const CFenetre& fen, HDC hDC)
{
    const HBRUSH hFond = fen.pClasse->wc.hbrBackground;
    RECT rc;
    if (!hFond || !GetClipBox(hDC, &rc)) return 0;
    FillRect(hDC, &rc, hFond);
    return 1;
}

// Size limits, for windows whose frame can be dragged.
void Limite(const CFenetre& fen, WINDOWPOS& wp)
{
    if (!(fen.dwStyle & WS_THICKFRAME) || (fen.dwStyle & (WS_MINIMIZE | WS_MAXIMIZE)) || (wp.flags & SWP_NOSIZE))
        return;
    MINMAXINFO info{};
    // The defaults go in before the message, so a procedure may change one limit and leave the
    // others standing.
    info.ptMinTrackSize = {GetSystemMetrics(SM_CXMIN), GetSystemMetrics(SM_CYMIN)};
    info.ptMaxTrackSize = {32767, 32767};
    if ((fen.dwStyle & WS_CAPTION) != WS_CAPTION) info.ptMinTrackSize = {0, 0};
    SendMessageW(fen.hWnd, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&info));
    // std::clamp needs low <= high, and the procedure may have answered otherwise. The inner max
    // lets the minimum win: limits of 200 and 100 give a width of 200.
    wp.cx = std::clamp(wp.cx, info.ptMinTrackSize.x, std::max(info.ptMinTrackSize.x, info.ptMaxTrackSize.x));
    wp.cy = std::clamp(wp.cy, info.ptMinTrackSize.y, std::max(info.ptMinTrackSize.y, info.ptMaxTrackSize.y));
}

// Turns a finished change of place into WM_MOVE and then WM_SIZE, both about the client area and
// not the whole window.
void AnnoncePlace(HWND hWnd, const WINDOWPOS& wp)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (!(wp.flags & SWP_NOCLIENTMOVE)) {
        // rc is relative to the parent and rcClient to the window's own corner: a window at (10,
        // 20) with its client area at (4, 24) reports (14, 44).
        const QPoint pt = pFen->rc.topLeft() + pFen->rcClient.topLeft();
        SendMessageW(hWnd, WM_MOVE, 0, MAKELPARAM(pt.x(), pt.y()));
    }
    // The WM_MOVE handler may have destroyed the window.
    pFen = pFenetre(hWnd);
    // Minimising, maximising and restoring are announced even when the client size stayed the
    // same.
    if (!pFen || ((wp.flags & SWP_NOCLIENTSIZE) && !(wp.flags & SWP_STATECHANGED))) return;
    const UINT uEtat = pFen->dwStyle & WS_MINIMIZE   ? SIZE_MINIMIZED
                       : pFen->dwStyle & WS_MAXIMIZE ? SIZE_MAXIMIZED
                                                     : SIZE_RESTORED;
    SendMessageW(hWnd, WM_SIZE, uEtat, MAKELPARAM(pFen->rcClient.width(), pFen->rcClient.height()));
}

LRESULT Curseur(const CFenetre& fen, WPARAM wParam, LPARAM lParam)
{
    static constexpr struct
    {
        int nZone;
        UINT nCurseur;
    } s_tabBords[] = {{HTLEFT, IDC_SIZEWE},       {HTRIGHT, IDC_SIZEWE},       {HTTOP, IDC_SIZENS},
                      {HTBOTTOM, IDC_SIZENS},     {HTTOPLEFT, IDC_SIZENWSE},   {HTBOTTOMRIGHT, IDC_SIZENWSE},
                      {HTTOPRIGHT, IDC_SIZENESW}, {HTBOTTOMLEFT, IDC_SIZENESW}};
    // Parents first: they may want one cursor over all their children.
    if (fen.bEnfant() && SendMessageW(fen.pParent->hWnd, WM_SETCURSOR, wParam, lParam)) return TRUE;
    // The message came up from a child, whose handle is in wParam. FALSE lets the child go on and
    // choose its own cursor.
    if (reinterpret_cast<HWND>(wParam) != fen.hWnd) return FALSE;
    // Hit codes can be negative: HTERROR is -2, which would read as 65534 without the signed cast.
    const auto nZone = static_cast<int16_t>(LOWORD(static_cast<uint64_t>(lParam)));
    HCURSOR hCurseur = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
    for (const auto& bord : s_tabBords)
        if (bord.nZone == nZone) hCurseur = LoadCursorW(nullptr, MAKEINTRESOURCEW(bord.nCurseur));
    if (nZone == HTCLIENT) hCurseur = fen.pClasse->wc.hCursor;
    if (!hCurseur) return FALSE; // the window sets its own
    SetCursor(hCurseur);
    return TRUE;
}

LRESULT CommandeSysteme(HWND hWnd, UINT uCommande)
{
    // The low four bits of a system command do not belong to its number: 0xF012 is handled as
    // 0xF010, SC_MOVE. Commands not listed are dropped with the answer 0.
    switch (uCommande & 0xFFF0) {
    case SC_CLOSE:
        SendMessageW(hWnd, WM_CLOSE, 0, 0);
        break;
    case SC_MINIMIZE:
        ShowWindow(hWnd, SW_MINIMIZE);
        break;
    case SC_MAXIMIZE:
        ShowWindow(hWnd, SW_SHOWMAXIMIZED);
        break;
    case SC_RESTORE:
        ShowWindow(hWnd, SW_RESTORE);
        break;
    }
    return 0;
}

// A double click on the title toggles between maximised and restored if the window has that
// button. Elsewhere it counts as a plain press, so quick clicks on a scroll bar are not lost.
LRESULT BoutonHorsClient(const CFenetre& fen, UINT uMsg, int nZone, LPARAM lParam)
{
    const HWND hWnd = fen.hWnd;
    const POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    if (uMsg == WM_NCLBUTTONDBLCLK && nZone == HTCAPTION && (fen.dwStyle & WS_MAXIMIZEBOX))
        return SendMessageW(hWnd, WM_SYSCOMMAND, fen.dwStyle & WS_MAXIMIZE ? SC_RESTORE : SC_MAXIMIZE, lParam);
    BoutonCadre(hWnd, nZone, Point(pt));
    return 0;
}

// Without a handler the keys of every window: menu bar, context menu, closing.
LRESULT ToucheParDefaut(HWND hWnd, UINT uMsg, WPARAM wParam)
{
    // Closing and the menu bar belong to the top-level window, while the key arrives at whichever
    // child has the focus.
    const HWND hRacine = GetAncestor(hWnd, GA_ROOT);
    const bool bContexte = (uMsg == WM_KEYUP && wParam == VK_APPS) ||
                           (uMsg == WM_SYSKEYDOWN && wParam == VK_F10 && GetKeyState(VK_SHIFT) < 0);
    // The position (-1, -1) marks a context menu asked for by key, without a point under the
    // mouse.
    if (bContexte) SendMessageW(hWnd, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hWnd), MAKELPARAM(-1, -1));
    // Posted, so that the window is not destroyed while its key message is still being handled.
    if (uMsg == WM_SYSKEYDOWN && wParam == VK_F4) PostMessageW(hRacine, WM_SYSCOMMAND, SC_CLOSE, 0);
    if (uMsg == WM_SYSCHAR) bOuvreMenuBarre(hRacine, static_cast<char16_t>(wParam));
    return 0;
}

// ---- Printing: the window draws itself and its children into a DC that somebody gives ---------------

void ImprimeEnfants(const CFenetre& fen, HDC hDC, LPARAM lOptions)
{
    // The handles are copied first because a child's WM_PRINT handler may change tabEnfants or
    // destroy a sibling. For the same reason each one is looked up again before use.
    std::vector<HWND> tab;
    for (const CFenetre* p : fen.tabEnfants) tab.push_back(p->hWnd);
    // Back to front: the first child of the list is painted last and covers the others where they
    // overlap.
    for (auto it = tab.rbegin(); it != tab.rend(); ++it) {
        const CFenetre* p = pFenetre(*it);
        if (!p || !p->bMontree()) continue;
        // With PRF_NONCLIENT the child starts at its frame's corner, otherwise at its client
        // corner; the origin and the clip size must follow the same choice.
        const QPoint pt = p->rc.topLeft() + (lOptions & PRF_NONCLIENT ? QPoint() : p->rcClient.topLeft());
        const QSize sz = lOptions & PRF_NONCLIENT ? p->rc.size() : p->rcClient.size();
        const int nEtat = SaveDC(hDC);
        // A negative origin pushes the drawing forward: for a child at (30, 40) its own (0, 0)
        // lands there. RestoreDC takes back origin and clip before the next sibling.
        OffsetWindowOrgEx(hDC, -pt.x(), -pt.y(), nullptr);
        IntersectClipRect(hDC, 0, 0, sz.width(), sz.height());
        SendMessageW(*it, WM_PRINT, reinterpret_cast<WPARAM>(hDC), lOptions);
        RestoreDC(hDC, nEtat);
    }
}

// Paints in layers, frame, background, client area, children, each over the one before. Without
// PRF_NONCLIENT the DC's origin is taken to be the client corner already.
LRESULT Imprime(HWND hWnd, HDC hDC, LPARAM lOptions)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (GetObjectType(hDC) == 0 || ((lOptions & PRF_CHECKVISIBLE) && !bVisible(*pFen))) return 0;
    const int nEtat = SaveDC(hDC);
    if (lOptions & PRF_NONCLIENT) {
        PeintCadre(*pFen, hDC);
        OffsetWindowOrgEx(hDC, -pFen->rcClient.x(), -pFen->rcClient.y(), nullptr);
    }
    IntersectClipRect(hDC, 0, 0, pFen->rcClient.width(), pFen->rcClient.height());
    if (lOptions & PRF_ERASEBKGND) SendMessageW(hWnd, WM_ERASEBKGND, reinterpret_cast<WPARAM>(hDC), 0);
    if (lOptions & PRF_CLIENT) SendMessageW(hWnd, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(hDC), lOptions);
    // The handlers called above may have destroyed the window.
    pFen = pFenetre(hWnd);
    if (pFen && (lOptions & PRF_CHILDREN)) ImprimeEnfants(*pFen, hDC, lOptions);
    RestoreDC(hDC, nEtat);
    return 1;
}

// Text and background colours of controls, and the brush behind them.
LRESULT CouleurControle(UINT uMsg, HDC hDC)
{
    // Fields for input and lists take the window colours; buttons and static texts take the face
    // colour of dialogs.
    const bool bSaisie = uMsg == WM_CTLCOLOREDIT || uMsg == WM_CTLCOLORLISTBOX;
    const int nFond = bSaisie ? COLOR_WINDOW : COLOR_BTNFACE;
    SetTextColor(hDC, GetSysColor(bSaisie ? COLOR_WINDOWTEXT : COLOR_BTNTEXT));
    SetBkColor(hDC, GetSysColor(nFond));
    // Same index as the text background, so that letters leave no boxes of another colour. The
    // brush belongs to the system, and the receiver must not delete it.
    return reinterpret_cast<LRESULT>(GetSysColorBrush(nFond));
}

// Only the title tells whether a window is active.
void RepeintTitre(const CFenetre& fen)
{
    // WM_NCPAINT expects its region in screen coordinates. The strip reaches down to the client
    // area, so a menu bar is repainted with the title. The region stays the sender's to delete.
    const QPoint pt = ptOrigineEcran(fen);
    const HRGN hRgn = CreateRectRgn(pt.x(), pt.y(), pt.x() + fen.rc.width(), pt.y() + fen.rcClient.top());
    SendMessageW(fen.hWnd, WM_NCPAINT, reinterpret_cast<WPARAM>(hRgn), 0);
    DeleteObject(hRgn);
}

LRESULT CadreParDefaut(CFenetre& fen, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    switch (uMsg) {
    case WM_NCCREATE: {
        const auto pszNom = reinterpret_cast<const CREATESTRUCTW*>(lParam)->lpszName;
        // The name may be a number instead of a pointer, and then must not be read. Null also
        // counts as a number here and leaves the text as it is.
        if (!IS_INTRESOURCE(pszNom)) fen.sTexte = pszNom;
        return TRUE;
    }
    // The answer depends on the styles and the window's size, not on the rectangle passed in, and
    // is relative to the window's own corner.
    case WM_NCCALCSIZE:
        *reinterpret_cast<RECT*>(lParam) = Rect(rcClientCadre(fen));
        return 0;
    case WM_NCHITTEST:
        return nZoneCadre(fen, {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)});
    case WM_NCPAINT: {
        const HDC hDC = GetWindowDC(fen.hWnd);
        // The value 1 stands for the whole frame. A region is copied into the DC, so shifting the
        // clip from screen to window coordinates leaves the sender's region untouched.
        if (wParam > 1) { // a region of the screen
            const QPoint pt = ptOrigineEcran(fen);
            SelectClipRgn(hDC, reinterpret_cast<HRGN>(wParam));
            OffsetClipRgn(hDC, -pt.x(), -pt.y());
        }
        PeintCadre(fen, hDC);
        ReleaseDC(fen.hWnd, hDC);
        return 0;
    }
    case WM_NCACTIVATE:
        fen.bActive = wParam;
        if ((fen.dwStyle & WS_CAPTION) == WS_CAPTION && bVisible(fen)) RepeintTitre(fen);
        return TRUE;
    case WM_NCLBUTTONDOWN:
    case WM_NCLBUTTONDBLCLK:
        return BoutonHorsClient(fen, uMsg, static_cast<int>(wParam), lParam);
    }
    return 0;
}

// Activation, the mouse and the keys.
LRESULT EntreeParDefaut(const CFenetre& fen, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const HWND hWnd = fen.hWnd, hParent = fen.bEnfant() ? fen.pParent->hWnd : nullptr;
    switch (uMsg) {
    case WM_ACTIVATE:
        if (LOWORD(wParam) != WA_INACTIVE && !(fen.dwStyle & WS_MINIMIZE)) SetFocus(hWnd);
        return 0;
    case WM_MOUSEACTIVATE:
        // The question climbs from parent to parent; the first window that is no child decides for
        // all below it, unless a procedure on the way answers itself.
        if (hParent) return SendMessageW(hParent, uMsg, wParam, lParam);
        return fen.dwExStyle & WS_EX_NOACTIVATE ? MA_NOACTIVATE : MA_ACTIVATE;
    case WM_SETCURSOR:
        return Curseur(fen, wParam, lParam);
    case WM_CANCELMODE:
        if (GetCapture() == hWnd) ReleaseCapture();
        return 0;

    case WM_RBUTTONUP: {
        // The click comes in client coordinates, WM_CONTEXTMENU carries screen coordinates.
        POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
        ClientToScreen(hWnd, &pt);
        return SendMessageW(hWnd, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hWnd), MAKELPARAM(pt.x, pt.y));
    }
    // What nobody handled climbs to the parent, so a wheel turned over a child can scroll the
    // window around it.
    case WM_CONTEXTMENU:
    case WM_MOUSEWHEEL:
        return hParent ? SendMessageW(hParent, uMsg, wParam, lParam) : 0;
    case WM_KEYUP:
    case WM_SYSKEYDOWN:
    case WM_SYSCHAR:
        return ToucheParDefaut(hWnd, uMsg, wParam);
    }
    return 0;
}
} // namespace

LRESULT DefWindowProcW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || pFen == pBureau()) return 0;
    switch (uMsg) {
    case WM_NCCREATE:
    case WM_NCCALCSIZE:
    case WM_NCHITTEST:
    case WM_NCPAINT:
    case WM_NCACTIVATE:
    case WM_NCLBUTTONDOWN:
    case WM_NCLBUTTONDBLCLK:
        return CadreParDefaut(*pFen, uMsg, wParam, lParam);
    case WM_SETTEXT:
    case WM_GETTEXT:
    case WM_GETTEXTLENGTH:
        return TexteParDefaut(*pFen, uMsg, wParam, lParam);

    case WM_ERASEBKGND:
        return Efface(*pFen, reinterpret_cast<HDC>(wParam));
    // Nothing is drawn, but the pair marks the area as painted; otherwise WM_PAINT would come
    // again without end.
    case WM_PAINT: {
        PAINTSTRUCT ps;
        BeginPaint(hWnd, &ps);
        EndPaint(hWnd, &ps);
        return 0;
    }
    case WM_PRINT:
        return Imprime(hWnd, reinterpret_cast<HDC>(wParam), lParam);
    case WM_SETREDRAW:
        pFen->bSansDessin = !wParam;
        ZonesPerimees();
        return 0;
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLORBTN:
    case WM_CTLCOLORSTATIC:
        return CouleurControle(uMsg, reinterpret_cast<HDC>(wParam));

    // Comes before the change takes effect: Limite corrects the size in the sender's own
    // structure.
    case WM_WINDOWPOSCHANGING:
        Limite(*pFen, *reinterpret_cast<WINDOWPOS*>(lParam));
        return 0;
    case WM_WINDOWPOSCHANGED:
        AnnoncePlace(hWnd, *reinterpret_cast<const WINDOWPOS*>(lParam));
        return 0;
    case WM_CLOSE:
        DestroyWindow(hWnd);
        return 0;
    case WM_SYSCOMMAND:
        return CommandeSysteme(hWnd, static_cast<UINT>(wParam));
    }
    return EntreeParDefaut(*pFen, uMsg, wParam, lParam);
}
