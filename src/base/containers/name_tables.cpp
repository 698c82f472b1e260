#include "base/containers/name_tables.h"

#include "base/text/text_helpers.h"

#include <algorithm>
#include <cstdlib>
#include <new>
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

// Letters that the comparison takes for others, and that mapping leaves as they are.
std::u16string_view sLettresSimples(const char16_t& c)
{
    constexpr std::pair<char16_t, std::u16string_view> LETTRES[] = {
        {u'œ', u"oe"}, {u'æ', u"ae"}, {u'ß', u"ss"}, {u'ø', u"o"}, {u'ð', u"d"}, {u'đ', u"d"}, {u'ł', u"l"}};
    for (const auto& [cLettre, s] : LETTRES)
        if (c == cLettre) return s;
    return {&c, 1};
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

// Names that compare equal are equal once mapped, and so meet in one bucket.
DWORD nHacheNomLogique(const char16_t* pszNom)
{
    std::u16string_view sNom = pszNom;
    std::u16string sPlie;
    if (std::ranges::any_of(sNom, [](char16_t c) { return c >= 0x80; })) { // the others only differ by case
        const int nNom = static_cast<int>(sNom.size());
        sPlie.resize(nNom + 1);
        sPlie.resize(std::max(0, nMappeChaineLocale(s_nComparaisonNom, sPlie.data(), nNom + 1, pszNom, nNom)));
        sNom = sPlie;
    }
    DWORD nHache = 5381;
    for (const char16_t& cLettre : sNom)
        if (cLettre < 0x80)
            nHache = nHache * 33 + (cLettre | 0x20); // as its lower case, if it has one
        else
            for (const char16_t c : sLettresSimples(cLettre)) nHache = nHache * 33 + c;
    return nHache;
}

DWORD nHacheSommeCaracteres(const char16_t* pszNom)
{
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
    m_bPossedeCles = bPossedeCles;
}

CHashNomStrict::CHashNomStrict() : CHashNomLogique(nCompareCles<wcscmp>, nHacheCle<nHacheSommeCaracteres>) {}

void CHashNomLogique::LibereCle(UINT_PTR nCle)
{
    if (m_bPossedeCles) LibereMemoire(const_cast<char16_t*>(pszNomDe(nCle)));
}

bool CHashNomLogique::bAjouteNom(const char16_t* pszNom, UINT_PTR nValeur)
{
    if (nGetValeur(pszNom)) return false;
    const char16_t* pszCle = m_bPossedeCles ? pDupliqueChaine(pszNom) : pszNom;
    if (!pszCle) throw std::bad_alloc();
    return bAjoute(nCleDe(pszCle), nValeur);
}

bool CHashNomLogique::bSupprimeNom(const char16_t* pszNom, UINT_PTR* pnValeur)
{
    UINT_PTR nCle = 0;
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
    if (this == &clAutre) return true;
    if (!bGarde) Vide();
    UINT_PTR nValeur = 0, nCle = 0;
    for (DWORD nPosition = 0; clAutre.bSuivant(nPosition, false, &nValeur, &nCle);) bAjouteNom(pszNomDe(nCle), nValeur);
    return true;
}
