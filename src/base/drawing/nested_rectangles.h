#pragma once
// Rectangles inside and across others.

#include "platform/windows/user.h"

inline bool bDedans(const RECT& rc, const RECT& rcAutour)
{
    return rc.left >= rcAutour.left && rc.top >= rcAutour.top && rc.right <= rcAutour.right &&
           rc.bottom <= rcAutour.bottom;
}

inline bool bSeCroisent(const RECT& rc, const RECT& rcAutre)
{
    RECT rcCommun;
    return IntersectRect(&rcCommun, &rc, &rcAutre);
}

// True: it was moved in, the left and top sides last if it is too large.
inline bool bRameneDans(RECT& rc, const RECT& rcLimite)
{
    const RECT rcAvant = rc;
    if (rc.bottom > rcLimite.bottom) OffsetRect(&rc, 0, rcLimite.bottom - rc.bottom);
    if (rc.top < rcLimite.top) OffsetRect(&rc, 0, rcLimite.top - rc.top);
    if (rc.right > rcLimite.right) OffsetRect(&rc, rcLimite.right - rc.right, 0);
    if (rc.left < rcLimite.left) OffsetRect(&rc, rcLimite.left - rc.left, 0);
    return rc != rcAvant;
}
