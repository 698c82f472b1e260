/*
 * Implements the tooltip window: a CBulle, kept in the window's pEtat, holds the tools and a copy
 * of the current one. Relayed mouse messages reach Suit, which looks for the tool under the
 * pointer and starts a timer; when that fires, Montre gets the text, measures it and shows the
 * window. Two more timers then hide it, after its time or once bPossible says no. Tips with
 * TTF_TRACK are shown and moved by the program instead, through TTM_TRACKACTIVATE and
 * TTM_TRACKPOSITION. DeclareBulles must register the class before such a window is created.
 */
#include "platform/windows/gdi/surface.h"
#include "platform/windows/text.h"
#include "platform/windows/text_widgets.h"
#include "platform/windows/tracking_tooltips.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <array>

// Tooltips: tools are rectangles or whole windows; whoever shows them hands on its mouse messages.

namespace {
// The first waits before a tip shows, the second ends its time, the third checks again and again
// whether it may stay.
constexpr UINT_PTR TIMER_MONTRE = 1, TIMER_CACHE = 2, TIMER_VEILLE = 3;
// Delays in milliseconds; MARGE is in pixels, between the edge and the text.
constexpr int DELAI_MONTRE = 500, DELAI_REMONTRE = 100, DELAI_CACHE = 5000, DELAI_VEILLE = 100, MARGE = 4;

// A text with looks of its own.
class CTexteMisEnForme
{
public:
    // Wraps only a text that is wider than the limit, so a short one keeps its own width. A limit
    // of 0 or less means none.
    CTexteMisEnForme(const std::u16string& s, int nLargeurMax)
    {
        // CBulle adds MARGE around the text itself; a margin here would count twice.
        m_document.setDocumentMargin(0);
        m_document.setDefaultFont(policeDeHandle(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT))));
        m_document.setHtml(QString::fromStdU16String(s));
        if (nLargeurMax > 0 && m_document.idealWidth() > nLargeurMax) m_document.setTextWidth(nLargeurMax);
    }
    QSize taille() const { return m_document.size().toSize(); }
    void Dessine(HDC hDC, POINT pt)
    {
        const CPeintreDC clPeintre(hDC);
        if (!clPeintre) return;
        clPeintre->translate(pt.x, pt.y);
        m_document.drawContents(&*clPeintre);
    }

private:
    CDocumentFerme m_document;
};

struct stOUTIL
{
    TOOLINFOW info;
    // A copy, because the caller's string need not outlive its message; info.lpszText isn't read
    // again once the tool is stored.
    std::u16string sTexte;
    bool bDemande; // the text is asked for when the tooltip shows

    // Window and identifier together name a tool. The rectangle and flags may differ, as they do
    // when m_courant is older than the entry in the list.
    bool bMeme(const TOOLINFOW& autre) const { return info.hwnd == autre.hwnd && info.uId == autre.uId; }
};

class CBulle
{
public:
    explicit CBulle(HWND hWnd) : m_hWnd(hWnd) {}
    LRESULT Message(UINT uMsg, WPARAM wParam, LPARAM lParam);

private:
    stOUTIL* pOutil(LPARAM lParam);
    const stOUTIL* pSous(POINT ptEcran);
    void Suit(const MSG& msg);
    void Montre();
    void Cache();
    bool bPossible() const;
    std::u16string sTexteDe(const stOUTIL& outil);
    void Peint();
    LRESULT MessageOutil(UINT uMsg, const TOOLINFOW& info);
    void FixeDelai(WPARAM nGenre, int nDelai); // less than 0: the usual one

    HWND m_hWnd;
    std::vector<stOUTIL> m_tab;
    bool m_bActive = true;
    int m_nLargeurMax = -1;
    int m_tabDelais[4] = {DELAI_MONTRE, DELAI_REMONTRE, DELAI_CACHE, DELAI_MONTRE}; // by TTDT_ values
    // A copy and not a pointer into m_tab, which may change while the tip waits; Montre looks the
    // entry up again. Zeroed when Suit finds no tool.
    TOOLINFOW m_courant{};
    // Kept from Montre for Peint, which runs later and perhaps several times.
    std::u16string m_sTexte;
    POINT m_ptSuivi{}; // of a tip that the program moves
};

// The result points into m_tab: it holds only until a tool is added or removed.
stOUTIL* CBulle::pOutil(LPARAM lParam)
{
    const auto* pInfo = reinterpret_cast<const TOOLINFOW*>(lParam);
    if (!pInfo) return nullptr;
    const auto it = std::find_if(m_tab.begin(), m_tab.end(), [=](const stOUTIL& o) { return o.bMeme(*pInfo); });
    return it == m_tab.end() ? nullptr : &*it;
}

const stOUTIL* CBulle::pSous(POINT ptEcran)
{
    // Asked by message, so that a program that subclasses the tooltip can name another window.
    const auto h =
        reinterpret_cast<HWND>(SendMessageW(m_hWnd, TTM_WINDOWFROMPOINT, 0, reinterpret_cast<LPARAM>(&ptEcran)));
    for (const stOUTIL& outil : m_tab) {
        // Here uId is the handle of a window that is a tool as a whole, and its rectangle isn't
        // looked at.
        if (outil.info.uFlags & TTF_IDISHWND) {
            if (reinterpret_cast<HWND>(outil.info.uId) == h) return &outil;
            continue;
        }
        // Each rectangle is in the client coordinates of its own window, so the point is converted
        // anew for each tool. The first match in order of adding wins.
        POINT pt = ptEcran;
        ScreenToClient(outil.info.hwnd, &pt);
        if (outil.info.hwnd == h && PtInRect(&outil.info.rect, pt)) return &outil;
    }
    return nullptr;
}

// Also calls off a tip that is still waiting. m_courant stays, but with the window hidden the next
// move over the same tool starts a new wait.
void CBulle::Cache()
{
    KillTimer(m_hWnd, TIMER_MONTRE);
    KillTimer(m_hWnd, TIMER_CACHE);
    KillTimer(m_hWnd, TIMER_VEILLE);
    ShowWindow(m_hWnd, SW_HIDE);
}

// None shows while something is dragged, nor over an open list or dialog: the window with its tool is the active one.
bool CBulle::bPossible() const
{
    const bool bBouton = std::ranges::any_of(std::array{VK_LBUTTON, VK_RBUTTON, VK_MBUTTON},
                                             [](int nBouton) { return GetKeyState(nBouton) < 0; });
    const HWND hRacine = GetAncestor(m_courant.hwnd, GA_ROOT);
    return !bBouton && IsWindowEnabled(hRacine) && GetActiveWindow() == hRacine;
}

void CBulle::Suit(const MSG& msg)
{
    const bool bCadre = msg.message == WM_NCMOUSEMOVE; // captions have tooltips too
    if (msg.message != WM_MOUSEMOVE && !bCadre) {
        // A press, a release or the wheel hides the tip, even while the tooltip is inactive.
        if (msg.message > WM_MOUSEFIRST && msg.message <= WM_MOUSELAST) Cache();
        return;
    }
    if (!m_bActive) return;
    POINT pt{GET_X_LPARAM(msg.lParam), GET_Y_LPARAM(msg.lParam)};
    // WM_NCMOUSEMOVE already brings screen coordinates, WM_MOUSEMOVE those of the client area.
    if (!bCadre) ClientToScreen(msg.hwnd, &pt);
    const stOUTIL* pOutil = pSous(pt);
    // Read before Cache hides the window, since it chooses the delay: by default 100 ms from one
    // visible tip to the next tool, 500 ms otherwise.
    const bool bMontree = IsWindowVisible(m_hWnd);
    // The tip stays as it is, and its time runs on. While none is visible, each move restarts the
    // wait, so the pointer has to rest.
    if (bMontree && pOutil && pOutil->bMeme(m_courant)) return;
    Cache();
    m_courant = pOutil ? pOutil->info : TOOLINFOW{};
    if (pOutil)
        SetTimer(m_hWnd, TIMER_MONTRE, static_cast<UINT>(m_tabDelais[bMontree ? TTDT_RESHOW : TTDT_INITIAL]), nullptr);
}

std::u16string CBulle::sTexteDe(const stOUTIL& outil)
{
    if (!outil.bDemande) return outil.sTexte;
    NMTTDISPINFOW info{};
    info.hdr = {m_hWnd, outil.info.uId, TTN_NEEDTEXTW};
    // The tool's window may fill this buffer or put a pointer of its own here; either way the text
    // is copied before info goes.
    info.lpszText = info.szText;
    info.uFlags = outil.info.uFlags;
    info.lParam = outil.info.lParam;
    SendMessageW(outil.info.hwnd, WM_NOTIFY, outil.info.uId, reinterpret_cast<LPARAM>(&info));
    // A resource number isn't a pointer to text: it counts as empty, and Montre then shows
    // nothing.
    return IS_INTRESOURCE(info.lpszText) ? std::u16string() : std::u16string(info.lpszText);
}

// Serves a visible tip too: a new text or a new tracked position goes through the same measuring
// and placing.
void CBulle::Montre()
{
    // Timers repeat, and one wait shows one tip.
    KillTimer(m_hWnd, TIMER_MONTRE);
    const stOUTIL* pOutil = this->pOutil(reinterpret_cast<LPARAM>(&m_courant));
    if (!pOutil || !IsWindow(pOutil->info.hwnd)) return;
    // sTexteDe may run code of the tool's window, which can destroy this tooltip or change m_tab.
    // Hence the handle in a local, the second IsWindow, and no use of pOutil afterwards.
    const HWND hWnd = m_hWnd;
    std::u16string sTexte = sTexteDe(*pOutil);
    if (sTexte.empty() || !IsWindow(hWnd)) return;
    m_sTexte = std::move(sTexte);

    const HDC hDC = GetDC(nullptr);
    SelectObject(hDC, GetStockObject(DEFAULT_GUI_FONT));
    // Only the width matters here: DT_CALCRECT draws nothing and sets the rectangle to what the
    // text needs.
    RECT rc{0, 0, m_nLargeurMax > 0 ? m_nLargeurMax : 32767, 0};
    DrawTextW(hDC, m_sTexte.c_str(), -1, &rc,
              DT_CALCRECT | DT_NOPREFIX | DT_EXPANDTABS | (m_nLargeurMax > 0 ? DT_WORDBREAK : 0));
    ReleaseDC(nullptr, hDC);

    // Replaces the plain measure. Peint chooses by the same prefix and must go on doing so, or the
    // size won't fit what is drawn.
    if (m_sTexte.starts_with(BULLE_MISEENFORME)) {
        const QSize taille = CTexteMisEnForme(m_sTexte, m_nLargeurMax).taille();
        rc = {0, 0, taille.width() + 1, taille.height()};
    }
    // Peint takes the same margin off again: a text of 100 by 16 gets a window of 108 by 24.
    const QSize sz(rc.right + 2 * MARGE, rc.bottom + 2 * MARGE);
    const bool bSuivie = m_courant.uFlags & TTF_TRACK;
    const int nDessous = bSuivie && (m_courant.uFlags & TTF_ABSOLUTE) ? 0 : 20; // below the pointer
    POINT pt = m_ptSuivi;
    if (!bSuivie) GetCursorPos(&pt);
    const QRect rcBureau = rcEcran();
    // Moved left to fit: on a screen 1920 wide, a tip of 200 at 1850 starts at 1720. One wider
    // than the screen starts at 0.
    const int x = std::max(0, std::min(pt.x, rcBureau.width() - sz.width()));
    // Goes above the pointer when there is no room below: with a height of 1080, a tip of 24 at
    // 1050 would end at 1094, so it starts at 1024.
    const int y = pt.y + nDessous + sz.height() > rcBureau.height() ? pt.y - sz.height() - 2 : pt.y + nDessous;
    SetWindowPos(hWnd, HWND_TOPMOST, x, y, sz.width(), sz.height(), SWP_NOACTIVATE | SWP_SHOWWINDOW);
    InvalidateRect(hWnd, nullptr, TRUE);
    // A tracked tip gets no timers; it stays until the program or another message hides it.
    if (bSuivie) return;
    SetTimer(hWnd, TIMER_CACHE, static_cast<UINT>(m_tabDelais[TTDT_AUTOPOP]), nullptr);
    SetTimer(hWnd, TIMER_VEILLE, DELAI_VEILLE, nullptr);
}

void CBulle::Peint()
{
    PAINTSTRUCT ps;
    const HDC hDC = BeginPaint(m_hWnd, &ps);
    RECT rc;
    GetClientRect(m_hWnd, &rc);
    FillRect(hDC, &rc, GetSysColorBrush(COLOR_INFOBK));
    FrameRect(hDC, &rc, GetSysColorBrush(COLOR_3DSHADOW));
    InflateRect(&rc, -MARGE, -MARGE);
    SelectObject(hDC, GetStockObject(DEFAULT_GUI_FONT));
    SetTextColor(hDC, GetSysColor(COLOR_INFOTEXT));
    SetBkMode(hDC, TRANSPARENT);
    if (m_sTexte.starts_with(BULLE_MISEENFORME))
        CTexteMisEnForme(m_sTexte, m_nLargeurMax).Dessine(hDC, {rc.left, rc.top});
    else
        DrawTextW(hDC, m_sTexte.c_str(), -1, &rc, DT_NOPREFIX | DT_EXPANDTABS | (m_nLargeurMax > 0 ? DT_WORDBREAK : 0));
    EndPaint(m_hWnd, &ps);
}

LRESULT CBulle::MessageOutil(UINT uMsg, const TOOLINFOW& info)
{
    const bool bDemande = info.lpszText == LPSTR_TEXTCALLBACKW;
    // Neither the callback mark nor a resource number may be read as a string; both, like null,
    // are stored as an empty text.
    const auto sTexte = [&] { return std::u16string(bDemande || IS_INTRESOURCE(info.lpszText) ? u"" : info.lpszText); };
    if (uMsg == TTM_ADDTOOLW) {
        if (!IsWindow(info.hwnd)) return FALSE;
        m_tab.push_back({info, sTexte(), bDemande});
        return TRUE;
    }
    stOUTIL* p = pOutil(reinterpret_cast<LPARAM>(&info));
    if (!p) return 0;
    if (uMsg == TTM_NEWTOOLRECTW) p->info.rect = info.rect;
    if (uMsg == TTM_UPDATETIPTEXTW) {
        p->bDemande = bDemande;
        p->sTexte = sTexte();
        // Shown again at once, because the new text may need another size.
        if (IsWindowVisible(m_hWnd) && p->bMeme(m_courant)) Montre();
    }
    return 0;
}

void CBulle::FixeDelai(WPARAM nGenre, int nDelai)
{
    // One number sets all three: 1000 gives 1000 to show, 200 to show the next and 10000 to stay.
    // A negative one gives back 500, 100 and 5000.
    if (nGenre == TTDT_AUTOMATIC) {
        const int nBase = nDelai < 0 ? DELAI_MONTRE : nDelai;
        m_tabDelais[TTDT_INITIAL] = nBase;
        m_tabDelais[TTDT_RESHOW] = nBase / 5;
        m_tabDelais[TTDT_AUTOPOP] = nBase * 10;
    } else if (nGenre <= TTDT_INITIAL) {
        // The first entry only fills the place of TTDT_AUTOMATIC, which was handled above.
        constexpr int DEFAUTS[] = {0, DELAI_REMONTRE, DELAI_CACHE, DELAI_MONTRE};
        m_tabDelais[nGenre] = nDelai < 0 ? DEFAUTS[nGenre] : nDelai;
    }
}

LRESULT CBulle::Message(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const auto* pInfo = reinterpret_cast<const TOOLINFOW*>(lParam);
    switch (uMsg) {
    case TTM_ADDTOOLW:
    case TTM_NEWTOOLRECTW:
    case TTM_UPDATETIPTEXTW:
        return pInfo ? MessageOutil(uMsg, *pInfo) : 0;
    case TTM_DELTOOLW:
        if (pInfo) std::erase_if(m_tab, [=](const stOUTIL& o) { return o.bMeme(*pInfo); });
        return 0;
    case TTM_TRACKACTIVATE:
        if (!wParam) return Cache(), 0;
        if (const stOUTIL* p = pOutil(lParam)) {
            m_courant = p->info;
            Montre();
        }
        return 0;
    case TTM_TRACKPOSITION:
        m_ptSuivi = {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
        if (IsWindowVisible(m_hWnd) && (m_courant.uFlags & TTF_TRACK)) Montre();
        return 0;
    case TTM_GETTOOLCOUNT:
        return static_cast<LRESULT>(m_tab.size());
    case TTM_ACTIVATE:
        m_bActive = wParam;
        if (!m_bActive) Cache();
        return 0;
    case TTM_POP:
        Cache();
        return 0;
    case TTM_SETMAXTIPWIDTH:
        return std::exchange(m_nLargeurMax, static_cast<int>(lParam));
    case TTM_SETDELAYTIME:
        // The low word is read with its sign, so that -1 reaches FixeDelai as a negative number;
        // the longest delay is thus 32767.
        return FixeDelai(wParam, static_cast<int16_t>(LOWORD(static_cast<uint64_t>(lParam)))), 0;
    case TTM_RELAYEVENT:
        if (lParam) Suit(*reinterpret_cast<const MSG*>(lParam));
        return 0;
    case TTM_WINDOWFROMPOINT:
        return lParam ? reinterpret_cast<LRESULT>(WindowFromPoint(*reinterpret_cast<const POINT*>(lParam))) : 0;
    case WM_TIMER:
        // TIMER_CACHE hides the tip in any case. For the others the conditions are checked first:
        // a waiting tip is called off, a visible one goes away. TIMER_VEILLE has no other work.
        if (wParam != TIMER_CACHE && !bPossible()) return Cache(), 0;
        if (wParam == TIMER_MONTRE) Montre();
        if (wParam == TIMER_CACHE) Cache();
        return 0;
    case WM_NCHITTEST:
        // Lets the search for the window under the pointer go on to what lies beneath the tip.
        return HTTRANSPARENT;
    case WM_PAINT:
        Peint();
        return 0;
    }
    return DefWindowProcW(m_hWnd, uMsg, wParam, lParam);
}

LRESULT ProcBulle(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (uMsg == WM_NCCREATE) {
        // The state exists from this message on; earlier ones get 0. The shared_ptr<void>
        // remembers how to delete a CBulle, so the window can release it without knowing the type.
        pFen->pEtat = std::make_shared<CBulle>(hWnd);
        pFen->dwExStyle |= WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
    }
    return pFen->pEtat ? static_cast<CBulle*>(pFen->pEtat.get())->Message(uMsg, wParam, lParam) : 0;
}
} // namespace

void DeclareBulles()
{
    WNDCLASSW wc{};
    wc.lpfnWndProc = ProcBulle;
    wc.lpszClassName = u"tooltips_class32";
    RegisterClassW(&wc);
}
