#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

#include <vector>

class CDocFenetre;
class CEBase;

// The queries that a window keeps, with the controls that use each. Those that are marked go after the dialog was
// accepted, for good: the history of the document goes with them.
class CFRequeteIntegree : public CKXDialogPilot
{
public:
    CFRequeteIntegree(CDocFenetre& clDoc, HWND hParent);

    void Valide() override;
    void SupprimeRequetesMarquees(); // and clears what is bound to them

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stUSAGE
    {
        CEBase* pclChamp;
        int nLiaisons; // how many of its properties
    };
    struct _stReqProp
    {
        CXYString sNom;
        std::vector<stUSAGE> tabUsages;
        bool bSupprime;
    };

    void ReleveUsages(CEBase& clElement);
    void AjouteLignes(int nRequete);
    _stReqProp* pstSelectionnee();
    bool bDelieChamps();
    void OnUpdateUIFromKXTouch();
    void OnSupprimeRequete();
    static void MetAJourSupprime(void* pContexte, CKXDialUICmd& clCommande);

    CDocFenetre& m_clDoc;
    std::vector<_stReqProp> m_tabRequetes; // once accepted, only those that go
    CKXDialUpdateUI m_clUpdateUI{this};
};
