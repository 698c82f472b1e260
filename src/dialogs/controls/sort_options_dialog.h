#pragma once
// Options of the controls that list rows: how the rows are sorted, and the first row of a combo.

#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/properties/property_modifier.h"

CXYString sDecritOptionsTri(int nMasque);
// "BTN_TRI" is pressed for a sort of the user's own; its tip is that of the control named, then the options.
void MajBoutonTriSelonOptions(int nMasque, const char16_t* pszChamp);

class CFOptionTri : public CKXDialogPilot
{
public:
    CFOptionTri(int nMasque, HWND hParent, IFilterFoncEd* pclFiltre);
    int nGetMasque() const { return m_nMasque; }
    void Annule() override;

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void OnModifOptionOui() { Choisit(true); }
    void OnModifOptionNon() { Choisit(false); }
    void Choisit(bool bIgnore);
    void Affiche();

    const int m_nMasqueInitial;
    int m_nMasque;
    int m_nOptions; // the options that the rows hold, also while the sort is the default one
    IFilterFoncEd* const m_pclFiltre;
};

// What the first row shows, in each language, and what it stands for.
class CFOption1Ligne : public CKXDialogPilot
{
public:
    // The values are taken from the caller's modifier now, and given back to it after a validation.
    CFOption1Ligne(int nType, CProprieteModifieur& clAppelant, HWND hParent);
    void RestitueValeurs(CProprieteModifieur& clAppelant) const;
    void Valide() override;

private:
    void nInitDialogue() override;
    void ChargeValeurs(CProprieteModifieur& clSource);

    const int m_nType;
    CProprieteModifieur m_clModifieur;
    CPtrSaisieMultilangue m_pclSaisie;
    std::vector<stANYMULTI> m_tabAffichees;
    CAny m_clMemorisee;
};
