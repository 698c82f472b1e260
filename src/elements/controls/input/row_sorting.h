#pragma once
// How a list or combo sorts its rows.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <functional>
#include <vector>

class CEBase;

enum eTRI // stored, as a sum
{
    TRI_PARDEFAUT = -1,
    TRI_SANSESPACESAUTOUR = 0x1,
    TRI_SANSPONCTUATION = 0x2,
    TRI_SANSACCENTS = 0x4,
    TRI_LEXICOGRAPHIQUE = 0x8,
    TRI_SANSCASSE = 0x10,
    TRI_NUMERIQUE = 0x80,
    TRI_SANSFONCTIONS = 0x1000000,
    TRI_USUEL = TRI_SANSCASSE | TRI_SANSACCENTS | TRI_NUMERIQUE | TRI_SANSFONCTIONS // by default
};

// Leaves them as they are when the control isn't to sort.
void TrieLignes(const CEBase& clListe, std::vector<CXYString>& tabLignes);
void TrieLignes(bool bTriee, int nChoix, std::vector<CXYString>& tabLignes); // by a sum of eTRI

bool bListeDeLignes(int nType); // keeps the number of the row that is chosen first
// The rows that were written for a list or combo, as it shows them. Whoever asks reads its properties.
std::vector<CXYString> tabLignesMontrees(const std::function<CAny(int nId)>& fLit);
int nNumeroLigne(const std::function<CAny(int nId)>& fLit, const CXYString& sLigne); // from 1; 0 when none says so
// The number of the row that is chosen first, as the list is about to be: it follows what its row says. When no row
// says so any more, the one that has taken its place is chosen.
int nSuitLigneInitiale(const CEBase& clListe, const std::function<CAny(int nId)>& fApres);
