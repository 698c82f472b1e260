#include "editing/trackers/multi_point_tracker.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"

#include <algorithm>

RECT RectEnglobantPoints(std::span<const POINT> tabPoints)
{
    if (tabPoints.empty()) return {};
    const auto [ptGauche, ptDroite] = std::ranges::minmax(tabPoints, {}, &POINT::x);
    const auto [ptHaut, ptBas] = std::ranges::minmax(tabPoints, {}, &POINT::y);
    return {ptGauche.x, ptHaut.y, ptDroite.x, ptBas.y};
}

CMultiPointTracker::CMultiPointTracker(std::vector<POINT> tabPoints) : CCadreTracker({}, resizeOutside | dottedLine)
{
    FixePoints(std::move(tabPoints));
}

void CMultiPointTracker::FixePoints(std::vector<POINT> tabPoints)
{
    m_tabPoints = std::move(tabPoints);
    FixeRect(RectEnglobantPoints(m_tabPoints));
}

void CMultiPointTracker::Deplace(POINT ptCoin)
{
    for (POINT& pt : m_tabPoints) pt = {pt.x + ptCoin.x - GetRect().left, pt.y + ptCoin.y - GetRect().top};
    CCadreTracker::Deplace(ptCoin);
}

std::vector<POINT> CMultiPointTracker::RecalculePointsZoom() const
{
    std::vector<POINT> tab = m_tabPoints;
    for (POINT& pt : tab) ZoomPoint(pt, nGetZoom());
    return tab;
}

void CMultiPointTracker::Dessine(CDC* pclDC, int)
{
    constexpr int ASPECT_BLANC = 2;
    const std::vector<POINT> tab = RecalculePointsZoom();
    CPen clStylo(PS_DOT, 1, clGetDonneesGraphiques().clGetCadre());
    const CEtatDC clEtat(pclDC);
    pclDC->SetMapMode(MM_TEXT);
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->SelectObject(&clStylo);
    for (std::size_t i = 1; i < tab.size(); ++i) {
        const POINT ptDe = tab[i - 1], ptVers = tab[i];
        const int dx = ptDe.x == ptVers.x || ptDe.y != ptVers.y, dy = ptDe.x != ptVers.x;
        for (const int n : {0, 1, -1}) {
            pclDC->MoveTo(ptDe.x + n * dx, ptDe.y + n * dy);
            pclDC->LineTo(ptVers.x + n * dx, ptVers.y + n * dy);
        }
    }
    for (const POINT pt : tab) {
        const LONG x = pt.x - m_nHandleSize / 2, y = pt.y - m_nHandleSize / 2;
        CDessinCadreHachure::DessineRectangleStyle(pclDC, ASPECT_BLANC, clGetDonneesGraphiques().clGetPoignees(),
                                                   {x, y, x + m_nHandleSize, y + m_nHandleSize});
    }
}
