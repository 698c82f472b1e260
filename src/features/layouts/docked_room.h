#pragma once
// The room that docked panels and bars take at the sides of a window, and give back.

#include "platform/windows/types.h"

#include <vector>

class CDocEdite;
class CEBase;

struct stPLACEDOCK
{
    SIZE debut{}, fin{}; // at the left and the top, at the right and the bottom; negative when it is given back

    // Between what was free before and what is free now.
    static stPLACEDOCK stEntre(const RECT& rcAvant, const RECT& rc)
    {
        return {{rc.left - rcAvant.left, rc.top - rcAvant.top}, {rcAvant.right - rc.right, rcAvant.bottom - rc.bottom}};
    }
    SIZE GetTotal() const { return {debut.cx + fin.cx, debut.cy + fin.cy}; }
};

// In all layouts of the window, as a part of the change that runs: it becomes as much larger or smaller, and what it
// holds moves aside, but for some. What lies beyond it stays beyond it. With bBandes bars keep to their side.
void FaitPlaceBords(CDocEdite& clDoc, const stPLACEDOCK& st, const std::vector<CEBase*>& tabSauf, bool bBandes);
