#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// For developers: trials of the editor itself. Its window isn't shipped: it never opens.
class CFTestDivers : public CKXDialogPilot
{
public:
    explicit CFTestDivers(HWND hParent) : CKXDialogPilot(u"TestDivers", hParent) {}
};

// For developers: trials driven from outside. Its window isn't shipped: it never opens.
class CFTestExternePV : public CKXDialogPilot
{
public:
    explicit CFTestExternePV(HWND hParent) : CKXDialogPilot(u"TestExterne", hParent) {}
};
