#pragma once
// Hatches and frames that stay visible over any background and leave it untouched between their lines.

#include "platform/mfc/gdi.h"

class CDessinCadreHachure
{
public:
    CBrush& pGetBrosse(); // diagonal lines every four pixels; made when first needed

    void RemplitHachure(CDC* pclDC, COLORREF cl, const RECT& rc); // inside the rectangle
    // The band between two rectangles. Mapping mode 0: the device context keeps its own.
    void DessineCadreHachure(CDC* pclDC, const RECT& rcDehors, const RECT& rcDedans, COLORREF cl, int nModeCoord);
    void DessineCadrePlein(CDC* pclDC, const RECT& rcDehors, const RECT& rcDedans, COLORREF cl);

    // Style 1 filled, 2 outlined on white, 3 and 4 outlined on light grey; others draw nothing.
    static void DessineRectangleStyle(CDC* pclDC, int nStyle, COLORREF cl, const RECT& rc);
    static void DessineContour(CDC* pclDC, COLORREF cl, const RECT& rc);

    // Fills with the pattern's clear bits in the colour; under the others everything stays.
    static void DessineMotif(CDC* pclDC, const RECT& rc, CBrush& clMotif, COLORREF cl);

private:
    CBrush m_clBrosse;
};
