#pragma once
// The pictures in place of the slide or the knob of a toggle switch, off and on, with the way in which each is
// stretched.

#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "styles/parts/toggle_parts.h"

class IFOngletBase;

class CFParamImageIAB final : public CKXDialogPilot
{
public:
    // The pictures are changed when the dialog is validated. With bDemandees they are offered where there are none yet.
    CFParamImageIAB(stIMAGESBASCULE& stImages, IFOngletBase& clOnglet, bool bDemandees);

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    CTReference<CSaisieImageFDCOptionBase> pCreeOptions(bool bActive);
    void OnChangeSel();
    template <bool bActive>
    void OnDecore9Image();
    template <bool bActive>
    void OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pstRetour);

    stIMAGESBASCULE& m_stImages;
    IFOngletBase& m_clOnglet;
    const bool m_bDemandees;
    std::array<stDECOR9IMAGE, 2> m_tabDecors;
    const std::array<CPtrObjetChampHote, 2> m_tabSaisies;
};
