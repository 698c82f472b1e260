#pragma once

#include "platform/windows/user.h"

#include <algorithm>

// The nearest place at which a window of that size is whole on the screen, if it fits there.
inline POINT ptSurEcran(POINT pt, SIZE taille)
{
    return {std::clamp<LONG>(pt.x, 0, std::max<LONG>(0, GetSystemMetrics(SM_CXSCREEN) - taille.cx)),
            std::clamp<LONG>(pt.y, 0, std::max<LONG>(0, GetSystemMetrics(SM_CYSCREEN) - taille.cy))};
}

// The window goes to the nearest such place.
inline void PlaceSurEcran(HWND hFenetre, POINT pt)
{
    RECT rc{};
    GetWindowRect(hFenetre, &rc);
    pt = ptSurEcran(pt, rc.GetTaille());
    SetWindowPos(hFenetre, nullptr, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
}
