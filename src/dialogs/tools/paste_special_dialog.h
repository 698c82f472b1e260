#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class COleDataObject;

// Offers the forms in which the clipboard can be pasted, the richest first chosen.
class CFCollageSpecial : public CKXDialogPilot
{
public:
    CFCollageSpecial(COleDataObject& clDonnees, HWND hParent);

    UINT nGetFormat() const { return m_nFormat; } // after DIALOGUE_VALIDE
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stFORMAT
    {
        UINT nFormat;
        int nRang; // the higher, the richer; 0 for one that can't be pasted
        CXYString sNom, sDescription;
    };
    const stFORMAT* pstGetChoisi() const;
    void Decrit();

    std::vector<stFORMAT> m_tabFormats; // by row
    UINT m_nFormat = 0;
};
