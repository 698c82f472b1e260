/*
 * Rates how strongly a guide attracts a point or a rectangle, moves the rectangle onto it, and
 * draws it. A score of 0 means no attraction; higher scores win. Rectangles are rated by their
 * corners, then the score is weighted by the family of the guide and by its relation to the
 * element being placed. Guides for middles and captions replace the corner rating with a simple
 * test of reach but share that last weighting. Placing repeats the choice made while scoring, so
 * both must follow the same rules.
 */
#include "editing/guides/positioning_guides.h"

#include "base/drawing/saved_dc.h"
#include "editing/guides/automatic_positioning.h"
#include "editing/guides/magnetism_guides.h"
#include "elements/selection/selection_base.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr COLORREF BLEU = RGB(51, 153, 255);
constexpr int LOIN = 20000; // past every window
} // namespace

int CGuide::nDistanceElements(int nLeLong) const
{
    // Stays INT_MAX without elements. Otherwise it is 0 when the point is level with an element:
    // one from 100 to 150 gives 0 at 120 and 10 at 90.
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
    // This LOIN hides the one of the file: here it is the distance beyond which the tolerance is
    // fixed.
    constexpr int PORTEE = 10, LOIN = 200;
    const int nAlong = nLeLong(pt);
    const int nDistance = nDistanceElements(nAlong);
    const bool bMemeCote = bDebut == bDeDebut();
    int nPoids = m_st.nPoids;
    // A margin holds only between its two ends, and attracts the opposite side with the least
    // weight.
    if (m_st.dwFamille & GUIDE_MARGE) {
        if (nAlong < m_st.nDebut || nAlong > m_st.nFin) return 0;
        if (!bMemeCote) nPoids = 1;
    } else if (bMemeCote && nDistance == 0)
        return 0; // two elements level with each other would overlap

    // The start side belongs at the position plus the offset, the end side at the position itself.
    const double dEcart = nAuTravers(pt) - (m_st.nPosition + (bDebut ? m_st.nDecalage : 0));
    const int nBase = static_cast<int>(std::hypot(dEcart, std::max(1, nDistance)));
    // The farther the elements, the more exactly the point must lie: at a distance of 100 the
    // tolerance is 5, beyond 200 it is 1.
    const int nTolerance = nBase <= LOIN ? PORTEE - MulDiv(PORTEE, nBase, LOIN) : 1;
    if (std::abs(dEcart) > nTolerance) return 0;
    // With 8 elements, a weight of 1 and a distance of 16, this is 102 - 64 = 38, doubled to 76
    // for an exact hit. The floor of 1 below keeps a weak guide apart from one that doesn't
    // attract.
    const double dScore = (nGetNbElements() / 4 + 100.0) * nPoids - std::pow(nBase, 1.5);
    const int nScore = dScore < 1 ? 1 : static_cast<int>(dScore);
    return dEcart == 0 ? 2 * nScore : nScore;
}

void CGuide::nPlacePoint(POINT& pt, bool bDebut) const
{
    (bHorizontal() ? pt.y : pt.x) = m_st.nPosition + (bDebut ? m_st.nDecalage : 0);
}

// ---- Rectangles -----------------------------------------------------------------------------------------------------

// Left or top side, and the one across.
CGuide::stSCORES CGuide::stScoreCotes(const RECT& rc) const
{
    constexpr int DEUX_COINS = 8;
    const auto nCote = [&](POINT pt1, POINT pt2, bool bDebut) {
        const int n1 = nScorePoint(pt1, bDebut), n2 = nScorePoint(pt2, bDebut);
        // A side with both corners in reach beats one with a single corner: 38 and 38 give 608, 38
        // and 0 give 38.
        return (n1 + n2) * (n1 && n2 ? DEUX_COINS : 1);
    };
    const POINT ptHautDroite{rc.right, rc.top}, ptBasGauche{rc.left, rc.bottom};
    const bool bH = bHorizontal();
    return {nCote({rc.left, rc.top}, bH ? ptHautDroite : ptBasGauche, true),
            nCote(bH ? ptBasGauche : ptHautDroite, {rc.right, rc.bottom}, false)};
}

int CGuide::nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const
{
    // The factors 3 and 2 favour the side the guide was made for. nPlaceRect repeats them; if they
    // differed, it could move another side than the one that scored.
    stSCORES st = stScoreCotes(rc);
    if (bDeDebut())
        st.nDebut *= 3;
    else
        st.nFin *= 2;
    return nScoreFinal(std::max(st.nDebut, st.nFin), dwFamilles, pclElement);
}

// What belongs to the element itself, or to another container, attracts less.
int CGuide::nScoreFinal(int nScore, DWORD dwFamilles, const IElemGuide* pclElement) const
{
    constexpr int PROCHE = 8, AUTRE_FAMILLE = 100;
    if (nScore == 0) return 0;
    const auto bDansElement = [&](const IElemGuide* pcl) {
        // Climbs through internal parents only, so an element nested in internal parts of
        // pclElement also belongs to it.
        const CElementSelection* pclParent = pcl->pGetParent();
        while (pclParent && pclParent != pclElement && pclParent->bEstInterne()) pclParent = pclParent->pGetParent();
        return pclParent == pclElement;
    };
    bool bCompte = !pclElement || m_tabElements.empty();
    // The margin of a container counts fully only for that container itself.
    if (!bCompte && (m_st.dwFamille & GUIDE_MARGE))
        bCompte = !m_tabElements.front()->bEstConteneur() || m_tabElements.front() == pclElement;
    else if (!bCompte)
        bCompte = std::ranges::none_of(m_tabElements, bDansElement);
    // Taking 1 away turns the weakest score into 0. That is why middles and captions start from 2:
    // they end at 16, or at 1 when the guide counts less.
    nScore = bCompte ? nScore * PROCHE : nScore - 1;
    // The division is in whole numbers, so a score below 100 from a family that isn't asked for
    // becomes 0.
    return m_st.dwFamille & dwFamilles ? nScore : nScore / AUTRE_FAMILLE;
}

void CGuide::TranslateAuTravers(RECT& rc, int nDelta) const
{
    OffsetRect(&rc, bHorizontal() ? 0 : nDelta, bHorizontal() ? nDelta : 0);
}

void CGuide::nPlaceRect(RECT& rc) const
{
    stSCORES st = stScoreCotes(rc);
    (bDeDebut() ? st.nDebut : st.nFin) *= bDeDebut() ? 3 : 2;
    const int nDebut = bHorizontal() ? rc.top : rc.left, nFin = bHorizontal() ? rc.bottom : rc.right;
    // On a tie the end side is placed. With position 100 and offset 6, a right side goes to 100
    // and a left side to 106.
    TranslateAuTravers(rc, st.nFin >= st.nDebut ? m_st.nPosition - nFin : m_st.nPosition + m_st.nDecalage - nDebut);
}

bool CGuide::bTouche(const RECT& rc) const
{
    // Exact, and only across the guide: the extent of a margin and the elements play no part.
    return (bHorizontal() ? rc.bottom : rc.right) == m_st.nPosition ||
           (bHorizontal() ? rc.top : rc.left) == m_st.nPosition + m_st.nDecalage;
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

RECT CGuide::rcBande(int nDebut, int nFin) const
{
    const bool bMarge = m_st.dwFamille & GUIDE_MARGE;
    // Only margins use their stored ends; other guides run past the window in both directions.
    const int nDe = bMarge ? m_st.nDebut : -LOIN, nA = bMarge ? m_st.nFin : LOIN;
    // The offset may be negative, which would give an inverted rectangle.
    if (nDebut > nFin) std::swap(nDebut, nFin);
    return bHorizontal() ? RECT{nDe, nDebut, nA, nFin} : RECT{nDebut, nDe, nFin, nA};
}

void CGuide::Dessine(IMagnetisme_ContextDessin& clContexte) const
{
    RemplitMotifGuide(clContexte, rcBande(m_st.nPosition, m_st.nPosition + m_st.nDecalage), BLEU);
}

void CGuide::Invalide(IMagnetisme_ContextDessin& clContexte) const
{
    RECT rc = rcBande(m_st.nPosition, m_st.nPosition + m_st.nDecalage);
    // Gives an area to the band of a guide whose offset is 0.
    InflateRect(&rc, 1, 1);
    clContexte.Invalide(rc);
}

// ---- Middles --------------------------------------------------------------------------------------------------------

int CGuideCentre::nMilieu(const RECT& rc) const
{
    return bHorizontal() ? rc.top + rc.nHauteur() / 2 : rc.left + rc.nLargeur() / 2;
}

int CGuideCentre::nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const
{
    // For a middle, nDecalage is the width of the reach, not an offset. Position 100 and width 10
    // accept middles from 95 to 104.
    const int nDebut = stGet().nPosition - stGet().nDecalage / 2, n = nMilieu(rc);
    return nScoreFinal(n >= nDebut && n < nDebut + stGet().nDecalage ? 2 : 0, dwFamilles, pclElement);
}

void CGuideCentre::nPlaceRect(RECT& rc) const { TranslateAuTravers(rc, stGet().nPosition - nMilieu(rc)); }
bool CGuideCentre::bTouche(const RECT& rc) const { return nMilieu(rc) == stGet().nPosition; }

// The guide of a centre is drawn all across the window.
void CGuideCentre::Dessine(IMagnetisme_ContextDessin& clContexte) const
{
    CDC& clDC = clContexte.clGetDC();
    // The position fills both coordinates, so one conversion serves either direction; only the one
    // across the line is used.
    const POINT pt = clContexte.ptVersEcran({stGet().nPosition, stGet().nPosition});
    RECT rc;
    clDC.GetClipBox(&rc);
    const CEtatDC clEtat(&clDC);
    CPen clStylo(PS_DASHDOTDOT, 1, GetCouleur());
    clDC.SelectObject(&clStylo);
    clDC.SelectStockObject(NULL_BRUSH);
    clDC.SetBkMode(TRANSPARENT);
    clDC.MoveTo(bHorizontal() ? POINT{rc.left, pt.y} : POINT{pt.x, rc.top});
    clDC.LineTo(bHorizontal() ? POINT{rc.right, pt.y} : POINT{pt.x, rc.bottom});
}

void CGuideCentre::Invalide(IMagnetisme_ContextDessin& clContexte) const
{
    const int n = stGet().nPosition;
    // Right and bottom are exclusive, so this covers the line and one pixel on each side of it.
    clContexte.Invalide(bHorizontal() ? RECT{-LOIN, n - 1, LOIN, n + 2} : RECT{n - 1, -LOIN, n + 2, LOIN});
}

// ---- Captions -------------------------------------------------------------------------------------------------------

const int* CGuideTexte::pChercheLigne(const RECT& rc) const
{
    // Half on each side: position 100 and nDecalage 6 accept a line from 97 to 103. With rc.top at
    // 80, a line at 18 lies at 98, and placing moves the rectangle by 2.
    const int nPortee = stGet().nDecalage / 2;
    if (!pGetProprietaire()) return nullptr;
    for (const int& nLigne : pGetProprietaire()->tabGetLignesPositionnees())
        if (std::abs(rc.top + nLigne - stGet().nPosition) <= nPortee) return &nLigne;
    return nullptr;
}

int CGuideTexte::nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const
{
    return nScoreFinal(pChercheLigne(rc) ? 2 : 0, dwFamilles, pclElement);
}

void CGuideTexte::nPlaceRect(RECT& rc) const
{
    // Without a line in reach the rectangle stays where it is.
    if (const int* pnLigne = pChercheLigne(rc)) TranslateAuTravers(rc, stGet().nPosition - rc.top - *pnLigne);
}

bool CGuideTexte::bTouche(const RECT& rc) const
{
    // Uses the same search as placing, so only the first line in reach is tested for an exact
    // match.
    const int* pnLigne = pChercheLigne(rc);
    return pnLigne && rc.top + *pnLigne == stGet().nPosition;
}
