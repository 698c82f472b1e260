#pragma once

#include "editing/trackers/external_frame_tracker.h"

// The frame inside a control, such as the input zone beside a caption. Its handles don't lie on those of the control.
class CCadreTrackerInterne : public CCadreTrackerExterne
{
    DECLARE_CLASSE_RUNTIME(CCadreTrackerExterne)
public:
    explicit CCadreTrackerInterne(const RECT& rc) : CCadreTrackerExterne(rc, 4, RGB(255, 0, 128), 25) {}

    void GetRectPoignee(int nPoignee, RECT& rc) const override
    {
        CCadreTrackerFen::GetRectPoignee(nPoignee, rc);
        GlissePoignee(nPoignee, rc, true);
    }

protected:
    int nGetInfoBulle() const override { return 1; }
};
