#pragma once

#include "platform/windows/user.h"

// Ctrl+S saves the document, whatever is being typed where.
inline bool bToucheEnregistrer(const MSG& st)
{
    return st.message == WM_KEYDOWN && st.wParam == 'S' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0;
}
