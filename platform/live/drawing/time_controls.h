#pragma once
// A Gantt chart as a table shows it in one of its columns.

#include "platform/live/drawing/type_routines.h"

LONG nGetTailleJour(const CObjetVivant& cl);     // of a Gantt chart; days of a planning may be larger
LONG nGetHauteurEchelle(const CObjetVivant& cl); // of all lines that it is to have
// The days, in as many lines as there is room for.
void DessineEchelleJours(const CToile& clToile, const CObjetVivant& cl, RECT rc, stTEXTESTYLE stTexte,
                         const RECT& rcVue); // of which that is seen
// The task of that row, with the links that end or begin there.
void DessineRangeeGantt(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, int nRangee,
                        stTEXTESTYLE stTexte);
