#pragma once
// Pictures and documents that the database holds itself: controls show them from files, which go with the program.

#include "base/text/shared_text.h"

#include <string_view>

// As live rows tell it: the mark, then the path. Empty when it can't be written.
CXYString sValeurOctets(std::string_view sOctets);
