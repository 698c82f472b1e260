#pragma once

#include "dialogs/runtime/dialog_pilot.h"

class IProjetHote;

// Asks for the name under which an element joins its project. DIALOGUE_VALIDE: the name is good and free.
class CFAjoutProjet : public CKXDialogPilot
{
public:
    // With the mark of a conflict, the dialog says that the element's own name is taken.
    CFAjoutProjet(IProjetHote& clProjet, bool bConflit, const CXYString& sNom, HWND hParent);

    const CXYString& sGetNomLogique() const { return m_sNomLogique; }

    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    IProjetHote& m_clProjet;
    bool m_bConflit;
    CXYString m_sNomLogique;
};
