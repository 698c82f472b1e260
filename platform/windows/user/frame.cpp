/*
 * Measures, paints and operates the part of a window outside its client area. margesCadre is the
 * common measure: client rectangle, title, menu bar, painting and hit tests all go back to it, so
 * that what is drawn and what is clicked agree. A press enters through BoutonCadre with its zone,
 * and dragging, title buttons and open menus then run loops of their own before it returns. Other
 * messages are handled meanwhile, so the window may be gone afterwards. Rectangles here are
 * relative to the window's own corner, fen.rc to its parent, and mouse points arrive in screen
 * coordinates.
 */
#include "platform/windows/drawn_menus.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QStyle>
#include <QStyleOption>

// Frames: their thickness, their look, and what the mouse does there.

bool bCadreSysteme(DWORD dwStyle, DWORD dwExStyle)
{
    // The system frames only windows with a full title that are no children and may be activated.
    // WS_CHILD together with WS_POPUP does not count as a child here.
    return !bSansEcran() && (dwStyle & WS_CAPTION) == WS_CAPTION && (dwStyle & (WS_CHILD | WS_POPUP)) != WS_CHILD &&
           !(dwExStyle & WS_EX_NOACTIVATE);
}

QMargins margesCadre(DWORD dwStyle, DWORD dwExStyle, bool bMenu)
{
    // The system's frame lies outside our rectangle, so only the menu bar still takes room inside
    // it.
    if (bCadreSysteme(dwStyle, dwExStyle)) return {0, bMenu ? GetSystemMetrics(SM_CYMENU) : 0, 0, 0};
    const bool bTitre = (dwStyle & WS_CAPTION) == WS_CAPTION;
    const bool bMaximisee = dwStyle & WS_MAXIMIZE;
    // The border styles do not add up: the first that applies sets the thickness. The two edge
    // styles below are added on top, even for a maximised window.
    int n = 0;
    if (bMaximisee)
        n = 0; // the window fills its parent
    else if (dwStyle & WS_THICKFRAME)
        n = GetSystemMetrics(SM_CXFRAME);
    else if ((dwStyle & WS_DLGFRAME) || (dwExStyle & WS_EX_DLGMODALFRAME))
        n = GetSystemMetrics(SM_CXDLGFRAME);
    else if (dwStyle & WS_BORDER)
        n = GetSystemMetrics(SM_CXBORDER);
    if (dwExStyle & WS_EX_CLIENTEDGE) n += GetSystemMetrics(SM_CXEDGE);
    if (dwExStyle & WS_EX_STATICEDGE) n += 1;
    // Only the top differs from the other sides. With a border of 4, a title of 20 and a menu bar
    // of 18 the margins are 4 at the left, right and bottom, and 42 at the top.
    int nHaut = n;
    // A maximised child gives up its title bar.
    if (bTitre && !(bMaximisee && (dwStyle & WS_CHILD))) nHaut += GetSystemMetrics(SM_CYCAPTION);
    if (bMenu) nHaut += GetSystemMetrics(SM_CYMENU);
    return {n, nHaut, n, n};
}

namespace {
bool bMenu(const CFenetre& fen) { return fen.hMenu && !fen.bEnfant(); }

// The left margin serves as the thickness on every side, since title and menu add to the top
// alone. It is 0 under a system frame.
int nBord(const CFenetre& fen) { return margesCadre(fen.dwStyle, fen.dwExStyle, false).left(); }

QRect rcTitre(const CFenetre& fen)
{
    // Asked without the menu, the top exceeds the left by just the title's height. Equal margins
    // mean no title of ours, system frames included. Margins of 4 and 24 in a window 200 wide give
    // a band at (4, 4), 192 by 20.
    const QMargins m = margesCadre(fen.dwStyle, fen.dwExStyle, false);
    if (m.top() == m.left()) return {};
    return {m.left(), m.left(), fen.rc.width() - m.left() - m.right(), m.top() - m.left()};
}

// Directly below the title, between the side borders; empty without a menu bar.
QRect rcMenu(const CFenetre& fen)
{
    if (!bMenu(fen)) return {};
    const QMargins m = margesCadre(fen.dwStyle, fen.dwExStyle, false);
    return {m.left(), m.top(), fen.rc.width() - m.left() - m.right(), GetSystemMetrics(SM_CYMENU)};
}

// Painting and hit testing both start from this description, so the style puts the buttons in the
// same place for both. A change here moves the signs and the clickable areas together.
QStyleOptionTitleBar OptionTitre(const CFenetre& fen)
{
    QStyleOptionTitleBar option;
    option.palette = QApplication::palette();
    option.fontMetrics = QFontMetrics(QApplication::font());
    option.direction = Qt::LeftToRight;
    option.rect = rcTitre(fen);
    option.text = QString::fromStdU16String(fen.sTexte);
    option.titleBarFlags = Qt::Window | Qt::WindowTitleHint;
    if (fen.dwStyle & WS_SYSMENU) option.titleBarFlags |= Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint;
    if (fen.dwStyle & WS_MINIMIZEBOX) option.titleBarFlags |= Qt::WindowMinimizeButtonHint;
    if (fen.dwStyle & WS_MAXIMIZEBOX) option.titleBarFlags |= Qt::WindowMaximizeButtonHint;
    // The system menu's icon is neither drawn nor hit.
    option.subControls = QStyle::SubControls(QStyle::SC_All) & ~QStyle::SubControls(QStyle::SC_TitleBarSysMenu);
    option.titleBarState = 0;
    if (fen.dwStyle & WS_MINIMIZE) option.titleBarState |= Qt::WindowMinimized;
    if (fen.dwStyle & WS_MAXIMIZE) option.titleBarState |= Qt::WindowMaximized;
    if (fen.bActive) option.titleBarState |= Qt::WindowActive;
    option.palette.setCurrentColorGroup(fen.bActive ? QPalette::Active : QPalette::Inactive);
    option.state = QStyle::State_Enabled;
    option.state.setFlag(QStyle::State_Active, fen.bActive);
    return option;
}

// Flat: a light band with the text at the left and thin signs in place of buttons. The style still says where they lie.
void PeintTitre(const CFenetre& fen, QPainter& peintre)
{
    const QStyleOptionTitleBar option = OptionTitre(fen);
    const QStyle& style = *QApplication::style();
    const QColor clTexte = clDepuisCOLORREF(GetSysColor(fen.bActive ? COLOR_WINDOWTEXT : COLOR_GRAYTEXT));
    peintre.fillRect(option.rect, clDepuisCOLORREF(GetSysColor(fen.bActive ? COLOR_WINDOW : COLOR_3DFACE)));
    peintre.setPen(clTexte);
    QRect rcTexte = style.subControlRect(QStyle::CC_TitleBar, &option, QStyle::SC_TitleBarLabel);
    // Only the left edge moves; the right one stays where the style ends the label, short of the
    // buttons. The text is shortened to the width that results.
    rcTexte.setLeft(option.rect.left() + 8);
    peintre.drawText(rcTexte, Qt::AlignVCenter | Qt::TextSingleLine,
                     option.fontMetrics.elidedText(option.text, Qt::ElideRight, rcTexte.width()));
    // A square of 9 by 9 pixels in the middle of the style's button.
    const auto rcSigne = [&](QStyle::SubControl eBouton) {
        QRect rc(0, 0, 9, 9);
        rc.moveCenter(style.subControlRect(QStyle::CC_TitleBar, &option, eBouton).center());
        return rc;
    };
    const bool bMaximisee = fen.dwStyle & WS_MAXIMIZE, bReduite = fen.dwStyle & WS_MINIMIZE;
    if (fen.dwStyle & WS_SYSMENU) {
        const QRect rc = rcSigne(QStyle::SC_TitleBarCloseButton);
        peintre.drawLine(rc.topLeft(), rc.bottomRight());
        peintre.drawLine(rc.topRight(), rc.bottomLeft());
    }
    if ((fen.dwStyle & WS_MINIMIZEBOX) && !bReduite) {
        const QRect rc = rcSigne(QStyle::SC_TitleBarMinButton);
        peintre.drawLine(rc.left(), rc.center().y(), rc.right(), rc.center().y());
    }
    if (fen.dwStyle & WS_MAXIMIZEBOX) {
        // The style places a different button while the window is maximised, so the sign has to
        // ask for that one.
        const QRect rc = rcSigne(bMaximisee ? QStyle::SC_TitleBarNormalButton : QStyle::SC_TitleBarMaxButton);
        peintre.setBrush(Qt::NoBrush);
        // An outline is one pixel larger than its rectangle, hence the -1: 8 by 8 covers the 9
        // pixels of the square. Maximised, a smaller square at the lower left leaves room for the
        // corner of a second one behind it.
        peintre.drawRect(bMaximisee ? rc.adjusted(0, 2, -3, -1) : rc.adjusted(0, 0, -1, -1));
        if (bMaximisee)
            peintre.drawPolyline(
                QPolygon({rc.topLeft() + QPoint(3, 0), rc.topRight(), rc.bottomRight() - QPoint(0, 3)}));
    }
    // PeintCadre goes on with this painter and expects it without a pen.
    peintre.setPen(Qt::NoPen);
}

// ---- The menu bar -----------------------------------------------------------------------------------

HWND g_hMenuOuvert = nullptr;
// The open title as a position in the bar, valid while g_hMenuOuvert names a window.
// nDerouleMenuBarre sets both, and PeintMenu shows that title pressed.
int g_nMenuOuvert = -1;

// One rectangle for each menu entry, in menu order, so an index here is also the menu position.
// Painting, clicks and opening all rely on that.
std::vector<QRect> tabRectMenu(const CFenetre& fen)
{
    std::vector<QRect> tab;
    const QRect rc = rcMenu(fen);
    int x = rc.left();
    for (int i = 0; i < GetMenuItemCount(fen.hMenu); ++i) {
        const QString sTexte = QString::fromStdU16String(sTexteMenu(fen.hMenu, i));
        // The '&' before a letter takes no width. A text 40 wide makes a title of 56, and the next
        // one starts right behind it.
        const int cx = QFontMetrics(QApplication::font()).size(Qt::TextShowMnemonic, sTexte).width() + 16;
        tab.emplace_back(x, rc.top(), cx, rc.height());
        x += cx;
    }
    return tab;
}

void PeintMenu(const CFenetre& fen, QPainter& peintre)
{
    QStyleOptionMenuItem option;
    option.palette = QApplication::palette();
    option.fontMetrics = QFontMetrics(QApplication::font());
    option.menuRect = rcMenu(fen);
    option.state = QStyle::State_Enabled;
    option.rect = option.menuRect;
    QStyle& style = *QApplication::style();
    // The empty bar goes first; the titles are painted over it.
    style.drawControl(QStyle::CE_MenuBarEmptyArea, &option, &peintre);
    const std::vector<QRect> tab = tabRectMenu(fen);
    for (int i = 0; i < static_cast<int>(tab.size()); ++i) {
        option.rect = tab[i];
        option.text = QString::fromStdU16String(sTexteMenu(fen.hMenu, i));
        option.state = bMenuGrise(fen.hMenu, i) ? QStyle::State_None : QStyle::State_Enabled;
        if (g_hMenuOuvert == fen.hWnd && g_nMenuOuvert == i)
            option.state |= QStyle::State_Selected | QStyle::State_Sunken;
        style.drawControl(QStyle::CE_MenuBarItem, &option, &peintre);
    }
}

void RepeintCadre(HWND hWnd)
{
    // The command or a handler behind it may have destroyed the window while the menu was open.
    if (IsWindow(hWnd)) SendMessageW(hWnd, WM_NCPAINT, 1, 0);
}

// While a menu of a bar is open, the arrow keys and the mouse lead to the others: it closes, and tells which.
class CMenuVoisin : public QObject
{
public:
    // Installed on the application, the filter sees the events of the menus without knowing them.
    // It works as long as the object lives; QObject takes it out again on destruction.
    CMenuVoisin(std::span<const RECT> tabTitres, int nPos) : m_tabTitres(tabTitres), m_nPos(nPos)
    {
        qApp->installEventFilter(this);
    }
    int nGetVoisin() const { return m_nVoisin; } // -1: none

private:
    bool eventFilter(QObject* pObjet, QEvent* pEvt) override
    {
        const auto* pMenu = qobject_cast<QMenu*>(pObjet);
        if (!pMenu) return false;
        int n = -1;
        if (pEvt->type() == QEvent::KeyPress) n = nSelonTouche(*pMenu, static_cast<QKeyEvent*>(pEvt)->key());
        if (pEvt->type() == QEvent::MouseMove)
            n = nSousSouris(static_cast<QMouseEvent*>(pEvt)->globalPosition().toPoint());
        // Pointing at the title that is already open changes nothing, and the event goes its
        // normal way.
        if (n < 0 || n == m_nPos) return false;
        m_nVoisin = n;
        // EndMenu is repeated until nothing is left to close, because submenus may be open above
        // the first menu. The event is then swallowed, so no menu acts on it as well.
        while (EndMenu()) {
        }
        return true;
    }
    // The arrows first open and close submenus.
    int nSelonTouche(const QMenu& menu, int nTouche) const
    {
        const QAction* pAction = menu.activeAction();
        // Left leaves the bar's menu only from the first level, since in a submenu it closes that
        // one. Right leaves it only when the active entry has no submenu to open.
        const bool bAvant = nTouche == Qt::Key_Left && !menu.parentWidget();
        if (!bAvant && (nTouche != Qt::Key_Right || (pAction && pAction->menu()))) return -1;
        // Goes round the bar and skips empty rectangles, the titles that cannot open. With 5
        // titles and the first one open, Left tries (0 + 5 - 1) % 5 = 4, the last. The open title
        // itself is never tried.
        const int nNombre = static_cast<int>(m_tabTitres.size());
        for (int i = 1; i < nNombre; ++i)
            if (const int n = (m_nPos + (bAvant ? nNombre - i : i)) % nNombre; !IsRectEmpty(&m_tabTitres[n])) return n;
        return -1;
    }
    int nSousSouris(QPoint pt) const
    {
        const auto it = std::ranges::find_if(m_tabTitres, [&](const RECT& rc) { return Rect(rc).contains(pt); });
        return it == m_tabTitres.end() ? -1 : static_cast<int>(it - m_tabTitres.begin());
    }

    // A view, not a copy: the caller's rectangles must outlive this object.
    std::span<const RECT> m_tabTitres;
    int m_nPos, m_nVoisin = -1;
};
} // namespace

// nPos goes in as the title to open and must be a valid index; it comes back as the neighbour to
// open next, or -1. tabTitres is in screen coordinates, with an empty rectangle for each title
// that cannot open.
int nCommandeMenuBarre(HMENU hMenu, HWND hWnd, std::span<const RECT> tabTitres, int& nPos)
{
    const RECT rc = tabTitres[static_cast<std::size_t>(nPos)];
    // Must exist before the menu opens and until it has closed, for it listens during the call
    // below.
    const CMenuVoisin voisin(tabTitres, nPos);
    const int nCommande = nCommandeMenu(hMenu, 0, rc.left, rc.bottom, hWnd);
    nPos = voisin.nGetVoisin();
    return nCommande;
}

namespace {
// Answers the menu that is to open next, or -1.
int nDerouleMenuBarre(HWND hWnd, int nPos)
{
    const CFenetre* pFen = pFenetre(hWnd);
    const std::vector<QRect> tab = tabRectMenu(*pFen);
    if (nPos < 0 || nPos >= static_cast<int>(tab.size()) || bMenuGrise(pFen->hMenu, nPos)) return -1;
    const HMENU hMenu = pFen->hMenu, hPopup = GetSubMenu(hMenu, nPos);
    // An entry without a submenu has a command of its own, which is posted below without any menu
    // opening. For a submenu the choice made in it replaces this value.
    UINT nCommande = GetMenuItemID(hMenu, nPos);
    int nVoisin = -1;
    if (hPopup) {
        std::vector<RECT> tabTitres;
        for (int i = 0; const QRect& rc : tab) {
            // Titles that cannot open keep their place with an empty rectangle; leaving them out
            // would shift the indices of those behind.
            const bool bDeroulable = GetSubMenu(hMenu, i) && !bMenuGrise(hMenu, i);
            tabTitres.push_back(bDeroulable ? Rect(rc.translated(ptOrigineEcran(*pFen))) : RECT{});
            ++i;
        }
        SendMessageW(hWnd, WM_INITMENU, reinterpret_cast<WPARAM>(hMenu), 0);
        // Set before the repaint, which reads it to show the title pressed, and cleared before the
        // second one, which shows it released.
        g_hMenuOuvert = hWnd;
        g_nMenuOuvert = nVoisin = nPos;
        RepeintCadre(hWnd);
        nCommande = static_cast<UINT>(nCommandeMenuBarre(hPopup, hWnd, tabTitres, nVoisin));
        g_hMenuOuvert = nullptr;
        RepeintCadre(hWnd);
    }
    // Posted, so the command runs after the menu and its bookkeeping are finished. 0 means that
    // nothing was chosen.
    if (nCommande) PostMessageW(hWnd, WM_COMMAND, nCommande, 0);
    return nVoisin;
}

void OuvreMenuBarre(HWND hWnd, int nPos)
{
    while (nPos >= 0 && IsWindow(hWnd)) nPos = nDerouleMenuBarre(hWnd, nPos);
}
} // namespace

// Opens the first title whose letter matches, capitals or not, and returns once the menus are
// closed again. True means that a title matched, even if it is greyed and nothing opened.
bool bOuvreMenuBarre(HWND hWnd, char16_t c)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || !bMenu(*pFen)) return false;
    for (int i = 0; i < GetMenuItemCount(pFen->hMenu); ++i) {
        const std::u16string sTexte = sTexteMenu(pFen->hMenu, i);
        // "&File" answers to f. Without an '&' find gives npos and n + 1 wraps round to 0, so the
        // first letter counts; an empty title or an '&' at the end is passed over.
        const size_t n = sTexte.find(u'&');
        if (n + 1 >= sTexte.size() || towlower(sTexte[n + 1]) != towlower(c)) continue;
        OuvreMenuBarre(hWnd, i);
        return true;
    }
    return false;
}

// ---- Layout and look --------------------------------------------------------------------------------

QRect rcClientCadre(const CFenetre& fen)
{
    QRect rc = QRect(QPoint(), fen.rc.size()).marginsRemoved(margesCadre(fen.dwStyle, fen.dwExStyle, bMenu(fen)));
    // Scroll bars lie inside the frame, at the right and at the bottom, and take their room from
    // the client area.
    if (fen.dwStyle & WS_VSCROLL) rc.setWidth(rc.width() - GetSystemMetrics(SM_CXVSCROLL));
    if (fen.dwStyle & WS_HSCROLL) rc.setHeight(rc.height() - GetSystemMetrics(SM_CYHSCROLL));
    // A tiny window would get a negative size: 10 wide, less borders of 4 and 4 and a bar of 16,
    // is -14. It becomes 0.
    return {rc.topLeft(), rc.size().expandedTo({0, 0})};
}

void PeintCadre(CFenetre& fen, HDC hDC)
{
    const QRect rcTout(QPoint(), fen.rc.size());
    // 0 under a system frame, so no rings are painted then; menu bar and scroll bars still are.
    const int n = nBord(fen);
    const QMargins marges(n, n, n, n);
    CPeintreDC peintre(hDC);
    if (!peintre) return;
    peintre->setPen(Qt::NoPen);
    if (n) {
        // Four strips: one colour for top and left, one for bottom and right, the latter painted
        // last and so winning the corners they share. In a rectangle 100 high with a width of 4
        // the bottom strip covers rows 96 to 99.
        const auto Anneau = [&](const QRect& rc, int nLargeur, QColor haut, QColor bas) {
            const QRect rcDedans = rc.adjusted(nLargeur, nLargeur, -nLargeur, -nLargeur);
            peintre->fillRect(rc.left(), rc.top(), rc.width(), nLargeur, haut);
            peintre->fillRect(rc.left(), rc.top(), nLargeur, rc.height(), haut);
            peintre->fillRect(rc.left(), rcDedans.bottom() + 1, rc.width(), nLargeur, bas);
            peintre->fillRect(rcDedans.right() + 1, rc.top(), nLargeur, rc.height(), bas);
        };
        // The border of an active window takes the colour of the title band, so both look like one
        // piece.
        const bool bTitreActif = fen.bActive && !rcTitre(fen).isEmpty();
        const QColor clFace = clDepuisCOLORREF(GetSysColor(bTitreActif ? COLOR_WINDOW : COLOR_3DFACE));
        const QColor clOmbre = clDepuisCOLORREF(GetSysColor(COLOR_3DSHADOW));
        const QColor clLumiere = clDepuisCOLORREF(GetSysColor(COLOR_3DHIGHLIGHT));
        // From the outside in: the whole border in its plain colour, a dark line on the outer
        // edge, then for WS_EX_CLIENTEDGE a ring just around the inside, dark above and light
        // below, which looks sunken. Another order would cover the lines.
        Anneau(rcTout, n, clFace, clFace);
        Anneau(rcTout, 1, clOmbre, clOmbre);
        if (fen.dwExStyle & WS_EX_CLIENTEDGE)
            Anneau(rcTout.marginsRemoved(marges).adjusted(-1, -1, 1, 1), 1, clOmbre, clLumiere);
    }
    if (!rcTitre(fen).isEmpty()) PeintTitre(fen, *peintre);
    if (bMenu(fen)) PeintMenu(fen, *peintre);
    PeintBarre(fen, SB_VERT, *peintre);
    PeintBarre(fen, SB_HORZ, *peintre);
    // The corner where both bars end belongs to neither and would keep old pixels.
    if ((fen.dwStyle & WS_VSCROLL) && (fen.dwStyle & WS_HSCROLL)) {
        const QRect rcV = rcBarre(fen, SB_VERT), rcH = rcBarre(fen, SB_HORZ);
        peintre->fillRect(QRect(rcV.left(), rcH.top(), rcV.width(), rcH.height()),
                          clDepuisCOLORREF(GetSysColor(COLOR_3DFACE)));
    }
}

// ---- Hit tests --------------------------------------------------------------------------------------

namespace {
int nZoneTitre(const CFenetre& fen, QPoint pt)
{
    // Both forms of the maximise button give the same zone; SuitBoutonTitre decides by the
    // window's state whether to maximise or restore.
    static constexpr struct
    {
        QStyle::SubControl eBouton;
        int nZone;
    } s_tabBoutons[] = {{QStyle::SC_TitleBarCloseButton, HTCLOSE},
                        {QStyle::SC_TitleBarMinButton, HTMINBUTTON},
                        {QStyle::SC_TitleBarMaxButton, HTMAXBUTTON},
                        {QStyle::SC_TitleBarNormalButton, HTMAXBUTTON}};
    const QStyleOptionTitleBar option = OptionTitre(fen);
    const QStyle::SubControl e = QApplication::style()->hitTestComplexControl(QStyle::CC_TitleBar, &option, pt);
    for (const auto& bouton : s_tabBoutons)
        if (bouton.eBouton == e) return bouton.nZone;
    // Whatever the style reports besides these buttons, the label included, serves to move the
    // window.
    return HTCAPTION;
}

int nZoneBord(const CFenetre& fen, QPoint pt)
{
    if (!(fen.dwStyle & WS_THICKFRAME) || (fen.dwStyle & (WS_MAXIMIZE | WS_MINIMIZE))) return HTBORDER;
    // Corners reach 16 pixels along each side, more than a thin border would offer. In a window
    // 300 high the point (2, 10) gives HTTOPLEFT and (2, 100) gives HTLEFT.
    constexpr int COIN = 16;
    const int x = pt.x() < COIN ? 0 : pt.x() >= fen.rc.width() - COIN ? 2 : 1;
    const int y = pt.y() < COIN ? 0 : pt.y() >= fen.rc.height() - COIN ? 2 : 1;
    constexpr int ZONES[3][3] = {
        {HTTOPLEFT, HTTOP, HTTOPRIGHT}, {HTLEFT, HTBORDER, HTRIGHT}, {HTBOTTOMLEFT, HTBOTTOM, HTBOTTOMRIGHT}};
    // The row comes from y and the column from x.
    return ZONES[y][x];
}
} // namespace

int nZoneCadre(const CFenetre& fen, QPoint ptEcran)
{
    const QPoint pt = ptEcran - ptOrigineEcran(fen);
    // The first match wins. The title lies inside the border, so the border above it can still be
    // dragged.
    if (fen.rcClient.contains(pt)) return HTCLIENT;
    if (!QRect(QPoint(), fen.rc.size()).contains(pt)) return HTNOWHERE;
    if (rcBarre(fen, SB_VERT).contains(pt)) return HTVSCROLL;
    if (rcBarre(fen, SB_HORZ).contains(pt)) return HTHSCROLL;
    if (rcTitre(fen).contains(pt)) return nZoneTitre(fen, pt);
    if (rcMenu(fen).contains(pt)) return HTMENU;
    const int n = nBord(fen);
    if (n && !QRect(QPoint(), fen.rc.size()).adjusted(n, n, -n, -n).contains(pt)) return nZoneBord(fen, pt);
    return HTNOWHERE; // between two scroll bars
}

// ---- The mouse on a frame ---------------------------------------------------------------------------

bool bSuitSouris(HWND hWnd, const std::function<void(QPoint)>& pfnBouge, UINT uPeriode)
{
    // Runs its own message loop until the left button is released. True means just that; Escape, a
    // lost capture, a destroyed window or the end of the program give false, and callers then undo
    // or drop the action.
    SetCapture(hWnd);
    // With a period, pfnBouge is also called at each tick with the last known point, so a pointer
    // held still keeps having an effect.
    if (uPeriode) SetTimer(hWnd, TIMER_INTERNE, uPeriode, nullptr);
    POINT pt;
    GetCursorPos(&pt);
    bool bRelache = false;
    MSG msg;
    // Checked anew after each message, since any handler may have destroyed the window or taken
    // the capture.
    while (!bRelache && IsWindow(hWnd) && GetCapture() == hWnd) {
        if (!GetMessageW(&msg, nullptr, 0, 0)) {
            // WM_QUIT was taken out of the queue here; it is posted again so that the program's
            // main loop sees it too.
            PostQuitMessage(static_cast<int>(msg.wParam));
            break;
        }
        if (msg.message == WM_MOUSEMOVE && msg.hwnd == hWnd) {
            pfnBouge(Point(pt = msg.pt));
        } else if (msg.message == WM_TIMER && msg.hwnd == hWnd && msg.wParam == TIMER_INTERNE) {
            pfnBouge(Point(pt));
        } else if (msg.message == WM_LBUTTONUP) {
            // The release ends the loop and is not passed on to any window.
            bRelache = true;
        } else if (msg.message == WM_KEYDOWN && msg.wParam == VK_ESCAPE) {
            break;
        } else {
            // Everything else is delivered as usual, so windows go on painting during the drag.
            TranslateMessage(&msg);
            DispatchMessageW(&msg);
        }
    }
    KillTimer(hWnd, TIMER_INTERNE);
    // Left alone if another window holds the capture by now.
    if (GetCapture() == hWnd) ReleaseCapture();
    return bRelache;
}

namespace {
// Moves the sides that the zone names by as much as the pointer went.
void SuitBord(HWND hWnd, int nZone, QPoint ptDebut)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (pFen->dwStyle & (WS_MAXIMIZE | WS_MINIMIZE)) return;
    const QRect rcDebut = pFen->rc;
    // Where the parent's origin lies on the screen. It leads from fen.rc to the screen coordinates
    // that WM_MOVING and WM_SIZING carry, and back.
    const QPoint ptParent = ptOrigineEcran(*pFen) - rcDebut.topLeft();
    const bool bDeplace = nZone == HTCAPTION;
    const bool bGauche = nZone == HTLEFT || nZone == HTTOPLEFT || nZone == HTBOTTOMLEFT;
    const bool bDroite = nZone == HTRIGHT || nZone == HTTOPRIGHT || nZone == HTBOTTOMRIGHT;
    const bool bHaut = nZone == HTTOP || nZone == HTTOPLEFT || nZone == HTTOPRIGHT;
    const bool bBas = nZone == HTBOTTOM || nZone == HTBOTTOMLEFT || nZone == HTBOTTOMRIGHT;
    // HTLEFT is 10 and WMSZ_LEFT is 1; the other sides follow in the same order up to
    // HTBOTTOMRIGHT, 17, which becomes 8.
    constexpr int COTE = 9; // WM_SIZING counts the sides from 1
    SendMessageW(hWnd, WM_ENTERSIZEMOVE, 0, 0);
    const bool bFini = bSuitSouris(hWnd, [&](QPoint pt) {
        // Measured from the start of the drag and applied to the first rectangle, not step by
        // step. A size held back by limits or by the procedure therefore catches up with the
        // pointer again.
        const QPoint d = pt - ptDebut;
        RECT rc = Rect(rcDebut.translated(ptParent));
        if (bDeplace || bGauche) rc.left += d.x();
        if (bDeplace || bDroite) rc.right += d.x();
        if (bDeplace || bHaut) rc.top += d.y();
        if (bDeplace || bBas) rc.bottom += d.y();
        // The procedure may change rc, and what it leaves there is what gets applied.
        SendMessageW(hWnd, bDeplace ? WM_MOVING : WM_SIZING, bDeplace ? 0 : nZone - COTE,
                     reinterpret_cast<LPARAM>(&rc));
        const QRect rcNouveau = Rect(rc).translated(-ptParent);
        SetWindowPos(hWnd, nullptr, rcNouveau.x(), rcNouveau.y(), rcNouveau.width(), rcNouveau.height(),
                     SWP_NOZORDER | SWP_NOACTIVATE);
    });
    // A drag that was broken off puts the window back where it was.
    if (!bFini && IsWindow(hWnd)) MoveWindow(hWnd, rcDebut.x(), rcDebut.y(), rcDebut.width(), rcDebut.height(), TRUE);
    if (IsWindow(hWnd)) SendMessageW(hWnd, WM_EXITSIZEMOVE, 0, 0);
}

void SuitBoutonTitre(HWND hWnd, int nZone, QPoint ptDebut)
{
    // Starts at the press, for a release without any movement.
    QPoint ptFin = ptDebut;
    if (!bSuitSouris(hWnd, [&ptFin](QPoint pt) { ptFin = pt; })) return;
    const CFenetre* pFen = pFenetre(hWnd);
    // The button acts only if the pointer is still on it at the release; sliding off first cancels
    // the click.
    if (!pFen || nZoneCadre(*pFen, ptFin) != nZone) return;
    UINT uCommande = SC_CLOSE;
    if (nZone == HTMINBUTTON) uCommande = pFen->dwStyle & WS_MINIMIZE ? SC_RESTORE : SC_MINIMIZE;
    if (nZone == HTMAXBUTTON) uCommande = pFen->dwStyle & WS_MAXIMIZE ? SC_RESTORE : SC_MAXIMIZE;
    // Goes through WM_SYSCOMMAND, so the window's procedure can refuse or replace the action.
    SendMessageW(hWnd, WM_SYSCOMMAND, uCommande, MAKELPARAM(ptFin.x(), ptFin.y()));
}
} // namespace

void BoutonCadre(HWND hWnd, int nZone, QPoint ptEcran)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) return;
    switch (nZone) {
    case HTVSCROLL:
        BoutonBarre(hWnd, SB_VERT, ptEcran);
        break;
    case HTHSCROLL:
        BoutonBarre(hWnd, SB_HORZ, ptEcran);
        break;
    case HTCLOSE:
    case HTMINBUTTON:
    case HTMAXBUTTON:
        SuitBoutonTitre(hWnd, nZone, ptEcran);
        break;
    case HTMENU: {
        const QPoint pt = ptEcran - ptOrigineEcran(*pFen);
        // Calculated afresh for each click, since titles and their texts may have changed.
        const std::vector<QRect> tab = tabRectMenu(*pFen);
        const auto it = std::find_if(tab.begin(), tab.end(), [pt](const QRect& rc) { return rc.contains(pt); });
        if (it != tab.end()) OuvreMenuBarre(hWnd, static_cast<int>(it - tab.begin()));
        break;
    }
    default:
        // The sizing zones are consecutive numbers from HTLEFT to HTBOTTOMRIGHT. HTBORDER lies
        // outside them, so a border that cannot be dragged does nothing.
        if (nZone == HTCAPTION || (nZone >= HTLEFT && nZone <= HTBOTTOMRIGHT)) SuitBord(hWnd, nZone, ptEcran);
    }
}
