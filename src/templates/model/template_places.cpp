/*
 * Notes where a template's element lies in its container, and works out from that where the
 * inheriting element belongs in a container of another size. NotePlaceModele stores the rectangle
 * with the container's inner size and frame; rcDuModele later finds that entry through the
 * element's template and moves and stretches the rectangle by the anchoring rates. Both count from
 * the container's corner.
 */
#include "templates/model/template_places.h"

#include "elements/base/anchored_children.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/window_platforms.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {
POINT ptCoin(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    // A parent that has no parent itself is the origin, so nothing is subtracted. Otherwise an
    // element at 130 in a container at 100 lies at 30.
    return pclParent->pGetParent() ? pclParent->GetPosition() : POINT{};
}

SIZE GetCadre(const CEBase& clConteneur)
{
    const CEFenetre* pclFenetre = clConteneur.pCastCEFenetre();
    return pclFenetre ? GetTailleCadre(*pclFenetre) : SIZE{};
}
} // namespace

RECT rcDansConteneur(const CEBase& clElement)
{
    // Of a table's column only the width means anything here.
    if (clElement.pCastCEColonneDeTable()) return {0, 0, clElement.nLitProp(PROP_LARGEURINITIALE), 0};
    RECT rc = clElement.GetRect();
    const POINT pt = ptCoin(clElement);
    OffsetRect(&rc, -pt.x, -pt.y);
    return rc;
}

void NotePlaceModele(stElementHerite& st, const CEBase& clModele)
{
    if (!bElementAgencable(&clModele) || !clModele.pGetParentBase()) return;
    st.rc = rcDansConteneur(clModele);
    st.conteneur = GetTailleDedans(*clModele.pGetParentBase());
    st.cadre = GetCadre(*clModele.pGetParentBase());
}

// The anchoring leads there in a container that is larger or smaller than the template's, whatever frames both have.
std::optional<RECT> rcDuModele(const CEBase& clElement)
{
    const CTemplateBase* pclTemplate = clElement.pGetTemplate();
    const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr;
    // An inner size of zero marks an entry without a noted place.
    if (!pst || pst->conteneur == SIZE{}) return std::nullopt;
    const CEBase& clConteneur = *clElement.pGetParentBase();
    const SIZE dedans = GetTailleDedans(clConteneur), cadre = GetCadre(clConteneur);
    SIZE ecart{dedans.cx - pst->conteneur.cx, dedans.cy - pst->conteneur.cy};
    // Takes the difference between the frames out of the growth: 400 inside with a frame of 10,
    // against 500 with 30, leaves 100 - 30 + 10 = 80. A negative frame on either side turns this
    // off.
    if (pst->cadre.cx >= 0 && cadre.cx >= 0)
        ecart = {ecart.cx - cadre.cx + pst->cadre.cx, ecart.cy - cadre.cy + pst->cadre.cy};

    const IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    // The rates stand in the order x, y, width, height, hence even indices follow the horizontal
    // growth. With a growth of 80, half a rate moves x by 40.
    const auto tabTaux = CAncresVivantes::tabGetTaux(clVivant);
    const auto nSuit = [&](int i) { return MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER); };
    const auto nEtendue = [&](int i, LONG n) {
        // A size with rate 0 is kept without applying limits. One that shrinks stops at
        // RESTEVIVANT, or at its template size if that is smaller already.
        return tabTaux[i] ? nDansLimites(clVivant, i == 3, std::max(n + nSuit(i), std::min(n, RESTEVIVANT))) : n;
    };
    const LONG x = pst->rc.left + nSuit(0), y = pst->rc.top + nSuit(1);
    return RECT{x, y, x + nEtendue(2, pst->rc.nLargeur()), y + nEtendue(3, pst->rc.nHauteur())};
}

bool bPlacePropre(const CEBase& clElement)
{
    constexpr int PLACE[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    // One overridden value, such as the width alone, makes the whole place the element's own.
    return !clElement.bACalque() ||
           (pclHeritage && std::ranges::any_of(PLACE, [=](int nId) { return pclHeritage->bEstSurcharge(nId, 0); }));
}
