// Greyed controls.
#include "base/drawing/lightness.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <utility>

// Compares controls before and after they are greyed, which is done by writing 4 to
// PROP_ETATINITIAL. Most checks first make sure that a marker colour or a dark picture is there,
// since its absence afterwards would otherwise prove nothing. The cases follow the greying from a
// container into what it holds, into coloured parts, rows, titles and pictures, and they also set
// limits: a dark ground has to stay dark and a text has to stay readable. The state is written
// before the photo that should show it.
TEST(DessinVivant, WhatStandsInAGreyedControlIsGreyed)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    constexpr int GRISE = 4;
    CMaquette clMaquette;
    IObjetVivant& clDehors = clMaquette.clAjoute(TYPE_SUPERCHAMP, PLACE);
    // The labels lie two levels deep and only the outer container is greyed below, so the state
    // has to pass through this one, which is never greyed itself.
    IObjetVivant& clDedans = clMaquette.clAjoute(TYPE_SUPERCHAMP, PLACE, u"", &clDehors);
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 200, 40}, u"Nom du client", &clDedans)
        .bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(RGB(255, 0, 0))));
    // The red of this label comes from the colour table inside its text and not from a property,
    // so greying has to reach the colours of rich text as well.
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 50, 200, 80}, u"{\\rtf1{\\colortbl;\\red255;}{\\cf1 Adresse}}", &clDedans)
        .bEcritPropriete(PROP_RICHEDIT, CAny(1));
    // The labels are checked one by one, because a single count over both could hide that one of
    // them shows no red.
    for (const RECT& rc : {RECT{10, 10, 210, 50}, {10, 60, 210, 100}})
        EXPECT_GT(nCompteRouges(clMaquette, rc), 20) << rc.top;
    clDehors.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
}

TEST(DessinVivant, ColouredPartsOfGreyedControlsArePale)
{
    constexpr RECT PLACE{10, 10, 200, 100};
    constexpr int GRISE = 4;
    constexpr std::pair<int, int> CAS[] = {{TYPE_COMBO, PARTIE_BOUTON},
                                           {TYPE_INTERRUPTEUR, PARTIE_CADRECOCHE},
                                           {TYPE_POTARROT, PARTIE_SUPPORT},
                                           {TYPE_IMAGE, PARTIE_CADREEXTERNE}};
    for (const auto& [nType, nPartie] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        // An option gives this control a box to colour; the other types are coloured as they are.
        if (nType == TYPE_INTERRUPTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Oui");
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(255));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(PLACE, 255), 20) << nType;
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        // Only the exact value 255 is counted, so a paler red passes and a part left at full
        // strength fails.
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte(PLACE, 255), 0) << nType;
    }
}

TEST(DessinVivant, GreyedTitlesAndChosenRowsStayDarkInADarkControl)
{
    constexpr int GRISE = 4, SOMBRE = RGB(30, 60, 89), CLAIR = 120;
    for (const auto& [nType, nZone] : {std::pair{TYPE_TABLE, ZONE_TITRECOLONNE}, {TYPE_LISTE, ZONE_ITEM}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 110});
        // The table is judged by a column title and the list by a chosen row. Both have an empty
        // text, so that the pixel read below is ground and not a letter.
        if (nType == TYPE_TABLE)
            clColonne(cl, u"", 100, TYPE_SAISIE, u"");
        else
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
        for (const int nPartie : {PARTIE_CADREINTERNE, PARTIE_TITRECOLONNE})
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(SOMBRE));
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        const RECT rc = rcZone(cl, nZone, 0);
        // The zone is relative to the control, which stands at (10, 10), so 10 is added to both
        // coordinates. The point lies 20 pixels inside the zone and halfway down.
        const COLORREF clVu =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(10 + rc.left + 20, 10 + (rc.top + rc.bottom) / 2);
        // The chosen ground is far darker than 120. A greyed title or row painted in a usual light
        // grey would exceed this limit.
        EXPECT_LT(nGris(clVu), CLAIR) << nType;
    }
}

TEST(DessinVivant, LikenessesLookGreyedTooOnTheGroundThatTheyHave)
{
    constexpr RECT PLACE{10, 10, 200, 100};
    constexpr int GRISE = 4;
    for (const int nType : {TYPE_FORME, TYPE_CODEBARRE, TYPE_CARTE, TYPE_MULTIMEDIA, TYPE_LECTEURPDF}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        const auto tabActif = CPhoto(*clMaquette, 100).tabEn(PLACE);
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        const CPhoto clPhoto(*clMaquette, 100);
        EXPECT_NE(clPhoto.tabEn(PLACE), tabActif) << nType;
        const bool bFondBlanc = nType == TYPE_CODEBARRE || nType == TYPE_MULTIMEDIA;
        // For the two types with a white ground the point, 3 pixels from the left edge and 4 from
        // the bottom, must stay pure white. The first half of the condition lets the other types
        // pass.
        EXPECT_TRUE(!bFondBlanc || clPhoto.clEn(13, 96) == RGB(255, 255, 255)) << nType;
    }
}

TEST(DessinVivant, AGreyedTextIsSeenOnGreysAndStrongColours)
{
    constexpr int GRISE = 4;
    constexpr double LUE = 1.75;
    for (const auto& [nType, clChoisi] :
         {std::pair(TYPE_BOUTON, RGB(64, 64, 64)), {TYPE_LIBELLE, RGB(255, 0, 0)}, {TYPE_LIBELLE, RGB(255, 152, 0)}})
    {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 110, 50}, u"MMMMMMMM");
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clChoisi)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The ground is read from the drawing, as a greyed control may show another shade than the
        // one chosen. The point lies to the right of the region where the letters are counted.
        const COLORREF clFond = clPhoto.clEn(100, 40);
        // A contrast of 1 would mean the same lightness. More than 20 pixels above 1.75 are asked
        // for, so a few stray ones don't pass for a text.
        EXPECT_GT(std::ranges::count_if(clPhoto.tabEn({20, 12, 90, 48}),
                                        [=](COLORREF c) { return dContraste(c, clFond) > LUE; }),
                  20)
            << nType << " " << clChoisi;
    }
}

TEST(DessinVivant, ThePictureOfAGreyedPaneIsGreyed)
{
    for (const int nType : {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 200, 200});
        // Panes 1 and 2 differ only in their state and are the ones compared. Pane 0 stands before
        // them and isn't measured.
        for (const int nEtat : {0, 0, 4}) {
            IObjetVivant& clVolet = CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"");
            clVolet.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
            clVolet.bEcritPropriete(PROP_ETATINITIAL, CAny(nEtat));
        }
        const CPhoto clPhoto(*clMaquette, 200, DESSINEVIVANT_SANSCADRE);
        // Gives the darkest grey in the first 28 columns of a pane's zone. The titles are empty,
        // so that the picture is what makes it dark. The control stands at (0, 0), so the zone
        // serves as photo coordinates without an offset.
        const auto nPlusSombre = [&](int nVolet) {
            const RECT rc = rcZone(cl, ZONE_VOLET, nVolet);
            int n = 255;
            for (LONG y = rc.top; y < rc.bottom; ++y)
                for (LONG x = rc.left; x < rc.left + 28; ++x) n = std::min(n, nGris(clPhoto.clEn(x, y)));
            return n;
        };
        EXPECT_LT(nPlusSombre(1), 90) << nType;
        // The gap between 90 and 120 keeps the two states apart: the same picture must be clearly
        // dark in pane 1 and clearly lighter in pane 2.
        EXPECT_GT(nPlusSombre(2), 120) << nType;
    }
}
