#include "templates/update/followed_neighbours.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <ranges>
#include <set>
#include <unordered_map>
#include <unordered_set>

using eCOTE = CVoisinsSuivis::eCOTE;

// Those that may stand beside each other, by their container.
static std::unordered_map<const CEBase*, std::vector<CEBase*>> tabGetVus(const CObjetFenetre& clObjet)
{
    std::unordered_map<const CEBase*, std::vector<CEBase*>> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->bEstChamp() && bAPlace(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
            tab[pcl->pGetParentBase()].push_back(pcl);
    return tab;
}

// The corner of a control from which the place of what stands on that side of it counts.
static POINT ptCoin(const RECT& rc, eCOTE eCote)
{
    return {eCote == eCOTE::DERRIERE ? rc.right : rc.left, eCote == eCOTE::DESSOUS ? rc.bottom : rc.top};
}

POINT CVoisinsSuivis::stVOISIN::ptPres(const RECT& rcAvant) const
{
    const POINT pt = ptCoin(rcAvant, eCote);
    return {pt.x + ecart.cx, pt.y + ecart.cy};
}

static bool bSuitVoisin(const CEBase& cl, const CEBase& clAvant, SIZE ecart, eCOTE eCote)
{
    // What is anchored to a side, but not the other, follows its container.
    if (stANCRAGE::stLit(cl).nBits & ~stANCRAGE::stLit(clAvant).nBits & (ANCRAGE_DROITE | ANCRAGE_BAS)) return false;
    const bool bBoutons = cl.nGetTypeElement() == TYPE_BOUTON && clAvant.nGetTypeElement() == TYPE_BOUTON;
    if (eCote == eCOTE::DESSOUS) return bBoutons && ecart.cy >= 0 && std::abs(ecart.cx) <= ALIGNES;
    if (cl.bACalque() || std::abs(ecart.cy) > ALIGNES) return false;
    if (eCote == eCOTE::DEVANT) ecart.cx = -ecart.cx - cl.GetTaille().cx;
    const LONG nMax = eCote == eCOTE::DEVANT ? MARGE : stGetEspacement(false).nEcartX; // columns stand further apart
    return ecart.cx >= 0 && ecart.cx <= nMax && (bBoutons || eCote == eCOTE::DERRIERE);
}

CVoisinsSuivis::CVoisinsSuivis(const CObjetFenetre& clObjet, const std::unordered_set<std::uint64_t>& tabACote)
    : m_clObjet(clObjet)
{
    // Rather beside than below, and before another one only where it follows nothing of the template's.
    std::map<std::uint64_t, stVOISIN> tabVoisins;
    for (const auto& [pclConteneur, tab] : tabGetVus(clObjet)) {
        std::set<LONG> tabRangs; // of the window's own: a button in one of them goes with that
        for (const CEBase* pcl : tab)
            if (!pcl->bACalque() && pcl->nGetTypeElement() != TYPE_BOUTON) tabRangs.insert(pcl->GetPosition().y);
        for (const eCOTE eCote : {DERRIERE, DESSOUS, DEVANT}) {
            std::multimap<LONG, const CEBase*> tabCoins;
            for (const CEBase* pcl : tab) tabCoins.emplace(ptCoin(pcl->GetRect(), eCote).y, pcl);
            for (const CEBase* pcl : tab) {
                if (tabACote.contains(pcl->qwGetIdentifiantUnique())) continue;
                const RECT rc = pcl->GetRect();
                const auto itRang = tabRangs.lower_bound(rc.top - ALIGNES);
                if (eCote == DESSOUS && itRang != tabRangs.end() && *itRang <= rc.top + ALIGNES) continue;
                const auto itFin = tabCoins.upper_bound(rc.top + ALIGNES);
                for (auto it = tabCoins.lower_bound(rc.top - MARGE); it != itFin; ++it) {
                    const RECT rcAvant = it->second->GetRect();
                    const POINT pt = ptCoin(rcAvant, eCote);
                    const SIZE ecart{rc.left - pt.x, rc.top - pt.y};
                    if (it->second == pcl || !bSuitVoisin(*pcl, *it->second, ecart, eCote)) continue;
                    const stVOISIN st{.qwAvant = it->second->qwGetIdentifiantUnique(),
                                      .nOrdre = eCote == DEVANT ? 2 * SANS_LIMITE - rc.left : rc.left + rc.top,
                                      .eCote = eCote,
                                      .bModele = it->second->bACalque(),
                                      .bAussiLarge = eCote == DESSOUS && rc.nLargeur() == rcAvant.nLargeur(),
                                      .ecart = ecart};
                    const auto [itIci, bNouveau] = tabVoisins.try_emplace(pcl->qwGetIdentifiantUnique(), st);
                    if (!bNouveau && eCote == DEVANT && !itIci->second.bModele) itIci->second = st;
                }
            }
        }
    }
    m_tab.assign(tabVoisins.begin(), tabVoisins.end());
    std::ranges::sort(m_tab, {}, [](const auto& paire) { return paire.second.nOrdre; });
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
    std::unordered_set<std::uint64_t> tabPartis; // that left the column of buttons
    for (const auto& [qw, st] : m_tab) {
        const auto it = tabPlaces.find(qw), itAvant = tabPlaces.find(st.qwAvant);
        if (it == tabPlaces.end() || itAvant == tabPlaces.end()) continue;
        auto& [pcl, rc] = it->second;
        const auto& [pclAvant, rcAvant] = itAvant->second;
        const POINT pt = st.ptPres(rcAvant);
        const RECT rcVoulu{pt.x, pt.y, pt.x + (st.bAussiLarge ? rcAvant : rc).nLargeur(), pt.y + rc.nHauteur()};
        if (pcl->pGetParent() != pclAvant->pGetParent() || rcVoulu == rc) continue;
        if (st.eCote == DEVANT && rcVoulu.top != rc.top) continue; // it has left the row
        if (pcl->bACalque()) tabPartis.insert(qw);
        if (pcl->bACalque() || tabPartis.contains(st.qwAvant)) continue;
        rc = rcVoulu;
        tabDeplaces[pcl->pGetParentBase()].push_back(&it->second);
    }
    for (const auto& [pclConteneur, tab] : tabDeplaces) {
        std::vector<RECT> tabAutres; // that stay
        for (const CEBase* pcl : tabVus.at(pclConteneur))
            if (const RECT rc = pcl->GetRect(); rc == tabPlaces.at(pcl->qwGetIdentifiantUnique()).rc)
                tabAutres.push_back(rc);
        for (const stPLACE* pst : tab | std::views::reverse) // those before one that finds no room stay, too
            if (bDedans(pst->rc, rcGetClient(*pclConteneur)) && std::ranges::none_of(tabAutres, [&](const RECT& rc) {
                    return bSeCroisent(rc, pst->rc) && !bDedans(pst->rc, rc);
                }))
                pst->pcl->ModifieRect(pst->rc);
            else
                tabAutres.push_back(pst->pcl->GetRect());
    }
}
