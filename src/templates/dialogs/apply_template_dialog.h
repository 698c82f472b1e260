#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Lets the user choose the template that a window is to take its looks from. Its window isn't shipped: it never opens.
class CFAppliqueGabarit : public CKXDialogPilot
{
public:
    explicit CFAppliqueGabarit(HWND hParent) : CKXDialogPilot(u"AppliqueGab", hParent) {}
};
