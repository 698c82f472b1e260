#pragma once

#include "platform/windows/types.h"

class CObjetFenetre;
class IPlateforme;

// The window fills the room that its device leaves it, and its controls follow their anchoring. Those that were placed
// for a much larger screen find another place on this one: what doesn't fit side by side stands one below the other, in
// the order in which it is read. The window gets longer if need be.
void AdapteAEcran(CObjetFenetre& clObjet);

// The window changes to another device with the same controls. Layouts take the devices of its system that are most
// like their own, and the one that was made for such a screen is shown.
void SuitAppareil(CObjetFenetre& clObjet, IPlateforme& clPlateforme);
