/*
 * Merges two changed versions of an order, the template's and the window's, by comparing both with
 * the reference they started from. Items that all three have become numbered segments linked in
 * three circular lists; neighbours are joined and ends taken off until nothing changes. Where a
 * single side turned two neighbours round, that change is taken; what stays unresolved keeps the
 * window's order. Items outside the common set are laid aside first and put back at the end,
 * behind the item they followed or at the head or tail.
 */
#include "templates/update/order_merge.h"

#include <algorithm>
#include <array>
#include <list>
#include <ranges>
#include <unordered_map>
#include <unordered_set>

namespace {
using CItem = CISynchoTmplOrderItem*;
using CItems = std::list<CItem>;
using CIdentites = std::unordered_set<const void*>;

// Items are compared by this and not by their own address, so different item objects can stand for
// the same thing in the three orders.
const void* pIdentite(CItem pclItem) { return pclItem->pGetIdentite(); }

CItems clLitItems(const CISynchroTmplOrderArray& clOrdre)
{
    CItems clItems;
    CIdentites clVus;
    // Of items with the same identity the first one stays. The links below need this, as a segment
    // has one place in each order.
    for (int i = 0; i < clOrdre.nGetNbItems(); ++i)
        if (CItem pclItem = clOrdre.pGetItem(i); clVus.insert(pIdentite(pclItem)).second) clItems.push_back(pclItem);
    return clItems;
}

CIdentites clGetIdentites(const CItems& clItems)
{
    CIdentites clIdentites;
    for (CItem pclItem : clItems) clIdentites.insert(pIdentite(pclItem));
    return clIdentites;
}

// Items that only one of the orders has, by the item that they follow there.
class CSuites
{
public:
    CItems& clApres(CItem pclAncre) { return m_tabSuites[pIdentite(pclAncre)]; }
    void Echange(CItem pclA, CItem pclB) { clApres(pclA).swap(clApres(pclB)); }
    void Insere(CItems& clResultat)
    {
        for (auto it = clResultat.begin(); it != clResultat.end();) {
            const auto itSuite = m_tabSuites.find(pIdentite(*it));
            // The iterator goes on before the splice, so what is inserted isn't visited itself.
            // The splice also empties the stored list.
            ++it;
            if (itSuite != m_tabSuites.end()) clResultat.splice(it, itSuite->second);
        }
    }

private:
    std::unordered_map<const void*, CItems> m_tabSuites;
};

// Items that stay together. Each segment stands in three orders at once.
class CTplOrderItem
{
public:
    CItems clItems;
    // Indexed by eORDRE; the values are positions in m_tabSegments.
    std::array<int, 3> tabAvant{}, tabApres{};
};

class CFusionOrdres
{
public:
    enum eORDRE
    {
        REFERENCE,
        GABARIT,
        FENETRE
    };

    CItems clFusionne(CItems clReference, CItems clGabarit, CItems clFenetre);

private:
    void Separe(CItems& clOrdre, const CIdentites& clCommuns, CSuites& clSuites);
    void Chaine(eORDRE eOrdre, const CItems& clItems);
    int nSuivant(eORDRE eOrdre, int n) const { return m_tabSegments[n].tabApres[eOrdre]; }
    void Retire(int n);
    void RetireExtremites();
    void Reunit(eORDRE eParcouru, eORDRE eSecond, eORDRE eTroisieme, CSuites& clSuites);

    // Segment 0 holds no items. It closes each list to a ring, so that unlinking needs no special
    // case at either end, and 0 can end the loops.
    static constexpr int BORD = 0; // before the first segment and after the last one
    std::vector<CTplOrderItem> m_tabSegments;
    std::unordered_map<const void*, int> m_tabNumeros;
    int m_nRestants = 0;
    CItems m_clTete, m_clQueue;
    CSuites m_clSuitesGabarit, m_clSuitesFenetre;
};

// Leaves the common items. Others go to the head, to the tail, or behind the common item that they follow.
void CFusionOrdres::Separe(CItems& clOrdre, const CIdentites& clCommuns, CSuites& clSuites)
{
    const auto bCommun = [&](CItem pclItem) { return clCommuns.contains(pIdentite(pclItem)); };
    const auto itDebut = std::ranges::find_if(clOrdre, bCommun);
    // If nothing is common, the whole order goes to the head here and the rest of the method has
    // nothing to do.
    m_clTete.splice(m_clTete.end(), clOrdre, clOrdre.begin(), itDebut);
    const auto itFin = std::ranges::find_if(clOrdre | std::views::reverse, bCommun).base();
    // Put before what the tail already has: the window's order is separated first, so its items
    // end up outermost at the tail and, by the splice above, at the head.
    m_clQueue.splice(m_clQueue.begin(), clOrdre, itFin, clOrdre.end());
    // The head is gone, so the first item left is a common one and sets this before it is used.
    CItem pclAncre = nullptr;
    for (auto it = clOrdre.begin(); it != clOrdre.end();) {
        // Stepped on first, since the splice moves the node into another list.
        const auto itItem = it++;
        if (bCommun(*itItem))
            pclAncre = *itItem;
        else {
            CItems& clSuite = clSuites.clApres(pclAncre);
            clSuite.splice(clSuite.end(), clOrdre, itItem);
        }
    }
}

void CFusionOrdres::Chaine(eORDRE eOrdre, const CItems& clItems)
{
    int nAvant = BORD;
    for (CItem pclItem : clItems) {
        // Each item needs a number here, or at() throws: the three orders must have been cut down
        // to the same items before.
        const int n = m_tabNumeros.at(pIdentite(pclItem));
        m_tabSegments[nAvant].tabApres[eOrdre] = n;
        m_tabSegments[n].tabAvant[eOrdre] = nAvant;
        nAvant = n;
    }
    m_tabSegments[nAvant].tabApres[eOrdre] = BORD;
    m_tabSegments[BORD].tabAvant[eOrdre] = nAvant;
}

void CFusionOrdres::Retire(int n)
{
    // The segment keeps its own links and its place in the vector, so the numbers of the others
    // stay valid.
    const CTplOrderItem& cl = m_tabSegments[n];
    for (int i = 0; i < 3; ++i) {
        m_tabSegments[cl.tabAvant[i]].tabApres[i] = cl.tabApres[i];
        m_tabSegments[cl.tabApres[i]].tabAvant[i] = cl.tabAvant[i];
    }
    --m_nRestants;
}

// What all three begin or end with needs no further thought.
void CFusionOrdres::RetireExtremites()
{
    const auto nCommun = [this](const std::array<int, 3>& tab) {
        // BORD also comes back when no segment is left, which ends both loops.
        return tab[REFERENCE] == tab[GABARIT] && tab[GABARIT] == tab[FENETRE] ? tab[FENETRE] : BORD;
    };
    while (const int n = nCommun(m_tabSegments[BORD].tabApres)) {
        m_clTete.splice(m_clTete.end(), m_tabSegments[n].clItems);
        Retire(n);
    }
    while (const int n = nCommun(m_tabSegments[BORD].tabAvant)) {
        // The last segments are taken from the end inwards, so each goes before those taken
        // earlier.
        m_clQueue.splice(m_clQueue.begin(), m_tabSegments[n].clItems);
        Retire(n);
    }
}

// Neighbours that stay neighbours become one segment: in the order of the second list where that alone turned them
// round. What follows either of them in the third list then follows the other.
void CFusionOrdres::Reunit(eORDRE eParcouru, eORDRE eSecond, eORDRE eTroisieme, CSuites& clSuites)
{
    for (int n = nSuivant(eParcouru, BORD); n != BORD;) {
        const int nVoisin = nSuivant(eParcouru, n);
        if (nVoisin == BORD) return;
        const bool bTroisieme = nSuivant(eTroisieme, n) == nVoisin;
        // The reverse order in the third list is accepted only if that is the window's, where both
        // sides have made the same turn.
        const bool bTroisiemeInverse = eTroisieme == FENETRE && nSuivant(eTroisieme, nVoisin) == n;
        CItems &clItems = m_tabSegments[n].clItems, &clVoisins = m_tabSegments[nVoisin].clItems;
        if (nSuivant(eSecond, n) == nVoisin && bTroisieme) {
            // n stays the current segment after a join, so it can take in its next neighbour as
            // well.
            clItems.splice(clItems.end(), clVoisins);
        } else if (nSuivant(eSecond, nVoisin) == n && (bTroisieme || bTroisiemeInverse)) {
            // If the window has A x B and the template turned A B into B A, x was stored behind A.
            // After the exchange it is behind B, and the result is B x A. This must come before
            // the splice, which empties clVoisins.
            clSuites.Echange(clItems.back(), clVoisins.back());
            clItems.splice(clItems.begin(), clVoisins);
        } else {
            n = nVoisin;
            continue;
        }
        Retire(nVoisin);
    }
}

CItems CFusionOrdres::clFusionne(CItems clReference, CItems clGabarit, CItems clFenetre)
{
    const auto Garde = [](CItems& clItems, const CIdentites& clIdentites) {
        std::erase_if(clItems, [&](CItem pclItem) { return !clIdentites.contains(pIdentite(pclItem)); });
    };
    // One that the template dropped but the window still has isn't common any more, and is treated
    // like an item of the window's own.
    Garde(clReference, clGetIdentites(clGabarit)); // the template dropped the others
    const CIdentites clCommuns = clGetIdentites(clReference);
    Separe(clFenetre, clCommuns, m_clSuitesFenetre);
    Separe(clGabarit, clCommuns, m_clSuitesGabarit);
    // What the window no longer has leaves the other two orders, so that all three hold the same
    // items.
    const CIdentites clPartout = clGetIdentites(clFenetre);
    Garde(clReference, clPartout);
    Garde(clGabarit, clPartout);

    m_tabSegments.resize(1);
    // The items are those of the window's order, so these are the pointers that the result holds
    // for common items.
    for (CItem pclItem : clFenetre) {
        m_tabNumeros.emplace(pIdentite(pclItem), static_cast<int>(m_tabSegments.size()));
        m_tabSegments.emplace_back().clItems = {pclItem};
    }
    m_nRestants = static_cast<int>(clFenetre.size());
    Chaine(REFERENCE, clReference);
    Chaine(GABARIT, clGabarit);
    Chaine(FENETRE, clFenetre);
    // Each round may make new neighbours or ends for the next. It stops once a round has removed
    // no segment.
    for (int nAvant = -1; m_nRestants && m_nRestants != nAvant;) {
        nAvant = m_nRestants;
        RetireExtremites();
        // First the template's turns against the reference, then the window's, each with the third
        // list as the witness that the other side left the pair alone.
        Reunit(REFERENCE, GABARIT, FENETRE, m_clSuitesFenetre);
        RetireExtremites();
        Reunit(GABARIT, FENETRE, REFERENCE, m_clSuitesGabarit);
    }

    CItems clResultat = std::move(m_clTete);
    for (int n = nSuivant(FENETRE, BORD); n != BORD; n = nSuivant(FENETRE, n))
        clResultat.splice(clResultat.end(), m_tabSegments[n].clItems);
    clResultat.splice(clResultat.end(), m_clQueue);
    // The window's come second and so stand directly behind the common item: A with t from the
    // template and w from the window gives A w t.
    m_clSuitesGabarit.Insere(clResultat);
    m_clSuitesFenetre.Insere(clResultat);
    return clResultat;
}
} // namespace

bool bSynchroniseOrdre(CSynchOrderResult& tabResultat, const CISynchroTmplOrderArray& clReference,
                       const CISynchroTmplOrderArray& clGabarit, const CISynchroTmplOrderArray& clFenetre)
{
    const CItems clAvant = clLitItems(clFenetre);
    CIdentites clVus; // items already seen: both sides may have added the same one
    tabResultat.clear();
    for (CItem pclItem : CFusionOrdres().clFusionne(clLitItems(clReference), clLitItems(clGabarit), clAvant))
        if (clVus.insert(pIdentite(pclItem)).second) tabResultat.push_back(pclItem);
    // True if the window's order has to change. It is compared without its duplicates, so these
    // alone don't count as a change.
    return !std::ranges::equal(tabResultat, clAvant, {}, pIdentite, pIdentite);
}
