#pragma once
// What the properties of a control make of its field, beyond its text and value. A row, from 1, is that of a looper in
// which the control stands; 0 for a control by itself.

#include "platform/language/dialogs/dialog_control.h"

COLORREF nCouleurDe(const tVALEUR& clValeur); // CLR_INVALID for none
UINT uAlignementDe(const CChampDialogue& cl); // DT_LEFT, DT_CENTER or DT_RIGHT
bool bGenre(const CChampDialogue& cl, std::u16string_view sMot);

// What was written for that row, else for the control; nothing when neither has it.
tVALEUR clProprieteVue(CChampDialogue& cl, int nPropriete, int nLigne);
std::u16string sTexteCellule(CChampDialogue& clColonne, const tVALEUR& clCellule); // with its marks

UINT uOptionsVoulues(const CChampDialogue& cl); // a field that has others is made anew
HWND hCreeSurface(HWND hParent, const RECT& rc);

COLORREF nCouleurMarque(const CChampDialogue& cl);                   // of its caption; CLR_INVALID without a mark
void ActualiseAspect(CChampDialogue& cl, HWND hWnd, int nLigne = 0); // colours, font, pictures, tip, accessories
void CliqueAccessoire(CChampDialogue& cl, HWND hWnd, int nAccessoire);

PFNASPECTCELLULE pfnAspectCellules(CChampDialogue& cl); // for its field
PFNASPECTCELLULE pfnAspectTextes(std::vector<std::u16string> tabLignes);
