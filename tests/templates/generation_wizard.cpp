// The wizard that generates templates, as a person goes through it. With IMAGES_ONGLETS=folder, each page is pictured.

#include "templates/generation/generation_wizard.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "module/services/module_state.h"
#include "platform/host/interface/project/project_closing.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "templates/generation/generation_wizard_controls.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/template_folders.h"
#include "templates/generation/template_merge.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <fstream>

using namespace controlesgeneration;

namespace {

// Opens the wizard from the menu and hands it to a function that plays the user. The dialog is
// modal, so answers to its messages and pickers are always prepared before the click that brings
// them up. What was typed is checked on the pages, and what was generated is checked on disk after
// the wizard has closed. As in the other tests, m_clDossier is what the program calls drive C.
class AssistantGabarit : public CProgrammeEssai
{
protected:
    AssistantGabarit() : CProgrammeEssai(false) {}
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        // In this mode the first pages lead through sources and names. Tests that need the page
        // for a new template, as other users get it, switch it off again.
        g_bModeInterne = true;
    }
    void TearDown() override
    {
        // Both are globals that outlive the test. Left as they are, they would give the next one
        // other pages.
        g_bModeInterne = false;
        CodeProduitHote = PRODUIT_BUREAU;
    }

    static void Capture(CFenetrePilotee& cl)
    {
        // Does nothing unless the variable is set. The name holds the edition and the page, so
        // pictures of the same page in two editions don't overwrite each other.
        if (const char* psz = std::getenv("IMAGES_ONGLETS"))
            cl.bCaptureVolets(std::string(psz) + "/gabarit-" + std::to_string(CodeProduitHote) + "-" +
                              std::to_string(cl.nPlan()));
    }

    // Opens it from the menu, and closes the project that is in its way.
    void Ouvre(std::function<void(CFenetrePilotee&)> pfn)
    {
        constexpr UINT GENERE = 40486;
        // Answer 1 closes the open project and lets the wizard come. Answer 2, in the last test,
        // keeps the project.
        bureau::RepondMessage(1, u"quand un projet est ouvert");
        AttendDialogue(u"AssGenereGabarit", std::move(pfn));
        // SendMessage returns only once the command is done, here after the wizard has closed.
        // When Ouvre returns, pfn has therefore run, and may safely have used locals of the test
        // by reference.
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, GENERE);
    }
};

// To a page, through those before it.
void Avance(CFenetrePilotee& cl, int nPlan)
{
    // Stops at the wanted page, or when a click no longer changes the page, as when a message
    // holds it back. From 21 to 3: nAvant is 21 and the click gives 2, then nAvant is 2 and the
    // click gives 3. The -1 is no page, so the first round always runs. The assertion ends only
    // this function, not the test.
    for (int nAvant = -1; cl.nPlan() != nPlan && cl.nPlan() != nAvant;) {
        nAvant = cl.nPlan();
        cl.Clique(u"SUIVANT");
    }
    ASSERT_EQ(cl.nPlan(), nPlan);
}

void ChoisitCouleur(CFenetrePilotee& cl, const std::u16string& sChamp, COLORREF clChoisie)
{
    // The answer is kept until the picker opens, so the lambda copies the colour instead of
    // referring to it. A choice of -1 stands for a picker that was cancelled.
    bureau::Repond(bureau::enQUESTION::Couleur, [=](const auto&) {
        return bureau::stREPONSE{static_cast<int>(clChoisie), {}, {}};
    });
    cl.Clique(sChamp);
}

TEST_F(AssistantGabarit, GoesThroughThePagesOfEachEdition)
{
    struct stCHEMIN
    {
        BYTE nProduit;
        std::vector<int> tabPlans;
    };
    // The pages in the order they must come. Mobile has 16 where the desktop has 28. Web has 13
    // after the third page, no 28, and 15 and 17 in place of 8, 9 and 10.
    const stCHEMIN CHEMINS[] = {
        {PRODUIT_BUREAU, {21, 2, 3, 24, 25, 26, 27, 28, 29, 8, 9, 10, 30}},
        {PRODUIT_MOBILE, {21, 2, 3, 24, 25, 26, 27, 16, 29, 8, 9, 10, 30}},
        {PRODUIT_WEB, {21, 2, 3, 13, 24, 25, 26, 27, 29, 15, 17, 30}},
    };
    std::filesystem::create_directories(m_clDossier / "images");
    for (const auto& [nProduit, tabPlans] : CHEMINS) {
        // Opened again for each edition, because Ouvre closes it.
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
        // Must be set before the wizard opens, since the pages depend on it.
        CodeProduitHote = nProduit;
        Ouvre([&](CFenetrePilotee& cl) {
            for (const int nPlan : tabPlans) {
                ASSERT_EQ(cl.nPlan(), nPlan);
                if (nPlan == PLAN_SOURCES) cl.Saisit(SOURCES, u"C:\\images");
                if (nPlan == PLAN_GABARIT) {
                    cl.Saisit(NOM, u"Bleu");
                    cl.Saisit(PREFIXE, u"B");
                    cl.Saisit(DESTINATION, u"C:\\sortie");
                    // The label joins the destination and the name, and shows the real folder
                    // rather than the path on drive C that was typed.
                    EXPECT_EQ(cl.sTexte(u"LIB_RepGabarit"), (m_clDossier / "sortie/Bleu").u16string());
                    // With the folder already there, the wizard doesn't ask whether to create it,
                    // and the next click goes straight on.
                    std::filesystem::create_directories(m_clDossier / "sortie/Bleu");
                }
                Capture(cl);
                if (nPlan != PLAN_FIN) cl.Clique(u"SUIVANT");
            }
            // The way back, beginning with the page before the last. For 13 pages i starts at 12
            // and the body sees 11 down to 0: the test comes before the decrement, so the index
            // stays valid though it is unsigned.
            for (std::size_t i = tabPlans.size() - 1; i-- > 0;) {
                cl.Clique(u"PRECEDENT");
                EXPECT_EQ(cl.nPlan(), tabPlans[i]);
            }
            cl.Clique(u"BTN_FERME");
        });
    }
}

TEST_F(AssistantGabarit, KeepsWhatWasChosenOnTheWayBack)
{
    std::filesystem::create_directories(m_clDossier / "images/boutons");
    std::filesystem::copy(sFichierProjet("/data/VMData/Barre_star.png"),
                          m_clDossier / "images/boutons/Gab_Btn_Std.png");
    Ouvre([&](CFenetrePilotee& cl) {
        Avance(cl, PLAN_SOURCES);
        // The folder that the browse button will return, prepared before the click that asks for
        // it.
        bureau::RepondFichier({u"C:\\images"});
        cl.Clique(u"SC_RepSource.BTN_PARCOURIR");
        Avance(cl, PLAN_GABARIT);
        cl.Saisit(NOM, u"Bleu");
        cl.Saisit(PREFIXE, u"B");
        cl.Saisit(DESTINATION, u"X:\\sortie"); // no such drive
        // Two messages from one click: yes to creating the folder, then the news that it failed.
        // The page stays, so another destination can be typed.
        bureau::RepondMessage(IDYES, u"Voulez-vous le créer");
        bureau::RepondMessage(IDOK, u"Impossible de créer");
        cl.Clique(u"SUIVANT");
        cl.Saisit(DESTINATION, u"C:\\sortie");
        cl.Choisit(MODE, u"Windows RT");
        // The same question for a drive that exists. Saying yes creates nothing yet, as the check
        // after the wizard shows.
        bureau::RepondMessage(IDYES, u"Voulez-vous le créer");
        Avance(cl, PLAN_COULEURS);
        ChoisitCouleur(cl, u"Couleur_Fond_Fenetre", 0x102030);
        // The cell must keep the colour it had, which is read further down as 0xFF0000: blue,
        // since a COLORREF has red in its lowest byte.
        ChoisitCouleur(cl, u"Couleur_Texte_Lien", static_cast<COLORREF>(-1)); // gives up
        // An invalid colour from the picker is a choice too, unlike -1: the cell then reads as
        // transparent.
        ChoisitCouleur(cl, u"Couleur_Fond_SansImage", COULEUR_INVALIDE);
        Capture(cl);
        Avance(cl, PLAN_ASCENSEURS);
        cl.Coche(FLECHES, false);
        Avance(cl, PLAN_TSL);
        cl.Coche(APPLIQUE_TSL, true);
        cl.Saisit(TEINTE, u"120");
        Capture(cl);
        Avance(cl, PLAN_EFFETS);
        // The controls for each state have its number at the end of their names, so the third tab
        // goes with INT_Defaut3 and those like it.
        cl.Choisit(u"ONG_Etats", 3);
        cl.Coche(u"INT_Defaut3", false);
        cl.Coche(u"INT_Ombre3", true);
        ChoisitCouleur(cl, u"Ombre_Couleur3", 0x0000FF);
        cl.Saisit(u"SAI_Ombre_Opacite3", u"40");
        cl.Choisit(CATEGORIE, 2);
        // Effects are kept for each category. The second one still has its default ticked, though
        // it was cleared in the first.
        EXPECT_EQ(cl.nValeur(u"INT_Defaut3"), 1);
        cl.Choisit(CATEGORIE, 1);
        // Back to the start and forward again, so that every page is left and entered once more.
        // The limit of 20 clicks ends the loop if a page refuses to go back.
        for (int i = 0; i < 20 && cl.nPlan() != PLAN_DEPART; ++i) cl.Clique(u"PRECEDENT");
        Avance(cl, PLAN_ASCENSEURS);
        EXPECT_EQ(cl.nValeur(FLECHES), 0);
        EXPECT_EQ(nLitCelluleCouleur(u"Couleur_Fond_Fenetre"), 0x102030u);
        EXPECT_EQ(nLitCelluleCouleur(u"Couleur_Texte_Lien"), 0xFF0000u);
        EXPECT_EQ(nLitCelluleCouleur(u"Couleur_Fond_SansImage"), COULEUR_TRANSPARENT);
        Avance(cl, PLAN_EFFETS);
        EXPECT_EQ(cl.nValeur(u"INT_Ombre3"), 1);
        EXPECT_EQ(cl.sTexte(u"SAI_Ombre_Opacite3"), u"40");
        cl.Clique(u"BTN_FERME");
    });
    // Closing the wizard writes nothing: neither the folder that was agreed to, nor a parameter
    // file beside the pictures.
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "sortie"));
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "images/Bleu.kmg"));
}

TEST_F(AssistantGabarit, BeginsATemplateAsTheOneThatShips)
{
    g_bModeInterne = false;
    // The shipped model is replaced by a small one made here, so its colour 99 and its two files
    // can be recognised afterwards.
    m_pclProgramme->clGetReglages().FixeRepertoire(u"Patterns", u"C:\\modeles");
    std::filesystem::create_directories(m_clDossier / "modeles/Gabarits/KX/Source/Special");
    Pose("modeles/Gabarits/KX/Source/My Project.kmg",
         "<Gabarit Nom='My Project' ID='5' Version='1.3'><Couleurs><FondFenetre>99</FondFenetre></Couleurs></Gabarit>");
    Pose("modeles/Gabarits/KX/Source/Special/Btn.png", "image");
    Pose("modeles/Gabarits/KX/Source/lisezmoi.txt", "texte");
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), PLAN_NOUVEAU);
        // The proposal lies in the folder of the project, although the project was closed to let
        // the wizard open.
        EXPECT_EQ(cl.sTexte(NOUVEAUX_SOURCES), u"C:\\projet\\Images du gabarit\\");
        // An empty name is refused and the page stays.
        bureau::RepondMessage(IDOK, u"un nom de gabarit");
        cl.Clique(u"SUIVANT");
        // A name becomes part of a path, so one that would climb out of its folder is refused as
        // well.
        cl.Saisit(NOUVEAU_NOM, u"..\\Bleu");
        bureau::RepondMessage(IDOK, u"invalide");
        cl.Clique(u"SUIVANT");
        cl.Saisit(NOUVEAU_NOM, u"Bleu");
        cl.Saisit(NOUVEAUX_SOURCES, u"C:\\bleu\\images");
        Capture(cl);
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), PLAN_FINNOUVEAU);
        Capture(cl);
        // There is no way back from here.
        EXPECT_FALSE(cl.bActif(u"PRECEDENT"));
        cl.Clique(u"TERMINER");
    });
    // Pictures are copied along with their subfolders. The text file beside them is not.
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "bleu/images/Special/Btn.png"));
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "bleu/images/lisezmoi.txt"));

    // Another of the name would take its settings away.
    Ouvre([](CFenetrePilotee& cl) {
        cl.Clique(u"SUIVANT");
        cl.Saisit(NOUVEAU_NOM, u"Bleu");
        cl.Saisit(NOUVEAUX_SOURCES, u"C:\\bleu\\images");
        // The wizard asks before it replaces settings of the same name. After a no, the page stays
        // and the name can be changed.
        bureau::RepondMessage(IDNO, u"'Bleu' existe déjà");
        cl.Clique(u"SUIVANT");
        EXPECT_EQ(cl.nPlan(), PLAN_NOUVEAU);
        cl.Clique(u"BTN_FERME");
    });

    // Then it stands in the list, with the colours of the one that ships.
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Choisit(DEPART, DEPART_EXISTANT);
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), PLAN_EXISTANTS);
        // Without a row chosen there is nothing to go on with. Rows count from 1.
        EXPECT_FALSE(cl.bActif(u"SUIVANT"));
        ASSERT_EQ(cl.nLignes(GABARITS), 1);
        cl.Choisit(GABARITS, 1);
        EXPECT_EQ(cl.sTexte(FICHIER), u"C:\\bleu\\images\\Bleu.kmg");
        Capture(cl);
        cl.Clique(u"SUIVANT");
        // A template from the list goes straight to the fonts. Its name and colours have been read
        // from its file, so the page for the name is passed over but already filled in.
        ASSERT_EQ(cl.nPlan(), PLAN_POLICES);
        EXPECT_EQ(nLitCelluleCouleur(u"Couleur_Fond_Fenetre"), 99u);
        EXPECT_EQ(cl.sTexte(NOM), u"Bleu");
        cl.Clique(u"PRECEDENT");
        cl.Clique(u"BTN_RetireGabarit");
        // Removing takes effect at once. The list is still empty after the wizard is closed
        // without finishing.
        EXPECT_EQ(cl.nLignes(GABARITS), 0);
        cl.Clique(u"BTN_FERME");
    });
    EXPECT_TRUE(tabLitListeGabarits().empty());
}

// The master and the pictures that ship.
TEST_F(AssistantGabarit, GeneratesWhatWasChosen)
{
    // The parameter file is written beside the pictures, so the wizard works on a copy of the
    // shipped folder.
    std::filesystem::copy(sFichierProjet("/data/Patterns/Gabarits/KX/Source"), m_clDossier / "images",
                          std::filesystem::copy_options::recursive);
    Ouvre([&](CFenetrePilotee& cl) {
        Avance(cl, PLAN_SOURCES);
        cl.Saisit(SOURCES, u"C:\\images");
        Avance(cl, PLAN_GABARIT);
        cl.Saisit(NOM, u"Bleu");
        cl.Saisit(PREFIXE, u"Bl");
        cl.Saisit(DESTINATION, u"C:\\sortie");
        // The answer is matched by the path in the question, which also shows that the name was
        // added to the destination.
        bureau::RepondMessage(IDYES, u"C:\\sortie\\Bleu");
        Avance(cl, PLAN_POLICES);
        for (const auto& [pszCombo, pszPolice] : {std::pair(u"COMBO_Police_Generale", u"Liberation Mono"),
                                                  std::pair(u"COMBO_Police_Light", u"Liberation Serif")})
        {
            // The font list opens as a dialog of its own during the click below, so its player is
            // set up first.
            AttendDialogue(u"PopupChoixPolice", [=](CFenetrePilotee& clPopup) {
                // The filter leaves the wanted font in the first row. The program needs a turn to
                // apply it, or the click would land on the unfiltered table, and another turn to
                // take the click in.
                clPopup.Saisit(u"SAI_FiltrePolice", pszPolice);
                bureau::Travaille();
                bureau::CliqueEcran(pHandleChamp(u"TABLE_Police"), 60, 24); // the first row, under the titles
                bureau::Travaille();
            });
            cl.Clique(std::u16string(pszCombo) + u".COMBO_Police");
        }
        Capture(cl);
        Avance(cl, PLAN_COULEURS);
        ChoisitCouleur(cl, u"Couleur_Fond_Fenetre", 0x102030);
        // Finishing from a page in the middle is allowed. The pages after it keep their values.
        cl.Clique(u"TERMINER");
    });
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "sortie/Bleu/Bleu.sty"));
    stPARAMETRESGENERATION st;
    // Reads back what the wizard saved, as the next session would.
    ASSERT_TRUE(bLitParametres(u"C:\\images\\Bleu.kmg", st, nullptr, {}));
    EXPECT_EQ(st.tabCouleurs[0], 0x102030u);
    EXPECT_EQ(st.stGenerale.sNom, CXYString(u"Liberation Mono"));
    EXPECT_EQ(st.stLegere.sNom, CXYString(u"Liberation Serif"));
    EXPECT_EQ(st.stAnnotation.sNom, CXYString(u"Arial")) << "it needn't be installed here";
    // The identifier is hexadecimal text. Zero would mean that none was given, or that it can't be
    // read as a number.
    EXPECT_NE(wcstoull(st.sIdentifiant, nullptr, 16), 0u);
    ASSERT_EQ(tabLitListeGabarits().size(), 1u);

    // Once more from the list: it stays the same template. A folder elsewhere is shown before anything is written.
    const CXYString sIdentifiant = st.sIdentifiant;
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Choisit(DEPART, DEPART_EXISTANT);
        Avance(cl, PLAN_EXISTANTS);
        cl.Choisit(GABARITS, 1);
        Avance(cl, PLAN_POLICES);
        // Removed so that a new sheet can only come from this session. The first click on TERMINER
        // must not write it; the second one does.
        std::filesystem::remove(m_clDossier / "sortie/Bleu/Bleu.sty");
        cl.Clique(u"TERMINER");
        EXPECT_FALSE(std::filesystem::exists(m_clDossier / "sortie/Bleu/Bleu.sty"));
        cl.Clique(u"TERMINER");
    });
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "sortie/Bleu/Bleu.sty"));
    ASSERT_TRUE(bLitParametres(u"C:\\images\\Bleu.kmg", st, nullptr, {}));
    // The identifier is how windows know their template, so a second run must not change it.
    EXPECT_EQ(st.sIdentifiant, sIdentifiant);
    EXPECT_EQ(st.tabCouleurs[0], 0x102030u);
}

// As everybody has the program, from nothing to a template that windows can take.
TEST_F(AssistantGabarit, MakesATemplateThatProjectsAreOffered)
{
    g_bModeInterne = false;
    // Sets where generated templates go. The wizard adds KX and the name, as its last page shows.
    m_pclProgramme->clGetReglages().FixeRepertoire(u"Templates", u"C:\\gabarits");
    // The first session only prepares the settings and pictures. The second one takes them from
    // the list and generates.
    Ouvre([](CFenetrePilotee& cl) {
        Avance(cl, PLAN_NOUVEAU);
        cl.Saisit(NOUVEAU_NOM, u"Rivage");
        cl.Saisit(NOUVEAUX_SOURCES, u"C:\\rivage");
        Avance(cl, PLAN_FINNOUVEAU);
        cl.Clique(u"TERMINER");
    });
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Choisit(DEPART, DEPART_EXISTANT);
        Avance(cl, PLAN_EXISTANTS);
        cl.Choisit(GABARITS, 1);
        Avance(cl, PLAN_FIN);
        EXPECT_EQ(cl.sTexte(u"LIB_Destination"), (m_clDossier / "gabarits/KX/Rivage").u16string());
        cl.Clique(u"TERMINER");
    });
    // A project has to be open again, as the wizard closed it, before looking at the templates
    // that are offered.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    const auto& tab = pGetGabaritManager()->GetListeGabarits();
    EXPECT_TRUE(std::ranges::any_of(tab, [](const auto& cl) { return cl->GetNomGabarit().bEgal({u"Rivage"}); }));
}

// With its shapes, in other colours, beside the one that ships.
TEST_F(AssistantGabarit, ChangesATemplateThatShips)
{
    g_bModeInterne = false;
    m_pclProgramme->clGetReglages().FixeRepertoire(u"Templates", u"C:\\gabarits");
    // The parameters and pictures of the shipped template, to generate from. The finished template
    // goes to livre, to compare with.
    std::filesystem::copy(sFichierProjet("/data/Patterns/Gabarits/KX/Azur"), m_clDossier / "azur",
                          std::filesystem::copy_options::recursive);
    std::filesystem::copy(sFichierProjet("/data/Templates/KX/250 Azur"), m_clDossier / "livre");
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Choisit(DEPART, DEPART_EXISTANT);
        Avance(cl, PLAN_EXISTANTS);
        // The file comes through the browse button, because this template isn't in the list of the
        // user's own.
        bureau::RepondFichier({u"C:\\azur\\Azur.kmg"});
        cl.Clique(u"BTN_ParcourtKMG");
        Avance(cl, PLAN_COULEURS);
        ChoisitCouleur(cl, u"Couleur_Fond_Fenetre", 0x102030);
        Avance(cl, PLAN_FIN);
        EXPECT_EQ(cl.sTexte(u"LIB_Destination"), (m_clDossier / "gabarits/KX/Azur").u16string());
        cl.Clique(u"TERMINER");
    });
    const auto clLivree = pGetGabaritManager()->pGetFeuilleLue(u"C:\\livre\\Azur.sty");
    const auto clSienne = pGetGabaritManager()->pGetFeuilleLue(u"C:\\gabarits\\KX\\Azur\\Azur.sty");
    ASSERT_TRUE(clLivree && clSienne);
    // The changed template gets an identifier of its own, so that both can exist side by side
    // without windows taking one for the other.
    EXPECT_NE(clSienne->qwGetIdentifiant(), clLivree->qwGetIdentifiant());
    for (const char16_t* psz : {u"SAI_Simple", u"BTN_Ok"}) {
        const CGabaritChamp *pclLivre = clLivree->pGetGabaritParNom(psz), *pcl = clSienne->pGetGabaritParNom(psz);
        ASSERT_TRUE(pclLivre && pcl);
        // The new background belongs to the window. Styles of controls must come out the same,
        // down to their checksum, or the shapes were not carried over faithfully.
        EXPECT_EQ(pcl->dwCRC, pclLivre->dwCRC) << "only the window's colour was changed";
        EXPECT_EQ(pcl->dwIdentifiant, pclLivre->dwIdentifiant) << "windows know it by this";
    }
}

// The folder that the wizard proposes is that of the project.
TEST_F(AssistantGabarit, LeavesThePicturesOfTheUserAlone)
{
    // Writes four bytes, so a size of 4 later means that the file is still the user's.
    const auto fnEcrit = [&](const char* psz) { std::ofstream(m_clDossier / psz) << "mine"; };
    std::filesystem::create_directories(m_clDossier / "rivage/5 etats");
    fnEcrit("rivage/Btn_Decoupe.png");
    stPARAMETRESGENERATION st;
    _CXErrorModule355 clErreur;
    // Called without the wizard, as only the copying matters here.
    ASSERT_TRUE(bCreeGabaritDepuisProduit(st, u"Rivage", u"C:\\rivage", nullptr, clErreur));
    EXPECT_EQ(std::filesystem::file_size(m_clDossier / "rivage/Btn_Decoupe.png"), 4u);
    // The folder was there but empty, and this picture wasn't in it. It must come from the product
    // even though the folder already exists.
    EXPECT_GT(std::filesystem::file_size(m_clDossier / "rivage/5 etats/Btn_Image.png"), 4u);
}

TEST_F(AssistantGabarit, AddsTheStylesBesideTheMaster)
{
    const std::filesystem::path clModele = sFichierProjet("/data/Patterns/Gabarits/KX");
    for (const char* psz : {"Source", "Maitre"})
        std::filesystem::copy(clModele / psz, m_clDossier / psz, std::filesystem::copy_options::recursive);
    // The first attempt below needs a master without a sheet to merge.
    std::filesystem::remove(m_clDossier / "Maitre/Fusion.sty");
    // Plays one merge through the wizard and tells whether it ended with success. bReussit says
    // which messages to expect, so it has to agree with the sheet that lies there at that moment.
    const auto fnFusionne = [&](bool bReussit) {
        AttendDialogue(u"AssGenereGabarit", [&, bReussit](CFenetrePilotee& cl) {
            cl.Choisit(DEPART, DEPART_FUSION);
            Avance(cl, PLAN_FUSION);
            cl.Saisit(FUSION_MAITRE, u"C:\\Maitre\\Projet_Maitre.sty");
            cl.Saisit(FUSION_PARAMETRES, u"C:\\Source\\My Project.kmg");
            // Without the sheet the wizard names the file it misses and stays on the page, so it
            // has to be closed by hand.
            if (!std::filesystem::exists(m_clDossier / "Maitre/Fusion.sty")) {
                bureau::RepondMessage(IDOK, u"Fusion.sty");
                cl.Clique(u"SUIVANT");
                return cl.Clique(u"BTN_FERME");
            }
            Capture(cl);
            cl.Clique(u"SUIVANT");
            EXPECT_EQ(cl.sTexte(PREFIXE), u"My Project");
            // The name comes from the parameter file and can't be changed in a merge.
            EXPECT_FALSE(cl.bActif(NOM));
            cl.Saisit(DESTINATION, u"C:\\Source"); // it may lie in the folder that is copied
            // Made beforehand to avoid the question about creating it. It lies inside the folder
            // whose pictures will be copied.
            std::filesystem::create_directories(m_clDossier / "Source/My Project");
            cl.Clique(u"SUIVANT");
            // A merge goes from the folder straight to this page, without those for fonts and
            // colours.
            ASSERT_EQ(cl.nPlan(), PLAN_TSL);
            if (!bReussit) bureau::RepondMessage(IDOK, u"existe dans la feuille de style");
            cl.Clique(u"TERMINER");
            // After a failure the wizard stays open, and nOuvreModal would not return without this
            // click.
            if (!bReussit) cl.Clique(u"BTN_FERME");
        });
        return CFAssGenererGabarit(m_pclProgramme->m_pMainWnd->m_hWnd).nOuvreModal() == DIALOGUE_VALIDE;
    };
    // The wizard is opened directly here, without Ouvre and its answer about the open project.
    m_pclProgramme->bFermeProjet();
    EXPECT_FALSE(fnFusionne(false)) << "without a sheet to merge";

    // A sheet with one style more, and then one that the master has.
    const auto fnPose = [&](const CXYString& sNom) {
        std::filesystem::remove(m_clDossier / "Maitre/Fusion.sty");
        const auto clFusion = clCreeCompte<CGabaritFile>(u"C:\\Maitre\\Fusion.sty");
        const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(u"C:\\Maitre\\Projet_Maitre.sty");
        // A copy of the master's first style, so that it is complete and only the name decides the
        // outcome: an empty sNom keeps the name the master has, and the merge must fail, while
        // another name makes a new style.
        CGabaritChamp clStyle = *clMaitre->tabGetChamps().begin();
        const CXYString sPris = clStyle.sNom;
        clStyle.sNom = sNom.bEstVide() ? sPris : sNom;
        // The copy would otherwise still carry the other name of the master's style.
        clStyle.sAutreNom = nullptr;
        clFusion->AjouteChamp(std::move(clStyle));
        _CXErrorModule355 clErreur;
        ASSERT_TRUE(clFusion->bEnregistre(clErreur));
        // The manager may already hold a sheet read from this path. Reloading makes it take the
        // one just written.
        if (const auto cl = pGetGabaritManager()->pGetFeuilleLue(u"C:\\Maitre\\Fusion.sty")) cl->bRecharge();
    };
    fnPose({});
    // A picture of the user where the merge would put its own. After the failure it must still
    // have its four bytes.
    const std::filesystem::path clAvant = m_clDossier / "Source/My Project/5 etats/Btn_Image.png";
    std::filesystem::create_directories(clAvant.parent_path());
    std::ofstream(clAvant) << "mine";
    EXPECT_FALSE(fnFusionne(false));
    EXPECT_EQ(std::filesystem::file_size(clAvant), 4u);
    std::filesystem::remove_all(clAvant.parent_path());
    // Once the user's file is removed the folder is empty, so the failed merge has left none of
    // its own files behind.
    EXPECT_TRUE(std::filesystem::is_empty(m_clDossier / "Source/My Project")) << "nothing is left of it";
    fnPose(u"BTN_DeFusion");
    EXPECT_TRUE(fnFusionne(true));
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleLue(u"C:\\Source\\My Project\\My Project.sty");
    ASSERT_TRUE(clFeuille);
    EXPECT_NE(clFeuille->pGetGabaritParNom(u"BTN_DeFusion"), nullptr);
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "Source/My Project/Btn_Decoupe.png"));
    // The destination lies in the source folder, so copying everything would put it into itself.
    // The pictures arrive, but not a second My Project.
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "Source/My Project/My Project"));

    // A folder can't be merged into itself.
    stPARAMETRESGENERATION st;
    st.bFusion = true;
    st.sNom = u"My Project";
    st.sMaitre = u"C:\\Maitre\\Projet_Maitre.sty";
    // Source and destination are the very same folder. The merge must refuse, and the parameter
    // file and pictures that lie there must survive.
    st.sSource = st.sDestination = u"C:\\Source";
    bureau::RepondMessage(IDOK, u"Impossible de sauvegarder");
    EXPECT_FALSE(bFusionneGabarit(st, m_pclProgramme->m_pMainWnd->m_hWnd));
    for (const char* psz : {"My Project.kmg", "Btn_Decoupe.png"})
        EXPECT_TRUE(std::filesystem::exists(m_clDossier / "Source" / psz)) << psz;
}

TEST_F(AssistantGabarit, StaysAwayFromAnOpenProject)
{
    // Answer 2 refuses to close the project. The wizard then ends as cancelled without showing a
    // page, and the project is still open.
    bureau::RepondMessage(2, u"quand un projet est ouvert");
    CFAssGenererGabarit clAssistant(m_pclProgramme->m_pMainWnd->m_hWnd);
    EXPECT_EQ(clAssistant.nOuvreModal(), DIALOGUE_ANNULE);
    EXPECT_NE(m_pclProgramme->clGetEnvironnement().pGetProjetCourant(), nullptr);
}

} // namespace
