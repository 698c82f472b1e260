#pragma once

#include "platform/mfc/wnd.h"

class CKXDialog;

// A dialog as a pane of a window, which is the dialog's parent.
class CDockKXDial : public CWnd
{
public:
    ~CDockKXDial() override;
    bool bAttacheDialogue(); // opens it

protected:
    CKXDialog* m_pclDialogue = nullptr; // the derived class's
};
