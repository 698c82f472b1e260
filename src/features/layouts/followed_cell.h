#pragma once

#include "features/layouts/followed_containers.h"

class CECelluleLayout;

// A cell of a layout control is as long in each layout as what it holds is there.
std::unique_ptr<CConteneurSuivi> pCreeCelluleSuivie(CECelluleLayout& clCellule, const std::vector<CEBase*>& tabVenus);
