/*
 * Compares, maps and converts UTF-16 text behind Win32 signatures, with ICU and iconv doing the
 * work. A comparison takes a collator from a cache for the thread, then from a shared one under a
 * lock. A mapping works on a private copy, first removing characters and then changing case.
 * Conversions meet in bConvertitVersLarge and bConvertitVers8Bits, which choose a route by code
 * page, so the Win32 functions and the two string helpers give the same characters. The Win32
 * functions answer 0 and set the last error when they fail.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <iconv.h>
#include <map>
#include <mutex>
#include <unicode/uchar.h>
#include <unicode/ucol.h>
#include <unicode/uloc.h>
#include <unicode/unorm2.h>
#include <unicode/ustring.h>

constexpr DWORD ERROR_NO_UNICODE_TRANSLATION = 1113;
// 0x040C: primary language 0x0C, French, with sublanguage 1, France.
constexpr LANGID LANGUE_FRANCAIS = 1036;

WORD GetUserDefaultLangID() { return LANGUE_FRANCAIS; }

// ---- Comparison -----------------------------------------------------------------------------------------------------

namespace {
const UCollator* pOuvreCollateur(LCID nLocale, DWORD nOptions)
{
    // The two default identifiers name a setting and not a language, so they are replaced before
    // ICU is asked for a locale name.
    if (nLocale == 0 || nLocale == LOCALE_USER_DEFAULT || nLocale == LOCALE_SYSTEM_DEFAULT) nLocale = LANGUE_FRANCAIS;
    char szLocale[ULOC_FULLNAME_CAPACITY] = "";
    UErrorCode eErreur = U_ZERO_ERROR;
    uloc_getLocaleForLCID(nLocale, szLocale, sizeof szLocale, &eErreur);
    // ICU functions return at once when they are entered with a failure code. Without this reset,
    // a language number that ICU doesn't know would also stop ucol_open.
    eErreur = U_ZERO_ERROR;
    UCollator* p = ucol_open(szLocale, &eErreur);
    if (U_FAILURE(eErreur)) return nullptr;

    const bool bSansAccent = nOptions & NORM_IGNORENONSPACE, bSansCasse = nOptions & NORM_IGNORECASE;
    // Primary strength compares base letters, secondary adds accents, tertiary adds case. With
    // NORM_IGNORECASE alone, "é" equals "É" but not "e".
    ucol_setStrength(p, bSansAccent ? UCOL_PRIMARY : bSansCasse ? UCOL_SECONDARY : UCOL_TERTIARY);
    // Primary strength drops case along with accents. The case level brings case back alone: "e"
    // equals "é" and still differs from "E".
    if (bSansAccent && !bSansCasse) ucol_setAttribute(p, UCOL_CASE_LEVEL, UCOL_ON, &eErreur);
    // Shifted characters, spaces and punctuation, weigh nothing at these strengths, so "co-op"
    // equals "coop".
    if (nOptions & NORM_IGNORESYMBOLS) ucol_setAttribute(p, UCOL_ALTERNATE_HANDLING, UCOL_SHIFTED, &eErreur);
    return p;
}

// One collator for each language and set of options. They live as long as the program, since anything may still
// compare while it ends.
const UCollator* pCollateur(LCID nLocale, DWORD nOptions)
{
    // The three flags are 1, 2 and 4, so what remains is 0 to 7 and fits the array of eight below.
    // Any other bit would index past its end.
    nOptions &= NORM_IGNORECASE | NORM_IGNORENONSPACE | NORM_IGNORESYMBOLS;
    // The thread's own array serves repeated comparisons without taking the lock. It holds one
    // language at a time.
    thread_local LCID s_nLocale = 0;
    thread_local std::array<const UCollator*, 8> s_tabRecents{};
    // Entries are indexed by options alone, so a change of language must empty them; otherwise the
    // previous language's collator would be returned.
    if (s_nLocale != nLocale) {
        s_tabRecents = {};
        s_nLocale = nLocale;
    }
    if (const UCollator* p = s_tabRecents[nOptions]) return p;

    static std::mutex s_clVerrou;
    static auto& s_tab = *new std::map<std::pair<LCID, DWORD>, const UCollator*>;
    const std::lock_guard clGarde(s_clVerrou);
    // The lock is held while a collator is opened, so two threads can't open the same one twice. A
    // failed opening leaves null in the map, and the next call tries again.
    const UCollator*& p = s_tab[{nLocale, nOptions}];
    if (!p) p = pOuvreCollateur(nLocale, nOptions);
    return s_tabRecents[nOptions] = p;
}
} // namespace

int CompareStringW(LCID nLocale, DWORD nOptions, const char16_t* pszA, int nA, const char16_t* pszB, int nB)
{
    if (!pszA || !pszB) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    const UCollator* p = pCollateur(nLocale, nOptions);
    if (!p) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    // ICU answers -1, 0 or 1; adding CSTR_EQUAL gives 1, 2 or 3 and leaves 0 free to mean failure.
    // Any negative length becomes -1, ICU's sign for a text ended by zero.
    return static_cast<int>(ucol_strcoll(p, pszA, std::max(nA, -1), pszB, std::max(nB, -1))) + CSTR_EQUAL;
}

// ---- Mapping --------------------------------------------------------------------------------------------------------

namespace {
// Splits letters from their accents, deletes the accents and joins the rest: U+00E9 becomes U+0065
// U+0301, then U+0065. The joining step matters for what was split without losing anything, such
// as Korean syllables.
std::u16string sSansAccents(std::u16string_view s)
{
    UErrorCode eErreur = U_ZERO_ERROR;
    const UNormalizer2* pDecompose = unorm2_getNFDInstance(&eErreur);
    const UNormalizer2* pCompose = unorm2_getNFCInstance(&eErreur);
    const auto sNormalise = [&](const UNormalizer2* p, std::u16string_view sSource) {
        std::u16string sDest(sSource.size() * 4 + 1, u'\0'); // no character has more than four parts
        eErreur = U_ZERO_ERROR;
        const int n = unorm2_normalize(p, sSource.data(), static_cast<int>(sSource.size()), sDest.data(),
                                       static_cast<int>(sDest.size()), &eErreur);
        sDest.resize(static_cast<std::size_t>(std::max(n, 0)));
        // On failure the source comes back unchanged and not a partial text.
        return U_FAILURE(eErreur) ? std::u16string(sSource) : sDest;
    };
    std::u16string sParties = sNormalise(pDecompose, s);
    std::erase_if(sParties, [](char16_t c) { return u_charType(c) == U_NON_SPACING_MARK; });
    return sNormalise(pCompose, sParties);
}

bool bSymbole(char16_t c)
{
    // Punctuation and symbol categories only. Spaces belong to neither, so "a-b c" becomes "ab c".
    // Half of a surrogate pair is in neither as well and is kept.
    constexpr std::uint32_t nSymboles = U_GC_P_MASK | U_GC_S_MASK;
    return (U_GET_GC_MASK(c) & nSymboles) != 0;
}
} // namespace

int LCMapStringW(LCID, DWORD nOptions, const char16_t* pszSource, int nSource, char16_t* pszDest, int nCapacite)
{
    if (!pszSource || nSource == 0 || nCapacite < 0 || (nCapacite && !pszDest))
        return SetLastError(ERROR_INVALID_PARAMETER), 0;
    // A negative length takes in the terminating zero, which is then copied and counted: "abc"
    // with -1 gives 4. With an explicit length, no zero is added.
    std::u16string s(pszSource, nSource < 0 ? wcslen(pszSource) + 1 : static_cast<std::size_t>(nSource));
    if (nOptions & NORM_IGNORENONSPACE) s = sSansAccents(s);
    if (nOptions & NORM_IGNORESYMBOLS) std::erase_if(s, bSymbole);
    // One unit gives one unit, so changing case never changes the length. If both flags are set,
    // the lower-case pass has the last word.
    if (nOptions & LCMAP_UPPERCASE) std::ranges::transform(s, s.begin(), [](char16_t c) { return towupper(c); });
    if (nOptions & LCMAP_LOWERCASE) std::ranges::transform(s, s.begin(), [](char16_t c) { return towlower(c); });

    const int nLongueur = static_cast<int>(s.size());
    if (!nCapacite) return nLongueur;
    if (nLongueur > nCapacite) return SetLastError(ERROR_INSUFFICIENT_BUFFER), 0;
    // The result was built in s, so source and destination may be the same buffer. Nothing has
    // been written to it if the room was too small.
    std::ranges::copy(s, pszDest);
    return nLongueur;
}

// ---- Code pages -----------------------------------------------------------------------------------------------------

namespace {
constexpr UINT CP_OEMCP = 1, CP_SYMBOL = 42, CP_1252 = 1252;

// 0x80 to 0x9F; the others are their own character. The five that the code page leaves open are too.
constexpr char16_t s_tab1252[32] = {0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                    0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x008D, 0x017D, 0x008F,
                                    0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                    0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

// Result of a conversion, and whether anything had no equivalent.
template <class S>
struct stCONVERTI
{
    S s;
    bool bPerte = false;
};

std::u16string sDepuis1252(std::string_view s8)
{
    std::u16string s(s8.size(), u'\0');
    std::ranges::transform(s8, s.begin(), [](char c) {
        // char may be signed: without this cast, byte 0x80 would be -128 and miss the table. As it
        // is, 0x80 gives U+20AC and 0xE9 stays U+00E9.
        const auto n = static_cast<unsigned char>(c);
        return n >= 0x80 && n < 0xA0 ? s_tab1252[n - 0x80] : char16_t{n};
    });
    return s;
}

stCONVERTI<std::string> stVers1252(std::u16string_view s16, char cDefaut)
{
    stCONVERTI<std::string> st;
    st.s.reserve(s16.size());
    for (std::size_t i = 0; i < s16.size(); i++) {
        const char16_t c = s16[i];
        const auto* p = std::ranges::find(s_tab1252, c);
        if (p != std::end(s_tab1252)) {
            // The place in the table gives the byte: U+2019 is at index 18, so it becomes 0x92.
            st.s += static_cast<char>(0x80 + (p - s_tab1252));
        } else if (c < 0x80 || (c >= 0xA0 && c < 0x100)) {
            st.s += static_cast<char>(c);
        } else {
            st.s += cDefaut;
            st.bPerte = true;
            // A surrogate pair is one character and gets one default character, not two.
            if (U16_IS_LEAD(c) && i + 1 < s16.size() && U16_IS_TRAIL(s16[i + 1])) i++;
        }
    }
    return st;
}

stCONVERTI<std::u16string> stDepuisUtf8(std::string_view s8)
{
    stCONVERTI<std::u16string> st;
    st.s.resize(s8.size()); // never more characters than bytes
    UErrorCode eErreur = U_ZERO_ERROR;
    int nLongueur = 0, nRemplaces = 0;
    u_strFromUTF8WithSub(st.s.data(), static_cast<int>(st.s.size()), &nLongueur, s8.data(), static_cast<int>(s8.size()),
                         0xFFFD, &nRemplaces, &eErreur);
    st.s.resize(static_cast<std::size_t>(nLongueur));
    // MultiByteToWideChar relies on this count to refuse malformed bytes under
    // MB_ERR_INVALID_CHARS.
    st.bPerte = nRemplaces > 0;
    return st;
}

std::string sVersUtf8(std::u16string_view s16)
{
    // Three bytes for each unit are enough: a surrogate pair needs four bytes and has six
    // reserved.
    std::string s(s16.size() * 3, '\0');
    UErrorCode eErreur = U_ZERO_ERROR;
    int nLongueur = 0;
    u_strToUTF8WithSub(s.data(), static_cast<int>(s.size()), &nLongueur, s16.data(), static_cast<int>(s16.size()),
                       0xFFFD, nullptr, &eErreur);
    s.resize(static_cast<std::size_t>(nLongueur));
    return s;
}

// Owns one iconv descriptor and closes it once, hence no copies. Call stConvertit only when
// bOuvert is true.
class CIconv
{
public:
    CIconv(const std::string& sVers, const std::string& sDepuis) : m_h(iconv_open(sVers.c_str(), sDepuis.c_str())) {}
    ~CIconv()
    {
        if (bOuvert()) iconv_close(m_h);
    }
    CIconv(const CIconv&) = delete;
    CIconv& operator=(const CIconv&) = delete;

    bool bOuvert() const { return m_h != reinterpret_cast<iconv_t>(-1); }

    // Converts all bytes; each nUnite bytes that have no equivalent become sDefaut.
    stCONVERTI<std::string> stConvertit(std::string_view sSource, std::size_t nUnite, std::string_view sDefaut)
    {
        stCONVERTI<std::string> st;
        char* pSource = const_cast<char*>(sSource.data());
        std::size_t nReste = sSource.size();
        while (nReste) {
            char tab[512];
            char* pDest = tab;
            std::size_t nPlace = sizeof tab;
            const std::size_t nResultat = iconv(m_h, &pSource, &nReste, &pDest, &nPlace);
            // Kept at once, before the append below can change errno.
            const int nErreur = errno;
            st.s.append(tab, pDest);
            // E2BIG only means that tab is full. iconv has moved pSource and nReste forward, so
            // the next turn goes on from there.
            if (nResultat != static_cast<std::size_t>(-1) || nErreur == E2BIG) continue;
            st.s += sDefaut;
            st.bPerte = true;
            // The limit keeps pSource inside the text when it ends in the middle of a unit.
            const std::size_t nSaute = std::min(nUnite, nReste);
            pSource += nSaute;
            nReste -= nSaute;
        }
        return st;
    }

private:
    iconv_t m_h;
};

std::string sNomIconv(UINT nCodePage)
{
    switch (nCodePage) {
    case CP_OEMCP:
        return "CP850";
    case 1361:
        return "JOHAB";
    case 20127:
        return "ASCII";
    case 65000:
        return "UTF-7";
    default:
        break;
    }
    // 28592 gives "ISO-8859-2"; the range runs from part 1 to part 15.
    if (nCodePage > 28590 && nCodePage < 28606) return "ISO-8859-" + std::to_string(nCodePage - 28590);
    return "CP" + std::to_string(nCodePage);
}

bool bConvertitVersLarge(UINT nCodePage, std::string_view s8, stCONVERTI<std::u16string>& st)
{
    if (nCodePage == CP_ACP || nCodePage == CP_1252) return st.s = sDepuis1252(s8), true;
    if (nCodePage == CP_UTF8) return st = stDepuisUtf8(s8), true;
    if (nCodePage == CP_SYMBOL) {
        // Bytes from 0x20 go to the private area, 0x41 to U+F041, and control characters stay as
        // they are. The cast to BYTE prevents sign extension from 0x80 up.
        for (const char c : s8) st.s += static_cast<char16_t>((c & 0xE0) ? 0xF000 | static_cast<BYTE>(c) : c);
        return true;
    }
    CIconv clIconv("UTF-16LE", sNomIconv(nCodePage));
    if (!clIconv.bOuvert()) return false;
    // The two bytes are U+FFFD in little-endian order, the order in which iconv is asked to write.
    const auto stOctets = clIconv.stConvertit(s8, 1, "\xFD\xFF");
    st.s.resize(stOctets.s.size() / 2);
    std::memcpy(st.s.data(), stOctets.s.data(), st.s.size() * 2);
    st.bPerte = stOctets.bPerte;
    return true;
}

bool bConvertitVers8Bits(UINT nCodePage, std::u16string_view s16, char cDefaut, stCONVERTI<std::string>& st)
{
    if (nCodePage == CP_ACP || nCodePage == CP_1252) return st = stVers1252(s16, cDefaut), true;
    if (nCodePage == CP_UTF8) return st.s = sVersUtf8(s16), true;
    if (nCodePage == CP_SYMBOL) {
        for (const char16_t c : s16) st.s += c < 0x20 || (c >= 0xF020 && c < 0xF100) ? static_cast<char>(c) : cDefaut;
        return true;
    }
    CIconv clIconv(sNomIconv(nCodePage), "UTF-16LE");
    if (!clIconv.bOuvert()) return false;
    const std::string_view sOctets(reinterpret_cast<const char*>(s16.data()), s16.size() * 2);
    // Input is skipped by two bytes, one UTF-16 unit, so that the reading stays aligned after a
    // character without equivalent.
    st = clIconv.stConvertit(sOctets, 2, {&cDefaut, 1});
    return true;
}

// Answers as the conversion functions do: the room needed without a buffer, 0 when it is too small.
template <class C>
int nRend(const std::basic_string<C>& s, C* pszDest, int nCapacite)
{
    const int n = static_cast<int>(s.size());
    if (!nCapacite) return n;
    if (n > nCapacite) return SetLastError(ERROR_INSUFFICIENT_BUFFER), 0;
    // No zero is added: the result ends with one only if the source length included it.
    std::copy(s.begin(), s.end(), pszDest);
    return n;
}
} // namespace

int MultiByteToWideChar(UINT nCodePage, DWORD nOptions, const char* psz, int nOctets, char16_t* pszDest, int nCapacite)
{
    if (!psz || nOctets == 0 || nCapacite < 0 || (nCapacite && !pszDest))
        return SetLastError(ERROR_INVALID_PARAMETER), 0;
    const std::size_t nLongueur = nOctets < 0 ? std::strlen(psz) + 1 : static_cast<std::size_t>(nOctets);
    stCONVERTI<std::u16string> st;
    if (!bConvertitVersLarge(nCodePage, {psz, nLongueur}, st)) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    constexpr DWORD MB_ERR_INVALID_CHARS = 8;
    if (st.bPerte && nOptions & MB_ERR_INVALID_CHARS) return SetLastError(ERROR_NO_UNICODE_TRANSLATION), 0;
    return nRend(st.s, pszDest, nCapacite);
}

int WideCharToMultiByte(UINT nCodePage, DWORD, const char16_t* psz, int nCaracteres, char* pszDest, int nCapacite,
                        const char* pszDefaut, BOOL* pbDefautUtilise)
{
    if (!psz || nCaracteres == 0 || nCapacite < 0 || (nCapacite && !pszDest))
        return SetLastError(ERROR_INVALID_PARAMETER), 0;
    const std::size_t nLongueur = nCaracteres < 0 ? wcslen(psz) + 1 : static_cast<std::size_t>(nCaracteres);
    stCONVERTI<std::string> st;
    if (!bConvertitVers8Bits(nCodePage, {psz, nLongueur}, pszDefaut ? *pszDefaut : '?', st))
        return SetLastError(ERROR_INVALID_PARAMETER), 0;
    // Written before the room is checked, so a call that only asks for the size learns it too.
    if (pbDefautUtilise) *pbDefautUtilise = st.bPerte;
    return nRend(st.s, pszDest, nCapacite);
}

std::u16string sLarge(std::string_view s8, UINT nCodePage)
{
    stCONVERTI<std::u16string> st;
    // The answer is ignored: a code page that iconv can't open gives an empty text.
    bConvertitVersLarge(nCodePage, s8, st);
    return st.s;
}

std::string s8Bits(std::u16string_view s16, UINT nCodePage)
{
    stCONVERTI<std::string> st;
    bConvertitVers8Bits(nCodePage, s16, '?', st);
    return st.s;
}
