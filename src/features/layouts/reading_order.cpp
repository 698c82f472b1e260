/*
 * Orders controls by cutting their area into rows, then columns, and each part again until no line
 * separates anything. Side panels are taken out beforehand, one after another, together with what
 * lies within them. The parts are spans of one array that is sorted in place.
 */
#include "features/layouts/reading_order.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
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
    // Attached controls are kept together as long as a cut is possible that way; only then may
    // they be parted. Each part is smaller than the whole, so the recursion ends.
    for (const bool bAttaches : {true, false})
        for (const eCOUPE eCoupe : {eCOUPE::RANGS, eCOUPE::COLONNES}) {
            const auto tabParts = tabCoupe(tabPlaces, eCoupe, bAttaches);
            if (tabParts.size() < 2) continue;
            for (const std::span<stPLACE> tabPart : tabParts) Lit(tabPart, tabOrdre);
            return;
        }
    // Overlapping controls that no line parts are read by top, then left.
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
    std::span<stPLACE> tabReste(tab);
    for (const auto& [pcl, rcPanneau] : tabPlaces) {
        if (nGetBordPanneau(*pcl) == BORD_LIBRE) continue;
        const auto tabACote =
            std::ranges::stable_partition(tabReste, [&](const stPLACE& st) { return bDedans(st.rc, rcPanneau); });
        Lit({tabReste.begin(), tabACote.begin()}, tabOrdre);
        tabReste = tabACote;
    }
    Lit(tabReste, tabOrdre);
    return tabOrdre;
}
