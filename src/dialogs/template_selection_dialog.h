#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Lets the user choose one of the control models of the project. Its window isn't shipped: it never opens.
class CFSelTemplate : public CKXDialogPilot
{
public:
    explicit CFSelTemplate(HWND hParent) : CKXDialogPilot(u"SelTemplate", hParent) {}
};
