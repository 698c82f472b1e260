#pragma once
// Controls share the growth of their container, across or down: in a row, each by its width. What stands in columns
// stays in them, also where a row has a control less, or two in place of one.

#include <span>
#include <unordered_map>

class CEBase;

struct stPARTCROISSANCE
{
    int nAvant, nPropre; // in thousandths: of those before it, and its own
};
using CPartsCroissance = std::unordered_map<const CEBase*, stPARTCROISSANCE>;

CPartsCroissance tabPartageCroissance(std::span<CEBase* const> tabElements, bool bEnLargeur);
