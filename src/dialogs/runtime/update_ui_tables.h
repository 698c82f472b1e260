#pragma once
// Which procedure says how which controls of a dialog look.

#include "dialogs/runtime/ui_command.h"

#include <memory>
#include <vector>

// Looks at the dialog's data and fills the command.
using PFNUPDATEUI = void (*)(void* pContexte, CKXDialUICmd& clCommande);

class CKXDialUpdateUIProc;

// Belongs to a dialog, which runs it when it has been filled and after every change. Names don't depend on case.
class CKXDialUpdateUI
{
public:
    explicit CKXDialUpdateUI(void* pContexte); // handed to the procedures
    ~CKXDialUpdateUI();

    void AjouteProc(const CXYString& sChamp, PFNUPDATEUI pfn) { Ajoute(sChamp, -1, false, pfn); }
    void AjouteProcInd(const CXYString& sChamp, int nIndice, PFNUPDATEUI pfn) { Ajoute(sChamp, nIndice, false, pfn); }
    void AjouteProcPlan(const CXYString& sChamp, PFNUPDATEUI pfn)
    {
        Ajoute(sChamp, -1, true, pfn);
    } // may change planes

    void nMetAJour();
    void MetAJourTout(CKXDialUICmd& clCommande);
    void MetAJourChamp(const CXYString& sChamp, CKXDialUICmd& clCommande);

    // Controls that aren't in the window are left out from the first update on; after some were added or taken away.
    void OublieApplicabilite();

private:
    void Ajoute(const CXYString& sChamp, int nIndice, bool bPlan, PFNUPDATEUI pfn);

    void* m_pContexte;
    std::vector<std::unique_ptr<CKXDialUpdateUIProc>> m_tabProcs; // in the order of their first control
};
