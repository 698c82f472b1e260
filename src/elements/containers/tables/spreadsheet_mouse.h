#pragma once
// The mouse on a live spreadsheet. Points count from the control's corner.

#include "platform/windows/types.h"

#include <optional>

class IObjetVivant;

constexpr int COLONNE_TABLEUR_MAX = 16383, RANGEE_TABLEUR_MAX = 32766;

std::optional<POINT> pCelluleSousPoint(const IObjetVivant& clTableur, POINT pt); // column and row, from 0
// A press on one of its scroll bars: a cell or a page further. False beside them.
bool bDefileTableur(IObjetVivant& clTableur, POINT pt);
