// What mouse and keys do in the view of a style sheet.
#include "view/editview/template_view.h"

#include "autres/commun_editeur/automation/automation_pilot.h"
#include "autres/commun_editeur/undo/command_objects.h"
#include "base/ui/modifier_keys.h"
#include "editing/layers/layers.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/style_copy.h"
#include "platform/windows/user.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/template_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <cstdlib>

namespace {
constexpr UINT_PTR TIMER_APPUI = 25208;
constexpr UINT DELAI_APPUI = 500;
constexpr UINT ID_DESCRIPTION_GABARIT = 33374;
constexpr int CADRE_DEHORS = -2, CADRE_CLIENT = 1; // what a hit test of the edited window tells
} // namespace

CEBase* CVueGabarit::pElementSousPoint(POINT pt, DWORD dwOptions) const
{
    return dynamic_cast<CEBase*>(pGetElementFenetre()->pElementSousPoint(pt, dwOptions));
}

void CVueGabarit::Execute(std::unique_ptr<CFoncUtil> pclFonc)
{
    pGetDocGabarit()->bExecuteFoncUtil(std::move(pclFonc), this);
}

// ---- A press that waits ---------------------------------------------------------------------------------------------

void CVueGabarit::RetientClic()
{
    AbandonneClic();
    m_bAppuiEnAttente = true;
    m_ptAppui = m_ptSouris;
    m_nTimerAppui = SetTimer(TIMER_APPUI, DELAI_APPUI);
}

void CVueGabarit::AbandonneClic()
{
    m_bAppuiEnAttente = false;
    if (m_nTimerAppui) KillTimer(std::exchange(m_nTimerAppui, 0));
}

void CVueGabarit::OnTimer(UINT_PTR nId)
{
    if (nId == CGabaritDropTarget::TIMER_SURVOL) return m_clCibleDepot.OnTimerSurvol();
    if (nId != m_nTimerAppui) return static_cast<void>(Default());
    AbandonneClic();
    CommenceGlisser(m_ptAppui);
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

void CVueGabarit::OnLButtonDown(UINT nFlags, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    SetFocus();
    m_bClicTraite = false; // a drag has taken the release that it waited for
    m_ptSouris = pt;
    const POINT ptFen = ptFenetre(pt);
    if (COrigineStyle::pGet()) return CopieStyleSurClic(nFlags, ptFen);
    CDocGabaritChamp& clDoc = *pGetDocGabarit();
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    std::unique_ptr<CFoncUtil> pclFonc;
    if (clDoc.bEstModifiable() && m_pclCalquePoignee->nClicPoignee(nFlags, ptFen, pclFonc)) {
        if (!clGarde->bVivant()) return; // closed while the mouse dragged
        m_bClicTraite = true;
        if (pclFonc)
            Execute(std::move(pclFonc));
        else
            clDoc.UpdateAllViews(nullptr);
        return;
    }
    if (m_pclCalquePoignee->bSurCadre(ptFen)) return RetientClic();
    const int nPartie = pGetElementFenetre()->nTestePointCadre(ptFen);
    if (nPartie != CADRE_CLIENT && nPartie != CADRE_DEHORS) return RetientClic();

    CEBase* pclSous = pElementSousPoint(ptFen, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE);
    if (pclSous && pclSous->bGereClicInterne(m_pclCalquePoignee.get(), ptFen, nFlags, m_nZoom, true, pclFonc)) {
        m_bClicTraite = true;
        if (pclFonc && clDoc.bEstModifiable()) return Execute(std::move(pclFonc));
        EnregistreClic(ptFen);
        clDoc.UpdateAllViews(nullptr);
        return;
    }
    if (pElementSousPoint(ptFen, TOUCHE_SANSVERROU | TOUCHE_SANSSAUTE)) return RetientClic();
    DWORD dwOptions = nFlags & MK_CONTROL ? 8 : 0;
    RECT rc;
    const int nFait = m_pclCalquePoignee->nLasso(dwOptions, rc);
    if (!clGarde->bVivant()) return;
    if (nFait > 0) m_pclCalquePoignee->SelectionneDansRect(rc, dwOptions & 4, dwOptions & 8);
    if (nFait < 0)
        OnLButtonUp(nFlags, pt); // the button is up already
    else
        m_bClicTraite = nFait > 0;
}

void CVueGabarit::OnLButtonUp(UINT nFlags, POINT pt)
{
    AbandonneClic();
    if (!std::exchange(m_bClicTraite, false) && m_pclCalquePoignee && pGetElementFenetre())
        m_pclCalquePoignee->SelectionneAuPoint(nFlags, ptFenetre(pt), SELECTION_CYCLE);
    Default();
}

void CVueGabarit::OnRButtonDown(UINT, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    SetFocus();
    m_ptSouris = pt;
    RetientClic();
}

void CVueGabarit::OnRButtonUp(UINT nFlags, POINT)
{
    AbandonneClic();
    if (!(nFlags & MK_LBUTTON)) Default(); // asks for the context menu
}

// Some places of a control have an answer of their own, such as the line below the titles of a table.
void CVueGabarit::OnLButtonDblClk(UINT, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    AbandonneClic();
    m_bClicTraite = true;
    CEBase* pclElement = pGetDocGabarit()->bEstModifiable() ? pGetPremier() : nullptr;
    if (pclElement && !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE))
        if (auto pclFonc = pclElement->pCreeFoncDoubleClic(ptFenetre(pt))) return Execute(std::move(pclFonc));
    const CFrameWnd* pclCadre = GetParentFrame();
    const UINT nCommande =
        pGetDocGabarit()->pGetGabaritFile()->bGabaritCreation() ? ID_DESCRIPTION : ID_DESCRIPTION_GABARIT;
    if (pclCadre) pclCadre->PostMessage(WM_COMMAND, nCommande, reinterpret_cast<LPARAM>(pclCadre->m_hWnd));
}

void CVueGabarit::OnMouseMove(UINT, POINT pt)
{
    if (pt == m_ptSouris || !m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (m_bAppuiEnAttente) {
        if (2 * std::abs(pt.x - m_ptAppui.x) <= GetSystemMetrics(SM_CXDRAG) &&
            2 * std::abs(pt.y - m_ptAppui.y) <= GetSystemMetrics(SM_CYDRAG))
            return;
        AbandonneClic();
        return CommenceGlisser(m_ptAppui);
    }
    m_ptSouris = pt;
    Default();
}

// The first click beside a control of that type ends it; with Ctrl the next click gives the looks again.
void CVueGabarit::CopieStyleSurClic(UINT nTouches, POINT pt)
{
    m_bClicTraite = true;
    CEBase* pclElement = pElementSousPoint(pt, TOUCHE_SANSVERROU | TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES);
    const COrigineStyle& clOrigine = *COrigineStyle::pGet();
    const bool bPrend = pclElement && !clOrigine.bEst(*pclElement) &&
                        pclElement->nGetTypeElement() == clOrigine.clGetCopie().nGetTypeElement();
    if (bPrend) { // a macro has to choose the control, and what is chosen stays so
        CElementSelectionArrayEx tabCible;
        tabCible.Add(pclElement);
        EnregistreSelection(*pGetDocGabarit(), tabCible);
        const CTReference<CCheckDeleteThis> clGarde = pGetDocGabarit()->pGetCheckDeleteThis();
        Execute(clOrigine.pCreeCopie(*pclElement));
        if (!clGarde->bVivant()) return;
        EnregistreSelection(*pGetDocGabarit(), m_pclCalquePoignee->GetSelection());
    }
    if (!bPrend || !(nTouches & MK_CONTROL)) COrigineStyle::Oublie();
}

BOOL CVueGabarit::OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT nMessage)
{
    constexpr int PILOTE = 17007, STYLE_IMPOSSIBLE = 17037, STYLE_POSSIBLE = 17038;
    if (!m_pclCalquePoignee || !pGetElementFenetre() || nHitTest != static_cast<UINT>(HTCLIENT))
        return CScrollView::OnSetCursor(pWnd, nHitTest, nMessage);
    const COrigineStyle* pclOrigine = COrigineStyle::pGet();
    if (!pclOrigine && m_pclCalquePoignee->bFixeCurseurPoignees(nHitTest)) return TRUE;
    POINT pt;
    GetCursorPos(&pt);
    ScreenToClient(&pt);
    pt = ptFenetre(pt);
    const CEBase* pclElement = pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE | TOUCHE_DANSOPAQUES);
    int nCurseur = pclElement ? pclElement->nGetCurseur(pt) : 0;
    if (CPiloteEditeur::pGetCourant())
        nCurseur = PILOTE;
    else if (pclOrigine)
        nCurseur = pclElement && !pclElement->bTesteEtat(ETAT_VERROUILLE) && !pclOrigine->bEst(*pclElement) &&
                           pclElement->nGetTypeElement() == pclOrigine->clGetCopie().nGetTypeElement()
                       ? STYLE_POSSIBLE
                       : STYLE_IMPOSSIBLE;
    if (!nCurseur) return CScrollView::OnSetCursor(pWnd, nHitTest, nMessage);
    SetCursor(LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(nCurseur)));
    return TRUE;
}

void CVueGabarit::OnKeyDown(UINT nChar, UINT, UINT)
{
    if (nChar != VK_DELETE || !bSupprimeSelection()) Default();
}

// ---- Dragging -------------------------------------------------------------------------------------------------------

void CVueGabarit::CommenceGlisser(POINT ptEcran)
{
    CDocGabaritChamp& clDoc = *pGetDocGabarit();
    const POINT pt = ptFenetre(ptEcran);
    if (!m_pclCalquePoignee->bSurCadre(pt))
        m_pclCalquePoignee->SelectionneAuPoint(nGetTouchesClavier(), pt,
                                               SELECTION_CYCLE | SELECTION_LISTE | SELECTION_GARDE);
    if (!bSelectionUtilisable() || clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    const CSourcePtr<COleGabaritDataSource> pclSource(
        new COleGabaritDataSource(clDoc.pGetObjetFenetre(), tabGetSelection(this), pt, true, *clDoc.pGetGabaritFile()));
    clDoc.FixeEtatGlisser(true, &pt, true);
    pclSource->DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_MOVE);
    if (clGarde->bVivant()) clDoc.FixeEtatGlisser(false, nullptr, true);
    m_bClicTraite = false;
}

// The rows are put in order again: what stays is that it went into another control.
void CVueGabarit::DeplaceSelectionVue(int dx, int dy, CEBase* pclParent)
{
    if (!bSelectionUtilisable()) return;
    Execute(std::make_unique<CDeplaceSelection>(tabGetSelection(this), dx, dy,
                                                DEPLACE_SEUL | (pclParent ? DEPLACE_PARENTIMPOSE : DEPLACE_GARDEPARENT),
                                                pclParent));
}
