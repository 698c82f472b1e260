#include "templates/update/places_given_back.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/update/container_neighbours.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <iterator>
#include <ranges>
#include <set>
#include <unordered_map>

namespace {
CCotes tabDe(const RECT& rc) { return {rc.left, rc.top, rc.right, rc.bottom}; }
RECT rcDe(const CCotes& tab) { return {tab[0], tab[1], tab[2], tab[3]}; }

CCotes tabAvec(CCotes tab, const CCotes& tabPlus)
{
    for (std::size_t n = 0; n < tab.size(); ++n) tab[n] += tabPlus[n];
    return tab;
}

std::unordered_map<std::uint64_t, const CEBase*> tabGetParents(CEBase& clRacine)
{
    std::unordered_map<std::uint64_t, const CEBase*> tab;
    for (const CEBase* pcl : tabGetArbre(clRacine)) tab[pcl->qwGetIdentifiantUnique()] = pcl->pGetParentBase();
    return tab;
}
} // namespace

CPlacesRendues::CPlacesRendues(CEBase& clRacine, const CTemplateBase& clPrecedent)
    : m_clRacine(clRacine),
      m_qwModele(clPrecedent.qwGetPlaces()),
      m_tabChangements(clPrecedent.m_tabChangements),
      m_tab(tabLit()),
      m_stCedes(clPrecedent.m_stCedes),
      m_tabRetour(tabGetRetour(m_stCedes.tabPlaces, m_tab)),
      m_tabCauses(tabGetCauses())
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
                if (const auto [x, y, nLargeur, nHauteur] = tabGetPlace(*pcl); true)
                    tab[{qwAgencement, pcl->qwGetIdentifiantUnique()}] = {x, y, x + nLargeur, y + nHauteur};
    });
    return tab;
}

CPlacesRendues::CPlaces CPlacesRendues::tabGetRetour(const std::vector<stPLACEPROPRE>& tabPlaces,
                                                     const CPlaces& tabIci) const
{
    CPlaces tab;
    std::map<CCle, std::bitset<4>> tabRestes; // sides that are where the update left them, or go with the opposite one
    for (const stPLACEPROPRE& st : tabPlaces) {
        const auto it = tabIci.find({st.qwAgencement, st.qwElement});
        if (it == tabIci.end()) continue;
        const auto bReste = [&](std::size_t n) { return it->second[n] == st.tabApres[n]; };
        for (std::size_t n = 0; n < st.tabApres.size(); ++n) {
            const std::size_t nFace = (n + 2) % st.tabApres.size();
            if (!bReste(n) && (!bReste(nFace) || st.tabAvant[nFace] == st.tabApres[nFace])) continue;
            tab[it->first][n] = st.tabAvant[n] - st.tabApres[n];
            tabRestes[it->first].set(n);
        }
    }
    if (!tabPlaces.empty()) EmmeneAutres(tabIci, tabRestes, tab);
    return tab;
}

void CPlacesRendues::EmmeneAutres(const CPlaces& tabIci, std::map<CCle, std::bitset<4>>& tabRestes, CPlaces& tab) const
{
    constexpr std::size_t HAUT = 1, BAS = 3;
    const auto tabParents = tabGetParents(m_clRacine);
    std::map<std::pair<std::uint64_t, const CEBase*>, std::map<LONG, CCle>> tabRangs; // by layout, container and height
    for (const auto& [cle, cotes] : tabIci)
        if (cle.second != 0 && tabRestes[cle][HAUT])
            tabRangs[{cle.first, tabParents.at(cle.second)}].emplace(cotes[HAUT], cle);
    for (const auto& [cle, cotes] : tabIci) {
        if (cle.second == 0 || tabRestes[cle][HAUT]) continue;
        const auto& tabIciRangs = tabRangs[{cle.first, tabParents.at(cle.second)}];
        const auto it = tabIciRangs.upper_bound(cotes[HAUT] + ECART_RANG);
        if (it == tabIciRangs.begin()) continue;
        const CCle cleDessus = std::prev(it)->second;
        const LONG nPlus = tab[cleDessus][tabIci.at(cleDessus)[BAS] > cotes[HAUT] ? HAUT : BAS];
        tab[cle][HAUT] += nPlus;
        if (!tabRestes[cle][BAS]) tab[cle][BAS] += nPlus;
    }
}

std::vector<CPlacesRendues::stGENE> CPlacesRendues::tabGetGenes(const CPlaces& tabRetour) const
{
    static const CPoses AUCUNES;
    const std::uint64_t qwIci = m_clRacine.pGetFenetre()->clGetAgencements().qwGetCourant();
    const std::vector<CEBase*> tabArbre = tabGetArbre(m_clRacine);
    std::unordered_map<const CEBase*, std::vector<CEBase*>> tabModele; // by their container
    for (CEBase* pcl : tabArbre)
        if (pcl->bEstChamp() && bAPlace(*pcl) && !bPlacePropre(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
            tabModele[pcl->pGetParentBase()].push_back(pcl);
    std::unordered_map<const CEBase*, CVoisins> tabVoisins;
    for (auto& [pclParent, tab] : tabModele) tabVoisins.try_emplace(pclParent, std::move(tab), AUCUNES);
    std::vector<stGENE> tabGenes;
    for (const CEBase* pcl : tabArbre) {
        const auto itVoisins = tabVoisins.find(pcl->pGetParentBase());
        if (pcl == &m_clRacine || !bAPlace(*pcl) || !bPlacePropre(*pcl) || itVoisins == tabVoisins.end()) continue;
        const auto it = tabRetour.find({qwIci, pcl->qwGetIdentifiantUnique()});
        const RECT rcIci = pcl->GetRect(),
                   rcLa = it == tabRetour.end() ? rcIci : rcDe(tabAvec(tabDe(rcIci), it->second));
        RECT rcEntre;
        UnionRect(&rcEntre, &rcIci, &rcLa);
        for (const CEBase* pclModele : itVoisins->second.tabGetA(rcEntre))
            tabGenes.push_back({{pcl->qwGetIdentifiantUnique(), pclModele->qwGetIdentifiantUnique()},
                                pclModele->GetRect(),
                                rcIci,
                                rcLa});
    }
    return tabGenes;
}

CPlacesRendues::CCauses CPlacesRendues::tabGetCauses() const
{
    CCauses tab;
    for (const auto& [cle, rc, rcIci, rcLa] : tabGetGenes(m_tabRetour))
        tab[cle] = {rc.left - rcLa.left, rc.top - rcLa.top, rc.right - rcLa.right, rc.bottom - rcLa.bottom};
    return tab;
}

bool CPlacesRendues::bResteEnOrdre(const CPlaces& tabAvant) const
{
    CPlaces tabRetour = tabAvant;
    for (const auto& [cle, cotes] : tabLit())
        if (const auto it = tabRetour.find(cle); it != tabRetour.end())
            for (std::size_t n = 0; n < cotes.size(); ++n) it->second[n] -= cotes[n];
    return std::ranges::none_of(tabGetGenes(tabRetour), [](const stGENE& st) {
        return (st.rcLa.top >= st.rc.bottom && st.rcIci.bottom <= st.rc.top) ||
               (st.rcLa.left >= st.rc.right && st.rcIci.right <= st.rc.left) ||
               (st.rcLa.right <= st.rc.left && st.rcIci.left >= st.rc.right);
    });
}

bool CPlacesRendues::bCausePartie() const
{
    const auto tabParents = tabGetParents(m_clRacine);
    return !std::ranges::all_of(m_stCedes.tabCauses, [&](std::uint64_t qw) { return tabParents.contains(qw); }) ||
           !std::ranges::includes(tabGetCauses(), m_tabCauses);
}

bool CPlacesRendues::bLibres(const CPlaces& tabAvant, const CPlaces& tabApres) const
{
    const auto tabParents = tabGetParents(m_clRacine);
    struct stAPRES
    {
        RECT rc, rcAvant;
    };
    std::map<std::pair<std::uint64_t, const CEBase*>, std::vector<stAPRES>> tabConteneurs;
    for (const auto& [cle, place] : tabApres) {
        const auto it = tabAvant.find(cle);
        if (it == tabAvant.end()) continue;
        const RECT rc = rcDe(place), rcAvant = rcDe(it->second);
        if ((rc.left < 0 && rcAvant.left >= 0) || (rc.top < 0 && rcAvant.top >= 0)) return false;
        if (cle.second != 0) tabConteneurs[{cle.first, tabParents.at(cle.second)}].push_back({rc, rcAvant});
    }
    for (auto& [cle, tab] : tabConteneurs) {
        std::ranges::sort(tab, {}, [](const stAPRES& st) { return st.rc.top; });
        for (auto it = tab.begin(); it != tab.end(); ++it)
            for (auto itAutre = std::next(it); itAutre != tab.end() && itAutre->rc.top < it->rc.bottom; ++itAutre)
                if (bSeCroisent(it->rc, itAutre->rc) && !bSeCroisent(it->rcAvant, itAutre->rcAvant)) return false;
    }
    return true;
}

void CPlacesRendues::Place(const CPlaces& tab, std::optional<SIZE> auMoins) const
{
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
                FixePlace(*pcl,
                          {it->second[0], it->second[1], rcDe(it->second).nLargeur(), rcDe(it->second).nHauteur()});
        const SIZE ici = m_clRacine.GetTaille();
        SIZE fin{std::max(ici.cx, std::min(taille.cx, auMoins.value_or(ici).cx)),
                 std::max(ici.cy, std::min(taille.cy, auMoins.value_or(ici).cy))};
        if (!std::ranges::all_of(tabVus, bVu)) fin = taille; // something else has use for it
        if (fin != ici) Agrandit(m_clRacine, {fin.cx - ici.cx, fin.cy - ici.cy}, true);
    });
}

std::size_t CPlacesRendues::nGetRetour(const CTemplateBase& clNouveau) const
{
    const std::uint64_t qw = clNouveau.qwGetPlaces();
    const auto it = std::ranges::find(m_tabChangements, qw, &stCHANGEMENTMODELE::qwModele);
    return qw == m_qwModele ? m_tabChangements.size() : it - m_tabChangements.begin();
}

bool CPlacesRendues::bReprend(const CTemplateBase& clNouveau)
{
    const std::size_t nRetour = nGetRetour(clNouveau);
    if (nRetour >= m_tabChangements.size()) return false;
    CPlaces tab = m_tab;
    for (std::size_t i = m_tabChangements.size(); i-- > nRetour;)
        for (const auto& [cle, tabRetour] : tabGetRetour(m_tabChangements[i].tabPlaces, tab))
            tab[cle] = tabAvec(tab[cle], tabRetour);
    if (!bLibres(m_tab, tab)) return false;
    Place(tab, std::nullopt);
    m_tabRetour = tabGetRetour(m_tabChangements[nRetour].stCedes.tabPlaces, tab);
    return m_bRepris = true;
}

// Across and down together, or one of them where something is in the way.
bool CPlacesRendues::bCedent(const std::function<void()>& fCedent, SIZE tailleModele)
{
    constexpr unsigned EN_TRAVERS = 1, EN_HAUTEUR = 2, TOUT = EN_TRAVERS | EN_HAUTEUR;
    const auto tabVont = [&](CPlaces tab, unsigned nSens) {
        for (const auto& [cle, tabRetour] : m_tabRetour)
            if (const auto it = tab.find(cle); it != tab.end())
                for (std::size_t n = 0; n < tabRetour.size(); ++n)
                    if (nSens & (n % 2 ? EN_HAUTEUR : EN_TRAVERS)) it->second[n] += tabRetour[n];
        return tab;
    };
    const auto Cedent = [&] {
        for (const stGENE& st : tabGetGenes({})) m_tabGenes.insert(st.cle.second);
        fCedent();
    };
    const CPlaces tabIci = tabLit();
    m_tabSans = tabVont(tabIci, TOUT);
    const bool bSeule = !m_clRacine.pGetFenetre()->clGetAgencements().bAAgencements();
    if (!m_bRepris && m_tabSans != tabIci && bCausePartie())
        for (const unsigned nSens : {TOUT, EN_HAUTEUR, EN_TRAVERS}) {
            const CPlaces tabLa = tabVont(tabIci, nSens);
            if (tabLa == tabIci) continue;
            Place(tabLa, bSeule ? tailleModele : SIZE{});
            const CPlaces tabRendus = tabLit();
            Cedent();
            if (bLibres(tabIci, tabLit()) && bResteEnOrdre(tabIci)) {
                m_tabSans = tabVont(tabRendus, TOUT & ~nSens);
                return true;
            }
            Place(tabIci, std::nullopt);
        }
    Cedent();
    return m_bRepris;
}

stCEDES CPlacesRendues::stGetCedes() const
{
    stCEDES st;
    for (const auto& [cle, cotes] : tabLit())
        if (const auto it = m_tabSans.find(cle); it != m_tabSans.end())
            st.tabPlaces.push_back({cle.second, cle.first, it->second, cotes});
    if (std::ranges::all_of(st.tabPlaces, [](const auto& stPlace) { return stPlace.tabAvant == stPlace.tabApres; }))
        return {};
    if (st.tabPlaces == m_stCedes.tabPlaces) return m_stCedes;
    std::set<std::uint64_t> tabCauses = m_tabGenes;
    tabCauses.insert(m_stCedes.tabCauses.begin(), m_stCedes.tabCauses.end());
    for (const stGENE& stGene : tabGetGenes(tabGetRetour(st.tabPlaces, tabLit()))) tabCauses.insert(stGene.cle.second);
    const auto tabParents = tabGetParents(m_clRacine);
    std::ranges::copy_if(tabCauses, std::back_inserter(st.tabCauses),
                         [&](std::uint64_t qw) { return tabParents.contains(qw); });
    return st;
}

void CPlacesRendues::Note(CTemplateBase& clNouveau) const
{
    constexpr std::size_t GARDES = 5;
    std::vector<stCHANGEMENTMODELE>& tab = clNouveau.m_tabChangements;
    tab = m_tabChangements;
    clNouveau.m_stCedes = stGetCedes();
    if (clNouveau.qwGetPlaces() == m_qwModele) return;
    if (const std::size_t nRetour = nGetRetour(clNouveau); nRetour < tab.size()) return tab.resize(nRetour);
    stCHANGEMENTMODELE st{.qwModele = m_qwModele, .tabPlaces = {}, .stCedes = m_stCedes};
    for (const auto& [cle, cotes] : tabLit())
        if (const auto it = m_tab.find(cle); it != m_tab.end())
            st.tabPlaces.push_back({cle.second, cle.first, it->second, cotes});
    tab.push_back(std::move(st));
    if (tab.size() > GARDES) tab.erase(tab.begin());
}
