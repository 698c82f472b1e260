/*
 * Starts threads, runs their message loops and disposes of their objects. AfxBeginThread makes the
 * object and the thread, whose body is nLance; at its end nLance puts the object on a shared,
 * locked list. That list is emptied by the next AfxBeginThread or by idle work in a message loop.
 * In a loop, Run calls PumpMessage, which does idle work while no message waits and then handles
 * one message.
 */
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/kernel.h"

#include <mutex>

// ---- Threads --------------------------------------------------------------------------------------------------------

IMPLEMENT_DYNAMIC(CWinThread, CCmdTarget)

namespace {

// Set by nLance while its thread runs; null in other threads, where AfxGetThread answers the
// application.
thread_local CWinThread* t_pThread = nullptr;

// Threads that have ended. Their objects go later, from the thread that starts others: whoever started one
// may still say, after the fact, that he keeps its object.
class CThreadsFinis
{
public:
    static CThreadsFinis& clGet()
    {
        static CThreadsFinis* pclFinis = new CThreadsFinis; // never ends: threads may outlive main
        return *pclFinis;
    }
    void Ajoute(CWinThread* pThread)
    {
        const std::lock_guard clVerrou(m_clVerrou);
        m_tabThreads.push_back(pThread);
    }
    void Oublie(CWinThread* pThread)
    {
        const std::lock_guard clVerrou(m_clVerrou);
        std::erase(m_tabThreads, pThread);
    }
    void Vide()
    {
        std::vector<CWinThread*> tab;
        {
            const std::lock_guard clVerrou(m_clVerrou);
            tab.swap(m_tabThreads);
        }
        // Deleted after the lock is released: the destructor calls Oublie, which takes the same
        // mutex and would block for good. Objects with m_bAutoDelete off leave the list but stay
        // alive for whoever keeps them.
        for (CWinThread* pThread : tab)
            if (pThread->m_bAutoDelete) delete pThread;
    }

private:
    std::mutex m_clVerrou;
    std::vector<CWinThread*> m_tabThreads;
};

} // namespace

CWinThread::~CWinThread()
{
    if (!m_hThread) return;
    // Off the list, so that Vide does not delete the object a second time when its keeper has
    // deleted it.
    CThreadsFinis::clGet().Oublie(this);
    ::CloseHandle(m_hThread);
}

DWORD CWinThread::nLance(LPVOID pThread)
{
    CWinThread* p = t_pThread = static_cast<CWinThread*>(pThread);
    UINT nCode;
    if (p->m_pfnThreadProc)
        nCode = p->m_pfnThreadProc(p->m_pThreadParams);
    else
        nCode = p->InitInstance() ? p->Run() : p->ExitInstance();
    t_pThread = nullptr;
    // From here on another thread may delete p, so it is not touched again; the exit code is
    // already in a local variable.
    CThreadsFinis::clGet().Ajoute(p);
    return nCode;
}

BOOL CWinThread::CreateThread(DWORD dwCreateFlags, UINT nStackSize)
{
    if (m_hThread) return FALSE;
    m_hThread = ::CreateThread(nullptr, nStackSize, &nLance, this, dwCreateFlags, &m_nThreadID);
    return m_hThread != nullptr;
}

DWORD CWinThread::ResumeThread() { return ::ResumeThread(m_hThread); }
BOOL CWinThread::SetThreadPriority(int nPriority) { return ::SetThreadPriority(m_hThread, nPriority); }

CWinThread* AfxBeginThread(AFX_THREADPROC pfnThreadProc, LPVOID pParam, int nPriority, UINT nStackSize,
                           DWORD dwCreateFlags)
{
    CThreadsFinis::clGet().Vide();
    auto pThread = std::make_unique<CWinThread>(pfnThreadProc, pParam);
    // Starts suspended, so that the priority is set before the thread runs. A caller who asked for
    // CREATE_SUSPENDED must resume it himself.
    if (!pThread->CreateThread(dwCreateFlags | CREATE_SUSPENDED, nStackSize)) return nullptr;
    pThread->SetThreadPriority(nPriority);
    if (!(dwCreateFlags & CREATE_SUSPENDED)) pThread->ResumeThread();
    return pThread.release();
}

CWinThread* AfxGetThread() { return t_pThread ? t_pThread : AfxGetApp(); }

// ---- Messages -------------------------------------------------------------------------------------------------------

int CWinThread::Run()
{
    while (PumpMessage()) {
    }
    return ExitInstance();
}

void CWinThread::TravailleOisif()
{
    MSG stMessage;
    // Round 0 of the default OnIdle asks for another, round 1 does not, and the counter goes to
    // -1: no more idle work until PumpMessage resets it. A waiting message ends the rounds early.
    while (m_nToursOisifs >= 0 && !::PeekMessageW(&stMessage, nullptr, 0, 0, PM_NOREMOVE))
        if (!OnIdle(m_nToursOisifs++)) m_nToursOisifs = -1;
}

BOOL CWinThread::PumpMessage()
{
    TravailleOisif();
    MSG stMessage;
    const BOOL nResultat = ::GetMessageW(&stMessage, nullptr, 0, 0);
    if (nResultat <= 0) {
        m_nCodeFin = static_cast<int>(stMessage.wParam);
        return FALSE;
    }
    if (!PreTranslateMessage(&stMessage)) {
        ::TranslateMessage(&stMessage);
        ::DispatchMessageW(&stMessage);
    }
    // WM_PAINT does not count, or idle work that causes painting would keep setting itself off.
    if (stMessage.message != WM_PAINT) m_nToursOisifs = 0; // something may have changed
    return TRUE;
}

BOOL CWinThread::PreTranslateMessage(MSG* pMsg)
{
    // From the message's window up to the main one, then the main one for windows beside it.
    const HWND hWndPrincipale = m_pMainWnd ? m_pMainWnd->m_hWnd : nullptr;
    if (CWnd::WalkPreTranslateTree(hWndPrincipale, pMsg)) return TRUE;
    // Windows under the main one were already covered by the walk, which ended there.
    if (!m_pMainWnd || !pMsg->hwnd || ::GetAncestor(pMsg->hwnd, GA_ROOT) == hWndPrincipale) return FALSE;
    return m_pMainWnd->PreTranslateMessage(pMsg);
}

BOOL CWinThread::OnIdle(LONG lCount)
{
    if (lCount == 1) CThreadsFinis::clGet().Vide();
    return lCount < 1;
}
