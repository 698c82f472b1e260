#include "description/tabs/charts/chart_types.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/properties/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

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
    EXPECT_EQ(DecomposeTypeGraphe(0, 15, true).nRelief, RELIEF_AUCUN);
    EXPECT_EQ(DecomposeTypeGraphe(-7, 0, false).nGroupe, GRAPHE_SECTEUR);
    EXPECT_EQ(pGetDescTypeGraphe(21), nullptr);
    EXPECT_EQ(nPositionTypeGraphe({}, GRAPHE_RADAR), 1);
}

class ChartTab : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        m_pclGraphe = dynamic_cast<CEChampGraphe*>(&clAjoute(CEChampGraphe::TYPE));
    }
    std::vector<stSERIE> tabSeries()
    {
        CSeriesGraphe cl;
        EXPECT_TRUE(m_pclGraphe->LitSeries(cl));
        std::vector<stSERIE> tab;
        for (const auto& pcl : cl.m_tabSeries) tab.push_back(pcl->stGetReglages());
        return tab;
    }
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
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clOuvre(u"SERIES");
    for (int i = 0; i < 3; ++i) cl.Clique(u"BTN_ADDSERIE");
    EXPECT_EQ(cl.sCellule(u"SERIES", 3, 1), u"S3");
    cl.Choisit(u"SERIES", 2);
    cl.Clique(u"BTN_SUPSERIE");
    cl.Choisit(u"SERIES", 3);
    cl.EcritCellule(u"SERIES", 3, 1, u"Budget"); // the empty row after the last series
    cl.Clique(u"BTN_UPSERIE");
    cl.Choisit(u"SERIES", 1);
    cl.Saisit(u"SERIE_OPACITE", u"50");
    cl.Choisit(u"SERIES", 3);
    cl.EcritCellule(u"SERIES", 3, 3, u"Courbe de tendance");
    cl.Choisit(u"SERIE_TYPESERIE", u"Moyenne");
    cl.Choisit(u"SERIE_TYPE_REFERENCE", 2);
    Photographie(cl, "OngletGraphe-series");
    cl.Clique(u"BTN_OK");

    const std::vector<stSERIE> tab = tabSeries();
    ASSERT_EQ(tab.size(), 3u);
    EXPECT_EQ(m_pclGraphe->sLitProp(PROP_ATTSERIESTITRE), u"S1\r\nBudget\r\nS3\r\n");
    EXPECT_EQ(tab[0].nOpacite, 128);
    EXPECT_EQ(tab[0].tabSources[0], u"10;15;16;14;18");
    EXPECT_EQ(tab[1].sNom, u"Budget");
    EXPECT_EQ(tab[2].nTypeSource, SOURCESERIE_TENDANCE);
    EXPECT_EQ(tab[2].nCalcul, CALCUL_MOYENNE);
    EXPECT_EQ(tab[2].dCalcul, 2);

    CFenetrePilotee clRelue = clOuvre(u"SERIES");
    clRelue.Choisit(u"SERIES", 3);
    EXPECT_EQ(clRelue.sTexte(u"SERIE_TYPESERIE"), u"Moyenne");
    EXPECT_EQ(clRelue.nValeur(u"SERIE_TYPE_REFERENCE"), 2);
    clRelue.Clique(u"ESC");
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(ChartTab, TheKindIsChosenInTheCatalogue)
{
    CFenetrePilotee cl = clOuvre(u"ZR_TypeGraphe");
    cl.Choisit(u"ZR_TypeGraphe", 5);
    cl.Choisit(u"RELIEF", RELIEF_3D);
    cl.Choisit(u"DISPOSITION", 2);
    cl.Coche(u"BARRESCYLINDRIQUES", true);
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), 16);
    cl.Choisit(u"ZR_TypeGraphe", 13); // a radar is always flat
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTTYPEGRAPHE), 25);
}

TEST_F(ChartTab, TheLegendHasItsOwnDialog)
{
    CFenetrePilotee cl = clOuvre(u"BTN_EDITERLEGENDE");
    AttendDialogue(u"OngletGrapheLegende", [](CFenetrePilotee& clLegende) {
        clLegende.Choisit(u"SEL_TYPEPOSLEGENDE", 2);
        clLegende.Choisit(u"SEL_POSLEGENDE", 4);
        clLegende.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_EDITERLEGENDE");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTLEGENDE), 4);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclGraphe->nLitProp(PROP_ATTLEGENDE), 4);
}

} // namespace
