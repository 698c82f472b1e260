#pragma once
// Which control shows an item of the project's data, or a variable.

// By the item's type.
int nTypeChampDefaut(int nTypeRubrique);
// By the type of the language.
int nTypeChampDefautVariable(int nTypeLangage, bool bTableau);
bool bTypeLangageSimple(int nTypeLangage); // a single value
