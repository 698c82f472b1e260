// What the mouse does on the edited window: clicks, selection by a rectangle, the beginning of drags, the wheel.
#include "view/editview/view_3d.h"
#include "view/editview/window_view.h"

#include "autres/commun_editeur/automation/automation_pilot.h"
#include "base/host/host_services.h"
#include "base/ui/modifier_keys.h"
#include "base/ui/mouse_slip.h"
#include "editing/layers/non_modal_description.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/message_bar_separator.h"
#include "modifications/properties/style_copy.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/ribbon.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/editview/commands/improvements.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/selection_frame_editor.h"
#include "view/menus/menu_bar.h"

#include <cstdlib>

namespace {
constexpr UINT_PTR TIMER_CLIC = 25208;
constexpr UINT MARGE_DOUBLE_CLIC = 10; // behind the system's time
constexpr UINT TEXTE_FERMER = 6927;

// Parts of the edited window, as CEFenetre::nTestePointCadre tells them.
constexpr int CADRE_DEHORS = -2, CADRE_CLIENT = 1, CADRE_TITRE = 2, CADRE_DEFILEMENT = 4, CADRE_BARREACTION = 18,
              CADRE_FERMETURE = 20;

constexpr UINT TOUCHES_RELACHEMENT = 0x8000; // only those that were held as the button was let go count

// The parts of a table are its columns, those of a container its controls.
bool bPartieSousPoint(const CEBase& clElement, POINT pt)
{
    const bool bColonnes = clElement.bTesteEtat(ETAT_COMPOSITE);
    if (!bColonnes && !clElement.bEstConteneur()) return false;
    CElementSelection::CListeElements tabParties;
    clElement.pElementsSousPoint(pt, tabParties, TOUCHE_CIBLES | TOUCHE_SANSVERROU | TOUCHE_SANSSAUTE);
    for (int i = 0; i < tabParties.GetSize(); ++i)
        if (const auto* pcl = dynamic_cast<const CEBase*>(tabParties[i]); bColonnes || (pcl && pcl->bEstChamp()))
            return true;
    return false; // at most a pane
}

UINT nToucheAlt() { return nGetTouchesClavier() & MK_ALT; }

IEnregistreurMacro* pGetEnregistreur()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    return pclEnregistreur && pclEnregistreur->bEnregistre() ? pclEnregistreur : nullptr;
}
} // namespace

void EnregistreClic(POINT pt)
{
    if (IEnregistreurMacro* pclEnregistreur = pGetEnregistreur())
        pclEnregistreur->AjoutePas(u"KXFEN", u"ClicAction", u"Point(%d,%d)", Arguments(pt.x, pt.y));
}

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
    const UINT nRelachees = std::exchange(m_stClic.nTouches, 0);
    const UINT nClavier = nRelachees & TOUCHES_RELACHEMENT ? 0 : nGetTouchesClavier();
    const UINT nTouches = nClavier ? nClavier : nRelachees & (MK_SHIFT | MK_CONTROL | MK_ALT);
    const bool bEdite = !std::exchange(m_stClic.bEditionRefusee, false) && stGetReglagesClic().bEditionSimpleClic &&
                        ::GetFocus() == m_hWnd; // else a dialog has opened meanwhile
    const POINT pt = ptFenetre(m_stClic.pt);
    if (bEdite && bEditeTitreColonneSurClic(nTouches, pt)) return;
    if (!bSelectionneSousPoint(nTouches, SELECTION_CYCLE | TOUCHE_SANSSAUTE, pt) && bEdite)
        DemarreEditionSelection(0, true);
}

BOOL CVueFenetre::PreTranslateMessage(MSG* pMsg)
{
    static constexpr UINT s_tabSouris[] = {WM_MOUSEMOVE, WM_LBUTTONDOWN, WM_LBUTTONUP, WM_RBUTTONDOWN,
                                           WM_RBUTTONUP, WM_MBUTTONDOWN, WM_MBUTTONUP};
    if (m_clBulle.m_hWnd && pMsg->hwnd == m_hWnd &&
        std::ranges::find(s_tabSouris, pMsg->message) != std::end(s_tabSouris)) {
        if (bAutreAmelioration(*this, {GET_X_LPARAM(pMsg->lParam), GET_Y_LPARAM(pMsg->lParam)}))
            m_clBulle.Pop(); // before the move asks for another
        m_clBulle.RelayEvent(pMsg);
    }
    if (bMode3DActif() && m_pclVue3D->bTraiteMessage(*pMsg)) return TRUE;
    if (m_pclEditionCadre && m_pclCalquePoignee) m_pclEditionCadre->SuitMessage(*pMsg);
    // A key is for the one control, or the column, that the click just before it chose: not for all that were selected.
    // No text opens behind it, under the dialog that the key calls.
    const bool bTouche = pMsg->message == WM_KEYDOWN || pMsg->message == WM_SYSKEYDOWN;
    if (bTouche && m_stClic.nTimer && !m_stClic.bEnAttente) {
        if (nGetNbSelection() > 1 || (nGetNbSelection() && bPartieSousPoint(*pGetPremier(), ptFenetre(m_stClic.pt)))) {
            m_stClic.nTouches |= TOUCHES_RELACHEMENT;
            TermineClic();
        } else
            AbandonneClic();
    }
    return CVueMenu::PreTranslateMessage(pMsg);
}

// ---- Left button ----------------------------------------------------------------------------------------------------

void CVueFenetre::OnLButtonDown(UINT nFlags, POINT pt)
{
    if (m_bPopupOuvert || !m_pclCalquePoignee || !pGetElementFenetre() || bMode3DActif()) return;
    nFlags |= nToucheAlt();
    m_stClic.bRelachementVu = false;
    m_bIgnoreRelachement = false; // a dialog may have taken the release that it waited for
    m_ptSouris = pt;
    const POINT ptFen = ptFenetre(pt);
    if (m_stClic.nTimer && nGetNbSelection() > 1 && (nFlags & (MK_CONTROL | MK_SHIFT))) {
        // The press adds to what the click just before it chose.
        m_stClic.bEnAttente = false;
        m_stClic.nTouches |= TOUCHES_RELACHEMENT;
        TermineClic();
    }
    if (bClicBarreMenu()) return;
    SetFocus();
    if (COrigineStyle::pGet()) {
        m_bIgnoreRelachement = true;
        return CopieStyleSurClic(nFlags, ptFen);
    }
    if (bCorrigeAmelioration(*this, pt)) {
        m_bIgnoreRelachement = true;
        return;
    }
    if (bClicPoignee(nFlags, ptFen)) return;
    if (bModeGabarit()) return ClicZones(ptFen);
    if (m_pclCalquePoignee->bSurCadre(ptFen)) return RetientClic();
    if (bClicCadreFenetre(ptFen) || bClicElement(nFlags, ptFen)) return;
    const bool bSurElement = pGetElementCourant()->pElementSousPoint(ptFen, TOUCHE_SANSVERROU | TOUCHE_SANSSAUTE);
    if (!bSurElement && (nFlags & MK_ALT)) return DeplaceVueALaMain(); // dragging also takes the release
    if ((nFlags & MK_SHIFT) && bChoisitChampSuperpose(pt, ptFen)) return;
    if (bSurElement)
        RetientClic();
    else
        ClicEspaceVide(nFlags, pt);
}

// The click that takes the keyboard from the window's menu does nothing else.
bool CVueFenetre::bClicBarreMenu()
{
    if (!m_pclBarreMenu) return false;
    m_pclBarreMenu->ExecuteAction(CBarreMenu::ACTION_FERME); // a text that is typed there is taken
    return m_pclBarreMenu->nFixeActif(false) && (m_bIgnoreRelachement = true);
}

// The menu of a mobile window opens from its action bar, at the option that was clicked.
bool CVueFenetre::bOuvreMenuActionBar(POINT pt)
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    int nIndice;
    if (!m_pclBarreMenu || !pclFenetre->bAvecActionBar() || !pclFenetre->pGetActionBar()->bItemSousPoint(pt, &nIndice))
        return false;
    m_pclBarreMenu->bSelectionneOption(nIndice);
    m_pclBarreMenu->Place();
    AfficheBarreMenu(true);
    m_pclBarreMenu->nFixeActif(true);
    RECT rc, rcVue; // the menu may lie below what is seen
    m_pclBarreMenu->GetWindowRect(&rc);
    GetWindowRect(&rcVue);
    if (rc.bottom > rcVue.bottom) DefileDe(0, rc.bottom - rcVue.bottom);
    return m_bIgnoreRelachement = true;
}

// Zones are selected at once: nothing drags them.
void CVueFenetre::ClicZones(POINT pt)
{
    m_bIgnoreRelachement = true;
    if (!pGetObjetFenetre()->pGetGabaritInfo()->pElementSousPoint(pt, 0)) {
        m_pclCalquePoignee->RafraichitEtatCommandes();
        nSelectionneParTracker();
    } else if (!m_pclCalquePoignee->bSurCadre(pt))
        bSelectionneSousPoint(0, SELECTION_REMPLACE, pt);
}

// What a click changes is a change like any other. The document may be gone afterwards.
void CVueFenetre::ExecuteSurClic(std::unique_ptr<CFoncUtil> pclFonc)
{
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    if (pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this) == eEXECUTION::PERDU || !clGarde->bVivant())
        return;
    m_bIgnoreRelachement = true;
    if (m_pclCalquePoignee) // a macro selects what it changes
        EnregistreSelection(*pGetDocFenetre(), m_pclCalquePoignee->GetSelection());
}

bool CVueFenetre::bClicPoignee(UINT nTouches, POINT pt)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!(nTouches & MK_RBUTTON ? m_pclCalquePoignee->nClicDroitPoignee(nTouches, pt, pclFonc)
                                : m_pclCalquePoignee->nClicPoignee(nTouches, pt, pclFonc)))
        return false;
    if (!clGarde->bVivant()) return true; // closed while the mouse dragged
    if (GetKeyState(VK_LBUTTON) < 0)
        m_bIgnoreRelachement = true; // nothing was dragged: the release selects nothing else
    if (!pclFonc)
        Redessine();
    else if (pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this) != eEXECUTION::PERDU && nGetNbSelection() > 1)
        EnregistreSelection(*pGetDocFenetre(), m_pclCalquePoignee->GetSelection()); // each step selects one element
    return true;
}

// On the caption and the borders of the window itself.
bool CVueFenetre::bClicCadreFenetre(POINT pt)
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (pGetElementCourant() != pclFenetre) return false;
    if (pGetDocFenetre()->bEstModifiable() && nSeparateurCaseSousPoint(*pclFenetre, pt) >= 0) {
        if (auto pclFonc = pSuitSeparateurCase(*pclFenetre, m_pclCalquePoignee.get(), pt)) eExecute(std::move(pclFonc));
        return true;
    }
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
        if (bOuvreMenuActionBar(pt)) return true;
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
    const bool bModifie = GetDocument()->IsModified() || pGetDocFenetre()->bModificationsEnAttente();
    if (!bModifie && nMessageHote(pclCadre->m_hWnd, TEXTE_FERMER, MB_YESNO) == IDNO) return;
    pclCadre->PostMessage(WM_CLOSE);
}

// Elements deal with clicks on parts of theirs: the tab of a pane, the arrow of a combo. Those that a template brought
// may show something else for it, but don't change.
bool CVueFenetre::bClicElement(UINT nTouches, POINT pt)
{
    CEBase* pclCourant = pGetElementCourant();
    const auto pCherche = [&](DWORD dw) { return dynamic_cast<CEBase*>(pclCourant->pElementSousPoint(pt, dw)); };
    CEBase* pclElement = pCherche(TOUCHE_VISIBLES | TOUCHE_SANSSAUTE);
    bool bPeutChanger = pGetDocFenetre()->bEstModifiable();
    if (pGetObjetFenetre()->nGetNbTemplates() > 0 && (!pclElement || pclElement->nGetType() == TYPE_MODELECHAMPS))
        if (CEBase* pcl = pCherche(TOUCHE_VISIBLES); pcl && pcl != pclElement && (!pclElement || pcl->nGetCurseur(pt)))
        {
            pclElement = pcl;
            bPeutChanger = false;
        }
    if (!pclElement) pclElement = pclCourant;
    if (pclElement->pCastCEActionBar() && bOuvreMenuActionBar(pt)) return true;
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!pclElement->bGereClicInterne(m_pclCalquePoignee.get(), pt, nTouches, m_nZoom, true, pclFonc)) return false;
    if (pclFonc && bPeutChanger) {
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
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    const int nFait = nSelectionneParTracker();
    if (!clGarde->bVivant()) return;
    if (nFait == 0) m_bIgnoreRelachement = true;
    if (nFait >= 0) return;
    m_stClic.bEnAttente = true;
    OnLButtonUp(nTouches, pt); // the button is up already
}

void CVueFenetre::OnLButtonUp(UINT nFlags, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (bMode3DActif()) return m_pclVue3D->Clic(nFlags | nToucheAlt(), pt);
    const bool bEnfonce = std::exchange(m_stClic.bEnAttente, false);
    if (std::exchange(m_bIgnoreRelachement, false)) {
        AbandonneClic();
        m_stClic.bRelachementVu = true;
        return;
    }
    if (!bEnfonce) return; // a field over the view had the press
    const POINT ptFen = ptFenetre(pt);
    if (m_pclCalquePoignee->bSelectionSousPoint(ptFen)) { // the release may end the first half of a double click
        m_stClic.nTouches = nFlags | nToucheAlt();
        return;
    }
    AbandonneClic();
    m_stClic.bEditionRefusee = false;
    if (!bSelectionneSousPoint(nFlags | nToucheAlt(), SELECTION_CYCLE | SELECTION_POSSIBLE, ptFen))
        QuestionMenuPrincipal(ptFen);
}

// On a mobile window without a menu, where its button would be.
void CVueFenetre::QuestionMenuPrincipal(POINT pt)
{
    constexpr UINT QUESTION = 11175;
    const CEFenetre& clFenetre = *pGetElementFenetre();
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    const CEOptionMenu* pclMenu = clFenetre.pGetElementMenu();
    if (pGetObjetFenetre()->nGetType() == FENETRE_NORMALE && pclMobile && !(pclMenu && pclMenu->nGetNbEnfants()) &&
        pclMobile->bPointSurBarreMenu(clFenetre.GetRect(), clFenetre, pt) &&
        nMessageHote(m_hWnd, QUESTION, MB_YESNO) == IDYES)
        PosteCommande(ID_MENU_PRINCIPAL);
}

void CVueFenetre::OnLButtonDblClk(UINT nFlags, POINT pt)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (bMode3DActif()) return PosteCommande(stGetReglagesClic().nCommandeDoubleClic);
    if (m_pclBarreMenu && m_pclBarreMenu->bDoubleClic()) return; // the first click opened the menu of an action bar
    if (m_stClic.bRelachementVu) return OnLButtonDown(nFlags, pt);
    AbandonneClic();
    m_bIgnoreRelachement = true;
    UINT nCommande = stGetReglagesClic().nCommandeDoubleClic;
    const POINT ptFen = ptFenetre(pt);
    if (!bModeGabarit() && pGetDocFenetre()->bEstModifiable())
        if (auto pclFonc = m_pclCalquePoignee->pTraiteDoubleClic(ptFen)) return ExecuteSurClic(std::move(pclFonc));
    // A selected container holds clicks back, also those on what lies in it: that is what the double click means.
    const CElementSelection* pclSelectionne = m_pclCalquePoignee->pGetPrincipal();
    CElementSelection* pclVise = pGetElementCourant()->pElementSousPoint(ptFen, TOUCHE_CIBLES);
    if (pclSelectionne && pclVise && pclVise != pclSelectionne && !m_pclCalquePoignee->bContientElement(pclVise) &&
        pclVise->bEstDescendantDe(pclSelectionne))
        m_pclCalquePoignee->SelectionneElement(pclVise, SELECTION_REMPLACE);
    const CEBarreMessage* pclBarre = pGetElementFenetre()->pGetBarreMessage();
    if (pclBarre && !pGetElementFenetre()->bPlateformeMobile() && pclBarre->nCaseSousPoint(ptFen) != -1) {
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
    if (!m_pclCalquePoignee || !pGetElementFenetre() || bMode3DActif()) return;
    SetFocus();
    m_ptSouris = pt;
    if (!bModeGabarit()) RetientClic();
}

void CVueFenetre::OnRButtonUp(UINT nFlags, POINT pt)
{
    if (bMode3DActif()) return;
    AbandonneClic();
    if (nFlags & MK_LBUTTON) return;
    const bool bPoignees = m_pclCalquePoignee && pGetElementFenetre() && !bModeGabarit();
    if (bPoignees && bClicPoignee(nFlags | nToucheAlt() | MK_RBUTTON, ptFenetre(pt))) return;
    Default(); // asks for the context menu
}

// ---- Moves and wheel ------------------------------------------------------------------------------------------------

void CVueFenetre::OnMouseMove(UINT, POINT pt)
{
    if (pt == m_ptSouris || !m_pclCalquePoignee || !pGetElementFenetre() || bMode3DActif()) return;
    if (m_stClic.bEnAttente) {
        if (!bTire(m_stClic.pt, pt)) return;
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
    if (!m_pclCalquePoignee || !pGetElementFenetre() || nHitTest != static_cast<UINT>(HTCLIENT) || bMode3DActif())
        return CVueMenu::OnSetCursor(pWnd, nHitTest, nMessage);
    if (!COrigineStyle::pGet() && pGetDocFenetre()->bEstModifiable() &&
        m_pclCalquePoignee->bFixeCurseurPoignees(nHitTest))
        return TRUE;
    POINT pt;
    GetCursorPos(&pt);
    ScreenToClient(&pt);
    const int nCurseur = nGetCurseur(ptFenetre(pt));
    if (!nCurseur) return CVueMenu::OnSetCursor(pWnd, nHitTest, nMessage);
    SetCursor(LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(nCurseur)));
    return TRUE;
}

// A resource; 0 for the arrow.
int CVueFenetre::nGetCurseur(POINT pt)
{
    constexpr int ENREGISTRE = 17006, PILOTE = 17007, STYLE_IMPOSSIBLE = 17037, STYLE_POSSIBLE = 17038,
                  SEPARATEUR = 17035;
    if (CPiloteEditeur::pGetCourant()) return PILOTE;
    if (COrigineStyle::pGet()) return pGetCibleStyle(pt) ? STYLE_POSSIBLE : STYLE_IMPOSSIBLE;
    if (!bModeGabarit() && nSeparateurCaseSousPoint(*pGetElementFenetre(), pt) >= 0) return SEPARATEUR;
    CEBase* pclCourant = pGetElementCourant();
    const auto* pclElement = dynamic_cast<const CEBase*>(
        pclCourant->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE | TOUCHE_DANSOPAQUES));
    const int nCurseur = bModeGabarit() ? 0 : (pclElement ? pclElement : pclCourant)->nGetCurseur(pt);
    return nCurseur || !pGetEnregistreur() ? nCurseur : ENREGISTRE;
}

void CVueFenetre::ActualiseCurseur()
{
    POINT pt;
    GetCursorPos(&pt);
    if (const HWND hWnd = ::WindowFromPoint(pt))
        ::SendMessageW(hWnd, WM_SETCURSOR, reinterpret_cast<WPARAM>(hWnd), MAKELPARAM(HTCLIENT, WM_MOUSEMOVE));
}

// With Ctrl it zooms, to multiples of 5.
BOOL CVueFenetre::OnMouseWheel(UINT nFlags, short zDelta, POINT ptEcran)
{
    constexpr int PAS = 5, ZOOM_MIN = 10, ZOOM_MAX = 500;
    if (!(nFlags & (MK_CONTROL | MK_SHIFT))) return CVueMenu::OnMouseWheel(nFlags, zDelta, ptEcran);
    if (!(nFlags & MK_CONTROL) || std::abs(zDelta) < WHEEL_DELTA) return FALSE;
    if (bMode3DActif()) {
        m_pclVue3D->ChangeDistance(zDelta * 2 / WHEEL_DELTA);
        return TRUE;
    }
    const int nZoom = m_nZoom - m_nZoom % PAS;
    POINT ptSouris = ptEcran;
    ScreenToClient(&ptSouris);
    const POINT pt = ptFenetre(ptSouris);
    if (zDelta > 0 && m_nZoom < ZOOM_MAX) FixeZoom(nZoom + PAS);
    if (zDelta < 0 && m_nZoom > ZOOM_MIN) FixeZoom(nZoom - PAS);
    RECT rc{pt.x, pt.y, pt.x, pt.y}; // what the mouse is on stays there, as far as the view scrolls
    ConvertitRectClient(rc);
    DefileDe(rc.left - ptSouris.x, rc.top - ptSouris.y);
    return TRUE;
}

// ---- Timers ---------------------------------------------------------------------------------------------------------

void CVueFenetre::OnTimer(UINT_PTR nId)
{
    if (nId == m_stClic.nTimer) return TermineClic();
    if (nId == CVue3D::TIMER && bMode3DActif()) return m_pclVue3D->OnTimer();
    if (nId == CFenetreDropTarget::TIMER_SURVOL) return m_pclCibleDepot->OnTimerSurvol();
    if (nId == m_nTimerRafraichissement) {
        const bool bDemande = m_bRafraichissementDemande;
        ArreteTimerRafraichissement();
        if (m_pclCalquePoignee && !bModeGabarit()) SignaleSelection();
        if (bDemande) SignaleRafraichissement();
    }
    Default();
}

void CVueFenetre::SignaleRafraichissement()
{
    if (CFDescNonModalSync* pclDescription = CFDescNonModalSync::pGetDescription(GetDocument()->GetDocTemplate()))
        pclDescription->DemandeRafraichissement(pGetDocFenetre());
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_ACTUALISE, 0, 0);
}
