#pragma once
// Commands of the window view that look at the whole window and better it.

#include "platform/mfc/core.h"

class CVueFenetre;

// As the view's OnCmdMsg; false for other commands.
bool bCommandeAnalyse(CVueFenetre& clVue, UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);
