#pragma once

#include "platform/windows/types.h"

#include <string>
#include <vector>

class CChampDialogue;

// The font of the windows, and texts measured in it.
HFONT hPoliceDialogue();
HFONT hPoliceTitreDialogue();
SIZE tailleTexteDialogue(const std::u16string& s, int nLargeur = 0); // broken into lines of that width
int nLargeurTitreDialogue(const std::u16string& s);                  // of a section

constexpr int HAUTEUR_LIGNE_DIALOGUE = 24; // of an edit

// What a control that holds no others would like.
struct stTAILLECHAMP
{
    enum class eTITRE
    {
        Aucun,
        Devant,
        Dessus,
    };
    eTITRE eTitre = eTITRE::Aucun;
    SIZE taille = {};      // without its caption
    bool bEtire = false;   // takes the width that is left
    bool bGrandit = false; // and the height
    bool bCoupe = false;   // a text whose height follows from its width
};
stTAILLECHAMP stTailleChamp(CChampDialogue& cl);

bool bEstBouton(const CChampDialogue& cl);
bool bAPlusieursOptions(CChampDialogue& cl);           // radio buttons, or several check boxes
std::vector<RECT> tabPlaceOptions(CChampDialogue& cl); // inside the control; empty for those that are hidden
std::u16string sTexteLibelle(CChampDialogue& cl);      // the text that a label shows
