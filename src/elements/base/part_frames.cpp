#include "elements/base/part_frames.h"

#include "editing/trackers/element_trackers.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

std::unique_ptr<CCadreTracker> pCreeCadrePartie(const RECT& rc, UINT nStyle, DWORD dwOptions, bool bPositionAuto)
{
    auto pclCadre = std::make_unique<CCadreTrackerFen>(rc, nStyle, true, bPositionAuto);
    pclCadre->m_sizeMin = {};
    pclCadre->nModifieDrapeauxEtat(dwOptions, ~0u);
    return pclCadre;
}

void DessineCadrePartie(CCadreTracker* pclCadre, CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    if (!pclCadre) return;
    pclCadre->FixeZoom(nZoom);
    pclCadre->FixeDPI(nDPI);
    pclCadre->Dessine(pclDC, nAspect);
}

void AjouteRegionCadrePartie(CCadreTracker* pclCadre, CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom)
{
    if (!pclCadre) return;
    pclCadre->FixeZoom(nZoom);
    RECT rc = pclCadre->GetRectVrai();
    pclSource->MapWindowPoints(pclCible, &rc);
    CRgn clCadre;
    clCadre.CreateRectRgnIndirect(&rc);
    clRegion.CombineRgn(&clRegion, &clCadre, RGN_OR);
}

bool bCurseurCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom)
{
    if (!pclCadre) return false;
    pclCadre->FixeZoom(nZoom);
    return pclCadre->bFixeCurseur(pclCalque, nZoneTouchee, ptDecalage);
}

bool bSurCadrePartie(CCadreTracker* pclCadre, POINT pt, int nZoom)
{
    if (!pclCadre) return false;
    pclCadre->FixeZoom(nZoom);
    return pclCadre->nHitTest(pt) >= 0;
}

eSUIVICADRE eSuitCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                             CElementSelection& clElement)
{
    if (!pclCadre) return SUIVI_AILLEURS;
    pclCadre->FixeZoom(nZoom);
    return static_cast<eSUIVICADRE>(pclCadre->nTrack(pclCalque, pt, nOptions, &clElement));
}
