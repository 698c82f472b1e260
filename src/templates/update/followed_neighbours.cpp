#include "templates/update/followed_neighbours.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"

#include <algorithm>
#include <map>
#include <unordered_map>

// Those that may stand beside each other, by their container.
static std::unordered_map<const CEBase*, std::vector<CEBase*>> tabGetVus(const CObjetFenetre& clObjet)
{
    std::unordered_map<const CEBase*, std::vector<CEBase*>> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->bEstChamp() && bAPlace(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
            tab[pcl->pGetParentBase()].push_back(pcl);
    return tab;
}

// What is anchored follows its container.
static bool bSuitVoisin(const CEBase& cl)
{
    return !cl.bACalque() && !(stANCRAGE::stLit(cl).nBits & (ANCRAGE_DROITE | ANCRAGE_BAS));
}

CVoisinsSuivis::CVoisinsSuivis(const CObjetFenetre& clObjet) : m_clObjet(clObjet)
{
    const LONG nPres = stGetEspacement(false).nEcartX; // columns stand further apart
    for (const auto& [pclConteneur, tab] : tabGetVus(clObjet)) {
        std::multimap<LONG, const CEBase*> tabRangs;
        for (const CEBase* pcl : tab) tabRangs.emplace(pcl->GetRect().top, pcl);
        for (const CEBase* pcl : tab) {
            if (!bSuitVoisin(*pcl)) continue;
            const RECT rc = pcl->GetRect();
            stVOISIN st{pcl->qwGetIdentifiantUnique(), 0, rc.left, {nPres, 0}};
            const auto itFin = tabRangs.upper_bound(rc.top + ALIGNES);
            for (auto it = tabRangs.lower_bound(rc.top - ALIGNES); it != itFin; ++it)
                if (const LONG n = rc.left - it->second->GetRect().right; n >= 0 && n <= st.ecart.cx) {
                    st.qwAvant = it->second->qwGetIdentifiantUnique();
                    st.ecart = {n, rc.top - it->first};
                }
            if (st.qwAvant) m_tab.push_back(st);
        }
    }
    std::ranges::sort(m_tab, {}, &stVOISIN::x);
}

void CVoisinsSuivis::Suivent() const
{
    if (m_tab.empty()) return;
    struct stPLACE
    {
        CEBase* pcl;
        RECT rc;
    };
    const auto tabVus = tabGetVus(m_clObjet);
    std::unordered_map<std::uint64_t, stPLACE> tabPlaces;
    for (const auto& [pclConteneur, tab] : tabVus)
        for (CEBase* pcl : tab) tabPlaces[pcl->qwGetIdentifiantUnique()] = {pcl, pcl->GetRect()};
    std::unordered_map<const CEBase*, std::vector<stPLACE*>> tabDeplaces;
    for (const stVOISIN& st : m_tab) {
        const auto it = tabPlaces.find(st.qwPropre), itAvant = tabPlaces.find(st.qwAvant);
        if (it == tabPlaces.end() || itAvant == tabPlaces.end()) continue;
        auto& [pcl, rc] = it->second;
        const auto& [pclAvant, rcAvant] = itAvant->second;
        const POINT pt{rcAvant.right + st.ecart.cx, rcAvant.top + st.ecart.cy};
        if (pcl->pGetParent() != pclAvant->pGetParent() || pt == POINT{rc.left, rc.top}) continue;
        OffsetRect(&rc, pt.x - rc.left, pt.y - rc.top);
        tabDeplaces[pcl->pGetParentBase()].push_back(&it->second);
    }
    for (const auto& [pclConteneur, tab] : tabDeplaces) {
        std::vector<RECT> tabAutres; // that stay
        for (const CEBase* pcl : tabVus.at(pclConteneur))
            if (const RECT rc = pcl->GetRect(); rc == tabPlaces.at(pcl->qwGetIdentifiantUnique()).rc)
                tabAutres.push_back(rc);
        for (const stPLACE* pst : tab)
            if (bDedans(pst->rc, rcGetClient(*pclConteneur)) && std::ranges::none_of(tabAutres, [&](const RECT& rc) {
                    return bSeCroisent(rc, pst->rc) && !bDedans(pst->rc, rc);
                }))
                pst->pcl->Deplace({pst->rc.left, pst->rc.top});
    }
}
