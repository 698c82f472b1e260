// What descriptions offer to choose from: pictures that come with the program, and the colours of series.

#include "elements/properties/property_ids.h"
#include "modifications/common/selected_elements.h"
#include "templates/model/template_palette.h"
#include "tests/description/description_essai.h"

#include <fstream>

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

// ---- What the host offers -------------------------------------------------------------------------------------------

TEST_F(Choix, AClickClosesOrOpensWindowsWithoutCode)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    clAjoute(TYPE_FENETREINTERNE, "FI_ZONE");
    const auto sAction = [&] {
        CXYBuffer clOctets;
        clBouton.LitPropValeur(PROP_ATTACTIONCLIC).nLitBinaire(&clOctets);
        return std::string(reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetLongueur());
    };
    CFenetrePilotee cl = clDecrit(clBouton);
    cl.Choisit(u"CBX_ACTIONCLIC", u"Changer une fenêtre interne");
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONFENETRE"), u"FI_A") << "the first of the project";
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONCHAMP"), u"FI_ZONE");
    Photographie(cl, "action_clic");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sAction(), "3\tFI_A\tFI_ZONE");
    clDoc().Annule(1);
    EXPECT_EQ(sAction(), "");
    clDoc().Refait(1);

    const auto Edite = [&](const std::function<void(CFenetrePilotee&)>& pfn) {
        constexpr UINT ACTION_PREDEFINIE = 34755;
        SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&clBouton});
        AttendDialogue(u"ACTIONPREDEFINIE", pfn);
        AfxGetMainWnd()->SendMessage(WM_COMMAND, ACTION_PREDEFINIE);
    };
    Edite([](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"CBX_ACTIONCHAMP"), u"FI_ZONE");
        f.Choisit(u"CBX_ACTIONCLIC", u"Fermer la fenêtre");
        EXPECT_FALSE(f.bVisible(u"CBX_ACTIONFENETRE"));
        Photographie(f, "action_predefinie");
        f.Clique(u"BTN_OK");
    });
    EXPECT_EQ(sAction(), "1");
    Edite([](CFenetrePilotee& f) {
        f.Choisit(u"CBX_ACTIONCLIC", u"Aucune");
        f.Clique(u"BTN_OK");
    });
    EXPECT_EQ(sAction(), "0");
}

TEST_F(Choix, AHelpNumberComesFromTheListOfTheProject)
{
    Pose("projet/aide.tsv", "7\tAccueil\n");
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    CFenetrePilotee cl = clDecrit(clBouton);
    ASSERT_TRUE(cl.bMontre(u"BTN_NUMEROAIDE"));
    AttendDialogue(u"NumerosAide", [](CFenetrePilotee& f) {
        f.Clique(u"BTN_AJOUTE");
        f.EcritCellule(u"TABLE_AIDE", 2, 2, u"Commandes");
        Photographie(f, "numeros_aide");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_NUMEROAIDE");
    EXPECT_EQ(cl.nValeur(u"NUMEROAIDE_"), 8);
    std::ifstream clFichier(m_clDossier / "projet" / "aide.tsv");
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(clFichier), {}), "7\tAccueil\n8\tCommandes\n");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clBouton.nLitProp(PROP_NUMEROAIDE), 8);
}
