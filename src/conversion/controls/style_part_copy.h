#pragma once
// The looks of one part of a control become those of a part of another, whatever their types.

#include "platform/windows/types.h"

#include <initializer_list>

class CEBase;

// The parts are those of the style identifiers. What differs is kept against the style of the control that takes it;
// the attributes that are left out stay as they are.
void CopiePartieStyle(const CEBase& clSource, int nPartie, CEBase& clCible, int nPartieCible,
                      std::initializer_list<DWORD> tabExclus = {});
// All parts of the kinds that both have.
void CopiePartiesStyle(const CEBase& clSource, CEBase& clCible);
