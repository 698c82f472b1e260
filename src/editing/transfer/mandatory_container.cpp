#include "editing/transfer/mandatory_container.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"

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

void RentreDansConteneur(CEBase& clElement, bool bAussiDessous)
{
    RECT rcDedans, rc = clElement.GetRect();
    const CEBase* pclConteneur = clElement.pGetParentBase();
    if (!pclConteneur || !pclConteneur->bGetRectClient(rcDedans)) return;
    if (bAussiDessous) rcDedans.bottom = std::max(rcDedans.bottom, rc.bottom);
    if (bRameneDans(rc, rcDedans)) clElement.ModifieRect(rc);
}
