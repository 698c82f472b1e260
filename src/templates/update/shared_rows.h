#pragma once
// What a window has of its own in a row of its template's goes up and down with that row, and pushes what it has below.

#include "platform/windows/types.h"

#include <deque>
#include <unordered_map>
#include <vector>

class CEBase;
struct CMajChampElem;

class CRangsCommuns
{
public:
    explicit CRangsCommuns(const std::deque<CMajChampElem>& tabElems); // before the update
    bool bSuivent() const; // after it, when they have made room; false if nothing had to move

private:
    struct stRANGCOMMUN // with y as its container had them
    {
        LONG y;
        std::vector<std::pair<LONG, const CMajChampElem*>> tabModele;
    };
    static LONG nGetDecalage(const CEBase& clPropre, const stRANGCOMMUN& st);

    std::unordered_map<CEBase*, stRANGCOMMUN> m_tab; // by the window's own
};
