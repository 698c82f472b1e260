// The description of a scroll bar or a range slider: the speeds at which their buttons repeat, and what its base does.

#include "description/tabs/basic/repetition_tab.h"
#include "platform/live/interface/type_codes.h"

namespace {
const CClasseOnglet<CFOngletRepetition> s_clClasse{TYPE_ASCENSEUR, TYPE_RANGESLIDER};
}
