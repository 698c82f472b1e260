// The values of bars, lines and points, where they cover nothing.
#include "platform/live/drawing/charts/places.h"

#include <algorithm>
#include <QImage>
#include <span>

namespace {
// What is at each pixel of a chart: nothing, the bar of that number, or what no value may cover. So each value looks at
// its own place only, however many there are.
class COccupation
{
public:
    static constexpr QRgb LIBRE = 0xFF000000, PRIS = 0xFFFFFFFF;

    explicit COccupation(const QRectF& rc)
        : m_clImage(rc.size().toSize(), QImage::Format_RGB32), m_ptDebut(rc.topLeft())
    {
        m_clImage.fill(LIBRE);
    }

    template <class F>
    void Marque(const F& Dessine)
    {
        QPainter clPeintre(&m_clImage);
        clPeintre.translate(-m_ptDebut);
        Dessine(clPeintre);
    }
    QRgb nGetSol(const QPointF& pt) const
    {
        const QPoint ptPixel = (pt - m_ptDebut).toPoint();
        return m_clImage.valid(ptPixel) ? m_clImage.pixel(ptPixel) : PRIS;
    }
    // A place where nothing else is than that.
    bool bPrend(const QRectF& rcTexte, QRgb nSol)
    {
        const double d = nSol == LIBRE ? 0 : 1; // the edges of bars fall between pixels
        const QRect rc = rcTexte.translated(-m_ptDebut).adjusted(d, d, -d, -d).toRect();
        if (nSol == PRIS || !m_clImage.rect().contains(rc)) return false;
        for (int y = rc.top(); y <= rc.bottom(); y++) {
            const auto* p = reinterpret_cast<const QRgb*>(std::as_const(m_clImage).scanLine(y));
            if (std::any_of(p + rc.left(), p + rc.right() + 1, [=](QRgb n) { return n != nSol; })) return false;
        }
        Marque([&](QPainter& clPeintre) { clPeintre.fillRect(rcTexte, QColor(PRIS)); });
        return true;
    }

private:
    QImage m_clImage;
    QPointF m_ptDebut;
};

class CValeurs : public CPlacesSeries
{
public:
    explicit CValeurs(const CFigures& cl) : CPlacesSeries(cl) {}

    // Values of narrow bars stand upright, if more of them have room then.
    void Dessine() const
    {
        if (!m_st.bAvecAxes() ||
            (m_st.bEst(GRAPHE_BULLES) ? !bEtiquettes() : m_cl.sReglage(PROP_ATTFORMATVALEURS).bEstVide()))
            return;
        const std::vector<stVALEUR> tabValeurs = tabGetValeurs();
        const COccupation clOccupation = clGetOccupation();
        std::vector<stVALEUR> tab = tabPlace(tabValeurs, clOccupation, false);
        bool bDebout = false;
        if (m_st.eTrace == eTRACE::BARRES && !m_st.bCouche() && tab.size() < tabValeurs.size()) {
            std::vector<stVALEUR> tabDebout = tabPlace(tabValeurs, clOccupation, true);
            bDebout = tabDebout.size() > tab.size();
            if (bDebout) tab = std::move(tabDebout);
        }
        for (const stVALEUR& st : tab) {
            m_clPeintre.save();
            m_clPeintre.translate(st.rcTexte.center());
            if (bDebout) m_clPeintre.rotate(-90);
            st.nSol == COccupation::LIBRE ? InscritDehors({}, st.sTexte)
                                          : InscritDedans({}, st.sTexte, clGetTeinte(nGetSerieSol(st.nSol)));
            m_clPeintre.restore();
        }
    }

private:
    struct stVALEUR
    {
        int nSerie;
        QRgb nSol;       // the value's bar, among what is occupied; then what it was placed on
        QRectF rcMarque; // this bar, or the point
        QPoint sens;     // away from what it stands on
        QString sTexte;
        QRectF rcTexte{};
    };

    // In the format that was chosen for them.
    std::vector<stVALEUR> tabGetValeurs() const
    {
        const CXYString sFormat = m_cl.sReglage(PROP_ATTFORMATVALEURS);
        const int nNb = m_nProfondeur && m_st.bEnFile() ? 1 : m_st.nGetNb(); // the first one hides the others
        std::vector<stVALEUR> tab;
        for (int nSerie = 0; nSerie < nNb; nSerie++)
            for (int i = 0; i < m_st.nNbCategories; i++) {
                const bool bSans =
                    eGetTrace(nSerie) == eTRACE::COTATIONS || stGetSerie(nSerie).nTypeSource == SOURCESERIE_TENDANCE;
                if (bSans || m_st.bNulle(nSerie, i)) continue;
                const double d = m_st.dGetValeur(nSerie, i), dPoint = dGetPoint(nSerie) / 2;
                const QPointF ptValeur = pt(nSerie, m_st.tabAbscisses[i], m_st.dGetBase(nSerie, i) + d);
                const int nSens = (d < 0) != bAGauche(nSerie) ? -1 : 1;
                tab.push_back({nSerie, nGetSol(nSerie, i),
                               bBarre(nSerie) ? rcBarre(nSerie, i)
                                              : QRectF(ptValeur, QSizeF()).adjusted(-dPoint, -dPoint, dPoint, dPoint),
                               m_st.bCouche() ? QPoint(nSens, 0) : QPoint(0, -nSens),
                               QString::fromUtf16(sFormate(sFormat, d).sGetChaine())});
            }
        return tab;
    }

    QRgb nGetSol(int nSerie, int i) const { return COccupation::LIBRE + 1 + nSerie * m_st.nNbCategories + i; }
    int nGetSerieSol(QRgb nSol) const { return static_cast<int>(nSol - COccupation::LIBRE - 1) / m_st.nNbCategories; }

    // Values may rise towards the title, and reach beyond the right end, but stay off the names and numbers.
    COccupation clGetOccupation() const
    {
        const double dDessus = m_nProfondeur + m_dDense * (LIGNE - 2);
        COccupation clOccupation(m_rc.adjusted(0, -dDessus, m_nProfondeur + m_dDense * 2 * MARGE, 0));
        clOccupation.Marque([&](QPainter& clPeintre) {
            PourBarres([&](int nSerie, int i) {
                const QRectF rc = rcBarre(nSerie, i);
                for (int n = m_nProfondeur; n > 0; n--)
                    clPeintre.fillRect(rc.translated(n, -n), QColor(COccupation::PRIS));
                clPeintre.fillRect(rc | QRectF(rc.topLeft(), QSizeF(1, 1)), QColor(nGetSol(nSerie, i)));
            });
            for (int i = 0; i < m_st.nGetNb(); i++) {
                if (!bLigne(i) || bBulles(i)) continue;
                const std::vector<QPolygonF> tab = tabTroncons(i), tabPieds = tabTroncons(i, true);
                for (std::size_t j = 0; j < tab.size(); j++) {
                    clPeintre.setPen(QPen(QColor(COccupation::PRIS), dGetPoint(i), Qt::SolidLine, Qt::RoundCap));
                    clPeintre.drawPoints(tab[j]);
                    if (eGetTrace(i) == eTRACE::POINTS) continue;
                    clPeintre.setPen(QPen(QColor(COccupation::PRIS), dGetTrait(i)));
                    const QPainterPath clTrait = clContour(i, tab[j], tabPieds[j]);
                    for (int n = m_nProfondeur; n >= 0; n--) clPeintre.drawLines(tabTraits(clTrait.translated(n, -n)));
                }
            }
        });
        return clOccupation;
    }

    // Where its value stands from the middle of a bar or point: so far towards its end, and aside; beyond it or in it.
    struct stPLACE
    {
        int nAvant, nCote;
        bool bDedans = false;
    };

    std::span<const stPLACE> tabGetPlaces(int nSerie, double dLarge, bool bDedans) const
    {
        static constexpr stPLACE PILE[] = {{0, 0, true}},
                                 BARRE[] = {{1, 0, true}, {1, 0}, {1, 0, true}, {0, 0, true}, {-1, 0}},
                                 BULLE[] = {{0, 0},   {1, 0},  {-1, 0}, {1, -1}, {1, 1},
                                            {-1, -1}, {-1, 1}, {0, 1},  {0, -1}};
        if (bBarre(nSerie))
            return m_st.bEmpilee(nSerie) ? std::span<const stPLACE>(PILE) : std::span(BARRE).subspan(!bDedans);
        // What is much wider than the way to the next point would seem to be the value of that one.
        constexpr double TROP = 1.5;
        const bool bCotes = dLarge < TROP * m_rc.width() * m_st.dLargeCategorie;
        const std::span tab = std::span(BULLE).first(bCotes ? std::size(BULLE) : 3);
        return tab.subspan(!bBulles(nSerie));
    }

    // A value takes the first of its places where it covers nothing, or else is left out. That of a point before a bar
    // may lie on the bar, but not upright: it would seem to go on with the bar's own.
    std::vector<stVALEUR> tabPlace(const std::vector<stVALEUR>& tabValeurs, COccupation clOccupation,
                                   bool bDebout) const
    {
        constexpr double BORD = .5;
        const double dEcart = 3 * m_dDense;
        ChoisitPolice(PARTIE_VALEURS);
        const QFontMetricsF clMesure(m_clPeintre.font());
        std::vector<stVALEUR> tab;
        for (const stVALEUR& stValeur : tabValeurs) {
            stVALEUR st = stValeur;
            const double dLarge = clMesure.horizontalAdvance(st.sTexte);
            const auto bTient = [&](const stPLACE& stPlace, bool bSurBarre) {
                // On the same ground they have a gap, or else 28 beside 34 would read 2834.
                const int nEcarts = stPlace.bDedans ? 0 : bSurBarre ? 3 : 1; // the bar's own has none
                QSizeF taille(dLarge + nEcarts * dEcart, clMesure.capHeight());
                if (bDebout) taille.transpose();
                const QPoint sens = stPlace.nAvant * st.sens + stPlace.nCote * st.sens.transposed();
                const bool bRelief = !stPlace.bDedans && sens.x() >= 0 && sens.y() <= 0; // towards the relief
                const int nRelief = bRelief ? m_nProfondeur : 0;
                const QRectF rc = st.rcMarque | st.rcMarque.translated(nRelief, -nRelief);
                const QSizeF d = (rc.size() + (taille + 2 * QSizeF(dEcart, dEcart)) * (stPlace.bDedans ? -1 : 1)) / 2;
                st.rcTexte = QRectF({}, taille);
                st.rcTexte.moveCenter(rc.center() + QPointF(sens.x() * d.width(), sens.y() * d.height()));
                if (!m_st.bCouche()) st.rcTexte.moveLeft(std::max(st.rcTexte.left(), 1.)); // beside the numbers
                st.nSol = stPlace.bDedans ? stValeur.nSol
                          : bSurBarre     ? clOccupation.nGetSol(st.rcTexte.center())
                                          : COccupation::LIBRE;
                return (!stPlace.bDedans || st.rcMarque.adjusted(-BORD, -BORD, BORD, BORD).contains(st.rcTexte)) &&
                       clOccupation.bPrend(st.rcTexte, st.nSol);
            };
            // Narrow bars hold upright values only, and not on their edges if there is room beyond.
            const bool bDedans = bDebout && st.rcMarque.width() >= clMesure.capHeight() + 2 * m_dDense;
            const auto bPlace = [&](bool bSurBarre) {
                return std::ranges::any_of(tabGetPlaces(st.nSerie, dLarge, bDedans),
                                           [&](const stPLACE& stPlace) { return bTient(stPlace, bSurBarre); });
            };
            if (bPlace(false) || (!bDebout && !bBarre(st.nSerie) && bPlace(true))) tab.push_back(st);
        }
        return tab;
    }
};
} // namespace

void DessineValeurs(const CFigures& cl) { CValeurs(cl).Dessine(); }
