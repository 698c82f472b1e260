/*
 * Wraps the font field of an internal window for use in a dialog: the owner loads a font with its
 * override mask, reads both back, and is told of changes through m_tabSurModification.
 */
#pragma once

#include "dialogs/runtime/dialog_control_controllers.h"
#include "styles/dialogs/font_override_control.h"

// Binds the internal window "FI_VoletPoliceSurcharge" to its dialog.
class CFDCChampPoliceSurcharge : public CKXDialChamp
{
public:
    explicit CFDCChampPoliceSurcharge(IKXDialChamp* pclParent) : CKXDialChamp(u"FI_VoletPoliceSurcharge", pclParent) {}

    void ChargePolice(const LOGFONTW& stPolice, int nSurcharges) { m_clPolice.ChargePolice(stPolice, nSurcharges); }
    void GetLogFont(LOGFONTW& stPolice) { m_clPolice.pConstruitLogFont(stPolice); }
    int nGetEtatSurcharge() const { return m_clPolice.nGetSurcharges(); }

    // Called with this pane once the mask has been refreshed; ChargePolice doesn't call them
    // itself.
    std::vector<CTReference<ISimpleCallBack<CFDCChampPoliceSurcharge*>>> m_tabSurModification;

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte) override;
    void OnApresInitChamps() override;

private:
    void OnPolice();
    void OnAttribut();

    CChampPoliceSurcharge m_clPolice;
};
