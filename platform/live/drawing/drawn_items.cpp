#include "platform/live/drawing/drawn_items.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/user.h"

#include <utility>

namespace {
struct stRECHERCHE
{
    const CObjetVivant& cl;
    POINT pt;
    const IObjetVivant* pclItem = nullptr; // what was drawn last lies on top
};
thread_local stRECHERCHE* t_pstRecherche = nullptr;
} // namespace

bool bItemChoisi(const CObjetVivant& cl, HDC hdc, const RECT& rc, const IObjetVivant* pclItem, bool bPremier)
{
    if (stRECHERCHE* pst = t_pstRecherche;
        pst && &pst->cl == &cl && PtInRect(&rc, pst->pt) && PtVisible(hdc, pst->pt.x, pst->pt.y))
        pst->pclItem = pclItem;
    constexpr int CHOISI = 2;
    return (bPremier && cl.nGetEtatDessin() == CHOISI) ||
           (pclItem && pclItem->nReglage(REGLAGE_ITEMCHOISI) && !cl.nReglage(PROP_ATTSANSBANDEAUSELECTION));
}

IObjetVivant* pGetItemSousPoint(const CObjetVivant& cl, POINT pt)
{
    stRECHERCHE st{cl, pt}, *const pstAvant = std::exchange(t_pstRecherche, &st);
    DessineACote(cl, cl.GetTaille());
    t_pstRecherche = pstAvant;
    return const_cast<IObjetVivant*>(st.pclItem);
}
