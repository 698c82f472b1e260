#include "features/layouts/room_given_back.h"

#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/room_in_other_layouts.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <iterator>
#include <unordered_set>

using CSurcharge = CFoncSurchargePropChampAgencement;

CElementsParCle tabGetParCle(const CEFenetre& clFenetre)
{
    CElementsParCle tab;
    for (int i = 0; CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i)
        if (bGardeParAgencement(pcl)) tab.emplace(qwCle(*pcl), pcl);
    return tab;
}

static bool bVuDans(const CAgencementEd& clAgencement, const CEBase& clElement)
{
    CAny clVisible;
    return !bLitSurcharge(clAgencement.clGetExec(), clElement, PROP_VISIBLEINITIAL, clVisible) ||
           clVisible.nVersEntier();
}

void CPlaceCedee::Note(const CAgencementEd& clAgencement, std::uint64_t qwReference, const CListeElementsBase& tabVenus,
                       const CListeSubAgencement& tabAvant, const CListeSubAgencement& tabApres, LONG nHauteurAvant)
{
    m_qwReference = qwReference;
    ++m_nArrivees;
    for (const CEBase* pcl : tabVenus) {
        stVENU& st = m_tabVenus.try_emplace(qwCle(*pcl), stVENU{m_nArrivees}).first->second;
        st.bVu = st.bPlace = bVuDans(clAgencement, *pcl);
    }
    if (!m_nHauteurAvant) m_nHauteurAvant = nHauteurAvant;
    m_nHauteurDepuis = clAgencement.clGetExec().GetTaille().cy;
    std::map<std::pair<std::uint64_t, int>, const CAny*> tabValeurs;
    for (const auto& st : tabAvant)
        if (st.qwAgencement == clAgencement.qwGetIdentifiant())
            tabValeurs.try_emplace({qwCle(*st.pclElement), st.nId}, &st.clValeur);
    for (const auto& st : tabApres) {
        if (st.qwAgencement != clAgencement.qwGetIdentifiant()) continue;
        const std::pair cle(qwCle(*st.pclElement), st.nId);
        const auto itAvant = tabValeurs.find(cle);
        const bool bVenu = m_tabVenus.contains(cle.first);
        if (bVenu ? st.nGroupe != PROP_XINITIAL && st.nId != PROP_HAUTEURINITIALE
                  : itAvant == tabValeurs.end() || itAvant->second->bEgal(st.clValeur))
            continue;
        stVALEUR& stValeur = m_tabValeurs.try_emplace(cle, bVenu ? CAny() : *itAvant->second).first->second;
        stValeur.clDepuis = st.clValeur;
        if (bVenu) stValeur.clAvant.Vide();
    }
}

static bool bVu(const CAgencementEd& clAgencement, const CElementsParCle& tabElements, std::uint64_t qwElement)
{
    const auto it = tabElements.find(qwElement);
    return it != tabElements.end() && bVuDans(clAgencement, *it->second);
}

bool CPlaceCedee::bChange(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const
{
    return std::ranges::any_of(
        m_tabVenus, [&](const auto& paire) { return paire.second.bVu != bVu(clAgencement, tabElements, paire.first); });
}

void CPlaceCedee::Constate(const CAgencementEd& clAgencement, const CElementsParCle& tabElements)
{
    for (auto& [qwElement, st] : m_tabVenus) st.bVu = bVu(clAgencement, tabElements, qwElement);
}

CArrivees CPlaceCedee::tabGetSansPlace(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const
{
    CArrivees tab;
    for (const auto& [qwElement, st] : m_tabVenus)
        if (!st.bPlace && bVu(clAgencement, tabElements, qwElement))
            tab[st.nArrivee].push_back(tabElements.at(qwElement));
    return tab;
}

bool CPlaceCedee::bCommeLaissee(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const
{
    if (m_nHauteurAvant && clAgencement.clGetExec().GetTaille().cy != m_nHauteurDepuis) return false;
    return std::ranges::all_of(m_tabValeurs, [&](const auto& paire) {
        const auto it = tabElements.find(paire.first.first);
        CAny clValeur;
        return it == tabElements.end() || !bVuDans(clAgencement, *it->second) ||
               (bLitSurcharge(clAgencement.clGetExec(), *it->second, paire.first.second, clValeur) &&
                clValeur.bEgal(paire.second.clDepuis));
    });
}

void CPlaceCedee::Rend(const CAgencementEd& clAgencement, const CElementsParCle& tabElements)
{
    IAgencementVivant& clExec = clAgencement.clGetExec();
    for (const auto& [cle, st] : std::exchange(m_tabValeurs, {}))
        if (const auto it = tabElements.find(cle.first); it != tabElements.end() && !st.clAvant.bEstVide())
            clExec.FixeValeur(it->second->pGetObjetAssocie(), cle.second, st.clAvant);
    if (const LONG nHauteur = std::exchange(m_nHauteurAvant, 0)) clExec.FixeTaille({clExec.GetTaille().cx, nHauteur});
    for (auto& [qwElement, st] : m_tabVenus) st.bVu = st.bPlace = false;
}

// ---- In the change -------------------------------------------------------------------------------------------------

void CPlaceAilleurs::OublieCedees(CEFenetre& clFenetre) const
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

void CPlaceAilleurs::NoteCedees(CAgencementEdManager& clManager, CListeElementsBase tabVenus,
                                CListeSubAgencement tabAvant) const
{
    std::unordered_set<std::uint64_t> tabPlaces; // of what had its own there already
    for (const stGARDEE& st : m_tabAvant) tabPlaces.insert(st.qwElement);
    if (!m_qwSeul) std::erase_if(tabVenus, [&](const CEBase* pcl) { return tabPlaces.contains(qwCle(*pcl)); });
    const auto Ajoute = [](const std::vector<stGARDEE>& tabGardees, CListeSubAgencement& tab) {
        for (const stGARDEE& st : tabGardees) tab.push_back(st.st);
    };
    CListeSubAgencement tabApres;
    Ajoute(m_tabAvant, tabAvant);
    Ajoute(m_tabApres, tabApres);
    auto& pclCedees = clManager.pclGetPlacesCedees();
    auto pcl = pclCedees ? std::make_shared<CPlacesCedees>(*pclCedees) : std::make_shared<CPlacesCedees>();
    for (const auto& cl : clManager.tabGetAgencements()) {
        if (!bConcerne(*cl)) continue;
        const auto itHauteur = m_tabHauteurs.find(cl->qwGetIdentifiant());
        pcl->tab[cl->qwGetIdentifiant()].Note(*cl, m_qwReference, tabVenus, tabAvant, tabApres,
                                              itHauteur == m_tabHauteurs.end() ? 0 : itHauteur->second);
    }
    pclCedees = std::move(pcl);
}

std::vector<CPlaceAilleurs> CPlaceAilleurs::tabRend(CEFenetre& clFenetre)
{
    std::vector<CPlaceAilleurs> tab;
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const auto pclCedees = clManager.pclGetPlacesCedees();
    if (!pclCedees) return tab;
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    for (const auto& [qwAgencement, cl] : pclCedees->tab) {
        const CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement);
        if (!pcl || !clManager.pChercheAgencement(cl.qwGetReference()) || !cl.bChange(*pcl, tabElements)) continue;
        clManager.MemoriseAgencementCourant();
        CPlaceAilleurs clIci(qwAgencement);
        if (!clIci.bRend(clFenetre, tabElements)) {
            clIci.Annule(clFenetre);
            clIci = CPlaceAilleurs(qwAgencement);
            auto pclConstat = std::make_shared<CPlacesCedees>(*clManager.pclGetPlacesCedees());
            pclConstat->tab[qwAgencement].Constate(*pcl, tabElements);
            clIci.m_pclCedees = std::exchange(clManager.pclGetPlacesCedees(), std::move(pclConstat));
        }
        tab.push_back(std::move(clIci));
    }
    return tab;
}

constexpr int GROUPES[] = {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION};

// With some of them left, only if nothing goes aside for it. Where others were arranged since, it only makes room for
// those that have none.
bool CPlaceAilleurs::bRend(CEFenetre& clFenetre, const CElementsParCle& tabElements)
{
    constexpr std::size_t NB_REPLACEES = 10; // each takes its time; more are a page of their own
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CAgencementEd& clAgencement = *clManager.pChercheAgencement(m_qwSeul);
    m_pclCedees = clManager.pclGetPlacesCedees();
    auto pcl = std::make_shared<CPlacesCedees>(*m_pclCedees);
    CPlaceCedee& clCedee = pcl->tab[m_qwSeul];
    m_qwReference = clCedee.qwGetReference();
    CArrivees tabArrivees = clCedee.tabGetSansPlace(clAgencement, tabElements);
    const bool bManque = !tabArrivees.empty(), bLaissee = clCedee.bCommeLaissee(clAgencement, tabElements);
    if (!bManque && !bLaissee) return false;
    CListeElementsBase tabTous;
    for (const auto& [qwElement, pclElement] : tabElements) tabTous.push_back(pclElement);
    const auto tabLit = [&] {
        std::vector<stGARDEE> tab;
        for (const int nId : GROUPES)
            for (auto& st : CSurcharge::tabLitSurcharges(clFenetre, tabTous, nId))
                tab.push_back({qwCle(*st.pclElement), std::move(st)});
        return tab;
    };
    const LONG nHauteur = clAgencement.clGetExec().GetTaille().cy;
    DansReference(clFenetre, [&] {
        m_tabAvant = tabLit();
        m_tabHauteurs[m_qwSeul] = nHauteur;
        if (bLaissee) {
            clCedee.Rend(clAgencement, tabElements);
            tabArrivees = clCedee.tabGetSansPlace(clAgencement, tabElements);
        }
        clManager.pclGetPlacesCedees() = std::move(pcl);
        if (bManque || tabArrivees.size() <= NB_REPLACEES) Replace(clFenetre, tabArrivees);
        m_tabApres = tabLit();
    });
    return bManque || (tabArrivees.size() <= NB_REPLACEES && clAgencement.clGetExec().GetTaille().cy <= nHauteur &&
                       !bVontDeCote(tabArrivees));
}

// Those that stay, or parts of them.
bool CPlaceAilleurs::bVontDeCote(const CArrivees& tabArrivees) const
{
    std::unordered_set<const CEBase*> tabVus;
    for (const auto& [nArrivee, tab] : tabArrivees) tabVus.insert(tab.begin(), tab.end());
    std::map<std::pair<std::uint64_t, int>, const CAny*> tabAvant;
    for (const auto& [qwElement, st] : m_tabAvant)
        if (st.qwAgencement == m_qwSeul) tabAvant.emplace(std::pair(qwElement, st.nId), &st.clValeur);
    return std::ranges::any_of(m_tabApres, [&](const stGARDEE& stApres) {
        const auto& [qwElement, st] = stApres;
        if (st.qwAgencement != m_qwSeul || (st.nId != PROP_XINITIAL && st.nId != PROP_LARGEURINITIALE)) return false;
        const CEBase* pcl = st.pclElement;
        while (pcl && !tabVus.contains(pcl)) pcl = pcl->pGetParentBase();
        const auto it = tabAvant.find({qwElement, st.nId});
        return pcl && it != tabAvant.end() && !it->second->bEgal(st.clValeur);
    });
}

// As if they came now, one after the other. What they have of their own in the other layouts stays.
void CPlaceAilleurs::Replace(CEFenetre& clFenetre, const CArrivees& tabArrivees) const
{
    CListeElementsBase tabVus;
    for (const auto& [nArrivee, tab] : tabArrivees) std::ranges::copy(tab, std::back_inserter(tabVus));
    CListeSubAgencement tabPropres, tabVisibles;
    for (const int nId : GROUPES)
        std::ranges::move(CSurcharge::tabLitSurcharges(clFenetre, tabVus, nId), std::back_inserter(tabPropres));
    CSurcharge::AnnuleSurcharges(clFenetre, tabPropres);
    CSurcharge::bPrepareSurcharges(clFenetre, tabVus, PROP_VISIBLEINITIAL, tabVisibles);
    CSurcharge::AppliqueSurcharges(clFenetre, tabVisibles, true);
    IAgencementVivant& clExec = clFenetre.clGetAgencements().pChercheAgencement(m_qwSeul)->clGetExec();
    std::unordered_map<const CEBase*, CAny> tabAvant;
    for (const CEBase* pcl : tabVus) {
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
