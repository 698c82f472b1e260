#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Lists the queries that belong to a window. Its window isn't shipped: it never opens.
class CFRequeteIntegree : public CKXDialogPilot
{
public:
    explicit CFRequeteIntegree(HWND hParent) : CKXDialogPilot(u"RequeteIntegree", hParent) {}
};
