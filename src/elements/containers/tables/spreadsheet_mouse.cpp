/*
 * Turns mouse points on a live spreadsheet into cells and scroll positions, going by the
 * rectangles that the live object gives for its zones. A press on an arrow or beside the thumb
 * moves by whole steps, while a drag is scaled from where it began. Such a drag has an order:
 * pPrend measures the bar and fixes the extent of the sheet, Va may follow many times, and Lache
 * gives the extent free again.
 */
#include "elements/containers/tables/spreadsheet_mouse.h"

#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
// The first column title or row number that suits; those that aren't seen have no rectangle.
template <class F>
int nCherche(const IObjetVivant& clTableur, int nZone, const F& bConvient)
{
    // The row limit serves for columns too, as it is the larger one. An index without a rectangle
    // doesn't end the search, since cells scrolled out of view may come before those that are
    // seen.
    for (int i = 0; i <= RANGEE_TABLEUR_MAX; ++i)
        if (RECT rc; clTableur.bGetRectZone(nZone, i, rc) && bConvient(rc)) return i;
    return -1;
}
} // namespace

std::optional<POINT> pCelluleSousPoint(const IObjetVivant& clTableur, POINT pt)
{
    RECT rcVue;
    // The two searches below look at one axis each, so a point on a title could match there; this
    // test rules it out.
    if (!clTableur.bGetRectZone(ZONE_VUE, -1, rcVue) || !PtInRect(&rcVue, pt)) return {};
    const int nColonne =
        nCherche(clTableur, ZONE_TITRECOLONNE, [=](const RECT& rc) { return pt.x >= rc.left && pt.x < rc.right; });
    const int nRangee =
        nCherche(clTableur, ZONE_LIGNE, [=](const RECT& rc) { return pt.y >= rc.top && pt.y < rc.bottom; });
    return nColonne < 0 || nRangee < 0 ? std::optional<POINT>() : POINT{nColonne, nRangee};
}

bool bDefileTableur(IObjetVivant& clTableur, POINT pt)
{
    const stZONEVIVANTE stZone = clTableur.stZoneSousPoint(pt);
    const bool bH = stZone.nZone == ZONE_ASCENSEURH;
    if (!bH && stZone.nZone != ZONE_ASCENSEURV) return false;
    RECT rcVue, rc{};
    clTableur.bGetRectZone(ZONE_VUE, -1, rcVue);
    // Takes the first row that is seen, for its height. Without one, rc stays empty and the step
    // becomes 1.
    nCherche(clTableur, ZONE_LIGNE, [&](const RECT& rcPremiere) { return rc = rcPremiere, true; });
    const int nPas = bH ? LARGEUR_CELLULE : std::max<int>(1, rc.nHauteur());
    // A page is two cells less than the view holds: 400 pixels with rows of 20 give 18. It is at
    // least 1.
    const int nPage = std::max(1, static_cast<int>(bH ? rcVue.nLargeur() : rcVue.nHauteur()) / nPas - 2);
    const int tabPas[] = {-1, -nPage, 0, nPage, 1}; // by ePARTIEASCENSEUR
    const int nReglage = bH ? REGLAGE_DEFILEMENTH : REGLAGE_DEFILEMENTV;
    if (stZone.nIndice >= 0)
        clTableur.FixeReglage(nReglage, std::max(0, clTableur.nReglage(nReglage) + nPas * tabPas[stZone.nIndice]));
    return true;
}

// ---- The thumb ------------------------------------------------------------------------------------------------------

std::unique_ptr<CCurseurTableur> CCurseurTableur::pPrend(IObjetVivant& clTableur, POINT pt)
{
    const stZONEVIVANTE stZone = clTableur.stZoneSousPoint(pt);
    const bool bH = stZone.nZone == ZONE_ASCENSEURH;
    if ((!bH && stZone.nZone != ZONE_ASCENSEURV) || stZone.nIndice != ASCENSEUR_CURSEUR) return nullptr;
    const auto nLongueur = [&](int nZone, int nPartie) {
        RECT rc{};
        if (!clTableur.bGetRectZone(nZone, nPartie, rc)) return 0;
        return static_cast<int>(bH ? rc.nLargeur() : rc.nHauteur());
    };
    const int nAvant = nLongueur(stZone.nZone, ASCENSEUR_PAGEAVANT), nVue = nLongueur(ZONE_VUE, -1);
    std::unique_ptr<CCurseurTableur> pcl(new CCurseurTableur(clTableur, bH, pt));
    pcl->m_nCourse = nAvant + nLongueur(stZone.nZone, ASCENSEUR_PAGEAPRES);
    if (pcl->m_nCourse <= 0) return nullptr;
    pcl->m_nDepart = clTableur.nReglage(bH ? REGLAGE_DEFILEMENTH : REGLAGE_DEFILEMENTV);
    // The range follows from the thumb's place: scrolled by 300, with 50 pixels before the thumb
    // and a travel of 200, it is 300 * 200 / 50 = 1200. At the very start there is nothing to
    // divide by, so the ratio of view to thumb serves instead.
    pcl->m_nMax = nAvant > 0 ? MulDiv(pcl->m_nDepart, pcl->m_nCourse, nAvant)
                             : MulDiv(nVue, pcl->m_nCourse, std::max(1, nLongueur(stZone.nZone, ASCENSEUR_CURSEUR)));
    clTableur.FixeReglage(bH ? REGLAGE_ETENDUEH : REGLAGE_ETENDUEV, pcl->m_nMax + nVue);
    return pcl;
}

void CCurseurTableur::Va(POINT pt) const
{
    const int nGlisse = static_cast<int>(m_bH ? pt.x - m_ptDepart.x : pt.y - m_ptDepart.y);
    // Counted from the press and not from the last move, so rounding doesn't add up. With a range
    // of 1200 and a travel of 200, 10 pixels scroll by 60. The travel is above 0, or pPrend would
    // have returned null.
    m_clTableur.FixeReglage(m_bH ? REGLAGE_DEFILEMENTH : REGLAGE_DEFILEMENTV,
                            std::clamp(m_nDepart + MulDiv(nGlisse, m_nMax, m_nCourse), 0, m_nMax));
}

void CCurseurTableur::Lache() const { m_clTableur.FixeReglage(m_bH ? REGLAGE_ETENDUEH : REGLAGE_ETENDUEV, 0); }
