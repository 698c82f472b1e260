#pragma once

#include "platform/host/interface/code/object_code.h"

// Of CODE_MODIFIE, when the element has other parts, but nobody changed any code.
constexpr DWORD CODE_PARTIES = 0x100;
