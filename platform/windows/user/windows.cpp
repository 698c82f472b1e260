/*
 * Keeps the windows of one interface thread in a table of slots and turns handles into CFenetre
 * pointers through it. OuvreFenetres must run first, on that thread, and makes the desktop, the
 * root of the tree; FermeFenetres takes it all down. CreateWindowExW finds a class, links the new
 * window under its parent and sends the creation messages; DestroyWindow announces the end from
 * the top down, then removes from the bottom up. Handlers run in the middle of both, so pointers
 * are looked up again by handle or held by nAppels. tabEnfants is ordered from front to back.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/canvas.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <map>
#include <mutex>
#include <set>
#include <thread>

// Handles, classes, the tree of windows, their creation and their end.

namespace {
// A handle is a place in the table and the number of times that it was used.
struct stCASE
{
    // Null while the slot is free.
    CFenetre* pFen = nullptr;
    // Kept when the slot is freed, so that the next user gets another number and old handles to
    // the slot stop matching.
    unsigned nTour = 0;
};
constexpr unsigned BITS_CASE = 20;

// One instance exists between OuvreFenetres and FermeFenetres; nearly every function here goes
// through it.
struct stFENETRES
{
    std::mutex verrou; // writing, and reading from another thread than the interface's
    // Starts with one unused element: slot 0 is never given out, so no handle has zero in its low
    // 20 bits.
    std::vector<stCASE> tabCases{1};
    // Freed slots, taken again from the back before the table grows.
    std::vector<unsigned> tabLibres;
    // The key is the name in lower case from sCle; the name as registered stays in sNom.
    std::map<std::u16string, std::shared_ptr<stCLASSEFENETRE>> tabClasses;
    // Names of properties in lower case, shared by all windows. A window stores pointers to these
    // strings, which a std::set doesn't move when others are inserted.
    std::set<std::u16string> tabNomsProprietes;
    // Raised before use, so the first class registered gets 0xC001.
    ATOM nDernierAtome = 0xC000;
    CFenetre* pBureau = nullptr;
};
// Null before OuvreFenetres and after FermeFenetres. Atomic because IsWindow may read it from any
// thread.
std::atomic<stFENETRES*> g_pFenetres = nullptr;
std::thread::id g_idFil;
DWORD g_nFil = 0;

// Splits a handle into slot (low 20 bits) and turn (the rest) and accepts it only if the slot
// still has that turn. With 0x100001 freed and its slot taken again as 0x200001, the old handle
// finds turn 2 instead of 1 and gives null.
CFenetre* pDansTable(const stFENETRES& tab, HWND hWnd)
{
    const auto n = reinterpret_cast<uintptr_t>(hWnd);
    const size_t nCase = n & ((1u << BITS_CASE) - 1);
    if (nCase == 0 || nCase >= tab.tabCases.size() || tab.tabCases[nCase].nTour != n >> BITS_CASE) return nullptr;
    return tab.tabCases[nCase].pFen;
}

// Gives pFen a slot and returns its handle, or null when no slot is left. The desktop, made first,
// gets slot 1 and turn 1: 1 << 20 | 1 = 0x100001.
HWND hNouveau(CFenetre* pFen)
{
    stFENETRES& tab = *g_pFenetres;
    // push_back can move the whole table while another thread reads it in IsWindow.
    const std::lock_guard garde(tab.verrou);
    unsigned nCase = static_cast<unsigned>(tab.tabCases.size());
    if (!tab.tabLibres.empty()) {
        nCase = tab.tabLibres.back();
        tab.tabLibres.pop_back();
    } else {
        // The slot number must fit in 20 bits, so 1048575 is the last one.
        if (nCase >> BITS_CASE) return nullptr;
        tab.tabCases.push_back({});
    }
    stCASE& c = tab.tabCases[nCase];
    c.pFen = pFen;
    // Eleven bits of turn and 20 of slot keep the handle within 31 bits, positive even as a 32-bit
    // integer. After turn 2047 comes 1 again, not 0.
    c.nTour = (c.nTour + 1) & 0x7FF;
    if (c.nTour == 0) c.nTour = 1;
    return reinterpret_cast<HWND>(static_cast<uintptr_t>(c.nTour) << BITS_CASE | nCase);
}

// From here on the handle is stale for all lookups, though the CFenetre may live on. The handle
// must be a valid one: the slot isn't checked, and freeing it twice would give it to two windows.
void OublieHandle(HWND hWnd)
{
    stFENETRES& tab = *g_pFenetres;
    const std::lock_guard garde(tab.verrou);
    const auto nCase = static_cast<unsigned>(reinterpret_cast<uintptr_t>(hWnd) & ((1u << BITS_CASE) - 1));
    tab.tabCases[nCase].pFen = nullptr;
    tab.tabLibres.push_back(nCase);
}

// Folding both on storing and on searching is what makes names of classes and properties ignore
// case. psz must not be null.
std::u16string sCle(LPCWSTR psz)
{
    std::u16string s = psz;
    for (char16_t& c : s) c = towlower(c);
    return s;
}

// Accepts a name or an atom in the place of the pointer, as RegisterClassW returns it. An atom is
// searched one class after the other, since the map is ordered by name.
std::shared_ptr<stCLASSEFENETRE> pClasse(LPCWSTR psz)
{
    if (!psz || !g_pFenetres) return nullptr;
    auto& tab = g_pFenetres.load()->tabClasses;
    if (!IS_INTRESOURCE(psz)) {
        const auto it = tab.find(sCle(psz));
        return it == tab.end() ? nullptr : it->second;
    }
    const auto nAtome = static_cast<ATOM>(reinterpret_cast<uintptr_t>(psz));
    for (const auto& [sNom, p] : tab)
        if (p->nAtome == nAtome) return p;
    return nullptr;
}

// For the public functions: a null or stale handle leaves ERROR_INVALID_WINDOW_HANDLE. Internal
// lookups that expect a window to be gone use pFenetre, which leaves the last error alone.
CFenetre* pAvecErreur(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return pFen;
}

// nMax counts the final zero and the result doesn't: "Edit" with nMax 3 writes "Ed" and a zero and
// returns 2.
int nCopie(const std::u16string& s, LPWSTR psz, int nMax)
{
    if (!psz || nMax <= 0) return 0;
    const size_t n = std::min(s.size(), static_cast<size_t>(nMax) - 1);
    std::copy_n(s.data(), n, psz);
    psz[n] = 0;
    return static_cast<int>(n);
}
} // namespace

// ---- Handles ----------------------------------------------------------------------------------------

bool bFilInterface() { return std::this_thread::get_id() == g_idFil; }

// Takes no lock, so it is for the interface thread; another thread can only ask IsWindow.
CFenetre* pFenetre(HWND hWnd) { return hWnd && g_pFenetres ? pDansTable(*g_pFenetres, hWnd) : nullptr; }

CFenetre* pBureau() { return g_pFenetres ? g_pFenetres.load()->pBureau : nullptr; }

BOOL IsWindow(HWND hWnd)
{
    stFENETRES* pTab = g_pFenetres;
    if (!pTab || !hWnd) return FALSE;
    // The interface thread reads without the lock, as the other lookups on it do.
    if (bFilInterface()) return pDansTable(*pTab, hWnd) != nullptr;
    const std::lock_guard garde(pTab->verrou);
    return pDansTable(*pTab, hWnd) != nullptr;
}

// All windows belong to the thread that called OuvreFenetres, so one number serves for every valid
// handle.
DWORD GetWindowThreadProcessId(HWND hWnd, DWORD* pdwProcess)
{
    if (!IsWindow(hWnd)) return 0;
    if (pdwProcess) *pdwProcess = GetCurrentProcessId();
    return g_nFil;
}

// A destroyed window is freed by whoever ends last: Supprime, or the call that still counts in
// nAppels. The pointer must not be used after this.
void LibereSiMorte(CFenetre* pFen)
{
    if (pFen->bDetruite && pFen->nAppels == 0) delete pFen;
}

// The desktop has no parent and so isn't top-level itself.
bool CFenetre::bHautNiveau() const { return pParent && pParent == ::pBureau(); }

// Climbs to the top-level window above this one; a top-level window and the desktop give
// themselves.
CFenetre& CFenetre::clRacine()
{
    CFenetre* p = this;
    while (p->pParent && p->pParent != ::pBureau()) p = p->pParent;
    return *p;
}

void OuvreFenetres()
{
    // Both identifiers are written before g_pFenetres, so a thread that sees the table also sees
    // them.
    g_idFil = std::this_thread::get_id();
    g_nFil = GetCurrentThreadId();
    // Must precede hNouveau, which writes into the table.
    g_pFenetres = new stFENETRES;
    auto* pBureau = new CFenetre;
    pBureau->hWnd = hNouveau(pBureau);
    // This class never enters tabClasses, so CreateWindowExW can't find it by name.
    pBureau->pClasse = std::make_shared<stCLASSEFENETRE>();
    pBureau->pClasse->sNom = u"#32769";
    pBureau->pfn = DefWindowProcW;
    pBureau->dwStyle = WS_VISIBLE | WS_CLIPCHILDREN;
    pBureau->rc = pBureau->rcClient = rcEcran();
    g_pFenetres.load()->pBureau = pBureau;
}

// Each DestroyWindow must take a window off the list for the loop to end. The desktop is deleted
// by hand because DestroyWindow refuses it, and the table goes last because the lookups until then
// need it.
void FermeFenetres()
{
    CFenetre* pRacine = pBureau();
    while (!pRacine->tabEnfants.empty()) DestroyWindow(pRacine->tabEnfants.back()->hWnd);
    delete pRacine;
    delete g_pFenetres.exchange(nullptr);
}

// ---- Classes ----------------------------------------------------------------------------------------

ATOM RegisterClassW(const WNDCLASSW* pClass)
{
    if (!g_pFenetres || !pClass || !pClass->lpfnWndProc || !pClass->lpszClassName ||
        IS_INTRESOURCE(pClass->lpszClassName) || !*pClass->lpszClassName || pClass->cbWndExtra < 0)
    {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    stFENETRES& tab = *g_pFenetres;
    // operator[] adds an empty pointer for a new name, so a filled one means that the class exists
    // already, in whatever case it was written.
    auto& p = tab.tabClasses[sCle(pClass->lpszClassName)];
    if (p) {
        SetLastError(ERROR_CLASS_ALREADY_EXISTS);
        return 0;
    }
    p = std::make_shared<stCLASSEFENETRE>();
    // The copied structure still points at the caller's strings. They are copied into the class
    // and the pointers turned to the copies, which stay in place because the object is held by
    // pointer.
    p->wc = *pClass;
    p->sNom = pClass->lpszClassName;
    p->wc.lpszClassName = p->sNom.c_str();
    // A null menu name counts as an integer resource here and stays null, which CreateWindowExW
    // reads as no menu.
    if (!IS_INTRESOURCE(pClass->lpszMenuName)) {
        p->sMenu = pClass->lpszMenuName;
        p->wc.lpszMenuName = p->sMenu.c_str();
    }
    p->nAtome = ++tab.nDernierAtome;
    return p->nAtome;
}

// The strings in the result belong to the class and aren't copied for the caller.
BOOL GetClassInfoW(HINSTANCE, LPCWSTR pszClass, WNDCLASSW* pClass)
{
    const auto p = pClasse(pszClass);
    if (!p || !pClass) return SetLastError(ERROR_CLASS_DOES_NOT_EXIST), FALSE;
    *pClass = p->wc;
    return TRUE;
}

int GetClassNameW(HWND hWnd, LPWSTR pszName, int nMax)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    return pFen ? nCopie(pFen->pClasse->sNom, pszName, nMax) : 0;
}

// ---- Creation ---------------------------------------------------------------------------------------

namespace {
// Fills in CW_USEDEFAULT. Only x and cx are tested, and each decides for its partner too: with x
// left to default, a given y is ignored.
QRect rcParDefaut(int x, int y, int cx, int cy, bool bEnfant)
{
    static int s_nCascade = 0;
    if (x == CW_USEDEFAULT) {
        // Successive top-level windows start at 0, 24, 48 up to 216, and the eleventh is at 0
        // again.
        x = y = bEnfant ? 0 : 24 * (s_nCascade++ % 10);
    }
    if (cx == CW_USEDEFAULT) {
        // A screen of 1920 by 1080 gives 1440 by 810. A child gets an empty rectangle, for its
        // parent to lay out.
        cx = bEnfant ? 0 : rcEcran().width() * 3 / 4;
        cy = bEnfant ? 0 : rcEcran().height() * 3 / 4;
    }
    // Sizes travel as 16-bit halves of an LPARAM in WM_SIZE; 32767 is the largest that stays
    // positive there. Negative sizes become 0.
    return {x, y, std::clamp(cx, 0, 32767), std::clamp(cy, 0, 32767)};
}

// The messages of a new window; false when one of them refuses it.
bool bAnnonce(CFenetre& fen, CREATESTRUCTW& cs)
{
    // Copied because handlers may destroy the window. fen itself remains readable: CreateWindowExW
    // holds nAppels at 1 meanwhile.
    const HWND hWnd = fen.hWnd;
    // WM_NCCREATE refuses with 0 but WM_CREATE with -1, so a WM_CREATE handler that returns 0
    // accepts.
    if (!SendMessageW(hWnd, WM_NCCREATE, 0, reinterpret_cast<LPARAM>(&cs)) || !IsWindow(hWnd)) return false;
    CalculeClient(fen);
    if (SendMessageW(hWnd, WM_CREATE, 0, reinterpret_cast<LPARAM>(&cs)) == -1 || !IsWindow(hWnd)) return false;
    const QRect rc = fen.rcClient;
    // rcClient is relative to the window, so its corner is added: a window at (100, 50) with its
    // client area at (8, 31) reports (108, 81). Both values are taken before WM_SIZE, whose
    // handler may move or resize the window.
    const QPoint pt = fen.rc.topLeft() + rc.topLeft();
    SendMessageW(hWnd, WM_SIZE, SIZE_RESTORED, MAKELPARAM(rc.width(), rc.height()));
    if (IsWindow(hWnd)) SendMessageW(hWnd, WM_MOVE, 0, MAKELPARAM(pt.x(), pt.y()));
    return IsWindow(hWnd);
}
} // namespace

HWND CreateWindowExW(DWORD dwExStyle, LPCWSTR pszClass, LPCWSTR pszName, DWORD dwStyle, int x, int y, int cx, int cy,
                     HWND hWndParent, HMENU hMenu, HINSTANCE hInstance, void* pParam)
{
    const auto pClasseFen = pClasse(pszClass);
    if (!pClasseFen) return SetLastError(ERROR_CLASS_DOES_NOT_EXIST), nullptr;
    // WS_CHILD together with WS_POPUP makes a top-level window.
    const bool bEnfant = (dwStyle & (WS_CHILD | WS_POPUP)) == WS_CHILD;
    CFenetre* pDemande = pFenetre(hWndParent);
    // A child needs a parent; a top-level window may do without, but a handle that is given must
    // be valid.
    if ((hWndParent && !pDemande) || (bEnfant && !pDemande)) return SetLastError(ERROR_INVALID_WINDOW_HANDLE), nullptr;
    // A child added now could miss the WM_DESTROY that its parent is handing down.
    if (pDemande && pDemande->bEnDestruction) return nullptr;

    // Without another border a captioned or plain top-level window has an edge.
    if (!bEnfant && !(dwStyle & WS_POPUP)) dwStyle |= WS_CAPTION | WS_CLIPSIBLINGS;

    auto* pFen = new CFenetre;
    pFen->nAppels = 1; // alive until the end of this function, whatever its handlers do
    pFen->hWnd = hNouveau(pFen);
    // The window isn't in any list yet, so deleting it is enough.
    if (!pFen->hWnd) return delete pFen, nullptr;
    pFen->pClasse = pClasseFen;
    pFen->pfn = pClasseFen->wc.lpfnWndProc;
    pFen->hInstance = hInstance;
    // Hidden until ShowWindow below, so that handlers of the creation messages don't find it
    // visible. The CREATESTRUCT still shows the style with WS_VISIBLE.
    pFen->dwStyle = dwStyle & ~WS_VISIBLE;
    pFen->dwExStyle = dwExStyle;
    pFen->tabExtra.resize(pClasseFen->wc.cbWndExtra);
    pFen->rc = pFen->rcNormal = rcParDefaut(x, y, cx, cy, bEnfant);
    if (bEnfant) {
        // For a child the menu argument carries its identifier, which GetDlgItem searches for.
        pFen->nId = reinterpret_cast<LONG_PTR>(hMenu);
        pFen->pParent = pDemande;
    } else {
        // The menu of the class is only a fallback. The window owns the menu either way: Supprime
        // destroys it.
        if (!hMenu && pClasseFen->wc.lpszMenuName)
            hMenu = LoadMenuW(pClasseFen->wc.hInstance, pClasseFen->wc.lpszMenuName);
        pFen->hMenu = hMenu;
        pFen->pParent = pBureau();
        // An owner is always top-level: when a button is passed, the window around it becomes the
        // owner. The desktop counts as no owner.
        if (pDemande && pDemande != pBureau()) pFen->hProprietaire = pDemande->clRacine().hWnd;
    }
    // A new child lies behind its siblings, so that the first one made is the first in the tab order.
    PlaceDansLOrdre(*pFen, bEnfant && !(dwExStyle & WS_EX_TOPMOST) ? HWND_BOTTOM : HWND_TOP);

    // The result is returned from this copy, since pFen may be freed by then.
    const HWND hWnd = pFen->hWnd;
    // The structure has height before width and y before x.
    CREATESTRUCTW cs{pParam,       hInstance,         hMenu,
                     hWndParent,   pFen->rc.height(), pFen->rc.width(),
                     pFen->rc.y(), pFen->rc.x(),      static_cast<LONG>(dwStyle),
                     pszName,      pszClass,          dwExStyle};
    bool bFaite = bAnnonce(*pFen, cs);
    if (bFaite && bEnfant && !(dwExStyle & WS_EX_NOPARENTNOTIFY))
        SendMessageW(hWndParent, WM_PARENTNOTIFY, MAKEWPARAM(WM_CREATE, static_cast<int>(pFen->nId)),
                     reinterpret_cast<LPARAM>(hWnd));
    // The parent may have destroyed the window while handling WM_PARENTNOTIFY.
    if (bFaite && IsWindow(hWnd) && (dwStyle & WS_VISIBLE))
        ShowWindow(hWnd, dwStyle & WS_MAXIMIZE ? SW_SHOWMAXIMIZED : dwStyle & WS_MINIMIZE ? SW_SHOWMINIMIZED : SW_SHOW);
    // If a handler has destroyed the window already, the handle is stale and this does nothing
    // further.
    if (!bFaite) DestroyWindow(hWnd);
    bFaite = bFaite && IsWindow(hWnd);
    // Gives up the hold taken at the start; if the window was destroyed meanwhile, it is freed
    // here.
    --pFen->nAppels;
    LibereSiMorte(pFen);
    return bFaite ? hWnd : nullptr;
}

// ---- Destruction ------------------------------------------------------------------------------------

namespace {
// Sends WM_DESTROY to a window and then to its children, while the whole subtree still exists.
void AnnonceFin(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) return;
    // Set before the message, so that a handler calling DestroyWindow on the same window gets
    // FALSE instead of starting over.
    pFen->bEnDestruction = true;
    SendMessageW(hWnd, WM_DESTROY, 0, 0);
    pFen = pFenetre(hWnd);
    if (!pFen) return;
    // Handles are copied first because each handler may change tabEnfants; those that die
    // meanwhile are passed over by the lookup.
    std::vector<HWND> tabEnfants;
    for (const CFenetre* p : pFen->tabEnfants) tabEnfants.push_back(p->hWnd);
    for (HWND h : tabEnfants) AnnonceFin(h);
}

// Removes the deepest windows first: for a frame with one button, WM_NCDESTROY goes to the button
// and then to the frame. The loop counts on each call taking the last child off tabEnfants.
void Supprime(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) return;
    while (!pFen->tabEnfants.empty()) Supprime(pFen->tabEnfants.back()->hWnd);
    // Keeps the object for the cleaning below, whatever the WM_NCDESTROY handler does.
    ++pFen->nAppels;
    SendMessageW(hWnd, WM_NCDESTROY, 0, 0);

    // After WM_NCDESTROY, so that its handler still has the window's menu and device context;
    // before OublieHandle, since the handle names what is to be dropped.
    OublieMaj(*pFen);
    OublieMessages(hWnd);
    OublieTimers(hWnd);
    OublieEntrees(hWnd);
    if (pFen->hDCPropre) DetruitDCFenetre(pFen->hDCPropre);
    if (pFen->hMenu) DestroyMenu(pFen->hMenu);
    pFen->pToile.reset();
    delete pFen->pChamp.data();
    RetireDeLOrdre(*pFen);
    OublieHandle(hWnd);
    pFen->bDetruite = true;
    --pFen->nAppels;
    LibereSiMorte(pFen);
}

// Owned windows hang under the desktop, not under their owner, so going through the children
// wouldn't reach them. DestroyWindow repeats this for what they own in turn. The list is copied
// because destroying changes it.
void DetruitPossedees(HWND hWnd)
{
    std::vector<HWND> tab;
    for (const CFenetre* p : pBureau()->tabEnfants)
        if (p->hProprietaire == hWnd) tab.push_back(p->hWnd);
    for (HWND h : tab) DestroyWindow(h);
}
} // namespace

BOOL DestroyWindow(HWND hWnd)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    // The desktop stays until FermeFenetres, and a window whose end has begun isn't ended twice.
    if (!pFen || pFen == pBureau() || pFen->bEnDestruction) return FALSE;
    const HWND hParent = pFen->pParent->hWnd;
    if (pFen->bEnfant() && !(pFen->dwExStyle & WS_EX_NOPARENTNOTIFY))
        SendMessageW(hParent, WM_PARENTNOTIFY, MAKEWPARAM(WM_DESTROY, static_cast<int>(pFen->nId)),
                     reinterpret_cast<LPARAM>(hWnd));
    DetruitPossedees(hWnd);
    // Handlers of the parent or of the owned windows may have destroyed this one already; the
    // caller's wish is then fulfilled.
    pFen = pFenetre(hWnd);
    if (!pFen) return TRUE;
    if (pFen->bMontree()) MontreCache(*pFen, false);
    // Both look the handle up again, so a window that dies in between is simply skipped.
    AnnonceFin(hWnd);
    Supprime(hWnd);
    return TRUE;
}

// ---- What a window keeps ----------------------------------------------------------------------------

LONG_PTR GetWindowLongPtrW(HWND hWnd, int nIndex)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return 0;
    switch (nIndex) {
    case GWL_WNDPROC:
        return reinterpret_cast<LONG_PTR>(pFen->pfn);
    case GWL_HINSTANCE:
        return reinterpret_cast<LONG_PTR>(pFen->hInstance);
    case GWL_ID:
        return pFen->nId;
    case GWL_STYLE:
        // Through LONG, so a style with the top bit set, such as WS_POPUP (0x80000000), comes back
        // negative in 64 bits.
        return static_cast<LONG>(pFen->dwStyle);
    case GWL_EXSTYLE:
        return static_cast<LONG>(pFen->dwExStyle);
    case GWL_USERDATA:
        return pFen->nDonnee;
    }
    LONG_PTR n = 0;
    // The negative case must come first, because the sum is unsigned. With 16 extra bytes and
    // 8-byte values, the last index is 8.
    if (nIndex < 0 || nIndex + sizeof(n) > pFen->tabExtra.size()) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    // memcpy because the index needn't be aligned.
    std::memcpy(&n, pFen->tabExtra.data() + nIndex, sizeof(n));
    return n;
}

LONG_PTR SetWindowLongPtrW(HWND hWnd, int nIndex, LONG_PTR nValue)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return 0;
    // For an unknown index this sets the error and gives 0, and nothing is written below.
    const LONG_PTR nAvant = GetWindowLongPtrW(hWnd, nIndex);
    switch (nIndex) {
    case GWL_WNDPROC:
        if (!nValue) return SetLastError(ERROR_INVALID_PARAMETER), 0;
        pFen->pfn = reinterpret_cast<WNDPROC>(nValue);
        return nAvant;
    case GWL_HINSTANCE:
        pFen->hInstance = reinterpret_cast<HINSTANCE>(nValue);
        return nAvant;
    case GWL_ID:
        pFen->nId = nValue;
        return nAvant;
    case GWL_USERDATA:
        pFen->nDonnee = nValue;
        return nAvant;
    case GWL_STYLE:
    case GWL_EXSTYLE:
        (nIndex == GWL_STYLE ? pFen->dwStyle : pFen->dwExStyle) = static_cast<DWORD>(nValue);
        // The new style is stored by now, so the WM_STYLECHANGED handler reads it with
        // GetWindowLongPtrW; the message itself carries only the index.
        AgencementChange();
        SendMessageW(hWnd, WM_STYLECHANGED, static_cast<WPARAM>(nIndex), 0);
        return nAvant;
    }
    if (nIndex >= 0 && nIndex + sizeof(nValue) <= pFen->tabExtra.size())
        std::memcpy(pFen->tabExtra.data() + nIndex, &nValue, sizeof(nValue));
    return nAvant;
}

LONG GetWindowLongW(HWND hWnd, int nIndex) { return static_cast<LONG>(GetWindowLongPtrW(hWnd, nIndex)); }
LONG SetWindowLongW(HWND hWnd, int nIndex, LONG nValue)
{
    if (nIndex == GWL_WNDPROC) return SetLastError(ERROR_INVALID_PARAMETER), 0; // an address doesn't fit
    return static_cast<LONG>(SetWindowLongPtrW(hWnd, nIndex, nValue));
}

int GetDlgCtrlID(HWND hWnd) { return static_cast<int>(GetWindowLongPtrW(hWnd, GWL_ID)); }

// Looks at direct children only; when several share an identifier, the one nearest the front wins.
HWND GetDlgItem(HWND hWnd, int nId)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return nullptr;
    for (const CFenetre* p : pFen->tabEnfants)
        if (static_cast<int>(p->nId) == nId) return p->hWnd;
    return nullptr;
}

namespace {
// Stored names are in lower case, so "data" is found at once, while "Data" fails first and is then
// folded. A window without properties skips the folding. The iterator lasts until the list
// changes.
auto itPropriete(CFenetre& fen, LPCWSTR pszName)
{
    const auto itCherche = [&](std::u16string_view sNom) {
        return std::ranges::find_if(fen.tabProprietes, [=](const auto& p) { return *p.first == sNom; });
    };
    const auto it = itCherche(pszName); // folding takes longer than finding
    return it == fen.tabProprietes.end() && !fen.tabProprietes.empty() ? itCherche(sCle(pszName)) : it;
}
} // namespace

BOOL SetPropW(HWND hWnd, LPCWSTR pszName, HANDLE hData)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || IS_INTRESOURCE(pszName)) return FALSE;
    // An existing property keeps its entry and gets the new value, so a name occurs once per
    // window.
    if (const auto it = itPropriete(*pFen, pszName); it != pFen->tabProprietes.end())
        it->second = hData;
    else
        pFen->tabProprietes.emplace_back(&*(*g_pFenetres).tabNomsProprietes.insert(sCle(pszName)).first, hData);
    return TRUE;
}

HANDLE GetPropW(HWND hWnd, LPCWSTR pszName)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || IS_INTRESOURCE(pszName)) return nullptr;
    const auto it = itPropriete(*pFen, pszName);
    return it == pFen->tabProprietes.end() ? nullptr : it->second;
}

// Returns the old value, null also when there was none. The second lookup uses pFenetre because
// GetPropW has set the error already.
HANDLE RemovePropW(HWND hWnd, LPCWSTR pszName)
{
    const HANDLE hData = GetPropW(hWnd, pszName);
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || IS_INTRESOURCE(pszName)) return hData;
    if (const auto it = itPropriete(*pFen, pszName); it != pFen->tabProprietes.end()) pFen->tabProprietes.erase(it);
    return hData;
}

BOOL SetWindowTextW(HWND hWnd, LPCWSTR pszText)
{
    return pAvecErreur(hWnd) && SendMessageW(hWnd, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(pszText));
}

int GetWindowTextW(HWND hWnd, LPWSTR pszText, int nMax)
{
    // The buffer is emptied before the handle is checked, so the caller has a valid string even
    // when the call fails.
    if (!pszText || nMax <= 0) return 0;
    *pszText = 0;
    return pAvecErreur(hWnd) ? static_cast<int>(SendMessageW(hWnd, WM_GETTEXT, nMax, reinterpret_cast<LPARAM>(pszText)))
                             : 0;
}

int GetWindowTextLengthW(HWND hWnd)
{
    return pAvecErreur(hWnd) ? static_cast<int>(SendMessageW(hWnd, WM_GETTEXTLENGTH, 0, 0)) : 0;
}

// ---- Relations --------------------------------------------------------------------------------------

HWND GetParent(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pFen->pParent) return nullptr;
    // A top-level window reports its owner, which may be null, rather than the desktop;
    // GetAncestor with GA_PARENT does give the desktop.
    return pFen->bHautNiveau() ? pFen->hProprietaire : pFen->pParent->hWnd;
}

HWND SetParent(HWND hWnd, HWND hWndParent)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    CFenetre* pParent = hWndParent ? pAvecErreur(hWndParent) : pBureau();
    if (!pFen || !pParent || pFen == pBureau() || pParent->bEnDestruction) return nullptr;
    // A window can't go under itself or its own descendant: that would close a ring, and loops
    // climbing by pParent would never end.
    for (const CFenetre* p = pParent; p; p = p->pParent)
        if (p == pFen) return SetLastError(ERROR_INVALID_PARAMETER), nullptr;

    const HWND hAvant = pFen->pParent->hWnd;
    const bool bMontree = pFen->bMontree();
    // Hidden in its old place and shown again at the end in the new one.
    if (bMontree) MontreCache(*pFen, false);
    if (!IsWindow(hWnd) || !IsWindow(pParent->hWnd)) return nullptr;
    RetireDeLOrdre(*pFen);
    pFen->pParent = pParent;
    PlaceDansLOrdre(*pFen, HWND_TOP);
    pFen->pToile.reset();
    pFen->pSurface.reset();
    // Only top-level windows have an owner.
    if (pParent != pBureau()) pFen->hProprietaire = nullptr;
    AgencementChange();
    if (bMontree) MontreCache(*pFen, true);
    return hAvant;
}

// Flags other than GA_PARENT and GA_ROOTOWNER give the top-level window.
HWND GetAncestor(HWND hWnd, UINT uFlags)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pFen->pParent) return nullptr;
    if (uFlags == GA_PARENT) return pFen->pParent->hWnd;
    pFen = &pFen->clRacine();
    // Goes from root to owner to its root: a message box owned by a dialog owned by a frame gives
    // the frame. A null or stale owner ends it.
    if (uFlags == GA_ROOTOWNER)
        while (CFenetre* p = pFenetre(pFen->hProprietaire)) pFen = &p->clRacine();
    return pFen->hWnd;
}

HWND GetWindow(HWND hWnd, UINT uCmd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return nullptr;
    // Children and owner come before the test for a parent, so the desktop can be asked for its
    // children.
    if (uCmd == GW_CHILD) return pFen->tabEnfants.empty() ? nullptr : pFen->tabEnfants.front()->hWnd;
    if (uCmd == GW_OWNER) return pFen->hProprietaire;
    if (!pFen->pParent) return nullptr;
    const auto& tab = pFen->pParent->tabEnfants;
    // A window with a parent is in its list, so the list isn't empty and the search succeeds. Next
    // means further back, previous further to the front.
    const auto it = std::find(tab.begin(), tab.end(), pFen);
    switch (uCmd) {
    case GW_HWNDFIRST:
        return tab.front()->hWnd;
    case GW_HWNDLAST:
        return tab.back()->hWnd;
    case GW_HWNDNEXT:
        return it + 1 == tab.end() ? nullptr : it[1]->hWnd;
    case GW_HWNDPREV:
        return it == tab.begin() ? nullptr : it[-1]->hWnd;
    }
    return nullptr;
}

HWND GetTopWindow(HWND hWnd) { return GetWindow(hWnd ? hWnd : GetDesktopWindow(), GW_CHILD); }
HWND GetDesktopWindow() { return pBureau() ? pBureau()->hWnd : nullptr; }

// Follows the chain of owned windows: if a frame owns a dialog that owns a message box, all shown,
// the frame gives the message box. Without such a window it gives hWnd itself.
HWND GetLastActivePopup(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return nullptr;
    // The one in front among the visible windows that it owns; activation brings a window to the front.
    for (const CFenetre* p : pBureau()->tabEnfants)
        if (p->bMontree() && p->hProprietaire == hWnd && bFenetreActivable(*p)) return GetLastActivePopup(p->hWnd);
    return hWnd;
}

BOOL IsChild(HWND hWndParent, HWND hWnd)
{
    const CFenetre* pParent = pAvecErreur(hWndParent);
    const CFenetre* pFen = pAvecErreur(hWnd);
    if (!pParent || !pFen || pParent == pBureau()) return FALSE;
    // Starts at the parent, so a window isn't its own child, and goes up any number of levels.
    for (pFen = pFen->pParent; pFen; pFen = pFen->pParent)
        if (pFen == pParent) return TRUE;
    return FALSE;
}

namespace {
void Descendants(const CFenetre& fen, bool bTous, std::vector<HWND>& tab)
{
    for (const CFenetre* p : fen.tabEnfants) {
        tab.push_back(p->hWnd);
        if (bTous) Descendants(*p, true, tab);
    }
}

// Works on a copy of the handles, as the callback may create or destroy windows: new ones aren't
// visited and dead ones are skipped, even if their slot was taken again. FALSE when the callback
// stops it.
BOOL Enumere(const CFenetre* pFen, bool bTous, WNDENUMPROC pfn, LPARAM lParam)
{
    if (!pFen || !pfn) return FALSE;
    std::vector<HWND> tab;
    Descendants(*pFen, bTous, tab);
    for (HWND h : tab)
        if (IsWindow(h) && !pfn(h, lParam)) return FALSE;
    return TRUE;
}
} // namespace

BOOL EnumWindows(WNDENUMPROC pfn, LPARAM lParam) { return Enumere(pBureau(), false, pfn, lParam); }

BOOL EnumChildWindows(HWND hWnd, WNDENUMPROC pfn, LPARAM lParam)
{
    return hWnd ? Enumere(pAvecErreur(hWnd), true, pfn, lParam) : EnumWindows(pfn, lParam);
}

// ---- State ------------------------------------------------------------------------------------------

BOOL EnableWindow(HWND hWnd, BOOL bEnable)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return FALSE;
    const BOOL bAvant = (pFen->dwStyle & WS_DISABLED) != 0;
    // Nothing changes, so no message is sent; any nonzero bEnable counts as true.
    if (bAvant == !bEnable) return bAvant;
    if (!bEnable) {
        const bool bEnfant = (pFen->dwStyle & WS_CHILD) != 0;
        SendMessageW(hWnd, WM_CANCELMODE, 0, 0); // a list that has dropped down ends there
        if (!bEnfant) RelacheChamp();
        const HWND hFocus = GetFocus();
        // The focus leaves the window and its descendants before the style changes.
        if (hFocus && (hFocus == hWnd || IsChild(hWnd, hFocus))) SetFocus(nullptr);
        // The messages above may have destroyed the window, and pFen with it.
        if (!IsWindow(hWnd)) return bAvant;
        pFen->dwStyle |= WS_DISABLED;
    } else {
        pFen->dwStyle &= ~WS_DISABLED;
    }
    SendMessageW(hWnd, WM_ENABLE, bEnable != FALSE, 0);
    return bAvant;
}

// Looks only at the window's own style: a child of a disabled parent still counts as enabled.
BOOL IsWindowEnabled(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    return pFen && !(pFen->dwStyle & WS_DISABLED);
}

BOOL IsWindowVisible(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    return pFen && bVisible(*pFen);
}

BOOL IsIconic(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    return pFen && (pFen->dwStyle & WS_MINIMIZE);
}

BOOL IsZoomed(HWND hWnd)
{
    const CFenetre* pFen = pAvecErreur(hWnd);
    return pFen && (pFen->dwStyle & WS_MAXIMIZE);
}

bool bFenetreActivable(const CFenetre& fen)
{
    return fen.bHautNiveau() && fen.bMontree() && !(fen.dwStyle & WS_DISABLED) && !(fen.dwExStyle & WS_EX_NOACTIVATE);
}
