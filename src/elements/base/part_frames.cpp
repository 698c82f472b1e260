/*
 * Makes, draws, hit-tests and drags the extra frames of a control. The free functions accept a
 * null frame, set the zoom and pass the work on to the frame; the methods of CEChamp run them over
 * all its frames. CreeTracker fills m_tabCadres and DetruitTracker empties it. In between, the
 * loops fetch each frame through pGetCadre, which first brings it up to date with stGetCadre. A
 * drag that changed a frame ends in a modification made by pCreeModifCadre.
 */
#include "elements/base/part_frames.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/control_element.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

#include <algorithm>

std::unique_ptr<CCadreTracker> pCreeCadrePartie(const RECT& rc, UINT nStyle, DWORD dwOptions, bool bPositionAuto)
{
    auto pclCadre = std::make_unique<CCadreTrackerFen>(rc, nStyle, true, bPositionAuto);
    // CRectTracker starts with a minimum size of its own, below which a small part couldn't be
    // dragged.
    pclCadre->m_sizeMin = {};
    pclCadre->nModifieDrapeauxEtat(dwOptions, ~0u);
    return pclCadre;
}

void DessineCadrePartie(CCadreTracker* pclCadre, CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    if (!pclCadre) return;
    pclCadre->FixeZoom(nZoom);
    pclCadre->FixeDPI(nDPI);
    pclCadre->Dessine(pclDC, nAspect);
}

void AjouteRegionCadrePartie(CCadreTracker* pclCadre, CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom)
{
    if (!pclCadre) return;
    // The zoom must be set before the rectangle is read, since the frame still has the one from
    // its last use.
    pclCadre->FixeZoom(nZoom);
    RECT rc = pclCadre->GetRectVrai();
    pclSource->MapWindowPoints(pclCible, &rc);
    CRgn clCadre;
    clCadre.CreateRectRgnIndirect(&rc);
    // The region is both source and target, so the frame is added to what it already covers; it
    // must have been created before.
    clRegion.CombineRgn(&clRegion, &clCadre, RGN_OR);
}

bool bCurseurCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom)
{
    if (!pclCadre) return false;
    pclCadre->FixeZoom(nZoom);
    return pclCadre->bFixeCurseur(pclCalque, nZoneTouchee, ptDecalage);
}

bool bSurCadrePartie(CCadreTracker* pclCadre, POINT pt, int nZoom)
{
    if (!pclCadre) return false;
    pclCadre->FixeZoom(nZoom);
    // A miss is negative and 0 is already a hit, so the result can't be tested as a plain truth
    // value.
    return pclCadre->nHitTest(pt) >= 0;
}

eSUIVICADRE eSuitCadrePartie(CCadreTracker* pclCadre, CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                             CElementSelection& clElement)
{
    if (!pclCadre) return SUIVI_AILLEURS;
    pclCadre->FixeZoom(nZoom);
    // The cast holds only while nTrack's results and the values of eSUIVICADRE agree.
    return static_cast<eSUIVICADRE>(pclCadre->nTrack(pclCalque, pt, nOptions, &clElement));
}

// ---- Those of a control ---------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChamp::pCreeCadre(int)
{
    return std::make_unique<CCadreTracker>(GetRect(), CRectTracker::dottedLine | CRectTracker::resizeInside);
}

// By default a drag leaves nothing to carry out.
std::unique_ptr<CFoncUtil> CEChamp::pCreeModifCadre(int, const RECT&) { return nullptr; }

void CEChamp::CreeTracker()
{
    CEBase::CreeTracker();
    // Cleared first, so that a second call doesn't double the list. The position in it is the
    // number that stGetCadre and pCreeModifCadre get.
    m_tabCadres.clear();
    for (int i = 0; i < nGetNbCadres(); ++i) m_tabCadres.push_back(pCreeCadre(i));
}

void CEChamp::DetruitTracker()
{
    CEBase::DetruitTracker();
    m_tabCadres.clear();
}

CCadreTracker* CEChamp::pGetCadre(int nCadre) const
{
    // A number past the end gives null, as it does before CreeTracker; nCadre mustn't be negative.
    CCadreTracker* pclCadre = nCadre < std::ssize(m_tabCadres) ? m_tabCadres[nCadre].get() : nullptr;
    // During a drag the mouse leads: setting the rectangle from the control here would undo the
    // movement.
    if (!pclCadre || pclCadre->bEnSuivi()) return pclCadre;
    const stCADRE st = stGetCadre(nCadre);
    // No options means that this frame isn't shown at present; it stays in the list for later.
    if (!st.dwOptions) return nullptr;
    pclCadre->FixeRect(st.rc);
    pclCadre->FixeTailleMax(st.tailleMax);
    pclCadre->nModifieDrapeauxEtat(st.dwOptions, ~0U);
    // Comes last, so that it can still change what was set above.
    CompleteCadre(*pclCadre);
    return pclCadre;
}

int CEChamp::nIndiceCadre(const CCadreTracker* pclTracker) const
{
    const auto it = std::ranges::find(m_tabCadres, pclTracker, &std::unique_ptr<CCadreTracker>::get);
    // A null tracker gives -1 even if an entry of the list is null.
    return pclTracker && it != m_tabCadres.end() ? static_cast<int>(it - m_tabCadres.begin()) : -1;
}

void CEChamp::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEBase::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    // From last to first, so that the first frame is drawn on top; the hit tests also ask the
    // first one first.
    for (int i = nGetNbCadres() - 1; i >= 0; --i) DessineCadrePartie(pGetCadre(i), pclDC, nAspect, nZoom, nDPI);
}

bool CEChamp::bGetRectTracker(RECT& rc, int nZoom) const
{
    if (!CEBase::bGetRectTracker(rc, nZoom)) return false;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (CCadreTracker* pclCadre = pGetCadre(i)) {
            pclCadre->FixeZoom(nZoom);
            const RECT rcCadre = pclCadre->GetRectVrai();
            UnionRect(&rc, &rc, &rcCadre);
        }
    return true;
}

void CEChamp::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEBase::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    for (int i = 0; i < nGetNbCadres(); ++i)
        AjouteRegionCadrePartie(pGetCadre(i), clRegion, pclSource, pclCible, nZoom);
}

bool CEChamp::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    // The outer frame has priority over the others, but only where bCadreEntierSuit() lets it
    // follow the mouse.
    if (bCadreEntierSuit() && CEBase::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (bCurseurCadrePartie(pGetCadre(i), pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    return false;
}

int CEChamp::nTestePoigneeElement(CWnd*, POINT pt, int, int nZoom)
{
    if (bSurCadrePartie(pGetTracker(), pt, nZoom)) return 1;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (bSurCadrePartie(pGetCadre(i), pt, nZoom)) return 1;
    return 0;
}

bool CEChamp::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclModif)
{
    if (bCadreEntierSuit() && CEBase::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    for (int i = 0; i < nGetNbCadres(); ++i) {
        CCadreTracker* pclCadre = pGetCadre(i);
        const eSUIVICADRE eSuivi = eSuitCadrePartie(pclCadre, pclCalque, pt, nOptions, nZoom, *this);
        // The frame can't be null here, as null gives SUIVI_AILLEURS. Its dragged rectangle must
        // be read now: the next pGetCadre sets it back to that of the control.
        if (eSuivi == SUIVI_CHANGE) pclModif = pCreeModifCadre(i, RECT(pclCadre->GetRect()));
        // SUIVI_INCHANGE ends the search too: the press belonged to this frame, so no later one
        // may take it, and pclModif stays as it was.
        if (eSuivi != SUIVI_AILLEURS) return true;
    }
    return false;
}
