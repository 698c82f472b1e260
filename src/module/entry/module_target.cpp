/*
 * Ties the module object to the host and answers its basic questions. bInitialiseHote keeps the
 * host, then sets up the contexts of threads and the host environment; the destructor takes both
 * down again. The rest gives fixed answers or turns requests for interfaces down.
 */
#include "module/entry/module_target.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "module/entry/module_exports.h"
#include "platform/host/interface/application/module_host.h"

IMPLEMENT_DYNCREATE(CKXTarget, CCmdTarget)

CKXTarget::~CKXTarget()
{
    LibereTableContextesThread();
    FixeEnvironnementHote(nullptr);
}

bool CKXTarget::bInitialiseHote(IHoteModule& clHote)
{
    m_pclHote = &clHote;
    CreeTableContextesThread();
    pGetContexteThreadCourant(); // makes the host's thread the main one
    FixeEnvironnementHote(clHote.pGetServiceFichier());
    return true;
}

int CKXTarget::nGetVersionCmd() { return VERSION_COMMANDES; }

IEdModuleTarget* CKXTarget::pGetInterfaceModule(int nVersion)
{
    return nVersion <= nGetVersionInterface() ? this : nullptr;
}

IEdInterface* CKXTarget::pGetInterfaceObjet(void*, int, int, int* pnErreur)
{
    if (pnErreur) *pnErreur = INTERFACE_NONGEREE;
    return nullptr;
}

IEdInterface* CKXTarget::pVerifieInterface(IEdInterface* pclInterface, int nIdentifiant, int* pnErreur)
{
    // A match passes the caller's reference through. After a mismatch the reference is gone, so
    // the caller must use only what is returned, never the pointer it gave.
    if (pclInterface && pclInterface->nGetIdentifiantInterface() == nIdentifiant) return pclInterface;
    if (pclInterface) pclInterface->nRelease();
    if (pnErreur) *pnErreur = INTERFACE_INACCESSIBLE;
    return nullptr;
}

int CKXTarget::nGetNumeroModule() { return MODULE_KXFEN; }

LPCWSTR CKXTarget::pszGetNomModule(int nIndice) { return nIndice == 0 ? u"KXFEN" : nullptr; }
