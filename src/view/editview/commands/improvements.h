#pragma once
// Marks in the window's view on what could be better: the mouse over one tells what, a click betters it.

#include "platform/mfc/core.h"

class CDC;
class CVueFenetre;
class CXYString;

void DessineAmeliorations(CVueFenetre& clVue, CDC& clDC);
bool bAutreAmelioration(CVueFenetre& clVue, POINT pt);    // the mouse has come to a mark, or left one
CXYString sGetAmelioration(CVueFenetre& clVue, POINT pt); // of the mark there; empty without
bool bCorrigeAmelioration(CVueFenetre& clVue, POINT pt);  // true: the click was on a mark
void OublieAmeliorations(const CVueFenetre& clVue);       // when the view closes
