#pragma once
// Rows of controls that stay rows, in their order, in a layout in which a change wasn't made.

#include "platform/windows/types.h"

#include <cstdint>
#include <vector>

class CEBase;

struct stPARTI // what is gone
{
    std::uint64_t qwElement;
    RECT rc, rcIci = {};     // there, and where the change was made
    bool bRangReste = false; // it leaves no hole of its own here
};

struct stRANG
{
    CEBase* pcl;
    RECT rcIciAvant, rcIci; // in the layout where the change was made
    RECT rcLaAvant, rcLa = {};
    std::size_t nLecture = 0; // its number in the order of reading here, among all that is there now
};
// In another one, what lay below others there still does, unless the change moved it before them. Rows that were read
// there as here still are. What begins beside one goes down with it. Where a row is gone there, what lies below it
// moves up, unless the change left it in its place below such a row.
void GardeRangs(std::vector<stRANG> tabRangs, std::vector<stPARTI> tabPartis);
