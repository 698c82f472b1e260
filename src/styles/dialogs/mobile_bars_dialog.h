#pragma once
// The looks of the bars around a device's window: the system's, the action bar, and the navigation bar in it. The
// description of the window keeps what was chosen, and changes both elements with everything else.

#include "base/values/variant_value.h"
#include "dialogs/fields/colour_combo.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <map>

class CEBase;
class CEFenetre;
class CSaisieImageFDCOptionBase;
class IFenetreVivante;
class ISaisieImageFDCRetourCatalogue;

class CFStyleBarresMobile : public CKXDialogPilot
{
public:
    struct stMODIFICATION
    {
        CEBase* pclElement;
        int nId;
        CAny clValeur;
    };

    CFStyleBarresMobile(CEFenetre& clFenetre, HWND hParent);
    ~CFStyleBarresMobile() override;

    void SetEtatBarres(bool bSysteme, bool bActionBar); // which bars the window will have
    std::vector<stMODIFICATION> tabGetModifications() const;
    void AppliqueAObjetFenetre(IFenetreVivante& clVivante) const;
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    using CValeurs = std::map<int, CAny>; // by property
    struct stCOULEUR
    {
        CKXDialComboCouleur* pclCombo;
        CValeurs* ptabValeurs;
        int nId;
    };
    std::array<stCOULEUR, 6> tabGetCouleurs();
    CTReference<CSaisieImageFDCOptionBase> pCreeOptionsImage();
    void OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pclRetour);
    void OnChoixCouleurSysteme();
    void OnTransparence();
    void OnMode9Image();

    CEFenetre& m_clFenetre;
    bool m_bSysteme = false, m_bActionBar = false, m_bNavigation = false;
    CValeurs m_tabFenetre, m_tabBarre;
    CAny m_clDecor; // while the dialog is open
    CKXDialComboCouleur m_clSysteme, m_clTexteSysteme, m_clFond, m_clTexte, m_clActive, m_clInactive;
    CPtrObjetChampHote m_pclImage;
};
