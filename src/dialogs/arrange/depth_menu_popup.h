#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/selection/selection_array.h"

class CEBase;
class CVueFenetre;

// Lists the elements that lie under one point, the topmost first: to select, lock, or open the menu of one that the
// mouse doesn't reach.
class CFMenuProfondeur : public CKXDialogPilot
{
public:
    CFMenuProfondeur(CVueFenetre& clVue, const CElementSelectionArrayEx& tabElements, HWND hParent);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    CEBase* pGetElementLigne() const; // null without a current row
    void MontreEtats();
    void AdapteTaille() const;
    bool bChangeSelection();
    void OnRelacheClicZR();
    void OnClicVerrouille();
    void OnClicBtnMenu();
    void OnAfficheImageZRChamp();
    void OnChangeSelectionINT();

    CVueFenetre& m_clVue;
    const CElementSelectionArrayEx m_tabElements; // by row
};
