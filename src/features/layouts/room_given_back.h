#pragma once
// What other layouts had before they made room for controls is given back: see `objects/layouts/ceded_places.h`.

#include "objects/layouts/ceded_places.h"

#include <span>

// Before these change again: not for layouts that somebody has arranged since, nor for the shown one, which sees to it.
void OublieDescentes(CEFenetre& clFenetre, std::span<CEBase* const> tabElements);
