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
    const RECT* pCherche(const CEBase& clElement) const; // in the current layout; none for what is new, or wasn't seen

private:
    std::unordered_map<std::uint64_t, std::unordered_map<std::uint64_t, RECT>> m_tab;
};

struct stRANG
{
    CEBase* pcl;
    RECT rcIciAvant, rcIci; // in the layout where the change was made
    RECT rcLaAvant;
};
// In another one, what lay below others there still does, unless the change put it before them. What stood in their
// row goes down with it.
void GardeRangs(std::vector<stRANG> tabRangs);
