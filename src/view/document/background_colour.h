#pragma once
// The colour behind edited windows, also for dialogs that show one.

#include "platform/windows/types.h"

class CDocTemplate;

bool bGetCouleurTheme(COLORREF& cl); // of a host that has a theme
// Of a type of windows: with a host's theme they all have its colour, as what belongs to none of them.
COLORREF clGetCouleurFond(CDocTemplate* pclModele = nullptr);
