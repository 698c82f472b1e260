#pragma once

#include "platform/windows/types.h"

// How light a colour is, from 0 to 255.
constexpr int nGris(COLORREF cl) { return (299 * GetRValue(cl) + 587 * GetGValue(cl) + 114 * GetBValue(cl)) / 1000; }

// Black or white, whichever is seen there.
constexpr COLORREF nTexteSur(COLORREF clFond)
{
    constexpr int SOMBRE = 117; // both are equally far from it
    return clFond <= 0xFFFFFF && nGris(clFond) < SOMBRE ? RGB(255, 255, 255) : 0;
}

// The ground of a greyed input area, and of special days.
constexpr COLORREF clFondGrise(COLORREF clFond)
{
    constexpr int PART = 12; // of 100, towards the middle
    if (!nTexteSur(clFond)) return RGB(240, 240, 240);
    const auto n = [](int nUne) { return nUne + (128 - nUne) * PART / 100; };
    return RGB(n(GetRValue(clFond)), n(GetGValue(clFond)), n(GetBValue(clFond)));
}
