#pragma once
// What ties windows to their templates: controls that follow no style, and windows that are behind.

#include "checks/audit/audit_item_base.h"

class CElemAuditStatiqueStyleDissocie final : public CElemAuditStatiqueBase
{
public:
    bool bEstValide() const override { return true; }
    CTReference<CDesactivationBase> pCreeDesactivation() const override;
};

class CIAS_StyleDissocie final : public CControleFenetres
{
public:
    explicit CIAS_StyleDissocie(CConcentrateurAuditStatique& clConcentrateur);

    CXYString GetResume() override;
    const STTypeDesactivation* pstGetDesactivation() const override;
    void Reinitialise() override;
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
    void DebutComptage() override { m_nChampsAvant = std::exchange(m_nChamps, 0); }
    void CompteElement(CElemAuditStatiqueBase&) override { ++m_nChamps; }
    bool bFinComptage() override;

private:
    int m_nChamps = 0, m_nChampsAvant = 0;
};

// The element has looks of its own, in a window that has a template. Images, shapes and containers don't count.
bool bStyleDissocie(const CObjetFenetre& clObjet, const CEBase& clElement);

// Looks for outdated windows at each refresh. To show the results is to bring the windows up to date.
class CIAS_ModelesPasAJours : public CInfoAuditStatiqueFenBase
{
public:
    CIAS_ModelesPasAJours();

    CXYString GetResume() override;
    void Actualise(int nTampon) override;
    int AfficheResultats(HWND hParent) override;
    CKXDialog* pCreeDialogueResultats() override { return nullptr; }
    virtual void ListeElementsProjet(std::vector<CXYString>& tabNoms) = 0;

private:
    int m_nElements = 0;
};

class CIAS_ModelesPasAJoursFen final : public CIAS_ModelesPasAJours
{
public:
    void ListeElementsProjet(std::vector<CXYString>& tabNoms) override;
};
