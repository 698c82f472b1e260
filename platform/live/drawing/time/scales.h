#pragma once
// The scale of days, hours or seconds along a planning, a time line or a Gantt chart: how large they are, how they are
// named, and what lies behind them.

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/time/looks.h"
#include "platform/live/drawing/type_routines.h"

namespace temps {
// ---- Sizes
LONG nGetTaille(const CObjetVivant& cl, int nReglage, int nMin);
LONG nGetLargeurRessources(const CObjetVivant& cl); // what the names of resources need
// A resource has at least the size that was asked for; resources that fill the control share its grid.
LONG nGetTailleRessource(const CObjetVivant& cl, const RECT& rcGrille);
int nGetNbJours(const CObjetVivant& cl);     // of a planning; 0 for as many as there is room for
LONG nGetTailleJour(const CObjetVivant& cl); // of a Gantt chart; days of a planning may be larger
// Days share the grid, with the band above the first one, unless they are too large for it. What a scroll bar takes is
// no reason for another one. Side by side, those of half a year needn't be whole pixels.
double dGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0);
LONG nGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0);
LONG nPlaceJour(double dJour, LONG i); // from the first one
// A day, or what lies between two graduations.
double dGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0);
LONG nGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0);
// The band that whole days have in each resource's row, or else in each day; 0 without one.
LONG nGetBandeJournee(const CObjetVivant& cl, LONG nPlace);
// The first day that is seen, as there may be years of them before it.
LONG nPremierVu(LONG nDebut, LONG nVue, double dJour);

// ---- Seconds of a time line
// The largest of hours, minutes, seconds and their parts that the mask names takes the rest.
CXYString sInstant(const CObjetVivant& cl, LONG n);
// In its units: what is seen at once, and what its grid holds with all that can be scrolled to.
std::int64_t nGetEtendueVisible(const CObjetVivant& cl);
std::int64_t nGetEtendue(const CObjetVivant& cl);
LONG nGetPasTimeLine(const CObjetVivant& cl, LONG nLargeur); // how many of them lie between two graduations
void DessineSecondes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const RECT& rcVue);

// ---- Titles
LONG nGetHauteurTitresJours(const CLooksTemps& clLooks); // what titles need, or what was chosen for them
LONG nGetHauteurEchelle(const CObjetVivant& cl);         // of all lines that it is to have
// How many hours lie between two that are named, when each name takes so much of the day.
int nGetPasHeures(LONG nJour, int nHeures, LONG nNom);
// The days, in as many lines as there is room for.
void DessineEchelleJours(const CToile& clToile, const CObjetVivant& cl, RECT rc, stTEXTESTYLE stTexte,
                         const RECT& rcVue); // of which that is seen

// ---- Behind the days
stCADRESTYLE stGetFondEchelle(const CObjetVivant& cl, const CLooksTemps& clLooks, int nJour);
// The hours outside of work, where hours are shown; along the day.
void DessineHorsOuvrables(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks,
                          const CCote& clJour);
// Between so small days there would be but lines: then they stand between months.
bool bSepareDuSuivant(const CObjetVivant& cl, LONG i, double dJour);
void DessineFondJours(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc);
} // namespace temps
