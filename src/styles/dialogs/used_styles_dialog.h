#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Lists the styles that the controls of a window use. Its window isn't shipped: it never opens.
class CFEditeStyleFenetre : public CKXDialogPilot
{
public:
    explicit CFEditeStyleFenetre(HWND hParent) : CKXDialogPilot(u"EditeStyleFenetre", hParent) {}
};
