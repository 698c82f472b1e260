#pragma once

#include "base/values/variant_value.h"

#include <vector>

// An animation as the property keeps it: the number of the type, then its parameters, 32 bits each.
struct stPARAMANIMATION
{
    int nType = 0;
    std::vector<int> tabParametres;

    bool bDepuisValeur(const CAny& clValeur); // false, and nothing changes, for an empty value
    CAny clVersValeur() const;
};
