#pragma once

#include "platform/live/interface/chart.h"

#include <optional>

class CAny;

IObjetGraphe* pGetComposantGrapheVivant(); // with one reference

// What a chart was given, as far as it can be read.
struct stSERIESGRAPHE
{
    std::vector<stSERIE> tabSeries;
    std::optional<stSERIE> stEtiquettes;
};
stSERIESGRAPHE stLitSeries(const CAny& clSeries);
