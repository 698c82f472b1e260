// Texts that go to translators and come back, and the page that documents a project.

#include "platform/host/tools/text_translation.h"
#include "base/values/column_header_grid.h"
#include "elements/base/control_element.h"
#include "elements/base/element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor.h"
#include "objects/files/files_by_path.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/tools/documentation.h"
#include "platform/host/tools/html_document.h"
#include "platform/host/tools/project_documentation.h"
#include "platform/live/interface/chart.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_sheet_file.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

namespace {
// Round-trip tests for project texts: a window is built by script, its texts are exported to a
// tab-separated table, cells of that table are edited as a translator would, and the import must
// put them back in the target language. The fixture supplies the steps and the order counts: Cree
// makes FEN_A, Exporte writes the table, Traduit fills cells in it, tabImporte applies it and
// returns messages, and sLit reads the stored result. The table on disk is the state these steps
// share. The last tests check the HTML page about the project and how damaged windows are
// reported.
constexpr int FRANCAIS = 5, ANGLAIS = 3;

// The helpers that use ASSERT macros return void because those macros need it. A failed assertion
// there leaves only the helper, so the calling test goes on with whatever state it has.
class Traduction : public CProgrammeEssai
{
protected:
    void Cree()
    {
        ASSERT_EQ(
            sLance("CreeFenetre(\"FEN_A\")\n"
                   "AjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\nAjouteChamp(6, Rect(20,80,120,150), \"SEL_A\")\n"
                   "AjouteChamp(3, Rect(20,170,120,190), \"LIB_A\")\nSauveFenetre()\n"),
            "");
        m_pclProgramme->clGetModules().LiberePilote();
        IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        // The tab and the line break in two of these texts are there on purpose. The table gives a
        // text one cell on one line, so it has to write them escaped, and the tests look for
        // "Valider\\tla fiche" and "Enregistre\\nle client". The label's markup, ampersand and
        // quotes serve the escaping test of the HTML page.
        for (const auto& [pszNom, nId, pszTexte] : {std::tuple(u"BTN_A", PROP_LIBELLE, u"Valider\tla fiche"),
                                                    std::tuple(u"BTN_A", PROP_BULLE, u"Enregistre\nle client"),
                                                    std::tuple(u"BTN_A", PROP_MESSAGE, u"Message"),
                                                    std::tuple(u"LIB_A", PROP_LIBELLE, u"<b>Prix</b> & \"taxes\"")})
            clEditeur.pChercheElementParNom(*clObjet, pszNom)->bEcritPropTousAgencements(nId, CAny(pszTexte));
        CEBase* pclMenu = clEditeur.pAjouteOptionSousMenu(*clObjet, nullptr, u"OPT_Fichier", -1, u"Fichier");
        ASSERT_TRUE(pclMenu);
        pclMenu->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Fichier"));
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
        ASSERT_TRUE(clEditeur.FermeDocumentObjet(*clObjet));
    }
    // Reads the same file that Exporte writes and Traduit edits. An import that skips nothing
    // still returns one message, the balance, so tests expect a size of 1 for success and one more
    // for each thing reported.
    std::vector<stRESULTAT> tabImporte() { return tabImporteTextesProjet(*m_pclProgramme, u"C:\\textes.tsv"); }
    void Exporte(int nModes = 0, bool bImages = false)
    {
        ASSERT_GT(nExporteTextesProjet(*m_pclProgramme, {u"C:\\textes.tsv", FRANCAIS, ANGLAIS, nModes, bImages}), 0);
    }
    // Puts a translation behind the line of a text.
    void Traduit(const std::string& sTexte, const std::string& sTraduction)
    {
        std::string s = sOctets("textes.tsv");
        // The pattern ends in a tab and a line break, so it matches only a line whose translation
        // cell is still empty. If a text occurs several times, one call fills the first free line
        // and the next call the one after it. A text that is already translated isn't found, and
        // the assertion fails.
        const std::size_t n = s.find("\t" + sTexte + "\t\n"); // the text itself, not the key of another one
        ASSERT_NE(n, s.npos) << sTexte << "\n" << s;
        // Skips the text and the tabs on both sides of it. For "Fichier", 7 characters, that is n
        // + 9, where the line break stands, so the replaced length is 0 and the translation is
        // simply inserted.
        const std::size_t nDebut = n + sTexte.size() + 2;
        Pose("textes.tsv", s.replace(nDebut, s.find('\n', nDebut) - nDebut, sTraduction));
    }
    // Opens the window anew through the editor and reads one property in one language. A control
    // that isn't found, or a property that can't be read, gives an empty string, which lets a test
    // tell whether a control of that name exists.
    std::u16string sLit(const char16_t* pszChamp, int nId, int nLangue)
    {
        const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {});
        const CEBase* pcl = pGetEditeurFenetres()->pChercheElementParNom(*clObjet, pszChamp);
        CAny clValeur;
        CXYString s;
        if (pcl && pcl->LitPropAgencement(nId, nLangue, clValeur)) clValeur.nLitChaineW(&s);
        return s.sGetChaine();
    }
};

TEST_F(Traduction, WhatComesBackUntouchedChangesNothing)
{
    Cree();
    const std::string sAvant = sOctets("projet/FEN_A.kxw");
    // The references-only flag is passed together with the one that includes references, here and
    // in the test of procedure names.
    for (const int nModes : {0, TRADUCTION_AVECREFERENCES, TRADUCTION_AVECREFERENCES | TRADUCTION_REFERENCESSEULES}) {
        Exporte(nModes);
        tabImporte();
        // Compares the whole file byte for byte, so even an import that stored equal texts in
        // another form would fail.
        EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sAvant) << nModes;
    }
}

TEST_F(Traduction, EachTextReachesItsPlaceInItsLanguageAlone)
{
    Cree();
    Exporte();
    Traduit("Valider\\tla fiche", "Save\\tthe form");
    Traduit("Enregistre\\nle client", "Saves\\nthe customer");
    Traduit("Message", "Text");
    Traduit("Fichier", "File");
    // FEN_B is left open and becomes the active window, while FEN_A is closed. The import thus
    // meets both cases: a closed window with translations, and an open one that has none.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nSauveFenetre()"), "");
    EXPECT_EQ(tabImporte().size(), 1u) << "nothing was skipped";
    // Taken from the active view, so this is the language list of FEN_B as it stands after the
    // import. nChercheLangue gives a negative number for a language that isn't in the list.
    const CListeLangue& clOuverte =
        *static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument()).pGetListeLangues();
    EXPECT_GE(clOuverte.nChercheLangue(ANGLAIS), 0) << "a window without texts has it, too, while it is open";
    EXPECT_TRUE(pLitApercuFichier(clProjet().sGetCheminElement(u"FEN_A"))) << "saved unseen, with its picture";
    EXPECT_EQ(sLit(u"BTN_A", PROP_LIBELLE, ANGLAIS), u"Save\tthe form");
    EXPECT_EQ(sLit(u"BTN_A", PROP_LIBELLE, FRANCAIS), u"Valider\tla fiche");
    EXPECT_EQ(sLit(u"BTN_A", PROP_BULLE, ANGLAIS), u"Saves\nthe customer");
    EXPECT_EQ(sLit(u"BTN_A", PROP_MESSAGE, ANGLAIS), u"Text");
    EXPECT_EQ(sLit(u"OPT_Fichier", PROP_LIBELLE, ANGLAIS), u"File");
    const auto clFenetre = m_clDossier / "projet/FEN_A.kxw";
    // The write time shows that the second import doesn't save the window again, which equal
    // contents alone wouldn't prove.
    const auto clEcrite = std::filesystem::last_write_time(clFenetre);
    EXPECT_EQ(tabImporte().size(), 1u);
    EXPECT_EQ(std::filesystem::last_write_time(clFenetre), clEcrite) << "it has them already";
    // A second export knows them, and what is still to be done: one language only has what the new control was called.
    {
        IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        CEBase& clChoix = *clEditeur.pChercheElementParNom(*clObjet, u"SEL_A");
        clChoix.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Civilité"));
        // This English text differs from the French one, yet the export below must leave the
        // translation of "Civilité" empty: the name a new control starts with doesn't count as a
        // translation.
        clChoix.bEcritPropAgencement(PROP_LIBELLE, {ANGLAIS, CAny(u"Radio button")});
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    }
    Exporte();
    std::string s = sOctets("textes.tsv");
    EXPECT_NE(s.find("\tFichier\tFile\n"), std::string::npos);
    EXPECT_NE(s.find("\tCivilité\t\n"), std::string::npos) << s;
    // The target language exported here, number 3, stands in the table's first line as de-DE.
    // Changing that code sends the same translations to another language. Both replacements have
    // five characters, so nCible stays right for the second pass, which overwrites en-GB with
    // en-US.
    const std::size_t nCible = s.find("de-DE");
    for (const auto& [pszCulture, nLangue] : {std::pair{"en-GB", 2}, {"en-US", 4}}) { // they may say the same
        Pose("textes.tsv", s.replace(nCible, 5, pszCulture));
        EXPECT_EQ(tabImporte().size(), 1u);
        EXPECT_EQ(sLit(u"OPT_Fichier", PROP_LIBELLE, nLangue), u"File");
    }
}

TEST_F(Traduction, OnlyTheWordsOfRichTextsAreTranslated)
{
    Cree();
    {
        const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {});
        CEBase& clLibelle = *pGetEditeurFenetres()->pChercheElementParNom(*clObjet, u"LIB_A");
        // Has to be set for the label to hold RTF, whose control words must stay out of the
        // translator's table.
        clLibelle.bEcritProp(PROP_RICHEDIT, 1);
        clLibelle.bEcritPropTousAgencements(
            PROP_LIBELLE,
            CAny(u"{\\rtf1\\ansi{\\fonttbl}\\pard{Bienvenue au }{\\b\\'e9l\\'e9gant\\par} Théâtre\\par}"));
        ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*clObjet));
    }
    // The numbered marks stand where the formatting changes, so they must come back in order. The
    // second translation has {2} before {1}: it is refused with a message of its own, and the
    // window keeps what the first pass gave it, which is why both passes expect the same RTF.
    for (const auto& [pszTraduction, nMessages] :
         {std::pair("Welcome to the {1}smart{2} theatre", 1u), {"Welcome {2}to the {1}theatre", 2u}})
    {
        Exporte();
        std::string s = sOctets("textes.tsv");
        // Three runs of text make one line: "Bienvenue au ", then the bold word, then " Théâtre",
        // with {1} and {2} at the two borders. The \\'e9 codes appear as plain accented letters.
        // Traduit can't be used here, since in the second pass the cell is already filled.
        const std::string sLigne = "\tBienvenue au {1}élégant{2} Théâtre\t";
        const std::size_t n = s.find(sLigne);
        ASSERT_NE(n, s.npos) << s;
        const std::size_t nDebut = n + sLigne.size();
        Pose("textes.tsv", s.replace(nDebut, s.find('\n', nDebut) - nDebut, pszTraduction));
        EXPECT_EQ(tabImporte().size(), nMessages) << pszTraduction;
        // Only the words differ from the source: groups, \\b and \\par keep their places, and each
        // run takes the words between its marks.
        EXPECT_EQ(sLit(u"LIB_A", PROP_LIBELLE, ANGLAIS),
                  u"{\\rtf1\\ansi{\\fonttbl}\\pard{Welcome to the }{\\b smart\\par} theatre\\par}");
    }
}

TEST_F(Traduction, SpreadsheetsWriteTheTableInTheirOwnWays)
{
    Cree();
    // Writes cells with quotes, semicolons and CRLF. The table a, tab, b, line break becomes
    // "a";"b" and CRLF. The last line break also opens a quote for a row that doesn't follow, and
    // the substr takes that one off. Quotes inside a cell are doubled.
    const auto sCite = [](const std::string& sTableau) { // all cells between quotes
        std::string s = "\"";
        for (const char c : sTableau)
            s += c == '\t' ? "\";\"" : c == '\n' ? "\"\r\n\"" : c == '"' ? "\"\"" : std::string(1, c);
        return "\xEF\xBB\xBF" + s.substr(0, s.size() - 1);
    };
    // Puts the little-endian mark in front and copies the code units as they lie in memory, so it
    // relies on a little-endian host.
    const auto sUtf16 = [](const std::string& sTableau) {
        const std::u16string s = sLarge(sTableau);
        return "\xFF\xFE" + std::string(reinterpret_cast<const char*>(s.data()), s.size() * 2);
    };
    // A column for remarks in front, the translation first, and none of what is there for people only.
    const auto sRange = [](const std::string& sTableau) {
        std::string s, sLigne;
        for (std::istringstream cl(sTableau); std::getline(cl, sLigne); s += '\n') {
            // Lines are padded to eleven cells, because the first line of the table has fewer;
            // getline leaves the cell empty once the line is used up. Cell 9 is the text and cell
            // 10 its translation.
            std::vector<std::string> tab(11);
            std::istringstream clLigne(sLigne);
            for (std::string& sCellule : tab) std::getline(clLigne, sCellule, '\t');
            // Cell 10 goes first and cells 6 to 8 are dropped. Each cell gets its tab in front,
            // not behind, which makes the empty column at the left. The import must therefore find
            // its columns by their titles and not by position.
            for (const int n : {10, 0, 1, 2, 3, 4, 5, 9}) s += '\t' + tab[static_cast<std::size_t>(n)];
        }
        return s;
    };
    // Each way of writing has a text of its own, as the earlier ones are translated by the time of
    // the next export and Traduit needs an empty cell.
    const std::tuple<const char*, const char16_t*, int, std::function<std::string(const std::string&)>> CAS[] = {
        {"Fichier", u"OPT_Fichier", PROP_LIBELLE, [](const std::string& s) { return s; }},
        {"Message", u"BTN_A", PROP_MESSAGE, sCite},
        {"Valider\\tla fiche", u"BTN_A", PROP_LIBELLE, sUtf16},
        {"Enregistre\\nle client", u"BTN_A", PROP_BULLE, sRange}};
    for (const auto& [pszTexte, pszChamp, nId, fEcrit] : CAS) {
        Exporte();
        // Quotes and an ampersand show whether cells are unquoted properly: sCite doubles the
        // quotes, while the other forms leave them as they are.
        Traduit(pszTexte, "\"File\" & more");
        const std::string sEcrit = sOctets("textes.tsv");
        ASSERT_TRUE(sEcrit.starts_with("\xEF\xBB\xBF")) << "or else they spoil its accents";
        // The UTF-8 mark is cut off so that each form begins in its own way: sCite puts it back,
        // sUtf16 uses another one, and the remaining two go without.
        Pose("textes.tsv", fEcrit(sEcrit.substr(3)));
        EXPECT_EQ(tabImporte().size(), 1u) << pszTexte;
        EXPECT_EQ(sLit(pszChamp, nId, ANGLAIS), u"\"File\" & more");
    }

    // They take no text for a formula, and what became of one is no translation.
    const std::string sAjout = "\tOption 2\t + Add\n";
    Exporte();
    Traduit("Option 2", "+ Add");
    tabImporte();
    Exporte();
    std::string s = sOctets("textes.tsv");
    const std::size_t n = s.find(sAjout);
    ASSERT_NE(n, s.npos) << s;
    // Stands for a spreadsheet that evaluated the cell and saved the error. The import must report
    // the line and keep the translation it had, which the last export shows.
    Pose("textes.tsv", s.replace(n, sAjout.size(), "\tOption 2\t#NAME?\n"));
    EXPECT_EQ(tabImporte().size(), 2u) << "the line is named";
    Exporte();
    EXPECT_NE(sOctets("textes.tsv").find(sAjout), std::string::npos);
}

TEST_F(Traduction, CalendarsOfEditsGetTheirTexts)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(2, Rect(20,20,220,44), \"SAI_Seul\")\n"
                     "AjouteChamp(2, Rect(20,120,220,144), \"SAI_Jour\")\nMenu(33793)\nSauveFenetre()"), // an array
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    {
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        // The menu command has made an array of the second control, so this loop meets three
        // elements and names their texts Jour0 to Jour2. It ends at the first null element.
        for (int i = 0; CEBase* pcl = clObjet->pGetElement(i); ++i) {
            CEChampSaisie& clSaisie = *pcl->pCastCEChampSaisie();
            clSaisie.bEcritProp(PROP_TYPESAISIE, SAISIE_DATE);
            clSaisie.bEcritProp(PROP_BOUTONCALENDRIER, 1);
            // The result isn't used: the call is made for what it does to the control, before the
            // calendar is transferred. Only then does the test write to the one that
            // pGetCalendrier returns.
            clSaisie.pGetCalendrierEdition();
            clSaisie.TransfereCalendrierAutonome();
            clSaisie.pGetCalendrier()->bEcritPropTousAgencements(PROP_BULLE,
                                                                 CAny(sChaineFormatee(u"Jour%d", i).sGetChaine()));
        }
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
        ASSERT_TRUE(clEditeur.FermeDocumentObjet(*clObjet));
    }
    Exporte();
    EXPECT_EQ(sOctets("textes.tsv").find("Mmmm"), std::string::npos) << "no words to translate";
    Exporte(TRADUCTION_AVECREFERENCES);
    for (const char* psz : {"0", "1", "2"}) Traduit(std::string("Jour") + psz, std::string("Day") + psz);
    // The three calendars share this format, and Traduit fills the first free line only. So just
    // the first element changes to "AAAA Mmmm" and the other two keep "Mmmm AAAA", as the expected
    // list shows.
    Traduit("Mmmm AAAA", "AAAA Mmmm"); // how the first one shows its months
    EXPECT_EQ(tabImporte().size(), 1u);

    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
    std::string sTextes;
    for (int i = 0; CEBase* pcl = clObjet->pGetElement(i); ++i)
        for (const int nId : {PROP_BULLE, PROP_AFFFORMATAFFICHAGEMOIS}) {
            CAny clValeur;
            pcl->pCastCEChampSaisie()->pGetCalendrier()->LitPropAgencement(nId, ANGLAIS, clValeur);
            CXYString sTexte = clValeur.sVersTexte();
            sTextes += s8Bits(sTexte.sGetChaine()) + ",";
        }
    EXPECT_EQ(sTextes, "Day0,AAAA Mmmm,Day1,Mmmm AAAA,Day2,Mmmm AAAA,");
}

TEST_F(Traduction, AnOpenWindowOffersItsNewLanguageAtOnce)
{
    Cree();
    Exporte();
    Traduit("Fichier", "File");
    ASSERT_TRUE(m_pclProgramme->bOuvreElement(u"FEN_A"));
    // The same document is looked at before and after the import, without reopening the window, so
    // its language list must change while it is in use.
    auto* pclDoc = dynamic_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_TRUE(pclDoc);
    EXPECT_LT(pclDoc->pGetListeLangues()->nChercheLangue(ANGLAIS), 0);
    // Returns how often the language occurs, not a bool; zero reads as false. It asks the project
    // again at each call, so it can be used on both sides of the import.
    const auto bDuProjet = [&] {
        return std::ranges::count(m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->tabGetLangues(), ANGLAIS);
    };
    EXPECT_FALSE(bDuProjet());
    tabImporte();
    EXPECT_GE(pclDoc->pGetListeLangues()->nChercheLangue(ANGLAIS), 0);
    EXPECT_TRUE(bDuProjet()) << "new windows have it, too";
}

TEST_F(Traduction, WhatIsOutOfDateOrDamagedIsTold)
{
    Cree();
    Exporte();
    Traduit("Message", "Text");
    Traduit("Fichier", "File");
    std::string s = sOctets("textes.tsv");
    // The nine characters replaced are "Message" with its two tabs. The line now claims a source
    // text that the window doesn't have, so its translation must be refused.
    s.replace(s.find("\tMessage\tText"), 9, "\tAncien\t");
    // Three more lines that can't be applied: a control that FEN_A lacks, a window that the
    // project lacks, and a line that breaks off at a cell that is no number. "Fichier" must still
    // be translated among them.
    s += "FEN_A\t2\tPARTI\t0\t0\t5\t\t\t\tTexte\tText\nFEN_Z\t2\tBTN_A\t0\t0\t5\t\t\t\tTexte\tText\nFEN_A\t2\tBTN_"
         "A\tx\n";
    Pose("textes.tsv", s);
    const std::string sAvant = sOctets("projet/FEN_A.kxw");
    EXPECT_EQ(tabImporte().size(), 5u); // the balance, a line, a text that changed, a control, a window
    EXPECT_EQ(sLit(u"BTN_A", PROP_MESSAGE, ANGLAIS), u"Message");
    EXPECT_EQ(sLit(u"OPT_Fichier", PROP_LIBELLE, ANGLAIS), u"File");

    // Changes that the user doesn't want to save aren't, whatever is translated.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)\nProprieteFenetre(\"TITRE\", \"Ventes\")\n"), "");
    const std::string sApres = sOctets("projet/FEN_A.kxw");
    Exporte();
    Traduit("Message", "Text");
    // The answer has to be in place before the import, which asks its question while it runs.
    bureau::RepondMessage(IDNO, u"FEN_A");
    EXPECT_EQ(tabImporte().size(), 2u); // the balance, the window
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sApres);

    // Nobody is asked to save for a file that isn't taken.
    for (const char* psz :
         {"", "autre\t1\tfr-FR\ten-GB\t0\n", "textes\t9\tfr-FR\ten-GB\t0\n", "textes\t1\tfr-FR\txx\t0\n",
          "\xFF\xFE\x01", "textes\t1\tfr-FR\ten-GB\t0\n# Elément\tType\tChamp\tTexte\tTraduction\n"})
    {
        Pose("textes.tsv", psz);
        // The import runs twice for each table, and the second run must give the same single
        // error.
        ASSERT_EQ(tabImporte().size(), 1u) << psz;
        EXPECT_EQ(tabImporte()[0].eGenre, enRESULTAT::Erreur);
    }
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sApres);
}

TEST_F(Traduction, TextsThatWindowsHaveFromATemplateAreTranslatedThereAlone)
{
    Cree();
    ASSERT_EQ(
        sLance("OuvreFenetre(\"FEN_A\", 1)\nSelection(\"BTN_A\")\nAjouteChamp(43, Rect(0,0,10,10), \"CMOD_A\", -12)\n"
               "SauveFenetre()\nFermeFenetre()"),
        "");
    m_pclProgramme->clGetModules().LiberePilote();
    Exporte();
    std::string s = sOctets("textes.tsv");
    int nFois = 0;
    // Replaces each free line and counts them. It ends because a filled line no longer matches the
    // pattern. The count must be 1: the text is listed once, not again for the window that uses
    // the template.
    for (std::size_t n; (n = s.find("\tMessage\t\n")) != s.npos; ++nFois) s.replace(n, 10, "\tMessage\tText\n");
    Pose("textes.tsv", s);
    EXPECT_EQ(nFois, 1);
    const std::vector<stRESULTAT> tab = tabImporte();
    ASSERT_EQ(tab.size(), 1u);
    EXPECT_EQ(tab[0].sTexte, u"1 textes traduits sont en place, sur 1.");
    EXPECT_EQ(sLit(u"CMOD_A.BTN_A", PROP_MESSAGE, ANGLAIS), u"Text") << "the window follows, and has the language";

    // Older tables have it again for the window.
    s += "FEN_A\t2\tCMOD_A.BTN_A\t3\t0\t3\tMessage\t\t\tMessage\t";
    Pose("textes.tsv", s + "Text\n");
    EXPECT_EQ(tabImporte().size(), 1u);
    Pose("textes.tsv", s + "Other\n");
    const std::vector<stRESULTAT> tabAutre = tabImporte();
    ASSERT_EQ(tabAutre.size(), 2u);
    EXPECT_EQ(tabAutre[1].sTexte, u"<Other> ignoré : ce texte vient du modèle, où il se traduit.");
}

TEST_F(Traduction, NamesAreRenamedWithWhatRefersToThem)
{
    Cree();
    Exporte(TRADUCTION_AVECREFERENCES);
    // The order matters: SEL_A takes the new name first, so LIB_A gets LBL_Price1. BTN_A is
    // renamed in the same import that translates its message, and that line, still keyed by the
    // old name, must reach BTN_B.
    Traduit("SEL_A", "LBL_Price");
    Traduit("LIB_A", "LBL_Price"); // taken by then
    Traduit("BTN_A", "BTN_B");
    Traduit("Message", "Text");
    EXPECT_EQ(tabImporte().size(), 1u) << "all are in place";
    EXPECT_EQ(sLit(u"BTN_B", PROP_MESSAGE, ANGLAIS), u"Text");
    EXPECT_NE(sLit(u"LBL_Price", PROP_NOM, FRANCAIS), u"");
    EXPECT_EQ(sLit(u"LBL_Price1", PROP_LIBELLE, FRANCAIS), u"<b>Prix</b> & \"taxes\"");
}

TEST_F(Traduction, WhatIsNoOrdinaryTextFindsItsWayBackToo)
{
    ASSERT_EQ(
        sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(33, Rect(20,20,320,220), \"GRF_A\")\n"
               "AjouteChamp(9, Rect(20,240,320,400), \"TABLE_A\")\nAjouteChamp(2, Rect(20,420,220,444), \"SAI_A\")\n"
               "SauveFenetre()"),
        "");
    m_pclProgramme->clGetModules().LiberePilote();
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    {
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        const auto clChamp = [&](const char16_t* psz) -> CEBase& {
            return *clEditeur.pChercheElementParNom(*clObjet, psz);
        };
        CSeriesGraphe clSeries;
        // These names lie inside one property value that holds all the series, and the second has
        // a slash of its own.
        for (const char16_t* psz : {u"Ventes", u"Achats/mois"})
            clSeries.m_tabSeries.emplace_back(pGetComposantGraphe()->pCreeSerie())->stGetReglages().sNom = psz;
        CAny clValeur;
        clSeries.EcritSeries(clValeur);
        ASSERT_TRUE(clChamp(u"GRF_A").bEcritProp(PROP_ATTSERIES, clValeur));
        CGrilleTextes clTextes;
        clTextes.InitGrilleTextes(2, 3);
        clTextes.FixeTexteGrille(1, 2, u"Adresse");
        clTextes.EcritGrilleTextesValeur(clValeur);
        clChamp(u"TABLE_A").bEcritPropTousAgencements(PROP_ATTSURENTETES, clValeur);
        // Only "Client" is translated below, so the link must come back as ":Customer.Nom", with
        // the colon and the part after the dot untouched.
        ASSERT_TRUE(clChamp(u"SAI_A").bEcritProp(PROP_LIENOB, CAny(u":Client.Nom")));
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
        ASSERT_TRUE(clEditeur.FermeDocumentObjet(*clObjet));
    }
    Exporte(TRADUCTION_AVECREFERENCES);
    EXPECT_EQ(sOctets("textes.tsv").find("Moyenne"), std::string::npos) << "no column shows an average";
    // The table shows a series as two numbers and its name, parted by slashes, and the translation
    // has to repeat the numbers. Only the first two slashes separate: "1/1/Purchases/month" gives
    // the name "Purchases/month".
    Traduit("0/1/Ventes", "0/1/Sales");
    Traduit("1/1/Achats/mois", "1/1/Purchases/month");
    Traduit("Adresse", "Address");
    Traduit("Client", "Customer");
    EXPECT_EQ(tabImporte().size(), 1u) << "nothing was skipped";

    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
    CAny clValeur;
    CSeriesGraphe clSeries;
    clEditeur.pChercheElementParNom(*clObjet, u"GRF_A")->LitPropAgencement(PROP_ATTSERIES, ANGLAIS, clValeur);
    ASSERT_TRUE(clSeries.LitSeries(*pGetComposantGraphe(), clValeur));
    ASSERT_EQ(clSeries.m_tabSeries.size(), 2u);
    EXPECT_EQ(clSeries.m_tabSeries[0]->stGetReglages().sNom, u"Sales");
    EXPECT_EQ(clSeries.m_tabSeries[1]->stGetReglages().sNom, u"Purchases/month");
    // The grid is read in both languages, since the translation must not replace the French
    // heading.
    for (const auto& [nLangue, pszTexte] : {std::pair(FRANCAIS, u"Adresse"), std::pair(ANGLAIS, u"Address")}) {
        CGrilleTextes clTextes;
        clEditeur.pChercheElementParNom(*clObjet, u"TABLE_A")->LitPropAgencement(PROP_ATTSURENTETES, nLangue, clValeur);
        ASSERT_TRUE(clTextes.bLitGrilleTextesValeur(clValeur));
        EXPECT_EQ(std::u16string(clTextes.sGetTexte(1, 2)), pszTexte);
    }
    EXPECT_EQ(sLit(u"SAI_A", PROP_LIENOB, ANGLAIS), u":Customer.Nom");
}

TEST_F(Traduction, CallsFollowAProcedureThatGetsAnotherName)
{
    Cree();
    {
        IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        stPROCEDUREVIVANTE stProcedure;
        stProcedure.sNom = u"Calcule";
        clObjet->pGetFenetre()->pGetFenetreVivante()->AjouteProcedure(stProcedure);
        clObjet->AssureObjetCode();
        // Four uses of the name, of which one is a call. Only "Calcule(1)" may become
        // "Compute(1)"; the comment, the longer name CalculeTout and the string must stay.
        clObjet->pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", 18, u"Calcule(1) // Calcule\nCalculeTout(\"Calcule\")");
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    }
    Exporte(TRADUCTION_AVECREFERENCES | TRADUCTION_REFERENCESSEULES);
    Traduit("Calcule", "Compute");
    tabImporte();
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {});
    EXPECT_EQ(clObjet->sGetNomProcedure(0), u"Compute");
    // The code object has to be ensured for each newly opened window before its code is used.
    clObjet->AssureObjetCode();
    CXYString sCode;
    ASSERT_TRUE(clObjet->pGetObjetCode()->bGetCode(u"FEN_A.BTN_A", 18, sCode));
    EXPECT_EQ(sCode, u"Compute(1) // Calcule\nCalculeTout(\"Calcule\")");
}

TEST_F(Traduction, StylesOfASheetGetTheirTranslatedNames)
{
    Cree();
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    const auto clFeuille = clEditeur.pCreeFichierGabarit(u"C:\\projet\\Maison.sty");
    {
        const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
        for (const auto& [pszChamp, pszStyle] : {std::pair(u"BTN_A", u"Plat"), std::pair(u"LIB_A", u"Titre")})
            ASSERT_NE(clEditeur.nAjouteChampAuGabarit(
                          *clFeuille, *clObjet, *clEditeur.pChercheElementParNom(*clObjet, pszChamp), pszStyle, false),
                      0u);
    }
    CXError clErreur;
    ASSERT_TRUE(clFeuille->bEnregistre(clErreur));
    // The sheet is saved first and then entered in the project, whose elements are what the export
    // goes through.
    ASSERT_TRUE(clProjet().bAjouteElement(u"Maison", clFeuille->sGetChemin(), TYPEELEMENT_FEUILLESTYLE));

    // Loads the sheet from disk into a new object at each call, so it shows what the import saved
    // and not what clFeuille still holds. If loading fails the result is empty and the comparisons
    // fail.
    const auto sStyles = [&] {
        const auto clRelue = clEditeur.pCreeFichierGabarit(clFeuille->sGetChemin());
        std::u16string s;
        if (clEditeur.bChargeStyle(*clRelue))
            for (const CGabaritChamp& st : clRelue->tabGetChamps()) s += st.sNom.sGetChaine() + std::u16string(u" ");
        return s;
    };
    Exporte(); // names aren't asked for
    EXPECT_EQ(sOctets("textes.tsv").find("Maison"), std::string::npos);
    Exporte(TRADUCTION_AVECREFERENCES);
    tabImporte();
    EXPECT_EQ(sStyles(), u"Plat Titre ");
    Traduit("Plat", "Flat");
    tabImporte();
    EXPECT_EQ(sStyles(), u"Flat Titre ");
}

TEST_F(Traduction, TheDocumentationTellsWhatIsAskedFor)
{
    Cree();
    // One rule for a control that exists and one for a window that doesn't; only the first may
    // reach the page.
    Pose("projet/regles.tsv", "FEN_A.BTN_A\tSeulement pour les clients connus\nFEN_Z.BTN_A\tAutre\n");
    IDossierFenetre* pclFenetres = m_pclProgramme->clGetModules().pGetDossierFenetre();
    ASSERT_TRUE(pclFenetres);
    EXPECT_FALSE(pclFenetres->bAInfoGenerales());
    ASSERT_TRUE(pclFenetres->bOuvre(u"FEN_A"));
    EXPECT_TRUE(pclFenetres->bAInfoGenerales() && pclFenetres->bAMenus() && pclFenetres->bAChamps());
    pclFenetres->Ferme();

    ASSERT_EQ(sLance("CreeFenetre(\"MC_A\", 3)\nSauveFenetre()\nFermeFenetre()\n"), "");
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {});
    clObjet->pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", 14, u"Initialise()");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*clObjet));

    std::size_t tabTailles[2];
    for (const bool bSansValeur : {false, true}) {
        // The setting stays on the window folder after the page is written, so it is put back
        // below. With true, properties without a value are listed as well, and the page must grow.
        pclFenetres->FixeOptionProprietes(bSansValeur);
        ASSERT_TRUE(bEcritDossier(*m_pclProgramme, u"C:\\dossier.html", u"Dossier"));
        tabTailles[bSansValeur] = sOctets("dossier.html").size();
    }
    pclFenetres->FixeOptionProprietes(false);
    EXPECT_GT(tabTailles[1], tabTailles[0]);
    // This is the page from the last pass, the longer one with the option on.
    const std::string s = sOctets("dossier.html");
    EXPECT_NE(s.find("Seulement pour les clients connus"), s.npos);
    // The closing tag limits the search to a paragraph that ends in this word, since the word
    // alone could stand elsewhere on the page.
    EXPECT_EQ(s.find("Autre</p>"), s.npos);
    EXPECT_NE(s.find("Initialisation de BTN_A"), s.npos);
    EXPECT_NE(s.find("Modèle de champs"), s.npos) << "beside windows that are templates";
}

// A window whose file is damaged: what goes through the whole project names it, and does the others.
TEST_F(Traduction, WhatIsMissingIsNamed)
{
    Cree();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Abimee\")\nSauveFenetre()\nFermeFenetre()\n"), "");
    // The first 500 bytes are kept, so the window is still there for the project but can't be
    // opened.
    Pose("projet/FEN_Abimee.kxw", sOctets("projet/FEN_Abimee.kxw").substr(0, 500));
    // With a file of that name, the folder for the pictures can't be made. The export must still
    // write the texts and say that the pictures are left out.
    Pose("textes_images", "a file in the place of their folder");
    const std::string sManque = "  Cet élément n'a pas pu être ouvert : il manque ici.\tFEN_Abimee\n";
    Exporte(0, true);
    EXPECT_EQ(sLance("Resultats()\n"), "Export des textes\n  Ses images n'ont pas pu être écrites : les textes sont "
                                       "exportés sans elles.\tFEN_A\n" +
                                           sManque);
    ASSERT_TRUE(bEcritDossier(*m_pclProgramme, u"C:\\dossier.html", u"Dossier"));
    EXPECT_EQ(sLance("Resultats()\n"), "Dossier\n" + sManque);
    const std::string s = sLance("Menu(57954)\nEcritChamp(\"SAI_TEXTE\", \"Valider\")\nCliqueChamp(\"BTN_CHERCHE\")\n"
                                 "Resultats()\n");
    // Only the end is compared, because the matches found in the intact window are listed before
    // it.
    EXPECT_TRUE(s.ends_with(sManque)) << s;
}

TEST_F(Traduction, TheDocumentationEscapesItsTexts)
{
    Cree();
    ASSERT_TRUE(bEcritDossier(*m_pclProgramme, u"C:\\dossier.html", u"<Titre>"));
    const std::string s = sOctets("dossier.html");
    EXPECT_NE(s.find("&lt;b&gt;Prix&lt;/b&gt; &amp; &quot;taxes&quot;"), s.npos);
    EXPECT_EQ(s.find("<b>Prix"), s.npos);
    EXPECT_EQ(s.find("<Titre>"), s.npos);
    // PNG data in base64 begins with these letters, so the picture is inside the page itself and
    // not in a file beside it.
    EXPECT_NE(s.find("data:image/png;base64,iVBOR"), s.npos);
    for (const char* psz : {"BTN_A", "SEL_A", "OPT_Fichier (", "Statistiques"}) EXPECT_NE(s.find(psz), s.npos) << psz;
    // The target folder doesn't exist, and it must be reported as a failure by the return value.
    EXPECT_FALSE(bEcritDossier(*m_pclProgramme, u"C:\\absent\\dossier.html", u"Titre"));
}
} // namespace
