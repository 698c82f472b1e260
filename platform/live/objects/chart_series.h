#pragma once

#include "platform/live/interface/chart.h"

class CAny;

IObjetGraphe* pGetComposantGrapheVivant(); // with one reference
// Those that a chart was given, as far as they can be read.
std::vector<stSERIE> tabLitSeries(const CAny& clSeries);
