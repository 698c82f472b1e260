#pragma once

#include "editing/trackers/element_trackers.h"

// A frame drawn around other controls. Its handles are small coloured squares, those of the sides near the corners.
class CCadreTrackerExterne : public CCadreTrackerFen
{
    DECLARE_CLASSE_RUNTIME(CCadreTrackerFen)
public:
    explicit CCadreTrackerExterne(const RECT& rc) : CCadreTrackerExterne(rc, 5, RGB(240, 0, 0), 10) {}
    void GetRectPoignee(int nPoignee, RECT& rc) const override;

protected:
    // The distance of the sides' handles from a corner is in percent of the smaller side.
    CCadreTrackerExterne(const RECT& rc, int nTaillePoignee, COLORREF cl, int nDistance);
    void DessinePoignees(CDC* pclDC, int nAspect) override;
    void GlissePoignee(int nPoignee, RECT& rc, bool bVersFin) const; // from the middle towards the side's end or start

private:
    COLORREF m_clPoignees;
    int m_nDistance;
};
