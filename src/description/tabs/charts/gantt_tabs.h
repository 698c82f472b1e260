/*
 * Declares the tab that describes a Gantt chart, built on the agenda tab, with an hour title mask
 * of its own.
 */
#pragma once

#include "description/tabs/charts/time_grid_tab.h"

class CFOngletGantt : public CFOngletAgendaBase
{
public:
    explicit CFOngletGantt(const stCREATIONONGLET& stCreation);

protected:
    void nInitDialogue() override;
    std::span<const int> tabGetPartiesAvecPosition() const override;
    CXYString pszGetFenetreInterneDefaut() override;
    void AfficheModePourPartie(int nPartie) override;

private:
    CMasqueSaisieDialChamp m_clMasqueHeure;
};
