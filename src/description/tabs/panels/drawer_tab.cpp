// The description of a drawer, which has nothing of its own beside its properties.

#include "description/framework/control_tab_base.h"
#include "elements/base/element_types.h"

namespace {

class CFOngletTiroir final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;
};

const CClasseOnglet<CFOngletTiroir> s_clClasse{TYPE_TIROIR};

} // namespace
