#pragma once

#include "platform/language/dialogs/dialog_description.h"

// Controls of the windows that describe an element: one for each property that people set there.

int nTypeDecrit(const std::u16string& sFenetre); // the first control type described by that window, -1 for none
std::vector<stDESCCHAMP> tabChampsProprietes(int nType);
