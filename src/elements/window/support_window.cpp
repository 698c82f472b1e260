/*
 * Lends a window that no view shows a hidden, disabled popup as parent for its live windows, and
 * sends the notifications of the controls back to them. The support's handle also tells whether
 * the live windows were made here, which decides whether Detruit takes them down.
 */
#include "elements/window/support_window.h"

#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"

IMPLEMENT_DYNAMIC(CWndSCSupport, CWnd)

namespace {
constexpr LPCWSTR NOM_SUPPORT = u"___SupportSC___";
constexpr UINT WM_COMMANDEREFLECHIE = 0x6CD;
} // namespace

BOOL CWndSCSupport::OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* pResult)
{
    HWND hChamp = nullptr;
    UINT nRenvoi = message;
    // A high word of 0, as for a menu or BN_CLICKED, leaves the message to CWnd.
    if (message == WM_COMMAND && HIWORD(wParam)) {
        hChamp = reinterpret_cast<HWND>(lParam);
        nRenvoi = WM_COMMANDEREFLECHIE;
    } else if (message == WM_CTLCOLOREDIT || message == WM_CTLCOLORSTATIC)
        hChamp = reinterpret_cast<HWND>(lParam);
    else if (message == WM_NOTIFY && lParam)
        hChamp = reinterpret_cast<const NMHDR*>(lParam)->hwndFrom;
    // A message from the support itself must not be sent back to it, or it would come here again
    // without end.
    if (!hChamp || hChamp == m_hWnd) return CWnd::OnWndMsg(message, wParam, lParam, pResult);
    const LRESULT lResult = ::SendMessageW(hChamp, nRenvoi, wParam, lParam);
    if (pResult) *pResult = lResult;
    return TRUE;
}

bool CXAutoCreateSCSupport::bCree(int nPlan)
{
    if (m_clSupport.m_hWnd || !m_pclFenetre) return false;
    // Live windows made elsewhere are used as they are; no support is created, so Detruit leaves
    // them alone.
    if (m_pclFenetre->bFenetreExiste()) return true;
    const CWnd* pclPrincipale = AfxGetMainWnd();
    if (!m_clSupport.CreateEx(0, AfxRegisterWndClass(CS_DBLCLKS), NOM_SUPPORT, WS_POPUP | WS_DISABLED, 0, 0, 0, 0,
                              pclPrincipale ? pclPrincipale->m_hWnd : nullptr, nullptr))
        return false;
    m_pclFenetre->CreeFenetreDansParent(m_clSupport.m_hWnd, {});
    if (nPlan >= 0) m_pclFenetre->bEcritProp(PROP_PLAN, CAny(nPlan));
    return m_pclFenetre->bFenetreExiste();
}

bool CXAutoCreateSCSupport::bEstCree() const
{
    return m_pclFenetre && m_clSupport.m_hWnd && m_pclFenetre->bFenetreExiste();
}

void CXAutoCreateSCSupport::Detruit()
{
    // Before the support: its destruction would take the child windows along, and bEstCree would
    // no longer recognise them.
    if (bEstCree()) m_pclFenetre->DetruitFenetre();
    if (m_clSupport.m_hWnd) m_clSupport.DestroyWindow();
}

void CXAutoCreateSCSupport::Detache()
{
    Detruit();
    m_pclFenetre = nullptr;
}
