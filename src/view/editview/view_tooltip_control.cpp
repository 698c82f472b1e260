/*
 * Names the view as the window under the mouse wherever one of its child windows lies there and
 * the point is within its client area, so that the view's tip also appears over live windows.
 */
#include "view/editview/view_tooltip_control.h"

IMPLEMENT_DYNAMIC(CToolTipCtrlVue, CToolTipCtrl)

BEGIN_MESSAGE_MAP(CToolTipCtrlVue, CToolTipCtrl)
ON_MESSAGE(TTM_WINDOWFROMPOINT, &CToolTipCtrlVue::OnWindowFromPoint)
END_MESSAGE_MAP()

LRESULT CToolTipCtrlVue::OnWindowFromPoint(WPARAM, LPARAM lParam)
{
    const LRESULT lResult = Default();
    const auto hWnd = reinterpret_cast<HWND>(lResult);
    if (!m_pclVue || !::IsChild(m_pclVue->m_hWnd, hWnd)) return lResult;
    POINT pt = *reinterpret_cast<const POINT*>(lParam);
    m_pclVue->ScreenToClient(&pt);
    RECT rc;
    m_pclVue->GetClientRect(&rc);
    return PtInRect(&rc, pt) ? reinterpret_cast<LRESULT>(m_pclVue->m_hWnd) : lResult;
}
