// Pies, rings, and rings around each other.
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/interface/time_controls.h"
#include "platform/windows/gdi/surface.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <QPainterPath>

namespace {
class CSecteurs : public CFigures
{
public:
    explicit CSecteurs(const CFigures& cl) : CFigures(cl)
    {
        if (m_st.tabNiveaux.empty() && bEtiquettes()) m_tailleDehors = GetTailleDehors();
    }

    void Dessine() const
    {
        if (!m_st.tabNiveaux.empty()) return Anneaux();
        const int nOpacite = nGetOpacite(m_st.tabEntrees[0]); // all have the same
        const QTransform clVue = m_nProfondeur && nOpacite < 255 ? clDisquePale(nOpacite) : clDisque();
        std::vector<QRectF> tabPris;
        for (int i = 0; bEtiquettes() && i < m_st.nGetNb(); i++) Etiquette(i, clVue, tabPris);
    }

private:
    struct stSECTEUR
    {
        QPointF ptCentre{};
        double dRayon = 0, dDebut = 0, dArc = 0, dPart = 0; // angles in degrees
    };

    // Where the first sector begins, in degrees.
    double dGetOrigine() const
    {
        return 90 - std::fmod(m_cl.dReglage(REGLAGE_ANGLEGRAPHE) * 180 / std::numbers::pi, 360);
    }

    // Of the disc, beside which labels of that size stand.
    double dGetRayon(const QSizeF& tailleDehors) const
    {
        const double dX = m_rc.width() / 2 - 2, dY = m_rc.height() / (m_st.bEst(GRAPHE_HEMICYCLE) ? 1 : 2) - 2;
        return std::max(std::min(dX - tailleDehors.width(), dY - tailleDehors.height()), std::min(dX, dY) / 3);
    }

    stSECTEUR stGetSecteur(int i) const
    {
        double dAvant = 0, dTotal = 0;
        for (int j = 0; j < m_st.nGetNb(); j++) {
            dAvant += j < i ? m_st.dGetTaille(j) : 0;
            dTotal += m_st.dGetTaille(j);
        }
        if (!(dTotal > 0)) return {};
        const bool bDemi = m_st.bEst(GRAPHE_HEMICYCLE);
        const double dRayon = dGetRayon(m_tailleDehors), dTour = bDemi ? 180 : 360, dPart = m_st.dGetTaille(i) / dTotal;
        const double dDebut = (bDemi ? 180 : dGetOrigine()) - dTour * dAvant / dTotal;
        const double dEcart = std::clamp<double>(m_cl.nReglage(PROP_ATTEXCENTRAGE), 0, std::max(dRayon / 2, 0.));
        if (!std::isfinite(dDebut) || dRayon <= 0) return {};
        const double dArc = dTour * dPart, dMilieu = (dDebut - dArc / 2) * std::numbers::pi / 180;
        return {m_rc.center() + QPointF(0, bDemi ? dRayon / 2 : 0) +
                    dEcart * QPointF(std::cos(dMilieu), -std::sin(dMilieu)),
                dRayon - dEcart, dDebut, dArc, dPart};
    }

    double dGetTrou(double dRayon) const
    {
        return m_st.bEst(GRAPHE_SECTEUR) ? 0
                                         : dRayon * std::clamp(m_cl.nReglage(PROP_ATTPOURCENTAGETROU), 10, 90) / 100;
    }

    static QPainterPath clAnneau(const stSECTEUR& st, double dDedans, double dDehors)
    {
        const auto rcCercle = [&](double d) { return QRectF(st.ptCentre - QPointF(d, d), QSizeF(2 * d, 2 * d)); };
        QPainterPath clChemin;
        if (st.dArc >= 360) { // without a line where it would begin
            clChemin.addEllipse(rcCercle(dDehors));
            clChemin.addEllipse(rcCercle(dDedans));
            return clChemin;
        }
        clChemin.arcMoveTo(rcCercle(dDehors), st.dDebut);
        clChemin.arcTo(rcCercle(dDehors), st.dDebut, -st.dArc);
        clChemin.arcTo(rcCercle(dDedans + .01), st.dDebut - st.dArc, st.dArc);
        clChemin.closeSubpath();
        return clChemin;
    }

    // So far from the centre, in the middle of the sector.
    static QPointF ptMilieu(const stSECTEUR& st, double dDistance)
    {
        const double dAngle = (st.dDebut - st.dArc / 2) * std::numbers::pi / 180;
        return st.ptCentre + dDistance * QPointF(std::cos(dAngle), -std::sin(dAngle));
    }
    static QRectF rcLettres(const QRectF& rcTexte) { return rcTexte.adjusted(2, 4, -2, -4); }

    // So much of the way to white.
    static QColor clPali(const QColor& cl, double d)
    {
        const auto n = [d](int nTeinte) { return static_cast<int>(std::lround(nTeinte + d * (255 - nTeinte))); };
        return {n(cl.red()), n(cl.green()), n(cl.blue())};
    }

    // A ring for each series, from the inside outwards, each a little paler. However many there are, all can be seen.
    void Anneaux() const
    {
        constexpr double PALEUR = .55;
        const int nNiveaux = static_cast<int>(m_st.tabNiveaux.size());
        const double dRayon = std::min(m_rc.width(), m_rc.height()) / 2 - 2, dTrou = dGetTrou(dRayon),
                     dPas = (dRayon - dTrou) / std::max(1, nNiveaux);
        std::vector<std::tuple<stSECTEUR, QString, QColor>> tabTextes;
        m_clPeintre.setPen(QPen(Qt::white, 1));
        for (int n = nNiveaux - 1; n >= 0; n--) {
            const auto dValeur = [&](double d) { return std::isnan(d) ? 0 : std::abs(d); };
            const std::vector<double>& tab = m_st.tabNiveaux[n].tabValeurs;
            double dTotal = 0, dDebut = dGetOrigine();
            for (const double d : tab) dTotal += dValeur(d);
            const double r = dTrou + dPas * (n + 1);
            for (std::size_t i = 0; dTotal > 0 && i < tab.size() && i < m_st.tabEntrees.size(); i++) {
                const double dPart = dValeur(tab[i]) / dTotal, dArc = 360 * dPart;
                QColor cl = clPali(clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur), PALEUR * n / nNiveaux);
                cl.setAlpha(nGetOpacite(m_st.tabNiveaux[n]));
                m_clPeintre.setBrush(cl);
                const stSECTEUR stPart{m_rc.center(), r, dDebut, dArc};
                m_clPeintre.drawPath(clAnneau(stPart, r - dPas, r));
                if (bEtiquettes()) tabTextes.emplace_back(stPart, sEtiquette(tab[i], dPart), cl);
                dDebut -= dArc;
            }
        }
        std::vector<QRectF> tabPris;
        for (const auto& [st, sTexte, cl] : tabTextes) {
            const QPainterPath clPart = clAnneau(st, dTrou, dRayon);
            QRectF rcTexte({}, GetTailleEtiquette(sTexte));
            for (const double d : {.5, .75, 1.}) { // a ring may be narrower: then further in
                rcTexte.moveCenter(ptMilieu(st, st.dRayon - d * dPas));
                if (!bChevauchent() && !(clPart.contains(rcLettres(rcTexte)) && bPrendPlace(tabPris, rcTexte)))
                    continue;
                InscritDedans(rcTexte.center(), sTexte, cl);
                break;
            }
        }
    }

    QTransform clDisquePale(int nOpacite) const
    {
        stGRAPHE stPlein = m_st;
        for (auto& stEntree : stPlein.tabEntrees) stEntree.stSerie.nOpacite = 255;
        QTransform clVue;
        Voile(nOpacite, [&](QPainter& clPeintre) {
            clVue = CSecteurs(CFigures(m_cl, stPlein, clPeintre, m_rc, m_clFond)).clDisque();
        });
        return clVue;
    }

    // In relief it is thick, and seen from above. Answers how that changes places.
    QTransform clDisque() const
    {
        constexpr double INCLINAISON = .7;
        const QTransform clAvant = m_clPeintre.transform();
        m_clPeintre.save();
        const auto Tous = [&](int nDecalage) {
            for (int i = 0; i < m_st.nGetNb(); i++) {
                Choisit(i);
                if (nDecalage) {
                    m_clPeintre.setBrush(m_clPeintre.brush().color().darker(140));
                    m_clPeintre.setPen(m_clPeintre.brush().color());
                } else if (m_nProfondeur)
                    m_clPeintre.setBrush(clDevant(m_clPeintre.brush().color()));
                Secteur(i);
            }
        };
        if (m_nProfondeur) {
            m_clPeintre.translate(0, m_rc.center().y() * (1 - INCLINAISON) + m_nProfondeur / 2.);
            m_clPeintre.scale(1, INCLINAISON);
            for (int n = m_nProfondeur; n > 0; n--) {
                Tous(n);
                m_clPeintre.translate(0, -1 / INCLINAISON);
            }
        }
        Tous(0);
        for (int i = 0; m_cl.nReglage(PROP_ATTPHONG) && i < m_st.nGetNb(); i++) Lumiere(i);
        const QTransform clVue = m_clPeintre.transform() * clAvant.inverted();
        m_clPeintre.restore();
        return clVue;
    }

    void Secteur(int i) const
    {
        const stSECTEUR st = stGetSecteur(i);
        if (st.dArc > 0) m_clPeintre.drawPath(clAnneau(st, dGetTrou(st.dRayon), st.dRayon));
    }

    // The light comes from the upper left, and shows how the bevel falls away.
    void Lumiere(int i) const
    {
        const stSECTEUR st = stGetSecteur(i);
        if (st.dRayon <= 0) return;
        const QPointF ptCoin(st.dRayon * .7, st.dRayon * .7);
        QRadialGradient clReflet(st.ptCentre, st.dRayon, st.ptCentre - ptCoin * .6);
        clReflet.setColorAt(0, QColor(255, 255, 255, 150));
        clReflet.setColorAt(.6, QColor(255, 255, 255, 0));
        clReflet.setColorAt(1, QColor(0, 0, 0, 70));
        const double dTrou = dGetTrou(st.dRayon);
        m_clPeintre.fillPath(clAnneau(st, dTrou, st.dRayon), clReflet);
        const int nBiseau = std::clamp(m_cl.nReglage(PROP_ATTPOURCENTAGEBISEAU), 0, 100);
        if (!nBiseau) return;
        QLinearGradient clPente(st.ptCentre - ptCoin, st.ptCentre + ptCoin);
        clPente.setColorAt(0, QColor(255, 255, 255, 100));
        clPente.setColorAt(1, QColor(0, 0, 0, 80));
        m_clPeintre.fillPath(clAnneau(st, std::lerp(st.dRayon, dTrou, nBiseau / 200.), st.dRayon), clPente);
    }

    // The middle of a label in its sector. Thin ones have more room near their end.
    QPointF ptDedans(const stSECTEUR& st, double dLarge) const
    {
        const double dUsuelle = .7 * st.dRayon;
        const bool bMince = st.dArc * std::numbers::pi / 180 * dUsuelle < dLarge;
        const double dDistance = bMince ? std::clamp(st.dRayon - dLarge / 2, dUsuelle, .85 * st.dRayon) : dUsuelle;
        return ptMilieu(st, std::max(dDistance, (st.dRayon + dGetTrou(st.dRayon)) / 2));
    }

    // What labels need beside the sectors: where that is chosen, or one of them is larger than its own and the disc can
    // do with less. Else nothing.
    QSizeF GetTailleDehors() const
    {
        QSizeF taille(0, 0);
        bool bTiennent = true;
        for (int i = 0; i < m_st.nGetNb(); i++) {
            const stSECTEUR st = stGetSecteur(i);
            if (st.dPart < dPartMini()) continue;
            const QSizeF tailleTexte = GetTailleEtiquette(sEtiquette(m_st.dGetValeur(i, 0), st.dPart));
            QRectF rcTexte({}, tailleTexte);
            rcTexte.moveCenter(ptDedans(st, tailleTexte.width()));
            bTiennent &= clAnneau(st, dGetTrou(st.dRayon), st.dRayon).contains(rcLettres(rcTexte));
            taille = taille.expandedTo(tailleTexte);
        }
        const bool bDehors = m_cl.nReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES) ||
                             (!bTiennent && dGetRayon(taille) > dGetRayon({0, 0}) * 2 / 3);
        return bDehors ? taille : QSizeF(0, 0);
    }

    // The middle of a label beyond the tangent, at that part of the arc.
    QPointF ptDehors(const stSECTEUR& st, double dOu, const QSizeF& tailleTexte, const QTransform& clVue) const
    {
        const double dAngle = (st.dDebut - dOu * st.dArc) * std::numbers::pi / 180;
        const QPointF ptSens(std::cos(dAngle), -std::sin(dAngle)), ptEpaisseur(0, ptSens.y() > 0 ? m_nProfondeur : 0);
        const double dEcart =
            (std::abs(ptSens.x()) * tailleTexte.width() + std::abs(ptSens.y()) * tailleTexte.height()) / 2;
        return clVue.map(st.ptCentre + st.dRayon * ptSens) + ptEpaisseur + dEcart * ptSens;
    }

    // The share of a sector, as far as there is room: beside its middle, or else nearer to one of its ends.
    void Etiquette(int i, const QTransform& clVue, std::vector<QRectF>& tabPris) const
    {
        const stSECTEUR st = stGetSecteur(i);
        if (st.dPart < dPartMini()) return;
        const QString sTexte = sEtiquette(m_st.dGetValeur(i, 0), st.dPart);
        QRectF rcTexte({}, GetTailleEtiquette(sTexte));
        const auto bTient = [&](const QPointF& pt) {
            rcTexte.moveCenter(pt);
            return bChevauchent() || bPrendPlace(tabPris, rcTexte);
        };
        if (m_tailleDehors.isEmpty()) {
            if (bTient(clVue.map(ptDedans(st, rcTexte.width())))) InscritDedans(rcTexte.center(), sTexte, i);
            return;
        }
        for (const double dOu : {.5, .25, .75})
            if (bTient(ptDehors(st, dOu, rcTexte.size(), clVue))) return InscritDehors(rcTexte.center(), sTexte);
    }

    bool bChevauchent() const { return m_cl.nReglage(PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES); }
    // The least share that has a label, unless labels may lie over each other.
    double dPartMini() const { return bChevauchent() ? 0 : .04; }

    // Texts may touch those above and below.
    static bool bPrendPlace(std::vector<QRectF>& tabPris, const QRectF& rcTexte)
    {
        const QRectF rcPris = rcTexte.adjusted(1, 4, -1, -4);
        if (std::ranges::any_of(tabPris, [&](const QRectF& rc) { return rc.intersects(rcPris); })) return false;
        tabPris.push_back(rcTexte);
        return true;
    }

    QSizeF m_tailleDehors{0, 0}; // of the largest label, if they stand beside the sectors
};
} // namespace

void DessineSecteurs(const CFigures& cl) { CSecteurs(cl).Dessine(); }
