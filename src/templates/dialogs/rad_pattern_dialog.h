#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "templates/dialogs/rad_pattern_list.h"

// Asks for the pattern of a window that has none.
class CFChoixModeleRAD : public CKXDialogPilot
{
public:
    explicit CFChoixModeleRAD(HWND hParent) : CKXDialogPilot(u"MODELRAD", hParent) {}

    int nGetModele() const { return m_nModele; } // -1 for none
    int nGetVariante() const { return m_nVariante; }

    void Annule() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnModele();

    CComboModeleRAD m_clListeModeles{u"MODELE"};
    int m_nModele = -1, m_nVariante = -1;
};
