#pragma once
// What a tab bar or a toolbar of a phone looks like: its colour, its background and the pictures of its buttons.

#include "dialogs/runtime/dialog_control_controllers.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "modifications/controls/mobile_bars.h"

class IPlateforme;

// The internal window "FI_TabToolBarIos".
class CFITabToolBarIOS final : public CKXDialChamp
{
public:
    CFITabToolBarIOS(const CXYString& sChamp, IKXDialChamp* pclParent) : CKXDialChamp(sChamp, pclParent) {}

    void Initialise(IPlateforme* pclPlateforme); // null: any phone
    void FixeMode(eBARREIOS eBarre);             // takes the usual colours and background of that bar
    CInsertionBarreIOS::stBARRE LitValeurs();

protected:
    tACTIONS pGetTableActions() override;

private:
    void SelectionneCouleur(COLORREF cl);
    void OnDegrade();
    void OnCouleurBar();
    void OnAddBarre();
    void OnDelBarre();
    void OnUpdateUI();

    eBARREIOS m_eBarre = BARREIOS_NAVIGATION;
    bool m_bTablette = false;
    CKXDialUpdateUI m_clUpdateUI{this};
};
