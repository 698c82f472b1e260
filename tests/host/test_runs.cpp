// Windows run, their users change them, and the edited windows take that over.
#include "tests/host/hote.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/local_dates.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/controls/input/inner_frame_control.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/conditional_formatting.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/docked_bars.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/layouts/adding_layout.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/time_bar_creation.h"
#include "modifications/menus/context_menus.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor.h"
#include "objects/files/object_files.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/host/running/run_time_changes.h"
#include "platform/host/running/run_time_edition.h"
#include "platform/host/running/running_controls.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_start.h"
#include "platform/host/running/running_transitions.h"
#include "platform/host/running/test_view.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/interface/window_opening.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_object_impl.h"
#include "styles/values/control_animations.h"
#include "styles/values/style_access.h"
#include "view/document/test_run_changes.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_test_launcher.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"

// ---- Files ----------------------------------------------------------------------------------------------------------

TEST(RunTimeChanges, DamagedFilesSayNothing)
{
    // The two valid beginnings: a header with signature, format number and a time stamp of
    // fourteen digits, then the line of a window. The changes that follow belong to that window,
    // so most cases append a single line to sFenetre and test just that line.
    const std::string sEntete = "kxmodif\t1\t20261231235959\n", sFenetre = sEntete + "fenetre\tFEN_A\t5\n";
    // The accepted cases show what is tolerated: no window at all, a window's name in other letter
    // case, negative coordinates. The refused ones have a missing header, another format number, a
    // short time stamp, a change before its window or of another window, too few fields, a number
    // beyond 32 bits, a word instead of a number, a real that is no number, and hexadecimal data
    // with an odd digit or a letter out of range.
    static const struct
    {
        std::string s;
        int nModifs; // -1: refused
    } s_tab[] = {
        {sEntete, 0},
        {sFenetre + "position\tfen_a.BTN\t4\t\t10\t-20\npropriete\tFEN_A.BTN\t4\tFI\t5\ttexte\n", 2},
        {sFenetre + "rectangle\tFEN_A.BTN\t4\t\t0\t0\t5\t5\nchamp\tFEN_A.B\t4\t\t4\t00FF\n", 2},
        {sFenetre + "etat\tFEN_A.ONG\t16\t\t1\ttexte\tof+\n", 1},
        {"", -1},
        {"fenetre\tFEN_A\t5\n", -1},
        {"kxmodif\t2\t20261231235959\n", -1},
        {"kxmodif\t1\t2026\n", -1},
        {sEntete + "position\tFEN_A.BTN\t4\t\t10\t20\n", -1},
        {sFenetre + "position\tFEN_B.BTN\t4\t\t10\t20\n", -1},
        {sFenetre + "position\tFEN_A.BTN\t4\t\t10\n", -1},
        {sFenetre + "position\tFEN_A.BTN\t4\t\t10\t99999999999\n", -1},
        {sFenetre + "position\tFEN_A.BTN\tquatre\t\t10\t20\n", -1},
        {sFenetre + "propriete\tFEN_A.BTN\t4\t\t5\treel\tnan\n", -1},
        {sFenetre + "champ\tFEN_A.B\t4\t\t4\t0\n", -1},
        {sFenetre + "champ\tFEN_A.B\t4\t\t4\t0G\n", -1},
        {sFenetre + "efface\tFEN_A.BTN\n", -1},
        {sEntete + "fenetre\t" + '\0' + "FEN_A\t5\n", -1}, // no name
    };
    for (const auto& [s, nModifs] : s_tab) {
        stMODIFICATIONSEXEC st;
        // One bad line refuses the whole file, so the result is compared as a single number: -1
        // for a refusal, else the count of changes. A file that has only its header is valid but
        // has no first window, hence the empty list in its place; indexing tabFenetres there would
        // read past its end.
        const bool bLu = bAnalyseModificationsExec(s, st);
        EXPECT_EQ(bLu ? std::ssize(st.tabFenetres.empty() ? std::vector<stMODIFEXEC>() : st.tabFenetres[0].tabModifs)
                      : -1,
                  nModifs)
            << s;
    }
}

// ---- In the program -------------------------------------------------------------------------------------------------

class TestRuns : public CDossierEssai
{
protected:
    // Leaves an open project with the saved window FEN_A. Its BTN_A is the first control (index 0,
    // at 20,20 to 120,48) and SAI_B the second (index 1, at 20,60 to 220,84). The tests address
    // them by these indexes and expect what they add from index 2 on, so another control or
    // another order here would shift the checks of many tests.
    explicit TestRuns(bool bAutomate = true, int nProduit = EDITIONHOTE_BUREAU)
    {
        // The desktop has to exist before the application creates its windows on it. The
        // expectations that follow depend on each other in the same way: the project is written
        // before it is opened, and opened before a window is created in it.
        bureau::Commence();
        m_pclApplication = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = bAutomate, .pclSortie = &m_clSortie, .nProduit = nProduit});
        EXPECT_TRUE(m_pclApplication->InitInstance());
        Pose("p/projet.tsv", "nom\tEssai\nlangue\tfr-FR\n");
        EXPECT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\p"));
        EXPECT_EQ(sExecute("CreeFenetre('FEN_A')\n"
                           "AjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\n"
                           "AjouteChamp(2, Rect(20,60,220,84), 'SAI_B')\n"
                           "SauveFenetre()"),
                  "");
    }
    ~TestRuns() override
    {
        // The application goes first, by hand: the members would be destroyed only after this
        // body, and the balance on the next line would then still count what the application
        // holds. An empty balance is therefore part of the result of every test of this fixture.
        m_pclApplication.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // Lets the editor's own script run to its end and answers what failed, so an empty text means
    // success. The application stays as the script leaves it, with its windows, selection and
    // running tests; that is why a test can split its gestures over several calls and look at live
    // objects in between.
    std::string sExecute(const std::string& sLignes)
    {
        CPilotageHote clPilotage(*m_pclApplication, m_clSortie);
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        // PumpMessage returns FALSE on WM_QUIT, which ends this loop but not the application. The
        // next call starts another loop on the same windows.
        while (m_pclApplication->PumpMessage()) {
        }
        return clPilotage.sGetEchec();
    }
    // What the window that runs draws.
    void RegardeExecution(const std::function<void(CDC&)>& fRegarde)
    {
        // Holds only while a run is in front: the cast takes the document of the active view for
        // one that runs. Tests that look at a window in the editor call Regarde with its live
        // window instead.
        Regarde(*static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre(),
                fRegarde);
    }
    // Draws without the frame, so a pixel of the bitmap has the coordinates that the controls have
    // in their window. The gestures of the scripts work on the view, where the window has its
    // title bar; they need the margins of the frame added, while the pixels that fRegarde reads do
    // not.
    static void Regarde(IFenetreVivante& clFenetre, const std::function<void(CDC&)>& fRegarde)
    {
        CClientDC clEcran(nullptr);
        CDC clDC;
        CBitmap clBitmap;
        clDC.CreateCompatibleDC(&clEcran);
        // Made for the screen's context and not for clDC: a fresh memory context holds a
        // monochrome bitmap, and one that is compatible with it would lose the colours. Points
        // beyond 640 by 480 cannot be read.
        clBitmap.CreateCompatibleBitmap(&clEcran, 640, 480);
        CBitmap* pclAvant = clDC.SelectObject(&clBitmap);
        clFenetre.DessineFenetre(clDC.m_hDC, {}, DESSINEVIVANT_SANSCADRE);
        fRegarde(clDC);
        // clBitmap is destroyed before clDC, as it was declared after it, and a bitmap must not be
        // deleted while a context has it selected.
        clDC.SelectObject(pclAvant);
    }

    // Finds the document of FEN_A by its name at each call, because tests close and open the
    // window again. The result is null while the window isn't open, and
    // NewControlsCanBeChangedAfterwards relies on that; a pointer that was kept from before a
    // script may belong to a document that is gone.
    static CDocFenetre* pGetDoc()
    {
        return static_cast<CDocFenetre*>(
            pGetDocTemplateParType(FENETRE_NORMALE)->pChercheDocumentParNomLogique(u"FEN_A"));
    }
    static CEBase* pGet(const char16_t* pszNom) { return pGetDoc()->pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    static std::string sRect(const char16_t* pszNom)
    {
        const CEBase* pcl = pGet(pszNom);
        // A control that isn't found gives an empty rectangle. The comparison then fails with
        // "0,0,0,0" in its message, and the test goes on instead of reading through a null
        // pointer.
        const RECT rc = pcl ? pcl->GetRect() : RECT{};
        return s8Bits(sFormate(u"%d,%d,%d,%d", int{rc.left}, int{rc.top}, int{rc.right}, int{rc.bottom}));
    }
    // Everything that a save would write, but for its date.
    static std::string sContenu()
    {
        OnStack<CKXBufferMark> clBuffer;
        _CXErrorModule355 clErreur;
        pGetDoc()->pGetObjetFenetre()->bEcritExecutionBuffer(clBuffer, clErreur);
        pGetDoc()->pGetObjetFenetre()->bEcritPartieEdition(clBuffer, 0);
        const DWORD nTaille = clBuffer.nGetTaille();
        std::string s(reinterpret_cast<const char*>(clBuffer.pGetDonnees()), nTaille);
        // Of the 64 bits of a date the four bytes that come first in memory are taken, which are
        // the lower ones on a little-endian machine.
        const auto sDate = [](LONGLONG ll) { return std::string(reinterpret_cast<const char*>(&ll), sizeof(DWORD)); };
        const CObjetFenetre& clObjet = *pGetDoc()->pGetObjetFenetre();
        // That of the creation and its author's empty name stand before it.
        const std::string sDates = sDate(clObjet.nGetDateCreation()) + '\0' + sDate(clObjet.nGetDateModif());
        // Both dates are looked for as one piece, with the zero byte between them, since four
        // bytes alone could also turn up elsewhere. They are cut out because a change or an undo
        // may alter the date although nothing else differs; texts from before and after can then
        // be compared as a whole.
        const std::size_t n = s.find(sDates);
        return n == s.npos ? s : s.erase(n, sDates.size());
    }
    // Takes the way of a file of changes that comes from outside: header and window line are put
    // before sModifs, and the program opens the file like a document. No document results from it,
    // so the answer is null. The question or the dialog that the changes raise comes while the
    // messages are worked off, which is why a test prepares its answers before it calls this.
    void Ouvre(const std::string& sModifs)
    {
        Pose("recue.kxmodif", "kxmodif\t1\t20200101000000\nfenetre\tFEN_A\t5\n" + sModifs);
        EXPECT_FALSE(m_pclApplication->OpenDocumentFile(u"C:\\recue.kxmodif"));
        bureau::Travaille();
    }

    std::ostringstream m_clSortie;
    std::unique_ptr<CApplicationHote> m_pclApplication;
};

// A click closes the window, without any code.
CAny clActionFerme()
{
    // The digit chooses the action, and operands follow it behind tabs where it needs some. Other
    // tests use 2 with the name of a window to open, and 3 with an internal window and the control
    // that is to show it.
    const char cFerme = '1';
    CAny cl;
    cl.FixeBuffer(&cFerme, 1);
    return cl;
}

TEST_F(TestRuns, WhatUsersChangeIsTakenOverInOneStep)
{
    const std::string sAvant = sContenu();
    // The view shows the window with its title bar.
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    // The scripts aim at the view, so the margins of the frame are added here once; the gestures
    // can be written in the coordinates that the controls have.
    const auto sSouris = [&](const char* pszAction, int x, int y) {
        return s8Bits(sFormate(u"Souris('%s',%d,%d)\n", sLarge(pszAction).c_str(), x + int{rcMarges.left},
                               y + int{rcMarges.top}));
    };
    // A drag in three steps: press, one move to the end, release there. The tests that leave the
    // move out check that the release alone is enough.
    const auto sGlisse = [&](int x, int y, int xFin, int yFin) {
        return sSouris("appuie", x, y) + sSouris("bouge", xFin, yFin) + sSouris("relache", xFin, yFin);
    };
    // The mouse slips during the second click.
    EXPECT_EQ(sExecute("GoFenetre()\n" + sGlisse(70, 34, 100, 44) + sGlisse(30, 70, 34, 68) +
                       sGlisse(220, 83, 260, 83) + "Repond('ok', 'reportées')\nMenu(57602)"),
              "");
    // The drag goes from 70,34 to 100,44, that is by 30 and 10: 20,20 becomes 50,30, and the size
    // of 100 by 28 stays.
    EXPECT_EQ(sRect(u"BTN_A"), "50,30,150,58");
    // The slip of 4 and -2 pixels during the click has moved nothing. The second drag took hold of
    // the right edge at 220 and pulled it by 40 to 260, while the left one stays.
    EXPECT_EQ(sRect(u"SAI_B"), "20,60,260,83");
    EXPECT_TRUE(pGetDoc()->IsModified());
    // One undo has to take back the moved button and the widened field together. The comparison of
    // the whole content, and not just of two rectangles, shows that nothing else was touched.
    pGetDoc()->clGetContremaitre().bAnnuleDernier(nullptr, 1);
    EXPECT_TRUE(sContenu() == sAvant);
    EXPECT_FALSE(pGetDoc()->IsModified());

    // Of several layouts only the one that ran takes them over, whichever is shown by then.
    pGetDoc()->bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr);
    EXPECT_EQ(sExecute("ActiveAgencement(1)\nGoFenetre()\n" + sGlisse(70, 34, 100, 44)), "");
    // The editor goes back to the first layout while the second one still runs. The answer to the
    // question comes after that, so the changes must find their layout by what ran and not by what
    // is shown.
    const CAgencementEdManager& clAgencements = pGetDoc()->pGetElementRacine()->clGetAgencements();
    AfficheAgencement(*pGetDoc(), clAgencements.pGetAgencement(0)->qwGetIdentifiant());
    EXPECT_EQ(sExecute("Repond('ok', 'reportées')\nMenu(57602)"), "");
    EXPECT_EQ(sRect(u"BTN_A"), "50,30,150,58");
    EXPECT_EQ(sExecute("ActiveAgencement(0)"), "");
    EXPECT_EQ(sRect(u"BTN_A"), "20,20,120,48");
    EXPECT_EQ(sExecute("GoFenetre()\n" + sGlisse(70, 34, -500, 44) + "Repond('ok', 'reportées')\nMenu(57602)"), "");
    // A drag by -570 would put the button at -550. It is held at -50, where half of its width of
    // 100 stays in the window; its height follows the mouse as usual, from 20 to 30.
    EXPECT_EQ(sRect(u"BTN_A"), "-50,30,50,58") << "never beyond where it can be taken again";
    // Takes the last change back before the save, so that the next run starts from the place that
    // the test knows.
    pGetDoc()->clGetContremaitre().bAnnuleDernier(nullptr, 1);
    EXPECT_EQ(sExecute("SauveFenetre()"), "");

    // The next run begins anew: nothing is offered. Members of an array are told apart.
    EXPECT_EQ(sExecute("Selection('SAI_B')\nMenu(33793)\nMenu(33793)\nSauveFenetre()\nGoFenetre()\nMenu(57602)"), "");
    EXPECT_FALSE(pGetDoc()->IsModified());
}

TEST_F(TestRuns, OnlyWhatTheWindowAllowsCanBeChanged)
{
    // The same kind of drag as in the test above, in a window whose edition mode is 0. No question
    // is prepared for the end of the run, as none may come.
    pGetDoc()->pGetElementRacine()->bEcritProp(PROP_FENEDITIONMODE, 0);
    pGetDoc()->SetModifiedFlag(TRUE);
    EXPECT_EQ(
        sExecute("GoFenetre()\nSouris('appuie',70,60)\nSouris('bouge',90,90)\nSouris('relache',90,90)\nMenu(57602)"),
        "");
    // The changes of a run are kept in a file beside the window, and it appears with the first of
    // them. That it is missing after the drag shows that nothing was recorded, not just that
    // nothing was offered.
    EXPECT_FALSE(std::filesystem::exists(m_sDossier + "/p/FEN_A.kxmodif"));
}

// What is kept for the run is all that a crash leaves of it.
TEST_F(TestRuns, ARunShowsWhatIsNotSavedAndTheLastSaveStays)
{
    // Recursive and overwriting, as the copy is made twice per pass and in both directions: the
    // second pass meets the copy of the first one, and the way back goes over a project that
    // exists.
    constexpr auto TOUT = std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
    const std::string sProjet = m_sDossier + "/p", sReste = m_sDossier + "/reste";
    const auto sLibelle = [] { return s8Bits(pGet(u"BTN_A")->sLitProp(PROP_LIBELLE).sGetChaine()); };
    // Both forms in which a window can be saved go through the same steps. The word of the pass
    // also serves as the label that isn't saved, so a mistake shows which form it concerns.
    for (const std::string sEssai : {"Binaire", "Texte"}) {
        if (sEssai == "Texte") pGetDoc()->pGetObjetFenetre()->nFixeIndicateur(FORME_TEXTE);
        EXPECT_EQ(sExecute("Propriete('LIBELLE','Avant','BTN_A')\nSauveFenetre()"), "");
        EXPECT_EQ(sExecute("Propriete('LIBELLE','" + sEssai + "','BTN_A')\nGoFenetre()"), "");
        const CDocument* pclExecution = m_pclApplication->pGetVueActive()->GetDocument();
        const IFenetreVivante* pclFenetre = static_cast<const CDocExecution*>(pclExecution)->pGetFenetre();
        const CObjetVivant& clBouton = *CObjetVivant::pDepuis(pclFenetre->pGet(eListeVivante::CHAMPS, 0));
        // The live button has the new label although the file still has "Avant", and the document
        // stays modified: starting a run must neither save the window nor clear its flag.
        EXPECT_EQ(s8Bits(clBouton.sProp(PROP_LIBELLE).sGetChaine()), sEssai);
        EXPECT_TRUE(pGetDoc()->IsModified());
        // Copied while the run is on and the change unsaved. This is the state of the disk that a
        // crash at this point would leave.
        std::filesystem::copy(sProjet, sReste, TOUT);
        // The first command closes the run and the second one the window. The answer stands before
        // the second because it has to be ready when the question about saving comes. Declined,
        // the change is gone: the window that is opened again has the label of the last save.
        EXPECT_EQ(sExecute("Menu(57602)\nRepond('non')\nMenu(57602)\nOuvreFenetre('FEN_A', 1)"), "");
        EXPECT_EQ(sLibelle(), "Avant");
        EXPECT_FALSE(pGetDoc()->IsModified());

        EXPECT_EQ(sExecute("Menu(57602)"), "");
        // Puts the remains of the crash over the closed project. The window must not be open at
        // that time, or the editor would go on with what it has in memory.
        std::filesystem::copy(sReste, sProjet, TOUT);
        EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)"), "");
        EXPECT_EQ(sLibelle(), sEssai);
        // What was recovered is offered as an unsaved change: the label is the one of the run, and
        // the document is modified. Once it is saved below, closing and opening brings the same
        // label without the flag, so the remains aren't taken up a second time.
        EXPECT_TRUE(pGetDoc()->IsModified());
        EXPECT_EQ(sExecute("SauveFenetre()\nMenu(57602)\nOuvreFenetre('FEN_A', 1)"), "");
        EXPECT_EQ(sLibelle(), sEssai);
        EXPECT_FALSE(pGetDoc()->IsModified());
    }
}

TEST_F(TestRuns, AClickOnAHeaderOrItsLetterShowsItsPaneUnlessItIsGreyed)
{
    pGetDoc()->pGetElementRacine()->bEcritProp(PROP_FENEDITIONMODE, 0); // that is no change of the window
    // The two kinds of control share the steps, and the first is tried once more with its second
    // pane greyed. In the script "VOLETS,1" counts from 0 and means the second pane, whereas
    // PROP_VALEUR counts from 1; the pane that a gesture shows is therefore 2.
    for (const auto& [pszType, nEtat] : {std::pair("16", 0), {"16", 4}, {"29", 0}}) {
        EXPECT_EQ(sExecute("AjouteChamp(" + std::string(pszType) +
                           ", Rect(250,20,450,200), 'VOLETS')\nPropriete('ETATINITIAL', " + std::to_string(nEtat) +
                           ", 'VOLETS,1')\nPropriete('LIBELLE', '&Zone', 'VOLETS,1')\nGoFenetre()"),
                  "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
        IObjetVivant& clVolets = *clFenetre.pGet(eListeVivante::CHAMPS, clFenetre.nNb(eListeVivante::CHAMPS) - 1);
        RECT rc;
        ASSERT_TRUE(clVolets.bGetRectZone(ZONE_VOLET, 1, rc));
        const RECT rcMarges = clFenetre.GetMargesCadre();
        // The control lies at 250,20; 255 and 25 are five pixels inside the rectangle that
        // bGetRectZone gives relative to the control. The margins of the frame come on top because
        // the script aims at the view.
        const int x = 255 + int{rc.left + rcMarges.left}, y = 25 + int{rc.top + rcMarges.top};
        for (const std::string& sGeste :
             {s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y)),
              std::string("Touche('Alt+Z')")})
        {
            // Back to the first pane before each gesture, for otherwise the letter would be tried
            // on the pane that the click has already shown and would pass without doing anything.
            EXPECT_TRUE(clVolets.bEcritPropriete(PROP_VALEUR, CAny(1)));
            EXPECT_EQ(sExecute(sGeste), "");
            CAny clValeur;
            EXPECT_TRUE(clVolets.bLitPropriete(PROP_VALEUR, clValeur));
            EXPECT_EQ(clValeur.nVersEntier(), nEtat ? 1 : 2) << pszType << sGeste;
        }
        // The control is removed so that the next kind can take its name and its place; it is
        // again the last one of the window then.
        EXPECT_EQ(sExecute("Touche('Esc')\nSelection('VOLETS')\nTouche('Delete')"), "");
    }
}

TEST_F(TestRuns, PanesOpenWithTheOneThatTheirDescriptionNamesAndHiddenOnesAreGone)
{
    const std::string sDeuxieme = "Propriete('VALEURINITIALE', 2)",
                      sCache = "Propriete('VISIBLEINITIAL', 0, 'VOLETS,0')",
                      sVue = "Propriete('VALEUR', 2)"; // in the editor
    // Three kinds of control with three choices each. The pane that the description names is
    // shown, here the second; with the first one hidden the next in sight comes up; and a pane
    // that was merely turned to in the editor has no effect, the run begins with the first.
    for (const std::string sType : {"16", "29", "87"})
        for (const std::string& sChoix : {sDeuxieme, sCache, sVue}) {
            ASSERT_EQ(
                sExecute("AjouteChamp(" + sType + ", Rect(250,20,450,200), 'VOLETS')\n" + sChoix + "\nGoFenetre()"),
                "");
            const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
            const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
            const IObjetVivant& clVolets =
                *clFenetre.pGet(eListeVivante::CHAMPS, clFenetre.nNb(eListeVivante::CHAMPS) - 1);
            CAny clValeur;
            RECT rc;
            EXPECT_TRUE(clVolets.bLitPropriete(PROP_VALEUR, clValeur));
            EXPECT_EQ(clValeur.nVersEntier(), sChoix == sVue ? 1 : 2) << sType;
            // A hidden pane has no header, which shows in that its zone isn't found. The return
            // value is what counts; rc is not looked at.
            EXPECT_EQ(clVolets.bGetRectZone(ZONE_VOLET, 0, rc), sChoix != sCache) << sType;
            EXPECT_EQ(sExecute("Touche('Esc')\nSelection('VOLETS')\nTouche('Delete')"), "");
        }
}

// The panes in sight, the one in front in brackets; "*" shows an internal window.
static std::string sVolets(const CObjetVivant& clOnglet)
{
    std::string s;
    // A pane in front stands in brackets without a blank, any other is followed by one. The pane
    // that adds panes has an empty label and leaves just its blank, so "Volet 2 [Neuf*] " ends
    // with it; when that pane is in front it reads "[]".
    for (int i = 0; const auto& clVolet : clOnglet.tabGet(eListeVivante::VOLETS)) {
        RECT rc;
        const std::string sVolet =
            s8Bits(clVolet->sProp(PROP_LIBELLE).sGetChaine()) + (clVolet->pGetPeintre() ? "*" : "");
        // Has to be worked out before the next line, where i is raised within the call. i also
        // counts panes that aren't in sight, because both the zones and nGetNumeroVolet go by the
        // place in the list.
        const bool bDevant = i == clOnglet.nGetNumeroVolet();
        if (clOnglet.bGetRectZone(ZONE_VOLET, i++, rc)) s += bDevant ? "[" + sVolet + "]" : sVolet + " ";
    }
    return s;
}

TEST_F(TestRuns, PanesOfADynamicTabControlComeAndGo)
{
    // FI_A is saved and closed before it is named for new panes, and its button at 400 to 430
    // makes it higher than the tab control of 200. That height is needed below, where the wheel
    // has to find something to scroll.
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(4, Rect(10,400,110,430), 'BTN_Bas')\nSauveFenetre()\n"
                       "FermeFenetre()\nOuvreFenetre('FEN_A', 1)\n"
                       "AjouteChamp(16, Rect(20,100,450,300), 'ONG_D')\nPropriete('ONGLETDYNAMIQUE', 1)\n"
                       "Propriete('FENETRESINOUVEAU', 'FI_A')\nPropriete('LIBELLESINOUVEAU', 'Neuf')\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    const CObjetVivant& clOnglet = *CObjetVivant::pDepuis(clFenetre.pGet(eListeVivante::CHAMPS, 2));
    // Clicks into the middle of a zone of the tab control and answers which panes are seen
    // afterwards. The rectangle is asked for at each click, since the headers move up when a pane
    // before them closes.
    const auto sApresClic = [&](int nZone, int nVolet) {
        RECT rc;
        EXPECT_TRUE(clOnglet.bGetRectZone(nZone, nVolet, rc));
        const RECT rcMarges = clFenetre.GetMargesCadre(), rcOnglet = clOnglet.GetRect();
        const int x = rcOnglet.left + rcMarges.left + (rc.left + rc.right) / 2,
                  y = rcOnglet.top + rcMarges.top + (rc.top + rc.bottom) / 2;
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))), "");
        return sVolets(clOnglet);
    };
    // The control starts with two panes and the nameless one at index 2. A click on that one puts
    // a new pane before it, with the internal window that the control names, and brings it to the
    // front.
    EXPECT_EQ(sApresClic(ZONE_VOLET, 2), "Volet 1 Volet 2 [Neuf*] ");
    EXPECT_TRUE(pclDoc->pGetEdition()->bRoule({40, 200}, 100)) << "the window in it is higher";
    EXPECT_EQ(sApresClic(ZONE_BOUTON, 0), "Volet 2 [Neuf*] ");
    // The index is still 2 although the first pane is gone: a closed pane keeps its place in the
    // list and is only out of sight. The pane that was in front is closed here, and the neighbour
    // before it comes up.
    EXPECT_EQ(sApresClic(ZONE_BOUTON, 2), "[Volet 2] ");
    EXPECT_EQ(sApresClic(ZONE_BOUTON, 1), "[]");
    // With both described panes and the added one closed, the nameless pane stands at index 3 and
    // still adds another.
    EXPECT_EQ(sApresClic(ZONE_VOLET, 3), "[Neuf*] ");
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    EXPECT_FALSE(std::filesystem::exists(m_sDossier + "/p/FEN_A.kxmodif")) << "that is no change of the window";
}

TEST_F(TestRuns, PanesThatAreDraggedOffTheirHeadersGetAWindowAndTheNextRunRemembersThem)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nSauveFenetre()\nFermeFenetre()\nOuvreFenetre('FEN_A', 1)\n"
                       "AjouteChamp(16, Rect(20,100,420,300), 'ONG_D')\nPropriete('ONGLETDYNAMIQUE', 1)\n"
                       "Propriete('FENETRESINOUVEAU', 'FI_A')\nPropriete('LIBELLESINOUVEAU', 'Neuf')\n"
                       "Propriete('MEMORISERLACONFIGURATION', 1)\nGoFenetre()"),
              "");
    // Looked up at each use and not kept, because the test starts a second run: its window and
    // controls are other objects, and references to those of the first run would dangle.
    const auto clFenetre = [&]() -> const IFenetreVivante& {
        return *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    };
    const auto clChamp = [&](int i) -> const CObjetVivant& {
        return *CObjetVivant::pDepuis(clFenetre().pGet(eListeVivante::CHAMPS, i));
    };
    // Takes hold of a zone eight pixels inside its corner and lets go ptEcart further on. No move
    // is sent between the two, so the release alone has to count as a drag; with an empty ptEcart
    // it is a plain click.
    const auto Tire = [&](int nChamp, int nZone, int nIndice, POINT ptEcart) {
        RECT rc;
        EXPECT_TRUE(clChamp(nChamp).bGetRectZone(nZone, nIndice, rc));
        const RECT rcMarges = clFenetre().GetMargesCadre(), rcChamp = clChamp(nChamp).GetRect();
        const int x = rcChamp.left + rcMarges.left + rc.left + 8, y = rcChamp.top + rcMarges.top + rc.top + 8,
                  xFin = x + ptEcart.x, yFin = y + ptEcart.y;
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, xFin, yFin))), "");
    };
    // Places in the list of controls behind BTN_A and SAI_B. There is nothing at the second one
    // until a pane is pulled off; its window then becomes a control of its own at the end of the
    // list.
    constexpr int ONGLET = 2, PANNEAU = 3;
    Tire(ONGLET, ZONE_VOLET, 2, {});
    Tire(ONGLET, ZONE_VOLET, 0, {5, 5});
    EXPECT_EQ(sVolets(clChamp(ONGLET)), "[Volet 1]Volet 2 Neuf*  ") << "a shaky click";
    // 60 and 150 pixels lead away from the row of headers, and the pane leaves the control. The
    // five pixels before weren't enough for that, though the press did bring the pane to the
    // front.
    Tire(ONGLET, ZONE_VOLET, 0, {60, 150});
    EXPECT_EQ(sVolets(clChamp(ONGLET)), "[Volet 2]Neuf*  ");
    EXPECT_EQ(s8Bits(clChamp(PANNEAU).sProp(PROP_TITRE).sGetChaine()), "Volet 1");
    Tire(PANNEAU, ZONE_BOUTON, 0, {});
    // The button of the panel sends the pane back to its old place, before Volet 2, and not to the
    // end. The panel is gone with it, as the count of controls below shows.
    EXPECT_EQ(sVolets(clChamp(ONGLET)), "[Volet 1]Volet 2 Neuf*  ");
    EXPECT_EQ(clFenetre().nNb(eListeVivante::CHAMPS), PANNEAU);

    Tire(ONGLET, ZONE_BOUTON, 0, {});
    // Volet 1 is closed but keeps index 0, so the nameless pane is at index 3. This click adds a
    // second Neuf there; the line after it pulls the first one, at index 2, off the control.
    Tire(ONGLET, ZONE_VOLET, 3, {});
    Tire(ONGLET, ZONE_VOLET, 2, {60, 150}); // is back for the next run
    EXPECT_EQ(sVolets(clChamp(ONGLET)), "Volet 2 [Neuf*] ");
    EXPECT_EQ(sExecute("Touche('Esc')\nActiveDocument('FEN_A')\nGoFenetre()"), "") << "the editor asks nothing";
    // The next run knows three things: Volet 1 stays closed, the pane that was added is there and
    // still in front, and the one that had a window of its own is back among the headers.
    EXPECT_EQ(sVolets(clChamp(ONGLET)), "Volet 2 Neuf* [Neuf*] ");
}

// The third run has it from the second one, where nobody touched them.
TEST_F(TestRuns, TheNextRunsHaveControlsAsTheyWereLeftWhereTheirDescriptionSaysSo)
{
    // Appended only behind the controls that are to remember their state. ONG_OUBLIE goes without
    // it on purpose and shows that remembering is a choice of the description.
    const std::string sGarde = "Propriete('ATTVALEURPERSISTANTE', 1)\n";
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nSauveFenetre()\nFermeFenetre()\nOuvreFenetre('FEN_A', 1)\n"
                       "AjouteChamp(16, Rect(250,20,400,100), 'ONG_A')\n" +
                       sGarde + "AjouteChamp(16, Rect(250,110,400,190), 'ONG_OUBLIE')\n" +
                       "AjouteChamp(34, Rect(410,20,560,100), 'TIR_A')\n" + sGarde +
                       "AjouteChamp(28, Rect(124,200,129,300), 'SEP_A')\n"
                       "AjouteChamp(7, Rect(133,200,233,300), 'LISTE_D')\n"
                       "AjouteChamp(111, Rect(250,200,600,400), 'TDB_A')\nTableauDeBord('FI_A')\n"
                       "Propriete('ATTCONFIGTDBPERSISTANTE', 1)\nGoFenetre()"),
              "");
    const auto clFenetre = [&]() -> CObjetVivant& {
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        return *CObjetVivant::pDepuis(pclDoc->pGetFenetre());
    };
    // In the order of the numbers: the pane of ONG_A, the pane of ONG_OUBLIE, the height of TIR_A,
    // the left edge of SEP_A, that of LISTE_D, and the horizontal position of the dashboard's
    // first widget. One text lets a failure show them side by side.
    const auto sEtat = [&] {
        const auto cl = [&](int i) -> const CObjetVivant& { return *clFenetre().tabGet(eListeVivante::CHAMPS)[i]; };
        return s8Bits(sFormate(u"%d %d %d %d %d %d", cl(2).nGetNumeroVolet(), cl(3).nGetNumeroVolet(),
                               int{cl(4).GetTaille().cy}, int{cl(5).GetRect().left}, int{cl(6).GetRect().left},
                               int{cl(7).tabGet(eListeVivante::WIDGETS)[0]->GetPosition().x}));
    };
    // Has to be switched on for the running dashboard before the last gesture below, which drags
    // its widget. It is set on the live control, so the description stays without it.
    clFenetre().tabGet(eListeVivante::CHAMPS)[7]->FixeReglage(REGLAGE_EDITIONWIDGETS, 1);
    const RECT rcMarges = clFenetre().pCastFenetreConst()->GetMargesCadre();
    // Start, height and end of five gestures: a click on the second header of either tab control,
    // a click on the drawer, the bar pulled by 20, and the widget pulled by 210. A click is the
    // case where start and end are the same.
    for (const auto& [x, y, xFin] :
         {std::tuple{330, 30, 330}, {330, 120, 330}, {500, 30, 500}, {126, 250, 146}, {290, 240, 500}})
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x + int{rcMarges.left},
                                           y + int{rcMarges.top}, xFin + int{rcMarges.left}, y + int{rcMarges.top}))),
                  "");
    // Both tab controls show their second pane, the drawer is folded from 80 to 50, the bar went
    // from 124 to 144, and the list beside it from 133 to 153.
    EXPECT_EQ(sEtat(), "1 1 50 144 153 4");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(sExecute("Touche('Esc')\nActiveDocument('FEN_A')\nGoFenetre()"), "");
        // Only the second number differs from the first run: ONG_OUBLIE is back on its first pane.
        // The second pass has to give the same, although nothing was touched in the run before it.
        EXPECT_EQ(sEtat(), "1 0 50 144 153 4");
    }
}

TEST_F(TestRuns, WhatIsHiddenForAWhileRunsAndStaysHiddenInTheEditor)
{
    EXPECT_EQ(sExecute("Selection('BTN_A')\nMenu(33094)\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    CAny clVisible;
    EXPECT_TRUE(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 0)->bLitPropriete(PROP_VISIBLE, clVisible));
    // The run makes its control from the description, where the button is still visible. That it
    // is hidden for a while belongs to the editor, which goes on answering 0 for the same property
    // after the run has started.
    EXPECT_EQ(clVisible.nVersEntier(), 1);
    EXPECT_EQ(pGet(u"BTN_A")->nLitProp(PROP_VISIBLE), 0);
}

TEST_F(TestRuns, WithoutAValueNumbersAndRangesShowNoSample)
{
    pGet(u"SAI_B")->bEcritProp(PROP_TYPESAISIE, 1);
    // The project of the fixture has no analysis, so this item cannot be found and the field has
    // no value to show.
    pGet(u"SAI_B")->bEcritProp(PROP_LIENOB, CAny(u"Employe.Responsable"));
    EXPECT_EQ(sExecute("AjouteChamp(72, Rect(20,100,220,124), 'RGS_C')\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    // The number field at index 1 is empty, while the range at index 2 falls back to 0. The
    // editor's samples would be misleading in a run, where they'd look like real values.
    for (const auto& [nChamp, pszValeur] : {std::pair{1, u""}, {2, u"0"}}) {
        CAny clValeur;
        pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, nChamp)->bLitPropriete(PROP_VALEUR, clValeur);
        EXPECT_EQ(clValeur.sVersTexte(), pszValeur);
    }
}

TEST_F(TestRuns, ButtonsAnswerTheMouseAndTreesAreEmpty)
{
    EXPECT_EQ(sExecute("AjouteChamp(19, Rect(250,20,450,200), 'ARBRE')\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, 2)->nNb(eListeVivante::ITEMS), 0);
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // Performs one gesture and answers how BTN_A is drawn afterwards, whichever place the gesture
    // had. A gesture elsewhere thus tells whether the button has let go of its state.
    const auto nEtatApres = [&](const char16_t* pszGeste, int x, int y) {
        EXPECT_EQ(
            sExecute(s8Bits(sFormate(u"Souris('%s',%d,%d)", pszGeste, x + int{rcMarges.left}, y + int{rcMarges.top}))),
            "");
        return clFenetre.pGet(eListeVivante::CHAMPS, 0)->nGetEtatDessin();
    };
    // Hovered is 1 and pressed 2; after the release the mouse is still over the button, so it is 1
    // again. The click has also given it the focus, which is why it goes on to 3 and not to 0 once
    // the mouse is away.
    EXPECT_EQ(nEtatApres(u"bouge", 40, 30), 1);
    EXPECT_EQ(nEtatApres(u"appuie", 40, 30), 2);
    EXPECT_EQ(nEtatApres(u"relache", 40, 30), 1);
    // A point far below the window. That the mouse has left is noticed a while later and not with
    // this move, hence the wait before the state is read.
    nEtatApres(u"bouge", 40, 3000);
    bureau::Travaille(200);
    EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, 0)->nGetEtatDessin(), 3) << "it has left the window";
    EXPECT_EQ(nEtatApres(u"bouge", 40, 150), 3);
    EXPECT_EQ(nEtatApres(u"appuie", 40, 70), 0); // another one takes it
}

TEST_F(TestRuns, OptionsOfTheMenuBarAnswerTheMouse)
{
    EXPECT_EQ(sExecute("Menu(33198)\nAjouteOptionMenu('_Menu', , 'B')\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    // To the second option and back again: each move must light up its option and darken the one
    // before. Both options are asked after each move, since one that stays lit would otherwise go
    // unnoticed.
    for (const int nOption : {0, 1, 0}) {
        RECT rc;
        ASSERT_TRUE(clFenetre.bGetRectZone(HTMENU, nOption, rc));
        // No margins are added here. The zones of the menu bar belong to the frame of the window
        // and are already given from its corner, unlike those of the controls.
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)", int{rc.left} + 3, int{rc.top} + 3))), "");
        for (const int i : {0, 1})
            EXPECT_EQ(clFenetre.pGetMenu()->pGet(eListeVivante::ITEMS, i)->nGetEtatDessin(), i == nOption);
    }
}

TEST_F(TestRuns, HeadersOfSpreadsheetsAndPicturesOfKnobsAnswerTheMouse)
{
    EXPECT_EQ(sExecute("CreeFenetre('FEN_C')\nAjouteChamp(114, Rect(20,20,320,200), 'TAB')\n"
                       "AjouteChamp(12, Rect(20,220,220,250), 'POT')\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    IObjetVivant &clTableur = *clFenetre.pGet(eListeVivante::CHAMPS, 0),
                 &clCurseur = *clFenetre.pGet(eListeVivante::CHAMPS, 1);
    // Red as the colour for a hovered header stands out from the default looks, so a single pixel
    // is enough to tell. pGetApparence hands over a reference that the caller owns; Adopte takes
    // it and releases it at the end of the statement.
    CTReference<IApparence>::Adopte(clTableur.pGetApparence())
        ->EcritAttribut(PARTIE_ENTETESURVOL, ATTRIBUT_COULEURFOND, 0, CAny(int{RGB(255, 0, 0)}));
    clCurseur.bEcritPropriete(PROP_IMAGE, CAny(u"curseur.png"));
    RECT rc;
    ASSERT_TRUE(clTableur.bGetRectZone(ZONE_TITRECOLONNE, 1, rc));
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // Moves the mouse and then reads one pixel of the second column's title. The two coordinates
    // differ on purpose: the gesture is in the view and needs the margins, the pixel is in the
    // drawing without the frame.
    const auto clApres = [&](int x, int y) { // the colour of that title
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)", x + int{rcMarges.left}, y + int{rcMarges.top}))),
                  "");
        COLORREF cl = 0;
        RegardeExecution([&](CDC& clDC) { cl = clDC.GetPixel(20 + rc.left + 3, 20 + rc.top + 3); });
        return cl;
    };
    // The control lies at 20,20, so 25 is five pixels inside the header. Moving on to the knob at
    // 100,240 must both free the header and mark the knob; one check alone would not show that the
    // hovering has passed over.
    EXPECT_EQ(clApres(25 + int{rc.left}, 25 + int{rc.top}), RGB(255, 0, 0));
    EXPECT_EQ(clCurseur.nGetEtatDessin(), 0);
    EXPECT_NE(clApres(100, 240), RGB(255, 0, 0));
    EXPECT_EQ(clCurseur.nGetEtatDessin(), 1);
}

TEST_F(TestRuns, OneSeesThroughWindowsAsTheirOpacitySays)
{
    // The colour of the work area in which the windows of the main window lie, and which shows
    // where a running window lets it through.
    const COLORREF clDerriere = GetSysColor(COLOR_APPWORKSPACE);
    for (const int nOpacite : {100, 0}) {
        pGetDoc()->pGetElementRacine()->bEcritProp(PROP_OPACITE, nOpacite);
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        const HWND hFenetre = pclDoc->pGetFenetre()->hGetFenetre();
        // Point 200,150 has no control, only the window's ground. Fully opaque it hides the work
        // area, at 0 it shows it. The pixel is read from the screen and not through
        // RegardeExecution, which would draw the window alone without anything behind it.
        EXPECT_EQ(bureau::nPixel(hFenetre, 200, 150) == clDerriere, nOpacite == 0);
        EXPECT_EQ(sExecute("Touche('Esc')"), "");
    }
}

TEST_F(TestRuns, OneSeesWhatLiesBehindAWindowThatIsCutOutAlongItsPicture)
{
    // Only the right half of the picture is painted, its left half stays transparent. Stretched
    // over the window it gives a left side that may be cut out and a right side that may not.
    Pose("p/f.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='2' height='1'><rect x='1' width='1' height='1' "
                    "fill='red'/></svg>");
    EXPECT_EQ(sExecute("ProprieteFenetre('IMAGEFOND', 'f.svg')"), "");
    for (const bool bDetoure : {false, true}) {
        pGetDoc()->pGetElementRacine()->bEcritProp(PROP_ATTDETOURE, bDetoure);
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        const HWND hFenetre = pclDoc->pGetFenetre()->hGetFenetre();
        // Near the left edge the work area appears only if the window is cut out along its
        // picture; without that the picture is just a background. Near the right edge the red of
        // the picture stands in both cases, so the window hasn't simply vanished.
        EXPECT_EQ(bureau::nPixel(hFenetre, 5, 150) == GetSysColor(COLOR_APPWORKSPACE), bDetoure);
        EXPECT_EQ(bureau::nPixel(hFenetre, int{pclDoc->pGetFenetre()->GetTaille().cx} - 10, 150), RGB(255, 0, 0));
        EXPECT_EQ(sExecute("Touche('Esc')"), "");
    }
}

TEST_F(TestRuns, AFieldLooksAsItsRuleForTheMouseSays)
{
    constexpr int CHAMP_SURVOLE = 1;
    // One rule with one condition and one effect: while the mouse is over the field, its
    // background is red. The rule is written into the edited field, and the run takes it over with
    // the description.
    pGet(u"SAI_B")->bEcritProp(
        PROP_ATTMISEENFORMECONDITIONNEL,
        clEcritMisesEnForme(
            {{{{false, CHAMP_SURVOLE}}, {{true, PROP_COULEURFOND, CAny(static_cast<int>(RGB(255, 0, 0)))}}}}));
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const RECT rcMarges = pclDoc->pGetFenetre()->GetMargesCadre();
    // Compares whole screenshots as bytes of their files instead of looking for a colour. It also
    // catches what else might change, and the two pictures at rest must be identical to the last
    // byte.
    const auto sApres = [&](int y) {
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)\nCapture('C:\\a.png')", 40 + int{rcMarges.left},
                                           y + int{rcMarges.top}))),
                  "");
        return sLit("a.png");
    };
    // Height 150 lies below both controls, so this is the window at rest. The same place is
    // visited once more after the field, because the rule must stop when the mouse leaves.
    const std::string sRepos = sApres(150);
    EXPECT_NE(sApres(70), sRepos);
    EXPECT_EQ(sApres(150), sRepos);
}

TEST_F(TestRuns, ControlsHaveTheirTipsBelowTheMouse)
{
    EXPECT_EQ(sExecute("Selection('BTN_A')\nPropriete('BULLE', 'Payer')\n"
                       "AjouteChamp(16, Rect(250,20,450,200), 'VOLETS')\nPropriete('BULLE', 'Tout')\n"
                       "Propriete('BULLE', 'Adresse', 'VOLETS,1')\nAjouteChamp(86, Rect(20,220,420,420), 'ORGA')\n"
                       "GoFenetre()"),
              "");
    const CView& clVue = *m_pclApplication->pGetVueActive();
    const IFenetreVivante& clFenetre = *static_cast<CDocExecution*>(clVue.GetDocument())->pGetFenetre();
    // Asks the view as the tooltip control would do. OnToolHitTest answers -1 where there is no
    // tip, which becomes an empty text here. It expects points of the view, so the point of the
    // running window is converted first.
    const auto sBulle = [&](POINT pt) {
        ::MapWindowPoints(clFenetre.hGetFenetre(), clVue.m_hWnd, &pt, 1);
        TOOLINFOW st{};
        return clVue.OnToolHitTest(pt, &st) == -1 ? std::u16string() : std::u16string(st.lpszText);
    };
    EXPECT_EQ(sBulle({40, 30}), u"Payer");
    EXPECT_EQ(sBulle({40, 70}), u"");
    constexpr int CHAMP_VIDE = 2;
    // A rule can supply the tip as well. It is set on the running field, which is empty and
    // therefore fulfils the condition at once; before that the same point had no tip.
    clFenetre.pGet(eListeVivante::CHAMPS, 1)
        ->FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                      clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, PROP_BULLE, CAny(u"A remplir")}}}}));
    EXPECT_EQ(sBulle({40, 70}), u"A remplir");
    const IObjetVivant& clVolets = *clFenetre.pGet(eListeVivante::CHAMPS, 2);
    // The first pane has no tip of its own and shows that of the whole control, the second one
    // shows its own. Both points lie five pixels inside the headers of a control at 250,20.
    for (const auto& [nVolet, psz] : {std::pair{0, u"Tout"}, {1, u"Adresse"}}) {
        RECT rc;
        ASSERT_TRUE(clVolets.bGetRectZone(ZONE_VOLET, nVolet, rc));
        EXPECT_EQ(sBulle({rc.left + 255, rc.top + 25}), psz);
    }
    IObjetVivant& clOrganigramme = *clFenetre.pGet(eListeVivante::CHAMPS, 3); // with records
    clOrganigramme.FixeReglage(REGLAGE_LIAISONBULLE, u"Employe.Fonction");
    // The items that the control came with are replaced by a single one with a known tip. It is
    // then safe to ask for the rectangle of item 0.
    clOrganigramme.Vide(eListeVivante::ITEMS);
    clOrganigramme.pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_BULLE, CAny(u"Directrice"));
    RECT rc;
    ASSERT_TRUE(clOrganigramme.bGetRectZone(ZONE_ITEM, 0, rc));
    // The control lies at 20,220. 25 is five pixels inside the item and has its tip; 15, below, is
    // five pixels to the left of it and has none, though both points belong to the same row.
    EXPECT_EQ(sBulle({rc.left + 25, rc.top + 225}), u"Directrice");
    EXPECT_EQ(sBulle({rc.left + 15, rc.top + 225}), u"");
}

TEST_F(TestRuns, AnimationsPlay)
{
    constexpr int CLIGNOTE[] = {0, 300}, DEUX_IMAGES[] = {0, 0, 0, 0, 50, 2, 1};
    CAny clAnimation;
    EXPECT_EQ(sExecute("AjouteChamp(8, Rect(250,60,350,160), 'IMG_A')"), "");
    // The parameters are a plain row of integers that the property keeps as bytes, hence the size
    // in bytes. The image and the label each get their own row, and PROP_ANIMATIONINITIAL makes it
    // play from the start of the run.
    clAnimation.FixeBuffer(DEUX_IMAGES, sizeof DEUX_IMAGES);
    pGet(u"IMG_A")->bEcritProp(PROP_ATTANIMPARAM, clAnimation);
    pGet(u"IMG_A")->bEcritProp(PROP_ANIMATIONINITIAL, 1);
    EXPECT_EQ(sExecute("AjouteChamp(3, Rect(250,20,450,50), 'LIB_A')\nPropriete('LIBELLE', 'Bouge')"), "");
    clAnimation.FixeBuffer(CLIGNOTE, sizeof CLIGNOTE);
    pGet(u"LIB_A")->bEcritProp(PROP_ATTANIMPARAM, clAnimation);
    pGet(u"LIB_A")->bEcritProp(PROP_ANIMATIONINITIAL, 1);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    const auto sImage = [&] {
        EXPECT_EQ(sExecute("Capture('C:\\a.png')"), "");
        return sLit("a.png");
    };
    const std::string sAvant = sImage();
    // Both pictures are taken in the same run with nothing but time between them, so the
    // difference can only come from the animations.
    bureau::Travaille(200);
    EXPECT_NE(sImage(), sAvant);
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const auto& clImage = *CObjetVivant::pDepuis(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 2));
    // The screenshots alone would pass if one of the two played. This looks at the image itself,
    // which has gone on to its next step, and the checks after it make sure that label text and
    // opacity keep the values of the description.
    EXPECT_EQ(clImage.nProp(PROP_ETAPEANIMATION), 1);
    EXPECT_EQ(clImage.nProp(PROP_OPACITE), 100) << "it is drawn with its own looks";
    const auto& clLibelle = *CObjetVivant::pDepuis(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 3));
    EXPECT_EQ(clLibelle.sProp(PROP_LIBELLE), u"Bouge");
    EXPECT_EQ(clLibelle.nProp(PROP_OPACITE), 100) << "its ground stays";
}

TEST_F(TestRuns, AnimatedFilesPlay)
{
    constexpr char ROUGEETBLEU[] = "GIF89a\1\0\1\0\x80\0\0\xFF\0\0\0\0\xFF"
                                   "\x21\xF9\4\0\5\0\0\0\x2C\0\0\0\0\1\0\1\0\0\2\2\x44\1\0"
                                   "\x21\xF9\4\0\5\0\0\0\x2C\0\0\0\0\1\0\1\0\0\2\2\x4C\1\0;";
    // The length is given because the data contains zero bytes, at which a conversion from a plain
    // pointer would stop. The 1 that is taken off is the zero that ends the literal.
    Pose("p/a.gif", std::string(ROUGEETBLEU, sizeof ROUGEETBLEU - 1));
    EXPECT_EQ(sExecute("AjouteChamp(8, Rect(250,20,290,90), 'IMG_A')\nPropriete('VALEURINITIALE', 'a.gif')"), "");
    constexpr int ETIREE = 3;
    // Stretched over the whole control, so that the point in its middle that is read below is sure
    // to lie on the picture.
    pGet(u"IMG_A")->bEcritProp(PROP_ATTOPTIONIMAGE, ETIREE);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    const HWND hFenetre =
        static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre()->hGetFenetre();
    std::set<COLORREF> tab;
    // Waits for the second colour instead of a fixed time: at most 50 rounds of 20 milliseconds,
    // so about one second, and no longer than needed. How long one picture stays is then of no
    // concern.
    for (int i = 0; i < 50 && tab.size() < 2; ++i) {
        bureau::Travaille(20);
        tab.insert(bureau::nPixel(hFenetre, 270, 55));
    }
    // Compares the set as a whole; the ground of the window or a mixture of the two colours would
    // be a member too many.
    EXPECT_EQ(tab, (std::set<COLORREF>{RGB(255, 0, 0), RGB(0, 0, 255)}));
}

TEST_F(TestRuns, AClickOnAPictureOfAGalleryEnlargesIt)
{
    constexpr char ROUGE[] = "GIF89a\1\0\1\0\x80\0\0\xFF\0\0\0\0\xFF\x2C\0\0\0\0\1\0\1\0\0\2\2\x44\1\0;";
    // A second project in a directory of its own. Its description names q.db as analysis, and the
    // script beside it has the table and its records; the picture that the record names lies in
    // the same directory.
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    Pose("q/q.sql", "CREATE TABLE C (P TEXT); INSERT INTO C VALUES ('a.gif');");
    Pose("q/a.gif", std::string(ROUGE, sizeof ROUGE - 1));
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(30,Rect(10,10,200,120),'ZR_G')\n"
                       "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','C')\n"
                       "Propriete('ATTMODEAFFICHAGEZR',2)\nPropriete('ATTPOPUPAUTODANSGALERIE',1)\n"
                       "AjouteChamp(8,Rect(14,14,60,60),'IMG_A',0,'ZR_G')\nPropriete('LIENOB','C.P')\n"
                       "SauveFenetre()\nGoFenetre()"),
              "");
    const IFenetreVivante& clFenetre =
        *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // The image starts at 14,14 inside the looper's first element, so 20,20 is a point on it.
    const int x = rcMarges.left + 20, y = rcMarges.top + 20;
    const SIZE taille = clFenetre.GetTailleClient();
    for (const auto& [sCommande, bRouge] :
         {std::pair(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y), true),
          {u"Touche('Esc')", false}})
    {
        // The click shows the picture enlarged, which covers the middle of the client area; the
        // small one in the corner doesn't reach that far. Escape takes it away again, and the
        // middle has the window's colour.
        EXPECT_EQ(sExecute(s8Bits(sCommande)), "");
        EXPECT_EQ(bureau::nPixel(clFenetre.hGetFenetre(), taille.cx / 2, taille.cy / 2) == RGB(255, 0, 0), bRouge);
    }
    // Escape also ends a run, as other tests show. Here it may close the enlarged picture alone,
    // so the window must still run.
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, WindowsComeAndGoAsTheirAnimationsSay)
{
    // Half a second for the animation, in hundredths, and 700 milliseconds as a wait that is
    // longer than that. If the duration is changed, the wait has to stay above it, and a quarter
    // of it below.
    constexpr int ZOOM = 1, CENTIEMES = 50, MILLISECONDES = 700;
    for (const int nId : {PROP_ATTANIMFENTYPEOPEN, PROP_ATTANIMFENTYPECLOSE})
        pGetDoc()->pGetElementRacine()->bEcritProp(nId, ZOOM);
    for (const int nId : {PROP_ATTANIMFENDUREEOPEN, PROP_ATTANIMFENDUREECLOSE})
        pGetDoc()->pGetElementRacine()->bEcritProp(nId, CENTIEMES);
    const auto sImage = [&] {
        EXPECT_EQ(sExecute("Capture('C:\\a.png')"), "");
        return sLit("a.png");
    };
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    // Taken right after the start, while the window is still growing. The second picture, after
    // the wait, is the window at rest; the comparison further down uses it as well.
    const std::string sArrive = sImage();
    bureau::Travaille(MILLISECONDES);
    const std::string sRepos = sImage();
    EXPECT_TRUE(sArrive != sRepos);
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    // The window is still there while it leaves: the run counts as going on until the animation
    // has ended. 175 milliseconds later the picture differs from the one at rest, and after
    // another 700 the run is over.
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
    bureau::Travaille(MILLISECONDES / 4);
    EXPECT_TRUE(sImage() != sRepos);
    bureau::Travaille(MILLISECONDES);
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, WhatOnlyCodeFillsIsEmpty)
{
    // Controls of several kinds without a source and without code. In the editor they may show
    // samples; in a run these would look like data.
    for (const char* pszType : {"30", "33", "37", "74", "86"}) {
        EXPECT_EQ(sExecute("AjouteChamp(" + std::string(pszType) + ", Rect(250,20,450,200), 'VIDE')\nGoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        const IObjetVivant& clVide = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 2);
        EXPECT_EQ(clVide.nNb(eListeVivante::ITEMS), 0) << pszType;
        constexpr LONG UNE_SERIE = 18;
        RECT rc{};
        clVide.bGetRectZone(ZONE_LEGENDE, -1, rc);
        // The legend of a chart is lower than a single series would make it. For the kinds that
        // have no legend bGetRectZone leaves rc empty, and its height of 0 passes as well.
        EXPECT_LT(rc.nHauteur(), UNE_SERIE) << pszType;
        EXPECT_EQ(sExecute("Touche('Esc')\nSelection('VIDE')\nTouche('Delete')"), "");
    }
}

// The editor also shows the signs with which people turn the others on.
TEST_F(TestRuns, TitlesOfColumnsHaveOnlyTheSignsThatTheyUse)
{
    EXPECT_EQ(sExecute("AjouteChamp(9, Rect(250,20,550,200), 'TABLE_A')"), "");
    // Tells whether the first column has the sign for searching in its title. It takes a window as
    // parameter because the same question goes to the editor's window and to the one that runs.
    const auto bLoupe = [](const IFenetreVivante& clFenetre) {
        RECT rc;
        return clFenetre.pGet(eListeVivante::CHAMPS, 2)->bGetRectZone(ZONE_LOUPE, 0, rc);
    };
    const auto bLoupeEditee = [&] { return bLoupe(*pGetDoc()->pGetElementRacine()->pGetFenetreVivante()); };
    EXPECT_TRUE(bLoupeEditee());
    // Narrower and with the sign for sorting, the title has less room. The editor then leaves out
    // the sign for searching.
    EXPECT_EQ(sExecute("Selection('COL_COLONNE1')\nPropriete('Largeur', 80)\nPropriete('Triable', 1)"), "");
    EXPECT_FALSE(bLoupeEditee()) << "they give way to the title";
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    // In the run it is missing for a different reason than in the narrow column of the editor: the
    // description never switched the search on.
    EXPECT_FALSE(bLoupe(*static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre()));
}

// A control keeps its side of a splitter that passes over it, or that pushes it out of the window.
TEST_F(TestRuns, SplittersBringBackWhatTheyMoved)
{
    EXPECT_EQ(sExecute("AjouteChamp(3, Rect(20,100,100,120), 'LIB_HAUT')\n"
                       "AjouteChamp(28, Rect(0,200,600,205), 'SEP_A')\nPropriete('VERTICAL', 0)\n"
                       "AjouteChamp(3, Rect(20,380,100,400), 'LIB_BAS')\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // Each drag begins where the last one ended, two pixels below the top of the bar: from 202
    // down to 402, up to 22 and back to 202. On the way the bar passes LIB_BAS and LIB_HAUT, so
    // both are pushed out of their places once.
    for (const auto& [y, yFin] : {std::pair{202, 402}, {402, 22}, {22, 202}})
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',300,%d)\nSouris('bouge',300,%d)\nSouris('relache',300,%d)",
                                           y + int{rcMarges.top}, yFin + int{rcMarges.top}, yFin + int{rcMarges.top}))),
                  "");
    std::map<std::u16string, LONG> tabPlaces;
    for (int i = 0; i < clFenetre.nNb(eListeVivante::CHAMPS); ++i) {
        const IObjetVivant& cl = *clFenetre.pGet(eListeVivante::CHAMPS, i);
        tabPlaces[cl.sGetNom().sGetChaine()] = cl.GetPosition().y;
    }
    // The bar ends where it began, so the three positions must be the ones of the description:
    // 100, 200 and 380. If a control had changed sides when the bar passed over it, it would have
    // kept part of a movement.
    EXPECT_EQ(tabPlaces[u"LIB_HAUT"], 100);
    EXPECT_EQ(tabPlaces[u"SEP_A"], 200);
    EXPECT_EQ(tabPlaces[u"LIB_BAS"], 380);
}

// Using a window isn't changing it: nothing of this is offered to the editor.
TEST_F(TestRuns, DrawersSplittersAndPanelsFollowTheMouse)
{
    // The layout prepares the cases below. BTN_C lies under the drawer and within its width,
    // BTN_LARGE juts out on both sides, and BTN_DESSOUS lies under that one. The bar has a list on
    // either side with a gap of four pixels and may not go below 90.
    EXPECT_EQ(sExecute("AjouteChamp(34, Rect(250,20,450,140), 'TIR_A')\n"
                       "AjouteChamp(4, Rect(260,150,340,174), 'BTN_C')\n"
                       "AjouteChamp(4, Rect(240,176,460,196), 'BTN_LARGE')\n"
                       "AjouteChamp(4, Rect(255,200,295,220), 'BTN_DESSOUS')\n"
                       "AjouteChamp(7, Rect(20,200,120,300), 'LISTE_G')\n"
                       "Propriete('AUTOEXTENSION', 2)\nPropriete('TAUXANCRAGEHAUTEUR', 1000)\n"
                       "AjouteChamp(28, Rect(124,200,129,300), 'SEP_A')\nPropriete('BORNEMIN', 90)\n"
                       "Propriete('ATTSAUVEPOSSPLITER', 0)\n"
                       "AjouteChamp(7, Rect(133,200,233,300), 'LISTE_D')\n"
                       "AjouteChamp(131, Rect(300,200,500,400), 'PADO_A')\nSauveFenetre()\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    // Looks a running control up by its name, as the order in the list changes when a control is
    // brought to the front. The name has to exist in the window.
    const auto clGet = [&](std::u16string_view sNom) -> const IObjetVivant& {
        int i = 0;
        while (clFenetre.pGet(eListeVivante::CHAMPS, i)->sGetNom().sGetChaine() != sNom) ++i;
        return *clFenetre.pGet(eListeVivante::CHAMPS, i);
    };
    RECT rcPlier;
    const IObjetVivant& clPanneau = clGet(u"PADO_A");
    const auto [xPanneau, yPanneau] = clPanneau.GetPosition();
    ASSERT_TRUE(clPanneau.bGetRectZone(ZONE_BOUTON, BOUTONPANNEAU_REPLIER, rcPlier));
    const int xPlier = xPanneau + rcPlier.left + 2, yPlier = yPanneau + rcPlier.top + 2;
    // A folded panel keeps just its title, so its lower edge is expected one title's height below
    // its upper one.
    const int yPlie = yPanneau + clPanneau.nReglage(PROP_HAUTEURTITRE);
    // The rows are one course of events, and each begins with what the one before has left.
    // Folding the drawer takes 70 from its height, so BTN_C goes from 150 to 80, while BTN_DESSOUS
    // stays at 200 beneath the wide button. The second click undoes that. The bar moves by 20 and
    // both lists follow; pulled to 900 it stops at 208, where LISTE_D still has 16 pixels.
    const struct
    {
        int x, y, xFin;
        // Expected rectangles by name, for the controls that the step concerns. In the step that
        // pulls the bar to 10 it stops at 90, its least position, and LISTE_G ends at 86: the gap
        // of four pixels is kept.
        std::vector<std::pair<const char16_t*, RECT>> tabApres;
    } s_tab[] = {
        {440,
         64,
         440,
         {{u"TIR_A", {250, 20, 450, 70}}, {u"BTN_C", {260, 80, 340, 104}}, {u"BTN_DESSOUS", {255, 200, 295, 220}}}},
        {440, 64, 440, {{u"TIR_A", {250, 20, 450, 140}}, {u"BTN_C", {260, 150, 340, 174}}}},
        {126,
         250,
         146,
         {{u"LISTE_G", {20, 200, 140, 300}}, {u"SEP_A", {144, 200, 149, 300}}, {u"LISTE_D", {153, 200, 233, 300}}}},
        {146, 250, 900, {{u"SEP_A", {208, 200, 213, 300}}, {u"LISTE_D", {217, 200, 233, 300}}}},
        {210, 250, 10, {{u"LISTE_G", {20, 200, 86, 300}}, {u"SEP_A", {90, 200, 95, 300}}}}, // its least position
        {xPlier, yPlier, xPlier, {{u"PADO_A", {xPanneau, yPanneau, xPanneau + 200, yPlie}}}},
        {xPlier, yPlier, xPlier, {{u"PADO_A", {xPanneau, yPanneau, xPanneau + 200, yPanneau + 200}}}},
    };
    const RECT rcMarges = clFenetre.GetMargesCadre();
    for (const auto& st : s_tab) {
        const int y = st.y + int{rcMarges.top};
        // A click goes through the same three steps as a drag, with a move that doesn't move, so
        // the table needs no second kind of row.
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d)",
                                           st.x + int{rcMarges.left}, y, st.xFin + int{rcMarges.left}, y,
                                           st.xFin + int{rcMarges.left}, y))),
                  "");
        for (const auto& [pszNom, rc] : st.tabApres) {
            const IObjetVivant& cl = clGet(pszNom);
            const POINT pt = cl.GetPosition();
            EXPECT_EQ((RECT{pt.x, pt.y, pt.x + cl.GetTaille().cx, pt.y + cl.GetTaille().cy}), rc)
                << s8Bits(pszNom) << " after " << st.x << "," << st.y;
        }
    }
    EXPECT_EQ(sExecute("Menu(57602)"), "");
    // Seven gestures later there is still no file of changes and the document isn't modified.
    // Closing the run has also asked nothing, for no answer was prepared.
    EXPECT_FALSE(std::filesystem::exists(m_sDossier + "/p/FEN_A.kxmodif"));
    EXPECT_FALSE(pGetDoc()->IsModified());
}

TEST_F(TestRuns, MenusOpenFoldedDrawersLeaveNoGapAndDockedPanelsMakeRoom)
{
    // Two conditions of the start are set here: the drawer begins folded by its initial value 0,
    // and the menu option Aide is hidden. The panel is created before BTN_C, so it isn't the last
    // control of the window yet.
    ASSERT_EQ(sExecute("Menu(33198)\nAjouteOptionMenu('_Menu', , '&Edition')\n"
                       "AjouteOptionMenu('OPT_Edition', , 'Copier')\n"
                       "AjouteOptionMenu('_Menu', , 'Aide')\nPropriete('VISIBLEINITIAL', 0, 'OPT_Aide')\n"
                       "AjouteChamp(34, Rect(250,20,450,140), 'TIR_A')\nPropriete('VALEURINITIALE', 0)\n"
                       "AjouteChamp(131, Rect(300,200,500,400), 'PADO_A')\n"
                       "AjouteChamp(4, Rect(260,150,340,174), 'BTN_C')\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    const auto ptDe = [&](std::u16string_view sNom) {
        int i = 0;
        while (clFenetre.pGet(eListeVivante::CHAMPS, i)->sGetNom().sGetChaine() != sNom) ++i;
        return clFenetre.pGet(eListeVivante::CHAMPS, i)->GetPosition();
    };
    // The description has the button at 150. The drawer is folded from 120 to 50 at the start, and
    // the button comes up by these 70 pixels to 80, without anyone having clicked.
    EXPECT_EQ(ptDe(u"BTN_C"), (POINT{260, 80}));
    RECT rcEdition;
    EXPECT_FALSE(clFenetre.bGetRectZone(HTMENU, 2, rcEdition)) << "hidden";
    ASSERT_TRUE(clFenetre.bGetRectZone(HTMENU, 1, rcEdition));
    // The answers are prepared first, one for the menu that the click unfolds and one for the menu
    // of the letter. The zones of the menu bar count from the corner of the frame, so no margins
    // are added.
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Repond('menu', 1)\nSouris('appuie',%d,%d)\nRepond('menu', 1)\nTouche('Alt+E')",
                                       int{rcEdition.left} + 2, int{rcEdition.top} + 2))),
              "");
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // Three pixels inside the client area, and eight below the top of the panel at 200, which is
    // on its title. x + 320 takes hold of the panel at 323, and x - 60 lets go of it beyond the
    // left edge of the window.
    const int x = rcMarges.left + 3, y = rcMarges.top + 208;
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d)",
                                       x + 320, y, x - 60, y, x - 60, y))),
              "");
    // Dropped at the left edge, the panel docks there from the top corner. The rest of the window
    // goes aside by its width of 200, so BTN_A is found at 220 instead of 20, at the same height.
    EXPECT_EQ(ptDe(u"PADO_A"), POINT{});
    EXPECT_EQ(ptDe(u"BTN_A"), (POINT{220, 20}));
    for (const int nPlus : {40, -40}) { // its edge
        // The right edge of the docked panel, two pixels inside: at 198 while it is 200 wide, at
        // 238 after it was pulled to 240. BTN_A follows both ways, to 260 and back to 220.
        const int xBord = rcMarges.left + (nPlus > 0 ? 198 : 238);
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d)",
                                           xBord, y, xBord + nPlus, y, xBord + nPlus, y))),
                  "");
        EXPECT_EQ(ptDe(u"BTN_A").x, nPlus > 0 ? 260 : 220);
    }
    // Takes the docked panel by its title, which is now at the top of the window, and drops it far
    // to the right. It leaves the edge and floats, and the room that it had taken is given back.
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d)",
                                       x + 50, y - 200, x + 700, y, x + 700, y))),
              "");
    EXPECT_LE(ptDe(u"PADO_A").x + 200, clFenetre.GetRectClient().nLargeur()) << "inside the window, which shrinks";
    // Controls are drawn in the order of the list, so the last one lies in front. The panel was
    // created before BTN_C and has therefore been moved to the end.
    EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, clFenetre.nNb(eListeVivante::CHAMPS) - 1)->sGetNom(), u"PADO_A")
        << "in the midst of the window it lies in front";
}

TEST_F(TestRuns, ShortcutsChooseOptionsOfTheMenu)
{
    // The option that is to be chosen lies in the submenu of Edition and not in the bar. Its
    // shortcut has to work while that menu is closed.
    ASSERT_EQ(sExecute("Menu(33198)\nAjouteOptionMenu('_Menu', , '&Edition')\n"
                       "AjouteOptionMenu('OPT_Edition', , 'Finir')"),
              "");
    pGet(u"OPT_Finir")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"OPT_Finir")->bEcritProp(PROP_ATTLETTREAPPEL, RACCOURCI_CTRL | 'L');
    // The letter by itself is no shortcut. The window still runs after it, which also shows that
    // the option isn't chosen merely because its letter was typed.
    EXPECT_EQ(sExecute("GoFenetre()\nTouche('L')"), "");
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
    EXPECT_EQ(sExecute("Touche('Ctrl+L')"), "");
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, KeysRunTheButtonsInSight)
{
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"BTN_A")->bEcritProp(PROP_LIBELLE, CAny(u"&Finir"));
    // Makes the button the one that Enter presses; the ampersand in its label gives it Alt+F.
    pGet(u"BTN_A")->bEcritProp(PROP_ATTTYPEBOUTON, 1);
    // Three runs, each ended by another key. The bare letter is tried first in each of them and
    // must leave the window running, in the last run as well, where the shortcut is Ctrl with that
    // letter.
    for (const char* pszTouche : {"Alt+F", "Enter", "Ctrl+L"}) {
        EXPECT_EQ(sExecute("GoFenetre()\nTouche('L')"), "");
        EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << pszTouche;
        EXPECT_EQ(sExecute("Touche('" + std::string(pszTouche) + "')"), "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << pszTouche;
        // Set at the end of a pass and therefore there from the second run on: the first one runs
        // without the shortcut, the third one needs it. Enter, in the second, has to work beside
        // it.
        pGet(u"BTN_A")->bEcritProp(PROP_ATTLETTREAPPEL, RACCOURCI_CTRL | 'L');
    }
}

TEST_F(TestRuns, KeysAndClicksReachTheControlsAsTheirDescriptionsSay)
{
    ASSERT_EQ(sExecute("AjouteChamp(4, Rect(20,100,120,128), 'BTN_C')"), "");
    // Takes the third button out of the order of the Tab key. BTN_A closes the window, so a run
    // that has ended is the proof that a gesture reached it.
    pGet(u"BTN_C")->bEcritProp(PROP_ATTTABSTOP, 0);
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"SAI_B")->bEcritProp(PROP_LIBELLE, CAny(u"V&ille"));
    // A double click or a right click on the field presses the button that the property names,
    // although the mouse is nowhere near it.
    for (const int nId : {PROP_DOUBLECLIC, PROP_CLICDROIT}) pGet(u"SAI_B")->bEcritProp(nId, CAny(u"BTN_A"));
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    // 200,72 lies in SAI_B, near its right end. The leading comma lets the text be put behind the
    // name of a gesture.
    const std::string sPoint = s8Bits(sFormate(u", %d, %d", int{rcMarges.left} + 200, int{rcMarges.top} + 72));
    for (const std::string& sGeste :
         {std::string("Touche('Tab')\nTouche('Space')"),
          std::string(
              "Touche('Tab')\nTouche('Tab')\nTouche('Tab')\nTouche('Enter')"), // past the one that isn't reached
          std::string("Touche('Alt+I')\nTouche('Shift+Tab')\nTouche('Space')"), "Souris('double'" + sPoint + ")",
          "Souris('appuie'" + sPoint + ", 'Droite')\nSouris('relache'" + sPoint + ", 'Droite')"})
    {
        EXPECT_EQ(sExecute("GoFenetre()\n" + sGeste), "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << sGeste;
    }
    pGet(u"SAI_B")->bEcritProp(PROP_ATTTEXTEFENAIDE, CAny(u"Sans le code postal"));
    pGet(u"SAI_B")->bEcritProp(PROP_ATTLETTREAPPEL, RACCOURCI_CTRL | 'L');
    // The letter and the shortcut both have to set the focus to the field, and F1 then shows the
    // field's own help text. The prepared answer expects exactly that text, so a wrong focus would
    // show.
    for (const std::string sTouche : {"Alt+I", "Ctrl+L"})
        EXPECT_EQ(sExecute("GoFenetre()\nTouche('" + sTouche +
                           "')\nRepond('ok', 'Sans le code postal')\nTouche('F1')\nTouche('Esc')"),
                  "");
    constexpr int CHAMP_VIDE = 2, GRISE = 4;
    // The empty field fulfils the rule, which hides it in one pass and greys it in the other. The
    // second Tab then passes it and BTN_C and is back at BTN_A, which Space presses. If the field
    // were still reached, the window would go on running.
    for (const auto& [nId, nValeur] : {std::pair{PROP_VISIBLE, 0}, {PROP_ETAT, GRISE}}) {
        pGet(u"SAI_B")->bEcritProp(PROP_ATTMISEENFORMECONDITIONNEL,
                                   clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, nId, CAny(nValeur)}}}}));
        EXPECT_EQ(sExecute("GoFenetre()\nTouche('Tab')\nTouche('Tab')\nTouche('Space')"), "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << "past a field that its rule takes away";
    }
}

TEST_F(TestRuns, WindowsPressTheButtonThatTheyNameOnceItsTimeIsOver)
{
    // Longer than the single second that the window waits. Before that time the run has to be
    // still on, which is checked right after the start.
    constexpr int MILLISECONDES = 1500;
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    CEBase& clFenetre = *pGetDoc()->pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTBTNVALIDEAUTO, u"BTN_A");
    clFenetre.bEcritProp(PROP_ATTVALIDEAUTO, 1);
    clFenetre.bEcritProp(PROP_ATTLIBVALIDEAUTO, 1);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    // The remaining time is written into the button while the window runs. Such a change comes
    // from the program and must not be recorded as one that the user made.
    EXPECT_TRUE(pclDoc->pGetEdition()->tabGetModifs().empty()) << "the time in its caption is no change";
    bureau::Travaille(MILLISECONDES);
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, ARightClickOffersTheMenuThatTheControlHas)
{
    pGetDoc()->bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A"), nullptr);
    // The menu was just added and is the first element of that list; its first option gets the
    // action that closes the window, so a closed window shows that the option was chosen.
    CEBase& clOption = *pGetDoc()->pGetElementRacine()->pGetElementListe(0)->pGetEnfantBase(0);
    clOption.bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"BTN_A")->bEcritProp(PROP_ATTMENUCONTEXTUEL, CAny(u"MENU_A"));
    EXPECT_EQ(CProprieteModifieur::tabNomsMenus(), std::vector<CXYString>{u"MENU_A"}) << "without its options";
    // The same menu also hangs on the arrow of the button. The first part of the loop reaches it
    // by a right click, the second part by a click on the button itself.
    pGet(u"BTN_A")->bEcritProp(PROP_ATTMENUPOPUPFLECHE, CAny(u"MENU_A"));
    pGet(u"BTN_A")->bEcritProp(PROP_ATTMODEBOUTONFLECHE, 1);
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    const POINT pt{rcMarges.left + 70, rcMarges.top + 34};
    // In the second pass the button is moved into an internal window first and has to find its
    // menu from there. The point of the click stays the same, as the button keeps its place on the
    // screen.
    for (const std::string sInterne : {"", "Selection('BTN_A')\nMenu(34642)\n"}) { // the menu goes there, too
        SCOPED_TRACE(sInterne);
        ASSERT_EQ(sExecute("OuvreFenetre('FEN_A', 1)\n" + sInterne + "SauveFenetre()\nGoFenetre()"), "");
        auto* pclVue = static_cast<CVueTest*>(m_pclApplication->pGetVueActive());
        // OnContextMenu gets its point in coordinates of the screen, as with the message
        // WM_CONTEXTMENU, whereas pt counts from the corner of the view.
        POINT ptEcran = pt;
        pclVue->ClientToScreen(&ptEcran);
        // In the menu of a run the options of the control's own menu are numbered from behind
        // AVANT_OPTIONS, so this is its first one. The answer has to be there before the menu
        // opens, because the call returns only when a choice is made.
        bureau::RepondMenu(CEditionExecution::AVANT_OPTIONS + 1);
        pclVue->OnContextMenu(pclVue, ptEcran);
        bureau::Travaille();
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
        // The menu of the arrow holds nothing but the options, hence the plain 1 for the same
        // option. The window was closed by the first part and is started once more.
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"GoFenetre()\nRepond('menu', 1)\n"
                                           u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)",
                                           int{pt.x}, int{pt.y}, int{pt.x}, int{pt.y}))),
                  "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << "its arrow unfolds it";
    }
}

TEST_F(TestRuns, TheMenuOfARunSpeaksTheLanguageOfItsWindow)
{
    constexpr int AMERICAIN = 4;
    // The project itself is French. The window gets a second language and is shown in it, and what
    // the menu of the run creates has to follow the window.
    ASSERT_TRUE(pGetDoc()->pGetObjetFenetre()->bAjouteLangue(AMERICAIN));
    pGetDoc()->bSynchroniseLangues();
    pGetDoc()->FixeLangueCourante(AMERICAIN);
    EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()\nRepond('menu', 104)\n"
                       "Souris('appuie', 70, 66, 'Droite')\nSouris('relache', 70, 66, 'Droite')"),
              "");
    const auto& clDoc = *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *clDoc.pGetFenetre();
    // The chosen entry of the menu has added a control, which stands at the end of the list. Its
    // default label tells in which language it was made: "Button" and no French word.
    const IObjetVivant* pclNouveau = clFenetre.pGet(eListeVivante::CHAMPS, clFenetre.nGetNbEnfants() - 1);
    EXPECT_EQ(CObjetVivant::pDepuis(pclNouveau)->sProp(PROP_LIBELLE), u"Button");
}

TEST_F(TestRuns, TheMessageBarShowsTheMessageOfTheControlBelowTheMouseOrWithTheFocus)
{
    pGet(u"BTN_A")->bEcritProp(PROP_MESSAGE, CAny(u"Enregistre la fiche"));
    EXPECT_EQ(sExecute("ProprieteFenetre(123, 1)\nSauveFenetre()\nGoFenetre()"), "");
    const auto& clDoc = *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const RECT rcMarges = clDoc.pGetFenetre()->GetMargesCadre();
    // The message stands in the first cell of the bar, and the lambda below reads it anew at each
    // call, so that it always tells the present state.
    const IObjetVivant* pclCase = clDoc.pGetFenetre()->pGetBarreMessage()->pGet(eListeVivante::ITEMS, 0);
    ASSERT_TRUE(pclCase);
    const auto sMessage = [&] { return CObjetVivant::pDepuis(pclCase)->sProp(PROP_VALEURINITIALE); };
    // 70 lies on the button, 1 beside it at the same height. The message has to go again when the
    // mouse leaves, not just appear.
    for (const auto& [x, psz] : {std::pair{70, u"Enregistre la fiche"}, {1, u""}}) {
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)", rcMarges.left + x, rcMarges.top + 34))), "");
        EXPECT_EQ(sMessage(), psz);
    }

    // An option of a menu, until that closes
    MENUITEMINFOW st{};
    st.fMask = MIIM_ID | MIIM_DATA;
    st.wID = 1;
    // The options of a menu carry their live object as data, from which the view takes the
    // message. The button stands in for an option here, as it already has one.
    st.dwItemData =
        reinterpret_cast<ULONG_PTR>(CObjetVivant::pDepuis(clDoc.pGetFenetre()->pGet(eListeVivante::CHAMPS, 0)));
    const HMENU hMenu = CreatePopupMenu();
    InsertMenuItemW(hMenu, 0, TRUE, &st);
    m_pclApplication->pGetVueActive()->SendMessage(WM_MENUSELECT, 1, reinterpret_cast<LPARAM>(hMenu));
    EXPECT_EQ(sMessage(), u"Enregistre la fiche");
    // Windows reports a closed menu in this form: all flags set in the upper word and no menu
    // handle.
    m_pclApplication->pGetVueActive()->SendMessage(WM_MENUSELECT, MAKEWPARAM(0, 0xFFFF), 0);
    EXPECT_EQ(sMessage(), u"");
    DestroyMenu(hMenu);

    // Goes on with Tab until a message shows, so the test doesn't depend on how many stops come
    // before the button. Nine attempts keep it from running for ever if none comes; the mouse is
    // still beside the button, so the message is due to the focus.
    for (int i = 0; i < 9 && sMessage().bEstVide(); ++i) EXPECT_EQ(sExecute("Touche(\"Tab\")"), "");
    EXPECT_EQ(sMessage(), u"Enregistre la fiche");
}

TEST_F(TestRuns, TheWindowsOwnButtonAndEscapeEndThem)
{
    RECT rc;
    // The button with which the window itself is closed belongs to its frame. Its zone counts from
    // the corner of the frame, so the point needs no margins, and five pixels lead inside it.
    ASSERT_TRUE(pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->bGetRectZone(HTCLOSE, -1, rc));
    const std::string sFermeture = s8Bits(sFormate(u"Souris('appuie',%d,%d)", int{rc.left} + 5, int{rc.top} + 5));
    for (const std::string& s : {sFermeture, std::string("Touche('Esc')")}) {
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
        EXPECT_EQ(sExecute(s), "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << s;
    }
}

TEST_F(TestRuns, TheirUsersSizeThemAndAnchoredControlsFollow)
{
    constexpr int DEPLACE = 60;
    EXPECT_EQ(sExecute("Propriete('AUTOEXTENSION', 4, 'BTN_A')\nSauveFenetre()\nGoFenetre()"), "");
    const IFenetreVivante& clFenetre =
        *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    const auto [cx, cy] = clFenetre.GetTaille();
    // The last column of pixels on the right at half height: the border that changes the width
    // alone.
    const int x = cx - 1, y = cy / 2;
    const auto xBouton = [&] { return clFenetre.pGet(eListeVivante::CHAMPS, 0)->GetPosition().x; };
    const auto Tire = [&](int dx) {
        return s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d)", x, y, x + dx,
                               y, x + dx, y));
    };
    EXPECT_EQ(sExecute(Tire(DEPLACE)), "");
    EXPECT_EQ(clFenetre.GetTaille(), (SIZE{cx + DEPLACE, cy}));
    // The button is anchored to the right by its property and moves by the same 60 pixels. Its
    // place is read from the running control; the edited one stays at 20.
    EXPECT_EQ(xBouton(), 20 + DEPLACE);
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)", x + DEPLACE, y))), "");
    ::ReleaseCapture(); // as when another program takes the mouse
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)", x + 2 * DEPLACE, y))), "");
    // The capture was lost in the midst of a second drag. A move that comes after it must no
    // longer size the window, although no release was ever sent, so it keeps the size of the first
    // drag.
    EXPECT_EQ(clFenetre.GetTaille(), (SIZE{cx + DEPLACE, cy}));
    const CWnd& clCadre = *m_pclApplication->pGetVueActive()->GetParentFrame();
    RECT rc, rcAvant, rcCadre, rcZone;
    clCadre.GetWindowRect(&rcAvant);
    // The same button enlarges the window and brings it back, and it moves with the corner, so its
    // place is asked for at each call. The rectangle of the frame afterwards is left in rcCadre
    // for the checks.
    const auto Agrandit = [&] { // or back
        ASSERT_TRUE(clFenetre.bGetRectZone(HTMAXBUTTON, -1, rc));
        const int xBoite = rc.left + 5, yBoite = rc.top + 5;
        EXPECT_EQ(sExecute(s8Bits(
                      sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", xBoite, yBoite, xBoite, yBoite))),
                  "");
        clCadre.GetWindowRect(&rcCadre);
    };
    Agrandit();
    clCadre.GetParent()->GetClientRect(&rcZone);
    m_pclApplication->pGetVueActive()->GetClientRect(&rc);
    EXPECT_EQ(rcCadre.GetTaille(), rcZone.GetTaille()) << "it fills the work area";
    // Not just the frame around it grows: the running window takes the whole client area of its
    // view, so that no empty strip is left.
    EXPECT_EQ(clFenetre.GetTaille(), rc.GetTaille());
    Agrandit();
    // Place and size are those from before the enlargement, which includes the 60 pixels of the
    // first drag. Neither this nor the sizing counts as a change of the window, as the missing
    // file shows.
    EXPECT_EQ(rcCadre, rcAvant);
    EXPECT_EQ(sExecute("Menu(57602)"), "");
    EXPECT_FALSE(std::filesystem::exists(m_sDossier + "/p/FEN_A.kxmodif"));

    // What is moved there goes as far in the edited window, which has kept its size.
    EXPECT_EQ(sExecute("GoFenetre()\n" + Tire(DEPLACE) +
                       "\nSouris('appuie',130,70)\nSouris('bouge',140,70)\nSouris('relache',140,70)\n"
                       "Repond('ok', 'reportées')\nMenu(57602)"),
              "");
    // In the widened run the button was at 80 and was moved to 90. What is taken over is the way
    // of 10 pixels and not the place, so the edited button goes from 20 to 30.
    EXPECT_EQ(sRect(u"BTN_A"), "30,20,130,48");
}

TEST_F(TestRuns, MaximisedOnesFillTheirViewFromTheStart)
{
    // The mode is stored in the description, so the window is enlarged without a click on its
    // button. The view is already as large as the work area when it is measured, and the window
    // has to fill all of it.
    pGetDoc()->pGetElementRacine()->bEcritProp(PROP_ATTMODEOUVREDESKTOP, OUVERTURE_MAXIMISEE);
    EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
    auto* pclVue = m_pclApplication->pGetVueActive();
    RECT rc;
    pclVue->GetClientRect(&rc);
    EXPECT_EQ(static_cast<CDocExecution*>(pclVue->GetDocument())->pGetFenetre()->GetTaille(),
              (SIZE{rc.right, rc.bottom}));
}

TEST_F(TestRuns, TheyOpenWhereTheirWindowSays)
{
    EXPECT_EQ(sExecute("ChangeTailleFenetre(Size(200,120), 0)"), "");
    // Starts the window with the given mode and place and answers where its frame lies. For the
    // centred mode it answers the distance from the middle instead, so the expectation needs no
    // size of the screen or of the frame.
    const auto GetPlace = [&](int nMode, POINT pt) {
        CEBase& clFenetre = *pGetDoc()->pGetElementRacine();
        for (const auto& [nId, n] : {std::pair(PROP_ATTMODEOUVREDESKTOP, nMode), std::pair(PROP_XINITIAL, pt.x),
                                     std::pair(PROP_YINITIAL, pt.y)})
            clFenetre.bEcritProp(nId, n);
        EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
        CFrameWnd& clCadre = *m_pclApplication->pGetVueActive()->GetParentFrame();
        RECT rc, rcZone;
        clCadre.GetWindowRect(&rc);
        clCadre.GetParent()->GetClientRect(&rcZone);
        // GetWindowRect answers in coordinates of the screen; the place of a window in the work
        // area counts from the corner of its parent.
        clCadre.GetParent()->ScreenToClient(&rc);
        // The room on the right minus the room on the left, and the same for below and above. It
        // is 0 for a centred frame; halving it with integers also lets a single odd pixel pass as
        // 0.
        const POINT ptCentre{rcZone.right - rc.left - rc.right, rcZone.bottom - rc.top - rc.bottom};
        EXPECT_EQ(sExecute("Touche('Esc')"), "");
        return nMode == OUVERTURE_ECRAN ? POINT{rc.left, rc.top} : POINT{ptCentre.x / 2, ptCentre.y / 2};
    };
    EXPECT_EQ(GetPlace(OUVERTURE_ECRAN, {40, 60}), (POINT{40, 60}));
    // The place of 40,60 is still in the description but no longer counts once the window is to be
    // centred.
    EXPECT_EQ(GetPlace(OUVERTURE_CENTREECRAN, {40, 60}), POINT{});
}

TEST_F(TestRuns, TheGripSizesThemAndAnchoredColumnsFollow)
{
    for (const auto& [nId, n] : {std::pair(PROP_ATTGRIP, 1), std::pair(PROP_HAUTEURINITIALE, 300)})
        pGetDoc()->pGetElementRacine()->bEcritProp(nId, n);
    EXPECT_EQ(sExecute("AjouteChamp(9, Rect(250,20,550,200), 'TABLE_A')\nPropriete('AUTOEXTENSION', 8, 'TABLE_A')\n"
                       "Propriete('ATTCOLONNEVARIABLE', 1, 'TABLE_A')\nGoFenetre()"),
              "");
    const IFenetreVivante& clFenetre =
        *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    const IObjetVivant& clColonne = *clFenetre.pGet(eListeVivante::CHAMPS, 2)->pGet(eListeVivante::COLONNES, 0);
    const LONG nAvant = clColonne.GetTaille().cx;
    const auto [cx, cy] = clFenetre.GetTaille();
    // Eight pixels inside the lower right corner, on the grip rather than on the border.
    const int x = cx - 8, y = cy - 8;
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('bouge',5,5)", x, y))), "");
    // Pulled almost to its upper left corner, the window stops at the least width that the system
    // allows and doesn't collapse. The button is still held at this point.
    EXPECT_EQ(clFenetre.GetTaille().cx, ::GetSystemMetrics(SM_CXMIN));
    EXPECT_EQ(
        sExecute(s8Bits(sFormate(u"Souris('bouge',%d,%d)\nSouris('relache',%d,%d)", x + 60, y + 30, x + 60, y + 30))),
        "");
    // The same drag goes on and ends 60 and 30 beyond its start. The size follows from the start
    // of the drag, so the time at the least width leaves no trace.
    EXPECT_EQ(clFenetre.GetTaille(), (SIZE{cx + 60, cy + 30}));
    // The table is anchored in its width, and its column takes up what the table has gained, here
    // all 60 pixels.
    EXPECT_EQ(clColonne.GetTaille().cx, nAvant + 60);
}

TEST_F(TestRuns, TheTabKeyFollowsTheOrderOfNavigation)
{
    EXPECT_EQ(sExecute("CreeFenetre('FEN_T')\nAjouteChamp(3, Rect(20,5,100,18), 'LIB_A')\n"
                       "AjouteChamp(2, Rect(20,60,200,84), 'SAI_A')\nAjouteChamp(16, Rect(210,80,400,200), 'ONG_A')\n"
                       "AjouteChamp(4, Rect(220,120,300,144), 'BTN_Dedans', 1, 'ONG_A')\n"
                       "AjouteChamp(4, Rect(20,100,120,124), 'BTN_A')\nGoFenetre()"),
              "");
    const IFenetreVivante& clFenetre =
        *static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    // Collects the names of all controls that have a state, down through the containers. It gets
    // itself as a parameter, as a lambda can't call itself by its name. Two controls with the
    // focus would give two names in a row and fail the comparison.
    const auto sFocus = [](const auto& fCherche, const IObjetVivant& clConteneur) -> std::u16string {
        std::u16string s;
        PourEnfants(clConteneur, false, [&](const CObjetVivant& cl) {
            s += cl.nGetEtatDessin() ? cl.sGetNom().sGetChaine() : u"";
            s += fCherche(fCherche, cl);
        });
        return s;
    };
    // The label is passed over, then come the field, the tab control, the button in its first
    // pane, and the last button; after that it starts again from the front. Shift+Tab from the
    // first goes round to the last one in the same way.
    for (const auto& [pszTouche, pszChamp] : {std::pair{"Tab", u"SAI_A"},
                                              {"Tab", u"ONG_A"},
                                              {"Tab", u"BTN_Dedans"},
                                              {"Tab", u"BTN_A"},
                                              {"Tab", u"SAI_A"},
                                              {"Shift+Tab", u"BTN_A"}})
    {
        EXPECT_EQ(sExecute(std::string("Touche('") + pszTouche + "')"), "");
        EXPECT_EQ(sFocus(sFocus, clFenetre), pszChamp);
    }
}

TEST_F(TestRuns, WhatASmallWindowHasNoRoomForScrollsIntoSight)
{
    EXPECT_EQ(sExecute("ChangeTailleFenetre(Size(300,150), 0)\nAjouteChamp(4, Rect(20,260,120,290), 'BTN_Bas')"), "");
    // The button at 260 to 290 lies below the client area. Without the option the window neither
    // has a bar nor scrolls; with it, it gets the vertical bar but no horizontal one, as the width
    // suffices.
    for (const bool bAvec : {false, true}) {
        pGetDoc()->pGetElementRacine()->bEcritProp(PROP_ATTASCENSEURAUTO, bAvec);
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
        const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
        const auto& clBas = *CObjetVivant::pDepuis(clFenetre.pGet(eListeVivante::CHAMPS, 2));
        const SIZE taille = clFenetre.GetRectClient().GetTaille();
        RECT rc;
        EXPECT_EQ(clFenetre.bGetRectZone(ZONE_ASCENSEURV, -1, rc), bAvec);
        EXPECT_FALSE(clFenetre.bGetRectZone(ZONE_ASCENSEURH, -1, rc));
        EXPECT_EQ(pclDoc->pGetEdition()->bRoule({200, 140}, 1000), bAvec);
        // The wheel asked for 1000 pixels, but the window stops when its lowest control has come
        // to the lower edge. Without scrolling the button keeps its described place.
        EXPECT_EQ(clBas.GetRect().bottom, bAvec ? taille.cy : 290);
        // A point is turned into the control that is seen there, so the scrolling has to be
        // counted in. Where nothing scrolled, the same point finds nothing.
        EXPECT_EQ(pGetSousPoint(clFenetre, {40, taille.cy - 10}), bAvec ? &clBas : nullptr);
        // Above the client area nothing may be found, even though the scrolled window has controls
        // that now have negative positions.
        EXPECT_EQ(pGetSousPoint(clFenetre, {40, -10}), nullptr);
        pclDoc->pGetEdition()->FixeTailleFenetre({taille.cx, 300});
        // With a height of 300 there is room for everything. The scrolling has to go back by
        // itself, otherwise the button would stay higher up although there is no longer a bar to
        // bring it down.
        EXPECT_EQ(clBas.GetRect().bottom, 290);
        EXPECT_EQ(sExecute("Menu(57602)"), "");
    }
}

TEST_F(TestRuns, ALongTextScrollsInItsFieldByItsBarTheWheelAndKeys)
{
    EXPECT_EQ(
        sExecute("AjouteChamp(2, Rect(20,100,220,160), 'SAI_C')\nPropriete('MULTILIGNE', 1)\n"
                 "ChangeTailleSelection(0, 37)\n"
                 "Propriete('VALEURINITIALE', 'a a a a a a a a a a a a a a a a a a a a a a a a a a a a a a a a')\n"
                 "GoFenetre()"),
        "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const CObjetVivant& cl = *CObjetVivant::pDepuis(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 2));
    const auto nDefile = [&] { return cl.nReglage(REGLAGE_DEFILEMENTV); };
    RECT rc;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, ASCENSEUR_LIGNEAPRES, rc));
    // Presses the lower button of the bar directly in the running window. The coordinates are
    // those of the window without its frame, so no margins are added here.
    pclDoc->pGetEdition()->Appuie({cl.GetRect().left + rc.left + 5, cl.GetRect().top + rc.top + 5}, false);
    // How far one line is depends on the font, so it is measured here and not written down. The
    // wheel then takes back exactly this way, and the key has to scroll by the same.
    const int nLigne = nDefile();
    EXPECT_GT(nLigne, 0);
    EXPECT_TRUE(pclDoc->pGetEdition()->bRoule({210, 130}, -nLigne));
    EXPECT_EQ(nDefile(), 0);
    // The third Tab reaches the new field, behind BTN_A and SAI_B. The caret is on the first line;
    // the key scrolls the text by one line.
    EXPECT_EQ(sExecute("Touche('Tab')\nTouche('Tab')\nTouche('Tab')\nTouche('Down')"), "");
    EXPECT_EQ(nDefile(), nLigne);
}

TEST_F(TestRuns, TheyShowTheLanguageInWhichTheWindowsAreLookedAt)
{
    constexpr int FRANCAIS = 1, AMERICAIN = 4;
    Pose("q/projet.tsv", "nom\tLangues\nlangue\tfr-FR\nlangue\ten-US\n");
    EXPECT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    EXPECT_EQ(sExecute("CreeFenetre('FEN_L')\nSauveFenetre()"), "");
    // Answers 0 if no run came up, instead of using a document of the wrong class; the comparison
    // then fails and the test goes on.
    const auto nGetLangueEssai = [&] {
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const auto* pclDoc = dynamic_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        return pclDoc ? pclDoc->nGetLangue() : 0;
    };
    // The first pass runs in the language of the project's first entry. The command at its end
    // switches the editor to the next one, and the second pass has to run in that.
    for (const int nLangue : {FRANCAIS, AMERICAIN}) {
        EXPECT_EQ(nGetLangueEssai(), nLangue);
        EXPECT_EQ(sExecute("Touche('Esc')\nMenu(33769)"), ""); // the next language
    }
    // One window may be looked at in another, as its description decides.
    pGetDocTemplateParType(FENETRE_NORMALE)->pChercheDocumentParNomLogique(u"FEN_L")->FixeLangueCourante(AMERICAIN);
    EXPECT_EQ(nGetLangueEssai(), AMERICAIN);
}

// Windows that nobody edits are read as they were saved, and another run or a preview may have them open.
TEST_F(TestRuns, ChoicesAreInTheLanguageThatIsShown)
{
    constexpr int FRANCAIS = 1, AMERICAIN = 4;
    Pose("q/projet.tsv", "nom\tLangues\nlangue\tfr-FR\nlangue\ten-US\n");
    EXPECT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    // Written once and used for the internal window and for FEN_L: a list whose item is entered as
    // "Rouge", then as "Red" in the next language, and back to the first before the window is
    // saved and closed. Neither of them is open in the editor afterwards.
    const std::string sListe = "AjouteChamp(7, Rect(10,10,200,90), 'LISTE_A')\nEcritChamp('Contenu initial', 'Rouge')\n"
                               "Menu(33769)\nEcritChamp('Contenu initial', 'Red')\nMenu(33770)\nSauveFenetre()\n"
                               "FermeFenetre()\n";
    EXPECT_EQ(sExecute("Menu(34945)\nProprieteFenetre('NOM', 'FI_A')\n" + sListe + "CreeFenetre('FEN_L')\n" + sListe +
                       "CreeFenetre('FEN_M')\nMenu(33769)"),
              "");
    const auto sCouleur = [](const IObjetVivant& clListe) {
        CAny clValeur;
        clListe.pGet(eListeVivante::ITEMS, 0)->bLitPropriete(PROP_LIBELLE, clValeur);
        return s8Bits(clValeur.sVersTexte().sGetChaine());
    };
    // Holds the object for the rest of the test. As long as someone holds it, opening the same
    // window by its name gives this very object and doesn't read the file again.
    const auto clTenue = pOuvreObjetFenetreParNom(u"FI_A", FRANCAIS);
    ASSERT_TRUE(clTenue);
    const IObjetVivant& clListe = *clTenue->pChercheElementParNom(u"LISTE_A")->pGetObjetAssocie();
    EXPECT_EQ(sCouleur(clListe), "Rouge");
    // Another language isn't another object. The one that is held changes its language, and with
    // it the items that were already fetched: clListe shows "Red" without having been looked up
    // anew.
    EXPECT_EQ(pOuvreObjetFenetreParNom(u"FI_A", AMERICAIN), clTenue);
    EXPECT_EQ(sCouleur(clListe), "Red");

    // Runs the window straight from its file, through the service that the program offers to its
    // dialogs. The editor was left in the second language with FEN_M, which nobody runs, and FEN_L
    // has to follow that language.
    nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT)->nLanceElement(u"C:\\q\\FEN_L.kxw", 0, 0);
    const auto* pclDoc = dynamic_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(sCouleur(*pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 0)), "Red");
}

TEST_F(TestRuns, ActionsWithoutCodeOpenAndCloseWindows)
{
    EXPECT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()"), "");
    // FEN_B gets a button that closes its window, FEN_A one that opens FEN_B. FEN_B comes first,
    // as it is the one that the other's action needs on disk. Both buttons lie in the same place,
    // so one click text serves for both windows.
    for (const auto& [pszFenetre, sAction] :
         {std::pair(u"FEN_B", std::string("1")), std::pair(u"FEN_A", std::string("2\tFEN_B"))})
    {
        auto* pclDoc = static_cast<CDocFenetre*>(
            pGetDocTemplateParType(FENETRE_NORMALE)->pChercheDocumentParNomLogique(pszFenetre));
        CAny clAction;
        clAction.FixeBuffer(sAction.data(), static_cast<int>(sAction.size()));
        pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clAction);
        // The property is written past the commands of the editor, so the document is marked as
        // modified by hand for the save that follows.
        pclDoc->SetModifiedFlag(TRUE);
        EXPECT_EQ(sExecute("OuvreFenetre('" + s8Bits(pszFenetre) + "', 1)\nSauveFenetre()"), "");
    }
    // The name of the window that runs in front, or an empty text if an editor's view is in front.
    // It tells one running window from the other, which the question whether any test runs could
    // not.
    const auto sEnCours = [this] {
        const auto* pclDoc = dynamic_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        return pclDoc ? s8Bits(pclDoc->pGetFenetre()->sGetNom().sGetChaine()) : "";
    };
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    const int x = rcMarges.left + 70, y = rcMarges.top + 34;
    const std::string sClic = s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y));
    EXPECT_EQ(sExecute("GoFenetre()\n" + sClic), "");
    // The first click opens FEN_B over FEN_A, the second one hits the button in FEN_B and closes
    // it, which brings FEN_A to the front again. The run as a whole has not ended by that.
    EXPECT_EQ(sEnCours(), "FEN_B");
    EXPECT_EQ(sExecute(sClic), "");
    EXPECT_EQ(sEnCours(), "FEN_A");
    EXPECT_EQ(sExecute(sClic + "\nMenu(57602)"), ""); // closes what runs in front
    // The click has opened FEN_B once more, and the command closed that one alone. FEN_A still
    // runs until Escape ends it.
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());

    constexpr std::string_view ABSENTE = "2\tFEN_Absente";
    CAny clAbsente;
    clAbsente.FixeBuffer(ABSENTE.data(), static_cast<int>(ABSENTE.size()));
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clAbsente);
    pGetDoc()->SetModifiedFlag(TRUE);
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)\nGoFenetre()\n" + sClic), "");
    // An action whose window doesn't exist changes nothing in the run and opens no message, which
    // would need an answer here. The name of the window is told in the status bar.
    EXPECT_NE(static_cast<CFenetreHote*>(m_pclApplication->m_pMainWnd)->clGetStatut().sGetTexte(0).find(u"FEN_Absente"),
              std::u16string::npos);
    EXPECT_EQ(sExecute("Touche('Esc')"), "");

    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"BTN_A")->bEcritProp(PROP_ATTMODEBOUTONFLECHE, 1);
    pGet(u"BTN_A")->bEcritProp(PROP_ATTFENETREPOPUP, CAny(u"FEN_B"));
    pGetDoc()->SetModifiedFlag(TRUE);
    // The arrow comes first, and its window over this one.
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)\nSauveFenetre()\nGoFenetre()\n" + sClic), "");
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    // The button has both an action that closes and an arrow with a window. The click unfolded
    // FEN_B, the first Escape closed just that, and FEN_A is still there: the closing action
    // didn't run. The second Escape then ends the run.
    EXPECT_EQ(sEnCours(), "FEN_A");
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, PanesAndDrawersComeWithTheirAnimation)
{
    EXPECT_EQ(sExecute("AjouteChamp(16, Rect(250,20,450,100), 'ONG')\nAjouteChamp(34, Rect(250,120,450,200), 'TIR')\n"
                       "GoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    const int nChamps = clFenetre.nNb(eListeVivante::CHAMPS);
    IObjetVivant &clOnglet = *clFenetre.pGet(eListeVivante::CHAMPS, nChamps - 2),
                 &clTiroir = *clFenetre.pGet(eListeVivante::CHAMPS, nChamps - 1);
    CClientDC clDC(m_pclApplication->pGetVueActive());
    // Goes through a transition in the order that it needs: prepared before the change, while the
    // old picture is still there, begun after it, and drawn once. No object at all or one that
    // doesn't begin both mean that nothing is animated.
    const auto bAnime = [&](IObjetVivant& cl, const auto& fChange) {
        const auto pcl = CTransitionExecution::pPrepare(clFenetre, &cl);
        if (!pcl) return false;
        fChange();
        const bool bCommence = pcl->bCommence();
        pcl->Dessine(clDC);
        return bCommence;
    };
    const auto Tourne = [&] {
        CAny clValeur;
        clOnglet.bLitPropriete(PROP_VALEUR, clValeur);
        // 3 minus the present value turns 1 into 2 and 2 into 1, so that each call is a real
        // change of the pane.
        clOnglet.bEcritPropriete(PROP_VALEUR, CAny(3 - clValeur.nVersEntier()));
    };
    // Without a change between preparation and beginning there is nothing to animate, although the
    // control has an animation.
    EXPECT_FALSE(bAnime(clOnglet, [] {}));
    EXPECT_TRUE(bAnime(clOnglet, Tourne)) << "as in new projects";
    const auto clApparence = CTReference<IApparence>::Adopte(clOnglet.pGetApparence());
    // No animation and three others. Each is set for both entries, and the panes are turned twice,
    // to the second one and back, because either direction may have its own.
    for (const int nAnimation : {ANIMEVE_AUCUNE, 2, 6, 1001}) {
        const CAny clChoix = clEcritAnimationsChamp({{9, nAnimation}, {10, nAnimation}});
        EcritStyle(*clApparence, {PARTIE_DIVERS, ATTRIBUT_ANIMATION}, clChoix);
        for (int i = 0; i < 2; ++i) EXPECT_EQ(bAnime(clOnglet, Tourne), nAnimation != ANIMEVE_AUCUNE);
    }

    const auto Bascule = [&] { nBasculeTiroir(clTiroir); };
    for (const bool bAnimee : {false, true}) {
        clTiroir.FixeReglage(PROP_ATTMODEANIMATION, CAny(int{bAnimee}));
        // Folding and unfolding the drawer both go by its setting. The value is set on the running
        // control and takes effect with the next movement.
        for (int i = 0; i < 2; ++i) EXPECT_EQ(bAnime(clTiroir, Bascule), bAnimee);
    }
}

TEST_F(TestRuns, AComboDropsItsWindowBelowItsBoxWithoutATitleBar)
{
    EXPECT_EQ(sExecute("CreeFenetre('FEN_B')\nChangeTailleFenetre(Size(150,90), 0)\nSauveFenetre()\nFermeFenetre()\n"
                       "OuvreFenetre('FEN_A', 1)\nAjouteChamp(14, Rect(20,100,300,124), 'COMBO_A')"),
              "");
    pGet(u"COMBO_A")->bEcritProp(PROP_ATTFENETREPOPUP, CAny(u"FEN_B"));
    pGetDoc()->SetModifiedFlag(TRUE);
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    // The inner rectangle is the box itself, without the caption that the control may have beside
    // it. Five pixels inside its right end is its arrow.
    const RECT rcBoite = static_cast<CEChampCadreInt*>(pGet(u"COMBO_A"))->GetRectInterne();
    const int x = rcMarges.left + rcBoite.right - 5, y = rcMarges.top + 112;
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"SauveFenetre()\nGoFenetre()\nSouris('appuie',%d,%d)\nSouris('relache',%d,%d)",
                                       x, y, x, y))),
              "");
    const HWND hVue = m_pclApplication->pGetVueActive()->m_hWnd;
    RECT rc;
    ::GetWindowRect(::GetTopWindow(hVue), &rc);
    ::MapWindowPoints(nullptr, hVue, reinterpret_cast<POINT*>(&rc), 2);
    // FEN_B is 90 high with its title bar. In the combo it comes without one, so 60 remain of it.
    constexpr LONG TITRE = 30;
    const POINT pt{rcMarges.left + rcBoite.left, rcMarges.top + rcBoite.bottom};
    // The lower left corner of the box, converted to the view, is the upper left corner of the
    // window; its width stays 150. The combo's own width of 280 has no influence on it.
    EXPECT_EQ(rc, (RECT{pt.x, pt.y, pt.x + 150, pt.y + 90 - TITRE}));
}

TEST_F(TestRuns, AnActionWithoutCodeChangesWhatAnInternalWindowShows)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nSauveFenetre()\nFermeFenetre()\n"
                       "OuvreFenetre('FEN_A', 1)\nAjouteChamp(40, Rect(20,200,300,400), 'SC_S')\n"
                       "AjouteChamp(31, Rect(30,210,290,390), 'CFI_A', 1, 'SC_S')"),
              "");
    // The third operand names the control through its container, as it lies in a supercontrol. A
    // plain CFI_A would leave open which of several namesakes is meant.
    const std::string sAction = "3\tFI_A\tSC_S.CFI_A";
    CAny clAction;
    clAction.FixeBuffer(sAction.data(), static_cast<int>(sAction.size()));
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clAction);
    pGetDoc()->SetModifiedFlag(TRUE);
    EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
    auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clEnCours = *pclDoc->pGetFenetre();
    // Asks the control that lies at the point for a painter, which it has only while an internal
    // window is shown. The control is looked up at each call, through the same search that the
    // mouse uses.
    const auto bMontree = [&] {
        return CObjetVivant::pDepuis(pGetSousPoint(clEnCours, {100, 300}))->pGetPeintre() != nullptr;
    };
    EXPECT_FALSE(bMontree());
    const RECT rcMarges = clEnCours.GetMargesCadre();
    const int x = rcMarges.left + 70, y = rcMarges.top + 34;
    EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))), "");
    EXPECT_TRUE(bMontree());
}

TEST_F(TestRuns, AScenarioBeginsWithWhatIsSelectedBehindTheTestsThatAreThere)
{
    // The test that is there has no end of line. What is added must begin on a line of its own and
    // not run on behind it.
    Pose("p/FEN_A.script", "Affiche('un')"); // without an end of line
    EXPECT_EQ(sExecute("Selection('SAI_B')\nMenu(34654)\nMenu(34654)"), "");
    std::string sTests;
    ASSERT_TRUE(bLitFichierEntier(u"C:\\p\\FEN_A.script", sTests));
    // The command was given twice, yet the opening of the window and the selection stand there
    // once. The existing test is kept in front.
    EXPECT_EQ(sTests, "Affiche('un')\nOuvreFenetre(\"FEN_A\", 1)\nSelection(TEXT(SAI_B))\n");
}

TEST_F(TestRuns, EachOfTwoNamesakesHasItsOwnAction)
{
    ASSERT_EQ(sExecute("AjouteChamp(40, Rect(20,200,300,300), 'SC_S')\n"
                       "AjouteChamp(4, Rect(30,220,130,248), 'BTN_A', 1, 'SC_S')"),
              "");
    // The button in the supercontrol is addressed through its container, since BTN_A alone is the
    // one of the window. Only this one gets an action.
    pGet(u"SC_S.BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    const auto sClic = [&](int y) {
        const int x = rcMarges.left + 70;
        y += rcMarges.top;
        return s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y));
    };
    // Height 34 hits the button of the window, 234 its namesake inside the supercontrol. If
    // actions were looked up by the bare name, the first click would already close the window.
    EXPECT_EQ(sExecute("GoFenetre()\n" + sClic(34)), "");
    EXPECT_TRUE(m_pclApplication->clGetEnvironnement().bTestEnCours());
    EXPECT_EQ(sExecute(sClic(234)), "");
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, ButtonsWorkWhereverTheyStand)
{
    const RECT rcMarges = pGetDoc()->pGetElementRacine()->pGetFenetreVivante()->GetMargesCadre();
    for (const std::string sConteneur : {"16", "40", "87", "126"}) { // tab, supercontrol, ribbon, layout
        ASSERT_EQ(sExecute("AjouteChamp(" + sConteneur +
                           ", Rect(20,0,300,200), 'CONTENEUR')\n"
                           "AjouteChamp(4, Rect(30,50,130,78), 'BTN_C', 1, 'CONTENEUR')"),
                  "");
        CEBase& clBouton = *pGetDoc()->pGetObjetFenetre()->pChercheElementParNom(u"BTN_C");
        clBouton.bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
        // The place is taken from the created button and not from the script, as a container such
        // as a layout may arrange what it gets.
        const RECT rc = clBouton.GetRect();
        const int x = rc.left + rcMarges.left + 9, y = rc.top + rcMarges.top + 9;
        EXPECT_EQ(
            sExecute(s8Bits(sFormate(u"GoFenetre()\nSouris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))),
            "");
        EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours()) << sConteneur;
        // Removing the container also removes the button in it. Both names are free for the next
        // kind of container then.
        EXPECT_EQ(sExecute("Selection('CONTENEUR')\nTouche('Delete')"), "");
    }
}

TEST_F(TestRuns, OfSeveralBoxesTheOneThatIsNamedIsTicked)
{
    EXPECT_EQ(sExecute("AjouteChamp(5, Rect(20,100,220,180), 'INT_A')"), "");
    // The control is created with one box; this adds the second. The list is that of the live
    // object behind the element, so the editor's description gets it as well.
    pGet(u"INT_A")->pGetObjetAssocie()->pCreeDans(eListeVivante::OPTIONS, -1);
    pGet(u"INT_A")->bEcritProp(PROP_TROISETAT, 1);
    // The initial value counts the boxes from 1: with 1 the first is ticked, with 2 the second,
    // with 0 none. -1 puts the first box into its third state, which reads as 3, and leaves the
    // second alone.
    for (const auto& [nValeur, tabEtats] : {std::pair(0, std::pair(0, 0)), {1, {1, 0}}, {2, {0, 1}}, {-1, {3, 0}}}) {
        pGet(u"INT_A")->bEcritProp(PROP_VALEURINITIALE, nValeur);
        EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
        int i = 0;
        while (pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i)->sGetNom() != u"INT_A") ++i;
        const IObjetVivant& cl = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i);
        for (const int n : {0, 1})
            EXPECT_EQ(CObjetVivant::pDepuis(cl.pGet(eListeVivante::OPTIONS, n))->nProp(PROP_VALEUR),
                      n ? tabEtats.second : tabEtats.first);
        EXPECT_EQ(sExecute("Touche('Esc')"), "");
    }
}

// Only the editor shows all planes at once, and nothing greyed that the window's state greys.
TEST_F(TestRuns, AWindowBeginsOnItsFirstPlaneAndInItsState)
{
    // The state 4 greys the whole window. The editor goes on showing its controls in normal
    // colours, but in the run each of them has to answer that it is greyed.
    pGetDoc()->pGetElementRacine()->bEcritProp(PROP_ETATINITIAL, 4);
    EXPECT_EQ(sExecute("Propriete('PLAN', '1', 'BTN_A')\nPropriete('PLAN', '2', 'SAI_B')"), "");
    // The plane that the editor shows, once all of them and once the second. Neither may have an
    // influence: the run begins on plane 1, where BTN_A lies, and SAI_B on plane 2 is out of
    // sight.
    for (const int nPlanEdite : {0, 2}) {
        pGetDoc()->pGetElementRacine()->bEcritPropBase(PROP_PLAN, CAny(nPlanEdite));
        EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        for (const int n : {0, 1}) {
            const CObjetVivant& cl = *CObjetVivant::pDepuis(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, n));
            EXPECT_EQ(cl.bVisible(), n == 0);
            EXPECT_TRUE(cl.bGrise());
        }
        EXPECT_EQ(sExecute("Touche('Esc')"), "");
    }
}

// And what they lie in with them, as often as the window gets another size.
TEST_F(TestRuns, ControlsAnchoredToTheirContentHaveRoomForIt)
{
    ASSERT_EQ(sExecute("AjouteChamp(126, Rect(20,100,220,200), 'DISP_A')\nPropriete('DISPOSITION', 1)\n"
                       "Propriete('ANCRAGEAUCONTENU', 1)\nPropriete('AUTOEXTENSION', 8)\n"
                       "AjouteChamp(3, Rect(30,110,130,130), 'LIB_A', 1, 'DISP_A')\nPropriete('ANCRAGEAUCONTENU', 1)\n"
                       "Propriete('AUTOEXTENSION', 8)\n"
                       "Propriete('LIBELLE', 'Un texte assez long pour ne pas tenir sur une seule ligne, ni sur "
                       "deux')\nGoFenetre()"),
              "");
    auto& clDoc = *static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IObjetVivant* pcl = nullptr;
    // Goes through the controls until the layout is found; its content is then reached through its
    // first cell.
    for (int i = 0; !pcl || pcl->sGetNom() != u"DISP_A"; ++i) pcl = clDoc.pGetFenetre()->pGet(eListeVivante::CHAMPS, i);
    const LONG nHaute = pcl->GetTaille().cy;
    const IObjetVivant& clLibelle = *pcl->pGet(eListeVivante::CELLULES, 0)->pGet(eListeVivante::CHAMPS, 0);
    const SIZE taille = clDoc.pGetFenetre()->GetRectClient().GetTaille();
    const LONG nLarge = clLibelle.GetTaille().cx;
    clDoc.pGetEdition()->FixeTailleFenetre({taille.cx - 40, taille.cy});
    // The label gives up the 40 pixels that the window lost. Its text then needs more lines, and
    // the layout around it grows in height with the label.
    EXPECT_EQ(clLibelle.GetTaille().cx, nLarge - 40);
    EXPECT_GT(pcl->GetTaille().cy, nHaute) << "more lines";
    clDoc.pGetEdition()->FixeTailleFenetre(taille);
    // The old size brings the old height back, so the growth isn't added up from one sizing to the
    // next. It would be if the height were worked out from the last one instead of from the
    // content.
    EXPECT_EQ(pcl->GetTaille().cy, nHaute);
    EXPECT_TRUE(clDoc.pGetEdition()->tabGetModifs().empty()) << "nobody changed them";
}

TEST_F(TestRuns, ControlsOfALooperThatGotMoreColumnsFollowThem)
{
    ASSERT_EQ(sExecute("AjouteChamp(30, Rect(20,100,620,300), 'ZR_A')\nPropriete('AUTOEXTENSION', 8)\n"
                       "AjouteChamp(2, Rect(30,106,481,128), 'SAI_A', 1, 'ZR_A')\nPropriete('AUTOEXTENSION', 8)\n"
                       "Propriete('ATTNBCOLONNE', 2, 'ZR_A')\nGoFenetre()"),
              "");
    auto& clDoc = *static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IObjetVivant* pcl = nullptr;
    for (int i = 0; !pcl || pcl->sGetNom() != u"ZR_A"; ++i) pcl = clDoc.pGetFenetre()->pGet(eListeVivante::CHAMPS, i);
    const IObjetVivant& clSaisie = *pcl->pGet(eListeVivante::CHAMPS, 0);
    const SIZE taille = clDoc.pGetFenetre()->GetRectClient().GetTaille();
    // With two columns a change of the window by 100 gives 50 to each: 160 becomes 210 or 110.
    // Narrowed by 400, the field would get a negative width and is held at 16. The last row proves
    // that this limit isn't remembered: at the old size it is 160 again.
    for (const auto& [nPlus, nLargeur] : {std::pair(0, 160), {100, 210}, {-100, 110}, {-400, 16}, {0, 160}}) {
        clDoc.pGetEdition()->FixeTailleFenetre({taille.cx + nPlus, taille.cy});
        EXPECT_EQ(clSaisie.GetTaille().cx, nLargeur) << nPlus;
    }
}

TEST_F(TestRuns, TheSignOfAGroupFoldsItsRows)
{
    constexpr int PIED = 10;
    EXPECT_EQ(sExecute("AjouteChamp(30, Rect(20,100,320,400), 'ZR_A')\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    int i = 0;
    while (pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i)->sGetNom() != u"ZR_A") ++i;
    IObjetVivant& cl = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i);
    // The group gets two parts, of 30 and 10 pixels. The second is its footer, whose height is the
    // reason why the sum of the places matters below.
    for (const int nHauteur : {30, PIED})
        cl.pCreeDans(eListeVivante::RUPTURES, -1)->FixeReglage(PROP_ATTHAUTEURRUPTURE, nHauteur);
    cl.FixeReglage(PROP_ATTENROULEAUTORUPTURE, 1);
    cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(u"0101"));
    for (const bool bEnroule : {false, true, false}) {
        // Fetched anew in each pass, since the click at the end of the one before has changed the
        // arrangement. The rectangles are copied out of it for the same reason.
        const auto& tabPlaces = CObjetVivant::pDepuis(&cl)->stGetDisposition().tabPlaces;
        const RECT rcSigne = tabPlaces.at(0).rc, rcSuivant = tabPlaces.at(2).rc; // its footer comes between them
        // In a folded group the place at index 2 follows directly on the header; otherwise its
        // rows stand between them.
        EXPECT_EQ(rcSuivant.top == rcSigne.bottom, bEnroule);
        // The sign is at the left of the empty header. After the first pass a text lies there, and
        // the sign gives way to the right, where the second pass has to hit it. The second pass
        // adds nothing, so the third clicks at the left again.
        const int x = bEnroule ? rcSigne.right - 4 : rcSigne.left + 4;
        // The looper lies at 20,100, and the places count from its corner.
        pclDoc->pGetEdition()->Appuie({20 + x, 100 + rcSigne.top + 4}, false);
        if (bEnroule) continue;
        const auto clTexte = CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(TYPE_LIBELLE));
        clTexte->FixeTaille({80, 20});
        cl.pGet(eListeVivante::RUPTURES, 0)->Insere(eListeVivante::CHAMPS, -1, clTexte.pclGet()); // the sign gives way
    }
}

// Where it has its colour once it is chosen.
TEST_F(TestRuns, AClickChoosesTheRowOrItemThatItHits)
{
    // Modes of choosing as the tables and loopers count them: one row, several, or none; and for
    // cells, one or several.
    constexpr int SIMPLE = 3, MULTIPLE = 4, SANS = 5, CELLULE = 1, CELLULES = 2;
    // One row per kind of control and mode. It says which property switches the mode, what it is
    // set to, and which of two items may be chosen after both were clicked in turn. With one
    // choice the second click takes it from the first item; with several both stay; without any
    // neither is chosen.
    static constexpr struct
    {
        int nType, nReglage, nMode;
        bool bAvant = false, bApres = true; // whether the first and the second one are chosen once both were clicked
        // Where the cells of a table are chosen, the mark stands in another setting than for whole
        // rows. A test of the usual one would find nothing there.
        int nMarque = REGLAGE_ITEMCHOISI;
        bool bSansCtrl = false;
    } CAS[] = {{TYPE_TABLE, PROP_ATTMODESAISIE, SIMPLE},
               {.nType = TYPE_TABLE, .nReglage = PROP_ATTMODESAISIE, .nMode = MULTIPLE, .bAvant = true},
               {.nType = TYPE_TABLE, .nReglage = PROP_ATTMODESAISIE, .nMode = SANS, .bApres = false},
               {TYPE_TABLE, PROP_ATTMODESELCELLULE, CELLULE, false, true, REGLAGE_ITEMCHOISISEUL},
               {TYPE_TABLE, PROP_ATTMODESELCELLULE, CELLULES, true, true, REGLAGE_ITEMCHOISISEUL},
               {TYPE_ZONEREPETEE, PROP_ATTMODESAISIE, SIMPLE},
               {TYPE_ZONEREPETEE, PROP_ATTMODESAISIE, MULTIPLE, true, true, REGLAGE_ITEMCHOISI, true},
               {TYPE_LISTE, PROP_VALEURINITIALE, 1},
               {.nType = TYPE_ARBRE, .nReglage = PROP_ATTMULTISELECTION, .nMode = 1, .bAvant = true},
               {TYPE_ORGANIGRAMME, PROP_ATTMULTISELECTION, 0},
               {TYPE_TREEMAP, PROP_ATTAVECSELECTION, 1},
               {TYPE_AGENDA, PROP_ATTSELECTIONPERIODE, 0},
               {TYPE_PLANNING, PROP_ATTSELECTIONPERIODE, 0},
               {TYPE_GANTT, PROP_ATTSELECTIONPERIODE, 0},
               {TYPE_ZONEMULTILIGNE, PROP_ATTMODEBALAYAGELIGNE, 0}};
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.nType);
        EXPECT_EQ(sExecute("CreeFenetre('FEN_C')\nAjouteChamp(" + std::to_string(st.nType) +
                           ", Rect(20,20,420,320), 'CH_A')\nGoFenetre()"),
                  "");
        const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
        IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
        IObjetVivant& cl = *clFenetre.pGet(eListeVivante::CHAMPS, 0);
        IObjetVivant* pclParent = &cl;
        // The items of a table lie in its columns, and those of a planning in a resource, which
        // has to be created first. In the other kinds they belong to the control itself.
        if (st.nType == TYPE_TABLE) pclParent = cl.pGet(eListeVivante::COLONNES, 0);
        if (st.nType == TYPE_PLANNING) pclParent = cl.pCreeDans(eListeVivante::ITEMS, -1);
        ASSERT_TRUE(pclParent);
        IObjetVivant* tabItems[2];
        for (int i = 0; i < 2; ++i) {
            tabItems[i] = st.nType == TYPE_ZONEMULTILIGNE ? pclParent->pCreeDans(eListeVivante::LIGNES, i)
                                                          : pclParent->pCreeDans(eListeVivante::ITEMS, -1);
            // The items get the settings of all kinds at once: a height for the lines of a zone,
            // begin and duration for appointments, a weight for the treemap. A control reads those
            // that concern it, which spares a case for each kind.
            tabItems[i]->FixeReglage(REGLAGE_HAUTEURLIGNEZML, 20);
            tabItems[i]->FixeReglage(PROP_ATTMODESELECTIONLIGNEZML, 1);
            tabItems[i]->FixeReglage(REGLAGE_DEBUTTACHE, i ? u"20250305110000000" : u"20250304090000000");
            tabItems[i]->FixeReglage(REGLAGE_DUREETACHE, 2 * 3600 * 1000);
            tabItems[i]->FixeReglage(REGLAGE_POIDSITEM, 1);
        }
        // A Monday; the two appointments are on the Tuesday and Wednesday of its week, so agendas
        // and plannings show them without scrolling.
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303");
        // Both parts that may mark a choice get pure red, which is 255 as a COLORREF. The search
        // below then doesn't depend on the default colours of a control.
        for (const int nPartie : {PARTIE_SELECTION, PARTIE_BANDEAU})
            CTReference<IApparence>::Adopte(cl.pGetApparence())
                ->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(255));
        // Searches the picture row by row for the first red pixel that has another one two to the
        // right and two below. Thin lines and edges are passed over by that, and the second pixel
        // is returned, which lies inside the surface. -1,-1 means that nothing is red.
        const auto ptRouge = [&] {
            POINT pt{-1, -1};
            RegardeExecution([&](CDC& clDC) {
                for (int y = 20; y < 320; ++y)
                    for (int x = 20; x < 420 && pt.x < 0; ++x)
                        if (clDC.GetPixel(x, y) == 255 && clDC.GetPixel(x + 2, y + 2) == 255) pt = {x + 2, y + 2};
            });
            return pt;
        };
        POINT tabPlaces[2];
        for (int i = 0; i < 2; ++i) {
            // Marks one item as chosen without a click, looks where the red appears, and takes the
            // mark away again. So the test learns where each item lies without knowing how any of
            // the controls arranges them.
            tabItems[i]->FixeReglage(REGLAGE_ITEMCHOISI, 1);
            tabPlaces[i] = ptRouge();
            tabItems[i]->FixeReglage(REGLAGE_ITEMCHOISI, CAny());
        }
        // Set only after the places are known. The modes without a choice might otherwise keep the
        // mark from being drawn.
        cl.bEcritPropriete(st.nReglage, CAny(st.nMode));
        cl.FixeReglage(PROP_ATTMULTISELSIMPLECLIC, st.bSansCtrl);
        const RECT rc = clFenetre.GetMargesCadre();
        // Press and release on both places, with Ctrl held so that the second click may add to the
        // first. The looper that chooses by a simple click is tried without the key.
        for (const POINT pt : tabPlaces)
            for (const char* pszGeste : {"appuie", "relache"})
                EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('%hs',%d,%d%hs)", pszGeste, int{pt.x + rc.left},
                                                   int{pt.y + rc.top}, st.bSansCtrl ? "" : ",'Ctrl'"))),
                          "");
        EXPECT_EQ(tabItems[0]->nReglage(st.nMarque) != 0, st.bAvant);
        EXPECT_EQ(tabItems[1]->nReglage(st.nMarque) != 0, st.bApres);
        const POINT pt = ptRouge();
        // The search finds the topmost red. It must be the first item's place if that one is still
        // chosen, else the second's, and nowhere if there is no choice. This checks the drawing,
        // as the settings above check the state.
        EXPECT_EQ(pt, (st.bAvant ? tabPlaces[0] : st.bApres ? tabPlaces[1] : POINT{-1, -1}));
        EXPECT_EQ(sExecute("Touche('Esc')\nFermeFenetre()"), "");
    }
}

// Else the whole control comes along, as from any other place in it.
TEST_F(TestRuns, WhatAnswersADragItselfLeavesItsControlInPlace)
{
    // An agenda, a table and a field, each in two versions: with 1 the point that is dragged has a
    // use of its own for the drag, with 0 it has none, and the control moves like any other.
    for (const int nType : {TYPE_AGENDA, TYPE_TABLE, TYPE_SAISIE})
        for (const int nDeplacable : {0, 1}) {
            EXPECT_EQ(sExecute("CreeFenetre('FEN_C')\nAjouteChamp(" + std::to_string(nType) +
                               ", Rect(20,20,420,320), 'CH_A')\nGoFenetre()"),
                      "");
            const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
            const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
            IObjetVivant& cl = *clFenetre.pGet(eListeVivante::CHAMPS, 0);
            RECT rc;
            if (nType == TYPE_AGENDA) {
                // Ten hours from eight in the morning in a view of one day. The middle of the view
                // is then certain to lie on the appointment, whose property decides whether users
                // may move it.
                IObjetVivant& clItem = *cl.pCreeDans(eListeVivante::ITEMS, -1); // it fills the day
                clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303080000000");
                clItem.FixeReglage(REGLAGE_DUREETACHE, 10 * 3600 * 1000);
                cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303");
                cl.FixeReglage(PROP_ATTMODEAFFAGENDA, AGENDA_JOUR);
                cl.FixeReglage(PROP_ATTDEPLACEEVENEMENTUSER, nDeplacable);
                ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rc));
            } else if (nType == TYPE_SAISIE) {
                // In a field the text itself answers a drag, by choosing characters. The caption
                // doesn't, so the same field moves when it is taken there.
                const LONG x = nDeplacable ? 300 : 10; // on the text or the caption
                rc = {x, 10, x, 10};
            } else {
                // The header of the column is what is dragged here. If the column may be moved it
                // takes the drag, otherwise the table does.
                cl.pGet(eListeVivante::COLONNES, 0)->bEcritPropriete(PROP_DEPLACABLE, CAny(nDeplacable));
                ASSERT_TRUE(cl.bGetRectZone(ZONE_TITRECOLONNE, 0, rc));
            }
            const POINT pt = cl.GetPosition();
            const RECT rcMarges = clFenetre.GetMargesCadre();
            const int x = rcMarges.left + pt.x + (rc.left + rc.right) / 2,
                      y = rcMarges.top + pt.y + (rc.top + rc.bottom) / 2;
            const auto sSouris = [&](const char* pszGeste, int dx) {
                return s8Bits(sFormate(u"Souris('%hs',%d,%d)\n", pszGeste, x + dx, y));
            };
            EXPECT_EQ(sExecute(sSouris("appuie", 0) + sSouris("bouge", 30)), "");
            // Read while the button is still held: the control has followed by 30 pixels or not at
            // all.
            EXPECT_EQ(cl.GetPosition().x, pt.x + (nDeplacable ? 0 : 30)) << nType;
            // The drag ends where it began, so that the run has nothing to hand over and closes
            // without a question.
            EXPECT_EQ(sExecute(sSouris("bouge", 0) + sSouris("relache", 0) + "Touche('Esc')\nFermeFenetre()"), "");
        }
}

// By the buttons above them, or by their own.
TEST_F(TestRuns, AgendasPlanningsAndCalendarsTurnToOtherPeriods)
{
    // A week goes from 31 January to 7 February and back to the same day. A month goes from 31
    // January to 29 February, the last day of that month in a leap year, and back to 29 January:
    // the 31 isn't remembered. The third row has wider days, so the period doesn't fit into the
    // view.
    static constexpr struct
    {
        int nMode, nJour; // how wide a day is
        const char *pszSuivant, *pszRetour;
    } CAS[] = {{PLANNING_SEMAINE7, 10, "20240207", "20240131"},
               {PLANNING_MOIS, 10, "20240229", "20240129"},
               {PLANNING_MOIS, 40, "20240229", "20240129"}}; // further days are scrolled to
    // Fetched once at the start in local time, in the form in which the label of the month gives
    // it.
    const std::string sAujourdhui = s8Bits(sFormateDateLocale(time(nullptr), u"%Y%m%d").sGetChaine());
    EXPECT_EQ(
        sExecute("AjouteChamp(80, Rect(20,100,430,400), 'PLN_A')\nAjouteChamp(47, Rect(440,100,630,280), 'CAL_A')"),
        "");
    // Each pass adds another bar above the same planning. Its controls get the next free names,
    // with a 1 and then a 2 behind them, and the pass uses its own bar.
    std::u16string sSuffixe; // of a second and a third bar
    for (const auto& st : CAS) {
        CEBase& clPlanning = *pGet(u"PLN_A");
        clPlanning.bEcritProp(PROP_ATTMODENBJOURSPLANNING, st.nMode);
        clPlanning.bEcritProp(PROP_ATTDIMZONEJOURSMIN, st.nJour);
        ASSERT_TRUE(CCreationBarreTemps(clPlanning).nCreeBarre(*pGetDoc()));
        EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
        const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
        const auto clGet = [&](const std::u16string& sNom) -> IObjetVivant& {
            int i = 0;
            while (clFenetre.pGet(eListeVivante::CHAMPS, i)->sGetNom() != sNom.c_str()) ++i;
            return *clFenetre.pGet(eListeVivante::CHAMPS, i);
        };
        // The label of the bar shows the day from which the planning starts, as a bare date.
        // Reading it checks that the bar follows the planning, which the setting of the planning
        // alone couldn't show.
        const auto sMois = [&] {
            return s8Bits(CObjetVivant::pDepuis(&clGet(u"LIB_Mois" + sSuffixe))->sProp(PROP_LIBELLE).sGetChaine());
        };
        const auto Geste = [&](const char* pszGeste, const std::u16string& sNom, int nZone, int nIndice,
                               const char* pszTouche = "") {
            const CObjetVivant& cl = *CObjetVivant::pDepuis(&clGet(sNom));
            // The zone starts as the whole control, for the case of nZone 0: a button is then hit
            // in its middle. For any other zone bGetRectZone replaces it by that part.
            RECT rc = cl.GetRect(), rcZone{0, 0, rc.nLargeur(), rc.nHauteur()};
            EXPECT_TRUE(!nZone || cl.bGetRectZone(nZone, nIndice, rcZone));
            const RECT rcMarges = clFenetre.GetMargesCadre();
            const int x = rcMarges.left + rc.left + (rcZone.left + rcZone.right) / 2,
                      y = rcMarges.top + rc.top + (rcZone.top + rcZone.bottom) / 2;
            EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('%hs',%d,%d,'%hs')", pszGeste, x, y, pszTouche))), "");
        };
        const auto Clique = [&](const std::u16string& sNom, int nZone = 0, int nIndice = -1,
                                const char* pszTouche = "") {
            for (const char* pszGeste : {"appuie", "relache"}) Geste(pszGeste, sNom, nZone, nIndice, pszTouche);
        };
        EXPECT_EQ(sMois(), sAujourdhui) << "from the start";
        // The planning is set to a fixed day behind the back of the bar. The buttons go on from
        // what the planning has, not from what the label showed last.
        clGet(u"PLN_A").FixeReglage(REGLAGE_JOURDEPART, u"20240131");
        Clique(u"BTN_Suivant" + sSuffixe);
        EXPECT_EQ(sMois(), st.pszSuivant);
        const CObjetVivant& clVu = *CObjetVivant::pDepuis(&clGet(u"PLN_A"));
        RECT rcVue{}, rcJours{};
        EXPECT_TRUE(clVu.bGetRectZone(ZONE_VUE, -1, rcVue) && clVu.bGetRectZone(ZONE_GRILLE, -1, rcJours));
        // After a turn the view begins with the first day again. In the case of the wide days it
        // might have kept the scrolling of the period before.
        EXPECT_EQ(rcJours.left, rcVue.left) << "from its first day";
        EXPECT_EQ(s8Bits(clGet(u"PLN_A").sReglage(REGLAGE_JOURDEPART).sGetChaine()), sMois());
        Clique(u"BTN_Precedent" + sSuffixe);
        EXPECT_EQ(sMois(), st.pszRetour);
        Clique(u"BTN_Aujourdhui" + sSuffixe);
        EXPECT_EQ(sMois(), sAujourdhui);
        if (st.nMode == PLANNING_SEMAINE7) {
            clGet(u"PLN_A").FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE5);
            // A Saturday, which a planning of five days doesn't show. It counts to the week from
            // Monday, 25 March; the next one after that begins on 1 April.
            clGet(u"PLN_A").FixeReglage(REGLAGE_JOURDEPART, u"20240323");
            Clique(u"BTN_Suivant" + sSuffixe);
            EXPECT_EQ(sMois(), "20240401") << "a Saturday belongs to the next short week";
        }

        IObjetVivant& clTous = clGet(u"PLN_A"); // all appointments: it goes on by what is seen of them
        // The whole year 2024 at once. The period no longer changes then, so the button of the
        // planning has to scroll instead, by roughly what is in sight.
        for (const auto& [nId, n] : {std::pair<int, int>{PROP_ATTMODENBJOURSPLANNING, PLANNING_TOUT},
                                     {PROP_ATTAVECBOUTONCHANGEPERIODE, 1},
                                     {REGLAGE_PREMIERJOUR, 20240101},
                                     {REGLAGE_DERNIERJOUR, 20241231},
                                     {REGLAGE_DEFILEMENTH, 0}})
            clTous.FixeReglage(nId, n);
        Clique(u"PLN_A", ZONE_PERIODESUIVANTE);
        EXPECT_GT(clTous.nReglage(REGLAGE_DEFILEMENTH), 200);

        IObjetVivant& clCalendrier = clGet(u"CAL_A");
        clCalendrier.FixeReglage(REGLAGE_JOURDEPART, u"20240331");
        Clique(u"CAL_A", ZONE_PERIODEPRECEDENTE);
        // From 31 March one month back to the last day of February, which is the 29th here. The
        // calendar has buttons of its own for that, and follows the same rule as the planning.
        EXPECT_EQ(clCalendrier.sReglage(REGLAGE_JOURDEPART), u"20240229");
        // February is shown, with the first days of March behind it. A click on 1 March chooses it
        // only if days of other months may be chosen; the click on the 12th before it makes sure
        // that the value was another one.
        for (const int nHorsMois : {0, 1}) {
            clCalendrier.FixeReglage(PROP_ATTHORSMOISSELECT, nHorsMois);
            Clique(u"CAL_A", ZONE_ITEM, 20240212);
            EXPECT_EQ(CObjetVivant::pDepuis(&clCalendrier)->sProp(PROP_VALEUR), u"20240212");
            Clique(u"CAL_A", ZONE_ITEM, 20240301);
            EXPECT_EQ(CObjetVivant::pDepuis(&clCalendrier)->sProp(PROP_VALEUR) == u"20240301", nHorsMois == 1);
        }
        const auto sJours = [&] {
            return s8Bits(CObjetVivant::pDepuis(&clCalendrier)->sProp(PROP_VALEUR).sGetChaine());
        };
        // What a Ctrl click on the 14th, then a Maj click on the 12th, then a drag from the 12th
        // to the 13th leave behind. With a single choice the last day alone counts, and the drag
        // stays on its first day. With several, Ctrl adds to the 12th and Maj takes the days
        // between. With a period Ctrl begins anew, while Maj and the drag still span days.
        static constexpr struct
        {
            int nPropriete; // that is switched on, beside those before it
            const char *pszCtrl, *pszMaj, *pszTire;
        } CHOIX[] = {{0, "20240214", "20240212", "20240212"},
                     {PROP_MULTISELECTION, "20240214 20240212", "20240214 20240213 20240212", "20240212 20240213"},
                     {PROP_ATTSELECTIONPERIODE, "20240214", "20240214 20240213 20240212", "20240212 20240213"}};
        for (const auto& stChoix : CHOIX) {
            // The month is set back before each row, since the click on 1 March may have turned
            // the calendar on.
            clCalendrier.FixeReglage(REGLAGE_JOURDEPART, u"20240229");
            if (stChoix.nPropriete) clCalendrier.bEcritPropriete(stChoix.nPropriete, CAny(1));
            Clique(u"CAL_A", ZONE_ITEM, 20240212);
            Clique(u"CAL_A", ZONE_ITEM, 20240214, "Ctrl");
            EXPECT_EQ(sJours(), stChoix.pszCtrl);
            Clique(u"CAL_A", ZONE_ITEM, 20240212, "Maj");
            EXPECT_EQ(sJours(), stChoix.pszMaj);
            // The three steps are sent one by one, with the release on the second day. The days
            // come in the order in which they were passed.
            Geste("appuie", u"CAL_A", ZONE_ITEM, 20240212);
            Geste("bouge", u"CAL_A", ZONE_ITEM, 20240213);
            Geste("relache", u"CAL_A", ZONE_ITEM, 20240213);
            EXPECT_EQ(sJours(), stChoix.pszTire);
        }
        EXPECT_EQ(sExecute("Touche('Esc')"), "") << "and nothing is to be taken over";
        // The names of the next bar: nothing in the first pass, 1 in the second, 2 in the third.
        sSuffixe = sSuffixe.empty() ? u"1" : u"2";
    }
}

// As in a view of an action bar, on a phone that lies on its side.
TEST_F(TestRuns, AnchoredControlsFollowTheInternalWindow)
{
    EXPECT_EQ(sExecute("AjouteChamp(3, Rect(300,100,400,150), 'LIB_Fond')\nMenu(34642)"), "");
    // The command has put the label into an internal window, and a control that shows it stands in
    // its place, behind BTN_A and SAI_B. The anchoring is set on the label inside, not on that
    // control.
    const CEBase& clCadre = *pGetDoc()->pGetElementRacine()->pGetEnfantBase(2);
    const auto clInterne = pOuvreObjetFenetreParNom(clCadre.sLitProp(PROP_ATTFENETREINTERNE));
    ASSERT_TRUE(clInterne);
    stANCRAGE{.nBits = ANCRAGE_LARGEUR}.Ecrit(*clInterne->pChercheElementParNom(u"LIB_Fond"));
    // A live window that is made for this test and not shown. It can be stretched without a run,
    // and the edited internal window keeps its size.
    const auto clFenetre = clInterne->pCreeObjetLangue(0);
    const IObjetVivant& clLibelle = *clFenetre->pGet(eListeVivante::CHAMPS, 0)->pGet(eListeVivante::CHAMPS, 0);
    const LONG nAvant = clLibelle.GetTaille().cx;
    const SIZE taille = clFenetre->GetTaille();
    EtireFenetre(*clFenetre, {taille.cx + 50, taille.cy});
    // The label gets the full 50 pixels that the internal window has gained, although it lies one
    // level deeper than the controls of a plain window.
    EXPECT_EQ(clLibelle.GetTaille().cx, nAvant + 50);
}

TEST_F(TestRuns, TheEditorShowsWhatLiesBehindTransparentWindows)
{
    EXPECT_EQ(sExecute("Selection('BTN_A','SAI_B')\nMenu(34642)"), "");
    CEFenetre& clFenetre = *pGetDoc()->pGetElementRacine();
    // The two selected controls now lie in an internal window, which is the first child of FEN_A.
    // Opening it by its name makes it the active view, in which the rest of the test looks.
    const CXYString sInterne = clFenetre.pGetEnfantBase(0)->sLitProp(PROP_ATTFENETREINTERNE);
    EXPECT_EQ(sExecute("SauveFenetre()\nOuvreFenetre('" + s8Bits(sInterne.sGetChaine()) + "', 1)\nFermeFenetre()"), "");
    const CVueFenetre& clVue = static_cast<CVueFenetre&>(*m_pclApplication->pGetVueActive());
    const auto clPoint = [&](POINT pt) {
        bureau::Travaille();
        return bureau::nPixel(clVue.m_hWnd, pt.x, pt.y);
    };
    // Two points in one rectangle, so that the view converts both at once: its upper left corner
    // is between the two controls, its lower right one beside them.
    RECT rc{60, 54, 300, 200}; // between the two, and beside them
    clVue.ConvertitRectClient(rc);
    for (const COLORREF cl : {0xFFu, 0xFF00u}) {
        EXPECT_EQ(sExecute("ProprieteFenetre('COULEURFOND', " + std::to_string(cl) + ")"), "");
        // The colours are pure red and pure green, so the mask picks out the one channel that was
        // set. It needn't be full, as the ground behind is shown veiled, but more than half of it
        // must come through.
        EXPECT_GT(clPoint({rc.left, rc.top}) & cl, cl / 2) << "of the window, through a veil";
    }
    EXPECT_EQ(sExecute("ProprieteFenetre('COULEURFOND', -16777216)"), "");
    // With this value the window has no colour of its own to show, and the point has the same
    // colour as the corner of the view at 2,2, outside the window.
    EXPECT_EQ(clPoint({rc.right, rc.bottom}), clPoint({2, 2})) << "of the editor";
}

TEST_F(TestRuns, ItemsLookLikeTheInternalWindowThatIsChosenForThem)
{
    // The ground is 65535, pure yellow as a COLORREF, and the label has no text. Whatever is dark
    // inside the item can therefore only be the text of the item itself.
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nProprieteFenetre('COULEURFOND', 65535)\n"
                       "AjouteChamp(3, Rect(2,2,100,20), 'LIB_A')\nPropriete('LIBELLE', '')\nSauveFenetre()\n"
                       "FermeFenetre()\nOuvreFenetre('FEN_A', 1)\nAjouteChamp(86, Rect(10,10,400,300), 'ORGA_A')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')"),
              "");
    const CVueFenetre& clVue = static_cast<CVueFenetre&>(*m_pclApplication->pGetVueActive());
    const CEChamp& clOrganigramme = *pGetDoc()->pGetObjetFenetre()->pChercheElementParNom(u"ORGA_A")->pCastCEChamp();
    RECT rc;
    ASSERT_TRUE(clOrganigramme.bGetRectZone(ZONE_ITEM, 0, rc));
    clVue.ConvertitRectClient(rc);
    bureau::Travaille();
    int nJaunes = 0, nSombres = 0;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.right; ++x) {
            const COLORREF cl = bureau::nPixel(clVue.m_hWnd, x, y);
            nJaunes += cl == RGB(255, 255, 0);
            nSombres += GetGValue(cl) < 100;
        }
    // More than half of the pixels are the ground of the chosen internal window, which leaves room
    // for the text and the border. A low green value tells dark pixels from the yellow ones.
    EXPECT_GT(nJaunes, rc.nLargeur() * rc.nHauteur() / 2);
    EXPECT_GT(nSombres, 20) << "the text of the item";
}

TEST_F(TestRuns, CellsThatAreHiddenAtFirstLeaveTheirRoomToTheOthers)
{
    EXPECT_EQ(sExecute("AjouteChamp(126, Rect(20,100,220,200), 'DISP_A')\nPropriete('DISPOSITION', 1)\n"
                       "AjouteChamp(4, Rect(30,110,130,130), 'BTN_A', 1, 'DISP_A')"),
              "");
    const auto clFenetre = pGetDoc()->pGetObjetFenetre()->pCreeObjetLangue(0);
    IObjetVivant* pclDisposition = nullptr;
    for (int i = 0; !pclDisposition || pclDisposition->sGetNom() != u"DISP_A"; ++i)
        pclDisposition = clFenetre->pGet(eListeVivante::CHAMPS, i);
    IObjetVivant& clPremiere = *pclDisposition->pGet(eListeVivante::CELLULES, 0);
    // The layout starts with one cell, and this one is stacked below it. The position before the
    // start shows that it stands further down; otherwise the last check would hold without any
    // effect.
    const IObjetVivant& clSuivante = *pclDisposition->pCreeDans(eListeVivante::CELLULES, -1);
    EXPECT_GT(clSuivante.GetPosition().y, clPremiere.GetPosition().y);
    clPremiere.bEcritPropriete(PROP_VISIBLEINITIAL, CAny(0));
    // Does to the live window what the beginning of a run does. Until then the initial visibility
    // is just a value, and the hidden cell still has its room.
    MetEnCours(*clFenetre);
    EXPECT_EQ(clSuivante.GetPosition().y, clPremiere.GetPosition().y);
}

TEST_F(TestRuns, LinesThatAreHiddenAtFirstMakeTheirZoneLower)
{
    EXPECT_EQ(sExecute("AjouteChamp(97, Rect(20,100,320,148), 'ZM_A')"), "");
    const auto clFenetre = pGetDoc()->pGetObjetFenetre()->pCreeObjetLangue(0);
    IObjetVivant* pclZone = nullptr;
    for (int i = 0; !pclZone || pclZone->sGetNom() != u"ZM_A"; ++i) pclZone = clFenetre->pGet(eListeVivante::CHAMPS, i);
    IObjetVivant& clPremiere = *pclZone->pGet(eListeVivante::LIGNES, 0);
    const IObjetVivant& clSuivante = *pclZone->pCreeDans(eListeVivante::LIGNES, -1);
    const SIZE taille = pclZone->GetTaille();
    // The zone was created 48 high with one line, so the second line begins 48 below the first.
    // The same 48 are missing at its new height once the first line is hidden.
    EXPECT_EQ(clSuivante.GetPosition().y, clPremiere.GetPosition().y + 48);
    clPremiere.bEcritPropriete(PROP_VISIBLEINITIAL, CAny(0));
    MetEnCours(*clFenetre);
    EXPECT_EQ(clSuivante.GetPosition().y, clPremiere.GetPosition().y);
    // The size was taken after the second line had been added. The zone loses the height of the
    // hidden line and isn't merely left with a gap at its end.
    EXPECT_EQ(pclZone->GetTaille().cy, taille.cy - 48);
}

TEST_F(TestRuns, ACellOfTheMessageBarGrowsByItsShareOfTheWindow)
{
    constexpr int SUIT_FENETRE = 3;
    const auto clFenetre = pGetDoc()->pGetObjetFenetre()->pCreeObjetLangue(0);
    IObjetVivant& clCase = *clFenetre->pGetBarreMessage()->pCreeDans(eListeVivante::ITEMS, -1);
    clCase.bEcritPropriete(PROP_LARGEURINITIALE, CAny(100));
    // Half of the full rate: of the 60 pixels that the window gains, the cell takes 30 and goes
    // from 100 to 130. The type of width makes it follow the window at all.
    clCase.bEcritPropriete(PROP_TAUXANCRAGELARGEUR, CAny(TAUX_ENTIER / 2));
    clCase.FixeReglage(PROP_ATTTYPELARGEUR, SUIT_FENETRE);
    const SIZE taille = clFenetre->GetRectClient().GetTaille();
    EtireFenetre(*clFenetre, {taille.cx + 60, taille.cy});
    CAny clLargeur;
    clCase.bLitPropriete(PROP_LARGEURINITIALE, clLargeur);
    EXPECT_EQ(clLargeur.nVersEntier(), 130);
}

// A tree above a splitter, a table below it, each anchored as if it were alone.
TEST_F(TestRuns, OnlyOneSideOfASplitterGrowsWithTheWindow)
{
    EXPECT_EQ(sExecute("AjouteChamp(7, Rect(20,20,320,100), 'LISTE_A')\nAjouteChamp(28, Rect(0,104,600,109), 'SEP_A')\n"
                       "AjouteChamp(7, Rect(20,113,320,213), 'LISTE_B')"),
              "");
    // Both lists want to grow with the window. If each did as its anchoring says, the upper one
    // would run over the bar.
    for (const char16_t* psz : {u"LISTE_A", u"LISTE_B"}) stANCRAGE{.nBits = ANCRAGE_HAUTEUR}.Ecrit(*pGet(psz));
    EXPECT_EQ(pGet(u"SEP_A")->nLitProp(PROP_TAUXANCRAGELARGEUR), TAUX_ENTIER);
    for (const bool bSuit : {false, true}) { // the bar, to the bottom
        if (bSuit) stANCRAGE{.nBits = ANCRAGE_BAS}.Ecrit(*pGet(u"SEP_A"));
        const auto clFenetre = pGetDoc()->pGetObjetFenetre()->pCreeObjetLangue(0);
        const RECT rcMarges = clFenetre->GetMargesCadre();
        const SIZE taille = clFenetre->GetTaille();
        // The target is the size of the client area, so the margins of the frame are taken off;
        // the window becomes 35 pixels higher.
        EtireFenetre(*clFenetre,
                     {taille.cx - rcMarges.left - rcMarges.right, taille.cy - rcMarges.top - rcMarges.bottom + 35});
        std::map<std::u16string, std::pair<int, int>> tab;
        for (int i = 0; const IObjetVivant* pcl = clFenetre->pGet(eListeVivante::CHAMPS, i); ++i)
            tab[pcl->sGetNom().sGetChaine()] = {pcl->GetPosition().y, pcl->GetTaille().cy};
        // If the bar stays, the upper list keeps its 80 and the lower one takes all 35, from 100
        // to 135. If the bar is anchored to the bottom, it is the other way round: the upper one
        // gets 115, and the lower one moves from 113 to 148 with its height unchanged.
        EXPECT_EQ(tab[u"LISTE_A"], std::pair(20, bSuit ? 115 : 80));
        EXPECT_EQ(tab[u"LISTE_B"], bSuit ? std::pair(148, 100) : std::pair(113, 135));
    }
}

TEST_F(TestRuns, InternalWindowsShowWhatTheyHold)
{
    EXPECT_EQ(sExecute("AjouteChamp(3, Rect(300,100,400,150), 'LIB_Fond')\nPropriete('COULEURFOND', 255)"), "");
    // The label is red and anchored in both directions, so it covers whatever place its internal
    // window is shown in. A red pixel in each of the three places is then enough.
    stANCRAGE{.nBits = ANCRAGE_LARGEURETHAUTEUR}.Ecrit(*pGet(u"LIB_Fond"));
    EXPECT_EQ(sExecute("Menu(34642)"), ""); // into an internal window, which a control shows instead
    const CXYString sInterne = pGetDoc()->pGetElementRacine()->pGetEnfantBase(2)->sLitProp(PROP_ATTFENETREINTERNE);
    EXPECT_EQ(sExecute("AjouteChamp(111, Rect(0,200,490,400), 'TDB_A')\nTableauDeBord('" +
                       s8Bits(sInterne.sGetChaine()) +
                       "')\nAjouteChamp(120, Rect(500,200,630,400), 'TT_A')\nPropriete('BARREOUTILSVISIBLE', 1)\n"
                       "Propriete('ATTFISOURCERUBAN', '" +
                       s8Bits(sInterne.sGetChaine()) + "')\nGoFenetre()"),
              "");
    RegardeExecution([](CDC& clDC) {
        // The first point lies in the ribbon of the text control, the second where the label stood
        // before it went into the internal window, the third deep in the dashboard's widget, which
        // is higher than the label was.
        EXPECT_EQ(clDC.GetPixel(560, 215), RGB(255, 0, 0)) << "above a document";
        EXPECT_EQ(clDC.GetPixel(390, 110), RGB(255, 0, 0));
        EXPECT_EQ(clDC.GetPixel(100, 340), RGB(255, 0, 0)) << "it fills the higher widget";
    });
}

TEST_F(TestRuns, WhatLiesInAnInternalWindowAnswersTheMouse)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(16, Rect(10,10,200,90), 'ONG_A')\n"
                       "AjouteChamp(4, Rect(10,260,110,290), 'BTN_Bas')"),
              "");
    auto* pclInterne =
        static_cast<CDocFenetre*>(pGetDocTemplateParType(FENETRE_INTERNE)->pChercheDocumentParNomLogique(u"FI_A"));
    // The button at the lower end closes the window when it is clicked. It lies at 260 to 290,
    // while the control that shows FI_A is just 150 high, so it has to be scrolled to first.
    pclInterne->pGetObjetFenetre()->pChercheElementParNom(u"BTN_Bas")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pclInterne->SetModifiedFlag(TRUE);
    EXPECT_EQ(sExecute("SauveFenetre()\nFermeFenetre()\nActiveDocument('FEN_A')\n"
                       "AjouteChamp(31, Rect(20,100,320,250), 'CFI_A')\nPropriete('ATTFENETREINTERNE', 'FI_A')\n"
                       "GoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    // Gives the window that the control shows and the corner at which it begins. All points below
    // are made from three parts: the margins of the frame, this corner, and the place within the
    // internal window.
    const stINTERNE st = stGetInterne(*clFenetre.pGet(eListeVivante::CHAMPS, 2));
    ASSERT_TRUE(st.pclFenetre);
    const auto Clique = [&](const RECT& rc) {
        const RECT rcMarges = clFenetre.GetMargesCadre();
        const int x = int{rcMarges.left + st.ptCoin.x + rc.left + 5}, y = int{rcMarges.top + st.ptCoin.y + rc.top + 5};
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))), "");
    };
    // The internal window holds its controls one level down, in a control that carries them; they
    // are therefore not its direct children.
    const IObjetVivant& clSupport = *st.pclFenetre->pGet(eListeVivante::CHAMPS, 0);
    const auto& clOnglet = *CObjetVivant::pDepuis(clSupport.pGet(eListeVivante::CHAMPS, 0));
    RECT rc;
    EXPECT_FALSE(st.pclFenetre->bGetRectZone(ZONE_ASCENSEURH, -1, rc)) << "its controls have room side by side";
    ASSERT_TRUE(clOnglet.bGetRectZone(ZONE_VOLET, 1, rc));
    // The zone counts from the corner of the tab control, which lies at 10,10 in the internal
    // window.
    OffsetRect(&rc, 10, 10);
    EXPECT_EQ(clOnglet.nGetNumeroVolet(), 0);
    Clique(rc);
    EXPECT_EQ(clOnglet.nGetNumeroVolet(), 1);

    // The wheel over the control scrolls the window inside it. The button is then within the 150
    // pixels in sight, as the check of its rectangle confirms before the click.
    EXPECT_TRUE(pclDoc->pGetEdition()->bRoule({40, 200}, 180));
    IObjetVivant& clBouton = *clSupport.pGet(eListeVivante::CHAMPS, 1);
    const RECT rcBouton = CObjetVivant::pDepuis(&clBouton)->GetRect();
    EXPECT_LE(rcBouton.bottom, 150);
    clBouton.bEcritPropriete(PROP_BULLE, CAny(u"Fin"));
    // Made without the margins, because MapWindowPoints converts from the running window to the
    // view. The tip is looked for at the scrolled place, like the click after it.
    POINT ptBouton{st.ptCoin.x + rcBouton.left + 5, st.ptCoin.y + rcBouton.top + 5};
    ::MapWindowPoints(clFenetre.hGetFenetre(), m_pclApplication->pGetVueActive()->m_hWnd, &ptBouton, 1);
    TOOLINFOW stBulle{};
    EXPECT_NE(m_pclApplication->pGetVueActive()->OnToolHitTest(ptBouton, &stBulle), -1);
    Clique(rcBouton);
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bTestEnCours());
}

TEST_F(TestRuns, WhatIsLargerThanItsWidgetScrollsThere)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(4, Rect(10,400,110,430), 'BTN_Bas')\nSauveFenetre()\n"
                       "FermeFenetre()\nActiveDocument('FEN_A')\nAjouteChamp(111, Rect(0,100,490,400), 'TDB_A')\n"
                       "TableauDeBord('FI_A')\nGoFenetre()"),
              "");
    CEditionExecution& clEdition =
        *static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetEdition();
    // The dashboard is 490 wide, but its widget doesn't reach to 450, and beside it there is
    // nothing to scroll. At 40 the wheel meets the widget, where FI_A with its button down to 430
    // is higher than its place.
    EXPECT_FALSE(clEdition.bRoule({450, 140}, 100));
    EXPECT_TRUE(clEdition.bRoule({40, 140}, 100));
}

TEST_F(TestRuns, AnInternalWindowByItselfShowsTheDataThatItsEditorShows)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nSauveFenetre()\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    // Compares two pointers: the run takes its data from the very object that opening FI_A by its
    // name gives, not from a copy that could show other records.
    EXPECT_EQ(pclDoc->clGetSource(), pOuvreObjetFenetreParNom(u"FI_A"));
}

TEST_F(TestRuns, RowsOfALooperMayHaveInternalWindowsOfTheirOwn)
{
    constexpr int HAUTEUR = 40;
    Pose("r/projet.tsv", "nom\tR\nanalyse\tr.db\n");
    // Two values of the same length whose letters have very different widths. The rows can be told
    // apart by their pixels, whatever font draws them.
    Pose("r/r.sql", "CREATE TABLE T (N VARCHAR(9)); INSERT INTO T VALUES ('iiiiiiiii'), ('WWWWWWWWW');");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\r"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAnalyse('glisse','T.N',20,20)\nSauveFenetre()\nFermeFenetre()\n"
                       "CreeFenetre('FEN_B')\nAjouteChamp(30, Rect(0,0,400,200), 'ZR_T', 1)\n"
                       "Propriete('ATTSOURCEREMPLISSAGE', 1)\nPropriete('FICHIERPARCOURU', 'T')\n"
                       "Propriete('HAUTEURLIGNE', 40)\nAjouteChamp(31, Rect(10,5,390,35), 'CFI_A', 1, 'ZR_T')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A', 'CFI_A')"),
              "");
    for (const bool bMeme : {true, false}) {
        // Compares the first row of the looper with the second, pixel by pixel. A row is 40 high
        // and has a line of one pixel below it, hence the 41. With one instance for all rows both
        // look alike, otherwise each row has its own record.
        const auto Verifie = [bMeme](CDC& clDC) {
            int nAutres = 0;
            for (int y = 10; y < 30; ++y)
                for (int x = 20; x < 380; ++x) nAutres += clDC.GetPixel(x, y) != clDC.GetPixel(x, y + HAUTEUR + 1);
            EXPECT_EQ(nAutres == 0, bMeme);
        };
        EXPECT_EQ(sExecute("ActiveDocument('FEN_B')\nPropriete('ATTMEMEINSTANCEPARLIGNEZR', " + std::to_string(bMeme) +
                           ", 'CFI_A')\nSauveFenetre()"),
                  "");
        const auto& clDoc = static_cast<CDocFenetre&>(*m_pclApplication->pGetVueActive()->GetDocument());
        // The same check for the editor's window and, below, for the one that runs, as both have
        // to draw the rows alike.
        Regarde(*clDoc.pGetObjetFenetre()->pGetFenetre()->pGetFenetreVivante(), Verifie);
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        RegardeExecution(Verifie);
    }
}

TEST_F(TestRuns, AnInternalWindowThatDrawsItemsShowsTheRecordOfEach)
{
    Pose("r/projet.tsv", "nom\tR\nanalyse\tr.db\n");
    Pose("r/r.sql", "CREATE TABLE T (K INTEGER, P INTEGER, A VARCHAR(9), N VARCHAR(9)); "
                    "INSERT INTO T VALUES (1, NULL, 'x', 'iiii'), (2, NULL, 'x', 'WWWW');");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\r"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(3, Rect(0,0,90,20), 'LIB_N')\nPropriete('LIENOB', "
                       "'T.N')\nSauveFenetre()\nFermeFenetre()\n"
                       "CreeFenetre('FEN_B')\nAjouteChamp(86, Rect(0,0,500,200), 'ORGA_T', 1)\n"
                       "Propriete('ATTSOURCEREMPLISSAGE', 1)\nPropriete('FICHIERPARCOURU', '@T;A;A;P;K')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')\nSauveFenetre()\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IObjetVivant& clOrganigramme = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 0);
    RECT rc, rcAutre;
    // Two root items side by side, since neither record has a parent. Both rectangles are needed,
    // as their distance tells how far the second picture is shifted.
    ASSERT_TRUE(clOrganigramme.bGetRectZone(ZONE_ITEM, 0, rc) && clOrganigramme.bGetRectZone(ZONE_ITEM, 1, rcAutre));
    RegardeExecution([&](CDC& clDC) {
        int nAutres = 0;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x)
                nAutres += clDC.GetPixel(x, y) != clDC.GetPixel(x + rcAutre.left - rc.left, y);
        EXPECT_GT(nAutres, 0);
    });
}

TEST_F(TestRuns, ControlsInAColumnShowTheRecordOfTheirRow)
{
    // The height of 50 that the rows get, with the margins that the table adds. The comparison
    // goes over two rows, as the record between has empty values and would differ in any case.
    constexpr int RANGEE = 53;
    Pose("r/projet.tsv", "nom\tR\nanalyse\tr.db\n");
    Pose("r/r.sql", "CREATE TABLE T (N VARCHAR(9), C VARCHAR(9)); INSERT INTO T VALUES ('iiii', '#FF0000'), ('', ''), "
                    "('WWWW', '');");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\r"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(3, Rect(0,0,90,20), 'LIB_N')\nPropriete('LIENOB', "
                       "'T.N')\nSauveFenetre()\nFermeFenetre()\n"
                       "CreeFenetre('FEN_B')\nChangeTailleFenetre(Size(500,300), 0)\n"
                       "AjouteChamp(9, Rect(0,60,400,290), 'TABLE_T', 1)\nPropriete('ATTSOURCEREMPLISSAGE', 1)\n"
                       "Propriete('FICHIERPARCOURU', 'T')\nPropriete('ATTHAUTEURLIGNESANSMARGE', 50)\nMenu(34958)\n"
                       "AjouteChamp(3, Rect(302,103,370,148), 'LIB_A', 1, 'COL_Colonne2')"),
              "");
    // Each step changes what the one before has left in the column: a colour from an item, a bound
    // text, the same text as the main control of the column, an internal window, and a list that
    // is filtered by the record of its row. The order is therefore fixed.
    for (const std::string sLie : {"Propriete('LIENSPROPRIETES', 'COULEURFOND=T.C', 'LIB_A')",
                                   "Propriete('LIENSPROPRIETES', '', 'LIB_A')\nPropriete('LIENOB', 'T.N', 'LIB_A')",
                                   // as the main one of its column
                                   "Propriete('LIENOB', '', 'LIB_A')\nPropriete('LIENOB', 'T.N', 'COL_Colonne2')\n"
                                   "Propriete('ATTCHAMPPRINCIPAL', 'LIB_A', 'COL_Colonne2')",
                                   "Selection('LIB_A')\nTouche('Suppr')\n"
                                   "AjouteChamp(31, Rect(302,103,370,148), 'CFI_A', 1, 'COL_Colonne2')\n"
                                   "Propriete('ATTFENETREINTERNE', 'FI_A', 'CFI_A')",
                                   "Selection('CFI_A')\nTouche('Suppr')\n"
                                   "AjouteChamp(7, Rect(302,103,370,148), 'LISTE_A', 1, 'COL_Colonne2')\n"
                                   "Propriete('ATTSOURCEREMPLISSAGE', 1)\nPropriete('FICHIERPARCOURU', 'T')\n"
                                   "Propriete('RUBRIQUEAFFICHEE', 'T.N')\nPropriete('FILTRE', 'N = :T.N')"})
    {
        EXPECT_EQ(sExecute("ActiveDocument('FEN_B')\n" + sLie + "\nSauveFenetre()\nGoFenetre()"), "");
        RegardeExecution([&](CDC& clDC) {
            int nAutres = 0;
            // The place of the control in the first row against the same place in the third. The
            // texts "iiii" and "WWWW" and the colour of the first record alone make the
            // difference.
            for (int y = 103; y < 148; ++y)
                for (int x = 302; x < 370; ++x) nAutres += clDC.GetPixel(x, y) != clDC.GetPixel(x, y + 2 * RANGEE);
            EXPECT_GT(nAutres, 0) << sLie;
        });
    }
}

TEST_F(TestRuns, RowsOfTablesAndLoopersUnfoldADetailWithTheirRecord)
{
    // The height of the window that is unfolded, and the one that is given to the headers of
    // groups further down. The distance of two rows is expected to grow by exactly these.
    constexpr int DETAIL = 40, RUPTURE = 30;
    Pose("r/projet.tsv", "nom\tR\nanalyse\tr.db\n");
    Pose("r/r.sql", "CREATE TABLE T (N VARCHAR(9)); INSERT INTO T VALUES ('iiiiiiiii'), ('WWWWWWWWW');");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\r"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nChangeTailleFenetre(Size(300,40), 0)\nAnalyse('glisse','T.N',20,10)\n"
                       "SauveFenetre()\nFermeFenetre()"),
              "");
    // The same steps for a table and for a looper. Both controls have the same name and place, so
    // the lines after their creation serve for both.
    for (const std::string sCree : {"CreeFenetre('FEN_B')\nAjouteChamp(9, Rect(0,0,400,300), 'CHP_T')",
                                    "CreeFenetre('FEN_C')\nAjouteChamp(30, Rect(0,0,400,300), 'CHP_T', 1)\n"
                                    "AjouteChamp(3, Rect(0,0,100,20), 'LIB_T', 1, 'CHP_T')"}) // clicks pass it
    {
        EXPECT_EQ(sExecute(sCree + "\nPropriete('ATTSOURCEREMPLISSAGE', 1, 'CHP_T')\n"
                                   "Propriete('FICHIERPARCOURU', 'T', 'CHP_T')\n"
                                   "Propriete('FENETREDETAILLIGNE', 'FI_A', 'CHP_T')\nSauveFenetre()\nGoFenetre()"),
                  "");
        const IFenetreVivante& clFenetre =
            *static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
        IObjetVivant& clLignes = *clFenetre.pGet(eListeVivante::CHAMPS, 0);
        // The sign with which a row unfolds its detail. Its place is asked for at every use,
        // because the rows below move with each click.
        const auto rcSigne = [&](int nLigne) {
            RECT rc{};
            EXPECT_TRUE(clLignes.bGetRectZone(ZONE_BOUTON, nLigne, rc));
            return rc;
        };
        const auto Clique = [&](int nLigne) {
            const RECT rcMarges = clFenetre.GetMargesCadre(), rc = rcSigne(nLigne);
            const int x = rcMarges.left + rc.left + 5, y = rcMarges.top + rc.top + 5;
            EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))), "");
        };
        // From the first row to the second, whatever lies between them. It is the measure for
        // everything that follows: row, detail and headers.
        const auto nEcart = [&] { return rcSigne(1).top - rcSigne(0).top; };
        const LONG nRangee = nEcart();
        // The second row first, so that its sign is still in its old place. Its detail lies below
        // it and isn't part of the distance; the one of the first row adds 40.
        Clique(1);
        Clique(0);
        EXPECT_EQ(nEcart(), nRangee + DETAIL);
        const IObjetVivant* pclItem = clLignes.pGet(eListeVivante::ITEMS, 0); // a table has its items in its columns
        EXPECT_TRUE(!pclItem || pclItem->nReglage(REGLAGE_ITEMCHOISI)) << "the row is chosen by that, too";
        RegardeExecution([&](CDC& clDC) {
            int nAutres = 0;
            for (int y = rcSigne(0).bottom; y < rcSigne(1).top; ++y)
                for (int x = 20; x < 380; ++x) nAutres += clDC.GetPixel(x, y) != clDC.GetPixel(x, y + nEcart());
            EXPECT_GT(nAutres, 0);
        });
        for (int i = 0; i < 2; ++i)
            clLignes.pCreeDans(eListeVivante::RUPTURES, -1)->FixeReglage(PROP_ATTHAUTEURRUPTURE, RUPTURE);
        // Puts the two rows into groups of their own, so that a footer and a header of 30 each
        // come between them, beside the open detail.
        clLignes.FixeReglage(REGLAGE_GROUPESLIGNES, u"00");
        EXPECT_EQ(nEcart(), nRangee + DETAIL + 2 * RUPTURE);
        Clique(0);
        // Closing takes back the detail and nothing else: the two parts of the groups are still
        // there.
        EXPECT_EQ(nEcart(), nRangee + 2 * RUPTURE);
    }
}

TEST_F(TestRuns, AnInternalWindowShowsTheRecordThatBelongsToThoseAroundIt)
{
    Pose("s/projet.tsv", "nom\tS\nanalyse\ts.db\n");
    Pose("s/s.sql",
         "CREATE TABLE A (ID INTEGER PRIMARY KEY, N VARCHAR(9)); INSERT INTO A VALUES (1, 'un'), (2, 'deux');"
         "CREATE TABLE B (V INT, A INT REFERENCES A(ID)); INSERT INTO B VALUES (5, 2);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\s"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAnalyse('glisse','A.N',40,40)\nSauveFenetre()\nFermeFenetre()\n"
                       "CreeFenetre('FEN_B')\nAnalyse('glisse','B.V',40,40)\n"
                       "AjouteChamp(31, Rect(10,100,390,200), 'CFI_A')"),
              "");
    const auto clInterne = pOuvreObjetFenetreParNom(u"FI_A");
    ASSERT_TRUE(clInterne);
    const IObjetVivant& clSaisie = *clInterne->pChercheElementParNom(u"SAI_N")->pGetObjetAssocie();
    const auto& clDoc = static_cast<CDocFenetre&>(*m_pclApplication->pGetVueActive()->GetDocument());
    CEBase* const pclCadre = clDoc.pGetObjetFenetre()->pChercheElementParNom(u"CFI_A");
    // First nobody shows the internal window, then the control in FEN_B, then nobody again. By
    // itself it has the first record, through the control the one that B's record belongs to; the
    // third step makes sure that this doesn't stick.
    for (CEBase* pclMontrant : {static_cast<CEBase*>(nullptr), pclCadre, static_cast<CEBase*>(nullptr)}) {
        g_pclServiceDonneesReelles->FixeMontrant(*clInterne, pclMontrant);
        CAny clValeur;
        clSaisie.pGet(eListeVivante::ITEMS, 0)->bLitPropriete(PROP_LIBELLE, clValeur);
        EXPECT_EQ(clValeur.sVersTexte(), pclMontrant ? u"deux" : u"un");
    }
}

// Also in an internal window that nobody has open, and in forms that other programs give to dates and times.
TEST_F(TestRuns, TheyShowWhatTheDatabaseHasOrTellThatItCannotBeRead)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // A time without its leading zero, a date with the day first, and a moment as seconds since
    // 1970. The second table stays empty.
    Pose("q/q.sql", "CREATE TABLE T (H TIME, D DATE, Q DATETIME); CREATE TABLE Vide (B BOOLEAN);"
                    "INSERT INTO T VALUES ('8:05', '9/12/2026', 1767000000);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAnalyse('glisse','T.H',40,40)\nAnalyse('glisse','T.D',40,80)\n"
                       "Analyse('glisse','T.Q',40,120)\nSauveFenetre()\nFermeFenetre()\n"
                       "CreeFenetre('FEN_B')\nAnalyse('glisse','Vide.B',40,40)\nSauveFenetre()\nGoFenetre()"),
              "");
    const auto clInterne = pOuvreObjetFenetreParNom(u"FI_A");
    const auto sLit = [](const IObjetVivant* pcl, int nPropriete) {
        CAny clValeur;
        if (pcl) pcl->bLitPropriete(nPropriete, clValeur);
        const CXYString s = clValeur.sVersTexte();
        return s8Bits(s.sGetChaine());
    };
    const auto sMontre = [&](const char16_t* pszNom) {
        const CEBase* pcl = clInterne ? clInterne->pChercheElementParNom(pszNom) : nullptr;
        return pcl ? sLit(pcl->pGetObjetAssocie()->pGet(eListeVivante::ITEMS, 0), PROP_LIBELLE) : "";
    };
    // The values are compared in the form without separators, and only their beginning, as seconds
    // and fractions may follow. 8:05 becomes 0805, 9/12/2026 is 9 December, and 1767000000 seconds
    // are 29 December 2025, 9:20.
    EXPECT_TRUE(sMontre(u"SAI_H").starts_with("0805")) << sMontre(u"SAI_H");
    EXPECT_TRUE(sMontre(u"SAI_D").starts_with("20261209")) << sMontre(u"SAI_D");
    EXPECT_TRUE(sMontre(u"SAI_Q").starts_with("202512290920")) << sMontre(u"SAI_Q");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IObjetVivant& clCase = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 0);
    // The box is bound to a table without records. It has to be unticked and may not keep a sample
    // of the editor.
    EXPECT_EQ(sLit(clCase.pGet(eListeVivante::OPTIONS, 0), PROP_VALEUR), "0") << "no record ticks it";

    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    CBaseSqlite clAutre;
    ASSERT_EQ(clAutre.eOuvre(m_sDossier + "/q/q.db", true), eETATBASE::Ouverte);
    // Another connection keeps the database for itself until clAutre is destroyed at the end of
    // the test, so the program can't read it when the window is started.
    EXPECT_TRUE(clAutre.bExecute("BEGIN EXCLUSIVE"));
    EXPECT_EQ(sExecute("Repond('ok', 'est verrouillée par un autre programme')\nGoFenetre()"), "");
    // The answer was prepared before the start and is gone once a message has taken it. If it were
    // still there, the window would have opened with empty controls and without a word.
    EXPECT_FALSE(bureau::bReponsePrete(bureau::enQUESTION::Message)) << "nothing was told";
}

TEST_F(TestRuns, AnItemReadsAlikeInEveryControl)
{
    // Type, stored value and expected text. Among them are an integer that a double couldn't hold
    // exactly, times with and without separators, a duration of 90061 seconds that goes beyond a
    // day (25:01:01), a text in a date column that is shown as it is, and 0 as date and NULL,
    // which both stay empty.
    constexpr struct
    {
        const char *pszType, *pszValeur, *pszTexte;
    } CAS[] = {{"INT", "1234567", "1 234 567"},
               {"BIGINT", "-9007199254740993", "-9 007 199 254 740 993"},
               {"MONEY", "-99.99", "-99,99 €"},
               {"BOOLEAN", "'oui'", "Oui"},
               {"BOOLEAN", "0", "Non"},
               {"BIT", "1", "Oui"},
               {"MEDIUMINT", "1234567", "1 234 567"},
               {"TIME", "'07:30:00'", "07:30"},
               {"TIME", "'0830'", "08:30"},
               {"TIME", "93015", "09:30"},
               {"DATETIME", "'2025-03-31 14:05:09'", "31/03/2025 14:05"},
               {"DATE", "'20251231'", "31/12/2025"},
               {"DATE", "'à fixer'", "à fixer"},
               {"DATE", "0", ""},
               {"INTERVAL", "'-01:15:00'", "-01:15:00"},
               {"DURATION", "90061", "25:01:01"},
               {"VARCHAR(9)", "'007'", "007"},
               {"INT", "NULL", ""}};
    std::string sColonnes, sValeurs, sLignes = "CreeFenetre('FEN_B')\n";
    for (int i = 0; const auto& st : CAS) {
        // The number is taken before i goes up within the second part; both belong to the same
        // case. The comma is missing before the first one.
        const std::string sNumero = std::to_string(i), sVirgule = i++ ? "," : "";
        sColonnes += sVirgule + "C" + sNumero + " " + st.pszType;
        sValeurs += sVirgule + st.pszValeur;
        // Each case becomes a column of one table and two controls, a label and then a list. Their
        // order counts: the controls 2n and 2n + 1 belong to case n, which the check below relies
        // on.
        sLignes += "AjouteChamp(3,Rect(10,10,90,30),'LIB_" + sNumero + "')\nPropriete('LIENOB','T.C" + sNumero +
                   "')\nAjouteChamp(7,Rect(10,40,90,90),'LISTE_" + sNumero +
                   "')\nPropriete('ATTSOURCEREMPLISSAGE',1)\nPropriete('FICHIERPARCOURU','T')\n"
                   "Propriete('RUBRIQUEAFFICHEE','T.C" +
                   sNumero + "')\n";
    }
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    Pose("q/q.sql", "CREATE TABLE T (" + sColonnes + "); INSERT INTO T VALUES (" + sValeurs + ");");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    ASSERT_EQ(sExecute(sLignes + "SauveFenetre()\nGoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    for (int i = 0; i < 2 * std::ssize(CAS); ++i) {
        CAny clValeur;
        pclDoc->pGetFenetre()
            ->pGet(eListeVivante::CHAMPS, i)
            ->pGet(eListeVivante::ITEMS, 0)
            ->bLitPropriete(PROP_LIBELLE, clValeur);
        const CXYString s = clValeur.sVersTexte();
        EXPECT_EQ(s8Bits(s.sGetChaine()), CAS[i / 2].pszTexte) << CAS[i / 2].pszType << (i % 2 ? " list" : " label");
    }
}

TEST_F(TestRuns, ReferencesAreNoDatesAndRecordsWithoutAValueNoSamples)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // The first text begins like a date but is a reference, the second has words behind its date,
    // and only the third is a date as a whole. The first record has no value for P. The last table
    // has 600 records, more than a table keeps as items.
    Pose("q/q.sql", "CREATE TABLE T (N VARCHAR(20), P INTEGER);"
                    "INSERT INTO T VALUES ('2025-03-0042', NULL), ('2025-03-01 : relance', 7), ('2025-03-01', 7);"
                    "CREATE TABLE Jours (D DATE); INSERT INTO Jours VALUES (20250102);"
                    "CREATE TABLE Longue (N INTEGER);"
                    "WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM c WHERE x < 600)"
                    "INSERT INTO Longue SELECT x FROM c;");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    EXPECT_EQ(sExecute("CreeFenetre('FEN_B')\nAnalyse('glisse','T.N',40,40)\n"
                       "AjouteChamp(10,Rect(40,80,200,100),'JAUGE_P')\nPropriete('LIENOB','T.P')\n"
                       "Analyse('glisse','Longue',40,140)\nPropriete('ATTMODEAFFCALCUL',1)\n"
                       "Propriete('ATTTYPECALCUL',1,'COL_N')\n"
                       "AjouteChamp(3,Rect(240,80,400,100),'LIB_D')\nPropriete('LIENOB','Jours.D')\n"
                       "Analyse('glisse','T',300,140)\nSauveFenetre()\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const auto clChamp = [=](int i) -> IObjetVivant& { return *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i); };
    const auto sTextes = [](const IObjetVivant& cl) {
        std::string s;
        for (int i = 0; const IObjetVivant* pcl = cl.pGet(eListeVivante::ITEMS, i); ++i) {
            CAny clValeur;
            pcl->bLitPropriete(PROP_LIBELLE, clValeur);
            const CXYString sValeur = clValeur.sVersTexte();
            s += s8Bits(sValeur.sGetChaine()) + "|";
        }
        return s;
    };
    EXPECT_EQ(sTextes(clChamp(0)), "2025-03-0042|");
    // Of the same column: the reference and the text with words stay as they are, the real date is
    // shown in the local form.
    EXPECT_EQ(sTextes(*clChamp(4).pGet(eListeVivante::COLONNES, 0)), "2025-03-0042|2025-03-01 : relance|01/03/2025|");
    EXPECT_EQ(sTextes(clChamp(3)), "02/01/2025|") << "as a table shows it";
    CAny clValeur;
    clChamp(1).bLitPropriete(PROP_VALEUR, clValeur);
    // The first record has NULL there. The gauge stands at 0 then, and not at the sample value
    // that the editor would show.
    EXPECT_EQ(clValeur.sVersTexte(), u"0");
    const IObjetVivant& clColonne = *clChamp(2).pGet(eListeVivante::COLONNES, 0);
    const std::u16string sReste = clColonne.sReglage(REGLAGE_VALEURSRANGEES).sGetChaine();
    // What isn't kept as an item stands in one text, with a separator for each further row. Items
    // and separators together must make 600, for the calculated sum of the column needs them all.
    EXPECT_EQ(clColonne.nNb(eListeVivante::ITEMS) + std::ranges::count(sReste, SEPARATEUR_RANGEES[0]), 600)
        << "all of them are counted";
}

// Years, their quarters and months: each opens by itself, and tells what it counts.
TEST_F(TestRuns, EachHeaderOfAPivotTableFolds)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // Two years with three records each: February, March and December 2024, May and twice August
    // 2025. That gives two quarters per year and one month with two records.
    Pose("q/q.sql", "CREATE TABLE V (D DATE, P INTEGER); INSERT INTO V VALUES ('2024-02-01', 1), ('2024-03-01', 2),"
                    "('2024-12-01', 4), ('2025-05-01', 8), ('2025-08-01', 16), ('2025-08-09', 32);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(102,Rect(10,10,800,200),'TCD_0')\n"
                       "AjouteChamp(102,Rect(10,210,800,500),'TCD_1')"),
              "");
    constexpr const char16_t* TABLES[] = {u"TCD_0", u"TCD_1"}; // by axis
    CHierarchieOlap clDates;
    ASSERT_TRUE(clDates.bCharge(u"V.D:14..."));
    CObjetFenetre& clObjet = *pGetDoc()->pGetObjetFenetre();
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        auto& clTable = *pCastCEChampTableOLAP(pGet(TABLES[nAxe]));
        // The dimensions that the control was created with are removed one after the other. The
        // pointer owns the element once it has been taken out of the object and of the table, and
        // deletes it at the end of the pass; it has to be removed from both before that.
        while (const std::unique_ptr<CEBase> pcl{clTable.pGetDimension(0)}) {
            clObjet.RetireElementRecursif(pcl.get());
            clTable.RetireEnfant(pcl.get());
        }
        clTable.FixeHierarchies({clDates});
        for (const int nPartie : {PARTIEDATE_ANNEE, PARTIEDATE_TRIMESTRE, PARTIEDATE_MOIS}) {
            // The place of a level depends on how the hierarchy was read, so it is looked up by
            // its part of the date: year, quarter and month in this order, from the outside
            // inwards.
            const auto it = std::ranges::find(clDates.m_tabNiveaux, nPartie, &stNIVEAUOLAP::nPartieDate);
            const int nNiveau = static_cast<int>(it - clDates.m_tabNiveaux.begin());
            const CXYString sNom(sFormate(u"COL_%d_%d", nAxe, nPartie).c_str());
            clObjet.AjouteElementRecursif(clTable.pCreeDimension(-1, {nAxe, 0, nNiveau}, sNom));
        }
        clTable.pGetMesure(0)->bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, 2);
        clTable.bEcritProp(PROP_FICHIERPARCOURU, u"V");
    }
    EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");

    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    CUsageExecution clUsage(*pclDoc->pGetFenetre());
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        SCOPED_TRACE(nAxe);
        int nChamp = 0;
        while (pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, nChamp)->sGetNom() != TABLES[nAxe]) ++nChamp;
        CObjetVivant& cl = *CObjetVivant::pDepuis(pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, nChamp));
        CXYString sComptes = cl.pGet(eListeVivante::MESURES, 0)->sReglage(REGLAGE_VALEURSMESURE);
        sComptes.Remplace(u"\n", u"\t");
        // 2024 has 3, its first quarter 2 with 1 in February and 1 in March, its last quarter 1
        // with 1 in December. 2025 has 3, the second quarter 1 with 1 in May, the third 2 with 2
        // in August. The 6 at the end is the total.
        EXPECT_EQ(s8Bits(sComptes.sGetChaine()), "3\t2\t1\t1\t1\t1\t3\t1\t1\t2\t2\t6") << "each before its parts";
        // Those that can be folded, after a click on one of them.
        const auto sApres = [&](int nMembre) {
            RECT rc{};
            const RECT rcChamp = cl.GetRect();
            EXPECT_TRUE(cl.bGetRectZone(ZONE_ENTETES + nAxe, nMembre, rc));
            // The member's header is pressed four pixels inside its corner. The answer lists those
            // that have a header to click on afterwards; months aren't among them, as there is
            // nothing below a month to unfold.
            const POINT pt{rcChamp.left + rc.left + 4, rcChamp.top + rc.top + 4};
            EXPECT_TRUE(clUsage.bAppuie({&cl, pt}, pt));
            std::string s;
            for (int i = 0; i < 12; ++i)
                if (cl.bGetRectZone(ZONE_ENTETES + nAxe, i, rc)) s += std::to_string(i) + " ";
            return s;
        };
        // The places of the members in the list of counts above: 2024 stands at 0 with five
        // members below it, 2025 at 6, its third quarter at 9 and August at 10.
        constexpr int ANNEE_2024 = 0, ANNEE_2025 = 6, TRIMESTRE = 9, AOUT = 10;
        // At first both years are folded. The click on 2025 brings its quarters 7 and 9, the click
        // on a quarter only months, which don't show in this list, and the click on 2024 its
        // quarters 1 and 4.
        EXPECT_EQ(sApres(ANNEE_2025), "0 6 7 9 ");
        EXPECT_EQ(sApres(TRIMESTRE), "0 6 7 9 ");
        EXPECT_EQ(sApres(ANNEE_2024), "0 1 4 6 7 9 ");
        if (nAxe == AXE_COLONNES) continue;
        // A row stays chosen while others fold.
        const int nLigne = AOUT * cl.nNb(eListeVivante::MESURES); // the first of that month
        RECT rc{};
        ASSERT_TRUE(cl.bGetRectZone(ZONE_LIGNE, nLigne, rc));
        const POINT pt{cl.GetRect().right - 40, cl.GetRect().top + rc.top + 4};
        clUsage.bAppuie({&cl, pt}, pt);
        sApres(ANNEE_2024);
        // The setting counts from 1, as 0 means that no row is chosen. 2024 was folded above the
        // chosen row, which moved on the screen but keeps its number and is still in sight.
        EXPECT_EQ(cl.nReglage(REGLAGE_LIGNECHOISIE), nLigne + 1);
        EXPECT_TRUE(cl.bGetRectZone(ZONE_LIGNE, nLigne, rc));
    }
    EXPECT_EQ(sExecute("Capture('C:\\tcd.png')"), "");
}

// At the sides that are allowed, between the bars that stand there; elsewhere one that may float stays inside. The rest
// of the window comes up where a bar was, and goes aside where it is.
TEST_F(TestRuns, ToolbarsDockWhereTheyMayAndTheRestMakesRoom)
{
    // One bar at the top, 40 high, and one at the left below it. The two buttons are assigned to
    // the upper bar and become its content; BTN_C belongs to the rest of the window.
    EXPECT_EQ(sExecute("CreeFenetre('FEN_Barres')\nChangeTailleFenetre(Size(500,400),0)\n"
                       "AjouteChamp(22,Rect(0,0,500,40),'BARRE_A')\nAjouteChamp(22,Rect(0,40,50,300),'BARRE_B')"
                       "\nPropriete('ATTPOSITIONDOCK',2)\n"
                       "AjouteChamp(4,Rect(100,100,180,128),'BTN_A')\nAjouteChamp(4,Rect(200,100,260,128),'BTN_B')\n"
                       "Selection('BTN_A','BTN_B')\nAssocieSelection('BARRE_A')\n"
                       "AjouteChamp(4,Rect(100,200,180,228),'BTN_C')\nSauveFenetre()\nGoFenetre()"),
              "");
    auto& clFenetre = *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    CUsageExecution clUsage(clFenetre);
    // All controls by name, also those inside the bars. The objects stay the same while the bars
    // move, so the pointers hold for the whole test.
    std::map<std::u16string, CObjetVivant*> tab;
    PourEnfants(clFenetre, true, [&](CObjetVivant& cl) { tab[cl.sGetNom().sGetChaine()] = &cl; });
    CObjetVivant& clBarre = *tab[u"BARRE_A"];
    const SIZE client = clFenetre.GetRectClient().GetTaille();
    const LONG dx = client.cx, dy = client.cy;
    // Where the bar may dock, where it is dropped, and what is expected then. The rows follow on
    // each other. Allowed at the top alone it stays there. At the bottom it frees 40 pixels, and
    // BARRE_B and BTN_C come up by them. Where it may float it is dropped low and held inside the
    // client area. At the left it stands upright beside BARRE_B, its buttons one below the other,
    // and BTN_C goes from 100 to 192. The last row equals the first.
    const struct
    {
        int nPermis;
        POINT pt;
        int nCote;
        RECT rc;
        POINT ptDeuxieme; // control of the bar
        RECT rcAutreBarre;
        POINT ptBouton;
        SIZE client;
    } s_tab[] = {
        {DOCK_HAUT, {300, dy}, BORD_HAUT, {0, 0, dx, 40}, {80, 0}, {0, 40, 50, 300}, {100, 200}, {dx, dy}},
        {DOCK_HAUT | DOCK_BAS,
         {300, dy - 90},
         BORD_BAS,
         {0, dy - 40, dx, dy},
         {80, 0},
         {0, 0, 50, 260},
         {100, 160},
         {dx, dy}},
        {DOCK_HAUT | DOCK_FLOTTANT,
         {300, dy},
         BORD_LIBRE,
         {149, dy - 80, 301, dy - 40},
         {80, 0},
         {0, 0, 50, 260},
         {100, 160},
         {dx, dy - 40}},
        {DOCK_GAUCHE,
         {9, 200},
         BORD_GAUCHE,
         {50, 0, 142, dy - 40},
         {0, 28},
         {0, 0, 50, 260},
         {192, 160},
         {dx + 92, dy - 40}},
        {DOCK_HAUT, {300, 200}, BORD_HAUT, {0, 0, dx, 40}, {80, 0}, {0, 40, 50, 300}, {100, 200}, {dx, dy}},
    };
    for (const auto& st : s_tab) {
        SCOPED_TRACE(&st - s_tab);
        clBarre.FixeReglage(PROP_ATTPOSDOCKVALIDE, st.nPermis);
        const RECT rcAvant = clBarre.GetRect();
        // The lower right corner of the bar as it lies now, two pixels inside. The buttons don't
        // reach there, so the bar itself is taken.
        const POINT pt{rcAvant.right - 2, rcAvant.bottom - 2};
        ASSERT_TRUE(clUsage.bAppuie({&clBarre, pt}, pt));
        clUsage.Bouge(st.pt);
        clUsage.Relache();
        EXPECT_EQ(clBarre.nReglage(PROP_ATTPOSITIONDOCK), st.nCote);
        // The bar that was moved and the other one are both compared, as docking one of them also
        // moves its neighbour.
        for (const auto& [rc, rcVoulu] :
             {std::pair{clBarre.GetRect(), st.rc}, {tab[u"BARRE_B"]->GetRect(), st.rcAutreBarre}})
            EXPECT_EQ(rc, rcVoulu) << rc.left << ' ' << rc.top << ' ' << rc.right << ' ' << rc.bottom;
        EXPECT_EQ(clBarre.pGet(eListeVivante::CHAMPS, 1)->GetPosition(), st.ptDeuxieme);
        EXPECT_EQ(tab[u"BTN_C"]->GetPosition(), st.ptBouton);
        EXPECT_EQ(clFenetre.GetRectClient().GetTaille(), st.client);
    }
}

// What stands beside a record, or is chosen by it, is its own, however many records there are; an empty file has none.
TEST_F(TestRuns, ValuesAreThoseOfTheirRecords)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // C has the numbers 1 to 10007 without 2, and the first record of V points to just that 2. So
    // there is one reference that leads nowhere and one that leads to the very last record.
    Pose("q/q.sql", "CREATE TABLE C (N INTEGER PRIMARY KEY, Nom VARCHAR(9));"
                    "WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM c WHERE x < 10007)"
                    "INSERT INTO C SELECT x, 'C' || x FROM c WHERE x <> 2;"
                    "CREATE TABLE V (N INTEGER PRIMARY KEY, K INTEGER REFERENCES C);"
                    "INSERT INTO V VALUES (1, 2), (3, 10007); CREATE TABLE Vide (T VARCHAR(9));");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    // The source is cut off before the name of the file, which each use adds along with the end of
    // the line. sListe ends in the same way before the initial value, as two lists differ in
    // nothing else.
    const std::string sSource = "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','",
                      sListe = "AjouteChamp(7,Rect(410,300,500,400))\n" + sSource +
                               "C')\nPropriete('RUBRIQUEAFFICHEE','C.N')\nPropriete('RUBRIQUEMEMORISEE','C.Nom')\n"
                               "Propriete('VALEURINITIALE','";
    ASSERT_EQ(
        sExecute("CreeFenetre('FEN_B')\nAjouteChamp(30,Rect(10,10,300,200),'ZR_V')\n" + sSource +
                 "V')\nAjouteChamp(3,Rect(14,14,90,30),'LIB_Nom',0,'ZR_V')\nPropriete('LIENOB','C.Nom')\n"
                 "AjouteChamp(14,Rect(10,300,200,320),'COMBO_K')\n" +
                 sSource +
                 "C')\nPropriete('RUBRIQUEAFFICHEE','C.Nom')\nPropriete('RUBRIQUEMEMORISEE','C.N')\n"
                 "Propriete('LIENOB','V.K')\nAjouteChamp(6,Rect(10,360,200,400),'SEL_K')\nPropriete(10287,1)\n"
                 "Propriete(45,'10007','SEL_K,0')\nPropriete(45,'2','SEL_K,1')\nPropriete('LIENOB','V.K','SEL_K')\n"
                 "AjouteChamp(19,Rect(310,300,400,400),'ARBRE_V')\n" +
                 sSource + "Vide;T;T;;')\n" + sListe + "C10007')\n" + sListe + "C10006')\n" +
                 "AjouteChamp(70,Rect(10,420,200,440),'COMBO_T')\n" + sSource +
                 "C')\nPropriete('RUBRIQUEMEMORISEE','C.N')\nPropriete('LIENOB','V.N')\n"
                 "Propriete('LIENOB','C.Nom','COMBO_T.COL_Colonne1')\n"
                 "AjouteChamp(14,Rect(10,450,200,470))\nPropriete('LIENOB','V.N')\n"
                 "AjouteChamp(114,Rect(210,420,500,540))\nPropriete('LIENOB','V.K')\nSauveFenetre()\nGoFenetre()"),
        "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const auto clChamp = [=](int i) -> IObjetVivant& { return *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, i); };
    const auto sLit = [](const IObjetVivant* pcl, int nPropriete) {
        CAny clValeur;
        if (pcl) pcl->bLitPropriete(nPropriete, clValeur);
        const CXYString s = clValeur.sVersTexte();
        return s8Bits(s.sGetChaine());
    };
    const IObjetVivant& clNom = *clChamp(0).pGet(eListeVivante::CHAMPS, 0);
    // The record that points to 2 has no name, and it may not borrow that of another one. The
    // second record finds its name although it is far beyond the first ten thousand.
    EXPECT_EQ(sLit(clNom.pGet(eListeVivante::ITEMS, 0), PROP_LIBELLE), "");
    EXPECT_EQ(sLit(clNom.pGet(eListeVivante::ITEMS, 1), PROP_LIBELLE), "C10007");
    // The value 2 is the number of a record here, and there is none. Taken for a place in the list
    // it would have chosen a line.
    EXPECT_EQ(sLit(&clChamp(1), PROP_VALEUR), "") << "not the second line";
    EXPECT_EQ(sLit(&clChamp(2), PROP_VALEUR), "2") << "the option that stands for it";
    EXPECT_EQ(clChamp(3).nNb(eListeVivante::ITEMS), 0);
    for (const int i : {4, 5}) { // behind the first ones, that which returns the value of each
        RECT rc;
        // A list holds the first 10000 records. The one that it has to show is added behind them,
        // C10007 in one list and C10006 in the other, so both stand at place 10001. The item has
        // index 10000, as that counts from 0.
        EXPECT_EQ(sLit(&clChamp(i), PROP_VALEUR), "10001") << i;
        EXPECT_TRUE(clChamp(i).bGetRectZone(ZONE_ITEM, 10000, rc)) << "in sight";
    }
    // The combo returns the number and shows the column with the name. The record of V has number
    // 1, so the name is C1.
    EXPECT_EQ(sLit(&clChamp(6), PROP_VALEUR), "C1") << "the column that the combo shows, not what it returns";
    EXPECT_EQ(clChamp(7).nNb(eListeVivante::ITEMS), 0) << "the project's code fills it";
    EXPECT_EQ(sLit(clChamp(8).pGet(eListeVivante::ITEMS, 0), PROP_LIBELLE), "2") << "in the first cell";
}

// Those of the record that runs, as far as they can take what it has. The editor shows the control's own.
TEST_F(TestRuns, PropertiesThatAreBoundToItemsFollowTheRecord)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    Pose("q/q.sql", "CREATE TABLE V (N VARCHAR(9), D DATE, C VARCHAR(9), X INTEGER, B BOOLEAN);"
                    "INSERT INTO V VALUES ('Clio', '2026-12-09', '#FF0000', 150, 0);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(3,Rect(10,10,110,40),'LIB_A')\nPropriete('LIBELLE','A')\n"),
              "");
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclApplication->pGetVueActive()->GetDocument());
    CEBase& clLibelle = *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"LIB_A");
    const std::string sFond = s8Bits(clLibelle.sLitProp(PROP_COULEURFOND).sGetChaine());
    // One line for each link, with the property before the sign and the item behind it.
    // COULEURFOND is bound to the name on purpose: "Clio" is no colour, so this link can't be
    // followed.
    clLibelle.bEcritProp(PROP_LIENSPROPRIETES, CAny(u"LIBELLE=V.N\nBULLE=V.D\nCOULEUR=V.C\nCOULEURFOND=V.N\n"
                                                    u"X=V.X\nVisible=V.B"));
    clDoc.SetModifiedFlag(TRUE);
    ASSERT_EQ(sExecute("GoFenetre()"), "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IObjetVivant& cl = *pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 0);
    // The text as it is, the date in its local form, and "#FF0000" as the number 255. The
    // background keeps the colour of the description because its item is no colour, and the
    // boolean 0 hides the label.
    const std::pair<int, std::string> tabAttendues[] = {{PROP_LIBELLE, "Clio"},
                                                        {PROP_BULLE, "09/12/2026"},
                                                        {PROP_COULEUR, "255"},
                                                        {PROP_COULEURFOND, sFond},
                                                        {PROP_VISIBLE, "0"}};
    for (const auto& [nId, sAttendue] : tabAttendues) {
        CAny clValeur;
        cl.bLitPropriete(nId, clValeur);
        const CXYString s = clValeur.sVersTexte();
        EXPECT_EQ(s8Bits(s.sGetChaine()), sAttendue) << nId;
    }
    EXPECT_EQ(cl.GetPosition().x, 150);
    // The edited label still has its own text after the run: the links are followed in the running
    // window and don't write into the description.
    EXPECT_EQ(clLibelle.sLitProp(PROP_LIBELLE), u"A");
}

TEST_F(TestRuns, PropertiesThatAreBoundToItemsDifferFromRowToRow)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // Three records: red and opaque, without a colour and fully transparent, blue and opaque.
    Pose("q/q.sql", "CREATE TABLE V (N VARCHAR(9), C VARCHAR(9), O INTEGER);"
                    "INSERT INTO V VALUES ('un', '#FF0000', 100), ('deux', '', 0), ('trois', '#0000FF', 100);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    const std::string sSource = "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','V')\n";
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(30,Rect(10,10,300,200),'ZR_V')\n" + sSource +
                       "AjouteChamp(3,Rect(14,14,90,30),'LIB_N',0,'ZR_V')\nPropriete('LIENOB','V.K')\n"
                       "Propriete('LIENSPROPRIETES','COULEURFOND=V.C')\n"
                       "AjouteChamp(3,Rect(100,14,180,30),'LIB_O',0,'ZR_V')\nPropriete('LIBELLE','')\n"
                       "Propriete('COULEURFOND',65280)\nPropriete('LIENSPROPRIETES','OPACITE=V.O')\n"
                       "Analyse('glisse','V',326,56)\n"
                       "Propriete('LIENSPROPRIETES','COULEURFOND=V.C','COL_N')"),
              "");
    const auto& clDoc = static_cast<CDocFenetre&>(*m_pclApplication->pGetVueActive()->GetDocument());
    // Six digits for each row in one text, with blue before green before red, so red is 0000FF and
    // blue FF0000. Dashes stand for the row without a colour, which keeps that of the control.
    for (const char16_t* pszNom : {u"LIB_N", u"COL_N"})
        EXPECT_EQ(
            clDoc.pGetObjetFenetre()->pChercheElementParNom(pszNom)->pGetObjetAssocie()->sReglage(REGLAGE_FONDSRANGEES),
            u"0000FF------FF0000")
            << "in the editor, too";
    ASSERT_EQ(sExecute("GoFenetre()"), "");
    RegardeExecution([](CDC& clDC) {
        // Counts the pixels of one colour in a strip of 300 by 300. The looper lies in the one
        // that begins at 0, the table in the one from 305.
        const auto nPixels = [&](int xDebut, COLORREF cl) {
            int n = 0;
            for (int y = 0; y < 300; ++y)
                for (int x = xDebut; x < xDebut + 300; ++x) n += clDC.GetPixel(x, y) == cl;
            return n;
        };
        for (const int x : {0, 305}) { // of the looper, of the table
            EXPECT_GT(nPixels(x, RGB(255, 0, 0)), 500) << x;
            EXPECT_GT(nPixels(x, RGB(0, 0, 255)), 500) << x;
            // The upper limit shows that red fills one row and not all three. Without it, a colour
            // that is taken from the first record for the whole column would pass.
            EXPECT_LT(nPixels(x, RGB(255, 0, 0)), 3000) << x << ": not in each row";
        }
        // The second label is 80 by 16 and pure green. The row with the opacity 0 shows nothing of
        // it, so exactly two of the three are counted.
        EXPECT_EQ(nPixels(0, RGB(0, 255, 0)), 2 * 80 * 16) << "opaque in two rows";
    });
}

// As the wizards of phones make it: the code of the looper says what an attribute shows.
TEST_F(TestRuns, AClickTicksTheRowInPlaceOfTheOneBefore)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    Pose("q/q.sql", "CREATE TABLE V (N INTEGER PRIMARY KEY); INSERT INTO V VALUES (1), (2), (3);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    ASSERT_EQ(sExecute("CreeFenetre('FEN_A')\nAjouteChamp(30,Rect(10,10,300,300),'ZR_V')\n"
                       "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','V')\n"
                       "Propriete('HAUTEURLIGNE',60)\nAjouteChamp(4,Rect(14,14,60,40),'BTN_Coche',0,'ZR_V')"),
              "");
    auto* pclEditeur = m_pclApplication->clGetModules().pGetEditeurFenetre(FENETRE_NORMALE);
    CObjetFenetre& clObjet = *pGetDoc()->pGetObjetFenetre();
    // Attributes can't be placed by a script command, so the module for windows creates it. It is
    // linked to the button, whose state it then stands for in each row.
    CEBase* pclAttribut = pclEditeur->pAjouteAttributZone(clObjet, *pGet(u"ZR_V"), u"ATT_A");
    ASSERT_TRUE(pclAttribut);
    pclAttribut->bEcritProp(PROP_ATTCHAMPASSOCIE, CAny(u"BTN_Coche"));
    const std::u16string sAttribut = pclAttribut->sGetNom().sGetChaine();
    // The code gives the attribute of a row the value that tells whether this row is selected. The
    // line is built with the name that the attribute really got.
    EcritCodeEvenement(*pGetDoc(), *pGet(u"ZR_V"), EVENEMENT_SELECTION,
                       (u"\t" + sAttribut + u"=MoiMême[MoiMême]..Sélectionnée\n").c_str());
    EXPECT_EQ(sExecute("SauveFenetre()\nGoFenetre()"), "");
    const RECT rcMarges =
        static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre()->GetMargesCadre();
    const auto sCoches = [&] {
        std::string s;
        RegardeExecution([&](CDC& clDC) {
            for (const int y : {14, 74, 134}) {
                bool bCoche = false;
                // Goes along one line through the middle of the button and compares it with the
                // empty ground at 200. A single different pixel means that the button is seen in
                // that row.
                for (int x = 14; x < 60; ++x) bCoche |= clDC.GetPixel(x, y + 13) != clDC.GetPixel(200, y + 13);
                s += bCoche ? '1' : '0';
            }
        });
        return s;
    };
    EXPECT_EQ(sCoches(), "000");
    // The rows are 60 high and begin at 10; 93 lies in the second and 153 in the third. At 203 the
    // click hits the row beside the button, and the tick of the row before has to go.
    for (const auto& [y, psz] : {std::pair{90, "010"}, {150, "001"}}) {
        const int x = rcMarges.left + 203, yVue = rcMarges.top + y + 3;
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, yVue, x, yVue))), "");
        EXPECT_EQ(sCoches(), psz);
    }
}

// The mouse finds the controls of every row, and what scrolls there scrolls alone.
TEST_F(TestRuns, EachRowOfALooperAnswersToTheMouse)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    // One record of V belongs to the first of C, seven to the second and none to the third. So the
    // inner loopers are different in each row of the outer one.
    Pose("q/q.sql", "CREATE TABLE C (N INTEGER PRIMARY KEY); INSERT INTO C VALUES (1), (2), (3);"
                    "CREATE TABLE V (N INTEGER PRIMARY KEY, K INTEGER REFERENCES C);"
                    "INSERT INTO V VALUES (1,1), (2,2), (3,2), (4,2), (5,2), (6,2), (7,2), (8,2);");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    const std::string sSource = "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','";
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(30,Rect(10,10,400,330),'ZR_C')\n" + sSource +
                       "C')\nPropriete('HAUTEURLIGNE',100)\nAjouteChamp(4,Rect(14,14,90,40),'BTN_A',0,'ZR_C')\n"
                       "AjouteChamp(30,Rect(100,14,380,104),'ZR_V',0,'ZR_C')\n" +
                       sSource +
                       "V')\nPropriete('HAUTEURLIGNE',40)\nPropriete('FILTRE','K = :C.N')\n"
                       "AjouteChamp(3,Rect(104,18,200,50),'LIB_N',0,'ZR_V')\nPropriete('LIENOB','V.K')\n"
                       "SauveFenetre()\nGoFenetre()"),
              "");
    IFenetreVivante& clFenetre =
        *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
    // Gives the control at a point and the rows that lead to it, from the outer looper to the
    // inner one. "LIB_N 1 0" is the label in the first row of the inner looper in the second row
    // of the outer one.
    const auto sTouche = [&](LONG x, LONG y) {
        const stTOUCHE st = stGetTouche(clFenetre, {x, y});
        std::string s = st.pcl ? s8Bits(st.pcl->sGetNom().sGetChaine()) : "";
        for (const int n : st.tabRangees) s += " " + std::to_string(n);
        return s;
    };
    EXPECT_EQ(sTouche(50, 30), "BTN_A 0");
    EXPECT_EQ(sTouche(50, 230), "BTN_A 2");
    EXPECT_EQ(sTouche(150, 30), "LIB_N 0 0");
    EXPECT_EQ(sTouche(150, 130), "LIB_N 1 0");
    EXPECT_EQ(sTouche(150, 230), "ZR_V 2") << "it has no records";

    CUsageExecution clUsage(clFenetre);
    // 82 pixels are two inner rows of 40 with their lines. The window itself isn't scrolled.
    const auto bRoule = [&](LONG y) { return clUsage.bRoule(stGetTouche(clFenetre, {150, y}), 82); };
    // The inner looper of the first row has a single record and nothing to scroll. That of the
    // second has seven, of which two are in sight.
    EXPECT_FALSE(bRoule(30));
    EXPECT_TRUE(bRoule(130));
    // Two rows further in the second one, while the first still shows its row 0. The inner loopers
    // are one control in the description, yet each keeps its own scrolling.
    EXPECT_EQ(sTouche(150, 130), "LIB_N 1 2");
    EXPECT_EQ(sTouche(150, 30), "LIB_N 0 0");

    static constexpr COLORREF CHOISIE = RGB(15, 108, 190);
    clUsage.bAppuie(stGetTouche(clFenetre, {150, 130}), {150, 130});
    RegardeExecution([](CDC& clDC) {
        // Both points lie in the inner looper, in a part without the label. The click was in the
        // second row, and the same place in the first one keeps its colour.
        EXPECT_EQ(clDC.GetPixel(300, 130), CHOISIE);
        EXPECT_NE(clDC.GetPixel(300, 30), CHOISIE);
    });

    // Pure red for the hovered button, so that one pixel in each of the three rows tells where it
    // is drawn as hovered.
    CTReference<IApparence>::Adopte(clFenetre.pGet(eListeVivante::CHAMPS, 0)->pGetApparence())
        ->EcritAttribut(PARTIE_SURVOL, ATTRIBUT_COULEURFOND, 0, CAny(255));
    for (const int nRangee : {0, 2}) {
        // The button is one control that is drawn three times. The hovering has to know its row,
        // or all three would turn red.
        EXPECT_TRUE(clUsage.bSurvole(stGetTouche(clFenetre, {50, 30 + nRangee * 100})));
        RegardeExecution([=](CDC& clDC) {
            for (int i = 0; i < 3; ++i) EXPECT_EQ(clDC.GetPixel(95, 50 + i * 100) == 255, i == nRangee) << i;
        });
    }
}

// Each level in the order that was chosen for it, and whoever is his own superior, with all below him; a click on its
// sign opens a branch.
TEST_F(TestRuns, BranchesStandInOrderBelowTheirsAndResultsCountThemAll)
{
    Pose("q/projet.tsv", "nom\tQ\nanalyse\tq.db\n");
    Pose("q/q.sql",
         "CREATE TABLE P (N INTEGER PRIMARY KEY, Nom VARCHAR(9), Chef INTEGER);"
         "INSERT INTO P VALUES (1,'Eva',3), (2,'Dan',3), (3,'Zoé',3), (4,'Ana',5), (5,'Bob',4);"
         "CREATE TABLE C (N INTEGER PRIMARY KEY, Nom VARCHAR(9));"
         "CREATE TABLE V (N VARCHAR(9) PRIMARY KEY, C INTEGER REFERENCES C, P INTEGER REFERENCES P, Q INTEGER);"
         "WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM c WHERE x < 600)"
         "INSERT INTO C SELECT x, 'C' || (1000 - x) FROM c;"
         "INSERT INTO V SELECT 'b' || (1000 - N), N, 2, 2 FROM C UNION ALL SELECT 'a' || (1000 - N), N, 1, 2 FROM C;");
    ASSERT_TRUE(m_pclApplication->bOuvreProjet(u"C:\\q"));
    const std::string sSource = "Propriete('ATTSOURCEREMPLISSAGE',2)\nPropriete('FICHIERPARCOURU','",
                      sNiveaux = sSource + "C;Nom;Nom;;N\tV;N;N;C;')\n";
    // The tree of P gets one file whose records name their superior; the other two controls go
    // over two files, clients and what belongs to them. The number of records is limited in the
    // tree of C alone, and the filter is set in the table alone.
    ASSERT_EQ(sExecute("CreeFenetre('FEN_B')\nAjouteChamp(19,Rect(10,10,200,200),'ARBRE_P')\n" + sSource +
                       "@P;Nom;Nom;Chef;N')\nAjouteChamp(19,Rect(210,10,400,200),'ARBRE_C')\n" + sNiveaux +
                       "Propriete('ATTSRCFICMEMNBENRMAX',4)\nAjouteChamp(35,Rect(10,210,400,400),'TABLEH_C')\n" +
                       sNiveaux + "Propriete('ATTMODEAFFCALCUL',1)\nPropriete('FILTRE','V.P = 2')\n" +
                       "InsereColonne(1,2)\nPropriete('LIENOB','V.Q','TABLEH_C,1')\n"
                       "Propriete('ATTTYPECALCUL',1,'TABLEH_C,1')\nSelection('TABLEH_C')\nInsereColonne(2,2)\n"
                       "Propriete('LIENOB','P.Nom','TABLEH_C,2')\nSauveFenetre()\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument());
    const IFenetreVivante& clFenetre = *pclDoc->pGetFenetre();
    const auto clChamp = [&](int i) -> IObjetVivant& { return *clFenetre.pGet(eListeVivante::CHAMPS, i); };
    // Writes a tree as text, with the children of an item in brackets behind it. Items without
    // children get no brackets. The lambda gets itself as a parameter to go down to the next
    // level.
    const auto sBranches = [](const auto& fBranches, const IObjetVivant& cl) -> std::string {
        std::string s;
        for (int i = 0; const IObjetVivant* pcl = cl.pGet(eListeVivante::ITEMS, i); ++i) {
            const std::string sFils = fBranches(fBranches, *pcl);
            s += (i ? " " : "") + s8Bits(CObjetVivant::pDepuis(pcl)->sProp(PROP_LIBELLE).sGetChaine()) +
                 (sFils.empty() ? "" : "(" + sFils + ")");
        }
        return s;
    };
    // Zoé is her own superior and becomes a root, with Dan and Eva below her in the order of their
    // names. Ana and Bob are each other's superior; one of them has to become a root, or neither
    // would be seen at all.
    EXPECT_EQ(sBranches(sBranches, clChamp(0)), "Zoé(Dan Eva) Ana(Bob)");
    // The names run from C400 to C999, against the numbers. Four records are read in all: C400,
    // its two children and C401, which is left without any.
    EXPECT_EQ(sBranches(sBranches, clChamp(1)), "C400(a400 b400) C401") << "four records at most";

    const auto sColonne = [&](int i) { return sBranches(sBranches, *clChamp(2).pGet(eListeVivante::COLONNES, i)); };
    EXPECT_TRUE(sColonne(0).starts_with("C400 b400 C401 b401 ")) << sColonne(0).substr(0, 50);
    // One record per client passes the filter, each with the quantity 2. The calculation needs all
    // 600 of them, more than the table keeps as items.
    EXPECT_EQ(std::ranges::count(sColonne(1), '2'), 600) << "of the first 500 alone";
    // The row of a client has no name there and gives an empty text; the row below it has the name
    // of the person that its record leads to.
    EXPECT_TRUE(sColonne(2).starts_with(" Dan  Dan ")) << "of a file that the level leads to";

    const auto Clique = [&](int nChamp, int nLigne) { // the sign there
        RECT rc;
        ASSERT_TRUE(clChamp(nChamp).bGetRectZone(ZONE_BOUTON, nLigne, rc));
        const RECT rcMarges = clFenetre.GetMargesCadre();
        const POINT pt = clChamp(nChamp).GetPosition();
        const int x = 5 + int{pt.x + rc.left + rcMarges.left}, y = 5 + int{pt.y + rc.top + rcMarges.top};
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)\nSouris('relache',%d,%d)", x, y, x, y))), "");
    };
    RECT rc, rcSuivante;
    Clique(0, 3); // the second root, below an open branch
    EXPECT_TRUE(clChamp(0).bGetRectZone(ZONE_ITEM, 4, rc)) << "Bob is seen";
    ASSERT_TRUE(clChamp(2).bGetRectZone(ZONE_BOUTON, 2, rc));
    for (const bool bFermee : {true, false}) {
        Clique(2, 0);
        ASSERT_TRUE(clChamp(2).bGetRectZone(ZONE_BOUTON, 2, rcSuivante));
        // Closing the first branch takes one line away, so the third sign comes up by the height
        // of one. The second pass opens the branch again and finds it in its old place.
        EXPECT_EQ(rc.top - rcSuivante.top, bFermee ? rc.nHauteur() : 0);
    }
}

TEST_F(TestRuns, EachPlaceOfAnInternalWindowShowsTheLayoutThatSuitsItsSize)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nChangeTailleFenetre(Size(300,200), 0)\n"
                       "AjouteChamp(4, Rect(10,10,110,40), 'BTN_Haut')\nAjouteChamp(4, Rect(10,60,110,90), 'BTN_A')"),
              "");
    auto* pclInterne =
        static_cast<CDocFenetre*>(pGetDocTemplateParType(FENETRE_INTERNE)->pChercheDocumentParNomLogique(u"FI_A"));
    pclInterne->bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr);
    // The second layout is 600 by 60, with BTN_A at 400,10 and without BTN_Haut. FEN_A then shows
    // the same internal window in two controls, one as large as the first layout and one as large
    // as the second.
    EXPECT_EQ(sExecute("ActiveAgencement(1)\nChangeTailleFenetre(Size(600,60), 0)\n"
                       "Selection('BTN_A')\nMenu(35506)\nChangeTailleChamp(Rect(400,10,500,40))\n"
                       "Selection('BTN_Haut')\nMenu(35516)\nSauveFenetre()\nFermeFenetre()\n"
                       "ActiveDocument('FEN_A')\nAjouteChamp(31, Rect(10,100,310,300), 'CFI_H')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')\nAjouteChamp(31, Rect(10,310,610,370), 'CFI_L')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')\nSauveFenetre()"),
              "");
    const auto fRegarde = [](CDC& clDC) {
        // A button is recognised by a pixel inside its left edge that differs from one just
        // outside. The points are the corner of the control plus the place of the button: 10 + 400
        // and 310 + 10 for the third.
        const auto bBouton = [&](int x, int y) { return clDC.GetPixel(x + 5, y + 15) != clDC.GetPixel(x - 5, y + 15); };
        EXPECT_TRUE(bBouton(20, 110));
        EXPECT_TRUE(bBouton(20, 160));
        EXPECT_TRUE(bBouton(410, 320));
        EXPECT_FALSE(bBouton(20, 320)) << "hidden in that layout";
    };
    Regarde(*pGetDoc()->pGetElementRacine()->pGetFenetreVivante(), fRegarde);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    RegardeExecution(fRegarde);
}

TEST_F(TestRuns, WhatAGreyedInternalWindowHoldsIsGreyedToo)
{
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(2, Rect(0,10,200,40), 'SAI_A')\nSauveFenetre()\n"
                       "FermeFenetre()\nActiveDocument('FEN_A')\nAjouteChamp(31, Rect(10,100,310,150), 'CFI_A')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')\nAjouteChamp(31, Rect(10,200,310,250), 'CFI_G')\n"
                       "Propriete('ATTFENETREINTERNE', 'FI_A')\nPropriete('ETATINITIAL', 4)\nSauveFenetre()"),
              "");
    // The same field is shown twice, 100 pixels apart, and the second control is greyed. Both
    // points lie in the same spot near the right end of the field, where no text stands.
    const auto fRegarde = [](CDC& clDC) { EXPECT_NE(clDC.GetPixel(200, 125), clDC.GetPixel(200, 225)); };
    Regarde(*pGetDoc()->pGetElementRacine()->pGetFenetreVivante(), fRegarde);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    RegardeExecution(fRegarde);
}

TEST_F(TestRuns, InternalWindowsInThemselvesComeToAnEnd)
{
    std::string sPlaces;
    // Eight controls that show FI_A, put into FI_A itself and into FEN_A. Without a limit every
    // level would have eight times as many windows as the one above.
    for (int i = 0; i < 8; ++i)
        sPlaces += s8Bits(sFormate(u"AjouteChamp(31, Rect(%d,10,%d,60), 'CFI_%d')\n"
                                   u"Propriete('ATTFENETREINTERNE', 'FI_A', 'CFI_%d')\n",
                                   i * 60, i * 60 + 50, i, i));
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nSauveFenetre()\n" + sPlaces + "SauveFenetre()\nFermeFenetre()\n" +
                       "ActiveDocument('FEN_A')\n" + sPlaces + "SauveFenetre()"),
              "");
    // The count of living objects before the run. The difference afterwards is what the run has
    // created, so the test finds out where the nesting stops without knowing the rule for it.
    const auto nAvant = CPasserelle::clGet().nGetNbObjets();
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    EXPECT_LT(CPasserelle::clGet().nGetNbObjets(), nAvant + 10'000) << "8 in each of 8, five deep, would be 37448";
}

// A window that runs takes the room that the phone's bars leave; what is anchored at the bottom moves with it.
struct TestRunsOnPhones : TestRuns
{
    TestRunsOnPhones() : TestRuns(true, EDITIONHOTE_MOBILE) {}
    // The window has an action bar then; answers the name of an internal window.
    CXYString sPrepareBarre()
    {
        EXPECT_EQ(sExecute("AjouteChamp(3, Rect(20,200,120,220), 'LIB_Menu')\nMenu(34642)"), "");
        // The bar is added only if the window doesn't have one yet, because the command may also
        // switch it off again.
        if (!pGetDoc()->pGetObjetFenetre()->pGetFenetre()->bAvecActionBar()) {
            EXPECT_EQ(sExecute("Menu(35320)"), "");
        }
        for (int i = 0; const CEBase* pcl = pGetDoc()->pGetElementRacine()->pGetEnfantBase(i); ++i)
            if (pcl->nGetTypeElement() == TYPE_FENETREINTERNE) return pcl->sLitProp(PROP_ATTFENETREINTERNE);
        return {};
    }
};
TEST_F(TestRunsOnPhones, AnInternalWindowIsAsLargeAsTheRestOnADenseScreen)
{
    constexpr int DOUBLE = 2092;
    EXPECT_EQ(sExecute("CreeFenetre('FI_A', 1)\nAjouteChamp(4, Rect(10,10,110,40), 'BTN_I')\nSauveFenetre()\n"
                       "FermeFenetre()\nActiveDocument('FEN_A')"),
              "");
    // The window is changed to another device after FI_A was saved, so the internal window still
    // has the density that it was made with.
    ChangePlateforme(*pGetDoc()->pGetObjetFenetre(), CCatalogueAppareils().pGetParIdentifiant(DOUBLE));
    EXPECT_EQ(sExecute("AjouteChamp(31, Rect(20,200,620,500), 'CFI_A')\nPropriete('ATTFENETREINTERNE', 'FI_A')\n"
                       "SauveFenetre()\nGoFenetre()"),
              "");
    const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    const stINTERNE st = stGetInterne(*pclDoc->pGetFenetre()->pGet(eListeVivante::CHAMPS, 2));
    ASSERT_TRUE(st.pclFenetre);
    const IObjetVivant& clBouton = *st.pclFenetre->pGet(eListeVivante::CHAMPS, 0)->pGet(eListeVivante::CHAMPS, 0);
    // The button was drawn 100 by 30 and is shown twice as large, like the rest of the window on
    // this screen. Without that it would look half as big as the controls around it.
    EXPECT_EQ(clBouton.GetTaille(), (SIZE{200, 60}));
}

TEST_F(TestRunsOnPhones, WhatWasMovedInOneLayoutFollowsItsAnchoringButStaysWhereItScrolls)
{
    // Anchored to the bottom at the full rate: the button follows the lower edge pixel by pixel.
    // The second layout makes it a matter of one layout where it then lies.
    pGet(u"BTN_A")->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_BAS);
    pGet(u"BTN_A")->bEcritProp(PROP_TAUXANCRAGEBAS, TAUX_ENTIER);
    ASSERT_EQ(pGetDoc()->bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr), eEXECUTION::FAIT);
    const RECT rc = pGetDoc()->pGetElementRacine()->GetRectLocal(); // as large as the phone allows
    // The window is made 60 pixels lower than the phone and then 60 higher. The button is put at
    // 100 in both cases.
    for (const int nLibre : {60, -60}) {
        EXPECT_EQ(sExecute("ActiveAgencement(0)\nChangeTailleFenetre(Size(" + std::to_string(rc.nLargeur()) + "," +
                           std::to_string(rc.nHauteur() - nLibre) +
                           "))\nSelection('BTN_A')\nMenu(35506)\n"
                           "ChangeTailleChamp(Rect(20,100,120,128), 'BTN_A')"),
                  "");
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const IFenetreVivante& clFenetre =
            *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
        // A lower window is stretched to the height of the phone. A higher one keeps its own
        // height and is scrolled, as shrinking it would push controls together.
        EXPECT_EQ(clFenetre.GetTaille().cy, std::max(rc.nHauteur(), rc.nHauteur() - nLibre));
        // Stretched by 60, the window takes the button along to 160. The higher window isn't
        // stretched, so the button stays at 100.
        EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, 0)->GetPosition().y, 100 + std::max(nLibre, 0));
        EXPECT_EQ(sExecute("Menu(57602)"), "");
    }
}

TEST_F(TestRunsOnPhones, OfLayoutsThatSuitAlikeTheOneThatIsShownRunsWhole)
{
    ASSERT_EQ(pGetDoc()->bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr), eEXECUTION::FAIT);
    // In the second layout the button is hidden and the field moved from 60 to 100. Both layouts
    // have the same size, so the size can't decide which one runs.
    EXPECT_EQ(sExecute("ActiveAgencement(1)\nSelection('BTN_A')\nMenu(35516)\nSelection('SAI_B')\nMenu(35506)\n"
                       "ChangeTailleChamp(Rect(20,100,220,124), 'SAI_B')"),
              "");
    for (const int nAgencement : {1, 0}) {
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"ActiveAgencement(%d)\nGoFenetre()", nAgencement))), "");
        const IFenetreVivante& clFenetre =
            *static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre();
        const auto* pclBouton = CObjetVivant::pDepuis(clFenetre.pGet(eListeVivante::CHAMPS, 0));
        // All of the shown layout has to arrive: the visibility of one control and the place of
        // the other. A mixture of the two layouts would fail one of the checks.
        EXPECT_EQ(pclBouton->nProp(PROP_VISIBLE), nAgencement ? 0 : 1);
        EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, 1)->GetPosition().y, nAgencement ? 100 : 60);
        EXPECT_EQ(sExecute("Menu(57602)"), "");
    }
}

TEST_F(TestRunsOnPhones, WhatGrowsOrLiesBeyondTheWindowIsReachedByScrolling)
{
    pGetDoc()->pGetElementRacine()->bEcritProp(PROP_ATTASCENSEURAUTO, 1);
    EXPECT_EQ(sExecute("AjouteChamp(3, Rect(20,200,60,220), 'LIB_A')\nPropriete('ANCRAGEAUCONTENU', 1)"), "");
    // Starts the window, turns the wheel by far more than needed and checks whether it scrolled.
    // The run is closed again so that the next case can change the description.
    const auto Lance = [&](bool bDefile) {
        EXPECT_EQ(sExecute("GoFenetre()"), "");
        const auto* pclDoc = static_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
        EXPECT_EQ(pclDoc->pGetEdition()->bRoule({200, 140}, 1000), bDefile);
        EXPECT_EQ(sExecute("Menu(57602)"), "");
    };
    for (const bool bLong : {true, false}) {
        // 200 line ends make the label far higher than the phone, because it is anchored to its
        // content; with a single one all of the window is in sight. The label's described size is
        // the same in both cases.
        pGet(u"LIB_A")->bEcritProp(PROP_LIBELLE, CAny(std::u16string(bLong ? 200 : 1, u'\n').c_str()));
        Lance(bLong);
    }
    EXPECT_EQ(sExecute("AjouteChamp(4, Rect(20,1500,60,1520), 'BTN_Bas')"), "");
    // The button lies at 1500, beyond any phone's lower edge, by its description and not by its
    // growth.
    Lance(true);
}

TEST_F(TestRunsOnPhones, OnADeviceThatIsChosenTheyHaveTheBarsOfItsSystem)
{
    constexpr int IPHONE = 4003, DEBOUT = 1;
    EXPECT_EQ(sExecute("SauveFenetre()"), "");
    auto& clModele = dynamic_cast<CDocFenTemplate&>(*pGetDoc()->GetDocTemplate());
    const auto clLance = CTReference<ILanceGo>::Adopte(clModele.pCreeLanceGoParDocument(*pGetDoc()));
    auto& clLanceur = static_cast<CLanceGoKXFen&>(*clLance);
    // The launcher gets a device and its orientation as the user would choose them for a preview.
    // This has to happen before the launch, which builds the window for it.
    clLanceur.FixeEnvironnementApercu(*CCatalogueAppareils().pGetParIdentifiant(IPHONE), DEBOUT);
    bLanceTest(clLanceur);
    const auto* pclDoc = dynamic_cast<CDocTest*>(m_pclApplication->pGetVueActive()->GetDocument());
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->pGetFenetre()->nGetPlateforme(), PLATEFORME_IOS);
    EXPECT_EQ(pclDoc->pGetFenetre()->GetTailleClient().cx, 375);
}

TEST_F(TestRunsOnPhones, PopupsKeepTheirSize)
{
    constexpr int CENTREE = 5;
    constexpr SIZE TAILLE{200, 150};
    // The window is opened in a mode that doesn't fill the screen. It has two layouts on top of
    // that, and choosing between them must not stretch it either.
    EXPECT_TRUE(pGetDoc()->pGetObjetFenetre()->pGetFenetre()->bEcritProp(PROP_ATTMODEOUVREMOBILE, CENTREE));
    EXPECT_EQ(sExecute("ChangeTailleFenetre(Size(200,150))"), "");
    ASSERT_EQ(pGetDoc()->bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr), eEXECUTION::FAIT);
    EXPECT_EQ(sExecute("GoFenetre()"), "");
    EXPECT_EQ(static_cast<CDocExecution*>(m_pclApplication->pGetVueActive()->GetDocument())->pGetFenetre()->GetTaille(),
              TAILLE);
}

// It lies over the controls, and takes their clicks and keys until a click beside it ends it, or Esc.
TEST_F(TestRunsOnPhones, TheActionBarAndAFingerOpenTheSlidingWindow)
{
    constexpr int COULISSANTE_GAUCHE = 3, POUSSEE = 1, TROP_LARGE = 5000, ROLE_ABANDON = 3;
    const CXYString sInterne = sPrepareBarre();
    ASSERT_FALSE(sInterne.bEstVide());
    CEFenetre& clFenetre = *pGetDoc()->pGetObjetFenetre()->pGetFenetre();
    clFenetre.bEcritProp(PROP_ATTFISWIPEMENUGAUCHE, CAny(sInterne.sGetChaine()));
    // Far wider than any screen. The run limits it so that 48 pixels of the window stay in sight
    // beside it, which is also where a click can end it.
    clFenetre.bEcritProp(PROP_ATTLARGEURFISWIPEMENUGAUCHE, TROP_LARGE);
    clFenetre.bEcritProp(PROP_ATTMODESWIPEMENU, POUSSEE);
    clFenetre.bEcritProp(PROP_ATTAVECGESTURESWIPEMENUGAUCHE, 1);
    clFenetre.pGetActionBar()->bEcritProp(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, 1);
    clFenetre.pGetActionBar()->bEcritProp(PROP_ATTACTIONICONEACTIONBAR, COULISSANTE_GAUCHE);
    // BTN_A ends the run when it is pressed and is also the one that Escape presses. As long as
    // the sliding window is open, neither a click in its place nor the key may reach it.
    pGet(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clActionFerme());
    pGet(u"BTN_A")->bEcritProp(PROP_ATTTYPEBOUTON, ROLE_ABANDON);
    pGetDoc()->SetModifiedFlag(TRUE);
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)\nSauveFenetre()\nGoFenetre()"), "");

    const CView& clVue = *m_pclApplication->pGetVueActive();
    const IFenetreVivante& clEnCours = *static_cast<CDocExecution*>(clVue.GetDocument())->pGetFenetre();
    // Performs one gesture and answers whether the test still runs. After a gesture on the
    // button's place, true means that something lay over the button and took it. nTire is the way
    // of the drag, 0 a click.
    const auto bOuverteApres = [&](POINT pt, int nTire = 0, const char16_t* pszBouton = u"") {
        ::MapWindowPoints(clEnCours.hGetFenetre(), clVue.m_hWnd, &pt, 1);
        EXPECT_EQ(sExecute(s8Bits(sFormate(
                      u"Souris('appuie',%d,%d,'%s')\nSouris('bouge',%d,%d)\nSouris('relache',%d,%d,'%s')", int{pt.x},
                      int{pt.y}, pszBouton, pt.x + nTire, int{pt.y}, pt.x + nTire, int{pt.y}, pszBouton))),
                  "");
        return m_pclApplication->clGetEnvironnement().bTestEnCours();
    };
    const RECT rcBarre = CObjetVivant::pDepuis(clEnCours.pGetActionBar())->GetRect();
    const POINT ptBouton{70, rcBarre.bottom + 34};
    // The sliding window pushes the rest aside, so the position of the first control tells whether
    // it is open: moved by its width, or back at the start.
    const auto x = [&] { return clEnCours.pGet(eListeVivante::CHAMPS, 0)->GetPosition().x; };
    const LONG xAvant = x(), nLargeur = rcBarre.nLargeur() - 48; // there the window stays in sight
    EXPECT_TRUE(bOuverteApres({rcBarre.left + 15, rcBarre.top + 20}));
    // The first pass opens it by the button of the action bar, just before the loop; the second by
    // a drag of 60 pixels from the left edge. It is closed by a click beside it, once with the
    // left and once with the right button of the mouse.
    for (const int nTire : {0, 60}) {
        if (nTire) {
            EXPECT_TRUE(bOuverteApres({rcBarre.left + 5, ptBouton.y + 60}, nTire));
        }
        EXPECT_TRUE(bOuverteApres(ptBouton));
        EXPECT_EQ(x(), xAvant + nLargeur);
        EXPECT_TRUE(bOuverteApres({rcBarre.right - 20, ptBouton.y}, 0, nTire ? u"Droite" : u""));
        EXPECT_EQ(x(), xAvant);
    }
    EXPECT_TRUE(bOuverteApres({rcBarre.left + 15, rcBarre.top + 20}));
    // A drag further in the direction of opening changes nothing, while one back to the edge
    // closes it. Both begin over BTN_A, which isn't pressed by them.
    EXPECT_TRUE(bOuverteApres(ptBouton, 60));
    EXPECT_EQ(x(), xAvant + nLargeur);
    EXPECT_TRUE(bOuverteApres(ptBouton, -60));
    EXPECT_EQ(x(), xAvant) << "drawn back to its edge";
    EXPECT_TRUE(bOuverteApres({rcBarre.left + 15, rcBarre.top + 20}));
    // The key is used up by the sliding window, though BTN_A would answer it as well. The click
    // after it finds the button free again and ends the run.
    EXPECT_EQ(sExecute("Touche('Esc')"), "");
    EXPECT_EQ(x(), xAvant);
    EXPECT_FALSE(bOuverteApres(ptBouton));
}

TEST_F(TestRunsOnPhones, TheFrameOfAnActionBarIsAsWideAsTheWindow)
{
    sPrepareBarre();
    EXPECT_EQ(sExecute("SauveFenetre()\nFermeFenetre()\nOuvreFenetre('FEN_A', 1)"), "");
    const CEActionBar& clBarre = *pGetDoc()->pGetElementRacine()->pGetActionBar();
    // The window is made narrower and wider, and the frame of the bar has to follow both times. It
    // may be a little wider than the window, as its handles lie outside, but by less than 20
    // pixels.
    for (const int nLargeur : {300, 500}) {
        EXPECT_EQ(sExecute("ChangeTailleFenetre(Size(" + std::to_string(nLargeur) + ",400), 0)"), "");
        RECT rc;
        ASSERT_TRUE(clBarre.bGetRectTracker(rc, 100));
        EXPECT_GE(rc.nLargeur(), nLargeur);
        EXPECT_LT(rc.nLargeur(), nLargeur + 20);
    }
}

// Each with its internal window; a view without one shows what lies below.
TEST_F(TestRunsOnPhones, TheActionBarSwitchesItsViews)
{
    const CXYString sInterne = sPrepareBarre();
    ASSERT_FALSE(sInterne.bEstVide());
    EXPECT_EQ(sExecute("ChangeTailleFenetre(Size(300,300), 0)\nAjouteChamp(95, Rect(0,0,300,200), 'ZAB_Vues')"), "");
    CEActionBar& clBarre = *pGetDoc()->pGetObjetFenetre()->pGetFenetre()->pGetActionBar();
    // The first button switches to the view with the internal window, the second to a view without
    // one. The text of each is all in which they differ.
    for (const char16_t* psz : {sInterne.sGetChaine(), u""})
        clBarre.pCreeBouton(-1).bEcritProp(PROP_ATTFENETREINTERNE, CAny(psz));
    pGetDoc()->SetModifiedFlag(TRUE);
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)\nSauveFenetre()\nGoFenetre()"), "");

    const CView& clVue = *m_pclApplication->pGetVueActive();
    const IFenetreVivante& clEnCours = *static_cast<CDocExecution*>(clVue.GetDocument())->pGetFenetre();
    // Whether the control for the views shows an internal window at present. It is found by its
    // type, as its place among the controls isn't given by the script.
    const auto bMontree = [&] {
        for (int i = 0; const IObjetVivant* pcl = clEnCours.pGet(eListeVivante::CHAMPS, i); ++i)
            if (pcl->nGetType() == TYPE_IFRAMEACTIONBAR) return CObjetVivant::pDepuis(pcl)->pGetPeintre() != nullptr;
        return false;
    };
    EXPECT_TRUE(bMontree());
    // The first view is shown from the start, so the second is tried first; going back then proves
    // that its internal window comes up again.
    for (const int nVue : {1, 0}) {
        const CObjetVivant& clEnCoursBarre = *CObjetVivant::pDepuis(clEnCours.pGetActionBar());
        RECT rc;
        ASSERT_TRUE(clEnCoursBarre.bGetRectZone(ZONE_ITEM, nVue, rc));
        POINT pt{clEnCoursBarre.GetRect().left + rc.left + 5, clEnCoursBarre.GetRect().top + rc.top + 5};
        ::MapWindowPoints(clEnCours.hGetFenetre(), clVue.m_hWnd, &pt, 1);
        EXPECT_EQ(sExecute(s8Bits(sFormate(u"Souris('appuie',%d,%d)", int{pt.x}, int{pt.y}))), "");
        EXPECT_EQ(bMontree(), nVue == 0);
    }
}

// Unticking all that can be kept of a kind leaves the kind out. Here dialogs wait for somebody.
struct TestRunsOfPeople : TestRuns
{
    TestRunsOfPeople() : TestRuns(false) { m_pclApplication->clGetModules().LiberePilote(); }
};
TEST_F(TestRunsOfPeople, OnlyTheChosenKindsAreTakenOver)
{
    // The dialog runs until it is closed, so what is to be done in it is handed over beforehand
    // and called when it appears.
    AttendDialogue(u"RecupModifGoFen", [](CFenetrePilotee& cl) {
        const auto sCoches = [&] {
            std::u16string s;
            for (int i = 1; i <= cl.nLignes(u"TH_Modification"); ++i) s += cl.sCellule(u"TH_Modification", i, 2) + u" ";
            return s;
        };
        // The lines are the window, a kind with its two changes, and another kind with its one
        // change. The fourth is 0: it belongs to a control of an internal window and can't be
        // taken over.
        EXPECT_EQ(sCoches(), u"1 1 1 0 1 1 ");
        EXPECT_EQ(cl.sCellule(u"TH_Modification", 1), u"FEN_A (3 modifications)");
        EXPECT_EQ(cl.sCellule(u"TH_Modification", 5), u"Modification de propriétés (1 modification)");
        cl.Choisit(u"TH_Modification", 3);
        cl.EcritCellule(u"TH_Modification", 3, 2, u"0");
        // Once the only possible change of its kind is unticked, the kind is out as well. The
        // window shows -1, as one kind is still ticked and another isn't.
        EXPECT_EQ(sCoches(), u"-1 0 0 0 1 1 ");
        // The two entries of the menu work on whole kinds: the first ticks places and sizes again,
        // the second unticks the properties. The change that can't be taken over stays at 0
        // throughout.
        cl.Clique(u"OptMENU_TaillePos");
        cl.Clique(u"OptMENU_PropNon");
        EXPECT_EQ(sCoches(), u"-1 1 1 0 0 0 ");
        cl.Action(u"OnUpdateMenu");
        // An entry is offered only for kinds that the file has, and nothing was created in this
        // one.
        EXPECT_FALSE(cl.bActif(u"OptMENU_Creation"));
        cl.Clique(u"BTN_OK");
    });
    bureau::RepondMessage(IDOK, u"reportées");
    Ouvre("position\tFEN_A.BTN_A\t4\t\t44\t20\n"
          "position\tFEN_A.SAI_B\t2\tinterne\t1\t1\n"
          "propriete\tFEN_A.BTN_A\t4\t\t5\ttexte\tAutre\n");
    EXPECT_EQ(sRect(u"BTN_A"), "44,20,144,48");
    EXPECT_EQ(sRect(u"SAI_B"), "20,60,220,83");
    // The label was changed in the file, but its kind was unticked in the dialog. The button's new
    // place was ticked and has arrived.
    EXPECT_FALSE(pGet(u"BTN_A")->sLitProp(PROP_LIBELLE) == u"Autre");
}

TEST_F(TestRunsOfPeople, ANewWindowRunsUnderTheNameThatItIsSavedWith)
{
    constexpr UINT TESTE = 33326;
    EXPECT_EQ(sExecute("CreeFenetre('FEN_B')"), "");
    // The window was never saved, so the launch has to ask for a file first. The answer gives
    // another name than the one it was created with.
    bureau::RepondFichier({u"C:\\p\\FEN_C.kxw"});
    auto& clPrincipale = static_cast<CMDIFrameWnd&>(*m_pclApplication->m_pMainWnd);
    clPrincipale.SendMessage(WM_COMMAND, TESTE);
    bureau::Travaille();
    ASSERT_TRUE(clPrincipale.MDIGetActive());
    // The title of the run has the name of the file, so the window was renamed before it was
    // started.
    EXPECT_EQ(clPrincipale.MDIGetActive()->GetActiveDocument()->GetTitle(), u"Test de FEN_C");
}

// "Projet > Edition par l'utilisateur": for windows that don't say themselves.
TEST_F(TestRunsOfPeople, TheProjectSaysWhatUsersMayChange)
{
    auto& clProjet = *m_pclApplication->clGetEnvironnement().pGetProjetCourant();
    // Opens the dialog by its command, lets the given steps run in it, confirms, and answers the
    // rights that the project then has. The handler may use references to locals, as the message
    // is worked off before this returns.
    const auto dwChoisit = [&](std::function<void(CFenetrePilotee&)> pfn) {
        AttendDialogue(u"EditionAExec", [&](CFenetrePilotee& cl) {
            pfn(cl);
            cl.Clique(u"BTN_OK");
        });
        m_pclApplication->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_EDITIONAEXEC);
        return clProjet.dwGetEditionChoisie();
    };
    const auto Coche = [](CFenetrePilotee& cl, const std::u16string& sCase) {
        cl.Coche(u"FenInt_OptionPerso." + sCase, true);
    };
    // The project starts in the first mode, where the single rights are greyed. The third mode
    // makes them available; all are cleared, and allowing notes to be added also allows their
    // text.
    EXPECT_EQ(dwChoisit([&](CFenetrePilotee& cl) {
                  EXPECT_EQ(cl.nValeur(u"SEL_Mode"), 1);
                  EXPECT_FALSE(cl.bActif(u"FenInt_OptionPerso.INT_ChampBulle"));
                  cl.Choisit(u"SEL_Mode", 3);
                  for (const char16_t* psz : {u"BTN_AUCUNCHAMP", u"BTN_AUCUNFIL", u"BTN_AUCUNPOSTIT"}) cl.Clique(psz);
                  Coche(cl, u"INT_PostItAjouter"); // and their text
              }),
              EDITIONAEXEC_POSTITS | EDITIONAEXEC_TEXTEPOSTIT);
    EXPECT_EQ(dwChoisit([&](CFenetrePilotee& cl) {
                  cl.Clique(u"BTN_AUCUNPOSTIT");
                  // Clearing the notes takes both of their rights away. Moving a control isn't
                  // possible without selecting it, so that right comes along although nobody
                  // ticked it.
                  Coche(cl, u"INT_ChampDeplacement"); // which needs the selection
              }),
              EDITIONAEXEC_SELECTION | EDITIONAEXEC_PLACE);
    EXPECT_EQ(dwChoisit([](CFenetrePilotee& cl) { cl.Choisit(u"SEL_Mode", 2); }), EDITIONAEXEC_RIEN);
    // Opened once more without a choice, the dialog shows the mode that was stored, and confirming
    // it changes nothing.
    EXPECT_EQ(dwChoisit([](CFenetrePilotee& cl) { EXPECT_EQ(cl.nValeur(u"SEL_Mode"), 2); }), EDITIONAEXEC_RIEN);
}

// A file may be old, or from somebody else.
TEST_F(TestRuns, ChangesOfWhatIsGoneAreLeftOut)
{
    const std::string sAvant = sContenu();
    Ouvre("position\tFEN_A.BTN_Parti\t4\t\t10\t20\n"
          "position\tFEN_A.BTN_A\t4\t\t20\t20\n"         // where it is
          "position\tFEN_A.BTN_A\t4\t\t999999\t20\n"     // on no screen
          "rectangle\tFEN_A.BTN_A\t4\t\t0\t0\t-500\t0\n" // nothing would be left of it
          "position\tFEN_A\t1\t\t300\t300\n"
          "propriete\tFEN_A.BTN_A\t4\t\t0\ttexte\tAUTRE\n"
          "propriete\tFEN_A.BTN_A\t4\t\t9000\tentier\t1\n"
          "propriete\tFEN_A.BTN_A\t4\tinterne\t5\ttexte\tNon\n"
          "champ\tFEN_A.BTN_Faux\t4\t\t4\t00112233\n"
          "champ\tFEN_A.VOLET\t4\t\t41\t00112233\n"
          "champ\tFEN_A.RIEN\t4\t\t4711\t00\n");
    EXPECT_TRUE(sContenu() == sAvant);
    // Nothing could be taken over, so there may be no step to undo in a document that counts as
    // modified. Messages aren't prepared either, as nothing is to be reported.
    EXPECT_FALSE(pGetDoc()->clGetContremaitre().bAnnulationPossible() && pGetDoc()->IsModified());

    CListeRecupModif tabFenetres;
    _CXErrorModule355 clErreur;
    nRecupereModificationsFichier(tabFenetres, u"C:\\recue.kxmodif", clErreur);
    ASSERT_EQ(tabFenetres.size(), 1u);
    const auto& tabModifs = tabFenetres[0]->tabGetModifs();
    // The control of the first change doesn't exist, and the entry has a reason that the user can
    // read. The second change has none, though it leads nowhere new: its control is there.
    EXPECT_FALSE(tabModifs[0]->sRaison.bEstVide()) << "the user is told so";
    EXPECT_TRUE(tabModifs[1]->sRaison.bEstVide());
}

TEST_F(TestRuns, ATextThatIsTypedInAnotherLanguageLeavesTheMainOne)
{
    constexpr int AMERICAIN = 4;
    ASSERT_TRUE(pGetDoc()->pGetObjetFenetre()->bAjouteLangue(AMERICAIN));
    pGetDoc()->bSynchroniseLangues();
    const CXYString sAvant = pGet(u"BTN_A")->sLitProp(PROP_LIBELLE);
    pGetDoc()->FixeLangueCourante(AMERICAIN);
    bureau::RepondMessage(IDOK, u"reportées");
    Ouvre("propriete\tFEN_A.BTN_A\t4\t\t5\ttexte\tTown\n");
    // The file has a plain text without a language, and the window is shown in its second one. The
    // text goes there; the label of the main language, read below, is the one from before.
    EXPECT_EQ(pGet(u"BTN_A")->sLitProp(PROP_LIBELLE), u"Town");
    pGetDoc()->FixeLangueCourante(pGet(u"BTN_A")->nGetNumeroAgencement(0));
    EXPECT_EQ(pGet(u"BTN_A")->sLitProp(PROP_LIBELLE), sAvant);
}

TEST_F(TestRuns, NewControlsCanBeChangedAfterwards)
{
    // A new control travels in the file as its own bytes, written as hexadecimal digits. They are
    // taken from BTN_A here, which gives a valid button without a sample in the test.
    OnStack<CKXBuffer> clBouton;
    pGet(u"BTN_A")->pGetObjetAssocie()->Ecrit(clBouton, ECRITVIVANT_GROUPANT);
    const DWORD nTaille = clBouton.nGetTaille();
    std::string sHexa;
    for (DWORD i = 0; i < nTaille; ++i) sHexa += s8Bits(sFormate(u"%02X", int{clBouton.pGetDonnees()[i]}));
    const std::string sAvant = sContenu();
    bureau::RepondMessage(IDOK, u"reportées");
    // The changes of BTN_X stand before the line that creates it. They have to be applied to it
    // all the same, so the order of the file can't be the order of the work.
    Ouvre("position\tFEN_A.BTN_X\t4\t\t300\t200\n"
          "propriete\tFEN_A.BTN_X\t4\t\t5\ttexte\tNouveau\n"
          "propriete\tFEN_A.SAI_B\t2\t\t118\tentier\t1\n"
          "champ\tFEN_A.BTN_X\t4\t\t4\t" +
          sHexa + "\n");
    const CEBase* pclNouveau = pGetDoc()->pGetElementRacine()->pGetEnfantBase(2);
    ASSERT_TRUE(pclNouveau);
    EXPECT_EQ(pclNouveau->GetRect().left, 300);
    EXPECT_EQ(pclNouveau->sLitProp(PROP_LIBELLE), u"Nouveau");
    // The data is a copy of BTN_A and would bring its name along; names are unique in a window, so
    // the new control gets another one.
    EXPECT_FALSE(pclNouveau->sGetNom() == pGet(u"BTN_A")->sGetNom());
    pGetDoc()->clGetContremaitre().bAnnuleDernier(nullptr, 1);
    // The new control, its place and label and the change of the field are one step, and one undo
    // leaves the window as it was.
    EXPECT_TRUE(sContenu() == sAvant);

    // A window that isn't open is opened for it, saved, and closed again.
    EXPECT_EQ(sExecute("SauveFenetre()\nFermeFenetre()"), "");
    bureau::RepondMessage(IDOK, u"reportées");
    Ouvre("position\tFEN_A.BTN_A\t4\t\t44\t20\n");
    EXPECT_FALSE(pGetDoc());
    EXPECT_EQ(sExecute("OuvreFenetre('FEN_A', 1)"), "");
    EXPECT_EQ(sRect(u"BTN_A"), "44,20,144,48");
}

TEST_F(TestRuns, LaunchersRunAgainOnlyWhatRan)
{
    // A window that the project doesn't have. Launching it tells so in a message, for which the
    // answer is prepared further down, and a launcher without a success must not try again.
    STInfoExplorateur stInfo{.pszNom = u"FEN_Absente", .dwType = FENETRE_NORMALE};
    CDocKXTemplate& clModele = *pGetDocTemplateParType(FENETRE_NORMALE);
    const auto clAbsente = CTReference<ILanceGo>::Adopte(clModele.pCreeLanceGoParInfo(stInfo));
    EXPECT_EQ(clAbsente->nRelance(), 0);
    bureau::RepondMessage(IDOK);
    EXPECT_EQ(clAbsente->nLance(), 0);
    EXPECT_EQ(clAbsente->nRelance(), 0);

    const auto clLance = CTReference<ILanceGo>::Adopte(clModele.pCreeLanceGoParDocument(*pGetDoc()));
    // This launcher has run a window and names it in its answers. The environment remembers it,
    // which is why Relance can start it without being told what.
    EXPECT_TRUE(bLanceTest(*clLance));
    EXPECT_EQ(clLance->nGetResultat(), 1);
    EXPECT_EQ(CXYString(clLance->clGetInfo().pszGetNomElement()), u"FEN_A");
    m_pclApplication->clGetEnvironnement().Relance();
    EXPECT_TRUE(m_pclApplication->pGetVueActive()->IsKindOf(RUNTIME_CLASS(CVueTest)));
    EXPECT_TRUE(m_pclApplication->bFermeProjet());
    // A launch that is remembered refers to a window of the project. After the project is closed,
    // a repetition would reach for something that is no longer there.
    EXPECT_FALSE(m_pclApplication->clGetEnvironnement().bPeutRelancer()) << "its window went with the project";
}
