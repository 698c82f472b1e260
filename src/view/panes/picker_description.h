#pragma once
// What a group of the control picker's catalogue says of itself: lines "KEY=value", or a key alone as a switch.

#include "base/text/shared_text.h"

#include <vector>

class CDescriptionTexteSC
{
public:
    int nAnalyse(const CXYString& sTexte); // in place of what there was; answers the number of entries
    bool bGetValeur(const char16_t* pszCle, CXYString* psValeur = nullptr) const; // case doesn't count

private:
    std::vector<std::pair<CXYString, CXYString>> m_tab; // the last of a name counts
};
