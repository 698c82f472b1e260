#include "base/host/host_services.h"

#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/messages.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/host/interface/project/project.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

namespace {
constexpr const char16_t* pszMODULE = u"KXFEN";
constexpr const char16_t* pszFICHIER_MODULE = u"kxfen.dll";

// Numbers of the host's factory.
constexpr int nSERVICE_CONTEXTE = 4, nSERVICE_MESSAGE = 19;

IServiceFichierHote* s_pclEnvironnement = nullptr;

std::unique_ptr<CTableContextesThread>& pclTableContextes()
{
    static std::unique_ptr<CTableContextesThread> s_pclTable;
    return s_pclTable;
}
} // namespace

// ---- Application ---------------------------------------------------------------------------------------------

BYTE CodeProduitHote = 0;

IApplicationHote* pGetApplicationHote() { return dynamic_cast<IApplicationHote*>(AfxGetApp()); }

IObjetHote* nAppelleApplicationHote(int nNumero)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetService(nNumero) : nullptr;
}

IProjetHote* pGetProjetCourant()
{
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    return pclProjets ? pclProjets->pGetProjetCourant() : nullptr;
}

std::unique_ptr<IObjetHote> pCreeServiceApplicationHote(int nNumero)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pCreeService(nNumero) : nullptr;
}

IServiceCouleurHote* pGetServiceCouleurHote()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetServiceCouleurHote() : nullptr;
}

HWND hGetFenetrePrincipale()
{
    const CWnd* pclFenetre = AfxGetMainWnd();
    return pclFenetre ? pclFenetre->m_hWnd : nullptr;
}

HWND hGetDernierePopupActive()
{
    const CWnd* pclPrincipale = AfxGetMainWnd();
    return pclPrincipale ? GetLastActivePopup(pclPrincipale->GetSafeHwnd()) : nullptr;
}

std::unique_ptr<IJaugeHote> pCreeJaugeHote(HWND hParent, LPCWSTR pszTitre, int nNbEtapes)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pCreeJauge(hParent, pszMODULE, pszTitre, nNbEtapes) : nullptr;
}

std::unique_ptr<IJaugeHote> pCreeJaugeHote2(HWND hParent, LPCWSTR pszTitre, int nNbEtapes)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pCreeJauge2(hParent, pszMODULE, pszTitre, nNbEtapes) : nullptr;
}

void FixeEnvironnementHote(IServiceFichierHote* pclEnvironnement) { s_pclEnvironnement = pclEnvironnement; }
IServiceFichierHote* pGetEnvironnementHote() { return s_pclEnvironnement; }
INT_PTR nGetValeurEnvironnementHote() { return s_pclEnvironnement ? s_pclEnvironnement->nGetValeur() : 0; }

// ---- Messages ------------------------------------------------------------------------------------------------

int nMessageHoteListe(HWND hParent, UINT nIdMessage, UINT nOptions, CListeArguments clArguments)
{
    const auto pclService = pCreeServiceApplicationHote<IServiceMessageHote>(nSERVICE_MESSAGE);
    if (!pclService) return 0;
    pclService->Prepare(0);
    return pclService->nAffiche(hParent, pszFICHIER_MODULE, nOptions, nIdMessage, clArguments);
}

// ---- Settings of each thread ---------------------------------------------------------------------------------

void CreeTableContextesThread()
{
    if (!pclTableContextes()) pclTableContextes() = std::make_unique<CTableContextesThread>();
}

void LibereTableContextesThread() { pclTableContextes().reset(); }

std::unique_ptr<IContexteThread> pCreeContexteThread()
{
    auto pclContexte = pCreeServiceApplicationHote<IContexteThread>(nSERVICE_CONTEXTE);
    if (pclContexte) pclContexte->Initialise(pszMODULE);
    return pclContexte;
}

IContexteThread* pGetContexteThreadCourant()
{
    return pclTableContextes() ? pclTableContextes()->pGetContexte() : nullptr;
}

CTableContextesThread::~CTableContextesThread() { Vide(); }

void CTableContextesThread::Vide()
{
    const std::lock_guard clGarde(m_clVerrou);
    m_tabContextes.clear();
}

IContexteThread* CTableContextesThread::pGetContexte()
{
    const std::lock_guard clGarde(m_clVerrou);
    if (m_dwThreadPrincipal == 0) {
        const CWinApp* pclApplication = AfxGetApp();
        m_dwThreadPrincipal =
            pclApplication && pclApplication->m_nThreadID ? pclApplication->m_nThreadID : GetCurrentThreadId();
        m_dwDernierePurge = GetTickCount();
        m_pclContextePrincipal = pCreeContexteThread();
    }
    const DWORD dwThread = GetCurrentThreadId();
    if (dwThread == m_dwThreadPrincipal) {
        Purge();
        return m_pclContextePrincipal.get();
    }
    // A thread to which the host gave none asks again.
    auto& pclContexte = m_tabContextes[dwThread];
    if (!pclContexte) pclContexte = pCreeContexteThread();
    return pclContexte.get();
}

void CTableContextesThread::Purge()
{
    constexpr DWORD dwDELAI_PURGE = 10000;
    const DWORD dwMaintenant = GetTickCount();
    if (dwMaintenant - m_dwDernierePurge <= dwDELAI_PURGE) return;
    m_dwDernierePurge = dwMaintenant;
    std::erase_if(m_tabContextes, [](const auto& stEntree) {
        constexpr DWORD dwINFORMATIONS = 0x0040;
        const HANDLE hThread = OpenThread(dwINFORMATIONS, TRUE, stEntree.first);
        if (hThread) CloseHandle(hThread);
        return !hThread;
    });
}

// ---- Tracking clients ----------------------------------------------------------------------------------------

CTrackingIDClientBase::CTrackingIDClientBase() { AddRef(); }

BOOL CTrackingIDClientBase::bPeutActiver() { return !m_bActif && bAutoriseActivation(); }

BOOL CTrackingIDClientBase::bActive(void* pArgument)
{
    if (!bDemarre(pArgument)) return FALSE;
    return m_bActif = TRUE;
}

BOOL CTrackingIDClientBase::bEstValide() { return m_bActif && bValide(); }

BOOL CTrackingIDClientBase::bDesactive(void* pArgument)
{
    if (!bArrete(pArgument)) return FALSE;
    m_bActif = FALSE;
    return TRUE;
}
