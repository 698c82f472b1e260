/*
 * Keeps rectangles within the client area of a container. The class corrects a rectangle that is
 * merely proposed, while RentreDansConteneur moves an existing element, and leaves a gap on the
 * sides where it stuck out.
 */
#include "editing/transfer/mandatory_container.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "module/services/static_registrations.h"

#include <algorithm>

bool CConteneurObligatoire::bEstActif() const
{
    return m_pclElement && m_pclElement->bEstConteneur() && m_pclElement->bPlateformeMobile();
}

bool CConteneurObligatoire::bContraintRect(RECT& rc) const
{
    RECT rcLimite;
    // The order counts: bEstActif tests for null, and rcLimite has no value until bGetRectClient
    // succeeds.
    return bEstActif() && m_pclElement->bGetRectClient(rcLimite) && bRameneDans(rc, rcLimite);
}

void RentreDansConteneur(CEBase& clElement)
{
    RECT rcDedans, rc = clElement.GetRect();
    const CEBase* pclConteneur = clElement.pGetParentBase();
    if (!pclConteneur || !pclConteneur->bGetRectClient(rcDedans)) return;
    // Not right up to the border that it would cross.
    const LONG nEcart = stGetEspacement(clElement.bPlateformeMobile()).nEcartY;
    // With a gap of 8 and a container from 0, a left side at -5 gives the limit 8, but one at 3
    // keeps the limit 0 and stays.
    if (rc.left < rcDedans.left) rcDedans.left += nEcart;
    if (rc.top < rcDedans.top) rcDedans.top += nEcart;
    if (rc.right > rcDedans.right) rcDedans.right -= nEcart;
    if (rc.bottom > rcDedans.bottom) rcDedans.bottom -= nEcart;
    if (bRameneDans(rc, rcDedans)) clElement.ModifieRect(rc);
}
