#pragma once
// Filling a control from a file, a query or an array: what its rows are read by, what they show and what they give
// back. The pickers belong to the derived classes; one may be missing, and so may its control.

#include "binding/dialogs/binding_popups.h"
#include "binding/dialogs/contents/content_pane_base.h"

class CFImpContenuBase : public CFGIOngletContenu
{
public:
    using CFGIOngletContenu::CFGIOngletContenu;

protected:
    void InstalleFiltres();

    virtual CComboTableElementLiaisonBase* pGetComboFichier() = 0;
    virtual CArbreElementLiaison* pGetArbreSource() = 0;
    virtual CComboTableElementLiaisonBase* pGetComboRubriqueParcourue() = 0;
    virtual CComboTableElementLiaisonBase* pGetComboRubriqueAffichee() = 0;
    virtual CComboTableElementLiaisonBase* pGetComboRubriqueMemorisee() = 0;
    virtual CComboTableElementLiaisonBase* pGetComboRubriqueImage() = 0;
    virtual CArbreElementLiaison* pGetArbreVariableParcourue() = 0;
    virtual CArbreElementLiaison* pGetArbreVariableAffichee() = 0;
    virtual CArbreElementLiaison* pGetArbreVariableMemorisee() = 0;
    virtual CArbreElementLiaison* pGetArbreVariableImage() = 0;

    virtual void VideRubriques();
    virtual void RemplitRubriques(CGIElementLiaison& clFichier);

    void RemplitComboFichier();
    void ChargeRubriquesFichier(const CXYString& sFichier);
    void EcritRubriqueParcourue();
    void MajInfoRubriqueParcourue();
    void MajInfoCombo(CComboTableElementLiaisonBase* pclCombo);
};

inline bool bExiste(CComboTableElementLiaisonBase* pclCombo) { return pclCombo && pclCombo->bExiste(); }
// An item is stored by its name alone. What is stored stays as it was written while it means the same.
void EcritRubrique(const char16_t* pszPropriete, const CXYString& sChemin);
// An array of single values has no members to choose from: the whole of it is shown.
bool bTableauSimple(CGIElementLiaison& clElement);
// What can be browsed, as the source says: files and queries, or variables.
void RemplitArbreSource(CFOngletDataMgr& clOnglet, CArbreElementLiaison& clArbre, int nSource);
