#pragma once
// Values of an element's properties in one language.

#include "base/containers/arrays.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <vector>

class CEBaseCommun;

struct stANYMULTI
{
    int nLangue = 0; // 0: the current one
    CAny clValeur;
};

// A property value as text, such as the name of a file that an element depends on.
struct stDEPMULTI
{
    int nLangue = 0;
    int nIdPropriete = 0;
    CXYString sValeur;
    // Writes the value back where the ordinary writer can't, null for all others.
    bool (*pfnApplique)(CEBaseCommun& clElement, const stDEPMULTI& stValeur) = nullptr;
    int nIndice = 0; // for that function
    int nReserve = 0;
};
using CListeDepMulti = std::vector<stDEPMULTI>;
