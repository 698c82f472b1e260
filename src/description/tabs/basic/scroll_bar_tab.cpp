// The description of a scroll bar: the speeds at which its buttons repeat, and what its base does.

#include "description/tabs/basic/repetition_tab.h"
#include "platform/live/interface/type_codes.h"

namespace {
const CClasseOnglet<CFOngletRepetition> s_clClasse{TYPE_ASCENSEUR};
}
