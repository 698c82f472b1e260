#pragma once
// A pane that lists rows. A double click on one, or Enter, opens what it speaks of.

#include "platform/mfc/wnd.h"

class CVoletListe : public CWnd
{
public:
    BOOL Create(CWnd* pclParent);
    BOOL PreTranslateMessage(MSG* pMsg) override;

protected:
    virtual void OuvreLigne(int nLigne) = 0; // not for headings only

    HWND m_hArbre = nullptr;
};
