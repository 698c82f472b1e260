#pragma once

#include "dialogs/runtime/dialog_pilot.h"

// Asks which template a window is to be exported to: a new one, or one that exists.
class CFExportGabarit : public CKXDialogPilot
{
public:
    // The one that is proposed, and a name for a new one beside it.
    CFExportGabarit(HWND hParent, const CXYString& sGabarit, const CXYString& sNomLibre)
        : CKXDialogPilot(u"ExportGab", hParent), m_sGabarit(sGabarit), m_sNomLibre(sNomLibre)
    {
    }

    const CXYString& sGetGabarit() const { return m_sGabarit; } // may be empty
    bool bNouveau() const { return m_bNouveau; }

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnMode();

    CXYString m_sGabarit;
    const CXYString m_sNomLibre;
    bool m_bNouveau = true;
};
