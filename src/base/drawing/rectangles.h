#pragma once

#include "platform/mfc/gdi.h"

// Outlines with the current pen, fills with the current brush. Where drawing combines with what is there, no corner is
// drawn twice.
void DessineRectangleHdc(HDC hDC, int nGauche, int nHaut, int nDroite, int nBas);
inline void DessineRectangle(CDC* pclDC, const RECT& rc)
{
    DessineRectangleHdc(pclDC->GetSafeHdc(), rc.left, rc.top, rc.right, rc.bottom);
}
inline void RemplitRectangle(CDC* pclDC, const RECT& rc, COLORREF cl) { pclDC->FillSolidRect(&rc, cl); }
