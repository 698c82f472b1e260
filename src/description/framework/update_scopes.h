#pragma once
// Update passes of a tab: the scope that runs one when it ends, and the tab's table of update procedures.

#include "dialogs/runtime/update_ui_tables.h"

class IFOngletBase;

// While the values of a tab change: its update pass runs once, when the outermost scope ends. After a forced one the
// procedures look again at which of their controls exist.
class CFOngletAutoAllUpdateUI : public CKXDialAutoAllUpdateUI
{
public:
    explicit CFOngletAutoAllUpdateUI(IFOngletBase& clOnglet, bool bForce = false);
    ~CFOngletAutoAllUpdateUI() override;

private:
    IFOngletBase& m_clOnglet;
    const bool m_bForce;
};
using CFOngletUpdateUIAuto = CFOngletAutoAllUpdateUI; // as wizards call it

class CFOngletBase;

// Enables through the tab, so that a tab that may change nothing never enables a control. Procedures get the tab.
class CFOngletUpdateUI : public CKXDialUpdateUI
{
public:
    explicit CFOngletUpdateUI(CFOngletBase* pclOnglet) : CKXDialUpdateUI(pclOnglet) {}

protected:
    std::unique_ptr<CKXDialUpdateUIProc> pCreeProc(PFNUPDATEUI pfn) override;
};

// Enabled, or greyed for the reason in that text of the module.
void DefinitEtatActivation(CKXDialUICmd& clCommande, bool bActif, UINT nIdRaison = 0);
void DefinitEtatActivation(CKXDialUICmd& clCommande, bool bActif, const char16_t* pszRaison);
