/*
 * Shows a free line as a band of four points and lets its ends and its far edge be dragged.
 * FixePoints stores the logical points, then derives the zoomed ones and the rectangle from them.
 * During a drag, nTrack runs the loop of the base, AdjustRect turns each moved rectangle into new
 * zoomed points, and DessineRectGlisse inverts their outline on the screen. The logical points
 * stay as they are until the loop ends, so each step starts from them and rounding doesn't add up.
 * Then nTrack converts the points that moved and stores them.
 */
#include "editing/trackers/shape_tracker.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "editing/trackers/multi_point_tracker.h"

#include <algorithm>

namespace {
// Handles 0 to 3 share their numbers with the points of CQuadrilatere, and 4 to 7 are the middles
// of its sides, so 4 sits on the side from point 0 to point 1.
constexpr int POIGNEE_BORD = CRectTracker::hitTop;

POINT operator+(POINT pt, SIZE decalage) { return {pt.x + decalage.cx, pt.y + decalage.cy}; }
SIZE tailleEntre(POINT ptDe, POINT ptVers) { return {ptVers.x - ptDe.x, ptVers.y - ptDe.y}; }
// Across the line, toward the other edge.
SIZE tailleNormale(POINT ptDebut, POINT ptFin) { return {ptFin.y - ptDebut.y, ptDebut.x - ptFin.x}; }

// Without thickness, the way back would erase the line.
void InverseContour(CDC* pclDC, const CQuadrilatere& tab)
{
    // COIN_FIN and COIN_DEBUT are neighbours in the array, so two points from COIN_FIN on are the
    // line alone.
    if (tab[COIN_DEBUTBORD] == tab[COIN_DEBUT])
        pclDC->Polyline(&tab[COIN_FIN], 2);
    else
        pclDC->Polygon(tab.data(), 4);
}
} // namespace

// ---- Geometry -------------------------------------------------------------------------------------------------------

CQuadrilatere tabDecale(CQuadrilatere tab, int dx, int dy)
{
    for (POINT& pt : tab) pt = pt + SIZE{dx, dy};
    return tab;
}

RECT RectEnglobantQuadrilatere(const CQuadrilatere& tab, int nMarge)
{
    RECT rc = RectEnglobantPoints(tab);
    InflateRect(&rc, nMarge, nMarge);
    return rc;
}

// Each corner of the line's shape is where the perpendicular through its end meets a side.
CQuadrilatere CalculeCoinsFormeLigne(const RECT& rc, POINT ptDebut, POINT ptFin)
{
    // The code below needs dx to be zero or more. Half a turn about the centre of the rectangle
    // gives that, so the call goes one level deep, and the same half turn brings the result back.
    if (ptDebut.x > ptFin.x) { // from right to left: the same corners, turned over
        const auto ptTourne = [&](POINT pt) { return POINT{rc.left + rc.right - pt.x, rc.top + rc.bottom - pt.y}; };
        CQuadrilatere tab = CalculeCoinsFormeLigne(rc, ptTourne(ptDebut), ptTourne(ptFin));
        std::ranges::transform(tab, tab.begin(), ptTourne);
        return tab;
    }
    const LONG l = rc.left + MARGE_LIGNE, t = rc.top + MARGE_LIGNE;
    // In a rectangle narrower than two margins, r and b fall back to l and t, because std::clamp
    // needs a lower bound that isn't above the upper one.
    const LONG r = std::max(l, rc.right - MARGE_LIGNE), b = std::max(t, rc.bottom - MARGE_LIGNE);
    const auto [dx, dy] = tailleEntre(ptDebut, ptFin);
    // With l = t = 6, r = b = 100 and a line from (20,80) to (80,50), dx is 60 and dy is -30. The
    // end meets the top at x = 80 - 30 * 44 / 60 = 58, and the start meets the left side at y = 80
    // - 60 * 14 / 30 = 52.
    const auto ptEnHaut = [&](POINT pt) { return POINT{std::clamp(pt.x + MulDiv(dy, pt.y - t, dx), l, r), t}; };
    const auto ptDeCote = [&](POINT pt, LONG x) {
        const bool bAuBord =
            dx && pt.x == x; // so flat that the perpendicular has no room: the edge runs along the line
        return POINT{x, std::clamp(bAuBord ? t + std::abs(dy) : pt.y - MulDiv(dx, x - pt.x, dy), t, b)};
    };
    const bool bMonte = dy < 0;
    // An upright line is handled before ptEnHaut would divide by dx. Its edge goes to the left
    // when the line rises and to the right when it falls, which is also where tailleNormale
    // points.
    if (dx == 0) return {ptDeCote(ptDebut, bMonte ? l : r), ptDeCote(ptFin, bMonte ? l : r), ptFin, ptDebut};
    return {bMonte ? ptDeCote(ptDebut, l) : ptEnHaut(ptDebut), dy > 0 ? ptDeCote(ptFin, r) : ptEnHaut(ptFin), ptFin,
            ptDebut};
}

// ---- Place ----------------------------------------------------------------------------------------------------------

CFormeTracker::CFormeTracker(const CQuadrilatere& tab) : CCadreTracker({}, resizeOutside | dottedLine)
{
    FixePoints(tab);
}

CQuadrilatere CFormeTracker::tabZoome() const
{
    CQuadrilatere tab = m_tabLogiques;
    for (POINT& pt : tab) ZoomPoint(pt, nGetZoom());
    return tab;
}

void CFormeTracker::FixePoints(const CQuadrilatere& tab)
{
    m_tabLogiques = tab;
    m_tabPoints = tabZoome();
    FixeRect(RectEnglobantQuadrilatere(tab));
}

void CFormeTracker::Deplace(POINT pt)
{
    FixePoints(tabDecale(m_tabLogiques, pt.x - GetRect().left, pt.y - GetRect().top));
}

void CFormeTracker::FixeZoom(int nZoom)
{
    if (nZoom == nGetZoom()) return;
    // The base goes first: tabZoome scales by nGetZoom, which has to give the new zoom by then.
    CCadreTracker::FixeZoom(nZoom);
    m_tabPoints = tabZoome();
}

void CFormeTracker::GetRectPoignee(int nPoignee, RECT& rc) const
{
    // For a number outside 0 to 7, rc stays as the caller passed it.
    if (nPoignee < 0 || nPoignee >= hitMiddle) return;
    // MilieuPoints rounds toward its first point. The last side but one is therefore written {3,
    // 2}, so that the middles of the line and of the edge both round toward the start.
    constexpr int COTES[][2] = {{0, 1}, {1, 2}, {3, 2}, {0, 3}};
    const POINT pt = nPoignee < POIGNEE_BORD ? m_tabPoints[nPoignee]
                                             : MilieuPoints(m_tabPoints[COTES[nPoignee - POIGNEE_BORD][0]],
                                                            m_tabPoints[COTES[nPoignee - POIGNEE_BORD][1]]);
    const LONG x = pt.x - m_nHandleSize / 2, y = pt.y - m_nHandleSize / 2;
    rc = {x, y, x + m_nHandleSize, y + m_nHandleSize};
}

int CFormeTracker::nNormaliseHit(int nPoignee) const
{
    constexpr int CURSEUR_QUATRESENS = 9;
    return nPoignee == hitMiddle ? hitMiddle : CURSEUR_QUATRESENS;
}

// ---- Dragging -------------------------------------------------------------------------------------------------------

int CFormeTracker::nTrack(CWnd* pclFenetre, POINT pt, UINT nOptions, CElementSelection* pclClient)
{
    constexpr int CHANGE = 1, REVENU = 3;
    const int nSuivi = CCadreTracker::nTrack(pclFenetre, pt, nOptions, pclClient);
    const CQuadrilatere tabAvant = m_tabLogiques, tabDepart = tabZoome();
    CQuadrilatere tab = tabAvant;
    // The way through the zoom and back loses digits: at half size, 101 would return as 100 or
    // 102. Only points that the drag has changed on the screen take that way.
    for (std::size_t i = 0; nSuivi == CHANGE && i < tab.size(); ++i)
        if (m_tabPoints[i] != tabDepart[i]) DezoomPoint(tab[i] = m_tabPoints[i], nGetZoom()); // other points are exact
    // This also runs after a drag without a change, and so puts the zoomed points and the
    // rectangle back in step with the logical points.
    FixePoints(tab);
    return nSuivi == CHANGE && tab == tabAvant ? REVENU : nSuivi;
}

// Points go both ways, as the middle of a frame does.
int CFormeTracker::nTrackHandle(int nPoignee, CWnd* pclFenetre, POINT pt, CWnd* pclDecoupe)
{
    constexpr int IMMOBILE = 2;
    // The base is told hitMiddle to free both axes, so AdjustRect can't rely on the handle it is
    // passed and asks nGetPoigneeSuivie instead.
    if (nPoignee != COIN_FIN && nPoignee != COIN_DEBUT && nPoignee != POIGNEE_BORD) return IMMOBILE;
    return CCadreTracker::nTrackHandle(hitMiddle, pclFenetre, pt, pclDecoupe);
}

// The rectangle comes moved by the way that the mouse has gone.
void CFormeTracker::AdjustRect(int, RECT* prc)
{
    // The offset counts from the start of the drag, not from the last step. Unchanged points give
    // back the exact start rectangle rather than one computed anew, which rounding could make
    // differ.
    const SIZE decalage{prc->left - GetRectDebut().left, prc->top - GetRectDebut().top};
    if (decalage == SIZE{})
        m_tabPoints = tabZoome();
    else if (nGetPoigneeSuivie() == POIGNEE_BORD)
        SuitBord(decalage);
    else
        SuitExtremite(nGetPoigneeSuivie(), decalage);
    *prc = m_tabPoints == tabZoome() ? GetRectDebut()
                                     : RectEnglobantQuadrilatere(m_tabPoints, nZoomValeur(MARGE_LIGNE, nGetZoom()));
}

// A line that is nearly level or upright becomes so. The other edge follows at the distance that it had.
void CFormeTracker::SuitExtremite(int nCoin, SIZE decalage)
{
    constexpr int ATTRACTION = 7;
    CQuadrilatere tab = tabZoome();
    const SIZE bord = tailleEntre(tab[COIN_FIN], tab[COIN_FINBORD]);
    const POINT ptAutre = tab[nCoin == COIN_FIN ? COIN_DEBUT : COIN_FIN];
    POINT& pt = tab[nCoin];
    pt = pt + decalage;
    if (bReglesActives(dwGetTouchesSuivi())) {
        // With the other end at (100,100), a point dragged to (103,160) becomes (100,160), and the
        // line is upright.
        if (std::abs(pt.y - ptAutre.y) < ATTRACTION) pt.y = ptAutre.y;
        if (std::abs(pt.x - ptAutre.x) < ATTRACTION) pt.x = ptAutre.x;
    }
    // The points of the last step stay in place. This also keeps dLongueur below from being zero.
    if (pt == ptAutre) return; // nothing would be left to see, or to take hold of

    const SIZE normale = tailleNormale(tab[COIN_DEBUT], tab[COIN_FIN]);
    const double dEpaisseur = std::hypot(bord.cx, bord.cy), dLongueur = std::hypot(normale.cx, normale.cy);
    // A line from (0,0) to (30,40) has the normal (40,-30) of length 50, so a thickness of 10
    // gives (8,-6). Both ends get the same offset, which makes the band a rectangle even if its
    // edge was slanted before.
    const SIZE ecart{static_cast<LONG>(normale.cx * dEpaisseur / dLongueur),
                     static_cast<LONG>(normale.cy * dEpaisseur / dLongueur)};
    m_tabPoints = {tab[COIN_DEBUT] + ecart, tab[COIN_FIN] + ecart, tab[COIN_FIN], tab[COIN_DEBUT]};
}

// The edge stays parallel to the line, and on its side of it.
void CFormeTracker::SuitBord(SIZE decalage)
{
    const CQuadrilatere tab = tabZoome();
    const SIZE n = tailleNormale(tab[COIN_DEBUT], tab[COIN_FIN]);
    SIZE v = tailleEntre(MilieuPoints(tab[COIN_DEBUT], tab[COIN_FIN]),
                         MilieuPoints(tab[COIN_DEBUTBORD], tab[COIN_FINBORD]) + decalage);
    const auto bContraires = [](LONG a, LONG b) { return (a < 0 && b > 0) || (a > 0 && b < 0); };
    // A part of v that points away from the normal is dropped, so an edge pulled across the line
    // stops on it.
    if (bContraires(v.cx, n.cx)) v.cx = 0;
    if (bContraires(v.cy, n.cy)) v.cy = 0;
    // One axis is kept and the other derived from it, which puts v along the normal. For a level
    // line with n = (0,-100), v = (5,-30) becomes (0,-30).
    if (n.cx && n.cy && v.cx / n.cx < v.cy / n.cy)
        v.cy = MulDiv(n.cy, v.cx, n.cx);
    else if (n.cy)
        v.cx = MulDiv(n.cx, v.cy, n.cy);
    else
        v.cy = 0;
    m_tabPoints = {tab[COIN_DEBUT] + v, tab[COIN_FIN] + v, tab[COIN_FIN], tab[COIN_DEBUT]};
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CFormeTracker::Dessine(CDC* pclDC, int nAspect)
{
    // While a drag runs, DessineRectGlisse draws the outline instead.
    if (bEnSuivi()) return;
    CPen clStylo(m_nStyle & dottedLine ? PS_DOT : PS_SOLID, 1, clGetDonneesGraphiques().clGetCadre());
    // Declared after the pen, so the old state of the DC returns before the pen is deleted.
    const CEtatDC clEtat(pclDC);
    pclDC->SetMapMode(MM_TEXT);
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->SelectObject(&clStylo);
    const UINT nPoignees = (dwGetOptions() & TRACKER_POIGNEES) >> 4;
    for (int i = 0; i < 4; ++i) {
        const int j = (i + 1) % 4;
        // Side i counts as active through either of its corners or its middle: side 3 looks at
        // bits 3, 0 and 7.
        const bool bActif = nPoignees & (1U << i | 1U << j | 1U << (POIGNEE_BORD + i));
        if (!bActif && (dwGetOptions() & TRACKER_COTES_ACTIFS)) continue;
        pclDC->MoveTo(m_tabPoints[i]);
        pclDC->LineTo(m_tabPoints[j]);
    }
    DessinePoignees(pclDC, nAspect);
}

void CFormeTracker::DessineRectGlisse(CDC* pclDC, RECT rc, SIZE tailleBord, RECT rcDernier, SIZE tailleDernier)
{
    CCadreTracker::DessineRectGlisse(pclDC, rc, tailleBord, rcDernier, tailleDernier);
    CPen clStylo(PS_SOLID, std::max(tailleBord.cx, tailleDernier.cx), RGB(255, 255, 255));
    const CEtatDC clEtat(pclDC);
    pclDC->SetROP2(R2_XORPEN);
    pclDC->SelectObject(&clStylo);
    pclDC->SelectStockObject(NULL_BRUSH);
    // Inverting the same outline twice restores the screen. It must be the stored copy, because
    // m_tabPoints has already moved on; a zero size means nothing was shown before, or nothing is
    // to be shown now.
    if (tailleDernier.cx) InverseContour(pclDC, m_tabDerniers);
    if (tailleBord.cx) InverseContour(pclDC, m_tabDerniers = m_tabPoints);
}
