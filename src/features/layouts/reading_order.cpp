#include "features/layouts/reading_order.h"

#include "features/layouts/close_neighbours.h"

namespace {
struct stPLACE
{
    CEBase* pcl;
    RECT rc;
    std::size_t nACote, nEnPile;
};

void Lit(std::span<stPLACE> tabPlaces, std::vector<CEBase*>& tabOrdre)
{
    for (const bool bAttaches : {true, false})
        for (const eCOUPE eCoupe : {eCOUPE::RANGS, eCOUPE::COLONNES}) {
            const auto tabParts = tabCoupe(tabPlaces, eCoupe, bAttaches);
            if (tabParts.size() < 2) continue;
            for (const std::span<stPLACE> tabPart : tabParts) Lit(tabPart, tabOrdre);
            return;
        }
    std::ranges::stable_sort(tabPlaces, {}, [](const stPLACE& st) { return std::pair(st.rc.top, st.rc.left); });
    for (const stPLACE& st : tabPlaces) tabOrdre.push_back(st.pcl);
}
} // namespace

std::vector<CEBase*> tabGetOrdreLecture(std::span<const std::pair<CEBase*, RECT>> tabPlaces)
{
    const stATTACHES st = stGetAttaches(tabPlaces);
    std::vector<stPLACE> tab;
    for (std::size_t i = 0; i < tabPlaces.size(); ++i)
        tab.push_back({tabPlaces[i].first, tabPlaces[i].second, st.tabACote[i], st.tabEnPile[i]});
    std::vector<CEBase*> tabOrdre;
    Lit(tab, tabOrdre);
    return tabOrdre;
}
