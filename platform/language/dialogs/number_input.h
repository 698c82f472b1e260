#pragma once

#include "base/values/number_bounds.h"
#include "platform/language/runtime/values.h"

#include <optional>

class CChampDialogue;
class CFenetreDialogue;

// What people type into a field for numbers becomes its value once it is a number that the field takes. Until then the
// former value holds; whoever leaves the field, or accepts the dialog, is told, and finds it again; a list of several
// stays as it was typed. What lies beyond the value of another field is only refused with the dialog.

std::optional<stBORNESNOMBRE> clBornesDe(const CChampDialogue& cl);                  // none: the field takes any text
void CommenceSaisie(CChampDialogue& cl);                                             // somebody is about to write it
std::u16string sCommeNombre(const CChampDialogue& cl, const std::u16string& sTexte); // "50 %" of percents, "2 000"
bool bPrendSaisie(CChampDialogue& cl, const std::u16string& sTexte);
void OublieSaisie(CChampDialogue& cl);
bool bRefuseNombre(CChampDialogue& cl, bool bToutes = false); // all: also what bounds that were typed since leave out
bool bRefuseNombres(CFenetreDialogue& clFenetre);             // of any field that can be changed
