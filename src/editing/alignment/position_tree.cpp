/*
 * Turns the nesting of controls into a tree of bands and columns. Calcule has pConstruit mirror
 * the containers, each with one group still to be arranged, and Resout then goes down from the
 * root and puts what pCalculeGroupe returns in the place of such groups. Children are held by
 * counted references, but the parent link is a bare pointer, so a child that moves to another node
 * needs that link set as well.
 */
#include "editing/alignment/position_tree.h"

#include "elements/selection/selection_base.h"

#include <algorithm>
#include <climits>

// ---- Items ----------------------------------------------------------------------------------------------------------

int CArbrePosItemBase::nGetIndiceDansParent() const
{
    for (int i = 0; m_pclParent && i < m_pclParent->nGetNbEnfants(); ++i)
        if (m_pclParent->pGetEnfant(i) == this) return i;
    return -1;
}

void CArbrePosItemBase::Parcourt(CArbrePosOperateur_Base& clOperateur)
{
    stCONTEXTEARBREPOS st;
    // The root keeps -1, 0 and null. For the others the place is searched at each visit, so it is
    // right even after children were exchanged.
    if (m_pclParent) st = {nGetIndiceDansParent(), m_pclParent->nGetNbEnfants(), m_pclParent};
    Accepte(clOperateur, st);
    AccepteEnfants(clOperateur);
}

// Somebody may still hold one of the children.
CArbrePosNoeud::~CArbrePosNoeud()
{
    // A child that has moved to another node already names that one as its parent and must keep
    // it, as after pDecoupe has regrouped the items.
    for (const CReference& clEnfant : m_tabEnfants)
        if (clEnfant->pGetParent() == this) clEnfant->SetParent(nullptr);
}

void CArbrePosNoeud::AccepteEnfants(CArbrePosOperateur_Base& clOperateur)
{
    for (const CReference& clEnfant : m_tabEnfants) clEnfant->Parcourt(clOperateur);
}

void CArbrePosNoeud::AjouteEnfant(const CReference& clEnfant)
{
    m_tabEnfants.push_back(clEnfant);
    clEnfant->SetParent(this);
}

void CArbrePosNoeud::RemplaceEnfant(int nIndice, const CReference& clEnfant)
{
    // The old child lives until the end of the function, so its destructor runs after the new
    // parent is set and leaves that link alone.
    const CReference clAvant = std::exchange(m_tabEnfants[nIndice], clEnfant);
    clEnfant->SetParent(this);
}

void CArbrePosNoeud::EchangeEnfants(int i, int j)
{
    if (i != j) std::swap(m_tabEnfants[i], m_tabEnfants[j]);
}

void CArbrePosGroupe_RefEBase::GetRect(RECT& rc) const { rc = m_pclElement->GetRect(); }
void CArbrePosGroupe_RefEBaseConteneur::GetRect(RECT& rc) const { rc = m_pclElement->GetRect(); }

CXYString CArbrePosGroupe_RefEBase::sGetDescription() const
{
    return sChaineFormatee(u"CArbrePosGroupe_RefEBase : %s", m_pclElement->sGetNom());
}

CXYString CArbrePosGroupe_RefEBaseConteneur::sGetDescription() const
{
    return sChaineFormatee(u"CArbrePosGroupe_RefEBaseConteneur : %s", m_pclElement->sGetNom());
}

// ---- Arranging ------------------------------------------------------------------------------------------------------

void CArbrePosCalcule::Calcule(CElementSelection& clElement)
{
    m_clRacine = pConstruit(clElement);
    Resout(*m_clRacine);
}

// First as the elements are nested: what a container holds is one group.
CArbrePosCalcule::CReference CArbrePosCalcule::pConstruit(CElementSelection& clElement)
{
    if (!clElement.bEstConteneur()) return clCreeCompte<CArbrePosGroupe_RefEBase>(&clElement);
    const CReference clConteneur = clCreeCompte<CArbrePosGroupe_RefEBaseConteneur>(&clElement);
    const CReference clGroupe = clCreeCompte<CArbrePosGroupe_ACalculer>(clConteneur.pclGet());
    clConteneur->AjouteEnfant(clGroupe);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) clGroupe->AjouteEnfant(pConstruit(*clElement.pGetEnfant(i)));
    return clConteneur;
}

void CArbrePosCalcule::Resout(CArbrePosItemBase& clNoeud)
{
    for (int i = 0; i < clNoeud.nGetNbEnfants(); ++i) {
        if (const CReference clGroupe = pCalculeGroupe(*clNoeud.pGetEnfant(i))) clNoeud.RemplaceEnfant(i, clGroupe);
        // Read again from the node, as the child may just have been replaced. The descent ends
        // because each piece of a split holds fewer items than the group it came from.
        Resout(*clNoeud.pGetEnfant(i));
    }
}

// Bands and columns take turns.
CArbrePosCalcule::CReference CArbrePosCalcule::pCalculeGroupe(CArbrePosItemBase& clItem)
{
    if (clItem.nGetType() != ARBREPOS_ACALCULER) return {};
    if (clItem.nGetNbEnfants() == 1) return CReference(clItem.pGetEnfant(0));
    const CArbrePosItemBase* pclParent = clItem.pGetParent();
    // A piece cut out of bands has no horizontal line left, since pDecoupe cuts at all of them at
    // once; only columns can divide it further. For a piece of columns it is the reverse.
    if (!pclParent || !pclParent->bEstVGroup())
        if (CReference cl = pDecoupe(clItem, true)) return cl;
    if (!pclParent || !pclParent->bEstHGroup()) return pDecoupe(clItem, false);
    return {};
}

// A line parts what ends before it from what begins behind it. Into bands one below the other, or side by side.
CArbrePosCalcule::CReference CArbrePosCalcule::pDecoupe(const CArbrePosItemBase& clItem, bool bVertical)
{
    const auto pDebut = bVertical ? &RECT::top : &RECT::left, pFin = bVertical ? &RECT::bottom : &RECT::right;
    std::vector<STArbrePosItemRect> tab(clItem.nGetNbEnfants());
    for (int i = 0; i < std::ssize(tab); ++i) {
        tab[i] = {clItem.pGetEnfant(i), i, {}};
        tab[i].pclItem->GetRect(tab[i].rc);
    }
    std::ranges::stable_sort(tab, {}, [&](const STArbrePosItemRect& st) { return st.rc.*pFin; });

    // From the end, the nearest beginning tells whether anything reaches over the line.
    std::vector<int> tabCoupes;
    LONG nDebutSuivant = INT_MAX;
    for (int i = static_cast<int>(tab.size()) - 1; i >= 0; --i) {
        // A cut after i needs every later item to begin where i ends or behind it. Spans 0-20,
        // 5-25 and 30-50: the last always cuts, 30 >= 25 cuts after the second, 5 >= 20 fails, so
        // the indices 2 and 1 are kept.
        if (nDebutSuivant >= tab[i].rc.*pFin) tabCoupes.push_back(i);
        nDebutSuivant = std::min(nDebutSuivant, tab[i].rc.*pDebut);
    }
    if (tabCoupes.size() < 2) return {}; // the end alone parts nothing
    std::ranges::reverse(tabCoupes);

    CArbrePosItemBase* pclParent = clItem.pGetParent();
    const CReference clGroupe = bVertical ? CReference(clCreeCompte<CArbrePosGroupe_VGroup>(pclParent))
                                          : CReference(clCreeCompte<CArbrePosGroupe_HGroup>(pclParent));
    int nAvant = -1;
    for (const int nCoupe : tabCoupes) {
        CReference clMorceau(tab[nCoupe].pclItem);
        // Several items up to a cut form a new group, a single one goes in as it is. With cuts at
        // 1 and 2, the first two share a group and the third stands alone.
        if (nCoupe - nAvant > 1) {
            clMorceau = clCreeCompte<CArbrePosGroupe_ACalculer>(clGroupe.pclGet());
            for (int i = nAvant + 1; i <= nCoupe; ++i) clMorceau->AjouteEnfant(CReference(tab[i].pclItem));
        }
        clGroupe->AjouteEnfant(clMorceau);
        nAvant = nCoupe;
    }
    return clGroupe;
}
