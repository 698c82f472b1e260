/*
 * Pulls what the mouse drags towards guides and neighbours, and shows the guides that attract it.
 * DebutSuivi prepares the automatic positioning, AjusteDeplacement and AjustePoint correct the
 * place during the drag, MontreGuides shows the guides found, and FinSuivi clears it all away.
 * Attraction is computed in pixels of the edited window while the dragged rectangle is zoomed, so
 * values are converted both ways. The second class computes the lines at which a looper's pattern
 * comes back, for drawing and for a region.
 */
#include "editing/trackers/element_trackers.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "editing/guides/automatic_positioning.h"
#include "editing/guides/magnetism_guides.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "platform/mfc/gdi.h"
#include "view/editview/window_view.h"

#include <algorithm>

// ---- Elements ------------------------------------------------------------------------------------------------------

CCadreTrackerFen::CCadreTrackerFen(const RECT& rc, UINT nStyle, bool bEntier, bool bPositionAuto)
    : CCadreTracker(rc, nStyle), m_bEntier(bEntier), m_bPositionAuto(bPositionAuto)
{
}

CCadreTrackerFen::~CCadreTrackerFen() = default;

CVueFenetre* CCadreTrackerFen::pGetVue() const { return DYNAMIC_DOWNCAST(CVueFenetre, pGetFenetreParente()); }

// The window's own guides lie on itself: they don't count for it.
bool CCadreTrackerFen::bSuitFenetre() const { return pGetClient() == pGetVue()->pGetElementFenetre(); }

void CCadreTrackerFen::AjusteDeplacement(RECT& rc)
{
    CVueFenetre* pclVue = pGetVue();
    if (!pclVue) return;
    RECT rcLogique = rc;
    DezoomRect(rcLogique, nGetZoom());
    RECT rcAttire = rcLogique;
    pclVue->MagnetiseRect(rcAttire, rcLogique, !bSuitFenetre());
    // Nothing attracted it: the pixels stay as the mouse gave them. Converting there and back
    // could move them, at 300 % from 100 to 33 and then to 99.
    if (rcAttire == rcLogique) return;
    ZoomRect(rcAttire, nGetZoom());
    rc = rcAttire;
}

void CCadreTrackerFen::AjustePoint(POINT& pt)
{
    CVueFenetre* pclVue = pGetVue();
    if (!pclVue) return;
    POINT ptLogique = pt;
    DezoomPoint(ptLogique, nGetZoom());
    POINT ptAttire = ptLogique;
    pclVue->MagnetisePoint(ptAttire, ptLogique, !bSuitFenetre());
    // Neighbours are asked only when the view's own attraction left both coordinates alone. Below,
    // a coordinate is written back only if it was attracted, so the other keeps its exact pixel.
    if (ptAttire == ptLogique && m_pclPositionAuto) m_pclPositionAuto->AjustePoint(ptAttire, m_dwCotes);
    if (ptAttire.x != ptLogique.x) pt.x = nZoomValeur(ptAttire.x, nGetZoom());
    if (ptAttire.y != ptLogique.y) pt.y = nZoomValeur(ptAttire.y, nGetZoom());
}

void CCadreTrackerFen::DebutSuivi(int nPoignee)
{
    // Indexed by the handle in the order of CRectTracker's hit codes: four corners, then top,
    // right, bottom and left, and last the middle, which moves no single side.
    static constexpr DWORD COTES[] = {COTE_GAUCHE | COTE_HAUT,
                                      COTE_DROITE | COTE_HAUT,
                                      COTE_DROITE | COTE_BAS,
                                      COTE_GAUCHE | COTE_BAS,
                                      COTE_HAUT,
                                      COTE_DROITE,
                                      COTE_BAS,
                                      COTE_GAUCHE,
                                      0};
    CElementSelection* pclElement = pGetClient();
    const auto* pclVue = dynamic_cast<const CVueFenetre*>(pGetVue());
    // Where one of these is missing, m_pclPositionAuto stays null, and AjustePoint and
    // MontreGuides do without it.
    if (!(pclVue ? pclVue->nGetPositionAuto() : nGetOptionPosAuto()) || !m_bPositionAuto || !pGetVue() || !pclElement)
        return;
    if (pclElement->nGetType() == TYPE_FENETRE && !m_bEntier) return;
    m_pclPositionAuto = pCreePositionAuto();
    if (!m_pclPositionAuto) return;
    m_pclPositionAuto->SetElementPositionne(pclElement, -1, m_bEntier);
    m_pclPositionAuto->SetCadreDefaut(pclElement->pGetParent());
    m_pclPositionAuto->bInitialise(tabGetSuivis());
    m_dwCotes = COTES[nPoignee];
}

// What is selected with it follows, and attracts nothing.
std::vector<IElemGuide*> CCadreTrackerFen::tabGetSuivis() const
{
    const CCalquePoignee* pclCalque = pGetVue()->pGetCalquePoignee();
    std::vector<IElemGuide*> tab{pGetClient()};
    // A client outside the selection is dragged alone, so the selected elements aren't listed as
    // followers.
    if (!pclCalque || !pclCalque->bContientElement(pGetClient())) return tab;
    for (CElementSelection* pclElement : pclCalque->GetSelection())
        if (pclElement != pGetClient()) tab.push_back(pclElement);
    return tab;
}

void CCadreTrackerFen::FinSuivi()
{
    // The guides shown are bare pointers got from m_pclPositionAuto, so their areas are
    // invalidated and the list is emptied before it is destroyed.
    if (m_clDessinGuides && pGetVue()) {
        ChangeGuidesMontres({});
        pGetVue()->pGetCalquePoignee()->RetireDessin(m_clDessinGuides.pclGet());
    }
    m_clDessinGuides = {};
    m_pclPositionAuto.reset();
}

// ---- The guides that attract it -------------------------------------------------------------------------------------

void CCadreTrackerFen::MontreGuides()
{
    if (!m_pclPositionAuto) return;
    std::vector<const CGuide*> tabGuides;
    // When the keys held switch the rules off, the list stays empty, which also takes away the
    // guides shown before.
    if (bReglesActives(dwGetTouchesSuivi())) tabGuides = m_pclPositionAuto->tabGetTrouves(GetRectSuivi());
    if (!tabGuides.empty() && !m_clDessinGuides) {
        m_clDessinGuides =
            clCreeCompte<CImplSimpleCallBack_1Param<CCadreTrackerFen, CDC&>>(this, &CCadreTrackerFen::DessineGuides);
        pGetVue()->pGetCalquePoignee()->AjouteDessin(m_clDessinGuides.pclGet());
    }
    ChangeGuidesMontres(std::move(tabGuides));
}

void CCadreTrackerFen::ChangeGuidesMontres(std::vector<const CGuide*> tabGuides)
{
    if (tabGuides == m_tabGuidesMontres) return;
    CMagnetisme_ContextDessinFenPage clContexte(*pGetVue(), nullptr);
    // The old ones so that they are erased, the new ones so that they are drawn.
    for (const auto* ptab : {&m_tabGuidesMontres, &tabGuides})
        for (const CGuide* pclGuide : *ptab) pclGuide->Invalide(clContexte);
    m_tabGuidesMontres = std::move(tabGuides);
}

void CCadreTrackerFen::DessineGuides(CDC& clDC)
{
    CMagnetisme_ContextDessinFenPage clContexte(*pGetVue(), &clDC);
    for (const CGuide* pclGuide : m_tabGuidesMontres) pclGuide->Dessine(clContexte);
}

std::unique_ptr<CPositionAuto> CCadreTrackerFen::pCreePositionAuto() const
{
    CEBase* pclConteneur = pGetVue()->pGetElementCourant();
    return pclConteneur ? std::make_unique<CPositionAuto>(*pclConteneur) : nullptr;
}

// ---- The pattern of a looper ---------------------------------------------------------------------------------------

CCadreTrackerPourZR::CCadreTrackerPourZR(const RECT& rc) : CCadreTrackerFen(rc, dottedLine | resizeInside, true, true)
{
}

// Only whole repetitions count. At 100 %, a pattern of 50 by 20 at the origin, in a total of 170
// by 60 with the overlapping pixel, gives cx 50 and cy 21, so cxTotal is 151 and cyTotal 43:
// vertical lines at 49, 99 and 149, horizontal ones at 20 and 41.
std::vector<RECT> CCadreTrackerPourZR::tabConstruitLignes() const
{
    RECT rc = GetRect();
    NormaliseRect(rc);
    const int cx = rc.nLargeur(), cy = rc.nHauteur() + (m_stRepetition.bChevauche ? 1 : 0);
    // An empty pattern has one line at most: nothing comes back.
    const int cxTotal = cx > 0 ? m_stRepetition.nLargeurTotale / cx * cx + 1 : 0;
    const int cyTotal = cy > 0 ? m_stRepetition.nHauteurTotale / cy * cy + 1 : 0;
    std::vector<RECT> tabLignes;
    const auto Ajoute = [&](RECT rcLigne) {
        ZoomRect(rcLigne, nGetZoom());
        tabLignes.push_back(rcLigne);
    };
    // The step is at least 1, so an empty pattern can't keep the loop running.
    for (int x = rc.right - 1; x < rc.left + cxTotal; x += std::max(cx, 1)) Ajoute({x, rc.top, x, rc.top + cyTotal});
    if (m_stRepetition.bLignesHorizontales)
        for (int y = rc.bottom; y < rc.top + cyTotal; y += std::max(cy, 1)) Ajoute({rc.left, y, rc.left + cxTotal, y});
    return tabLignes;
}

void CCadreTrackerPourZR::DessineSupplement(CDC* pclDC, int)
{
    constexpr COLORREF GRIS = RGB(80, 80, 80);
    if (m_stRepetition.nLargeurTotale == 0) return;
    CPen clStylo(PS_DOT, 0, GRIS);
    // Declared after the pen and so destroyed before it: the DC lets go of the pen before the pen
    // is deleted.
    const CEtatDC clEtat(pclDC);
    pclDC->SelectObject(&clStylo);
    for (const RECT& rc : tabConstruitLignes()) {
        pclDC->MoveTo(rc.left, rc.top);
        pclDC->LineTo(rc.right, rc.bottom);
    }
}

void CCadreTrackerPourZR::AjouteLignesARegion(CRgn& clRegion, const CWnd& clSource, const CWnd& clCible, int nZoom)
{
    // The zoom stays set after the call. The region passed in must exist already, since CombineRgn
    // writes into it.
    FixeZoom(nZoom);
    for (RECT rc : tabConstruitLignes()) {
        // A segment has no width or no height, and an empty rectangle would add nothing to the
        // region: a line from 49 to 49 becomes 49 to 50.
        rc.right = std::max(rc.right, rc.left + 1);
        rc.bottom = std::max(rc.bottom, rc.top + 1);
        clSource.ClientToScreen(&rc);
        clCible.ScreenToClient(&rc);
        CRgn clLigne;
        clLigne.CreateRectRgnIndirect(&rc);
        clRegion.CombineRgn(&clRegion, &clLigne, RGN_OR);
    }
}
