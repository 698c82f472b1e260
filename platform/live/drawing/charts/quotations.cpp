// Candles and the like.
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/drawing/type_routines.h"

#include <algorithm>

namespace {
// Draws one group of series as a single mark per category, so the series are not figures of their
// own but the parts of a mark. Their order carries meaning: the first gives the opening value, the
// last the closing one.
class CCotations : public CFigures
{
public:
    explicit CCotations(const CFigures& cl) : CFigures(cl) {}

    // From the least to the greatest of its series: a line with two ends, or what happened from the first to the last.
    void Dessine(eGROUPEGRAPHE eGroupe) const
    {
        std::vector<int> tabSeries;
        for (int j = 0; j < m_st.nGetNb(); j++)
            if (m_st.bSerieEst(j, eGroupe)) tabSeries.push_back(j);
        const QColor clHausse = clDepuisCOLORREF(
            CApparence::clDe(m_cl)->clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE, RGB(66, 160, 95)));
        for (int i = 0; i < m_st.nNbCategories; i++) {
            std::vector<double> tab;
            for (const int j : tabSeries)
                if (!m_st.bNulle(j, i)) tab.push_back(m_st.dGetValeur(j, i));
            // Without any value the category stays blank; minmax_element would also have no
            // element to point to below.
            if (tab.empty()) continue;
            const auto [itBas, itHaut] = std::ranges::minmax_element(tab);
            const double x = m_st.tabAbscisses[i], dx = dGetOccupe(.44) / 2 * m_st.dLargeCategorie;
            // A value was found, so there is a first series. The whole mark is placed through it,
            // whichever series a value came from.
            const int nPremiere = tabSeries.front();
            const bool bMinMax = eGroupe == GRAPHE_MINMAX;
            // Missing values were left out, so the first and last present ones decide. For 10, 15,
            // 8, 12 the mark is rising, with a line from 8 to 15 and a body from 10 to 12; equal
            // ends count as rising.
            const QColor cl = bMinMax                     ? clDepuisCOLORREF(m_st.tabEntrees[nPremiere].clCouleur)
                              : tab.back() >= tab.front() ? clHausse
                                                          : QColor(208, 78, 70);
            m_clPeintre.setPen(QPen(cl, 2 * m_dDense));
            m_clPeintre.setBrush(bMinMax ? cl : clDevant(cl));
            if (bMinMax && m_nProfondeur) {
                m_clPeintre.setPen(QPen(cl.darker(125), m_dDense));
                const QRectF rc(pt(nPremiere, x - dx, *itHaut), pt(nPremiere, x + dx, *itBas));
                // The volume comes first, so that the front face is drawn over its edges.
                DessineVolume(rc);
                m_clPeintre.drawRect(rc);
                continue;
            }
            const auto Trait = [&](double x1, double y1, double x2, double y2) {
                m_clPeintre.drawLine(pt(nPremiere, x1, y1), pt(nPremiere, x2, y2));
            };
            Trait(x, *itBas, x, *itHaut);
            if (eGroupe == GRAPHE_CHANDELIER)
                m_clPeintre.drawRect(
                    QRectF(pt(nPremiere, x - dx, tab.front()), pt(nPremiere, x + dx, tab.back())).normalized());
            else if (bMinMax)
                for (const double d : {*itBas, *itHaut}) Trait(x - dx, d, x + dx, d);
            else {
                // The opening value is a tick to the left of the line, the closing one a tick to
                // the right.
                Trait(x - dx, tab.front(), x, tab.front());
                Trait(x, tab.back(), x + dx, tab.back());
            }
        }
    }
};
} // namespace

void DessineCotations(const CFigures& cl)
{
    // Later groups are drawn over earlier ones; a group without series draws nothing.
    for (const eGROUPEGRAPHE eGroupe : {GRAPHE_CHANDELIER, GRAPHE_BARCHART, GRAPHE_MINMAX})
        CCotations(cl).Dessine(eGroupe);
}
