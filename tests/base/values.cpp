/*
 * Checks the value type CAny and the decimal number behind its currency type, from single values
 * up to their stored form. Small helpers make a value of a given type, fill it from raw memory and
 * read it back as a number, text or bytes; the tests then compare results, return codes and what
 * is left after a failure. The later groups write values to a buffer in a plain and a tagged form
 * and read them again, also from damaged bytes. Counted objects, texts and images show through
 * their reference counts who still holds them.
 */
#include "base/buffers/serialisation_buffer.h"
#include "base/text/shared_text.h"
#include "base/values/currency_decimal_numbers.h"
#include "base/values/image_memo.h"
#include "base/values/language_value_operations.h"
#include "base/values/values_in_buffers.h"
#include "base/values/variant_value.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/kernel.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string>
#include <vector>

namespace {
// A type number that CAny doesn't know leaves the value empty, and the tests rely on this to tell
// which types exist.
CAny clDeType(int nType)
{
    CAny cl;
    cl.nChangeType(nType);
    return cl;
}

// FixeValeur gets only an address and reads as many bytes as nType asks for, so T must have the
// size and layout of that type.
template <class T>
CAny clAvec(int nType, T Valeur)
{
    CAny cl = clDeType(nType);
    cl.Interne().FixeValeur(&Valeur);
    return cl;
}

// The reverse of clAvec, with the same condition on T. When the reading fails the test is marked
// as failed and goes on.
template <class T>
T Lit(const CAny& cl)
{
    T Valeur{};
    EXPECT_EQ(cl.Interne().nGetValeur(&Valeur), ANY_OK);
    return Valeur;
}

// Codes below ANY_ERREUR are accepted. The value is const and keeps its type, unlike with
// nGetChaineW, which may turn it into text.
std::u16string sTexte(const CAny& cl)
{
    CXYString s;
    EXPECT_LT(cl.nLitChaineW(&s), ANY_ERREUR);
    return s.sGetChaine();
}

// The size is asked for first because nCopieDonnees is given no limit. For texts it includes the
// terminator: an empty wide text gives two bytes.
std::string sDonnees(const CAny& cl)
{
    int n = 0;
    cl.Interne().nGetTailleDonnees(&n);
    std::string s(static_cast<std::size_t>(n), '\0');
    cl.Interne().nCopieDonnees(s.data());
    return s;
}

// Types whose content the tagged form keeps even when their number lies above TYPEANY_BIN.
bool bTexteOuDate(int nType)
{
    return nType == TYPEANY_CARW || nType == TYPEANY_PSTRW || nType == TYPEANY_DATEA || nType == TYPEANY_TIMEA;
}

// Has nothing but its reference count, which lets a test see when a value takes or releases it.
class CObjetCompte : public CImplInterfaceAddRefRelease<IInterfaceAddRefRelease>
{
};
} // namespace

// ---------------------------------------------------------------------------------------------

TEST(Decimaux, TexteEtReel)
{
    // Digits after the sixth decimal are cut, not rounded: 1.1234567 gives 1'123'456 millionths.
    // Leading spaces, a plus sign and the full-width minus are accepted, reading stops at the
    // first character that doesn't belong, and an empty text is 0.
    const struct
    {
        const char16_t* pszTexte;
        std::int64_t nMillioniemes;
        const char16_t* pszEcrit;
    } tab[] = {
        {u"12.5", 12'500'000, u"12.5"},
        {u"  -0.000001", -1, u"-0.000001"},
        {u"+3", 3'000'000, u"3"},
        {u"100", 100'000'000, u"100"},
        {u"1.1234567", 1'123'456, u"1.123456"},
        {u"\uFF0D7x", -7'000'000, u"-7"},
        {u"", 0, u"0"},
        {u"604462909807.25", 604'462'909'807'250'000, u"604462909807.25"},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(s8Bits(st.pszTexte));
        stDecimal6 stValeur;
        ASSERT_TRUE(pTexteVersDecimal6(&stValeur, st.pszTexte));
        EXPECT_TRUE(nDecimal6VersMillioniemes(stValeur) == st.nMillioniemes);
        char16_t sz[DECIMAL6_TEXTEMAX];
        sDecimal6VersTexte(sz, stValeur);
        EXPECT_EQ(std::u16string(sz), st.pszEcrit);

        stDecimal6 stReel;
        // A double can't hold a number such as 1.123456 exactly, yet the way there and back must
        // end on the same millionth.
        ASSERT_TRUE(pReelVersDecimal6(&stReel, rDecimal6VersReel(stValeur)));
        EXPECT_EQ(stReel, stValeur);
    }

    stDecimal6 st;
    // The number is a signed count of millionths in 80 bits. The largest count is 2^79 - 1, or
    // 604462909807314587353087, so one more millionth has to be refused.
    EXPECT_TRUE(pTexteVersDecimal6(&st, u"604462909807314587.353087")) << "the largest value";
    EXPECT_FALSE(pTexteVersDecimal6(&st, u"604462909807314587.353088"));
    // 7e17 is above the limit of about 6.04e17. The next two lines show that a huge negative
    // number and one that isn't a number are refused too.
    EXPECT_FALSE(pReelVersDecimal6(&st, 7e17));
    EXPECT_FALSE(pReelVersDecimal6(&st, -1e300));
    EXPECT_FALSE(pReelVersDecimal6(&st, std::stod("nan")));
}

// ---------------------------------------------------------------------------------------------

TEST(Valeurs, ChangementDeType)
{
    const struct
    {
        // nTaille is what the value itself occupies, nTailleDonnees what its content takes. A wide
        // text occupies a pointer, 8 bytes, while its empty content is a 2-byte terminator; a wide
        // date has eight characters, 16 bytes, and 18 with the terminator. An nObtenu of 0 means
        // that no value was made.
        int nDemande, nObtenu, nTaille, nTailleDonnees;
    } tab[] = {
        {TYPEANY_BOOL, 1, 4, 4},
        {TYPEANY_I1, 6, 1, 1},
        {TYPEANY_UI8, 5, 8, 8},
        {TYPEANY_CY, 10, 10, 10},
        {TYPEANY_INT, 8, 4, 4},
        {TYPEANY_DSTRW, 16, 8, 2},
        {TYPEANY_DSTRW_149, 149, 8, 2},
        {TYPEANY_PSTRA, 18, 8, 1},
        {TYPEANY_DATEW, 24, 16, 18},
        {TYPEANY_TIMEA, 129, 9, 10},
        {TYPEANY_BIN, 28, 8, 0},
        {TYPEANY_BUFFER, 29, 16, 0},
        {TYPEANY_RECTANGLE, 151, 16, 16},
        {TYPEANY_UUID_256, 155, 8, 32},
        {TYPEANY_OBJET_141, 141, 8, 8},
        {13, 0, 0, 0},
        {200, 0, 0, 0},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(st.nDemande);
        const CAny cl = clDeType(st.nDemande);
        EXPECT_EQ(cl.wGetMotType(), st.nObtenu);
        // Starting from -1 proves that both sizes are written, even as 0 when there is no value.
        int nTaille = -1, nTailleDonnees = -1;
        EXPECT_EQ(cl.Interne().nGetTaille(&nTaille), st.nObtenu ? ANY_OK : ANY_INDISPONIBLE);
        cl.Interne().nGetTailleDonnees(&nTailleDonnees);
        EXPECT_EQ(nTaille, st.nTaille);
        EXPECT_EQ(nTailleDonnees, st.nTailleDonnees);
    }
    // A new time is filled with the digit 0, not with zero bytes as the identifier below is.
    EXPECT_EQ(sTexte(clDeType(TYPEANY_TIMEW)), u"000000000");
    EXPECT_EQ(sDonnees(clDeType(TYPEANY_UUID_256)), std::string(32, '\0'));

    CAny cl(5);
    cl.nChangeType(TYPEANY_I4);
    EXPECT_EQ(cl.nVersEntier(), 5) << "the type it has keeps the value";
    // The null flag is part of the type word, so the type asked for next no longer counts as the
    // one already there.
    cl.FixeNul();
    cl.nChangeType(TYPEANY_I4);
    EXPECT_EQ(Lit<int>(cl), 0) << "a flagged value is made anew";
    EXPECT_FALSE(cl.bEstNul());
}

TEST(Valeurs, PasEtDepassements)
{
    // The type of Depart decides how many bytes are written and read back, so each call must pass
    // exactly the C++ type that matches nType. The unary plus makes an 8-bit number print as a
    // number instead of a character.
    const auto Verifie = [](int nType, auto Depart, bool bPlus, auto Arrivee, int nCode) {
        SCOPED_TRACE(testing::Message() << nType << " from " << +Depart);
        CAny cl = clAvec(nType, Depart);
        EXPECT_EQ(bPlus ? cl.Interne().nIncremente() : cl.Interne().nDecremente(), nCode);
        EXPECT_EQ(Lit<decltype(Depart)>(cl), static_cast<decltype(Depart)>(Arrivee));
    };
    // A byte that passes its end wraps and returns 1, in both directions: 255 goes to 0 and 0 to
    // 255.
    Verifie(TYPEANY_UI1, std::uint8_t{255}, true, 0, 1);
    Verifie(TYPEANY_UI1, std::uint8_t{0}, false, 255, 1);
    Verifie(TYPEANY_I1, std::int8_t{127}, true, -128, 1);
    Verifie(TYPEANY_I1, std::int8_t{5}, true, 6, 0);
    // Passing the middle of an unsigned 64-bit range is no overflow; only the step from UINT64_MAX
    // to 0 returns 1.
    Verifie(TYPEANY_UI8, std::uint64_t{INT64_MAX}, true, std::uint64_t{1} << 63, 0);
    Verifie(TYPEANY_UI8, UINT64_MAX, true, 0, 1);
    Verifie(TYPEANY_I8, INT64_MAX, true, INT64_MIN, 0);
    Verifie(TYPEANY_UIX, std::uintptr_t{0x7FFFFFFF}, true, 0x80000000, 1);
    // Neighbouring floats are about 2e31 apart here, so adding 1 changes nothing and isn't an
    // error.
    Verifie(TYPEANY_R4, 3.0e38F, true, 3.0e38F, 0);
    EXPECT_EQ(CAny(u"1").Interne().nIncremente(), ANY_INCOMPATIBLE);

    // Beyond the digits of a float, currency still counts exactly.
    stDecimal6 st;
    // Doubles of this size are 16 apart, so a step made through one would lose the 1 and the last
    // millionth.
    pTexteVersDecimal6(&st, u"123456789012345678.000001");
    CAny cl = clAvec(TYPEANY_CY, st);
    EXPECT_EQ(cl.Interne().nIncremente(), ANY_OK);
    EXPECT_EQ(sTexte(cl), u"123456789012345679.000001");
    // One less would be -604462909807314588, below the lowest amount, -604462909807314587.353088.
    pTexteVersDecimal6(&st, u"-604462909807314587");
    cl = clAvec(TYPEANY_CY, st);
    EXPECT_FALSE(cl.Interne().bEstPositif());
    EXPECT_EQ(cl.Interne().nDecremente(), ANY_DEPASSEMENT);
}

TEST(Valeurs, CopiesPartageesOuPropres)
{
    CAny clTexte(u"abc");
    CAny clCopie(clTexte);
    clTexte = u"autre";
    EXPECT_EQ(sTexte(clCopie), u"abc");

    CXYString s(u"partagé");
    CAny clPartage;
    clPartage.AffecteChaine(s);
    clCopie = clPartage;
    // The variable s, clPartage and clCopie hold one and the same text: copying adds a reference
    // instead of duplicating the characters.
    EXPECT_EQ(s.nGetReferences(), 3);

    CAny cl148 = clDeType(TYPEANY_DSTRW_148);
    // This type is given the address of the string object. A copy becomes an ordinary text of type
    // TYPEANY_DSTRW, and the null flag goes with it.
    cl148.Interne().FixeValeur(&s);
    cl148.FixeNul();
    clCopie = cl148;
    EXPECT_EQ(clCopie.wGetMotType(), TYPEANY_DSTRW | ANY_NUL);
    // Assigning a value to itself must not release the content before it is copied. The cast
    // selects the copying assignment.
    clCopie = static_cast<const CAny&>(clCopie);
    EXPECT_EQ(clCopie.wGetMotType(), TYPEANY_DSTRW | ANY_NUL);

    CAny clOctets, clAutres;
    clOctets.FixeBuffer("12345", 5);
    clAutres = clOctets;
    // Writing to one of two values that were copied from each other must leave the other alone.
    EXPECT_EQ(clAutres.Interne().nFixeDonnees("ab", 2), ANY_OK);
    EXPECT_EQ(sDonnees(clOctets), "12345");
    EXPECT_EQ(sDonnees(clAutres), "ab");
    // A negative size is refused before the old content is touched.
    EXPECT_EQ(clAutres.Interne().nFixeDonnees("ab", -1), ANY_TAILLE);
    EXPECT_EQ(sDonnees(clAutres), "ab");

    const auto clObjet = clCreeCompte<CObjetCompte>();
    {
        CAny clRef = clDeType(TYPEANY_OBJET_141);
        clRef.Interne().FixeValeur(static_cast<IInterfaceAddRefRelease*>(clObjet.pclGet()));
        const CAny clRef2(clRef);
        EXPECT_EQ(clRef2.nGetType(), 141);
        // The variable clObjet, clRef and clRef2 count for one each. Setting null releases at
        // once, and the end of the block releases the last of the two values.
        EXPECT_EQ(clObjet->nGetReferences(), 3);
        clRef.Interne().FixeValeur(nullptr);
        EXPECT_EQ(clObjet->nGetReferences(), 2);
    }
    EXPECT_EQ(clObjet->nGetReferences(), 1);

    CAny clDeplace(std::move(clOctets));
    EXPECT_EQ(sDonnees(clDeplace), "12345");
    // A moved value is left empty, so its content has a single owner.
    EXPECT_TRUE(clOctets.bEstVide());
}

TEST(Valeurs, TextesDatesEtIdentifiants)
{
    CAny cl(u"");
    const char16_t* psz = nullptr;
    EXPECT_EQ(cl.nGetChaineW(&psz), ANY_OK);
    // An empty text still gives a valid address, never null; building a string from null would not
    // be allowed.
    EXPECT_EQ(std::u16string(psz), u"");
    EXPECT_EQ(sDonnees(cl).size(), 2u);
    EXPECT_EQ(cl.Interne().nFixeDonneesOption(nullptr, 10, 1), ANY_OK);
    cl = u"source";
    cl.Interne().nGetChaineW(&psz);
    // The source lies inside the text being replaced, so the new text must be copied before the
    // old one is released. Three characters into "source" leaves "rce".
    cl.Interne().FixeValeur(psz + 3); // a part of its own text
    EXPECT_EQ(sTexte(cl), u"rce");
    cl.AffecteChaine(u"source");
    cl.nGetChaineW(&psz);
    // The same case with a text set through AffecteChaine and replaced by assignment.
    cl = psz + 3;
    EXPECT_EQ(sTexte(cl), u"rce");

    // From the other kind of text; the length counts characters.
    for (const int nType : {TYPEANY_PSTRW, TYPEANY_DSTRW, TYPEANY_PSTRA, TYPEANY_DSTRA}) {
        SCOPED_TRACE(nType);
        cl = clDeType(nType);
        cl.Interne().nFixeChaineASz("\xE9t\xE9");
        EXPECT_EQ(sTexte(cl), u"été");
        int nLongueur = 0;
        EXPECT_EQ(cl.Interne().nGetLongueur(&nLongueur), ANY_OK);
        EXPECT_EQ(nLongueur, 3);
        // A length of 1 takes one character, the euro sign, and not one byte of it.
        cl.Interne().nFixeChaineW(u"€ et plus", 1);
        EXPECT_EQ(sTexte(cl), u"€");
        cl.Interne().nFixeChaineAOption(CP_UTF8, "\xC3\xA9", 2);
        // Wide types decode the two UTF-8 bytes into one character. Narrow types keep the bytes as
        // they are, and reading them in code page 1252 gives two characters.
        EXPECT_EQ(sTexte(cl), nType == TYPEANY_PSTRW || nType == TYPEANY_DSTRW ? u"é" : u"Ã©");
    }

    cl = clDeType(TYPEANY_CARW);
    // There is room for one character only; the rest is dropped and the code 1 says so.
    EXPECT_EQ(cl.Interne().nFixeChaineASz("\xE9t"), 1);
    EXPECT_EQ(sTexte(cl), u"é");

    cl = clDeType(TYPEANY_DATEA);
    // A date takes eight digits and ignores the two that follow.
    cl.Interne().FixeValeur("2019120210");
    EXPECT_EQ(sTexte(cl), u"20191202");
    cl = clDeType(TYPEANY_TIMEW);
    cl.Interne().nFixeChaineASz("1305");
    EXPECT_EQ(sTexte(cl), u"1305");
    int nTaille = 0;
    cl.Interne().nGetTailleDonneesSansFin(&nTaille);
    // A time that is given four digits isn't filled up: four wide characters make 8 bytes.
    EXPECT_EQ(nTaille, 8);

    cl = clDeType(TYPEANY_UUID_128);
    cl.Interne().nFixeDonnees("0123456789ABCDEF", 16);
    // An identifier needs its 16 bytes. With 15 the old one stays whole instead of being partly
    // overwritten.
    cl.Interne().nFixeDonnees("XXXXXXXXXXXXXXX", 15);
    EXPECT_EQ(sDonnees(cl), "0123456789ABCDEF");

    cl = clDeType(TYPEANY_BOOL);
    const unsigned char cVrai = 1;
    // One byte is enough for a boolean that occupies four; the other three must not keep stray
    // bits, as the whole int is read next.
    cl.Interne().nFixeDonnees(&cVrai, 1);
    EXPECT_EQ(Lit<int>(cl), 1);
}

TEST(Valeurs, LecturesSansConversion)
{
    int n = 99;
    // The 32 bits are taken as they are, so 0xFFFFFFFF reads as -1.
    EXPECT_EQ(clAvec(TYPEANY_UIX, std::uintptr_t{0xFFFFFFFF}).nGetEntier(&n), ANY_OK);
    EXPECT_EQ(n, -1);
    EXPECT_EQ(clAvec(TYPEANY_I2, std::int16_t{-2}).nGetEntier(&n), ANY_OK);
    EXPECT_EQ(n, -2);
    // On refusal nGetEntier sets the result to 0, while nLitNumerique below leaves the 99 in
    // place. A caller can't treat the two alike.
    EXPECT_EQ(clAvec(TYPEANY_UI4, 7u).nGetEntier(&n), ANY_INCOMPATIBLE);
    EXPECT_EQ(n, 0);
    n = 99;
    EXPECT_EQ(CAny(u"7").nLitNumerique(&n), ANY_INCOMPATIBLE);
    EXPECT_EQ(n, 99);
    EXPECT_EQ(clAvec(TYPEANY_UI4, 7u).nLitNumerique(&n), ANY_OK);
    EXPECT_EQ(n, 7);

    CAny cl(4);
    cl.FixeNul();
    EXPECT_EQ(cl.nGetEntier(&n), ANY_INCOMPATIBLE);
    double d = 0;
    // A null value has its own code here, whereas nGetEntier reports it as incompatible.
    EXPECT_EQ(cl.nLitReel(&d), ANY_VALEURNULLE);
    EXPECT_EQ(CAny(4).nLitReel(&d), ANY_INCOMPATIBLE);
    // The nVers functions do convert, and spaces around the number don't matter. Failure gives -1,
    // which can't be told from a real -1.
    EXPECT_EQ(CAny(u" 42 ").nVersEntier(), 42);
    EXPECT_EQ(CAny(u"quatre").nVersEntier(), -1);
    EXPECT_EQ(CAny(u"4294967295").nVersEntierNonSigne(), 0xFFFFFFFF);
}

// ---------------------------------------------------------------------------------------------

TEST(Valeurs, Conversions)
{
    const auto clReel = [](double d) {
        CAny cl;
        cl.AffecteReel(d);
        return cl;
    };
    CAny clOctets;
    clOctets.FixeBuffer("12", 2);
    // Going to an integer cuts towards zero, so -12.75 gives -12. A number outside the target's
    // range is refused, not wrapped: 2147483648 is one too many for TYPEANY_I4 and 300 too many
    // for a byte. Text must be a number to its end, which "12 px" isn't. In the refused cases
    // pszTexte is the text of the unchanged source.
    const struct
    {
        CAny clSource;
        int nType;
        int nCode;
        const char16_t* pszTexte; // of the result
    } tab[] = {
        {CAny(-1234567), TYPEANY_DSTRW, 0, u"-1234567"},
        {clAvec(TYPEANY_UI8, UINT64_MAX), TYPEANY_PSTRW, 0, u"18446744073709551615"},
        {clReel(2.50), TYPEANY_DSTRW, 0, u"2.5"},
        {clReel(1e21), TYPEANY_DSTRA, 0, u"1000000000000000000000"},
        {clAvec(TYPEANY_R4, 0.1F), TYPEANY_R8, 0, u"0.1"},
        {clAvec(TYPEANY_BOOL, 1), TYPEANY_PSTRA, 0, u"1"},
        {CAny(u"-12.75"), TYPEANY_I4, 0, u"-12"},
        {CAny(u"-12.75"), TYPEANY_CY, 0, u"-12.75"},
        {CAny(u"1e3"), TYPEANY_R8, 0, u"1000"},
        {CAny(5), TYPEANY_BOOL, 0, u"1"},
        {clReel(-1.5), TYPEANY_UI4, ANY_INCOMPATIBLE, u"-1.5"},
        {clReel(2147483648.0), TYPEANY_I4, ANY_INCOMPATIBLE, u"2147483648"},
        {CAny(300), TYPEANY_UI1, ANY_INCOMPATIBLE, u"300"},
        {CAny(u"12 px"), TYPEANY_I4, ANY_INCOMPATIBLE, u"12 px"},
        {CAny(u""), TYPEANY_I4, ANY_INCOMPATIBLE, u""},
        {CAny(3), TYPEANY_POINT, ANY_INCOMPATIBLE, u"3"},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(testing::Message() << s8Bits(sTexte(st.clSource)) << " to " << st.nType);
        CAny cl(st.clSource);
        // The flag is there to show that it survives, whether the conversion succeeds or not.
        cl.FixeDrapeaux(ANY_MODIFIE);
        EXPECT_EQ(cl.nConvertit(st.nType), st.nCode);
        // After a failure the value still has the type of its source.
        EXPECT_EQ(cl.wGetMotType(), (st.nCode ? st.clSource.nGetType() : st.nType) | ANY_MODIFIE);
        EXPECT_EQ(sTexte(cl), st.pszTexte);
    }
    CXYString s(u"reste");
    // Bytes have no reading as text, and the string passed in keeps what it had.
    EXPECT_EQ(clOctets.nLitChaineW(&s), ANY_INCOMPATIBLE);
    EXPECT_EQ(s, u"reste");

    EXPECT_EQ(sTexte(clAvec(TYPEANY_DATETIME, UINT64_MAX)).size(), 17u) << "a damaged date has no more digits";

    const char16_t* psz = nullptr;
    CAny cl(12);
    // The caller gets an address, so the characters need a place to live: the number is replaced
    // by its text. The pointer is into cl.
    EXPECT_EQ(cl.nGetChaineW(&psz), ANY_OK);
    EXPECT_EQ(std::u16string(psz), u"12");
    EXPECT_EQ(cl.nGetType(), TYPEANY_DSTRW) << "the value became the text";
}

TEST(Valeurs, EgaliteEtDivision)
{
    CAny clPartage, clOctets1, clOctets2, clReel;
    clPartage.AffecteChaine(u"Été");
    clOctets1.FixeBuffer("ab", 2);
    clOctets2.FixeBuffer("ab", 2);
    clReel.AffecteReel(7.0);
    // Numbers compare by value across types, so -1 differs from UINT64_MAX although their 64 bits
    // are the same. Texts compare with their case, and a text equals a number if it can be read as
    // one. Bytes and text have no common ground.
    const struct
    {
        CAny clA, clB;
        int nCode, nEgal;
    } tab[] = {
        {CAny(7), clAvec(TYPEANY_UI1, std::uint8_t{7}), 0, 1},
        {CAny(7), clReel, 0, 1},
        {CAny(-1), clAvec(TYPEANY_UI8, UINT64_MAX), 0, 0},
        {CAny(u"7"), CAny(7), 0, 1},
        {CAny(u"Été"), clPartage, 0, 1},
        {CAny(u"été"), clPartage, 0, 0},
        {clOctets1, clOctets2, 0, 1},
        {clAvec(TYPEANY_POINT, POINT{1, 2}), clAvec(TYPEANY_POINT, POINT{1, 3}), 0, 0},
        {clOctets1, CAny(u"ab"), ANY_INCOMPATIBLE, -5},
        {CAny(u"sept"), CAny(7), ANY_INCOMPATIBLE, -5},
        {CAny(), CAny(), 0, 1},
    };
    for (std::size_t i = 0; i < std::size(tab); i++) {
        SCOPED_TRACE(i);
        // The value -5 is no answer the comparison gives, so finding it afterwards proves that an
        // error left the result alone.
        int nEgal = -5;
        EXPECT_EQ(nCompareAny(tab[i].clA, tab[i].clB, &nEgal), tab[i].nCode);
        EXPECT_EQ(nEgal, tab[i].nEgal);
        // An error counts as not equal here, so bEgal alone can't tell different values from ones
        // that don't compare.
        EXPECT_EQ(tab[i].clA.bEgal(tab[i].clB), nEgal == 1);
    }

    CAny clNul(7), clQuotient;
    clNul.FixeNul();
    int nEgal = -5;
    // A null value isn't even equal to itself: the comparison gives the code for null and no
    // answer.
    EXPECT_EQ(nCompareAny(clNul, clNul, &nEgal), ANY_VALEURNULLE);
    EXPECT_EQ(nEgal, -5);

    double d = 0;
    // Two integers give a real quotient, 1.5, not 1.
    EXPECT_EQ(nDiviseAny(CAny(150), CAny(100), &clQuotient), ANY_OK);
    EXPECT_EQ(clQuotient.nLitReel(&d), ANY_OK);
    EXPECT_EQ(d, 1.5);
    EXPECT_EQ(nDiviseAny(CAny(150), CAny(0), &clQuotient), ANY_INCOMPATIBLE);
    EXPECT_EQ(clQuotient.nLitReel(&d), ANY_OK) << "left as it was";
    // Dividing by null succeeds with a null quotient, while dividing by 0 is refused.
    EXPECT_EQ(nDiviseAny(CAny(150), clNul, &clQuotient), ANY_OK);
    EXPECT_TRUE(clQuotient.bEstNul());
}

TEST(Valeurs, InitialiseursDuModule)
{
    const HMODULE hModule = DeclareModuleLangage();
    // Of the number pairs tried, only 2 and 2 is accepted.
    EXPECT_FALSE(bInitKSConvFromVM(hModule, 1, 2));
    EXPECT_FALSE(bInitKSCalcFromVM(hModule, 2, 3));
    EXPECT_TRUE(bInitKSConvFromVM(hModule, 2, 2));
    const HMODULE hAutre = DeclareModule({u"essai_sans_operations.dll", {}, nullptr, nullptr, true});
    // The right numbers aren't enough: this module was declared without the operations.
    EXPECT_FALSE(bInitKSCalcFromVM(hAutre, 2, 2));
    // Installs the operations again before leaving, as other tests in the program convert and
    // compare values.
    InstalleOperationsValeurs();
}

// ---------------------------------------------------------------------------------------------

TEST(ValeursStockees, OctetPourOctet)
{
    CAny clNul(5);
    clNul.FixeNul();
    CAny clTexte, clOctets, clVide;
    clTexte.AffecteChaine(u"é!");
    clOctets.FixeBuffer("xyz", 3);
    CAny clTexteVide = clDeType(TYPEANY_DSTRW);
    CAny clDate = clDeType(TYPEANY_DATEW);
    clDate.Interne().FixeValeur(u"201912");
    using namespace std::string_literals;
    // The plain form is a 2-byte type word, a 4-byte length and the content; an empty value is the
    // type word alone. The tagged form starts with the bytes 01 80, then a 4-byte length of all
    // that follows, a 2-byte header size that counts itself, and the type word. For the null 5
    // that length is 8: four bytes of header and four of value. The plain date has its full 18
    // wide bytes, the tagged one eight narrow ones.
    const struct
    {
        const CAny& cl;
        std::string sSimple, sEtiquete;
    } tab[] = {
        {clVide, "\0\0"s, "\x01\x80\x04\0\0\0\x04\0\0\0"s},
        {clNul, "\x08\x01\x04\0\0\0\x05\0\0\0"s, "\x01\x80\x08\0\0\0\x04\0\x08\x01\x05\0\0\0"s},
        {clTexte, "\x10\0\x06\0\0\0\xE9\0!\0\0\0"s, "\x01\x80\x0A\0\0\0\x04\0\x10\0\xE9\0!\0\0\0"s},
        {clTexteVide, "\x10\0\x02\0\0\0\0\0"s, "\x01\x80\x06\0\0\0\x04\0\x10\0\0\0"s},
        {clOctets, "\x1C\0\x03\0\0\0xyz"s, "\x01\x80\x07\0\0\0\x04\0\x1C\0xyz"s},
        {clDate, "\x18\0\x12\0\0\0"s + "2\0000\0001\0009\0001\0002\0\0\0\0\0\0\0"s,
         "\x01\x80\x0C\0\0\0\x04\0\x18\0"s + "201912\0\0"s},
    };
    for (std::size_t i = 0; i < std::size(tab); i++) {
        SCOPED_TRACE(i);
        for (const bool bEtiquete : {false, true}) {
            CKXBuffer clBuffer;
            (bEtiquete ? EcritAnyEtiquete : EcritAny)(clBuffer, tab[i].cl);
            const auto& sAttendu = bEtiquete ? tab[i].sEtiquete : tab[i].sSimple;
            // The length is passed along because the bytes contain zeros, which would end a string
            // too early.
            EXPECT_EQ(std::string(reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle()),
                      sAttendu);
            clBuffer.Deplace(0);
            // Starts with another value, so that anything left over from it would show.
            CAny clLu(u"ancienne valeur");
            LitAnyEtiquete(clBuffer, clLu); // takes both forms
            EXPECT_EQ(clLu.wGetMotType(), tab[i].cl.wGetMotType());
            EXPECT_EQ(sDonnees(clLu), sDonnees(tab[i].cl));
            // The reader must stop exactly at the end, since values may follow one another in a
            // buffer.
            EXPECT_EQ(clBuffer.nGetReste(), 0u);
        }
    }
}

// Every type comes back from the plain form; the tagged one keeps numbers, texts, dates and bytes.
TEST(ValeursStockees, AllerEtRetour)
{
    for (int nType = 1; nType < 256; nType++) {
        CAny cl = clDeType(nType);
        // Type numbers that can't be made stay empty and are passed over.
        if (cl.bEstVide()) continue;
        SCOPED_TRACE(nType);
        // Gives the content something to lose. The code isn't checked: a type that refuses the
        // text keeps its first value, which serves as well.
        cl.Interne().nFixeChaineASz("123456789");
        CKXBuffer clBuffer;
        cl.EcritDansBuffer(clBuffer);
        // Both forms follow each other in one buffer, so the second reading also fails if the
        // first stops in the wrong place.
        EcritAnyEtiquete(clBuffer, cl);
        clBuffer.Deplace(0);
        CAny clSimple, clEtiquete;
        clSimple.nLitDepuisBuffer(clBuffer);
        LitAnyEtiquete(clBuffer, clEtiquete);
        EXPECT_EQ(clBuffer.nGetReste(), 0u);
        EXPECT_EQ(clEtiquete.nGetType(), cl.nGetType());
        if (nType == TYPEANY_UIX) continue; // 32 bits in files
        EXPECT_EQ(sDonnees(clSimple), sDonnees(cl));
        // Other types return from the tagged form with the right type but the content of a new
        // value.
        EXPECT_EQ(sDonnees(clEtiquete), sDonnees(nType <= TYPEANY_BIN || bTexteOuDate(nType) ? cl : clDeType(nType)));
    }
}

TEST(ValeursStockees, ReferencesEtVuesDeMemoire)
{
    const auto clObjet = clCreeCompte<CObjetCompte>();
    CAny cl = clDeType(TYPEANY_OBJET);
    cl.Interne().FixeValeur(static_cast<IInterfaceAddRefRelease*>(clObjet.pclGet()));
    CKXBuffer clBuffer;
    EcritAny(clBuffer, cl);
    // Two bytes of type and four of length: the address itself isn't written.
    EXPECT_EQ(clBuffer.nGetTailleActuelle(), 6u);

    // A file that claims to hold an address gives none.
    const char szAdresse[] = "12345678";
    AffecteAnyDepuisDonnees(szAdresse, 8, TYPEANY_OBJET, cl);
    EXPECT_EQ(Lit<void*>(cl), nullptr);

    std::string sMemoire = "octets";
    AffecteAnyDepuisDonnees(sMemoire.data(), 6, TYPEANY_BUFFER, cl);
    // The new text has the same length, so a value that merely pointed at this memory would now
    // read "change". The copy also explains why the type has become TYPEANY_BIN.
    sMemoire = "change";
    EXPECT_EQ(cl.nGetType(), TYPEANY_BIN);
    EXPECT_EQ(sDonnees(cl), "octets");
}

TEST(ValeursStockees, ContenuAbime)
{
    using namespace std::string_literals;
    // Returns the position reached, which tells how much was consumed. Inside this test it hides
    // the function template of the same name.
    const auto Lit = [](const std::string& s, CAny& cl) {
        CKXBuffer clBuffer;
        clBuffer.Remplace(s.data(), static_cast<DWORD>(s.size()));
        LitAnyEtiquete(clBuffer, cl);
        return clBuffer.nGetPosition();
    };
    CAny cl;
    // In turn: nothing at all, half a type word, a cut length, a record of 8 bytes with only 3
    // present, a record of 2 bytes that can't hold its header of 4, and a length far beyond the
    // data.
    for (const std::string& s : {""s, "\x08"s, "\x08\0\x04\0"s, "\x01\x80\x08\0\0\0\x04\0\x08"s,
                                 "\x01\x80\x02\0\0\0\x04\0\x08\0"s, "\x01\x80\xFF\xFF\xFF\xFF\x04\0\x1C\0"s})
        EXPECT_THROW(Lit(s, cl), CErreurLectureBuffer) << s.size();

    // A newer writer's longer record is skipped to its end; a short value is completed.
    EXPECT_EQ(Lit("\x01\x80\x0C\0\0\0\x06\0\x08\0??\x07\0\0\0..suite"s, cl), 18u);
    EXPECT_EQ(cl.nVersEntier(), 7);
    // The length claims 0x7FFFFFFF bytes but one is left. That one is taken and the other three
    // become zero, giving 7 at position 2 + 4 + 1.
    EXPECT_EQ(Lit("\x08\0\xFF\xFF\xFF\x7F\x07"s, cl), 7u);
    EXPECT_EQ(cl.nVersEntier(), 7);
    // The header claims more than the record's 5 bytes, so nothing remains for the content.
    // Reading still ends at the record's end, 6 + 5.
    EXPECT_EQ(Lit("\x01\x80\x05\0\0\0\xFF\xFF\x10\0x"s, cl), 11u);
    EXPECT_EQ(sTexte(cl), u"");
}

// ---------------------------------------------------------------------------------------------

TEST(Valeurs, MemoImage)
{
    CXYBuffer clImage1, clImage2;
    clImage1.nAffecte("un", 2);
    clImage2.nAffecte("deux", 4);
    auto* pclMemo = new CKSMemoImage;
    EXPECT_EQ(pclMemo->tabGetPaire(), (std::array{-1, -1}));
    EXPECT_FALSE(pclMemo->bImageDonnee());
    CAny cl;
    // The value takes over the first reference, so the memo needs no delete here.
    cl.AffecteMemoImage(pclMemo);
    {
        const CAny clCopie(cl);
        EXPECT_EQ(pclMemo->nGetReferences(), 2);
    }
    pclMemo->FixeImage(clImage1);
    // Replacing the image releases the first one, as the counts below show.
    pclMemo->FixeImage(clImage2);
    pclMemo->FixeTexte5(u"texte");
    pclMemo->FixeTexte5(nullptr);
    EXPECT_TRUE(pclMemo->bImageDonnee());
    EXPECT_TRUE(pclMemo->sGetTexte(5).bEstVide());
    EXPECT_EQ(clImage1.nGetReferences(), 1);
    EXPECT_EQ(clImage2.nGetReferences(), 2);
    // This destroys the memo, which in turn releases its image; pclMemo must not be used after
    // this.
    cl.Vide();
    EXPECT_EQ(clImage2.nGetReferences(), 1) << "the memo went with its last reference";
}
