/*
 * Moves and mixes blocks of pixels between device contexts: pattern fills, copies, stretches,
 * blends and gradients. The entry points resolve their handles, then call bPrepare on the
 * destination and bPrepareLecture on the source, because pixel pointers, origin and clip are
 * current only after that. BitBlt goes through StretchBlt, which hands operations without a source
 * to PatBlt and otherwise picks either a direct row copy or Combine. Whatever was written is
 * reported through Salit, here or inside the fill methods of CDc.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cstring>

// Eight bits of a raster operation say what pattern (4), source (2) and destination (1) give.

namespace {

// The operation is in bits 16 to 23: SRCCOPY, 0x00CC0020, gives 0xCC.
constexpr int nCodeRop3(DWORD dwRop) { return dwRop >> 16 & 0xFF; }
// The high half holds the results for pattern bit 1, the low half those for 0; equal halves mean
// that the pattern has no say. 0xCC gives 12 and 12, so no brush; 0xF0 (PATCOPY) gives 15 and 0.
constexpr bool bAvecMotif(int nCode3) { return nCode3 >> 4 != (nCode3 & 15); }
// Compares the results for source bit 1 (mask 0xCC) with those for 0 (mask 0x33). 0xF0 gives 0x30
// on both sides, so it needs no source; 0xCC gives 0x33 against 0.
constexpr bool bAvecSource(int nCode3) { return (nCode3 >> 2 & 0x33) != (nCode3 & 0x33); }

// A rectangle put through the mapping; a negative size turns the picture round.
struct stCADRE
{
    QRect rc;
    bool bMiroirX, bMiroirY;
};
// The mirror flags compare mapped corners, so a negative size and a mapping that runs backwards
// cancel each other out.
stCADRE cadre(const CDc& dc, int x, int y, int cx, int cy)
{
    // The far corner is added up in 64 bits, since x + cx may not fit in an int.
    const QPoint a = dc.pt(x, y), b = dc.pt(nBorne(int64_t{x} + cx), nBorne(int64_t{y} + cy));
    return {rcQt({a.x(), a.y(), b.x(), b.y()}), b.x() < a.x(), b.y() < a.y()};
}

// The part of a line of nTaille pixels, from nDebut on, that the pixel numbered n of nTailleDst shows.
int nPixelSource(int64_t n, int nTailleDst, int nDebut, int nTaille, bool bMiroir)
{
    // Uses the middle of the destination pixel, hence 2n + 1 over twice the size. Two source
    // pixels over four give 0, 0, 1, 1; four over two give 1 and 3. With n below nTailleDst the
    // result stays below nTaille, so no bounds check is needed afterwards.
    const int64_t nPixel = (2 * n + 1) * nTaille / (2 * int64_t{nTailleDst});
    return static_cast<int>(nDebut + (bMiroir ? nTaille - 1 - nPixel : nPixel));
}

// The pixels of rcVisible, a part of cadreDst, taken from the source stretched over all of it.
QImage imageEtiree(const QImage& source, const stCADRE& cadreSrc, const stCADRE& cadreDst, const QRect& rcVisible,
                   bool bLisse)
{
    // The smooth way scales the whole destination even when little of it shows, so its size is
    // limited: 4096 x 4096 pixels still pass, and anything larger takes the nearest pixels
    // instead.
    constexpr int64_t NPIXELSMAX = 1 << 24;
    // Two mirrored sides give an upright picture, so only a difference counts.
    const bool bMiroirX = cadreSrc.bMiroirX != cadreDst.bMiroirX, bMiroirY = cadreSrc.bMiroirY != cadreDst.bMiroirY;
    const QRect rcDst = cadreDst.rc, rcSrc = cadreSrc.rc;
    // At equal sizes there is nothing to smooth, and a pure mirroring goes through the exact
    // tables below.
    if (bLisse && rcDst.size() != rcSrc.size() && int64_t{rcDst.width()} * rcDst.height() <= NPIXELSMAX)
        return QImage(source.constScanLine(rcSrc.top()) + ptrdiff_t{rcSrc.left()} * 4, rcSrc.width(), rcSrc.height(),
                      source.bytesPerLine(), source.format()) // over the same memory
            .mirrored(bMiroirX, bMiroirY)
            .scaled(rcDst.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .copy(rcVisible.translated(-rcDst.topLeft()))
            .convertToFormat(QImage::Format_RGB32);

    // The source column for each visible column is worked out once and used for all rows.
    // rcVisible must lie inside the destination rectangle, or the indices would leave the source.
    std::vector<int> tabX(rcVisible.width());
    for (int x = 0; x < rcVisible.width(); ++x)
        tabX[x] = nPixelSource(int64_t{rcVisible.left()} - rcDst.left() + x, rcDst.width(), rcSrc.left(), rcSrc.width(),
                               bMiroirX);
    QImage image(rcVisible.size(), QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        const int ySrc = nPixelSource(int64_t{rcVisible.top()} - rcDst.top() + y, rcDst.height(), rcSrc.top(),
                                      rcSrc.height(), bMiroirY);
        const auto* pSrc = reinterpret_cast<const QRgb*>(source.constScanLine(ySrc));
        std::transform(tabX.begin(), tabX.end(), reinterpret_cast<QRgb*>(image.scanLine(y)),
                       [pSrc](int x) { return pSrc[x]; });
    }
    // Pixel (0, 0) of the result is the top left of rcVisible, which is why the caller passes an
    // empty source point with it.
    return image;
}

// Between one bit and colours the two DCs say which colours the bits stand for.
bool bConvertit(const CDc& dst, const CDc& src)
{
    // Bits going to a colour DC with black text on white already have the right colours, so that
    // case can skip the work. A monochrome destination cannot: any source colour must become black
    // or white.
    return dst.bMono() != src.bMono() &&
           (dst.bMono() || nRgb(dst.m_etat.crTexte) != NNOIR || nRgb(dst.m_etat.crFond) != NBLANC);
}
// To one bit, pixels in the source's background colour become white and all others black. From one
// bit, white becomes the destination's background colour and the rest its text colour. Writes in
// place, so the image must own its pixels.
void Convertit(QImage& image, const CDc& dst, const CDc& src)
{
    const QRgb nFond = nRgb(dst.bMono() ? src.m_etat.crFond : 0xFFFFFF);
    const QRgb nOui = dst.bMono() ? NBLANC : nRgb(dst.m_etat.crFond),
               nNon = dst.bMono() ? NNOIR : nRgb(dst.m_etat.crTexte);
    for (int y = 0; y < image.height(); ++y) {
        auto* pLigne = reinterpret_cast<QRgb*>(image.scanLine(y));
        // NNOIR fills in the alpha bits, so that they play no part in the comparison.
        std::transform(pLigne, pLigne + image.width(), pLigne,
                       [=](QRgb n) { return (n | NNOIR) == nFond ? nOui : nNon; });
    }
}

// Plain copies need no picture in between; rows go in the order that a copy over itself needs.
void CopieLignes(const CDc& dst, const CDc& src, QPoint ptSource, const QRect& rcDst)
{
    // Each clip piece is copied on its own, and the row order protects one piece only. StretchBlt
    // therefore keeps overlapping copies with several pieces away from here.
    for (const QRect& rcPartie : dst.rgnClip()) {
        const QRect rc = rcCommun(rcPartie, rcDst);
        if (rc.isEmpty()) continue;
        const QPoint ptSrc = rc.topLeft() - rcDst.topLeft() + ptSource;
        // When the source lies higher, the last row goes first. Moving 100 rows from 0 down to 10
        // the other way would overwrite row 10 before it had been read.
        const bool bRemonte = ptSrc.y() < rc.top();
        const int nDebut = bRemonte ? rc.height() - 1 : 0;
        const ptrdiff_t nPasDst = bRemonte ? -dst.nPas() : dst.nPas(), nPasSrc = bRemonte ? -src.nPas() : src.nPas();
        QRgb* pDst = dst.pLigne(rc.top() + nDebut) + rc.left();
        const QRgb* pSrc = src.pLigne(ptSrc.y() + nDebut) + ptSrc.x();
        const size_t nOctets = size_t(rc.width()) * 4;
        // memmove, because source and destination may overlap within a row when the shift is
        // sideways. The steps count pixels, not bytes.
        for (int i = rc.height(); i > 0; --i, pDst += nPasDst, pSrc += nPasSrc) std::memmove(pDst, pSrc, nOctets);
    }
}

// Pixel by pixel, for operations where pattern, source and destination all may count; Qt's modes
// take just two operands.
void Combine3(CDc& dc, const QImage& source, QPoint ptSource, const QRect& rcDst, int nCode3)
{
    for (const QRect& rc : dc.rgnClip() & rcDst)
        for (int y = rc.top(); y <= rc.bottom(); ++y) {
            // Points at the source pixel for the left edge of rcDst, not of the clip piece, hence
            // the index x - rcDst.left() below.
            const auto* pSrc =
                reinterpret_cast<const QRgb*>(source.constScanLine(y - rcDst.top() + ptSource.y())) + ptSource.x();
            for (int x = rc.left(); x <= rc.right(); ++x) {
                const QRgb s = pSrc[x - rcDst.left()], p = dc.nPixelBrosse(*dc.m_etat.pBrosse, x, y);
                QRgb& d = dc.pLigne(y)[x];
                // Each pattern bit chooses between the two halves of the code. For 0xC0
                // (MERGECOPY) the high half, 12, gives the source and the low half, 0, gives
                // black: the result is s & p.
                d = NNOIR | (p & nCombine(nCode3 >> 4, s, d)) | (~p & nCombine(nCode3 & 15, s, d));
            }
        }
}

void Combine(CDc& dst, const CDc& src, QImage source, QPoint ptSource, const QRect& rcDst, int nCode3)
{
    // The source may be a view of live pixels, so the part needed is copied before its colours
    // change; the copy starts at (0, 0), and ptSource follows.
    if (bConvertit(dst, src)) {
        source = source.copy(QRect(ptSource, rcDst.size()));
        ptSource = {};
        Convertit(source, dst, src);
    }
    // Without a pattern both halves of the code are equal, so the low four bits are the whole
    // operation for the painter.
    if (!bAvecMotif(nCode3))
        dst.peintre(nCode3 & 15).drawImage(rcDst.topLeft(), source, QRect(ptSource, rcDst.size()));
    else if (!dst.m_etat.pBrosse->bNulle())
        Combine3(dst, source, ptSource, rcDst, nCode3);
    dst.Salit(rcDst);
}

} // namespace

// ---- Copies -------------------------------------------------------------------------------------

BOOL PatBlt(HDC hDC, int x, int y, int cx, int cy, DWORD dwRop)
{
    CDc* p = pDc(hDC);
    // Keeps the four results for source bit 0 and closes the gap, with the pattern now in the
    // source's place. 0x5A (PATINVERT) gives 2 | 4 = 6, exclusive or; 0xF0 gives 12, a plain copy.
    const int nCode3 = nCodeRop3(dwRop), nCode = (nCode3 & 3) | (nCode3 >> 2 & 12);
    if (!p || bAvecSource(nCode3)) return FALSE;
    // Nothing visible to draw on counts as success.
    if (!p->bPrepare()) return TRUE;
    const QRect rc = cadre(*p, x, y, cx, cy).rc;
    // Without a pattern the codes left are 0, 5, 10 and 15, whose result does not depend on the
    // colour passed.
    if (bAvecMotif(nCode3))
        p->RemplitBrosse(rc, *p->m_etat.pBrosse, nCode);
    else
        p->RemplitUni(rc, NNOIR, nCode);
    return TRUE;
}

BOOL BitBlt(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, DWORD dwRop)
{
    return StretchBlt(hDC, x, y, cx, cy, hSrc, xSrc, ySrc, cx, cy, dwRop);
}

BOOL StretchBlt(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, int cxSrc, int cySrc, DWORD dwRop)
{
    const int nCode3 = nCodeRop3(dwRop);
    if (!bAvecSource(nCode3)) return PatBlt(hDC, x, y, cx, cy, dwRop);
    CDc *pDst = pDc(hDC), *pSrc = pDc(hSrc);
    if (!pDst || !pSrc) return FALSE;
    if (!pDst->bPrepare() || !pSrc->bPrepareLecture()) return TRUE;

    const stCADRE cadreDst = cadre(*pDst, x, y, cx, cy), cadreSrc = cadre(*pSrc, xSrc, ySrc, cxSrc, cySrc);
    // A different size or direction needs a resampled picture, and here the source rectangle must
    // lie wholly inside the source.
    if (cadreDst.rc.size() != cadreSrc.rc.size() || cadreDst.bMiroirX != cadreSrc.bMiroirX ||
        cadreDst.bMiroirY != cadreSrc.bMiroirY)
    { // only of what the source has
        if (!pSrc->rcPixels().contains(cadreSrc.rc) || cadreSrc.rc.isEmpty()) return FALSE;
        const QRect rcDst = rcCommun(cadreDst.rc, pDst->rcClip());
        if (rcDst.isEmpty()) return TRUE;
        const bool bLisse = pDst->m_etat.nModeEtire == HALFTONE;
        Combine(*pDst, *pSrc, imageEtiree(pSrc->vue(), cadreSrc, cadreDst, rcDst, bLisse), {}, rcDst, nCode3);
        // Smoothing between black and white gives greys, which a monochrome destination must not
        // keep.
        pDst->Binarise(rcDst);
        return TRUE;
    }

    // What lies outside the source stays as it is.
    const QPoint ptEcart = cadreDst.rc.topLeft() - cadreSrc.rc.topLeft();
    // With a source 50 wide, xSrc = -10, x = 0 and cx = 100, ptEcart is 10: columns 10 to 59 are
    // written and reading starts at source column 0.
    const QRect rcDst = rcCommun(rcCommun(cadreDst.rc, pDst->rcClip()), pSrc->rcPixels().translated(ptEcart));
    if (rcDst.isEmpty()) return TRUE;
    const QPoint ptSource = rcDst.topLeft() - ptEcart;
    const QRect rcSource(ptSource, rcDst.size());
    // The same first row means the same memory, even through two different DCs.
    const bool bRecouvre = pSrc->pLigne(0) == pDst->pLigne(0) && rcSource.intersects(rcDst);
    if (nCode3 == nCodeRop3(SRCCOPY) && !bConvertit(*pDst, *pSrc) && !(bRecouvre && pDst->rgnClip().rectCount() > 1)) {
        CopieLignes(*pDst, *pSrc, ptSource, rcDst);
        pDst->Salit(rcDst);
    } else if (bRecouvre) {
        // The copy is taken before anything is drawn, so that no pixel is read after it has been
        // changed; it starts at (0, 0).
        Combine(*pDst, *pSrc, pSrc->vue().copy(rcSource), {}, rcDst, nCode3);
    } else {
        Combine(*pDst, *pSrc, pSrc->vue(), ptSource, rcDst, nCode3);
    }
    return TRUE;
}

// ---- Blending -----------------------------------------------------------------------------------

BOOL AlphaBlend(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, int cxSrc, int cySrc,
                BLENDFUNCTION blend)
{
    CDc *pDst = pDc(hDC), *pSrc = pDc(hSrc);
    // Negative sizes fail here instead of mirroring; a destination size of zero passes and ends as
    // a success further down.
    if (!pDst || !pSrc || blend.BlendOp != AC_SRC_OVER || cx < 0 || cy < 0 || cxSrc <= 0 || cySrc <= 0) return FALSE;
    if (!pDst->bPrepare() || !pSrc->bPrepareLecture()) return TRUE;
    const QRect rcDst = cadre(*pDst, x, y, cx, cy).rc, rcSrc = cadre(*pSrc, xSrc, ySrc, cxSrc, cySrc).rc;
    if (!pSrc->rcPixels().contains(rcSrc)) return FALSE;
    if (rcDst.isEmpty()) return TRUE;

    // The format decides whether the pixels' own alpha counts: RGB32 makes the painter ignore it.
    QImage source =
        pSrc->vue(blend.AlphaFormat & AC_SRC_ALPHA ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    // Painting from an image into its own memory would read pixels already blended.
    if (pSrc->pLigne(0) == pDst->pLigne(0)) source = source.copy();
    QPainter& p = pDst->peintre();
    // Multiplies the alpha of the source: 255 gives 1.0, 128 about 0.5.
    p.setOpacity(blend.SourceConstantAlpha / 255.0);
    p.setRenderHint(QPainter::SmoothPixmapTransform, rcDst.size() != rcSrc.size());
    p.drawImage(rcDst, source, rcSrc);
    // The DC keeps this painter for later calls, which would otherwise draw translucently.
    p.setOpacity(1);
    pDst->Binarise(rcDst);
    pDst->Salit(rcDst);
    return TRUE;
}

BOOL GradientFill(HDC hDC, TRIVERTEX* pVertex, ULONG nVertex, void* pMesh, ULONG nMesh, ULONG nMode)
{
    CDc* p = pDc(hDC);
    // Just the two rectangle modes pass; triangles are refused.
    if (!p || !pVertex || !pMesh || nMode > GRADIENT_FILL_RECT_V) return FALSE;
    const auto* pRects = static_cast<const GRADIENT_RECT*>(pMesh);
    // All indices are checked before any drawing, so a bad one leaves no half-finished gradient.
    if (std::any_of(pRects, pRects + nMesh, [=](auto& r) { return r.UpperLeft >= nVertex || r.LowerRight >= nVertex; }))
        return FALSE;
    if (!p->bPrepare()) return TRUE;
    const bool bVertical = nMode == GRADIENT_FILL_RECT_V;
    for (ULONG i = 0; i < nMesh; ++i) {
        const TRIVERTEX *a = &pVertex[pRects[i].UpperLeft], *b = &pVertex[pRects[i].LowerRight];
        const QRect rc = p->rc(a->x, a->y, b->x, b->y), rcUtile = rc & p->rcClip();
        // After mapping, a must be the left or upper end, or the colours would run backwards where
        // the mapping turns an axis round.
        if (bVertical ? p->nY(b->y) < p->nY(a->y) : p->nX(b->x) < p->nX(a->x)) std::swap(a, b);
        const int64_t nTaille = bVertical ? rc.height() : rc.width();
        // Weighs two 16-bit channels and keeps the top eight bits. From 0 to 0xFF00 over four
        // pixels gives 0, 63, 127 and 191; the end colour itself belongs to the pixel after the
        // last.
        const auto nMelange = [nTaille](WORD nDebut, WORD nFin, int64_t n) {
            return static_cast<int>((nDebut * (nTaille - n) + nFin * n) / nTaille >> 8);
        };
        const int nDebut = bVertical ? rcUtile.top() : rcUtile.left(),
                  nFin = bVertical ? rcUtile.bottom() : rcUtile.right();
        for (int n = nDebut; n <= nFin; ++n) {
            // Counted from the full rectangle, not the visible part, so that clipping does not
            // shift the colours.
            const int64_t nRang = int64_t{n} - (bVertical ? rc.top() : rc.left());
            const COLORREF cr = RGB(nMelange(a->Red, b->Red, nRang), nMelange(a->Green, b->Green, nRang),
                                    nMelange(a->Blue, b->Blue, nRang));
            p->RemplitUni(bVertical ? QRect(rcUtile.left(), n, rcUtile.width(), 1)
                                    : QRect(n, rcUtile.top(), 1, rcUtile.height()),
                          p->nCouleur(cr), NCODECOPIE);
        }
    }
    return TRUE;
}
