#pragma once

#include "dialogs/fields/row_mover.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/conditional_formatting.h"

// Adds, edits, removes and orders the rules of a control, which only change when the dialog is accepted.
class CFMiseEnFormeTable : public CKXDialogPilot
{
public:
    CFMiseEnFormeTable(CListeMiseEnForme& tabRegles, int nType, HWND hParent, bool bNombre)
        : CKXDialogPilot(u"MiseEnFormeTable", hParent),
          m_tabRegles(tabRegles),
          m_tabMontrees(tabRegles),
          m_nType(nType),
          m_bNombre(bNombre)
    {
    }

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    CMiseEnForme& clGetRegle(int nLigne);
    void AjouteLigne(int nIndice);
    void RemplitLigne(int nLigne);
    bool bVerifieConditions();
    void OnAjouter();
    void OnEditer();
    template <void (CBtnUpDownHelper::*pfn)()>
    void OnLignes();
    void MajBoutons();

    CListeMiseEnForme& m_tabRegles;
    CListeMiseEnForme m_tabMontrees; // the rules that the rows show
    int m_nType;
    bool m_bNombre;
    CBtnUpDownHelperCommand_Table m_clLignes{u"TableItem"};
    CBtnUpDownHelper m_clDeplaceur{m_clLignes};
};

// Without any rule, the first one is edited at once. Answers the dialog's result.
int nEditeMisesEnForme(CListeMiseEnForme& tabRegles, int nType, HWND hParent, bool bNombre = false);

// The summary of the rules, on the button "BTN_MiseEnForme" of a tab and in its tip.
void AfficheBoutonMiseEnForme(const CListeMiseEnForme& tabRegles, int nType);
