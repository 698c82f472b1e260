#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_modifier.h"

#include <map>

class CObjetFenetre;

// The currency options of an edit control or a column. They come from a tab's modifier, and what changed goes back.
class CFOptionEuro : public CKXDialogPilot
{
public:
    // The window may be null.
    CFOptionEuro(CObjetFenetre* pclObjet, const CXYString& sNomChamp, int nType, int nLangue, HWND hParent);

    void ChargeValeurs(CProprieteModifieur& clModifieur);
    void EnregistreValeurs(CProprieteModifieur& clModifieur) const;
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnExemple(); // what an amount becomes on its way to the user

    std::map<int, CAny> m_tabValeurs; // by property; once accepted, only those that changed
    CXYString m_sNomChamp;
    int m_nType;
    CObjetFenetre* m_pclObjet;
    CProprieteModifieur m_clModifieur;
};

// The other controls of the window that handle currencies, as the rows of "ATTCHAMPLIEEURO_".
void RemplitListeChampsEuro(CObjetFenetre& clObjet, const CXYString& sSauf);
