/*
 * Judges what controls may do in a layout, and moves down what a control that became higher would
 * cover. nDescend is the main path: it reckons where the control ended before, has stGetDessous
 * sort the neighbours into those that go down and the shapes that grow, and changes them all by
 * one amount. stGetDessous leaves the choice of columns and rows to tabGetColonnes. The control
 * must already have its new height when nDescend is called, since the old one is reckoned back
 * from it.
 */
#include "features/layouts/followed_room.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "elements/base/surroundings.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/common/selected_elements.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <utility>

// Controls that follow an edge or are docked fail this test, so nDescend leaves them alone and
// CPlacesAvant notes no place for them.
bool bAPlace(const CEBase& cl)
{
    return cl.bEstChamp() && bProprieteAgencable(cl, PROP_XINITIAL) && !bSuitBord(cl) && !bPanneauDocke(cl);
}

std::uint64_t qwCle(const CEBase& clElement)
{
    const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    return pclVivant ? qwCleVivante(*pclVivant) : 0;
}

bool bDecor(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE_IMAGE || clElement.nGetTypeElement() == TYPE_FORME;
}

bool bFond(const CEBase& clElement) { return clElement.bEstConteneur() || bDecor(clElement); }

bool bSurFond(const RECT& rc, const CEBase& clFond, const RECT& rcFond) { return bFond(clFond) && bDedans(rc, rcFond); }

RECT rcGetClient(const CEBase& clConteneur)
{
    RECT rcClient{};
    return clConteneur.bGetRectClient(rcClient) ? rcClient : clConteneur.GetRect();
}

LONG nGetLargeurUtile(const CEBase& cl)
{
    constexpr LONG LISIBLE = 160, SAISIE = 100;
    if (const auto* pclInterne = dynamic_cast<const CEChampIFrameBase*>(&cl))
        if (const auto clObjet =
                pOuvreObjetFenetreParNom(pclInterne->sGetNomFenetreInterne(), cl.nGetAgencementCourant()))
            return GetTailleNecessaire(*clObjet->pGetFenetre()->pGetFenetreVivante()).cx;
    // The caption is what the inner frame leaves of the whole width. A field 300 wide with an
    // inner frame of 180 has 120 for it and needs 220; one without an inner frame needs 160.
    const LONG nLargeur = cl.GetTaille().cx,
               nLibelle = cl.bACadreInterne() ? nLargeur - cl.GetRectInterne().nLargeur() : 0;
    return std::max(LISIBLE, nLibelle + SAISIE);
}

RECT rcSansMarges(const RECT& rcIci, const RECT& rcAutourIci, const RECT& rcAutour)
{
    // A distance of 40 counts as 16, one of 10 stays, and one of -5, where it sticks out, becomes
    // 0.
    const auto nMarge = [](LONG n) { return std::clamp<LONG>(n, 0, MARGE); };
    return {rcAutour.left + nMarge(rcIci.left - rcAutourIci.left), rcAutour.top + nMarge(rcIci.top - rcAutourIci.top),
            rcAutour.right - nMarge(rcAutourIci.right - rcIci.right),
            rcAutour.bottom - nMarge(rcAutourIci.bottom - rcIci.bottom)};
}

// Those that have to go down when what stands at these places becomes higher: the columns below it, with their rows,
// and the last row, if it lies below all that.
static CListeElementsBase tabGetColonnes(const CListeElementsBase& tab, std::vector<RECT> tabColonnes)
{
    struct stCHAMP
    {
        CEBase* pcl;
        RECT rc;
        bool bDescend = false;
    };
    std::vector<stCHAMP> tabChamps;
    for (CEBase* pcl : tab) tabChamps.emplace_back(pcl, pcl->GetRect());
    // The walk below relies on this order: what a column pushes down begins no higher than the
    // column does.
    std::ranges::sort(tabChamps, {}, [](const stCHAMP& st) { return st.rc.top; });
    LONG yFin = tabColonnes.front().bottom;
    const auto bDessous = [&](const RECT& rc) {
        return std::ranges::any_of(tabColonnes, [&](const RECT& rcColonne) {
            return rc.top >= rcColonne.top && rc.left < rcColonne.right && rc.right > rcColonne.left;
        });
    };
    const auto Descend = [&](stCHAMP& st) {
        // A place that begins no lower and reaches as far to both sides already catches all that
        // this one would, so it isn't added again.
        const bool bConnu = std::ranges::any_of(tabColonnes, [&](const RECT& rc) {
            return rc.top <= st.rc.top && rc.left <= st.rc.left && rc.right >= st.rc.right;
        });
        if (!std::exchange(st.bDescend, true) && !bConnu) tabColonnes.push_back(st.rc);
        yFin = std::max(yFin, st.rc.bottom);
    };
    const auto bMemeRang = [](const RECT& rc, const RECT& rcAutre) { // as a text of three lines, not as a list
        // Heights of 20 and 60 can share a row, 20 and 61 can't.
        return bEnRang(rc, rcAutre) &&
               std::max(rc.nHauteur(), rcAutre.nHauteur()) <= 3 * std::min(rc.nHauteur(), rcAutre.nHauteur());
    };
    for (auto it = tabChamps.begin(); it != tabChamps.end(); ++it) {
        if (!it->bDescend && !bDessous(it->rc)) continue;
        Descend(*it);
        // Its row goes along, before and after it. As they are sorted by their tops, the forward
        // walk can stop at the first one that begins below it.
        for (auto itAvant = it; itAvant != tabChamps.begin() && (--itAvant)->rc.bottom > it->rc.top;)
            if (bMemeRang(itAvant->rc, it->rc)) Descend(*itAvant);
        for (auto itApres = it; ++itApres != tabChamps.end() && itApres->rc.top < it->rc.bottom;)
            if (bMemeRang(itApres->rc, it->rc)) Descend(*itApres);
    }
    CListeElementsBase tabDescendent;
    for (const stCHAMP& st : tabChamps)
        if (st.bDescend || (st.rc.top >= yFin && (&st == &tabChamps.back() || bMemeRang(st.rc, tabChamps.back().rc))))
            tabDescendent.push_back(st.pcl);
    return tabDescendent;
}

stDESSOUS stGetDessous(const CEBase& clGrandi, const RECT& rcAvant, const CListeElementsBase& tabVoisins)
{
    stDESSOUS st;
    const std::vector<int> tabPlans = tabGetPlans(clGrandi);
    std::vector<RECT> tabRestent;
    for (CEBase* pcl : tabVoisins) {
        const RECT rc = pcl->GetRect();
        if (pcl == &clGrandi || !bPlansCommuns(tabPlans, tabGetPlans(*pcl))) continue;
        if (rc.top >= rcAvant.bottom)
            st.tab.push_back(pcl);
        else if (bDedans(rc, clGrandi.GetRect())) // a frame, which became higher for that
            continue;
        else if (rc.bottom > rcAvant.bottom && !bDedans(rcAvant, rc))
            tabRestent.push_back(rc);
        else if (rc.bottom > rcAvant.bottom && pcl->nGetTypeElement() == TYPE_FORME)
            st.tabCadres.push_back(pcl);
    }
    // What lies on one that stays has to stay with it, or it would slide off its background.
    std::erase_if(st.tab, [&](const CEBase* pcl) {
        return std::ranges::any_of(tabRestent,
                                   [rc = pcl->GetRect()](const RECT& rcSous) { return bDedans(rc, rcSous); });
    });
    // rcAvant has to be the first, as tabGetColonnes starts yFin from it. The lower line of each
    // shape that grows pushes down what is below it, too, even beside the control.
    std::vector<RECT> tabPlaces{rcAvant};
    for (const CEBase* pcl : st.tabCadres) {
        const RECT rc = pcl->GetRect();
        tabPlaces.push_back({rc.left, rc.bottom, rc.right, rc.bottom});
    }
    st.tab = tabGetColonnes(st.tab, std::move(tabPlaces));
    for (const CEBase* pcl : st.tab)
        if (const RECT rc = pcl->GetRect(); rc.left < rcAvant.right && rc.right > rcAvant.left)
            st.y = std::min(st.y, rc.top);
    return st;
}

LONG nDescend(const CEBase& clGrandi, CListeElementsBase tabVoisins, LONG nPlus)
{
    const RECT rc = clGrandi.GetRect();
    std::erase_if(tabVoisins, [](const CEBase* pcl) { return !bAPlace(*pcl); });
    // With a bottom of 200 now and 60 more than before, it ended at 140. From 132 on a neighbour
    // counts as below, so a small overlap doesn't keep it out.
    const LONG yAvant = rc.bottom - nPlus - MARGE / 2; // where it ended; it may have gone down itself
    const auto [tabDessous, tabCadres, yDessous] =
        stGetDessous(clGrandi, {rc.left, std::min(rc.top, yAvant), rc.right, yAvant}, tabVoisins);
    const RECT rcAvecEcart{rc.left, rc.top, rc.right, rc.bottom + MARGE / 2};
    if (std::ranges::none_of(tabDessous, [&](const CEBase* pcl) { return bSeCroisent(rcAvecEcart, pcl->GetRect()); }))
        return rc.bottom;
    const RECT rcDessous = UnionRectangles(tabDessous);
    // The distance from before is kept, up to MARGE. With the bottom at 200 and nPlus 60,
    // neighbours at 150 stood 10 below and go down 60, to 210; at 180 they stood 40 below and go
    // down 36, to 216.
    const LONG nCouvre = rc.bottom - rcDessous.top, nDecalage = std::max(nCouvre, std::min(nPlus, nCouvre + MARGE)),
               yFin = rcDessous.bottom + nDecalage;
    for (CEBase* pcl : tabDessous) pcl->Deplace({pcl->GetPosition().x, pcl->GetPosition().y + nDecalage});
    for (CEBase* pcl : tabCadres) pcl->ModifieTaille({pcl->GetTaille().cx, pcl->GetTaille().cy + nDecalage}, true);
    return yFin;
}
