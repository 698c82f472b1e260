#pragma once
// Coordinates of the edited window to those of a view that shows it at a zoom in percent, and back.
// Each coordinate is rounded by itself, halves away from zero; a zoom of 0 gives -1.

#include "platform/windows/types.h"

#include <cmath>

constexpr int nZoomValeur(int n, int nZoom) { return MulDiv(n, nZoom, 100); }
constexpr int nDezoomValeur(int n, int nZoom) { return MulDiv(n, 100, nZoom); }
inline int nZoomValeurDouble(int n, int nZoom)
{
    return static_cast<int>(std::round(static_cast<double>(n) * nZoom / 100.0));
}

constexpr void ZoomPoint(POINT& pt, int nZoom) { pt = {nZoomValeur(pt.x, nZoom), nZoomValeur(pt.y, nZoom)}; }
constexpr void ZoomPoint(SIZE& taille, int nZoom)
{
    taille = {nZoomValeur(taille.cx, nZoom), nZoomValeur(taille.cy, nZoom)};
}
constexpr void DezoomPoint(POINT& pt, int nZoom) { pt = {nDezoomValeur(pt.x, nZoom), nDezoomValeur(pt.y, nZoom)}; }
constexpr void DezoomPoint(SIZE& taille, int nZoom)
{
    taille = {nDezoomValeur(taille.cx, nZoom), nDezoomValeur(taille.cy, nZoom)};
}

constexpr void ZoomRectHorizontal(RECT& rc, int nZoom)
{
    rc.left = nZoomValeur(rc.left, nZoom);
    rc.right = nZoomValeur(rc.right, nZoom);
}
constexpr void ZoomRectVertical(RECT& rc, int nZoom)
{
    rc.top = nZoomValeur(rc.top, nZoom);
    rc.bottom = nZoomValeur(rc.bottom, nZoom);
}
constexpr void ZoomRect(RECT& rc, int nZoom)
{
    ZoomRectHorizontal(rc, nZoom);
    ZoomRectVertical(rc, nZoom);
}
constexpr void DezoomRect(RECT& rc, int nZoom)
{
    rc = {nDezoomValeur(rc.left, nZoom), nDezoomValeur(rc.top, nZoom), nDezoomValeur(rc.right, nZoom),
          nDezoomValeur(rc.bottom, nZoom)};
}
