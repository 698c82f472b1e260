#pragma once
// The axes of a chart: their lines, what stands along them, and their titles.

#include "platform/live/drawing/charts/contents.h"
#include "platform/live/drawing/type_routines.h"

// Answers what they leave to the figures.
RECT rcDessineAxes(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rc);
LONG nGetLigneTexte(const LOGFONTW& stPolice); // the height of a line
