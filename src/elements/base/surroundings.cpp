/*
 * Two elements count as neighbours when they share a plane; the two searches then take such a list
 * of rectangles and tell where the nearest obstacle begins.
 */
#include "elements/base/surroundings.h"

#include "base/values/plane_numbers.h"
#include "base/values/variant_value.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

std::vector<int> tabGetPlans(const CEBase& clElement) { return tabLitPlans(clElement.LitPropValeur(PROP_PLAN)); }

bool bVusEnsemble(const CEBase& clA, const CEBase& clB) { return bPlansCommuns(tabGetPlans(clA), tabGetPlans(clB)); }

std::vector<RECT> tabGetAutour(const CEBase& clElement)
{
    // The element must have a parent, so the root can't be asked.
    const CEBase& clParent = *clElement.pGetParentBase();
    const std::vector<int> tabPlans = tabGetPlans(clElement);
    std::vector<RECT> tab;
    for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
        if (pcl != &clElement && bPlansCommuns(tabPlans, tabGetPlans(*pcl))) tab.push_back(pcl->GetRect());
    return tab;
}

LONG nGetFinDessous(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin)
{
    // Edges that only touch don't overlap: for rc from 10 to 50 across with bottom 30, a neighbour
    // with left 50 is skipped, one with left 49 and top 30 gives 30.
    for (const RECT& rcAutre : tabAutour)
        if (rcAutre.top >= rc.bottom && rcAutre.left < rc.right && rcAutre.right > rc.left)
            nFin = std::min(nFin, rcAutre.top);
    return nFin;
}

LONG nGetFinADroite(const RECT& rc, const std::vector<RECT>& tabAutour, LONG nFin)
{
    for (const RECT& rcAutre : tabAutour)
        if (rcAutre.left >= rc.right && rcAutre.top < rc.bottom && rcAutre.bottom > rc.top)
            nFin = std::min(nFin, rcAutre.left);
    return nFin;
}
