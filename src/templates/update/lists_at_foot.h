#pragma once
// Lists of the window's own that end right above the foot of a container, or at its end: what comes above them makes
// them lower, and the foot stays.

#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_set>

class CEBase;

struct stLISTESPIED
{
    std::unordered_set<std::uint64_t> tab; // by what identifies them through an update
    LONG y;                                // where the first of them ends: what begins further down is the foot
    LONG nJeu;                             // how much lower all of them may be
};
stLISTESPIED stGetListesPied(const CEBase& clConteneur, const RECT& rcLibre,
                             bool bAncrees); // also those that follow it
bool bSuitHauteur(const CEBase& cl);
