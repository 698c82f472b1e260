/*
 * Declares the object through which the host's ribbon drives the window editor's panes. The host
 * calls the interface's methods with a pane number; clicks on action buttons arrive by name in
 * bExecuteActionVolet and reach the private handlers through the table of pGetTable. Two things
 * last between calls: the parameter of the running action and the styles gallery.
 */
#pragma once
// The window editor's panes of the ribbon: which of them apply, how their buttons stand, and what these open.

#include "dialogs/runtime/named_operations.h"
#include "platform/host/interface/application/ribbon.h"
#include "styles/dialogs/ribbon_style_list.h"

class CVueMenu;

class CVoletsRubanEditeurBase : public CImplInterfaceAddRefRelease<IVoletsRubanEditeur, CAddRefRelease>
{
};

class CVoletsRubanCtxFen : public CSubKXToucheMap, public CVoletsRubanEditeurBase
{
public:
    CTable pGetTable() const override;

    int nGetVersion() override { return 6; }
    const char16_t* pszGetNomRuban() override { return u"KXFEN_RubanEditeur"; }
    bool bVoletDisponible(int nVolet) override;
    void MajVolet(int nVolet) override;
    void InitialiseVolet(int nVolet) override;
    void ActiveVolet(int nVolet) override;
    void* ModifieContexteElement(void* pContexte) override;
    void* RestaureContexteElement(void* pContexte) override;
    bool bGetMenuBouton(int nVolet, const CXYString& sBouton, CSubMenuEx& clMenu) override;
    int nFusionneMenu(CMenu& clMenu, const CXYString& sNom, int nPosition) override;
    IPopupKSBarreBouton* pOuvrePopupBouton(int nVolet, const CXYString& sBouton, UINT nCommande) override;
    bool bGereIdentifiant(int nIdentifiant) override;
    void EvenementVolet(int nVolet, int nEvenement, int nParam1, int nParam2) override;
    bool bExecuteActionVolet(int nVolet, const CXYString& sAction, const CXYString& sParametre) override;
    void FinVolet(int nVolet) override;

private:
    void OnPlan();
    void OnGroupe();
    void OnGrouperSelection();
    void OnTelemetrie();
    void ExecuteParametre() const;
    void MajBoutonsGalerie(int nGalerie);
    void MajApercuAppareil() const;

    // Empty except during bExecuteActionVolet; ExecuteParametre reads it there.
    CXYString m_sParametre; // of the action that runs
    // Null until InitialiseVolet has met the styles pane and the host has given a gallery, so test
    // it before use.
    std::unique_ptr<CFDCListeStyleRuban> m_pclStyles;
};

CVueMenu* pGetVueMenuActive();
