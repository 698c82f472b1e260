/*
 * Puts blocks of new controls among those already in a container, where they come in the order of
 * reading, and moves aside or down what is in the way. CRangsInseres first ranks all controls as
 * they stand in the layout of arrival. Its Insere then finds the surroundings of a block, the
 * margins and the point to which anchoring leads, and hands them to a CInsertion, which tries a
 * place beside a neighbour and otherwise makes a row of its own. Pousse then shifts what is below
 * that row.
 */
#include "features/layouts/inserted_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/close_neighbours.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/reading_order.h"
#include "module/services/static_registrations.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <optional>
#include <ranges>

namespace {
bool bAligne(LONG n1, LONG n2) { return std::abs(n1 - n2) <= ALIGNES; }
bool bMemeColonne(const RECT& rc1, const RECT& rc2)
{
    return bAligne(rc1.left, rc2.left) && bAligne(rc1.right, rc2.right);
}

// rcIci is where it stands in the layout of arrival, rcLa where it stands in the current one, read
// before this block moves anything.
struct stVOISIN
{
    CEBase* pcl;
    RECT rcIci, rcLa;
    std::size_t nRang, nEnsemble;
};

// One block, which comes among others.
class CInsertion
{
public:
    // Its place is that in the order of reading. What surrounds it has the zone, and anchoring would lead it there.
    CInsertion(const CVoisins& tabBloc, std::size_t nRang, std::size_t nEnsemble, std::vector<stVOISIN> tabVoisins,
               const RECT& rcZone, int nAncrage, POINT ptAncre)
        : m_tabBloc(tabBloc),
          m_tabVoisins(std::move(tabVoisins)),
          m_rcIci(rcGetUnion(tabBloc)),
          m_rcZone{xGetDebutDe(m_tabVoisins, m_rcIci, rcZone, ptAncre.x), rcZone.top, rcZone.right, rcZone.bottom},
          m_ptAncre(ptAncre),
          m_nAncrage(nAncrage),
          m_nRang(nRang),
          m_nEnsemble(nEnsemble),
          m_stEcart(stGetEspacement(tabBloc.front().first->bPlateformeMobile()))
    {
        // Has to come before the pointers below are taken, as sorting would make them point to
        // other neighbours. EnDessous needs the order from top to bottom, too.
        std::ranges::sort(m_tabVoisins, {}, [](const stVOISIN& st) { return st.rcLa.top; });
        // One that also ends in line is preferred, then the nearest in reading: for rank 5, rank 3
        // with the same right side goes before rank 4 without it.
        const auto nLoin = [&](const stVOISIN& st) {
            return std::pair(!bAligne(st.rcIci.right, m_rcIci.right),
                             st.nRang < nRang ? nRang - st.nRang : st.nRang - nRang);
        };
        for (const stVOISIN& st : m_tabVoisins) {
            if (st.nRang > nRang && (!m_pstApres || st.nRang < m_pstApres->nRang)) m_pstApres = &st;
            // One that differs in following the lower side is no guide, even if it begins in line.
            if (bAligne(st.rcIci.left, m_rcIci.left) && bEnBas(*st.pcl) == ((nAncrage & ANCRAGE_BAS) != 0) &&
                (!m_pstColonne || nLoin(st) < nLoin(*m_pstColonne)))
                m_pstColonne = &st;
        }
        m_pstAvant = pstGetAvant(SANS_LIMITE);
        for (auto& [pcl, rc] : m_tabBloc) { // containers are as large there as what they hold
            rc.bottom = rc.top + pcl->GetTaille().cy;
            if (pcl->bEstConteneur() && !pcl->pCastCEChampTableBase()) rc.right = rc.left + pcl->GetTaille().cx;
        }
    }
    CInsertion(const CInsertion&) = delete;
    CInsertion& operator=(const CInsertion&) = delete;

    void Insere()
    {
        // A refused attempt has moved nothing, so the next one starts from the same places.
        if (bACote(m_pstAvant) || bACote(m_pstApres)) return;
        // The row that follows the lower side stays the last one: what is read in the middle of it comes above.
        if (m_pstAvant && m_pstApres && bEnRang(m_pstAvant->rcLa, m_pstApres->rcLa) && bEnBas(*m_pstApres->pcl))
            m_pstAvant = pstGetAvant(m_pstApres->rcLa.top);
        // Each turn goes above one more of the pile. It comes to an end, as the next m_pstAvant
        // has to end above the one that m_pstApres has become.
        while (m_pstAvant && m_pstApres && !m_pstColonne && bSommes(*m_pstAvant, *m_pstApres)) {
            m_pstApres = m_pstAvant;
            m_pstAvant = pstGetAvant(m_pstApres->rcLa.top);
        }
        EnDessous();
    }

private:
    static bool bEnBas(const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & ANCRAGE_BAS; }

    // One below the other at the lower right: what stands beside them doesn't part them.
    static bool bSommes(const stVOISIN& st1, const stVOISIN& st2)
    {
        constexpr int COIN = ANCRAGE_BAS | ANCRAGE_DROITE;
        return bAligne(st1.rcLa.left, st2.rcLa.left) && bAligne(st1.rcLa.right, st2.rcLa.right) &&
               (stANCRAGE::stLit(*st1.pcl).nBits & stANCRAGE::stLit(*st2.pcl).nBits & COIN) == COIN;
    }

    // The last one that is read before it and ends above.
    const stVOISIN* pstGetAvant(LONG yFin) const
    {
        const stVOISIN* pstAvant = nullptr;
        for (const stVOISIN& st : m_tabVoisins)
            if (st.nRang < m_nRang && st.rcLa.bottom <= yFin && (!pstAvant || st.nRang > pstAvant->nRang))
                pstAvant = &st;
        return pstAvant;
    }

    // With a usual 8, 3 becomes 8, 12 stays and 40 becomes 16. The usual space must not exceed
    // MARGE, as std::clamp needs its bounds in order.
    LONG nEntre(LONG n) const { return std::clamp(n, LONG{m_stEcart.nEcartY}, MARGE); }

    // Moves the block as a whole: its parts keep their distances to each other, and only one whose
    // size differs from its rectangle is resized.
    void Pose(LONG x, LONG y)
    {
        const RECT rc = rcGetUnion(m_tabBloc);
        for (auto& [pcl, rcLa] : m_tabBloc) {
            OffsetRect(&rcLa, x - rc.left, y - rc.top);
            pcl->Deplace({rcLa.left, rcLa.top});
            if (rcLa.GetTaille() != pcl->GetTaille()) pcl->ModifieTaille(rcLa.GetTaille(), true);
        }
    }

    // Beside the neighbour of its row, which goes aside as far as that has room. A field gives way to its button or
    // label.
    bool bACote(const stVOISIN* pst)
    {
        if (!pst || !bEnRang(pst->rcIci, m_rcIci)) return false;
        const bool bApres = pst->rcIci.left < m_rcIci.left;
        // The strip for the block includes the space to the neighbour. With a zone to 400, a
        // neighbour that ends at 330, a block of 80 and a space of 10 it reaches from 330 to 420,
        // so 20 are missing: the row goes 20 to the left and the block begins at 320. Beyond the
        // left side of the zone nManque is negative, and the row goes to the right.
        const LONG nEcart = std::clamp(bApres ? m_rcIci.left - pst->rcIci.right : pst->rcIci.left - m_rcIci.right,
                                       LONG{m_stEcart.nEcartX}, MARGE),
                   nLargeur = m_rcIci.nLargeur() + nEcart, y = pst->rcLa.top + m_rcIci.top - pst->rcIci.top,
                   x = bApres ? pst->rcLa.right : pst->rcLa.left - nLargeur,
                   nManque =
                       bApres ? std::max<LONG>(x + nLargeur - m_rcZone.right, 0) : std::min<LONG>(x - m_rcZone.left, 0);
        const RECT rc{x, y, x + nLargeur, y + m_rcIci.nHauteur()};
        std::vector<CEBase*> tabRang;
        RECT rcRang{};
        for (const stVOISIN& st : m_tabVoisins) {
            if (bSeCroisent(st.rcLa, rc)) return false;
            if (!bAligne(st.rcLa.top, pst->rcLa.top) || !bAPlace(*st.pcl)) continue;
            tabRang.push_back(st.pcl);
            UnionRect(&rcRang, &rcRang, &st.rcLa);
        }
        if (rcRang.left - nManque >= m_rcZone.left && rcRang.right - nManque <= m_rcZone.right) {
            for (CEBase* pcl : tabRang) pcl->Deplace({pcl->GetPosition().x - nManque, pcl->GetPosition().y});
            Pose(x - nManque + (bApres ? nEcart : 0), y);
            return true;
        }
        // Otherwise the neighbour shrinks by the strip, if both have the same nEnsemble. A field
        // of 300 keeps 210 beside a strip of 90, enough for a need of 160; one of 240 would keep
        // only 150, and the attempt is refused.
        const LONG nReste = pst->rcLa.nLargeur() - nLargeur;
        if (pst->nEnsemble != m_nEnsemble || nReste < std::min(pst->rcLa.nLargeur(), nGetLargeurUtile(*pst->pcl)))
            return false;
        pst->pcl->Deplace({pst->rcLa.left + (bApres ? 0 : nLargeur), pst->rcLa.top});
        pst->pcl->ModifieTaille({nReste, pst->rcLa.nHauteur()}, true);
        Pose(bApres ? pst->rcLa.right - m_rcIci.nLargeur() : pst->rcLa.left, y);
        return true;
    }

    // In a row of its own, in line with what it is in line with here, or else with the others.
    void EnDessous()
    {
        const LONG x = xGetDebut(), xFin = xGetFin(x), nAvant = nGetEcartAvant(), nApres = nGetEcartApres();
        Etire(xFin - x - m_rcIci.nLargeur());
        LONG yFin = m_pstAvant ? m_pstAvant->rcLa.bottom : m_ptAncre.y - nAvant; // of what comes before it
        if (m_nAncrage & ANCRAGE_BAS) yFin = std::max(yFin, yGetEnBas() - nAvant);
        if (!m_pstApres) // the last one is as far down as here
            yFin = std::max(yFin, std::min(m_ptAncre.y, m_rcZone.bottom - m_rcIci.nHauteur()) - nAvant);
        // What crosses this height within the width of the block has to end first. As the
        // neighbours are sorted by their tops, one pass is enough, even if one pushes the height
        // into the next.
        for (const stVOISIN& st : m_tabVoisins)
            if (st.rcLa.top < yFin && st.rcLa.bottom > yFin && st.rcLa.left < xFin && st.rcLa.right > x)
                yFin = st.rcLa.bottom;
        Pose(x, yFin + nAvant);
        std::vector<CEBase*> tabDessous;
        for (const stVOISIN& st : m_tabVoisins)
            if (st.rcLa.top >= yFin && bAPlace(*st.pcl)) tabDessous.push_back(st.pcl);
        Pousse(rcGetUnion(m_tabBloc), std::move(tabDessous), nApres);
    }

    // Right above the one after it, or as far from the lower side as here.
    LONG yGetEnBas() const
    {
        if (!m_pstApres || !bEnBas(*m_pstApres->pcl)) return m_ptAncre.y;
        // A next one at 400, a space of 10 and a height of 30 give 360.
        return m_pstApres->rcLa.top - nGetEcartApres() - m_rcIci.nHauteur();
    }

    LONG xGetDebut() const
    {
        if (m_pstColonne) return m_pstColonne->rcLa.left + m_rcIci.left - m_pstColonne->rcIci.left;
        return m_nAncrage & ANCRAGE_DROITE ? std::max(m_ptAncre.x, m_rcZone.left) : m_rcZone.left;
    }

    // With those that don't begin behind it here, or else as far from the side as here, if that is near.
    static LONG xGetDebutDe(const std::vector<stVOISIN>& tabVoisins, const RECT& rcIci, const RECT& rcZone, LONG xAncre)
    {
        LONG x = tabVoisins.empty() && xAncre + rcIci.nLargeur() <= rcZone.right ? xAncre : SANS_LIMITE;
        for (const stVOISIN& st : tabVoisins)
            if (st.rcLa.left >= rcZone.left && st.rcIci.left <= rcIci.left) x = std::min(x, st.rcLa.left);
        // With a zone from 16 on, neighbours at 24 give 24, but at 60 they are too far in, and it
        // begins at 16.
        return x <= rcZone.left + MARGE ? x : rcZone.left;
    }

    LONG xGetFin(LONG x) const
    {
        if (m_pstColonne && bAligne(m_pstColonne->rcIci.right, m_rcIci.right)) return m_pstColonne->rcLa.right;
        if (x + m_rcIci.nLargeur() <= m_rcZone.right) return x + m_rcIci.nLargeur();
        LONG xFin = 0; // it ends with those that reach as far here
        for (const stVOISIN& st : m_tabVoisins)
            if (st.rcIci.right >= m_rcIci.right - ALIGNES) xFin = std::max(xFin, st.rcLa.right);
        // With a zone to 384, neighbours that end at 376 give 376, and those that end at 300 give
        // 368.
        return xFin ? std::clamp(xFin, m_rcZone.right - MARGE, m_rcZone.right) : m_rcZone.right;
    }

    // As far below the one before it as here, or as that one is from others there.
    LONG nGetEcartAvant() const
    {
        if (!m_pstAvant) return MARGE;
        if (m_rcIci.top >= m_pstAvant->rcIci.bottom) return nEntre(m_rcIci.top - m_pstAvant->rcIci.bottom);
        LONG nEcart = MARGE;
        for (const stVOISIN& st : m_tabVoisins)
            for (const LONG n : {m_pstAvant->rcLa.top - st.rcLa.bottom, st.rcLa.top - m_pstAvant->rcLa.bottom})
                if (n >= 0) nEcart = std::min(nEcart, n);
        return nEntre(nEcart);
    }

    LONG nGetEcartApres() const
    {
        const LONG n = m_pstApres ? m_pstApres->rcIci.top - m_rcIci.bottom : -1;
        return n >= 0 ? nEntre(n) : nGetEcartAvant();
    }

    // The widest one gives way or takes the room, and what stands at its right goes along.
    void Etire(LONG nPlus)
    {
        const RECT rcLarge =
            std::ranges::max(m_tabBloc, {}, [](const auto& st) { return st.second.nLargeur(); }).second;
        // The widest one has to keep a third: of 300, taking 210 would leave 90 and nothing is
        // changed, while taking 200 leaves 100 and is done.
        if (rcLarge.nLargeur() + nPlus < rcLarge.nLargeur() / RESTE) return;
        for (auto& [pcl, rc] : m_tabBloc) {
            if (rc.right < rcLarge.right) continue;
            rc.right += nPlus;
            if (rc.left > (rcLarge.left + rcLarge.right) / 2) rc.left += nPlus;
        }
    }

    CVoisins m_tabBloc;
    std::vector<stVOISIN> m_tabVoisins;
    const stVOISIN *m_pstAvant = nullptr, *m_pstApres = nullptr; // in the order of reading
    const stVOISIN* m_pstColonne = nullptr;                      // with which it begins here
    // m_rcZone is computed from m_tabVoisins and m_rcIci, so both have to be declared before it.
    const RECT m_rcIci, m_rcZone;
    const POINT m_ptAncre;
    const int m_nAncrage;
    const std::size_t m_nRang, m_nEnsemble;
    const STEspacementPlateforme& m_stEcart;
};

} // namespace

// On a background only what lies in it counts; without one, all that crosses the area left by the
// bars.
bool stAUTOUR::bAvec(const RECT& rc) const { return bFond ? bDedans(rc, rcIci) : bSeCroisent(rc, rcIci); }

stAUTOUR stGetAutour(const RECT& rcIci, const CVoisins& tabPlaces, const RECT& rcClientIci, const RECT& rcClient)
{
    stAUTOUR stFond{false, {}, {}}, stACote{false, rcClientIci, rcClient};
    for (const auto& [pcl, rc] : tabPlaces) {
        // Of nested backgrounds the innermost one wins: another replaces the last only if it lies
        // in that.
        if (bSurFond(rcIci, *pcl, rc) && (!stFond.bFond || bDedans(rc, stFond.rcIci)))
            stFond = {true, rc, pcl->GetRect()};
        const int nBord = nGetBordPanneau(*pcl);
        stACote.rcIci = rcSansBarre(stACote.rcIci, {nBord, rc});
        stACote.rcLa = rcSansBarre(stACote.rcLa, {nBord, pcl->GetRect()});
    }
    return stFond.bFond ? stFond : stACote;
}

RECT rcGetUnion(const CVoisins& tab)
{
    return rcGetUnion(tab, [](const auto& st) { return st.second; });
}

CRangsInseres::CRangsInseres(const CVoisins& tabVoisins)
{
    const stATTACHES st = stGetAttaches(tabVoisins);
    // Writes whole entries with rank 0, so the loop that sets the ranks has to follow. A control
    // that isn't given here has no entry, and at() throws when it is asked for later.
    for (std::size_t i = 0; i < tabVoisins.size(); ++i)
        m_tab[tabVoisins[i].first] = {0, st.tabACote[i], st.tabEnsemble[i]};
    std::size_t nRang = 0;
    for (const CEBase* pcl : tabGetOrdreLecture(tabVoisins)) m_tab[pcl].nRang = nRang++;
}

std::vector<CVoisins> CRangsInseres::tabGetParts(const CVoisins& tabTous, std::size_t stORDRE::*pnNumero) const
{
    std::map<std::size_t, CVoisins> tabEnsembles;
    for (const auto& st : tabTous) tabEnsembles[m_tab.at(st.first).*pnNumero].push_back(st);
    std::vector<CVoisins> tab;
    const auto nRang = [this](const auto& st) { return m_tab.at(st.first).nRang; };
    for (auto& [nNumero, tabBloc] : tabEnsembles) {
        std::ranges::sort(tabBloc, {}, nRang);
        tab.push_back(std::move(tabBloc));
    }
    // By the first of each, which has its lowest rank after the sort above: ranks {4, 1} and {2}
    // become {1, 4}, then {2}.
    std::ranges::sort(tab, {}, [&](const CVoisins& tabBloc) { return nRang(tabBloc.front()); });
    return tab;
}

bool CRangsInseres::bEnOrdre(const CEBase& clNouveau, const RECT& rcIci, const CVoisins& tabPlaces,
                             const RECT& rcClientIci) const
{
    const RECT rc = clNouveau.GetRect();
    const stAUTOUR stAutour = stGetAutour(rcIci, tabPlaces, rcClientIci, rcClientIci);
    const auto bPrecede = [](const RECT& rc1, const RECT& rc2) {
        return rc1.bottom <= rc2.top || (bEnRang(rc1, rc2) && rc1.right <= rc2.left);
    };
    return std::ranges::all_of(tabPlaces, [&](const auto& st) {
        const RECT rcAutre = st.first->GetRect();
        if (bSurFond(rcIci, *st.first, st.second)) return bDedans(rc, rcAutre);
        const bool bMemeRang = bEnRang(rc, rcAutre) && bEnRang(rcIci, st.second);
        // In a common row even the difference between the tops has to be the same as there.
        if (bSeCroisent(rc, rcAutre) || (bMemeRang && rc.top - rcAutre.top != rcIci.top - st.second.top)) return false;
        if (bMemeColonne(rcIci, st.second) && !bMemeColonne(rc, rcAutre)) return false;
        if (!stAutour.bAvec(st.second)) return true; // they are read apart
        // Only a clear contradiction counts: the new one must not stand before what is read
        // earlier, nor behind what is read later.
        return nGetRang(*st.first) < nGetRang(clNouveau) ? !bPrecede(rc, rcAutre) : !bPrecede(rcAutre, rc);
    });
}

void CRangsInseres::Insere(const CVoisins& tabBloc, const CVoisins& tabPlaces, const RECT& rcClientIci,
                           const RECT& rcClient) const
{
    const RECT rcIci = rcGetUnion(tabBloc);
    const stAUTOUR stAutour = stGetAutour(rcIci, tabPlaces, rcClientIci, rcClient);
    const RECT &rcAutourIci = stAutour.rcIci, &rcAutour = stAutour.rcLa;
    const RECT rcZone = rcSansMarges(rcIci, rcAutourIci, rcAutour);
    // When the block is wider than the zone, its parts come one after the other, and each finds
    // those before it among the places. The controls of a part share one nACote, so it isn't
    // divided again.
    if (rcIci.nLargeur() > rcZone.nLargeur())
        if (const std::vector<CVoisins> tabParts = tabGetParts(tabBloc, &stORDRE::nACote); tabParts.size() > 1) {
            CVoisins tabAutres = tabPlaces;
            for (const CVoisins& tabPart : tabParts) {
                Insere(tabPart, tabAutres, rcClientIci, rcClient);
                tabAutres.insert(tabAutres.end(), tabPart.begin(), tabPart.end());
            }
            return;
        }
    std::vector<stVOISIN> tabVoisins;
    for (const auto& [pcl, rc] : tabPlaces)
        if (const stORDRE& st = m_tab.at(pcl); !bDedans(rcIci, rc) && stAutour.bAvec(rc))
            tabVoisins.push_back({pcl, rc, pcl->GetRect(), st.nRang, st.nEnsemble});
    const auto& [nRang, nACote, nEnsemble] = m_tab.at(tabBloc.front().first);
    int nAncrage = stANCRAGE::stLit(*tabBloc.front().first).nBits;
    // For a block of two from rank 4 on, these are ranks 3 and 6.
    for (const stVOISIN& st : tabVoisins) // a row follows the lower side as a whole
        if (bEnRang(st.rcIci, rcIci) && (st.nRang + 1 == nRang || st.nRang == nRang + tabBloc.size()))
            nAncrage |= stANCRAGE::stLit(*st.pcl).nBits & ANCRAGE_BAS;
    // A background may reach further down than the client area of the container; the lower limit
    // is then that of the client area.
    const LONG yBas = std::min(rcAutour.bottom, rcGetClient(*tabBloc.front().first->pGetParentBase()).bottom);
    // A block that follows the right side and begins 100 before it here begins at 500 where that
    // side is at 600.
    const POINT ptAncre{nAncrage & ANCRAGE_DROITE ? rcAutour.right + rcIci.left - rcAutourIci.right
                                                  : rcAutour.left + rcIci.left - rcAutourIci.left,
                        nAncrage & ANCRAGE_BAS ? yBas + rcIci.top - rcAutourIci.bottom
                                               : rcAutour.top + rcIci.top - rcAutourIci.top};
    CInsertion(tabBloc, nRang, nEnsemble, std::move(tabVoisins), rcZone, nAncrage, ptAncre).Insere();
}

void Pousse(const RECT& rc, std::vector<CEBase*> tabDessous, LONG nEcart)
{
    std::ranges::sort(tabDessous, {}, [](const CEBase* pcl) { return pcl->GetRect().top; });
    // Only its left and right sides matter. It widens with each row that moves, so what is below
    // those moves as well.
    RECT rcPousses = rc;
    std::optional<LONG> nPlus;
    LONG yBas = 0; // of the row before
    for (auto it = tabDessous.begin(), itFin = it; it != tabDessous.end(); it = itFin) {
        const LONG yRang = (*it)->GetRect().top;
        itFin = std::find_if(it, tabDessous.end(), [=](auto* pcl) { return pcl->GetRect().top > yRang + ALIGNES; });
        // If one of the row is in the way, all of it moves, so that it stays in line.
        if (std::none_of(it, itFin, [&](const CEBase* pcl) {
                return pcl->GetRect().left < rcPousses.right && pcl->GetRect().right > rcPousses.left;
            }))
            continue;
        // Free space beyond MARGE uses up the shift. With rc ending at 200 and a space of 8, a row
        // at 180 goes down 28; if that row ended at 210, the next one at 240 has 30 free and goes
        // down only 14.
        nPlus = nPlus ? *nPlus - std::max<LONG>(yRang - yBas - MARGE, 0) : rc.bottom + nEcart - yRang;
        if (*nPlus <= 0) return;
        for (CEBase* pcl : std::ranges::subrange(it, itFin)) {
            const RECT rcAvant = pcl->GetRect();
            UnionRect(&rcPousses, &rcPousses, &rcAvant);
            yBas = std::max(yBas, rcAvant.bottom);
            pcl->Deplace({rcAvant.left, rcAvant.top + *nPlus});
        }
    }
}
