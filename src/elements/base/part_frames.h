#pragma once
// Frames that a control shows beside the one around it: its inner frame, the width of its boxes, its open list. Null
// stands for a frame that isn't shown.

#include "editing/trackers/frame_tracker.h"

class CRgn;

// Neighbours of the control may attract what is dragged.
std::unique_ptr<CCadreTracker> pCreeCadrePartie(const RECT& rc, UINT nStyle, DWORD dwOptions,
                                                bool bPositionAuto = true);
void DessineCadrePartie(CCadreTracker* pclCadre, CDC* pclDC, int nAspect, int nZoom, int nDPI);
void AjouteRegionCadrePartie(CCadreTracker* pclCadre, CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom);
bool bCurseurCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom);
bool bSurCadrePartie(CCadreTracker* pclCadre, POINT pt, int nZoom);

// How a press on a frame ended: the mouse dragged it, it lay elsewhere, or it was there and changed nothing.
enum eSUIVICADRE
{
    SUIVI_CHANGE = 1,
    SUIVI_AILLEURS = 2,
    SUIVI_INCHANGE = 3
};
eSUIVICADRE eSuitCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                             CElementSelection& clElement);
