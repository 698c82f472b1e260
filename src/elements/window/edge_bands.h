#pragma once
// What lies along a side of a window, and stays there when the controls are moved or arranged.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

// Toolbars and ribbons, what a template adorns the window with, and thin shapes along a whole side.
bool bSuitBord(const CEBase& clElement);

// Leaves them out of a list of controls that change together; alone they do as they are told.
void LaisseBandes(std::vector<CEBase*>& tabElements);

// How such a shape is anchored, so that it goes on reaching from end to end; 0 for any other control.
int nGetAncrageBande(const CEBase& clElement);

// The room for controls in a container: without what lies along a whole side.
RECT rcEntreBandes(const CEBase& clConteneur);
