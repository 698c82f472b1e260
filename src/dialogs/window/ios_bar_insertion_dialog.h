#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/window/mobile_bar_settings.h"

class CDocFenetre;

// Adds a tab bar or a toolbar to a window for phones.
class CFInsertTabToolBarIOS final : public CKXDialogPilot
{
public:
    CFInsertTabToolBarIOS(CDocFenetre& clDoc, eBARREIOS eBarre, HWND hParent);
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    CDocFenetre& m_clDoc;
    const eBARREIOS m_eBarre;
    CFITabToolBarIOS m_clReglages;
};
