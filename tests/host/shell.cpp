// What the main window has around the documents, used as people do.

#include "base/files/streams.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/text_editor.h"
#include "platform/host/project/files_return.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/module/editeur/programme_essai.h"

namespace {
// Drives the program's main window with clicks, commands and keyboard messages, then reads back
// what a user would see: title, tabs, menus, list rows and files. The fixture first lays out a
// small project on disk, with one query and an SQL schema. Tests run scripts or send messages, and
// they register the answers to menus, dialogs and questions before the action that raises them,
// because that action already needs them. Posted work only takes effect once bureau::Travaille has
// run, so it stands between an action and its checks.
class FenetrePrincipale : public CProgrammeEssai
{
protected:
    FenetrePrincipale() : CProgrammeEssai(false)
    {
        // Tab-separated, one entry a line. The element line holds a type number, a name and a
        // file, so REQ_A belongs to the project from the start.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\tbase.db\nelement\t5\tREQ_A\tREQ_A.sql\n");
        Pose("projet/REQ_A.sql", "SELECT Nom FROM Client");
        // The analysis test relies on these shapes: a view, an index over two columns, and a
        // VARCHAR(50) column whose type it changes.
        Pose("projet/base.sql", "CREATE TABLE Produit (Ref VARCHAR(12) PRIMARY KEY, Libelle VARCHAR(50));"
                                "CREATE TABLE Client (Num INTEGER PRIMARY KEY, Nom VARCHAR(40));"
                                "CREATE INDEX NumNom ON Client (Num, Nom);"
                                "CREATE VIEW Total AS SELECT Num FROM Client;");
    }

    CFenetreHote& clPrincipale() { return static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd); }
    std::u16string sTitre()
    {
        CString sTitre;
        clPrincipale().GetWindowText(sTitre);
        return sTitre.GetString();
    }
    // PostMessage only queues the command. Without the Travaille that follows, a caller would
    // check the state from before it.
    void Commande(UINT nCommande)
    {
        clPrincipale().PostMessage(WM_COMMAND, nCommande);
        bureau::Travaille();
    }
};
} // namespace

TEST_F(FenetrePrincipale, ShowsTheNameAndTheTasksOfTheEditorInFront)
{
    constexpr UINT ID_DESCRIPTION = 32900, ID_CODEFENETRE = 33126, ID_VIDEO = 33558, ID_FERME = 57602;
    const CBarreDocuments& clBarre = clPrincipale().clGetDocuments();
    // The rectangle is read at each call, since it moves with the layout and is empty without an
    // editor. The answer is queued first because the click opens the menu.
    const auto Ouvre = [&](bureau::PFNREPONSE pfn) {
        const RECT rc = clBarre.rcTaches();
        ASSERT_FALSE(::IsRectEmpty(&rc));
        bureau::Repond(bureau::enQUESTION::Menu, std::move(pfn));
        bureau::Clique(clBarre.m_hWnd, rc.left + 20, 10);
        bureau::Travaille();
    };
    bureau::Travaille();
    EXPECT_EQ(sTitre(), u"Atelier - Essai");
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    bureau::Travaille();
    EXPECT_EQ(sTitre(), u"Atelier - Essai - Editeur de fenêtres - FEN_A");

    Ouvre([&](const bureau::stQUESTION& st) {
        const auto hMenu = static_cast<HMENU>(st.pObjet);
        // GetMenuState gives -1 for a command that isn't in the menu. All its bits are set,
        // MF_GRAYED too, so a missing command counts as impossible.
        const auto bPossible = [=](UINT n) { return !(::GetMenuState(hMenu, n, MF_BYCOMMAND) & MF_GRAYED); };
        EXPECT_EQ(::GetMenuItemCount(hMenu), 4) << "there are no videos, and so no separator";
        EXPECT_EQ(::GetMenuState(hMenu, ID_VIDEO, MF_BYCOMMAND), static_cast<UINT>(-1));
        EXPECT_TRUE(bPossible(ID_DESCRIPTION) && bPossible(ID_CODEFENETRE));
        return bureau::stREPONSE{};
    });

    Commande(ID_FERME);
    const RECT rc = clBarre.rcTaches();
    EXPECT_TRUE(::IsRectEmpty(&rc));
    EXPECT_EQ(sTitre(), u"Atelier - Essai");
}

TEST_F(FenetrePrincipale, WhatIsTypedOverALowCaptionIsSeenWhole)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    stEDITIONENPLACE st;
    st.hVue = m_pclProgramme->pGetVueActive()->m_hWnd;
    st.rc = {10, 10, 70, 24};
    st.bMultiligne = true;
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof st.stPolice, &st.stPolice);
    // Starts at 24 - 10 = 14, so the first round wants more than 19. Each round then stores its
    // own height, and the text with a line break must be at least 6 pixels higher than the single
    // line.
    int nHauteurAvant = st.rc.nHauteur();
    for (const char16_t* psz : {u"Total de la commande", u"Total de la commande\nSuite"}) {
        st.sTexte = psz;
        CEditeurTexteHote clEditeur;
        RECT rc;
        ::GetClientRect(clEditeur.hEdite(st), &rc);
        EXPECT_GT(rc.right, 110) << "on one line, as it is drawn";
        EXPECT_GT(rc.bottom, nHauteurAvant + 5);
        nHauteurAvant = rc.bottom;
    }
}

TEST_F(FenetrePrincipale, ATabKeepsItsPlaceWhenItsWindowIsReadAgain)
{
    const CBarreDocuments& clBarre = clPrincipale().clGetDocuments();
    for (const char* psz : {"FEN_A", "FEN_B", "FEN_C"}) {
        ASSERT_EQ(sLance("CreeFenetre(\"" + std::string(psz) + "\")\nSauveFenetre()\n"), "");
        bureau::Travaille();
    }
    // The middle one of three: if it were closed and opened again at the end, the titles would
    // read FEN_A FEN_C FEN_B.
    const CXYString sFichier = u"C:\\projet\\FEN_B.kxw";
    EXPECT_TRUE(bRelitDocuments({&sFichier, 1}));
    bureau::Travaille();
    std::u16string sTitres;
    for (int i = 0; i < clBarre.nGetNbOnglets(); ++i) sTitres += clBarre.sGetTitre(i) + u" ";
    EXPECT_EQ(sTitres, u"FEN_A FEN_B FEN_C ");

    constexpr POINT PREMIER{5, 5};
    TOOLINFOW stOutil{};
    // -1 is MFC's answer for no tool at this point: a tab that shows its whole name needs none.
    // Once the window is 700 wide, the same point gives tab 0 with the full name.
    EXPECT_EQ(clBarre.OnToolHitTest(PREMIER, &stOutil), -1);
    clPrincipale().MoveWindow(0, 0, 700, 600);
    ASSERT_EQ(clBarre.OnToolHitTest(PREMIER, &stOutil), 0) << "too narrow for its name";
    EXPECT_EQ(std::u16string_view(stOutil.lpszText), u"FEN_A");
}

TEST_F(FenetrePrincipale, TheAnalysisOffersWhatCanBeDoneAndStartsFromWhatIsThere)
{
    const HWND hListe = ::GetWindow(clPrincipale().clGetAnalyse().m_hWnd, GW_CHILD);
    // Finds the first row that contains the text, not one that equals it, and gives -1 once
    // LB_GETTEXT runs past the last row. Look the row up again after each change, as indexes
    // shift.
    const auto nLigne = [=](const char16_t* pszTexte) {
        char16_t sz[100];
        for (int i = 0; ::SendMessageW(hListe, LB_GETTEXT, i, reinterpret_cast<LPARAM>(sz)) != LB_ERR; ++i)
            if (std::u16string_view(sz).find(pszTexte) != std::u16string_view::npos) return i;
        return -1;
    };
    // The menu of a row, by the key for it: how many commands it has of its own. One of them asks for a text in place
    // of another.
    struct stCHOIX
    {
        int nOption = 0; // from 1
        const char16_t *pszAvant = nullptr, *pszApres = nullptr;
    };
    // Selects the row, queues the answers, then sends WM_CONTEXTMENU with -1, -1, which is how
    // Windows reports the keyboard. The count is taken while the menu is open: three entries give
    // 3 - 2 = 1.
    const auto nMenu = [&](const char16_t* pszTexte, const stCHOIX& stChoix = {}) {
        constexpr int DE_TOUTES = 2; // a line, and the choice of another database
        int nNombre = 0;
        ::SendMessageW(hListe, LB_SETCURSEL, nLigne(pszTexte), 0);
        bureau::Repond(bureau::enQUESTION::Menu, [&](const bureau::stQUESTION& st) {
            const auto hMenu = static_cast<HMENU>(st.pObjet);
            nNombre = ::GetMenuItemCount(hMenu) - DE_TOUTES;
            // Options count from 1 and menu positions from 0, so option 3 asks for the command at
            // position 2. Without an option the answer is 0, and no dialog is awaited.
            return bureau::stREPONSE{
                stChoix.nOption ? static_cast<int>(::GetMenuItemID(hMenu, stChoix.nOption - 1)) : 0, {}, {}};
        });
        if (stChoix.nOption)
            AttendDialogue(u"SaisieTexte", [&](CFenetrePilotee& f) {
                EXPECT_EQ(f.sValeur(u"SAI_TEXTE"), stChoix.pszAvant);
                f.Saisit(u"SAI_TEXTE", stChoix.pszApres);
                f.Clique(u"BTN_1");
            });
        ::SendMessageW(hListe, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hListe), MAKELPARAM(-1, -1));
        bureau::Travaille();
        return nNombre;
    };
    for (const char16_t* psz : {u"Client", u"Produit", u"Total", u"REQ_A"}) clPrincipale().MontreFichierAnalyse(psz);
    bureau::Travaille();
    EXPECT_LT(nLigne(u"Client"), nLigne(u"Produit"));

    EXPECT_EQ(nMenu(u"Total"), 1) << "a view can only go";
    EXPECT_EQ(nMenu(u"NumNom"), 4) << "a key on two items has texts of its own, and can go";
    EXPECT_EQ(nMenu(u"Produit"), 2);
    constexpr int CHANGER_TYPE = 3, LIBELLE = 4;
    EXPECT_EQ(nMenu(u"Libelle", {CHANGER_TYPE, u"VARCHAR(50)", u"VARCHAR(20)"}), 7);
    EXPECT_LT(nLigne(u"Client"), nLigne(u"Produit")) << "the table was made anew";
    // Each call also checks what the one before stored: the dialog must propose nothing, then
    // Article, then nothing again. The type read below must have survived these three changes.
    nMenu(u"Libelle", {LIBELLE, u"", u"Article"});
    nMenu(u"Libelle", {LIBELLE, u"Article", u""});
    nMenu(u"Libelle", {LIBELLE, u"", u"Titre"});
    EXPECT_EQ(std::u16string(
                  static_cast<CProjetHote&>(clProjet()).pGetAnalyseSqlite()->sGetType(u"Produit.Libelle").sGetChaine()),
              u"VARCHAR(20)");

    EXPECT_TRUE(clProjet().bRetireElement(u"REQ_A"));
    clPrincipale().clGetAnalyse().Actualise();
    EXPECT_EQ(nLigne(u"REQ_A"), -1);
}

TEST_F(FenetrePrincipale, AsksBeforeAQueryThatSomebodyElseHasSavedIsReplaced)
{
    const std::string sSienne = "SELECT Num FROM Client";
    const auto sLit = [](const char16_t* pszChemin) {
        std::string s;
        bLitFichierEntier(pszChemin, s);
        return s;
    };
    // Her dialog is already open when the other version reaches the disk, so the text she started
    // from is out of date by the time she confirms.
    AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
        Pose("projet/REQ_A.sql", sSienne);
        f.Saisit(u"SAI_TEXTE", u"SELECT Nom, Num FROM Client");
        f.Clique(u"BTN_1");
    });
    bureau::RepondMessage(IDNO, u"enregistré par quelqu'un d'autre");
    // Refusing brings the dialog back with her typed text, and the file is still his. Accepting
    // the second time writes hers and keeps his under Conflits.
    AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"SAI_TEXTE"), u"SELECT Nom, Num FROM Client");
        EXPECT_EQ(sLit(u"C:\\projet\\REQ_A.sql"), sSienne);
        f.Clique(u"BTN_1");
    });
    bureau::RepondMessage(IDYES, u"enregistré par quelqu'un d'autre");
    EXPECT_TRUE(m_pclProgramme->bOuvreElement(u"REQ_A"));
    EXPECT_EQ(sLit(u"C:\\projet\\REQ_A.sql"), "SELECT Nom, Num FROM Client");
    EXPECT_EQ(sLit(u"C:\\projet\\Conflits\\REQ_A.sql"), sSienne);
}
