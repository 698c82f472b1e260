#pragma once
// Whether a control has a pictogram of its own, and which one, and where.

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

class IFOngletBase;

class CFenPictoAMI : public CKXDialogPilot
{
public:
    struct stVALEURS
    {
        bool bSurcharge = false;
        int nIndice = 0, nPosition = 0;
    };

    explicit CFenPictoAMI(HWND hParent);
    void SetValeurs(const stVALEURS& st) { m_stValeurs = st; }
    const stVALEURS& GetValeurs() const { return m_stValeurs; }
    void OuvreEtApplique(IFOngletBase& clOnglet); // on the values that the tab holds
    void Valide() override;

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void OnDoUpdateUI() { m_clUpdateUI.nMetAJour(); }

    stVALEURS m_stValeurs;
    CKXDialUpdateUI m_clUpdateUI{this};
};
