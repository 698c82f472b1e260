/*
 * Sets up a control with a caption, works out what the caption leaves for the body, and writes
 * groups of properties in one call.
 */
#include "elements/base/framed_zones_control.h"

#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"

CEChampACadres::CEChampACadres(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
}

void CEChampACadres::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

RECT CEChampACadres::GetRectCorps() const
{
    // Without a caption object the whole control is body.
    return pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(GetRect()) : GetRect();
}

void CEChampACadres::EcritValeurs(std::initializer_list<std::pair<int, int>> tabValeurs)
{
    // The writes follow the order of the list. Their results are dropped, so a refused value
    // doesn't stop those after it.
    for (const auto& [nId, nValeur] : tabValeurs) bEcritProp(nId, nValeur);
}

void CEChampACadres::AncreEnLargeurEtHauteur()
{
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_TAUXANCRAGEHAUTEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEURETHAUTEUR));
}
