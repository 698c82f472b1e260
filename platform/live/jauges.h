#pragma once

#include "platform/live/interface/jauges.h"

class CObjetVivant;

int nGetEtapesImage(const CObjetVivant& clJauge); // one at least
