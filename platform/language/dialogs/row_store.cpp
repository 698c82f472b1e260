/*
 * Keeps rows as one flat array in which each row is followed by everything below it, so a branch
 * is the row plus the nDescendants rows after it. Numbers shift when rows come, go or move, while
 * addresses hold, as the array stores pointers; parents, the current row and the index of children
 * by text therefore use addresses. Whatever changes the rows keeps the ancestors' counts and that
 * index in step, then gathers the change for stPrendChangements and calls the observer.
 */
#include "platform/language/dialogs/row_store.h"

#include <algorithm>
#include <utility>

const tVALEUR& stLIGNEMAGASIN::clCellule(int nColonne) const
{
    static const tVALEUR s_clVide;
    return nColonne >= 0 && nColonne < static_cast<int>(tabCellules.size()) ? tabCellules[nColonne] : s_clVide;
}

void CMagasinLignes::Change(bool bLignes)
{
    (bLignes ? m_stChangements.bLignes : m_stChangements.bSelection) = true;
    // Moved rows have other numbers, so the cached selection is stale even if nobody selected
    // anything.
    m_bSelectionJuste = false;
    if (m_pfnChange) m_pfnChange();
}

// Compares with the last entry alone: repeated changes to one row give one entry, but a row
// changed before and after another one is listed twice.
void CMagasinLignes::SignaleLigne(int n)
{
    stLIGNEMAGASIN* pst = pstLigne(n);
    if (!pst || m_stChangements.bLignes) return; // all rows are shown anew
    if (auto& tab = m_stChangements.tabModifiees; tab.empty() || tab.back() != pst) tab.push_back(pst);
    if (m_pfnChange) m_pfnChange();
}

CMagasinLignes::stCHANGEMENTS CMagasinLignes::stPrendChangements() { return std::exchange(m_stChangements, {}); }

// Rows rarely move far: the place is looked for around the last one.
int CMagasinLignes::nIndice(const stLIGNEMAGASIN* pst) const
{
    // The row remembers its place from 0, the answer counts from 1. With 10 rows and a last place
    // of 4, the search tries 4, 3, 5, 2, 6 and so on; a row that isn't in the array gives 0.
    if (!pst) return 0;
    const int nTaille = nNombre(), nDernier = std::min(pst->nIndice, nTaille - 1);
    for (int nEcart = 0; nEcart < nTaille; ++nEcart)
        for (const int i : {nDernier - nEcart, nDernier + nEcart})
            if (i >= 0 && i < nTaille && m_tab[i].get() == pst) return (pst->nIndice = i) + 1;
    return 0;
}

// The key holds the parent and the text as they are now. Whoever changes either calls Desindexe
// before and Indexe after, or the old entry can't be found again.
void CMagasinLignes::Indexe(stLIGNEMAGASIN& st)
{
    m_tabEnfants.emplace(tENFANT{st.pstParent, stLitLigne(st.sTexte()).sTexte}, &st);
}

void CMagasinLignes::Desindexe(const stLIGNEMAGASIN& st)
{
    const auto [itDebut, itFin] = m_tabEnfants.equal_range({st.pstParent, stLitLigne(st.sTexte()).sTexte});
    const auto it = std::find_if(itDebut, itFin, [&](const auto& cl) { return cl.second == &st; });
    if (it != itFin) m_tabEnfants.erase(it);
}

int CMagasinLignes::nInsereEn(int nPlace, stLIGNEMAGASIN* pstParent, std::unique_ptr<stLIGNEMAGASIN> pst)
{
    pst->pstParent = pstParent;
    pst->nProfondeur = pstParent ? pstParent->nProfondeur + 1 : 0;
    pst->nIndice = nPlace - 1;
    // Every ancestor up to the top counts the new row, or nFin would cut their branches short.
    for (stLIGNEMAGASIN* p = pstParent; p; p = p->pstParent) ++p->nDescendants;
    Indexe(*pst);
    m_tab.insert(m_tab.begin() + (nPlace - 1), std::move(pst));
    Change(true);
    return nPlace;
}

int CMagasinLignes::nInsere(std::vector<tVALEUR> tabCellules, int nAvant)
{
    const stLIGNEMAGASIN* pstVoisine = pstLigne(nAvant);
    return nAjouteFils(pstVoisine ? nIndice(pstVoisine->pstParent) : 0, std::move(tabCellules), nAvant);
}

int CMagasinLignes::nAjouteFils(int nParent, std::vector<tVALEUR> tabCellules, int nAvant)
{
    stLIGNEMAGASIN* pstParent = pstLigne(nParent);
    const stLIGNEMAGASIN* pstAvant = pstLigne(nAvant);
    const bool bAvant = pstAvant && pstAvant->pstParent == pstParent;
    auto pst = std::make_unique<stLIGNEMAGASIN>();
    pst->tabCellules = std::move(tabCellules);
    // Without a fitting nAvant the row goes behind the parent's whole branch: parent 2 with 3
    // descendants ends at 5, so the new row becomes 6.
    return nInsereEn(bAvant ? nAvant : pstParent ? nFin(nParent) + 1 : nNombre() + 1, pstParent, std::move(pst));
}

bool CMagasinLignes::bSupprime(int n)
{
    const stLIGNEMAGASIN* pst = pstLigne(n);
    if (!pst) return false;
    const int nNombreSupprime = pst->nDescendants + 1;
    for (stLIGNEMAGASIN* p = pst->pstParent; p; p = p->pstParent) p->nDescendants -= nNombreSupprime;
    // The current row, the index and the list of modified rows must let go of these addresses
    // before the erase below frees them.
    for (int i = n; i < n + nNombreSupprime; ++i) {
        if (m_pstCourante == m_tab[i - 1].get()) m_pstCourante = nullptr;
        Desindexe(*m_tab[i - 1]);
    }
    m_stChangements.tabModifiees.clear(); // all rows are shown anew
    m_tab.erase(m_tab.begin() + (n - 1), m_tab.begin() + (n - 1 + nNombreSupprime));
    Change(true);
    return true;
}

void CMagasinLignes::SupprimeFils(int n)
{
    while (const int nFils = nPremierFils(n)) bSupprime(nFils);
}

void CMagasinLignes::Vide()
{
    if (m_tab.empty()) return;
    m_stChangements.tabModifiees.clear();
    m_pstCourante = nullptr;
    m_tabEnfants.clear();
    m_tab.clear();
    Change(true);
}

// Rotates whole branches, so children travel along and no count changes. With siblings 1, 2 (child
// 3) and 4, moving 1 to 2 brings rows 2 and 3 forward and the row becomes 3: downwards it lands
// behind the target's branch, upwards right before the target.
bool CMagasinLignes::bDeplace(int n, int nVers)
{
    const stLIGNEMAGASIN *pst = pstLigne(n), *pstVers = pstLigne(nVers);
    if (!pst || !pstVers || pst->pstParent != pstVers->pstParent) return false;
    const auto it = m_tab.begin() - 1;
    if (nVers < n)
        std::rotate(it + nVers, it + n, it + nFin(n) + 1);
    else if (nVers > n)
        std::rotate(it + n, it + nFin(n) + 1, it + nFin(nVers) + 1);
    Change(true);
    return true;
}

bool CMagasinLignes::bDeplaceSous(int n, int nParent, bool bPremier)
{
    stLIGNEMAGASIN *pst = pstLigne(n), *pstParent = pstLigne(nParent);
    if (!pst || (nParent && !pstParent)) return false;
    for (const stLIGNEMAGASIN* p = pstParent; p; p = p->pstParent)
        if (p == pst) return false;

    const int nTaille = pst->nDescendants + 1;
    std::vector<std::unique_ptr<stLIGNEMAGASIN>> tabBranche;
    // The branch leaves the array and its old ancestors' counts before the new place is worked
    // out: the parent's number may shift, and nFin mustn't count the branch.
    Desindexe(*pst);
    for (stLIGNEMAGASIN* p = pst->pstParent; p; p = p->pstParent) p->nDescendants -= nTaille;
    const auto it = m_tab.begin() + (n - 1);
    std::move(it, it + nTaille, std::back_inserter(tabBranche));
    m_tab.erase(it, it + nTaille);

    const int nEcart = (pstParent ? pstParent->nProfondeur + 1 : 0) - pst->nProfondeur;
    for (auto& p : tabBranche) p->nProfondeur += nEcart;
    const int nRangParent = nIndice(pstParent);
    // An index from 0: for a parent at 2 with 3 descendants, 2 makes the branch its first child
    // and 5 its last.
    const int nPlace = bPremier ? nRangParent : pstParent ? nFin(nRangParent) : nNombre();
    pst->pstParent = pstParent;
    for (stLIGNEMAGASIN* p = pstParent; p; p = p->pstParent) p->nDescendants += nTaille;
    Indexe(*pst);
    m_tab.insert(m_tab.begin() + nPlace, std::move_iterator(tabBranche.begin()), std::move_iterator(tabBranche.end()));
    Change(true);
    return true;
}

void CMagasinLignes::FixeCellule(int n, int nColonne, tVALEUR clValeur)
{
    stLIGNEMAGASIN* pst = pstLigne(n);
    if (!pst || nColonne < 0) return;
    if (nColonne == 0) Desindexe(*pst);
    if (nColonne >= static_cast<int>(pst->tabCellules.size())) pst->tabCellules.resize(nColonne + 1);
    pst->tabCellules[nColonne] = std::move(clValeur);
    if (nColonne == 0) Indexe(*pst);
    SignaleLigne(n);
}

// Sorts the children of each parent on their own, then lays the tree out again from the top, each
// row followed by its branch. pfnAvant must answer false for equal rows, as std::stable_sort asks.
void CMagasinLignes::Trie(const std::function<bool(const stLIGNEMAGASIN&, const stLIGNEMAGASIN&)>& pfnAvant)
{
    std::unordered_map<const stLIGNEMAGASIN*, std::vector<int>> tabFils;
    for (int i = 0; i < nNombre(); ++i) tabFils[m_tab[i]->pstParent].push_back(i);
    for (auto& [pstParent, tab] : tabFils)
        std::stable_sort(tab.begin(), tab.end(), [&](int a, int b) { return pfnAvant(*m_tab[a], *m_tab[b]); });

    std::vector<std::unique_ptr<stLIGNEMAGASIN>> tabTriee;
    tabTriee.reserve(m_tab.size());
    const std::function<void(const stLIGNEMAGASIN*)> pfnPlace = [&](const stLIGNEMAGASIN* pstParent) {
        const auto it = tabFils.find(pstParent);
        if (it == tabFils.end()) return;
        for (const int i : it->second) {
            // Fetched before the move empties the slot; this address is the key to its children.
            const stLIGNEMAGASIN* pst = m_tab[i].get();
            tabTriee.push_back(std::move(m_tab[i]));
            pfnPlace(pst);
        }
    };
    pfnPlace(nullptr);
    m_tab = std::move(tabTriee);
    Change(true);
}

int CMagasinLignes::nPremierFils(int nParent) const
{
    if (nParent == 0) return m_tab.empty() ? 0 : 1;
    const stLIGNEMAGASIN* pst = pstLigne(nParent);
    return pst && pst->nDescendants ? nParent + 1 : 0;
}

int CMagasinLignes::nFrereSuivant(int n) const
{
    const stLIGNEMAGASIN* pst = pstLigne(n);
    const stLIGNEMAGASIN* pstSuivante = pst ? pstLigne(nFin(n) + 1) : nullptr;
    return pstSuivante && pstSuivante->pstParent == pst->pstParent ? nFin(n) + 1 : 0;
}

int CMagasinLignes::nFilsDeNom(int nParent, const std::u16string& sTexte) const
{
    const auto [it, itFin] = m_tabEnfants.equal_range({pstLigne(nParent), sTexte});
    // Entries with equal keys come in no promised order, so the lowest number is picked.
    int nPremiere = 0;
    for (auto i = it; i != itFin; ++i)
        if (const int n = nIndice(i->second); !nPremiere || n < nPremiere) nPremiere = n;
    return nPremiere;
}

int CMagasinLignes::nFilsDIdentifiant(int nParent, const std::u16string& sIdentifiant) const
{
    for (int n = nPremierFils(nParent); n; n = nFrereSuivant(n))
        if (pstLigne(n)->sIdentifiant == sIdentifiant) return n;
    return 0;
}

bool CMagasinLignes::bSelectionne(int n)
{
    stLIGNEMAGASIN* pst = pstLigne(n);
    if (!pst) return false;
    if (!m_bMulti) Deselectionne(0);
    pst->bSelection = true;
    m_pstCourante = pst;
    Change(false);
    return true;
}

void CMagasinLignes::Deselectionne(int n)
{
    if (n == 0) {
        if (m_pstCourante) m_pstCourante->bSelection = false;
        // Sparing this scan relies on the current row being the only selected one without multiple
        // selection.
        if (m_bMulti)
            for (auto& pst : m_tab) pst->bSelection = false;
        m_pstCourante = nullptr;
    } else if (stLIGNEMAGASIN* pst = pstLigne(n)) {
        pst->bSelection = false;
        if (m_pstCourante == pst) m_pstCourante = nullptr;
    }
    Change(false);
}

// Rebuilt, in rising order, at the first question after a change. The reference is to the cache
// itself, so a later call may alter what a caller still holds.
const std::vector<int>& CMagasinLignes::tabSelection() const
{
    if (m_bSelectionJuste) return m_tabSelection;
    m_tabSelection.clear();
    for (int i = 1; i <= nNombre(); ++i)
        if (m_tab[i - 1]->bSelection) m_tabSelection.push_back(i);
    m_bSelectionJuste = true;
    return m_tabSelection;
}
