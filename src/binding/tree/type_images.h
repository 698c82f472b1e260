#pragma once

#include "base/text/shared_text.h"

CXYString sImageTypeChamp(int nTypeChamp); // of a type of control, in lists and trees
