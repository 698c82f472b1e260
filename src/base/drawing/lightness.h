#pragma once

#include "platform/windows/types.h"

// How light a colour is, from 0 to 255.
constexpr int nGris(COLORREF cl) { return (299 * GetRValue(cl) + 587 * GetGValue(cl) + 114 * GetBValue(cl)) / 1000; }
