#pragma once
// How zones and controls follow the window of a pattern: 1 bottom, 2 height, 4 right, 8 width.

#include "platform/windows/types.h"

constexpr int ANCRAGE_IGNORE = 16; // of a control that the pattern leaves out

UINT nTexteAncrageGabarit(int nAncrage); // a text of the module; for what isn't offered that of none
// The nine choices, in the order of their rows.
void RemplitAncrages(const char16_t* pszListe);
int nLigneAncrage(int nAncrage); // from 1; 0 for what isn't offered
int nAncrageLigne(int nLigne);   // 0 for a stranger
