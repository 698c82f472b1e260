#pragma once
// "&" in a caption marks the letter that leads to its control; "&&" is one "&".

#include "base/text/shared_text.h"

CXYString sSansLettreAppel(const CXYString& sLibelle); // as people read it
