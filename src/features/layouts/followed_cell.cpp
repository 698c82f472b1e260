#include "features/layouts/followed_cell.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_base.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "modifications/common/selected_elements.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <numeric>

namespace {
class CCelluleSuivie final : public CConteneurSuivi
{
public:
    CCelluleSuivie(CECelluleLayout& clCellule, const CListeElementsBase& tabVenus, bool bNouveaux)
        : m_clCellule(clCellule),
          m_clLayout(static_cast<CEChampLayoutCommun&>(*clCellule.pGetParentBase())),
          m_tabVenus(tabVenus),
          m_nEtendue(clCellule.nGetProprieteEtendue()),
          m_ptVenus(ptGetVenus()),
          m_nReste(clCellule.nLitProp(m_nEtendue) - nGetFin()),
          m_bToutSeVoit(nGetManque() <= 0),
          m_bNouveaux(bNouveaux)
    {
    }

    void MetAEchelle(int nDe, int nVers) override
    {
        m_ptVenus = {MulDiv(m_ptVenus.x, nVers, nDe), MulDiv(m_ptVenus.y, nVers, nDe)};
        m_nReste = MulDiv(m_nReste, nVers, nDe);
    }

    // Those that came stand in it as they do here.
    LONG nPlace() const override
    {
        const LONG yAvant = nGetBasAutour();
        const POINT pt = ptGetVenus();
        for (CEBase* pcl : m_tabVenus) {
            if (pt == m_ptVenus) break;
            const POINT ptAvant = pcl->GetPosition();
            pcl->Deplace({ptAvant.x + m_ptVenus.x - pt.x, ptAvant.y + m_ptVenus.y - pt.y});
        }
        FixeEtendue(m_clCellule, nGetFin() + m_nReste);
        if (m_bToutSeVoit) Agrandit(!bEnLigne(), nGetManque());
        if (m_bToutSeVoit && bEnLigne() && nGetManque() * RESTE > m_clLayout.GetTaille().cx) Demenage();
        if (m_bToutSeVoit && m_bNouveaux && bEnLigne() && bUnParCellule()) {
            const SIZE taille = m_clLayout.GetTaille();
            if (const LONG nPlus = nRetrecitCellules(m_clLayout)) {
                m_clLayout.ModifieTaille({taille.cx, taille.cy + nPlus}, false);
                nDescend(m_clLayout, tabGetEnfants(*m_clLayout.pGetParentBase()), nPlus);
            }
        } else if (m_bToutSeVoit && (!bEnLigne() || nGetManque() > 0))
            Partage();
        const LONG yApres = nGetBasAutour();
        return bDansFenetre() && yApres > yAvant ? yApres : 0;
    }

private:
    bool bEnLigne() const { return m_nEtendue == PROP_LARGEURINITIALE; }
    bool bUnParCellule() const
    {
        return std::ranges::all_of(tabGetEnfants(m_clLayout), [](auto* pcl) { return tabGetEnfants(*pcl).size() < 2; });
    }
    LONG nLong(SIZE taille) const { return bEnLigne() ? taille.cx : taille.cy; }
    bool bDansFenetre() const { return m_clLayout.pGetParentBase() == m_clLayout.pGetFenetre(); }
    LONG nGetBasAutour() const { return UnionRectangles(tabGetEnfants(*m_clLayout.pGetParentBase())).bottom; }

    void FixeEtendue(CEBase& clCellule, int n) const
    {
        if (n != clCellule.nLitProp(m_nEtendue)) clCellule.bEcritProp(m_nEtendue, n);
    }

    // How much longer its cells are than the layout control.
    LONG nGetManque() const
    {
        int cx = 0, cy = 0;
        m_clLayout.bGetTailleContenu(cx, cy);
        return nLong({cx, cy}) - nLong(m_clLayout.GetTaille());
    }

    void Agrandit(bool bHauteur, LONG nManque) const
    {
        const RECT rc = m_clLayout.GetRect(), rcClient = rcGetClient(*m_clLayout.pGetParentBase());
        const LONG nPlace = !bHauteur        ? rcClient.right - MARGE - rc.right
                            : bDansFenetre() ? nManque
                                             : rcClient.bottom - MARGE - rc.bottom;
        const LONG nPlus = std::min(nManque, nPlace);
        if (nPlus <= 0) return;
        m_clLayout.ModifieTaille({rc.nLargeur() + (bHauteur ? 0 : nPlus), rc.nHauteur() + (bHauteur ? nPlus : 0)},
                                 true);
        if (bHauteur) nDescend(m_clLayout, tabGetEnfants(*m_clLayout.pGetParentBase()), nPlus);
    }

    // Where its cells would be squeezed, it goes to where there is room for them.
    void Demenage() const
    {
        const CEBase& clAutour = *m_clLayout.pGetParentBase();
        const std::vector<stOBSTACLE> tabObstacles = tabGetObstacles(clAutour, m_clLayout);
        RECT rc = m_clLayout.GetRect();
        rc.right += nGetManque();
        const POINT pt = ptPlaceLibre(rc, rc, tabObstacles, rcGetClient(clAutour), clAutour.bPlateformeMobile());
        OffsetRect(&rc, pt.x - rc.left, pt.y - rc.top);
        if (rc.right > rcGetClient(clAutour).right ||
            std::ranges::any_of(tabObstacles, [&](const stOBSTACLE& st) { return bSeCroisent(rc, st.rcLa); }))
            return;
        m_clLayout.Deplace(pt);
        m_clLayout.ModifieTaille(rc.GetTaille(), true);
    }

    // All that the cells hold is seen from side to side: those of a row share its width. What begins too far to the
    // right for that goes below the others.
    void Partage() const
    {
        const CListeElementsBase tabCellules = tabGetEnfants(m_clLayout);
        const LONG nNb = std::ssize(tabCellules), nMarges = m_clLayout.nLitProp(PROP_MARGEINTERCELLULES) * (nNb - 1);
        const LONG nLargeur = m_clLayout.GetTaille().cx, nPart = bEnLigne() ? (nLargeur - nMarges) / nNb : nLargeur;
        const LONG nEcart = stGetEspacement(m_clLayout.bPlateformeMobile()).nEcartX;
        LONG yFin = 0;
        for (CEBase* pclCellule : tabCellules) {
            const CListeElementsBase tabDedans = tabGetEnfants(*pclCellule);
            const RECT rcDedans = UnionRectangles(tabDedans);
            const LONG x = pclCellule->GetPosition().x, nVide = std::max<LONG>(rcDedans.left - x - nEcart, 0),
                       nRecul = std::clamp<LONG>(rcDedans.right - x - nPart, 0, nVide);
            for (CEBase* pcl : tabDedans) {
                if (nRecul) pcl->Deplace({pcl->GetPosition().x - nRecul, pcl->GetPosition().y});
                const RECT rc = pcl->GetRect();
                const LONG nReste = nPart - (rc.left - x);
                if (nReste < std::min(rc.nLargeur(), nPart) / 2) {
                    Replie(*pclCellule, *pcl, nPart);
                    yFin = std::max(yFin, pcl->GetRect().bottom);
                } else if (nReste < rc.nLargeur())
                    pcl->ModifieTaille({nReste, rc.nHauteur()}, true);
            }
            if (bEnLigne()) FixeEtendue(*pclCellule, std::min<int>(pclCellule->nLitProp(m_nEtendue), nPart));
        }
        if (!yFin) return;
        if (!bEnLigne()) FixeEtendue(m_clCellule, nGetFin() + m_nReste);
        Agrandit(true, bEnLigne() ? yFin - m_clLayout.GetRect().bottom : nGetManque());
    }

    static void Replie(const CEBase& clCellule, CEBase& clElement, LONG nLargeur)
    {
        const SIZE taille = clElement.GetTaille();
        if (taille.cx > nLargeur) clElement.ModifieTaille({nLargeur, taille.cy}, true);
        const POINT pt = clCellule.GetPosition();
        clElement.Deplace(ptPlaceLibre(clElement.GetRect(), clElement.GetRect(), tabGetObstacles(clCellule, clElement),
                                       {pt.x, pt.y, pt.x + nLargeur, SANS_LIMITE}, clCellule.bPlateformeMobile()));
    }

    static std::vector<stOBSTACLE> tabGetObstacles(const CEBase& clAutour, const CEBase& clElement)
    {
        std::vector<stOBSTACLE> tab;
        for (const CEBase* pcl : tabGetEnfants(clAutour))
            if (pcl->bEstChamp() && pcl != &clElement && pcl->bTesteEtat(ETAT_VISIBLE))
                tab.push_back({pcl->GetRect(), pcl->GetRect()});
        return tab;
    }

    POINT ptGetVenus() const
    {
        const RECT rc = UnionRectangles(m_tabVenus);
        const POINT pt = m_clCellule.GetPosition();
        return {rc.left - pt.x, rc.top - pt.y};
    }
    int nGetFin() const
    {
        const RECT rc = m_clCellule.rcGetContenu();
        return nLong({rc.right, rc.bottom});
    }

    CECelluleLayout& m_clCellule;
    CEChampLayoutCommun& m_clLayout;
    CListeElementsBase m_tabVenus;
    int m_nEtendue;
    POINT m_ptVenus; // here
    int m_nReste;
    bool m_bToutSeVoit, m_bNouveaux;
};
} // namespace

std::unique_ptr<CConteneurSuivi> pCreeCelluleSuivie(CECelluleLayout& clCellule, const std::vector<CEBase*>& tabVenus,
                                                    bool bNouveaux)
{
    return std::make_unique<CCelluleSuivie>(clCellule, tabVenus, bNouveaux);
}

LONG nRetrecitCellules(const CEBase& clLayout)
{
    constexpr int LISIBLE = 160;
    constexpr LONG ASCENSEUR = 18;
    const CListeElementsBase tabCellules = tabGetEnfants(clLayout);
    const bool bColonne = static_cast<const CEChampLayoutCommun&>(clLayout).bColonne();
    const LONG nMarges = bColonne ? 0 : clLayout.nLitProp(PROP_MARGEINTERCELLULES) * (std::ssize(tabCellules) - 1),
               nPlace = clLayout.GetTaille().cx - nMarges;
    std::vector<int> tab;
    for (const CEBase* pcl : tabCellules)
        tab.push_back(bColonne ? UnionRectangles(tabGetEnfants(*pcl)).right - pcl->GetPosition().x
                               : pcl->nLitProp(PROP_LARGEURINITIALE));
    const auto nGetManque = [&] {
        return (bColonne ? std::ranges::max(tab) : std::accumulate(tab.begin(), tab.end(), 0)) - nPlace;
    };
    if (tab.empty() || nGetManque() <= 0) return 0;
    if (bColonne)
        for (int& n : tab) n = std::min<int>(n, std::max<LONG>(nPlace, LISIBLE));
    else
        tab = tabPartageLargeur(tab, tab, -nGetManque(), 0, LISIBLE);
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const LONG xFin = tabCellules[i]->GetPosition().x + tab[i];
        for (CEBase* pcl : tabGetEnfants(*tabCellules[i]))
            if (const RECT rc = pcl->GetRect(); rc.right > xFin && rc.left < xFin)
                pcl->ModifieTaille({xFin - rc.left, rc.nHauteur()}, true);
        if (!bColonne) tabCellules[i]->bEcritProp(PROP_LARGEURINITIALE, tab[i]);
    }
    LONG yFin = 0;
    for (const CEBase* pcl : tabCellules) yFin = std::max(yFin, UnionRectangles(tabGetEnfants(*pcl)).bottom);
    return nGetManque() > 0 ? std::max<LONG>(yFin + ASCENSEUR - clLayout.GetRect().bottom, 0) : 0;
}
