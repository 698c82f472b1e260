#pragma once
// What the buttons of the creation panes drop down: lists of controls to create, of bar codes and of charts.

#include "platform/host/interface/application/ribbon.h"

constexpr int GALERIE_BUREAU = 0, GALERIE_MOBILE = 1; // any other number is the first

// Filled anew each time. Null for a button without one, or when the host has no such lists.
CTReference<IPopupListeRuban> clCreeGalerie(int nGalerie, const CXYString& sBouton);

CXYString sNomCourtBouton(const CXYString& sBouton); // what follows the last dot
