#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Examines a window, and proposes what would improve it. Its window isn't shipped: it never opens.
class CFAnalyserFenetre : public CKXDialogPilot
{
public:
    explicit CFAnalyserFenetre(HWND hParent) : CKXDialogPilot(u"ANALYSERFENETRE", hParent) {}
};
