#include "features/arrange/place_in_order.h"

#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "features/arrange/navigation_order.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <limits>
#include <map>
#include <numeric>
#include <tuple>

namespace {
int nNumero(const CEBase* pcl) { return pcl->nLitProp(PROP_ORDRE); }
} // namespace

void PlaceAvantDansOrdre(CDocEdite& clDoc, std::span<CEBase* const> tabElements, const CEBase& clSuivant)
{
    const int nSuivant = nNumero(&clSuivant);
    if (nSuivant <= 0) return;
    CListeElementsBase tabOrdre = tabGetEnfants(*clSuivant.pGetParentBase());
    std::erase_if(tabOrdre, [](const CEBase* pcl) { return nNumero(pcl) <= 0; });
    std::ranges::stable_sort(tabOrdre, {}, [&](const CEBase* pcl) {
        const bool bReste = std::ranges::find(tabElements, pcl) == tabElements.end();
        return std::tuple(bReste ? nNumero(pcl) : nSuivant, bReste, nNumero(pcl));
    });
    std::vector<int> tabNumeros(tabOrdre.size());
    std::iota(tabNumeros.begin(), tabNumeros.end(), 1);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CModifTabOrderManuel>(tabOrdre, tabNumeros), nullptr);
}

// An element that lies deeper counts as the neighbour of the new one that holds it.
void PrendPlaceDansOrdre(CDocEdite& clDoc, CEBase& clNouveau, std::span<CEBase* const> tabElements)
{
    const CEBase* pclPremier = nullptr;
    for (const CEBase* pcl : tabElements) {
        while (pcl && pcl->pGetParentBase() != clNouveau.pGetParentBase()) pcl = pcl->pGetParentBase();
        if (pcl && nNumero(pcl) > 0 && (!pclPremier || nNumero(pcl) < nNumero(pclPremier))) pclPremier = pcl;
    }
    CEBase* const pclNouveau = &clNouveau;
    if (pclPremier) PlaceAvantDansOrdre(clDoc, {&pclNouveau, 1}, *pclPremier);
}

void GardeOrdreDesOriginaux(std::vector<stNUMEROLU> tabCopies)
{
    std::map<const CEBase*, int> tabPremiers; // numbers that they have got, by parent
    for (const auto& [pcl, nLu] : tabCopies) tabPremiers.try_emplace(pcl->pGetParentBase(), nNumero(pcl));
    std::ranges::stable_sort(tabCopies, {}, [](const stNUMEROLU& st) {
        return st.nNumero > 0 ? st.nNumero : std::numeric_limits<int>::max(); // outside the order
    });
    for (const auto& [pcl, nLu] : tabCopies) pcl->bEcritProp(PROP_ORDRE, tabPremiers[pcl->pGetParentBase()]++);
}
