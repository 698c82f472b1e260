#pragma once
// Quantities as people write them.

#include "base/text/shared_text.h"

// In the largest unit that measures it exactly: "90 minutes", "2 heures".
CXYString sFormateDureeMinutes(int nMinutes);
CXYString sFormateReelCompact(double dValeur); // up to 3 decimals, none in vain
