/*
 * Masks a window's pToile with a region and then deletes the region's handle; when it returns 0,
 * the region stays with the caller.
 */
#include "platform/windows/window_region.h"

#include "platform/windows/gdi/internal.h"
#include "platform/windows/user/canvas.h"

int SetWindowRgn(HWND hWnd, HRGN hRgn, BOOL)
{
    const CFenetre* pFen = pFenetre(hWnd);
    const auto* pRegion = pObjet<CRegion>(hRgn);
    if (!pFen || !pFen->pToile || (hRgn && !pRegion)) return 0;
    if (pRegion)
        pFen->pToile->setMask(pRegion->m_rgn);
    else
        pFen->pToile->clearMask();
    if (hRgn) DeleteObject(hRgn);
    return 1;
}
