/*
 * Declares a dialog field that owns the list behind a colour combo; the list is filled when the
 * fields are initialised, and m_tabSurChoix is called on a choice.
 */
#pragma once

#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/dialog_control_controllers.h"

// Drives a colour combo: combo NAME popup=PopupChoixCouleurAvecDegrade change=OnSelectCouleur.
class CKXDialComboCouleur : public CKXDialChamp
{
public:
    CKXDialComboCouleur(const CXYString& sNom, IKXDialChamp* pclParent, DWORD dwOptions);

    COptionCouleurEx& clGetOption() { return m_clOption; }

    std::vector<CTReference<ISimpleCallBack<CKXDialComboCouleur*>>> m_tabSurChoix; // the user chose a colour

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte) override;
    // Passing the dialog's window links the list to it, which the popup's actions need.
    void OnInitChamps() override { m_clOption.RemplitPalette(pGetFenetre()); }

private:
    void OnSelectCouleur();

    COptionCouleurEx m_clOption;
};
