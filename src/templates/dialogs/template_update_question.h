#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

// Templates whose styles the window's controls have changed: accepted, the window takes them again.
class CFReacAspecGene : public CKXDialogPilot
{
public:
    CFReacAspecGene(std::vector<CXYString> tabGabarits, HWND hParent)
        : CKXDialogPilot(u"OptionReacAspectGene", hParent), m_tabGabarits(std::move(tabGabarits))
    {
    }

    bool bMemorise() const { return m_bMemorise; } // the answer holds for the next times
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    const std::vector<CXYString> m_tabGabarits;
    bool m_bMemorise = false;
};
