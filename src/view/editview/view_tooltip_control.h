#pragma once

#include "platform/mfc/wnd.h"

// The tips of a view: they are the view's own everywhere over it, also where live windows lie in it.
class CToolTipCtrlVue : public CToolTipCtrl
{
    DECLARE_DYNAMIC(CToolTipCtrlVue)
public:
    void FixeVue(CWnd* pclVue) { m_pclVue = pclVue; }

    LRESULT OnWindowFromPoint(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

private:
    CWnd* m_pclVue = nullptr;
};
