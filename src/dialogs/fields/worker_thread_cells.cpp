#include "dialogs/fields/worker_thread_cells.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/image_export_record.h"
#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "dialogs/runtime/named_control_access.h"

#include <chrono>
#include <optional>

namespace {

constexpr UINT WM_LIVRECELLULE = WM_USER + 8741, WM_PREPARECELLULE = WM_USER + 8742;
using namespace std::chrono_literals;

} // namespace

// ---- Cell ----------------------------------------------------------------------------------------------------------

bool CChampThreadCell::bPrend()
{
    eETAT eAttendu = A_PREPARER;
    return m_eEtat.compare_exchange_strong(eAttendu, EN_COURS);
}

bool CChampThreadCell::bPrepare(PFNPREPARE pfn, CChampThread& clChamp)
{
    return m_clResultat.has_value() || (pfn && pfn(clChamp, *this));
}

// ---- Life ----------------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CChampThread, CWnd)
ON_MESSAGE(WM_LIVRECELLULE, &CChampThread::OnLivreCellule)
ON_MESSAGE(WM_PREPARECELLULE, &CChampThread::OnPrepareCellule)
ON_WM_DESTROY()
END_MESSAGE_MAP()

CChampThread::~CChampThread()
{
    AttendFin();
    if (m_hWnd) UnsubclassWindow();
}

bool CChampThread::bAttache(const CXYString& sChamp, IKXDialChamp* pclContexte, const CXYString& sCible)
{
    m_sChamp = sChamp;
    m_sCible = sCible.bEstVide() ? sChamp : sCible;
    m_pclContexte = pclContexte;
    m_pContexteNote = pclContexte ? nullptr : pAppelHoteGetContexteElement();
    const HWND hChamp = pHandleChamp(sChamp);
    return hChamp && SubclassWindow(hChamp);
}

void CChampThread::OnDestroy()
{
    AttendFin();
    CWnd::OnDestroy();
    UnsubclassWindow();
}

// ---- Cells ---------------------------------------------------------------------------------------------------------

int CChampThread::AjouteCellule(CChampThreadCell* pclCellule) { return InsereCellule(pclCellule, -1); }

int CChampThread::InsereCellule(CChampThreadCell* pclCellule, int nIndice)
{
    {
        const std::lock_guard clGarde(m_clVerrou);
        const int nNombre = static_cast<int>(m_tabCellules.size());
        if (nIndice < 0 || nIndice > nNombre) nIndice = nNombre;
        m_tabCellules.insert(m_tabCellules.begin() + nIndice, CTReference<CChampThreadCell>(pclCellule));
    }
    DemandeCellule(nIndice);
    return nIndice;
}

void CChampThread::SupprimeCellule(int nIndice)
{
    const std::lock_guard clGarde(m_clVerrou);
    if (nIndice < 0 || nIndice >= static_cast<int>(m_tabCellules.size())) return;
    m_tabCellules.erase(m_tabCellules.begin() + nIndice);
    m_tabDemandes.clear();
}

void CChampThread::SupprimeToutesCellules()
{
    const std::lock_guard clGarde(m_clVerrou);
    m_tabCellules.clear();
    m_tabDemandes.clear();
}

int CChampThread::nNombreCellules()
{
    const std::lock_guard clGarde(m_clVerrou);
    return static_cast<int>(m_tabCellules.size());
}

CTReference<CChampThreadCell> CChampThread::pGetCellule(int nIndice)
{
    const std::lock_guard clGarde(m_clVerrou);
    return nIndice >= 0 && nIndice < static_cast<int>(m_tabCellules.size()) ? m_tabCellules[nIndice] : nullptr;
}

void CChampThread::DemandeCellule(int nIndice)
{
    if (m_bSynchrone)
        CalculeCelluleImmediat(nIndice);
    else if (!m_bSuspendu)
        DemarreThread();
    if (nIndice != 0 && nIndice % m_nLot == 0 && m_hWnd) UpdateWindow(); // a long list shows that it is being filled
}

void CChampThread::AjouteDemande(int nIndice)
{
    const std::lock_guard clGarde(m_clVerrou);
    if (nIndice < 0 || nIndice >= static_cast<int>(m_tabCellules.size())) return;
    m_tabDemandes.push_back(nIndice);
    m_bTravail = true;
    m_clSignal.notify_all();
}

void CChampThread::RecalculeCellule(int nIndice)
{
    const CTReference<CChampThreadCell> pclCellule = pGetCellule(nIndice);
    if (!pclCellule) return;
    if (pclCellule->m_eEtat == CChampThreadCell::EN_COURS) AttendFin();
    if (pclCellule->m_eEtat != CChampThreadCell::A_PREPARER) {
        pclCellule->m_clResultat.reset();
        pclCellule->m_eEtat = CChampThreadCell::A_PREPARER;
    }
    DemandeCellule(nIndice);
}

void CChampThread::RenvoieCellule(int nIndice)
{
    const CTReference<CChampThreadCell> pclCellule = pGetCellule(nIndice);
    if (!pclCellule || pclCellule->m_eEtat != CChampThreadCell::FINIE) return;
    pclCellule->m_eEtat = CChampThreadCell::PREPAREE;
    PostMessage(WM_LIVRECELLULE, nIndice);
}

void CChampThread::CalculeCelluleImmediat(int nIndice)
{
    const CTReference<CChampThreadCell> pclCellule = pGetCellule(nIndice);
    if (!pclCellule) return;
    const bool bEnCours = pclCellule->m_eEtat == CChampThreadCell::EN_COURS;
    if (bEnCours) AttendFin();
    if (pclCellule->bPrend()) {
        CChampThreadCell& cl = *pclCellule;
        const bool bPrete = cl.bPrepare(cl.m_pfnPrepareThread, *this) || cl.bPrepare(cl.m_pfnPrepareIHM, *this);
        cl.m_eEtat = bPrete ? CChampThreadCell::PREPAREE : CChampThreadCell::FINIE;
    }
    if (bLivreCellule(nIndice, *pclCellule) && bEnCours) DemarreThread();
}

// ---- The worker thread ---------------------------------------------------------------------------------------------

void CChampThread::DemarreThread()
{
    {
        const std::lock_guard clGarde(m_clVerrou);
        m_bTravail = true;
        m_clSignal.notify_all();
    }
    if (m_pclThread || !m_hWnd) return;
    m_pclThread.reset(AfxBeginThread(&CChampThread::nLance, this, THREAD_PRIORITY_IDLE, 0, CREATE_SUSPENDED));
    if (!m_pclThread) return;
    m_pclThread->m_bAutoDelete = FALSE;
    m_pclThread->ResumeThread();
}

UINT CChampThread::nLance(LPVOID pChamp)
{
    static_cast<CChampThread*>(pChamp)->Travaille();
    return 0;
}

void CChampThread::Travaille()
{
    nAppelleCallBacks(m_tabDebut);
    DWORD dwDepuis = GetTickCount();
    int nLivraisons = 0;
    while (!m_bArret) {
        bool bTravail;
        {
            std::unique_lock clGarde(m_clVerrou);
            m_clSignal.wait_for(clGarde, 300ms, [&] { return m_bTravail || m_bArret; });
            bTravail = std::exchange(m_bTravail, false);
        }
        if (m_bArret) break;
        if (bTravail) {
            Parcourt(nLivraisons);
            dwDepuis = GetTickCount();
        } else
            nAppelleCallBacks(m_tabOisif, GetTickCount() - dwDepuis);
    }
    nAppelleCallBacks(m_tabFin);
}

// What was asked for first, then every cell in order. What is asked for meanwhile gets another round.
void CChampThread::Parcourt(int& nLivraisons)
{
    int nCurseur = 0;
    for (int nIndice; !m_bArret && (nIndice = nCelluleSuivante(nCurseur)) >= 0;) {
        const CTReference<CChampThreadCell> pclCellule = pGetCellule(nIndice);
        if (!pclCellule) continue;
        if (pclCellule->m_eEtat == CChampThreadCell::A_PREPARER) Sleep(5); // the dialog comes first
        if (!m_bArret && pclCellule->bPrend()) PrepareDansThread(*pclCellule);
        if (m_bArret || pclCellule->m_eEtat != CChampThreadCell::PREPAREE) continue;
        LivreDepuisThread(nIndice);
        if (++nLivraisons % m_nLot == 0) Sleep(5);
    }
}

int CChampThread::nCelluleSuivante(int& nCurseur)
{
    const std::lock_guard clGarde(m_clVerrou);
    if (!m_tabDemandes.empty()) {
        const int nIndice = m_tabDemandes.front();
        m_tabDemandes.pop_front();
        return nIndice;
    }
    return nCurseur < static_cast<int>(m_tabCellules.size()) ? nCurseur++ : -1;
}

void CChampThread::PrepareDansThread(CChampThreadCell& clCellule)
{
    if (clCellule.bPrepare(clCellule.m_pfnPrepareThread, *this)) {
        clCellule.m_eEtat = CChampThreadCell::PREPAREE;
        return;
    }
    std::unique_lock clGarde(m_clVerrou);
    m_pclPourIHM = CTReference<CChampThreadCell>(&clCellule);
    PostMessage(WM_PREPARECELLULE);
    m_clSignal.wait(clGarde, [&] { return m_bArret || !m_pclPourIHM; });
    if (std::exchange(m_pclPourIHM, nullptr)) clCellule.m_eEtat = CChampThreadCell::A_PREPARER; // stopped before
}

// Hands over one cell at a time: the dialog never drowns in them. Without an answer the worker goes on after a while.
void CChampThread::LivreDepuisThread(int nIndice)
{
    std::unique_lock clGarde(m_clVerrou);
    m_bLivree = false;
    PostMessage(WM_LIVRECELLULE, nIndice);
    m_clSignal.wait_for(clGarde, 10s, [&] { return m_bArret || m_bLivree; });
}

// ---- On the interface thread ---------------------------------------------------------------------------------------

LRESULT CChampThread::OnPrepareCellule(WPARAM, LPARAM)
{
    CTReference<CChampThreadCell> pclCellule;
    {
        const std::lock_guard clGarde(m_clVerrou);
        pclCellule = m_pclPourIHM;
    }
    if (!pclCellule) return 0; // the worker has given up
    const std::weak_ptr<int> pclVie = m_pclVie;
    const bool bPrete = pclCellule->bPrepare(pclCellule->m_pfnPrepareIHM, *this);
    if (pclVie.expired()) return 0;
    pclCellule->m_eEtat = bPrete ? CChampThreadCell::PREPAREE : CChampThreadCell::FINIE;
    const std::lock_guard clGarde(m_clVerrou);
    m_pclPourIHM = nullptr;
    m_clSignal.notify_all();
    return bPrete;
}

LRESULT CChampThread::OnLivreCellule(WPARAM wParam, LPARAM)
{
    const int nIndice = static_cast<int>(wParam);
    const CTReference<CChampThreadCell> pclCellule = pGetCellule(nIndice);
    if (pclCellule && !bLivreCellule(nIndice, *pclCellule)) return 0;
    const std::lock_guard clGarde(m_clVerrou);
    m_bLivree = true;
    m_clSignal.notify_all();
    return 0;
}

// False: the dialog was closed meanwhile.
bool CChampThread::bLivreCellule(int nIndice, CChampThreadCell& clCellule)
{
    if (clCellule.m_eEtat != CChampThreadCell::PREPAREE) return true;
    clCellule.m_eEtat = CChampThreadCell::FINIE;
    const std::weak_ptr<int> pclVie = m_pclVie;
    std::optional<CGardeContexteChamp> clContexte;
    if (m_pclContexte) clContexte.emplace(*m_pclContexte);
    const CContexteNote clNote(m_pContexteNote);
    if (clCellule.m_pfnLivre) clCellule.m_pfnLivre(*this, clCellule, nIndice + 1);
    if (pclVie.expired()) return false;
    nAppelleCallBacks(m_tabApresLivraison, nIndice + 1);
    return !pclVie.expired();
}

// ---- Waiting for the worker ----------------------------------------------------------------------------------------

void CChampThread::AttendFin()
{
    const std::shared_ptr<CWinThread> pclThread = m_pclThread;
    if (!pclThread) return;
    if (std::exchange(m_bAttend, true)) { // asked by something that ran meanwhile
        WaitForSingleObject(pclThread->m_hThread, INFINITE);
        return;
    }
    const std::weak_ptr<int> pclVie = m_pclVie;
    {
        const std::lock_guard clGarde(m_clVerrou);
        m_bArret = true;
        m_clSignal.notify_all();
    }
    AttendFinThread(pclThread->m_hThread);
    if (pclVie.expired()) return;
    m_pclThread.reset();
    m_bArret = false;
    m_bAttend = false;
}

// Meanwhile windows are painted, and what the user does is lost. The other messages keep their turn.
void CChampThread::AttendFinThread(HANDLE hThread)
{
    constexpr DWORD COURT = 200; // nobody notices
    if (WaitForSingleObject(hThread, COURT) == WAIT_OBJECT_0) return;
    const auto bEntre = [](UINT u, UINT uDe, UINT uA) { return u >= uDe && u <= uA; };
    const CWaitCursor clAttente;
    std::vector<MSG> tabGardes;
    std::optional<int> nQuitte;
    constexpr DWORD PAS = 10; // the program isn't idle: what runs then must not run now
    while (!nQuitte && WaitForSingleObject(hThread, PAS) == WAIT_TIMEOUT)
        for (MSG msg; !nQuitte && PeekMessageW(&msg, nullptr, 0, 0, PM_REMOVE);) {
            if (msg.message == WM_QUIT)
                nQuitte = static_cast<int>(msg.wParam);
            else if (msg.message == WM_PAINT || msg.message == WM_TIMER)
                DispatchMessageW(&msg);
            else if (!bEntre(msg.message, WM_MOUSEFIRST, WM_MOUSELAST) && !bEntre(msg.message, WM_KEYFIRST, WM_KEYLAST))
                tabGardes.push_back(msg);
        }
    WaitForSingleObject(hThread, INFINITE);
    for (const MSG& msg : tabGardes) ::PostMessageW(msg.hwnd, msg.message, msg.wParam, msg.lParam);
    if (nQuitte) PostQuitMessage(*nQuitte);
}

void CChampThread::Suspend()
{
    AttendFin();
    m_bSuspendu = true;
}

void CChampThread::Reprend()
{
    m_bSuspendu = false;
    if (!m_bSynchrone) DemarreThread();
}

void CChampThread::PourChaqueCellule(const std::function<void(int nIndice, CChampThreadCell* pclCellule)>& f)
{
    AttendFin();
    for (int i = 0; i < nNombreCellules(); ++i) f(i, pGetCellule(i).pclGet());
    if (!m_bSynchrone) DemarreThread();
}

// ---- What cells commonly do ----------------------------------------------------------------------------------------

namespace {

CXYString sGetTexte(const CChampThreadCell& clCellule) { return clCellule.m_clValeur.sVersTexte(); }

void EcritImage(const CChampThread& clChamp, const IImagePeinture* pclImage, int nLigne,
                const stInfoAppelHote* pstInfo = nullptr)
{
    CSimpleBuffer clOctets;
    if (pclImage && pclImage->bExporte(clOctets, pstInfo))
        EcritValeurChampIndTypee(clChamp.sGetCible(), nLigne, clOctets.pGetDonnees(),
                                 static_cast<int>(clOctets.nGetTaille()));
}

using CImage = CTReference<IImagePeinture>;

} // namespace

bool bPrepareImageFichier(CChampThread&, CChampThreadCell& clCellule)
{
    const CXYString sChemin = sGetTexte(clCellule);
    const CTReference<IServicePeinture> pclService = pGetServicePeinture();
    if (sChemin.bEstVide() || !pclService) return false;
    const CImage pclImage = CImage::Adopte(pclService->pCreeImageFichier(sChemin, nullptr));
    if (pclImage) clCellule.m_clResultat = pclImage;
    return clCellule.m_clResultat.has_value();
}

bool bPrepareCheminExiste(CChampThread&, CChampThreadCell& clCellule)
{
    const CXYString sChemin = sGetTexte(clCellule);
    return !sChemin.bEstVide() && bCheminExiste(sChemin);
}

CAny clImageReduite(const IImagePeinture& clImage, SIZE taille)
{
    constexpr DWORD LISSE_EN_PROPORTION_CENTREE = 0x200006;
    CAny clValeur;
    const CTReference<IServicePeinture> pclService = pGetServicePeinture();
    const auto pclSurface =
        CTReference<ISurfacePeinture>::Adopte(pclService ? pclService->pCreeSurface(taille) : nullptr);
    if (!pclSurface) return clValeur;
    pclSurface->DessineImage(clImage, {0, 0, taille.cx, taille.cy}, LISSE_EN_PROPORTION_CENTREE);
    const CImage pclReduite = CImage::Adopte(pclSurface->pGetImage());
    if (CSimpleBuffer clOctets; pclReduite && pclReduite->bExporte(clOctets))
        clValeur.FixeBuffer(clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
    return clValeur;
}

void bLivreImageBitmap(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne)
{
    const auto* ppclImage = std::any_cast<CImage>(&clCellule.m_clResultat);
    if (!ppclImage) return;
    if (const CAny clImage = clImageReduite(**ppclImage, clChamp.m_tailleApercu); !clImage.bEstVide())
        EcritValeurChampIndType7(clChamp.sGetCible(), nLigne, clImage);
    clCellule.m_clResultat.reset();
}

void bLivreImageExport(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne)
{
    if (const auto* ppclImage = std::any_cast<CImage>(&clCellule.m_clResultat))
        EcritImage(clChamp, ppclImage->pclGet(), nLigne);
    clCellule.m_clResultat.reset();
}

void bLivreImageExportParam(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne)
{
    if (const auto* ppclImage = std::any_cast<CImage>(&clCellule.m_clResultat); ppclImage && *ppclImage) {
        stInfoAppelHote stInfo;
        stInfo.nLargeur = (*ppclImage)->nGetParametreExport();
        stInfo.nHauteur = (*ppclImage)->nGetParametreExport2();
        EcritImage(clChamp, ppclImage->pclGet(), nLigne, &stInfo);
    }
    clCellule.m_clResultat.reset();
}

void bLivreValeur(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne)
{
    EcritValeurChampIndType7(clChamp.sGetCible(), nLigne, clCellule.m_clValeur);
    clCellule.m_clResultat.reset();
}
