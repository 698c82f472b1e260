#pragma once
// Breaks: what tables and loopers show above and below each group of their records, and how groups are folded.

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/type_routines.h"

// Rows, and how many records stand side by side in each. Every group begins a new one.
struct stRANGEES
{
    LONG nHauteur, nParRangee = 1;
};
// Headers from the outermost break on, one row, then footers from the innermost one on; in a window that runs, so for
// each group, with all its rows. They begin that far down, less what is scrolled. Answers where the first row begins.
LONG nDisposeRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut, LONG nDefile, stRANGEES stRangees);
// Of all rows, with the breaks of their groups, long texts and what is unfolded, and without those that are folded.
LONG nGetHauteurRangees(const CObjetVivant& cl, const stDISPOSITION& st, LONG nEnregistrements, stRANGEES stRangees);
// The header of the group whose sign lies there; null beside all.
const stPLACEDISPOSEE* pstGetSigneRupture(const CObjetVivant& cl, POINT pt);
void DessineRuptures(const stDESSIN& st, bool bEnfants);
