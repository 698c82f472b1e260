#include "editing/trackers/mouse_drag.h"

#include "platform/windows/command_keys.h"
#include "view/editview/window_view.h"

CVueFenetre* pGetVueFenetreParente(CWnd* pclFenetre)
{
    while (pclFenetre && !dynamic_cast<CVueFenetre*>(pclFenetre)) pclFenetre = pclFenetre->GetParent();
    return static_cast<CVueFenetre*>(pclFenetre);
}

namespace {
eGLISSE eBoucle(CVueFenetre& clVue, HWND hCalque, const std::function<RECT(POINT)>& fBouge)
{
    for (MSG st; ::IsWindow(hCalque);) {
        if (::GetCapture() != hCalque) return eGLISSE::LACHE;
        if (::GetMessageW(&st, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(st.wParam)); // the loops outside want it too
            return eGLISSE::ANNULE;
        }
        switch (st.message) {
        case WM_MOUSEMOVE:
        case WM_LBUTTONUP: {
            POINT pt{GET_X_LPARAM(st.lParam), GET_Y_LPARAM(st.lParam)};
            ::MapWindowPoints(st.hwnd, clVue.m_hWnd, &pt, 1);
            clVue.RedessineZoneAvecEnfants(fBouge(clVue.ptFenetre(pt)));
            if (st.message == WM_LBUTTONUP) return eGLISSE::LACHE;
            clVue.UpdateWindow();
            break;
        }
        case WM_KEYDOWN:
        case WM_KEYUP:
            if (bToucheRenonce(st)) return eGLISSE::ANNULE;
            break;
        case WM_LBUTTONDBLCLK:
        case WM_RBUTTONDOWN:
            return eGLISSE::ANNULE;
        default:
            ::DispatchMessageW(&st);
        }
    }
    return eGLISSE::PERDU;
}
} // namespace

eGLISSE eSuitSouris(CWnd* pclCalque, const std::function<RECT(POINT)>& fBouge)
{
    CVueFenetre* pclVue = pGetVueFenetreParente(pclCalque);
    if (!pclVue || ::GetKeyState(VK_LBUTTON) >= 0 || ::GetCapture()) return eGLISSE::ANNULE;
    const HWND hCalque = pclCalque->m_hWnd;
    ::SetCapture(hCalque);
    const eGLISSE eFin = eBoucle(*pclVue, hCalque, fBouge);
    if (::GetCapture() == hCalque) ::ReleaseCapture();
    return eFin;
}
