// Surfaces and clouds of points in space: categories go to the right, series to the back, values upwards.
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/objects/appearance.h"
#include "platform/windows/gdi/surface.h"

#include <algorithm>
#include <cmath>
#include <QMatrix4x4>
#include <QVector3D>

namespace {
// A box whose sides go from 0 to 1, seen from the front, the right and above until it is turned.
class CBoite
{
public:
    // Turns the box, measures its outline as seen, then finds the scale and offset that fit this
    // outline into the chart less the room for names. Afterwards pt only applies them.
    CBoite(const CObjetVivant& cl, const QRectF& rc, double dNoms) : m_bDirect(cl.nReglage(PROP_ATTREPEREDIRECT))
    {
        constexpr int PLONGEE = -65, COTE = -35;
        constexpr double LIGNE = 24; // below it, too
        // Settings are added to the default view, so 0 for all three gives that view.
        const auto fAngle = [&](int nId, int nDefaut) { return static_cast<float>(cl.nReglage(nId) % 360 + nDefaut); };
        // Each rotate applies to a point before those called earlier: the box first turns about
        // its vertical axis z and is tilted about x last. Another order gives another view.
        m_clVue.rotate(fAngle(PROP_ATTROTATIONX, PLONGEE), 1, 0, 0);
        m_clVue.rotate(fAngle(PROP_ATTROTATIONY, 0), 0, 1, 0);
        m_clVue.rotate(fAngle(PROP_ATTROTATIONZ, COTE), 0, 0, 1);
        QRectF rcVue;
        for (int i = 0; i < 8; i++) {
            // The three bits of i choose the corner, 0 to 7.
            const QVector3D pt = ptTourne(i & 1, i >> 1 & 1, i >> 2);
            // The tiny size is needed because uniting rectangles leaves out one without any size,
            // and the corner would not count.
            rcVue |= QRectF(pt.x() - .001, pt.y() - .001, .002, .002);
        }
        const QRectF rcPlace = rc.adjusted(dNoms, 4, -dNoms, -LIGNE);
        // A chart smaller than its margins gives scale 0 rather than a mirrored box.
        m_dx = std::max(0., rcPlace.width()) / rcVue.width();
        m_dy = std::max(0., rcPlace.height()) / rcVue.height();
        if (cl.nReglage(PROP_ATTREPEREGRAPHEORTHONORME)) m_dx = m_dy = std::min(m_dx, m_dy);
        // The outline's middle need not be that of the box, so the offset makes up for it. The
        // sign of y changes because the view counts upwards and the screen downwards.
        m_ptMilieu = rcPlace.center() - QPointF(rcVue.center().x() * m_dx, -rcVue.center().y() * m_dy);
    }

    QPointF pt(double x, double y, double z) const
    {
        const QVector3D v = ptTourne(x, y, z);
        return m_ptMilieu + QPointF(v.x() * m_dx, -v.y() * m_dy);
    }
    // The greater, the nearer. The walls at the back and the order of the faces both rest on this.
    double dPresDeLOeil(double x, double y, double z) const { return ptTourne(x, y, z).z(); }

private:
    QVector3D ptTourne(double x, double y, double z) const
    {
        // Mirrored here, the series change ends for places and depth alike, so the choice of walls
        // follows by itself. Taking .5 off each coordinate makes the box turn about its middle.
        if (!m_bDirect) y = 1 - y;
        return m_clVue.map(
            QVector3D(static_cast<float>(x - .5), static_cast<float>(y - .5), static_cast<float>(z - .5)));
    }

    const bool m_bDirect;
    QMatrix4x4 m_clVue;
    QPointF m_ptMilieu;
    double m_dx = 1, m_dy = 1;
};

// One tile of the surface between two series and two categories. dDistance adds up dPresDeLOeil
// over its corners, so it is greater for nearer tiles; dHauteur is their mean height.
struct stFACE
{
    double dDistance = 0, dHauteur = 0;
    QPolygonF tabPoints;
};

QString sVersQt(const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); }

// Draws the chart in a box whose layout is settled while the object is built: the room for names
// gives the box, and the box tells which walls are at the back. The order of the fields matters,
// since each is made from those above it.
class CEspace : public CFigures
{
public:
    explicit CEspace(const CFigures& cl) : CFigures(cl), m_clBoite(clPlaceBoite()) {}

    void Dessine() const
    {
        // Grid, axes and titles come first, so that the figure is drawn over them. Axes relies on
        // the font that clPlaceBoite left, and Titres changes it, so Titres must follow.
        Quadrillage();
        Axes();
        Titres();
        m_st.bEst(GRAPHE_SURFACE) ? Surface() : Points();
    }

private:
    // Three items lie at 0, .5 and 1. A single one goes to the middle, which also avoids dividing
    // by 0.
    static double dRang(int i, int n) { return n > 1 ? static_cast<double>(i) / (n - 1) : .5; }
    double dX(int i) const { return dRang(i, m_st.nNbCategories); }
    double dY(int nSerie) const { return dRang(nSerie, m_st.nGetNb()); }
    // No number where the series has no value.
    double dZ(int nSerie, int i) const
    {
        return m_st.bNulle(nSerie, i) ? SANS_VALEUR : m_stEchelle.dPlace(m_st.dGetValeur(nSerie, i));
    }
    QString sSerie(int i) const { return sVersQt(m_st.tabEntrees[i].sTitre); }
    QString sGraduation(double d) const { return sVersQt(sFormate(m_cl.sReglage(PROP_ATTFORMATGRADUATIONS), d)); }
    double dLargeur(const QString& sTexte) const { return m_clPeintre.fontMetrics().horizontalAdvance(sTexte); }
    void Trait(const QPointF& pt1, const QPointF& pt2) const { m_clPeintre.drawLine(pt1, pt2); }

    // What the names at its sides and the titles below it leave.
    CBoite clPlaceBoite() const
    {
        ChoisitPolice(PARTIE_AXES);
        // A line for titles is kept only if at least one of them has text.
        const bool bTitres = std::ranges::any_of(TITRES, [&](int nId) { return !m_cl.sReglage(nId).bEstVide(); });
        const double dTitres = bTitres ? QFontMetricsF(m_clPeintre.font()).height() : 0;
        // Chosen before the names are measured, and left in place for Axes to write them.
        ChoisitPolice(PARTIE_ETIQUETTES);
        double dNoms = 0;
        for (int i = 0; i < m_st.nGetNb(); i++) dNoms = std::max(dNoms, dLargeur(sSerie(i)) + 8);
        for (const double d : m_stEchelle.tabGraduations) dNoms = std::max(dNoms, dLargeur(sGraduation(d)) + 8);
        // Long names get a quarter of the width at most, on each side; Nomme shortens what doesn't
        // fit.
        return {m_cl, m_rc.adjusted(0, 0, 0, -dTitres), std::min(dNoms, m_rc.width() / 4)};
    }

    // On the floor and the two walls at the back.
    void Quadrillage() const
    {
        const COLORREF cl = CApparence::clDe(m_cl)->clLitTrait(ATTRIBUT_COULEURQUADRILLAGE);
        m_clPeintre.setPen(QPen(clDepuisCOLORREF(cl), 1));
        const bool bXY = m_cl.nReglage(PROP_ATTQUADRILLAGEXY), bXZ = m_cl.nReglage(PROP_ATTQUADRILLAGEXZ),
                   bYZ = m_cl.nReglage(PROP_ATTQUADRILLAGEYZ);
        for (int i = 0; i < m_st.nNbCategories; i++) {
            if (bXY) Trait(m_clBoite.pt(dX(i), 0, 0), m_clBoite.pt(dX(i), 1, 0));
            if (bXZ) Trait(m_clBoite.pt(dX(i), m_yFond, 0), m_clBoite.pt(dX(i), m_yFond, 1));
        }
        for (int i = 0; i < m_st.nGetNb(); i++) {
            if (bXY) Trait(m_clBoite.pt(0, dY(i), 0), m_clBoite.pt(1, dY(i), 0));
            if (bYZ) Trait(m_clBoite.pt(m_xFond, dY(i), 0), m_clBoite.pt(m_xFond, dY(i), 1));
        }
        for (const double d : m_stEchelle.tabGraduations) {
            // Through dPlace, so the lines also suit a logarithmic scale.
            const double z = m_stEchelle.dPlace(d);
            if (bXZ) Trait(m_clBoite.pt(0, m_yFond, z), m_clBoite.pt(1, m_yFond, z));
            if (bYZ) Trait(m_clBoite.pt(m_xFond, 0, z), m_clBoite.pt(m_xFond, 1, z));
        }
    }

    // Along the edges where their names don't lie on the figure.
    void Axes() const
    {
        // Names of series go to the side on which the nearer edge lies. In the default view that
        // is the right.
        const int nCote = m_clBoite.pt(m_xDevant, .5, 0).x() < m_clBoite.pt(m_xFond, .5, 0).x() ? -1 : 1;
        // The axis of values takes the upright edge opposite, in the default view the left one at
        // x = 0, so its numbers can stand to its left.
        const double xHauteur = nCote < 0 ? m_xDevant : m_xFond, yHauteur = nCote < 0 ? m_yFond : m_yDevant;
        const COLORREF cl = CApparence::clDe(m_cl)->clLitCouleur(PARTIE_AXES, ATTRIBUT_COULEUR, RGB(128, 128, 128));
        m_clPeintre.setPen(QPen(clDepuisCOLORREF(cl), 1));
        Trait(m_clBoite.pt(0, m_yDevant, 0), m_clBoite.pt(1, m_yDevant, 0));
        Trait(m_clBoite.pt(m_xDevant, 0, 0), m_clBoite.pt(m_xDevant, 1, 0));
        Trait(m_clBoite.pt(xHauteur, yHauteur, 0), m_clBoite.pt(xHauteur, yHauteur, 1));

        m_clPeintre.setPen(clGetTexte(PARTIE_ETIQUETTES));
        const int nPas = nGetPasCategories();
        for (int i = 0; i < m_st.nNbCategories; i += nPas)
            Nomme(m_clBoite.pt(dX(i), m_yDevant, 0), sVersQt(m_st.sGetCategorie(i)), 0);
        for (int i = 0; i < m_st.nGetNb(); i += m_st.nPasSeries)
            Nomme(m_clBoite.pt(m_xDevant, dY(i), 0), sSerie(i), nCote);
        for (const double d : m_stEchelle.tabGraduations)
            Nomme(m_clBoite.pt(xHauteur, yHauteur, m_stEchelle.dPlace(d)), sGraduation(d), -1);
    }

    // Of names that would lie over each other, some are left out.
    int nGetPasCategories() const
    {
        // Every category is the same step away from the one before it, so the first two are
        // enough. With a single category the step is 0, hence the least divisor of .01 below.
        const QPointF ptPas = m_clBoite.pt(dX(1), m_yDevant, 0) - m_clBoite.pt(dX(0), m_yDevant, 0);
        double dNom = 0;
        for (int i = 0; i < m_st.nNbCategories; i++)
            dNom = std::max(dNom, dLargeur(sVersQt(m_st.sGetCategorie(i))) + 4);
        const auto dSaut = [](double dPlace, double dPas) { return std::ceil(dPlace / std::max(std::abs(dPas), .01)); };
        // Names are clear of each other once they are apart in one direction, so the smaller count
        // is enough. For names 44 wide and 12 high with steps of 20 and 8, that is min(3, 2):
        // every second name.
        const double dPas = std::min(dSaut(dNom, ptPas.x()), dSaut(m_clPeintre.fontMetrics().height() - 2., ptPas.y()));
        return std::max(m_st.nPasAbscisses, static_cast<int>(dPas));
    }

    // Before the point, behind or below it.
    void Nomme(const QPointF& pt, const QString& sTexte, int nSens) const
    {
        // A negative nSens puts the box to the left of the point, a positive one to the right, and
        // 0 centres it below.
        QRectF rc(pt + QPointF(nSens < 0 ? -84 : nSens ? 4 : -40, nSens ? -9 : 3), QSizeF(80, 18));
        // Names at the sides are cut at the chart's border, so that elidedText works with the
        // width really left.
        if (nSens)
            rc = QRectF(QPointF(std::max(rc.left(), m_rc.left()), rc.top()),
                        QPointF(std::min(rc.right(), m_rc.right()), rc.bottom()));
        m_clPeintre.drawText(
            rc,
            Qt::AlignVCenter | (nSens < 0 ? Qt::AlignRight
                                : nSens   ? Qt::AlignLeft
                                          : Qt::AlignHCenter),
            m_clPeintre.fontMetrics().elidedText(sTexte, Qt::ElideRight, static_cast<int>(rc.width())));
    }

    // Below the figure, each under its axis.
    void Titres() const
    {
        ChoisitPolice(PARTIE_AXES);
        m_clPeintre.setPen(clGetTexte(PARTIE_AXES));
        // In the order of TITRES, as one index serves both.
        const QPointF tabMilieux[] = {m_clBoite.pt(.5, m_yDevant, 0), m_clBoite.pt(m_xDevant, .5, 0)};
        for (std::size_t i = 0; i < std::size(TITRES); i++) {
            // The widest box centred under the axis that stays within the chart.
            const double x = tabMilieux[i].x(), dDemi = std::min(x - m_rc.left(), m_rc.right() - x);
            m_clPeintre.drawText(QRectF(x - dDemi, m_rc.top(), 2 * dDemi, m_rc.height()),
                                 Qt::AlignHCenter | Qt::AlignBottom, sVersQt(m_cl.sReglage(TITRES[i])));
        }
    }

    // In the colour of the first series, from the back to the front; the higher, the lighter.
    void Surface() const
    {
        std::vector<stFACE> tabFaces;
        // Tiles lie between neighbours, so a single series or category gives none.
        for (int j = 0; j + 1 < m_st.nGetNb(); j++)
            for (int i = 0; i + 1 < m_st.nNbCategories; i++) {
                stFACE stFace;
                // Around the tile; in another order its outline would cross itself.
                for (const auto& [dx, dy] : {std::pair(0, 0), {1, 0}, {1, 1}, {0, 1}}) {
                    const double x = dX(i + dx), y = dY(j + dy), z = dZ(j + dy, i + dx);
                    stFace.tabPoints << m_clBoite.pt(x, y, z);
                    stFace.dDistance += m_clBoite.dPresDeLOeil(x, y, z);
                    stFace.dHauteur += z / 4;
                }
                // One missing corner makes the whole sum no number, and the tile becomes a hole.
                if (!std::isnan(stFace.dHauteur)) tabFaces.push_back(stFace);
            }
        // Farthest first, so that nearer tiles cover those behind them.
        std::ranges::sort(tabFaces, {}, &stFACE::dDistance);
        const bool bMaillage = m_cl.nReglage(PROP_ATTMAILLAGESURFACE);
        const QColor cl = clGetTeinte(0);
        for (const stFACE& stFace : tabFaces) {
            // From 70 on the floor, which darkens, to 160 at the top; 100 would leave the colour
            // as it is, and half the height gives 115.
            const QColor clFace = cl.lighter(70 + static_cast<int>(90 * std::clamp(stFace.dHauteur, 0., 1.)));
            // Without a mesh the outline takes the tile's own colour and doesn't show as a line.
            m_clPeintre.setPen(QPen(bMaillage ? cl.darker(180) : clFace, 1));
            m_clPeintre.setBrush(clFace);
            m_clPeintre.drawPolygon(stFace.tabPoints);
        }
    }

    void Points() const
    {
        // The setting is a diameter, so the radius stays from 3 to 20.
        const double dRayon = std::clamp(m_cl.nReglage(PROP_ATTTAILLEPOINTS), 6, 40) / 2.;
        for (int j = 0; j < m_st.nGetNb(); j++)
            for (int i = 0; i < m_st.nNbCategories; i++) {
                const double z = dZ(j, i);
                if (std::isnan(z)) continue;
                const QPointF pt = m_clBoite.pt(dX(i), dY(j), z);
                m_clPeintre.setPen(QPen(Qt::lightGray, 1, Qt::DotLine)); // down to the floor
                Trait(pt, m_clBoite.pt(dX(i), dY(j), 0));
                m_clPeintre.setPen(Qt::NoPen);
                m_clPeintre.setBrush(clGetTeinte(j));
                m_clPeintre.drawEllipse(pt, dRayon, dRayon);
            }
    }

    static constexpr int TITRES[] = {PROP_ATTTITREAXEX, PROP_ATTTITREAXEY}; // of the axes of categories and series
    // Every series is measured on this first scale. It stands above m_clBoite because clPlaceBoite
    // reads its graduations.
    const stECHELLE& m_stEchelle = m_st.tabEchelles[0];
    const CBoite m_clBoite;
    // The walls at the back, and the edges in front of them
    const double m_xFond = m_clBoite.dPresDeLOeil(0, .5, .5) < m_clBoite.dPresDeLOeil(1, .5, .5) ? 0 : 1,
                 m_yFond = m_clBoite.dPresDeLOeil(.5, 0, .5) < m_clBoite.dPresDeLOeil(.5, 1, .5) ? 0 : 1,
                 m_xDevant = 1 - m_xFond, m_yDevant = 1 - m_yFond;
};
} // namespace

void DessineEspace(const CFigures& cl) { CEspace(cl).Dessine(); }
