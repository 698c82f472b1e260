// The view's life: made, shown, activated, ended; its elements, layers and selection.
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/base/initial_content_guard.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/command_pictures.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/pending_input.h"
#include "platform/host/interface/application/active_editor.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/ribbon.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/tools/in_place_text_editor.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"
#include "view/editview/commands/files.h"
#include "view/editview/commands/improvements.h"
#include "view/editview/commands/rules.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/property_pane_client.h"
#include "view/editview/selection_frame_editor.h"
#include "view/editview/view_3d.h"
#include "view/frame/editor_frame.h"
#include "view/menus/menu_bar.h"
#include "view/panes/telemetry_results_overlay.h"

#include <algorithm>
#include <array>

IMPLEMENT_DYNCREATE(CVueFenetre, CVueMenu)

namespace {
constexpr DWORD REDESSINE_MAINTENANT = RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW;
constexpr UINT_PTR TIMER_RAFRAICHISSEMENT = 0x6015;
constexpr UINT DELAI_RAFRAICHISSEMENT = 400;
constexpr WORD BOITE_CHOIX = 1; // a combo box tells that a row was chosen
constexpr UINT TEXTE_DONNEES = 6546, TEXTE_EDITEUR = 5239;

template <class F>
void PourChaqueAutreVue(const CVueFenetre& clVue, const F& f)
{
    // GetNextView moves pos on before f runs, and views of other classes in the same document are
    // passed over.
    const CDocument* pclDoc = clVue.GetDocument();
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;)
        if (auto* pclAutre = DYNAMIC_DOWNCAST(CVueFenetre, pclDoc->GetNextView(pos)); pclAutre && pclAutre != &clVue)
            f(*pclAutre);
}

// Null without a host application, so callers test it.
ICadresHote* pGetCadresHote()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetCadres() : nullptr;
}
} // namespace

BEGIN_MESSAGE_MAP(CVueFenetre, CVueMenu)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_LBUTTONUP()
ON_WM_RBUTTONDOWN()
ON_WM_RBUTTONUP()
ON_WM_MOUSEMOVE()
ON_WM_MOUSEWHEEL()
ON_WM_SETCURSOR()
ON_WM_KEYDOWN()
ON_WM_SYSKEYDOWN()
ON_WM_TIMER()
ON_MESSAGE(CVueFenetre::WM_PLACEMENT, &CVueFenetre::OnPlacement)
ON_MESSAGE(WM_POSTIT_ATTACHE, &CVueFenetre::OnAttachePersoNote)
ON_MESSAGE(WM_POSTIT_SUPPRIME, &CVueFenetre::OnSupprimePersoNote)
ON_MESSAGE(WM_POSTIT_DEPLACE, &CVueFenetre::OnDeplacePersoNote)
ON_WM_CONTEXTMENU()
ON_NOTIFY_RANGE(TTN_NEEDTEXTW, 0, 0xFFFFFFFF, &CVueFenetre::OnToolTipTexte)
ON_REGISTERED_MESSAGE(g_nMsgHitTestPipette, &CVueFenetre::OnHitTestPipette)
ON_REGISTERED_MESSAGE(g_nMsgSelecteurChampNouveau, &CVueFenetre::OnSelecteurChampNouveau)
ON_REGISTERED_MESSAGE(g_nMsgValidModifEditInPlace, &CVueFenetre::OnValidModifEditInPlace)
ON_REGISTERED_MESSAGE(g_nMsgAnnuleModifEditInPlace, &CVueFenetre::OnAnnuleModifEditInPlace)
ON_CONTROL(BOITE_CHOIX, ID_BOITEZOOM, &CVueFenetre::OnBoiteZoom)
ON_REGISTERED_MESSAGE(g_nMsgFichierChange, &CVueFenetre::OnFichierModifie)
ON_REGISTERED_MESSAGE(g_nMsgEditeChamp, &CVueFenetre::OnEditeChamp)
ON_REGISTERED_MESSAGE(g_nMsgTrackingID, &CVueFenetre::OnTrackingID)
END_MESSAGE_MAP()

// While zones are edited, what doesn't say that it can run then doesn't.
BOOL CVueFenetre::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) // nothing is shown yet: only the document has commands
        return GetDocument() && GetDocument()->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
    constexpr UINT LECTURE_SEULE = 33722;
    const bool bEtat = nCode == CN_UPDATE_COMMAND_UI;
    // Greys a command only if something would carry it out. Given an AFX_CMDHANDLERINFO, OnCmdMsg
    // looks for the handler without running it, and as the code is CN_COMMAND the inner call
    // doesn't come back here. pExtra is a CCmdUI only for a state request, so bEtat must be true.
    const auto bInterdit = [&] {
        AFX_CMDHANDLERINFO stInfo;
        if (!OnCmdMsg(nID, CN_COMMAND, nullptr, &stInfo)) return FALSE;
        static_cast<CCmdUI*>(pExtra)->Enable(FALSE);
        return TRUE;
    };
    // What is typed in its open descriptions would be lost.
    if (nID == LECTURE_SEULE && nCode == CN_COMMAND && !pHandlerInfo && !bFermeDescriptions(*pGetDocFenetre()))
        return TRUE;
    // Asked before the usual routing, since a handler there could enable the command again.
    if (bEtat && bMode3DActif() && !CVue3D::bCommandePossible(nID) && bInterdit()) return TRUE;
    // The first that answers ends the chain. In zone mode a state request that nobody answered is
    // greyed at the end, so a command stays usable there by having its own update handler.
    return (m_pclBarreMenu && m_pclBarreMenu->bTraiteCommande(nID, nCode, pExtra, pHandlerInfo)) ||
           CCommandesVue::bTraite(*this, nID, nCode, pExtra, pHandlerInfo) ||
           CVueMenu::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo) || (bEtat && bModeGabarit() && bInterdit());
}

CVueFenetre::CVueFenetre()
    : m_bCentre(nGetOptionFenCentre() != 0),
      m_pclCibleDepot(std::make_unique<CFenetreDropTarget>(*this)),
      m_clCheckDeleteThis(clCreeCompte<CCheckDeleteThis>())
{
}

// Code that holds a reference to the guard can tell afterwards that the view is gone.
CVueFenetre::~CVueFenetre() { m_clCheckDeleteThis->Detruit(); }

// ---- What it shows --------------------------------------------------------------------------------------------------

CEFenetre* CVueFenetre::pGetElementFenetre() const
{
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    return pclObjet ? pclObjet->pGetFenetre() : nullptr;
}

CEBase* CVueFenetre::pGetElementRacine() const
{
    // A window element implies a window object, so the second call needs no test.
    return pGetElementFenetre() ? pGetObjetFenetre()->pGetElementPrincipal() : nullptr;
}

bool CVueFenetre::bModeGabarit() const
{
    const CGabaritInfo* pclInfo = pGetObjetFenetre() ? pGetObjetFenetre()->pGetGabaritInfo() : nullptr;
    return pclInfo && (pclInfo->dwGetDrapeaux() & GABARITINFO_MODEZONES);
}

CEBase* CVueFenetre::pGetElementCourant()
{
    // The root of the handle layer differs from the main element while the inside of one element
    // is edited. Without a layer, or with a root that is no CEBase, the main element stands in.
    auto* pclCourant = m_pclCalquePoignee ? dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetRacine()) : nullptr;
    return pclCourant ? pclCourant : pGetElementRacine();
}

// One selected element is the answer, several give null. With none selected, it is the element
// whose inside is being edited, or null at the top level.
CEBase* CVueFenetre::pGetElementUnique()
{
    if (!m_pclCalquePoignee) return nullptr;
    const int nNb = m_pclCalquePoignee->nGetNbSelection();
    if (nNb == 1) return dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal());
    CEBase* pclCourant = pGetElementCourant();
    return nNb || pclCourant == pGetElementRacine() ? nullptr : pclCourant;
}

CFrameFenetre* CVueFenetre::pGetFrameFenetre() const { return DYNAMIC_DOWNCAST(CFrameFenetre, GetParentFrame()); }

bool CVueFenetre::bVueCourante() const
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    return pclFenetre && pclFenetre->pGetVueCourante() == this;
}

void CVueFenetre::SelectionneElement(CElementSelection* pclElement, DWORD dwOptions)
{
    CElementSelectionArrayEx tab;
    tab.Add(pclElement);
    bModifieSelection(tab, dwOptions);
}

bool CVueFenetre::bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions)
{
    if (!m_pclCalquePoignee) return false;
    // A single element of several selected ones would leave them selected.
    if ((dwOptions & SELECTION_MODE) == SELECTION_REMPLACE && tabElements.GetSize() == 1 &&
        m_pclCalquePoignee->nGetNbSelection() > 1)
        m_pclCalquePoignee->ToutDeselectionner();
    // Frame editor and menu bar follow only a real change. Both may be absent, the first of them
    // between two contents.
    const bool bModifiee = m_pclCalquePoignee->bModifieSelection(tabElements, dwOptions);
    if (bModifiee && m_pclEditionCadre) m_pclEditionCadre->SuitSelection();
    if (bModifiee && m_pclBarreMenu) m_pclBarreMenu->nFixeActif(false); // keys are for what is selected now
    return bModifiee;
}

// ---- Beginning ------------------------------------------------------------------------------------------------------

BOOL CVueFenetre::PreCreateWindow(CREATESTRUCTW& cs)
{
    if (!CVueMenu::PreCreateWindow(cs)) return FALSE;
    // The view isn't drawn anew at each change of its size: what it shows doesn't depend on that.
    WNDCLASSW st{};
    // The base has chosen the class by now. It is registered again with the same cursor, brush and
    // icon, but without the two redraw styles; if it can't be read, the base's class stays.
    if (GetClassInfoW(AfxGetInstanceHandle(), cs.lpszClass, &st))
        cs.lpszClass =
            AfxRegisterWndClass(st.style & ~(CS_HREDRAW | CS_VREDRAW), st.hCursor, st.hbrBackground, st.hIcon);
    // Clipping keeps the view from painting over its child windows, such as the live window and
    // the layers.
    cs.style |= WS_CLIPCHILDREN | WS_CLIPSIBLINGS;
    return TRUE;
}

int CVueFenetre::OnCreate(CREATESTRUCTW* pstCreation)
{
    if (CVueMenu::OnCreate(pstCreation) == -1) return -1;
    m_pclEditionCadre = std::make_unique<CEditionCadreVue>(*this);
    // A scroll view of MFC needs a mapping mode before it is first used; 10 by 10 isn't taken from
    // the edited window.
    SetScrollSizes(MM_TEXT, {10, 10});
    m_pclCibleDepot->Register(this);
    // If the button is already down while the view is being made, that press began elsewhere, and
    // so its release isn't a click in this view.
    m_bIgnoreRelachement = GetKeyState(VK_LBUTTON) < 0;
    return 0;
}

void CVueFenetre::OnInitialUpdate()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    // Without a window there is nothing to set up; MontreContenu calls this again when there is
    // one.
    if (!pclFenetre) return;
    // The zoom comes before CreeCalques, which passes it to the layers.
    if (nGetZoomSelonDPIEcran()) m_nZoom = nZoomSelonEcran();
    // The views of a document share one live window, so a further view doesn't make another.
    if (!pclFenetre->pGetVueCourante()) CreeFenetreLive();
    m_nPlan = std::max(pGetElementRacine()->nLitProp(PROP_PLAN), 0); // a control template has none
    pGetElementRacine()->bEcritProp(PROP_PLAN, CAny(m_nPlan));       // the tree is gone through as it was stored
    FermeMenu();
    CreeCalques();
    // Checked after the live window was made: the grid belongs to the window and is set from its
    // current view alone, while the state of the grid below is set for each view.
    if (bVueCourante())
        pclFenetre->FixeGrille(nGetGrillePasX(), nGetGrillePasY(), static_cast<COLORREF>(nGetGrilleCouleur()), false);
    FixeEtatGrille(static_cast<DWORD>(nGetGrilleOption()));
    // The frame receives the handle layer here, so CreeCalques must have run.
    RelieRegles();
    if (bModeGabarit()) EntreModeEditionZones(*pGetObjetFenetre()->pGetGabaritInfo());
    if (const CEBase* pclMenu = pclFenetre->pGetElementMenuPrincipal(); pclMenu && pclMenu->nGetNbEnfants() > 0)
        ChangeMenu(MENU_PRINCIPAL, true);
    AdapteFenetre();
    CreeBulle();
    SuitFichier(*this);
    RafraichitPersoNotes();
    // CView's version is called directly. It calls OnUpdate, for which the layers and the live
    // window have to be there.
    CView::OnInitialUpdate();
    UpdateWindow();
    // An empty window first needs controls.
    auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN);
    if (pclRuban && pGetObjetFenetre()->bEstNouveau()) pclRuban->MontreVolet(TEXTE_CHAMPSEDITEUR, VOLET_CREATION);
}

void CVueFenetre::CreeFenetreLive()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    BeginWaitCursor();
    // Active takes this flag and fills in the content, or MontreContenu does if the view is active
    // already.
    m_bContenuAFaire = CEBase::s_bRafraichitContenu; // all at once, when the view is shown
    {
        // The inner block ends the guard's life right after the creation, so that the steps below
        // run without it.
        const CSansContenuInitial clSans;
        pclFenetre->CreeFenetreLive(this, m_ptOrigine.x, m_ptOrigine.y);
    }
    const int nType = pGetObjetFenetre()->nGetType();
    if (nType == FENETRE_INTERNE || nType == FENETRE_MODELECHAMPS) {
        pclFenetre->pGetFenetreVivante()->FixeModeSupport(true); // what is edited has no caption
        // Without a caption the frame takes up other margins; they are worked out before the
        // position is applied.
        pclFenetre->MajMargesCadre();
        pclFenetre->AppliquePosition(false);
    }
    pclFenetre->clGetAgencements().PremierAffichage();
    pclFenetre->AfficheFenetreLive(this, false);
    EndWaitCursor();
}

void CVueFenetre::CreeCalques()
{
    RECT rc;
    GetClientRect(&rc);
    m_pclCalqueInfo = std::make_unique<CCalqueInfoChamp>(this);
    m_pclCalquePoignee = std::make_unique<CCalquePoigneeFenetre>(*pGetDocFenetre(), this);
    const auto Cree = [&](CCalque& clCalque, LPCWSTR pszNom) {
        clCalque.SetZoom(m_nZoom);
        clCalque.bCree(pszNom, rc, this, 0xFFFF);
        // Each new layer goes on top, so the order of the two calls below puts the handles above
        // the information.
        clCalque.BringWindowToTop();
    };
    Cree(*m_pclCalqueInfo, u"Calque Info");
    Cree(*m_pclCalquePoignee, u"Calque Poignee");
    m_pclCalqueInfo->SetElement(pGetElementRacine());
    m_pclCalquePoignee->FixeRacine(pGetElementRacine());
}

void CVueFenetre::RelieRegles()
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    // The view may stand in a frame of another kind, which has no rulers to connect.
    if (!pclCadre) return;
    pGetObjetFenetre()->CopieReglesVers(pclCadre->clGetRegles());
    // The frame gets a bare pointer, and the view keeps ownership; QuitteContenu therefore sets it
    // to null before the layer is deleted.
    pclCadre->FixeCalque(m_pclCalquePoignee.get());
    pclCadre->AfficheRegles(pclCadre->bReglesAffichees());
}

void CVueFenetre::CreeBulle()
{
    constexpr int DELAI = 200, SANSLIMITE = 32767;
    m_clBulle.FixeVue(this);
    // This runs again for every new content, and the tip window of the first time is kept.
    if (m_clBulle.m_hWnd || !m_clBulle.Create(this, TTS_NOPREFIX)) return;
    m_clBulle.AddTool(this);
    // A maximum width makes the control honour line breaks in a text, and one this large adds no
    // others.
    m_clBulle.SetMaxTipWidth(SANSLIMITE);
    m_clBulle.SetDelayTime(TTDT_INITIAL, DELAI);
    m_clBulle.SetDelayTime(TTDT_RESHOW, DELAI);
}

// ---- Being the one in which the user works --------------------------------------------------------------------------

void CVueFenetre::OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView)
{
    CVueMenu::OnActivateView(bActivate, pActivateView, pDeactiveView);
    // The click that brings a window to the front selects there, but opens no text: copying would take that text.
    if (POINT pt; bActivate && ::GetKeyState(VK_LBUTTON) < 0 && ::GetCursorPos(&pt) && ::WindowFromPoint(pt) == m_hWnd)
        m_stClic.bEditionRefusee = true;
    if (!pGetElementFenetre() || !m_pclCalquePoignee) return;
    // The view that takes over is passed on, because less has to be ended if it shows the same
    // document.
    if (!bActivate) return Desactive(pActivateView);
    // The live window has to be here before Active works on its content.
    if (!bVueCourante()) DevientCourante();
    // The frame became active, or the user goes from one view of the window to another.
    if (pActivateView == pDeactiveView || (pDeactiveView && pDeactiveView->GetDocument() == GetDocument())) Active();
}

// The live window moves here; the other views of the window show no selection.
void CVueFenetre::DevientCourante()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    // Null when no view is current or its layers are gone; then this view keeps its own choice of
    // information.
    if (const auto* pclAvant = DYNAMIC_DOWNCAST(CVueFenetre, pclFenetre->pGetVueCourante());
        pclAvant && pclAvant->m_pclCalqueInfo) // what the user wants to know stays the same
        m_pclCalqueInfo->FixeInfos(pclAvant->m_pclCalqueInfo->dwGetInfos());
    // Written as 0 before the layout and the view change and as 1 after. A return between the two
    // would leave the window at 0.
    pclFenetre->bEcritProp(PROP_AFFICHAGEACTIF, CAny(0));
    SelectionneSonAgencement();
    pclFenetre->FixeVueCourante(this);
    pclFenetre->bEcritProp(PROP_AFFICHAGEACTIF, CAny(1));
    pclFenetre->AfficheFenetreLive(this, false);
    // The last one raised ends on top: menu above handles above information. The menu layer may
    // not exist.
    const std::array<CWnd*, 3> tabCalques{m_pclCalqueInfo.get(), m_pclCalquePoignee.get(), m_pclCalqueMenu.get()};
    for (CWnd* pclCalque : tabCalques) {
        if (!pclCalque) continue;
        pclCalque->ShowWindow(SW_SHOWNA);
        pclCalque->BringWindowToTop();
    }
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->FixeCalque(m_pclCalquePoignee.get());
    OnUpdate(nullptr, 0, nullptr);
    SynchroniseBoiteZoom();
    // Only one view holds the live window, so the others hide their layers and are painted at
    // once.
    PourChaqueAutreVue(*this, [](CVueFenetre& clAutre) {
        if (clAutre.m_pclCalqueInfo) clAutre.m_pclCalqueInfo->ShowWindow(SW_HIDE);
        if (clAutre.m_pclCalquePoignee) clAutre.m_pclCalquePoignee->ShowWindow(SW_HIDE);
        clAutre.RedrawWindow(nullptr, nullptr, REDESSINE_MAINTENANT);
    });
}

void CVueFenetre::Active()
{
    if (auto* pclHote = dynamic_cast<IEditeurActifHote*>(pGetApplicationHote())) {
        stEDITEURACTIF st{.pclVue = GetRuntimeClass(), .nBoutons = TEXTE_CHAMPSEDITEUR, .nTaches = TEXTE_TACHES};
        ChargeChaineDansXYString(TEXTE_EDITEUR, st.sNom);
        pclHote->FixeEditeurActif(st);
    }
    // Everything down to the test of m_bActive runs at each activation, as the host may have had
    // another editor in front meanwhile.
    SignaleHote(true);
    SynchroniseBoiteZoom();
    // What was selected in this window may be of another kind than in the one before.
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_SELECTION, 0, 0);
    // The rest is done once, until Desactive clears the flag.
    if (std::exchange(m_bActive, true)) return;
    CDocFenetre* pclDoc = pGetDocFenetre();
    // The flag is cleared before the content is applied, so an activation in the midst of it
    // doesn't start it again.
    if (std::exchange(m_bContenuAFaire, false) || pclDoc->bPrendLiveDataAFaire()) {
        ICadresHote* pclCadres = pGetCadresHote();
        CXYString sTexte = sTexteRessource(TEXTE_DONNEES);
        BeginWaitCursor();
        if (pclCadres) pclCadres->AfficheStatut(0, sTexte);
        pGetObjetFenetre()->AppliqueContenuInitialTous();
        Redessine();
        if (pclCadres) pclCadres->AfficheStatut(0, nullptr);
        EndWaitCursor();
    }
    pclDoc->MajPanneauxHote();
    auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote());
    if (pclPanneau && pclDoc->bOptionModifieur())
        pclPanneau->FixeClientProprietes(clCreeCompte<CModifieurClient_ObjetFenPageCommun>(*this));
    // False asks for no refresh of its own, but keeps one that was already asked for.
    DemarreTimerRafraichissement(false);
    SignaleSelection();
    m_pclCalquePoignee->DitConflits(true);
}

void CVueFenetre::Desactive(const CView* pclActivee)
{
    // The counterpart of Active: a view that never became active, or was left before, has nothing
    // to undo.
    if (!std::exchange(m_bActive, false)) return;
    bFixeElementBulle(nullptr, true);
    ArreteTimerRafraichissement();
    if (auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote()))
        pclPanneau->FixeClientProprietes(nullptr);
    // What is above belongs to the view, what follows to the window. Going to another view of the
    // same document doesn't leave the window, so neither host nor followers hear of it.
    if (pclActivee && pclActivee->GetDocument() == GetDocument()) return;
    m_pclCalquePoignee->DitConflits(false);
    SignaleHote(false);
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreQuittee, *pGetDocFenetre());
    if (m_pclEditionCadre) m_pclEditionCadre->FermeEditeurCadre();
}

void CVueFenetre::SignaleHote(bool bActive)
{
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (auto* pclCode = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE))
        pclCode->FenetreActive(pclObjet->nGetType(), pclObjet->sGetNom(), bActive);
}

// ---- Tips and refreshes ---------------------------------------------------------------------------------------------

namespace {
// Nothing tells that the mouse has left the view: the control that it was over is asked for it.
constexpr UINT_PTR TIMER_SORTIE = 421;
constexpr UINT DELAI_SORTIE = 300;

void SurTimerSortie(HWND hVue, UINT, UINT_PTR, DWORD)
{
    POINT pt;
    GetCursorPos(&pt);
    const HWND hDessous = WindowFromPoint(pt);
    // The timer procedure gets only a handle. The permanent map gives null for a view that is
    // already gone, instead of a temporary object.
    auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, CWnd::FromHandlePermanent(hVue));
    // Child windows count as being inside the view. Passing null also stops this timer.
    if (pclVue && hDessous != hVue && !IsChild(hVue, hDessous)) pclVue->bFixeElementBulle(nullptr, false);
}
} // namespace

bool CVueFenetre::bFixeElementBulle(CEBase* pclElement, bool bActive)
{
    // True is returned only for a change, so moving within one element costs nothing.
    if (pclElement == m_pclElementBulle) return false;
    if (pclElement)
        ::SetTimer(m_hWnd, TIMER_SORTIE, DELAI_SORTIE, SurTimerSortie);
    else
        KillTimer(TIMER_SORTIE);
    if (m_pclElementBulle) {
        ModifieEtatEtRedessine(*m_pclElementBulle, ETAT_SURVOL, false);
        // Towards another element the tips are switched off, to be switched on again below if
        // bActive is set. Towards none, the tip shown is just taken away.
        if (pclElement)
            m_clBulle.Activate(FALSE);
        else if (m_clBulle.m_hWnd)
            m_clBulle.Pop();
    }
    m_pclElementBulle = pclElement;
    if (!pclElement) return true;
    // The hover state depends on the option, while the tip doesn't.
    if (nGetActiveCadreSurvole()) ModifieEtatEtRedessine(*pclElement, ETAT_SURVOL, true);
    if (bActive) m_clBulle.Activate(TRUE);
    return true;
}

void CVueFenetre::DemarreTimerRafraichissement(bool bDemande)
{
    // Stopping clears the request, so it is saved first. A call with true and one with false 200
    // ms later give a single refresh, 600 ms after the first call, still marked as asked for.
    const bool bAvant = m_bRafraichissementDemande;
    ArreteTimerRafraichissement();
    m_nTimerRafraichissement = SetTimer(TIMER_RAFRAICHISSEMENT, DELAI_RAFRAICHISSEMENT);
    m_bRafraichissementDemande = bAvant || bDemande;
}

void CVueFenetre::ArreteTimerRafraichissement()
{
    if (m_nTimerRafraichissement) KillTimer(std::exchange(m_nTimerRafraichissement, 0));
    m_bRafraichissementDemande = false;
}

// ---- In space ------------------------------------------------------------------------------------------------------

bool CVueFenetre::bMode3DActif() const { return m_pclVue3D && m_pclVue3D->bActive(); }

void CVueFenetre::Bascule3D()
{
    // Made at the first use and kept when 3D is left, so the camera is found again until the
    // content goes.
    if (!m_pclVue3D) m_pclVue3D = std::make_unique<CVue3D>(*this);
    m_pclVue3D->Bascule();
}

void CVueFenetre::OnAnimation3D()
{
    if (!m_pclVue3D) m_pclVue3D = std::make_unique<CVue3D>(*this);
    m_pclVue3D->AnimePuisRevient();
}

void CVueFenetre::OnUpdate3D(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(bMode3DActif());
}

// ---- Another content ------------------------------------------------------------------------------------------------

void CVueFenetre::QuitteContenu()
{
    // The handle layer is the sign that content is shown: a second call does nothing, and
    // MontreContenu makes the same test the other way round.
    if (!m_pclCalquePoignee) return;
    // The 3D scene holds bare pointers to elements, so it goes before them.
    m_pclVue3D.reset();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreFermee, *pGetDocFenetre());
    OublieAffichageTlm(*this);
    OublieRegles(*this);
    OublieAmeliorations(*this);
    // Selection, hover and inner editing are ended while the layers and the elements that they
    // refer to still exist.
    SelectionneElements(this, {});
    bFixeElementBulle(nullptr, true);
    if (pGetElementCourant() != pGetElementRacine()) QuitteModeEditionSpecifique(*pGetElementCourant());
    ArreteTimerRafraichissement();
    m_pclEditeurTexte.reset();
    m_pclEditionCadre.reset();
    m_stTexteEdite = {};
    FermeMenu();
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->FixeCalque(nullptr);
    m_pclCalqueInfo.reset();
    m_pclCalquePoignee.reset();
    // The window must still be in the document here, as it isn't tested: this has to be called
    // before the content is replaced.
    pGetElementFenetre()->OublieVue(this);
}

void CVueFenetre::MontreContenu()
{
    if (m_pclCalquePoignee || !pGetElementFenetre()) return;
    // OnCreate makes this only for the first content, and QuitteContenu has deleted it.
    m_pclEditionCadre = std::make_unique<CEditionCadreVue>(*this);
    OnInitialUpdate();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreOuverte, *pGetDocFenetre());
    pGetDocFenetre()->MajPanneauxHote();
    // An active view won't go through the second half of Active again, so content left to fill in
    // is dealt with here.
    if (!m_bActive) return;
    if (std::exchange(m_bContenuAFaire, false)) pGetObjetFenetre()->AppliqueContenuInitialTous();
    Redessine();
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CVueFenetre::OnDestroy()
{
    OublieFichier(*this);
    OublieAffichageTlm(*this);
    OublieRegles(*this);
    OublieAmeliorations(*this);
    ArreteTimerRafraichissement();
    m_pclVue3D.reset();
    m_pclEditeurTexte.reset();
    m_pclEditionCadre.reset();
    // The mode can only be left with both layer and window there; after QuitteContenu neither is
    // certain.
    if (m_pclCalquePoignee && pGetElementFenetre() && pGetElementCourant() != pGetElementRacine())
        QuitteModeEditionSpecifique(*pGetElementCourant());
    // The live window goes to the first other view of the document, or forgets this one if there
    // is none. That has to happen while this view's own window still stands, hence before the
    // base's OnDestroy.
    if (bVueCourante()) {
        CVueFenetre* pclSuivante = nullptr;
        PourChaqueAutreVue(*this, [&](CVueFenetre& clAutre) {
            if (!pclSuivante) pclSuivante = &clAutre;
        });
        if (pclSuivante)
            pGetElementFenetre()->FixeVueCourante(pclSuivante);
        else
            pGetElementFenetre()->OublieVue(this);
    }
    // The registration as a drop target is tied to the window handle, so it is withdrawn while
    // that is still valid.
    m_pclCibleDepot->Revoke();
    CVueMenu::OnDestroy();
}

// Null also when the active view is of another kind.
CVueFenetre* pGetVueFenetreActive() { return dynamic_cast<CVueFenetre*>(pGetVueActive()); }
CVueFenetre* pGetVueFenetreActive(const CDocument& clDoc) { return dynamic_cast<CVueFenetre*>(pGetVueActive(clDoc)); }
