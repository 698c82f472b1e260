#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// For developers: what the feature filters say of every type and property. Its window isn't shipped: it never opens.
class CFVerifFilterFonc : public CKXDialogPilot
{
public:
    explicit CFVerifFilterFonc(HWND hParent) : CKXDialogPilot(u"VerificationFilterFonc", hParent) {}
};
