#pragma once
// The texts by which an element is bound: its link, the file that it browses, the items that it shows and stores.

#include "base/text/shared_text.h"

class CEBase;

// Wherever they name that file, item or variable, or something below it. Answers whether they did.
bool bRenommeDansLiaisons(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau);
