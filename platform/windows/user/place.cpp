/*
 * Holds the geometry and the stacking of the window tree, and answers questions about both. A
 * window's rectangle is relative to its parent's client area, and its client rectangle to its own
 * corner, so screen coordinates come from walking up the parents. Changes run through
 * SetWindowPos, which asks the window, reorders, moves, recomputes the client area, shows or
 * hides, repaints, and then reports what changed; ShowWindow and the placement calls work out a
 * rectangle and end there. Sent messages can destroy the window, hence the repeated checks after
 * them.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/user/canvas.h"

#include <algorithm>
#include <QGuiApplication>
#include <QScreen>

// Where windows are: place, size, order, visibility, and which one lies under a point.

bool bSansEcran()
{
    // Asked once and kept, so the first call has to come after the QGuiApplication is built;
    // before that the platform has no name.
    static const bool s_b = QGuiApplication::platformName() == "offscreen";
    return s_b;
}

QRect rcEcran()
{
    // Without a screen the desktop has a fixed size, so that nothing depends on the machine.
    const QScreen* pEcran = QGuiApplication::primaryScreen();
    // The fixed size also serves when Qt reports no primary screen.
    return bSansEcran() || !pEcran ? QRect(0, 0, 1920, 1080) : pEcran->geometry();
}

// ---- Coordinates ------------------------------------------------------------------------------------

QPoint ptOrigineEcran(const CFenetre& fen)
{
    // A child at (10,10), in a parent at (100,50) whose client area starts at (4,24), lies at
    // (114,84) on the screen.
    QPoint pt = fen.rc.topLeft();
    for (const CFenetre* p = fen.pParent; p; p = p->pParent) pt += p->rc.topLeft() + p->rcClient.topLeft();
    return pt;
}

QPoint ptOrigineSurface(const CFenetre& fen)
{
    // Like ptOrigineEcran, but it stops at the top-level window, whose own corner is the origin.
    // The child at (10,10) in a client area at (4,24) gives (14,34), and a top-level window gives
    // (0,0).
    QPoint pt;
    for (const CFenetre* p = &fen; p->pParent && !p->bHautNiveau(); p = p->pParent)
        pt += p->rc.topLeft() + p->pParent->rcClient.topLeft();
    return pt;
}

namespace {
// Null stands for the screen, with its origin at (0,0), which lets MapWindowPoints treat both of
// its ends alike.
QPoint ptClient(const CFenetre* pFen) { return pFen ? ptOrigineEcran(*pFen) + pFen->rcClient.topLeft() : QPoint(); }

CFenetre* pAvecErreur(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return pFen;
}
} // namespace

BOOL GetWindowRect(HWND hWnd, RECT* pRect)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pRect) return FALSE;
    *pRect = Rect(QRect(ptOrigineEcran(*pFen), pFen->rc.size()));
    return TRUE;
}

BOOL GetClientRect(HWND hWnd, RECT* pRect)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pRect) return FALSE;
    *pRect = {0, 0, pFen->rcClient.width(), pFen->rcClient.height()};
    return TRUE;
}

int MapWindowPoints(HWND hWndFrom, HWND hWndTo, POINT* pPoints, UINT uCount)
{
    const CFenetre* pDe = hWndFrom ? pAvecErreur(hWndFrom) : nullptr;
    const CFenetre* pVers = hWndTo ? pAvecErreur(hWndTo) : nullptr;
    if ((hWndFrom && !pDe) || (hWndTo && !pVers) || !pPoints) return 0;
    // The offset is the one client origin less the other: from a client area at (114,84) to the
    // screen, (5,5) becomes (119,89). The same offset is returned in two 16-bit halves, so a
    // result of 0 can mean failure or two equal origins.
    const QPoint pt = ptClient(pDe) - ptClient(pVers);
    for (UINT i = 0; i < uCount; ++i) pPoints[i] = {pPoints[i].x + pt.x(), pPoints[i].y + pt.y()};
    return static_cast<int>(MAKELONG(pt.x(), pt.y()));
}

BOOL ClientToScreen(HWND hWnd, POINT* pPoint)
{
    // The window is tested here because the 0 that MapWindowPoints returns does not tell a failure
    // from an offset of nothing.
    if (!pPoint || !pAvecErreur(hWnd)) return FALSE;
    MapWindowPoints(hWnd, nullptr, pPoint, 1);
    return TRUE;
}

BOOL ScreenToClient(HWND hWnd, POINT* pPoint)
{
    if (!pPoint || !pAvecErreur(hWnd)) return FALSE;
    MapWindowPoints(nullptr, hWnd, pPoint, 1);
    return TRUE;
}

// ---- Order ------------------------------------------------------------------------------------------

void RetireDeLOrdre(CFenetre& fen)
{
    // fen has to be in its parent's list, or erase would get a place before the first element. The
    // base() of a reverse iterator stands one past the element it means, hence the - 1.
    auto& tab = fen.pParent->tabEnfants;
    // From behind: a parent that goes takes its last child first.
    tab.erase(std::find(tab.rbegin(), tab.rend(), &fen).base() - 1);
    // Called in this part of the code after a change to the order, a rectangle or the visible bit.
    AgencementChange();
}

namespace {
// Windows stay in front of the one that owns them.
void RamenePossedees(const CFenetre& fen)
{
    // The front of the order is the start of the list. stable_partition takes the windows owned by
    // fen that lie behind it and puts them just before it, in their former order: if A owns B,
    // then A X B becomes B A X. The vector keeps its size, so the iterators stay valid through the
    // recursion.
    auto& tab = fen.pParent->tabEnfants;
    const auto itFen = std::find(tab.begin(), tab.end(), &fen);
    const auto bPossedee = [&fen](const CFenetre* p) { return p->hProprietaire == fen.hWnd; };
    const auto itPremiere = std::stable_partition(itFen, tab.end(), bPossedee);
    for (auto it = itFen; it != itPremiere; ++it) RamenePossedees(**it);
}
} // namespace

// fen must not be in the list yet, or it would stand there twice. A handle found among the
// siblings puts it right behind that one, HWND_BOTTOM puts it last, and other values put it in
// front. A top-level window that is not topmost then goes behind the leading topmost ones: N into
// T1 T2 A gives T1 T2 N A.
void PlaceDansLOrdre(CFenetre& fen, HWND hApres)
{
    if (hApres == HWND_TOPMOST) fen.dwExStyle |= WS_EX_TOPMOST;
    if (hApres == HWND_NOTOPMOST) fen.dwExStyle &= ~WS_EX_TOPMOST;
    auto& tab = fen.pParent->tabEnfants;
    auto it = tab.begin();
    if (hApres == HWND_BOTTOM) {
        it = tab.end();
    } else if (const auto itApres = std::find(tab.begin(), tab.end(), pFenetre(hApres)); itApres != tab.end()) {
        it = itApres + 1;
    } else if (fen.bHautNiveau() && !(fen.dwExStyle & WS_EX_TOPMOST)) {
        it = std::find_if(tab.begin(), tab.end(), [](const CFenetre* p) { return !(p->dwExStyle & WS_EX_TOPMOST); });
    }
    tab.insert(it, &fen);
    if (fen.bHautNiveau()) RamenePossedees(fen);
    AgencementChange();
}

// ---- Visibility -------------------------------------------------------------------------------------

bool bVisible(const CFenetre& fen)
{
    // One hidden ancestor is enough to hide the window, whatever its own bit says.
    for (const CFenetre* p = &fen; p; p = p->pParent)
        if (!p->bMontree()) return false;
    return true;
}

void CalculeClient(CFenetre& fen)
{
    // With wParam FALSE the message carries a single RECT, which goes in as the window and comes
    // back as its client area. It starts at (0,0), so the result is relative to the window's
    // corner and a plain move need not recompute it.
    RECT rc{0, 0, fen.rc.width(), fen.rc.height()};
    const HWND hWnd = fen.hWnd;
    SendMessageW(hWnd, WM_NCCALCSIZE, FALSE, reinterpret_cast<LPARAM>(&rc));
    // The handler may have destroyed the window, and fen with it; the handle was saved for this
    // test.
    if (!IsWindow(hWnd)) return;
    // A window smaller than its frame would get a negative client size. If the top comes back as
    // 24 and the bottom as 10, the bottom becomes 24 and the height 0.
    rc.right = std::max(rc.right, rc.left);
    rc.bottom = std::max(rc.bottom, rc.top);
    fen.rcClient = Rect(rc);
    AgencementChange();
}

namespace {
// The window that takes over when the active one goes: its owner, else the next one behind.
CFenetre* pSuccesseur(const CFenetre& fen)
{
    CFenetre* pProprietaire = pFenetre(fen.hProprietaire);
    if (pProprietaire && bFenetreActivable(*pProprietaire)) return pProprietaire;
    // The search begins at the front of the whole list, not at fen, and passes over tool windows
    // and those being destroyed.
    for (CFenetre* p : pBureau()->tabEnfants)
        if (p != &fen && !p->bEnDestruction && !(p->dwExStyle & WS_EX_TOOLWINDOW) && bFenetreActivable(*p)) return p;
    return nullptr;
}

void RendFocus(CFenetre& fen)
{
    const HWND hWnd = fen.hWnd;
    if (fen.bHautNiveau()) {
        if (GetActiveWindow() == hWnd) Active(pSuccesseur(fen), WA_ACTIVE);
        return;
    }
    // A child gives the focus to its parent if it or one of its descendants has it; focus
    // elsewhere is left alone.
    const HWND hFocus = GetFocus();
    if (hFocus && (hFocus == hWnd || IsChild(hWnd, hFocus))) SetFocus(fen.pParent->hWnd);
}
} // namespace

void MontreCache(CFenetre& fen, bool bMontre)
{
    if (fen.bMontree() == bMontre) return;
    const HWND hWnd = fen.hWnd;
    if (bMontre) {
        fen.dwStyle |= WS_VISIBLE;
        AgencementChange();
        AccordeToile(fen);
        Invalide(fen, QRect(QPoint(), fen.rc.size()), RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
        return;
    }
    // Taken while the visible bit is still set, because the parent has to repaint what the window
    // covered until now.
    const QRegion rgnAvant = rgnVisible(fen);
    fen.dwStyle &= ~WS_VISIBLE;
    AgencementChange();
    AccordeToile(fen);
    if (!fen.bHautNiveau() && !rgnAvant.isEmpty()) InvalideSous(*fen.pParent, rgnAvant);
    if (GetCapture() == hWnd) ReleaseCapture();
    // ReleaseCapture can run handlers that destroy the window, so the handle is tested before fen
    // is used again.
    if (IsWindow(hWnd)) RendFocus(fen);
}

// ---- SetWindowPos -----------------------------------------------------------------------------------

namespace {
// What a change of place leaves to repaint, in the window and where it was.
void RepeintDeplacee(CFenetre& fen, const QRegion& rgnAvant, const QRect& rcAvant, const QRect& rcClientAvant,
                     UINT uFlags)
{
    const QRegion rgnApres = rgnVisible(fen);
    // What was visible before and is not now. rgnAvant therefore has to be taken before the move,
    // and this call has to come after it.
    const QRegion rgnDecouvert = rgnAvant - rgnApres;
    if (!fen.bHautNiveau() && !rgnDecouvert.isEmpty()) InvalideSous(*fen.pParent, rgnDecouvert);

    const QPoint ptOrigine = ptOrigineSurface(fen);
    const UINT uStyle = fen.pClasse->wc.style;
    const QSize szAvant = rcClientAvant.size(), sz = fen.rcClient.size();
    // A child that moved, a new frame, a client area that starts elsewhere, or a class that asks
    // for it on a change of width or height: then everything is repainted. Otherwise just the
    // newly visible part is, so a top-level window widened from 100 to 120 gets a strip of 20 and
    // its frame.
    const bool bTout = (!fen.bHautNiveau() && rcAvant.topLeft() != fen.rc.topLeft()) || (uFlags & SWP_FRAMECHANGED) ||
                       rcClientAvant.topLeft() != fen.rcClient.topLeft() ||
                       ((uStyle & CS_HREDRAW) && szAvant.width() != sz.width()) ||
                       ((uStyle & CS_VREDRAW) && szAvant.height() != sz.height());
    const QRect rcTout(QPoint(), fen.rc.size());
    QRegion rgn = bTout ? QRegion(rcTout) : (rgnApres - rgnAvant).translated(-ptOrigine);
    // A frame that moved leaves its former edges in what is client area now.
    if (rcAvant.size() != fen.rc.size()) rgn += QRegion(rcTout) - rcClientAvant.intersected(fen.rcClient);
    if (!rgn.isEmpty()) Invalide(fen, rgn, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
}

bool bChangeOrdre(CFenetre& fen, const WINDOWPOS& wp)
{
    // A window cannot go behind itself: it would be taken out of the list before its place was
    // looked up.
    if ((wp.flags & SWP_NOZORDER) || wp.hwndInsertAfter == fen.hWnd) return false;
    auto& tab = fen.pParent->tabEnfants;
    const auto nAvant = std::find(tab.begin(), tab.end(), &fen) - tab.begin();
    RetireDeLOrdre(fen);
    PlaceDansLOrdre(fen, wp.hwndInsertAfter);
    // The list is searched anew, since erase and insert make earlier iterators invalid. Sending B
    // behind C in A B C moves it from index 1 to 2 and counts as a change; a window put back where
    // it was does not.
    return std::find(tab.begin(), tab.end(), &fen) - tab.begin() != nAvant;
}
} // namespace

BOOL SetWindowPos(HWND hWnd, HWND hWndAfter, int x, int y, int cx, int cy, UINT uFlags)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || pFen == pBureau() || pFen->bEnDestruction) return FALSE;
    WINDOWPOS wp{hWnd, hWndAfter, x, y, cx, cy, uFlags};
    // Flagged values are replaced by the present ones, so that the handler of WM_WINDOWPOSCHANGING
    // sees real numbers and the code below needs no special case.
    if (uFlags & SWP_NOMOVE) wp.x = pFen->rc.x(), wp.y = pFen->rc.y();
    if (uFlags & SWP_NOSIZE) wp.cx = pFen->rc.width(), wp.cy = pFen->rc.height();
    if (!(uFlags & SWP_NOSENDCHANGING)) SendMessageW(hWnd, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&wp));
    // From here on wp counts and no longer the parameters, because the handler may have changed
    // it.
    if (!IsWindow(hWnd)) return FALSE;
    // Marks the object as in use. Messages below may destroy the window while pFen is still read,
    // which is why the later tests ask bDetruite. A new return after this line would have to lower
    // the count and call LibereSiMorte as the end does.
    ++pFen->nAppels;

    const QRect rcAvant = pFen->rc, rcClientAvant = pFen->rcClient;
    const bool bPeint = !(wp.flags & SWP_NOREDRAW) && pFen->bMontree();
    // Has to come before the order and the rectangle change; RepeintDeplacee compares it with the
    // region afterwards.
    const QRegion rgnAvant = bPeint ? rgnVisible(*pFen) : QRegion();
    // A negative size becomes 0, and 32767 is the upper limit.
    const QRect rc(wp.x, wp.y, std::clamp(wp.cx, 0, 32767), std::clamp(wp.cy, 0, 32767));
    const bool bOrdre = bChangeOrdre(*pFen, wp);
    if (rc != rcAvant) {
        pFen->rc = rc;
        AgencementChange();
    }
    // A maximised or minimised window keeps its old normal place, so that it can return there.
    if (!(pFen->dwStyle & (WS_MINIMIZE | WS_MAXIMIZE))) pFen->rcNormal = rc;
    if (rc.size() != rcAvant.size() || (wp.flags & SWP_FRAMECHANGED)) CalculeClient(*pFen);

    if (!pFen->bDetruite && (wp.flags & SWP_HIDEWINDOW)) MontreCache(*pFen, false);
    if (!pFen->bDetruite) {
        // The drawing surface follows the new size before anything is invalidated. Showing comes
        // after the repaint step, because MontreCache invalidates the whole window by itself.
        AccordeToile(*pFen);
        if (bPeint && pFen->bMontree()) RepeintDeplacee(*pFen, rgnAvant, rcAvant, rcClientAvant, wp.flags);
        if (wp.flags & SWP_SHOWWINDOW) MontreCache(*pFen, true);
    }

    // Tells what really changed, so that the window gets WM_MOVE and WM_SIZE for just that.
    const auto Marque = [&wp](bool bMeme, UINT uFlag) { wp.flags = bMeme ? wp.flags | uFlag : wp.flags & ~uFlag; };
    // Both corners are in the parent's coordinates. A window that moves takes its client area
    // along, so SWP_NOCLIENTMOVE is cleared even though rcClient stays the same.
    const QPoint ptClientAvant = rcAvant.topLeft() + rcClientAvant.topLeft();
    Marque(rc.topLeft() == rcAvant.topLeft(), SWP_NOMOVE);
    Marque(rc.size() == rcAvant.size(), SWP_NOSIZE);
    Marque(rc.topLeft() + pFen->rcClient.topLeft() == ptClientAvant, SWP_NOCLIENTMOVE);
    Marque(pFen->rcClient.size() == rcClientAvant.size(), SWP_NOCLIENTSIZE);
    constexpr UINT RIEN = SWP_NOMOVE | SWP_NOSIZE | SWP_NOCLIENTMOVE | SWP_NOCLIENTSIZE;
    constexpr UINT TOUJOURS = SWP_FRAMECHANGED | SWP_SHOWWINDOW | SWP_HIDEWINDOW | SWP_STATECHANGED;
    // A call that changed nothing and carries none of the TOUJOURS flags sends no message.
    if (bOrdre || (wp.flags & RIEN) != RIEN || (wp.flags & TOUJOURS))
        SendMessageW(hWnd, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&wp));
    if (!(wp.flags & (SWP_NOACTIVATE | SWP_HIDEWINDOW)) && !pFen->bDetruite && bFenetreActivable(*pFen))
        Active(pFen, WA_ACTIVE);
    // Read before LibereSiMorte, after which pFen may no longer exist.
    const bool bVit = !pFen->bDetruite;
    --pFen->nAppels;
    LibereSiMorte(pFen);
    return bVit;
}

BOOL MoveWindow(HWND hWnd, int x, int y, int cx, int cy, BOOL bRepaint)
{
    return SetWindowPos(hWnd, nullptr, x, y, cx, cy, SWP_NOZORDER | SWP_NOACTIVATE | (bRepaint ? 0 : SWP_NOREDRAW));
}

// Without SWP_NOACTIVATE it also activates the window, if that can be activated.
BOOL BringWindowToTop(HWND hWnd) { return SetWindowPos(hWnd, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE); }

// ---- ShowWindow and placement -----------------------------------------------------------------------

namespace {
// A maximised window fills its parent, and a minimised child stands as a caption at its lower edge.
QRect rcPourEtat(CFenetre& fen, DWORD dwEtat)
{
    const QSize szParent = fen.bHautNiveau() ? rcEcran().size() : fen.pParent->rcClient.size();
    if (dwEtat == WS_MAXIMIZE) {
        MINMAXINFO info{};
        info.ptMaxSize = {szParent.width(), szParent.height()};
        info.ptMaxTrackSize = info.ptMaxSize;
        // The handler gets the parent's full size at (0,0) as a proposal and may change it; its
        // answer is the rectangle used.
        SendMessageW(fen.hWnd, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&info));
        return {info.ptMaxPosition.x, info.ptMaxPosition.y, info.ptMaxSize.x, info.ptMaxSize.y};
    }
    if (dwEtat == WS_MINIMIZE && !fen.bHautNiveau()) {
        // With a caption of 23 and a frame of 4, cy is 31, and in a client area 600 high the child
        // stands at y = 569.
        const int cy = GetSystemMetrics(SM_CYCAPTION) + 2 * GetSystemMetrics(SM_CYFRAME);
        return {0, szParent.height() - cy, 160, cy};
    }
    // A minimised top-level window keeps its rectangle; leaving either state goes back to
    // rcNormal.
    return dwEtat == WS_MINIMIZE ? fen.rc : fen.rcNormal;
}
} // namespace

BOOL ShowWindow(HWND hWnd, int nCmd)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || pFen == pBureau()) return FALSE;
    const bool bAvant = pFen->bMontree();
    if (nCmd == SW_HIDE && !bAvant) return FALSE;

    const DWORD dwAvant = pFen->dwStyle & (WS_MINIMIZE | WS_MAXIMIZE);
    DWORD dwEtat = dwAvant;
    if (nCmd == SW_SHOWMINIMIZED || nCmd == SW_MINIMIZE || nCmd == SW_SHOWMINNOACTIVE) dwEtat = WS_MINIMIZE;
    if (nCmd == SW_SHOWMAXIMIZED) dwEtat = WS_MAXIMIZE;
    if (nCmd == SW_SHOWNORMAL || nCmd == SW_RESTORE || nCmd == SW_SHOWNOACTIVATE) dwEtat = 0;
    // A window that was maximised before it was minimised is so again.
    if (dwEtat == WS_MINIMIZE && dwAvant != WS_MINIMIZE) pFen->bRendMaximisee = dwAvant == WS_MAXIMIZE;
    // Holds for SW_RESTORE alone: after maximise and minimise it gives a maximised window again,
    // while SW_SHOWNORMAL gives the normal one.
    if (nCmd == SW_RESTORE && dwAvant == WS_MINIMIZE && pFen->bRendMaximisee) dwEtat = WS_MAXIMIZE;

    UINT uFlags = nCmd == SW_HIDE ? SWP_HIDEWINDOW : SWP_SHOWWINDOW;
    const bool bSansActiver = nCmd == SW_HIDE || nCmd == SW_SHOWNOACTIVATE || nCmd == SW_SHOWNA ||
                              nCmd == SW_SHOWMINNOACTIVE || nCmd == SW_MINIMIZE || pFen->bEnfant();
    if (bSansActiver) uFlags |= SWP_NOACTIVATE | SWP_NOZORDER;
    QRect rc = pFen->rc;
    if (dwEtat != dwAvant) {
        rc = rcPourEtat(*pFen, dwEtat);
        // rcPourEtat may send WM_GETMINMAXINFO, and its handler can destroy the window.
        if (!IsWindow(hWnd)) return bAvant;
        // The style has to change before SetWindowPos, which looks at it to decide about rcNormal.
        // When maximising, the normal place is thus kept; when restoring, it is written again.
        pFen->dwStyle = (pFen->dwStyle & ~(WS_MINIMIZE | WS_MAXIMIZE)) | dwEtat;
        uFlags |= SWP_STATECHANGED | SWP_FRAMECHANGED;
    } else {
        uFlags |= SWP_NOMOVE | SWP_NOSIZE;
        // Nothing would change and nothing is to be activated. SW_SHOW on a visible top-level
        // window does not stop here, since it still has to come to the front.
        if (bAvant == (nCmd != SW_HIDE) && bSansActiver) return bAvant;
    }
    if (bAvant != (nCmd != SW_HIDE)) SendMessageW(hWnd, WM_SHOWWINDOW, nCmd != SW_HIDE, 0);
    SetWindowPos(hWnd, HWND_TOP, rc.x(), rc.y(), rc.width(), rc.height(), uFlags);
    if (nCmd == SW_MINIMIZE && IsWindow(hWnd)) RendFocus(*pFen);
    // Returns whether the window was visible before, not whether the call worked.
    return bAvant;
}

BOOL GetWindowPlacement(HWND hWnd, WINDOWPLACEMENT* pPlacement)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pPlacement) return FALSE;
    *pPlacement = {};
    pPlacement->length = sizeof(WINDOWPLACEMENT);
    // The minimised bit is looked at first, so it wins if both are set.
    pPlacement->showCmd = pFen->dwStyle & WS_MINIMIZE   ? SW_SHOWMINIMIZED
                          : pFen->dwStyle & WS_MAXIMIZE ? SW_SHOWMAXIMIZED
                                                        : SW_SHOWNORMAL;
    pPlacement->rcNormalPosition = Rect(pFen->rcNormal);
    return TRUE;
}

BOOL SetWindowPlacement(HWND hWnd, const WINDOWPLACEMENT* pPlacement)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pPlacement || IsRectEmpty(&pPlacement->rcNormalPosition)) return FALSE;
    const QRect rc = Rect(pPlacement->rcNormalPosition);
    if (pFen->dwStyle & (WS_MINIMIZE | WS_MAXIMIZE)) {
        // The window stays where it is for now; ShowWindow below moves it to this place if the
        // command returns it to normal.
        pFen->rcNormal = rc;
    } else {
        MoveWindow(hWnd, rc.x(), rc.y(), rc.width(), rc.height(), TRUE);
    }
    ShowWindow(hWnd, static_cast<int>(pPlacement->showCmd));
    return TRUE;
}

// Goes from the client area to the window around it: margins of 4, with 24 at the top, turn
// (0,0,100,50) into (-4,-24,104,54).
BOOL AdjustWindowRectEx(RECT* pRect, DWORD dwStyle, BOOL bMenu, DWORD dwExStyle)
{
    if (!pRect) return FALSE;
    *pRect = Rect(Rect(*pRect).marginsAdded(margesCadre(dwStyle, dwExStyle, bMenu)));
    return TRUE;
}

// ---- What lies under a point ------------------------------------------------------------------------

HWND hSousPoint(CFenetre& fen, QPoint ptEcran, int* pnZone)
{
    const QPoint ptOrigine = ptOrigineEcran(fen);
    const HWND hWnd = fen.hWnd;
    if (fen.rcClient.translated(ptOrigine).contains(ptEcran)) {
        const QPoint pt = ptEcran - ptOrigine - fen.rcClient.topLeft();
        // Handles and not pointers, because the WM_NCHITTEST sent deeper down can destroy
        // siblings; each one is looked up again before use.
        std::vector<HWND> tab;
        for (const CFenetre* p : fen.tabEnfants)
            if (p->bMontree() && !(p->dwStyle & WS_DISABLED) && p->rc.contains(pt)) tab.push_back(p->hWnd);
        for (HWND h : tab)
            if (CFenetre* p = pFenetre(h))
                if (const HWND hTrouvee = hSousPoint(*p, ptEcran, pnZone)) return hTrouvee;
    }
    // Reached when no child answered or the point lies on the frame. The desktop itself is not an
    // answer here.
    if (!IsWindow(hWnd) || &fen == pBureau()) return nullptr;
    const int nZone = static_cast<int>(SendMessageW(hWnd, WM_NCHITTEST, 0, MAKELPARAM(ptEcran.x(), ptEcran.y())));
    // Null makes the caller go on with the next window behind, so a transparent window lets the
    // point through.
    if (nZone == HTTRANSPARENT) return nullptr;
    if (pnZone) *pnZone = nZone;
    return hWnd;
}

HWND WindowFromPoint(POINT pt)
{
    if (!pBureau()) return nullptr;
    for (CFenetre* p : std::vector(pBureau()->tabEnfants))
        if (p->bMontree() && !(p->dwStyle & WS_MINIMIZE) && p->rc.contains(Point(pt)))
            if (const HWND h = hSousPoint(*p, Point(pt), nullptr)) return h;
    // A point over no window belongs to the desktop.
    return GetDesktopWindow();
}

HWND ChildWindowFromPointEx(HWND hWnd, POINT pt, UINT uFlags)
{
    constexpr UINT SANS_CACHEES = 1, SANS_INACTIVES = 2, SANS_TRANSPARENTES = 4;
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !QRect(QPoint(), pFen->rcClient.size()).contains(Point(pt))) return nullptr;
    // Looks at direct children alone, from the front, and sends no message. A child ruled out by
    // the flags does not end the search: one behind it can still answer, and failing that the
    // window itself does.
    for (const CFenetre* p : pFen->tabEnfants) {
        if (!p->rc.contains(Point(pt))) continue;
        if ((uFlags & SANS_CACHEES) && !p->bMontree()) continue;
        if ((uFlags & SANS_INACTIVES) && (p->dwStyle & WS_DISABLED)) continue;
        if ((uFlags & SANS_TRANSPARENTES) && (p->dwExStyle & WS_EX_TRANSPARENT)) continue;
        return p->hWnd;
    }
    return hWnd;
}

HWND ChildWindowFromPoint(HWND hWnd, POINT pt) { return ChildWindowFromPointEx(hWnd, pt, 0); }
