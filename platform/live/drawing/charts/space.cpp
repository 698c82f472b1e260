// Surfaces and clouds of points in space: categories go to the right, series to the back, values upwards.
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/objects/appearance.h"
#include "platform/windows/gdi_surface.h"

#include <algorithm>
#include <cmath>
#include <QMatrix4x4>
#include <QVector3D>

namespace {
struct stGRAPHEESPACE
{
    std::vector<std::vector<double>> tabPlaces; // of each series, from 0 to 1; no number where it has no value
    std::vector<QColor> tabCouleurs;            // of the series; a surface has that of the first one
    QStringList tabCategories, tabSeries, tabGraduations;
    std::vector<double> tabHauteurs; // of the graduations
    int nPasCategories, nPasSeries;  // from one that is named to the next
    QString sTitreX, sTitreY;        // of the axes of categories and series
    QFont clPoliceTitres;
    QColor clQuadrillage, clAxes, clNoms, clTitres;
    bool bSurface;
};

// A box whose sides go from 0 to 1, seen from the front, the right and above until it is turned.
class CBoite
{
public:
    CBoite(const CObjetVivant& cl, const QRectF& rc, double dNoms) : m_bDirect(cl.nReglage(PROP_ATTREPEREDIRECT))
    {
        constexpr int PLONGEE = -65, COTE = -35;
        constexpr double LIGNE = 24; // below it, too
        const auto fAngle = [&](int nId, int nDefaut) { return static_cast<float>(cl.nReglage(nId) % 360 + nDefaut); };
        m_clVue.rotate(fAngle(PROP_ATTROTATIONX, PLONGEE), 1, 0, 0);
        m_clVue.rotate(fAngle(PROP_ATTROTATIONY, 0), 0, 1, 0);
        m_clVue.rotate(fAngle(PROP_ATTROTATIONZ, COTE), 0, 0, 1);
        QRectF rcVue;
        for (int i = 0; i < 8; i++) {
            const QVector3D pt = ptTourne(i & 1, i >> 1 & 1, i >> 2);
            rcVue |= QRectF(pt.x() - .001, pt.y() - .001, .002, .002);
        }
        const QRectF rcPlace = rc.adjusted(dNoms, 4, -dNoms, -LIGNE);
        m_dx = std::max(0., rcPlace.width()) / rcVue.width();
        m_dy = std::max(0., rcPlace.height()) / rcVue.height();
        if (cl.nReglage(PROP_ATTREPEREGRAPHEORTHONORME)) m_dx = m_dy = std::min(m_dx, m_dy);
        m_ptMilieu = rcPlace.center() - QPointF(rcVue.center().x() * m_dx, -rcVue.center().y() * m_dy);
    }

    QPointF pt(double x, double y, double z) const
    {
        const QVector3D v = ptTourne(x, y, z);
        return m_ptMilieu + QPointF(v.x() * m_dx, -v.y() * m_dy);
    }
    double dPresDeLOeil(double x, double y, double z) const { return ptTourne(x, y, z).z(); }

private:
    QVector3D ptTourne(double x, double y, double z) const
    {
        if (!m_bDirect) y = 1 - y;
        return m_clVue.map(
            QVector3D(static_cast<float>(x - .5), static_cast<float>(y - .5), static_cast<float>(z - .5)));
    }

    const bool m_bDirect;
    QMatrix4x4 m_clVue;
    QPointF m_ptMilieu;
    double m_dx = 1, m_dy = 1;
};

double dRang(qsizetype i, qsizetype n) { return n > 1 ? static_cast<double>(i) / static_cast<double>(n - 1) : .5; }

// The floor and the two walls at the back.
void DessineMurs(const CObjetVivant& cl, QPainter& clPeintre, const QRectF& rc, const CBoite& clBoite,
                 const stGRAPHEESPACE& st)
{
    const double xFond = clBoite.dPresDeLOeil(0, .5, .5) < clBoite.dPresDeLOeil(1, .5, .5) ? 0 : 1,
                 yFond = clBoite.dPresDeLOeil(.5, 0, .5) < clBoite.dPresDeLOeil(.5, 1, .5) ? 0 : 1;
    const auto Trait = [&](const QPointF& pt1, const QPointF& pt2) { clPeintre.drawLine(pt1, pt2); };
    const qsizetype nX = st.tabCategories.size(), nY = st.tabSeries.size();
    clPeintre.setPen(QPen(st.clQuadrillage, 1));
    const bool bXY = cl.nReglage(PROP_ATTQUADRILLAGEXY), bXZ = cl.nReglage(PROP_ATTQUADRILLAGEXZ),
               bYZ = cl.nReglage(PROP_ATTQUADRILLAGEYZ);
    for (qsizetype i = 0; i < nX; i++) {
        const double x = dRang(i, nX);
        if (bXY) Trait(clBoite.pt(x, 0, 0), clBoite.pt(x, 1, 0));
        if (bXZ) Trait(clBoite.pt(x, yFond, 0), clBoite.pt(x, yFond, 1));
    }
    for (qsizetype i = 0; i < nY; i++) {
        const double y = dRang(i, nY);
        if (bXY) Trait(clBoite.pt(0, y, 0), clBoite.pt(1, y, 0));
        if (bYZ) Trait(clBoite.pt(xFond, y, 0), clBoite.pt(xFond, y, 1));
    }
    for (const double z : st.tabHauteurs) {
        if (bXZ) Trait(clBoite.pt(0, yFond, z), clBoite.pt(1, yFond, z));
        if (bYZ) Trait(clBoite.pt(xFond, 0, z), clBoite.pt(xFond, 1, z));
    }

    // The axes along the edges where their names don't lie on the figure.
    clPeintre.setPen(QPen(st.clAxes, 1));
    const auto Nomme = [&](const QPointF& pt, const QString& sTexte, int nSens) {
        QRectF rcNom(pt + QPointF(nSens < 0 ? -84 : nSens ? 4 : -40, nSens ? -9 : 3), QSizeF(80, 18));
        if (nSens)
            rcNom = QRectF(QPointF(std::max(rcNom.left(), rc.left()), rcNom.top()),
                           QPointF(std::min(rcNom.right(), rc.right()), rcNom.bottom()));
        clPeintre.drawText(rcNom,
                           Qt::AlignVCenter | (nSens < 0 ? Qt::AlignRight
                                               : nSens   ? Qt::AlignLeft
                                                         : Qt::AlignHCenter),
                           clPeintre.fontMetrics().elidedText(sTexte, Qt::ElideRight, static_cast<int>(rcNom.width())));
    };
    const double yDevant = 1 - yFond, xDevant = 1 - xFond;
    const int nCote = clBoite.pt(xDevant, .5, 0).x() < clBoite.pt(xFond, .5, 0).x() ? -1 : 1;
    const double xHauteur = nCote < 0 ? xDevant : xFond, yHauteur = nCote < 0 ? yFond : yDevant;
    Trait(clBoite.pt(0, yDevant, 0), clBoite.pt(1, yDevant, 0));
    Trait(clBoite.pt(xDevant, 0, 0), clBoite.pt(xDevant, 1, 0));
    Trait(clBoite.pt(xHauteur, yHauteur, 0), clBoite.pt(xHauteur, yHauteur, 1));
    clPeintre.setPen(st.clNoms);
    // Of names that would lie over each other, some are left out.
    const QPointF ptPas = clBoite.pt(dRang(1, nX), yDevant, 0) - clBoite.pt(dRang(0, nX), yDevant, 0);
    double dNom = 0;
    for (const QString& s : st.tabCategories) dNom = std::max(dNom, clPeintre.fontMetrics().horizontalAdvance(s) + 4.);
    const auto nSaut = [](double dPlace, double dPas) { return std::ceil(dPlace / std::max(std::abs(dPas), .01)); };
    const auto nPas = static_cast<qsizetype>(
        std::max(1. * st.nPasCategories,
                 std::min(nSaut(dNom, ptPas.x()), nSaut(clPeintre.fontMetrics().height() - 2., ptPas.y()))));
    for (qsizetype i = 0; i < nX; i += nPas) Nomme(clBoite.pt(dRang(i, nX), yDevant, 0), st.tabCategories[i], 0);
    for (qsizetype i = 0; i < nY; i += st.nPasSeries)
        Nomme(clBoite.pt(xDevant, dRang(i, nY), 0), st.tabSeries[i], nCote);
    for (std::size_t i = 0; i < st.tabHauteurs.size(); i++)
        Nomme(clBoite.pt(xHauteur, yHauteur, st.tabHauteurs[i]), st.tabGraduations[static_cast<qsizetype>(i)], -1);

    // Titles stand below the figure, each under its axis.
    clPeintre.setFont(st.clPoliceTitres);
    clPeintre.setPen(st.clTitres);
    for (const auto& [sTitre, pt] :
         {std::pair(st.sTitreX, clBoite.pt(.5, yDevant, 0)), {st.sTitreY, clBoite.pt(xDevant, .5, 0)}})
    {
        const double dDemi = std::min(pt.x() - rc.left(), rc.right() - pt.x());
        clPeintre.drawText(QRectF(pt.x() - dDemi, rc.top(), 2 * dDemi, rc.height()), Qt::AlignHCenter | Qt::AlignBottom,
                           sTitre);
    }
}

struct stFACE
{
    double dDistance;
    QPolygonF tabPoints;
    double dHauteur;
};

// From the back to the front; the higher, the lighter.
void DessineSurface(QPainter& clPeintre, const CBoite& clBoite, const stGRAPHEESPACE& st, bool bMaillage)
{
    std::vector<stFACE> tabFaces;
    const qsizetype nY = std::ssize(st.tabPlaces), nX = st.tabCategories.size();
    for (qsizetype j = 0; j + 1 < nY; j++)
        for (qsizetype i = 0; i + 1 < nX; i++) {
            stFACE stFace{0, {}, 0};
            for (const auto& [dx, dy] : {std::pair(0, 0), {1, 0}, {1, 1}, {0, 1}}) {
                const double x = dRang(i + dx, nX), y = dRang(j + dy, nY),
                             z = st.tabPlaces[static_cast<std::size_t>(j + dy)][static_cast<std::size_t>(i + dx)];
                stFace.tabPoints << clBoite.pt(x, y, z);
                stFace.dDistance += clBoite.dPresDeLOeil(x, y, z);
                stFace.dHauteur += z / 4;
            }
            if (!std::isnan(stFace.dHauteur)) tabFaces.push_back(stFace);
        }
    std::ranges::sort(tabFaces, {}, &stFACE::dDistance);
    const QColor cl = st.tabCouleurs.front();
    for (const stFACE& stFace : tabFaces) {
        const QColor clFace = cl.lighter(70 + static_cast<int>(90 * std::clamp(stFace.dHauteur, 0., 1.)));
        clPeintre.setPen(QPen(bMaillage ? cl.darker(180) : clFace, 1));
        clPeintre.setBrush(clFace);
        clPeintre.drawPolygon(stFace.tabPoints);
    }
}

void DessineGrapheEspace(const CObjetVivant& cl, QPainter& clPeintre, const QRectF& rc, const stGRAPHEESPACE& st)
{
    double dNoms = 0;
    for (const QStringList& tab : {st.tabSeries, st.tabGraduations})
        for (const QString& s : tab) dNoms = std::max(dNoms, clPeintre.fontMetrics().horizontalAdvance(s) + 8.);
    const bool bTitres = !st.sTitreX.isEmpty() || !st.sTitreY.isEmpty();
    const CBoite clBoite(cl, rc.adjusted(0, 0, 0, bTitres ? -QFontMetricsF(st.clPoliceTitres).height() : 0),
                         std::min(dNoms, rc.width() / 4));
    DessineMurs(cl, clPeintre, rc, clBoite, st);
    if (st.bSurface) return DessineSurface(clPeintre, clBoite, st, cl.nReglage(PROP_ATTMAILLAGESURFACE));
    const double dRayon = std::clamp(cl.nReglage(PROP_ATTTAILLEPOINTS), 6, 40) / 2.;
    for (std::size_t j = 0; j < st.tabPlaces.size(); j++)
        for (std::size_t i = 0; i < st.tabPlaces[j].size(); i++) {
            const double z = st.tabPlaces[j][i], x = dRang(static_cast<qsizetype>(i), st.tabCategories.size()),
                         y = dRang(static_cast<qsizetype>(j), std::ssize(st.tabPlaces));
            if (std::isnan(z)) continue;
            clPeintre.setPen(QPen(Qt::lightGray, 1, Qt::DotLine)); // down to the floor
            clPeintre.drawLine(clBoite.pt(x, y, z), clBoite.pt(x, y, 0));
            clPeintre.setPen(Qt::NoPen);
            clPeintre.setBrush(st.tabCouleurs[j]);
            clPeintre.drawEllipse(clBoite.pt(x, y, z), dRayon, dRayon);
        }
}

class CEspace : public CFigures
{
public:
    explicit CEspace(const CFigures& cl) : CFigures(cl) {}

    void Dessine() const
    {
        const auto sVersQt = [](const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); };
        const stECHELLE& stEchelle = m_st.tabEchelles[0];
        const auto clApparence = CApparence::clDe(m_cl);
        stGRAPHEESPACE st;
        st.sTitreX = sVersQt(m_cl.sReglage(PROP_ATTTITREAXEX));
        st.sTitreY = sVersQt(m_cl.sReglage(PROP_ATTTITREAXEY));
        ChoisitPolice(PARTIE_AXES);
        st.clPoliceTitres = m_clPeintre.font();
        st.clTitres = clGetTexte(PARTIE_AXES);
        st.clNoms = clGetTexte(PARTIE_ETIQUETTES);
        st.clAxes = clDepuisCOLORREF(clApparence->clLitCouleur(PARTIE_AXES, ATTRIBUT_COULEUR, RGB(128, 128, 128)));
        st.nPasCategories = m_st.nPasAbscisses;
        st.nPasSeries = m_st.nPasSeries;
        st.bSurface = m_st.bEst(GRAPHE_SURFACE);
        st.clQuadrillage = clDepuisCOLORREF(clApparence->clLitTrait(ATTRIBUT_COULEURQUADRILLAGE, CL_GRILLE));
        for (int i = 0; i < m_st.nNbCategories; i++) st.tabCategories << sVersQt(m_st.sGetCategorie(i));
        for (const double d : stEchelle.tabGraduations) {
            st.tabGraduations << sVersQt(sFormate(m_cl.sReglage(PROP_ATTFORMATGRADUATIONS), d));
            st.tabHauteurs.push_back(stEchelle.dPlace(d));
        }
        for (int j = 0; j < m_st.nGetNb(); j++) {
            st.tabSeries << sVersQt(m_st.tabEntrees[j].sTitre);
            st.tabCouleurs.push_back(clGetTeinte(j));
            std::vector<double>& tab = st.tabPlaces.emplace_back();
            for (int i = 0; i < m_st.nNbCategories; i++)
                tab.push_back(m_st.bNulle(j, i) ? SANS_VALEUR : stEchelle.dPlace(m_st.dGetValeur(j, i)));
        }
        ChoisitPolice(PARTIE_ETIQUETTES);
        DessineGrapheEspace(m_cl, m_clPeintre, m_rc, st);
    }
};
} // namespace

void DessineEspace(const CFigures& cl) { CEspace(cl).Dessine(); }
