#pragma once
// The order in which the controls of a container are read: row by row, and in a row from left to right, column by
// column. What belongs together isn't parted. Side panels come first, each with what lies on it.

#include "platform/windows/types.h"

#include <algorithm>
#include <span>
#include <unordered_map>
#include <utility>
#include <vector>

class CEBase;

enum class eCOUPE
{
    RANGS,
    COLONNES
};

// What a line across all of them keeps apart: the next row or column begins behind it. They have a rectangle, and the
// numbers of `stATTACHES`, which hold together what the line would part.
template <class T>
std::vector<std::span<T>> tabCoupe(std::span<T> tabPlaces, eCOUPE eCoupe, bool bAttaches = true)
{
    const bool bRangs = eCoupe == eCOUPE::RANGS;
    const auto nDebut = [=](const T& st) { return bRangs ? st.rc.top : st.rc.left; };
    const auto nFin = [=](const T& st) { return bRangs ? st.rc.bottom : st.rc.right; };
    const auto nAttache = [=](const T& st) { return bRangs ? st.nEnPile : st.nACote; };
    std::ranges::stable_sort(tabPlaces, {}, nDebut);
    std::unordered_map<std::size_t, std::size_t> tabDerniers;
    for (std::size_t i = 0; bAttaches && i < tabPlaces.size(); ++i) tabDerniers[nAttache(tabPlaces[i])] = i;
    std::vector<std::span<T>> tab;
    LONG nLigne = 0;
    for (std::size_t i = 0, nPremier = 0, nDernier = 0; i < tabPlaces.size(); ++i) {
        nLigne = i == nPremier ? nFin(tabPlaces[i]) : std::max(nLigne, nFin(tabPlaces[i]));
        if (bAttaches) nDernier = std::max(nDernier, tabDerniers[nAttache(tabPlaces[i])]);
        if (i < nDernier || (i + 1 < tabPlaces.size() && nDebut(tabPlaces[i + 1]) < nLigne)) continue;
        tab.push_back(tabPlaces.subspan(nPremier, i + 1 - nPremier));
        nPremier = i + 1;
    }
    return tab;
}

std::vector<CEBase*> tabGetOrdreLecture(std::span<const std::pair<CEBase*, RECT>> tabPlaces);
