#pragma once

#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

// Only that part of a shown top-level window is on the screen; clicks beside it go to what lies below. Null: all of it.
// The region belongs to the window then. 0 for any other window.
int SetWindowRgn(HWND hWnd, HRGN hRgn, BOOL bRedraw);
