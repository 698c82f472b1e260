// What the host asks the module object for by number.

#include "autres/commun_editeur/command_objects_groups.h"
#include "autres/commun_editeur/window_pilot.h"
#include "module/module_object.h"

void* CEditFenetre::pGetObjetParCode(int nCode)
{
    constexpr int FILTRES = 22;
    if (nCode != FILTRES) return nullptr;
    if (!m_clFiltres) m_clFiltres = clCreeCompte<CFilterFoncManager>();
    return CTReference(m_clFiltres).pclDetache(); // with a reference for the caller
}

IPiloteEditeur* CEditFenetre::pCreePilotage(int)
{
    if (!m_tabModeles[GENRE_FENETRE]) return nullptr;
    static const CListeFoncUtil s_clFonctionnalites;
    const std::vector<CDocKXTemplate*> tabModeles(m_tabModeles.begin(), m_tabModeles.end());
    return clCreeCompte<CPilotageFenetre>(s_clFonctionnalites, tabModeles).pclDetache();
}
