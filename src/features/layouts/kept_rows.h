#pragma once
// Where the controls of a window stood in each layout before a change that concerns all of them.

#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

class CEBase;
class CEFenetre;

class CPlacesAvant
{
public:
    explicit CPlacesAvant(CEFenetre& clFenetre);
    // In the current layout.
    const RECT* pCherche(const CEBase& clElement) const;             // none for what is new, or wasn't seen
    std::vector<RECT> tabGetPartis(const CEBase& clConteneur) const; // of what is gone from there

private:
    struct stPLACE
    {
        std::uint64_t qwConteneur;
        RECT rc;
    };
    using CPlaces = std::unordered_map<std::uint64_t, stPLACE>;
    const CPlaces& tabIci(const CEBase& clElement) const;

    std::unordered_map<std::uint64_t, CPlaces> m_tab;
};

struct stRANG
{
    CEBase* pcl;
    RECT rcIciAvant, rcIci; // in the layout where the change was made
    RECT rcLaAvant, rcLa = {};
};
// In another one, what lay below others there still does, unless the change moved it before them. What stood in their
// row goes down with it. What the change moved up where a row is gone does so there, too.
void GardeRangs(std::vector<stRANG> tabRangs, const std::vector<RECT>& tabPartis);
