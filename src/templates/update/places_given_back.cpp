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
#include <cstdlib>
#include <limits>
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

CPlacesRendues::CParents CPlacesRendues::tabGetParents() const
{
    CParents tab;
    for (const CEBase* pcl : tabGetArbre(m_clRacine)) tab[qwCleDe(*pcl, m_clRacine)] = pcl->pGetParentBase();
    return tab;
}

// What was moved or added since isn't covered by what goes back, nor out of sight.
bool CPlacesRendues::bLibres(const CPlaces& tab, const CPlaces& tabIci) const
{
    const CParents tabParents = tabGetParents();
    for (const auto& [cle, place] : tab) {
        const RECT rc = rcDe(place), rcAvant = rcDe(tabIci.at(cle));
        const auto pclMien = tabParents.find(cle.second);
        if (rc == rcAvant || pclMien == tabParents.end()) continue;
        if (cle.second != 0 && ((rc.left < 0 && rcAvant.left >= 0) || (rc.top < 0 && rcAvant.top >= 0))) return false;
        for (auto it = tab.lower_bound({cle.first, 1}); it != tab.end() && it->first.first == cle.first; ++it) {
            const RECT rcAutre = rcDe(it->second), rcAutreAvant = rcDe(tabIci.at(it->first));
            if (rcAutre != rcAutreAvant) continue;
            const auto pclParent = tabParents.find(it->first.second);
            if (pclParent == tabParents.end()) continue;
            if (cle.second == 0 ? pclParent->second == &m_clRacine && bDedans(rcAutre, rcAvant) && !bDedans(rcAutre, rc)
                                : pclParent->second == pclMien->second && bSeCroisent(rcAutre, rc) &&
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

CPlacesRendues::CPlaces CPlacesRendues::tabGetSans(std::size_t nPremier, std::size_t nFin, CPlaces tab) const
{
    CPlaces tabAlors = m_tab; // tabAlors: after the change that the loop has come to
    for (std::size_t i = m_tabChangements.size(); i-- > nPremier;)
        for (const auto& st : m_tabChangements[i].tabPlaces) {
            const auto it = tabAlors.find({st.qwAgencement, st.qwElement});
            if (it == tabAlors.end()) continue;
            const auto itPlace = i < nFin ? tab.find(it->first) : tab.end();
            const auto bCommeApres = [&, tabPlace = it->second](std::size_t n) {
                return tabPlace[n] == st.tabApres[n];
            };
            for (std::size_t n = 0; n < st.tabAvant.size(); ++n) {
                const std::size_t nBord = n % 2; // its left or upper side, which takes the opposite one along
                if (!bCommeApres(n) && (st.tabAvant[nBord] == st.tabApres[nBord] || !bCommeApres(nBord))) continue;
                const LONG nPlus = st.tabAvant[n] - st.tabApres[n];
                it->second[n] += nPlus;
                if (itPlace != tab.end()) itPlace->second[n] += nPlus;
            }
        }
    return tab;
}

void CPlacesRendues::EmmeneNouveaux(const stCHANGEMENTMODELE& st, const CPlaces& tabIci, CPlaces& tab) const
{
    std::set<CCle> tabDAlors;
    for (const auto& stPlace : st.tabPlaces) {
        const CCle cle{stPlace.qwAgencement, stPlace.qwElement};
        const auto it = tab.find(cle);
        if (it != tab.end() && it->second[1] - tabIci.at(cle)[1] == stPlace.tabAvant[1] - stPlace.tabApres[1])
            tabDAlors.insert(cle); // it wasn't moved down or up since
    }
    const CParents tabParents = tabGetParents();
    for (auto& [cle, place] : tab) {
        if (cle.second == 0 || tabDAlors.contains(cle)) continue;
        const RECT rc = rcDe(place);
        LONG nProche = std::numeric_limits<LONG>::max(), nPlus = 0;
        for (auto it = tab.lower_bound({cle.first, 1}); it != tab.end() && it->first.first == cle.first; ++it) {
            if (!tabDAlors.contains(it->first) || tabParents.at(it->first.second) != tabParents.at(cle.second))
                continue;
            const RECT rcAvant = rcDe(tabIci.at(it->first)), rcApres = rcDe(it->second);
            const LONG nEcart = std::max<LONG>(0, rc.top - rcAvant.bottom); // none in the same row
            if (rcAvant.top >= rc.bottom || nEcart >= nProche) continue;
            nProche = nEcart;
            nPlus = nEcart ? rcApres.bottom - rcAvant.bottom : rcApres.top - rcAvant.top;
        }
        place[1] += nPlus;
    }
}

bool CPlacesRendues::bReprend(const CTemplateBase& clNouveau)
{
    const std::size_t nRetour = nGetRetour(clNouveau);
    if (nRetour >= m_tabChangements.size()) return false;
    CPlaces tab = tabGetSans(nRetour, m_tabChangements.size(), m_tab);
    if (const auto& st = m_tabChangements.back(); st.bCede && nRetour + 1 == m_tabChangements.size())
        EmmeneNouveaux(st, m_tab, tab);
    return bRend(tab, m_tab, std::nullopt);
}

// What would still be covered from above only goes back as far as there is room.
void CPlacesRendues::ArreteDessous(const CPlaces& tabIci, CPlaces& tab) const
{
    const auto tabAvant = tabGetCouverts(tabIci);
    const std::uint64_t qwIci = m_clRacine.pGetFenetre()->clGetAgencements().qwGetCourant();
    std::unordered_map<std::uint64_t, LONG> tabFins;
    for (const CEBase* pcl : tabGetArbre(m_clRacine))
        if (bAPlace(*pcl)) tabFins[pcl->qwGetIdentifiantUnique()] = rcDe(tabGetPlace(*pcl)).bottom;
    LONG nReste = 0;
    for (const auto& paire : tabGetCouverts(tab))
        if (!tabAvant.contains(paire))
            nReste = std::max(nReste, tabFins[paire.second] + MARGE - tab.at({qwIci, paire.first})[1]);
    for (auto& [cle, place] : tab) {
        const CPlaceRelative& tabPlace = tabIci.at(cle);
        const auto Approche = [&](std::size_t n) { // what it is now
            place[n] = place[n] < tabPlace[n] ? std::min(tabPlace[n], place[n] + nReste)
                                              : std::max(tabPlace[n], place[n] - nReste);
        };
        Approche(1);
        Approche(3);
    }
}

// As if that change had never moved them, nor the window.
void CPlacesRendues::Oublie(std::size_t nChangement, const CPlaces& tabIci, const CPlaces& tabApres)
{
    const auto Decale = [&](const CCle& cle, CPlaceRelative& place) {
        const auto it = tabIci.find(cle), itApres = tabApres.find(cle);
        for (std::size_t n = 0; it != tabIci.end() && itApres != tabApres.end() && n < place.size(); ++n)
            place[n] += itApres->second[n] - it->second[n];
    };
    for (std::size_t i = nChangement; i < m_tabChangements.size(); ++i)
        for (auto& st : m_tabChangements[i].tabPlaces) {
            if (i > nChangement) Decale({st.qwAgencement, st.qwElement}, st.tabAvant);
            Decale({st.qwAgencement, st.qwElement}, st.tabApres);
        }
    for (auto& [cle, place] : m_tab) Decale(cle, place);
}

// Each change by itself, across and down by themselves: a part of what it brought may be gone.
bool CPlacesRendues::bRevient(SIZE tailleModele)
{
    const CPlaces tabAvant = m_tab, tabApres = tabLit();
    CPlaces tabIci = tabApres;
    const bool bSeule = !m_clRacine.pGetFenetre()->clGetAgencements().bAAgencements();
    const SIZE auMoins = bSeule ? tailleModele : SIZE{}; // unless it was smaller
    const std::unordered_set<std::uint64_t> tabCles = tabGetCles(m_clRacine);
    // Else what is gone may give its room back besides.
    const bool bTousRestent = std::ranges::all_of(m_tabConnus, [&](std::uint64_t qw) { return tabCles.contains(qw); });
    for (std::size_t i = m_tabChangements.size(); i-- > 0;) {
        if (!m_tabChangements[i].bCede) continue;
        for (const std::size_t nSens : {0, 1}) {
            CPlaces tabSans = tabGetSans(i, i + 1, tabIci), tab = tabIci;
            EmmeneNouveaux(m_tabChangements[i], tabIci, tabSans);
            for (auto& [cle, place] : tab)
                for (const std::size_t n : {nSens, nSens + 2}) place[n] = tabSans.at(cle)[n];
            const auto bDejaRevenu = [&](const CPlaces::value_type& paire) { // such as with a band that became thinner
                const auto it = tabAvant.find(paire.first);
                const CPlaceRelative &tabPlace = tabIci.at(paire.first), &tabUpdate = tabApres.at(paire.first);
                for (std::size_t n = 0; it != tabAvant.end() && n < tabPlace.size(); ++n) {
                    const LONG nRetour = paire.second[n] - tabPlace[n], nDeja = tabUpdate[n] - it->second[n];
                    if (nRetour * nDeja > 0 && (bTousRestent || std::abs(nDeja) >= std::abs(nRetour))) return true;
                }
                return false;
            };
            if (std::ranges::any_of(tab, bDejaRevenu)) { // the others stay with it, and only the window becomes smaller
                for (auto& [cle, place] : tab)
                    if (cle.second != 0) place = tabIci.at(cle);
                CPlaces tabDAvant = tabApres; // this was their way back: they don't go it a second time
                for (auto& [cle, place] : tabDAvant)
                    if (const auto it = tabAvant.find(cle); it != tabAvant.end() && cle.second != 0 && !bTousRestent)
                        for (const std::size_t n : {nSens, nSens + 2}) place[n] = it->second[n];
                Oublie(i, tabDAvant, tabApres);
            }
            const auto bCouvre = [&] { return !std::ranges::includes(tabGetCouverts(tabIci), tabGetCouverts(tab)); };
            if (!bTousRestent && nSens == 1 && bSeule && bCouvre()) ArreteDessous(tabIci, tab);
            if (tab == tabIci || bCouvre() || !bRend(tab, tabIci, auMoins)) continue;
            const CPlaces tabRendus = tabLit();
            Oublie(i, tabIci, tabRendus);
            tabIci = tabRendus;
        }
    }
    return tabIci != tabApres;
}

bool CPlacesRendues::bRend(const CPlaces& tab, const CPlaces& tabIci, std::optional<SIZE> auMoins)
{
    if (!bLibres(tab, tabIci)) return false;
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t qwAgencement) {
        const SIZE taille = m_clRacine.GetTaille();
        std::vector<const CEBase*> tabVus;
        const auto bVu = [&](const CEBase* pcl) { return bDedans(pcl->GetRect(), rcGetClient(m_clRacine)); };
        if (auMoins) std::ranges::copy_if(tabGetEnfants(m_clRacine), std::back_inserter(tabVus), bVu);
        if (const auto it = tab.find({qwAgencement, 0}); it != tab.end())
            Agrandit(m_clRacine, {it->second[2] - taille.cx, it->second[3] - taille.cy}, true);
        for (CEBase* pcl : tabGetArbre(m_clRacine))
            if (const auto it = tab.find({qwAgencement, pcl->qwGetIdentifiantUnique()});
                it != tab.end() && pcl != &m_clRacine)
                FixePlace(*pcl, it->second);
        const SIZE ici = m_clRacine.GetTaille();
        SIZE fin{std::max(ici.cx, std::min(taille.cx, auMoins.value_or(ici).cx)),
                 std::max(ici.cy, std::min(taille.cy, auMoins.value_or(ici).cy))};
        if (!std::ranges::all_of(tabVus, bVu)) fin = taille; // something else has use for it
        if (fin != ici) Agrandit(m_clRacine, {fin.cx - ici.cx, fin.cy - ici.cy}, true);
    });
    return true;
}

void CPlacesRendues::Note(CTemplateBase& clNouveau) const
{
    constexpr std::size_t GARDES = 5, GARDES_PLACES = 20; // that moved something
    std::vector<stCHANGEMENTMODELE>& tab = clNouveau.m_tabChangements;
    tab = m_tabChangements;
    if (clNouveau.qwGetPlaces() == m_qwModele) return;
    if (const std::size_t nRetour = nGetRetour(clNouveau); nRetour < tab.size()) return tab.resize(nRetour);
    const CPlaces tabApres = tabLit();
    const auto tabCouverts = tabGetCouverts(tabApres);
    const bool bCede = std::ranges::any_of(tabGetCouverts(m_tab), [&](const auto& paire) {
        return !m_tabConnus.contains(paire.second) && !tabCouverts.contains(paire);
    });
    stCHANGEMENTMODELE st{.qwModele = m_qwModele, .bCede = bCede, .tabPlaces = {}};
    for (const auto& [cle, place] : tabApres)
        if (const auto it = m_tab.find(cle); it != m_tab.end() && (bCede || it->second != place))
            st.tabPlaces.push_back({cle.second, cle.first, it->second, place});
    tab.push_back(std::move(st));
    if (tab.size() <= GARDES) return;
    const auto it = std::ranges::find_if(tab, [](const auto& stAncien) { return stAncien.tabPlaces.empty(); });
    if (it != tab.end())
        tab.erase(it);
    else if (tab.size() > GARDES_PLACES)
        tab.erase(tab.begin());
}
