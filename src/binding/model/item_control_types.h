#pragma once
// Which control shows an item of the project's data, or a variable.

#include <span>

class IRubriqueGenerique;

// The usual control of an item, -1 for none, and all that can.
int nTypeChampDefaut(IRubriqueGenerique& clRubrique);
std::span<const int> pGetTypesChampsCompatibles(IRubriqueGenerique& clRubrique);
// By the item's type and by what a binary memo holds (eGENREMEMO).
int nTypeChampDefaut(int nTypeRubrique, int nGenreMemo);
std::span<const int> pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo);
bool bTypeChampCompatible(int nTypeRubrique, int nTypeChamp, int nGenreMemo);
int nGetGenreMemo(IRubriqueGenerique& clRubrique);
// By the kinds of items that the database editor offers, from 256 to 275.
int nTypeChampDefautCode(int nCode);
std::span<const int> pGetTypesChampsCompatiblesCode(int nCode);

// By the type of the language.
int nTypeChampDefautVariable(int nTypeLangage, bool bTableau);
bool bTypeLangageSimple(int nTypeLangage); // a single value
