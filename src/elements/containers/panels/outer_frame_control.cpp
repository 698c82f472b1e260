/*
 * Handles a control whose body shows part of a larger outer zone. The outer rectangle isn't
 * stored: it comes from the live control's client area and position, and writing it back sets the
 * client size and both scroll positions. Resizing the body and dragging the second frame both
 * return modification objects, while a drag on a scroll bar acts through its tracker. Every drag
 * of the outer frame first passes through ContraintZoneExterne, which keeps the visible zone
 * covered.
 */
#include "elements/containers/panels/outer_frame_control.h"

#include "editing/trackers/external_frame_tracker.h"
#include "editing/trackers/scroll_bar_tracker.h"
#include "elements/base/part_frames.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

class CAscenceurTrackerCadreExt final : public CAscenceurTracker
{
public:
    // Gives the tracker the control's rectangle and the outer zone as its content. Both are asked
    // from the element at each call, so they follow a zone that moves during the drag. The element
    // is held by reference and must outlive the tracker.
    CAscenceurTrackerCadreExt(const CAscenseurVivant& clAscenseur, const CEBase& clElement)
        : CAscenceurTracker(clAscenseur), m_clElement(clElement)
    {
    }

private:
    RECT GetRectElement() const override { return m_clElement.GetRect(); }
    RECT GetRectContenu() const override { return m_clElement.GetRectExterne(); }

    const CEBase& m_clElement;
};
} // namespace

CEChampCadreExt::CEChampCadreExt(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
}

CEChampCadreExt::~CEChampCadreExt() = default;

int CEChampCadreExt::nGetLibelleEditionSpecifique() const
{
    constexpr int EDITER = 21296, TERMINER = 21297;
    return m_bEditionInterne ? TERMINER : EDITER;
}

// ---- The two zones --------------------------------------------------------------------------------------------------

RECT CEChampCadreExt::GetRectExterne() const
{
    // The live rectangle is relative to the control, so its position is added to get pixels of the
    // window.
    RECT rc = pGetChampVivant()->GetRectClient();
    const POINT pt = GetPosition();
    OffsetRect(&rc, pt.x, pt.y);
    return rc;
}

void CEChampCadreExt::ModifieRectExterne(const RECT& rc)
{
    // Both rectangles are taken before the size changes; read afterwards, the former size would be
    // lost and no change would be announced.
    const RECT rcVisible = GetRectZoneVisible(), rcAvant = GetRectExterne();
    pGetChampVivant()->FixeTailleClient(rc.GetTaille());
    if (rc.nLargeur() != rcAvant.nLargeur()) SignaleModifPropFenetre(PROP_LARGEURUTILE, CAny(rc.nLargeur()));
    if (rc.nHauteur() != rcAvant.nHauteur()) SignaleModifPropFenetre(PROP_HAUTEURUTILE, CAny(rc.nHauteur()));
    // The scroll position is the distance from the zone's edge to the visible edge: a visible left
    // of 100 and a zone that starts at 60 give 40.
    clGetAscenseur(false).FixePosition(rcVisible.left - rc.left);
    clGetAscenseur(true).FixePosition(rcVisible.top - rc.top);
    AppliquePosition(false);
}

bool CEChampCadreExt::bGetRectClient(RECT& rc, int) const
{
    rc = m_bEditionInterne ? GetRectExterne() : GetRectZoneVisible();
    return true;
}

void CEChampCadreExt::DecalePointDefilement(POINT& pt) const
{
    // Turns a point as seen into one that doesn't depend on scrolling: with the bar at 40, a point
    // seen at x 100 gives 140.
    pt.x += clGetAscenseur(false).nGetPosition();
    pt.y += clGetAscenseur(true).nGetPosition();
}

// The scroll bars as the live control shows them: one may take the room that made the other needless.
CEChampCadreExt::stASCENSEURS CEChampCadreExt::bScrollBarsNecessaires() const
{
    RECT rc;
    const CAscenseurVivant clH = clGetAscenseur(false), clV = clGetAscenseur(true);
    const bool bH = clH.bGetRect(rc), bV = clV.bGetRect(rc);
    return bH || bV ? stASCENSEURS{bH, bV, clH.nGetEpaisseur(), clV.nGetEpaisseur()} : stASCENSEURS{};
}

bool CEChampCadreExt::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    RECT rcEnfants;
    for (int i = 0; i < nGetNbEnfants(); ++i) {
        const RECT rcEnfant = pGetEnfant(i)->GetRect();
        UnionRect(&rcEnfants, &rcEnfants, &rcEnfant);
    }
    // Without controls there is nothing to fit, and the caller gets false with its arguments
    // untouched.
    if (nGetNbEnfants() == 0) return false;
    POINT ptFin{rcEnfants.right, rcEnfants.bottom};
    DecalePointDefilement(ptFin);
    const RECT rcVisible = GetRectZoneVisible();
    rc = GetRect();
    // The control changes by the distance between the visible edge and the end of its controls, so
    // that what surrounds the body keeps its size. Controls that end at 260 in a body that ends at
    // 300 take 40 off the right side.
    rc.right += ptFin.x - rcVisible.right;
    rc.bottom += ptFin.y - rcVisible.bottom;
    // A zone that is larger then has bars, which need room beside the controls.
    if (const RECT rcExterne = GetRectExterne(); rcExterne != rcVisible) {
        const int nBarre = clGetAscenseur(true).nGetEpaisseur();
        // Each bar takes room in the other direction: a zone that is too high for the new body
        // needs a vertical bar, and so more width.
        if (rcExterne.nHauteur() > ptFin.y - rcVisible.top) rc.right += nBarre;
        if (rcExterne.nLargeur() > ptFin.x - rcVisible.left) rc.bottom += nBarre;
    }
    taille = rc.GetTaille();
    return true;
}

// The outer zone grows with the body; one that had no size of its own stays without.
std::unique_ptr<CFoncUtil> CEChampCadreExt::pCreeModifPosTaille(const RECT& rc, bool bContenu)
{
    RECT rcExterne = GetRectExterne(), rcCorps = pGetObjetLibelle()->GetRectCorps(rc);
    // A zone equal to the body is replaced by the new body and so can shrink with it. Any other is
    // only united with the body below: a zone up to 500 stays at 500 for a body up to 300, and
    // reaches 600 for a body up to 600.
    if (rcExterne == GetRectZoneVisible()) rcExterne = rcCorps;
    const stASCENSEURS st = bScrollBarsNecessaires();
    // The bars that are there now cover part of the body, and the zone needn't reach under them.
    if (st.bHorizontal) rcCorps.bottom -= st.nHauteur;
    if (st.bVertical) rcCorps.right -= st.nLargeur;
    UnionRect(&rcExterne, &rcExterne, &rcCorps);
    return std::make_unique<CChangePosTailleChamp>(*this, rc, RECT{}, rcExterne,
                                                   CHANGETAILLE_AGENCEMENTS | (bContenu ? CHANGETAILLE_CONTENU : 0));
}

// ---- Frames and mouse -----------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampCadreExt::pCreeCadre(int)
{
    return std::make_unique<CCadreTrackerExterne>(GetRectExterne());
}

CEChamp::stCADRE CEChampCadreExt::stGetCadre(int) const
{
    constexpr DWORD COTES = 0xF01;
    return {GetRectExterne(), TRACKER_BORD_POIGNEES | TRACKER_BOUGE_X | TRACKER_BOUGE_Y | COTES};
}

std::unique_ptr<CFoncUtil> CEChampCadreExt::pCreeModifCadre(int, const RECT& rc)
{
    return std::make_unique<CChangeTailleExterneBase>(*this, rc);
}

void CEChampCadreExt::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    // An index means that the tracker belongs to the frame of the outer zone. The control's own
    // frame keeps the rules of the base class.
    if (nIndiceCadre(pclTracker) >= 0) return ContraintZoneExterne(rc, nPoignee);
    CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
}

void CEChampCadreExt::ContraintZoneExterne(RECT& rc, int nPoignee) const
{
    // Only the middle of a side counts here; at a corner both stay false, as both directions are
    // dragged.
    const bool bEnHauteur = nPoignee == CRectTracker::hitTop || nPoignee == CRectTracker::hitBottom;
    const bool bEnLargeur = nPoignee == CRectTracker::hitLeft || nPoignee == CRectTracker::hitRight;
    const stASCENSEURS st = bScrollBarsNecessaires();
    const RECT rcDepart = GetRectExterne();
    RECT rcVue = GetRectZoneVisible();
    // With both bars there, a zone dragged to within the view in both directions snaps to it, and
    // no bar is needed any more. Otherwise a drag of one side leaves the other direction as it was
    // at the start.
    if (st.bHorizontal && st.bVertical) {
        if (rc.nLargeur() <= rcVue.nLargeur() && rc.nHauteur() <= rcVue.nHauteur())
            rc = rcVue;
        else if (bEnHauteur)
            rc = {rcDepart.left, rc.top, rcDepart.right, rc.bottom};
        else if (bEnLargeur)
            rc = {rc.left, rcDepart.top, rc.right, rcDepart.bottom};
    }
    // The side that isn't dragged makes room for a bar that the drag calls for, so that it doesn't call for the other.
    const int nBarre = clGetAscenseur(true).nGetEpaisseur();
    // Taken before the view is narrowed below, so that the room given to one bar can't change the
    // answer for the other.
    const bool bPlusHaut = rc.nHauteur() > rcVue.nHauteur(), bPlusLarge = rc.nLargeur() > rcVue.nLargeur();
    // Dragging the bottom beyond a view that ends at 300 on the right, with a bar of 17, puts both
    // right edges at 283. The zone then fits beside the vertical bar.
    if (bEnHauteur && !st.bHorizontal)
        rc.right = rcVue.right -= bPlusHaut ? nBarre : 0;
    else if (st.bVertical)
        rcVue.right -= st.nLargeur;
    if (bEnLargeur && !st.bVertical)
        rc.bottom = rcVue.bottom -= bPlusLarge ? nBarre : 0;
    else if (st.bHorizontal)
        rcVue.bottom -= st.nHauteur;

    if (nPoignee != CRectTracker::hitMiddle) {
        // A resized zone is stretched to the view on the sides where it falls short, so it never
        // gets smaller than what is seen.
        rc = {std::min(rc.left, rcVue.left), std::min(rc.top, rcVue.top), std::max(rc.right, rcVue.right),
              std::max(rc.bottom, rcVue.bottom)};
        return;
    }
    // A moved zone keeps its size and is pushed back instead. For a view from 100 to 300, a zone
    // that starts at 120 moves by -20. The second shift doesn't undo the first as long as the zone
    // is at least as large as the view.
    OffsetRect(&rc, std::min<LONG>(0, rcVue.left - rc.left), std::min<LONG>(0, rcVue.top - rc.top));
    OffsetRect(&rc, std::max<LONG>(0, rcVue.right - rc.right), std::max<LONG>(0, rcVue.bottom - rc.bottom));
}

bool CEChampCadreExt::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT, int, bool bGauche,
                                       std::unique_ptr<CFoncUtil>& pclModif)
{
    const POINT ptCoin = GetPosition();
    for (const bool bVertical : {true, false}) {
        const CAscenseurVivant clAscenseur = clGetAscenseur(bVertical);
        // The bars expect a point relative to the control. A negative part means that the point
        // isn't on this bar.
        if (!bGauche || clAscenseur.nPartieSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y}) < 0) continue;
        pclModif = nullptr;
        // The click is used up even when the tracking changes nothing; only a change lays the
        // control out again.
        if (CAscenceurTrackerCadreExt(clAscenseur, *this).Suit(pclCalque, pt)) AppliquePosition(false);
        return true;
    }
    return false;
}
