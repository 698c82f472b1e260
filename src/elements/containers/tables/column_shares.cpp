#include "elements/containers/tables/column_shares.h"

#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/types.h"

#include <algorithm>
#include <numeric>

std::vector<int> tabGetTauxColonnes(const IObjetVivant& clTable)
{
    const int nVisible = clTable.nReglage(REGLAGE_ENCOURS) ? PROP_VISIBLE : PROP_VISIBLEINITIAL,
              nAncree = clTable.nReglage(PROP_ATTCOLONNEVARIABLE) - 1;
    const auto nLit = [&](int nColonne, int nId) {
        return nLitEntierVivant(*clTable.pGet(eListeVivante::COLONNES, nColonne), nId);
    };
    std::vector<int> tab;
    for (int i = 0; i < clTable.nNb(eListeVivante::COLONNES); ++i)
        tab.push_back(nLit(i, nVisible) ? std::max(0, nLit(i, PROP_TAUXANCRAGELARGEUR)) : 0);
    if (nAncree >= 0 && nAncree < std::ssize(tab) && std::ranges::count(tab, 0) == std::ssize(tab))
        tab[nAncree] = nLit(nAncree, nVisible) ? 1 : 0;
    return tab;
}

std::vector<int> tabPartageLargeur(std::vector<int> tabLargeurs, std::vector<int> tabTaux, int nEcart, int nLibre,
                                   int nMini)
{
    tabTaux.resize(tabLargeurs.size());
    int nCessible = 0;
    for (std::size_t i = 0; i < tabTaux.size(); ++i)
        if (tabTaux[i]) nCessible += std::max(0, tabLargeurs[i] - nMini);
    if (nCessible < -nEcart) nEcart = std::min(0, nEcart + std::max(0, nLibre));

    for (int nTotal; nEcart && (nTotal = std::accumulate(tabTaux.begin(), tabTaux.end(), 0));) {
        int nRefuse = 0;
        for (std::size_t i = 0; i < tabTaux.size(); ++i) {
            if (!tabTaux[i]) continue;
            const int nPart = MulDiv(nEcart, tabTaux[i], nTotal), nVoulue = tabLargeurs[i] + nPart;
            nEcart -= nPart;
            nTotal -= tabTaux[i];
            tabLargeurs[i] = std::max(nVoulue, std::min(tabLargeurs[i], nMini));
            nRefuse += nVoulue - tabLargeurs[i];
            if (nVoulue < tabLargeurs[i]) tabTaux[i] = 0;
        }
        nEcart = nRefuse;
    }
    return tabLargeurs;
}

std::vector<int> tabPartageAilleurs(const IObjetVivant& clTable, const std::vector<int>& tabLargeurs, int nEcart)
{
    constexpr int RESTE = 60;
    std::vector<int> tab = tabPartageLargeur(tabLargeurs, tabGetTauxColonnes(clTable), nEcart, 0);
    for (std::size_t i = 0; i < tab.size(); ++i)
        if (tab[i] < std::min(tabLargeurs[i], RESTE)) return tabLargeurs;
    return tab;
}
