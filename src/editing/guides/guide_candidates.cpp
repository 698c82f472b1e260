/*
 * Walks the element tree below a root and hands visible elements, and the free inside of visible
 * containers, to the two Ajoute hooks, where a derived class turns them into guides. bInitialise
 * clears the old guides, settles what is excluded, then starts the recursive walk. The margins
 * depend on the dragged type, the marker area and the platform of the root, so type and marker
 * area have to be set before bInitialise.
 */
#include "editing/guides/guide_candidates.h"

#include "elements/base/element.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

template <size_t N>
bool bParmi(int nType, const int (&tabTypes)[N])
{
    return std::find(std::begin(tabTypes), std::end(tabTypes), nType) != std::end(tabTypes);
}

bool bMobile(IElemGuide& clElement)
{
    const auto* pclBase = dynamic_cast<const CEBase*>(clElement.pGetElementSelection());
    return pclBase && pclBase->bPlateformeMobile();
}

} // namespace

// The platform flag has to be known before the spacing is chosen from it; that holds because the
// class declares m_bMobile ahead of m_stEspacement.
CCandidatsGuides::CCandidatsGuides(IElemGuide& clRacine)
    : m_clRacine(clRacine), m_bMobile(bMobile(clRacine)), m_stEspacement(::stGetEspacement(m_bMobile))
{
}

RECT CCandidatsGuides::GetRectElement(const IElemGuide& clElement) const { return clElement.GetRect(); }

std::vector<IElemGuide*> CCandidatsGuides::tabGetEnfants(IElemGuide& clConteneur)
{
    class CVisiteur : public IVisiteurElement
    {
    public:
        void Visite(CElementSelection* pclElement) override { m_tab.push_back(pclElement); }
        std::vector<IElemGuide*> m_tab;
    } clVisiteur;
    clConteneur.VisiteEnfants(clVisiteur);
    return std::move(clVisiteur.m_tab);
}

bool CCandidatsGuides::bDansGroupeRuban(const IElemGuide& clElement)
{
    const CElementSelection* pclParent = clElement.pGetParent();
    return pclParent && pclParent->nGetType() == TYPE_REGROUPEMENT;
}

bool CCandidatsGuides::bAZoneSaisie(IElemGuide& clElement, RECT& rc)
{
    if (!bParmi(clElement.nGetType(), {TYPE_SAISIE, TYPE_COMBO}) || clElement.bEstConteneur()) return false;
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(clElement.pGetElementSelection());
    if (!pclCommun || !pclCommun->bACadreInterne()) return false;
    rc = pclCommun->GetRectInterne();
    return true;
}

// ---- Going through the elements -------------------------------------------------------------------------------------

void CCandidatsGuides::bInitialise(const std::vector<IElemGuide*>& tabDeplaces)
{
    VideGuides();
    m_tabExclus = {tabDeplaces.begin(), tabDeplaces.end()};
    IElemGuide* const pclPremier = tabDeplaces.empty() ? nullptr : tabDeplaces.front();
    // When the first dragged element is a layout cell, its sibling cells are excluded as well, so
    // none of them gives guides.
    if (pclPremier && pclPremier->nGetType() == TYPE_CELLULELAYOUT && pclPremier->pGetParent())
        for (IElemGuide* pclCellule : tabGetEnfants(*pclPremier->pGetParent())) m_tabExclus.insert(pclCellule);
    InitRacine(pclPremier);
}

void CCandidatsGuides::InitRacine(IElemGuide* pclDeplace)
{
    // When the root itself is dragged, nothing is walked. An empty list gives null here, which
    // differs from the root, so the walk still takes place.
    if (pclDeplace != &m_clRacine) _vInitConteneur(m_clRacine);
}

void CCandidatsGuides::_vInitConteneur(IElemGuide& clConteneur)
{
    // A hidden container gives no margins, yet its children are visited, and then without the
    // overlap test below.
    const bool bVu = !clConteneur.bEstCache();
    if (bVu) InitMarges(clConteneur);
    const RECT rcConteneur = GetRectElement(clConteneur);
    for (IElemGuide* pclEnfant : tabGetEnfants(clConteneur)) {
        const RECT rcEnfant = GetRectElement(*pclEnfant);
        RECT rcCommun;
        // Partial overlap is enough; sides that only touch count as outside.
        const bool bComplet = !bVu || IntersectRect(&rcCommun, &rcEnfant, &rcConteneur);
        // Skipping a child skips its whole subtree. A dockable panel outside its container is the
        // exception: it gives no guides itself, but its contents are still walked.
        if (bExclu(pclEnfant) || (!bComplet && pclEnfant->nGetType() != TYPE_PANNEAUDOCKABLE)) continue;
        if (bComplet && !pclEnfant->bEstInterne() && !pclEnfant->bEstCache()) AjouteGuidesElement(*pclEnfant);
        if (pclEnfant->bEstConteneur()) _vInitConteneur(*pclEnfant);
    }
}

// ---- Margins -------------------------------------------------------------------------------------------------------

void CCandidatsGuides::InitMarges(IElemGuide& clConteneur)
{
    stINTERIEUR st;
    if (!clConteneur.bGetRectClient(st.rc)) return;
    CalculeMarges(clConteneur, st.rcMarges, st.tailleEspace);
    // Margins that use up the inside leave no guide: with 10 on both sides, a width of 20 is
    // refused and 21 accepted.
    if (st.rc.nLargeur() > st.rcMarges.left + st.rcMarges.right &&
        st.rc.nHauteur() > st.rcMarges.top + st.rcMarges.bottom)
        AjouteGuidesMarge(clConteneur, st);
}

void CCandidatsGuides::CalculeMarges(const IElemGuide& clConteneur, RECT& rcMarges, SIZE& tailleEspace) const
{
    const STEspacementPlateforme& st = m_stEspacement;
    const int nType = clConteneur.nGetType();
    tailleEspace = {st.nEcartY, st.nEcartX};
    if (nType == TYPE_REGROUPEMENT) tailleEspace = {st.nMargeRubanGaucheDroite, st.nMargeRubanHautBas};
    if (nType == TYPE_SPIN || nType == TYPE_CELLULELAYOUT) tailleEspace = {};

    // The spacing is settled by now, so the returns below affect the margins alone.
    rcMarges = {};
    const bool bRacine = &clConteneur == &m_clRacine;
    if (bParmi(m_nType, {TYPE_SPLITTER, TYPE_BOITEAOUTILS, TYPE_RUBAN})) return;
    if (m_bMobile && bRacine &&
        bParmi(m_nType, {TYPE_ONGLET, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE, TYPE_FENETREINTERNE,
                         TYPE_CARTE, TYPE_PLANNING, TYPE_SUPERCHAMP}))
        return;
    RECT rcDedans;
    // A marker area replaces the fixed margins of the root, whatever the root's type. With an
    // inside from 0 to 400 and markers from 20 to 370, the margins become 20 left and 30 right.
    if (bRacine && !IsRectEmpty(&m_rcMarqueurs) && clConteneur.bGetRectClient(rcDedans)) {
        rcMarges = {m_rcMarqueurs.left - rcDedans.left, m_rcMarqueurs.top - rcDedans.top,
                    rcDedans.right - m_rcMarqueurs.right, rcDedans.bottom - m_rcMarqueurs.bottom};
        return;
    }
    if (bParmi(nType, {TYPE_SPIN, TYPE_CELLULELAYOUT, TYPE_SUPERCHAMP})) return;
    int cx = st.nMargeGaucheDroite, cy = st.nMargeHautBas;
    if (nType == TYPE_REGROUPEMENT) cx = st.nMargeRubanGaucheDroite, cy = st.nMargeRubanHautBas;
    if (nType == TYPE_BARREOUTIL) cx = st.nMargeBarreGaucheDroite, cy = st.nMargeBarreHautBas;
    rcMarges = {cx, cy, cx, cy};
}
