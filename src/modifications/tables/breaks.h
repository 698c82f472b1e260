#pragma once
// The breaks of a table or a looper are put in another order, removed and added to.

#include "modifications/parts/part_list.h"

#include <map>

class CDocEdite;
class CERuptureZone;
class CGestionERuptureZone;

struct CDescriptionRupture
{
    int nAnciennePosition = CFoncListeParties::NOUVEAU;
    CXYString sNomHaut{}, sNomBas{}; // of a new one; made unique
};

// The header of a break stands for both of its parts.
class CFoncRuptureZone final : public CFoncListeParties
{
public:
    CFoncRuptureZone(CGestionERuptureZone& clZone, std::vector<CDescriptionRupture> tabVoulus,
                     const std::vector<int>& tabSupprimes);
    ~CFoncRuptureZone() override;
    const char16_t* pszGetNomCommande() override { return u"RuptureZone"; }

private:
    struct stBAS
    {
        std::unique_ptr<CERuptureZone> pclElement;
        CTReference<ICodeDetache> clCode;
    };

    int nGetNbSousElements() const override;
    CEBase* pGetSousElement(int nPosition) const override;
    CEBase& pCreeSousElement(int nPosition) override; // only the live control holds it yet
    void EchangeSousElements(int nPosition1, int nPosition2) override;
    void SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode) override;
    void InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode) override;
    void VidePartie(CDocEdite& clDoc, int nPosition) override;

    CGestionERuptureZone& m_clZone;
    std::vector<CDescriptionRupture> m_tabRuptures;
    std::map<const CEBase*, stBAS> m_tabBas; // of the headers that are out of the control
};
