// Controls that would run into one another when their window grows, and anchorings that avoid it.

#include "editing/alignment/containment_tree.h"
#include "editing/alignment/plan_neighbours.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"

#include <random>

namespace {

// Checks how conflicts between anchored controls are found when the window grows, and which
// anchoring is proposed to avoid them. bCalcule works on real controls and bCalculeNoeud on a tree
// of nodes that carry anchorings of their own, so a plan can be tried without touching the
// controls. Both leave their conflicts in the engine, where bPropose and bEssaie take them up, so
// a calculation has to come first. A random test compares the search among neighbours with the
// search among all.
class CSplitterEssai : public CConteneurEssai
{
public:
    using CConteneurEssai::CConteneurEssai;
    int nGetTypeElement() const override { return 28; }
};

class CAncrages : public CVues
{
protected:
    // Written as single properties, the way the engine reads them from a control. Without st the
    // control gets the default anchoring.
    CEBase* pPose(const RECT& rc, const stANCRAGE& st = {})
    {
        CEBase* pclChamp = pAjoute(*m_pclDoc, 4);
        pclChamp->ModifieRect(rc);
        pclChamp->bEcritProp(PROP_AUTOEXTENSION, st.nBits);
        pclChamp->bEcritProp(PROP_TAUXANCRAGEDROITE, st.nTauxDroite);
        pclChamp->bEcritProp(PROP_TAUXANCRAGEBAS, st.nTauxBas);
        pclChamp->bEcritProp(PROP_TAUXANCRAGELARGEUR, st.nTauxLargeur);
        pclChamp->bEcritProp(PROP_TAUXANCRAGEHAUTEUR, st.nTauxHauteur);
        return pclChamp;
    }

    // Keeps the conflicts of the last calculation, and bInchange compares them with those before.
    // The order of calls within a test therefore matters.
    CAncrageAuto m_clAncrage;
};

} // namespace

TEST_F(CAncrages, AControlThatGrowsRunsIntoTheNextOne)
{
    CEBase* const pclGrandit = pPose({10, 10, 110, 34}, {ANCRAGE_LARGEUR});
    CEBase* const pclVoisin = pPose({120, 10, 220, 34});
    pPose({120, 100, 220, 124}); // on another row
    ASSERT_TRUE(m_clAncrage.bCalcule(pclGrandit));
    ASSERT_EQ(m_clAncrage.tabGetConflits().GetSize(), 1);
    EXPECT_EQ(m_clAncrage.tabGetConflits().GetAt(0), pclVoisin);
    // Refers to the engine's own list, so it is read before the next bCalcule replaces the
    // content.
    const CAncrageAuto::stINFOCONFLIT& st = m_clAncrage.tabGetInfos().front();
    EXPECT_EQ(st.nSens, 0);
    EXPECT_EQ(st.nBords, ANCRAGE_LARGEUR);
    // Just the width grows, so the two meet sideways: 110 moves towards 120 on the same row.
    EXPECT_TRUE(st.bChevauchementH);
    EXPECT_FALSE(st.bChevauchementV);
    EXPECT_FALSE(m_clAncrage.bInchange());
    m_clAncrage.bCalcule(pclGrandit);
    EXPECT_TRUE(m_clAncrage.bInchange());

    // Seen from the other one, that is what comes towards it: it may go out of the way.
    ASSERT_TRUE(m_clAncrage.bCalcule(pclVoisin));
    EXPECT_EQ(m_clAncrage.tabGetInfos().front().nSens, 1);
    stANCRAGE stAncrage;
    EXPECT_TRUE(m_clAncrage.bPropose(stAncrage));
    EXPECT_EQ(stAncrage.nBits, ANCRAGE_DROITE);
    // False is the good answer here: bEssaie tells whether a conflict would be left.
    EXPECT_FALSE(m_clAncrage.bEssaie({ANCRAGE_DROITE}));

    // On planes of their own they never meet.
    pclGrandit->bEcritProp(PROP_PLAN, 1);
    pclVoisin->bEcritProp(PROP_PLAN, 2);
    EXPECT_FALSE(m_clAncrage.bCalcule(pclGrandit));
}

TEST_F(CAncrages, ADockedToolbarIsInNobodysWay)
{
    constexpr int EN_BAS = 1, FLOTTANTE = 4;
    CEBase* const pclBarre = pAjoute(*m_pclDoc, 22);
    CEBase* const pclGrandit = pPose({10, 10, 110, 100}, {ANCRAGE_HAUTEUR});
    for (const int nPosition : {EN_BAS, FLOTTANTE}) {
        pclBarre->bEcritProp(PROP_ATTPOSITIONDOCK, nPosition);
        pclBarre->ModifieRect({0, 120, 300, 150});
        // The bar covers the same place both times, 20 below the control that grows down. Its
        // docking position alone decides whether it counts.
        EXPECT_EQ(m_clAncrage.bCalcule(pclGrandit), nPosition == FLOTTANTE);
    }
}

TEST_F(CAncrages, ProposalsLeaveNoConflict)
{
    pPose({0, 0, 300, 200}); // a frame that doesn't grow, and a control that would leave it
    CEBase* const pclDedans = pPose({20, 20, 120, 44}, {ANCRAGE_LARGEUR});
    ASSERT_TRUE(m_clAncrage.bCalcule(pclDedans));
    stANCRAGE stAncrage;
    ASSERT_TRUE(m_clAncrage.bPropose(stAncrage));
    EXPECT_EQ(stAncrage.nBits, 0);
    EXPECT_EQ(m_clAncrage.tabGetConflits().GetSize(), 1); // those of the control as it is
    // The window itself has nothing beside it to run into.
    EXPECT_FALSE(CAncrageAuto().bCalcule(&clFenetre()));
    // A fresh engine confirms the proposal without anything kept from the one that made it.
    CAncrageAuto clVerifie;
    clVerifie.bCalcule(pclDedans);
    EXPECT_FALSE(clVerifie.bEssaie(stAncrage));
    // Neither proposing nor trying has written to the control.
    EXPECT_EQ(pclDedans->nLitProp(PROP_TAUXANCRAGELARGEUR), 1000);
}

TEST_F(CAncrages, AFrameGoesOnAroundWhatLiesInIt)
{
    CEBase* const pclCadre = pPose({0, 0, 400, 200});
    CEBase* const tab[] = {pPose({20, 20, 120, 44}), pPose({280, 150, 380, 174})};
    // In order: the anchoring of the upper left control, that of the lower right one, and what the
    // frame should get. If just the second goes right, the frame has to widen; if both go right,
    // it can go along as a whole. In the third case both go down but one goes right, so the frame
    // widens and goes down.
    for (const auto& [nPremier, nSecond, nCadre] :
         {std::tuple{0, ANCRAGE_DROITE, ANCRAGE_LARGEUR},
          {0, ANCRAGE_DROITE | ANCRAGE_BAS, ANCRAGE_LARGEURETHAUTEUR},
          {ANCRAGE_BAS, ANCRAGE_DROITE | ANCRAGE_BAS, ANCRAGE_LARGEUR | ANCRAGE_BAS},
          {ANCRAGE_DROITE, ANCRAGE_DROITE, ANCRAGE_DROITE},
          {ANCRAGE_LARGEUR, 0, ANCRAGE_LARGEUR}})
    {
        stANCRAGE{nPremier}.Ecrit(*tab[0]);
        stANCRAGE{nSecond}.Ecrit(*tab[1]);
        ASSERT_TRUE(m_clAncrage.bCalcule(pclCadre));
        stANCRAGE stAncrage;
        EXPECT_TRUE(m_clAncrage.bPropose(stAncrage));
        EXPECT_EQ(stAncrage, stANCRAGE{nCadre}) << nPremier << ' ' << nSecond;
    }
}

TEST_F(CAncrages, ASplitterKeepsControlsApart)
{
    CEBase* const pclHaut = pPose({10, 10, 110, 34}, {ANCRAGE_HAUTEUR});
    pPose({10, 100, 110, 124});
    EXPECT_TRUE(m_clAncrage.bCalcule(pclHaut));
    CSplitterEssai clBarre(&clFenetre());
    clFenetre().AjouteEnfant(&clBarre, -1);
    // The bar lies between the bottom of the upper control at 34 and the top of the lower one at
    // 100, across the full width of both.
    clBarre.ModifieRect({0, 60, 300, 66});
    EXPECT_FALSE(m_clAncrage.bCalcule(pclHaut));
    // The bar lives on the stack, so the window must let go of it before the test ends. The check
    // above is an EXPECT, which lets the test reach this line even when it fails.
    clFenetre().RetireEnfant(&clBarre);
}

// Neighbours found by place give what a look at every pair gives.
TEST_F(CAncrages, NeighboursByPlaceMissNoConflict)
{
    // A fixed seed gives the same layouts in every run. The remainder is taken by hand, since the
    // results of the standard distributions may differ between libraries.
    std::mt19937 clHasard(5);
    const auto n = [&](int nMax) { return static_cast<int>(clHasard() % static_cast<unsigned>(nMax)); };
    int nConflits = 0;
    for (int nEssai = 0; nEssai < 20; ++nEssai) {
        CNoeudPlan clRacine(clFenetre(), true);
        std::vector<CNoeudPlan*> tab;
        for (int i = 0; i < 40; ++i) {
            const int x = n(500), y = n(400);
            CEBase* pcl = pPose({x, y, x + 10 + n(80), y + 10 + n(30)});
            // i is at least 6 here, so n(i) picks a node that already exists, and the range is
            // never zero.
            CNoeudPlan& clParent = i % 7 == 6 ? *tab[n(i)] : clRacine; // some lie on others
            tab.push_back(&clParent.clAjouteEnfant(std::make_unique<CNoeudPlan>(*pcl, false)));
            if (n(3) == 0) tab.back()->m_stAncrage.nBits = n(16);
        }
        // Made once the tree is complete and kept for all its nodes, whereas the two engines below
        // are new for each node.
        CVoisinsPlan clVoisins;
        for (CNoeudPlan* pcl : tab) {
            // clTous looks at every pair, clProches at those that clVoisins offers; everything
            // they report has to agree.
            CAncrageAutoRef clTous, clProches(clVoisins);
            stANCRAGE stTous, stProches;
            const bool bConflit = clTous.bCalculeNoeud(*pcl);
            nConflits += bConflit;
            ASSERT_EQ(clProches.bCalculeNoeud(*pcl), bConflit);
            ASSERT_EQ(clProches.tabGetInfos().size(), clTous.tabGetInfos().size());
            if (!bConflit) continue;
            ASSERT_EQ(clProches.bPropose(stProches), clTous.bPropose(stTous));
            ASSERT_EQ(stProches, stTous);
            pcl->m_stAncrage = stTous;
            // The neighbours must hear of the new anchoring, or the nodes that follow would be
            // searched by the old one and the two engines could disagree.
            clVoisins.AncrageChange(*pcl);
        }
    }
    // Makes sure that the comparison wasn't between empty results.
    EXPECT_GT(nConflits, 50);
}

TEST_F(CAncrages, PlansCanBeCheckedBeforeTheyAreApplied)
{
    CEBase* const pclGauche = pPose({10, 10, 110, 34});
    CEBase* const pclDroite = pPose({120, 10, 220, 34});
    CNoeudPlan clRacine(clFenetre(), true);
    CNoeudPlan& clGauche = clRacine.clAjouteEnfant(std::make_unique<CNoeudPlan>(*pclGauche, false));
    // With true the node goes before its siblings, as the next check shows.
    CNoeudPlan& clDroite = clRacine.clAjouteEnfant(std::make_unique<CNoeudPlan>(*pclDroite, false), true);
    EXPECT_EQ(clRacine.tabGetEnfants().front().get(), &clDroite);
    CAncrageAutoRef clAncrage;
    EXPECT_FALSE(clAncrage.bCalculeNoeud(clGauche));
    // Set on the node alone; the control keeps its anchoring. Growing from 110, it now meets the
    // neighbour at 120, until that one is anchored to the right and moves away with it.
    clGauche.m_stAncrage.nBits = ANCRAGE_LARGEUR;
    EXPECT_TRUE(clAncrage.bCalculeNoeud(clGauche));
    clDroite.m_stAncrage.nBits = ANCRAGE_DROITE;
    EXPECT_FALSE(clAncrage.bCalculeNoeud(clGauche));
    // Detaching comes last, since the tree loses the node: it has no parent any more, and the root
    // keeps one child.
    EXPECT_EQ(clDroite.pDetache()->pGetParent(), nullptr);
    EXPECT_EQ(clRacine.tabGetEnfants().size(), 1U);
}
