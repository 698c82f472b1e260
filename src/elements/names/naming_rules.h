#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CEBase;

// What those rules name beside types of controls.
constexpr int NOMMAGE_OPTIONMENU = 0x10037, NOMMAGE_GROUPE = 0x10300;

// The name of a control of that type, with the prefix that the project's rules want; as it is without rules.
CXYString sNomSelonCharte(int nType, const CXYString& sNom);
// What new parts of the control are called, before their number: "COL_Colonne". Those of a template have an underscore
// there, as the windows that follow it may have added parts of their own: "COL_Colonne_1".
CXYString sNomDePartie(const CEBase& clChamp, int nType, UINT nTexte);
// What a control of that name says by default: no prefix, and no underscores.
CXYString sLibelleSelonNom(int nType, const CXYString& sNom);
int nGetTypeNommage(const CEBase& clElement); // under which those rules know the element

// With what the names of new elements of its type begin: "BTN_".
CXYString sGetPrefixeNom(const CEBase& clElement);
