#include "base/text/text_helpers.h"

#include "base/text/shared_text.h"
#include "platform/language/interface/environment.h"

#include <algorithm>
#include <cassert>
#include <cstdlib>
#include <cstring>

namespace {
// Accepted by the locale service beside the platform's flags; it asks for nothing more.
constexpr DWORD COMPARE_EXACTE = 0x20000000;

IEnvironnementLangage& clLangue()
{
    assert(g_stServicesTexte.pclEnvironnement && "the language services aren't installed");
    return *g_stServicesTexte.pclEnvironnement;
}

int nLongueur(const char16_t* psz) { return psz ? static_cast<int>(wcslen(psz)) : 0; }

// Copies n characters to a place that has room for them and the zero.
int nCopie(char16_t* pszDest, const char16_t* pszSource, int n)
{
    std::copy_n(pszSource, n, pszDest);
    pszDest[n] = 0;
    return n;
}
} // namespace

// ---- Memory ----------------------------------------------------------------------------------

char16_t* pAlloueChaine(int n) { return static_cast<char16_t*>(std::malloc((n + std::size_t{1}) * sizeof(char16_t))); }

char* pAlloueChaineA(int n) { return static_cast<char*>(std::malloc(n + std::size_t{1})); }

char16_t* pDupliqueChaine(const char16_t* pszTexte) { return pConcateneChaines(pszTexte, u""); }

char* pDupliqueChaineA(const char* pszTexte)
{
    return pDupliqueChaineNA(static_cast<int>(std::strlen(pszTexte)), pszTexte);
}

char16_t* pDupliqueChaineN(int n, const char16_t* pszTexte)
{
    char16_t* psz = pAlloueChaine(n);
    if (!psz) return nullptr;
    wcsncpy(psz, pszTexte, n);
    psz[n] = 0;
    return psz;
}

char* pDupliqueChaineNA(int n, const char* pszTexte)
{
    char* psz = pAlloueChaineA(n);
    if (!psz) return nullptr;
    const std::size_t nCopies = strnlen(pszTexte, n);
    std::memcpy(psz, pszTexte, nCopies);
    std::memset(psz + nCopies, 0, n - nCopies + 1);
    return psz;
}

char16_t* pConcateneChaines(const char16_t* pszA, const char16_t* pszB)
{
    const int nA = nLongueur(pszA), nB = nLongueur(pszB);
    char16_t* psz = pAlloueChaine(nA + nB);
    if (!psz) return nullptr;
    std::copy_n(pszA, nA, psz);
    nCopie(psz + nA, pszB, nB);
    return psz;
}

char16_t* pConstruitCleValeur(const char16_t* pszCle, const char16_t* pszValeur)
{
    return pDupliqueChaine(sFormate(u"%s=%s", pszCle, pszValeur).c_str());
}

void LibereMemoire(void* pBloc) { std::free(pBloc); }

// ---- Bounded copies --------------------------------------------------------------------------

int nLongueurBornee(const char16_t* pszTexte, int n) { return n <= 0 ? 0 : static_cast<int>(wcsnlen(pszTexte, n)); }

int nCopieChaineBornee(char16_t* pszDest, int nCapacite, const char16_t* pszTexte, int n)
{
    if (nCapacite <= 0) return 0;
    const int nTexte = n == -1 ? nLongueur(pszTexte) : nLongueurBornee(pszTexte, n);
    return nCopie(pszDest, pszTexte, std::min(nTexte, nCapacite - 1));
}

int nConcateneChaineBornee(char16_t* pszDest, int nCapacite, const char16_t* pszTexte)
{
    const int nDest = nLongueurBornee(pszDest, nCapacite);
    return nCopieChaineBornee(pszDest + nDest, nCapacite - nDest, pszTexte, -1);
}

int nCopieChaineCapacite(char16_t* pszDest, int nCapacite, const char16_t* pszTexte)
{
    return nCopieChaineBornee(pszDest, nCapacite, pszTexte, -1);
}

void AbregeChaine(char16_t* pszDest, const char16_t* pszTexte, int nMaximum, int nMode)
{
    if (nMaximum < 3) return;
    const int nTexte = nLongueur(pszTexte);
    if (nTexte <= nMaximum) {
        nCopie(pszDest, pszTexte, nTexte);
        return;
    }
    if (nMode < ABREGE_FIN || nMode > ABREGE_DEBUT) return;
    const int nDebut = nMode == ABREGE_FIN ? nMaximum - 3 : nMode == ABREGE_MILIEU ? (nMaximum - 3) / 2 : 0;
    const int nFin = nMaximum - 3 - nDebut;
    nCopie(pszDest, pszTexte, nDebut);
    nCopie(pszDest + nDebut, u"...", 3);
    nCopie(pszDest + nDebut + 3, pszTexte + nTexte - nFin, nFin);
}

// ---- White space and case --------------------------------------------------------------------

void SupprimeEspacesFin(char16_t* pszTexte)
{
    if (!pszTexte) return;
    int n = nLongueur(pszTexte);
    while (n > 0 && iswspace(pszTexte[n - 1])) --n;
    pszTexte[n] = 0;
}

void SupprimeEspacesDebut(char16_t* pszTexte)
{
    if (!pszTexte) return;
    const char16_t* psz = pszTexte;
    while (iswspace(*psz)) ++psz;
    std::memmove(pszTexte, psz, (wcslen(psz) + 1) * sizeof(char16_t));
}

void SupprimeEspaces(char16_t* pszTexte)
{
    SupprimeEspacesFin(pszTexte);
    SupprimeEspacesDebut(pszTexte);
}

void MajusculeChaine(char16_t* pszTexte)
{
    if (pszTexte) CharUpperW(pszTexte);
}

void MinusculeChaine(char16_t* pszTexte)
{
    if (pszTexte) CharLowerW(pszTexte);
}

// ---- Searches --------------------------------------------------------------------------------

const char16_t* pChercheChaineSansCasse(const char16_t* pszTexte, const char16_t* pszCherche)
{
    const int nCherche = nLongueur(pszCherche);
    const auto bEgal = [](char16_t a, char16_t b) { return a == b || towupper(a) == towupper(b); };
    for (int nReste = nLongueur(pszTexte) - nCherche; nReste >= 0; --nReste, ++pszTexte)
        if (std::equal(pszCherche, pszCherche + nCherche, pszTexte, bEgal)) return pszTexte;
    return nullptr;
}

const char16_t* pChercheSousChaineSansCasse(const char16_t* pszTexte, const char16_t* pszCherche)
{
    return pChercheChaineSansCasse(pszTexte, pszCherche);
}

const char16_t* pChercheDernierSeparateur(const char16_t* pszTexte)
{
    const auto nTrouve = std::u16string_view(pszTexte).find_last_of(u".:");
    return nTrouve == std::u16string_view::npos ? nullptr : pszTexte + nTrouve;
}

const char16_t* pChercheDernierTexte(const char16_t* pszTexte, int nIndice, const char16_t* pszCherche)
{
    if (nIndice < 0) return nullptr;
    const auto nTrouve = std::u16string_view(pszTexte).rfind(pszCherche, nIndice);
    return nTrouve == std::u16string_view::npos ? nullptr : pszTexte + nTrouve;
}

const char16_t* pChercheDernierAntislash(const char16_t* pszTexte, int nIndice)
{
    return pChercheDernierTexte(pszTexte, nIndice, u"\\");
}

// ---- Kinds of characters and texts -----------------------------------------------------------

bool bEstChiffre(char16_t c) { return c >= u'0' && c <= u'9'; }

bool bEstNombre(const char16_t* pszTexte)
{
    while (bEstChiffre(*pszTexte)) ++pszTexte;
    return !*pszTexte;
}

bool bEstPonctuation(char16_t c) { return (c >= 33 && c <= 47) || (c >= 58 && c <= 64) || (c >= 91 && c <= 95); }

bool bEstBlanc(const char16_t* pszTexte) { return !pszTexte[wcsspn(pszTexte, u" \t\n\r")]; }

bool bEstTexteRTF(const char16_t* pszTexte)
{
    return pszTexte && (_wcsnicmp(pszTexte, u"{\\rtf1", 6) == 0 || _wcsnicmp(pszTexte, u"{\\rtf{", 6) == 0);
}

bool bEstTexteRTFA(const char* pszTexte)
{
    return pszTexte && (strncasecmp(pszTexte, "{\\rtf1", 6) == 0 || strncasecmp(pszTexte, "{\\rtf{", 6) == 0);
}

bool bEstCaractereIdentifiant(char16_t c)
{
    struct stPLAGE
    {
        char16_t cDebut, cFin;
    };
    static constexpr stPLAGE s_tabPermis[] = {
        {u'!', u'!'},     {u'#', u'$'},     {u'0', u'9'},     {u'@', u'Z'},     {u'_', u'_'},
        {u'a', u'z'},     {0x00B0, 0x00B0}, {0x00C0, 0x00D6}, {0x00D8, 0x00F6}, {0x00F8, 0x1FFF},
        {0x20A0, 0x2FFF}, {0x3040, 0xFEFF}, {0xFF01, 0xFF01}, {0xFF03, 0xFF04}, {0xFF10, 0xFF19},
        {0xFF20, 0xFF3A}, {0xFF3F, 0xFF3F}, {0xFF41, 0xFF5A}, {0xFF65, 0xFF9D},
    };
    return std::ranges::any_of(s_tabPermis, [c](const stPLAGE& st) { return c >= st.cDebut && c <= st.cFin; });
}

// ---- Code page 1252 --------------------------------------------------------------------------

char16_t wCaractere1252(unsigned char c)
{
    static constexpr char16_t s_tab80[32] = {
        0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
        0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
        0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178,
    };
    return c >= 0x80 && c < 0xA0 ? s_tab80[c - 0x80] : c;
}

int nConvertit1252(const char* pszTexte, int n, char16_t* pszDest, int nCapacite)
{
    if (n == -1) n = static_cast<int>(std::strlen(pszTexte)) + 1;
    if (!pszDest || nCapacite <= 0) return n;
    n = std::min(n, nCapacite);
    std::transform(pszTexte, pszTexte + n, pszDest, [](char c) { return wCaractere1252(c); });
    return n;
}

// ---- Comparison ------------------------------------------------------------------------------

int nCompareChaine(const char16_t* pszA, const char16_t* pszB, DWORD dwOptions)
{
    if (dwOptions & COMPARE_LANGUE_COURANTE)
        return clLangue().nCompareCourante(dwOptions & ~COMPARE_LANGUE_COURANTE, pszA, -1, pszB, -1);
    return clLangue().nCompare(LOCALE_USER_DEFAULT, dwOptions, pszA, -1, pszB, -1);
}

int nCompareChaineSansCasse(const char16_t* pszA, const char16_t* pszB, DWORD dwOptions)
{
    return nCompareChaine(pszA, pszB, dwOptions | COMPARE_SANS_CASSE);
}

int nCompareChaineN(const char16_t* pszA, const char16_t* pszB, int n, DWORD dwOptions)
{
    const bool bCourante = dwOptions & COMPARE_LANGUE_COURANTE;
    const DWORD dwLangue = bCourante ? clLangue().nGetLangueCourante() : LOCALE_USER_DEFAULT;
    const int nA = pszA ? nLongueurBornee(pszA, n) : 0, nB = pszB ? nLongueurBornee(pszB, n) : 0;
    return CompareStringW(dwLangue, dwOptions & ~COMPARE_LANGUE_COURANTE, pszA ? pszA : u"", nA, pszB ? pszB : u"",
                          nB) -
           CSTR_EQUAL;
}

bool bCommenceParSansCasse(const char16_t* pszPrefixe, const char16_t* pszTexte)
{
    const int nPrefixe = nLongueur(pszPrefixe);
    if (nLongueur(pszTexte) < nPrefixe) return false;
    return nCompareChaineN(pszTexte, pszPrefixe, nPrefixe, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

int nCompareSouple(const char16_t* pszA, const char16_t* pszB)
{
    constexpr DWORD dwOptions = COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT | COMPARE_SANS_SYMBOLE;
    return clLangue().nCompare(LOCALE_FRENCH, dwOptions, pszA, -1, pszB, -1) + CSTR_EQUAL;
}

namespace {
std::u16string_view sSansBlancs(const char16_t* psz, int n)
{
    while (n > 0 && iswspace(psz[n - 1])) --n;
    while (n > 0 && iswspace(*psz)) ++psz, --n;
    return {psz, static_cast<std::size_t>(n)};
}
} // namespace

int nCompareSouple(const char16_t* pszA, int nA, const char16_t* pszB, int nB, bool bDebut)
{
    std::u16string_view sA = sSansBlancs(pszA, nA);
    const std::u16string_view sB = sSansBlancs(pszB, nB);
    if (bDebut && sA.size() < sB.size()) return -1;
    if (bDebut) sA = sA.substr(0, sB.size());
    return clLangue().nCompare(LOCALE_USER_DEFAULT, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, sA.data(),
                               static_cast<int>(sA.size()), sB.data(), static_cast<int>(sB.size()));
}

int nCompareSegment(const char16_t* pszA, int nA, const char16_t* pszB, int nB)
{
    return clLangue().nCompare(LOCALE_USER_DEFAULT, COMPARE_EXACTE, pszA, nA, pszB, nB);
}

int nCompareCaractere(char16_t a, char16_t b) { return nCompareSegment(&a, 1, &b, 1); }

int nCompareCaractereSansCasse(char16_t a, char16_t b)
{
    return clLangue().nCompare(LOCALE_USER_DEFAULT, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, &a, 1, &b, 1);
}

namespace {
// Length of the run of digits, or of other characters, that a text begins with.
int nSerie(const char16_t* psz, int n, bool bChiffres)
{
    int i = 0;
    while (i < n && bEstChiffre(psz[i]) == bChiffres) ++i;
    return i;
}
} // namespace

int nCompareNaturel(const char16_t* pszA, int nA, const char16_t* pszB, int nB)
{
    int nEgalite = 0;
    while (nA > 0 && nB > 0) {
        const bool bChiffres = bEstChiffre(*pszA);
        if (bChiffres != bEstChiffre(*pszB)) return nCompareCaractere(*pszA, *pszB);
        const int nSerieA = nSerie(pszA, nA, bChiffres), nSerieB = nSerie(pszB, nB, bChiffres);
        const int nOrdre = bChiffres ? nCompareNombres(pszA, nSerieA, pszB, nSerieB, nEgalite)
                                     : nCompareSegment(pszA, nSerieA, pszB, nSerieB);
        if (nOrdre != 0) return nOrdre;
        pszA += nSerieA;
        nA -= nSerieA;
        pszB += nSerieB;
        nB -= nSerieB;
    }
    if (nA > 0) return 1;
    return nB > 0 ? -1 : nEgalite;
}

int nCompareNombres(const char16_t* pszA, int nA, const char16_t* pszB, int nB, int& nEgalite)
{
    const int nSigne = nA > nB ? 1 : -1;
    const char16_t*& pszLong = nA > nB ? pszA : pszB;
    for (int nEnTrop = std::abs(nA - nB); nEnTrop > 0; --nEnTrop)
        if (*pszLong++ != u'0') return nSigne;
    if (nA != nB && nEgalite == 0) nEgalite = -nSigne;
    const int nOrdre = std::u16string_view(pszA, std::min(nA, nB)).compare({pszB, std::size_t(std::min(nA, nB))});
    return (nOrdre > 0) - (nOrdre < 0);
}

// ---- Mapping and formatting ------------------------------------------------------------------

int nMappeChaineLocale(DWORD dwOptions, char16_t* pszDest, int nCapacite, const char16_t* pszSource, int nSource)
{
    const bool bCourante = dwOptions & COMPARE_LANGUE_COURANTE;
    const DWORD dwLangue = bCourante ? clLangue().nGetLangueCourante() : LOCALE_FRENCH;
    return clLangue().nConvertit(dwLangue, dwOptions & ~COMPARE_LANGUE_COURANTE, pszDest, nCapacite, pszSource,
                                 nSource);
}

int nMappeCaractere(char16_t c, char16_t* pcResultat)
{
    char16_t tab[2] = {};
    const int n = clLangue().nConvertit(LOCALE_FRENCH, COMPARE_SANS_ACCENT, tab, 2, &c, 1);
    if (pcResultat) *pcResultat = n > 0 ? tab[0] : c;
    return n;
}

int nEstimeLongueurFormat(const char16_t* pszFormat, CListeArguments clArguments)
{
    return static_cast<int>(sFormateListe(pszFormat, clArguments).size());
}

int nEstimeLongueurFormatA(const char* pszFormat, CListeArguments clArguments)
{
    return static_cast<int>(sFormateListe(pszFormat, clArguments).size());
}
