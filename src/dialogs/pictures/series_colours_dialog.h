#pragma once

#include "dialogs/fields/colour_combo.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <memory>

// The colours of the first series of charts, or none: then they are the usual ones.
class CFEditCouleurSerie : public CKXDialogPilot
{
public:
    CFEditCouleurSerie(std::vector<COLORREF> tabCouleurs, bool bModifiable, HWND hParent);

    const std::vector<COLORREF>& tabGetCouleurs() const { return m_tabCouleurs; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnIntUseColor();

    std::vector<COLORREF> m_tabCouleurs;
    std::vector<std::unique_ptr<CKXDialComboCouleur>> m_tabCombos;
    const bool m_bModifiable;
};
