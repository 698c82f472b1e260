#pragma once

#include "base/containers/reference_counting.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CEBase;
class CHeritageElem;

// Before a window takes the properties of a template: the user ticks those of its own that it keeps.
class CFSelPropSurcharge : public CKXDialogPilot
{
public:
    CFSelPropSurcharge(CEBase& clFenetre, const CEBase& clModele, HWND hParent);
    ~CFSelPropSurcharge() override;

    bool bADemander() const { return !m_tabProprietes.empty(); } // something differs
    void Valide() override;

    // The chosen properties become overrides; the second takes them back when the template didn't come.
    void CreeSurchargesTemporaires();
    void SupprimeSurchargesTemporaires();

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnAucun();
    void OnConseil();

    CEBase& m_clFenetre;
    std::vector<int> m_tabProprietes; // of the rows, the advised ones first
    std::vector<int> m_tabChoisies;
    std::vector<CTReference<CHeritageElem>> m_tabCreees;
    bool m_bHeritageCree = false;
};
