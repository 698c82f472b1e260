/*
 * Runs a window that surrounds a view and its bars: creation, layout, title, command routing and
 * closing. WM_CREATE makes the view when a creation context came along, then lays out the client
 * area. m_pViewActive is the state that most of it shares: focus, activation, title, commands and
 * the question whether the window may close go through that view or its document. A frame made
 * with a context needs InitialUpdateFrame afterwards, as LoadFrame then leaves the views without
 * their initial update. Closing can delete the object, since PostNcDestroy ends it together with
 * its window.
 */
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd_internal.h"
#include "platform/windows/kernel.h"

#include <utility>

IMPLEMENT_DYNCREATE(CFrameWnd, CWnd)

BEGIN_MESSAGE_MAP(CFrameWnd, CWnd)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_CLOSE()
ON_WM_SIZE()
ON_WM_SETFOCUS()
ON_WM_ACTIVATE()
ON_WM_INITMENUPOPUP()
ON_WM_MENUSELECT()
END_MESSAGE_MAP()

const RECT CFrameWnd::rectDefault = {CW_USEDEFAULT, CW_USEDEFAULT, 0, 0};

CFrameWnd::~CFrameWnd()
{
    // The bars hold plain pointers back to this frame; a bar that outlives it must not be left
    // with a dangling one.
    for (CControlBar* pBar : m_tabBarres) pBar->m_pDockSite = nullptr;
}

// ---- Making ---------------------------------------------------------------------------------------------------------

BOOL CFrameWnd::PreCreateWindow(CREATESTRUCTW& cs)
{
    // A class name from the caller wins; LoadFrame passes none and so gets this class. The system
    // owns the brush, so nobody deletes it.
    if (!cs.lpszClass)
        cs.lpszClass = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                           ::GetSysColorBrush(COLOR_3DFACE));
    return CWnd::PreCreateWindow(cs);
}

BOOL CFrameWnd::Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle, const RECT& rect, CWnd* pParentWnd,
                       HMENU hMenu, DWORD dwExStyle, CCreateContext* pContext)
{
    m_strTitle = lpszWindowName;
    // rectDefault has CW_USEDEFAULT, the smallest int, in left and 0 in right. A width taken as
    // their difference would overflow, so the marker itself goes to the system instead.
    const bool bParDefaut = rect.left == CW_USEDEFAULT;
    return CreateEx(dwExStyle, lpszClassName, lpszWindowName, dwStyle, rect.left, rect.top,
                    bParDefaut ? CW_USEDEFAULT : rect.nLargeur(), bParDefaut ? CW_USEDEFAULT : rect.nHauteur(),
                    hDe(pParentWnd), hMenu, pContext);
}

BOOL CFrameWnd::LoadFrame(UINT nIDResource, DWORD dwDefaultStyle, CWnd* pParentWnd, CCreateContext* pContext)
{
    const LPCWSTR pszNom = MAKEINTRESOURCEW(nIDResource);
    CString clTexte;
    clTexte.LoadString(nIDResource);
    const CString clTitre = clTexte.SpanExcluding(u"\n"); // the rest is for document templates
    const HMENU hMenu = ::LoadMenuW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_MENU)), pszNom);
    // The menu is still ours if no window took it. A creation that fails late can already have
    // deleted this frame through PostNcDestroy, so only locals are touched on this path.
    if (!Create(nullptr, clTitre, dwDefaultStyle, rectDefault, pParentWnd, hMenu, 0, pContext)) {
        ::DestroyMenu(hMenu);
        return FALSE;
    }
    // Recorded for OnDestroy, which puts this menu back if another one is shown by then.
    m_hMenuDefault = hMenu;
    m_hAccelTable = ::LoadAcceleratorsW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_ACCELERATOR)), pszNom);
    if (!pContext) SendMessageToDescendants(WM_INITIALUPDATE, 0, 0, TRUE, TRUE); // nobody else will
    return TRUE;
}

// Runs inside CreateEx, before LoadFrame has recorded menu and accelerators. Returning -1 makes
// the system destroy the window and the creation fail.
int CFrameWnd::OnCreate(CREATESTRUCTW* lpcs)
{
    if (Default() == -1) return -1;
    // lpCreateParams is the pContext that Create handed to CreateEx. The view must exist before
    // the layout that follows, which gives it its room.
    if (!OnCreateClient(lpcs, static_cast<CCreateContext*>(lpcs->lpCreateParams))) return -1;
    RecalcLayout();
    return 0;
}

BOOL CFrameWnd::OnCreateClient(CREATESTRUCTW*, CCreateContext* pContext)
{
    // Having nothing to make counts as success: no context, or one without a view class.
    return !pContext || !pContext->m_pNewViewClass || CreateView(pContext, AFX_IDW_PANE_FIRST);
}

CWnd* CFrameWnd::CreateView(CCreateContext* pContext, UINT nID)
{
    CObject* pObjet = pContext->m_pNewViewClass->CreateObject();
    CWnd* pView = DYNAMIC_DOWNCAST(CWnd, pObjet);
    if (!pView) {
        // delete does nothing on null, so a failed creation and an object that is no window share
        // this path.
        delete pObjet;
        return nullptr;
    }
    // A view that can't be made ends itself.
    if (!pView->Create(nullptr, nullptr, WS_CHILD | WS_VISIBLE | WS_BORDER, {}, this, nID, pContext)) return nullptr;
    return pView;
}

// ---- Ending ---------------------------------------------------------------------------------------------------------

void CFrameWnd::OnDestroy()
{
    // The system destroys the menu attached to a dying window. Without the exchange a shared menu
    // would be lost to its owner and the default one would leak. Child windows have an identifier
    // in place of a menu.
    if (!(GetStyle() & WS_CHILD) && m_hMenuDefault && ::GetMenu(m_hWnd) != m_hMenuDefault) {
        // The menu shown belongs to somebody else: the window must take its own one along.
        ::SetMenu(m_hWnd, m_hMenuDefault);
    }
    Default();
}

namespace {

// Tells whether a view of the document sits in some other frame. GetNextView moves pos on, and
// null ends the loop; a document without views gives false.
bool bAutreCadre(CDocument& clDoc, const CFrameWnd* pFrame)
{
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;)
        if (clDoc.GetNextView(pos)->GetParentFrame() != pFrame) return true;
    return false;
}

} // namespace

void CFrameWnd::OnClose()
{
    CDocument* pDoc = GetActiveDocument();
    if (pDoc && !pDoc->CanCloseFrame(this)) return;

    CWinApp* pApp = AfxGetApp();
    if (pApp && pApp->m_pMainWnd == this) {
        if (!pApp->SaveAllModified()) return;
        // CloseAllDocuments can destroy this window and with it the object, so afterwards only the
        // saved handle is used.
        const HWND hWnd = m_hWnd;
        pApp->CloseAllDocuments();
        if (::IsWindow(hWnd)) ::DestroyWindow(hWnd);
        return;
    }
    // With two frames on one document, closing the first ends just that frame; closing the second
    // ends the document.
    if (pDoc && !bAutreCadre(*pDoc, this)) {
        pDoc->OnCloseDocument(); // ends this frame too
        return;
    }
    if (pDoc) pDoc->PreCloseFrame(this);
    DestroyWindow();
}

// ---- The active view and its document -------------------------------------------------------------------------------

CDocument* CFrameWnd::GetActiveDocument() { return m_pViewActive ? m_pViewActive->GetDocument() : nullptr; }

void CFrameWnd::SetActiveView(CView* pViewNew, BOOL bNotify)
{
    CView* pViewOld = m_pViewActive;
    if (pViewNew == pViewOld) return;
    // Empty while the former view is told, so that a nested call shows. If A is replaced by B and
    // A's handler activates C, the nested call stores C; the outer one finds it and leaves B
    // alone. bNotify silences only the new view, not the former one.
    m_pViewActive = nullptr;
    if (pViewOld) pViewOld->OnActivateView(FALSE, pViewNew, pViewOld);
    if (m_pViewActive) return; // the former one chose another
    m_pViewActive = pViewNew;
    if (pViewNew && bNotify) pViewNew->OnActivateView(TRUE, pViewNew, pViewOld);
}

void CFrameWnd::ActivateFrame(int nCmdShow)
{
    // -1 means as needed: a hidden window is shown normally, a minimized one restored, and one
    // already open, even maximized, keeps its state.
    if (nCmdShow == -1) {
        if (!IsWindowVisible())
            nCmdShow = SW_SHOWNORMAL;
        else if (IsIconic())
            nCmdShow = SW_RESTORE;
    }
    if (nCmdShow != -1) ShowWindow(nCmdShow);
    BringWindowToTop();
}

void CFrameWnd::InitialUpdateFrame(CDocument* pDoc, BOOL bMakeVisible)
{
    CView* pView = nullptr;
    if (!GetActiveView()) {
        pView = DYNAMIC_DOWNCAST(CView, GetDescendantWindow(AFX_IDW_PANE_FIRST, TRUE));
        // Silent here, because the view gets its activation below, after its initial update and
        // once the frame is shown. If a view was active already, pView stays null and neither
        // notice is sent.
        if (pView) SetActiveView(pView, FALSE);
    }
    if (bMakeVisible) {
        SendMessageToDescendants(WM_INITIALUPDATE, 0, 0, TRUE, TRUE);
        if (pView) pView->OnActivateFrame(WA_INACTIVE, this);
        int nCmdShow = -1;
        CWinApp* pApp = AfxGetApp();
        // The show command given to the program serves once; the exchange leaves -1, so that a
        // later call lets ActivateFrame decide.
        if (pApp && pApp->m_pMainWnd == this) nCmdShow = std::exchange(pApp->m_nCmdShow, -1);
        ActivateFrame(nCmdShow);
        if (pView) pView->OnActivateView(TRUE, pView, pView);
    }
    if (pDoc) pDoc->UpdateFrameCounts();
    OnUpdateFrameTitle(TRUE);
}

void CFrameWnd::OnSetFocus(CWnd*)
{
    if (m_pViewActive)
        m_pViewActive->SetFocus();
    else
        Default();
}

void CFrameWnd::OnActivate(UINT nState, CWnd*, BOOL bMinimized)
{
    Default();
    // GetActiveFrame is virtual: the view may belong to a frame inside this one.
    CFrameWnd* pActif = GetActiveFrame();
    CView* pView = pActif ? pActif->GetActiveView() : nullptr;
    if (!pView) return;
    // A window activated while minimized doesn't activate its view, yet OnActivateFrame is still
    // called.
    if (nState != WA_INACTIVE && !bMinimized) pView->OnActivateView(TRUE, pView, pView);
    pView->OnActivateFrame(nState, this);
}

// ---- Layout and titles ----------------------------------------------------------------------------------------------

void CFrameWnd::OnSize(UINT nType, int, int)
{
    Default();
    if (nType != SIZE_MINIMIZED) RecalcLayout();
}

void CFrameWnd::RecalcLayout(BOOL)
{
    // SetWindowPos below sends WM_SIZE, and OnSize calls this method again; the flag stops that
    // recursion.
    if (m_bInRecalcLayout) return;
    m_bInRecalcLayout = TRUE;
    if (GetStyle() & FWS_SNAPTOBARS) {
        // The bars say how large the frame is.
        RECT rc{0, 0, 32767, 32767};
        // The query moves nothing and leaves the wanted size in rc. The second call lays out
        // within that size, and CalcWindowRect then adds caption and borders.
        RepositionBars(0, 0xFFFF, AFX_IDW_PANE_FIRST, reposQuery, &rc, &rc, FALSE);
        RepositionBars(0, 0xFFFF, AFX_IDW_PANE_FIRST, reposExtra, &m_rectBorder, &rc, TRUE);
        CalcWindowRect(&rc);
        SetWindowPos(nullptr, 0, 0, rc.nLargeur(), rc.nHauteur(), SWP_NOACTIVATE | SWP_NOMOVE | SWP_NOZORDER);
    } else
        RepositionBars(0, 0xFFFF, AFX_IDW_PANE_FIRST, reposExtra, &m_rectBorder);
    m_bInRecalcLayout = FALSE;
}

void CFrameWnd::OnUpdateFrameTitle(BOOL bAddToTitle)
{
    if (!(GetStyle() & FWS_ADDTOTITLE)) return;
    CDocument* pDoc = GetActiveDocument();
    UpdateFrameTitleForDocument(bAddToTitle && pDoc ? pDoc->GetTitle().GetString() : nullptr);
}

void CFrameWnd::UpdateFrameTitleForDocument(LPCWSTR lpszDocName)
{
    CString clTitre(m_strTitle);
    if (lpszDocName) {
        CString clDocument(lpszDocName);
        // With title "Editor", document "Plan" and m_nWindow 2 the result is "Editor - Plan:2", or
        // "Plan:2 - Editor" with FWS_PREFIXTITLE. Values of 0 and -1 add no number.
        if (m_nWindow > 0) clDocument.AppendFormat(u":%d", m_nWindow);
        const bool bDocumentDevant = GetStyle() & FWS_PREFIXTITLE;
        if (clTitre.IsEmpty())
            clTitre = clDocument;
        else
            clTitre = bDocumentDevant ? clDocument + u" - " + m_strTitle : m_strTitle + u" - " + clDocument;
    }
    CString clActuel;
    GetWindowText(clActuel);
    // Written only when it differs, which spares the caption a needless repaint.
    if (clActuel != clTitre) SetWindowText(clTitre);
}

void afx::MetAJourCadres()
{
    // Frames, and whatever in them shows the state of commands.
    for (const HWND hWnd : tabFenetresPermanentes()) {
        // The root decides, so bars and other children are served when the frame around them is
        // visible.
        const HWND hRacine = ::GetAncestor(hWnd, GA_ROOT);
        if (::IsWindowVisible(hRacine) && DYNAMIC_DOWNCAST(CFrameWnd, CWnd::FromHandlePermanent(hRacine)))
            ::SendMessageW(hWnd, WM_IDLEUPDATECMDUI, TRUE, 0);
    }
}

// ---- Commands -------------------------------------------------------------------------------------------------------

BOOL CFrameWnd::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The view is asked first, then the frame, then the program; the first TRUE ends the search,
    // so a view can take over a command that the program handles too.
    CView* pView = GetActiveView();
    if (pView && pView->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (CWnd::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    CWinApp* pApp = AfxGetApp();
    return pApp && pApp->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
}

BOOL CFrameWnd::PreTranslateMessage(MSG* pMsg)
{
    if (CWnd::PreTranslateMessage(pMsg)) return TRUE;
    if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
    const HACCEL hAccel = GetDefaultAccelerator();
    // A matching key is sent to this frame as a command and must not be dispatched as a key again,
    // hence TRUE.
    return hAccel && ::TranslateAcceleratorW(m_hWnd, hAccel, pMsg);
}

void CFrameWnd::OnInitMenuPopup(CMenu* pPopupMenu, UINT, BOOL bSysMenu)
{
    if (!pPopupMenu || bSysMenu) {
        Default();
        return;
    }
    UpdateMenuPopup(pPopupMenu, m_bAutoMenuEnable);
}

void CFrameWnd::OnMenuSelect(UINT nItemID, UINT nFlags, HMENU hSysMenu)
{
    CWinApp* pApp = AfxGetApp();
    if (!pApp) return;
    // Flags of 0xFFFF with a null menu are the system's sign that the menu was closed; the empty
    // text then clears the status.
    const bool bFerme = nFlags == 0xFFFF && !hSysMenu;
    CString clTexte; // the first line describes the command, the second is its tip
    // For a popup nItemID is a position, not a command, and would load an unrelated string.
    if (!bFerme && !(nFlags & (MF_POPUP | MF_SEPARATOR))) clTexte.LoadString(nItemID);
    pApp->SetStatusText(clTexte.SpanExcluding(u"\n"));
}
