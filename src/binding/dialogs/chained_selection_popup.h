#pragma once
// A small dialog in which one item is chosen, also through links of the database.

#include "binding/dialogs/binding_popups.h"
#include "dialogs/runtime/dialog_pilot.h"

// DIALOGUE_VALIDE: it is another one than before.
class CFSelectionPopupChainette final : public CKXDialogPilot
{
public:
    CFSelectionPopupChainette(CGestionElementLiaison& clGestion, HWND hParent);

    void FixeSourceFiltre(const CXYString& sSource);                     // only its items are offered
    void InterditLiaisons() { m_clCombo.FixeChainetteAutorisee(false); } // for who keeps names of items alone
    const CXYString& sGetLiaison() const { return m_sLiaison; }
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    CComboPopupChainette m_clCombo;
    CXYString m_sLiaison;
};
