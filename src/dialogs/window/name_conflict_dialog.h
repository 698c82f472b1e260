#pragma once

#include "dialogs/runtime/dialog_pilot.h"

class CElementSelection;
class CObjetKXElt;

// Asks for another name than one that is taken, and proposes one. DIALOGUE_VALIDE: the new name is good and free.
class CFConflitNom : public CKXDialogPilot
{
public:
    CFConflitNom(CObjetKXElt& clObjet, CElementSelection& clElement, const CXYString& sNom, UINT nIdMessage,
                 HWND hParent);

    const CXYString& sGetNouveauNom() const { return m_sNomElement; }

    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    bool bLibre(const CXYString& sNom) const;

    CObjetKXElt& m_clObjet;
    CElementSelection& m_clElement;
    CXYString m_sNomElement;
    const UINT m_nIdMessage;
};
