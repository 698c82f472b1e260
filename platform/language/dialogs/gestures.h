#pragma once

#include "platform/language/dialogs/dialog_control.h"

// What a person does to a control: its value changes, and the window sends what it declares for that. Fields and tests
// take the same road. The control may be gone when a call returns.
namespace gestes {
void Saisit(CChampDialogue& cl, const std::u16string& sTexte);
void Retablit(CChampDialogue& cl);            // what stood in a field for numbers before somebody typed
void Regle(CChampDialogue& cl, int nValeur);  // a number between its bounds
void Choisit(CChampDialogue& cl, int nLigne); // option, pane, or entry of a combo
void SelectionneLignes(CChampDialogue& cl, const std::vector<int>& tabLignes, int nCourante);
void Coche(CChampDialogue& cl, int nOption, int nValeur);
void Bascule(CChampDialogue& cl); // what a click turns over, before anybody hears of it
void Clique(CChampDialogue& cl);
// What a button does can't be done by a key, a double click or a drag while the button is greyed.
bool bOfferte(CFenetreDialogue& clFenetre, const std::u16string& sActions);
void DoubleClique(CChampDialogue& cl, int nLigne);
void CliqueCellule(CChampDialogue& clColonne, int nLigne);
// bSuivante: and wants to go on with the next row.
void EcritCellule(CChampDialogue& clColonne, int nLigne, const std::u16string& sTexte, bool bSuivante = false);
void ModifieDansLigne(CChampDialogue& cl, int nLigne, const tVALEUR& clValeur); // a control of a looper
void Montre(CChampDialogue& cl); // chooses the panes, and opens the drawers, that it stands on
void Plie(CChampDialogue& cl, int nLigne, bool bPlie);
void AfficheLignes(CChampDialogue& cl); // rows that are new to the eye; the window may write their cells first
} // namespace gestes

// The column whose text is edited in the place of that one's; null without.
CChampDialogue* pclGetColonneSaisie(const CChampDialogue& clColonne);
