// How much the guides of a drag attract, and where they put it.

#include "editing/guides/automatic_positioning.h"
#include "editing/guides/caption_baselines.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/view/vue_fenetre.h"

TEST_F(CVues, GuidesAttractPointsAndRectangles)
{
    CEBase* pclChamp = pAjoute(*m_pclDoc, TYPE_BOUTON);
    pclChamp->ModifieRect({100, 100, 200, 124});
    // Above the control: what ends there keeps the usual gap.
    CGuide clDessus({94, COTE_HAUT, 6, 3, GUIDE_BORD}, nullptr);
    for (int i = 0; i < 2; ++i) clDessus.AjouteElement(pclChamp);
    EXPECT_EQ(clDessus.nScorePoint({150, 94}, false), 598);
    EXPECT_EQ(clDessus.nScorePoint({150, 100}, true), 0); // tops level with each other would overlap
    EXPECT_EQ(clDessus.nScorePoint({150, 82}, false), 0); // too far

    const RECT rcDessus{120, 60, 180, 94};
    const int nScore = clDessus.nScoreRect(rcDessus, GUIDE_BORD, nullptr);
    EXPECT_EQ(nScore, 2 * 598 * 8 * 8); // both corners, and nothing speaks against it
    EXPECT_EQ(clDessus.nScoreRect(rcDessus, GUIDE_MARGE, nullptr), nScore / 100);
    EXPECT_EQ(clDessus.nScoreRect(rcDessus, GUIDE_BORD, &clFenetre()), nScore / 8 - 1); // it lies in that one itself
    RECT rc{120, 57, 180, 91};
    clDessus.nPlaceRect(rc);
    EXPECT_EQ(rc, rcDessus);
    EXPECT_TRUE(clDessus.bTouche(rc));

    const CGuideCentre clMilieu({112, COTE_MILIEU_Y, 6, 3, GUIDE_CENTRE}, nullptr);
    EXPECT_EQ(clMilieu.nScorePoint({300, 112}, true), 0);
    EXPECT_EQ(clMilieu.nScoreRect({300, 100, 340, 120}, GUIDE_CENTRE, nullptr), 16);
    EXPECT_EQ(clMilieu.nScoreRect({300, 105, 340, 125}, GUIDE_CENTRE, nullptr), 0); // the band ends before
    rc = {300, 100, 340, 120};
    clMilieu.nPlaceRect(rc);
    EXPECT_EQ(rc, (RECT{300, 102, 340, 122}));
}

TEST_F(CVues, CaptionsComeToStandOnOneLine)
{
    CEBase* pclBouton = pAjoute(*m_pclDoc, TYPE_BOUTON);
    pclBouton->ModifieRect({40, 200, 140, 240});
    CEBase* pclTexte = pAjoute(*m_pclDoc, TYPE_LIBELLE);
    pclTexte->bEcritProp(PROP_LIBELLE, CXYString(u"Texte"));
    pclTexte->ModifieRect({40, 40, 120, 110}); // high enough for several lines: it begins at the top
    const std::vector<int> tabBouton = tabGetLignesBase(*pclBouton), tabTexte = tabGetLignesBase(*pclTexte);
    ASSERT_EQ(tabBouton.size(), 1u);
    ASSERT_EQ(tabTexte.size(), 1u);
    EXPECT_LT(tabTexte[0], 20);
    EXPECT_NEAR(tabBouton[0], 24, 3);

    CPositionAuto clPosition(clFenetre());
    clPosition.SetElementPositionne(pclTexte, -1, true);
    clPosition.bInitialise(pclTexte);
    const int nNiveau = 200 + tabBouton[0] - tabTexte[0];
    for (const int nEcart : {-2, 0, 3, 9}) {
        RECT rc{300, nNiveau + nEcart, 380, nNiveau + nEcart + 70};
        EXPECT_EQ(clPosition.pAjusteTexte(rc) != nullptr, nEcart < 9);
        EXPECT_EQ(rc.top, nEcart < 9 ? nNiveau : nNiveau + 9);
    }
}
