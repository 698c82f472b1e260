#pragma once
// Commands of the window view that put the selection into a new container, take it out of one, or are about the
// internal windows that a control shows.

#include "platform/mfc/core.h"

class CVueFenetre;

// As the view's OnCmdMsg; false for other commands.
bool bCommandeConteneur(CVueFenetre& clVue, UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);
