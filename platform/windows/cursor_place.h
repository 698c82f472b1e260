#pragma once

#include "platform/windows/types.h"

BOOL SetCursorPos(int x, int y); // on the screen; the windows hear of it as of a move by hand
