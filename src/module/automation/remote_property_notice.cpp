#include "module/automation/remote_property_notice.h"

#include <algorithm>

bool CCloudNotifModificationPropriete::bSuivant(int& nPosition, CXYString& sElement, int& nType,
                                                std::vector<int>& tabProprietes) const
{
    if (nPosition < 0 || nPosition >= static_cast<int>(m_tabEntrees.size())) return false;
    const stENTREE& st = m_tabEntrees[static_cast<std::size_t>(nPosition++)];
    sElement = st.clElement.first.c_str();
    nType = st.clElement.second;
    tabProprietes = st.tabProprietes;
    return true;
}

void CCloudNotifModificationPropriete::Ajoute(const CXYString& sElement, int nType, std::span<const int> tabProprietes)
{
    const CIDElement clElement{sElement.sGetChaine(), nType};
    const auto [it, bNouveau] = m_tabPlaces.try_emplace(clElement, m_tabEntrees.size());
    if (bNouveau) m_tabEntrees.push_back({clElement, {}});
    std::vector<int>& tab = m_tabEntrees[it->second].tabProprietes;
    for (const int n : tabProprietes)
        if (!std::ranges::count(tab, n)) tab.push_back(n);
}
