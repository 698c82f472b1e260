#pragma once
// Windows through which one sees what lies behind them.

#include "platform/windows/types.h"

constexpr DWORD LWA_ALPHA = 0x2;

// The whole top-level window, frame and fields: 0 can't be seen, 255 hides what is behind. No colour key.
BOOL SetLayeredWindowAttributes(HWND hWnd, COLORREF clCle, BYTE nOpacite, DWORD uFlags);
