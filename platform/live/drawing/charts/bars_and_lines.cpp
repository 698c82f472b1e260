// Bars, lines, areas, points and radars, with quotations among them.
#include "platform/live/drawing/charts/places.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {
// Paints the series of bar, line, area, point and radar charts; rectangles, points and directions
// come from CPlacesSeries. Choisit prepares the painter for a series, and later steps read its pen
// and brush back, so it has to run before anything of that series is drawn.
class CDessinSeries : public CPlacesSeries
{
public:
    explicit CDessinSeries(const CFigures& cl) : CPlacesSeries(cl) {}

    // Bars stand behind the lines of other series, and values before all of them.
    void Dessine() const
    {
        // The web goes first, so that bars and lines cover it.
        if (m_st.eTrace == eTRACE::RADAR && m_cl.nReglage(PROP_ATTQUADRILLAGEY)) Toile();
        PourBarres([&](int nSerie, int i) { Barre(nSerie, i); });
        DessineCotations(*this);
        for (int i = 0; i < m_st.nGetNb(); i++)
            if (bLigne(i)) Ligne(i);
        DessineValeurs(*this);
        // Only a radar writes its categories here, at the ends of its rays.
        for (int i = 0; m_st.eTrace == eTRACE::RADAR && bEtiquettes() && i < m_st.nNbCategories; i++) NomRayon(i);
    }

private:
    void Barre(int nSerie, int i) const
    {
        Choisit(nSerie);
        const QRectF rc = rcBarre(nSerie, i);
        if (m_nProfondeur) {
            DessineVolume(rc);
            m_clPeintre.setBrush(clDevant(m_clPeintre.brush().color()));
        }
        // The flat front is left out where a picture has taken its place, and for cylinders in
        // relief.
        if (!bImage(nSerie, rc) && !(m_nProfondeur && m_st.stGenre.bCylindres)) m_clPeintre.drawRect(rc);
    }

    // Bars may show a picture in place of their colour.
    bool bImage(int nSerie, const QRectF& rc) const
    {
        const stSERIE& stSerie = stGetSerie(nSerie);
        QImage clImage = clImageObjet(m_cl, stSerie.sImage);
        // Without a picture the caller falls back on the plain rectangle.
        if (clImage.isNull()) return false;
        stAFFICHAGEIMAGE stAffichage;
        stAffichage.nTransparence = stSerie.nTransparence + 1;
        clImage = clPrepare(clImage, stAffichage);
        // toAlignedRect rounds outwards, so the picture also covers the pixels that the bar fills
        // only in part.
        PeintNeufImages(m_clPeintre, rc.toAlignedRect(), clImage, stSerie.stDecor);
        return true;
    }

    void Ligne(int nSerie) const
    {
        Choisit(nSerie);
        m_clPeintre.save();
        // Series in a row step back one behind the other: with a depth of 10, series 2 moves 20 to
        // the right and 20 up. The restore at the end takes the shift back.
        if (m_nProfondeur && m_st.bEnFile()) m_clPeintre.translate(nSerie * m_nProfondeur, -nSerie * m_nProfondeur);
        const std::vector<QPolygonF> tab = tabTroncons(nSerie);
        if (eGetTrace(nSerie) == eTRACE::RADAR) {
            QPolygonF tabPoints;
            // A radar joins its stretches into one polygon, which closes from the last point to
            // the first; a gap between two stretches becomes a straight side.
            for (const QPolygonF& tabTroncon : tab) tabPoints << tabTroncon;
            m_clPeintre.drawPolygon(tabPoints);
            Points(nSerie, tabPoints);
        } else {
            // The feet are asked for in the same stretches as the points, since both lists are
            // read with the same index.
            const std::vector<QPolygonF> tabPieds = tabTroncons(nSerie, true);
            for (std::size_t i = 0; i < tab.size(); ++i) Troncon(nSerie, tab[i], tabPieds[i]);
        }
        m_clPeintre.restore();
    }

    // Works from back to front: the ribbon in relief, the end face and filling of an area, its
    // outline, and the marks of the values last. Both lists need at least one point, as an area
    // reads their last ones.
    void Troncon(int nSerie, const QPolygonF& tabPoints, const QPolygonF& tabPieds) const
    {
        const eTRACE eTrace = eGetTrace(nSerie);
        const QColor clCouleur = m_st.tabEntrees[nSerie].clPeinte();
        for (const QPolygonF& tab : clLigne(nSerie, tabPoints).toSubpathPolygons()) // none of a single point
            if (m_nProfondeur) Ruban(tab, clCouleur);
        if (eTrace == eTRACE::AIRES) {
            // The end face joins the last point and its foot to the same two places moved by the
            // depth.
            const QPointF ptFin = tabPoints.back(), ptBase = tabPieds.back(), d(m_nProfondeur, -m_nProfondeur);
            if (m_nProfondeur) {
                m_clPeintre.setBrush(clCouleur.darker(135));
                m_clPeintre.drawPolygon(QPolygonF{ptFin, ptFin + d, ptBase + d, ptBase});
                m_clPeintre.setBrush(clDevant(clCouleur)); // what lies behind doesn't show through
            }
            // The line around the area hides what the pixels leave out.
            m_clPeintre.fillPath(clContour(nSerie, tabParPixel(tabPoints), tabParPixel(tabPieds)), m_clPeintre.brush());
            // The outline follows every point, while the filling above makes do with one for each
            // pixel.
            Trait(clContour(nSerie, tabPoints, tabPieds));
        } else if (eTrace == eTRACE::COURBES)
            Trait(clContour(nSerie, tabPoints, tabPieds));
        bBulles(nSerie) ? Bulles(nSerie, tabPoints) : Points(nSerie, tabPoints);
    }

    // Thousands of stretches would take seconds as one line.
    void Trait(const QPainterPath& clChemin) const
    {
        // With no more categories than pixels across, the path is stroked whole. Beyond that each
        // stretch is drawn alone, and their ends overlap, where a translucent pen would show
        // darker: the pen is made opaque, and its opacity is handed to Voile.
        QPen clTrait = m_clPeintre.pen();
        if (m_st.nNbCategories <= m_rc.width()) return m_clPeintre.strokePath(clChemin, clTrait);
        const int nOpacite = clTrait.color().alpha();
        clTrait.setColor(clTrait.color().rgb());
        Voile(nOpacite, [&](QPainter& clPeintre) {
            double dAvant = 0; // the dashes go on from one stretch to the next
            for (const QLineF& clLigne : tabTraits(clChemin)) {
                // Qt counts the dash offset in pen widths, not pixels: 30 pixels already drawn
                // with a pen 2 wide give an offset of 15.
                clTrait.setDashOffset(dAvant / clTrait.widthF());
                clPeintre.setPen(clTrait);
                clPeintre.drawLine(clLigne);
                dAvant += clLigne.length();
            }
        });
    }

    // Points that share a pixel along the axis, as one in their middle.
    QPolygonF tabParPixel(const QPolygonF& tabPoints) const
    {
        // The axis of the categories runs downwards where bars lie, so y decides there.
        const auto dPixel = [this](const QPointF& pt) { return std::floor(m_st.bCouche() ? pt.y() : pt.x()); };
        QPolygonF tab;
        for (auto it = tabPoints.begin(); it != tabPoints.end();) {
            // Only neighbours in the list are joined, so the points must come in the order of the
            // axis. The first of a run shares its own pixel, so for finite coordinates a run is
            // never empty and the loop moves on.
            const auto itFin =
                std::find_if(it, tabPoints.end(), [&, d = dPixel(*it)](const QPointF& pt) { return dPixel(pt) != d; });
            // The mean is taken of both coordinates: points at x 10.2, 10.6 and 11.1 leave two, at
            // 10.4 and 11.1.
            tab << std::accumulate(it, itFin, QPointF()) / static_cast<double>(itFin - it);
            it = itFin;
        }
        return tab;
    }

    // In relief a line is a ribbon, and an area has an upper side.
    void Ruban(const QPolygonF& tabPoints, const QColor& clFace) const
    {
        const QPointF d(m_nProfondeur, -m_nProfondeur);
        m_clPeintre.save();
        m_clPeintre.setPen(QPen(clFace.darker(140), 1));
        // Each piece needs the point before it, so an empty or single-point list draws nothing.
        for (qsizetype i = 1; i < tabPoints.size(); i++) {
            // y grows downwards: a piece from y 80 to y 60 rises and is lit, one that falls or
            // stays level is shaded.
            m_clPeintre.setBrush(tabPoints[i].y() < tabPoints[i - 1].y() ? clFace.lighter(115) : clFace.darker(120));
            m_clPeintre.drawPolygon(QPolygonF{tabPoints[i - 1], tabPoints[i - 1] + d, tabPoints[i] + d, tabPoints[i]});
        }
        m_clPeintre.restore();
    }

    // Hundreds of them would hide their own line.
    void Points(int nSerie, const QPolygonF& tabPoints) const
    {
        const stSERIE& stSerie = stGetSerie(nSerie);
        // Crowding counts only where no size was chosen. Points of 6 for 200 categories need 1200
        // pixels, more than twice a width of 500, so a line goes without them; a series made of
        // points alone keeps them.
        const double dTaille = dGetPoint(nSerie);
        const bool bSeuls = eGetTrace(nSerie) == eTRACE::POINTS,
                   bNombreux = stSerie.nTaillePoints <= 0 && dTaille * m_st.nNbCategories > 2 * m_rc.width();
        // On an area in relief only points that were chosen for its series: the next one covers half of them.
        const bool bCouverts = m_nProfondeur && stSerie.nTaillePoints <= 0 && eGetTrace(nSerie) == eTRACE::AIRES;
        if (stSerie.nTypeSource == SOURCESERIE_TENDANCE || (bNombreux && !bSeuls) || bCouverts) return;
        if (!bSeuls) m_clPeintre.setBrush(clGetTeinte(nSerie));
        const QPen clTrait = m_clPeintre.pen();
        // A pen built from a brush and a width is solid. The former one is put back after the
        // loop.
        m_clPeintre.setPen(QPen(clTrait.brush(), clTrait.widthF())); // dashes are for the line
        for (const QPointF& ptValeur : tabPoints) Point(ptValeur, stSerie.nTypePoint, dTaille / 2);
        m_clPeintre.setPen(clTrait);
    }

    // As large as their values, which give the area or the radius.
    void Bulles(int nSerie, const QPolygonF& tabPoints) const
    {
        constexpr int RAYON = 1;
        const int nEchelle = m_cl.nReglage(PROP_ATTECHELLEBULLE);
        // A tenth of the shorter side, times the chosen percentage, which counts up to 1000; zero
        // or less leaves it as it is. In 600 by 400, a setting of 150 gives 40 * 1.5 = 60.
        const double dMax =
            std::min(m_rc.width(), m_rc.height()) / 10 * (nEchelle > 0 ? std::min(nEchelle, 1000) / 100. : 1);
        // The square root makes the area grow with the value, the power of 1 the radius.
        const double dPuissance = m_cl.nReglage(PROP_ATTALGOBULLE) == RAYON ? 1 : .5;
        QColor cl = clGetTeinte(nSerie);
        cl.setAlpha(cl.alpha() / 2);
        m_clPeintre.setBrush(clDevant(cl));
        for (const QPointF& ptValeur : tabPoints) {
            // The value is read back from the height of the point. At y 300 of 400 it is .25: with
            // a maximum of 60 the radius is 30 by area, 15 by radius. The lower bound of .03 keeps
            // the smallest bubbles visible.
            const double d =
                dMax * std::pow(std::clamp(1 - ptValeur.y() / std::max(1., m_rc.height()), .03, 1.), dPuissance);
            // A negative shape would draw nothing in Point, so it becomes a circle here.
            Point(ptValeur, std::max(0, stGetSerie(nSerie).nTypePoint), d);
        }
    }

    // d reaches from the middle to the edge, so a shape is 2 * d wide. A number outside 0 to 4
    // draws nothing, which is how a series goes without marks.
    void Point(const QPointF& pt, int nForme, double d) const
    {
        if (nForme == 1)
            m_clPeintre.drawPolygon(
                QPolygonF{{pt.x(), pt.y() - d}, {pt.x() + d, pt.y()}, {pt.x(), pt.y() + d}, {pt.x() - d, pt.y()}});
        if (nForme == 2)
            m_clPeintre.drawPolygon(
                QPolygonF{{pt.x(), pt.y() - d}, {pt.x() + d, pt.y() + d}, {pt.x() - d, pt.y() + d}});
        if (nForme == 3) m_clPeintre.drawRect(QRectF(pt.x() - d, pt.y() - d, 2 * d, 2 * d));
        if (nForme == 4) {
            m_clPeintre.drawLine(pt - QPointF(d, d), pt + QPointF(d, d));
            m_clPeintre.drawLine(pt - QPointF(d, -d), pt + QPointF(d, -d));
        }
        if (nForme == 0) m_clPeintre.drawEllipse(pt, d, d);
    }

    // A radar's rays, and a line around them at each graduation.
    void Toile() const
    {
        // Without a brush the polygons stay hollow; a filled one would hide those drawn before it.
        m_clPeintre.setBrush(Qt::NoBrush);
        m_clPeintre.setPen(clDepuisCOLORREF(CApparence::clDe(m_cl)->clLitTrait(ATTRIBUT_COULEURQUADRILLAGE)));
        for (const double d : m_st.tabEchelles[0].tabGraduations) {
            QPolygonF tab;
            for (int i = 0; i < m_st.nNbCategories; i++) tab << ptRayon(i, m_st.tabEchelles[0].dPlace(d));
            m_clPeintre.drawPolygon(tab);
        }
        for (int i = 0; i < m_st.nNbCategories; i++) m_clPeintre.drawLine(m_rc.center(), ptRayon(i, 1));
    }

    void NomRayon(int i) const
    {
        const QPointF ptBout = ptRayon(i, 1), ptSens = ptSensRayon(i);
        // The room from the end of the ray to the nearer side of the chart.
        const double dLibre = m_rc.width() / 2 - std::abs(ptBout.x() - m_rc.center().x()),
                     dCote = std::clamp(2 * ptSens.x(), -1., 1.); // but for the upper and lower ones it stands beside
        // The font has to be chosen before the name is measured and shortened, as fontMetrics
        // answers for the painter's current one.
        ChoisitPolice(PARTIE_ETIQUETTES);
        // A name beside its ray has the free room once, one centred above or below has it on both
        // sides. In a width of 400, the top ray leaves 200 and its name may take 400; a ray ending
        // 150 to the right leaves 50, and its name gets just that.
        const QString sNom = m_clPeintre.fontMetrics().elidedText(sGetNom(i), Qt::ElideRight,
                                                                  static_cast<int>(dLibre * (2 - std::abs(dCote))));
        const QSizeF taille = GetTailleNom(sNom);
        m_clPeintre.setPen(clGetTexte(PARTIE_ETIQUETTES));
        // Moved outwards by up to half its own size, so that the name stands clear of the end of
        // the ray.
        Ecrit(ptBout + QPointF(dCote * taille.width(), ptSens.y() * taille.height()) / 2, sNom);
    }
};
} // namespace

void DessineSeries(const CFigures& cl) { CDessinSeries(cl).Dessine(); }
