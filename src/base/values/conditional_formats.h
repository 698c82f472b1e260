#pragma once
// The conditional formats of a control: when all conditions of a rule hold, its actions are applied.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <vector>

enum eOPERATEUR : int
{
    OPERATEUR_AUCUN = -1,
    OPERATEUR_EGAL,
    OPERATEUR_DIFFERENT,
    OPERATEUR_SUPERIEUR,
    OPERATEUR_SUPERIEUROUEGAL,
    OPERATEUR_INFERIEUR,
    OPERATEUR_INFERIEUROUEGAL,
    OPERATEUR_COMMENCE,
    OPERATEUR_CONTIENT,
    NB_OPERATEURS
};

// A condition (IConditionMiseEnForme) or an action (IActionMiseEnForme).
struct stTERMEMISEENFORME
{
    bool bPropriete = false; // false: nCode is one of the predefined terms
    int nCode = 0;           // the index of a predefined term, or the property's number in the language
    CAny clValeur{};
    int nOperateur = OPERATEUR_AUCUN; // of a condition on a property
};
using CTermes = std::vector<stTERMEMISEENFORME>;

// A rule: where the conditions hold, the actions are done. Also known as IMiseEnForme.
struct CMiseEnForme
{
    CTermes tabConditions, tabActions;

    bool bMemeCondition(const CMiseEnForme& clAutre) const; // in any order, with the same values
};
using CListeMiseEnForme = std::vector<CMiseEnForme>; // also known as IListeMiseEnForme

// The value of PROP_ATTMISEENFORMECONDITIONNEL. One that is damaged has no rules.
CListeMiseEnForme tabLitMisesEnForme(const CAny& clValeur);
CAny clEcritMisesEnForme(const CListeMiseEnForme& tabRegles);

// ---- What one rule must not hold twice

bool bActionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB);
bool bConditionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB);
