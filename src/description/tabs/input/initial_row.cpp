/*
 * Checks the row that a list is to choose first: the field's text and the tab's current settings
 * go to sPrendLigneInitiale, which yields either a refusal, shown on the field, or the value to
 * store.
 */
#include "description/tabs/input/initial_row.h"

#include "description/framework/refused_field.h"
#include "description/framework/tab_interfaces.h"
#include "elements/base/element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/properties/property_pane.h"
#include "platform/live/interface/property_ids.h"

bool bPrendLigneInitiale(IFOngletBase& clOnglet)
{
    // The row as it was typed: the property of a list only takes numbers.
    const CXYString sChamp = clOnglet.sGetNomChampPropriete(PROP_VALEURINITIALE);
    // A tab without this field has nothing to refuse.
    if (!clOnglet.bChampExiste(sChamp)) return true;
    const CLitValeurs fValeur = [&](int nId) {
        const bool bOuiNon = nId == PROP_TRIEE || nId == PROP_ATT1LIGNEPERSO;
        return bOuiNon ? CAny(clOnglet.nGetProprieteConvertie(nId)).sVersTexte() : clOnglet.sGetPropriete(nId);
    };
    const CEBase& clListe = *clOnglet.pGetElement();
    const CXYString sValeur = sLitValeurChamp(sChamp);
    CAny clValeur(sValeur.sGetChaine());
    if (!sValeur.bEstVide() && sValeur == clListe.sLitProp(PROP_VALEURINITIALE)) // the row that it had may have moved
        clValeur = CAny(nSuitLigneInitiale(clListe, [&](int nId) { return CAny(fValeur(nId)); }));
    // clValeur may come back changed. The property is written only if its text then differs from
    // the field: a 3 that stays 3 causes no write.
    const std::u16string sRefus = sPrendLigneInitiale(clListe, fValeur, clValeur);
    if (!sRefus.empty())
        RefuseChamp(clOnglet.pHandleFenetre(), sChamp, sRefus, clListe.sGetNom());
    else if (!(clValeur.sVersTexte() == sValeur))
        clOnglet.SetPropriete(PROP_VALEURINITIALE, clValeur);
    return sRefus.empty();
}
