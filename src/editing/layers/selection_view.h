#pragma once
// Views as changes see them: dynamic_cast a CView to find out which kind it is.

#include "platform/windows/types.h"

class CCalquePoignee;
class CEBase;
class CElementSelectionArrayEx;
class CGabaritInfo;

// Elements are selected in it.
class IVueSelection
{
public:
    virtual CCalquePoignee* pGetCalqueSelection() const = 0; // null until the view is shown

protected:
    virtual ~IVueSelection() = default;
};

// The one of the edited window itself.
class IVueFenetre : public IVueSelection
{
public:
    virtual CEBase* pGetElementRacine() const = 0; // what the user takes for the window
    virtual CEBase* pGetElementUnique() = 0;       // the one element that commands are about, if there is just one
    virtual bool bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions) = 0;

    virtual int nGetPlan() const = 0;
    virtual void FixePlan(int nPlan, bool bRafraichit) = 0; // 0 to 999
    virtual void DefileDe(int dx, int dy) = 0;
    // To the guides of the rulers, if asked for and near enough, else to the grid.
    virtual void MagnetiseRect(RECT& rcSortie, const RECT& rc, bool bGuides) = 0;
    virtual void MagnetisePoint(POINT& ptSortie, POINT pt, bool bGuides) = 0;

    virtual void RelieRegles() = 0; // the frame takes the rulers that the window has now
    // The view shows the zones of the window's pattern in place of its controls, and the controls again.
    virtual void EntreModeEditionZones(CGabaritInfo& clInfo) = 0;
    virtual void EntreModeEditionChamps(CGabaritInfo& clInfo) = 0;
};
