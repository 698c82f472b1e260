#pragma once

#include "dialogs/runtime/dialog_window_base.h"
#include "elements/properties/property_modifier.h"

class CEBase;
class CObjetFenetre;

// What a click on a button does without any code, outside its description.
class CFActionPredefinie : public CKXDialog
{
public:
    // The action of that event: by default, of a click.
    CFActionPredefinie(CEBase& clElement, CObjetFenetre& clObjet, HWND hParent, int nEvenement = 18)
        : CKXDialog(u"ACTIONPREDEFINIE", hParent), m_clElement(clElement), m_clObjet(clObjet), m_nEvenement(nEvenement)
    {
    }

    const std::vector<stANYMULTI>& tabGetChangements() const { return m_tabChangements; } // of the element's property
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnAction();
    void OnFenetre();
    void OnFenetreInterne();

    CEBase& m_clElement;
    CObjetFenetre& m_clObjet;
    const int m_nEvenement;
    CProprieteModifieur m_clModifieur;
    std::vector<stANYMULTI> m_tabChangements;
};
