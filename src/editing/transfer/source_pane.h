#pragma once

#include "platform/windows/types.h"

// The pane from which ready-made controls are dragged; null before it is first opened. It says so itself.
inline HWND g_hVoletChampsPrets = nullptr;
