#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "platform/host/interface/project/platform_selector.h"

#include <memory>
#include <vector>

// Asks for a device to add to a list of them. DIALOGUE_VALIDE: one was chosen.
class CFAjoutePlateformeConfigPrj : public CKXDialogPilot
{
public:
    // Offers these platforms, by code, but none of those that are there already. Without codes, all.
    CFAjoutePlateformeConfigPrj(std::vector<int> tabPlateformes,
                                const std::vector<CTReference<IPlateforme>>& tabPresentes, HWND hParent);

    // A label whose text gives the title and, behind a line break, what is asked.
    void FixeSourceLibelle(const CXYString& sLibelle) { m_sLibelle = sLibelle; }
    const CTReference<IPlateforme>& pGetChoix() const { return m_clChoix; } // null before
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    const std::vector<int> m_tabPlateformes;
    std::vector<CXYString> m_tabPresentes; // names
    std::unique_ptr<ISelecteurPlateforme> m_pclSelecteur;
    CTReference<IPlateforme> m_clChoix;
    CXYString m_sLibelle;
};
