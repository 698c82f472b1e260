#pragma once

#include "platform/mfc/wnd.h"

#include <memory>
#include <vector>

// Data on its way: clipboard, drag and drop, and straight from a source to a reader.

struct FORMATETC
{
    CLIPFORMAT cfFormat = 0;
    void* ptd = nullptr;
    DWORD dwAspect = DVASPECT_CONTENT;
    LONG lindex = -1;
    DWORD tymed = TYMED_HGLOBAL;
};

// A piece of data and what holds it: a memory block, or a bitmap.
struct STGMEDIUM
{
    DWORD tymed = TYMED_NULL;
    union
    {
        HGLOBAL hGlobal = nullptr;
        HBITMAP hBitmap;
    };
    void* pUnkForRelease = nullptr; // set: somebody else owns it
};
void ReleaseStgMedium(STGMEDIUM* pMedium);

class COleDropSource;

// Offers data, ready or made when somebody asks. Counted: made with new it has one reference, its
// maker's, which he gives back with InternalRelease or hands over with SetClipboard.
class COleDataSource : public CCmdTarget
{
    DECLARE_DYNAMIC(COleDataSource)
public:
    COleDataSource() = default;
    ~COleDataSource() override;

    void Empty(); // forgets what was offered

    // The block or medium is taken over.
    void CacheGlobalData(CLIPFORMAT cfFormat, HGLOBAL hGlobal, FORMATETC* lpFormatEtc = nullptr);
    void CacheData(CLIPFORMAT cfFormat, STGMEDIUM* lpStgMedium, FORMATETC* lpFormatEtc = nullptr);
    // Asked of OnRenderGlobalData or OnRenderData at the time.
    void DelayRenderData(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc = nullptr);

    // An empty medium (TYMED_NULL) may be filled with any kind; one with a block is to be filled in place.
    virtual BOOL OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium);
    virtual BOOL OnRenderGlobalData(FORMATETC* lpFormatEtc, HGLOBAL* phGlobal);

    // Hands the source, with its maker's reference, to the clipboard. Flushed, everything is made and
    // stays there without the source.
    void SetClipboard();
    static void FlushClipboard();
    static COleDataSource* GetClipboardOwner(); // null when nobody here filled the clipboard

    // Follows the mouse to a drop. lpRectStartDrag, on the screen, is left before the drag begins; without
    // it, it begins a few points or a short time after the press. Answers what the target did.
    DROPEFFECT DoDragDrop(DWORD dwEffects = DROPEFFECT_COPY | DROPEFFECT_MOVE | DROPEFFECT_LINK,
                          const RECT* lpRectStartDrag = nullptr, COleDropSource* pDropSource = nullptr);

    void ExternalAddRef() { m_nReferences++; }
    void InternalRelease();

private:
    friend class COleDataObject;
    struct stOFFRE
    {
        FORMATETC stFormat;
        STGMEDIUM stMedium; // empty: made when asked for
    };
    void Offre(CLIPFORMAT cfFormat, const FORMATETC* pFormat, const STGMEDIUM& stMedium);
    const stOFFRE* pOffre(CLIPFORMAT cfFormat) const;
    BOOL bDonne(CLIPFORMAT cfFormat, STGMEDIUM& stMedium); // a piece of the reader's own

    std::vector<stOFFRE> m_tabOffres; // in the order offered
    int m_nReferences = 1;
};

// Reads data from a source, or from the clipboard.
class COleDataObject
{
public:
    COleDataObject() = default;
    ~COleDataObject() { Release(); }
    COleDataObject(const COleDataObject&) = delete;
    COleDataObject& operator=(const COleDataObject&) = delete;

    BOOL AttachClipboard();
    void Attach(COleDataSource* pSource); // holds it until released
    void Release();

    void BeginEnumFormats() { m_nSuivant = 0; }
    BOOL GetNextFormat(FORMATETC* lpFormatEtc); // in the order offered
    BOOL IsDataAvailable(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc = nullptr);
    // A copy of the block, the caller's to free; null when there is none.
    HGLOBAL GetGlobalData(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc = nullptr);
    BOOL GetData(CLIPFORMAT cfFormat, STGMEDIUM* lpStgMedium, FORMATETC* lpFormatEtc = nullptr);

private:
    std::vector<FORMATETC> m_tabFormats; // of the clipboard, as it was when attached
    COleDataSource* m_pSource = nullptr;
    size_t m_nSuivant = 0;
};

// How a drag goes on, from the side of what is dragged.
class COleDropSource : public CCmdTarget
{
    DECLARE_DYNAMIC(COleDropSource)
public:
    virtual BOOL OnBeginDrag(CWnd* pWnd); // FALSE: the button went up before it began
    // True with a message of mouse or keys. Any other is dispatched, so that windows are painted while a drag waits to
    // begin; a request to quit is posted again.
    static bool bPrendSaisieOuDistribue(MSG& stMessage);
    virtual HRESULT QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState);
    virtual HRESULT GiveFeedback(DROPEFFECT dropEffect);

    RECT m_rectStartDrag = {};
    BOOL m_bDragStarted = FALSE;
    DWORD m_dwButtonCancel = MK_RBUTTON;
    DWORD m_dwButtonDrop = MK_LBUTTON;
    static UINT nDragMinDist, nDragDelay;
};

// Takes what is dropped on a window. Points are in its client coordinates.
class COleDropTarget : public CCmdTarget
{
    DECLARE_DYNAMIC(COleDropTarget)
public:
    ~COleDropTarget() override { Revoke(); }

    BOOL Register(CWnd* pWnd);
    virtual void Revoke();

    // By default these ask the window, if it is a view. They answer what a drop would do here, one
    // of the DROPEFFECT_ values.
    virtual DROPEFFECT OnDragEnter(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point);
    virtual DROPEFFECT OnDragOver(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point);
    virtual BOOL OnDrop(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropEffect, POINT point);
    // (DROPEFFECT)-1 leaves it to OnDrop.
    virtual DROPEFFECT OnDropEx(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT dropList,
                                POINT point);
    virtual void OnDragLeave(CWnd* pWnd);
    // Scrolls a view while the mouse rests near its border.
    virtual DROPEFFECT OnDragScroll(CWnd* pWnd, DWORD dwKeyState, POINT point);

    static COleDropTarget* pSous(HWND hWnd); // of the window, or of the nearest parent that has one
    // Takes files that another program dropped on the window, as if they had been dragged there from here. False when
    // it is no target.
    static bool bDeposeFichiers(HWND hWnd, HDROP hFichiers);

    HWND m_hWnd = nullptr;
    static int nScrollInset, nScrollDelay, nScrollInterval;

private:
    UINT m_nCodeDefile = 0xFFFF; // the border where the mouse rests, as CView::OnScroll takes it
    DWORD m_dwDernierDefile = 0;
    int m_nDelaiDefile = 0;
};
