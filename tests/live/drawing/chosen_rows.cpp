// Rows that are chosen, or below the mouse: their bands, and what is read on them.
#include "base/drawing/lightness.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/appearance.h"
#include "tests/live/drawing/drawn_window.h"

#include <tuple>
#include <utility>

// Draws small windows with chosen or hovered rows and checks the pixels, or, in the last test, the
// fonts read back from the style. A test builds a CMaquette, adds controls and rows, writes
// settings and styles, and only then takes a CPhoto or calls nCompteRouges, which takes one
// itself. A photo shows the window as it was when the photo was constructed, so a later change of
// style needs a new one. Points and rectangles are in window units, which at zoom 100 are pixels.
// No window is shared between tests.
TEST(DessinVivant, InAChosenRowOfTheirColourBarsAreLighterThanWhatTheyLeaveEmpty)
{
    // The zone fills y 0 to 100 and the table starts at y 120, so one photo holds both chosen rows
    // without overlap.
    CMaquette clMaquette({300, 300});
    IObjetVivant &clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 120, 280, 280}),
                 &clZone = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 280, 100}),
                 &clJauge = clMaquette.clAjoute(TYPE_JAUGE, {10, 10, 110, 30}, u"", &clZone);
    CMaquette::clAjouteDans(clColonne(clTable, u"", 100, TYPE_JAUGE, u""), eListeVivante::ITEMS, u"50")
        .FixeReglage(REGLAGE_ITEMCHOISI, 1);
    CMaquette::clAjouteDans(clZone, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
    clJauge.bEcritPropriete(PROP_VALEUR, CAny(u"50"));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // 20 is the middle of the gauge placed at y 10 to 30. The row's rectangle counts from the top
    // of the table, hence the 120 added to it. At a value of 50 the filled part ends near the
    // middle of the bar, so x 30 falls on the filled half and x 90 on the empty one.
    for (const LONG y : {LONG{20}, 120 + ptMilieu(rcZone(clTable, ZONE_LIGNE, 0)).y})
        EXPECT_GT(nGris(clPhoto.clEn(30, y)), nGris(clPhoto.clEn(90, y)) + ECART_LISIBLE) << y;
}

TEST(DessinVivant, AHiddenBandIsSeenWhereSeveralRowsCanBeChosen)
{
    constexpr int SIMPLE = 3, MULTIPLE = 4;
    // The same setting is tried with both of its outcomes, so a band that always shows or never
    // shows fails one case of each pair.
    static constexpr struct
    {
        int nType, nReglage, nValeur;
        bool bVu;
    } CAS[] = {{TYPE_LISTE, PROP_ATTMULTISELECTION, 0, false},
               {TYPE_LISTE, PROP_ATTMULTISELECTION, 1, true},
               {TYPE_TABLE, PROP_ATTMODESAISIE, SIMPLE, false},
               {TYPE_TABLE, PROP_ATTMODESAISIE, MULTIPLE, true}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {10, 10, 210, 110});
        // A list holds its rows itself, while those of a table are made in its column.
        IObjetVivant& clLignes = st.nType == TYPE_TABLE ? clColonne(cl, u"", 100, TYPE_SAISIE, u"") : cl;
        CMaquette::clAjouteDans(clLignes, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
        // A COLORREF keeps red in its low byte, so 255 is pure red, the colour that nCompteRouges
        // looks for.
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
        cl.FixeReglage(PROP_ATTSANSBANDEAUSELECTION, 1);
        cl.FixeReglage(st.nReglage, st.nValeur);
        EXPECT_EQ(nCompteRouges(clMaquette, {10, 10, 210, 110}) > 0, st.bVu) << st.nType << " " << st.nValeur;
    }
}

// What lies on another ground keeps its own.
TEST(DessinVivant, TextsOfAChosenRowTakeTheColourAndTheTypeOfItsStyle)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    // Also the step between rows when pixels are counted: row 0 covers y 0 to 40 and row 1 covers
    // y 40 to 80.
    constexpr int HAUTEUR = 40;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 300, 200});
    cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
    cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 110, 30}, u"MMMM", &cl);
    clMaquette.clAjoute(TYPE_SAISIE, {130, 10, 230, 30}, u"", &cl).bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
    IObjetVivant* const tab[] = {cl.pCreeDans(eListeVivante::ITEMS, -1), cl.pCreeDans(eListeVivante::ITEMS, -1)};
    // Each row is chosen in turn and the other released, so both the first row and a later one are
    // checked.
    for (int i = 0; i < 2; ++i) {
        tab[i]->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        tab[1 - i]->FixeReglage(REGLAGE_ITEMCHOISI, 0);
        // Indexed by bGras: 0 holds the count in normal weight, 1 the count in bold.
        int tabRouges[2];
        for (const bool bGras : {false, true}) {
            LOGFONTW stPolice;
            const auto clTexte = clAdopte(clLooks->pGetTexte(PARTIE_SELECTION));
            // The whole font is read first so that only its weight differs between the two photos.
            clTexte->GetPolice(stPolice);
            stPolice.lfWeight = bGras ? FW_BOLD : FW_NORMAL;
            clTexte->FixePolice(stPolice);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // Stops at x 125, between the label that ends at 110 and the entry field that starts
            // at 130.
            tabRouges[bGras] = clPhoto.nCompte({0, i * HAUTEUR, 125, (i + 1) * HAUTEUR}, ROUGE);
            // The whole zone has no more red than the label of the chosen row. Red in the entry
            // field, which has its own ground, or in the other row would make this count larger.
            EXPECT_EQ(clPhoto.nCompte({0, 0, 300, 200}, ROUGE), tabRouges[bGras]);
        }
        EXPECT_GT(tabRouges[false], 0);
        // Bold strokes are thicker and cover more pixels in pure red, which shows that the weight
        // is taken from the style as well as the colour.
        EXPECT_GT(tabRouges[true], tabRouges[false]);
    }
}

TEST(DessinVivant, WhatHasTheColourOfAChosenRowIsOutlinedThere)
{
    constexpr RECT PLACE{10, 5, 110, 35};
    for (const auto& [nAutour, nType] : {std::pair{TYPE_ZONEREPETEE, TYPE_BASCULE},
                                         {TYPE_ZONEREPETEE, TYPE_POTAR},
                                         {TYPE_ZONEREPETEE, TYPE_BOUTON},
                                         {TYPE_TABLE, TYPE_BASCULE}})
    {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nAutour, {0, 0, 300, 200});
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(40));
        IObjetVivant& clRangees = nAutour == TYPE_TABLE ? clColonne(cl, u"", 200, TYPE_SUPERCHAMP, u"") : cl;
        clRangees.pCreeDans(eListeVivante::ITEMS, -1)->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        // A column gives the control that its rows show, and the new one goes inside it. Where
        // there is no such content, the control is put straight into cl.
        IObjetVivant* const pclContenu = clRangees.pGet(eListeVivante::CONTENU, 0);
        IObjetVivant& clChamp = clMaquette.clAjoute(nType, PLACE, u"", pclContenu ? pclContenu : &cl);
        clChamp.bEcritPropriete(PROP_VALEUR, CAny(100)); // the knob is at the right
        const auto clLooks = clAdopte(clChamp.pGetApparence());
        const LONG y = rcZone(cl, ZONE_LIGNE, 0).top;
        // Samples the band itself: x 5 is left of PLACE, which starts at 10, and y + 20 is halfway
        // down a row of 40. The colour is read from a drawing, so the test does not depend on
        // which one the style proposes.
        const CAny clBande = CAny(static_cast<int>(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(5, y + 20)));
        // With its text and its ground both in the colour of the band, only an outline can still
        // set the button apart.
        if (nType == TYPE_BOUTON)
            for (const int n : {ATTRIBUT_COULEUR, ATTRIBUT_COULEURFOND})
                clLooks->EcritAttribut(PARTIE_LIBELLE, n, 0, clBande);
        // A second photo is needed, since the first was taken before the button got its colours.
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // Looks at the left 15 columns of the control, x 10 to 25, away from the knob. More than 5
        // white pixels there are taken as the outline.
        EXPECT_GT(clPhoto.nCompte({PLACE.left, y + PLACE.top, 25, y + PLACE.bottom}, RGB(255, 255, 255)), 5) << nType;
    }
}

// As while the window runs.
TEST(DessinVivant, RowsBelowTheMouseLookDifferentOnlyOnceThatIsChosen)
{
    constexpr int ROUGE = 255, SURVOLE = 1;
    constexpr RECT PLACE{10, 10, 210, 150};
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_ARBRE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        // The style already proposes a colour for hovered rows, though nobody has written one. It
        // is kept to check that this colour is not drawn.
        const COLORREF clPropose = CApparence::clDe(cl)->stGetCadre(PARTIE_SURVOL).clFond;
        cl.FixeEtatDessin(SURVOLE);
        // This has to come before any write to the style, because it checks the state where
        // nothing was chosen.
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, clPropose), 0) << nType;
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
        // Read again after the selection turned red: the proposed hover colour is worked out from
        // it, so it must now hold more red than blue.
        const COLORREF clTeinte = CApparence::clDe(cl)->stGetCadre(PARTIE_SURVOL).clFond;
        EXPECT_GT(GetRValue(clTeinte), GetBValue(clTeinte)) << "goes with what is chosen";
        // Only this write makes the hover colour a chosen one, and from then on the band must be
        // drawn.
        clLooks->EcritAttribut(PARTIE_SURVOL, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 100) << nType;
    }
}

TEST(DessinVivant, TheFontOfChosenRowsIsThatOfTheOthersUntilItIsChosen)
{
    // Type of control, part for what is chosen, and the ordinary part whose font it follows.
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_LISTE, PARTIE_SELECTION, PARTIE_ELEMENT},
                                                 {TYPE_TREEMAP, PARTIE_GROUPESELECTION, PARTIE_GROUPE},
                                                 {TYPE_TABLEUR, PARTIE_ENTETESELECTION, PARTIE_TITRECOLONNE}};
    for (const auto& [nType, nChoisie, nPartie] : CAS) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {0, 0, 100, 100}).pGetApparence());
        // Fetched once, before the fonts change, so the same object has to report each new size of
        // the ordinary part.
        const auto clChoisie = clAdopte(clLooks->pGetTexte(nChoisie));
        // The second size matters most: if writing back the font at the end of the first turn had
        // fixed it, -30 would be read here instead of -20.
        for (const int nTaille : {-30, -20}) {
            LOGFONTW stPolice{}, stLue;
            stPolice.lfHeight = nTaille;
            clAdopte(clLooks->pGetTexte(nPartie))->FixePolice(stPolice);
            clChoisie->GetPolice(stLue);
            EXPECT_EQ(stLue.lfHeight, nTaille);
            clChoisie->FixePolice(stLue); // as a dialog does that changes nothing
        }
    }
}
