#include "editing/guides/positioning_guides.h"

#include "editing/guides/automatic_positioning.h"
#include "elements/base/selection_base.h"

#include <algorithm>
#include <cmath>

int CGuide::nDistanceElements(int nLeLong) const
{
    int nDistance = INT_MAX;
    for (const IElemGuide* pclElement : m_tabElements) {
        const RECT rc = m_pclProprietaire ? m_pclProprietaire->GetRectElement(*pclElement) : pclElement->GetRect();
        const int nDebut = bHorizontal() ? rc.left : rc.top, nFin = bHorizontal() ? rc.right : rc.bottom;
        nDistance = std::min(nDistance, std::max({0, nDebut - nLeLong, nLeLong - nFin}));
    }
    return nDistance;
}

int CGuide::nScorePoint(POINT pt, bool bDebut) const
{
    constexpr int PORTEE = 10, LOIN = 200;
    const int nAlong = nLeLong(pt);
    const int nDistance = nDistanceElements(nAlong);
    const bool bMemeCote = bDebut == bDeDebut();
    int nPoids = m_st.nPoids;
    if (m_st.dwFamille & GUIDE_MARGE) {
        if (nAlong < m_st.nDebut || nAlong > m_st.nFin) return 0;
        if (!bMemeCote) nPoids = 1;
    } else if (bMemeCote && nDistance == 0)
        return 0; // two elements level with each other would overlap

    const double dEcart = nAuTravers(pt) - (m_st.nPosition + (bDebut ? m_st.nDecalage : 0));
    const int nBase = static_cast<int>(std::hypot(dEcart, std::max(1, nDistance)));
    const int nTolerance = nBase <= LOIN ? PORTEE - MulDiv(PORTEE, nBase, LOIN) : 1;
    if (std::abs(dEcart) > nTolerance) return 0;
    const double dScore = (nGetNbElements() / 4 + 100.0) * nPoids - std::pow(nBase, 1.5);
    const int nScore = dScore < 1 ? 1 : static_cast<int>(dScore);
    return dEcart == 0 ? 2 * nScore : nScore;
}

void CGuide::nPlacePoint(POINT& pt, bool bDebut) const
{
    (bHorizontal() ? pt.y : pt.x) = m_st.nPosition + (bDebut ? m_st.nDecalage : 0);
}
