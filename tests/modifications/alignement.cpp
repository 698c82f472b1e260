// Selected controls are lined up and anchored, as changes of their window.

#include "editing/alignment/alignment_engine.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/alignment_feature.h"
#include "features/arrange/anchoring_feature.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

// Runs alignment and anchoring commands on a small window, then compares rectangles, property
// values and history descriptions. SetUp gives each test the same four controls and selects two of
// them, and pclAligne makes an alignment command for these two. The checks read what a command
// left behind, so the statements within a test build on each other.
class CAlignementModifie : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        m_pclBoite = &clSuperChamp(u"Boite", {200, 20, 400, 200});
        // Lies 20 pixels in from the left and the top of the box, so a move or a new width of the
        // box shows in its place.
        m_pclDedans = &clBouton(u"Dedans", {220, 40, 280, 60}, m_pclBoite);
        m_pclA = &clBouton(u"A", {20, 20, 100, 44});
        m_pclB = &clBouton(u"B", {30, 60, 90, 80});
        Selectionne({m_pclA, m_pclBoite});
    }
    std::unique_ptr<CFoncAlign> pclAligne(DWORD dwOperations, bool bSiChange = false)
    {
        // The button stands first and is therefore the reference: the box changes and the button
        // stays.
        return std::make_unique<CFoncAlign>(dwOperations, REFERENCE_PREMIER, CListeElementsBase{m_pclA, m_pclBoite},
                                            bSiChange);
    }

    CEBase *m_pclBoite = nullptr, *m_pclDedans = nullptr, *m_pclA = nullptr, *m_pclB = nullptr;
};

TEST_F(CAlignementModifie, ContainersTakeTheirContentAlong)
{
    ASSERT_TRUE(bVerifie(pclAligne(ALIGNE_GAUCHE)));
    EXPECT_EQ(m_pclBoite->GetRect(), (RECT{20, 20, 220, 200}));
    EXPECT_EQ(sDescription(), u"alignement bord extérieur gauche");
    m_pclDedans->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_DROITE);
    m_pclDedans->bEcritProp(PROP_TAUXANCRAGEDROITE, TAUX_ENTIER);
    const LONG nAvant = m_pclDedans->GetRect().left;
    // The left edges are level by now, so only the width changes, from 200 to 80. The right edge
    // of the box goes 120 to the left, and what is anchored to it at the whole rate goes as far.
    ASSERT_TRUE(bVerifie(pclAligne(ALIGNE_GAUCHES | ALIGNE_LARGEUR)));
    EXPECT_EQ(sDescription(), u"alignement justifier");
    EXPECT_EQ(m_pclBoite->GetTaille().cx, 80);
    EXPECT_EQ(m_pclDedans->GetRect().left, nAvant - 120) << "what is anchored follows";
}

TEST_F(CAlignementModifie, AFieldWithAsWideACaptionAsAnotherStaysInItsWindow)
{
    const LONG xFin = clFenetre().GetRectLocal().right - 10;
    CEBase &clA = clAjoute(2, u"SAI_A", {20, 300, xFin, 324}), &clB = clAjoute(2, u"SAI_B", {20, 330, xFin, 354});
    clA.ModifieRectInterne({150, 300, xFin, 324});
    clB.ModifieRectInterne({60, 330, xFin, 354});
    Selectionne({&clA, &clB});
    // The inner left edge of the second field has to go from 60 to 150. Shifting the whole field
    // by these 90 would carry its right edge 80 past the window's, so the outer right edge has to
    // stay.
    ASSERT_TRUE(bVerifie(
        std::make_unique<CFoncAlign>(ALIGNE_GAUCHES, REFERENCE_PREMIER, CListeElementsBase{&clA, &clB}, false)));
    EXPECT_EQ(clB.GetRectInterne().left, clA.GetRectInterne().left);
    EXPECT_EQ(clB.GetRect().right, xFin);
}

TEST_F(CAlignementModifie, TheLastAlignmentIsDoneAgain)
{
    ASSERT_TRUE(bExecute(pclAligne(ALIGNE_HAUTEUR)));
    Selectionne({m_pclBoite, m_pclB});
    // No operation is given, so the one before is repeated: the first control is 44 - 20 = 24
    // high, and the second grows from 20 to that.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAlign>(CListeElementsBase{m_pclA, m_pclB})));
    EXPECT_EQ(m_pclB->GetTaille().cy, 24);
    EXPECT_EQ(sDescription(), u"Unification verticale des tailles");
}

TEST_F(CAlignementModifie, OnlyWhatMovesIsRecordedWhenAsked)
{
    const int nAvant = nEntrees();
    EXPECT_FALSE(bExecute(pclAligne(ALIGNE_HAUT, true))) << "their tops are level";
    EXPECT_EQ(nEntrees(), nAvant);
    // Without the flag the same alignment makes an entry, though nothing moves.
    EXPECT_TRUE(bExecute(pclAligne(ALIGNE_HAUT)));
    EXPECT_EQ(nEntrees(), nAvant + 1);
    EXPECT_FALSE(pCreeFoncAlignement(33064, {m_pclA})) << "one has nothing to line up with";
    EXPECT_TRUE(pCreeFoncAlignement(33070, {m_pclA}));
    EXPECT_FALSE(pCreeFoncAlignement(32770, {m_pclA, m_pclB})) << "another command";
}

TEST_F(CAlignementModifie, EdgesThatAreAnchoredAsAPropertyFollowWholly)
{
    Selectionne({m_pclA});
    m_pclA->bEcritProp(PROP_TAUXANCRAGELARGEUR, 250);
    // The width already has a rate and keeps its 250. The right edge has none and gets the whole
    // rate, 1000, while the bottom isn't among the bits and stays at 0.
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclA, PROP_AUTOEXTENSION, CAny(ANCRAGE_DROITE | ANCRAGE_LARGEUR), 0)));
    EXPECT_EQ(m_pclA->nLitProp(PROP_TAUXANCRAGEDROITE), 1000);
    EXPECT_EQ(m_pclA->nLitProp(PROP_TAUXANCRAGELARGEUR), 250);
    EXPECT_EQ(m_pclA->nLitProp(PROP_TAUXANCRAGEBAS), 0);
}

TEST_F(CAlignementModifie, ControlsAreAnchoredTogether)
{
    const CListeElementsBase tab{m_pclBoite, m_pclB, m_pclA};
    Selectionne(tab);
    m_pclA->bEcritProp(PROP_AUTOEXTENSION, 0x2);
    // The progressive rate follows the left edges 20, 30 and 200, not the order of the list: of
    // three controls the first gets 0, the next 333 and the last 666. With the mask 0xC, 0x2 stays
    // and 0x4 joins it.
    ASSERT_TRUE(
        bVerifie(std::make_unique<CFoncAncrage>(tab, 0x4, 0xC, stTAUXANCRAGE{.nDroite = stTAUXANCRAGE::PROGRESSIF})));
    EXPECT_EQ(m_pclA->nLitProp(PROP_AUTOEXTENSION), 0x6) << "bits outside the mask stay";
    EXPECT_EQ(m_pclA->nLitProp(PROP_TAUXANCRAGEDROITE), 0);
    EXPECT_EQ(m_pclB->nLitProp(PROP_TAUXANCRAGEDROITE), 333);
    EXPECT_EQ(m_pclBoite->nLitProp(PROP_TAUXANCRAGEDROITE), 666);
    EXPECT_EQ(sDescription(), u"modification ancrage de la sélection");

    Selectionne({m_pclA});
    // No mask is given, so 0x8 replaces the earlier 0x6. Otherwise more than one bit would be left
    // after the exchange below.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAncrage>(*m_pclA, 0x8, stTAUXANCRAGE{.nLargeur = 250})));
    EXPECT_EQ(sDescription(), u"modification ancrage de 'A'");
    EchangeSensAncrage(*m_pclA);
    EXPECT_EQ(m_pclA->nLitProp(PROP_AUTOEXTENSION), 0x2) << "what grew wider grows taller";
    EXPECT_EQ(m_pclA->nLitProp(PROP_TAUXANCRAGEHAUTEUR), 250);
}
