/*
 * Shows one menu of an edited window in a scrolling view and keeps its bar in step with the
 * document. ChangeMenu builds the bar for the menu in m_nMenu, and OnUpdate reacts to the
 * document's hints by creating, closing, moving or hiding it. Sizing and scrolling place the bar
 * again, while commands and clicks are handed to it, mostly through ExecuteAction. The bar may be
 * absent, so handlers test m_pclBarreMenu before they use it. CVueFenetre, the view of the window
 * itself, shares this code and shows its main menu the same way.
 */
#include "view/menus/menu_view.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "view/document/background_colour.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/property_pane_client.h"
#include "view/editview/window_view.h"
#include "view/frame/ruler_frame.h"
#include "view/menus/menu_bar.h"

IMPLEMENT_DYNCREATE(CVueMenu, CScrollView)

namespace {
constexpr UINT ID_ASSISTANT_AIDE = 34610, ID_OUVRE_AIDE = 34611, ID_OUVRE_AIDE_OPTION = 34603;

// For the double click, 0 gives the description, 2 the choice of style, and other values the code.
// For the simple click, just the lowest bit counts: 1 and 3 turn editing on, 0 and 2 turn it off.
stREGLAGESCLIC stLitReglagesClic()
{
    const int nDouble = nGetOptionDoubleClic();
    return {nDouble == 0   ? ID_DESCRIPTION
            : nDouble == 2 ? ID_CHOISIT_STYLE
                           : ID_CODE,
            (nGetOptionSimpleClic() & 1) != 0, nGetOptionAdapteTailleEdition() != 0,
            nGetOptionRenommeChampEdition() != 0};
}
} // namespace

BEGIN_MESSAGE_MAP(CVueMenu, CScrollView)
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_WM_CONTEXTMENU()
ON_WM_HSCROLL()
ON_WM_VSCROLL()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_COMMAND(ID_DESCRIPTION, &CVueMenu::OnCommandeMenu)
ON_UPDATE_COMMAND_UI(ID_DESCRIPTION, &CVueMenu::OnUpdateCommandeMenu)
ON_COMMAND(ID_CODE, &CVueMenu::OnCommandeMenu)
ON_COMMAND(ID_FILE_CLOSE, &CVueMenu::OnFerme)
ON_UPDATE_COMMAND_UI(ID_CODE, &CVueMenu::OnUpdateCode)
ON_COMMAND_RANGE(ID_ASSISTANT_AIDE, ID_OUVRE_AIDE, &CVueMenu::OnCommandeMenu)
ON_COMMAND_RANGE(ID_OUVRE_AIDE_OPTION, ID_OUVRE_AIDE_OPTION, &CVueMenu::OnCommandeMenu)
ON_UPDATE_COMMAND_UI_RANGE(ID_ASSISTANT_AIDE, ID_OUVRE_AIDE, &CVueMenu::OnUpdateMenuAide)
ON_REGISTERED_MESSAGE(g_nMsgDescUndo, &CVueMenu::OnDescUndo)
ON_REGISTERED_MESSAGE(g_nMsgDescRedo, &CVueMenu::OnDescRedo)
END_MESSAGE_MAP()

CVueMenu::CVueMenu() { stGetReglagesClic(); }

// Defined here, where the headers of the bar and the layer are included, because the unique_ptr
// members need complete types to delete what they own.
CVueMenu::~CVueMenu() = default;

// The options are read once, at the first call, and shared by all views. The reference can be
// written to, so a change made through it reaches the bars at their next click.
stREGLAGESCLIC& CVueMenu::stGetReglagesClic()
{
    static stREGLAGESCLIC s_st = stLitReglagesClic();
    return s_st;
}

CDocFenetre* CVueMenu::pGetDocFenetre() const { return DYNAMIC_DOWNCAST(CDocFenetre, GetDocument()); }

CObjetFenetre* CVueMenu::pGetObjetFenetre() const
{
    const CDocFenetre* pclDoc = pGetDocFenetre();
    return pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
}

// Null until the object has its window, so callers do not get a main element without one.
CEBase* CVueMenu::pGetElementCourant()
{
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    return pclObjet && pclObjet->pGetFenetre() ? pclObjet->pGetElementPrincipal() : nullptr;
}

// ---- The menu -------------------------------------------------------------------------------------------------------

void CVueMenu::ChangeMenu(int nMenu, bool bMontreApres)
{
    if (nMenu == m_nMenu) return;
    // The old bar goes before the new one is built. The new one receives only the view, so m_nMenu
    // is already set when it is made.
    m_pclBarreMenu.reset();
    m_nMenu = nMenu;
    if (nMenu != MENU_AUCUN) {
        // The layer is created with the first menu and kept when menus change, even for
        // MENU_AUCUN; FermeMenu is what removes it.
        if (!m_pclCalqueMenu) {
            RECT rc;
            GetClientRect(&rc);
            m_pclCalqueMenu = std::make_unique<CCalque>(this);
            m_pclCalqueMenu->bCree(u"Calque Menu", rc, this, 0xFFFF);
            m_pclCalqueMenu->BringWindowToTop();
        }
        m_pclBarreMenu = std::make_unique<CBarreMenu>(*this);
    }
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    const CEFenetre* pclFenetre = pclObjet ? pclObjet->pGetFenetre() : nullptr;
    // The main menu of a window with an action bar is created but neither placed nor shown here
    // when the caller passes bMontreApres, as OnUpdate does.
    const bool bAttend = bMontreApres && nMenu == MENU_PRINCIPAL && pclFenetre && pclFenetre->bAvecActionBar();
    if (m_pclBarreMenu && !bAttend) {
        m_pclBarreMenu->Place();
        AfficheBarreMenu(true);
        if (nMenu != MENU_PRINCIPAL) m_pclBarreMenu->SetFocus(); // keys are for the window until its menu is asked for
    }
    MajTailleScroll();
    Invalidate();
}

// Unlike ChangeMenu(MENU_AUCUN), this drops the layer too, and it does not touch the scroll sizes
// or redraw.
void CVueMenu::FermeMenu()
{
    m_pclBarreMenu.reset();
    m_pclCalqueMenu.reset();
    m_nMenu = MENU_AUCUN;
}

void CVueMenu::ReplaceBarreMenu()
{
    if (!m_pclBarreMenu) return;
    m_pclBarreMenu->Place();
    m_pclBarreMenu->Invalidate();
}

void CVueMenu::AfficheBarreMenu(bool bAffiche)
{
    if (m_pclBarreMenu) m_pclBarreMenu->ShowWindow(bAffiche ? SW_SHOW : SW_HIDE);
}

void CVueMenu::MajTailleScroll() { SetScrollSizes(MM_TEXT, GetTailleContenu()); }

// Adds a margin of 10 before zooming: at zoom 100, content 200 wide asks for 210. Without a bar,
// the size is the margin alone.
SIZE CVueMenu::GetTailleContenu()
{
    const RECT rc = m_pclBarreMenu ? m_pclBarreMenu->GetRectContenu() : RECT{};
    return {nZoomValeur(rc.right + 10, m_nZoom), nZoomValeur(rc.bottom + 10, m_nZoom)};
}

// The bare size of the content, with neither margin nor zoom. False without a bar, and taille is
// then left untouched.
bool CVueMenu::bGetTailleFenetre(SIZE& taille)
{
    if (!m_pclBarreMenu) return false;
    const RECT rc = m_pclBarreMenu->GetRectContenu();
    taille = rc.GetTaille();
    return true;
}

bool CVueMenu::bDessineDansDC(HDC hdc)
{
    if (!m_pclBarreMenu) return false;
    // Sent, not posted, so the bar has finished drawing into hdc when this returns.
    m_pclBarreMenu->SendMessage(WM_PRINTCLIENT, reinterpret_cast<WPARAM>(hdc), PRF_CLIENT | PRF_CHILDREN);
    return true;
}

// ---- Framework ------------------------------------------------------------------------------------------------------

void CVueMenu::OnPrepareDC(CDC* pDC, void* pInfo)
{
    // The base class goes first, since it sets a mapping mode of its own that would undo the zoom.
    CScrollView::OnPrepareDC(pDC, pInfo);
    // Extents count only in a scalable mode, so the mode is set first, then the window extent
    // before the viewport's. 100 logical units become m_nZoom pixels: at a zoom of 150, a line of
    // 100 is drawn 150 long.
    pDC->SetMapMode(MM_ISOTROPIC);
    pDC->SetWindowExt(100, 100);
    pDC->SetViewportExt(m_nZoom, m_nZoom);
}

// Scales 100 by the display on which the view stands. Without a host or its interface the zoom
// stays at 100.
int CVueMenu::nZoomSelonEcran()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetValeurAffichage(m_hWnd), 100) : 100;
}

void CVueMenu::OnInitialUpdate()
{
    // Zoom and a first scroll size come before the base class's OnInitialUpdate, because that
    // calls OnUpdate, which already computes with them.
    m_nZoom = nZoomSelonEcran();
    SetScrollSizes(MM_TEXT, {100, 100});
    if (auto* pclCadre = DYNAMIC_DOWNCAST(CMDIRulerChildFrame, GetParentFrame())) pclCadre->AfficheRegles(false);
    m_pclBarreMenu.reset();
    CScrollView::OnInitialUpdate();
}

// The pane of properties is about the options, as it is for the main menu above its window.
void CVueMenu::OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView)
{
    CScrollView::OnActivateView(bActivate, pActivateView, pDeactiveView);
    // The base class gives the keyboard to the view on activation, so this comes after it and
    // hands it back to the bar that was in use.
    if (bActivate && m_pclBarreMenu) m_pclBarreMenu->ReprendFocus();
    auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote());
    const CDocFenetre* pclDoc = pGetDocFenetre();
    // A CVueFenetre stops here and does not set the client of the pane from this method.
    if (!pclPanneau || !pclDoc || DYNAMIC_DOWNCAST(CVueFenetre, this)) return;
    if (!bActivate && GetParentFrame()->GetActiveView() != this) return; // closed: the next one has the pane already
    // On deactivation, or when the document does not allow it, no client is made, and the empty
    // reference replaces the former one in the pane.
    CVueFenetre* pclVue = bActivate && pclDoc->bOptionModifieur() ? pclDoc->pGetVueFenetre() : nullptr;
    CTReference<IModifieurClient_Objet> clClient;
    if (pclVue) clClient = clCreeCompte<CModifieurClient_ObjetFenPageCommun>(*pclVue, this);
    pclPanneau->FixeClientProprietes(std::move(clClient));
}

// The steps depend on their order: a menu just created gets its bar first, an empty main menu is
// closed next, and what remains works on the bar that is left, if there is one.
void CVueMenu::OnUpdate(CView*, LPARAM lHint, CObject* pHint)
{
    const auto* pclElements = DYNAMIC_DOWNCAST(CIndicationElements, pHint);
    if (m_nMenu == MENU_AUCUN && (lHint & MAJ_MENUCREE)) ChangeMenu(MENU_PRINCIPAL, true);
    const CEOptionMenu* pclMenu = m_pclBarreMenu ? m_pclBarreMenu->pGetMenu() : nullptr;
    if (m_nMenu == MENU_PRINCIPAL && !(pclMenu && pclMenu->nGetNbEnfants())) { // the menu goes with its last option
        // Made inactive before it is destroyed, so that the keyboard goes back to the view and the
        // change of properties is announced.
        m_pclBarreMenu->nFixeActif(false);
        ChangeMenu(MENU_AUCUN, false);
    }
    if (m_nMenu >= 0 && (lHint & MAJ_CADREMENU)) GetParentFrame()->RecalcLayout();
    ReplaceBarreMenu(); // the menu bar is as wide as the window
    if (m_pclBarreMenu) {
        // The bar follows a change of one element. With several, no single option could be
        // selected, so the selection stays.
        const bool bUne = pclElements && pclElements->m_tabElements.GetSize() == 1;
        if (bUne && (lHint & MAJ_MENU)) m_pclBarreMenu->SuitModification(*pclElements->m_tabElements.GetAt(0));
        // pclMenu cannot be null here: a main menu without a menu or without options was closed
        // above. The bar is hidden while the window has an action bar and shown again when it
        // loses it.
        if (m_nMenu == MENU_PRINCIPAL && (lHint & MAJ_ACTIONBAR))
            AfficheBarreMenu(!pclMenu->pGetFenetre()->bAvecActionBar());
    }
    if (!(lHint & MAJ_GARDEDISPOSITION)) MajTailleScroll();
}

// The layer is moved back by the scroll position and covers the visible area and the whole
// content, whichever is larger. With a client width of 400, a scroll of 100 and content 900 wide,
// it starts at -100 and is max(500, 900) = 900 wide.
void CVueMenu::PlaceCalque(CWnd& clCalque)
{
    RECT rc;
    GetClientRect(&rc);
    const POINT pt = GetDeviceScrollPosition();
    const SIZE taille = GetTotalSize();
    clCalque.MoveWindow(-pt.x, -pt.y, std::max(rc.right + pt.x, taille.cx), std::max(rc.bottom + pt.y, taille.cy),
                        FALSE);
}

void CVueMenu::OnSize(UINT nType, int cx, int cy)
{
    if (m_nMenu >= 0 && m_pclCalqueMenu) {
        PlaceCalque(*m_pclCalqueMenu);
        m_pclCalqueMenu->BringWindowToTop();
    }
    CScrollView::OnSize(nType, cx, cy);
    // Placed after the base class, which may have changed the scroll bars and the position.
    ReplaceBarreMenu();
}

BOOL CVueMenu::OnEraseBkgnd(CDC* pDC)
{
    RECT rc;
    GetClientRect(&rc);
    pDC->FillSolidRect(&rc, clGetCouleurFond(GetDocument()->GetDocTemplate()));
    // TRUE tells Windows that the background is done, so it does not erase it again.
    return TRUE;
}

void CVueMenu::OnContextMenu(CWnd* pWnd, POINT pt)
{
    if (m_pclBarreMenu) m_pclBarreMenu->OnContextMenu(pWnd, pt);
}

// The bar is placed after the base class has scrolled, here and in OnVScroll, since scrolling also
// moves child windows.
void CVueMenu::OnHScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar)
{
    CScrollView::OnHScroll(nSBCode, nPos, pScrollBar);
    ReplaceBarreMenu();
}

void CVueMenu::OnVScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar)
{
    CScrollView::OnVScroll(nSBCode, nPos, pScrollBar);
    ReplaceBarreMenu();
}

void CVueMenu::OnLButtonDown(UINT, POINT)
{
    // Taking the keyboard makes an active bar that holds it go inactive through its OnKillFocus.
    SetFocus();
    // Closes the submenu of a bar that was not active as well, and ExecuteAction first commits a
    // text still being typed.
    if (m_pclBarreMenu) m_pclBarreMenu->ExecuteAction(CBarreMenu::ACTION_FERME);
    // Passes the original message to the default processing, with its own parameters.
    Default();
}

void CVueMenu::OnLButtonDblClk(UINT nFlags, POINT)
{
    // A point of the view means nothing in the bar's coordinates, so one outside the bar is given,
    // and the command is not tied to an option that happens to lie there.
    if (m_pclBarreMenu) m_pclBarreMenu->OnLButtonDblClk(nFlags, {-1, -1});
}

BOOL CVueMenu::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The bar is asked first, and the view and its message map get the commands that it declines.
    return (m_pclBarreMenu && m_pclBarreMenu->bTraiteCommande(nID, nCode, pExtra, pHandlerInfo)) ||
           CScrollView::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
}

BOOL CVueMenu::OnCommandeMenu(UINT nId)
{
    if (!m_pclBarreMenu) return FALSE;
    // Both commands open the help menu, so they are brought to one number before the choice below.
    // Any number not named there runs ACTION_CODE, so a new command sent here needs a case of its
    // own.
    if (nId == ID_OUVRE_AIDE_OPTION) nId = ID_OUVRE_AIDE;
    m_pclBarreMenu->ExecuteAction(nId == ID_DESCRIPTION      ? CBarreMenu::ACTION_DESCRIPTION
                                  : nId == ID_ASSISTANT_AIDE ? CBarreMenu::ACTION_ASSISTANTAIDE
                                  : nId == ID_OUVRE_AIDE     ? CBarreMenu::ACTION_OUVREAIDE
                                                             : CBarreMenu::ACTION_CODE);
    return TRUE;
}

// Posted, so the frame does not close while the view is still handling the command.
BOOL CVueMenu::OnFerme() { return m_nMenu >= 0 && GetParentFrame()->PostMessage(WM_CLOSE); }

void CVueMenu::OnUpdateCode(CCmdUI* pCmdUI)
{
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    // The command is greyed without an object or without the right to its code.
    pCmdUI->Enable(pclObjet && (pclObjet->nGetDroitsAcces(false) & DROIT_CODE));
}

// The main menu of a desktop window may have an option "?" that the product fills by itself.
void CVueMenu::OnUpdateMenuAide(CCmdUI* pCmdUI)
{
    const CEFenetre* pclFenetre = pGetObjetFenetre() ? pGetObjetFenetre()->pGetFenetre() : nullptr;
    const CEBase* pclMenu =
        pclFenetre && !pclFenetre->bPlateformeMobile() ? pclFenetre->pGetElementMenuPrincipal() : nullptr;
    bool bAide = false;
    for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i) {
        const CEBase* pclOption = pclMenu->pGetEnfantBase(i);
        // Name and label must both match on the same option, and one such option is enough. The
        // question mark may stand anywhere in the label.
        bAide |= pclOption->sGetNom() == u"KorvexHelp" && pclOption->sLitProp(PROP_LIBELLE).nCherche(u"?") >= 0;
    }
    // bAide can be true only if the document supplied the window, so the document is not null when
    // its project is asked for.
    pCmdUI->Enable(bAide && pGetDocFenetre()->pGetProjet()); // whose internal window holds its options
}

// lParam carries the address of a stDESCANNULATION. A zero address, or a view whose document is
// not a CDocFenetre, gives 0.
LRESULT CVueMenu::OnDescUndo(WPARAM wParam, LPARAM lParam)
{
    CDocFenetre* pclDoc = pGetDocFenetre();
    return pclDoc && lParam &&
           pclDoc->bDescriptionAnnuler(static_cast<DWORD>(wParam), *reinterpret_cast<stDESCANNULATION*>(lParam));
}

LRESULT CVueMenu::OnDescRedo(WPARAM wParam, LPARAM lParam)
{
    CDocFenetre* pclDoc = pGetDocFenetre();
    return pclDoc && lParam &&
           pclDoc->bDescriptionRefaire(static_cast<DWORD>(wParam), *reinterpret_cast<stDESCANNULATION*>(lParam));
}
