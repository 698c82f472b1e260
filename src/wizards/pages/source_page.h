#pragma once
// The pages on which a wizard asks where the rows of the new control come from: a file or query, or an array. What each
// kind of control asks beyond that is added by the derived classes. The choices are written at the end, into the
// controls of the properties.

#include "binding/dialogs/contents/content_source_base.h"
#include "wizards/base/wizard_content.h"
#include "wizards/pages/source_tree.h"

#include <optional>

class CFImpOngletContenuAssSourceBase : public CFImpContenuBase, public IContenuAssistant
{
public:
    using CFImpContenuBase::CFImpContenuBase;
    ~CFImpOngletContenuAssSourceBase() override; // a query that was made and isn't used goes

    // ---- The dialog opens
    void InitialiseVolet() override;
    void RemplitVolet(bool bInfosPartagees) override;
    void OnAction(eACTION eAction) override;

    // ---- IContenuAssistant
    void OnFichierSource() override;
    void OnTypeSource() override;
    void OnDerouleVariable() override;
    void OnChoixNoeudVariable() override;
    void OnModifIndiceEnumerateur() override;
    void OnAjouteColonne() override {}
    void OnRetireColonne() override {}
    void OnSelectionColonneVariable() override {}
    void MajPageFichier() override;
    void RemplitArbreVariablesSelection() override;
    void MajPageAffiche() override {}
    void MajPageMemorisee() override {}
    void MajPageImage() override {}
    bool bChoixRubriqueParcourue() override { return false; }
    bool ChoixVariable() override;
    int nEditeRequete() override;
    CPtrElementLiaison pGetElementFichier() override;
    CPtrElementLiaison pGetElementVariable() override;
    void ValideContenu() override;

    bool bPeutTerminer();
    void MajTerminer();

protected:
    // Made once the window is open.
    struct stSOURCE
    {
        stSOURCE(CGestionElementLiaison& clGestion, IKXDialChamp& clParent)
            : clFichiers(clGestion, &clParent), clVariables(u"TV_Source", u"TABLE_EnumSource", clGestion)
        {
        }
        CMDLArbreElementLiaison clFichiers;
        CArbreElementLiaison clVariables;
    };
    virtual void CreeChamps(CGestionElementLiaison& clGestion); // an override calls the base first

    // ---- What was chosen, as far as this kind of control is concerned
    virtual void OnSourceChoisie(const CXYString& /*sChemin*/) {}
    virtual void PrepareMembres() {} // of the chosen array
    virtual void VerifieFichier(const CXYString& /*sChemin*/, bool& /*bOk*/) {}
    virtual void VerifieVariable(const CXYString& /*sChemin*/, bool& /*bOk*/) {}
    virtual void VerifieSansSource(bool& /*bOk*/) {}
    virtual void bChoixValide(CArbreElementLiaison& clArbre, bool& bOk);
    virtual void ApresChoixVariable(CGIElementLiaison& /*clVariable*/, const CXYString& /*sChemin*/, bool& /*bSimple*/)
    {
    }
    virtual void MajSuivant(CArbreElementLiaison& clArbre);
    void Selectionne(CArbreElementLiaison& clArbre);           // what was clicked in it
    virtual std::vector<CArbreElementLiaison*> tabGetArbres(); // of variables and their members
    CArbreElementLiaison* pGetArbreCourant();                  // in which the event happened

    void RemplitArbreFichiers();
    void RemplitArbreVariables();
    void ChargeSourceInitiale();
    void ChargeRubriquesSource();
    // nIdAucun: the text of the entry for none, 0 without one. bTableau: the array itself is what is proposed.
    void RemplitArbreMembres(CArbreElementLiaison& clArbre, UINT nIdAucun, bool bTableau);
    static void ReinitialiseChoix(CComboTableElementLiaisonBase* pclCombo);
    CXYString sGetVariable(); // the chosen array
    void Rafraichit();

    // ---- CFImpContenuBase
    stPLANS stGetPlans() override { return {}; }
    void OnModeRemplissage() override {}
    CComboTableElementLiaisonBase* pGetComboFichier() override { return nullptr; }
    CArbreElementLiaison* pGetArbreSource() override { return &m_stSource->clFichiers.clGetArbre(); }
    CComboTableElementLiaisonBase* pGetComboRubriqueParcourue() override { return nullptr; }
    CComboTableElementLiaisonBase* pGetComboRubriqueAffichee() override { return nullptr; }
    CComboTableElementLiaisonBase* pGetComboRubriqueMemorisee() override { return nullptr; }
    CComboTableElementLiaisonBase* pGetComboRubriqueImage() override { return nullptr; }
    CArbreElementLiaison* pGetArbreVariableParcourue() override { return &m_stSource->clVariables; }
    CArbreElementLiaison* pGetArbreVariableAffichee() override { return nullptr; }
    CArbreElementLiaison* pGetArbreVariableMemorisee() override { return nullptr; }
    CArbreElementLiaison* pGetArbreVariableImage() override { return nullptr; }

    std::optional<stSOURCE> m_stSource;

private:
    void OnModeFichier();

    CXYString m_sRequete; // made from this wizard
    bool m_bRequeteGardee = false;
};

// The path is the array, or leads to something in it.
bool bDansTableau(const CXYString& sChemin, const CXYString& sTableau);
