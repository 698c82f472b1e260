#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CHeritageElem;
class CTemplateBase;

// Lists what the elements of a window override of their templates. What the user takes off the list is cancelled when
// the dialog is accepted, as one change.
class CFEditHeritage : public CKXDialogPilot
{
public:
    // The element whose row is selected, and the only one that is listed; both may be null.
    CFEditHeritage(CDocFenetre& clDoc, HWND hParent, const CEBase* pclSelection, CEBase* pclSeul);

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    struct stLIGNE
    {
        CEBase* pclElement = nullptr;     // null in the title of a template
        CHeritageElem* pclItem = nullptr; // null in that of an element
    };

    void AjouteLigne(const stLIGNE& st, const CXYString& sLibelle, const CXYString& sValeur = {});
    void ListeTemplate(const CTemplateBase& clTemplate);
    void ListeElement(CEBase& clElement);
    void OnSupprime();

    CDocFenetre& m_clDoc;
    const CEBase* const m_pclSelection;
    const CEBase* m_pclSeul;
    std::vector<stLIGNE> m_tabLignes, m_tabRetirees;
};
