#pragma once
// What stands in a frame does so in each layout: where that comes to need more room, the frame becomes higher.

#include "platform/windows/types.h"

#include <optional>
#include <vector>

class CEBase;

struct stENTOURE
{
    CEBase* pcl;
    RECT rcIci;                    // where the change was made
    std::optional<RECT> rcLaAvant; // none for what is new there
    bool bVenu;                    // it came with the change
};
// All that a container holds, now that it has its places in another layout. What lies below such a frame goes down.
void Entourent(const std::vector<stENTOURE>& tab);
