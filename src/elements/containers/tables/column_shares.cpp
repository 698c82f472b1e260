/*
 * Computes the widths of columns when their table gets wider or narrower. The shares come from the
 * live table, and tabPartageLargeur hands out the change by them, passing on what a column at its
 * minimum refuses. tabPartageExacte does so for columns that may be squeezed: it keeps unsqueezed
 * widths in thousandths beside the shown ones and updates them for its caller. Nothing here writes
 * to the table.
 */
#include "elements/containers/tables/column_shares.h"

#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/types.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

std::vector<int> tabGetTauxColonnes(const IObjetVivant& clTable)
{
    // The anchored column is stored counting from 1, so a stored 0 gives -1, which stands for
    // none.
    const int nVisible = clTable.nReglage(REGLAGE_ENCOURS) ? PROP_VISIBLE : PROP_VISIBLEINITIAL,
              nAncree = clTable.nReglage(PROP_ATTCOLONNEVARIABLE) - 1;
    const auto nLit = [&](int nColonne, int nId) {
        return nLitEntierVivant(*clTable.pGet(eListeVivante::COLONNES, nColonne), nId);
    };
    std::vector<int> tab;
    for (int i = 0; i < clTable.nNb(eListeVivante::COLONNES); ++i)
        tab.push_back(nLit(i, nVisible) ? std::max(0, nLit(i, PROP_TAUXANCRAGELARGEUR)) : 0);
    // This applies only when all shares are 0. A hidden anchored column still gets none, and then
    // nothing can be shared.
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
    // Free room absorbs what the columns can't give: to lose 100 with 60 to give and 30 free, they
    // are asked for 70. A growing table never gets here, as -nEcart is then negative.
    if (nCessible < -nEcart) nEcart = std::min(0, nEcart + std::max(0, nLibre));

    // Each pass shares among the columns that still take part. Widths 20 and 100 with equal shares
    // that lose 40 become 16 and 80; the 16 refused go to the second column in the next pass,
    // which ends at 64. Without shares left, the rest is dropped.
    for (int nTotal; nEcart && (nTotal = std::accumulate(tabTaux.begin(), tabTaux.end(), 0));) {
        int nRefuse = 0;
        for (std::size_t i = 0; i < tabTaux.size(); ++i) {
            if (!tabTaux[i]) continue;
            // Dividing what remains by the shares that remain gives the last column all that
            // rounding left over.
            const int nPart = MulDiv(nEcart, tabTaux[i], nTotal), nVoulue = tabLargeurs[i] + nPart;
            nEcart -= nPart;
            nTotal -= tabTaux[i];
            // A column that was already below the minimum keeps its width: the floor must not
            // widen it.
            tabLargeurs[i] = std::max(nVoulue, std::min(tabLargeurs[i], nMini));
            nRefuse += nVoulue - tabLargeurs[i];
            if (nVoulue < tabLargeurs[i]) tabTaux[i] = 0;
        }
        nEcart = nRefuse;
    }
    return tabLargeurs;
}

namespace {
constexpr int MILLE = 1000;

// Together they stay as wide as they are.
std::vector<int> tabArrondit(const std::vector<std::int64_t>& tabExactes)
{
    std::vector<int> tab;
    std::int64_t nFin = 0, nFinRonde = 0;
    for (const std::int64_t n : tabExactes) {
        nFin += n;
        // Rounds the right edges, not the widths: 33.5, 33.5 and 33 have edges 34, 67 and 100,
        // which gives 34, 33 and 33.
        const std::int64_t nDebut = std::exchange(nFinRonde, std::llround(static_cast<double>(nFin) / MILLE));
        tab.push_back(static_cast<int>(nFinRonde - nDebut));
    }
    return tab;
}

// What one shows above what it would have.
int nGetExces(int nLargeur, std::int64_t nExacte)
{
    const std::int64_t n = std::int64_t{nLargeur} * MILLE - nExacte;
    return std::abs(n) > MILLE ? static_cast<int>(n / MILLE) : 0; // less is rounding
}
} // namespace

int nGetRendable(const std::vector<int>& tabLargeurs, const std::vector<std::int64_t>& tabRestes,
                 const std::vector<int>& tabTaux)
{
    // Adds up what the sharing columns have above their rests: 120 and 80 over rests of 100 and 80
    // can give 20. If none has a rest above LARGEUR_LISIBLE, there is no limit.
    int nRendable = 0;
    bool bOntDefile = false;
    for (std::size_t i = 0; i < tabTaux.size(); ++i) {
        if (!tabTaux[i]) continue;
        const int nReste = static_cast<int>(tabRestes[i] / MILLE);
        bOntDefile = bOntDefile || nReste > LARGEUR_LISIBLE;
        nRendable += tabLargeurs[i] - nReste;
    }
    return bOntDefile ? nRendable : std::numeric_limits<int>::max();
}

bool bSerrees(const std::vector<int>& tabLargeurs, const std::vector<std::int64_t>& tabExactes)
{
    // One column that is off by more than a pixel is enough, to either side; so are lists of
    // different lengths.
    return !std::ranges::equal(tabLargeurs, tabExactes,
                               [](int n, std::int64_t nExacte) { return !nGetExces(n, nExacte); });
}

// Where some stay squeezed, it is shared from when none was.
std::vector<int> tabPartageExacte(const std::vector<int>& tabLargeurs, std::vector<std::int64_t>& tabExactes,
                                  const std::vector<int>& tabTaux, int nEcart, int nLibre)
{
    const int nTotal = std::accumulate(tabTaux.begin(), tabTaux.end(), 0);
    // Taken before the loop changes the exact widths, as the squeezed case starts from them.
    const std::vector<int> tabAvant = tabArrondit(tabExactes);
    int nManque = 0;
    bool bAssez = true;
    for (std::size_t i = 0; i < tabTaux.size(); ++i) {
        const int nExces = nGetExces(tabLargeurs[i], tabExactes[i]);
        nLibre += nExces;
        if (!tabTaux[i]) continue;
        // Scales an excess to the whole table: 10 too wide with a share of 1 in 4 means that the
        // table lacks 40. The largest one counts, since it undoes the squeeze of every column.
        nManque = std::max(nManque, MulDiv(nExces, nTotal, tabTaux[i]));
        tabExactes[i] += std::int64_t{nEcart} * MILLE * tabTaux[i] / nTotal;
        bAssez = bAssez && tabExactes[i] >= LARGEUR_LISIBLE * MILLE;
    }
    if (bAssez) return tabArrondit(tabExactes);
    // Widens by the lack first, then takes it off again together with the change, so that the
    // result doesn't depend on the steps that led to the squeeze.
    return tabPartageLargeur(tabPartageLargeur(tabAvant, tabTaux, nManque, 0), tabTaux, nEcart - nManque, nLibre);
}

std::vector<int> tabPartageAilleurs(const IObjetVivant& clTable, const std::vector<int>& tabLargeurs, int nEcart)
{
    constexpr int RESTE = 60;
    std::vector<int> tab = tabPartageLargeur(tabLargeurs, tabGetTauxColonnes(clTable), nEcart, 0);
    // One column too narrow rejects the whole sharing. From 100 a column may go down to 60; one
    // that has 40 may not shrink at all.
    for (std::size_t i = 0; i < tab.size(); ++i)
        if (tab[i] < std::min(tabLargeurs[i], RESTE)) return tabLargeurs;
    return tab;
}
