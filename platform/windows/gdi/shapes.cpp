/*
 * Draws lines, outlines, filled shapes and single pixels on a DC. A call looks up the DC, has it
 * prepared, converts logical points to pixels and then fills with the brush before the pen draws
 * its outline. CTrace holds what the pen needs for one call, including the position in the dashes,
 * which runs on from line to line. A valid DC that cannot be prepared still counts as success for
 * the shape functions, while SetPixel and GetPixel answer CLR_INVALID. Raster codes other than
 * copying combine with what is there, so the shapes take care over pixels that fill and outline
 * share.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cmath>
#include <utility>

// ---- Lines --------------------------------------------------------------------------------------

namespace {

// Calls fn(point, number) for the pixels of the line from a to b, without b, that lie in rc. A
// pixel midway between two goes to the upper or left one, so the line back covers the same pixels.
template <class F>
void ParcourtLigne(QPoint a, QPoint b, const QRect& rc, F fn)
{
    // From here on u runs along the longer side, one pixel per step, and v along the shorter one,
    // so a single loop serves all eight directions.
    const bool bRaide = std::abs(b.y() - a.y()) > std::abs(b.x() - a.x()); // walk down the longer side
    const int u0 = bRaide ? a.y() : a.x(), v0 = bRaide ? a.x() : a.y();
    const int64_t du = (bRaide ? b.y() : b.x()) - u0, dv = (bRaide ? b.x() : b.y()) - v0;
    const int64_t n = std::abs(du), nPente = std::abs(dv);
    if (n == 0) return;
    const int su = du > 0 ? 1 : -1, sv = dv > 0 ? 1 : -1;
    const int uMin = bRaide ? rc.top() : rc.left(), uMax = bRaide ? rc.bottom() : rc.right();
    // Steps before rc are skipped by calculation instead of walking. Only the longer side is
    // limited here; the test in the loop deals with the shorter one.
    const int64_t nPremier = std::max<int64_t>(0, su > 0 ? int64_t{uMin} - u0 : int64_t{u0} - uMax);
    const int64_t nDernier = std::min<int64_t>(n - 1, su > 0 ? int64_t{uMax} - u0 : int64_t{u0} - uMin);
    // The remainder counts in units of 1 / 2n, and starting at n - 1 or n sends ties to the
    // smaller v in both directions. From (0,0) to (4,2) the rows are 0, 0, 1, 1 for x 0 to 3; from
    // (4,2) back they are 2, 1, 1, 0 for x 4 to 1, the same row wherever both lines pass.
    int64_t nReste = 2 * nPremier * nPente + (sv > 0 ? n - 1 : n), nSaut = nReste / (2 * n);
    nReste %= 2 * n;
    for (int64_t i = nPremier; i <= nDernier; ++i) {
        const int u = static_cast<int>(u0 + su * i), v = static_cast<int>(v0 + sv * nSaut);
        const QPoint pt = bRaide ? QPoint(v, u) : QPoint(u, v);
        // The number i counts from a even when the start was skipped, so dashes do not shift with
        // the clipping.
        if (rc.contains(pt)) fn(pt, i);
        nReste += 2 * nPente;
        if (nReste >= 2 * n) {
            nReste -= 2 * n;
            ++nSaut;
        }
    }
}

// Broken lines repeat after 24 pixels; the lowest bit comes first.
constexpr int NPERIODE = 24;
// Indexed by the pen style, so the order must follow the PS_ values from PS_SOLID on.
constexpr uint32_t s_tabPointilles[] = {
    0xFFFFFF, // solid
    0x03FFFF, // 18 on, 6 off
    0x1C71C7, // 3, 3
    0x0381FF, // 9, 6, 3, 6
    0x1C71FF, // 9, 3, 3, 3, 3, 3
};

constexpr double RTOUR = 2 * M_PI;
// y is turned round because rows count downwards; angles therefore grow counter-clockwise as seen
// on the screen.
double rAngle(QPointF pt, QPointF ptCentre) { return std::atan2(ptCentre.y() - pt.y(), pt.x() - ptCentre.x()); }
double rTour(double r) // above 0, up to a whole turn
{
    r = std::fmod(r, RTOUR);
    // fmod keeps the sign of its argument, so -90 degrees becomes 270. Zero becomes exactly RTOUR,
    // which lets an arc with equal ends go all the way round.
    return r > 0 ? r : r + RTOUR;
}

// The four sides of a frame, without meeting in the corners; the whole when there is no inside.
template <class F>
void PourBords(const QRect& rc, int nLargeur, int nHauteur, F fn)
{
    const QRect rcDedans = rc.adjusted(nLargeur, nHauteur, -nLargeur, -nHauteur);
    if (rcDedans.isEmpty()) return fn(rc);
    // Top and bottom take the corners, and the sides only the rows between them. A corner filled
    // twice would be combined twice, which exclusive or would undo. A 10 by 6 frame of thickness 1
    // gives 10 + 10 + 4 + 4 = 28 pixels.
    fn(QRect(rc.topLeft(), QPoint(rc.right(), rcDedans.top() - 1)));
    fn(QRect(QPoint(rc.left(), rcDedans.bottom() + 1), rc.bottomRight()));
    fn(QRect(QPoint(rc.left(), rcDedans.top()), QPoint(rcDedans.left() - 1, rcDedans.bottom())));
    fn(QRect(QPoint(rcDedans.right() + 1, rcDedans.top()), QPoint(rc.right(), rcDedans.bottom())));
}

QRect rcEntre(QPoint a, QPoint b) // both points included
{
    return {QPoint(std::min(a.x(), b.x()), std::min(a.y(), b.y())),
            QPoint(std::max(a.x(), b.x()), std::max(a.y(), b.y()))};
}

// What a pen does on a DC.
class CTrace
{
public:
    // Everything is taken from the DC once, so a trace serves a single drawing call and must not
    // outlive the DC it refers to.
    CTrace(CDc& dc, const CPlume& plume, int nCode)
        : m_dc(dc),
          m_nCode(nCode),
          m_nCouleur(dc.nCouleur(plume.m_log.lopnColor)),
          m_nFond(dc.m_etat.nModeFond == OPAQUE ? dc.nCouleur(dc.m_etat.crFond) : 0),
          m_nPointille(s_tabPointilles[plume.bPointillee() ? plume.m_log.lopnStyle : PS_SOLID]),
          m_nEpaisseur(nEpaisseur(dc, plume))
    {
    }

    static int nEpaisseur(const CDc& dc, const CPlume& plume)
    {
        if (plume.bNulle()) return 0;
        // Dashed pens are one pixel wide whatever their width says. A mirrored mapping can make
        // the scaled width negative, hence the absolute value.
        return plume.bPointillee() ? 1 : std::max(1, std::abs(dc.nTailleX(plume.m_log.lopnWidth.x)));
    }
    int nEpaisseur() const { return m_nEpaisseur; }
    bool bContinu() const { return m_nPointille == s_tabPointilles[PS_SOLID]; }

    void Ligne(QPoint a, QPoint b)
    {
        // Thick lines and straight solid ones are filled as areas and need no place in the dashes,
        // since dashed pens are one pixel wide. Only the path pixel by pixel moves m_nPosition on.
        if (m_nEpaisseur > 1) return LigneEpaisse(a, b);
        if (bContinu() && (a.x() == b.x() || a.y() == b.y())) return LigneDroite(a, b);
        const QRect rc = rcEntre(a, b) & m_dc.rcClip();
        // A line outside the clipping still uses up its share of the dashes, so the next one
        // begins where it would have begun anyway.
        if (rc.isEmpty()) return Avance(a, b);
        // The rectangles of a region do not overlap, so no pixel is combined twice.
        for (const QRect& rcPartie : m_dc.rgnClip())
            if (const QRect r = rcPartie & rc; !r.isEmpty())
                ParcourtLigne(a, b, r, [this](QPoint pt, int64_t i) { Pixel(pt, m_nPosition + i); });
        m_dc.Salit(rc);
        Avance(a, b);
    }

    // A pixel of the line at its place in the dashes; nobody clips it here.
    void Pixel(QPoint pt, int64_t nPosition)
    {
        // The remainder is taken first, then the shift, then the lowest bit: position 30 reads bit
        // 6. Salit is left to the callers, which report the whole area once.
        const QRgb n = m_nPointille >> nPosition % NPERIODE & 1 ? m_nCouleur : m_nFond;
        QRgb& d = m_dc.pLigne(pt.y())[pt.x()];
        if (n) d = nCombine(m_nCode, n, d);
    }

    void Rectangle(const QRect& rc) // outermost pixels of rc, as thick as the pen
    {
        PourBords(rc, m_nEpaisseur, m_nEpaisseur,
                  [this](const QRect& rcBord) { m_dc.RemplitUni(rcBord, m_nCouleur, m_nCode); });
    }

    // The pixels of a round outline, or of a part of it that begins at an angle and goes round
    // counter-clockwise.
    void Contour(const QRegion& rgn, QPointF ptCentre, double rDebut = 0, double rEtendue = RTOUR)
    {
        // The exact comparison works because both the default and rTour give RTOUR itself for a
        // whole turn. Without gaps the order of the pixels does not matter, and whole rectangles
        // can be filled.
        if (bContinu() && rEtendue == RTOUR) {
            for (const QRect& rc : rgn) m_dc.RemplitUni(rc, m_nCouleur, m_nCode);
            return;
        }
        std::vector<std::pair<double, QPoint>> tab;
        for (const QRect& rc : rgn& m_dc.rgnClip())
            for (int y = rc.top(); y <= rc.bottom(); ++y)
                for (int x = rc.left(); x <= rc.right(); ++x) {
                    // Measured from the centre of the pixel, and relative to the start of the arc,
                    // so that the wanted part runs from 0 to rEtendue.
                    const double r = rTour(rAngle(QPointF(x + 0.5, y + 0.5), ptCentre) - rDebut);
                    if (r <= rEtendue) tab.emplace_back(r, QPoint(x, y));
                }
        // The region delivers its pixels row by row; dashes need them in order along the curve,
        // where the place in the sorted list is the position in the pattern.
        std::sort(tab.begin(), tab.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        for (size_t i = 0; i < tab.size(); ++i) Pixel(tab[i].second, i);
        m_dc.Salit(rgn.boundingRect());
    }

private:
    void Avance(QPoint a, QPoint b)
    {
        // As many steps as ParcourtLigne makes without clipping. After a line of 30 pixels the
        // next begins at position 6.
        m_nPosition = (m_nPosition + std::max(std::abs(b.x() - a.x()), std::abs(b.y() - a.y()))) % NPERIODE;
    }
    void LigneDroite(QPoint a, QPoint b)
    {
        // The end point does not belong to the line, so b moves back by one pixel: from (2,5) to
        // (6,5) x runs from 2 to 5. A line without length draws nothing.
        if (a.x() < b.x())
            --b.rx();
        else if (a.x() > b.x())
            ++b.rx();
        else if (a.y() < b.y())
            --b.ry();
        else if (a.y() > b.y())
            ++b.ry();
        else
            return;
        m_dc.RemplitUni(rcEntre(a, b), m_nCouleur, m_nCode);
    }
    void LigneEpaisse(QPoint a, QPoint b)
    {
        // An even thickness has its extra pixel above and to the left: 4 gives 2 before, the line
        // itself and 1 after.
        const int nAvant = m_nEpaisseur / 2, nApres = m_nEpaisseur - nAvant - 1;
        const QRect rc = rcEntre(a, b).adjusted(-nAvant, -nAvant, nApres, nApres);
        // Unlike thin lines, thick ones include the end point and reach beyond both ends, here
        // with square ends.
        if (a.x() == b.x() || a.y() == b.y()) return m_dc.RemplitUni(rc, m_nCouleur, m_nCode);
        QPainter& p = m_dc.peintre(m_nCode);
        p.setPen(QPen(QColor::fromRgb(m_nCouleur), m_nEpaisseur, Qt::SolidLine, Qt::RoundCap));
        p.drawLine(QPointF(a.x() + 0.5, a.y() + 0.5), QPointF(b.x() + 0.5, b.y() + 0.5)); // from centre to centre
        m_dc.Salit(rc);
    }

    CDc& m_dc;
    const int m_nCode;
    const QRgb m_nCouleur, m_nFond; // 0: gaps stay clear
    const uint32_t m_nPointille;
    const int m_nEpaisseur;
    int64_t m_nPosition = 0;
};

// The current pen, when it leaves anything.
std::optional<CTrace> trace(CDc& dc)
{
    // No value means that there is nothing to draw; callers then skip the outline, and the closed
    // shapes also give up the space for it.
    if (dc.m_etat.pPlume->bNulle() || dc.nCodeRop() == NCODERIEN) return std::nullopt;
    return std::make_optional<CTrace>(dc, *dc.m_etat.pPlume, dc.nCodeRop());
}

// The DC ready to be drawn on, or null.
CDc* pDcPret(HDC hDC)
{
    CDc* p = pDc(hDC);
    return p && p->bPrepare() ? p : nullptr;
}

} // namespace

BOOL MoveToEx(HDC hDC, int x, int y, POINT* pFormer)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    // The current point stays in logical units and is converted only when a line is drawn, with
    // the mapping of that moment.
    const POINT ptAncien = std::exchange(p->m_etat.ptCourant, {x, y});
    if (pFormer) *pFormer = ptAncien;
    return TRUE;
}

BOOL LineTo(HDC hDC, int x, int y)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    // The point moves even when the DC cannot be drawn on. Each call makes its own trace, so
    // dashes start afresh with every LineTo.
    const POINT pt = std::exchange(p->m_etat.ptCourant, {x, y});
    if (p->bPrepare())
        if (auto t = trace(*p)) t->Ligne(p->pt(pt.x, pt.y), p->pt(x, y));
    return TRUE;
}

BOOL Polyline(HDC hDC, const POINT* pPoints, int nCount)
{
    if (!pDc(hDC) || !pPoints || nCount < 2) return FALSE;
    CDc* p = pDcPret(hDC);
    // One trace for all the segments lets the dashes run on round the corners. The current point
    // is neither used nor changed.
    auto t = p ? trace(*p) : std::nullopt;
    for (int i = 1; t && i < nCount; ++i)
        t->Ligne(p->pt(pPoints[i - 1].x, pPoints[i - 1].y), p->pt(pPoints[i].x, pPoints[i].y));
    return TRUE;
}

// ---- Shapes -------------------------------------------------------------------------------------

BOOL Polygon(HDC hDC, const POINT* pPoints, int nCount)
{
    if (!pDc(hDC) || !pPoints || nCount < 2) return FALSE;
    CDc* p = pDcPret(hDC);
    if (!p) return TRUE;
    std::vector<QPoint> tab;
    for (int i = 0; i < nCount; ++i) tab.push_back(p->pt(pPoints[i].x, pPoints[i].y));
    auto t = trace(*p);
    if (!p->m_etat.pBrosse->bNulle()) {
        // Only the rows of the clipping rectangle are scanned, which bounds the work for a very
        // tall polygon.
        QRegion rgn = rgnPolygone(tab.data(), nCount, ALTERNATE, p->rcClip());
        if (t && p->nCodeRop() != NCODECOPIE) // no pixel may be combined twice
            for (int i = 0; i < nCount; ++i)
                ParcourtLigne(tab[i], tab[(i + 1) % nCount], p->rcClip(),
                              [&rgn](QPoint pt, int64_t) { rgn -= QRect(pt, pt); });
        p->RemplitBrosse(rgn, *p->m_etat.pBrosse, p->nCodeRop());
    }
    // The remainder closes the figure from the last point back to the first. The pen comes after
    // the brush, so when copying it covers the fill beneath it.
    for (int i = 0; t && i < nCount; ++i) t->Ligne(tab[i], tab[(i + 1) % nCount]);
    return TRUE;
}

BOOL Rectangle(HDC hDC, int l, int t, int r, int b)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    if (!p->bPrepare()) return TRUE;
    QRect rc = p->rc(l, t, r, b);
    if (rc.isEmpty()) return TRUE;
    const int nCode = p->nCodeRop();
    const CBrosse& brosse = *p->m_etat.pBrosse;
    auto tr = trace(*p);
    if (!tr) {
        // Without a pen the shape is one pixel smaller on the right and at the bottom: 10 by 10
        // pixels become 9 by 9.
        p->RemplitBrosse(rc.adjusted(0, 0, -1, -1), brosse, nCode);
    } else if (tr->bContinu()) {
        const int n = tr->nEpaisseur(), nAvant = n / 2, nApres = n - 1 - nAvant; // on both sides of the line
        // PS_INSIDEFRAME keeps the whole thickness within the rectangle; other pens straddle the
        // edge. With thickness 3 the frame grows by one pixel on every side before three are taken
        // off again for the brush.
        if (p->m_etat.pPlume->m_log.lopnStyle != PS_INSIDEFRAME) rc.adjust(-nAvant, -nAvant, nApres, nApres);
        p->RemplitBrosse(rc.adjusted(n, n, -n, -n), brosse, nCode);
        tr->Rectangle(rc);
    } else {
        // When copying, the brush also goes under the outline, so clear gaps between dashes show
        // it. With other codes it stays inside, because the outline would otherwise be combined
        // with the fresh fill.
        p->RemplitBrosse(nCode == NCODECOPIE ? rc : rc.adjusted(1, 1, -1, -1), brosse, nCode);
        const QPoint tab[] = {rc.topLeft(), rc.topRight(), rc.bottomRight(), rc.bottomLeft()};
        // Each side leaves its last pixel to the next one, so the corners are drawn once.
        for (int i = 0; i < 4; ++i) tr->Ligne(tab[i], tab[(i + 1) % 4]);
    }
    return TRUE;
}

namespace {

// Round shapes: the brush within, and the pen on the outermost pixels.
BOOL bForme(HDC hDC, const RECT& rcLogique, int nLargeurCoin, int nHauteurCoin)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    if (!p->bPrepare()) return TRUE;
    auto t = trace(*p);
    QRect rc = p->rc(rcLogique.left, rcLogique.top, rcLogique.right, rcLogique.bottom);
    if (!t) rc.adjust(0, 0, -1, -1);
    // rgnArrondie cuts the shape at the given rows, and rgnContour would take that cut for an
    // edge. The margin keeps the false edge out of the clipping area.
    const int n = t ? t->nEpaisseur() : 0, nMarge = n + 1;
    const QRegion rgn = rgnArrondie(rc, nLargeurCoin, nHauteurCoin, p->rcClip().adjusted(0, -nMarge, 0, nMarge));
    const QRegion rgnBord = rgnContour(rgn, n);
    p->RemplitBrosse(rgn - rgnBord, *p->m_etat.pBrosse, p->nCodeRop());
    // QRectF gives the true middle, also between two pixels; the centre of a QRect would be
    // rounded.
    if (t) t->Contour(rgnBord, QRectF(rc).center());
    return TRUE;
}

} // namespace

BOOL RoundRect(HDC hDC, int l, int t, int r, int b, int cx, int cy)
{
    const CDc* p = pDc(hDC);
    return p && bForme(hDC, {l, t, r, b}, p->nTailleX(cx), p->nTailleY(cy));
}

// rgnArrondie limits the corner size to that of the rectangle, so such large corners leave no
// straight part.
BOOL Ellipse(HDC hDC, int l, int t, int r, int b) { return bForme(hDC, {l, t, r, b}, NCOORDMAX, NCOORDMAX); }

BOOL Arc(HDC hDC, int l, int t, int r, int b, int x1, int y1, int x2, int y2)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    auto tr = p->bPrepare() ? trace(*p) : std::nullopt;
    if (!tr) return TRUE;
    const QRect rc = p->rc(l, t, r, b);
    const int n = tr->nEpaisseur(), nMarge = n + 1;
    const QRegion rgn = rgnArrondie(rc, NCOORDMAX, NCOORDMAX, p->rcClip().adjusted(0, -nMarge, 0, nMarge));
    const QPointF ptCentre = QRectF(rc).center();
    const double rDebut = rAngle(p->pt(x1, y1), ptCentre), rFin = rAngle(p->pt(x2, y2), ptCentre);
    // Counter-clockwise from the first point to the second. From the right to the top is a quarter
    // turn, and with the points exchanged three quarters. Equal directions give the whole ellipse.
    tr->Contour(rgnContour(rgn, n), ptCentre, rDebut, rTour(rFin - rDebut));
    return TRUE;
}

// ---- Pixels and rectangles ----------------------------------------------------------------------

COLORREF SetPixel(HDC hDC, int x, int y, COLORREF cr)
{
    CDc* p = pDcPret(hDC);
    if (!p) return CLR_INVALID;
    const QPoint pt = p->pt(x, y);
    if (!p->rgnClip().contains(pt)) return CLR_INVALID;
    p->pLigne(pt.y())[pt.x()] = p->nCouleur(cr);
    p->Salit({pt, pt});
    // Answers the colour as the DC holds it, which may differ from the one asked for.
    return crDepuisRgb(p->nCouleur(cr));
}
BOOL SetPixelV(HDC hDC, int x, int y, COLORREF cr) { return SetPixel(hDC, x, y, cr) != CLR_INVALID; }

COLORREF GetPixel(HDC hDC, int x, int y)
{
    CDc* p = pDcPret(hDC);
    if (!p) return CLR_INVALID;
    const QPoint pt = p->pt(x, y);
    const QRect& rc = p->rcClip();
    const bool bDedans = pt.x() >= rc.left() && pt.x() <= rc.right() && pt.y() >= rc.top() && pt.y() <= rc.bottom();
    // For a clipping area of one rectangle the comparison above is enough; only a compound one has
    // to be searched.
    return bDedans && (p->rgnClip().rectCount() == 1 || p->rgnClip().contains(pt))
               ? crDepuisRgb(p->pLigne(pt.y())[pt.x()])
               : CLR_INVALID;
}

namespace {

// Small numbers stand for a system colour, one more than its index.
const CBrosse* pBrosse(HBRUSH hBrush)
{
    const auto n = reinterpret_cast<uintptr_t>(hBrush);
    // The value 6 means system colour 5. Null is not in this range and goes to pObjet like any
    // handle.
    return pObjet<CBrosse>(n > 0 && n <= 32 ? GetSysColorBrush(static_cast<int>(n) - 1) : hBrush);
}

} // namespace

int FillRect(HDC hDC, const RECT* pRect, HBRUSH hBrush)
{
    CDc* p = pDc(hDC);
    const CBrosse* pBr = pBrosse(hBrush);
    if (!p || !pRect || !pBr) return 0;
    // Always copies, whatever SetROP2 has chosen.
    if (p->bPrepare()) p->RemplitBrosse(p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom), *pBr, NCODECOPIE);
    return 1;
}

int FrameRect(HDC hDC, const RECT* pRect, HBRUSH hBrush)
{
    CDc* p = pDc(hDC);
    const CBrosse* pBr = pBrosse(hBrush);
    if (!p || !pRect || !pBr) return 0;
    if (p->bPrepare())
        PourBords(p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom), std::max(1, std::abs(p->nTailleX(1))),
                  std::max(1, std::abs(p->nTailleY(1))),
                  [&](const QRect& rc) { p->RemplitBrosse(rc, *pBr, NCODECOPIE); });
    return 1;
}

BOOL DrawFocusRect(HDC hDC, const RECT* pRect)
{
    static const CBrosse s_damier = [] {
        QImage motif(2, 2, QImage::Format_RGB32);
        // White at (0,0) and (1,1), black at the other two: a chequerboard of single pixels.
        for (int i = 0; i < 4; ++i) motif.setPixel(i % 2, i / 2, i == 0 || i == 3 ? NBLANC : NNOIR);
        return CBrosse(LOGBRUSH{BS_PATTERN, 0, 0}, motif);
    }();
    constexpr int NCODEOUEXCLUSIF = R2_XORPEN - 1;
    CDc* p = pDc(hDC);
    if (!p || !pRect) return FALSE;
    // Exclusive or is its own inverse, so the same call again takes the frame away. That relies on
    // PourBords touching each pixel once.
    if (p->bPrepare())
        PourBords(p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom), 1, 1,
                  [&](const QRect& rc) { p->RemplitBrosse(rc, s_damier, NCODEOUEXCLUSIF); });
    return TRUE;
}
