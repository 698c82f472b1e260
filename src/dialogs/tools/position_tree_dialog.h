#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// For developers: how the controls of a window stand to one another. Its window isn't shipped: it never opens.
class CFArbrePositionnementChamp : public CKXDialogPilot
{
public:
    explicit CFArbrePositionnementChamp(HWND hParent) : CKXDialogPilot(u"ArbrePositionnementChamp", hParent) {}
};
