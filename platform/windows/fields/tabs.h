#pragma once

#include "platform/windows/types.h"

// Hides or greys one tab, whose bubble can tell why, of a field of kind Onglet; false for another field or index.
bool bFixeEtatOnglet(HWND hWnd, int nOnglet, bool bVisible, bool bActif, LPCWSTR pszBulle);
