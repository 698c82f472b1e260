#pragma once
// The rows of a Gantt chart, which a table may have in one of its columns.

#include "platform/live/drawing/type_routines.h"

namespace temps {
// The task of that row, with the links that end or begin there. The days before xVu are scrolled out of sight.
void DessineRangeeGantt(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, int nRangee,
                        stTEXTESTYLE stTexte, LONG xVu);
} // namespace temps
