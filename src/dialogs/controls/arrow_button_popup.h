#pragma once
// What the arrow of a button does: it drops a menu of the window, opens a popup window, or runs code.

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

class CDocFenetre;

struct stFLECHEBOUTON
{
    enum eTYPE
    {
        SANS,
        BOUTON,  // a click anywhere acts
        SEPAREE, // only one on the arrow
    };
    int nType = SANS;
    CXYString sMenu, sFenetre;   // a menu or a window, or neither
    bool bRecopieOption = false; // the button repeats the menu option that was chosen last
};

class CFPopupBoutonFleche : public CKXDialogPilot
{
public:
    CFPopupBoutonFleche(CDocFenetre* pclDoc, const stFLECHEBOUTON& stFleche, HWND hParent);

    const stFLECHEBOUTON& stGetValeurs() const { return m_stFleche; }
    static CXYString sGetResume(const stFLECHEBOUTON& stFleche);
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void RemplitActions();
    void AjouteAction(UINT nIdGroupe, int nImage, const CXYString& sNom, const char16_t* pszColonne, bool bAbsente);
    bool bSelectionne(UINT nIdGroupe, int nImage, const CXYString& sNom, const char16_t* pszColonne);
    void OnSelTypeFleche();
    void OnSelTableAction() { m_clUpdateUI.nMetAJour(); }
    void MajRecopie(CKXDialUICmd& clCommande);
    void MajActionParDefaut();

    CDocFenetre* const m_pclDocument; // null: there is nothing to choose from
    stFLECHEBOUTON m_stFleche;
    CKXDialUpdateUI m_clUpdateUI{this};
};
