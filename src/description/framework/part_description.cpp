/*
 * Lends the part the content properties that the tab currently holds, lets a modal tab describe
 * it, then puts the part's own values back. Only after this is the child tab applied, and the
 * content properties that it collected are copied from the part to the calling tab.
 */
#include "description/framework/part_description.h"

#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <utility>
#include <vector>

bool bDecritPartie(CFOngletBase& clOnglet, CEBase& clPartie)
{
    // The records that it shows are those of the control, whose description offers the same choices.
    constexpr int CONTENU[] = {
        PROP_ATTSOURCEREMPLISSAGE, PROP_ATTSRCFICMEMNBENRMAX, PROP_FICHIERPARCOURU, PROP_RUBRIQUEPARCOURUE,
        PROP_RUBRIQUEMEMORISEE,    PROP_PARCOURTAUTO,         PROP_FILTRE};
    std::vector<std::pair<int, CAny>> tabAvant;
    for (const int nId : CONTENU) {
        tabAvant.emplace_back(nId, clPartie.LitPropValeur(nId));
        if (CAny clValeur; clOnglet.bGetValeurPropriete(nId, clValeur)) clPartie.bEcritPropBase(nId, clValeur);
    }
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pCreeOnglet({clOnglet.pGetDocument(), clPartie, clOnglet.pHandleFenetre()});
    const bool bValide = pclOnglet && pclOnglet->nOuvreModal() == DIALOGUE_VALIDE;
    // Restored before the result is looked at: a cancelled window leaves the part as it was, and
    // applying starts from its own values, not the borrowed ones.
    for (const auto& [nId, clValeur] : tabAvant) clPartie.bEcritPropBase(nId, clValeur);
    if (!bValide || !pclOnglet->bAppliqueModifications()) return false;
    const CContexteElementTemporaire clContexte(&clOnglet);
    for (const int nId : CONTENU)
        if (pclOnglet->bACollecte(nId)) clOnglet.SetPropriete(nId, clPartie.LitPropValeur(nId));
    return true;
}
