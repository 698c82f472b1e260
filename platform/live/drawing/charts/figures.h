#pragma once
// What stands between the axes of a chart, or in place of them: what all kinds have in common.

#include "platform/live/drawing/charts/contents.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <functional>
#include <QPainter>

constexpr int LIGNE = 18, MARGE = 8; // a line of text; around each part of a chart

class CFigures
{
public:
    // What has relief reaches beyond the rectangle. The ground is what they stand on.
    CFigures(const CObjetVivant& cl, const stGRAPHE& st, QPainter& clPeintre, const QRectF& rc, COLORREF clFond);
    void Dessine() const;

protected:
    eTRACE eGetTrace(int i) const { return m_st.tabEntrees[i].eTrace; }
    bool bBarre(int i) const { return eGetTrace(i) == eTRACE::BARRES; }
    bool bLigne(int i) const { return eGetTrace(i) >= eTRACE::COURBES && eGetTrace(i) <= eTRACE::RADAR; }
    const stSERIE& stGetSerie(int i) const { return m_st.tabEntrees[i].stSerie; }
    double dGetTrait(int i) const { return m_dDense * std::clamp(stGetSerie(i).nEpaisseur, 1, 40); }
    bool bEtiquettes() const { return m_cl.nReglage(PROP_ATTETIQUETTES); }
    int nGetOpacite(const stGRAPHE::stENTREE& st) const;
    // The colour of an entry, as far as it covers what lies behind.
    QColor clGetTeinte(int i) const;
    // Of bars, sectors and levels: the looks' colour, unless the series' own is wanted. Without either it is a bit
    // darker.
    QColor clGetBordure(const QColor& clSerie) const;
    // A gradient goes from end to end of each figure; in relief the other sides have none.
    QBrush clDevant(const QColor& cl) const;
    void Choisit(int i) const;
    void DessineVolume(const QRectF& rc) const; // all but the front of a bar
    void ChoisitPolice(int nPartie) const;
    QSizeF GetTailleEtiquette(const QString& sTexte, int nPartie = PARTIE_VALEURS) const;
    // What a format was chosen for: the value, its share, or both.
    QString sEtiquette(double dValeur, double dPart) const;
    // On the ground.
    QColor clGetTexte(int nPartie) const;
    void Ecrit(const QPointF& pt, const QString& sTexte) const;
    void InscritDehors(const QPointF& pt, const QString& sTexte) const; // on the ground
    // In a part of the figure, through which the ground may show. White is usual on vivid colours.
    void InscritDedans(const QPointF& pt, const QString& sTexte, const QColor& clPart, bool bVive = false) const;
    void InscritDedans(const QPointF& pt, const QString& sTexte, int i) const;
    // By the categories from 0 to 1, and a value.
    QPointF pt(int nSerie, double dCategorie, double dValeur) const;
    QPointF ptPlace(double dCategorie, double dPlace) const;
    // The part of its category that a mark takes, unless another space was chosen.
    double dGetOccupe(double dUsuel) const;
    // What lies behind shows through, but nothing of the drawing itself.
    void Voile(int nOpacite, const std::function<void(QPainter&)>& Dessine) const;

    const CObjetVivant& m_cl;
    const stGRAPHE& m_st;
    QPainter& m_clPeintre;
    const QRectF m_rc;
    const COLORREF m_clFond;
    const int m_nProfondeur;
    const double m_dDense; // on a dense screen lines, points and gaps are larger, as texts are

private:
    // What a part of the figure stands for, where that is wanted: around the point, in the colour that the looks have
    // for it, unless it is lost on the ground. Without one, in a readable colour.
    void Inscrit(const QPointF& pt, const QString& sTexte, const QColor& clLisible, COLORREF clFond) const;
};

// Draw the figures of one kind of chart each.
void DessineSeries(const CFigures& cl); // bars, quotations, lines, areas, points and radars
void DessineSecteurs(const CFigures& cl);
void DessineEntonnoir(const CFigures& cl);
void DessineCotations(const CFigures& cl);
void DessineDamier(const CFigures& cl); // heat maps
void DessineEspace(const CFigures& cl);
