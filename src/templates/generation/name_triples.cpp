#include "templates/generation/name_triples.h"

#include "base/containers/name_tables.h"

#include <algorithm>

int CListeTriplets::AjouteTriplet(const CXYString& sPremier, const CXYString& sDeuxieme, const CXYString& sTroisieme)
{
    const CXYString* const tabNouveaux[] = {&sPremier, &sDeuxieme, &sTroisieme};
    int nPlace = 0;
    bool bConnus = true;
    for (int i = 0; i < 3; ++i) {
        const auto it =
            std::ranges::find_if(m_tabNoms[i], [&](const CXYString& s) { return bMemeNom(s, *tabNouveaux[i]); });
        bConnus = bConnus && it != m_tabNoms[i].end();
        nPlace = static_cast<int>(it - m_tabNoms[i].begin());
    }
    if (bConnus) return nPlace;
    for (int i = 0; i < 3; ++i) m_tabNoms[i].push_back(*tabNouveaux[i]);
    return nGetNombre() - 1;
}
