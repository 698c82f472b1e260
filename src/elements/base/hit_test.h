#pragma once

#include "elements/selection/selection_base.h"

#include <vector>

// For many hit tests and drawings in a row while nothing moves, as during a drag: knows where the elements of a
// container were when it was made.
class CRechercheSousPoint
{
public:
    struct stENFANT
    {
        CElementSelection* pclElement;
        RECT rc;
        bool bParent;   // holds others
        bool bAilleurs; // may be hit outside its rectangle
    };
    explicit CRechercheSousPoint(const CElementSelection& clConteneur);

    const CElementSelection& clGetConteneur() const { return m_clConteneur; }
    const std::vector<stENFANT>& tabGetEnfants() const { return m_tabEnfants; }
    CElementSelection* pElementSousPoint(POINT pt, DWORD dwOptions, const CElementSelection* pclExclu,
                                         CElementSelection** ppclConteneur) const;

private:
    const CElementSelection& m_clConteneur;
    std::vector<stENFANT> m_tabEnfants;
};
