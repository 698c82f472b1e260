#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Adds a navigation bar, a tab bar or a toolbar to a window for iOS. Its window isn't shipped: it never opens.
class CFInsertTabToolBarIOS : public CKXDialogPilot
{
public:
    explicit CFInsertTabToolBarIOS(HWND hParent) : CKXDialogPilot(u"InsertNavTabToolBar_IOS", hParent) {}
};
