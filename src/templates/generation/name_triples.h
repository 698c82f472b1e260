#pragma once

#include "base/text/shared_text.h"

#include <vector>

// The names that a generation has given, three at a time. Case and accents don't count.
class CListeTriplets
{
public:
    // Gives the row of the triple, which is added only once.
    int AjouteTriplet(const CXYString& sPremier, const CXYString& sDeuxieme, const CXYString& sTroisieme);

    const CXYString& sGet(int nLigne, int nColonne) const { return m_tabNoms[nColonne][nLigne]; } // both from 0
    int nGetNombre() const { return static_cast<int>(m_tabNoms[0].size()); }

private:
    std::vector<CXYString> m_tabNoms[3]; // of the same length
};
