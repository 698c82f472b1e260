#include "features/layouts/docked_room.h"

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
bool bLitPlace(const IAgencementVivant& clExec, const CEBase& clElement, POINT& pt)
{
    CAny clX, clY;
    if (!bLitSurcharge(clExec, clElement, PROP_XINITIAL, clX) || !bLitSurcharge(clExec, clElement, PROP_YINITIAL, clY))
        return false;
    pt = {clX.nVersEntier(), clY.nVersEntier()};
    return true;
}
} // namespace

SIZE stPLACEDOCK::GetDecalage(POINT pt, const RECT& rcFenetre) const
{
    return {(pt.x >= rcFenetre.left ? debut.cx : 0) + (pt.x >= rcFenetre.right ? fin.cx : 0),
            (pt.y >= rcFenetre.top ? debut.cy : 0) + (pt.y >= rcFenetre.bottom ? fin.cy : 0)};
}

CFoncPlaceDock::CFoncPlaceDock(const CEFenetre& clFenetre, const stPLACEDOCK& st, const CEBase* pclSauf)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const SIZE total = st.GetTotal();
    for (const auto& cl : clManager.tabGetAgencements()) {
        if (cl.pclGet() == clManager.pGetCourant()) continue;
        const SIZE taille = cl->clGetExec().GetTaille();
        m_tabTailles.emplace_back(cl->qwGetIdentifiant(), SIZE{std::max<LONG>(taille.cx + total.cx, 1),
                                                               std::max<LONG>(taille.cy + total.cy, 1)});
        for (int i = 0; const CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
            POINT pt;
            if (pcl == pclSauf || !clManager.bEstDissociee(*pcl, PROP_XINITIAL) ||
                !bLitPlace(cl->clGetExec(), *pcl, pt))
                continue;
            const SIZE decalage = st.GetDecalage(pt, {0, 0, taille.cx, taille.cy});
            if (decalage != SIZE{})
                m_tabPlaces.push_back({cl->qwGetIdentifiant(), pcl, {pt.x + decalage.cx, pt.y + decalage.cy}});
        }
    }
}

bool CFoncPlaceDock::bExecute(CDocument* pclDoc, CView*)
{
    const CAgencementEdManager& clManager = static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine()->clGetAgencements();
    for (auto& [qwAgencement, taille] : m_tabTailles)
        if (const CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement)) {
            const SIZE avant = pcl->clGetExec().GetTaille();
            pcl->clGetExec().FixeTaille(std::exchange(taille, avant));
        }
    for (auto& [qwAgencement, pclElement, pt] : m_tabPlaces) {
        const CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement);
        POINT ptAvant;
        if (!pcl || !bLitPlace(pcl->clGetExec(), *pclElement, ptAvant)) continue;
        pcl->clGetExec().FixeValeur(pclElement->pGetObjetAssocie(), PROP_XINITIAL, CAny(static_cast<int>(pt.x)));
        pcl->clGetExec().FixeValeur(pclElement->pGetObjetAssocie(), PROP_YINITIAL, CAny(static_cast<int>(pt.y)));
        pt = ptAvant;
    }
    return !m_tabTailles.empty();
}
