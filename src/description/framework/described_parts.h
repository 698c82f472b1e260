#pragma once
// Which parts of an element the records of its description stand for: columns, panes, options. While it is open, the
// user may undo, redo and change parts in the window, so that their places tell nothing.

#include "elements/base/element.h"

#include <algorithm>
#include <map>
#include <vector>

// Records, or what points to them, have a member m_pclSource: the part, or null for one that the description makes. It
// is only compared, as the part may be gone.
class CPartiesDecrites
{
public:
    // Once the parts were read or applied: a record for each part, in the same order.
    template <class FICHES, class PARTIES>
    void Associe(FICHES& tabFiches, const PARTIES& tabParties)
    {
        m_tabSupprimees.clear();
        for (std::size_t i = 0; i < std::min(tabFiches.size(), tabParties.size()); ++i) {
            pclSource(tabFiches[i]) = tabParties[i];
            m_tabConnues[tabParties[i]] = tabParties[i]->nGetIdentifiantObjet();
        }
    }

    // Before applying. A part that came meanwhile gets a record, which pfnInsere puts at a place of the list.
    template <class FICHES, class PARTIES, class F>
    void Suit(FICHES& tabFiches, const PARTIES& tabParties, F pfnInsere)
    {
        m_tabSupprimees.clear();
        for (const auto* pclPartie : tabParties) {
            const auto it = m_tabConnues.find(pclPartie);
            if (it == m_tabConnues.end() || it->second == pclPartie->nGetIdentifiantObjet()) continue;
            m_tabConnues.erase(it); // a new part, in the memory of one that is gone
            for (auto& cl : tabFiches)
                if (pclSource(cl) == pclPartie) pclSource(cl) = nullptr;
        }
        int nPlace = 0;
        for (int i = 0; i < std::ssize(tabParties); ++i) {
            const auto bSienne = [&](auto& cl) { return pclSource(cl) == tabParties[i]; };
            if (const auto it = std::ranges::find_if(tabFiches, bSienne); it != tabFiches.end())
                nPlace = static_cast<int>(it - tabFiches.begin()) + 1;
            else if (m_tabConnues.contains(tabParties[i]))
                m_tabSupprimees.push_back(i);
            else {
                pfnInsere(nPlace, *tabParties[i]);
                pclSource(tabFiches[nPlace++]) = tabParties[i];
            }
        }
        m_tabConnues.clear();
        for (const auto* pclPartie : tabParties) m_tabConnues[pclPartie] = pclPartie->nGetIdentifiantObjet();
    }

    // The places of the parts whose records were deleted, also of those that the user has brought back since.
    const std::vector<int>& tabGetSupprimees() const { return m_tabSupprimees; }

private:
    template <class FICHE>
    static CEBase*& pclSource(FICHE& clFiche)
    {
        if constexpr (requires { clFiche->m_pclSource; })
            return clFiche->m_pclSource;
        else
            return clFiche.m_pclSource;
    }

    std::map<const CEBase*, std::uint64_t> m_tabConnues; // with the identifiers that they had
    std::vector<int> m_tabSupprimees;
};

template <class PARTIES>
int nPlacePartie(const PARTIES& tabParties, const CEBase* pclPartie) // -1 for one that isn't there
{
    const auto it = std::ranges::find(tabParties, pclPartie);
    return it == tabParties.end() ? -1 : static_cast<int>(it - tabParties.begin());
}
