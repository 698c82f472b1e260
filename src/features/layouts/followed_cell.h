#pragma once

#include "features/layouts/followed_containers.h"

class CECelluleLayout;

// A cell of a layout control is as long in each layout as what it holds is there.
std::unique_ptr<CConteneurSuivi> pCreeCelluleSuivie(CECelluleLayout& clCellule, const std::vector<CEBase*>& tabVenus,
                                                    bool bNouveaux);
// In a layout control that became narrower, what the cells hold gives way as far as it can be read. Answers how much
// higher it has to be for the scroll bar that leads to the rest.
LONG nRetrecitCellules(const CEBase& clLayout);
