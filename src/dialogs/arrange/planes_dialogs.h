#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <span>

class CEBase;
class CListePlansZR;
class CObjetFenetre;

// Asks on which planes some controls are to be seen.
class CFVersPlan : public CKXDialogPilot
{
public:
    CFVersPlan(CObjetFenetre& clObjet, std::span<CEBase* const> tabSelection, HWND hParent);
    ~CFVersPlan() override;
    const std::vector<int>& tabGetPlans() const { return m_tabPlans; } // none: on all of them
    void Valide() override;                                            // cancels when nothing changed

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnAfficheLigne();

    CObjetFenetre& m_clObjet;
    std::unique_ptr<CListePlansZR> m_pclListe;
    std::vector<int> m_tabPlans;
    bool m_bMemesPlans = true; // of the controls, at the start
};
