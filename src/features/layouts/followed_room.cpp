#include "features/layouts/followed_room.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

bool bAPlace(const CEBase& cl)
{
    return cl.bEstChamp() && bProprieteAgencable(cl, PROP_XINITIAL) && !bSuitBord(cl) && !bPanneauDocke(cl);
}

std::uint64_t qwCle(const CEBase& clElement)
{
    const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    return pclVivant ? qwCleVivante(*pclVivant) : 0;
}

bool bDecor(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE_IMAGE || clElement.nGetTypeElement() == TYPE_FORME;
}

bool bFond(const CEBase& clElement) { return clElement.bEstConteneur() || bDecor(clElement); }

bool bSurFond(const RECT& rc, const CEBase& clFond, const RECT& rcFond) { return bFond(clFond) && bDedans(rc, rcFond); }

RECT rcGetClient(const CEBase& clConteneur)
{
    RECT rcClient{};
    return clConteneur.bGetRectClient(rcClient) ? rcClient : clConteneur.GetRect();
}

LONG nGetLargeurUtile(const CEBase& cl)
{
    constexpr LONG LISIBLE = 160, SAISIE = 100;
    const LONG nLargeur = cl.GetTaille().cx,
               nLibelle = cl.bACadreInterne() ? nLargeur - cl.GetRectInterne().nLargeur() : 0;
    return std::max(LISIBLE, nLibelle + SAISIE);
}

RECT rcSansMarges(const RECT& rcIci, const RECT& rcAutourIci, const RECT& rcAutour)
{
    const auto nMarge = [](LONG n) { return std::clamp<LONG>(n, 0, MARGE); };
    return {rcAutour.left + nMarge(rcIci.left - rcAutourIci.left), rcAutour.top + nMarge(rcIci.top - rcAutourIci.top),
            rcAutour.right - nMarge(rcAutourIci.right - rcIci.right),
            rcAutour.bottom - nMarge(rcAutourIci.bottom - rcIci.bottom)};
}

stDESSOUS stGetDessous(const CEBase& clGrandi, const RECT& rcAvant, const CListeElementsBase& tabVoisins)
{
    stDESSOUS st;
    const auto tabGetPlans = [](const CEBase& cl) { return tabLitPlans(cl.LitPropValeur(PROP_PLAN)); };
    const std::vector<int> tabPlans = tabGetPlans(clGrandi);
    std::vector<RECT> tabRestent;
    for (CEBase* pcl : tabVoisins) {
        const RECT rc = pcl->GetRect();
        if (pcl == &clGrandi || !bPlansCommuns(tabPlans, tabGetPlans(*pcl))) continue;
        if (rc.top >= rcAvant.bottom)
            st.tab.push_back(pcl);
        else if (rc.bottom > rcAvant.bottom && !bDedans(rcAvant, rc))
            tabRestent.push_back(rc);
        else if (rc.bottom > rcAvant.bottom && pcl->nGetTypeElement() == TYPE_FORME)
            st.tabCadres.push_back(pcl);
    }
    for (const CEBase* pcl : st.tab)
        if (const RECT rc = pcl->GetRect(); rc.left < rcAvant.right && rc.right > rcAvant.left)
            st.y = std::min(st.y, rc.top);
    std::erase_if(st.tab, [&](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        return (st.y != SANS_LIMITE && rc.bottom <= st.y) ||
               std::ranges::any_of(tabRestent, [&](const RECT& rcSous) { return bDedans(rc, rcSous); });
    });
    return st;
}

LONG nDescend(const CEBase& clGrandi, CListeElementsBase tabVoisins, LONG nPlus)
{
    const RECT rc = clGrandi.GetRect();
    std::erase_if(tabVoisins, [](const CEBase* pcl) { return !bAPlace(*pcl); });
    const auto [tabDessous, tabCadres, yDessous] =
        stGetDessous(clGrandi, {rc.left, rc.top, rc.right, rc.bottom - nPlus - MARGE / 2}, tabVoisins);
    const RECT rcAvecEcart{rc.left, rc.top, rc.right, rc.bottom + MARGE / 2};
    if (std::ranges::none_of(tabDessous, [&](const CEBase* pcl) { return bSeCroisent(rcAvecEcart, pcl->GetRect()); }))
        return rc.bottom;
    const RECT rcDessous = UnionRectangles(tabDessous);
    const LONG nCouvre = rc.bottom - rcDessous.top, nDecalage = std::max(nCouvre, std::min(nPlus, nCouvre + MARGE)),
               yFin = rcDessous.bottom + nDecalage;
    for (CEBase* pcl : tabDessous) pcl->Deplace({pcl->GetPosition().x, pcl->GetPosition().y + nDecalage});
    for (CEBase* pcl : tabCadres) pcl->ModifieTaille({pcl->GetTaille().cx, pcl->GetTaille().cy + nDecalage}, true);
    return yFin;
}
