#pragma once

#include "platform/windows/types.h"

class CVueFenetre;
struct AFX_CMDHANDLERINFO;

// Reports that print a control of the window, and buttons that print it. False for any other command.
bool bCommandeEtat(CVueFenetre& clVue, UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);
