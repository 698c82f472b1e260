#include "templates/update/shared_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/kept_rows.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"

#include <algorithm>
#include <map>
#include <unordered_set>

static LONG yDedans(const CEBase& cl) { return tabGetPlace(cl)[1]; }

// What is anchored follows the lower side of its container.
static bool bSuitRang(const CEBase& cl)
{
    return !cl.bACalque() && bAPlace(cl) && cl.bTesteEtat(ETAT_VISIBLE) && !(stANCRAGE::stLit(cl).nBits & ANCRAGE_BAS);
}

CRangsCommuns::CRangsCommuns(const std::deque<CMajChampElem>& tabElems)
{
    std::unordered_map<const CEBase*, std::multimap<LONG, const CMajChampElem*>> tabConteneurs;
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclAncien && bAPlace(*cl.pclAncien) && cl.pclAncien->bTesteEtat(ETAT_VISIBLE))
            tabConteneurs[cl.pclAncien->pGetParentBase()].emplace(yDedans(*cl.pclAncien), &cl);
    for (const auto& [pclConteneur, tab] : tabConteneurs) {
        const std::vector<CEBase*> tabEnfants = tabGetEnfants(*pclConteneur);
        std::vector<RECT> tabDecors;
        for (const CEBase* pcl : tabEnfants)
            if (!pcl->bACalque() && bDecor(*pcl)) tabDecors.push_back(pcl->GetRect());
        const auto bSurDecor = [&](const RECT& rc) { // with which it stays
            return std::ranges::any_of(tabDecors, [&](const RECT& st) { return st != rc && bDedans(rc, st); });
        };
        for (CEBase* pcl : tabEnfants) {
            if (!bSuitRang(*pcl) || bSurDecor(pcl->GetRect())) continue;
            const LONG y = yDedans(*pcl);
            const auto it = tab.lower_bound(y - ALIGNES), itFin = tab.upper_bound(y + ALIGNES);
            if (it != itFin) m_tab.emplace(pcl, stRANGCOMMUN{y, {it, itFin}});
        }
    }
}

// 0 where the row is no longer one.
LONG CRangsCommuns::nGetDecalage(const CEBase& clPropre, const stRANGCOMMUN& st)
{
    const auto nDescente = [](const auto& paire) { return yDedans(*paire.second->pclNouveau) - paire.first; };
    const LONG n = nDescente(st.tabModele.front());
    const bool bEnsemble = std::ranges::all_of(st.tabModele, [=](const auto& paire) { return nDescente(paire) == n; });
    return n && bEnsemble ? st.y + n - yDedans(clPropre) : 0;
}

bool CRangsCommuns::bSuivent() const
{
    std::unordered_set<const CEBase*> tabConteneurs;
    for (const auto& [pcl, st] : m_tab)
        if (nGetDecalage(*pcl, st)) tabConteneurs.insert(pcl->pGetParentBase());
    for (const CEBase* pclConteneur : tabConteneurs) {
        std::vector<stRANG> tabRangs;
        for (CEBase* pcl : tabGetEnfants(*pclConteneur)) {
            if (!bSuitRang(*pcl)) continue;
            const RECT rc = pcl->GetRect();
            tabRangs.push_back({pcl, rc, rc, rc});
            if (const auto it = m_tab.find(pcl); it != m_tab.end())
                pcl->Deplace({rc.left, rc.top + nGetDecalage(*pcl, it->second)});
        }
        GardeRangs(tabRangs, {});
        const auto bSort = [yFin = rcGetClient(*pclConteneur).bottom](const stRANG& st) {
            return st.rcLaAvant.bottom <= yFin && st.pcl->GetRect().bottom > yFin;
        };
        if (std::ranges::any_of(tabRangs, bSort)) // there is no room for that
            for (const stRANG& st : tabRangs) st.pcl->Deplace({st.rcLaAvant.left, st.rcLaAvant.top});
    }
    return !tabConteneurs.empty();
}
