// Controls that show a value between two bounds: gauges, sliders, scroll bars, spins and ratings.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/gauges.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {
const QColor CL_GRADUATION(150, 154, 160);

// Where the value lies between the bounds, from 0 to 1. Without any value, a place that shows both sides of it.
double dPart(const CObjetVivant& cl, double dSinon = 0.4)
{
    const int nValeur = nGetValeur(cl);
    const double dMin = cl.dReglage(PROP_BORNEMIN), dMax = cl.dReglage(PROP_BORNEMAX);
    const double d = (cl.dReglage(nValeur) - dMin) / (dMax - dMin);
    return cl.sProp(nValeur).bEstVide() || !std::isfinite(d) ? dSinon : std::clamp(d, 0.0, 1.0);
}

int nGraduations(const CObjetVivant& cl)
{
    const double d = (cl.dReglage(PROP_BORNEMAX) - cl.dReglage(PROP_BORNEMIN)) / cl.nReglage(PROP_ATTPASDESSINREGLE);
    return std::isfinite(d) ? static_cast<int>(std::clamp(d, 1.0, 100.0)) : 1;
}

// Sliders and endless gauges have no look for their bar: it has the colour of their slider's lines, or of their
// frame's.
constexpr std::pair<int, int> BARRES_COMME[] = {{TYPE_POTAR, PARTIE_CURSEUR}, {TYPE_JAUGEINFINIE, PARTIE_LIBELLE}};

COLORREF nCouleur(const stDESSIN& st, int nPartie, int nAttribut)
{
    for (const auto& [nType, nModele] : BARRES_COMME)
        if (nAttribut == ATTRIBUT_COULEURJAUGE && st.cl.nGetType() == nType &&
            !st.clApparence.clLit(nModele, ATTRIBUT_COULEUR).bEstVide())
            return nCouleur(st, nModele, ATTRIBUT_COULEUR);
    return st.bGrise() ? CL_JAUGEGRISE : st.clApparence.clLitCouleur(nPartie, nAttribut, COULEUR_AUCUNE);
}
QColor clCouleur(const stDESSIN& st, int nPartie, int nAttribut)
{
    const COLORREF cl = nCouleur(st, nPartie, nAttribut);
    return cl > 0xFFFFFF ? QColor(Qt::transparent) : clDepuisCOLORREF(cl);
}
QColor clValeur(const stDESSIN& st) { return clCouleur(st, PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE); }

// Paints around the middle of the body; the function is told the radius.
template <class F>
void PeintRond(const stDESSIN& st, F&& fPeint)
{
    st.clToile.Peint(st.st.rcCorps, [&](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.translate(QRectF(rcQt).center());
        fPeint(clPeintre, std::min(rcQt.width(), rcQt.height()) / 2.0 - 1);
    });
}

QPointF ptRond(double dRayon, double dDegres) { return QLineF::fromPolar(dRayon, 90 - dDegres).p2(); }

// Rays between two radii, at even steps from one angle to the other.
void Rayons(QPainter& clPeintre, double dDe, double dA, double dAngleMin, double dAngleMax, int nPas)
{
    for (int i = 0; i <= nPas; i++) {
        const double dAngle = std::lerp(dAngleMin, dAngleMax, nPas ? static_cast<double>(i) / nPas : 0);
        clPeintre.drawLine(ptRond(dDe, dAngle), ptRond(dA, dAngle));
    }
}

// ---- Gauges ---------------------------------------------------------------------------------------------------------

// A picture, and the settings by which it is shown whole, or cut into nine.
struct stIMAGEJAUGE
{
    int nImage, nOptions, nMode9Images, nDecor;
};
constexpr stIMAGEJAUGE FOND{PROP_IMAGEFOND, PROP_ATTOPTIONIMAGEFOND, PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES},
    PLEINE{PROP_IMAGE, PROP_ATTOPTIONIMAGE, PROP_ATTMODE9IMAGES_IMAGE, PROP_ATTOPTION9IMAGES_IMAGE};

bool bDessineImage(const stDESSIN& st, const RECT& rc, const stIMAGEJAUGE& stImage)
{
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(stImage.nImage));
    if (clImage.isNull()) return false;
    if (st.cl.nReglage(stImage.nMode9Images))
        st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl, stImage.nDecor));
    else
        DessineEtatImage(st, rc, clImage, stImage.nOptions, IMAGE_ETIREE, 0, 1);
    return true;
}

// The part of a bar between two places, each from 0 to 1.
RECT rcPartie(const stDESSIN& st, const RECT& rc, double dDe, double dA)
{
    const auto n = [](LONG nDebut, LONG nFin, double d) {
        return static_cast<LONG>(std::lround(std::lerp(nDebut, nFin, d)));
    };
    if (st.cl.nProp(PROP_VERTICAL)) return {rc.left, n(rc.bottom, rc.top, dA), rc.right, n(rc.bottom, rc.top, dDe)};
    return {n(rc.left, rc.right, dDe), rc.top, n(rc.left, rc.right, dA), rc.bottom};
}

// In the colour or the gradient of the value.
stCADRESTYLE stGetPleine(const stDESSIN& st, int nAttribut = ATTRIBUT_COULEURJAUGE)
{
    stCADRESTYLE stPleine;
    stPleine.clFond = nCouleur(st, PARTIE_JAUGE, nAttribut);
    if (nAttribut == ATTRIBUT_COULEURJAUGE && !st.bGrise())
        stPleine.stDegrade = st.clApparence.stGetCadre(PARTIE_JAUGE).stDegrade;
    return stPleine;
}

// Answers the inside of its frame.
RECT rcDessineBarreVide(const stDESSIN& st, stCADRESTYLE& stPleine)
{
    if (bDessineFondJauge(st, st.st.rcCorps)) return st.st.rcCorps;
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    CTextesRangee::AccordeBarre(stPleine, stCadre);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    return rcGonfle(st.st.rcCorps, -nGetEpaisseurCadre(stCadre), -nGetEpaisseurCadre(stCadre));
}

void DessineBarre(const stDESSIN& st, double d)
{
    const auto [dDebut, dFin] = GetBoutsJauge(st.cl, d);
    stCADRESTYLE stPleine = stGetPleine(st, dFin < dDebut ? ATTRIBUT_COULEURNEGATIVE : ATTRIBUT_COULEURJAUGE);
    const RECT rc = rcDessineBarreVide(st, stPleine);
    const RECT rcPleine = rcPartie(st, rc, std::min(dDebut, dFin), std::max(dDebut, dFin));
    if (!bDessineImageJauge(st, rc, rcPleine)) st.clToile.Cadre(rcPleine, stPleine);
    if (dDebut <= 0 || st.cl.nReglage(PROP_ATTSYMETRIQUE)) return;
    const RECT rcOrigine = rcPartie(st, rc, dDebut, dDebut);
    const bool bDebout = st.cl.nProp(PROP_VERTICAL);
    st.clToile.Remplit({rcOrigine.left, rcOrigine.top, rcOrigine.right + !bDebout, rcOrigine.bottom + bDebout},
                       nCouleur(st, PARTIE_JAUGE, ATTRIBUT_COULEURORIGINE));
}

// ---- Dials ----------------------------------------------------------------------------------------------------------

enum eGRADUATION
{
    GRADUATION_PRINCIPALE = 0x1,
    GRADUATION_SECONDAIRE = 0x2,
    GRADUATION_LARGE = 0x4,
    GRADUATION_HAUTE = 0x8,
    GRADUATION_ENCADREE = 0x10,
    GRADUATION_FINE = 0x20,
    GRADUATION_COURTE = 0x40,
    GRADUATION_TEXTE = 0x10000,
    GRADUATION_TEXTEDEHORS = 0x20000,
    GRADUATION_TEXTEINCLINE = 0x40000
};

// Lengths are parts of its radius.
class CCadran
{
public:
    CCadran(const stDESSIN& st, QPainter& clPeintre, double dRayon) : m_st(st), m_clPeintre(clPeintre), m_dRayon(dRayon)
    {
    }

    void Fond() const
    {
        const stCADRESTYLE stCadre = stGetCadre();
        const QRectF rc(-m_dRayon, -m_dRayon, 2 * m_dRayon, 2 * m_dRayon);
        m_clPeintre.setPen(stCadre.nType == TYPECADRE_AUCUN || stCadre.cl1 > 0xFFFFFF
                               ? QPen(Qt::NoPen)
                               : QPen(clDepuisCOLORREF(stCadre.cl1), std::max(1, nGetEpaisseurCadre(stCadre))));
        m_clPeintre.setBrush(clGetFondCadre(stCadre, rc));
        m_clPeintre.drawEllipse(rc);
        for (const int nAttribut : {ATTRIBUT_IMAGEFONDJAUGE, ATTRIBUT_IMAGEBORDURE})
            Image(PARTIE_JAUGECIRCULAIRE, nAttribut, rc);
    }

    double dGetRayon() const { return m_dRayon; }

    // Numbers around it stay inside a control of that size, or are left out of one that is too small.
    void FaitPlaceAuxValeurs(const QSizeF& taille)
    {
        constexpr int AUTOUR = GRADUATION_TEXTE | GRADUATION_TEXTEDEHORS;
        if ((m_st.clApparence.nLit(PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION) & AUTOUR) != AUTOUR) return;
        const QFont clPolice = clGetPolice(m_st.clApparence.stGetTexte(PARTIE_GRADUATION).stPolice);
        double dRayon = m_dRayon;
        for (int i = 0; i <= NB_VALEURS; i++) {
            const double d = static_cast<double>(i) / NB_VALEURS;
            const QPointF ptSens = ptRond(1, dAngle(d));
            const QSizeF tailleReste = taille - QFontMetricsF(clPolice).size(0, sValeur(d));
            for (const auto& [dSens, dReste] :
                 {std::pair(ptSens.x(), tailleReste.width()), {ptSens.y(), tailleReste.height()}})
                if (std::abs(dSens) > .01)
                    dRayon = std::min(dRayon, dReste / 2 / std::abs(dSens) - clPolice.pixelSize());
        }
        m_bValeurs = dRayon >= RAYON_MIN / 2;
        if (m_bValeurs) m_dRayon = dRayon;
    }

    void Segments(double d) const
    {
        constexpr int NB_SEGMENTS = 20;
        const double dLongueur = dPartie(PARTIE_JAUGECIRCULAIRE, ATTRIBUT_TAILLEGRADUATION);
        const int nAllumes = static_cast<int>(d * NB_SEGMENTS);
        stDESCDEGRADE stDegrade;
        const bool bDegrade = bLitOctets(m_st.clApparence.clLit(PARTIE_JAUGECIRCULAIRE, ATTRIBUT_DEGRADELCD),
                                         &stDegrade, sizeof stDegrade);
        for (int i = 0; i <= NB_SEGMENTS; i++) {
            const double dPart = static_cast<double>(i) / NB_SEGMENTS;
            QColor cl = i > nAllumes ? QColor(208, 212, 218) : clValeur(m_st);
            if (i <= nAllumes && bDegrade) cl = clEntre(stDegrade, dPart);
            Rayon(cl, m_dRayon / 9, m_dRayon * 0.9 - dLongueur, m_dRayon * 0.9, dAngle(dPart));
        }
    }

    void Graduations() const
    {
        constexpr int NB_PRINCIPALES = 10, NB_SECONDAIRES = 5;
        const int nStyle = m_st.clApparence.nLit(PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION);
        const auto b = [=](int n) { return (nStyle & n) != 0; };
        const double dFin = m_dRayon * 0.92,
                     dLongueur = dPartie(PARTIE_GRADUATION, ATTRIBUT_TAILLEGRADUATION) * (b(GRADUATION_COURTE)  ? 0.6
                                                                                          : b(GRADUATION_HAUTE) ? 1.5
                                                                                                                : 1);
        const double dLarge = b(GRADUATION_FINE) ? 0.7 : b(GRADUATION_LARGE) ? 3 : 1.2;
        for (int i = 0; i <= NB_PRINCIPALES * NB_SECONDAIRES; i++) {
            const bool bPrincipale = i % NB_SECONDAIRES == 0;
            if (!b(bPrincipale ? GRADUATION_PRINCIPALE : GRADUATION_SECONDAIRE)) continue;
            Rayon(clCouleur(m_st, PARTIE_GRADUATION,
                            bPrincipale ? ATTRIBUT_COULEURGRADUATION : ATTRIBUT_COULEURGRADUATION2),
                  bPrincipale ? dLarge : 0.7, dFin - (bPrincipale ? dLongueur : dLongueur / 2), dFin,
                  dAngle(static_cast<double>(i) / (NB_PRINCIPALES * NB_SECONDAIRES)));
        }
        if (b(GRADUATION_ENCADREE)) {
            m_clPeintre.setBrush(Qt::NoBrush);
            m_clPeintre.setPen(clCouleur(m_st, PARTIE_GRADUATION, ATTRIBUT_COULEURGRADUATION));
            for (const double d : {dFin, dFin - dLongueur})
                m_clPeintre.drawArc(QRectF(-d, -d, 2 * d, 2 * d), std::lround((90 - dAngle(1)) * 16),
                                    std::lround((dAngle(1) - dAngle(0)) * 16));
        }
        if (b(GRADUATION_TEXTE)) Valeurs(b(GRADUATION_TEXTEDEHORS), b(GRADUATION_TEXTEINCLINE), dFin - dLongueur);
    }

    void Aiguille(double d) const
    {
        enum
        {
            IMAGE = -2,
            BARRE = 0,
            POINTE = 1,
            BARRE_POINTEFINE = 3,
            BARRE_DOUBLEPOINTE = 4
        };
        const double dLongueur = dPartie(PARTIE_AIGUILLE, ATTRIBUT_RAYONAIGUILLE),
                     dOppose = dPartie(PARTIE_AIGUILLE, ATTRIBUT_RAYONOPPOSE),
                     dLarge = std::clamp(m_st.clApparence.nLit(PARTIE_AIGUILLE, ATTRIBUT_EPAISSEURTRAIT), 1, 100);
        const int nType = m_st.clApparence.nLit(PARTIE_AIGUILLE, ATTRIBUT_TYPEAIGUILLE);
        const QColor cl = clCouleur(m_st, PARTIE_AIGUILLE, ATTRIBUT_COULEURAIGUILLE);
        const auto dPlace = [&](int n) { return (m_st.clApparence.nLit(PARTIE_AIGUILLE, n) / 500.0 - 1) * m_dRayon; };
        m_clPeintre.save();
        m_clPeintre.translate(dPlace(ATTRIBUT_POSITIONX), dPlace(ATTRIBUT_POSITIONY));
        m_clPeintre.rotate(dAngle(d)); // the hand points up
        const QRectF rc(-dLarge / 2, -dLongueur, dLarge, dLongueur + dOppose);
        if (nType != IMAGE || !Image(PARTIE_AIGUILLE, ATTRIBUT_IMAGEAIGUILLE, rc.adjusted(-dLarge, 0, dLarge, 0))) {
            QLinearGradient clDegrade(rc.topLeft(), rc.topRight());
            clDegrade.setColorAt(0, cl.lighter(160));
            clDegrade.setColorAt(1, cl.darker(130));
            m_clPeintre.setPen(Qt::NoPen);
            if (m_st.clApparence.nLit(PARTIE_AIGUILLE, ATTRIBUT_MODEDEGRADE))
                m_clPeintre.setBrush(clDegrade);
            else
                m_clPeintre.setBrush(cl);
            const double dPointe = nType == POINTE ? dLongueur : std::min(dLongueur, 6 * dLarge),
                         dBase = dLarge * (nType == BARRE_POINTEFINE ? 1 : 2);
            const auto Pointe = [&](double y, double yFin) {
                const QPointF tab[] = {{-dBase, y}, {0, yFin}, {dBase, y}};
                m_clPeintre.drawPolygon(tab, 3);
            };
            if (nType != POINTE) m_clPeintre.drawRect(rc.adjusted(0, nType == BARRE ? 0 : dPointe / 2, 0, 0));
            if (nType != BARRE) Pointe(nType == POINTE ? dOppose : dPointe - dLongueur, -dLongueur);
            if (nType == BARRE_DOUBLEPOINTE) Pointe(2 * dPointe - dLongueur, dPointe / 2 - dLongueur);
        }
        const double dSupport = dPartie(PARTIE_JAUGECIRCULAIRE, ATTRIBUT_TAILLESUPPORT);
        if (!Image(PARTIE_JAUGECIRCULAIRE, ATTRIBUT_IMAGESUPPORT,
                   QRectF(-dSupport, -dSupport, 2 * dSupport, 2 * dSupport))) {
            m_clPeintre.setPen(Qt::NoPen);
            m_clPeintre.setBrush(clCouleur(m_st, PARTIE_JAUGECIRCULAIRE, ATTRIBUT_COULEURSUPPORT));
            m_clPeintre.drawEllipse(QPointF(), dSupport, dSupport);
        }
        m_clPeintre.restore();
    }

private:
    // Until it has a frame of its own, what was chosen for the inner frame, as on a bar.
    stCADRESTYLE stGetCadre() const
    {
        const bool bInterne = !m_st.clApparence.bCadreModifie(PARTIE_JAUGECIRCULAIRE) &&
                              m_st.clApparence.bCadreModifie(PARTIE_CADREINTERNE);
        return m_st.stGetCadre(bInterne ? PARTIE_CADREINTERNE : PARTIE_JAUGECIRCULAIRE);
    }
    double dPartie(int nPartie, int nAttribut) const
    {
        return std::clamp(m_st.clApparence.dLit(nPartie, nAttribut), 0.0, 200.0) * m_dRayon / 100;
    }
    double dAngle(double d) const
    {
        return std::lerp(m_st.clApparence.dLit(PARTIE_AIGUILLE, ATTRIBUT_ANGLEMIN),
                         m_st.clApparence.dLit(PARTIE_AIGUILLE, ATTRIBUT_ANGLEMAX), d);
    }
    static QColor clEntre(const stDESCDEGRADE& st, double d)
    {
        const QColor a = clDepuisCOLORREF(st.cl1 & 0xFFFFFF), b = clDepuisCOLORREF(st.cl2 & 0xFFFFFF);
        const auto n = [d](int nDe, int nA) { return static_cast<int>(std::lerp(nDe, nA, d)); };
        return {n(a.red(), b.red()), n(a.green(), b.green()), n(a.blue(), b.blue())};
    }
    void Rayon(const QColor& cl, double dLarge, double dDe, double dA, double dDegres) const
    {
        m_clPeintre.setPen(QPen(cl, dLarge, Qt::SolidLine, Qt::FlatCap));
        m_clPeintre.drawLine(ptRond(dDe, dDegres), ptRond(dA, dDegres));
    }
    bool Image(int nPartie, int nAttribut, const QRectF& rc) const
    {
        const QImage clImage = clImageObjet(m_st.cl, m_st.clApparence.sLit(nPartie, nAttribut));
        if (!clImage.isNull()) m_clPeintre.drawImage(rc, clImage);
        return !clImage.isNull();
    }

    // At every second main graduation; a small dial has no room for them.
    void Valeurs(bool bDehors, bool bIncline, double dDedans) const
    {
        if (!m_bValeurs || (!bDehors && m_dRayon < RAYON_MIN)) return;
        stTEXTESTYLE stTexte = m_st.clApparence.stGetTexte(PARTIE_GRADUATION);
        const stCADRESTYLE stCadre = stGetCadre();
        if (!bDehors) stTexte.clTexte = clLisibleSur(stTexte, stCadre.clFond);
        const QFont clPolice = clGetPolice(stTexte.stPolice);
        m_clPeintre.setFont(clPolice);
        m_clPeintre.setPen(stTexte.clTexte > 0xFFFFFF ? QColor(Qt::transparent) : clDepuisCOLORREF(stTexte.clTexte));
        const double dRayon = bDehors ? m_dRayon + clPolice.pixelSize() : dDedans - clPolice.pixelSize() * 0.9;
        for (int i = 0; i <= NB_VALEURS; i++) {
            const double d = static_cast<double>(i) / NB_VALEURS, dCote = m_dRayon;
            m_clPeintre.save();
            m_clPeintre.translate(ptRond(dRayon, dAngle(d)));
            if (bIncline) m_clPeintre.rotate(dAngle(d));
            m_clPeintre.drawText(QRectF(-dCote / 2, -dCote / 2, dCote, dCote), Qt::AlignCenter, sValeur(d));
            m_clPeintre.restore();
        }
    }
    QString sValeur(double d) const
    {
        constexpr int NB_CHIFFRES = 4;
        d = std::lerp(m_st.cl.dReglage(PROP_BORNEMIN), m_st.cl.dReglage(PROP_BORNEMAX), d);
        return QString::fromUtf16(sMesure(d, NB_CHIFFRES).sGetChaine());
    }
    QFont clGetPolice(const LOGFONTW& stPolice) const
    {
        QFont clPolice(QString::fromUtf16(stPolice.lfFaceName));
        const int nTaille = std::abs(stPolice.lfHeight);
        clPolice.setPixelSize(std::clamp(nTaille, 6, std::max(6, static_cast<int>(m_dRayon / 4))));
        clPolice.setBold(stPolice.lfWeight >= FW_BOLD);
        clPolice.setItalic(stPolice.lfItalic);
        clPolice.setUnderline(stPolice.lfUnderline);
        clPolice.setStrikeOut(stPolice.lfStrikeOut);
        return clPolice;
    }
    static constexpr int NB_VALEURS = 5;
    static constexpr double RAYON_MIN = 40;

    const stDESSIN& m_st;
    QPainter& m_clPeintre;
    double m_dRayon;
    bool m_bValeurs = true;
};

// Returns its radius.
double dDessineCadran(const stDESSIN& st, double d)
{
    double dRayon = 0;
    const bool bFond = bDessineFondJauge(st, st.st.rcCorps);
    const bool bSegments = st.cl.nReglage(PROP_ATTJAUGECIRCULAIRELCD);
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        CCadran clCadran(st, clPeintre, r);
        if (!bFond && !bSegments)
            clCadran.FaitPlaceAuxValeurs(QSizeF(st.st.rcCorps.nLargeur(), st.st.rcCorps.nHauteur()));
        dRayon = clCadran.dGetRayon();
        if (!bFond) clCadran.Fond();
        if (bSegments) return clCadran.Segments(d);
        if (!bFond) clCadran.Graduations();
        clCadran.Aiguille(d);
    });
    return dRayon;
}

// Below the needle and the numbers of the scale, but not on the edge. A dial that is too small for that has it
// underneath, as far as there is room.
RECT rcPourcentage(RECT rc, SIZE taille, double dRayon)
{
    const double dHaut = taille.cy / 2.0, dBas = rc.nHauteur() / 2.0 - dHaut,
                 dBord = std::sqrt(std::max(0.0, dRayon * dRayon - taille.cx * taille.cx / 4.0)) - dHaut,
                 dPlace = dBord > taille.cy ? std::min(dRayon * 0.72, dBord) : std::min(dRayon + dHaut, dBas);
    rc.top += std::lround(dBas + dPlace);
    rc.bottom = rc.top + taille.cy;
    return rc;
}

bool bCadran(const CObjetVivant& cl)
{
    constexpr int CIRCULAIRE = 1;
    return cl.nGetType() == TYPE_JAUGE && cl.nProp(PROP_TYPEJAUGE) == CIRCULAIRE;
}

void DessineJauge(const stDESSIN& st)
{
    const double d = dPart(st.cl);
    const bool bRond = bCadran(st.cl);
    const double dRayon = bRond ? dDessineCadran(st, d) : 0;
    if (!bRond) DessineBarre(st, d);
    const auto bOption = [&](int nAttribut) { return st.clApparence.nLit(PARTIE_JAUGE, nAttribut) != 0; };
    if (!bOption(ATTRIBUT_AVECPOURCENTAGE)) return;
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_JAUGE);
    stTexte.nH = stTexte.nV = 1;
    const CXYString sTexte = sChaineFormatee(u"%d %%", static_cast<int>(std::lround(d * 100)));
    const RECT rcCorps = st.st.rcCorps,
               rc = bRond ? rcPourcentage(rcCorps, TailleTexte(stTexte.stPolice, sTexte), dRayon) : rcCorps;
    const COLORREF clVide = st.stGetCadre(PARTIE_CADREINTERNE).clFond;
    const RECT rcMilieu = rcCentre(rc, {24, 8});
    const auto [dDebut, dFin] = bRond ? std::pair(0.0, 0.0) : GetBoutsJauge(st.cl, d);
    const double dDe = std::min(dFin, dDebut), dA = std::max(dFin, dDebut);
    // The text is seen on the bar and beside it. On the bar, text and ground may change places.
    for (const auto& [dDebutPart, dFinPart, bInverse] :
         {std::tuple(0.0, dDe, false), {dDe, dA, bOption(ATTRIBUT_POURCENTAGEINVERSE)}, {dA, 1.0, false}})
    {
        const RECT rcPart = rcPartie(st, rc, dDebutPart, dFinPart);
        if (bVide(rcPart)) continue;
        RECT rcFond;
        if (!IntersectRect(&rcFond, &rcPart, &rcMilieu)) rcFond = rcPart;
        const COLORREF clFond = clGetFondPeint(st.clToile.hGet(), rcFond);
        stTEXTESTYLE stPart = stTexte;
        stPart.clTexte = bInverse ? clLisibleSur(clVide > 0xFFFFFF ? RGB(255, 255, 255) : clVide, clFond)
                                  : clLisibleSur(stTexte, clFond);
        const CDecoupe clDecoupe(st.clToile.hGet(), rcPart);
        st.clToile.Texte(rc, sTexte, stPart, st.nOptionsTexte());
    }
}

// How far its animation is, from 0 to 1, in a window that runs.
std::optional<double> dMoment(const CObjetVivant& cl)
{
    constexpr int DUREE = 1000;
    if (!cl.nReglage(REGLAGE_ENCOURS)) return {};
    const int nVoulue = cl.nProp(PROP_DUREEANIM);
    const auto nDuree = static_cast<DWORD>(nVoulue > 0 ? nVoulue : DUREE);
    return static_cast<double>(GetTickCount() % nDuree) / nDuree;
}

int nEtapeMontree(const CObjetVivant& cl, int nEtapes)
{
    const bool bRetour = cl.nProp(PROP_ANIMATIONALLERRETOUR) && nEtapes > 1;
    const int nMoments = bRetour ? 2 * nEtapes - 2 : nEtapes, n = static_cast<int>(dMoment(cl).value_or(0) * nMoments);
    return n < nEtapes ? n : nMoments - n;
}

// A moment of an endless gauge's animation: a block that runs along a bar, a wheel, or its picture.
void DessineJaugeInfinie(const stDESSIN& st)
{
    constexpr int BARRE = 0, NB_POINTS = 8;
    constexpr double BLOC = 0.3;
    const std::optional<double> d = dMoment(st.cl);
    const int nType = st.cl.nProp(PROP_TYPEJAUGE);
    for (const int nId : {PROP_IMAGE, PROP_VALEURINITIALE})
        if (const QImage clImage = clImageObjet(st.cl, st.cl.sProp(nId)); !clImage.isNull())
            return DessineEtatImage(
                st, st.st.rcCorps,
                clEtatImage(clImage, 0, 1, nGetEtapesImage(st.cl), nEtapeMontree(st.cl, nGetEtapesImage(st.cl))), 0,
                IMAGE_PROPORTION, 0, 1);
    if (nType == BARRE) {
        stCADRESTYLE stPleine = stGetPleine(st);
        const RECT rc = rcDessineBarreVide(st, stPleine);
        const double dDebut = d ? std::lerp(-BLOC, 1, *d) : BLOC;
        return st.clToile.Cadre(rcPartie(st, rc, std::max(dDebut, 0.0), std::min(dDebut + BLOC, 1.0)), stPleine);
    }
    const int nTour = static_cast<int>(d.value_or(0) * NB_POINTS);
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clValeur(st));
        for (int i = 1; i <= NB_POINTS; i++) {
            clPeintre.setOpacity(static_cast<double>(i) / NB_POINTS);
            clPeintre.drawEllipse(ptRond(r * 0.78, 360.0 * (i + nTour) / NB_POINTS), r / 5, r / 5);
        }
    });
}

// ---- Sliders --------------------------------------------------------------------------------------------------------

// A place on a slider, in the coordinates of the control: x along it, y across it from its middle.
RECT rcCurseur(const stDESSIN& st, double xDe, double xA, double yDe, double yA)
{
    const RECT& rc = st.st.rcCorps;
    const auto n = [](double d) { return static_cast<LONG>(std::lround(d)); };
    if (!st.cl.nProp(PROP_VERTICAL)) {
        const double y = (rc.top + rc.bottom) / 2.0;
        return {n(rc.left + xDe), n(y + yDe), n(rc.left + xA), n(y + yA)};
    }
    const double x = (rc.left + rc.right) / 2.0;
    return {n(x + yDe), n(rc.bottom - xA), n(x + yA), n(rc.bottom - xDe)};
}

// Of a cursor, which turns grey as a whole.
stCADRESTYLE stGetCurseur(const stDESSIN& st, int nPartie)
{
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie);
    if (!st.bGrise()) return stCadre;
    stCadre.clFond = stCadre.cl1 = stCadre.cl2 = CL_JAUGEGRISE;
    stCadre.stDegrade.reset();
    return stCadre;
}

// Until its frame is changed, it has round ends.
void Barreau(const stDESSIN& st, const RECT& rc, int nPartie, COLORREF clFond, double dArrondi)
{
    const bool bCurseur = nPartie == PARTIE_CURSEUR || nPartie == PARTIE_BOUTONSASCENSEUR;
    stCADRESTYLE stCadre = bCurseur ? stGetCurseur(st, nPartie) : st.clApparence.stGetCadre(nPartie);
    if (!st.clApparence.clLit(nPartie, ATTRIBUT_TYPECADRE).bEstVide()) return st.clToile.Cadre(rc, stCadre);
    if (clFond <= 0xFFFFFF) stCadre.clFond = clFond;
    if (!bCurseur) stCadre.cl1 = COULEUR_AUCUNE;
    stCadre.nType = TYPECADRE_ARRONDI;
    stCadre.nEpaisseur = stCadre.cl1 <= 0xFFFFFF;
    stCadre.arrondi.cx = stCadre.arrondi.cy = std::lround(2 * dArrondi);
    st.clToile.Cadre(rc, stCadre);
}

double dRayonCurseur(const stDESSIN& st, double dEpaisseur)
{
    return std::clamp(dEpaisseur / 2 - 1, 1.0, 1.0 * st.clApparence.nDense(7));
}

void Piste(const stDESSIN& st, double xDe, double xA, bool bPleine)
{
    const LONG nDemi = st.clApparence.nDense(2);
    const RECT rc = rcCurseur(st, xDe, xA, -nDemi, nDemi);
    const CTransparence clPale(st.clToile.hGet(), rc, bPleine ? 100 : st.nOpacitePale());
    Barreau(st, rc, bPleine ? PARTIE_DIVERS : PARTIE_SUPPORT,
            bPleine ? nCouleur(st, PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE) : COULEUR_AUCUNE, nDemi);
}

void Curseur(const stDESSIN& st, double x, double dRayon, bool bRond)
{
    const double dDemi = bRond ? dRayon : dRayon * 0.6;
    Barreau(st, rcCurseur(st, x - dDemi, x + dDemi, -dRayon, dRayon), PARTIE_CURSEUR, COULEUR_AUCUNE,
            bRond ? dRayon : st.clApparence.nDense(2));
}

// What points to the graduations: a pentagon, or a triangle. The turns are quarters, clockwise from the bottom.
struct stFLECHECURSEUR
{
    int nType, nTours;
    bool bTriangle;
};
constexpr stFLECHECURSEUR FLECHESCURSEUR[] = {{2, 0, false}, {4, 1, false}, {5, 2, false}, {3, 3, false},
                                              {6, 0, true},  {8, 1, true},  {9, 2, true},  {7, 3, true}};

void CurseurFleche(const stDESSIN& st, double x, double dRayon, const stFLECHECURSEUR& stFleche)
{
    const stCADRESTYLE stCadre = stGetCurseur(st, PARTIE_CURSEUR);
    st.clToile.Peint(rcCurseur(st, x - dRayon, x + dRayon, -dRayon, dRayon), [&](QPainter& clPeintre, const QRect& rc) {
        const double dEpaule = stFleche.bTriangle ? -dRayon * 0.6 : 0,
                     dDemi = stFleche.bTriangle ? dRayon : dRayon * 0.7;
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(stCadre.cl1 <= 0xFFFFFF ? QPen(clDepuisCOLORREF(stCadre.cl1)) : QPen(Qt::NoPen));
        clPeintre.setBrush(clGetFondCadre(stCadre, rc));
        clPeintre.translate(QRectF(rc).center());
        clPeintre.rotate(90 * stFleche.nTours);
        clPeintre.drawPolygon(QPolygonF(
            {{-dDemi, 1 - dRayon}, {dDemi, 1 - dRayon}, {dDemi, dEpaule}, {0, dRayon - 1}, {-dDemi, dEpaule}}));
    });
}

void DessinePotentiometre(const stDESSIN& st)
{
    const bool bFond = bDessineFondJauge(st, st.st.rcCorps), bDebout = st.cl.nProp(PROP_VERTICAL);
    const RECT& rc = st.st.rcCorps;
    const double dLongueur = bDebout ? rc.nHauteur() : rc.nLargeur(),
                 r = dRayonCurseur(st, bDebout ? rc.nLargeur() : rc.nHauteur());
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    const QImage clCurseur = clEtatImage(clImage, 0, st.cl.nProp(PROP_IMAGE_ETAT)); // all states are as large
    const SIZE tailleCurseur{st.clApparence.nDense(clCurseur.width()), st.clApparence.nDense(clCurseur.height())};
    // At both ends a picture stays inside, too.
    const double dDemi = static_cast<double>(bDebout ? tailleCurseur.cy : tailleCurseur.cx) / 2,
                 xDe = std::min(std::max(r + 1, dDemi), dLongueur / 2), xA = dLongueur - xDe,
                 x = std::lerp(xDe, xA, dPart(st.cl));
    if (!bFond) Piste(st, xDe, xA, false), Piste(st, xDe, x, true);
    const COLORREF clTrait = nCouleur(st, PARTIE_DIVERS, ATTRIBUT_COULEURGRADUATION);
    for (int i = 0, n = nGraduations(st.cl); i <= n; i++) {
        const double xTrait = std::floor(xDe + (xA - xDe) * i / n);
        if (st.cl.nReglage(PROP_ATTDESSINEREGLESUP))
            st.clToile.Remplit(rcCurseur(st, xTrait, xTrait + 1, -r - 3, -r + 1), clTrait);
        if (st.cl.nReglage(PROP_ATTDESSINEREGLEINF))
            st.clToile.Remplit(rcCurseur(st, xTrait, xTrait + 1, r - 1, r + 3), clTrait);
    }
    const int nType = st.cl.nReglage(PROP_ATTTYPECURSEUR);
    if (clCurseur.isNull())
        for (const stFLECHECURSEUR& stFleche : FLECHESCURSEUR)
            if (stFleche.nType == nType) return CurseurFleche(st, x, r, stFleche);
    if (clCurseur.isNull()) return Curseur(st, x, r, nType == 0);
    DessineEtatImage(st, rcCentre(rcCurseur(st, x, x, 0, 0), tailleCurseur), clImage, 0, IMAGE_ETIREE,
                     st.nGetEtatImage(), st.cl.nProp(PROP_IMAGE_ETAT));
}

void DessinePotentiometreRotatif(const stDESSIN& st)
{
    const double dMin = st.cl.nReglage(PROP_ATTANGLEMIN), dMax = st.cl.nReglage(PROP_ATTANGLEMAX);
    const stCADRESTYLE stSupport = st.clApparence.stGetCadre(PARTIE_SUPPORT);
    const bool bLiee = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_GRADUATIONLIEE);
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        const double dBouton = r * 0.76, dPartie = dPart(st.cl), dAngle = std::lerp(dMin, dMax, dPartie);
        const QRectF rcBouton(-dBouton, -dBouton, 2 * dBouton, 2 * dBouton);
        const int nEpaisseur = std::clamp(st.clApparence.nLit(PARTIE_SUPPORT, ATTRIBUT_EPAISSEURTRAIT), 0, 50);
        clPeintre.setPen(nEpaisseur && stSupport.cl1 <= 0xFFFFFF ? QPen(clDepuisCOLORREF(stSupport.cl1), nEpaisseur)
                                                                 : QPen(Qt::NoPen));
        clPeintre.setBrush(clGetFondCadre(stSupport, rcBouton));
        clPeintre.setOpacity(st.nOpacitePale() / 100.);
        clPeintre.drawEllipse(rcBouton);
        clPeintre.setOpacity(1);
        if (st.clApparence.nLit(PARTIE_SUPPORT, ATTRIBUT_AVECCREUX)) {
            QLinearGradient clCreux(rcBouton.topLeft(), rcBouton.bottomRight());
            clCreux.setColorAt(0, QColor(0, 0, 0, 70));
            clCreux.setColorAt(1, QColor(255, 255, 255, 90));
            clPeintre.setPen(Qt::NoPen);
            clPeintre.setBrush(clCreux);
            clPeintre.drawEllipse(rcBouton.adjusted(r / 8, r / 8, -r / 8, -r / 8));
        }
        // Graduations that go with the value end at it.
        clPeintre.setPen(clCouleur(st, PARTIE_DIVERS, ATTRIBUT_COULEURGRADUATION));
        const int nNb = nGraduations(st.cl), nMontrees = bLiee ? static_cast<int>(nNb * dPartie) : nNb;
        const double dFin = std::lerp(dMin, dMax, static_cast<double>(nMontrees) / nNb);
        if (st.cl.nReglage(PROP_ATTDESSINEREGLESUP)) Rayons(clPeintre, r * 0.86, r, dMin, dFin, nMontrees);
        if (st.cl.nReglage(PROP_ATTDESSINEREGLEINF)) Rayons(clPeintre, r * 0.6, r * 0.7, dMin, dFin, nMontrees);
        constexpr int CURSEUR_ROND = 2;
        const bool bPoint = st.cl.nReglage(PROP_ATTTYPECURSEURROT) == CURSEUR_ROND;
        const stCADRESTYLE stRepere = stGetCurseur(st, PARTIE_CURSEUR);
        const bool bCadre = st.clApparence.bCadreModifie(PARTIE_CURSEUR) && stRepere.cl1 <= 0xFFFFFF;
        const int nCadre = bCadre ? nGetEpaisseurCadre(stRepere) : 0; // the frame lies around the mark
        QPainterPath clTrait(ptRond(dBouton * (bPoint ? 0.69 : 0.25), dAngle));
        clTrait.lineTo(ptRond(dBouton * (bPoint ? 0.7 : 0.82), dAngle));
        clTrait = QPainterPathStroker(QPen(Qt::black, (bPoint ? r / 4 : 3) + nCadre, Qt::SolidLine, Qt::RoundCap))
                      .createStroke(clTrait);
        clPeintre.setPen(nCadre ? QPen(clDepuisCOLORREF(stRepere.cl1), nCadre) : QPen(Qt::NoPen));
        clPeintre.setBrush(clGetFondCadre(stRepere, clTrait.boundingRect()));
        clPeintre.drawPath(clTrait);
    });
}

// What stays free between the outer frame and the bar.
LONG nGetEspace(const CApparence& clApparence, bool bVertical)
{
    return std::clamp(clApparence.nLit(PARTIE_DIVERS, bVertical ? ATTRIBUT_INTERCADREV : ATTRIBUT_INTERCADREH), 0, 100);
}

// The parts of a range slider are those of a scroll bar: the track, its two ends as buttons, and what lies between
// them. The range goes from the minimum to the value.
void DessineIntervalle(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREEXTERNE));
    const RECT& rc = st.st.rcCorps;
    const bool bDebout = st.cl.nProp(PROP_VERTICAL);
    const double dLongueur = bDebout ? rc.nHauteur() : rc.nLargeur(),
                 r = dRayonCurseur(st, (bDebout ? rc.nLargeur() : rc.nHauteur()) -
                                           2 * nGetEspace(st.clApparence, !bDebout)),
                 xDe = std::min(nGetEspace(st.clApparence, bDebout) + r + 1, dLongueur / 2), xA = dLongueur - xDe;
    const bool bExemple = st.cl.sProp(nGetValeur(st.cl)).bEstVide();
    const double x1 = std::lerp(xDe, xA, bExemple ? 0.25 : 0), x2 = std::lerp(xDe, xA, dPart(st.cl, 0.7));
    const LONG nDemi = st.clApparence.nDense(2);
    Barreau(st, rcCurseur(st, xDe, xA, -nDemi, nDemi), PARTIE_FONDASCENSEUR, COULEUR_AUCUNE, nDemi);
    Barreau(st, rcCurseur(st, x1, x2, -nDemi, nDemi), PARTIE_CURSEURASCENSEUR,
            st.bGrise() ? CL_JAUGEGRISE : COULEUR_AUCUNE, nDemi);
    for (const double x : {x1, x2})
        Barreau(st, rcCurseur(st, x - r * 0.6, x + r * 0.6, -r, r), PARTIE_BOUTONSASCENSEUR, COULEUR_AUCUNE, nDemi);
}

// ---- Scroll bars and spins ------------------------------------------------------------------------------------------

int nZoneAscenseur(const CObjetVivant& cl) { return cl.nProp(PROP_VERTICAL) ? ZONE_ASCENSEURV : ZONE_ASCENSEURH; }

void DisposeAscenseur(const stMESURE& st)
{
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREEXTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, -nCadre - nGetEspace(st.clApparence, false),
                             -nCadre - nGetEspace(st.clApparence, true));
    constexpr LONG TOTAL = 10'000, VISIBLE = 3'000;
    const double d = dPart(st.cl, 0);
    st.AjouteAscenseur(nZoneAscenseur(st.cl), rc, TOTAL, VISIBLE, std::lround((TOTAL - VISIBLE) * d));
}

void DessineAscenseur(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    st.Ascenseur(nZoneAscenseur(st.cl));
    if (stCadre.nType == TYPECADRE_AUCUN && st.clApparence.stGetCadre(PARTIE_FONDASCENSEUR).nType == TYPECADRE_AUCUN)
        st.clToile.Contour(st.st.rcCorps, stCadre.bTheme || stCadre.cl1 > 0xFFFFFF
                                              ? RGB(208, 212, 218) // the track has the colour of a window
                                              : stCadre.cl1);
}

void DessineSpin(const stDESSIN& st)
{
    const bool bDebout = st.cl.nProp(PROP_VERTICAL);
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    const COLORREF clFleche = st.clApparence.clLitChoisie(PARTIE_DIVERS, ATTRIBUT_COULEURFLECHE);
    const CXYString sImage = st.clApparence.sLit(PARTIE_CADREINTERNE, ATTRIBUT_IMAGEMOINS);
    const bool bSigne = nEtatsSigne(clImageObjet(st.cl, sImage), 0, 1) > 1; // which keeps its shape
    for (const bool bPlus : {false, true}) {
        const RECT rc = rcPartie(st, st.st.rcCorps, bPlus ? 0.5 : 0, bPlus ? 1 : 0.5);
        if (!bDessineImage(st, rc, sImage, 0, bSigne ? IMAGE_REDUITE : IMAGE_ETIREE)) st.clToile.Cadre(rc, stCadre);
        st.Fleche(rc, bDebout ? (bPlus ? SENS_HAUT : SENS_BAS) : (bPlus ? SENS_DROITE : SENS_GAUCHE), clFleche);
    }
}

// ---- Ratings --------------------------------------------------------------------------------------------------------

void Etoile(const stDESSIN& st, const RECT& rc, bool bPleine)
{
    const QColor clPleine = st.bGrise() ? clDepuisCOLORREF(CL_JAUGEGRISE) : QColor(255, 190, 40);
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const double r = std::min(rcQt.width(), rcQt.height()) / 2.0 - 1;
        QPolygonF tab;
        for (int i = 0; i < 10; i++) tab.append(ptRond(i % 2 ? r * 0.45 : r, 36 * i));
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.translate(QRectF(rcQt).center() + QPointF(0, r / 10));
        clPeintre.setPen(bPleine ? clPleine.darker(120) : CL_GRADUATION);
        clPeintre.setBrush(bPleine ? QBrush(clPleine) : QBrush());
        clPeintre.drawPolygon(tab);
    });
}

void DessineNotation(const stDESSIN& st) { DessineNotes(st, st.st.rcCorps, st.cl.dReglage(nGetValeur(st.cl))); }

const stINSCRIPTION s_stTypes{
    {TYPE_JAUGE, nullptr, DessineJauge},
    {TYPE_SPIN, nullptr, DessineSpin},
    {TYPE_POTAR, nullptr, DessinePotentiometre},
    {TYPE_POTARROT, nullptr, DessinePotentiometreRotatif},
    {TYPE_ASCENSEUR, DisposeAscenseur, DessineAscenseur},
    {TYPE_RANGESLIDER, nullptr, DessineIntervalle},
    {TYPE_NOTATION, nullptr, DessineNotation},
    {TYPE_JAUGEINFINIE, nullptr, DessineJaugeInfinie},
};
} // namespace

// The picture has its states side by side: one mark in each, or all of them. The second is that of chosen marks; with
// a single one the others are pale. A mark may be chosen by halves, thirds...
void DessineNotes(const stDESSIN& st, const RECT& rc, double dValeur)
{
    const int nNotes = std::clamp(st.cl.nProp(PROP_BORNEMAX), 1, 100);
    const int nFractions = std::clamp(st.cl.nReglage(PROP_ATTGRANULARITERATING), 1, 100);
    const double dNote = std::floor(std::clamp(dValeur, 0.0, 1. * nNotes) * nFractions) / nFractions;
    const int nValeur = static_cast<int>(std::ceil(dNote));
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    const bool bToutes = st.cl.nReglage(PROP_ATTRATINGNOTEMULTI), bSeule = st.cl.nReglage(PROP_ATTNOTEPRECEDENTETAT0);
    const int nVoulus = st.cl.nProp(PROP_IMAGE_ETAT),
              nEtats = bToutes ? nEtatsNotes({clImage.width(), clImage.height()}, nVoulus, nNotes) : nVoulus;
    const bool bBouton = !bToutes && nEtatsSigne(clImage, 0, nEtats) > ETATSTYLE_GRISE; // whose states say nothing here
    for (int i = 0; i < nNotes; i++) {
        const RECT rcNote{rc.left + MulDiv(rc.nLargeur(), i, nNotes), rc.top,
                          rc.left + MulDiv(rc.nLargeur(), i + 1, nNotes), rc.bottom};
        const auto Note = [&](bool bChoisie) {
            constexpr int PALE = 25;
            if (clImage.isNull()) return Etoile(st, rcNote, bChoisie);
            const CTransparence clPale(st.clToile.hGet(), rcNote, bChoisie || (nEtats > 1 && !bBouton) ? 100 : PALE);
            if (bBouton)
                bDessinePicto(st, rcNote, st.cl.sProp(PROP_IMAGE), 0, st.bGrise() ? ETATSTYLE_GRISE : ETATSTYLE_NORMAL);
            else
                DessineEtatImage(st, rcNote, clEtatImage(clImage, bChoisie, nEtats), 0, IMAGE_REDUITE, bToutes ? i : 0,
                                 bToutes ? nNotes : 1);
        };
        const bool bChoisie = bSeule ? i + 1 == nValeur : i < nValeur, bEntamee = bChoisie && i + 1 > dNote;
        Note(bChoisie && !bEntamee);
        if (!bEntamee) continue;
        const CDecoupe clDecoupe(
            st.clToile.hGet(),
            {rcNote.left, rcNote.top, rcNote.left + static_cast<LONG>(rcNote.nLargeur() * (dNote - i)), rcNote.bottom});
        Note(true);
    }
}

bool bDessineFondJauge(const stDESSIN& st, const RECT& rc) { return bDessineImage(st, rc, FOND); }
bool bCadranPeint(const CObjetVivant& cl) { return bCadran(cl) && clImageObjet(cl, cl.sProp(FOND.nImage)).isNull(); }

bool bDessineImageJauge(const stDESSIN& st, const RECT& rc, const RECT& rcPleine)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), rcPleine);
    return bDessineImage(st, st.cl.nReglage(PROP_ATTIMAGEFIXE) ? rcPleine : rc, PLEINE);
}

int nGetEtapesImage(const CObjetVivant& cl)
{
    const bool bBouton = cl.nGetType() == TYPE_BOUTON;
    const int nEtapes = bBouton ? cl.nReglage(PROP_ATTNBETAPEANIMATION) : cl.nProp(PROP_NBETAPEANIMATIONVIVANT);
    return nEtapes > 1 && !bImageAnimee(sCheminImageObjet(cl, cl.sProp(bBouton ? PROP_IMAGEFOND : PROP_IMAGE)))
               ? nEtapes
               : 1;
}

std::pair<double, double> GetBoutsJauge(const CObjetVivant& cl, double d)
{
    if (cl.nReglage(PROP_ATTSYMETRIQUE)) return {(1 - d) / 2, (1 + d) / 2};
    const double dMin = cl.dReglage(PROP_BORNEMIN), dMax = cl.dReglage(PROP_BORNEMAX);
    return {dMin < 0 && dMax > 0 ? -dMin / (dMax - dMin) : 0, d};
}
