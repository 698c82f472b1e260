#pragma once
// Gradients, pictures with their transparency, and inverted rectangles.

#include "platform/live/interface/image_component.h"
#include "platform/mfc/gdi.h"

// False when the system has no gradients.
bool bRemplitDegradeVertical(CDC* pclDC, const RECT& rc, COLORREF clHaut, COLORREF clBas);

// Two renderings of one drawing, on black and on white, tell how opaque each pixel is. Both are the bitmaps selected in
// the device contexts. Null without an image.
CTReference<IImagePeinture> pTransformeBitmap(IServicePeinture& clService, SIZE taille, HDC hDCSurNoir,
                                              HDC hDCSurBlanc);

// The current brush, combined with what is there: twice leaves no trace.
inline void InverseMotif(CDC* pclDC, int x, int y, int cx, int cy) { pclDC->PatBlt(x, y, cx, cy, PATINVERT); }
