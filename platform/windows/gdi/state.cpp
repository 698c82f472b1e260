/*
 * Keeps the state of a DC: selected objects, colours and modes, mapping and clipping, with a stack
 * of saved copies. The setters find the DC by its handle, exchange one member of stETATDC and
 * answer the former value; the small templates do this through pointers to members. Whatever
 * affects the mapping is followed by MajRepere, and a new clipping region goes through FixeClip,
 * so that values derived from them are renewed. The clipping region is kept in device units, while
 * rectangles given by callers are logical and converted first.
 */
#include "platform/windows/gdi/internal.h"

#include <QGuiApplication>
#include <QScreen>
#include <utility>

// ---- Life of a DC -------------------------------------------------------------------------------

HDC CreateCompatibleDC(HDC hDC)
{
    // Null is allowed, but a handle that is not a DC is refused. The new DC starts with its own
    // defaults and takes nothing from the given one.
    return hDC && !pDc(hDC) ? nullptr : static_cast<HDC>(hEnregistre(std::make_shared<CDc>()));
}

BOOL DeleteDC(HDC hDC)
{
    const CDc* p = pDc(hDC);
    // The DC of a window cannot be deleted here.
    return p && !p->bFenetre() && bOublie(hDC);
}

int SaveDC(HDC hDC)
{
    CDc* p = pDc(hDC);
    if (!p) return 0;
    // A full copy, including the shared pointers to the selected objects, which therefore live as
    // long as the saved state. The answer is the depth of the stack, 1 for the first call.
    p->m_tabSauves.push_back(p->m_etat);
    return static_cast<int>(p->m_tabSauves.size());
}

BOOL RestoreDC(HDC hDC, int nSaved)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    const int nSauves = static_cast<int>(p->m_tabSauves.size());
    if (nSaved == 0 || nSaved > nSauves || nSaved < -nSauves) return FALSE;
    // A positive number is one that SaveDC answered, a negative one counts back from the latest.
    // With three saved states, 2 gives index 1 and -1 gives index 2.
    const int nIndice = nSaved > 0 ? nSaved - 1 : nSauves + nSaved;
    // Moved out first, because resize destroys this state along with all the later ones.
    stETATDC etat = std::move(p->m_tabSauves[nIndice]);
    p->m_tabSauves.resize(nIndice);
    p->Restaure(std::move(etat));
    return TRUE;
}

int GetDeviceCaps(HDC hDC, int nIndex)
{
    const CDc* p = pDc(hDC);
    if (!p) return 0;
    const QScreen* pEcran = QGuiApplication::primaryScreen();
    switch (nIndex) {
    case HORZRES:
        return pEcran ? pEcran->size().width() : 0;
    case VERTRES:
        return pEcran ? pEcran->size().height() : 0;
    case BITSPIXEL:
        return p->nBits();
    case PLANES:
        return 1;
    case LOGPIXELSX:
    case LOGPIXELSY:
        return 96;
    }
    // An unknown index gives the same 0 as an invalid DC.
    return 0;
}

// ---- Objects ------------------------------------------------------------------------------------

namespace {
// Puts an object in its place and answers the handle that was there.
template <class T, class H>
HGDIOBJ hEchange(HGDIOBJ hObj, std::shared_ptr<T>& pPlace, H& hPlace)
{
    // The state shares ownership of the object next to its plain handle. The caller has already
    // compared the kind, so T fits.
    pPlace = pRefObjet<T>(hObj);
    return std::exchange(hPlace, static_cast<H>(hObj));
}
} // namespace

HGDIOBJ SelectObject(HDC hDC, HGDIOBJ hObj)
{
    CDc* p = pDc(hDC);
    const CObjetGdi* pObj = pObjet(hObj);
    if (!p || !pObj) return nullptr;
    stETATDC& etat = p->m_etat;
    switch (pObj->m_uGenre) {
    case OBJ_PEN:
        return hEchange(hObj, etat.pPlume, etat.hPlume);
    case OBJ_BRUSH:
        return hEchange(hObj, etat.pBrosse, etat.hBrosse);
    case OBJ_FONT:
        return hEchange(hObj, etat.pPolice, etat.hPolice);
    case OBJ_REGION:
        // For a region the answer is no handle but the kind of the new clipping region, or
        // ERRORREGION.
        return reinterpret_cast<HGDIOBJ>(intptr_t{SelectClipRgn(hDC, static_cast<HRGN>(hObj))});
    case OBJ_BITMAP: {
        // Read before the selection, which may replace it.
        const HBITMAP hAncien = etat.hBitmap;
        return p->bSelectionneBitmap(static_cast<HBITMAP>(hObj)) ? hAncien : nullptr;
    }
    }
    return nullptr;
}

// ---- Plain values -------------------------------------------------------------------------------

namespace {

template <class T>
T Change(HDC hDC, T stETATDC::*pChamp, T valeur, T echec, bool bValide = true)
{
    CDc* p = pDc(hDC);
    // An invalid value leaves the state alone and gives the same answer as a bad handle. This one
    // does not call MajRepere, so members that the mapping depends on must go through bChange.
    return p && bValide ? std::exchange(p->m_etat.*pChamp, valeur) : echec;
}
template <class T>
T Lit(HDC hDC, T stETATDC::*pChamp, T echec)
{
    const CDc* p = pDc(hDC);
    return p ? p->m_etat.*pChamp : echec;
}
template <class T>
BOOL bLit(HDC hDC, T stETATDC::*pChamp, T* pValeur)
{
    const CDc* p = pDc(hDC);
    if (!p || !pValeur) return FALSE;
    *pValeur = p->m_etat.*pChamp;
    return TRUE;
}
template <class T>
BOOL bChange(HDC hDC, T stETATDC::*pChamp, T valeur, T* pAncienne)
{
    CDc* p = pDc(hDC);
    if (!p) return FALSE;
    const T ancienne = std::exchange(p->m_etat.*pChamp, valeur);
    // Written only after the exchange, and only on success; on failure the caller's variable stays
    // as it was.
    if (pAncienne) *pAncienne = ancienne;
    p->MajRepere();
    return TRUE;
}
BOOL bDeplace(HDC hDC, POINT stETATDC::*pChamp, int dx, int dy, POINT* pAncien)
{
    // For a bad handle this reads a zero point, and bChange then refuses the call. The sum is
    // taken in 64 bits and limited afterwards, so a large offset cannot overflow.
    const POINT pt = Lit(hDC, pChamp, POINT{});
    return bChange(hDC, pChamp, POINT{nBorne(int64_t{pt.x} + dx), nBorne(int64_t{pt.y} + dy)}, pAncien);
}

} // namespace

COLORREF SetTextColor(HDC hDC, COLORREF cr) { return Change(hDC, &stETATDC::crTexte, cr, CLR_INVALID); }
COLORREF GetTextColor(HDC hDC) { return Lit(hDC, &stETATDC::crTexte, CLR_INVALID); }
COLORREF SetBkColor(HDC hDC, COLORREF cr) { return Change(hDC, &stETATDC::crFond, cr, CLR_INVALID); }
int SetBkMode(HDC hDC, int nMode)
{
    // 0 is the answer for failure, so an unknown mode can be told from a former one.
    return Change(hDC, &stETATDC::nModeFond, nMode, 0, nMode == TRANSPARENT || nMode == OPAQUE);
}
int SetROP2(HDC hDC, int nRop2)
{
    return Change(hDC, &stETATDC::nRop2, nRop2, 0, nRop2 >= R2_BLACK && nRop2 <= R2_WHITE);
}
int GetROP2(HDC hDC) { return Lit(hDC, &stETATDC::nRop2, 0); }
int SetStretchBltMode(HDC hDC, int nMode)
{
    return Change(hDC, &stETATDC::nModeEtire, nMode, 0, nMode >= BLACKONWHITE && nMode <= HALFTONE);
}
BOOL SetBrushOrgEx(HDC hDC, int x, int y, POINT* pFormer)
{
    return bChange(hDC, &stETATDC::ptBrosse, {nBorne(x), nBorne(y)}, pFormer);
}

// ---- Mapping ------------------------------------------------------------------------------------

int SetMapMode(HDC hDC, int nMode)
{
    CDc* p = pDc(hDC);
    if (!p || (nMode != MM_TEXT && nMode != MM_ISOTROPIC && nMode != MM_ANISOTROPIC)) return 0;
    // In MM_TEXT one unit is one pixel, so the extents go back to 1 to 1; the origins remain. The
    // other modes keep the extents they find.
    if (nMode == MM_TEXT) p->m_etat.tFenetre = p->m_etat.tVue = {1, 1};
    const int nAncien = std::exchange(p->m_etat.nModeRepere, nMode);
    p->MajRepere();
    return nAncien;
}
int GetMapMode(HDC hDC) { return Lit(hDC, &stETATDC::nModeRepere, 0); }

BOOL SetWindowOrgEx(HDC hDC, int x, int y, POINT* pFormer)
{
    return bChange(hDC, &stETATDC::ptFenetre, {nBorne(x), nBorne(y)}, pFormer);
}
BOOL GetWindowOrgEx(HDC hDC, POINT* pPoint) { return bLit(hDC, &stETATDC::ptFenetre, pPoint); }
BOOL OffsetWindowOrgEx(HDC hDC, int dx, int dy, POINT* pFormer)
{
    return bDeplace(hDC, &stETATDC::ptFenetre, dx, dy, pFormer);
}
BOOL SetViewportOrgEx(HDC hDC, int x, int y, POINT* pFormer)
{
    return bChange(hDC, &stETATDC::ptVue, {nBorne(x), nBorne(y)}, pFormer);
}
BOOL GetViewportOrgEx(HDC hDC, POINT* pPoint) { return bLit(hDC, &stETATDC::ptVue, pPoint); }
BOOL OffsetViewportOrgEx(HDC hDC, int dx, int dy, POINT* pFormer)
{
    return bDeplace(hDC, &stETATDC::ptVue, dx, dy, pFormer);
}

namespace {
// MM_TEXT keeps its extents, and still answers success.
BOOL bChangeEtendue(HDC hDC, SIZE stETATDC::*pChamp, SIZE taille, SIZE* pAncienne)
{
    // A zero extent allows no scale, since the conversions divide by one of the two extents.
    if (taille.cx == 0 || taille.cy == 0) return FALSE;
    if (GetMapMode(hDC) == MM_TEXT) taille = {1, 1};
    return bChange(hDC, pChamp, SIZE{nBorne(taille.cx), nBorne(taille.cy)}, pAncienne);
}
} // namespace

BOOL SetWindowExtEx(HDC hDC, int cx, int cy, SIZE* pFormer)
{
    return bChangeEtendue(hDC, &stETATDC::tFenetre, {cx, cy}, pFormer);
}
BOOL GetWindowExtEx(HDC hDC, SIZE* pSize) { return bLit(hDC, &stETATDC::tFenetre, pSize); }
BOOL SetViewportExtEx(HDC hDC, int cx, int cy, SIZE* pFormer)
{
    return bChangeEtendue(hDC, &stETATDC::tVue, {cx, cy}, pFormer);
}
BOOL GetViewportExtEx(HDC hDC, SIZE* pSize)
{
    const CDc* p = pDc(hDC);
    if (!p || !pSize) return FALSE;
    *pSize = p->tVueEffective();
    return TRUE;
}

BOOL LPtoDP(HDC hDC, POINT* pPoints, int nCount)
{
    const CDc* p = pDc(hDC);
    if (!p || !pPoints) return FALSE;
    for (int i = 0; i < nCount; ++i)
        pPoints[i] = {p->nX(pPoints[i].x) - p->ptOrigine().x(), p->nY(pPoints[i].y) - p->ptOrigine().y()};
    return TRUE;
}

BOOL DPtoLP(HDC hDC, POINT* pPoints, int nCount)
{
    const CDc* p = pDc(hDC);
    if (!p || !pPoints) return FALSE;
    const stETATDC& e = p->m_etat;
    // The mapping backwards: take off the viewport origin, scale by window over viewport, add the
    // window origin. With viewport origin 10, extents 1 to 2 and window origin 5, device 30
    // becomes (30 - 10) / 2 + 5 = 15.
    const SIZE tVue = p->tVueEffective();
    for (int i = 0; i < nCount; ++i)
        pPoints[i] = {nBorne(nZoom(int64_t{pPoints[i].x} - e.ptVue.x, e.tFenetre.cx, tVue.cx) + e.ptFenetre.x),
                      nBorne(nZoom(int64_t{pPoints[i].y} - e.ptVue.y, e.tFenetre.cy, tVue.cy) + e.ptFenetre.y)};
    return TRUE;
}

// ---- Clipping -----------------------------------------------------------------------------------

namespace {

// Stands for "no clipping" where an operation needs a real region, for instance to cut a piece out
// of it.
const QRect s_rcTout(QPoint(-NCOORDMAX, -NCOORDMAX), QPoint(NCOORDMAX, NCOORDMAX));

int nFixeClip(CDc& dc, const QRegion& rgn)
{
    dc.FixeClip(rgn);
    // The kind of the region just set, not of what remains visible on the DC.
    return nGenreRegion(rgn);
}
QRegion rgnClipActuel(const CDc& dc) { return dc.m_etat.rgnClip.value_or(s_rcTout); }

} // namespace

int SelectClipRgn(HDC hDC, HRGN hRgn) { return ExtSelectClipRgn(hDC, hRgn, RGN_COPY); }

int ExtSelectClipRgn(HDC hDC, HRGN hRgn, int nMode)
{
    CDc* p = pDc(hDC);
    const auto* pRegion = pObjet<CRegion>(hRgn);
    if (!p || (hRgn && !pRegion)) return ERRORREGION;
    if (!hRgn) {
        // Null removes the clipping, which makes sense only for copying; the other modes need a
        // second operand.
        if (nMode != RGN_COPY) return ERRORREGION;
        p->FixeClip(std::nullopt);
        return SIMPLEREGION;
    }
    switch (nMode) {
    case RGN_COPY:
        // The DC keeps the value of the region and not its handle, so later changes to the region
        // object do not reach it.
        return nFixeClip(*p, pRegion->m_rgn);
    case RGN_AND:
        return nFixeClip(*p, rgnClipActuel(*p) & pRegion->m_rgn);
    case RGN_OR:
        return nFixeClip(*p, rgnClipActuel(*p) | pRegion->m_rgn);
    case RGN_XOR:
        return nFixeClip(*p, rgnClipActuel(*p) ^ pRegion->m_rgn);
    case RGN_DIFF:
        return nFixeClip(*p, rgnClipActuel(*p) - pRegion->m_rgn);
    }
    return ERRORREGION;
}

int GetClipRgn(HDC hDC, HRGN hRgn)
{
    const CDc* p = pDc(hDC);
    if (!p || !pObjet<CRegion>(hRgn)) return -1;
    // 1 when a region was copied out, 0 when the DC has no clipping, and then hRgn keeps its
    // content. -1 is for bad handles.
    return p->m_etat.rgnClip && bFixeRegion(hRgn, *p->m_etat.rgnClip);
}

int ExcludeClipRect(HDC hDC, int l, int t, int r, int b)
{
    CDc* p = pDc(hDC);
    return p ? nFixeClip(*p, rgnClipActuel(*p) - rcVersPeripherique(hDC, {l, t, r, b})) : ERRORREGION;
}
int IntersectClipRect(HDC hDC, int l, int t, int r, int b)
{
    CDc* p = pDc(hDC);
    return p ? nFixeClip(*p, rgnClipActuel(*p) & rcVersPeripherique(hDC, {l, t, r, b})) : ERRORREGION;
}
int OffsetClipRgn(HDC hDC, int dx, int dy)
{
    CDc* p = pDc(hDC);
    if (!p) return ERRORREGION;
    // Without a clipping region there is nothing to move, and the DC stays unclipped.
    if (!p->m_etat.rgnClip) return SIMPLEREGION;
    // The offset is logical and is scaled, as the region is in device units.
    return nFixeClip(*p, p->m_etat.rgnClip->translated(nBorne(p->nTailleX(dx)), nBorne(p->nTailleY(dy))));
}

int GetClipBox(HDC hDC, RECT* pRect)
{
    CDc* p = pDc(hDC);
    if (!p || !pRect) return ERRORREGION;
    // Nothing to draw on is an empty box, not an error.
    if (!p->bPrepare()) {
        *pRect = {};
        return NULLREGION;
    }
    const RECT rc = rcGdi(p->rcClip().translated(-p->ptOrigine()));
    POINT tab[] = {{rc.left, rc.top}, {rc.right, rc.bottom}};
    DPtoLP(hDC, tab, 2);
    *pRect = {tab[0].x, tab[0].y, tab[1].x, tab[1].y};
    // Rounding may not lose a pixel of it.
    const QRect rcCouvert = p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom);
    // The box was converted to logical units and back to pixels; a side that now falls short moves
    // out by one unit. At two pixels to the unit, a right edge of 5 that came back as 2 would
    // cover only four pixels, so it becomes 3.
    pRect->left -= rcCouvert.left() > p->rcClip().left();
    pRect->top -= rcCouvert.top() > p->rcClip().top();
    pRect->right += rcCouvert.right() < p->rcClip().right();
    pRect->bottom += rcCouvert.bottom() < p->rcClip().bottom();
    return nGenreRegion(p->rgnClip());
}

BOOL RectVisible(HDC hDC, const RECT* pRect)
{
    CDc* p = pDc(hDC);
    // Tests the region itself, not its box, so a rectangle lying wholly in a hole is not visible.
    return p && pRect && p->bPrepare() &&
           p->rgnClip().intersects(p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom));
}
BOOL PtVisible(HDC hDC, int x, int y)
{
    CDc* p = pDc(hDC);
    return p && p->bPrepare() && p->rgnClip().contains(p->pt(x, y));
}

int GetRandomRgn(HDC hDC, HRGN hRgn, int nWhich)
{
    CDc* p = pDc(hDC);
    if (!p || !pObjet<CRegion>(hRgn)) return -1;
    // 1 asks for the clipping region, with the answers of GetClipRgn; other numbers except SYSRGN
    // are refused.
    if (nWhich != SYSRGN) return nWhich == 1 ? GetClipRgn(hDC, hRgn) : -1;
    const QRegion rgnVisible = p->rgnVisible();
    // Moved by ptEcran, so this region is in screen coordinates, unlike the one from GetClipRgn.
    // The answer is 0 when the DC cannot be prepared for reading.
    return p->bPrepareLecture() && bFixeRegion(hRgn, rgnVisible.translated(p->ptEcran()));
}
