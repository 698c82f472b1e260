#pragma once

#include "base/text/shared_text.h"

#include <vector>

class CObjetFenetre;

// The templates that the platforms of the window insist on, "Bleu#ZT"; empty when one of them leaves the choice.
std::vector<CXYString> tabGetGabaritsImposes(CObjetFenetre& clObjet);
