#pragma once
// Where an element comes from: the template that it follows, and what its window keeps against it.

#include "platform/host/interface/tools/window_conversion.h"

// Reads the element whenever it is asked.
class CMutInfoOrigineBase final : public CImplInterfaceAddRefRelease<IMutInfoOrigine>
{
public:
    CMutInfoOrigineBase(CEBase* pclElement, CObjetFenetre& clObjet) : m_pclElement(pclElement), m_clObjet(clObjet) {}

    int nGetNature() override { return 3; }
    int nGetNbAgencements() override;
    int nGetPremierAgencement() override;
    int nGetNbSurcharges() override;
    int nGetAttributSurcharge(int nIndice) override;
    int nGetPartieSurcharge(int nIndice) override;
    bool bGetModele(stORIGINEMODELE& stModele) override;
    void AppliqueModele(const STInfoExplorateur& stModele) override;
    DWORD nGetInfoModele(ULONGLONG& ullIdentifiant, CXYString& sNom, int& nIndice) override;
    void RattacheAuModele(CEBase* pclSource, ULONGLONG ullIdentifiant, const CXYString& sNom, int nIndice) override;
    int nListeModeles(std::vector<stORIGINEMODELE>& tabModeles) override;

private:
    DWORD dwGetSurcharge(int nIndice) const; // a look, or 0

    CEBase* const m_pclElement; // may be null
    CObjetFenetre& m_clObjet;
};
