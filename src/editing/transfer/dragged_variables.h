#pragma once
// Variables of the language that are dragged out of the code editor.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CObjetFenetre;
class COleDataObject;

struct stVariableDeposee
{
    DWORD dwValeur = 0;
    int nType = 0;
    CXYString sNom;
    CXYString sNomQualifie; // behind what holds it, and a colon
    ULONGLONG ullValeur = 0;
};

// Nothing is added when the data object has none, and nothing from a damaged record on.
void LitDonneesVariables(std::vector<stVariableDeposee>& tabVariables, COleDataObject& clDonnees);

// Whether a window can show every one of them: they are its own or nobody's, and the project knows them as values.
bool bVariablesAcceptees(COleDataObject& clDonnees, const CObjetFenetre& clFenetre);
