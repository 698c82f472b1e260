// Pies, and the values and names that stand in charts.
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>
#include <tuple>
#include <utility>

// Puts charts with known values into a small window, photographs it, and judges by pixel colours
// and zone rectangles where values, names, legends and titles stand. A test builds a CMaquette,
// gets a chart from it, changes settings, and only then takes a CPhoto, which holds the state of
// that moment. Zones are relative to the chart and photos to the window, so the chart's offset of
// 10 has to be added where the two meet. Several tests compare two pictures that differ in one
// setting or text instead of relying on exact pixel counts.
TEST(DessinVivant, AYearsMonthsCanBeToldApartInAPie)
{
    constexpr int SECTEURS = 0, MOIS = 12;
    for (const int nLegende : {1, 4}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
        PoseSeries(clGraphe, {std::nullopt});
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, SECTEURS);
        clGraphe.FixeReglage(PROP_ATTLEGENDE, nLegende);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"jan;fév;mar;avr;mai;juin;juil;août;sept;oct;nov;déc\n"
                                                    u"1;1;1;1;1;1;1;1;1;1;1;1");
        RECT rcLegende, rc;
        EXPECT_TRUE(clGraphe.bGetRectZone(ZONE_LEGENDE, -1, rcLegende)) << "in several columns or lines";
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::set<COLORREF> tabCouleurs;
        // One pixel is taken from the middle of each month's sector, a third of the zone's shorter
        // side away from the centre, so between centre and rim. Angles run clockwise from the top,
        // hence the sine for x and the subtracted cosine for y: month 0 lies at 15 degrees, month
        // 3 at 105.
        for (int i = 0; i < MOIS; ++i) {
            const double d = (i + .5) * 2 * std::numbers::pi / MOIS,
                         dRayon = std::min(rc.nLargeur(), rc.nHauteur()) / 3.;
            tabCouleurs.insert(clPhoto.clEn(10 + (rc.left + rc.right) / 2 + static_cast<int>(dRayon * std::sin(d)),
                                            10 + (rc.top + rc.bottom) / 2 - static_cast<int>(dRayon * std::cos(d))));
        }
        // A set drops duplicates, so a size of 12 means that no two months share a colour.
        EXPECT_EQ(std::ssize(tabCouleurs), MOIS);
    }
}

// Half on them, half on the ground they would be lost in a dark window.
TEST(DessinVivant, LabelsStandOnTheirPartsOrBesideThem)
{
    constexpr int ANNEAUX = 36, PYRAMIDE = 39;
    for (const int nType : {ANNEAUX, PYRAMIDE}) {
        CMaquette clMaquette({220, 220});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, std::vector<std::optional<COLORREF>>(3));
        clGraphe.FixeTaille({190, 160});
        // Measured once and used for both photos, so that tabSans[i] and tabAvec[i] are the same
        // pixel.
        RECT rc = rcZone(clGraphe, ZONE_TRACE);
        OffsetRect(&rc, 10, 10);
        if (nType == PYRAMIDE) rc.bottom = rc.top + rc.nHauteur() / 6; // its top
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 0);
        const std::vector<COLORREF> tabSans = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        const std::vector<COLORREF> tabAvec = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
        int nSurFond = 0, nSurParts = 0;
        // A pixel that changed belongs to a label. The colour it had without labels tells what the
        // label covers: white is the ground, anything else a part of the chart.
        for (std::size_t i = 0; i < tabSans.size(); ++i)
            if (tabSans[i] != tabAvec[i]) ++(tabSans[i] == RGB(255, 255, 255) ? nSurFond : nSurParts);
        // Both directions are checked: at the top of the pyramid at most 10 changed pixels may lie
        // on parts, and for the rings at most 10 on the ground.
        EXPECT_EQ(nSurFond > 10, nType == PYRAMIDE);
        EXPECT_EQ(nSurParts > 10, nType == ANNEAUX);
    }
}

// The value 0 leaves the whole circle to the other sector. A border from the centre to where that
// sector starts would show as a second colour.
TEST(DessinVivant, AWholeDiscHasNoLineFromItsMiddle)
{
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b\n5;0");
    const POINT pt = ptMilieu(rcZone(clGraphe, ZONE_TRACE));
    // 10 isn't added to the point here, so in the photo the strip reaches from 10 pixels left of
    // the centre to 10 right of it, and from 50 above to 30 below. A line going straight up from
    // the centre would cross it.
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({pt.x, pt.y - 40, pt.x + 20, pt.y + 40}), 1U);
}

// A second column would make the legend wider, so equal widths at both heights show that the low
// chart doesn't wrap its five names.
TEST(DessinVivant, TheLegendOfASmallPieStaysInOneColumn)
{
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"Pommes;Conférences;Mirabelles;Quetsches;Cerises\n1;1;1;1;1");
    LONG tabLargeurs[2];
    for (const LONG nHaut : {98, 150}) {
        clGraphe.FixeTaille({280, nHaut});
        RECT rc;
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_LEGENDE, -1, rc));
        // The comparison serves as index: 0 for the height of 98, 1 for 150.
        tabLargeurs[nHaut == 150] = rc.nLargeur();
    }
    EXPECT_EQ(tabLargeurs[0], tabLargeurs[1]);
}

TEST(DessinVivant, ValuesAroundAPieCanBeReadOnADarkGround)
{
    constexpr int SECTEURS = 0;
    constexpr COLORREF SOMBRE = RGB(30, 32, 40);
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, SECTEURS, {RGB(255, 0, 0)});
    clGraphe.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(SOMBRE)));
    clGraphe.FixeReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES, 1);
    // It sets the labels itself before it takes the photo, so the result doesn't depend on which
    // argument of EXPECT_GT is evaluated first, an order that C++ leaves open.
    const auto nBlancs = [&](int nEtiquettes) {
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, nEtiquettes);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 60, 330, 250}, RGB(255, 255, 255));
    };
    EXPECT_GT(nBlancs(1), nBlancs(0));
}

TEST(DessinVivant, TheNamesAroundASurfaceAreReadOnAPicture)
{
    constexpr int SURFACE = 34;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, SURFACE, {std::nullopt, std::nullopt});
    clGraphe.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {320, 240}).c_str()));
    // One pure white pixel is enough. The area starts at row 60 and stays two pixels inside the
    // chart's sides, so that neither its upper part nor its rim can supply it.
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({12, 60, 328, 248}, RGB(255, 255, 255)), 0);
}

TEST(DessinVivant, TheOuterOneOfManyRingsCanBeSeen)
{
    constexpr int ANNEAUX = 36, SERIES = 8, BORD = 8, CLAIR = 215;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    PoseSeries(clGraphe, std::vector<std::optional<COLORREF>>(SERIES));
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, ANNEAUX);
    std::u16string sValeurs = u"A;B;C;D";
    // Four equal values cut a ring into quarters, so the diagonals tested below run through the
    // middle of a quarter and not along a cut.
    for (int i = 0; i < SERIES; ++i) sValeurs += u"\n1;1;1;1";
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(sValeurs.c_str()));
    RECT rc;
    ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The points lie 8 pixels inside the rim of the largest circle that fits the zone. Dividing by
    // the root of 2 turns that radius into equal steps in x and y: for a side of 200, 100 - 8 = 92
    // gives 65 to the side and 65 up or down.
    const double d = (std::min(rc.nLargeur(), rc.nHauteur()) / 2. - BORD) / std::numbers::sqrt2;
    for (const auto& [x, y] : {std::pair{d, d}, {d, -d}, {-d, d}, {-d, -d}}) {
        const COLORREF cl = clPhoto.clEn(10 + (rc.left + rc.right) / 2 + static_cast<int>(x),
                                         10 + (rc.top + rc.bottom) / 2 + static_cast<int>(y));
        // White has 255 in its lowest channel and fails, as does a very light grey. A strong
        // colour passes because at least one of its channels is low.
        EXPECT_LT(std::min({GetRValue(cl), GetGValue(cl), GetBValue(cl)}), CLAIR);
    }
}

TEST(DessinVivant, LabelsThatAreWiderThanTheirSectorStandBesideIt)
{
    constexpr int SECTEURS = 0, BEIGNET = 23;
    // Ten equal values give sectors of 36 degrees. At a height of 250 the long format is expected
    // to push the labels out of them, for a pie as for a ring, but not at a height of 90.
    for (const auto& [nType, nHaut, bDehors] :
         {std::tuple{SECTEURS, 250, true}, {BEIGNET, 250, true}, {SECTEURS, 90, false}})
    {
        int tabFonds[2]; // how much is seen beside the disc: small ones stay as large as they are
        for (const bool bLong : {false, true}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeTaille({320, nHaut});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, bLong ? u"999 999,00 €" : u"9 999");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n1100;1100;1100;1100;1100;1100;1100;1100;1100;1100");
            tabFonds[bLong] =
                CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 10 + nHaut}, 0xFFFFFF);
        }
        // Labels beside the disc take room from it, and more white is seen. Where bDehors is false
        // the same comparison has to fail, so the long format may not cost the small disc its
        // size.
        EXPECT_EQ(tabFonds[1] > tabFonds[0] + 3000, bDehors) << nType << ", " << nHaut;
    }
}

TEST(DessinVivant, LabelsOfEveryRoundChartShowTheValuesThatWereChosen)
{
    for (const int nType : {0, 23, 26, 33, 36}) {
        std::set<std::vector<COLORREF>> tabPixels;
        // The second and third picture differ only in the sign of 150. Labels made from the size
        // of a sector alone, or from a value without its sign, could come out alike.
        for (const auto& [pszFormat, pszValeurs] :
             {std::pair{u"", u"a;b\n150;250"}, {u"999 999", u"a;b\n150;250"}, {u"999 999", u"a;b\n-150;250"}})
        {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, pszFormat);
            tabPixels.insert(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250}));
        }
        // Equal pictures fall together in the set, so 3 means that no two of them are the same.
        EXPECT_EQ(tabPixels.size(), 3U) << "type " << nType;
    }
}

TEST(DessinVivant, BubblesBesideAMissingOneAndThinSlicesHaveTheirLabelsWhereTheseAreWanted)
{
    constexpr int SECTEURS = 0, BULLES = 32;
    // For the bubbles the labels themselves are switched, with the value of b missing between two
    // others. For the pies the labels stay on and only the permission to overlap changes: once
    // with a slice of 1 percent, or 3.6 degrees, once with sixteen slices of 22.5 degrees.
    for (const auto& [nType, nReglage, pszValeurs] :
         {std::tuple{BULLES, PROP_ATTETIQUETTES, u"a;b;c\n30;;80"},
          {SECTEURS, PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, u"a;b\n99;1"},
          {SECTEURS, PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, u"a;b;c;d;e;f;g;h\n1;1;1;1;1;1;1;1;1;1;1;1;1;1;1;1"}})
    {
        std::vector<COLORREF> tabPixels[2];
        for (const bool bVoulues : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            // This has to come after the line above: for the bubbles nReglage is that same
            // setting, and the value set last counts.
            clGraphe.FixeReglage(nReglage, int{bVoulues});
            clGraphe.FixeReglage(PROP_ATTFORMATPOURCENTAGE, u"999,9999 %"); // wide enough to lie over each other
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
            tabPixels[bVoulues] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250});
        }
        EXPECT_NE(tabPixels[0], tabPixels[1]) << nType;
    }
}

// The label of -10, the lowest value, is the one that could run into the names. The names are
// photographed without and with values and must not change by a pixel.
TEST(DessinVivant, TheLowestValueLeavesTheNamesBelowItFree)
{
    constexpr int BARRES = 1, COURBE = 2, NOMS = 14;
    for (const int nType : {BARRES, COURBE}) {
        std::vector<COLORREF> tabNoms[2];
        for (const bool bValeurs : {false, true}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n12;-10;30");
            if (bValeurs) clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            RECT rc;
            ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
            // The strip holds the last 14 rows of the zone over the chart's full width. Its bottom
            // is measured after the format was set, so it fits the layout that is photographed.
            tabNoms[bValeurs] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE)
                                    .tabEn({10, 10 + rc.bottom - NOMS, 330, 10 + rc.bottom});
        }
        EXPECT_TRUE(tabNoms[0] == tabNoms[1]) << nType;
    }
}

// The text always holds three rows of values, while the number of series grows from 1 to 3. Each
// further series must add red text, and because nAvant starts at 0 the first one must show some as
// well.
TEST(DessinVivant, APyramidWritesTheValuesOfAllItsSeries)
{
    constexpr int HISTOCOMPARATIF = 40;
    constexpr COLORREF PALE = RGB(255, 240, 220);
    int nAvant = 0;
    for (const std::size_t nSeries : {1, 2, 3}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe =
            clPoseGraphe(clMaquette, HISTOCOMPARATIF, std::vector<std::optional<COLORREF>>(nSeries, PALE));
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n92\n40\n75");
        // A COLORREF keeps red in its lowest byte, so 255 is pure red. The pale bars leave the
        // letters as the strong red to be counted.
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        const int nRouges = nCompteRouges(clMaquette, {10, 10, 330, 250});
        EXPECT_GT(nRouges, nAvant) << nSeries;
        nAvant = nRouges;
    }
}

TEST(DessinVivant, ValuesSideBySideAreAllSeenWithAGapBetweenThem)
{
    constexpr int BARRES = 1, COURBE = 2, COUCHES = 27, BULLES = 32;
    // Red columns that are at most this far apart count as one label.
    constexpr LONG ECART = 4; // more than between the digits of one
    for (const auto& [nType, nRelief] :
         {std::pair{BARRES, 0}, {BARRES, 50}, {COURBE, 0}, {COURBE, 50}, {COUCHES, 0}, {COUCHES, 50}, {BULLES, 0}})
    {
        SCOPED_TRACE(testing::Message() << nType << ", " << nRelief);
        const int nSeries = nType == COURBE ? 1 : 2; // values of two equal ones stand above and below the line
        // The first entry measures a single label as the yardstick, the second the chart with four
        // values per series.
        int tabEncre[2] = {};
        LONG tabLargeurs[2] = {};
        for (const bool bToutes : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(
                clMaquette, nType, std::vector<std::optional<COLORREF>>(bToutes ? nSeries : 1, RGB(230, 240, 255)));
            clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, bToutes ? u"a;b;c;d\n99;99;99;99\n99;99;99;99" : u"a\n99");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            LONG nDebut = 0, nFin = 0;
            for (LONG x = 10; x < 330; ++x)
                for (LONG y = 10; y < 250; ++y) {
                    // Red minus green weighs a pixel by how red it is, so that soft edges of
                    // letters count in part. White and greys give 0 and the bars 230 - 240 = -10,
                    // and both are skipped.
                    const int nRouge = GetRValue(clPhoto.clEn(x, y)) - GetGValue(clPhoto.clEn(x, y));
                    if (nRouge <= 0) continue;
                    tabEncre[bToutes] += nRouge;
                    // Columns are read from left to right, and a new run starts after a gap of
                    // more than 4. With red in columns 50 to 60 and 70 to 80, column 70 is beyond
                    // 60 + 4, so two runs of width 10 are found and not one of 30.
                    if (x > nFin + ECART) nDebut = x;
                    nFin = x;
                    tabLargeurs[bToutes] = std::max(tabLargeurs[bToutes], nFin - nDebut);
                }
        }
        // Two series of four values need eight times the ink of one label. The tolerance is half a
        // label: if one measures 1000, 8000 is expected, and 7000 with one missing fails.
        EXPECT_NEAR(tabEncre[1], 4 * nSeries * tabEncre[0], tabEncre[0] / 2);
        // The widest run may be only as wide as a single label. Two neighbours that touch would
        // merge into a run of about twice that width.
        EXPECT_NEAR(tabLargeurs[1], tabLargeurs[0], 2);
    }
}

TEST(DessinVivant, AValueBelowALineInReliefStandsBelowItsPoint)
{
    constexpr int COURBE = 2;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU});
    clGraphe.FixeReglage(PROP_ATTPROFONDEUR, 50);
    clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999");
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n-8");
    clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    double dPoint = 0, dValeur = 0; // how far to the right
    int nPoint = 0, nValeur = 0;
    for (int y = 11; y < 249; ++y)
        for (int x = 11; x < 329; ++x) {
            const COLORREF cl = clPhoto.clEn(x, y);
            // A channel has to lead by more than 80, which leaves out greys and faint edges. The
            // sums below then gather x only for pixels that qualify.
            const bool bPoint = GetBValue(cl) > GetRValue(cl) + 80, bValeur = GetRValue(cl) > GetBValue(cl) + 80;
            nPoint += bPoint;
            nValeur += bValeur;
            dPoint += bPoint * x;
            dValeur += bValeur * x;
        }
    // The mean column of the red pixels is compared with that of the blue ones. If either colour
    // is absent, 0 / 0 in floating point gives NaN and the check fails.
    EXPECT_NEAR(dValeur / nValeur, dPoint / nPoint, 4);
}

// The bars give the picture of an undisturbed title. With the same title and value, a bubble
// scaled to 200 must leave those pixels exactly as they are.
TEST(DessinVivant, TheLargestBubbleLeavesTheTitleFree)
{
    constexpr int BARRES = 1, BULLES = 32;
    std::vector<COLORREF> tabTitres[2];
    for (const int nType : {BARRES, BULLES}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(0, 0, 255)});
        clGraphe.bEcritPropriete(PROP_TITRE, CAny(u"Ventes"));
        clGraphe.FixeReglage(PROP_ATTECHELLEBULLE, 200);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n99");
        RECT rc = rcZone(clGraphe, ZONE_TITREGRAPHE);
        OffsetRect(&rc, 10, 10);
        tabTitres[nType == BULLES] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
    }
    EXPECT_TRUE(tabTitres[0] == tabTitres[1]);
}

TEST(DessinVivant, ValuesStandWhereNoLineCrossesThem)
{
    constexpr int COURBE = 2;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    // First a valley, where the line rises on both sides of the 5, then two lines that run close
    // together, so that a value of one may meet the other.
    for (const char16_t* pszValeurs : {u"a;b;c\n60;5;70", u"a;b;c\n60;62;64\n65;65;65"}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU, BLEU});
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999,99");
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int nLettres = 0, nBarrees = 0;
        for (int y = 11; y < 249; y++)
            for (int x = 11; x < 329; x++) {
                if (GetRValue(clPhoto.clEn(x, y)) - GetBValue(clPhoto.clEn(x, y)) < 80) continue;
                nLettres++;
                nBarrees += clPhoto.bPasse(x, y, BLEU);
            }
        // Without enough letters the next check would pass for a chart that shows no values at
        // all.
        EXPECT_GT(nLettres, 20);
        EXPECT_EQ(nBarrees, 0) << s8Bits(pszValeurs);
    }
}

TEST(DessinVivant, EachPointOfASteepLineHasItsValue)
{
    int tabEncre[2] = {};
    for (const bool bTous : {false, true}) { // else every other one
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 2, {RGB(0, 0, 255)});
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999,99");
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, bTous ? u"a;b;c;d;e;f;g;h\n10;30;50;70;90;110;130;150"
                                                          : u"a;b;c;d;e;f;g;h\n10;;50;;90;;130;");
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        tabEncre[bTous] = nCompteRouges(clMaquette, {10, 10, 330, 250});
    }
    // Eight labels against four should double the ink. With one missing the ratio would be near 7
    // / 4 = 1.75, below the 1.9 asked for. The product comes before the division to keep integer
    // precision.
    EXPECT_GT(tabEncre[1], tabEncre[0] * 19 / 10);
}

// Two long names stand on both sides of the points, which are as far out as they can be.
TEST(DessinVivant, NamesAroundARadarLeaveItsPointsFree)
{
    constexpr int RADAR = 25;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    int tabBleus[2];
    for (const bool bNoms : {false, true}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, RADAR, {BLEU});
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 12);
        // The value 10 belongs to the second and fourth name, and only the width of these two
        // names changes between the charts.
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                             bNoms ? u"i;WWWWWW;i;WWWWWW\n0;10;0;10" : u"i;iiiiii;i;iiiiii\n0;10;0;10");
        tabBleus[bNoms] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, BLEU);
    }
    // The narrow names are the reference, and their points have to be visible for the comparison
    // to mean something.
    EXPECT_GT(tabBleus[0], 100);
    EXPECT_NEAR(tabBleus[1], tabBleus[0], 60);
}

TEST(DessinVivant, LabelsAroundAPieMakeRoomForEachOther)
{
    int tabRouges[2] = {};
    for (const bool bChevauchent : {false, true}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
        clGraphe.FixeTaille({200, 160});
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        clGraphe.FixeReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES, 1);
        clGraphe.FixeReglage(PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, bChevauchent);
        // Twelve values with a sum of 177: the 8 gets about 16 degrees, which is little room for
        // its label in a chart of 200 by 160.
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n12;15;9;14;16;17;12;8;15;17;19;23");
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        tabRouges[bChevauchent] = nCompteRouges(clMaquette, {10, 10, 210, 170});
    }
    // Where overlapping is allowed no label has to give way. The same amount of red without it
    // shows that labels were moved and not dropped.
    EXPECT_NEAR(tabRouges[0], tabRouges[1], 20) << "none is left out";
}

TEST(DessinVivant, TheLowestBarHasItsValueBesideIt)
{
    constexpr int BARRES = 1, COUCHES = 27;
    for (const int nType : {BARRES, COUCHES}) {
        int tabRouges[2];
        for (const bool bPerte : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 240, 220)});
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999,99 €");
            // Only the first and last of eight places are filled, so the -9 stands at the far end
            // with a label much wider than its bar. The chart without it gives the red of the 38
            // alone.
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                                 bPerte ? u"a;b;c;d;e;f;g;h\n38;;;;;;;-9" : u"a;b;c;d;e;f;g;h\n38;;;;;;;");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            tabRouges[bPerte] = nCompteRouges(clMaquette, {10, 10, 330, 250});
        }
        EXPECT_GT(tabRouges[1], tabRouges[0] + 20) << nType;
    }
}

TEST(DessinVivant, NarrowBarsHaveAllTheirValues)
{
    constexpr int BARRES = 1, HISTOEMPILE = 9;
    constexpr COLORREF PALE = RGB(255, 240, 220);
    // The second series has no room for its own.
    for (const auto& [nType, nSeries] : {std::pair{BARRES, 1}, {HISTOEMPILE, 1}, {HISTOEMPILE, 2}}) {
        int tabRouges[2];
        for (const bool bDouze : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe =
                clPoseGraphe(clMaquette, nType, std::vector<std::optional<COLORREF>>(bDouze ? nSeries : 1, PALE));
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            // Values are given for two series in the long text, and nSeries decides how many
            // series the chart has. The short text with three values is the yardstick.
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                                 bDouze ? u"a\n888;888;888;888;888;888;888;888;888;888;888;888\n8;8;8;8;8;8;8;8;8;8;8;8"
                                        : u"a\n888;888;888");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            tabRouges[bDouze] = nCompteRouges(clMaquette, {10, 10, 330, 250});
        }
        // Twelve labels hold four times the ink of three. More than three times means that over
        // nine of the twelve are there.
        EXPECT_GT(tabRouges[1], 3 * tabRouges[0]) << nType << " " << nSeries;
    }
}
