// Text of 16-bit characters: the usual functions, formatting, comparison and code pages.
#pragma once

#include "platform/windows/types.h"

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

// ---------------------------------------------------------------------------------------------
// The C library's functions on wide text, for char16_t. Those of wchar_t don't fit: it has 32 bits.

std::size_t wcslen(const char16_t* psz);
std::size_t wcsnlen(const char16_t* psz, std::size_t nMax);
int wcscmp(const char16_t* pszA, const char16_t* pszB);
int wcsncmp(const char16_t* pszA, const char16_t* pszB, std::size_t n);
int _wcsicmp(const char16_t* pszA, const char16_t* pszB);
int _wcsnicmp(const char16_t* pszA, const char16_t* pszB, std::size_t n);
char16_t* wcscpy(char16_t* pszDest, const char16_t* pszSource);
char16_t* wcsncpy(char16_t* pszDest, const char16_t* pszSource, std::size_t n); // fills up with zeros, like the other
const char16_t* wcschr(const char16_t* psz, char16_t c);
const char16_t* wcsrchr(const char16_t* psz, char16_t c);
const char16_t* wcsstr(const char16_t* psz, const char16_t* pszCherche);
std::size_t wcsspn(const char16_t* psz, const char16_t* pszEnsemble);
std::size_t wcscspn(const char16_t* psz, const char16_t* pszEnsemble);

inline char16_t* wcsrchr(char16_t* psz, char16_t c)
{
    return const_cast<char16_t*>(wcsrchr(static_cast<const char16_t*>(psz), c));
}

int _wtoi(const char16_t* psz);
std::int64_t _wtoi64(const char16_t* psz);
// 32-bit results, held at their limits when the text says more.
LONG wcstol(const char16_t* psz, char16_t** ppszFin, int nBase);
DWORD wcstoul(const char16_t* psz, char16_t** ppszFin, int nBase);
std::int64_t wcstoll(const char16_t* psz, char16_t** ppszFin, int nBase);
std::uint64_t wcstoull(const char16_t* psz, char16_t** ppszFin, int nBase);
double wcstod(const char16_t* psz, char16_t** ppszFin);

// Called with a char16_t; a character of another type still finds the C library's.
int iswspace(char16_t c);
int iswdigit(char16_t c);
int iswalpha(char16_t c);
int iswalnum(char16_t c);
int iswupper(char16_t c);
int iswlower(char16_t c);
char16_t towupper(char16_t c);
char16_t towlower(char16_t c);

// Digits of a value without its point, which *pnPoint places (0: before the first digit).
std::string _fcvt(double d, int nDecimales, int* pnPoint, int* pnSigne);

// Drive, directory, name and extension, each null or empty at will; separators, colon and dot are
// added where missing. pszChemin has room for 260 characters; a longer path gives an empty one.
void _wmakepath(char16_t* pszChemin, const char16_t* pszLecteur, const char16_t* pszRepertoire, const char16_t* pszNom,
                const char16_t* pszExtension);

// ---------------------------------------------------------------------------------------------
// Formatting. Each argument carries its kind, so that a format which disagrees with its arguments
// prints "?" and never reads foreign memory.

struct stARGUMENT
{
    enum eGENRE : unsigned char
    {
        Entier32,
        Entier64,
        Flottant,
        TexteLarge,
        Texte8,
        Adresse
    };

    template <class T>
    requires std::is_integral_v<T> || std::is_enum_v<T> stARGUMENT(T n)
        : eGenre(sizeof(T) > 4 ? Entier64 : Entier32), n(static_cast<std::int64_t>(n))
    {
    }
    stARGUMENT(double d) : eGenre(Flottant), d(d) {}
    // A literal, a pointer, or any text class that converts to one.
    template <class T>
    requires std::is_convertible_v<const T&, const char16_t*> &&(!std::is_arithmetic_v<T>)stARGUMENT(const T& sz)
        : eGenre(TexteLarge), pszLarge(sz)
    {
    }
    template <class T>
    requires std::is_convertible_v<const T&, const char*> &&
        (!std::is_convertible_v<const T&, const char16_t*>)stARGUMENT(const T& sz)
        : eGenre(Texte8), psz8(sz)
    {
    }
    stARGUMENT(const std::u16string& s) : eGenre(TexteLarge), pszLarge(s.c_str()) {}
    stARGUMENT(const std::string& s) : eGenre(Texte8), psz8(s.c_str()) {}
    template <class T>
    requires(!std::is_convertible_v<T*, const char16_t*> && !std::is_convertible_v<T*, const char*>) stARGUMENT(T* p)
        : eGenre(Adresse), p(std::bit_cast<const void*>(p))
    {
    }

    eGENRE eGenre;
    union
    {
        std::int64_t n;
        double d;
        const char16_t* pszLarge;
        const char* psz8;
        const void* p;
    };
};

// What a va_list would be: functions that pass arguments on take this one by value.
using CListeArguments = std::span<const stARGUMENT>;

// The arguments of a function template, for a function that takes a CListeArguments:
//   template <class... A> int nEcrit(const char16_t* pszFormat, const A&... a)
//   { return nEcritListe(pszFormat, Arguments(a...)); }
template <class... A>
std::array<stARGUMENT, sizeof...(A)> Arguments(const A&... a)
{
    return {stARGUMENT(a)...};
}

// Rules of a wide format: %s wide and %S 8-bit text (in an 8-bit format the other way round, though either
// kind of text is accepted by both); %c %d %i %u %x %X %o take 32 bits, with I64, ll or j 64; %p writes 16
// hexadecimal digits; %e %f %g; flags, width and precision, also from arguments by *. A null text prints "(null)".
std::u16string sFormateListe(const char16_t* pszFormat, CListeArguments clArguments);
std::string sFormateListe(const char* pszFormat, CListeArguments clArguments);

template <class... A>
std::u16string sFormate(const char16_t* pszFormat, const A&... a)
{
    return sFormateListe(pszFormat, Arguments(a...));
}
template <class... A>
std::string sFormate(const char* pszFormat, const A&... a)
{
    return sFormateListe(pszFormat, Arguments(a...));
}

// Into a buffer of nCapacite characters. What doesn't fit is cut, the text always ends with a zero, and the
// answer is then -1; else the number of characters.
int vswprintf(char16_t* pszDest, std::size_t nCapacite, const char16_t* pszFormat, CListeArguments clArguments);
int vsprintf(char* pszDest, std::size_t nCapacite, const char* pszFormat, CListeArguments clArguments);

template <class... A>
int swprintf(char16_t* pszDest, std::size_t nCapacite, const char16_t* pszFormat, const A&... a)
{
    return vswprintf(pszDest, nCapacite, pszFormat, Arguments(a...));
}

// Reading back. Outputs are addresses of 32- or 64-bit integers, of doubles or of pointers (%p); the conversion
// follows the output's own type. Answers the number of values read.
struct stSORTIE
{
    stSORTIE(std::int32_t* p) : eGenre(stARGUMENT::Entier32), p(p) {}
    stSORTIE(std::uint32_t* p) : eGenre(stARGUMENT::Entier32), p(p) {}
    stSORTIE(std::int64_t* p) : eGenre(stARGUMENT::Entier64), p(p) {}
    stSORTIE(std::uint64_t* p) : eGenre(stARGUMENT::Entier64), p(p) {}
    stSORTIE(double* p) : eGenre(stARGUMENT::Flottant), p(p) {}
    template <class T>
    stSORTIE(T** p) : eGenre(stARGUMENT::Adresse), p(p)
    {
    }

    stARGUMENT::eGENRE eGenre;
    void* p;
};
int vswscanf(const char16_t* psz, const char16_t* pszFormat, std::span<const stSORTIE> tabSorties);

template <class... A>
int swscanf(const char16_t* psz, const char16_t* pszFormat, A*... p)
{
    const std::array<stSORTIE, sizeof...(A)> tab{stSORTIE(p)...};
    return vswscanf(psz, pszFormat, tab);
}

// ---------------------------------------------------------------------------------------------
// Messages with numbered inserts: "%1", "%2!d!", "%1!s!", "%%". Line ends come out as "\r\n".

// With the first flag pszTampon is the address of a char16_t* that receives a block for LocalFree, and nTaille
// the least size. Answers the length, 0 on failure.
DWORD FormatMessageW(DWORD nOptions, const void* pSource, DWORD nCode, DWORD nLangue, char16_t* pszTampon,
                     DWORD nTaille, CListeArguments clArguments = {});

// FormatMessageW without a buffer of the system's. False, and the text unchanged, when the pattern is not well formed.
bool bFormateMessage(std::u16string& sTexte, const char16_t* pszModele, CListeArguments clArguments);

// A readable line for a system error code, ended by "\r\n"; empty for a code that the system doesn't know.
std::u16string sTexteErreurSysteme(DWORD nCode);

// ---------------------------------------------------------------------------------------------
// Case, comparison and mapping by language.

char16_t* CharUpperW(char16_t* psz); // in place
char16_t* CharLowerW(char16_t* psz);

// A length of -1 means up to the zero. Answers CSTR_..., or 0 for a null text. Other flag bits are ignored.
int CompareStringW(DWORD nLocale, DWORD nOptions, const char16_t* pszA, int nA, const char16_t* pszB, int nB);

// Upper or lower case, and with NORM_IGNORENONSPACE or NORM_IGNORESYMBOLS the text without its accents or symbols.
// Answers the characters written (with the zero for a length of -1), the room needed for a capacity of 0, or 0 when
// that room is missing.
int LCMapStringW(DWORD nLocale, DWORD nOptions, const char16_t* pszSource, int nSource, char16_t* pszDest,
                 int nCapacite);

WORD GetUserDefaultLangID(); // 1036, French

// ---------------------------------------------------------------------------------------------
// Code pages.

// The conversions answer the room needed for a capacity of 0, and 0 (with a last error) on failure. A length of -1
// takes the text with its zero.
int MultiByteToWideChar(UINT nCodePage, DWORD nOptions, const char* psz, int nOctets, char16_t* pszDest, int nCapacite);
int WideCharToMultiByte(UINT nCodePage, DWORD nOptions, const char16_t* psz, int nCaracteres, char* pszDest,
                        int nCapacite, const char* pszDefaut, BOOL* pbDefautUtilise);

// Whole texts. What a code page can't say becomes "?" or U+FFFD.
std::u16string sLarge(std::string_view s8, UINT nCodePage = CP_UTF8);
std::string s8Bits(std::u16string_view sLarge, UINT nCodePage = CP_UTF8);
