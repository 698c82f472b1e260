/*
 * Maps type numbers to the number of a control, or tells whether a type is simple, by fixed tables
 * and without any state.
 */
#include "module/item_types_analysis.h"

#include <algorithm>
#include <iterator>

namespace {
constexpr int SAISIE = 2, INTERRUPTEUR = 5, SELECTEUR = 6, LISTE = 7, IMAGE = 8, TABLE = 9, SUPERCHAMP = 40;
}

int nTypeChampDefaut(int nTypeRubrique)
{
    enum
    {
        MEMO_BINAIRE5 = 18,
        MEMO_BINAIRE = 30,
        BOOLEEN = 37,
        ENUMERATION = 42,
        COMBINAISON = 43
    };
    switch (nTypeRubrique) {
    case BOOLEEN:
    case COMBINAISON:
        return INTERRUPTEUR;
    case ENUMERATION:
        return SELECTEUR;
    case MEMO_BINAIRE5:
    case MEMO_BINAIRE:
        return IMAGE;
    default:
        return SAISIE;
    }
}

int nTypeChampDefautVariable(int nTypeLangage, bool bTableau)
{
    constexpr int BOOLEEN = 1, STRUCTURES[] = {35, 36, 37};
    // An array of booleans passes this line and ends as LISTE. Types 35 to 37 give TABLE as an
    // array and SUPERCHAMP alone.
    if (nTypeLangage == BOOLEEN && !bTableau) return INTERRUPTEUR;
    if (std::ranges::count(STRUCTURES, nTypeLangage)) return bTableau ? TABLE : SUPERCHAMP;
    return bTableau ? LISTE : SAISIE;
}

bool bTypeLangageSimple(int nTypeLangage)
{
    constexpr int AUTRES[] = {73, 81, 110, 128, 129, 134};
    // Both ends belong to the range: 31 is simple, 32 isn't, 73 is by the list.
    return (nTypeLangage >= 1 && nTypeLangage <= 31) || std::ranges::count(AUTRES, nTypeLangage);
}
