// A project that somebody sends, made to reach what lies around it.
#include "base/containers/crc32.h"
#include "base/text/text_helpers.h"
#include "platform/host/project/source_repository.h"
#include "tests/host/hote.h"

#include <map>
#include <sys/stat.h>

namespace {
namespace fs = std::filesystem;

// Builds a project folder beside a folder of files it has no business with, opens it in an
// automated host application, and checks what was reached. The constructor lays out the outside
// files and starts the application, and each test then writes its own project files and links
// before opening C:\projet, which is the projet folder of the test directory. Answers to message
// boxes are queued before the call that raises them. Scripts run through the pilot, and their
// output lands in a stream shared with the application.
class ProjetEtranger : public CDossierEssai
{
protected:
    ProjetEtranger()
    {
        bureau::Commence();
        for (const char* psz : {"doc.txt", "bashrc", "autostart/note", "$FEN_B.kxw", "FEN_B.kxw"})
            Pose(std::string("dehors/") + psz, "secret");
        fs::create_directories(m_sDossier + "/projet/base/images");
        m_pclProgramme = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .pclSortie = &m_clSortie});
        EXPECT_TRUE(m_pclProgramme->InitInstance());
    }
    ~ProjetEtranger() override
    {
        // The application goes first, so whatever its shutdown does is still counted in the report
        // checked next.
        m_pclProgramme.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }
    void Lie(const std::string& sNom, const char* pszCible) const
    {
        // The target is stored as written and resolves from the link's own folder, so a link in
        // projet needs one "../" to get out and one in projet/base needs two.
        fs::create_symlink(pszCible, m_sDossier + "/projet/" + sNom);
    }
    // Everything but the project, with what is in it.
    std::map<std::string, std::string> tabAutour() const
    {
        std::map<std::string, std::string> tab;
        for (const auto& cl : fs::recursive_directory_iterator(m_sDossier))
            if (const std::string s = cl.path().string().substr(m_sDossier.size() + 1); !s.starts_with("projet"))
                tab[s] = cl.is_regular_file() ? sLit(s) : "";
        return tab;
    }
    std::string sLance(const std::string& sLignes)
    {
        // Output from earlier calls is dropped, so an empty result means this run neither failed
        // nor printed anything. A failure takes the place of the output.
        m_clSortie.str("");
        CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage();
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        return clPilotage.sGetEchec().empty() ? m_clSortie.str() : clPilotage.sGetEchec();
    }

    std::ostringstream m_clSortie;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
};
} // namespace

TEST_F(ProjetEtranger, NothingAroundItIsTouched)
{
    // This is the real checksum of the six bytes in dehors/doc.txt, so the repository's entry for
    // that file matches what is on disk.
    const std::string sSomme = s8Bits(sChaineFormatee(u"%08X", nCalculeCRC32("secret", 6)).sGetChaine());
    Pose("projet/projet.tsv", "nom\tEtranger\nlangue\tfr-FR\ndepot\tbase\nelement\t2\tFEN_B\t../dehors/FEN_B.kxw\n");
    Pose("projet/depot.tsv",
         "C:\\\\projet\\\\base\n..\\\\dehors\\\\doc.txt\trecu\t" + sSomme + "\n..\\\\dehors\\\\bashrc\tnouveau\t\n");
    Pose("projet/base/historique.tsv", "2026-01-01 00:00:00\tsuppression\t../dehors/doc.txt\n");
    // On Linux a backslash is an ordinary character in a name, so this can exist as one file whose
    // name only becomes a path once converted.
    Pose("projet/base/..\\..\\dehors\\autostart\\evil.desktop", "x");
    Pose("projet/base/images/evil.desktop", "x");
    Pose("projet/base/touch PWNED #", "x");
    Pose("projet/FEN_A.script", "Capture(\"C:\\dehors\\doc.txt\")\n");
    // Copying base/images/evil.desktop to projet/images would go through this link and create
    // dehors/autostart/evil.desktop, which the final comparison would show.
    Lie("images", "../dehors/autostart");
    Lie("Sauvegarde", "../dehors/autostart");
    Lie("base/fuite.txt", "../../dehors/doc.txt");
    // The links occupy names built from the process id in hexadecimal: process 4660 gives
    // depot.tsv.1234.~. Writing through one would change dehors/bashrc.
    for (const char* psz : {"depot.tsv", "projet.tsv", "FEN_A.kxw"})
        Lie(s8Bits(sFormate(u"%s.%X.~", sLarge(psz).c_str(), GetCurrentProcessId())), "../dehors/bashrc");
    Lie("$FEN_A.kxw", "../dehors/bashrc");
    const auto tabAvant = tabAutour();

    // Where nobody can answer, the repository isn't used.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_NE(m_clSortie.str().find("projet/base"), std::string::npos);
    EXPECT_FALSE(fs::exists(m_sDossier + "/projet/touch PWNED #"));
    EXPECT_EQ(m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->sGetCheminElement(u"FEN_B"), u"");

    // Its user trusts it.
    bureau::RepondMessage(IDYES, u"confiance en ce projet");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_TRUE(fs::exists(m_sDossier + "/projet/touch PWNED #"));
    EXPECT_FALSE(fs::exists(m_sDossier + "/projet/fuite.txt"));
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                     "SauveFenetre()\n"),
              "");
    EXPECT_NE(sLance("OuvreFenetre(\"FEN_A\",1)\nMenu(34652)\n").find("doc.txt"), std::string::npos)
        << "its tests write nowhere else";
    EXPECT_EQ(tabAutour(), tabAvant);

    // The answer is kept.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_NE(sLit("projet/projet.tsv").find("../dehors/FEN_B.kxw"), std::string::npos);
}

TEST_F(ProjetEtranger, ItsTestsDontAnswerForItsUser)
{
    Pose("projet/projet.tsv", "nom\tEtranger\nlangue\tfr-FR\n");
    Pose("projet/autre/projet.tsv", "nom\tAutre\nlangue\tfr-FR\nelement\t2\tFEN_B\t../../dehors/FEN_B.kxw\n");
    Pose("projet/FEN_A.script", "Repond(\"fichier\",\"" + m_sDossier +
                                    "/projet/autre/projet.tsv\")\nRepond(\"oui\",\"confiance\")\nMenu(57953)\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
    // The result is ignored because the checks below look at which project ended up open. Autre
    // does open, but its outside element stays without a path despite the scripted "oui".
    sLance("Menu(34652)\n");
    EXPECT_EQ(m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->sGetNom(), u"Autre");
    EXPECT_EQ(m_pclProgramme->clGetEnvironnement().pGetProjetCourant()->sGetCheminElement(u"FEN_B"), u"");
    // The destructor expects an empty report, so this one has to be taken here.
    EXPECT_NE(bureau::sBilan(), "") << "its answer";
}

TEST_F(ProjetEtranger, PipesInThePlaceOfFilesHangNothing)
{
    Pose("projet/projet.tsv", "nom\tTuyaux\nlangue\tfr-FR\nanalyse\tbase.db\n");
    // Opening a pipe for reading normally blocks until something opens it for writing, and nothing
    // here does, so a plain open would stall the test.
    for (const char* psz : {"base.sql", "declarations.tsv", "regles.tsv", "base.db-journal"})
        ASSERT_EQ(mkfifo((m_sDossier + "/projet/" + psz).c_str(), 0600), 0);
    bureau::RepondMessage(IDOK, u"introuvable");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    // With the database now present, the second opening gets past "introuvable" and meets the pipe
    // named base.db-journal beside it.
    Pose("projet/base.db", "");
    bureau::RepondMessage(IDOK, u"ouverte");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
}

TEST_F(ProjetEtranger, ATableThatIsTooLargeIsToldOf)
{
    Pose("projet/projet.tsv", "nom\tGros\nlangue\tfr-FR\n");
    Pose("projet/regles.tsv", "");
    // That is 3,221,225,472 bytes, too many for a 32-bit int, hence the wide type. Growing the
    // file this way writes no data on file systems with sparse files.
    fs::resize_file(m_sDossier + "/projet/regles.tsv", std::uintmax_t{3} << 30);
    bureau::RepondMessage(IDOK, u"regles.tsv n'est pas lu : il dépasse 64 Mo");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\n"), "");
}

TEST_F(ProjetEtranger, LinksToWhatItsUserAgreedToStayLinks)
{
    Pose("projet/projet.tsv", "nom\tLie\nlangue\tfr-FR\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_L\")\nSauveFenetre()\n"), "");
    ASSERT_TRUE(m_pclProgramme->bFermeProjet());
    // The window file is one the application saved itself, so it is valid when read back through
    // the link.
    fs::rename(m_sDossier + "/projet/FEN_L.kxw", m_sDossier + "/dehors/FEN_L.kxw");
    Lie("FEN_L.kxw", "../dehors/FEN_L.kxw");
    const std::string sAvant = sLit("dehors/FEN_L.kxw");

    bureau::RepondMessage(IDYES, u"dehors");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_L\",1)\nProprieteFenetre(\"TITRE\",\"x\")\nSauveFenetre()\n"), "");
    // Replacing the file by renaming a new one over it would leave a regular file here and the old
    // text outside. Both checks together show the save went through the link.
    EXPECT_TRUE(fs::is_symlink(m_sDossier + "/projet/FEN_L.kxw"));
    EXPECT_NE(sLit("dehors/FEN_L.kxw"), sAvant);
}
