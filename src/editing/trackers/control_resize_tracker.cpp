#include "editing/trackers/control_resize_tracker.h"

#include "base/ui/zoom.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/base/view_hints.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "modifications/common/selected_elements.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

CEBase& CCadreTrackerFenResizeChamp::clGetChamp() const { return static_cast<CEBase&>(*pGetClient()); }

void CCadreTrackerFenResizeChamp::FixeRect(const RECT& rc)
{
    if (!m_bSuivi) CCadreTrackerFen::FixeRect(rc);
}

CCadreTrackerFenResizeChamp::CListe CCadreTrackerFenResizeChamp::tabRecupereModifications() const
{
    CListe tab;
    RECT rcNouveau, rcInitial;
    for (int i = 0; CElementSelection* pclElement = m_clGroupe.pGetElementSuivant(i, rcNouveau, rcInitial);)
        if (rcNouveau != rcInitial) tab.emplace_back(static_cast<CEBase*>(pclElement), rcNouveau);
    return tab;
}

void CCadreTrackerFenResizeChamp::DebutSuivi(int nPoignee)
{
    CCadreTrackerFen::DebutSuivi(nPoignee);
    m_bSuivi = m_bVif = true;
    m_rcDepart = m_rcPeint = clGetChamp().GetRect();
    m_rcAPeindre = {};
    m_clGroupe.Vide();
    const CVueFenetre* pclVue = pGetVue();
    const CCalquePoignee* pclCalque = pclVue ? pclVue->pGetCalquePoignee() : nullptr;
    if (pclCalque && pclCalque->nGetNbSelection() > 1) m_clGroupe.Initialise(pclCalque->GetSelection(), pGetClient());
    if (m_clGroupe.GetSize() < 2)
        m_clGroupe.Vide();
    else
        m_rcPeint = m_clGroupe.GetRectInitial();
    m_tabLiens.clear();
    CListeElementsBase tabSuivis =
        m_clGroupe.IsEmpty() ? CListeElementsBase{&clGetChamp()} : tabGetElements(m_clGroupe);
    CEChampLienGraphique::bLiensTouches(tabSuivis, m_tabLiens);
    CListeElementsBase tabPanneaux; // tabs beside a panel that is resized are as large as it
    AjoutePanneauxGroupes(tabSuivis, tabPanneaux);
    tabSuivis.insert(tabSuivis.end(), tabPanneaux.begin(), tabPanneaux.end());
    m_clDepart = {};
    m_clDepart.Memorise(tabSuivis, true);
    const RECT rcLiens = UnionRectangles(m_tabLiens);
    UnionRect(&m_rcPeint, &m_rcPeint, &rcLiens);
}

bool CCadreTrackerFenResizeChamp::bSuitPoint(int nPoignee, POINT pt)
{
    if (nPoignee == hitMiddle || m_clGroupe.IsEmpty()) return false;
    POINT ptRetour{m_ptPresse.x - pt.x, m_ptPresse.y - pt.y};
    DezoomPoint(ptRetour, nGetZoom());
    m_clGroupe.bRedimensionnePoignee(pGetClient(), nPoignee, ptRetour.x, ptRetour.y);
    RECT rcInitial;
    int nIndice = 0;
    m_clGroupe.pGetElementSuivant(nIndice, m_rect, rcInitial);
    ZoomRect(m_rect, nGetZoom());
    return true;
}

void CCadreTrackerFenResizeChamp::OnChangedRect(const RECT&)
{
    const bool bVif = !(dwGetTouchesSuivi() & SUIVI_MAJ);
    if (bVif != m_bVif) {
        if (CVueFenetre* pclVue = pGetVue())
            if (CFrameFenetre* pclCadre = pclVue->pGetFrameFenetre()) pclCadre->SuspendRedessinLive();
        RetablitDepart(m_bVif);
    }
    AppliqueRect(GetRectSuivi(), bVif);
    MontreGuides();
    Redessine(false);
    m_bVif = bVif;
}

void CCadreTrackerFenResizeChamp::AppliqueRect(const RECT& rc, bool bVif)
{
    if (!m_clGroupe.IsEmpty()) {
        m_clGroupe.AppliqueAuxElements(bVif, true);
        UnionRect(&m_rcAPeindre, &m_rcAPeindre, &m_clGroupe.GetRectCourant());
        return;
    }
    CEBase& clChamp = clGetChamp();
    if (bVif && clChamp.bEstConteneur()) clChamp.ModifieTaille({rc.right - rc.left, rc.bottom - rc.top}, true);
    clChamp.ModifieRectEx(rc, bVif, 0);
    for (const RECT& rcPeint : {rc, rcGetRepetitions(clChamp)}) UnionRect(&m_rcAPeindre, &m_rcAPeindre, &rcPeint);
}

void CCadreTrackerFenResizeChamp::RetablitDepart(bool bVif)
{
    if (m_clGroupe.IsEmpty()) return AppliqueRect(m_rcDepart, bVif);
    m_clGroupe.AppliqueAuxElements(bVif, false);
    UnionRect(&m_rcAPeindre, &m_rcAPeindre, &m_clGroupe.GetRectCourant());
    UnionRect(&m_rcAPeindre, &m_rcAPeindre, &m_clGroupe.GetRectInitial());
}

// What the controls covered at the last step and what they cover now.
void CCadreTrackerFenResizeChamp::Redessine(bool bToutesVues)
{
    CView* pclVue = DYNAMIC_DOWNCAST(CView, pGetFenetreParente());
    if (!pclVue) return;
    RECT rc = UnionRectangles(m_tabLiens);
    UnionRect(&m_rcAPeindre, &m_rcAPeindre, &rc);
    UnionRect(&rc, &m_rcPeint, &m_rcAPeindre);
    m_rcPeint = std::exchange(m_rcAPeindre, RECT{});
    CIndicationRect clIndication(rc);
    if (!bToutesVues || !pclVue->GetDocument())
        pclVue->OnUpdate(nullptr, MAJ_RECT, &clIndication);
    else
        pclVue->GetDocument()->UpdateAllViews(nullptr, MAJ_RECT, &clIndication);
    pclVue->UpdateWindow();
}

void CCadreTrackerFenResizeChamp::AvantEffacementFinal()
{
    const RECT rcSuivi = GetRectSuivi();
    UnionRect(&m_rcAPeindre, &m_rcAPeindre, &m_rcDepart);
    UnionRect(&m_rcAPeindre, &m_rcAPeindre, &rcSuivi);
    Redessine(true);
}

// What lasts comes from the command that is made of the drag.
void CCadreTrackerFenResizeChamp::FinSuivi()
{
    CCadreTrackerFen::FinSuivi();
    if (CVueFenetre* pclVue = pGetVue())
        if (CFrameFenetre* pclCadre = pclVue->pGetFrameFenetre()) pclCadre->SuspendRedessinLive();
    RetablitDepart(m_bVif);
    m_clDepart.Rend();
    m_bSuivi = false;
}
