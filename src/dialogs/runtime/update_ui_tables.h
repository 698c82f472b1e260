#pragma once
// Which procedure says how which controls of a dialog look.

#include "dialogs/runtime/ui_command.h"

#include <memory>
#include <vector>

// Looks at the dialog's data and fills the command.
using PFNUPDATEUI = void (*)(void* pContexte, CKXDialUICmd& clCommande);

// A procedure, and the controls that follow it.
class CKXDialUpdateUIProc
{
public:
    struct stENTREE
    {
        CXYString sChamp;
        int nIndice; // row, or -1
        bool bPlan;  // the procedure may change its plane
    };

    explicit CKXDialUpdateUIProc(PFNUPDATEUI pfn) : m_pfn(pfn) {}
    CKXDialUpdateUIProc(const CKXDialUpdateUIProc&) = delete;
    CKXDialUpdateUIProc& operator=(const CKXDialUpdateUIProc&) = delete;
    virtual ~CKXDialUpdateUIProc() = default;

protected:
    virtual void AppliqueEtat(void* pContexte, const stENTREE& st, CKXDialUICmd::eETAT eEtat);
    virtual bool bApplicable(void* pContexte, const stENTREE& st); // the control, and its row, exist

private:
    friend class CKXDialUpdateUI;
    enum class eAPPLICABLE
    {
        INCONNU,
        OUI,
        NON,
    };
    struct stSUIVIE : stENTREE
    {
        eAPPLICABLE eApplicable = eAPPLICABLE::INCONNU;
    };

    void Demande(void* pContexte, CKXDialUICmd& clCommande);
    void Applique(void* pContexte, stSUIVIE& st, CKXDialUICmd& clCommande);

    PFNUPDATEUI m_pfn;
    std::vector<stSUIVIE> m_tabEntrees;
};

class CKXDialAutoAllUpdateUI;

// Belongs to a dialog, which runs it when it has been filled and after every change. Names don't depend on case.
class CKXDialUpdateUI
{
public:
    explicit CKXDialUpdateUI(void* pContexte) : m_pContexte(pContexte) {} // handed to the procedures
    virtual ~CKXDialUpdateUI() = default;

    void AjouteProc(const CXYString& sChamp, PFNUPDATEUI pfn) { Ajoute(sChamp, -1, false, pfn); }
    void AjouteProcInd(const CXYString& sChamp, int nIndice, PFNUPDATEUI pfn) { Ajoute(sChamp, nIndice, false, pfn); }
    // The procedure may change the control's plane.
    void AjouteProcPlan(const CXYString& sChamp, PFNUPDATEUI pfn) { Ajoute(sChamp, -1, true, pfn); }

    void nMetAJour();
    void MetAJourTout(CKXDialUICmd& clCommande);
    void MetAJourChamp(const CXYString& sCle, CKXDialUICmd& clCommande); // "LISTE", or "LISTE,3" for a row

    // Controls that aren't in the window are left out from the first update on; after some were added or taken away.
    void OublieApplicabilite();

protected:
    virtual std::unique_ptr<CKXDialUpdateUIProc> pCreeProc(PFNUPDATEUI pfn);

private:
    friend class CKXDialAutoAllUpdateUI;
    void Ajoute(const CXYString& sChamp, int nIndice, bool bPlan, PFNUPDATEUI pfn);

    void* m_pContexte;
    std::vector<std::unique_ptr<CKXDialUpdateUIProc>> m_tabProcs; // in the order of their first control
    CKXDialAutoAllUpdateUI* m_pclPortee = nullptr;                // the outermost scope that is open
};

// A scope in which the dialog's data changes: when the outermost one ends, one update pass runs.
class CKXDialAutoAllUpdateUI
{
public:
    using PFNMISEAJOUR = void (*)(CKXDialAutoAllUpdateUI& clPortee);

    // Without a function, the pass is nMetAJour.
    explicit CKXDialAutoAllUpdateUI(CKXDialUpdateUI& clUpdateUI, PFNMISEAJOUR pfnMiseAJour = nullptr);
    CKXDialAutoAllUpdateUI(const CKXDialAutoAllUpdateUI&) = delete;
    CKXDialAutoAllUpdateUI& operator=(const CKXDialAutoAllUpdateUI&) = delete;
    virtual ~CKXDialAutoAllUpdateUI();

protected:
    void Termine(); // runs the pass now, for the destructor of a derived class whose members the pass needs

    CKXDialUpdateUI* m_pclUpdateUI;

private:
    bool m_bPremier;
    PFNMISEAJOUR m_pfnMiseAJour;
};
