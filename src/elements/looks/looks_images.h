#pragma once
// The pictures in the looks of a control, and the properties that name them.

#include "elements/properties/image_property_ids.h"
#include "platform/live/interface/style_places.h"

#include <optional>
#include <span>

constexpr int IMAGES_CADRE[] = {PROP_ATTIMAGESTYLECADRE, PROP_ATTIMAGESTYLECADREFOCUS}; // of every control
// Nothing for a property that names no such picture.
std::optional<stPLACESTYLE> stGetPlaceImage(int nType, int nPropriete);
// Style identifiers of the pictures that no property names, such as those of a calendar's holidays.
std::span<const DWORD> tabGetImagesSansPropriete(int nType);
