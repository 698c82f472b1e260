/*
 * Pulls the sides of the edited window, while they are dragged, to places worked out from the
 * controls in it. InitRacine asks for four guides for each suitable child of the container, and
 * children that need the same place share one. AjustePoint passes on the state of Shift before the
 * inherited adjustment, because pChercheGuide leaves out the guides that need Shift unless it was
 * told otherwise. The guide with the best score then moves the point onto itself.
 */
#include "editing/trackers/window_resize_tracker.h"

#include "base/ui/zoom.h"
#include "elements/window/window_element.h"
#include "objects/window/ruler_pair.h"
#include "platform/live/interface/property_ids.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

#include <cstdlib>

// ---- Guides --------------------------------------------------------------------------------------------------------

int CGuideRedimRegle::nScorePoint(POINT pt, bool bDebut) const
{
    constexpr int PORTEE = 10;
    // Zero means no attraction. A guide for the asked end is refused while the point lies
    // alongside one of its elements.
    if (bDebut == bDeDebut() && bPointLeLongDElement(nLeLong(pt))) return 0;
    const int nEcart = std::abs(nAuTravers(pt) - stGet().nPosition);
    // A guide at 200 gives 2 for a point at 200, 1 for one at 190 and 0 for one at 189.
    return nEcart > PORTEE ? 0 : nEcart == 0 ? 2 : 1;
}

void CGuideRedimRegle::nPlacePoint(POINT& pt, bool) const { (bHorizontal() ? pt.y : pt.x) = stGet().nPosition; }

void CPositionAutoRedimRegle::InitRacine(IElemGuide* pclDeplace)
{
    IElemGuide& clConteneur = clGetRacine();
    // Only a resize of the container itself gets guides, and none are made while it is hidden.
    if (pclDeplace != &clConteneur || clConteneur.bEstCache()) return;
    RECT rcMarges, rcCommun;
    SIZE taille;
    CalculeMarges(clConteneur, rcMarges, taille);
    const RECT rcConteneur = GetRectElement(clConteneur);
    for (IElemGuide* pclEnfant : tabGetEnfants(clConteneur)) {
        const RECT rc = GetRectElement(*pclEnfant);
        // The common part serves only as a test: a child wholly outside the container must not
        // attract its sides.
        if (IntersectRect(&rcCommun, &rc, &rcConteneur) && !bExclu(pclEnfant) && !pclEnfant->bEstInterne())
            AjouteGuidesElement(*pclEnfant, rcMarges);
    }
}

void CPositionAutoRedimRegle::AjouteGuidesElement(IElemGuide& clElement, const RECT& rcMarges)
{
    constexpr int SUIT_HAUTEUR = 0x3, SUIT_LARGEUR = 0xC;
    RECT rcDedans;
    const RECT rcDehors = GetRectElement(clGetRacine());
    if (!clGetRacine().bGetRectClient(rcDedans)) rcDedans = rcDehors;
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(clElement.pGetElementSelection());
    // An element that isn't a CEBaseCommun counts as having no anchoring, so its bottom and right
    // guides attract without Shift.
    const int nAncrage = pclCommun ? pclCommun->nLitProp(PROP_AUTOEXTENSION) : 0;
    const RECT rc = GetRectElement(clElement);
    // The frame between outside and client area is added to the control's place. With outsides at
    // 0, a client top at 30, a control at 50 and a margin of 8, the guide is at 0 - 30 - 8 + 50 =
    // 12: the client area would then begin at 42, 8 above the control.
    AjouteGuide(rcDehors.top - rcDedans.top - rcMarges.top + rc.top, COTE_HAUT, rcMarges.top, true, clElement);
    AjouteGuide(rcDehors.bottom - rcDedans.bottom + rc.bottom + rcMarges.bottom, COTE_BAS, rcMarges.bottom,
                nAncrage & SUIT_HAUTEUR, clElement);
    AjouteGuide(rcDehors.left - rcDedans.left - rcMarges.left + rc.left, COTE_GAUCHE, rcMarges.left, true, clElement);
    AjouteGuide(rcDehors.right - rcDedans.right + rc.right + rcMarges.right, COTE_DROITE, rcMarges.right,
                nAncrage & SUIT_LARGEUR, clElement);
}

void CPositionAutoRedimRegle::AjouteGuide(int nPosition, DWORD dwCote, int nMarge, bool bAvecMaj, IElemGuide& clElement)
{
    constexpr int POIDS = 20;
    const CGuide::stGUIDE st{nPosition, dwCote, nMarge, POIDS, CGuideRedimRegle::FAMILLE};
    auto* pclGuide = static_cast<CGuideRedimRegle*>(pChercheGuideExistant(st));
    if (!pclGuide) {
        auto pclNouveau = std::make_unique<CGuideRedimRegle>(st, this, bAvecMaj);
        pclGuide = pclNouveau.get();
        clAjouteGuide(std::move(pclNouveau));
    }
    // One control that needs no Shift frees the shared guide for all of them, whatever the order
    // in which they are added.
    if (!bAvecMaj) pclGuide->AttireToujours();
    pclGuide->AjouteElement(&clElement);
}

const CGuide* CPositionAutoRedimRegle::pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const
{
    const CGuide* pclMeilleur = nullptr;
    int nMeilleur = 0;
    for (const auto& pclGuide : tabGuides) {
        if (!m_bTous && static_cast<const CGuideRedimRegle&>(*pclGuide).bAvecMaj()) continue;
        const int nScore = pclGuide->nScorePoint(pt, bDebut);
        // A tie keeps the earlier guide, so among guides that are near but not hit exactly the
        // first in the list wins, not the nearest.
        if (nScore <= nMeilleur) continue;
        nMeilleur = nScore;
        pclMeilleur = pclGuide.get();
    }
    if (pclMeilleur) pclMeilleur->nPlacePoint(pt, bDebut);
    return pclMeilleur;
}

// ---- Tracker -------------------------------------------------------------------------------------------------------

void CCadreTrackerRedimRegle::AjustePoint(POINT& pt)
{
    if (auto* pclPosition = static_cast<CPositionAutoRedimRegle*>(pGetPositionAuto()))
        pclPosition->FixeTousGuides(dwGetTouchesSuivi() & SUIVI_MAJ);
    CCadreTrackerFen::AjustePoint(pt);
}

std::unique_ptr<CPositionAuto> CCadreTrackerRedimRegle::pCreePositionAuto() const
{
    CVueFenetre* pclVue = pGetVue();
    CEBase* pclConteneur = pclVue->pGetElementCourant();
    if (!pclConteneur) return nullptr;
    auto pclPosition = std::make_unique<CPositionAutoRedimRegle>(*pclConteneur);
    CFrameFenetre* pclCadre = pclVue->pGetFrameFenetre();
    // The ruler's margins matter only when the container is the window itself. They are taken out
    // of the zoom before they become the marker zone.
    if (pclCadre && pclConteneur == pclVue->pGetElementFenetre()) {
        RECT rc;
        pclCadre->clGetRegles().GetRectMarges(rc);
        DezoomRect(rc, nGetZoom());
        pclPosition->FixeZoneMarqueurs(rc);
    }
    return pclPosition;
}
