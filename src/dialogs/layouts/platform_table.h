#pragma once
// A page of the wizard of first layouts: the devices of one system, of which the user takes all or some.

#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/host/interface/project/platform.h"

#include <vector>

class CFDCAssCreationFirstAgencement_Plateforme final : public CKXDialChamp
{
public:
    using CKXDialChamp::CKXDialChamp; // the name of its internal window, and its parent
    using CPlateformes = std::vector<CTReference<IPlateforme>>;

    void RemplitPlateformes(const CPlateformes& tabPlateformes); // none is ticked
    void AjoutePlateforme(const CTReference<IPlateforme>& clPlateforme, bool bCochee);
    void CochePlateforme(const IPlateforme& clPlateforme); // nothing for one that isn't listed
    bool bChoixDefaut();                                   // all those of the system
    CPlateformes GetPlateformesCochees();

protected:
    tACTIONS pGetTableActions() override;

private:
    void MajActivationTable();
    void AjoutePlateformeConfiguration();

    CPlateformes m_tabPlateformes; // by row
};
