#pragma once

#include "platform/mfc/wnd.h"

// The pane or other window of that class below a window; null without.
template <class T>
T* pChercheFenetre(HWND hParent)
{
    for (HWND h = GetWindow(hParent, GW_CHILD); h; h = GetWindow(h, GW_HWNDNEXT)) {
        if (auto* pcl = dynamic_cast<T*>(CWnd::FromHandlePermanent(h))) return pcl;
        if (T* pcl = pChercheFenetre<T>(h)) return pcl;
    }
    return nullptr;
}
