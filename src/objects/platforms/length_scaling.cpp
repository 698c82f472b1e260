#include "objects/platforms/length_scaling.h"

#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"

ContexteEchellePlateforme::ContexteEchellePlateforme(const CEBase* pclElement)
{
    const CEFenetre* pclFenetre = pclElement ? pclElement->pGetFenetre() : nullptr;
    if (!pclFenetre) return;
    m_nUniteTaille = pclFenetre->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME);
    m_pclPlateforme = pclFenetre->pGetPlateforme();
}

int ContexteEchellePlateforme::AppliqueEchelle(int nLongueur) const
{
    return m_nUniteTaille == 0 ? nAppliqueEchellePlateforme(m_pclPlateforme, nLongueur) : nLongueur;
}
