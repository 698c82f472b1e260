#pragma once
// The ready-made looks of a control, as pictures under the button of the ribbon that creates it.

#include "base/buffers/growable_buffer.h"
#include "dialogs/fields/control_animation_preview.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "view/panes/picker_windows.h"

class CFPopupSelecteurChampsBase : public CKXDialog
{
public:
    CFPopupSelecteurChampsBase(const CXYString& sFenetre, CSCSourceBase& clSource, CSCControleurFen& clControleur,
                               HWND hParent)
        : CKXDialog(sFenetre, hParent), m_clControleur(clControleur), m_clSource(clSource)
    {
    }
    void FixeVierge(UINT nCommande, UINT nMessage) { m_nCommande = nCommande, m_nMessage = nMessage; }
    // Below the button, on the screen. True: something was created, or the plain control is on its way.
    bool bChoisit(const RECT& rcBouton);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void Valide() override { OnClic(); }
    virtual int nGetZoom() const; // of the pictures: the view's, when that is smaller than their size
    virtual void LigneAjoutee(CSCSourceGroupeBase&, const CSimpleBuffer& /*clImage*/, SIZE) {}

    static CSCSourceGroupeBase* pGetGroupeLigne(int nLigne); // null for none
    CSCControleurFen& m_clControleur;

private:
    void OnClic();
    void OnBeginDrag();
    void OnCreeVierge();
    void AjouteGroupe(const stCATEGORIESC& stCategorie, CSCSourceGroupeBase& clGroupe);

    CSCSourceBase& m_clSource;
    UINT m_nCommande = 0, m_nMessage = 0;
    RECT m_rcBouton{};
    CSCSourceGroupeBase* m_pclChoisi = nullptr;
    bool m_bVierge = false, m_bGlisse = false;
};

class CFPopupSelecteurChamps final : public CFPopupSelecteurChampsBase
{
public:
    CFPopupSelecteurChamps(CSCSourceBase& clSource, CSCControleurFen& clControleur, HWND hParent)
        : CFPopupSelecteurChampsBase(u"PopupSelecteurChamps", clSource, clControleur, hParent)
    {
    }
};

// The picture or button under the mouse shows how it moves.
class CFPopupSelecteurChampsImageAnimee final : public CFPopupSelecteurChampsBase
{
public:
    CFPopupSelecteurChampsImageAnimee(CSCSourceBase& clSource, CSCControleurFen& clControleur, HWND hParent)
        : CFPopupSelecteurChampsBase(u"PopupSelecteurImageAnimee", clSource, clControleur, hParent)
    {
    }

protected:
    tACTIONS pGetTableActions() override;
    int nGetZoom() const override { return 100; }
    void LigneAjoutee(CSCSourceGroupeBase& clGroupe, const CSimpleBuffer& clImage, SIZE taille) override;

private:
    void OnInitParamAnimationApercu();
    void OnTermineAnimation();
    void OnAvance();
    void DessineBouton(int nEtat);

    struct stLIGNE
    {
        CSimpleBuffer clImage; // at rest
        SIZE taille;
    };
    std::vector<stLIGNE> m_tabLignes;
    int m_nLigne = -1; // the row that moves
    std::unique_ptr<CApercuAnimation> m_pclImage;
    bool m_bBouton = false; // a button changes its look under the mouse
    int m_nEtatBouton = 0;
    DWORD m_dwEtat = 0; // since when
};
