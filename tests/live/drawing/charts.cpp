// Charts, organisation charts and tree maps: their kinds, series, lines and legends.
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/charts/chart_types.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/chart_series.h"
#include "tests/live/drawing/drawn_window.h"

#include <algorithm>
#include <set>
#include <tuple>
#include <utility>

// Draws charts, organisation charts, tree maps and a few other controls and checks in photos that
// settings, types, series and texts have the effect they should, or none. Controls come from
// CMaquette::clAjoute or clPoseGraphe, are changed through settings, properties or their style,
// and are compared by pixels or by the rectangles of their zones. PoseSeriesDeTypes serves the
// tests whose series have types of their own. Where two states of one control are compared, the
// first photo or rectangle has to be taken before the setting changes, since the control keeps
// what was set earlier.
TEST(DessinVivant, WhatIsChosenForAChartOrATimeScaleIsSeen)
{
    constexpr struct
    {
        // In order: the kind of control, the setting that is tried, the value it gets, and the
        // kind of chart. Rows without a fourth number get 0 for it.
        int nType, nReglage, nValeur, nGraphe = 0;
    } CAS[] = {{86, 10072, 1},      // arrows of an organisation chart
               {33, 10217, 1},      // labels of a pie
               {33, 10344, 12},     // its parts stand apart
               {33, 10367, 1},      // round corners of its legend
               {33, 10217, 1, 25},  // the names around a radar
               {33, 10217, 1, 33},  // the shares on a funnel
               {33, 10334, 1},      // light falls on them
               {33, 10324, 1, 1},   // bars whose borders have their own colour
               {33, 10269, 0, 2},   // lines with steps
               {33, 10218, 9, 1},   // values over bars
               {33, 10218, 9, 2},   // and over the points of a line
               {33, 10337, 3, 1},   // upright graduations
               {33, 10339, 2, 2},   // a line without its first value
               {33, 10423, 1, 2},   // the same, with room for it
               {33, 10208, 0, 25},  // a radar without its web
               {33, 10211, 9, 25},  // the points of its lines
               {33, 10211, 9, 24},  // and those of an area
               {33, 10366, 1, 32},  // bubbles whose values give the radius
               {33, 10420, 50, 33}, // the spout of a funnel
               {33, 10424, 1, 33},  // a funnel whose values give the area
               {33, 10447, 1, 34},  // the mesh of a surface
               {33, 10442, 30, 34}, // one that is turned
               {33, 10444, 1, 38},  // the floor below points in space
               {33, 10201, 5, 38},  // the title of an axis there
               {33, 10342, 2, 34},  // a surface without its last series
               {33, 10218, 9, 37},  // values in a heat map
               {33, 10326, 60, 36}, // the hole in the middle of rings
               {33, 10210, 1, 32},  // bubbles with a gradient
               {33, 10214, 50, 6},  // candles that stand apart
               {23, 10413, 1},      // zoom buttons of a page
               {80, 10393, 1},      // buttons that change the period
               {80, 10415, 1},      // week numbers
               {80, 10464, 1},      // a band for whole days
               {80, 10478, 1},      // resources that fill the control
               {99, 10378, 7},      // milliseconds
               {92, 10413, 1}};     // zoom buttons of a map
    for (const auto& st : CAS) {
        CMaquette cl({340, 260});
        IObjetVivant& clChamp = cl.clAjoute(st.nType, {10, 10, 330, 250});
        for (const char16_t* psz : {u"A", u"B"})
            if (IObjetVivant* pclItem = clChamp.pCreeDans(eListeVivante::ITEMS, -1)) {
                CMaquette::Texte(*pclItem, 5, psz);
                pclItem->pCreeDans(eListeVivante::ITEMS, -1);
            }
        clChamp.FixeReglage(PROP_ATTTYPEGRAPHE, st.nGraphe);
        // A legend with a red ground has an outline to be seen, without which the case of its
        // round corners might show no difference.
        if (st.nType == TYPE_GRAPHE)
            clAdopte(clChamp.pGetApparence())->EcritAttribut(PARTIE_LEGENDE, ATTRIBUT_COULEURFOND, 0, CAny(255));
        const CPhoto clAvant(*cl, 100);
        // Changed on the same control between the two photos, so nothing but this setting can
        // account for a difference.
        clChamp.FixeReglage(st.nReglage, st.nValeur);
        const CPhoto clApres(*cl, 100);
        bool bChange = false;
        // i runs through the window row by row: 341 is column 1 of row 1. The loop ends at the
        // first pixel that differs.
        for (int i = 0; i < 340 * 260 && !bChange; ++i)
            bChange = clAvant.clEn(i % 340, i / 340) != clApres.clEn(i % 340, i / 340);
        EXPECT_TRUE(bChange) << st.nType << " " << st.nReglage;
    }
}

// Checks bSansEffetGraphe against the drawing: what it calls without effect for a kind of chart
// must not change a pixel when set to 1. The reverse isn't checked, so a setting that it wrongly
// leaves out goes unnoticed here.
TEST(DessinVivant, WhatAKindOfChartDoesntOfferWouldChangeNothing)
{
    constexpr int NB_TYPES = 41;
    for (int nType = 0; nType < NB_TYPES; ++nType) {
        // Builds a new chart for each photo, so settings tried before can't add up. 0 means that
        // no setting is tried, which gives the reference picture.
        const auto Photo = [=](int nReglage) {
            CMaquette clMaquette({200, 190});
            IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {0, 0, 200, 150});
            clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nType);
            clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
            if (nReglage) clGraphe.FixeReglage(nReglage, 1);
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 200, 150});
        };
        const std::vector<COLORREF> tabSans = Photo(0);
        // Relies on the settings of charts having consecutive numbers between these two. One that
        // is added outside this range isn't tried.
        for (int nReglage = PROP_ATTTITREAXEX; nReglage <= PROP_ATTREPEREGRAPHEORTHONORME; ++nReglage)
            if (bSansEffetGraphe(nType, nReglage)) {
                EXPECT_TRUE(Photo(nReglage) == tabSans) << nType << " " << nReglage;
            }
    }
}

TEST(DessinVivant, ChartsOfOldFilesAreDrawnAsTheirDescriptionNamesThem)
{
    // Each pair holds an old kind and the one whose picture it must match, pixel for pixel.
    constexpr std::pair<int, int> MEMES[] = {{3, 0}, {10, 0}, {31, 17}, {4, 1}}; // pies, a pie in space, bars
    CMaquette cl({340, 260});
    IObjetVivant& clGraphe = cl.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    // The same chart changes its kind from photo to photo, so everything else about it is equal in
    // both pictures.
    const auto Photo = [&](int nGenre) {
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nGenre);
        return CPhoto(*cl, 100);
    };
    for (const auto& [nAncien, nNouveau] : MEMES) {
        const CPhoto clAncien = Photo(nAncien), clNouveau = Photo(nNouveau);
        int nEcarts = 0;
        for (int i = 0; i < 340 * 260; ++i)
            nEcarts += clAncien.clEn(i % 340, i / 340) != clNouveau.clEn(i % 340, i / 340);
        EXPECT_EQ(nEcarts, 0) << nAncien;
    }
}

TEST(DessinVivant, EveryFigureThatIsFilledMayHaveAGradient)
{
    constexpr int SECTEURS = 0, BARRES = 1, NUANCES = 30;
    for (const auto& [nType, nRelief] : {std::pair{SECTEURS, 0}, {BARRES, 0}, {SECTEURS, 50}, {BARRES, 50}}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 0, 0)});
        clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
        const auto nCouleurs = [&] { return CPhoto(*clMaquette, 100).nCouleurs({10, 10, 330, 250}); };
        const std::size_t nAvant = nCouleurs();
        clGraphe.FixeReglage(PROP_ATTDEGRADE, 1);
        // Colours are counted before and after instead of against a fixed number, because soft
        // edges and the shades of relief already give several without a gradient.
        EXPECT_GT(nCouleurs(), nAvant + NUANCES) << nType << ", " << nRelief;
    }
}

TEST(DessinVivant, ValuesThatWereReadAreNotInvented)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {ROUGE});
    // The first text has only names, the second also a row of values in which both are empty.
    for (const char16_t* psz : {u"Lyon;Metz", u"Lyon;Metz\n;"}) {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(psz));
        // The names take up 9 characters, so index 9 is the closing zero of the first text and the
        // line break of the second.
        const bool bLues = psz[9] != 0;
        // With names alone the chart still shows red bars. Once a row of values was read, even an
        // empty one, not a single red pixel may appear.
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, ROUGE) == 0, bLues);
    }
}

TEST(DessinVivant, WhatPartsADarkChartDoesntGlare)
{
    constexpr int BARRES = 1, DAMIER = 37, SOMBRE = RGB(30, 32, 40);
    constexpr COLORREF BLANC = RGB(255, 255, 255), ZOOM = RGB(190, 205, 222);
    // Each kind is paired with the light colour that is looked for in it: the bars with that of
    // ZOOM, the heat map with white.
    for (const auto& [nType, cl] : {std::pair{BARRES, ZOOM}, {DAMIER, BLANC}}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt, std::nullopt});
        clGraphe.FixeReglage(PROP_TAILLEZOOMX, 20);
        const auto nVus = [&] {
            // The area stays two pixels inside the chart, because the window around it remains
            // light and would spoil the count of 0.
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({12, 12, 328, 248}, cl);
        };
        // First the colour has to be there on the usual ground, or its absence on the dark one
        // would prove nothing.
        EXPECT_GT(nVus(), 100) << nType;
        clGraphe.bEcritPropriete(PROP_COULEURFOND, CAny(SOMBRE));
        EXPECT_EQ(nVus(), 0) << nType;
    }
}

TEST(DessinVivant, TitleAndLegendPlacedByHandFollowTheSizeOfTheChartAndTheirTexts)
{
    constexpr SIZE TAILLE{400, 300};
    CMaquette clMaquette({640, 480});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GRAPHE, {0, 0, TAILLE.cx, TAILLE.cy});
    PoseSeries(cl, {std::nullopt, std::nullopt});
    cl.bEcritPropriete(PROP_TITRE, CAny(u"Ventes"));
    // Returns the zone moved back by the shift that is expected, so that a zone which moved
    // correctly equals the one recorded before. It hides the helper of the same name within this
    // test.
    const auto rcZone = [&](int nZone, LONG dx = 0, LONG dy = 0) {
        RECT rc{};
        cl.bGetRectZone(nZone, -1, rc);
        OffsetRect(&rc, -dx, -dy);
        return rc;
    };
    // Recorded while the chart still places both by itself. These rectangles then become the
    // positions set by hand.
    const RECT rcTitre = rcZone(ZONE_TITREGRAPHE), rcLegende = rcZone(ZONE_LEGENDE);
    cl.FixeReglage(PROP_ATTPOSITIONNEMENTMANUEL, 1);
    cl.FixeReglage(PROP_ATTLARGEURREF, TAILLE.cx);
    cl.FixeReglage(PROP_ATTHAUTEURREF, TAILLE.cy);
    // The four settings from PROP_ATTTITREY on, and likewise from PROP_ATTLEGENDEY, have
    // consecutive numbers in the order top, height, left, width. The list of values must keep that
    // order, as i only counts upwards.
    for (const auto& [nReglage, rc] : {std::pair(PROP_ATTTITREY, rcTitre), std::pair(PROP_ATTLEGENDEY, rcLegende)})
        for (int i = 0; const LONG n : {rc.top, rc.nHauteur(), rc.left, rc.nLargeur()})
            cl.FixeReglage(nReglage + i++, static_cast<int>(n));
    // The first size is that of the reference and shows that placing by hand alone moves nothing.
    // The others make the chart larger and smaller.
    for (const SIZE plus : {SIZE{0, 0}, SIZE{200, 100}, SIZE{-200, -100}}) {
        cl.FixeTaille({TAILLE.cx + plus.cx, TAILLE.cy + plus.cy});
        // The title keeps its top and moves by half of the added width, so it stays centred: 200
        // more pixels move it by 100.
        EXPECT_EQ(rcZone(ZONE_TITREGRAPHE, plus.cx / 2), rcTitre);
        // The legend follows the right side by the full width and the middle of the height by
        // half: 200 by 100 more pixels move it 200 to the right and 50 down.
        EXPECT_EQ(rcZone(ZONE_LEGENDE, plus.cx, plus.cy / 2), rcLegende);
    }
    cl.FixeTaille(TAILLE);
    cl.bEcritPropriete(PROP_TITRE, CAny(u"Ventes de toutes les régions"));
    const RECT rc = rcZone(ZONE_TITREGRAPHE);
    // A longer title gets a wider zone than the one that was set by hand, and it grows to both
    // sides. Left plus right is twice the middle, so the tolerance of 2 lets the middle move by
    // one pixel.
    EXPECT_GT(rc.nLargeur(), rcTitre.nLargeur() + 50);
    EXPECT_NEAR(rc.left + rc.right, rcTitre.left + rcTitre.right, 2);
}

// It has an end: what lies below a hill is the ground.
TEST(DessinVivant, ASmoothLineInReliefIsARibbon)
{
    constexpr int COURBE = 2;
    for (const int nLisse : {0, 1}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {RGB(255, 0, 0)});
        clGraphe.FixeReglage(PROP_ATTLISSAGE, nLisse);
        clGraphe.FixeReglage(PROP_ATTPROFONDEUR, 50);
        // Horizontal grid lines would cross the column that is examined below and break its even
        // colour.
        clGraphe.FixeReglage(PROP_ATTQUADRILLAGEY, 0);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n0;100;0");
        RECT rc;
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
        // The middle of the zone is where the second of three values stands, so this column runs
        // down from the top of the hill.
        const int x = 10 + (rc.left + rc.right) / 2;
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        const COLORREF clFond = clPhoto.clEn(x, 10 + (rc.top + rc.bottom) / 2);
        // The column is one pixel wide and 15 high, from 40 to 25 pixels above the bottom, so a
        // count of 15 means that all of it has the colour found at half height.
        EXPECT_EQ(clPhoto.nCompte({x, 10 + rc.bottom - 40, x + 1, 10 + rc.bottom - 25}, clFond), 15) << nLisse;
    }
}

TEST(DessinVivant, ExtremesInSpaceAreBoxesAndFlatOnesLines)
{
    constexpr int MINMAX = 8, MINMAX_3D = 21;
    // Builds a fresh chart for each call and counts only the first series, as the second keeps its
    // usual colour.
    const auto nRouges = [](int nType) {
        CMaquette clMaquette({340, 260});
        clPoseGraphe(clMaquette, nType, {RGB(255, 0, 0), std::nullopt});
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, RGB(255, 0, 0));
    };
    EXPECT_GT(nRouges(MINMAX), 0);
    EXPECT_GT(nRouges(MINMAX_3D), 3 * nRouges(MINMAX));
}

TEST(DessinVivant, ChartsOfEveryKindDrawIncompleteAndExtremeValues)
{
    constexpr int NB_TYPES = 41;
    // Seven texts: nothing, names without values, a single value, gaps, rows that are half empty,
    // only zeros, and numbers so far apart that a square of them would overflow a double. Zeros
    // matter where shares are divided by a sum.
    constexpr const char16_t* VALEURS[] = {
        u"", u"a\n", u"a\n5", u"a;b;c;d\n30;45;;80", u"a;b\n;7\n-3;", u"a;b\n0;0\n0;0", u"a;b;c\n-1e300;1e300;1e-300"};
    // 41 kinds with seven texts, flat and in relief, make 574 charts. The check at the end asks
    // only that a picture comes out, so what this test finds is a drawing that fails or doesn't
    // return.
    for (int nType = 0; nType < NB_TYPES; nType++)
        for (const char16_t* pszValeurs : VALEURS)
            for (const int nRelief : {0, 50}) {
                CMaquette clMaquette({200, 160});
                IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 0, 0), RGB(0, 0, 255)});
                clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
                clGraphe.FixeReglage(PROP_ATTLISSAGE, nRelief);
                clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
                clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
                EXPECT_FALSE(CPhoto(*clMaquette, 100).tabEn({10, 10, 190, 150}).empty());
            }
}

TEST(DessinVivant, TheLegendHasOnlyColoursThatAreInTheChart)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0), VERT = RGB(0, 255, 0);
    // The flag tells whether the colour of the second series may be seen. Bars use it, the other
    // two kinds don't, so it mustn't turn up in their legend either.
    constexpr std::pair<int, bool> CAS[] = {{1, true}, {6, false}, {37, false}}; // bars, candlesticks, heat map
    for (const auto& [nType, bVert] : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {ROUGE, VERT});
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, VERT) > 0, bVert) << nType;
    }
}

TEST(DessinVivant, SeriesWithoutATitleAreNamedInTheLanguageOfTheWindow)
{
    constexpr int BARRES = 1, ANGLAIS = 2;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {std::nullopt});
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
    const LONG nSerie = rcZone(clGraphe, ZONE_LEGENDE).nLargeur();
    clGraphe.FixeReglage(REGLAGE_LANGUEDATES, ANGLAIS);
    // The English name is longer than the French one, so the legend has to widen when the language
    // changes.
    EXPECT_GT(rcZone(clGraphe, ZONE_LEGENDE).nLargeur(), nSerie) << "Series";
}

TEST(DessinVivant, OnADenseScreenLinesAndSignsOfChartsAreAsLargeAsTheirTexts)
{
    constexpr int COURBE = 2;
    // Indexed by the scale itself, 1 or 2, so entry 0 isn't used.
    int tabRouges[3];
    for (const int n : {1, 2}) {
        CMaquette clMaquette({340 * n, 300 * n});
        // Size and percentage grow together. At scale 2 the window, the chart and what is drawn in
        // it should all be twice as large.
        clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {RGB(255, 0, 0)});
        clGraphe.FixeTaille({320 * n, 240 * n});
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n60;5;70");
        tabRouges[n] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE)
                           .nCompte({10, 10, 10 + 320 * n, 10 + 240 * n}, RGB(255, 0, 0));
    }
    // Lines twice as long and twice as thick cover four times the pixels, and lines that are only
    // longer cover twice as many. Three lies between the two.
    EXPECT_GT(tabRouges[2], 3 * tabRouges[1]) << "lines alone are only longer";
}

TEST(DessinVivant, PointsOfADashedLineAreWhole)
{
    constexpr int COURBE = 2, TIRETS = 1;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    int nTrait[2] = {};
    for (const int nType : {0, TIRETS}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {ROUGE});
        // Replaces the series that clPoseGraphe made with one of the same colour that has the line
        // type under test.
        PoseSeries(clGraphe, {ROUGE}, false, nType);
        clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 30);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n100"); // a point without a line
        nTrait[nType] = CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, ROUGE);
    }
    EXPECT_GT(nTrait[0], 0);
    // With a single value the red comes from the point alone. Equal counts show that the dashes of
    // the line don't cut into the outline of the point.
    EXPECT_EQ(nTrait[0], nTrait[TIRETS]);
}

TEST(DessinVivant, ALineOfHundredsOfValuesKeepsItsDashesAndItsOpacity)
{
    constexpr int COURBE = 2, TIRETS = 1, PALE = 120;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    std::u16string sValeurs = u"a\n50";
    // Gives 701 values on a chart 320 pixels wide, more than two for each column, so single
    // stretches of the line are shorter than a dash.
    for (int i = 0; i < 700; ++i) sValeurs += u";50";
    // The pointer fills the entries in the order of the cases: plain, dashed, translucent.
    int tabBleus[3], *pBleus = tabBleus;
    for (const auto& [nTrait, nOpacite] : {std::pair{0, -1}, {TIRETS, -1}, {0, PALE}}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU});
        PoseSeries(clGraphe, {BLEU}, false, nTrait, nOpacite);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(sValeurs.c_str()));
        *pBleus++ = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, BLEU);
    }
    EXPECT_GT(tabBleus[0], 200);
    // Dashes that start anew at each value would fill the gaps, and dashes that get lost would
    // leave too little. Between half and nine tenths of the plain line is accepted.
    EXPECT_GT(tabBleus[1], tabBleus[0] / 2);
    EXPECT_LT(tabBleus[1], tabBleus[0] * 9 / 10) << "gaps";
    // Translucent stretches that are drawn one over the other add up towards the full colour.
    // Drawn as one line, none of its pixels reaches pure blue.
    EXPECT_EQ(tabBleus[2], 0) << "where its stretches meet";
}

TEST(DessinVivant, EveryFigureOfAPaleSeriesIsPale)
{
    for (const int nType : {0, 1, 2, 5, 17, 23, 24, 25, 33, 36, 38}) { // 17: in relief
        int tabVifs[2] = {};                                           // pixels
        for (const bool bPale : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            PoseSeries(clGraphe, {RGB(255, 0, 0)}, false, 0, bPale ? 60 : -1);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n100;150;250");
            for (const COLORREF cl : CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250})) {
                // std::minmax returns copies when it gets a list, so both names stay valid after
                // this statement. The distance between highest and lowest channel tells how strong
                // a colour is: 255 for pure red, 75 for RGB(255, 180, 180), 0 for greys.
                const auto [nMini, nMaxi] = std::minmax({GetRValue(cl), GetGValue(cl), GetBValue(cl)});
                tabVifs[bPale] += nMaxi - nMini > 130;
            }
        }
        // A figure that ignores the opacity keeps its strong pixels. Less than a quarter of them
        // may remain, which leaves room for small parts such as edges.
        EXPECT_LT(4 * tabVifs[1], tabVifs[0]) << "type " << nType;
    }
}

// Those that the dialog of series colours shows as the usual ones.
TEST(DessinVivant, AChartHasTheUsualColoursOfSeries)
{
    CMaquette clMaquette;
    clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 230});
    const CPhoto clPhoto(*clMaquette, 100);
    std::set<COLORREF> tabVues;
    for (int y = 10; y < 230; ++y)
        for (int x = 10; x < 330; ++x) tabVues.insert(clPhoto.clEn(x, y));
    // Colours are compared exactly, so each of the first three must fill at least one pixel
    // without being mixed with its neighbours.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(tabVues.contains(COULEURS_SERIES_DEFAUT[i])) << i;
}

TEST(DessinVivant, TheGroundOfALinkIsThatOfItsEndsWhichGrowWithTheLine)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIENGRAPHIQUE, {0, 0, 100, 100});
    cl.bEcritPropriete(PROP_TAILLEEXTREMITES, CAny(20));
    // The link shows no red by itself, so what is counted later comes from the ground that is set
    // next.
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 100}), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    const auto nFines = nCompteRouges(clMaquette, {0, 0, 100, 100});
    EXPECT_GT(nFines, 50);
    cl.bEcritPropriete(PROP_EPAISSEURVIVANTE, CAny(8));
    // The size of the ends stays at 20, and only the line gets thicker. More red therefore means
    // that the ends grew with it.
    EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 100, 100}), nFines);
}

// Gives the chart one series for each type in the list, in that order, by writing them together
// into PROP_ATTSERIES. The tests call it after clPoseGraphe, whose own series would otherwise be
// the ones that are drawn.
static void PoseSeriesDeTypes(IObjetVivant& clGraphe, const std::vector<int>& tabTypes)
{
    CSeriesGraphe clSeries;
    for (const int nType : tabTypes) {
        // The reference leads into the series that was just added and is used only until the next
        // one is appended, so growth of the list can't leave it dangling.
        stSERIE& st =
            clSeries.m_tabSeries.emplace_back(clAdopte(pGetComposantGrapheVivant())->pCreeSerie())->stGetReglages();
        st.nTypeSource = SOURCESERIE_FICHIER;
        st.nType = nType;
    }
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    clGraphe.FixeReglage(PROP_ATTSERIES, clValeur);
}

TEST(DessinVivant, ASeriesOfBubblesHasThemInAnyChart)
{
    constexpr int COURBE = 2, NUAGE = 5, BULLES = 32;
    std::size_t tabCouleurs[2];
    for (const int nType : {NUAGE, BULLES}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {std::nullopt});
        // The chart remains one of lines and only the series says that it has bubbles, so the
        // chart's own kind can't explain the result.
        PoseSeriesDeTypes(clGraphe, {nType});
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n99");
        const RECT rc = rcZone(clGraphe, ZONE_TRACE);
        const POINT pt = ptMilieu(rc);
        // Looks at ten rows at the top of the zone, near its middle. The bubble of the only value
        // is large enough to reach them, a mere point isn't, and so the bubble brings more
        // colours.
        tabCouleurs[nType == BULLES] =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({pt.x, rc.top + 10, pt.x + 40, rc.top + 20});
    }
    EXPECT_GT(tabCouleurs[1], tabCouleurs[0]);
}

TEST(DessinVivant, PointsBeforeBarsHaveTheirValuesToo)
{
    constexpr int BARRES = 1, COURBE = 2;
    int tabRouges[2];
    for (const bool bPoints : {false, true}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {std::nullopt});
        PoseSeriesDeTypes(clGraphe, {BARRES, COURBE});
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
        // Without points the second row is there but empty, so both charts have the same series
        // and differ only in the values of the line.
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, bPoints ? u"a;b;c\n88;88;88\n44;44;44" : u"a;b;c\n88;88;88\n;;");
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        tabRouges[bPoints] = nCompteRouges(clMaquette, {10, 10, 330, 250});
    }
    // Three more labels of two digits should double the red. One alone would give 4 / 3, which is
    // below the 3 / 2 asked for.
    EXPECT_GT(tabRouges[1], tabRouges[0] * 3 / 2);
}

TEST(DessinVivant, ValuesOfWideBarsLieAlsoBelowACurve)
{
    constexpr int BARRES = 1, COURBE = 2;
    CMaquette clMaquette({620, 330});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {std::nullopt});
    clGraphe.FixeTaille({600, 280});
    PoseSeriesDeTypes(clGraphe, {BARRES, COURBE});
    clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c;d;e;f\n410000;385500;422300;398000;451200;376400\n"
                                                u"400000;400000;400000;400000;420000;420000");
    clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    RECT rc = rcZone(clGraphe, ZONE_TRACE);
    OffsetRect(&rc, 10, 10);
    EXPECT_GT(nCompteRouges(clMaquette, rc), 0);
    // Leaves out the upper third, where the bars end and their labels lie: of 240 rows the last
    // 160 are examined.
    rc.top += rc.nHauteur() / 3; // upright they would reach down there
    EXPECT_EQ(nCompteRouges(clMaquette, rc), 0);
}

TEST(DessinVivant, SeriesAreDrawnAsTheirOwnTypeSays)
{
    constexpr int HISTOGRAMME = 1, EMPILE = 9, CHANDELIER = 6, BARCHART = 7, MINMAX = 8, CASCADE = 35;
    std::set<std::vector<COLORREF>> tabDessins;
    for (const int nType : {HISTOGRAMME, EMPILE, CHANDELIER, BARCHART, MINMAX, CASCADE}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, HISTOGRAMME, {std::nullopt});
        PoseSeriesDeTypes(clGraphe, {nType, nType});
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b\n20;30\n40;25");
        // insert reports false when the same picture is already in the set, so all six have to
        // differ from one another. The chart itself is of bars each time, and only the types of
        // its series change.
        EXPECT_TRUE(tabDessins.insert(CPhoto(*clMaquette, 100).tabEn({10, 10, 330, 250})).second) << nType;
    }
}

TEST(DessinVivant, PeopleWhoDontFitIntoAnOrganisationChartAreScrolledTo)
{
    constexpr int EQUIPE = 5;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {0, 0, 300, 250});
    IObjetVivant& clRacine = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Directrice");
    for (int i = 0; i < EQUIPE; ++i) CMaquette::clAjouteDans(clRacine, eListeVivante::ITEMS, u"Vendeur");
    for (const bool bFin : {false, true}) {
        // 10'000 lies far beyond the end. The checks below show that scrolling stops where the
        // last person is in full view.
        cl.FixeReglage(REGLAGE_DEFILEMENTH, bFin ? 10'000 : 0);
        RECT rcVue, rcRacine, rcDernier;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
        // Items are numbered with the root as 0 and its team as 1 to 5, so EQUIPE is the last of
        // the team.
        ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, 0, rcRacine));
        ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, EQUIPE, rcDernier));
        // Unscrolled, the root is in view and the last person isn't. At the end it is the other
        // way round, since they don't fit side by side.
        EXPECT_EQ(rcRacine.left >= rcVue.left, !bFin);
        EXPECT_EQ(rcDernier.right <= rcVue.right, bFin);
    }
    RECT rcBarre;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rcBarre));
    EXPECT_LT(rcBarre.bottom, 250) << "the frame is seen around its bars";
    // Added to the chart itself and not to the root, after the loop has left it scrolled to the
    // end. A COLORREF has red in its lowest byte, so 0x03C801 is RGB(1, 200, 3).
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Associé").FixeReglage(REGLAGE_COULEURITEM, 0x03C801);
    RECT rcVue, rcAssocie;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
    ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, EQUIPE + 1, rcAssocie)) << "who reports to nobody, either";
    // Ten pixels are left out on both sides to keep to the inner part of the box.
    const RECT rcDessus{rcAssocie.left + 10, rcAssocie.top, rcAssocie.right - 10, rcAssocie.bottom};
    EXPECT_LE(rcAssocie.right, rcVue.right);
    const CPhoto clPhoto(*clMaquette, 250, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte(rcDessus, RGB(0, 0, 0)), 5);
    EXPECT_GT(clPhoto.nCompte(rcDessus, RGB(1, 200, 3)), 100) << "a colour of its own";
}

TEST(DessinVivant, TheOnlyChildOfAnOrganisationChartStandsRightBelowItsParent)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {0, 0, 500, 400});
    // Each new item becomes the parent of the next, which gives a chain of three and no siblings.
    for (IObjetVivant* pcl = &cl; const char16_t* psz : {u"Gérant", u"Chef", u"Poseur"})
        pcl = &CMaquette::clAjouteDans(*pcl, eListeVivante::ITEMS, psz);
    EXPECT_EQ(rcZone(cl, ZONE_ITEM, 0).left, rcZone(cl, ZONE_ITEM, 1).left);
}

TEST(DessinVivant, PeopleInAnOrganisationChartHaveRoomForLongNames)
{
    // Width of the control, width set for its elements, and whether the root may outgrow 200
    // pixels for its long name. It may at 800, where there is room, and at 200, where two elements
    // of 140 have to be scrolled anyway. At 340 these two still fit with 280, and the width of 150
    // is kept as it was set.
    constexpr std::tuple<int, int, bool> CAS[] = {
        {800, 140, true}, {340, 140, false}, {200, 140, true}, {800, 150, false}};
    for (const auto& [nChamp, nElement, bEntier] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {0, 0, nChamp, 250});
        cl.bEcritPropriete(PROP_LARGEURELEMENT, CAny(nElement));
        IObjetVivant& clRacine =
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Marie-Christine de La Rochefoucauld");
        for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(clRacine, eListeVivante::ITEMS, u"Vendeur");
        RECT rc, rcBarre;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, 0, rc));
        EXPECT_EQ(rc.nLargeur() > 200, bEntier) << nChamp;
        EXPECT_EQ(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rcBarre), nChamp == 200);
    }
}

TEST(DessinVivant, TextsOfItemsStandAtTheHeightThatTheirStyleSays)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    LOGFONTW stPolice{};
    for (const auto& [nType, nTaille] : {std::pair(TYPE_TREEMAP, 30), std::pair(TYPE_ORGANIGRAMME, 12)}) {
        // A negative lfHeight asks Windows for the height of the characters without the spacing
        // above them, so the letters can be compared with nTaille.
        stPolice.lfHeight = -nTaille;
        LONG yAvant = 0;
        for (const int nV : {CADRAGE_HAUT, CADRAGE_CENTRE, CADRAGE_BAS}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 200, 190});
            // The weight gives the item its area in the tree map.
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM").FixeReglage(REGLAGE_POIDSITEM, 1);
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
            clLooks->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_ALIGNEMENTV, 0, CAny(nV));
            clAdopte(clLooks->pGetTexte(PARTIE_ELEMENT))->FixePolice(stPolice);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const auto bRouge = [&](LONG yLigne) { return clPhoto.nCompte({10, yLigne, 200, yLigne + 1}, ROUGE) > 0; };
            // y stops at the first row with red and yFin just below the last one, so their
            // distance is the height of the letters. Without any red they meet at 190, and the
            // check of the height fails.
            LONG y = 10, yFin = 190;
            while (y < yFin && !bRouge(y)) ++y;
            while (yFin > y && !bRouge(yFin - 1)) --yFin;
            // From top to centre to bottom the first red row has to move down each time.
            EXPECT_GT(y, yAvant) << nType << " " << nV;
            EXPECT_GT(yFin - y, nTaille / 2) << "large letters aren't cut";
            yAvant = y;
        }
    }
}

// Without a mask only the letter A is black. With it the weight of 1250 is written as well, and
// these characters must bring more than three times the black pixels.
TEST(DessinVivant, ATreeMapWithAMaskShowsItsValues)
{
    int tabNoirs[2] = {};
    for (const bool bMasque : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TREEMAP, {10, 10, 200, 190});
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"A").FixeReglage(REGLAGE_POIDSITEM, 1250);
        if (bMasque) cl.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"9 999,99 €"));
        tabNoirs[bMasque] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({12, 12, 198, 188}, 0);
    }
    EXPECT_GT(tabNoirs[1], 3 * tabNoirs[0]);
}
