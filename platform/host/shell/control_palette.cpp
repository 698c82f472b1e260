/*
 * Shows commands as a scrolling list under family headings and posts the command of a clicked row
 * to the main window. Ajoute collects the commands, OnUpdateCmdUI finds out which can run now, and
 * Remplit makes the rows from these and from the set of folded families. Rows refer to commands by
 * index, so the order of the command list must not change under them. Scrolling, painting and hit
 * testing share m_nHaut and the fixed row height.
 */
#include "platform/host/shell/control_palette.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/ui/command_state_probe.h"
#include "platform/host/shell/command_icons.h"
#include "platform/mfc/doc.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

BEGIN_MESSAGE_MAP(CBarreChamps, CControlBar)
ON_WM_ERASEBKGND()
ON_WM_SIZE()
ON_WM_VSCROLL()
ON_WM_MOUSEWHEEL()
ON_WM_MOUSEMOVE()
ON_WM_TIMER()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_CHAMPS = 0xE802;
constexpr int LIGNE = 24, MARGE = 8, PICTO = 16, RETRAIT = 10;
constexpr COLORREF FOND_SURVOL = RGB(0xE5, 0xEE, 0xF8), TEXTE_FAMILLE = RGB(0x5B, 0x66, 0x75);
constexpr UINT_PTR TIMER_SURVOL = 1;
} // namespace

BOOL CBarreChamps::Create(CFrameWnd* pclCadre)
{
    const LPCWSTR pszClasse = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                                  ::GetSysColorBrush(COLOR_WINDOW));
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_VSCROLL, RECT{}, pclCadre,
                    ID_CHAMPS);
}

void CBarreChamps::Ajoute(UINT nEditeur, const std::u16string& sFamille, UINT nCommande, const std::u16string& sNom)
{
    // The first to add a number keeps it. Its row appears once an update finds the command
    // possible, as bPossible starts false.
    if (!std::ranges::count(m_tabCommandes, nCommande, &stCOMMANDE::nCommande))
        m_tabCommandes.push_back({nEditeur, nCommande, sFamille, sNom});
}

void CBarreChamps::OnUpdateCmdUI(CFrameWnd*, BOOL)
{
    bool bChange = false;
    for (stCOMMANDE& st : m_tabCommandes) {
        // Commands of other editors are ruled out first, so their state isn't probed.
        const bool bPossible = st.nEditeur == m_nEditeur && CCmdUIGetEnabled(st.nCommande).bActive();
        // The exchange stores the new state and returns the old one, and |= evaluates it for each
        // command even after a change was found.
        bChange |= std::exchange(st.bPossible, bPossible) != bPossible;
    }
    if (bChange) Remplit();
}

void CBarreChamps::Remplit()
{
    m_tabLignes.clear();
    // Row numbers are about to change, so the old highlight would land on another row.
    m_nSurvol = -1;
    const std::u16string* psFamille = nullptr;
    for (int i = 0; i < nGetNbCommandes(); i++) {
        const stCOMMANDE& st = m_tabCommandes[i];
        if (!st.bPossible) continue;
        // A heading comes whenever the family differs from that of the last possible command, so
        // commands of one family must be added together. Commands 0 and 1 of A and 2 of B give:
        // heading A, 0, 1, heading B, 2. With A folded: heading A, heading B, 2.
        if (!psFamille || *psFamille != st.sFamille) m_tabLignes.push_back({i, true});
        psFamille = &st.sFamille;
        if (!m_tabRepliees.contains(st.sFamille)) m_tabLignes.push_back({i, false});
    }
    // The list may have become shorter; this brings the position back into range.
    Defile(m_nHaut);
}

// ---- Scrolling ------------------------------------------------------------------------------------------------------

void CBarreChamps::Defile(int nHaut)
{
    RECT rc;
    GetClientRect(&rc);
    const int nTout = static_cast<int>(m_tabLignes.size()) * LIGNE, nVu = static_cast<int>(rc.bottom);
    // 20 rows make 480 pixels; in a window 200 high, the position ends at 280. If all rows fit, it
    // is 0.
    m_nHaut = std::clamp(nHaut, 0, std::max(0, nTout - nVu));
    SCROLLINFO st{};
    st.cbSize = sizeof st;
    st.fMask = SIF_ALL;
    // The scroll bar counts the last pixel, not the number of pixels: with 479 and a page of 200
    // its highest position is 280, the same limit as above.
    st.nMax = std::max(0, nTout - 1);
    st.nPage = static_cast<UINT>(std::max(0, nVu));
    st.nPos = m_nHaut;
    ::SetScrollInfo(m_hWnd, SB_VERT, &st, TRUE);
    Invalidate();
}

void CBarreChamps::OnSize(UINT, int, int) { Defile(m_nHaut); }

void CBarreChamps::OnVScroll(UINT nCode, UINT nPosition, CWnd*)
{
    RECT rc;
    GetClientRect(&rc);
    // A page leaves one row of the former view in sight, and moves by at least one row in a very
    // low window.
    const int nPage = std::max<int>(LIGNE, static_cast<int>(rc.bottom) - LIGNE);
    switch (nCode) {
    case SB_LINEUP:
        return Defile(m_nHaut - LIGNE);
    case SB_LINEDOWN:
        return Defile(m_nHaut + LIGNE);
    case SB_PAGEUP:
        return Defile(m_nHaut - nPage);
    case SB_PAGEDOWN:
        return Defile(m_nHaut + nPage);
    case SB_THUMBTRACK:
    case SB_THUMBPOSITION:
        return Defile(static_cast<int>(nPosition));
    default:
        return;
    }
}

BOOL CBarreChamps::OnMouseWheel(UINT, short nDelta, POINT)
{
    constexpr int CRAN = 120, LIGNES_CRAN = 3;
    // One notch up is 120 and moves 72 pixels towards the top. Multiplying before dividing keeps
    // the small steps of fine wheels: 30 moves 18 pixels.
    Defile(m_nHaut - nDelta * LIGNES_CRAN * LIGNE / CRAN);
    return TRUE;
}

// ---- Look -----------------------------------------------------------------------------------------------------------

int CBarreChamps::nSousPoint(POINT pt) const
{
    RECT rc;
    GetClientRect(&rc);
    const int nLigne = static_cast<int>(pt.y + m_nHaut) / LIGNE;
    // Division rounds towards zero, so a point just above the window could pass for row 0 without
    // the test of the rectangle.
    return ::PtInRect(&rc, pt) && nLigne < std::ssize(m_tabLignes) ? nLigne : -1;
}

void CBarreChamps::DoPaint(CDC* pDC)
{
    CDCDoubleBufferWnd clDC(pDC, this);
    const RECT rcTout = clDC.GetRectClient();
    clDC.FillSolidRect(&rcTout, ::GetSysColor(COLOR_WINDOW));
    clDC.SetBkMode(TRANSPARENT);
    const COLORREF nTexte = ::GetSysColor(COLOR_WINDOWTEXT);
    // Begins with the row cut by the upper edge: at position 30 that is row 1, drawn from y = -6.
    for (int i = m_nHaut / LIGNE; i < std::ssize(m_tabLignes) && i * LIGNE - m_nHaut < rcTout.bottom; i++) {
        const stCOMMANDE& st = m_tabCommandes[m_tabLignes[i].nCommande];
        const bool bFamille = m_tabLignes[i].bFamille;
        const LONG y = i * LIGNE - m_nHaut;
        const RECT rc{0, y, rcTout.right, y + LIGNE};
        if (i == m_nSurvol) clDC.FillSolidRect(&rc, FOND_SURVOL);
        const LONG xPicto = bFamille ? 2 : MARGE + RETRAIT;
        const RECT rcPicto{xPicto, y, xPicto + PICTO, y + LIGNE};
        if (bFamille)
            DessineIcone(clDC, rcPicto, m_tabRepliees.contains(st.sFamille) ? u"menu-right" : u"menu-down");
        else
            DessineIconeCommande(clDC, rcPicto, st.nCommande);
        RECT rcTexte{rcPicto.right + (bFamille ? 2 : MARGE), y, rc.right - MARGE, rc.bottom};
        clDC.SetTextColor(bFamille ? TEXTE_FAMILLE : nTexte);
        clDC.DrawText((bFamille ? st.sFamille : st.sNom).c_str(), -1, &rcTexte,
                      DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
    }
    clDC.Recopie();
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

void CBarreChamps::Survole(int nLigne)
{
    if (std::exchange(m_nSurvol, nLigne) == nLigne) return;
    Invalidate();
    // Setting a timer that already runs under this number restarts it, so moving from row to row
    // doesn't add timers.
    if (nLigne >= 0) SetTimer(TIMER_SURVOL, 100);
}

void CBarreChamps::OnMouseMove(UINT, POINT pt) { Survole(nSousPoint(pt)); }

// Nobody tells that the mouse has left.
void CBarreChamps::OnTimer(UINT_PTR)
{
    POINT pt;
    ::GetCursorPos(&pt);
    if (::WindowFromPoint(pt) == m_hWnd) return;
    KillTimer(TIMER_SURVOL);
    Survole(-1);
}

// Until the button is let go, or leaves the list: a control that was clicked is put down by the next click, and one
// that is dragged out where the button is let go.
static void AttendClicOuSortie(CWnd& clListe)
{
    RECT rc;
    clListe.GetWindowRect(&rc);
    clListe.SetCapture();
    // GetKeyState follows the messages taken from the queue, so the loop below has to fetch them
    // to learn that the button is up.
    for (POINT pt;
         ::GetKeyState(VK_LBUTTON) < 0 && ::GetCapture() == clListe.m_hWnd && ::GetCursorPos(&pt) && PtInRect(&rc, pt);)
    {
        MSG stMessage;
        // WM_QUIT is posted again, or the outer message loop would miss it and go on.
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam));
            break;
        }
        // Mouse messages are swallowed while waiting; others, such as painting, still go through.
        if (stMessage.message < WM_MOUSEFIRST || stMessage.message > WM_MOUSELAST) ::DispatchMessageW(&stMessage);
    }
    ::ReleaseCapture();
}

void CBarreChamps::OnLButtonDown(UINT, POINT pt)
{
    const int nLigne = nSousPoint(pt);
    if (nLigne < 0) return;
    const stLIGNE stLigne = m_tabLignes[nLigne];
    // Remplit clears the rows but leaves the commands, so this reference outlasts a folding.
    const stCOMMANDE& st = m_tabCommandes[stLigne.nCommande];
    if (stLigne.bFamille) {
        // erase returns 0 if the family wasn't folded; then it is folded now.
        if (!m_tabRepliees.erase(st.sFamille)) m_tabRepliees.insert(st.sFamille);
        return Remplit();
    }
    AttendClicOuSortie(*this);
    if (CView* pclVue = GetTopLevelFrame()->GetActiveFrame()->GetActiveView())
        pclVue->SetFocus(); // keys are the view's
    // Posted, so the command runs after this handler has returned.
    GetTopLevelFrame()->PostMessage(WM_COMMAND, st.nCommande);
}
