#include "editing/transfer/mandatory_container.h"

#include "elements/base/element.h"
#include "platform/windows/user.h"

#include <algorithm>

bool CConteneurObligatoire::bEstActif() const
{
    return m_pclElement && m_pclElement->bEstConteneur() && m_pclElement->bPlateformeMobile();
}

bool CConteneurObligatoire::bContraintRect(RECT& rc) const
{
    RECT rcLimite;
    return bEstActif() && m_pclElement->bGetRectClient(rcLimite) && bRameneDans(rc, rcLimite);
}

bool bRameneDans(RECT& rc, const RECT& rcLimite)
{
    const RECT rcAvant = rc;
    if (rc.bottom > rcLimite.bottom) OffsetRect(&rc, 0, rcLimite.bottom - rc.bottom);
    if (rc.top < rcLimite.top) OffsetRect(&rc, 0, rcLimite.top - rc.top);
    if (rc.right > rcLimite.right) OffsetRect(&rc, rcLimite.right - rc.right, 0);
    if (rc.left < rcLimite.left) OffsetRect(&rc, rcLimite.left - rc.left, 0);
    return rc != rcAvant;
}

void RentreDansConteneur(CEBase& clElement, bool bAussiDessous)
{
    RECT rcDedans, rc = clElement.GetRect();
    const CEBase* pclConteneur = clElement.pGetParentBase();
    if (!pclConteneur || !pclConteneur->bGetRectClient(rcDedans)) return;
    if (bAussiDessous) rcDedans.bottom = std::max(rcDedans.bottom, rc.bottom);
    if (bRameneDans(rc, rcDedans)) clElement.ModifieRect(rc);
}
