#pragma once

#include "platform/live/objects/appearance.h"

#include <optional>

class CObjetVivant;

// The colour that the looks give to that series of a chart, to that appointment or task; none when they leave it to the
// control.
std::optional<COLORREF> clSerieDesLooks(const CApparence& clApparence, std::size_t nSerie);

// The colour of that series of a chart or tree map, or else one of those that charts have.
COLORREF nGetTeinte(const CObjetVivant& cl, std::size_t nSerie);
