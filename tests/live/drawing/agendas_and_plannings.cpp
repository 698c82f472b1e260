// Agendas, plannings and time lines: their appointments, and the days, weeks and hours that they show.
#include "platform/live/interface/item_windows.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <numeric>
#include <tuple>
#include <utility>
#include <vector>

namespace {
// Of an agenda, a planning's resource or a Gantt chart; how long it takes is in milliseconds.
IObjetVivant& clAjouteEvenement(IObjetVivant& clParent, const char16_t* pszTitre, const CXYString& sDebut, int nDuree)
{
    // The digits of sDebut are year, month, day, hour, minute, second and millisecond:
    // 20250303090000000 is 3 March 2025 at 9:00. The item goes into the list of clParent, so the
    // caller chooses whether the control itself or one of its rows holds it.
    IObjetVivant& cl = CMaquette::clAjouteDans(clParent, eListeVivante::ITEMS, pszTitre);
    cl.FixeReglage(REGLAGE_DEBUTTACHE, sDebut);
    // An int of milliseconds reaches a little over 596 hours. The longest event of these tests,
    // 400 hours or 1,440,000,000, still fits.
    cl.FixeReglage(REGLAGE_DUREETACHE, nDuree);
    // The item is returned so that a test can go on to set its picture, colour or selection.
    return cl;
}
} // namespace

// The same midnight start is tried with 24 and 23 hours, with the band on and off. Red is then
// counted above and below the upper edge of the hours, as the band lies above that edge.
TEST(DessinVivant, WholeDaysHaveTheirBandInAnAgenda)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bBande : {false, true})
        for (const int nHeures : {24, 23}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 400});
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
            cl.FixeReglage(PROP_ATTJOURNEEENTIERE, bBande);
            cl.FixeReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE, 40);
            clAdopte(cl.pGetApparence())
                ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
            clAjouteEvenement(cl, u"", u"20250303000000000", nHeures * 3'600'000);
            RECT rcHeures;
            ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcHeures));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // Of the four combinations only one belongs in the band: the band is on and the event
            // lasts the full 24 hours. An event that is one hour shorter stays among the hours,
            // though it starts at midnight too.
            const bool bDansBande = bBande && nHeures == 24;
            EXPECT_EQ(clPhoto.nCompte({0, 0, 700, rcHeures.top}, ROUGE) > 1000, bDansBande);
            // Both places are checked, with opposite results, so an event that is drawn twice or
            // not at all fails as well.
            EXPECT_EQ(clPhoto.nCompte(rcHeures, ROUGE) > 1000, !bDansBande);
        }
}

// The text itself can't be read back from the pixels. Two agendas that differ in nothing but the
// text colour of the week heading are compared instead: if the long number were left out for want
// of room, their pictures would be equal.
TEST(DessinVivant, ALongWeekNumberIsSeenInAnAgenda)
{
    // Each call builds its own mock-up, so nothing that one picture has set reaches the other.
    const auto tabPhoto = [](COLORREF clTexte) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 200});
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        cl.bEcritPropriete(PROP_ATTMASQUENUMEROSEMAINE, CAny(u"Semaine 99"));
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(clTexte)));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_NE(tabPhoto(RGB(255, 0, 0)), tabPhoto(RGB(0, 0, 255)));
}

TEST(DessinVivant, WeeksThatNobodyNamedHaveTheLetterOfTheLanguage)
{
    constexpr int FRANCAIS = 0, ANGLAIS = 2;
    // Language and mask are the two things that vary here. Both sides of a comparison below use
    // the same language, so a difference can come from the mask alone.
    const auto tabPhoto = [](int nLangue, const char16_t* pszMasque) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 200});
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        cl.FixeReglage(REGLAGE_LANGUEDATES, nLangue);
        cl.bEcritPropriete(PROP_ATTMASQUENUMEROSEMAINE, CAny(pszMasque));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_EQ(tabPhoto(FRANCAIS, u""), tabPhoto(FRANCAIS, u"S9"));
    EXPECT_EQ(tabPhoto(ANGLAIS, u""), tabPhoto(ANGLAIS, u"W9"));
}

// One item is photographed three times as it gains a title, a content and a picture. What an hour
// has no room for must not change a single pixel, while eight hours have room for everything.
TEST(DessinVivant, AppointmentsShowWhatTheyHaveRoomFor)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    const std::u16string sFichier = sImageRouge("rendez-vous.png", {32, 32});
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING})
        for (const int nHeures : {1, 8}) {
            SCOPED_TRACE(testing::Message() << nType << ", " << nHeures);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 700, 400});
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, 1);
            cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 200);
            cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 300);
            // A planning keeps its appointments in a resource, so it needs a row first. An agenda
            // holds them directly.
            IObjetVivant& clParent =
                nType == TYPE_AGENDA ? cl : CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle");
            IObjetVivant& clItem = clAjouteEvenement(clParent, u"Devis", u"20250303090000000", nHeures * 3'600'000);
            // It captures by reference and draws anew, so each call shows the settings made since
            // the last one.
            const auto tabPhoto = [&] { return CPhoto(*clMaquette, 100).tabEn({0, 0, 700, 400}); };
            // This picture has to be taken before the content is set, as it is what the next one
            // is compared with.
            const auto tabTitre = tabPhoto();
            clItem.FixeReglage(REGLAGE_CONTENUITEM, u"Metz\nAubert");
            EXPECT_EQ(tabPhoto() != tabTitre, nHeures > 1);
            clItem.FixeReglage(REGLAGE_ITEMIMAGE, CXYString(sFichier.c_str()));
            const bool bImage = nHeures > 1 || nType == TYPE_AGENDA; // whose hours are higher
            // The picture has 32 by 32, or 1,024, red pixels. More than 50 of them prove that it
            // is there, even if it is drawn smaller.
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({0, 0, 700, 400}, ROUGE) > 50, bImage);
        }
}

// The first row with red in it is the upper edge of the icon. It must be at the same height in an
// appointment of 4 hours and in one of 8, so the icon may not be centred in the space that the
// length leaves.
TEST(DessinVivant, TheIconOfAnAppointmentStandsBesideItsTitleHoweverLongThatIs)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    const std::u16string sFichier = sImageRouge("rendez-vous.png", {32, 32});
    int nPremier = 0;
    for (const int nHeures : {4, 8}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 600});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
        IObjetVivant& clItem = clAjouteEvenement(cl, u"Devis", u"20250303090000000", nHeures * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMIMAGE, CXYString(sFichier.c_str()));
        const CPhoto clPhoto(*clMaquette, 100);
        // Each step looks at a strip one pixel high, from the top down, as the lower edge of a
        // rectangle isn't part of it.
        int y = 0;
        while (y < 600 && !clPhoto.nCompte({0, y, 700, y + 1}, ROUGE)) ++y;
        // Zero stands for "not measured yet": the pass with 4 hours stores its row here, and the
        // pass with 8 hours is compared with it.
        if (!nPremier) nPremier = y;
        EXPECT_EQ(y, nPremier);
    }
}

// No appointment is added, so the test looks at a sample. An outline would show as white pixels
// around black letters, and the colours are chosen so that nothing else near the title is white.
TEST(DessinVivant, TheTitleOfALowAppointmentHasNoOutline)
{
    // These are int rather than COLORREF, as that is the type the attributes are stored with.
    constexpr int BLANC = RGB(255, 255, 255), JAUNE = RGB(255, 255, 0), SOMBRE = RGB(60, 60, 60);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 172});
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
    const auto clLooks = clAdopte(cl.pGetApparence());
    // Even rows, odd rows and working hours are all painted yellow. A white cell left among them
    // would be counted as an outline further down.
    for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_HORAIREOUVRABLE})
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(JAUNE));
    clLooks->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(SOMBRE));
    clLooks->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(0));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The first row with the dark fill between x = 190 and x = 250 is taken as the top of the
    // sample.
    int y = 0;
    while (y < 172 && !clPhoto.nCompte({190, y, 250, y + 1}, SOMBRE)) ++y;
    // Without this check a missing sample would leave y at 172, and the count of white pixels
    // below would say nothing about a title.
    EXPECT_LT(y, 172);
    // The strip takes in 3 rows above the edge and 12 from it on, and it is 5 pixels narrower on
    // both sides than the one searched, so it stays near the title.
    EXPECT_EQ(clPhoto.nCompte({195, y - 3, 245, y + 12}, BLANC), 0);
}

// The same item is made longer, from 30 minutes to 6 hours. In a column this narrow the picture
// has to go below the title, so it appears only once the appointment is high enough for both.
TEST(DessinVivant, ANarrowAppointmentHasItsPictureBelowItsTitle)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 360, 600});
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
    IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Devis");
    // The start is set by hand, without clAjouteEvenement, because the duration changes with each
    // pass of the loop.
    clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
    clItem.FixeReglage(REGLAGE_ITEMIMAGE, CXYString(sImageRouge("rendez-vous.png", {32, 32}).c_str()));
    for (const int nMinutes : {30, 360}) {
        clItem.FixeReglage(REGLAGE_DUREETACHE, nMinutes * 60'000);
        EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 360, 600}) > 0, nMinutes == 360) << "where it has room there";
    }
}

// "Mme Delacroix" can be broken at its space and leaves room for a picture at its side. The long
// name needs the width for itself, so there the picture has to move down.
TEST(DessinVivant, ThePictureOfAnAppointmentLeavesRoomForALongWord)
{
    std::vector<int> tabHauts;
    for (const char16_t* pszTitre : {u"Mme Delacroix", u"Delacroix-Bertrand"}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 930, 600});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
        IObjetVivant& clItem = clAjouteEvenement(cl, pszTitre, u"20250303090000000", 6 * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMIMAGE, CXYString(sImageRouge("rendez-vous.png", {32, 32}).c_str()));
        // The search ends at the first row that has red in it. If there is none, y stays at 600,
        // which the last check of this test looks for.
        int y = 0;
        while (y < 600 && !nCompteRouges(clMaquette, {0, y, 930, y + 1})) ++y;
        tabHauts.push_back(y);
    }
    // Ten pixels are more than a small shift of the same layout: the picture must really stand
    // under the word.
    EXPECT_GT(tabHauts[1], tabHauts[0] + 10) << "below it";
    // Being lower isn't enough, since a picture that was left out would give 600 and pass the
    // check above.
    EXPECT_LT(tabHauts[1], 600);
}

// The amount of ink tells whether letters are lost. The first picture has no title and serves as
// the background, and the long title must leave far more ink than three letters do.
TEST(DessinVivant, ALongWordGoesOnInTheNextLinesOfANarrowAppointment)
{
    constexpr RECT TOUT{0, 0, 220, 600};
    std::vector<std::vector<COLORREF>> tabPhotos;
    for (const char16_t* pszTitre : {u"", u"HHH", u"HHHHHHHHHHHHHHHHHHHHHHHH"}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, TOUT);
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
        clAjouteEvenement(cl, pszTitre, u"20250303090000000", 6 * 3'600'000);
        tabPhotos.push_back(CPhoto(*clMaquette, 100).tabEn(TOUT));
    }
    // This counts the pixels at which picture n differs from the one without a title:
    // inner_product compares the two lists pair by pair and adds up the differences. It doesn't
    // check lengths, which are equal here because all three pictures cover TOUT.
    const auto nEncre = [&](std::size_t n) {
        return std::inner_product(tabPhotos[n].begin(), tabPhotos[n].end(), tabPhotos[0].begin(), 0, std::plus(),
                                  std::not_equal_to());
    };
    // If the word were cut at the end of its first line, it would hardly have more ink than the
    // three letters. The factor of 5 is only reached when it goes on in further lines.
    EXPECT_GT(nEncre(2), 5 * nEncre(1)) << "all of its letters are seen";
}

// The gradient has to suit the text on it. White is set as the text colour of chosen appointments
// alone, so the fill must be dark for a chosen one and stay light for the other.
TEST(DessinVivant, LightTitlesAreReadOnTheGradientOfTheirAppointment)
{
    // MILIEU is the x at which the column of pixels is read, and BORD is how far below the upper
    // edge the fill is measured, so that the border itself isn't read.
    constexpr int DEGRADE = 1, BLANC = RGB(255, 255, 255), MILIEU = 110, BORD = 4;
    for (const bool bChoisi : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 400});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
        const auto clApparence = clAdopte(cl.pGetApparence());
        clApparence->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_MODEDEGRADE, 0, CAny(DEGRADE));
        clApparence->EcritAttribut(PARTIE_RENDEZVOUSSELECTION, ATTRIBUT_COULEURTEXTE, 0, CAny(BLANC));
        IObjetVivant& clItem = clAjouteEvenement(cl, u"", u"20250303090000000", 4 * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMCHOISI, bChoisi);
        // The pictures with and without the appointment come from the same control. This one must
        // be taken before the start is moved.
        const CPhoto clAvec(*clMaquette, 100);
        // A date one year earlier takes it out of the week shown and leaves all other settings as
        // they are, so the two pictures differ just where it stood.
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20240303090000000"); // out of sight
        const CPhoto clSans(*clMaquette, 100);
        // Going down at x = 110, the first pixel that differs between the two pictures is the
        // upper edge of the appointment.
        int y = 0;
        while (y < 400 && clAvec.clEn(MILIEU, y) == clSans.clEn(MILIEU, y)) ++y;
        // The red part of the colour stands for its brightness: below 128 it is taken as dark,
        // which is expected for the chosen appointment only.
        EXPECT_EQ(GetRValue(clAvec.clEn(MILIEU, y + BORD)) < 128, bChoisi) << y;
    }
}

// All eight combinations of direction, band and length are tried. Two heights within the first day
// are enough to tell them apart: one inside the band of 30 pixels and one well below it.
TEST(DessinVivant, WholeDaysHaveTheirBandInAPlanning)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bColonnes : {false, true})
        for (const bool bBande : {false, true})
            for (const int nHeures : {24, 23}) {
                SCOPED_TRACE(testing::Message() << bColonnes << bBande << nHeures);
                CMaquette clMaquette;
                IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 700, 400});
                cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
                cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
                cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 100);
                cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 100);
                cl.FixeReglage(PROP_ATTJOURNEEENTIERE, bBande);
                cl.FixeReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE, 30);
                clAdopte(cl.pGetApparence())
                    ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
                // The row is added first and the event goes into it, as a planning's events belong
                // to a resource.
                clAjouteEvenement(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle"), u"",
                                  u"20250303000000000", nHeures * 3'600'000);
                RECT rc;
                // The heights below are measured from the top of this zone, so the test doesn't
                // depend on how high the headings are.
                ASSERT_TRUE(cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rc));
                const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
                // The x is the middle of the first day, away from its borders, and y counts down
                // from the day's upper edge.
                const auto bRouge = [&](LONG y) { return clPhoto.clEn((rc.left + rc.right) / 2, rc.top + y) == ROUGE; };
                // At 10 pixels the band would be hit. It is red for a whole day, and also without
                // a band, when the event fills the day from its top.
                EXPECT_EQ(bRouge(10), !bBande || nHeures == 24);
                // At 60 pixels the band is passed. With a band and 24 hours nothing red may be
                // left here, while 23 hours, or no band, put the event here.
                EXPECT_EQ(bRouge(60), !bBande || nHeures == 23);
            }
}

// The line shows 10 seconds out of 60, and the event lies at seconds 55 to 57. It is out of sight
// at the start and has to be seen at the end.
TEST(DessinVivant, ATimeLineScrollsToItsEnd)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TIMELINE, {0, 0, 600, 200});
    cl.bEcritPropriete(PROP_FINETENDUEVISIBLE, CAny(10));
    cl.bEcritPropriete(PROP_FINETENDUETOTALE, CAny(60));
    // The day is the one that the event's start is given in, so 19700101000055000 means second 55
    // of the line.
    cl.FixeReglage(REGLAGE_JOURDEPART, u"19700101000000000");
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
    clAjouteEvenement(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Piste"), u"", u"19700101000055000", 2000);
    for (const bool bFin : {false, true}) {
        // 100,000 pixels is far more than the line is long. The position has to be held at the
        // end: a line that scrolled on would show nothing, and the check would fail.
        cl.FixeReglage(REGLAGE_DEFILEMENTH, bFin ? 100'000 : 0);
        const int nVus = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 600, 200}, ROUGE);
        EXPECT_EQ(nVus > 100, bFin);
    }
    constexpr COLORREF REGLETTE = RGB(222, 72, 60);
    cl.FixeReglage(PROP_ATTLARGEURZONERESINITIALE, 100);
    // The same colour is looked for before and after a scroll of 150, with names that take up 100.
    // Unscrolled it must be there, and scrolled it must be gone rather than drawn on the names.
    for (const int nDefilement : {0, 150}) {
        cl.FixeReglage(REGLAGE_DEFILEMENTH, nDefilement);
        const int nVus = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 600, 200}, REGLETTE);
        EXPECT_EQ(nVus > 50, nDefilement == 0) << "it doesn't go over the names";
    }
}

// Seven days of 20 take 140 pixels and fit, while seven of 90 take 630 and don't fit into 400 by
// 300. Twenty resources make sure that the other direction has a bar too.
TEST(DessinVivant, DaysThatDontFitIntoAPlanningAreScrolledTo)
{
    constexpr int SEMAINE = 2;
    for (const bool bColonnes : {false, true})
        for (const int nJour : {20, 90}) {
            SCOPED_TRACE(testing::Message() << bColonnes << nJour);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, SEMAINE);
            cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, nJour);
            for (int i = 0; i < 20; ++i) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle");
            // Days run downwards when the resources are columns, so the bar that belongs to them
            // changes with the direction.
            const int nZone = bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH;
            RECT rc, rcVue, rcJours;
            // The zone is reported only if the bar exists: none for days of 20, one for days of
            // 90.
            EXPECT_EQ(cl.bGetRectZone(nZone, -1, rc), nJour == 90);
            for (const bool bFin : {false, true}) {
                // 10,000 lies beyond the last day on purpose, so the control has to stop at its
                // end.
                cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, bFin ? 10'000 : 0);
                ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue) && cl.bGetRectZone(ZONE_GRILLE, -1, rcJours));
                // This is how far the grid reaches beyond the view. It is positive as long as
                // there are days to scroll to and must not be at the end.
                const LONG nReste = bColonnes ? rcJours.bottom - rcVue.bottom : rcJours.right - rcVue.right;
                EXPECT_EQ(nReste > 0, nJour == 90 && !bFin) << "further days";
                // The zone of the first day must stay within the view even when the days are
                // scrolled, because it is the place where their size is changed.
                ASSERT_TRUE(cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rc));
                EXPECT_TRUE(rc.left >= rcVue.left && rc.top >= rcVue.top) << "its size is changed there";
            }
            const int nRessources = bColonnes ? ZONE_ASCENSEURH : ZONE_ASCENSEURV; // the bar lies on further days
            ASSERT_TRUE(cl.bGetRectZone(nRessources, ASCENSEUR_CURSEUR, rc));
            // Days that are scrolled out of view still have a place under the bar. A point in the
            // middle of its cursor must find the bar and not one of them.
            EXPECT_EQ(cl.stZoneSousPoint(ptMilieu(rc)).nZone, nRessources);
        }
}

// The number of days scrolled out of sight is the measure throughout. It shows where a period
// begins, whether the chosen day is brought into view, and that a scroll position set by hand
// comes before it.
TEST(DessinVivant, APeriodBeginsWithItsFirstDayAndShowsTheOneThatWasChosen)
{
    constexpr int JOUR = 50;
    for (const int i : {0, 1, 2, 3}) {
        // The counter holds two flags: its remainder gives the direction and its half gives the
        // period, so 0 to 3 covers all four combinations.
        const bool bColonnes = i % 2, bTous = i / 2;
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, bTous ? PLANNING_TOUT : PLANNING_MOIS);
        cl.FixeReglage(REGLAGE_PREMIERJOUR, u"20250201"); // of all appointments
        cl.FixeReglage(REGLAGE_DERNIERJOUR, u"20250430");
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, JOUR);
        // Choosing the day is part of the measurement, so each call first sets it and then reads
        // how far the grid starts before the view. At 50 pixels a day, 550 pixels make 11 days.
        const auto nAvant = [&](const char16_t* pszDepart) { // its days that are scrolled out of sight
            cl.FixeReglage(REGLAGE_JOURDEPART, pszDepart);
            RECT rcVue, rcJours;
            EXPECT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue) && cl.bGetRectZone(ZONE_GRILLE, -1, rcJours));
            return (bColonnes ? rcVue.top - rcJours.top : rcVue.left - rcJours.left) / JOUR;
        };
        // A month begins on 1 March, which puts 11 days before the 12th. The whole period begins
        // on 1 February, so the 28 days of that month are added, making 39.
        EXPECT_EQ(nAvant(u"20250312000000000"), bTous ? 28 + 11 : 11);
        cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, 2 * JOUR);
        // Two days of 50 pixels are set as the position. The chosen day is the same as before, yet
        // it no longer decides what is shown.
        EXPECT_EQ(nAvant(u"20250312000000000"), 2) << "then it is scrolled";
        cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, u"");
        // The appointments now span three days, 10 to 12 March, or 150 pixels, which fit into the
        // view in both directions.
        cl.FixeReglage(REGLAGE_PREMIERJOUR, u"20250310");
        cl.FixeReglage(REGLAGE_DERNIERJOUR, u"20250312");
        // The month is scrolled to the 10th, with 9 days before it, rather than to the chosen
        // 12th, so that the whole group is seen. The other period begins on the 10th itself and
        // has nothing to scroll.
        EXPECT_EQ(nAvant(u"20250312000000000"), bTous ? 0 : 9) << "with those before it, as all of them fit";
        // The next date lies outside the period from the 10th to the 12th, so it makes sense for
        // the month only.
        if (bTous) continue;
        // The 20th is after the last appointment. There is no group to keep together, and the
        // month goes straight to that day, with 19 before it.
        EXPECT_EQ(nAvant(u"20250320000000000"), 19) << "there are none around it";
    }
}

TEST(DessinVivant, SamplesOfAPlanningHaveTheirWholeTitleInNarrowDays)
{
    constexpr RECT PLACE{0, 0, 500, 200};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
    // The resource gets no event, so what is drawn in its row are samples.
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle");
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_MOIS);
    // 255 is pure red, since the lowest byte of a COLORREF is its red part. The titles are then
    // the red pixels that nCompteRouges finds.
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    const auto nRouges = [&](int nJour) {
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, nJour);
        return nCompteRouges(clMaquette, PLACE);
    };
    // Equal amounts of red at 40 and at 100 pixels a day mean that no letter is cut off when the
    // days become narrow.
    EXPECT_EQ(nRouges(40), nRouges(100));
}

// At 40 pixels a day the nine days before the task take 360 of the 400. There is no room behind
// its single day for such a long title, so the title has to stand on the other side.
TEST(DessinVivant, AShortLastTaskOfAGanttChartHasItsTitleBeforeIt)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, PLACE);
    cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 40);
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250301000000000");
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    clAjouteEvenement(cl, u"Réception des travaux", u"20250310000000000", 24 * 3'600'000);
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 50);
}

// The last of ten tasks is both too low and too late to be seen at first, so each of the two
// directions has to be scrolled. The picture is checked after each step.
TEST(DessinVivant, AllTasksOfAGanttChartCanBeScrolledTo)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, PLACE);
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_TOUT);
    cl.FixeReglage(REGLAGE_PREMIERJOUR, u"20250301");
    cl.FixeReglage(REGLAGE_DERNIERJOUR, u"20250429");
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250301000000000");
    for (int i = 0; i < 10; ++i) {
        // Nine tasks start on 1 March and the last one on 27 April. Its two days end before the
        // period does, on 29 April, so it can be scrolled to completely.
        IObjetVivant& clTache =
            clAjouteEvenement(cl, u"", i < 9 ? u"20250301000000000" : u"20250427000000000", 2 * 24 * 3'600'000);
        // Only the last task is red, so any red in a picture means that this one is seen.
        if (i == 9) clTache.FixeReglage(REGLAGE_COULEURITEM, static_cast<int>(ROUGE));
    }
    const auto bVue = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, ROUGE) > 100; };
    EXPECT_FALSE(bVue());
    cl.FixeReglage(REGLAGE_DEFILEMENTV, 10'000);
    // The row is in view now, but its days are still far to the right. Seeing red here would mean
    // that the task is drawn at the wrong place.
    EXPECT_FALSE(bVue());
    cl.FixeReglage(REGLAGE_DEFILEMENTH, 10'000);
    EXPECT_TRUE(bVue());
}

// Without appointments there are samples, one for each of the first two series. Those of an agenda are one series.
TEST(DessinVivant, AppointmentsTasksAndTilesHaveTheColoursOfTheirSeries)
{
    constexpr int AGENDA = 76, PLANNING = 80, COULEURS_DES_LOOKS = 3;
    constexpr COLORREF COULEURS[] = {RGB(12, 200, 34), RGB(200, 12, 190)};
    for (const int nType : {AGENDA, PLANNING, TYPE_TIMELINE, TYPE_GANTT, TYPE_TREEMAP}) {
        SCOPED_TRACE(nType);
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 500});
        // Two rows or tiles make two series. Agendas and Gantt charts get none here and draw their
        // samples directly. The weight is what gives the two tiles equal shares.
        for (int i = 0; i < 2 && nType != AGENDA && nType != TYPE_GANTT; ++i)
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle").FixeReglage(REGLAGE_POIDSITEM, 1);
        // Every second pixel in both directions is enough to find a filled area, with a quarter of
        // the reads. A line one pixel wide can be missed.
        const auto Contient = [&](COLORREF clCouleur) {
            const CPhoto clPhoto(*clMaquette, 100);
            for (int y = 10; y < 500; y += 2)
                for (int x = 10; x < 700; x += 2)
                    if (clPhoto.clEn(x, y) == clCouleur) return true;
            return false;
        };
        // Neither colour may be there beforehand, otherwise finding it later would prove nothing.
        for (const COLORREF clCouleur : COULEURS) EXPECT_FALSE(Contient(clCouleur));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES, 0, CAny(COULEURS_DES_LOOKS));
        // The comparison serves as an index: 0, the first default colour, for an agenda and 1, the
        // second, for the others.
        EXPECT_TRUE(Contient(COULEURS_SERIES_DEFAUT[nType != AGENDA])); // where the looks have no list
        CAny clCouleurs;
        // The list is stored as raw bytes, four for each COLORREF, so the two colours make a
        // buffer of 8 bytes.
        clCouleurs.FixeBuffer(COULEURS, sizeof COULEURS);
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES, 0, clCouleurs);
        EXPECT_TRUE(Contient(COULEURS[0]));
        // The second colour needs a second series, which the samples of an agenda don't have.
        EXPECT_EQ(Contient(COULEURS[1]), nType != AGENDA);
    }
}

// Two events share the same ten hours and only the first is chosen, hence red. If the second may
// lie over it, the red is nearly gone, and if they stand side by side, it stays.
TEST(DessinVivant, AppointmentsAtTheSameTimeStandSideBySide)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    constexpr int DIX_HEURES = 10 * 3'600'000;
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING})
        for (const bool bSuperposes : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
            cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303090000000");
            cl.FixeReglage(PROP_ATTMODESUPERPOSEVENEMENT, bSuperposes);
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
            IObjetVivant& clParent =
                nType == TYPE_PLANNING ? CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle") : cl;
            // The order matters: the red one is added first, so that the plain one would be drawn
            // on top of it.
            for (const bool bRouge : {true, false}) { // the second one would cover it
                IObjetVivant& clItem = clAjouteEvenement(clParent, u"", u"20250303090000000", DIX_HEURES);
                clItem.FixeReglage(REGLAGE_ITEMCHOISI, bRouge);
            }
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) < 100, bSuperposes) << nType;
        }
}

// The first half hour is measured alone, and again after the next one has been added. If the two
// were taken for simultaneous, they would share the width and about half of the red would be lost.
TEST(DessinVivant, HalfHoursOneAfterTheOtherStandBelowEachOther)
{
    constexpr RECT PLACE{10, 10, 700, 360};
    constexpr int DEMI_HEURE = 1'800'000;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303090000000");
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
    int nSeul = 0;
    for (const char16_t* pszDebut : {u"20250303090000000", u"20250303093000000"}) {
        IObjetVivant& clItem = clAjouteEvenement(cl, u"", pszDebut, DEMI_HEURE);
        // nSeul is still zero in the first pass and no longer in the second, so the first item is
        // chosen and the second is not.
        clItem.FixeReglage(REGLAGE_ITEMCHOISI, !nSeul);
        if (!nSeul) nSeul = nCompteRouges(clMaquette, PLACE);
    }
    // Up to a fifth of the red may go, as the second item can cover the lower edge of the first.
    // Half the width would be too much.
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), nSeul * 4 / 5) << "as wide, and high enough for its letters";
}

// Both start at 9:00 and overlapping is allowed. The short one is added first, so drawing in the
// order of adding would hide it under the eight hours. Its red must be seen all the same.
TEST(DessinVivant, AShortAppointmentLiesOnTheLongOneThatItMayCover)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303090000000");
    cl.FixeReglage(PROP_ATTMODESUPERPOSEVENEMENT, 1);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
    for (const int nHeures : {2, 8}) {
        IObjetVivant& clItem = clAjouteEvenement(cl, u"", u"20250303090000000", nHeures * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMCHOISI, nHeures == 2);
    }
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 1000);
}

// The letters are much too large for their columns, but each column must still show some part of a
// title. The width is cut into one strip per column, and red is looked for in each strip.
TEST(DessinVivant, LargeLettersOfDaysAndMonthsLeaveNoneOfThemOut)
{
    const struct
    {
        int nType;
        RECT rc; // where all columns have a title
        int nColonnes;
    } CAS[] = {{TYPE_CALENDRIER, {2, 90, 127, 180}, 5}, {TYPE_PLANNING, {0, 0, 420, 60}, 12}};
    // The control gets 35 pixels a column and 7 more: 182 for the five columns of the calendar and
    // 427 for the twelve months of the planning.
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, st.nColonnes * 35 + 7, 230});
        // The first pair states its type in full and the ones in bare braces follow it. The int{}
        // turns the constant into a plain number, so that all of the pairs agree.
        for (const auto& [nId, n] : {std::pair{PROP_ATTMODENBJOURSPLANNING, int{PLANNING_JOURSLIBRES}},
                                     {PROP_ATTNBJOURSPLANNINGLIBRE, 365},
                                     {PROP_ATTLARGEURZONERESINITIALE, 0},
                                     {PROP_ATTDIMZONEJOURSMIN, 1}})
            cl.FixeReglage(nId, n);
        // From 1 January the 365 days of 2025 end on 31 December, so there are exactly twelve
        // months.
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250101000000000");
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"Mmm"));
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_ENTETEMOIS}) {
            FixeHauteurLettres(cl, nPartie, 24);
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        }
        for (int i = 0; i < st.nColonnes; ++i) {
            // The calendar's 125 pixels make strips of 25, and the planning's 420 make strips of
            // 35. Both divide without a remainder, so the strips don't drift away from their
            // columns.
            const LONG nLarge = st.rc.nLargeur() / st.nColonnes, x = st.rc.left + nLarge * i;
            EXPECT_GT(nCompteRouges(clMaquette, {x, st.rc.top, x + nLarge, st.rc.bottom}), 5) << st.nType << " " << i;
        }
    }
}

// The function that opens windows is replaced by one that counts its calls. An agenda of a week
// must ask for a window, while one of a month does so only if the setting allows it.
TEST(DessinVivant, AnInternalWindowDrawsTheAppointmentsOfAMonthWhereThatIsChosen)
{
    // It is static so that the lambda can count without a capture. Only a lambda without captures
    // can become a plain function pointer.
    static int s_nOuvertes;
    const auto pfnAvant = std::exchange(g_pfnOuvreFenetreItems,
                                        [](const IObjetVivant&, const CXYString&) -> std::unique_ptr<IFenetreItems> {
                                            ++s_nOuvertes;
                                            // No window is handed out, as the test only needs to
                                            // know that one was asked for.
                                            return nullptr;
                                        });
    for (const auto& [nMode, bAussiMois, bOuvre] :
         {std::tuple(AGENDA_SEMAINE, false, true), {AGENDA_MOIS, false, false}, {AGENDA_MOIS, true, true}})
    {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 600, 500});
        cl.FixeReglage(PROP_ATTFENETREINTERNE, u"FI_A");
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, int{nMode});
        cl.FixeReglage(PROP_ATTDESSINFIENMODEMOIS, bAussiMois);
        // The counter is shared by the three cases, so it starts again before each drawing.
        s_nOuvertes = 0;
        // The number of red pixels isn't used. The call is there because counting them makes the
        // control draw itself.
        nCompteRouges(clMaquette, {0, 0, 600, 500});
        EXPECT_EQ(s_nOuvertes > 0, bOuvre) << nMode << ' ' << bAussiMois;
    }
    // The pointer is global, so the former function must be put back for the tests that follow.
    // The checks above are of the EXPECT kind, which don't leave the test early and so can't skip
    // this line.
    g_pfnOuvreFenetreItems = pfnAvant;
}

// 181 days from 1 January 2025 end on 30 June: 31 + 28 + 31 + 30 + 31 + 30. At 2 pixels a day they
// take 362 of the 800, so nothing has to scroll.
TEST(DessinVivant, HalfAYearOfAPlanningStandsBesideTheNamesOfItsMonths)
{
    constexpr int MOIS = 6, JOURS = 181;
    for (const bool bColonnes : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 800, 800});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250101000000000");
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_JOURSLIBRES);
        cl.FixeReglage(PROP_ATTNBJOURSPLANNINGLIBRE, JOURS);
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 2);
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"J"));
        // Months and days are both red, so names of days would be counted along with those of the
        // months.
        for (const int nPartie : {PARTIE_ENTETEMOIS, PARTIE_JOURSSEMAINE})
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        RECT rc, rcVue;
        EXPECT_FALSE(cl.bGetRectZone(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, -1, rc));
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
        // The names stand to the left of the view when the days run downwards, and above it when
        // they run across.
        const RECT rcNoms =
            bColonnes ? RECT{0, rcVue.top, rcVue.left, rcVue.bottom} : RECT{rcVue.left, 0, rcVue.right, rcVue.top};
        const int nRouges = nCompteRouges(clMaquette, rcNoms);
        // Six months allow between 180 and 1,500 red pixels. Fewer would mean that months are
        // missing, and more that the 181 days are named as well.
        EXPECT_TRUE(nRouges > MOIS * 30 && nRouges < MOIS * 250) << bColonnes << ": " << nRouges; // not of each day
    }
}

TEST(DessinVivant, EveryDayOfANarrowMonthHasAHeading)
{
    constexpr int UN_MOIS = 2;
    for (const int nLargeur : {700, 180, 120}) {
        CMaquette clMaquette({700, 200});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, nLargeur, 200});
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, UN_MOIS);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        for (int i = 0; i < 7; ++i)
            EXPECT_GT(nCompteRouges(clMaquette, {nLargeur * i / 7, 0, nLargeur * (i + 1) / 7, 30}), 0)
                << nLargeur << ' ' << i;
    }
}

// Seven days share 550 pixels, under 80 each. A mask that asks for long names falls back to
// shorter ones for the whole week, so its picture is the same as that of the shorter mask.
TEST(DessinVivant, TheDaysOfAPlanningAreNamedAsItsMaskSaysOrAllShorter)
{
    constexpr RECT PLACE{10, 10, 560, 500};
    const auto tabVu = [=](const char16_t* pszMasque, bool bColonnes = false) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE7);
        CMaquette::Texte(cl, PROP_MASQUETITREDATE, pszMasque);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE);
    };
    EXPECT_NE(tabVu(u"JJ/MM/AAAA", true), tabVu(u"", true));
    EXPECT_EQ(tabVu(u"Jjjj JJ"), tabVu(u"JJJ JJ"));
    // Together with the check above, this shows that the names are shortened one step and not down
    // to a single letter.
    EXPECT_NE(tabVu(u"Jjjj JJ"), tabVu(u"J"));
}

TEST(DessinVivant, TheRulerOfATimeLineCountsHours)
{
    constexpr RECT REGLE{150, 0, 600, 24};
    const auto Texte = [&](const CAny& clMasque) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TIMELINE, {0, 0, 600, 200});
        cl.bEcritPropriete(PROP_ATTMASQUETITREHEURE, clMasque);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        // The pixels and the amount of red are returned together, so one comparison covers both
        // and the red can also be checked alone.
        return std::pair(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(REGLE),
                         nCompteRouges(clMaquette, REGLE));
    };
    const auto stHeures = Texte(CAny(u"HH:MM:SS"));
    // Two rulers without any text would be equal as well, so there has to be some before the two
    // masks are compared.
    EXPECT_GT(stHeures.second, 0) << "every second mark has room for it";
    EXPECT_EQ(stHeures, Texte(CAny(u"00:MM:SS")));
}

// Texts are counted by a visitor instead of being looked for in pixels. The checks use differences
// between two heights, so the number of other texts in the control doesn't matter.
TEST(DessinVivant, LowControlsLeaveOutWeeksAndHoursRatherThanCutThem)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        void Visite(int, COLORREF, COLORREF) override { ++n; }
        int n = 0;
    };
    const auto nTextes = [](int nType, LONG nHauteur) {
        CMaquette clMaquette;
        CCompteur clCompteur;
        // The height is added to the upper edge at 10, so nHauteur is the control's real height.
        CPasserelle().VisiteTextes(clMaquette.clAjoute(nType, {10, 10, 192, 10 + nHauteur}), clCompteur);
        return clCompteur.n;
    };
    EXPECT_EQ(nTextes(TYPE_CALENDRIER, 200) - nTextes(TYPE_CALENDRIER, 110), 1) << "the button for today goes first";
    // 25 pixels less take away exactly 21 texts, three whole weeks of seven days. A week that was
    // only partly left out would give another number.
    EXPECT_EQ(nTextes(TYPE_CALENDRIER, 110) - nTextes(TYPE_CALENDRIER, 85), 3 * 7);
    EXPECT_GE(nTextes(TYPE_AGENDA, 200) - nTextes(TYPE_AGENDA, 90), 6); // each second hour stays
}

// After a margin of 48 the rest is shared by five days: 90, 42 and 26 pixels each for the three
// widths.
TEST(DessinVivant, DaysOfANarrowAgendaKeepATitle)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const LONG nLargeur : {500, 260, 180}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, nLargeur, 300});
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
        constexpr LONG MARGE = 48, JOURS = 5;
        const LONG nJour = (nLargeur - MARGE) / JOURS;
        // The division leaves less than one day over, so the loop ends after five strips: with 500
        // the last begins at 408, and a sixth, at 498, would pass the edge.
        for (LONG x = MARGE; x + nJour <= nLargeur; x += nJour)
            EXPECT_GT(nCompteRouges(clMaquette, {x, 0, x + nJour, 60}), 0) << nLargeur << " " << x;
    }
}

// 3 March 2025 is a Monday. With weeks from Tuesday, seven days that contain it begin on 25
// February. Five days from Tuesday end on Saturday and never contain a Monday, so the week from 4
// March is shown instead.
TEST(DessinVivant, AWeekBeginsOnTheDayThatWasChosen)
{
    constexpr int MARDI = 2;
    const struct
    {
        int nType, nReglage, nValeur;
        const char16_t* pszDebut; // of the week that shows Monday, the 3rd, or of the next one
    } CAS[] = {{TYPE_AGENDA, PROP_ATTNBJOURAFFICHAGEAGENDA, 5, u"20250304"},
               {TYPE_AGENDA, PROP_ATTNBJOURAFFICHAGEAGENDA, 7, u"20250225"},
               {TYPE_PLANNING, PROP_ATTMODENBJOURSPLANNING, 1, u"20250304"},
               {TYPE_PLANNING, PROP_ATTMODENBJOURSPLANNING, 2, u"20250225"}};
    for (const auto& st : CAS) {
        SCOPED_TRACE(testing::Message() << st.nType << " " << st.nValeur);
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 700, 200});
        cl.FixeReglage(st.nReglage, st.nValeur);
        // Each call makes two pictures: one reached from the Monday with the given first day, and
        // one reached from the expected start with Tuesday as the first day. It returns how many
        // pixels differ.
        const auto nEcarts = [&](int nPremier) {
            cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, nPremier);
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            const CPhoto clLundi(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, MARDI);
            cl.FixeReglage(REGLAGE_JOURDEPART, st.pszDebut);
            const CPhoto clMardi(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int n = 0;
            // One counter runs over the upper 60 rows of 700 pixels: the remainder is x and the
            // quotient is y. The headings with the dates are up there.
            for (int i = 0; i < 700 * 60; ++i) n += clLundi.clEn(i % 700, i / 700) != clMardi.clEn(i % 700, i / 700);
            return n;
        };
        EXPECT_EQ(nEcarts(MARDI), 0);
        // With another first day the pictures must differ, otherwise the zero above could come
        // from a control that ignores the setting.
        EXPECT_GT(nEcarts(0), 20);
    }
}

// Numbers of weeks are compared as pictures of the corner where they stand. Two weeks have the
// same number if their corners are equal pixel by pixel.
TEST(DessinVivant, NewYearsDayIsInTheFirstWeek)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 200});
    cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
    const auto tabCoin = [&](const char16_t* pszLundi) { // where the number of the week stands
        cl.FixeReglage(REGLAGE_JOURDEPART, pszLundi);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (int i = 0; i < 45 * 24; ++i) tab.push_back(clPhoto.clEn(i % 45, i / 45));
        return tab;
    };
    // The week from 28 December 2026 contains 1 January 2027, a Friday, so it counts as the first,
    // just like the week that begins on 1 January 2024.
    EXPECT_EQ(tabCoin(u"20261228090000000"), tabCoin(u"20240101090000000"));
    // The week before must look different, otherwise a corner without any number would pass the
    // check above.
    EXPECT_NE(tabCoin(u"20261228090000000"), tabCoin(u"20261221090000000"));
    cl.FixeReglage(PROP_ATTSEMAINEISO8601, 1);
    const auto tabLundi = tabCoin(u"20270104090000000");
    cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, 1);
    // 3 January 2027 is a Sunday, and by ISO 8601 that day itself still belongs to week 53 of
    // 2026. The number must be that of the Monday after it, which begins week 1.
    EXPECT_EQ(tabCoin(u"20270103090000000"), tabLundi) << "by the standard, also where weeks begin on Sundays";
}

TEST(DessinVivant, TheDaysOfAPlanningInColumnsAreNamedBesideItsAppointments)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
    cl.FixeReglage(PROP_ATTMODEAFFPLANNING, 1);
    cl.FixeReglage(PROP_ATTHAUTEURRUPTUREJOURS, 18);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    for (const char16_t* pszMasque : {u"JJJ JJ", u"Jjjj JJ/MM"}) {
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(pszMasque));
        // The edge is read again for each mask, since longer names may need a wider place.
        const LONG x = rcZone(cl, ZONE_GRILLE).left;
        EXPECT_GT(nCompteRouges(clMaquette, {0, 0, x, 300}), 0);
        // Red to the right of the edge would mean that a name runs into the appointments.
        EXPECT_EQ(nCompteRouges(clMaquette, {x, 0, 400, 300}), 0);
    }
    const int nHauts = nCompteRouges(clMaquette, {0, 0, 400, 300});
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_MOIS);
    cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 15);
    // In a month of days only 15 pixels high, many more names are in view than before. Ten times
    // the red is reached only if these names are drawn in full.
    EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 400, 300}), 10 * nHauts) << "nor cut in low days";
}

// Seven days rarely divide a width evenly, so some are a pixel wider than others. Widths from 700
// to 799 are tried in steps of 3, and a wider day may never name more hours than its neighbours.
TEST(DessinVivant, AllDaysOfAPlanningNameTheSameHours)
{
    constexpr int SEMAINE = 2, JOURS = 7;
    // The mock-up is 900 wide, so the control still fits when it is resized to 799.
    CMaquette clMaquette({900, 200});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 700, 200});
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, SEMAINE);
    cl.FixeReglage(PROP_ATTAVECHEURE, 1);
    for (const auto& [nId, nHeure] : {std::pair{PROP_ATTHEUREMINVISIBLE, 8}, {PROP_ATTHEUREMAXVISIBLE, 19}})
        cl.FixeReglage(nId, sChaineFormatee(u"%02d0000000", nHeure));
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    for (LONG cx = 700; cx < 800; cx += 3) {
        cl.FixeTaille({cx, 200});
        const RECT rc = rcZone(cl, ZONE_GRILLE);
        const auto nRouges = [&](int i) {
            // The strip above day i is worked out from the whole width each time, so rounding
            // can't add up over the week.
            return nCompteRouges(clMaquette, {rc.left + rc.nLargeur() * i / JOURS, 0,
                                              rc.left + rc.nLargeur() * (i + 1) / JOURS, rc.top});
        };
        // Seven days without any hours would be equal too, so the first one has to show some.
        EXPECT_GT(nRouges(0), 20);
        for (int i = 1; i < JOURS; ++i) EXPECT_EQ(nRouges(i), nRouges(0)) << cx << " " << i;
    }
}

TEST(DessinVivant, ThePlaceOfResourcesIsAsWideAsTheirNames)
{
    for (const bool bColonnes : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
        cl.FixeReglage(PROP_ATTLARGEURZONERESAUTO, 1);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Karim Haddad");
        const auto nPlace = [&] {
            // In columns a resource is as wide as its first day. In rows the names lie to the left
            // of the grid, so the grid's left edge gives their width.
            return bColonnes ? rcZone(cl, ZONE_PREMIERJOUR).nLargeur() : rcZone(cl, ZONE_GRILLE).left;
        };
        const LONG nAvant = nPlace();
        FixeHauteurLettres(cl, PARTIE_RESSOURCES, 20);
        // Larger letters alone must widen the place by more than 20 pixels, as the name is the
        // same.
        EXPECT_GT(nPlace(), nAvant + 20) << bColonnes;
    }
}

TEST(DessinVivant, TheDaysOfAGanttChartAreAsSmallAsWanted)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {0, 0, 400, 300});
    // Even one pixel must be kept exactly, with no lower limit that would widen the day.
    for (const int nJour : {20, 3, 1}) {
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, nJour);
        EXPECT_EQ(rcZone(cl, ZONE_PREMIERJOUR).nLargeur(), nJour);
    }
}

TEST(DessinVivant, TheRowsOfAGanttChartHaveRoomForLargeTitles)
{
    constexpr LONG GRANDE = 40;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {0, 0, 400, 300});
    FixeHauteurLettres(cl, PARTIE_RENDEZVOUS, GRANDE);
    // The height of the first day is that of its row. It must exceed the 40 of the letters, as the
    // title needs some space around it.
    EXPECT_GT(rcZone(cl, ZONE_PREMIERJOUR).nHauteur(), GRANDE);
}

// Bars are counted by going along straight lines and noting each change to red. The line that
// meets most of them gives the number of appointments that can be told apart.
TEST(DessinVivant, AppointmentsAtTheSameTimeAreAllSeen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr LONG LARGEUR = 700, HAUTEUR = 320;
    constexpr int SEMAINE = 1, MOIS = 2;
    const struct
    {
        int nType, nReglage, nMode;
        bool bCoteACote;
        // This is how many of five bars are expected. The default of 5 holds unless a case gives
        // its own number, as the month does: it draws one and sums up the other four.
        int nDeCinq = 5;
    } CAS[] = {{TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, SEMAINE, true},
               {TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, MOIS, false, 1}, // "+4" is nobody's
               {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 0, false},
               {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 1, true}};
    for (const auto& st : CAS)
        for (const int nNb : {1, 2, 5}) {
            SCOPED_TRACE(testing::Message() << st.nType << " " << st.nMode << " " << nNb);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, LARGEUR, HAUTEUR});
            cl.FixeReglage(st.nReglage, st.nMode);
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            clAdopte(cl.pGetApparence())
                ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
            IObjetVivant& clParent =
                st.nType == TYPE_AGENDA ? cl : CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Atelier");
            for (int i = 0; i < nNb; ++i) clAjouteEvenement(clParent, u"", u"20250303090000000", 5 * 3'600'000);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nVus = 0; // on the line that meets most of them
            // Appointments side by side are crossed by horizontal lines, and those below each
            // other by vertical ones. So i and j change their meaning with bCoteACote.
            for (LONG i = 0; i < (st.bCoteACote ? HAUTEUR : LARGEUR); ++i) {
                int n = 0;
                bool bAvant = false;
                for (LONG j = 0; j < (st.bCoteACote ? LARGEUR : HAUTEUR); ++j) {
                    const bool bRouge = clPhoto.clEn(st.bCoteACote ? j : i, st.bCoteACote ? i : j) == ROUGE;
                    // Only the first pixel of a red stretch counts, so one bar adds 1 however wide
                    // it is. Two bars that touch without a gap would count as one.
                    n += bRouge && !bAvant;
                    bAvant = bRouge;
                }
                nVus = std::max(nVus, n);
            }
            EXPECT_EQ(nVus, nNb == 5 ? st.nDeCinq : nNb);
        }
}

// Thirteen appointments are added to one day, with a picture after each. The day is too small to
// show them all, so beyond some point only the number it tells can still change.
TEST(DessinVivant, ANarrowDayOfAMonthTellsHowManyAppointmentsItHas)
{
    constexpr int MOIS = 2;
    constexpr RECT PLACE{0, 0, 200, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(PROP_ATTMODEAFFAGENDA, MOIS);
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
    std::vector<std::vector<COLORREF>> tabPhotos;
    for (int i = 0; i < 13; ++i) {
        clAjouteEvenement(cl, u"", u"20250303090000000", 3'600'000);
        tabPhotos.push_back(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE));
    }
    // The indexes are one less than the number of appointments, so the pictures with 12 and with
    // 13 are compared. If the number were cut or missing, they would be equal.
    EXPECT_NE(tabPhotos[11], tabPhotos[12]);
}

// With hours shown up to 17:00, an event from 17:30 to 18:30 has no place at all. One from 16:30
// to 17:30 keeps its first half hour and must be seen.
TEST(DessinVivant, AnAppointmentAtHoursThatAreNotShownIsLeftOut)
{
    constexpr RECT PLACE{0, 0, 700, 300};
    for (const bool bColonnes : {false, true})
        for (const auto& [pszDebut, bVu] : {std::pair{u"20250303173000000", false}, {u"20250303163000000", true}}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTHEUREMAXVISIBLE, u"17000000");
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(255));
            clAjouteEvenement(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u""), u"", pszDebut, 3'600'000);
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 0, bVu) << bColonnes;
        }
}

// One hour is far too small for its title, whether the day is narrow or low. The second start,
// Friday at 22:00, is the harder case, as a five-day week leaves hardly any room after it.
TEST(DessinVivant, AnHourInANarrowOrLowDayHasItsTitle)
{
    constexpr RECT PLACE{0, 0, 500, 500};
    constexpr std::pair<int, int> PERIODES[] = {{1, 0}, {PLANNING_MOIS, 35}, {PLANNING_MOIS, 8}}; // how large a day is
    for (const bool bColonnes : {false, true})
        for (const auto& [nPeriode, nJour] : PERIODES)
            for (const char16_t* pszDebut : {u"20250303090000000", u"20250307220000000"}) { // the end of the week
                CMaquette clMaquette;
                IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
                cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
                cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, nPeriode);
                cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, nJour);
                cl.FixeReglage(PROP_ATTHAUTEURRUPTUREJOURS, 20);
                cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
                clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
                clAjouteEvenement(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u""), u"Devis", pszDebut,
                                  3'600'000);
                EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20) << bColonnes << " " << nJour << " " << s8Bits(pszDebut);
            }
}

// Ten events on successive days are about a pixel thick each at 4 pixels a day. Their titles can't
// all have lines of their own, and trying to give them some must not make the row so high that it
// needs a bar.
TEST(DessinVivant, ThinEventsDayAfterDayDontMakeRoomForTheirTitles)
{
    constexpr RECT PLACE{0, 0, 500, 170};
    for (const bool bColonnes : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_MOIS);
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 4);
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250301000000000");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        IObjetVivant& clRessource = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        std::u16string sDebut = u"20250310080000000";
        // c refers to the last digit of the day within the string itself, so counting it up from 0
        // to 9 turns the date from 10 March into 19 March.
        for (char16_t& c = sDebut[7]; c <= u'9'; c++)
            clAjouteEvenement(clRessource, u"Pont de la Vilaine", sDebut.c_str(), 8 * 3'600'000);
        RECT rcBarre;
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rcBarre));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 0, !bColonnes); // no single letters
    }
}

// Two events fill Monday and one fills Tuesday, so a row this low has no second line for the
// titles. They have to go on to the right, where the days are free.
TEST(DessinVivant, TitlesThatOthersLeaveNoSecondLineStandBesideTheirEvents)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 700, 120});
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE7);
    cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 60);
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    IObjetVivant& clRessource = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
    for (const char16_t* pszDebut : {u"20250303000000000", u"20250303000000000", u"20250304000000000"})
        clAjouteEvenement(clRessource, u"Optimist débutants", pszDebut, 24 * 3'600'000);
    const RECT rcVue = rcZone(cl, ZONE_VUE);
    // The strip begins one pixel after the second of seven days, past the end of all three events.
    // Red in it can only come from titles that stand beside them.
    EXPECT_GT(nCompteRouges(clMaquette, {rcVue.left + rcVue.nLargeur() * 2 / 7 + 1, 0, 700, 120}), 20);
}

// The long event of 400 hours and the one three days later make the row crowded. The title in the
// second line must still run on past its own event, whether that lasts 1, 36 or 72 hours.
TEST(DessinVivant, TheTitleOfAThinEventGoesOnWhereNothingFollows)
{
    constexpr int HEURE = 3'600'000;
    for (const int nTitree : {HEURE, 36 * HEURE, 72 * HEURE}) { // the others have room for some letters, or words
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 500, 100});
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_MOIS);
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        const struct
        {
            const char16_t *pszTitre, *pszDebut;
            int nDuree;
        } TACHES[] = {{u"", u"20250303090000000", HEURE},
                      {u"Nivellement de la route départementale", u"20250303090000000", nTitree},
                      {u"", u"20250303090000000", 400 * HEURE},
                      {u"", u"20250306090000000", HEURE}}; // above the title
        IObjetVivant& clRessource = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        for (const auto& [pszTitre, pszDebut, nDuree] : TACHES)
            clAjouteEvenement(clRessource, pszTitre, pszDebut, nDuree);
        // The first 150 pixels aren't counted, so the beginning of the title isn't enough: its
        // later words must be there too.
        EXPECT_GT(nCompteRouges(clMaquette, {rcZone(cl, ZONE_VUE).left + 150, 0, 500, 100}), 20);
    }
}

TEST(DessinVivant, TheTitleBeforeAThinEventEndsAtItInOneLine)
{
    CMaquette clMaquette({800, 200});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 800, 200});
    cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, 1);
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    // The inner call adds the resource and the outer one adds the event to it. The start isn't
    // given yet, as the loop below sets a new one in each pass.
    IObjetVivant& clItem = CMaquette::clAjouteDans(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u""),
                                                   eListeVivante::ITEMS, u"Nivellement de la route");
    clItem.FixeReglage(REGLAGE_DUREETACHE, 3'600'000);
    const RECT rcVue = rcZone(cl, ZONE_VUE);
    const LONG yLigne = rcVue.top + 20;
    for (const int nHeure : {22, 2}) { // there is no room behind the last day, or too little
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, sChaineFormatee(u"20250307%02d0000000", nHeure));
        // This is the event's left edge, counted back from the end of Friday. If the view were 700
        // wide, a day would have 140: for 22:00 the edge lies 11 pixels before the end, and for
        // 2:00 it lies 128 before it.
        const LONG x = rcVue.right - rcVue.nLargeur() / 5 * (24 - nHeure) / 24;
        EXPECT_GT(nCompteRouges(clMaquette, {x - 40, rcVue.top, x, yLigne}), 10) << nHeure;
        EXPECT_EQ(nCompteRouges(clMaquette, {x, rcVue.top, rcVue.right, yLigne}), 0) << nHeure;
        // Nothing may stand below the first 20 pixels, so the title isn't broken into a second
        // line.
        EXPECT_EQ(nCompteRouges(clMaquette, {rcVue.left, yLigne, rcVue.right, rcVue.bottom}), 0) << nHeure;
    }
    cl.FixeTaille({250, 200});
    // Wednesday noon is the middle of the week. In a control of 250 pixels neither side is wide
    // enough for the whole title.
    clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250305120000000");
    EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 250, 200}), 20) << "its beginning, where neither side has room for more";
}

// The ink of a single hour is the measure for a day with eight in a row, from 9:00 to 17:00. More
// than seven times as much means that none of the eight titles has been left out.
TEST(DessinVivant, EachHourOfABusyDayOfAWeekHasItsTitle)
{
    int tabEncre[2] = {};
    for (const bool bPleine : {false, true}) {
        CMaquette clMaquette({800, 400});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 800, 300});
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE5);
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        IObjetVivant& clRessource = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        for (int i = 0; i < (bPleine ? 8 : 1); ++i)
            clAjouteEvenement(clRessource, u"Cours particulier", sChaineFormatee(u"20250305%02d0000000", 9 + i),
                              3'600'000);
        tabEncre[bPleine] = nCompteRouges(clMaquette, {0, 0, 800, 300});
    }
    EXPECT_GT(tabEncre[1], 7 * tabEncre[0]);
}

// The two events, 6:00 to 10:00 and 9:00 to 13:00, overlap and may cover each other. Their titles
// would run into each other, so the second event must add no ink at all.
TEST(DessinVivant, TitlesOfEventsThatLieOverEachOtherDont)
{
    int tabEncre[2] = {};
    for (const bool bDeux : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 500, 100});
        cl.FixeReglage(PROP_ATTMODESUPERPOSEVENEMENT, 1);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_MOIS);
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        IObjetVivant& clRessource = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        for (int i = 0; i < 1 + bDeux; ++i)
            clAjouteEvenement(clRessource, u"Maison Durand", i ? u"20250303060000000" : u"20250303090000000",
                              4 * 3'600'000);
        tabEncre[bDeux] = nCompteRouges(clMaquette, {0, 0, 500, 100});
    }
    // Zero would be equal to zero in the check that follows, so the title of the single event must
    // be there.
    EXPECT_GT(tabEncre[0], 20);
    EXPECT_EQ(tabEncre[0], tabEncre[1]);
}

// Pictures before and after a scroll to the end are compared, in the headings and in the rest. If
// everything fits, nothing may change. If not, the rest moves and the headings of the days stay.
TEST(DessinVivant, ResourcesAndHoursThatDontFitAreScrolledTo)
{
    constexpr LONG HAUTEUR = 200;
    for (const auto& [nType, bColonnes] :
         {std::pair{TYPE_PLANNING, false}, {TYPE_PLANNING, true}, {TYPE_TIMELINE, false}, {TYPE_AGENDA, false}})
        for (const bool bTrop : {false, true}) {
            SCOPED_TRACE(nType + bColonnes);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 400, HAUTEUR});
            cl.FixeReglage(PROP_ATTHAUTEURHEUREFIXE, bTrop);
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 40);
            // Twelve resources of at least 40 need 480 pixels, more than the control has in either
            // direction. The last one has a wide name, so that the end looks different from the
            // beginning. An agenda has no resources and relies on the fixed height of its hours.
            for (int i = 0; i < (bTrop ? 12 : 1) && nType != TYPE_AGENDA; ++i)
                CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, i == 11 ? u"WWWWWWWW" : u"");
            RECT rcBarre, rcVue;
            EXPECT_EQ(cl.bGetRectZone(bColonnes ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, -1, rcBarre), bTrop);
            ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
            RECT rcCouverte;
            // bTrop is tested first because rcBarre is filled only when there is a bar.
            EXPECT_FALSE(bTrop && IntersectRect(&rcCouverte, &rcVue, &rcBarre)) << "the last day";
            const CPhoto clAvant(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTH : REGLAGE_DEFILEMENTV, 10'000); // to the end
            const CPhoto clApres(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nEcarts = 0, nEcartsEntete = 0; // the headers of the days stay
            for (LONG y = 0; y < HAUTEUR; ++y)
                for (LONG x = 0; x < rcVue.right; ++x)
                    ((bColonnes ? x < rcVue.left : y < rcVue.top) ? nEcartsEntete : nEcarts) +=
                        clAvant.clEn(x, y) != clApres.clEn(x, y);
            EXPECT_EQ(nEcarts > 20, bTrop);
            EXPECT_EQ(nEcartsEntete, 0);
        }
}

// The fill of the chosen item has a known colour, and its letters take pixels away from it. If
// they grow with the setting, fewer pixels of that colour are left.
TEST(DessinVivant, ChosenAppointmentsAndTasksHaveLettersAsLargeAsTheOthers)
{
    constexpr int CHOISI = 2;
    constexpr COLORREF CL_CHOISI = RGB(15, 108, 190);
    for (const int nType : {TYPE_AGENDA, TYPE_TABLE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 700, 400});
        // In a table the tasks are drawn by a column of the Gantt type, so one is added before
        // anything is chosen.
        if (nType == TYPE_TABLE) clColonne(cl, u"Gantt", 500, TYPE_GANTT, u"");
        cl.FixeEtatDessin(CHOISI); // the first one
        const auto nAutourDesLettres = [&] { return CPhoto(*clMaquette, 100).nCompte({0, 0, 700, 400}, CL_CHOISI); };
        const int nAvant = nAutourDesLettres();
        FixeHauteurLettres(cl, PARTIE_RENDEZVOUS, 20);
        // The count has to fall by more than 20. If chosen items kept their former letters, it
        // would stay the same.
        EXPECT_LT(nAutourDesLettres(), nAvant - 20) << nType;
    }
}
