#pragma once
// Where the bars, points and lines of series lie.

#include "platform/live/drawing/charts/figures.h"

#include <QPainterPath>

class CPlacesSeries : public CFigures
{
protected:
    explicit CPlacesSeries(const CFigures& cl);

    // In relief each hides the side of the one before it.
    void PourBarres(const std::function<void(int, int)>& Fais) const;
    bool bBulles(int i) const { return m_st.bSerieEst(i, GRAPHE_BULLES); }
    bool bAGauche(int nSerie) const { return m_st.bEst(GRAPHE_HISTOCOMPARATIF) && nSerie % 2 == 0; }
    double dGetPoint(int i) const;
    // Of one value of a series.
    QRectF rcBarre(int nSerie, int i) const;
    // The stretches of the line, and the places of its values; or of what they stand on.
    std::vector<QPolygonF> tabTroncons(int nSerie, bool bPied = false) const;
    QPainterPath clLigne(int nSerie, const QPolygonF& tab) const;
    // Of an area, all its sides.
    QPainterPath clContour(int nSerie, const QPolygonF& tabPoints, const QPolygonF& tabPieds) const;
    static QList<QLineF> tabTraits(const QPainterPath& clChemin);
    QPointF ptSensRayon(int i) const;
    QSizeF GetTailleNom(const QString& sNom) const;
    // On the ray of a category, from the middle (0) to its end (1).
    QPointF ptRayon(int i, double dPlace) const { return m_rc.center() + ptSensRayon(i) * m_dToile * dPlace; }
    QString sGetNom(int i) const { return QString::fromUtf16(m_st.sGetCategorie(i).sGetChaine()); }

private:
    // A radar leaves room for the names around it; long ones end in an ellipsis.
    double dGetToile() const;

    double m_dToile = 0; // the length of a radar's rays
};

// In the format that was chosen for them.
void DessineValeurs(const CFigures& cl);
