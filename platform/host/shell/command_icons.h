#pragma once
// The icons of commands: one set for the ribbon, the menus and the palette of controls.

#include "platform/windows/types.h"

class CMenu;

constexpr int ICONE_PETITE = 16, ICONE_GRANDE = 32;

bool bIconeCommande(UINT nCommande);
// In the middle of the rectangle; nothing for a command without one.
void DessineIconeCommande(HDC hDC, const RECT& rc, UINT nCommande, int nTaille = ICONE_PETITE, bool bGrisee = false);
// Draws an icon by its own name, likewise.
void DessineIcone(HDC hDC, const RECT& rc, const char16_t* pszIcone, int nTaille = ICONE_PETITE, bool bGrisee = false);
// Beside the commands of a menu that have one. Its headings, which nobody runs, become bold.
void MetIconesMenu(const CMenu& clMenu);
