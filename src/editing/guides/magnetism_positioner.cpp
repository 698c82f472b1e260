/*
 * Collects guides from the elements and containers of a window, then moves a dragged rectangle
 * onto the nearest ones. The overrides that empty and fill the lists must have run before bCalcule
 * has anything to attract to. Each calculation first narrows guides and elements to those that
 * matter for the frame under the mouse, a choice kept until the frame changes or the guides are
 * emptied. It then searches the vertical and the horizontal direction separately, and hands the
 * moved rectangle and the guides found to a result that shares ownership of them.
 */
#include "editing/guides/magnetism_positioner.h"

#include "elements/base/shared_element_base.h"
#include "module/services/static_registrations.h"

#include <algorithm>
#include <cstdlib>

namespace {

// Inclusive and in both directions: distances from -3 to 3 attract.
constexpr int PORTEE = 3;

// Elements inside a frame of their own scroll there: what lies outside has nothing to do with them.
bool bEstCadreExterne(const IElemGuide& clElement)
{
    // An element of another class fails the cast and counts as having no outer frame.
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(&clElement);
    return pclCommun && pclCommun->bACadreExterne();
}

} // namespace

// ---- Results -------------------------------------------------------------------------------------------------------

void CMagnetisme_Resultat::Dessine(IMagnetisme_ContextDessin& clContexte) const
{
    for (const auto& pclGuide : m_tabGuides) pclGuide->Dessine(clContexte, m_rc);
}

void CMagnetisme_Resultat::Invalide(IMagnetisme_ContextDessin& clContexte) const
{
    for (const auto& pclGuide : m_tabGuides) pclGuide->Invalide(clContexte, m_rc);
}

bool CMagnetisme_Resultat::bEgal(const CMagnetisme_Resultat* pcl1, const CMagnetisme_Resultat* pcl2)
{
    // Two nulls are equal, a null and a result are not.
    if (!pcl1 || !pcl2) return pcl1 == pcl2;
    // Guides are compared pairwise in the order they were found. Unless a class overrides bEgal, a
    // guide equals only itself.
    return pcl1->m_rc == pcl2->m_rc &&
           std::ranges::equal(pcl1->m_tabGuides, pcl2->m_tabGuides,
                              [](const auto& pclA, const auto& pclB) { return pclA->bEgal(*pclB); });
}

// ---- Guides --------------------------------------------------------------------------------------------------------

void CMagnetisme_Positionneur::VideGuides()
{
    m_tabGuides.clear();
    m_tabIndex.clear();
    m_tabElements.clear();
    // The active list still holds plain pointers to guides that were just released. Clearing the
    // flag makes ChoisitActifs rebuild it before it is read again.
    m_bActifsConnus = false;
}

// Elements on one line have one guide.
void CMagnetisme_Positionneur::PartageGuide(CMagnetisme_Guide::enGENRE eGenre, DWORD dwCote, int nPosition,
                                            IElemGuide& clElement)
{
    using enum CMagnetisme_Guide::enGENRE;
    // The gap before an element attracts another side than the gap behind one.
    const DWORD dwCoteCompte = eGenre == Ecart ? dwCote : 0;
    // A reference to the slot itself, null on first use, so filling it below also fills the index.
    // The side isn't part of the key for borders: a left side and a right side at x 100 share one
    // guide, which keeps the side of whichever came first.
    CMagnetisme_Guide*& pclGuide = m_tabIndex[{eGenre, (dwCote & COTES_X) != 0, nPosition, dwCoteCompte}];
    if (!pclGuide) {
        CTReference<CMagnetisme_Guide> clNouveau;
        if (eGenre == Centre)
            clNouveau = clCreeCompte<CMagnetisme_GuideAlignementCentre>(dwCote, nPosition);
        else if (eGenre == Ecart)
            clNouveau = clCreeCompte<CMagnetisme_GuideMarge>(dwCote, nPosition);
        else
            clNouveau = clCreeCompte<CMagnetisme_GuideAlignement>(eGenre, dwCote, nPosition);
        // The list owns the guide and the index only points to it. Growth of the list moves the
        // references, not the guides, so the pointer stays good.
        pclGuide = m_tabGuides.emplace_back(std::move(clNouveau)).pclGet();
    }
    pclGuide->AjouteElement(&clElement);
}

void CMagnetisme_Positionneur::AjouteGuidesElement(IElemGuide& clElement)
{
    using enum CMagnetisme_Guide::enGENRE;
    const STEspacementPlateforme& st = stGetEspacement();
    const bool bRuban = bDansGroupeRuban(clElement);
    // Elements in a ribbon group have gaps of their own. With a gap of 6, an element whose left
    // side is at 100 gets a gap guide at 94.
    const int cx = bRuban ? st.nEcartRubanX : st.nEcartX, cy = bRuban ? st.nEcartRubanY : st.nEcartY;
    const RECT rc = GetRectElement(clElement);
    PartageGuide(Bord, COTE_HAUT, rc.top, clElement);
    PartageGuide(Bord, COTE_BAS, rc.bottom, clElement);
    PartageGuide(Bord, COTE_GAUCHE, rc.left, clElement);
    PartageGuide(Bord, COTE_DROITE, rc.right, clElement);
    PartageGuide(Ecart, COTE_HAUT, rc.top - cy, clElement);
    PartageGuide(Ecart, COTE_BAS, rc.bottom + cy, clElement);
    PartageGuide(Ecart, COTE_GAUCHE, rc.left - cx, clElement);
    PartageGuide(Ecart, COTE_DROITE, rc.right + cx, clElement);
    PartageGuide(Centre, COTE_MILIEU_Y, rc.top + rc.nHauteur() / 2, clElement);
    PartageGuide(Centre, COTE_MILIEU_X, rc.left + rc.nLargeur() / 2, clElement);
    // Added before the input zone is looked at, so that elements without one still count for equal
    // spacing.
    m_tabElements.push_back({&clElement, rc});

    RECT rcSaisie;
    if (!bAZoneSaisie(clElement, rcSaisie)) return;
    PartageGuide(Saisie, COTE_GAUCHE, rcSaisie.left, clElement);
    PartageGuide(Saisie, COTE_DROITE, rcSaisie.right, clElement);
}

void CMagnetisme_Positionneur::AjouteGuidesMarge(IElemGuide& clConteneur, const stINTERIEUR& st)
{
    const RECT rc = GetRectElement(clConteneur);
    const auto Ajoute = [&](DWORD dwCote, int nPosition, int nDebut, int nFin) {
        // Margins bypass the index, because each guide carries the extent of its own container and
        // can't be shared. An inner top of 20 and a margin of 8 put the guide at 28.
        m_tabGuides.emplace_back(clCreeCompte<CMagnetisme_GuideMarge>(dwCote, nPosition, nDebut, nFin))
            ->AjouteElement(&clConteneur);
    };
    Ajoute(COTE_HAUT, st.rc.top + st.rcMarges.top, rc.left, rc.right);
    Ajoute(COTE_BAS, st.rc.bottom - st.rcMarges.bottom, rc.left, rc.right);
    Ajoute(COTE_GAUCHE, st.rc.left + st.rcMarges.left, rc.top, rc.bottom);
    Ajoute(COTE_DROITE, st.rc.right - st.rcMarges.right, rc.top, rc.bottom);
}

// ---- What may attract ----------------------------------------------------------------------------------------------

// Over a frame: what it holds, and itself. Elsewhere: everything that no frame holds.
void CMagnetisme_Positionneur::ExclutDescendants(IElemGuide& clConteneur, const IElemGuide* pclCadre, bool bExclut,
                                                 CEnsemble& tabExclus)
{
    for (IElemGuide* pclEnfant : tabGetEnfants(clConteneur)) {
        // The frame under the mouse is kept, and so are its direct children.
        const bool bCadre = pclEnfant == pclCadre;
        if (bExclut && !bCadre) tabExclus.insert(pclEnfant);
        // An excluded container is still walked, since the wanted frame may lie deeper inside it.
        if (!pclEnfant->bEstConteneur()) continue;
        // Without a frame, all that a frame holds is left out, at any depth.
        const bool bExclutDedans = !bCadre && (bEstCadreExterne(*pclEnfant) || (!pclCadre && bExclut));
        ExclutDescendants(*pclEnfant, pclCadre, bExclutDedans, tabExclus);
    }
}

void CMagnetisme_Positionneur::ChoisitActifs(const IElemGuide* pclCadre)
{
    // Null is a valid frame, so the flag is needed to tell "no frame" from "nothing chosen yet".
    if (m_bActifsConnus && pclCadre == m_pclCadreActifs) return;
    m_bActifsConnus = true;
    m_pclCadreActifs = pclCadre;
    CEnsemble tabExclus;
    const auto* pclRacine = dynamic_cast<const CEBaseCommun*>(&clGetRacine());
    // Where the user works inside a frame, its elements are all there is.
    if (!pclRacine || !pclRacine->bACadreExterne() || !pclRacine->bModeEditionInterne())
        ExclutDescendants(clGetRacine(), pclCadre, pclCadre != nullptr || bEstCadreExterne(clGetRacine()), tabExclus);

    m_tabGuidesActifs.clear();
    // One excluded element takes out the whole guide, even if others share it.
    for (const auto& pclGuide : m_tabGuides)
        if (std::ranges::none_of(pclGuide->tabGetElements(), [&](const auto* pcl) { return tabExclus.contains(pcl); }))
            m_tabGuidesActifs.push_back(pclGuide.pclGet());
    // Both spacing calculators are constructed with this member, so it has to be declared before
    // them.
    m_tabElementsActifs.clear();
    std::ranges::copy_if(m_tabElements, std::back_inserter(m_tabElementsActifs),
                         [&](const auto& st) { return !tabExclus.contains(st.pclElement); });
}

// ---- Attraction ----------------------------------------------------------------------------------------------------

bool CMagnetisme_Positionneur::bCalcule(IElemGuide* pclCible, RECT& rc,
                                        std::unique_ptr<CMagnetisme_Resultat>& pclResultat, DWORD dwAxes)
{
    // A target is followed up through its parents to the nearest outer frame, itself included. The
    // default frame isn't: it counts only if it has an outer frame itself.
    const IElemGuide* pclCadre = pclCible ? pclCible : m_pclCadreDefaut;
    while (pclCadre && !bEstCadreExterne(*pclCadre)) pclCadre = pclCible ? pclCadre->pGetParent() : nullptr;
    ChoisitActifs(pclCadre);

    CListeGuides tabTrouves;
    if (dwAxes & AXE_Y) ChercheMeilleursGuides(rc, false, tabTrouves);
    // This search sees the rectangle as the first one left it, so a vertical move can bring it
    // into or out of the extent of a margin.
    if (dwAxes & AXE_X) ChercheMeilleursGuides(rc, true, tabTrouves);
    // Nothing found means nothing moved: rc and pclResultat are as the caller passed them. A
    // rectangle already on a guide does count as found.
    if (tabTrouves.empty()) return false;
    pclResultat = std::make_unique<CMagnetisme_Resultat>(rc, std::move(tabTrouves));
    return true;
}

// The nearest guides, all those on the side where there are more of them.
void CMagnetisme_Positionneur::ChercheMeilleursGuides(RECT& rc, bool bVertical, CListeGuides& tabTrouves)
{
    int nMieux = PORTEE;
    CListeGuides tabPlus, tabMoins;
    const auto Essaie = [&](CMagnetisme_Guide* pclGuide) {
        const int nDistance = pclGuide->nDistance(rc);
        if (nDistance > nMieux || nDistance < -nMieux) return;
        // A nearer guide discards all earlier ones, an equally near one joins them. Distances 3,
        // -2, 2, 2 leave one guide in tabMoins and two in tabPlus, so the rectangle moves by 2.
        if (std::abs(nDistance) < nMieux) {
            nMieux = std::abs(nDistance);
            tabPlus.clear();
            tabMoins.clear();
        }
        (nDistance >= 0 ? tabPlus : tabMoins).emplace_back(pclGuide);
    };
    for (CMagnetisme_Guide* pclGuide : m_tabGuidesActifs)
        if (pclGuide->bVertical() == bVertical) Essaie(pclGuide);
    CMagnetisme_GuideCalculateurMemeEspace& clEspaces = bVertical ? m_clEspacesX : m_clEspacesY;
    // Tried last, with the best distance so far as its limit. This guide isn't in m_tabGuides; the
    // references here and in the lists keep it alive.
    if (const CTReference<CMagnetisme_GuideDistance> clDistance = clEspaces.pCalcule(rc, nMieux))
        Essaie(clDistance.pclGet());

    const CListeGuides& tab = tabPlus.size() >= tabMoins.size() ? tabPlus : tabMoins;
    if (tab.empty()) return;
    // All guides in the chosen list have the same signed distance, so the first speaks for them.
    // It must be read before the rectangle moves.
    const int nDelta = tab.front()->nDistance(rc);
    OffsetRect(&rc, bVertical ? nDelta : 0, bVertical ? 0 : nDelta);
    tabTrouves.insert(tabTrouves.end(), tab.begin(), tab.end());
}
