#include "editing/data_sources.h"

#include "module/resource_strings.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>

COleDropLBtnUP::COleDropLBtnUP(UINT nCurseur, const RECT* pRectAnnulation) : m_nCurseur(nCurseur)
{
    if (pRectAnnulation) m_rcAnnulation = *pRectAnnulation;
}

COleDropLBtnUP::eATTENTE COleDropLBtnUP::eTraiteMessage(const MSG& stMessage, DWORD dwDebut) const
{
    switch (stMessage.message) {
    case WM_RBUTTONDOWN:
    case WM_RBUTTONUP:
        return eATTENTE::ABANDONNE;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONUP: // soon after the beginning they still belong to the click that began it
        if (GetTickCount() - dwDebut > GetDoubleClickTime()) return eATTENTE::ABANDONNE;
        break;
    case WM_KEYDOWN:
        if (stMessage.wParam == VK_ESCAPE) return eATTENTE::ABANDONNE;
        break;
    default:
        break;
    }
    return PtInRect(&m_rectStartDrag, stMessage.pt) ? eATTENTE::CONTINUE : eATTENTE::COMMENCE;
}

BOOL COleDropLBtnUP::OnBeginDrag(CWnd* pWnd)
{
    m_bDragStarted = FALSE;
    m_dwButtonDrop = MK_LBUTTON;
    m_dwButtonCancel = MK_RBUTTON;
    m_bBoutonEnfonce = GetKeyState(VK_LBUTTON) < 0;

    const DWORD dwDebut = GetTickCount();
    pWnd->SetCapture();
    auto eAttente = m_bDemarreImmediat ? eATTENTE::COMMENCE : eATTENTE::CONTINUE;
    while (eAttente == eATTENTE::CONTINUE && GetCapture() == pWnd->m_hWnd) {
        MSG stMessage;
        if (PeekMessageW(&stMessage, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE) ||
            PeekMessageW(&stMessage, nullptr, WM_KEYFIRST, WM_KEYLAST, PM_REMOVE))
            eAttente = eTraiteMessage(stMessage, dwDebut);
        const DWORD dwAttendu = GetTickCount() - dwDebut;
        if (eAttente != eATTENTE::CONTINUE) break;
        if (dwAttendu > nDragDelay)
            eAttente = eATTENTE::COMMENCE;
        else
            MsgWaitForMultipleObjects(0, nullptr, FALSE, nDragDelay - dwAttendu + 1, QS_ALLINPUT);
    }
    if (GetCapture() == pWnd->m_hWnd) ReleaseCapture();
    return m_bDragStarted = eAttente == eATTENTE::COMMENCE;
}

HRESULT COleDropLBtnUP::QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState)
{
    if (bEscapePressed || dwKeyState & m_dwButtonCancel) {
        m_bDragStarted = FALSE;
        return DRAGDROP_S_CANCEL;
    }
    POINT pt;
    GetCursorPos(&pt);
    if (PtInRect(&m_rcAnnulation, pt)) return DRAGDROP_S_CANCEL;
    if (dwKeyState & m_dwButtonDrop) {
        m_bBoutonEnfonce = true;
        return S_OK;
    }
    if (!m_bBoutonEnfonce) return S_OK;
    return m_bDragStarted ? DRAGDROP_S_DROP : DRAGDROP_S_CANCEL;
}

HRESULT COleDropLBtnUP::GiveFeedback(DROPEFFECT dropEffect)
{
    if (!m_bDragStarted || dropEffect != DROPEFFECT_COPY || !m_nCurseur)
        return COleDropSource::GiveFeedback(dropEffect);
    SetCursor(LoadCursorW(hGetRessources(), MAKEINTRESOURCEW(m_nCurseur)));
    return S_OK;
}
