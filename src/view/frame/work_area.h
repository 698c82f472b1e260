#pragma once
// What lies behind edited windows.

#include "platform/windows/types.h"

class CDC;
class CDocTemplate;

// The picture that the user has put beside the program, stretched; else the host's colours. Both stay the same at every
// zoom: the rectangle is in pixels of the screen.
void DessineFondEspaceTravail(CDC& clDC, const RECT& rc, CDocTemplate* pclModele);
// A soft shadow around the rectangle, none inside. False when its picture can't be loaded.
bool bDessineOmbreImage(CDC& clDC, const RECT& rcFenetre);
