#pragma once

#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_languages.h"

class CProprieteModifieur;

// Edits how an image is shown, and its file: one, or one for each language. Validated only when something changed.
class CFOptionAffImage : public CKXDialogPilot
{
public:
    // For properties of an element of that type; the options property may be -1.
    CFOptionAffImage(int nPropOptions, int nPropImage, int nType, CProprieteModifieur* pclModifieur, HWND hParent,
                     DWORD dwParties);
    CFOptionAffImage(UINT nIdTitre, const stOPTIONAFFIMAGE& stOptions, HWND hParent, DWORD dwParties);
    CFOptionAffImage(UINT nIdTitre, const CAny& clOptions, HWND hParent, DWORD dwParties);

    // For the opening tab, in its own window: before the dialog opens, and after it was validated. The control, when
    // given, is the one that holds the images in place of the property's.
    void LitValeursMulti(CProprieteModifieur& clModifieur, const char16_t* pszChamp = nullptr);
    void EcritValeursMulti(CProprieteModifieur& clModifieur, const char16_t* pszChamp = nullptr) const;
    void FixeValeursMulti(const std::vector<stANYMULTI>& tabValeurs);
    void GetValeursMulti(std::vector<stANYMULTI>& tabValeurs) const;

    void Valide() override;

    stOPTIONAFFIMAGE m_stOptions;
    CXYString m_sImage;      // of the simple form
    CXYString m_sRepertoire; // of the images that belong to the window
    bool m_bModifiable = true;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void LitOptions(CProprieteModifieur& clModifieur);
    void EcritOptions(CProprieteModifieur& clModifieur) const;
    void OnParcourt();
    void OnOptionImage() { m_clOptions.MajEtatChamps(); }

    COptionAffImage m_clOptions;
    UINT m_nIdTitre;
    std::vector<stANYMULTI> m_tabValeurs;
    int m_nPropOptions = -1, m_nPropImage = -1, m_nType = -1;
    CProprieteModifieur* m_pclModifieur = nullptr; // null in the simple form
};
