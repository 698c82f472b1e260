#pragma once

#include "binding/model/break_sources.h"
#include "dialogs/runtime/dialog_pilot.h"

// Chooses what one break is bound to: a column or an attribute, or an item of the control's source.
class CFLiaisonRupture : public CKXDialogPilot
{
public:
    CFLiaisonRupture(HWND hParent, const CInfoRupture& stRupture, const CSourceRupture& clSource);

    const CInfoRupture& stGetRupture() const { return m_stRupture; } // with what was chosen, once that is accepted
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void AjouteRubrique(IRubriqueGenerique& clRubrique);
    void OnModifTypeLiaison();

    CInfoRupture m_stRupture;
    const CSourceRupture& m_clSource;
    const stCANDIDATSRUPTURE m_stCandidats;
    std::vector<CXYString> m_tabValeurs; // of the rows of the items
};
