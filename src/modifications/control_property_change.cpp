#include "modifications/control_property_change.h"

#include "autres/commun_editeur/command_objects_groups.h"

std::unique_ptr<CFoncUtil> pCreeModifPropChamp(CEBase&, int, const CAny&, int) { return nullptr; }
