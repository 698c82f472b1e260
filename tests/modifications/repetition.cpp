// The last change again, on what is selected now.

#include "features/replay_last_feature.h"
#include "modifications/changing_size_window.h"
#include "modifications/control_move_resize.h"
#include "modifications/drawing_order_command.h"
#include "modifications/grouping_ungrouping.h"
#include "modifications/moving_selection.h"
#include "modifications/resizing_selection.h"
#include "tests/modifications/fenetre_modifiee.h"

namespace {
class CRejoueurEssai : public CReplayFoncUtil
{
public:
    bool bAccepte(CDocument* pclDoc, CView*) override { return dynamic_cast<CDocFenetre*>(pclDoc); }
    CTReference<CReplayFoncUtilSelection> pCreeSelection(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue) override
    {
        auto clSelection = pNouvelleSelection();
        return clFonc.bConcerneRejeu(*clSelection, pclDoc, pclVue, *this) ? clSelection : nullptr;
    }
    CTReference<CReplayFoncUtilSelection> pNouvelleSelection() override
    {
        return clCreeCompte<CReplayFoncUtilSelectionEBase>();
    }
    void ApresReplayIncomplet(CDocument*, CView*, CReplayFoncUtilSelection*) override {}
};
} // namespace

class CRepetition : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        EnregistreRejoueur(CTReference<CReplayFoncUtil>(clCreeCompte<CRejoueurEssai>().pclGet()));
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"BTN_A", {20, 20, 100, 44});
        m_pclB = &clBouton(u"BTN_B", {20, 60, 120, 84});
        m_pclC = &clBouton(u"BTN_C", {20, 100, 140, 130});
    }
    void TearDown() override { LibereRejoueurs(); }

    // Done with one selection, then repeated on another.
    void Repete(std::unique_ptr<CFoncUtil> pclFonc, const CListeElementsBase& tabApres)
    {
        ASSERT_TRUE(bExecute(std::move(pclFonc)));
        Selectionne(tabApres);
        ASSERT_TRUE(m_pclDoc->clGetContremaitre().bPeutRejouer());
        m_pclDoc->clGetContremaitre().RejoueDerniere();
    }

    CEBase *m_pclA, *m_pclB, *m_pclC;
};

TEST_F(CRepetition, ChangesAreDoneAgainOnOtherElements)
{
    Repete(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA}, 7, 3), {m_pclB, m_pclC});
    EXPECT_EQ(m_pclB->GetRect(), (RECT{27, 63, 127, 87}));
    EXPECT_EQ(m_pclC->GetRect(), (RECT{27, 103, 147, 133}));

    Repete(std::make_unique<CChangeTailleSelection>(CListeElementsBase{m_pclA}, 10, 0), {m_pclB});
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{110, 24}));

    // One control's new width is the others', too; one step takes it back from all.
    Repete(pCreeChangePosTailleChamp(*m_pclA, {27, 23, 77, 47}, nullptr, 0), {m_pclB, m_pclC});
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{50, 24}));
    EXPECT_EQ(m_pclC->GetTaille(), (SIZE{50, 30}));
    EXPECT_EQ(m_pclC->GetPosition().x, 27);
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{110, 24}));

    Repete(std::make_unique<CFoncZOrder>(CListeElementsBase{m_pclB}, ORDRE_DEVANT), {m_pclA});
    EXPECT_EQ(m_pclA->nIndiceDansParent(), 2);
    Repete(std::make_unique<CGroupeSelection>(CListeElementsBase{m_pclA, m_pclB}), {m_pclB, m_pclC});
    EXPECT_TRUE(m_pclB->bDansGroupe(m_pclC));
    EXPECT_FALSE(m_pclA->bEstGroupe());
}
