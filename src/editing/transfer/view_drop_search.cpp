// Where a drag over an edited window would land: in which element, and attracted to which place.
#include "base/drawing/nested_rectangles.h"
#include "base/ui/zoom.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/view_drop_state.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/basic/splitter_element.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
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

// What data will become isn't known yet; some controls only hold parts of their own.
static bool bAccepteDonnees(const CEBase& clElement)
{
    return dynamic_cast<const CEChampTableBase*>(&clElement) || clElement.bAccepteEnfantType(TYPE_LIBELLE);
}

static bool bConteneurAccepte(const CElementSelection& clElement, const std::vector<int>& tabTypes)
{
    const auto* pclElement = dynamic_cast<const CEBase*>(&clElement);
    return pclElement && pclElement->bEstConteneur() && !clElement.bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
           std::ranges::all_of(tabTypes, [&](int nType) {
               return nType < 0 ? bAccepteDonnees(*pclElement) : pclElement->bAccepteEnfantType(nType);
           });
}

// Asked for what lies in the window. Toolbars stand at its sides, whatever they are dropped on.
bool CFenetreDropTarget::bConteneurOuvert(const CElementSelection& clElement, const std::vector<int>& tabTypes)
{
    return !clElement.bTesteEtat(ETAT_ACTIF) && !std::ranges::count(tabTypes, TYPE_BARREOUTIL) &&
           bConteneurAccepte(clElement, tabTypes);
}

POINT CFenetreDropTarget::ptPremiereLigne(const CElementSelection* pclCible, POINT pt)
{
    if (const auto* pclZone = dynamic_cast<const CEChampZoneRepete*>(pclCible)) return pclZone->ptPremiereLigne(pt);
    const auto* pclColonne = dynamic_cast<const CEColonneDeTable*>(pclCible);
    return pclColonne ? pclColonne->ptPremiereLigne(pt) : pt;
}

// The target's own content may be what is dragged: a picture, or controls that become columns.
bool CFenetreDropTarget::bCibleAccepte(const CElementSelection& clElement) const
{
    const auto* pclElement = dynamic_cast<const CEBase*>(&clElement);
    return pclElement && !clElement.bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
           pclElement->bAccepteColleDataObjet(m_pst->tabFormats);
}

void CFenetreDropTarget::ChercheCible(POINT pt, DROPEFFECT dwEffet)
{
    if (dwEffet == DROPEFFECT_LINK) { // a control takes the looks; nothing is placed
        m_pst->pclCible = pGetCibleGabarit(pt);
        m_pst->bCibleModifiee = false;
        m_pst->eInsertion = m_pst->pclCible ? INSERTION_CIBLE : INSERTION_AUCUNE;
        m_pst->rcInsertion = {};
        return Survole(nullptr, pt);
    }
    CEBase* pclRacine = m_clVue.pGetElementCourant();
    CElementSelection* pclConteneur = nullptr;
    CElementSelection* pclTouche =
        m_clVue.pGetCalqueInfo()
            ->clRetientPlaces(*pclRacine)
            .pElementSousPoint(pt, TOUCHE_SIGNALES | TOUCHE_DANSOPAQUES | TOUCHE_INTOUCHABLES, m_pst->pclExclu,
                               &pclConteneur);
    auto* pclElement = dynamic_cast<CEBase*>(pclTouche);
    Survole(pclElement && pclElement->bPointSurPartieInterne(pt) ? pclElement : nullptr, pt);

    // Nothing goes into what is dragged itself, but into what lies around that.
    const auto bDeplace = [&](const CElementSelection* pcl) {
        return std::ranges::any_of(m_pst->tabElements, [&](const CEBase* pclDeplace) {
            return pcl == pclDeplace || pcl->bEstDescendantDe(pclDeplace);
        });
    };
    const bool bDeplacement = bDeplacementInterne() && dwEffet == DROPEFFECT_MOVE;
    m_pst->bCibleModifiee = pclTouche && !bDeplacement && !bDeplace(pclTouche) && bCibleAccepte(*pclTouche);
    const bool bDansConteneur = !pclConteneur || (pclTouche && pclTouche->bEstDescendantDe(pclConteneur));
    CElementSelection* pclCible = m_pst->bCibleModifiee || bDansConteneur ? pclTouche : pclConteneur;
    if (!m_pst->bCibleModifiee) {
        const std::vector<int>& tabTypes = m_pst->clInfo.tabGetTypes();
        while (pclCible && pclCible != pclRacine && (bDeplace(pclCible) || !bConteneurOuvert(*pclCible, tabTypes)))
            pclCible = pclCible->pGetParent();
        if (!pclCible || !bConteneurAccepte(*pclCible, tabTypes)) pclCible = pclRacine;
    }
    if (bGardeParent() && bDeplacement) pclCible = nullptr;
    m_pst->pclCible = pclCible;
    m_pst->eInsertion = pclCible ? INSERTION_CIBLE : INSERTION_AUCUNE;
    m_pst->rcInsertion = {};
    if (m_pst->bCibleModifiee || !(m_pst->dwGenres & GLISSE_CONTOURS)) return;
    PlaceDansBarre(pt);
    PlaceSplitter(pt);
    PlaceAlignement(pt);
}

// Before the button under the mouse, or behind the last one.
void CFenetreDropTarget::PlaceDansBarre(POINT pt)
{
    const auto* pclBarre = dynamic_cast<const CEBarreOutil*>(m_pst->pclCible);
    RECT rcDedans;
    if (!pclBarre || !pclBarre->bGetRectClient(rcDedans)) return;
    bool bApres;
    int nIndice = pclBarre->nIndiceElementSousPoint(pt, bApres);
    if (!bApres) --nIndice;
    const bool bHorizontale = pclBarre->bEstHorizontale();
    int nPlace = bHorizontale ? rcDedans.left : rcDedans.top;
    if (nIndice >= 0) {
        const RECT rcBouton = pclBarre->pGetFils(nIndice)->GetRect();
        nPlace = bHorizontale ? rcBouton.right : rcBouton.bottom;
    }
    const RECT rc = pclBarre->GetRect();
    m_pst->rcInsertion =
        bHorizontale ? RECT{nPlace, rc.top, nPlace + 1, rc.bottom} : RECT{rc.left, nPlace, rc.right, nPlace + 1};
    m_pst->eInsertion = INSERTION_BARREOUTIL;
}

// A new one, which Ctrl turns, reaches from side to side of its container or to the splitters that cross its way,
// unless Shift is held. One that is moved does so with Shift.
void CFenetreDropTarget::PlaceSplitter(POINT pt)
{
    if (m_pst->clInfo.tabGetTypes() != std::vector{CEChampSplitter::TYPE}) return;
    const bool bNouveau = m_pst->stCreation.has_value(), bMaj = m_dwTouches & MK_SHIFT;
    if (bNouveau) m_pst->clInfo.FixeOrientation(!(m_pst->stCreation->nVertical & 1) != !(m_dwTouches & MK_CONTROL));
    const auto* pclCible = dynamic_cast<const CEBase*>(m_pst->pclCible);
    RECT rcZone, rc = m_pst->clInfo.GetAt(0);
    if (bNouveau == bMaj || !(bNouveau || m_pst->pclExclu) || !pclCible || !pclCible->bGetRectClient(rcZone)) return;
    if (!PtInRect(&rcZone, pt)) return;

    const bool bDebout =
        bNouveau ? rc.nHauteur() > rc.nLargeur() : m_pst->tabElements.front()->nLitProp(PROP_VERTICAL) != 0;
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
    if (IsRectEmpty(&rc)) return;
    m_pst->rcInsertion = rc;
    m_pst->eInsertion = INSERTION_SPLITTER;
}

// The new control as it would be in that container; null when none can be made.
CEBase* CFenetreDropTarget::pGetTemporaire(CEBase& clParent)
{
    std::unique_ptr<CEBase>& pcl = m_pst->pclTemporaire;
    if (pcl && pcl->pGetParentBase() == &clParent) return pcl.get();
    pcl.reset(CreeEChampSelonType(m_pst->stCreation->nType, &clParent, nullptr, false));
    if (!pcl) return nullptr;
    const int nSousType = m_pst->stCreation->nSousType;
    if (pcl->nGetTypeElement() == TYPE_LAYOUT && nSousType >= 0) pcl->bEcritPropBase(PROP_DISPOSITION, CAny(nSousType));
    if (auto* pclBarre = dynamic_cast<CEBarreOutil*>(pcl.get())) pclBarre->FixeSousType(std::max(nSousType, 0));
    pcl->bEcritPropBase(PROP_PLAN, CAny(nGetPlanCreation(clGetDoc(), &m_clVue, clParent)));
    return pcl.get();
}

// Large new controls take the room there, unless Alt is held: this is where they will be.
void CFenetreDropTarget::PlaceAlignement(POINT pt)
{
    const CObjetFenetre& clObjet = *m_clVue.pGetObjetFenetre();
    CEBase* pclParent = pGetConteneurMontre(dynamic_cast<CEBase*>(m_pst->pclCible));
    if (m_pst->eInsertion != INSERTION_CIBLE || !pclParent || !m_pst->bUnNouveau() || (m_dwTouches & MK_ALT) ||
        !bTypeAvecAlignementCreation(m_pst->stCreation->nType, clObjet))
        return;
    CEBase* pcl = pGetTemporaire(*pclParent);
    if (!pcl) return;
    CElementSelectionArrayEx tabElements;
    tabElements.Add(pcl);
    const auto Place = [&](POINT ptPrise) {
        RECT rc = m_pst->clInfo.GetAt(0);
        OffsetRect(&rc, ptPrise.x, ptPrise.y);
        pcl->ModifieRect(rc);
        const DWORD dwMode = nGetModeAlignementCreation(tabElements, clObjet);
        if (dwMode) CAligneFen().Aligne(tabElements, dwMode, REFERENCE_PREMIER, *m_clVue.pGetElementFenetre());
        m_pst->rcInsertion = pcl->GetRect();
        return m_pst->rcInsertion != rc;
    };
    if (!Place(pt)) return;
    m_pst->ptAligne = pt;
    // What is dragged lands inside that room, where what its wizard adds lies beside it.
    const RECT rcPlace = m_pst->rcInsertion;
    RECT rc = m_pst->clInfo.GetAt(0);
    OffsetRect(&rc, m_pst->ptAligne.x, m_pst->ptAligne.y);
    const POINT ptAvant{rc.left, rc.top};
    if (bRameneDans(rc, rcPlace)) {
        const POINT ptDedans{m_pst->ptAligne.x + rc.left - ptAvant.x, m_pst->ptAligne.y + rc.top - ptAvant.y};
        Place(ptDedans);
        if (m_pst->rcInsertion == rcPlace) m_pst->ptAligne = ptDedans;
        m_pst->rcInsertion = rcPlace;
    }
    m_pst->eInsertion = INSERTION_ALIGNEMENT;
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
    if (!m_pst->pclSurvol->bGereClicInterne(m_clVue.pGetCalquePoignee(), m_pst->ptSurvol, 0, m_clVue.nGetZoom(), true,
                                            pclFonc))
        return;
    PreparePositionneur(); // now what this one shows attracts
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
    m_pst->pclGuides.reset();
    m_pst->pclGuideTexte = nullptr;
    m_clVue.pGetCalqueInfo()->OubliePlaces();
    if (!(m_pst->dwGenres & GLISSE_CONTOURS)) return;
    m_pst->clConteneur.emplace(pclRacine);
    if (!m_pst->clConteneur->bEstActif()) m_pst->clConteneur.reset();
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
    if (m_pst->tabElements.size() != 1) return;
    m_pst->pclTextes = std::make_unique<CPositionTextes>(*pclRacine);
    m_pst->pclTextes->SetElementPositionne(m_pst->tabElements.front(), -1, true);
    m_pst->pclTextes->bInitialise(m_pst->tabElements.front());
}

// Guides of the rulers and the grid come first, then the other elements; a caption only where none of these fixes how
// high it lies.
void CFenetreDropTarget::Attire(RECT& rc, DWORD dwAxes)
{
    const RECT rcAvant = rc;
    m_clVue.MagnetiseRect(rc, rcAvant, true);
    if (m_pst->clConteneur) m_pst->clConteneur->bContraintRect(rc);
    if (rc == rcAvant && m_pst->pclPositionneur)
        m_pst->pclPositionneur->bCalcule(m_pst->pclCible, rc, m_pst->pclGuides, dwAxes);
    if (rc.top == rcAvant.top && m_pst->pclTextes && (dwAxes & AXE_Y)) {
        const bool bFixe = m_pst->pclGuides && std::ranges::any_of(m_pst->pclGuides->tabGetGuides(),
                                                                   [](const auto& cl) { return !cl->bVertical(); });
        if (!bFixe) m_pst->pclGuideTexte = m_pst->pclTextes->pAjusteTexte(rc);
    }
}

// A docked toolbar stays at its side of the window, wherever the mouse is.
bool CFenetreDropTarget::bAncreBarre(POINT& pt)
{
    constexpr int BARRE_LIBRE = 4;
    if (m_pst->clInfo.tabGetTypes() != std::vector{CEBarreOutil::TYPE}) return false;
    CEFenetre& clFenetre = *m_clVue.pGetElementFenetre();
    if (m_pst->pclCible && m_pst->pclCible != &clFenetre) return false;
    const CEBase* pclBarre = nullptr;
    if (m_pst->tabElements.size() == 1)
        pclBarre = m_pst->tabElements.front();
    else if (m_pst->stCreation)
        pclBarre = pGetTemporaire(clFenetre);
    if (!pclBarre || pclBarre->pGetParent() != &clFenetre || pclBarre->nLitProp(PROP_ATTPOSITIONDOCK) == BARRE_LIBRE)
        return false;
    RECT rc = m_pst->clInfo.GetAt(0);
    OffsetRect(&rc, pt.x, pt.y);
    const POINT ptAvant{rc.left, rc.top};
    const SIZE taille = rc.GetTaille();
    clFenetre.AjustePositionBarreOutil(rc, *pclBarre);
    pt = {pt.x + rc.left - ptAvant.x, pt.y + rc.top - ptAvant.y};
    if (rc.nLargeur() == taille.cx && rc.nHauteur() == taille.cy) return true;
    pt = {rc.left, rc.top}; // the tool bar has got its size there, and is held by its corner
    m_pst->clInfo.SetAt(0, {0, 0, rc.nLargeur(), rc.nHauteur()});
    return true;
}

POINT CFenetreDropTarget::ptAjuste(POINT pt)
{
    m_pst->pclGuides.reset();
    m_pst->pclGuideTexte = nullptr;
    m_pst->bMagnetise = false;
    if (m_pst->clInfo.bFenetre() || !(m_pst->dwGenres & GLISSE_CONTOURS)) return pt;
    const RECT rcPremier = m_pst->clInfo.GetAt(0), rcInsertion = m_pst->rcInsertion;
    if (m_pst->eInsertion == INSERTION_BARREOUTIL || m_pst->eInsertion == INSERTION_SPLITTER)
        return {rcInsertion.left - rcPremier.left, rcInsertion.top - rcPremier.top};
    if (m_pst->eInsertion == INSERTION_ALIGNEMENT) return m_pst->ptAligne; // the room there decides
    if (bAncreBarre(pt)) return pt;
    // What is in the target, or lay over it before, stays what it is, and is dropped where the mouse is.
    const auto bReste = [pclCible = m_pst->pclCible](const CEBase* pcl) {
        if (!pclCible || pcl->pGetParent() == pclCible) return true;
        const RECT rcCible = pclCible->GetRect(), rc = pcl->GetRect();
        return !pcl->bEstDescendantDe(pclCible) &&
               PtInRect(&rcCible, {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2});
    };
    const bool bDecale =
        bDeplacementInterne() && !(m_dwTouches & MK_CONTROL) && std::ranges::any_of(m_pst->tabElements, bReste);
    if (!bDecale) pt = ptPremiereLigne(m_pst->pclCible, pt);
    DWORD dwAxes = AXE_X | AXE_Y;
    bContraintDirection(pt, dwAxes);
    if (!m_pst->bAttire) return pt;
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, pt.x, pt.y);
    RECT rcAttire = rc;
    Attire(rcAttire, dwAxes);
    const POINT ptAvant = pt;
    if (dwAxes & AXE_X) pt.x += rcAttire.left - rc.left;
    if (dwAxes & AXE_Y) pt.y += rcAttire.top - rc.top;
    m_pst->bMagnetise = pt != ptAvant;
    return pt;
}
