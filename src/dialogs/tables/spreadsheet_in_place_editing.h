#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <string>
#include <vector>

class CEBase;
class CVueFenetre;

// A grid over a spreadsheet control, into which the user types its initial content.
class CFSupportEditionTableur : public CKXDialogPilot
{
public:
    CFSupportEditionTableur(CEBase& clTableur, CVueFenetre& clVue);

    void Valide() override;
    void Applique(); // what was accepted, as one change; none when no cell differs

protected:
    void nInitDialogue() override;

private:
    CEBase& m_clTableur;
    CVueFenetre& m_clVue;
    std::vector<std::vector<std::u16string>> m_tabCellules; // by row; also those beside the grid
    bool m_bModifie = false;
};
