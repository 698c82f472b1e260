// What the mouse does on the edited window: clicks, selection by a rectangle, the beginning of drags, the wheel.
#include "view/editview/window_view.h"

#include "base/ui/host_services.h"
#include "editing/window_handle_layer.h"
#include "elements/base/action_bar_element.h"
#include "elements/base/message_bar_element.h"
#include "elements/base/window_element.h"
#include "platform/host/interface/cadres_hote.h"
#include "platform/host/interface/enregistreur_macro.h"
#include "platform/host/interface/ruban_hote.h"
#include "view/editview/window_view_commands.h"
#include "view/window_document.h"

#include <cstdlib>

namespace {
constexpr UINT_PTR TIMER_CLIC = 25208;
constexpr UINT MARGE_DOUBLE_CLIC = 10; // behind the system's time
constexpr UINT TEXTE_FERMER = 6927;

// Parts of the edited window, as CEFenetre::nTestePointCadre tells them.
constexpr int CADRE_DEHORS = -2, CADRE_CLIENT = 1, CADRE_TITRE = 2, CADRE_DEFILEMENT = 4, CADRE_BARREACTION = 18,
              CADRE_FERMETURE = 20;

UINT nToucheAlt() { return GetKeyState(VK_MENU) < 0 ? MK_ALT : 0; }

UINT nTouchesClavier()
{
    return nToucheAlt() | (GetKeyState(VK_CONTROL) < 0 ? MK_CONTROL : 0) | (GetKeyState(VK_SHIFT) < 0 ? MK_SHIFT : 0);
}

// In the macro that the user records, if he does.
void EnregistreClic(POINT pt)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    if (pclEnregistreur && pclEnregistreur->bEnregistre())
        pclEnregistreur->AjoutePas(u"KXFEN", u"ClicAction", u"Point(%d,%d)", Arguments(pt.x, pt.y));
}
} // namespace

// ---- A press that waits ---------------------------------------------------------------------------------------------

void CVueFenetre::RetientClic()
{
    AbandonneClic();
    m_stClic.bEnAttente = true;
    m_stClic.nTimer = SetTimer(TIMER_CLIC, GetDoubleClickTime() + MARGE_DOUBLE_CLIC);
    m_stClic.pt = m_ptSouris;
}

void CVueFenetre::AbandonneClic()
{
    m_stClic.bEnAttente = false;
    if (m_stClic.nTimer) KillTimer(std::exchange(m_stClic.nTimer, 0));
}

// No double click came of it.
void CVueFenetre::TermineClic()
{
    const bool bEnfonce = m_stClic.bEnAttente;
    AbandonneClic();
    if (bEnfonce) return DemarreGlisserDeposer(m_stClic.pt);
    const UINT nTouches = nTouchesClavier() | std::exchange(m_stClic.nTouches, 0);
    const bool bEdite = stGetReglagesClic().bEditionSimpleClic && !std::exchange(m_stClic.bEditionRefusee, false);
    if (!bSelectionneSousPoint(nTouches, SELECTION_CYCLE | TOUCHE_SANSSAUTE, ptFenetre(m_stClic.pt)) && bEdite)
        DemarreEditionSelection(0, true);
}

// ---- Left button ----------------------------------------------------------------------------------------------------

void CVueFenetre::OnLButtonDown(UINT nFlags, POINT pt)
{
    if (m_bPopupOuvert || !m_pclCalquePoignee || !pGetElementFenetre()) return;
    nFlags |= nToucheAlt();
    m_stClic.bRelachementVu = false;
    SetFocus();
    m_ptSouris = pt;
    const POINT ptFen = ptFenetre(pt);
    if (bClicPoignee(nFlags, ptFen)) return;
    if (m_pclCalquePoignee->bSurCadre(ptFen)) return RetientClic();
    if (bClicCadreFenetre(ptFen) || bClicElement(nFlags, ptFen)) return;
    if (pGetElementCourant()->pElementSousPoint(ptFen, TOUCHE_SANSVERROU | TOUCHE_SANSSAUTE)) return RetientClic();
    ClicEspaceVide(nFlags, pt);
}

// What a click changes is a change like any other. The document may be gone afterwards.
void CVueFenetre::ExecuteSurClic(std::unique_ptr<CFoncUtil> pclFonc)
{
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    if (pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this) != eEXECUTION::PERDU && clGarde->bVivant())
        m_bIgnoreRelachement = true;
}

bool CVueFenetre::bClicPoignee(UINT nTouches, POINT pt)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!m_pclCalquePoignee->nClicPoignee(nTouches, pt, pclFonc)) return false;
    if (!clGarde->bVivant()) return true; // closed while the mouse dragged
    if (pclFonc)
        pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
    else
        Redessine();
    return true;
}

// On the caption and the borders of the window itself.
bool CVueFenetre::bClicCadreFenetre(POINT pt)
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    if (pGetElementCourant() != pclFenetre) return false;
    switch (pclFenetre->nTestePointCadre(pt)) {
    case CADRE_FERMETURE:
        FermeDepuisCadre();
        return true;
    case CADRE_DEHORS:
    case CADRE_CLIENT:
    case CADRE_DEFILEMENT:
        return false;
    case CADRE_TITRE:
    case CADRE_BARREACTION:
        if (pclFenetre->bAvecActionBar() && pclFenetre->pGetActionBar()->nGetCurseur(pt)) return false;
        break;
    default:
        break;
    }
    RetientClic();
    return true;
}

// The close button of the edited window closes its frame, which asks about changes.
void CVueFenetre::FermeDepuisCadre()
{
    CFrameWnd* pclCadre = GetParentFrame();
    if (!pclCadre) return;
    if (!GetDocument()->IsModified() && nMessageHote(pclCadre->m_hWnd, TEXTE_FERMER, MB_YESNO) == IDNO) return;
    pclCadre->PostMessage(WM_CLOSE);
}

// Elements deal with clicks on parts of theirs: the tab of a pane, the arrow of a combo.
bool CVueFenetre::bClicElement(UINT nTouches, POINT pt)
{
    CEBase* pclCourant = pGetElementCourant();
    auto* pclElement = dynamic_cast<CEBase*>(pclCourant->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE));
    if (!pclElement) pclElement = pclCourant;
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!pclElement->bGereClicInterne(m_pclCalquePoignee.get(), pt, nTouches, m_nZoom, true, pclFonc)) return false;
    if (pclFonc) {
        ExecuteSurClic(std::move(pclFonc));
        return true;
    }
    EnregistreClic(pt);
    GetDocument()->UpdateAllViews(nullptr);
    m_bIgnoreRelachement = true;
    return true;
}

void CVueFenetre::ClicEspaceVide(UINT nTouches, POINT pt)
{
    if (nTouches & MK_ALT) {
        DeplaceVueALaMain(); // which also takes the release
        return;
    }
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    DWORD dwOptions;
    RECT rc;
    const int nFait = m_pclCalquePoignee->nLasso(dwOptions, rc);
    if (!clGarde->bVivant()) return;
    if (nFait == 0) m_bIgnoreRelachement = true;
    if (nFait < 0) OnLButtonUp(nTouches, pt); // the button is up already
}

void CVueFenetre::OnLButtonUp(UINT nFlags, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    m_stClic.bEnAttente = false;
    if (std::exchange(m_bIgnoreRelachement, false)) {
        AbandonneClic();
        m_stClic.bRelachementVu = true;
        return;
    }
    const POINT ptFen = ptFenetre(pt);
    if (m_pclCalquePoignee->bSelectionSousPoint(ptFen)) { // it may be the first half of a double click
        m_stClic.nTouches = nFlags | nToucheAlt();
        return;
    }
    AbandonneClic();
    m_stClic.bEditionRefusee = false;
    bSelectionneSousPoint(nFlags | nToucheAlt(), SELECTION_CYCLE | SELECTION_POSSIBLE, ptFen);
}

void CVueFenetre::OnLButtonDblClk(UINT nFlags, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (m_stClic.bRelachementVu) return OnLButtonDown(nFlags, pt);
    AbandonneClic();
    m_bIgnoreRelachement = true;
    UINT nCommande = stGetReglagesClic().nCommandeDoubleClic;
    const POINT ptFen = ptFenetre(pt);
    if (auto* pclElement = dynamic_cast<CEBase*>(pGetElementCourant()->pElementSousPoint(ptFen, TOUCHE_VISIBLES)))
        if (auto pclFonc = pclElement->pCreeFoncDoubleClic(ptFen)) return ExecuteSurClic(std::move(pclFonc));
    const CEBarreMessage* pclBarre = pGetElementFenetre()->pGetBarreMessage();
    if (pclBarre && pclBarre->nCaseSousPoint(ptFen) != -1) {
        m_ptDernierClic = ptFen;
        nCommande = ID_DESCRIPTION_CASE;
    }
    PosteCommande(nCommande);
}

void CVueFenetre::PosteCommande(UINT nCommande)
{
    if (const CFrameWnd* pclCadre = GetParentFrame())
        pclCadre->PostMessage(WM_COMMAND, nCommande, reinterpret_cast<LPARAM>(pclCadre->m_hWnd));
}

// ---- Right button ---------------------------------------------------------------------------------------------------

void CVueFenetre::OnRButtonDown(UINT, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    SetFocus();
    m_ptSouris = pt;
    RetientClic();
}

void CVueFenetre::OnRButtonUp(UINT nFlags, POINT)
{
    AbandonneClic();
    if (!(nFlags & MK_LBUTTON)) Default(); // asks for the context menu
}

// ---- Moves and wheel ------------------------------------------------------------------------------------------------

void CVueFenetre::OnMouseMove(UINT, POINT pt)
{
    if (pt == m_ptSouris || !m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (m_stClic.bEnAttente) {
        if (std::abs(pt.x - m_stClic.pt.x) <= GetSystemMetrics(SM_CXDRAG) &&
            std::abs(pt.y - m_stClic.pt.y) <= GetSystemMetrics(SM_CYDRAG))
            return;
        AbandonneClic();
        return DemarreGlisserDeposer(m_stClic.pt);
    }
    m_ptSouris = pt;
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    if (m_clBulle.m_hWnd && pclCadres && pclCadres->pGetCadreActif() == GetParentFrame())
        bFixeElementBulle(dynamic_cast<CEBase*>(pGetElementCourant()->pElementSousPoint(
                              ptFenetre(pt), TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES)),
                          true);
    Default();
}

BOOL CVueFenetre::OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT nMessage)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre() || nHitTest != static_cast<UINT>(HTCLIENT))
        return CVueMenu::OnSetCursor(pWnd, nHitTest, nMessage);
    if (pGetDocFenetre()->bEstModifiable() && m_pclCalquePoignee->bFixeCurseurPoignees(nHitTest)) return TRUE;
    POINT pt;
    GetCursorPos(&pt);
    ScreenToClient(&pt);
    pt = ptFenetre(pt);
    CEBase* pclCourant = pGetElementCourant();
    const auto* pclElement = dynamic_cast<const CEBase*>(
        pclCourant->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE | TOUCHE_DANSOPAQUES));
    const int nCurseur = (pclElement ? pclElement : pclCourant)->nGetCurseur(pt);
    if (!nCurseur) return CVueMenu::OnSetCursor(pWnd, nHitTest, nMessage);
    SetCursor(LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(nCurseur)));
    return TRUE;
}

// With Ctrl it zooms, to multiples of 5.
BOOL CVueFenetre::OnMouseWheel(UINT nFlags, short zDelta, POINT ptEcran)
{
    constexpr int PAS = 5, ZOOM_MIN = 10, ZOOM_MAX = 500;
    if (!(nFlags & (MK_CONTROL | MK_SHIFT))) return CVueMenu::OnMouseWheel(nFlags, zDelta, ptEcran);
    if (!(nFlags & MK_CONTROL) || std::abs(zDelta) < WHEEL_DELTA) return FALSE;
    const int nZoom = m_nZoom - m_nZoom % PAS;
    if (zDelta > 0 && m_nZoom < ZOOM_MAX) FixeZoom(nZoom + PAS);
    if (zDelta < 0 && m_nZoom > ZOOM_MIN) FixeZoom(nZoom - PAS);
    return TRUE;
}

// ---- Timers ---------------------------------------------------------------------------------------------------------

void CVueFenetre::OnTimer(UINT_PTR nId)
{
    if (nId == m_stClic.nTimer) return TermineClic();
    if (nId == m_nTimerRafraichissement) {
        const bool bDemande = m_bRafraichissementDemande;
        ArreteTimerRafraichissement();
        if (m_pclCalquePoignee) m_pclCalquePoignee->RepublieSelectionHote();
        if (bDemande) SignaleRafraichissement();
    }
    Default();
}

void CVueFenetre::SignaleRafraichissement()
{
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_ACTUALISE, 0, 0);
}
