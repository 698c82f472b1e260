#include "elements/containers/growing_container.h"

#include "elements/containers/panels/dockable_pane_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

CEBase* pGetQuiGrandit(CEBase& clConteneur)
{
    constexpr int GRANDISSENT[] = {TYPE_ZONEREPETEE,  TYPE_ZONEMULTILIGNE, TYPE_SUPERCHAMP, TYPE_ONGLET,
                                   TYPE_MODELECHAMPS, TYPE_BOITEAOUTILS,   TYPE_TIROIR,     TYPE_PANNEAUDOCKABLE};
    CEBase* pclChamp = clConteneur.bEstChamp() ? &clConteneur : clConteneur.pGetParentBase(); // of a pane or a line
    const bool bGrandit = pclChamp && std::ranges::count(GRANDISSENT, pclChamp->nGetTypeElement());
    return bGrandit && !bPanneauDocke(*pclChamp) ? pclChamp : nullptr;
}

std::pair<int, int> GetRangeeAvec(const CEBase& clConteneur, const RECT& rc, LONG nMarge)
{
    const bool bZone = clConteneur.nGetTypeElement() == TYPE_ZONEREPETEE;
    RECT rcRangee;
    if ((!bZone && clConteneur.nGetTypeElement() != TYPE_LIGNEZONEMULTILIGNE) || !clConteneur.bGetRectClient(rcRangee))
        return {};
    if (bZone && !clConteneur.nLitProp(PROP_VERTICAL)) // rows side by side
        return {PROP_ATTLARGEURCOL, rc.right > rcRangee.right ? rc.right + nMarge - rcRangee.left : 0};
    return {bZone ? PROP_HAUTEURLIGNE : PROP_HAUTEURINITIALE,
            rc.bottom > rcRangee.bottom ? rc.bottom + nMarge - rcRangee.top : 0};
}
