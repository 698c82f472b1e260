#pragma once

#include "platform/windows/types.h"

// Hides or greys one tab of a field of kind Onglet; false for another field or index.
bool bFixeEtatOnglet(HWND hWnd, int nOnglet, bool bVisible, bool bActif);
