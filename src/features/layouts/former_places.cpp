/*
 * Keeps a record of where visible controls with a place of their own stood, by layout and by
 * control key, so that the window can be compared with its former state. The constructor selects
 * the layouts one after the other and fills m_tab. The other methods look up the layout that is
 * current at the time of the call, so the right one has to be selected first. Pose, Oublie and
 * tabOublieEcartes alter the record, not the window.
 */
#include "features/layouts/former_places.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

CPlacesAvant::CPlacesAvant(CEFenetre& clFenetre, std::uint64_t qwReference)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CAgencementTemporaire clBascule(clFenetre);
    // The rows and the percentage are read in the layout of the change, so it has to be selected
    // before both.
    clManager.bSelectionneAgencement(qwReference);
    CRangsRetrecis clRangs(clFenetre);
    int nPourcentage = nGetPourcentageTextes(&clFenetre);
    for (const auto& cl : clManager.tabGetAgencements()) {
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        CPlaces& tab = m_tab[cl->qwGetIdentifiant()];
        for (int i = 0; const CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i)
            if (bAPlace(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE))
                tab.emplace(qwCle(*pcl), stPLACE{qwCle(*pcl->pGetParentBase()), pcl->GetRect(), bLongeBord(*pcl)});
        // The rows are scaled from one layout to the next, not from the first one, so nPourcentage
        // holds what the last one had.
        if (const int nDe = std::exchange(nPourcentage, cl->nGetPourcentage()); nDe != nPourcentage)
            clRangs.MetAEchelle(nDe, nPourcentage);
        // After the places, as it completes their entries.
        NoteLignes(clRangs, tab);
    }
}

void CPlacesAvant::NoteLignes(const CRangsRetrecis& clRangs, CPlaces& tab)
{
    std::size_t nNumero = 0;
    for (const auto& [tabRang, eSens] : clRangs.tabGetBoutons()) {
        const RECT rc = rcGetUnion(tabRang, [](const auto& paire) { return paire.first->GetRect(); });
        // Planned lefts of 0 and 90 with buttons at 40 and 131 give dx 40 and deviations of 0 and
        // 1: the row is kept. With the second at 145 it is 15 off, and none of them gets lines.
        const LONG dx = tabRang.front().first->GetPosition().x - tabRang.front().second.left;
        const stLIGNES st{++nNumero, eSens, rc, dx};
        const bool bSuivies = std::ranges::all_of(tabRang, [&](const auto& paire) {
            const POINT pt = paire.first->GetPosition();
            return std::abs(pt.x - paire.second.left - dx) <= ALIGNES &&
                   std::abs(pt.y - paire.second.top - rc.top) <= ALIGNES;
        });
        for (const auto& [pcl, rcVoulue] : tabRang)
            if (const auto it = tab.find(qwCle(*pcl)); bSuivies && it != tab.end()) it->second.clLignes = st;
    }
}

std::uint64_t CPlacesAvant::qwIci(const CEBase& clElement)
{
    return clElement.pGetFenetre()->clGetAgencements().qwGetCourant();
}

const CPlacesAvant::CPlaces& CPlacesAvant::tabIci(const CEBase& clElement) const
{
    static const CPlaces s_tabVide;
    const auto it = m_tab.find(qwIci(clElement));
    return it == m_tab.end() ? s_tabVide : it->second;
}

const stLIGNES* CPlacesAvant::pChercheLignes(const CEBase& clBouton) const
{
    const auto it = tabIci(clBouton).find(qwCle(clBouton));
    return it == tabIci(clBouton).end() || !it->second.clLignes ? nullptr : &*it->second.clLignes;
}

void CPlacesAvant::Pose(const CEBase& clElement, const RECT& rc)
{
    // What had no record gets one here, without lines.
    stPLACE& st = m_tab[qwIci(clElement)].try_emplace(qwCle(clElement)).first->second;
    // Has to come before the new place is stored, as the shift is measured from the old one. Each
    // button has its own copy of the lines, so those of the others in its row are not shifted by
    // this.
    if (st.clLignes) OffsetRect(&st.clLignes->rc, rc.left - st.rc.left, rc.top - st.rc.top);
    st.qwConteneur = qwCle(*clElement.pGetParentBase());
    st.rc = rc;
}

void CPlacesAvant::Oublie(const CEBase& clConteneur, std::size_t nLignes,
                          const std::unordered_set<std::uint64_t>& tabRestes)
{
    std::erase_if(m_tab[qwIci(clConteneur)], [&](const auto& paire) {
        return paire.second.clLignes && paire.second.clLignes->nNumero == nLignes && !tabRestes.contains(paire.first);
    });
}

const RECT* CPlacesAvant::pCherche(const CEBase& clElement) const
{
    // The answer points into the record and is valid until that entry is erased.
    const auto it = tabIci(clElement).find(qwCle(clElement));
    return it == tabIci(clElement).end() ? nullptr : &it->second.rc;
}

std::vector<CEBase*> CPlacesAvant::tabGetAppauvris(CEFenetre& clFenetre) const
{
    // A container that is gone as well is not found here, so only those still in the window are
    // answered, each once.
    std::unordered_map<std::uint64_t, CEBase*> tabRestes{{qwCle(clFenetre), &clFenetre}};
    for (int i = 0; CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i) tabRestes.emplace(qwCle(*pcl), pcl);
    std::unordered_set<CEBase*> tab;
    for (const auto& [qwElement, st] : tabIci(clFenetre))
        if (const auto it = tabRestes.find(st.qwConteneur);
            !st.bBande && it != tabRestes.end() && !tabRestes.contains(qwElement))
            tab.insert(it->second);
    return {tab.begin(), tab.end()};
}

std::vector<CEBase*> CPlacesAvant::tabOublieEcartes(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i) {
        const RECT* prc = pcl->bACalque() ? nullptr : pCherche(*pcl);
        const auto bPrisPar = [&](const CEBase* pclVenu) {
            return pclVenu->pGetParentBase() == pcl->pGetParentBase() && bSeCroisent(pclVenu->GetRect(), *prc);
        };
        // Only a sideways move counts, and only when an arrival in the same container now covers
        // the former place.
        if (prc && pcl->GetPosition().x != prc->left &&
            !clFenetre.clGetAgencements().bEstDissociee(*pcl, PROP_XINITIAL) && std::ranges::any_of(tabVenus, bPrisPar))
            tab.push_back(pcl);
    }
    for (const CEBase* pcl : tab)
        for (auto& [qwAgencement, tabPlaces] : m_tab) tabPlaces.erase(qwCle(*pcl));
    return tab;
}

std::vector<stPARTI> CPlacesAvant::tabGetPartis(const CEBase& clConteneur) const
{
    std::unordered_set<std::uint64_t> tabRestes;
    for (const CEBase* pcl : tabGetEnfants(clConteneur)) tabRestes.insert(qwCle(*pcl));
    std::vector<stPARTI> tab;
    for (const auto& [qwElement, st] : tabIci(clConteneur))
        if (!st.bBande && st.qwConteneur == qwCle(clConteneur) && !tabRestes.contains(qwElement))
            tab.push_back({qwElement, st.rc});
    return tab;
}
