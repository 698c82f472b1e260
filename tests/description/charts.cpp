/*
 * Tests how a chart's type number is split and rebuilt, then drives the description dialogs of
 * charts, gauges and a few other elements as a user would. A typical test adds an element, opens
 * its description, acts on named controls, closes with BTN_OK or ESC and reads the properties back
 * from the element. The chart tests share one fixture, which holds the chart they work on. Popups
 * and message boxes open while a click is still running, so their handler or answer has to be
 * registered before that click. Other tests skip the dialogs and write properties directly, or
 * draw the live chart into a bitmap.
 */
#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/charts/chart_types.h"
#include "elements/properties/following_values.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "styles/values/style_access.h"
#include "templates/model/control_style_record.h"
#include "templates/model/style_sheet_file.h"
#include "tests/description/description_essai.h"

#include <functional>
#include <map>

namespace {

// Round trip for the numbers 0 to 40, each with a depth of 0 and of 15. ComposeTypeGraphe also
// rewrites the depth it is handed: 15 survives only if the relief is RELIEF_PROFONDEUR, and
// otherwise becomes 0.
TEST(ChartTypes, EachStoredNumberIsReadAndMadeAgain)
{
    // These are only read: they mean the same as another.
    const std::map<int, int> tabAutres{{3, 0}, {4, 1}, {10, 0}, {31, 17}};
    for (int nType = 0; nType <= 40; ++nType)
        for (const int nAvant : {0, 15}) {
            SCOPED_TRACE(nType);
            int nProfondeur = nAvant;
            const stTYPEGRAPHE st = DecomposeTypeGraphe(nType, nAvant, false);
            const auto it = tabAutres.find(nType);
            EXPECT_EQ(ComposeTypeGraphe(st, nProfondeur), it == tabAutres.end() ? nType : it->second);
            EXPECT_EQ(nProfondeur, st.nRelief == RELIEF_PROFONDEUR ? nAvant : 0);
        }
    // Edge cases: with the third argument true, type 0 loses its relief despite a depth of 15. An
    // unknown number such as -7 falls back to the pie group, a number without a description gives
    // null, and a group missing from an empty list gets position 1.
    EXPECT_EQ(DecomposeTypeGraphe(0, 15, true).nRelief, RELIEF_AUCUN);
    EXPECT_EQ(DecomposeTypeGraphe(-7, 0, false).nGroupe, GRAPHE_SECTEUR);
    EXPECT_EQ(pGetDescTypeGraphe(21), nullptr);
    EXPECT_EQ(nPositionTypeGraphe({}, GRAPHE_RADAR), 1);
}

// Fixture with a small project and one chart in it. m_pclGraphe is borrowed from the document and
// is not deleted here.
class ChartTab : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        // The project files are written before the base SetUp runs, and the chart is added only
        // after it. The two languages and the Vente table are used by the tests on names, axis
        // titles and value sources.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nanalyse\tventes.db\n");
        Pose("projet/ventes.sql", "CREATE TABLE Vente (Mois INTEGER PRIMARY KEY, Montant INTEGER);");
        CDescriptionEssai::SetUp();
        m_pclGraphe = dynamic_cast<CEChampGraphe*>(&clAjoute(CEChampGraphe::TYPE));
    }
    // Reads the series from the element again at each call and copies their settings. A result
    // kept in a variable therefore stays as it was, while a new call sees later changes.
    std::vector<stSERIE> tabSeries()
    {
        CSeriesGraphe cl;
        EXPECT_TRUE(m_pclGraphe->LitSeries(cl));
        std::vector<stSERIE> tab;
        for (const auto& pcl : cl.m_tabSeries) tab.push_back(pcl->stGetReglages());
        return tab;
    }
    // Opens the chart's description and expects sChamp to be shown. A failure is recorded without
    // stopping the test, as an ASSERT cannot be used in a function that returns a value.
    CFenetrePilotee clOuvre(const std::u16string& sChamp)
    {
        CFenetrePilotee cl = clDecrit(*m_pclGraphe);
        EXPECT_TRUE(cl.bMontre(sChamp));
        return cl;
    }

    CEChampGraphe* m_pclGraphe = nullptr;
};

TEST_F(ChartTab, SeriesAreEditedAndAppliedInOneStep)
{
    // Taken with the chart already added, so the undo at the end is compared with a document that
    // still contains it.
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clOuvre(u"SERIES");
    EXPECT_LT(nTableSelection(u"SERIES", 1), 1) << "there is none yet";
    for (int i = 0; i < 3; ++i) cl.Clique(u"BTN_ADDSERIE");
    EXPECT_EQ(cl.sCellule(u"SERIES", 3, 1), u"S3");
    // Rows count from 1. Removing row 2 of S1, S2, S3 leaves S1 and S3, so row 3 is now the empty
    // one. Typing a name there makes a third series, and moving it up gives S1, Budget, S3.
    cl.Choisit(u"SERIES", 2);
    cl.Clique(u"BTN_SUPSERIE");
    cl.Choisit(u"SERIES", 3);
    cl.EcritCellule(u"SERIES", 3, 1, u"Budget"); // the empty row after the last series
    cl.Clique(u"BTN_UPSERIE");
    EXPECT_EQ(cl.sTexte(u"SERIE_TYPESERIE"), u"Histogramme") << "as its chart";
    cl.Choisit(u"SERIES", 1);
    // 50 typed here is stored as 128, as checked below, so the dialog's number is not the stored
    // one.
    cl.Saisit(u"SERIE_OPACITE", u"50");
    cl.Choisit(u"SERIES", 3);
    // Once the third series is a trend, SERIE_TYPESERIE offers calculations instead of chart
    // kinds, which is why "Moyenne" can be chosen in the same control.
    cl.EcritCellule(u"SERIES", 3, 3, u"Courbe de tendance");
    cl.Choisit(u"SERIE_TYPESERIE", u"Moyenne");
    cl.Choisit(u"SERIE_TYPE_REFERENCE", 2);
    Photographie(cl, "OngletGraphe-series");
    cl.Clique(u"BTN_OK");

    const std::vector<stSERIE> tab = tabSeries();
    ASSERT_EQ(tab.size(), 3u);
    // Names are stored one per line for each language. Budget was typed in language 0 only, so
    // language 1 has an empty line in its place, which keeps S3 in third position. S1 and S3 were
    // named by the button and exist in both.
    for (const auto& [nLangue, pszNoms] : {std::pair(0, u"S1\r\nBudget\r\nS3\r\n"), {1, u"S1\r\n\r\nS3\r\n"}}) {
        CAny clNoms;
        m_pclGraphe->LitPropAgencement(PROP_ATTSERIESTITRE, m_pclGraphe->nGetNumeroAgencement(nLangue), clNoms);
        EXPECT_EQ(clNoms.sVersTexte(), pszNoms) << "a name is that of the language in which it was typed";
    }
    EXPECT_EQ(tab[0].nOpacite, 128);
    // Nobody typed these values: they are the ones a series gets when the button adds it.
    EXPECT_EQ(tab[0].tabSources[0], u"10;15;16;14;18");
    EXPECT_EQ(tab[1].sNom, u"Budget");
    EXPECT_EQ(tab[2].nTypeSource, SOURCESERIE_TENDANCE);
    EXPECT_EQ(tab[2].nCalcul, CALCUL_MOYENNE);
    EXPECT_EQ(tab[2].dCalcul, 2);
    constexpr int AIRE = 24; // when the chart takes a type elsewhere, all but the trend follow
    // tabSuitePropriete returns the properties that have to change along with the type, and these
    // are written one by one. The first two series must then have type 24, while the third, a
    // trend, must not.
    for (const auto& [nId, st] : tabSuitePropriete(*m_pclGraphe, PROP_ATTTYPEGRAPHE, CAny(AIRE)))
        m_pclGraphe->bEcritProp(nId, st.clValeur);
    for (std::size_t i = 0; i < tab.size(); ++i) EXPECT_EQ(tabSeries()[i].nType == AIRE, i < 2) << i;

    CFenetrePilotee clRelue = clOuvre(u"SERIES");
    clRelue.Choisit(u"SERIES", 3);
    EXPECT_EQ(clRelue.sTexte(u"SERIE_TYPESERIE"), u"Moyenne");
    EXPECT_EQ(clRelue.nValeur(u"SERIE_TYPE_REFERENCE"), 2);
    // ESC closes the reopened dialog without applying, so it leaves no step that Annule(1) would
    // undo instead of the edit.
    clRelue.Clique(u"ESC");
    clDoc().Annule(1);
    // A single undo has to restore the starting bytes, although the dialog added, removed, moved
    // and changed several series.
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

// Each kind of source has its own plane in the popup, where what the window holds is chosen.
TEST_F(ChartTab, ValuesComeFromWhatTheWindowHolds)
{
    clAjoute(TYPE_LISTE, "LISTE_A");
    CEBase& clTable = clAjoute(TYPE_TABLE, "TABLE_A");
    // Checked with ASSERT because the next line dereferences the table's first column. The
    // column's name is read back rather than assumed.
    ASSERT_EQ(sLance("InsereColonne(0,2)"), "");
    const std::u16string sColonne = clTable.pGetEnfantBase(0)->sGetNom().sGetChaine();
    CFenetrePilotee cl = clOuvre(u"SERIES");
    cl.Clique(u"BTN_ADDSERIE");
    // Each case gives the kind to write in column 3, what to do in the popup, and the text then
    // expected in column 4.
    const struct
    {
        std::u16string sGenre;
        std::function<void(CFenetrePilotee&)> pfnChoisit;
        std::u16string sDonnees;
    } tabCas[] = {{u"Remplie par programmation",
                   [&cl](auto& clPopup) {
                       // A value that is not a number is refused: the message is answered, the
                       // popup stays open with its text, and the series keeps its old values. The
                       // second OK without retyping shows that "3;abc" was not cleared. The
                       // corrected "3; 4 000,5" is accepted by the OK in the loop below and shown
                       // without spaces as "3;4000,5".
                       const std::u16string sAvant = cl.sCellule(u"SERIES", 1, 4);
                       clPopup.Saisit(u"SrcValeurs", u"3;abc");
                       for (int i = 0; i < 2; ++i) { // what was typed is still there
                           bureau::RepondMessage(IDOK, u"« abc »");
                           clPopup.Clique(u"BTN_OK");
                       }
                       EXPECT_EQ(cl.sCellule(u"SERIES", 1, 4), sAvant);
                       clPopup.Saisit(u"SrcValeurs", u"3; 4 000,5");
                   },
                   u"3;4000,5"},
                  {u"Un champ Liste", [](auto& cl) { cl.Choisit(u"SrcListes", u"LISTE_A"); }, u"LISTE_A"},
                  {u"Une colonne de table", [](auto& cl) { cl.Choisit(u"SrcColonnes", 2); }, u"TABLE_A." + sColonne},
                  {u"Parcours d'un fichier ou d'une requête",
                   [](auto& cl) {
                       // Row 3 supplies the values, Montant. The field for the reading order,
                       // Mois, is set too but does not appear in the text of column 4.
                       cl.Choisit(u"SrcRubriques", 3);
                       cl.Choisit(u"SrcRubriquesParcours", u"Mois");
                   },
                   u"Vente.Montant"},
                  {u"Un tableau KorScript",
                   [](auto& cl) {
                       // The member typed here becomes the first index, and the second is left as
                       // x: "gtabMois" and "2" give "gtabMois[2][x]".
                       cl.Saisit(u"SrcTableau_Saisie", u"gtabMois");
                       cl.Saisit(u"SrcTableau_Membre", u"2");
                   },
                   u"gtabMois[2][x]"}};
    // The same series goes through all five kinds, so each case also replaces the source left by
    // the one before. The kind is written first because it decides which plane the popup shows.
    for (int i = 1; const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.sGenre));
        cl.EcritCellule(u"SERIES", 1, 3, st.sGenre);
        AttendDialogue(u"PopupSourceSerie", [&](CFenetrePilotee& clPopup) {
            Photographie(clPopup, "PopupSourceSerie-" + std::to_string(i++));
            st.pfnChoisit(clPopup);
            clPopup.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_SOURCESERIE");
        EXPECT_EQ(s8Bits(cl.sCellule(u"SERIES", 1, 4)), s8Bits(st.sDonnees));
    }
    cl.Clique(u"ESC");
}

TEST_F(ChartTab, ASeriesKeepsItsValuesAfterTheLabelsWereTyped)
{
    CFenetrePilotee cl = clOuvre(u"SERIES");
    cl.Clique(u"BTN_ADDSERIE");
    // The values the new series starts with, to compare after the labels have been edited.
    const std::string sValeurs = s8Bits(cl.sCellule(u"SERIES", 1, 4));
    AttendDialogue(u"PopupSourceEtiquettes", [](CFenetrePilotee& clPopup) {
        clPopup.Saisit(u"SrcValeurs", u"2024;2025");
        clPopup.Clique(u"BTN_OK");
    });
    cl.Clique(u"ETIQUETTES_DONNEES");
    // The labels and the series are both typed in SrcValeurs. Confirming this popup untouched must
    // give the series its own values back, not "2024;2025".
    AttendDialogue(u"PopupSourceSerie", [](CFenetrePilotee& clPopup) { clPopup.Clique(u"BTN_OK"); });
    cl.Clique(u"BTN_SOURCESERIE");
    EXPECT_EQ(s8Bits(cl.sCellule(u"SERIES", 1, 4)), sValeurs);
    // With no row selected, the source button creates a series instead of changing the first one,
    // so "7;8" lands in row 2.
    nTableDeselectionne(u"SERIES"); // a click below the last one
    AttendDialogue(u"PopupSourceSerie", [](CFenetrePilotee& clPopup) {
        clPopup.Saisit(u"SrcValeurs", u"7;8");
        clPopup.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_SOURCESERIE");
    EXPECT_EQ(cl.sCellule(u"SERIES", 2, 4), u"7;8") << "a new series";
    cl.Clique(u"ESC");
}

TEST_F(ChartTab, AMissingValueIsDrawnAsTheChartSays)
{
    constexpr int COURBE = 2, NB_TYPES = 41;
    // Written before the dialog opens, since a series takes the chart's type when it is added.
    m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, COURBE); // new series have it, too
    CFenetrePilotee cl = clOuvre(u"SERIES");
    cl.Clique(u"BTN_ADDSERIE");
    AttendDialogue(u"PopupSourceSerie", [&](CFenetrePilotee& clPopup) {
        // The empty place between the two semicolons is the missing value: four points, of which
        // the second has none.
        clPopup.Saisit(u"SrcValeurs", u"10;;16;12");
        clPopup.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_SOURCESERIE");
    cl.Clique(u"BTN_OK");
    // Draws the live chart at its own size into a bitmap and returns the bytes. They go into a
    // std::string with an explicit length, so zero bytes are kept and whole images can be compared
    // in a set.
    const auto sImage = [&] {
        const SIZE taille = m_pclGraphe->GetTaille();
        CDCBitmapIO clDC;
        CSimpleBuffer clImage;
        EXPECT_TRUE(clDC.bCree(taille));
        m_pclGraphe->pGetChampVivant()->Dessine(clDC.GetSafeHdc(), {0, 0, taille.cx, taille.cy});
        EXPECT_TRUE(clDC.bCopieDansBuffer(clImage));
        return std::string(reinterpret_cast<const char*>(clImage.pGetDonnees()), clImage.nGetTaille());
    };
    std::set<std::string> tabImages;
    for (const int nMode : {0, 1, 2, 3}) { // twice not drawn, as the description shows both; passed over, back to zero
        m_pclGraphe->bEcritProp(PROP_ATTDESSINVALEURSNULLES, nMode);
        tabImages.insert(sImage());
    }
    // Four modes but three different images, since two of the modes draw the gap alike.
    EXPECT_EQ(tabImages.size(), 3u);
    // An empty value removes the series. Each type is then drawn without data, flat and with a
    // depth of 100; the only demand is that drawing completes and yields an image.
    m_pclGraphe->bEcritProp(PROP_ATTSERIES, CAny());
    for (int nType = 0; nType < NB_TYPES; ++nType)
        for (const int nProfondeur : {0, 100}) {
            m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, nType);
            m_pclGraphe->bEcritProp(PROP_ATTPROFONDEUR, nProfondeur);
            EXPECT_FALSE(sImage().empty()) << nType;
        }
}

TEST_F(ChartTab, ValuesThatAreTickedHaveAFormatAndAreSeen)
{
    {
        // The inner block destroys this window before the type is changed and the description
        // opened again.
        CFenetrePilotee cl = clOuvre(u"VALEURS_CHOIX");
        EXPECT_TRUE(cl.bActif(u"VALEURS_CHOIX"));
        EXPECT_FALSE(cl.bActif(u"POURCENTAGES_CHOIX")) << "only shares have percentages";
        cl.Clique(u"ESC");
    }
    // Type 0 has shares, so the percentages can be ticked from here on.
    m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, 0);
    CFenetrePilotee cl = clOuvre(u"VALEURS_CHOIX");
    for (const char16_t* psz : {u"VALEURS_CHOIX", u"POURCENTAGES_CHOIX"}) cl.Coche(psz, true);
    cl.Clique(u"BTN_OK");
    // No format was chosen in the dialog: ticking the boxes must fill in both formats and also
    // turn on the labels, as values without them would not be seen.
    for (const int nId : {PROP_ATTFORMATVALEURS, PROP_ATTFORMATPOURCENTAGE})
        EXPECT_FALSE(m_pclGraphe->sLitProp(nId).bEstVide()) << nId;
    EXPECT_TRUE(m_pclGraphe->nLitProp(PROP_ATTETIQUETTES));
}

TEST_F(ChartTab, TheGridStaysAtTheValuesWhenBarsLieDown)
{
    constexpr int COUCHE = 27;
    m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, 1);
    // The following values are worked out once, while the chart still has type 1, and the type
    // itself is written last. With the type already at 27 there would be no change to follow.
    for (const auto& [nId, st] : tabSuitePropriete(*m_pclGraphe, PROP_ATTTYPEGRAPHE, CAny(COUCHE)))
        m_pclGraphe->bEcritProp(nId, st.clValeur);
    m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, COUCHE);
    EXPECT_TRUE(m_pclGraphe->nLitProp(PROP_ATTQUADRILLAGEX) && !m_pclGraphe->nLitProp(PROP_ATTQUADRILLAGEY));
    CFenetrePilotee cl = clOuvre(u"TYPEGRAPHE");
    cl.Choisit(u"TYPEGRAPHE", 1); // a pie, and back to bars that stand
    cl.Choisit(u"TYPEGRAPHE", 5);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), 1);
    // Going through the pie must not lose the grid: back at type 1, it is on Y again and off on X.
    EXPECT_TRUE(!m_pclGraphe->nLitProp(PROP_ATTQUADRILLAGEX) && m_pclGraphe->nLitProp(PROP_ATTQUADRILLAGEY));
}

TEST_F(ChartTab, WhatBecomesARadarNamesItsRays)
{
    constexpr int BARRES = 1, RADAR = 25;
    m_pclGraphe->bEcritProp(PROP_ATTTYPEGRAPHE, BARRES);
    CFenetrePilotee cl = clOuvre(u"TYPEGRAPHE");
    // The list counts positions, not type numbers: row 13 is the radar, stored as 25. Labels are
    // not ticked here and must come with the new type.
    cl.Choisit(u"TYPEGRAPHE", 13);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), RADAR);
    EXPECT_TRUE(m_pclGraphe->nLitProp(PROP_ATTETIQUETTES));
}

TEST_F(ChartTab, TheFormatProposedForValuesKeepsTheirDecimals)
{
    // The value with the most decimals decides: "2.5;12.75" gives two. Point and comma both count
    // as decimal separators, and the format stops at three decimals, as 0.33333 shows.
    constexpr std::pair<const char16_t*, const char16_t*> CAS[] = {{u"10;15", u"999 999"},
                                                                   {u"2,8;3.4;3", u"999 999,9"},
                                                                   {u"2.5;12.75", u"999 999,99"},
                                                                   {u"0.33333", u"999 999,999"}};
    for (const auto& [pszValeurs, pszFormat] : CAS) {
        CFenetrePilotee cl = clOuvre(u"SERIES");
        cl.Clique(u"BTN_ADDSERIE");
        AttendDialogue(u"PopupSourceSerie", [&](CFenetrePilotee& clPopup) {
            clPopup.Saisit(u"SrcValeurs", pszValeurs);
            clPopup.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_SOURCESERIE");
        ASSERT_TRUE(cl.bMontre(u"VALEURS_CHOIX"));
        cl.Coche(u"VALEURS_CHOIX", true);
        EXPECT_EQ(cl.sTexte(u"VALEURS_FORMAT"), pszFormat);
        // Leaving with ESC drops the added series, so each pass starts from a chart without any.
        cl.Clique(u"ESC");
    }
}

TEST_F(ChartTab, AxesHaveATitleInEachLanguage)
{
    // Both languages start with "Euros". The first menu command changes the current language, so
    // "Revenue" is typed for that one alone, and the second command returns to a language where
    // "Euros" must be intact.
    m_pclGraphe->bEcritPropTousAgencements(PROP_ATTTITREAXEY, CAny(u"Euros"));
    ASSERT_EQ(sLance("Menu(33769)"), "");
    CFenetrePilotee cl = clOuvre(u"ATTTITREAXEY_");
    cl.Saisit(u"ATTTITREAXEY_", u"Revenue");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_ATTTITREAXEY), u"Revenue");
    ASSERT_EQ(sLance("Menu(33770)"), "");
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_ATTTITREAXEY), u"Euros");
}

// The title's dialog changes the element while the description holds looks of its own.
TEST_F(ChartTab, WhatTheTitlesDialogChangesStays)
{
    // The X title is typed but not yet applied when the title's dialog opens and confirms its own
    // changes. The final OK has to write the pending title without putting back the old chart
    // title or its looks.
    CFenetrePilotee cl = clOuvre(u"ATTTITREAXEX_");
    cl.Saisit(u"ATTTITREAXEX_", u"Mois");
    EXPECT_TRUE(cl.bMontre(u"BTN_TITRE"));
    AttendDialogue(u"OngletGrapheTitre", [](CFenetrePilotee& clTitre) {
        clTitre.Saisit(u"TITRE_", u"Ventes");
        EXPECT_TRUE(clTitre.bMontre(u"PoliceSouligne"));
        clTitre.Coche(u"PoliceSouligne", true);
        clTitre.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_TITRE");
    EXPECT_EQ(cl.sTexte(u"TITRE_"), u"Ventes");
    EXPECT_TRUE(cl.bMontre(u"Element"));
    // Changing the look of another element makes the description hold looks of its own, which must
    // not overwrite the underline set by the title's dialog.
    cl.Choisit(u"Element", 4);
    cl.Coche(u"PoliceItalique", true);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_TITRE), u"Ventes");
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_ATTTITREAXEX), u"Mois");

    CFenetrePilotee clRelue = clOuvre(u"BTN_TITRE");
    // The underline can be seen only in the title's dialog, so that dialog is opened again to
    // check it.
    AttendDialogue(u"OngletGrapheTitre", [](CFenetrePilotee& clTitre) {
        EXPECT_TRUE(clTitre.bMontre(u"PoliceSouligne"));
        EXPECT_EQ(clTitre.nValeur(u"PoliceSouligne"), 1);
        clTitre.Clique(u"ESC");
    });
    clRelue.Clique(u"BTN_TITRE");
    clRelue.Clique(u"ESC");
}

TEST_F(ChartTab, AStyleSaysNothingOfWhatChartsShow)
{
    const auto clFeuille = clCreeCompte<CGabaritFile>(u"C:\\projet\\a.sty");
    CGabaritChamp stStyle;
    // The style takes its record from the chart, and a separate element is then made from that
    // record for the dialog to work on. The element is declared before the dialog that refers to
    // it, so it is destroyed after it.
    stStyle.PrendChamp(*m_pclGraphe, u"");
    const std::unique_ptr<CEChamp> pclChamp = stStyle.pCreeChamp();
    const std::unique_ptr<CFOngletBase> pclOnglet = pCreeOnglet({nullptr, *pclChamp, hGetFenetrePrincipale()});
    pclOnglet->FixeModeGabaritChamp(clFeuille.pclGet(), &stStyle);
    // Registered before nOuvreModal, which returns only when the dialog has closed.
    AttendDialogue(u"OngletGraphe", [](CFenetrePilotee& cl) {
        EXPECT_FALSE(cl.bMontre(u"TYPEGRAPHE"));
        EXPECT_TRUE(cl.bMontre(u"Element"));
        EXPECT_EQ(cl.nLignes(u"Element"), 15) << "with those of the title and of the legend";
        cl.Clique(u"BTN_OK");
    });
    pclOnglet->nOuvreModal();
}

TEST_F(ChartTab, WorkingOnTheLegendDescribesThatAlone)
{
    RECT rc{};
    // ASSERT, because the centre of this rectangle is where the click below is aimed.
    ASSERT_TRUE(m_pclGraphe->bGetRectZone(ZONE_LEGENDE, -1, rc));
    // The chart must be in internal editing before the click, so that the click picks the legend
    // inside it. The description opened next is then the legend's dialog, not the chart's.
    m_pclGraphe->FixeModeEditionInterne(true);
    std::unique_ptr<CFoncUtil> pclModif;
    m_pclGraphe->bGereClicInterne(nullptr, {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}, 0, 100, true,
                                  pclModif);
    CFenetrePilotee cl = clDecrit(*m_pclGraphe);
    EXPECT_EQ(s8Bits(cl.sNom()), "OngletGrapheLegende");
    cl.Choisit(u"SEL_TYPEPOSLEGENDE", 1);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTLEGENDE), 0);
}

TEST_F(ChartTab, PhonesHaveFewerKindsAndFlatPies)
{
    // The switch comes before the dialog opens, as the list of kinds is expected to be the phone's
    // from the start.
    PasseSurTelephone();
    CFenetrePilotee cl = clOuvre(u"TYPEGRAPHE");
    EXPECT_EQ(cl.nLignes(u"TYPEGRAPHE"), 18);
    cl.Choisit(u"TYPEGRAPHE", 1);
    EXPECT_EQ(cl.nValeur(u"RELIEF"), RELIEF_AUCUN);
    Photographie(cl, "OngletGraphe_06");
    cl.Clique(u"ESC");
}

TEST_F(ChartTab, TheKindIsChosenInTheCatalogue)
{
    CFenetrePilotee cl = clOuvre(u"TYPEGRAPHE");
    // Chooses a kind through the popup. The click on the catalogue itself closes it, so there is
    // no BTN_OK here.
    const auto ChoisitType = [&cl](int nType) {
        AttendDialogue(u"PopupTypeGraphe", [nType](CFenetrePilotee& clPopup) {
            Photographie(clPopup, "PopupTypeGraphe");
            clPopup.Choisit(u"ZR_TypeGraphe", nType);
            clPopup.Clique(u"ZR_TypeGraphe");
        });
        cl.Clique(u"TYPEGRAPHE");
    };
    // Row 5 with 3D relief and the second layout gives type 16. Cylindrical bars are ticked as
    // well and do not change that number. BTN_APPLIQUE writes to the chart but keeps the window
    // open for the next choice.
    ChoisitType(5);
    cl.Choisit(u"RELIEF", RELIEF_3D);
    cl.Choisit(u"DISPOSITION", 2);
    cl.Coche(u"BARRESCYLINDRIQUES", true);
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), 16);
    for (const char16_t* psz : {u"ATTTITREAXEX_", u"VALEURS_CHOIX"}) EXPECT_TRUE(cl.bActif(psz));
    // The radar has neither axis titles nor values to tick, so these controls are disabled. The
    // relief and layout chosen for the bars must not carry over: the result is plain type 25.
    ChoisitType(13); // a radar is always flat
    for (const char16_t* psz : {u"ATTTITREAXEX_", u"VALEURS_CHOIX"}) EXPECT_FALSE(cl.bActif(psz));
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), 25);
}

TEST_F(ChartTab, TheLegendHasItsOwnDialog)
{
    CFenetrePilotee cl = clOuvre(u"BTN_EDITERLEGENDE");
    AttendDialogue(u"OngletGrapheLegende", [](CFenetrePilotee& clLegende) {
        // The automatic size can be set only for a legend placed by hand, so its box follows the
        // kind of position.
        EXPECT_FALSE(clLegende.bActif(u"ATTTAILLELEGENDEAUTO_"));
        clLegende.Choisit(u"SEL_TYPEPOSLEGENDE", 3); // by hand
        EXPECT_TRUE(clLegende.bActif(u"ATTTAILLELEGENDEAUTO_"));
        clLegende.Choisit(u"SEL_TYPEPOSLEGENDE", 2);
        clLegende.Choisit(u"SEL_POSLEGENDE", 4);
        clLegende.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_EDITERLEGENDE");
    // Read before the chart's own dialog is confirmed: the legend's OK writes to the element at
    // once. The later BTN_OK must not put the former position back.
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTLEGENDE), 4);
    AttendDialogue(u"OngletGrapheLegende", [](CFenetrePilotee& clLegende) {
        clLegende.Choisit(u"SEL_TYPEPOSLEGENDE", 3); // it stays where it is
        clLegende.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_EDITERLEGENDE");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTLEGENDE), 4);
}

// They are shown as such, and other settings can change around them.
TEST_F(ChartTab, SeriesThatNobodyCanReadStay)
{
    // A block of series data that the dialog cannot read. The test relies on its staying
    // unreadable, not on what its numbers mean.
    OnStack<CKXBuffer> clBloc;
    clBloc.EcritEntier(DWORD{1}).EcritEntier(DWORD{4}).EcritEntier(DWORD{0xFFFFFFFF}).EcritEntier(DWORD{0});
    CAny clSeries;
    clSeries.FixeBuffer(clBloc.pGetDonnees(), static_cast<int>(clBloc.nGetTailleActuelle()));
    m_pclGraphe->bEcritProp(PROP_ATTSERIES, clSeries);
    // Read back after writing, so the comparison at the end is with the form in which the element
    // itself holds the block.
    clSeries = m_pclGraphe->LitPropValeur(PROP_ATTSERIES);
    CFenetrePilotee cl = clDecrit(*m_pclGraphe);
    ASSERT_TRUE(cl.bMontre(u"LIB_SERIESINCOMPLETES"));
    Photographie(cl, "series-inconnues");
    // The notice takes the place of the table, which is disabled so that the unknown series cannot
    // be edited.
    EXPECT_TRUE(cl.bActif(u"LIB_SERIESINCOMPLETES"));
    EXPECT_FALSE(cl.bActif(u"SERIES"));
    ASSERT_TRUE(cl.bMontre(u"BULLE_"));
    cl.Saisit(u"BULLE_", u"Ventes");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_BULLE), u"Ventes");
    EXPECT_TRUE(m_pclGraphe->LitPropValeur(PROP_ATTSERIES).bEgal(clSeries));
}

using ShippedWindows = CDescriptionEssai;

TEST_F(ShippedWindows, TheOneThatShowsAnItemJoinsTheProject)
{
    const std::u16string FENETRE = u"ATTFENETREINTERNE_";
    // Each type is paired with the predefined window expected for it.
    for (const auto& [nType, sFenetre] : {std::pair(TYPE_ORGANIGRAMME, "FI_KorvexVueOrgaElement"),
                                          {TYPE_AGENDA, "FI_KorvexVueRDV"},
                                          {TYPE_GANTT, "FI_KorvexVueTacheGantt"}})
    {
        SCOPED_TRACE(sFenetre);
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        // No comes first, while the property is still empty: the description stays open and
        // nothing is set. Yes also asks for a file, closes the description, and leaves the
        // window's name in the property.
        for (const int nReponse : {IDNO, IDYES}) {
            CFenetrePilotee cl = clDecrit(clChamp);
            bureau::RepondMessage(nReponse, u"fenêtre prédéfinie");
            if (nReponse == IDYES) bureau::RepondFichier({u"C:\\projet\\" + sLarge(sFenetre) + u".kxw"});
            cl.Choisit(FENETRE, 2);
            EXPECT_EQ(cl.bOuverte(), nReponse == IDNO);
            if (cl.bOuverte()) cl.Clique(u"BTN_OK");
            EXPECT_EQ(s8Bits(clChamp.sLitProp(PROP_ATTFENETREINTERNE).sGetChaine()), nReponse == IDNO ? "" : sFenetre);
        }
    }
}

using GaugeTab = CDescriptionEssai;

// The preview shows a dial meanwhile; the gauge itself stays a bar.
TEST_F(GaugeTab, StylingTheNeedleLeavesABarABar)
{
    CEBase& clChamp = clAjoute(TYPE_JAUGE);
    CFenetrePilotee cl = clDecrit(clChamp);
    EXPECT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", 7);
    cl.Regle(u"EpaisseurAiguille", 9);
    cl.Clique(u"BTN_APPLIQUE");
    // After applying a needle thickness, the type must still be 0, the bar, whatever the preview
    // displayed.
    EXPECT_EQ(clChamp.nLitProp(PROP_TYPEJAUGE), 0);
    cl.Choisit(u"ONGINFO", 1);
    // One row of the list sets two properties: row 4 is type 1 together with the LCD flag.
    cl.Choisit(u"TYPEJAUGE", 4);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_TYPEJAUGE), 1);
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTJAUGECIRCULAIRELCD), 1);
}

// They go together as the dial can show them, and are seen at once.
TEST_F(GaugeTab, GraduationsAreTickedBelowTheirButton)
{
    CEBase& clChamp = clAjoute(TYPE_JAUGE);
    CFenetrePilotee cl = clDecrit(clChamp);
    EXPECT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", 9);
    Photographie(cl, "jauge-graduations");
    AttendDialogue(u"PopupStyleGraduation", [](CFenetrePilotee& clPopup) {
        // The options depend on each other: without main graduations the thin style is disabled,
        // and once thin is ticked the large one is.
        clPopup.Coche(u"nSTYGJ_GraduationPrincipal", false);
        EXPECT_FALSE(clPopup.bActif(u"nSTYGJ_Fin"));
        clPopup.Coche(u"nSTYGJ_GraduationPrincipal", true);
        clPopup.Coche(u"nSTYGJ_Fin", true);
        EXPECT_FALSE(clPopup.bActif(u"nSTYGJ_Principal_Large"));
        Photographie(clPopup, "jauge-graduations-popup");
        // The popup is left with ESC and its ticks are still expected in the stored style, because
        // they take effect as they are made.
        clPopup.Action(u"ESC");
    });
    cl.Clique(u"StyleGraduation");
    cl.Clique(u"BTN_OK");
    constexpr int PRINCIPALES_FINES = 0x21;
    const IApparence* pclApparence = clChamp.pCastCEChamp()->pGetObjetChamp();
    // Both bits of 0x21 must be set. Comparing with the mask matters, since 0x20 alone would pass
    // a test for non-zero.
    EXPECT_EQ(nLitStyle(*pclApparence, {PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION}) & PRINCIPALES_FINES,
              PRINCIPALES_FINES);
}

} // namespace
