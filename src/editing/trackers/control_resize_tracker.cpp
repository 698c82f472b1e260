/*
 * Resizes the selected control itself while the mouse drags, instead of drawing a rectangle.
 * DebutSuivi records the starting geometry and forms the group of selected controls, in one object
 * from which the later steps work. OnChangedRect applies the rectangle of a step to the controls
 * and repaints what they covered before and cover now. FinSuivi puts the starting geometry back;
 * the result is read afterwards from tabRecupereModifications and from the tracker's rectangle.
 */
#include "editing/trackers/control_resize_tracker.h"

#include "base/ui/zoom.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

CEBase& CCadreTrackerFenResizeChamp::clGetChamp() const { return static_cast<CEBase&>(*pGetClient()); }

void CCadreTrackerFenResizeChamp::FixeRect(const RECT& rc)
{
    if (!m_bSuivi) CCadreTrackerFen::FixeRect(rc);
}

// Empty before the first drag, and also when the control was resized alone, since the group is
// empty then. pGetElementSuivant moves the index on by itself, hence the loop without an
// increment.
CCadreTrackerFenResizeChamp::CListe CCadreTrackerFenResizeChamp::tabRecupereModifications() const
{
    CListe tab;
    if (!m_pstGlisse) return tab;
    RECT rcNouveau, rcInitial;
    for (int i = 0; CElementSelection* pclElement = m_pstGlisse->clGroupe.pGetElementSuivant(i, rcNouveau, rcInitial);)
        if (rcNouveau != rcInitial) tab.emplace_back(static_cast<CEBase*>(pclElement), rcNouveau);
    return tab;
}

void CCadreTrackerFenResizeChamp::DebutSuivi(int nPoignee)
{
    CCadreTrackerFen::DebutSuivi(nPoignee);
    m_bSuivi = true;
    m_pstGlisse = std::make_unique<stGLISSE>();
    stGLISSE& st = *m_pstGlisse;
    st.rcDepart = st.rcPeint = clGetChamp().GetRect();
    const CVueFenetre* pclVue = pGetVue();
    const CCalquePoignee* pclCalque = pclVue ? pclVue->pGetCalquePoignee() : nullptr;
    if (pclCalque && pclCalque->nGetNbSelection() > 1) st.clGroupe.Initialise(pclCalque->GetSelection(), pGetClient());
    // Fewer than two members make no group: once emptied, it sends the later steps down the branch
    // for the control alone.
    if (st.clGroupe.GetSize() < 2)
        st.clGroupe.Vide();
    else
        st.rcPeint = st.clGroupe.GetRectInitial();
    CListeElementsBase tabSuivis =
        st.clGroupe.IsEmpty() ? CListeElementsBase{&clGetChamp()} : tabGetElements(st.clGroupe);
    CEChampLienGraphique::bLiensTouches(tabSuivis, st.tabLiens);
    CListeElementsBase tabPanneaux; // tabs beside a panel that is resized are as large as it
    AjoutePanneauxGroupes(tabSuivis, tabPanneaux);
    tabSuivis.insert(tabSuivis.end(), tabPanneaux.begin(), tabPanneaux.end());
    // Must come before the first step changes anything. The panels beside are included because
    // they change size with the one that is dragged.
    st.clDepart.Memorise(tabSuivis, true);
    const RECT rcLiens = UnionRectangles(st.tabLiens);
    UnionRect(&st.rcPeint, &st.rcPeint, &rcLiens);
}

bool CCadreTrackerFenResizeChamp::bSuitPoint(int nPoignee, POINT pt)
{
    stGLISSE& st = *m_pstGlisse;
    if (nPoignee == hitMiddle || st.clGroupe.IsEmpty()) return false;
    // Counted from the mouse back to the point of the press, so the sign is reversed: pressed at
    // 100 and now at 120 gives -20, which at 200 % becomes -10.
    POINT ptRetour{m_ptPresse.x - pt.x, m_ptPresse.y - pt.y};
    DezoomPoint(ptRetour, nGetZoom());
    st.clGroupe.bRedimensionnePoignee(pGetClient(), nPoignee, ptRetour.x, ptRetour.y);
    RECT rcInitial;
    int nIndice = 0;
    st.clGroupe.pGetElementSuivant(nIndice, m_rect, rcInitial);
    ZoomRect(m_rect, nGetZoom());
    return true;
}

void CCadreTrackerFenResizeChamp::OnChangedRect(const RECT&)
{
    stGLISSE& st = *m_pstGlisse;
    const bool bVif = !(dwGetTouchesSuivi() & SUIVI_MAJ);
    // Shift was pressed or let go since the last step. The start is put back in the old mode,
    // which decided whether the insides changed too; only then does the new mode apply.
    if (bVif != st.bVif) {
        if (CVueFenetre* pclVue = pGetVue())
            if (CFrameFenetre* pclCadre = pclVue->pGetFrameFenetre()) pclCadre->SuspendRedessinLive();
        RetablitDepart(st.bVif);
    }
    AppliqueRect(GetRectSuivi(), bVif);
    MontreGuides();
    Redessine(false);
    st.bVif = bVif;
}

void CCadreTrackerFenResizeChamp::AppliqueRect(const RECT& rc, bool bVif)
{
    stGLISSE& st = *m_pstGlisse;
    if (!st.clGroupe.IsEmpty()) {
        st.clGroupe.AppliqueAuxElements(bVif, true);
        UnionRect(&st.rcAPeindre, &st.rcAPeindre, &st.clGroupe.GetRectCourant());
        return;
    }
    CEBase& clChamp = clGetChamp();
    if (bVif && clChamp.bEstConteneur()) clChamp.ModifieTaille(rc.GetTaille(), true);
    clChamp.ModifieRectEx(rc, bVif, 0);
    for (const RECT& rcPeint : {rc, rcGetEntraine(clChamp)}) UnionRect(&st.rcAPeindre, &st.rcAPeindre, &rcPeint);
}

void CCadreTrackerFenResizeChamp::RetablitDepart(bool bVif)
{
    stGLISSE& st = *m_pstGlisse;
    if (st.clGroupe.IsEmpty()) return AppliqueRect(st.rcDepart, bVif);
    st.clGroupe.AppliqueAuxElements(bVif, false);
    UnionRect(&st.rcAPeindre, &st.rcAPeindre, &st.clGroupe.GetRectCourant());
    UnionRect(&st.rcAPeindre, &st.rcAPeindre, &st.clGroupe.GetRectInitial());
}

// What the controls covered at the last step and what they cover now.
void CCadreTrackerFenResizeChamp::Redessine(bool bToutesVues)
{
    stGLISSE& st = *m_pstGlisse;
    CView* pclVue = DYNAMIC_DOWNCAST(CView, pGetFenetreParente());
    if (!pclVue) return;
    RECT rc = UnionRectangles(st.tabLiens);
    UnionRect(&st.rcAPeindre, &st.rcAPeindre, &rc);
    // The previous area counts too: a control that shrinks from 80 to 50 pixels must free the 30
    // it leaves. What is covered now becomes the previous area of the next step, and collecting
    // starts again from an empty rectangle, which UnionRect ignores.
    UnionRect(&rc, &st.rcPeint, &st.rcAPeindre);
    st.rcPeint = std::exchange(st.rcAPeindre, RECT{});
    CIndicationRect clIndication(rc);
    if (!bToutesVues || !pclVue->GetDocument())
        pclVue->OnUpdate(nullptr, MAJ_RECT, &clIndication);
    else
        pclVue->GetDocument()->UpdateAllViews(nullptr, MAJ_RECT, &clIndication);
    pclVue->UpdateWindow();
}

void CCadreTrackerFenResizeChamp::AvantEffacementFinal()
{
    stGLISSE& st = *m_pstGlisse;
    const RECT rcSuivi = GetRectSuivi();
    UnionRect(&st.rcAPeindre, &st.rcAPeindre, &st.rcDepart);
    UnionRect(&st.rcAPeindre, &st.rcAPeindre, &rcSuivi);
    Redessine(true);
}

// What lasts comes from the command that is made of the drag.
void CCadreTrackerFenResizeChamp::FinSuivi()
{
    stGLISSE& st = *m_pstGlisse;
    CCadreTrackerFen::FinSuivi();
    if (CVueFenetre* pclVue = pGetVue())
        if (CFrameFenetre* pclCadre = pclVue->pGetFrameFenetre()) pclCadre->SuspendRedessinLive();
    RetablitDepart(st.bVif);
    st.clDepart.Rend();
    // Falls last: nTrack reads the result of the drag after this method, and a FixeRect that the
    // restoring sets off must still be ignored, or it would overwrite that result.
    m_bSuivi = false;
}
