#pragma once
// How controls follow their window when it grows.

#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/selected_elements.h"

#include <vector>

// Shares of the growth, in thousandths.
struct stTAUXANCRAGE
{
    // Special rates: as it is; the element's part where all share the growth; the parts of those before it.
    static constexpr int INCHANGE = -1, PARTAGE = -2, PROGRESSIF = -3;
    int nDroite = INCHANGE, nBas = INCHANGE, nLargeur = INCHANGE, nHauteur = INCHANGE;
};

class CFoncAncrage final : public CTFoncSelection<CFoncUtil>, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    CFoncAncrage() = default; // for the automation
    // Only the bits of the mask change.
    CFoncAncrage(CListeElementsBase tabElements, DWORD dwAncrage, DWORD dwMasque, const stTAUXANCRAGE& stTaux)
        : CTFoncSelection(std::move(tabElements)), m_stTaux(stTaux), m_dwAncrage(dwAncrage), m_dwMasque(dwMasque)
    {
    }
    CFoncAncrage(CEBase& clElement, DWORD dwAncrage, const stTAUXANCRAGE& stTaux)
        : CFoncAncrage({&clElement}, dwAncrage, 0xFFFF, stTaux)
    {
    }

    // Then a rate is left alone where the new anchoring has the bit of its rank: 1 right, 2 bottom, 4 width, 8 height.
    void FixeTauxSelonAncrage() { m_bTauxSelonAncrage = true; }

    // Changes of the same elements with the same number, not 0, are undone as one.
    void FixeSuite(int nSuite) { m_nSuite = nSuite; }
    int nGetCleFusion() override { return m_nSuite ? CLE_SUITE + m_nSuite : FUSION_AUCUNE; }
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    static constexpr int CLE_SUITE = 0x10000;
    struct stVALEUR // of a property, before the change or after
    {
        CEBase* pclElement;
        int nPropriete, nValeur;
    };
    void Ecrit(CEBase& clElement, int nPropriete, int nValeur);
    void Echange(CDocument* pclDoc, CView* pclVue);

    stTAUXANCRAGE m_stTaux;
    DWORD m_dwAncrage = 0, m_dwMasque = 0;
    bool m_bTauxSelonAncrage = false;
    int m_nSuite = 0;
    std::vector<stVALEUR> m_tabAutres;
};

// For a control that now stands the other way: what it did across it does along.
void EchangeSensAncrage(CEBase& clElement);
