#include "modifications/control_move_resize.h"

#include "autres/commun_editeur/command_objects_groups.h"

std::unique_ptr<CFoncUtil> pCreeChangePosTailleChamp(CEBase&, const RECT&, const RECT*, DWORD) { return nullptr; }
