#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Asks which template a window is to be exported to: a new one, or one that exists.
class CFExportGabarit : public CKXDialogPilot
{
public:
    CFExportGabarit(HWND hParent, const CXYString& sNom) : CKXDialogPilot(u"ExportGab", hParent), m_sGabarit(sNom) {}

    const CXYString& sGetGabarit() const { return m_sGabarit; } // may be empty
    bool bNouveau() const { return m_bNouveau; }

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnMode();

    CXYString m_sGabarit;
    bool m_bNouveau = true;
};
