#include "features/layouts/room_given_back.h"

#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/room_in_other_layouts.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <iterator>
#include <set>

using CSurcharge = CFoncSurchargePropChampAgencement;

void CPlaceAilleurs::OublieArrangees(CEFenetre& clFenetre) const
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    auto& pclCedees = clManager.pclGetPlacesCedees();
    if (!pclCedees) return;
    clManager.MemoriseAgencementCourant();
    auto pcl = std::make_shared<CPlacesCedees>(*pclCedees);
    std::erase_if(pcl->tab, [&, tabElements = tabGetParCle(clFenetre)](const auto& paire) {
        const CAgencementEd* pclAgencement = clManager.pChercheAgencement(paire.first);
        return !pclAgencement ||
               (bConcerne(*pclAgencement) && !paire.second.bCommeLaissee(*pclAgencement, tabElements));
    });
    pclCedees = std::move(pcl);
}

void OublieDescentes(CEFenetre& clFenetre, std::span<CEBase* const> tabElements)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    auto& pclCedees = clManager.pclGetPlacesCedees();
    if (!pclCedees || pclCedees->tabDescentes.empty()) return;
    clManager.MemoriseAgencementCourant();
    auto pcl = std::make_shared<CPlacesCedees>(*pclCedees);
    std::erase_if(pcl->tabDescentes, [&, tabParCle = tabGetParCle(clFenetre)](const auto& paire) {
        const CAgencementEd* pclAgencement = clManager.pChercheAgencement(paire.first);
        const auto bGrandi = [&](const CEBase* pcl) { return paire.second.tabGrandis.contains(qwCle(*pcl)); };
        return !pclAgencement || !paire.second.clPlaces.bCommeLaissee(*pclAgencement, tabParCle) ||
               (pclAgencement == clManager.pGetCourant() && std::ranges::any_of(tabElements, bGrandi));
    });
    pclCedees = std::move(pcl);
}

void CPlaceAilleurs::NoteCedees(CAgencementEdManager& clManager, const CListeElementsBase& tabVenus,
                                const CGrandis& tabGrandis, const CValeursPropres& tabAvant) const
{
    auto& pclCedees = clManager.pclGetPlacesCedees();
    auto pcl = pclCedees ? std::make_shared<CPlacesCedees>(*pclCedees) : std::make_shared<CPlacesCedees>();
    for (const auto& cl : clManager.tabGetAgencements()) {
        if (!bConcerne(*cl)) continue;
        const auto itHauteur = m_tabHauteurs.find(cl->qwGetIdentifiant());
        CPlaceCedee& clCedee =
            tabGrandis.empty() ? pcl->tab[cl->qwGetIdentifiant()] : pcl->tabDescentes[cl->qwGetIdentifiant()].clPlaces;
        clCedee.Note(*cl, m_qwReference, tabVenus, tabAvant, m_tabApres,
                     itHauteur == m_tabHauteurs.end() ? 0 : itHauteur->second);
    }
    for (const stGRANDI& st : tabGrandis) {
        SIZE& plus = pcl->tabDescentes[st.qwAgencement].tabGrandis[qwCle(*st.pcl)];
        plus = {plus.cx + st.plus.cx, plus.cy + st.plus.cy};
    }
    pclCedees = std::move(pcl);
}

std::vector<CPlaceAilleurs> CPlaceAilleurs::tabRend(CEFenetre& clFenetre)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    auto& pclCedees = clManager.pclGetPlacesCedees();
    if (!pclCedees) return {};
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    auto pclConstat = std::make_shared<CPlacesCedees>(*pclCedees);
    std::vector<std::uint64_t> tabChanges;
    for (auto& [qwAgencement, cl] : pclConstat->tab)
        if (const CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement);
            pcl && clManager.pChercheAgencement(cl.qwGetReference()) && cl.bConstate(*pcl, tabElements))
            tabChanges.push_back(qwAgencement);
    if (tabChanges.empty()) return {};
    std::vector<CPlaceAilleurs> tab(1);
    tab.front().m_pclCedees = std::exchange(pclCedees, std::move(pclConstat));
    clManager.MemoriseAgencementCourant();
    for (const std::uint64_t qwAgencement : tabChanges)
        if (CPlaceAilleurs cl(qwAgencement); cl.bRend(clFenetre, tabElements))
            tab.push_back(std::move(cl));
        else
            cl.Annule(clFenetre);
    return tab;
}

// False where some keep their room, and the window would become higher for it, or something would go aside.
bool CPlaceAilleurs::bRend(CEFenetre& clFenetre, const CElementsParCle& tabElements)
{
    constexpr std::size_t NB_REPLACEES = 10; // each takes its time; more are a page of their own
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CAgencementEd& clAgencement = *clManager.pChercheAgencement(m_qwSeul);
    m_pclCedees = clManager.pclGetPlacesCedees();
    auto pcl = std::make_shared<CPlacesCedees>(*m_pclCedees);
    CPlaceCedee& clCedee = pcl->tab[m_qwSeul];
    m_qwReference = clCedee.qwGetReference();
    const LONG nHauteur = m_tabHauteurs[m_qwSeul] = clAgencement.clGetExec().GetTaille().cy;
    CArrivees tabArrivees = clCedee.tabGetSansPlace(tabElements);
    const bool bManque = !tabArrivees.empty();
    CListeElementsBase tabTous;
    for (const auto& [qwElement, pclElement] : tabElements) tabTous.push_back(pclElement);
    DansReference(clFenetre, [&] {
        m_tabAvant = tabLit(clFenetre, tabTous, tabTous);
        if (clCedee.bCommeLaissee(clAgencement, tabElements)) {
            clCedee.Rend(clAgencement, tabElements);
            tabArrivees = clCedee.tabGetSansPlace(tabElements);
        }
        clManager.pclGetPlacesCedees() = std::move(pcl);
        if (bManque || tabArrivees.size() <= NB_REPLACEES) Replace(clFenetre, tabArrivees);
        m_tabApres = tabLit(clFenetre, tabTous, tabTous);
    });
    const auto bDeCote = [this](const auto& paire) {
        const auto& [qwAgencement, qwElement, nId] = paire.first;
        const auto itAvant = m_tabAvant.find(paire.first);
        return qwAgencement == m_qwSeul && (nId == PROP_XINITIAL || nId == PROP_LARGEURINITIALE) &&
               itAvant != m_tabAvant.end() && !itAvant->second.bEgal(paire.second);
    };
    return bManque || tabArrivees.empty() ||
           (tabArrivees.size() <= NB_REPLACEES && clAgencement.clGetExec().GetTaille().cy <= nHauteur &&
            std::ranges::none_of(m_tabApres, bDeCote));
}

void CPlaceAilleurs::Replace(CEFenetre& clFenetre, const CArrivees& tabArrivees) const
{
    if (tabArrivees.empty()) return;
    CListeElementsBase tabVenus;
    for (const auto& [nArrivee, tab] : tabArrivees) std::ranges::copy(tab, std::back_inserter(tabVenus));
    CListeElementsBase tabTailles = tabVenus;
    for (const CEBase* pcl : tabVenus) AjouteAncres(*pcl, tabTailles);
    CListeSubAgencement tabPropres = tabRetrouve(clFenetre, tabLit(clFenetre, tabVenus, tabTailles)), tabVisibles;
    CSurcharge::AnnuleSurcharges(clFenetre, tabPropres);
    CSurcharge::bPrepareSurcharges(clFenetre, tabVenus, PROP_VISIBLEINITIAL, tabVisibles);
    CSurcharge::AppliqueSurcharges(clFenetre, tabVisibles, true);
    IAgencementVivant& clExec = clFenetre.clGetAgencements().pChercheAgencement(m_qwSeul)->clGetExec();
    std::unordered_map<const CEBase*, CAny> tabAvant; // as exact as an undo has to be
    for (const CEBase* pcl : tabVenus) {
        bLitSurcharge(clExec, *pcl, PROP_VISIBLEINITIAL, tabAvant[pcl]);
        clExec.FixeValeur(pcl->pGetObjetAssocie(), PROP_VISIBLEINITIAL, CAny(0));
    }
    for (const auto& [nArrivee, tab] : tabArrivees) {
        for (const CEBase* pcl : tab) clExec.FixeValeur(pcl->pGetObjetAssocie(), PROP_VISIBLEINITIAL, tabAvant[pcl]);
        CPlaceAilleurs(m_qwSeul).bRamene(clFenetre, tab, {}, false);
    }
    CSurcharge::AnnuleSurcharges(clFenetre, tabVisibles);
    for (STSubAgencementPourUndo& st : tabPropres)
        if (st.qwAgencement == m_qwSeul) st.clValeur.Vide(); // is read there
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
}

std::vector<CPlaceAilleurs> CPlaceAilleurs::tabRemonte(CEFenetre& clFenetre, const CGrandis& tabMoindres)
{
    std::set<std::uint64_t> tabAgencements;
    for (const stGRANDI& st : tabMoindres) tabAgencements.insert(st.qwAgencement);
    std::vector<CPlaceAilleurs> tab;
    for (const std::uint64_t qwAgencement : tabAgencements)
        if (CPlaceAilleurs cl(qwAgencement); cl.bRemonte(clFenetre, tabMoindres)) tab.push_back(std::move(cl));
    return tab;
}

bool CPlaceAilleurs::bRemonte(CEFenetre& clFenetre, const CGrandis& tabMoindres)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CAgencementEd* pclAgencement = clManager.pChercheAgencement(m_qwSeul);
    m_pclCedees = clManager.pclGetPlacesCedees();
    if (!m_pclCedees || !m_pclCedees->tabDescentes.contains(m_qwSeul)) return false;
    auto pcl = std::make_shared<CPlacesCedees>(*m_pclCedees);
    stDESCENTE stAvant = std::move(pcl->tabDescentes.extract(m_qwSeul).mapped());
    bool bMoindre = false;
    for (const stGRANDI& st : tabMoindres)
        if (const auto it = stAvant.tabGrandis.find(qwCle(*st.pcl));
            st.qwAgencement == m_qwSeul && it != stAvant.tabGrandis.end())
        {
            it->second = {it->second.cx + st.plus.cx, it->second.cy + st.plus.cy};
            bMoindre = true;
        }
    if (!bMoindre) return false;
    clManager.MemoriseAgencementCourant();
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    CGrandis tabReste;
    for (const auto& [qwElement, plus] : stAvant.tabGrandis)
        if (const auto it = tabElements.find(qwElement); it != tabElements.end() && (plus.cx > 0 || plus.cy > 0))
            tabReste.push_back({it->second, {std::max<LONG>(plus.cx, 0), std::max<LONG>(plus.cy, 0)}, m_qwSeul});
    CListeElementsBase tabTous;
    for (const auto& [qwElement, pclElement] : tabElements) tabTous.push_back(pclElement);
    m_qwReference = clManager.qwGetCourant();
    m_tabHauteurs[m_qwSeul] = pclAgencement->clGetExec().GetTaille().cy;
    m_tabAvant = tabLit(clFenetre, tabTous, tabTous);
    stAvant.clPlaces.Rend(*pclAgencement, tabElements);
    clManager.pclGetPlacesCedees() = std::move(pcl);
    if (!tabReste.empty()) CPlaceAilleurs(m_qwSeul).bRamene(clFenetre, {}, {}, false, tabReste);
    m_tabApres = tabLit(clFenetre, tabTous, tabTous);
    return true;
}
