#pragma once

#include "platform/windows/types.h"

#include <algorithm>

// Can only be read: how many steps lie one below the other in the picture of an infinite gauge. One for a picture that
// has frames of its own.
constexpr int REGLAGE_ETAPESIMAGE = 30505;

// Of the picture of a rating that holds all marks side by side, in each of its states. Five marks look like the five
// states of one, of which each mark would be a sliver.
constexpr int nEtatsNotes(SIZE tailleImage, int nEtats, int nNotes)
{
    return 2 * tailleImage.cx > tailleImage.cy * nEtats * nNotes ? std::max(nEtats, 1) : 1;
}
