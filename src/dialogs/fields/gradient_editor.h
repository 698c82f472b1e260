#pragma once

#include "base/drawing/gradient_records.h"
#include "dialogs/runtime/dialog_pilot.h"

class COptionCouleurEx;

// Builds a gradient of two to four colours, from the given one or from one that a colour list offers.
class CFFondDegrade : public CKXDialogPilot
{
public:
    CFFondDegrade(COptionCouleurEx* pclOption, const stVALEURDEGRADEE& stDegrade, HWND hParent);

    const stVALEURDEGRADEE& stGetDegrade() const { return m_stDegrade; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    template <int N>
    void OnSelCouleur();

    stVALEURDEGRADEE m_stDegrade;
    COptionCouleurEx* m_pclOption;
};
