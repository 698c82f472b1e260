#pragma once
// Which control shows an item of the project's data, or a variable.

#include <span>

// What a binary memo holds; others are documents of other programs.
constexpr int MEMO_IMAGE = 1;

// By the item's type: the usual control, -1 for none, and all that can.
int nTypeChampDefaut(int nTypeRubrique, int nGenreMemo = MEMO_IMAGE);
std::span<const int> pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo = MEMO_IMAGE);
bool bTypeChampCompatible(int nTypeRubrique, int nTypeChamp, int nGenreMemo = MEMO_IMAGE);
// The same by the kinds of items that the database editor offers, from 256 to 275.
int nTypeChampDefautCode(int nCode);
std::span<const int> pGetTypesChampsCompatiblesCode(int nCode);

// By the type of the language.
int nTypeChampDefautVariable(int nTypeLangage, bool bTableau);
bool bTypeLangageSimple(int nTypeLangage); // a single value
