// The colours, lines and letters of days, weeks and hours in calendars, agendas, plannings and Gantt charts.
#include "base/drawing/lightness.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "styles/values/style_access.h"
#include "tests/live/drawing/drawn_window.h"

#include <array>
#include <tuple>
#include <utility>

// Each test builds its own CMaquette, puts a calendar, agenda, planning, timeline or Gantt chart
// in it, and then checks what is drawn. Looks are written part by part through pGetApparence and
// EcritAttribut, while settings and properties go to the control itself. The outcome is read from
// the pixels of a CPhoto, from a count of red pixels, or from the place of a zone that rcZone
// returns. A photo holds one moment, so looks and settings have to be written before it, and tests
// that compare two states take a new one after each change.
TEST(DessinVivant, TheTitlesOfADarkAgendaDontGlare)
{
    constexpr COLORREF NUIT = RGB(20, 30, 45);
    CMaquette clMaquette({420, 300});
    IObjetVivant& clAgenda = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 410, 290});
    clAgenda.FixeReglage(PROP_ATTAVECBOUTONCHANGEPERIODE, 1);
    // The default part alone would not do: even and odd lines are separate parts whose own
    // background could still be light, so all three get the dark colour.
    for (const int nPartie : {PARTIE_DEFAUT, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
        clAdopte(clAgenda.pGetApparence())
            ->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // A COLORREF keeps red in its lowest byte, so the mask compares red alone; NUIT has 20 there,
    // well under 128. The points go down a column four pixels inside the left edge, from y = 14 to
    // 78, where the titles stand.
    for (int y = 14; y < 80; y += 4) EXPECT_LT(clPhoto.clEn(14, y) & 0xFF, 128U) << y;
}

TEST(DessinVivant, OnADenseScreenTitlesOfMonthsHaveRoomAroundTheirLetters)
{
    for (const int nType : {TYPE_CALENDRIER, TYPE_AGENDA}) {
        // Each measurement builds a new window with its own percentage, so nothing of the first
        // layout can linger in the second.
        const auto nHauteur = [=](int nPourcentage) {
            CMaquette clMaquette({800, 800});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, nPourcentage);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 600, 600});
            cl.FixeReglage(PROP_ATTAVECBOUTONCHANGEPERIODE, 1);
            return rcZone(cl, ZONE_PERIODESUIVANTE).nHauteur();
        };
        // The height of the button for the next period stands for that of the title. It has to
        // double exactly from 100 to 200 percent; a margin left in unscaled pixels would break the
        // equality.
        EXPECT_EQ(nHauteur(200), 2 * nHauteur(100)) << nType;
    }
}

TEST(DessinVivant, ABackgroundChosenForTheWholeIsSeenBehindDaysAndHours)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    // Five types times two ways of choosing the colour: once in the style of the outer frame, once
    // as the background property of the control. Both have to show through the days.
    for (const int nType : {TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE, TYPE_GANTT})
        for (const bool bLooks : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 500});
            const CAny clRouge(static_cast<int>(ROUGE));
            cl.FixeReglage(PROP_ATTNBJOURSELONTAILLE, 1); // today alone has a colour of its own
            if (bLooks)
                clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
            else
                cl.bEcritPropriete(PROP_COULEURFOND, clRouge);
            const CPhoto clPhoto(*clMaquette, 100);
            int nRouges = 0;
            // A grid of ten by ten points, with x from 110 to 605 and y from 150 to 420. For i =
            // 37 the point is 110 + 7 * 55 = 495 across and 150 + 3 * 30 = 240 down. The
            // comparison binds tighter than +=, so each red point adds 1.
            for (int i = 0; i < 100; ++i) nRouges += clPhoto.clEn(110 + i % 10 * 55, 150 + i / 10 * 30) == ROUGE;
            // Not all 100 points can be asked for, because today, lines and letters may cover some
            // of them.
            EXPECT_GT(nRouges, 40) << nType << " " << bLooks;
        }
}

TEST(DessinVivant, TitlesOfDaysHaveTheColourThatWasChosenForTheirSort)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    for (const auto& [nType, bColonnes] :
         {std::pair{TYPE_AGENDA, false}, {TYPE_PLANNING, false}, {TYPE_PLANNING, true}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        // PARTIE_SAMEDI has an effect only where a Saturday is shown, so the date can't be left to
        // the day on which the test runs.
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        // 255 is pure red as a COLORREF. The count of 0 just before shows that nothing else in the
        // control is red, so whatever is counted afterwards comes from this attribute.
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5) << nType << bColonnes;
    }
}

TEST(DessinVivant, DaysOverAGanttColumnHaveTheColourThatWasChosenForThemOrForAll)
{
    constexpr RECT PLACE{10, 10, 500, 300};
    // The second round leaves the part of the days alone and colours the default part, which the
    // days must then take over.
    for (const int nPartie : {PARTIE_JOURSSEMAINE, PARTIE_DEFAUT}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, PLACE);
        clColonne(cl, u"Gantt", 400, TYPE_GANTT, u"");
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5);
    }
}

TEST(DessinVivant, LargeTitlesOfTheDaysOfAGanttChartAreSeen)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {10, 10, 410, 310});
    cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"MMMM AAAA|L|J"));
    FixeHauteurLettres(cl, PARTIE_JOURSSEMAINE, 27);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    // Usual letters are asked for 5 red pixels in other tests; letters of height 27 have to give
    // more than 300, so titles that are left out or cut down to a sliver fail here.
    EXPECT_GT(nCompteRouges(clMaquette, {10, 10, 410, 310}), 300);
}

TEST(DessinVivant, FreeDaysHaveTheirOwnGroundOnAnyOther)
{
    // Counts the pixels that have the Sunday background in the area of the days, with the given
    // colour behind the whole chart. The Sunday colour is read from the style, so the test holds
    // for whatever default the style has.
    const auto nLibres = [](COLORREF clFond) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {10, 10, 410, 310});
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        CAny clLibre;
        clAdopte(cl.pGetApparence())->bLitAttribut(PARTIE_DIMANCHE, ATTRIBUT_COULEURFOND, 0, clLibre);
        return CPhoto(*clMaquette, 100).nCompte({10, 100, 410, 300}, clLibre.nVersEntierNonSigne());
    };
    // Without this check the next one could pass with 0 on both sides.
    EXPECT_GT(nLibres(RGB(255, 255, 255)), 0);
    // If the ground were mixed into the free days, or replaced them, the count on the cream ground
    // would differ from that on white.
    EXPECT_EQ(nLibres(RGB(255, 240, 192)), nLibres(RGB(255, 255, 255)));
}

TEST(DessinVivant, WeeksAboveAPlanningHaveTheirColourAndDaysTheirs)
{
    constexpr LONG LIGNE = 18, HAUT = 10;
    // For each part, the bands of the header in which its text colour must appear. Missing values
    // of a shorter list become false, so {true} means the first band and none of the other three.
    // The days are expected in two bands, the third and the fourth.
    constexpr std::array<std::pair<int, std::array<bool, 4>>, 3> CAS = {
        {{PARTIE_ENTETEMOIS, {true}},
         {PARTIE_ENTETESEMAINE, {false, true}},
         {PARTIE_JOURSSEMAINE, {false, false, true, true}}}};
    for (const auto& [nPartie, tabLignes] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, HAUT, 500, 300});
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"MMMM AAAA|L|J"));
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        // Bands of 18 pixels from y = 10 down: i = 2 covers 46 to 64. Red must be there where the
        // table says so and nowhere else, so a colour that spills into a neighbouring band fails
        // too.
        for (LONG i = 0; i < 4; ++i)
            EXPECT_EQ(nCompteRouges(clMaquette, {0, HAUT + i * LIGNE, 500, HAUT + (i + 1) * LIGNE}) > 0, tabLignes[i])
                << nPartie << " " << i;
    }
}

TEST(DessinVivant, DaysShowTheGradientThatWasChosenForThem)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    constexpr COLORREF ROUGE = RGB(255, 0, 0), BLEU = RGB(0, 0, 255);
    // Type, part that gets the gradient, and where red is looked for. In the calendar, seven equal
    // columns of the 690 pixels would put the last one at about 601 to 700, so 620 to 690 lies
    // well inside it.
    constexpr std::tuple<int, int, RECT> CAS[] = {
        {TYPE_AGENDA, PARTIE_SAMEDI, PLACE},
        {TYPE_PLANNING, PARTIE_SAMEDI, PLACE},
        {TYPE_PLANNING, PARTIE_DEFAUT, PLACE},
        {TYPE_PLANNING, PARTIE_HORSBORNES, PLACE},
        {TYPE_CALENDRIER, PARTIE_LIGNEIMPAIRE, {620, 100, 690, 480}}}; // Sundays
    for (const auto& [nType, nPartie, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
        // One series of settings serves all the types. Together with the Saturday above, the views
        // of a week make sure that the parts in the table have something to be drawn on.
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, AGENDA_SEMAINE);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE7);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        const auto clLooks = clAdopte(cl.pGetApparence());
        // Start and first step are both red, second step and end both blue, so the colours mix
        // between 45 and 55 and stay pure on either side. The count below needs that, as it takes
        // exact red and no shades of it.
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(nPartie)), {.cl1 = ROUGE,
                                                                   .cl2 = BLEU,
                                                                   .clEtape1 = ROUGE,
                                                                   .clEtape2 = BLEU,
                                                                   .nAngle = 90,
                                                                   .nGenre = 4,
                                                                   .nPositionEtape1 = 45,
                                                                   .nPositionEtape2 = 55});
        // The colours alone don't switch the gradient on; this attribute of the same part does.
        clLooks->EcritAttribut(nPartie, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(rc, ROUGE), 500) << nType << " " << nPartie;
    }
}

TEST(DessinVivant, HoursOutsideOfWorkShowTheirOwnColourOrThatOfTheDay)
{
    // Two points in the same day: one in the middle of the control, within the working hours, and
    // one near its lower end, after they are over.
    constexpr POINT A_MIDI{350, 260}, LE_SOIR{350, 485};
    constexpr COLORREF ROUGE = RGB(255, 0, 0), VERT = RGB(0, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 700, 500});
    cl.FixeReglage(PROP_ATTMODEAFFAGENDA, 1);
    cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 1);
    CMaquette::Texte(cl, PROP_HEUREOUVRABLEFIN, u"1600");
    cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
    const auto clLooks = clAdopte(cl.pGetApparence());
    // The braces compile because ROUGE is a constant whose value, 255, fits an int; with a
    // COLORREF known only at run time this would be a narrowing error.
    clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURFOND, 0, CAny(int{ROUGE}));
    // Takes a new photo at each call, so the same point can be read before and after the looks
    // change.
    const auto clEn = [&](POINT pt) { return CPhoto(*clMaquette, 100).clEn(pt.x, pt.y); };
    EXPECT_EQ(clEn(A_MIDI), ROUGE);
    EXPECT_EQ(clEn(LE_SOIR), ROUGE);
    // Up to here the evening had no colour of its own and showed the red of its Saturday. Now it
    // must turn green while noon stays red.
    clLooks->EcritAttribut(PARTIE_HORSBORNES, ATTRIBUT_COULEURFOND, 0, CAny(int{VERT}));
    EXPECT_EQ(clEn(A_MIDI), ROUGE);
    EXPECT_EQ(clEn(LE_SOIR), VERT);
}

TEST(DessinVivant, ALongTextBelowACalendarIsShortened)
{
    CMaquette clMaquette({200, 300});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220});
    cl.FixeReglage(PROP_ATTBOUTONAUJOURDHUI, 1);
    const auto tabBas = [&](const char16_t* psz) {
        CMaquette::Texte(cl, PROP_ATTLIBELLEAUJORDHUI, psz);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 180, 220});
    };
    // The lone blank gives the picture without any words. If a text that is too wide were left out
    // instead of shortened, both pictures would be the same.
    EXPECT_NE(tabBas(u"Revenir à la date d'aujourd'hui, le jeudi"), tabBas(u" "));
}

TEST(DessinVivant, TheButtonOfALowCalendarLeavesRoomBetweenItsWeeks)
{
    // Returns the height of the button for a calendar of the given height, and checks on the way
    // that a week keeps at least nSemaineMin pixels. The check is an EXPECT because the fatal
    // ASSERT macros can't be used in a function that returns a value.
    const auto nBouton = [](LONG nHauteur, LONG nSemaineMin) {
        CMaquette clMaquette({200, 300});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, nHauteur});
        cl.FixeReglage(PROP_ATTBOUTONAUJOURDHUI, 1);
        // The month has to be the one of the 15th of May 2030, since the zone of that very day is
        // asked for in the next line.
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20300515000000000");
        EXPECT_GE(rcZone(cl, ZONE_ITEM, 20300515).nHauteur(), nSemaineMin);
        return rcZone(cl, ZONE_AUJOURDHUI).nHauteur();
    };
    const LONG nBas = nBouton(142, 12);
    EXPECT_GT(nBas, 12);
    // The button gives way in the low calendar: it is smaller than in the one of 220 pixels, yet
    // still above 12.
    EXPECT_LT(nBas, nBouton(220, 20));
}

TEST(DessinVivant, ACalendarOpensAtItsInitialDate)
{
    const auto tabVu = [](int nId) {
        CMaquette clMaquette({200, 300});
        CMaquette::Texte(clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220}), nId, u"20300515");
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 180, 220});
    };
    // The picture with the value serves as the reference, so the test needn't know where a month
    // or a day is drawn. It also demands that the initial date be marked in the same way as a
    // value.
    EXPECT_EQ(tabVu(PROP_VALEURINITIALE), tabVu(PROP_VALEUR));
}

TEST(DessinVivant, DaysHaveTheLinesOfTheirStyleAndWeeksTheirNumbers)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, 2); // a week
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_COULEUR, 0, CAny(255));
        // Counted with the thickness that the style has by itself, before 5 is written, as the
        // base for the comparison below.
        const int nFins = nCompteRouges(clMaquette, PLACE);
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT, 0, CAny(5));
        EXPECT_GT(nFins, 100) << nType;
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 2 * nFins) << nType;
        // A strip four pixels high, away from the hours at the left. Red in it must come from
        // lines that cross it.
        constexpr RECT ENTRE_DEUX_HEURES{120, 90, 690, 94};
        EXPECT_GT(nCompteRouges(clMaquette, ENTRE_DEUX_HEURES), 0) << nType;
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT, 0, CAny(0));
        // Days of different sorts have different backgrounds, which would count as colours of
        // their own. With all of them white, a second colour in the strip could only be a line
        // that is still drawn at thickness 0.
        for (const int nPartie :
             {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_AUJOURDHUI})
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(0xFFFFFF));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCouleurs(ENTRE_DEUX_HEURES), 1U) << nType << ": no lines at all";
    }
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(PROP_ATTMODEAFFAGENDA, AGENDA_MOIS);
    // The left part of the first column of the month. Numbers aligned to the right leave it
    // without red; with 0 they stand in it, so the expected result is !nCadrage.
    constexpr RECT LUNDIS_GAUCHE{12, 50, 50, 498};
    cl.bEcritPropriete(PROP_COULEUR, CAny(255));
    for (const int nCadrage : {int{CADRAGE_DROITE}, 0}) { // of the numbers
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTH, 0, CAny(nCadrage));
        EXPECT_EQ(nCompteRouges(clMaquette, LUNDIS_GAUCHE) > 0, !nCadrage);
    }
    // The empty value takes the red text away again. Otherwise the next count could not be 0, and
    // the red of the week header could not be told from that of the numbers.
    cl.bEcritPropriete(PROP_COULEUR, CAny());
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
    // The colour of the week header was already set when the count was 0, so it has to wait for
    // the week numbers to be switched on. A filled column gives thousands of pixels, far more than
    // letters would.
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5000);
}

TEST(DessinVivant, HoursHaveTheTextColourOfTheWholeAgenda)
{
    CMaquette clMaquette;
    constexpr RECT HEURES{12, 60, 52, 300};
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 410, 310});
    cl.bEcritPropriete(PROP_COULEUR, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, HEURES), 50);
}

TEST(DessinVivant, PartsOfTimeControlsTakeTheColoursThatAreChosenForThem)
{
    constexpr int ROSE = RGB(255, 153, 153);
    constexpr struct
    {
        int nType, nPartie, nAttribut;
        RECT rc;
        // Cases that leave it out get 0. The value goes into both planning settings below,
        // whatever the type.
        int bColonnes = 0; // for the resources
    } CAS[] = {{TYPE_AGENDA, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 0, 500, 400}},
               {TYPE_AGENDA, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 60, 40, 400}}, // the hours, too
               {TYPE_PLANNING, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 0, 500, 400}},
               // Bands with the days, and the hours at the left
               {TYPE_PLANNING, PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURFOND, {100, 0, 500, 400}, 1},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURFOND, {0, 0, 30, 400}, 1},
               // Lines between the hours
               {TYPE_AGENDA, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 60, 500, 400}},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 0, 500, 100}},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 60, 500, 400}, 1},
               {TYPE_TIMELINE, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 0, 500, 24}}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 500, 400});
        for (const int nId : {PROP_ATTMODEAFFPLANNING, PROP_ATTMODENBJOURSPLANNING}) cl.FixeReglage(nId, st.bColonnes);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        const auto nRoses = [&] {
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int n = 0;
            // An exact match would miss the smoothed edges of letters. Halfway between ROSE and
            // white, green is 204 and red 255; the difference of 51 still counts, while greys and
            // white don't.
            for (const COLORREF clPixel : clPhoto.tabEn(st.rc)) n += GetRValue(clPixel) > GetGValue(clPixel) + 50;
            return n;
        };
        // Some reddish pixels may be there from the start, for instance in the default looks, so
        // the colour has to add more than 20 to them.
        const int nAvant = nRoses();
        clAdopte(cl.pGetApparence())->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(int{ROSE}));
        EXPECT_GT(nRoses(), nAvant + 20) << st.nType << " " << st.nPartie;
    }
}

// No date is set here, unlike in other tests, because each view has to contain the current day.
TEST(DessinVivant, TodayHasItsFrameWhereverItIsShown)
{
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, AGENDA_SEMAINE},
                                                 {TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, AGENDA_MOIS},
                                                 {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 0},
                                                 {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 1},
                                                 {TYPE_GANTT, PROP_ATTMODEAFFPLANNING, 0}};
    for (const auto& [nType, nReglage, nMode] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 500, 400});
        cl.FixeReglage(nReglage, nMode);
        cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 7);
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_COULEUR, 0, CAny(255));
        const auto tabPoints = [&](int nCadre) {
            clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_TYPECADRE, 0, CAny(nCadre));
            return CPhoto(*clMaquette, 100).tabEn({0, 0, 500, 400});
        };
        const auto tabSimple = tabPoints(TYPECADRE_SIMPLE);
        // Counted while the simple frame is still set; the call of tabPoints in the next line
        // changes the style for good.
        EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 500, 400}), 60) << nType << " " << nMode;
        EXPECT_TRUE(tabPoints(TYPECADRE_DEGRADE) == tabSimple) << "no shade hides the hours";
    }
}

TEST(DessinVivant, LargeLettersOfDaysAreSeenWhole)
{
    constexpr RECT PLACE{0, 0, 500, 400};
    const auto nRouges = [&](bool bMois, int nCadrageV, bool bRendezVous) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, bMois ? AGENDA_MOIS : AGENDA_SEMAINE);
        cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 7);
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303000000000");
        const auto clLooks = clAdopte(cl.pGetApparence());
        const auto clTexte = clAdopte(clLooks->pGetTexte(PARTIE_SAMEDI));
        LOGFONTW stPolice;
        clTexte->GetPolice(stPolice);
        // lfHeight may be negative, which asks for the height of the characters instead of the
        // cell. Doubling keeps the sign, so the letters grow in both cases.
        stPolice.lfHeight *= 2;
        clTexte->FixePolice(stPolice);
        clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_SURCHARGES, 0, CAny(int{SURCHARGE_TAILLEPOLICE}));
        clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        clLooks->EcritAttribut(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTV, 0, CAny(nCadrageV));
        IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        // The item exists in both cases. Without an appointment it lies on the same date a year
        // earlier, outside the month that is shown, so the two pictures differ by its being
        // visible and by nothing else.
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, bRendezVous ? u"20250308090000000" : u"20240308090000000");
        clItem.FixeReglage(REGLAGE_DUREETACHE, 3'600'000);
        return nCompteRouges(clMaquette, PLACE);
    };
    EXPECT_GT(nRouges(false, 0, false), 20) << "the title of a narrow day";
    // The red pixels are those of the Saturday numbers. Equal counts with and without the
    // appointment mean that it covers no part of them, at the top, in the middle or at the bottom.
    for (const int nCadrageV : {CADRAGE_HAUT, CADRAGE_CENTRE, CADRAGE_BAS}) // numbers, beside an appointment
        EXPECT_EQ(nRouges(true, nCadrageV, true), nRouges(true, nCadrageV, false)) << nCadrageV;
}

TEST(DessinVivant, HoursStandOnTheirLinesWhenTheyAreToldTo)
{
    constexpr LONG MARGE = 40, AUTOUR = 2;
    for (const auto& [nType, bColonnes] : {std::pair{TYPE_AGENDA, 1}, {TYPE_PLANNING, 0}, {TYPE_PLANNING, 1}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 500, 400});
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        // The visible hours run from 8 to 16, so the middle of the view is noon, (8 + 16) / 2 =
        // 12, and a line with its hour is known to be there.
        for (const auto& [nId, pszHeure] :
             {std::pair{PROP_ATTHEUREMINVISIBLE, u"0800"}, {PROP_ATTHEUREMAXVISIBLE, u"1600"}})
            cl.FixeReglage(nId, pszHeure);
        RECT rcJour;
        // Fatal, because the strip below is worked out from this rectangle.
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcJour));
        const auto [x, y] = ptMilieu(rcJour); // noon
        // With hours running down, the strip is 40 pixels wide at the left edge and 4 high around
        // noon. With hours running across, it is 4 wide and reaches from the top to the first day.
        const RECT rcTrait =
            bColonnes ? RECT{0, y - AUTOUR, MARGE, y + AUTOUR} : RECT{x - AUTOUR, 0, x + AUTOUR, rcJour.top};
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        // Hours normally stand beside their line and leave the strip free of red; this proves that
        // the attribute below is what moves them onto it.
        EXPECT_EQ(nCompteRouges(clMaquette, rcTrait), 0) << nType;
        clLooks->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_TEXTESURTRAIT, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, rcTrait), 0) << nType;
    }
}

TEST(DessinVivant, LinksBetweenTasksAreSeenOnADarkGround)
{
    CMaquette clMaquette;
    // As a COLORREF this is red 47, green 74 and blue 64. No task is added, so the bars and links
    // that are counted are those the chart shows by itself.
    clMaquette.clAjoute(TYPE_GANTT, {0, 0, 300, 200}).bEcritPropriete(PROP_COULEURFOND, CAny(0x404A2F));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte({10, 60, 290, 190}, RGB(255, 255, 255)), 10);
    EXPECT_GT(clPhoto.nCompte({10, 60, 290, 190}, 0), 10) << "the words on the light bars";
}

TEST(DessinVivant, DatesAboveDaysStandWhereTheirLooksSay)
{
    constexpr int AGENDA = 76, PLANNING = 80, A_GAUCHE = 0;
    constexpr std::pair<int, int> CAS[] = {
        {AGENDA, PARTIE_JOURSSEMAINE}, {PLANNING, PARTIE_JOURSSEMAINE}, {TYPE_GANTT, PARTIE_ENTETEMOIS}};
    for (const auto& [nType, nPartie] : CAS) {
        CMaquette clMaquette({800, 200});
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 150});
        // Photographs the upper 70 pixels, where the dates stand, so changes further down can't
        // make the pictures differ.
        const auto tabHaut = [&] {
            const CPhoto clPhoto(*clMaquette, 100);
            return clPhoto.tabEn({10, 10, 700, 80});
        };
        const std::vector<COLORREF> tabAvant = tabHaut();
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_ALIGNEMENTH, 0, CAny(A_GAUCHE));
        EXPECT_TRUE(tabHaut() != tabAvant) << nType;
    }
}
