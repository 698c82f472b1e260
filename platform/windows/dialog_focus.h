#pragma once
#include "platform/windows/types.h"

// What WM_GETDLGCODE answers for a field whose text is selected when the focus comes by a key, or by the program.
constexpr UINT DLGC_HASSETSEL = 8;
// Option of TrackPopupMenu: rows get no letters that run them, as on a phone, which has no keys.
constexpr UINT TPM_SANSLETTRES = 0x10000;

void DonneFocusChamp(HWND hWnd);                // typing then replaces its text
void FixeLettreAcces(HWND hWnd, int nPosition); // of a button or box: underlined in its text; -1 for none
bool bCelluleEditee(HWND hWnd);                 // somebody types in a list, table or tree: the keys are his
