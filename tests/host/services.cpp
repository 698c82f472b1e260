// What the host lends to its modules: settings, projects, events, groups, code, components.
#include "tests/host/hote.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/host/editor_interface.h"
#include "base/values/variant_value.h"
#include "objects/yaml/yaml_internal_properties.h"
#include "platform/host/automation/remote_editing.h"
#include "platform/host/interface/automation/remote_commands.h"
#include "platform/host/interface/code/changed_parts.h"
#include "tests/support/full_disk.h"

#include <clocale>
#include <cmath>
#include <thread>

namespace {
// Puts a space after each name, the last one too, so the lists expected below end in a space and
// an empty list gives an empty string.
std::u16string sListe(const std::vector<CXYString>& tab)
{
    std::u16string s;
    for (const CXYString& sNom : tab) s += std::u16string(sNom.sGetChaine()) + u" ";
    return s;
}
} // namespace

// ---- Settings -------------------------------------------------------------------------------------------------------

TEST_F(CDossierEssai, SettingsKeepTypeAndSectionFromOneRunToTheNext)
{
    const BYTE tabOctets[] = {0, 9, 255};
    {
        // This block ends before the settings are opened again, so what is read further down can
        // only have come through the file.
        CReglagesHote clReglages(u"C:\\reglages.tsv");
        CContexteHote cl(clReglages);
        // The same name goes into a section and outside any section with two values. Both must
        // come back, so the section is part of the key.
        cl.EcritEntierSection(u"GrillePasX", -8, u"KXFEN");
        cl.EcritEntierSection(u"GrillePasX", 5, nullptr);
        // Tab and newline are what separates fields and lines in the file, so a value that holds
        // them has to be written in another form and turned back when read.
        cl.EcritChaineSection(u"Police", u"Écran\t\n\\", u"KXFEN");
        cl.EcritChaineSection(u"Vide", u"", u"KXFEN");
        cl.EcritBinaireSection(u"Bloc", tabOctets, 3, nullptr);
        cl.EcritEntierSection(u"Perdue", 1, nullptr);
        // Written as Perdue and deleted as perdue: names are compared without case here too. The
        // second deletion returns false because nothing is left to delete.
        EXPECT_TRUE(cl.SupprimeValeurSection(u"perdue", nullptr));
        EXPECT_FALSE(cl.SupprimeValeurSection(u"perdue", nullptr));
        EXPECT_TRUE(clReglages.bEnregistre());
    }
    // Adds a line without fields and one of an unknown type behind the good ones. The reads below
    // show that neither costs the entries before them.
    Pose("reglages.tsv", sLit("reglages.tsv") + "abîmé\nKXFEN\tX\tinconnu\t3\n");
    CReglagesHote clReglages(u"C:\\reglages.tsv");
    CContexteHote cl(clReglages);
    // 7 is neither of the stored values, so a read that returned true without writing would show.
    int n = 7;
    char16_t sz[12] = u"avant";
    BYTE tab[3] = {};
    EXPECT_TRUE(cl.bLitEntierSection(u"GRILLEPASX", &n, u"kxfen") && n == -8) << "case doesn't count";
    EXPECT_TRUE(cl.bLitEntierSection(u"GrillePasX", &n, nullptr) && n == 5);
    EXPECT_FALSE(cl.bLitEntierSection(u"Police", &n, u"KXFEN")) << "a text is no number";
    EXPECT_FALSE(cl.bLitEntierSection(u"Perdue", &n, nullptr));
    EXPECT_EQ(n, 5) << "untouched";
    // The text has 8 characters (five letters, tab, newline, backslash) and needs a ninth place
    // for its terminator. A buffer of 8 is refused and left as it was, not filled with a shortened
    // text.
    EXPECT_FALSE(cl.bLitChaineSection(u"Police", sz, 8, u"KXFEN")) << "no room for the end";
    EXPECT_EQ(std::u16string(sz), u"avant");
    EXPECT_TRUE(cl.bLitChaineSection(u"Police", sz, 9, u"KXFEN"));
    EXPECT_EQ(std::u16string(sz), u"Écran\t\n\\");
    // An empty text is a value of its own: the read succeeds and writes the terminator, unlike the
    // read of a missing name.
    EXPECT_TRUE(cl.bLitChaineSection(u"Vide", sz, 9, u"KXFEN") && !*sz);
    // Bytes have no terminator, so a buffer of exactly 3 is enough and only 2 is too small.
    EXPECT_FALSE(cl.bLitBinaireSection(u"Bloc", tab, 2, nullptr));
    EXPECT_TRUE(cl.bLitBinaireSection(u"Bloc", tab, 3, nullptr) && std::ranges::equal(tab, tabOctets));
}

TEST_F(CDossierEssai, SettingsThatComeWithTheProgramGiveWayToTheUsers)
{
    char16_t sz[64] = {};
    {
        CReglagesHote clReglages(u"C:\\reglages.tsv");
        CContexteHote cl(clReglages);
        // Nobody has written CleBuffer here, yet it can be read. Such a value must be served
        // without being saved, or a later change to the supplied one would never reach the user.
        ASSERT_TRUE(cl.bLitChaineSection(u"CleBuffer", sz, 64, nullptr));
        EXPECT_EQ(std::u16string(sz).size(), 39u);
        cl.EcritEntierSection(u"Autre", 1, nullptr);
        clReglages.bEnregistre();
        EXPECT_EQ(sLit("reglages.tsv").find("CleBuffer"), std::string::npos) << "the user's file has only his own";
        // Once the user has written the name himself, his value is saved and wins over the
        // supplied one at the next start.
        cl.EcritChaineSection(u"CleBuffer", u"la mienne", nullptr);
        clReglages.bEnregistre();
    }
    CReglagesHote clReglages(u"C:\\reglages.tsv");
    EXPECT_TRUE(CContexteHote(clReglages).bLitChaineSection(u"CleBuffer", sz, 64, nullptr));
    EXPECT_EQ(std::u16string(sz), u"la mienne");
}

TEST_F(CDossierEssai, ProgramsThatRunAtOnceKeepEachOthersSettings)
{
    CReglagesHote clUn(u"C:\\reglages.tsv");
    clUn.Ecrit(u"Commun", nullptr, 1);
    clUn.Ecrit(u"Parti", nullptr, 1);
    ASSERT_TRUE(clUn.bEnregistre());
    // The second object loads while Commun is 1 and Parti still exists, so from here on it holds
    // an outdated picture of the file.
    CReglagesHote clDeux(u"C:\\reglages.tsv");
    clUn.Ecrit(u"Commun", nullptr, 2);
    clUn.bSupprime(u"Parti", nullptr);
    clDeux.Ecrit(u"Deux", nullptr, 2);
    // The order matters: the outdated object saves last. If it wrote all it holds and not just its
    // own change, Commun would fall back to 1 and Parti would return.
    ASSERT_TRUE(clUn.bEnregistre() && clDeux.bEnregistre());
    {
        const CReglagesHote cl(u"C:\\reglages.tsv");
        EXPECT_EQ(cl.nLitEntier(u"Commun", 0), 2);
        // The second argument is what an absent name gives. Parti was 1, so 0 means that the
        // deletion lasted.
        EXPECT_EQ(cl.nLitEntier(u"Parti", 0), 0);
        EXPECT_EQ(cl.nLitEntier(u"Deux", 0), 2);
    }
    // In the same moment.
    {
        // A jthread joins when it is destroyed, so the end of this block waits for all four
        // threads and the check after it sees every save finished.
        std::vector<std::jthread> tab;
        for (char16_t c = u'A'; c < u'E'; c++)
            tab.emplace_back([c] {
                // Each thread has its own object, as separate programs would, and they meet only
                // in the file. Reading, merging and writing must be one step there, or two savers
                // could start from the same state and one would lose its entry.
                CReglagesHote cl(u"C:\\reglages.tsv");
                for (int i = 1; i <= 8; i++) {
                    cl.Ecrit(sFormate(u"%c%d", c, i).c_str(), nullptr, i);
                    EXPECT_TRUE(cl.bEnregistre());
                }
            });
    }
    // Four threads with eight names each leave 32 entries, A1 to D8. A lost save would read as 0
    // instead of its number.
    const CReglagesHote cl(u"C:\\reglages.tsv");
    for (char16_t c = u'A'; c < u'E'; c++)
        for (int i = 1; i <= 8; i++) EXPECT_EQ(cl.nLitEntier(sFormate(u"%c%d", c, i).c_str(), 0), i);
}

// ---- Project --------------------------------------------------------------------------------------------------------

class Projet : public CDossierEssai
{
protected:
    // Clears the error first, so that a message read after a failed opening belongs to that
    // opening and not to an earlier one.
    bool bOuvre(const char16_t* pszRepertoire)
    {
        m_clErreur.Reinitialise();
        return m_clEnvironnement.bOuvreProjet(pszRepertoire, m_clErreur);
    }
    // Needs an open project, since the pointer isn't checked; that is why the tests assert
    // bOuvre() first. It asks the environment at each call and so follows a reopening, which a
    // reference kept from before might not.
    IProjetHote& cl() { return *m_clEnvironnement.pGetProjetCourant(); }

    CReglagesHote m_clReglages;
    CNotificationsHote m_clNotifications;
    // Built from the two members above, so it must stay declared after them: members are
    // constructed in this order and destroyed in reverse.
    CEnvironnementHote m_clEnvironnement{m_clReglages, m_clNotifications};
    _CXErrorModule355 m_clErreur;
};

TEST_F(Projet, AFolderWithoutTableGivesItsElementFiles)
{
    // Without a table the extension decides, in upper or lower case: .kxw and .KXT become elements
    // named after their files, while notes.txt is left out.
    Pose("p/FEN_A.kxw", "texte");
    Pose("p/modele.KXT", "");
    Pose("p/notes.txt", "");
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(cl().sGetNom(), u"p");
    EXPECT_EQ(sListe(cl().tabGetElements(0)), u"FEN_A modele ");
    EXPECT_EQ(cl().nGetTypeElement(u"fen_a"), TYPEELEMENT_FENETRE);
    EXPECT_EQ(cl().sGetElementDuFichier(u"c:\\P\\fen_a.kxw"), u"FEN_A");
    EXPECT_EQ(cl().tabGetLangues().size(), 1u);

    char16_t sz[261];
    // Opening a project also makes its folder known to the context under the name Project, with no
    // call from here.
    EXPECT_TRUE(CContexteHote(m_clReglages).bGetRepertoire(u"Project", sz, 261));
    EXPECT_EQ(std::u16string(sz), u"C:\\p");
    EXPECT_FALSE(bOuvre(u"C:\\absent"));
    EXPECT_NE(std::u16string(m_clErreur.sGetMessage()).find(u"C:\\absent"), std::u16string::npos);
    EXPECT_EQ(cl().sGetNom(), u"p") << "the project that was open stays";
    // An empty table counts as no table, so the two element files are found again instead of a
    // project without elements.
    Pose("p/projet.tsv", "");
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(cl().tabGetElements(0).size(), 2u) << "a table that a full disk has emptied";
}

TEST_F(Projet, WhatSomebodyElseChangedInTheTableStays)
{
    const std::string sElements = "element\t2\tFEN_A\tFEN_A.kxw\nelement\t2\tFEN_B\tFEN_B.kxw\n";
    Pose("p/projet.tsv", "nom\tP\ntaille\t640\t480\n" + sElements);
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    // The open project still holds 640 x 480 with FEN_A and FEN_B. Meanwhile the file has got
    // another size, lost FEN_A and gained FEN_C.
    Pose("p/projet.tsv", "nom\tP\ntaille\t800\t600\nelement\t2\tFEN_B\tFEN_B.kxw\nelement\t2\tFEN_C\tFEN_C.kxw\n");
    // Adding must merge with the file as it is now: B and C from there, D from here. Writing out
    // the state in memory would bring FEN_A back and drop FEN_C.
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_D", u"C:\\p\\FEN_D.kxw", 2));
    EXPECT_EQ(sListe(cl().tabGetElements(0)), u"FEN_B FEN_C FEN_D ");
    EXPECT_NE(sLit("p/projet.tsv").find("taille\t800\t600"), std::string::npos);
    // A second write checks that the size taken from the file didn't just pass through the first
    // merge, to be replaced by the old 640 x 480 afterwards.
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_E", u"C:\\p\\FEN_E.kxw", 2));
    EXPECT_NE(sLit("p/projet.tsv").find("taille\t800\t600"), std::string::npos) << "and later, too";
    EXPECT_TRUE(cl().bFixePremiereFenetre(u"FEN_D"));
    EXPECT_NE(sLit("p/projet.tsv").find("premiere\tFEN_D"), std::string::npos);
    const std::string sTable = sLit("p/projet.tsv");
    EXPECT_NE(sTable.find("taille\t800\t600"), std::string::npos) << "when another setting changes here";

    // Goes to FEN_E and back to FEN_D, the value already in the table. Both calls are real
    // changes, yet the result can be compared with sTable as a whole.
    const auto ChangeDeuxFois = [&] {
        return cl().bFixePremiereFenetre(u"FEN_E") && cl().bFixePremiereFenetre(u"FEN_D");
    };
    // A missing table must not be merged as if somebody had removed every element. The project
    // writes back all it knows, and the same holds for the empty file below.
    std::filesystem::remove(m_sDossier + "/p/projet.tsv");
    EXPECT_TRUE(ChangeDeuxFois());
    EXPECT_EQ(sLit("p/projet.tsv"), sTable) << "deleted by mistake";
    Pose("p/projet.tsv", "");
    EXPECT_TRUE(ChangeDeuxFois());
    EXPECT_EQ(sLit("p/projet.tsv"), sTable) << "emptied by a full disk";

    // The disk counts as full as long as this object lives, so it comes last in the test. A write
    // that fails must also take back the change in memory, or the project and its table would
    // disagree.
    const CDisquePlein clPlein;
    EXPECT_FALSE(cl().bFixePremiereFenetre(u"FEN_E"));
    EXPECT_EQ(cl().sGetPremiereFenetre(), u"FEN_D") << "as the table still says";
}

TEST_F(Projet, WhatSomebodyElseDidToElementsStaysInTheSettingsThatNameThem)
{
    // The first three bytes are the UTF-8 byte order mark. The reader has to skip them, or the
    // first keyword wouldn't be recognised as nom.
    const std::string sDebut = "\xEF\xBB\xBFnom\tP\n", sPc = "configuration\tPC\twindows\t6\tFEN_A\n",
                      sTelephone = "configuration\tTél\tandroid\t2029\tFEN_B";
    Pose("p/projet.tsv", sDebut + sPc + sTelephone + "\npremiere\tFEN_A\nelement\t2\tFEN_A\tFEN_A.kxw\n" +
                             "element\t2\tFEN_B\tFEN_B.kxw\n");
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(cl().sGetNom(), u"P") << "behind the mark that some editors begin with";
    // Makes Tél, the second configuration counted from zero, the current one, so that the element
    // added below joins its list and not that of PC.
    static_cast<CProjetHote&>(cl()).bFixeConfigurationCourante(1);
    // Somebody else has put FEN_Z in the place of FEN_A, in PC and as first window too, moved the
    // file of FEN_B, and given Tél another device and FEN_C.
    Pose("p/projet.tsv",
         "nom\tP\nconfiguration\tPC\twindows\t6\tFEN_Z\nconfiguration\tTél\tandroid\t2030\tFEN_B,FEN_C\n"
         "premiere\tFEN_Z\nelement\t2\tFEN_Z\tFEN_Z.kxw\nelement\t2\tFEN_B\tsous/FEN_B.kxw\n"
         "element\t2\tFEN_C\tFEN_C.kxw\n");
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_D", u"C:\\p\\FEN_D.kxw", 2));
    const std::string sTable = sLit("p/projet.tsv");
    // Lists inside a setting are merged as well: Tél had FEN_B in memory, has FEN_B,FEN_C in the
    // file, and gets FEN_D from here. PC and the first window weren't changed here, so the file's
    // FEN_Z stands.
    EXPECT_NE(sTable.find("nom\tP\nconfiguration\tPC\twindows\t6\tFEN_Z\n"
                          "configuration\tTél\tandroid\t2030\tFEN_B,FEN_C,FEN_D\npremiere\tFEN_Z\n"),
              std::string::npos)
        << sTable;
    EXPECT_EQ(cl().sGetPremiereFenetre(), u"FEN_Z");
}

TEST_F(Projet, ATableThatAnotherEditorSavedInItsOwnWayIsReadAndKept)
{
    // UTF-16 with its mark and with CR LF line ends. It goes to the file as raw bytes with an
    // explicit size, because every ASCII character brings a zero byte that would end a plain C
    // string.
    const std::u16string sUtf16 = u"\xFEFFnom\tÉté\r\nelement\t2\tFEN_A\tFEN_A.kxw\r\n";
    // The second table has É and é as the single bytes C9 and E9, as in Windows-1252. That is not
    // valid UTF-8, since a C9 would need a continuation byte where the t stands.
    for (const std::string& sTable : {std::string(reinterpret_cast<const char*>(sUtf16.data()), sUtf16.size() * 2),
                                      std::string("nom\t\xC9t\xE9\nelement\t2\tFEN_A\tFEN_A.kxw\n")})
    {
        Pose("p/projet.tsv", sTable);
        ASSERT_TRUE(bOuvre(u"C:\\p"));
        EXPECT_EQ(cl().sGetNom(), u"Été");
        EXPECT_TRUE(cl().bAjouteElement(u"FEN_D", u"C:\\p\\FEN_D.kxw", 2));
        // Looks for 8-bit text with a bare newline after both tables: once written again, the
        // UTF-16 one has neither its wide characters nor its CR.
        EXPECT_NE(sLit("p/projet.tsv").find("element\t2\tFEN_A\tFEN_A.kxw\n"), std::string::npos);
    }
}

TEST_F(Projet, ConfigurationsHaveTheirDevicesAndElements)
{
    const std::string sElements = "element\t2\tFEN_A\tFEN_A.kxw\nelement\t2\tFEN_B\tFEN_B.kxw\n";
    // PC names neither devices nor elements, while Tél has two devices and holds FEN_A only.
    Pose("p/projet.tsv",
         "nom\tP\nconfiguration\tPC\twindows\nconfiguration\tTél\tandroid\t2029,2030\tFEN_A\n" + sElements);
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    auto& clProjet = static_cast<CProjetHote&>(cl());
    IConfigurationProjet& clTelephone = *clProjet.pGetConfiguration(1);
    EXPECT_EQ(clProjet.nGetConfigurationCourante(), 0);
    EXPECT_EQ(clTelephone.nGetNbPlateformes(), 2);
    EXPECT_EQ(clTelephone.pGetPlateforme()->GetTaille(), (SIZE{360, 640}));
    EXPECT_TRUE(clTelephone.bContientElement({.pszNom = u"fen_a"}));
    EXPECT_FALSE(clTelephone.bContientElement({.pszNom = u"FEN_B"}));

    std::vector<DWORD> tabEvenements;
    const int nAbonne = m_clNotifications.nAbonneClasse(
        [&](const stEVENEMENTHOTE& st) { tabEvenements.push_back(st.dwSousCode); }, CLASSE_PROJET);
    EXPECT_TRUE(clProjet.bFixeConfigurationCourante(1));
    // Both calls run, because the first returns false: configuration 1 is already current, and 2
    // lies past the end of a list numbered 0 and 1.
    EXPECT_FALSE(clProjet.bFixeConfigurationCourante(1) || clProjet.bFixeConfigurationCourante(2));
    EXPECT_TRUE(cl().bRenommeElement(u"FEN_A", u"FEN_C"));
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_D", u"C:\\p\\FEN_D.kxw", 2)) << "joins the one that is current";
    // Refused switches send nothing. The successful one sends the first event, and the rename and
    // the addition together account for just one more in this class.
    EXPECT_EQ(tabEvenements, (std::vector{EVENEMENTPROJET_CONFIGURATIONS, EVENEMENTPROJET_ELEMENT}));
    // The handler writes into a local vector, while the notifications belong to the fixture and
    // outlive it, so the subscription must end inside the test.
    m_clNotifications.Desabonne(nAbonne);
    // The rename reaches the configuration's own list, where FEN_A has become FEN_C, and the new
    // element stands behind it.
    EXPECT_NE(sLit("p/projet.tsv").find("configuration\tTél\tandroid\t2029,2030\tFEN_C,FEN_D"), std::string::npos);

    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(static_cast<CProjetHote&>(cl()).nGetConfigurationCourante(), 1);
    Pose("q/projet.tsv", "configuration\tTél\tandroid\t4003\n");
    EXPECT_FALSE(bOuvre(u"C:\\q")) << "the device belongs to another system";
}

TEST_F(Projet, ElementsAreFoundRenamedMovedAndKept)
{
    // Creates the folder p/sous. The file x has no element extension, so the project starts
    // without elements.
    Pose("p/sous/x", "");
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    int nModifications = 0;
    const int nAbonne =
        m_clNotifications.nAbonne([&](const stEVENEMENTHOTE&) { nModifications++; }, EVENEMENT_PROJETMODIFIE);
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_Été", u"C:\\p\\sous\\ete.kxw", TYPEELEMENT_FENETRE));
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_B", u"C:\\ailleurs\\b.kxw", TYPEELEMENT_FENETREINTERNE));
    EXPECT_EQ(nModifications, 2);
    EXPECT_FALSE(cl().bAjouteElement(u"fen_ETE", u"C:\\p\\autre.kxw", 2)) << "names without accents are the same";
    // Paths are compared without case, so this is the file that FEN_Été already has; a file
    // belongs to one element at most.
    EXPECT_FALSE(cl().bAjouteElement(u"FEN_C", u"C:\\P\\sous\\ETE.kxw", 2)) << "the file is another's";
    EXPECT_FALSE(cl().bAjouteElement(u"FEN_C", u"C:\\p\\Sauvegarde\\FEN_B.bkw", 2)) << "a backup copy";
    EXPECT_FALSE(cl().bRenommeElement(u"FEN_B", u"FEN_ete"));
    EXPECT_FALSE(cl().bFixeCheminElement(u"FEN_B", u"C:\\p\\sous\\ete.kxw"));

    // FEN_B stands in a comment, in the second field and in the third. Renaming the element may
    // change only the second field; the same text elsewhere means something else.
    Pose("p/declarations.tsv", "# FEN_B\nvariable\tFEN_B\tFEN_B\tentier\n");
    // Until FinEnregistrement() the notices are held back, and then a single one goes out for the
    // rename and the move together: the count goes from 2 to 3, not to 4.
    m_clEnvironnement.DebutEnregistrement();
    EXPECT_TRUE(cl().bRenommeElement(u"FEN_B", u"FEN_Z"));
    EXPECT_EQ(sLit("p/declarations.tsv"), "# FEN_B\nvariable\tFEN_Z\tFEN_B\tentier\n");
    EXPECT_TRUE(cl().bFixeCheminElement(u"FEN_Z", u"C:\\p\\z.kxw"));
    EXPECT_EQ(nModifications, 2) << "kept together";
    m_clEnvironnement.FinEnregistrement();
    EXPECT_EQ(nModifications, 3);
    m_clNotifications.Desabonne(nAbonne);

    const ULONGLONG ullIdentifiant = cl().nGetIdentifiant();
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(cl().nGetIdentifiant(), ullIdentifiant);
    EXPECT_EQ(sListe(cl().tabGetElements(0)), u"FEN_Été FEN_Z ");
    EXPECT_EQ(sListe(cl().tabGetElements(TYPEELEMENT_FENETREINTERNE)), u"FEN_Z ");
    EXPECT_EQ(cl().sGetCheminElement(u"FEN_ETE"), u"C:\\p\\sous\\ete.kxw");
    // After the move the old path leads to no element any more, so a file answers only to its
    // present owner.
    EXPECT_EQ(cl().sGetElementDuFichier(u"C:\\ailleurs\\b.kxw"), u"");
    EXPECT_TRUE(cl().bRetireElement(u"fen_z"));
    EXPECT_EQ(cl().sGetCheminElement(u"FEN_Z"), u"");
}

TEST_F(Projet, ADamagedTableIsRefusedWithItsLine)
{
    // Among these are a size with one number, a language that is no number, elements without a
    // file, of type 0 or with a name already taken, and a path that climbs above the root of the
    // drive.
    for (const char* pszLigne :
         {"forme\t7", "taille\t640", "langue\txx", "element\t2\tFEN_A", "element\t0\tFEN_A\ta.kxw",
          "element\t2\tFEN_A\t../../../../../a.kxw", "element\t2\tFEN_X\tb.kxw"})
    {
        Pose("p/projet.tsv", std::string("# essai\nnom\tEssai\nelement\t2\tFEN_X\tx.kxw\n") + pszLigne + "\n");
        EXPECT_FALSE(bOuvre(u"C:\\p")) << pszLigne;
        // The bad line is the fourth in the file and the message calls it entry 3. The wording is
        // compared as it stands, so a change to the message has to be made here too.
        EXPECT_NE(std::u16string(m_clErreur.sGetMessage()).find(u"projet.tsv> est illisible : entrée 3"),
                  std::u16string::npos)
            << pszLigne << s8Bits(m_clErreur.sGetMessage());
    }
}

TEST_F(Projet, ItsComponentsAreProjectsOfTheirOwn)
{
    // The two projects name each other as components, so loading has to stop at a project that is
    // already being opened instead of going round for ever.
    Pose("lib/projet.tsv", "nom\tOutils\ncomposant\t../p\nelement\t8\tFI_Date\tdate.kxw\n");
    Pose("p/projet.tsv", "nom\tEssai\ncomposant\t../lib\n");
    // The second round opens the table that the first one has written again, which shows that the
    // composant line survives an addition.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(bOuvre(u"C:\\p")) << s8Bits(m_clErreur.sGetMessage());
        const std::vector<IProjetHote*> tab = dynamic_cast<IComposantsProjet&>(cl()).tabGetComposants();
        ASSERT_EQ(tab.size(), 1u);
        EXPECT_EQ(tab[0]->sGetNom(), u"Outils");
        EXPECT_EQ(sListe(tab[0]->tabGetElements(TYPEELEMENT_FENETREINTERNE)), u"FI_Date ");
        EXPECT_TRUE(cl().bAjouteElement(i ? u"FEN_B" : u"FEN_A", i ? u"C:\\p\\b.kxw" : u"C:\\p\\a.kxw", 2))
            << "written again";
    }
    // A component that can't be found is left out of the list without making the opening fail, but
    // its line must stay in the table when the project is written.
    Pose("p/projet.tsv", "nom\tEssai\ncomposant\t../absent\n");
    ASSERT_TRUE(bOuvre(u"C:\\p")) << "whoever shares it may be away";
    EXPECT_TRUE(dynamic_cast<IComposantsProjet&>(cl()).tabGetComposants().empty());
    EXPECT_TRUE(cl().bAjouteElement(u"FEN_C", u"C:\\p\\c.kxw", 2));
    EXPECT_NE(sLit("p/projet.tsv").find("composant\t../absent"), std::string::npos);
}

TEST_F(Projet, UsersOfAnElementNameItAsAWord)
{
    // Gives the raw bytes of a UTF-16 text without its terminator, to be put anywhere in a file.
    const auto sLarge16 = [](const char16_t* psz) {
        return std::string(reinterpret_cast<const char*>(psz), wcslen(psz) * sizeof *psz);
    };
    // An element isn't its own user, so FEN_A is missing from the expected list although its file
    // holds the name.
    Pose("p/FEN_A.kxw", "FEN_A");
    Pose("p/FEN_B.kxw", "Ouvre(FEN_A)");
    Pose("p/FEN_C.kxw", "Ouvre(FEN_A2)");
    // Three bytes in front put the wide text at an odd offset, so a search that looked only at
    // even positions would miss it.
    Pose("p/FEN_D.kxw", "abc" + sLarge16(u"(FEN_A)"));
    // The x before the name makes it part of a longer word, just as the 2 behind it does in FEN_C.
    Pose("p/FEN_E.kxw", sLarge16(u"xFEN_A"));
    const std::string sBloc = sLarge16(u"FEN_A");
    // The name sits in a packed block and can't be seen in the file's text. The search has to
    // unpack the block to find it.
    Pose("p/FEN_F.kxw", // as text
         "window :\n internal_properties : " + sEmballeBlocs({{.tabOctets = {sBloc.begin(), sBloc.end()}}}) + "\n");
    // The first four bytes are the length 7, which covers the 2, the tab and FEN_A. The name
    // therefore ends there although the letters wx follow. \000 takes three octal digits so that
    // the 2 stays a character, and the size 13 is given because of the zero bytes.
    Pose("p/FEN_G.kxw", std::string("\7\0\0\0002\tFEN_Awx", 13)); // its length tells where it ends
    ASSERT_TRUE(bOuvre(u"C:\\p"));
    EXPECT_EQ(sListe(CUtilisationsHote(m_clEnvironnement, CServiceCode()).tabGetUtilisateurs(u"FEN_A")),
              u"FEN_B FEN_D FEN_F FEN_G ");
}

// ---- Events ---------------------------------------------------------------------------------------------------------

TEST(Notifications, ThoseWhoComeAndGoDuringAnEvent)
{
    CNotificationsHote cl;
    std::string sAppels;
    // Captured by reference, because the first subscriber must remove the second, whose number is
    // only known once it has subscribed in its turn.
    int nDeux = 0;
    cl.nAbonne(
        [&](const stEVENEMENTHOTE&) {
            sAppels += "1";
            cl.Desabonne(nDeux);
            // The length is 1 only during the first event, so subscriber 4 is added once, however
            // often this handler runs.
            if (sAppels.size() == 1) cl.nAbonne([&](const stEVENEMENTHOTE&) { sAppels += "4"; }, ~0ull);
        },
        EVENEMENT_MODIFIE | EVENEMENT_FERME);
    nDeux = cl.nAbonne([&](const stEVENEMENTHOTE&) { sAppels += "2"; }, ~0ull);
    cl.nAbonne([&](const stEVENEMENTHOTE& st) { sAppels += st.dwSousCode == SOUSCODE_RENOMMAGE ? "R" : "3"; },
               EVENEMENT_MODIFIE);
    cl.Diffuse(-1, EVENEMENT_MODIFIE, {}, SOUSCODE_RENOMMAGE, nullptr);
    // Subscriber 2 was removed before its turn and is no longer called, 4 came during the event
    // and has to wait for the next one, and 3 adds the R.
    EXPECT_EQ(sAppels, "1R");
    cl.DiffuseEvenement({.ullCode = EVENEMENT_FERME});
    // Subscriber 1 runs again and removes 2 a second time, which does no harm. 3 hasn't asked for
    // this code, and 4 now gets its first event.
    EXPECT_EQ(sAppels, "1R14");
    cl.DiffuseEvenement({.ullCode = EVENEMENT_PROJETOUVERT});
    EXPECT_EQ(sAppels, "1R144");
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

TEST(Groupes, TravelAsABlockThatIsCheckedWhenItArrives)
{
    CServiceGroupes clService;
    const auto pclGroupe = clService.pCreeGroupe();
    EXPECT_EQ(pclGroupe->nAjouteEntree(ENTREEGROUPE_ELEMENT, u"BTN_Été", nullptr), 0);
    EXPECT_EQ(pclGroupe->nAjouteEntree(ENTREEGROUPE_FICHIER, u"", nullptr), 1);
    pclGroupe->FixeTypeEntree(0, 4);
    pclGroupe->FixeParentEntree(1, 0);
    pclGroupe->FixeDonnee(0, DONNEEGROUPE_ELEMENT, "abc", 3);
    // Data of length zero is still data: reading it below succeeds with an empty buffer, whereas
    // an entry without that data returns false.
    pclGroupe->FixeDonnee(0, DONNEEGROUPE_NOMBRE, "", 0);

    const HGLOBAL hBloc = clService.hEcritGroupe(*pclGroupe, nullptr);
    const auto pclLu = clService.pLitGroupe(hBloc);
    ASSERT_TRUE(pclLu);
    EXPECT_EQ(pclLu->nGetNbEntrees(), 2);
    EXPECT_EQ(pclLu->sGetNomEntree(0), u"BTN_Été");
    EXPECT_EQ(pclLu->wGetTypeEntree(0), 4);
    EXPECT_EQ(pclLu->nGetParentEntree(0), -1);
    EXPECT_EQ(pclLu->nGetParentEntree(1), 0);
    // Starts with 9 bytes, so that a failed read which emptied or resized the buffer would be
    // noticed.
    CSimpleBuffer clDonnees(9);
    EXPECT_FALSE(pclLu->bLitDonnee(1, DONNEEGROUPE_ELEMENT, clDonnees));
    EXPECT_EQ(clDonnees.nGetTaille(), 9u);
    EXPECT_TRUE(pclLu->bLitDonnee(0, DONNEEGROUPE_ELEMENT, clDonnees));
    EXPECT_EQ(std::string(reinterpret_cast<char*>(clDonnees.pGetDonnees()), clDonnees.nGetTaille()), "abc");
    EXPECT_TRUE(pclLu->bLitDonnee(0, DONNEEGROUPE_NOMBRE, clDonnees) && clDonnees.bEstVide());

    // Cut anywhere, or with any byte at its highest, it is refused or gives a group, and never more than it holds.
    const std::string sBloc(static_cast<char*>(GlobalLock(hBloc)), GlobalSize(hBloc));
    GlobalUnlock(hBloc);
    // Reading a group leaves the block to its owner: it was still usable after pLitGroupe(), and
    // it is freed here.
    GlobalFree(hBloc);
    // Puts the bytes into a new movable block, reads it and frees it. The text must not be empty,
    // since a movable block of size 0 can't be locked; the loop below therefore starts at 1.
    const auto pclDepuis = [&](const std::string& s) {
        const HGLOBAL h = GlobalAlloc(GMEM_MOVEABLE, s.size());
        std::memcpy(GlobalLock(h), s.data(), s.size());
        GlobalUnlock(h);
        auto pcl = clService.pLitGroupe(h);
        GlobalFree(h);
        return pcl;
    };
    for (std::size_t n = 1; n < sBloc.size(); n++) EXPECT_FALSE(pclDepuis(sBloc.substr(0, n))) << n;
    for (std::size_t n = 0; n < sBloc.size(); n++) {
        std::string s = sBloc;
        // In a length or a count this byte gives a value far beyond the block or a negative one,
        // while inside a name it may just be other content. Hence both a refusal and a group of
        // two entries are right.
        s[n] = '\xFF';
        const auto pcl = pclDepuis(s);
        EXPECT_TRUE(!pcl || pcl->nGetNbEntrees() == 2) << n;
    }
    EXPECT_FALSE(clService.pLitGroupe(nullptr));
}

// ---- Code and names -------------------------------------------------------------------------------------------------

TEST(Code, FollowsItsNodes)
{
    CServiceCode clService;
    const STInfoExplorateur stFenetre{.pszNom = u"FEN_A", .dwType = 2};
    const CTReference<ICodeObjet> cl = clService.pCreeCodeObjet(stFenetre);
    EXPECT_EQ(clService.pCreeCodeObjet(stFenetre), cl) << "one for each open element";
    // A dot makes a node the child of the one before it. TABLE_XY merely begins with the same
    // letters and must not follow when TABLE_X is renamed.
    cl->DeclareNoeud(u"TABLE_X", 1);
    cl->DeclareNoeud(u"TABLE_X.COL_1", 2);
    cl->DeclareNoeud(u"TABLE_XY", 3);
    cl->FixeCode(u"TABLE_X.COL_1", 18, u"Info(\"é\")");
    DWORD dwIndicateurs = 0;
    // The flags are added to what the variable holds, so it starts at 0 to show that only this one
    // is set.
    clService.AjouteIndicateurs(stFenetre, dwIndicateurs);
    EXPECT_EQ(dwIndicateurs, CODE_MODIFIE);

    CXYString s;
    cl->RenommeNoeud(u"table_x", u"TABLE_Z");
    EXPECT_TRUE(cl->bGetCode(u"TABLE_Z.COL_1", 18, s) && s == u"Info(\"é\")");
    EXPECT_TRUE(cl->bNoeudExiste(u"TABLE_XY"));
    EXPECT_FALSE(cl->bNoeudExiste(u"TABLE_X.COL_1"));
    // Takes the node out together with its children and hands back their code. Declared again
    // under another name, it brings TABLE_Z.COL_1 back as TABLE_N.COL_1.
    const CTReference<ICodeDetache> clRetire = cl->RetireNoeud(u"TABLE_Z");
    EXPECT_FALSE(cl->bGetCode(u"TABLE_Z.COL_1", 18, s));
    cl->DeclareNoeud(u"TABLE_N", 1, clRetire.pclGet());
    EXPECT_TRUE(cl->bGetCode(u"TABLE_N.COL_1", 18, s));

    // To another window by a group, and through the element's file.
    const CTReference<ICodeObjet> clAutre = clService.pCreeCodeObjet({.pszNom = u"FEN_B", .dwType = 2});
    CGroupeHote clGroupe;
    CSimpleBuffer clCode;
    clGroupe.nAjouteEntree(ENTREEGROUPE_ELEMENT, u"TABLE_N", nullptr);
    clService.DeclareCode(0, u"FEN_A.TABLE_N", clGroupe, 0, true);
    ASSERT_TRUE(clGroupe.bLitDonnee(0, DONNEEGROUPE_CODE, clCode));
    // TransmetCode() names no window: the code goes to the one declared active here, so this call
    // has to come before it.
    clService.FenetreActive(2, u"FEN_B", true);
    const CTReference<ICodeObjet> clOutil = clService.pCreeCodeObjet({.pszNom = u"FEN_C", .dwType = 2});
    dynamic_cast<IVueCode&>(*clOutil).FixeAvecVue(false); // a tool reads it: the user still works on the other one
    clService.TransmetCode(0, u"TABLE_1", clCode, 9, false);
    EXPECT_TRUE(clAutre->bGetCode(u"TABLE_1.COL_1", 18, s));
    // Clears the flag left by the first paste, so that the two checks below show what the second
    // paste sets and its removal takes back.
    clAutre->FixeModifie(false);
    clService.TransmetCode(0, u"TABLE_2", clCode, 9, false);
    EXPECT_EQ(clAutre->dwGetIndicateurs(), DWORD{CODE_MODIFIE});
    clAutre->RetireNoeud(u"TABLE_2");
    EXPECT_EQ(clAutre->dwGetIndicateurs(), 0u) << "what was pasted is undone";

    OnStack<CKXBuffer> clFichier;
    clAutre->Ecrit(clFichier);
    // FEN_A reads what FEN_B has written, so TABLE_1, which was only ever pasted into FEN_B, must
    // have come through the buffer.
    EXPECT_TRUE(cl->bLit(clFichier));
    EXPECT_TRUE(cl->bGetCode(u"TABLE_1.COL_1", 18, s));
    cl->DeclareNoeud(u"TABLE_1", 1);
    EXPECT_EQ(cl->dwGetIndicateurs(), 0u);
    cl->DeclareNoeud(u"BTN_1", 7);
    EXPECT_EQ(cl->dwGetIndicateurs(), DWORD{CODE_PARTIES}) << "the file doesn't know it yet, but its code is the same";
    cl->RetireNoeud(u"BTN_1");
    EXPECT_EQ(cl->dwGetIndicateurs(), 0u) << "an undone control leaves nothing to save";
    // Without its last 8 bytes the content must be refused before anything in the object is
    // replaced, so the nodes from the earlier read are still there.
    clFichier.FixeTaille(clFichier.nGetTaille() - 8);
    EXPECT_FALSE(cl->bLit(clFichier));
    EXPECT_TRUE(cl->bNoeudExiste(u"TABLE_1")) << "as it was";
}

TEST(Code, NamesTakeTheirPrefixOnce)
{
    CServiceCode cl;
    cl.DeclarePrefixe(NOMMAGE_ELEMENT, 2, u"FEN_");
    EXPECT_EQ(cl.sAjoutePrefixe(NOMMAGE_ELEMENT, 2, u"Accueil"), u"FEN_Accueil");
    // The prefix is recognised without case and the name stays as typed. A comparison with case
    // would give FEN_fen_Accueil.
    EXPECT_EQ(cl.sAjoutePrefixe(NOMMAGE_ELEMENT, 2, u"fen_Accueil"), u"fen_Accueil");
    // Prefixes belong to a kind of name as well as to a number: the one declared for elements
    // isn't used for NOMMAGE_CHAMP with the same 2.
    EXPECT_EQ(cl.sAjoutePrefixe(NOMMAGE_CHAMP, 2, u"Nom"), u"Nom");
    EXPECT_EQ(cl.sRetirePrefixe(NOMMAGE_ELEMENT, 2, u"FEN_Accueil"), u"Accueil");
    // The label loses the declared prefix, and the underscores that remain become spaces.
    EXPECT_EQ(cl.sGetLibelle(u"FEN_Tout_voir"), u"Tout voir");
}

TEST(Composantes, ByNameAndVersion)
{
    CComposantes cl;
    int n = 0;
    cl.Declare(u"MainIMG", 2, [&] { return &n; });
    _CXErrorModule355 clErreur;
    EXPECT_EQ(cl.pInterroge<int>(u"MainIMG", 2, &clErreur), &n);
    EXPECT_FALSE(clErreur.bErreur());
    // The version has to match: 2 is declared, so asking for 3 gives null and an error that names
    // the component.
    EXPECT_FALSE(cl.pInterroge<int>(u"MainIMG", 3, &clErreur));
    EXPECT_NE(std::u16string(clErreur.sGetMessage()).find(u"<MainIMG>"), std::u16string::npos);
    // The error is optional, and a caller that passes null just gets the null result.
    EXPECT_FALSE(cl.pInterroge<int>(u"VM", 1, nullptr));
}

// ---- Clients elsewhere ----------------------------------------------------------------------------------------------

TEST(ServicesHote, ValuesAreTheSameJSONInEveryCountry)
{
    CComposantes clObjets;
    DeclareJSON(clObjets);
    auto* pcl = clObjets.pInterroge<IGenerateurJSON>(COMPOSANT_GENERATEURJSON, VERSION_JSON, nullptr);
    ASSERT_TRUE(pcl);
    CAny clReel, clTropGrand;
    clReel.AffecteReel(-2.5);
    clTropGrand.AffecteReel(HUGE_VAL);
    // Copied into a string, because a later setlocale() may overwrite the text that the pointer
    // leads to.
    const std::string sAvant = setlocale(LC_NUMERIC, nullptr);
    // French writes a decimal comma, which would turn -2.5 into invalid JSON. Where the locale
    // isn't installed the call changes nothing, and the loop runs under the former one.
    setlocale(LC_NUMERIC, "fr_FR.UTF-8"); // where there is one
    for (const auto& [clValeur, pszJSON] : {std::pair(clReel, "-2.5"), {CAny(12), "12"}, {CAny(u"a\"b"), "\"a\\\"b\""}})
    {
        CXYStringA sJSON;
        EXPECT_TRUE(pcl->bGenere(clValeur, sJSON));
        EXPECT_STREQ(sJSON.sGetChaine(), pszJSON);
    }
    // The locale belongs to the whole process, so it is put back for the tests that run
    // afterwards.
    setlocale(LC_NUMERIC, sAvant.c_str());
    CXYStringA sJSON;
    // JSON has no number for infinity, so it is refused rather than written as something a reader
    // would reject; a CAny without a value is refused too.
    for (const CAny& clValeur : {clTropGrand, CAny()}) EXPECT_FALSE(pcl->bGenere(clValeur, sJSON));
}
