#pragma once
// A button that shows a source (an item, a variable, or a procedure with its parameters) and opens the dialog in which
// another is chosen. In the window file, with any caption:
//
//   row "Rubrique"
//     internal BtnRubrique window=FI_SourceRubVarProc

#include "binding/model/binding_source.h"
#include "binding/tree/binding_manager.h"
#include "dialogs/runtime/dialog_control_controllers.h"

#include <functional>

class CFOngletDataMgr;

// What the element of a tab can be bound to; nothing at all when the tab has no document.
CGestionElementLiaison& clGetGestionLiaison(const CFOngletDataMgr& clOnglet);

class CBtnSelectionRubVarProc : public CKXDialChamp
{
public:
    using FSELECTION = std::function<void(CBtnSelectionRubVarProc&)>;

    // At most so many lines are drawn, of which the first is the name; 0 for all.
    CBtnSelectionRubVarProc(const CXYString& sFenetreInterne, CGestionElementLiaison& clGestion,
                            IKXDialChamp* pclParent, int nLignesMaxi = 0);

    // The file, or the variable, is the one whose items are offered.
    void SetSource(const CAttSourceRubVarProcBase& clSource, const CXYString& sElementCourant);
    void FixeOptions(DWORD dwOptions) { m_dwOptions = dwOptions; } // CAttSourceRubVarProcBase::eOPTIONS, beside its own
    bool bGetSource(CAttSourceRubVarProcBase* pclSource = nullptr) const; // false when nothing is chosen
    CPtrElementLiaison pGetElementSource() const;                         // null when it doesn't exist
    void InterditProcedures(bool bInterdites) { m_bSansProcedure = bInterdites; }
    void Rafraichit();

    void AjouteSurSelection(FSELECTION f) { m_tabSurSelection.push_back(std::move(f)); } // the user has chosen

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnClic();
    void NotifieSelection();

    CAttSourceRubVarProcGenerique m_clSource;
    CXYString m_sElement;
    CGestionElementLiaison& m_clGestion;
    const int m_nLignesMaxi;
    std::vector<FSELECTION> m_tabSurSelection;
    DWORD m_dwOptions = 0;
    bool m_bSansProcedure = false;
};

// Draws a source on a button, and answers the height that this takes.
int nAfficheSourceRubVarProc(const CXYString& sElementCourant, const CAttSourceRubVarProcBase& clSource,
                             const CXYString& sChamp, CGestionElementLiaison& clGestion, int nLignesMaxi);
