#pragma once
// A window was made wider than its template, and has controls of its own in the new room, beside what the template has
// at its right side. They go right and left with that side, and the window becomes wider and narrower by as much.

#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_map>

class CEBase;

class CColonnePropre
{
public:
    CColonnePropre(CEBase& clRacine, LONG nLargeurModele); // before an update
    void Suit(LONG nLargeurModele) const;                  // after it

private:
    CEBase& m_clRacine;
    const LONG m_nLargeurModele, m_nLargeur;
    std::unordered_map<std::uint64_t, LONG> m_tab; // where they began, by what identifies them through the update
};
