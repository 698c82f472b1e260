#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "styles/dialogs/style_selection_pane.h"

// Lets the user choose a style for one or several controls. It counts as left when there is nothing to apply.
class CFSelStyle : public CKXDialogPilot
{
public:
    CFSelStyle(std::vector<CEBase*> tabChamps, CGabaritFile* pclGabaritFenetre, HWND hParent)
        : CKXDialogPilot(u"SELSTYLE", hParent), m_clPlan(std::move(tabChamps), pclGabaritFenetre)
    {
    }

    const CPlanSelStyle& clGetPlan() const { return m_clPlan; }
    CListeFoncs tabPrendMajs() { return m_clPlan.tabPrendMajs(); }
    DWORD dwGetOptions() const { return m_dwOptions; } // of bAppliqueGabaritChamp, once it is validated
    void Valide() override;

protected:
    void nInitDialogue() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;

private:
    CPlanSelStyle m_clPlan;
    DWORD m_dwOptions = 0;
};
