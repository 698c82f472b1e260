/*
 * Checks the arrays by their size, capacity and contents written out as text, and the error
 * records, whose messages, details and sub-errors are put together into one text. CTemoin counts
 * its live objects, which shows who owns what after moves, copies and releases. The error tests
 * run in a fixture that installs a module with two numbered texts as the global source of
 * resources and puts the former one back afterwards.
 */
#include "base/containers/arrays.h"
#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "platform/windows/kernel.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {
struct CTemoin : CKXUnknown
{
    // The counter is held by reference and must outlive the object, whose destructor writes to it.
    explicit CTemoin(int& n) : m_n(n) { ++m_n; }
    ~CTemoin() override { --m_n; }
    int& m_n;
};

TEST(Arrays, GrowByStepsNeverDoubling)
{
    CTTableau<int> cl(1);
    for (int i = 0; i < 101; ++i) cl.Ajoute(i);
    EXPECT_EQ(cl.nGetCapacite(), 101);
    // The array is full and the value lies inside it, so it must survive the move to a new block.
    // The capacity now grows by 20 at once instead of by the step of 1.
    cl.Ajoute(cl[0]);
    EXPECT_EQ(cl.nGetCapacite(), 121);

    struct stGROS
    {
        char tab[300];
    };
    CTTableau<stGROS> clGros(1);
    for (int i = 0; i < 103; ++i) clGros.Ajoute({});
    EXPECT_EQ(clGros.nGetCapacite(), 103);

    CTTableau<int> clPas(4);
    clPas.Reserve(10);
    for (int i = 0; i < 8; ++i) clPas.Ajoute(i);
    // 8 elements and 5 to come need 13; one step of 4 on top of 10 gives 14.
    clPas.PrevoitAjouts(5);
    EXPECT_EQ(clPas.nGetCapacite(), 14);
    EXPECT_EQ(clPas.nLibereExces(), 8);
    EXPECT_EQ(clPas.nGetCapacite(), 8);
}

TEST(Arrays, MoveElements)
{
    const auto sTexte = [](const CTTableau<int>& cl) {
        std::string s;
        for (int n : cl) s += std::to_string(n);
        return s;
    };
    CTTableau<int> cl;
    for (int i = 0; i < 6; ++i) cl.Ajoute(i);
    // The second index is the place after the removal: element 1 leaves 012345 and ends at index
    // 4.
    cl.DeplaceElement(1, 4);
    EXPECT_EQ(sTexte(cl), "023415");
    cl.DeplaceElement(4, 1);
    EXPECT_EQ(sTexte(cl), "012345");
    cl.EchangeElements(0, 5);
    cl.Insere(9, 6);
    // The value inserted comes from the array itself, whose elements shift to make room for it.
    cl.Insere(cl[6], 0);
    EXPECT_EQ(sTexte(cl), "95123409");
    EXPECT_EQ(cl.nSupprime(99), 8);
    EXPECT_EQ(cl.nSupprime(0), 7);
    cl.Trie([](int a, int b) { return b - a; });
    EXPECT_EQ(sTexte(cl), "9543210");
    EXPECT_EQ(cl.nCherche(3), 3);

    CTTableau<int> clCopie(cl), clPris;
    clPris.PrendDepuis(cl);
    EXPECT_EQ(sTexte(clCopie), sTexte(clPris));
    EXPECT_EQ(cl.nGetNb() + cl.nGetCapacite(), 0);
}

TEST(Arrays, OwningOnesGiveTheirObjectsUp)
{
    int nVivants = 0;
    CTReference<CTemoin> clGarde(new CTemoin(nVivants));
    {
        CTTableauPtr_dwRelease<CTemoin> clComptes;
        CTTableauPtr_DeleteRCV<CTemoin> clPossedes;
        for (int i = 0; i < 3; ++i) {
            // A copied reference is detached, so its count passes to the array: three of them and
            // clGarde make 4.
            clComptes.Ajoute(CTReference<CTemoin>(clGarde).pclDetache());
            clPossedes.Ajoute(new CTemoin(nVivants));
        }
        clComptes.Ajoute(nullptr);
        EXPECT_EQ(clGarde->nGetReferences(), 4);
        clComptes.RelacheElement(0);
        EXPECT_EQ(clGarde->nGetReferences(), 3);
        clComptes.RelacheTout();
        EXPECT_EQ(clGarde->nGetReferences(), 1);
        // Moving hands over the pointers and destroys nothing: three objects and the one of
        // clGarde make 4. clAutre alone must delete the three at the end of the block.
        auto clAutre = std::move(clPossedes);
        EXPECT_EQ(nVivants, 4);
    }
    EXPECT_EQ(nVivants, 1);
    clGarde = nullptr;
    EXPECT_EQ(nVivants, 0);
}

TEST(CTStringArray, SplitsJoinsSortsAndFinds)
{
    struct stCAS
    {
        const char16_t *pszTexte, *pszSeparateur, *pszJoint;
        int nNb;
    };
    // An empty text is one empty piece, and a separator at the end adds an empty last one; a null
    // text or an empty separator gives none.
    const stCAS tabCas[] = {{u"a||b", u"|", u"a+|+b", 3},   {u"", u"|", u"+|", 1},   {u"abc", u",", u"abc", 1},
                            {u"a, b, ", u", ", u"a+b+", 3}, {nullptr, u"|", u"", 0}, {u"abc", u"", u"", 0}};
    CTStringArray cl;
    for (const stCAS& st : tabCas) {
        cl.Decoupe(st.pszTexte, st.pszSeparateur);
        EXPECT_EQ(cl.nGetNb(), st.nNb);
    }
    cl.Decoupe(u"a||b", u"|");
    CTString clTexte;
    EXPECT_TRUE(cl.bJoint(clTexte, u"+"));
    EXPECT_EQ(clTexte, u"a++b");
    cl.SupprimeTout();
    // Joining nothing succeeds and leaves the text as it was.
    EXPECT_TRUE(cl.bJoint(clTexte, u"+"));
    EXPECT_EQ(clTexte, u"a++b");

    cl.Decoupe(u"b,a,C,É", u",");
    // Without case, accents are ignored too: e finds É.
    EXPECT_EQ(cl.nCherche(u"e", false), 3);
    EXPECT_EQ(cl.nCherche(u"e", true), -1);
    EXPECT_EQ(cl.nCherche(u"b", true, 1), -1);
    EXPECT_EQ(cl.nCherche(u"b", true, 99), -1);
    cl.TrieSansCasse();
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"abCÉ");
    // This order goes by character codes, so É comes before b and the capital C after a, unlike in
    // the sort above.
    cl.TrieDecroissant();
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"ÉbaC");

    cl.Place(u"x", 0);
    cl.Insere(*cl.pGetElement(1), 1);
    cl.Supprime(3);
    // The array is added to itself: four pieces become eight, so the count must be read before it
    // grows.
    cl.AjouteTableau(cl);
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"xbbCxbbC");
}

TEST(CTVecteur, NewSlotsAreZero)
{
    CTVecteur cl(2);
    EXPECT_EQ(cl.pElementOuPremier(0), nullptr);
    cl.FixeTaille(3);
    EXPECT_EQ(cl.nGetCapacite(), 5);
    cl[2] = 7;
    // Here the position comes first and the value second, the reverse of CTTableau: 0 0 7 becomes
    // 0 4 0 7.
    cl.Insere(1, 4);
    EXPECT_EQ(cl[1], 4);
    EXPECT_EQ(cl[3], 7);
    EXPECT_EQ(cl[0] + cl[2], 0);
    EXPECT_EQ(cl.pElementOuPremier(4), &cl[0]);
    cl.FixeTaille(0);
    EXPECT_EQ(cl.nGetCapacite(), 0);
}

// ---- Error records ---------------------------------------------------------------------------

class Errors : public testing::Test
{
protected:
    // Numbered texts of a module of our own.
    void SetUp() override
    {
        const std::string sFichier = testing::TempDir() + "textes_erreurs.tsv";
        // The temporary stream closes at the end of this line, so the file is complete before
        // DeclareChaines is given its path.
        std::ofstream(sFichier) << "id\ttext\n1\tA %1\n2\tB %2!d! %1\n";
        m_hModule = DeclareModule({u"essai_erreurs.dll"});
        DeclareChaines(m_hModule, sFichier);
        // This is global: TearDown must put it back, or later tests get this module's texts.
        m_hAvant = std::exchange(g_stServicesTexte.hRessources, m_hModule);
    }
    void TearDown() override { g_stServicesTexte.hRessources = m_hAvant; }

    // Code 10 has text 1, identifier 77 and a fatal level; code 11 points to text 99, which the
    // file lacks.
    static constexpr stDEFERREUR s_tabErreur[] = {{10, 1, 77, ERREUR_FATALE}, {11, 99, 0, ERREUR_NON_FATALE}};
    static constexpr stTABLEERREUR s_stTable = {s_tabErreur, 2, 9, u"essai.dll", u"1.2"};
    HMODULE m_hModule = nullptr;
    HINSTANCE m_hAvant = nullptr;
};

TEST_F(Errors, MessagesComeFromTheModulesTable)
{
    CXError cl;
    cl.nFixeErreurDef(s_stTable, 10, u"x");
    EXPECT_EQ(cl.nGetNiveau(), ERREUR_FATALE);
    EXPECT_EQ(CTString(cl.sGetMessage()), u"A x");
    // Inserted texts go in front, added ones behind. %2!d! takes the 5 and %1 the y.
    cl.InsereMessageRes(s_stTable, 2, u"y", 5);
    cl.AjouteMessageRes(s_stTable, 1, u"z");
    EXPECT_EQ(CTString(cl.sGetMessage()), u"B 5 y\r\nA x\r\nA z");
    EXPECT_EQ(cl.GetMessagesRes(), (std::vector<unsigned>{2, 1, 1}));

    cl.nFixeErreurDef(s_stTable, 12345);
    EXPECT_EQ(cl.nGetNiveau(), ERREUR_FATALE);
    EXPECT_EQ(CTString(cl.sGetMessage()), u"");
    EXPECT_GE(CTString(cl.sGetDebug()).nCherche(u"<12345>"), 0);

    cl.nFixeErreurDef(s_stTable, 11); // its text is missing
    EXPECT_EQ(CTString(cl.sGetDebug()), u"##(CXError)-Ressource <99> non chargée##");

    cl.nFixeErreur(ERREUR_AUCUNE);
    EXPECT_FALSE(cl.bErreur());
    EXPECT_EQ(CTString(cl.sGetDebug()), u"");
}

TEST_F(Errors, CompleteText)
{
    CXError cl;
    EXPECT_EQ(cl.sGetTexteComplet(TEXTE_TOUT | TEXTE_SANS_VIDE), u"Code erreur : 0\r\nNiveau : pas d'erreur\r\n");
    const CTString clVide = cl.sGetTexteComplet(TEXTE_TOUT);
    EXPECT_EQ(clVide.nCompteOccurrences(u"Pas d"), 6);

    // The percent sign is inserted text and must not be read as a format.
    cl.nFixeErreurDef(s_stTable, 10, u"100%");
    cl.FixeTraitement(u"Clic", u"BTN_1", 12);
    cl.FixeAppel(u"Ouvre", 2);
    cl.nFixeInfo(EIT_SRCFILE, u"ancien");
    cl.nFixeInfo(EIT_SRCFILE, u"a.kxw");
    cl.nFixeInfo(EIT_RECNUM, 5000000000);
    cl.nFixeInfo(EIT_DSTFILE, u"");
    cl.nFixeInfo(34, u"not kept");
    CXError clDetail;
    clDetail.nFixeErreur(ERREUR_NON_FATALE);
    clDetail.AjouteLigneMessage(u"cause");
    cl.AjouteSousErreur(clDetail);
    // Both copies are listed below, but their message line "cause" joins the main message once.
    cl.AjouteSousErreur(clDetail);

    const CTString clTexte = cl.sGetTexteComplet(TEXTE_APPEL | TEXTE_MESSAGE | TEXTE_NIVEAU | TEXTE_INFOS |
                                                 TEXTE_SOUS_ERREURS | TEXTE_SANS_VIDE);
    EXPECT_EQ(clTexte, u"Appel KS :\r\nTraitement de 'Clic' (BTN_1), ligne 12\r\nFonction 'Ouvre', syntaxe 2\r\n"
                       u"\r\nQue s'est-il passé ?\r\nA 100%\r\ncause\r\n"
                       u"\r\nNiveau : erreur fatale\r\n"
                       u"\r\nInformations supplémentaires :\r\nEIT_SRCFILE : <a.kxw>\r\nEIT_RECNUM : <5000000000>"
                       u"\r\n----- Sous-erreur n°1 -----\r\n\r\nQue s'est-il passé ?\r\ncause\r\n"
                       u"\r\nNiveau : erreur non fatale\r\n\r\n"
                       u"\r\n----- Sous-erreur n°2 -----\r\n\r\nQue s'est-il passé ?\r\ncause\r\n"
                       u"\r\nNiveau : erreur non fatale\r\n\r\n");
}

TEST_F(Errors, CopiesAndTakesOver)
{
    int nVivants = 0;
    {
        CXError clSource;
        clSource.nFixeErreurDef(s_stTable, 10, u"x");
        clSource.nFixeInfo(EIT_DATAACCESS, new CTemoin(nVivants));
        clSource.nFixeInfo(EIT_XINFO, 3);
        clSource.AjouteSousErreur(CXError(clSource));

        CXError clCopie(clSource), clAutreModule(12, clSource);
        clCopie.AjouteSousErreur(clSource);
        clCopie = clSource;
        EXPECT_EQ(clCopie.nGetNbSousErreurs(), 1);
        EXPECT_EQ(clCopie.nGetNbInfos(), 2);
        EXPECT_EQ(clAutreModule.nGetNbInfos(), 1);
        EXPECT_EQ(clAutreModule.nGetModule(), 12);

        // The source belongs to the target, so it must be copied before the target gives up its
        // sub-errors. It was itself copied before any were added, hence 0 below.
        clCopie = *clCopie.pGetSousErreur(0); // part of what it replaces
        EXPECT_EQ(CTString(clCopie.sGetMessage()), u"A x");
        EXPECT_EQ(clCopie.nGetNbSousErreurs(), 0);

        clCopie.Deplace(clSource);
        EXPECT_FALSE(clSource.bErreur());
        EXPECT_EQ(clSource.nGetNbInfos() + clSource.nGetNbSousErreurs(), 0);
        EXPECT_EQ(clCopie.nGetIdentifiantErr(), 77);
        // The object given with EIT_DATAACCESS is shared by the copies and goes with the last of
        // them.
        EXPECT_EQ(nVivants, 1);
    }
    EXPECT_EQ(nVivants, 0);
}

TEST_F(Errors, SystemCode)
{
    CXError cl;
    cl.FixeCodeSysteme(ERROR_ACCESS_DENIED);
    EXPECT_STRNE(s8Bits(cl.sGetMessageSysteme()).c_str(), "");
    cl.FixeCodeSysteme(0);
    EXPECT_STREQ(s8Bits(cl.sGetMessageSysteme()).c_str(), "");
    cl.AjouteDebugFormate(u"<%1!d!>", 4);
    cl.AjouteDebug(u"%d", 5);
    EXPECT_EQ(CTString(cl.sGetDebug()), u"<4>\r\n5");
}
} // namespace
