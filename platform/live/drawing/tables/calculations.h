#pragma once
// Sums, averages, counts and the like of a table's columns, which stand below their rows.

#include "platform/live/drawing/tables/columns.h"
#include "platform/live/drawing/tables/rows.h"

LONG nGetHauteurCalculs(const CObjetVivant& clTable, const stRANGEE& stRangee); // a row for each kind
LONG nGetLargeurCalculs(const CObjetVivant& clColonne, const LOGFONTW& stPolice);
// Results end there.
void DessineCalculs(const stDESSIN& st, const CColonnesDessinees& clColonnes, const stRANGEE& stRangee, LONG yFin);
