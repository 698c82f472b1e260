#pragma once

#include "base/values/variant_value.h"

// One value of a control's looks, as a style element lists it for comparisons.
struct STInfoStyle
{
    int nCode = 0;
    CAny clValeur;
};
