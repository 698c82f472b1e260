#pragma once

#include "platform/windows/user.h"

#include <cstdlib>

// The mouse that went down there drags: a hand that only clicks lets it slip by a few points.
inline bool bTire(POINT ptAppui, POINT pt)
{
    return std::abs(pt.x - ptAppui.x) > GetSystemMetrics(SM_CXDRAG) ||
           std::abs(pt.y - ptAppui.y) > GetSystemMetrics(SM_CYDRAG);
}
