#pragma once

#include "platform/windows/types.h"

class CEFenetre;
class CWnd;

constexpr UINT WM_REPRENDREDESSIN = WM_USER + 225; // to the frame of the edited window

// The live window isn't drawn until the messages that wait now are done.
void SuspendRedessinLive(CEFenetre& clFenetre, CWnd& clCadre);
