#include "elements/selection/view_hints.h"

IMPLEMENT_DYNAMIC(CIndicationElements, CObject)
IMPLEMENT_DYNAMIC(CIndicationRect, CObject)
