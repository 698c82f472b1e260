#include "features/layouts/button_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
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

// From where narrowing would put them to where they belong. None if they can't follow it.
std::optional<POINT> ptGetDecalage(const CPlacesAvant& clAvant, const stBOUTONS& stApres, const stLIGNES& st)
{
    const auto& [rang, eSens] = stApres;
    if (eSens == st.eSens ? eSens == eSENS::SEUL : eSens != eSENS::SEUL && st.eSens != eSENS::SEUL)
        return std::nullopt; // one alone, or a row that became a column
    std::optional<LONG> dy;  // by how much the update has moved them together already
    for (const auto& [pcl, rc] : rang)
        if (const stLIGNES* pst = clAvant.pChercheLignes(*pcl); pst && pst->nNumero == st.nNumero) {
            const LONG n = pcl->GetPosition().y - clAvant.pCherche(*pcl)->top;
            dy = dy.value_or(n) == n ? n : 0;
        }
    const LONG y = st.rc.top + dy.value_or(0);
    if (std::abs(st.dx) <= ALIGNES) return POINT{st.dx, y};
    return eSens == eSENS::RANG ? std::nullopt : std::optional(POINT{st.rc.left - rcGetUnion(rang).left, y});
}
} // namespace

void CRangsBoutons::Suivent(CPlacesAvant& clAvant, const std::unordered_set<const CEBase*>& tabDeplaces) const
{
    std::vector<stBOUTONS> tabRangs = m_clRangs.tabGetBoutons();
    std::erase_if(tabRangs,
                  [this](const stBOUTONS& st) { return st.tab.front().first->pGetParentBase() != &m_clConteneur; });
    std::ranges::stable_sort(tabRangs, std::greater(), [](const stBOUTONS& st) { return st.tab.size(); });
    std::unordered_set<std::size_t> tabPrises; // by the larger part of a row that is parted
    for (stBOUTONS& stApres : tabRangs) {
        CVoisins& rang = stApres.tab;
        const std::optional<stLIGNES> st = stGetLignes(clAvant, rang, tabPrises);
        if (!st) continue;
        tabPrises.insert(st->nNumero);
        const std::optional<POINT> pt = ptGetDecalage(clAvant, stApres, *st);
        if (!pt) continue;
        for (auto& [pcl, rc] : rang) OffsetRect(&rc, pt->x, pt->y);
        const LONG yFin = pt->y + st->rc.nHauteur();
        if (rcGetUnion(rang).bottom == yFin && std::ranges::all_of(rang, [&](const auto& paire) {
                return clAvant.pCherche(*paire.first) &&
                       paire.first->GetPosition() == POINT{paire.second.left, paire.second.top};
            }))
            continue;
        std::unordered_set<const CEBase*> tabRang;
        for (const auto& [pcl, rc] : rang) tabRang.insert(pcl);
        CVoisins tabAutres; // that had their places already
        std::unordered_set<std::uint64_t> tabRestes;
        for (CEBase* pcl : tabGetEnfants(m_clConteneur)) {
            if (tabRang.contains(pcl) || !tabDeplaces.contains(pcl)) tabRestes.insert(qwCle(*pcl));
            if (!tabRang.contains(pcl) && bAPlace(*pcl) && clAvant.pCherche(*pcl))
                tabAutres.emplace_back(pcl, pcl->GetRect());
        }
        if (bPose(clAvant, rang, yFin, tabAutres)) clAvant.Oublie(m_clConteneur, st->nNumero, tabRestes);
    }
}

// They ended there before. False: something else lies in the way.
bool CRangsBoutons::bPose(CPlacesAvant& clAvant, const CVoisins& rang, LONG yFin, const CVoisins& tabAutres) const
{
    const RECT rcApres = rcGetUnion(rang), rcClient = rcGetClient(m_clConteneur);
    const LONG nReste = yFin - rcApres.bottom;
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
    const bool bEnBas = std::ranges::any_of(
        rang, [](const auto& paire) { return (stANCRAGE::stLit(*paire.first).nBits & ANCRAGE_BAS) != 0; });
    for (const auto& [pcl, rc] : rang) {
        stANCRAGE stAncrage = stANCRAGE::stLit(*pcl);
        if (bEnBas && !(stAncrage.nBits & ANCRAGE_BAS) && !clAvant.pCherche(*pcl)) { // a new one follows its row
            stAncrage.nBits |= ANCRAGE_BAS;
            stAncrage.nTauxBas = TAUX_ENTIER;
            stAncrage.Ecrit(*pcl);
        }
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
