#pragma once

#include "platform/windows/types.h"

// Drawing: bitmaps, device contexts, regions, pens, brushes, fonts, raster operations and text.
//
// Names and values are the platform's; functions that exist there in a wide form end in W here.
// Every function takes null, dead and foreign handles, and answers failure for them. Handles may
// be used from any thread, one DC from one thread at a time.
//
// GetDC, GetWindowDC, ReleaseDC, BeginPaint and EndPaint belong to windows: platform/windows/user.h.

// ---- Objects ------------------------------------------------------------------------------------

// An object that is still selected lives on until the DC lets it go, but its handle dies at once.
// Stock objects, system colour brushes and null are left alone.
BOOL DeleteObject(HGDIOBJ hObj);
HGDIOBJ GetStockObject(int nIndex);
UINT GetObjectType(HGDIOBJ hObj); // OBJ_..., 0 for a bad handle

// Fills a BITMAP, LOGPEN, LOGBRUSH or LOGFONTW; answers its size, 0 when nMax is too small.
// Without a buffer only the size is answered.
int GetObjectW(HGDIOBJ hObj, int nMax, void* pBuffer);

// Answers the former object of that kind; null when it can't be selected: a bad handle, or a
// bitmap that sits in another DC. For a region it answers SIMPLEREGION and the like.
HGDIOBJ SelectObject(HDC hDC, HGDIOBJ hObj);

HPEN CreatePen(UINT uStyle, int nWidth, COLORREF cr); // width 0 and 1 at no zoom: one pixel
HPEN CreatePenIndirect(const LOGPEN* pPen);
HBRUSH CreateSolidBrush(COLORREF cr);
HBRUSH CreateHatchBrush(int nHatch, COLORREF cr);
HBRUSH CreatePatternBrush(HBITMAP hBitmap); // keeps a copy: the bitmap may be deleted at once
BOOL UnrealizeObject(HGDIOBJ hObj);
HFONT CreateFontIndirectW(const LOGFONTW* pFont);
HFONT CreateFontW(int nHeight, int nWidth, int nEscapement, int nOrientation, int nWeight, DWORD dwItalic,
                  DWORD dwUnderline, DWORD dwStrikeOut, DWORD dwCharSet, DWORD dwOutPrecision, DWORD dwClipPrecision,
                  DWORD dwQuality, DWORD dwPitchAndFamily, LPCWSTR pszFace);

COLORREF GetSysColor(int nIndex);
HBRUSH GetSysColorBrush(int nIndex);

// ---- Bitmaps ------------------------------------------------------------------------------------

// Depths 1, 4, 8, 16, 24 and 32. Size 0 x 0 gives a bitmap that can be selected; a negative or
// senseless one gives none. Rows of pBits are padded to 16 bits.
HBITMAP CreateBitmap(int nWidth, int nHeight, UINT uPlanes, UINT uBits, const void* pBits);
HBITMAP CreateCompatibleBitmap(HDC hDC, int nWidth, int nHeight); // the depth of what the DC draws on

constexpr UINT IMAGE_BITMAP = 0, LR_LOADFROMFILE = 0x10, LR_DEFAULTSIZE = 0x40, LR_CREATEDIBSECTION = 0x2000;

// IMAGE_BITMAP with LR_LOADFROMFILE: a BMP file of any depth, uncompressed. Without it, a bitmap
// of the module's resources.
HANDLE LoadImageW(HINSTANCE hInstance, LPCWSTR pszName, UINT uType, int cx, int cy, UINT uFlags);
HBITMAP LoadBitmapW(HINSTANCE hInstance, LPCWSTR pszName);

// Without a buffer, and with a bit count of 0, fills in the header: size, depth, compression and
// image size. With a buffer, gives rows in the header's depth, bottom-up unless its height is
// negative, and fills in masks (BI_BITFIELDS) or colour table. Answers the number of rows.
int GetDIBits(HDC hDC, HBITMAP hBitmap, UINT uStart, UINT uRows, void* pBits, BITMAPINFO* pInfo, UINT uUsage);
int SetDIBits(HDC hDC, HBITMAP hBitmap, UINT uStart, UINT uRows, const void* pBits, const BITMAPINFO* pInfo,
              UINT uUsage);

// ---- Device contexts ----------------------------------------------------------------------------

HDC CreateCompatibleDC(HDC hDC); // null: compatible with the screen
BOOL DeleteDC(HDC hDC);
int SaveDC(HDC hDC);                 // number of the saved state, from 1; 0 for a bad handle
BOOL RestoreDC(HDC hDC, int nSaved); // a negative number counts back: -1 is the state saved last
int GetDeviceCaps(HDC hDC, int nIndex);

COLORREF SetTextColor(HDC hDC, COLORREF cr);
COLORREF GetTextColor(HDC hDC);
COLORREF SetBkColor(HDC hDC, COLORREF cr);
int SetBkMode(HDC hDC, int nMode);
int SetROP2(HDC hDC, int nRop2);
int GetROP2(HDC hDC);
int SetStretchBltMode(HDC hDC, int nMode);
BOOL SetBrushOrgEx(HDC hDC, int x, int y, POINT* pFormer); // device units

// ---- Mapping: every point goes through MulDiv, so overlays that a caller scales itself meet what
// the DC scales. MM_TEXT, MM_ISOTROPIC (the smaller scale counts for both axes) and MM_ANISOTROPIC.

int SetMapMode(HDC hDC, int nMode);
int GetMapMode(HDC hDC);
BOOL SetWindowOrgEx(HDC hDC, int x, int y, POINT* pFormer);
BOOL GetWindowOrgEx(HDC hDC, POINT* pPoint);
BOOL OffsetWindowOrgEx(HDC hDC, int dx, int dy, POINT* pFormer);
BOOL SetWindowExtEx(HDC hDC, int cx, int cy, SIZE* pFormer);
BOOL GetWindowExtEx(HDC hDC, SIZE* pSize);
BOOL SetViewportOrgEx(HDC hDC, int x, int y, POINT* pFormer);
BOOL GetViewportOrgEx(HDC hDC, POINT* pPoint);
BOOL OffsetViewportOrgEx(HDC hDC, int dx, int dy, POINT* pFormer);
BOOL SetViewportExtEx(HDC hDC, int cx, int cy, SIZE* pFormer);
BOOL GetViewportExtEx(HDC hDC, SIZE* pSize);
BOOL LPtoDP(HDC hDC, POINT* pPoints, int nCount);
BOOL DPtoLP(HDC hDC, POINT* pPoints, int nCount);

// ---- Regions and clipping -----------------------------------------------------------------------

HRGN CreateRectRgn(int l, int t, int r, int b);
HRGN CreateRectRgnIndirect(const RECT* pRect);
HRGN CreatePolygonRgn(const POINT* pPoints, int nCount, int nMode);
BOOL SetRectRgn(HRGN hRgn, int l, int t, int r, int b);
int CombineRgn(HRGN hDst, HRGN hSrc1, HRGN hSrc2, int nMode);
int OffsetRgn(HRGN hRgn, int dx, int dy);
int GetRgnBox(HRGN hRgn, RECT* pRect);
BOOL PtInRegion(HRGN hRgn, int x, int y);

int SelectClipRgn(HDC hDC, HRGN hRgn); // device units, copied; null: no clip
int ExtSelectClipRgn(HDC hDC, HRGN hRgn, int nMode);
int GetClipRgn(HDC hDC, HRGN hRgn); // 1, 0 without a clip, -1 for an error
int ExcludeClipRect(HDC hDC, int l, int t, int r, int b);
int IntersectClipRect(HDC hDC, int l, int t, int r, int b);
int OffsetClipRgn(HDC hDC, int dx, int dy);
int GetClipBox(HDC hDC, RECT* pRect); // logical units
BOOL RectVisible(HDC hDC, const RECT* pRect);
BOOL PtVisible(HDC hDC, int x, int y);

// SYSRGN: the part of the window that the DC may change, in screen coordinates; for a paint DC
// the part to repaint. Answers 1.
int GetRandomRgn(HDC hDC, HRGN hRgn, int nWhich);

// ---- Lines and shapes: a line leaves out its last pixel; shapes end one pixel inside right and
// bottom, and one more pixel inside with the null pen.

BOOL MoveToEx(HDC hDC, int x, int y, POINT* pFormer);
BOOL LineTo(HDC hDC, int x, int y);
BOOL Polyline(HDC hDC, const POINT* pPoints, int nCount);
BOOL Polygon(HDC hDC, const POINT* pPoints, int nCount);
BOOL Rectangle(HDC hDC, int l, int t, int r, int b);
BOOL RoundRect(HDC hDC, int l, int t, int r, int b, int cx, int cy);
BOOL Ellipse(HDC hDC, int l, int t, int r, int b);
// Counter-clockwise from the ray through the first point to that through the second one; equal
// points give the whole ellipse.
BOOL Arc(HDC hDC, int l, int t, int r, int b, int x1, int y1, int x2, int y2);
COLORREF SetPixel(HDC hDC, int x, int y, COLORREF cr);
BOOL SetPixelV(HDC hDC, int x, int y, COLORREF cr);
COLORREF GetPixel(HDC hDC, int x, int y); // 0xFFFFFFFF outside
constexpr COLORREF CLR_INVALID = 0xFFFFFFFF;

int FillRect(HDC hDC, const RECT* pRect, HBRUSH hBrush); // a system colour + 1 serves as brush
int FrameRect(HDC hDC, const RECT* pRect, HBRUSH hBrush);
BOOL DrawFocusRect(HDC hDC, const RECT* pRect); // exclusive-or: drawn twice it leaves no trace

// ---- Copies -------------------------------------------------------------------------------------

// All 256 raster operations. From a one-bit bitmap, 0 bits take the target's text colour and 1 bits
// its background colour; into one, pixels of the source's background colour become 1, others 0.
BOOL BitBlt(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, DWORD dwRop);
BOOL StretchBlt(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, int cxSrc, int cySrc,
                DWORD dwRop); // HALFTONE is smooth
BOOL PatBlt(HDC hDC, int x, int y, int cx, int cy, DWORD dwRop);

// Exports of the module "Msimg32", for callers that look them up.
BOOL AlphaBlend(HDC hDC, int x, int y, int cx, int cy, HDC hSrc, int xSrc, int ySrc, int cxSrc, int cySrc,
                BLENDFUNCTION blend);
BOOL GradientFill(HDC hDC, TRIVERTEX* pVertex, ULONG nVertex, void* pMesh, ULONG nMesh, ULONG nMode); // rectangles only

// ---- Text: measured and drawn alike at every zoom ----------------------------------------------

// nLength -1: up to the zero. Answers the height of the text.
int DrawTextW(HDC hDC, LPCWSTR pszText, int nLength, RECT* pRect, UINT uFormat);
BOOL ExtTextOutW(HDC hDC, int x, int y, UINT uOptions, const RECT* pRect, LPCWSTR pszText, UINT uLength,
                 const INT* pnWidths); // without text and with ETO_OPAQUE: a plain fill
BOOL GetTextExtentPoint32W(HDC hDC, LPCWSTR pszText, int nLength, SIZE* pSize);
BOOL GetTextMetricsW(HDC hDC, TEXTMETRICW* pMetrics);

// All families without a face, else the styles of that one. Every font is scalable.
int EnumFontFamiliesW(HDC hDC, LPCWSTR pszFace, FONTENUMPROCW pfn, LPARAM lParam);
int EnumFontFamiliesExW(HDC hDC, const LOGFONTW* pFont, FONTENUMPROCW pfn, LPARAM lParam, DWORD dwFlags);
