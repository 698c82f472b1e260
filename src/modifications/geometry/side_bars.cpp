#include "modifications/geometry/side_bars.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/docked_room.h"
#include "modifications/geometry/control_move_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <utility>

// Bars that stand at an end of the room between the others stay there.
static RECT rcSuitAutres(RECT rc, const RECT& rcDeboutAvant, const RECT& rcDebout)
{
    const bool bHaut = rc.top == rcDeboutAvant.top, bBas = rc.bottom == rcDeboutAvant.bottom;
    const LONG nHaut = rcDebout.top - rcDeboutAvant.top, nBas = rcDebout.bottom - rcDeboutAvant.bottom;
    if (!bHaut && !bBas) return rc;
    return {rc.left, rc.top + (bHaut ? nHaut : nBas), rc.right, rc.bottom + (bBas ? nBas : nHaut)};
}

// A bar that comes makes room if it would cover something, in any layout. One that goes gives back what it had to make.
static void FaitPlace(CDocEdite& clDoc, const RECT& rcAvant)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const RECT rc = clFenetre.GetZoneEntreBarres(), rcFenetre = clFenetre.GetRectLocal();
    CListeElementsBase tabBandes, tab;
    const auto bFlotte = [](const CEBase& cl) { // a floating bar lies where it was docked until somebody moves it
        return cl.nGetTypeElement() == TYPE_BARREOUTIL && cl.nLitProp(PROP_ATTPOSITIONDOCK) >= BORD_LIBRE;
    };
    for (CEBase* pcl : tabGetEnfants(clFenetre))
        (bTientAuBord(*pcl) && !bFlotte(*pcl) ? tabBandes : tab).push_back(pcl);
    RECT rcChamps{rcFenetre.right, rcFenetre.bottom, 0, 0}; // as if all layouts were as large as the shown one
    const auto Compte = [&](const RECT& rcChamp, SIZE ecart) {
        if (!bSeCroisent(rcChamp, {0, 0, rcFenetre.right + ecart.cx, rcFenetre.bottom + ecart.cy})) return;
        rcChamps = {std::min(rcChamps.left, rcChamp.left), std::min(rcChamps.top, rcChamp.top),
                    std::max(rcChamps.right, rcChamp.right - ecart.cx),
                    std::max(rcChamps.bottom, rcChamp.bottom - ecart.cy)};
    };
    for (const CEBase* pcl : tab) Compte(pcl->GetRect(), {});
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    for (const auto& cl : clManager.tabGetAgencements()) {
        if (cl.pclGet() == clManager.pGetCourant()) continue;
        const SIZE ecart = GetEcartLa(clFenetre, *cl);
        for (const CEBase* pcl : tab) Compte(rcGetLa(*pcl, *cl, ecart), ecart);
    }
    if (!rcChamps.right) return; // nothing is there
    stPLACEDOCK st = stPLACEDOCK::stEntre(rcAvant, rc);
    const auto Decide = [](LONG& n, LONG nLoin) { // nLoin: from the strip to the nearest control
        if (n > 0 ? nLoin >= 0 : nLoin < 0 || nLoin >= -n) n = 0;
    };
    Decide(st.debut.cx, rcChamps.left - std::max(rc.left, rcAvant.left));
    Decide(st.debut.cy, rcChamps.top - std::max(rc.top, rcAvant.top));
    Decide(st.fin.cx, std::min(rc.right, rcAvant.right) - rcChamps.right);
    Decide(st.fin.cy, std::min(rc.bottom, rcAvant.bottom) - rcChamps.bottom);
    FaitPlaceBords(clDoc, st, tabBandes, true);
}

void SuitBords(CDocEdite& clDoc, std::span<CEBase* const> tabElements, const RECT& rcAvant, bool bFaitPlace)
{
    const auto bParmi = [&](int nType) {
        return std::ranges::count(tabElements, nType, &CEBase::nGetTypeElement) != 0;
    };
    const bool bBarres = bParmi(TYPE_BARREOUTIL) || bParmi(TYPE_RUBAN);
    if (!bBarres && !bParmi(TYPE_PANNEAUDOCKABLE)) return;
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const auto bDebout = [](const CEBase* pcl) { return bBordDebout(pcl->nLitProp(PROP_ATTPOSITIONDOCK)); };
    const auto nDuBord = [](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        const LONG tab[] = {rc.top, -rc.bottom, rc.left, -rc.right, 0};
        return tab[std::clamp<int>(pcl->nLitProp(PROP_ATTPOSITIONDOCK), BORD_HAUT, BORD_LIBRE)];
    };
    CListeElementsBase tab = tabGetEnfants(clFenetre);
    std::erase_if(tab, [](const CEBase* pcl) { return pcl->nGetTypeElement() != TYPE_BARREOUTIL; });
    std::ranges::stable_sort(tab, {}, [=](const CEBase* pcl) { return std::pair(bDebout(pcl), nDuBord(pcl)); });
    for (std::span<CEBase* const> tabReste = tab; !tabReste.empty(); tabReste = tabReste.subspan(1)) {
        CEBase& clBarre = *tabReste.front();
        RECT rc = clBarre.GetRect();
        if (bDebout(&clBarre)) rc = rcSuitAutres(rc, rcAvant, clFenetre.GetZoneEntreBarres());
        rc = rcBarreAncreeSans(clFenetre, clBarre, rc, tabReste);
        if (rc != clBarre.GetRect())
            clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(clBarre, rc, nullptr, CHANGETAILLE_AUBORD),
                                               nullptr);
    }
    if (bFaitPlace && bBarres) FaitPlace(clDoc, rcAvant);
}
