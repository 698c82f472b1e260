#include "templates/update/places_given_back.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/surroundings.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <ranges>
#include <unordered_map>

namespace {
std::uint64_t qwCleDe(const CEBase& cl, const CEBase& clRacine)
{
    return &cl == &clRacine ? 0 : cl.qwGetIdentifiantUnique();
}

std::unordered_set<std::uint64_t> tabGetCles(CEBase& clRacine)
{
    std::unordered_set<std::uint64_t> tab;
    for (const CEBase* pcl : tabGetArbre(clRacine)) tab.insert(qwCleDe(*pcl, clRacine));
    return tab;
}

RECT rcDe(const CPlaceRelative& tab) { return {tab[0], tab[1], tab[0] + tab[2], tab[1] + tab[3]}; }
} // namespace

CPlacesRendues::CPlacesRendues(CEBase& clRacine, const CTemplateBase& clPrecedent)
    : m_clRacine(clRacine),
      m_qwModele(clPrecedent.qwGetPlaces()),
      m_tabChangements(clPrecedent.m_tabChangements),
      m_tab(tabLit()),
      m_tabConnus(tabGetCles(clRacine))
{
}

CPlacesRendues::CPlaces CPlacesRendues::tabLit() const
{
    CPlaces tab;
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t qwAgencement) {
        const SIZE taille = m_clRacine.GetTaille();
        tab[{qwAgencement, 0}] = {0, 0, taille.cx, taille.cy};
        for (const CEBase* pcl : tabGetArbre(m_clRacine))
            if (pcl != &m_clRacine && bAPlace(*pcl) && bPlacePropre(*pcl))
                tab[{qwAgencement, pcl->qwGetIdentifiantUnique()}] = tabGetPlace(*pcl);
    });
    return tab;
}

std::size_t CPlacesRendues::nGetRetour(const CTemplateBase& clNouveau) const
{
    const std::uint64_t qw = clNouveau.qwGetPlaces();
    const auto it = std::ranges::find(m_tabChangements, qw, &stCHANGEMENTMODELE::qwModele);
    return qw == m_qwModele ? m_tabChangements.size() : it - m_tabChangements.begin();
}

// What was moved or added since isn't covered by what goes back, nor out of sight.
bool CPlacesRendues::bLibres(const CPlaces& tab) const
{
    std::unordered_map<std::uint64_t, const CEBase*> tabParents;
    for (const CEBase* pcl : tabGetArbre(m_clRacine)) tabParents[qwCleDe(*pcl, m_clRacine)] = pcl->pGetParentBase();
    for (const auto& [cle, place] : tab) {
        const RECT rc = rcDe(place), rcAvant = rcDe(m_tab.at(cle));
        if (rc == rcAvant) continue;
        for (auto it = tab.lower_bound({cle.first, 1}); it != tab.end() && it->first.first == cle.first; ++it) {
            const RECT rcAutre = rcDe(it->second), rcAutreAvant = rcDe(m_tab.at(it->first));
            if (rcAutre != rcAutreAvant) continue;
            const auto pclParent = tabParents.find(it->first.second);
            if (pclParent == tabParents.end()) continue;
            if (cle.second == 0 ? pclParent->second == &m_clRacine && bDedans(rcAutre, rcAvant) && !bDedans(rcAutre, rc)
                                : pclParent->second == tabParents[cle.second] && bSeCroisent(rcAutre, rc) &&
                                      !bSeCroisent(rcAutre, rcAvant))
                return false;
        }
    }
    return true;
}

std::set<std::pair<std::uint64_t, std::uint64_t>> CPlacesRendues::tabGetCouverts(const CPlaces& tab) const
{
    const std::uint64_t qwIci = m_clRacine.pGetFenetre()->clGetAgencements().qwGetCourant();
    std::unordered_map<const CEBase*, std::vector<std::pair<const CEBase*, RECT>>> tabModele; // by their container
    const std::vector<CEBase*> tabArbre = tabGetArbre(m_clRacine);
    for (const CEBase* pcl : tabArbre)
        if (pcl->bEstChamp() && bAPlace(*pcl) && !bPlacePropre(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
            tabModele[pcl->pGetParentBase()].emplace_back(pcl, rcDe(tabGetPlace(*pcl)));
    std::set<std::pair<std::uint64_t, std::uint64_t>> tabCouverts;
    for (const CEBase* pcl : tabArbre) {
        const auto it = tab.find({qwIci, qwCleDe(*pcl, m_clRacine)});
        const auto itModele = tabModele.find(pcl->pGetParentBase());
        if (it == tab.end() || itModele == tabModele.end()) continue;
        for (const auto& [pclModele, rc] : itModele->second)
            if (bSeCroisent(rc, rcDe(it->second)) && bVusEnsemble(*pcl, *pclModele))
                tabCouverts.emplace(it->first.second, pclModele->qwGetIdentifiantUnique());
    }
    return tabCouverts;
}

bool CPlacesRendues::bReprend(const CTemplateBase& clNouveau)
{
    const std::size_t nRetour = nGetRetour(clNouveau);
    return nRetour < m_tabChangements.size() && bRend(nRetour, false);
}

void CPlacesRendues::Revient()
{
    const auto it = std::ranges::find_if(m_tabChangements | std::views::reverse,
                                         [](const auto& st) { return !st.tabPlaces.empty(); });
    if (it != m_tabChangements.rend() && it->bCede && tabLit() == m_tab) bRend(m_tabChangements.rend() - it - 1, true);
}

bool CPlacesRendues::bRend(std::size_t nRetour, bool bDecouvert)
{
    CPlaces tab = m_tab;
    for (std::size_t i = m_tabChangements.size(); i-- > nRetour;)
        for (const auto& st : m_tabChangements[i].tabPlaces)
            if (const auto it = tab.find({st.qwAgencement, st.qwElement}); it != tab.end() && it->second == st.tabApres)
                it->second = st.tabAvant;
    if (!bLibres(tab)) return false;
    if (bDecouvert && (tab == m_tab || !std::ranges::includes(tabGetCouverts(m_tab), tabGetCouverts(tab))))
        return false;
    m_nGardes = nRetour;
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t qwAgencement) {
        const SIZE taille = m_clRacine.GetTaille();
        std::vector<const CEBase*> tabVus;
        const auto bVu = [&](const CEBase* pcl) { return bDedans(pcl->GetRect(), rcGetClient(m_clRacine)); };
        if (bDecouvert) std::ranges::copy_if(tabGetEnfants(m_clRacine), std::back_inserter(tabVus), bVu);
        if (const auto it = tab.find({qwAgencement, 0}); it != tab.end())
            m_clRacine.ModifieTaille({it->second[2], it->second[3]}, true);
        for (CEBase* pcl : tabGetArbre(m_clRacine))
            if (const auto it = tab.find({qwAgencement, pcl->qwGetIdentifiantUnique()});
                it != tab.end() && pcl != &m_clRacine)
                FixePlace(*pcl, it->second);
        if (!std::ranges::all_of(tabVus, bVu)) m_clRacine.ModifieTaille(taille, true); // something else has use for it
    });
    return true;
}

void CPlacesRendues::Note(CTemplateBase& clNouveau) const
{
    constexpr std::size_t GARDES = 5;
    std::vector<stCHANGEMENTMODELE>& tab = clNouveau.m_tabChangements;
    tab.assign(m_tabChangements.begin(), m_tabChangements.begin() + m_nGardes);
    if (clNouveau.qwGetPlaces() == m_qwModele) return;
    if (const std::size_t nRetour = nGetRetour(clNouveau); nRetour < m_tabChangements.size())
        return tab.resize(std::min(nRetour, m_nGardes));
    const CPlaces tabApres = tabLit();
    stCHANGEMENTMODELE st{.qwModele = m_qwModele, .tabPlaces = {}};
    for (const auto& [cle, place] : tabApres)
        if (const auto it = m_tab.find(cle); it != m_tab.end() && it->second != place)
            st.tabPlaces.push_back({cle.second, cle.first, it->second, place});
    const auto tabCouverts = tabGetCouverts(tabApres);
    st.bCede = std::ranges::any_of(tabGetCouverts(m_tab), [&](const auto& paire) {
        return !m_tabConnus.contains(paire.second) && !tabCouverts.contains(paire);
    });
    tab.push_back(std::move(st));
    if (tab.size() > GARDES) tab.erase(tab.begin());
}
