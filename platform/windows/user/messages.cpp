/*
 * Runs the message queue of the interface thread on top of Qt's event loop. Posts from any thread
 * go into a locked queue and wake the loop; taking a message looks there first, then at quit,
 * input, painting and timers. When nothing is found, Attend sleeps, or in tests runs the next step
 * or moves the clock on. While a loop of Qt's own runs, as under a menu, ServitBoucleQt serves the
 * same queue from inside it. OuvreMessages must come before the rest, because most functions use
 * the queue without testing for it.
 */
#include "platform/windows/desk.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/fields.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <chrono>
#include <deque>
#include <mutex>
#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QTimer>

// The queue, the pump, and the way of a message to its window.

namespace {
struct stFILE
{
    std::mutex verrou; // posts come from any thread
    std::deque<MSG> tabPostes;
    // Quitting is a flag and not a queued message, so everything posted, even later, is still
    // delivered before WM_QUIT.
    bool bQuitte = false;
    int nCodeSortie = 0;

    QTimer reveil; // ends the sleep when the next timer is due
    // Above 0 while our own pump is inside Qt. ServitBoucleQt then keeps its hands off the queue.
    int nDansTourQt = 0;
    PFNEXCEPTION pfnException;
    // The last message that was really taken out, for GetMessagePos and GetMessageTime. A mere
    // look does not change it.
    MSG msgCourant{};

    // Calls of window procedures, innermost last.
    std::vector<std::pair<HWND, UINT>> tabAppels;

    HWND hDernierPaint = nullptr;
    int nPaints = 0;
    int nPeinturesDAbord = 0;                       // since the screen was last shown
    std::chrono::steady_clock::time_point tProgres; // since then nothing but timers
    int nAttentes = 0;                              // and so many of them
};
// Null before OuvreMessages and after FermeMessages. Atomic because threads that post read it too.
std::atomic<stFILE*> g_pFile = nullptr;

void Reveille()
{
    // May run on any thread, and also when the application or its dispatcher does not exist; then
    // there is nobody to wake.
    if (QAbstractEventDispatcher* p = qApp ? QAbstractEventDispatcher::instance(qApp->thread()) : nullptr) p->wakeUp();
}

// A filter lets through the window and all below it. Messages without a window come only when
// there is no filter.
bool bPourFiltre(HWND hWnd, HWND hFiltre) { return !hFiltre || hWnd == hFiltre || (hWnd && IsChild(hFiltre, hWnd)); }
} // namespace

// ---- Sending ----------------------------------------------------------------------------------------

namespace {
std::string sFenetre(HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    return pFen ? "\"" + s8Bits(pFen->sTexte) + "\" (" + s8Bits(pFen->pClasse->sNom) + ")" : "a window that is gone";
}

// The handlers that run, innermost first.
std::string sQuiAttend()
{
    std::string s;
    const auto& tab = g_pFile.load()->tabAppels;
    // The newest call stands at the back, so walking backwards names first the handler that is
    // waiting now.
    for (auto it = tab.rbegin(); it != tab.rend(); ++it)
        s += sFormate(s.empty() ? "message 0x%x of " : ", in message 0x%x of ", it->second) + sFenetre(it->first);
    return s.empty() ? "the outermost loop" : s;
}

// A window's object stays while one of its procedures runs.
class CAppel
{
public:
    CAppel(CFenetre* pFen, UINT uMsg) : m_pFen(pFen)
    {
        // Counts nested calls, since a procedure often sends its own window further messages.
        ++pFen->nAppels;
        g_pFile.load()->tabAppels.emplace_back(pFen->hWnd, uMsg);
    }
    ~CAppel()
    {
        g_pFile.load()->tabAppels.pop_back();
        // The count must fall before LibereSiMorte, so that the last call to leave can free a
        // window that died during its own procedure.
        --m_pFen->nAppels;
        LibereSiMorte(m_pFen);
    }
    // A copy would take the call off the list and count it down a second time.
    CAppel(const CAppel&) = delete;
    CAppel& operator=(const CAppel&) = delete;

private:
    CFenetre* m_pFen;
};
} // namespace

LRESULT SendMessageW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // From another thread the call fails as if the window did not exist; sends are not carried
    // across threads.
    CFenetre* pFen = bFilInterface() ? pFenetre(hWnd) : nullptr;
    if (!pFen) return SetLastError(ERROR_INVALID_WINDOW_HANDLE), 0;
    const CAppel appel(pFen, uMsg);
    return pFen->pfn(hWnd, uMsg, wParam, lParam);
}

LRESULT CallWindowProcW(WNDPROC pfn, HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // Goes straight to the procedure given, without CAppel, so this call is neither counted nor
    // listed.
    return pfn && IsWindow(hWnd) ? pfn(hWnd, uMsg, wParam, lParam) : 0;
}

LRESULT DispatchMessageW(const MSG* pMsg)
{
    if (!pMsg) return 0;
    // A timer with its own function bypasses the window procedure, and works without a window too.
    if (pMsg->message == WM_TIMER && pMsg->lParam) {
        reinterpret_cast<TIMERPROC>(pMsg->lParam)(pMsg->hwnd, WM_TIMER, pMsg->wParam, pMsg->time);
        return 0;
    }
    return pMsg->hwnd ? SendMessageW(pMsg->hwnd, pMsg->message, pMsg->wParam, pMsg->lParam) : 0;
}

BOOL TranslateMessage(const MSG* pMsg)
{
    if (!pMsg || (pMsg->message != WM_KEYDOWN && pMsg->message != WM_SYSKEYDOWN)) return FALSE;
    std::u16string sTexte;
    if (!bTexteTouche(*pMsg, sTexte)) return FALSE;
    MSG msg = *pMsg;
    msg.message = pMsg->message == WM_KEYDOWN ? WM_CHAR : WM_SYSCHAR;
    // Taken only after bTexteTouche has returned. The text is walked backwards and each character
    // put in front: for "ab" first b, then a, so a is read first.
    const std::lock_guard garde(g_pFile.load()->verrou);
    // Before anything else that waits, in the order of the text.
    for (auto it = sTexte.rbegin(); it != sTexte.rend(); ++it) {
        msg.wParam = *it;
        g_pFile.load()->tabPostes.push_front(msg);
    }
    return TRUE;
}

// ---- Posting ----------------------------------------------------------------------------------------

namespace {
BOOL Poste(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    stFILE* pFile = g_pFile;
    // Posting before the queue is opened or after it is closed fails quietly.
    if (!pFile) return FALSE;
    {
        // The lock ends with the block, so the thread that is woken next does not run into it.
        const std::lock_guard garde(pFile->verrou);
        pFile->tabPostes.push_back({hWnd, uMsg, wParam, lParam, GetTickCount(), {}});
    }
    Reveille();
    return TRUE;
}
} // namespace

BOOL PostMessageW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // A null window is allowed; it makes a message that DispatchMessageW drops and only the loop
    // itself can see.
    if (hWnd && !IsWindow(hWnd)) return SetLastError(ERROR_INVALID_WINDOW_HANDLE), FALSE;
    return Poste(hWnd, uMsg, wParam, lParam);
}

BOOL PostThreadMessageW(DWORD dwThread, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (dwThread != GetWindowThreadProcessId(GetDesktopWindow(), nullptr)) return FALSE; // other threads have no queue
    return Poste(nullptr, uMsg, wParam, lParam);
}

void PostQuitMessage(int nExitCode)
{
    stFILE* pFile = g_pFile;
    if (!pFile) return;
    const std::lock_guard garde(pFile->verrou);
    pFile->bQuitte = true;
    pFile->nCodeSortie = nExitCode;
}

void OublieMessages(HWND hWnd)
{
    const std::lock_guard garde(g_pFile.load()->verrou);
    // Only posts to this very window go; those to its children stay.
    std::erase_if(g_pFile.load()->tabPostes, [hWnd](const MSG& msg) { return msg.hwnd == hWnd; });
}

void VideMessages()
{
    const std::lock_guard garde(g_pFile.load()->verrou);
    g_pFile.load()->tabPostes.clear();
    g_pFile.load()->bQuitte = false;
    // The idle time measured in Attend starts again, so time spent before does not count against
    // what follows.
    g_pFile.load()->tProgres = std::chrono::steady_clock::now();
    OublieTimers(nullptr);
}

// ---- Taking -----------------------------------------------------------------------------------------

namespace {
bool bPrendPoste(MSG* pMsg, HWND hFiltre, UINT uMin, UINT uMax, bool bRetire)
{
    stFILE& file = *g_pFile;
    const std::lock_guard garde(file.verrou);
    // Takes the oldest that fits. Those passed over keep their place and order for a later call
    // with another filter.
    const auto it = std::find_if(file.tabPostes.begin(), file.tabPostes.end(), [=](const MSG& msg) {
        return msg.message >= uMin && msg.message <= uMax && bPourFiltre(msg.hwnd, hFiltre);
    });
    if (it == file.tabPostes.end()) return false;
    *pMsg = *it;
    if (bRetire) file.tabPostes.erase(it);
    return true;
}

// Takes neither window nor range into account: a caller with a narrow filter gets WM_QUIT all the
// same.
bool bPrendQuitte(MSG* pMsg, bool bRetire)
{
    stFILE& file = *g_pFile;
    const std::lock_guard garde(file.verrou);
    if (!file.bQuitte) return false;
    *pMsg = {nullptr, WM_QUIT, static_cast<WPARAM>(file.nCodeSortie), 0, GetTickCount(), {}};
    if (bRetire) file.bQuitte = false;
    return true;
}

// Nothing is removed here. The message comes again for as long as the window still has something
// to paint.
bool bPrendPaint(MSG* pMsg, HWND hFiltre)
{
    const HWND hWnd = hFenetreAPeindre(hFiltre);
    if (!hWnd) return false;
    *pMsg = {hWnd, WM_PAINT, 0, 0, GetTickCount(), {}};
    return true;
}

void TourQt(QEventLoop::ProcessEventsFlags uFlags)
{
    stFILE& file = *g_pFile;
    // The rise must come before processEvents, where Qt may announce that it will block and so
    // call ServitBoucleQt.
    ++file.nDansTourQt;
    MontreToiles();
    QCoreApplication::processEvents(uFlags);
    --file.nDansTourQt;
}

// Everything below the posted messages: quit, input, painting, timers.
bool bPrendReste(MSG* pMsg, HWND hFiltre, UINT uMin, UINT uMax, bool bRetire)
{
    // The order is the priority: a timer comes only when no input and no painting is left.
    if (bPrendQuitte(pMsg, bRetire)) return true;
    if (bPrendEntree(pMsg, hFiltre, uMin, uMax, bRetire)) return true;
    // The hit tests of the input may have posted.
    if (bPrendPoste(pMsg, hFiltre, uMin, uMax, bRetire)) return true;
    if (uMin <= WM_PAINT && WM_PAINT <= uMax && bPrendPaint(pMsg, hFiltre)) return true;
    return uMin <= WM_TIMER && WM_TIMER <= uMax && bPrendTimer(pMsg, hFiltre, bRetire);
}

void NoteProgres()
{
    g_pFile.load()->tProgres = std::chrono::steady_clock::now();
    g_pFile.load()->nAttentes = 0;
}

// A procedure that leaves WM_PAINT unanswered gets it for ever, and nothing else any more.
void SurveillePaint(const MSG& msg)
{
    stFILE& file = *g_pFile;
    const bool bEncore = msg.message == WM_PAINT && msg.hwnd == file.hDernierPaint;
    file.hDernierPaint = msg.message == WM_PAINT ? msg.hwnd : nullptr;
    // Only WM_PAINT to the same window without a break counts; another message, or another window,
    // starts at 0. The first one counts 0, so the 302nd in a row passes the limit.
    file.nPaints = bEncore ? file.nPaints + 1 : 0;
    if (file.nPaints > 300 && bureau::bEnCours()) {
        file.nPaints = 0;
        // The window is declared painted, or the same report would follow again after the next few
        // hundred.
        ValidateRect(msg.hwnd, nullptr);
        bureau::Echoue("WM_PAINT comes for ever, BeginPaint is never called by " + sFenetre(msg.hwnd));
    }
}

// The screen is shown once, when everything is painted; a window that never ends painting holds it up for a moment
// only.
bool bPeintDAbord(HWND hFiltre, UINT uMin, UINT uMax)
{
    constexpr int NPEINTURES = 200;
    stFILE& file = *g_pFile;
    // After 200 paint rounds in a row the answer is false once: Qt gets its turn, the screen is
    // shown, and the count begins anew.
    const bool bPeint = uMin <= WM_PAINT && WM_PAINT <= uMax && file.nPeinturesDAbord < NPEINTURES;
    if (bPeint && hFenetreAPeindre(hFiltre)) return ++file.nPeinturesDAbord, true;
    file.nPeinturesDAbord = 0;
    return false;
}

bool bPrend(MSG* pMsg, HWND hFiltre, UINT uMin, UINT uMax, bool bRetire, bool bTour)
{
    // Zero for both ends means no limit, so the range is opened to all messages.
    if (!uMin && !uMax) uMax = ~0u;
    if (!bPrendPoste(pMsg, hFiltre, uMin, uMax, bRetire)) {
        // Reached only with no fitting post. While something is left to paint, Qt's turn is put
        // off, so half-painted windows are not shown.
        if (bTour && !bPeintDAbord(hFiltre, uMin, uMax)) TourQt(QEventLoop::AllEvents);
        // The posts are looked at again, because Qt's turn may have brought some, and they still
        // go before everything else.
        if (!bPrendPoste(pMsg, hFiltre, uMin, uMax, bRetire) && !bPrendReste(pMsg, hFiltre, uMin, uMax, bRetire))
            return false;
    }
    // The position is that of the moment of taking, not of posting.
    GetCursorPos(&pMsg->pt);
    if (bRetire) {
        SurveillePaint(*pMsg);
        stFILE& file = *g_pFile;
        file.msgCourant = *pMsg;
        // Timers are no progress: a program where only timers tick must still be recognised as
        // idle by Attend.
        if (pMsg->message != WM_TIMER) NoteProgres();
    }
    return true;
}
} // namespace

BOOL PeekMessageW(MSG* pMsg, HWND hWnd, UINT uMin, UINT uMax, UINT uRemove)
{
    if (!pMsg || !bFilInterface() || !g_pFile || (hWnd && !IsWindow(hWnd))) return FALSE;
    return bPrend(pMsg, hWnd, uMin, uMax, uRemove & PM_REMOVE, true);
}

// ---- Waiting ----------------------------------------------------------------------------------------

namespace {
using namespace std::chrono_literals;

// Another thread may still have something to say. In tests, too, it does so in real time.
bool bAttendAutresThreads()
{
    if (nThreadsEnCours() == 0) return false;
    stFILE& file = *g_pFile;
    // A wait of at most 20 ms, after which the caller looks at the threads again. A post from a
    // thread ends it sooner.
    file.reveil.start(20);
    TourQt(QEventLoop::AllEvents | QEventLoop::WaitForMoreEvents);
    return true;
}

// Sleeps until something comes, or until the instant. In tests nothing comes by itself: the next
// step runs, else the clock goes on to the next timer. What a thread left as it ended is worth another look: the caller
// tells whether there were any when it looked last.
void Attend(unsigned long long nLimite, const char* pszQuoi, bool bThreadsAvant)
{
    stFILE& file = *g_pFile;
    // Objects marked for deletion go only when no window procedure is running, for one further out
    // could still be using them.
    if (file.tabAppels.empty()) QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    CHorloge& horloge = CHorloge::clGet();
    unsigned long long nInstant = nLimite;
    // The sleep ends at the limit or the next timer, whichever is earlier; ~0ull stands for
    // neither.
    if (unsigned long long nTimer = 0; bProchainTimer(nTimer)) nInstant = std::min(nInstant, nTimer);

    if (bureau::bEnCours()) {
        // A step may have posted or changed anything, so the caller looks at the queue again
        // before the clock moves.
        if (bFaitEtape()) return NoteProgres();
        const auto tImmobile = std::chrono::steady_clock::now() - file.tProgres;
        // Timers alone may go on for ever.
        const bool bTourneEnRond = ++file.nAttentes > 20000 && tImmobile > 5s && nLimite == ~0ull;
        if (nInstant != ~0ull && !bTourneEnRond) {
            // A running thread gets about 20 ms of real time before the clock jumps. Without such
            // a thread it jumps at once.
            if (tImmobile > 20ms || !bAttendAutresThreads()) horloge.AvanceJusqua(nInstant);
            return;
        }
        // With no timer due, running threads may take up to 10 seconds without progress before the
        // wait counts as endless.
        if (tImmobile < 10s && bAttendAutresThreads()) return;
        // The last thread ended after the caller's look at the queue and may have left a post
        // there, so one more look comes before giving up.
        if (bThreadsAvant && nThreadsEnCours() == 0) return;
        bureau::Echoue(std::string(pszQuoi) +
                       " would wait for ever: no message, timer or step is left. Waiting: " + sQuiAttend());
    }
    const unsigned long long nMaintenant = horloge.nMaintenant();
    if (nInstant <= nMaintenant) return;
    // Held to one hour, 3,600,000 ms, so that it fits an int. Waking too early does no harm, since
    // the callers loop and wait again.
    if (nInstant != ~0ull) file.reveil.start(static_cast<int>(std::min(nInstant - nMaintenant, 1000ull * 3600)));
    TourQt(QEventLoop::AllEvents | QEventLoop::WaitForMoreEvents);
    file.reveil.stop();
}
} // namespace

BOOL GetMessageW(MSG* pMsg, HWND hWnd, UINT uMin, UINT uMax)
{
    if (!bFilInterface() || !g_pFile) return -1;
    // Tested on every round, because the window may be destroyed while this call waits.
    while (pMsg && (!hWnd || IsWindow(hWnd))) {
        // Must be read before the queue is looked at. Read afterwards, a thread that posts and
        // ends in between would be missed by Attend.
        const bool bThreads = nThreadsEnCours() > 0;
        if (bPrend(pMsg, hWnd, uMin, uMax, true, true)) return pMsg->message != WM_QUIT;
        Attend(~0ull, "GetMessageW", bThreads);
    }
    SetLastError(pMsg ? ERROR_INVALID_WINDOW_HANDLE : ERROR_INVALID_PARAMETER);
    return -1;
}

bool bResteMessages()
{
    // Looks without removing, yet gives Qt its turn, so fresh input is noticed.
    MSG msg;
    return bPrend(&msg, nullptr, 0, 0, false, true);
}

DWORD MsgWaitForMultipleObjects(DWORD nCount, const HANDLE* phObjects, BOOL bAll, DWORD dwMilliseconds,
                                DWORD dwWakeMask)
{
    if (!bFilInterface() || !g_pFile || (nCount && !phObjects))
        return SetLastError(ERROR_INVALID_PARAMETER), WAIT_FAILED;
    const unsigned long long nLimite =
        dwMilliseconds == INFINITE ? ~0ull : CHorloge::clGet().nMaintenant() + dwMilliseconds;
    for (;;) {
        const bool bThreads = nThreadsEnCours() > 0;
        // Only asks and never blocks, because a blocking wait would stop the messages. The waiting
        // is done by Attend.
        const DWORD n = nCount ? WaitForMultipleObjects(nCount, phObjects, bAll, 0) : WAIT_TIMEOUT;
        if (n != WAIT_TIMEOUT) return n;
        // The index after the last object means that a message is there; it stays in the queue for
        // the caller to take.
        if (dwWakeMask && bResteMessages()) return WAIT_OBJECT_0 + nCount;
        // Comes after both looks, so a wait of 0 ms still checks the objects and the queue once.
        if (CHorloge::clGet().nMaintenant() >= nLimite) return WAIT_TIMEOUT;
        Attend(nLimite, "MsgWaitForMultipleObjects", bThreads);
    }
}

DWORD GetMessagePos()
{
    const POINT pt = g_pFile ? g_pFile.load()->msgCourant.pt : POINT{};
    return MAKELONG(pt.x, pt.y);
}

LONG GetMessageTime() { return g_pFile ? static_cast<LONG>(g_pFile.load()->msgCourant.time) : 0; }

// ---- Loops of others --------------------------------------------------------------------------------

void FixeTraiteException(PFNEXCEPTION pfnTraite)
{
    if (g_pFile) g_pFile.load()->pfnException = std::move(pfnTraite);
}

void TraiteException()
{
    const PFNEXCEPTION& pfn = g_pFile.load()->pfnException;
    // Call this only inside a catch block, as it passes on the current exception. Without a
    // handler set, the program ends.
    if (!pfn) std::terminate();
    pfn(std::current_exception());
}

void ServitBoucleQt()
{
    stFILE& file = *g_pFile;
    // Our own pump is running Qt and takes the messages itself on return. Serving them here too
    // would run them too deep in the stack.
    if (file.nDansTourQt) return;
    if (file.bQuitte) { // our own loop ends with it, but first the menu or dialog that runs this one
        QWidget* pclOuvert = QApplication::activePopupWidget();
        if (!pclOuvert) pclOuvert = QApplication::activeModalWidget();
        if (pclOuvert) pclOuvert->close();
        return;
    }
    try {
        MSG msg;
        // The last argument is false because Qt is already running and must not be entered again.
        // The loop stops at the quit flag and leaves WM_QUIT to the outer loop.
        while (!file.bQuitte && bPrend(&msg, nullptr, 0, 0, true, false)) {
            TranslateMessage(&msg);
            DispatchMessageW(&msg);
        }
    } catch (...) {
        TraiteException();
    }
    MontreToiles();
    // Qt knows nothing of these timers, so it is woken when the next one is due, at once if that
    // time has passed.
    if (unsigned long long n = 0; bProchainTimer(n)) {
        const unsigned long long nMaintenant = CHorloge::clGet().nMaintenant();
        file.reveil.start(n > nMaintenant ? static_cast<int>(std::min(n - nMaintenant, 1000ull * 3600)) : 0);
    }
}

void OuvreMessages()
{
    auto* pFile = new stFILE;
    pFile->reveil.setSingleShot(true);
    pFile->tProgres = std::chrono::steady_clock::now();
    // Made visible only when it is ready, since other threads may post from this moment on.
    g_pFile = pFile;
    FixeReveilAttente(Reveille);
    // Qt emits this signal whenever it is about to sleep, in nested loops too. The dispatcher is
    // that of the calling thread, so the application must exist already.
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, qApp,
                     ServitBoucleQt);
}

void FermeMessages()
{
    FixeReveilAttente({});
    // The pointer is made null before the object is deleted, so later posts find no queue and
    // fail.
    delete g_pFile.exchange(nullptr);
}

// ---- Registered messages ----------------------------------------------------------------------------

UINT RegisterWindowMessageW(LPCWSTR pszName) { return RegisterClipboardFormatW(pszName); }

// ---- Dialogs ----------------------------------------------------------------------------------------

namespace {
// Radios that stand together are one stop, at the chosen one; arrows lead to the others.
void ArretsTab(const CFenetre& fen, HWND hIci, std::vector<HWND>& tab)
{
    const auto bArret = [](const CFenetre* p) { return p->bMontree() && !(p->dwStyle & WS_DISABLED); };
    const auto bRadio = [](const CFenetre* p) { return eGenreChamp(p->hWnd) == enCHAMP::Radio; };
    // Chosen radios are looked for among the direct children only; each container settles this for
    // its own.
    const bool bChoisi = std::ranges::any_of(
        fen.tabEnfants, [&](const CFenetre* p) { return bRadio(p) && bArret(p) && nValeurChamp(p->hWnd); });
    for (const CFenetre* p : fen.tabEnfants) {
        // With one radio chosen the others are no stops, except the one that has the focus:
        // without it the caller could not tell where to go on from. With none chosen, each radio
        // is judged like any other control.
        if (!bArret(p) || (bChoisi && bRadio(p) && !nValeurChamp(p->hWnd) && p->hWnd != hIci)) continue;
        if (p->dwExStyle & WS_EX_CONTROLPARENT)
            ArretsTab(*p, hIci, tab);
        else if (p->dwStyle & WS_TABSTOP)
            tab.push_back(p->hWnd);
    }
}
} // namespace

HWND GetNextDlgTabItem(HWND hWnd, HWND hWndCtl, BOOL bPrevious)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) return nullptr;
    std::vector<HWND> tab;
    ArretsTab(*pFen, hWndCtl, tab);
    if (tab.empty()) return nullptr;
    // The focus may sit in an inner part of a control, which counts as the control itself.
    const auto it = std::find_if(tab.begin(), tab.end(), [=](HWND h) { return h == hWndCtl || IsChild(h, hWndCtl); });
    // From an unknown place Tab starts at the first stop and Shift+Tab at the last.
    if (it == tab.end()) return bPrevious ? tab.back() : tab.front();
    if (bPrevious) return it == tab.begin() ? tab.back() : it[-1];
    // Wraps round: with the stops A, B and C, the one after C is A.
    return it + 1 == tab.end() ? tab.front() : it[1];
}

namespace {
// The default button; one that can be pressed, if there are several.
HWND hBoutonParDefaut(HWND hWnd)
{
    HWND hDefaut = nullptr;
    EnumChildWindows(
        hWnd,
        [](HWND h, LPARAM l) -> BOOL {
            // TRUE goes on with the search. A disabled default button is remembered but the search
            // continues; the first enabled one replaces it and ends it.
            if (!IsWindowVisible(h) || !(SendMessageW(h, WM_GETDLGCODE, 0, 0) & DLGC_DEFPUSHBUTTON)) return TRUE;
            *reinterpret_cast<HWND*>(l) = h;
            return !IsWindowEnabled(h);
        },
        reinterpret_cast<LPARAM>(&hDefaut));
    return hDefaut;
}
} // namespace

BOOL IsDialogMessageW(HWND hWnd, MSG* pMsg)
{
    if (!pMsg || !IsWindow(hWnd) || (pMsg->hwnd != hWnd && !IsChild(hWnd, pMsg->hwnd))) return FALSE;
    if (pMsg->message == WM_KEYDOWN) {
        // The control is asked first which keys it needs itself, as an edit field with several
        // lines may want Return or Tab.
        const auto uVeut =
            static_cast<UINT>(SendMessageW(pMsg->hwnd, WM_GETDLGCODE, pMsg->wParam, reinterpret_cast<LPARAM>(pMsg)));
        const bool bPourLui = uVeut & DLGC_WANTALLKEYS;
        if (pMsg->wParam == VK_TAB && !bPourLui && !(uVeut & DLGC_WANTTAB)) {
            DonneFocusChamp(GetNextDlgTabItem(hWnd, GetFocus(), GetKeyState(VK_SHIFT) < 0));
            return TRUE;
        }
        if (pMsg->wParam == VK_RETURN && !bPourLui) {
            const HWND hDefaut = hBoutonParDefaut(hWnd);
            // Without a default button Return means IDOK. If the only one is disabled, the key is
            // swallowed and nothing happens.
            if (!hDefaut)
                SendMessageW(hWnd, WM_COMMAND, IDOK, 0);
            else if (IsWindowEnabled(hDefaut))
                SendMessageW(hDefaut, BM_CLICK, 0, 0);
            return TRUE;
        }
        if (pMsg->wParam == VK_ESCAPE && !bPourLui) {
            SendMessageW(hWnd, WM_COMMAND, IDCANCEL, 0);
            return TRUE;
        }
    }
    // All other messages are delivered here, so the caller must not dispatch them again after
    // TRUE.
    TranslateMessage(pMsg);
    DispatchMessageW(pMsg);
    return TRUE;
}
