#pragma once

#include "platform/live/interface/gauges.h"

class CObjetVivant;

int nGetEtapesImage(const CObjetVivant& cl); // of a gauge, or behind a button; one at least
