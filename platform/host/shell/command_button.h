/*
 * A child window, reached through IBoutonCommande, that stands for one command and handles its own
 * painting and mouse clicks.
 */
#pragma once

#include "platform/host/interface/application/command_button.h"
#include "platform/mfc/wnd.h"

class CBoutonCommandeHote final : public CWnd, public IBoutonCommande
{
public:
    ~CBoutonCommandeHote() override
    {
        // Here the object still has its own class, so messages sent while the window is destroyed
        // find this class's handlers.
        if (m_hWnd) DestroyWindow();
    }

    bool bCree(HWND hParent, UINT nCommande, const CXYString& sBulle) override;
    void Place(const RECT& rc) override { MoveWindow(&rc); }

    INT_PTR OnToolHitTest(POINT pt, TOOLINFOW* pTI) const override;
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnContextMenu(CWnd*, POINT) {} // the menu of the frame behind isn't the button's
    DECLARE_MESSAGE_MAP()

private:
    void FixeEnfonce(bool bEnfonce);

    UINT m_nCommande = 0;
    CXYString m_sBulle;
    bool m_bEnfonce = false;
};
