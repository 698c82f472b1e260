#pragma once
// The code of controls that came with others, and got other names here.

#include "base/text/shared_text.h"

#include <functional>

class CEBase;

// Names in the code of the element, and of what lies in it, become those that the function answers; null keeps one.
// Texts and comments stay as they are.
void RenommeDansCode(const CEBase& clElement, const std::function<const CXYString*(const CXYString&)>& pNouveau);
