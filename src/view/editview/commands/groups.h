#pragma once
// Commands of the window view on the named groups of controls.

#include "platform/mfc/wnd.h"

class CVueFenetre;
class CXYString;

// Selects the controls of a group, and shows the first; false when it has none.
bool bSelectionneGroupe(CVueFenetre& clVue, const CXYString& sGroupe);
