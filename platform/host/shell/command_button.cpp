/*
 * Draws a push button for one command and reports a click to its parent as WM_COMMAND. bCree comes
 * first and refuses a command that has no icon. A press captures the mouse and sets m_bEnfonce,
 * which OnPaint turns into a sunken edge, and the release clears both.
 */
#include "platform/host/shell/command_button.h"

#include "platform/host/shell/command_icons.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <utility>

BEGIN_MESSAGE_MAP(CBoutonCommandeHote, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

bool CBoutonCommandeHote::bCree(HWND hParent, UINT nCommande, const CXYString& sBulle)
{
    if (!bIconeCommande(nCommande)) return false;
    m_nCommande = nCommande;
    m_sBulle = sBulle;
    // Created with no size, so it shows only once its owner has given it a place.
    if (!CreateEx(0, AfxRegisterWndClass(0), sBulle, WS_CHILD | WS_VISIBLE, 0, 0, 0, 0, hParent, nullptr)) return false;
    EnableToolTips();
    return true;
}

INT_PTR CBoutonCommandeHote::OnToolHitTest(POINT pt, TOOLINFOW* pTI) const
{
    RECT rc;
    GetClientRect(&rc);
    // -1 means that no tip belongs here.
    if (m_sBulle.bEstVide() || !PtInRect(&rc, pt)) return -1;
    if (pTI) {
        pTI->rect = rc;
        pTI->uId = 1;
        pTI->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
    }
    return 1;
}

void CBoutonCommandeHote::OnPaint()
{
    CPaintDC dc(this);
    RECT rc;
    GetClientRect(&rc);
    const COLORREF clClair = GetSysColor(COLOR_3DHIGHLIGHT), clSombre = GetSysColor(COLOR_3DSHADOW);
    dc.FillSolidRect(&rc, GetSysColor(COLOR_BTNFACE));
    dc.Draw3dRect(&rc, m_bEnfonce ? clSombre : clClair, m_bEnfonce ? clClair : clSombre);
    DessineIconeCommande(dc.m_hDC, rc, m_nCommande);
}

void CBoutonCommandeHote::FixeEnfonce(bool bEnfonce)
{
    // Repaints only when the state really changes.
    if (std::exchange(m_bEnfonce, bEnfonce) != bEnfonce) Invalidate();
}

void CBoutonCommandeHote::OnLButtonDown(UINT, POINT)
{
    ::SetCapture(m_hWnd);
    FixeEnfonce(true);
}

// Posted: the command may close the frame, and the button with it.
void CBoutonCommandeHote::OnLButtonUp(UINT, POINT pt)
{
    // Ignores a release whose press began elsewhere.
    if (!m_bEnfonce) return;
    ::ReleaseCapture();
    FixeEnfonce(false);
    RECT rc;
    GetClientRect(&rc);
    // Letting go outside the button cancels the click.
    if (PtInRect(&rc, pt)) ::PostMessageW(::GetParent(m_hWnd), WM_COMMAND, m_nCommande, 0);
}
