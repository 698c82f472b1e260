#pragma once
// What stands around an element in its container.

#include "platform/windows/types.h"

#include <vector>

class CAgencementEd;
class CEBase;

std::vector<int> tabGetPlans(const CEBase& clElement); // on which it stands
// Whether they are ever seen together: they share a plane.
bool bVusEnsemble(const CEBase& clA, const CEBase& clB);
// The others that are seen together with it; in that layout, if one is given.
std::vector<RECT> tabGetAutour(const CEBase& clElement, const CAgencementEd* pclLa = nullptr);
// Where the first of them begins that lies below that place, or the given end.
LONG nGetFinDessous(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin);
LONG nGetFinADroite(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin); // the same beside it
