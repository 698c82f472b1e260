#pragma once
// The attributes of a looper are put in another order, removed and added to.

#include "modifications/parts/part_list.h"

class CDocEdite;
class CEChampZoneRepete;

struct CDescriptionAttribut
{
    int nAnciennePosition = CFoncListeParties::NOUVEAU;
    CXYString sNom{}; // of a new one; made unique
};

class CFoncAttributZone final : public CFoncListeParties
{
public:
    CFoncAttributZone(CEChampZoneRepete& clZone, std::vector<CDescriptionAttribut> tabVoulus,
                      const std::vector<int>& tabSupprimes);
    const char16_t* pszGetNomCommande() override { return u"AttributZone"; }

private:
    int nGetNbSousElements() const override;
    CEBase* pGetSousElement(int nPosition) const override;
    CEBase& pCreeSousElement(int nPosition) override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;
    void ChangeParties(CDocEdite& clDoc) override;
    void RendParties(CDocEdite& clDoc) override;

    CEChampZoneRepete& m_clZone;
    std::vector<CDescriptionAttribut> m_tabAttributs;
    std::vector<int> m_tabRuptures; // what the breaks were bound to
};
