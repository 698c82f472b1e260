// The frame with handles around a selected element.

#include "base/ui/zoom.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/selection/selection_base.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

// Takes ownership of the tracker. A null one just removes the current frame, and the handle size
// is then ignored.
void CElementSelection::FixeTracker(std::unique_ptr<CCadreTracker> pclTracker, int nTaillePoignee)
{
    // Goes through the virtual call so that an override runs while the old tracker is still in
    // place.
    DetruitTracker();
    m_pclTracker = std::move(pclTracker);
    if (m_pclTracker) m_pclTracker->FixeTaillePoignee(nTaillePoignee);
}

void CElementSelection::DetruitTracker() { m_pclTracker.reset(); }

bool CElementSelection::bTestePoignee(CWnd* pclCalque, POINT pt, int nOption, int nZoom, int& nPoignee)
{
    nPoignee = nTestePoigneeElement(pclCalque, pt, nOption, nZoom);
    return nPoignee != 0;
}

int CElementSelection::nSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom)
{
    if (!m_pclTracker) return 2;
    // The zoom is set on the tracker before each use, because callers pass their own with every
    // call.
    m_pclTracker->FixeZoom(nZoom);
    return m_pclTracker->nTrack(pclCalque, pt, nOptions, this);
}

void CElementSelection::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    if (!m_pclTracker) return;
    m_pclTracker->FixeZoom(nZoom);
    m_pclTracker->FixeDPI(nDPI);
    m_pclTracker->Dessine(pclDC, nAspect);
}

bool CElementSelection::bGetRectTracker(RECT& rc, int nZoom) const
{
    if (!m_pclTracker) return false;
    constexpr int COTE_MIN = 17;
    m_pclTracker->FixeZoom(nZoom);
    rc = m_pclTracker->GetRectVrai();
    // Grows both sides equally, so the centre stays put. A width of 5 gains 6 on each side and
    // becomes 17; a width of 6 gains 5 and becomes 16, as the division rounds down. Larger sizes
    // are left alone by the max with 0.
    InflateRect(&rc, std::max(0, (COTE_MIN - rc.nLargeur()) / 2), std::max(0, (COTE_MIN - rc.nHauteur()) / 2));
    return true;
}

// The region must already exist, since SetRectRgn only reshapes it. Without a tracker it is left
// untouched.
void CElementSelection::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    if (!m_pclTracker) return;
    m_pclTracker->FixeZoom(nZoom);
    RECT rc = m_pclTracker->GetRectVrai();
    pclSource->MapWindowPoints(pclCible, &rc);
    clRegion.SetRectRgn(&rc);

    const int nBord = m_pclTracker->nGetMargeCadre();
    // With a margin of -1 the region stays the full rectangle instead of a hollow frame.
    if (nBord == -1) return;
    InflateRect(&rc, -nBord, -nBord);
    const HRGN hDedans = CreateRectRgnIndirect(&rc);
    CombineRgn(clRegion, clRegion, hDedans, RGN_DIFF);
    DeleteObject(hDedans);
}

bool CElementSelection::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    if (!m_pclTracker) return false;
    m_pclTracker->FixeZoom(nZoom);
    return m_pclTracker->bFixeCurseur(pclCalque, nZoneTouchee, ptOrigine);
}

void CElementSelection::CreeRegionSelection(const RECT& rc, DWORD dwMode, CRgn& clRegion, int nZoom)
{
    constexpr DWORD MODE_COINS = 0x01000000;
    clRegion.SetRectRgn(&rc);
    // The whole word is compared, so the corner mode combined with another bit gives the plain
    // rectangle.
    if (dwMode != MODE_COINS) return;

    POINT ptCote{8, 8};
    ZoomPoint(ptCote, nZoom);
    RECT rcCadre = rc;
    InflateRect(&rcCadre, 1, 1);
    const HRGN hCoin = CreateRectRgn(0, 0, 0, 0);
    // Empties the full rectangle set above; otherwise adding the corners to it would change almost
    // nothing.
    SetRectRgn(clRegion, 0, 0, 0, 0);
    // With rc from 10 to 110 across and a side of 8, the frame runs from 9 to 111 and the squares
    // start at 9 and 103.
    for (const int x : {rcCadre.left, rcCadre.right - ptCote.x})
        for (const int y : {rcCadre.top, rcCadre.bottom - ptCote.y}) {
            SetRectRgn(hCoin, x, y, x + ptCote.x, y + ptCote.y);
            CombineRgn(clRegion, clRegion, hCoin, RGN_OR);
        }
    DeleteObject(hCoin);
}
