#pragma once
// The style sheets that give new controls their looks: one for the desktop and one for mobile platforms, in the host's
// folder of data. Each is read once.

#include "templates/model/style_sheet_file.h"

constexpr int GABARIT_STANDARD = 0, GABARIT_STANDARDMOBILE = 1;

CGabaritFile* pGetGabaritStandard(int nGenre); // not counted; null without
bool bEstGabaritStandard(const CGabaritFile* pclGabarit);
void LibereGabaritsStandard();
