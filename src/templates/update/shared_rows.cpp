#include "templates/update/shared_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/kept_rows.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"

#include <algorithm>
#include <map>
#include <unordered_set>

static LONG yDedans(const CEBase& cl) { return tabGetPlace(cl)[1]; }

static bool bPeutSuivre(const CEBase& cl) { return bYPropre(cl) && bAPlace(cl) && cl.bTesteEtat(ETAT_VISIBLE); }

// It follows the lower side of its container.
static bool bSuitBas(const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & ANCRAGE_BAS; }

CRangsCommuns::CRangsCommuns(const std::deque<CMajChampElem>& tabElems)
{
    std::unordered_map<const CEBase*, std::multimap<LONG, const CMajChampElem*>> tabConteneurs;
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclAncien && bAPlace(*cl.pclAncien) && cl.pclAncien->bTesteEtat(ETAT_VISIBLE) &&
            !bYPropre(*cl.pclAncien))
            tabConteneurs[cl.pclAncien->pGetParentBase()].emplace(yDedans(*cl.pclAncien), &cl);
    for (const auto& [pclConteneur, tab] : tabConteneurs) {
        const std::vector<CEBase*> tabEnfants = tabGetEnfants(*pclConteneur);
        std::vector<RECT> tabDecors;
        for (const CEBase* pcl : tabEnfants)
            if (!pcl->bACalque() && bDecor(*pcl)) tabDecors.push_back(pcl->GetRect());
        const auto bSurDecor = [&](const RECT& rc) { // with which it stays
            return std::ranges::any_of(tabDecors, [&](const RECT& st) { return st != rc && bDedans(rc, st); });
        };
        for (const CEBase* pcl : tabEnfants) {
            if (!bPeutSuivre(*pcl) || bSurDecor(pcl->GetRect())) continue;
            const LONG y = yDedans(*pcl);
            const auto it = tab.lower_bound(y - ALIGNES), itFin = tab.upper_bound(y + ALIGNES);
            if (it != itFin) m_tab.emplace(pcl->qwGetIdentifiantUnique(), stRANGCOMMUN{y, {it, itFin}});
        }
    }
}

// Nothing where the row is no longer one, or had no room for it any more.
std::optional<LONG> CRangsCommuns::nGetY(const CEBase& cl) const
{
    const auto it = m_tab.find(cl.qwGetIdentifiantUnique());
    if (it == m_tab.end()) return std::nullopt;
    const auto nDe = [](const auto& paire) { return yDedans(*paire.second->pclNouveau) - paire.first; };
    const auto& [y, tabModele] = it->second;
    const LONG n = nDe(tabModele.front());
    if (std::ranges::any_of(tabModele, [=](const auto& paire) { return nDe(paire) != n; })) return std::nullopt;
    const LONG nDecalage = y + n - yDedans(cl);
    RECT rc = cl.GetRect();
    OffsetRect(&rc, 0, nDecalage);
    if (yDedans(cl) != y && !bSuitBas(cl) && std::ranges::any_of(tabModele, [&](const auto& paire) {
            return bSeCroisent(rc, paire.second->pclNouveau->GetRect());
        }))
        return std::nullopt;
    return rc.top;
}

CDescentes CRangsCommuns::tabSuivent() const
{
    std::unordered_set<const CEBase*> tabConteneurs;
    for (const auto& [qw, st] : m_tab) tabConteneurs.insert(st.tabModele.front().second->pclNouveau->pGetParentBase());
    CDescentes tabDescentes;
    for (const CEBase* pclConteneur : tabConteneurs) {
        std::vector<stRANG> tabRangs;
        std::vector<std::pair<CEBase*, LONG>> tabSuivent;
        for (CEBase* pcl : tabGetEnfants(*pclConteneur)) {
            if (!bPeutSuivre(*pcl)) continue;
            const RECT rc = pcl->GetRect();
            const std::optional<LONG> y = nGetY(*pcl);
            if (y && *y != rc.top) tabSuivent.emplace_back(pcl, *y);
            if (y || !bSuitBas(*pcl)) tabRangs.push_back({pcl, rc, rc, rc});
        }
        if (tabSuivent.empty()) continue;
        for (const auto& [pcl, y] : tabSuivent) pcl->Deplace({pcl->GetPosition().x, y});
        GardeRangs(tabRangs, {});
        for (const auto& [pcl, y] : tabSuivent) { // also nearer to what lies above, or onto what the row covers there
            const RECT rc = pcl->GetRect(), rcVoulu{rc.left, y, rc.right, y + rc.nHauteur()};
            const auto& tabModele = m_tab.at(pcl->qwGetIdentifiantUnique()).tabModele;
            if (rc.top > y && std::ranges::none_of(tabRangs, [&](const stRANG& st) {
                    const RECT rcAutre = st.pcl->GetRect();
                    return st.pcl != pcl && bSeCroisent(rcAutre, rcVoulu) &&
                           std::ranges::none_of(tabModele, [&](const auto& paire) {
                               return bSeCroisent(paire.second->pclNouveau->GetRect(), rcAutre);
                           });
                }))
                pcl->Deplace({rc.left, y});
        }
        const auto bSort = [yFin = rcGetClient(*pclConteneur).bottom](const stRANG& st) {
            return st.rcLaAvant.bottom <= yFin && st.pcl->GetRect().bottom > yFin;
        };
        const bool bReste = std::ranges::any_of(tabRangs, bSort); // there is no room for that
        for (const stRANG& st : tabRangs)
            if (bReste)
                st.pcl->Deplace({st.rcLaAvant.left, st.rcLaAvant.top});
            else
                tabDescentes.emplace(st.pcl, st.pcl->GetPosition().y - st.rcLaAvant.top);
    }
    return tabDescentes;
}
