#pragma once

#include "platform/mfc/cmdtarget.h"

// Asks how a command stands, without a menu or a button to show it.
class CCmdUIGetEnabled : public CCmdUI
{
public:
    // Through the main window, which passes the question on to frame, view and document.
    explicit CCmdUIGetEnabled(UINT nCommande);

    void Enable(BOOL bOn = TRUE) override;
    void SetCheck(int nCheck = 1) override { m_nCoche = nCheck; }

    bool bActive() const { return m_bActive; }
    int nGetCoche() const { return m_nCoche; } // 2: nobody said

private:
    bool m_bActive = true;
    int m_nCoche = 2;
};
