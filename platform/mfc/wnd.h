#pragma once

#include "platform/mfc/core.h"
#include "platform/windows/user.h"

class CBitmap;
class CDC;
class CDocTemplate;
class CDocument;
class CFrameWnd;
class CView;

// What a frame or view learns about the document it is made for.
struct CCreateContext
{
    CRuntimeClass* m_pNewViewClass = nullptr;
    CDocument* m_pCurrentDoc = nullptr;
    CDocTemplate* m_pNewDocTemplate = nullptr;
    CView* m_pLastView = nullptr;
    CFrameWnd* m_pCurrentFrame = nullptr;
};

// ---- Menus ----------------------------------------------------------------------------------------------------------

// Destroys its menu with itself, unless that was detached. Objects that FromHandle gives don't,
// and live until the next idle turn.
class CMenu : public CObject
{
    DECLARE_DYNAMIC(CMenu)
public:
    CMenu() = default;
    ~CMenu() override { DestroyMenu(); }

    static CMenu* FromHandle(HMENU hMenu); // null for null
    BOOL Attach(HMENU hMenu);              // FALSE for null
    HMENU Detach();
    HMENU GetSafeHmenu() const { return m_hMenu; }
    operator HMENU() const { return m_hMenu; }

    BOOL CreatePopupMenu() { return Attach(::CreatePopupMenu()); }
    BOOL LoadMenu(UINT nIDResource);
    BOOL DestroyMenu();

    UINT GetMenuItemCount() const { return ::GetMenuItemCount(m_hMenu); }
    UINT GetMenuItemID(int nPos) const { return ::GetMenuItemID(m_hMenu, nPos); }
    UINT GetMenuState(UINT nID, UINT nFlags) const { return ::GetMenuState(m_hMenu, nID, nFlags); }
    int GetMenuString(UINT nIDItem, CString& rString, UINT nFlags) const;
    BOOL GetMenuItemInfo(UINT uItem, MENUITEMINFOW* pInfo, BOOL fByPos = FALSE) const
    {
        return ::GetMenuItemInfoW(m_hMenu, uItem, fByPos, pInfo);
    }
    BOOL SetMenuItemInfo(UINT uItem, const MENUITEMINFOW* pInfo, BOOL fByPos = FALSE)
    {
        return ::SetMenuItemInfoW(m_hMenu, uItem, fByPos, pInfo);
    }
    CMenu* GetSubMenu(int nPos) const { return FromHandle(::GetSubMenu(m_hMenu, nPos)); }

    BOOL AppendMenu(UINT nFlags, UINT_PTR nIDNewItem = 0, LPCWSTR lpszNewItem = nullptr)
    {
        return ::AppendMenuW(m_hMenu, nFlags, nIDNewItem, lpszNewItem);
    }
    BOOL InsertMenu(UINT nPosition, UINT nFlags, UINT_PTR nIDNewItem = 0, LPCWSTR lpszNewItem = nullptr)
    {
        return ::InsertMenuW(m_hMenu, nPosition, nFlags, nIDNewItem, lpszNewItem);
    }
    BOOL InsertMenuItem(UINT uItem, const MENUITEMINFOW* pInfo, BOOL fByPos = FALSE)
    {
        return ::InsertMenuItemW(m_hMenu, uItem, fByPos, pInfo);
    }
    BOOL RemoveMenu(UINT nPosition, UINT nFlags) { return ::RemoveMenu(m_hMenu, nPosition, nFlags); }
    BOOL DeleteMenu(UINT nPosition, UINT nFlags) { return ::DeleteMenu(m_hMenu, nPosition, nFlags); }
    UINT EnableMenuItem(UINT nIDItem, UINT nEnable) { return ::EnableMenuItem(m_hMenu, nIDItem, nEnable); }
    UINT CheckMenuItem(UINT nIDItem, UINT nCheck) { return ::CheckMenuItem(m_hMenu, nIDItem, nCheck); }
    BOOL SetDefaultItem(UINT uItem, BOOL fByPos = FALSE) { return ::SetMenuDefaultItem(m_hMenu, uItem, fByPos); }

    // Commands that the user picks are sent to the window; with TPM_RETURNCMD the command is the answer.
    BOOL TrackPopupMenu(UINT nFlags, int x, int y, CWnd* pWnd, const RECT* lpRect = nullptr);

    HMENU m_hMenu = nullptr;
};

// ---- Windows --------------------------------------------------------------------------------------------------------

class CWnd : public CCmdTarget
{
    DECLARE_DYNCREATE(CWnd)
public:
    CWnd();
    ~CWnd() override; // destroys a window that it still has

    HWND m_hWnd = nullptr;
    HWND GetSafeHwnd() const { return m_hWnd; }
    operator HWND() const { return m_hWnd; }

    // The object of a window. A window without one gets a temporary object, which lives as long as
    // the window does and passes no messages through its message map.
    static CWnd* FromHandle(HWND hWnd);
    static CWnd* FromHandlePermanent(HWND hWnd); // null for a window without an object of its own
    HWND Detach();

    // Passes the messages of a foreign window through this object, until it ends or lets go.
    BOOL SubclassWindow(HWND hWnd);
    HWND UnsubclassWindow();

    // ---- Making and ending
    virtual BOOL Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect,
                        CWnd* pParentWnd, UINT nID, CCreateContext* pContext = nullptr);
    BOOL CreateEx(DWORD dwExStyle, LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect,
                  CWnd* pParentWnd, UINT nID, LPVOID lpParam = nullptr);
    BOOL CreateEx(DWORD dwExStyle, LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, int x, int y,
                  int nWidth, int nHeight, HWND hWndParent, HMENU nIDorHMenu, LPVOID lpParam = nullptr);
    virtual BOOL PreCreateWindow(CREATESTRUCTW& cs); // FALSE refuses
    virtual void PreSubclassWindow() {}
    virtual BOOL DestroyWindow();
    virtual void PostNcDestroy() {} // the last call; those made with new delete themselves here

    // ---- Messages, in the order in which they pass
    virtual LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam);
    virtual BOOL OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* pResult);
    virtual BOOL OnCommand(WPARAM wParam, LPARAM lParam);
    virtual BOOL OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* pResult);
    virtual LRESULT DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT Default();                     // default handling of the message in progress
    static const MSG* GetCurrentMessage(); // the message in progress, null outside
    virtual BOOL PreTranslateMessage(MSG* pMsg);
    static BOOL WalkPreTranslateTree(HWND hWndStop, MSG* pMsg);

    LRESULT SendMessage(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return ::SendMessageW(m_hWnd, message, wParam, lParam);
    }
    BOOL PostMessage(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return ::PostMessageW(m_hWnd, message, wParam, lParam);
    }
    void SendMessageToDescendants(UINT message, WPARAM wParam = 0, LPARAM lParam = 0, BOOL bDeep = TRUE,
                                  BOOL bOnlyPerm = FALSE);

    // ---- Modal loops: the window stays as it is, the loop ends with EndModalLoop's result
    int RunModalLoop(DWORD dwFlags = 0);
    virtual BOOL ContinueModal() { return m_pModale != nullptr; }
    virtual void EndModalLoop(int nResult);

    // ---- Tips: with them enabled, OnToolHitTest says what lies under the mouse (-1: nothing)
    BOOL EnableToolTips(BOOL bEnable = TRUE);
    virtual INT_PTR OnToolHitTest(POINT point, TOOLINFOW* pTI) const;

    // ---- Family
    CWnd* GetParent() const { return FromHandle(::GetParent(m_hWnd)); }
    CWnd* SetParent(CWnd* pWndNewParent) { return FromHandle(::SetParent(m_hWnd, hDe(pWndNewParent))); }
    CFrameWnd* GetParentFrame() const;
    CFrameWnd* GetTopLevelFrame() const;
    int GetDlgCtrlID() const { return ::GetDlgCtrlID(m_hWnd); }
    int SetDlgCtrlID(int nID) { return static_cast<int>(::SetWindowLongW(m_hWnd, GWL_ID, nID)); }
    CWnd* GetDescendantWindow(int nID, BOOL bOnlyPerm = FALSE) const;

    // ---- State
    DWORD GetStyle() const { return ::GetWindowLongW(m_hWnd, GWL_STYLE); }
    DWORD GetExStyle() const { return ::GetWindowLongW(m_hWnd, GWL_EXSTYLE); }
    BOOL ModifyStyle(DWORD dwRemove, DWORD dwAdd, UINT nFlags = 0); // flags as for SetWindowPos; FALSE: no change
    BOOL ModifyStyleEx(DWORD dwRemove, DWORD dwAdd, UINT nFlags = 0);
    void SetWindowText(LPCWSTR lpszString) { ::SetWindowTextW(m_hWnd, lpszString); }
    void GetWindowText(CString& rString) const;
    int GetWindowTextLength() const { return ::GetWindowTextLengthW(m_hWnd); }
    void SetFont(HFONT hFont, BOOL bRedraw = TRUE)
    {
        SendMessage(WM_SETFONT, reinterpret_cast<WPARAM>(hFont), bRedraw);
    }
    CMenu* GetMenu() const { return CMenu::FromHandle(::GetMenu(m_hWnd)); }
    BOOL EnableWindow(BOOL bEnable = TRUE) { return ::EnableWindow(m_hWnd, bEnable); }
    BOOL IsWindowEnabled() const { return ::IsWindowEnabled(m_hWnd); }
    BOOL ShowWindow(int nCmdShow) { return ::ShowWindow(m_hWnd, nCmdShow); }
    BOOL IsWindowVisible() const { return ::IsWindowVisible(m_hWnd); }
    BOOL IsIconic() const { return ::IsIconic(m_hWnd); }
    BOOL IsZoomed() const { return ::IsZoomed(m_hWnd); }

    // ---- Place
    BOOL SetWindowPos(const CWnd* pWndInsertAfter, int x, int y, int cx, int cy, UINT nFlags)
    {
        return ::SetWindowPos(m_hWnd, hDe(pWndInsertAfter), x, y, cx, cy, nFlags);
    }
    void MoveWindow(int x, int y, int nWidth, int nHeight, BOOL bRepaint = TRUE)
    {
        ::MoveWindow(m_hWnd, x, y, nWidth, nHeight, bRepaint);
    }
    void MoveWindow(const RECT* lpRect, BOOL bRepaint = TRUE)
    {
        MoveWindow(lpRect->left, lpRect->top, lpRect->nLargeur(), lpRect->nHauteur(), bRepaint);
    }
    void BringWindowToTop() { ::BringWindowToTop(m_hWnd); }
    BOOL GetWindowPlacement(WINDOWPLACEMENT* lpwndpl) const;
    BOOL SetWindowPlacement(const WINDOWPLACEMENT* lpwndpl) { return ::SetWindowPlacement(m_hWnd, lpwndpl); }
    void GetWindowRect(RECT* lpRect) const { ::GetWindowRect(m_hWnd, lpRect); }
    void GetClientRect(RECT* lpRect) const { ::GetClientRect(m_hWnd, lpRect); }
    void ClientToScreen(POINT* lpPoint) const { ::ClientToScreen(m_hWnd, lpPoint); }
    void ClientToScreen(RECT* lpRect) const { MapWindowPoints(nullptr, lpRect); }
    void ScreenToClient(POINT* lpPoint) const { ::ScreenToClient(m_hWnd, lpPoint); }
    void ScreenToClient(RECT* lpRect) const { ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(lpRect), 2); }
    void MapWindowPoints(const CWnd* pwndTo, POINT* lpPoint, UINT nCount) const
    {
        ::MapWindowPoints(m_hWnd, hDe(pwndTo), lpPoint, nCount);
    }
    void MapWindowPoints(const CWnd* pwndTo, RECT* lpRect) const
    {
        MapWindowPoints(pwndTo, reinterpret_cast<POINT*>(lpRect), 2);
    }
    // The window's size for that client area; type 1 counts the sunken edge too.
    virtual void CalcWindowRect(RECT* lpClientRect, UINT nAdjustType = 0);

    // Lays out bars along the sides of the client area, or of lpRectClient; the child nIDLeftOver
    // takes the rest.
    enum AFX_REPOS
    {
        reposDefault = 0,
        reposQuery = 1, // only tells in lpRectParam what would be left
        reposExtra = 2  // leaves the room of lpRectParam around that child
    };
    void RepositionBars(UINT nIDFirst, UINT nIDLast, UINT nIDLeftOver, UINT nFlag = reposDefault,
                        RECT* lpRectParam = nullptr, const RECT* lpRectClient = nullptr, BOOL bStretch = TRUE);

    // ---- Painting
    void Invalidate(BOOL bErase = TRUE) { ::InvalidateRect(m_hWnd, nullptr, bErase); }
    void InvalidateRect(const RECT* lpRect, BOOL bErase = TRUE) { ::InvalidateRect(m_hWnd, lpRect, bErase); }
    void UpdateWindow() { ::UpdateWindow(m_hWnd); }
    BOOL RedrawWindow(const RECT* lpRectUpdate = nullptr, HRGN hRgnUpdate = nullptr,
                      UINT flags = RDW_INVALIDATE | RDW_UPDATENOW | RDW_ERASE)
    {
        return ::RedrawWindow(m_hWnd, lpRectUpdate, hRgnUpdate, flags);
    }
    void SetRedraw(BOOL bRedraw = TRUE) { SendMessage(WM_SETREDRAW, bRedraw); }

    // ---- Scroll bars
    void ScrollWindow(int xAmount, int yAmount, const RECT* lpRect = nullptr, const RECT* lpClipRect = nullptr)
    {
        ::ScrollWindow(m_hWnd, xAmount, yAmount, lpRect, lpClipRect);
    }
    int GetScrollPos(int nBar) const { return ::GetScrollPos(m_hWnd, nBar); }
    int SetScrollPos(int nBar, int nPos, BOOL bRedraw = TRUE) { return ::SetScrollPos(m_hWnd, nBar, nPos, bRedraw); }
    BOOL GetScrollInfo(int nBar, SCROLLINFO* lpScrollInfo, UINT nMask = SIF_ALL) const;
    BOOL SetScrollInfo(int nBar, SCROLLINFO* lpScrollInfo, BOOL bRedraw = TRUE);
    int GetScrollLimit(int nBar) const; // the greatest position
    void ShowScrollBar(UINT nBar, BOOL bShow = TRUE) { ::ShowScrollBar(m_hWnd, nBar, bShow); }

    // ---- Input
    CWnd* SetFocus() { return FromHandle(::SetFocus(m_hWnd)); }
    CWnd* SetCapture() { return FromHandle(::SetCapture(m_hWnd)); }
    static CWnd* GetActiveWindow() { return FromHandle(::GetActiveWindow()); }
    UINT_PTR SetTimer(UINT_PTR nIDEvent, UINT nElapse, TIMERPROC lpfnTimer = nullptr)
    {
        return ::SetTimer(m_hWnd, nIDEvent, nElapse, lpfnTimer);
    }
    BOOL KillTimer(UINT_PTR nIDEvent) { return ::KillTimer(m_hWnd, nIDEvent); }
    void DragAcceptFiles(BOOL bAccept = TRUE) { ModifyStyleEx(WS_EX_ACCEPTFILES, bAccept ? WS_EX_ACCEPTFILES : 0); }

    // ---- Handlers of the base, for derived ones to call. Unless told otherwise they do what the
    // window does by itself.
    void OnDestroy() { Default(); }
    void OnSize(UINT, int, int) { Default(); }
    BOOL OnEraseBkgnd(CDC*) { return static_cast<BOOL>(Default()); }
    void OnSysColorChange() { Default(); }
    BOOL OnSetCursor(CWnd*, UINT, UINT) { return static_cast<BOOL>(Default()); }
    int OnMouseActivate(CWnd*, UINT, UINT) { return static_cast<int>(Default()); }
    void OnGetMinMaxInfo(MINMAXINFO*) { Default(); }
    LRESULT OnNcHitTest(POINT) { return Default(); }
    BOOL OnNcActivate(BOOL) { return static_cast<BOOL>(Default()); }
    void OnKeyDown(UINT, UINT, UINT) { Default(); }
    void OnChar(UINT, UINT, UINT) { Default(); }
    void OnHScroll(UINT, UINT, CWnd*) { Default(); }
    void OnVScroll(UINT, UINT, CWnd*) { Default(); }
    DECLARE_MESSAGE_MAP()

protected:
    static HWND hDe(const CWnd* pWnd) { return pWnd ? pWnd->m_hWnd : nullptr; }
    // Asks the command routing about each item of a menu that opens.
    void UpdateMenuPopup(CMenu* pMenu, BOOL bDesactive);

private:
    friend struct stETATFENETRES;
    friend LRESULT AfxWndProc(HWND hWnd, UINT nMsg, WPARAM wParam, LPARAM lParam);
    bool bRattache(HWND hWnd); // makes this the window's object

    WNDPROC m_pfnSuper = nullptr;             // what the window did before this object; null for the framework's own
    bool m_bEtrangere = false;                // subclassed: the window isn't this object's to end
    int* m_pModale = nullptr;                 // while the modal loop goes on: its result
    std::unique_ptr<class CBulles> m_pBulles; // while tips are enabled
};

// A class of windows with these traits, registered at most once; its name.
LPCWSTR AfxRegisterWndClass(UINT nClassStyle, HCURSOR hCursor = nullptr, HBRUSH hbrBackground = nullptr,
                            HICON hIcon = nullptr);
// The procedure of every window of the framework.
LRESULT AfxWndProc(HWND hWnd, UINT nMsg, WPARAM wParam, LPARAM lParam);

int AfxMessageBox(LPCWSTR lpszText, UINT nType = MB_OK, UINT nIDHelp = 0);
int AfxMessageBox(UINT nIDPrompt, UINT nType = MB_OK, UINT nIDHelp = 0); // a text of the resources

// What the interface thread keeps about the popup menu that it shows.
struct AFX_THREAD_STATE
{
    HWND m_hTrackingWindow = nullptr; // asked about the items in place of the menu's owner
    HMENU m_hTrackingMenu = nullptr;
};
AFX_THREAD_STATE* AfxGetThreadState();

// ---- Message maps of windows ----------------------------------------------------------------------------------------

// In the expression, p is the object and a the call, with wParam and lParam.
#define AFX_ENTREE_WM(message, expression)                                                                             \
    {message, 0, 0, 0, [](CCmdTarget* pCible, [[maybe_unused]] AFX_APPEL& a) {                                         \
         auto* p = static_cast<ThisClass*>(pCible);                                                                    \
         expression;                                                                                                   \
         return true;                                                                                                  \
     }},

namespace afx {
inline CWnd* pFenetre(WPARAM w) { return CWnd::FromHandle(reinterpret_cast<HWND>(w)); }
inline POINT pt(LPARAM l) { return {GET_X_LPARAM(l), GET_Y_LPARAM(l)}; }
template <class T>
T* pDe(LPARAM l)
{
    return reinterpret_cast<T*>(l);
}
CDC* pDC(WPARAM w);
} // namespace afx

#define AFX_SOURIS(message, fonction)                                                                                  \
    AFX_ENTREE_WM(message, p->fonction(static_cast<UINT>(a.wParam), afx::pt(a.lParam)))
#define AFX_CLAVIER(message, fonction)                                                                                 \
    AFX_ENTREE_WM(message, p->fonction(static_cast<UINT>(a.wParam), LOWORD(a.lParam), HIWORD(a.lParam)))
#define AFX_DEFILE(message, fonction)                                                                                  \
    AFX_ENTREE_WM(message, p->fonction(LOWORD(a.wParam), HIWORD(a.wParam), afx::pFenetre(a.lParam)))

// int OnCreate(CREATESTRUCTW*); -1 refuses the window
#define ON_WM_CREATE()  AFX_ENTREE_WM(WM_CREATE, a.lResult = p->OnCreate(afx::pDe<CREATESTRUCTW>(a.lParam)))
#define ON_WM_DESTROY() AFX_ENTREE_WM(WM_DESTROY, p->OnDestroy())
#define ON_WM_MOVE()    AFX_ENTREE_WM(WM_MOVE, p->OnMove(GET_X_LPARAM(a.lParam), GET_Y_LPARAM(a.lParam)))
#define ON_WM_SIZE()    AFX_ENTREE_WM(WM_SIZE, p->OnSize(static_cast<UINT>(a.wParam), LOWORD(a.lParam), HIWORD(a.lParam)))
#define ON_WM_ACTIVATE()                                                                                               \
    AFX_ENTREE_WM(WM_ACTIVATE, p->OnActivate(LOWORD(a.wParam), afx::pFenetre(a.lParam), HIWORD(a.wParam)))
#define ON_WM_SETFOCUS()       AFX_ENTREE_WM(WM_SETFOCUS, p->OnSetFocus(afx::pFenetre(a.wParam)))
#define ON_WM_KILLFOCUS()      AFX_ENTREE_WM(WM_KILLFOCUS, p->OnKillFocus(afx::pFenetre(a.wParam)))
#define ON_WM_SHOWWINDOW()     AFX_ENTREE_WM(WM_SHOWWINDOW, p->OnShowWindow(a.wParam != 0, static_cast<UINT>(a.lParam)))
#define ON_WM_PAINT()          AFX_ENTREE_WM(WM_PAINT, p->OnPaint())
#define ON_WM_CLOSE()          AFX_ENTREE_WM(WM_CLOSE, p->OnClose())
#define ON_WM_ERASEBKGND()     AFX_ENTREE_WM(WM_ERASEBKGND, a.lResult = p->OnEraseBkgnd(afx::pDC(a.wParam)))
#define ON_WM_SYSCOLORCHANGE() AFX_ENTREE_WM(WM_SYSCOLORCHANGE, p->OnSysColorChange())
#define ON_WM_CANCELMODE()     AFX_ENTREE_WM(WM_CANCELMODE, p->OnCancelMode())
#define ON_WM_SETCURSOR()                                                                                              \
    AFX_ENTREE_WM(WM_SETCURSOR,                                                                                        \
                  a.lResult = p->OnSetCursor(afx::pFenetre(a.wParam), static_cast<UINT>(GET_X_LPARAM(a.lParam)),       \
                                             HIWORD(a.lParam)))
#define ON_WM_MOUSEACTIVATE()                                                                                          \
    AFX_ENTREE_WM(WM_MOUSEACTIVATE,                                                                                    \
                  a.lResult = p->OnMouseActivate(afx::pFenetre(a.wParam), static_cast<UINT>(GET_X_LPARAM(a.lParam)),   \
                                                 HIWORD(a.lParam)))
#define ON_WM_GETMINMAXINFO() AFX_ENTREE_WM(WM_GETMINMAXINFO, p->OnGetMinMaxInfo(afx::pDe<MINMAXINFO>(a.lParam)))
#define ON_WM_CONTEXTMENU()   AFX_ENTREE_WM(WM_CONTEXTMENU, p->OnContextMenu(afx::pFenetre(a.wParam), afx::pt(a.lParam)))
#define ON_WM_NCHITTEST()     AFX_ENTREE_WM(WM_NCHITTEST, a.lResult = p->OnNcHitTest(afx::pt(a.lParam)))
#define ON_WM_NCACTIVATE()    AFX_ENTREE_WM(WM_NCACTIVATE, a.lResult = p->OnNcActivate(a.wParam != 0))
#define ON_WM_KEYDOWN()       AFX_CLAVIER(WM_KEYDOWN, OnKeyDown)
#define ON_WM_CHAR()          AFX_CLAVIER(WM_CHAR, OnChar)
#define ON_WM_SYSKEYDOWN()    AFX_CLAVIER(WM_SYSKEYDOWN, OnSysKeyDown)
#define ON_WM_SYSCHAR()       AFX_CLAVIER(WM_SYSCHAR, OnSysChar)
#define ON_WM_TIMER()         AFX_ENTREE_WM(WM_TIMER, p->OnTimer(a.wParam))
#define ON_WM_HSCROLL()       AFX_DEFILE(WM_HSCROLL, OnHScroll)
#define ON_WM_VSCROLL()       AFX_DEFILE(WM_VSCROLL, OnVScroll)
#define ON_WM_INITMENUPOPUP()                                                                                          \
    AFX_ENTREE_WM(WM_INITMENUPOPUP, p->OnInitMenuPopup(CMenu::FromHandle(reinterpret_cast<HMENU>(a.wParam)),           \
                                                       LOWORD(a.lParam), HIWORD(a.lParam)))
#define ON_WM_MENUSELECT()                                                                                             \
    AFX_ENTREE_WM(WM_MENUSELECT, p->OnMenuSelect(LOWORD(a.wParam), HIWORD(a.wParam), reinterpret_cast<HMENU>(a.lParam)))
#define ON_WM_MOUSEMOVE()     AFX_SOURIS(WM_MOUSEMOVE, OnMouseMove)
#define ON_WM_LBUTTONDOWN()   AFX_SOURIS(WM_LBUTTONDOWN, OnLButtonDown)
#define ON_WM_LBUTTONUP()     AFX_SOURIS(WM_LBUTTONUP, OnLButtonUp)
#define ON_WM_LBUTTONDBLCLK() AFX_SOURIS(WM_LBUTTONDBLCLK, OnLButtonDblClk)
#define ON_WM_RBUTTONDOWN()   AFX_SOURIS(WM_RBUTTONDOWN, OnRButtonDown)
#define ON_WM_RBUTTONUP()     AFX_SOURIS(WM_RBUTTONUP, OnRButtonUp)
#define ON_WM_MBUTTONDOWN()   AFX_SOURIS(WM_MBUTTONDOWN, OnMButtonDown)
// BOOL OnMouseWheel(UINT, short, POINT), the point on the screen; FALSE passes it on
#define ON_WM_MOUSEWHEEL()                                                                                             \
    AFX_ENTREE_WM(WM_MOUSEWHEEL,                                                                                       \
                  a.lResult = p->OnMouseWheel(LOWORD(a.wParam), GET_WHEEL_DELTA_WPARAM(a.wParam), afx::pt(a.lParam));  \
                  if (!a.lResult) return false)
#define ON_WM_CAPTURECHANGED() AFX_ENTREE_WM(WM_CAPTURECHANGED, p->OnCaptureChanged(afx::pFenetre(a.lParam)))

// ---- Controls -------------------------------------------------------------------------------------------------------

class CStatic : public CWnd
{
    DECLARE_DYNAMIC(CStatic)
public:
    using CWnd::Create;
    BOOL Create(LPCWSTR lpszText, DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID = 0xFFFF);
};

class CEdit : public CWnd
{
    DECLARE_DYNAMIC(CEdit)
public:
    using CWnd::Create;
    BOOL Create(DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID);
    DWORD GetMargins() const { return static_cast<DWORD>(SendMessage(EM_GETMARGINS)); }
};

class CListBox : public CWnd
{
    DECLARE_DYNAMIC(CListBox)
public:
    using CWnd::Create;
    BOOL Create(DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID);
    int AddString(LPCWSTR lpszItem) { return nEnvoie(LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(lpszItem)); }
    void ResetContent() { nEnvoie(LB_RESETCONTENT); }
    int GetCount() const { return nEnvoie(LB_GETCOUNT); }
    void GetText(int nIndex, CString& rString) const;
    int GetTextLen(int nIndex) const { return nEnvoie(LB_GETTEXTLEN, nIndex); }
    int GetCurSel() const { return nEnvoie(LB_GETCURSEL); }
    int SetCurSel(int nSelect) { return nEnvoie(LB_SETCURSEL, nSelect); }
    int SetSel(int nIndex, BOOL bSelect = TRUE) { return nEnvoie(LB_SETSEL, bSelect, nIndex); }
    int GetCaretIndex() const { return nEnvoie(LB_GETCARETINDEX); }
    int SetCaretIndex(int nIndex, BOOL bScroll = TRUE) { return nEnvoie(LB_SETCARETINDEX, nIndex, !bScroll); }
    int GetTopIndex() const { return nEnvoie(LB_GETTOPINDEX); }
    int SetTopIndex(int nIndex) { return nEnvoie(LB_SETTOPINDEX, nIndex); }
    int GetItemRect(int nIndex, RECT* lpRect) const
    {
        return nEnvoie(LB_GETITEMRECT, nIndex, reinterpret_cast<LPARAM>(lpRect));
    }
    int SetItemHeight(int nIndex, UINT cyItemHeight) { return nEnvoie(LB_SETITEMHEIGHT, nIndex, cyItemHeight); }
    UINT ItemFromPoint(POINT pt, BOOL& bOutside) const;

private:
    int nEnvoie(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return static_cast<int>(SendMessage(message, wParam, lParam));
    }
};

class CToolTipCtrl : public CWnd
{
    DECLARE_DYNAMIC(CToolTipCtrl)
public:
    using CWnd::Create;
    BOOL Create(CWnd* pParentWnd, DWORD dwStyle = 0);
    // The whole window, or with a rectangle a part of its client area that has a number. The text
    // LPSTR_TEXTCALLBACKW is asked for by TTN_NEEDTEXTW when the tip shows.
    BOOL AddTool(CWnd* pWnd, LPCWSTR lpszText = LPSTR_TEXTCALLBACKW, const RECT* lpRectTool = nullptr,
                 UINT_PTR nIDTool = 0);
    void DelTool(CWnd* pWnd, UINT_PTR nIDTool = 0);
    void SetToolRect(CWnd* pWnd, UINT_PTR nIDTool, const RECT* lpRect);
    void UpdateTipText(LPCWSTR lpszText, CWnd* pWnd, UINT_PTR nIDTool = 0);
    void Activate(BOOL bActivate) { SendMessage(TTM_ACTIVATE, bActivate); }
    void RelayEvent(MSG* lpMsg) { SendMessage(TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(lpMsg)); }
    void SetDelayTime(DWORD dwDuration, int iTime) { SendMessage(TTM_SETDELAYTIME, dwDuration, iTime); }
    int SetMaxTipWidth(int iWidth) { return static_cast<int>(SendMessage(TTM_SETMAXTIPWIDTH, 0, iWidth)); }
    void Pop() { SendMessage(TTM_POP); }
    void Update() { SendMessage(TTM_UPDATE); }

private:
    TOOLINFOW stOutil(CWnd* pWnd, UINT_PTR nIDTool) const;
};

// Asks for the name of a file to open or to save. The filter holds pairs "text|pattern|", ended by
// one more bar.
class CFileDialog : public CWnd
{
    DECLARE_DYNAMIC(CFileDialog)
public:
    explicit CFileDialog(BOOL bOpenFileDialog, LPCWSTR lpszDefExt = nullptr, LPCWSTR lpszFileName = nullptr,
                         DWORD dwFlags = OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, LPCWSTR lpszFilter = nullptr,
                         CWnd* pParentWnd = nullptr);

    virtual INT_PTR DoModal(); // IDOK or IDCANCEL

    CString GetPathName() const;  // also from within OnFileNameOK
    CString GetFileName() const;  // with its extension, without folder
    CString GetFileTitle() const; // without extension or folder

    // Called with each choice; TRUE refuses it and keeps the dialog open.
    virtual BOOL OnFileNameOK() { return FALSE; }

    // Read when the dialog opens. lpstrFile, where set, holds the proposed name and takes the
    // chosen one, if nMaxFile has room for it.
    OPENFILENAMEW m_ofn = {};

private:
    bool bAccepte(const std::vector<std::u16string>& tabChemins);

    BOOL m_bOpenFileDialog;
    CString m_strFilter;
    CString m_strDefExt;
    char16_t m_szFileName[1024] = {};
    CStringArray m_tabChemins;
};
