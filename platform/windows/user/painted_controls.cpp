/*
 * Paints a group of standard control classes from their window text, their style bits and a small
 * state record. One window procedure serves them: it hangs the record on the window at
 * WM_NCCREATE, answers state messages from it and invalidates the window after a change. Painting
 * looks up the class name in a table, prepares the DC and calls the painter found there. The same
 * table feeds the registration, which has to run before such windows can be created. Items are cut
 * from the text afresh at each paint, so there is no second copy to keep in step.
 */
#include "platform/windows/user/controls.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <iterator>

// Controls that say what they are, and little more: buttons, combo boxes, tabs, lists and bars. Several items are one
// text, with "|" between them.

namespace {
// The kind of a button is a number in the low four bits of its style, not a set of flags, so it is
// masked out and compared whole.
constexpr DWORD BS_GENRE = 0xF, BS_COCHE = 2, BS_COCHEAUTO = 3, BS_RADIO = 4, BS_TROISETATSAUTO = 6, BS_GROUPE = 7,
                BS_RADIOAUTO = 9;
constexpr UINT BM_GETCHECK = 0xF0, BM_SETCHECK = 0xF1, TCM_GETITEMCOUNT = 0x1304;
constexpr WORD BN_CLICKED = 0;
constexpr int MARGE = 4, COTE_COCHE = 13, HAUTEUR_ONGLET = 22, HAUTEUR_LIGNE = 18;

struct stETATPEINT
{
    // Kept for drawing and for WM_GETFONT, and not deleted here: it stays the property of whoever
    // sent WM_SETFONT.
    HFONT hPolice = nullptr;
    // 0 is off, 1 is on, and 2 is the third state that BS_TROISETATSAUTO steps through.
    int nCoche = 0;
};

// "a|b" gives a and b, "a||b" has an empty item in the middle, and "a|" gives just a, because the
// loop ends once n reaches the size. An empty text gives no items, which callers have to expect.
std::vector<std::u16string> tabElements(const CFenetre& fen)
{
    std::vector<std::u16string> tab;
    for (std::size_t n = 0; n < fen.sTexte.size();) {
        // After the last bar find returns npos, and min turns that into the end of the text.
        const std::size_t nFin = std::min(fen.sTexte.find(u'|', n), fen.sTexte.size());
        tab.push_back(fen.sTexte.substr(n, nFin - n));
        n = nFin + 1;
    }
    return tab;
}

// DT_VCENTER works with DT_SINGLELINE alone, so both are set here. The rectangle is a copy because
// DrawTextW wants one it may write to.
void Texte(HDC hDC, const std::u16string& s, RECT rc, UINT uFormat = DT_LEFT)
{
    DrawTextW(hDC, s.c_str(), -1, &rc, uFormat | DT_SINGLELINE | DT_VCENTER);
}
void Boite(HDC hDC, const RECT& rc, int nFond, int nBord = COLOR_3DSHADOW)
{
    FillRect(hDC, &rc, GetSysColorBrush(nFond));
    FrameRect(hDC, &rc, GetSysColorBrush(nBord));
}
int nLargeurTexte(HDC hDC, const std::u16string& s)
{
    SIZE taille{};
    GetTextExtentPoint32W(hDC, s.c_str(), static_cast<int>(s.size()), &taille);
    return static_cast<int>(taille.cx);
}

void PeintBouton(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT& st)
{
    const DWORD dwGenre = fen.dwStyle & BS_GENRE;
    if (dwGenre == BS_GROUPE) {
        // The frame starts 9 pixels down, at half the height of the title line. The title then
        // wipes a gap into it, 4 pixels wider than the text on either side, so it has to be drawn
        // after the frame.
        const RECT rcCadre{rc.left, rc.top + HAUTEUR_LIGNE / 2, rc.right, rc.bottom};
        FrameRect(hDC, &rcCadre, GetSysColorBrush(COLOR_3DSHADOW));
        const RECT rcTitre{rc.left + 2 * MARGE, rc.top, rc.left + 4 * MARGE + nLargeurTexte(hDC, fen.sTexte),
                           rc.top + HAUTEUR_LIGNE};
        FillRect(hDC, &rcTitre, GetSysColorBrush(COLOR_BTNFACE));
        return Texte(hDC, fen.sTexte, rcTitre, DT_CENTER);
    }
    // Kinds 0, 1 and those above 9 are drawn as push buttons; what goes on from here has a mark to
    // the left of its text.
    if (dwGenre < BS_COCHE || dwGenre > BS_RADIOAUTO) {
        Boite(hDC, rc, COLOR_BTNFACE);
        return Texte(hDC, fen.sTexte, rc, DT_CENTER);
    }
    // Centres the mark: in a control 20 high it runs from (20 - 13) / 2 = 3 to 16.
    const int nHaut = static_cast<int>(rc.top + rc.bottom - COTE_COCHE) / 2;
    const RECT rcCoche{rc.left, nHaut, rc.left + COTE_COCHE, nHaut + COTE_COCHE};
    if (dwGenre == BS_RADIO || dwGenre == BS_RADIOAUTO) {
        // Ellipse fills with the selected brush. It is not put back here, since the RestoreDC in
        // Peint does that.
        SelectObject(hDC, GetSysColorBrush(COLOR_WINDOW));
        Ellipse(hDC, rcCoche.left, rcCoche.top, rcCoche.right, rcCoche.bottom);
    } else
        Boite(hDC, rcCoche, COLOR_WINDOW);
    if (st.nCoche) {
        // A square of 13 - 2 * 4 = 5 pixels, the same for states 1 and 2.
        const RECT rcMarque{rcCoche.left + MARGE, rcCoche.top + MARGE, rcCoche.right - MARGE, rcCoche.bottom - MARGE};
        FillRect(hDC, &rcMarque, GetSysColorBrush(COLOR_WINDOWTEXT));
    }
    rc.left += COTE_COCHE + MARGE;
    Texte(hDC, fen.sTexte, rc);
}

void PeintCombo(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    Boite(hDC, rc, COLOR_WINDOW);
    const int x = static_cast<int>(rc.right) - 3 * MARGE, y = static_cast<int>(rc.top + rc.bottom) / 2;
    const POINT tabFleche[] = {{x - MARGE, y - 2}, {x + MARGE, y - 2}, {x, y + 2}};
    SelectObject(hDC, GetSysColorBrush(COLOR_WINDOWTEXT));
    Polygon(hDC, tabFleche, std::size(tabFleche));
    const auto tab = tabElements(fen);
    rc.left += MARGE;
    // The closed box shows the first item; with an empty text there is none, and front() must not
    // be called.
    if (!tab.empty()) Texte(hDC, tab.front(), rc);
}

void PeintOnglets(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    // The body begins one pixel above the lower edge of the tabs, so that the two borders fall on
    // the same row. The tabs are drawn later and cover that row.
    const RECT rcCorps{rc.left, rc.top + HAUTEUR_ONGLET - 1, rc.right, rc.bottom};
    Boite(hDC, rcCorps, COLOR_WINDOW);
    int x = static_cast<int>(rc.left);
    for (const std::u16string& s : tabElements(fen)) {
        const RECT rcOnglet{x, rc.top, x + nLargeurTexte(hDC, s) + 4 * MARGE, rc.top + HAUTEUR_ONGLET};
        // The first tab is drawn as the chosen one. A tab is at least 16 pixels wide, so no later
        // one can start at rc.left.
        Boite(hDC, rcOnglet, x == rc.left ? COLOR_WINDOW : COLOR_BTNFACE);
        Texte(hDC, s, rcOnglet, DT_CENTER);
        x = static_cast<int>(rcOnglet.right);
    }
}

void PeintBarreOutils(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    constexpr int ECART = 10, COTE = 16; // an icon for each: the first letter on a tile
    const int nHaut = static_cast<int>(rc.top + rc.bottom - COTE) / 2;
    int x = static_cast<int>(rc.left) + ECART;
    for (const std::u16string& s : tabElements(fen)) {
        // Tiles follow each other every 26 pixels, at 10, 36, 62 and so on from the left; an empty
        // item still takes its place, as a blank tile.
        const RECT rcIcone{x, nHaut, x + COTE, nHaut + COTE};
        Boite(hDC, rcIcone, COLOR_INFOBK);
        Texte(hDC, s.substr(0, 1), rcIcone, DT_CENTER);
        x += COTE + ECART;
    }
}

void PeintBarreEtat(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    Boite(hDC, rc, COLOR_BTNFACE, COLOR_3DLIGHT);
    rc.left += MARGE;
    Texte(hDC, fen.sTexte, rc);
}

// Columns, and rows without anything in them.
void PeintListe(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    Boite(hDC, rc, COLOR_WINDOW);
    const auto tab = tabElements(fen);
    // The width is shared out evenly and rounded down: 100 pixels for 3 columns give 33 each and
    // leave one over. max keeps an empty text from dividing by zero.
    const int nLargeur = static_cast<int>(rc.nLargeur()) / std::max(1, static_cast<int>(tab.size()));
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const int x = static_cast<int>(rc.left) + static_cast<int>(i) * nLargeur;
        const RECT rcTitre{x, rc.top, x + nLargeur, rc.top + HAUTEUR_LIGNE};
        Boite(hDC, rcTitre, COLOR_BTNFACE);
        Texte(hDC, tab[i], rcTitre, DT_CENTER);
    }
}

void PeintArbre(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT&)
{
    Boite(hDC, rc, COLOR_WINDOW);
    RECT rcLigne{rc.left + MARGE, rc.top, rc.right, rc.top + HAUTEUR_LIGNE};
    for (const std::u16string& s : tabElements(fen)) {
        Texte(hDC, s, rcLigne);
        OffsetRect(&rcLigne, 0, HAUTEUR_LIGNE);
    }
}

void PeintJauge(const CFenetre&, HDC hDC, RECT rc, const stETATPEINT&)
{
    Boite(hDC, rc, COLOR_WINDOW);
    // Stays inside the border: from 0 to 100 the filled part runs from 1 to 50.
    const RECT rcPart{rc.left + 1, rc.top + 1, (rc.left + rc.right) / 2, rc.bottom - 1};
    FillRect(hDC, &rcPart, GetSysColorBrush(COLOR_HIGHLIGHT));
}

// One row ties a class name to its painter. DeclareControlesPeints registers the name and Peint
// finds the painter by it, so a new control needs a painter and a row.
struct stCLASSEPEINTE
{
    const char16_t* pszClasse;
    void (*pfnPeint)(const CFenetre& fen, HDC hDC, RECT rc, const stETATPEINT& st);
};
constexpr stCLASSEPEINTE s_tabClasses[] = {
    {u"Button", PeintBouton},
    {u"ComboBox", PeintCombo},
    {u"SysTabControl32", PeintOnglets},
    {u"SysListView32", PeintListe},
    {u"SysTreeView32", PeintArbre},
    {u"ToolbarWindow32", PeintBarreOutils},
    {u"msctls_statusbar32", PeintBarreEtat},
    {u"msctls_progress32", PeintJauge},
};

void Peint(HWND hWnd, HDC hDC)
{
    const CFenetre& fen = *pFenetre(hWnd);
    // Dereferenced without a test, because ProcPeint gets here only once the state exists.
    const stETATPEINT& st = *pEtat<stETATPEINT>(hWnd);
    const auto* pst = std::ranges::find_if(
        s_tabClasses, [&](const stCLASSEPEINTE& stClasse) { return fen.pClasse->sNom == stClasse.pszClasse; });
    const RECT rc{0, 0, fen.rcClient.width(), fen.rcClient.height()};
    // The font, the colours and the brushes that painters select are undone together by RestoreDC,
    // so the painters need not restore anything.
    const int nSauve = SaveDC(hDC);
    FillRect(hDC, &rc, GetSysColorBrush(COLOR_BTNFACE));
    SelectObject(hDC, hPolice(st.hPolice));
    SetBkMode(hDC, TRANSPARENT);
    SetTextColor(hDC, GetSysColor(fen.dwStyle & WS_DISABLED ? COLOR_GRAYTEXT : COLOR_WINDOWTEXT));
    if (pst != std::end(s_tabClasses)) pst->pfnPeint(fen, hDC, rc, st);
    RestoreDC(hDC, nSauve);
}

// Check boxes that change by themselves, and whatever can be pressed.
void Clique(HWND hWnd, stETATPEINT& st)
{
    const CFenetre& fen = *pFenetre(hWnd);
    const DWORD dwGenre = fen.dwStyle & BS_GENRE;
    if (fen.pClasse->sNom != u"Button" || dwGenre == BS_GROUPE) return;
    // The automatic kinds change their own mark: a check box flips, a three-state box goes 0, 1,
    // 2, 0, and a radio button just switches on. Other kinds keep their state until BM_SETCHECK.
    if (dwGenre == BS_RADIOAUTO) st.nCoche = 1;
    if (dwGenre == BS_COCHEAUTO) st.nCoche = !st.nCoche;
    if (dwGenre == BS_TROISETATSAUTO) st.nCoche = (st.nCoche + 1) % 3;
    InvalidateRect(hWnd, nullptr, TRUE);
    // Comes last, so that a handler of BN_CLICKED that asks for BM_GETCHECK gets the new state.
    Notifie(hWnd, BN_CLICKED);
}

LRESULT ProcPeint(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // The state has to exist before the lookup below. Messages that come earlier find none and go
    // to DefWindowProcW.
    if (uMsg == WM_NCCREATE) pFenetre(hWnd)->pEtat = std::make_shared<stETATPEINT>();
    auto* pst = pEtat<stETATPEINT>(hWnd);
    if (!pst) return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    switch (uMsg) {
    case WM_ERASEBKGND:
        return 1; // painted with the rest
    case WM_PAINT:
    case WM_PRINTCLIENT:
        return PeintOuImprime(hWnd, uMsg, wParam, [hWnd](HDC hDC) { Peint(hWnd, hDC); });
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(pst->hPolice);
    case WM_SETFONT:
        pst->hPolice = reinterpret_cast<HFONT>(wParam);
        // Cases that break have changed the look and go on to the InvalidateRect at the end; those
        // that return leave the picture as it is.
        break;
    case BM_GETCHECK:
        return pst->nCoche;
    case BM_SETCHECK:
        pst->nCoche = static_cast<int>(wParam);
        break;
    case TCM_GETITEMCOUNT:
        return static_cast<LRESULT>(tabElements(*pFenetre(hWnd)).size());
    case WM_LBUTTONUP:
        return Clique(hWnd, *pst), 0;
    case WM_SETTEXT:
    case WM_ENABLE:
        // The default handling goes first, so that the repaint asked for below finds the new text
        // or style.
        DefWindowProcW(hWnd, uMsg, wParam, lParam);
        break;
    default:
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
    InvalidateRect(hWnd, nullptr, TRUE);
    return uMsg == WM_SETTEXT;
}
} // namespace

void DeclareControlesPeints()
{
    WNDCLASSW wc{};
    // Marks and texts are centred by the size of the control, so a change of size has to repaint
    // the whole of it.
    wc.style = CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW;
    wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
    wc.lpfnWndProc = ProcPeint;
    for (const stCLASSEPEINTE& st : s_tabClasses) {
        wc.lpszClassName = st.pszClasse;
        RegisterClassW(&wc);
    }
}
