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
#include <initializer_list>

namespace {
POINT ptCoin(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return pclParent->pGetParent() ? pclParent->GetPosition() : POINT{};
}

SIZE GetCadre(const CEBase& clConteneur)
{
    const CEFenetre* pclFenetre = clConteneur.pCastCEFenetre();
    return pclFenetre ? GetTailleCadre(*pclFenetre) : SIZE{};
}

// Of another size and with another frame, as if it had that of the record.
SIZE GetTailleComme(const stElementHerite& st, SIZE taille, SIZE cadre)
{
    if (st.cadre.cx < 0 || cadre.cx < 0) return taille;
    return {taille.cx - cadre.cx + st.cadre.cx, taille.cy - cadre.cy + st.cadre.cy};
}

// Where the template's place leads to in a container that is larger or smaller than the template's.
CPlaceRelative tabDuModele(const CEBase& clElement, const stElementHerite& st, SIZE dedans)
{
    const SIZE ecart{dedans.cx - st.conteneur.cx, dedans.cy - st.conteneur.cy};
    const IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const auto tabTaux = CAncresVivantes::tabGetTaux(clVivant);
    CPlaceRelative tab{st.rc.left, st.rc.top, st.rc.nLargeur(), st.rc.nHauteur()};
    for (std::size_t i = 0; i < tab.size(); i++) {
        if (!tabTaux[i]) continue;
        const LONG nAvant = tab[i];
        tab[i] += MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER);
        if (i >= 2) tab[i] = nDansLimites(clVivant, i == 3, std::max(tab[i], std::min(nAvant, RESTEVIVANT)));
    }
    return tab;
}
} // namespace

CPlaceRelative tabGetPlace(const CEBase& clElement)
{
    if (clElement.pCastCEColonneDeTable()) return {0, 0, clElement.nLitProp(PROP_LARGEURINITIALE), 0};
    const RECT rc = clElement.GetRect();
    const POINT pt = ptCoin(clElement);
    return {rc.left - pt.x, rc.top - pt.y, rc.nLargeur(), rc.nHauteur()};
}

CPlaceRelative tabGetPlaceModele(const CEBase& clElement, const stElementHerite& st)
{
    const CEBase& clConteneur = *clElement.pGetParentBase();
    return tabDuModele(clElement, st, GetTailleComme(st, GetTailleDedans(clConteneur), GetCadre(clConteneur)));
}

void NotePlaceModele(stElementHerite& st, const CEBase& clModele)
{
    if (!bElementAgencable(&clModele) || !clModele.pGetParentBase()) return;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(clModele);
    st.rc = {x, y, x + nLargeur, y + nHauteur};
    st.conteneur = GetTailleDedans(*clModele.pGetParentBase());
    st.cadre = GetCadre(*clModele.pGetParentBase());
}

std::optional<RECT> rcDuModele(const CEBase& clElement)
{
    const CTemplateBase* pclTemplate = clElement.pGetTemplate();
    const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr;
    if (!pst || pst->conteneur == SIZE{}) return std::nullopt;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlaceModele(clElement, *pst);
    return RECT{x, y, x + nLargeur, y + nHauteur};
}

static bool bSurcharge(const CEBase& clElement, std::initializer_list<int> tabProprietes)
{
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    return !clElement.bACalque() || (pclHeritage && std::ranges::any_of(tabProprietes, [=](int nId) {
                                         return pclHeritage->bEstSurcharge(nId, 0);
                                     }));
}

bool bPlacePropre(const CEBase& clElement)
{
    return bSurcharge(clElement, {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE});
}
