#pragma once

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <vector>

// What another tool of the host wants of some controls of the edited window.
struct stREQUETEDISTANTE
{
    std::vector<CXYString> tabNoms; // whole names; none: the selection
    CXYString sPropriete;           // as scripts name it
    CAny clValeur;                  // to write, or the present one when the user is to choose
};
