#pragma once

#include "modifications/common/change_for_each.h"
#include "modifications/parts/part_list.h"
#include "platform/windows/types.h"

class CDocEdite;
class CEChampZoneMultiligne;
class CERuptureZone;
class IKXGroup;

struct CDescriptionLigneZML
{
    int nAnciennePosition = CFoncListeParties::NOUVEAU;
    int nModele = -1; // for a new one: the position, before the change, of the line that it is a copy of
};

// The lines of a multi-line zone are put in another order, removed and added to.
class CFoncZoneMultiligne final : public CFoncListeParties
{
public:
    CFoncZoneMultiligne(CEChampZoneMultiligne& clZone, std::vector<CDescriptionLigneZML> tabVoulus,
                        const std::vector<int>& tabSupprimes);
    ~CFoncZoneMultiligne() override;
    const char16_t* pszGetNomCommande() override { return u"ZoneMultiligne"; }

private:
    struct stNOUVELLE
    {
        const CEBase* pclModele = nullptr;
        std::unique_ptr<IKXGroup> pclChamps{}; // of the model, which may lose them in this very change
        POINT ptPremier{};                     // from the corner of the line
        CEBase* pclLigne = nullptr;
    };

    bool bPrepare(CDocEdite& clDoc) override;
    void Complete(CDocEdite& clDoc) override;
    CEBase& pCreeSousElement(int nPosition) override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;

    CEChampZoneMultiligne& m_clZone;
    const std::vector<CDescriptionLigneZML> m_tabLignes;
    std::vector<stNOUVELLE> m_tabNouvelles; // in their order
};

// The header or the footer of a break gets the height of a rectangle.
class CChangeTailleRupture final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CChangeTailleRupture() = default; // for copies
    CChangeTailleRupture(CERuptureZone& clRupture, const RECT& rc);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"TailleRupture"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    CERuptureZone* m_pclRupture = nullptr;
    int m_nVoulue = 0;
    int m_nHauteur = 0; // to set next
};
