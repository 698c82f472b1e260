#pragma once

#include "elements/base/control_element.h"
#include "elements/base/reserved_block.h"

// A control that stores nothing beside its live object but an empty block, which keeps the place of later fields.
using CEChampReserve = CTAvecBlocReserve<CEChamp>;

// The number that a value is or spells; 0 for any other.
double dLitReel(const CAny& clValeur);
// From a string that has a text for several languages, in those of the element for which it has one.
void EcritTexteParLangue(CEBase& clElement, int nPropriete, UINT nIdTextes);
