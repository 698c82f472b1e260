#pragma once
#include "platform/windows/types.h"

#include <span>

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

// Opens a menu of a bar, below its title, and answers what was chosen; 0 for nothing. The arrow keys and the mouse lead
// to the others: nPos becomes the one to open next, or -1. Titles lie on the screen; empty ones open nothing.
int nCommandeMenuBarre(HMENU hMenu, HWND hWnd, std::span<const RECT> tabTitres, int& nPos);
