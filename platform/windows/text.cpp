/*
 * Supplies the C library's text functions for 16-bit characters, along with classes and case of
 * characters, numbers read from text, the digits of a number and the joining of paths. Comparing
 * and changing case work on single 16-bit units, with ICU asked beyond ASCII. The functions for
 * whole numbers share stLitNombre, which reads size and sign apart; each then applies the limits
 * of its own type. wcstod goes its own way through from_chars.
 */
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <unicode/uchar.h>

// ---- Usual functions ------------------------------------------------------------------------------------------------

std::size_t wcslen(const char16_t* psz) { return std::char_traits<char16_t>::length(psz); }

// The limit is tested first, so psz[nMax] is never read and the text needs no closing zero within
// it.
std::size_t wcsnlen(const char16_t* psz, std::size_t nMax)
{
    std::size_t n = 0;
    while (n < nMax && psz[n]) n++;
    return n;
}

// Compares the values of the units, not any order of a language. Stops at a common zero, so
// SIZE_MAX as the limit means whole texts.
int wcsncmp(const char16_t* pszA, const char16_t* pszB, std::size_t n)
{
    for (; n; n--, pszA++, pszB++) {
        if (*pszA != *pszB) return *pszA < *pszB ? -1 : 1;
        if (!*pszA) return 0;
    }
    return 0;
}

int wcscmp(const char16_t* pszA, const char16_t* pszB) { return wcsncmp(pszA, pszB, SIZE_MAX); }

int _wcsnicmp(const char16_t* pszA, const char16_t* pszB, std::size_t n)
{
    for (; n; n--, pszA++, pszB++) {
        if (*pszA == *pszB) {
            // The end is looked for only here: a zero against any other character differs in lower
            // case too and returns below.
            if (!*pszA) return 0;
        } else if (const char16_t cA = towlower(*pszA), cB = towlower(*pszB); cA != cB)
            return cA < cB ? -1 : 1;
    }
    return 0;
}

int _wcsicmp(const char16_t* pszA, const char16_t* pszB) { return _wcsnicmp(pszA, pszB, SIZE_MAX); }

char16_t* wcscpy(char16_t* pszDest, const char16_t* pszSource)
{
    // memmove, so that the two texts may overlap; the 1 is for the closing zero.
    std::memmove(pszDest, pszSource, (wcslen(pszSource) + 1) * sizeof(char16_t));
    return pszDest;
}

// Fills up with zeros to n, but sets none when the source has n characters or more: abc with n = 5
// gives a, b, c, 0, 0, with n = 2 just a, b.
char16_t* wcsncpy(char16_t* pszDest, const char16_t* pszSource, std::size_t n)
{
    const std::size_t nCopie = wcsnlen(pszSource, n);
    std::copy_n(pszSource, nCopie, pszDest);
    std::fill(pszDest + nCopie, pszDest + n, u'\0');
    return pszDest;
}

const char16_t* wcschr(const char16_t* psz, char16_t c)
{
    // The closing zero is searched as well, so that looking for 0 finds the end of the text.
    return std::char_traits<char16_t>::find(psz, wcslen(psz) + 1, c);
}

const char16_t* wcsrchr(const char16_t* psz, char16_t c)
{
    for (const char16_t* p = psz + wcslen(psz);; p--) {
        // Compared before the test for the start, so that the first character counts and p never
        // moves in front of psz, even in an empty text.
        if (*p == c) return p;
        if (p == psz) return nullptr;
    }
}

const char16_t* wcsstr(const char16_t* psz, const char16_t* pszCherche)
{
    const std::size_t n = std::u16string_view(psz).find(pszCherche);
    return n == std::u16string_view::npos ? nullptr : psz + n;
}

std::size_t wcsspn(const char16_t* psz, const char16_t* pszEnsemble)
{
    const std::u16string_view s(psz);
    // When every character belongs to the set, the search gives npos, which min turns into the
    // length.
    return std::min(s.find_first_not_of(pszEnsemble), s.size());
}

std::size_t wcscspn(const char16_t* psz, const char16_t* pszEnsemble)
{
    const std::u16string_view s(psz);
    return std::min(s.find_first_of(pszEnsemble), s.size());
}

// ---- Character classes ----------------------------------------------------------------------------------------------

int iswspace(char16_t c) { return c < 0x80 ? c == ' ' || (c >= 9 && c <= 13) : u_isUWhiteSpace(c); }
// ASCII digits only, unlike the letter tests below, which go by Unicode.
int iswdigit(char16_t c) { return c >= '0' && c <= '9'; }
int iswalpha(char16_t c) { return u_isalpha(c); }
int iswalnum(char16_t c) { return u_isalnum(c); }
int iswupper(char16_t c) { return u_isupper(c); }
int iswlower(char16_t c) { return u_islower(c); }

// One character gives exactly one, so a text keeps its length: ß stays ß.
char16_t towupper(char16_t c)
{
    if (c < 0x80) return c >= 'a' && c <= 'z' ? static_cast<char16_t>(c - 32) : c;
    const UChar32 n = u_toupper(c);
    // A result that doesn't fit into one unit is given up and c is kept.
    return n < 0x10000 ? static_cast<char16_t>(n) : c;
}

char16_t towlower(char16_t c)
{
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? static_cast<char16_t>(c + 32) : c;
    const UChar32 n = u_tolower(c);
    return n < 0x10000 ? static_cast<char16_t>(n) : c;
}

// Works in place; null is let through and returned.
char16_t* CharUpperW(char16_t* psz)
{
    for (char16_t* p = psz; p && *p; p++) *p = towupper(*p);
    return psz;
}

char16_t* CharLowerW(char16_t* psz)
{
    for (char16_t* p = psz; p && *p; p++) *p = towlower(*p);
    return psz;
}

// ---- Numbers from text ----------------------------------------------------------------------------------------------

namespace {
struct stNOMBRE
{
    std::uint64_t n = 0;
    bool bNegatif = false;
    bool bDeborde = false;
    const char16_t* pFin = nullptr; // null when there was no digit
};

// 99 lies above every base up to 36, so any other character, the closing zero included, ends a
// number.
int nChiffre(char16_t c)
{
    if (c >= '0' && c <= '9') return c - '0';
    const char16_t cBas = towlower(c);
    return cBas >= 'a' && cBas <= 'z' ? cBas - 'a' + 10 : 99;
}

stNOMBRE stLitNombre(const char16_t* psz, int nBase)
{
    stNOMBRE st;
    while (iswspace(*psz)) psz++;
    if (*psz == '-' || *psz == '+') st.bNegatif = *psz++ == '-';
    // The prefix counts only if a hexadecimal digit follows: 0x1F gives 31, but 0xg is read as 0
    // and ends at the x. Each test guards the next one from reading beyond the closing zero.
    if ((nBase == 0 || nBase == 16) && psz[0] == '0' && (psz[1] | 32) == 'x' && nChiffre(psz[2]) < 16) {
        psz += 2;
        nBase = 16;
    }
    // Base 0 goes by the spelling: 017 gives 15, 17 gives 17.
    if (nBase == 0) nBase = *psz == '0' ? 8 : 10;
    // Goes on after an overflow, so that pFin lies behind the last digit; bDeborde stays set, and
    // n means nothing then.
    for (int n; (n = nChiffre(*psz)) < nBase; psz++) {
        st.bDeborde |= __builtin_mul_overflow(st.n, static_cast<std::uint64_t>(nBase), &st.n);
        st.bDeborde |= __builtin_add_overflow(st.n, static_cast<std::uint64_t>(n), &st.n);
        st.pFin = psz + 1;
    }
    return st;
}

template <class T>
T nSigne(const stNOMBRE& st)
{
    // The negative side reaches one further: for 32 bits 2147483648 is allowed with a minus and
    // gives the minimum, without one it is cut to 2147483647.
    const std::uint64_t nMax = static_cast<std::uint64_t>(std::numeric_limits<T>::max()) + st.bNegatif;
    if (st.bDeborde || st.n > nMax) return st.bNegatif ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
    return static_cast<T>(st.bNegatif ? 0 - st.n : st.n);
}

// The start of a text as far as it can belong to a floating-point number.
std::string sNombreReel(const char16_t* psz)
{
    std::string s;
    for (; *psz && *psz < 0x80 && std::strchr("+-.0123456789eE", static_cast<char>(*psz)); psz++)
        s += static_cast<char>(*psz);
    return s;
}

// Without any digit the end is the start of the whole text, before spaces and sign, which tells
// the caller that nothing was read.
template <class T>
T nTermine(const stNOMBRE& st, T n, const char16_t* psz, char16_t** ppszFin)
{
    if (ppszFin) *ppszFin = const_cast<char16_t*>(st.pFin ? st.pFin : psz);
    return n;
}
} // namespace

int _wtoi(const char16_t* psz) { return psz ? nSigne<std::int32_t>(stLitNombre(psz, 10)) : 0; }
std::int64_t _wtoi64(const char16_t* psz) { return psz ? nSigne<std::int64_t>(stLitNombre(psz, 10)) : 0; }

LONG wcstol(const char16_t* psz, char16_t** ppszFin, int nBase)
{
    const stNOMBRE st = stLitNombre(psz, nBase);
    return nTermine(st, nSigne<LONG>(st), psz, ppszFin);
}

DWORD wcstoul(const char16_t* psz, char16_t** ppszFin, int nBase)
{
    const stNOMBRE st = stLitNombre(psz, nBase);
    const bool bTrop = st.bDeborde || st.n > 0xFFFFFFFF;
    // A minus wraps round: -1 gives 0xFFFFFFFF, the same as a number that is too large.
    const DWORD n = bTrop ? 0xFFFFFFFF : static_cast<DWORD>(st.bNegatif ? 0 - st.n : st.n);
    return nTermine(st, n, psz, ppszFin);
}

std::int64_t wcstoll(const char16_t* psz, char16_t** ppszFin, int nBase)
{
    const stNOMBRE st = stLitNombre(psz, nBase);
    return nTermine(st, nSigne<std::int64_t>(st), psz, ppszFin);
}

std::uint64_t wcstoull(const char16_t* psz, char16_t** ppszFin, int nBase)
{
    const stNOMBRE st = stLitNombre(psz, nBase);
    return nTermine(st, st.bDeborde ? ~std::uint64_t{0} : st.bNegatif ? 0 - st.n : st.n, psz, ppszFin);
}

double wcstod(const char16_t* psz, char16_t** ppszFin)
{
    // Set beforehand, so that it already says "nothing read" if no number is found.
    if (ppszFin) *ppszFin = const_cast<char16_t*>(psz);
    const char16_t* p = psz;
    while (iswspace(*p)) p++;
    const std::string s = sNombreReel(p);
    // from_chars takes no plus sign, so one is skipped here. With +- it stays, and from_chars then
    // refuses the text.
    const std::size_t nDebut = s.starts_with('+') && !s.starts_with("+-");

    // The C library's strtod takes the decimal point from the current locale; this doesn't.
    double d = 0;
    const auto [pFin, eErreur] = std::from_chars(s.data() + nDebut, s.data() + s.size(), d);
    if (eErreur == std::errc::invalid_argument) return 0;
    // s copies the text from p character by character, so an offset in s holds in p as well.
    if (ppszFin) *ppszFin = const_cast<char16_t*>(p + (pFin - s.data()));
    if (eErreur != std::errc::result_out_of_range) return d;
    const std::string_view sLu(s.data(), pFin);
    const std::size_t nExposant = sLu.find_first_of("eE");
    // from_chars leaves d alone when the value is out of range, so the spelling decides: 1e-999
    // gives 0, 1e999 gives HUGE_VAL. Without an exponent, a point near the start, as in 0.000...1,
    // means too small.
    const bool bPetit = nExposant != sLu.npos ? sLu.substr(nExposant + 1).starts_with('-') : sLu.find('.') < 3;
    const double dLimite = bPetit ? 0.0 : HUGE_VAL;
    return sLu.starts_with('-') ? -dLimite : dLimite;
}

// ---- Digits of a number ---------------------------------------------------------------------------------------------

std::string _fcvt(double d, int nDecimales, int* pnPoint, int* pnSigne)
{
    // The largest double has 309 digits before the point; with the point and 350 decimals that
    // makes 660 characters, which fit into tab.
    nDecimales = std::clamp(nDecimales, 0, 350);
    char tab[700];
    const auto stFin = std::to_chars(tab, std::end(tab), std::fabs(d), std::chars_format::fixed, nDecimales);
    std::string s(tab, stFin.ptr);
    const std::size_t nPoint = std::min(s.find('.'), s.size());
    if (nPoint < s.size()) s.erase(nPoint, 1);
    // Leading zeros are cut and move the point: 0.05 with 3 decimals is 0.050, then 0050, and
    // gives "50" with the point at 1 - 2 = -1. A number rounded to zero loses its sign.
    const std::size_t nZeros = std::min(s.find_first_not_of('0'), s.size());
    *pnSigne = std::signbit(d) && nZeros < s.size();
    *pnPoint = nZeros == s.size() ? 0 : static_cast<int>(nPoint) - static_cast<int>(nZeros);
    return nZeros == s.size() ? std::string(static_cast<std::size_t>(nDecimales), '0') : s.substr(nZeros);
}

// Null or empty parts are left out, and of the drive only the first letter is used. Separator and
// dot are added where they are missing.
void _wmakepath(char16_t* pszChemin, const char16_t* pszLecteur, const char16_t* pszRepertoire, const char16_t* pszNom,
                const char16_t* pszExtension)
{
    std::u16string s;
    if (pszLecteur && *pszLecteur) s.append(1, *pszLecteur).append(1, u':');
    if (pszRepertoire && *pszRepertoire) {
        s += pszRepertoire;
        if (s.back() != u'\\' && s.back() != u'/') s += u'\\';
    }
    if (pszNom) s += pszNom;
    if (pszExtension && *pszExtension) {
        if (*pszExtension != u'.') s += u'.';
        s += pszExtension;
    }
    // Too long a path gives an empty text instead of a cut one. The parts are all read before
    // pszChemin is written, so they may lie in it.
    if (s.size() >= MAX_PATH) s.clear();
    wcscpy(pszChemin, s.c_str());
}
