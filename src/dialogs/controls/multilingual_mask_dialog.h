#pragma once

#include "description/masks/mask_combo_list.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_languages.h"

// The mask of each language of the project, one a row.
class CFMasqueMultilangue : public CKXDialogPilot
{
public:
    // The modifier lends its feature filter.
    CFMasqueMultilangue(const stInfoTypeSaisie& stInfo, CProprieteModifieur& clModifieur, HWND hParent);

    void Valide() override;

    UINT m_nIdTitre = 0; // in place of the window's own

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

    std::vector<stANYMULTI> m_tabCodes; // in the order of the rows

private:
    void OnEnterColCombo();
    void OnChoixColCombo();

    const stInfoTypeSaisie m_stInfo;
    CMasqueTypeSaisie m_clMasques;
};

// For a mask property that a modifier holds.
class CFMasqueMultilangueFen : public CFMasqueMultilangue
{
public:
    CFMasqueMultilangueFen(const stInfoTypeSaisie& stInfo, int nIdPropriete, CProprieteModifieur& clModifieur,
                           HWND hParent)
        : CFMasqueMultilangue(stInfo, clModifieur, hParent), m_nIdPropriete(nIdPropriete)
    {
    }
    void ChargeValeurs(CProprieteModifieur& clModifieur);
    void EnregistreValeurs(CProprieteModifieur& clModifieur) const;

private:
    int m_nIdPropriete;
};
