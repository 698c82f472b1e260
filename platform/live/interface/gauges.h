#pragma once

// Can only be read: how many steps lie one below the other in the picture of an infinite gauge. One for a picture that
// has frames of its own.
constexpr int REGLAGE_ETAPESIMAGE = 30505;
