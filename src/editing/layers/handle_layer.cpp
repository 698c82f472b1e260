// The handle layer as it is drawn, and as it meets the mouse.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/shared_element_base.h"
#include "elements/selection/view_hints.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"

namespace {

constexpr int POIGNEE_AUCUNE = -1, POIGNEE_CADRE = 8; // 0 to 7 are the handles themselves

// Looks of handles: each its own, framed on white, framed on grey.
constexpr int ASPECT_PROPRE = 1, ASPECT_BLANC = 2, ASPECT_GRIS = 3;

bool bFige(const CElementSelection& clElement) { return clElement.bTesteEtat(ETAT_FIXE_PAR_MODELE); }

// 96, the usual Windows value, stands in when there is no host to ask.
int nGetPointsParPouce(HWND hWnd)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nGetPointsParPouce(hWnd) : 96;
}

// Gives 0 to 8, or POIGNEE_AUCUNE also for an element without a tracker. The tracker is told the
// zoom before each test, so that it measures at the scale of the view.
int nPoigneeSousPoint(const CElementSelection& clElement, POINT pt, int nZoom)
{
    CCadreTracker* pclTracker = clElement.pGetTracker();
    if (!pclTracker) return POIGNEE_AUCUNE;
    pclTracker->FixeZoom(nZoom);
    return pclTracker->nHitTest(pt);
}

// A null element, or one that isn't a CEBaseCommun, counts as not being edited inside.
bool bEditeDedans(const CElementSelection* pclElement)
{
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(pclElement);
    return pclCommun && pclCommun->bModeEditionInterne();
}

bool bPresDuDessin(CDC& clDC, const CElementSelection& clElement, int nZoom)
{
    constexpr int PORTEE = 48; // of handles and marks around a frame, at most
    RECT rc = clElement.GetRect();
    ZoomRect(rc, nZoom);
    // Widened after the zoom, so the margin stays 48 units of the drawing at any scale.
    InflateRect(&rc, PORTEE, PORTEE);
    return clDC.RectVisible(&rc);
}

} // namespace

BEGIN_MESSAGE_MAP(CCalquePoignee, CCalque)
ON_WM_SYSCOLORCHANGE()
END_MESSAGE_MAP()

CCalquePoignee::CCalquePoignee(bool bFenetreSelectionnable, IObservateurSelection* pclObservateur, int nReference,
                               CWnd* pclVue)
    : CCalque(pclVue),
      m_bFenetreSelectionnable(bFenetreSelectionnable),
      m_pclObservateur(pclObservateur),
      m_nReference(nReference)
{
}

CCalquePoignee::~CCalquePoignee() = default;

// ---- Drawing -------------------------------------------------------------------------------------------------------

void CCalquePoignee::DessineCalque(CDC* pclDC, bool bMetAJour)
{
    if (bMetAJour) MetAJourVue();
    if (m_bPoigneesVisibles) {
        DessinePoignees(pclDC);
        DessineComplement(pclDC);
    }
    // Guides don't depend on the handles: they show even when those are hidden, and are drawn over
    // them.
    if (m_bGuidesVisibles && m_pclRegles) m_pclRegles->DessineGuides(*pclDC);
}

void CCalquePoignee::DessinePoignees(CDC* pclDC)
{
    const int nDPI = nGetPointsParPouce(m_hWnd);
    const auto Dessine = [&](CElementSelection& clElement, int nAspect) {
        clElement.DessineTracker(pclDC, nAspect, m_nZoom, nDPI);
    };
    // The look of an element that is selected alone; a fixed one is framed on white.
    const auto nAspectSeul = [](const CElementSelection& cl) { return bFige(cl) ? ASPECT_BLANC : ASPECT_PROPRE; };

    if (m_tabSelection.IsEmpty()) {
        // With nothing selected the window may show its own handles, but only if it is both
        // selected and selectable.
        if (m_pclRacine && m_bFenetreSelectionnee && m_bFenetreSelectionnable)
            Dessine(*m_pclRacine, nAspectSeul(*m_pclRacine));
        return;
    }

    const IDocumentSelection* pclDoc = pGetDocumentSelection();
    const bool bDistingue = !pclDoc || pclDoc->bDistinguePrincipal();
    CPen clPointille(PS_DOT, 1, GetSysColor(COLOR_ACTIVECAPTION));
    // The state saved here is restored before clPointille is destroyed, as a pen must not be
    // deleted while a device context still holds it. The pen and the empty brush serve
    // DessineParent, whose rectangle is thus a dotted outline without filling.
    const int nEtat = pclDC->SaveDC();
    pclDC->SelectStockObject(NULL_BRUSH);
    pclDC->SelectObject(&clPointille);
    pclDC->SetBkMode(TRANSPARENT);

    for (CElementSelection* pclElement : m_tabSelection) {
        // Of three selected elements the main one is framed on grey and the two others on white.
        // If the document makes no distinction, all are framed on white, even one that is alone.
        int nAspect = ASPECT_BLANC;
        if (bDistingue && nGetNbSelection() == 1)
            nAspect = nAspectSeul(*pclElement);
        else if (bDistingue && pclElement == pGetPrincipal())
            nAspect = ASPECT_GRIS;
        if (nGetNbSelection() == 1 || bPresDuDessin(*pclDC, *pclElement, m_nZoom)) Dessine(*pclElement, nAspect);
        DessineParent(pclDC, pclElement);
    }
    pclDC->RestoreDC(nEtat);
}

// The repeated zone or super-control that a selected element lies in, when nothing else shows it.
const CElementSelection* CCalquePoignee::pGetParentSouligne(const CElementSelection* pclElement) const
{
    if (pclElement->bTesteEtat(ETAT_INTERNE)) return nullptr;
    const CElementSelection* pclParent = pclElement->pGetParentReel();
    // The root is never outlined, and a parent that is selected too has its own frame.
    if (!pclParent || pclParent == m_pclRacine || bContientElement(pclParent)) return nullptr;
    const int nType = pclParent->nGetType();
    return nType == TYPE_SUPERCHAMP || nType == TYPE_ZONEREPETEE ? pclParent : nullptr;
}

void CCalquePoignee::DessineParent(CDC* pclDC, const CElementSelection* pclElement)
{
    const CElementSelection* pclParent = pGetParentSouligne(pclElement);
    if (!pclParent) return;
    RECT rc = pclParent->GetRect();
    ZoomRect(rc, m_nZoom);
    // The rectangle is already in zoomed pixels, so the mapping mode must not scale it again.
    const int nMode = pclDC->SetMapMode(MM_TEXT);
    if (pclDC->RectVisible(&rc)) pclDC->Rectangle(&rc);
    pclDC->SetMapMode(nMode);
}

void CCalquePoignee::OnSysColorChange()
{
    CCalque::OnSysColorChange();
    // DessinePoignees reads the system colour at each drawing, so painting again is enough.
    if (CWnd* pclPrincipale = AfxGetMainWnd()) pclPrincipale->Invalidate();
}

// ---- What the document tells ---------------------------------------------------------------------------------------

void CCalquePoignee::Invalide(CWnd*, LPARAM lIndications, CObject* pclObjet)
{
    // Elements that are gone must leave the selection first, before the hint or a later drawing
    // uses it. The window takes over when none remain, and is only redrawn here if some did go.
    const bool bPartis = bRetirePartis();
    if (m_tabSelection.IsEmpty()) SelectionneFenetre(bPartis);

    if (const auto* pclElements = DYNAMIC_DOWNCAST(CIndicationElements, pclObjet)) {
        // SELECTION_SEUL keeps the rest of a group out. With SELECTION_LISTE the whole list is
        // selected, otherwise one element of it; MAJ_SELECTIONNE wins if both bits are set.
        if (lIndications & MAJ_SELECTIONNE)
            bModifieSelection(pclElements->m_tabElements, SELECTION_SEUL);
        else if (lIndications & MAJ_SELECTIONNETOUS)
            bModifieSelection(pclElements->m_tabElements, SELECTION_SEUL | SELECTION_LISTE);
    } else if ((lIndications & MAJ_ELEMENTS) && m_pclRegles)
        m_pclRegles->Recalcule(m_pclVue->GetScrollPos(SB_HORZ), m_pclVue->GetScrollPos(SB_VERT));
    Invalidate();
}

// ---- Mouse ---------------------------------------------------------------------------------------------------------

std::vector<CElementSelection*> CCalquePoignee::tabGetCadres(bool bSansRacineEditee) const
{
    // A copy, so that a loop over it stays valid if the selection changes meanwhile. The window
    // comes last: where frames overlap, a selected element is asked before it.
    std::vector<CElementSelection*> tab(m_tabSelection.begin(), m_tabSelection.end());
    if (m_pclRacine && m_bFenetreSelectionnable && m_bFenetreSelectionnee &&
        !(bSansRacineEditee && bEditeDedans(m_pclRacine)))
        tab.push_back(m_pclRacine);
    return tab;
}

int CCalquePoignee::nClicPoignee(UINT nTouches, POINT pt, std::unique_ptr<CFoncUtil>& pclFonc)
{
    for (CElementSelection* pclElement : tabGetCadres(false)) {
        // A selected element that is fixed ends the search, even for the frames that follow it.
        // The window isn't in the selection, so it is still asked when it is fixed.
        if (bFige(*pclElement) && bContientElement(pclElement)) return 0;
        if (pclElement->bSuitTracker(this, pt, nTouches, m_nZoom, pclFonc)) return 1;
    }
    return 0;
}

// The button is up already: only handles, which let the user type, may begin something that waits for him.
int CCalquePoignee::nClicDroitPoignee(UINT nTouches, POINT pt, std::unique_ptr<CFoncUtil>& pclFonc)
{
    for (CElementSelection* pclElement : tabGetCadres(false)) {
        if (bFige(*pclElement) && bContientElement(pclElement)) return 0;
        // The handle is tested without any button first; only a hit lets the tracker start, with
        // the right button added to the keys.
        if (pclElement->nTestePoigneeElement(this, pt, 0, m_nZoom) &&
            pclElement->bSuitTracker(this, pt, nTouches | MK_RBUTTON, m_nZoom, pclFonc))
            return 1;
    }
    return 0;
}

bool CCalquePoignee::bFixeCurseurPoignees(UINT nZoneTouchee)
{
    const POINT ptOrigine = GetOrigine();
    for (CElementSelection* pclElement : tabGetCadres(false)) {
        // Same order and same stop as in nClicPoignee, so that the cursor announces what a click
        // would do.
        if (bFige(*pclElement) && bContientElement(pclElement)) return false;
        if (pclElement->bPositionneCurseur(this, nZoneTouchee, ptOrigine, m_nZoom)) return true;
    }
    return false;
}

CElementSelection* CCalquePoignee::pElementSurCadre(POINT pt) const
{
    for (CElementSelection* pclElement : tabGetCadres(true))
        if (nPoigneeSousPoint(*pclElement, pt, m_nZoom) == POIGNEE_CADRE) return pclElement;
    return nullptr;
}

// nPoignee receives the part that was hit, the frame (8) included, or POIGNEE_AUCUNE together with
// a null result.
CElementSelection* CCalquePoignee::pElementSousPoignee(POINT pt, int& nPoignee) const
{
    for (CElementSelection* pclElement : tabGetCadres(true)) {
        nPoignee = nPoigneeSousPoint(*pclElement, pt, m_nZoom);
        if (nPoignee != POIGNEE_AUCUNE) return pclElement;
    }
    nPoignee = POIGNEE_AUCUNE;
    return nullptr;
}
