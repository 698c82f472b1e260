#include "features/layouts/close_neighbours.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <ranges>

namespace {
constexpr std::size_t AUCUN = std::numeric_limits<std::size_t>::max();
constexpr int COIN = ANCRAGE_BAS | ANCRAGE_DROITE;
constexpr LONG COLONNE = 4 * MARGE; // labels of different lengths, one below the other, reach their fields

class CAttaches
{
public:
    explicit CAttaches(std::span<const std::pair<CEBase*, RECT>> tabPlaces)
        : m_tab(tabPlaces),
          m_tabDroite(m_tab.size(), AUCUN),
          m_tabGauche(m_tab.size(), AUCUN),
          m_tabPanneau(m_tab.size(), AUCUN),
          m_tabDessus(m_tab.size(), SANS_LIMITE),
          m_tabEnBout(m_tab.size())
    {
        for (std::vector<std::size_t>* ptab : {&m_st.tabACote, &m_st.tabEnPile, &m_st.tabEnsemble}) {
            ptab->resize(m_tab.size());
            std::iota(ptab->begin(), ptab->end(), 0);
        }
        for (std::size_t i = 0; i < m_tab.size(); ++i)
            if (nGetBordPanneau(*m_tab[i].first) != BORD_LIBRE)
                for (std::size_t n = 0; n < m_tab.size(); ++n)
                    if (bDedans(rc(n), rc(i))) m_tabPanneau[n] = i;
        std::vector<std::size_t> tabOrdre = m_st.tabACote;
        std::ranges::sort(tabOrdre, {}, [this](std::size_t i) { return rc(i).top; });
        for (auto it = tabOrdre.begin(); it != tabOrdre.end(); ++it)
            for (auto itBas = it + 1; itBas != tabOrdre.end() && rc(*itBas).top <= rc(*it).bottom + 2 * MARGE; ++itBas)
                Voisins(*it, *itBas);
        std::ranges::sort(tabOrdre, {}, [this](std::size_t i) { return rc(i).left; });
        UnitPiles(tabOrdre);
        UnitColonnes();
        UnitRubriques();
        UnitTotaux();
        UnitBoutons();
        for (const std::size_t i : tabOrdre)
            if (const std::size_t nDroite = m_tabDroite[i]; nDroite != AUCUN && bACote(i, nDroite))
                Reunit(m_st.tabACote, nDroite, i);
        for (std::vector<std::size_t>* ptab : {&m_st.tabACote, &m_st.tabEnPile, &m_st.tabEnsemble})
            for (std::size_t& n : *ptab) n = nPremier(*ptab, n);
    }
    stATTACHES stGet() const { return m_st; }

private:
    const RECT& rc(std::size_t i) const { return m_tab[i].second; }
    bool bEst(std::size_t i, int nType) const { return m_tab[i].first->nGetTypeElement() == nType; }
    bool bListe(std::size_t i) const
    {
        constexpr int LISTES[] = {TYPE_TABLE,      TYPE_TABLEHIERARCHIQUE, TYPE_ARBRE, TYPE_LISTE,
                                  TYPE_LISTEIMAGE, TYPE_ZONEREPETEE,       TYPE_IMAGE};
        return std::ranges::any_of(LISTES, [=, this](int nType) { return bEst(i, nType); });
    }
    bool bEntoure(std::size_t i) const { return m_tabDroite[i] != AUCUN || m_tabGauche[i] != AUCUN; }
    static std::size_t nPremier(const std::vector<std::size_t>& tab, std::size_t i)
    {
        while (tab[i] != i) i = tab[i];
        return i;
    }
    void Reunit(std::vector<std::size_t>& tab, std::size_t n1, std::size_t n2)
    {
        for (std::vector<std::size_t>* ptab : {&tab, &m_st.tabEnsemble})
            (*ptab)[nPremier(*ptab, n1)] = nPremier(*ptab, n2);
    }
    LONG nEcart(std::size_t nGauche, std::size_t nDroite) const
    {
        return nGauche == AUCUN || nDroite == AUCUN ? SANS_LIMITE : rc(nDroite).left - rc(nGauche).right;
    }

    // The second one begins no higher than the first.
    void Voisins(std::size_t n1, std::size_t n2)
    {
        const RECT &rc1 = rc(n1), &rc2 = rc(n2);
        if (m_tabPanneau[n1] != m_tabPanneau[n2]) return;
        if (rc1.right <= rc2.left || rc2.right <= rc1.left) {
            if (!bEnRang(rc1, rc2)) return;
            const auto [nGauche, nDroite] = rc1.right <= rc2.left ? std::pair(n1, n2) : std::pair(n2, n1);
            if (nEcart(nGauche, nDroite) < nEcart(nGauche, m_tabDroite[nGauche])) m_tabDroite[nGauche] = nDroite;
            if (nEcart(nGauche, nDroite) < nEcart(m_tabGauche[nDroite], nDroite)) m_tabGauche[nDroite] = nGauche;
        } else if (rc1.bottom <= rc2.top) {
            if (rc1.left == rc2.left) m_tabColonnes.emplace_back(n1, n2);
            if (bListe(n1) && rc1.left < rc2.left && rc1.right == rc2.right) m_tabEnBout[n2] = true;
            if (rc2.top > rc1.bottom + MARGE) return;
            m_tabPiles.emplace_back(n1, n2);
            if (!bEst(n1, TYPE_LIBELLE)) m_tabDessus[n2] = std::min(m_tabDessus[n2], rc2.top - rc1.bottom);
        }
    }

    // A row of buttons, with the field before it, lies above or below a list as a whole. They come from left to right.
    void UnitPiles(const std::vector<std::size_t>& tabOrdre)
    {
        const auto bSuit = [this](std::size_t i) { return bEst(i, TYPE_BOUTON) && nEcart(m_tabGauche[i], i) <= MARGE; };
        for (const auto& [pcl, rc] : m_tab) m_tabSuites.push_back(rc);
        for (const std::size_t i : tabOrdre | std::views::filter(bSuit))
            m_tabSuites[i].left = m_tabSuites[m_tabGauche[i]].left;
        for (const std::size_t i : tabOrdre | std::views::reverse | std::views::filter(bSuit))
            m_tabSuites[m_tabGauche[i]].right = m_tabSuites[i].right;
        for (const auto& [nHaut, nBas] : m_tabPiles)
            if (bEnPile(nHaut, nBas)) Reunit(m_st.tabEnPile, nHaut, nBas);
    }

    // Beside others, filters that are as wide as their list make one column with it.
    void UnitColonnes()
    {
        std::vector<bool> tabAvecListe(m_tab.size());
        for (const auto& [nHaut, nBas] : m_tabColonnes | std::views::reverse) {
            if (bListe(nHaut) || rc(nHaut).right != rc(nBas).right ||
                !(tabAvecListe[nBas] || (bListe(nBas) && bEntoure(nBas))))
                continue;
            tabAvecListe[nHaut] = true;
            Reunit(m_st.tabEnPile, nHaut, nBas);
        }
    }

    // Headings side by side have a column each: what lies below them, up to the next label or button.
    void UnitRubriques()
    {
        std::vector<LONG> tabFin(m_tab.size()); // how far the column reaches
        const auto bLibelle = [this](std::size_t i) { return i != AUCUN && bEst(i, TYPE_LIBELLE); };
        for (std::size_t i = 0; i < m_tab.size(); ++i)
            if (bLibelle(i) && (bLibelle(m_tabDroite[i]) || bLibelle(m_tabGauche[i])))
                tabFin[i] = m_tabDroite[i] == AUCUN ? SANS_LIMITE : rc(m_tabDroite[i]).left;
        for (const auto& [nHaut, nBas] : m_tabColonnes) {
            if (bLibelle(nBas) || bEst(nBas, TYPE_BOUTON) || rc(nBas).right > tabFin[nHaut]) continue;
            tabFin[nBas] = tabFin[nHaut];
            SuitColonne(nHaut, nBas);
        }
    }
    void SuitColonne(std::size_t nHaut, std::size_t nBas)
    {
        m_st.tabEnPile[nPremier(m_st.tabEnPile, nBas)] = nPremier(m_st.tabEnPile, nHaut);
    }

    // Totals have a column: fields below the end of a list, far from those at their left or beside a much higher one,
    // or fields that alone follow the lower right corner.
    void UnitTotaux()
    {
        const auto bAuCoin = [this](std::size_t i) {
            return i != AUCUN && (stANCRAGE::stLit(*m_tab[i].first).nBits & COIN) == COIN;
        };
        const auto bAPart = [&, this](std::size_t nGauche, std::size_t i) {
            return nEcart(nGauche, i) > COLONNE || rc(nGauche).nHauteur() >= 2 * rc(i).nHauteur() ||
                   (bAuCoin(i) && !bAuCoin(nGauche));
        };
        const auto bTotal = [&, this](std::size_t i) {
            const std::size_t nGauche = m_tabGauche[i];
            if ((!m_tabEnBout[i] && !bAuCoin(i)) || bEst(i, TYPE_BOUTON)) return false;
            if (nGauche == AUCUN || !bEst(nGauche, TYPE_LIBELLE)) return bAPart(nGauche, i);
            return nEcart(nGauche, i) <= COLONNE && bAPart(m_tabGauche[nGauche], nGauche);
        };
        for (const auto& [nHaut, nBas] : m_tabColonnes) {
            if (m_tabEnBout[nHaut] && rc(nHaut).right == rc(nBas).right) m_tabEnBout[nBas] = true;
            if (bTotal(nHaut) && bTotal(nBas)) SuitColonne(nHaut, nBas);
        }
    }

    // Buttons one below the other at the right of a column of fields are a column, and so are the fields. At a side
    // of all others they are one, too.
    void UnitBoutons()
    {
        const auto bAuBord = [this](std::size_t i) {
            const std::size_t nGauche = m_tabGauche[i], nDroite = m_tabDroite[i], n = std::min(nGauche, nDroite);
            return bEst(i, TYPE_BOUTON) && std::max(nGauche, nDroite) == AUCUN &&
                   (n == AUCUN || !bEst(n, TYPE_BOUTON)) && std::min(nEcart(nGauche, i), nEcart(i, nDroite)) > MARGE;
        };
        std::vector<bool> tabAvecBoutons(m_tab.size());
        const auto nChamp = [this](std::size_t i) { // the only one of its row
            const std::size_t n = bEst(i, TYPE_BOUTON) && nEcart(m_tabGauche[i], i) > MARGE ? m_tabGauche[i] : AUCUN;
            if (n == AUCUN || bEst(n, TYPE_BOUTON) || bListe(n)) return AUCUN;
            const std::size_t nAvant = m_tabGauche[n];
            return nAvant == AUCUN || (bEst(nAvant, TYPE_LIBELLE) && m_tabGauche[nAvant] == AUCUN) ? n : AUCUN;
        };
        for (const auto& [nHaut, nBas] : m_tabColonnes) {
            if (tabAvecBoutons[nHaut] && !bEst(nBas, TYPE_BOUTON)) {
                tabAvecBoutons[nBas] = true;
                SuitColonne(nHaut, nBas);
            }
            if (bAuBord(nHaut) && bAuBord(nBas)) SuitColonne(nHaut, nBas);
            const std::size_t n1 = nChamp(nHaut), n2 = nChamp(nBas);
            if (n1 == AUCUN || n2 == AUCUN || n1 == n2) continue;
            SuitColonne(nHaut, nBas);
            SuitColonne(n1, n2);
            tabAvecBoutons[n2] = true;
        }
    }

    // A label lies above its field, and a filter above its list, nearer to it than to other fields. Buttons lie below a
    // list that stands beside others.
    bool bEnPile(std::size_t nHaut, std::size_t nBas) const
    {
        const auto bDansLargeur = [](const RECT& rc, const RECT& rcLarge) {
            return rc.left >= rcLarge.left - MARGE / 2 && rc.right <= rcLarge.right + MARGE / 2;
        };
        if (bListe(nHaut))
            return bEntoure(nHaut) && bEst(nBas, TYPE_BOUTON) && bDansLargeur(m_tabSuites[nBas], rc(nHaut));
        if (!bDansLargeur(rc(nHaut), rc(nBas))) return false;
        const LONG n = rc(nBas).top - rc(nHaut).bottom;
        return bEst(nHaut, TYPE_LIBELLE)
                   ? !bEst(nBas, TYPE_LIBELLE) && n <= MARGE / 2
                   : bListe(nBas) && n < m_tabDessus[nHaut] && bDansLargeur(m_tabSuites[nHaut], rc(nBas));
    }

    // A label belongs to what is at its right, unless it tells the unit of what is right at its left.
    bool bACote(std::size_t nGauche, std::size_t nDroite) const
    {
        const LONG n = nEcart(nGauche, nDroite);
        const auto bUnite = [&](std::size_t i) {
            return bEst(i, TYPE_LIBELLE) && nEcart(m_tabGauche[i], i) <= MARGE / 2 &&
                   nEcart(m_tabGauche[i], i) < nEcart(i, m_tabDroite[i]);
        };
        if (bEst(nDroite, TYPE_LIBELLE)) return bUnite(nDroite);
        if (bEst(nGauche, TYPE_LIBELLE)) return n <= COLONNE && !bUnite(nGauche);
        const bool bSuite = !bEst(nGauche, TYPE_BOUTON) || m_st.tabACote[nGauche] != nGauche;
        return bEst(nDroite, TYPE_BOUTON) && bSuite && n <= MARGE &&
               rc(nGauche).nHauteur() <= 2 * rc(nDroite).nHauteur();
    }

    const std::span<const std::pair<CEBase*, RECT>> m_tab;
    std::vector<std::size_t> m_tabDroite, m_tabGauche;              // the next one there
    std::vector<std::size_t> m_tabPanneau;                          // the side panel on which it lies
    std::vector<LONG> m_tabDessus;                                  // how near a field lies above
    std::vector<bool> m_tabEnBout;                                  // below a list, at its right end
    std::vector<RECT> m_tabSuites;                                  // the row of buttons that it stands in
    std::vector<std::pair<std::size_t, std::size_t>> m_tabPiles;    // one close above the other
    std::vector<std::pair<std::size_t, std::size_t>> m_tabColonnes; // one right above the other
    stATTACHES m_st;
};
} // namespace

stATTACHES stGetAttaches(std::span<const std::pair<CEBase*, RECT>> tabPlaces) { return CAttaches(tabPlaces).stGet(); }
