#pragma once
// The colours of a control's text and background are properties, too. Simple controls keep them among their looks;
// those with many parts keep them beside these, and all parts have them.

#include "platform/live/interface/style_places.h"

#include <optional>

constexpr int COULEURS_PROPRES[] = {20, 21}; // the properties: text and background

// And behind that the property: not 0 when a former file had that colour beside the looks, where no style reached it.
constexpr int REGLAGE_COULEURREPRISE = 30040;

std::optional<stPLACESTYLE> stPlaceCouleurPropre(int nType, bool bTexte); // none for a control with many parts
