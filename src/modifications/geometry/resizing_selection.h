#pragma once
// All selected elements grow or shrink by the same amount.

#include "modifications/geometry/selection_geometry.h"

constexpr DWORD RETAILLE_CONTENU = 0x1;       // the inside follows
constexpr DWORD RETAILLE_SEUL = 0x40;         // never one undo step with the change before
constexpr DWORD RETAILLE_AGENCEMENTS = 0x200; // other layouts of the window keep what they have, if they should

// When one of them can't shrink that far, all shrink less. Those that can't take the change at all are left out.
class CChangeTailleSelection : public CModifGeometrieSelection
{
public:
    CChangeTailleSelection() = default;
    CChangeTailleSelection(CListeElementsBase tabSelection, int dw, int dh, DWORD dwOptions = 0);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    int nGetCleFusion() override { return bEstOuvert() ? FUSION_GROUPE : 3; }
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    bool bTailleAcceptable(const CEBase& clElement);
    RECT RetailleElements(); // and where that is seen

    CListeElementsBase m_tabRetailles;
    int m_dw = 0, m_dh = 0;
    DWORD m_dwOptions = 0;
};
