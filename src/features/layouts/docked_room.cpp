#include "features/layouts/docked_room.h"

#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/geometry/window_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace {
bool bLitPlace(const IAgencementVivant& clExec, const CEBase& clElement, POINT& pt)
{
    CAny clX, clY;
    if (!bLitSurcharge(clExec, clElement, PROP_XINITIAL, clX) || !bLitSurcharge(clExec, clElement, PROP_YINITIAL, clY))
        return false;
    pt = {clX.nVersEntier(), clY.nVersEntier()};
    return true;
}

POINT ptDecale(POINT pt, const stPLACEDOCK& st, const RECT& rcFenetre)
{
    return {pt.x + (pt.x >= rcFenetre.left ? st.debut.cx : 0) + (pt.x >= rcFenetre.right ? st.fin.cx : 0),
            pt.y + (pt.y >= rcFenetre.top ? st.debut.cy : 0) + (pt.y >= rcFenetre.bottom ? st.fin.cy : 0)};
}

// What the window holds moves aside. What has a place of its own in another layout does so there by itself; all the
// rest goes with the shown one.
class CFoncPlaceDock final : public CFoncUtil
{
public:
    CFoncPlaceDock(const CEFenetre& clFenetre, const stPLACEDOCK& st, const std::vector<CEBase*>& tabSauf)
    {
        const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
        std::vector<CEBase*> tab = tabGetEnfants(clFenetre);
        std::erase_if(tab, [&](const CEBase* pcl) { return !pcl->bEstChamp() || std::ranges::count(tabSauf, pcl); });
        for (const auto& cl : clManager.tabGetAgencements()) {
            const auto GetLa = [&, nIci = nGetPourcentageTextes(&clFenetre)](SIZE n) { // lengths go with the texts
                return SIZE{MulDiv(n.cx, cl->nGetPourcentage(), nIci), MulDiv(n.cy, cl->nGetPourcentage(), nIci)};
            };
            const stPLACEDOCK stLa{GetLa(st.debut), GetLa(st.fin)};
            const SIZE taille = cl->clGetExec().GetTaille(), total = stLa.GetTotal();
            m_tabTailles.emplace_back(cl->qwGetIdentifiant(), SIZE{std::max<LONG>(taille.cx + total.cx, 1),
                                                                   std::max<LONG>(taille.cy + total.cy, 1)});
            if (cl.pclGet() == clManager.pGetCourant()) continue;
            for (const CEBase* pcl : tab)
                if (POINT pt; clManager.bEstDissociee(*pcl, PROP_XINITIAL) && bLitPlace(cl->clGetExec(), *pcl, pt))
                    m_tabPlaces.push_back(
                        {cl->qwGetIdentifiant(), pcl, ptDecale(pt, stLa, {0, 0, taille.cx, taille.cy})});
        }
        for (CEBase* pcl : tab)
            if (const POINT pt = ptDecale(pcl->GetPosition(), st, clFenetre.GetRect()); pt != pcl->GetPosition())
                m_tabIci.emplace_back(pcl, pt);
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        EchangeAilleurs(*pclDoc);
        for (const auto& [pcl, pt] : m_tabIci) {
            m_clIci.Memorise(*pcl);
            pcl->Deplace(pt);
        }
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        m_clIci.Echange();
        EchangeAilleurs(*pclDoc);
        return true;
    }
    bool bRefait(CDocument* pclDoc, CView*) override
    {
        EchangeAilleurs(*pclDoc);
        m_clIci.Echange();
        return true;
    }
    void sGetDescription(CXYString&) override {} // always a part of another change
    std::size_t nGetPoids() override
    {
        return CFoncUtil::nGetPoids() + m_tabPlaces.size() * sizeof(stPLACE) + m_clIci.nGetPoids();
    }

private:
    void EchangeAilleurs(CDocument& clDoc)
    {
        const CAgencementEdManager& clManager = static_cast<CDocEdite&>(clDoc).pGetElementRacine()->clGetAgencements();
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
    }

    struct stPLACE
    {
        std::uint64_t qwAgencement;
        const CEBase* pclElement;
        POINT pt;
    };
    std::vector<std::pair<std::uint64_t, SIZE>> m_tabTailles; // to set next
    std::vector<stPLACE> m_tabPlaces;
    std::vector<std::pair<CEBase*, POINT>> m_tabIci;
    CGeometrieSauvee m_clIci;
};
} // namespace

void FaitPlaceBords(CDocEdite& clDoc, const stPLACEDOCK& st, const std::vector<CEBase*>& tabSauf, bool bBandes)
{
    if (st.debut == SIZE{} && st.fin == SIZE{}) return;
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncPlaceDock>(clFenetre, st, tabSauf), nullptr);
    const SIZE taille = clFenetre.GetTaille(), total = st.GetTotal();
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + total.cx, taille.cy + total.cy},
                                               TAILLEFENETRE_TOUS | (bBandes ? TAILLEFENETRE_BANDES : 0)),
        nullptr);
}
