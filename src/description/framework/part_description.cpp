#include "description/framework/part_description.h"

#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <iterator>

bool bDecritPartie(CFOngletBase& clOnglet, CEBase& clPartie)
{
    constexpr int SOURCE[] = {PROP_ATTSOURCEREMPLISSAGE, PROP_FICHIERPARCOURU};
    CAny tabAvant[std::size(SOURCE)];
    for (std::size_t i = 0; i < std::size(SOURCE); ++i) {
        tabAvant[i] = clPartie.LitPropValeur(SOURCE[i]);
        if (CAny clValeur; clOnglet.bGetValeurPropriete(SOURCE[i], clValeur))
            clPartie.bEcritPropBase(SOURCE[i], clValeur);
    }
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pCreeOnglet({clOnglet.pGetDocument(), clPartie, clOnglet.pHandleFenetre()});
    const bool bValide = pclOnglet && pclOnglet->nOuvreModal() == DIALOGUE_VALIDE;
    for (std::size_t i = 0; i < std::size(SOURCE); ++i) clPartie.bEcritPropBase(SOURCE[i], tabAvant[i]);
    if (!bValide || !pclOnglet->bAppliqueModifications()) return false;
    const CContexteElementTemporaire clContexte(&clOnglet);
    for (std::size_t i = 0; i < std::size(SOURCE); ++i)
        if (const CAny clValeur = clPartie.LitPropValeur(SOURCE[i]); !clValeur.bEgal(tabAvant[i]))
            clOnglet.SetPropriete(SOURCE[i], clValeur);
    return true;
}
