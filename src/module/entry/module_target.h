#pragma once

#include "module/services/ed_module_target.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/mfc/cmdtarget.h"

// Base of the module object that the host drives. By itself it brings nothing.
class CKXTarget : public CCmdTarget, public IEdModuleTarget, public IModuleEditeur
{
    DECLARE_DYNCREATE(CKXTarget)
public:
    CKXTarget() = default;
    ~CKXTarget() override;

    IHoteModule* pGetHote() const { return m_pclHote; }

    // ---- IModuleEditeur
    int nGetVersionCmd() override;
    bool bChargeModule(IHoteModule& clHote) override { return bInitialiseHote(clHote); }
    bool bInitialiseModule() override { return true; }
    bool bInitialiseApresChargement() override { return true; }
    void TermineModule(int) override {}
    void* GetInterfaceParCode(int) override { return nullptr; }
    void* pGetObjetParCode(int) override { return nullptr; }
    IEdModuleTarget* pGetInterfaceModule(int nVersion) override; // null for a version newer than this one
    IPiloteEditeur* pCreePilotage(int) override { return nullptr; }
    void NotifieExecutionTest(bool) override {}
    void NotifieModule(int, int, void**) override {}

    // ---- IEdModuleTarget
    IEdInterface* pGetInterfaceObjet(void* pChose, int nGenre, int nIdentifiant, int* pnErreur) override;
    int nGetNumeroModule() override;
    int nGetCodeModule() override { return 15; }
    LPCWSTR pszGetNomModule(int nIndice) override;

protected:
    bool bInitialiseHote(IHoteModule& clHote);
    // Gives the interface back when it has the identifier wanted; else releases it.
    virtual IEdInterface* pVerifieInterface(IEdInterface* pclInterface, int nIdentifiant, int* pnErreur);

private:
    IHoteModule* m_pclHote = nullptr;
};
