// The description of a native container. The target platform gives it its looks, so its window has no pane for them.

#include "description/framework/control_tab_base.h"
#include "elements/base/element_types.h"

namespace {

class CFOngletConteneurNatif final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;
};

const CClasseOnglet<CFOngletConteneurNatif> s_clClasse{TYPE_CONTENEURNATIF};

} // namespace
