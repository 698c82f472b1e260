/*
 * Pins down how shared texts, heap texts, byte buffers, text helpers and part renaming behave,
 * with expected results worked out by hand. The test cases build their own objects and share no
 * state, so their order does not matter. For shared texts the reference count is the witness: 0
 * means no buffer, 1 a buffer of its own, more a buffer still shared. Heap texts, natural order
 * and renaming run through tables whose rows hold an input and the expected result.
 */
#include "base/text/code_names.h"
#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_helpers.h"
#include "platform/windows/kernel.h"

#include <gtest/gtest.h>
#include <thread>

namespace {
// ---- Shared text -----------------------------------------------------------------------------

TEST(CXYString, CopiesShareUntilOneIsWritten)
{
    CXYString a(u"fenêtre"), b(a), c;
    EXPECT_EQ(a.sGetChaine(), b.sGetChaine());
    EXPECT_EQ(a.nGetReferences(), 2);
    c.nAjoute(a); // onto an empty text: shared too
    EXPECT_EQ(a.nGetReferences(), 3);

    // Writing first gives the writer a buffer of its own, for growing and for shortening alike, so
    // a stays whole and its count falls from 3 to 1.
    b.nAjoute(u"!");
    c.Tronque(3);
    EXPECT_EQ(a, u"fenêtre");
    EXPECT_EQ(b, u"fenêtre!");
    EXPECT_EQ(c, u"fen");
    EXPECT_EQ(a.nGetReferences(), 1);

    b = a;
    b.nAffecte(u"x");
    EXPECT_EQ(a, u"fenêtre");
}

TEST(CXYString, EmptyTextsHoldNoBuffer)
{
    CXYString a(u"abc");
    // An empty literal and a null pointer must both end with no buffer, hence a count of 0. The
    // refill with abc makes sure there is one to give up.
    for (const char16_t* psz : {u"", static_cast<const char16_t*>(nullptr)}) {
        a = u"abc";
        a = psz;
        EXPECT_EQ(a.nGetReferences(), 0);
        EXPECT_EQ(a, u"");
    }
    a.nFormate(u"%s", u"");
    EXPECT_EQ(a.nGetReferences(), 0);
    a = u"  \t ";
    EXPECT_TRUE(a.bEstVideOuBlanc());
    a.SupprimeEspacesGauche();
    EXPECT_EQ(a.nGetReferences(), 0);
}

TEST(CXYString, SizesThatCannotBeAreRefusedAndChangeNothing)
{
    CXYString a(u"abc");
    // The source has one character, so the size must be judged before anything is read. The limit
    // also holds for sums: 0x7FFFFEFF and the 3 characters already held make 0x7FFFFF02.
    EXPECT_EQ(a.nAffecte(u"x", 0x7FFFFF00), TEXTE_TAILLE_IMPOSSIBLE);
    EXPECT_EQ(a.nAjoute(u"x", 0x7FFFFEFF), TEXTE_TAILLE_IMPOSSIBLE);
    EXPECT_EQ(a.nReserve(-1), TEXTE_TAILLE_IMPOSSIBLE);
    EXPECT_EQ(a.nReserve(0x7FFFFF00), TEXTE_TAILLE_IMPOSSIBLE);
    EXPECT_EQ(a, u"abc");
}

// Texts made of themselves: the source moves or shrinks with the object.
TEST(CXYString, TakesPiecesOfItself)
{
    CXYString a(u"abcdef");
    a.nAjoute(a.sGetChaine() + 3);
    EXPECT_EQ(a, u"abcdefdef");
    a.nInsereDebut(a.sGetChaine() + 1, 2);
    EXPECT_EQ(a, u"bcabcdefdef");
    a = a.sGetChaine() + 8;
    EXPECT_EQ(a, u"def");
    a.nFormate(u"<%s>%d", a, 7);
    EXPECT_EQ(a, u"<def>7");
    a.nAjouteFormate(u"=%s", a);
    EXPECT_EQ(a, u"<def>7=<def>7");

    // With b holding the same buffer, a has to move to another one, while the piece at offset 7 is
    // still read from the old.
    const CXYString b(a);
    a = a.sGetChaine() + 7;
    EXPECT_EQ(a, u"<def>7");
    EXPECT_EQ(b, u"<def>7=<def>7");
}

TEST(CXYString, MarkFollowsTheText)
{
    CXYString a(u"ab"), b(u"cd");
    b.FixeDrapeau(true);
    a.nAjoute(b);
    EXPECT_TRUE(a.bGetDrapeau());
    CXYString c(a);
    ASSERT_EQ(c.nRendUnique(), 0);
    EXPECT_TRUE(c.bGetDrapeau());
    // Characters from a plain pointer carry no mark, so appending them clears it, but in c alone,
    // since nRendUnique separated c from a beforehand.
    c.nAjoute(u"e", 1);
    EXPECT_FALSE(c.bGetDrapeau());
    EXPECT_TRUE(a.bGetDrapeau());
}

TEST(CXYString, DirectWriting)
{
    CXYString a(u"abc"), b(a);
    // Reserving also ends the sharing and keeps the characters, so pGetTampon can be written
    // without touching b. FixeLongueur then declares how much was written; a length of 0 gives the
    // buffer back.
    ASSERT_EQ(a.nReserve(10), 0);
    EXPECT_EQ(a, u"abc");
    std::fill_n(a.pGetTampon(), 10, u'z');
    a.FixeLongueur(10);
    EXPECT_EQ(a, u"zzzzzzzzzz");
    EXPECT_EQ(b, u"abc");
    a.FixeLongueur(0);
    EXPECT_EQ(a.nGetReferences(), 0);
}

TEST(CXYString, SearchesAndParts)
{
    const CXYString a(u"un;deux;;quatre");
    EXPECT_EQ(a.nCherche(u"e"), 4);
    EXPECT_EQ(a.nCherche(u"e", 5), 14);
    EXPECT_EQ(a.nCherche(u"quatre!", 9), -1);
    EXPECT_EQ(a.nCherche(u"u", 99), -1);
    EXPECT_EQ(a.nCherche(u""), -1);

    // The two separators in a row enclose an empty field 2, which still counts. Field 4 does not
    // exist, and an empty text has no field 0 either.
    CXYString clChamp;
    const char16_t* const tabChamps[] = {u"un", u"deux", u"", u"quatre"};
    for (int i = 0; i < 4; ++i) {
        ASSERT_TRUE(a.bChamp(i, u";", clChamp));
        EXPECT_EQ(clChamp, tabChamps[i]);
    }
    EXPECT_FALSE(a.bChamp(4, u";", clChamp));
    EXPECT_FALSE(CXYString().bChamp(0, u";", clChamp));

    EXPECT_EQ(a.Milieu(3, 4), u"deux");
    EXPECT_EQ(a.Milieu(9), u"quatre");
    EXPECT_EQ(a.Milieu(15), u"");
    EXPECT_EQ(a.Gauche(99), a);

    CXYString b(u"  a.b.c.. ");
    b.SupprimeEspaces();
    EXPECT_EQ(b, u"a.b.c..");
    b.SupprimeFinCar(u'.');
    b.Remplace(u".", u"::");
    EXPECT_EQ(b, u"a::b::c");
    EXPECT_TRUE(CXYString(u" Élève ").bEgalSouple(u"eleve"));
    EXPECT_TRUE(CXYString(u"Élève modèle").bCommenceParSouple(u"ELEVE"));
    EXPECT_FALSE(CXYString(u"Élève").bCommenceParSouple(u"élèves"));
}

TEST(CXYString, OtherEncodings)
{
    CXYString a;
    // Up to 0xFFFF a code point takes one unit. Above that it takes two: 0x10FFFF less 0x10000
    // leaves 0xFFFFF, whose 10-bit halves give 0xDBFF and 0xDFFF.
    a.nAjouteCaractere(0xFFFF);
    a.nAjouteCaractere(0x10000);
    a.nAjouteCaractere(0x10FFFF);
    EXPECT_EQ(std::u16string(a), std::u16string({0xFFFF, 0xD800, 0xDC00, 0xDBFF, 0xDFFF}));

    EXPECT_EQ(a.nAffecteMultiOctet("\x80"
                                   "uro",
                                   -1, 0, 1252),
              0);
    EXPECT_EQ(a, u"€uro");
    const CXYStringA s8 = sUTF8DepuisXYString(a);
    EXPECT_STREQ(s8, "\xE2\x82\xAC"
                     "uro");
    EXPECT_EQ(sXYStringDepuisUTF8(s8), a);
    EXPECT_EQ(sXYStringDepuisMultiOctet("\xE9t\xE9"), u"été");
    EXPECT_EQ(a.nAffecteUTF8("", -1), 0);
    EXPECT_TRUE(a.bEstVide());
}

TEST(CXYBuffer, BytesFollowTheSameRules)
{
    CXYBuffer a;
    EXPECT_EQ(a.nAffecte("\1\2", 2), 0);
    CXYBuffer b(a);
    EXPECT_EQ(a.nAjouteOctet(3), 0);
    EXPECT_EQ(a.nGetLongueur(), 3);
    EXPECT_EQ(b.nGetLongueur(), 2);
    // Here -1 is refused, whereas nAffecteMultiOctet and nAffecteUTF8 take it as "up to the
    // terminator": bytes have none to measure by.
    EXPECT_EQ(a.nAffecte("x", -1), TEXTE_TAILLE_IMPOSSIBLE);
    EXPECT_EQ(a.nFixeTailleBuffer(100), 0);
    EXPECT_EQ(a.pGetDonnees()[2], 3);
    EXPECT_EQ(a.nGetLongueur(), 100);
    EXPECT_EQ(a.nRemplit32(7), 0);
    EXPECT_EQ(std::count(a.pGetDonnees(), a.pGetDonnees() + a.nGetLongueur(), 7), 32);
}

TEST(CXYString, BuffersAreSharedAcrossThreads)
{
    // Copies made and dropped by four threads change one count. A lost update would leave it off 1
    // after the joins or free the buffer early, and a write into the shared characters would show
    // in clAutre.
    const CXYString clTexte(u"partagé");
    std::vector<std::thread> tabThread;
    for (int i = 0; i < 4; ++i)
        tabThread.emplace_back([&clTexte, i] {
            for (int n = 0; n < 5000; ++n) {
                CXYString cl(clTexte);
                const CXYString clAutre(cl);
                cl.nAjouteFormate(u"%d", i);
                ASSERT_EQ(clAutre, clTexte);
            }
        });
    for (auto& clThread : tabThread) clThread.join();
    EXPECT_EQ(clTexte.nGetReferences(), 1);
}

// ---- Heap text -------------------------------------------------------------------------------

TEST(CTString, EditsInPlace)
{
    struct stCAS
    {
        const char16_t* pszAvant;
        void (*pfnChange)(CTString&);
        const char16_t* pszApres;
    };
    // Positions and counts past the end are cut back to it: Insere at 99 appends,
    // SupprimeCaracteres(4, 9) removes ef. Insere(cl, 2) and Affecte read from the very text they
    // change: ab, then abcd, then cd. SupprimeEspacesFin stops at a tab, where SupprimeEspaces
    // takes tabs and line ends too. In Formate, %S reads a narrow string, so x, 8 and 007 give
    // x8007.
    const stCAS tabCas[] = {
        {u"aXa", [](CTString& cl) { cl.Remplace(u"a", u"bc"); }, u"bcXbc"},
        {u"aXA", [](CTString& cl) { cl.RemplaceSansCasse(u"x", u""); }, u"aA"},
        {u"", [](CTString& cl) { cl.Remplace(u"a", u"b"); }, u""},
        {u"abc", [](CTString& cl) { cl.AjouteN(u"de\0f", 3); }, u"abcde"},
        {u"", [](CTString& cl) { cl.AjouteCaractere(u'a'); }, u"a"},
        {u"ad", [](CTString& cl) { cl.Insere(u"bc", 1); }, u"abcd"},
        {u"ab", [](CTString& cl) { cl.Insere(u"c", 99); }, u"abc"},
        {u"abcd", [](CTString& cl) { cl.Insere(cl, 2); }, u"ababcdcd"},
        {u"", [](CTString& cl) { cl.InsereParentheseOuvrante(); }, u"("},
        {u"abcdef", [](CTString& cl) { cl.SupprimeCaracteres(1, 2); }, u"adef"},
        {u"abcdef", [](CTString& cl) { cl.SupprimeCaracteres(4, 9); }, u"abcd"},
        {u"abc", [](CTString& cl) { cl.SupprimeCaracteres(7, 1); }, u"abc"},
        {u"abcdef", [](CTString& cl) { cl.RemplacePartie(1, 3, u"-"); }, u"a-ef"},
        {u"ab", [](CTString& cl) { cl.FixeLongueurRemplissage(5); }, u"ab!!!"},
        {u"a \t ", [](CTString& cl) { cl.SupprimeEspacesFin(); }, u"a \t"},
        {u" \t a \r\n", [](CTString& cl) { cl.SupprimeEspaces(); }, u"a"},
        {u"c:d:", [](CTString& cl) { cl.RemplaceDeuxPoints(u'/'); }, u"c/d/"},
        {u"a;", [](CTString& cl) { cl.bRemplaceChamp(1, u";", u"x"); }, u"a;x"},
        {u"a;b;c", [](CTString& cl) { cl.bRemplaceChamp(1, u";", u"long"); }, u"a;long;c"},
        {u"Élève", [](CTString& cl) { cl.Majuscules(); }, u"ÉLÈVE"},
        {u"Élève", [](CTString& cl) { cl.ConvertitCaracteres(); }, u"Eleve"},
        {u"Élève", [](CTString& cl) { cl.ConvertitTexte(); }, u"eleve"},
        {u"abcdef", [](CTString& cl) { cl.Affecte(cl.pszGetChaine() + 4); }, u"ef"},
        {u"x", [](CTString& cl) { cl.Formate(u"%s%S%03d", cl, "8", 7); }, u"x8007"},
        {u"x", [](CTString& cl) { cl.FormateMessage(u"%2!d! %1", cl, 5); }, u"5 x"},
        {u"x", [](CTString& cl) { cl.AffecteUTF8("\xC3\xA9t\xC3\xA9"); }, u"été"},
    };
    for (const stCAS& st : tabCas) {
        CTString cl(st.pszAvant);
        st.pfnChange(cl);
        EXPECT_EQ(cl, CTString(st.pszApres)) << "case " << &st - tabCas;
    }
}

TEST(CTString, SearchesAndCompares)
{
    const CTString cl(u"aaaa Élève");
    // Occurrences are counted without overlap, aaaa giving 2, whereas the last one may overlap an
    // earlier one: in aaa it starts at 1.
    EXPECT_EQ(cl.nCompteOccurrences(u"aa"), 2);
    EXPECT_EQ(CTString(u"aaa").nChercheDernier(u"aa"), 1);
    EXPECT_EQ(cl.nChercheSansCasse(u"ÉL"), 5);
    EXPECT_EQ(cl.nCherche(u"ÉL"), -1);
    EXPECT_EQ(cl.nCherche(u"a", 99), -1);
    EXPECT_EQ(cl.nChercheDernierCaractere(u'a'), 3);
    EXPECT_EQ(CTString(u"//Hm").nChercheFormatHeure(), 2);
    EXPECT_TRUE(cl.bEgalSansCasse(u"AAAA eleve"));
    EXPECT_TRUE(CTString(u"élève").bCommencePar(u"ELE"));
    EXPECT_FALSE(CTString(u"élève").bCommenceParExact(u"ele"));
    EXPECT_TRUE(CTString().bEgalSansCasse(u""));
    EXPECT_FALSE(CTString().bEgalSansCasse(u"a"));
    EXPECT_EQ(CTString(u"123abc").nValeurEntiere64(), 123);
    EXPECT_EQ(CTString(u"-5").nValeurEntiere64(), 0);

    CTString clPartie;
    cl.Droite(clPartie, 5);
    EXPECT_EQ(clPartie, u"Élève");
    cl.FinDepuis(clPartie, 9);
    EXPECT_EQ(clPartie, u"e");
    cl.FinDepuis(clPartie, 10);
    EXPECT_EQ(clPartie, u"");
    cl.AvantCaracteres(clPartie, u" É");
    EXPECT_EQ(clPartie, u"aaaa");
}

TEST(CTString, FieldsAndDottedNames)
{
    CTString cl;
    EXPECT_FALSE(CTString(u"a;b").bExtraitChamp(2, u";", cl));
    // A trailing separator opens one more field, which is empty. The return value tells whether a
    // field exists, and cl what it holds.
    EXPECT_TRUE(CTString(u"a;").bExtraitChamp(1, u";", cl));
    EXPECT_TRUE(cl.bEstVide());
    EXPECT_FALSE(CTString(u"a").bExtraitChamp(0, u"", cl));
    EXPECT_FALSE(CTString().bExtraitChamp(0, u";", cl));
    CTString clVide;
    clVide.AffecteN(u"", 0); // an empty text has one field, no text has none
    EXPECT_TRUE(clVide.bExtraitChamp(0, u";", cl));
    EXPECT_TRUE(CTString(u"un\n§\ndeux").bExtraitChamp(1, u"\n§\n", cl));
    EXPECT_EQ(cl, u"deux");
    EXPECT_FALSE(CTString(u"a,b").bExtraitChampCaractere(5, u',', cl));
    EXPECT_TRUE(cl.bEstVide());

    EXPECT_STREQ(s8Bits(cl.pPartieAvantPoint(u"a.b.c")).c_str(), "b.c");
    EXPECT_EQ(cl, u"a");
    // Without a dot the two calls differ: pPartieAvantPoint puts the whole text in cl and returns
    // null, while pCoupeAuPoint returns the whole text and leaves cl empty.
    EXPECT_EQ(cl.pPartieAvantPoint(u"abc"), nullptr);
    EXPECT_EQ(cl, u"abc");
    EXPECT_STREQ(s8Bits(cl.pCoupeAuPoint(u"abc")).c_str(), "abc");
    EXPECT_TRUE(cl.bEstVide());
    cl.pPartieApresDernierPoint(u"a.b.c");
    EXPECT_EQ(cl, u"c");
}

TEST(CTString, Windows1252)
{
    CTStringA cl;
    cl.AffecteWin1252(u"10 €");
    EXPECT_STREQ(cl, "10 \x80");
    cl.AffecteWin1252(nullptr);
    EXPECT_EQ(cl.nLongueur(), 0);
}

// ---- Helpers ---------------------------------------------------------------------------------

TEST(TextHelpers, ShortensAndBounds)
{
    char16_t szDest[40] = u"?";
    const char16_t* const pszTexte = u"abcdefghijklmnopqrst";
    // Two characters cannot hold even the three dots, so the destination is left as it was.
    AbregeChaine(szDest, pszTexte, 2, ABREGE_FIN);
    EXPECT_EQ(CTString(szDest), u"?");
    const char16_t* const tabAttendu[] = {u"abcdefg...", u"abc...qrst", u"...nopqrst"};
    // Mode values serve as indexes into tabAttendu, so its order must follow theirs. The limit of
    // 10 includes the dots: 7 characters remain, split 3 and 4 when the cut is in the middle.
    for (int nMode = ABREGE_FIN; nMode <= ABREGE_DEBUT; ++nMode) {
        AbregeChaine(szDest, pszTexte, 10, nMode);
        EXPECT_EQ(CTString(szDest), tabAttendu[nMode]);
    }
    // The size counts the terminator. Size 1 leaves room for that alone; with size 6 and abc in
    // place, 6 - 3 - 1 = 2 characters of xyz still fit.
    EXPECT_EQ(nCopieChaineBornee(szDest, 1, pszTexte, -1), 0);
    EXPECT_EQ(szDest[0], 0);
    EXPECT_EQ(nCopieChaineBornee(szDest, 6, pszTexte, 3), 3);
    EXPECT_EQ(nConcateneChaineBornee(szDest, 6, u"xyz"), 2);
    EXPECT_EQ(CTString(szDest), u"abcxy");
}

TEST(TextHelpers, KindsOfText)
{
    EXPECT_TRUE(bEstNombre(u""));
    EXPECT_FALSE(bEstNombre(u"1a"));
    EXPECT_FALSE(bEstBlanc(u"\f"));
    EXPECT_TRUE(bEstTexteRTF(u"{\\RTF1 x"));
    EXPECT_FALSE(bEstTexteRTF(nullptr));
    EXPECT_EQ(wCaractere1252(0x80), 0x20AC);
    EXPECT_EQ(wCaractere1252(0x81), 0x81);
    // The loop also runs over the literal's terminator, which is no identifier character; hence
    // the comparison with 0.
    for (char16_t c : u"_é一Ａ$") EXPECT_EQ(bEstCaractereIdentifiant(c), c != 0);
    for (char16_t c : u"-×–、－") EXPECT_FALSE(bEstCaractereIdentifiant(c));
}

TEST(TextHelpers, NaturalOrder)
{
    struct stCAS
    {
        const char16_t *pszA, *pszB;
        int nOrdre;
    };
    // Runs of digits compare by value, so 9 comes before 10. Leading zeros decide only when
    // nothing else differs: 007 goes before 7, but 007b after 7a. The longest numbers exceed 64
    // bits, so converting runs to integers would not do.
    const stCAS tabCas[] = {
        {u"a9", u"a10", -1}, {u"1.2", u"1.10", -1}, {u"007", u"7", -1},
        {u"7", u"007", 1},   {u"007b", u"7a", 1},   {u"25.0.173", u"25.0", 1},
        {u"", u"a", -1},     {u"", u"", 0},         {u"99999999999999999999", u"100000000000000000000", -1},
        {u"a1", u"a1", 0},
    };
    for (const stCAS& st : tabCas)
        EXPECT_EQ(nCompareNaturel(st.pszA, int(wcslen(st.pszA)), st.pszB, int(wcslen(st.pszB))), st.nOrdre)
            << s8Bits(st.pszA) << " " << s8Bits(st.pszB);
}

TEST(TextHelpers, LanguageOrder)
{
    EXPECT_EQ(nCompareChaineSansCasse(u"ABC", u"abc"), 0);
    EXPECT_NE(nCompareChaine(u"ABC", u"abc"), 0);
    EXPECT_EQ(nCompareChaineN(u"abcX", u"abcY", 3), 0);
    EXPECT_EQ(nCompareChaineN(nullptr, u"a", 3), -1);
    EXPECT_TRUE(bCommenceParSansCasse(u"ELE", u"élève"));
    EXPECT_FALSE(bCommenceParSansCasse(u"élèves", u"élève"));
    // These are the Windows constants, 1 for less and 2 for equal, so the result must not be
    // tested against 0.
    EXPECT_EQ(nCompareSouple(u"Bouton_1", u"bouton 1"), CSTR_EQUAL);
    EXPECT_EQ(nCompareSouple(u"a", u"b"), CSTR_LESS_THAN);
    char16_t c = 0;
    EXPECT_EQ(nMappeCaractere(u'É', &c), 1);
    EXPECT_EQ(c, u'E');
}
} // namespace

TEST(CodeNames, TellPartsFromOthersOfTheirName)
{
    const stPARTIERENOMMEE stChamp{{u"FEN_A", u"ONG_A", u"SAI_A"}, u"SAI_N"};
    stPARTIERENOMMEE stColonne{{u"FEN_A", u"TABLE_A", u"COL_A"}, u"COL_N"};
    // With bSeule off, a bare COL_A means the column only inside its own table: it is renamed in
    // code at FEN_A.TABLE_A.COL_B and left alone at FEN_A.BTN.
    stColonne.bSeule = false;
    const struct
    {
        const stPARTIERENOMMEE& st;
        // pszIci is where the code sits, which decides what a bare name refers to: SAI_A is the
        // field in FEN_A, but not in FEN_B. Names qualified by something else, such as FEN_B.SAI_A
        // or st.SAI_A, stay, and so do strings, comments, sai_a and the longer SAI_AB.
        const char16_t *pszIci, *pszCode, *pszApres;
    } tab[] = {
        {stChamp, u"FEN_A.BTN", u"SAI_A = sai_a + \"SAI_A\" // SAI_A\nSAI_AB",
         u"SAI_N = SAI_N + \"SAI_A\" // SAI_A\nSAI_AB"},
        {stChamp, u"FEN_A", u"FEN_A.SAI_A FEN_A.ONG_A.SAI_A ONG_A.SAI_A", u"FEN_A.SAI_N FEN_A.ONG_A.SAI_N ONG_A.SAI_N"},
        {stChamp, u"FEN_A", u"FEN_B.SAI_A st.SAI_A f().SAI_A SAI_A..SAI_A",
         u"FEN_B.SAI_A st.SAI_A f().SAI_A SAI_N..SAI_A"},
        {stChamp, u"FEN_A", u"ONG_A[SAI_A].SAI_A + f(SAI_A)", u"ONG_A[SAI_N].SAI_N + f(SAI_N)"},
        {stChamp, u"FEN_B", u"SAI_A FEN_A.SAI_A FI_A.SAI_A FI_A.ONG_A.SAI_A",
         u"SAI_A FEN_A.SAI_N FI_A.SAI_N FI_A.ONG_A.SAI_N"},
        {stColonne, u"FEN_A.BTN", u"COL_A TABLE_A.COL_A TABLE_B.COL_A", u"COL_A TABLE_A.COL_N TABLE_B.COL_A"},
        {stColonne, u"FEN_A.TABLE_A.COL_B", u"COL_A TABLE_B.COL_A", u"COL_N TABLE_B.COL_A"},
    };
    // FI_A is accepted as a start of the path to the part, so FI_A.SAI_A and FI_A.ONG_A.SAI_A are
    // renamed even in code of FEN_B.
    const std::u16string tabMontrePar[] = {u"FI_A"};
    for (const auto& cl : tab)
        EXPECT_EQ(sRenommePartie(cl.pszCode, cl.st, tabDecoupeChemin(cl.pszIci), tabMontrePar), cl.pszApres);
}
