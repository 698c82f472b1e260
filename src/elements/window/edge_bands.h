#pragma once
// What lies along a side of a window, and stays there when the controls are moved or arranged.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

// The side along which it lies from end to end, as people see it; BORD_LIBRE for none.
int nGetBord(const RECT& rc, const RECT& rcAutour);

// The same in its container, where it may end at the bands beside it.
int nGetBordBande(const CEBase& clElement);

// For a side panel, at the left or the right, that may end above the buttons; BORD_LIBRE for anything else.
int nGetBordPanneau(const CEBase& clElement);
// Those of a container. Rows that move beside them leave alone what lies on them.
std::vector<RECT> tabGetPanneaux(const CEBase& clConteneur);

// Toolbars and ribbons, what a template adorns the window with, and thin shapes along a whole side.
bool bSuitBord(const CEBase& clElement);

// Any of these, and thick shapes on which controls lie.
bool bLongeBord(const CEBase& clElement);

// Leaves the thin ones out of a list of controls that change together; alone they do as they are told.
void LaisseBandes(std::vector<CEBase*>& tabElements);

// How a shape along a whole side is anchored, so that it goes on reaching from end to end; 0 for any other control.
int nGetAncrageBande(const CEBase& clElement);

// A header or a panel at the left, thick enough for controls to lie on it: they stay while it follows the window.
bool bFondEtire(const CEBase& clElement);

// The room for controls in a container: without those of its children that lie along a whole side.
RECT rcEntreBandes(const CEBase& clConteneur);
// The same, where another rule tells the side that each child takes.
RECT rcEntreBandes(const CEBase& clConteneur, int (*nBord)(const CEBase&));
