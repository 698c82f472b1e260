#pragma once
// Commands that change the frame inside or around a control, and leave the control's own rectangle.

#include "platform/windows/types.h"

#include <memory>

class CEBase;
class CFoncUtil;

// Null when no such command can be made.
std::unique_ptr<CFoncUtil> pCreeChangeTailleInterne(CEBase& clElement, const RECT& rcInterne);
