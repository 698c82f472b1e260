#include "features/arrange/row_column_grouping.h"

#include "elements/base/element.h"
#include "modifications/common/selected_elements.h"
#include "platform/windows/user.h"

#include <algorithm>

// Groups controls by their near edges: then a long control also joins all the short ones that stand beside it.
std::vector<CGroupeChampHVItem> Groupe(std::span<CEBase* const> tabChamps, bool bVertical)
{
    constexpr LONG ECART = 6;
    const auto pnDebut = bVertical ? &RECT::top : &RECT::left, pnFin = bVertical ? &RECT::bottom : &RECT::right;
    CListeElementsBase tabTries = tabSansContenus(tabChamps);
    std::ranges::stable_sort(tabTries, {}, [&](const CEBase* pcl) { return pcl->GetRect().*pnDebut; });
    std::vector<CGroupeChampHVItem> tabGroupes;
    for (CEBase* pclChamp : tabTries) {
        const RECT rc = pclChamp->GetRect();
        if (tabGroupes.empty() || rc.*pnDebut >= tabGroupes.back().rc.*pnFin + ECART) tabGroupes.push_back({{}, rc});
        CGroupeChampHVItem& clGroupe = tabGroupes.back();
        clGroupe.tabChamps.push_back(pclChamp);
        UnionRect(&clGroupe.rc, &clGroupe.rc, &rc);
    }
    return tabGroupes;
}
