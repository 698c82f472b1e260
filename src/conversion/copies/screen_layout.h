#pragma once

#include "platform/windows/types.h"

class CObjetFenetre;

// Controls that were placed for a larger screen find their place on this one: those that don't fit side by side stand
// one below the other, in the order in which they are read. The window gets longer if need be.
void DisposeSurEcran(CObjetFenetre& clObjet, SIZE tailleEcran);
