#include "features/arrange/automatic_navigation_order.h"

#include "base/values/plane_numbers.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <ranges>
#include <tuple>
#include <unordered_map>

void CTabOrderAuto_Base::Initialise(CEBase* pclRacine, int nSens)
{
    m_pclRacine = pclRacine;
    m_nSens = nSens;
    m_tabNumeros.clear();
}

struct CTabOrderAuto_Base::stPLACE
{
    std::tuple<int, int, int> cle;
    stNUMERO st;
};

// Only elements that have a number take part; what is inside the others may have one.
void CTabOrderAuto_Base::Collecte(CEBase& clConteneur, int nSens, std::vector<stPLACE>& tabPlaces)
{
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
        CEBase& clElement = *clConteneur.pGetEnfantBase(i);
        if (const int nNumero = clElement.nLitProp(PROP_ORDRE); nNumero > 0) {
            const POINT pt = clElement.GetPosition();
            const std::vector<int> tabPlans = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
            const int nPlan = tabPlans.empty() ? 0 : tabPlans.front();
            tabPlaces.push_back({nSens == NAVIGATION_COLONNES ? std::tuple{nPlan, int{pt.x}, int{pt.y}}
                                                              : std::tuple{nPlan, int{pt.y}, int{pt.x}},
                                 {&clElement, 0, nNumero}});
        }
        if (clElement.nGetNbEnfants() && clElement.bEstConteneur()) Collecte(clElement, nSens, tabPlaces);
    }
}

bool CTabOrderAuto_Base::bCalcule(CObjetFenetre& clObjet)
{
    m_tabNumeros.clear();
    if (!m_pclRacine) return false;
    std::vector<stPLACE> tabPlaces;
    Collecte(*m_pclRacine, m_nSens, tabPlaces);
    if (!std::ranges::is_sorted(tabPlaces, {}, &stPLACE::cle)) // a new control often comes last
        std::ranges::stable_sort(tabPlaces, {}, &stPLACE::cle);
    m_tabNumeros.reserve(tabPlaces.size());
    for (const stPLACE& st : tabPlaces) m_tabNumeros.push_back(st.st);

    CalculeNumeros(clObjet);
    std::erase_if(m_tabNumeros, [](const stNUMERO& st) { return st.nNouveau == 0 || st.nNouveau == st.nAncien; });
    m_tabNumeros.shrink_to_fit(); // undo keeps them, and seldom more than a few are left
    return !m_tabNumeros.empty();
}

bool CTabOrderAuto_Base::bApplique(bool bNouveaux)
{
    if (bNouveaux)
        for (const stNUMERO& st : m_tabNumeros) st.pclElement->bEcritProp(PROP_ORDRE, st.nNouveau);
    else
        for (const stNUMERO& st : m_tabNumeros | std::views::reverse) st.pclElement->bEcritProp(PROP_ORDRE, st.nAncien);
    return !m_tabNumeros.empty();
}

void CTabOrderAuto_Base::Fusionne(const CTabOrderAuto_Base& clAutre)
{
    std::unordered_map<const CEBase*, std::size_t> tabPlaces;
    for (std::size_t i = 0; i < m_tabNumeros.size(); ++i) tabPlaces.emplace(m_tabNumeros[i].pclElement, i);
    for (const stNUMERO& st : clAutre.m_tabNumeros) {
        const auto [it, bAbsent] = tabPlaces.try_emplace(st.pclElement, m_tabNumeros.size());
        if (bAbsent)
            m_tabNumeros.push_back(st);
        else
            m_tabNumeros[it->second].nNouveau = st.nNouveau;
    }
}
