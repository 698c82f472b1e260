#include "elements/base/framed_zones_control.h"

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
    return pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(GetRect()) : GetRect();
}

void CEChampACadres::EcritValeurs(std::initializer_list<std::pair<int, int>> tabValeurs)
{
    for (const auto& [nId, nValeur] : tabValeurs) bEcritProp(nId, nValeur);
}

void CEChampACadres::AncreEnLargeurEtHauteur()
{
    constexpr int LARGEUR_ET_HAUTEUR = 10, TOUT = 1000;
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TOUT));
    bEcritPropBase(PROP_TAUXANCRAGEHAUTEUR, CAny(TOUT));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(LARGEUR_ET_HAUTEUR));
}
