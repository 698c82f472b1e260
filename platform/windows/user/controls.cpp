/*
 * Implements the Static and ListBox window classes. Each window procedure creates its state at
 * WM_NCCREATE, hangs it on the window and fetches it again for later messages. Static answers in a
 * single switch, while the list box passes a message through four methods in turn, for content,
 * place, choice and window, until one knows it; DefWindowProcW gets the rest. Mouse and keyboard
 * change the selection through Choisit, which notifies the parent, whereas the LB_ messages change
 * it silently. WM_PAINT and WM_PRINTCLIENT share one painting function per class.
 */
#include "platform/windows/user/controls.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <memory>

// Static texts and pictures, and the list box: painted by ourselves, so that they also print.

namespace {
// ---- STATIC -----------------------------------------------------------------------------------------

constexpr DWORD SS_GENRE = 0x1F, SS_SANSRETOUR = 0xC, SS_CENTREIMAGE = 0x200;
constexpr UINT STM_SETIMAGE = 0x172, STM_GETIMAGE = 0x173;
constexpr WORD STN_CLICKED = 0, STN_DBLCLK = 1;

// Both handles stay the property of whoever sent them; nothing here deletes them.
struct stSTATIQUE
{
    HFONT hPolice = nullptr;
    HBITMAP hImage = nullptr;
};

void PeintStatique(HWND hWnd, HDC hDC)
{
    const CFenetre& fen = *pFenetre(hWnd);
    const stSTATIQUE& etat = *pEtat<stSTATIQUE>(hWnd);
    // The kind is a number in the low five bits, not a set of flags, so it is compared whole.
    // SS_CENTREIMAGE and SS_NOPREFIX are bits of their own.
    const DWORD dwGenre = fen.dwStyle & SS_GENRE;
    // Font, colours and background mode change below and must be put back, as the DC may come from
    // a caller who goes on drawing with it.
    const int nSauve = SaveDC(hDC);
    RECT rc{0, 0, fen.rcClient.width(), fen.rcClient.height()};
    const HBRUSH hFond = hFondControle(hWnd, hDC, WM_CTLCOLORSTATIC);
    if (hFond) FillRect(hDC, &rc, hFond);
    if (dwGenre == SS_BLACKRECT) {
        FillRect(hDC, &rc, GetSysColorBrush(COLOR_3DDKSHADOW));
    } else if (dwGenre == SS_ETCHEDFRAME) {
        FrameRect(hDC, &rc, GetSysColorBrush(COLOR_3DSHADOW));
    } else if (dwGenre == SS_BITMAP || dwGenre == SS_ICON) {
        // From the top left corner, at its own size and not stretched to the window.
        if (CPeintreDC peintre(hDC); peintre && etat.hImage) peintre->drawImage(0, 0, imageDeBitmap(etat.hImage));
    } else {
        UINT uFormat = dwGenre == SS_CENTER ? DT_CENTER : dwGenre == SS_RIGHT ? DT_RIGHT : DT_LEFT;
        uFormat |= DT_EXPANDTABS;
        // DT_VCENTER works only together with DT_SINGLELINE, so a centred text doesn't wrap.
        if (fen.dwStyle & SS_CENTREIMAGE)
            uFormat |= DT_SINGLELINE | DT_VCENTER;
        else if (dwGenre != SS_SANSRETOUR)
            uFormat |= DT_WORDBREAK;
        if (fen.dwStyle & SS_NOPREFIX) uFormat |= DT_NOPREFIX;
        if (fen.dwStyle & WS_DISABLED) SetTextColor(hDC, GetSysColor(COLOR_GRAYTEXT));
        SelectObject(hDC, hPolice(etat.hPolice));
        SetBkMode(hDC, TRANSPARENT);
        DrawTextW(hDC, fen.sTexte.c_str(), -1, &rc, uFormat);
    }
    RestoreDC(hDC, nSauve);
}

// The cases that break out of the switch share the repaint at the end; the others return their own
// answer.
LRESULT ProcStatique(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (uMsg == WM_NCCREATE) {
        pFen->pEtat = std::make_shared<stSTATIQUE>();
        if (pFen->dwStyle & SS_SUNKEN) pFen->dwExStyle |= WS_EX_STATICEDGE;
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
    auto* pStatique = pEtat<stSTATIQUE>(hWnd);
    // Without a state, before WM_NCCREATE, there is nothing to answer from.
    if (!pStatique) return 0;
    switch (uMsg) {
    case WM_ERASEBKGND:
        return 1; // painted with the rest
    case WM_PAINT:
    case WM_PRINTCLIENT:
        return PeintOuImprime(hWnd, uMsg, wParam, [hWnd](HDC hDC) { PeintStatique(hWnd, hDC); });
    case WM_SETFONT:
        pStatique->hPolice = reinterpret_cast<HFONT>(wParam);
        break;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(pStatique->hPolice);
    case STM_GETIMAGE:
        return reinterpret_cast<LRESULT>(pStatique->hImage);
    case WM_SETTEXT:
        DefWindowProcW(hWnd, uMsg, wParam, lParam);
        InvalidateRect(hWnd, nullptr, TRUE);
        return TRUE;
    case STM_SETIMAGE: {
        // The former picture goes back to the caller, who has to decide whether to delete it.
        const HBITMAP hAvant = std::exchange(pStatique->hImage, reinterpret_cast<HBITMAP>(lParam));
        InvalidateRect(hWnd, nullptr, TRUE);
        return reinterpret_cast<LRESULT>(hAvant);
    }
    // Nothing to store: the painting reads WS_DISABLED and turns the text grey.
    case WM_ENABLE:
        break;
    case WM_NCHITTEST:
        // Without SS_NOTIFY the mouse goes through to the window beneath, so clicks reach the
        // cases below just for statics that want to report them.
        return pFen->dwStyle & SS_NOTIFY ? DefWindowProcW(hWnd, uMsg, wParam, lParam) : HTTRANSPARENT;
    case WM_LBUTTONDOWN:
        Notifie(hWnd, STN_CLICKED);
        return 0;
    case WM_LBUTTONDBLCLK:
        Notifie(hWnd, STN_DBLCLK);
        return 0;
    default:
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
    InvalidateRect(hWnd, nullptr, TRUE);
    return 0;
}

// ---- LISTBOX ----------------------------------------------------------------------------------------

struct stLIGNE
{
    std::u16string sTexte;
    bool bSelection = false;
};

// The rows of one list box and its view of them. All rows have the same height, so places are
// computed from the index and the top row and not stored.
class CListe
{
public:
    // Reading the style needs m_hWnd, which is declared first and therefore set first. The default
    // font is measured at once, so that the row height is real before any WM_SETFONT.
    explicit CListe(HWND hWnd) : m_hWnd(hWnd), m_bBarre(Fen().dwStyle & WS_VSCROLL) { FixePolice(nullptr); }

    LRESULT Message(UINT uMsg, WPARAM wParam, LPARAM lParam);

private:
    LRESULT MessagePlace(UINT uMsg, WPARAM wParam, LPARAM lParam);   // about where the rows lie
    LRESULT MessageChoix(UINT uMsg, WPARAM wParam, LPARAM lParam);   // about the chosen rows
    LRESULT MessageFenetre(UINT uMsg, WPARAM wParam, LPARAM lParam); // as any window gets them

    const CFenetre& Fen() const { return *pFenetre(m_hWnd); }
    bool bMultiple() const { return Fen().dwStyle & (LBS_MULTIPLESEL | LBS_EXTENDEDSEL); }
    int nNombre() const { return static_cast<int>(m_tab.size()); }
    // A negative index arrives as a huge unsigned number and fails the same test.
    bool bExiste(WPARAM n) const { return n < m_tab.size(); }
    // Counts whole rows: 100 pixels with rows of 16 make 6. At least 1, so that paging still moves
    // in a very low window.
    int nVisibles() const { return std::max(1, Fen().rcClient.height() / m_nHauteur); }
    // In client coordinates and unchecked, so it also serves rows out of view: with row 3 on top
    // and a height of 16, row 5 spans 32 to 48 and row 2 begins at -16.
    RECT rcLigne(int n) const
    {
        return {0, (n - m_nHaut) * m_nHauteur, Fen().rcClient.width(), (n - m_nHaut + 1) * m_nHauteur};
    }

    void FixePolice(HFONT h);
    void Selectionne(int nPremiere, int nDerniere, bool bSelection);
    void Choisit(int n, bool bGarde, bool bEtend); // by the user
    void Montre(int n);
    void FixeHaut(int n);
    void AccordeBarre();
    void Repeint(int nPremiere, int nDerniere);
    void Peint(HDC hDC);
    // With row 3 on top and a height of 16, y 40 gives row 5. Above the window it gives the row
    // before the top one, so that dragging there scrolls; a plain division would round -1 to 0. An
    // empty list gives 0, which is no row, so callers must still check.
    int nLigneSous(int y) const
    {
        return std::clamp(m_nHaut + (y < 0 ? -1 : y / m_nHauteur), 0, std::max(0, nNombre() - 1));
    }
    LRESULT Souris(UINT uMsg, WPARAM wParam, LPARAM lParam);
    LRESULT Touche(int nVk);
    LRESULT Defile(int nCode);

    HWND m_hWnd;
    bool m_bBarre; // shows one when it is needed
    HFONT m_hPolice = nullptr;
    // m_nHaut is the top row, m_nCaret the one with the focus frame, m_nAncre the fixed end of a
    // range, m_nCourante the last one chosen, -1 for none. The height must stay above 0, as it is
    // divided by.
    int m_nHauteur = 16, m_nHaut = 0, m_nCaret = 0, m_nAncre = 0, m_nCourante = -1;
    std::vector<stLIGNE> m_tab;
};

// Takes the row height from the font, replacing one set by LB_SETITEMHEIGHT. Scroll bar and
// repaint are left to the caller.
void CListe::FixePolice(HFONT h)
{
    m_hPolice = h;
    const HDC hDC = GetDC(nullptr);
    SelectObject(hDC, hPolice(h));
    TEXTMETRICW mesures{};
    GetTextMetricsW(hDC, &mesures);
    ReleaseDC(nullptr, hDC);
    m_nHauteur = std::max(1, mesures.tmHeight);
}

// The first row must not lie below the last, or the rectangle is upside down; callers sort with
// min and max.
void CListe::Repeint(int nPremiere, int nDerniere)
{
    const RECT rc{0, rcLigne(nPremiere).top, Fen().rcClient.width(), rcLigne(nDerniere).bottom};
    InvalidateRect(m_hWnd, &rc, TRUE);
}

// Due after a change of row count, row height, window size or top row. The page makes the bar end
// where FixeHaut does: with 50 rows and 10 visible, the last position is 49 - 10 + 1 = 40.
void CListe::AccordeBarre()
{
    if (!m_bBarre) return;
    const SCROLLINFO info{sizeof(info), SIF_ALL, 0, std::max(0, nNombre() - 1), static_cast<UINT>(nVisibles()),
                          m_nHaut,      0};
    SetScrollInfo(m_hWnd, SB_VERT, &info, TRUE);
}

void CListe::FixeHaut(int n)
{
    // Callers may pass any number. The limit keeps the last page full, and a list that fits stays
    // at 0.
    n = std::clamp(n, 0, std::max(0, nNombre() - nVisibles()));
    if (n == m_nHaut) return;
    m_nHaut = n;
    AccordeBarre();
    InvalidateRect(m_hWnd, nullptr, TRUE);
}

// Scrolls no further than needed: with row 3 on top and 6 visible, row 10 brings row 5 to the top,
// while row 8 moves nothing.
void CListe::Montre(int n)
{
    if (n < m_nHaut)
        FixeHaut(n);
    else if (n >= m_nHaut + nVisibles())
        FixeHaut(n - nVisibles() + 1);
}

// Sets the marks alone, not caret or anchor, and tells nobody. The range is cut to the existing
// rows, so 0 to -1 on an empty list does nothing.
void CListe::Selectionne(int nPremiere, int nDerniere, bool bSelection)
{
    nPremiere = std::max(0, nPremiere);
    nDerniere = std::min(nDerniere, nNombre() - 1);
    for (int i = nPremiere; i <= nDerniere; ++i) m_tab[i].bSelection = bSelection;
    if (nPremiere <= nDerniere) Repeint(nPremiere, nDerniere);
}

void CListe::Choisit(int n, bool bGarde, bool bEtend)
{
    if (!bExiste(static_cast<WPARAM>(n))) return;
    const bool bSimple = Fen().dwStyle & LBS_MULTIPLESEL;
    // Wipes the focus frame from the old row before the caret leaves it.
    Repeint(m_nCaret, m_nCaret);
    m_nCaret = m_nCourante = n;
    // With LBS_MULTIPLESEL, or Ctrl in an extended list, the row is toggled and the others keep
    // their state.
    if (bSimple || bGarde) {
        Selectionne(n, n, !m_tab[n].bSelection);
    } else {
        Selectionne(0, nNombre() - 1, false);
        // With the anchor at 2, extending to 5 selects 2 to 5, and extending to 1 after that
        // selects 1 to 2.
        Selectionne(bEtend ? std::min(n, m_nAncre) : n, bEtend ? std::max(n, m_nAncre) : n, true);
    }
    // Extending leaves the anchor in place, so the next extension starts from the same row.
    if (!bEtend) m_nAncre = n;
    Montre(n);
    // Last, so that a parent who asks back while handling it finds the new selection.
    if (Fen().dwStyle & LBS_NOTIFY) Notifie(m_hWnd, LBN_SELCHANGE);
}

void CListe::Peint(HDC hDC)
{
    const int nSauve = SaveDC(hDC);
    const RECT rcClient{0, 0, Fen().rcClient.width(), Fen().rcClient.height()};
    const HBRUSH hFond = hFondControle(m_hWnd, hDC, WM_CTLCOLORLISTBOX);
    FillRect(hDC, &rcClient, hFond ? hFond : GetSysColorBrush(COLOR_WINDOW));
    SelectObject(hDC, hPolice(m_hPolice));
    SetBkMode(hDC, TRANSPARENT);
    // Read after hFondControle, because the parent may set the colour while answering
    // WM_CTLCOLORLISTBOX. Rows that aren't selected go back to it.
    const COLORREF crTexte = GetTextColor(hDC);
    // One more than the whole rows, for the one cut off at the bottom edge.
    for (int i = m_nHaut; i < std::min(nNombre(), m_nHaut + nVisibles() + 1); ++i) {
        RECT rc = rcLigne(i);
        if (m_tab[i].bSelection) FillRect(hDC, &rc, GetSysColorBrush(COLOR_HIGHLIGHT));
        SetTextColor(hDC, m_tab[i].bSelection ? GetSysColor(COLOR_HIGHLIGHTTEXT) : crTexte);
        RECT rcTexte{rc.left + 2, rc.top, rc.right, rc.bottom};
        DrawTextW(hDC, m_tab[i].sTexte.c_str(), -1, &rcTexte, DT_SINGLELINE | DT_NOPREFIX | DT_VCENTER);
        if (i == m_nCaret && GetFocus() == m_hWnd) DrawFocusRect(hDC, &rc);
    }
    RestoreDC(hDC, nSauve);
}

LRESULT CListe::Souris(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const int n = nLigneSous(GET_Y_LPARAM(lParam));
    const bool bEtendue = Fen().dwStyle & LBS_EXTENDEDSEL;
    switch (uMsg) {
    case WM_LBUTTONDOWN:
        SetFocus(m_hWnd);
        // Keeps the moves and the release coming when the mouse is dragged out of the window.
        SetCapture(m_hWnd);
        Choisit(n, bEtendue && (wParam & MK_CONTROL), bEtendue && (wParam & MK_SHIFT));
        break;
    case WM_MOUSEMOVE:
        // Moves within the same row are dropped, or each would notify again. LBS_MULTIPLESEL is
        // left out, since dragging would toggle the rows it crosses.
        if (GetCapture() == m_hWnd && (wParam & MK_LBUTTON) && n != m_nCaret && !(Fen().dwStyle & LBS_MULTIPLESEL))
            Choisit(n, false, bEtendue);
        break;
    case WM_LBUTTONUP:
        if (GetCapture() == m_hWnd) ReleaseCapture();
        break;
    case WM_LBUTTONDBLCLK:
        if (Fen().dwStyle & LBS_NOTIFY) Notifie(m_hWnd, LBN_DBLCLK);
        break;
    }
    return 0;
}

LRESULT CListe::Touche(int nVk)
{
    int n = m_nCaret;
    switch (nVk) {
    case VK_UP:
        --n;
        break;
    case VK_DOWN:
        ++n;
        break;
    case VK_PRIOR:
        n -= nVisibles();
        break;
    case VK_NEXT:
        n += nVisibles();
        break;
    case VK_HOME:
        n = 0;
        break;
    case VK_END:
        n = nNombre() - 1;
        break;
    case VK_SPACE:
        if (Fen().dwStyle & LBS_MULTIPLESEL) Choisit(n, true, false);
        return 0;
    default:
        return 0;
    }
    // Page up from row 2 with 6 visible gives -4 and so row 0.
    n = std::clamp(n, 0, std::max(0, nNombre() - 1));
    // Here the selection follows the caret, and Shift extends it in an extended list. With
    // LBS_MULTIPLESEL the keys below move the caret alone, and the space bar toggles.
    if (!(Fen().dwStyle & LBS_MULTIPLESEL)) return Choisit(n, false, bMultiple() && GetKeyState(VK_SHIFT) < 0), 0;
    Repeint(std::min(n, m_nCaret), std::max(n, m_nCaret));
    m_nCaret = n;
    Montre(n);
    return 0;
}

LRESULT CListe::Defile(int nCode)
{
    // The position is asked for because the message itself carries just 16 bits of it.
    SCROLLINFO info{sizeof(info), SIF_TRACKPOS, 0, 0, 0, 0, 0};
    GetScrollInfo(m_hWnd, SB_VERT, &info);
    switch (nCode) {
    case SB_LINEUP:
        FixeHaut(m_nHaut - 1);
        break;
    case SB_LINEDOWN:
        FixeHaut(m_nHaut + 1);
        break;
    case SB_PAGEUP:
        FixeHaut(m_nHaut - nVisibles());
        break;
    case SB_PAGEDOWN:
        FixeHaut(m_nHaut + nVisibles());
        break;
    case SB_TOP:
        FixeHaut(0);
        break;
    case SB_BOTTOM:
        // Past the end on purpose: FixeHaut cuts it to the last full page.
        FixeHaut(nNombre());
        break;
    case SB_THUMBTRACK:
    case SB_THUMBPOSITION:
        FixeHaut(info.nTrackPos);
        break;
    }
    return 0;
}

LRESULT CListe::Message(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    switch (uMsg) {
    case LB_ADDSTRING: {
        const auto psz = reinterpret_cast<LPCWSTR>(lParam);
        // A null pointer makes an empty row.
        m_tab.push_back({IS_INTRESOURCE(psz) ? u"" : psz});
        AccordeBarre();
        InvalidateRect(m_hWnd, nullptr, TRUE);
        return nNombre() - 1;
    }
    case LB_RESETCONTENT:
        m_tab.clear();
        m_nHaut = m_nCaret = m_nAncre = 0;
        m_nCourante = -1;
        AccordeBarre();
        InvalidateRect(m_hWnd, nullptr, TRUE);
        return 0;
    case LB_GETCOUNT:
        return nNombre();
    case LB_GETTEXTLEN:
        return bExiste(wParam) ? static_cast<LRESULT>(m_tab[wParam].sTexte.size()) : LB_ERR;
    case LB_GETTEXT:
        if (!bExiste(wParam) || !lParam) return LB_ERR;
        // The caller's buffer must hold the length from LB_GETTEXTLEN and a closing zero.
        wcscpy(reinterpret_cast<LPWSTR>(lParam), m_tab[wParam].sTexte.c_str());
        return static_cast<LRESULT>(m_tab[wParam].sTexte.size());
    }
    return MessagePlace(uMsg, wParam, lParam);
}

LRESULT CListe::MessagePlace(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const int n = static_cast<int>(wParam);
    switch (uMsg) {
    case LB_GETTOPINDEX:
        return m_nHaut;
    case LB_SETTOPINDEX:
        return bExiste(wParam) ? FixeHaut(n), 0 : LB_ERR;
    case LB_GETITEMHEIGHT:
        return m_nHauteur;
    case LB_SETITEMHEIGHT:
        // Zero must not get through, as the height is a divisor.
        if (lParam <= 0 || lParam > 255) return LB_ERR;
        m_nHauteur = static_cast<int>(lParam);
        AccordeBarre();
        InvalidateRect(m_hWnd, nullptr, TRUE);
        return 0;
    case LB_GETITEMRECT:
        if (!bExiste(wParam) || !lParam) return LB_ERR;
        *reinterpret_cast<RECT*>(lParam) = rcLigne(n);
        return 1;
    case LB_ITEMFROMPOINT: {
        const QPoint pt(GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam));
        // Below the last row counts as outside too. With 3 rows of 16 in a window 100 high, y 60
        // lies past 48, so the answer is row 2 with 1 in the high word.
        const bool bDehors = !QRect(QPoint(), Fen().rcClient.size()).contains(pt) || pt.y() >= rcLigne(nNombre()).top;
        return static_cast<LRESULT>(MAKELONG(nLigneSous(pt.y()), bDehors));
    }
    }
    return MessageChoix(uMsg, wParam, lParam);
}

LRESULT CListe::MessageChoix(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const int n = static_cast<int>(wParam);
    switch (uMsg) {
    case LB_SETCURSEL:
        if (bMultiple() || (n != -1 && !bExiste(wParam))) return LB_ERR;
        Selectionne(0, nNombre() - 1, false);
        m_nCourante = n;
        // Clearing the selection has worked by now; LB_ERR is the customary answer to -1 all the
        // same.
        if (n == -1) return LB_ERR;
        m_nCaret = m_nAncre = n;
        Selectionne(n, n, true);
        Montre(n);
        return n;
    case LB_GETCURSEL:
        // With multiple selection there is no single choice, so the caret's row is given.
        return bMultiple() ? m_nCaret : m_nCourante;
    case LB_SETSEL:
        // Here wParam says whether to select and lParam which row, -1 meaning all of them.
        if (!bMultiple() || (lParam != -1 && !bExiste(static_cast<WPARAM>(lParam)))) return LB_ERR;
        if (lParam == -1)
            Selectionne(0, nNombre() - 1, wParam);
        else
            Selectionne(static_cast<int>(lParam), static_cast<int>(lParam), wParam);
        if (lParam != -1 && wParam) m_nCaret = static_cast<int>(lParam);
        return 0;
    case LB_GETSEL:
        return bExiste(wParam) ? m_tab[wParam].bSelection : LB_ERR;
    case LB_SETCARETINDEX:
        if (!bExiste(wParam)) return LB_ERR;
        // One rectangle from the old row to the new covers both focus frames.
        Repeint(std::min(n, m_nCaret), std::max(n, m_nCaret));
        m_nCaret = n;
        Montre(n);
        return 0;
    case LB_GETCARETINDEX:
        return m_nCaret;
    }
    return MessageFenetre(uMsg, wParam, lParam);
}

LRESULT CListe::MessageFenetre(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    switch (uMsg) {
    case WM_ERASEBKGND:
        // Peint fills the ground itself; erasing it before would flicker.
        return 1;
    case WM_PAINT:
    case WM_PRINTCLIENT:
        return PeintOuImprime(m_hWnd, uMsg, wParam, [this](HDC hDC) { Peint(hDC); });
    case WM_SETFONT:
        FixePolice(reinterpret_cast<HFONT>(wParam));
        // A new row height changes how many rows fit, and with it the bar's page.
        AccordeBarre();
        InvalidateRect(m_hWnd, nullptr, TRUE);
        return 0;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(m_hPolice);
    case WM_SIZE:
        AccordeBarre();
        InvalidateRect(m_hWnd, nullptr, TRUE);
        return 0;
    case WM_VSCROLL:
        return Defile(LOWORD(wParam));
    case WM_MOUSEWHEEL:
        // Three rows a notch, upwards for a positive delta. Multiplying before dividing lets part
        // of a notch count: 40 of 120 gives one row.
        FixeHaut(m_nHaut - 3 * GET_WHEEL_DELTA_WPARAM(wParam) / WHEEL_DELTA);
        return 0;
    case WM_GETDLGCODE:
        // Keeps a dialog from using the arrow keys to move between its controls.
        return DLGC_WANTARROWS | DLGC_WANTCHARS;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        // The focus frame is drawn only while the list has the focus, so its row changes both
        // ways.
        Repeint(m_nCaret, m_nCaret);
        if (Fen().dwStyle & LBS_NOTIFY) Notifie(m_hWnd, uMsg == WM_SETFOCUS ? LBN_SETFOCUS : LBN_KILLFOCUS);
        return 0;
    case WM_KEYDOWN:
        return Touche(static_cast<int>(wParam));
    case WM_LBUTTONDOWN:
    case WM_MOUSEMOVE:
    case WM_LBUTTONUP:
    case WM_LBUTTONDBLCLK:
        return Souris(uMsg, wParam, lParam);
    }
    return DefWindowProcW(m_hWnd, uMsg, wParam, lParam);
}

LRESULT ProcListe(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // Before the message is passed on, as Message needs the object. The window itself must already
    // be known to pFenetre, since the constructor reads its style.
    if (uMsg == WM_NCCREATE) pFenetre(hWnd)->pEtat = std::make_shared<CListe>(hWnd);
    CListe* p = pEtat<CListe>(hWnd);
    return p ? p->Message(uMsg, wParam, lParam) : 0;
}
} // namespace

void DeclareControles()
{
    const HCURSOR hFleche = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
    WNDCLASSW wc{};
    // Without CS_DBLCLKS no WM_LBUTTONDBLCLK would arrive. The other two repaint the whole window
    // when its size changes.
    wc.style = CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW;
    wc.hCursor = hFleche;
    wc.lpfnWndProc = ProcStatique;
    wc.lpszClassName = u"Static";
    RegisterClassW(&wc);
    // The same structure serves again; just the procedure and the name differ.
    wc.lpfnWndProc = ProcListe;
    wc.lpszClassName = u"ListBox";
    RegisterClassW(&wc);
    DeclareControlesPeints();
    DeclareBulles();
}
