// The last change again, on what is selected now.

#include "autres/commun_editeur/undo/replay.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/table_element_base.h"
#include "features/arrange/drawing_order_command.h"
#include "features/arrange/grouping_ungrouping.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/resizing_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/parts/panes.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/control_style_change.h"
#include "modifications/tables/column_widths.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

namespace {
// Checks that the last change can be repeated on a different selection and that one undo takes the
// repetition back from all the elements it touched. The replayer here is a minimal one that
// accepts only CDocFenetre documents; the fixture registers it, makes three buttons, and Repete
// does a change, selects other elements and asks the document's undo keeper to do it again. The
// tests then look at positions, sizes, order, groups, captions, looks and panes, including the
// elements that a repetition has to pass over.
class CRejoueurEssai : public CReplayFoncUtil
{
public:
    bool bAccepte(CDocument* pclDoc, CView*) override { return dynamic_cast<CDocFenetre*>(pclDoc); }
    CTReference<CReplayFoncUtilSelection> pCreeSelection(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue) override
    {
        auto clSelection = pNouvelleSelection();
        // The change itself decides, through bConcerneRejeu, whether it can be repeated; if it
        // says no, the null selection returned here is the refusal.
        return clFonc.bConcerneRejeu(*clSelection, pclDoc, pclVue, *this) ? clSelection : nullptr;
    }
    CTReference<CReplayFoncUtilSelection> pNouvelleSelection() override
    {
        return clCreeCompte<CReplayFoncUtilSelectionEBase>();
    }
    void AfficheResultat(CDocument*, CView*, CReplayFoncUtilSelection*) override {}
};
} // namespace

class CRepetition : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        EnregistreRejoueur(CTReference<CReplayFoncUtil>(clCreeCompte<CRejoueurEssai>().pclGet()));
        CFenetreModifiee::SetUp();
        // The sizes are 80x24, 100x24 and 120x30. They differ on purpose of the checks below: a
        // width copied from one button to another shows up at once.
        m_pclA = &clBouton(u"BTN_A", {20, 20, 100, 44});
        m_pclB = &clBouton(u"BTN_B", {20, 60, 120, 84});
        m_pclC = &clBouton(u"BTN_C", {20, 100, 140, 130});
    }
    // Registration goes through a free function and not through a member of the fixture, so it has
    // to be ended here after each test.
    void TearDown() override { LibereRejoueurs(); }

    // Done with one selection, then repeated on another.
    void Repete(std::unique_ptr<CFoncUtil> pclFonc, const CListeElementsBase& tabApres)
    {
        // A failed ASSERT leaves only this helper, not the test that called it; the checks after
        // the call still run.
        ASSERT_TRUE(bExecute(std::move(pclFonc)));
        Selectionne(tabApres);
        ASSERT_TRUE(m_pclDoc->clGetContremaitre().bPeutRejouer());
        m_pclDoc->clGetContremaitre().RejoueDerniere();
    }

    CEBase *m_pclA, *m_pclB, *m_pclC;
};

TEST_F(CRepetition, ChangesAreDoneAgainOnOtherElements)
{
    // A is moved first, then B and C by the same offset: B goes from {20, 60, 120, 84} to {27, 63,
    // 127, 87}.
    Repete(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA}, 7, 3), {m_pclB, m_pclC});
    EXPECT_EQ(m_pclB->GetRect(), (RECT{27, 63, 127, 87}));
    EXPECT_EQ(m_pclC->GetRect(), (RECT{27, 103, 147, 133}));

    Repete(std::make_unique<CChangeTailleSelection>(CListeElementsBase{m_pclA}, 10, 0), {m_pclB});
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{110, 24}));

    // One control's new width is the others', too; one step takes it back from all.
    Repete(pCreeChangePosTailleChamp(*m_pclA, {27, 23, 77, 47}, nullptr, 0), {m_pclB, m_pclC});
    // A is 90x24 by now, so the rectangle {27, 23, 77, 47} changes nothing but its width, to 50.
    // The repetition passes on that width alone: C keeps its height of 30.
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{50, 24}));
    EXPECT_EQ(m_pclC->GetTaille(), (SIZE{50, 30}));
    EXPECT_EQ(m_pclC->GetPosition().x, 27);
    m_pclDoc->Annule(1);
    // Back to the 110 that the earlier repetition gave it, not to the original 100.
    EXPECT_EQ(m_pclB->GetTaille(), (SIZE{110, 24}));

    Repete(std::make_unique<CFoncZOrder>(CListeElementsBase{m_pclB}, ORDRE_DEVANT), {m_pclA});
    // The order goes from A B C to A C B, then to C B A, which puts A at index 2.
    EXPECT_EQ(m_pclA->nIndiceDansParent(), 2);
    Repete(std::make_unique<CGroupeSelection>(CListeElementsBase{m_pclA, m_pclB}), {m_pclB, m_pclC});
    EXPECT_TRUE(m_pclB->bDansGroupe(m_pclC));
    // B leaves A for the new group with C, and A, left alone, no longer counts as grouped.
    EXPECT_FALSE(m_pclA->bEstGroupe());
}

// New columns make room for themselves: that is nothing to do again elsewhere.
TEST_F(CRepetition, PartsOfAnotherChangeAreNot)
{
    CEChampTableBase& clTable = *clAjoute(9, u"TABLE_A", {20, 100, 320, 200}).pCastCEChampTableBase();
    clTable.pAjouteNouvelleColonne(0, u"COL_A", 2);
    ASSERT_TRUE(bExecute(std::make_unique<CAjusteColonnesAncrees>(clTable, 0)));
    // The change was executed just above, yet it isn't offered for repetition.
    EXPECT_FALSE(m_pclDoc->clGetContremaitre().bPeutRejouer());
}

TEST_F(CRepetition, PropertiesAreGivenToWhatIsSelectedThen)
{
    Repete(pCreeModifPropChamp(*m_pclA, PROP_LIBELLE, CAny(u"Valider"), 0), {m_pclB, m_pclC});
    EXPECT_EQ(m_pclB->sLitProp(PROP_LIBELLE), u"Valider");
    EXPECT_EQ(m_pclC->sLitProp(PROP_LIBELLE), u"Valider");
    m_pclDoc->Annule(1);
    EXPECT_NE(m_pclC->sLitProp(PROP_LIBELLE), u"Valider");

    // Names stay apart.
    Repete(pCreeModifPropChamp(*m_pclA, PROP_NOM, CAny(u"BTN_Valider"), 0), {m_pclB});
    // The repetition is offered and run, since Repete asserts it, but B keeps its own name: two
    // elements can't share one.
    EXPECT_EQ(m_pclA->sGetNom(), u"BTN_Valider");
    EXPECT_EQ(m_pclB->sGetNom(), u"BTN_B");
}

TEST_F(CRepetition, LooksAreExchangedAndGivenToControlsOfTheSameType)
{
    CEBase& clSaisie = clAjoute(2, u"SAI_C", {20, 100, 200, 124});
    const auto clApparence = [](CEBase& clElement) {
        CSimpleBuffer cl;
        // With no source buffer the call only reads the look into the last argument; further down
        // the same method is given a source and writes it.
        EXPECT_TRUE(clElement.bAppliqueDonneesChamp(nullptr, true, &cl));
        return cl;
    };
    const auto tabOctets = [](const CSimpleBuffer& cl) {
        return CEtat(cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTaille());
    };
    // A red look is obtained by colouring B, reading it, then putting the old look back. The
    // ASSERT_NE makes sure that red and normal really differ; without it the later comparisons
    // could succeed with nothing changed.
    const CSimpleBuffer clAvant = clApparence(*m_pclB);
    CTReference<ITexteStyle>::Adopte(m_pclB->pGetObjetChamp()->pGetTexte(1))->FixeCouleurTexte(RGB(255, 0, 0));
    const CSimpleBuffer clRouge = clApparence(*m_pclB);
    ASSERT_TRUE(m_pclB->bAppliqueDonneesChamp(&clAvant, true, nullptr));
    ASSERT_NE(tabOctets(clRouge), tabOctets(clApparence(*m_pclB)));

    ASSERT_TRUE(bVerifie(std::make_unique<CModifStyleChamp>(*m_pclA, clRouge, true)));
    EXPECT_EQ(sDescription(), u"modification du style de 'BTN_A'");
    const CEtat tabSaisie = tabOctets(clApparence(clSaisie));
    // The selection mixes a button with a control of another type. B must end up with the red
    // bytes, the other control with exactly the bytes it had.
    Repete(std::make_unique<CModifStyleChamp>(*m_pclC, clRouge, true), {m_pclB, &clSaisie});
    EXPECT_EQ(tabOctets(clApparence(*m_pclB)), tabOctets(clRouge));
    EXPECT_EQ(tabOctets(clApparence(clSaisie)), tabSaisie);
    // Aimed directly at a control of the other type, the change is refused instead of passed over.
    EXPECT_FALSE(bExecute(std::make_unique<CModifStyleChamp>(clSaisie, clRouge, true)));
}

TEST_F(CRepetition, PanesAreInsertedAndMovedAgainInEachSelectedControl)
{
    const auto clOnglet = [&]() -> CEChampAvecVolet& {
        return *m_pclDoc->bCreeChamp(nullptr, {.nType = 16, .taille = {200, 100}}, {})->pCastCEChampAvecVolet();
    };
    CEChampAvecVolet &clPremier = clOnglet(), &clSecond = clOnglet(), &clAuBout = clOnglet();
    Repete(std::make_unique<CFoncVoletBaseInsere>(clPremier, 0), {m_pclA, &clSecond});
    // Two panes to begin with and one inserted. The button in the same selection has no panes and
    // doesn't stop the repetition.
    EXPECT_EQ(clSecond.nGetNbEnfants(), 3);
    // SelectionneVolet counts from 1 and pGetVolet from 0, so this makes the last of two panes
    // current. It can't move any further and must stay at index 1, while the first pane of the
    // other control still moves.
    clAuBout.SelectionneVolet(2);
    const CEVoletBase *pclVolet = clSecond.pGetVolet(0), *pclDernier = clAuBout.pGetVolet(1);
    Repete(std::make_unique<CFoncVoletBaseDeplace>(*clPremier.pGetVolet(0), true), {&clAuBout, &clSecond});
    EXPECT_EQ(clSecond.pGetVolet(1), pclVolet);
    EXPECT_EQ(clAuBout.pGetVolet(1), pclDernier);
}
