/*
 * Checks the code that takes paths apart, joins, compares and cleans them, then the operations
 * that act on files and folders. The tests of plain path text need no drive and use TEST, while
 * those of the Fichiers fixture work on a drive C: of their own. Most tests run a table of cases
 * through one function or a pair of opposite ones. The later ones build trees with links and check
 * both what is reached and what is left untouched.
 */
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "tests/base/files/lecteur.h"

namespace {
std::u16string sRepete(char16_t c, int n) { return std::u16string(n, c); }
} // namespace

// ---- The path holder -----------------------------------------------------------------------------------------

TEST(CheminLong, PartiesDUnChemin)
{
    // Only a dot in the last name starts an extension: "A.b" stays whole in the folder, and
    // "F.x.txt" is cut at its last dot. A drive without a separator, as in "C:F.txt", counts as
    // the folder, and ".ini" is an extension without a name.
    static constexpr struct
    {
        const char16_t* pszChemin;
        const char16_t* pszRepertoire;
        const char16_t* pszNom;
        const char16_t* pszExtension;
    } s_tab[] = {{u"C:\\A.b\\F.x.txt", u"C:\\A.b\\", u"F.x", u".txt"},
                 {u"C:\\A.b\\F", u"C:\\A.b\\", u"F", u""},
                 {u"C:F.txt", u"C:", u"F", u".txt"},
                 {u"a/b.c", u"a/", u"b", u".c"},
                 {u".ini", u"", u"", u".ini"},
                 {u"", u"", u"", u""}};
    for (const auto& st : s_tab) {
        char16_t szRepertoire[nTAILLE_CHEMIN], szNom[nTAILLE_CHEMIN], szExtension[nTAILLE_CHEMIN];
        DecoupeChemin3(st.pszChemin, szRepertoire, szNom, szExtension);
        EXPECT_EQ(std::u16string(szRepertoire), st.pszRepertoire);
        EXPECT_EQ(std::u16string(szNom), st.pszNom);
        EXPECT_EQ(std::u16string(szExtension), st.pszExtension);

        CCheminLong cl(st.pszChemin), clRepertoire;
        // cl is both the source and the place for the name, so the parts must be found before
        // anything is overwritten.
        cl.Decoupe(&clRepertoire, &cl);
        EXPECT_EQ(std::u16string(clRepertoire), st.pszRepertoire);
        cl.GardeNomSansExtension();
        EXPECT_EQ(std::u16string(cl), st.pszNom);
        // cl holds only the name by now, so the whole path is given again.
        cl = st.pszChemin;
        cl.ChangeExtension(u".kxw");
        EXPECT_EQ(std::u16string(cl), std::u16string(st.pszRepertoire) + st.pszNom + u".kxw");
        // A null name leaves the folder with its final separator: "C:\A.b\F.kxw" becomes
        // "C:\A.b\".
        cl.ChangeNomFichier(nullptr);
        EXPECT_EQ(std::u16string(cl), st.pszRepertoire);
    }
}

TEST(CheminLong, CourtsEtLongs)
{
    // 261 characters are one more than MAX_PATH, so the holder must manage paths beyond that size.
    CCheminLong cl(sRepete(u'a', 261).c_str());
    EXPECT_EQ(cl.nGetLongueur(), 261);
    // The holder is copied onto itself and cut to 258 characters. The pattern then adds four,
    // which goes past MAX_PATH again.
    cl.Affecte(cl, 258);
    EXPECT_EQ(std::u16string(CCheminLong::CCheminLongMotif(cl)), sRepete(u'a', 258) + u"\\*.*");

    cl = u"C:\\abc";
    cl.Ajoute(cl.pszGetTexte() + 3); // a part of itself, once
    EXPECT_EQ(std::u16string(cl), u"C:\\abcabc");
    // Only two characters of "def" are taken. The separator is added where it is missing and never
    // doubled: "\x" brings its own, and "y/" finds the one added just before.
    cl.AjouteChemin(u"def", 2);
    cl.AjouteChemin(u"\\x");
    cl.AjouteSeparateurFinal();
    cl.AjouteChemin(u"y/");
    EXPECT_EQ(std::u16string(cl), u"C:\\abcabc\\de\\x\\y/");
    // A slash counts as a final separator too. Were it left in place, no file name would follow
    // it.
    cl.RetireSeparateurFinal();
    cl.GardeNomFichier();
    EXPECT_EQ(std::u16string(cl), u"y");
    cl.Vide();
    // An empty path gets no separator in front, which would turn a relative name into a path from
    // the root.
    cl.AjouteChemin(u"seul");
    EXPECT_EQ(std::u16string(cl), u"seul");

    cl = u"C:\\court";
    cl.Reserve(400);
    EXPECT_EQ(std::u16string(cl), u"C:\\court");
    // Writing straight into the buffer sets no length and no final null. FixeLongueur must follow,
    // and here it keeps 300 of the 400 characters.
    std::fill_n(cl.pszGetTampon(), 400, u'z');
    cl.FixeLongueur(300);
    EXPECT_EQ(std::u16string(cl), sRepete(u'z', 300));

    // "\f" after a folder doesn't double the separator, and "txt" gets its dot. Null parts are
    // left out.
    cl.Compose(u"C:\\d", u"\\f", u"txt");
    EXPECT_EQ(std::u16string(cl), u"C:\\d\\f.txt");
    cl.Compose(nullptr, u"f", nullptr);
    EXPECT_EQ(std::u16string(cl), u"f");
}

// ---- Relating and naming -------------------------------------------------------------------------------------

TEST(Chemins, RelatifsEtAbsolus)
{
    // With bArretRacine a path that shares only the root with its base is refused: from C:\A\B,
    // C:\X\F is either "..\..\X\F" or nothing. Another drive is refused in both cases. Folders are
    // compared by whole names, so C:\ABC isn't inside C:\AB, and an empty base gives the path back
    // as it is.
    static constexpr struct
    {
        const char16_t* pszChemin;
        const char16_t* pszBase;
        const char16_t* pszRelatif; // null: refused
        bool bArretRacine;
    } s_tab[] = {{u"C:\\A\\B\\F.txt", u"C:\\A\\C", u"..\\B\\F.txt", false},
                 {u"C:\\A\\B\\F.txt", u"c:\\a\\b\\", u".\\F.txt", true},
                 {u"C:\\A\\B\\F.txt", u"D:\\A", nullptr, false},
                 {u"C:\\X\\F", u"C:\\A\\B", u"..\\..\\X\\F", false},
                 {u"C:\\X\\F", u"C:\\A\\B", nullptr, true},
                 {u"C:\\ABC\\F", u"C:\\AB", u"..\\ABC\\F", false},
                 {u"C:\\F", u"", u"C:\\F", false},
                 {u".\\F", u"", u".\\F", false}};
    for (const auto& st : s_tab) {
        // The "?" shows that a refusal leaves the output as it was.
        char16_t szRelatif[nTAILLE_CHEMIN] = u"?", szAbsolu[nTAILLE_CHEMIN];
        EXPECT_EQ(bCheminRelatif(szRelatif, st.pszChemin, st.pszBase, st.bArretRacine), st.pszRelatif != nullptr);
        EXPECT_EQ(std::u16string(szRelatif), st.pszRelatif ? st.pszRelatif : u"?");
        if (!st.pszRelatif) continue;
        // The way back from the relative path must lead to the same file, though perhaps in other
        // letter case.
        EXPECT_TRUE(bCheminAbsolu(szAbsolu, szRelatif, st.pszBase));
        EXPECT_TRUE(bMemeChemin(szAbsolu, st.pszChemin));
    }
    char16_t sz[nTAILLE_CHEMIN];
    // Two steps up from C:\A\B\C reach C:\A, where X is added.
    EXPECT_TRUE(bCheminAbsolu(sz, u"..\\..\\X", u"C:\\A\\B\\C"));
    EXPECT_EQ(std::u16string(sz), u"C:\\A\\X");
    EXPECT_TRUE(bCheminAbsolu(sz, u".", u"C:\\A\\"));
    EXPECT_EQ(std::u16string(sz), u"C:\\A\\");
    // C:\A has a single folder to leave, so three steps up would go past the root. "..nom" begins
    // with two dots but isn't a step up, and is refused as well.
    EXPECT_FALSE(bCheminAbsolu(sz, u"..\\..\\..\\X", u"C:\\A"));
    EXPECT_FALSE(bCheminAbsolu(sz, u"..nom", u"C:\\A"));
    // The joined path has 6 + 1 + 255 = 262 characters, more than MAX_PATH.
    EXPECT_FALSE(bCheminAbsolu(sz, (u".\\" + sRepete(u'x', 255)).c_str(), u"C:\\ABC"));
}

TEST(Chemins, ComparaisonsEtSortes)
{
    // Accented letters are compared without case, and a space at the end doesn't count. A final
    // backslash does, except for bMemeCheminSansAntislashFinal.
    EXPECT_TRUE(bMemeChemin(u"C:\\É ", u"c:\\é"));
    EXPECT_FALSE(bMemeChemin(u"C:\\A\\", u"C:\\A"));
    EXPECT_TRUE(bMemeCheminSansAntislashFinal(u"C:\\A\\", u"C:\\a"));
    EXPECT_TRUE(bEstCheminUNC(u"\\\\serveur\\x"));
    // A server alone isn't enough: something must follow its name.
    EXPECT_FALSE(bEstCheminUNC(u"\\\\serveur"));
    EXPECT_TRUE(bCommenceParLecteur(u"z:"));
    // "[" comes right after "Z" in the character table, so this watches the end of the range of
    // letters.
    EXPECT_FALSE(bCommenceParLecteur(u"[:"));
    EXPECT_EQ(nCodePageDeCharset(204), 1251u);
    EXPECT_EQ(nCodePageDeCharset(1), 0u);

    // The dot of the folder a.b must not be taken for the start of an extension.
    char16_t sz[nTAILLE_CHEMIN] = u"C:\\a.b\\nom";
    ChangeExtension(sz, u"txt");
    EXPECT_EQ(std::u16string(sz), u"C:\\a.b\\nom.txt");
    // An extension that is too long is cut, so that the whole path ends at MAX_PATH characters.
    ChangeExtension(sz, (u"." + sRepete(u'x', 300)).c_str());
    EXPECT_EQ(wcslen(sz), size_t{MAX_PATH});
    wcscpy(sz, u"C:\\a\\/");
    // Both final separators go, whichever kind they are, and the new length comes back: "C:\a" has
    // 4 characters.
    EXPECT_EQ(nSupprimeSeparateursFinaux(sz), 4);
    CXYString s(sz);
    AjouteAntislashFinal(s);
    AjouteAntislashFinal(s);
    EXPECT_EQ(s, u"C:\\a\\");
    RetireAntislashFinal(s);
    EXPECT_EQ(s, u"C:\\a");
}

TEST(Noms, Nettoyage)
{
    // In an identifier a leading digit becomes "_", a run of refused characters gives a single
    // "_", and those at the end are dropped: "12--" gives "_2". A file name keeps digits, spaces
    // and dashes. Accents are removed, letters such as the Japanese ones stay, and a text that
    // leaves nothing becomes "_".
    static constexpr struct
    {
        const char16_t* pszTexte;
        const char16_t* pszIdentifiant;
        const char16_t* pszFichier;
    } s_tab[] = {{u"1 2-3", u"_2_3", u"1 2-3"},
                 {u"12--", u"_2", u"12--"},
                 {u"/a:*b?", u"a_b", u"_a_b"},
                 {u"Été \u2013 1", u"Ete_1", u"Ete _ 1"},
                 {u"", u"_", u"_"},
                 {u"  ", u"_", u"_"},
                 {u"\u65E5\u672C", u"\u65E5\u672C", u"\u65E5\u672C"}};
    char16_t szNom[nTAILLE_CHEMIN];
    for (const auto& st : s_tab) {
        EXPECT_EQ(nVerifieNom(szNom, nTAILLE_CHEMIN, st.pszTexte, -1, false), int(wcslen(st.pszIdentifiant)));
        EXPECT_EQ(std::u16string(szNom), st.pszIdentifiant);
        EXPECT_TRUE(bEstNomValide(szNom));
        nVerifieNom(szNom, nTAILLE_CHEMIN, st.pszTexte, -1, true);
        EXPECT_EQ(std::u16string(szNom), st.pszFichier);
    }
    // Unlike nVerifieNom, this drops the leading digits altogether: "2 l'été" begins at the "l",
    // and "1234", which has nothing left, becomes "x".
    EXPECT_EQ(nFabriqueNomIdentifiant(szNom, "1234"), 1);
    EXPECT_EQ(std::u16string(szNom), u"x");
    nFabriqueNomIdentifiant(szNom, "2 l'\xE9t\xE9"); // in code page 1252
    EXPECT_EQ(std::u16string(szNom), u"l_ete");
    // Three places hold two characters and the final null.
    EXPECT_EQ(nVerifieNom(szNom, 3, u"abcdef", -1, false), 2);
    EXPECT_FALSE(bEstNomValide(u"a b"));

    int nNumero = 0;
    // Gives the position where the final number begins: 4 in "FEN_12", 0 when the text is all
    // digits, and -1 when it doesn't end with a digit.
    EXPECT_EQ(nExtraitNumeroFinal(u"FEN_12", &nNumero), 4);
    EXPECT_EQ(nNumero, 12);
    EXPECT_EQ(nExtraitNumeroFinal(u"7", &nNumero), 0);
    EXPECT_EQ(nExtraitNumeroFinal(u"a7b", &nNumero), -1);
}

// ---- Operations on files -------------------------------------------------------------------------------------

class Fichiers : public Lecteur
{
};

TEST_F(Fichiers, RepertoiresEtSuppressions)
{
    _CXErrorModule355 clErreur;
    // The missing folders on the way are made too, and the final backslash is accepted.
    EXPECT_TRUE(bCreeRepertoire(u"C:\\a\\b\\c\\", &clErreur));
    EXPECT_TRUE(bRepertoireExiste(u"C:\\a\\b\\c"));
    EXPECT_TRUE(bCheminDansRepertoire(u"C:\\A\\B", u"c:\\a\\b"));
    // "bc" begins with "b" but is another name. A folder counts as lying in itself, as the line
    // above shows.
    EXPECT_FALSE(bCheminDansRepertoire(u"C:\\A\\B", u"c:\\a\\bc"));
    Pose("a/f", "x");
    EXPECT_FALSE(bCreeRepertoire(u"C:\\a\\f", &clErreur));
    EXPECT_EQ(clErreur.dwGetCodeSysteme(), DWORD{ERROR_ALREADY_EXISTS});
    EXPECT_TRUE(std::u16string(clErreur.sGetMessage()).starts_with(u"Impossible de créer le répertoire <C:\\a\\f>."));
    EXPECT_FALSE(bCreeRepertoire(u"C:", &clErreur));
    EXPECT_EQ(clErreur.dwGetCodeSysteme(), DWORD{ERROR_ACCESS_DENIED});
    // A null error record is accepted by callers that only want the answer.
    EXPECT_FALSE(bCreeRepertoire(u"", nullptr));

    EXPECT_TRUE(bFixeAttributsFichier(u"C:\\a\\f", FILE_ATTRIBUTE_READONLY, &clErreur));
    EXPECT_FALSE(bSupprimeFichier(u"C:\\a\\f", &clErreur));
    EXPECT_TRUE(std::u16string(clErreur.sGetMessage()).starts_with(u"Impossible de supprimer le fichier <C:\\a\\f>."));
    // One read-only file makes the plain removal fail and is itself kept. The forced removal
    // further down takes it away with the tree.
    EXPECT_FALSE(bSupprimeArborescence(u"C:\\a"));
    EXPECT_TRUE(bFichierExiste(u"C:\\a\\f"));

    // What a link leads to isn't part of the tree.
    EXPECT_TRUE(bCreeRepertoire(u"C:\\dehors", nullptr));
    Pose("dehors/g", "x");
    std::filesystem::create_directory_symlink(sCheminReel(u"C:\\dehors"), sCheminReel(u"C:\\a") + "/lien");
    EXPECT_TRUE(bSupprimeArborescenceForce(u"C:\\a"));
    EXPECT_TRUE(bFichierExiste(u"C:\\dehors\\g"));
    EXPECT_FALSE(bCheminExiste(u"C:\\a"));
}

// Whoever takes a path from a file, a repository or a peer asks this before he touches anything.
TEST_F(Fichiers, WhatLiesInAFolder)
{
    for (const char* psz : {"projet/img/a.png", "projets/a.png", "dehors/a.png"}) Pose(psz, "x");
    const std::string sProjet = sCheminReel(u"C:\\projet");
    // The target is read from the folder that holds the link, so "../dehors" leads out of projet.
    // "pendant" leads to nothing that exists, and "tourne" to itself.
    const auto Lie = [&](const char* pszCible, const char* pszNom) {
        std::filesystem::create_symlink(pszCible, sProjet + "/" + pszNom);
    };
    Lie("../dehors", "sortie");
    Lie("../dehors/absent", "pendant");
    Lie("img", "dedans");
    Lie("tourne", "tourne");
    const std::u16string sLong(5000, u'a');
    // The answer is about the place a path really leads to: steps up are resolved first, even when
    // ".." is followed by a space, and links are followed. A path needn't exist, so
    // projet\nouveau\b.png is inside while sortie\nouveau.png isn't. Relative paths, endless links
    // and overlong paths are refused.
    const struct
    {
        std::u16string sChemin;
        bool bDedans;
    } CAS[] = {{u"C:\\projet", true},
               {u"C:\\projet\\img\\a.png", true},
               {u"c:/PROJET/IMG/A.PNG", true},
               {u"C:\\projet\\img\\..\\nouveau\\b.png", true},
               {u"C:\\projet\\dedans\\a.png", true},
               {u"", false},
               {u"a.png", false},
               {u"C:\\projets\\a.png", false},
               {u"C:\\projet\\..\\dehors\\a.png", false},
               {u"C:\\projet\\img/../..\\dehors/a.png", false},
               {u"C:\\projet\\img\\.. \\..\\..\\dehors\\a.png", false},
               {u"\\\\?\\C:\\projet\\..\\dehors\\a.png", false},
               {u"C:\\projet\\sortie\\a.png", false},
               {u"C:\\projet\\sortie\\nouveau.png", false},
               {u"C:\\projet\\pendant", false},
               {u"C:\\projet\\tourne\\a.png", false},
               {u"D:\\projet\\a.png", false},
               {u"C:\\projet\\" + sLong, false}};
    for (const auto& st : CAS)
        EXPECT_EQ(bCheminDansRepertoire(u"C:\\projet", st.sChemin.c_str()), st.bDedans) << s8Bits(st.sChemin);
    EXPECT_FALSE(bCheminDansRepertoire(u"", u"C:\\a"));
    // An empty path, a whole drive and the bare root are refused, as emptying them would take far
    // more than one folder.
    EXPECT_FALSE(bVideRepertoire(u"") || bVideRepertoire(u"C:\\") || bSupprimeArborescenceForce(u"\\"));
    EXPECT_EQ(nCompteFichiers(u""), 0);

    // While the folder is closed, links aren't ways out of it either.
    const CDossierClos clClos(u"C:\\projet");
    std::string sReel = sProjet + "/dedans/a.png";
    // The string is passed in and comes back with its links resolved: "dedans/a.png" becomes
    // "img/a.png". Whoever opens the file must use this result.
    EXPECT_TRUE(bEcriturePermise(sReel));
    EXPECT_EQ(sReel, sProjet + "/img/a.png") << "the link may change before the file is opened";
    EXPECT_FALSE(bCopieFichier(u"C:\\projet\\sortie\\b.png", u"C:\\dehors\\a.png", nullptr));
    EXPECT_FALSE(bSupprimeFichierForce(u"C:\\projet\\sortie\\a.png", nullptr));
    EXPECT_FALSE(bCreeRepertoire(u"C:\\projet\\sortie\\c", nullptr));
    EXPECT_TRUE(bEcritFichierEntier(u"C:\\projet\\pendant", "x", nullptr)) << "a file takes the place of the link";
    EXPECT_TRUE(bSupprimeFichier(u"C:\\projet\\sortie", nullptr)) << "the link alone";
    EXPECT_EQ(nCompteFichiers(u"C:\\dehors"), 1);
}

// Links to the folder that is walked, and folders that lead to one another by ever more ways.
TEST_F(Fichiers, WalksComeToAnEnd)
{
    const std::string sRacine = sCheminReel(u"C:\\");
    // Each folder leads to the next by two links, so the ways double at each step and f29 can be
    // reached in 2^29 of them. The walk must find the 30 files at least once, yet end long before
    // trying every way.
    for (int i = 0; i < 30; i++) {
        Pose("f" + std::to_string(i) + "/x", "x");
        for (const char* psz : {"/a", "/b"})
            std::filesystem::create_symlink("../f" + std::to_string(i + 1), sRacine + "/f" + std::to_string(i) + psz);
    }
    std::filesystem::create_symlink(".", sRacine + "/f0/ici");
    const int nNombre = nCompteFichiers(u"C:\\f0");
    EXPECT_TRUE(nNombre >= 30 && nNombre < 300) << nNombre;
}

TEST_F(Fichiers, CopiesRenommagesEtDates)
{
    _CXErrorModule355 clErreur;
    Pose("a", "contenu");
    Pose("b", "vieux");
    // The destination comes first and the source second, here and in bRenommeFichier. A file
    // already at the destination is replaced.
    EXPECT_TRUE(bCopieFichier(u"C:\\b", u"C:\\a", &clErreur));
    EXPECT_EQ(sOctets("b"), "contenu");
    EXPECT_FALSE(bRenommeFichier(u"C:\\x\\c", u"C:\\a", &clErreur));
    EXPECT_TRUE(std::u16string(clErreur.sGetMessage())
                    .starts_with(u"Impossible de renommer le fichier <C:\\a> en <C:\\x\\c>."));
    EXPECT_EQ(clErreur.GetInfo(1).clTexte, u"C:\\x\\c");
    EXPECT_TRUE(bRenommeFichier(u"C:\\c", u"C:\\a", &clErreur));
    EXPECT_EQ(nTailleFichier(u"C:\\c"), 7);
    // A folder has no size and gives -1, which can't be mistaken for an empty file.
    EXPECT_EQ(nTailleFichier(u"C:\\"), -1);

    stDATEFICHIER st1, st2;
    ASSERT_TRUE(bLitDateFichier(u"C:\\c", st1));
    FILETIME stTemps;
    ASSERT_TRUE(bDateVersFileTime(st1, stTemps) && bFileTimeVersDate(stTemps, st2));
    EXPECT_EQ(nCompareDates(st1, st2), 0);
    // The seconds may go past 59 here, and the difference must still come out as 5.
    st2.wSeconde += 5;
    EXPECT_EQ(nCompareDates(st1, st2), 5);

    char16_t szTemp[nTAILLE_CHEMIN], szUNC[nTAILLE_CHEMIN];
    ASSERT_TRUE(bCreeFichierTemporaire(szTemp));
    EXPECT_EQ(nTailleFichier(szTemp), 0);
    EXPECT_TRUE(bGetCheminUNC(szUNC, u"C:\\c"));
    EXPECT_EQ(std::u16string(szUNC), u"C:\\c");
    // Q: isn't mounted, so there is no path to give, while a path on a local drive comes back
    // unchanged.
    EXPECT_FALSE(bGetCheminUNC(szUNC, u"Q:\\c"));
    EXPECT_FALSE(bEstCheminDistant(u"C:\\c"));
    EXPECT_TRUE(bEstCheminDistant(u"\\\\s\\c"));
}

TEST_F(Fichiers, RechercheParAttributs)
{
    Pose("d/x.txt", "12");
    Pose("f.txt", "1");
    CRechercheFichier st;
    // The third argument holds the attributes an entry must have and the fourth those it must not
    // have: first files alone, then folders alone. Entries that don't fit are skipped by the
    // search.
    ASSERT_TRUE(bPremierFichier(u"C:\\*", st, 0, FILE_ATTRIBUTE_DIRECTORY));
    EXPECT_EQ(std::u16string(st.szNom), u"f.txt");
    EXPECT_EQ(st.ullTaille, 1u);
    EXPECT_FALSE(bFichierSuivant(st));
    EXPECT_EQ(GetLastError(), DWORD{ERROR_NO_MORE_FILES});
    ASSERT_TRUE(bPremierFichier(u"C:\\*", st, FILE_ATTRIBUTE_DIRECTORY, 0));
    EXPECT_EQ(std::u16string(st.szNom), u"d");
    EXPECT_FALSE(bFichierSuivant(st));
    EXPECT_FALSE(bPremierFichier(u"C:\\absent\\*", st, 0, 0));
}
