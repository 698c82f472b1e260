/*
 * Answers questions about neighbouring controls from a list sorted by top edge. The greatest
 * height in it limits how far above a place a search must begin, so most queries look at a short
 * stretch instead of the whole list. Order and height are computed once, so a control that is
 * moved or resized afterwards makes the answers unreliable. The earlier positions are borrowed and
 * must outlive the object.
 */
#include "templates/update/container_neighbours.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/base/surroundings.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <iterator>
#include <ranges>

static LONG yHaut(const CEBase* pcl) { return pcl->GetRect().top; }

CVoisins::CVoisins(CElements tab, const CPoses& tabPoses) : m_tab(std::move(tab)), m_ptabPoses(&tabPoses)
{
    std::ranges::sort(m_tab, {}, yHaut);
    for (const CEBase* pcl : m_tab) m_nHauteur = std::max(m_nHauteur, pcl->GetRect().nHauteur());
}

// With a greatest height of 40 and y at 100, tops up to 60 are skipped, since those controls end
// at 100 or above. The others are just candidates; callers still test them.
CVoisins::CElements::const_iterator CVoisins::itDepuis(LONG y) const
{
    return std::ranges::upper_bound(m_tab, y - m_nHauteur, {}, yHaut);
}

CVoisins::CElements::const_iterator CVoisins::itAvant(LONG y) const
{
    return std::ranges::lower_bound(m_tab, y, {}, yHaut);
}

// Texts begin a little below the buttons beside them.
CVoisins::CElements::const_iterator CVoisins::itRang(const CEBase& cl) const
{
    return itAvant(yHaut(&cl) - ECART_RANG);
}

// The control must be in the list, so that there is one to read at that position.
LONG CVoisins::yRangDe(const CEBase& cl) const { return yHaut(*itRang(cl)); }

LONG yMilieu(const CEBase& clConteneur)
{
    const RECT rc = rcGetClient(clConteneur);
    return (rc.top + rc.bottom) / 2;
}

// The list must not be empty, as its last control is used when no row qualifies.
CVoisins::CElements CVoisins::tabGetRangBas(const CEBase& clConteneur) const
{
    // Goes upwards past the anchored bands. It stops at the upper half, because nothing further up
    // can lie lower.
    const auto it = std::ranges::find_if(m_tab | std::views::reverse, [y = yMilieu(clConteneur)](const CEBase* pcl) {
        return yHaut(pcl) < y || !nGetAncrageBande(*pcl);
    });
    const bool bRang = it != m_tab.rend() && yHaut(*it) >= yMilieu(clConteneur);
    return {itRang(bRang ? **it : *m_tab.back()), m_tab.end()};
}

// False when either has no place in the template: an overlap is accepted only if the template has
// it, too.
static bool bCroiseDansModele(const CEBase& cl, const CEBase& clAutre)
{
    const auto rc = rcDuModele(cl), rcAutre = rcDuModele(clAutre);
    return rc && rcAutre && bSeCroisent(*rc, *rcAutre);
}

CEBase* CVoisins::pCouvrant(const CEBase& cl) const { return pCouvrant(cl, cl.GetRect()); }

CEBase* CVoisins::pCouvrant(const CEBase& cl, const RECT& rc) const
{
    // The topmost match is returned. Carrying is judged by the place rc, but the earlier position
    // and the template by the control itself.
    for (auto it = itDepuis(rc.top); it != m_tab.end() && yHaut(*it) < rc.bottom; ++it)
        if (const RECT rcAutre = (*it)->GetRect(); bSeCroisent(rcAutre, rc) && !bPorte(**it, rc) &&
                                                   !bPortait(**it, cl) && !bCroiseDansModele(cl, **it) &&
                                                   bVusEnsemble(cl, **it))
            return *it;
    return nullptr;
}

CVoisins::CElements CVoisins::tabGetA(const RECT& rc) const
{
    CElements tab;
    std::copy_if(itDepuis(rc.top), itAvant(rc.bottom), std::back_inserter(tab),
                 [&](const CEBase* pcl) { return bSeCroisent(rc, pcl->GetRect()); });
    return tab;
}

// A frame around it, or a picture that others of them lie on, too.
bool CVoisins::bPorte(const CEBase& clDecor, const RECT& rc) const
{
    const RECT rcDecor = clDecor.GetRect();
    // A raised decor carries nothing. A TYPE_FORME carries whatever fits in it, while another
    // decor needs at least one other control of the list inside it.
    return bDedans(rc, rcDecor) && !bHausse(clDecor) &&
           (clDecor.nGetTypeElement() == TYPE_FORME ||
            (bDecor(clDecor) && std::ranges::any_of(m_tab, [&](const CEBase* pcl) {
                 return pcl != &clDecor && bDedans(pcl->GetRect(), rcDecor);
             })));
}

bool CVoisins::bPortait(const CEBase& clAutre, const CEBase& cl) const
{
    // The order of the pair matters: clAutre was the lower one.
    return m_ptabPoses->contains({clAutre.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique()});
}

bool CVoisins::bDansRang(const CEBase& clBouton) const
{
    const RECT rc = clBouton.GetRect();
    return std::any_of(itDepuis(rc.top), itAvant(rc.bottom), [&](const CEBase* pcl) {
        return pcl->nGetTypeElement() == TYPE_BOUTON && bEnRang(rc, pcl->GetRect());
    });
}

LONG CVoisins::nGetEcartDessus(const RECT& rc) const
{
    // Starts from the largest gap of interest; controls that end higher than that can't reduce it.
    LONG nEcart = MARGE;
    for (auto it = itDepuis(rc.top - MARGE); it != m_tab.end() && yHaut(*it) < rc.top; ++it)
        if (const RECT rcAutre = (*it)->GetRect();
            rcAutre.bottom <= rc.top && rcAutre.left < rc.right && rcAutre.right > rc.left)
            nEcart = std::min(nEcart, rc.top - rcAutre.bottom);
    // Gaps of 12 and 5 with a standard spacing of 8 give 8: the result never falls below the
    // spacing.
    return std::max<LONG>(nEcart, stGetEspacement(false).nEcartY);
}

LONG CVoisins::yRang(LONG y, LONG nEcart) const
{
    // With y at 100, a spacing of 8 and nEcart 20, a control at 112 gives 112, so both share a
    // row; one at 130 gives 120. Controls that begin before 108 are ignored.
    const auto it = itAvant(y + stGetEspacement(false).nEcartY);
    return std::min(y + nEcart, it == m_tab.end() ? SANS_LIMITE : yHaut(*it));
}
