#pragma once
// A link has no place of its own while it joins controls: it is worked out from theirs, whenever it is asked for. All
// of it counts from the inside of the link's parent.

#include "platform/live/interface/shapes.h"
#include "platform/windows/types.h"

#include <optional>
#include <vector>

class CObjetVivant;

std::vector<POINT> tabPointsLien(const CObjetVivant& clLien); // two at least
// Around the line and the shapes at its ends. Nothing for a link that joins nothing, nor for any other object.
std::optional<RECT> rcLien(const CObjetVivant& clLien);
