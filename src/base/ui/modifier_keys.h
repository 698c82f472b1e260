#pragma once

#include "platform/windows/user.h"

// MK_SHIFT, MK_CONTROL and MK_ALT, as the keys stand.
inline UINT nGetTouchesClavier()
{
    const auto nSi = [](int nTouche, UINT nBit) { return GetKeyState(nTouche) < 0 ? nBit : 0; };
    return nSi(VK_SHIFT, MK_SHIFT) | nSi(VK_CONTROL, MK_CONTROL) | nSi(VK_MENU, MK_ALT);
}
