// Shapes, and the links between controls.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/interface/settings.h"
#include "platform/live/objects/links.h"

#include <algorithm>
#include <QPainterPath>

namespace {
int nEpaisseurTrait(int n) { return std::clamp(n, 1, 100); }
// Qt counts coordinates from the corners of pixels. The half puts a line on their centres, so that
// one of width 1 covers a single row and not parts of two.
QPointF ptCentrePixel(POINT pt) { return {pt.x + 0.5, pt.y + 0.5}; }

QPen clStylo(COLORREF cl, int nEpaisseur)
{
    // A value above 0xFFFFFF is no plain colour and gives a pen that draws nothing.
    return cl > 0xFFFFFF ? QPen(Qt::NoPen)
                         : QPen(clDepuisCOLORREF(cl), nEpaisseur, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
}

// Without a ground it has the colour of the pen, else it is edged with that.
void DessineExtremite(QPainter& clPeintre, const QPainterPath& clChemin, COLORREF clFond)
{
    // The colour comes from the painter's current pen, so the caller has to set that first.
    const QColor clTrait = clPeintre.pen().color();
    if (clFond > 0xFFFFFF) return clPeintre.fillPath(clChemin, clTrait);
    clPeintre.fillPath(clChemin, clDepuisCOLORREF(clFond));
    clPeintre.strokePath(clChemin, QPen(clTrait, 1));
}

// The head of an arrow at the end of the line. Answers where the line has to stop.
QPointF ptPointe(QPainter& clPeintre, const QLineF& clLigne, double dTaille, COLORREF clFond = COULEUR_AUCUNE)
{
    // A point at that distance from the end of the line, at an angle to its direction: 180 goes
    // straight back along it.
    const auto ptRecul = [&](double dLongueur, double dAngle) {
        return clLigne.p2() + QLineF::fromPolar(dLongueur, clLigne.angle() + dAngle).p2();
    };
    QPainterPath clChemin;
    // The two rear corners lie 25 degrees to either side of the line, as 155 is 25 short of
    // straight back.
    clChemin.addPolygon(QList<QPointF>{clLigne.p2(), ptRecul(dTaille, 155), ptRecul(dTaille, -155)});
    clChemin.closeSubpath();
    DessineExtremite(clPeintre, clChemin, clFond);
    // The base of the head is about 0.906 of its size behind the tip, so 0.9 ends the line just
    // inside the head and leaves no gap. Half the length is the limit, which keeps a short line
    // from turning round.
    return ptRecul(std::min(dTaille * 0.9, clLigne.length() / 2), 180); // the foot of the arrow's head
}

// ---- Shapes ---------------------------------------------------------------------------------------------------------

// With a head at its end, its start, both or neither. A line that was never laid out crosses the middle.
void DessineLigne(const stDESSIN& st, QPainter& clPeintre, bool bFleche)
{
    enum
    {
        FIN = 1,
        DEBUT = 2,
        DEUX = FIN | DEBUT
    };
    POINT ptDebut{st.cl.nReglage(REGLAGE_LIGNEX1), st.cl.nReglage(REGLAGE_LIGNEY1)};
    POINT ptFin{st.cl.nReglage(REGLAGE_LIGNEX2), st.cl.nReglage(REGLAGE_LIGNEY2)};
    if (ptDebut == POINT{} && ptFin == POINT{})
        ptDebut = {0, st.taille.cy / 2}, ptFin = {st.taille.cx, st.taille.cy / 2};
    QPointF pt1 = ptCentrePixel(ptDebut), pt2 = ptCentrePixel(ptFin);
    const int nType = st.cl.nReglage(PROP_ATTTYPEFLECHE);
    // The head grows with the pen: a line of width 3 gets one of 14.
    const double dTaille = 8 + 2 * clPeintre.pen().width();
    if (bFleche && (nType == FIN || nType == DEUX)) pt2 = ptPointe(clPeintre, {pt1, pt2}, dTaille);
    // ptPointe puts the head at the second point, so the line is handed over in reverse here. It
    // already has its shortened end, but its direction is the same.
    if (bFleche && (nType == DEBUT || nType == DEUX)) pt1 = ptPointe(clPeintre, {pt2, pt1}, dTaille);
    clPeintre.drawLine(pt1, pt2);
}

QPainterPath clContour(const stDESSIN& st, int nForme, const QRectF& rc)
{
    QPainterPath clChemin;
    const QPointF pt = rc.center();
    // Rounded corners take a third of the height and at most 12: a shape 24 high gets 8, one 60
    // high gets 12.
    const double dRayon = st.cl.nReglage(PROP_ATTANGLEROND) ? std::min(12.0, rc.height() / 3) : 0;
    if (nForme == FORME_ELLIPSE)
        clChemin.addEllipse(rc);
    else if (nForme == FORME_LOSANGE)
        clChemin.addPolygon(
            QList<QPointF>{{pt.x(), rc.top()}, {rc.right(), pt.y()}, {pt.x(), rc.bottom()}, {rc.left(), pt.y()}});
    else
        clChemin.addRoundedRect(rc, dRayon, dRayon);
    clChemin.closeSubpath();
    return clChemin;
}

void DessineFigure(const stDESSIN& st, QPainter& clPeintre, int nForme, const QRect& rc, const stCADRESTYLE& stCadre)
{
    // The pen straddles the outline. Moving that in by half a width, 2.5 for a pen of 5, keeps the
    // stroke inside the rectangle.
    const double d = clPeintre.pen().width() / 2.0;
    const QPainterPath clChemin = clContour(st, nForme, QRectF(rc).adjusted(d, d, -d, -d));
    clPeintre.fillPath(clChemin, clGetFondCadre(stCadre, rc));
    if (const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGEFOND)); !clImage.isNull()) {
        clPeintre.save();
        // Intersecting keeps the clip that was already set; restore then removes only what was
        // added here. The edge is stroked after this, over the rim of the picture.
        clPeintre.setClipPath(clChemin, Qt::IntersectClip);
        clPeintre.drawImage(rc, clImage);
        clPeintre.restore();
    }
    clPeintre.strokePath(clChemin, clPeintre.pen());
}

// Dark before light: a groove, as between groups of controls.
void DessineSeparateur(const stDESSIN& st, const stCADRESTYLE& stCadre)
{
    const bool bVertical = st.cl.nReglage(PROP_ATTVERTICAL);
    // The two lines of the groove lie on both sides of the middle: with a thickness of 20 they are
    // at 9 and 10. The limit of 0 serves very thin controls.
    const LONG n = std::max<LONG>(0, (bVertical ? st.taille.cx : st.taille.cy) / 2 - 1);
    const RECT rc = bVertical ? RECT{n, 0, n + 1, st.taille.cy} : RECT{0, n, st.taille.cx, n + 1};
    st.clToile.Remplit(rc, stCadre.bTheme ? RGB(160, 160, 160) : stCadre.cl2);
    // The flags count as 0 or 1, which moves the second line by one pixel across the groove.
    st.clToile.Remplit(rcDecale(rc, bVertical, !bVertical), stCadre.bTheme ? RGB(255, 255, 255) : stCadre.cl1);
}

void DessineForme(const stDESSIN& st)
{
    const int nForme = st.cl.nReglage(PROP_ATTTYPEFORME);
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    // A colour of its own is that of its lines. The system's are left to the groove of a separator.
    const auto clPropre = static_cast<COLORREF>(st.cl.nProp(PROP_COULEUR));
    if (const COLORREF cl = nForme == FORME_SEPARATEUR ? clPropre : nResoutCouleur(clPropre); cl <= 0xFFFFFF) {
        stCadre.cl1 = stCadre.cl2 = cl;
        // Without this a separator would ignore the colours just set and use its fixed grey and
        // white.
        stCadre.bTheme = false;
    } else if (st.clApparence.clLit(PARTIE_TRAIT, ATTRIBUT_COULEUR).bEstVide())
        stCadre.cl1 = clLisibleSur(stCadre.cl1, clGetFondPeint(st.clToile.hGet(), rc));
    if (nForme == FORME_SEPARATEUR) return DessineSeparateur(st, stCadre);
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing, st.cl.nReglage(PROP_ATTANTIALIASING));
        clPeintre.setPen(clStylo(stCadre.cl1, nEpaisseurTrait(st.cl.nReglage(PROP_ATTEPAISSEUR))));
        if (!bSansInterieur(nForme))
            DessineFigure(st, clPeintre, nForme, rcQt, stCadre);
        else if (stCadre.cl1 <= 0xFFFFFF)
            DessineLigne(st, clPeintre, nForme == FORME_FLECHE);
    });
    const CXYString sLibelle = st.cl.sProp(PROP_LIBELLE);
    // Narrowed to the words, so that the colour of the text is chosen for the ground behind them
    // and not for the whole shape.
    const RECT rcTexte = rcMots(rc, sLibelle, st.clApparence.stGetTexte(PARTIE_LIBELLE));
    st.clToile.Texte(rc, sLibelle, st.stGetTexteSur(rcTexte, PARTIE_LIBELLE),
                     st.nOptionsTexte(CToile::PLUSIEURSLIGNES));
}

// ---- Links ----------------------------------------------------------------------------------------------------------

bool bRepondA(const CObjetVivant& cl, const CXYString& sNom)
{
    // Links are left out, so a link cannot be joined to another link or to itself. An exact match
    // is tried first; failing that, case and accents do not count.
    return cl.nGetType() != TYPE_LIENGRAPHIQUE &&
           (cl.sGetNom() == sNom || nCompareChaine(cl.sGetNom(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0);
}

// -1 when the link's parent holds no such control.
int nChercheExtremite(const CObjetVivant& clLien, int nPropriete)
{
    const CXYString sNom = clLien.sProp(nPropriete);
    if (!clLien.pGetParentVivant() || sNom.bEstVide()) return -1;
    const auto& tab = clLien.pGetParentVivant()->tabGet(eListeVivante::CHAMPS);
    // If several brothers answer to the name, the first in the list is taken.
    const auto it = std::ranges::find_if(tab, [&](const auto& cl) { return bRepondA(*cl, sNom); });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

// The layout of a link only remembers where its two ends were found among their brothers.
void DisposeLien(const stMESURE& st)
{
    // The order matters: rcExtremite finds the place by the distance of the property from
    // PROP_CHAMPDEPART, so the start comes first and the end second.
    st.st.tabPlaces = {{.nIndice = nChercheExtremite(st.cl, PROP_CHAMPDEPART), .rc = {}},
                       {.nIndice = nChercheExtremite(st.cl, PROP_CHAMPARRIVEE), .rc = {}}};
}

std::optional<RECT> rcExtremite(const CObjetVivant& clLien, int nPropriete)
{
    const CObjetVivant* pclParent = clLien.pGetParentVivant();
    const CXYString sNom = clLien.sProp(nPropriete);
    if (!pclParent || sNom.bEstVide()) return {};
    const auto pclConnue = [&] {
        const int nIndice = clLien.stGetDisposition().tabPlaces.at(nPropriete - PROP_CHAMPDEPART).nIndice;
        return CObjetVivant::pDepuis(pclParent->pGet(eListeVivante::CHAMPS, nIndice));
    };
    const CObjetVivant* pcl = pclConnue();
    // A remembered index may have become wrong when brothers were added, removed or renamed, so
    // the name is checked at every use. On a mismatch the layout is dropped and the place asked
    // for again, once.
    if (!pcl || !bRepondA(*pcl, sNom)) {
        clLien.OublieDisposition();
        pcl = pclConnue();
    }
    if (!pcl) return {};
    const POINT pt = pcl->GetPosition();
    // In the coordinates of the parent, as the points of the route are; DessineLien moves them to
    // those of the link.
    return rcDecale({0, 0, pcl->GetTaille().cx, pcl->GetTaille().cy}, pt.x, pt.y);
}

// From the side of one to the side of the other that faces it, for controls that stand more beside than above each
// other.
std::vector<POINT> tabRouteCouchee(const RECT& a, const RECT& b, int nSegments)
{
    const POINT ptA{(a.left + a.right) / 2, (a.top + a.bottom) / 2},
        ptB{(b.left + b.right) / 2, (b.top + b.bottom) / 2};
    const bool bVersDroite = ptB.x >= ptA.x;
    // Right and bottom bounds are exclusive, so a.right and b.left - 1 are the first pixels
    // outside the two controls.
    const POINT ptDebut{bVersDroite ? a.right : a.left - 1, ptA.y}, ptFin{bVersDroite ? b.left - 1 : b.right, ptB.y};
    const LONG xMilieu = (ptDebut.x + ptFin.x) / 2;
    // With a at 0, 0, 100, 20 and b at 200, 60, 300, 80, three segments give 100,10 then 149,10
    // then 149,70 then 199,70. At equal heights the bend would be flat, and a straight line is
    // enough.
    if (nSegments >= 3 && ptA.y != ptB.y) return {ptDebut, {xMilieu, ptA.y}, {xMilieu, ptB.y}, ptFin};
    // Two segments turn above or below b and enter it from there: in the same example 100,10 then
    // 250,10 then 250,59. If the middle of a lies within the height of b, the corner would fall
    // inside b, so the line goes straight to its side.
    if (nSegments == 2 && (ptA.y < b.top || ptA.y >= b.bottom))
        return {ptDebut, {ptB.x, ptA.y}, {ptB.x, ptA.y < b.top ? b.top - 1 : b.bottom}};
    return {ptDebut, ptFin};
}

std::vector<POINT> tabRoute(const RECT& a, const RECT& b, int nSegments)
{
    // The larger gap decides, and a tie counts as beside. Gaps are negative where the controls
    // overlap in that direction.
    if (std::max(b.left - a.right, a.left - b.right) >= std::max(b.top - a.bottom, a.top - b.bottom))
        return tabRouteCouchee(a, b, nSegments);
    // For controls above each other x and y change places, the same route is computed, and its
    // points are turned back. One set of rules thus serves both directions.
    const auto rcCouche = [](const RECT& rc) { return RECT{rc.top, rc.left, rc.bottom, rc.right}; };
    std::vector<POINT> tab = tabRouteCouchee(rcCouche(a), rcCouche(b), nSegments);
    for (POINT& pt : tab) std::swap(pt.x, pt.y);
    return tab;
}

int nGetEpaisseurLien(const CObjetVivant& clLien) { return nEpaisseurTrait(clLien.nProp(PROP_EPAISSEURVIVANTE)); }

// Shapes at the ends of a link grow with the line, as the heads of arrows do.
int nTailleFormes(const CObjetVivant& clLien)
{
    // A size of 10 on a line of width 3 gives 10 + 2 * 2 = 14.
    return std::clamp(clLien.nProp(PROP_TAILLEEXTREMITES), 0, 100) + 2 * (nGetEpaisseurLien(clLien) - 1);
}

// Room around the points for half a shape and half the line, plus 2 for rounding and soft edges. A
// shape of 14 and a line of 3 need 17 / 2 + 2 = 10.
int nMargeLien(const CObjetVivant& clLien) { return (nTailleFormes(clLien) + nGetEpaisseurLien(clLien)) / 2 + 2; }

// Answers where the line has to stop.
QPointF ptFormeExtremite(QPainter& clPeintre, const QLineF& clLigne, int nForme, int nTaille, COLORREF clFond)
{
    enum
    {
        AUCUNE,
        FLECHE,
        ROND
    };
    if (nForme == FLECHE) return ptPointe(clPeintre, clLigne, nTaille, clFond);
    if (nForme == AUCUNE) return clLigne.p2();
    const QRectF rc(clLigne.p2() - QPointF(nTaille, nTaille) / 2, QSizeF(nTaille, nTaille));
    QPainterPath clChemin;
    // A radius of the full side gives a circle and 0 a square, which is what forms without a name
    // above become.
    clChemin.addRoundedRect(rc, nForme == ROND ? nTaille : 0, nForme == ROND ? nTaille : 0);
    DessineExtremite(clPeintre, clChemin, clFond);
    const double dLongueur = clLigne.length();
    // The shape is centred on the end, so the line stops half a size before it: with a length of
    // 100 and a size of 20, at 0.9 of the way. A line no longer than the shape is left as it is.
    return clLigne.pointAt(dLongueur > nTaille ? 1 - nTaille / 2.0 / dLongueur : 1);
}

void DessineLien(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    const COLORREF clTrait = st.nGetCouleurPropre(PROP_COULEUR, stCadre.cl1);
    if (clTrait > 0xFFFFFF) return;
    const POINT ptCoin = st.cl.GetPosition();
    QPolygonF tab;
    for (const POINT pt : tabPointsLien(st.cl)) tab.append(ptCentrePixel({pt.x - ptCoin.x, pt.y - ptCoin.y}));
    st.clToile.Peint({0, 0, st.taille.cx, st.taille.cy}, [&](QPainter& clPeintre, const QRect&) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        // The pen has to be set before the ends are drawn, as they take their colour from it.
        clPeintre.setPen(clStylo(clTrait, nGetEpaisseurLien(st.cl)));
        const int nTaille = nTailleFormes(st.cl);
        const auto Extremite = [&](QPointF& pt, const QPointF& ptAvant, int nId) {
            // The point is changed in place, so the polyline drawn at the end stops where the
            // shapes begin.
            pt = ptFormeExtremite(clPeintre, {ptAvant, pt}, st.cl.nProp(nId), nTaille, stCadre.clFond);
        };
        // The neighbouring point gives the direction of the shape. It exists, since tabPointsLien
        // answers at least two points.
        Extremite(tab.front(), tab[1], PROP_FORMEDEPART);
        Extremite(tab.back(), tab[tab.size() - 2], PROP_FORMEARRIVEE);
        clPeintre.drawPolyline(tab);
    });
}

const stINSCRIPTION s_stTypes{{TYPE_FORME, nullptr, DessineForme}, {TYPE_LIENGRAPHIQUE, DisposeLien, DessineLien}};
} // namespace

// An end that joins nothing stands a little beside the other; without any, the line crosses the link's own rectangle.
std::vector<POINT> tabPointsLien(const CObjetVivant& clLien)
{
    constexpr int ECART = 40;
    std::optional<RECT> rcDepart = rcExtremite(clLien, PROP_CHAMPDEPART);
    std::optional<RECT> rcArrivee = rcExtremite(clLien, PROP_CHAMPARRIVEE);
    if (!rcDepart && !rcArrivee) {
        const POINT pt = clLien.GetPosition();
        const SIZE taille = clLien.GetTaille();
        const int n = nMargeLien(clLien);
        // The second point is kept from falling before the first when the link is smaller than its
        // margins.
        return {{pt.x + n, pt.y + n}, {pt.x + std::max(n, taille.cx - n), pt.y + std::max(n, taille.cy - n)}};
    }
    // The missing end gets a rectangle as large as the known one, 40 pixels away from it: to the
    // left for a start, to the right for an arrival. The usual route then applies.
    if (!rcDepart) rcDepart = rcDecale(*rcArrivee, -rcArrivee->nLargeur() - ECART, 0);
    if (!rcArrivee) rcArrivee = rcDecale(*rcDepart, rcDepart->nLargeur() + ECART, 0);
    return tabRoute(*rcDepart, *rcArrivee, clLien.nProp(PROP_NBSEGMENTS));
}

std::optional<RECT> rcLien(const CObjetVivant& clLien)
{
    // A link that joins nothing gets no answer, because its points come from its own rectangle and
    // would only lead back to it.
    if (clLien.nGetType() != TYPE_LIENGRAPHIQUE ||
        (!rcExtremite(clLien, PROP_CHAMPDEPART) && !rcExtremite(clLien, PROP_CHAMPARRIVEE)))
        return {};
    const std::vector<POINT> tab = tabPointsLien(clLien);
    const auto [ptGauche, ptDroite] = std::ranges::minmax(tab, {}, &POINT::x);
    const auto [ptHaut, ptBas] = std::ranges::minmax(tab, {}, &POINT::y);
    // The points give only the middle of the line; the margin makes room for its thickness and the
    // shapes at its ends.
    return rcGonfle({ptGauche.x, ptHaut.y, ptDroite.x, ptBas.y}, nMargeLien(clLien), nMargeLien(clLien));
}
