#pragma once
// Something that controls are bound to has changed, or is about to: the user sees all that follows from it, and says
// what each control does.

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CListeSynModification;
class CModificationAnalyse;
class CSynFenetre;

class CFSynchroAnalyse : public CKXDialogPilot
{
public:
    CFSynchroAnalyse(CListeSynModification& clListe, HWND hParent);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void AjouteLigne(CSynFenetre& clFiche);
    void EcritAction(int nLigne) const;
    std::vector<CSynFenetre*> tabSelectionnees() const;
    void OnSelection();
    void OnAction();

    CListeSynModification& m_clListe;
    std::vector<CSynFenetre*> m_tabFiches; // the record of each row
    std::vector<int> m_tabActions;         // the actions that the combo offers
};
