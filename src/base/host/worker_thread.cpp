#include "base/host/worker_thread.h"

#include "platform/windows/kernel.h"

CProcThread::~CProcThread()
{
    DemandeArret();
    bAttend(INFINITE);
}

void CProcThread::Demarre()
{
    {
        const std::lock_guard clGarde(m_clVerrou);
        if (m_bEnCours) return;
    }
    bAttend(INFINITE); // a run that has nothing more to do may still be leaving
    const std::lock_guard clGarde(m_clVerrou);
    m_bArret = false;
    m_pclThread.reset(AfxBeginThread(&CProcThread::nLance, this, m_nPriorite, 0, CREATE_SUSPENDED));
    if (!m_pclThread) return;
    m_bEnCours = true;
    m_pclThread->m_bAutoDelete = FALSE;
    m_pclThread->ResumeThread();
}

bool CProcThread::bAttend(DWORD nMillisecondes)
{
    HANDLE hThread;
    {
        const std::lock_guard clGarde(m_clVerrou);
        if (!m_pclThread) return true;
        hThread = m_pclThread->m_hThread;
    }
    return WaitForSingleObject(hThread, nMillisecondes) == WAIT_OBJECT_0;
}

UINT CProcThread::nLance(LPVOID pThread)
{
    auto& cl = *static_cast<CProcThread*>(pThread);
    const UINT nCode = cl.m_pfnTravail(cl);
    cl.MarqueTermine();
    return nCode;
}
