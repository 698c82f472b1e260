/*
 * Wraps GDI handles in C++ objects that release them when they are destroyed. The creation
 * functions hand the new handle to Attach, so a null from GDI comes back as FALSE, while the
 * constructors that create report failure by exception. CDC forwards its drawing calls to GDI with
 * m_hDC, and pens, brushes, fonts and bitmaps take effect there once they are selected. The two
 * window contexts at the end borrow a handle from a window, so their destructors must give it back
 * instead of deleting it.
 */
#pragma once

#include "platform/mfc/object.h"
#include "platform/windows/gdi.h"

// Objects around the handles of platform/windows/gdi.h. An operation does what the function of the
// same name does there. Results such as the former pen are wrappers: the object that holds the
// handle, else a temporary one that lives until CGdiObject::DeleteTempMap.

class CBitmap;
class CDC;
class CString;
class CWnd;

// ---- Objects ------------------------------------------------------------------------------------

class CGdiObject : public CObject
{
    DECLARE_DYNAMIC(CGdiObject)
public:
    CGdiObject() = default;
    // A handle that must outlive this object has to be taken out with Detach first.
    ~CGdiObject() override { DeleteObject(); }

    BOOL Attach(HGDIOBJ hObject); // FALSE for null
    HGDIOBJ Detach();
    BOOL DeleteObject(); // FALSE when there is none
    HGDIOBJ GetSafeHandle() const { return m_hObject; }

    BOOL UnrealizeObject() { return ::UnrealizeObject(m_hObject); }
    // Answers the number of bytes written, 0 on failure.
    int GetObject(int nCount, void* lpObject) const { return ::GetObjectW(m_hObject, nCount, lpObject); }

    static CGdiObject* FromHandle(HGDIOBJ hObject); // of the class that fits the handle; null for null
    // Keep the handle, not the pointer, across idle time: a temporary wrapper is gone after this
    // call.
    static void DeleteTempMap();                    // for a thread's idle work, with CDC's wrappers too

    // Null while nothing is attached. The conversion operators of the derived classes cast this
    // field unchecked, so its kind is whatever Attach was given.
    HGDIOBJ m_hObject = nullptr;
};

class CPen : public CGdiObject
{
    DECLARE_DYNAMIC(CPen)
public:
    CPen() = default;
    CPen(UINT nPenStyle, int nWidth, COLORREF crColor); // throws CResourceException
    BOOL CreatePen(UINT nPenStyle, int nWidth, COLORREF crColor)
    {
        return Attach(::CreatePen(nPenStyle, nWidth, crColor));
    }
    // Lends the handle to a GDI call; the pen goes on owning it.
    operator HPEN() const { return static_cast<HPEN>(m_hObject); }
    static CPen* FromHandle(HPEN hPen);
};

class CBrush : public CGdiObject
{
    DECLARE_DYNAMIC(CBrush)
public:
    CBrush() = default;
    explicit CBrush(COLORREF crColor);    // both throw CResourceException
    CBrush(int nIndex, COLORREF crColor); // hatched
    BOOL CreateSolidBrush(COLORREF crColor) { return Attach(::CreateSolidBrush(crColor)); }
    BOOL CreateHatchBrush(int nIndex, COLORREF crColor) { return Attach(::CreateHatchBrush(nIndex, crColor)); }
    BOOL CreatePatternBrush(CBitmap* pBitmap);
    operator HBRUSH() const { return static_cast<HBRUSH>(m_hObject); }
    static CBrush* FromHandle(HBRUSH hBrush);
};

class CFont : public CGdiObject
{
    DECLARE_DYNAMIC(CFont)
public:
    // Success means only that the description was accepted. GDI picks the real font on selection
    // and may take another face.
    BOOL CreateFontIndirect(const LOGFONTW* lpLogFont) { return Attach(::CreateFontIndirectW(lpLogFont)); }
    operator HFONT() const { return static_cast<HFONT>(m_hObject); }
    static CFont* FromHandle(HFONT hFont);
};

class CBitmap : public CGdiObject
{
    DECLARE_DYNAMIC(CBitmap)
public:
    // Lines in lpBits are padded to 16 bits, not to 32 as in a DIB: a monochrome line of 10 pixels
    // takes 2 bytes. With null bits the content is undefined.
    BOOL CreateBitmap(int nWidth, int nHeight, UINT nPlanes, UINT nBitcount, const void* lpBits)
    {
        return Attach(::CreateBitmap(nWidth, nHeight, nPlanes, nBitcount, lpBits));
    }
    // Pass the context that will finally be drawn on. A fresh memory context holds a monochrome
    // bitmap, and a bitmap compatible with it is monochrome too.
    BOOL CreateCompatibleBitmap(CDC* pDC, int nWidth, int nHeight);
    BOOL GetBitmap(BITMAP* pBitMap) const { return GetObject(sizeof *pBitMap, pBitMap) != 0; }
    operator HBITMAP() const { return static_cast<HBITMAP>(m_hObject); }
    static CBitmap* FromHandle(HBITMAP hBitmap);
};

class CRgn : public CGdiObject
{
    DECLARE_DYNAMIC(CRgn)
public:
    BOOL CreateRectRgn(int x1, int y1, int x2, int y2) { return Attach(::CreateRectRgn(x1, y1, x2, y2)); }
    BOOL CreateRectRgnIndirect(const RECT* lpRect) { return Attach(::CreateRectRgnIndirect(lpRect)); }
    BOOL CreatePolygonRgn(const POINT* lpPoints, int nCount, int nMode)
    {
        return Attach(::CreatePolygonRgn(lpPoints, nCount, nMode));
    }
    // The result goes into this region, which must therefore hold a handle already, if only an
    // empty rectangle.
    int CombineRgn(const CRgn* pRgn1, const CRgn* pRgn2, int nMode);
    // Reshapes the region in place, where CreateRectRgn makes a new handle to attach.
    void SetRectRgn(const RECT* lpRect)
    {
        ::SetRectRgn(*this, lpRect->left, lpRect->top, lpRect->right, lpRect->bottom);
    }
    int OffsetRgn(int x, int y) { return ::OffsetRgn(*this, x, y); }
    // The right and lower edges lie outside: in a region made from 0, 0, 10, 10 the point 9, 9 is
    // in and 10, 10 is not.
    BOOL PtInRegion(POINT pt) const { return ::PtInRegion(*this, pt.x, pt.y); }
    operator HRGN() const { return static_cast<HRGN>(m_hObject); }
};

// ---- Device contexts ----------------------------------------------------------------------------

class CDC : public CObject
{
    DECLARE_DYNAMIC(CDC)
public:
    CDC() = default;
    // Right for contexts that were created. One got from GetDC or BeginPaint must be detached
    // before this runs, as the derived classes below do.
    ~CDC() override { DeleteDC(); }

    BOOL Attach(HDC hDC); // FALSE for null
    HDC Detach();
    BOOL DeleteDC();
    // Null gives a context that fits the screen. It starts with a bitmap of one pixel, so select a
    // real one before drawing.
    BOOL CreateCompatibleDC(CDC* pDC) { return Attach(::CreateCompatibleDC(pDC ? pDC->m_hDC : nullptr)); }
    HDC GetSafeHdc() const { return m_hDC; }
    operator HDC() const { return m_hDC; }
    static CDC* FromHandle(HDC hDC);

    // Answers the level saved, 0 on failure. RestoreDC takes that level, or -1 for the latest;
    // going back to level 1 also drops level 2.
    int SaveDC() { return ::SaveDC(m_hDC); }
    BOOL RestoreDC(int nSavedDC) { return ::RestoreDC(m_hDC, nSavedDC); }
    int GetDeviceCaps(int nIndex) const { return ::GetDeviceCaps(m_hDC, nIndex); }

    // Keep the result and select it again before the new object is destroyed, since GDI does not
    // delete a pen or brush that is still selected.
    CPen* SelectObject(CPen* pPen);
    CBrush* SelectObject(CBrush* pBrush);
    CFont* SelectObject(CFont* pFont);
    CBitmap* SelectObject(CBitmap* pBitmap);
    CGdiObject* SelectStockObject(int nIndex) { return SelectGdiObject(m_hDC, ::GetStockObject(nIndex)); }
    static CGdiObject* SelectGdiObject(HDC hDC, HGDIOBJ hObject);

    COLORREF SetTextColor(COLORREF cr) { return ::SetTextColor(m_hDC, cr); }
    COLORREF SetBkColor(COLORREF cr) { return ::SetBkColor(m_hDC, cr); }
    int SetBkMode(int nMode) { return ::SetBkMode(m_hDC, nMode); }
    int SetROP2(int nMode) { return ::SetROP2(m_hDC, nMode); }
    int SetStretchBltMode(int nMode) { return ::SetStretchBltMode(m_hDC, nMode); }
    POINT SetBrushOrg(int x, int y);

    // Mapping
    int SetMapMode(int nMapMode) { return ::SetMapMode(m_hDC, nMapMode); }
    POINT SetWindowOrg(int x, int y); // these eight answer the former value
    POINT SetWindowOrg(POINT pt) { return SetWindowOrg(pt.x, pt.y); }
    POINT SetViewportOrg(int x, int y);
    POINT SetViewportOrg(POINT pt) { return SetViewportOrg(pt.x, pt.y); }
    // Adds to the present origin: 10, 20 moved by 5, -5 gives 15, 15.
    POINT OffsetViewportOrg(int dx, int dy);
    // The extents count only in MM_ISOTROPIC and MM_ANISOTROPIC. There, a window extent of 100
    // with a viewport extent of 200 draws one logical unit as two pixels. In MM_ISOTROPIC set the
    // window extent first, because GDI adjusts the viewport to it.
    SIZE SetWindowExt(int cx, int cy);
    SIZE SetViewportExt(int cx, int cy);
    POINT GetWindowOrg() const;
    POINT GetViewportOrg() const;
    SIZE GetWindowExt() const;
    SIZE GetViewportExt() const;
    void LPtoDP(RECT* lpRect) const;
    void HIMETRICtoDP(SIZE* lpSize) const; // hundredths of a millimetre

    // Clipping
    int SelectClipRgn(CRgn* pRgn) { return ::SelectClipRgn(m_hDC, pRgn ? static_cast<HRGN>(*pRgn) : nullptr); }
    // This and IntersectClipRect can only shrink the clip region. To widen it again, restore a
    // saved state or select a null region.
    int ExcludeClipRect(int x1, int y1, int x2, int y2) { return ::ExcludeClipRect(m_hDC, x1, y1, x2, y2); }
    int ExcludeClipRect(const RECT* lpRect);
    int IntersectClipRect(int x1, int y1, int x2, int y2) { return ::IntersectClipRect(m_hDC, x1, y1, x2, y2); }
    int IntersectClipRect(const RECT* lpRect);
    int GetClipBox(RECT* lpRect) const { return ::GetClipBox(m_hDC, lpRect); }
    BOOL RectVisible(const RECT* lpRect) const { return ::RectVisible(m_hDC, lpRect); }

    // Lines and shapes
    POINT MoveTo(int x, int y);
    POINT MoveTo(POINT pt) { return MoveTo(pt.x, pt.y); }
    // The end point itself is not drawn, but it becomes the current position.
    BOOL LineTo(int x, int y) { return ::LineTo(m_hDC, x, y); }
    BOOL LineTo(POINT pt) { return ::LineTo(m_hDC, pt.x, pt.y); }
    BOOL Polyline(const POINT* lpPoints, int nCount) { return ::Polyline(m_hDC, lpPoints, nCount); }
    BOOL Polygon(const POINT* lpPoints, int nCount) { return ::Polygon(m_hDC, lpPoints, nCount); }
    // Outlined with the selected pen and filled with the selected brush. Right and bottom are
    // excluded: 0 to 10 covers pixels 0 to 9.
    BOOL Rectangle(int x1, int y1, int x2, int y2) { return ::Rectangle(m_hDC, x1, y1, x2, y2); }
    BOOL Rectangle(const RECT* lpRect);
    BOOL RoundRect(int x1, int y1, int x2, int y2, int x3, int y3)
    {
        return ::RoundRect(m_hDC, x1, y1, x2, y2, x3, y3);
    }
    BOOL Ellipse(int x1, int y1, int x2, int y2) { return ::Ellipse(m_hDC, x1, y1, x2, y2); }
    BOOL Ellipse(const RECT* lpRect);
    BOOL Arc(int x1, int y1, int x2, int y2, int x3, int y3, int x4, int y4)
    {
        return ::Arc(m_hDC, x1, y1, x2, y2, x3, y3, x4, y4);
    }
    COLORREF SetPixel(int x, int y, COLORREF cr) { return ::SetPixel(m_hDC, x, y, cr); }
    COLORREF GetPixel(int x, int y) const { return ::GetPixel(m_hDC, x, y); }
    void FillRect(const RECT* lpRect, CBrush* pBrush);
    void FrameRect(const RECT* lpRect, CBrush* pBrush);
    void DrawFocusRect(const RECT* lpRect) { ::DrawFocusRect(m_hDC, lpRect); }
    void FillSolidRect(const RECT* lpRect, COLORREF cr); // keeps the background colour
    // Takes a width and a height, unlike Rectangle: 10, 10, 20, 20 reaches to 30 here and to 20
    // there.
    void FillSolidRect(int x, int y, int cx, int cy, COLORREF cr);
    void Draw3dRect(const RECT* lpRect, COLORREF crTopLeft, COLORREF crBottomRight);
    void Draw3dRect(int x, int y, int cx, int cy, COLORREF crTopLeft, COLORREF crBottomRight);

    // An exclusive-or frame of the given thickness, halftone without a brush. The former frame goes
    // in the same step, so nothing flickers where both lie; thickness 0 only removes. Device pixels.
    void DrawDragRect(const RECT* lpRect, SIZE size, const RECT* lpRectLast, SIZE sizeLast, CBrush* pBrush = nullptr,
                      CBrush* pBrushLast = nullptr);
    static CBrush* GetHalftoneBrush();

    // Copies
    BOOL BitBlt(int x, int y, int cx, int cy, CDC* pSrcDC, int xSrc, int ySrc, DWORD dwRop);
    // When the picture shrinks, SetStretchBltMode on this context decides what becomes of the
    // surplus lines.
    BOOL StretchBlt(int x, int y, int cx, int cy, CDC* pSrcDC, int xSrc, int ySrc, int cxSrc, int cySrc, DWORD dwRop);
    BOOL PatBlt(int x, int y, int cx, int cy, DWORD dwRop) { return ::PatBlt(m_hDC, x, y, cx, cy, dwRop); }

    // Text
    int DrawText(LPCWSTR lpszString, int nCount, RECT* lpRect, UINT nFormat)
    {
        // A count of -1 means that the string ends with a null. With DT_CALCRECT nothing is drawn
        // and lpRect receives the size needed.
        return ::DrawTextW(m_hDC, lpszString, nCount, lpRect, nFormat);
    }
    int DrawText(const CString& str, RECT* lpRect, UINT nFormat);
    BOOL ExtTextOut(int x, int y, UINT nOptions, const RECT* lpRect, LPCWSTR lpszString, UINT nCount,
                    const INT* lpDxWidths)
    {
        return ::ExtTextOutW(m_hDC, x, y, nOptions, lpRect, lpszString, nCount, lpDxWidths);
    }
    // Measured with the font selected at the moment, in logical units, so select the font first.
    SIZE GetTextExtent(LPCWSTR lpszString, int nCount) const;
    SIZE GetTextExtent(const CString& str) const;
    BOOL GetTextMetrics(TEXTMETRICW* lpMetrics) const { return ::GetTextMetricsW(m_hDC, lpMetrics); }

    HDC m_hDC = nullptr;
};

// The client area between BeginPaint and EndPaint, clipped to what must be repainted.
class CPaintDC : public CDC
{
    DECLARE_DYNAMIC(CPaintDC)
public:
    explicit CPaintDC(CWnd* pWnd); // throws CResourceException
    ~CPaintDC() override;

    // Filled by BeginPaint and handed back to EndPaint, so it must stay unchanged; rcPaint bounds
    // what needs painting.
    PAINTSTRUCT m_ps{};

protected:
    HWND m_hWnd;
};

// The client area, for as long as the object lives. Without a window: the screen.
class CClientDC : public CDC
{
    DECLARE_DYNAMIC(CClientDC)
public:
    explicit CClientDC(CWnd* pWnd); // throws CResourceException
    ~CClientDC() override;

protected:
    // Kept as a handle because ReleaseDC needs the window that GetDC was given.
    HWND m_hWnd;
};
