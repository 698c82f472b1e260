#include "templates/update/own_column.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "features/layouts/followed_room.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <functional>
#include <vector>

CColonnePropre::CColonnePropre(CEBase& clRacine, LONG nLargeurModele)
    : m_clRacine(clRacine), m_nLargeurModele(nLargeurModele), m_nLargeur(clRacine.GetTaille().cx)
{
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    if (!pclHeritage || !pclHeritage->bEstSurcharge(PROP_LARGEURINITIALE, 0) || m_nLargeur <= nLargeurModele) return;
    std::vector<CEBase*> tabPropres, tabModele;
    for (CEBase* pcl : tabGetEnfants(clRacine))
        if (bAPlace(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
            (bPlacePropre(*pcl) ? tabPropres : tabModele).push_back(pcl);
    const LONG xFin = rcGetUnion(tabModele, std::mem_fn(&CEBase::GetRect)).right;
    std::erase_if(tabPropres, [=](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        return rc.left < xFin || rc.right <= nLargeurModele;
    });
    const RECT rcColonne = rcGetUnion(tabPropres, std::mem_fn(&CEBase::GetRect));
    const auto bACote = [&](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        return rc.right >= nLargeurModele - 3 * MARGE && rc.top < rcColonne.bottom && rc.bottom > rcColonne.top;
    };
    if (std::ranges::none_of(tabModele, bACote)) return;
    for (const CEBase* pcl : tabPropres) m_tab.emplace(pcl->qwGetIdentifiantUnique(), pcl->GetPosition().x);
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
