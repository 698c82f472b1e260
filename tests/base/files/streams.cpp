#include "base/errors/error_records.h"
#include "base/files/file_object.h"
#include "base/files/memory_streams.h"
#include "base/files/replacement_file.h"
#include "tests/base/files/lecteur.h"
#include "tests/support/full_disk.h"

#include <vector>

namespace {
constexpr DWORD dwTOUT = GENERIC_READ | GENERIC_WRITE, dwPARTAGE = FILE_SHARE_READ | FILE_SHARE_WRITE;

std::u16string sDebug(IXStream& cl) { return cl.pGetErreur()->sGetDebug(); }
std::u16string sMessage(IXStream& cl) { return cl.pGetErreur()->sGetMessage(); }
} // namespace

class Flux : public Lecteur
{
};

TEST_F(Flux, OuvertureDitSiLeFichierEstNouveau)
{
    CDiskFile cl;
    BOOL bCree = FALSE;
    EXPECT_TRUE(cl.nOuvre(u"C:\\a.txt", dwTOUT, 0, OPEN_ALWAYS, 0, &bCree));
    EXPECT_TRUE(bCree);
    EXPECT_TRUE(cl.nEcrit("abcdef", 6));
    cl.Ferme();
    EXPECT_TRUE(cl.nOuvre(u"C:\\a.txt", dwTOUT, 0, OPEN_ALWAYS, 0, &bCree));
    EXPECT_EQ(GetLastError(), DWORD{ERROR_ALREADY_EXISTS});
    EXPECT_FALSE(bCree);
    EXPECT_EQ(cl.nGetTaille(), 6);
    cl.Ferme();
    EXPECT_FALSE(cl.bEstOuvert());
    EXPECT_TRUE(cl.nReouvre(GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
    EXPECT_TRUE(cl.nOuvre(u"C:\\a.txt", dwTOUT, 0, CREATE_ALWAYS, 0, &bCree));
    EXPECT_TRUE(bCree);
    EXPECT_EQ(cl.nGetTaille(), 0);
}

TEST_F(Flux, EchecsDOuvertureParMode)
{
    static constexpr struct
    {
        DWORD dwCreation;
        const char16_t* pszMessage;
    } s_tab[] = {{CREATE_ALWAYS, u"Impossible de créer le fichier <C:\\absent\\a.txt>."},
                 {OPEN_EXISTING, u"Impossible d'ouvrir le fichier <C:\\absent\\a.txt>."},
                 {OPEN_ALWAYS, u"Impossible d'ouvrir ou de créer le fichier <C:\\absent\\a.txt>."},
                 {CREATE_NEW, u""}};
    for (const auto& st : s_tab) {
        CDiskFile cl;
        EXPECT_FALSE(cl.nOuvre(u"C:\\absent\\a.txt", dwTOUT, 0, st.dwCreation, 0));
        EXPECT_EQ(GetLastError(), DWORD{ERROR_PATH_NOT_FOUND});
        const CXError& clErreur = *cl.pGetErreur();
        EXPECT_EQ(clErreur.nGetNiveau(), ERREUR_FATALE);
        EXPECT_EQ(clErreur.dwGetCodeSysteme(), DWORD{ERROR_PATH_NOT_FOUND});
        EXPECT_TRUE(std::u16string(clErreur.sGetMessage()).starts_with(st.pszMessage)) << st.dwCreation;
        EXPECT_EQ(clErreur.GetInfo(0).clTexte, u"C:\\absent\\a.txt");
    }
}

TEST_F(Flux, LectureExacteOuNon)
{
    Pose("a.txt", "abc");
    CDiskFile cl;
    ASSERT_TRUE(cl.nOuvre(u"C:\\a.txt", GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
    char tab[8] = {};
    DWORD dwLus = 0;
    EXPECT_TRUE(cl.nLit(tab, 8, &dwLus));
    EXPECT_EQ(dwLus, 3u);
    EXPECT_FALSE(cl.nLitA(1, tab, 8));
    EXPECT_EQ(cl.nGetPosition(), 3u);
    EXPECT_TRUE(sMessage(cl).starts_with(u"Impossible de lire le fichier <C:\\a.txt>."));
    EXPECT_NE(sDebug(cl).find(u"##(IXStream)-A lire=<8>, lu=<2>##\r\n##(IXStream)-Offset=<1>##"), std::u16string::npos);
    EXPECT_EQ(cl.pGetErreur()->dwGetCodeSysteme(), 0u);
    cl.FixeNom(u"le dessin");
    EXPECT_FALSE(cl.nEcrit("x", 1)); // opened for reading
    EXPECT_TRUE(sMessage(cl).starts_with(u"Impossible d'écrire dans le fichier <le dessin>."));
    EXPECT_TRUE(cl.nEcrit("", 0));
    EXPECT_FALSE(cl.pGetErreur()->bErreur());
}

TEST_F(Flux, TailleFinEtPositions)
{
    CDiskFile cl;
    ASSERT_TRUE(cl.nOuvre(u"C:\\a.txt", dwTOUT, 0, CREATE_ALWAYS, 0));
    EXPECT_TRUE(cl.nEcrit("0123456789", 10));
    EXPECT_TRUE(cl.nFixeFin(-4, 1));
    EXPECT_TRUE(cl.nFixeTaille(3));
    EXPECT_TRUE(cl.nFixeTaille(0));
    EXPECT_EQ(sOctets("a.txt"), std::string("012345\0\0\0", 9));
    EXPECT_FALSE(cl.nFixeFin(0, 2));
    EXPECT_FALSE(cl.pGetErreur()->bErreur());
    EXPECT_FALSE(cl.nPositionne(-1, nORIGINE_DEBUT));
    EXPECT_TRUE(cl.nFixeDonneesValides(5)); // shorter: nobody's bytes change
    EXPECT_EQ(sOctets("a.txt"), "01234");
    EXPECT_TRUE(cl.nFixeDonneesValides(7));
    EXPECT_EQ(cl.nGetTaille(), 7);
    EXPECT_TRUE(cl.nEcritFormateW(u"%s=%d", u"é", 5));
    EXPECT_TRUE(cl.nEcritFormateA("%s", std::string(3000, 'x')));
    EXPECT_EQ(cl.nGetTaille(), 7 + 6 + 1023);
}

TEST_F(Flux, LongsCheminsEtCopies)
{
    std::u16string sDossier = u"C:\\";
    for (int i = 0; i < 3; ++i) {
        sDossier += std::u16string(100, u'a' + i) + u"\\";
        ASSERT_TRUE(CreateDirectoryW((u"\\\\?\\" + sDossier).c_str(), nullptr));
    }
    CDiskFile cl;
    ASSERT_TRUE(cl.nOuvre((sDossier + u"x.bin").c_str(), dwTOUT, 0, CREATE_ALWAYS, 0));
    EXPECT_TRUE(std::u16string(cl.sGetNom()).starts_with(u"\\\\?\\C:\\aaa"));
    const std::string sContenu(150000, 'z');
    EXPECT_TRUE(cl.nEcrit(sContenu.data(), static_cast<DWORD>(sContenu.size())));
    EXPECT_TRUE(cl.nExtraitVersFichier(u"C:\\extrait", 100, 140000));
    EXPECT_EQ(sOctets("extrait").size(), 140000u);
    Pose("suite", "0123456789");
    EXPECT_TRUE(cl.nAjouteDepuisFichier(u"C:\\suite", 6, 3));
    char tab[4] = {};
    EXPECT_TRUE(cl.nLitA(150000, tab, 3));
    EXPECT_STREQ(tab, "678");
    EXPECT_FALSE(cl.nAjouteDepuisFichier(u"C:\\absent", 0, 1));
}

// ---- Lines ---------------------------------------------------------------------------------------------------

TEST_F(Flux, Lignes)
{
    const std::string s80(80, 'x'), s79(79, 'x');
    static const struct
    {
        std::string sTexte;
        DWORD dwOptions;
        std::vector<std::string> tabLignes;
    } s_tab[] = {
        {"ab\r\ncd", 0, {"ab", "cd"}},
        {"ab\ncd\n", 0, {"ab", "cd"}},
        {"ab\rcd\r", 0, {"ab", "cd"}},
        {"a\rb\r\nc\nd", nLIGNE_CRLF_SEUL, {"a\rb", "c\nd"}},
        {"a\r", nLIGNE_CRLF_SEUL, {"a\r"}},
        {s80, 0, {s80}}, // a whole block, then the end
        {s79 + "\r\nfin", 0, {s79, "fin"}},
        {s79 + "\r\nfin", nLIGNE_CRLF_SEUL, {s79, "fin"}},
        {s80 + s80 + "\r\n\r\n", 0, {s80 + s80, ""}},
    };
    for (const auto& st : s_tab) {
        Pose("a.txt", st.sTexte);
        CDiskFile cl;
        ASSERT_TRUE(cl.nOuvre(u"C:\\a.txt", GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
        std::vector<std::string> tabLignes;
        char szLigne[500];
        BOOL bTronquee = TRUE;
        while (cl.nLitLigneA(szLigne, sizeof szLigne, &bTronquee, st.dwOptions)) tabLignes.push_back(szLigne);
        EXPECT_EQ(tabLignes, st.tabLignes) << st.sTexte;
        EXPECT_FALSE(bTronquee);
    }
}

TEST_F(Flux, LigneTropLonguePourLeTampon)
{
    CDiskFile cl;
    ASSERT_TRUE(cl.nOuvre(u"C:\\a.txt", dwTOUT, 0, CREATE_ALWAYS, 0));
    EXPECT_TRUE(cl.nEcritFormateW(u"%s", u"abcdefg\r\nsuite"));
    cl.nPositionne(0, nORIGINE_DEBUT);
    static constexpr struct
    {
        const char16_t* pszLigne;
        BOOL bTronquee;
    } s_tab[] = {{u"abcd", TRUE}, {u"efg", FALSE}, {u"suit", TRUE}, {u"e", FALSE}};
    char16_t szLigne[5];
    BOOL bTronquee;
    for (const auto& st : s_tab) {
        EXPECT_TRUE(cl.nLitLigneW(szLigne, 5, &bTronquee));
        EXPECT_EQ(std::u16string(szLigne), st.pszLigne);
        EXPECT_EQ(bTronquee, st.bTronquee);
    }
    EXPECT_FALSE(cl.nLitLigneW(szLigne, 5, &bTronquee));
}

// ---- File objects --------------------------------------------------------------------------------------------

TEST_F(Flux, ObjetFichier)
{
    CXFile cl;
    EXPECT_EQ(cl.sGetNom(), nullptr);
    EXPECT_FALSE(cl.Ouvre(u"C:\\absent", GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
    EXPECT_TRUE(cl.bFluxCree());
    EXPECT_TRUE(std::u16string(cl.pGetErreur()->sGetMessage()).starts_with(u"Impossible d'ouvrir le fichier"));
    Pose("a", "0123456789");
    ASSERT_TRUE(cl.Ouvre(u"C:\\a", GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
    CXFile clCible;
    ASSERT_TRUE(clCible.Ouvre(u"C:\\b", dwTOUT, dwPARTAGE, CREATE_ALWAYS, 0));
    EXPECT_TRUE(cl.nPositionne(2, nORIGINE_DEBUT));
    EXPECT_TRUE(cl.nCopieVers(clCible, 3));
    EXPECT_TRUE(cl.nCopieVers(clCible, 0));
    EXPECT_EQ(sOctets("b"), "234");
    EXPECT_TRUE(cl.nCopieVers(clCible, -1));
    EXPECT_EQ(sOctets("b"), "23456789");
    cl.Ferme();
    EXPECT_EQ(std::u16string(cl.sGetNom()), u"C:\\a");
}

TEST_F(Flux, RemplacementEntierOuRien)
{
    Pose("a", "avant");
    {
        CFichierRemplacant cl;
        ASSERT_TRUE(cl.bCree(u"C:\\a"));
        EXPECT_TRUE(cl.pGetFlux()->nEcrit("ap", 2));
    }
    EXPECT_EQ(sOctets("a"), "avant");
    Pose("a.1F.~", "of a program that ended badly");
    CFichierRemplacant cl;
    ASSERT_TRUE(cl.bCree(u"C:\\a"));
    EXPECT_TRUE(cl.pGetFlux()->nEcrit("apres", 5));
    EXPECT_TRUE(cl.bTermine(nullptr));
    EXPECT_EQ(sOctets("a"), "apres");
    EXPECT_EQ(nNbFichiers(), 1u);

    // While somebody reads: only when the reader lets others write.
    static constexpr struct
    {
        DWORD dwPartage;
        int bTermine;
        const char* pszContenu;
    } s_tab[] = {{dwPARTAGE, 1, "nou"}, {FILE_SHARE_READ, 0, "nou"}};
    for (const auto& st : s_tab) {
        CDiskFile clLecteur;
        ASSERT_TRUE(clLecteur.nOuvre(u"C:\\a", GENERIC_READ, st.dwPartage, OPEN_EXISTING, 0));
        ASSERT_TRUE(cl.bCree(u"C:\\a"));
        EXPECT_TRUE(cl.pGetFlux()->nEcrit("nouveau", st.bTermine ? 3 : 7));
        _CXErrorModule355 clErreur;
        EXPECT_EQ(cl.bTermine(&clErreur), st.bTermine);
        EXPECT_EQ(clErreur.bErreur(), !st.bTermine);
        EXPECT_EQ(sOctets("a"), st.pszContenu);
        EXPECT_EQ(nNbFichiers(), 1u);
    }

    // Without room for it, the former content stays whole.
    CDiskFile clLecteur;
    ASSERT_TRUE(clLecteur.nOuvre(u"C:\\a", GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0));
    ASSERT_TRUE(cl.bCree(u"C:\\a"));
    EXPECT_TRUE(cl.pGetFlux()->nEcrit("beaucoup plus long", 18));
    const CDisquePlein clDisque;
    EXPECT_FALSE(cl.bTermine(nullptr));
    EXPECT_EQ(sOctets("a"), "nou");
}

TEST(Systeme, PetitesAides)
{
    int nChiffres = 0;
    EXPECT_EQ(nLitHexa(u"1aFg", &nChiffres), 431u);
    EXPECT_EQ(nChiffres, 3);
    EXPECT_EQ(nLongueurTexteBornee(u"abc", 2), 2);
    char16_t szTexte[4];
    nFormateBorne(szTexte, 3, u"%d", 12345);
    EXPECT_EQ(std::u16string(szTexte), u"123");
    EXPECT_TRUE(bWindows7OuPlus());
    EXPECT_FALSE(bVersionWindowsAuMoins(9));
    const ULONGLONG ullAvant = nGenereIdentifiant();
    FixeBaseIdentifiants();
    EXPECT_EQ(ullAvant >> 63, 0u);
    EXPECT_EQ(nGenereIdentifiant() >> 63, 1u);
    EXPECT_NE(nGenereIdentifiant(), nGenereIdentifiant());
}
