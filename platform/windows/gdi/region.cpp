/*
 * Turns shapes into sets of pixels and keeps such sets behind region handles. Polygons and rounded
 * rectangles are scanned row by row into CBandes, which joins equal rows into bands and hands the
 * finished rectangles to QRegion. The handle functions look up a CRegion with pObjet and work on
 * the QRegion inside it; several of them answer its kind through nGenreRegion. Drawing code can
 * call the shape functions directly, without creating a handle.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cmath>

// ---- Shapes as regions --------------------------------------------------------------------------

namespace {

// Gathers rows from top to bottom; equal ones that follow each other become one band.
class CBandes
{
public:
    // Pairs of first pixel and the one after the last, from left to right.
    void Ligne(int y, const std::vector<std::pair<int, int>>& tabSegments)
    {
        // Only the last band is open, so rows must come from top to bottom. A skipped row closes
        // the band just as a changed list does; otherwise the gap would be filled.
        if (y != m_yFin || tabSegments != m_tabSegments) {
            Termine();
            m_tabSegments = tabSegments;
            m_yDebut = y;
        }
        m_yFin = y + 1;
    }
    QRegion rgn()
    {
        Termine();
        QRegion rgn;
        // setRects takes the rectangles as they are: sorted by row, then by column, of equal
        // height within a band, and neither overlapping nor touching sideways. The callers of
        // Ligne must deliver their segments that way.
        rgn.setRects(m_tabRects.data(), static_cast<int>(m_tabRects.size()));
        return rgn;
    }

private:
    void Termine()
    {
        for (const auto& [xDebut, xFin] : m_tabSegments)
            m_tabRects.emplace_back(xDebut, m_yDebut, xFin - xDebut, m_yFin - m_yDebut);
        m_tabSegments.clear();
    }

    std::vector<QRect> m_tabRects;
    std::vector<std::pair<int, int>> m_tabSegments;
    int m_yDebut = 0, m_yFin = 0;
};

// The first whole x at or after a + (b - a) * nPart / nTout.
int nPremierX(int a, int b, int64_t nPart, int64_t nTout)
{
    // Division truncates towards zero, which already rounds a negative value up; a positive one
    // needs nTout - 1 added first. From 0 to 10 at 1/4, 13 / 4 gives 3 for 2.5; from 0 to -10,
    // -(10 / 4) gives -2 for -2.5.
    const int64_t n = (int64_t{b} - a) * nPart;
    return static_cast<int>(a + (n >= 0 ? (n + nTout - 1) / nTout : -(-n / nTout)));
}

} // namespace

QRegion rgnPolygone(const QPoint* pPoints, int nPoints, int nMode, const QRect& rcUtile)
{
    struct stCOTE
    {
        QPoint ptHaut, ptBas;
        // 1 when the polygon runs down along this side, -1 when it runs up; WINDING adds these up.
        int nSens;
    };
    std::vector<stCOTE> tabCotes;
    // Without a sloping or upright side these values leave the row loop empty.
    int yHaut = rcUtile.bottom() + 1, yBas = rcUtile.top();
    for (int i = 0; i < nPoints; ++i) {
        const QPoint a = pPoints[i], b = pPoints[(i + 1) % nPoints];
        if (a.y() == b.y()) continue;
        tabCotes.push_back(a.y() < b.y() ? stCOTE{a, b, 1} : stCOTE{b, a, -1});
        yHaut = std::min(yHaut, tabCotes.back().ptHaut.y());
        yBas = std::max(yBas, tabCotes.back().ptBas.y());
    }

    CBandes bandes;
    std::vector<std::pair<int, int>> tabCoupes; // x and direction of the sides that cross the row
    std::vector<std::pair<int, int>> tabSegments;
    // rcUtile limits the rows only; the segments keep their full width.
    for (int y = std::max(yHaut, rcUtile.top()); y < std::min(yBas, rcUtile.bottom() + 1); ++y) {
        tabCoupes.clear();
        tabSegments.clear();
        // The upper end belongs to a side and the lower one does not, so a corner between two
        // stacked sides counts once and each row is crossed an even number of times. The triangle
        // (0,0), (4,0), (0,4) gives x 0 and 3 in row 1, hence pixels 0 to 2.
        for (const stCOTE& c : tabCotes)
            if (y >= c.ptHaut.y() && y < c.ptBas.y())
                tabCoupes.emplace_back(nPremierX(c.ptHaut.x(), c.ptBas.x(), int64_t{y} - c.ptHaut.y(),
                                                 int64_t{c.ptBas.y()} - c.ptHaut.y()),
                                       c.nSens);
        std::sort(tabCoupes.begin(), tabCoupes.end());
        int nDedans = 0;
        for (size_t i = 0; i + 1 < tabCoupes.size(); ++i) {
            nDedans = nMode == WINDING ? nDedans + tabCoupes[i].second : nDedans ^ 1;
            const int xDebut = tabCoupes[i].first, xFin = tabCoupes[i + 1].first;
            // The count has to change before this test, since sides that meet at one x still
            // switch between inside and outside.
            if (!nDedans || xDebut == xFin) continue;
            // Stretches that touch are joined, as two abutting rectangles in a band would break
            // the form that setRects expects.
            if (!tabSegments.empty() && tabSegments.back().second == xDebut)
                tabSegments.back().second = xFin;
            else
                tabSegments.emplace_back(xDebut, xFin);
        }
        if (!tabSegments.empty()) bandes.Ligne(y, tabSegments);
    }
    return bandes.rgn();
}

QRegion rgnArrondie(const QRect& rc, int nLargeurCoin, int nHauteurCoin, const QRect& rcUtile)
{
    if (rc.isEmpty()) return {};
    const int cx = std::min(std::abs(nLargeurCoin), rc.width()), cy = std::min(std::abs(nHauteurCoin), rc.height());
    // A corner of less than two pixels takes nothing away. The rectangle then comes back whole,
    // not limited to rcUtile.
    if (cx < 2 || cy < 2) return rc;
    const auto nRetrait = [cx, cy](int nLigne) { // pixels that the corner takes from this row
        // Height of the row's centre within the corner ellipse, from -1 at the edge towards 0 in
        // the middle. For a 4 by 4 corner, row 0 has r = -0.75 and loses one pixel on each side;
        // row 1 has -0.25 and loses none.
        const double r = (2.0 * nLigne + 1 - cy) / cy;
        return std::max(0, static_cast<int>(std::ceil(cx / 2.0 * (1 - std::sqrt(1 - r * r)) - 0.5)));
    };
    CBandes bandes;
    for (int y = std::max(rc.top(), rcUtile.top()); y <= std::min(rc.bottom(), rcUtile.bottom()); ++y) {
        const int nDuBord = std::min(y - rc.top(), rc.bottom() - y);
        const int n = nDuBord < cy / 2 ? nRetrait(nDuBord) : 0;
        if (2 * n < rc.width()) bandes.Ligne(y, {{rc.left() + n, rc.right() + 1 - n}});
    }
    return bandes.rgn();
}

// Each round keeps the pixels whose four neighbours are inside too, so the shape shrinks by one
// pixel all round; what was lost is the outline. A 5 by 5 square with thickness 1 keeps 3 by 3 and
// yields 16 pixels. Thickness 0 gives an empty outline.
QRegion rgnContour(const QRegion& rgn, int nEpaisseur)
{
    QRegion rgnDedans = rgn;
    for (int i = 0; i < nEpaisseur && !rgnDedans.isEmpty(); ++i)
        rgnDedans &= rgnDedans.translated(1, 0) & rgnDedans.translated(-1, 0) & rgnDedans.translated(0, 1) &
                     rgnDedans.translated(0, -1);
    return rgn - rgnDedans;
}

int nGenreRegion(const QRegion& rgn)
{
    return rgn.isEmpty() ? NULLREGION : rgn.rectCount() == 1 ? SIMPLEREGION : COMPLEXREGION;
}

// ---- Region objects -----------------------------------------------------------------------------

QRegion rgnDeHandle(HRGN hRgn)
{
    const auto* p = pObjet<CRegion>(hRgn);
    return p ? p->m_rgn : QRegion();
}
HRGN hRgnDepuisRegion(const QRegion& rgn) { return static_cast<HRGN>(hEnregistre(std::make_shared<CRegion>(rgn))); }
bool bFixeRegion(HRGN hRgn, const QRegion& rgn)
{
    auto* p = pObjet<CRegion>(hRgn);
    if (p) p->m_rgn = rgn;
    return p != nullptr;
}

HRGN CreateRectRgn(int l, int t, int r, int b) { return hRgnDepuisRegion(rcQt({l, t, r, b})); }
HRGN CreateRectRgnIndirect(const RECT* pRect) { return pRect ? hRgnDepuisRegion(rcQt(*pRect)) : nullptr; }
HRGN CreatePolygonRgn(const POINT* pPoints, int nCount, int nMode)
{
    constexpr int NLIMITE = 1 << 15;
    // Two points are enough for a handle, but the two sides then coincide and the region is empty.
    if (!pPoints || nCount < 2 || (nMode != ALTERNATE && nMode != WINDING)) return nullptr;
    std::vector<QPoint> tab;
    for (int i = 0; i < nCount; ++i) tab.emplace_back(nBorne(pPoints[i].x), nBorne(pPoints[i].y));
    return hRgnDepuisRegion(
        rgnPolygone(tab.data(), nCount, nMode, QRect(-NLIMITE, -NLIMITE, 2 * NLIMITE, 2 * NLIMITE)));
}

BOOL SetRectRgn(HRGN hRgn, int l, int t, int r, int b) { return bFixeRegion(hRgn, rcQt({l, t, r, b})); }

int CombineRgn(HRGN hDst, HRGN hSrc1, HRGN hSrc2, int nMode)
{
    auto* pDst = pObjet<CRegion>(hDst);
    const auto *p1 = pObjet<CRegion>(hSrc1), *p2 = pObjet<CRegion>(hSrc2);
    // Only RGN_COPY does without a second source. On an error the destination keeps its content;
    // it may also be one of the sources, because the result is complete before it is assigned.
    if (!pDst || !p1 || (!p2 && nMode != RGN_COPY)) return ERRORREGION;
    switch (nMode) {
    case RGN_AND:
        pDst->m_rgn = p1->m_rgn & p2->m_rgn;
        break;
    case RGN_OR:
        pDst->m_rgn = p1->m_rgn | p2->m_rgn;
        break;
    case RGN_XOR:
        pDst->m_rgn = p1->m_rgn ^ p2->m_rgn;
        break;
    case RGN_DIFF:
        pDst->m_rgn = p1->m_rgn - p2->m_rgn;
        break;
    case RGN_COPY:
        pDst->m_rgn = p1->m_rgn;
        break;
    default:
        return ERRORREGION;
    }
    return nGenreRegion(pDst->m_rgn);
}

int OffsetRgn(HRGN hRgn, int dx, int dy)
{
    auto* p = pObjet<CRegion>(hRgn);
    if (!p) return ERRORREGION;
    const QRect rc = p->m_rgn.boundingRect();
    // The corner of the bounding box is limited, not the distance: a shift that goes too far is
    // shortened, and the shape keeps its form. The sum is taken in 64 bits so that it cannot
    // overflow.
    p->m_rgn.translate(nBorne(int64_t{rc.left()} + dx) - rc.left(), nBorne(int64_t{rc.top()} + dy) - rc.top());
    return nGenreRegion(p->m_rgn);
}

int GetRgnBox(HRGN hRgn, RECT* pRect)
{
    const auto* p = pObjet<CRegion>(hRgn);
    if (!p || !pRect) return ERRORREGION;
    *pRect = rcGdi(p->m_rgn.boundingRect());
    return nGenreRegion(p->m_rgn);
}

BOOL PtInRegion(HRGN hRgn, int x, int y)
{
    const auto* p = pObjet<CRegion>(hRgn);
    return p && p->m_rgn.contains(QPoint(x, y));
}
