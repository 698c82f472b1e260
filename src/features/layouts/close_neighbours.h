#pragma once
// What stands close together and belongs together, so that it is moved as one: a label and its field, a field and the
// buttons at its right, a list with the filters above it and the buttons below it.

#include "platform/windows/types.h"

#include <span>
#include <utility>
#include <vector>

class CEBase;

// For each control the number of one of those that it belongs to, the same for all of them; its own for one alone.
struct stATTACHES
{
    std::vector<std::size_t> tabACote, tabEnPile, tabEnsemble; // side by side, one above the other, either
};
stATTACHES stGetAttaches(std::span<const std::pair<CEBase*, RECT>> tabPlaces);
