#pragma once
// Kinds of elements by their rows in the table of the conversion, and what the device of the copy has of them.

#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/tools/window_conversion.h"

#include <set>

enum eGENRE : int
{
    GENRE_LIBELLE_RICHE = 7,
    GENRE_IMAGE = 9,
    GENRE_LIBELLE_RTF = 16,
    GENRE_LIBELLE_RTF2 = 20,
    GENRE_IMAGE_ACTIVE = 22,
    GENRE_IMAGE_CLIQUABLE = 27,
    GENRE_SUPERCHAMP = 48,
    GENRE_BARREOUTIL = 52,
    GENRE_BOITEAOUTILS = 73,
    GENRE_VOLETBOITEAOUTILS = 74,
    GENRE_RUBAN = 86,
    GENRE_REGROUPEMENT = 87,
    GENRE_VOLETRUBAN = 88,
    GENRE_ONGLET = 137,
    GENRE_VOLET = 138,
    GENRE_TABLEOLAP = 150,
};

// Which controls and properties the device of the copy has.
class CCatalogueCopie final : public IMutEnumeration
{
public:
    CCatalogueCopie(IMutageneEditeur& clEditeur, IMutConteneur& clConteneur, std::set<int> tabTypes, DWORD dwCibles);

    bool bType(int nType) const { return !m_tabAbsents.contains(nType); }
    bool bPropriete(int nType, int nPropriete) const { return !m_tabRefusees.contains({nType, nPropriete}); }
    bool bConnue(int nPropriete) const { return m_tabConnues.contains(nPropriete); }

    IMutConteneur* pGetConteneur() override { return &m_clConteneur; }
    void AnnonceType(int nType, IFFContextGen& clContexte) override;
    bool bAccepte(int nType, int nPropriete, const stPROPRIETE& st) override;

private:
    IMutConteneur& m_clConteneur;
    const std::set<int> m_tabTypes;
    const CTReference<IFilterFoncEd> m_clFiltre, m_clTous; // of the device, and of all
    std::set<int> m_tabAbsents, m_tabConnues;
    std::set<std::pair<int, int>> m_tabRefusees;
};
