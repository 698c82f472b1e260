#pragma once
// The ready-made looks of a control, as pictures under the button of the ribbon that creates it.

#include "dialogs/runtime/dialog_window_base.h"
#include "view/panes/picker_windows.h"

class CFPopupSelecteurChampsBase : public CKXDialog
{
public:
    CFPopupSelecteurChampsBase(const CXYString& sFenetre, CSCSourceBase& clSource, CSCControleurFen& clControleur,
                               HWND hParent)
        : CKXDialog(sFenetre, hParent), m_clSource(clSource), m_clControleur(clControleur)
    {
    }
    void FixeVierge(UINT nCommande, UINT nMessage) { m_nCommande = nCommande, m_nMessage = nMessage; }
    // Below the button, on the screen. True: something was created, or the plain control is on its way.
    bool bChoisit(const RECT& rcBouton);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void Valide() override { OnClic(); }

private:
    void OnClic();
    void OnCreeVierge();
    void AjouteGroupe(const stCATEGORIESC& stCategorie, CSCSourceGroupeBase& clGroupe);

    CSCSourceBase& m_clSource;
    CSCControleurFen& m_clControleur;
    UINT m_nCommande = 0, m_nMessage = 0;
    RECT m_rcBouton{};
    CSCSourceGroupeBase* m_pclChoisi = nullptr;
    bool m_bVierge = false;
};

class CFPopupSelecteurChamps final : public CFPopupSelecteurChampsBase
{
public:
    CFPopupSelecteurChamps(CSCSourceBase& clSource, CSCControleurFen& clControleur, HWND hParent)
        : CFPopupSelecteurChampsBase(u"PopupSelecteurChamps", clSource, clControleur, hParent)
    {
    }
};
