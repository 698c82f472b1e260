#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CEBase;
class CVueFenetre;

// Sizes, lines up and spaces the selection in one step, as the user chose the last time unless he says otherwise.
class CAlgoPerso : public CKXDialogPilot
{
public:
    CAlgoPerso(HWND hParent, CVueFenetre& clVue, std::vector<CEBase*> tabSelection);

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void MontreSens();

    CVueFenetre& m_clVue;
    const std::vector<CEBase*> m_tabSelection;
};
