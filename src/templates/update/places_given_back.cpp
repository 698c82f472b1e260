/*
 * Measures how far a window's own elements gave way to its template and moves them back by that
 * much once the reason is gone. The constructor takes the snapshot that later steps compare with,
 * so it has to run before the update. bReprend can then restore the places from before an earlier
 * change of template, in which case bCedent makes no attempts of its own. Otherwise bCedent tries
 * several moves back and undoes those that fail, building on what Suivent noted about rows. Note
 * stores the result and the history in the new template, and NotePlacesFinales corrects the final
 * places later.
 */
#include "templates/update/places_given_back.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/update/container_neighbours.h"
#include "templates/update/own_contents.h"
#include "templates/update/shared_rows.h"
#include "templates/update/template_containers.h"

#include <algorithm>
#include <iterator>
#include <ranges>
#include <set>
#include <unordered_map>

namespace {
CCotes tabDe(const RECT& rc) { return {rc.left, rc.top, rc.right, rc.bottom}; }
RECT rcDe(const CCotes& tab) { return {tab[0], tab[1], tab[2], tab[3]}; }

// Adds side by side, so a place plus a way back gives a place again: {10, 100, 60, 120} with {0,
// -60, 0, -60} becomes {10, 40, 60, 60}.
CCotes tabAvec(CCotes tab, const CCotes& tabPlus)
{
    for (std::size_t n = 0; n < tab.size(); ++n) tab[n] += tabPlus[n];
    return tab;
}

// The keys also serve to tell which elements still exist. Key 0, which stands for the window in
// the place maps, must not be looked up here.
std::unordered_map<std::uint64_t, const CEBase*> tabGetParents(CEBase& clRacine)
{
    std::unordered_map<std::uint64_t, const CEBase*> tab;
    for (const CEBase* pcl : tabGetArbre(clRacine)) tab[pcl->qwGetIdentifiantUnique()] = pcl->pGetParentBase();
    return tab;
}

using CCle = std::pair<std::uint64_t, std::uint64_t>;

constexpr auto TOUS = [](const CEBase&) { return true; };

// tabGetPlace gives a position and a size, kept here as four sides: {10, 20, 100, 30} becomes {10,
// 20, 110, 50}. The window has its entry under element 0 even if bLit takes nothing, and the root
// isn't listed again under its own identifier.
template <class F>
std::map<CCle, CCotes> tabLitPlacesIci(CEBase& clRacine, const F& bLit) // of these, and of the window
{
    std::map<CCle, CCotes> tab;
    const std::uint64_t qwIci = clRacine.pGetFenetre()->clGetAgencements().qwGetCourant();
    const SIZE taille = clRacine.GetTaille();
    tab[{qwIci, 0}] = {0, 0, taille.cx, taille.cy};
    for (CEBase* pcl : tabGetArbre(clRacine))
        if (pcl != &clRacine && bAPlace(*pcl) && bLit(*pcl))
            if (const auto [x, y, nLargeur, nHauteur] = tabGetPlace(*pcl); true)
                tab[{qwIci, pcl->qwGetIdentifiantUnique()}] = {x, y, x + nLargeur, y + nHauteur};
    return tab;
}

// Each key begins with the layout that is current while it is read, so entries of different
// layouts don't collide in the merge.
template <class F>
std::map<CCle, CCotes> tabLitPlaces(CEBase& clRacine, const F& bLit)
{
    std::map<CCle, CCotes> tab;
    DansChaqueAgencement(*clRacine.pGetFenetre(), [&](std::uint64_t) { tab.merge(tabLitPlacesIci(clRacine, bLit)); });
    return tab;
}

// Of the way back, when so much of it is done.
LONG nGetReste(LONG nRetour, LONG nDeja)
{
    // Only a move in the direction of nRetour counts, and the rest never changes its sign: of -30,
    // -10 done leaves -20, -50 done leaves 0, and 10 the other way still leaves -30.
    return nRetour < 0 ? std::min<LONG>(nRetour - std::min<LONG>(nDeja, 0), 0)
                       : std::max<LONG>(nRetour - std::max<LONG>(nDeja, 0), 0);
}

// A looper that became higher for its row.
bool bMontreUneRangee(const CEBase& cl)
{
    const RECT rc = cl.GetRectInterne();
    // True where less is left below the inner rectangle than its own height, so that a second one
    // wouldn't fit: with the looper's bottom at 200 and an inner rectangle from 20 to 140, 60 is
    // less than 120.
    return cl.nGetTypeElement() == TYPE_ZONEREPETEE && cl.GetRect().bottom - rc.bottom < rc.nHauteur();
}

// Indices into CCotes. The code relies on this order: n + 2 is the side opposite to n, and odd
// values are the vertical ones.
enum eCOTE : std::size_t
{
    GAUCHE,
    HAUT,
    DROITE,
    BAS
};

// What stands in one container, and how far it goes back. What the developer has put or moved there goes along with its
// row, or with what is right above it.
class CReperes
{
public:
    // m_tabBas only gets entries with a way back, which is why GetRetour may read tabRetour there
    // without a test. The index is taken from m_tab.size() before the entry is added.
    void Ajoute(const CCotes& tabCotes, const std::optional<CCotes>& tabRetour) // none: the template has it there
    {
        m_tabHauts.emplace(tabCotes[HAUT], m_tab.size());
        if (tabRetour) m_tabBas.emplace(tabCotes[BAS], m_tab.size());
        m_tab.emplace_back(tabCotes, tabRetour);
    }
    // The first kind of neighbour found decides: one in the same row, then one right above, and
    // for new elements also one right below or the last one above at whatever distance. Only a
    // neighbour in the same row hands on its way across; the others give the vertical way alone.
    std::optional<SIZE> GetRetour(const CCotes& tabCotes, bool bNouveau) const
    {
        constexpr LONG PRES = 2 * MARGE;
        // Takes the entry with the smallest gap among those in the range of heights; at a tie the
        // first one found stays. A gap of SANS_LIMITE is never taken.
        const auto pProche = [&](const CParHauteur& tab, LONG yDepuis, LONG yJusque, const auto& nEcart) {
            const stREPERE* pst = nullptr;
            for (auto it = tab.lower_bound(yDepuis); it != tab.end() && it->first <= yJusque; ++it)
                if (const stREPERE& st = m_tab[it->second]; nEcart(st) < (pst ? nEcart(*pst) : SANS_LIMITE)) pst = &st;
            return pst;
        };
        // The gap across, to either side: a left side at 100 and a neighbour's right side at 80
        // give 20. It is negative where the two overlap across, so such a neighbour comes before
        // one that stands apart.
        const auto nACote = [&](const stREPERE& st) {
            return std::max(tabCotes[GAUCHE] - st.tabCotes[DROITE], st.tabCotes[GAUCHE] - tabCotes[DROITE]);
        };
        const auto nDessus = [&](const stREPERE& st) { return std::abs(tabCotes[HAUT] - st.tabCotes[BAS]); };
        // m_tabHauts also holds elements without a way back. SANS_LIMITE keeps pProche from
        // returning these, so the result can be dereferenced below.
        const auto nDessous = [&](const stREPERE& st) {
            return st.tabRetour ? std::abs(st.tabCotes[HAUT] - tabCotes[BAS]) : SANS_LIMITE;
        };
        const LONG yHaut = tabCotes[HAUT], yBas = tabCotes[BAS];
        // Next to an element that the template has there the result is {0, 0} and not none: the
        // search ends, and the element stays in that row.
        if (const stREPERE* pst = pProche(m_tabHauts, yHaut - ECART_RANG, yHaut + ECART_RANG, nACote)) {
            const CCotes tabRetour = pst->tabRetour.value_or(CCotes{});
            return SIZE{tabRetour[GAUCHE], tabRetour[HAUT]};
        }
        if (const stREPERE* pst = pProche(m_tabBas, yHaut - PRES, yHaut + ALIGNES, nDessus))
            return SIZE{0, (*pst->tabRetour)[BAS]};
        if (!bNouveau) return std::nullopt;
        if (const stREPERE* pst = pProche(m_tabHauts, yBas - ALIGNES, yBas + PRES, nDessous))
            return SIZE{0, (*pst->tabRetour)[HAUT]};
        // The last bottom at or above this top, however far away. begin() means that nothing with
        // a way back ends higher up, and then there is no result.
        const auto it = m_tabBas.upper_bound(yHaut);
        return it == m_tabBas.begin() ? std::nullopt
                                      : std::optional(SIZE{0, (*m_tab[std::prev(it)->second].tabRetour)[BAS]});
    }

private:
    using CParHauteur = std::multimap<LONG, std::size_t>;
    struct stREPERE
    {
        CCotes tabCotes;
        std::optional<CCotes> tabRetour;
    };
    std::vector<stREPERE> m_tab;
    CParHauteur m_tabHauts, m_tabBas;
};
} // namespace

// Members are initialised in the order of their declaration, and later ones need earlier ones: the
// reading functions ask eGetQui, which uses m_clCible and m_qwMontre, and tabGetCauses needs
// m_tabRetour. The history is copied, so later changes to clPrecedent don't reach it.
CPlacesRendues::CPlacesRendues(CEBase& clCible, const CTemplateBase& clPrecedent)
    : m_clCible(clCible),
      m_clRacine(*clCible.pGetObjetFenetre()->pGetElementPrincipal()),
      m_taille(clCible.GetTaille()),
      m_qwMontre(qwIci()),
      m_qwModele(clPrecedent.qwGetPlaces()),
      m_tabChangements(clPrecedent.m_tabChangements),
      m_tab(tabLitTout()),
      m_stCedes(clPrecedent.m_stCedes),
      m_tabRetour(tabGetRetour(m_stCedes.tabPlaces, tabLit())),
      m_tabCauses(tabGetCauses())
{
}

std::uint64_t CPlacesRendues::qwIci() const { return m_clRacine.pGetFenetre()->clGetAgencements().qwGetCourant(); }

// Parents are checked first, so what lies within another template control is DEDANS even if it has
// a place of its own. Such a control itself is judged like any other element, as the search starts
// at its parent.
CPlacesRendues::eQUI CPlacesRendues::eGetQui(const CEBase& cl) const
{
    for (const CEBase* pcl = cl.pGetParentBase(); pcl; pcl = pcl->pGetParentBase())
        if (pcl->nGetTypeElement() == TYPE_MODELECHAMPS && pcl != &m_clCible && !m_clCible.bEstDescendantDe(pcl))
            return DEDANS;
    // A dissociated position counts only while the shown layout is current, so the answer for one
    // element can differ between layouts. The target itself is never PROPRE.
    const bool bIci = bPlacePropre(cl) ||
                      (qwIci() == m_qwMontre && cl.pGetFenetre()->clGetAgencements().bEstDissociee(cl, PROP_XINITIAL));
    return &cl != &m_clCible && bIci ? PROPRE : MODELE;
}

CPlacesRendues::CPlaces CPlacesRendues::tabLit(eQUI eQui) const
{
    return tabLitPlaces(m_clRacine, [=, this](const CEBase& cl) { return eGetQui(cl) == eQui; });
}

CPlacesRendues::CPlaces CPlacesRendues::tabLitIci() const
{
    return tabLitPlacesIci(m_clRacine, [this](const CEBase& cl) { return eGetQui(cl) == PROPRE; });
}

// In the shown layout the template's elements are left out unless pGetQuiGrandit finds something
// for them; in the others they are read as well. What is DEDANS is never read.
CPlacesRendues::CPlaces CPlacesRendues::tabLitTout() const
{
    return tabLitPlaces(m_clRacine, [this](CEBase& cl) {
        const eQUI eQui = eGetQui(cl);
        return eQui == PROPRE || (eQui == MODELE && (qwIci() != m_qwMontre || pGetQuiGrandit(cl)));
    });
}

// Enters the template's elements as neighbours that don't move, then works out the way back from
// each record, then settles those that were moved up or down since, and last those without a
// record. Each pass looks at the neighbours entered before it, so the order matters.
CPlacesRendues::CPlaces CPlacesRendues::tabGetRetour(const std::vector<stPLACEPROPRE>& tabPlaces,
                                                     const CPlaces& tabIci) const
{
    if (tabPlaces.empty()) return {};
    const auto tabParents = tabGetParents(m_clRacine);
    std::map<std::pair<std::uint64_t, const CEBase*>, CReperes> tabReperes; // by layout and container
    // at() throws for an unknown element, so only places read from the present tree may come here,
    // and never the window's.
    const auto clIci = [&](const CCle& cle) -> CReperes& { return tabReperes[{cle.first, tabParents.at(cle.second)}]; };
    for (const auto& [cle, cotes] : tabLit(MODELE))
        if (cle.second != 0) clIci(cle).Ajoute(cotes, std::nullopt);
    CPlaces tab;
    std::set<CCle> tabConnus;
    std::vector<std::pair<CCle, bool>> tabDeplaces; // up or down, and whether they were sized
    for (const stPLACEPROPRE& st : tabPlaces) {
        const CCle cle{st.qwAgencement, st.qwElement};
        const auto it = tabIci.find(cle);
        if (it == tabIci.end() || (cle.second == 0 && it->second != st.tabApres)) continue; // its size was chosen
        tabConnus.insert(cle);
        CCotes& tabRetour = tab[cle];
        // A top that went from 40 to 100 has -60 to go back. If it stands at 80 now, 20 of these
        // are done and -40 is left, which still leads to 40.
        for (std::size_t n = 0; n < tabRetour.size(); ++n) // what the developer moved back counts
            tabRetour[n] = nGetReste(st.tabAvant[n] - st.tabApres[n], it->second[n] - st.tabApres[n]);
        const auto bGardeTaille = [&](std::size_t n) { // it only moved: whatever size it has since stays, too
            return st.tabAvant[n + 2] - st.tabAvant[n] == st.tabApres[n + 2] - st.tabApres[n];
        };
        // The far side takes the way of the near one, so both move alike: recorded as 40 to 70
        // before and 100 to 130 after, but 100 to 150 now, it goes back to 40 to 90.
        for (const std::size_t n : {GAUCHE, HAUT})
            if (bGardeTaille(n)) tabRetour[n + 2] = tabRetour[n];
        if (cle.second == 0) continue;
        // One whose top is still where the record left it can guide others at once. The rest wait
        // until all of these are entered, since their present neighbours decide how far they go.
        if (it->second[HAUT] == st.tabApres[HAUT])
            clIci(cle).Ajoute(it->second, tabRetour);
        else
            tabDeplaces.emplace_back(cle, !bGardeTaille(HAUT) && it->second[BAS] - st.tabApres[BAS] !=
                                                                     it->second[HAUT] - st.tabApres[HAUT]);
    }
    // All lookups are done before the next loop enters any of these elements, so they don't depend
    // on each other's order. Without a neighbour the way from the record stays, and one that was
    // sized keeps its own way for the bottom.
    for (const auto& [cle, bTaille] : tabDeplaces)
        if (const auto voisin = clIci(cle).GetRetour(tabIci.at(cle), false)) {
            tab[cle][HAUT] = voisin->cy;
            if (!bTaille) tab[cle][BAS] = voisin->cy;
        }
    for (const auto& [cle, bTaille] : tabDeplaces) clIci(cle).Ajoute(tabIci.at(cle), tab[cle]);
    // What has no record takes the same way for both sides, so its size stays. Without a neighbour
    // it gets no entry and doesn't move.
    for (const auto& [cle, cotes] : tabIci)
        if (cle.second != 0 && !tabConnus.contains(cle))
            if (const auto voisin = clIci(cle).GetRetour(cotes, true))
                tab[cle] = {voisin->cx, voisin->cy, voisin->cx, voisin->cy};
    return tab;
}

// Pairs each of the window's own elements with the visible ones of the template in its container
// that meet the area round here and there. One from 100 to 120 with a way back of -60 covers 40 to
// 120, so an element from 70 to 90 is found although it touches neither end.
std::vector<CPlacesRendues::stGENE> CPlacesRendues::tabGetGenes(const CPlaces& tabRetour) const
{
    static const CPoses AUCUNES;
    const std::vector<CEBase*> tabArbre = tabGetArbre(m_clRacine);
    std::unordered_map<const CEBase*, std::vector<CEBase*>> tabModele; // by their container
    for (CEBase* pcl : tabArbre)
        if (pcl->bEstChamp() && bAPlace(*pcl) && eGetQui(*pcl) == MODELE && pcl->bTesteEtat(ETAT_VISIBLE))
            tabModele[pcl->pGetParentBase()].push_back(pcl);
    std::unordered_map<const CEBase*, CVoisins> tabVoisins;
    for (auto& [pclParent, tab] : tabModele) tabVoisins.try_emplace(pclParent, std::move(tab), AUCUNES);
    const CConteneursModele clConteneurs(*m_clRacine.pGetObjetFenetre()); // it may lie on one, and not in it
    std::vector<stGENE> tabGenes;
    for (const CEBase* pcl : tabArbre) {
        const auto itVoisins =
            tabVoisins.find(clConteneurs.clGetAutour(*pcl, [](auto&, auto&) { return true; }).second);
        if (pcl == &m_clRacine || !bAPlace(*pcl) || eGetQui(*pcl) != PROPRE || itVoisins == tabVoisins.end()) continue;
        const auto it = tabRetour.find({qwIci(), pcl->qwGetIdentifiantUnique()});
        // Without an entry, here and there are the same, so a call with an empty map finds only
        // what lies across the present places.
        const RECT rcIci = pcl->GetRect(),
                   rcLa = it == tabRetour.end() ? rcIci : rcDe(tabAvec(tabDe(rcIci), it->second));
        RECT rcEntre;
        UnionRect(&rcEntre, &rcIci, &rcLa);
        for (const CEBase* pclModele : itVoisins->second.tabGetA(rcEntre))
            tabGenes.push_back({{pcl->qwGetIdentifiantUnique(), pclModele->qwGetIdentifiantUnique()},
                                pclModele->GetRect(),
                                rcIci,
                                rcLa,
                                bSurFond(rcIci, *pclModele, pclModele->GetRect())});
    }
    return tabGenes;
}

// Distances are taken from the place to go back to, so a pair stays equal when the template's
// element and that place shift alike.
CPlacesRendues::CCauses CPlacesRendues::tabGetCauses() const
{
    CCauses tab;
    for (const auto& [cle, rc, rcIci, rcLa, bDessus] : tabGetGenes(m_tabRetour))
        tab[cle] = {rc.left - rcLa.left, rc.top - rcLa.top, rc.right - rcLa.right, rc.bottom - rcLa.bottom};
    return tab;
}

// Only a way across counts, not one that merely goes up or down. The layout is dropped: one in
// which the element stands aside is enough.
std::unordered_set<std::uint64_t> CPlacesRendues::tabGetACote() const
{
    std::unordered_set<std::uint64_t> tab;
    for (const auto& [cle, tabRetour] : m_tabRetour)
        if (tabRetour[GAUCHE]) tab.insert(cle.second);
    return tab;
}

// The old places minus the present ones are the way back to before the attempt, so rcLa is the old
// place here and rcIci the new one. Entries of other layouts keep plain coordinates, which does no
// harm as tabGetGenes only asks for the current layout.
bool CPlacesRendues::bResteEnOrdre(const CPlaces& tabAvant) const
{
    CPlaces tabRetour = tabAvant;
    for (const auto& [cle, cotes] : tabLitIci())
        if (const auto it = tabRetour.find(cle); it != tabRetour.end())
            for (std::size_t n = 0; n < cotes.size(); ++n) it->second[n] -= cotes[n];
    // One that stood at 100, below a template element from 50 to 80, and now ends at 40 has jumped
    // over it. A new overlap counts only if the element doesn't lie on the other one.
    return std::ranges::none_of(tabGetGenes(tabRetour), [](const stGENE& st) {
        return (st.rcLa.top >= st.rc.bottom && st.rcIci.bottom <= st.rc.top) ||
               (st.rcLa.left >= st.rc.right && st.rcIci.right <= st.rc.left) ||
               (st.rcLa.right <= st.rc.left && st.rcIci.left >= st.rc.right) ||
               (bSeCroisent(st.rcIci, st.rc) && !bSeCroisent(st.rcLa, st.rc) && !st.bDessus);
    });
}

// One of three things is enough: the target control became smaller in either direction, a
// remembered cause has left the window, or a pair in m_tabCauses is gone or has other distances.
// New pairs alone don't count, since std::includes only asks for the old ones.
bool CPlacesRendues::bCausePartie() const
{
    const SIZE taille = m_clCible.GetTaille();
    const auto tabParents = tabGetParents(m_clRacine);
    return (m_clCible.bEstChamp() && (taille.cx < m_taille.cx || taille.cy < m_taille.cy)) ||
           !std::ranges::all_of(m_stCedes.tabCauses, [&](std::uint64_t qw) { return tabParents.contains(qw); }) ||
           !std::ranges::includes(tabGetCauses(), m_tabCauses);
}

// Compares pairs within one layout and container. What was already out at the left or top, or
// overlapped before, doesn't make it fail.
bool CPlacesRendues::bLibres(const CPlaces& tabAvant, const CPlaces& tabApres) const
{
    const auto tabParents = tabGetParents(m_clRacine);
    struct stAPRES
    {
        RECT rc, rcAvant;
    };
    std::map<std::pair<std::uint64_t, const CEBase*>, std::vector<stAPRES>> tabConteneurs;
    for (const auto& [cle, place] : tabApres) {
        const auto it = tabAvant.find(cle);
        if (it == tabAvant.end()) continue;
        const RECT rc = rcDe(place), rcAvant = rcDe(it->second);
        if ((rc.left < 0 && rcAvant.left >= 0) || (rc.top < 0 && rcAvant.top >= 0)) return false;
        if (cle.second != 0) tabConteneurs[{cle.first, tabParents.at(cle.second)}].push_back({rc, rcAvant});
    }
    // Sorted by top, the inner loop may end at the first one that starts at or below this bottom:
    // for one from 10 to 40, neither the one at 45 nor those after it can cross it.
    for (auto& [cle, tab] : tabConteneurs) {
        std::ranges::sort(tab, {}, [](const stAPRES& st) { return st.rc.top; });
        for (auto it = tab.begin(); it != tab.end(); ++it)
            for (auto itAutre = std::next(it); itAutre != tab.end() && itAutre->rc.top < it->rc.bottom; ++itAutre)
                if (bSeCroisent(it->rc, itAutre->rc) && !bSeCroisent(it->rcAvant, itAutre->rcAvant)) return false;
    }
    return true;
}

// The window gets its size before its elements are placed, so that whatever the new size may move
// still ends where tab has it. Elements without an entry aren't placed.
void CPlacesRendues::PlaceIci(const CPlaces& tab, std::optional<SIZE> auMoins) const
{
    const std::uint64_t qwAgencement = qwIci();
    const SIZE taille = m_clRacine.GetTaille();
    std::vector<const CEBase*> tabVus;
    const auto bVu = [&](const CEBase* pcl) { return bDedans(pcl->GetRect(), rcGetClient(m_clRacine)); };
    if (auMoins) std::ranges::copy_if(tabGetEnfants(m_clRacine), std::back_inserter(tabVus), bVu);
    if (const auto it = tab.find({qwAgencement, 0}); it != tab.end())
        Agrandit(m_clRacine, {it->second[2] - taille.cx, it->second[3] - taille.cy}, true);
    for (CEBase* pcl : tabGetArbre(m_clRacine)) {
        const auto it = tab.find({qwAgencement, pcl->qwGetIdentifiantUnique()});
        const bool bModele = qwAgencement == m_qwMontre && eGetQui(*pcl) == MODELE;
        if (it == tab.end() && bModele && pcl->bEstDescendantDe(&m_clCible)) // it becomes higher anew
            Agrandit(*pcl, {0, -nGetPlusHaut(*pcl)}, true);
        if (it == tab.end() || pcl == &m_clRacine) continue;
        const RECT rc = rcDe(it->second);
        if (const SIZE ici = pcl->GetTaille(); bModele)
            Agrandit(*pcl, {rc.nLargeur() - ici.cx, rc.nHauteur() - ici.cy}, true);
        const CPlaceRelative tabLa{rc.left, rc.top, rc.nLargeur(), rc.nHauteur()};
        // Only a real difference gives the element a place of its own in this layout; otherwise it
        // goes on without one.
        if (qwAgencement != m_qwMontre && tabLa != tabGetPlace(*pcl)) { // the shown one has it elsewhere
            CAgencementEdManager& clManager = pcl->pGetFenetre()->clGetAgencements();
            clManager.DissociePosition(*pcl);
            clManager.DissocieTaille(*pcl);
        }
        // Has to come before FixePlace, which changes the height compared here. A looper that goes
        // from 200 to 170 takes 30 off its row height.
        if (const LONG nPlus = tabLa[3] - pcl->GetTaille().cy; nPlus < 0 && bMontreUneRangee(*pcl))
            pcl->bEcritProp(PROP_HAUTEURLIGNE, pcl->nLitProp(PROP_HAUTEURLIGNE) + nPlus);
        FixePlace(*pcl, tabLa);
    }
    const SIZE ici = m_clRacine.GetTaille();
    SIZE fin = ici;
    // Each direction by itself: a window that was 500 high, with 400 as the least, and is 350
    // after placing gets 400; one that was only 380 keeps the 350. Without auMoins nothing changes
    // here.
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
        if (const LONG nAuMoins = auMoins.value_or(ici).*pn; taille.*pn >= nAuMoins)
            fin.*pn = std::max(ici.*pn, nAuMoins);
    // tabVus holds the root's children that lay wholly in sight at the start. If one of them no
    // longer does, the old size returns in both directions.
    if (!std::ranges::all_of(tabVus, bVu)) fin = taille; // something else has use for it
    if (fin != ici) Agrandit(m_clRacine, {fin.cx - ici.cx, fin.cy - ici.cy}, true);
}

void CPlacesRendues::Place(const CPlaces& tab) const
{
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t) { PlaceIci(tab, std::nullopt); });
}

// The index of the first recorded change that left this template. size() stands for none, both
// when the template stays the same and when the history doesn't know it.
std::size_t CPlacesRendues::nGetRetour(const CTemplateBase& clNouveau) const
{
    const std::uint64_t qw = clNouveau.qwGetPlaces();
    const auto it = std::ranges::find(m_tabChangements, qw, &stCHANGEMENTMODELE::qwModele);
    return qw == m_qwModele ? m_tabChangements.size() : it - m_tabChangements.begin();
}

// Goes from the newest change back to nRetour. With X to Y and Y to Z recorded and X coming again,
// it compares the present places with those after Z, then those before Z with those after Y, and
// ends with those before Y. Nothing moves until all checks have passed, so false leaves the window
// as it was.
bool CPlacesRendues::bReprend(const CTemplateBase& clNouveau)
{
    const std::size_t nRetour = nGetRetour(clNouveau);
    if (nRetour >= m_tabChangements.size()) return false;
    CPlaces tab = m_tab;
    for (std::size_t i = m_tabChangements.size(); i-- > nRetour;) {
        CPlaces tabAvant;
        for (const stPLACEPROPRE& st : m_tabChangements[i].tabPlaces) {
            const CCle cle{st.qwAgencement, st.qwElement};
            // A place that tab doesn't know passes; only a known one with other coordinates stops
            // the way back.
            if (const auto it = tab.find(cle); it != tab.end() && it->second != st.tabApres)
                return false; // the developer changed something
            tabAvant[cle] = st.tabAvant;
        }
        tab = std::move(tabAvant);
    }
    for (const auto& [cle, cotes] : tabLitPlaces(m_clRacine, bPlacePropre))
        if (!tab.contains(cle)) return false; // it keeps what the template dropped
    Place(tab);
    // The ways back from the constructor belong to places that Place has just replaced, so they
    // are worked out anew from what was recorded with that change.
    m_tabRetour = tabGetRetour(m_tabChangements[nRetour].stCedes.tabPlaces, tabLit());
    m_tabReprise = std::move(tab);
    return m_bRepris = true;
}

// Keeps places before minus places after. fSuivent may move the window's own elements but must not
// make new ones, as at() expects each in the first reading.
void CPlacesRendues::Suivent(const CRangsCommuns& clRangs, const std::function<void()>& fSuivent)
{
    m_tabPousses = tabLitIci();
    fSuivent();
    for (const auto& [cle, cotes] : tabLitIci()) {
        CCotes& tab = m_tabPousses.at(cle);
        for (std::size_t n = 0; n < tab.size(); ++n) tab[n] -= cotes[n];
        // One that went from 100 to 140 down to 130 to 180 has -30 and -40. In a common row the
        // move itself is accepted and only the growth stays, as 0 and -10; elsewhere both stay,
        // and stGetCedes takes them off again.
        if (tab[HAUT] > 0)
            tab = {}; // it went up
        else if (clRangs.bDansRang(cle.second))
            tab[BAS] -= std::exchange(tab[HAUT], 0);
    }
}

// Across and down together, or one of them where something is in the way; or all up only as far as the one that goes up
// least, such as a button that the window has got in that row since.
bool CPlacesRendues::bCedent(const std::function<void(bool)>& fCedent, SIZE tailleModele)
{
    constexpr SIZE TOUT{SANS_LIMITE, SANS_LIMITE};
    // Applies the ways back to a copy, or with -1 takes them off, each direction limited by
    // auPlus: -60 with a limit of 25 becomes -25, and a limit of 0 leaves that direction alone.
    const auto tabVont = [this](CPlaces tab, SIZE auPlus, LONG nSigne) {
        for (const auto& [cle, tabRetour] : m_tabRetour)
            if (const auto it = tab.find(cle); it != tab.end())
                for (std::size_t n = 0; n < tabRetour.size(); ++n) {
                    const LONG nMax = n % 2 ? auPlus.cy : auPlus.cx;
                    it->second[n] += nSigne * std::clamp(tabRetour[n], -nMax, nMax);
                }
        return tab;
    };
    // Vertical ways of -60, -60 and -25 give 25. Those of 0 don't count, or the last attempt would
    // lead nowhere.
    LONG nMoindre = SANS_LIMITE;
    for (const auto& [cle, tabRetour] : m_tabRetour)
        if (tabRetour[HAUT]) nMoindre = std::min(nMoindre, std::abs(tabRetour[HAUT]));
    // Before fCedent moves anything, what the template has lying across the window's own elements
    // is noted; stGetCedes stores it among the causes.
    const auto Cedent = [&](bool bRetour) {
        for (const stGENE& st : tabGetGenes({})) m_tabGenes.insert(st.cle.second);
        fCedent(bRetour);
    };
    const CPlaces tabIci = tabLit();
    // Of -60, an element that went up by 20 since the snapshot has -40 left, so the place it heads
    // for stays the same.
    for (auto& [cle, tabRetour] : m_tabRetour) // what went up with its row counts, too
        if (const auto it = tabIci.find(cle), itAvant = m_tab.find(cle); it != tabIci.end() && itAvant != m_tab.end())
            for (const std::size_t n : {HAUT, BAS})
                tabRetour[n] = nGetReste(tabRetour[n], it->second[n] - itAvant->second[n]);
    m_tabSans = tabVont(tabIci, TOUT, 1);
    const bool bSeule = !m_clRacine.pGetFenetre()->clGetAgencements().bAAgencements();
    const auto bRendIci = [&](const std::function<void()>& fPuis) {
        const CPlaces tabDebut = tabLitPlacesIci(m_clRacine, TOUS); // lists of the template give way, too
        // Row heights are kept apart because tabDebut holds only places, while PlaceIci can lower
        // the row height of a looper.
        std::vector<std::pair<CEBase*, int>> tabRangees;
        for (CEBase* pcl : tabGetArbre(m_clRacine))
            if (pcl->nGetTypeElement() == TYPE_ZONEREPETEE)
                tabRangees.emplace_back(pcl, pcl->nLitProp(PROP_HAUTEURLIGNE));
        // The first attempt that passes both checks stays. Each runs fPuis in full, so the
        // function given to bCedent may be called several times in one update, with the places set
        // back in between.
        for (const SIZE auPlus : {TOUT, {0, SANS_LIMITE}, {SANS_LIMITE, 0}, {0, nMoindre}}) {
            const CPlaces tabLa = tabVont(tabIci, auPlus, 1);
            if (tabLa == tabIci) continue;
            // With other layouts SIZE{} demands no least size, but PlaceIci still checks that what
            // was in sight remains so.
            PlaceIci(tabLa, bSeule ? tailleModele : SIZE{});
            const CPlaces tabRendus = tabLitIci();
            fPuis();
            if (bLibres(tabIci, tabLitIci()) && bResteEnOrdre(tabIci)) {
                // Places after the move plus the part not yet gone: with -60 to go and a limit of
                // 25, an element now 25 higher still gets -60 and +25, so it is noted 60 above its
                // start.
                for (const auto& [cle, cotes] : tabVont(tabVont(tabRendus, TOUT, 1), auPlus, -1))
                    m_tabSans[cle] = cotes;
                return true;
            }
            for (const auto& [pcl, nHauteur] : tabRangees) // they only become lower with their looper
                if (pcl->nLitProp(PROP_HAUTEURLIGNE) < nHauteur) pcl->bEcritProp(PROP_HAUTEURLIGNE, nHauteur);
            // Also sets back the template's elements, which fPuis may have moved and tabLa doesn't
            // hold.
            PlaceIci(tabDebut, std::nullopt);
        }
        return false;
    };
    // bRendIci comes last because it moves things, while the tests before it only compare.
    if (!m_bRepris && m_tabSans != tabIci && bCausePartie() && bRendIci([&] { Cedent(true); })) {
        // The result isn't used: where no attempt passes, that layout has been set back to its
        // start and stays so.
        DansAutresAgencements(*m_clRacine.pGetFenetre(), [&](std::uint64_t) { bRendIci([] {}); });
        return true;
    }
    // Also reached after all attempts have failed; the places are set back by then, and the
    // function runs once more from there.
    Cedent(m_bRepris);
    return m_bRepris;
}

// tabAvant becomes the place without having made room, corrected by what rows pushed; tabApres is
// the present one. Elements that m_tabSans doesn't know are left out.
stCEDES CPlacesRendues::stGetCedes(const CPlaces& tabIci) const
{
    stCEDES st;
    for (const auto& [cle, cotes] : tabIci)
        if (const auto it = m_tabSans.find(cle); it != m_tabSans.end()) {
            const auto itPousse = m_tabPousses.find(cle);
            const CCotes tabSans = itPousse == m_tabPousses.end() ? it->second : tabAvec(it->second, itPousse->second);
            st.tabPlaces.push_back({cle.second, cle.first, tabSans, cotes});
        }
    // If nothing stands elsewhere than it would, no causes are stored either. An empty list ends
    // here, too.
    if (std::ranges::all_of(st.tabPlaces, [](const auto& stPlace) { return stPlace.tabAvant == stPlace.tabApres; }))
        return {};
    if (st.tabPlaces == m_stCedes.tabPlaces) return m_stCedes;
    // Old causes, those met in this update and those in the way of going back now are joined.
    // Those no longer in the window are dropped, since bCausePartie would take them for gone right
    // away the next time.
    std::set<std::uint64_t> tabCauses = m_tabGenes;
    tabCauses.insert(m_stCedes.tabCauses.begin(), m_stCedes.tabCauses.end());
    for (const stGENE& stGene : tabGetGenes(tabGetRetour(st.tabPlaces, tabIci))) tabCauses.insert(stGene.cle.second);
    const auto tabParents = tabGetParents(m_clRacine);
    std::ranges::copy_if(tabCauses, std::back_inserter(st.tabCauses),
                         [&](std::uint64_t qw) { return tabParents.contains(qw); });
    return st;
}

// Both places shift alike, so the way back stays as long as it was: with 40 and 100 recorded and
// the element gone from 100 to 110, they become 50 and 110.
void CPlacesRendues::Decale(std::vector<stPLACEPROPRE>& tabPlaces, const CPlaces& tabIci) const
{
    for (stPLACEPROPRE& st : tabPlaces) {
        const auto it = tabIci.find({st.qwAgencement, st.qwElement}),
                   itAvant = m_tab.find({st.qwAgencement, st.qwElement});
        if (it == tabIci.end() || itAvant == m_tab.end()) continue;
        for (std::size_t n = 0; n < it->second.size(); ++n)
            for (CCotes* ptab : {&st.tabAvant, &st.tabApres}) (*ptab)[n] += it->second[n] - itAvant->second[n];
    }
}

void CPlacesRendues::Note(CTemplateBase& clNouveau) const
{
    constexpr std::size_t GARDES = 5;
    std::vector<stCHANGEMENTMODELE>& tab = clNouveau.m_tabChangements;
    tab = m_tabChangements;
    const CPlaces tabIci = tabLitTout();
    const CObjetFenetre& clObjet = *m_clRacine.pGetObjetFenetre();
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) {
        CTemplateBase& clAutre = *clObjet.pGetTemplate(i);
        // The new template's records are written further down, so they aren't shifted. Without the
        // shift in the others, what this update moved would look there like a change by the
        // developer.
        if (&clAutre == &clNouveau) continue;
        Decale(clAutre.m_stCedes.tabPlaces, tabIci);
        for (stCHANGEMENTMODELE& st : clAutre.m_tabChangements) {
            Decale(st.tabPlaces, tabIci);
            Decale(st.stCedes.tabPlaces, tabIci);
        }
    }
    clNouveau.m_stCedes = stGetCedes(tabLit());
    clNouveau.m_bCommeAvant = m_bRepris && std::ranges::includes(tabIci, m_tabReprise);
    if (clNouveau.qwGetPlaces() == m_qwModele) return;
    // Going back to an earlier template drops the change that left it and all later ones, so the
    // history ends where that template was in use.
    if (const std::size_t nRetour = nGetRetour(clNouveau); nRetour < tab.size()) return tab.resize(nRetour);
    // The entry names the template that is left. Its tabApres is only provisional until
    // NotePlacesFinales runs, which bEnCours marks.
    stCHANGEMENTMODELE st{.qwModele = m_qwModele, .tabPlaces = {}, .stCedes = m_stCedes, .bEnCours = true};
    for (const auto& [cle, cotes] : tabIci)
        if (const auto it = m_tab.find(cle); it != m_tab.end())
            st.tabPlaces.push_back({cle.second, cle.first, it->second, cotes});
    tab.push_back(std::move(st));
    // A sixth change pushes out the oldest.
    if (tab.size() > GARDES) tab.erase(tab.begin());
}

void NotePlacesFinales(CEBase& clRacine, CTemplateBase& cl)
{
    // The flags are cleared below, so a second call ends here and changes nothing.
    if (std::ranges::none_of(cl.m_tabChangements, &stCHANGEMENTMODELE::bEnCours)) return;
    // All elements are read, because a change can record places of the template's elements, too.
    // Older changes keep their tabApres, which bReprend compares step by step.
    const auto tabIci = tabLitPlaces(clRacine, TOUS);
    const auto Note = [&](std::vector<stPLACEPROPRE>& tab) {
        for (stPLACEPROPRE& st : tab)
            if (const auto it = tabIci.find({st.qwAgencement, st.qwElement}); it != tabIci.end())
                st.tabApres = it->second;
    };
    Note(cl.m_stCedes.tabPlaces);
    for (stCHANGEMENTMODELE& st : cl.m_tabChangements)
        if (std::exchange(st.bEnCours, false)) Note(st.tabPlaces);
}
