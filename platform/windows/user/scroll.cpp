/*
 * Keeps the values of the scroll bars that belong to windows, draws them with the Qt style and
 * turns mouse presses into WM_VSCROLL and WM_HSCROLL. The values live in the window, one record
 * for each direction, and the setters limit them, show or hide the bar, and repaint. A press goes
 * to BoutonBarre, which repeats a line or page message or follows the thumb. During a drag the
 * position stays put and the tracked one runs ahead; moving the content is up to the window that
 * gets the messages.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <QApplication>
#include <QStyle>
#include <QStyleOption>
#include <tuple>

// Scroll bars at the edges of windows.

namespace {
HWND g_hSuivie = nullptr; // the bar whose thumb is dragged
int g_nSuivie = SB_VERT;

// SB_HORZ and SB_VERT serve as indexes. Other values give null as well, but only a dead handle
// sets the last error.
stBARRE* pBarre(HWND hWnd, int nBar)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return pFen && (nBar == SB_HORZ || nBar == SB_VERT) ? &pFen->tabBarres[nBar] : nullptr;
}

constexpr DWORD dwStyleBarre(int nBar) { return nBar == SB_VERT ? WS_VSCROLL : WS_HSCROLL; }

QStyleOptionSlider OptionBarre(const CFenetre& fen, int nBar)
{
    const stBARRE& barre = fen.tabBarres[nBar];
    QStyleOptionSlider option;
    option.palette = QApplication::palette();
    option.rect = QRect(QPoint(), rcBarre(fen, nBar).size()); // styles ignore its position
    option.orientation = nBar == SB_VERT ? Qt::Vertical : Qt::Horizontal;
    option.minimum = barre.nMin;
    // The slider ends at the last position that can be reached, the same limit that SetScrollInfo
    // puts on nPos, and not at nMax.
    option.maximum = std::max(barre.nMin, barre.nPosMax());
    option.pageStep = std::max(1, static_cast<int>(barre.nPage));
    option.singleStep = 1;
    // While this very bar is dragged the thumb follows the pointer, even if the window has not
    // taken over the position.
    option.sliderPosition = option.sliderValue = g_hSuivie == fen.hWnd && g_nSuivie == nBar ? barre.nSuivi : barre.nPos;
    option.subControls = QStyle::SC_All;
    if (!barre.bInactive) option.state |= QStyle::State_Enabled;
    option.state |= QStyle::State_Active;
    if (nBar == SB_HORZ) option.state |= QStyle::State_Horizontal;
    return option;
}

void Repeint(HWND hWnd, int nBar)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || !(pFen->dwStyle & dwStyleBarre(nBar)) || !bVisible(*pFen)) return;
    const HDC hDC = GetWindowDC(hWnd);
    // Draws at once instead of invalidating, so the thumb keeps up with the mouse. The painter
    // lives inside the if and is gone before ReleaseDC.
    if (CPeintreDC peintre(hDC); peintre) PeintBarre(*pFen, nBar, *peintre);
    ReleaseDC(hWnd, hDC);
}
} // namespace

QRect rcBarre(const CFenetre& fen, int nBarre)
{
    if (!(fen.dwStyle & dwStyleBarre(nBarre)) || (fen.dwStyle & WS_MINIMIZE)) return {};
    // The bar lies outside the client area, against its right or lower edge, in window
    // coordinates. With a client area at (4,24) of 200 by 100, the vertical bar starts at (204,24)
    // and the horizontal one at (4,124).
    const QRect& rc = fen.rcClient;
    if (nBarre == SB_VERT) return {rc.left() + rc.width(), rc.top(), GetSystemMetrics(SM_CXVSCROLL), rc.height()};
    return {rc.left(), rc.top() + rc.height(), rc.width(), GetSystemMetrics(SM_CYHSCROLL)};
}

// On a picture of its own: styles replace the clip, and would draw over windows that lie before this one.
void PeintBarre(const CFenetre& fen, int nBarre, QPainter& peintre)
{
    const QRect rc = rcBarre(fen, nBarre);
    if (rc.isEmpty()) return;
    const QStyleOptionSlider option = OptionBarre(fen, nBarre);
    QImage image(option.rect.size(), QImage::Format_RGB32);
    // A new QImage has undefined pixels, and the style need not cover them all.
    image.fill(option.palette.color(QPalette::Window));
    QPainter peintreBarre(&image);
    QApplication::style()->drawComplexControl(QStyle::CC_ScrollBar, &option, &peintreBarre);
    peintreBarre.end();
    peintre.drawImage(rc.topLeft(), image);
}

// ---- Values -----------------------------------------------------------------------------------------

int SetScrollInfo(HWND hWnd, int nBar, const SCROLLINFO* pInfo, BOOL bRedraw)
{
    stBARRE* p = pBarre(hWnd, nBar);
    if (!p || !pInfo) return 0;
    const auto Aspect = [&] { return std::tuple(p->nMin, p->nMax, p->nPage, p->nPos, p->bInactive); };
    const auto aspectAvant = Aspect();
    if (pInfo->fMask & SIF_RANGE) p->nMin = pInfo->nMin, p->nMax = std::max(pInfo->nMin, pInfo->nMax);
    if (pInfo->fMask & SIF_PAGE) p->nPage = pInfo->nPage;
    if (pInfo->fMask & SIF_POS) p->nPos = pInfo->nPos;
    // Counted in 64 bits, because the full range of int has more values than an int can hold. From
    // 0 to 99 there are 100, so a page of 150 becomes 100.
    const auto nEtendue = static_cast<long long>(p->nMax) - p->nMin + 1;
    p->nPage = static_cast<UINT>(std::min<long long>(p->nPage, nEtendue));
    // Done even if just the page or the range was given, since either can leave the old position
    // out of bounds. The inner max keeps the upper limit from falling below the lower, which clamp
    // requires.
    p->nPos = std::clamp(p->nPos, p->nMin, std::max(p->nMin, p->nPosMax()));

    const bool bInutile = p->nPosMax() <= p->nMin;
    if (pInfo->fMask & (SIF_RANGE | SIF_PAGE)) {
        p->bInactive = bInutile;
        // A bar with nothing to scroll disappears, or stays inactive with SIF_DISABLENOSCROLL.
        // This can resize the client area and send messages, so the window is tested before p is
        // used again.
        ShowScrollBar(hWnd, nBar, !bInutile || (pInfo->fMask & SIF_DISABLENOSCROLL));
        if (!IsWindow(hWnd)) return 0;
    }
    const int nPos = p->nPos;
    // Compares the limited values, so a call that changes nothing does not repaint.
    if (bRedraw && aspectAvant != Aspect() && !pFenetre(hWnd)->bSansDessin) Repeint(hWnd, nBar);
    return nPos;
}

BOOL GetScrollInfo(HWND hWnd, int nBar, SCROLLINFO* pInfo)
{
    const stBARRE* p = pBarre(hWnd, nBar);
    if (!p || !pInfo) return FALSE;
    if (pInfo->fMask & SIF_RANGE) pInfo->nMin = p->nMin, pInfo->nMax = p->nMax;
    if (pInfo->fMask & SIF_PAGE) pInfo->nPage = p->nPage;
    if (pInfo->fMask & SIF_POS) pInfo->nPos = p->nPos;
    // During a drag this is where the thumb is, while nPos still holds the last position set.
    if (pInfo->fMask & SIF_TRACKPOS) pInfo->nTrackPos = g_hSuivie == hWnd && g_nSuivie == nBar ? p->nSuivi : p->nPos;
    return TRUE;
}

int SetScrollPos(HWND hWnd, int nBar, int nPos, BOOL bRedraw)
{
    // Read first, because the old position is the result; SetScrollInfo returns the new one.
    const int nAvant = GetScrollPos(hWnd, nBar);
    const SCROLLINFO info{sizeof(info), SIF_POS, 0, 0, 0, nPos, 0};
    SetScrollInfo(hWnd, nBar, &info, bRedraw);
    return nAvant;
}

int GetScrollPos(HWND hWnd, int nBar)
{
    const stBARRE* p = pBarre(hWnd, nBar);
    return p ? p->nPos : 0;
}

BOOL ShowScrollBar(HWND hWnd, int nBar, BOOL bShow)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || nBar == SB_CTL) return FALSE;
    const DWORD dwBits = nBar == SB_BOTH ? WS_VSCROLL | WS_HSCROLL : dwStyleBarre(nBar);
    const DWORD dwStyle = bShow ? pFen->dwStyle | dwBits : pFen->dwStyle & ~dwBits;
    // Ends here if the bit is already right. A WM_SIZE handler that calls SetScrollInfo therefore
    // does not set off another frame change each time.
    if (dwStyle == pFen->dwStyle) return TRUE;
    pFen->dwStyle = dwStyle;
    // SWP_FRAMECHANGED makes SetWindowPos recompute the client area, which gives the bar its room
    // or takes it back.
    SetWindowPos(hWnd, nullptr, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    return TRUE;
}

// ---- The mouse --------------------------------------------------------------------------------------

namespace {
void Envoie(HWND hWnd, int nBar, int nCode, int nPos = 0)
{
    // The position has 16 bits here, so 70000 arrives as 4464. During a drag GetScrollInfo gives
    // the full value with SIF_TRACKPOS.
    SendMessageW(hWnd, nBar == SB_VERT ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(nCode, nPos), 0);
}

void SuitCurseur(HWND hWnd, int nBar, QPoint ptDebut)
{
    const CFenetre* pFen = pFenetre(hWnd);
    // Built before the drag is recorded, so its sliderPosition is the starting position, to which
    // a broken-off drag returns.
    const QStyleOptionSlider option = OptionBarre(*pFen, nBar);
    const QStyle& style = *QApplication::style();
    const QRect rcCourse = style.subControlRect(QStyle::CC_ScrollBar, &option, QStyle::SC_ScrollBarGroove);
    const QRect rcCurseur = style.subControlRect(QStyle::CC_ScrollBar, &option, QStyle::SC_ScrollBarSlider);
    const bool bVertical = nBar == SB_VERT;
    // The pixels the thumb can travel. A groove of 100 and a thumb of 20 leave 80; with positions
    // 0 to 90, a pull of 40 from the start gives 45.
    const int nCourse = bVertical ? rcCourse.height() - rcCurseur.height() : rcCourse.width() - rcCurseur.width();
    const int nDepart = bVertical ? rcCurseur.top() - rcCourse.top() : rcCurseur.left() - rcCourse.left();

    stBARRE* p = pBarre(hWnd, nBar);
    p->nSuivi = p->nPos;
    g_hSuivie = hWnd;
    g_nSuivie = nBar;
    const bool bFini = bSuitSouris(hWnd, [&](QPoint pt) {
        const int nPas = bVertical ? pt.y() - ptDebut.y() : pt.x() - ptDebut.x();
        const int nPos = QStyle::sliderValueFromPosition(option.minimum, option.maximum, nDepart + nPas, nCourse);
        // Looked up again at each move, because a handler of SB_THUMBTRACK may have destroyed the
        // window.
        stBARRE* pIci = pBarre(hWnd, nBar);
        if (!pIci || nPos == pIci->nSuivi) return;
        pIci->nSuivi = nPos;
        Repeint(hWnd, nBar);
        Envoie(hWnd, nBar, SB_THUMBTRACK, nPos);
    });
    p = pBarre(hWnd, nBar);
    if (p) Envoie(hWnd, nBar, SB_THUMBPOSITION, bFini ? p->nSuivi : option.sliderPosition);
    // Cleared after SB_THUMBPOSITION, whose handler may still ask for the tracked position. The
    // repaint then shows nPos, so the thumb jumps back if the window did not take the new
    // position.
    g_hSuivie = nullptr;
    Repeint(hWnd, nBar);
}
} // namespace

void BoutonBarre(HWND hWnd, int nBarre, QPoint ptEcran)
{
    static constexpr struct
    {
        QStyle::SubControl eZone;
        int nCode;
    } s_tabZones[] = {{QStyle::SC_ScrollBarSubLine, SB_LINEUP},
                      {QStyle::SC_ScrollBarAddLine, SB_LINEDOWN},
                      {QStyle::SC_ScrollBarSubPage, SB_PAGEUP},
                      {QStyle::SC_ScrollBarAddPage, SB_PAGEDOWN}};
    const auto eZone = [=](QPoint pt) {
        const CFenetre* pFen = pFenetre(hWnd);
        if (!pFen) return QStyle::SC_None;
        const QStyleOptionSlider option = OptionBarre(*pFen, nBarre);
        // From the screen to the bar's own corner, because the option's rectangle starts at (0,0).
        // Worked out on each call, as a handler may have moved the window.
        const QPoint ptBarre = pt - ptOrigineEcran(*pFen) - rcBarre(*pFen, nBarre).topLeft();
        return QApplication::style()->hitTestComplexControl(QStyle::CC_ScrollBar, &option, ptBarre);
    };
    if (pFenetre(hWnd)->tabBarres[nBarre].bInactive) return;
    const QStyle::SubControl eDebut = eZone(ptEcran);
    // The thumb has no row in the table, so after the drag the loop does nothing and SB_ENDSCROLL
    // follows.
    if (eDebut == QStyle::SC_ScrollBarSlider) SuitCurseur(hWnd, nBarre, ptEcran);
    for (const auto& zone : s_tabZones) {
        if (zone.eZone != eDebut) continue;
        Envoie(hWnd, nBarre, zone.nCode);
        // Held down it repeats, as long as the pointer stays on the same part.
        DWORD dwDernier = GetTickCount() + 200;
        bSuitSouris(
            hWnd,
            [&](QPoint pt) {
                const DWORD dwIci = GetTickCount();
                // The start lies 200 ms ahead, so the first repeat comes after 250 ms and later
                // ones at least 50 apart. The signed difference is negative until then, and holds
                // when the tick count wraps.
                if (static_cast<int>(dwIci - dwDernier) < 50 || eZone(pt) != eDebut) return;
                dwDernier = dwIci;
                Envoie(hWnd, nBarre, zone.nCode);
            },
            50);
    }
    // Closes a drag as well as a repeat, unless a handler destroyed the window on the way.
    if (IsWindow(hWnd)) Envoie(hWnd, nBarre, SB_ENDSCROLL);
}
