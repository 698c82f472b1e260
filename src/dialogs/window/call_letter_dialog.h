#pragma once

#include "dialogs/fields/keyboard_shortcut_list.h"
#include "dialogs/runtime/dialog_pilot.h"

// Chooses the shortcut of a control. Accepted without a change, it answers as if it were cancelled.
class CFLettreAppel : public CKXDialogPilot
{
public:
    CFLettreAppel(int nRaccourci, bool bMobile, HWND hParent);

    int nGetRaccourci() const { return m_nRaccourci; }
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void MajToucheAvec();

    int m_nRaccourci;
    CListeRaccourciClavier m_clTouches;
};
