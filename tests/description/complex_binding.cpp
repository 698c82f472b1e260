// The fields of a complex binding, in the description of an agenda.

#include "binding/dialogs/complex_binding_rows.h"
#include "binding/dialogs/source_button.h"
#include "description/framework/open_tabs.h"
#include "dialogs/runtime/executor_client.h"
#include "elements/properties/property_ids.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"
#include "tests/support/projet.h"

namespace {
constexpr int AGENDA = 76;

// The constructor runs before the body of the test, so the project and its table are laid down
// before the project is opened.
class LiaisonComplexe : public CDescriptionEssai
{
protected:
    LiaisonComplexe()
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\trendezvous.db\n");
        // The two dates differ on purpose: DateDebut is named like its role as it stands, while
        // RDV_DateFin has a prefix that the matching has to see through.
        Pose("projet/rendezvous.sql", "CREATE TABLE RendezVous (IDRendezVous INTEGER PRIMARY KEY, Titre VARCHAR(40),\n"
                                      "  DateDebut TIMESTAMP, RDV_DateFin TIMESTAMP, Note TEXT);\n");
    }
};
} // namespace

TEST_F(LiaisonComplexe, RolesTakeTheItemsThatAreNamedLikeThem)
{
    std::filesystem::copy(sFichierProjet("/data/dialogues"), m_clDossier / "dialogues",
                          std::filesystem::copy_options::recursive);
    const auto clAgenda = m_clDossier / "dialogues/description/tabs/charts/OngletAgenda.txt";
    // The text is read completely before the same path is opened for writing, which empties it.
    // The temporary ofstream closes at the end of its statement, so the added pane is on disk
    // before the project opens.
    std::ostringstream clTexte;
    clTexte << std::ifstream(clAgenda).rdbuf() << "  pane ONGINFO 1\n    include complex_binding\n";
    std::ofstream(clAgenda) << clTexte.str();
    ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), KSE_SUCCES);

    CEBase& clChamp = clAjoute(AGENDA);
    CFenetrePilotee cl = clDecrit(clChamp);
    auto& clOnglet = const_cast<CFOngletBase&>(*pChercheOngletNonModal(&clChamp));
    CGestionElementLiaison& clGestion = clGetGestionLiaison(clOnglet);
    // The rows are built directly on the tab's binding manager, so the test calls their steps
    // itself: create, load, associate, save.
    CFSuperChampContenuAgenda clLignes(u"SCSupportLien", clGestion, clOnglet, &clOnglet.clGetChamps());
    {
        const CContexteElementTemporaire clContexte(&clOnglet);
        clLignes.CreeLignes([](CArbreElementLiaison& clArbre) {
            clArbre.AjouteElementAucun();
            clArbre.AjouteElement(u"RendezVous", 0, nullptr, true);
        });
        clLignes.ChargeCombos();
        // Checked before the association, to show that the roles found later weren't filled by the
        // loading.
        EXPECT_TRUE(clLignes.bUnComboVide());
        const CPtrElementLiaison clFichier = clGestion.pChercheElement(u"RendezVous");
        ASSERT_TRUE(clFichier);
        clLignes.AssocieAutomatiquement(u"RendezVous", *clFichier);
        clLignes.MajLibellesType(u"RendezVous");
    }
    Photographie(cl, "liaison-complexe");
    {
        const CContexteElementTemporaire clContexte(&clOnglet);
        // The choices go from the combos to the binding here, and to the control's property with
        // the apply that follows. Both are needed before the property is read.
        clLignes.SauveCombos();
    }
    cl.Clique(u"BTN_APPLIQUE");
    CAttBindingComplexeGenerique clLiaison;
    ASSERT_TRUE(clLiaison.bDepuisAny(clChamp.LitPropValeur(PROP_ATTBINDINGCOMPLEXE)));
    // Pieces are known by number. Piece 7 has no item named like it in the table, so it must stay
    // unassociated rather than take a leftover such as Note.
    constexpr std::pair<int, const char*> ATTENDUS[] = {
        {0, "RendezVous.Titre"}, {3, "RendezVous.DateDebut"}, {4, "RendezVous.RDV_DateFin"}, {7, ""}};
    for (const auto& [nPiece, pszRubrique] : ATTENDUS) {
        CAny clValeur;
        CXYString s;
        clLiaison.bGetValeur(nPiece, clValeur);
        clValeur.nLitChaineW(&s);
        EXPECT_EQ(s8Bits(s.sGetChaine()), pszRubrique) << nPiece;
    }
    cl.Clique(u"ESC");
}
