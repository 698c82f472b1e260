#pragma once

#include "platform/mfc/frame.h"

#include <memory>
#include <vector>

// ---- Documents ------------------------------------------------------------------------------------------------------

// Texts of the framework itself, which a program's resources may replace.
constexpr UINT AFX_IDS_OPENFILE = 0xF000, AFX_IDS_SAVEFILE = 0xF001, AFX_IDS_ALLFILTER = 0xF002,
               AFX_IDS_UNTITLED = 0xF003, AFX_IDS_SAVEFILECOPY = 0xF004, AFX_IDP_FAILED_TO_OPEN_DOC = 0xF101,
               AFX_IDP_FAILED_TO_SAVE_DOC = 0xF102, AFX_IDP_ASK_TO_SAVE = 0xF103, AFX_IDP_FAILED_TO_CREATE_DOC = 0xF104;

class CDocument : public CCmdTarget
{
    DECLARE_DYNAMIC(CDocument)
public:
    CDocument() = default;
    ~CDocument() override; // leaves its views and its template

    const CString& GetTitle() const { return m_strTitle; }
    virtual void SetTitle(LPCWSTR lpszTitle);
    const CString& GetPathName() const { return m_strPathName; }
    virtual void SetPathName(LPCWSTR lpszPathName, BOOL bAddToMRU = TRUE); // sets the title too
    CDocTemplate* GetDocTemplate() const { return m_pDocTemplate; }
    virtual BOOL IsModified() { return m_bModified; }
    virtual void SetModifiedFlag(BOOL bModified = TRUE) { m_bModified = bModified; }

    void AddView(CView* pView);
    void RemoveView(CView* pView);
    virtual POSITION GetFirstViewPosition() const;
    virtual CView* GetNextView(POSITION& rPosition) const;
    // Tells all views but the sender.
    void UpdateAllViews(CView* pSender, LPARAM lHint = 0, CObject* pHint = nullptr);
    virtual void OnChangedViewList(); // without views left it closes, if m_bAutoDelete says so
    virtual void UpdateFrameCounts(); // numbers and titles of its frames

    virtual void DeleteContents() {}
    virtual BOOL OnNewDocument();
    // The base knows no file format: it opens and saves nothing, and says so.
    virtual BOOL OnOpenDocument(LPCWSTR lpszPathName);
    virtual BOOL OnSaveDocument(LPCWSTR lpszPathName);
    virtual void OnCloseDocument(); // closes its frames, then ends it if m_bAutoDelete says so
    virtual BOOL CanCloseFrame(CFrameWnd* pFrame);
    virtual void PreCloseFrame(CFrameWnd* pFrame) { (void)pFrame; }
    virtual BOOL SaveModified();                                     // asks; FALSE keeps it open
    virtual BOOL DoSave(LPCWSTR lpszPathName, BOOL bReplace = TRUE); // without a name it asks for one
    virtual BOOL DoFileSave();

    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    void OnFileClose();
    void OnFileSave();
    void OnFileSaveAs();
    DECLARE_MESSAGE_MAP()

    BOOL m_bAutoDelete = TRUE;
    BOOL m_bEmbedded = FALSE; // lives without a window: it has no file name to show

protected:
    friend class CDocTemplate;
    CString m_strTitle;
    CString m_strPathName;
    CDocTemplate* m_pDocTemplate = nullptr;
    BOOL m_bModified = FALSE;

private:
    std::vector<CView*> m_tabVues;
};

// ---- Templates ------------------------------------------------------------------------------------------------------

// Makes documents of one kind, with frame and view.
class CDocTemplate : public CCmdTarget
{
    DECLARE_DYNAMIC(CDocTemplate)
public:
    CDocTemplate(UINT nIDResource, CRuntimeClass* pDocClass, CRuntimeClass* pFrameClass, CRuntimeClass* pViewClass)
        : m_nIDResource(nIDResource), m_pDocClass(pDocClass), m_pFrameClass(pFrameClass), m_pViewClass(pViewClass)
    {
    }

    enum Confidence
    {
        noAttempt,
        maybeAttemptForeign,
        maybeAttemptNative,
        yesAttemptForeign,
        yesAttemptNative,
        yesAlreadyOpen
    };
    // The pieces of the template's text, one a line.
    enum DocStringIndex
    {
        windowTitle,
        docName,
        fileNewName,
        filterName,
        filterExt,
        regFileTypeId,
        regFileTypeName
    };

    virtual void LoadTemplate();
    virtual BOOL GetDocString(CString& rString, DocStringIndex index) const;
    virtual Confidence MatchDocType(LPCWSTR lpszPathName, CDocument*& rpDocMatch);
    virtual void SetDefaultTitle(CDocument* pDocument) = 0;

    virtual void AddDocument(CDocument* pDoc);
    virtual void RemoveDocument(CDocument* pDoc);
    virtual POSITION GetFirstDocPosition() const = 0;
    virtual CDocument* GetNextDoc(POSITION& rPos) const = 0;

    virtual CDocument* CreateNewDocument();
    virtual CFrameWnd* CreateNewFrame(CDocument* pDoc, CFrameWnd* pOther);
    virtual void InitialUpdateFrame(CFrameWnd* pFrame, CDocument* pDoc, BOOL bMakeVisible = TRUE);
    // Without a path, a new document.
    virtual CDocument* OpenDocumentFile(LPCWSTR lpszPathName, BOOL bMakeVisible = TRUE) = 0;
    virtual BOOL SaveAllModified();
    virtual void CloseAllDocuments();

    BOOL m_bAutoDelete = TRUE; // ends with the application object

protected:
    UINT m_nIDResource;
    CRuntimeClass* m_pDocClass;
    CRuntimeClass* m_pFrameClass;
    CRuntimeClass* m_pViewClass;
    CString m_strDocStrings;
};

class CMultiDocTemplate : public CDocTemplate
{
    DECLARE_DYNAMIC(CMultiDocTemplate)
public:
    using CDocTemplate::CDocTemplate;
    ~CMultiDocTemplate() override;

    void LoadTemplate() override;
    void AddDocument(CDocument* pDoc) override;
    void RemoveDocument(CDocument* pDoc) override;
    POSITION GetFirstDocPosition() const override;
    CDocument* GetNextDoc(POSITION& rPos) const override;
    CDocument* OpenDocumentFile(LPCWSTR lpszPathName, BOOL bMakeVisible = TRUE) override;
    void SetDefaultTitle(CDocument* pDocument) override;
    CFrameWnd* CreateNewFrame(CDocument* pDoc, CFrameWnd* pOther) override;

    HMENU m_hMenuShared = nullptr; // owned, shown while a frame of this kind is active
    HACCEL m_hAccelTable = nullptr;

protected:
    UINT m_nUntitledCount = 0;

private:
    std::vector<CDocument*> m_tabDocuments;
};

// The templates of a program.
class CDocManager : public CObject
{
    DECLARE_DYNAMIC(CDocManager)
public:
    ~CDocManager() override;

    virtual void AddDocTemplate(CDocTemplate* pTemplate);
    virtual void RemoveDocTemplate(CDocTemplate* pTemplate); // gives it back
    virtual POSITION GetFirstDocTemplatePosition() const;
    virtual CDocTemplate* GetNextDocTemplate(POSITION& pos) const;
    virtual CDocument* OpenDocumentFile(LPCWSTR lpszFileName); // with the template that knows it best
    virtual BOOL SaveAllModified();
    virtual void CloseAllDocuments();
    virtual BOOL DoPromptFileName(CString& fileName, UINT nIDSTitle, DWORD lFlags, BOOL bOpenFileDialog,
                                  CDocTemplate* pTemplate);

private:
    std::vector<CDocTemplate*> m_tabTemplates;
};

// ---- Views ----------------------------------------------------------------------------------------------------------

// Shows a document. Deletes itself with its window.
class CView : public CWnd
{
    DECLARE_DYNAMIC(CView)
public:
    ~CView() override;

    CDocument* GetDocument() const { return m_pDocument; }

    virtual void OnInitialUpdate(); // by default OnUpdate without a hint
    virtual void OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint);
    virtual void OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView);
    virtual void OnActivateFrame(UINT nState, CFrameWnd* pFrameWnd) { (void)nState, (void)pFrameWnd; }
    virtual void OnPrepareDC(CDC* pDC, void* pInfo = nullptr) { (void)pDC, (void)pInfo; }
    virtual void OnDraw(CDC* pDC) = 0;
    virtual BOOL OnScroll(UINT nScrollCode, UINT nPos, BOOL bDoScroll = TRUE);
    virtual BOOL OnScrollBy(SIZE sizeScroll, BOOL bDoScroll = TRUE);

    // Drops on the view, when its drop target is the framework's own (see ole.h).
    virtual DROPEFFECT OnDragEnter(class COleDataObject* pDataObject, DWORD dwKeyState, POINT point);
    virtual DROPEFFECT OnDragOver(COleDataObject* pDataObject, DWORD dwKeyState, POINT point);
    virtual BOOL OnDrop(COleDataObject* pDataObject, DROPEFFECT dropEffect, POINT point);
    virtual DROPEFFECT OnDropEx(COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT dropList, POINT point);
    virtual void OnDragLeave() {}
    virtual DROPEFFECT OnDragScroll(DWORD dwKeyState, POINT point); // DROPEFFECT_SCROLL: as usual

    BOOL PreCreateWindow(CREATESTRUCTW& cs) override;
    void PostNcDestroy() override { delete this; }
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;

    int OnCreate(CREATESTRUCTW* lpcs);
    void OnDestroy();
    void OnPaint();
    int OnMouseActivate(CWnd* pDesktopWnd, UINT nHitTest, UINT message);
    LRESULT OnInitialUpdateMsg(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

protected:
    CView() = default;
    friend class CDocument;
    CDocument* m_pDocument = nullptr;
};

// A view on something that may be larger than its window.
class CScrollView : public CView
{
    DECLARE_DYNAMIC(CScrollView)
public:
    static const SIZE sizeDefault; // page: a tenth of the total, line: a tenth of the page

    // Size of the whole in units of the mapping mode (MM_TEXT), and what a page and a line are.
    void SetScrollSizes(int nMapMode, SIZE sizeTotal, const SIZE& sizePage = sizeDefault,
                        const SIZE& sizeLine = sizeDefault);
    SIZE GetTotalSize() const { return m_totalDev; }
    POINT GetScrollPosition() const { return GetDeviceScrollPosition(); }
    POINT GetDeviceScrollPosition() const { return {GetScrollPos(SB_HORZ), GetScrollPos(SB_VERT)}; }
    void ScrollToPosition(POINT pt);
    void CheckScrollBars(BOOL& bHasHorzBar, BOOL& bHasVertBar) const;
    void ResizeParentToFit(BOOL bShrinkOnly = TRUE); // sizes the frame after the total

    void OnPrepareDC(CDC* pDC, void* pInfo = nullptr) override;
    BOOL OnScroll(UINT nScrollCode, UINT nPos, BOOL bDoScroll = TRUE) override;
    // With bDoScroll FALSE it only tells whether there is anything left to scroll.
    BOOL OnScrollBy(SIZE sizeScroll, BOOL bDoScroll = TRUE) override;
    void CalcWindowRect(RECT* lpClientRect, UINT nAdjustType = 0) override;

    void OnSize(UINT nType, int cx, int cy);
    void OnHScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar);
    void OnVScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar);
    BOOL OnMouseWheel(UINT nFlags, short zDelta, POINT point);
    DECLARE_MESSAGE_MAP()

protected:
    CScrollView() = default;
    virtual void Defile(POINT pt); // every change of the position comes here
    UINT nPosition(int nBar, UINT nSBCode, UINT nPos) const;
    void UpdateBars();                                // bars come and go with the sizes
    BOOL GetTrueClientSize(SIZE& size, SIZE& sizeSb); // without bars, and the bars' thickness

    int m_nMapMode = MM_TEXT;
    SIZE m_totalDev = {};
    SIZE m_pageDev = {};
    SIZE m_lineDev = {};
    BOOL m_bInsideUpdate = FALSE;
};
