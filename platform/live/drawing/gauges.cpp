// Controls that show a value between two bounds: gauges, sliders, scroll bars, spins and ratings.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/images/images.h"
#include "platform/live/objects/gauges.h"

#include <algorithm>
#include <cmath>

namespace {
enum
{
    PROP_TYPEJAUGE = 183,
    PROP_NBETAPES = 270,

    REGLAGE_PASGRADUATION = 10005,
    REGLAGE_GRADUATIONAVANT = 10006,
    REGLAGE_GRADUATIONAPRES = 10007,
    REGLAGE_TYPECURSEUR = 10008,
    REGLAGE_SYMETRIQUE = 10030,
    REGLAGE_TYPECURSEURROTATIF = 10057,
    REGLAGE_ANGLEMIN = 10061, // degrees, clockwise from the top
    REGLAGE_ANGLEMAX = 10062,
    REGLAGE_IMAGEMOBILE = 10101,
    REGLAGE_AVECPOURCENTAGE = 10276,
    REGLAGE_SEGMENTS = 10348,
    REGLAGE_UNEIMAGEPARNOTE = 10401,
    REGLAGE_DERNIERENOTESEULE = 10402
};
const QColor CL_PISTE(208, 212, 218), CL_GRADUATION(150, 154, 160), CL_BORD(120, 126, 134);

// Where the value lies between the bounds, from 0 to 1. Without any value, a place that shows both sides of it.
double dPart(const CObjetVivant& cl)
{
    constexpr double EXEMPLE = 0.4;
    const int nValeur = cl.sProp(PROP_VALEUR).bEstVide() ? PROP_VALEURINITIALE : PROP_VALEUR;
    const double dMin = cl.dReglage(PROP_BORNEMIN), dMax = cl.dReglage(PROP_BORNEMAX);
    const double d = (cl.dReglage(nValeur) - dMin) / (dMax - dMin);
    return cl.sProp(nValeur).bEstVide() || !std::isfinite(d) ? EXEMPLE : std::clamp(d, 0.0, 1.0);
}

int nGraduations(const CObjetVivant& cl)
{
    const double d = (cl.dReglage(PROP_BORNEMAX) - cl.dReglage(PROP_BORNEMIN)) / cl.nReglage(REGLAGE_PASGRADUATION);
    return std::isfinite(d) ? static_cast<int>(std::clamp(d, 1.0, 100.0)) : 1;
}

QColor clValeur(const stDESSIN& st)
{
    CAny clCouleur;
    if (st.bGrise()) return {170, 170, 170};
    if (!st.clApparence.bLitAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE, 0, clCouleur)) return {0, 120, 215};
    return clDepuisCOLORREF(nResoutCouleur(static_cast<COLORREF>(clCouleur.nVersEntier())));
}

// Paints a control as if it lay: x runs from its least value to its greatest, y across it from its middle.
template <class F>
void PeintCouche(const stDESSIN& st, const RECT& rc, F&& fPeint)
{
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const bool bDebout = st.cl.nProp(PROP_VERTICAL);
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.translate(bDebout ? QPointF(rcQt.width() / 2, rcQt.height()) : QPointF(0, rcQt.height() / 2));
        if (bDebout) clPeintre.rotate(-90);
        fPeint(clPeintre, bDebout ? rcQt.height() : rcQt.width(), bDebout ? rcQt.width() : rcQt.height());
    });
}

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

bool bDessineFond(const stDESSIN& st)
{
    const QImage clFond = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGEFOND));
    if (clFond.isNull()) return false;
    if (st.cl.nReglage(REGLAGE_MODE9IMAGES))
        st.clToile.NeufImages(st.st.rcCorps, clFond, stGetDecor(st.cl));
    else
        DessineEtatImage(st, st.st.rcCorps, clFond, REGLAGE_OPTIONIMAGEFOND, IMAGE_ETIREE, 0, 1);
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

void Remplit(const stDESSIN& st, const RECT& rc)
{
    const QColor cl = clValeur(st);
    st.clToile.Remplit(rc, RGB(cl.red(), cl.green(), cl.blue()));
}

// Answers the inside of its frame.
RECT rcDessineBarreVide(const stDESSIN& st)
{
    if (bDessineFond(st)) return st.st.rcCorps;
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    return rcGonfle(st.st.rcCorps, -nGetEpaisseurCadre(stCadre), -nGetEpaisseurCadre(stCadre));
}

void DessineBarre(const stDESSIN& st, double d)
{
    const RECT rc = rcDessineBarreVide(st);
    const double dOrigine = st.cl.nReglage(REGLAGE_SYMETRIQUE) ? 0.5 : 0;
    const RECT rcPleine = rcPartie(st, rc, std::min(d, dOrigine), std::max(d, dOrigine));
    const CDecoupe clDecoupe(st.clToile.hGet(), rcPleine);
    if (!bDessineImage(st, st.cl.nReglage(REGLAGE_IMAGEMOBILE) ? rcPleine : rc, st.cl.sProp(PROP_IMAGE),
                       REGLAGE_OPTIONIMAGE, IMAGE_ETIREE))
        Remplit(st, rcPleine);
}

void DessineCadran(const stDESSIN& st, double d)
{
    constexpr double ANGLE = 135;
    constexpr int NB_SEGMENTS = 20;
    const bool bFond = bDessineFond(st);
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        clPeintre.setPen(CL_GRADUATION);
        clPeintre.setBrush(Qt::white);
        if (!bFond) clPeintre.drawEllipse(QPointF(), r, r);
        if (st.cl.nReglage(REGLAGE_SEGMENTS)) {
            const int nAllumes = static_cast<int>(d * NB_SEGMENTS);
            clPeintre.setPen(QPen(CL_PISTE, r / 9, Qt::SolidLine, Qt::FlatCap));
            Rayons(clPeintre, r * 0.65, r * 0.9, -ANGLE, ANGLE, NB_SEGMENTS);
            clPeintre.setPen(QPen(clValeur(st), r / 9, Qt::SolidLine, Qt::FlatCap));
            return Rayons(clPeintre, r * 0.65, r * 0.9, -ANGLE, ANGLE * (2.0 * nAllumes / NB_SEGMENTS - 1), nAllumes);
        }
        if (!bFond) Rayons(clPeintre, r * 0.78, r * 0.92, -ANGLE, ANGLE, 10);
        clPeintre.setPen(QPen(clValeur(st), 2, Qt::SolidLine, Qt::RoundCap));
        clPeintre.drawLine(QPointF(), ptRond(r * 0.72, std::lerp(-ANGLE, ANGLE, d)));
        clPeintre.drawEllipse(QPointF(), r / 12, r / 12);
    });
}

void DessineJauge(const stDESSIN& st)
{
    constexpr int CIRCULAIRE = 1;
    const double d = dPart(st.cl);
    const bool bCadran = st.cl.nProp(PROP_TYPEJAUGE) == CIRCULAIRE;
    bCadran ? DessineCadran(st, d) : DessineBarre(st, d);
    if (!st.cl.nReglage(REGLAGE_AVECPOURCENTAGE)) return;
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_JAUGE);
    stTexte.nH = stTexte.nV = 1;
    RECT rc = st.st.rcCorps;
    if (bCadran) rc.top += nHauteur(rc) / 2; // below the needle
    st.clToile.Texte(rc, sChaineFormatee(u"%d %%", static_cast<int>(std::lround(d * 100))), stTexte,
                     st.nOptionsTexte());
}

// One moment of its animation: a block that runs along a bar, a wheel, or its picture.
void DessineJaugeInfinie(const stDESSIN& st)
{
    constexpr int BARRE = 0, NB_POINTS = 8;
    const int nType = st.cl.nProp(PROP_TYPEJAUGE);
    for (const int nId : {PROP_IMAGE, PROP_VALEURINITIALE})
        if (const QImage clImage = clImageObjet(st.cl, st.cl.sProp(nId)); !clImage.isNull())
            return DessineEtatImage(st, st.st.rcCorps, clEtatImage(clImage, 0, 1, nGetEtapesImage(st.cl)), 0,
                                    IMAGE_PROPORTION, 0, 1);
    if (nType == BARRE) return Remplit(st, rcPartie(st, rcDessineBarreVide(st), 0.3, 0.6));
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clValeur(st));
        for (int i = 1; i <= NB_POINTS; i++) {
            clPeintre.setOpacity(static_cast<double>(i) / NB_POINTS);
            clPeintre.drawEllipse(ptRond(r * 0.78, 360.0 * i / NB_POINTS), r / 5, r / 5);
        }
    });
}

// ---- Sliders --------------------------------------------------------------------------------------------------------

void Piste(QPainter& clPeintre, double xDe, double xA, const QColor& cl)
{
    clPeintre.setPen(Qt::NoPen);
    clPeintre.setBrush(cl);
    clPeintre.drawRoundedRect(QRectF(xDe, -2, xA - xDe, 4), 2, 2);
}

void Curseur(QPainter& clPeintre, double x, double dRayon, bool bRond)
{
    clPeintre.setPen(CL_BORD);
    clPeintre.setBrush(Qt::white);
    const double dDemi = bRond ? dRayon : dRayon * 0.6, dArrondi = bRond ? dRayon : 2;
    clPeintre.drawRoundedRect(QRectF(x - dDemi, -dRayon, 2 * dDemi, 2 * dRayon), dArrondi, dArrondi);
}

double dRayonCurseur(double dEpaisseur) { return std::clamp(dEpaisseur / 2 - 1, 1.0, 7.0); }

void DessinePotentiometre(const stDESSIN& st)
{
    const bool bFond = bDessineFond(st);
    const QImage clCurseur = clEtatImage(clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE)), 0, st.cl.nProp(PROP_IMAGEETATS));
    PeintCouche(st, st.st.rcCorps, [&](QPainter& clPeintre, double dLongueur, double dEpaisseur) {
        const double r = dRayonCurseur(dEpaisseur), xDe = r + 1, xA = dLongueur - r - 1,
                     x = std::lerp(xDe, xA, dPart(st.cl));
        if (!bFond) Piste(clPeintre, xDe, xA, CL_PISTE), Piste(clPeintre, xDe, x, clValeur(st));
        clPeintre.setPen(CL_GRADUATION);
        for (int i = 0, n = nGraduations(st.cl); i <= n; i++) {
            const double xTrait = std::floor(xDe + (xA - xDe) * i / n) + 0.5;
            if (st.cl.nReglage(REGLAGE_GRADUATIONAVANT)) clPeintre.drawLine(QLineF(xTrait, -r + 1, xTrait, -r - 3));
            if (st.cl.nReglage(REGLAGE_GRADUATIONAPRES)) clPeintre.drawLine(QLineF(xTrait, r - 1, xTrait, r + 3));
        }
        if (clCurseur.isNull()) return Curseur(clPeintre, x, r, st.cl.nReglage(REGLAGE_TYPECURSEUR) == 0);
        clPeintre.translate(x, 0);
        if (st.cl.nProp(PROP_VERTICAL)) clPeintre.rotate(90); // the picture stays upright
        clPeintre.drawImage(-QRectF(clCurseur.rect()).center(), clCurseur);
    });
}

void DessinePotentiometreRotatif(const stDESSIN& st)
{
    const double dMin = st.cl.nReglage(REGLAGE_ANGLEMIN), dMax = st.cl.nReglage(REGLAGE_ANGLEMAX);
    PeintRond(st, [&](QPainter& clPeintre, double r) {
        const double dBouton = r * 0.76, dAngle = std::lerp(dMin, dMax, dPart(st.cl));
        clPeintre.setPen(CL_BORD);
        clPeintre.setBrush(Qt::white);
        clPeintre.drawEllipse(QPointF(), dBouton, dBouton);
        clPeintre.setPen(CL_GRADUATION);
        if (st.cl.nReglage(REGLAGE_GRADUATIONAVANT)) Rayons(clPeintre, r * 0.86, r, dMin, dMax, nGraduations(st.cl));
        if (st.cl.nReglage(REGLAGE_GRADUATIONAPRES))
            Rayons(clPeintre, r * 0.6, r * 0.7, dMin, dMax, nGraduations(st.cl));
        const bool bPoint = st.cl.nReglage(REGLAGE_TYPECURSEURROTATIF);
        clPeintre.setPen(QPen(clValeur(st), bPoint ? r / 4 : 3, Qt::SolidLine, Qt::RoundCap));
        clPeintre.drawLine(ptRond(dBouton * (bPoint ? 0.69 : 0.25), dAngle),
                           ptRond(dBouton * (bPoint ? 0.7 : 0.82), dAngle));
    });
}

void DessineIntervalle(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREEXTERNE));
    PeintCouche(st, st.st.rcCorps, [&](QPainter& clPeintre, double dLongueur, double dEpaisseur) {
        const double r = dRayonCurseur(dEpaisseur), xDe = r + 1, xA = dLongueur - r - 1;
        const double x1 = std::lerp(xDe, xA, 0.25), x2 = std::lerp(xDe, xA, 0.7);
        Piste(clPeintre, xDe, xA, CL_PISTE);
        Piste(clPeintre, x1, x2, clValeur(st));
        for (const double x : {x1, x2}) Curseur(clPeintre, x, r, false);
    });
}

// ---- Scroll bars and spins ------------------------------------------------------------------------------------------

int nZoneAscenseur(const CObjetVivant& cl) { return cl.nProp(PROP_VERTICAL) ? ZONE_ASCENSEURV : ZONE_ASCENSEURH; }

void DisposeAscenseur(const stMESURE& st)
{
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREEXTERNE));
    const auto n = [&](int nEspace) {
        return nCadre + std::clamp(st.clApparence.nLit(PARTIE_DIVERS, nEspace), 0, 100);
    };
    const RECT rc = rcGonfle(st.st.rcCorps, -n(ATTRIBUT_INTERCADREH), -n(ATTRIBUT_INTERCADREV));
    st.AjouteAscenseur(nZoneAscenseur(st.cl), rc, 10, 3);
}

void DessineAscenseur(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    st.Ascenseur(nZoneAscenseur(st.cl));
    if (stCadre.bTheme) st.clToile.Contour(st.st.rcCorps, RGB(208, 212, 218)); // its track has the colour of a window
}

void DessineSpin(const stDESSIN& st)
{
    constexpr int BAS = 0, HAUT = 1, DROITE = 2, GAUCHE = 3;
    if (bDessineImage(st, st.st.rcCorps, st.clApparence.sGetImageStyle(1), 0, IMAGE_ETIREE)) return;
    const bool bDebout = st.cl.nProp(PROP_VERTICAL);
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    const COLORREF clFleche = st.clApparence.clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURFLECHE, RGB(84, 84, 84));
    for (const bool bPlus : {false, true}) {
        const RECT rc = rcPartie(st, st.st.rcCorps, bPlus ? 0.5 : 0, bPlus ? 1 : 0.5);
        st.clToile.Cadre(rc, stCadre);
        st.Fleche(rc, bDebout ? (bPlus ? HAUT : BAS) : (bPlus ? DROITE : GAUCHE),
                  st.bGrise() ? RGB(160, 160, 160) : clFleche);
    }
}

// ---- Ratings --------------------------------------------------------------------------------------------------------

void Etoile(const stDESSIN& st, const RECT& rc, bool bPleine)
{
    const QColor clPleine = st.bGrise() ? QColor(170, 170, 170) : QColor(255, 190, 40);
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const double r = std::min(rcQt.width(), rcQt.height()) / 2.0 - 1;
        QPolygonF tab;
        for (int i = 0; i < 10; i++) tab.append(ptRond(i % 2 ? r * 0.45 : r, 36 * i));
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.translate(QRectF(rcQt).center() + QPointF(0, r / 10));
        clPeintre.setPen(bPleine ? clPleine.darker(120) : CL_GRADUATION);
        clPeintre.setBrush(bPleine ? clPleine : Qt::white);
        clPeintre.drawPolygon(tab);
    });
}

// The picture has its states side by side: one mark in each, or all of them. The second is that of chosen marks.
void DessineNotation(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    const int nNotes = std::clamp(st.cl.nProp(PROP_BORNEMAX), 1, 100);
    const int nValeur = st.cl.nProp(st.cl.sProp(PROP_VALEUR).bEstVide() ? PROP_VALEURINITIALE : PROP_VALEUR);
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    const bool bToutes = st.cl.nReglage(REGLAGE_UNEIMAGEPARNOTE), bSeule = st.cl.nReglage(REGLAGE_DERNIERENOTESEULE);
    for (int i = 0; i < nNotes; i++) {
        const RECT rcNote{rc.left + MulDiv(nLargeur(rc), i, nNotes), rc.top,
                          rc.left + MulDiv(nLargeur(rc), i + 1, nNotes), rc.bottom};
        const bool bChoisie = bSeule ? i + 1 == nValeur : i < nValeur;
        if (clImage.isNull())
            Etoile(st, rcNote, bChoisie);
        else
            DessineEtatImage(st, rcNote, clEtatImage(clImage, bChoisie, st.cl.nProp(PROP_IMAGEETATS)), 0, IMAGE_REDUITE,
                             bToutes ? i : 0, bToutes ? nNotes : 1);
    }
}

const stINSCRIPTION s_stTypes{
    {10, nullptr, DessineJauge},
    {11, nullptr, DessineSpin},
    {12, nullptr, DessinePotentiometre},
    {13, nullptr, DessinePotentiometreRotatif},
    {18, DisposeAscenseur, DessineAscenseur},
    {72, nullptr, DessineIntervalle},
    {85, nullptr, DessineNotation},
    {113, nullptr, DessineJaugeInfinie},
};
} // namespace

int nGetEtapesImage(const CObjetVivant& clJauge)
{
    const int nEtapes = clJauge.nProp(PROP_NBETAPES);
    return nEtapes > 1 && !bImageAnimee(sCheminImageObjet(clJauge, clJauge.sProp(PROP_IMAGE))) ? nEtapes : 1;
}
