// The description of a scroll bar: the speeds at which its buttons repeat, and what its base does.

#include "description/framework/control_tab_base.h"
#include "dialogs/controls/repetition_option.h"
#include "platform/live/interface/type_codes.h"

namespace {

class CFOngletAscenseur final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    void nInitDialogue() override
    {
        COptionRepetition::RemplitCombos();
        CFOngletChamp::nInitDialogue();
        m_clRepetition.Affiche();
    }
    void RecupereSaisiesSpecifiques() override
    {
        m_clRepetition.Lit();
        CFOngletChamp::RecupereSaisiesSpecifiques();
    }

    const COptionRepetition m_clRepetition{*this};
};

const CClasseOnglet<CFOngletAscenseur> s_clClasse{TYPE_ASCENSEUR};

} // namespace
