#pragma once
// The currencies that amounts are shown in.

#include "base/text/shared_text.h"
#include "base/values/exchange_rates.h"

#include <mutex>

// Exported to whoever loads the runtime. The table stays where it is; what it holds follows the project.
const stTABLETAUXDECHANGE* OBJ_pclGetTauxDeChange();

// Whoever reads the table while it draws holds this: previews draw on threads of their own while projects are opened.
std::recursive_mutex& clGetVerrouTauxDeChange();

// The folder of the project that is open now, empty without one. Its file "devises.tsv", if there is one, tells the
// project's own currency in a line "projet<TAB>NUMBER", and newer rates in lines "NUMBER<TAB>RATE".
void FixeProjetTauxDeChange(const CXYString& sRepertoire);
