#include "base/text/text_coding.h"

#include "base/text/text_helpers.h"

#include <algorithm>
#include <charconv>
#include <cstring>

// ---- Base64 ----------------------------------------------------------------------------------

namespace {
constexpr char ALPHABET[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int GROUPES_PAR_LIGNE = 18;

// Encodes the groups, the last one padded, and ends the text. Answers its length.
int nEncode(const unsigned char* pOctets, int n, char* pszTexte, bool bLignes)
{
    char* psz = pszTexte;
    for (int nGroupe = 1; n >= 3; ++nGroupe, pOctets += 3, n -= 3) {
        EncodeGroupeBase64(pOctets, psz);
        psz += 4;
        if (bLignes && nGroupe % GROUPES_PAR_LIGNE == 0) {
            *psz++ = '\r';
            *psz++ = '\n';
        }
    }
    if (n > 0) {
        const unsigned char tabReste[3] = {pOctets[0], n == 2 ? pOctets[1] : std::uint8_t{0}, 0};
        EncodeGroupeBase64(tabReste, psz);
        std::fill(psz + n + 1, psz + 4, '=');
        psz += 4;
    }
    *psz = 0;
    return static_cast<int>(psz - pszTexte);
}
} // namespace

void EncodeGroupeBase64(const unsigned char* pOctets, char* pszTexte)
{
    const unsigned n = pOctets[0] << 16 | pOctets[1] << 8 | pOctets[2];
    for (int i = 0; i < 4; ++i) pszTexte[i] = ALPHABET[n >> (18 - 6 * i) & 63];
}

void DecodeGroupeBase64(const char* pszTexte, unsigned char* pOctets)
{
    unsigned n = 0;
    for (int i = 0; i < 4; ++i) n = n << 6 | (nValeurCaractereBase64(pszTexte[i]) & 63);
    for (int i = 0; i < 3; ++i) pOctets[i] = static_cast<unsigned char>(n >> (16 - 8 * i));
}

int nValeurCaractereBase64(char c)
{
    if (c >= 'A' && c <= 'Z') return c - 'A';
    if (c >= 'a' && c <= 'z') return c - 'a' + 26;
    if (c >= '0' && c <= '9') return c - '0' + 52;
    if (c == '+') return 62;
    return c == '/' ? 63 : static_cast<unsigned char>(c);
}

void EncodeBase64(const void* pOctets, int n, char*& pszTexte, int& nLongueur)
{
    nLongueur = 0;
    const long long nTaille = (n + 2LL) / 3 * 4 + n / 3 / GROUPES_PAR_LIGNE * 2;
    pszTexte = nTaille < 0x7FFFFF00 ? pAlloueChaineA(static_cast<int>(nTaille)) : nullptr;
    if (pszTexte) nLongueur = nEncode(static_cast<const unsigned char*>(pOctets), n, pszTexte, true);
}

void EncodeBase64DansTampon(CXYBuffer& clTampon)
{
    const CXYBuffer clSource(clTampon); // shared, so the encoding gets a buffer of its own
    const int n = clSource.nGetLongueur();
    if (clTampon.nFixeTailleBuffer((n + 2) / 3 * 4 + 1)) return;
    nEncode(clSource.pGetDonnees(), n, reinterpret_cast<char*>(clTampon.pGetTampon()), false);
}

int nTailleDecodeeBase64(int nLongueur) { return (nLongueur / 4 + (nLongueur % 4 != 0)) * 3; }

void DecodeBase64(const char* pszTexte, int nLongueur, unsigned char*& pOctets, int& n)
{
    n = 0;
    pOctets = reinterpret_cast<unsigned char*>(pAlloueChaineA(nTailleDecodeeBase64(nLongueur)));
    if (pOctets) DecodeBase64Vers(pszTexte, nLongueur, pOctets, n);
}

void DecodeBase64Vers(const char* pszTexte, int nLongueur, unsigned char* pOctets, int& n)
{
    n = 0;
    char tabGroupe[4] = {};
    int nGroupe = 0;
    const auto DecodeGroupe = [&] {
        DecodeGroupeBase64(tabGroupe, pOctets + n);
        n += 3 - (tabGroupe[3] == '=') - (tabGroupe[2] == '=' && tabGroupe[3] == '=');
        std::memset(tabGroupe, 0, sizeof tabGroupe);
        nGroupe = 0;
    };
    for (const char* psz = pszTexte; psz != pszTexte + nLongueur; ++psz) {
        if (*psz == '\r' || *psz == '\n' || *psz == ' ') continue;
        tabGroupe[nGroupe++] = *psz;
        if (nGroupe == 4) DecodeGroupe();
    }
    if (nGroupe > 0) DecodeGroupe();
    pOctets[n] = 0;
}

// ---- Hexadecimal -----------------------------------------------------------------------------

std::u16string sOctetsEnHexa(std::span<const std::byte> tabOctets)
{
    std::u16string s;
    for (const std::byte n : tabOctets) s += sFormate(u"%02X", std::to_integer<int>(n));
    return s;
}

bool bLitOctetsHexa(std::u16string_view sHexa, std::vector<BYTE>& tabOctets)
{
    bool bChiffres = sHexa.size() % 2 == 0;
    const auto nChiffre = [&](char16_t c) {
        if (c >= u'0' && c <= u'9') return c - u'0';
        c |= 0x20;
        if (c >= u'a' && c <= u'f') return c - u'a' + 10;
        bChiffres = false;
        return 0;
    };
    tabOctets.clear();
    for (std::size_t i = 0; i + 1 < sHexa.size(); i += 2)
        tabOctets.push_back(static_cast<BYTE>(nChiffre(sHexa[i]) << 4 | nChiffre(sHexa[i + 1])));
    return bChiffres;
}

std::u16string sCouleurEnHexa(COLORREF cl)
{
    return sFormate(u"#%02X%02X%02X", int{GetRValue(cl)}, int{GetGValue(cl)}, int{GetBValue(cl)});
}

bool bLitCouleurHexa(std::u16string_view sTexte, COLORREF& cl)
{
    std::vector<BYTE> tab;
    if (sTexte.size() != 7 || sTexte[0] != u'#' || !bLitOctetsHexa(sTexte.substr(1), tab)) return false;
    cl = RGB(tab[0], tab[1], tab[2]);
    return true;
}

// ---- Unicode ---------------------------------------------------------------------------------

int nCodeVersUTF8(std::uint32_t dwCode, char* pszDest)
{
    if (dwCode > 0x10FFFF) dwCode = '?';
    const int n = dwCode < 0x80 ? 1 : dwCode < 0x800 ? 2 : dwCode < 0x10000 ? 3 : 4;
    static constexpr unsigned char s_tabTete[] = {0, 0, 0xC0, 0xE0, 0xF0};
    for (int i = n - 1; i > 0; --i, dwCode >>= 6) pszDest[i] = static_cast<char>(0x80 | (dwCode & 0x3F));
    pszDest[0] = static_cast<char>(s_tabTete[n] | dwCode);
    pszDest[n] = 0;
    return n;
}

std::uint32_t nLitCodeUTF8(const char*& pszTexte, const char* pFin)
{
    const auto c = static_cast<unsigned char>(*pszTexte++);
    if (c < 0x80) return c;
    if (c < 0xC0) return '?';
    const int nSuite = c < 0xE0 ? 1 : c < 0xF0 ? 2 : c < 0xF8 ? 3 : c < 0xFC ? 4 : 5;
    std::uint32_t dwCode = c & (0x3F >> nSuite);
    for (int i = 0; i < nSuite && pszTexte != pFin && *pszTexte; ++i) dwCode = dwCode << 6 | (*pszTexte++ & 0x3F);
    return dwCode;
}

int nTailleUTF16DepuisUTF8(const char* pOctets, int n)
{
    int nUnites = 0;
    for (const char* p = pOctets; p < pOctets + n;) nUnites += nLitCodeUTF8(p, pOctets + n) < 0x10000 ? 1 : 2;
    return nUnites;
}

int nUTF8VersUTF16(char16_t* pszDest, int nCapacite, const char* pOctets, int n)
{
    if (n == -1) n = static_cast<int>(std::strlen(pOctets)) + 1;
    int nEcrits = 0;
    for (const char* p = pOctets; p < pOctets + n;) {
        std::uint32_t dwCode = nLitCodeUTF8(p, pOctets + n);
        const int nUnites = dwCode < 0x10000 ? 1 : 2;
        if (nEcrits + nUnites > nCapacite) break;
        if (nUnites == 1) {
            pszDest[nEcrits++] = static_cast<char16_t>(dwCode);
            continue;
        }
        // Old sequences of 5 and 6 bytes say codes that Unicode doesn't have.
        dwCode = std::min<std::uint32_t>(dwCode, 0x10FFFF) - 0x10000;
        pszDest[nEcrits++] = static_cast<char16_t>(0xD800 + (dwCode >> 10));
        pszDest[nEcrits++] = static_cast<char16_t>(0xDC00 + (dwCode & 0x3FF));
    }
    return nEcrits;
}

char16_t* pConvertitEnUnicode(const char* pszTexte, int n, unsigned nCodePage)
{
    if (pszTexte && n == -1) n = static_cast<int>(std::strlen(pszTexte));
    if (!pszTexte || n <= 0) return pDupliqueChaine(u"");
    return pDupliqueChaine(sLarge({pszTexte, static_cast<std::size_t>(n)}, nCodePage).c_str());
}

int nCopieCaractereW(const char16_t* pszSource, char16_t* pszDest)
{
    *pszDest = *pszSource;
    return 1;
}

int nCopieUnCaractereW(const char16_t* pszTexte, int n, char16_t* pszDest)
{
    if (n == -1) n = static_cast<int>(wcsnlen(pszTexte, 1));
    return n < 1 ? n : nCopieCaractereW(pszTexte, pszDest);
}

// ---- Numbers ---------------------------------------------------------------------------------

void EntierVersTexteA(char* pszDest, int nBase, std::uint64_t qwValeur)
{
    *std::to_chars(pszDest, pszDest + TAILLE_TEXTE_ENTIER - 1, qwValeur, nBase).ptr = 0;
}

void EntierVersTexteW(char16_t* pszDest, std::uint64_t qwValeur)
{
    char sz[TAILLE_TEXTE_ENTIER];
    EntierVersTexteA(sz, 10, qwValeur);
    std::copy_n(sz, std::strlen(sz) + 1, pszDest);
}

void EntierSigneVersTexteA(char* pszDest, std::int64_t nValeur)
{
    *std::to_chars(pszDest, pszDest + TAILLE_TEXTE_ENTIER - 1, nValeur).ptr = 0;
}

namespace {
// The rules for both kinds of text: C is the character, T the text class for the copy.
template <class C, class T>
const C* pPrepareTexteReel(const C* pszTexte, T& clTravail)
{
    const C* psz = pszTexte;
    while (iswspace(static_cast<char16_t>(*psz))) ++psz;
    if (*psz == '+' || *psz == '-') ++psz;
    const C cMinuscule = *psz | 0x20;
    if (!*psz || (cMinuscule >= 'a' && cMinuscule <= 'z')) return nullptr;
    if (*psz == '0' && (psz[1] | 0x20) == 'x') return nullptr;
    while (*psz && *psz != 'd' && *psz != 'D') ++psz;
    if (!*psz) return pszTexte;
    clTravail = pszTexte;
    if (clTravail.nRendUnique()) return nullptr;
    clTravail.pGetTampon()[psz - pszTexte] = 'E';
    return clTravail;
}
} // namespace

const char* PrepareTexteReelA(const char* pszTexte, CXYStringA& clTravail)
{
    return pPrepareTexteReel(pszTexte, clTravail);
}

const char16_t* PrepareTexteReelW(const char16_t* pszTexte, CXYString& clTravail)
{
    return pPrepareTexteReel(pszTexte, clTravail);
}

double rTexteVersReelA(const char* pszTexte) { return rTexteVersReelW(sLarge(pszTexte, 1252).c_str()); }

double rTexteVersReelW(const char16_t* pszTexte, const char16_t** ppszFin)
{
    CXYString clTravail;
    const char16_t* const pszPret = PrepareTexteReelW(pszTexte, clTravail);
    char16_t* pszFin = nullptr;
    const double r = pszPret ? wcstod(pszPret, &pszFin) : 0;
    if (ppszFin) *ppszFin = pszPret ? pszTexte + (pszFin - pszPret) : pszTexte;
    return r;
}

// ---- Others ----------------------------------------------------------------------------------

int nCompareVersionObjet(const char16_t* pszVersion)
{
    static constexpr std::u16string_view VERSION = u"14.00Aa";
    return nCompareNaturel(pszVersion, static_cast<int>(wcslen(pszVersion)), VERSION.data(),
                           static_cast<int>(VERSION.size()));
}

void AffecteChaineA(CXYStringA& clTexte, const char* pszTexte) { clTexte.nAffecte(pszTexte); }
