#pragma once

#include "platform/windows/gdi.h"

#include <string>

#include <exception>
#include <functional>

// Windows, messages, input, timers, menus, clipboard and the plain controls.
//
// Names, values and order of messages are the platform's; functions that exist there in a wide
// form end in W here, and there are no macros for the short names. Every function takes null and
// dead handles and answers failure for them. Windows belong to the interface thread; only
// PostMessageW, PostThreadMessageW and IsWindow may be called from another one.

// ---- The interface itself ---------------------------------------------------------------------

// Opens the windowing system for the life of the object; one per process, made first in main.
// Without a screen (QT_QPA_PLATFORM=offscreen) everything works the same, unseen.
class CInterface
{
public:
    CInterface(int& argc, char** argv);
    ~CInterface();
    CInterface(const CInterface&) = delete;
    CInterface& operator=(const CInterface&) = delete;
};

// An exception that leaves a handler called below the windowing system's own loops (an open menu,
// a message box) can't pass through them: it is handed over here, or ends the program without one.
using PFNEXCEPTION = std::function<void(std::exception_ptr)>;
void FixeTraiteException(PFNEXCEPTION pfnTraite);

// ---- Window classes and windows ---------------------------------------------------------------

ATOM RegisterClassW(const WNDCLASSW* pClass);
BOOL GetClassInfoW(HINSTANCE hInstance, LPCWSTR pszClass, WNDCLASSW* pClass);
int GetClassNameW(HWND hWnd, LPWSTR pszName, int nMax);

HWND CreateWindowExW(DWORD dwExStyle, LPCWSTR pszClass, LPCWSTR pszName, DWORD dwStyle, int x, int y, int cx, int cy,
                     HWND hWndParent, HMENU hMenu, HINSTANCE hInstance, void* pParam);
BOOL DestroyWindow(HWND hWnd);
BOOL IsWindow(HWND hWnd);

LONG GetWindowLongW(HWND hWnd, int nIndex);
LONG SetWindowLongW(HWND hWnd, int nIndex, LONG nValue);
LONG_PTR GetWindowLongPtrW(HWND hWnd, int nIndex);
LONG_PTR SetWindowLongPtrW(HWND hWnd, int nIndex, LONG_PTR nValue);
int GetDlgCtrlID(HWND hWnd);
HWND GetDlgItem(HWND hWnd, int nId);

BOOL SetPropW(HWND hWnd, LPCWSTR pszName, HANDLE hData);
HANDLE GetPropW(HWND hWnd, LPCWSTR pszName);
HANDLE RemovePropW(HWND hWnd, LPCWSTR pszName);

BOOL SetWindowTextW(HWND hWnd, LPCWSTR pszText);
int GetWindowTextW(HWND hWnd, LPWSTR pszText, int nMax);
int GetWindowTextLengthW(HWND hWnd);

HWND GetParent(HWND hWnd);
HWND SetParent(HWND hWnd, HWND hWndParent);
HWND GetAncestor(HWND hWnd, UINT uFlags);
HWND GetWindow(HWND hWnd, UINT uCmd);
HWND GetTopWindow(HWND hWnd);
HWND GetDesktopWindow();
HWND GetLastActivePopup(HWND hWnd);
BOOL IsChild(HWND hWndParent, HWND hWnd);
BOOL EnumWindows(WNDENUMPROC pfn, LPARAM lParam);
BOOL EnumChildWindows(HWND hWnd, WNDENUMPROC pfn, LPARAM lParam);
DWORD GetWindowThreadProcessId(HWND hWnd, DWORD* pdwProcess);

BOOL EnableWindow(HWND hWnd, BOOL bEnable); // whether it was disabled before
BOOL IsWindowEnabled(HWND hWnd);
BOOL IsWindowVisible(HWND hWnd); // with all its parents
BOOL IsIconic(HWND hWnd);
BOOL IsZoomed(HWND hWnd);

// ---- Place and order --------------------------------------------------------------------------

BOOL ShowWindow(HWND hWnd, int nCmd); // whether it was visible before
constexpr DWORD AW_HIDE = 0x10000, AW_BLEND = 0x80000;
// A top-level window fades in, or out and is hidden. Others come and go at once.
BOOL AnimateWindow(HWND hWnd, DWORD dwDuree, DWORD dwOptions);
BOOL SetWindowPos(HWND hWnd, HWND hWndAfter, int x, int y, int cx, int cy, UINT uFlags);
BOOL MoveWindow(HWND hWnd, int x, int y, int cx, int cy, BOOL bRepaint);
BOOL BringWindowToTop(HWND hWnd);
BOOL GetWindowPlacement(HWND hWnd, WINDOWPLACEMENT* pPlacement);
BOOL SetWindowPlacement(HWND hWnd, const WINDOWPLACEMENT* pPlacement);

BOOL GetWindowRect(HWND hWnd, RECT* pRect); // screen coordinates
BOOL GetClientRect(HWND hWnd, RECT* pRect);
BOOL ClientToScreen(HWND hWnd, POINT* pPoint);
BOOL ScreenToClient(HWND hWnd, POINT* pPoint);
int MapWindowPoints(HWND hWndFrom, HWND hWndTo, POINT* pPoints, UINT uCount);
BOOL AdjustWindowRectEx(RECT* pRect, DWORD dwStyle, BOOL bMenu, DWORD dwExStyle);
HWND WindowFromPoint(POINT pt);
HWND ChildWindowFromPoint(HWND hWnd, POINT pt);
HWND ChildWindowFromPointEx(HWND hWnd, POINT pt, UINT uFlags);

// ---- Painting ---------------------------------------------------------------------------------

// A null window means the screen. An own-DC window always answers the same DC, which keeps its state.
HDC GetDC(HWND hWnd);
HDC GetWindowDC(HWND hWnd); // with frame, caption and scroll bars
int ReleaseDC(HWND hWnd, HDC hDC);
HDC BeginPaint(HWND hWnd, PAINTSTRUCT* pPaint);
BOOL EndPaint(HWND hWnd, const PAINTSTRUCT* pPaint);
BOOL InvalidateRect(HWND hWnd, const RECT* pRect, BOOL bErase); // a null window: all of them
BOOL ValidateRect(HWND hWnd, const RECT* pRect);
BOOL GetUpdateRect(HWND hWnd, RECT* pRect, BOOL bErase);
int GetUpdateRgn(HWND hWnd, HRGN hRgn, BOOL bErase);
BOOL UpdateWindow(HWND hWnd);
BOOL RedrawWindow(HWND hWnd, const RECT* pRect, HRGN hRgn, UINT uFlags);
BOOL LockWindowUpdate(HWND hWnd); // null unlocks; false when another one is locked
BOOL ScrollWindow(HWND hWnd, int dx, int dy, const RECT* pScroll, const RECT* pClip);

// ---- Messages ---------------------------------------------------------------------------------

LRESULT SendMessageW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
BOOL PostMessageW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam); // any thread; HWND_BROADCAST
BOOL PostThreadMessageW(DWORD dwThread, UINT uMsg, WPARAM wParam, LPARAM lParam);
void PostQuitMessage(int nExitCode);
BOOL PeekMessageW(MSG* pMsg, HWND hWnd, UINT uMin, UINT uMax, UINT uRemove);
BOOL GetMessageW(MSG* pMsg, HWND hWnd, UINT uMin, UINT uMax); // 0 for WM_QUIT, -1 for a bad window
BOOL TranslateMessage(const MSG* pMsg);
LRESULT DispatchMessageW(const MSG* pMsg);
LRESULT DefWindowProcW(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
LRESULT CallWindowProcW(WNDPROC pfn, HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
DWORD GetMessagePos();
LONG GetMessageTime();
UINT RegisterWindowMessageW(LPCWSTR pszName);
BOOL IsDialogMessageW(HWND hWnd, MSG* pMsg);
HWND GetNextDlgTabItem(HWND hWnd, HWND hWndCtl, BOOL bPrevious);

// Waits for one or all of the objects, or for a message of the kinds in uWakeMask (then the answer
// is WAIT_OBJECT_0 + nCount). The clock moves on as in GetMessageW.
DWORD MsgWaitForMultipleObjects(DWORD nCount, const HANDLE* phObjects, BOOL bAll, DWORD dwMilliseconds,
                                DWORD dwWakeMask);

UINT_PTR SetTimer(HWND hWnd, UINT_PTR nId, UINT uElapse, TIMERPROC pfn);
BOOL KillTimer(HWND hWnd, UINT_PTR nId);

HHOOK SetWindowsHookExW(int nHook, HOOKPROC pfn, HINSTANCE hInstance, DWORD dwThread); // WH_MOUSE
BOOL UnhookWindowsHookEx(HHOOK hHook);
LRESULT CallNextHookEx(HHOOK hHook, int nCode, WPARAM wParam, LPARAM lParam);

// ---- Mouse, keyboard, focus -------------------------------------------------------------------

HWND SetCapture(HWND hWnd); // the former one
BOOL ReleaseCapture();
HWND GetCapture();
HWND SetFocus(HWND hWnd);
HWND GetFocus();
HWND SetActiveWindow(HWND hWnd);
HWND GetActiveWindow();
BOOL SetForegroundWindow(HWND hWnd);
HWND GetForegroundWindow();

UINT uModificateurs(const std::string& sCombinaison, int& nVk); // "Ctrl+F5": FCONTROL; key 0 when unknown
SHORT GetKeyState(int nKey);      // as of the message taken last: negative while down, odd when toggled
SHORT GetAsyncKeyState(int nKey); // as of now; odd when pressed since last asked
int GetKeyboardLayoutList(int nMax, HKL* phLayouts);
HKL ActivateKeyboardLayout(HKL hLayout, UINT uFlags);

HCURSOR LoadCursorW(HINSTANCE hInstance, LPCWSTR pszName);
HCURSOR SetCursor(HCURSOR hCursor);
HCURSOR GetCursor();
BOOL GetCursorPos(POINT* pPoint);
UINT GetDoubleClickTime();

// ---- Scroll bars ------------------------------------------------------------------------------

int SetScrollInfo(HWND hWnd, int nBar, const SCROLLINFO* pInfo, BOOL bRedraw);
BOOL GetScrollInfo(HWND hWnd, int nBar, SCROLLINFO* pInfo);
int SetScrollPos(HWND hWnd, int nBar, int nPos, BOOL bRedraw);
int GetScrollPos(HWND hWnd, int nBar);
BOOL ShowScrollBar(HWND hWnd, int nBar, BOOL bShow);

// ---- Menus and accelerators -------------------------------------------------------------------

HMENU CreateMenu();
HMENU CreatePopupMenu();
// A menu resource is a text: 57603 "&Save\tCtrl+S" is a command, - a separator, and a text without a
// number a popup whose items are indented below it.
HMENU LoadMenuW(HINSTANCE hInstance, LPCWSTR pszName);
BOOL DestroyMenu(HMENU hMenu); // with its submenus
BOOL IsMenu(HMENU hMenu);
int GetMenuItemCount(HMENU hMenu);
UINT GetMenuItemID(HMENU hMenu, int nPos); // -1 for a submenu
HMENU GetSubMenu(HMENU hMenu, int nPos);
UINT GetMenuState(HMENU hMenu, UINT uItem, UINT uFlags);
int GetMenuStringW(HMENU hMenu, UINT uItem, LPWSTR pszText, int nMax, UINT uFlags);
BOOL GetMenuItemInfoW(HMENU hMenu, UINT uItem, BOOL bByPosition, MENUITEMINFOW* pInfo);
BOOL SetMenuItemInfoW(HMENU hMenu, UINT uItem, BOOL bByPosition, const MENUITEMINFOW* pInfo);
BOOL InsertMenuItemW(HMENU hMenu, UINT uItem, BOOL bByPosition, const MENUITEMINFOW* pInfo);
BOOL InsertMenuW(HMENU hMenu, UINT uItem, UINT uFlags, UINT_PTR nIdNew, LPCWSTR pszText);
BOOL AppendMenuW(HMENU hMenu, UINT uFlags, UINT_PTR nIdNew, LPCWSTR pszText);
BOOL RemoveMenu(HMENU hMenu, UINT uItem, UINT uFlags); // lets go of a submenu
BOOL DeleteMenu(HMENU hMenu, UINT uItem, UINT uFlags); // destroys a submenu
int EnableMenuItem(HMENU hMenu, UINT uItem, UINT uFlags);
DWORD CheckMenuItem(HMENU hMenu, UINT uItem, UINT uFlags);
BOOL CheckMenuRadioItem(HMENU hMenu, UINT uFirst, UINT uLast, UINT uItem, UINT uFlags);
BOOL SetMenuDefaultItem(HMENU hMenu, UINT uItem, UINT uByPosition);
BOOL SetMenuItemBitmaps(HMENU hMenu, UINT uItem, UINT uFlags, HBITMAP hUnchecked, HBITMAP hChecked);
HMENU GetMenu(HWND hWnd);
BOOL SetMenu(HWND hWnd, HMENU hMenu);

// The chosen command with TPM_RETURNCMD, else true after it was posted. In tests the answer comes
// from the desk's script.
BOOL TrackPopupMenuEx(HMENU hMenu, UINT uFlags, int x, int y, HWND hWnd, const TPMPARAMS* pParams);
BOOL TrackPopupMenu(HMENU hMenu, UINT uFlags, int x, int y, int nReserved, HWND hWnd, const RECT* pRect);
BOOL EndMenu();

// An accelerator resource is a text of lines like: 57603 Ctrl+S
HACCEL LoadAcceleratorsW(HINSTANCE hInstance, LPCWSTR pszName);
HACCEL CreateAcceleratorTableW(const ACCEL* pAccel, int nCount);
BOOL DestroyAcceleratorTable(HACCEL hAccel);
int TranslateAcceleratorW(HWND hWnd, HACCEL hAccel, MSG* pMsg);

// ---- Clipboard --------------------------------------------------------------------------------

BOOL OpenClipboard(HWND hWnd); // false while somebody has it open
BOOL CloseClipboard();
BOOL EmptyClipboard();
HANDLE SetClipboardData(UINT uFormat, HANDLE hData); // takes the block; null: rendered when asked for
HANDLE GetClipboardData(UINT uFormat);               // stays the clipboard's
BOOL IsClipboardFormatAvailable(UINT uFormat);
UINT EnumClipboardFormats(UINT uFormat);
HWND GetClipboardOwner();
UINT RegisterClipboardFormatW(LPCWSTR pszName); // equal names, whatever their case, give equal numbers
int GetClipboardFormatNameW(UINT uFormat, LPWSTR pszName, int nMax);

// ---- System -----------------------------------------------------------------------------------

int GetSystemMetrics(int nIndex);
BOOL SystemParametersInfoW(UINT uAction, UINT uParam, void* pParam, UINT uWinIni);
int MessageBoxW(HWND hWnd, LPCWSTR pszText, LPCWSTR pszTitle, UINT uType);
