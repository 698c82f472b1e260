// Where a drag over an edited window would land: in which element, and attracted to which place.
#include "base/ui/zoom.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/view_drop_state.h"
#include "elements/controls/basic/splitter_element.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/editor_options.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace {
constexpr UINT DELAI_SURVOL = 500;
constexpr int MARGE_SURVOL = 4;

// Directions in which something may still be attracted.
constexpr DWORD AXE_Y = CMagnetisme_Positionneur::AXE_Y, AXE_X = CMagnetisme_Positionneur::AXE_X;
} // namespace

bool CFenetreDropTarget::bConteneurAccepte(const CElementSelection& clElement) const
{
    const auto* pclElement = dynamic_cast<const CEBase*>(&clElement);
    return pclElement && pclElement->bEstConteneur() && !clElement.bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
           std::ranges::all_of(m_pst->clInfo.tabGetTypes(),
                               [&](int nType) { return nType < 0 || pclElement->bAccepteEnfantType(nType); });
}

void CFenetreDropTarget::ChercheCible(POINT pt)
{
    CEBase* pclRacine = m_clVue.pGetElementCourant();
    CElementSelection* pclConteneur = nullptr;
    CElementSelection* pclTouche = pclRacine->pElementSousPoint(
        pt, TOUCHE_SIGNALES | TOUCHE_DANSOPAQUES | TOUCHE_INTOUCHABLES, m_pst->pclExclu, &pclConteneur);
    auto* pclElement = dynamic_cast<CEBase*>(pclTouche);
    Survole(pclElement && pclElement->bPointSurPartieInterne(pt) ? pclElement : nullptr, pt);

    // Nothing goes into what is dragged itself, but into what lies around that.
    const auto bDeplace = [&](const CElementSelection* pcl) {
        return std::ranges::any_of(m_pst->tabElements, [&](const CEBase* pclDeplace) {
            return pcl == pclDeplace || pcl->bEstDescendantDe(pclDeplace);
        });
    };
    CElementSelection* pclCible = pclConteneur ? pclConteneur : pclTouche;
    while (pclCible && pclCible != pclRacine && (bDeplace(pclCible) || !bConteneurAccepte(*pclCible)))
        pclCible = pclCible->pGetParent();
    m_pst->pclCible = pclCible && bConteneurAccepte(*pclCible) ? pclCible : pclRacine;
    if (bGardeParent() && bDeplacementInterne()) m_pst->pclCible = nullptr;
    PlaceSplitter(pt);
}

// A new one, which Ctrl turns, reaches from side to side of its container or to the splitters that cross its way,
// unless Shift is held. One that is moved does so with Shift.
void CFenetreDropTarget::PlaceSplitter(POINT pt)
{
    m_pst->rcSplitter = {};
    if (m_pst->clInfo.tabGetTypes() != std::vector{CEChampSplitter::TYPE}) return;
    const bool bNouveau = m_pst->stCreation.has_value(), bMaj = m_dwTouches & MK_SHIFT;
    if (bNouveau) m_pst->clInfo.FixeOrientation(!(m_pst->stCreation->nVertical & 1) != !(m_dwTouches & MK_CONTROL));
    const auto* pclCible = dynamic_cast<const CEBase*>(m_pst->pclCible);
    RECT rcZone, rc = m_pst->clInfo.GetAt(0);
    if (bNouveau == bMaj || !(bNouveau || m_pst->pclExclu) || !pclCible || !pclCible->bGetRectClient(rcZone)) return;
    if (!PtInRect(&rcZone, pt)) return;

    const bool bDebout =
        bNouveau ? rc.bottom - rc.top > rc.right - rc.left : m_pst->tabElements.front()->nLitProp(PROP_VERTICAL) != 0;
    const auto pnDebut = bDebout ? &RECT::top : &RECT::left, pnFin = bDebout ? &RECT::bottom : &RECT::right;
    const LONG nSouris = bDebout ? pt.y : pt.x;
    OffsetRect(&rc, pt.x, pt.y);
    rc.*pnDebut = rcZone.*pnDebut;
    rc.*pnFin = rcZone.*pnFin;
    for (int i = 0; const CEBase* pcl = pclCible->pGetEnfantBase(i); ++i) {
        if (pcl->nGetTypeElement() != CEChampSplitter::TYPE || pcl == m_pst->pclExclu) continue;
        const RECT rcAutre = pcl->GetRect();
        if (RECT rcCommun; !IntersectRect(&rcCommun, &rc, &rcAutre)) continue;
        if (rcAutre.*pnFin <= nSouris) rc.*pnDebut = rcAutre.*pnFin;
        if (rcAutre.*pnDebut > nSouris) rc.*pnFin = rcAutre.*pnDebut;
    }
    m_pst->rcSplitter = rc;
}

// ---- Panes that open when the mouse rests on their tabs -------------------------------------------------------------

void CFenetreDropTarget::Survole(CEBase* pclElement, POINT pt)
{
    const bool bReste =
        std::abs(pt.x - m_pst->ptSurvol.x) <= MARGE_SURVOL && std::abs(pt.y - m_pst->ptSurvol.y) <= MARGE_SURVOL;
    if (pclElement == m_pst->pclSurvol && (!pclElement || bReste)) return;
    m_pst->pclSurvol = pclElement;
    m_pst->ptSurvol = pt;
    m_clVue.KillTimer(TIMER_SURVOL);
    if (pclElement) m_clVue.SetTimer(TIMER_SURVOL, DELAI_SURVOL);
}

void CFenetreDropTarget::OnTimerSurvol()
{
    m_clVue.KillTimer(TIMER_SURVOL);
    if (!m_pst || !m_pst->pclSurvol) return;
    std::unique_ptr<CFoncUtil> pclFonc; // only what the pane shows changes, nothing to undo
    if (m_pst->pclSurvol->bGereClicInterne(m_clVue.pGetCalquePoignee(), m_pst->ptSurvol, 0, m_clVue.nGetZoom(), true,
                                           pclFonc))
        m_clVue.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

// ---- Attraction -----------------------------------------------------------------------------------------------------

// With Alt, from where the drag began: along a row, a column, or a diagonal.
bool CFenetreDropTarget::bContraintDirection(POINT& pt, DWORD& dwAxes) const
{
    constexpr double HORIZONTAL_MAX = 0.5773, DIAGONAL_MAX = 1.732;
    if (!(m_dwTouches & MK_ALT) || !bDeplacementInterne()) return false;
    const POINT ptDebut = clGetDoc().ptGetDecalageGlisser();
    const int dx = pt.x == ptDebut.x ? 2 : pt.x - ptDebut.x, dy = pt.y - ptDebut.y;
    const double fPente = std::abs(static_cast<double>(dy) / dx);
    if (fPente <= HORIZONTAL_MAX) {
        pt.y = ptDebut.y;
        dwAxes &= ~AXE_Y;
    } else if (fPente > DIAGONAL_MAX) {
        pt.x = ptDebut.x;
        dwAxes &= ~AXE_X;
    } else {
        const int nPas = std::max(std::abs(dx), std::abs(dy));
        pt = {ptDebut.x + (dx > 0 ? nPas : -nPas), ptDebut.y + (dy > 0 ? nPas : -nPas)};
    }
    return true;
}

// The other elements of the window attract what is dragged, where neither guides of the rulers nor the grid do.
void CFenetreDropTarget::PreparePositionneur()
{
    constexpr int GLISSER = 0x1;
    CEBase* pclRacine = m_clVue.pGetElementCourant();
    if (!(m_clVue.nGetPositionAuto() & GLISSER) || !pclRacine->bEstConteneur() || m_pst->clInfo.bFenetre()) return;
    m_pst->pclPositionneur = std::make_unique<CMagnetisme_Positionneur>(*pclRacine);
    CMagnetisme_Positionneur& clPositionneur = *m_pst->pclPositionneur;
    const CFrameFenetre* pclCadre = m_clVue.pGetFrameFenetre();
    if (pclCadre && pclRacine == m_clVue.pGetElementFenetre()) {
        RECT rc;
        pclCadre->clGetRegles().GetRectMarges(rc);
        DezoomRect(rc, m_clVue.nGetZoom());
        clPositionneur.FixeZoneMarqueurs(rc);
    }
    const std::vector<int> tabTypes = m_pst->clInfo.tabGetTypes();
    clPositionneur.SetTypePositionne(tabTypes.size() == 1 ? tabTypes.front() : -1);
    clPositionneur.bInitialise({m_pst->tabElements.begin(), m_pst->tabElements.end()});
}

POINT CFenetreDropTarget::ptAjuste(POINT pt)
{
    m_pst->pclGuides.reset();
    if (m_pst->clInfo.bFenetre()) return pt;
    if (const RECT rc = m_pst->rcSplitter; !IsRectEmpty(&rc))
        return {rc.left - m_pst->clInfo.GetAt(0).left, rc.top - m_pst->clInfo.GetAt(0).top};
    DWORD dwAxes = AXE_X | AXE_Y;
    bContraintDirection(pt, dwAxes);
    if (!m_pst->bAttire) return pt;
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, pt.x, pt.y);
    RECT rcAttire;
    m_clVue.MagnetiseRect(rcAttire, rc, true);
    if (rcAttire == rc && m_pst->pclPositionneur)
        m_pst->pclPositionneur->bCalcule(m_pst->pclCible, rcAttire, m_pst->pclGuides, dwAxes);
    if (dwAxes & AXE_X) pt.x += rcAttire.left - rc.left;
    if (dwAxes & AXE_Y) pt.y += rcAttire.top - rc.top;
    return pt;
}
