// What users do with a window that runs: its menus, its buttons, the mouse and the keys.
#include "platform/host/running/test_view.h"

#include "base/containers/name_tables.h"
#include "base/ui/mouse_slip.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "elements/base/code_events.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/code/stored_click_actions.h"
#include "platform/host/running/running_keys.h"
#include "platform/host/running/running_menus.h"
#include "platform/host/running/test_runs.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_window_impl.h"

namespace {
// Gives a value-initialised action when the object has no element behind it, or when its element
// holds no PROP_ATTACTIONCLIC. Callers can then compare nAction without testing for either case.
stACTIONCLIC stGetAction(const CObjetFenetre* pclSource, const IObjetVivant& cl)
{
    const CEBase* pclElement = pGetElementDe(pclSource, cl);
    CAny clAction;
    if (!pclElement || !pclElement->LitPropElement(PROP_ATTACTIONCLIC, clAction)) return {};
    return stLitAction(clAction);
}

IObjetVivant* pNomme(const IObjetVivant& clConteneur, const CXYString& sNom)
{
    // Searches depth first: an object's own name is tested before its children's, and the
    // container's own name is not tested here. The first match stays in pclTrouve, and the objects
    // visited after it are skipped. Null means that nothing inside has that name.
    IObjetVivant* pclTrouve = nullptr;
    PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
        if (!pclTrouve) pclTrouve = bMemeNom(cl.sGetNom(), sNom) ? &cl : pNomme(cl, sNom);
    });
    return pclTrouve;
}

// What a phone's action bar has there, or its part below the window: a button at its end, a view, an option of the
// window's menu, or the button that opens the others.
stZONEVIVANTE stGetZoneBarre(const IFenetreVivante& clFenetre, POINT pt, RECT& rc)
{
    const CObjetVivant& clBarre = *CObjetVivant::pDepuis(clFenetre.pGetActionBar());
    const RECT rcBarre = clBarre.GetRect();
    // The bar answers in its own coordinates, so pt is first measured from its corner: with the
    // bar at (0, 20), the window's point (10, 30) becomes (10, 10).
    const POINT ptBarre{pt.x - rcBarre.left, pt.y - rcBarre.top};
    RECT rcBas;
    // The options may lie below the bar, outside rcBarre, so a point there counts as well.
    const bool bBas = clFenetre.bGetRectZone(ZONE_OPTIONBARRE, -1, rcBas) && PtInRect(&rcBas, ptBarre);
    if (!clFenetre.nGetPlateforme() || (!bBas && !PtInRect(&rcBarre, pt))) return {};
    const stZONEVIVANTE st = clBarre.stZoneSousPoint(ptBarre);
    if (!clBarre.bGetRectZone(st.nZone, st.nIndice, rc)) return {};
    // Back to the window's coordinates, which bCliqueBarre converts to the screen to place a menu.
    // The caller may use rc only when a zone comes back, since the early returns can leave it
    // unset.
    OffsetRect(&rc, rcBarre.left, rcBarre.top);
    return st;
}
} // namespace

// ---- Actions --------------------------------------------------------------------------------------------------------

// No code runs, but for the actions that need none.
bool CVueTest::bFaitAction(const IObjetVivant* pcl, const CObjetFenetre* pclSource)
{
    if (!pcl || bInactif(*pcl)) return false;
    const stACTIONCLIC st = stGetAction(pclSource, *pcl);
    // Posted, not sent, so the frame closes after the handler that is running now has returned.
    if (st.nAction == CLIC_FERMEFENETRE) GetParentFrame()->PostMessage(WM_CLOSE);
    // True as soon as one alternative has done something. If the window or the internal view can't
    // be opened, the chain goes on to its last part, where a button may still run its click code.
    // That part needs the source of this view's own window, so a button of another window lying
    // above gets no code run here.
    return st.nAction == CLIC_FERMEFENETRE ||
           (st.nAction == CLIC_OUVREFENETRE && clGetDoc().m_pclTests->bLanceFenetre(st.sElement.c_str())) ||
           (st.nAction == CLIC_CHANGEINTERNE &&
            m_clInternes.bChange(*pGetFenetre(), st.sChamp.c_str(), st.sElement.c_str(), clGetDoc().nGetLangue())) ||
           (pclSource == pGetSource() && pcl->nGetType() == TYPE_BOUTON && clGetDoc().bExecute(*pcl, EVENEMENT_CLIC));
}

// Of a window that lies over this one, a control that leads elsewhere ends it, and so does one that closes a popup.
bool CVueTest::bFaitDevant(const IObjetVivant* pcl, const CObjetFenetre* pclSource)
{
    const bool bPopup = m_pclDessus && m_pclDessus->bPopup();
    // Worked out before bFaitAction, which would post WM_CLOSE to the whole frame. In a popup the
    // same action ends just the popup. In a window above that is no popup, it still goes to
    // bFaitAction and closes the frame.
    const bool bFerme = pcl && bPopup && !bInactif(*pcl) && stGetAction(pclSource, *pcl).nAction == CLIC_FERMEFENETRE;
    if (!bFerme && !bFaitAction(pcl, pclSource)) return false;
    // Comes after the action because pcl and pclSource may belong to the window that is destroyed
    // here. After a true result, a caller must not use them again. With nothing above, the reset
    // has no effect.
    m_pclDessus.reset();
    return true;
}

bool CVueTest::bFaitPour(POINT pt, int nGeste)
{
    // The property nGeste of the control under pt holds the name of another control, whose click
    // action is then done: a list that names a button for PROP_DOUBLECLIC acts as if that button
    // were clicked. False if nothing lies there, if the name isn't found or if the named control
    // does nothing.
    const CObjetFenetre* pclSource = pGetSource();
    const IObjetVivant* pcl = stGetToucheDedans(*pGetFenetre(), ptDansFenetre(pt), pclSource).pcl;
    const CEBase* pclElement = pcl ? pGetElementDe(pclSource, *pcl) : nullptr;
    return pclElement && bFaitAction(pNomme(*pGetFenetre(), pclElement->sLitProp(nGeste)), pclSource);
}

// Combos may unfold a window, and so may the arrow of a button, or else a menu. False: the control itself was clicked.
bool CVueTest::bDeroule(const stTOUCHE& stTouche, const CObjetFenetre* pclSource, POINT pt)
{
    constexpr int SEPAREE = 2;
    const IObjetVivant* pcl = stTouche.pcl;
    const CObjetVivant* pclChamp = pcl && !bInactif(*pcl) ? CObjetVivant::pDepuis(pcl) : nullptr;
    const bool bBouton = pclChamp && pcl->nGetType() == TYPE_BOUTON;
    // 0 means no arrow that drops anything. With SEPAREE, only the arrow's own zone does, and with
    // other modes the whole button.
    const int nMode = bBouton ? pclChamp->nReglage(PROP_ATTMODEBOUTONFLECHE) : 0;
    const CEBase* pclElement =
        nMode || (pclChamp && pcl->nGetType() == TYPE_COMBO) ? pGetElementDe(pclSource, *pcl) : nullptr;
    if (!pclElement) return false;
    RECT rc = pclChamp->GetRect();
    // pt is in the window, stTouche.pt in the control's own place. If they are (50, 130) and (50,
    // 30), the rectangle goes down by 100, to the row that was clicked.
    OffsetRect(&rc, pt.x - stTouche.pt.x, pt.y - stTouche.pt.y); // the control of its row
    if (nMode == SEPAREE && pclChamp->stZoneSousPoint({pt.x - rc.left, pt.y - rc.top}).nZone != ZONE_BOUTON)
        return false;
    if (!bBouton) { // the caption drops nothing
        const POINT ptChamp{rc.left, rc.top};
        rc = pclChamp->stGetDisposition().rcCorps;
        OffsetRect(&rc, ptChamp.x, ptChamp.y);
    }
    ::MapWindowPoints(pGetFenetre()->hGetFenetre(), nullptr, reinterpret_cast<POINT*>(&rc), 2);
    const CXYString sMenu = bBouton ? pclElement->sLitProp(PROP_ATTMENUPOPUPFLECHE) : CXYString();
    // A menu goes before a popup window. The result is true even if no option was chosen, so that
    // the click that closed the menu isn't taken for one on the control as well.
    if (const IObjetVivant* pclMenu = pMenuNomme(*pclChamp->pGetFenetreVivante(), sMenu))
        return bFaitAction(pChoisitOption(*pclMenu, rc, m_hWnd), pclSource), true;
    auto pclPopup = CFenetreDessus::pOuvreSous(stGetDessous(), pclElement->sLitProp(PROP_ATTFENETREPOPUP), rc);
    // A separate arrow keeps its click even if nothing opens. In the other cases the click goes on
    // to the control itself.
    if (!pclPopup) return nMode == SEPAREE;
    m_pclDessus = std::move(pclPopup);
    return true;
}

void CVueTest::DecompteValidation()
{
    constexpr UINT SECONDE = 1000;
    // The first call starts a timer of one second, and each later call takes one off the count.
    // Nothing happens without a positive delay and a control with the name given.
    const CEFenetre* pclElement = pGetSource() ? pGetSource()->pGetFenetre() : nullptr;
    const int nDelai = pclElement ? pclElement->nLitProp(PROP_ATTVALIDEAUTO) : 0;
    IObjetVivant* pcl = nDelai > 0 ? pNomme(*pGetFenetre(), pclElement->sLitProp(PROP_ATTBTNVALIDEAUTO)) : nullptr;
    if (!pcl) return;
    if (m_nSecondes == 0) { // the run begins
        // One more than the delay, because the count goes down at once below: a delay of 5 starts
        // at 6, shows 5 on this first call and reaches 0 five calls later.
        m_nSecondes = nDelai + 1;
        SetTimer(TIMER_VALIDATION, SECONDE);
    }
    --m_nSecondes;
    if (pclElement->nLitProp(PROP_ATTLIBVALIDEAUTO)) {
        pcl->FixeReglage(PROP_ATTVALIDEAUTO, m_nSecondes);
        pGetFenetre()->Rafraichit();
    }
    if (m_nSecondes > 0) return;
    // m_nSecondes is 0 again, which the next call would take for the start of a new run, so the
    // timer has to stop first.
    KillTimer(TIMER_VALIDATION);
    bFaitAction(pcl, pGetSource());
}

// ---- Menus ----------------------------------------------------------------------------------------------------------

template <class F>
bool CVueTest::bOuvreMenu(const F& bChoisie)
{
    // bChoisie picks the title by its letter or by the place of the mouse. True means that a title
    // was found, even if the user then chose nothing, so the caller treats the key or click as
    // used.
    const IObjetVivant* pclMenu = pGetFenetre()->pGetMenu();
    int nMenu = -1;
    std::vector<RECT> tabTitres;
    for (int i = 0; const IObjetVivant* pcl = pclMenu ? pclMenu->pGet(eListeVivante::ITEMS, i) : nullptr; ++i) {
        const RECT rc = GetZoneCadre(HTMENU, i);
        if (nMenu < 0 && !IsRectEmpty(&rc) && bChoisie(*pcl, rc)) nMenu = i;
        // A title that is inactive or has no options gets an empty rectangle, which marks it as
        // one that opens nothing. It still keeps its place, so that indexes here match those of
        // the menu.
        tabTitres.push_back(CObjetVivant::pDepuis(pcl)->nNb(eListeVivante::ITEMS) && !bInactif(*pcl) ? rc : RECT{});
    }
    if (nMenu < 0) return false;
    const IObjetVivant* pclChoisie = pclMenu->pGet(eListeVivante::ITEMS, nMenu);
    // A title that opens nothing skips the loop and is itself what was chosen. bFaitAction then
    // does its action, or refuses it if it is inactive.
    if (!IsRectEmpty(&tabTitres[static_cast<std::size_t>(nMenu)]))
        while (nMenu >= 0) {
            IObjetVivant& clOuvert = *pclMenu->pGet(eListeVivante::ITEMS, nMenu);
            const auto Montre = [&](bool bOuvert) {
                // When its menu closes, a title under the mouse stays drawn as hovered.
                clOuvert.FixeEtatDessin(bOuvert || m_clEtats.bSurvole(clOuvert));
                pGetFenetre()->Rafraichit();
            };
            Montre(true);
            // Set to -1 first, so the loop ends if pChoisit doesn't call the lambda. Otherwise the
            // lambda restores the index and hands nMenu itself to nCommandeMenuBarre. The value
            // that nMenu has afterwards decides whether another title opens next.
            const int nOuvert = std::exchange(nMenu, -1);
            pclChoisie = CMenuExecution(&clOuvert).pChoisit(
                [&](HMENU hMenu) { return nCommandeMenuBarre(hMenu, m_hWnd, tabTitres, nMenu = nOuvert); });
            Montre(false);
        }
    bFaitAction(pclChoisie, pGetSource());
    return true;
}

LRESULT CVueTest::OnMesureOption(WPARAM, LPARAM lParam)
{
    MesureOption(*reinterpret_cast<MEASUREITEMSTRUCT*>(lParam));
    return TRUE;
}

LRESULT CVueTest::OnDessineOption(WPARAM, LPARAM lParam)
{
    DessineOption(*reinterpret_cast<const DRAWITEMSTRUCT*>(lParam));
    return TRUE;
}

void CVueTest::OnMenuSelect(UINT nOption, UINT, HMENU hMenu)
{
    MENUITEMINFOW st{};
    st.fMask = MIIM_DATA;
    // Looks the option up by its command, and its item data is the live object whose message is
    // shown. Windows passes no menu when a menu closes, and then the message is cleared.
    const bool bOption = hMenu && GetMenuItemInfoW(hMenu, nOption, FALSE, &st);
    m_clEtats.MontreMessage(*pGetFenetre(), bOption ? reinterpret_cast<const CObjetVivant*>(st.dwItemData) : nullptr);
}

void CVueTest::OnContextMenu(CWnd*, POINT pt)
{
    if (bCliqueACote(pt)) return;
    POINT ptVue = pt;
    ScreenToClient(&ptVue);
    const POINT ptFenetre = ptDansFenetre(ptVue);
    const auto [pclFenetre, pclSource] = stGetDevant();
    const stMENU stMenu = stGetMenuContextuel(*pclFenetre, pclSource, ptFenetre);
    if (m_pclDessus) {
        // TPM_RETURNCMD makes the call return the chosen command instead of sending WM_COMMAND, so
        // pChoisit can turn it into an option.
        const auto Ouvre = [=, this](HMENU hMenu) {
            return ::TrackPopupMenu(hMenu, TPM_RETURNCMD, pt.x, pt.y, 0, m_hWnd, nullptr);
        };
        if (stMenu.pcl) bFaitDevant(CMenuExecution(stMenu.pcl).pChoisit(Ouvre), stMenu.pclSource);
        return;
    }
    // Without a menu of its own, the control may name a button for the right click. The menu of
    // the edition comes up only if that did nothing.
    if (!stMenu.pcl && bFaitPour(ptVue, PROP_CLICDROIT)) return;
    const CMenuExecution clMenu(stMenu.pcl, false, CEditionExecution::AVANT_OPTIONS);
    bFaitAction(clMenu.pGetOption(pGetEdition()->nOuvreMenu(clMenu.hGet(), ptFenetre, pt)), stMenu.pclSource);
}

bool CVueTest::bCliqueBarre(POINT pt)
{
    RECT rc;
    const stZONEVIVANTE stZone = stGetZoneBarre(*pGetFenetre(), pt, rc);
    switch (stZone.nZone) {
    case ZONE_BOUTON: {
        const int nAction =
            CObjetVivant::pDepuis(pGetFenetre()->pGetActionBar())
                ->nReglage(stZone.nIndice == 1 ? PROP_ATTACTIONICONEACTIONBAR_DROITE : PROP_ATTACTIONICONEACTIONBAR);
        if (nAction == BOUTBARRE_RETOUR) Ferme();
        if (nAction == BOUTBARRE_FENETREGAUCHE || nAction == BOUTBARRE_FENETREDROITE)
            m_pclDessus = CFenetreDessus::pCoulisse(stGetDessous(), nAction == BOUTBARRE_FENETREDROITE);
        // True whatever the button's action was, so a click on the bar doesn't reach a control
        // below it.
        return true;
    }
    case ZONE_ITEM:
        // Zones count from 0 and views from 1: the first item, index 0, asks for view 1.
        m_clInternes.ChangeVue(*pGetFenetre(), stZone.nIndice + 1, clGetDoc().nGetLangue());
        return true;
    case ZONE_OPTIONBARRE:
        bFaitAction(pGetFenetre()->pGetMenu()->pGet(eListeVivante::ITEMS, stZone.nIndice), pGetSource());
        return true;
    case ZONE_SUITEMENU:
        ::MapWindowPoints(pGetFenetre()->hGetFenetre(), nullptr, reinterpret_cast<POINT*>(&rc), 2);
        bFaitAction(pChoisitOption(*pGetFenetre()->pGetMenu(), rc, m_hWnd, true), pGetSource());
        return true;
    default:
        return false;
    }
}

// ---- Keys -----------------------------------------------------------------------------------------------------------

BOOL CVueTest::PreTranslateMessage(MSG* pMsg)
{
    const bool bTouche = pMsg->message == WM_KEYDOWN || pMsg->message == WM_SYSKEYDOWN;
    if (const auto [pclFenetre, pclSource] = stGetDevant(); bTouche && pclFenetre) {
        // Key and modifiers form one number, so the comparisons with VK_SPACE, VK_RETURN and VK_F1
        // below hold only when Ctrl, Shift and Alt are up. Menu shortcuts are tried first, then
        // buttons, then keys that move the focus, and help last.
        int nRaccourci = static_cast<int>(pMsg->wParam);
        if (::GetKeyState(VK_CONTROL) < 0) nRaccourci |= RACCOURCI_CTRL;
        if (::GetKeyState(VK_SHIFT) < 0) nRaccourci |= RACCOURCI_SHIFT;
        if (::GetKeyState(VK_MENU) < 0) nRaccourci |= RACCOURCI_ALT;
        const IObjetVivant* pclMenu = pclFenetre->pGetMenu();
        if (const IObjetVivant* pclOption = pclMenu ? pOptionRaccourci(pclSource, *pclMenu, nRaccourci) : nullptr)
            return bFaitDevant(pclOption, pclSource), TRUE;
        // While a window lies above, the focus of the one below doesn't count, so Space can't
        // press a button that is covered.
        const IObjetVivant* pclFocus = m_pclDessus ? nullptr : m_clEtats.pGetFocus();
        const bool bPresse =
            pclFocus && pclFocus->nGetType() == TYPE_BOUTON && (nRaccourci == VK_SPACE || nRaccourci == VK_RETURN);
        if (bFaitDevant(bPresse ? pclFocus : pBoutonTouche(pclSource, *pclFenetre, nRaccourci), pclSource)) return TRUE;
        if (IObjetVivant* pcl = m_pclDessus ? nullptr : pVaALaTouche(pclSource, *pGetFenetre(), nRaccourci)) {
            m_clEtats.DonneFocus(*pGetFenetre(), *pcl);
            pGetFenetre()->Rafraichit();
            return TRUE;
        }
        const CObjetVivant* pclAide = nRaccourci == VK_F1 ? CObjetVivant::pDepuis(pclFocus) : nullptr;
        if (const CXYString sAide = pclAide ? pclAide->sReglage(PROP_ATTTEXTEFENAIDE) : CXYString(); !sAide.bEstVide())
            return ::MessageBoxW(m_hWnd, sAide, pclAide->sReglage(PROP_ATTTITREFENAIDE), MB_OK | MB_ICONINFORMATION),
                   TRUE;
    }
    return CVueExecution::PreTranslateMessage(pMsg);
}

void CVueTest::OnKeyDown(UINT nTouche, UINT, UINT)
{
    if (nTouche == VK_TAB && !m_pclDessus)
        if (IObjetVivant* pcl = pGetSuivant(*pGetFenetre(), m_clEtats.pGetFocus(), ::GetKeyState(VK_SHIFT) < 0))
            m_clEtats.DonneFocus(*pGetFenetre(), *pcl);
    // The focus is read again after Tab may have moved it, so this acts on the field that has just
    // been reached.
    if (IObjetVivant* pcl = m_clEtats.pGetFocus(); pcl && pcl->nGetType() == TYPE_SAISIE && !m_pclDessus) {
        DefileTexte(*pcl, nTouche);
        pGetFenetre()->Rafraichit();
    }
    // Escape ends what lies above first. Only with nothing there does it close the window that
    // runs.
    if (nTouche != VK_ESCAPE) return;
    if (m_pclDessus)
        m_pclDessus.reset();
    else
        Ferme();
}

void CVueTest::OnSysChar(UINT nLettre, UINT, UINT)
{
    const auto bSienne = [nLettre](const IObjetVivant& cl, const RECT&) { return bSaLettre(cl, nLettre); };
    // A letter that no title takes goes to the default handling, which also serves the system
    // menu.
    if (m_pclDessus || !bOuvreMenu(bSienne)) Default();
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

bool CVueTest::bFinitClic(POINT ptEcran) { return !bTire(std::exchange(m_ptAppui, NULLE_PART), ptEcran); }

// A click beside the window above ends it.
bool CVueTest::bCliqueACote(POINT ptEcran)
{
    RECT rc;
    if (m_pclDessus) ::GetWindowRect(m_pclDessus->clGetFenetre().hGetFenetre(), &rc);
    // rc is filled only if there is a window above, so this test must come before PtInRect. True
    // tells the caller that the click has been used up.
    if (!m_pclDessus || PtInRect(&rc, ptEcran)) return false;
    m_pclDessus.reset();
    return true;
}

bool CVueTest::bTireCoulissante(POINT ptEcran)
{
    // Two opposite gestures: with nothing above, a drag from an edge opens that side; with a
    // window above, a drag back towards its side ends it.
    const int nCote = m_pclDessus ? 0 : CFenetreDessus::nTire(stGetDessous(), m_ptAppui, ptEcran);
    const bool bRepousse = m_pclDessus && m_ptAppui != NULLE_PART && m_pclDessus->bRepousse(m_ptAppui, ptEcran);
    if (!nCote && !bRepousse) return false;
    // The drag is used up. Without this, the rest of the same movement could push back the window
    // that has just slid in.
    m_ptAppui = NULLE_PART;
    // Only a press with nothing above was passed on to the edition, so only then must it be let go
    // there.
    if (nCote) pGetEdition()->Relache();
    ReleaseCapture();
    m_pclDessus = nCote ? CFenetreDessus::pCoulisse(stGetDessous(), nCote > 0) : nullptr;
    return true;
}

void CVueTest::OnLButtonDown(UINT nFlags, POINT pt)
{
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    if (bCliqueACote(ptEcran)) return;
    if (m_pclDessus) {
        m_ptAppui = ptEcran;
        if (::GetKeyState(VK_LBUTTON) < 0) SetCapture();
        return;
    }
    // A zero vector means no edge. Otherwise the edge, the starting point and the starting frame
    // are kept for Etire, and the resizing ends when the capture does.
    if (const POINT ptBord = GetBord(pt); ptBord != POINT{}) {
        m_stEtire = {ptBord, pt, GetCadre()};
        SetCapture();
        return;
    }
    if (const RECT rc = GetZoneCadre(HTCLOSE, -1); PtInRect(&rc, ptEcran)) return Ferme();
    if (const RECT rc = GetZoneCadre(HTMAXBUTTON, -1); PtInRect(&rc, ptEcran)) return Agrandit();
    if (bOuvreMenu([=](const IObjetVivant&, const RECT& rc) { return PtInRect(&rc, ptEcran) != FALSE; })) return;
    const POINT ptFenetre = ptDansFenetre(pt);
    if (bCliqueBarre(ptFenetre)) return;
    // Recorded only after the edges, the frame's buttons, the menu and the action bar have passed
    // the press on. A press that one of them took gives no starting point for a click or a drag.
    m_ptAppui = ptEcran;
    m_clEtats.Appuie(*pGetFenetre(), ptFenetre);
    m_clEtats.Survole(*pGetFenetre(), ptFenetre, true);
    pGetEdition()->Appuie(ptFenetre, (nFlags & (MK_CONTROL | MK_SHIFT)) != 0);
    m_clInternes.MontreVolets(*pGetFenetre(), pGetSousPoint(*pGetFenetre(), ptFenetre), clGetDoc().nGetLangue());
    if (::GetKeyState(VK_LBUTTON) < 0) SetCapture(); // a dockable panel keeps the mouse until it is let go
    SuitTaille();
}

void CVueTest::OnMouseMove(UINT nFlags, POINT pt)
{
    if (m_stEtire && !(nFlags & MK_LBUTTON)) ReleaseCapture(); // let go over another program
    // ReleaseCapture sends WM_CAPTURECHANGED before it returns, and OnCaptureChanged clears
    // m_stEtire. The call above thus lets this test fail, and the movement is handled as an
    // ordinary one.
    if (m_stEtire) return Etire(pt);
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    // The gesture is tried first, because it is also what pushes back a window that lies above.
    // Any other movement over that window stops here.
    if (bTireCoulissante(ptEcran) || m_pclDessus) return;
    m_clEtats.Survole(*pGetFenetre(), ptDansFenetre(pt), (nFlags & MK_LBUTTON) != 0);
    m_clEtats.MontreMessage(*pGetFenetre(), pGetSousSouris(pt, PROP_MESSAGE));
    if (nFlags & MK_LBUTTON)
        pGetEdition()->Bouge(ptDansFenetre(pt));
    else
        pGetEdition()->Survole(ptDansFenetre(pt));
    // Setting the same timer again restarts it, so SuitSortie first runs 100 ms after the last
    // movement.
    SetTimer(TIMER_SORTIE, 100);
}

// Nobody tells that the mouse has left.
void CVueTest::SuitSortie()
{
    POINT pt;
    ::GetCursorPos(&pt);
    // While the mouse is over the view or one of its children, or is captured, the timer goes on
    // and asks again.
    if (const HWND hwnd = ::WindowFromPoint(pt); hwnd == m_hWnd || ::IsChild(m_hWnd, hwnd) || ::GetCapture()) return;
    KillTimer(TIMER_SORTIE);
    m_clEtats.Survole(*pGetFenetre(), NULLE_PART, false);
    m_clEtats.MontreMessage(*pGetFenetre(), nullptr);
    pGetEdition()->Survole(NULLE_PART);
}

void CVueTest::OnLButtonUp(UINT, POINT pt)
{
    if (m_stEtire) {
        Etire(pt);
        ReleaseCapture();
        return;
    }
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    // Called before the branches, because it also forgets the press: each path below starts the
    // next click afresh.
    const bool bClic = bFinitClic(ptEcran);
    if (const auto [pclFenetre, pclSource] = stGetDevant(); m_pclDessus) {
        ReleaseCapture();
        CGalerieOuverte* pclGalerie = m_pclDessus->pGetGalerie();
        if (bClic && !pclGalerie) bFaitDevant(pGetSousPoint(*pclFenetre, ptDansFenetre(pt)), pclSource);
        // bFaitDevant may have ended the window on the line before, but then pclGalerie is null
        // and m_pclDessus isn't used here.
        if (bClic && pclGalerie && !pclGalerie->bClique(ptDansFenetre(pt))) m_pclDessus.reset();
        return;
    }
    // The edition first gets the final point, so that a drag ends where the button was let go.
    pGetEdition()->Bouge(ptDansFenetre(pt));
    pGetEdition()->Relache();
    m_clEtats.Survole(*pGetFenetre(), ptDansFenetre(pt), false);
    SuitTaille();
    ReleaseCapture();
    if (!bClic) return;
    const POINT ptFenetre = ptDansFenetre(pt);
    const CObjetFenetre* pclSource = pGetSource();
    const stTOUCHE st = stGetToucheDedans(*pGetFenetre(), ptFenetre, pclSource);
    // What drops down takes the click first, then a gallery, and the control's action comes last.
    if (bDeroule(st, pclSource, ptFenetre)) return;
    clGetDoc().SuitChoix(ptFenetre);
    if (auto pclGalerie = CFenetreDessus::pOuvreGalerie(stGetDessous(), st))
        m_pclDessus = std::move(pclGalerie);
    else
        bFaitAction(st.pcl, pclSource);
}

// The second click is one as well.
void CVueTest::OnLButtonDblClk(UINT nFlags, POINT pt)
{
    // Windows sends this in place of the second press. Unless the double click does something, it
    // is handled as a press, so its release can count as a click.
    if (m_pclDessus || !bFaitPour(pt, PROP_DOUBLECLIC)) OnLButtonDown(nFlags, pt);
}

// The window keeps the size that it has by then and, where there is room around it, its place.
void CVueTest::OnCaptureChanged(CWnd*)
{
    // The capture also ends after ordinary clicks. Only the end of a resizing goes on from here.
    if (!m_stEtire) return;
    m_stEtire.reset();
    m_tailleAvant = {};
    const RECT rc = GetCadre();
    SuitTaille();
    RECT rcVue, rcCommune;
    GetClientRect(&rcVue);
    // The common part equals rc only if the frame lies wholly inside the view. In a view 1000
    // wide, a frame from 100 to 500 fits across; one that reaches 1100 is cut to 1000, differs,
    // and isn't put back.
    if (GetParentFrame()->IsZoomed() && IntersectRect(&rcCommune, &rc, &rcVue) && EqualRect(&rcCommune, &rc))
        ::SetWindowPos(pGetFenetre()->hGetFenetre(), nullptr, rc.left, rc.top, 0, 0,
                       SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Three rows of a table at a time.
BOOL CVueTest::OnMouseWheel(UINT nFlags, short nDelta, POINT ptEcran)
{
    constexpr int PAS = 60;
    POINT pt = ptEcran;
    ScreenToClient(&pt);
    const bool bDefile =
        pGetEdition() && !m_pclDessus && pGetEdition()->bRoule(ptDansFenetre(pt), -nDelta * PAS / WHEEL_DELTA);
    return bDefile || CVueExecution::OnMouseWheel(nFlags, nDelta, ptEcran);
}
