// Frames, their corners and shadows, and the grounds inside them.
#include "base/drawing/custom_frame_record.h"
#include "base/drawing/lightness.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/appearance.h"
#include "styles/values/style_access.h"
#include "tests/live/drawing/drawn_window.h"

#include <set>
#include <utility>

// Draws controls with changed frames and counts or compares pixels at chosen places: on the line,
// inside the corner that a curve cuts off, or on the ground behind. Frames are changed either as
// attributes of a part of the looks or through the frame object that pGetCadre returns, and a new
// CPhoto follows each change. Colours are strong ones, such as pure red, so that what is drawn can
// be told from what lies around it. Several tests first check that the colour does appear, because
// its absence later would otherwise prove nothing.
TEST(DessinVivant, FramesStayWholeInASmallerPicture)
{
    constexpr int TABLES = 12;
    CMaquette clMaquette;
    for (int i = 0; i < TABLES; i++) clColonne(clMaquette.clAjoute(9, {0, 0, 50, 80}), u"A", 40, 2, u"");
    // The pictures here include the frame of the window. Its margins have to be added to the place
    // of a table to find that table in them.
    const RECT rcCadre = clMaquette->GetMargesCadre();
    // Steps of 57 across and 1 down give the sides different fractions of a pixel in the smaller
    // picture: at 85 percent, 57 becomes 48.45. A line that is lost at some fractions only would
    // be missed with tables at even steps.
    for (int i = 0; i < TABLES; i++) clMaquette->stGetEnfant(i).pclObjet->FixePosition({10 + 57 * i, 20 + i});
    // Both pictures are asked with the same coordinates below, those of the window at its full
    // size, whatever the scale.
    const CPhoto clEntiere(*clMaquette, 100), clReduite(*clMaquette, 85);
    for (int i = 0; i < TABLES; i++) {
        const int x = rcCadre.left + 10 + 57 * i, y = rcCadre.top + 20 + i;
        // Half of the height of 80 down the left side, and in the next line half of the width of
        // 50 along the top, away from the corners.
        EXPECT_EQ(clReduite.clEn(x, y + 40), clEntiere.clEn(x, y + 40)) << "left of " << i;
        EXPECT_EQ(clReduite.clEn(x + 25, y), clEntiere.clEn(x + 25, y)) << "top of " << i;
    }
    // Wherever the window lies in the view.
    const SIZE taille = clMaquette->GetTaille();
    for (int nDecalage = 0; nDecalage < 4; nDecalage++) {
        const CPhoto clPhoto(*clMaquette, 75, 0, nDecalage);
        // The first and the last column, and then the first and the last row, must show the colour
        // that the left side has at full size.
        for (const LONG x : {0, taille.cx - 1})
            EXPECT_TRUE(clPhoto.bPasse(x, 60, clEntiere.clEn(0, 60))) << "side " << x << " at " << nDecalage;
        for (const LONG y : {0, taille.cy - 1})
            EXPECT_TRUE(clPhoto.bPasse(60, y, clEntiere.clEn(0, 60))) << "side " << y << " at " << nDecalage;
    }
}

TEST(DessinVivant, TheInnerFrameFollowsItsMargins)
{
    CMaquette clMaquette;
    IObjetVivant& clSaisie = clMaquette.clAjoute(2, {50, 60, 250, 84}, u"Nom");
    const auto clApparence = clAdopte(clSaisie.pGetApparence());
    const auto clLibelle = clAdopte(clApparence->pGetObjetLibelle());
    const RECT rcChamp{50, 60, 250, 84};
    // The body begins 62 pixels to the right of the field, at 50 + 62 = 112, leaves 2 above and
    // below, and reaches the right edge.
    EXPECT_EQ(clLibelle->GetRectCorps(rcChamp), (RECT{112, 62, 250, 82}));
    RECT rcMarges;
    clLibelle->GetMarges(rcMarges);
    // The margins are read first and added to, so the change is relative: the left side moves from
    // 112 to 127 and the right one from 250 to 220, while top and bottom stay.
    rcMarges.left += 15;
    rcMarges.right += 30;
    clLibelle->FixeMarges(rcMarges);
    EXPECT_EQ(clLibelle->GetRectCorps(rcChamp), (RECT{127, 62, 220, 82}));
    // Zones are measured from the corner of the control. The body now begins at 127 - 50 = 77, and
    // the caption ends 2 pixels before it.
    EXPECT_EQ(rcZone(clSaisie, ZONE_LIBELLE).right, 75) << "the caption gets the room";
}

TEST(DessinVivant, TheFrameOfAChartTakesInACaptionThatStandsInside)
{
    for (const int nType : {TYPE_GRAPHE, TYPE_ORGANIGRAMME})
        for (const bool bDedans : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 300, 250});
            cl.bEcritPropriete(5, clTexte(u"Ventes"));
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE, 0, CAny(1));
            clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, 0,
                                   CAny(int{bDedans ? LIBELLE_DANSCADRE : LIBELLE_DESSUS}));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // The control is 250 high, so the point at 400 is the ground of the window. The top
            // edge differs from it when the frame goes around the caption, and equals it when the
            // frame begins below.
            EXPECT_EQ(clPhoto.clEn(200, 0) != clPhoto.clEn(200, 400), bDedans) << nType;
        }
}

TEST(DessinVivant, TheLineOfARoundFrameStopsBesideACaptionAcrossIt)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTE, {0, 0, 300, 250});
    cl.bEcritPropriete(5, clTexte(u"Ventes mensuelles"));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, 0, CAny(int{LIBELLE_ACHEVAL}));
    const auto clCadre = clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE));
    clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
    clCadre->FixeArrondi(24, 24);
    clCadre->FixeCouleursCadre(ROUGE, ROUGE);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The caption stands in this stretch, so the line has to leave it free. Further right, the
    // same height must show the line again.
    EXPECT_EQ(clPhoto.nCompte({20, 0, 60, 16}, ROUGE), 0);
    EXPECT_GT(clPhoto.nCompte({200, 0, 240, 16}, ROUGE), 20);
    clCadre->FixeCouleurFond(RGB(255, 255, 128));
    // A ground colour fills the frame. Black pixels at the top show that this filling doesn't
    // cover the caption that lies across the line.
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 150, 16}, 0), 0);
}

TEST(DessinVivant, HeadersStandOnASquareCornerOfARoundFrame)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 300, 250});
        CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Adresse");
        const auto clCadre = clAdopte(clAdopte(cl.pGetApparence())->pGetCadre(PARTIE_CADREINTERNE));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(24, 24);
        clCadre->FixeCouleursCadre(ROUGE, ROUGE);
        // One column of 20 pixels on the left side, below the headers. More than 19 red ones means
        // the whole column: a curve at that corner would bend away from it and leave some out.
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 35, 11, 55}, ROUGE), 19) << nType;
    }
}

TEST(DessinVivant, ABlurredShadowHasTheShapeOfWhatIsSeen)
{
    constexpr COLORREF JAUNE = RGB(255, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 310, 110}, u"Nom");
    const auto nCouleurs = [&](const RECT& rc) {
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rc);
    };
    // The first area holds the text. The second is the opposite corner of the label, far from the
    // letters, and shows what the label as a whole casts.
    constexpr RECT TEXTE{10, 10, 60, 40}, COIN{290, 90, 310, 110};
    const std::size_t nSans = nCouleurs(TEXTE);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0, CAny(7));
    EXPECT_GT(nCouleurs(TEXTE), nSans);
    EXPECT_EQ(nCouleurs(COIN), 1U) << "there is nothing that casts one";
    // With a ground, the whole rectangle is seen and casts a shadow, so the corner that was plain
    // a moment ago gets its shades.
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(JAUNE)));
    EXPECT_GT(nCouleurs(COIN), 4U);

    constexpr int NIVEAUX[] = {0, 3, 5, 7, 9};
    // A set keeps equal pictures once. It therefore reaches the number of levels only if no two of
    // them, level 0 included, look the same.
    std::set<std::vector<COLORREF>> tabDessins;
    for (const int nNiveau : NIVEAUX) {
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0, CAny(nNiveau));
        tabDessins.insert(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(COIN));
    }
    EXPECT_EQ(tabDessins.size(), std::size(NIVEAUX)) << "each level is another one";
}

TEST(DessinVivant, APaleLineIsSeenOnEveryGround)
{
    constexpr int VUE = 15;
    constexpr COLORREF PALE = RGB(224, 227, 231);
    // The hard cases are the greys close to the line's own, around 227. There the colour as given
    // would hardly differ from its ground, so clTraitSur has to return another one that is at
    // least 15 away.
    for (int n = 0; n < 256; ++n) EXPECT_GE(nEcartGris(clTraitSur(PALE, RGB(n, n, n)), RGB(n, n, n)), VUE) << n;
}

TEST(DessinVivant, WhatIsInARoundFrameStaysInsideItsCorners)
{
    constexpr RECT PLACE{10, 10, 210, 210}, COIN{10, 200, 20, 210};
    for (const int nType : {TYPE_LISTE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_CALENDRIER, TYPE_CARROUSEL, TYPE_SELECTEUR})
    {
        CMaquette clMaquette;
        constexpr COLORREF VERT = RGB(0, 128, 0);
        // Added first, so that it lies behind the control under test. Green in the corner then
        // tells a real opening from a corner painted in the colour of the window.
        clMaquette.clAjoute(TYPE_LISTE, {0, 0, 220, 220}).bEcritPropriete(PROP_COULEURFOND, CAny(int{VERT}));
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_ZONEREPETEE) { // its second row covers the corner
            clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 80, 20}, u"", &cl);
            cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
            // Two rows of 100 fill the height of 200, which brings the second one down to the
            // corner that is looked at.
            cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(100));
            for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        }
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(255));
        // The corner has 100 pixels. With a square frame more than half of them must be red, so
        // that the low counts further down are owed to the rounding.
        EXPECT_GT(nCompteRouges(clMaquette, COIN), 50) << nType;
        const auto clApparence = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_CADREEXTERNE, PARTIE_CADREINTERNE}) {
            const auto clCadre = clAdopte(clApparence->pGetCadre(nPartie));
            clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
            // Even if 80 is the full width of the curve, its radius is 40 and its centre near (50,
            // 170). The innermost point of COIN, (20, 200), is about 42 away from it, so the whole
            // area lies outside the curve.
            clCadre->FixeArrondi(80, 80);
            // A control with a single frame is judged after the loop, when both parts are round.
            // The others have to keep their corner free after the outer frame alone, and again
            // after the inner one.
            if (bUnSeulCadre(nType)) continue;
            EXPECT_LT(nCompteRouges(clMaquette, COIN), 10) << nType << ", " << nPartie;
        }
        EXPECT_LT(nCompteRouges(clMaquette, COIN), 10) << nType;
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(COIN, VERT), 50) << "what lies behind";
        for (const int nCadre : {TYPECADRE_DEGRADE, TYPECADRE_ARRONDIRELIEF}) { // they shade their background
            clAdopte(clApparence->pGetCadre(PARTIE_CADREEXTERNE))->FixeTypeCadre(nCadre);
            // More than half of the 40,000 pixels must still be red: a frame type that shades its
            // background has to start from the colour of the control.
            EXPECT_GT(nCompteRouges(clMaquette, PLACE), 200 * 200 / 2) << nType << ", " << nCadre;
        }
    }
    for (const int nType : {TYPE_JAUGE, TYPE_BOITEAOUTILS, TYPE_SAISIE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        // These three settings are written on each type alike. They fill the control and make its
        // scroll bar appear, which gives it something that could stick out at the corners.
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(100));
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1));
        cl.FixeReglage(PROP_ATTMODEASCVERT, 1); // always
        if (nType == TYPE_BOITEAOUTILS) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Volet");
        const auto clApparence = clAdopte(cl.pGetApparence());
        // A red bar would stand out against the window if it ran past the curve.
        clApparence->EcritAttribut(PARTIE_FONDASCENSEUR, ATTRIBUT_COULEURFOND, 0, CAny(255));
        const auto clCadre = clAdopte(clApparence->pGetCadre(PARTIE_CADREINTERNE));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(80, 80);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The middle must differ from the window outside, or a control that isn't drawn at all
        // would pass the check of the corners.
        EXPECT_NE(clPhoto.clEn(110, 110), clPhoto.clEn(5, 5));
        // Both points are 4 pixels inside the top corners, where the curve has already cut the
        // control off.
        for (const int x : {14, 206})
            EXPECT_EQ(clPhoto.clEn(x, 14), clPhoto.clEn(5, 5)) << "bars and titles don't leave it, either: " << nType;
    }
}

TEST(DessinVivant, NeitherTheButtonNorTheFocusOfAControlLeavesItsRoundFrame)
{
    constexpr int AVEC_FOCUS = 3;
    for (const auto& [nType, nPartie] : {std::pair{TYPE_COMBO, PARTIE_CADREINTERNE},
                                         {TYPE_CALENDRIER, PARTIE_CADREEXTERNE},
                                         {TYPE_INTERRUPTEUR, PARTIE_CADREEXTERNE}})
    {
        CMaquette clMaquette;
        // The focus is tested on a running window, so the pictures before and after it are both
        // taken in that state.
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 50});
        const auto clApparence = clAdopte(cl.pGetApparence());
        const auto tabCoin = [&] {
            // With a radius of 18, the curve has its centre at (192, 28). The nearest point of
            // this area, (206, 16), is about 18.4 away, so what it shows lies outside the frame.
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({206, 10, 210, 16});
        };
        const auto clCadre = clAdopte(clApparence->pGetCadre(nPartie));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(36, 36);
        // Taken when the frame is already round, but before the button is red and before the
        // focus. Both have to leave these pixels as they are.
        const std::vector<COLORREF> tabAvant = tabCoin();
        clApparence->EcritAttribut(PARTIE_BOUTON, ATTRIBUT_COULEURFOND, 0, CAny(255));
        EXPECT_EQ(tabCoin(), tabAvant) << nType;
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_EQ(tabCoin(), tabAvant) << nType << ": the focus";
    }
}

TEST(DessinVivant, ADashedSideOfAFrameLeavesTheOthersEmpty)
{
    constexpr RECT PLACE{10, 10, 210, 110};
    stCADREPERSO stBas;
    // The sides are all brought to zero width first, and the bottom is then the one that gets a
    // line.
    for (STTraitCadre& st : stBas.tabTraits) st.dEpaisseur = 0;
    stBas.tabTraits[COTECADRE_BAS] = {.nType = TRAIT_TIRETS, .dEpaisseur = 4, .cl = 255};
    CAny clBas;
    // The attribute takes the record as plain bytes, so the size goes along with it.
    clBas.FixeBuffer(&stBas, sizeof stBas);
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_LIBELLE, PLACE).pGetApparence());
    clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_PERSO));
    clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_CADREPERSO, 0, clBas);
    // A full line would have 200 * 4 = 800 pixels. A third of that is asked for, since the gaps
    // between the dashes take their share.
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 200 * 4 / 3);
    // The line of 4 pixels lies between 106 and 110. No red above 105 means that the sides without
    // width drew nothing.
    EXPECT_EQ(nCompteRouges(clMaquette, {10, 10, 210, 105}), 0);
}

TEST(DessinVivant, TheBackgroundOfTheFrameIsThatOfTheControl)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    const CAny clRouge(static_cast<int>(RGB(255, 0, 0))), clBlanc(static_cast<int>(RGB(255, 255, 255)));
    for (const int nType : {TYPE_CODEBARRE, TYPE_CARROUSEL, TYPE_JAUGEINFINIE, TYPE_GRAPHE, TYPE_LISTE, TYPE_ARBRE,
                            TYPE_TABLE, TYPE_ZONEREPETEE})
    {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
        // The control has 290 * 190 = 55,100 pixels and more than half of them must be red, which
        // a coloured frame line alone could not reach.
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 2) << nType;
        if (nType != TYPE_LISTE && nType != TYPE_TABLE) continue;
        clLooks->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, clBlanc);
        // The white of the inner frame covers the rows, so less than a quarter may stay red. If
        // the outer colour won, the count would be as high as before.
        EXPECT_LT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 4) << "the rows have one of their own";
    }
    CMaquette clCadran;
    IObjetVivant& clJauge = clCadran.clAjoute(TYPE_JAUGE, PLACE);
    clJauge.bEcritPropriete(PROP_TYPEJAUGE, CAny(1));
    clAdopte(clJauge.pGetApparence())->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
    // The dial doesn't fill the rectangle. In a height of 190 it can have at most about 28,000
    // pixels, so the limit is lower than for the other types.
    EXPECT_GT(nCompteRouges(clCadran, PLACE), 100 * 100) << "the dial";
    clJauge.bEcritPropriete(PROP_COULEURFOND, CAny(255));
    EXPECT_GT(nCompteRouges(clCadran, PLACE), 100 * 100);
    // The corner of the rectangle lies outside the dial. A ground colour on the gauge belongs to
    // the dial and must not spread there.
    EXPECT_EQ(nCompteRouges(clCadran, {PLACE.left, PLACE.top, PLACE.left + 50, PLACE.top + 20}), 0) << "beside it";
    for (const int nType : {TYPE_LISTE, TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        // Both ends of the gradient are the same red, so that its pixels can be counted like those
        // of a plain colour.
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE)),
                          {.cl1 = RGB(255, 0, 0), .cl2 = RGB(255, 0, 0), .nGenre = 2});
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 2) << nType << ": a gradient";
    }
}

TEST(DessinVivant, APlainFrameHasTheColourThatWasChosenForIt)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    for (const int nType : {TYPE_CARROUSEL, TYPE_CARTE, TYPE_CODEBARRE, TYPE_CUBE, TYPE_MULTIMEDIA, TYPE_PLANNING}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        // Counted before the colour is chosen, so that red in the content of a control isn't taken
        // for its frame.
        const int nAvant = nCompteRouges(clMaquette, PLACE);
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR, 0, CAny(255));
        // A line of one pixel around the control has about 2 * (290 + 190) = 960 pixels. Asking
        // for 400 more leaves room for parts that are covered.
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), nAvant + 2 * 200) << nType;
    }
}
