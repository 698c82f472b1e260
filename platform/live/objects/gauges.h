#pragma once

#include "platform/live/interface/gauges.h"

class CObjetVivant;

int nGetEtapesImage(const CObjetVivant& clJauge); // one at least
