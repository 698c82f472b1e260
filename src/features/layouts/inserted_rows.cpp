#include "features/layouts/inserted_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "features/layouts/close_neighbours.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/reading_order.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <tuple>

namespace {
constexpr LONG ALIGNES = 2; // as people see it

bool bAligne(LONG n1, LONG n2) { return std::abs(n1 - n2) <= ALIGNES; }

RECT rcGetUnion(const CVoisins& tab)
{
    RECT rc{};
    for (const auto& [pcl, rcIci] : tab) UnionRect(&rc, &rc, &rcIci);
    return rc;
}

bool bEnRang(const RECT& rc1, const RECT& rc2)
{
    const LONG nCommun = std::min(rc1.bottom, rc2.bottom) - std::max(rc1.top, rc2.top);
    return !(rc1.left < rc2.right && rc1.right > rc2.left) && 2 * nCommun > std::min(rc1.nHauteur(), rc2.nHauteur());
}

// The widest one gives way or takes the room, and what stands at its right goes along.
void Etire(CVoisins& tabBloc, LONG nPlus)
{
    const RECT rcLarge = std::ranges::max(tabBloc, {}, [](const auto& st) { return st.second.nLargeur(); }).second;
    if (rcLarge.nLargeur() + nPlus < rcLarge.nLargeur() / RESTE) return;
    for (auto& [pcl, rc] : tabBloc) {
        if (rc.right < rcLarge.right) continue;
        rc.right += nPlus;
        if (rc.left > (rcLarge.left + rcLarge.right) / 2) rc.left += nPlus;
    }
}
} // namespace

CRangsInseres::CRangsInseres(const CVoisins& tabVoisins)
{
    const stATTACHES st = stGetAttaches(tabVoisins);
    for (std::size_t i = 0; i < tabVoisins.size(); ++i) m_tab[tabVoisins[i].first].nEnsemble = st.tabEnsemble[i];
    std::size_t nRang = 0;
    for (const CEBase* pcl : tabGetOrdreLecture(tabVoisins)) m_tab[pcl].nRang = nRang++;
}

std::vector<CVoisins> CRangsInseres::tabGetBlocs(const CVoisins& tabNouveaux) const
{
    std::map<std::size_t, CVoisins> tabEnsembles;
    for (const auto& st : tabNouveaux) tabEnsembles[m_tab.at(st.first).nEnsemble].push_back(st);
    std::vector<CVoisins> tab;
    const auto nRang = [this](const auto& st) { return m_tab.at(st.first).nRang; };
    for (auto& [nEnsemble, tabBloc] : tabEnsembles) {
        std::ranges::sort(tabBloc, {}, nRang);
        tab.push_back(std::move(tabBloc));
    }
    std::ranges::sort(tab, {}, [&](const CVoisins& tabBloc) { return nRang(tabBloc.front()); });
    return tab;
}

bool CRangsInseres::bEnOrdre(const CEBase& clNouveau, const RECT& rcIci, const CVoisins& tabPlaces) const
{
    const RECT rc = clNouveau.GetRect();
    const auto bPrecede = [](const RECT& rc1, const RECT& rc2) {
        return rc1.bottom <= rc2.top || (bEnRang(rc1, rc2) && rc1.right <= rc2.left);
    };
    return std::ranges::all_of(tabPlaces, [&](const auto& st) {
        const RECT rcAutre = st.first->GetRect();
        const bool bMemeRang = bEnRang(rc, rcAutre) && bEnRang(rcIci, st.second);
        if (bSeCroisent(rc, rcAutre) || (bMemeRang && rc.top - rcAutre.top != rcIci.top - st.second.top)) return false;
        return nGetRang(*st.first) < nGetRang(clNouveau) ? !bPrecede(rc, rcAutre) : !bPrecede(rcAutre, rc);
    });
}

void CRangsInseres::Insere(const CVoisins& tabBloc, const CVoisins& tabPlaces, const RECT& rcClientIci,
                           const RECT& rcClient) const
{
    const RECT rcIci = rcGetUnion(tabBloc);
    const std::size_t nRang = m_tab.at(tabBloc.front().first).nRang,
                      nEnsemble = m_tab.at(tabBloc.front().first).nEnsemble;
    const std::pair<CEBase*, RECT>* pstFond = nullptr; // on which it lies
    for (const auto& st : tabPlaces)
        if (bFond(*st.first) && bDedans(rcIci, st.second) && (!pstFond || bDedans(st.second, pstFond->second)))
            pstFond = &st;
    const RECT rcAutour = pstFond ? pstFond->first->GetRect() : rcClient,
               rcZone = rcSansMarges(rcIci, pstFond ? pstFond->second : rcClientIci, rcAutour);
    struct stVOISIN
    {
        CEBase* pcl;
        RECT rcIci, rcLa;
        std::size_t nRang, nEnsemble;
    };
    std::vector<stVOISIN> tab;
    for (const auto& [pcl, rcVoisin] : tabPlaces)
        if (!bDedans(rcIci, rcVoisin) && (!pstFond || bDedans(rcVoisin, pstFond->second)))
            tab.push_back({pcl, rcVoisin, pcl->GetRect(), m_tab.at(pcl).nRang, m_tab.at(pcl).nEnsemble});
    const stVOISIN *pstAvant = nullptr, *pstApres = nullptr, *pstColonne = nullptr;
    const auto nLoin = [&](const stVOISIN& st) {
        return std::pair(!bAligne(st.rcIci.right, rcIci.right), st.nRang < nRang ? nRang - st.nRang : st.nRang - nRang);
    };
    for (const stVOISIN& st : tab) {
        if (st.nRang < nRang && (!pstAvant || st.nRang > pstAvant->nRang)) pstAvant = &st;
        if (st.nRang > nRang && (!pstApres || st.nRang < pstApres->nRang)) pstApres = &st;
        if (bAligne(st.rcIci.left, rcIci.left) && (!pstColonne || nLoin(st) < nLoin(*pstColonne))) pstColonne = &st;
    }
    const STEspacementPlateforme& stEcart = stGetEspacement(tabBloc.front().first->bPlateformeMobile());
    CVoisins tabLa = tabBloc;
    for (auto& [pcl, rc] : tabLa) {
        rc.bottom = rc.top + pcl->GetTaille().cy; // containers are as high there as what they hold
        if (pcl->bEstConteneur() && !pcl->pCastCEChampTableBase()) rc.right = rc.left + pcl->GetTaille().cx;
    }
    const auto Pose = [&](LONG x, LONG y) {
        const RECT rc = rcGetUnion(tabLa);
        for (auto& [pcl, rcLa] : tabLa) {
            OffsetRect(&rcLa, x - rc.left, y - rc.top);
            pcl->Deplace({rcLa.left, rcLa.top});
            if (rcLa.GetTaille() != pcl->GetTaille()) pcl->ModifieTaille(rcLa.GetTaille(), true);
        }
    };
    for (const stVOISIN* pst : {pstAvant, pstApres}) {
        if (!pst || !bEnRang(pst->rcIci, rcIci)) continue;
        const bool bApres = pst->rcIci.left < rcIci.left;
        const LONG nEcart = std::clamp(bApres ? rcIci.left - pst->rcIci.right : pst->rcIci.left - rcIci.right,
                                       LONG{stEcart.nEcartX}, MARGE),
                   nLargeur = rcIci.nLargeur() + nEcart, y = pst->rcLa.top + rcIci.top - pst->rcIci.top;
        std::vector<CEBase*> tabRang; // which goes aside as far as it has room
        RECT rcRang{};
        for (const stVOISIN& st : tab)
            if (bAligne(st.rcLa.top, pst->rcLa.top) && bAPlace(*st.pcl)) {
                tabRang.push_back(st.pcl);
                UnionRect(&rcRang, &rcRang, &st.rcLa);
            }
        const LONG nManque = bApres ? std::max<LONG>(pst->rcLa.right + nLargeur - rcZone.right, 0)
                                    : std::min<LONG>(pst->rcLa.left - nLargeur - rcZone.left, 0);
        const RECT rc = bApres ? RECT{pst->rcLa.right, y, pst->rcLa.right + nLargeur, y + rcIci.nHauteur()}
                               : RECT{pst->rcLa.left - nLargeur, y, pst->rcLa.left, y + rcIci.nHauteur()};
        if (std::ranges::any_of(tab, [&](const stVOISIN& st) { return bSeCroisent(st.rcLa, rc); })) continue;
        if (rcRang.left - nManque >= rcZone.left && rcRang.right - nManque <= rcZone.right) {
            for (CEBase* pcl : tabRang) pcl->Deplace({pcl->GetPosition().x - nManque, pcl->GetPosition().y});
            return Pose(rc.left - nManque + (bApres ? nEcart : 0), y);
        }
        if (const LONG nReste = pst->rcLa.nLargeur() - nLargeur; // a field gives way to its button or label
            pst->nEnsemble == nEnsemble && nReste >= pst->rcLa.nLargeur() / RESTE)
        {
            pst->pcl->Deplace({pst->rcLa.left + (bApres ? 0 : nLargeur), pst->rcLa.top});
            pst->pcl->ModifieTaille({nReste, pst->rcLa.nHauteur()}, true);
            return Pose(bApres ? pst->rcLa.right - rcIci.nLargeur() : pst->rcLa.left, y);
        }
    }
    const LONG x = pstColonne ? pstColonne->rcLa.left + rcIci.left - pstColonne->rcIci.left : rcZone.left;
    LONG xFin = x + rcIci.nLargeur();
    if (pstColonne && bAligne(pstColonne->rcIci.right, rcIci.right))
        xFin = pstColonne->rcLa.right;
    else if (xFin > rcZone.right) { // it ends with the others
        xFin = rcZone.right - MARGE;
        for (const stVOISIN& st : tab) xFin = std::clamp(st.rcLa.right, xFin, rcZone.right);
    }
    Etire(tabLa, xFin - x - rcIci.nLargeur());
    const auto nEntre = [&](LONG n) { return std::clamp(n, LONG{stEcart.nEcartY}, MARGE); };
    const LONG nApres = pstApres ? pstApres->rcIci.top - rcIci.bottom : -1;
    LONG nAvant = pstAvant ? rcIci.top - pstAvant->rcIci.bottom : MARGE;
    if (nAvant < 0) { // as that one lies above or below others there
        nAvant = MARGE;
        for (const stVOISIN& st : tab)
            for (const LONG n : {pstAvant->rcLa.top - st.rcLa.bottom, st.rcLa.top - pstAvant->rcLa.bottom})
                if (n >= 0) nAvant = std::min(nAvant, n);
    }
    const LONG nEcart = nEntre(nAvant);
    LONG y = pstAvant   ? pstAvant->rcLa.bottom + nEcart
             : pstFond  ? rcAutour.top + rcIci.top - pstFond->second.top
             : pstApres ? std::max(rcZone.top, pstApres->rcLa.top - pstApres->rcIci.top + rcIci.top)
                        : rcClient.top + rcIci.top - rcClientIci.top;
    std::ranges::sort(tab, {}, [](const stVOISIN& st) { return st.rcLa.top; });
    for (const stVOISIN& st : tab) // what it would lie across
        if (st.rcLa.top < y - nEcart && st.rcLa.bottom > y - nEcart && st.rcLa.left < xFin && st.rcLa.right > x)
            y = st.rcLa.bottom + nEcart;
    Pose(x, y);
    std::vector<CEBase*> tabDessous;
    for (const stVOISIN& st : tab)
        if (st.rcLa.top >= y - nEcart && bAPlace(*st.pcl)) tabDessous.push_back(st.pcl);
    Pousse({x, y, xFin, y + rcIci.nHauteur()}, tabDessous, nEntre(nApres >= 0 ? nApres : nEcart));
}

void Pousse(const RECT& rc, std::vector<CEBase*> tabDessous, LONG nEcart)
{
    std::ranges::sort(tabDessous, {}, [](const CEBase* pcl) { return pcl->GetRect().top; });
    RECT rcPousses = rc;
    LONG yBas = rc.top, nPlus = 0;
    bool bPremier = true;
    for (auto it = tabDessous.begin(); it != tabDessous.end();) { // by rows
        const LONG yRang = (*it)->GetRect().top;
        const auto itFin =
            std::find_if(it, tabDessous.end(), [=](auto* pcl) { return pcl->GetRect().top > yRang + ALIGNES; });
        const bool bDessous = std::any_of(it, itFin, [&](const CEBase* pcl) {
            return pcl->GetRect().left < rcPousses.right && pcl->GetRect().right > rcPousses.left;
        });
        if (bDessous) {
            if (std::exchange(bPremier, false))
                nPlus = rc.bottom + nEcart - yRang;
            else
                nPlus -= std::max<LONG>(yRang - yBas - MARGE, 0);
            if (nPlus <= 0) return;
            for (CEBase* pcl : std::ranges::subrange(it, itFin)) {
                const RECT rcAvant = pcl->GetRect();
                UnionRect(&rcPousses, &rcPousses, &rcAvant);
                yBas = std::max(yBas, rcAvant.bottom);
                pcl->Deplace({rcAvant.left, rcAvant.top + nPlus});
            }
        }
        it = itFin;
    }
}
