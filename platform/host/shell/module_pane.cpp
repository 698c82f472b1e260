/*
 * Hosts a window that a callback makes the first time the pane is shown, and keeps its size and
 * visibility in step with the pane.
 */
#include "platform/host/shell/module_pane.h"

#include "platform/windows/user.h"

BEGIN_MESSAGE_MAP(CVoletModule, CWnd)
ON_WM_SIZE()
ON_WM_SHOWWINDOW()
END_MESSAGE_MAP()

BOOL CVoletModule::Create(CWnd* pclParent)
{
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_3DFACE));
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPCHILDREN, RECT{}, pclParent, 0);
}

void CVoletModule::OnShowWindow(BOOL bMontre, UINT)
{
    if (m_hContenu) ::SendMessageW(m_hContenu, WM_SHOWWINDOW, bMontre != FALSE, 0); // the content follows what went on
    // Made once. If the callback gives no window, the next showing asks again.
    if (!bMontre || m_hContenu || !m_st.pfnOuvre) return;
    m_hContenu = m_st.pfnOuvre(m_hWnd);
    RECT rc;
    GetClientRect(&rc);
    // The pane may have had its size before there was any content.
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
}

void CVoletModule::OnSize(UINT, int cx, int cy)
{
    if (m_hContenu) ::SetWindowPos(m_hContenu, nullptr, 0, 0, cx, cy, SWP_NOZORDER | SWP_NOACTIVATE | SWP_SHOWWINDOW);
}
