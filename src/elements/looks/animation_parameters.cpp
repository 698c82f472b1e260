/*
 * Converts an animation to and from the binary value of a property, a plain run of ints in memory
 * order with the type first.
 */
#include "elements/looks/animation_parameters.h"

#include "base/text/shared_text.h"

#include <algorithm>
#include <cstring>

bool stPARAMANIMATION::bDepuisValeur(const CAny& clValeur)
{
    constexpr std::size_t NB_MAX = 14;
    CXYBuffer clOctets;
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK) return false;
    // Trailing bytes short of an int are dropped: 10 bytes give the type and one parameter. Longer
    // values are cut to 15 ints.
    const std::size_t nMots = std::min<std::size_t>(clOctets.nGetLongueur() / sizeof(int), NB_MAX + 1);
    if (nMots == 0) return false;
    std::vector<int> tab(nMots);
    std::memcpy(tab.data(), clOctets.pGetDonnees(), nMots * sizeof(int));
    nType = tab.front();
    tabParametres.assign(tab.begin() + 1, tab.end());
    return true;
}

CAny stPARAMANIMATION::clVersValeur() const
{
    std::vector<int> tab{nType};
    tab.insert(tab.end(), tabParametres.begin(), tabParametres.end());
    CAny clValeur;
    clValeur.FixeBuffer(tab.data(), static_cast<int>(tab.size() * sizeof(int)));
    return clValeur;
}
