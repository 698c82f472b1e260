#pragma once

#include "platform/windows/types.h"

#include <functional>

class CAgencementEd;
class CEBase;

// A control in another layout of its window, in the lengths of the shown one.
struct stTAILLEAILLEURS
{
    LONG nLargeur = 0, nHauteur = 0, nLargeurLibelle = 0;
    SIZE decalage{}; // from where it stands in the shown one
};

// What a property does to the size of a control in the shown layout, it does in those that have a size of their own for
// it.
void ChangeTaillesAilleurs(CEBase& clElement,
                           const std::function<void(stTAILLEAILLEURS&, const CAgencementEd&)>& fChange);
