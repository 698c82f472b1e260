#pragma once

#include "platform/windows/types.h"

BOOL SetCursorPos(int x, int y); // on the screen; the windows hear of it as of a move by hand

HCURSOR LoadCursorFromFileW(LPCWSTR pszFile); // or of any picture, whose corner points; null when it can't be read
