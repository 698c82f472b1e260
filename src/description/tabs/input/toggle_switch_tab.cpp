// The description of a toggle switch.

#include "description/framework/toggle_switch_tab_base.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "elements/properties/property_ids.h"

namespace {

class CFOngletInterrupteurABascule final : public CFOngletInterrupteurABasculeCommun
{
public:
    explicit CFOngletInterrupteurABascule(const stCREATIONONGLET& stCreation)
        : CFOngletInterrupteurABasculeCommun(stCreation),
          m_pclLibelleOn(pCreeSaisieMultilangue(u"LIBELLE_OPTION_ON_", clGetChamps())),
          m_pclLibelleOff(pCreeSaisieMultilangue(u"LIBELLE_OPTION_OFF_", clGetChamps()))
    {
    }

private:
    tPROPSOUSELEMENTS pGetTableProprietesOptions() override
    {
        static constexpr stPROPSOUSELEMENT s_tab[] = {{0, PROP_LIBELLE, u"LIBELLE_OPTION"},
                                                      {1, PROP_VALEURRENVOYEE, u"VALEURRENVOYEE_OPTION"}};
        return s_tab;
    }
    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {
            PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, PROP_ATTCADRAGEHLIBELLEOPTION,
            PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE, PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE};
        return s_tab;
    }
    void AvantMajApercu() override { MajProprietesApercu(); }

    const CPtrSaisieMultilangue m_pclLibelleOn, m_pclLibelleOff;
};

const CClasseOnglet<CFOngletInterrupteurABascule> s_clClasse{CEChampInterrupteurABascule::TYPE};

} // namespace
