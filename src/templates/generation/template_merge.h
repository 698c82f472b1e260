#pragma once

#include "platform/windows/types.h"

struct stPARAMETRESGENERATION;

// Copies the template's source folder to its destination, with the master's style sheet and, in it, the styles that lie
// beside the master to be added. False, with the former template back in its place, once the user has been told why.
bool bFusionneGabarit(stPARAMETRESGENERATION& stParametres, HWND hParent);
