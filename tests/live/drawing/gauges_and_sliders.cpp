// Gauges, dials, sliders and ratings, also in columns.
#include "base/drawing/lightness.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "styles/values/style_access.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

// Draws gauges, sliders, dials and ratings in a CMaquette and judges them by their pixels. A case
// adds a control, changes it through properties, settings or the attributes of its appearance,
// then takes a CPhoto and counts colours in a region, often pure red as a marker. A photo has to
// be taken after the change that it should show, so some cases wrap both in a lambda and compare
// the counts. In a column the items hold the values, while the CONTENU object takes the properties
// of the bar or marks. CHorloge is reached through clGet() and not built by a case, so the one
// that drives it by hand has to set it back.
TEST(DessinVivant, OnADenseScreenSignsAreAsLargeAsTexts)
{
    constexpr RECT RC{10, 10, 110, 60};
    constexpr int VISIBLE = 20;
    for (const int nType : {TYPE_SELECTEUR, TYPE_POTAR, TYPE_RANGESLIDER}) {
        // Window, control and percentage all grow with n, so n = 2 is the same scene at 200
        // percent.
        const auto nPixels = [&](int n) {
            CMaquette clMaquette({120 * n, 130 * n});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {RC.left * n, RC.top * n, RC.right * n, RC.bottom * n});
            // The option's text is a blank, so that no letters add to the count and only the sign
            // is measured.
            if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u" ");
            cl.bEcritPropriete(PROP_VALEUR, CAny(1));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // The control begins at 10 * n, so (1, 1) is the window's ground. Only the green of a
            // pixel is compared with it.
            const int nFond = GetGValue(clPhoto.clEn(1, 1));
            return std::ranges::count_if(clPhoto.tabEn({RC.left * n, RC.top * n, RC.right * n, RC.bottom * n}),
                                         [=](COLORREF c) { return std::abs(GetGValue(c) - nFond) > VISIBLE; });
        };
        // At twice the scale a line of fixed thickness has 2 times the pixels and a filled shape 4
        // times. More than 2.5 times is asked for, in whole numbers: 100 pixels at n = 1 need over
        // 250 at n = 2.
        EXPECT_GT(2 * nPixels(2), 5 * nPixels(1)) << nType << ": lines alone are only longer";
    }
}

TEST(DessinVivant, AnInfiniteGaugeMovesInTheRunOnly)
{
    constexpr RECT PLACE{10, 10, 210, 50};
    constexpr int BARRE = 0, ROUE = 1;
    CHorloge& clHorloge = CHorloge::clGet();
    // With the clock driven by hand, time passes between the two photos only through Avance(), and
    // the test doesn't have to wait.
    clHorloge.Manuelle();
    for (const int nType : {BARRE, ROUE})
        for (const bool bEnCours : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGEINFINIE, PLACE);
            cl.bEcritPropriete(PROP_TYPEJAUGE, CAny(nType));
            cl.FixeReglage(REGLAGE_ENCOURS, bEnCours);
            const std::vector tabAvant = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE);
            clHorloge.Avance(300);
            // The flag is itself the expected result: the pictures must differ while the gauge
            // runs and be identical while it doesn't, so a frozen gauge fails as well as a
            // restless one.
            EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE) != tabAvant, bEnCours) << nType;
        }
    // EXPECT_EQ doesn't leave the test when it fails, so this is reached even then and later tests
    // find the real clock.
    clHorloge.Reelle();
}

TEST(DessinVivant, ARatingShowsHowManyNotesAreGiven)
{
    constexpr RECT PLACE{10, 10, 210, 50};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_NOTATION, PLACE);
    cl.bEcritPropriete(PROP_BORNEMAX, CAny(5));
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 220, 60}, RGB(255, 255, 255)), 0)
        << "stars that aren't given are outlines";
    cl.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {20, 20}).c_str()));
    for (const int nNotes : {0, 2, 5}) {
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(nNotes));
        // A given mark adds its whole 20 by 20 picture and the others add no pure red, which makes
        // 0, 800 and 2000 pixels.
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), nNotes * 20 * 20);
    }
    cl.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/heart.png")).c_str()));
    const auto nEncre = [&](int nNotes) {
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(nNotes));
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 220, 60}, RGB(59, 70, 86));
    };
    // Without this lower bound the proportion below would also hold for 0 and 0, with no heart
    // drawn.
    EXPECT_GT(nEncre(5), 1000);
    // The proportion holds only if the ink grows evenly with the marks given and the others have
    // none of this exact colour. With 300 pixels to a mark, both sides are 3000.
    EXPECT_EQ(5 * nEncre(2), 2 * nEncre(5)) << "one made for buttons is pale where it isn't given";
    // This picture is 100 by 20 and red all over. Drawn whole it would give 2000 red pixels, so
    // the 800 expected below are two fifths of its width.
    cl.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("cinq.png", {5 * 20, 20}).c_str()));
    cl.bEcritPropriete(PROP_IMAGE_ETAT, CAny(5)); // as it looks like those of one mark
    cl.FixeReglage(PROP_ATTRATINGNOTEMULTI, 1);
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 2 * 20 * 20) << "the two that are given";
}

TEST(DessinVivant, TheButtonsOfASpinAndTheMarkersOfAMapShowOneStateOfASign)
{
    constexpr RECT PLACE{10, 10, 170, 100};
    const CAny clSigne(sLarge(sFichierProjet("/data/catalogue/heart.png")).c_str());
    for (const int nType : {TYPE_SPIN, TYPE_CARTE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.bEcritPropriete(PROP_IMAGE, clSigne);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_IMAGEMOINS, 0, clSigne);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The two colours belong to different states of the picture. Finding the first without the
        // second shows that one state was cut out, not that the whole picture was drawn.
        EXPECT_GT(clPhoto.nCompte(PLACE, RGB(59, 70, 86)), 0) << nType;
        EXPECT_EQ(clPhoto.nCompte(PLACE, RGB(15, 108, 189)), 0) << nType << ": that of a button under the mouse";
    }
}

TEST(DessinVivant, NumbersAroundADialStayInsideItsControl)
{
    constexpr int CADRAN = 1, NOMBRES_DEHORS = 0x30001;
    // The window leaves 100 pixels on each side of the dial, so numbers that ran over its edge
    // would land on plain ground and be seen.
    CMaquette clMaquette({320, 320});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {100, 100, 220, 220});
    cl.bEcritPropriete(PROP_TYPEJAUGE, CAny(CADRAN));
    cl.bEcritPropriete(PROP_BORNEMAX, CAny(100));
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION, 0, CAny(NOMBRES_DEHORS));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // These strips touch the control above, on the left and on the right without overlapping it. A
    // single colour means that nothing was drawn there.
    for (const RECT& rc : {RECT{60, 60, 260, 100}, {60, 100, 100, 220}, {220, 100, 260, 220}})
        EXPECT_EQ(clPhoto.nCouleurs(rc), 1U) << rc.left;
    // The plain strips would also pass with no numbers at all, so the top 12 rows inside the
    // control must hold more than two colours.
    EXPECT_GT(clPhoto.nCouleurs({100, 100, 220, 112}), 2U) << "above the dial";
}

TEST(DessinVivant, TheMarkOfARotarySliderHasItsFrame)
{
    constexpr RECT PLACE{10, 10, 200, 200};
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_POTARROT, PLACE).pGetApparence());
    clLooks->EcritAttribut(PARTIE_CURSEUR, ATTRIBUT_TYPECADRE, 0, CAny(int{TYPECADRE_SIMPLE}));
    // A COLORREF keeps red in its lowest byte, so 255 is pure red.
    clLooks->EcritAttribut(PARTIE_CURSEUR, ATTRIBUT_COULEUR, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
}

TEST(DessinVivant, ThePercentageOfAGaugeIsOneChoice)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {10, 10, 300, 40});
    const auto clLooks = clAdopte(cl.pGetApparence());
    // This covers switching on, off and on again. It ends with 1, so that the 0 written through
    // the style afterwards is a real change for the setting to follow.
    for (const int n : {1, 0, 1}) {
        cl.FixeReglage(PROP_ATTJAUGEPOURCENTAGE, CAny(n));
        EXPECT_EQ(nLitStyle(*clLooks, {PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE}), n);
    }
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(0));
    EXPECT_EQ(cl.nReglage(PROP_ATTJAUGEPOURCENTAGE), 0);

    constexpr RECT TABLE{10, 50, 300, 200};
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    IObjetVivant& clAvance = clColonne(clTable, u"", 100, TYPE_JAUGE, u"");
    // A value of 0 leaves the bar empty, so its whole length shows the pale colour counted at the
    // end.
    CMaquette::clAjouteDans(clAvance, eListeVivante::ITEMS, u"0");
    // Red is set for the text alone. None may show while the percentage is off, so what appears
    // once it is on comes from the digits.
    EXPECT_EQ(nCompteRouges(clMaquette, TABLE), 0);
    clAvance.pGet(eListeVivante::CONTENU, 0)->FixeReglage(PROP_ATTJAUGEPOURCENTAGE, CAny(1));
    EXPECT_GT(nCompteRouges(clMaquette, TABLE), 5) << "in a column";
    clTable.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, CAny(100));
    // A bar filling a row of 100 would have about 100 by 100 pale pixels. Fewer than 3000 means
    // that it didn't grow with the row.
    EXPECT_LT(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(226, 229, 233)), 100 * 30) << "as high as its text";
}

TEST(DessinVivant, ABarInAColumnGrowsFromZeroToBothSides)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    // std::pair turns the literals into pointers. As arrays of different lengths they would have
    // different types and couldn't stand in one list.
    for (const auto& [pszValeur, bNegative] : {std::pair{u"-7", true}, {u"5", false}}) {
        CMaquette clMaquette;
        IObjetVivant& clColonneJauge = clColonne(clMaquette.clAjoute(TYPE_TABLE, TABLE), u"", 100, TYPE_JAUGE, u"");
        CMaquette::clAjouteDans(clColonneJauge, eListeVivante::ITEMS, pszValeur);
        IObjetVivant& clBarre = *clColonneJauge.pGet(eListeVivante::CONTENU, 0);
        // Zero lies inside this range, a third of the way from -20 to 40, so a bar has room on
        // either side of it. The colour counted is that of values below zero: -7 must show it and
        // 5 must not.
        clBarre.FixeReglage(PROP_BORNEMIN, CAny(-20));
        clBarre.FixeReglage(PROP_BORNEMAX, CAny(40));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(214, 84, 72)) > 0, bNegative);
    }
}

TEST(DessinVivant, MarksAndBarsInAColumnHaveTheirPicturesAndAreGreyedWithTheirTable)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    constexpr std::pair<int, int> IMAGES[] = {
        {TYPE_NOTATION, PROP_IMAGE}, {TYPE_JAUGE, PROP_IMAGE}, {TYPE_JAUGE, PROP_IMAGEFOND}};
    for (const auto& [nType, nImage] : IMAGES) {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
        IObjetVivant& cl = clColonne(clTable, u"", 100, nType, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"2");
        IObjetVivant& clContenu = *cl.pGet(eListeVivante::CONTENU, 0);
        clContenu.bEcritPropriete(PROP_BORNEMAX, CAny(5));
        const auto nGris = [&] { return CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(170, 170, 170)); };
        // The table may hold this grey before it is greyed, so only the growth is judged.
        const int nAvant = nGris();
        clTable.bEcritPropriete(PROP_ETATINITIAL, CAny(4));
        EXPECT_GT(nGris(), nAvant + 20) << nType;
        // The table is made active again before its picture is looked for. No red beforehand means
        // that the red found later comes from the picture.
        clTable.bEcritPropriete(PROP_ETATINITIAL, CAny(0));
        EXPECT_EQ(nCompteRouges(clMaquette, TABLE), 0) << nType;
        clContenu.bEcritPropriete(nImage, CAny(sImageRouge("rouge.png", {10, 10}).c_str()));
        // Two marks of 10 by 10 give 200 pixels. This is a minimum, as the same check serves the
        // pictures of a gauge, which may cover more.
        EXPECT_GE(nCompteRouges(clMaquette, TABLE), 2 * 10 * 10) << nType;
    }
}

TEST(DessinVivant, WhatAGaugeLeavesEmptyInAColumnIsDarkInADarkOneAndGoesWithTheStyle)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
    IObjetVivant& clColonneJauge = clColonne(clTable, u"", 100, TYPE_JAUGE, u"");
    for (int i = 0; i < 3; ++i) CMaquette::clAjouteDans(clColonneJauge, eListeVivante::ITEMS, u"0");
    // The ground is written to the first item only, but the pale pixels are counted in the whole
    // table.
    const auto nPales = [&](COLORREF clFond) {
        clColonneJauge.pGet(eListeVivante::CONTENU, 0)
            ->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        return CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(226, 229, 233));
    };
    const int nClairs = nPales(RGB(255, 255, 255));
    // Darkening one row of three equal ones would leave about two thirds of the pale pixels. Less
    // than half therefore needs the ground of item 0 to count for other rows too.
    EXPECT_LT(nPales(RGB(30, 32, 40)), nClairs / 2) << "but for the selected row";
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_AVANCEMENT, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(180, 83, 9))));
    // Called only to put the white ground back, as its count is of the old pale colour.
    nPales(RGB(255, 255, 255));
    // This is the style's colour at one fifth over white: 180 gives 36 + 204 = 240, 83 gives 221
    // and 9 gives 206.
    EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(240, 221, 206)), nClairs / 2);
}

TEST(DessinVivant, APercentageInInvertedColoursLeavesTheBarAsItIs)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 200, 40});
    cl.bEcritPropriete(PROP_VALEUR, CAny(60));
    cl.FixeReglage(PROP_ATTSYMETRIQUE, CAny(1));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    for (const int n : {ATTRIBUT_AVECPOURCENTAGE, ATTRIBUT_POURCENTAGEINVERSE})
        clLooks->EcritAttribut(PARTIE_JAUGE, n, 0, CAny(1));
    // Sixty hundredths of 200 pixels are 120, which lie from 40 to 160 when centred. The regions
    // keep 4 pixels away from both ends, so that a softened edge doesn't matter.
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 36, 40}), 0);
    // Each region has 50 by 40 = 2000 pixels, of which 300 must stay red, so the digits may cover
    // a part but not recolour the bar.
    for (const LONG x : {44, 104}) EXPECT_GT(nCompteRouges(clMaquette, {x, 0, x + 50, 40}), 10 * 30);
    EXPECT_EQ(nCompteRouges(clMaquette, {164, 0, 200, 40}), 0) << "it grows to both sides";
}

TEST(DessinVivant, APercentageCanBeReadOnTheBarAndBesideIt)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 200, 40});
    cl.bEcritPropriete(PROP_VALEUR, CAny(50));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(1));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The bar ends near x = 100 and the text lies across that point. Pure red has no blue, so a
    // high blue on the left is light text, and a low red on the right is dark text.
    EXPECT_TRUE(std::ranges::any_of(clPhoto.tabEn({0, 0, 98, 40}), [](COLORREF c) { return GetBValue(c) > 180; }));
    EXPECT_TRUE(std::ranges::any_of(clPhoto.tabEn({102, 2, 196, 38}), [](COLORREF c) { return GetRValue(c) < 100; }));
}

TEST(DessinVivant, APercentageLiesBelowTheNumbersOfItsDial)
{
    constexpr int CIRCULAIRE = 1;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 100, 100});
    cl.bEcritPropriete(PROP_TYPEJAUGE, CAny(CIRCULAIRE));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(1));
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 76}), 0);
    // The red digits must be found here, below row 76, or the empty region above would prove
    // nothing.
    EXPECT_GT(nCompteRouges(clMaquette, {0, 76, 100, 98}), 0);
}

TEST(DessinVivant, ARangeSliderShowsNoScrollBarWhileItsStyleIsEdited)
{
    constexpr int ROUGE = 255, AVEC_ASCENSEUR = 4;
    constexpr RECT PLACE{10, 10, 210, 50};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_RANGESLIDER, PLACE);
    // The slider draws a part of its own in this scroll bar colour, so a real scroll bar would add
    // to the red.
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CURSEURASCENSEUR, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
    const int nRouges = nCompteRouges(clMaquette, PLACE);
    EXPECT_GT(nRouges, 0);
    cl.FixeEtatDessin(AVEC_ASCENSEUR);
    // The same count as before the state was set means that no scroll bar was added and that the
    // slider kept its own red.
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), nRouges);
}
