#pragma once

#include "platform/windows/types.h"

// One more owner for a memory block, who only reads it and frees it as if it was his own. Null for what is no block.
HGLOBAL hPartageBloc(HGLOBAL h);
