/*
 * Ties window handles to CWnd objects and carries messages from Windows to their handlers.
 * CreateEx announces the object, and the first message to the new window attaches it; from then on
 * AfxWndProc finds it by handle and calls WindowProc, which tries the message map and falls back
 * on the former or default procedure. WM_NCDESTROY detaches the object and calls PostNcDestroy
 * last, since an override may delete it there. Code that runs after a handler therefore checks by
 * handle before it touches the object. Modal loops, searches among child windows and the layout of
 * bars build on the same tables.
 */
#include "platform/mfc/wnd.h"

#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/ole.h"
#include "platform/mfc/wnd_internal.h"
#include "platform/windows/kernel.h"

#include <unordered_map>
#include <utility>

IMPLEMENT_DYNCREATE(CWnd, CCmdTarget)

BEGIN_MESSAGE_MAP(CWnd, CCmdTarget)
END_MESSAGE_MAP()

// ---- Windows and their objects --------------------------------------------------------------------------------------

namespace {

// Stands for a window that has no object. It never owns it.
class CWndTemporaire : public CWnd
{
public:
    explicit CWndTemporaire(HWND hWnd) { m_hWnd = hWnd; }
    // Cleared before the base destructor runs, which would otherwise destroy a window that belongs
    // to somebody else.
    ~CWndTemporaire() override { m_hWnd = nullptr; }
};

// A record of a message, linked to that of the message it interrupted. They lie on the stack, in
// CAppelEnCours.
struct stAPPEL
{
    MSG stMessage;
    stAPPEL* pPrecedent;
};

// Where a subclassed window keeps its former procedure once its object is gone but a later subclass still
// calls the framework's.
constexpr const char16_t* PROP_ANCIENNE = u"AncienneProcedure";

} // namespace

// Windows belong to the interface thread, so does this.
struct stETATFENETRES
{
    // Does not own the objects. bRattache and Detach change it together with tabOrdre, and the two
    // must hold the same handles.
    std::unordered_map<HWND, CWnd*> tabPermanentes;
    std::vector<HWND> tabOrdre; // the permanent ones, in the order in which they came
    std::unordered_map<HWND, std::unique_ptr<CWndTemporaire>> tabTemporaires;
    CWnd* pEnCreation = nullptr; // gets the next new window
    stAPPEL* pAppel = nullptr;   // innermost message in progress

    static stETATFENETRES& stGet()
    {
        static stETATFENETRES stEtat;
        return stEtat;
    }

    CWnd* pPermanente(HWND hWnd) const
    {
        const auto it = tabPermanentes.find(hWnd);
        return it == tabPermanentes.end() ? nullptr : it->second;
    }
    // The object that gets the window's messages, also from the very first one on.
    CWnd* pPourMessage(HWND hWnd)
    {
        if (CWnd* pWnd = pPermanente(hWnd)) return pWnd;
        // Taken once and cleared, so that windows created by this one's handlers are not mistaken
        // for it.
        CWnd* pWnd = std::exchange(pEnCreation, nullptr);
        if (pWnd && !pWnd->bRattache(hWnd)) return nullptr;
        return pWnd;
    }
};

// A copy, so the caller may walk it while handlers create or end windows.
std::vector<HWND> afx::tabFenetresPermanentes() { return stETATFENETRES::stGet().tabOrdre; }

void afx::VideFenetresTemporaires()
{
    // Drops just those whose window is gone. Pointers that FromHandle gave for these handles are
    // dead afterwards.
    std::erase_if(stETATFENETRES::stGet().tabTemporaires, [](const auto& paire) { return !::IsWindow(paire.first); });
}

CDC* afx::pDC(WPARAM w) { return CDC::FromHandle(reinterpret_cast<HDC>(w)); }

CWnd* CWnd::FromHandlePermanent(HWND hWnd) { return stETATFENETRES::stGet().pPermanente(hWnd); }

CWnd* CWnd::FromHandle(HWND hWnd)
{
    if (!hWnd) return nullptr;
    if (CWnd* pWnd = FromHandlePermanent(hWnd)) return pWnd;
    auto& pTemporaire = stETATFENETRES::stGet().tabTemporaires[hWnd];
    if (!pTemporaire) pTemporaire = std::make_unique<CWndTemporaire>(hWnd);
    return pTemporaire.get();
}

bool CWnd::bRattache(HWND hWnd)
{
    // One object has at most one window and one window at most one object; whatever would break
    // this is refused, with nothing changed.
    if (m_hWnd || !hWnd || FromHandlePermanent(hWnd)) return false;
    m_hWnd = hWnd;
    stETATFENETRES::stGet().tabPermanentes[hWnd] = this;
    stETATFENETRES::stGet().tabOrdre.push_back(hWnd);
    return true;
}

// Parts the object from the window and leaves the window alive. Without a window it does nothing
// and gives null.
HWND CWnd::Detach()
{
    if (m_hWnd) {
        stETATFENETRES::stGet().tabPermanentes.erase(m_hWnd);
        std::erase(stETATFENETRES::stGet().tabOrdre, m_hWnd);
    }
    return std::exchange(m_hWnd, nullptr);
}

BOOL CWnd::SubclassWindow(HWND hWnd)
{
    // Attached before the procedure is exchanged below, so that the first message to arrive by
    // AfxWndProc finds its object.
    if (!::IsWindow(hWnd) || !bRattache(hWnd)) return FALSE;
    PreSubclassWindow();
    const auto pfn =
        reinterpret_cast<WNDPROC>(::SetWindowLongPtrW(hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&AfxWndProc)));
    // A window of the framework's own class has AfxWndProc already. Keeping that as the former
    // procedure would make DefWindowProc call itself without end.
    if (pfn != &AfxWndProc) m_pfnSuper = pfn;
    m_bEtrangere = true;
    return TRUE;
}

HWND CWnd::UnsubclassWindow()
{
    const HWND hWnd = Detach();
    const WNDPROC pfnSuper = std::exchange(m_pfnSuper, nullptr);
    m_bEtrangere = false;
    if (!pfnSuper || !::IsWindow(hWnd)) return hWnd;
    // The former procedure goes back just when ours is still the outermost. Otherwise a later
    // subclass would be cut off, so ours stays in the chain and nSansObjet finds the way on by the
    // property.
    if (reinterpret_cast<WNDPROC>(::GetWindowLongPtrW(hWnd, GWLP_WNDPROC)) == &AfxWndProc)
        ::SetWindowLongPtrW(hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(pfnSuper));
    else
        ::SetPropW(hWnd, PROP_ANCIENNE, reinterpret_cast<HANDLE>(reinterpret_cast<uintptr_t>(pfnSuper)));
    return hWnd;
}

CWnd::CWnd() = default;

CWnd::~CWnd()
{
    stETATFENETRES& stEtat = stETATFENETRES::stGet();
    // An object that ends before its window was begun must not be handed the next window that
    // comes.
    if (stEtat.pEnCreation == this) stEtat.pEnCreation = nullptr;
    if (!m_hWnd) return;
    if (m_bEtrangere)
        UnsubclassWindow(); // the window was there before, and is somebody else's
    else
        ::DestroyWindow(Detach());
}

// ---- Making and ending ----------------------------------------------------------------------------------------------

LPCWSTR AfxRegisterWndClass(UINT nClassStyle, HCURSOR hCursor, HBRUSH hbrBackground, HICON hIcon)
{
    // The traits are the name, so that equal ones share a class. Names last as long as the program.
    static std::unordered_map<std::u16string, bool> s_tabNoms;
    // The map's nodes do not move when it grows, so the name handed out stays valid. It is built
    // from style, cursor, brush and icon, so the same four values give the same class.
    const auto [it, bNouveau] =
        s_tabNoms.emplace(sFormate(u"Afx:%x:%p:%p:%p", nClassStyle, hCursor, hbrBackground, hIcon), true);
    const char16_t* pszNom = it->first.c_str();

    WNDCLASSW stClasse{};
    if (::GetClassInfoW(AfxGetInstanceHandle(), pszNom, &stClasse)) return pszNom;
    stClasse.style = nClassStyle;
    stClasse.lpfnWndProc = &AfxWndProc;
    stClasse.hInstance = AfxGetInstanceHandle();
    stClasse.hCursor = hCursor;
    stClasse.hbrBackground = hbrBackground;
    stClasse.hIcon = hIcon;
    stClasse.lpszClassName = pszNom;
    if (!::RegisterClassW(&stClasse)) AfxThrowResourceException();
    return pszNom;
}

namespace {

// A class of another maker gets a double whose windows speak to the framework first; *ppfnSuper is what it
// did by itself.
std::u16string sClasseDoublee(LPCWSTR pszClasse, WNDPROC* ppfnSuper)
{
    // System classes are looked up first, then the program's own. An empty result means that the
    // given name is to be used as it is: unknown, already served by AfxWndProc, or not
    // registrable.
    WNDCLASSW stClasse{};
    if (!::GetClassInfoW(nullptr, pszClasse, &stClasse) &&
        !::GetClassInfoW(AfxGetInstanceHandle(), pszClasse, &stClasse))
        return {};
    if (stClasse.lpfnWndProc == &AfxWndProc) return {};
    *ppfnSuper = stClasse.lpfnWndProc;

    const std::u16string sNom = sFormate(u"Afx:%s", pszClasse);
    WNDCLASSW stDouble{};
    // The double of "Edit" is "Afx:Edit" and is registered once. *ppfnSuper is set before this,
    // since each new object needs it even when the double exists.
    if (::GetClassInfoW(AfxGetInstanceHandle(), sNom.c_str(), &stDouble)) return sNom;
    stClasse.lpfnWndProc = &AfxWndProc;
    stClasse.hInstance = AfxGetInstanceHandle();
    stClasse.lpszClassName = sNom.c_str();
    return ::RegisterClassW(&stClasse) ? sNom : std::u16string();
}

} // namespace

// An override may change the structure before the window is made, or call the creation off with
// FALSE.
BOOL CWnd::PreCreateWindow(CREATESTRUCTW& cs)
{
    if (!cs.lpszClass)
        cs.lpszClass = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                           ::GetSysColorBrush(COLOR_WINDOW));
    return TRUE;
}

BOOL CWnd::CreateEx(DWORD dwExStyle, LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, int x, int y,
                    int nWidth, int nHeight, HWND hWndParent, HMENU nIDorHMenu, LPVOID lpParam)
{
    if (m_hWnd) return FALSE;
    CREATESTRUCTW cs{};
    cs.lpCreateParams = lpParam;
    cs.hInstance = AfxGetInstanceHandle();
    cs.hMenu = nIDorHMenu;
    cs.hwndParent = hWndParent;
    cs.x = x, cs.y = y, cs.cx = nWidth, cs.cy = nHeight;
    cs.style = static_cast<LONG>(dwStyle);
    cs.lpszName = lpszWindowName;
    cs.lpszClass = lpszClassName;
    cs.dwExStyle = dwExStyle;
    if (!PreCreateWindow(cs)) {
        // Called on refusal too, so an object that deletes itself there is gone when the caller
        // sees FALSE.
        PostNcDestroy();
        return FALSE;
    }

    // This string must live until CreateWindowExW has returned, because cs.lpszClass points into
    // it.
    const std::u16string sClasse = sClasseDoublee(cs.lpszClass, &m_pfnSuper);
    if (!sClasse.empty()) cs.lpszClass = sClasse.c_str();

    stETATFENETRES& stEtat = stETATFENETRES::stGet();
    // The former candidate is kept and put back afterwards, since one creation may run inside
    // another.
    CWnd* const pAvant = std::exchange(stEtat.pEnCreation, this);
    const HWND hWnd = ::CreateWindowExW(cs.dwExStyle, cs.lpszClass, cs.lpszName, cs.style, cs.x, cs.y, cs.cx, cs.cy,
                                        cs.hwndParent, cs.hMenu, cs.hInstance, cs.lpCreateParams);
    // Nobody took the object: no window was begun, and nothing else will tell it so.
    const bool bJamaisVue = std::exchange(stEtat.pEnCreation, pAvant) == this;
    // When WM_CREATE refuses, the object was attached and WM_NCDESTROY has called PostNcDestroy
    // already; a second call would reach an object that may be deleted. That is why locals and the
    // shared state are all that is used here.
    if (!hWnd && bJamaisVue) PostNcDestroy();
    return hWnd != nullptr;
}

BOOL CWnd::CreateEx(DWORD dwExStyle, LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect,
                    CWnd* pParentWnd, UINT nID, LPVOID lpParam)
{
    return CreateEx(dwExStyle, lpszClassName, lpszWindowName, dwStyle, rect.left, rect.top, rect.nLargeur(),
                    rect.nHauteur(), hDe(pParentWnd), reinterpret_cast<HMENU>(static_cast<UINT_PTR>(nID)), lpParam);
}

BOOL CWnd::Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect, CWnd* pParentWnd,
                  UINT nID, CCreateContext* pContext)
{
    // The context travels as the creation parameter; CView::OnCreate takes it up from there to
    // find its document.
    return CreateEx(0, lpszClassName, lpszWindowName, dwStyle | WS_CHILD, rect, pParentWnd, nID, pContext);
}

BOOL CWnd::DestroyWindow()
{
    if (!m_hWnd) return FALSE;
    // A window that somebody attached by hand tells nothing to this object when it ends.
    const HWND hWnd = m_hWnd;
    // Handlers may delete this object during the call. The test below therefore goes by the saved
    // handle and touches members just when the table still lists this object.
    const BOOL bFait = ::DestroyWindow(hWnd);
    if (FromHandlePermanent(hWnd) == this && !::IsWindow(hWnd)) Detach();
    return bFait;
}

// ---- Messages -------------------------------------------------------------------------------------------------------

namespace {

// The message in progress, for as long as its handler runs.
class CAppelEnCours
{
public:
    // Puts its record on top of the list; the destructor takes it off again, also when the handler
    // throws. Nested messages so leave the outer one current once more.
    CAppelEnCours(HWND hWnd, UINT nMsg, WPARAM wParam, LPARAM lParam)
        : m_stAppel{{hWnd, nMsg, wParam, lParam, static_cast<DWORD>(::GetMessageTime()), {}},
                    stETATFENETRES::stGet().pAppel}
    {
        const DWORD nPosition = ::GetMessagePos();
        // The macros keep the sign, since screens left of or above the main one have negative
        // coordinates.
        m_stAppel.stMessage.pt = {GET_X_LPARAM(nPosition), GET_Y_LPARAM(nPosition)};
        stETATFENETRES::stGet().pAppel = &m_stAppel;
    }
    ~CAppelEnCours() { stETATFENETRES::stGet().pAppel = m_stAppel.pPrecedent; }
    CAppelEnCours(const CAppelEnCours&) = delete;
    CAppelEnCours& operator=(const CAppelEnCours&) = delete;

private:
    stAPPEL m_stAppel;
};

LRESULT nSansObjet(HWND hWnd, UINT nMsg, WPARAM wParam, LPARAM lParam)
{
    // Serves windows without an object, such as one released while another subclass still called
    // AfxWndProc. The property leads to its former procedure; without it Windows' default applies.
    if (const auto pfn = reinterpret_cast<WNDPROC>(reinterpret_cast<uintptr_t>(::GetPropW(hWnd, PROP_ANCIENNE))))
        return ::CallWindowProcW(pfn, hWnd, nMsg, wParam, lParam);
    return ::DefWindowProcW(hWnd, nMsg, wParam, lParam);
}

// Has the loop that waits for a message look whether it goes on. Its window may be gone.
void RelanceBoucle() { ::PostThreadMessageW(::GetCurrentThreadId(), WM_NULL, 0, 0); }

// What a message answers whose handler broke off.
LRESULT nApresException(HWND hWnd, UINT nMsg)
{
    // A failed WM_CREATE must give up the window.
    if (nMsg == WM_CREATE) return -1;
    // Without this the area would stay invalid, and Windows would send WM_PAINT over and over.
    if (nMsg == WM_PAINT) ::ValidateRect(hWnd, nullptr);
    return 0;
}

} // namespace

LRESULT AfxWndProc(HWND hWnd, UINT nMsg, WPARAM wParam, LPARAM lParam)
{
    CWnd* pWnd = stETATFENETRES::stGet().pPourMessage(hWnd);
    if (!pWnd) return nSansObjet(hWnd, nMsg, wParam, lParam);

    LRESULT lResult;
    {
        // The inner block ends this record before the clean-up below, so PostNcDestroy does not
        // run with this message as the current one.
        const CAppelEnCours clAppel(hWnd, nMsg, wParam, lParam);
        try {
            const bool bDepot =
                nMsg == WM_DROPFILES && COleDropTarget::bDeposeFichiers(hWnd, reinterpret_cast<HDROP>(wParam));
            lResult = bDepot ? 0 : pWnd->WindowProc(nMsg, wParam, lParam);
        } catch (const CException&) {
            // Without an application object nobody can report the exception, so it goes on to the
            // caller.
            if (!AfxGetApp()) throw;
            AfxGetApp()->ProcessException(std::current_exception());
            lResult = nApresException(hWnd, nMsg);
        }
    }
    // The object may be gone by now, except when this was the window's last message.
    if (nMsg == WM_NCDESTROY && CWnd::FromHandlePermanent(hWnd) == pWnd) {
        pWnd->Detach();
        // A modal loop still waiting on this window is woken, as its next message might otherwise
        // not come for a long time. It then sees that the window is gone and leaves with the
        // result it holds.
        if (std::exchange(pWnd->m_pModale, nullptr)) RelanceBoucle();
        CWinThread* pThread = AfxGetThread();
        if (pThread && pThread->m_pMainWnd == pWnd) {
            pThread->m_pMainWnd = nullptr; // the program ends with its main window
            ::PostQuitMessage(0);
        }
        // Last of all, as an override may delete the object; nothing below may use pWnd.
        pWnd->PostNcDestroy();
    }
    return lResult;
}

const MSG* CWnd::GetCurrentMessage()
{
    const stAPPEL* pAppel = stETATFENETRES::stGet().pAppel;
    // Points into a record on the stack, so it is valid just while that handler runs. Outside of
    // messages it is null.
    return pAppel ? &pAppel->stMessage : nullptr;
}

// Repeats the innermost message with its original parameters, so values that a handler changed in
// its own arguments have no effect here.
LRESULT CWnd::Default()
{
    const MSG* pMsg = GetCurrentMessage();
    return pMsg ? DefWindowProc(pMsg->message, pMsg->wParam, pMsg->lParam) : 0;
}

LRESULT CWnd::DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Set when the window was subclassed or its class doubled; a foreign control keeps its own
    // behaviour for what nobody handles.
    if (m_pfnSuper) return ::CallWindowProcW(m_pfnSuper, m_hWnd, message, wParam, lParam);
    return ::DefWindowProcW(m_hWnd, message, wParam, lParam);
}

LRESULT CWnd::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    LRESULT lResult = 0;
    return OnWndMsg(message, wParam, lParam, &lResult) ? lResult : DefWindowProc(message, wParam, lParam);
}

namespace {

// Goes from the most derived class to its bases and stops at the first match, so a derived handler
// hides that of the base. Registered messages get their number at run time and are compared
// through a pointer.
const AFX_MSGMAP_ENTRY* pCherche(const AFX_MSGMAP* pCarte, UINT nMessage)
{
    for (; pCarte; pCarte = pCarte->pfnGetBaseMap ? pCarte->pfnGetBaseMap() : nullptr)
        for (const AFX_MSGMAP_ENTRY& stEntree : pCarte->tabEntrees)
            if (stEntree.pnEnregistre ? *stEntree.pnEnregistre == nMessage : stEntree.nMessage == nMessage)
                return &stEntree;
    return nullptr;
}

// Maps are long and most messages have no handler: what was found is remembered.
const AFX_MSGMAP_ENTRY* pChercheVite(const AFX_MSGMAP* pCarte, UINT nMessage)
{
    struct stTROUVE
    {
        const AFX_MSGMAP* pCarte;
        UINT nMessage;
        const AFX_MSGMAP_ENTRY* pEntree;
    };
    static stTROUVE s_tabTrouves[512];
    // One slot for each hash value: a colliding pair overwrites the former and costs a new search,
    // never a wrong answer, as both keys are compared. A null entry is remembered as well, which
    // spares the full walk for messages without a handler.
    stTROUVE& stTrouve =
        s_tabTrouves[((reinterpret_cast<uintptr_t>(pCarte) >> 4) ^ nMessage) % std::size(s_tabTrouves)];
    if (stTrouve.pCarte != pCarte || stTrouve.nMessage != nMessage)
        stTrouve = {pCarte, nMessage, pCherche(pCarte, nMessage)};
    return stTrouve.pEntree;
}

} // namespace

BOOL CWnd::OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* pResult)
{
    // Commands and notifications do not go by the message's number but through OnCmdMsg, where
    // views and documents have their say.
    if (message == WM_COMMAND) {
        if (!OnCommand(wParam, lParam)) return FALSE;
        *pResult = 1;
        return TRUE;
    }
    if (message == WM_NOTIFY) return lParam && OnNotify(wParam, lParam, pResult);

    const AFX_MSGMAP_ENTRY* pEntree = pChercheVite(GetMessageMap(), message);
    if (!pEntree) return FALSE;
    AFX_APPEL stAppel{.wParam = wParam, .lParam = lParam};
    // A handler may decline; the FALSE then leads WindowProc on to the default procedure.
    if (!pEntree->pfnAppel(this, stAppel)) return FALSE;
    *pResult = stAppel.lResult;
    return TRUE;
}

namespace {

// Whether a command may run now: nobody disables it.
class CCmdUIPermis : public CCmdUI
{
public:
    void Enable(BOOL bOn) override { m_bPermis = bOn, m_bEnableChanged = TRUE; }
    void SetCheck(int) override {}
    void SetRadio(BOOL) override {}
    void SetText(LPCWSTR) override {}

    // Starts as TRUE: a command without an update handler may run.
    BOOL m_bPermis = TRUE;
};

} // namespace

BOOL CWnd::OnCommand(WPARAM wParam, LPARAM lParam)
{
    const UINT nID = LOWORD(wParam);
    if (lParam) return OnCmdMsg(nID, HIWORD(wParam), nullptr, nullptr); // a control's notification
    if (nID == 0) return FALSE;

    CCmdUIPermis clEtat;
    clEtat.m_nID = nID;
    // The state is asked for at the moment of the command, since a shortcut key can send one whose
    // menu was never opened.
    OnCmdMsg(nID, CN_UPDATE_COMMAND_UI, &clEtat, nullptr);
    // A disabled command counts as handled, which keeps it from going on to somebody else who
    // might run it.
    return !clEtat.m_bPermis || OnCmdMsg(nID, CN_COMMAND, nullptr, nullptr);
}

BOOL CWnd::OnNotify(WPARAM, LPARAM lParam, LRESULT* pResult)
{
    NMHDR* pNMHDR = reinterpret_cast<NMHDR*>(lParam);
    AFX_NOTIFY stNotify{pResult, pNMHDR};
    const UINT nID = LOWORD(::GetDlgCtrlID(pNMHDR->hwndFrom));
    // Code and message share one int: a code of -2 becomes 0xFFFE in the low half, with 0x004E for
    // WM_NOTIFY in the high half. This keeps notifications apart from the plain codes of
    // WM_COMMAND.
    return OnCmdMsg(nID, static_cast<int>(MAKELONG(static_cast<int>(pNMHDR->code), WM_NOTIFY)), &stNotify, nullptr);
}

BOOL CWnd::WalkPreTranslateTree(HWND hWndStop, MSG* pMsg)
{
    // From the window that gets the message outwards, and the first to return TRUE keeps it.
    // hWndStop is still asked itself; with null the walk goes on to the top, over owners too,
    // since GetParent gives those for popups.
    for (HWND hWnd = pMsg->hwnd; hWnd; hWnd = ::GetParent(hWnd)) {
        CWnd* pWnd = FromHandlePermanent(hWnd);
        if (pWnd && pWnd->PreTranslateMessage(pMsg)) return TRUE;
        if (hWnd == hWndStop) break;
    }
    return FALSE;
}

BOOL CWnd::PreTranslateMessage(MSG* pMsg)
{
    // The tooltips just look on; the message goes its way.
    if (m_pBulles) m_pBulles->Suit(*this, pMsg);
    return FALSE;
}

namespace {

// All windows inside that one. There may be thousands, and only some have an object.
std::vector<HWND> tabDescendants(HWND hWndParent, bool bPermanentes)
{
    // Collects handles before anything is done with them. With bPermanentes they come in order of
    // attachment, otherwise in the order in which Windows enumerates them.
    std::vector<HWND> tab;
    if (bPermanentes) {
        tab = afx::tabFenetresPermanentes();
        std::erase_if(tab, [=](HWND hWnd) { return !::IsChild(hWndParent, hWnd); });
        return tab;
    }
    const WNDENUMPROC pfn = [](HWND hWnd, LPARAM lParam) -> BOOL {
        reinterpret_cast<std::vector<HWND>*>(lParam)->push_back(hWnd);
        return TRUE;
    };
    ::EnumChildWindows(hWndParent, pfn, reinterpret_cast<LPARAM>(&tab));
    return tab;
}

} // namespace

void CWnd::SendMessageToDescendants(UINT message, WPARAM wParam, LPARAM lParam, BOOL bDeep, BOOL bOnlyPerm)
{
    // Handlers may end windows, and this object with them; handles die alone.
    const HWND hWndParent = m_hWnd;
    // Each handle is checked again right before its turn, because an earlier handler may have
    // ended that window. Without bDeep just the direct children get the message.
    for (const HWND hWnd : tabDescendants(hWndParent, bOnlyPerm))
        if (::IsWindow(hWnd) && (bDeep || ::GetParent(hWnd) == hWndParent))
            ::SendMessageW(hWnd, message, wParam, lParam);
}

// ---- Modal loops ----------------------------------------------------------------------------------------------------

int CWnd::RunModalLoop(DWORD)
{
    // The object may end with its window: from then on only what is here may be touched.
    const HWND hWnd = m_hWnd;
    // EndModalLoop writes its result here through m_pModale. If the window ends without that call,
    // -1 remains.
    int nResultat = -1;
    m_pModale = &nResultat;
    // IsWindow must come first, as ContinueModal already needs a living object.
    while (::IsWindow(hWnd) && ContinueModal()) {
        CWinThread* pThread = AfxGetThread();
        if (pThread && pThread->PumpMessage()) continue;
        ::PostQuitMessage(0); // for the loops outside this one
        break;
    }
    // Once the window is gone the member is not touched: AfxWndProc has cleared it, and the object
    // may no longer exist.
    if (::IsWindow(hWnd)) m_pModale = nullptr;
    return nResultat;
}

void CWnd::EndModalLoop(int nResult)
{
    if (!m_pModale) return;
    *std::exchange(m_pModale, nullptr) = nResult;
    // The loop may be waiting for a message, and clearing the pointer alone would not wake it.
    RelanceBoucle();
}

// ---- Family ---------------------------------------------------------------------------------------------------------

CFrameWnd* CWnd::GetParentFrame() const
{
    // Begins with the parent, so a frame never finds itself here. GetTopLevelFrame relies on this
    // to climb a step at a time, and does count the window it starts from.
    for (HWND hWnd = ::GetParent(m_hWnd); hWnd; hWnd = ::GetParent(hWnd))
        if (CFrameWnd* pFrame = DYNAMIC_DOWNCAST(CFrameWnd, FromHandlePermanent(hWnd))) return pFrame;
    return nullptr;
}

CFrameWnd* CWnd::GetTopLevelFrame() const
{
    CFrameWnd* pFrame = DYNAMIC_DOWNCAST(CFrameWnd, FromHandlePermanent(m_hWnd));
    if (!pFrame) pFrame = GetParentFrame();
    while (pFrame) {
        CFrameWnd* pDessus = pFrame->GetParentFrame();
        if (!pDessus) break;
        pFrame = pDessus;
    }
    return pFrame;
}

CWnd* CWnd::GetDescendantWindow(int nID, BOOL bOnlyPerm) const
{
    // The nearest one first: numbers repeat further down.
    const HWND hWndEnfant = ::GetDlgItem(m_hWnd, nID);
    if (hWndEnfant && (!bOnlyPerm || FromHandlePermanent(hWndEnfant))) return FromHandle(hWndEnfant);
    // With bOnlyPerm a direct child without an object is passed over, and the search goes deeper
    // for one that has an object.
    for (const HWND hWnd : tabDescendants(m_hWnd, bOnlyPerm))
        if (::GetDlgCtrlID(hWnd) == nID) return FromHandle(hWnd);
    return nullptr;
}

// ---- State and place ------------------------------------------------------------------------------------------------

namespace {

BOOL bModifieStyle(HWND hWnd, int nIndex, DWORD dwRemove, DWORD dwAdd, UINT nFlags)
{
    const DWORD dwAvant = ::GetWindowLongW(hWnd, nIndex);
    const DWORD dwStyle = (dwAvant & ~dwRemove) | dwAdd;
    // FALSE means that nothing was changed, also when the style was as wished beforehand.
    if (dwStyle == dwAvant || !::IsWindow(hWnd)) return FALSE;
    ::SetWindowLongW(hWnd, nIndex, static_cast<LONG>(dwStyle));
    // Windows keeps frame data in store, so a changed border shows after SWP_FRAMECHANGED in
    // nFlags. The zeros for place and size are ignored thanks to the fixed flags.
    if (nFlags)
        ::SetWindowPos(hWnd, nullptr, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | nFlags);
    return TRUE;
}

} // namespace

BOOL CWnd::ModifyStyle(DWORD dwRemove, DWORD dwAdd, UINT nFlags)
{
    return bModifieStyle(m_hWnd, GWL_STYLE, dwRemove, dwAdd, nFlags);
}

BOOL CWnd::ModifyStyleEx(DWORD dwRemove, DWORD dwAdd, UINT nFlags)
{
    return bModifieStyle(m_hWnd, GWL_EXSTYLE, dwRemove, dwAdd, nFlags);
}

void CWnd::GetWindowText(CString& rString) const
{
    // The length leaves out the closing null, hence the 1 added below. It may also be larger than
    // the text really is, so ReleaseBuffer measures anew.
    const int nLongueur = GetWindowTextLength();
    ::GetWindowTextW(m_hWnd, rString.GetBuffer(nLongueur + 1), nLongueur + 1);
    rString.ReleaseBuffer();
}

BOOL CWnd::GetWindowPlacement(WINDOWPLACEMENT* lpwndpl) const
{
    // Windows wants the size filled in beforehand and refuses the call otherwise.
    lpwndpl->length = sizeof *lpwndpl;
    return ::GetWindowPlacement(m_hWnd, lpwndpl);
}

void CWnd::CalcWindowRect(RECT* lpClientRect, UINT nAdjustType)
{
    // The sunken edge counts as a part of the client area, unless asked otherwise.
    const DWORD dwExStyle = nAdjustType == 0 ? GetExStyle() & ~WS_EX_CLIENTEDGE : GetExStyle();
    // A child window has a number in the place of its menu, so it is not asked for one.
    const bool bMenu = !(GetStyle() & WS_CHILD) && ::GetMenu(m_hWnd);
    ::AdjustWindowRectEx(lpClientRect, GetStyle(), bMenu, dwExStyle);
}

// Lets the bars take their parts of the client area one after the other and gives what is left to
// the window nIDLeftOver. With reposQuery nothing is placed by this method, and the caller just
// gets the result of the reckoning.
void CWnd::RepositionBars(UINT nIDFirst, UINT nIDLast, UINT nIDLeftOver, UINT nFlag, RECT* lpRectParam,
                          const RECT* lpRectClient, BOOL bStretch)
{
    AFX_SIZEPARENTPARAMS stReste{};
    if (lpRectClient)
        stReste.rect = *lpRectClient;
    else
        GetClientRect(&stReste.rect);
    stReste.bStretch = bStretch;
    stReste.bQuery = nFlag == reposQuery;

    HWND hWndReste = nullptr;
    // Gathered before any message goes out, as a handler that changes the order of the windows
    // would upset the walk.
    std::vector<HWND> tabBarres;
    for (HWND hWnd = ::GetTopWindow(m_hWnd); hWnd; hWnd = ::GetWindow(hWnd, GW_HWNDNEXT)) {
        const UINT nID = LOWORD(::GetDlgCtrlID(hWnd));
        if (nID == nIDLeftOver)
            hWndReste = hWnd;
        else if (nID >= nIDFirst && nID <= nIDLast && FromHandlePermanent(hWnd))
            tabBarres.push_back(hWnd);
    }
    // Each bar sees the rectangle that the former ones left, so the order of the windows decides
    // which lies further out.
    for (const HWND hWnd : tabBarres) ::SendMessageW(hWnd, WM_SIZEPARENT, 0, reinterpret_cast<LPARAM>(&stReste));

    if (stReste.bQuery) {
        if (!lpRectParam) return;
        // Without stretching the answer is the size that everything needs.
        *lpRectParam = bStretch ? stReste.rect : RECT{0, 0, stReste.sizeTotal.cx, stReste.sizeTotal.cy};
        return;
    }
    if (!hWndReste) return;
    RECT rc = stReste.rect;
    // Here the four sides are margins, not a place: 2 on each side turns 0, 0, 200, 100 into 2, 2,
    // 198, 98.
    if (nFlag == reposExtra && lpRectParam)
        rc = {rc.left + lpRectParam->left, rc.top + lpRectParam->top, rc.right - lpRectParam->right,
              rc.bottom - lpRectParam->bottom};
    // The remainder is meant for the client area, so the window's own edges are added around it;
    // CScrollView adds its bars as well.
    FromHandle(hWndReste)->CalcWindowRect(&rc);
    ::SetWindowPos(hWndReste, nullptr, rc.left, rc.top, std::max(0, rc.nLargeur()), std::max(0, rc.nHauteur()),
                   SWP_NOZORDER | SWP_NOACTIVATE);
}

// ---- Painting, scroll bars, boxes -----------------------------------------------------------------------------------

BOOL CWnd::GetScrollInfo(int nBar, SCROLLINFO* lpScrollInfo, UINT nMask) const
{
    lpScrollInfo->cbSize = sizeof *lpScrollInfo;
    lpScrollInfo->fMask = nMask;
    return ::GetScrollInfo(m_hWnd, nBar, lpScrollInfo);
}

BOOL CWnd::SetScrollInfo(int nBar, SCROLLINFO* lpScrollInfo, BOOL bRedraw)
{
    lpScrollInfo->cbSize = sizeof *lpScrollInfo;
    ::SetScrollInfo(m_hWnd, nBar, lpScrollInfo, bRedraw);
    // The call itself returns the thumb's position, where 0 is no failure, so success is judged by
    // the window.
    return ::IsWindow(m_hWnd);
}

int CWnd::GetScrollLimit(int nBar) const
{
    SCROLLINFO stInfo{};
    if (!GetScrollInfo(nBar, &stInfo, SIF_RANGE | SIF_PAGE)) return 0;
    // The thumb's length is taken off the range: a maximum of 94 with a page of 84 gives 11, the
    // last position that UpdateBars reckons with. Without a page the limit is nMax itself, and it
    // never falls below nMin.
    return std::max(stInfo.nMin, stInfo.nMax - std::max(static_cast<int>(stInfo.nPage) - 1, 0));
}
