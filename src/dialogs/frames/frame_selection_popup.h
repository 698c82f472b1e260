#pragma once

#include "dialogs/fields/edit_popup_support.h"

class CKXDialEditCadreMain;

// Buttons that stand for the lines, or the corners, of the frame editor: they select them, and show which they are.
class CFPopupSelectionCadreTrait : public CFSupportPopupEditInPlace
{
public:
    CFPopupSelectionCadreTrait(HWND hParent, bool bCoins, bool bTraits, CKXDialEditCadreMain* pclSurface);

    void OuvreSur(const RECT& rcBouton); // of the screen; returns when it has closed

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnToggle();
    void OnDebutSurvol();
    void OnFinSurvol();
    void OnTimerFermeture();

    const bool m_bCoins, m_bTraits;
    CKXDialEditCadreMain* const m_pclSurface; // may be null
    SIZE m_tailleBouton{};
};
