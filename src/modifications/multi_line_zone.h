#pragma once

#include "conversion/services/multi_feature.h"
#include "platform/windows/types.h"

class CERuptureZone;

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
