#pragma once
// The pane "Contenu" of lists, combos, tables, loopers and their like. What is chosen goes into the hidden controls of
// the properties, and from there into the element with everything else.

#include "binding/dialogs/contents/content_source_base.h"

#include <optional>

class CFImpOngletContenuBase : public CFImpContenuBase
{
public:
    using CFImpContenuBase::CFImpContenuBase;

    void InitialiseVolet() override;
    void RemplitVolet(bool bInfosPartagees) override;
    void OnAction(eACTION eAction) override;
    bool bAvecComboRubriqueParcourue() override;
    CTReference<IFichierGenerique> pGetFichierParcouru() override;

protected:
    stPLANS stGetPlans() override { return {.nProgramme = 3, .nFichier = 1, .nVariable = 2, .bAccesDirect = true}; }
    void OnModeRemplissage() override { ChangeSource(nGetSourceChoisie()); }

    CComboTableElementLiaisonBase* pGetComboFichier() override { return &m_stChamps->clFichier; }
    CArbreElementLiaison* pGetArbreSource() override { return nullptr; }
    CComboTableElementLiaisonBase* pGetComboRubriqueParcourue() override { return &m_stChamps->clParcourue; }
    CComboTableElementLiaisonBase* pGetComboRubriqueAffichee() override { return &m_stChamps->clAffichee; }
    CComboTableElementLiaisonBase* pGetComboRubriqueMemorisee() override { return &m_stChamps->clMemorisee; }
    CComboTableElementLiaisonBase* pGetComboRubriqueImage() override { return &m_stChamps->clImage; }
    CArbreElementLiaison* pGetArbreVariableParcourue() override { return &m_stChamps->clVarParcourue.clGetArbre(); }
    CArbreElementLiaison* pGetArbreVariableAffichee() override { return &m_stChamps->clVarAffichee.clGetArbre(); }
    CArbreElementLiaison* pGetArbreVariableMemorisee() override { return &m_stChamps->clVarMemorisee.clGetArbre(); }
    CArbreElementLiaison* pGetArbreVariableImage() override { return &m_stChamps->clVarImage.clGetArbre(); }

private:
    struct stCHAMPS
    {
        stCHAMPS(CGestionElementLiaison& clGestion, IKXDialChamp& clParent);

        CComboElementLiaison clFichier, clParcourue, clAffichee, clMemorisee, clImage;
        CComboPopupVariable clVarParcourue, clVarAffichee, clVarMemorisee, clVarImage;
    };

    void MontreFichier(const CXYString& sFichier);
    void ChangeSource(int nSource);
    void CopieChoix(int nSource);
    void MajOptionsFichier(int nSource);
    void MajGroupesParcours();
    void MajParcoursAutomatique();
    bool bChoixRubriqueParcourue();

    void OnFichierParcouru();
    void ChangeFichier();
    void OnRubriqueAffichee();
    void OnRubrique(CComboElementLiaison& clCombo, const char16_t* pszPropriete);

    void OnSelectionVariable(CComboPopupElementLiaison& clPopup);
    void ChangeVariableParcourue();
    void EcritValeurVariable(CComboPopupElementLiaison& clPopup);
    void MajInfoVariable(CComboPopupElementLiaison& clPopup);

    // ---- Queries that the window keeps
    void OnRequete();
    void AjouteRequete();
    void ModifieRequete(const CXYString& sRequete);
    void SupprimeRequete(const CXYString& sRequete);

    std::optional<stCHAMPS> m_stChamps;        // once the window is open
    int m_nModeFichier = SOURCE_FICHIERDIRECT; // the last one
};

// Super controls and internal windows show one record at a time, which an array can't give.
class CFImpOngletContenuSuperChamp : public CFImpOngletContenuBase
{
public:
    using CFImpOngletContenuBase::CFImpOngletContenuBase;

protected:
    bool bAccepteVariables() const override { return false; }
};

// The file of an internal window is always read while it is shown.
class CFImpOngletContenuIFrame : public CFImpOngletContenuSuperChamp
{
public:
    using CFImpOngletContenuSuperChamp::CFImpOngletContenuSuperChamp;
    void InitialiseVolet() override;
};
