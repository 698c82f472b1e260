#pragma once
// What the system's own controls have in common. Names Qt: only for platform/windows.

#include "platform/windows/user/window.h"

template <class T>
T* pEtat(HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    return pFen ? static_cast<T*>(pFen->pEtat.get()) : nullptr;
}

inline void Notifie(HWND hWnd, WORD nCode)
{
    const int nId = GetDlgCtrlID(hWnd);
    SendMessageW(GetAncestor(hWnd, GA_PARENT), WM_COMMAND, MAKEWPARAM(nId, nCode), reinterpret_cast<LPARAM>(hWnd));
}

// Colours as the parent wants them; answers the brush behind the control.
inline HBRUSH hFondControle(HWND hWnd, HDC hDC, UINT uMsg)
{
    return reinterpret_cast<HBRUSH>(SendMessageW(GetAncestor(hWnd, GA_PARENT), uMsg, reinterpret_cast<WPARAM>(hDC),
                                                 reinterpret_cast<LPARAM>(hWnd)));
}

inline HFONT hPolice(HFONT h) { return h ? h : static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)); }

// The same painting answers WM_PAINT and WM_PRINTCLIENT.
template <class F>
LRESULT PeintOuImprime(HWND hWnd, UINT uMsg, WPARAM wParam, F Peint)
{
    if (uMsg == WM_PRINTCLIENT) return Peint(reinterpret_cast<HDC>(wParam)), 0;
    PAINTSTRUCT ps;
    if (const HDC hDC = BeginPaint(hWnd, &ps)) {
        Peint(hDC);
        EndPaint(hWnd, &ps);
    }
    return 0;
}
