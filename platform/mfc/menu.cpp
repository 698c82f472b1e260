/*
 * Ties native menu handles to CMenu objects, shows popup menus and refreshes their items through
 * command handlers. One table holds the objects that claimed a handle through Attach, the other
 * holds wrappers that FromHandle makes on demand. While a popup is tracked, the thread state
 * records its menu and the window it is shown for; UpdateMenuPopup relies on both to route its
 * questions and to find the parent menu.
 */
#include "platform/mfc/wnd_internal.h"
#include "platform/windows/kernel.h"

#include <unordered_map>
#include <utility>

IMPLEMENT_DYNAMIC(CMenu, CObject)

namespace {

class CMenuTemporaire : public CMenu
{
public:
    explicit CMenuTemporaire(HMENU hMenu) { m_hMenu = hMenu; }
    // The handle is borrowed, so it is cleared here and the base destructor finds none to act on.
    ~CMenuTemporaire() override { m_hMenu = nullptr; }
};

struct stETATMENUS
{
    std::unordered_map<HMENU, CMenu*> tabPermanents;
    std::unordered_map<HMENU, std::unique_ptr<CMenuTemporaire>> tabTemporaires;

    static stETATMENUS& stGet()
    {
        static stETATMENUS stEtat;
        return stEtat;
    }
};

} // namespace

void afx::VideMenusTemporaires()
{
    // Wrappers of living menus stay, so a pointer from FromHandle holds until its menu is
    // destroyed and this sweep runs.
    std::erase_if(stETATMENUS::stGet().tabTemporaires, [](const auto& paire) { return !::IsMenu(paire.first); });
}

CMenu* CMenu::FromHandle(HMENU hMenu)
{
    if (!hMenu) return nullptr;
    stETATMENUS& stEtat = stETATMENUS::stGet();
    // An attached object wins over a wrapper, so callers get back the very object that claimed the
    // handle.
    const auto it = stEtat.tabPermanents.find(hMenu);
    if (it != stEtat.tabPermanents.end()) return it->second;
    auto& pTemporaire = stEtat.tabTemporaires[hMenu];
    if (!pTemporaire) pTemporaire = std::make_unique<CMenuTemporaire>(hMenu);
    return pTemporaire.get();
}

BOOL CMenu::Attach(HMENU hMenu)
{
    // An object holds one menu at a time and must let go of it before taking another. The null
    // test also turns a failed LoadMenuW into FALSE.
    if (!hMenu || m_hMenu) return FALSE;
    m_hMenu = hMenu;
    stETATMENUS::stGet().tabPermanents[hMenu] = this;
    return TRUE;
}

HMENU CMenu::Detach()
{
    auto& tab = stETATMENUS::stGet().tabPermanents;
    const auto it = tab.find(m_hMenu);
    // Another object may have attached the same handle since and replaced the entry, which must
    // then stay.
    if (it != tab.end() && it->second == this) tab.erase(it);
    return std::exchange(m_hMenu, nullptr);
}

BOOL CMenu::LoadMenu(UINT nIDResource)
{
    const LPCWSTR pszNom = MAKEINTRESOURCEW(nIDResource);
    return Attach(::LoadMenuW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_MENU)), pszNom));
}

// Detach runs first, so the table entry and m_hMenu are gone even when the system call fails.
BOOL CMenu::DestroyMenu() { return m_hMenu && ::DestroyMenu(Detach()); }

int CMenu::GetMenuString(UINT nIDItem, CString& rString, UINT nFlags) const
{
    const int nLongueur = ::GetMenuStringW(m_hMenu, nIDItem, nullptr, 0, nFlags);
    ::GetMenuStringW(m_hMenu, nIDItem, rString.GetBuffer(nLongueur + 1), nLongueur + 1, nFlags);
    rString.ReleaseBuffer();
    return rString.GetLength();
}

// ---- Popup menus ----------------------------------------------------------------------------------------------------

AFX_THREAD_STATE* AfxGetThreadState()
{
    static AFX_THREAD_STATE stEtat;
    return &stEtat;
}

BOOL CMenu::TrackPopupMenu(UINT nFlags, int x, int y, CWnd* pWnd, const RECT* lpRect)
{
    struct stSUIVI // restored whatever a handler throws
    {
        // A handler may open a second popup while the first is tracked; the saved copy gives the
        // outer one its record back.
        AFX_THREAD_STATE stAvant;
        ~stSUIVI() { *AfxGetThreadState() = stAvant; }
    } const stSuivi{*AfxGetThreadState()};
    *AfxGetThreadState() = {pWnd ? pWnd->m_hWnd : nullptr, m_hMenu};
    return ::TrackPopupMenu(m_hMenu, nFlags, x, y, 0, pWnd ? pWnd->m_hWnd : nullptr, lpRect);
}

namespace {

// The window that a popup menu is shown for answers first, then the one that owns the menu.
class CCibleMenu : public CCmdTarget
{
public:
    explicit CCibleMenu(CWnd& clProprietaire) : m_clProprietaire(clProprietaire)
    {
        const HWND hWndSuivi = AfxGetThreadState()->m_hTrackingWindow;
        // The pointer stays null when both windows are the same, so that one window isn't asked
        // twice.
        if (hWndSuivi != clProprietaire.m_hWnd) m_pSuivie = CWnd::FromHandlePermanent(hWndSuivi);
    }
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override
    {
        return (m_pSuivie && m_pSuivie->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo)) ||
               m_clProprietaire.OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
    }

private:
    CWnd& m_clProprietaire;
    CWnd* m_pSuivie = nullptr;
};

CMenu* pMenuAuDessus(CMenu& clMenu, HWND hWnd)
{
    // A popup under tracking counts as its own parent. Otherwise the direct submenus of the
    // window's bar are searched, so a deeper one gives null; without a bar the count is -1 and the
    // loop doesn't run.
    if (AfxGetThreadState()->m_hTrackingMenu == clMenu.m_hMenu) return &clMenu;
    const HMENU hBarre = ::GetMenu(hWnd);
    for (int i = 0; i < ::GetMenuItemCount(hBarre); i++)
        if (::GetSubMenu(hBarre, i) == clMenu.m_hMenu) return CMenu::FromHandle(hBarre);
    return nullptr;
}

} // namespace

void CWnd::UpdateMenuPopup(CMenu* pMenu, BOOL bDesactive)
{
    CCibleMenu clCible(*this);
    CCmdUI clEtat;
    clEtat.m_pMenu = pMenu;
    clEtat.m_pParentMenu = pMenuAuDessus(*pMenu, m_hWnd);
    clEtat.m_nIndexMax = pMenu->GetMenuItemCount();
    for (clEtat.m_nIndex = 0; clEtat.m_nIndex < clEtat.m_nIndexMax; clEtat.m_nIndex++) {
        clEtat.m_pSubMenu = pMenu->GetSubMenu(static_cast<int>(clEtat.m_nIndex));
        // A submenu goes by the number of its first item, and is never greyed on its own.
        clEtat.m_nID = clEtat.m_pSubMenu ? clEtat.m_pSubMenu->GetMenuItemID(0)
                                         : pMenu->GetMenuItemID(static_cast<int>(clEtat.m_nIndex));
        // 0 is a separator. -1 comes from a submenu that is empty or whose first item opens a
        // submenu itself.
        if (clEtat.m_nID == 0 || clEtat.m_nID == static_cast<UINT>(-1)) continue;
        const UINT nID = clEtat.m_nID;
        clEtat.DoUpdate(&clCible, bDesactive && !clEtat.m_pSubMenu && nID < 0xF000);

        // The handler may have put a list in the place of its item, or taken items away.
        const UINT nNombre = pMenu->GetMenuItemCount();
        if (nNombre < clEtat.m_nIndexMax) {
            // At index 4 of 10 items with three taken away, the index goes back by min(5, 3) to 1
            // and the loop goes on at 2. From index 0 it wraps below zero, and the loop's
            // increment brings it back to 0.
            clEtat.m_nIndex -= std::min(clEtat.m_nIndex + 1, clEtat.m_nIndexMax - nNombre);
            // Items that still bear the number just handled are passed over, or their handler
            // would run again.
            while (clEtat.m_nIndex + 1 < nNombre && pMenu->GetMenuItemID(static_cast<int>(clEtat.m_nIndex + 1)) == nID)
                clEtat.m_nIndex++;
        }
        clEtat.m_nIndexMax = nNombre;
    }
}
