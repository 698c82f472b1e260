#include "features/layouts/button_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/inserted_rows.h"

#include <algorithm>
#include <map>

namespace {
// In which most of them stood.
std::optional<stLIGNES> stGetLignes(const CPlacesAvant& clAvant, const CVoisins& rang,
                                    const std::unordered_set<std::size_t>& tabPrises)
{
    std::map<std::size_t, std::size_t> tabNb;
    std::optional<stLIGNES> stMieux;
    for (const auto& [pcl, rc] : rang)
        if (const stLIGNES* pst = clAvant.pChercheLignes(*pcl); pst && !tabPrises.contains(pst->nNumero))
            if (++tabNb[pst->nNumero]; !stMieux || tabNb[pst->nNumero] > tabNb[stMieux->nNumero]) stMieux = *pst;
    return stMieux;
}

RECT rcGetUnion(const CVoisins& rang)
{
    return ::rcGetUnion(rang, [](const auto& paire) { return paire.second; });
}

bool bEnPlace(const CPlacesAvant& clAvant, const CVoisins& rang, const stLIGNES& st)
{
    return rcGetUnion(rang).nHauteur() == st.nHauteur && std::ranges::all_of(rang, [&](const auto& paire) {
               const RECT* prc = clAvant.pCherche(*paire.first);
               return prc && prc->left == paire.second.left && prc->top == paire.second.top;
           });
}
} // namespace

void CRangsBoutons::Suivent(CPlacesAvant& clAvant, const std::unordered_set<const CEBase*>& tabDeplaces) const
{
    std::vector<CVoisins> tabRangs = m_clRangs.tabGetBoutons();
    std::erase_if(tabRangs,
                  [this](const CVoisins& rang) { return rang.front().first->pGetParentBase() != &m_clConteneur; });
    std::ranges::stable_sort(tabRangs, std::greater(), &CVoisins::size); // of one that is parted the larger part stays
    std::unordered_set<std::size_t> tabPrises;
    for (CVoisins& rang : tabRangs) {
        const std::optional<stLIGNES> st = stGetLignes(clAvant, rang, tabPrises);
        if (!st) continue;
        tabPrises.insert(st->nNumero);
        for (auto& [pcl, rc] : rang) OffsetRect(&rc, st->pt.x, st->pt.y);
        if (bEnPlace(clAvant, rang, *st)) continue;
        std::unordered_set<const CEBase*> tabRang;
        for (const auto& [pcl, rc] : rang) tabRang.insert(pcl);
        CVoisins tabAutres; // that had their places already
        std::unordered_set<std::uint64_t> tabRestes;
        for (CEBase* pcl : tabGetEnfants(m_clConteneur)) {
            if (tabRang.contains(pcl) || !tabDeplaces.contains(pcl)) tabRestes.insert(qwCle(*pcl));
            if (!tabRang.contains(pcl) && bAPlace(*pcl) && clAvant.pCherche(*pcl))
                tabAutres.emplace_back(pcl, pcl->GetRect());
        }
        if (bPose(clAvant, rang, *st, tabAutres)) clAvant.Oublie(m_clConteneur, st->nNumero, tabRestes);
    }
}

// Unless something else lies there.
bool CRangsBoutons::bPose(CPlacesAvant& clAvant, const CVoisins& rang, const stLIGNES& st,
                          const CVoisins& tabAutres) const
{
    const RECT rcApres = rcGetUnion(rang), rcClient = rcGetClient(m_clConteneur);
    const LONG yFin = st.pt.y + st.nHauteur, nReste = yFin - rcApres.bottom;
    if (rcApres.left < rcClient.left || rcApres.right > rcClient.right) return false;
    std::vector<CEBase*> tabDessous;
    bool bLigneLibre = nReste > 0; // from side to side
    for (const auto& [pcl, rc] : tabAutres) {
        if (rc.top >= yFin)
            tabDessous.push_back(pcl);
        else if (bSeCroisent(rc, rcApres) && !bFond(*pcl))
            return false;
        bLigneLibre = bLigneLibre && (rc.top >= yFin || rc.bottom <= rcApres.bottom);
    }
    for (const auto& [pcl, rc] : rang) {
        pcl->Deplace({rc.left, rc.top});
        clAvant.Pose(*pcl, rc);
    }
    if (nReste < 0) Pousse(rcApres, tabDessous, MARGE);
    if (bLigneLibre) { // what is anchored takes the room
        for (CEBase* pcl : tabDessous) pcl->Deplace({pcl->GetPosition().x, pcl->GetPosition().y - nReste});
        for (const auto& [pcl, rc] : tabAutres) pcl->AppliqueAncrage(0, nReste);
        for (const auto& [pcl, rc] : rang) pcl->AppliqueAncrage(0, nReste);
    }
    for (const CVoisins* ptab : {&tabAutres, &rang})
        for (const auto& [pcl, rc] : *ptab) {
            const RECT rcLa = pcl->GetRect(), rcAvant = *clAvant.pCherche(*pcl);
            clAvant.Pose(*pcl, {rcAvant.left + rcLa.left - rc.left, rcAvant.top + rcLa.top - rc.top,
                                rcAvant.right + rcLa.right - rc.right, rcAvant.bottom + rcLa.bottom - rc.bottom});
        }
    return true;
}
