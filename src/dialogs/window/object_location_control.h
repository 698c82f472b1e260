#pragma once
// Drives the internal window "CFI_Emplacement": where an element is kept, and whether its file is text.

#include "dialogs/runtime/dialog_control_controllers.h"

class CObjetKX;

class CFDCEmplacementObjet : public CKXDialChamp
{
public:
    explicit CFDCEmplacementObjet(IKXDialChamp* pclParent) : CKXDialChamp(u"CFI_Emplacement", pclParent) {}

    // Filling and reading do nothing in a window without these controls.
    void RemplitEmplacement(CObjetKX& clObjet);
    void LitEmplacement();

    int nGetMode() const { return m_nMode; } // as CModifObjetFenetreFenetre takes it
    bool bEstModifie() const { return m_bModifie; }

protected:
    bool bActif() override;

private:
    int m_nMode = 1;
    int m_nChoix = 0; // the choice that was shown
    bool m_bModifie = false;
};
