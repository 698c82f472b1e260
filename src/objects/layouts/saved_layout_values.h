#pragma once

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"

#include <vector>

class CEBase;

struct STAgencementSaveSurchage
{
    std::uint64_t qwAgencement;
    int nId;
    CAny clValeur;
};

// What the layouts kept for an element that leaves the window, for when it comes back.
class CAgencementSaveSurcharge : public CAddRefRelease
{
public:
    static CTReference<CAgencementSaveSurcharge> pCree(CEBase& clElement); // null when they kept nothing
    CTReference<CAgencementSaveSurcharge> pDuplique() const { return clCreeCompte<CAgencementSaveSurcharge>(*this); }

    // How many values: taking them ends their dissociation; layouts that are gone get none back.
    int nCapture(CEBase& clElement);
    int nRestaure(CEBase& clElement) const;

private:
    std::vector<STAgencementSaveSurchage> m_tab;
};
