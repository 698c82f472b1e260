/*
 * Draws small coloured handles and slides those of the sides away from the middle towards a
 * corner. The shift sits in GetRectPoignee, which drawing and the hit test both use, so a handle
 * is grabbed where it is seen.
 */
#include "editing/trackers/external_frame_tracker.h"

#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

CCadreTrackerExterne::CCadreTrackerExterne(const RECT& rc, int nTaillePoignee, COLORREF cl, int nDistance)
    : CCadreTrackerFen(rc, dottedLine | resizeInside, false, true), m_clPoignees(cl), m_nDistance(nDistance)
{
    FixeTaillePoignee(nTaillePoignee);
}

void CCadreTrackerExterne::GlissePoignee(int nPoignee, RECT& rc, bool bVersFin) const
{
    if (nPoignee < hitTop || nPoignee > hitLeft) return;
    RECT rcCadre = m_rect;
    NormaliseRect(rcCadre);
    const int cx = rcCadre.nLargeur(), cy = rcCadre.nHauteur();
    // Taken from the smaller side, so the gap is the same on both axes. A frame of 200 by 100 with
    // 10 percent gives 10: the top handle shifts by 100 - 10 = 90 to the left, the right one by 50
    // - 10 = 40 downwards.
    const int nDistance = MulDiv(std::min(cx, cy), m_nDistance, 100);
    const bool bHorizontal = nPoignee == hitTop || nPoignee == hitBottom;
    const int nGlisse = (bHorizontal ? cx : cy) / 2 - nDistance;
    OffsetRect(&rc, bHorizontal ? (bVersFin ? nGlisse : -nGlisse) : 0,
               bHorizontal ? 0 : (bVersFin ? nGlisse : -nGlisse));
}

void CCadreTrackerExterne::GetRectPoignee(int nPoignee, RECT& rc) const
{
    CCadreTrackerFen::GetRectPoignee(nPoignee, rc);
    GlissePoignee(nPoignee, rc, nPoignee == hitRight || nPoignee == hitBottom);
}

void CCadreTrackerExterne::DessinePoignees(CDC* pclDC, int nAspect)
{
    constexpr int FOND[] = {0, 0, WHITE_BRUSH, LTGRAY_BRUSH, LTGRAY_BRUSH};
    if (!(m_nStyle & (resizeInside | resizeOutside))) return;
    for (int i = 0; i < hitMiddle; ++i) {
        const int nAspectPoignee = nGetAspectPoignee(i, nAspect);
        // Looks outside 1 to 4 draw nothing, which also keeps the index into FOND within its five
        // entries.
        if (nAspectPoignee < 1 || nAspectPoignee > 4) continue;
        RECT rc;
        GetRectPoignee(i, rc);
        if (nAspectPoignee == 1) {
            RemplitRectangle(pclDC, rc, m_clPoignees);
            continue;
        }
        const CEtatDC clEtat(pclDC);
        pclDC->SelectStockObject(BLACK_PEN);
        pclDC->SelectStockObject(FOND[nAspectPoignee]);
        DessineRectangle(pclDC, rc);
    }
}
