#pragma once
// Rectangles inside, across, around and beside others.

#include "platform/windows/user.h"

#include <algorithm>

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

// Side by side, and at the same height for more than half of the lower one.
inline bool bEnRang(const RECT& rc1, const RECT& rc2)
{
    const LONG nCommun = std::min(rc1.bottom, rc2.bottom) - std::max(rc1.top, rc2.top);
    return (rc1.right <= rc2.left || rc2.right <= rc1.left) && 2 * nCommun > std::min(rc1.nHauteur(), rc2.nHauteur());
}

// Around all of them.
template <class TABLEAU, class PLACE>
RECT rcGetUnion(const TABLEAU& tab, PLACE rcDe)
{
    RECT rc{};
    for (const auto& st : tab) {
        const RECT rcSeul = rcDe(st);
        UnionRect(&rc, &rc, &rcSeul);
    }
    return rc;
}

template <class TABLEAU>
RECT rcGetUnion(const TABLEAU& tab)
{
    return rcGetUnion(tab, [](const auto& st) { return st.rc; });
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
