#pragma once
// Pictures and documents that the database holds itself: controls show them from files, which go with the program.

#include "base/text/shared_text.h"

#include <string_view>

// Bytes as live rows tell them: the mark, then the path. Empty when they can't be written.
CXYString sValeurOctets(std::string_view sOctets);
