/*
 * Moves what stands at the right of a control along when that becomes wider, and widens the
 * containers around it where needed. CVoisinsADroite takes the neighbours and the gap before the
 * change; Suivent computes one shift for all of them. Suivent and bElargit call each other, so the
 * widening climbs from container to container up to the window's main element.
 */
#include "templates/update/neighbours_at_right.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/surroundings.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "objects/window/window_object.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <utility>

static bool bACote(const CEBase& cl, const CEBase& clAutre)
{
    const RECT rc = cl.GetRect(), rcAutre = clAutre.GetRect();
    // Strict on both sides: one that merely touches the other's upper or lower edge isn't beside
    // it.
    return rc.top < rcAutre.bottom && rcAutre.top < rc.bottom;
}

// False for one that keeps its width.
static bool bElargit(CEBase& clConteneur, LONG nPlus)
{
    if (&clConteneur == clConteneur.pGetObjetFenetre()->pGetElementPrincipal()) {
        Agrandit(clConteneur, {nPlus, 0}, true);
        return true;
    }
    CEBase* pcl = pGetQuiGrandit(clConteneur);
    if (!pcl) return false;
    const stANCRAGE st = stANCRAGE::stLit(*pcl);
    // Anchored over the full width, it grows with its parent, so the parent is widened instead.
    if (st.nBits & ANCRAGE_LARGEUR && st.nTauxLargeur == TAUX_ENTIER) return bElargit(*pcl->pGetParentBase(), nPlus);
    // Taken before Agrandit, as this container has neighbours of its own that must make way.
    const CVoisinsADroite clVoisins(*pcl);
    Agrandit(*pcl, {nPlus, 0}, true);
    clVoisins.Suivent();
    return true;
}

CVoisinsADroite::CVoisinsADroite(const CEBase& cl) : m_cl(cl), m_rcAvant(cl.GetRect()), m_nEcart(MARGE)
{
    std::vector<RECT> tabModele; // what lies on that stays there
    for (CEBase* pcl : tabGetEnfants(*cl.pGetParentBase()))
        if (const RECT rc = pcl->GetRect(); pcl->bEstChamp() && rc.left >= m_rcAvant.right && bVusEnsemble(cl, *pcl)) {
            if (pcl->bACalque())
                tabModele.push_back(rc);
            else
                m_tab.push_back(pcl);
        }
    std::erase_if(m_tab, [&](const CEBase* pcl) {
        return std::ranges::any_of(tabModele, [&](const RECT& rc) { return bDedans(pcl->GetRect(), rc); });
    });
    // The gap is at most MARGE, even if the nearest stands further off.
    for (const CEBase* pcl : m_tab)
        if (bACote(cl, *pcl)) m_nEcart = std::min(m_nEcart, pcl->GetRect().left - m_rcAvant.right);
}

void CVoisinsADroite::Suivent() const
{
    CEBase& clConteneur = *m_cl.pGetParentBase();
    const LONG xFin = rcGetClient(clConteneur).right, x = m_cl.GetRect().right;
    if (x <= m_rcAvant.right || stANCRAGE::stLit(m_cl).nBits & ANCRAGES_H || m_cl.bPlateformeMobile()) return;
    std::vector<std::pair<CEBase*, RECT>> tabAvant;
    LONG nDecalage = 0, nPlus = 0;
    for (CEBase* pcl : m_tab) {
        const RECT rc = tabAvant.emplace_back(pcl, pcl->GetRect()).second;
        // With the right edge now at 260 and a gap of 10, neighbours at 210 and 230 need 60 and
        // 40. All move by 60 and keep their distances.
        if (bACote(m_cl, *pcl)) nDecalage = std::max(nDecalage, x + m_nEcart - rc.left);
    }
    const auto Contient = [&](LONG xAvant, LONG xApres) {
        // What already went past the edge asks for nothing. Otherwise its old distance from the
        // edge is kept, up to MARGE.
        if (xAvant <= xFin) nPlus = std::max(nPlus, xApres + std::min(MARGE, xFin - xAvant) - xFin);
    };
    Contient(m_rcAvant.right, x);
    for (const auto& [pcl, rc] : tabAvant) Contient(rc.right, rc.right + nDecalage);
    if (nPlus > 0 && !bElargit(clConteneur, nPlus)) return;
    for (const auto& [pcl, rc] : tabAvant) { // some have followed it
        const RECT rcIci = pcl->GetRect();
        // Anchoring may have moved or stretched it meanwhile. With a shift of 60, one at 210..300
        // that is now 210..360 becomes 270..360 and has its width of 90 again; one already at
        // 270..360 stays.
        const LONG xGauche = std::max(rcIci.left, rc.left + nDecalage),
                   nLargeur = std::max(rcIci.right, rc.right + nDecalage) - xGauche;
        pcl->Deplace({xGauche, rcIci.top});
        if (nLargeur != rcIci.nLargeur()) pcl->ModifieTaille({nLargeur, rcIci.nHauteur()}, true);
    }
}
