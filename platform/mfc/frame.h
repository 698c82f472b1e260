#pragma once

#include "platform/mfc/wnd.h"

#include <functional>
#include <vector>

class CControlBar;

// ---- Frames ---------------------------------------------------------------------------------------------------------

// A window around views and bars. Deletes itself with its window.
class CFrameWnd : public CWnd
{
    DECLARE_DYNCREATE(CFrameWnd)
public:
    CFrameWnd() = default;
    ~CFrameWnd() override;

    static const RECT rectDefault; // place and size as the system likes

    using CWnd::Create;
    BOOL Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName, DWORD dwStyle = WS_OVERLAPPEDWINDOW,
                const RECT& rect = rectDefault, CWnd* pParentWnd = nullptr, HMENU hMenu = nullptr, DWORD dwExStyle = 0,
                CCreateContext* pContext = nullptr);
    // Menu, accelerators and title of the resources with that number.
    virtual BOOL LoadFrame(UINT nIDResource, DWORD dwDefaultStyle = WS_OVERLAPPEDWINDOW | FWS_ADDTOTITLE,
                           CWnd* pParentWnd = nullptr, CCreateContext* pContext = nullptr);
    virtual BOOL OnCreateClient(CREATESTRUCTW* lpcs, CCreateContext* pContext); // makes the context's view
    CWnd* CreateView(CCreateContext* pContext, UINT nID = AFX_IDW_PANE_FIRST);

    CView* GetActiveView() const { return m_pViewActive; }
    void SetActiveView(CView* pViewNew, BOOL bNotify = TRUE);
    virtual CDocument* GetActiveDocument();
    virtual CFrameWnd* GetActiveFrame() { return this; }
    virtual void ActivateFrame(int nCmdShow = -1); // shows it, and brings it to the front
    // Lets the views begin: their initial update, the active one, titles.
    void InitialUpdateFrame(CDocument* pDoc, BOOL bMakeVisible);

    virtual void RecalcLayout(BOOL bNotify = TRUE);
    virtual void OnUpdateFrameTitle(BOOL bAddToTitle);
    void UpdateFrameTitleForDocument(LPCWSTR lpszDocName);
    void SetTitle(LPCWSTR lpszTitle) { m_strTitle = lpszTitle; }

    virtual HACCEL GetDefaultAccelerator() { return m_hAccelTable; }

    // ---- Handlers
    int OnCreate(CREATESTRUCTW* lpcs);
    void OnDestroy();
    void OnClose();
    void OnSize(UINT nType, int cx, int cy);
    void OnSetFocus(CWnd* pOldWnd);
    void OnActivate(UINT nState, CWnd* pWndOther, BOOL bMinimized);
    void OnInitMenuPopup(CMenu* pPopupMenu, UINT nIndex, BOOL bSysMenu);
    void OnMenuSelect(UINT nItemID, UINT nFlags, HMENU hSysMenu);
    DECLARE_MESSAGE_MAP()

    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    BOOL PreCreateWindow(CREATESTRUCTW& cs) override;
    void PostNcDestroy() override { delete this; }

    int m_nWindow = -1;            // among the frames of its document: -1 unknown, 0 the only one, else 1, 2 ...
    BOOL m_bAutoMenuEnable = TRUE; // commands without any handler are greyed
    BOOL m_bInRecalcLayout = FALSE;
    RECT m_rectBorder = {}; // room that in-place editing takes around the view
    HMENU m_hMenuDefault = nullptr;
    HACCEL m_hAccelTable = nullptr;

protected:
    friend class CControlBar;
    friend class CDocument;
    CString m_strTitle;
    CView* m_pViewActive = nullptr;
    std::vector<CControlBar*> m_tabBarres;
};

class CMDIChildWnd;

// The main window of a program whose documents have frames inside it.
class CMDIFrameWnd : public CFrameWnd
{
    DECLARE_DYNCREATE(CMDIFrameWnd)
public:
    HWND m_hWndMDIClient = nullptr; // the area that holds the children

    BOOL OnCreateClient(CREATESTRUCTW* lpcs, CCreateContext* pContext) override;
    virtual BOOL CreateClient(CREATESTRUCTW* lpcs);
    CFrameWnd* GetActiveFrame() override;
    CDocument* GetActiveDocument() override;

    void MDIActivate(CWnd* pWndActivate);
    CMDIChildWnd* MDIGetActive(BOOL* pbMaximized = nullptr) const;
    void MDINext();
    void MDICascade();
    void MDITile(BOOL bVertical = TRUE);

    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    void OnUpdateFrameTitle(BOOL bAddToTitle) override;
    DECLARE_MESSAGE_MAP()

private:
    friend class CMDIChildWnd;
    void Active(HWND hWndEnfant);         // null: none
    std::vector<HWND> tabEnfants() const; // shown ones, the one in front first

    RECT rcProchainEnfant();

    int m_nCascade = 0;
    HWND m_hWndActif = nullptr;
    bool m_bMaximise = false; // the active child fills the area, and the next one will
};

// The frame of one document inside the main window.
class CMDIChildWnd : public CFrameWnd
{
    DECLARE_DYNCREATE(CMDIChildWnd)
public:
    using CFrameWnd::Create;
    BOOL Create(LPCWSTR lpszClassName, LPCWSTR lpszWindowName,
                DWORD dwStyle = WS_CHILD | WS_VISIBLE | WS_OVERLAPPEDWINDOW, const RECT& rect = rectDefault,
                CMDIFrameWnd* pParentWnd = nullptr, CCreateContext* pContext = nullptr);
    BOOL LoadFrame(UINT nIDResource, DWORD dwDefaultStyle, CWnd* pParentWnd,
                   CCreateContext* pContext = nullptr) override;

    void MDIActivate();
    void MDIMaximize();
    void MDIRestore();
    CMDIFrameWnd* GetMDIFrame() const;
    void SetHandles(HMENU hMenu, HACCEL hAccel); // shown while this frame is active; not owned

    void ActivateFrame(int nCmdShow = -1) override;
    void OnUpdateFrameTitle(BOOL bAddToTitle) override;
    BOOL PreCreateWindow(CREATESTRUCTW& cs) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    BOOL DestroyWindow() override;

    int OnCreate(CREATESTRUCTW* lpcs);
    void OnDestroy();
    void OnSize(UINT nType, int cx, int cy);
    void OnMDIActivate(BOOL bActivate, CWnd* pActivateWnd, CWnd* pDeactivateWnd);
    int OnMouseActivate(CWnd* pDesktopWnd, UINT nHitTest, UINT message);
    DECLARE_MESSAGE_MAP()

private:
    friend class CMDIFrameWnd;
    HMENU m_hMenuShared = nullptr;
};

#define ON_WM_MDIACTIVATE()                                                                                            \
    AFX_ENTREE_WM(WM_MDIACTIVATE, p->OnMDIActivate(reinterpret_cast<HWND>(a.lParam) == p->m_hWnd,                      \
                                                   afx::pFenetre(a.lParam), afx::pFenetre(a.wParam)))

// ---- Control bars ---------------------------------------------------------------------------------------------------

constexpr DWORD CBRS_BORDER_LEFT = 0x0100, CBRS_BORDER_TOP = 0x0200, CBRS_BORDER_RIGHT = 0x0400,
                CBRS_BORDER_BOTTOM = 0x0800, CBRS_BORDER_ANY = 0x0F00, CBRS_ALIGN_LEFT = 0x1000,
                CBRS_ALIGN_TOP = 0x2000, CBRS_ALIGN_RIGHT = 0x4000, CBRS_ALIGN_BOTTOM = 0x8000, CBRS_ALIGN_ANY = 0xF000;

// Sent to the children of a window that lays out its bars; each takes its part of the rectangle.
constexpr UINT WM_SIZEPARENT = 0x0361;
struct AFX_SIZEPARENTPARAMS
{
    RECT rect;      // what is left
    SIZE sizeTotal; // what the bars took
    BOOL bStretch;  // along the whole side
    BOOL bQuery;    // only ask
};

class CControlBar : public CWnd
{
    DECLARE_DYNAMIC(CControlBar)
public:
    ~CControlBar() override;

    void SetBarStyle(DWORD dwStyle) { m_dwStyle = dwStyle; }
    // The bar's size along a side: with bStretch as long as there is room, bHorz for top and bottom. By default the
    // thickness that it has.
    virtual SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz);
    virtual void DoPaint(CDC* pDC);                                          // borders
    virtual void OnUpdateCmdUI(CFrameWnd* pTarget, BOOL bDisableIfNoHndler); // at each idle turn
    BOOL IsVisible() const { return (GetStyle() & WS_VISIBLE) != 0; }

    void OnPaint();
    void OnDestroy();
    LRESULT OnSizeParent(WPARAM wParam, LPARAM lParam);
    LRESULT OnIdleUpdateCmdUI(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

    DWORD m_dwStyle = 0; // CBRS_ values

protected:
    friend class CFrameWnd;
    void Rattache(CWnd* pParent);
    void Detache();

    CFrameWnd* m_pDockSite = nullptr;
};

// A bar whose window comes from a dialog template. Here a template only gives an empty child.
class CDialogBar : public CControlBar
{
    DECLARE_DYNAMIC(CDialogBar)
public:
    using CControlBar::Create;
    virtual BOOL Create(CWnd* pParentWnd, LPCWSTR lpszTemplateName, UINT nStyle, UINT nID);
    virtual BOOL Create(CWnd* pParentWnd, UINT nIDTemplate, UINT nStyle, UINT nID)
    {
        return Create(pParentWnd, MAKEINTRESOURCEW(nIDTemplate), nStyle, nID);
    }
};

// ---- Splitter -------------------------------------------------------------------------------------------------------

// Panes in rows and columns, with bars between them that the user moves. Panes are children with
// the numbers that IdFromRowCol gives.
class CSplitterWnd : public CWnd
{
    DECLARE_DYNCREATE(CSplitterWnd)
public:
    struct CRowColInfo
    {
        int nMinSize = 0;   // below it a row or column isn't shown
        int nIdealSize = 0; // what was asked
        int nCurSize = 0;   // what the row or column got, -1 when hidden
    };
    enum ESplitType
    {
        splitBox,
        splitBar,
        splitIntersection,
        splitBorder
    };

    BOOL CreateStatic(CWnd* pParentWnd, int nRows, int nCols, DWORD dwStyle = WS_CHILD | WS_VISIBLE,
                      UINT nID = AFX_IDW_PANE_FIRST);
    virtual BOOL CreateView(int row, int col, CRuntimeClass* pViewClass, SIZE sizeInit, CCreateContext* pContext);
    virtual void DeleteView(int row, int col);
    virtual void DeleteColumn(int colDelete);

    int GetColumnCount() const { return m_nCols; }
    CWnd* GetPane(int row, int col) const; // null while it isn't made
    int IdFromRowCol(int row, int col) const { return AFX_IDW_PANE_FIRST + row * 16 + col; }
    BOOL IsChildPane(CWnd* pWnd, int* pRow, int* pCol) const;
    CWnd* GetActivePane(int* pRow = nullptr, int* pCol = nullptr);
    void SetActivePane(int row, int col, CWnd* pWnd = nullptr);

    void GetColumnInfo(int col, int& cxCur, int& cxMin) const;
    void SetColumnInfo(int col, int cxIdeal, int cxMin);
    void SetRowInfo(int row, int cyIdeal, int cyMin);

    virtual void RecalcLayout();
    virtual void OnDrawSplitter(CDC* pDC, ESplitType nType, const RECT& rect); // without DC: invalidates
    virtual void TrackRowSize(int y, int row); // y and x in the coordinates of the splitter
    virtual void TrackColumnSize(int x, int col);
    virtual void StartTracking(int ht);
    virtual void StopTracking(BOOL bAccept);
    virtual void OnInvertTracker(const RECT& rect);

    // What lies at a point: bar after that row or column, or nothing.
    enum HitTestValue
    {
        noHit = 0,
        vSplitterBar1 = 101, // + row
        hSplitterBar1 = 201  // + column
    };
    virtual int HitTest(POINT pt) const;

    BOOL OnCommand(WPARAM wParam, LPARAM lParam) override;
    BOOL OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* pResult) override;
    void OnPaint();
    void OnSize(UINT nType, int cx, int cy);
    BOOL OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT message);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnCancelMode();
    DECLARE_MESSAGE_MAP()

protected:
    // The gaps that bars keep between panes.
    int m_cxSplitterGap = 7, m_cySplitterGap = 7;
    int m_cxBorder = 2, m_cyBorder = 2;
    int m_nRows = 0, m_nCols = 0;
    std::vector<CRowColInfo> m_pRowInfo, m_pColInfo;

    int m_htTrack = noHit;
    RECT m_rectTracker = {};

    // The two halves of a layout, for those who share out the room in another way. In the first,
    // the record nReste takes what the others leave.
    static void Repartit(std::vector<CRowColInfo>& tab, int nTotal, int nEcart, int nReste);
    void PlacePanneaux();
    void GetRectInterieur(RECT& rc) const; // without the border

private:
    void DessineTout(CDC* pDC);
    void PourChaqueBarre(const std::function<void(int nCode, const RECT& rc)>& fn) const;
};

// ---- Rectangle tracker ----------------------------------------------------------------------------------------------

// A rectangle with eight handles that the user moves and sizes with the mouse.
class CRectTracker
{
public:
    enum StyleFlags
    {
        solidLine = 1,
        dottedLine = 2,
        hatchedBorder = 4,
        resizeInside = 8,
        resizeOutside = 16,
        hatchInside = 32
    };
    enum TrackerHit
    {
        hitNothing = -1,
        hitTopLeft = 0,
        hitTopRight = 1,
        hitBottomRight = 2,
        hitBottomLeft = 3,
        hitTop = 4,
        hitRight = 5,
        hitBottom = 6,
        hitLeft = 7,
        hitMiddle = 8
    };

    CRectTracker() = default;
    CRectTracker(const RECT* lpSrcRect, UINT nStyle) : m_nStyle(nStyle), m_rect(*lpSrcRect) {}
    virtual ~CRectTracker() = default;

    void Draw(CDC* pDC) const;
    void GetTrueRect(RECT* lpTrueRect) const; // with handles and border
    BOOL SetCursor(CWnd* pWnd, UINT nHitTest) const;
    // Follow the mouse until its button is let go; FALSE when nothing changed. Escape, the right
    // button and a lost capture cancel.
    BOOL Track(CWnd* pWnd, POINT point, BOOL bAllowInvert = FALSE, CWnd* pWndClipTo = nullptr);
    BOOL TrackRubberBand(CWnd* pWnd, POINT point, BOOL bAllowInvert = TRUE);
    int HitTest(POINT point) const;
    int NormalizeHit(int nHandle) const; // the handle's number once an inverted rectangle is put right

    virtual void DrawTrackerRect(const RECT* lpRect, CWnd* pWndClipTo, CDC* pDC, CWnd* pWnd);
    virtual void AdjustRect(int nHandle, RECT* lpRect); // before each step is taken
    virtual void OnChangedRect(const RECT& rectOld);    // after it
    virtual UINT GetHandleMask() const;                 // bit n: handle n exists

    UINT m_nStyle = 0;
    RECT m_rect = {};
    SIZE m_sizeMin = {8, 8};
    int m_nHandleSize = 4;

protected:
    virtual int GetHandleSize(const RECT* lpRect = nullptr) const;
    int HitTestHandles(POINT point) const;
    void GetHandleRect(int nHandle, RECT* pHandleRect) const;
    // The coordinates that a handle moves, null for none. *px and *py are where the mouse is, and
    // come back as its distance from them.
    void GetModifyPointers(int nHandle, int** ppx, int** ppy, int* px, int* py);
    virtual BOOL TrackHandle(int nHandle, CWnd* pWnd, POINT point, CWnd* pWndClipTo);

    BOOL m_bAllowInvert = FALSE;
    RECT m_rectLast = {}; // the frame drawn last, and its thickness
    SIZE m_sizeLast = {};
    BOOL m_bErase = FALSE;
    BOOL m_bFinalErase = FALSE;
};
