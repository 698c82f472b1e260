#pragma once

#include <string>

// The characters of a rich text (RTF) without their looks; any other text as it is.
std::u16string sTexteSimple(const std::u16string& sRiche);
