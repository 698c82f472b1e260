#pragma once

#include "elements/base/selection_base.h"

#include <vector>

// For many hit tests in a row while nothing moves, as during a drag: knows where the elements of a container were when
// it was made.
class CRechercheSousPoint
{
public:
    explicit CRechercheSousPoint(const CElementSelection& clConteneur);

    const CElementSelection& clGetConteneur() const { return m_clConteneur; }
    CElementSelection* pElementSousPoint(POINT pt, DWORD dwOptions, const CElementSelection* pclExclu,
                                         CElementSelection** ppclConteneur) const;

private:
    struct stENFANT
    {
        CElementSelection* pclElement;
        RECT rc;
        bool bAilleurs; // may be hit outside its rectangle
    };
    const CElementSelection& m_clConteneur;
    std::vector<stENFANT> m_tabEnfants;
};
