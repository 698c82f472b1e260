/*
 * Keeps timers in one list measured against CHorloge, and mouse hooks in another. Nothing runs by
 * itself when a timer falls due: SetTimer notes the instant, bProchainTimer tells the earliest
 * one, and bPrendTimer makes a WM_TIMER message of a timer that is due. For hooks, bHookSouris
 * calls the newest one, and older ones get their turn through CallNextHookEx.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/user/window.h"

#include <algorithm>

// Timers on the one clock, and the hooks that see the mouse first.

namespace {
struct stTIMER
{
    HWND hWnd;
    UINT_PTR nId;
    UINT uPeriode;
    TIMERPROC pfn;
    // When it is next due: the clock at the time it was set or last taken, plus uPeriode.
    QWORD nInstant;
};

// Few at a time: the next one is looked for among all.
std::vector<stTIMER> g_tabTimers;
UINT_PTR g_nDernierId = 0;

auto itTimer(HWND hWnd, UINT_PTR nId)
{
    return std::find_if(g_tabTimers.begin(), g_tabTimers.end(),
                        [=](const stTIMER& t) { return t.hWnd == hWnd && t.nId == nId; });
}
} // namespace

UINT_PTR SetTimer(HWND hWnd, UINT_PTR nId, UINT uElapse, TIMERPROC pfn)
{
    if (!bFilInterface() || (hWnd && !IsWindow(hWnd))) return SetLastError(ERROR_INVALID_WINDOW_HANDLE), 0;
    auto it = itTimer(hWnd, nId);
    // Without a window, an unknown identifier is replaced by a fresh number. A pair of window and
    // identifier that exists already is overwritten: setting timer 1 twice leaves one timer, with
    // its wait begun anew.
    if (!hWnd && it == g_tabTimers.end()) nId = ++g_nDernierId;
    // At least 1: with a period of 0, a timer just taken would be due again at the same instant.
    const UINT uPeriode = std::clamp(uElapse, 1u, 0x7FFFFFFFu);
    const stTIMER timer{hWnd, nId, uPeriode, pfn, CHorloge::clGet().nMaintenant() + uPeriode};
    if (it == g_tabTimers.end())
        g_tabTimers.push_back(timer);
    else
        *it = timer;
    // A window may use the identifier 0, but a result of 0 means failure, so 1 is returned.
    return nId ? nId : 1;
}

BOOL KillTimer(HWND hWnd, UINT_PTR nId)
{
    const auto it = itTimer(hWnd, nId);
    if (it == g_tabTimers.end()) return FALSE;
    g_tabTimers.erase(it);
    return TRUE;
}

void OublieTimers(HWND hWnd)
{
    std::erase_if(g_tabTimers, [hWnd](const stTIMER& t) { return t.hWnd == hWnd; });
}

bool bProchainTimer(unsigned long long& nInstant)
{
    const auto it = std::min_element(g_tabTimers.begin(), g_tabTimers.end(),
                                     [](const stTIMER& a, const stTIMER& b) { return a.nInstant < b.nInstant; });
    if (it == g_tabTimers.end()) return false;
    nInstant = it->nInstant;
    return true;
}

// Takes the timer that has been due longest, so that one with a short period can't starve the
// others. Without bRetire it stays due and the next call finds it again.
bool bPrendTimer(MSG* pMsg, HWND hFiltre, bool bRetire)
{
    const QWORD nMaintenant = CHorloge::clGet().nMaintenant();
    stTIMER* pPremier = nullptr;
    for (stTIMER& t : g_tabTimers)
        if (t.nInstant <= nMaintenant && (!pPremier || t.nInstant < pPremier->nInstant) &&
            (!hFiltre || t.hWnd == hFiltre || IsChild(hFiltre, t.hWnd)))
            pPremier = &t;
    if (!pPremier) return false;
    *pMsg = {pPremier->hWnd, WM_TIMER, pPremier->nId, reinterpret_cast<LPARAM>(pPremier->pfn), GetTickCount(), {}};
    // Counted from now, so missed periods don't pile up: with a period of 100, due at 1000 and
    // taken at 1350, it comes next at 1450.
    if (bRetire) pPremier->nInstant = nMaintenant + pPremier->uPeriode;
    return true;
}

// ---- Hooks ------------------------------------------------------------------------------------------

namespace {
struct stHOOK
{
    // Only grows and is never given twice, so the list stays sorted by it; CallNextHookEx relies
    // on that.
    uintptr_t nNumero;
    HOOKPROC pfn;
};
std::vector<stHOOK> g_tabHooks; // the one set last is called first
uintptr_t g_nDernierHook = 0;

LRESULT AppelleHook(std::vector<stHOOK>::const_reverse_iterator it, int nCode, WPARAM wParam, LPARAM lParam)
{
    return it == g_tabHooks.crend() ? 0 : it->pfn(nCode, wParam, lParam);
}
} // namespace

HHOOK SetWindowsHookExW(int nHook, HOOKPROC pfn, HINSTANCE, DWORD)
{
    if (nHook != WH_MOUSE || !pfn) return SetLastError(ERROR_INVALID_PARAMETER), nullptr;
    g_tabHooks.push_back({++g_nDernierHook, pfn});
    return reinterpret_cast<HHOOK>(g_nDernierHook);
}

BOOL UnhookWindowsHookEx(HHOOK hHook)
{
    return std::erase_if(g_tabHooks, [=](const stHOOK& h) { return h.nNumero == reinterpret_cast<uintptr_t>(hHook); }) >
           0;
}

// Goes from the newest to the oldest and stops at the first number below the caller's. With hooks
// 1, 2 and 3, a call from 3 reaches 2, or 1 once 2 is gone. Below the oldest the result is 0: not
// swallowed.
LRESULT CallNextHookEx(HHOOK hHook, int nCode, WPARAM wParam, LPARAM lParam)
{
    // Without a handle, and for a hook that took itself off, the one below the last number counts.
    const auto nNumero = hHook ? reinterpret_cast<uintptr_t>(hHook) : g_nDernierHook;
    const auto it =
        std::find_if(g_tabHooks.crbegin(), g_tabHooks.crend(), [=](const stHOOK& h) { return h.nNumero < nNumero; });
    return AppelleHook(it, nCode, wParam, lParam);
}

bool bHookSouris(UINT uMsg, const MOUSEHOOKSTRUCT& souris)
{
    return AppelleHook(g_tabHooks.crbegin(), HC_ACTION, uMsg, reinterpret_cast<LPARAM>(&souris)) != 0;
}
