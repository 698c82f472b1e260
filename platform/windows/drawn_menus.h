#pragma once
#include "platform/windows/types.h"

// What the window of a popup menu is asked about elements of the type MFT_OWNERDRAW, in lParam. Such an element keeps
// its text, for the letters that run it.
constexpr UINT WM_DRAWITEM = 0x002B, WM_MEASUREITEM = 0x002C;
constexpr UINT ODT_MENU = 1, ODS_SELECTED = 1;

struct MEASUREITEMSTRUCT
{
    UINT CtlType = 0, CtlID = 0, itemID = 0, itemWidth = 0, itemHeight = 0;
    ULONG_PTR itemData = 0;
};
struct DRAWITEMSTRUCT
{
    UINT CtlType = 0, CtlID = 0, itemID = 0, itemAction = 0, itemState = 0;
    HWND hwndItem = nullptr;
    HDC hDC = nullptr;
    RECT rcItem{};
    ULONG_PTR itemData = 0;
};
