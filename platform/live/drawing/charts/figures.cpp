#include "platform/live/drawing/charts/figures.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>
#include <cmath>

CFigures::CFigures(const CObjetVivant& cl, const stGRAPHE& st, QPainter& clPeintre, const QRectF& rc, COLORREF clFond)
    : m_cl(cl),
      m_st(st),
      m_clPeintre(clPeintre),
      m_rc(rc),
      m_clFond(clFond),
      m_nProfondeur(st.nGetProfondeur(cl)),
      m_dDense(CApparence::clDe(cl)->nDense(100) / 100.)
{
    clPeintre.setRenderHint(QPainter::Antialiasing, cl.nReglage(PROP_ATTANTIALIASING));
}

void CFigures::Dessine() const
{
    if (m_st.eTrace == eTRACE::ESPACE) return DessineEspace(*this);
    if (m_st.bEst(GRAPHE_HEATMAP)) return DessineDamier(*this);
    if (m_st.eTrace == eTRACE::SECTEURS) return DessineSecteurs(*this);
    if (m_st.eTrace == eTRACE::ENTONNOIR) return DessineEntonnoir(*this);
    DessineSeries(*this);
}

int CFigures::nGetOpacite(const stGRAPHE::stENTREE& st) const
{
    CAny clDuGraphe;
    m_cl.LitReglage(REGLAGE_OPACITEGRAPHE, clDuGraphe);
    return st.nOpacite(clDuGraphe.bEstVide() ? 255 : std::clamp(clDuGraphe.nVersEntier(), 0, 85) * 3);
}

QColor CFigures::clGetTeinte(int i) const
{
    QColor cl = clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur);
    cl.setAlpha(nGetOpacite(m_st.tabEntrees[i]));
    return cl;
}

QColor CFigures::clGetBordure(const QColor& clSerie) const
{
    if (m_cl.nReglage(PROP_ATTCOULEURBORDUREAUTO)) return clSerie;
    const COLORREF cl = CApparence::clDe(m_cl)->clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURBORDURE, COULEUR_AUCUNE);
    return cl <= 0xFFFFFF ? clDepuisCOLORREF(cl) : clSerie.darker(125);
}

QBrush CFigures::clDevant(const QColor& cl) const
{
    if (!m_cl.nReglage(PROP_ATTDEGRADE)) return cl;
    const bool bHorizontal = m_st.bCouche() != (m_cl.nReglage(PROP_ATTDEGRADEHORIZONTAL) != 0);
    QLinearGradient clDegrade(0, 0, bHorizontal, !bHorizontal);
    clDegrade.setCoordinateMode(QGradient::ObjectMode);
    clDegrade.setColorAt(0, cl.lighter(150));
    clDegrade.setColorAt(1, cl);
    return clDegrade;
}

void CFigures::Choisit(int i) const
{
    constexpr Qt::PenStyle TRAITS[] = {Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine};
    const stSERIE& stSerie = stGetSerie(i);
    QColor clCouleur = clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur);
    m_clPeintre.setPen(QPen(bLigne(i) ? m_st.tabEntrees[i].clPeinte() : clGetBordure(clCouleur),
                            bLigne(i) ? dGetTrait(i) : m_dDense, TRAITS[std::clamp(stSerie.nTypeTrait, 0, 3)]));
    const bool bVoile = eGetTrace(i) == eTRACE::AIRES || eGetTrace(i) == eTRACE::RADAR;
    clCouleur.setAlpha(nGetOpacite(m_st.tabEntrees[i]) / (bVoile ? 3 : 1));
    const bool bPleine = !bLigne(i) || bVoile || eGetTrace(i) == eTRACE::POINTS;
    m_clPeintre.setBrush(bPleine && !m_nProfondeur ? clDevant(clCouleur) : clCouleur);
}

void CFigures::DessineVolume(const QRectF& rc) const
{
    const QBrush clFace = m_clPeintre.brush();
    const QPointF d(m_nProfondeur, -m_nProfondeur);
    if (m_st.stGenre.bCylindres) {
        const double h = std::min<double>(m_nProfondeur, rc.height()) / 2;
        QLinearGradient clRond(rc.topLeft(), rc.topRight());
        clRond.setColorAt(0, clFace.color().darker(130));
        clRond.setColorAt(.35, clFace.color().lighter(125));
        clRond.setColorAt(1, clFace.color().darker(150));
        QPainterPath clCorps;
        clCorps.moveTo(rc.topLeft());
        clCorps.lineTo(rc.bottomLeft() - QPointF(0, h));
        clCorps.arcTo(rc.left(), rc.bottom() - 2 * h, rc.width(), 2 * h, 180, 180);
        clCorps.lineTo(rc.topRight());
        clCorps.closeSubpath();
        m_clPeintre.fillPath(clCorps, clRond);
        m_clPeintre.setBrush(clFace.color().lighter(135));
        m_clPeintre.drawEllipse(QRectF(rc.left(), rc.top() - h, rc.width(), 2 * h));
    } else {
        m_clPeintre.setBrush(clFace.color().lighter(125));
        m_clPeintre.drawPolygon(QPolygonF{rc.topLeft(), rc.topLeft() + d, rc.topRight() + d, rc.topRight()});
        m_clPeintre.setBrush(clFace.color().darker(135));
        m_clPeintre.drawPolygon(QPolygonF{rc.topRight(), rc.topRight() + d, rc.bottomRight() + d, rc.bottomRight()});
    }
    m_clPeintre.setBrush(clFace);
}

void CFigures::ChoisitPolice(int nPartie) const
{
    const LOGFONTW stPolice = CApparence::clDe(m_cl)->stGetTexte(nPartie).stPolice;
    QFont clPolice(QString::fromUtf16(stPolice.lfFaceName));
    clPolice.setPixelSize(std::clamp(static_cast<int>(std::abs(stPolice.lfHeight)), 6, 40));
    clPolice.setBold(stPolice.lfWeight >= FW_BOLD);
    clPolice.setItalic(stPolice.lfItalic);
    clPolice.setUnderline(stPolice.lfUnderline);
    clPolice.setStrikeOut(stPolice.lfStrikeOut);
    m_clPeintre.setFont(clPolice);
}

QSizeF CFigures::GetTailleEtiquette(const QString& sTexte, int nPartie) const
{
    constexpr int ECART = 4;
    ChoisitPolice(nPartie);
    return m_clPeintre.fontMetrics().size(0, sTexte) + QSizeF(ECART, ECART);
}

QString CFigures::sEtiquette(double dValeur, double dPart) const
{
    const CXYString sValeurs = m_cl.sReglage(PROP_ATTFORMATVALEURS), sParts = m_cl.sReglage(PROP_ATTFORMATPOURCENTAGE);
    const bool bMasquePart = sParts.nCherche(u"%") >= 0 && sParts.nCherche(u"%%") < 0 && sParts.nCherche(u"9") >= 0;
    QStringList tab;
    if (!sValeurs.bEstVide()) tab << QString::fromUtf16(sFormate(sValeurs, dValeur).sGetChaine());
    if (!sParts.bEstVide()) tab << QString::fromUtf16(sFormate(sParts, bMasquePart ? dPart : 100 * dPart).sGetChaine());
    return tab.isEmpty() ? QString::number(std::lround(100 * dPart)) + " %" : tab.join('\n');
}

QColor CFigures::clGetTexte(int nPartie) const
{
    return clDepuisCOLORREF(clLisibleSur(CApparence::clDe(m_cl)->stGetTexte(nPartie), m_clFond));
}

void CFigures::Ecrit(const QPointF& pt, const QString& sTexte) const
{
    m_clPeintre.drawText(QRectF(pt - QPointF(60, 20), QSizeF(120, 40)), Qt::AlignCenter | Qt::TextDontClip, sTexte);
}

void CFigures::InscritDehors(const QPointF& pt, const QString& sTexte) const
{
    Inscrit(pt, sTexte, clDepuisCOLORREF(nTexteSur(m_clFond)), m_clFond);
}

void CFigures::InscritDedans(const QPointF& pt, const QString& sTexte, const QColor& clPart, bool bVive) const
{
    const QColor clSol = clDepuisCOLORREF(m_clFond);
    const auto n = [&](int nDessus, int nDessous) {
        return static_cast<int>(std::lerp(nDessous, nDessus, clPart.alphaF()));
    };
    const COLORREF clVue =
        RGB(n(clPart.red(), clSol.red()), n(clPart.green(), clSol.green()), n(clPart.blue(), clSol.blue()));
    const bool bBlanc = bVive && 255 - nGris(clVue) >= ECART_LISIBLE;
    Inscrit(pt, sTexte, clDepuisCOLORREF(bBlanc ? RGB(255, 255, 255) : nTexteSur(clVue)), clVue);
}

void CFigures::InscritDedans(const QPointF& pt, const QString& sTexte, int i) const
{
    const QColor clPart = clGetTeinte(i);
    InscritDedans(pt, sTexte, clPart, clPart.alpha() == 255);
}

QPointF CFigures::pt(int nSerie, double dCategorie, double dValeur) const
{
    return ptPlace(dCategorie, m_st.stGetEchelle(nSerie).dPlace(dValeur));
}

QPointF CFigures::ptPlace(double dCategorie, double dPlace) const
{
    return m_st.bCouche() ? QPointF(m_rc.width() * dPlace, m_rc.height() * dCategorie)
                          : QPointF(m_rc.width() * dCategorie, m_rc.height() * (1 - dPlace));
}

double CFigures::dGetOccupe(double dUsuel) const
{
    const int nEspace = std::clamp(m_cl.nReglage(PROP_ATTESPACEMENT), 0, 90);
    return nEspace ? 1 - nEspace / 100. : dUsuel;
}

void CFigures::Voile(int nOpacite, const std::function<void(QPainter&)>& Dessine) const
{
    const QPaintDevice& clSurface = *m_clPeintre.device();
    QImage clCalque(clSurface.width(), clSurface.height(), QImage::Format_ARGB32_Premultiplied);
    clCalque.fill(Qt::transparent);
    QPainter clPeintre(&clCalque);
    clPeintre.setRenderHints(m_clPeintre.renderHints());
    clPeintre.setTransform(m_clPeintre.deviceTransform());
    Dessine(clPeintre);
    clPeintre.end();
    m_clPeintre.save();
    m_clPeintre.setOpacity(nOpacite / 255.);
    m_clPeintre.setTransform(m_clPeintre.transform() * m_clPeintre.deviceTransform().inverted());
    m_clPeintre.drawImage(0, 0, clCalque);
    m_clPeintre.restore();
}

void CFigures::Inscrit(const QPointF& pt, const QString& sTexte, const QColor& clLisible, COLORREF clFond) const
{
    const auto clApparence = CApparence::clDe(m_cl);
    const bool bPropre = !clApparence->clLit(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE).bEstVide();
    ChoisitPolice(PARTIE_VALEURS);
    m_clPeintre.setPen(bPropre ? clDepuisCOLORREF(clLisibleSur(clApparence->stGetTexte(PARTIE_VALEURS), clFond))
                               : clLisible);
    Ecrit(pt, sTexte);
}
