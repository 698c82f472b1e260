/*
 * Turns the values of series into shapes: a rectangle for a bar, points and paths for lines and
 * areas, rays for a radar. For a line, tabTroncons cuts the values into stretches, clLigne joins
 * the points of one, clContour closes an area along its foot, and tabTraits breaks a path into
 * segments. The constructor fixes the length of the rays, which ptRayon then multiplies by, so a
 * radar's places need it first.
 */
#include "platform/live/drawing/charts/places.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

namespace {
// What is drawn where a series has no value.
enum
{
    NULLES_ABSENTES,
    NULLES_IGNOREES, // the line goes on to the next value
    NULLES_AZERO
};

// Through the points, with the slope of their neighbours.
QPainterPath clCourbe(const QPolygonF& tab)
{
    QPainterPath cl(tab.front());
    const auto ptPente = [&](qsizetype i) {
        // A sixth of the way between both neighbours sets the control points, so the curve has no
        // corner where two pieces meet. At either end the point itself replaces the neighbour it
        // lacks.
        return (tab[std::min(i + 1, tab.size() - 1)] - tab[std::max<qsizetype>(i - 1, 0)]) / 6;
    };
    for (qsizetype i = 1; i < tab.size(); i++) cl.cubicTo(tab[i - 1] + ptPente(i - 1), tab[i] - ptPente(i), tab[i]);
    return cl;
}
} // namespace

CPlacesSeries::CPlacesSeries(const CFigures& cl) : CFigures(cl)
{
    if (m_st.eTrace == eTRACE::RADAR) m_dToile = dGetToile();
}

void CPlacesSeries::PourBarres(const std::function<void(int, int)>& Fais) const
{
    const bool bFile = m_st.bEnFile() && m_nProfondeur;
    std::vector<int> tabSeries;
    for (int i = 0; i < m_st.nGetNb() && m_st.bAvecAxes(); i++)
        if (bBarre(i)) tabSeries.push_back(i);
    const auto nOrdre = [&](int i) { return bFile ? -i : m_st.nGetPile(i); }; // the last one stands at the back
    // Stable, so that series of one pile keep their order.
    std::ranges::stable_sort(tabSeries, {}, nOrdre);
    for (int n = 0; n < m_st.nNbCategories; n++)
        for (const int i : tabSeries)
            if (!m_st.bNulle(i, n)) Fais(i, n);
}

double CPlacesSeries::dGetPoint(int i) const
{
    const int n = stGetSerie(i).nTaillePoints;
    return m_dDense * std::clamp(n > 0 ? n : m_cl.nReglage(PROP_ATTTAILLEPOINTS), 0, 40);
}

QRectF CPlacesSeries::rcBarre(int nSerie, int i) const
{
    std::set<int> tabPiles;
    for (int j = 0; j < m_st.nGetNb(); j++)
        if (bBarre(j)) tabPiles.insert(m_st.nGetPile(j));
    const auto nRang = static_cast<int>(std::distance(tabPiles.begin(), tabPiles.find(m_st.nGetPile(nSerie))));
    double dBase = m_st.dGetBase(nSerie, i);
    double dValeur = m_st.dGetValeur(nSerie, i);
    if (bAGauche(nSerie)) dValeur = -dValeur;
    // A waterfall's bar starts where the sum of the values before it ends: after 5 and -2, the
    // third starts 3 above its base.
    for (int j = 0; m_st.bSerieEst(nSerie, GRAPHE_WATERFALL) && j < i; j++) dBase += m_st.dGetValeur(nSerie, j);
    const bool bFile = m_st.bEnFile() && m_nProfondeur;
    const int nCote = bFile || m_st.bEst(GRAPHE_HISTOCOMPARATIF) ? 1 : static_cast<int>(tabPiles.size());
    constexpr double ECART = .15; // between neighbours
    // The group is centred on the category. With two piles the bars go from -.925 to -.075 and
    // from .075 to .925 times dLarge.
    const double dLarge = dGetOccupe(.7) * m_st.dLargeCategorie / nCote,
                 dDebut = m_st.tabAbscisses[i] + dLarge * (nRang % nCote + (ECART - nCote) / 2);
    const QRectF rc =
        QRectF(pt(nSerie, dDebut, dBase), pt(nSerie, dDebut + dLarge * (1 - ECART), dBase + dValeur)).normalized();
    return bFile ? rc.translated(nRang * m_nProfondeur, -nRang * m_nProfondeur) : rc;
}

std::vector<QPolygonF> CPlacesSeries::tabTroncons(int nSerie, bool bPied) const
{
    // The chart's setting counts from 1 and the series' own from 0, where a negative one means the
    // chart's: 2 for the chart gives NULLES_IGNOREES.
    const int nPropre = stGetSerie(nSerie).nValeursNulles,
              nGraphe = std::max(m_cl.nReglage(PROP_ATTDESSINVALEURSNULLES) - 1, int{NULLES_ABSENTES});
    const int nNulles = nPropre >= 0 ? nPropre : nGraphe;
    const int n = m_st.nNbCategories;
    const bool bRadar = eGetTrace(nSerie) == eTRACE::RADAR;
    std::vector<QPolygonF> tab(1);
    for (int i = !bRadar && m_cl.nReglage(PROP_ATTPREMIEREVALEURNONDESSINEE); i < n; i++) {
        if (m_st.bNulle(nSerie, i) && nNulles != NULLES_AZERO) {
            // Several missing values in a row open one new stretch only.
            if (nNulles == NULLES_ABSENTES && !tab.back().isEmpty()) tab.emplace_back();
            continue;
        }
        const double d = m_st.dGetBase(nSerie, i) + (bPied ? 0 : m_st.dGetValeur(nSerie, i));
        tab.back() << (bRadar ? ptRayon(i, m_st.stGetEchelle(nSerie).dPlace(d)) : pt(nSerie, m_st.tabAbscisses[i], d));
    }
    // After a missing last value the open stretch is empty. It must go, as clLigne and clCourbe
    // read the first point without a check.
    if (tab.back().isEmpty()) tab.pop_back();
    return tab;
}

QPainterPath CPlacesSeries::clLigne(int nSerie, const QPolygonF& tab) const
{
    const int nLissage = stGetSerie(nSerie).nLissage;
    if (nLissage < 0 ? m_cl.nReglage(PROP_ATTLISSAGE) : nLissage) return clCourbe(tab);
    QPainterPath cl(tab.front());
    cl.addPolygon(tab);
    return cl;
}

QPainterPath CPlacesSeries::clContour(int nSerie, const QPolygonF& tabPoints, const QPolygonF& tabPieds) const
{
    QPainterPath cl = clLigne(nSerie, tabPoints);
    if (eGetTrace(nSerie) != eTRACE::AIRES) return cl;
    // Reversed, the foot leads from the last value back to the first; otherwise the sides of the
    // area would cross.
    cl.connectPath(clLigne(nSerie, tabPieds).toReversed());
    cl.closeSubpath();
    return cl;
}

QList<QLineF> CPlacesSeries::tabTraits(const QPainterPath& clChemin)
{
    QList<QLineF> tab;
    for (const QPolygonF& tabPoints : clChemin.toSubpathPolygons())
        for (qsizetype i = 1; i < tabPoints.size(); i++) tab << QLineF(tabPoints[i - 1], tabPoints[i]);
    return tab;
}

QPointF CPlacesSeries::ptSensRayon(int i) const
{
    const double dAngle = 2 * std::numbers::pi * i / m_st.nNbCategories;
    // Clockwise from the top, as y grows downwards: of four categories, number 1 points right, (1,
    // 0).
    return {std::sin(dAngle), -std::cos(dAngle)};
}

QSizeF CPlacesSeries::GetTailleNom(const QString& sNom) const
{
    constexpr int POINT = 4; // the marks of the greatest values reach beyond the rays
    return GetTailleEtiquette(sNom, PARTIE_ETIQUETTES) + QSizeF(POINT, POINT);
}

double CPlacesSeries::dGetToile() const
{
    const double dMax = std::min(m_rc.width(), m_rc.height()) / 2;
    double d = dMax;
    for (int i = 0; bEtiquettes() && i < m_st.nNbCategories; i++) {
        const QSizeF taille = GetTailleNom(sGetNom(i));
        const double dCote = std::abs(ptSensRayon(i).x());
        // In 300 by 200, a name 70 wide on a level ray leaves 150 - 70 = 80 of 100.
        d = std::min({d, dMax - taille.height(), (m_rc.width() / 2 - taille.width()) / std::max(dCote, .5)});
    }
    // However long the names, two thirds of the full length remain.
    return std::max(d, dMax * 2 / 3);
}
