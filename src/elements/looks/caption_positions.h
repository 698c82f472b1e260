#pragma once
// The places that the style tab offers for a caption.

#include <span>

struct stENTREEVALEUR;

std::span<const stENTREEVALEUR> tabPositionsLibelleCadre(bool bMobile);  // of controls with a frame around them
std::span<const stENTREEVALEUR> tabPositionsLibelleDehors(bool bMobile); // none, or outside
std::span<const stENTREEVALEUR> tabPositionsLibelleJauge(bool bMobile);
std::span<const stENTREEVALEUR> tabPositionsLibelleBouton(bool bMobile);
