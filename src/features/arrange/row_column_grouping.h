#pragma once
// Controls in bands: those that stand on one row, or in one column, or nearly touch.

#include "platform/windows/types.h"

#include <span>
#include <vector>

class CEBase;

struct CGroupeChampHVItem
{
    std::vector<CEBase*> tabChamps;
    RECT rc; // around all of them
};

// The bands one under the other, or one beside the other. What lies in another control of the list goes with it.
std::vector<CGroupeChampHVItem> Groupe(std::span<CEBase* const> tabChamps, bool bVertical);
