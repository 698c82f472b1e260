// The program: scripts, the module's life in it, windows that it shows.
#include "tests/host/hote.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/project_element_file.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "dialogs/controls/internal_window_combo.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "module/interface/window_editor.h"
#include "objects/files/object_files.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/main_window.h"
#include "platform/host/running/running_windows.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "platform/windows/kernel.h"
#include "tests/support/projet.h"

#include <cstdlib>

// ---- Lines ----------------------------------------------------------------------------------------------------------

TEST(Script, LinesAsTheRecorderWritesThem)
{
    // Types as the rows show them: 1 nothing, 2 text, 3 number, 4 Rect, 5 Point, 6 Size, 7 name.
    // Columns count from 1: in "F('a', 5x)" the x is the ninth character, and "F(1" fails at 4,
    // just past its end. An apostrophe within a text doesn't end it, even before a comma as in
    // 'Oui', and U+2028 is read as a line break.
    static const struct
    {
        const char16_t* pszLigne;
        const char16_t* pszLu; // name, then type:text of each parameter; a number: the column at fault
    } s_tab[] = {
        {u"", u""},
        {u"   // rien", u""},
        {u"Undo()", u"Undo"},
        {u"Undo // sans parenthèses", u"Undo"},
        {u"AjouteChamp(4, Rect(0,0,-80,24),,-14)", u"AjouteChamp 3:4 4:Rect(0,0,-80,24) 1: 3:-14"},
        {u"Selection(\"BTN \"\"A\"\"\", 'l'été, ici','b') // fin", u"Selection 2:BTN \"A\" 2:l'été, ici 2:b"},
        {u"DeplaceSelection( Point( 1 , 0x10 ),Size(3,4), sNom)",
         u"DeplaceSelection 5:Point( 1 , 0x10 ) 6:Size(3,4) 7:sNom"},
        {u"Propriete('LIBELLE','deux\u2028lignes')", u"Propriete 2:LIBELLE 2:deux\nlignes"},
        {u"Propriete('LIBELLE','Cliquez 'Oui', puis validez')", u"Propriete 2:LIBELLE 2:Cliquez 'Oui', puis validez"},
        {u"Propriete('LIBELLE','Nom (ou 'alias')')", u"Propriete 2:LIBELLE 2:Nom (ou 'alias')"},
        {u"F('a', 5x)", u"9"},
        {u"#if ChampExiste(\"A\")", u"#if 2:ChampExiste 2:A"},
        {u"#endif", u"#endif"},
        {u"F(,)", u"F 1: 1:"},
        {u"F(1", u"4"},
        {u"F(\"a)", u"6"},
        {u"F(Rect(1,2,3))", u"13"},
        {u"F(99999999999)", u"3"},
        {u"F() x", u"5"},
        {u"(1)", u"1"},
        {u"F(Cercle(1))", u"9"},
    };
    for (const auto& st : s_tab) {
        stLIGNESCRIPT stLigne;
        // Zero for a line that could be read, otherwise the column at fault. What stLigne holds
        // after a fault is not compared.
        const int nColonne = nAnalyseLigne(st.pszLigne, stLigne);
        std::u16string sLu = stLigne.sNom;
        for (const auto& stParametre : stLigne.tabParametres)
            sLu += sFormate(u" %d:", stParametre.eType) + stParametre.sTexte;
        EXPECT_EQ(s8Bits(nColonne ? sFormate(u"%d", nColonne) : sLu), s8Bits(st.pszLu)) << s8Bits(st.pszLigne);
    }
}

// ---- The program ----------------------------------------------------------------------------------------------------

class Programme : public CDossierEssai
{
protected:
    // The simulated desktop is begun before any program exists, and each test opens its own
    // program when its files are ready.
    Programme() { bureau::Commence(); }
    ~Programme() override
    {
        // The program has to be gone before the balance of the desktop is drawn. The base class
        // then unmounts the drives and deletes the folder.
        Ferme();
        EXPECT_EQ(bureau::sBilan(), "");
    }
    // An ASSERT in here leaves this function but not the test that called it. bAutomate stands for
    // a run without a user, and what scripts display goes to m_clSortie.
    void Ouvre()
    {
        m_pclApplication = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .pclSortie = &m_clSortie});
        ASSERT_TRUE(m_pclApplication->InitInstance());
        EXPECT_EQ(m_pclApplication->clGetPilotage().sGetEchec(), "");
    }
    void OuvreProjet() // one without any window
    {
        Ouvre();
        std::filesystem::create_directories(m_sDossier + "/p");
        ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
    }
    // May be called twice: a test closes the program itself, and the destructor then finds nothing
    // to do.
    void Ferme() { m_pclApplication.reset(); }
    // Gives the failure, empty when there is none.
    std::string sExecute(const std::string& sLignes)
    {
        // Each call has a pilot of its own, so the failure of one script doesn't cling to the
        // next, nor to the pilot of the application.
        CPilotageHote clPilotage(*m_pclApplication, m_clSortie);
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclApplication->PumpMessage()) {
        }
        return clPilotage.sGetEchec();
    }
    // Lines that write the code of a click.
    static std::string sCode(const char* pszChamp, const std::string& sTexte, const char* pszApresTitre = "\u2028")
    {
        // U+2028 takes the place of the line break between title and code, since a script has one
        // command per line. F2 opens the code of the selected control, and BTN_1 accepts what was
        // written.
        return std::string("Selection('") + pszChamp + "')\nTouche('F2')\nEcritChamp('SAI_TEXTE', '// ---- Clic sur " +
               pszChamp + " ----" + pszApresTitre + sTexte + "')\nCliqueChamp('BTN_1')\n";
    }
    // Gives the first line of code under the title. It empties m_clSortie to read its own output,
    // so a test has to look at earlier output before it calls this.
    std::string sLitCode(const char* pszChamp)
    {
        m_clSortie.str("");
        EXPECT_EQ(sExecute(std::string("Selection('") + pszChamp +
                           "')\nTouche('F2')\nLitChamp('SAI_TEXTE', s)\nAffiche(s)\nCliqueChamp('BTN_2')"),
                  "");
        const std::string s = m_clSortie.str();
        const std::size_t n = s.find("Clic sur");
        // Without a title both searches give npos, and adding 1 makes 0, so the first line of the
        // output is taken.
        const std::size_t nDebut = s.find('\n', n) + 1;
        // If no line end follows, the length is larger than what is left and substr() stops at the
        // end of the text.
        return s.substr(nDebut, s.find_first_of("\r\n", nDebut) - nDebut);
    }

    // Declared before the application, which holds its address, and so destroyed after it.
    std::ostringstream m_clSortie;
    std::unique_ptr<CApplicationHote> m_pclApplication;
};

// The second round shows that closing leaves nothing behind that would hinder loading again.
TEST_F(Programme, LoadsAndUnloadsItsModuleTwice)
{
    for (int i = 0; i < 2; i++) {
        EXPECT_FALSE(GetModuleHandleW(u"kxfen.dll"));
        Ouvre();
        EXPECT_TRUE(GetModuleHandleW(u"kxfen.dll"));
        EXPECT_EQ(m_pclApplication->clGetModules().tabGetModules().size(), 1u);
        // An empty file isn't a window that can be shown, but it mustn't keep the project from
        // opening.
        Pose("p/FEN_A.kxw", "");
        EXPECT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
        Ferme();
        EXPECT_FALSE(AfxGetApp());
    }
}

TEST_F(Programme, AModuleThatIsMissingLeavesTheRestWorking)
{
    Ouvre();
    constexpr const char16_t* tabNoms[] = {u"absent"};
    _CXErrorModule355 clErreur;
    // Started while the module of Ouvre() is already in place; the count below shows that this one
    // stays.
    EXPECT_FALSE(m_pclApplication->clGetModules().bDemarre(tabNoms, clErreur));
    EXPECT_NE(std::u16string(clErreur.sGetMessage()).find(u"<absent>"), std::u16string::npos);
    EXPECT_EQ(m_pclApplication->clGetModules().tabGetModules().size(), 1u);
}

TEST_F(Programme, ClosingTheWindowEndsItAndKeepsTheSettings)
{
    // Opened without bAutomate, and as a local object, because here the application runs its own
    // message loop and ends itself.
    CApplicationHote clApplication({.sReglages = u"C:\\reglages.tsv"});
    ASSERT_TRUE(clApplication.InitInstance());
    pCreeServiceApplicationHote<IContexteThread>(FABRIQUE_CONTEXTE)->EcritEntierSection(u"Zoom", 150, u"Vue");
    Pose("dernier/projet.tsv", "nom\tDernier\nlangue\tfr-FR\n");
    EXPECT_TRUE(clApplication.bOuvreProjet(u"C:\\dernier"));
    // Run() doesn't return until the window has closed, so the closing is prepared as a step that
    // is carried out from within it.
    bureau::Etape([&] { clApplication.m_pMainWnd->PostMessage(WM_CLOSE); });
    EXPECT_EQ(clApplication.Run(), 0);
    EXPECT_FALSE(clApplication.m_pMainWnd);
    EXPECT_EQ(clApplication.sGetDernierProjet(), u"C:\\dernier") << "where it begins next time";
    EXPECT_FALSE(GetModuleHandleW(u"kxfen.dll"));
    // The value written through the context service comes out as section, key, type and value,
    // separated by tabs.
    EXPECT_NE(sLit("reglages.tsv").find("Vue\tZoom\tentier\t150\n"), std::string::npos);
}

TEST_F(Programme, ScriptsEndAtTheFirstFailure)
{
    Ouvre();
    // The name x has no value and gives an empty line, not a failure, hence the second line break
    // in the output.
    EXPECT_EQ(sExecute("Affiche(\"un\", 2)\n\nAffiche(x)\n"), "");
    EXPECT_EQ(m_clSortie.str(), "un 2\n\n");
    static constexpr const char* s_tab[][2] = {
        {"Affiche(1\nAffiche(2)", "essai:1: Syntaxe incorrecte, colonne 10."},
        {"\nCapture()", "essai:2: Les paramètres de <Capture> sont incorrects."},
        {"Capture(\"C:\\absent\\a.png\")", "essai:1: Impossible d'écrire l'image <C:\\absent\\a.png>."},
        {"Touche(\"Ctrl+\")", "essai:1: Touche inconnue <Ctrl+>."},
        {"Souris(\"appuie\",1,2)", "essai:1: Aucune vue n'est active."},
        {"Repond(\"peut-être\")", "essai:1: Bouton inconnu <peut-être>."},
        {"#if ChampExiste(\"A\")\nAffiche(\"non\")", "essai:2: Il manque un #endif."},
        {"#endif", "essai:1: <#endif> n'a pas de #if."},
    };
    m_clSortie.str("");
    for (const auto& [pszScript, pszEchec] : s_tab) EXPECT_EQ(sExecute(pszScript), pszEchec);
    // Neither Affiche(2), after the faulty line, nor Affiche("non"), under a condition that
    // doesn't hold, has written anything.
    EXPECT_EQ(m_clSortie.str(), "");
}

TEST_F(Programme, WhatIsRecordedRunsAgain)
{
    Ouvre();
    IEnregistreurMacro& clEnregistreur = *m_pclApplication->pGetEnregistreurMacro();
    // Comes before the recording is switched on, so 'avant' must be missing from the script in the
    // end.
    clEnregistreur.AjoutePas(u"KXFEN", u"Affiche", u"%s", Arguments(u"'avant'"));
    m_pclApplication->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_MACRO);
    clEnregistreur.AjoutePas(u"KXFEN", u"Affiche", u"%s", Arguments(u"'l'été',Rect(1,2,3,4)"));
    // An empty list of files means that the dialog was cancelled. The macro goes on being
    // recorded.
    bureau::RepondFichier({}); // the user gives up, which doesn't drop the macro
    m_pclApplication->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_MACRO);
    // Cancels the question about the unsaved macro, so that WM_CLOSE leaves the program open for
    // the steps below.
    bureau::RepondMessage(IDCANCEL, u"macro");
    m_pclApplication->m_pMainWnd->SendMessage(WM_CLOSE);
    EXPECT_TRUE(clEnregistreur.bEnregistre());
    bureau::RepondFichier({u"C:\\essai.script"});
    // The third use of the command. This time a file is given, so the recording is written and
    // ends.
    m_pclApplication->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_MACRO);
    EXPECT_FALSE(clEnregistreur.bEnregistre());
    EXPECT_EQ(sExecute(sLit("essai.script")), "");
    EXPECT_EQ(m_clSortie.str(), "l'été Rect(1,2,3,4)\n");
}

TEST_F(Programme, SomebodyElsesVersionOfAWindowIsReplacedOnlyWhenTheUserWantsIt)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nSauveFenetre()"), "");
    // The window without its buttons, which later plays the part of the version saved by somebody
    // else.
    const std::string sAutre = sLit("p/FEN_A.kxw");
    ASSERT_EQ(sExecute("AjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()\n"
                       "AjouteChamp(4, Rect(20,60,120,88), 'BTN_B')"),
              "");
    // Changes the file behind the program's back, while BTN_B is still unsaved in the open window.
    Pose("p/FEN_A.kxw", sAutre);
    EXPECT_EQ(sExecute("Repond('non', 'entre-temps')\nMenu(57603)"), "");
    EXPECT_EQ(sLit("p/FEN_A.kxw"), sAutre);

    // The end is granted, but the pilot of the application reports the window whose changes nobody
    // could decide about.
    EXPECT_TRUE(m_pclApplication->bFinDemandee());
    EXPECT_NE(m_pclApplication->clGetPilotage().sGetEchec().find("FEN_A"), std::string::npos) << "nobody can be asked";
    while (m_pclApplication->PumpMessage()) {
    }
    // The answer serves the first saving. The second has none prepared and must go through without
    // a question, as the file is now the program's own.
    EXPECT_EQ(sExecute("Repond('oui', 'entre-temps')\nMenu(57603)\nMenu(57603)"), "");
    EXPECT_NE(sLit("p/FEN_A.kxw"), sAutre);
}

// Its own window's code at once; that of others, rules, tests and macros once the window is saved.
TEST_F(Programme, WhatNamesAControlFollowsItsNewName)
{
    // The files of rules and macros are put down before the project opens, so OuvreProjet() won't
    // do here.
    Ouvre();
    Pose("p/regles.tsv", "FEN_A.SAI_A\tjamais vide\n");
    Pose("p/macro.script", "Selection(\"SAI_A\")\nOuvreFenetre(\"FEN_A\", 1)\nSelection(TEXT(BTN_A,SAI_A))\n"
                           "Propriete(\"LIBELLE\", \"SAI_A\", \"SAI_A\")\nAffiche(\"FEN_A.SAI_A\")\n");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
    // In FEN_B the bare SAI_A is its own and must stay, while FEN_A.SAI_A is the control renamed
    // below. In FEN_A both of these mean that control, but FEN_B.SAI_A doesn't.
    const std::string sB = "SAI_A = FEN_A.SAI_A[1]", sA = "SAI_A = SAI_N + FEN_B.SAI_A + FEN_A.SAI_A";
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_B')\n" + sCode("BTN_B", sB, "") +
                       "SauveFenetre()\nCreeFenetre('FEN_A')\nAjouteChamp(2, Rect(20,60,120,88), 'SAI_A')\n"
                       "AjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\n" +
                       sCode("BTN_A", sA) + "SauveFenetre()"),
              "");
    ASSERT_EQ(sExecute("Selection('SAI_A')\nPropriete('NOM', 'SAI_N')\nAffiche(Selection)"), "");
    EXPECT_NE(m_clSortie.str().find("FEN_A.SAI_N"), std::string::npos) << "scripts know it, too";
    // The code holds SAI_N twice now: one was written there from the start, the other comes from
    // the new name.
    EXPECT_EQ(sLitCode("BTN_A"), "SAI_N = SAI_N + FEN_B.SAI_A + FEN_A.SAI_N");
    // The name and the code that follows it are one step, so a single Undo() brings both back.
    ASSERT_EQ(sExecute("Undo()"), "");
    EXPECT_EQ(sLitCode("BTN_A"), sA);
    ASSERT_EQ(sExecute("Redo()\nSauveFenetre()"), "");
    EXPECT_EQ(sLit("p/regles.tsv"), "FEN_A.SAI_N\tjamais vide\n");
    // The first Selection() stays, because no window is open at that point of the macro. After
    // OuvreFenetre() the name changes where it means a control; the value given to LIBELLE and the
    // text shown by Affiche() remain.
    EXPECT_EQ(sLit("p/macro.script"), "Selection(\"SAI_A\")\nOuvreFenetre(\"FEN_A\", 1)\nSelection(TEXT(BTN_A,SAI_N))\n"
                                      "Propriete(\"LIBELLE\", \"SAI_A\", \"SAI_N\")\nAffiche(\"FEN_A.SAI_A\")\n");
    // FEN_B has to be opened to see that its code has been changed too, in the reference to the
    // other window alone.
    ASSERT_EQ(sExecute("OuvreFenetre('FEN_B', 1)"), "");
    EXPECT_EQ(sLitCode("BTN_B"), "SAI_A = FEN_A.SAI_N[1]");
}

TEST_F(Programme, CodeFollowsTheNewNamesOfTheDatabase)
{
    Ouvre();
    Pose("p/donnees.sql", "CREATE TABLE Ligne (Montant INTEGER, Nom TEXT);");
    Pose("p/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\tdonnees.db\n");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
    // Mixes what has to follow, Ligne.Montant, Ligne.Nom and the lower-case ligne, with what
    // mustn't: the bare Montant and the member y.Ligne.
    const std::string sAvant = "x = Ligne.Montant + Montant + y.Ligne + f(ligne, Ligne.Nom)";
    for (const char* psz : {"FEN_B", "FEN_A"})
        ASSERT_EQ(sExecute(std::string("CreeFenetre('") + psz + "')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\n" +
                           sCode("BTN_A", sAvant) + "SauveFenetre()"),
                  "");
    // FEN_A is closed, while FEN_B gets a control called Ligne before the renaming. There
    // Ligne.Montant no longer means the database, so the code must stay as it is.
    ASSERT_EQ(
        sExecute("FermeFenetre()\nOuvreFenetre('FEN_B', 1)\nAjouteChamp(2, Rect(20,80,220,104), 'Ligne')\n"
                 "SauveFenetre()\nAnalyse('renomme', 'Ligne.Montant', 'HT')\nAnalyse('renomme', 'Ligne', 'Detail')"),
        "");
    EXPECT_EQ(sLitCode("BTN_A"), sAvant) << "means the control";
    // FEN_C has no file yet, so its code has to change in the open window.
    ASSERT_EQ(sExecute("CreeFenetre('FEN_C')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\n" +
                       sCode("BTN_A", "Detail.HT") + "Analyse('renomme', 'Detail.HT', 'Prix')"),
              "");
    EXPECT_EQ(sLitCode("BTN_A"), "Detail.Prix") << "never saved";
    ASSERT_EQ(sExecute("OuvreFenetre('FEN_A', 1)"), "");
    // Three renamings reached FEN_A while it was closed: Ligne.Montant became Ligne.HT, then
    // Detail.HT, then Detail.Prix.
    EXPECT_EQ(sLitCode("BTN_A"), "x = Detail.Prix + Montant + y.Ligne + f(Detail, Detail.Nom)");
}

TEST_F(Programme, TheCodeOfAReadOnlyWindowIsOnlyShown)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\n" + sCode("BTN_A", "Un()") +
                       "SauveFenetre()\nMenu(33722)"),
              "");
    EXPECT_EQ(sLitCode("BTN_A"), "Un()");
    // The script must fail at the field itself, which takes no text in a read-only window. The
    // line after it shows that the code is unchanged.
    EXPECT_NE(sExecute(sCode("BTN_A", "Deux()")).find("SAI_TEXTE"), std::string::npos);
    EXPECT_EQ(sLitCode("BTN_A"), "Un()");
}

TEST_F(Programme, AControlFollowsItsNewInternalWindowToItsOwnName)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(31, Rect(20,20,320,200), 'CFI_A')\nSauveFenetre()"), "");
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    // Opens the window through the editor's interface while it is already shown, so that the
    // property can be set and read without the pane.
    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
    CEBase& clChamp = *clEditeur.pChercheElementParNom(*clObjet, u"CFI_A");
    // The control is tied to an internal window that was just created and still has a provisional
    // name.
    clChamp.bEcritProp(PROP_ATTFENETREINTERNE, CAny(sCreeFenetreInterne()));
    // Renames the window in front, which is the new internal one, and the property of CFI_A has to
    // follow.
    ASSERT_EQ(sExecute("EcritChamp('Nom logique', 'FI_A')"), "");
    EXPECT_EQ(clChamp.sLitProp(PROP_ATTFENETREINTERNE), u"FI_A") << "before it is saved";
}

TEST_F(Programme, TheItemsOfAnOrganisationChartAreAsLargeAsTheWindowThatDrawsThem)
{
    OuvreProjet();
    // FI_Fiche is 150 x 70 and is chosen for the chart through the field of the pane. Nobody sets
    // the size of the items, so the two values read at the end can come from there alone.
    ASSERT_EQ(sExecute("CreeFenetre('FI_Fiche', 1)\nChangeTailleFenetre(Size(150,70), 0)\nSauveFenetre()\n"
                       "CreeFenetre('FEN_A')\nAjouteChamp(86, Rect(20,20,320,200), 'ORGA_A')\n"
                       "EcritChamp('Fenêtre Interne', 'FI_Fiche')\nSauveFenetre()"),
              "");
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
    const CEBase& clChamp = *clEditeur.pChercheElementParNom(*clObjet, u"ORGA_A");
    EXPECT_EQ(clChamp.nLitProp(PROP_LARGEURELEMENT), 150);
    EXPECT_EQ(clChamp.nLitProp(PROP_HAUTEURELEMENT), 70);
}

// As the pane of properties calls it: without the tab that it lies in.
TEST_F(Programme, ARuleIsKeptUnderTheWholeNameOfItsControl)
{
    OuvreProjet();
    // The field is drawn over the tab but isn't yet part of one of its panes; the move below does
    // that.
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(16, Rect(10,10,310,210), 'ONG_A')\n"
                       "AjouteChamp(2, Rect(30,60,200,84), 'SAI_A')\nSauveFenetre()\nFermeFenetre()"),
              "");
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    {
        // Held in a block of its own, so that the window is let go before the rule is typed.
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        const auto cl = [&](const char16_t* psz) -> CEBase& { return *clEditeur.pChercheElementParNom(*clObjet, psz); };
        // From now on the whole name is FEN_A.ONG_A.SAI_A.
        ASSERT_TRUE(clEditeur.bDeplaceElementDansVolet(*clObjet, cl(u"ONG_A"), 1, cl(u"SAI_A")));
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    }
    // Typed in small letters and without the tab. What is kept has the control's own spelling and
    // its full path.
    EXPECT_EQ(sExecute("Menu(57955)\nEcritChamp('SAI_TEXTE', 'FEN_A.sai_a : jamais vide')\nCliqueChamp('BTN_1')"), "");
    EXPECT_EQ(sLit("p/regles.tsv"), "FEN_A.ONG_A.SAI_A\tjamais vide\n");
}

// "Non" for one window, then "Annuler" for the next: nothing has happened.
TEST_F(Programme, ChangesAreGivenUpOnlyWhenTheirWindowCloses)
{
    OuvreProjet();
    // FEN_A, renamed FEN_C but unsaved, gets "non" and FEN_B gets "annule", so both stay open with
    // their changes. FEN_C can therefore still be activated, changed once more and closed with
    // "oui".
    ASSERT_EQ(
        sExecute("CreeFenetre('FEN_A')\nSauveFenetre()\nCreeFenetre('FEN_B')\nSauveFenetre()\n"
                 "ActiveDocument('FEN_A')\nEcritChamp('Nom logique', 'FEN_C')\n"
                 "ActiveDocument('FEN_B')\nProprieteFenetre('TITRE', 'x')\n"
                 "Repond('non', 'modifié')\nRepond('annule', 'modifié')\nMenu(57665)\n"
                 "ActiveDocument('FEN_C')\nProprieteFenetre('TITRE', 'y')\nRepond('oui', 'modifié')\nMenu(57602)"),
        "");
    // The new name reached the project with that last saving, and the old one is gone from it.
    EXPECT_EQ(sLit("p/projet.tsv").find("FEN_A"), std::string::npos);
    EXPECT_NE(sLit("p/projet.tsv").find("FEN_C.kxw"), std::string::npos);
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_C', 1)\nSelection(0)\nValeurPropriete('TITRE', s)\nAffiche(s)"), "");
    EXPECT_EQ(m_clSortie.str(), "y\n");
}

TEST_F(Programme, AWindowStaysInTheProjectWhenItsFileIsOutOfReachOrMovedByHand)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nSauveFenetre()"), "");
    const std::filesystem::path clProjet = m_sDossier + "/p", clAilleurs = m_sDossier + "/ailleurs";
    // With the whole folder away, closing the window finds no file. That alone mustn't strike it
    // from the project.
    std::filesystem::rename(clProjet, clAilleurs);
    EXPECT_EQ(sExecute("FermeFenetre()"), "");
    std::filesystem::rename(clAilleurs, clProjet);
    // Saving another window writes to the project's file, which would show a loss of FEN_A.
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nSauveFenetre()"), "");
    EXPECT_NE(sLit("p/projet.tsv").find("FEN_A\tFEN_A.kxw"), std::string::npos);

    std::filesystem::create_directory(clProjet / "sous");
    std::filesystem::rename(clProjet / "FEN_A.kxw", clProjet / "sous/FEN_A.kxw");
    // Opening the file at its new place corrects the entry instead of adding a second: the path is
    // relative to the project and has a forward slash.
    EXPECT_EQ(sExecute("Repond('fichier', 'C:\\p\\sous\\FEN_A.kxw')\nMenu(57601)"), "");
    EXPECT_NE(sLit("p/projet.tsv").find("FEN_A\tsous/FEN_A.kxw"), std::string::npos);
}

TEST_F(Programme, AQueryThatIsOpenedJoinsItsProject)
{
    OuvreProjet();
    Pose("p/REQ_A.sql", "SELECT 1");
    // The query opens in a dialog, which the click on BTN_2 closes again.
    EXPECT_EQ(sExecute("Repond('fichier', 'C:\\p\\REQ_A.sql')\nMenu(57601)\nCliqueChamp('BTN_2')"), "");
    EXPECT_NE(sLit("p/projet.tsv").find("REQ_A\tREQ_A.sql"), std::string::npos);
}

TEST_F(Programme, ANewProjectHasTheWindowsOfItsFolder)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre(\"FEN_A\")\nSauveFenetre()"), "");
    Pose("neuf/FEN_A.kxw", sLit("p/FEN_A.kxw"));
    // Differs from FEN_A in case and in kind of file, yet would give an element of the same name.
    Pose("neuf/fen_a.sql", "SELECT 1"); // two files may bear one name, and elements may not
    Pose("neuf/$FEN_A.kxw", "");
    _CXErrorModule355 clErreur;
    ASSERT_TRUE(CProjetHote::bCree(u"C:\\neuf", clErreur));
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\neuf"));
    // Of the three files in the folder one has become an element.
    EXPECT_EQ(m_pclApplication->clGetEnvironnement().pGetProjetCourant()->tabGetElements(0).size(), 1u);
}

TEST_F(Programme, SomebodyElsesNewWindowIsThereAtOnce)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre(\"FEN_A\")\nSauveFenetre()"), "");
    Pose("p/FEN_B.kxw", sLit("p/FEN_A.kxw"));
    // The window's file is put down before the list that names it, so the list doesn't point to a
    // missing file. The added line has the form of those the program writes itself.
    Pose("p/projet.tsv", sLit("p/projet.tsv") + "element\t2\tFEN_B\tFEN_B.kxw\n");
    // The change is noticed when the program is idle, without the project being opened again.
    m_pclApplication->OnIdle(0);
    EXPECT_EQ(m_pclApplication->clGetEnvironnement().pGetProjetCourant()->tabGetElements(0).size(), 2u);
}

TEST_F(Programme, ATypedPictureOfTheProjectIsKeptFromTheWindowsFolder)
{
    OuvreProjet();
    Pose("p/img/logo.png", "x");
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()\n"
                       "Selection('BTN_A')"),
              "");
    // What is typed, then what is kept: a full path inside the project becomes relative to the
    // window's folder, one outside stays whole, and one that is already relative keeps its own
    // slash.
    const std::pair<const char*, const char*> tabCas[] = {{"C:\\p\\img\\logo.png", ".\\img\\logo.png\n"},
                                                          {"C:\\ailleurs.png", "C:\\ailleurs.png\n"},
                                                          {"img/logo.png", "img/logo.png\n"}};
    for (const auto& [pszSaisi, pszGarde] : tabCas) {
        // The output adds up from one script to the next, so it is emptied for each case.
        m_clSortie.str("");
        EXPECT_EQ(sExecute(std::string("EcritChamp('Image', '") + pszSaisi +
                           "')\nValeurPropriete('IMAGE', s, 'BTN_A')\nAffiche(s)"),
                  "");
        EXPECT_EQ(m_clSortie.str(), pszGarde);
    }
}

TEST_F(Programme, SavingTakesWhatIsBeingTypedInAPane)
{
    OuvreProjet();
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()"), "");
    CVoletProprietes& clVolet = static_cast<CFenetreHote*>(m_pclApplication->m_pMainWnd)->clGetProprietes();
    clVolet.MontrePropriete(0); // lists them
    const HWND hArbre = ::GetWindow(clVolet.m_hWnd, GW_CHILD);
    // Isn't set back between the searches: each goes on from the row found before, so "Etat
    // initial" and "Largeur" have to come after "Libellé". A name that isn't found gives the
    // number of rows.
    int nLigne = 0;
    while (nLigne < nLignesChamp(hArbre) && sCellule(hArbre, nLigne) != u"Libellé") nLigne++;
    // Begins one row above and steps down by key, so that the row is entered as a user enters it
    // and its field opens.
    bFixeLigneCourante(hArbre, nLigne - 1);
    ::SendMessageW(hArbre, WM_KEYDOWN, VK_DOWN, 0);
    bureau::Travaille();
    const HWND hSaisie = ::GetFocus();
    // The focus must have gone to a field of the pane beside the list. Otherwise the text below
    // would be set on the wrong window.
    ASSERT_TRUE(hSaisie != hArbre && ::GetParent(hSaisie) == clVolet.m_hWnd);
    ::SetWindowTextW(hSaisie, u"Saisi");
    // The text is still in the field, without Enter or a change of focus, when the menu command
    // saves.
    EXPECT_EQ(sExecute("Menu(57603)\nValeurPropriete('LIBELLE', s, 'BTN_A')\nAffiche(s)"), "");
    EXPECT_EQ(m_clSortie.str(), "Saisi\n");
    // Had the text been taken after the writing, the document would count as modified again.
    EXPECT_FALSE(m_pclApplication->pGetVueActive()->GetDocument()->IsModified());

    // Offers the key to the pane first, as a message loop does, and hands it to the window if the
    // pane doesn't want it. The focus is read anew for each key because it moves between the list
    // and its fields.
    const auto Touche = [&](WPARAM wTouche, UINT uMsg = WM_KEYDOWN) {
        MSG st{};
        st.hwnd = ::GetFocus();
        st.message = uMsg;
        st.wParam = wTouche;
        if (!clVolet.PreTranslateMessage(&st)) ::SendMessageW(st.hwnd, st.message, st.wParam, 0);
        bureau::Travaille();
    };
    // The arrows pass by a choice. Enter opens it: there they go through its rows, until Enter takes one.
    while (nLigne < nLignesChamp(hArbre) && sCellule(hArbre, nLigne) != u"Etat initial") nLigne++;
    bFixeLigneCourante(hArbre, nLigne - 1);
    ::SetFocus(hArbre);
    // From the row above: down, down and up end on "Etat initial", and its value is still the old
    // one, since passing by chooses nothing.
    for (const WPARAM wTouche : {VK_RETURN, VK_DOWN, VK_DOWN, VK_UP}) Touche(wTouche);
    EXPECT_EQ(nLigneCourante(hArbre), nLigne);
    EXPECT_EQ(sCellule(hArbre, nLigne, 1), u"Actif");
    // Here Enter comes while the row is the current one, so the arrows move within the choices and
    // the second Enter takes one.
    for (const WPARAM wTouche : {VK_RETURN, VK_DOWN, VK_DOWN, VK_RETURN}) Touche(wTouche);
    EXPECT_EQ(sCellule(hArbre, nLigne, 1), u"Grisé");

    // What is typed goes into the current row, whichever begins with it.
    while (nLigne < nLignesChamp(hArbre) && sCellule(hArbre, nLigne) != u"Largeur") nLigne++;
    bFixeLigneCourante(hArbre, nLigne);
    ::SetFocus(hArbre);
    // Sent as characters while the list has the focus: the first digit has to open the field and
    // not be lost, or the result would be 5.
    Touche(u'2', WM_CHAR);
    Touche(u'5', WM_CHAR);
    Touche(VK_RETURN);
    EXPECT_EQ(sCellule(hArbre, nLigne, 1), u"25");

    // Nothing stays over the other rows when that of the edited value is scrolled away.
    Touche(VK_RETURN);
    const HWND hLargeur = ::GetFocus();
    ASSERT_NE(hLargeur, hArbre);
    bMontreLigne(hArbre, nLignesChamp(hArbre) - 1);
    // Sent by hand: MFC sends it to the windows when a program is idle, and the pane checks then
    // where its field belongs.
    clVolet.SendMessage(WM_IDLEUPDATECMDUI);
    // Reads the style of the field itself, as IsWindowVisible() would also depend on its parents.
    EXPECT_FALSE(::GetWindowLongW(hLargeur, GWL_STYLE) & WS_VISIBLE);
}

TEST_F(Programme, ScriptsKnowWhatIsSelectedAndAnswerQuestions)
{
    OuvreProjet();
    // The first output keeps the order of the selection. The rectangle 15,55 to 130,95 surrounds
    // BTN_A, from 20,60 to 120,88, and misses BTN_B, which ends at 48.
    EXPECT_EQ(sExecute("CreeFenetre('FEN_A')\n"
                       "AjouteChamp(4, Rect(20,20,120,48), 'BTN_B')\n"
                       "AjouteChamp(4, Rect(20,60,120,88), 'BTN_A')\n"
                       "Selection('BTN_B', 'BTN_A')\nAffiche(Selection)\n"
                       "Selection(Rect(15,55,130,95))\nAffiche(Selection)\n"
                       "Repond(2, 'vraiment')"),
              "");
    EXPECT_EQ(m_clSortie.str(), "FEN_A.BTN_B,FEN_A.BTN_A\nFEN_A.BTN_A\n");
    const CXYString tabBoutons[] = {u"Garder", u"Supprimer"};
    // The answer was prepared by a script that has already ended, and still meets this question
    // because its text holds "vraiment".
    EXPECT_EQ(nQuestion(nullptr, u"Supprimer vraiment ?", tabBoutons, 0), 2);
}

// A script uses a dialog with its next lines, or leaves it to accept itself.
TEST_F(Programme, ScriptsUseDialogs)
{
    Ouvre();
    // The first script has lines that work in the dialog, and Escape cancels it. The second has no
    // line for a dialog, so this one accepts itself and Affiche() runs as well.
    for (const auto& [pszLignes, nResultat] : {std::pair("\nCapture('C:\\a.png')\nTouche('Escape')", DIALOGUE_ANNULE),
                                               std::pair("Affiche('fin')", DIALOGUE_VALIDE)})
    {
        // The application's own pilot, not one made by sExecute(), since the dialog is opened here
        // while the script still has lines to run.
        CPilotageHote& clPilotage = m_pclApplication->clGetPilotage();
        clPilotage.AjouteLignes("essai", pszLignes);
        clPilotage.Demarre();
        CKXDialogPilot clDialogue(u"AjoutProjet", m_pclApplication->m_pMainWnd->m_hWnd);
        // Returns when the dialog is closed, so the lines meant for it are carried out during this
        // call.
        EXPECT_EQ(clDialogue.nOuvreModal(), nResultat);
        while (m_pclApplication->PumpMessage()) {
        }
        EXPECT_EQ(clPilotage.sGetEchec(), "");
    }
    // A PNG file begins with one byte followed by these three letters.
    EXPECT_EQ(sLit("a.png").substr(1, 3), "PNG");
    EXPECT_EQ(m_clSortie.str(), "fin\n");
}

// ---- Live windows ---------------------------------------------------------------------------------------------------

namespace {
// Describes one control of the sample window. The type numbers are those that AjouteChamp() takes
// in the scripts above, such as 4 for a button and 2 for a field.
struct stCHAMPEXEMPLE
{
    int nType;
    const char16_t* pszNom;
    const char16_t* pszLibelle;
    RECT rc;
    const char16_t* pszParties = u""; // options, columns or panes, separated by "|"
};
constexpr stCHAMPEXEMPLE s_tabChamps[] = {
    {3, u"LIB_Titre", u"Nouveau client", {24, 16, 324, 40}},
    {2, u"SAI_Nom", u"Nom", {24, 56, 324, 80}},
    {2, u"SAI_Ville", u"Ville", {24, 88, 324, 112}},
    {14, u"COMBO_Pays", u"Pays", {24, 120, 324, 144}},
    {6, u"SEL_Type", u"Type", {24, 160, 164, 220}, u"Particulier|Société"},
    {5, u"INT_Options", u"Options", {184, 160, 324, 220}, u"Livraison|Facture"},
    {7, u"LISTE_Contacts", u"Contacts", {344, 56, 504, 220}},
    {8, u"IMG_Photo", u"", {524, 56, 616, 148}},
    {20, u"FRM_Cadre", u"", {524, 160, 616, 220}},
    {9, u"TABLE_Commandes", u"Commandes", {24, 240, 404, 400}, u"Numéro|Date|Montant"},
    {16, u"ONG_Details", u"Détails", {424, 240, 616, 400}, u"Adresse|Notes"},
    {4, u"BTN_Valider", u"Valider", {440, 416, 524, 442}},
    {4, u"BTN_Annuler", u"Annuler", {532, 416, 616, 442}},
};

// Builds the sample window from s_tabChamps through the gateway of kx250obj.dll.
// GetModuleHandleW() finds a library that is already loaded and loads none, so the program has to
// be open before this is called.
CTReference<IFenetreVivante> clFenetreExemple()
{
    const auto pfn =
        reinterpret_cast<PFNQUERYPROXYVIVANT>(GetProcAddress(GetModuleHandleW(u"kx250obj.dll"), "pQueryProxy"));
    auto& clPasserelle = *static_cast<IPasserelle*>(pfn(PROXY_PASSERELLE));
    const auto clFenetre = CTReference<IFenetreVivante>::Adopte(clPasserelle.pDonneFenetre());
    constexpr int LIBELLE = 5, TITRE = 35;
    const auto Texte = [](IObjetVivant& cl, int nPropriete, const CXYString& s) {
        CAny clTexte;
        clTexte.AffecteChaine(s);
        cl.bEcritPropriete(nPropriete, clTexte);
    };
    clFenetre->FixeNom(u"FEN_Accueil");
    Texte(*clFenetre, TITRE, u"Clients");
    clFenetre->FixeTaille({660, 500});
    for (const stCHAMPEXEMPLE& st : s_tabChamps) {
        const auto cl = CTReference<IObjetVivant>::Adopte(clPasserelle.pDonneObjet(st.nType));
        cl->FixeNom(st.pszNom);
        Texte(*cl, LIBELLE, st.pszLibelle);
        // The type decides which list the parts go to: columns for a table, panes for a tab,
        // options for the rest.
        const eListeVivante eParties = st.nType == 9    ? eListeVivante::COLONNES
                                       : st.nType == 16 ? eListeVivante::VOLETS
                                                        : eListeVivante::OPTIONS;
        CXYString sPartie;
        // Cuts the text at each bar: "Numéro|Date|Montant" gives three columns.
        for (int i = 0; CXYString(st.pszParties).bChamp(i, u"|", sPartie); i++) {
            IObjetVivant& clPartie = *cl->pCreeDans(eParties, -1);
            const bool bColonne = eParties == eListeVivante::COLONNES;
            // A column shows its title, whereas an option or a pane shows its label, so the text
            // goes to a different property.
            Texte(clPartie, bColonne ? TITRE : LIBELLE, sPartie);
            // Three columns of 125 make 375, which fits into the 380 of the table.
            if (bColonne) clPartie.bEcritPropriete(PROP_LARGEURINITIALE, CAny(125));
        }
        cl->FixePosition({st.rc.left, st.rc.top});
        cl->FixeTaille(st.rc.GetTaille());
        clFenetre->Insere(eListeVivante::CHAMPS, -1, cl.pclGet());
    }
    return clFenetre;
}

// Writes a window file with two parts, the header as part 0 and the live window as part 1. Any
// step that fails gives false.
bool bEcritExemple(const char16_t* pszChemin)
{
    OnStack<CKXBuffer> clEntete, clExecution;
    clFenetreExemple()->Ecrit(clExecution, ECRITVIVANT_GROUPANT);
    CEnteteObjetKX().Ecrit(clEntete);
    CEltProjetFile clFichier(258);
    if (!clFichier.nOuvre(pszChemin, 0, GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0)) return false;
    // The number of parts is fixed before the first is written, and part 1 is described before its
    // content follows.
    clFichier.FixeNbParties(2);
    if (!clFichier.bEcritPartie(0, clEntete)) return false;
    clFichier.DecritPartie(1, 1 | CEltProjetFile::nSOUS_PARTIES, 1, 0, 0);
    // The file is completed only if its last part could be written.
    return clFichier.bEcritPartie(1, clExecution, 1) && clFichier.bTermineEcriture();
}
} // namespace

TEST_F(Programme, ShowsTheLiveWindowOfAFile)
{
    Ouvre();
    std::filesystem::create_directories(m_sDossier + "/p");
    // Comes after Ouvre(), which loads the library that the sample window is made with, and before
    // the project opens, so that the file is found in it.
    ASSERT_TRUE(bEcritExemple(u"C:\\p\\FEN_A.kxw"));
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
    POSITION pos = m_pclApplication->GetFirstDocTemplatePosition(); // the module's come after it, and edit
    ASSERT_TRUE(m_pclApplication->GetNextDocTemplate(pos)->OpenDocumentFile(u"C:\\p\\FEN_A.kxw"));
    bureau::Travaille();
    const CView* pclVue = m_pclApplication->pGetVueActive();
    ASSERT_TRUE(pclVue);
    const IFenetreVivante* pclFenetre = static_cast<CDocExecution*>(pclVue->GetDocument())->pGetFenetre();
    // The 13 controls of the table, without the options, columns and panes made inside them.
    EXPECT_EQ(pclFenetre->nGetNbEnfants(), static_cast<int>(std::size(s_tabChamps)));
    EXPECT_TRUE(pclFenetre->bFenetreAffichee());
    EXPECT_EQ(sExecute("Souris(\"appuie\",20,20)\nSouris(\"relache\",20,20)\nCapture(\"C:\\a.png\")"), "");
    EXPECT_EQ(sLit("a.png").substr(1, 3), "PNG");
    // With the variable IMAGES set, the picture is also copied there to be looked at. The copy
    // throws if that file exists already.
    if (const char* pszCopie = std::getenv("IMAGES")) std::filesystem::copy(m_sDossier + "/a.png", pszCopie);

    // Cut in the middle of what it shows, the file is refused with its name.
    const std::string sFichier = sLit("p/FEN_A.kxw");
    // Overwrites the file with its first half, so its beginning is intact and the live part can't
    // be complete.
    Pose("p/FEN_A.kxw", sFichier.substr(0, sFichier.size() / 2));
    _CXErrorModule355 clErreur;
    EXPECT_FALSE(clLitExecution(u"C:\\p\\FEN_A.kxw", 1, clErreur));
    EXPECT_NE(std::u16string(clErreur.sGetMessage()).find(u"FEN_A.kxw"), std::u16string::npos);
}

TEST_F(Programme, TheSampleProjectOpens)
{
    // A copy: opening a project makes its database, while other tests read the sample.
    std::filesystem::copy(sFichierProjet("/data/projet"), m_sDossier + "/projet",
                          std::filesystem::copy_options::recursive);
    // This project is opened by its real path and not through drive C:. The destructor unmounts
    // again, with nothing left to do.
    DemonteLecteurs();
    Ouvre();
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(sCheminSysteme(m_sDossier + "/projet")));
    EXPECT_TRUE(m_pclApplication->bOuvreElement(u"FEN_Accueil"));
    EXPECT_EQ(m_pclApplication->clGetPilotage().sGetEchec(), "");
}
