/*
 * Wraps one tree control in a window and turns a double click or Enter on a row into a call of
 * OuvreLigne, which the derived pane supplies.
 */
#include "platform/host/shell/list_pane.h"

#include "platform/mfc/gdi.h"
#include "platform/windows/fields.h"

BOOL CVoletListe::Create(CWnd* pclParent)
{
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_WINDOW));
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPCHILDREN, RECT{}, pclParent, 0)) return FALSE;
    m_hArbre = hCreeChamp(enCHAMP::Arbre, m_hWnd, 1, RECT{});
    EcouteChamp(m_hArbre, [this](const stEVTCHAMP& st) {
        if (st.eGenre == enEVTCHAMP::DoubleClic) OuvreLigne(st.nLigne);
    });
    return TRUE;
}

BOOL CVoletListe::PreTranslateMessage(MSG* pMsg)
{
    // Enter is caught before the tree sees it, and only when the tree has the focus.
    if (pMsg->message != WM_KEYDOWN || pMsg->wParam != VK_RETURN || pMsg->hwnd != m_hArbre)
        return CWnd::PreTranslateMessage(pMsg);
    OuvreLigne(nLigneCourante(m_hArbre));
    return TRUE;
}
