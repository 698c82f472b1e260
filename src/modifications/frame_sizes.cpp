#include "modifications/frame_sizes.h"

#include "autres/commun_editeur/command_objects_groups.h"

std::unique_ptr<CFoncUtil> pCreeChangeTailleInterne(CEBase&, const RECT&) { return nullptr; }
