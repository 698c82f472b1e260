#pragma once
// What lies below a control that became higher.

#include "platform/windows/types.h"

#include <span>
#include <vector>

class CDocFenetre;
class CEBase;

// Those that it would cover go down, with all that is below them, as far as there is room; a window makes room. When it
// becomes lower again, they come back. These are steps of the change that runs.
bool bDescendDessous(CDocFenetre& clDoc, CEBase& clGrandi, const RECT& rcAvant);

// The same after a change of several, which begins with this.
class CHauteursAvant
{
public:
    explicit CHauteursAvant(std::span<CEBase* const> tabElements);
    void EcarteDessous(CDocFenetre& clDoc) const;

private:
    std::vector<std::pair<CEBase*, LONG>> m_tab; // from top to bottom
};
