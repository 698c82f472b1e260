// Bands along a side of the window stay there, from end to end, whatever happens to the controls.

#include "base/drawing/nested_rectangles.h"
#include "elements/window/docked_bars.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

#include <span>

namespace {
// Builds windows by script, with a band along one side, changes them by further scripts and checks
// that the band still reaches from end to end while the other controls keep clear of it. CreeForm
// sets up the common form and adds a second layout, which the scripts reach as number 1. The small
// accessors look up the active document on each call, so they follow the window that was created
// last. Most comparisons allow 2 pixels.
class CBandes : public CProgrammeEssai
{
protected:
    CBandes() : CProgrammeEssai(false) {}
    CDocFenetre& clDoc() { return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument()); }
    CObjetFenetre& clObjet() { return *clDoc().pGetObjetFenetre(); }
    // The result of the search is used at once, so the name must be that of an existing control.
    RECT rcDe(const char16_t* pszNom) { return clObjet().pChercheElementParNom(pszNom)->GetRect(); }
    SIZE tailleClient() { return clDoc().pGetElementRacine()->GetRectLocal().GetTaille(); }

    void CreeForm(const std::string& sNom, const std::string& sBande)
    {
        // The band is added before the fields. A failed ASSERT leaves only this function, not the
        // test that called it.
        ASSERT_EQ(sLance("CreeFenetre(\"" + sNom + "\")\nChangeTailleFenetre(Size(700,330), 0)\n" + sBande + R"(
AjouteChamp(3, Rect(30,32,130,50), "LIB_Titre")
AjouteChamp(2, Rect(30,52,310,76), "SAI_Nom")
AjouteChamp(2, Rect(330,52,620,76), "SAI_Tel")
AjouteChamp(4, Rect(580,256,680,280), "BTN_Valider"))"),
                  "");
        ASSERT_NE(clDoc().CreeAgencementPourFormat(clObjet().pGetPlateforme(), 0), 0u);
    }
};

// The title is only 100 pixels wide, so this caption needs several lines there. It makes the form
// grow without anyone changing the size of the window.
constexpr const char* PLUS_DE_LIGNES =
    "Propriete(\"LIBELLE\", \"Merci de remplir tous les champs avant de valider la fiche, sans quoi elle sera perdue "
    "et devra être saisie une nouvelle fois\", \"LIB_Titre\")";
} // namespace

TEST_F(CBandes, StayAtTheirSideFromEndToEnd)
{
    const struct
    {
        const char* pszBande;
        bool bDebout;
    } tabBandes[] = {{"AjouteChamp(20, Rect(0,0,12,300), \"BANDE\")", true},
                     {"AjouteChamp(20, Rect(0,0,700,14), \"BANDE\")", false},
                     {"AjouteChamp(3, Rect(0,0,700,30), \"BANDE\")", false}};
    // Numbers in ChangeTailleFenetre and ActiveAgencement belong to the script functions. The last
    // action works in the second layout, the others in the one that is active after creation.
    const char* const tabActions[] = {PLUS_DE_LIGNES,
                                      "ChangeTailleFenetre(Size(720,430), 0)",
                                      "ChangeTailleFenetre(Size(720,430), 2)",
                                      "Touche(\"Ctrl+A\")\nDeplaceSelection(20,20)",
                                      "Touche(\"Ctrl+A\")\nAligneSelection(1)",
                                      "Touche(\"Ctrl+A\")\nEcritChamp(\"Largeur\", 240)",
                                      "Selection(0)\nMenu(33247)",
                                      "AjouteChamp(87, Rect(0,0,500,100), \"RUB_A\")",
                                      "ActiveAgencement(1)\nChangeTailleFenetre(Size(340,400), 2)"};
    int nFenetre = 0;
    for (const auto& [pszBande, bDebout] : tabBandes)
        for (const char* pszAction : tabActions) {
            SCOPED_TRACE(std::string(pszBande) + "\n" + pszAction);
            // Each pair of band and action gets a window of its own, 27 in all, so no action sees
            // what another one did.
            CreeForm("FEN_" + std::to_string(++nFenetre), pszBande);
            ASSERT_EQ(sLance(pszAction), "");
            const RECT rc = rcDe(u"BANDE");
            const SIZE taille = tailleClient();
            EXPECT_EQ(rc.left, 0);
            // Both sides are truth values: a flat band has to be as wide as the window, and an
            // upright one must not be. The next check says the same of the bottom edge, the other
            // way round.
            EXPECT_EQ(rc.nLargeur() >= taille.cx - 2, !bDebout);
            EXPECT_EQ(rc.bottom >= taille.cy - 2, bDebout);
            EXPECT_LE(rcDe(u"SAI_Tel").right, taille.cx);
            // Beside an upright band the field has to begin to its right. Under a flat one it only
            // has to stay in the window.
            EXPECT_GE(rcDe(u"SAI_Nom").left, bDebout ? rc.right : 0);
        }
}

// Thick enough for a title or buttons to lie on them.
TEST_F(CBandes, HeadersAndSidePanelsKeepWhatLiesOnThemAndLeaveTheRestToTheOthers)
{
    const char* const tabActions[] = {"ChangeTailleFenetre(Size(760,500), 0)", "Selection(0)\nMenu(33247)",
                                      "ActiveAgencement(1)\nChangeTailleFenetre(Size(440,500), 2)",
                                      "ActiveAgencement(1)\nChangeTailleFenetre(Size(440,500), 2)\n"
                                      "ChangeTailleFenetre(Size(600,550), 2)"};
    int nFenetre = 0;
    for (const bool bADroite : {false, true})
        for (const char* pszAction : std::span(tabActions).subspan(bADroite ? 2 : 0))
        { // no control follows in the first
            SCOPED_TRACE(pszAction);
            const auto sChamp = [&](int nType, int x, int y, int nLargeur, int nHauteur, const std::string& sNom) {
                // Mirrors the place in a window 700 wide: the panel from 0 to 140 comes to 560 to
                // 700, and the header, as wide as the window, stays where it is.
                const int xIci = bADroite ? 700 - x - nLargeur : x;
                return "AjouteChamp(" + std::to_string(nType) + ", Rect(" + std::to_string(xIci) + "," +
                       std::to_string(y) + "," + std::to_string(xIci + nLargeur) + "," + std::to_string(y + nHauteur) +
                       "), \"" + sNom + "\")\n";
            };
            ASSERT_EQ(sLance("CreeFenetre(\"FEN_P" + std::to_string(++nFenetre) +
                             "\")\nChangeTailleFenetre(Size(700,400), 0)\n" + sChamp(20, 0, 0, 700, 50, "ENTETE") +
                             sChamp(3, 20, 16, 280, 24, "LIB_Titre") + sChamp(20, 0, 50, 140, 320, "PANNEAU") +
                             sChamp(4, 10, 70, 120, 24, "BTN_Clients") + sChamp(2, 160, 70, 240, 24, "SAI_Nom") +
                             sChamp(2, 420, 70, 260, 24, "SAI_Tel") + sChamp(9, 160, 110, 520, 220, "TABLE_C")),
                      "");
            ASSERT_NE(clDoc().CreeAgencementPourFormat(clObjet().pGetPlateforme(), 0), 0u);
            ASSERT_EQ(sLance(pszAction), "");
            const SIZE taille = tailleClient();
            const RECT rcEntete = rcDe(u"ENTETE"), rcPanneau = rcDe(u"PANNEAU"), rcTable = rcDe(u"TABLE_C");
            EXPECT_GE(rcEntete.right, taille.cx - 2);
            // Header and panel must meet without a gap or an overlap, whatever height the header
            // has by then.
            EXPECT_EQ(rcPanneau.top, rcEntete.bottom);
            EXPECT_NEAR(rcPanneau.bottom, taille.cy, 2);
            EXPECT_NEAR(bADroite ? rcPanneau.right : rcPanneau.left, bADroite ? taille.cx : 0, 2);
            EXPECT_TRUE(bDedans(rcDe(u"BTN_Clients"), rcPanneau));
            // The free area is what lies below the header less the panel on its side. Table and
            // fields have to lie wholly within it.
            for (const RECT& rc : {rcTable, rcDe(u"SAI_Nom"), rcDe(u"SAI_Tel")})
                EXPECT_TRUE(bDedans(rc, rcSansBarre({0, rcEntete.bottom, taille.cx, taille.cy},
                                                    {bADroite ? BORD_DROITE : BORD_GAUCHE, rcPanneau})));
            // A table that stayed small or moved up in a window that is 500 high or more would
            // leave a wider gap below it.
            EXPECT_LE(taille.cy - rcTable.bottom, 200);
        }
}

// With a side panel and without: a layout is as large as asked, broken rows keep their spacing, what fits stays, and
// what is new comes where it is here.
TEST_F(CBandes, ControlsBesideASidePanelFollowToANarrowLayoutAsInAWindowWithoutOne)
{
    int nFenetre = 0;
    // The same controls, once without and once with a panel of 160 pixels. They begin at 180 in
    // both, so the same positions are expected.
    for (const char* pszPanneau : {"", "AjouteChamp(20, Rect(0,0,160,530), \"PANNEAU\")\n"}) {
        SCOPED_TRACE(pszPanneau);
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_R" + std::to_string(++nFenetre) +
                         "\")\nChangeTailleFenetre(Size(800,560), 0)\n" + pszPanneau +
                         "AjouteChamp(2, Rect(180,60,470,84), \"SAI_A\")\n"
                         "AjouteChamp(2, Rect(490,60,780,84), \"SAI_B\")\n"
                         "AjouteChamp(2, Rect(180,94,470,118), \"SAI_C\")\n"
                         "AjouteChamp(2, Rect(490,94,780,118), \"SAI_D\")\n"
                         "AjouteChamp(2, Rect(180,230,470,254), \"SAI_E\")\n"
                         "AjouteChamp(4, Rect(690,320,780,346), \"BTN_Valider\")\n"),
                  "");
        ASSERT_NE(clDoc().CreeAgencementPourFormat(clObjet().pGetPlateforme(), 0), 0u);
        // At a width of 560 the pairs no longer fit side by side, since the right ones end at 780.
        ASSERT_EQ(sLance("ActiveAgencement(1)\nChangeTailleFenetre(Size(560,420), 2)"), "");
        EXPECT_EQ(clDoc().pGetElementRacine()->GetTailleFenetre().cy, 420);
        // The two rows of two become four rows, at 60, 94, 128 and 162, with the spacing of 34
        // that the rows had. The last one ends at 186, above the field at 230, which therefore
        // needn't move.
        LONG y = 60;
        for (const char16_t* psz : {u"SAI_A", u"SAI_B", u"SAI_C", u"SAI_D"}) {
            EXPECT_EQ(rcDe(psz).top, y);
            y += 34;
        }
        EXPECT_EQ(rcDe(u"SAI_E").top, 230);
        EXPECT_EQ(rcDe(u"BTN_Valider").top, 320);
        // Both controls are added while the first layout is active, then looked for in the narrow
        // one, where they have to have the same top.
        ASSERT_EQ(sLance("ActiveAgencement(0)\nAjouteChamp(3, Rect(16,350,144,370), \"LIB_Pied\")\n"
                         "AjouteChamp(2, Rect(180,280,470,304), \"SAI_F\")\nActiveAgencement(1)"),
                  "");
        EXPECT_EQ(rcDe(u"LIB_Pied").top, 350);
        EXPECT_EQ(rcDe(u"SAI_F").top, 280);
    }
}

TEST_F(CBandes, AWindowThatGrowsKeepsTheMarginBelowItsControls)
{
    // The band text carries three controls here: a title, a side panel that begins below it, and a
    // table between the fields and the button.
    CreeForm("FEN_A", "AjouteChamp(3, Rect(0,0,700,30), \"LIB_Tete\")\nAjouteChamp(20, Rect(0,30,24,300), \"COTE\")\n"
                      "AjouteChamp(9, Rect(30,86,680,246), \"TABLE_C\")");
    // Taken before the caption grows. The button has to move down from 256, and the window has to
    // grow by as much for the margin to stay.
    const LONG nMarge = tailleClient().cy - rcDe(u"BTN_Valider").bottom;
    ASSERT_EQ(sLance(PLUS_DE_LIGNES), "");
    EXPECT_GT(rcDe(u"BTN_Valider").top, 256);
    EXPECT_EQ(tailleClient().cy - rcDe(u"BTN_Valider").bottom, nMarge);
    EXPECT_NEAR(rcDe(u"COTE").bottom, tailleClient().cy, 2) << "a side panel below a title";
}

TEST_F(CBandes, ASidePanelIsAsHighAsTheWindowThatGrowsForItsTabsWhereOneLayoutIsNarrow)
{
    // The tab control holds two rows of two fields. In a layout 440 wide they don't fit side by
    // side, so the tab needs more height, and the window with it.
    ASSERT_EQ(sLance(R"(CreeFenetre("FEN_A")
ChangeTailleFenetre(Size(700,232), 0)
AjouteChamp(20, Rect(0,0,120,202), "PANNEAU")
AjouteChamp(16, Rect(136,16,684,186), "ONG_A")
AjouteChamp(2, Rect(152,56,400,80), "SAI_A", 0, "ONG_A")
AjouteChamp(2, Rect(420,56,668,80), "SAI_B", 0, "ONG_A")
AjouteChamp(2, Rect(152,96,400,120), "SAI_C", 0, "ONG_A")
AjouteChamp(2, Rect(420,96,668,120), "SAI_D", 0, "ONG_A"))"),
              "");
    ASSERT_NE(clDoc().CreeAgencementPourFormat(clObjet().pGetPlateforme(), 0), 0u);
    // Both actions run in the same window: the second goes back to the first layout after the
    // narrow one has changed the window, and the panel has to reach the bottom there too.
    for (const char* pszAction : {"ActiveAgencement(1)\nChangeTailleFenetre(Size(440,232), 2)", "ActiveAgencement(0)"})
    {
        ASSERT_EQ(sLance(pszAction), "");
        EXPECT_NEAR(rcDe(u"PANNEAU").bottom, tailleClient().cy, 2) << pszAction;
    }
}
