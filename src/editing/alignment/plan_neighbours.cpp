/*
 * Narrows down which controls can run into a given one, so that not every pair has to be compared.
 * For each parent a flat list is built on the first query, with strips of rows and columns and the
 * sets of controls that move in each direction. tabVoisins gathers candidates from these, and
 * AncrageChange has to follow a change of anchoring, or the sets go stale. Nodes are held by
 * pointer and must outlive the lists.
 */
#include "editing/alignment/plan_neighbours.h"

#include "editing/alignment/containment_tree.h"
#include "elements/base/element.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace {
// Strips of one direction, each with the controls that it crosses.
class CBandes
{
public:
    // Has to come before Ajoute and Pour, which need at least one strip. The number of strips is
    // the square root of that of the controls.
    void Commence(int nDebut, int nFin, std::size_t nControles)
    {
        m_nDebut = nDebut;
        m_nTaille = std::max(1, nFin - nDebut + 1);
        m_tab.resize(std::max<std::size_t>(1, static_cast<std::size_t>(std::sqrt(static_cast<double>(nControles)))));
    }
    void Ajoute(int n, int nDebut, int nFin)
    {
        for (std::size_t i = nBande(nDebut); i <= nBande(nFin); ++i) m_tab[i].push_back(n);
    }
    template <class F>
    void Pour(int nDebut, int nFin, F&& f) const // some come more than once
    {
        for (std::size_t i = nBande(nDebut); i <= nBande(nFin); ++i)
            for (const int n : m_tab[i]) f(n);
    }

private:
    // Places outside the range fall into the first or last strip. With 16 controls from 0 to 99
    // there are 4 strips, and 30 gives 30 * 4 / 100 = 1. Ranges that overlap share a strip, though
    // sharing one doesn't prove an overlap.
    std::size_t nBande(int n) const
    {
        const auto nPlace = static_cast<long long>(std::clamp(n - m_nDebut, 0, m_nTaille - 1));
        return static_cast<std::size_t>(nPlace * std::ssize(m_tab) / m_nTaille);
    }
    int m_nDebut = 0, m_nTaille = 1;
    std::vector<std::vector<int>> m_tab;
};
} // namespace

struct CVoisinsPlan::stPORTEE
{
    struct stCONTROLE
    {
        const CNoeudPlan* pcl;
        int nFin; // behind those that lie on it
        int nMouvements = 0;
    };
    std::vector<stCONTROLE> tab;
    std::unordered_map<const CNoeudPlan*, int> tabIndices;
    CBandes clLignes, clColonnes;
    std::set<int> tabMobiles[2]; // in each direction
    std::vector<int> tabSplitters;

    // Lists the children depth first, so that what lies on a control directly follows it: for A
    // with B and C on it, then D, A ends at 3 and D at 4. Containers aren't entered; their
    // contents belong to a list of their own.
    void Ajoute(const CNoeudPlan& clParent)
    {
        for (const auto& pcl : clParent.tabGetEnfants()) {
            const std::size_t n = tab.size();
            tab.push_back({pcl.get(), 0});
            if (!pcl->clGetElement().bEstConteneur()) Ajoute(*pcl);
            // Reached by index, as the recursion may have moved the elements of the vector.
            tab[n].nFin = static_cast<int>(tab.size());
        }
    }
    void NoteMouvements(int n)
    {
        tab[n].nMouvements = CVoisinsPlan::nMouvements(tab[n].pcl->m_stAncrage);
        for (const int i : {0, 1}) {
            tabMobiles[i].erase(n);
            if (tab[n].nMouvements & 1 << i) tabMobiles[i].insert(n);
        }
    }
};

CVoisinsPlan::CVoisinsPlan() = default;
CVoisinsPlan::~CVoisinsPlan() = default;

int CVoisinsPlan::nMouvements(const stANCRAGE& st)
{
    const auto bBouge = [&](int nBit, int nTaux) { return (st.nBits & nBit) && nTaux; };
    return (bBouge(ANCRAGE_DROITE, st.nTauxDroite) || bBouge(ANCRAGE_LARGEUR, st.nTauxLargeur) ? BOUGE_H : 0) |
           (bBouge(ANCRAGE_BAS, st.nTauxBas) || bBouge(ANCRAGE_HAUTEUR, st.nTauxHauteur) ? BOUGE_V : 0);
}

CVoisinsPlan::stPORTEE& CVoisinsPlan::stGetPortee(const CNoeudPlan& clParent)
{
    std::unique_ptr<stPORTEE>& pst = m_tabPortees[&clParent];
    if (pst) return *pst;
    pst = std::make_unique<stPORTEE>();
    pst->Ajoute(clParent);
    RECT rcTout{};
    for (const auto& st : pst->tab) {
        const RECT& rc = st.pcl->stGetPlace().rc;
        if (&st == &pst->tab.front()) rcTout = rc;
        rcTout = {std::min(rcTout.left, rc.left), std::min(rcTout.top, rc.top), std::max(rcTout.right, rc.right),
                  std::max(rcTout.bottom, rc.bottom)};
    }
    pst->clLignes.Commence(rcTout.top, rcTout.bottom, pst->tab.size());
    pst->clColonnes.Commence(rcTout.left, rcTout.right, pst->tab.size());
    for (int i = 0; i < std::ssize(pst->tab); ++i) {
        const CNoeudPlan& cl = *pst->tab[i].pcl;
        const RECT& rc = cl.stGetPlace().rc;
        pst->tabIndices[&cl] = i;
        pst->clLignes.Ajoute(i, rc.top, rc.bottom);
        pst->clColonnes.Ajoute(i, rc.left, rc.right);
        if (cl.stGetPlace().bSplitter) pst->tabSplitters.push_back(i);
        pst->NoteMouvements(i);
    }
    return *pst;
}

// Two controls meet sideways only when one of them moves sideways, and they share a row or one changes its row; and the
// same up and down. Splitters always count: they part the others.
std::vector<const CNoeudPlan*> CVoisinsPlan::tabVoisins(const CNoeudPlan& clNoeud, int nMouvements)
{
    const stPORTEE& st = stGetPortee(*clNoeud.pGetParent());
    const RECT& rc = clNoeud.stGetPlace().rc;
    std::vector<int> tab = st.tabSplitters;
    const auto AjouteTous = [&](const std::set<int>& tabAutres) {
        tab.insert(tab.end(), tabAutres.begin(), tabAutres.end());
    };
    const std::set<int>&tabH = st.tabMobiles[0], &tabV = st.tabMobiles[1];
    if (nMouvements == (BOUGE_H | BOUGE_V)) {
        tab.resize(st.tab.size());
        for (int i = 0; i < std::ssize(tab); ++i) tab[i] = i;
    } else {
        // A control that moves sideways can be met by one that changes its row, so all that move
        // up or down count, wherever they lie.
        if (nMouvements & BOUGE_H) AjouteTous(tabV);
        if (nMouvements & BOUGE_V) AjouteTous(tabH);
        // One that stays put can be met from outside its row and column only by those that move
        // both ways.
        if (!nMouvements) std::ranges::set_intersection(tabH, tabV, std::back_inserter(tab));
        st.clLignes.Pour(rc.top, rc.bottom, [&](int n) {
            if ((nMouvements | st.tab[n].nMouvements) & BOUGE_H) tab.push_back(n);
        });
        st.clColonnes.Pour(rc.left, rc.right, [&](int n) {
            if ((nMouvements | st.tab[n].nMouvements) & BOUGE_V) tab.push_back(n);
        });
    }
    // Sorting the indices gives the order of the plan and brings together those found more than
    // once.
    std::ranges::sort(tab);
    tab.erase(std::ranges::unique(tab).begin(), tab.end());
    const int nLui = st.tabIndices.at(&clNoeud);
    std::vector<const CNoeudPlan*> tabNoeuds;
    // Leaves out the control itself and those that lie on it, which fill the indices from nLui up
    // to nFin.
    for (const int n : tab)
        if (n < nLui || n >= st.tab[nLui].nFin) tabNoeuds.push_back(st.tab[n].pcl);
    return tabNoeuds;
}

// Goes up through the parents because a control that lies on another is also in the list of what
// holds that one. Beyond the first container no list has it.
void CVoisinsPlan::AncrageChange(const CNoeudPlan& clNoeud)
{
    for (const CNoeudPlan* pcl = clNoeud.pGetParent(); pcl; pcl = pcl->pGetParent()) {
        if (const auto it = m_tabPortees.find(pcl); it != m_tabPortees.end())
            it->second->NoteMouvements(it->second->tabIndices.at(&clNoeud));
        if (pcl->clGetElement().bEstConteneur()) return;
    }
}
