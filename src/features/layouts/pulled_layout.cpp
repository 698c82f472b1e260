/*
 * Lets a layout that is resized in several steps start each step from a remembered state instead
 * of the result of the last one, so that roundings and displacements don't add up. The constructor
 * rebuilds up to two levels from the rows kept in the layout, adds the present state if somebody
 * arranged it, and chooses the level for the new width. nReprend then puts the layout into that
 * state, carrying over later changes and finding places for newcomers. After the resize
 * tabGetTires turns the levels into rows again, with the present state as their arrival.
 */
#include "features/layouts/pulled_layout.h"

#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/room_in_other_layouts.h"
#include "features/templates/template_update_feature.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <utility>

using stETAT = stETATAGENCEMENT;
using stTIRE = CAgencementEd::stTIRE;

// Pairs each size property with its member, so that reading and writing the rows treat width and
// height alike.
static constexpr std::pair<int, LONG SIZE::*> TAILLE[] = {{PROP_LARGEURINITIALE, &SIZE::cx},
                                                          {PROP_HAUTEURINITIALE, &SIZE::cy}};

// The key of the container, or 0 for a control without a place of its own. A row is valid only as
// long as this stays the same.
static std::uint64_t qwDans(const CEBase& clElement)
{
    return bAPlace(clElement) ? qwCle(*clElement.pGetParentBase()) : 0;
}

// How the layout is without what came from others, as long as nobody has arranged it since.
static stETAT stRendCedees(CDocFenetre& clDoc)
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (const auto& pclCedees = clManager.pclGetPlacesCedees(); pclCedees) {
        // What is on show has to be stored first, since the comparison and the return both work on
        // the stored layout.
        clManager.MemoriseAgencementCourant();
        const CElementsParCle tabElements = tabGetParCle(*clDoc.pGetElementRacine());
        const CAgencementEd& clAgencement = *clManager.pGetCourant();
        if (const auto it = pclCedees->tab.find(clAgencement.qwGetIdentifiant());
            it != pclCedees->tab.end() && it->second.bCommeLaissee(clAgencement, tabElements))
        {
            // Done on a copy, so the manager's record stays as it is.
            CPlaceCedee(it->second).Rend(clAgencement, tabElements);
            clManager.ReappliqueAgencementCourant();
        }
    }
    return stETAT::stLit(clDoc);
}

// Controls may be anchored anew right after a step.
static bool bMemesPlaces(const stETAT& st, const stETAT& stAutre)
{
    // Anchoring is left out. The lookup finds its key because the arrival state begins as a copy
    // of the shown one.
    return st.taille == stAutre.taille && std::ranges::all_of(st.tab, [&](const auto& paire) {
               return !bEstProprieteGeometrie(paire.first.second) || paire.second.bEgal(stAutre.tab.at(paire.first));
           });
}

CDepartTire::CDepartTire(CDocFenetre& clDoc, LONG nLargeur) : m_clDoc(clDoc)
{
    const CAgencementEd& clAgencement = *clDoc.pGetElementRacine()->clGetAgencements().pGetCourant();
    const stETAT stIci = stETAT::stLit(clDoc);
    // Only a layout that follows another one, and that nobody has arranged, counts here.
    m_bSuit = qwGetAgencementSuivi(clDoc) != clAgencement.qwGetIdentifiant() && clAgencement.bIntact();
    // Each level has several rows without an element, but only the first matches the count, which
    // then goes up. Rows must therefore come in ascending order of level.
    for (const stTIRE& st : clAgencement.m_tabTires)
        if (!st.qwElement && std::cmp_equal(st.nNiveau, m_tab.size())) m_tab.push_back(stLit(stIci, m_tab.size()));
    // Arranged means that there is no step to go back to, that a control came, or that one stands
    // elsewhere than the last step left it.
    m_bArrange = m_tab.empty() || !m_tab.back().tabVenus.empty() || !bMemesPlaces(stIci, m_tab.back().stArrivee);
    m_bChange = m_bArrange || !(stIci == m_tab.back().stArrivee);
    if (m_bArrange) {
        // The arranged level is replaced by the present state, and the first one is dropped too
        // unless it was wider. With a first level of 800 and a window arranged at 600, both stay;
        // arranged at 900, only 900 is left.
        if (m_tab.size() > 1) m_tab.pop_back();
        if (!m_tab.empty() && m_tab.front().stDepart.taille.cx <= stIci.taille.cx) m_tab.clear();
        m_tab.push_back({stIci, stIci, {}, static_cast<LONG>(clAgencement.m_stIntact.nPlus)});
    }
    // With levels of 800 and 600, a new width of 500 starts from the arranged one, and 700 from
    // the first.
    m_nNiveau = m_tab.size() > 1 && nLargeur <= m_tab.back().stDepart.taille.cx ? 1 : 0;
    // In the other cases nReprend brings the chosen level up to date itself.
    if (!bIci() || m_nNiveau == 0) return;
    stNIVEAU& stPremier = m_tab.front(); // it has to know what was changed, too
    stPremier.stDepart = m_bSuit ? stGetSuivi() : stPremier.stDepart.stDecale(stIci, stPremier.stArrivee);
}

// The layout with which updates of its template begin.
stETAT CDepartTire::stGetSuivi() const
{
    // The state is read before clBascule goes out of scope.
    const CAgencementTemporaire clBascule(*m_clDoc.pGetElementRacine(), qwGetAgencementSuivi(m_clDoc));
    return stETAT::stLit(m_clDoc);
}

CDepartTire::stNIVEAU CDepartTire::stLit(const stETAT& stIci, std::size_t nNiveau) const
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    // Begins with the shown state on both sides, so that whatever has no row counts as unchanged.
    stNIVEAU stLu{stIci, stIci, {}, 0};
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    CElementsParCle tabVenus = tabElements;
    // Every placed control is a newcomer until a row of this level proves that it was there.
    std::erase_if(tabVenus, [&](const auto& paire) { return !stIci.tab.contains({paire.first, PROP_XINITIAL}); });
    for (const stTIRE& st : clFenetre.clGetAgencements().pGetCourant()->m_tabTires) {
        if (!std::cmp_equal(st.nNiveau, nNiveau)) continue;
        if (!st.qwElement) {
            if (!st.nId) stLu.nPlus = st.nDepart;
            for (const auto& [nId, pn] : TAILLE)
                if (st.nId == nId) stLu.stDepart.taille.*pn = st.nDepart, stLu.stArrivee.taille.*pn = st.nArrivee;
            continue;
        }
        const auto it = stIci.tab.find({st.qwElement, st.nId});
        // A control that was moved into another container stays a newcomer, since its old
        // coordinates were relative to the former one.
        if (it == stIci.tab.end() || qwDans(*tabElements.at(st.qwElement)) != st.qwConteneur) continue;
        stLu.stDepart.tab[it->first] = clAvecLongueur(it->second, st.nDepart);
        stLu.stArrivee.tab[it->first] = clAvecLongueur(it->second, st.nArrivee);
        tabVenus.erase(st.qwElement);
    }
    // Without a known start, newcomers must not be given a place by DonneA, nor shifted by
    // stDecale.
    std::erase_if(stLu.stDepart.tab, [&](const auto& paire) { return tabVenus.contains(paire.first.first); });
    for (const auto& [qw, pcl] : tabVenus) stLu.tabVenus.push_back(pcl);
    return stLu;
}

LONG CDepartTire::nReprend()
{
    CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    // Taken before the layout is reapplied, as the window then has the size of the start.
    const SIZE taille = clFenetre.GetRectLocal().GetTaille();
    stNIVEAU& st = m_tab[m_nNiveau];
    if (m_bChange) {
        const stETAT stIci = m_bArrange ? stRendCedees(m_clDoc) : stETAT::stLit(m_clDoc);
        st = stLit(stIci, m_nNiveau);
        // The followed layout already has places for the newcomers, so none are left to be found.
        if (m_bArrange && m_bSuit && !(stIci == st.stArrivee)) {
            st.stDepart = stGetSuivi();
            st.tabVenus.clear();
        } else
            st.stDepart = st.stDepart.stDecale(stIci, st.stArrivee);
    }
    st.stDepart.DonneA(m_clDoc, *clManager.pGetCourant());
    clManager.ReappliqueAgencementCourant();
    const SIZE avant = st.stDepart.taille;
    // With a height of 700 of which 50 are extra, 650 was chosen. If the level had 30 extra and a
    // height of 670, the result is 670, so the answer is -30.
    const LONG nChoisie = taille.cy - static_cast<LONG>(clManager.pGetCourant()->m_stIntact.nPlus),
               nPlus = std::max(nChoisie, std::min(avant.cy, nChoisie + st.nPlus)) - taille.cy;
    if (st.tabVenus.empty()) return nPlus;
    PlaceVenus({avant.cx - taille.cx, avant.cy - taille.cy});
    // Read again so that the start includes the newcomers, and any height gained by placing them
    // is added to the answer.
    st.stDepart = stETAT::stLit(m_clDoc);
    return nPlus + st.stDepart.taille.cy - avant.cy;
}

// As in any other layout: one of those shows where they belong. Bands keep to their side.
void CDepartTire::PlaceVenus(SIZE ecart) const
{
    CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    CListeElementsBase tab = tabGetVenus();
    // Controls with a free place come first; what remains behind them is only moved by its
    // anchoring.
    const auto tabBandes =
        std::ranges::partition(tab, [](const CEBase* pcl) { return bAPlace(*pcl) && !bLongeBord(*pcl); });
    for (CEBase* pcl : tabBandes) pcl->AppliqueAncrage(ecart.cx, ecart.cy);
    tab.erase(tabBandes.begin(), tabBandes.end());
    if (tab.empty()) return;
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    const auto pclCedees = clManager.pclGetPlacesCedees();
    // Another layout has to be on show while places are sought for this one: the first, or the
    // second if this is the first.
    clManager.bSelectionneAgencement(
        clManager.pGetAgencement(clManager.nGetIndiceCourant() ? 0 : 1)->qwGetIdentifiant());
    CPlaceAilleurs(qwIci).Replace(clFenetre, {{1, tab}});
    clManager.bSelectionneAgencement(qwIci);
    clManager.pclGetPlacesCedees() = pclCedees; // this layout remembers by itself what gives way
}

std::vector<stTIRE> CDepartTire::tabGetTires() const
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const std::uint64_t qwIci = clFenetre.clGetAgencements().qwGetCourant();
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    const stETAT stIci = stETAT::stLit(m_clDoc);
    std::vector<stTIRE> tab;
    for (int nNiveau = 0; const stNIVEAU& st : m_tab) {
        // The row without element and property comes first in its level and carries the extra
        // height.
        tab.push_back({qwIci, 0, 0, 0, nNiveau, static_cast<int>(st.nPlus), 0});
        for (const auto& [nId, pn] : TAILLE)
            tab.push_back({qwIci, 0, 0, nId, nNiveau, static_cast<int>(st.stDepart.taille.*pn),
                           static_cast<int>(stIci.taille.*pn)});
        for (const auto& [cle, clValeur] : st.stDepart.tab) {
            const auto it = stIci.tab.find(cle);
            if (it == stIci.tab.end()) continue;
            const int nDepart = nVersLongueur(clValeur), nArrivee = nVersLongueur(it->second);
            // Places are written even if they didn't change, or the control would be taken for a
            // newcomer at the next step. Anchoring needs a row only if it differs.
            if (nDepart != nArrivee || bEstProprieteGeometrie(cle.second))
                tab.push_back(
                    {qwIci, qwDans(*tabElements.at(cle.first)), cle.first, cle.second, nNiveau, nDepart, nArrivee});
        }
        ++nNiveau;
    }
    return tab;
}
