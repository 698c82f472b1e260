// What the program's own menus do with windows: macros, the pane "Projet", warnings for those who maintain the product.

#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/host/application/fonts.h"
#include "platform/host/application/main_window.h"
#include "platform/host/code/code_links.h"
#include "platform/host/project/element_move.h"
#include "platform/host/running/running_windows.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "templates/patches/environment_templates.h"
#include "templates/patches/internal_patches.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/program_panes.h"
#include "view/document/window_document.h"

#include <functional>

// Drives the program as a user does, through commands sent to its main window and the menu of a
// pane. Answers to questions, file dialogs and menus are laid ready before the command that needs
// them, because SendMessage returns only when the command has been handled.
class CMenusProgramme : public CProgrammeEssai
{
protected:
    CMenusProgramme() : CProgrammeEssai(false) {}
    CFenetreHote& clPrincipale() { return static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd); }
    void Commande(UINT nCommande) { clPrincipale().SendMessage(WM_COMMAND, nCommande); }
    // Of the first element in the pane "Projet".
    void ChoisitDansProjet(
        UINT nCommande, const std::function<void()>& fReponses = [] {})
    {
        // The pane is shown first, so that its window can be found. A failed ASSERT below leaves
        // only this helper, not the test.
        clPrincipale().MontreVolet(ID_HOTE_PROJET, true);
        auto* pclVolet = pChercheFenetre<CVoletProjet>(clPrincipale().m_hWnd);
        ASSERT_TRUE(pclVolet);
        // MFC normally sends this message when its message loop is idle. No such loop runs here,
        // so it is sent by hand to bring the pane up to date.
        pclVolet->SendMessage(WM_IDLEUPDATECMDUI, TRUE);
        const HWND hArbre = GetWindow(pclVolet->m_hWnd, GW_CHILD);
        // Searches downwards for the second line, at most to y = 200. The three pixels added
        // afterwards lead from the line's upper edge into it.
        POINT pt{30, 1};
        while (pt.y < 200 && nLigneSousPoint(hArbre, pt) != 1) ++pt.y; // the first is the family
        pt.y += 3;
        // WM_CONTEXTMENU carries screen coordinates, while the search used those of the tree.
        ClientToScreen(hArbre, &pt);
        // The choice in the menu is laid ready first, then the answers to what that choice asks;
        // only the message below sets everything going.
        bureau::RepondMenu(nCommande);
        fReponses();
        pclVolet->SendMessage(WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hArbre), MAKELPARAM(pt.x, pt.y));
    }
    static constexpr UINT ACTIONS = 100, RETIRER = 3; // actions by their eCOMMANDECODE
};

TEST_F(CMenusProgramme, MacrosHoldWhatMenusDoToDocuments)
{
    constexpr UINT POSE_BOUTON = 32913;
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()"), "");
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    // The first use of this command starts the recording; the second, further down, ends it and
    // asks for a file.
    Commande(ID_HOTE_MACRO);
    Commande(ID_EDIT_UNDO);
    Commande(ID_EDIT_CUT); // nothing is selected
    Commande(ID_FILE_SAVE);
    Commande(ID_HOTE_RESULTATS); // a pane of the program
    Commande(POSE_BOUTON);       // tells what it does itself
    // Five commands leave three lines. The cut without a selection and the pane are not recorded;
    // undo is kept as its command number, and the button as the call that places it.
    EXPECT_EQ(clMacro.tabGetLignes(),
              (std::vector<std::u16string>{u"Menu(57643)", u"SauveDocument()", u"AjouteChamp(4,Rect(12,12,92,36))"}));
    // Adds a step of a module with its argument. Recording a step does not carry it out: FEN_C.kxw
    // is missing until the script is run.
    clMacro.AjoutePas(u"KXFEN", u"SauveDocument", u"%s", Arguments(u"C:\\projet\\FEN_C.kxw"));
    bureau::RepondFichier({u"C:\\essai.script"});
    Commande(ID_HOTE_MACRO);
    EXPECT_FALSE(bExiste("projet/FEN_C.kxw"));
    EXPECT_EQ(sLance(sOctets("essai.script")), "");
    EXPECT_TRUE(bExiste("projet/FEN_C.kxw"));
    // One control is left because the replay first undoes the button placed during the recording
    // and then places another. If the undo were lost there would be two.
    EXPECT_EQ(clDoc().pGetObjetFenetre()->nGetNbElements(), 1);
}

// Also when a description changes several things; and the user takes back at once what it did.
TEST_F(CMenusProgramme, MacrosDoWhatDescriptionsDidInOneStep)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')"), "");
    Commande(ID_HOTE_MACRO);
    m_pclProgramme->clGetModules().LiberePilote(); // from here on somebody answers
    // The button's description is opened while the recording runs. What is confirmed in it, a new
    // name and a new caption, must reach the macro as one step.
    clDoc().OuvreDescription(*clDoc().pGetElementRacine()->pGetEnfantBase(0));
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"OngletBouton");
    cl.Saisit(u"NOM_", u"BTN_Ok");
    cl.Saisit(u"LIBELLE_", u"Ok");
    cl.Clique(u"BTN_OK");
    bureau::RepondFichier({u"C:\\essai.script"});
    Commande(ID_HOTE_MACRO);

    // The macro is played on another window whose button has another name, so it has to act on
    // what is selected there and not look for BTN_A.
    ASSERT_EQ(sLance("CreeFenetre('FEN_B')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_B')"), "");
    bureau::RepondFichier({u"C:\\essai.script"});
    Commande(ID_HOTE_SCRIPT);
    // Runs the messages that are waiting until PumpMessage returns false, so that the script has
    // done its work before the checks.
    while (m_pclProgramme->PumpMessage()) {
    }
    // Looks up the first control at each call, so that no reference is kept across an undo or a
    // redo.
    const auto sChamp = [&] {
        const CEBase& cl = *clDoc().pGetElementRacine()->pGetEnfantBase(0);
        return s8Bits(cl.sGetNom().sGetChaine()) + " " + s8Bits(cl.sLitProp(PROP_LIBELLE).sGetChaine());
    };
    EXPECT_EQ(sChamp(), "BTN_Ok Ok");
    // A single undo takes back both the name and the caption, and a single redo brings both again.
    Commande(ID_EDIT_UNDO);
    EXPECT_EQ(sChamp(), "BTN_B Bouton");
    Commande(ID_EDIT_REDO);
    EXPECT_EQ(sChamp(), "BTN_Ok Ok");
    // The first undo takes back the description, the second the creation of the button, which
    // leaves the window empty.
    Commande(ID_EDIT_UNDO);
    Commande(ID_EDIT_UNDO);
    EXPECT_EQ(clDoc().pGetElementRacine()->nGetNbEnfants(), 0);
}

TEST_F(CMenusProgramme, AnInternalWindowIsRenamedInThePaneOfProperties)
{
    // The window is saved once under each name, so the project must know FI_B after the second
    // save.
    ASSERT_EQ(sLance("CreeFenetre('FI_A', 1)\nSauveFenetre()\nEcritChamp('Nom logique', 'FI_B')\nSauveFenetre()"), "");
    EXPECT_EQ(clDoc().pGetObjetFenetre()->sGetNom(), u"FI_B");
    EXPECT_NE(clProjet().nGetTypeElement(u"FI_B"), 0);
    // The change of name is still in the history after the save and can be undone.
    Commande(ID_EDIT_UNDO);
    EXPECT_EQ(clDoc().pGetObjetFenetre()->sGetNom(), u"FI_A");
}

// Also the file of a window whose changes are saved elsewhere, or given up.
TEST_F(CMenusProgramme, WindowsNameThemselvesAndOthersByNewNames)
{
    constexpr int OUVERTURE = 34;
    // Code is filed under the name of the window, so it is asked for with the present name; after
    // "save as" this is the new one.
    const auto sCode = [&] {
        CXYString s;
        CObjetFenetre& cl = *clDoc().pGetObjetFenetre();
        cl.pGetObjetCode()->bGetCode(cl.sGetNom(), OUVERTURE, s);
        return s8Bits(s.sGetChaine());
    };
    // Tells which internal window the control ZONE shows, or gives an empty string if ZONE is
    // missing.
    const auto sMontre = [&] {
        const CEBase* pcl = clDoc().pGetObjetFenetre()->pChercheElementParNom(u"ZONE");
        return pcl ? s8Bits(pcl->sLitProp(PROP_ATTFENETREINTERNE).sGetChaine()) : "";
    };
    ASSERT_EQ(sLance("CreeFenetre('FI_A', 1)\nSauveFenetre()\nCreeFenetre('FEN_A')\n"
                     "AjouteChamp(31, Rect(20,20,200,120), 'ZONE')\nPropriete('ATTFENETREINTERNE', 'FI_A')"),
              "");
    // The window's code mentions the window by name, which shows later whether a copy names
    // itself.
    clDoc().pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A", OUVERTURE, u"FEN_A.ZONE = 1");
    // BTN is added after the save, so FEN_A has unsaved changes while the window it shows is
    // renamed to FI_B in another document.
    ASSERT_EQ(sLance("SauveFenetre()\nAjouteChamp(4, Rect(20,200,120,228), 'BTN')\nOuvreFenetre('FI_A', 1)\n"
                     "ProprieteFenetre('NOM', 'FI_B')\nSauveFenetre()\nActiveDocument('FEN_A')"),
              "");
    m_pclProgramme->clGetModules().LiberePilote(); // from here on somebody answers
    bureau::RepondFichier({u"C:\\projet\\FEN_B.kxw"});
    // Saving under a new name opens this dialog as well. Its handler must be registered before the
    // command, which does not return until the dialog is closed.
    AttendDialogue(u"AjoutProjet", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    Commande(ID_FILE_SAVE_AS);
    // The copy's code follows the new name.
    EXPECT_EQ(sCode(), "FEN_B.ZONE = 1");

    ASSERT_EQ(sLance("OuvreFenetre('FEN_A', 1)"), "");
    // The open document went on as FEN_B, so this is read from the file of FEN_A. Its code still
    // names FEN_A, yet it shows FI_B: the renaming reached the file although the document's
    // changes were saved elsewhere.
    EXPECT_EQ(sCode() + " " + sMontre(), "FEN_A.ZONE = 1 FI_B");
    // The second way: again an unsaved button and a renaming elsewhere, but now the changes are
    // given up with "no" on closing.
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(20,200,120,228), 'BTN')\nOuvreFenetre('FI_B', 1)\n"
                     "ProprieteFenetre('NOM', 'FI_C')\nSauveFenetre()\nActiveDocument('FEN_A')"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    bureau::RepondMessage(IDNO, u"FEN_A");
    Commande(ID_FILE_CLOSE);
    ASSERT_EQ(sLance("OuvreFenetre('FEN_A', 1)"), "");
    // The file has the new name FI_C but not the button. The renaming was written by itself,
    // without the changes that the user refused.
    EXPECT_EQ(sMontre(), "FI_C");
    EXPECT_FALSE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN"));
}

TEST_F(CMenusProgramme, ThePaneOfTheProjectUpdatesOpenWindows)
{
    // BTN_A is in the file; BTN_B is added after the save and exists only in the open window.
    // Updating from the pane, once confirmed, must therefore drop BTN_B.
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()\n"
                     "AjouteChamp(4, Rect(20,60,120,88), 'BTN_B')"),
              "");
    ChoisitDansProjet(ACTIONS + COMMANDECODE_METAJOUR, [] { bureau::RepondMessage(IDYES); });
    EXPECT_FALSE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_B")) << "as the file has it";
    EXPECT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A"));
}

TEST_F(CMenusProgramme, ThePaneOfTheProjectSharesDescribesAndRunsWindows)
{
    std::filesystem::create_directory(m_clDossier / "depot");
    // The path of the depot is relative to the project's folder, so "../depot" is the folder
    // created just above.
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\ndepot\t../depot\n");
    bureau::RepondMessage(IDYES, u"confiance en ce projet");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()"), "");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet")); // closes the window
    m_pclProgramme->clGetModules().LiberePilote();            // from here on somebody answers
    // A window that was just created is already marked as taken out by its maker. Giving it back
    // removes the mark, and taking it out again restores it.
    EXPECT_TRUE(bExiste("depot/FEN_A.kxw.extrait"));
    ChoisitDansProjet(ACTIONS + COMMANDECODE_REINTEGRE);
    EXPECT_FALSE(bExiste("depot/FEN_A.kxw.extrait"));
    ChoisitDansProjet(ACTIONS + COMMANDECODE_EXTRAIT);
    EXPECT_TRUE(bExiste("depot/FEN_A.kxw.extrait"));

    ASSERT_TRUE(m_pclProgramme->bOuvreElement(u"FEN_A"));
    // The dialog opens while the message to the pane is being handled, so its handler is passed in
    // and registered before that message is sent.
    ChoisitDansProjet(ACTIONS + COMMANDECODE_DECRIT, [] {
        AttendDialogue(u"OngletFenetre", [](CFenetrePilotee& cl) {
            EXPECT_EQ(cl.sTexte(u"NOM_"), u"FEN_A");
            cl.Clique(u"ESC");
        });
    });

    ChoisitDansProjet(ACTIONS + COMMANDECODE_TESTE);
    // Running the window puts a document of another type in the active view.
    EXPECT_TRUE(dynamic_cast<CDocExecution*>(m_pclProgramme->pGetVueActive()->GetDocument()));
}

TEST_F(CMenusProgramme, WhoTakesAnElementOutOfTheProjectLearnsWhoUsesIt)
{
    // FEN_B uses FEN_A only through a control that bears its name; that is enough for the warning.
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nSauveFenetre()\nCreeFenetre('FEN_B')\n"
                     "AjouteChamp(4, Rect(20,20,120,48), 'FEN_A')\nSauveFenetre()"),
              "");
    ChoisitDansProjet(RETIRER, [] { bureau::RepondMessage(IDNO, u"FEN_A est utilisé par FEN_B"); });
    // A second project to move to, with an identifier of its own.
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    m_pclProgramme->clGetModules().LiberePilote();
    AttendDialogue(u"DeplaceFenetre", [](CFenetrePilotee& cl) {
        // Laid ready inside the handler, because only the click on the next line opens the file
        // dialog. The warning is prepared in the same way before BTN_OK.
        bureau::RepondFichier({u"C:\\autre\\projet.tsv"});
        cl.Clique(u"BTN_PROJET");
        bureau::RepondMessage(IDNO, u"FEN_A est utilisé par FEN_B");
        cl.Clique(u"BTN_OK");
    });
    DemandeDeplacement(*m_pclProgramme, u"FEN_A");
    // The answer was "no" both to taking the window out and to moving it, so the project must
    // still have it.
    EXPECT_NE(clProjet().nGetTypeElement(u"FEN_A"), 0);
}

TEST_F(CMenusProgramme, MaintainersLearnOnceThatAStyleSheetOfTheProductIsMissing)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')"), "");
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    // Not in internal mode, so no message is expected and no answer is laid ready.
    VerifieGabaritEnvironnement(clObjet);
    // The mode is a global variable; the former value is kept and put back at the end, so that
    // other tests do not run in internal mode.
    const bool bAvant = std::exchange(g_bModeInterne, true);
    VerifieGabaritEnvironnement(clObjet); // follows another sheet
    clObjet.pGetFenetre()->FixeIdentifiantGabaritFenetre(GABARIT_ASSISTANT);
    // One answer for two calls: the first shows the message, and the second must stay silent
    // because the absence was already reported.
    bureau::RepondMessage(IDNO, u"Gabarit Assistant ou Editeur non trouvé");
    VerifieGabaritEnvironnement(clObjet);
    VerifieGabaritEnvironnement(clObjet);
    g_bModeInterne = bAvant;
}

// ---- What projects bring along
// ----------------------------------------------------------------------------------------

TEST_F(CMenusProgramme, TheUserSaysWhatBecomesOfFilesThatFindOthersInTheirPlace)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')"), "");
    m_pclProgramme->clGetModules().LiberePilote(); // from here on somebody answers
    Pose("projet/fond.png", "ancien");
    Pose("fond.png", "neuf");
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    // What each choice does when "fond.png" already exists in the project: 2 keeps the file there
    // and refers to it, 1 brings the new one in as "fond1.png", 3 overwrites. Overwriting comes
    // last because the other two cases expect the old content "ancien".
    constexpr struct
    {
        int nChoix;
        const char16_t* pszNom;
        const char* pszContenu;
    } CAS[] = {{2, u"C:\\projet\\fond.png", "ancien"},
               {1, u"C:\\projet\\fond1.png", "ancien"},
               {3, u"C:\\projet\\fond.png", "neuf"}};
    for (const auto& st : CAS) {
        // Frees the name that choice 1 expects. Removing a file that does not exist is no error
        // here.
        std::filesystem::remove(m_clDossier / "projet/fond1.png");
        // Set again in each pass, because the copying changes the property to the path inside the
        // project.
        clObjet.pGetFenetre()->bEcritProp(PROP_IMAGEFOND, u"C:\\fond.png");
        AttendDialogue(u"FichiersExternes", [&](CFenetrePilotee& cl) {
            EXPECT_EQ(cl.nLignes(u"TABLE_FICHIERS"), 1);
            // If the environment variable IMAGES names a folder, a picture of the dialog is also
            // saved there.
            if (const char* pszDossier = getenv("IMAGES")) cl.bCapture(pszDossier + std::string("/fichiers.png"));
            cl.Choisit(u"SEL_ACTION", st.nChoix);
            cl.Clique(u"BTN_OK");
        });
        EXPECT_TRUE(clObjet.CopieFichiersDependancesTous(u"C:\\projet"));
        EXPECT_EQ(clObjet.pGetFenetre()->sLitProp(PROP_IMAGEFOND), st.pszNom);
        EXPECT_EQ(sOctets("projet/fond.png"), st.pszContenu);
    }
}

TEST_F(CMenusProgramme, ImagesThatReplaceOthersBringAllTheirResolutionsAndSpareEachOther)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(8, Rect(20,20,120,50), 'IMG_A')\n"
                     "AjouteChamp(8, Rect(20,60,120,90), 'IMG_B')"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    // Each file holds its own path as content, so the checks below can tell where a copied file
    // came from.
    for (const char* psz : {"projet/logo@dpi1x.png", "projet/logo@dpi2x.png", "a/logo@dpi1x.png", "a/logo@dpi2x.png",
                            "b/logo@dpi1x.png", "b/logo@dpi2x.png"})
    {
        std::filesystem::create_directories((m_clDossier / psz).parent_path());
        Pose(psz, psz);
    }
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    CEBase &clA = *clObjet.pChercheElementParNom(u"IMG_A"), &clB = *clObjet.pChercheElementParNom(u"IMG_B");
    // Only the file for the first resolution is named; the one for the second must be found and
    // copied with it.
    clA.bEcritProp(PROP_VALEURINITIALE, u"C:\\a\\logo@dpi1x.png");
    clB.bEcritProp(PROP_VALEURINITIALE, u"C:\\b\\logo@dpi1x.png");
    AttendDialogue(u"FichiersExternes", [&](CFenetrePilotee& cl) {
        // Two rows for four files: the resolutions of an image count as one. Choice 3,
        // overwriting, is then given for both images.
        EXPECT_EQ(cl.nLignes(u"TABLE_FICHIERS"), 2);
        cl.Choisit(u"SEL_ACTION", 3);
        cl.Clique(u"BTN_OK");
    });
    // Both images want the name "logo". The first replaces the project's files; the second may not
    // overwrite what the first has just brought, so it moves to "logo1". The number goes before
    // "@", which keeps the name of the resolution intact.
    EXPECT_TRUE(clObjet.CopieFichiersDependancesTous(u"C:\\projet"));
    EXPECT_EQ(clA.sLitProp(PROP_VALEURINITIALE), u"C:\\projet\\logo@dpi1x.png");
    EXPECT_EQ(clB.sLitProp(PROP_VALEURINITIALE), u"C:\\projet\\logo1@dpi1x.png");
    EXPECT_EQ(sOctets("projet/logo@dpi1x.png") + sOctets("projet/logo@dpi2x.png"), "a/logo@dpi1x.pnga/logo@dpi2x.png");
    EXPECT_EQ(sOctets("projet/logo1@dpi1x.png") + sOctets("projet/logo1@dpi2x.png"),
              "b/logo@dpi1x.pngb/logo@dpi2x.png");
}

TEST_F(CMenusProgramme, AProjectHasFontsOfItsOwn)
{
    const char16_t* pszNom = u"Material Design Icons";
    std::filesystem::copy("/usr/share/fonts-materialdesignicons-webfont/fonts/materialdesignicons-webfont.ttf",
                          m_clDossier / "icones.ttf");
    m_pclProgramme->clGetModules().LiberePilote();
    int nAnnonces = 0;
    // Counts only the events about fonts. The function holds a reference to nAnnonces, so the
    // subscription must end before this test returns.
    const int nAbonnement = m_pclProgramme->clGetNotifications().nAbonne(
        [&](const stEVENEMENTHOTE& st) { nAnnonces += st.dwSousCode == SOUSCODE_POLICES; }, EVENEMENT_ENVIRONNEMENT);
    // Builds the list anew at each call, so that it shows the present state. The first font with
    // this name decides, and it must be marked as belonging to the project alone.
    const auto bPerso = [&] {
        CListePolicesHote clListe;
        clListe.Actualise();
        for (int i = 0; i < clListe.nGetNbTotal(true); ++i)
            if (std::u16string_view(clListe.pGetPolice(true, i)->pszGetNom()) == pszNom)
                return clListe.pGetPolice(true, i)->nGetPlateformes() == POLICE_PERSO;
        return false;
    };
    AttendDialogue(u"PolicesProjet", [&](CFenetrePilotee& cl) {
        bureau::RepondFichier({u"C:\\icones.ttf"});
        cl.Clique(u"BTN_AJOUTE");
        EXPECT_EQ(cl.nLignes(u"TABLE_POLICES"), 1);
        if (const char* pszDossier = getenv("IMAGES")) cl.bCapture(pszDossier + std::string("/polices_projet.png"));
        // The font can be used while the dialog is still open, before BTN_OK confirms it.
        EXPECT_TRUE(bPerso());
        cl.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clProjet().OuvrePolicesPerso());
    EXPECT_TRUE(bExiste("projet/Polices/icones.ttf"));
    // Adding and confirming together are announced once, not once for each step.
    EXPECT_EQ(nAnnonces, 1);

    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_TRUE(bPerso()) << "they come with the project";
    AttendDialogue(u"PolicesProjet", [&](CFenetrePilotee& cl) {
        // Rows are counted from 1 here: the table has a single row, and 1 selects it.
        cl.Choisit(u"TABLE_POLICES", 1);
        cl.Clique(u"BTN_RETIRE");
        EXPECT_EQ(cl.nLignes(u"TABLE_POLICES"), 0);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clProjet().OuvrePolicesPerso());
    EXPECT_FALSE(bPerso());
    // Taking the font out also deletes the copy in the project's folder, not just its entry in the
    // list.
    EXPECT_FALSE(bExiste("projet/Polices/icones.ttf"));
    m_pclProgramme->clGetNotifications().Desabonne(nAbonnement);
}
