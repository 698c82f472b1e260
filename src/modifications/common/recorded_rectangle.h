#pragma once

#include "platform/windows/types.h"

class IPiloteCommande;

// Where a recorded step takes an element that lies at the rectangle: Point(...) is how far, Size(...) and Rect(...) are
// what it becomes. False, and the rectangle as it was, for any other parameter.
bool bLitRectEnregistre(IPiloteCommande& clCommande, int nIndice, RECT& rc);
