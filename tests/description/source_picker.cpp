// Sources are chosen by a button: items, procedures with their parameters, or none.

#include "binding/dialogs/source_picker.h"
#include "base/host/host_services.h"
#include "elements/containers/tables/olap_table_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"
#include "tests/support/projet.h"

#include <fstream>

namespace {
// Drives the dialog that chooses a source, and checks what then reaches the element, the
// declarations file and the dialog when it is opened again. The fixture lays a small project on
// disk and adds a table that browses Commande. A test opens the description on the first measure,
// registers what the dialog will be asked to do, and only then clicks the button that opens it.
// The choice is read back from the element after BTN_APPLIQUE or BTN_OK. The last test opens the
// dialog directly, without a button, to set limits on it.
const std::u16string ARBRE = u"TVANALYSE", MESURE = u"BtnRubriqueMesureOlap.BtnSourceRubVarProc",
                     FILTRE = u"BtnRubFiltreDetailEntete.BtnSourceRubVarProc";
constexpr const char16_t* CHOIX = u"SelRubVarProcParametres";

class BoutonSource : public CDescriptionEssai
{
protected:
    BoutonSource()
    {
        // The project is laid down in the constructor because it runs before SetUp, so the files
        // are there when the base class prepares its document.
        std::filesystem::copy_file(sFichierProjet("/data/projet/exemple.sql"), m_clDossier / "projet/exemple.sql");
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\texemple.db\n");
        // Total belongs to the window and has two typed parameters, Remise belongs to a collection
        // and has one without a type. The comment line and the structure are compared again after
        // procedures were written, so a change here must be repeated there.
        Pose("projet/declarations.tsv", "# kept\nprocedure\tFEN_A\tTotal\tréel\trMontant:réel,nClient:entier\n"
                                        "procedure\tCOL_Calculs\tRemise\tréel\trMontant\n"
                                        "structure\tST_Ligne\nmembre\tST_Ligne\tnQuantite\tentier\n"
                                        "variable\tFEN_A\tgtabLignes\tST_Ligne[]\n");
    }
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        m_pclTable = pCastCEChampTableOLAP(&clAjoute(CEChampTableOLAP::TYPE));
        // The browsed file gives the tree its branch "<Elément courant> (Commande)"; the paths
        // chosen in the tests depend on it.
        m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Commande");
    }
    CFenetrePilotee clMesure()
    {
        CFenetrePilotee cl = clDecrit(*m_pclTable);
        cl.DoubleClique(u"ZRMesure", 1);
        return cl;
    }
    // In a cell of the parameters, from 1.
    static std::u16string sCellule(CFenetrePilotee& f, int nCellule, const char16_t* pszChamp)
    {
        // The order of tabChamps gives the numbering. The count goes down only for a visible field
        // with the right prefix and suffix, since the test on nCellule comes last: with 2, the
        // first match leaves 1 and the second reaches 0 and is returned. With fewer matches the
        // name is empty, which the tests use to show that a parameter is absent.
        for (const stCHAMPPILOTE& st : f.tabChamps())
            if (st.sNom.starts_with(u"SCCelluleLien_") && st.sNom.ends_with(std::u16string(u".") + pszChamp) &&
                f.bVisible(st.sNom) && --nCellule == 0)
                return st.sNom;
        return {};
    }
    CAttSourceRubVarProc_SourceMesure clSource()
    {
        // Read from the element at each call, not from the open description, so a choice is seen
        // here only once it has been applied.
        CAttSourceRubVarProc_SourceMesure cl;
        cl.bDepuisAny(m_pclTable->pGetMesure(0)->LitPropValeur(PROP_ATTRUBRIQUEMESUREOLAP));
        return cl;
    }

    CEChampTableOLAP* m_pclTable = nullptr;
};
} // namespace

TEST_F(BoutonSource, AnItemIsChosenDrawnAndCleared)
{
    CFenetrePilotee cl = clMesure();
    const std::string sAvant = sOctets();
    AttendDialogue(CHOIX, [](CFenetrePilotee& f) {
        Photographie(f, "source-rubrique");
        EXPECT_FALSE(f.bActif(u"BTN_OK")) << "a whole file has no value";
        f.Choisit(ARBRE, u"<Elément courant> (Commande)\tNumClient");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(MESURE);
    Photographie(cl, "source-bouton");
    cl.Clique(u"BTN_APPLIQUE");
    // An item of the browsed file is kept by its bare name, without "Commande." in front.
    EXPECT_EQ(s8Bits(clSource().m_sNom.sGetChaine()), "NumClient");
    VerifieUnPas(sAvant);
}

TEST_F(BoutonSource, AProcedureIsGivenItsParameters)
{
    CFenetrePilotee cl = clMesure();
    const std::string sAvant = sOctets();
    // Links one parameter: the answer to the popup is registered first, then the combo of that
    // cell is clicked. With bLiee a field of a linked file is shown in place of the key. The inner
    // handler refers to the arguments of Prend, so it must have run before the click returns.
    const auto Prend = [](CFenetrePilotee& f, int nCellule, const std::u16string& sRubrique, bool bLiee = false) {
        AttendDialogue(u"PopupChainette", [&](CFenetrePilotee& p) {
            p.Choisit(u"TV_VARIABLES", u"<Elément courant> (Commande)\t" + sRubrique);
            if (bLiee) {
                p.Clique(u"BTN_Multi");
                p.Choisit(u"RUBREL1", u"Nom");
            }
            Photographie(p, "source-popup");
            p.Clique(u"BTN_SelectVariable");
        });
        f.Clique(sCellule(f, nCellule, u"CBXBaselien"));
    };
    AttendDialogue(CHOIX, [&](CFenetrePilotee& f) {
        f.Deplie(ARBRE, u"Procédures");
        f.Choisit(ARBRE, u"Procédures\tTotal");
        // A failed ASSERT leaves only this handler, not the whole test.
        ASSERT_FALSE(sCellule(f, 2, u"CBXBaselien").empty()) << "one for each parameter";
        EXPECT_TRUE(sCellule(f, 3, u"CBXBaselien").empty());
        EXPECT_EQ(s8Bits(f.sTexte(sCellule(f, 1, u"LibBaseLien"))), "rMontant");
        Prend(f, 1, u"NumCommande");
        Prend(f, 2, u"NumClient", true);
        Photographie(f, "source-procedure");
        // Moving the second link up exchanges the two: NumCommande, bound to cell 1, is now in
        // cell 2, and NumClient becomes the first parameter that is stored.
        f.Clique(sCellule(f, 2, u"Btn_UpParametre"));
        EXPECT_EQ(s8Bits(f.sTexte(sCellule(f, 2, u"CBXBaselien"))), "Commande.NumCommande");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(MESURE);
    Photographie(cl, "source-bouton-procedure");
    // Applied and not closed, because the same description is used again below to reopen the
    // measure.
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clSource().m_eGenre, CAttSourceRubVarProcBase::PROCEDURE);
    // Procedures and variables are stored with a colon in front, which items lack. A procedure of
    // the window has no owner in its name, one of a collection does, as in
    // ":COL_Calculs.Procédure".
    EXPECT_EQ(s8Bits(clSource().m_sNom.sGetChaine()), ":Total");
    ASSERT_EQ(clSource().m_tabParametres.size(), 2U);
    // A linked parameter has two parts joined by a tab: the item itself, then the file, key and
    // field that are shown for it.
    EXPECT_EQ(s8Bits(clSource().m_tabParametres[0].sGetChaine()), "Commande.NumClient\tClient.NumClient.Nom");
    VerifieUnPas(sAvant);

    cl.DoubleClique(u"ZRMesure", 1);
    AttendDialogue(CHOIX, [](CFenetrePilotee& f) {
        EXPECT_EQ(s8Bits(f.sTexte(ARBRE)), "Total") << "it opens on what was chosen";
        EXPECT_EQ(s8Bits(f.sTexte(sCellule(f, 2, u"CBXBaselien"))), "Commande.NumCommande");
        f.Choisit(ARBRE, u"<Aucun>");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(MESURE);
    cl.Clique(u"BTN_OK");
    EXPECT_TRUE(clSource().bEstVide());
}

TEST_F(BoutonSource, ProceduresAreDeclaredAndCompletedFromTheirParameters)
{
    CFenetrePilotee cl = clMesure();
    AttendDialogue(CHOIX, [](CFenetrePilotee& f) {
        f.Deplie(ARBRE, u"Procédures");
        f.Deplie(ARBRE, u"Procédures\tGlobales");
        f.Deplie(ARBRE, u"Procédures\tGlobales\tCOL_Calculs");
        f.Choisit(ARBRE, u"Procédures\tGlobales\tCOL_Calculs\tRemise");
        EXPECT_FALSE(f.bVisible(u"BTN_CompleteProcedure"));
        // Remise declares one parameter, so a second cell goes beyond its declaration. Once that
        // cell is linked, the dialog offers to complete the procedure.
        f.Clique(u"BTN_AjouteParametre");
        ChoisitLiaison(f, sCellule(f, 2, u"CBXBaselien"), u"<Elément courant> (Commande)\tNumClient",
                       u"PopupChainette");
        ASSERT_TRUE(f.bVisible(u"BTN_CompleteProcedure"));
        Photographie(f, "source-complete");
        AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& g) { g.Clique(u"BTN_2"); }); // its code
        f.Clique(u"BTN_CompleteProcedure");
        EXPECT_FALSE(f.bVisible(u"BTN_CompleteProcedure"));
        // The new parameter is named after the item it was linked to: NumClient gives
        // pParam_NumClient.
        EXPECT_EQ(s8Bits(f.sTexte(sCellule(f, 2, u"LibBaseLien"))), "pParam_NumClient");
        // With the first cell gone only NumClient is left, so the procedure created next has
        // pParam_NumClient as its one parameter. It goes into COL_Calculs, where the chosen Remise
        // is.
        f.Clique(sCellule(f, 1, u"Btn_SuppParametre"));
        AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& g) { g.Clique(u"BTN_2"); }); // its code
        f.Clique(u"BTN_CreerProcedure");
        EXPECT_EQ(s8Bits(f.sTexte(ARBRE)), "Procédure") << "the new one is chosen";
        Photographie(f, "source-nouvelle");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(MESURE);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(clSource().m_sNom.sGetChaine()), ":COL_Calculs.Procédure");
    std::ostringstream clTable;
    clTable << std::ifstream(m_clDossier / "projet/declarations.tsv").rdbuf();
    // The whole file is compared: Remise is completed on its own line, the new procedure is added
    // at the end with an empty type, and the other lines stay as they were.
    EXPECT_EQ(clTable.str(), "# kept\nprocedure\tFEN_A\tTotal\tréel\trMontant:réel,nClient:entier\n"
                             "procedure\tCOL_Calculs\tRemise\tréel\trMontant, pParam_NumClient\n"
                             "structure\tST_Ligne\nmembre\tST_Ligne\tnQuantite\tentier\n"
                             "variable\tFEN_A\tgtabLignes\tST_Ligne[]\n"
                             "procedure\tCOL_Calculs\tProcédure\t\tpParam_NumClient\n");
}

TEST_F(BoutonSource, MembersOfAnArrayAreOffered)
{
    CFenetrePilotee cl = clDecrit(*m_pclTable);
    ChoisitLiaison(cl, u"CbxFichierSource", u"Variables\tgtabLignes");
    cl.DoubleClique(u"ZRMesure", 1);
    // The description has not been validated yet, but the current element already follows the
    // array just chosen, and offers the members of its structure ST_Ligne.
    ChoisitSource(cl, u"BtnRubriqueMesureOlap", u"<Elément courant> (gtabLignes)\tnQuantite");
    Photographie(cl, "source-variable");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(m_pclTable->sLitProp(PROP_FICHIERPARCOURU).sGetChaine()), ":gtabLignes");
    EXPECT_EQ(s8Bits(clSource().m_sNom.sGetChaine()), "nQuantite");
    // A second description reads the stored names again, to show that the dialog finds the member
    // from "nQuantite" alone.
    CFenetrePilotee clRelu = clMesure();
    AttendDialogue(CHOIX, [](CFenetrePilotee& f) {
        EXPECT_EQ(s8Bits(f.sTexte(ARBRE)), "nQuantite");
        f.Ferme();
    });
    clRelu.Clique(MESURE);
    clRelu.Clique(u"ESC");
}

TEST_F(BoutonSource, AnOwnerCountsOnTheFirstParameter)
{
    using SOURCE = CAttSourceRubVarProcBase;
    CGestionElementLiaison clGestion;
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    clGestion.Initialise(stSourceLiaison(clObjet, *m_pclTable), &clProjet(), &clObjet);
    CAttSourceRubVarProcGenerique clVoulue;
    // These limits show below: OK stays off until the first item is given, the popup offers no
    // linked file, and the tree has nothing but procedures.
    clVoulue.m_dwSupplement = SOURCE::PREMIER_OBLIGATOIRE | SOURCE::PREMIER_SANS_LIAISON | SOURCE::PROCEDURES_SEULES;
    clVoulue.m_tabEntiers = {2592}; // a text that is always handed over first
    CFSelRubVarProcParametres clChoix(clGestion, hGetFenetrePrincipale());
    clChoix.SetSource(clVoulue);
    // The source and the current element are given before the dialog opens; without a description
    // around it, nothing else in this test names Commande.
    clChoix.FixeElementCourant(u"Commande");
    AttendDialogue(CHOIX, [](CFenetrePilotee& f) {
        EXPECT_EQ(s8Bits(f.sTexte(ARBRE)), "Procédures") << "there is nothing else";
        ASSERT_FALSE(sCellule(f, 1, u"CBXBaselien").empty());
        EXPECT_FALSE(f.bActif(sCellule(f, 1, u"Btn_SuppParametre"))) << "the last one stays";
        f.Choisit(ARBRE, u"Procédures\tTotal");
        Photographie(f, "source-reserve");
        EXPECT_FALSE(f.bActif(u"BTN_OK")) << "the first item is missing";
        AttendDialogue(u"PopupChainette", [](CFenetrePilotee& p) {
            p.Choisit(u"TV_VARIABLES", u"<Elément courant> (Commande)\tNumClient");
            EXPECT_FALSE(p.bVisible(u"BTN_Multi")) << "it belongs to the file itself";
            p.Clique(u"BTN_SelectVariable");
        });
        f.Clique(sCellule(f, 1, u"CBXBaselien"));
        f.Clique(u"BTN_OK");
    });
    // The call returns once the handler above has closed the dialog, so that handler has to be
    // registered first.
    ASSERT_EQ(clChoix.nOuvreModal(), DIALOGUE_VALIDE);
    CAttSourceRubVarProcGenerique clChoisie;
    clChoix.GetSource(clChoisie);
    EXPECT_EQ(clChoisie.m_tabEntiers, clVoulue.m_tabEntiers);
    // The fixed text comes back in m_tabEntiers, so m_tabParametres holds just the item linked in
    // cell 1.
    ASSERT_EQ(clChoisie.m_tabParametres.size(), 1U) << "the fixed one is no item";
    EXPECT_EQ(s8Bits(clChoisie.m_tabParametres[0].sGetChaine()), "Commande.NumClient");
}
