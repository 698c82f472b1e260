#pragma once
// Automatic application features ("FAA"): what a running program adds to a control by itself, mostly in its context
// menu. They are listed in data/fonctionnalites_automatiques.tsv, and are on unless someone switches them off.

#include "base/values/variant_value.h"

#include <set>
#include <utility>

// Which features are off, for a control or for all controls of a project.
class CReglagesFAA
{
public:
    CReglagesFAA() = default;
    explicit CReglagesFAA(const CAny& clValeur); // what can't be read is on
    CAny clGetValeur() const;                    // bytes

    bool bActive(int nType, int nId) const { return !m_tabInactives.contains({nType, nId}); }
    void Active(int nType, int nId, bool bActive);
    bool operator==(const CReglagesFAA&) const = default;

private:
    std::set<std::pair<int, int>> m_tabInactives;
};
