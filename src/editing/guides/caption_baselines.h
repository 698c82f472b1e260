#pragma once

#include <vector>

class IElemGuide;

// The lines on which the captions of an element stand, from its top; none for what has no caption.
std::vector<int> tabGetLignesBase(IElemGuide& clElement);
