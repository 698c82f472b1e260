#pragma once

#include "platform/host/interface/application/docked_panes.h"
#include "platform/mfc/wnd.h"

// A docked pane with what an editor module puts into it.
class CVoletModule : public CWnd
{
public:
    explicit CVoletModule(const stVOLETANCRE& st) : m_st(st) {}
    BOOL Create(CWnd* pclParent);
    const stVOLETANCRE& stGet() const { return m_st; }

    void OnSize(UINT nType, int cx, int cy);
    void OnShowWindow(BOOL bMontre, UINT nEtat);
    DECLARE_MESSAGE_MAP()

private:
    const stVOLETANCRE m_st;
    HWND m_hContenu = nullptr;
};
