/*
 * Keeps controls that come from a template in line with neighbours in their row that stand
 * elsewhere in the window. CRangsDeplaces measures before an update how far each old control is
 * from its template place. Suivent uses these records afterwards; they are keyed by the addresses
 * of the deque's elements, so these must stay where they are in between. Neighbours are looked for
 * in the template's rectangles, while the offset comes from where the update has put them.
 * RestentEnRang needs none of these records and passes on vertical offsets alone: from bands, then
 * from buttons to other controls, at last from button to button.
 */
#include "templates/update/moved_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_set>
#include <utility>
#include <vector>

// From where its template has it. Nothing where it was only made larger or smaller there.
static SIZE GetDecalage(const CEBase& cl)
{
    // Without a template rectangle rc stands in for it, and the offset is zero. A control of
    // 10..110 that is now 10..170 contains its old place and counts as resized; at 30..130 it has
    // left that, and x is 20.
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(cl);
    const RECT rc{x, y, x + nLargeur, y + nHauteur}, rcModele = rcDuModele(cl).value_or(rc);
    if (bDedans(rc, rcModele) || bDedans(rcModele, rc)) return {};
    return {x - rcModele.left, y - rcModele.top};
}

// Past what the window has in that row; it stays where that is full.
static void DeplaceAvecRang(CEBase& cl, SIZE decalage)
{
    const CEBase& clConteneur = *cl.pGetParentBase();
    const RECT rcIci = cl.GetRect();
    RECT rcLa = rcIci;
    OffsetRect(&rcLa, decalage.cx, decalage.cy);
    std::vector<stOBSTACLE> tabObstacles;
    for (const CEBase* pcl : tabGetEnfants(clConteneur)) {
        const RECT rcAutre = pcl->GetRect();
        if (pcl == &cl || !pcl->bEstChamp() || bSurFond(rcLa, *pcl, rcAutre)) continue;
        stOBSTACLE& st = tabObstacles.emplace_back(rcAutre, rcAutre);
        // With an offset of 30, an obstacle at 200 is given as 170 before and 200 after, so it
        // lies to rcIci as it does to rcLa.
        OffsetRect(&st.rcIci, -decalage.cx, -decalage.cy);
    }
    const POINT pt = ptPlaceLibre(rcIci, rcLa, tabObstacles, rcGetClient(clConteneur), cl.bPlateformeMobile());
    if (pt.y == rcLa.top) cl.Deplace(pt);
}

CRangsDeplaces::CRangsDeplaces(const std::deque<CMajChampElem>& tabElems) : m_tabElems(tabElems)
{
    // A control without an old one gets no entry, which is how bSuit tells a new one.
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclAncien && bAPlace(*cl.pclAncien)) m_tab.emplace(&cl, GetDecalage(*cl.pclAncien));
    NoteDescendus();
}

// Where the template has them, they would touch what ends right above them or cover it. Those that went down to make
// room for the template do so anew.
void CRangsDeplaces::NoteDescendus()
{
    std::unordered_map<const CEBase*, std::set<LONG>> tabFins; // of the window's own, by their container
    for (const auto& [pclElem, decalage] : m_tab) {
        const CEBase &cl = *pclElem->pclAncien, &clParent = *cl.pGetParentBase();
        if (decalage.cy <= 0 || bPlacePropre(cl)) continue;
        const CTemplateBase& clTemplate = *cl.pGetTemplate();
        const LONG yModele = tabGetPlace(*pclElem->pclGabarit)[1];
        // A descent is kept only while the template's top is the one recorded for the old control.
        // Where m_stCedes holds places, none of that template's controls is noted.
        if (!clTemplate.m_stCedes.tabPlaces.empty() || clTemplate.pChercheEntreeElement(&cl)->rc.top != yModele)
            continue;
        const auto [itFins, bNouveau] = tabFins.try_emplace(&clParent);
        // The bottoms are gathered once for each container; further controls in it find them
        // ready.
        for (const CEBase* pcl : bNouveau ? tabGetEnfants(clParent) : std::vector<CEBase*>())
            if (pcl->bEstChamp() && !pcl->bACalque()) itFins->second.insert(pcl->GetRect().bottom);
        const POINT pt = cl.GetPosition();
        // The first bottom beyond the template's top less MARGE decides. With that top at 100 and
        // the control now at 140, a field that ends at 130 counts as the reason for the descent,
        // one that ends at 150 doesn't.
        const auto it = itFins->second.upper_bound(pt.y - decalage.cy - MARGE);
        if (it != itFins->second.end() && *it <= pt.y) m_tabDescendus.emplace(pclElem, pt);
    }
}

// Reads pclNouveau, so the update must have set it. A control noted in m_tabDescendus counts as
// moved by the window although its place isn't marked as its own.
bool CRangsDeplaces::bDeplace(const CMajChampElem& cl) const
{
    return bPlacePropre(*cl.pclNouveau) || m_tabDescendus.contains(&cl);
}

// A new one, or one that did so before.
bool CRangsDeplaces::bSuit(const CMajChampElem& cl) const
{
    // An old control that is off its template place, with neither reason of bDeplace for it, is
    // taken for a follower.
    const auto it = m_tab.find(&cl);
    return it == m_tab.end() || (it->second != SIZE{} && !bDeplace(cl));
}

void CRangsDeplaces::Suivent() const
{
    // These go first, since their neighbours take the offset from where they stand now.
    for (const auto& [pclElem, pt] : m_tabDescendus) pclElem->pclNouveau->Deplace(pt);
    std::unordered_map<const CEBase*, std::vector<const CMajChampElem*>> tabVoisins; // by their container
    // Followers aren't entered as neighbours, so no offset is handed on from one follower to the
    // next.
    for (const CMajChampElem& cl : m_tabElems)
        if (bAPlace(*cl.pclNouveau) && !bSuit(cl)) tabVoisins[cl.pclNouveau->pGetParentBase()].push_back(&cl);
    for (const CMajChampElem& cl : m_tabElems) {
        const auto it = tabVoisins.find(cl.pclNouveau->pGetParentBase());
        if (!bAPlace(*cl.pclNouveau) || !bSuit(cl) || it == tabVoisins.end()) continue;
        const RECT rcModele = cl.pclGabarit->GetRect(), rcClient = rcGetClient(*cl.pclGabarit->pGetParentBase());
        // The free width between both in the template: 10 for 100..180 and 190..250, negative
        // where they overlap. One in another row gets SANS_LIMITE, which also shows below that the
        // row holds no neighbour.
        const auto nEcart = [&](const CMajChampElem* pcl) {
            const RECT rc = pcl->pclGabarit->GetRect();
            return bEnRang(rc, rcModele) ? std::max(rc.left - rcModele.right, rcModele.left - rc.right) : SANS_LIMITE;
        };
        const CMajChampElem* pclVoisin = *std::ranges::min_element(it->second, {}, nEcart);
        const auto itAvant = m_tab.find(&cl);
        if (itAvant == m_tab.end() && std::ranges::any_of(it->second, [&](const CMajChampElem* pcl) {
                return nEcart(pcl) < SANS_LIMITE && !bDeplace(*pcl);
            }))
            continue; // the row is still there
        // One that followed before goes on doing so only if it was as far down as this neighbour:
        // with 40 for both it goes along, with 40 against 60 it stays where the update put it.
        if (nEcart(pclVoisin) == SANS_LIMITE || !bDeplace(*pclVoisin) ||
            (itAvant != m_tab.end() && itAvant->second.cy != m_tab.at(pclVoisin).cy))
            continue;
        SIZE decalage = GetDecalage(*pclVoisin->pclNouveau);
        // What stands nearer to the other side than to its neighbour stays there.
        if (nEcart(pclVoisin) > (pclVoisin->pclGabarit->GetPosition().x > rcModele.left
                                     ? rcModele.left - rcClient.left
                                     : rcClient.right - rcModele.right))
            decalage.cx = 0;
        if (decalage != SIZE{}) DeplaceAvecRang(*cl.pclNouveau, decalage);
    }
}

// Down from where the template has it, as far as another one.
static void DescendComme(const CMajChampElem& cl, const CMajChampElem& clAutre)
{
    const auto nDescente = [](const CMajChampElem& st) {
        return tabGetPlace(*st.pclNouveau)[1] - tabGetPlace(*st.pclGabarit)[1];
    };
    // Its own descent is subtracted, so one that is partly down isn't lowered twice. If the other
    // went from 300 to 340 and this one from 304 to 314, it moves by 40 - 10 to 344.
    const POINT pt = cl.pclNouveau->GetPosition();
    cl.pclNouveau->Deplace({pt.x, pt.y + nDescente(clAutre) - nDescente(cl)});
}

// What lies on the template's band along the lower side goes with that, anchored or not.
static void SuiventPied(const std::deque<CMajChampElem>& tabElems)
{
    for (const CMajChampElem& clBande : tabElems) {
        if (nGetAncrageBande(*clBande.pclGabarit) != (ANCRAGE_LARGEUR | ANCRAGE_BAS)) continue;
        // Whether it lies on the band is judged in the template, since the band may already have
        // left it behind in the window.
        for (const CMajChampElem& cl : tabElems)
            if (&cl != &clBande && bAPlace(*cl.pclNouveau) && !bYPropre(*cl.pclNouveau) &&
                cl.pclGabarit->pGetParentBase() == clBande.pclGabarit->pGetParentBase() &&
                bDedans(cl.pclGabarit->GetRect(), clBande.pclGabarit->GetRect()))
                DescendComme(cl, clBande);
    }
}

// So does a text, or whatever else isn't anchored, in the row of a button that follows the lower side.
static void SuiventBoutons(const std::deque<CMajChampElem>& tabElems)
{
    const auto bLibre = [](const CMajChampElem& cl) {
        return cl.pclGabarit->nGetTypeElement() != TYPE_BOUTON && bAPlace(*cl.pclNouveau) &&
               !bYPropre(*cl.pclNouveau) && !(stANCRAGE::stLit(*cl.pclNouveau).nBits & (ANCRAGE_BAS | ANCRAGE_HAUTEUR));
    };
    std::vector<const CMajChampElem*> tabLibres;
    for (const CMajChampElem& cl : tabElems)
        if (bLibre(cl)) tabLibres.push_back(&cl);
    for (const CMajChampElem& clBouton : tabElems) {
        if (clBouton.pclGabarit->nGetTypeElement() != TYPE_BOUTON || bYPropre(*clBouton.pclNouveau) ||
            !(stANCRAGE::stLit(*clBouton.pclNouveau).nBits & ANCRAGE_BAS))
            continue;
        const RECT rc = clBouton.pclGabarit->GetRect();
        // The first button whose row takes a control moves it and strikes it off, so a later
        // button in that row doesn't move it again.
        std::erase_if(tabLibres, [&](const CMajChampElem* pcl) {
            const RECT rcLibre = pcl->pclGabarit->GetRect();
            // Its whole height has to fit into that of the button, give or take ALIGNES: beside a
            // button at 300..323, a text at 304..317 is in the row.
            if (pcl->pclGabarit->pGetParentBase() != clBouton.pclGabarit->pGetParentBase() ||
                rcLibre.top < rc.top - ALIGNES || rcLibre.bottom > rc.bottom + ALIGNES)
                return false;
            DescendComme(*pcl, clBouton);
            return true;
        });
    }
}

void RestentEnRang(const std::deque<CMajChampElem>& tabElems)
{
    // The bands come first: a button lying on one then has its descent before the controls in its
    // row take that over.
    SuiventPied(tabElems);
    SuiventBoutons(tabElems);
    // The top has to be equal to the pixel; a button one pixel lower begins a row of its own.
    std::map<std::pair<const CEBase*, LONG>, std::vector<const CMajChampElem*>> tabRangs; // as the template has them
    std::unordered_set<const CEBase*> tabSuivent;
    for (const CMajChampElem& cl : tabElems) {
        if (cl.pclGabarit->nGetTypeElement() != TYPE_BOUTON || bYPropre(*cl.pclNouveau)) continue;
        tabRangs[{cl.pclGabarit->pGetParentBase(), cl.pclGabarit->GetPosition().y}].push_back(&cl);
        if (stANCRAGE::stLit(*cl.pclNouveau).nBits & ANCRAGE_BAS) tabSuivent.insert(cl.pclNouveau);
    }
    for (auto& [cle, tab] : tabRangs) {
        std::ranges::sort(tab, {}, [](const CMajChampElem* pcl) { return pcl->pclGabarit->GetPosition().x; });
        // Once from left to right and once back: of A, B and C with only B anchored, the first
        // pass lowers C and the second one A. The gap is the larger of both differences because
        // the direction changes.
        for (int n = 0; n < 2; n++, std::ranges::reverse(tab))
            for (std::size_t i = 1; i < tab.size(); i++) {
                const RECT rcAvant = tab[i - 1]->pclGabarit->GetRect(), rc = tab[i]->pclGabarit->GetRect();
                if (!tabSuivent.contains(tab[i - 1]->pclNouveau) ||
                    std::max(rc.left - rcAvant.right, rcAvant.left - rc.right) > MARGE)
                    continue;
                // One that follows already is left alone. One that is added here serves at once as
                // the predecessor of the next, so the descent runs through the row until a gap
                // exceeds MARGE.
                if (tabSuivent.insert(tab[i]->pclNouveau).second) DescendComme(*tab[i], *tab[i - 1]);
            }
    }
}
