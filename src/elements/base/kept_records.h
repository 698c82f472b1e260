#pragma once
// What the editor remembers of an element while its window is open, and the window's file in between: plain records,
// put there around each saving and taken when it was read.

#include "elements/base/shared_element_base.h"
#include "objects/project/storage_point.h"

#include <cstring>
#include <type_traits>
#include <vector>

// Among the other data that files keep with an element.
enum GENREFICHES : int
{
    FICHES_SUIVIS = 256,
    FICHES_POUSSEE,
    FICHES_GAIN,
    FICHES_HAUTEURS,
    FICHES_CEDEES,
    FICHES_AGENCEMENTS,
    FICHES_TIRES
};
constexpr int VERSION_FICHES = 1;

template <class T>
void DeposeFiches(CEBaseCommun& clElement, GENREFICHES nGenre, const std::vector<T>& tab)
{
    static_assert(std::has_unique_object_representations_v<T>);
    if (tab.empty()) return;
    const auto nTaille = static_cast<DWORD>(tab.size() * sizeof(T));
    clElement.pGetPointStockage(true)->AjouteEntree({nGenre, VERSION_FICHES, CSimpleBuffer(tab.data(), nTaille)});
}

template <class T>
std::vector<T> tabReprendFiches(CEBaseCommun& clElement, GENREFICHES nGenre)
{
    std::vector<T> tab;
    const CTReference<CPointStockage> clPoint = clElement.pGetPointStockage(false);
    const auto tabEntrees = clPoint ? clPoint->pGetEntrees(nGenre) : std::vector<const stEntreeDesactivation*>();
    if (tabEntrees.empty()) return tab;
    if (const CSimpleBuffer& clBloc = tabEntrees.back()->clBloc; tabEntrees.back()->nVersion == VERSION_FICHES) {
        tab.resize(clBloc.nGetTaille() / sizeof(T));
        if (!tab.empty()) std::memcpy(tab.data(), clBloc.pGetDonnees(), tab.size() * sizeof(T));
    }
    clPoint->RetireEntree(tabEntrees.back());
    return tab;
}
