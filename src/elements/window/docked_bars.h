#pragma once
// Where toolbars lie at the sides of a window, while it is edited and while it runs.

#include "platform/windows/types.h"

#include <span>

enum eCOTEBARRE
{
    COTEBARRE_HAUT,
    COTEBARRE_BAS,
    COTEBARRE_GAUCHE,
    COTEBARRE_DROITE,
    COTEBARRE_LIBRE // it floats
};

constexpr bool bCoteDebout(int nCote) { return nCote == COTEBARRE_GAUCHE || nCote == COTEBARRE_DROITE; }

struct stBARREANCREE
{
    int nCote;
    RECT rc;
};

// At its side of what the window leaves for bars, beside those that are there already. One without a size yet takes
// the whole side.
RECT rcBarreAncree(const stBARREANCREE& stBarre, RECT rcLibre, std::span<const stBARREANCREE> tabAutres);
