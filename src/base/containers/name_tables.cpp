/*
 * Provides hash tables with names as keys, by giving the base table two functions: one compares
 * names, the other hashes them. The two must agree, or a name would be sought in the wrong bucket.
 * nHacheNomLogique therefore hashes a letter beyond ASCII as the plain letters that the comparison
 * takes it for. Keys travel as integers that hold pointers, and the owning tables free them on
 * removal.
 */
#include "base/containers/name_tables.h"

#include "base/text/text_helpers.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <mutex>
#include <new>
#include <set>
#include <string>

namespace {
constexpr DWORD s_nComparaisonNom = COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT;

const char16_t* pszNomDe(UINT_PTR nCle) { return reinterpret_cast<const char16_t*>(nCle); }
UINT_PTR nCleDe(const char16_t* pszNom) { return reinterpret_cast<UINT_PTR>(pszNom); }

template <int (*F)(const char16_t*, const char16_t*)>
int nCompareCles(UINT_PTR nA, UINT_PTR nB)
{
    return F(pszNomDe(nA), pszNomDe(nB));
}
template <DWORD (*F)(const char16_t*)>
DWORD nHacheCle(UINT_PTR nCle)
{
    return F(pszNomDe(nCle));
}

struct CAvant
{
    bool operator()(const std::u16string& a, const std::u16string& b) const
    {
        return nCompareChaine(a.c_str(), b.c_str(), s_nComparaisonNom) < 0;
    }
};

// What the comparison takes a letter for: "oe" for 'œ', nothing for an accent; in other alphabets, the first one that
// was met of those that it takes for the same.
std::u16string sChercheLettresSimples(char16_t cLettre)
{
    constexpr std::u16string_view SIMPLES = u"0123456789abcdefghijklmnopqrstuvwxyz";
    constexpr int LETTRES_MAX = 3;
    const char16_t szLettre[] = {cLettre, 0};
    const auto nOrdre = [&](const std::u16string& s) { return nCompareChaine(s.c_str(), szLettre, s_nComparaisonNom); };
    std::u16string s;
    // Each turn appends the last plain character that doesn't sort after the letter. For 'œ', "o"
    // sorts before it and "p" after, so s is "o"; then "oe" compares equal and the loop ends. An
    // accent alone equals the empty text at once.
    for (int i = 0; i < LETTRES_MAX && nOrdre(s) != 0; ++i) {
        const auto it = std::ranges::partition_point(SIMPLES, [&](char16_t c) { return nOrdre(s + c) <= 0; });
        if (it == SIMPLES.begin()) break;
        s += it[-1];
    }
    if (nOrdre(s) == 0) return s;
    // The answer must be the same in all threads, or equal names would hash apart. So one locked
    // set keeps the letter first met, and insert gives it back for its equals. The set is never
    // destroyed and still serves while the program ends.
    static std::mutex s_clVerrou;
    static auto& s_tab = *new std::set<std::u16string, CAvant>;
    const std::lock_guard clGarde(s_clVerrou);
    return *s_tab.insert(szLettre).first;
}

const std::u16string& sLettresSimples(char16_t cLettre)
{
    // One cache per thread needs no lock, and a map's references stay valid when other letters are
    // added.
    thread_local std::map<char16_t, std::u16string> s_tab;
    const auto it = s_tab.find(cLettre);
    return it != s_tab.end() ? it->second : s_tab[cLettre] = sChercheLettresSimples(cLettre);
}
} // namespace

int nCompareNomLogique(const char16_t* pszA, const char16_t* pszB)
{
    if (std::u16string_view(pszA) == pszB) return 0;
    return nCompareChaine(pszA, pszB, s_nComparaisonNom);
}

bool bMemeNomStrict(const char16_t* pszA, const char16_t* pszB)
{
    return nCompareChaine(pszA, pszB, COMPARE_SANS_CASSE) == 0;
}

// Names that compare equal meet in one bucket.
DWORD nHacheNomLogique(const char16_t* pszNom)
{
    // "É" and "e" both add 0x65. The bit 0x20 also merges '[' with '{', which costs a collision
    // but no wrong match.
    DWORD nHache = 5381;
    for (; *pszNom; ++pszNom)
        if (*pszNom < 0x80)
            nHache = nHache * 33 + (*pszNom | 0x20); // as its lower case, if it has one
        else
            for (const char16_t c : sLettresSimples(*pszNom)) nHache = nHache * 33 + c;
    return nHache;
}

DWORD nHacheSommeCaracteres(const char16_t* pszNom)
{
    // The order of the characters doesn't count: "ab" and "ba" both give 195, and the comparison
    // tells them apart.
    DWORD nSomme = 0;
    for (; *pszNom; ++pszNom) nSomme += *pszNom;
    return nSomme;
}

CHashNomLogique::CHashNomLogique(FCompare pfCompare, FHache pfHache) : m_bPossedeCles(true)
{
    FixeOption1(pfCompare);
    FixeOption2(pfHache);
}

CHashNomLogique::CHashNomLogique(bool bPossedeCles)
    : CHashNomLogique(nCompareCles<nCompareNomLogique>, nHacheCle<nHacheNomLogique>)
{
    // The other constructor has set it to true, so this must come after it.
    m_bPossedeCles = bPossedeCles;
}

CHashNomStrict::CHashNomStrict() : CHashNomLogique(nCompareCles<wcscmp>, nHacheCle<nHacheSommeCaracteres>) {}

void CHashNomLogique::LibereCle(UINT_PTR nCle)
{
    if (m_bPossedeCles) LibereMemoire(const_cast<char16_t*>(pszNomDe(nCle)));
}

bool CHashNomLogique::bAjouteNom(const char16_t* pszNom, UINT_PTR nValeur)
{
    // Looked up first, so that no copy is made for a name that is refused.
    if (nGetValeur(pszNom)) return false;
    const char16_t* pszCle = m_bPossedeCles ? pDupliqueChaine(pszNom) : pszNom;
    if (!pszCle) throw std::bad_alloc();
    return bAjoute(nCleDe(pszCle), nValeur);
}

bool CHashNomLogique::bSupprimeNom(const char16_t* pszNom, UINT_PTR* pnValeur)
{
    UINT_PTR nCle = 0;
    // nCle receives the stored key. That is the one to free, not the caller's pszNom.
    if (!bSupprime(nCleDe(pszNom), pnValeur, &nCle)) return false;
    LibereCle(nCle);
    return true;
}

void CHashNomLogique::Vide()
{
    UINT_PTR nCle = 0;
    for (DWORD nPosition = 0; bSuivant(nPosition, true, nullptr, &nCle);) LibereCle(nCle);
}

const char16_t* CHashNomLogique::nGetValeur(const char16_t* pszNom, UINT_PTR* pnValeur) const
{
    UINT_PTR nCle = 0;
    return bCherche(nCleDe(pszNom), pnValeur, &nCle) ? pszNomDe(nCle) : nullptr;
}

bool CHashNomLogique::bCopie(CHashNomLogique& clAutre, bool bGarde)
{
    // Without this test, Vide would empty the very table to be copied.
    if (this == &clAutre) return true;
    if (!bGarde) Vide();
    UINT_PTR nValeur = 0, nCle = 0;
    // A table that doesn't own its keys takes the other's pointers here, and then depends on their
    // lifetime.
    for (DWORD nPosition = 0; clAutre.bSuivant(nPosition, false, &nValeur, &nCle);) bAjouteNom(pszNomDe(nCle), nValeur);
    return true;
}
