#pragma once

#include "platform/windows/user.h"

// Ctrl+S saves the document, whatever is being typed where.
inline bool bToucheEnregistrer(const MSG& st)
{
    return st.message == WM_KEYDOWN && st.wParam == 'S' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0;
}

inline bool bToucheFonction(const MSG& st)
{
    return st.message == WM_KEYDOWN && st.wParam >= VK_F1 && st.wParam <= VK_F12 && GetKeyState(VK_MENU) >= 0;
}

// What menus and the ribbon offer by a letter or a function key.
inline bool bToucheCommande(const MSG& st)
{
    return bToucheFonction(st) || (st.message == WM_KEYDOWN && st.wParam >= 'A' && st.wParam <= 'Z' &&
                                   GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0);
}

// What takes back a gesture that isn't over yet. Changes made before it stay.
inline bool bToucheRenonce(const MSG& st)
{
    return st.message == WM_KEYDOWN &&
           (st.wParam == VK_ESCAPE || (st.wParam == 'Z' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0));
}

// For what waits until somebody clicks. It lasts until there is news; true: he chose a command by its key, which stays
// in the queue and ends the wait.
inline bool bAttendToucheCommande()
{
    constexpr LPARAM REPETEE = 1 << 30; // the key that began the wait may still be held
    MSG st;
    MsgWaitForMultipleObjects(0, nullptr, FALSE, INFINITE, QS_ALLINPUT);
    return PeekMessageW(&st, nullptr, WM_KEYFIRST, WM_MOUSELAST, PM_NOREMOVE) && !(st.lParam & REPETEE) &&
           bToucheCommande(st) && !bToucheRenonce(st);
}
