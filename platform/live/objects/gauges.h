#pragma once

#include "platform/live/interface/gauges.h"

#include <utility>

class CObjetVivant;

int nGetEtapesImage(const CObjetVivant& cl); // of a gauge, or behind a button; one at least
// Where a bar begins and ends, from 0 to 1, for a value there: it grows from the value 0 when that lies between the
// bounds, or from its middle to both sides.
std::pair<double, double> GetBoutsJauge(const CObjetVivant& cl, double d);
