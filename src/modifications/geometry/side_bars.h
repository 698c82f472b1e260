#pragma once
// Toolbars and ribbons at the sides of a window, when some of them come, go or change.

#include "platform/windows/types.h"

#include <span>

class CDocEdite;
class CEBase;

// If some of these elements lie at an edge of the window, its toolbars take the room that is left there now, in all
// layouts. Those that stand stay at the ends of theirs, as it was between the bars before. The controls make room for
// bars, or get it back.
void SuitBords(CDocEdite& clDoc, std::span<CEBase* const> tabElements, const RECT& rcAvant, bool bFaitPlace = true);
