#pragma once

#include "platform/windows/types.h"

class CFenPlateformeBase;
class CObjetFenetre;

// A shape across the top of a new mobile window. What is free afterwards begins below it.
void AjouteBarreSuperieure(CObjetFenetre& clObjet, const CFenPlateformeBase& clRegles, RECT& rcLibre);
