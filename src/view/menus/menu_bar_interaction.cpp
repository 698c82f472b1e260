// A menu under the user's hands: selection, keys, mouse, and texts typed in their place.
#include "view/menus/menu_bar.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/length_scaling.h"
#include "platform/host/interface/tools/in_place_text_editor.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/given_value.h"
#include "view/editview/property_pane_client.h"
#include "view/editview/window_view.h"
#include "view/menus/menu_view.h"

#include <algorithm>

// ---- Selection ------------------------------------------------------------------------------------------------------

void CBarreMenu::bSelectionneOption(int nIndice)
{
    // A call with the current index changes nothing, so the open submenu, the pending edit timer
    // and m_nDernierClic survive. OnLButtonDown counts on that to recognise a second click on the
    // same option.
    if (nIndice == m_nSelection) return;
    FermeSousBarre();
    KillTimer(TIMER_EDITION);
    m_nSelection = nIndice;
    m_nDernierClic = -1;
    Invalidate();
    SignaleProprietesChangees();
}

// Goes down the tree of options: the option that contains the element is selected here, and if it
// is not the element itself, its submenu is opened and searched in the same way. False when no
// option of this bar contains the element.
bool CBarreMenu::bSelectionneElement(const CElementSelection& clElement)
{
    for (int i = 0; const CEOptionMenu* pclOption = pGetOptionCase(i); ++i) {
        if (!pclOption->bContient(clElement)) continue;
        bSelectionneOption(i);
        if (pclOption != &clElement) {
            OuvreSousBarre();
            return m_pclSousBarre->bSelectionneElement(clElement);
        }
        FermeSousBarre();
        // The keyboard comes to this bar if a bar of the chain already has it, so a selection made
        // from elsewhere does not take it from another window.
        if (bChaineALeFocus()) SetFocus();
        return true;
    }
    return false;
}

// CVueMenu::OnUpdate calls this on the first bar, the one that holds m_bActive, when a single
// element has changed.
void CBarreMenu::SuitModification(const CElementSelection& clElement)
{
    if (!m_bActive || !pGetMenu() || !pGetMenu()->bContient(clElement)) return;
    if (CBarreMenu* pclBarre = pGetBarreEnEdition()) pclBarre->AnnuleEdition(); // the edited option may be gone
    bSelectionneElement(clElement);
}

// Starts from the first bar, whichever bar is asked, and follows the open submenus down.
bool CBarreMenu::bChaineALeFocus()
{
    for (const CBarreMenu* pcl = &clPremiere(); pcl; pcl = pcl->pGetSousBarre())
        if (pcl->m_hWnd == ::GetFocus()) return true;
    return false;
}

// Returns the former state. Activating just takes the keyboard: OnSetFocus then sets m_bActive,
// during the call, which is why the old value is read first.
bool CBarreMenu::nFixeActif(bool bActif)
{
    const bool bAvant = m_bActive;
    if (bActif) {
        SetFocus();
        return bAvant;
    }
    // Cleared before the view takes the keyboard: OnKillFocus would otherwise find the bar still
    // active and call this method again.
    m_bActive = false;
    m_nDernierClic = -1;
    FermeSousBarre();
    if (bChaineALeFocus()) m_clVue.SetFocus();
    if (bDansActionBar()) ShowWindow(SW_HIDE); // until its button is clicked again
    if (bAvant) {
        Invalidate();
        SignaleProprietesChangees();
    }
    return bAvant;
}

// Either an option of this bar is chosen, or controls are, or options of the menu that it opens: keys mean only those.
void CBarreMenu::OnSetFocus(CWnd*)
{
    // The open submenu gives up its own selection, so that the option chosen in this bar is the
    // one that counts. Its call to SetFocus has no effect here, since this bar has the keyboard
    // already.
    if (m_bSousBarre) m_pclSousBarre->Remonte();
    // The state is kept in the first bar for the whole chain. What follows runs on entry into the
    // menu, not when the keyboard passes from one bar to another.
    if (std::exchange(clPremiere().m_bActive, true)) return;
    clPremiere().Invalidate();
    const auto* pclVueFenetre = dynamic_cast<const CVueFenetre*>(&m_clVue);
    if (pclVueFenetre && pclVueFenetre->pGetCalquePoignee())
        pclVueFenetre->pGetCalquePoignee()->RafraichitEtatCommandes();
    SignaleProprietesChangees();
}

// Losing the keyboard to the view itself ends the active state. Losing it to a submenu, a dialog
// or the text editor does not, and that is how ReprendFocus can later give it back.
void CBarreMenu::OnKillFocus(CWnd* pclApres)
{
    KillTimer(TIMER_EDITION);
    if (pclApres == &m_clVue && clPremiere().m_bActive) clPremiere().nFixeActif(false);
}

// A dialog that closes gives the keyboard to the view.
void CBarreMenu::ReprendFocus()
{
    auto* pclBarre = const_cast<CBarreMenu*>(pGetBarreTravaillee());
    if (pclBarre && ::GetFocus() == m_clVue.m_hWnd) pclBarre->SetFocus();
}

void CBarreMenu::OuvreSousMenu()
{
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    if (pclOption && pclOption->bASousMenu()) OuvreSousBarre();
}

// Opens the submenu and moves the keyboard into it. An option without a submenu leaves everything
// as it was.
void CBarreMenu::Entre()
{
    OuvreSousMenu();
    if (!m_bSousBarre) return;
    CBarreMenu& clSuite = *m_pclSousBarre;
    // Comes back to the option that Remonte saved, cut to what the menu still holds: with 4 saved
    // and 3 options left, min(4, 2) selects 2. In an empty menu the result is -1, no selection.
    if (clSuite.m_nSelection < 0)
        clSuite.bSelectionneOption(std::min(clSuite.m_nSelectionSauvee, clSuite.nGetNbOptions() - 1));
    clSuite.SetFocus();
}

// The menu stays open, and knows where it was left.
void CBarreMenu::Remonte()
{
    // The first bar has nothing above it, so going back from its first option does nothing.
    if (!m_pclDessus) return;
    // This method can run twice for one move: the SetFocus below makes the upper bar's OnSetFocus
    // call it again. By then the selection is -1, and this test keeps the saved index from being
    // overwritten.
    if (m_nSelection >= 0) m_nSelectionSauvee = m_nSelection;
    bSelectionneOption(-1);
    m_pclDessus->SetFocus();
}

// ---- Keyboard -------------------------------------------------------------------------------------------------------

int CBarreMenu::nActionTouche(UINT nTouche) const
{
    struct stTOUCHE
    {
        UINT nTouche;
        eACTION eHorizontale, eVerticale;
    };
    // The same key has one meaning in a horizontal bar and another in a vertical one: the right
    // arrow goes to the next option in the first and enters the submenu in the second. A key may
    // have one row, as the search stops at the first match.
    static constexpr stTOUCHE s_tabTouches[] = {
        {VK_UP, ACTION_AUCUNE, ACTION_PRECEDENTE},           {VK_DOWN, ACTION_ENTRE, ACTION_SUIVANTE},
        {VK_LEFT, ACTION_PRECEDENTE, ACTION_REMONTE},        {VK_RIGHT, ACTION_SUIVANTE, ACTION_ENTRE},
        {VK_TAB, ACTION_AJOUTEAPRES, ACTION_SOUSMENU},       {VK_RETURN, ACTION_SOUSMENU, ACTION_AJOUTEAPRES},
        {VK_PAUSE, ACTION_SEPARATEUR, ACTION_SEPARATEUR},    {VK_SPACE, ACTION_EDITE, ACTION_EDITE},
        {VK_INSERT, ACTION_AJOUTEAVANT, ACTION_AJOUTEAVANT}, {VK_DELETE, ACTION_SUPPRIME, ACTION_SUPPRIME}};
    const auto it = std::ranges::find(s_tabTouches, nTouche, &stTOUCHE::nTouche);
    // A negative GetKeyState means that the key is down, so Ctrl+Enter is left without an action
    // here.
    if (it == std::end(s_tabTouches) || (nTouche == VK_RETURN && GetKeyState(VK_CONTROL) < 0)) return ACTION_AUCUNE;
    return bHorizontale() ? it->eHorizontale : it->eVerticale;
}

// The one door for keys, timer, mouse and commands of the view. A text still being typed is
// committed first, and the selected option is read after that, because the commit can change the
// selection.
void CBarreMenu::ExecuteAction(int nAction)
{
    if (CBarreMenu* pclBarre = pGetBarreEnEdition()) pclBarre->ValideEdition();
    if (!pGetMenu()) return;
    CEOptionMenu* pclOption = pGetOptionSelectionnee();
    // These actions also work in a document that cannot be modified; those of the second switch,
    // the moves by arrow keys included, do not.
    switch (nAction) {
    case ACTION_OUVRE:
        return OuvreSousMenu();
    case ACTION_FERME:
        return FermeSousBarre();
    case ACTION_OUVREAIDE:
        return OuvreMenuAide();
    case ACTION_CODE:
        // With no option selected, the command is about the menu itself.
        return OuvreCode(pclOption ? *pclOption : *pGetMenu());
    }
    if (!clDoc().bEstModifiable()) return;
    switch (nAction) {
    case ACTION_PRECEDENTE:
        return m_nSelection > 0 ? bSelectionneOption(m_nSelection - 1) : Remonte();
    case ACTION_SUIVANTE:
        // Stops at the last option. From -1 it goes to option 0, and in an empty menu it stays at
        // -1.
        return bSelectionneOption(std::min(m_nSelection + 1, nGetNbOptions() - 1));
    case ACTION_REMONTE:
        return Remonte();
    case ACTION_ENTRE:
        return Entre();
    case ACTION_AJOUTEAPRES:
        // With option 2 selected, inserting after gives index 3 and inserting before gives 2,
        // which pushes the selected one along. With no selection, -1, both give 0.
        return EditeNouvelle(m_nSelection + 1);
    case ACTION_AJOUTEAVANT:
        return EditeNouvelle(std::max(m_nSelection, 0));
    case ACTION_SUPPRIME:
        return SupprimeOption();
    case ACTION_EDITE:
        return EditeLibelle();
    case ACTION_DESCRIPTION:
        return clDoc().OuvreDescription(pclOption ? *pclOption : *pGetMenu());
    case ACTION_SOUSMENU:
        return TransformeEnSousMenu();
    case ACTION_SEPARATEUR:
        return InsereSeparateur();
    case ACTION_ASSISTANTAIDE:
        return EditeMenuAide();
    }
}

// F2 and Escape are the bar's: else they would act on the edited window.
BOOL CBarreMenu::PreTranslateMessage(MSG* pMsg)
{
    if (CWnd::PreTranslateMessage(pMsg)) return TRUE; // the bar's tips follow the mouse
    if (pMsg->message != WM_KEYDOWN) return FALSE;
    if (pMsg->wParam == VK_F2) ExecuteAction(ACTION_CODE);
    // Escape runs no action: the TRUE answer simply stops the message from being dispatched.
    return pMsg->wParam == VK_F2 || pMsg->wParam == VK_ESCAPE;
}

void CBarreMenu::OnKeyDown(UINT nChar, UINT, UINT)
{
    if (const int nAction = nActionTouche(nChar)) ExecuteAction(nAction);
}

void CBarreMenu::OnChar(UINT nChar, UINT, UINT)
{
    // The space is left out along with the control characters, since OnKeyDown has already turned
    // VK_SPACE into an edit.
    if (nChar <= u' ' || pGetBarreEnEdition()) return;
    ExecuteAction(ACTION_EDITE);
    // The editor now has the keyboard, so the character is posted to the focused window. If the
    // edit did not start, as on a separator or in a read-only document, the character is dropped.
    if (pGetBarreEnEdition() && ::GetFocus() != m_hWnd)
        ::PostMessageW(::GetFocus(), WM_CHAR, nChar, 0); // the text begins with it
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

// Beside the options, and while a text is typed, the mouse is the view's.
LRESULT CBarreMenu::OnNcHitTest(POINT pt)
{
    // A handle of the edited window that lies under the mouse goes before the menu: HTTRANSPARENT
    // lets the window beneath receive the click.
    const auto* pclVueFenetre = dynamic_cast<const CVueFenetre*>(&m_clVue);
    if (const CCalquePoignee* pclCalque = pclVueFenetre ? pclVueFenetre->pGetCalquePoignee() : nullptr) {
        POINT ptVue = pt;
        int nPoignee;
        m_clVue.ScreenToClient(&ptVue);
        if (pclCalque->pElementSousPoignee(pclVueFenetre->ptFenetre(ptVue), nPoignee)) return HTTRANSPARENT;
    }
    ScreenToClient(&pt);
    // An edit anywhere in the chain counts, hence the question to the first bar. When m_bDeborde
    // is set, points beside the options stay with the bar too, and OnLButtonDown can test
    // rcBascule() for them.
    return clPremiere().pGetBarreEnEdition() || (!m_bDeborde && nOptionSousPoint(pt) < 0) ? HTTRANSPARENT : HTCLIENT;
}

// Answers -1 where there is no tool and 1 for the single one. rcBascule() is in unzoomed units, so
// it is zoomed before it is compared with the mouse.
INT_PTR CBarreMenu::OnToolHitTest(POINT pt, TOOLINFOW* pTI) const
{
    static const CXYString s_sBulle = sTexteRessource(11134);
    RECT rc = rcBascule();
    ZoomRect(rc, m_clVue.nGetZoom());
    if (!PtInRect(&rc, pt)) return -1;
    if (pTI) {
        pTI->rect = rc;
        pTI->uId = 1;
        pTI->lpszText = const_cast<LPWSTR>(s_sBulle.sGetChaine());
    }
    return 1;
}

// A second, slow click on an option edits its text.
void CBarreMenu::OnLButtonDown(UINT, POINT pt)
{
    constexpr UINT DELAI_EDITION = 400;
    const int nIndice = nOptionSousPoint(pt);
    if (nIndice < 0) {
        // nOptionSousPoint took the point as the mouse gave it, but rcBascule() is unzoomed, so
        // the point is brought back to that scale. A click in that rectangle flips m_bEtendue and
        // lays the bar out again; elsewhere it does nothing.
        DezoomPoint(pt, m_clVue.nGetZoom());
        if (const RECT rc = rcBascule(); !PtInRect(&rc, pt)) return;
        m_bEtendue = !m_bEtendue;
        FermeSousBarre();
        return Place();
    }
    bSelectionneOption(nIndice);
    OuvreSousMenu();
    SetFocus();
    CEOptionMenu* pclOption = pGetOptionSelectionnee();
    // The top right corner of the option, turned into screen coordinates for the menu that may
    // open there. If that menu handles the click, no edit is prepared.
    POINT ptEcran = {GetRectOption(nIndice).right, GetRectOption(nIndice).top};
    ZoomPoint(ptEcran, m_clVue.nGetZoom());
    ClientToScreen(&ptEcran);
    if (!pclOption || pclOption->bMenuContextuelAide(m_clVue, ptEcran, clDoc().bEstModifiable())) return;
    // On the first click on option 2, the selection has just reset m_nDernierClic to -1, so there
    // is no match and 2 is stored. On the second, the selection is unchanged, 2 equals 2, and the
    // timer starts for 400 ms. A double click in that time cancels it.
    if (std::exchange(m_nDernierClic, nIndice) == nIndice && CVueMenu::stGetReglagesClic().bEditionSimpleClic)
        SetTimer(TIMER_EDITION, DELAI_EDITION);
}

// The view calls this as well, with the point (-1, -1), for a double click beside the bar.
void CBarreMenu::OnLButtonDblClk(UINT, POINT pt)
{
    KillTimer(TIMER_EDITION);
    if (pGetMenu())
        ExecuteCommande(CVueMenu::stGetReglagesClic().nCommandeDoubleClic, pGetOptionCase(nOptionSousPoint(pt)));
}

// False, when the bar is inactive or has no menu, tells the caller that the double click was not
// used.
bool CBarreMenu::bDoubleClic()
{
    if (!m_bActive || !pGetMenu()) return false;
    ExecuteCommande(CVueMenu::stGetReglagesClic().nCommandeDoubleClic, pGetOptionSelectionnee());
    return true;
}

void CBarreMenu::OnMouseMove(UINT, POINT pt)
{
    // Windows can send a mouse move although the mouse stayed still. Comparing positions keeps
    // such a message from pulling a selection made with the keys back under the pointer. The
    // position is recorded even when the chain lacks the keyboard.
    if (std::exchange(m_ptSouris, pt) == pt || !bChaineALeFocus()) return;
    const int nIndice = nOptionSousPoint(pt);
    if (nIndice < 0) return;
    bSelectionneOption(nIndice);
    OuvreSousMenu();
    SetFocus();
}

void CBarreMenu::OnTimer(UINT_PTR nId)
{
    // Stopped at its first tick, so one slow click gives one edit.
    KillTimer(nId);
    ExecuteAction(ACTION_EDITE);
}

// ---- Texts typed in their place -------------------------------------------------------------------------------------

CBarreMenu* CBarreMenu::pGetBarreEnEdition()
{
    // Looks in this bar and downwards, not upwards. To find an edit anywhere in the chain, ask the
    // first bar.
    return m_eEdition != eEDITION::AUCUNE ? this : m_bSousBarre ? m_pclSousBarre->pGetBarreEnEdition() : nullptr;
}

void CBarreMenu::EditeLibelle()
{
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    // A separator has no text to edit.
    if (!pclOption || pclOption->nLitProp(PROP_ATTMENUSEPARATEUR)) return;
    FermeSousBarre();
    // The editor gets the text without its shortcut, which ModifieLibelle puts back.
    DemarreEdition(eEDITION::LIBELLE, DecoupeLibelleOption(pclOption->sLitProp(PROP_LIBELLE)).first);
}

void CBarreMenu::EditeNouvelle(int nIndice)
{
    FermeSousBarre();
    // The selection moves to the place of the future option, which is not yet in the menu.
    // Inserting after option 1 selects 2 and saves 1, to which a cancel returns; with no
    // selection, 0 is saved.
    m_nSelectionSauvee = std::max(std::exchange(m_nSelection, nIndice), 0);
    DemarreEdition(eEDITION::NOUVELLE, {});
}

void CBarreMenu::DemarreEdition(eEDITION eEdition, const CXYString& sTexte)
{
    const int nPartie = m_pclDessus ? PARTIE_ELEMENT : PARTIE_MENU;
    // Set before Place(), and the rectangle is read after it: for a new option m_nSelection may be
    // one past the last existing option.
    m_eEdition = eEdition;
    Place();
    stEDITIONENPLACE st;
    st.hVue = m_hWnd;
    st.nMsgValide = g_nMsgValidModifEditInPlace;
    st.nMsgAnnule = g_nMsgAnnuleModifEditInPlace;
    st.sTexte = sTexte;
    st.rc = GetRectOption(m_nSelection);
    ZoomRect(st.rc, m_clVue.nGetZoom());
    if (IApparence* pclApparence = pGetMenu()->pGetObjetChamp())
        CTReference<ITexteStyle>::Adopte(pclApparence->pGetTexte(nPartie))->GetPolice(st.stPolice);
    const ContexteEchellePlateforme clEchelle(pGetMenu());
    // The font height is scaled for the platform first, then for the zoom of the view, so that the
    // typed text matches the drawn one.
    st.stPolice.lfHeight = nZoomValeur(clEchelle.AppliqueEchelle(st.stPolice.lfHeight), m_clVue.nGetZoom());
    if (!m_pclEditeur) m_pclEditeur = pCreeServiceApplicationHote<IEditeurTexteEnPlace>(FABRIQUE_EDITEURTEXTE);
    // An editor that is missing or refuses to start must not leave m_eEdition set, or the bar
    // would stay in edit mode.
    if (!m_pclEditeur || !m_pclEditeur->hEdite(st)) AnnuleEdition();
}

// Answers what was going on.
CBarreMenu::eEDITION CBarreMenu::eFermeEditeur()
{
    // Reset before the editor closes: if closing sends a validation or cancel message, its handler
    // finds no edit under way and returns.
    const eEDITION eEdition = std::exchange(m_eEdition, eEDITION::AUCUNE);
    if (m_pclEditeur) m_pclEditeur->Ferme();
    return eEdition;
}

// A menu that was to get its first option closes.
void CBarreMenu::AnnuleEdition()
{
    // Editing an existing text did not move the selection, so there is nothing to restore in that
    // case.
    if (eFermeEditeur() == eEDITION::NOUVELLE) m_nSelection = m_nSelectionSauvee;
    SetFocus();
    clPremiere().Place();
}

// Text and index are read first, because closing the editor and restoring the selection would lose
// them. An empty text for a new option adds nothing.
void CBarreMenu::ValideEdition()
{
    constexpr UINT TEXTE_VIDE = 3912;
    const CXYString sTexte = m_pclEditeur->sGetTexte();
    const int nIndice = m_nSelection;
    if (eFermeEditeur() == eEDITION::NOUVELLE) {
        m_nSelection = m_nSelectionSauvee;
        SetFocus();
        // One to three dashes ask for a separator. When bAjouteOption answers false, this bar has
        // gone with its document, so the method returns without touching a member.
        if (!sTexte.bEstVide() &&
            !bAjouteOption(nIndice, sTexte, sTexte == u"-" || sTexte == u"--" || sTexte == u"---"))
            return;
        return clPremiere().Place();
    }
    SetFocus();
    Place();
    if (!sTexte.bEstVide()) return ModifieLibelle(sTexte);
    nMessageHote(m_hWnd, TEXTE_VIDE, MB_OK);
    // Posted rather than called, so the edit starts again after this handler has returned.
    PostMessage(WM_COMMAND, ID_EDITELIBELLE);
}

// Keeps the text also when the view has taken the keyboard from it.
LRESULT CBarreMenu::OnValidModifEditInPlace(WPARAM, LPARAM)
{
    if (m_eEdition == eEDITION::AUCUNE) return 0;
    // Read before the commit, since ValideEdition puts the keyboard back on the bar.
    const bool bQuitte = ::GetFocus() == m_clVue.m_hWnd;
    const HWND hWnd = m_hWnd; // this bar may go with its menu
    ValideEdition();
    // The window is tested through the local copy first, and members are read only if it still
    // exists.
    if (bQuitte && ::IsWindow(hWnd) && m_eEdition == eEDITION::AUCUNE) clPremiere().nFixeActif(false);
    return 0;
}

LRESULT CBarreMenu::OnAnnuleModifEditInPlace(WPARAM, LPARAM)
{
    if (m_eEdition != eEDITION::AUCUNE) AnnuleEdition();
    return 0;
}

// The shortcut stays; a name that followed the text goes on doing so.
void CBarreMenu::ModifieLibelle(const CXYString& sTexte)
{
    CEOptionMenu* pclOption = pGetOptionSelectionnee();
    if (!pclOption) return;
    const auto [sAvant, sRaccourci] = DecoupeLibelleOption(pclOption->sLitProp(PROP_LIBELLE));
    // An unchanged text leaves no step in the history.
    if (sTexte == sAvant) return;
    CXYString sLibelle = sTexte, sDescription;
    sLibelle += sRaccourci;
    CListeFoncs tabFoncs = tabDonneValeur({pclOption}, PROP_LIBELLE, CAny(sLibelle), clDoc().nGetLangueCourante(), {});
    // A null answer means that there is no name to change, and the label is then modified alone.
    if (auto pclNom = clDoc().pRenommeChampDepuisLibelle(*pclOption, sTexte)) tabFoncs.push_back(std::move(pclNom));
    // The step is named after its first change, the label, and this is read before the list is
    // moved away.
    tabFoncs.front()->sGetDescription(sDescription);
    eExecuteEnUnPas(clDoc(), &m_clVue, std::move(tabFoncs), sDescription);
}

// Adds an option in one step of the history. False when the document is gone, and this bar with it. What is added to
// the menu of an action bar stands in that bar from then on: the menu says so, and its new options follow it.
bool CBarreMenu::bAjouteOption(int nIndice, const CXYString& sLibelle, bool bSeparateur)
{
    CDocFenetre& clDocument = clDoc();
    CEOptionMenu* pclMenu = pGetMenu();
    auto pclAjout = std::make_unique<CFoncAjoutOptionMenu>(pclMenu, nIndice, sLibelle);
    // The menu is marked when a real option joins an action bar and the mark is not there yet. A
    // separator does not cause it.
    const bool bMarque = !bSeparateur && bDansActionBar() && !pclMenu->nLitProp(PROP_ATTOPTIONDANSACTIONBAR);
    // A plain option needs one command, which makes a step by itself.
    if (!bSeparateur && !bMarque)
        return clDocument.bExecuteFoncUtil(std::move(pclAjout), &m_clVue) != eEXECUTION::PERDU;

    CXYString sDescription;
    pclAjout->sGetDescription(sDescription);
    // Opens a group so that the commands below are undone together. If it cannot open, nothing is
    // added, and the answer is false only for a lost document.
    eEXECUTION eFait = clDocument.clGetContremaitre().DebutModification(sDescription);
    if (eFait != eEXECUTION::FAIT) return eFait != eEXECUTION::PERDU;
    if (bMarque)
        eFait = clDocument.bExecuteFoncUtil(pCreeModifPropChamp(*pclMenu, PROP_ATTOPTIONDANSACTIONBAR, CAny(1), 0),
                                            &m_clVue);
    if (eFait == eEXECUTION::FAIT) eFait = clDocument.bExecuteFoncUtil(std::move(pclAjout), &m_clVue);
    // The option has to exist before it can become a separator, so this comes after the add and
    // finds it at the same index.
    if (eFait == eEXECUTION::FAIT && bSeparateur)
        eFait = clDocument.bExecuteFoncUtil(
            pCreeModifPropChamp(*pclMenu->pGetOption(nIndice), PROP_ATTMENUSEPARATEUR, CAny(1), 0), &m_clVue);
    // The group is closed even when one of its commands failed, but not when the document is lost,
    // as clDocument then refers to nothing.
    if (eFait != eEXECUTION::PERDU) clDocument.clGetContremaitre().bFinModification();
    return eFait != eEXECUTION::PERDU;
}
