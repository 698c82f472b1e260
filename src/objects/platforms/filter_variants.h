#pragma once
// Feature filters may tell a widget from a window that opens as others do.

#include "features/filters/feature_filters.h"

class CObjetFenetre;

constexpr int VARIANTE_FENETRE = -1, VARIANTE_WIDGET = 2;
CTReference<IFilterFoncEd> pCreeFiltreFonc(CObjetFenetre& clObjet, int nVariante); // whatever the window is now
