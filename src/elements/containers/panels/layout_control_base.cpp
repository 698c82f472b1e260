/*
 * Lays cells out along one axis and works on them in the form of a row: a column is turned by
 * rcEnLigne, handled with left and right, then turned back. Each cell pairs an editor element with
 * a live cell at the same index, and the live side decides the positions, so the geometry here is
 * read from the child rectangles. Writing a property that affects the arrangement ends in
 * RepositionneEnfants. Drawing, hit testing and tracking go through the cells that are seen whole,
 * and m_bEditionInterne decides how far that sight reaches.
 */
#include "elements/containers/panels/layout_control_base.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/drawing/nested_rectangles.h"
#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
// A column is a row, turned.
constexpr RECT rcEnLigne(const RECT& rc, bool bColonne)
{
    // Swapping x and y is its own inverse, so the same call turns a rectangle and turns it back:
    // {10, 20, 110, 50} becomes {20, 10, 50, 110} and then itself again.
    return bColonne ? RECT{rc.top, rc.left, rc.bottom, rc.right} : rc;
}
} // namespace

void CEChampLayoutCommun::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    if (bNouveau) bModifieEtat(ETAT_CALQUE_4, true);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampLayoutCommun::bColonne() const { return nLitProp(PROP_DISPOSITION) != 0; }
bool CEChampLayoutCommun::bAligneFin() const { return nLitProp(PROP_ATTDISPOSITIONALIGNE) == 1; }

bool CEChampLayoutCommun::bEcritPropType(int nId, const CAny& clValeur)
{
    // A negative number for the anchored cell is stored as 0; other properties pass through
    // unchanged.
    return CEChamp::bEcritPropType(nId, nId == PROP_ATTNUMCELLULEANCREE ? CAny(std::max(0, clValeur.nVersEntier()))
                                                                        : clValeur);
}

bool CEChampLayoutCommun::bEcritPropElement(int nId, const CAny& clValeur)
{
    // The base stores the value first, since the steps below read the properties back. A refused
    // value leaves the cells where they are.
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_DISPOSITION:
    case PROP_ATTDISPOSITIONALIGNE:
        // Direction and alignment also concern the frames of the cells, so these are refreshed
        // before the cells are placed again.
        for (int i = 0; i < nGetNbFils(); ++i) pGetCellule(i)->ActualiseTracker();
        [[fallthrough]];
    case PROP_MARGEINTERCELLULES:
    case PROP_ATTNUMCELLULEANCREE:
    case PROP_ATTDEBORDEMENTREDUIT:
        RepositionneEnfants();
    }
    return true;
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

CECelluleLayout* CEChampLayoutCommun::pGetCellule(int nIndice) const
{
    return static_cast<CECelluleLayout*>(pGetFils(nIndice));
}

CECelluleLayout* CEChampLayoutCommun::pAjouteCelluleExistante(IObjetVivant* pclCellule, int nIndice)
{
    auto* pclElement = new CECelluleLayout(this, pclCellule);
    // The cell joins the layout before it copies the arrangements and takes its values from them;
    // its own children are built last, inside a cell that is set up.
    AjouteFils(pclElement, nIndice);
    pclElement->CopieAgencementsDe(*this);
    pclElement->InitialiseValeursAgencement(false, true);
    ConstruitEnfants(*pclElement);
    return pclElement;
}

CECelluleLayout* CEChampLayoutCommun::pAjouteCellule(int nIndice)
{
    constexpr int ETENDUE = 50;
    // The live cell is created at the same index that the element gets below, which keeps both
    // lists in step.
    IObjetVivant* pclCellule = pGetChampVivant()->pCreeDans(eListeVivante::CELLULES, nIndice);
    pclCellule->FixeReglage(REGLAGE_LARGEURCELLULE, ETENDUE);
    pclCellule->FixeReglage(REGLAGE_HAUTEURCELLULE, ETENDUE);
    return pAjouteCelluleExistante(pclCellule, nIndice);
}

CECelluleLayout* CEChampLayoutCommun::pChercheCelluleSousPoint(POINT pt) const
{
    const int nMarge = nLitProp(PROP_MARGEINTERCELLULES), nAlignement = nLitProp(PROP_ATTDISPOSITIONALIGNE);
    for (int i = 0; i < nGetNbFils(); ++i) {
        RECT rc = rcEnLigne(pGetFils(i)->GetRect(), bColonne());
        // The gap counts for the cell on the side where the cells gather. With a margin of 10 and
        // cells at 0..50 and 60..110, x = 55 finds the first cell for alignment 0 and the second
        // for alignment 1. The outer cells get no margin beyond the row.
        if (nAlignement == 0 && i + 1 < nGetNbFils()) rc.right += nMarge;
        if (nAlignement == 1 && i > 0) rc.left -= nMarge;
        rc = rcEnLigne(rc, bColonne());
        if (PtInRect(&rc, pt)) return pGetCellule(i);
    }
    return nullptr;
}

std::vector<RECT> CEChampLayoutCommun::tabGetIntervalles() const
{
    RECT rcCorps;
    // The base version is named on purpose: the override here returns only the room that the cells
    // leave, which would cut the gaps away.
    CEChampConteneur::bGetRectClient(rcCorps);
    std::vector<RECT> tab;
    for (int i = 1; i < nGetNbFils(); ++i) {
        const RECT rcAvant = rcEnLigne(pGetFils(i - 1)->GetRect(), bColonne());
        const LONG nFin = rcEnLigne(pGetFils(i)->GetRect(), bColonne()).left;
        RECT rc = rcEnLigne({rcAvant.right, rcAvant.top, nFin, rcAvant.bottom}, bColonne());
        // IntersectRect fails on an empty result, so cells that touch, and gaps outside the body,
        // add nothing. The list can therefore be shorter than the number of cells less one.
        if (IntersectRect(&rc, &rc, &rcCorps)) tab.push_back(rc);
    }
    return tab;
}

// The side where the cells gather stays. Controls stay where they are seen, unless that is before this side, or beside
// the element.
std::unique_ptr<CFoncUtil> CEChampLayoutCommun::pCreeModifAjusteTaille(CEBase& clElement) const
{
    CListeElementsBase tabEnfants = tabGetEnfants(clElement);
    const RECT rc = rcEnLigne(clElement.GetRect(), bColonne());
    const RECT rcContenu = rcEnLigne(UnionRectangles(tabEnfants), bColonne());
    if (IsRectEmpty(&rcContenu)) return nullptr;
    // How far the content must come back when it sticks out past the gathering side, else 0. For
    // an element at 20..120 with content at 5..65, aligned at the start, this is 15, and the
    // extent below becomes 65 + 15 - 20 = 60.
    const LONG nRentre =
        bAligneFin() ? std::min<LONG>(0, rc.right - rcContenu.right) : std::max<LONG>(0, rc.left - rcContenu.left);
    const LONG nEtendue = bAligneFin() ? rc.right - rcContenu.left - nRentre : rcContenu.right + nRentre - rc.left;
    // Aligned at the end, the move also makes up for the change in length. An element at 20..120
    // with content at 80..130 gives nRentre -10, an extent of 50 and a move of -10 + 50 - 100 =
    // -60, so the content lands at 20..70, which fits a length of 50 counted from 20.
    const LONG nLong = nRentre + (bAligneFin() ? nEtendue - rc.nLargeur() : 0);
    // Across the row the content moves only if its top lies outside the element; it is then
    // brought level with the element's top.
    const LONG nTravers = rcContenu.top < rc.top || rcContenu.top >= rc.bottom ? rc.top - rcContenu.top : 0;

    if (&clElement == this) { // in all layouts that share its size, as they have these cells; they follow by themselves
        RECT rcAjuste = GetRect();
        (bColonne() ? rcAjuste.bottom : rcAjuste.right) = (bColonne() ? rcAjuste.top : rcAjuste.left) + nEtendue;
        return pCreeChangePosTailleChamp(clElement, rcAjuste, nullptr, 0);
    }
    auto pclTaille =
        pCreeModifPropChamp(clElement, bColonne() ? PROP_HAUTEURINITIALE : PROP_LARGEURINITIALE, CAny(nEtendue), 0);
    // Content that already lies well needs no group, just the change of length.
    if (nLong == 0 && nTravers == 0) return pclTaille;
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    // The move comes before the new length within one group. The list is moved away here, so it
    // must not be read afterwards.
    pclPile->Empile(std::make_unique<CDeplaceSelection>(std::move(tabEnfants), bColonne() ? nTravers : nLong,
                                                        bColonne() ? nLong : nTravers, DEPLACE_GARDEPARENT));
    pclPile->Empile(std::move(pclTaille));
    return pclPile;
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

RECT CEChampLayoutCommun::GetRectEnfants() const { return UnionRectangles(tabGetEnfants(*this)); }

bool CEChampLayoutCommun::bGetRectClient(RECT& rc, int) const
{
    CEChampConteneur::bGetRectClient(rc);
    const RECT rcCellules = rcEnLigne(GetRectEnfants(), bColonne());
    // Without cells the whole body is free.
    if (IsRectEmpty(&rcCellules)) return true;
    rc = rcEnLigne(rc, bColonne());
    // The limits keep the rectangle from turning inside out. In a body of 0..200, cells up to 120
    // leave 120..200, while cells up to 250 leave 200..200, which is empty.
    if (bAligneFin())
        rc.right = std::max(rc.left, rcCellules.left);
    else
        rc.left = std::min(rc.right, rcCellules.right);
    rc = rcEnLigne(rc, bColonne());
    return true;
}

bool CEChampLayoutCommun::bGetTailleContenu(int& cx, int& cy) const
{
    const RECT rc = GetRectEnfants();
    cx = rc.nLargeur();
    cy = rc.nHauteur();
    return true;
}

int CEChampLayoutCommun::nGetMasqueCadreExterne() const
{
    constexpr int DEBORDE = 6;
    // Without cells the index is -1, the result null and the mask 0.
    const CEBase* pclDerniere = pGetFils(nGetNbFils() - 1);
    return pclDerniere && !bDedans(pclDerniere->GetRect(), GetRect()) ? DEBORDE : 0;
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

void CEChampLayoutCommun::FixeModeEditionInterne(bool bEdition)
{
    // The flag is set before the tracker is updated, because dwGetEtatTracker reads it to decide
    // whether the handles are shown.
    m_bEditionInterne = bEdition;
    pGetChampVivant()->FixeReglage(REGLAGE_TOUTESCELLULES, bEdition);
    if (pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(dwGetEtatTracker(), TRACKER_POIGNEES);
}

DWORD CEChampLayoutCommun::dwGetEtatTracker() const
{
    return CEChamp::dwGetEtatTracker() & ~(m_bEditionInterne ? TRACKER_POIGNEES : 0);
}

std::vector<CEBase*> CEChampLayoutCommun::tabGetCellulesVisibles() const
{
    CListeElementsBase tab = tabGetEnfants(*this);
    // A cell that is cut off by the visible rectangle is left out entirely. During internal
    // editing that rectangle is the enclosing one, so cells past the edge of the layout count too.
    std::erase_if(tab, [rc = GetRectVu()](const CEBase* pcl) { return !bDedans(pcl->GetRect(), rc); });
    return tab;
}

void CEChampLayoutCommun::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChamp::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    if (!pGetTracker()) return;
    for (CEBase* pclCellule : tabGetCellulesVisibles()) pclCellule->DessineTracker(pclDC, nAspect, nZoom, nDPI);

    const COLORREF clCadre = pGetTracker()->clGetDonneesGraphiques().clGetCadre();
    CPen clStylo(PS_SOLID, 1, clCadre);
    // Declared after the pen and so destroyed before it: a GDI pen must not be deleted while a
    // device context still has it selected.
    const CEtatDC clEtat(pclDC);
    pclDC->SelectObject(&clStylo);
    pclDC->SelectObject(CDC::GetHalftoneBrush());
    pclDC->SetTextColor(clCadre);
    for (RECT rc : tabGetIntervalles()) {
        ZoomRect(rc, nZoom);
        pclDC->Rectangle(&rc);
    }
}

void CEChampLayoutCommun::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    for (const CEBase* pclCellule : tabGetCellulesVisibles())
        AjouteRegionCadrePartie(pclCellule->pGetTracker(), clRegion, pclSource, pclCible, nZoom);
    for (RECT rc : tabGetIntervalles()) {
        ZoomRect(rc, nZoom);
        // The gap is zoomed first and then mapped, since the region is expressed in the
        // coordinates of the target window.
        pclSource->MapWindowPoints(pclCible, &rc);
        CRgn clIntervalle;
        clIntervalle.CreateRectRgnIndirect(&rc);
        clRegion.CombineRgn(&clRegion, &clIntervalle, RGN_OR);
    }
}

bool CEChampLayoutCommun::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    // Cells are asked before the layout, which they cover; the layout's own frame answers only
    // when none of them does.
    for (CEBase* pclCellule : tabGetCellulesVisibles())
        if (pclCellule->bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    return CEChamp::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom);
}

int CEChampLayoutCommun::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    for (const CEBase* pclCellule : tabGetCellulesVisibles())
        if (bSurCadrePartie(pclCellule->pGetTracker(), pt, nZoom)) return 1;
    return CEChamp::nTestePoigneeElement(pclCalque, pt, nOption, nZoom);
}

bool CEChampLayoutCommun::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                       std::unique_ptr<CFoncUtil>& pclModif)
{
    // The first cell that handles the drag ends the search, and pclModif then carries its change.
    for (CEBase* pclCellule : tabGetCellulesVisibles())
        if (pclCellule->bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    return CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}
