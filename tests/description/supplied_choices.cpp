// What descriptions offer to choose from: pictures that come with the program, and the colours of series.

#include "elements/properties/property_ids.h"
#include "templates/model/template_palette.h"
#include "tests/description/description_essai.h"

namespace {
using Choix = CDescriptionEssai;
}

TEST_F(Choix, APictureOfTheCatalogueComesIntoTheProjectWithItsStates)
{
    CEBase& clBouton = clAjoute(4);
    CFenetrePilotee cl = clDecrit(clBouton);
    bureau::RepondFichier({sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\home.png"});
    cl.bMontre(u"BTN_GOODIES");
    cl.Clique(u"BTN_GOODIES");
    Photographie(cl, "catalogue");
    cl.Clique(u"BTN_OK");
    EXPECT_NE(std::u16string(clBouton.sLitProp(PROP_IMAGE).sGetChaine()).find(u"home.png"), std::u16string::npos);
    EXPECT_EQ(clBouton.nLitProp(PROP_IMAGE_ETAT), 5);
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "projet" / "home.png"));
}

TEST_F(Choix, TheColoursOfSeriesAreChangedAndUndone)
{
    CEBase& clGraphe = clAjoute(TYPE_GRAPHE);
    const std::vector<COLORREF> tabAvant = tabLitCouleursSerie(clGraphe);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clGraphe);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", u"Couleurs des séries/catégories");
    AttendDialogue(u"FEditCouleurSerie", [&](CFenetrePilotee& f) {
        f.Coche(u"INT_USECOLOR", true);
        Photographie(f, "couleurs_series");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_COULEURSSERIE");
    Photographie(cl, "partie_series");
    cl.Clique(u"BTN_OK");
    const std::vector<COLORREF> tab = tabLitCouleursSerie(clGraphe);
    EXPECT_TRUE(std::ranges::equal(tab, tabGetCouleursSerieDefaut()));
    clDoc().Annule(1);
    EXPECT_EQ(tabLitCouleursSerie(clGraphe), tabAvant);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}
