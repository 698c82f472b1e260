// Candles and the like.
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/drawing/type_routines.h"

#include <algorithm>

namespace {
class CCotations : public CFigures
{
public:
    explicit CCotations(const CFigures& cl) : CFigures(cl) {}

    // From the least to the greatest of the series: a line with two ends, or what happened from the first to the last.
    void Dessine() const
    {
        const int n = m_st.nNbCategories, nDerniere = m_st.nGetNb() - 1;
        const QColor clHausse = clDepuisCOLORREF(
            CApparence::clDe(m_cl)->clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE, RGB(66, 160, 95)));
        for (int i = 0; i < n; i++) {
            std::vector<double> tab;
            for (int j = 0; j <= nDerniere; j++)
                if (!m_st.bNulle(j, i)) tab.push_back(m_st.dGetValeur(j, i));
            if (tab.empty()) continue;
            const auto [itBas, itHaut] = std::ranges::minmax_element(tab);
            const double x = (i + .5) / n, dx = dGetOccupe(.44) / 2 / n;
            const bool bMinMax = m_st.bEst(GRAPHE_MINMAX);
            const QColor cl = bMinMax                     ? clDepuisCOLORREF(m_st.tabEntrees[0].clCouleur)
                              : tab.back() >= tab.front() ? clHausse
                                                          : QColor(208, 78, 70);
            m_clPeintre.setPen(QPen(cl, 2 * m_dDense));
            m_clPeintre.setBrush(clDevant(cl));
            const auto Trait = [&](double x1, double y1, double x2, double y2) {
                m_clPeintre.drawLine(pt(0, x1, y1), pt(0, x2, y2));
            };
            Trait(x, *itBas, x, *itHaut);
            if (m_st.bEst(GRAPHE_CHANDELIER))
                m_clPeintre.drawRect(QRectF(pt(0, x - dx, tab.front()), pt(0, x + dx, tab.back())).normalized());
            else if (bMinMax)
                for (const double d : {*itBas, *itHaut}) Trait(x - dx, d, x + dx, d);
            else {
                Trait(x - dx, tab.front(), x, tab.front());
                Trait(x, tab.back(), x + dx, tab.back());
            }
        }
    }
};
} // namespace

void DessineCotations(const CFigures& cl) { CCotations(cl).Dessine(); }
