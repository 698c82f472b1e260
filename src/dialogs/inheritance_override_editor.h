#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Lists what the elements of a window override of their models. Its window isn't shipped: it never opens.
class CFEditHeritage : public CKXDialogPilot
{
public:
    explicit CFEditHeritage(HWND hParent) : CKXDialogPilot(u"EditeHeritageEx", hParent) {}
};
