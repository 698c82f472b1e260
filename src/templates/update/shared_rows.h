#pragma once
// What a window has of its own in a row of its template's, or has moved there, stays in that row, however little that
// goes up or down, and pushes what it has there. So does the row itself as it goes up.

#include "platform/windows/types.h"

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

class CEBase;
struct CMajChampElem;

using CDescentes = std::unordered_map<const CEBase*, LONG>; // how much further down each is

class CRangsCommuns
{
public:
    explicit CRangsCommuns(const std::deque<CMajChampElem>& tabElems); // before the update
    CDescentes tabSuivent() const;                                     // after it
    bool bDansRang(std::uint64_t qwElement) const { return m_tab.contains(qwElement); }

private:
    struct stRANGCOMMUN // with y as its container had them
    {
        LONG y;
        std::vector<std::pair<LONG, const CMajChampElem*>> tabModele;
    };
    std::optional<LONG> nGetY(const CEBase& cl) const; // that it has in its row now
    void Monte(const CEBase& clConteneur) const;
    LONG nGetApproche(const CEBase& cl, const std::multimap<LONG, const CEBase*>& tabFins) const;

    std::vector<const CMajChampElem*> m_tabReperes;        // one of each container
    std::unordered_map<std::uint64_t, RECT> m_tabAvant;    // what these held, from their corner
    std::unordered_map<std::uint64_t, stRANGCOMMUN> m_tab; // by what identifies the window's own through the update
};
