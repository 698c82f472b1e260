/*
 * Keeps the names of both kinds in one list, filled through callbacks and searched from the front.
 */
#include "base/containers/name_dictionary.h"

#include "base/containers/name_tables.h"

#include <algorithm>

void CDicoNoms::Ajoute(const FNOMS& fNoms, eGENRE eGenre)
{
    CXYString sNom;
    for (int i = 0; fNoms && fNoms(i, sNom); ++i) AjouteNom(sNom, eGenre);
}

void CDicoNoms::RafraichitNomsObjet(const FNOMS& fNoms)
{
    // Source names stay, in their order; the new object names go behind them.
    std::erase_if(m_tabNoms, [](const stNOM& st) { return st.eGenre == NOM_OBJET; });
    Ajoute(fNoms, NOM_OBJET);
}

const CDicoNoms::stNOM* CDicoNoms::pCherche(const CXYString& sNom) const
{
    const auto it = std::ranges::find_if(m_tabNoms, [&](const stNOM& st) { return bMemeNom(st.sNom, sNom); });
    // The pointer goes into m_tabNoms: adding or removing names can invalidate it.
    return it == m_tabNoms.end() ? nullptr : &*it;
}
