/*
 * Wraps GDI handles and device contexts in objects and forwards drawing to the system. Tables kept
 * per thread lead from a handle back to its wrapper: Attach enters an object and Detach removes
 * it, while FromHandle makes a temporary wrapper for a handle it doesn't find. Temporary wrappers
 * don't own their handles and last until DeleteTempMap, so pointers from FromHandle or
 * SelectObject must not be kept beyond that. Creation goes through Attach, which turns a null
 * handle into FALSE. The drawing methods mostly put back what they change in the device context.
 */
#include "platform/mfc/gdi.h"

#include "platform/mfc/core.h"

#include <cstdlib>
#include <memory>
#include <unordered_map>
#include <utility>

IMPLEMENT_DYNAMIC(CGdiObject, CObject)
IMPLEMENT_DYNAMIC(CPen, CGdiObject)
IMPLEMENT_DYNAMIC(CBrush, CGdiObject)
IMPLEMENT_DYNAMIC(CFont, CGdiObject)
IMPLEMENT_DYNAMIC(CBitmap, CGdiObject)
IMPLEMENT_DYNAMIC(CRgn, CGdiObject)
IMPLEMENT_DYNAMIC(CDC, CObject)

// ---- Which object has a handle ------------------------------------------------------------------

namespace {

// Forgets the handle without deleting it, and without the table search that Detach would do.
void Lache(CGdiObject& objet) { objet.m_hObject = nullptr; }
void Lache(CDC& dc) { dc.m_hDC = nullptr; }

// A wrapper that nobody made: its handle belongs to others and outlives it.
template <class T>
struct stTEMPORAIRE
{
    std::unique_ptr<T> p;
    // This body runs before p is destroyed, so the wrapper that p deletes has no handle left and
    // can't take the object of others with it.
    ~stTEMPORAIRE()
    {
        if (p) Lache(*p);
    }
};

// A handle may stand in both kinds of table, for instance when it was wrapped temporarily and
// attached later; the lookups prefer the attached object. Attached objects are only pointed to,
// temporary ones are owned.
struct stTABLES
{
    std::unordered_map<HGDIOBJ, CGdiObject*> tabObjets;
    std::unordered_map<HGDIOBJ, stTEMPORAIRE<CGdiObject>> tabObjetsTemp;
    std::unordered_map<HDC, CDC*> tabDC;
    std::unordered_map<HDC, stTEMPORAIRE<CDC>> tabDCTemp;
};
thread_local std::unique_ptr<stTABLES> t_pTables;

stTABLES& Tables()
{
    if (!t_pTables) t_pTables = std::make_unique<stTABLES>();
    return *t_pTables;
}

// Objects may outlive their thread's tables, or be destroyed on another thread.
template <class Table, class H, class T>
void Retire(Table stTABLES::*pTable, H h, const T* pObjet)
{
    // Without tables on this thread there is nothing to remove, and making them just for that
    // would be useless.
    if (!t_pTables) return;
    auto& tab = (*t_pTables).*pTable;
    // The entry must still name this object. If A and then B attach the same handle, the table
    // names B, and A's Detach must leave that entry alone.
    if (const auto it = tab.find(h); it != tab.end() && it->second == pObjet) tab.erase(it);
}

std::unique_ptr<CGdiObject> pCreeSelonGenre(HGDIOBJ hObject)
{
    // The class follows from what GDI says about the handle, so that the dynamic_cast in pObjetDe
    // can succeed.
    switch (GetObjectType(hObject)) {
    case OBJ_PEN:
        return std::make_unique<CPen>();
    case OBJ_BRUSH:
        return std::make_unique<CBrush>();
    case OBJ_FONT:
        return std::make_unique<CFont>();
    case OBJ_BITMAP:
        return std::make_unique<CBitmap>();
    case OBJ_REGION:
        return std::make_unique<CRgn>();
    }
    // Other kinds, such as palettes, get the base class; CPen::FromHandle and its like then return
    // null for them.
    return std::make_unique<CGdiObject>();
}

CGdiObject* pTemporaire(HGDIOBJ hObject)
{
    // An unknown handle gets an empty entry here, filled just below; later calls give the same
    // wrapper until the table is cleared.
    std::unique_ptr<CGdiObject>& pObjet = Tables().tabObjetsTemp[hObject].p;
    if (!pObjet) {
        pObjet = pCreeSelonGenre(hObject);
        // Set directly, not by Attach, which would enter the wrapper among the attached objects.
        pObjet->m_hObject = hObject;
    }
    return pObjet.get();
}

// The wrapper as the class asked for; an attached object of another class doesn't serve.
template <class T>
T* pObjetDe(HGDIOBJ hObject)
{
    if (!hObject) return nullptr;
    if (auto* p = dynamic_cast<T*>(CGdiObject::FromHandle(hObject))) return p;
    // If a plain CGdiObject has attached a pen, the first cast fails and a temporary CPen is made
    // beside it. Both then name the same handle, but the temporary one doesn't own it.
    return dynamic_cast<T*>(pTemporaire(hObject));
}

} // namespace

CGdiObject* CGdiObject::FromHandle(HGDIOBJ hObject)
{
    if (!hObject) return nullptr;
    const auto& tab = Tables().tabObjets;
    const auto it = tab.find(hObject);
    return it != tab.end() ? it->second : pTemporaire(hObject);
}

CPen* CPen::FromHandle(HPEN hPen) { return pObjetDe<CPen>(hPen); }
CBrush* CBrush::FromHandle(HBRUSH hBrush) { return pObjetDe<CBrush>(hBrush); }
CFont* CFont::FromHandle(HFONT hFont) { return pObjetDe<CFont>(hFont); }
CBitmap* CBitmap::FromHandle(HBITMAP hBitmap) { return pObjetDe<CBitmap>(hBitmap); }

CDC* CDC::FromHandle(HDC hDC)
{
    if (!hDC) return nullptr;
    if (const auto it = Tables().tabDC.find(hDC); it != Tables().tabDC.end()) return it->second;
    std::unique_ptr<CDC>& pDC = Tables().tabDCTemp[hDC].p;
    if (!pDC) {
        pDC = std::make_unique<CDC>();
        pDC->m_hDC = hDC;
    }
    return pDC.get();
}

// Ends the temporary wrappers of the calling thread and with them the pointers handed out to them.
// The GDI objects themselves and attached wrappers stay.
void CGdiObject::DeleteTempMap()
{
    if (!t_pTables) return;
    t_pTables->tabObjetsTemp.clear();
    t_pTables->tabDCTemp.clear();
}

// ---- Objects ------------------------------------------------------------------------------------

BOOL CGdiObject::Attach(HGDIOBJ hObject)
{
    if (!hObject) return FALSE;
    // The object should be empty by now: a former handle is overwritten, neither deleted nor taken
    // out of the table.
    m_hObject = hObject;
    Tables().tabObjets[hObject] = this;
    return TRUE;
}

HGDIOBJ CGdiObject::Detach()
{
    // The entry is found by the handle, so it has to go before the handle is forgotten. The caller
    // receives the handle and the duty to delete it.
    if (m_hObject) Retire(&stTABLES::tabObjets, m_hObject, this);
    return std::exchange(m_hObject, nullptr);
}

// Detach comes first, so the table no longer names a handle that GDI may give out again. The
// wrapper is empty afterwards even if GDI refuses the deletion.
BOOL CGdiObject::DeleteObject() { return m_hObject && ::DeleteObject(Detach()); }

namespace {
// A constructor can't return FALSE, so a failed creation becomes an exception.
void Exige(BOOL bReussi)
{
    if (!bReussi) AfxThrowResourceException();
}
} // namespace

CPen::CPen(UINT nPenStyle, int nWidth, COLORREF crColor) { Exige(CreatePen(nPenStyle, nWidth, crColor)); }
CBrush::CBrush(COLORREF crColor) { Exige(CreateSolidBrush(crColor)); }
CBrush::CBrush(int nIndex, COLORREF crColor) { Exige(CreateHatchBrush(nIndex, crColor)); }

BOOL CBrush::CreatePatternBrush(CBitmap* pBitmap) { return pBitmap && Attach(::CreatePatternBrush(*pBitmap)); }
BOOL CBitmap::CreateCompatibleBitmap(CDC* pDC, int nWidth, int nHeight)
{
    // The bitmap takes its format from the DC. A new memory DC holds a monochrome bitmap, so one
    // made for it is monochrome as well; pass the DC of the target.
    return pDC && Attach(::CreateCompatibleBitmap(pDC->m_hDC, nWidth, nHeight));
}
int CRgn::CombineRgn(const CRgn* pRgn1, const CRgn* pRgn2, int nMode)
{
    // The region that receives the result must exist already, as GDI fills it but doesn't make it.
    // It may also be one of the sources.
    return ::CombineRgn(*this, pRgn1 ? static_cast<HRGN>(*pRgn1) : nullptr, pRgn2 ? static_cast<HRGN>(*pRgn2) : nullptr,
                        nMode);
}

// ---- Device contexts ----------------------------------------------------------------------------

BOOL CDC::Attach(HDC hDC)
{
    if (!hDC) return FALSE;
    m_hDC = hDC;
    Tables().tabDC[hDC] = this;
    return TRUE;
}

HDC CDC::Detach()
{
    if (m_hDC) Retire(&stTABLES::tabDC, m_hDC, this);
    return std::exchange(m_hDC, nullptr);
}

// For contexts that were created; one obtained from a window has to be detached and released
// instead.
BOOL CDC::DeleteDC() { return m_hDC && ::DeleteDC(Detach()); }

CGdiObject* CDC::SelectGdiObject(HDC hDC, HGDIOBJ hObject)
{
    return CGdiObject::FromHandle(::SelectObject(hDC, hObject));
}

CPen* CDC::SelectObject(CPen* pPen)
{
    // Returns the pen selected before, possibly in a temporary wrapper, for selecting it back
    // later. With null nothing is selected and null comes back.
    return pPen ? CPen::FromHandle(static_cast<HPEN>(::SelectObject(m_hDC, *pPen))) : nullptr;
}
CBrush* CDC::SelectObject(CBrush* pBrush)
{
    return pBrush ? CBrush::FromHandle(static_cast<HBRUSH>(::SelectObject(m_hDC, *pBrush))) : nullptr;
}
CFont* CDC::SelectObject(CFont* pFont)
{
    return pFont ? CFont::FromHandle(static_cast<HFONT>(::SelectObject(m_hDC, *pFont))) : nullptr;
}
CBitmap* CDC::SelectObject(CBitmap* pBitmap)
{
    // GDI takes bitmaps only in memory contexts and each in one context at a time; otherwise the
    // selection fails and the result is null.
    return pBitmap ? CBitmap::FromHandle(static_cast<HBITMAP>(::SelectObject(m_hDC, *pBitmap))) : nullptr;
}

// ---- Mapping ------------------------------------------------------------------------------------

namespace {

// T follows from the last parameter of the function passed in: POINT for origins, SIZE for
// extents.
template <class T>
T Ancien(BOOL (*pfnChange)(HDC, int, int, T*), HDC hDC, int x, int y)
{
    T ancien;
    pfnChange(hDC, x, y, &ancien);
    return ancien;
}
template <class T>
T Actuel(BOOL (*pfnLit)(HDC, T*), HDC hDC)
{
    T actuel;
    pfnLit(hDC, &actuel);
    return actuel;
}

template <class F>
void ConvertitRect(RECT* lpRect, F pfnConvertit)
{
    // The two corners are converted as points. Where the mapping turns an axis round, top can come
    // out greater than bottom; the rectangle isn't put in order afterwards.
    POINT tab[] = {{lpRect->left, lpRect->top}, {lpRect->right, lpRect->bottom}};
    pfnConvertit(tab, 2);
    *lpRect = {tab[0].x, tab[0].y, tab[1].x, tab[1].y};
}

// A HIMETRIC unit is 0.01 mm, and an inch has 25.4 mm.
constexpr int NHIMETRICPOUCE = 2540;

} // namespace

POINT CDC::SetBrushOrg(int x, int y) { return Ancien(::SetBrushOrgEx, m_hDC, x, y); }
POINT CDC::SetWindowOrg(int x, int y) { return Ancien(::SetWindowOrgEx, m_hDC, x, y); }
POINT CDC::SetViewportOrg(int x, int y) { return Ancien(::SetViewportOrgEx, m_hDC, x, y); }
// Returns the origin from before the shift, so SetViewportOrg can restore it.
POINT CDC::OffsetViewportOrg(int dx, int dy) { return Ancien(::OffsetViewportOrgEx, m_hDC, dx, dy); }
// Extents count only in the isotropic and anisotropic mapping modes; in the isotropic one the
// window extent has to be set before the viewport extent.
SIZE CDC::SetWindowExt(int cx, int cy) { return Ancien(::SetWindowExtEx, m_hDC, cx, cy); }
SIZE CDC::SetViewportExt(int cx, int cy) { return Ancien(::SetViewportExtEx, m_hDC, cx, cy); }
POINT CDC::GetWindowOrg() const { return Actuel(::GetWindowOrgEx, m_hDC); }
POINT CDC::GetViewportOrg() const { return Actuel(::GetViewportOrgEx, m_hDC); }
SIZE CDC::GetWindowExt() const { return Actuel(::GetWindowExtEx, m_hDC); }
SIZE CDC::GetViewportExt() const { return Actuel(::GetViewportExtEx, m_hDC); }

void CDC::LPtoDP(RECT* lpRect) const
{
    ConvertitRect(lpRect, [this](POINT* p, int n) { ::LPtoDP(m_hDC, p, n); });
}

void CDC::HIMETRICtoDP(SIZE* lpSize) const
{
    // At 96 dots per inch a width of 1270 gives 1270 * 96 / 2540 = 48. MulDiv rounds to the
    // nearest and keeps the product in 64 bits.
    const int nPouce = GetDeviceCaps(LOGPIXELSX);
    *lpSize = {MulDiv(lpSize->cx, nPouce, NHIMETRICPOUCE), MulDiv(lpSize->cy, nPouce, NHIMETRICPOUCE)};
}

// ---- Drawing ------------------------------------------------------------------------------------

int CDC::ExcludeClipRect(const RECT* lpRect)
{
    return ExcludeClipRect(lpRect->left, lpRect->top, lpRect->right, lpRect->bottom);
}
int CDC::IntersectClipRect(const RECT* lpRect)
{
    return IntersectClipRect(lpRect->left, lpRect->top, lpRect->right, lpRect->bottom);
}

POINT CDC::MoveTo(int x, int y) { return Ancien(::MoveToEx, m_hDC, x, y); }
BOOL CDC::Rectangle(const RECT* lpRect) { return Rectangle(lpRect->left, lpRect->top, lpRect->right, lpRect->bottom); }
BOOL CDC::Ellipse(const RECT* lpRect) { return Ellipse(lpRect->left, lpRect->top, lpRect->right, lpRect->bottom); }

void CDC::FillRect(const RECT* lpRect, CBrush* pBrush)
{
    if (pBrush) ::FillRect(m_hDC, lpRect, *pBrush);
}
void CDC::FrameRect(const RECT* lpRect, CBrush* pBrush)
{
    if (pBrush) ::FrameRect(m_hDC, lpRect, *pBrush);
}

void CDC::FillSolidRect(const RECT* lpRect, COLORREF cr)
{
    const COLORREF crAncienne = SetBkColor(cr);
    // Opaque output without any text fills the rectangle with the background colour, so no brush
    // has to be made.
    ExtTextOut(0, 0, ETO_OPAQUE, lpRect, nullptr, 0, nullptr);
    SetBkColor(crAncienne);
}
void CDC::FillSolidRect(int x, int y, int cx, int cy, COLORREF cr)
{
    const RECT rc{x, y, x + cx, y + cy};
    FillSolidRect(&rc, cr);
}

void CDC::Draw3dRect(const RECT* lpRect, COLORREF crTopLeft, COLORREF crBottomRight)
{
    Draw3dRect(lpRect->left, lpRect->top, lpRect->nLargeur(), lpRect->nHauteur(), crTopLeft, crBottomRight);
}
void CDC::Draw3dRect(int x, int y, int cx, int cy, COLORREF crTopLeft, COLORREF crBottomRight)
{
    FillSolidRect(x, y, cx - 1, 1, crTopLeft);
    FillSolidRect(x, y, 1, cy - 1, crTopLeft);
    // Negative sizes reach back from the far edge. With x 10, y 20, cx 5, cy 4 this fills column
    // 14 and the next call row 23. The first two calls stop one short, so the top right and bottom
    // left corners belong to crBottomRight.
    FillSolidRect(x + cx, y, -1, cy, crBottomRight);
    FillSolidRect(x, y + cy, cx, -1, crBottomRight);
}

CBrush* CDC::GetHalftoneBrush()
{
    // Made once at the first call and then shared by the threads of the program; it must not be
    // deleted by a caller.
    static const HBRUSH s_hBrosse = [] {
        // CreateBitmap expects rows padded to 16 bits, so each of the eight rows takes a WORD
        // although it is 8 pixels wide.
        constexpr WORD tabDamier[] = {0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA};
        const HBITMAP hBitmap = ::CreateBitmap(8, 8, 1, 1, tabDamier);
        // The brush keeps its own copy of the pattern, so the bitmap can go at once.
        const HBRUSH hBrosse = ::CreatePatternBrush(hBitmap);
        ::DeleteObject(hBitmap);
        return hBrosse;
    }();
    return CBrush::FromHandle(s_hBrosse);
}

// Draws by inverting: the same frame with the same brush a second time restores the picture. So
// the caller has to pass the rectangle, size and brush of the last call exactly as they were.
void CDC::DrawDragRect(const RECT* lpRect, SIZE size, const RECT* lpRectLast, SIZE sizeLast, CBrush* pBrush,
                       CBrush* pBrushLast)
{
    // Leaves in rgn the ring between rc and rc shrunk by taille: 0,0,100,50 with 2 by 2 loses its
    // inside 2,2,98,48.
    const auto Cadre = [](CRgn& rgn, const RECT& rc, SIZE taille) {
        RECT rcDedans = rc;
        InflateRect(&rcDedans, -taille.cx, -taille.cy);
        CRgn rgnDedans;
        rgn.CreateRectRgnIndirect(&rc);
        // For 0,0,10,10 and a thickness of 8 the inside would be 8,8,2,2, turned inside out;
        // IntersectRect makes it empty, and nothing is cut out.
        IntersectRect(&rcDedans, &rcDedans, &rc); // a frame thicker than the rectangle fills it
        rgnDedans.CreateRectRgnIndirect(&rcDedans);
        rgn.CombineRgn(&rgn, &rgnDedans, RGN_DIFF);
    };
    const auto Inverse = [this](CRgn& rgn, CBrush* pBrosse) {
        // Saving the whole state lets RestoreDC bring back both the clip region and the brush.
        const int nEtat = SaveDC();
        ::ExtSelectClipRgn(m_hDC, rgn, RGN_AND);
        RECT rc;
        // The box merely bounds the PatBlt; the clip region cuts it down to the frame. With an
        // empty region nothing is drawn.
        GetClipBox(&rc);
        SelectObject(pBrosse);
        PatBlt(rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), PATINVERT);
        RestoreDC(nEtat);
    };

    if (!pBrush) pBrush = GetHalftoneBrush();
    if (!pBrushLast) pBrushLast = pBrush;
    CRgn rgnNouveau, rgnAncien;
    Cadre(rgnNouveau, *lpRect, size);
    if (lpRectLast) Cadre(rgnAncien, *lpRectLast, sizeLast);
    if (lpRectLast && pBrush->m_hObject == pBrushLast->m_hObject) { // what both cover stays as it is
        // Just the difference is inverted, which erases the old frame and draws the new one in a
        // single step without flicker. With a new size of 0 by 0 the new region is empty, so the
        // old frame alone is inverted and disappears.
        rgnNouveau.CombineRgn(&rgnNouveau, &rgnAncien, RGN_XOR);
    } else if (lpRectLast) {
        // Different brushes can't be merged: the old frame vanishes only under the brush that drew
        // it.
        Inverse(rgnAncien, pBrushLast);
    }
    Inverse(rgnNouveau, pBrush);
}

BOOL CDC::BitBlt(int x, int y, int cx, int cy, CDC* pSrcDC, int xSrc, int ySrc, DWORD dwRop)
{
    // A null source suits raster operations that need none, such as PATCOPY or BLACKNESS.
    return ::BitBlt(m_hDC, x, y, cx, cy, pSrcDC ? pSrcDC->m_hDC : nullptr, xSrc, ySrc, dwRop);
}
BOOL CDC::StretchBlt(int x, int y, int cx, int cy, CDC* pSrcDC, int xSrc, int ySrc, int cxSrc, int cySrc, DWORD dwRop)
{
    return ::StretchBlt(m_hDC, x, y, cx, cy, pSrcDC ? pSrcDC->m_hDC : nullptr, xSrc, ySrc, cxSrc, cySrc, dwRop);
}

int CDC::DrawText(const CString& str, RECT* lpRect, UINT nFormat)
{
    return DrawText(str.GetString(), str.GetLength(), lpRect, nFormat);
}
SIZE CDC::GetTextExtent(LPCWSTR lpszString, int nCount) const
{
    // Measured with the font selected now, in logical units and as a single line; line breaks
    // don't add height. nCount must be the real length, since -1 isn't understood here.
    SIZE taille;
    ::GetTextExtentPoint32W(m_hDC, lpszString, nCount, &taille);
    return taille;
}
SIZE CDC::GetTextExtent(const CString& str) const { return GetTextExtent(str.GetString(), str.GetLength()); }
