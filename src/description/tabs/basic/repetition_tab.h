#pragma once
// The description of a control whose buttons repeat while they are held, at speeds that are chosen there.

#include "description/framework/control_tab_base.h"
#include "dialogs/controls/repetition_option.h"

class CFOngletRepetition : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

protected:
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

private:
    const COptionRepetition m_clRepetition{*this};
};
