#pragma once

#include "platform/mfc/core.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>

// Runs a function on a thread of its own, one run at a time.
class CProcThread
{
public:
    // What the function answers is the thread's exit code. It looks at bDoitArreter now and then.
    using PFNTRAVAIL = std::function<UINT(CProcThread& clThread)>;
    explicit CProcThread(PFNTRAVAIL pfnTravail, int nPriorite = THREAD_PRIORITY_NORMAL)
        : m_pfnTravail(std::move(pfnTravail)), m_nPriorite(nPriorite)
    {
    }
    CProcThread(const CProcThread&) = delete;
    CProcThread& operator=(const CProcThread&) = delete;
    ~CProcThread(); // stops it, and waits for its end

    void Demarre(); // nothing while a run goes on
    void DemandeArret() { m_bArret = true; }
    bool bDoitArreter() const { return m_bArret; }
    bool bAttend(DWORD nMillisecondes); // for the end of the run; true when none goes on

    // For functions that work off what others leave them: under the lock they find nothing more, and say that the run
    // is over. Whoever leaves something under the lock and starts the thread then gets another run.
    std::recursive_mutex& clGetVerrou() { return m_clVerrou; }
    void MarqueTermine() { m_bEnCours = false; }

private:
    static UINT nLance(LPVOID pThread);

    const PFNTRAVAIL m_pfnTravail;
    const int m_nPriorite;
    std::recursive_mutex m_clVerrou;
    std::unique_ptr<CWinThread> m_pclThread; // the last run's
    std::atomic<bool> m_bEnCours = false;
    std::atomic<bool> m_bArret = false;
};
