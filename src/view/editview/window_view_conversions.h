#pragma once
// Commands that turn the selected control into a related one.

#include "platform/mfc/core.h"

class CVueFenetre;

// As the view's OnCmdMsg; false for other commands.
bool bCommandeConversion(CVueFenetre& clVue, UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);
