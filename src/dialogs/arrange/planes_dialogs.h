#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <span>

class CDocFenetre;
class CEBase;
class CFoncUtil;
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

// Gives the planes of a window other numbers and names, and chooses one to show.
class CFEditeListePlan : public CKXDialogPilot
{
public:
    CFEditeListePlan(CDocFenetre& clDoc, HWND hParent);
    ~CFEditeListePlan() override;

    void Valide() override; // cancels when nothing changed
    void ExecuteModifications();
    int nGetPlanAAfficher() const { return m_nPlanAAfficher; } // -1: none

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stPLAN
    {
        int nInitial, nNumero;
        CXYString sNom;
    };
    bool bLitPlans(); // the user is told what is refused
    void OnDoubleClic();

    CDocFenetre& m_clDoc;
    std::vector<stPLAN> m_tabPlans;
    std::unique_ptr<CFoncUtil> m_pclModifications;
    int m_nPlanAAfficher = -1;
};
