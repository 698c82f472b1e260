#pragma once
// Which records of another file a table shows below each of its rows, and what of them.

#include "binding/dialogs/binding_popups.h"
#include "dialogs/fields/row_mover.h"
#include "dialogs/runtime/dialog_pilot.h"

class CFEditLiaisonDetailLigne : public CKXDialogPilot
{
public:
    CFEditLiaisonDetailLigne(CGestionElementLiaison& clGestion, const CXYString& sLiaison, const CXYString& sFichier,
                             HWND hParent);

    void Valide() override;
    const CXYString& sGetLiaison() const { return m_sLiaison; }

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    CXYString sGetFichierLie() const;
    void AjouteRubrique(const CXYString& sRubrique);
    void RemplitRubriques();
    void OnAjoute();
    void MajEtats();
    template <void (CBtnUpDownHelper::*pfn)()>
    void OnLignes();

    CXYString m_sLiaison;
    const CXYString m_sFichier; // of the table
    CGestionElementLiaison& m_clGestion;
    CComboPopupElementLiaison m_clSource, m_clDestination;
    CXYString m_sFichierLie; // whose items are listed
    CBtnUpDownHelperCommand_Table m_clLignes{u"TBL_RUBRIQUE"};
    CBtnUpDownHelper m_clDeplaceur{m_clLignes};
};
