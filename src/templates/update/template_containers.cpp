/*
 * Finds the innermost container around a control, among those of templates and bands that the
 * mouse passes by. The constructor files the candidates once under their parent; clGetAutour then
 * goes down from the control's own parent, one pGetSous at a time, until no candidate encloses it.
 * The table holds bare pointers and is not refreshed, so it must be built anew once elements go or
 * change parents.
 */
#include "templates/update/template_containers.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_places.h"

#include <algorithm>

CConteneursModele::CConteneursModele(const CObjetFenetre& clObjet)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->bEstChamp() && (pcl->bACalque() || pcl->nGetTypeElement() == TYPE_MODELECHAMPS) &&
            pcl->bTesteEtat(ETAT_VISIBLE) &&
            (pcl->bEstConteneur() ? !pcl->pCastCEChampTableBase() : nGetAncrageBande(*pcl) != 0))
            m_tab.emplace(pcl->pGetParentBase(), pcl);
}

CConteneursModele::CCle CConteneursModele::clGetAutour(const CEBase& cl, const CPeutPorter& bPeutPorter) const
{
    // The level rises by one for each container entered: a control at level 1 within two nested
    // candidates gives 3 and the inner one.
    CCle cle{cl.nGetNiveau(), cl.pGetParentBase()};
    while (CEBase* pcl = pGetSous(cl, cle.second, bPeutPorter)) cle = {cle.first + 1, pcl};
    return cle;
}

CEBase* CConteneursModele::pGetSous(const CEBase& cl, const CEBase* pclParent, const CPeutPorter& bPeutPorter) const
{
    const auto [it, itFin] = m_tab.equal_range(pclParent);
    // The control may be a candidate itself and must not be found as its own container.
    const auto itSous = std::find_if(it, itFin, [&, rc = cl.GetRect()](const auto& paire) {
        return paire.second != &cl && bDedans(rc, rcGetClient(*paire.second)) && bPeutPorter(*paire.second, cl);
    });
    return itSous == itFin ? nullptr : pGetCorps(*itSous->second);
}

LONG nGetPlusHaut(CEBase& clConteneur)
{
    const auto rcModele = pGetQuiGrandit(clConteneur) == &clConteneur && !bPlacePropre(clConteneur)
                              ? rcDuModele(clConteneur)
                              : std::nullopt;
    // A container 120 high whose template leads to 100 gives 20; a lower one gives 0.
    return rcModele ? std::max<LONG>(clConteneur.GetTaille().cy - rcModele->nHauteur(), 0) : 0;
}

CEBase* pGetCorps(CEBase& clConteneur)
{
    const CEChampAvecVolet* pclVolets = clConteneur.pCastCEChampAvecVolet();
    return pclVolets ? pclVolets->pGetVoletCourant() : &clConteneur;
}
