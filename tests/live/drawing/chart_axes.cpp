// The axes of charts: their graduations, and the names and dates beside them.
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"

#include <map>
#include <set>
#include <utility>

namespace {
constexpr int GRADUATIONS = 6; // numbers beside a chart, among its labels
} // namespace

TEST(DessinVivant, TheTitleOfAnAxisStaysWithItsTexts)
{
    constexpr int COLONNES = 1, COUCHE = 27;
    for (const int nGenre : {COLONNES, COUCHE})
        for (const int nTitre : {PROP_ATTTITREAXEX, PROP_ATTTITREAXEY}) {
            CMaquette cl({340, 260});
            IObjetVivant& clGraphe = cl.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
            clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nGenre);
            const CPhoto clSans(*cl, 100);
            clGraphe.FixeReglage(nTitre, CAny(u"Mois"));
            const CPhoto clAvec(*cl, 100);
            int nEcarts = 0; // above the vertical axis
            for (int y = 44; y < 60; ++y)
                for (int x = 12; x < 72; ++x) nEcarts += clSans.clEn(x, y) != clAvec.clEn(x, y);
            EXPECT_EQ(nEcarts > 0, (nGenre == COUCHE) == (nTitre == PROP_ATTTITREAXEX)) << nGenre << " " << nTitre;
        }
}

TEST(DessinVivant, LargeMeasuresAreReadAndRecordsWithoutANameKeepTheirPlace)
{
    for (const auto& [d, pszTexte] :
         {std::pair{2500000., u"2 500 000"}, {-123456.7, u"-123 457"}, {1234.56, u"1 234,6"}, {.125, u"0,125"}})
        EXPECT_EQ(sMesure(d, 5), pszTexte);

    CMaquette clMaquette({640, 460});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 610, 350});
    PoseSeries(clGraphe, {std::nullopt});
    std::set<std::vector<COLORREF>> tabPixels;
    for (const char16_t* psz :
         {u"Lyon;;Metz\n4;2;3", u"Lyon;Metz\n4;2;3", u"Lyon;Metz;\n4;2;3", u"Lyon;;Metz\n4;?;3", u"Lyon;;Metz\n4;3"})
    {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(psz));
        const CPhoto clPhoto(*clMaquette, 100);
        std::vector<COLORREF> tab;
        for (int y = 40; y < 380; ++y)
            for (int x = 10; x < 610; ++x) tab.push_back(clPhoto.clEn(x, y));
        tabPixels.insert(tab);
    }
    EXPECT_EQ(tabPixels.size(), 4u);
}

// Marks of the first of two series, in red, by how many of their pixels are seen.
TEST(DessinVivant, ChartsKeepValuesApartAndCountFromZero)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int MINMAX = 8, EMPILES = 9, AIRES_EMPILEES = 18, AIRES = 24, COUCHES = 27;
    const struct
    {
        int nType;
        const char16_t* pszValeurs;
        int nMini;
        bool bEchelleSecondaire = false;        // of the second series
    } CAS[] = {{MINMAX, u"A\n100\n104", 200},   // on a scale for such small differences
               {EMPILES, u"A\n-40\n30", 12000}, // neither covers the other
               {EMPILES, u"A\n48\n80000", 12000, true},
               {COUCHES, u"A\n48\n80000", 12000, true},
               {AIRES_EMPILEES, u"A;B\n30;30\n30;30", 5000},
               {AIRES, u"A;B\n-40;-40\n0", 700}}; // its sides reach up to zero
    for (const auto& st : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
        PoseSeries(clGraphe, {ROUGE, RGB(0, 0, 255)}, st.bEchelleSecondaire);
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, st.nType);
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(st.pszValeurs));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, ROUGE), st.nMini) << st.nType;
    }
}

// Of three records, one of them without a date, the later one was kept first.
TEST(DessinVivant, OnATimeScaleValuesLieAsFarApartAsTheirDates)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1, COURBE = 2;
    for (const int nType : {BARRES, COURBE})
        for (const bool bTemps : {false, true}) {
            SCOPED_TRACE(testing::Message() << nType << bTemps);
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {ROUGE});
            clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 20);
            clGraphe.FixeReglage(PROP_ATTECHELLETEMPS, bTemps);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"01/03;03/01;01/01;\n5;5;5;5");
            clGraphe.FixeReglage(REGLAGE_MOMENTSSERIES, u"60;3;1;;");
            RECT rc;
            ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
            const int nMilieu = 10 + (rc.left + rc.right) / 2;
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // Between January and March there is nothing but the line itself.
            EXPECT_EQ(clPhoto.nCompte({nMilieu - 20, 10, nMilieu + 40, 250}, ROUGE) > 250, !bTemps);
            EXPECT_GT(clPhoto.nCompte({nMilieu + 60, 10, 330, 250}, ROUGE), 20);
            clGraphe.FixeReglage(PROP_ATTGRAPHETEMPSREEL, 5); // only the last one, in the middle
            const CPhoto clFin(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            EXPECT_EQ(clFin.nCompte({nMilieu + 60, 10, 330, 250}, ROUGE) == 0, bTemps);
        }
}

// Of an interval of 35 s, which began again 15 s before the last value.
TEST(DessinVivant, ATimeScaleScrollsOrIsSwept)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1;
    for (const bool bBalayage : {false, true}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {ROUGE});
        clGraphe.FixeReglage(PROP_ATTECHELLETEMPS, 1);
        clGraphe.FixeReglage(PROP_ATTGRAPHETEMPSREEL, 35);
        clGraphe.FixeReglage(PROP_ATTMODEAFFICHAGEECHELLETEMPORELLE, bBalayage);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c;d;e;f\n0;0;0;0;0;5");
        clGraphe.FixeReglage(REGLAGE_MOMENTSSERIES, u"0;10;20;30;40;50");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({10, 10, 190, 250}, ROUGE) > 100, bBalayage);
        EXPECT_EQ(clPhoto.nCompte({190, 10, 330, 250}, ROUGE) > 100, !bBalayage);
    }
}

TEST(DessinVivant, AChartShowsAllItsSeriesAndTheBarsBetweenItsBounds)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        std::map<int, int> tabNombres;
        void Visite(int nPartie, COLORREF, COLORREF) override { ++tabNombres[nPartie]; }
    } clCompteur;
    CMaquette clMaquette({640, 460});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 630, 450});
    PoseSeries(clGraphe, std::vector<std::optional<COLORREF>>(15));
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, 1);
    clGraphe.FixeReglage(PROP_ATTORIGINEXMIN, 2.);
    clGraphe.FixeReglage(PROP_ATTORIGINEXMAX, 4.);
    CPasserelle().VisiteTextes(clGraphe, clCompteur);
    EXPECT_EQ(clCompteur.tabNombres[PARTIE_LEGENDE], 15);
    EXPECT_EQ(clCompteur.tabNombres[PARTIE_ETIQUETTES], 3 + GRADUATIONS);
}

TEST(DessinVivant, GraduationsAreRoundWhateverWasChosenOfAnAxis)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        int nNombres = -1; // without the name
        void Visite(int nPartie, COLORREF, COLORREF) override { nNombres += nPartie == PARTIE_ETIQUETTES; }
    };
    constexpr struct
    {
        int nReglage;
        double dValeur;
        int nNombres;
    } CAS[] = {{PROP_ATTORIGINEYMAX, 70, 4}, // up to 60
               {PROP_ATTORIGINEYMAX, 100, 6},
               {PROP_ATTORIGINEYMIN, -20, 5},
               {PROP_ATTORIGINEYMIN, 7, 3}, // from 20
               {PROP_ATTGRADUATIONY, 25, 4}};
    for (const auto& st : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 1, {std::nullopt});
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n60");
        clGraphe.FixeReglage(st.nReglage, st.dValeur);
        CCompteur clCompteur;
        CPasserelle().VisiteTextes(clGraphe, clCompteur);
        EXPECT_EQ(clCompteur.nNombres, st.nNombres) << st.dValeur;
    }
}

TEST(DessinVivant, TheLastNumberBelowLyingBarsIsWhole)
{
    constexpr int COUCHES = 27;
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COUCHES, {std::nullopt});
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n2000000");
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({324, 15, 327, 245}), 1U) << "nothing is cut";
}

TEST(DessinVivant, NamesBelowAChartAreSlantedByThemselvesWhereTheyHaveNoRoomElse)
{
    enum
    {
        AUTOMATIQUE,
        HORIZONTALE,
        OBLIQUE
    };
    for (const auto& [pszNoms, nChoisie] :
         {std::pair{u"Pommes;Conférences;Mirabelles;Quetsches;Cerises", OBLIQUE},
          {u"Conférences;Mirabelles de Lorraine et leurs confitures;Quetsches", OBLIQUE},
          {u"Lyon;Metz;Nice", HORIZONTALE},
          {u"01/10/2026;02/10/2026;03/10/2026;04/10/2026;05/10/2026", HORIZONTALE}})
    {
        std::vector<COLORREF> tabPixels[3];
        for (const int n : {AUTOMATIQUE, HORIZONTALE, OBLIQUE}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 1, {std::nullopt});
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(pszNoms));
            clGraphe.FixeReglage(PROP_ATTORIENTATIONGRADUATIONX, n);
            tabPixels[n] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250});
        }
        EXPECT_TRUE(tabPixels[AUTOMATIQUE] == tabPixels[nChoisie]) << s8Bits(pszNoms);
    }
}

// Names are cut before one is left out. Dates would all look alike then.
TEST(DessinVivant, DatesBelowAChartAreFewerRatherThanCut)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        int nEtiquettes = 0;
        void Visite(int nPartie, COLORREF, COLORREF) override { nEtiquettes += nPartie == PARTIE_ETIQUETTES; }
    };
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    clGraphe.FixeReglage(PROP_ATTORIENTATIONGRADUATIONX, 1); // horizontal
    for (const auto& [pszNoms, nVus] :
         {std::pair{u"Mathématiques;Géographie;Histoire-géo;Anglais renforcé;Informatique", 5},
          {u"01/10/2026;02/10/2026;03/10/2026;04/10/2026;05/10/2026", 3}})
    {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(pszNoms));
        CCompteur clCompteur;
        CPasserelle().VisiteTextes(clGraphe, clCompteur);
        EXPECT_EQ(clCompteur.nEtiquettes, nVus + GRADUATIONS);
    }
    constexpr LONG SOUS_NOMBRE = 7;
    const CPhoto clPhoto(*clMaquette, 100);
    LONG y = 249;
    while (y > 0 && clPhoto.nCompte({200, y, 220, y + 1}, RGB(128, 128, 128)) < 20) --y;
    EXPECT_EQ(clPhoto.nCouleurs({50, y + 1, 250, y + SOUS_NOMBRE}), 1U) << "the first date leaves the lowest number";
    // Hundreds share less than a pixel each.
    PoseSeries(clGraphe, {std::nullopt});
    std::u16string sNoms = u"01/10/2026", sValeurs = u"1";
    for (int i = 0; i < 700; ++i) {
        sNoms += u";01/10/2026";
        sValeurs += u";1";
    }
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString((sNoms + u"\n" + sValeurs).c_str()));
    CCompteur clCompteur;
    CPasserelle().VisiteTextes(clGraphe, clCompteur);
    EXPECT_GT(clCompteur.nEtiquettes, 1 + GRADUATIONS);
    EXPECT_LT(clCompteur.nEtiquettes, 6 + GRADUATIONS);
    IObjetVivant& clEtroit = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 240, 250});
    clEtroit.FixeReglage(REGLAGE_VALEURSSERIES, u"01/10/2026;02/10/2026;03/10/2026");
    CCompteur clSepares;
    CPasserelle().VisiteTextes(clEtroit, clSepares);
    EXPECT_EQ(clSepares.nEtiquettes, 2 + GRADUATIONS) << "they don't touch each other";
}
