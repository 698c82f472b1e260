#pragma once
// A control that a template brought can be changed in the window once it is overridden, and keeps those changes.

#include "base/containers/reference_counting.h"
#include "modifications/common/selected_elements.h"

class CDocEdite;
class CHeritage;

// Overrides a control with its parts. Undo and redo are the same exchange.
class CFoncSurchargeChamp final : public CFoncUtil
{
public:
    CFoncSurchargeChamp();                           // for the automation
    explicit CFoncSurchargeChamp(CEBase& clElement); // a part stands for its control
    ~CFoncSurchargeChamp() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*) override;

private:
    CEBase* m_pclElement = nullptr;
    std::vector<std::pair<CEBase*, CTReference<CHeritage>>> m_tabLiens; // the link that each element gets next
};

CEBase& clGetProprietaire(CEBase& clElement);            // the control of a part, else the element itself
CListeElementsBase tabGetAvecParties(CEBase& clElement); // each element before its own parts
// Before a change that the user makes without asking for an override: else the template's next save takes it back.
void SurchargeSiHerite(CDocEdite& clDoc, CEBase& clElement);
void SurchargeSiHerite(CEBase& clElement); // where nobody can undo it
void DecritSurcharge(const CEBase& clElement, CXYString& sTexte);
void MontreSurcharge(CDocument& clDoc, CEBase& clElement);
// For scripts. Null, with the error, for a name that is nobody's, or of a control that no template brought.
CEBase* pChercheChampHerite(IPiloteCommande& clParametres, CDocument& clDoc, const CXYString& sNom);
