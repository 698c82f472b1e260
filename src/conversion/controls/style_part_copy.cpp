#include "conversion/controls/style_part_copy.h"

#include "base/values/variant_value.h"
#include "elements/base/element.h"
#include "elements/looks/style_state.h"
#include "elements/looks/style_values.h"
#include "modifications/properties/partial_style_copy.h"
#include "styles/objects/style_object_factory.h"

#include <algorithm>

void CopiePartieStyle(const CEBase& clSource, int nPartie, CEBase& clCible, int nPartieCible,
                      std::initializer_list<DWORD> tabExclus)
{
    constexpr DWORD MASQUE = 0xFFF, DECALAGE = 12;
    const auto clDe = CreeStyleObjPourElement(&clSource), clVers = CreeStyleObjPourElement(&clCible);
    if (!clDe || !clVers) return;
    for (const DWORD dw : clDe->pGetListeProprietes()) {
        const DWORD dwAttribut = dw & MASQUE;
        if (static_cast<int>(dw >> DECALAGE & MASQUE) != nPartie || std::ranges::count(tabExclus, dwAttribut)) continue;
        const DWORD dwCible = static_cast<DWORD>(nPartieCible) << DECALAGE | dwAttribut;
        CAny clValeur, clAvant;
        if (!clDe->bLitPropriete(dw, clValeur, clSource) || !clVers->bLitPropriete(dwCible, clAvant, clCible) ||
            clValeur.bEgal(clAvant))
            continue;
        if (clVers->bEcritPropriete(dwCible, clValeur, clCible)) pAjouteStyleSurchargeElem(clCible, dwCible, clAvant);
    }
}

void CopiePartiesStyle(const CEBase& clSource, CEBase& clCible)
{
    if (!clSource.pGetObjetChamp()) return;
    CCopiePartielStyleChamp(*clSource.pGetObjetChamp(), clCible, tabCreePartiesStyle(clSource))
        .bExecute(nullptr, nullptr);
}
