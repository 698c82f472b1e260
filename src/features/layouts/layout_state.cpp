/*
 * Reads sizes, places and anchoring of a window's controls into a plain value, compares such
 * values, shifts one by what changed between two others, and gives one to a layout. Reading takes
 * the layout on show, so a caller selects it first. Giving writes into the layout that is passed
 * in, which needn't be the shown one; if it is, the caller has it reapplied for the window to
 * follow.
 */
#include "features/layouts/layout_state.h"

#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/layouts/ceded_places.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>

using CSurcharge = CFoncSurchargePropChampAgencement;
// One property stands for its whole group, which tabGetGroupeAgencement spells out.
static constexpr std::array GROUPES = {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION};

bool stETATAGENCEMENT::operator==(const stETATAGENCEMENT& st) const
{
    // Both maps are sorted by key, so entries can be compared pair by pair.
    return taille == st.taille && std::ranges::equal(tab, st.tab, [](const auto& paire, const auto& autre) {
               return paire.first == autre.first && paire.second.bEgal(autre.second);
           });
}

CListeElementsBase stETATAGENCEMENT::tabGetElements(const CDocFenetre& clDoc)
{
    CListeElementsBase tab;
    for (int i = 0; CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (bGardeParAgencement(pcl)) tab.push_back(pcl);
    return tab;
}

stETATAGENCEMENT stETATAGENCEMENT::stLit(const CDocFenetre& clDoc)
{
    stETATAGENCEMENT st{clDoc.pGetElementRacine()->GetRectLocal().GetTaille(), {}};
    for (CEBase* pcl : tabGetElements(clDoc))
        for (const int nGroupe : GROUPES)
            for (const int nId : tabGetGroupeAgencement(nGroupe))
                if (CAny clValeur; bProprieteAgencable(*pcl, nId) && bLitValeurAgencement(*pcl, nId, clValeur))
                    st.tab.emplace(std::pair(qwCle(*pcl), nId), std::move(clValeur));
    return st;
}

stETATAGENCEMENT stETATAGENCEMENT::stDecale(const stETATAGENCEMENT& stIci, const stETATAGENCEMENT& stAvant) const
{
    stETATAGENCEMENT st = *this;
    st.taille.cx += stIci.taille.cx - stAvant.taille.cx;
    st.taille.cy += stIci.taille.cy - stAvant.taille.cy;
    for (auto& [cle, clValeur] : st.tab) {
        const auto itIci = stIci.tab.find(cle), itAvant = stAvant.tab.find(cle);
        // Only what both know and what differs between them is carried over; anything else keeps
        // its value.
        if (itIci == stIci.tab.end() || itAvant == stAvant.tab.end() || itIci->second.bEgal(itAvant->second)) continue;
        const bool bTaille = cle.second == PROP_LARGEURINITIALE || cle.second == PROP_HAUTEURINITIALE;
        // With X at 100 here, 95 in stIci and 80 in stAvant, the control goes to 115. A width that
        // went from 50 to 70 becomes 70 whatever it was here, and anchoring is taken over in the
        // same way.
        clValeur = bEstProprieteGeometrie(cle.second) && !bTaille
                       ? clAvecLongueur(clValeur, nVersLongueur(clValeur) + nVersLongueur(itIci->second) -
                                                      nVersLongueur(itAvant->second))
                       : itIci->second;
    }
    return st;
}

void stETATAGENCEMENT::DonneA(CDocFenetre& clDoc, CAgencementEd& clAgencement) const
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CListeSubAgencement tabPropres;
    for (const int nGroupe : GROUPES)
        CSurcharge::bPrepareSurcharges(clFenetre, tabGetElements(clDoc), nGroupe, tabPropres);
    // Has to precede the values fixed below, which are meant for this layout alone.
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    // Controls that have left the window since the reading are passed over.
    for (const auto& [cle, clValeur] : tab)
        if (const auto it = tabElements.find(cle.first); it != tabElements.end())
            clAgencement.clGetExec().FixeValeur(it->second->pGetObjetAssocie(), cle.second, clValeur);
    clAgencement.clGetExec().FixeTaille(taille);
    // Comes last, as it compares what each layout has now with what was recorded.
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
}
