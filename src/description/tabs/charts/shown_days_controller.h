#pragma once
// How many days a planning shows, as one choice with a popup. The three properties behind it keep their own controls.

#include "dialogs/runtime/dialog_control_controllers.h"

class IFOngletBase;

class COngletPlanningFenPageCommun : public CKXDialChamp
{
public:
    COngletPlanningFenPageCommun(IFOngletBase& clOnglet, IKXDialChamp& clParent);

    void Affiche(); // what the properties hold

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnInitPopup();
    void OnChoix();

    IFOngletBase& m_clOnglet;
};
