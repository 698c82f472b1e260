// Two people with a copy of the project each, and the folder through which they share its windows.
#include "base/host/source_control.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor.h"
#include "objects/files/object_files.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/main_window.h"
#include "platform/host/code/code_links.h"
#include "platform/host/project/element_move.h"
#include "platform/host/project/source_repository.h"
#include "platform/host/running/running_windows.h"
#include "platform/host/tools/code_change.h"
#include "platform/host/tools/comparison_pane.h"
#include "platform/host/tools/element_conversion.h"
#include "platform/host/tools/text_translation.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "styles/dialogs/style_operations.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_manager.h"
#include "tests/host/hote.h"
#include "tests/support/full_disk.h"
#include "tests/support/program_panes.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <functional>
#include <set>
#include <thread>

// Plays two colleagues, anne and bruno, who each have a project folder and share windows,
// pictures, styles, settings and rules through a common depot folder. One program instance opens
// their projects in turn, and opening one exchanges the news with the depot. Scripts do the work,
// and the tests then compare the files in the three folders. To stage what a colleague does at an
// awkward moment, many tests write into depot themselves or use CDepotSources directly, which
// leaves the open project unaware. Expected questions are queued beforehand, and the destructor
// checks that bureau has nothing to report.
class Depot : public CDossierEssai
{
protected:
    // The order counts: bureau and the folders must be there before the program starts. Both
    // tables bear the same name and identifier and point to ../depot, so they are two copies of
    // one project.
    explicit Depot(bool bAutomate = true)
    {
        bureau::Commence();
        std::filesystem::create_directory(m_sDossier + "/depot");
        for (const char* psz : {"anne", "bruno"})
            Pose(std::string(psz) + "/projet.tsv", "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\n");
        m_pclProgramme = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = bAutomate, .pclSortie = &m_clSortie});
        EXPECT_TRUE(m_pclProgramme->InitInstance());
    }
    ~Depot() override
    {
        // The program ends before the account is read, so that whatever its shutdown raises is
        // still counted.
        m_pclProgramme.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // The set is only touched when the table has a depot line, as && stops before the insertion. A
    // project that is first opened without a repository therefore still gets its question later,
    // when the line is added.
    CProjetHote& clOuvre(const std::string& sQui)
    {
        // The first time the user is asked whether he trusts the repository.
        if (sLit(sQui + "/projet.tsv").find("depot\t") != std::string::npos && m_tabAccords.insert(sQui).second)
            bureau::RepondMessage(IDYES, u"confiance en ce projet");
        EXPECT_TRUE(m_pclProgramme->bOuvreProjet(sLarge("C:\\" + sQui)));
        return *m_pclProgramme->clGetEnvironnement().pGetProjetCourant();
    }
    // The failure, else what the script says, each in a session of its own.
    std::string sTravaille(const char* pszQui, const std::string& sLignes)
    {
        // Opens the project again even if it is the current one. Many tests need just that, since
        // it brings what has changed in the depot meanwhile.
        clOuvre(pszQui);
        return sLance(sLignes);
    }
    // Runs in the project that is already open, so nothing new is fetched first. The loop pumps
    // messages until WM_QUIT makes PumpMessage return false. A failure takes the place of the
    // output, so an empty string means that the script went through and printed nothing.
    std::string sLance(const std::string& sLignes)
    {
        m_clSortie.str("");
        CPilotageHote clPilotage(*m_pclProgramme, m_clSortie);
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        return clPilotage.sGetEchec().empty() ? m_clSortie.str() : clPilotage.sGetEchec();
    }
    // Read-only is how a folder shows that a shared file isn't checked out there. The path is a
    // Windows one below C:, with backslashes, while bExiste and sLit take the same file with
    // slashes, relative to the test's folder.
    bool bProtege(const std::string& sFichier) const
    {
        return GetFileAttributesW(sLarge("C:\\" + sFichier).c_str()) & FILE_ATTRIBUTE_READONLY;
    }
    bool bExiste(const std::string& sFichier) const { return std::filesystem::exists(m_sDossier + "/" + sFichier); }

    std::ostringstream m_clSortie;
    // Who has already been asked about his repository in this test. The question comes once for
    // each of them, and an answer queued a second time would be left over.
    std::set<std::string> m_tabAccords;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
};

// Follows one window through its states. Saving a new one shares it but leaves it with her, and
// handing it in makes it read-only for her as well. After that, whoever changes it first has it
// until he hands it in.
TEST_F(Depot, AWindowIsOneUsersUntilHeHandsItIn)
{
    EXPECT_EQ(
        sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nSauveFenetre()\n"), "");
    EXPECT_TRUE(bExiste("depot/FEN_A.kxw"));
    EXPECT_FALSE(bProtege("anne\\FEN_A.kxw")) << "she goes on with it";

    // The other one sees it, and can't change it.
    const std::string sAjoute =
        "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\nSauveFenetre()\n";
    // The same script succeeds further down, once she has handed the window in. Here any failure
    // will do, so its text isn't compared.
    EXPECT_NE(sTravaille("bruno", sAjoute), "");
    // What Extraire answers isn't looked at. What counts is that his file is still read-only
    // afterwards.
    sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n");
    EXPECT_TRUE(bProtege("bruno\\FEN_A.kxw"));

    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");
    EXPECT_TRUE(bProtege("anne\\FEN_A.kxw"));

    // Now the first change checks it out, and once it is handed in it runs as before.
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,90,90,114),\"BTN_C\")\n"
                                 "SauveFenetre()\nReintegrer()\nGoFenetre()\n"),
              "");
    // Running needs no check-out: the active document is one that executes, although her file is
    // read-only again.
    EXPECT_TRUE(dynamic_cast<CDocExecution*>(m_pclProgramme->pGetVueActive()->GetDocument()));
    EXPECT_EQ(sTravaille("bruno", sAjoute), "");
    EXPECT_FALSE(bProtege("bruno\\FEN_A.kxw"));
    EXPECT_FALSE(m_pclProgramme->clGetEnvironnement().bExtraitAuChangement(u"C:\\bruno\\FEN_A.kxw"))
        << "nor does another instance, while this one has it open";
    // He has saved but not handed in, so the depot still has the version before. The comparison
    // stands inside EXPECT_FALSE, as EXPECT_NE would print both files when it fails.
    EXPECT_FALSE(sLit("depot/FEN_A.kxw") == sLit("bruno/FEN_A.kxw")) << "nobody gets half a piece of work";
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");

    // Prints only if the button exists in the version that the person gets, which shows that the
    // other one's change has arrived.
    const std::string sCherche = "OuvreFenetre(\"FEN_A\",1)\n#if ChampExiste(\"BTN_B\")\nAffiche(\"là\")\n#endif\n";
    EXPECT_EQ(sTravaille("anne", sCherche), "là\n");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\nSelection(\"BTN_B\")\nSupprimeSelection()\n"
                                 "Reintegrer()\n"),
              "");
    // The .extrait file beside a shared file is its reservation. It must go with the hand-in, else
    // the window would stay taken.
    EXPECT_FALSE(bExiste("depot/FEN_A.kxw.extrait"));
    EXPECT_NE(sLit("depot/historique.tsv").find("modification\tFEN_A.kxw"), std::string::npos);

    // Who leaves the others goes on alone.
    std::string sTable = sLit("bruno/projet.tsv");
    // The sizeof counts the final zero of the literal: 14 characters and 1 make 15, which also
    // takes the line break after the entry. Without it an empty line would stay in the table.
    sTable.erase(sTable.find("depot\t"), sizeof "depot\t../depot");
    Pose("bruno/projet.tsv", sTable);
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,90,90,114),\"BTN_D\")\n"
                                  "SauveFenetre()\n"),
              "");
}

TEST_F(Depot, TwoInstancesWithOneFolderRememberWhatEachOfThemGave)
{
    // Two sets of 25 files. The number n / NB says whose a file is and n % NB which one, so n = 30
    // is written as 1_5.txt.
    constexpr int NB = 25;
    const CXYString sProjet = u"C:\\anne";
    // Two objects for the same pair of folders stand for two running programs. They share nothing
    // but the files on disk, which is where entries could get lost.
    const CDepotSources tabDepots[] = {{sProjet, u"C:\\depot"}, {sProjet, u"C:\\depot"}};
    const auto sNom = [](int nQui, int n) { return s8Bits(sFormate(u"%d_%d.txt", nQui, n)); };
    for (int n = 0; n < 2 * NB; ++n) Pose("anne/" + sNom(n / NB, n % NB), "x");
    const auto Donne = [&](int nQui) {
        for (int n = 0; n < NB; ++n) tabDepots[nQui].bPublie(sLarge("C:\\anne\\" + sNom(nQui, n)).c_str());
    };
    // One thread gives set 1 while this one gives set 0. The join must come before the count,
    // since the other may still be publishing.
    std::thread clAutre(Donne, 1);
    Donne(0);
    clAutre.join();
    // Fewer than 50 would mean that one instance wrote the list back without an entry that the
    // other had just added.
    EXPECT_EQ(tabDepots[0].tabGetExtraits().size(), std::size_t{2 * NB});
}

// Each keeps the list of what came from there until another one changes it.
TEST_F(Depot, AnotherInstanceIsHeardOfAtOnce)
{
    const CXYString s = u"C:\\anne\\essai.kxw";
    const CDepotSources tabDepots[] = {{u"C:\\anne", u"C:\\depot"}, {u"C:\\anne", u"C:\\depot"}};
    Pose("anne/essai.kxw", "un");
    ASSERT_TRUE(tabDepots[0].bPublie(s));
    // Two rounds, as it isn't enough that the first instance reads the list again once: it must
    // notice each later change, too.
    for (const char* psz : {"deux", "trois"}) {
        Pose("depot/essai.kxw", psz);
        EXPECT_TRUE(tabDepots[0].bPerime(s));
        // Done by the second instance alone. The first one must then find the file up to date
        // without any call of its own, though the list is as long as before and its size gives no
        // hint.
        EXPECT_TRUE(tabDepots[1].bImpose(s)); // the list only gets another sum, of the same length
        EXPECT_FALSE(tabDepots[0].bPerime(s)) << psz;
    }
}

// A document that shows the former version has the file open.
TEST_F(Depot, WhatIsCheckedOutIsTheLatestVersion)
{
    const CXYString s = u"C:\\anne\\essai.kxw";
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot"), clBruno(u"C:\\bruno", u"C:\\depot");
    Pose("depot/essai.kxw", "un");
    Pose("anne/essai.kxw", "un");
    // Her file equals the shared one, so nothing counts as new. It is still taken over as a shared
    // file, which the read-only mark shows.
    EXPECT_TRUE(clAnne.stMetToutAJour().tabNouveaux.empty());
    EXPECT_TRUE(bProtege("anne\\essai.kxw")) << "she has the same, and hasn't checked it out";
    Pose("depot/essai.kxw", "deux");
    // Opened without FILE_SHARE_DELETE: on Windows such a file can't be deleted or replaced by
    // renaming until the handle is closed. The check-out must bring the latest content all the
    // same.
    const HANDLE h =
        CreateFileW(s, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr);
    EXPECT_TRUE(clAnne.bExtrait({&s, 1}));
    CloseHandle(h);
    EXPECT_EQ(sLit("anne/essai.kxw"), "deux");

    // Another window of that name, which was never checked out, doesn't take its place.
    const CXYString sAutre = u"C:\\bruno\\essai.kxw";
    // She has it checked out, so she may write. The hand-in must also work while the shared copy
    // is open for reading elsewhere.
    Pose("anne/essai.kxw", "suite");
    const HANDLE hComparee = CreateFileW(u"C:\\depot\\essai.kxw", GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE,
                                         nullptr, OPEN_EXISTING, 0, nullptr); // somebody looks at what they all have
    EXPECT_EQ(clAnne.eRend(s, {}), CDepotSources::enRETOUR::Rendu);
    CloseHandle(hComparee);
    Pose("bruno/essai.kxw", "trois");
    // His file has the name by chance. Publishing is refused because the name is taken, handing in
    // reports the other's change, and the shared content stays as she left it.
    EXPECT_FALSE(clBruno.bPublie(sAutre));
    EXPECT_EQ(clBruno.eRend(sAutre, {}), CDepotSources::enRETOUR::ChangeParAutre);
    EXPECT_EQ(sLit("depot/essai.kxw"), "suite");

    // What is deleted while he works can't be checked out any more, and goes when he comes back.
    std::filesystem::remove(m_sDossier + "/bruno/essai.kxw");
    // With his own file out of the way, the shared one comes as new. He needs it for what follows,
    // where it is removed while he has a copy.
    EXPECT_EQ(clBruno.stMetToutAJour().tabNouveaux.size(), 1u);
    EXPECT_TRUE(clAnne.bRetire(s, {}));
    // A failed check-out must leave no reservation behind, which the last check of this group
    // looks for. His copy only goes with the next full update.
    EXPECT_FALSE(clBruno.bExtrait({&sAutre, 1}));
    EXPECT_EQ(clBruno.stMetToutAJour().tabPartis.size(), 1u);
    EXPECT_FALSE(bExiste("bruno/essai.kxw") || bExiste("depot/essai.kxw.extrait"));

    // He changes another one while his project does without the repository, and she does so there.
    const CXYString sLibre = u"C:\\bruno\\libre.kxw";
    Pose("depot/libre.kxw", "un");
    EXPECT_EQ(clBruno.stMetToutAJour().tabNouveaux.size(), 1u);
    // Clearing the mark by hand is all it takes to write without the repository. Both then differ
    // from the version they had in common: he has deux, the depot trois, and neither may silently
    // win.
    SetFileAttributesW(sLibre, FILE_ATTRIBUTE_NORMAL);
    Pose("bruno/libre.kxw", "deux");
    Pose("depot/libre.kxw", "trois");
    EXPECT_EQ(clBruno.eRend(sLibre, {}), CDepotSources::enRETOUR::ChangeParAutre);
}

TEST_F(Depot, WhatGoesWhileItIsAwayGoesForAllWithTheNextCheckOut)
{
    const CXYString s = u"C:\\anne\\essai.kxw", sAutre = u"C:\\anne\\autre.kxw";
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot");
    for (const char* psz : {"essai", "autre"}) Pose("depot/" + std::string(psz) + ".kxw", psz);
    ASSERT_EQ(clAnne.stMetToutAJour().tabNouveaux.size(), 2u);
    // Renaming the folder stands for a disk that can't be reached. Renaming it back returns it
    // with everything it had.
    std::filesystem::rename(m_sDossier + "/depot", m_sDossier + "/parti");
    // Succeeds without the depot: the removal is remembered. When the folder returns the file is
    // still there, and it is the check-out of another file that finally takes it away.
    EXPECT_TRUE(clAnne.bRetire(s, {}));
    std::filesystem::rename(m_sDossier + "/parti", m_sDossier + "/depot");
    EXPECT_TRUE(bExiste("depot/essai.kxw"));
    EXPECT_TRUE(clAnne.bExtrait({&sAutre, 1}));
    EXPECT_FALSE(bExiste("depot/essai.kxw"));
    // Unless she has made another one of that name: everybody gets that.
    std::filesystem::rename(m_sDossier + "/depot", m_sDossier + "/parti");
    EXPECT_TRUE(clAnne.bRetire(sAutre, {}));
    // For her it is no longer a shared file, so she can make a new one of that name. The hand-in
    // must then deliver neuf and not carry out the removal that was put off.
    EXPECT_EQ(clAnne.dwGetEtat(sAutre), ETATSOURCE_NONGERE);
    Pose("anne/autre.kxw", "neuf");
    EXPECT_FALSE(clAnne.bPublie(sAutre));
    std::filesystem::rename(m_sDossier + "/parti", m_sDossier + "/depot");
    EXPECT_EQ(clAnne.eRend(sAutre, {}), CDepotSources::enRETOUR::Rendu);
    EXPECT_EQ(sLit("depot/autre.kxw"), "neuf");
    // Nor can she take out what the other one works on, and he keeps it.
    const CDepotSources clBruno(u"C:\\bruno", u"C:\\depot");
    const CXYString sSien = u"C:\\bruno\\autre.kxw";
    ASSERT_EQ(clBruno.stMetToutAJour().tabNouveaux.size(), 1u);
    // His reservation outweighs her removal. She asked for it while nobody could see that he had
    // the file, so announcing it later must leave the file in the depot, as his.
    ASSERT_TRUE(clBruno.bExtrait({&sSien, 1}));
    std::filesystem::rename(m_sDossier + "/depot", m_sDossier + "/parti");
    EXPECT_TRUE(clAnne.bRetire(sAutre, {}));
    std::filesystem::rename(m_sDossier + "/parti", m_sDossier + "/depot");
    clAnne.AnnonceDeparts();
    EXPECT_TRUE(bExiste("depot/autre.kxw") && clAnne.bAUnAutre(sAutre));
}

// The reservation was lost: the user says whose version everybody goes on with, and the other one is kept.
TEST_F(Depot, TwoVersionsBecomeOne)
{
    // Ends inside the quotes: each use adds a button name and closes the string. The number of the
    // answer makes the names differ between rounds, so each round makes versions of its own.
    const std::string sAjoute = "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,50,90,74),\"";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    // The rounds build on one another. After the first, she takes back the depot's version, so the
    // second begins with both alike again. The order can't be changed without looking at that.
    for (const int nReponse : {IDCANCEL, IDNO, IDYES}) {
        SCOPED_TRACE(nReponse);
        EXPECT_EQ(sTravaille("anne", sAjoute + "BTN_A" + std::to_string(nReponse) + "\")\nSauveFenetre()\n"), "");
        // An empty reservation must count as none, just like a missing one. In both cases he can
        // take the window while she still believes that she has it.
        if (nReponse == IDCANCEL)
            Pose("depot/FEN_A.kxw.extrait", ""); // cut off while it was written
        else
            std::filesystem::remove(m_sDossier + "/depot/FEN_A.kxw.extrait");
        EXPECT_EQ(sTravaille("bruno", sAjoute + "BTN_B" + std::to_string(nReponse) + "\")\nReintegrer()\n"), "");
        const std::string sMienne = sLit("anne/FEN_A.kxw"), sSienne = sLit("depot/FEN_A.kxw");
        EXPECT_NE(sTravaille("anne", "Resultats()").find("une autre version de FEN_A.kxw"), std::string::npos);
        bureau::RepondMessage(nReponse, u"a mis une autre version de FEN_A.kxw");
        EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");
        // Yes puts her version into the depot, No brings his to her, and Cancel leaves the two as
        // they are. Only after Cancel is her file still writable, as nothing has been settled.
        EXPECT_TRUE(sLit("depot/FEN_A.kxw") == (nReponse == IDYES ? sMienne : sSienne));
        EXPECT_TRUE(sLit("anne/FEN_A.kxw") == (nReponse == IDNO ? sSienne : sMienne));
        EXPECT_EQ(bProtege("anne\\FEN_A.kxw"), nReponse != IDCANCEL);
        if (nReponse == IDCANCEL) {
            // Giving up is a command of its own with its own question. The button added just
            // before isn't saved, and it must not survive in her file.
            bureau::RepondMessage(IDYES, u"Reprendre FEN_A.kxw du dépôt");
            EXPECT_EQ(sLance("AjouteChamp(4, Rect(20,90,120,120))\nMenu(57974)\n"), "");
            EXPECT_TRUE(sLit("anne/FEN_A.kxw") == sSienne);
        }
        if (nReponse == IDNO) {
            EXPECT_EQ(sLance("FermeFenetre()\n"), "");
            // The kept copy can be opened from its folder without becoming an element of the
            // project, so the count stays at 1.
            EXPECT_TRUE(m_pclProgramme->OpenDocumentFile(u"C:\\anne\\Conflits\\FEN_A.kxw"));
            EXPECT_EQ(clOuvre("anne").tabGetElements(0).size(), 1u) << "it is only looked at";
        }
        // What wasn't saved yet is kept with the rest.
        EXPECT_EQ(sLit("anne/Conflits/FEN_A.kxw") == (nReponse == IDYES ? sSienne : sMienne), nReponse != IDCANCEL);
        // Emptied so that the next round finds only the copy that it has made itself.
        std::filesystem::remove_all(m_sDossier + "/anne/Conflits");
    }
}

// Somebody freed the window that she had checked out, and gave it another name.
TEST_F(Depot, AVersionOfARenamedWindowIsKeptOrGivenUp)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    for (const int nReponse : {IDCANCEL, IDNO, IDYES}) {
        SCOPED_TRACE(nReponse);
        // The first two rounds are about FEN_A. After No she goes on with FEN_B, so the last round
        // starts from that name, and he renames it to FEN_C.
        const char16_t* pszAncien = nReponse == IDYES ? u"FEN_B" : u"FEN_A";
        const std::string sAncien = s8Bits(pszAncien), sOuvre = "OuvreFenetre(\"" + sAncien + "\",1)\n";
        // The No round prepares nothing: it uses what Cancel left behind, and so shows that a
        // question that was put off is asked again.
        if (nReponse != IDNO) {
            EXPECT_EQ(sTravaille("anne", sOuvre + "AjouteChamp(4,Rect(10,50,90,74),\"BTN_A\")\nSauveFenetre()\n"), "");
            std::filesystem::remove(m_sDossier + "/depot/" + sAncien + ".kxw.extrait");
            EXPECT_EQ(sTravaille("bruno", sOuvre + "Extraire()\nSelection()\nEcritChamp(\"Nom logique\", \"" +
                                              (nReponse == IDYES ? "FEN_C" : "FEN_B") +
                                              "\")\nSauveFenetre()\nReintegrer()\n"),
                      "");
        }
        clOuvre("anne");
        bureau::RepondMessage(nReponse, u"Garder aussi votre version de " + std::u16string(pszAncien));
        EXPECT_EQ(sLance(sOuvre + "Reintegrer()\nMenu(57973)\n"), "");
        // No leaves only the renamed window, with her version under Conflits. Yes gives two, and
        // hers is shared again under its former name. Cancel also leaves two, but hers is neither
        // kept aside nor in the depot.
        const std::size_t nNb = m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->tabGetElements(0).size();
        EXPECT_EQ(nNb, nReponse == IDNO ? 1u : 2u);
        EXPECT_EQ(bExiste("anne/Conflits/" + sAncien + ".kxw"), nReponse == IDNO);
        EXPECT_EQ(bExiste("depot/" + sAncien + ".kxw"), nReponse == IDYES);
    }
}

TEST_F(Depot, WhatABackupOfItNoLongerHasIsKept)
{
    const std::string sDepot = m_sDossier + "/depot", sCopie = m_sDossier + "/sauvegarde";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    // Taken between the two hand-ins, so it knows the first version and nothing of the second.
    // Putting it back makes the depot older than her folder.
    std::filesystem::copy(sDepot, sCopie, std::filesystem::copy_options::recursive);
    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\nAjouteChamp(4, Rect(20,20,120,50))\n"
                                 "SauveFenetre()\nReintegrer()\n"),
              "");
    const std::string sDerniere = sLit("anne/FEN_A.kxw");
    std::filesystem::remove_all(sDepot);
    std::filesystem::rename(sCopie, sDepot);
    clOuvre("anne");
    // The depot decides even when it has gone back, so she gets the old version. The last one
    // exists nowhere else by now and must be found under Conflits.
    EXPECT_TRUE(sLit("anne/FEN_A.kxw") == sLit("depot/FEN_A.kxw"));
    EXPECT_TRUE(sLit("anne/Conflits/FEN_A.kxw") == sDerniere);
}

// Whoever joins begins with a copy of a colleague's folder: what she has checked out stays hers.
TEST_F(Depot, ACopyOfAProjectHoldsNothing)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
    // Closed before the copy is made, so that the folder is copied at rest. The copy includes her
    // writable file and whatever her folder notes about it.
    m_pclProgramme->bFermeProjet();
    std::filesystem::remove_all(m_sDossier + "/bruno");
    std::filesystem::copy(m_sDossier + "/anne", m_sDossier + "/bruno", std::filesystem::copy_options::recursive);
    clOuvre("bruno");
    // His copy must not count as checked out. Her own check-out is untouched by this, as the
    // hand-in that follows shows.
    EXPECT_TRUE(bProtege("bruno\\FEN_A.kxw"));
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");

    // What she had changed by then is half done.
    const std::string sChange =
        "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,50,90,74),\"BTN_A\")\nSauveFenetre()\n";
    ASSERT_EQ(sTravaille("anne", sChange), "");
    m_pclProgramme->bFermeProjet();
    std::filesystem::remove_all(m_sDossier + "/bruno");
    std::filesystem::copy(m_sDossier + "/anne", m_sDossier + "/bruno", std::filesystem::copy_options::recursive);
    // She goes on and hands in after the copy was made, so his folder has a half-done state that
    // nobody else has. Opening it must bring the depot's version, read-only.
    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,90,90,114),\"BTN_B\")\n"
                                 "SauveFenetre()\nReintegrer()\n"),
              "");
    clOuvre("bruno");
    EXPECT_TRUE(sLit("bruno/FEN_A.kxw") == sLit("depot/FEN_A.kxw"));
    EXPECT_TRUE(bProtege("bruno\\FEN_A.kxw"));
}

// A language or template that one of them adds is there for all, and goes for all.
TEST_F(Depot, SettingsOfTheProjectAreForAll)
{
    // Opening is what exchanges the settings, so even counting the languages passes them on. The
    // order of the calls says who gives and who receives.
    const auto nLangues = [&](const char* pszQui) { return clOuvre(pszQui).tabGetLangues().size(); };
    Pose("anne/projet.tsv", sLit("anne/projet.tsv") + "langue\ten-GB\n");
    EXPECT_EQ(nLangues("anne"), 2u);
    EXPECT_EQ(nLangues("bruno"), 2u);
    // The table that he had before she added the language. As he has already received it, its
    // absence now means that he removed it, and it must go for her as well.
    Pose("bruno/projet.tsv", "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\n");
    EXPECT_EQ(nLangues("bruno"), 1u);
    EXPECT_EQ(nLangues("anne"), 1u);
    // With the others' news, while the project is open. It always has one.
    for (const auto& [sReglages, nNb] :
         {std::pair(sLit("depot/reglages.tsv") + "langue\ten-GB\n", 2u), {"edition\t1\n", 1u}})
    {
        // The first text brings a second language. The second has no language line at all, and
        // still one must remain. Both times the results have to name en-GB, as coming or going.
        Pose("depot/reglages.tsv", sReglages);
        EXPECT_NE(sLance("Menu(57973)\nResultats()\n").find("langue en-GB"), std::string::npos) << "nor silently";
        EXPECT_EQ(m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->tabGetLangues().size(), nNb);
    }
    // So do configurations; the one in use stays that while it is there.
    const struct
    {
        // The settings as the depot has them, then the names expected in order, then the current
        // one. Poste stays current when Autre is put before it. It gives way only when it is
        // missing, and without any configuration there is one called Windows.
        const char *pszReglages, *pszNoms, *pszCourante;
    } CAS[] = {{"configuration\tPoste\twindows\t\n", "Poste ", "Poste"},
               {"configuration\tAutre\tios\t4005\nconfiguration\tPoste\twindows\t\n", "Autre Poste ", "Poste"},
               {"configuration\tAutre\tios\t4005\n", "Autre ", "Autre"},
               {"edition\t1\n", "Windows ", "Windows"}};
    for (const auto& st : CAS) {
        Pose("depot/reglages.tsv", st.pszReglages);
        EXPECT_EQ(sLance("Menu(57973)\n"), "");
        auto& clProjet = *m_pclProgramme->clGetEnvironnement().pGetProjetCourant();
        std::string sNoms;
        for (int i = 0; i < clProjet.nGetNbConfigurations(); ++i)
            sNoms += s8Bits(clProjet.sGetNomConfiguration(i).c_str()) + " ";
        EXPECT_EQ(sNoms, st.pszNoms);
        EXPECT_EQ(s8Bits(clProjet.sGetNomConfiguration(clProjet.nGetConfigurationCourante()).c_str()), st.pszCourante);
    }

    // What users may change, and the window that opens first.
    for (const auto& [sLignes, pszRecue] : {std::pair(std::string("edition\t3\n"), "edition\t3\n"),
                                            {"edition\t1\npremiere\tFEN_A\n", "premiere\tFEN_A\n"}})
    {
        // Only her table is written. She opens first to hand the lines over, then he opens and
        // must find them in his own table.
        Pose("anne/projet.tsv", "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\n" + sLignes);
        clOuvre("anne");
        clOuvre("bruno");
        EXPECT_NE(sLit("bruno/projet.tsv").find(pszRecue), std::string::npos) << sLit("bruno/projet.tsv");
    }
    // Which he needn't have yet.
    Pose("depot/reglages.tsv", "edition\t1\npremiere\tFEN_C\n");
    EXPECT_EQ(sLance("Menu(57973)\n"), "");
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_B\")\nSauveFenetre()\n"), "");
    // His project doesn't know FEN_C. Saving another window must not replace or drop the entry,
    // else he would take it from the others with his next exchange.
    EXPECT_NE(sLit("bruno/projet.tsv").find("premiere\tFEN_C\n"), std::string::npos) << sLit("bruno/projet.tsv");

    // Both change one configuration: whoever comes last has it.
    const std::string sDebut = "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\nconfiguration\tPoste\t";
    Pose("anne/projet.tsv", sDebut + "windows\t\n");
    clOuvre("anne");
    clOuvre("bruno");
    // Both tables change before either project is opened again. She opens first, so android
    // reaches the depot. Then his ios replaces it, and opening hers once more brings ios to her.
    Pose("anne/projet.tsv", sDebut + "android\t2029\n");
    Pose("bruno/projet.tsv", sDebut + "ios\t4005\n");
    for (const char* psz : {"anne", "bruno", "anne"}) clOuvre(psz);
    const std::string sTable = sLit("anne/projet.tsv");
    EXPECT_NE(sTable.find("Poste\tios"), std::string::npos) << sTable;
    EXPECT_EQ(sTable.find("Poste\tandroid"), std::string::npos) << sTable;

    // It keeps its place: the first one is proposed.
    const std::string sAutre = "\nconfiguration\tAutre\tios\t4005\n";
    Pose("anne/projet.tsv", sDebut + "ios\t4005" + sAutre);
    clOuvre("anne");
    // A changed configuration must not go to the end of the list. The position of Poste is
    // compared with that of Autre in both tables.
    Pose("anne/projet.tsv", sDebut + "android\t2029" + sAutre);
    for (const char* psz : {"anne", "bruno"}) {
        clOuvre(psz);
        const std::string s = sLit(std::string(psz) + "/projet.tsv");
        EXPECT_LT(s.find("Poste\tandroid"), s.find("Autre")) << s;
    }
}

TEST_F(Depot, SettingsOfControlsAreForAll)
{
    const auto Change = [&](const char* pszQui, const char* pszValeur) {
        clOuvre(pszQui);
        _CXErrorModule355 clErreur;
        // The callback fills the buffer with exactly 4 bytes, without a final zero. That is why
        // both values have four letters and the file can be compared with the bare text.
        EXPECT_TRUE(m_pclProgramme->clGetEnvironnement().bChangeReglagesProjet(
            REGLAGES_ANIMATIONS, [=](CKXBuffer& cl) { return cl.Remplace(pszValeur, 4), true; }, clErreur));
    };
    Change("anne", "fade");
    clOuvre("bruno");
    EXPECT_EQ(sLit("bruno/animations.dat"), "fade");
    Change("bruno", "none");
    clOuvre("anne");
    EXPECT_EQ(sLit("anne/animations.dat"), "none");
}

TEST_F(Depot, RulesOfAllComeTogether)
{
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot"), clBruno(u"C:\\bruno", u"C:\\depot");
    // Hers goes out first, then he gives his and receives hers, and her second turn fetches his.
    // With only two calls she would lack what he added.
    const auto Echange = [&] {
        clAnne.ReunitTables();
        clBruno.ReunitTables();
        clAnne.ReunitTables();
        EXPECT_EQ(sLit("anne/regles.tsv"), sLit("bruno/regles.tsv"));
        return sLit("anne/regles.tsv");
    };
    Pose("anne/regles.tsv", "F.A\tun\nF.B\tdeux\n");
    Pose("bruno/regles.tsv", "F.C\ttrois\n");
    EXPECT_EQ(Echange(), "F.A\tun\nF.B\tdeux\nF.C\ttrois\n");
    Pose("anne/regles.tsv", "F.B\tdeux\nF.C\ttrois\n");           // she takes one out
    Pose("bruno/regles.tsv", "F.A\tun\nF.B\tDEUX\nF.C\ttrois\n"); // he changes another
    // Her removal of F.A stands although his file still has it, and his change of F.B stands
    // although hers has the old text. The changed line moves behind F.C, as if the old one had
    // been taken out and a new one added.
    EXPECT_EQ(Echange(), "F.C\ttrois\nF.B\tDEUX\n");
}

// It was there before the project had a repository.
TEST_F(Depot, AnOldWindowIsGivenToTheOthers)
{
    constexpr int PARTAGE = 34619;
    // No depot line yet, so the window is made in a project that shares nothing. The line is added
    // only after it has been saved.
    Pose("anne/projet.tsv", "nom\tVentes\nlangue\tfr-FR\n");
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_V\")\nSauveFenetre()\n"), "");
    Pose("anne/projet.tsv", sLit("anne/projet.tsv") + "depot\t../depot\n");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_V\",1)\n"), "");
    // Opening a window from before isn't enough to share it. The menu command does that, and only
    // then can he open it.
    EXPECT_FALSE(bExiste("depot/FEN_V.kxw"));
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_V\",1)\nMenu(" + std::to_string(PARTAGE) + ")\n"), "");
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_V\",1)\n"), "");
}

TEST_F(Depot, WhatIsMadeBesideOtherWindowsIsShared)
{
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
    std::vector<stRESULTAT> tabRemarques;
    // The conversion makes FEN_B from FEN_A without going through an editor, so it has to share
    // the new file itself.
    EXPECT_TRUE(bConvertitElement(*m_pclProgramme, {u"FEN_A", u"FEN_B", 0}, tabRemarques));
    EXPECT_TRUE(bExiste("depot/FEN_B.kxw"));
}

// It has been open since before it was shared.
TEST_F(Depot, AnOpenWindowGetsTheNextVersion)
{
    const auto Copie = [&](const char* pszDe, const char* pszVers) {
        Pose(std::string(pszVers) + "/FEN_V.kxw", sLit(std::string(pszDe) + "/FEN_V.kxw"));
    };
    // Kept because his table names the repository and hers loses it just below. It gets an element
    // line later, so that he knows the copied window.
    const std::string sTable = sLit("bruno/projet.tsv");
    Pose("anne/projet.tsv", "nom\tVentes\nlangue\tfr-FR\n");
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_V\")\nSauveFenetre()\n"), "");
    Copie("anne", "bruno");
    Pose("bruno/projet.tsv", sTable + "element\t2\tFEN_V\tFEN_V.kxw\n");
    ASSERT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_V\",1)\n"), "");
    // Now the depot has the file that he has had open all along. The update must recognise it as
    // the same and take it over, which the read-only mark shows.
    Copie("anne", "depot");
    EXPECT_EQ(sLance("Menu(57973)\n"), "");
    EXPECT_TRUE(bProtege("bruno\\FEN_V.kxw"));
    // One more byte is enough for another version. It has to arrive although the window is open.
    Pose("depot/FEN_V.kxw", sLit("depot/FEN_V.kxw") + "x");
    EXPECT_EQ(sLance("Menu(57973)\n"), "");
    EXPECT_TRUE(sLit("bruno/FEN_V.kxw") == sLit("depot/FEN_V.kxw"));
}

// What he does to the former version isn't lost without a word.
TEST_F(Depot, WhoChangesAFormerVersionReadsThatThereIsANewOne)
{
    const std::string sAjoute = "AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n";
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    const std::string sAvant = sLit("depot/FEN_A.kxw");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\n" + sAjoute + "SauveFenetre()\nReintegrer()\n"), "");
    const std::string sApres = sLit("depot/FEN_A.kxw");
    // Puts the former version back just while he opens the window. The new one is restored behind
    // his back, so his program only learns of it when he changes something.
    Pose("depot/FEN_A.kxw", sAvant);
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    Pose("depot/FEN_A.kxw", sApres);
    Pose("depot/logo.png", "un");
    bureau::RepondMessage(IDOK, u"a modifié FEN_A.kxw");
    sLance(sAjoute);
    // The queued answer is gone, so the message did appear during the change.
    EXPECT_FALSE(bureau::bReponsePrete(bureau::enQUESTION::Message));
    EXPECT_TRUE(bExiste("bruno/logo.png")) << "it may show it";
    EXPECT_EQ(sLance("#if ChampExiste(\"BTN_A\")\nAffiche(\"là\")\n#endif\n"), "là\n");
}

// The comparison keeps what it read.
TEST_F(Depot, AComparedWindowIsCheckedOutInItsLatestVersion)
{
    const auto Ajoute = [&](const char* pszQui, const char* pszDebut, const char* pszNom) {
        EXPECT_EQ(sTravaille(pszQui, std::string(pszDebut) + "AjouteChamp(4,Rect(10,10,90,34),\"" + pszNom +
                                         "\")\nSauveFenetre()\nReintegrer()\n"),
                  "");
        return sLit("depot/FEN_A.kxw");
    };
    // The first is complete before the second is made, so his version is built on hers and has
    // both buttons.
    const std::string sAvant = Ajoute("anne", "CreeFenetre(\"FEN_A\")\n", "BTN_A"),
                      sApres = Ajoute("bruno", "OuvreFenetre(\"FEN_A\",1)\n", "BTN_B");
    Pose("depot/FEN_A.kxw", sAvant);
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    // Held until the end of the test: it was read while the depot had the former version. The
    // check-out must not take that reading for the latest state, and BTN_B proves that it doesn't.
    const auto clComparee = clOuvreVersion(*m_pclProgramme, u"C:\\anne\\FEN_A.kxw");
    Pose("depot/FEN_A.kxw", sApres);
    EXPECT_EQ(sLance("Extraire()\n#if ChampExiste(\"BTN_B\")\nAffiche(\"là\")\n#endif\n"), "là\n");
}

// All that was there before goes with one command.
TEST_F(Depot, TheFirstHandInGivesTheWholeProject)
{
    Pose("anne/projet.tsv", "nom\tVentes\nlangue\tfr-FR\n");
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_V\")\nSauveFenetre()\nCreeFenetre(\"FEN_W\")\nSauveFenetre()\n"),
              "");
    Pose("anne/projet.tsv", sLit("anne/projet.tsv") + "depot\t../depot\n");
    clOuvre("anne");
    // One question names both windows, and one yes hands both in. He then finds two elements in a
    // project that had none.
    bureau::RepondMessage(IDYES, u"FEN_V.kxw\nFEN_W.kxw");
    EXPECT_EQ(sLance("Menu(57971)\n"), "");
    EXPECT_TRUE(bProtege("anne\\FEN_W.kxw"));
    EXPECT_EQ(clOuvre("bruno").tabGetElements(0).size(), 2u);
}

TEST_F(Depot, WhoBeganWithACopyLearnsOfTheOthersVersion)
{
    Pose("anne/projet.tsv", "nom\tVentes\nlangue\tfr-FR\n");
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_V\")\nSauveFenetre()\nCreeFenetre(\"FEN_W\")\nSauveFenetre()\n"),
              "");
    // Copied while neither knows of a repository, so both begin with equal files that no depot has
    // recorded. The depot lines are only added further down.
    m_pclProgramme->bFermeProjet();
    std::filesystem::remove_all(m_sDossier + "/bruno");
    std::filesystem::copy(m_sDossier + "/anne", m_sDossier + "/bruno", std::filesystem::copy_options::recursive);
    // The same path with different text in the two folders. Files of templates must be reported
    // just like windows.
    for (const char* psz : {"anne", "bruno"}) Pose(std::string(psz) + "/Gabarits/KX/Maison/Maison.txt", psz);
    for (const char* psz : {"anne/projet.tsv", "bruno/projet.tsv"}) Pose(psz, sLit(psz) + "depot\t../depot\n");
    clOuvre("anne");
    bureau::RepondMessage(IDYES, u"FEN_V.kxw\nFEN_W.kxw");
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_V\",1)\nAjouteChamp(4, Rect(20,20,120,48), \"BTN_A\")\nSauveFenetre()\n"
                     "Menu(57971)\n"),
              "");
    // He has to read it when he opens the project, and again when he asks for news. FEN_W is equal
    // in both folders and must not be named.
    for (const char* psz : {"Resultats()", "Menu(57973)\nResultats()"}) {
        const std::string s = sTravaille("bruno", psz);
        for (const char* pszFichier : {"FEN_V.kxw", "Maison.txt"})
            EXPECT_NE(s.find(std::string("une autre version de ") + pszFichier), std::string::npos) << s;
        EXPECT_EQ(s.find("FEN_W"), std::string::npos) << "the same";
    }
    // Two questions in this order: what to hand in, then whose version counts. No to the second
    // takes hers and moves his under Conflits.
    bureau::RepondMessage(IDYES, u"FEN_V.kxw");
    bureau::RepondMessage(IDNO, u"a mis une autre version de FEN_V.kxw");
    sLance("Menu(57971)\n");
    EXPECT_TRUE(sLit("bruno/FEN_V.kxw") == sLit("depot/FEN_V.kxw"));
    EXPECT_TRUE(bExiste("bruno/Conflits/FEN_V.kxw"));
}

TEST_F(Depot, WhatAColleagueHasKeepsNothingElseFromBeingChanged)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                                 "SauveFenetre()\nReintegrer()\nCreeFenetre(\"FEN_C\")\nSauveFenetre()\nReintegrer()\n"
                                 "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"),
              "");
    ASSERT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    auto& clPrincipale = static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd);
    // Maximized, the document's caption is part of the main window's title, which is read here.
    // The update is forced, so the check needn't wait for the program to refresh it.
    clPrincipale.MDIGetActive()->MDIMaximize();
    clPrincipale.OnUpdateFrameTitle(TRUE);
    CString clTitre;
    clPrincipale.GetWindowText(clTitre);
    EXPECT_NE(clTitre.Find(u"FEN_A (extrait par "), -1) << "tabs may have no room for it";
    // Nor does what she has renamed meanwhile.
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot");
    Pose("anne/FEN_D.kxw", sLit("anne/FEN_C.kxw"));
    ASSERT_TRUE(clAnne.bPublie(u"C:\\anne\\FEN_D.kxw"));
    // The second path says what the file has become. That makes it a renaming, and he can be told
    // the new name instead of reading that the file is gone.
    ASSERT_TRUE(clAnne.bRetire(u"C:\\anne\\FEN_C.kxw", u"C:\\anne\\FEN_D.kxw"));
    const CXYString sLibre = u"C:\\bruno\\FEN_B.kxw";
    std::vector<CXYString> tabChemins{u"C:\\bruno\\FEN_C.kxw", u"C:\\bruno\\FEN_A.kxw", sLibre};
    bureau::RepondMessage(IDOK, u"c'est maintenant FEN_D.kxw");
    // The list goes in with one renamed, one taken and one free window, and comes out with the
    // free one alone. The call still succeeds: what can't be had is left out and doesn't stop the
    // rest.
    EXPECT_TRUE(bReserveFichiers(tabChemins));
    EXPECT_EQ(tabChemins, std::vector<CXYString>{sLibre});
    EXPECT_FALSE(bProtege("bruno\\FEN_B.kxw"));
}

// Else it would have to be checked out again as soon as it is handed in.
TEST_F(Depot, AWindowWithoutTextsGetsTheLanguageOfATranslation)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nProprieteFenetre(\"TITRE\",\"Ventes\")\nSauveFenetre()\n"
                                 "CreeFenetre(\"FEN_B\")\nSauveFenetre()\n"),
              "");
    // The heading names two languages, and the only row belongs to FEN_A. FEN_B has nothing to
    // translate, yet must have both languages after the import.
    Pose("textes.tsv", "textes\t1\tfr-FR\ten-GB\t0\nFEN_A\t2\t\t0\t0\t35\t\t\t\tVentes\tSales\n");
    tabImporteTextesProjet(*m_pclProgramme, u"C:\\textes.tsv");
    for (const char16_t* psz : {u"FEN_A", u"FEN_B"}) {
        std::vector<int> tabLangues;
        EXPECT_TRUE(pGetEditeurFenetres()->bGetLanguesFenetre(psz, tabLangues));
        EXPECT_EQ(tabLangues.size(), 2u) << s8Bits(psz);
    }
}

// Of a window that a colleague has handed in again since this project looked.
TEST_F(Depot, AWindowGetsTheLanguagesOfTheProjectInItsNewestVersion)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    // Kept so that the depot can go back while she opens her project. She then has a version with
    // one language, while the newest already has two.
    const std::string sAvant = sLit("depot/FEN_A.kxw");
    Pose("depot/reglages.tsv", sLit("depot/reglages.tsv") + "langue\ten-GB\n");
    clOuvre("bruno");
    bureau::RepondMessage(IDYES, u"synchronisation des langues");
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nSauveFenetre()\nReintegrer()\n"), "");
    const std::string sApres = sLit("depot/FEN_A.kxw");
    EXPECT_NE(sApres, sAvant);
    std::filesystem::remove(m_sDossier + "/depot/FEN_A.kxw");
    Pose("depot/FEN_A.kxw", sAvant);
    clOuvre("anne");
    std::filesystem::remove(m_sDossier + "/depot/FEN_A.kxw");
    Pose("depot/FEN_A.kxw", sApres);
    // Her project still has the window without the new language. Agreeing must lead to the version
    // that he has already completed, and she can then change it at once.
    bureau::RepondMessage(IDYES, u"synchronisation des langues");
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nProprieteFenetre(\"TITRE\",\"Ventes\")\n"), "");
    std::vector<int> tabLangues;
    EXPECT_TRUE(pGetEditeurFenetres()->bGetLanguesFenetre(u"FEN_A", tabLangues));
    EXPECT_EQ(tabLangues.size(), 2u);
}

// One that isn't checked out keeps what the repository has.
TEST_F(Depot, OpenWindowsGetTheLanguagesThatComeWithTheNews)
{
    // Only FEN_B, the last one in front, is handed in, while FEN_A stays with her. The two stand
    // for the two cases that the loop at the end tells apart.
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nCreeFenetre(\"FEN_B\")\nSauveFenetre()\n"
                                 "Reintegrer()\n"),
              "");
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\",1)\nOuvreFenetre(\"FEN_A\",1)\nProprieteFenetre(\"TITRE\",\"Ventes\")\n"),
              "");
    Pose("depot/reglages.tsv", sLit("depot/reglages.tsv") + "langue\ten-GB\n");
    sLance("Menu(57973)\n");
    // FEN_A may be written and gets the second language. FEN_B is read-only, and completing it
    // would make it differ from the shared file, so it keeps one.
    for (const auto& [psz, nNb] : {std::pair{u"FEN_A", 2u}, {u"FEN_B", 1u}}) {
        std::vector<int> tabLangues;
        EXPECT_TRUE(pGetEditeurFenetres()->bGetLanguesFenetre(psz, tabLangues));
        EXPECT_EQ(tabLangues.size(), nNb) << s8Bits(psz);
    }
}

TEST_F(Depot, WhoMadeAWindowOfATakenNameReadsSo)
{
    const std::string sDepot = m_sDossier + "/depot", sAilleurs = m_sDossier + "/ailleurs";
    constexpr const char* NOUVELLE = "CreeFenetre(\"FEN_V\")\nSauveFenetre()\n";
    // Both open the project once while the depot is there, so the question of trust is out of the
    // way before it disappears.
    EXPECT_EQ(sTravaille("anne", ""), "");
    EXPECT_EQ(sTravaille("bruno", ""), "");
    std::filesystem::rename(sDepot, sAilleurs);
    // Made while the depot is away, so the name can't be claimed. Hers is shared first once the
    // folder is back, and his becomes the second window of that name.
    sTravaille("bruno", NOUVELLE);
    std::filesystem::rename(sAilleurs, sDepot);
    EXPECT_EQ(sTravaille("anne", NOUVELLE), "");
    for (const char* psz : {"Resultats()", "Menu(57973)\nResultats()"})
        EXPECT_NE(sTravaille("bruno", psz).find("déjà partagé un autre fichier FEN_V.kxw"), std::string::npos) << psz;
    EXPECT_FALSE(m_pclProgramme->clGetEnvironnement().bVersionPlusRecente(u"C:\\bruno\\FEN_V.kxw"))
        << "hers is another window: his can still be renamed";

    // Once she has handed hers in, he takes it instead, while his own is open.
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_V\",1)\nReintegrer()\n"), "");
    clOuvre("bruno");
    bureau::RepondMessage(IDYES, u"FEN_V.kxw");
    bureau::RepondMessage(IDNO, u"a mis une autre version de FEN_V.kxw");
    // He answers for his own window while it is open: first yes to the hand-in, then no to keeping
    // his version. The open document has to be replaced by hers, and his goes under Conflits.
    EXPECT_NE(sLance("OuvreFenetre(\"FEN_V\",1)\nMenu(57971)\nResultats()\n").find("Nouvelle version"),
              std::string::npos);
    EXPECT_TRUE(sLit("bruno/FEN_V.kxw") == sLit("depot/FEN_V.kxw"));
    EXPECT_TRUE(bExiste("bruno/Conflits/FEN_V.kxw") && bProtege("bruno\\FEN_V.kxw"));
}

// ---- Two colleagues at work -----------------------------------------------------------------------------------------

class Colleagues : public Depot
{
protected:
    using Depot::Depot;
    // The elements that somebody finds when he opens the project, with what is in their files.
    std::string sProjet(const char* pszQui)
    {
        CProjetHote& clProjet = clOuvre(pszQui);
        std::string s;
        for (const CXYString& sNom : clProjet.tabGetElements(0)) {
            // Cuts the drive and then the person's folder: C:\anne\ventes\FEN_A.kxw becomes
            // \ventes\FEN_A.kxw. Without that, the texts of the two projects could never be equal.
            const std::string sFichier = s8Bits(clProjet.sGetCheminElement(sNom).sGetChaine()).substr(3);
            s += s8Bits(sNom.sGetChaine()) + sFichier.substr(sFichier.find('\\')) + " " +
                 std::to_string(std::hash<std::string>()(sLitWindows(sFichier))) + "\n";
        }
        return s;
    }
    // Of the project, with the looks of BTN_A; without a name, the user changes his mind.
    bool bCreeStyle(const char16_t* pszNom, bool bApplique)
    {
        // Works on the first window document that is found, which must contain BTN_A. The dialog
        // is awaited before the style is created, as the call asks for the name itself.
        CDocFenetre& clDoc = *pGetDocument();
        AttendDialogue(u"SaisieTexte", [=](CFenetrePilotee& f) {
            if (pszNom) f.Saisit(u"SAI_TEXTE", pszNom);
            f.Clique(pszNom ? u"BTN_1" : u"BTN_2");
        });
        return bCreeStyleDepuisChamp(clDoc, *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_A")->pCastCEChamp(),
                                     bApplique);
    }
    // Opens that person's project as a side effect and leaves it open. Scripts that run afterwards
    // through sLance therefore work there.
    std::string sNoms(const char* pszQui)
    {
        std::string s;
        for (const CXYString& sNom : clOuvre(pszQui).tabGetElements(0)) s += s8Bits(sNom.sGetChaine()) + " ";
        return s;
    }
    std::string sLitWindows(std::string s) const
    {
        std::ranges::replace(s, '\\', '/');
        return sLit(s);
    }
    // Walks through MFC's document templates and their documents. Without a name the first window
    // document counts, so callers with several open ones should give it. The result is null if
    // none fits.
    static CDocFenetre* pGetDocument(const CXYString& sNom = {})
    {
        for (POSITION pos = AfxGetApp()->GetFirstDocTemplatePosition(); pos;) {
            CDocTemplate* pcl = AfxGetApp()->GetNextDocTemplate(pos);
            for (POSITION posDoc = pcl->GetFirstDocPosition(); posDoc;)
                if (auto* pclDoc = dynamic_cast<CDocFenetre*>(pcl->GetNextDoc(posDoc));
                    pclDoc && (sNom.bEstVide() || pclDoc->pGetObjet()->sGetNom() == sNom))
                    return pclDoc;
        }
        return nullptr;
    }
    void Renomme(const char16_t* pszNom)
    {
        CDocFenetre* pclDoc = pGetDocument();
        ASSERT_TRUE(pclDoc);
        pclDoc->AppliqueNouveauNom(pszNom);
        // Set by hand so that the save which follows really writes under the new name.
        pclDoc->SetModifiedFlag(TRUE);
        EXPECT_TRUE(pclDoc->DoFileSave());
    }
    // With the menu of the project's pane.
    void RetirePremier(const char16_t* pszQuestion = u"chez tous ceux qui le partagent")
    {
        constexpr UINT RETIRER = 3;
        static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd).MontreVolet(ID_HOTE_PROJET, true);
        auto* pclVolet = pChercheFenetre<CVoletProjet>(m_pclProgramme->m_pMainWnd->m_hWnd);
        ASSERT_TRUE(pclVolet);
        pclVolet->SendMessage(WM_IDLEUPDATECMDUI, TRUE);
        const HWND hArbre = GetWindow(pclVolet->m_hWnd, GW_CHILD);
        // Goes down pixel by pixel until the point lies on row 1, and gives up at 200. Then 3 more
        // pixels lead away from the edge of the row. WM_CONTEXTMENU expects screen coordinates,
        // hence the conversion.
        POINT pt{30, 1};
        while (pt.y < 200 && nLigneSousPoint(hArbre, pt) != 1) ++pt.y;
        pt.y += 3;
        ClientToScreen(hArbre, &pt);
        // The menu and the question both belong to the message sent last, so their answers must be
        // waiting by then.
        bureau::RepondMenu(RETIRER);
        bureau::RepondMessage(IDYES, pszQuestion);
        pclVolet->SendMessage(WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hArbre), MAKELPARAM(pt.x, pt.y));
    }
    void Deplace(const stDEPLACEMENT& st)
    {
        CXError clErreur;
        EXPECT_TRUE(bDeplaceElement(*m_pclProgramme, st, clErreur)) << s8Bits(clErreur.sGetMessage());
    }
};

// A chain of steps in which each one starts from what the others left. After each step both
// projects must list the same names and have the same files. A step added in between has to keep
// the names that its successors expect.
TEST_F(Colleagues, BothProjectsEndAlike)
{
    Pose("anne/img/logo.png", "un");
    Pose("anne/img/page.png", "page");
    Pose("anne/FEN_A.script", "OuvreFenetre(\"FEN_A\", 1)\n");
    const struct
    {
        const char *pszQuoi, *pszQui;
        std::function<void()> fn;
        const char* pszNoms; // what both have then
    } ETAPES[] = {{"a new window with a picture", "anne",
                   [&] {
                       EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(8,Rect(10,10,90,34),\"IMG_A\")\n"), "");
                       CDocFenetre* pclDoc = pGetDocument();
                       // One picture belongs to a control and one to the window itself. Both must
                       // travel with the window, though the script only hands in the window.
                       pclDoc->pGetElementRacine()->pGetEnfantBase(0)->bEcritPropTousAgencements(
                           PROP_VALEURINITIALE, CAny(u"img\\logo.png"));
                       pclDoc->pGetElementRacine()->bEcritPropTousAgencements(PROP_IMAGE, CAny(u"img\\page.png"));
                       EXPECT_EQ(sLance("SauveFenetre()\n"), "");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                       EXPECT_TRUE(bProtege("anne\\img\\logo.png")) << "it goes with its window";
                   },
                   "FEN_A "},
                  {"its picture is painted anew", "bruno",
                   [&] {
                       EXPECT_EQ(sLit("bruno/img/logo.png"), "un");
                       EXPECT_EQ(sLit("bruno/img/page.png"), "page") << "that of the window itself";
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
                       // Only the picture changes. It has to be shared with the hand-in, while the
                       // history must get no modification entry for the window, which is the same
                       // as before.
                       Pose("bruno/img/logo.png", "deux");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                       EXPECT_EQ(sLit("depot/img/logo.png"), "deux");
                       EXPECT_EQ(sLit("depot/historique.tsv").find("modification\tFEN_A"), std::string::npos);
                   },
                   "FEN_A "},
                  {"moved to a folder", "anne",
                   [&] {
                       EXPECT_EQ(sLit("anne/img/logo.png"), "deux");
                       // She moves a window that nobody has checked out. It must be free again in
                       // its new place, which the read-only mark shows.
                       Deplace({.sElement = u"FEN_A", .sDossier = u"ventes"});
                       EXPECT_TRUE(bProtege("anne\\ventes\\FEN_A.kxw")) << "nobody had checked it out";
                   },
                   "FEN_A "},
                  {"renamed there", "bruno",
                   [&] {
                       EXPECT_FALSE(bExiste("bruno/FEN_A.kxw"));
                       EXPECT_TRUE(bExiste("bruno/ventes/FEN_A.kxw"));
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
                       Renomme(u"FEN_B");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                   },
                   "FEN_B "},
                  {"only its capitals change", "bruno",
                   [&] {
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_B\",1)\nExtraire()\n"), "");
                       // On a file system that ignores capitals, both names mean the same file, so
                       // a renaming could pass for a removal of its own result. She opens it under
                       // the old spelling and must still end up with the new one.
                       Renomme(u"Fen_B");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                       EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_B\",1)\nExtraire()\nReintegrer()\n"), "");
                       EXPECT_EQ(sNoms("anne"), "Fen_B ");
                       EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"Fen_B\",1)\nExtraire()\n"), "");
                       Renomme(u"FEN_B");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                   },
                   "FEN_B "},
                  {"two new windows of one name", "bruno",
                   [&] {
                       // The script has followed two steps: the move to the folder and the
                       // renaming. The window's name inside it was rewritten, too.
                       EXPECT_EQ(sLit("anne/ventes/FEN_B.script"), "OuvreFenetre(\"FEN_B\", 1)\n")
                           << "its tests follow";
                       EXPECT_FALSE(bExiste("anne/ventes/FEN_A.script"));
                       // Put together by hand while his project is open, so it knows nothing of
                       // her FEN_C. When he makes one of the same name, his save must leave hers
                       // in the depot untouched.
                       Pose("anne/FEN_C.kxw", sLit("anne/ventes/FEN_B.kxw"));
                       Pose("anne/projet.tsv", sLit("anne/projet.tsv") + "element\t2\tFEN_C\tFEN_C.kxw\n");
                       const CXYString s = u"C:\\anne\\FEN_C.kxw";
                       const CDepotSources clAnne(u"C:\\anne", u"C:\\depot");
                       EXPECT_TRUE(clAnne.bPublie(s));
                       const std::string sSien = sLit("depot/FEN_C.kxw");
                       bureau::RepondMessage(IDOK, u"déjà partagé un autre fichier FEN_C.kxw");
                       EXPECT_EQ(sLance("CreeFenetre(\"FEN_C\")\nSauveFenetre()\n"), "");
                       EXPECT_EQ(sLit("depot/FEN_C.kxw"), sSien);
                       // A new name ends the conflict, and his window can be shared beside hers.
                       Renomme(u"FEN_D");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                       EXPECT_EQ(clAnne.eRend(s, {}), CDepotSources::enRETOUR::Rendu);
                   },
                   "FEN_B FEN_C FEN_D "},
                  {"its tests are changed, and nothing else", "bruno",
                   [&] {
                       // The question only lists the script, since the window itself hasn't
                       // changed.
                       bureau::RepondMessage(IDYES, u"FEN_B.script");
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_B\",1)\nMenu(34747)\nEcritChamp(\"SAI_TEXTE\", "
                                        "\"Affiche(1)\")\nCliqueChamp(\"BTN_1\")\nMenu(57971)\n"),
                                 "");
                       EXPECT_EQ(sLit("depot/ventes/FEN_B.script"), "Affiche(1)");
                   },
                   "FEN_B FEN_C FEN_D "},
                  {"a picture of a name that she has protected herself", "bruno",
                   [&] {
                       const CXYString s = u"C:\\anne\\img\\plan.png", sAutre = u"C:\\bruno\\img\\plan.png";
                       Pose("anne/img/plan.png", "le sien");
                       // She set the mark herself, and so it doesn't prove that the file came from
                       // the depot. None of the calls below may replace her picture with his of
                       // the same name.
                       SetFileAttributesW(s, FILE_ATTRIBUTE_READONLY);
                       Pose("bruno/img/plan.png", "un autre");
                       const CDepotSources clAnne(u"C:\\anne", u"C:\\depot"), clBruno(u"C:\\bruno", u"C:\\depot");
                       EXPECT_TRUE(clBruno.bPublie(sAutre));
                       EXPECT_EQ(clBruno.eRend(sAutre, {}), CDepotSources::enRETOUR::Rendu);
                       clAnne.stMetToutAJour();
                       clAnne.bExtrait({&s, 1});
                       EXPECT_FALSE(clAnne.bMetAJour(s));
                       EXPECT_TRUE(clAnne.bNomPris(s));
                       EXPECT_EQ(sLit("anne/img/plan.png"), "le sien");
                   },
                   "FEN_B FEN_C FEN_D "},
                  {"deleted", "anne",
                   [&] {
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_B\",1)\n"), "");
                       RetirePremier();
                       EXPECT_FALSE(pGetDocument(u"FEN_B")) << "the next session would bring it back";
                       // Removing takes the window out of the project and closes its document. The
                       // file itself stays in her folder, while his copy is gone at the beginning
                       // of the next step.
                       EXPECT_TRUE(bExiste("anne/ventes/FEN_B.kxw")) << "her file stays";
                   },
                   "FEN_C FEN_D "},
                  {"while the repository is away", "bruno",
                   [&] {
                       EXPECT_FALSE(bExiste("bruno/ventes/FEN_B.kxw") || bExiste("bruno/ventes/FEN_B.script"));
                       EXPECT_EQ(sLance("OuvreFenetre(\"FEN_D\",1)\nExtraire()\n"), "");
                       const std::string sAvant = m_sDossier + "/depot", sParti = m_sDossier + "/parti";
                       std::filesystem::rename(sAvant, sParti);
                       // An empty folder can be reached but isn't the repository. Nothing may be
                       // written into it, and removing it further down would fail if something
                       // were.
                       std::filesystem::create_directory(sAvant); // where its disk was
                       bureau::RepondMessage(IDOK, u"FEN_E.kxw n'a pas encore pu être partagé");
                       Renomme(u"FEN_E");
                       bureau::RepondMessage(
                           IDOK, u"FEN_E.kxw n'a pas pu être réintégré.\nLe dépôt du projet ne peut pas être atteint");
                       EXPECT_EQ(sLance("Reintegrer()\n"), "");
                       bureau::RepondMessage(IDOK, u"FEN_F.kxw n'a pas encore pu être partagé");
                       EXPECT_EQ(sLance("FermeFenetre()\nCreeFenetre(\"FEN_F\")\nSauveFenetre()\n"), "");
                       EXPECT_EQ(sNoms("bruno"), "FEN_C FEN_E FEN_F ");
                       EXPECT_TRUE(std::filesystem::is_empty(sAvant));
                       std::filesystem::remove(sAvant);
                       std::filesystem::rename(sParti, sAvant);
                       const CXYString s = u"C:\\bruno\\FEN_E.kxw";
                       const CDepotSources clBruno(u"C:\\bruno", u"C:\\depot");
                       // Back again, the depot gets FEN_E and loses FEN_D. The renaming was made
                       // while it was away and has to be completed as one.
                       EXPECT_EQ(clBruno.eRend(s, {}), CDepotSources::enRETOUR::Rendu);
                       EXPECT_FALSE(bExiste("depot/FEN_D.kxw")) << "the others would have it under both names";
                       EXPECT_TRUE(clBruno.bExtrait({&s, 1}));
                   },
                   "FEN_C FEN_E FEN_F "},
                  {"the disk is full", "bruno",
                   [&] {
                       const CXYString s = u"C:\\bruno\\FEN_E.kxw";
                       const std::string sAvant = sLit("bruno/FEN_E.kxw"), sPartage = sLit("depot/FEN_E.kxw");
                       const CDepotSources clBruno(u"C:\\bruno", u"C:\\depot");
                       Pose("bruno/FEN_E.kxw", sAvant + "suite");
                       {
                           // The disk is full as long as this object lives. The failed hand-in
                           // must leave his file and the shared one whole, and the same call
                           // succeeds after the block.
                           const CDisquePlein clPlein;
                           EXPECT_EQ(clBruno.eRend(s, {}), CDepotSources::enRETOUR::Echec);
                       }
                       EXPECT_EQ(sLit("bruno/FEN_E.kxw"), sAvant + "suite");
                       EXPECT_EQ(sLit("depot/FEN_E.kxw"), sPartage);
                       Pose("bruno/FEN_E.kxw", sAvant);
                       EXPECT_EQ(clBruno.eRend(s, {}), CDepotSources::enRETOUR::Rendu);
                   },
                   "FEN_C FEN_E FEN_F "},
                  {"moved to another project", "anne",
                   [&] {
                       Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
                       Pose("anne/regles.tsv", "FEN_C.BTN_A\tvisible\nFEN_E.BTN_A\tactif\n");
                       Pose("anne/notes.tsv", "1\t2\tFEN_E\t5\t5\tici\n2\t2\tFEN_C\t5\t5\tlà\n");
                       Deplace({.sElement = u"FEN_C", .sProjet = u"C:\\autre"});
                       // The other project's file comes first in the sum. So the text shows that
                       // the rule of FEN_C has moved and that of FEN_E has stayed.
                       EXPECT_EQ(sLit("autre/regles.tsv") + sLit("anne/regles.tsv"),
                                 "FEN_C.BTN_A\tvisible\nFEN_E.BTN_A\tactif\n");
                       // Notes move the same way, and the one that moves is numbered anew: 2 in
                       // her project becomes 1 in the other one.
                       EXPECT_EQ(sLit("autre/notes.tsv") + sLit("anne/notes.tsv"),
                                 "1\t2\tFEN_C\t5\t5\tlà\n1\t2\tFEN_E\t5\t5\tici\n");
                       EXPECT_FALSE(bExiste("depot/FEN_C.kxw") || bExiste("depot/FEN_C.kxw.extrait"));
                   },
                   "FEN_E FEN_F "},
                  {"a version of another folder, which gets a name of its own", "anne",
                   [&] {
                       Pose("anne/anciens/FEN_E.kxw", sLit("anne/FEN_E.kxw"));
                       // A file of the same name from a folder beside the project. Saving it must
                       // not replace FEN_E, so it becomes an element called FEN_E1.
                       ASSERT_TRUE(m_pclProgramme->OpenDocumentFile(u"C:\\anne\\anciens\\FEN_E.kxw"));
                       EXPECT_EQ(sLance("SauveFenetre()\nReintegrer()\n"), "");
                   },
                   "FEN_E FEN_E1 FEN_F "},
                  {"moved under that name", "bruno", [&] { Deplace({.sElement = u"FEN_E1", .sDossier = u"ventes"}); },
                   "FEN_E FEN_E1 FEN_F "}};
    // The person's project is opened before the step and once more after it. Then sNoms and
    // sProjet open each side, so both have received the news when they are compared.
    for (const auto& st : ETAPES) {
        SCOPED_TRACE(st.pszQuoi);
        clOuvre(st.pszQui);
        st.fn();
        clOuvre(st.pszQui); // what couldn't reach the others goes to them now
        EXPECT_EQ(sNoms("anne"), st.pszNoms);
        const std::string sAnne = sProjet("anne"), sBruno = sProjet("bruno");
        EXPECT_EQ(sAnne, sBruno);
    }
}

// The file of what was removed stays in her folder.
TEST_F(Colleagues, GetANewWindowOfANameThatTheyRemoved)
{
    const std::string sCree = "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n";
    ASSERT_EQ(sTravaille("anne", sCree + "Reintegrer()\n"), "");
    RetirePremier();
    EXPECT_EQ(sTravaille("bruno", sCree + "Reintegrer()\n"), "");
    const std::string sSienne = sLit("depot/FEN_A.kxw");
    EXPECT_EQ(sNoms("anne"), "FEN_A ");
    // Her folder still had the file of the removed window. His takes its place, and the old one is
    // kept rather than overwritten.
    EXPECT_TRUE(sLit("anne/FEN_A.kxw") == sSienne);
    EXPECT_TRUE(bExiste("anne/Conflits/FEN_A.kxw"));

    // Hers was never shared, as his had that name first.
    RetirePremier();
    clOuvre("anne");
    // Written while her project is open, so the conflict only shows when she saves. Her window
    // then exists in her project but not in the depot.
    Pose("depot/FEN_A.kxw", sSienne);
    bureau::RepondMessage(IDOK, u"déjà partagé un autre fichier FEN_A.kxw");
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre(\"C:\\anne\\FEN_A.kxw\")\n"), "");
    // The question is a different one, as nobody else has this window. The next news must bring
    // his under the same name instead of treating it as removed.
    RetirePremier(u"Retirer <FEN_A> du projet ?");
    EXPECT_EQ(sLance("Menu(57973)\n"), "");
    EXPECT_EQ(sNoms("anne"), "FEN_A ");
    EXPECT_TRUE(sLit("anne/FEN_A.kxw") == sSienne);
}

TEST_F(Colleagues, AreToldWhatUsesAWindowBeforeItGoes)
{
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    EXPECT_EQ(sTravaille("bruno", "CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                                  "Propriete(10164,\"FEN_A\",\"BTN_A\")\nSauveFenetre()\nReintegrer()\n"),
              "");
    const std::string sSienne = sLit("depot/FEN_B.kxw");
    // Hidden while her project opens, so she has neither the file nor any knowledge of what uses
    // FEN_A.
    std::filesystem::remove(m_sDossier + "/depot/FEN_B.kxw");
    EXPECT_EQ(sNoms("anne"), "FEN_A ");
    Pose("depot/FEN_B.kxw", sSienne); // handed in while she works
    // The question must name FEN_B, so removing has to look at the depot's latest state and not
    // only at her folder.
    RetirePremier(u"FEN_A est utilisé par FEN_B");
}

TEST_F(Colleagues, LeaveTheirWindowsToOneAnotherWhenTwoBearOneName)
{
    EXPECT_EQ(sTravaille("bruno", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\nCreeFenetre(\"FEN_M\")\n"
                                  "AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nPropriete(10164,\"FEN_A\",\"BTN_A\")\n"
                                  "SauveFenetre()\nReintegrer()\n"),
              "");
    const std::string sSienne = sLit("depot/FEN_A.kxw");
    std::filesystem::remove(m_sDossier + "/depot/FEN_A.kxw");
    clOuvre("anne");
    Pose("depot/FEN_A.kxw", sSienne);
    bureau::RepondMessage(IDOK, u"déjà partagé un autre fichier FEN_A.kxw");
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
    // Her unshared FEN_A becomes FEN_Z. His FEN_M names the shared FEN_A, another window, and must
    // not be drawn into her renaming.
    Renomme(u"FEN_Z");
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_M\",1)\nValeurPropriete(10164,s,\"BTN_A\")\nAffiche(s)\n"), "FEN_A\n");
}

TEST_F(Colleagues, KeepAWindowThatAnotherRenamesWithItsTests)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                                 "Selection(\"BTN_A\")\nPropriete(10164,\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"),
              "");
    ASSERT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    // A script that only he has and that was never shared. It must follow the window's new name
    // all the same.
    Pose("bruno/FEN_A.script", "OuvreFenetre(\"FEN_A\", 1)\n");
    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    Renomme(u"FEN_Z");
    ASSERT_EQ(sLance("Reintegrer()\n"), "");
    EXPECT_NE(sTravaille("bruno", "Resultats()").find("c'est maintenant FEN_Z.kxw"), std::string::npos);
    EXPECT_EQ(sLit("bruno/FEN_Z.script"), "OuvreFenetre(\"FEN_Z\", 1)\n");
    // Opens again what he had open, now under the new name. The button that opened its own window
    // has to name FEN_Z as well.
    m_pclProgramme->RouvreDocuments();
    ASSERT_TRUE(pGetDocument(u"FEN_Z")) << "he had it open";
    EXPECT_EQ(pGetDocument()->pGetElementRacine()->pGetEnfantBase(0)->sLitProp(PROP_ATTFENETREPOPUP), u"FEN_Z")
        << "it opens itself";
    bureau::RepondMessage(IDYES, u"FEN_Z.script");
    EXPECT_EQ(sLance("Menu(57971)\n"), "");
    EXPECT_TRUE(bExiste("depot/FEN_Z.script"));
}

TEST_F(Colleagues, KeepTheTestsThatTheyChangedForAWindowThatAnotherRenames)
{
    const std::string sTest = "OuvreFenetre(\"FEN_A\", 1)\n";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
    Pose("anne/FEN_A.script", sTest);
    bureau::RepondMessage(IDYES, u"FEN_A.script");
    ASSERT_EQ(sLance("Menu(57971)\n"), "");
    clOuvre("bruno");
    bool bRecharge;
    // Checks the script out to him before he changes it. Only the success matters here, and
    // bRecharge merely takes the call's second result.
    ASSERT_TRUE(m_pclProgramme->clGetEnvironnement().bPeutModifier(u"C:\\bruno\\FEN_A.script", bRecharge));
    Pose("bruno/FEN_A.script", sTest + "Affiche(1)\n");
    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    Renomme(u"FEN_Z");
    ASSERT_EQ(sLance("Reintegrer()\n"), "");

    const std::string sSien = "OuvreFenetre(\"FEN_Z\", 1)\nAffiche(1)\n";
    clOuvre("bruno");
    // His added line survives, and the window's name in the first line is replaced. Under the old
    // name the script must be gone both in his folder and in the depot.
    EXPECT_EQ(sLit("bruno/FEN_Z.script"), sSien);
    EXPECT_FALSE(bExiste("bruno/FEN_A.script") || bExiste("depot/FEN_A.script"));
    bureau::RepondMessage(IDYES, u"FEN_Z.script");
    EXPECT_EQ(sLance("Menu(57971)\n"), "");
    EXPECT_EQ(sLit("depot/FEN_Z.script"), sSien);
}

// Two windows show it, and each of the two works on one of them.
TEST_F(Colleagues, ShareAPictureThatBothHaveOnceTheOtherHandsItIn)
{
    Pose("anne/logo.png", "un");
    // Both windows show the same file, so the picture belongs to two windows that two people can
    // have at the same time.
    for (const std::string sNom : {"FEN_A", "FEN_B"}) {
        ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"" + sNom + "\")\nAjouteChamp(8,Rect(10,10,90,34),\"IMG_A\")\n"),
                  "");
        pGetDocument()->pGetElementRacine()->pGetEnfantBase(0)->bEcritPropTousAgencements(PROP_VALEURINITIALE,
                                                                                          CAny(u"logo.png"));
        ASSERT_EQ(sLance("SauveFenetre()\nReintegrer()\n"), "");
    }
    const std::string sPrend = "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n", sRend = "Reintegrer()\n";
    // Taking FEN_A also reserves its picture. That is why her hand-in of FEN_B goes through while
    // her new picture is held back with a message.
    ASSERT_EQ(sTravaille("bruno", sPrend), "");
    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_B\",1)\nExtraire()\n"), "");
    std::filesystem::remove(m_sDossier + "/anne/logo.png"); // as painting programs do
    Pose("anne/logo.png", "deux");
    bureau::RepondMessage(IDOK, u"logo.png est extrait par");
    EXPECT_EQ(sLance(sRend), "");
    EXPECT_FALSE(bureau::bReponsePrete(bureau::enQUESTION::Message));
    EXPECT_EQ(sLit("depot/logo.png"), "un");

    // Who gives up his window gives up its pictures, too.
    clOuvre("bruno");
    bureau::RepondMessage(IDYES, u"Reprendre FEN_A.kxw du dépôt");
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nMenu(57974)\n"), "");
    // Giving up the window must free its picture, too. Otherwise her next hand-in would be refused
    // again, although nobody works on it.
    EXPECT_FALSE(bExiste("depot/logo.png.extrait"));
    EXPECT_EQ(sTravaille("anne", sPrend + sRend), "");
    EXPECT_EQ(sLit("depot/logo.png"), "deux");

    // One that was replaced is offered, although nobody has checked out a window that shows it.
    std::filesystem::remove(m_sDossier + "/anne/logo.png");
    // Replaced without a check-out, so no window of hers leads to it. The command that hands
    // everything in has to find it by its content.
    Pose("anne/logo.png", "trois");
    bureau::RepondMessage(IDYES, u"logo.png");
    EXPECT_EQ(sTravaille("anne", "Menu(57971)\n"), "");
    EXPECT_EQ(sLit("depot/logo.png"), "trois");
    EXPECT_TRUE(bProtege("anne\\logo.png"));

    // So is one that is as read-only as before, with the window that shows it.
    ASSERT_EQ(sTravaille("anne", sPrend), "");
    std::filesystem::remove(m_sDossier + "/anne/logo.png");
    Pose("anne/logo.png", "quatre");
    // The mark is set on the new picture, so it looks untouched. The hand-in has to compare what
    // is in the file and not trust the attribute.
    std::filesystem::permissions(m_sDossier + "/anne/logo.png", std::filesystem::perms::owner_read);
    EXPECT_EQ(sLance(sRend), "");
    EXPECT_EQ(sLit("depot/logo.png"), "quatre");
}

TEST_F(Colleagues, FollowWhatIsRenamedAndCopyWhatIsShared)
{
    const std::string sRend = "SauveFenetre()\nReintegrer()\n";
    // Looks the button up at each call. Documents are closed and opened again between the steps,
    // so a pointer from an earlier one couldn't be kept.
    const auto pBouton = [] { return pGetDocument(u"FEN_B")->pGetElementRacine()->pGetEnfantBase(0); };
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_0\")\n" + sRend + "FermeFenetre()\nCreeFenetre(\"FEN_B\")\n" +
                                     "AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"),
              "");
    pBouton()->bEcritPropTousAgencements(PROP_ATTFENETREPOPUP, CAny(u"FEN_0"));
    EXPECT_EQ(sLance(sRend + "FermeFenetre()\nOuvreFenetre(\"FEN_0\",1)\nExtraire()\n"), "");
    // FEN_B is closed and handed in, and its button names FEN_0. The renaming checks it out,
    // corrects it and leaves the new name FEN_A in it.
    Renomme(u"FEN_A");
    EXPECT_EQ(sLance("Reintegrer()\nOuvreFenetre(\"FEN_B\",1)\n"), "");
    EXPECT_EQ(pBouton()->sLitProp(PROP_ATTFENETREPOPUP), u"FEN_A") << "nobody had it: it was checked out for that";

    // One that lies there and is open is saved as well.
    EXPECT_EQ(sLance("Reintegrer()\nOuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    CDocFenetre* pclOuverte = pGetDocument(u"FEN_A");
    pclOuverte->AppliqueNouveauNom(u"FEN_0");
    EXPECT_TRUE(pclOuverte->DoFileSave());
    EXPECT_EQ(pBouton()->sLitProp(PROP_ATTFENETREPOPUP), u"FEN_0");
    // FEN_B is open but not checked out. It gets the new name in memory and on disk, so no unsaved
    // change remains for the user.
    EXPECT_FALSE(pGetDocument(u"FEN_B")->IsModified());
    pclOuverte->AppliqueNouveauNom(u"FEN_A");
    EXPECT_TRUE(pclOuverte->DoFileSave());
    EXPECT_EQ(sLance("Reintegrer()\nOuvreFenetre(\"FEN_B\",1)\n"), "");
    EXPECT_EQ(sLance("Reintegrer()\n"), "");
    // He has FEN_B during her next renaming, so she can't correct it. His own project has to do so
    // when he opens it.
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_B\",1)\nExtraire()\n"), "");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    Renomme(u"FEN_C");
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_B\",1)\n"), "");
    EXPECT_EQ(pBouton()->sLitProp(PROP_ATTFENETREPOPUP), u"FEN_C") << "his window, which she couldn't change";

    // He hands it in before he hears of the next name.
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_C\",1)\n"), "");
    Renomme(u"FEN_F");
    const CDepotSources clBruno(u"C:\\bruno", u"C:\\depot");
    // Handed in directly, without opening his project first, so the shared FEN_B still names
    // FEN_C, which no longer exists. Opening it must lead to FEN_F even though he no longer has it
    // checked out.
    EXPECT_EQ(clBruno.eRend(u"C:\\bruno\\FEN_B.kxw", {}), CDepotSources::enRETOUR::Rendu);
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_B\",1)\n"), "");
    EXPECT_EQ(pBouton()->sLitProp(PROP_ATTFENETREPOPUP), u"FEN_F") << "else nobody would find it any more";

    // What lies there is read-only; copies of it aren't.
    ASSERT_TRUE(bProtege("bruno\\FEN_F.kxw"));
    Deplace({.sElement = u"FEN_F", .sNom = u"FEN_D", .bCopie = true});
    EXPECT_FALSE(bProtege("bruno\\FEN_D.kxw"));
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_F\",1)\n"), "");
    CDocFenetre* pclDoc = pGetDocument(u"FEN_F");
    EXPECT_FALSE(pclDoc->bEstModifiable());
    // Saving under another name gives a document that isn't the shared one, so the same object
    // turns from read-only into one that can be changed.
    EXPECT_TRUE(pclDoc->DoSave(u"C:\\bruno\\FEN_E.kxw", TRUE));
    EXPECT_TRUE(pclDoc->bEstModifiable());
}

TEST_F(Colleagues, KeepAVersionOfWhatNobodyHasCheckedOut)
{
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    CDocFenetre* pclDoc = pGetDocument(u"FEN_A");
    // With one version the button for deleting must be off. With several it is clicked, and the
    // warning about the last saved version is declined, so nothing is deleted. SendMessage comes
    // last, as the dialog opens inside it.
    const auto Regarde = [&](bool bPlusieurs) {
        constexpr UINT VERSIONS = 32943;
        AttendDialogue(u"GestionVersion", [=](CFenetrePilotee& f) {
            EXPECT_EQ(f.bActif(u"BTN_SUPP"), bPlusieurs) << "the only one is the window itself";
            if (bPlusieurs) {
                bureau::RepondMessage(IDNO, u"enregistré en dernier");
                f.Clique(u"BTN_SUPP");
            }
            f.Clique(u"BTN_FERME");
        });
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, VERSIONS);
    };
    Regarde(false);
    ASSERT_TRUE(pclDoc->bEnregistreEtCreeVersion(u"avant la refonte"));
    Regarde(true);
    stENTETEVERSION stVersion;
    EXPECT_TRUE(pclDoc->pGetObjet()->bLitVersion(2, stVersion));

    // Opens version 1 of a file whose current state is already open. It must be a second document,
    // yet look for its pictures in the same folder.
    auto* pclAvant = dynamic_cast<CDocFenetre*>(dynamic_cast<CDocFenTemplate&>(*pclDoc->GetDocTemplate())
                                                    .pOuvreOuCreeDocument(u"C:\\anne\\FEN_A.kxw", 1, true, true));
    ASSERT_TRUE(pclAvant && pclAvant != pclDoc);
    EXPECT_EQ(pclAvant->sGetRepertoireFenetre(), pclDoc->sGetRepertoireFenetre()) << "its pictures are there";
    // Without the flag the former version closes with no question about saving.
    pclAvant->SetModifiedFlag(FALSE);
    pclAvant->OnCloseDocument();
}

// What is open is the last good copy.
TEST_F(Colleagues, KeepAWindowWhoseFileCannotBeReadAnyMore)
{
    constexpr UINT MISEAJOUR = 33724;
    EXPECT_EQ(
        sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nSauveFenetre()\n"), "");
    const std::string sChemin = m_sDossier + "/anne/FEN_A.kxw";
    // Removed from outside while the window is open. The update must report it and leave the
    // document open and marked as modified, so that saving writes the file again.
    std::filesystem::remove(sChemin);
    bureau::RepondMessage(IDOK, u"FEN_A");
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, MISEAJOUR);
    ASSERT_TRUE(pGetDocument(u"FEN_A"));
    EXPECT_TRUE(pGetDocument(u"FEN_A")->IsModified());
    EXPECT_EQ(sLance("SauveFenetre()\n"), "");
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, MISEAJOUR);
    ASSERT_TRUE(pGetDocument(u"FEN_A"));
    // After the second update the window was read from the new file, and its one button proves
    // that the saved copy was complete.
    EXPECT_EQ(pGetDocument(u"FEN_A")->pGetElementRacine()->nGetNbEnfants(), 1);
}

// Of two renames at once, the second may take the name that the first has left.
TEST_F(Colleagues, FollowANameThatAnotherTookOver)
{
    constexpr const char* CREE = "CreeFenetre(\"%s\")\nSauveFenetre()\nReintegrer()\nFermeFenetre()\n";
    // The format is widened first because the name put in for %s is a wide string, and the result
    // goes back to 8 bits for the script.
    const auto sCree = [&](const char16_t* psz) { return s8Bits(sFormate(sLarge(CREE).c_str(), psz)); };
    EXPECT_EQ(sTravaille("anne", sCree(u"FEN_A") + sCree(u"FEN_B")), "");
    EXPECT_EQ(sTravaille("bruno", "CreeFenetre(\"FEN_X\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                                  "AjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\n"),
              "");
    const auto clBouton = [](int n) -> CEBase& {
        return *pGetDocument(u"FEN_X")->pGetElementRacine()->pGetEnfantBase(n);
    };
    clBouton(0).bEcritPropTousAgencements(PROP_ATTFENETREPOPUP, CAny(u"FEN_A"));
    clBouton(1).bEcritPropTousAgencements(PROP_ATTFENETREPOPUP, CAny(u"FEN_B"));
    EXPECT_EQ(sLance("SauveFenetre()\n"), "");
    // He hears of these three only afterwards, all at once. Button 0 goes from FEN_A over
    // FEN_Vieille to FEN_Ancienne, button 1 from FEN_B to FEN_A. Applying the first renaming to
    // button 1 as well would send both to the same window.
    for (const auto& [pszAncien, pszNouveau] :
         {std::pair{"FEN_A", u"FEN_Vieille"}, {"FEN_B", u"FEN_A"}, {"FEN_Vieille", u"FEN_Ancienne"}})
    {
        EXPECT_EQ(sTravaille("anne", std::string("OuvreFenetre(\"") + pszAncien + "\",1)\nExtraire()\n"), "");
        Renomme(pszNouveau);
        EXPECT_EQ(sLance("Reintegrer()\n"), "");
    }
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_X\",1)\n"), "");
    EXPECT_EQ(clBouton(0).sLitProp(PROP_ATTFENETREPOPUP), u"FEN_Ancienne");
    EXPECT_EQ(clBouton(1).sLitProp(PROP_ATTFENETREPOPUP), u"FEN_A");

    // She renames one that he still names in a new window, and has that window before he hears of it.
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    Renomme(u"FEN_Z");
    EXPECT_EQ(sLance("Reintegrer()\n"), "");
    const CXYString s = u"C:\\bruno\\FEN_X.kxw";
    // A direct hand-in, so his window reaches the depot still naming FEN_A. Her project must
    // correct it and pass the correction on, which the read-only mark and the equal files show.
    EXPECT_EQ(CDepotSources(u"C:\\bruno", u"C:\\depot").eRend(s, {}), CDepotSources::enRETOUR::Rendu);
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_X\",1)\n"), "");
    EXPECT_EQ(clBouton(1).sLitProp(PROP_ATTFENETREPOPUP), u"FEN_Z");
    EXPECT_TRUE(bProtege("anne\\FEN_X.kxw")) << "everybody has it so";
    EXPECT_TRUE(sLit("anne/FEN_X.kxw") == sLit("depot/FEN_X.kxw"));
}

// The same two people, but the program is started with bAutomate false.
struct ColleaguesAtTheirDesks : Colleagues
{
    ColleaguesAtTheirDesks() : Colleagues(false) {}
};
TEST_F(ColleaguesAtTheirDesks, KeepWhatTheyTypedWhenAnotherTakesTheWindow)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                                 "SauveFenetre()\nReintegrer()\n"),
              "");
    ASSERT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    m_pclProgramme->clGetModules().LiberePilote(); // descriptions wait for people
    CDocFenetre* pclDoc = pGetDocument(u"FEN_A");
    pclDoc->OuvreDescription(*pclDoc->pGetElementRacine()->pGetEnfantBase(0));
    CFenetrePilotee cl = clDialogueOuvert(u"OngletBouton");
    cl.Saisit(u"LIBELLE_", u"Payer");
    const CXYString sFichier = u"C:\\anne\\FEN_A.kxw";
    // Behind the open program's back, she takes the window while his text is typed but not
    // confirmed.
    ASSERT_TRUE(CDepotSources(u"C:\\anne", u"C:\\depot").bExtrait({&sFichier, 1}));
    bureau::RepondMessage(IDOK, u"FEN_A.kxw est extrait par");
    cl.Clique(u"BTN_OK");
    // The refusal leaves the description open with his text in it, so he can still copy it or
    // wait. Closing it here would lose it.
    ASSERT_TRUE(cl.bOuverte());
    EXPECT_EQ(cl.sTexte(u"LIBELLE_"), u"Payer");
    cl.Clique(u"ESC");
    // Without a description, too: code, captions and properties that are typed meanwhile.
    bureau::RepondMessage(IDOK, u"FEN_A.kxw est extrait par");
    // Another way to change the same window. It must fail with the same message, which the next
    // check shows to have been used up.
    EXPECT_FALSE(bChangeCode(*pclDoc->pGetObjet()->pGetObjetCode(), u"FEN_A.BTN_A", 0, CXYString(u"Ferme()")));
    EXPECT_FALSE(bureau::bReponsePrete(bureau::enQUESTION::Message));

    // What stays selected can be changed again as soon as he hands it in.
    const auto bGrise = [&] {
        pclDoc->UpdateFrameCounts(); // the program looks every few seconds
        m_pclProgramme->OnIdle(0);
        const auto& tab = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetProprietes().tabGetLignes();
        return std::ranges::find(tab, u"Libellé", &CVoletProprietes::stLIGNE::sNom)->bLecture;
    };
    EXPECT_EQ(sLance("Selection(\"BTN_A\")\n"), "");
    EXPECT_TRUE(bGrise());
    EXPECT_EQ(CDepotSources(u"C:\\anne", u"C:\\depot").eRend(sFichier, {}), CDepotSources::enRETOUR::Rendu);
    EXPECT_FALSE(bGrise());
}

// Somebody took the window from him while he was away.
TEST_F(ColleaguesAtTheirDesks, GiveUpWhatTheyTypedOverANewerVersionWhenTheySaySo)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nSauveFenetre()\n"
                                 "Reintegrer()\nChangeTailleChamp(Rect(10,10,95,34),\"BTN_A\")\nSauveFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    CDocFenetre* pclDoc = pGetDocument(u"FEN_A");
    CEBase& clBouton = *pclDoc->pGetElementRacine()->pGetEnfantBase(0);
    const CXYString sAvant = clBouton.sLitProp(PROP_LIBELLE);
    pclDoc->OuvreDescription(clBouton);
    CFenetrePilotee cl = clDialogueOuvert(u"OngletBouton");
    cl.Saisit(u"LIBELLE_", u"Payer");
    // The reservation disappears and the shared file changes, as if it had been freed for somebody
    // else who handed in a new version.
    std::filesystem::remove(m_sDossier + "/depot/FEN_A.kxw.extrait");
    Pose("depot/FEN_A.kxw", sLit("depot/FEN_A.kxw") + "x");
    bureau::RepondMessage(1, u"version plus récente");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(bureau::bReponsePrete(bureau::enQUESTION::Message));
    EXPECT_FALSE(cl.bOuverte());
    // His text is given up with the description, so the button keeps the caption that it had
    // before he typed.
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), sAvant);
}

// One has changed the template, and then a window that follows it. Who agrees to update that window is asked once.
TEST_F(ColleaguesAtTheirDesks, FollowATemplateInTheNewestVersionOfAWindow)
{
    // Gives buttons 80 wide and 24 high: y = 10 makes Rect(10,10,90,34). The different heights
    // keep those of the template and of the window from overlapping.
    const auto sBouton = [](int y, const char* psz) {
        return "AjouteChamp(4,Rect(10," + std::to_string(y) + ",90," + std::to_string(y + 24) + "),\"" + psz + "\")\n";
    };
    const std::string sSauve = "SauveFenetre()\nReintegrer()\nFermeFenetre()\n";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_M\")\n" + sBouton(10, "BTN_M") + "SauveFenetre()\nMenu(34708)\n" +
                                     sSauve + "CreeFenetre(\"FEN_A\")\n"),
              "");
    ASSERT_TRUE(bMajDepuisGabaritCreation(*pGetDocument(u"FEN_A"), u"C:\\anne\\Modele_FEN_M.kxt"));
    ASSERT_EQ(sLance(sSauve), "");
    const std::string sAvant = sLit("depot/FEN_A.kxw");
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\n" + sBouton(90, "BTN_A") + sSauve), "");
    const std::string sApres = sLit("depot/FEN_A.kxw");
    ASSERT_TRUE(m_pclProgramme->bOuvreElement(u"Modele_FEN_M"));
    ASSERT_EQ(sLance(sBouton(50, "BTN_N") + sSauve), "");
    // The window goes back while he opens the project, and the changed template stays. So he has
    // an old window beside a new template.
    Pose("depot/FEN_A.kxw", sAvant);
    clOuvre("bruno");
    Pose("depot/FEN_A.kxw", sApres);
    bureau::RepondMessage(IDYES, u"n'est pas à jour du ou des modèles");
    EXPECT_TRUE(m_pclProgramme->bOuvreElement(u"FEN_A"));
    // BTN_A is only in the newest window, BTN_M was in the template from the start, and BTN_N came
    // with its change. All three together show that the newest window was fetched first and then
    // updated.
    for (const char16_t* psz : {u"BTN_A", u"BTN_M", u"BTN_N"})
        EXPECT_TRUE(pGetDocument(u"FEN_A")->pGetObjetFenetre()->pChercheElementParNom(psz)) << s8Bits(psz);
}

TEST_F(Colleagues, KeepWhatAWindowOfAnotherShows)
{
    for (const char* psz : {"anne", "bruno"}) {
        Pose(std::string(psz) + "/ventes.sql", "CREATE TABLE Client(Nom TEXT);");
        Pose(std::string(psz) + "/projet.tsv", sLit(std::string(psz) + "/projet.tsv") + "analyse\tventes.db\n");
    }
    const std::string sRenomme = "Analyse(\"renomme\", \"Client.Nom\", \"Raison\")\n";
    // The pointer serves as the answer: it is null once the column Nom is no longer found in her
    // database.
    const auto bAncien = [&] { return clOuvre("anne").pGetAnalyse()->pGetFichier(u"Client")->pGetRubrique(u"Nom"); };
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAnalyse(\"glisse\", \"Client.Nom\", 24, 40)\n"
                                 "SauveFenetre()\nReintegrer()\n"),
              "");
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n"), "");
    // A window that shows the column is with him and can't follow, so her renaming has no effect.
    // The same script works as soon as he has handed the window in.
    sTravaille("anne", sRenomme);
    EXPECT_TRUE(bAncien());
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");
    sTravaille("anne", sRenomme);
    EXPECT_FALSE(bAncien());

    // A former version that is open gives way to the latest one, which follows: there is nothing to do again.
    const std::string sOuvre = "OuvreFenetre(\"FEN_A\",1)\n", sRend = "SauveFenetre()\nReintegrer()\n";
    EXPECT_TRUE(bProtege("anne\\FEN_A.kxw")) << "nobody had it: everybody has what followed";
    const std::string sAvant = sLit("depot/FEN_A.kxw");
    EXPECT_EQ(sTravaille("anne", sOuvre + "AjouteChamp(4,Rect(10,90,90,114),\"BTN_A\")\n" + sRend), "");
    const std::string sApres = sLit("depot/FEN_A.kxw");
    Pose("depot/FEN_A.kxw", sAvant);
    EXPECT_EQ(sTravaille("bruno", sOuvre), "");
    Pose("depot/FEN_A.kxw", sApres);
    // He renames the table while a former version is open. The latest one replaces it and follows,
    // so the output must not speak of anything to be done again, and BTN_A shows which version is
    // open.
    EXPECT_EQ(sLance("Analyse(\"renomme\", \"Client\", \"Personne\")\n").find("refaites"), std::string::npos);
    EXPECT_EQ(sLance("#if ChampExiste(\"BTN_A\")\nAffiche(\"là\")\n#endif\n"), "là\n");

    // One that is closed stays so.
    EXPECT_EQ(sLance("SauveFenetre()\nReintegrer()\nFermeFenetre()\n"), "");
    const std::string sActuel = sLit("depot/FEN_A.kxw");
    EXPECT_EQ(sTravaille("anne", sOuvre + "AjouteChamp(4,Rect(10,130,90,154),\"BTN_B\")\n" + sRend), "");
    const std::string sSuivant = sLit("depot/FEN_A.kxw");
    Pose("depot/FEN_A.kxw", sActuel);
    // Opened with the older file, which is then replaced. Following the renaming needs the newest
    // version of a window that isn't open, and doing that must not leave a view behind.
    clOuvre("bruno");
    Pose("depot/FEN_A.kxw", sSuivant);
    ASSERT_FALSE(m_pclProgramme->pGetVueActive());
    sLance("Analyse(\"renomme\", \"Personne\", \"Client\")\n");
    EXPECT_FALSE(m_pclProgramme->pGetVueActive());

    // One that she hasn't got yet follows, too.
    EXPECT_EQ(sTravaille("bruno", "CreeFenetre(\"FEN_B\")\nAnalyse(\"glisse\", \"Client.Nom\", 24, 40)\n" + sRend), "");
    const std::string sNouvelle = sLit("depot/FEN_B.kxw");
    // Hidden while she opens her project, so FEN_B is in the depot but unknown to her. Her
    // renaming of the table has to reach it all the same.
    std::filesystem::remove(m_sDossier + "/depot/FEN_B.kxw");
    clOuvre("anne");
    Pose("depot/FEN_B.kxw", sNouvelle);
    sLance("Analyse(\"renomme\", \"Client\", \"Acheteur\")\n");
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_B\",1)\nValeurPropriete(\"LIENOB\",s,\"SAI_Nom\")\nAffiche(s)\n"),
              "Acheteur.Nom\n");
}

TEST_F(Colleagues, FollowAnItemThatAnotherRenames)
{
    for (const char* psz : {"anne", "bruno"}) {
        Pose(std::string(psz) + "/ventes.sql", "CREATE TABLE Client(Nom TEXT);");
        Pose(std::string(psz) + "/projet.tsv", sLit(std::string(psz) + "/projet.tsv") + "analyse\tventes.db\n");
    }
    const std::string sOuvre = "OuvreFenetre(\"FEN_A\",1)\n",
                      sLien = sOuvre + "ValeurPropriete(\"LIENOB\",s,\"SAI_Nom\")\nAffiche(s)\n";
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nSauveFenetre()\nReintegrer()\n"), "");
    EXPECT_EQ(sTravaille("bruno", sOuvre + "Extraire()\nAnalyse(\"glisse\", \"Client.Nom\", 24, 40)\nSauveFenetre()\n"),
              "");
    EXPECT_EQ(sTravaille("anne", "Analyse(\"renomme\", \"Client.Nom\", \"Raison\")\n"), "");
    // Her renaming concerns her own database file. His still has the column Nom, so his link must
    // stay as it is, and he then renames it to Titre himself.
    EXPECT_EQ(sTravaille("bruno", sLien), "Client.Nom\n") << "in a database of his own";
    sLance("Analyse(\"renomme\", \"Client.Nom\", \"Titre\")\n");
    // From here on, both have the same. The repository's disk is missing for a while.
    clOuvre("anne");
    const std::string sDepot = m_sDossier + "/depot", sAilleurs = m_sDossier + "/ailleurs";
    std::filesystem::rename(sDepot, sAilleurs);
    std::filesystem::create_directory(sDepot);
    // Two renamings while an empty folder stands in for the depot. They have to be remembered in
    // order and sent when she opens the project after its return.
    EXPECT_EQ(sLance("Analyse(\"renomme\", \"Client.Raison\", \"Titre\")\n"
                     "Analyse(\"renomme\", \"Client.Titre\", \"Societe\")\n"),
              "");
    EXPECT_TRUE(std::filesystem::remove(sDepot)) << "it is empty";
    std::filesystem::rename(sAilleurs, sDepot);
    clOuvre("anne");
    const auto Partage = [&] {
        // Copies her database over his, so that from now on her renamings hold for what he has,
        // too.
        std::filesystem::copy_file(m_sDossier + "/anne/ventes.db", m_sDossier + "/bruno/ventes.db",
                                   std::filesystem::copy_options::overwrite_existing);
    };
    Partage();
    Pose("bruno/REQ_A.sql", "SELECT Raison FROM Client");
    Pose("bruno/projet.tsv", sLit("bruno/projet.tsv") + "element\t5\tREQ_A\tREQ_A.sql\n");
    // His link says Client.Titre and his query Raison, two names from different points of her
    // chain Nom, Raison, Titre, Societe. Both have to arrive at Societe.
    EXPECT_EQ(sTravaille("bruno", sLien), "Client.Societe\n");
    EXPECT_NE(sLit("bruno/REQ_A.sql").find("Societe"), std::string::npos) << sLit("bruno/REQ_A.sql");
    const CDepotSources clBruno(u"C:\\bruno", u"C:\\depot");
    EXPECT_TRUE(clBruno.bPublie(u"C:\\bruno\\REQ_A.sql"));
    EXPECT_TRUE(bActionElement(*m_pclProgramme, u"REQ_A", COMMANDECODE_REINTEGRE)) << "in the pane of the project";
    EXPECT_TRUE(bProtege("bruno\\REQ_A.sql"));

    // She has his window before he hears of it.
    EXPECT_EQ(sTravaille("anne", "Analyse(\"renomme\", \"Client\", \"Acheteur\")\n"), "");
    // His window goes out with the table still called Client. She receives it after her own
    // renaming, and opening it must correct the link and share the corrected file.
    EXPECT_EQ(clBruno.eRend(u"C:\\bruno\\FEN_A.kxw", {}), CDepotSources::enRETOUR::Rendu);
    EXPECT_EQ(sTravaille("anne", sLien), "Acheteur.Societe\n");
    EXPECT_TRUE(sLit("anne/FEN_A.kxw") == sLit("depot/FEN_A.kxw"));

    Pose("anne/REQ_B.sql", "SELECT 1"); // of a query that she took out of the project
    // The name REQ_B is free in the project, though a file of that name lies in her folder. REQ_X
    // in between must leave nothing in the depot, and he must see only the final name.
    EXPECT_EQ(sTravaille("anne", "Analyse(\"renomme\", \"REQ_A\", \"REQ_X\")\n"
                                 "Analyse(\"renomme\", \"REQ_X\", \"REQ_B\")\n"),
              "");
    EXPECT_FALSE(bExiste("depot/REQ_X.sql"));
    Partage();
    CProjetHote& clSien = clOuvre("bruno");
    EXPECT_TRUE(clSien.nGetTypeElement(u"REQ_B") && !clSien.nGetTypeElement(u"REQ_A"));

    // She takes what uses an item out of the project while he is at work.
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot");
    EXPECT_TRUE(clAnne.bRetire(u"C:\\anne\\FEN_A.kxw", {}) && clAnne.bRetire(u"C:\\anne\\REQ_B.sql", {}));
    // What used the column has left the depot while his project is open. His renaming must cope
    // with that and not stop at files that are gone.
    EXPECT_EQ(sLance("Analyse(\"renomme\", \"Acheteur.Societe\", \"Nom\")\n"), "");
}

// A project gets its sheet with the first style that somebody makes: two may do so on the same day.
TEST_F(Colleagues, ShareTheSheetThatTheFirstOfThemMade)
{
    constexpr const char *FEUILLE = "depot/Ventes.sty", *RESERVATION = "depot/Ventes.sty.extrait";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")"), "");
    ASSERT_TRUE(bCreeStyle(u"Plat", true));
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    EXPECT_TRUE(clOuvre("bruno").sGetFeuilleStyle() == u"C:\\bruno\\Ventes.sty");
    EXPECT_EQ(sNoms("bruno"), "FEN_A ");
    // Takes the sheet away from him and from the depot, so his project is as it was before she
    // made the first style. Her sheet and its reservation are kept to be put back at the right
    // moment.
    std::filesystem::remove(m_sDossier + "/bruno/Ventes.sty");
    Pose("bruno/projet.tsv", "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\n");
    const std::string sFeuille = sLit(FEUILLE), sReservation = sLit(RESERVATION);
    for (const char* psz : {FEUILLE, RESERVATION}) std::filesystem::remove(m_sDossier + "/" + psz);

    clOuvre("bruno");
    // Held through the whole conflict. The last check uses the same object, so the sheet must be
    // read again into it and not replaced by a new one.
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    EXPECT_FALSE(clFeuille->pGetGabaritParNom(u"Plat"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")"), "");
    AttendDialogue(u"SaisieTexte", [&](CFenetrePilotee& f) {
        Pose(FEUILLE, sFeuille); // while the name is typed
        Pose(RESERVATION, sReservation);
        f.Saisit(u"SAI_TEXTE", u"Relief");
        f.Clique(u"BTN_1");
    });
    bureau::RepondMessage(IDOK, u"est extrait par");
    CDocFenetre& clDoc = *pGetDocument();
    // Her sheet turns up while he types the name, and it is reserved. His style is refused, and
    // his program shows hers with Plat and without Relief.
    EXPECT_FALSE(bCreeStyleDepuisChamp(
        clDoc, *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_A")->pCastCEChamp(), false));
    EXPECT_TRUE(clFeuille->pGetGabaritParNom(u"Plat") && !clFeuille->pGetGabaritParNom(u"Relief"));
}

TEST_F(Colleagues, GiveUpAStyleInTheWindowsThatFollowIt)
{
    constexpr int ROUGE = 255;
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\n"
                                 "AjouteChamp(4, Rect(20,80,120,110), \"BTN_B\")\nPropriete(\"COULEUR\", 255)"),
              "");
    ASSERT_TRUE(bCreeStyle(u"Plat", true));
    ASSERT_EQ(sLance("SauveFenetre()\nReintegrer()"), "");
    const auto clBouton = [](const char16_t* psz) -> CEBase& {
        return *pGetDocument(u"FEN_A")->pGetObjetFenetre()->pChercheElementParNom(psz);
    };
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    ASSERT_TRUE(bPeutModifierFeuille(*clFeuille));
    // Gives the style the look of the red BTN_B. BTN_A follows that style and must turn red in the
    // open window once the styles are refreshed.
    ASSERT_TRUE(bRemplaceStyle(
        *clFeuille, *clFeuille->pGetGabaritParIdentifiant(clBouton(u"BTN_A").clGetSurchargesStyle().GetGabarit().dwA),
        *clBouton(u"BTN_B").pCastCEChamp()));
    ReactualiseStylesOuverts();
    EXPECT_EQ(clBouton(u"BTN_A").nLitProp(PROP_COULEUR), ROUGE);

    ASSERT_TRUE(m_pclProgramme->OpenDocumentFile(u"C:\\anne\\Ventes.sty"));
    bureau::RepondMessage(IDYES, u"Reprendre Ventes.sty du dépôt");
    ASSERT_EQ(sLance("Menu(57974)\n"), "");
    // Giving up the sheet brings back its former version. The open window has to follow at once,
    // so BTN_A loses the red again.
    EXPECT_NE(clBouton(u"BTN_A").nLitProp(PROP_COULEUR), ROUGE);
}

// A window that comes in its latest version follows styles that changed with it.
TEST_F(Colleagues, GetTheStylesWithTheWindowThatFollowsThem)
{
    constexpr const char* FEUILLE = "depot/Ventes.sty";
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")"), "");
    std::string sAvant;
    for (const char16_t* psz : {u"Plat", u"Relief"}) {
        // Read before each style is made: nothing in the first round, then the sheet with Plat
        // alone. After the loop sAvant is therefore the sheet without Relief.
        sAvant = bExiste(FEUILLE) ? sLit(FEUILLE) : "";
        ASSERT_TRUE(bCreeStyle(psz, false));
    }
    ASSERT_EQ(sLance("SauveFenetre()\nReintegrer()"), "");
    const std::string sApres = sLit("anne/Ventes.sty"), sExemple = sLit("depot/Ventes.kxy");
    EXPECT_FALSE(bExiste("depot/Ventes.sty.extrait")) << "handed in with it";
    EXPECT_FALSE(bCreeStyle(nullptr, true));
    // Cancelling the name must free whatever was reserved for the new style, both the sheet and
    // the window.
    EXPECT_FALSE(bExiste("depot/Ventes.sty.extrait") || bExiste("depot/FEN_A.kxw.extrait")) << "nothing has changed";
    Pose(FEUILLE, sAvant);
    std::filesystem::remove(m_sDossier + "/depot/Ventes.kxy");
    clOuvre("bruno");
    const auto pGetFeuille = [&] { // the document that shows it
        return static_cast<CDocFenetre*>(m_pclProgramme->OpenDocumentFile(u"C:\\bruno\\Ventes.sty"));
    };
    // Opens the sheet's document at each call, so the answer comes from what it shows now and not
    // from an earlier state.
    const auto bMontre = [&] { return pGetFeuille()->pGetObjetFenetre()->pChercheElementParNom(u"Relief") != nullptr; };
    EXPECT_FALSE(pGetFeuilleStyleProjet()->pGetGabaritParNom(u"Relief") || bMontre());
    Pose(FEUILLE, sApres);
    Pose("depot/Ventes.kxy", sExemple);
    // Changing the window fetches the latest versions of what goes with it. The sheet must arrive
    // along with its example file, and the open document that shows the sheet must follow.
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4, Rect(20,80,120,110), \"BTN_B\")"), "");
    m_pclProgramme->OnIdle(0);
    EXPECT_TRUE(bExiste("bruno/Ventes.kxy")) << "else he would make another one with his next style";
    EXPECT_TRUE(pGetFeuilleStyleProjet()->pGetGabaritParNom(u"Relief") && bMontre());
    Pose(FEUILLE, sAvant);
    EXPECT_EQ(sLance("Menu(57973)"), "");
    EXPECT_FALSE(pGetFeuilleStyleProjet()->pGetGabaritParNom(u"Relief") || bMontre()) << "with what the others did";

    // A reservation in her name, written directly. The sheet's document must be read-only for him
    // while it lies there.
    Pose("depot/Ventes.sty.extrait", "anne\tC:\\anne\tailleurs\n");
    EXPECT_FALSE(pGetFeuille()->bEstModifiable()) << "while she has it";
    std::filesystem::remove(m_sDossier + "/depot/Ventes.sty.extrait");

    // Changing a sheet that is open in a former version brings the last one.
    Pose(FEUILLE, sApres);
    bureau::RepondMessage(IDOK, u"dernière version");
    // He has the version without Relief open. The attempt to change it is answered with PERDU: the
    // change is dropped, the last version is loaded and Relief is there again.
    EXPECT_EQ(pGetFeuille()->clGetContremaitre().eVerifieModifiable(), eEXECUTION::PERDU);
    EXPECT_TRUE(bMontre());
}

// Who changes a style reads which windows keep their look, since somebody else works on them.
TEST_F(Colleagues, AreNamedTheWindowsThatAChangedStyleCannotReach)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")"), "");
    ASSERT_TRUE(bCreeStyle(u"Plat", true));
    // Changes the style's look from the window and deliberately leaves the window behind. The
    // answers are given inside the script, each before the command that asks. In the end FEN_A is
    // handed in, so it can be reserved for somebody else.
    ASSERT_EQ(
        sLance("SauveFenetre()\nSelection(\"BTN_A\")\nEcritChamp(\"Couleur fond\", \"#FFCC00\")\n"
               "Repond(1, \"vraiment mettre à jour\")\nMenu(35667)\nRepond(\"non\", \"enregistrer\")\nMenu(57602)\n"
               "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\nFermeFenetre()"),
        "");
    // Now FEN_A is his, so the style can be updated but the window can't be. The results must name
    // the window as one that keeps its look.
    Pose("depot/FEN_A.kxw.extrait", "bruno\tC:\\bruno\tailleurs\n");
    const std::string sResultats = sLance("Repond(\"oui\", \"réactualiser\")\nRepond(\"ok\", \"extrait par\")\n"
                                          "Menu(33589)\nResultats()");
    EXPECT_NE(sResultats.find("garde son aspect"), std::string::npos) << sResultats;
    EXPECT_NE(sResultats.find("\tFEN_A"), std::string::npos) << sResultats;
}

TEST_F(Colleagues, ShareTheTemplatesOfTheProject)
{
    constexpr const char* PARTAGE = "depot/Gabarits/KX/Gabarit/Gabarit.sty";
    constexpr const char* PROTEGE = "anne\\Gabarits\\KX\\Gabarit\\Gabarit.sty";
    ASSERT_EQ(
        sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\nSauveFenetre()\n"),
        "");
    pGetDocument()->OnExporteVersGabarit();
    EXPECT_TRUE(bExiste(PARTAGE));
    // One from before there was a repository goes with the rest.
    for (const char* psz : {"/depot", "/anne/depot.tsv"}) std::filesystem::remove_all(m_sDossier + psz);
    std::filesystem::create_directory(m_sDossier + "/depot");
    clOuvre("anne");
    CEnvironnementHote& clEnvironnement = m_pclProgramme->clGetEnvironnement();
    clEnvironnement.FixeGabaritProjet(u"Gabarit#KX");
    bureau::RepondMessage(IDYES, u"Gabarit.sty");
    EXPECT_EQ(sLance("Menu(57971)\n"), "");
    EXPECT_TRUE(bExiste(PARTAGE) && bProtege(PROTEGE));
    const std::string sReglages = sLit("depot/reglages.tsv");
    // Settings that name no template. He must receive the template's files but have none chosen
    // until the real settings are put back.
    Pose("depot/reglages.tsv", "langue\tfr-FR\n");
    clOuvre("bruno");
    EXPECT_TRUE(bExiste("bruno/Gabarits/KX/Gabarit/Gabarit.sty"));
    EXPECT_EQ(clEnvironnement.sGetGabaritProjet(), u"");
    Pose("depot/reglages.tsv", sReglages);
    const auto nOfferts = [] { return pGetGabaritManager()->GetListeGabarits().size(); };
    const std::size_t nAvant = nOfferts();
    // A second template under another name appears in the depot. The news must add exactly one to
    // the list and also bring the chosen template of the restored settings.
    Pose("depot/Gabarits/KX/Maison/Maison.sty", sLit(PARTAGE));
    EXPECT_EQ(sLance("Menu(57973)\n"), "");
    EXPECT_EQ(nOfferts(), nAvant + 1) << "a new one at once";
    EXPECT_EQ(clEnvironnement.sGetGabaritProjet(), u"Gabarit#KX") << "the choice, too, while the project is open";

    ASSERT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\n"), "");
    bureau::RepondMessage(IDOK, u"Le gabarit 'Gabarit' existe déjà");
    pGetDocument()->OnExporteVersGabarit(); // from a window that isn't checked out
    // Exporting over a shared template checks it out, so its file is writable afterwards, although
    // the window it came from is read-only.
    EXPECT_FALSE(bProtege(PROTEGE));
}

TEST_F(Colleagues, WhatNobodySavedYetStaysOpen)
{
    ASSERT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_B\")\nSauveFenetre()\nReintegrer()\nFermeFenetre()\n"
                                 "CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"
                                 "OuvreFenetre(\"FEN_B\",1)\nOuvreFenetre(\"FEN_A\",1)\n"
                                 "AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"),
              "");
    const std::vector<CXYString> tabChemins{u"C:\\anne\\FEN_A.kxw", u"C:\\anne\\FEN_B.kxw"};
    bool bRecharge = false;
    // FEN_A is already hers and has an unsaved button, while FEN_B still has to be checked out.
    // Asking for both together must not reload FEN_A, else the button would be gone.
    EXPECT_TRUE(m_pclProgramme->clGetEnvironnement().bAutoriseModification(tabChemins, 0, bRecharge));
    EXPECT_FALSE(bProtege("anne\\FEN_B.kxw"));
    // First nothing at all, then a command over the whole project, then one that changes all its
    // windows. After each of them the open FEN_A must still have its unsaved BTN_A.
    for (const char* psz :
         {"", "StatProjet(0)\n", "PatchToutFenetre(0,\"AjouteChamp\",4,Rect(10,50,90,74),\"BTN_B\")\n"}) {
        SCOPED_TRACE(psz);
        sLance(psz);
        CDocFenetre* pclDoc = pGetDocument(u"FEN_A");
        ASSERT_TRUE(pclDoc);
        EXPECT_TRUE(pclDoc->pGetElementRacine()->pChercheElementParNom(u"BTN_A", true));
    }
}
