#include "templates/update/own_column.h"

#include "elements/containers/panels/plane_container.h"
#include "features/layouts/followed_room.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <vector>

CColonnePropre::CColonnePropre(CEBase& clRacine, LONG nLargeurModele)
    : m_clRacine(clRacine), m_nLargeurModele(nLargeurModele), m_nLargeur(clRacine.GetTaille().cx)
{
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    if (!pclHeritage || !pclHeritage->bEstSurcharge(PROP_LARGEURINITIALE, 0) || m_nLargeur <= nLargeurModele) return;
    std::vector<CEBase*> tabPropres;
    LONG xFin = 0; // of what the template has
    for (CEBase* pcl : tabGetEnfants(clRacine)) {
        if (!bAPlace(*pcl) || !pcl->bTesteEtat(ETAT_VISIBLE)) continue;
        if (bPlacePropre(*pcl))
            tabPropres.push_back(pcl);
        else
            xFin = std::max(xFin, pcl->GetRect().right);
    }
    for (const CEBase* pcl : tabPropres)
        if (const RECT rc = pcl->GetRect(); rc.left >= xFin && rc.right > nLargeurModele)
            m_tab.emplace(pcl->qwGetIdentifiantUnique(), rc.left);
}

void CColonnePropre::Suit(LONG nLargeurModele) const
{
    const LONG nPlus = nLargeurModele - m_nLargeurModele;
    if (m_tab.empty() || !nPlus) return;
    m_clRacine.ModifieTaille({m_nLargeur + nPlus, m_clRacine.GetTaille().cy}, false);
    for (CEBase* pcl : tabGetEnfants(m_clRacine))
        if (const auto it = m_tab.find(pcl->qwGetIdentifiantUnique()); it != m_tab.end())
            pcl->Deplace({it->second + nPlus, pcl->GetPosition().y});
}
