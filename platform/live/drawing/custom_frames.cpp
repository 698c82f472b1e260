// Frames whose lines and corners each have a look of their own.

#include "platform/live/drawing/custom_frames.h"

#include "base/text/dates_and_colours.h"

namespace {

// The rectangle with its corners rounded; roundings that would overlap shrink together.
QPainterPath clContour(const QRectF& rc, std::array<QSizeF, 4> tabRayons)
{
    double dFacteur = 1;
    for (int i = 0; i < 2; ++i) {
        const double dLargeur = tabRayons[2 * i].width() + tabRayons[2 * i + 1].width();
        const double dHauteur = tabRayons[i].height() + tabRayons[i + 2].height();
        if (dLargeur > rc.width()) dFacteur = std::min(dFacteur, rc.width() / dLargeur);
        if (dHauteur > rc.height()) dFacteur = std::min(dFacteur, rc.height() / dHauteur);
    }
    QPainterPath clChemin;
    int nAngle = 180;
    for (const int nCoin : {0, COINCADRE_DROITE, COINCADRE_DROITE | COINCADRE_BAS, COINCADRE_BAS}) {
        const QSizeF taille = tabRayons[nCoin].isEmpty() ? QSizeF(0, 0) : tabRayons[nCoin] * 2 * dFacteur;
        const QRectF rcArc({nCoin & COINCADRE_DROITE ? rc.right() - taille.width() : rc.left(),
                            nCoin & COINCADRE_BAS ? rc.bottom() - taille.height() : rc.top()},
                           taille);
        if (nCoin == 0) clChemin.moveTo(rcArc.left(), rcArc.center().y());
        taille.isEmpty() ? clChemin.lineTo(rcArc.topLeft()) : clChemin.arcTo(rcArc, nAngle, -90);
        nAngle -= 90;
    }
    clChemin.closeSubpath();
    return clChemin;
}

// The edge that lies that part of the lines' thickness inside the frame.
QPainterPath clContourA(const QRectF& rc, const stCADREPERSO& st, const std::array<double, 4>& e, double dPart)
{
    std::array<QSizeF, 4> tabRayons;
    for (int i = 0; i < 4; ++i) {
        const STCoinCadre& stCoin = st.tabCoins[i];
        const QSizeF retrait(e[i & COINCADRE_DROITE ? COTECADRE_DROITE : COTECADRE_GAUCHE],
                             e[i & COINCADRE_BAS ? COTECADRE_BAS : COTECADRE_HAUT]);
        const QSizeF rayon(dLongueurCadre(stCoin.dLargeur), dLongueurCadre(stCoin.dHauteur));
        tabRayons[i] = (stCoin.bArrondi ? rayon - retrait * dPart : QSizeF()).expandedTo({0, 0});
    }
    const QRectF rcDedans = rc.adjusted(e[0] * dPart, e[1] * dPart, -e[2] * dPart, -e[3] * dPart);
    return rcDedans.isEmpty() ? QPainterPath() : clContour(rcDedans, tabRayons);
}

// What belongs to a side: two lines meet on the diagonal of their thicknesses.
QPainterPath clSecteur(const QRectF& rc, const std::array<double, 4>& e, int nCote)
{
    const auto ptDedans = [&](int nCoin, double dx, double dy) {
        const double d = std::min(dx > 0 ? rc.width() / 2 / dx : 1e9, dy > 0 ? rc.height() / 2 / dy : 1e9);
        return QPointF(nCoin & COINCADRE_DROITE ? rc.right() - dx * d : rc.left() + dx * d,
                       nCoin & COINCADRE_BAS ? rc.bottom() - dy * d : rc.top() + dy * d);
    };
    const auto Coin = [&](int nCoin, bool bDedans) {
        if (!bDedans) return ptDedans(nCoin, 0, 0);
        return ptDedans(nCoin, e[nCoin & COINCADRE_DROITE ? COTECADRE_DROITE : COTECADRE_GAUCHE],
                        e[nCoin & COINCADRE_BAS ? COTECADRE_BAS : COTECADRE_HAUT]);
    };
    constexpr int s_tabCoins[4][2] = {{0, 2}, {0, 1}, {1, 3}, {2, 3}};
    const auto [nDebut, nFin] = s_tabCoins[nCote];
    QPainterPath clChemin;
    clChemin.addPolygon(
        QPolygonF({Coin(nDebut, false), Coin(nFin, false), Coin(nFin, true), rc.center(), Coin(nDebut, true)}));
    clChemin.closeSubpath();
    return clChemin;
}

} // namespace

Qt::PenStyle eStyleTrait(int nTypeTrait)
{
    constexpr Qt::PenStyle s_tab[] = {Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine};
    return nTypeTrait >= TRAIT_CONTINU && nTypeTrait <= TRAIT_MIXTE ? s_tab[nTypeTrait - TRAIT_CONTINU] : Qt::SolidLine;
}

QPainterPath clGetDedansCadrePerso(const QRectF& rc, const stCADREPERSO& st)
{
    return std::ranges::any_of(st.tabCoins, &STCoinCadre::bArrondi) ? clContourA(rc, st, {}, 0) : QPainterPath();
}

void PeintCadrePerso(QPainter& clPeintre, const QRectF& rc, const stCADREPERSO& st, const QBrush& clFond)
{
    std::array<double, 4> tabEpaisseurs;
    std::ranges::transform(st.tabTraits, tabEpaisseurs.begin(), dEpaisseurTrait);
    clPeintre.setRenderHint(QPainter::Antialiasing);
    const QPainterPath clMilieu = clContourA(rc, st, tabEpaisseurs, 0.5);
    clPeintre.fillPath(clMilieu, clFond);
    QPainterPath clAnneau = clContourA(rc, st, tabEpaisseurs, 0);
    clAnneau.addPath(clContourA(rc, st, tabEpaisseurs, 1));

    for (int i = 0; i < 4; ++i) {
        const COLORREF cl = nResoutCouleur(st.tabTraits[i].cl);
        if (tabEpaisseurs[i] <= 0 || !bEstCouleurRGB(cl)) continue;
        clPeintre.save();
        clPeintre.setRenderHint(QPainter::Antialiasing, false);
        clPeintre.setClipPath(clSecteur(rc, tabEpaisseurs, i), Qt::IntersectClip);
        clPeintre.setRenderHint(QPainter::Antialiasing);
        const Qt::PenStyle eStyle = eStyleTrait(st.tabTraits[i].nType);
        if (eStyle == Qt::SolidLine) {
            clPeintre.fillPath(clAnneau, clDepuisCOLORREF(cl));
        } else {
            clPeintre.setClipPath(clAnneau, Qt::IntersectClip); // the pen also follows sides that have no line
            clPeintre.strokePath(clMilieu,
                                 QPen(clDepuisCOLORREF(cl), tabEpaisseurs[i], eStyle, Qt::FlatCap, Qt::MiterJoin));
        }
        clPeintre.restore();
    }
}
