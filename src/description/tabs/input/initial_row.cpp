#include "description/tabs/input/initial_row.h"

#include "base/host/host_services.h"
#include "binding/model/row_sources.h"
#include "description/framework/refused_field.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/list_box_element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/properties/property_converters.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

bool bPrendLigneInitiale(IFOngletBase& clOnglet)
{
    // As it was typed: the property of a list only takes numbers.
    const CXYString sChamp = clOnglet.sGetNomChampPropriete(PROP_VALEURINITIALE);
    const CXYString sValeur = clOnglet.bChampExiste(sChamp) ? sLitValeurChamp(sChamp) : CXYString();
    CAny clNombre(sValeur.sGetChaine());
    if (sValeur.bEstVide() || clOnglet.nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_PROGRAMME ||
        bConvertitEnReel(clNombre))
        return true;
    std::vector<CXYString> tabLignes = tabLignesContenu(clOnglet.sGetPropriete(PROP_CONTENUINITIAL));
    TrieLignes(clOnglet.nGetProprieteConvertie(PROP_TRIEE), clOnglet.nGetPropriete(PROP_OPTIONTRI), tabLignes);
    if (clOnglet.nGetProprieteConvertie(PROP_ATT1LIGNEPERSO))
        tabLignes.insert(tabLignes.begin(), clOnglet.sGetPropriete(PROP_ATT1LIGNEAFF));
    const auto it = std::ranges::find(tabLignes, sValeur);
    if (it != tabLignes.end()) {
        clOnglet.SetProprieteEntier(PROP_VALEURINITIALE, static_cast<int>(it - tabLignes.begin()) + 1);
        return true;
    }
    constexpr UINT LIGNE_INCONNUE = 92071;
    RefuseChamp(clOnglet.pHandleFenetre(), sChamp, LIGNE_INCONNUE, sValeur);
    return false;
}
