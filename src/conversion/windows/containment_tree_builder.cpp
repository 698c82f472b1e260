#include "conversion/windows/containment_tree_builder.h"

#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

void CConstruitRepresentationPlan::Construit(CEFenetre& clFenetre, int nPlan)
{
    m_tabPlans.clear();
    m_pclRacine = std::make_unique<CNoeudPlan>(clFenetre, true);
    ApresCreationRacine();
    ConstruitNoeud(*m_pclRacine, nPlan);
}

void CConstruitRepresentationPlan::ConstruitNoeud(CNoeudPlan& clNoeud, int nPlan)
{
    const auto Ajoute = [&](CNoeudPlan& clParent, CEBase& clElement, bool bConteneur) {
        CNoeudPlan& clEnfant = clParent.clAjouteEnfant(std::make_unique<CNoeudPlan>(clElement, bConteneur));
        if (clElement.bEstConteneur()) ConstruitNoeud(clEnfant, nPlan);
    };

    std::vector<CEBase*> tabAutres;
    for (CEBase* pcl : tabGetEnfants(clNoeud.clGetElement())) {
        const int nSonPlan = pcl->nLitProp(PROP_PLAN);
        if (nPlan == 0 && nSonPlan != 0 && !std::ranges::count(m_tabPlans, nSonPlan)) m_tabPlans.push_back(nSonPlan);
        if (nPlan != TOUS_PLANS && nSonPlan != nPlan) continue;
        if (RECT rc; !(pcl->dwGetEtat() & ETAT_INTERNE) && pcl->bGetRectClient(rc))
            Ajoute(clNoeud, *pcl, true);
        else
            tabAutres.push_back(pcl);
    }
    for (CEBase* pcl : tabAutres) {
        CNoeudPlan* pclEnglobant = pcl->dwGetEtat() & ETAT_INTERNE ? nullptr : pChercheEnglobant(clNoeud, *pcl, true);
        Ajoute(pclEnglobant ? *pclEnglobant : clNoeud, *pcl, pcl->bEstConteneur());
    }

    // Every container's place is found before any has left, or one in the middle would be passed over.
    std::vector<std::pair<CNoeudPlan*, CNoeudPlan*>> tabEmboites;
    for (const auto& pcl : clNoeud.tabGetEnfants())
        if (CNoeudPlan* pclAutour =
                pcl->bEstConteneur() ? pChercheEnglobant(clNoeud, pcl->clGetElement(), false) : nullptr)
            tabEmboites.emplace_back(pcl.get(), pclAutour);
    for (const auto& [pcl, pclAutour] : tabEmboites) pclAutour->clAjouteEnfant(pcl->pDetache());
}

// The smallest; equal rectangles don't hold each other.
CNoeudPlan* CConstruitRepresentationPlan::pChercheEnglobant(const CNoeudPlan& clParent, const CEBase& clElement,
                                                            bool bFiltre) const
{
    const RECT rc = clElement.GetRect();
    CNoeudPlan* pclMeilleur = nullptr;
    std::int64_t nPlusPetite = INT64_MAX;
    for (const auto& pcl : clParent.tabGetEnfants()) {
        if (!pcl->bEstConteneur() || (bFiltre && !bAccepteFils(pcl->clGetElement(), clElement))) continue;
        const RECT rcAutour = pcl->clGetElement().GetRect();
        const std::int64_t nAire = std::int64_t{rcAutour.nLargeur()} * rcAutour.nHauteur();
        RECT rcCommun;
        if (rcAutour == rc || !IntersectRect(&rcCommun, &rcAutour, &rc) || rcCommun != rc || nAire >= nPlusPetite)
            continue;
        pclMeilleur = pcl.get();
        nPlusPetite = nAire;
    }
    return pclMeilleur;
}

void CConstruitRepresentationPlan::LitValeurs(CNoeudPlan& clNoeud)
{
    clNoeud.m_stAncrage = stANCRAGE::stLit(clNoeud.clGetElement());
    clNoeud.m_dwMarques = 0;
    for (const auto& pcl : clNoeud.tabGetEnfants()) LitValeurs(*pcl);
}
