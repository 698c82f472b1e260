#pragma once

#include "dialogs/runtime/dialog_window_base.h"

// A window that nobody sees, at a point of the screen: a popup opens beside its one control.
class CFSupportPourPopup : public CKXDialog
{
public:
    CFSupportPourPopup(CKXDialog& clPopup, POINT ptEcran, HWND hParent)
        : CKXDialog(u"SupportPourPopup", hParent), m_clPopup(clPopup), m_ptEcran(ptEcran)
    {
    }

protected:
    void nInitDialogue() override; // runs the popup, and ends with its result

private:
    CKXDialog& m_clPopup;
    const POINT m_ptEcran;
};
