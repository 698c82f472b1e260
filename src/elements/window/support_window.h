#pragma once

#include "platform/mfc/wnd.h"

class CEFenetre;

// Hidden parent of live controls. What they tell their parent comes back to them, as it does in a running window.
class CWndSCSupport : public CWnd
{
    DECLARE_DYNAMIC(CWndSCSupport)
public:
    BOOL OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* pResult) override;
};

// Gives a window that no view shows its live windows for as long as it lives: to measure controls, to draw pictures.
class CXAutoCreateSCSupport
{
public:
    explicit CXAutoCreateSCSupport(CEFenetre* pclFenetre) : m_pclFenetre(pclFenetre) {}
    virtual ~CXAutoCreateSCSupport() { Detruit(); }
    CXAutoCreateSCSupport(const CXAutoCreateSCSupport&) = delete;
    CXAutoCreateSCSupport& operator=(const CXAutoCreateSCSupport&) = delete;

    // True when the window has live windows now, but for a second call. Those that it had already stay when this ends.
    // Plane -1: the one that it shows.
    bool bCree(int nPlan = -1);
    bool bEstCree() const; // by this object
    void Detruit();
    void Detache(); // and forgets the window

private:
    CWndSCSupport m_clSupport;
    CEFenetre* m_pclFenetre;
};
