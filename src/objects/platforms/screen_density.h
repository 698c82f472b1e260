#pragma once

#include "base/containers/reference_counting.h"

class CFenPlateformeBase;
class IPlateforme;

// The device as it counts its pixels for a window of that platform. One that was made for screens of another density is
// shown as a whole larger or smaller.
CTReference<IPlateforme> pGetADensite(IPlateforme& clAppareil, const CFenPlateformeBase* pclFenetre);
