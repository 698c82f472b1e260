/*
 * Draws hatches, hatched and plain frames, and styled rectangles into a device context. The
 * hatches share one brush, made on first use and kept in the object, and are drawn in two passes
 * that change only the pixels under the pattern's clear bits. Functions that change the context's
 * state first put a CEtatDC on the stack.
 */
#include "base/drawing/hatched_frame_painter.h"

#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"

namespace {

void DessineRectanglePlein(CDC* pclDC, COLORREF clBord, int nBrosse, const RECT& rc)
{
    CPen clStylo(PS_SOLID, 1, clBord);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectObject(&clStylo);
    pclDC->SelectStockObject(nBrosse);
    DessineRectangle(pclDC, rc);
}

} // namespace

CBrush& CDessinCadreHachure::pGetBrosse()
{
    if (!m_clBrosse.GetSafeHandle()) {
        // CreateBitmap wants rows padded to 16 bits, hence a WORD for 8 pixels.
        static constexpr WORD MOTIF[8] = {0xEE, 0xDD, 0xBB, 0x77, 0xEE, 0xDD, 0xBB, 0x77};
        CBitmap clMotif;
        clMotif.CreateBitmap(8, 8, 1, 1, MOTIF);
        // The brush keeps its own copy of the pattern, so the local bitmap may go.
        m_clBrosse.CreatePatternBrush(&clMotif);
    }
    return m_clBrosse;
}

// A monochrome pattern brush paints its clear bits in the text colour and its set bits in the
// background colour. AND with white and OR with black leave the pixels under set bits alone; under
// clear bits, 0x123456 with cl 0x0000FF becomes 0x000056, then 0x0000FF.
void CDessinCadreHachure::DessineMotif(CDC* pclDC, const RECT& rc, CBrush& clMotif, COLORREF cl)
{
    constexpr COLORREF BLANC = 0xFFFFFF, NOIR = 0;
    const CEtatDC clEtat(pclDC);
    clMotif.UnrealizeObject(); // the pattern follows the origin
    pclDC->SelectObject(&clMotif);
    // With a null pen, GDI's rectangle ends one unit earlier at the right and bottom; the + 1 in
    // the callers makes up for it.
    pclDC->SelectStockObject(NULL_PEN);
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->SetTextColor(cl);
    // What is there and the pattern on white, then or the pattern on black.
    pclDC->SetBkColor(BLANC);
    pclDC->SetROP2(R2_MASKPEN);
    DessineRectangle(pclDC, rc);
    pclDC->SetBkColor(NOIR);
    pclDC->SetROP2(R2_MERGEPEN);
    DessineRectangle(pclDC, rc);
}

void CDessinCadreHachure::RemplitHachure(CDC* pclDC, COLORREF cl, const RECT& rc)
{
    const CEtatDC clEtat(pclDC);
    pclDC->SetMapMode(MM_TEXT);
    DessineMotif(pclDC, {rc.left + 1, rc.top + 1, rc.right + 1, rc.bottom + 1}, pGetBrosse(), cl);
}

void CDessinCadreHachure::DessineCadreHachure(CDC* pclDC, const RECT& rcDehors, const RECT& rcDedans, COLORREF cl,
                                              int nModeCoord)
{
    const CEtatDC clEtat(pclDC);
    if (nModeCoord != 0) pclDC->SetMapMode(nModeCoord);
    // Four pieces that don't overlap: with 0 to 10 outside and 2 to 8 inside, the upper one ends
    // at 3 and covers rows 0 and 1, and the left one goes on from row 2.
    const RECT tabMorceaux[] = {
        {rcDehors.left, rcDehors.top, rcDehors.right + 1, rcDedans.top + 1},
        {rcDehors.left, rcDedans.bottom, rcDehors.right + 1, rcDehors.bottom + 1},
        {rcDehors.left, rcDedans.top, rcDedans.left + 1, rcDedans.bottom + 1},
        {rcDedans.right, rcDedans.top, rcDehors.right + 1, rcDedans.bottom + 1},
    };
    for (const RECT& rc : tabMorceaux) DessineMotif(pclDC, rc, pGetBrosse(), cl);
}

void CDessinCadreHachure::DessineCadrePlein(CDC* pclDC, const RECT& rcDehors, const RECT& rcDedans, COLORREF cl)
{
    const CEtatDC clEtat(pclDC);
    pclDC->SetMapMode(MM_TEXT);
    // Unlike the hatched pieces, these reach one unit into the inner rectangle on each side.
    const RECT tabMorceaux[] = {
        {rcDehors.left, rcDehors.top, rcDehors.right, rcDedans.top + 1},
        {rcDehors.left, rcDedans.bottom - 1, rcDehors.right, rcDehors.bottom},
        {rcDehors.left, rcDedans.top, rcDedans.left + 1, rcDedans.bottom},
        {rcDedans.right - 1, rcDedans.top, rcDehors.right, rcDedans.bottom},
    };
    for (const RECT& rc : tabMorceaux) RemplitRectangle(pclDC, rc, cl);
}

void CDessinCadreHachure::DessineRectangleStyle(CDC* pclDC, int nStyle, COLORREF cl, const RECT& rc)
{
    switch (nStyle) {
    case 1:
        RemplitRectangle(pclDC, rc, cl);
        break;
    case 2:
        DessineRectanglePlein(pclDC, cl, WHITE_BRUSH, rc);
        break;
    case 3:
    case 4:
        DessineRectanglePlein(pclDC, cl, LTGRAY_BRUSH, rc);
        break;
    default:
        break;
    }
}

void CDessinCadreHachure::DessineContour(CDC* pclDC, COLORREF cl, const RECT& rc)
{
    DessineRectanglePlein(pclDC, cl, NULL_BRUSH, rc);
}
