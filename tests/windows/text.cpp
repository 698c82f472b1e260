/*
 * Checks text handling: formatting, message templates, reading numbers, comparing by language and
 * converting between code pages. Most tests run tables or single calls against fixed results, with
 * wide text turned into UTF-8 by s8 first. The number test switches the process's numeric locale
 * for a while and must set it back.
 */
#include "platform/windows/text.h"
#include "platform/windows/kernel.h"

#include <clocale>
#include <gtest/gtest.h>

namespace {
// Wide results are compared as UTF-8, which a failed test can show.
std::string s8(std::u16string_view s) { return s8Bits(s); }

enum class eCOULEUR
{
    Rouge = 7
};
} // namespace

TEST(Texte, FormatsArgumentsByTheirKind)
{
    const std::u16string sTexte = u"é";
    // Arguments are fitted to the conversion: -1 as %u gives 4294967295, and 2^32 + 3 as %d keeps
    // its low 32 bits, 3. In a wide format %s takes wide text and %S 8-bit text; in the 8-bit
    // format further down it is the other way round.
    const std::pair<std::u16string, const char*> tabCas[] = {
        {sFormate(u"%d|%u|%x|%X|%lx", -5, -1, 255, 255, 0x1234u), "-5|4294967295|ff|FF|1234"},
        {sFormate(u"%I64d|%I64u|%d", -(1LL << 40), 1ULL << 40, (1LL << 32) + 3), "-1099511627776|1099511627776|3"},
        {sFormate(u"%5d|%-5d|%05d|%+d|%.3d|%#x", 42, 42, -42, 42, 7, 31), "   42|42   |-0042|+42|007|0x1f"},
        {sFormate(u"%s|%S|%5s|%-4s|%.2s|%.*s", sTexte, "x", u"ab", u"ab", u"abcd", 3, u"abcd"),
         "é|x|   ab|ab  |ab|abc"},
        {sFormate(u"%f|%.2f|%8.1f|%g|%e", 1.5, 2.345, -1.25, 0.0001, 12345.0),
         "1.500000|2.35|    -1.2|0.0001|1.234500e+04"},
        {sFormate(u"%c%c|%%|%d", u'é', 'a', eCOULEUR::Rouge), "éa|%|7"},
        {sFormate(u"%s", static_cast<const char16_t*>(nullptr)), "(null)"},
        {sFormate(u"%d %s %d", u"texte", 3), "? ? ?"}, // neither a wrong nor a missing argument is read
        {sFormate(u"fin %"), "fin "},
    };
    for (const auto& [s, pszAttendu] : tabCas) EXPECT_EQ(s8(s), pszAttendu);
    EXPECT_EQ(sFormate("%s %S", "é", u"\u20AC"),
              std::string("é ") + '\x80'); // 8-bit text is of code page 1252

    const void* p = tabCas;
    const void* pLu = nullptr;
    EXPECT_EQ(swscanf(sFormate(u"%p", p).c_str(), u"%p", &pLu), 1);
    EXPECT_EQ(pLu, p);
    int a = 0, b = 0, c = 9;
    // The third number fails at "x", so two are counted and c keeps its 9.
    EXPECT_EQ(swscanf(u"12; -3;x", u"%d;%d;%d", &a, &b, &c), 2);
    EXPECT_EQ(a, 12);
    EXPECT_EQ(b, -3);
    EXPECT_EQ(c, 9);

    char16_t sz[4];
    // Too small a buffer gives -1, but what fits is there with its terminator: three digits in
    // four places.
    EXPECT_EQ(swprintf(sz, 4, u"%d", 12345), -1);
    EXPECT_EQ(s8(sz), "123");
}

TEST(Texte, FormatsMessagesWithNumberedInserts)
{
    // Every template gets the same three arguments: "nom", 12 and -1. An insert without a format
    // prints as text, one without an argument gives "?", each kind of line break becomes \r\n, and
    // %0 ends the text.
    const struct
    {
        const char16_t* pszModele;
        const char* pszAttendu;
    } tabCas[] = {
        {u"<%1!s!> à %2!d!", "<nom> à 12"},
        {u"%2!04d! %1 %1", "0012 nom nom"},
        {u"100 %% %", "100 % %"},
        {u"a\nb\r\nc%n", "a\r\nb\r\nc\r\n"},
        {u"%3!u! %1!.2s! %4", "4294967295 no ?"},
        {u"%1!*.*s!", "?"},
        {u"stop%0 rien", "stop"},
        {u"", ""},
    };
    for (const auto& st : tabCas) {
        std::u16string s;
        EXPECT_TRUE(bFormateMessage(s, st.pszModele, Arguments(u"nom", 12, -1)));
        EXPECT_EQ(s8(s), st.pszAttendu);
    }
    std::u16string s = u"reste";
    // The format lacks its closing "!", so the call fails and leaves s untouched.
    EXPECT_FALSE(bFormateMessage(s, u"%1!d", Arguments(1)));
    EXPECT_EQ(s8(s), "reste");

    char16_t* psz = nullptr;
    const DWORD nOptions = FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_STRING;
    // With ALLOCATE_BUFFER the function stores the address of a new buffer in psz, which the
    // caller frees with LocalFree. The length returned, 3, leaves out the terminator.
    EXPECT_EQ(FormatMessageW(nOptions, u"%1!d! %2", 0, 0, reinterpret_cast<char16_t*>(&psz), 0, Arguments(5, u"x")),
              3u);
    EXPECT_EQ(s8(psz), "5 x");
    EXPECT_EQ(LocalFree(psz), nullptr);
    EXPECT_EQ(FormatMessageW(nOptions, u"%1!d", 0, 0, reinterpret_cast<char16_t*>(&psz), 0), 0u);
    EXPECT_FALSE(sTexteErreurSysteme(ERROR_ACCESS_DENIED).empty());
}

TEST(Texte, ReadsNumbersWhateverTheLocale)
{
    EXPECT_EQ(_wtoi(u"  -12abc"), -12);
    // Too large a number stops at the highest int instead of wrapping.
    EXPECT_EQ(_wtoi(u"99999999999"), 0x7FFFFFFF);
    EXPECT_EQ(_wtoi(u"x"), 0);
    EXPECT_EQ(_wtoi64(u"-9223372036854775808"), INT64_MIN);
    char16_t* pFin = nullptr;
    const char16_t* psz = u"0x1Fz";
    // Base 0 takes the base from the prefix; reading stops at "z", four characters in.
    EXPECT_EQ(wcstol(psz, &pFin, 0), 31);
    EXPECT_EQ(pFin, psz + 4);
    EXPECT_EQ(wcstoul(u"FFFFFFFF", nullptr, 16), 0xFFFFFFFF);

    // Copied, since a later setlocale may overwrite the string returned.
    const std::string sAvant = setlocale(LC_NUMERIC, nullptr);
    // French writes a decimal comma; where that locale isn't installed, the environment's is used.
    if (!setlocale(LC_NUMERIC, "fr_FR.UTF-8")) setlocale(LC_NUMERIC, "");
    psz = u" +2.5e1,";
    EXPECT_EQ(wcstod(psz, &pFin), 25.0);
    // The blank, the sign and the exponent are all read, seven characters, and the comma is left.
    EXPECT_EQ(pFin, psz + 7);
    EXPECT_EQ(s8(sFormate(u"%.1f", 2.5)), "2.5");
    setlocale(LC_NUMERIC, sAvant.c_str());
    psz = u"abc";
    EXPECT_EQ(wcstod(psz, &pFin), 0.0);
    EXPECT_EQ(pFin, psz);

    int nPoint = 0, nSigne = 0;
    // The digits come without a point, and nPoint tells where it goes: 12|50.
    EXPECT_EQ(_fcvt(-12.5, 2, &nPoint, &nSigne), "1250");
    EXPECT_EQ(nPoint, 2);
    EXPECT_EQ(nSigne, 1);
    // 0.050 loses its leading zero, so "50" starts one place behind the point, which gives -1.
    EXPECT_EQ(_fcvt(0.05, 3, &nPoint, &nSigne), "50");
    EXPECT_EQ(nPoint, -1);
}

TEST(Texte, ComparesByLanguage)
{
    const struct
    {
        const char16_t *pszA, *pszB;
        // 1 is less, 2 equal and 3 greater. The index is the option value itself: bit 1 ignores
        // case, bit 2 accents.
        int tabResultats[4]; // exact, without case, without accents, without either
    } tabCas[] = {
        {u"été", u"ÉTÉ", {1, 2, 1, 2}}, {u"été", u"ete", {3, 3, 2, 2}}, {u"Été", u"ete", {3, 3, 3, 2}},
        {u"a", u"b", {1, 1, 1, 1}},     {u"", u"", {2, 2, 2, 2}},       {u"cote", u"côté", {1, 1, 2, 2}},
    };
    for (const auto& st : tabCas)
        for (DWORD nOptions = 0; nOptions < 4; nOptions++)
            EXPECT_EQ(CompareStringW(LOCALE_USER_DEFAULT, nOptions, st.pszA, -1, st.pszB, -1),
                      st.tabResultats[nOptions])
                << s8(st.pszA) << " " << s8(st.pszB) << " " << nOptions;
    // Option 4 is added here, which skips the hyphen and the blank.
    EXPECT_EQ(CompareStringW(1036, 7, u"a-b c", -1, u"ABC", -1), CSTR_EQUAL);
    EXPECT_EQ(CompareStringW(1033, 0, u"abc", 2, u"abd", 2), CSTR_EQUAL);
    // 0 is none of the three results but means failure.
    EXPECT_EQ(CompareStringW(1036, 0, nullptr, -1, u"", -1), 0);

    char16_t sz[] = u"Éa\u0153 ß";
    // ß has no single capital letter, and the change is made in place, so it stays.
    EXPECT_EQ(s8(CharUpperW(sz)), "ÉA\u0152 ß");
    EXPECT_EQ(s8(CharLowerW(sz)), "éa\u0153 ß");
    char16_t szDest[8];
    // With length -1 the terminator is converted and counted too: three letters make 4.
    EXPECT_EQ(LCMapStringW(1036, NORM_IGNORENONSPACE | LCMAP_UPPERCASE, u"été", -1, szDest, 8), 4);
    EXPECT_EQ(s8(szDest), "ETE");
    EXPECT_EQ(LCMapStringW(1036, LCMAP_UPPERCASE, u"été", -1, szDest, 2), 0);
    EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
    EXPECT_EQ(_wcsicmp(u"ÉTÉ", u"été"), 0);
    EXPECT_LT(_wcsnicmp(u"abc", u"ABD", 3), 0);
}

TEST(Texte, ConvertsCodePages)
{
    std::string sTous;
    for (int i = 0; i < 256; i++) sTous += static_cast<char>(i);
    // Bytes without a character in 1252, such as 0x81, must survive the round trip too; they map
    // to the code point of the same value.
    EXPECT_EQ(s8Bits(sLarge(sTous, 1252), 1252), sTous);
    EXPECT_EQ(sLarge("\x80\x81\x85\x99", 1252), u"\u20AC\u0081\u2026\u2122");
    // The last character takes two UTF-16 units but gives a single "?".
    EXPECT_EQ(s8Bits(u"a\u0416\U0001F600b", 1252), "a??b");
    EXPECT_EQ(s8(u"é\u20AC\U0001F600"), "é\u20AC\U0001F600");
    // A wrong byte and a sequence cut short give one replacement character each.
    EXPECT_EQ(sLarge("a\xFF\xC3"), u"a\uFFFD\uFFFD");
    EXPECT_EQ(s8Bits(u"\u0416x\u20AC", 1251), "\xC6x\x88");
    EXPECT_EQ(sLarge("\x82\xA0", 932), u"\u3042");
    EXPECT_EQ(sLarge("A", 42), u"\uF041");

    // Size 0 only measures: one unit for the letter and one for the terminator.
    EXPECT_EQ(MultiByteToWideChar(CP_UTF8, 0, "é", -1, nullptr, 0), 2);
    char16_t sz[2];
    EXPECT_EQ(MultiByteToWideChar(CP_UTF8, 0, "abc", -1, sz, 2), 0);
    EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
    EXPECT_EQ(MultiByteToWideChar(99999, 0, "abc", -1, sz, 2), 0);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
    BOOL bDefaut = FALSE;
    char c = 0;
    // The letter isn't in 1252, so the given "_" takes its place and the flag is set. With length
    // 1 no terminator is written, so one char is enough.
    EXPECT_EQ(WideCharToMultiByte(1252, 0, u"\u0416", 1, &c, 1, "_", &bDefaut), 1);
    EXPECT_EQ(c, '_');
    EXPECT_TRUE(bDefaut);
}
