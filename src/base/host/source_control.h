#pragma once

#include "base/text/shared_text.h"

#include <vector>

// Reserves files that are to change together. Those that source control doesn't let go of leave the list, and the host
// tells who has them. False: the user wants none changed.
bool bReserveFichiers(std::vector<CXYString>& tabChemins);

// Somebody else has checked it out, or renamed it: the host tells who.
bool bPrisParUnAutre(const CXYString& sChemin);
