/*
 * Turns printf-like patterns and typed arguments into text, reads numbers back out of text, and
 * expands messages with numbered inserts. All three use stLitConversion to parse what follows a
 * "%" and advance the caller's pointer. Formatted output is built as a whole string first; the
 * buffer versions then copy what fits. AjouteConversion takes its arguments through an index held
 * by the caller: sFormateTout lets it run on from one conversion to the next, while a message
 * insert sets it from its own number.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

namespace {
// One conversion of a format: "%-08.3I64x".
struct stCONVERSION
{
    bool bGauche = false, bPlus = false, bEspace = false, bDiese = false, bZeros = false;
    int nLargeur = 0;
    // -1 means that no precision was given, which differs from 0: "%.0d" prints nothing for the
    // value 0, "%d" prints "0".
    int nPrecision = -1;
    bool bLargeurArgument = false, bPrecisionArgument = false; // "*"
    int nOctets = 4;                                           // of an integer
    char cType = 0;
};

template <class C>
int nLitEntier(const C*& p)
{
    // Without digits the answer is 0 and p stays, so "%.f" gets precision 0. Longer numbers are
    // held at 100000 at each step, which keeps the product far from overflow while the remaining
    // digits are still consumed.
    int n = 0;
    for (; *p >= '0' && *p <= '9'; p++) n = std::min(n * 10 + (*p - '0'), 100000);
    return n;
}

template <class C>
bool bCommence(const C* p, const char* pszMot)
{
    while (*pszMot && *p == static_cast<C>(*pszMot)) p++, pszMot++;
    // The loop stops at the first difference, which includes the zero that ends p, so a short text
    // is not read past its end.
    return !*pszMot;
}

// Reads what follows the "%". A format that ends too early has type 0.
template <class C>
stCONVERSION stLitConversion(const C*& p)
{
    stCONVERSION st;
    // Flags come in any order and may repeat. A leading 0 is taken here as a flag, so "%08d" gives
    // bZeros and then width 8.
    for (;; p++) {
        if (*p == '-')
            st.bGauche = true;
        else if (*p == '+')
            st.bPlus = true;
        else if (*p == ' ')
            st.bEspace = true;
        else if (*p == '#')
            st.bDiese = true;
        else if (*p == '0')
            st.bZeros = true;
        else
            break;
    }
    if (*p == '*')
        st.bLargeurArgument = true, p++;
    else
        st.nLargeur = nLitEntier(p);
    if (*p == '.') {
        p++;
        if (*p == '*')
            st.bPrecisionArgument = true, p++;
        else
            st.nPrecision = nLitEntier(p);
    }
    // Longer prefixes must stand before those they begin with. If "I" came before "I64", "%I64d"
    // would stop after the "I" and take "6" as its type.
    static constexpr struct
    {
        const char* psz;
        int nOctets;
    } s_tabTailles[] = {{"I64", 8}, {"I32", 4}, {"ll", 8}, {"j", 8}, {"z", 8}, {"I", 8},
                        {"hh", 1},  {"h", 2},   {"l", 4},  {"w", 4}, {"L", 4}};
    for (const auto& [psz, nOctets] : s_tabTailles) {
        if (!bCommence(p, psz)) continue;
        p += std::strlen(psz);
        st.nOctets = nOctets;
        break;
    }
    // A 16-bit character beyond ASCII becomes "?" because cutting it to 8 bits could give a valid
    // type: U+0164 would turn into 0x64, which is "d".
    st.cType = *p < 0x80 ? static_cast<char>(*p) : '?';
    // The closing zero is not passed, so the callers' loops still find the end of the format.
    if (*p) p++;
    return st;
}

std::string sEntier(const stCONVERSION& st, std::int64_t n)
{
    const bool bSigne = st.cType == 'd' || st.cType == 'i';
    // Shifting up and back keeps only the low nOctets bytes and extends them with the sign or with
    // zeros. "%hhd" of 300 (0x12C) shifts by 56 and keeps 0x2C, so 44; "%u" of -1 shifts by 32 and
    // gives 4294967295.
    const int nBits = 64 - st.nOctets * 8;
    const std::uint64_t nBrut = static_cast<std::uint64_t>(n) << nBits;
    const std::int64_t nValeur = static_cast<std::int64_t>(nBrut) >> nBits;
    const bool bNegatif = bSigne && nValeur < 0;
    // The negation is done on unsigned values, because the lowest 64-bit number has no positive
    // counterpart in the signed type.
    const std::uint64_t u = bNegatif ? 0 - static_cast<std::uint64_t>(nValeur)
                            : bSigne ? static_cast<std::uint64_t>(nValeur)
                                     : nBrut >> nBits;

    // The longest case is 64 bits in octal, 22 digits, so to_chars has enough room.
    char tab[72];
    const int nBase = st.cType == 'x' || st.cType == 'X' ? 16 : st.cType == 'o' ? 8 : 10;
    std::string s(tab, std::to_chars(tab, std::end(tab), u, nBase).ptr);
    if (st.cType == 'X') std::transform(s.begin(), s.end(), s.begin(), [](char c) { return c >= 'a' ? c - 32 : c; });
    if (st.nPrecision == 0 && u == 0) s.clear();
    // The precision is a least number of digits: "%.3d" of 7 gives "007".
    if (static_cast<int>(s.size()) < st.nPrecision)
        s.insert(0, static_cast<std::size_t>(st.nPrecision) - s.size(), '0');

    const char* pszSigne = bNegatif ? "-" : bSigne && st.bPlus ? "+" : bSigne && st.bEspace ? " " : "";
    const char* pszPrefixe = st.bDiese && nBase == 16 && u ? (st.cType == 'X' ? "0X" : "0x") : pszSigne;
    const std::size_t nPlace = s.size() + std::strlen(pszPrefixe);
    // Zeros go in before the sign or prefix is put in front, so they end up between it and the
    // digits: "%06d" of -42 has 3 places taken, adds 3 zeros and gives "-00042". A precision or
    // left alignment turns this filling off.
    if (st.bZeros && !st.bGauche && st.nPrecision < 0 && static_cast<int>(nPlace) < st.nLargeur)
        s.insert(0, static_cast<std::size_t>(st.nLargeur) - nPlace, '0');
    return pszPrefixe + s;
}

// The C library's own conversion would take the decimal point from the current locale.
std::string sReel(const stCONVERSION& st, double d)
{
    // Setting bit 32 makes the letter lower case, so "E" and "e" choose the same form. The
    // original case is looked at again below.
    const char cType = static_cast<char>(st.cType | 32);
    const auto eForme = cType == 'f'   ? std::chars_format::fixed
                        : cType == 'e' ? std::chars_format::scientific
                                       : std::chars_format::general;
    // The limit belongs to the size of tab: the largest double has 309 digits before the point, so
    // with the point and 400 decimals it takes 710 of the 800 characters.
    const int nPrecision = st.nPrecision < 0 ? 6 : std::min(st.nPrecision, 400);
    char tab[800];
    // The number is converted without its sign, which signbit supplies afterwards; a comparison
    // with 0 would lose the minus of -0.0.
    std::string s(tab, std::to_chars(tab, std::end(tab), std::fabs(d), eForme, nPrecision).ptr);
    if (st.cType < 'a') std::transform(s.begin(), s.end(), s.begin(), [](char c) { return c >= 'a' ? c - 32 : c; });
    const char* pszSigne = std::signbit(d) ? "-" : st.bPlus ? "+" : st.bEspace ? " " : "";
    const std::size_t nPlace = s.size() + std::strlen(pszSigne);
    // Infinities and NaN get no zeros; AjouteConversion fills their width with blanks.
    if (st.bZeros && !st.bGauche && std::isfinite(d) && static_cast<int>(nPlace) < st.nLargeur)
        s.insert(0, static_cast<std::size_t>(st.nLargeur) - nPlace, '0');
    return pszSigne + s;
}

// A text argument, whichever width it has, cut at the precision; with one it needs no zero at its end.
template <class C>
std::basic_string<C> sTexte(const stARGUMENT& stArg, int nPrecision)
{
    // The precision counts units of the source text, and any code page conversion comes after the
    // cut. "%s" and "%S" don't differ here: the argument's own kind decides how it is read.
    const std::size_t nMax = nPrecision < 0 ? SIZE_MAX : static_cast<std::size_t>(nPrecision);
    if (!stArg.p) {
        // The substitute obeys the precision too: "%.3s" of a null text prints "(nu".
        static constexpr char s_szNul[] = "(null)";
        return {s_szNul, s_szNul + std::min<std::size_t>(6, nMax)};
    }
    if (stArg.eGenre == stARGUMENT::TexteLarge) {
        const std::u16string_view s(stArg.pszLarge,
                                    nMax == SIZE_MAX ? wcslen(stArg.pszLarge) : wcsnlen(stArg.pszLarge, nMax));
        if constexpr (std::is_same_v<C, char16_t>)
            return std::u16string(s);
        else
            return s8Bits(s, CP_ACP);
    }
    const std::string_view s(stArg.psz8, nMax == SIZE_MAX ? std::strlen(stArg.psz8) : strnlen(stArg.psz8, nMax));
    if constexpr (std::is_same_v<C, char16_t>)
        return sLarge(s, CP_ACP);
    else
        return std::string(s);
}

// Widens character by character without a code page, which is enough because the callers pass only
// the ASCII output of sEntier and sReel.
template <class C>
std::basic_string<C> sElargit(const std::string& s)
{
    return {s.begin(), s.end()};
}

// The converted argument without its width; "?" for one that is missing or of another kind.
template <class C>
std::basic_string<C> sConvertit(const stCONVERSION& st, const stARGUMENT* pstArg)
{
    using enum stARGUMENT::eGENRE;
    const std::basic_string<C> sFaux(1, C('?'));
    if (!pstArg) return sFaux;
    const bool bTexte = pstArg->eGenre == TexteLarge || pstArg->eGenre == Texte8;
    // Addresses count as integers, so they can be printed with "%x" as well as with "%p".
    const bool bEntier = pstArg->eGenre == Entier32 || pstArg->eGenre == Entier64 || pstArg->eGenre == Adresse;

    if (std::strchr("diuxXo", st.cType)) return bEntier ? sElargit<C>(sEntier(st, pstArg->n)) : sFaux;
    // There is no conversion between integers and reals: an integer under "%f" prints "?".
    if (std::strchr("eEfFgG", st.cType)) return pstArg->eGenre == Flottant ? sElargit<C>(sReel(st, pstArg->d)) : sFaux;
    if (std::strchr("sS", st.cType)) return bTexte ? sTexte<C>(*pstArg, st.nPrecision) : sFaux;
    if (std::strchr("cC", st.cType)) return bEntier ? std::basic_string<C>(1, static_cast<C>(pstArg->n)) : sFaux;
    // The precision of 16 supplies the leading zeros, and the format's own precision and flags are
    // dropped. Text pointers are accepted as well and print their address.
    if (st.cType == 'p' && pstArg->eGenre != Flottant)
        return sElargit<C>(sEntier({.nPrecision = 16, .nOctets = 8, .cType = 'X'}, pstArg->n));
    return sFaux;
}

// Converts the argument at nArgument, after those that a "*" takes, and moves past it.
template <class C>
void AjouteConversion(std::basic_string<C>& s, stCONVERSION st, CListeArguments clArguments, std::size_t& nArgument)
{
    // Null once the arguments are used up, and the index then stays where it is.
    const auto pSuivant = [&]() { return nArgument < clArguments.size() ? &clArguments[nArgument++] : nullptr; };
    const auto nEtoile = [&]() {
        const stARGUMENT* p = pSuivant();
        const bool bEntier = p && (p->eGenre == stARGUMENT::Entier32 || p->eGenre == stARGUMENT::Entier64);
        // The clamp makes the cast to int exact and the negation of the width below free of
        // overflow. A value of another kind counts as 0 but is still used up.
        return bEntier ? static_cast<int>(std::clamp<std::int64_t>(p->n, -100000, 100000)) : 0;
    };
    // The order of these calls is the order of the arguments: width, precision, then the value.
    // Both must be settled before sConvertit, which uses the width for zero filling and the
    // precision for digits or text.
    if (st.bLargeurArgument) st.nLargeur = nEtoile();
    // A negative precision from an argument counts as none given.
    if (st.bPrecisionArgument) st.nPrecision = std::max(nEtoile(), -1);
    // A negative width asks for left alignment: "%*d" with -6 and 42 gives "42" and four blanks.
    if (st.nLargeur < 0) st.bGauche = true, st.nLargeur = -st.nLargeur;

    const std::basic_string<C> sValeur = sConvertit<C>(st, pSuivant());
    const std::size_t nLargeur = static_cast<std::size_t>(st.nLargeur);
    const std::size_t nBlancs = nLargeur > sValeur.size() ? nLargeur - sValeur.size() : 0;
    if (!st.bGauche) s.append(nBlancs, C(' '));
    s += sValeur;
    if (st.bGauche) s.append(nBlancs, C(' '));
}

template <class C>
std::basic_string<C> sFormateTout(const C* p, CListeArguments clArguments)
{
    std::basic_string<C> s;
    std::size_t nArgument = 0;
    // A null format gives an empty text.
    while (p && *p) {
        const C* pDebut = p;
        while (*p && *p != '%') p++;
        s.append(pDebut, p);
        if (!*p) break;
        if (*++p == '%') {
            s += *p++;
            continue;
        }
        const stCONVERSION st = stLitConversion(p);
        // A format that ends inside a conversion keeps the text built so far and drops the
        // unfinished part.
        if (!st.cType) break;
        // Only these types take an argument. "%n" prints nothing and writes nowhere, and an
        // unknown type prints its own letter, so the next conversion still gets the argument it
        // would have had.
        if (std::strchr("diuxXoeEfFgGsScCp", st.cType))
            AjouteConversion(s, st, clArguments, nArgument);
        else if (st.cType != 'n')
            s += static_cast<C>(st.cType);
    }
    return s;
}

template <class C>
int nCopieTout(C* pszDest, std::size_t nCapacite, const std::basic_string<C>& s)
{
    // Without room not even the zero can be written, so pszDest is left alone.
    if (!nCapacite) return -1;
    // One place is kept for the zero: "abcdef" into a capacity of 4 leaves "abc" and answers -1.
    const std::size_t n = std::min(nCapacite - 1, s.size());
    std::copy_n(s.data(), n, pszDest);
    pszDest[n] = 0;
    return n == s.size() ? static_cast<int>(n) : -1;
}
} // namespace

std::u16string sFormateListe(const char16_t* pszFormat, CListeArguments clArguments)
{
    return sFormateTout(pszFormat, clArguments);
}

std::string sFormateListe(const char* pszFormat, CListeArguments clArguments)
{
    return sFormateTout(pszFormat, clArguments);
}

int vswprintf(char16_t* pszDest, std::size_t nCapacite, const char16_t* pszFormat, CListeArguments clArguments)
{
    // The text is complete before the first write, so an argument may point into pszDest itself.
    return nCopieTout(pszDest, nCapacite, sFormateTout(pszFormat, clArguments));
}

int vsprintf(char* pszDest, std::size_t nCapacite, const char* pszFormat, CListeArguments clArguments)
{
    return nCopieTout(pszDest, nCapacite, sFormateTout(pszFormat, clArguments));
}

// ---- Reading back ---------------------------------------------------------------------------------------------------

namespace {
// Reads one value at p into the output; false when there is none.
bool bLitValeur(const char16_t*& p, const stCONVERSION& st, const stSORTIE& stSortie)
{
    // The copy puts a zero where the width ends, so the number functions stop there: "%2d%2d" on
    // "1234" reads 12 and 34. A width of 0 means no limit.
    const std::u16string sChamp(p, wcsnlen(p, st.nLargeur ? static_cast<std::size_t>(st.nLargeur) : SIZE_MAX));
    char16_t* pFin = nullptr;
    // Base 0, for "%i", lets the prefix of the text choose the base.
    const int nBase = std::strchr("xXp", st.cType) ? 16 : st.cType == 'o' ? 8 : st.cType == 'i' ? 0 : 10;
    // The output's kind decides, not the letter: "%d" into a double reads a real number.
    if (stSortie.eGenre == stARGUMENT::Flottant) {
        const double d = wcstod(sChamp.c_str(), &pFin);
        if (pFin != sChamp.c_str()) *static_cast<double*>(stSortie.p) = d;
    } else {
        const std::uint64_t n = wcstoull(sChamp.c_str(), &pFin, nBase);
        if (pFin == sChamp.c_str()) return false;
        // Only the low 32 bits are stored, which serves signed and unsigned outputs alike. A
        // larger number is cut, not held at a limit.
        if (stSortie.eGenre == stARGUMENT::Entier32)
            *static_cast<std::uint32_t*>(stSortie.p) = static_cast<DWORD>(n);
        else
            *static_cast<std::uint64_t*>(stSortie.p) = n;
    }
    // The distance is measured in the copy and applied to the source, so blanks skipped before the
    // number are passed too.
    const std::ptrdiff_t nLus = pFin - sChamp.c_str();
    p += nLus;
    return nLus > 0;
}
} // namespace

int vswscanf(const char16_t* psz, const char16_t* pszFormat, std::span<const stSORTIE> tabSorties)
{
    std::size_t nLus = 0;
    while (*pszFormat) {
        // White space in the format matches a run of any length in the text, even an empty one.
        if (iswspace(*pszFormat)) {
            while (iswspace(*psz)) psz++;
            pszFormat++;
        } else if (*pszFormat != u'%' || pszFormat[1] == u'%') {
            if (*pszFormat == u'%') pszFormat++;
            // At the end of the text its zero differs from the format's character, so the loop
            // breaks before psz is read again.
            if (*psz++ != *pszFormat++) break;
        } else {
            const stCONVERSION st = stLitConversion(++pszFormat);
            // Reading stops at the first failure, and also when the outputs run out. "%dx%d" on
            // "12y34" stores 12 and answers 1.
            if (!st.cType || nLus == tabSorties.size() || !bLitValeur(psz, st, tabSorties[nLus])) break;
            nLus++;
        }
    }
    return static_cast<int>(nLus);
}

// ---- Messages with numbered inserts ---------------------------------------------------------------------------------

namespace {
// "%12!04d!", from the digits on. False when the closing mark is missing.
bool bAjouteInsertion(std::u16string& s, const char16_t*& p, CListeArguments clArguments)
{
    // The caller has checked that the first digit is 1 to 9, so the number is at least 1 and the
    // decrement can't wrap. At most two digits are taken: "%12" is index 11, and "%123" is insert
    // 12 followed by a "3".
    std::size_t nArgument = static_cast<std::size_t>(*p++ - u'0');
    if (iswdigit(*p)) nArgument = nArgument * 10 + static_cast<std::size_t>(*p++ - u'0');
    nArgument--;
    if (*p != u'!') {
        // An insert without a format is a text, so an integer argument prints "?" here and needs
        // "!d!".
        AjouteConversion(s, {.cType = 's'}, clArguments, nArgument);
        return true;
    }
    const char16_t* pFin = wcschr(p + 1, u'!');
    if (!pFin) return false;
    // The copy ends at the closing mark, so the parser can't run on into the rest of the message.
    const std::u16string sFormat(p + 1, pFin);
    const char16_t* pFormat = sFormat.c_str();
    // A "*" takes the numbered argument and the value comes from the one after it: "%1!*d!" uses
    // argument 1 as width and prints argument 2.
    AjouteConversion(s, stLitConversion(pFormat), clArguments, nArgument);
    p = pFin + 1;
    return true;
}

void AjouteFinDeLigne(std::u16string& s, const char16_t*& p)
{
    // "\r\n" counts as one line end, a lone "\r" or "\n" also as one.
    if (*p++ == u'\r' && *p == u'\n') p++;
    s += u"\r\n";
}

bool bLitEchappement(std::u16string& s, const char16_t*& p, CListeArguments clArguments)
{
    if (*p >= u'1' && *p <= u'9') return bAjouteInsertion(s, p, clArguments);
    switch (*p) {
    // A "%" at the very end stands for itself. p must stay on the zero, or the caller's loop would
    // run past the end.
    case 0:
        s += u'%';
        return true;
    case u'n':
        s += u"\r\n";
        break;
    case u'r':
        s += u'\r';
        break;
    case u't':
        s += u'\t';
        break;
    default:
        // Other characters lose only the "%" before them, which is how "%%" and "%!" give "%" and
        // "!".
        s += *p;
        break;
    }
    p++;
    return true;
}
} // namespace

bool bFormateMessage(std::u16string& sTexte, const char16_t* pszModele, CListeArguments clArguments)
{
    if (!pszModele) return false;
    // Building apart keeps sTexte intact on failure, and lets the pattern or an argument point
    // into it.
    std::u16string s;
    for (const char16_t* p = pszModele; *p;) {
        if (*p == u'\r' || *p == u'\n') {
            AjouteFinDeLigne(s, p);
        } else if (*p != u'%') {
            s += *p++;
        } else {
            if (*++p == u'0') break; // the message ends here, without a line end
            if (!bLitEchappement(s, p, clArguments)) return false;
        }
    }
    sTexte = std::move(s);
    return true;
}

std::u16string sTexteErreurSysteme(DWORD nCode)
{
    static constexpr struct
    {
        DWORD nCode;
        const char16_t* psz;
    } s_tabTextes[] = {
        {ERROR_SUCCESS, u"L'opération a réussi."},
        {ERROR_FILE_NOT_FOUND, u"Le fichier est introuvable."},
        {ERROR_PATH_NOT_FOUND, u"Le chemin est introuvable."},
        {ERROR_ACCESS_DENIED, u"Accès refusé."},
        {ERROR_INVALID_HANDLE, u"Le descripteur n'est pas valide."},
        {ERROR_NOT_ENOUGH_MEMORY, u"Mémoire insuffisante."},
        {ERROR_INVALID_DRIVE, u"Le lecteur est introuvable."},
        {ERROR_NO_MORE_FILES, u"Il n'y a plus de fichier."},
        {ERROR_WRITE_PROTECT, u"Le support est protégé en écriture."},
        {ERROR_SHARING_VIOLATION, u"Le fichier est utilisé par un autre programme."},
        {ERROR_LOCK_VIOLATION, u"Une partie du fichier est verrouillée par un autre programme."},
        {ERROR_HANDLE_EOF, u"Fin de fichier atteinte."},
        {ERROR_FILE_EXISTS, u"Le fichier existe déjà."},
        {ERROR_INVALID_PARAMETER, u"Paramètre incorrect."},
        {ERROR_DISK_FULL, u"Espace insuffisant sur le disque."},
        {ERROR_CALL_NOT_IMPLEMENTED, u"Cette fonction n'existe pas sur ce système."},
        {ERROR_INSUFFICIENT_BUFFER, u"La zone de données est trop petite."},
        {ERROR_INVALID_NAME, u"Le nom du fichier n'est pas valide."},
        {ERROR_MOD_NOT_FOUND, u"Le module est introuvable."},
        {ERROR_PROC_NOT_FOUND, u"La fonction est introuvable dans le module."},
        {ERROR_NEGATIVE_SEEK, u"Position avant le début du fichier."},
        {ERROR_DIR_NOT_EMPTY, u"Le répertoire n'est pas vide."},
        {ERROR_NOT_LOCKED, u"Cette partie du fichier n'est pas verrouillée."},
        {ERROR_ALREADY_EXISTS, u"L'élément existe déjà."},
        {ERROR_BAD_EXE_FORMAT, u"Ce fichier n'est pas un programme."},
        {ERROR_FILENAME_EXCED_RANGE, u"Le nom du fichier est trop long."},
        {ERROR_NOT_OWNER, u"L'objet appartient à un autre traitement."},
        {ERROR_IO_PENDING, u"L'opération est en cours."},
    };
    // A linear search, so the order of the table is free.
    const auto* p = std::ranges::find(s_tabTextes, nCode, [](const auto& st) { return st.nCode; });
    return p == std::end(s_tabTextes) ? std::u16string() : std::u16string(p->psz) + u"\r\n";
}

DWORD FormatMessageW(DWORD nOptions, const void* pSource, DWORD nCode, DWORD, char16_t* pszTampon, DWORD nTaille,
                     CListeArguments clArguments)
{
    std::u16string s;
    // A pattern in pSource comes before the system's texts when both flags are set.
    if (nOptions & FORMAT_MESSAGE_FROM_STRING) {
        const auto* pszModele = static_cast<const char16_t*>(pSource);
        // The pattern is then copied as it stands: neither its "%" signs nor its line ends are
        // changed.
        if (pszModele && nOptions & FORMAT_MESSAGE_IGNORE_INSERTS)
            s = pszModele;
        else if (!bFormateMessage(s, pszModele, clArguments))
            return SetLastError(ERROR_INVALID_PARAMETER), 0;
    } else if (nOptions & FORMAT_MESSAGE_FROM_SYSTEM) {
        s = sTexteErreurSysteme(nCode);
    }
    if (!pszTampon) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    // An empty result counts as failure, even from a well-formed pattern, since a length of 0
    // already means that.
    if (s.empty()) return SetLastError(317), 0; // no message of that number

    if (nOptions & FORMAT_MESSAGE_ALLOCATE_BUFFER) {
        // Both sizes count characters, and the extra one is for the zero. The block is at least
        // nTaille long even for a short message.
        const std::size_t nPlace = std::max<std::size_t>(s.size() + 1, nTaille);
        auto* psz = static_cast<char16_t*>(LocalAlloc(LMEM_ZEROINIT, nPlace * sizeof(char16_t)));
        if (!psz) return 0;
        *reinterpret_cast<char16_t**>(pszTampon) = psz;
        // From here on the copy goes to the new block; the caller's variable already holds its
        // address, and the caller must free it.
        pszTampon = psz;
    } else if (nTaille <= s.size()) {
        // Unlike vswprintf, nothing is cut or written when room is missing: 5 characters need an
        // nTaille of at least 6.
        return SetLastError(ERROR_INSUFFICIENT_BUFFER), 0;
    }
    wcscpy(pszTampon, s.c_str());
    return static_cast<DWORD>(s.size());
}
