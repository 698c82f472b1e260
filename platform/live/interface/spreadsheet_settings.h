#pragma once
// How much of a spreadsheet is chosen, for who shows its looks.

#include "platform/live/interface/settings.h"

// Columns and rows beside the chosen cell, as 65536 times the rows and the columns. Never stored.
constexpr int REGLAGE_PLAGECHOISIE = 30036;
