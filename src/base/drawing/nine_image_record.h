#pragma once
// A picture that four margins cut into nine zones, as properties and looks keep it: 64 bytes.

#include "platform/windows/types.h"

#include <array>

struct stDECOR9IMAGE
{
    std::array<int, 9> tabZones{}; // row after row; 0 leaves the zone out
    RECT rcMarges;
    int nModeLargeur = 0, nModeCentre = 0, nModeHauteur = 0; // 0 stretched, else repeated

    bool operator==(const stDECOR9IMAGE&) const = default;
};
