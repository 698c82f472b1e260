// The description of a control that follows a control template. It groups controls as a super control does; those of
// the template stay in it.

#include "description/tabs/panels/super_control_tab.h"
#include "elements/containers/panels/template_instance_element.h"

namespace {
class CFOngletModeleChamps final : public CFOngletSuperChamp
{
public:
    using CFOngletSuperChamp::CFOngletSuperChamp;

private:
    // Of the template's controls those that may differ from it.
    bool bPeutDecrire(const CEBase& clChamp) const override
    {
        return !clChamp.pGetTemplate() || clChamp.pGetLienModele();
    }
};

const CClasseOnglet<CFOngletModeleChamps> s_clClasse{CEChampModeleChamps::TYPE};
} // namespace
