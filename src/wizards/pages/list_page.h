/*
 * Adds to the source page the choices that depend on the source, through overrides that the base
 * class can call. The tables and trees behind these choices live together in m_stMembres, and the
 * accessors hand out pointers into it.
 */
#pragma once
// What a wizard asks of lists and list views, once their source is known: what they show, give back and go through.

#include "wizards/pages/source_page.h"

class CFImpOngletContenuAssistantBase : public CFImpOngletContenuAssSourceBase
{
public:
    using CFImpOngletContenuAssSourceBase::CFImpOngletContenuAssSourceBase;

    bool bChoixRubriqueParcourue() override;
    void MajPageAffiche() override;
    void MajPageMemorisee() override;
    void MajPageImage() override;
    void ValideContenu() override;

protected:
    void CreeChamps(CGestionElementLiaison& clGestion) override;
    void OnSourceChoisie(const CXYString& sChemin) override;
    std::vector<CArbreElementLiaison*> tabGetArbres() override;
    void bChoixValide(CArbreElementLiaison& clArbre, bool& bOk) override;
    void PrepareMembres() override;
    void VerifieVariable(const CXYString& sChemin, bool& bOk) override;
    void ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin, bool& bSimple) override;

    // These accessors dereference m_stMembres without a test, so none may be called before
    // CreeChamps. The pointers belong to the page and last as long as the structure.
    CComboTableElementLiaisonBase* pGetComboRubriqueParcourue() override { return &m_stMembres->clParcourue; }
    CComboTableElementLiaisonBase* pGetComboRubriqueAffichee() override { return &m_stMembres->clAffichee; }
    CComboTableElementLiaisonBase* pGetComboRubriqueMemorisee() override { return &m_stMembres->clMemorisee; }
    CComboTableElementLiaisonBase* pGetComboRubriqueImage() override { return &m_stMembres->clImage; }
    CArbreElementLiaison* pGetArbreVariableAffichee() override { return &m_stMembres->clVarAffichee; }
    CArbreElementLiaison* pGetArbreVariableMemorisee() override { return &m_stMembres->clVarMemorisee; }
    CArbreElementLiaison* pGetArbreVariableImage() override { return &m_stMembres->clVarImage; }

private:
    // Grouped so that all the controls are made in one go, once the manager they need is known.
    struct stMEMBRES
    {
        explicit stMEMBRES(CGestionElementLiaison& clGestion);
        // For a file as source: tables of its items.
        CTableRubElementLiaison clParcourue, clAffichee, clMemorisee, clImage;
        // For an array as source: trees of its members. There is none for what the list goes
        // through.
        CArbreElementLiaison clVarAffichee, clVarMemorisee, clVarImage;
    };
    void ChoisitImageParDefaut(const CXYString& sChemin);
    void MajPage(const char16_t* pszArbre, CArbreElementLiaison& clArbre);

    // Empty until CreeChamps; bChoixRubriqueParcourue and ValideContenu allow for that.
    std::optional<stMEMBRES> m_stMembres;
};
