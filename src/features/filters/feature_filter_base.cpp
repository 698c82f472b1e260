#include "features/filters/feature_filter_base.h"

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "features/filters/platform_answers.h"

#include <algorithm>

namespace {
DWORD nMot(std::span<const DWORD> tab, long long nLigne, int nType)
{
    if (nLigne < 0 || nType < 1 || nType > CFilterFoncGen::NB_TYPES) return 0;
    const std::size_t nIndice = static_cast<std::size_t>(nLigne) * CFilterFoncGen::NB_TYPES + nType - 1;
    return nIndice < tab.size() ? tab[nIndice] : 0;
}

int nEntier(const CAny& clValeur)
{
    int nValeur = 0;
    clValeur.nLitNumerique(&nValeur); // 0 for what is no number
    return nValeur;
}
} // namespace

CFilterFoncGen::stCASE CFilterFoncGen::stGetCase(int nPropriete, int nType)
{
    if (const DWORD dw = nMot(pGetTablePropAtt(), nPropriete, nType)) return {dw, pGetListesValeursPropAtt()};
    const DWORD dwEtendue = nMot(pGetTablePropEtendue(), 0LL + nPropriete - PREMIERE_PROP_ETENDUE, nType);
    if (dwEtendue) return {dwEtendue, pGetListesValeursPropEtendue()};
    return {DISPO_NON, {}};
}

DWORD CFilterFoncGen::nChampDispo(int nType, IFFContextGen* pclContexte)
{
    const DWORD dwMot = nMot(pGetTableChamps(), 0, nType);
    if ((dwMot & DISPO_MASQUE) == DISPO_DEMANDE) return nChampDispoSpecifique(nType, pclContexte);
    return dwMot ? dwMot : DWORD{DISPO_NON};
}

DWORD CFilterFoncGen::nPropAttDispo(int nPropriete, int nType, IFFContextGen*)
{
    return stGetCase(nPropriete, nType).dwMot;
}

DWORD CFilterFoncGen::nValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur, IFFContextGen*)
{
    const stCASE st = stGetCase(nPropriete, nType);
    if ((st.dwMot & DISPO_MASQUEDETAIL) != DISPO_VALEURS)
        return (st.dwMot & DISPO_MASQUE) == DISPO_OUI ? DISPO_OUI : DISPO_NON;
    const std::size_t nListe = HIWORD(st.dwMot);
    if (nListe >= st.tabListes.size() || st.tabListes[nListe].bToutesRefusees) return DISPO_NON;
    return std::ranges::count(st.tabListes[nListe].tabValeurs, nEntier(clValeur)) ? DISPO_OUI : DISPO_NON;
}

DWORD CFilterFoncGen::nFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte)
{
    if (nFonctionnalite == 20) return DISPO_NON;
    if (nFonctionnalite != 24 && nFonctionnalite != 25) return DISPO_OUI;
    IPltFilterFoncGen* pclPlateforme = pGetPltFilter(pclContexte);
    if (!pclPlateforme || pclPlateforme->nGetVersion() < 4) return DISPO_OUI;
    return nFonctionnalite == 24 ? pclPlateforme->nFonctionnalite24(nType, pclContexte)
                                 : pclPlateforme->nFonctionnalite25(nType, pclContexte);
}

DWORD CFilterFoncGen::nValueFeatureDispo(int nGenre, int nType, const CAny& clValeur, IFFContextGen* pclContexte)
{
    struct stQUESTION
    {
        int nGenre;
        int nVersion;
        int (*pfnDemande)(IPltFilterFoncGen& cl, int nType, const CAny& clValeur, IFFContextGen* pclContexte);
    };
    using P = IPltFilterFoncGen;
    using C = IFFContextGen;
    static constexpr stQUESTION s_tabQuestions[] = {
        {3, 1,
         [](P& cl, int nType, const CAny& clValeur, C* pcl) {
             const CXYString sExtension = clValeur.sVersTexte();
             return cl.nExtensionImage(nType, sExtension, pcl);
         }},
        {4, 2, [](P& cl, int nType, const CAny& v, C* pcl) { return cl.nValeurElement(nType, nEntier(v), pcl); }},
        {5, 2, [](P& cl, int nType, const CAny&, C* pcl) { return cl.nValeurGenre5(nType, 0, pcl); }},
        {6, 3, [](P& cl, int nType, const CAny&, C* pcl) { return cl.nValeurGenre6(nType, 0, pcl); }},
        {7, 3, [](P& cl, int nType, const CAny&, C* pcl) { return cl.nValeurGenre7(nType, 0, pcl); }},
        {17, 5, [](P& cl, int nType, const CAny& v, C* pcl) { return cl.nValeurGenre17(nType, nEntier(v), pcl); }},
        {18, 6, [](P& cl, int nType, const CAny& v, C* pcl) { return cl.nValeurGenre18(nType, nEntier(v), pcl); }},
        {19, 7,
         [](P& cl, int, const CAny& v, C* pcl) {
             std::uintptr_t nPolice = 0;
             if (v.nGetType() == TYPEANY_UIX && !v.bEstNul()) v.Interne().nGetValeur(&nPolice);
             return cl.nValeurGenre19(nPolice, pcl);
         }},
        {20, 8, [](P& cl, int, const CAny& v, C* pcl) { return cl.nValeurGenre20(nEntier(v), pcl); }},
    };
    IPltFilterFoncGen* pclPlateforme = pGetPltFilter(pclContexte);
    const auto* pst = std::ranges::find(s_tabQuestions, nGenre, &stQUESTION::nGenre);
    if (!pclPlateforme || pst == std::end(s_tabQuestions) || pclPlateforme->nGetVersion() < pst->nVersion)
        return DISPO_OUI;
    return pst->pfnDemande(*pclPlateforme, nType, clValeur, pclContexte);
}
