#include "features/layouts/layout_property_overrides.h"

#include "elements/window/window_element.h"
#include "features/layouts/layout_dissociation.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <optional>
#include <set>

namespace {
constexpr UINT TEXTE_DISSOCIATION = 24191;

CEFenetre& clGetFenetre(CDocument* pclDoc) { return *static_cast<CDocEdite*>(pclDoc)->pGetElementRacine(); }

// Before any value is stored: a layout that has none shows what the shared one comes to there.
void LitValeursManquantes(CEFenetre& clFenetre, CListeSubAgencement& tab, bool bSelection)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    std::optional<CAgencementTemporaire> clBascule;
    for (const auto& clAgencement : clManager.tabGetAgencements())
        for (auto& st : tab) {
            if (st.qwAgencement != clAgencement->qwGetIdentifiant() || !st.clValeur.bEstVide()) continue;
            if (bSelection && !clBascule) clBascule.emplace(clFenetre);
            if (bSelection) clManager.bSelectionneAgencement(st.qwAgencement);
            if (!bLitValeurAgencement(*st.pclElement, st.nId, st.clValeur)) st.clValeur.Vide();
        }
}
} // namespace

bool CFoncSurchargePropChampAgencement::bExecute(CDocument* pclDoc, CView*)
{
    CEFenetre& clFenetre = clGetFenetre(pclDoc);
    if (!bFenetreAvecAgencements(clFenetre) || !bPrepareSurcharges(clFenetre, m_tabSelection, m_nId, m_tab))
        return false;
    for (STSubAgencementPourUndo& st : m_tab)
        for (const STSubAgencementPourUndo& stDonnee : m_tabDonnees)
            if (std::tie(st.pclElement, st.nId, st.qwAgencement) ==
                std::tie(stDonnee.pclElement, stDonnee.nId, stDonnee.qwAgencement))
                st.clValeur = stDonnee.clValeur;
    AppliqueSurcharges(clFenetre, m_tab, true);
    return true;
}

bool CFoncSurchargePropChampAgencement::bAnnule(CDocument* pclDoc, CView*)
{
    AnnuleSurcharges(clGetFenetre(pclDoc), m_tab);
    return true;
}

bool CFoncSurchargePropChampAgencement::bRefait(CDocument* pclDoc, CView*)
{
    AppliqueSurcharges(clGetFenetre(pclDoc), m_tab, false);
    return true;
}

std::unique_ptr<CFoncUtil> CFoncSurchargePropChampAgencement::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase(), m_nId);
}

bool CFoncSurchargePropChampAgencement::bPrepareSurcharges(CEFenetre& clFenetre, std::span<CEBase* const> tabElements,
                                                           int nId, CListeSubAgencement& tab)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const auto tabGroupe = tabGetGroupeAgencement(nId);
    if (!clManager.bAAgencements() || tabGroupe.empty()) return false;
    const auto Prepare = [&](CEBase& clElement, std::span<const int> tabMembres, int nGroupe) {
        for (const int nMembre : tabMembres) {
            if (!bProprieteAgencable(clElement, nMembre) || clManager.bEstDissociee(clElement, nMembre)) continue;
            for (const auto& cl : clManager.tabGetAgencements())
                tab.push_back({&clElement, nMembre, {}, cl->qwGetIdentifiant(), nGroupe});
        }
    };
    for (CEBase* pclElement : tabElements) {
        if (!bGardeParAgencement(pclElement)) continue;
        // How long a docked bar is depends on where it lies: both are its own, or none.
        const bool bBarre = pclElement->nGetTypeElement() == TYPE_BARREOUTIL &&
                            (tabGroupe.front() == PROP_XINITIAL || tabGroupe.front() == PROP_LARGEURINITIALE);
        if (!bBarre) Prepare(*pclElement, tabGroupe, tabGroupe.front());
        for (const int nGroupe : {PROP_XINITIAL, PROP_LARGEURINITIALE})
            if (bBarre) Prepare(*pclElement, tabGetGroupeAgencement(nGroupe), PROP_XINITIAL);
        if (tabGroupe.front() != PROP_LARGEURINITIALE && tabGroupe.front() != PROP_AUTOEXTENSION) continue;
        // What is anchored in it can't follow it from one layout to the other any more.
        CListeElementsBase tabDedans;
        AjouteAncres(*pclElement, tabDedans);
        for (const int nGroupe : {PROP_XINITIAL, PROP_LARGEURINITIALE})
            for (CEBase* pcl : tabDedans) Prepare(*pcl, tabGetGroupeAgencement(nGroupe), nGroupe);
    }
    return true;
}

CListeSubAgencement CFoncSurchargePropChampAgencement::tabLitSurcharges(CEFenetre& clFenetre,
                                                                        std::span<CEBase* const> tabElements, int nId)
{
    CListeSubAgencement tab;
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const auto tabGroupe = tabGetGroupeAgencement(nId);
    for (CEBase* pclElement : tabElements) {
        clManager.MemoriseValeurs(*pclElement);
        for (const int nMembre : tabGroupe)
            for (const auto& cl : clManager.tabGetAgencements())
                if (CAny clValeur; bLitSurcharge(cl->clGetExec(), *pclElement, nMembre, clValeur))
                    tab.push_back(
                        {pclElement, nMembre, std::move(clValeur), cl->qwGetIdentifiant(), tabGroupe.front()});
    }
    return tab;
}

void CFoncSurchargePropChampAgencement::AppliqueSurcharges(CEFenetre& clFenetre, CListeSubAgencement& tab,
                                                           bool bSelection)
{
    LitValeursManquantes(clFenetre, tab, bSelection);
    for (const auto& st : tab) {
        const CAgencementEd* pcl = clFenetre.clGetAgencements().pChercheAgencement(st.qwAgencement);
        if (!pcl || st.clValeur.bEstVide()) continue;
        pcl->clGetExec().FixeValeur(st.pclElement->pGetObjetAssocie(), st.nId, st.clValeur);
        if (st.nId == PROP_VISIBLEINITIAL) MajEtatVisibilite(*st.pclElement);
    }
}

void CFoncSurchargePropChampAgencement::AnnuleSurcharges(CEFenetre& clFenetre, const CListeSubAgencement& tab)
{
    for (const auto& st : tab) clFenetre.clGetAgencements().AnnuleDissociation(*st.pclElement, st.nId);
}

CListeSubAgencement CFoncSurchargePropChampAgencement::ReassocieProprietesIdentiques(CEFenetre& clFenetre,
                                                                                     CListeSubAgencement& tab)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    std::set<std::pair<const CEBase*, int>> tabChanges;
    for (const auto& st : tab) {
        const CAgencementEd* pcl = clManager.pChercheAgencement(st.qwAgencement);
        CAny clValeur;
        const bool bLue = pcl == clManager.pGetCourant()
                              ? bLitValeurAgencement(*st.pclElement, st.nId, clValeur)
                              : pcl && bLitSurcharge(pcl->clGetExec(), *st.pclElement, st.nId, clValeur);
        if (bLue && !clValeur.bEgal(st.clValeur)) tabChanges.emplace(st.pclElement, st.nGroupe);
    }
    std::set<const CEBase*> tabRendus; // to the size that all share
    for (const auto& st : tab)
        if (st.nGroupe == PROP_LARGEURINITIALE && !tabChanges.contains({st.pclElement, st.nGroupe}))
            tabRendus.insert(st.pclElement);
    const auto bDansUnPropre = [&](const CEBase& clElement) {
        const CEBase* pcl = clElement.pGetParentBase();
        while (pcl != &clFenetre && (tabRendus.contains(pcl) || !clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE)))
            pcl = pcl->pGetParentBase();
        return pcl != &clFenetre;
    };
    // What has an anchoring of its own, or lies in what has its own size, doesn't follow the window into each layout.
    const auto itIdentiques = std::stable_partition(tab.begin(), tab.end(), [&](const auto& st) {
        return tabChanges.contains({st.pclElement, st.nGroupe}) ||
               (bEstProprieteGeometrie(st.nGroupe) && st.pclElement->nLitProp(PROP_AUTOEXTENSION) &&
                (tabChanges.contains({st.pclElement, PROP_AUTOEXTENSION}) || bDansUnPropre(*st.pclElement)));
    });
    CListeSubAgencement tabIdentiques(itIdentiques, tab.end());
    AnnuleSurcharges(clFenetre, tabIdentiques);
    tab.erase(itIdentiques, tab.end());
    return tabIdentiques;
}

bool CFoncSurchargePropChampAgencement::bDissocieProprieteElement(CEBase* pclElement, int nId, bool bSelection)
{
    CEFenetre* pclFenetre = pclElement ? pclElement->pGetFenetre() : nullptr;
    if (!pclFenetre || tabGetGroupeAgencement(nId).empty()) return false;
    CListeSubAgencement tab;
    if (bFenetreAvecAgencements(*pclFenetre) && bPrepareSurcharges(*pclFenetre, {&pclElement, 1}, nId, tab))
        AppliqueSurcharges(*pclFenetre, tab, bSelection);
    return true;
}

int CFoncSurchargePropChampAgencement::nEtatSurchargeSelection(CView* pclVue, int nId)
{
    int nEtat = ETAT_SANSOBJET;
    for (const CEBase* pclElement : tabGetSelection(pclVue)) {
        const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*pclElement);
        if (!pclManager || !bDissociationProposee(*pclElement, nId)) continue;
        const int nSien = pclManager->bEstDissociee(*pclElement, nId) ? ETAT_TOUS : ETAT_AUCUN;
        if (nEtat != ETAT_SANSOBJET && nEtat != nSien) return ETAT_CERTAINS;
        nEtat = nSien;
    }
    return nEtat;
}

CListeElementsBase CFoncSurchargePropChampAgencement::FiltreElementsSurchargeables(std::span<CEBase* const> tabElements,
                                                                                   int nId)
{
    CListeElementsBase tab;
    std::ranges::copy_if(tabElements, std::back_inserter(tab), [nId](const CEBase* pclElement) {
        if (!bElementAgencable(pclElement)) return false;
        const CAgencementEdManager* pclManager = nId == -1 ? nullptr : CAgencementEdManager::pGetManager(*pclElement);
        return !pclManager || !pclManager->bEstDissociee(*pclElement, nId);
    });
    return tab;
}
