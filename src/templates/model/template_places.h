#pragma once
// Where a template has what it brings, and where that leads to in a window of another size.

#include "platform/windows/types.h"

#include <optional>

class CEBase;
struct stElementHerite;

RECT rcDansConteneur(const CEBase& clElement); // from its corner; of a column only the width counts

void NotePlaceModele(stElementHerite& st, const CEBase& clModele); // of the template's element, now
// Where that leads to in the shown layout, from the corner of the container. None for what no record tells of.
std::optional<RECT> rcDuModele(const CEBase& clElement);
bool bPlacePropre(const CEBase& clElement); // the window has it for itself, or at a place or in a size of its own
