#include "templates/update/places_given_back.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <unordered_map>

namespace {
std::uint64_t qwCleDe(const CEBase& cl, const CEBase& clRacine)
{
    return &cl == &clRacine ? 0 : cl.qwGetIdentifiantUnique();
}

RECT rcDe(const CPlaceRelative& tab) { return {tab[0], tab[1], tab[0] + tab[2], tab[1] + tab[3]}; }
} // namespace

CPlacesRendues::CPlacesRendues(CEBase& clRacine, const CTemplateBase& clPrecedent)
    : m_clRacine(clRacine),
      m_qwModele(clPrecedent.qwGetPlaces()),
      m_tabChangements(clPrecedent.m_tabChangements),
      m_tab(tabLit())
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

bool CPlacesRendues::bRend(const CTemplateBase& clNouveau) const
{
    CPlaces tab = m_tab;
    const std::size_t nRetour = nGetRetour(clNouveau);
    if (nRetour == m_tabChangements.size()) return false;
    for (std::size_t i = m_tabChangements.size(); i-- > nRetour;)
        for (const auto& st : m_tabChangements[i].tabPlaces)
            if (const auto it = tab.find({st.qwAgencement, st.qwElement}); it != tab.end() && it->second == st.tabApres)
                it->second = st.tabAvant;
    if (!bLibres(tab)) return false;
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t qwAgencement) {
        if (const auto it = tab.find({qwAgencement, 0}); it != tab.end())
            m_clRacine.ModifieTaille({it->second[2], it->second[3]}, true);
        for (CEBase* pcl : tabGetArbre(m_clRacine))
            if (const auto it = tab.find({qwAgencement, pcl->qwGetIdentifiantUnique()});
                it != tab.end() && pcl != &m_clRacine)
                FixePlace(*pcl, it->second);
    });
    return true;
}

void CPlacesRendues::Note(CTemplateBase& clNouveau) const
{
    constexpr std::size_t GARDES = 5;
    std::vector<stCHANGEMENTMODELE>& tab = clNouveau.m_tabChangements;
    tab = m_tabChangements;
    if (clNouveau.qwGetPlaces() == m_qwModele) return;
    const std::size_t nRetour = nGetRetour(clNouveau);
    if (nRetour < tab.size()) return tab.resize(nRetour);
    stCHANGEMENTMODELE st{.qwModele = m_qwModele, .tabPlaces = {}};
    for (const auto& [cle, place] : tabLit())
        if (const auto it = m_tab.find(cle); it != m_tab.end() && it->second != place)
            st.tabPlaces.push_back({cle.second, cle.first, it->second, place});
    tab.push_back(std::move(st));
    if (tab.size() > GARDES) tab.erase(tab.begin());
}
