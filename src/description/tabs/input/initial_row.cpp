#include "description/tabs/input/initial_row.h"

#include "base/host/host_services.h"
#include "binding/model/row_sources.h"
#include "description/framework/refused_field.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/list_box_element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/properties/property_converters.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

bool bPrendLigneInitiale(IFOngletBase& clOnglet)
{
    // As it was typed: the property of a list only takes numbers.
    const CXYString sChamp = clOnglet.sGetNomChampPropriete(PROP_VALEURINITIALE);
    const CXYString sValeur = clOnglet.bChampExiste(sChamp) ? sLitValeurChamp(sChamp) : CXYString();
    if (sValeur.bEstVide() || clOnglet.nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_PROGRAMME) return true;
    CAny clNombre(sValeur.sGetChaine());
    const bool bNombre = bConvertitEnReel(clNombre);
    // The number that it had follows its row when the rows are sorted another way.
    const CEBase& clListe = *clOnglet.pGetElement();
    const bool bSuit = bNombre && sValeur == clListe.sLitProp(PROP_VALEURINITIALE) &&
                       (clOnglet.nGetProprieteConvertie(PROP_TRIEE) != clListe.nLitProp(PROP_TRIEE) ||
                        clOnglet.nGetPropriete(PROP_OPTIONTRI) != clListe.nLitProp(PROP_OPTIONTRI));
    const CXYString sLigne = bSuit ? sLigneInitiale(clListe) : sValeur;
    if (bNombre && (!bSuit || sLigne.bEstVide())) return true;
    const int nLigne = nNumeroLigne(
        [&](int nId) {
            const bool bOuiNon = nId == PROP_TRIEE || nId == PROP_ATT1LIGNEPERSO;
            return bOuiNon ? CAny(clOnglet.nGetProprieteConvertie(nId)) : CAny(clOnglet.sGetPropriete(nId));
        },
        sLigne);
    if (nLigne) clOnglet.SetProprieteEntier(PROP_VALEURINITIALE, nLigne);
    if (nLigne || bNombre) return true;
    RefuseChamp(clOnglet.pHandleFenetre(), sChamp, TEXTE_LIGNEINCONNUE, sValeur);
    return false;
}
