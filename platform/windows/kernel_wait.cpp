/*
 * Keeps the handle table and lets threads wait for events and for one another. One mutex guards
 * the states of the objects and one condition variable tells of their changes: whoever changes a
 * state holds a CChangementEtat, whose end wakes the waiting threads, and these look again whether
 * their own objects are ready. CreateThread starts ExecuteThread and waits until the new thread
 * has entered its id; the end of CFinThread marks it as finished. A wait turns its handles into
 * shared pointers, then tries, checks its limit and sleeps in a loop.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <csignal>
#include <optional>
#include <sys/syscall.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <unordered_map>
#include <utility>

namespace {
using CHorlogeReelle = std::chrono::steady_clock;

class CThread;

// Shared by all objects. It is never destroyed: threads may still wait while the program ends.
struct stNOYAU
{
    std::mutex clVerrou;
    std::condition_variable clChange;
    std::unordered_map<HANDLE, std::shared_ptr<CObjetNoyau>> tabObjets;
    ULONG_PTR nDernier = 0;
    // Weak, so that the table keeps no object alive: a running thread holds its own through
    // t_clFinThread.
    std::unordered_map<DWORD, std::weak_ptr<CThread>> tabThreads;
    std::recursive_mutex clVerrouReveil; // held during the call, so that the function can be taken back safely
    std::function<void()> pfnReveil;
};

// Made at the first call, so that it is there even for statics built before main.
stNOYAU& stNoyau()
{
    static stNOYAU& s_st = *new stNOYAU;
    return s_st;
}
} // namespace

// ---- Handles --------------------------------------------------------------------------------------------------------

void ErreurHandle() { SetLastError(ERROR_INVALID_HANDLE); }

// Takes the lock itself, so it must not be called while a CChangementEtat lives in the same
// thread. Handles run 4, 8, 12: zero is left out, and so is the value of GetCurrentThread, which
// is no multiple of 4.
HANDLE hAjouteObjet(std::shared_ptr<CObjetNoyau> pcl)
{
    stNOYAU& st = stNoyau();
    const std::lock_guard clGarde(st.clVerrou);
    st.nDernier += 4; // never given twice
    const HANDLE h = reinterpret_cast<HANDLE>(st.nDernier);
    st.tabObjets.emplace(h, std::move(pcl));
    return h;
}

// The caller gets a share of the object, which thus outlives a CloseHandle in another thread.
std::shared_ptr<CObjetNoyau> pclObjet(HANDLE h)
{
    stNOYAU& st = stNoyau();
    {
        const std::lock_guard clGarde(st.clVerrou);
        const auto it = st.tabObjets.find(h);
        if (it != st.tabObjets.end()) return it->second;
    }
    ErreurHandle();
    return nullptr;
}

BOOL CloseHandle(HANDLE h)
{
    stNOYAU& st = stNoyau();
    std::unique_lock clGarde(st.clVerrou);
    // Takes the entry out without destroying it. The object goes with noeud at the end of the
    // function, unless a wait, a running thread or another handle still holds it.
    const auto noeud = st.tabObjets.extract(h);
    clGarde.unlock(); // the object may take the lock while it goes
    if (noeud.empty()) return ErreurHandle(), FALSE;
    return TRUE;
}

// ---- Waking up ------------------------------------------------------------------------------------------------------

CChangementEtat::CChangementEtat() : m_clVerrou(stNoyau().clVerrou) {}

// The wake-up function runs without clVerrou and may therefore use handles. As clVerrouReveil is
// recursive, it may even change a state itself.
CChangementEtat::~CChangementEtat()
{
    m_clVerrou.unlock();
    stNoyau().clChange.notify_all();
    const std::lock_guard clGarde(stNoyau().clVerrouReveil);
    if (stNoyau().pfnReveil) stNoyau().pfnReveil();
}

// Waits for a call that is running in another thread: after the return the old function runs no
// more.
void FixeReveilAttente(std::function<void()> pfn)
{
    const std::lock_guard clGarde(stNoyau().clVerrouReveil);
    stNoyau().pfnReveil = std::move(pfn);
}

// ---- Events ---------------------------------------------------------------------------------------------------------

namespace {
// Signale, bSignale and Prend count on a caller who holds clVerrou, so the state needs no atomic.
class CEvenement : public CObjetNoyau
{
public:
    CEvenement(bool bManuel, bool bSignale) : m_bManuel(bManuel), m_bSignale(bSignale) {}

    bool bAttendable() const override { return true; }
    bool bSignale() const override { return m_bSignale; }
    // After a successful wait a manual event stays signalled (true & true), an automatic one is
    // used up (true & false), so that it lets one wait through.
    void Prend() override { m_bSignale &= m_bManuel; }
    void Signale() { m_bSignale = true; }

private:
    const bool m_bManuel;
    bool m_bSignale;
};

} // namespace

// The name is not looked at: two calls with the same name give two separate events.
HANDLE CreateEventW(void*, BOOL bManuel, BOOL bSignale, LPCWSTR)
{
    return hAjouteObjet(std::make_shared<CEvenement>(bManuel != FALSE, bSignale != FALSE));
}

BOOL SetEvent(HANDLE h)
{
    const auto pcl = pclObjetDe<CEvenement>(h);
    if (!pcl) return FALSE;
    const CChangementEtat clChangement;
    pcl->Signale();
    return TRUE;
}

// ---- Threads --------------------------------------------------------------------------------------------------------

namespace {
class CThread : public CObjetNoyau
{
public:
    CThread(LPTHREAD_START_ROUTINE pfn, void* pParametre, bool bSuspendu)
        : m_pfn(pfn), m_pParametre(pParametre), m_bSuspendu(bSuspendu)
    {
    }
    // A thread that was started elsewhere: it can be asked whether it lives, but not waited for.
    explicit CThread(DWORD nThread) : m_nThread(nThread), m_bEtranger(true) {}

    bool bAttendable() const override { return !m_bEtranger; }
    bool bSignale() const override { return m_bFini; }

    LPTHREAD_START_ROUTINE m_pfn = nullptr;
    void* m_pParametre = nullptr;
    // 0 until ExecuteThread has entered it; CreateThread waits for that.
    DWORD m_nThread = 0;
    DWORD m_nCode = STILL_ACTIVE;
    bool m_bSuspendu = false;
    // Set later than m_nCode, so whoever sees it true also finds the final code.
    bool m_bFini = false;
    bool m_bEtranger = false;
};

// Made first in a thread, so that it ends last: when the thread counts as finished, its other objects are gone.
class CFinThread
{
public:
    // m_pcl is null in a thread that CreateThread didn't start; nothing is reported then. As a
    // member it is released after clChangement has given the lock back.
    ~CFinThread()
    {
        if (!m_pcl) return;
        const CChangementEtat clChangement;
        m_pcl->m_bFini = true;
        stNoyau().tabThreads.erase(m_pcl->m_nThread);
    }
    std::shared_ptr<CThread> m_pcl;
    DWORD m_nCode = 0;
};
thread_local CFinThread t_clFinThread;

// Enters the id before looking at m_bSuspendu, so that CreateThread can return, and OpenThread
// find the thread, while it is still held back.
void ExecuteThread(const std::shared_ptr<CThread>& pcl)
{
    t_clFinThread.m_pcl = pcl;
    {
        const CChangementEtat clChangement;
        pcl->m_nThread = GetCurrentThreadId();
        stNoyau().tabThreads[pcl->m_nThread] = pcl;
    }
    {
        std::unique_lock clGarde(stNoyau().clVerrou);
        stNoyau().clChange.wait(clGarde, [&] { return !pcl->m_bSuspendu; });
    }
    // Called without the lock: the function may run for long and use handles itself.
    const DWORD nCode = pcl->m_pfn(pcl->m_pParametre);
    const CChangementEtat clChangement;
    pcl->m_nCode = nCode;
}

// The object of a handle, or of the calling thread.
std::shared_ptr<CThread> pclThread(HANDLE h)
{
    if (h != GetCurrentThread()) return pclObjetDe<CThread>(h);
    // A thread started elsewhere, such as the main one, gets one object of its own, which can't be
    // waited for.
    if (!t_clFinThread.m_pcl) {
        thread_local const auto s_pcl = std::make_shared<CThread>(GetCurrentThreadId());
        return s_pcl;
    }
    return t_clFinThread.m_pcl;
}
} // namespace

// The thread is detached; the shared object is the only link to it. The handle is made last, so a
// failed start leaves none behind.
HANDLE CreateThread(void*, SIZE_T, LPTHREAD_START_ROUTINE pfn, void* pParametre, DWORD nOptions, DWORD* pnThread)
{
    if (!pfn) return SetLastError(ERROR_INVALID_PARAMETER), nullptr;
    const auto pcl = std::make_shared<CThread>(pfn, pParametre, (nOptions & CREATE_SUSPENDED) != 0);
    try {
        std::thread(ExecuteThread, pcl).detach();
    } catch (const std::system_error&) {
        return SetLastError(ERROR_NOT_ENOUGH_MEMORY), nullptr;
    }
    {
        std::unique_lock clGarde(stNoyau().clVerrou);
        // Only the new thread can tell its id. A suspended one gets here too, as it enters the id
        // before it pauses.
        stNoyau().clChange.wait(clGarde, [&] { return pcl->m_nThread != 0; });
        if (pnThread) *pnThread = pcl->m_nThread;
    }
    return hAjouteObjet(pcl);
}

// Answers the former state, 1 for suspended and 0 for running; there is no count of suspensions.
DWORD ResumeThread(HANDLE h)
{
    const auto pcl = pclObjetDe<CThread>(h);
    if (!pcl) return 0xFFFFFFFF;
    const CChangementEtat clChangement;
    return std::exchange(pcl->m_bSuspendu, false);
}

// Counts suspended threads too, but none that were started without CreateThread.
int nThreadsEnCours()
{
    const std::lock_guard clGarde(stNoyau().clVerrou);
    return static_cast<int>(stNoyau().tabThreads.size());
}

HANDLE OpenThread(DWORD, BOOL, DWORD nThread)
{
    std::shared_ptr<CThread> pcl;
    {
        const std::lock_guard clGarde(stNoyau().clVerrou);
        const auto it = stNoyau().tabThreads.find(nThread);
        if (it != stNoyau().tabThreads.end()) pcl = it->second.lock();
    }
    // Signal 0 sends nothing and only asks whether this process has such a thread.
    if (!pcl && nThread && syscall(SYS_tgkill, getpid(), static_cast<pid_t>(nThread), 0) == 0)
        pcl = std::make_shared<CThread>(nThread);
    if (!pcl) return SetLastError(ERROR_INVALID_PARAMETER), nullptr;
    return hAjouteObjet(pcl);
}

// The thread's code is given out only when its local objects are gone; until then it is
// STILL_ACTIVE.
BOOL GetExitCodeThread(HANDLE h, DWORD* pnCode)
{
    const auto pcl = pclThread(h);
    if (!pcl || !pnCode) return FALSE;
    const std::lock_guard clGarde(stNoyau().clVerrou);
    *pnCode = pcl->m_bFini ? pcl->m_nCode : STILL_ACTIVE;
    return TRUE;
}

BOOL SetThreadPriority(HANDLE h, int) { return pclThread(h) != nullptr; }

HANDLE GetCurrentThread() { return reinterpret_cast<HANDLE>(~ULONG_PTR{1}); }

DWORD GetCurrentThreadId()
{
    thread_local const DWORD s_nThread = static_cast<DWORD>(gettid());
    return s_nThread;
}

DWORD GetCurrentProcessId() { return static_cast<DWORD>(getpid()); }

// ---- Waiting --------------------------------------------------------------------------------------------------------

namespace {
using CObjets = std::vector<std::shared_ptr<CObjetNoyau>>;

// Under the lock: takes all or one of the objects if it can.
std::optional<DWORD> nEssaie(const CObjets& tabObjets, bool bTous)
{
    const auto bPret = [](const auto& pcl) { return pcl->bSignale(); };
    // Looks at all before it takes any: if one is missing, the others stay as they are. The lock
    // makes this a single step.
    if (bTous) {
        if (!std::ranges::all_of(tabObjets, bPret)) return std::nullopt;
        for (const auto& pcl : tabObjets) pcl->Prend();
        return WAIT_OBJECT_0;
    }
    // The first in the order of the array wins: with 1 and 2 ready the answer is WAIT_OBJECT_0 +
    // 1, and 2 stays signalled.
    const auto it = std::ranges::find_if(tabObjets, bPret);
    if (it == tabObjets.end()) return std::nullopt;
    (*it)->Prend();
    return WAIT_OBJECT_0 + static_cast<DWORD>(it - tabObjets.begin());
}

// The end of a wait, by the program's clock and by the real one, whichever comes first.
class CLimite
{
public:
    explicit CLimite(DWORD nMillisecondes)
        : m_bInfinie(nMillisecondes == INFINITE),
          m_nFin(CHorloge::clGet().nMaintenant() + nMillisecondes),
          m_tFin(CHorlogeReelle::now() + std::chrono::milliseconds(nMillisecondes))
    {
    }
    bool bPassee() const
    {
        if (m_bInfinie) return false;
        return CHorlogeReelle::now() >= m_tFin || CHorloge::clGet().nMaintenant() >= m_nFin;
    }
    // Returns after any change of state, or for no reason, so callers must check again in a loop.
    // A jump of the program's clock is noticed only when something wakes the thread.
    void Attend(std::unique_lock<std::mutex>& clGarde) const
    {
        if (m_bInfinie)
            stNoyau().clChange.wait(clGarde);
        else
            stNoyau().clChange.wait_until(clGarde, m_tFin);
    }
    QWORD nFin() const { return m_nFin; }

private:
    const bool m_bInfinie;
    const QWORD m_nFin;
    const CHorlogeReelle::time_point m_tFin;
};
} // namespace

DWORD WaitForMultipleObjects(DWORD nNombre, const HANDLE* phObjets, BOOL bTous, DWORD nMillisecondes)
{
    if (!nNombre || nNombre > MAXIMUM_WAIT_OBJECTS || !phObjets)
        return SetLastError(ERROR_INVALID_PARAMETER), WAIT_FAILED;
    CObjets tabObjets;
    for (DWORD i = 0; i < nNombre; i++) {
        tabObjets.push_back(pclObjet(phObjets[i]));
        if (!tabObjets.back() || !tabObjets.back()->bAttendable()) return ErreurHandle(), WAIT_FAILED;
    }

    const CLimite clLimite(nMillisecondes);
    {
        std::unique_lock clGarde(stNoyau().clVerrou);
        for (;;) {
            // Tried before the limit is checked, so an object that becomes ready at the last
            // moment still counts.
            if (const auto nResultat = nEssaie(tabObjets, bTous != FALSE)) return *nResultat;
            if (nMillisecondes == 0) return WAIT_TIMEOUT;
            if (clLimite.bPassee()) break;
            clLimite.Attend(clGarde);
        }
    }
    // Reached only with a finite limit, and after the lock is released. A driven clock is brought
    // to the end of the wait, even if real time ran out first.
    if (CHorloge::clGet().bConduite()) CHorloge::clGet().AvanceJusqua(clLimite.nFin());
    return WAIT_TIMEOUT;
}

DWORD WaitForSingleObject(HANDLE h, DWORD nMillisecondes)
{
    return WaitForMultipleObjects(1, &h, FALSE, nMillisecondes);
}

// Changes of state wake it too, hence the loop. INFINITE never returns unless the clock is driven.
void Sleep(DWORD nMillisecondes)
{
    if (!nMillisecondes) return std::this_thread::yield();
    if (CHorloge::clGet().bConduite()) return CHorloge::clGet().Avance(nMillisecondes);
    const CLimite clLimite(nMillisecondes);
    std::unique_lock clGarde(stNoyau().clVerrou);
    while (!clLimite.bPassee()) clLimite.Attend(clGarde);
}
