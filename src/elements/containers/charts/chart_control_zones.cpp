// The zones of a chart under the mouse and the arrow keys.
#include "editing/trackers/frame_tracker.h"
#include "elements/containers/charts/chart_control_element.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
using CValeurs = CGroupeProprietes::CValeurs;

// Put into a list of values, this makes the change of place and the switch to placing by hand one
// step. A place written without it would leave that property as it was.
constexpr std::pair<int, int> A_LA_MAIN{PROP_ATTPOSITIONNEMENTMANUEL, 1};
constexpr const char16_t *LEGENDE = u"Modification legende", *TITRE = u"Modification titre",
                         *MARGES = u"Modification marges";

// Each margin counts inward from its side of the body. For a body from 0 to 200 and a zone from 30
// to 180, the left margin is 30 and the right one 20. A zone that sticks out gets a negative
// margin, which bGereTouche uses to refuse a move.
CValeurs tabGetMarges(const RECT& rc, const RECT& rcCorps)
{
    return {A_LA_MAIN,
            {PROP_ATTMARGEGAUCHE, rc.left - rcCorps.left},
            {PROP_ATTMARGEDROITE, rcCorps.right - rc.right},
            {PROP_ATTMARGEBAS, rcCorps.bottom - rc.bottom},
            {PROP_ATTMARGEHAUT, rc.top - rcCorps.top}};
}

// From the first of the four properties: top, height, left, width.
CValeurs tabGetPlace(int nPremiere, const RECT& rc, const RECT& rcCorps)
{
    // The four property ids must follow one another in this order, as only the first is passed in.
    // The callers give PROP_ATTTITREY or PROP_ATTLEGENDEY.
    return {{nPremiere, rc.top - rcCorps.top},
            {nPremiere + 1, rc.nHauteur()},
            {nPremiere + 2, rc.left - rcCorps.left},
            {nPremiere + 3, rc.nLargeur()}};
}

// What is moved keeps its length, as far as there is room.
void GardeEntre(LONG& nDebut, LONG& nFin, LONG nMin, LONG nMax, bool bDeplace)
{
    // For 90 to 120 within 0 to 100, the length is 30, the start goes back to 70 and the end to
    // 100. For -20 to 10 the end becomes 30 here, and the start is only raised to 0 by the clamp
    // below. What is longer than the range ends up filling it.
    if (bDeplace) {
        const LONG nLongueur = nFin - nDebut;
        nDebut = std::min(nDebut, nMax - nLongueur);
        nFin = std::max(nDebut, nMin) + nLongueur;
    }
    // When an edge is dragged this is all that happens, so the length may change. The inner max
    // keeps the bounds in order if nMax lies below nMin, since std::clamp is undefined for
    // reversed bounds.
    nDebut = std::clamp(nDebut, nMin, std::max(nMin, nMax));
    nFin = std::min(nFin, nMax);
}
} // namespace

int CEChampGraphe::nGetIdTexteModeEditionInterne() const
{
    constexpr int EDITER = 40493, TERMINER = 23968;
    return m_bEditionInterne ? TERMINER : EDITER;
}

DWORD CEChampGraphe::dwGetEtatTracker() const { return CEChampACadres::dwGetEtatTracker() | TRACKER_COINS_PROP_TOUCHE; }

// The range sliders lie in the plot area, along its lower and its right side.
bool CEChampGraphe::bGetRectCadre(int nCadre, RECT& rc) const
{
    // Whatever is neither legend nor title is measured from the plot area, the two sliders
    // included.
    const int nZone = nCadre == CADRE_LEGENDE ? ZONE_LEGENDE : nCadre == CADRE_TITRE ? ZONE_TITREGRAPHE : ZONE_TRACE;
    if (!bGetRectZone(nZone, -1, rc)) return false;
    if (nCadre != CADRE_ZOOMX && nCadre != CADRE_ZOOMY) return true;
    // The stored sizes are held to the plot area, so a slider can't be thicker than what it lies
    // in. With a plot area of 300 by 200 and sizes 20 and 15, the X slider covers 0 to 285 across
    // and 180 to 200 down, the Y slider 285 to 300 across and 0 to 180 down. The corner where they
    // would meet belongs to neither.
    const LONG dy = std::clamp<LONG>(nLitProp(PROP_TAILLEZOOMX), 0, rc.nHauteur());
    const LONG dx = std::clamp<LONG>(nLitProp(PROP_TAILLEZOOMY), 0, rc.nLargeur());
    rc = nCadre == CADRE_ZOOMX ? RECT{rc.left, rc.bottom - dy, rc.right - dx, rc.bottom}
                               : RECT{rc.right - dx, rc.top, rc.right, rc.bottom - dy};
    // A thickness of 0 means that there is no slider. By now rc has been overwritten, so callers
    // must go by the result and not by the rectangle.
    return (nCadre == CADRE_ZOOMX ? dy : dx) > 0 && !bPlateformeMobile();
}

CEChampACadres::stCADRE CEChampGraphe::stGetCadre(int nCadre) const
{
    constexpr DWORD PLEINES = 1, GRISES = 4, HAUT_ET_BAS = 0x500, COTES = 0xA00;
    stCADRE st;
    if (!bGetRectCadre(nCadre, st.rc)) return {};
    // Sliders leave here, so their options don't depend on m_bEditionInterne or on the current
    // zone.
    if (nCadre == CADRE_ZOOMX || nCadre == CADRE_ZOOMY)
        return {st.rc, PLEINES | (nCadre == CADRE_ZOOMX ? HAUT_ET_BAS : COTES)};
    // Only the zone in m_nCadreCourant can get handles, and only during internal editing. The
    // other zones can still be moved then.
    const bool bCourant = nCadre == m_nCadreCourant;
    st.dwOptions = bCourant && nCadre == CADRE_LEGENDE && nLitProp(PROP_ATTTAILLELEGENDEAUTO) ? GRISES : PLEINES;
    if (m_bEditionInterne)
        st.dwOptions |= TRACKER_BOUGE_X | TRACKER_BOUGE_Y | TRACKER_BOUGE_TOUJOURS | (bCourant ? TRACKER_POIGNEES : 0);
    return st;
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

void CEChampGraphe::ChoisitZone(POINT pt)
{
    // The order settles overlaps: a legend or title that lies on the plot area is hit before it.
    // m_nCadreCourant is set ahead of the test, so the early return leaves it at the zone that was
    // hit, and -1 is reached only when none was. Points on the right and bottom edges count as
    // inside.
    for (const int nCadre : {CADRE_LEGENDE, CADRE_TITRE, CADRE_TRACE}) {
        RECT rc;
        m_nCadreCourant = nCadre;
        if (bGetRectCadre(nCadre, rc) && pt.x >= rc.left && pt.x <= rc.right && pt.y >= rc.top && pt.y <= rc.bottom)
            return;
    }
    m_nCadreCourant = -1;
}

bool CEChampGraphe::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                 std::unique_ptr<CFoncUtil>& pclModif)
{
    // Must come before the base class tracks, as stGetCadre reads m_nCadreCourant for its options.
    ChoisitZone(pt);
    return CEChampACadres::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

// A click gives a zone the handles.
bool CEChampGraphe::bGereClicInterne(CWnd*, POINT pt, UINT, int, bool bGauche, std::unique_ptr<CFoncUtil>&)
{
    // The zone changes with any button and outside internal editing, too; only the result depends
    // on those.
    ChoisitZone(pt);
    return bGauche && m_bEditionInterne && m_nCadreCourant >= 0;
}

void CEChampGraphe::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    const RECT rcChamp = GetRect();
    const int nCadre = nIndiceCadre(pclTracker);
    // A tracker that is none of the zones is left to the base class. A slider is limited only on
    // the side that sets its thickness. For the rest, hitMiddle means that the whole rectangle is
    // moved, and any other handle resizes it.
    if (nCadre < 0)
        CEChampACadres::ContraintRectTracker(pclTracker, rc, nPoignee);
    else if (nCadre == CADRE_ZOOMX)
        rc.top = std::max(rc.top, rcChamp.top);
    else if (nCadre == CADRE_ZOOMY)
        rc.left = std::max(rc.left, rcChamp.left);
    else {
        GardeEntre(rc.top, rc.bottom, rcChamp.top, rcChamp.bottom, nPoignee == CRectTracker::hitMiddle);
        GardeEntre(rc.left, rc.right, rcChamp.left, rcChamp.right, nPoignee == CRectTracker::hitMiddle);
    }
}

// Once one zone is placed by hand all are, and the others stay where they were seen.
std::unique_ptr<CFoncUtil> CEChampGraphe::pCreeModifCadre(int nCadre, const RECT& rc)
{
    // A slider is stored as its thickness alone, so it needs neither a reference size nor the
    // other zones.
    if (nCadre == CADRE_ZOOMX) return pCreeModifPropChamp(*this, PROP_TAILLEZOOMX, CAny(rc.nHauteur()), 0);
    if (nCadre == CADRE_ZOOMY) return pCreeModifPropChamp(*this, PROP_TAILLEZOOMY, CAny(rc.nLargeur()), 0);
    const RECT rcCorps = GetRectCorps();
    const SIZE taille = GetTaille();
    // The current size is stored with the places. bGereTouche compares it later to tell whether
    // they were set for the size that the chart has now.
    auto pclGroupe = std::make_unique<CGroupeProprietes>(
        u"Changement zones", *this,
        CValeurs{A_LA_MAIN, {PROP_ATTHAUTEURREF, taille.cy}, {PROP_ATTLARGEURREF, taille.cx}});
    for (const int nZone : {CADRE_LEGENDE, CADRE_TITRE, CADRE_TRACE}) {
        RECT rcZone = rc;
        // The zone that was changed takes the new rectangle, the others the one that they have
        // now. One without a rectangle is left out of the group.
        if (nZone != nCadre && !bGetRectCadre(nZone, rcZone)) continue;
        CValeurs tabValeurs =
            nZone == CADRE_TRACE
                ? tabGetMarges(rcZone, rcCorps)
                : tabGetPlace(nZone == CADRE_TITRE ? PROP_ATTTITREY : PROP_ATTLEGENDEY, rcZone, rcCorps);
        // tabGetMarges already starts with this flag and tabGetPlace doesn't. For the legend, the
        // one in the outer group serves.
        if (nZone == CADRE_TITRE) tabValeurs.insert(tabValeurs.begin(), A_LA_MAIN);
        const char16_t* pszNom = nZone == CADRE_TRACE ? MARGES : nZone == CADRE_TITRE ? TITRE : LEGENDE;
        pclGroupe->AjouteGroupe(std::make_unique<CGroupeProprietes>(pszNom, *this, tabValeurs));
    }
    return pclGroupe;
}

// ---- Keys: an arrow that would push the zone out of the control does nothing ----------------------------------------

bool CEChampGraphe::bGereTouche(UINT nTouche, std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr int GRAND_PAS = 12;
    RECT rc;
    // The four arrow keys have consecutive codes from VK_LEFT to VK_DOWN, so a range test is
    // enough. False leaves the key unhandled.
    if (!m_bEditionInterne || m_nCadreCourant < 0 || nTouche < VK_LEFT || nTouche > VK_DOWN ||
        !bGetRectCadre(m_nCadreCourant, rc))
        return false;
    const int nPas = dwGetTouchesSuivi() & SUIVI_CTRL ? GRAND_PAS : 1;
    // Each difference is 1, 0 or -1: Ctrl with the left arrow gives -12 across and 0 down.
    OffsetRect(&rc, nPas * ((nTouche == VK_RIGHT) - (nTouche == VK_LEFT)),
               nPas * ((nTouche == VK_DOWN) - (nTouche == VK_UP)));
    const RECT rcCorps = GetRectCorps();
    if (m_nCadreCourant == CADRE_TRACE) {
        const CValeurs tabMarges = tabGetMarges(rc, rcCorps);
        // The flag in the list takes part in the minimum, but its value of 1 can't make it
        // negative. A refused move still answers true, so the key counts as handled.
        if (std::ranges::min(tabMarges, {}, &CValeurs::value_type::second).second >= 0)
            pclModif = std::make_unique<CGroupeProprietes>(MARGES, *this, tabMarges);
        return true;
    }
    // From here on rc is relative to the body, like the stored places.
    OffsetRect(&rc, -rcCorps.left, -rcCorps.top);
    if (rc.left < 0 || rc.top < 0 || rc.right >= GetTaille().cx || rc.bottom >= GetTaille().cy) return true;
    if (GetTaille() != SIZE{nLitProp(PROP_ATTLARGEURREF), nLitProp(PROP_ATTHAUTEURREF)})
    { // all are placed for this one
        // pCreeModifCadre subtracts the origin of the body itself, so the shift above has to be
        // undone first.
        OffsetRect(&rc, rcCorps.left, rcCorps.top);
        pclModif = pCreeModifCadre(m_nCadreCourant, rc);
        return true;
    }
    const bool bTitre = m_nCadreCourant == CADRE_TITRE;
    // An arrow never changes the size, so top and left are enough.
    pclModif = std::make_unique<CGroupeProprietes>(bTitre ? TITRE : LEGENDE, *this,
                                                   CValeurs{A_LA_MAIN,
                                                            {bTitre ? PROP_ATTTITREY : PROP_ATTLEGENDEY, rc.top},
                                                            {bTitre ? PROP_ATTTITREX : PROP_ATTLEGENDEX, rc.left}});
    return true;
}
