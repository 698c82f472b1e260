/*
 * Keeps a list of distinct name triples in three parallel columns, searched row by row with
 * bMemeNom before anything is added.
 */
#include "templates/generation/name_triples.h"

#include "base/containers/name_tables.h"

int CListeTriplets::AjouteTriplet(const CXYString& sPremier, const CXYString& sDeuxieme, const CXYString& sTroisieme)
{
    const CXYString* const tabNouveaux[] = {&sPremier, &sDeuxieme, &sTroisieme};
    for (int nPlace = 0; nPlace < nGetNombre(); ++nPlace)
        if (bMemeNom(m_tabNoms[0][nPlace], sPremier) && bMemeNom(m_tabNoms[1][nPlace], sDeuxieme) &&
            bMemeNom(m_tabNoms[2][nPlace], sTroisieme))
            return nPlace;
    // The columns grow together, so one row index serves all three.
    for (int i = 0; i < 3; ++i) m_tabNoms[i].push_back(*tabNouveaux[i]);
    return nGetNombre() - 1;
}
