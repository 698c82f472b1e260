#pragma once

#include "dialogs/controls/internal_window_combo.h"
#include "dialogs/runtime/dialog_control_controllers.h"

#include <functional>
#include <optional>

// Drives such a combo in a dialog, with the popup in which its windows are searched and seen.
class CFDCComboAttFenetreInterne : public CKXDialChamp
{
public:
    using FRAPPEL = std::function<void(CFDCComboAttFenetreInterne&)>;

    // The function is called when the shipped window joined the project: the dialog is to be accepted then.
    CFDCComboAttFenetreInterne(const CXYString& sNom, int nPropriete, IKXDialChamp* pclParent, FRAPPEL fSurAjout);

    CCbxAttFenetreInterne& clGetCombo() { return m_clCombo; }
    void AjouteSurChangement(FRAPPEL f) { m_tabSurChangement.push_back(std::move(f)); }

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnChange();
    void OnInitPopup();
    void OnFermePopup() { m_clPopup.reset(); }
    void OnFiltre();
    void OnAffiche();
    void OnAfficheLigne();

    CCbxAttFenetreInterne m_clCombo;
    const FRAPPEL m_fSurAjout;
    std::vector<FRAPPEL> m_tabSurChangement;
    std::optional<CListeBrowseFI> m_clPopup;
};
