#pragma once
// How many days a planning shows, and what suits them.

#include "base/values/variant_value.h"
#include "platform/live/interface/time_controls.h"

#include <utility>
#include <vector>

class CEBase;

int nGetMinutesPas(int nJours);                     // between the places that appointments can have
int nGetMinutesPasMinimal(const CEBase& clElement); // of how long they last
// Pixels along the time axis, without the headers of the resources.
int nGetLongueurPlanning(const CEBase& clPlanning, bool bEnColonnes, int nTailleRessource);
double dGetTailleJour(int nJours, int nLongueur);

// What suits so many days: the steps, and how large a day is. Empty for 0.
std::vector<std::pair<int, CAny>> tabPeriode(const CEBase& clPlanning, int nJours);
// What a planning takes along when a property gets that value. Empty for those that don't tell the days.
std::vector<std::pair<int, CAny>> tabSuitePeriode(const CEBase& clPlanning, int nPropriete, int nValeur);
