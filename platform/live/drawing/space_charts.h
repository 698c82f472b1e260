#pragma once
// Surfaces and clouds of points in space: categories go to the right, series to the back, values upwards.

#include "platform/live/objects/live_object_impl.h"

#include <QColor>
#include <QPainter>
#include <vector>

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

void DessineGrapheEspace(const CObjetVivant& cl, QPainter& clPeintre, const QRectF& rc, const stGRAPHEESPACE& st);
