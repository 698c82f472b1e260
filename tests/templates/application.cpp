// A window takes the looks of a template, and gives them back.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "elements/base/control_element.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "platform/host/interface/code/object_code.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"

#include <filesystem>
#include <fstream>
#include <ranges>

namespace {
constexpr DWORD TOUT =
    APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR | APPLIQUE_MARGES;

class ApplicationGabarit : public CProgrammeEssai
{
protected:
    using CEtat = std::vector<BYTE>;
    explicit ApplicationGabarit(bool bAutomate = true) : CProgrammeEssai(bAutomate) {}

    // The sample's customer form.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        std::ifstream clFichier(sFichierProjet("/data/projet/client.script"));
        std::string sScript{std::istreambuf_iterator<char>(clFichier), {}};
        sScript.resize(sScript.find("FermeFenetre"));
        ASSERT_EQ(sLance(sScript), "");
        m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    }
    CObjetFenetre& clObjet() { return *m_pclDoc->pGetObjetFenetre(); }
    CEFenetre& clFenetre() { return *clObjet().pGetFenetre(); }
    CEtat tabEtat()
    {
        OnStack<CKXBufferMark> clBuffer;
        EXPECT_TRUE(clObjet().bEcritPartieEdition(clBuffer, TAMPON_LANGUES));
        clFenetre().pGetObjetAssocie()->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
        EcritEntier64(clBuffer, clFenetre().qwGetIdentifiantGabarit());
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }
    bool bApplique(const char16_t* pszGabarit, DWORD dwOptions = TOUT)
    {
        return m_pclDoc->bExecuteFoncUtil(pCreeFoncGabarit(clObjet(), {pszGabarit}, dwOptions),
                                          m_pclProgramme->pGetVueActive()) == eEXECUTION::FAIT;
    }

    CDocFenetre* m_pclDoc = nullptr;
};
} // namespace

TEST_F(ApplicationGabarit, ComesAndGoesToTheByteWithWhatWasDoneAroundIt)
{
    const CEtat tabAvant = tabEtat();
    ASSERT_EQ(sLance("Selection(\"BTN_Valider\")\nPropriete(\"LIBELLE\", \"Fini\")"), "");
    std::vector<CEtat> tabEtats{tabEtat()};
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre", u"250 Azur"}) {
        ASSERT_TRUE(bApplique(pszGabarit));
        EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), pszGabarit);
        EXPECT_EQ(std::ranges::count_if(std::views::iota(0, clFenetre().nGetNbEnfants()),
                                        [&](int i) { return clFenetre().pGetEnfantBase(i)->bDrapeauxEgalCinq(); }),
                  1)
            << "the edge of the former template is gone";
        tabEtats.push_back(tabEtat());
    }
    ASSERT_EQ(sLance("Selection(\"LIB_Bande\")\nPropriete(\"HAUTEUR\", 9)"), "") << "what comes with it can be changed";
    m_pclDoc->Annule(1);
    for (int nTour = 0; nTour < 2; ++nTour) {
        for (std::size_t n = tabEtats.size(); n-- > 0;) {
            EXPECT_TRUE(tabEtat() == tabEtats[n]) << "undone to " << n;
            m_pclDoc->Annule(1);
        }
        EXPECT_TRUE(tabEtat() == tabAvant);
        for (std::size_t n = 0; n < tabEtats.size(); ++n) {
            m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabEtats[n]) << "redone to " << n;
        }
    }
}

TEST_F(ApplicationGabarit, OptionsChooseWhatChanges)
{
    const CAny clFond = clFenetre().LitPropValeur(PROP_COULEURFOND);
    const auto Aspect = [&] {
        CGabaritChamp cl;
        cl.PrendChamp(*clObjet().pChercheElementParNom(u"BTN_Valider")->pCastCEChamp(), {});
        cl.CalculeCRC();
        return cl.dwCRC;
    };
    const DWORD dwAspect = Aspect();
    const int nEnfants = clFenetre().nGetNbEnfants();
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_CHAMPS));
    EXPECT_EQ(Aspect(), dwAspect) << "it follows no template";
    EXPECT_TRUE(clFenetre().LitPropValeur(PROP_COULEURFOND).bEgal(clFond));
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS));
    const DWORD dwAzur = Aspect();
    EXPECT_NE(dwAzur, dwAspect);
    ASSERT_TRUE(bApplique(u"250 Terre", APPLIQUE_CHAMPS)) << "now it does";
    EXPECT_NE(Aspect(), dwAzur);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), nEnfants);
    const SIZE tailleClient = clFenetre().pGetFenetreVivante()->GetTailleClient();
    ASSERT_TRUE(bApplique(u"250 Terre", APPLIQUE_FENETRE));
    EXPECT_FALSE(clFenetre().LitPropValeur(PROP_COULEURFOND).bEgal(clFond));
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetTailleClient(), tailleClient);
}

TEST_F(ApplicationGabarit, ATitleControlTakesTheTitleOfTheWindowAndHandsItOn)
{
    constexpr int CODE_TITRE = 16;
    ASSERT_EQ(sLance("CreeFenetre(\"Maison_0\")\nAjouteChamp(3, Rect(0,0,300,20), \"LIB_Haut\")\n"
                     "Propriete(\"LIBELLE\", \"Titre\")"),
              "");
    auto* pclModele = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    pclModele->pGetObjetFenetre()->pChercheElementParNom(u"LIB_Haut")->FixeCodeType(CODE_TITRE);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_Client\", 1)"), "");
    const std::filesystem::path clGabarit = m_clDossier / "projet/Gabarits/KX/Maison";
    std::filesystem::create_directories(clGabarit);
    std::filesystem::rename(m_clDossier / "projet/Maison_0.kxw", clGabarit / "Maison_0.kxw");
    std::filesystem::copy_file(sFichierProjet("/data/Templates/KX/250 Azur/Azur.sty"), clGabarit / "Maison.sty");

    const auto Titre = [&] { return clObjet().pChercheElementParNom(u"LIB_Haut")->sLitProp(PROP_LIBELLE); };
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_DECOR | APPLIQUE_RETIREDECOR));
    EXPECT_EQ(Titre(), u"Fiche client");
    ASSERT_EQ(sLance("Propriete(\"LIBELLE\", \"Clients\", \"LIB_Haut\")"), "");
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_DECOR | APPLIQUE_RETIREDECOR));
    EXPECT_EQ(Titre(), u"Clients");
}

TEST_F(ApplicationGabarit, ATemplateThatCantBeReadChangesNothing)
{
    const CEtat tabAvant = tabEtat();
    EXPECT_FALSE(bApplique(u"Absent"));
    EXPECT_NE(std::u16string(m_pclDoc->clGetErreur().sGetMessage()).find(u"Absent"), std::u16string::npos);
    Pose("projet/Gabarits/KX/Casse/Casse_0.kxw", "not a window");
    EXPECT_FALSE(bApplique(u"Casse"));
    EXPECT_TRUE(tabEtat() == tabAvant);
    m_pclDoc->Annule(1);
    EXPECT_FALSE(tabEtat() == tabAvant) << "nothing of it is in the history";
}
