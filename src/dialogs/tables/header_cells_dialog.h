#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/tables/header_cells_controllers.h"

// The header cells above the columns of a table. Grid and column titles change only when it is accepted.
class CFEditSurEntete : public CKXDialogPilot
{
public:
    // Of each column: its name, titles, width, and whether it is seen.
    CFEditSurEntete(CEChampTableBase& clTable, std::vector<CFColSurEntete>& tabColonnes, CGrilleSurEntete& clGrille,
                    const CListeLangue& clLangues, int nLangue, HWND hParent);

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnChangeVolet();
    void OnModifie();

    std::vector<CFColSurEntete>& m_tabCible;
    CGrilleSurEntete& m_clCible;
    std::vector<CFColSurEntete> m_tabColonnes;
    CGrilleSurEntete m_clGrille;
    CAny m_clDepart; // as the controls give it back untouched
    CFDCSurEnteteColonne m_clContenu;
    CFDCStyleSurEnteteColonne m_clStyle;
};
