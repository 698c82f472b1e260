#pragma once
// Controls leave the window, with everything that points at them.

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "features/arrange/grouping_ungrouping.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/array_code_transfer.h"
#include "platform/host/interface/code/object_code.h"

class CDocEdite;

constexpr DWORD SUPPRESSION_COUPE = 0x1;       // the controls are on the clipboard now
constexpr DWORD SUPPRESSION_SANSENFANTS = 0x2; // containers go as they are
constexpr DWORD SUPPRESSION_INTERNE = 0x8;     // a step of another change: nothing else goes with them

class CSuppChamp : public CGroupeFoncUtil
{
public:
    CSuppChamp() = default; // for the automation
    explicit CSuppChamp(CEBase& clElement, DWORD dwOptions = 0) : CSuppChamp(CListeElementsBase{&clElement}, dwOptions)
    {
    }
    explicit CSuppChamp(CListeElementsBase tabElements, DWORD dwOptions = 0);
    ~CSuppChamp() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieAnnulation() override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"SupprimeSelection"; }
    bool bGetParametres(CXYString&) override { return true; } // the selection is all it needs
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    struct stRETIRE
    {
        CEBase* pclElement;
        std::unique_ptr<CEBase> pclHors{}; // the element, while it isn't in the window
        CTReference<ICodeDetache> clCode{};
        int nIndice = -1;
        POINT ptParent{}; // where its container lay
        CLegsCodeTableau clLegs{};
    };
    // A property of an element that stays, which the deletion changes.
    struct stCHANGEPROP
    {
        CEBase* pclElement;
        int nPropriete;
        CAny clNouvelle, clAncienne;
    };

    void ListeElements();
    void RetireTous(CDocEdite& clDoc);
    CListeElementsBase tabGetPartis() const;
    void MemoriseDependances(CDocEdite& clDoc, const CListeElementsBase& tabElements);
    void ModifiePropriete(CEBase& clElement, int nPropriete, const CAny& clValeur);

    CListeElementsBase m_tabElements; // as they were given
    DWORD m_dwOptions = 0;
    std::vector<stRETIRE> m_tabRetires; // in the order in which they left
    CAnneaux m_clAnneaux;
    std::vector<stCHANGEPROP> m_tabChanges;
    CMajOrdreNavAuto m_clOrdre;
};
