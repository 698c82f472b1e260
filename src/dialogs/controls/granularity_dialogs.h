#pragma once
// How much time an agenda, a planning or the Gantt chart of a column shows, and the steps that its appointments keep
// to.

#include "base/text/shared_text.h"

class IFOngletBase;

// Each function opens its dialog over the tab, whose pending values it shows, and writes there what was accepted. False
// when the user gave up.
bool bEditeGranulariteAgenda(IFOngletBase& clOnglet);
bool bEditeGranulariteGantt(IFOngletBase& clOnglet);
bool bEditeGranularitePlanning(IFOngletBase& clOnglet, bool bTailleFigee); // the size of a day is the platform's

// The settings on a few lines, for the button that opens the dialog.
CXYString sResumeGranulariteAgenda(IFOngletBase& clOnglet);
CXYString sResumeGranulariteGantt(IFOngletBase& clOnglet);
CXYString sResumeGranularitePlanning(IFOngletBase& clOnglet);
