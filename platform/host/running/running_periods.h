#pragma once
// Which days calendars, agendas and plannings show while their window runs. Their own buttons change that, and so do
// those beside them, by a few lines of code that a run knows.

#include "base/text/shared_text.h"

class CObjetVivant;
struct stZONEVIVANTE;
class IFenetreVivante;

enum eCHOIXJOUR
{
    UN_JOUR,
    UN_DE_PLUS, // or one less
    JUSQUE_LA   // from the day where the choice began; turns no page
};

// What a press there does. False when it means nothing to the control.
bool bChangePeriode(CObjetVivant& cl, stZONEVIVANTE stZone, eCHOIXJOUR eChoix);

// Code that only copies and moves the first days of such controls, and shows them in labels. False, and nothing
// happens, when there is anything else in it.
bool bExecuteDates(IFenetreVivante& clFenetre, const CXYString& sCode);
