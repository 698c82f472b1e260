#pragma once
// Update passes of dialogs and tabs: scopes that run one pass when the outermost of them ends, and a tab's table of
// update procedures.

#include "dialogs/runtime/update_ui_tables.h"

class CFOngletDataMgr;
class IFOngletBase;

// The same for a tab, whose pass also refreshes its controllers. A forced scope makes every procedure apply its state
// again, changed or not.
class CFOngletAutoAllUpdateUI
{
public:
    explicit CFOngletAutoAllUpdateUI(IFOngletBase& clOnglet, bool bForce = false);
};

// Enables through the tab, so that a tab that may change nothing never enables a control.
class CFOngletUpdateUI : public CKXDialUpdateUI
{
public:
    CFOngletUpdateUI(CFOngletDataMgr& clOnglet, void* pContexte);

private:
    CFOngletDataMgr& m_clOnglet;
};

// Enabled, or greyed for the reason in that text of the module.
void DefinitEtatActivation(CKXDialUICmd& clCommande, bool bActif, UINT nIdRaison = 0);
