#pragma once
// What stands around an element in its container.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

std::vector<int> tabGetPlans(const CEBase& clElement); // the planes on which the element stands
// Whether the elements are ever seen together: they share a plane.
bool bVusEnsemble(const CEBase& clA, const CEBase& clB);
std::vector<RECT> tabGetAutour(const CEBase& clElement); // elements that are seen together with it
// Where the first element below that place begins, or beside it on the right; the given end where there is none.
LONG nGetFinDessous(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin);
LONG nGetFinADroite(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin);
