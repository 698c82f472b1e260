/*
 * Unfolds the users of changed templates into a tree, then flattens it into the order of the
 * update. Developpe adds nodes recursively, while the ticks lie in m_tabElements, to which the
 * nodes point; a map keeps these addresses valid as it grows. SelectionneTout, the count and the
 * ordered list therefore work on the map, and the tree is needed again only for the depths.
 */
#include "templates/update/template_update_tree.h"

#include "base/containers/name_tables.h"
#include "objects/window/window_object.h"

#include <algorithm>

namespace {
bool bEstModele(int nType) { return nType == FENETRE_MODELE || nType == FENETRE_MODELECHAMPS; }

// How many templates lie one upon the other from here on; the greatest is kept for each name.
int nProfondeur(const CTreeMajNode& clNoeud, std::map<std::u16string, int>& tabProfondeurs)
{
    if (!bEstModele(clNoeud.pst->nType)) return 0;
    int nDessous = 0;
    for (const auto& pcl : clNoeud.tabEnfants) nDessous = std::max(nDessous, nProfondeur(*pcl, tabProfondeurs));
    // A template may hang at several places in the tree; its deepest one decides, so that it comes
    // early enough for all of them.
    int& nMax = tabProfondeurs[clNoeud.pst->sNom.sGetChaine()];
    nMax = std::max(nMax, nDessous + 1);
    return nDessous + 1;
}
} // namespace

CTreeMaj::CTreeMaj(const std::vector<stRACINE>& tabRacines, const FUTILISATEURS& fUtilisateurs)
{
    m_tabModeles.reserve(tabRacines.size()); // the nodes point into it
    for (const stRACINE& st : tabRacines) {
        m_tabRacines.push_back(std::make_unique<CTreeMajNode>(nullptr, &m_tabModeles.emplace_back(st.stModele)));
        Developpe(*m_tabRacines.back(), st.tabUtilisateurs, fUtilisateurs);
    }
}

// A name that is on the way from the root already would lead round in a circle.
void CTreeMaj::Developpe(CTreeMajNode& clNoeud, const std::vector<STTemplateAReac>& tab,
                         const FUTILISATEURS& fUtilisateurs)
{
    for (STTemplateAReac st : tab) {
        const CTreeMajNode* pclDessus = &clNoeud;
        while (pclDessus && nCompareNomLogique(pclDessus->pst->sNom, st.sNom) != 0) pclDessus = pclDessus->pclParent;
        if (pclDessus) continue;
        st.sModele = clNoeud.pst->sNom;
        st.bAReactualiser = !st.bBloque;
        // One entry for each pair of user and template: an element that uses two templates has two
        // entries, each ticked, counted and listed by itself. try_emplace keeps an entry that
        // exists, so further nodes of the same pair share its tick.
        const std::u16string sCle = st.sNom.sGetChaine() + std::u16string(u"_$_") + st.sModele.sGetChaine();
        STTemplateAReac* pst = &m_tabElements.try_emplace(sCle, st).first->second;
        if (std::ranges::any_of(clNoeud.tabEnfants, [&](const auto& pcl) { return pcl->pst == pst; })) continue;
        CTreeMajNode& clEnfant = *clNoeud.tabEnfants.emplace_back(std::make_unique<CTreeMajNode>(&clNoeud, pst));
        // Only templates can have users of their own, so normal windows end the recursion.
        if (st.nType != FENETRE_NORMALE) Developpe(clEnfant, fUtilisateurs(st.sNom), fUtilisateurs);
    }
}

void CTreeMaj::SelectionneTout(bool bCoche)
{
    for (auto& [sCle, st] : m_tabElements) st.bAReactualiser = bCoche && !st.bBloque;
}

int CTreeMaj::nNbSelectionnes() const
{
    return static_cast<int>(
        std::ranges::count_if(m_tabElements, [](const auto& st) { return st.second.bAReactualiser; }));
}

std::vector<const STTemplateAReac*> CTreeMaj::RemplitListeOrdonnee() const
{
    std::map<std::u16string, int> tabProfondeurs;
    for (const auto& pclRacine : m_tabRacines)
        for (const auto& pcl : pclRacine->tabEnfants) nProfondeur(*pcl, tabProfondeurs);
    std::vector<const STTemplateAReac*> tab;
    for (const auto& [sCle, st] : m_tabElements)
        if (st.bAReactualiser) tab.push_back(&st);
    std::ranges::stable_sort(tab, {}, [&](const STTemplateAReac* pst) {
        const int nRang = pst->nType == FENETRE_MODELECHAMPS ? 0 : pst->nType == FENETRE_MODELE ? 1 : 2;
        // The negative depth puts the deepest first within a kind: if B is used by C and C by a
        // window, B has 2 and C has 1, so B goes before C. Equal ones stay in the order of their
        // keys.
        return std::pair(nRang, -tabProfondeurs[pst->sNom.sGetChaine()]);
    });
    return tab;
}
