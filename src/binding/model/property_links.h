#pragma once
// Properties of a control that take their values from items, beside the one that it shows: its colour, its tooltip.

#include "base/text/shared_text.h"

#include <vector>

constexpr int AUCUNE_PROPRIETE = -1;

struct stLIENPROPRIETE
{
    int nPropriete = AUCUNE_PROPRIETE;
    CXYString sLien{}; // as the binding of the control has it
};

std::vector<stLIENPROPRIETE> tabLitLiensProprietes(const CXYString& sTexte); // without what names no property
CXYString sEcritLiensProprietes(const std::vector<stLIENPROPRIETE>& tab);    // complete ones alone

// Properties that can follow an item in a control of that type.
std::vector<int> ListeProprietesLiables(int nType, bool bMobile);
