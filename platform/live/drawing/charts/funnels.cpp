// Funnels and pyramids.
#include "platform/live/drawing/charts/figures.h"

#include <algorithm>
#include <cmath>

namespace {
class CEntonnoir : public CFigures
{
public:
    explicit CEntonnoir(const CFigures& cl) : CFigures(cl) {}

    void Dessine() const
    {
        for (int i = 0; i < m_st.nGetNb(); i++) {
            Choisit(i);
            Etage(i);
        }
    }

private:
    // A funnel narrows downwards to its spout, a pyramid upwards. Levels go from 0 at the top to 1.
    struct stENTONNOIR
    {
        double dHaut = .48, dBas = .08, dEmbout = 1; // half the widths, and the level where the spout begins

        double dMoitie(double d) const { return std::lerp(dHaut, dBas, dEmbout > 0 ? std::min(d / dEmbout, 1.) : 1); }
        double dAire(double d) const // above that level
        {
            const double dCone = std::min(d, dEmbout);
            return (dHaut + dMoitie(dCone)) / 2 * dCone + dBas * std::max(d - dEmbout, 0.);
        }
    };

    stENTONNOIR stGetEntonnoir() const
    {
        const auto dPart = [&](int nReglage) { return std::clamp(m_cl.nReglage(nReglage), 0, 100) / 100.; };
        if (m_st.bEst(GRAPHE_PYRAMIDE)) return {0, .48, 1};
        stENTONNOIR st;
        if (const double d = dPart(PROP_ATTPOURCENTAGELARGEUREMBOUT); d > 0) st.dBas = st.dHaut * d;
        st.dEmbout = 1 - dPart(PROP_ATTPOURCENTAGEHAUTEUREMBOUT);
        return st;
    }

    // Each value takes its share of the height that the gaps leave, or of the area.
    void Etage(int i) const
    {
        constexpr int AIRE = 1, ECART = 4, HAUTEUR_TEXTE = 11;
        constexpr double ECARTS_MAX = .5; // of the height
        const stENTONNOIR st = stGetEntonnoir();
        double dAvant = 0, dTotal = 0;
        int nAvant = 0, nEtages = 0;
        for (int j = 0; j < m_st.nGetNb(); j++) {
            const double d = m_st.dGetTaille(j);
            dAvant += j < i ? d : 0;
            dTotal += d;
            nAvant += j < i && d > 0;
            nEtages += d > 0;
        }
        if (!(m_st.dGetTaille(i) > 0)) return;
        const auto dNiveau = [&](double dPart) {
            if (m_cl.nReglage(PROP_ATTALGOENTONNOIR) != AIRE) return dPart;
            double dDe = 0, dA = 1;
            for (int n = 0; n < 24; n++) (st.dAire((dDe + dA) / 2) < dPart * st.dAire(1) ? dDe : dA) = (dDe + dA) / 2;
            return dA;
        };
        const int nEspace = m_cl.nReglage(PROP_ATTESPACEMENT);
        const double dEcart = std::min((nEspace > 0 ? nEspace : ECART) / std::max(m_rc.height(), 1.),
                                       ECARTS_MAX / std::max(nEtages - 1, 1)),
                     dReste = 1 - (nEtages - 1) * dEcart, dHaut = dNiveau(dAvant / dTotal) * dReste + nAvant * dEcart,
                     dBas = dNiveau((dAvant + m_st.dGetTaille(i)) / dTotal) * dReste + nAvant * dEcart;
        QPolygonF tab;
        const auto Bord = [&](double d, int nSens) { tab << ptPlace(.5 + nSens * st.dMoitie(d), 1 - d); };
        const double dCoude = std::clamp(st.dEmbout, dHaut, dBas);
        for (const double d : {dHaut, dCoude, dBas}) Bord(d, 1);
        for (const double d : {dBas, dCoude, dHaut}) Bord(d, -1);
        m_clPeintre.drawPolygon(tab);
        if (!bEtiquettes() || (dBas - dHaut) * m_rc.height() < HAUTEUR_TEXTE) return;
        const QString sTexte = sEtiquette(m_st.dGetValeur(i, 0), m_st.dGetTaille(i) / dTotal);
        const double dMilieu = (dHaut + dBas) / 2, dTexte = GetTailleEtiquette(sTexte).width() / 2,
                     dCote = std::max(st.dMoitie(dHaut), st.dMoitie(dBas)) * m_rc.width() + dTexte;
        const QPointF ptTexte = ptPlace(.5, 1 - dMilieu);
        const bool bDedans = dTexte <= st.dMoitie(dMilieu) * m_rc.width();
        bDedans ? InscritDedans(ptTexte, sTexte, i) : InscritDehors(ptTexte + QPointF(dCote, 0), sTexte);
    }
};
} // namespace

void DessineEntonnoir(const CFigures& cl) { CEntonnoir(cl).Dessine(); }
