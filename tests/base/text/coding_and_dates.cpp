#include "base/text/date_time_records.h"
#include "base/text/rich_text.h"
#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"

#include <cstring>
#include <gtest/gtest.h>
#include <numeric>

namespace {
std::string sEncode(const std::string& s)
{
    char* psz = nullptr;
    int n = 0;
    EncodeBase64(s.data(), static_cast<int>(s.size()), psz, n);
    std::string sTexte(psz, n);
    LibereMemoire(psz);
    return sTexte;
}

std::string sDecode(const std::string& s)
{
    unsigned char* p = nullptr;
    int n = 0;
    DecodeBase64(s.data(), static_cast<int>(s.size()), p, n);
    std::string sOctets(p, p + n);
    LibereMemoire(p);
    return sOctets;
}

TEST(Hexadecimal, RefusesWhatIsNone)
{
    std::vector<BYTE> tab;
    EXPECT_TRUE(bLitOctetsHexa(u"00fFA1", tab));
    EXPECT_EQ(sOctetsEnHexa(std::as_bytes(std::span(tab))), u"00FFA1");
    for (const char16_t* psz : {u"0", u"0g", u"-1", u"00 "}) EXPECT_FALSE(bLitOctetsHexa(psz, tab)) << s8Bits(psz);
}

TEST(RichText, KeepsWhatItWouldTakeForItsOwn)
{
    EXPECT_EQ(sEchappeRTF(u"{a}\\b\r\n\u00E9\u20AC\uFB01", u"\\par "), u"\\{a\\}\\\\b\\par \\u233?\\u8364?\\u-1279?");
}

TEST(Base64, RoundTripsWithItsLineEnds)
{
    const std::string sLigne(54, 'x');
    EXPECT_EQ(sEncode(sLigne).size(), 74u);
    EXPECT_TRUE(sEncode(sLigne).ends_with("\r\n"));
    EXPECT_TRUE(sEncode(sLigne + "A").ends_with("\r\nQQ=="));
    std::string sTout(256, 0);
    std::iota(sTout.begin(), sTout.end(), 0);
    for (std::size_t n = 0; n < sTout.size(); n += 5)
        EXPECT_EQ(sDecode(sEncode(sTout.substr(0, n))), sTout.substr(0, n));

    EXPECT_EQ(sDecode("QUJD\r\nREVG"), "ABCDEF");
    EXPECT_EQ(sDecode("QQ=="), "A");
    // Nonsense gives nonsense, inside the room for it.
    EXPECT_LE(sDecode("A\rA\rA\rA\rA\r").size(), 9u);
    EXPECT_LE(sDecode("====\xFF").size(), 6u);

    CXYBuffer cl;
    cl.nAffecte(sLigne.data(), 54);
    EncodeBase64DansTampon(cl);
    EXPECT_EQ(cl.nGetLongueur(), 73);
    EXPECT_EQ(sDecode(reinterpret_cast<const char*>(cl.pGetDonnees())), sLigne);
}

TEST(UTF8, CodesAndUnits)
{
    char sz[5];
    for (const auto& [dwCode, pszAttendu] : std::initializer_list<std::pair<std::uint32_t, const char*>>{
             {0x41, "A"}, {0xE9, "\xC3\xA9"}, {0x20AC, "\xE2\x82\xAC"}, {0x1F600, "\xF0\x9F\x98\x80"}, {0x110000, "?"}})
    {
        EXPECT_EQ(nCodeVersUTF8(dwCode, sz), static_cast<int>(std::strlen(pszAttendu)));
        EXPECT_STREQ(sz, pszAttendu);
        const char* psz = sz;
        EXPECT_EQ(nLitCodeUTF8(psz), dwCode > 0x10FFFF ? '?' : dwCode);
        EXPECT_EQ(psz, sz + std::strlen(sz));
    }
    const char* const pszEmoji = "\xF0\x9F\x98\x80";
    char16_t tab[3] = {};
    EXPECT_EQ(nUTF8VersUTF16(tab, 1, pszEmoji, 4), 0);
    EXPECT_EQ(nUTF8VersUTF16(tab, 3, pszEmoji, -1), 3);
    EXPECT_EQ(std::u16string(tab), u"\U0001F600");
    EXPECT_EQ(nTailleUTF16DepuisUTF8(pszEmoji, 4), 2);
    const std::vector<char> tabCoupe(pszEmoji, pszEmoji + 2); // ends inside a sequence
    EXPECT_EQ(nUTF8VersUTF16(tab, 3, tabCoupe.data(), 2), 1);

    char16_t* psz = pConvertitEnUnicode("\x80", -1, 1252);
    EXPECT_EQ(std::u16string(psz), u"€");
    LibereMemoire(psz);
}

TEST(Numbers, AsText)
{
    char sz[TAILLE_TEXTE_ENTIER];
    EntierVersTexteA(sz, 16, 255);
    EXPECT_STREQ(sz, "ff");
    EntierVersTexteA(sz, 2, ~0ull);
    EXPECT_EQ(std::strlen(sz), 64u);
    EntierSigneVersTexteA(sz, INT64_MIN);
    EXPECT_STREQ(sz, "-9223372036854775808");
    char16_t szLarge[TAILLE_TEXTE_ENTIER];
    EntierVersTexteW(szLarge, 255);
    EXPECT_EQ(std::u16string(szLarge), u"255");

    const std::pair<const char*, double> tabReels[] = {
        {"1.5d3", 1500},
        {"  -2.5D-1x", -0.25},
        {"+7", 7},
        {"0x10", 0},
        {"d3", 0},
        {"", 0},
        {"-", 0},
        {".5", .5},
        {"0000000000000000000000000000001.5d1", 15},
    };
    for (const auto& [psz, r] : tabReels) EXPECT_DOUBLE_EQ(rTexteVersReelA(psz), r) << psz;
    const char16_t* const pszTexte = u" 1.5d3 mm";
    const char16_t* pszFin = nullptr;
    EXPECT_DOUBLE_EQ(rTexteVersReelW(pszTexte, &pszFin), 1500);
    EXPECT_EQ(pszFin - pszTexte, 6);
    rTexteVersReelW(u"x", nullptr);

    EXPECT_EQ(nCompareVersionObjet(u"14.00Aa"), 0);
    EXPECT_EQ(nCompareVersionObjet(u"9.00"), -1);
    char16_t szCourt[4];
    EXPECT_EQ(nFormateW(szCourt, 4, u"%d", 123456), -1);
}

// ---- Dates -----------------------------------------------------------------------------------

std::string sTexte(const stDateHeure& st)
{
    char sz[18];
    st.DateEnTexte(sz);
    return sz;
}

stDateHeure stLit(const char* psz)
{
    stDateHeure st;
    st.LitDateHeureTexte(psz);
    return st;
}

TEST(Dates, DayNumbers)
{
    int n = 0;
    EXPECT_EQ(stLit("18000101").nGetNumeroJour(n), 0);
    EXPECT_EQ(n, 1);
    EXPECT_EQ(stLit("18000101").nJourSemaine(), 3);
    EXPECT_EQ(stLit("19700101").nGetMillisecondesUnix(), 0);
    EXPECT_EQ(stLit("20010229").nGetNumeroJour(n), DATE_INVALIDE);

    // Every day of the calendar, there and back.
    stDateHeure st = stLit("00010101"), stRetour;
    ASSERT_EQ(st.nGetNumeroJour(n), 0);
    for (int i = n; i <= 2'994'988; i += 13) {
        ASSERT_TRUE(st.bNumeroJourEnDate(i));
        int nRetour = 0;
        ASSERT_EQ(st.nGetNumeroJour(nRetour), 0);
        ASSERT_EQ(nRetour, i) << sTexte(st);
    }
    EXPECT_TRUE(st.bNumeroJourEnDate(2'994'988));
    EXPECT_EQ(sTexte(st), "99991231000000000");
    EXPECT_FALSE(st.bNumeroJourEnDate(2'994'989));
    EXPECT_FALSE(st.bNumeroJourEnDate(n - 1));
    EXPECT_EQ(sTexte(st), "99991231000000000");
}

TEST(Dates, Arithmetic)
{
    struct stCAS
    {
        const char* pszAvant;
        std::int64_t nDelta;
        const char* pszApres;
    };
    const stCAS tabCas[] = {
        {"20000228", MILLISECONDES_PAR_JOUR, "20000229000000000"},
        {"19000228", MILLISECONDES_PAR_JOUR, "19000301000000000"},
        {"20200101", -1, "20191231235959999"},
        {"20191231235959999", 1, "20200101000000000"},
        {"20200101", -366LL * MILLISECONDES_PAR_JOUR - 1, "20181230235959999"},
        {"00000000", 5LL * MILLISECONDES_PAR_JOUR, "00000000000000000"},
    };
    for (const stCAS& st : tabCas) {
        stDateHeure stDate = stLit(st.pszAvant);
        EXPECT_TRUE(stDate.bAjouteMillisecondes(st.nDelta));
        EXPECT_EQ(sTexte(stDate), st.pszApres);
    }
    stDateHeure stFin = stLit("99991231120000");
    EXPECT_FALSE(stFin.bAjouteMillisecondes(MILLISECONDES_PAR_JOUR - 1));
    EXPECT_FALSE(stFin.bAjouteMillisecondes(INT64_MAX));
    EXPECT_EQ(sTexte(stFin), "99991231120000000");

    stDateHeure stMois = stLit("20010131101112013");
    EXPECT_TRUE(stMois.FixeMois(2));
    EXPECT_TRUE(stMois.FixeMinute(59));
    EXPECT_FALSE(stMois.FixeHeure(24));
    EXPECT_FALSE(stMois.bFixeHeureComplete(1, 60, 0, 0));
    EXPECT_EQ(sTexte(stMois), "20010228105912013");
    EXPECT_FALSE(stMois.FixeDepuisSystemTime({2020, 13, 0, 1, 0, 0, 0, 0}));
    EXPECT_EQ(stMois.nAnnee, 2001);
}

TEST(Dates, Texts)
{
    const std::pair<const char*, const char*> tabLus[] = {
        {"2019-12-02T10:20:30.5Z", "20191202102030500"},
        {"2019-12-02T10:20:30.1234", "20191202102030000"},
        {"2019-12-02T10:20:30+01:00", "20191202102030000"},
        {"2019-12-02", "20191202000000000"},
        {"2019-12-02 10h20", "20191202000000000"},
        {"20191202102030", "20191202102030000"},
        {"2019120210203012", "20191202102030120"},
        {"2019", "20190000000000000"},
        {"", "00000000000000000"},
    };
    for (const auto& [psz, pszAttendu] : tabLus) EXPECT_EQ(sTexte(stLit(psz)), pszAttendu) << psz;

    CXYString cl;
    DureeEnTexte(cl, -90'061'001);
    EXPECT_EQ(cl, u"-1010101001");
    char16_t sz[24];
    DureeEnTexte(sz, INT64_MIN);
    EXPECT_LT(wcslen(sz), 24u);
    HeureEnTexteCourt(sz, 9, 5, 7, 4, 6);
    EXPECT_EQ(std::u16string(sz), u"090507");
    stLit("20191202").DateEnTexteCourt(sz, 4);
    EXPECT_EQ(std::u16string(sz), u"2019");
}
} // namespace

TEST(Dates, TimeFromDigits)
{
    constexpr struct
    {
        const char16_t* pszHeure;
        int nMillisecondes; // -1: refused
    } CAS[] = {{u"090000000", 32'400'000},
               {u"0930", 34'200'000},
               {u"", 0},
               {u"1234567", 45'296'700},
               {u"123456x89", 45'296'000},
               {u"9", -1},
               {u"12345", -1},
               {u"12x456", -1},
               {u"240000", -1},
               {u"126000", -1},
               {u"1200609", -1},
               {u"2359599991", 86'399'999}};
    for (const auto& st : CAS) {
        stDateHeure stValeur{.nJour = 3, .nMillisecondes = 7};
        EXPECT_EQ(stValeur.bLitHeure(st.pszHeure), st.nMillisecondes >= 0) << s8Bits(st.pszHeure);
        EXPECT_EQ(stValeur.nMillisecondes, st.nMillisecondes < 0 ? 7u : st.nMillisecondes) << s8Bits(st.pszHeure);
        EXPECT_EQ(stValeur.nJour, 3);
    }
}
