#pragma once

#include "base/text/shared_text.h"

class CEBase;

// What a recorded step adds to name its element: ",'SC_Boite'". Nothing when the view has selected just that one, so
// that the step can be played on another selection.
CXYString sSuiteSiAutre(const CEBase& clElement);
