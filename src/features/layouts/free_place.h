#pragma once
// Where there is room for a rectangle among others.

#include "platform/windows/types.h"

#include <span>

// What it must not cover, in the layout where it came and in another one.
struct stOBSTACLE
{
    RECT rcIci, rcLa;
};

// In a row of the others or below one, where it covers none, or else the least of any and of its headers; as near as
// can be, and on the same side of those beside it as where it came. Between them is the space that is usual there, or
// less where room is scarce.
POINT ptPlaceLibre(const RECT& rcIci, RECT rcLa, std::span<const stOBSTACLE> tabObstacles, const RECT& rcLimite,
                   bool bMobile);
