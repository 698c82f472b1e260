#pragma once
// Names in a piece of code.

#include "base/text/shared_text.h"

#include <functional>
#include <string>

// The name that takes the place of one; null keeps it. The answer is read before the next question.
using CNouveauNom = std::function<const CXYString*(const CXYString& sNom)>;

// Texts and comments stay as they are.
std::u16string sRemplaceNoms(const std::u16string& sCode, const CNouveauNom& fNouveau);
