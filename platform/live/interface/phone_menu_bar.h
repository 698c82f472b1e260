#pragma once

#include "platform/windows/types.h"

// Of a mobile window, and never stored: how high the bar of the system is that lies over it, above its action bar.
constexpr int REGLAGE_BARREAUDESSUS = 30041;

// The colour of the bar in which the system of a phone shows the menu of a window that gives it none, by the place of
// the bar (REGLAGE_PLACEMENU).
constexpr COLORREF clBarreMenuSysteme(int nPlacement)
{
    constexpr int EN_BAS = 2;
    return nPlacement == EN_BAS ? RGB(165, 215, 255) : RGB(222, 207, 198);
}
