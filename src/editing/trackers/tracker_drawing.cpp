// A frame tracker as it stands, and the rectangle that follows the mouse.

#include "editing/trackers/tracker_drawing.h"

#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/selection/selection_base.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

namespace {

// Where the handle moves the frame: a square with arrows in the four directions.
void DessinePoigneeDeplace(CDC* pclDC, int nAspect, COLORREF cl, const RECT& rc)
{
    CPen clStylo(PS_SOLID, 1, cl);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectObject(&clStylo);
    pclDC->SelectStockObject(nAspect == 1 ? WHITE_BRUSH : LTGRAY_BRUSH);
    DessineRectangle(pclDC, rc);

    const int x = (rc.left + rc.right) / 2, y = (rc.top + rc.bottom) / 2;
    // LineTo leaves out its last pixel, and the right and bottom of rc lie outside it. In a handle
    // from 0 to 9 the long strokes paint pixels 2 to 6, and the short ones cross them at 3 and 5,
    // so the arrows are symmetrical.
    const POINT tabTraits[][2] = {
        {{rc.left + 2, y}, {rc.right - 2, y}},        {{x, rc.top + 2}, {x, rc.bottom - 2}},
        {{x - 1, rc.top + 3}, {x + 2, rc.top + 3}},   {{x - 1, rc.bottom - 4}, {x + 2, rc.bottom - 4}},
        {{rc.left + 3, y - 1}, {rc.left + 3, y + 2}}, {{rc.right - 4, y - 1}, {rc.right - 4, y + 2}},
    };
    for (const auto& pt : tabTraits) {
        pclDC->MoveTo(pt[0]);
        pclDC->LineTo(pt[1]);
    }
}

} // namespace

const CCadreTrackerGraphicData& CCadreTracker::clGetDonneesGraphiques() const
{
    // One object made at the first call serves the trackers that have no colours of their own.
    static const CCadreTrackerGraphicData s_clUsuelles;
    return m_clDonnees ? *m_clDonnees : s_clUsuelles;
}

void CCadreTracker::Dessine(CDC* pclDC, int nAspect)
{
    if (!m_bEnSuivi) DessineCadre(pclDC, nAspect);
}

void CCadreTracker::DessineCadre(CDC* pclDC, int nAspect)
{
    const COLORREF cl = clGetDonneesGraphiques().clGetCadre();
    const CEtatDC clEtat(pclDC);
    pclDC->SetMapMode(MM_TEXT);
    pclDC->SetBkMode(TRANSPARENT);
    RECT rc = m_rect;
    NormaliseRect(rc);
    // Without this margin, a frame just outside the clipped area would be skipped although its
    // handles reach into it.
    constexpr int MARGE = 32; // more than the handles take
    const RECT rcAutour{rc.left - MARGE, rc.top - MARGE, rc.right + MARGE, rc.bottom + MARGE};
    if (!pclDC->RectVisible(&rcAutour)) return;

    if (m_nStyle & (solidLine | dottedLine)) {
        // The line runs one pixel outside the rectangle. The hatches below then use the widened
        // rectangle too.
        InflateRect(&rc, 1, 1);
        CPen clStylo(m_nStyle & dottedLine ? PS_DOT : PS_SOLID, 1, cl);
        const CEtatDC clEtatLigne(pclDC);
        pclDC->SelectObject(&clStylo);
        pclDC->SelectStockObject(NULL_BRUSH);
        if (m_dwOptions & TRACKER_COTES_ACTIFS) {
            // Each mask holds the two corners of a side and its middle: 0x13 is handles 0, 1 and
            // 4. If only handle 5 is active, its bit 0x20 matches 0x26 alone, and just the right
            // side is drawn.
            const struct
            {
                UINT nPoignees; // any of these
                POINT pt1, pt2;
            } tabCotes[] = {{0x13, {rc.left, rc.top}, {rc.right, rc.top}},
                            {0x26, {rc.right - 1, rc.top}, {rc.right - 1, rc.bottom}},
                            {0x4C, {rc.right, rc.bottom - 1}, {rc.left, rc.bottom - 1}},
                            {0x89, {rc.left, rc.bottom}, {rc.left, rc.top}}};
            for (const auto& st : tabCotes) {
                if (!((m_dwOptions & TRACKER_POIGNEES) >> 4 & st.nPoignees)) continue;
                pclDC->MoveTo(st.pt1);
                pclDC->LineTo(st.pt2);
            }
        } else
            DessineRectangle(pclDC, rc);
    }
    if (m_nStyle & hatchInside) m_clHachure.RemplitHachure(pclDC, cl, rc);
    if (m_nStyle & hatchedBorder) m_clHachure.DessineCadrePlein(pclDC, rc, rc, cl);
    // The handles come after the line and the hatches so that these don't cover them.
    DessinePoignees(pclDC, nAspect);
    DessineSupplement(pclDC, nAspect);
}

int CCadreTracker::nGetAspectPoignee(int nPoignee, int nAspect) const
{
    // Zero means that the handle isn't shown. With an own aspect of 2, nAspect 1 gives 2, nAspect
    // 3 gives 3 and nAspect 0 hides the handle; an inactive handle stays at 0 whatever is asked.
    const int nPropre = m_dwOptions & (0x10U << nPoignee) ? static_cast<int>(m_dwOptions & TRACKER_ASPECT) : 0;
    return nPropre != 0 && nAspect != 1 ? nAspect : nPropre;
}

void CCadreTracker::DessinePoignees(CDC* pclDC, int nAspect)
{
    if (!(m_nStyle & (resizeInside | resizeOutside))) return;
    const COLORREF cl = clGetDonneesGraphiques().clGetPoignees();
    for (int i = 0; i < hitMiddle; ++i) {
        const int nAspectPoignee = nGetAspectPoignee(i, nAspect);
        if (nAspectPoignee == 0) continue;
        RECT rc;
        GetRectPoignee(i, rc);
        if (i <= hitBottomLeft && (m_dwOptions & TRACKER_COINS_DEPLACENT))
            DessinePoigneeDeplace(pclDC, nAspectPoignee, cl, rc);
        else
            CDessinCadreHachure::DessineRectangleStyle(pclDC, nAspectPoignee, cl, rc);
    }
}

// ---- The rectangle that follows the mouse --------------------------------------------------------------------------

void CCadreTracker::DrawTrackerRect(const RECT* prc, CWnd* pclDecoupe, CDC* pclDC, CWnd* pclFenetre)
{
    // The final erase leaves m_sizeLast at zero, so a further erase ends here as well.
    if (m_bErase && m_sizeLast.cy < 1) return; // nothing was drawn yet
    RECT rc = *prc;
    NormaliseRect(rc);
    if (pclDecoupe) pclFenetre->MapWindowPoints(pclDecoupe, &rc);
    SIZE tailleBord{};
    // With a zero size the final erase only removes the last rectangle and shows no new one.
    if (!m_bFinalErase) {
        tailleBord = {2, 2};
        if (m_nStyle & hatchedBorder) InflateRect(&rc, 2, 2);
    }
    // An erase between two steps draws nothing. The next step gets m_rectLast and removes the old
    // rectangle while it draws the new one, in one go.
    if (m_bFinalErase || !m_bErase) DessineRectGlisse(pclDC, rc, tailleBord, m_rectLast, m_sizeLast);
    m_rectLast = rc;
    m_sizeLast = tailleBord;
}

void CCadreTracker::DessineRectGlisse(CDC* pclDC, RECT rc, SIZE tailleBord, RECT rcDernier, SIZE tailleDernier)
{
    const CEtatDC clEtat(pclDC);
    // DrawDragRect clips with regions, which count in device units, so the window origin is taken
    // off: with an origin of 200, a top of 250 becomes 50. The rectangles are copies, and
    // m_rectLast keeps its own coordinates.
    const POINT ptOrigine = pclDC->GetWindowOrg();
    OffsetRect(&rc, -ptOrigine.x, -ptOrigine.y);
    OffsetRect(&rcDernier, -ptOrigine.x, -ptOrigine.y);
    pclDC->DrawDragRect(&rc, tailleBord, &rcDernier, tailleDernier);
}
