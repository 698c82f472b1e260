/*
 * Runs the same drawing over white and over black and has the service make one picture of the two
 * bitmaps. A pixel that the drawing leaves alone differs fully between them, and an opaque one not
 * at all.
 */
#include "elements/looks/transparent_drawing.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/gradient_fill.h"
#include "base/drawing/painting_service_access.h"
#include "elements/base/element.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"

CTReference<IImagePeinture> pDessineTransparent(SIZE taille, const std::function<void(HDC)>& fDessine)
{
    const CTReference<IServicePeinture> clService = pGetServicePeinture();
    const auto* pclTextes = dynamic_cast<const ITextesDessines*>(g_pclPasserelle);
    CDCBitmapIO clSurNoir, clSurBlanc;
    // Tested from left to right, so no bitmap is created without the service or for an empty size.
    if (!clService || !pclTextes || taille.cx <= 0 || taille.cy <= 0 || !clSurNoir.bCree(taille) ||
        !clSurBlanc.bCree(taille))
        return nullptr;
    // The fill comes first, as pixels that fDessine skips must show the plain background.
    const auto Dessine = [&](CDC& clDC, COLORREF clFond) {
        clDC.FillSolidRect(0, 0, taille.cx, taille.cy, clFond);
        fDessine(clDC);
    };
    // fDessine must draw the same both times, as a difference between the runs would pass for
    // transparency.
    pclTextes->DessineDeuxFois([&] { Dessine(clSurBlanc, RGB(255, 255, 255)); },
                               [&] { Dessine(clSurNoir, RGB(0, 0, 0)); });
    return pTransformeBitmap(*clService, taille, clSurNoir, clSurBlanc);
}
