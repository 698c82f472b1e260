#pragma once

#include "dialogs/runtime/dialog_pilot.h"

class CDocFenetre;

// Asks for which device, orientation and systems the current layout is meant, and makes that one change.
class CFEditeAgencement : public CKXDialogPilot
{
public:
    CFEditeAgencement(CDocFenetre& clDoc, HWND hParent);
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    CDocFenetre& m_clDoc;
};
