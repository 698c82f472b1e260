// The menu of the right button on a menu's options, and what its commands do.
#include "view/menus/menu_bar.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/errors/error_records.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "base/ui/zoom.h"
#include "dialogs/controls/click_action_dialog.h"
#include "dialogs/controls/click_actions.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/menus.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/filters/feature_filters.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/template_update_feature.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/pasting_menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "module/services/window_kinds.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/live/interface/property_ids.h"
#include "templates/dialogs/inheritance_override_editor.h"
#include "templates/model/template_layers.h"
#include "view/commands/window_document_commands.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/menus/menu_view.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {
// bCommandePossible and ExecuteCommande both switch on these numbers. One without a case in the
// first is greyed unless the document can be modified and there is an option; one without a case
// in the second does nothing when it is chosen.
constexpr UINT ID_DECRIT_OPTION = 33819, ID_DECRIT_MENU = 33818, ID_COPIE_OPTION = 57634, ID_COUPE_OPTION = 57635,
               ID_COLLE_AVANT = 33150, ID_COLLE_APRES = 33151, ID_MONTE = 34581, ID_DESCEND = 34582,
               ID_AJOUTE_APRES = 33163, ID_AJOUTE_AVANT = 33143, ID_INSERE_SEPARATEUR = 33145, ID_SOUSMENU = 33146;
// Of options that a template brought, and others that only some options have.
constexpr UINT ID_OUVRE_MODELE = 34832, ID_MAJ_MODELE = 34833, ID_SURCHARGE = 34834, ID_SURCHARGEES = 34739,
               ID_ACTION = 34755, ID_OUVRE_AIDE = 34603, ID_ASSISTANT_AIDE = 34610;

// With a template the state ETAT_LIE_MODELE decides between this test and bSurchargee, so both are
// never true together. An option without a template fails both.
bool bHeritee(const CEOptionMenu& clOption) { return clOption.pGetTemplate() && !clOption.bTesteEtat(ETAT_LIE_MODELE); }
bool bSurchargee(const CEOptionMenu& clOption)
{
    return clOption.pGetTemplate() && clOption.bTesteEtat(ETAT_LIE_MODELE);
}

// An entry that Complete adds to the loaded menu when pfnOffert accepts the target. With
// bSeparateur it also brings a separator, placed just above it.
struct stAJOUT
{
    UINT nId, nTexte;
    UINT nAvant; // 0: the first separator
    bool bSeparateur;
    bool (*pfnOffert)(const CEOptionMenu& clOption); // of an option, or of the whole menu
};
// The order of the rows counts: a row that names another in nAvant must come after it, or its
// place isn't found and it is left out. Rows with 0 look for the first separator as it stands by
// then, so ID_ACTION, which comes after the template rows, lands above the separator that
// ID_MAJ_MODELE brought.
constexpr stAJOUT s_tabAjouts[] = {
    {ID_MAJ_MODELE, 14840, 0, true, bSurchargee},
    {ID_OUVRE_MODELE, 14839, ID_MAJ_MODELE, false, bSurchargee},
    {ID_SURCHARGEES, 14310, ID_OUVRE_MODELE, false, bSurchargee},
    {ID_ACTION, 14407, 0, false,
     [](const CEOptionMenu& cl) {
         return !bHeritee(cl) && cl.bEstOption() && !cl.bASousMenu() && !cl.nLitProp(PROP_ATTMENUSEPARATEUR);
     }},
    {ID_OUVRE_AIDE, 13198, 0, true,
     [](const CEOptionMenu& cl) { return cl.bEstOption() && cl.sGetNom() == u"KorvexHelp"; }},
    {ID_ASSISTANT_AIDE, 13276, ID_OUVRE_AIDE, false,
     [](const CEOptionMenu& cl) { return cl.bEstOption() && cl.sGetNom() == u"KorvexHelp"; }},
};

void Complete(CMenuEx& clMenu, const CEOptionMenu& clCible)
{
    for (const stAJOUT& st : s_tabAjouts) {
        if (!st.pfnOffert(clCible)) continue;
        // With A, B, separator, C the value 0 finds position 2. A row with bSeparateur puts its
        // separator at 2 and its entry at 3, which gives A, B, separator, entry, separator, C: the
        // new entry is a group of its own.
        int nPosition = clMenu.nChercheCommande(st.nAvant); // separators have no number
        if (nPosition < 0) continue;
        if (st.bSeparateur) clMenu.bInsereSeparateur(nPosition++);
        clMenu.InsertMenu(nPosition, MF_BYPOSITION | MF_STRING, st.nId, sTexteRessource(st.nTexte));
    }
}

// Some phones show two levels of their main menu and no more.
bool bPeutDerouler(CObjetFenetre& clObjet, CEOptionMenu& clOption)
{
    constexpr int FONCTION_SOUSMENU = 8;
    const CEFenetre& clFenetre = *clOption.pGetFenetre();
    const CEOptionMenu* pclParent = clOption.pGetOptionMenuParent();
    // The filter is asked only about an option whose parent lies directly in the main menu of a
    // mobile window, such as Open in File. An option of the main menu itself, or of another menu,
    // passes before that. The test for a null parent must stay ahead of the line that goes through
    // it.
    return !clFenetre.bPlateformeMobile() || clOption.pGetOptionRacine() != clFenetre.pGetElementMenu() || !pclParent ||
           pclParent->pGetOptionMenuParent() != clFenetre.pGetElementMenu() ||
           stFiltreFoncGlobal(FONCTION_SOUSMENU, &clObjet, &clOption).dwVerdict != DISPO_NON;
}

// Null gives false, so callers may pass the result of a lookup unchecked and use the option once
// this has answered true.
bool bSimple(const CEOptionMenu* pclOption)
{
    return pclOption && !pclOption->bASousMenu() && !pclOption->nLitProp(PROP_ATTMENUSEPARATEUR);
}

bool bCopie(CEBase* pclOption) // or a whole menu
{
    return bMetDansPressePapier(new COleMenuDataSource({&pclOption, 1}));
}

// An option that opens a menu has no code. The question's first lines are its title and its buttons.
bool bAcceptePerteCode(CObjetFenetre& clObjet, const CEOptionMenu& clOption)
{
    // What nQuestion answers for the first two buttons. Any other answer, a closed question
    // included, refuses.
    constexpr int COPIER = 1, PERDRE = 2;
    CXYString sCode, sQuestion;
    ICodeObjet* pclCode = clObjet.pGetObjetCode();
    // Without a code object, without code for this event, or with nothing but blanks and line
    // ends, there is nothing to lose and no question is asked.
    if (!pclCode || !pclCode->bGetCode(clOption.NomComplet(), EVENEMENT_MENU, sCode) ||
        std::u16string_view(sCode.sGetChaine()).find_first_not_of(u" \t\r\n") == std::u16string_view::npos)
        return true;
    bFormateRessourceXY(19730, sQuestion, clOption.sGetNom().sGetChaine());
    std::array<CXYString, 4> tabLignes;
    const char16_t* pszMessage = sQuestion.sGetChaine();
    // Takes the first four lines and moves the message past each with its line end.
    // "Title\nCopy\nLose\nCancel\nText" gives the title, three buttons and a message that starts
    // at "Text". The resource must therefore have text after its fourth line.
    for (int i = 0; CXYString & sLigne : tabLignes)
        if (sQuestion.bChamp(i++, u"\n", sLigne)) pszMessage += sLigne.nGetLongueur() + 1;
    const int nReponse = nQuestion(tabLignes[0], pszMessage, std::span(tabLignes).subspan(1), ICONE_QUESTION);
    // A copy that fails counts as a refusal, so the code isn't given up before it is on the
    // clipboard.
    return nReponse == PERDRE || (nReponse == COPIER && bCopieTexte(sCode));
}
} // namespace

void CBarreMenu::OnContextMenu(CWnd* pWnd, POINT ptEcran)
{
    constexpr UINT RESSOURCE = 4014;
    CSubMenuEx clMenu;
    constexpr int MENU = 0, MENU_HERITE = 1;
    if (!pGetMenu() || pGetBarreEnEdition() || !clMenu.LoadMenu(RESSOURCE)) return;
    // Timers still arrive while a popup menu is tracked, so this one is stopped before it could
    // fire under the menu.
    KillTimer(TIMER_EDITION);
    int nCible = m_nSelection;
    // Windows sends -1, -1 when the menu is asked for with the keyboard. It then opens at the
    // lower left corner of the selected option, whose rectangle is without zoom and has to be
    // scaled before it becomes a screen position.
    if (ptEcran == POINT{-1, -1}) { // by the keyboard
        ptEcran = {GetRectOption(nCible).left, GetRectOption(nCible).bottom};
        ZoomPoint(ptEcran, m_clVue.nGetZoom());
        ClientToScreen(&ptEcran);
    } else {
        POINT pt = ptEcran;
        ScreenToClient(&pt);
        // A click that comes from the view is about the whole menu, as is one beside the options.
        // The selection then stays where it was.
        nCible = pWnd == &m_clVue ? -1 : nOptionSousPoint(pt);
    }
    if (nCible >= 0) bSelectionneOption(nCible);
    SetFocus();

    const CEOptionMenu* pclOption = pGetOptionCase(nCible);
    const CEOptionMenu& clCible = pclOption ? *pclOption : *pGetMenu();
    // The resource holds two menus, and the one for inherited options is taken when the target
    // comes from a template without being overridden.
    if (!clMenu.bSelectionneSousMenu(bHeritee(clCible) ? MENU_HERITE : MENU)) return;
    Complete(clMenu, clCible);
    // Runs after Complete so that the added entries are judged too. Separators have the number 0
    // and are passed over.
    for (int i = 0; i < static_cast<int>(clMenu.GetMenuItemCount()); ++i)
        if (const UINT nId = clMenu.GetMenuItemID(i); nId && !bCommandePossible(nId, pclOption))
            clMenu.EnableMenuItem(nId, MF_GRAYED);
    // The entry in bold is what a double click does. The general description command isn't used in
    // this menu as such, so it is replaced by the one for the option or for the menu.
    const UINT nDouble = CVueMenu::stGetReglagesClic().nCommandeDoubleClic;
    clMenu.SetDefaultItem(nDouble != ID_DESCRIPTION ? nDouble : pclOption ? ID_DECRIT_OPTION : ID_DECRIT_MENU);
    // Messages are handled while the popup is open and may destroy this bar. The handle is kept in
    // a local so that it can be tested afterwards without touching a member.
    const HWND hWnd = m_hWnd;
    // Owned by the bar: a frame would judge the commands by the selected controls.
    const UINT nId =
        TrackPopupMenuEx(clMenu.m_hMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, hWnd, nullptr);
    // The option is looked up again by its index, since the pointer from before the popup may be
    // stale. A menu closed without a choice gives 0, which ExecuteCommande ignores.
    if (::IsWindow(hWnd) && pGetMenu()) ExecuteCommande(nId, pGetOptionCase(nCible));
}

// A null pclOption stands for the whole menu, and pGetMenu() must then give one. The moves are
// judged by m_nSelection, so an option passed here has to be the selected one.
bool CBarreMenu::bCommandePossible(UINT nId, const CEOptionMenu* pclOption) const
{
    const CEOptionMenu& clCible = pclOption ? *pclOption : *pGetMenu();
    const bool bModifiable = clDoc().bEstModifiable(), bDuModele = clCible.pGetTemplate() != nullptr;
    switch (nId) {
    case ID_CODE:
        return bSimple(pclOption);
    case ID_COPIE_OPTION:
        // A whole menu can be copied only where bModeTestDev() holds.
        return pclOption || bModeTestDev();
    case ID_DECRIT_OPTION:
        return pclOption && !bHeritee(clCible);
    case ID_OUVRE_MODELE:
        // An inherited option lets its template be opened even from a document that can't be
        // modified.
        return bModifiable || bHeritee(clCible);
    case ID_OUVRE_AIDE:
    case ID_ASSISTANT_AIDE: // the project keeps them
        return bModifiable && clDoc().pGetProjet();
    case ID_SURCHARGEES:
        return bModifiable;
    case ID_MAJ_MODELE:
    case ID_SURCHARGE:
        return bModifiable && bDuModele;
    case ID_ACTION:
        return bModifiable && bSimple(pclOption) && pGetEditeurActions();
    case ID_DECRIT_MENU:
        return bModifiable && m_clVue.nGetMenu() != CVueMenu::MENU_PRINCIPAL;
    case ID_SOUSMENU:
        return bModifiable && bSimple(pclOption) && !bDuModele &&
               bPeutDerouler(*clDoc().pGetObjetFenetre(), const_cast<CEOptionMenu&>(*pclOption));
    case ID_EDITELIBELLE:
        return bModifiable && pclOption && !bHeritee(clCible) && !pclOption->nLitProp(PROP_ATTMENUSEPARATEUR);
    case ID_SUPPRIMER:
    case ID_COUPE_OPTION: // a whole menu keeps one option
        // On the first bar a single option gives 1 > 1 and stays. A submenu may lose its last one.
        return bModifiable && pclOption && !bDuModele && (m_pclDessus || nGetNbOptions() > 1);
    case ID_INSERE_SEPARATEUR:
        return bModifiable && pclOption && !bHorizontale();
    case ID_AJOUTE_APRES:
        // Without an option, a horizontal bar still takes a new one, which ExecuteCommande puts at
        // the end.
        return bModifiable && (pclOption || bHorizontale());
    case ID_MONTE:
        return bModifiable && pclOption && m_nSelection > 0;
    case ID_DESCEND:
        // With three options, index 0 can only go down and index 2 only up, since 2 < 2 fails.
        return bModifiable && pclOption && m_nSelection < nGetNbOptions() - 1;
    case ID_COLLE_AVANT:
    case ID_COLLE_APRES: {
        // The clipboard is read at each call, so the answer holds only for that moment.
        COleDataObject clDonnees;
        return bModifiable && clDonnees.AttachClipboard() && clDonnees.IsDataAvailable(g_cfFenetreMenuRapide);
    }
    default:
        // ID_AJOUTE_AVANT, among others, is judged here.
        return bModifiable && pclOption;
    }
}

// Doesn't ask again whether a command is possible: OnContextMenu greys what isn't, and
// bTraiteCommande tests it first. A new caller has to do the same.
void CBarreMenu::ExecuteCommande(UINT nId, CEOptionMenu* pclOption)
{
    switch (nId) {
    case ID_DESCRIPTION:
    case ID_DECRIT_OPTION:
        return clDoc().OuvreDescription(pclOption ? *pclOption : *pGetMenu());
    case ID_DECRIT_MENU:
        return clDoc().OuvreDescription(*pGetMenu()->pGetOptionRacine());
    case ID_CODE:
        return OuvreCode(pclOption ? *pclOption : *pGetMenu());
    case ID_OUVRE_MODELE:
    case ID_MAJ_MODELE:
    case ID_SURCHARGE:
    case ID_SURCHARGEES:
        return CommandeModele(nId, pclOption ? *pclOption : *pGetMenu());
    case ID_ACTION:
        if (pclOption) EditeAction(*pclOption);
        return;
    case ID_OUVRE_AIDE:
        return ExecuteAction(ACTION_OUVREAIDE);
    case ID_ASSISTANT_AIDE:
        return ExecuteAction(ACTION_ASSISTANTAIDE);
    case ID_EDITELIBELLE:
        return EditeLibelle();
    case ID_COPIE_OPTION:
    case ID_COUPE_OPTION:
        // A cut removes the option only once the copy has succeeded. SupprimeOption works on the
        // selected option, which must be the one just copied.
        if (bCopie(pclOption ? pclOption : pGetMenu()) && nId == ID_COUPE_OPTION) SupprimeOption();
        return;
    case ID_COLLE_AVANT:
        // Positions are those of the gap before an option: with index 2 selected, pasting before
        // goes to 2 and pasting after to 3. A negative selection pastes at the start.
        return Colle(std::max(m_nSelection, 0));
    case ID_COLLE_APRES:
        return Colle(m_nSelection + 1);
    case ID_MONTE:
    case ID_DESCEND:
        // The place in the menu is the drawing order of the options, so moving up means going back
        // in it.
        return Execute(std::make_unique<CFoncZOrder>(CListeElementsBase{pclOption},
                                                     nId == ID_MONTE ? ORDRE_RECULE : ORDRE_AVANCE));
    case ID_AJOUTE_APRES:
        return EditeNouvelle(pclOption ? m_nSelection + 1 : nGetNbOptions());
    case ID_AJOUTE_AVANT:
        return EditeNouvelle(m_nSelection);
    case ID_INSERE_SEPARATEUR:
        return InsereSeparateur();
    case ID_SOUSMENU:
        return TransformeEnSousMenu();
    case ID_SUPPRIMER:
        return SupprimeOption();
    }
}

bool CBarreMenu::bTraiteCommande(UINT nId, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The general commands on the left are carried out as the bar's own on the right. Pasting
    // without a choice of side goes after the selected option.
    constexpr std::pair<UINT, UINT> COMMANDES[] = {{ID_COPIER, ID_COPIE_OPTION},       {ID_COUPER, ID_COUPE_OPTION},
                                                   {ID_COLLER, ID_COLLE_APRES},        {ID_SUPPRIMER, ID_SUPPRIMER},
                                                   {ID_EDITELIBELLE, ID_EDITELIBELLE}, {ID_CODE, ID_CODE}};
    const auto* const it = std::ranges::find(COMMANDES, nId, &std::pair<UINT, UINT>::first);
    auto* pclBarre = const_cast<CBarreMenu*>(pGetBarreTravaillee());
    // False lets the caller look for another handler, as for a command that isn't in the table or
    // while nobody works in the chain.
    if (it == std::end(COMMANDES) || !pclBarre || (nCode != CN_COMMAND && nCode != CN_UPDATE_COMMAND_UI)) return false;
    CEOptionMenu* pclOption = pclBarre->pGetOptionSelectionnee();
    // While a text is being typed in the chain these commands are disabled but still count as
    // handled. Otherwise they would reach the controls selected in the window.
    const bool bPossible = !pGetBarreEnEdition() && pclBarre->bCommandePossible(it->second, pclOption);
    // With pHandlerInfo MFC only asks who would handle the command, so nothing may be executed or
    // enabled on this path.
    if (pHandlerInfo)
        *pHandlerInfo = {&m_clVue, nullptr};
    else if (nCode == CN_UPDATE_COMMAND_UI)
        static_cast<CCmdUI*>(pExtra)->Enable(bPossible);
    else if (bPossible)
        pclBarre->ExecuteCommande(it->second, pclOption);
    return true;
}

// The options of a template that was updated are others: the menu is found again by its name.
void CBarreMenu::CommandeModele(UINT nId, CEOptionMenu& clOption)
{
    CTemplateBase* pclTemplate = pGetTemplateSuivi(clOption);
    if (!pclTemplate) return;
    if (nId == ID_OUVRE_MODELE) return OuvreDocumentModele(*pclTemplate);
    if (nId == ID_SURCHARGE) return Execute(std::make_unique<CFoncSurchargeChamp>(clOption));
    CDocFenetre& clDocument = clDoc();
    if (nId == ID_SURCHARGEES) {
        CFEditHeritage(clDocument, hGetDernierePopupActive(), &clOption, &clOption).nOuvreModal();
        return;
    }
    // The name is taken before the update, after which clOption may no longer exist. It is
    // relative to the root element, from which the option can be sought again.
    const CXYString sNom = clOption.NomRelatif(clDocument.pGetElementRacine());
    FermeSousBarre();
    const HWND hWnd = m_hWnd; // this bar may go with its menu
    // The window is tested before any member is used again; clDocument is a local for the same
    // reason.
    if (clDocument.bExecuteFoncUtil(pCreeFoncMaj(*pclTemplate), &m_clVue) != eEXECUTION::FAIT || !::IsWindow(hWnd))
        return;
    // An update that was carried out may still have left an error in the document, which is shown
    // before the selection is restored.
    if (CXError& clErreur = clDocument.clGetErreur(); clErreur.bErreur())
        pGetApplicationHote()->AfficheErreur(clErreur);
    const CEBase* pclNouvelle = clDocument.pGetObjetFenetre()->pChercheElementParNom(sNom, true);
    // The search starts at the first bar because the submenus were closed and the option may lie
    // at any depth.
    if (pclNouvelle && pGetMenu()) clPremiere().bSelectionneElement(*pclNouvelle);
}

void CBarreMenu::EditeAction(CEOptionMenu& clOption)
{
    CDocFenetre& clDocument = clDoc();
    CFActionPredefinie clDialogue(clOption, *clDocument.pGetObjetFenetre(), hGetFenetrePrincipale(), EVENEMENT_MENU);
    // Without an action editor the dialog isn't opened, and leaving it other than by validation
    // changes nothing.
    if (!pGetEditeurActions() || clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    CListeFoncs tabFoncs;
    // One modification for each changed language, all executed as a single step to undo. When
    // nothing changed, no step is made.
    for (const stANYMULTI& st : clDialogue.tabGetChangements())
        tabFoncs.push_back(pCreeModifPropChamp(clOption, PROP_ATTACTIONCLIC, st.clValeur, st.nLangue));
    if (!tabFoncs.empty()) eExecuteEnUnPas(clDocument, &m_clVue, std::move(tabFoncs));
}

void CBarreMenu::Execute(std::unique_ptr<CFoncUtil> pclFonc)
{
    // The command may take away the menu that the open submenu shows, so that bar is closed first.
    FermeSousBarre();
    clDoc().bExecuteFoncUtil(std::move(pclFonc), &m_clVue);
}

// Before the selected option, which stays so.
void CBarreMenu::InsereSeparateur()
{
    constexpr UINT LIBELLES = 17083;
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    if (!pclOption) return;
    FermeSousBarre();
    const CXYString sLibelle =
        CTStringPL::CTStringPLRessource(LIBELLES).sGetTexteLangueRepli(clDoc().nGetLangueCourante());
    // The separator takes the index of the selected option: at 2, it becomes 2 and the option 3.
    // The option is therefore selected again by element, not by index.
    if (bAjouteOption(m_nSelection, sLibelle, true)) bSelectionneElement(*pclOption);
}

// The option changes when it gets the first one below it: until then there is nothing to undo.
void CBarreMenu::TransformeEnSousMenu()
{
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    // bSimple comes first because it also rules out null, which the question about the code can't
    // take.
    if (!bSimple(pclOption) || !bAcceptePerteCode(*clDoc().pGetObjetFenetre(), *pclOption)) return;
    OuvreSousBarre();
    // Relies on OuvreSousBarre having made the bar below. Typing starts there in a gap at index 0.
    m_pclSousBarre->EditeNouvelle(0);
}

void CBarreMenu::SupprimeOption()
{
    // Tested again here because a cut and other callers arrive without going through the greyed
    // menu. Deleting and cutting share one rule, so this test suits both.
    if (bCommandePossible(ID_SUPPRIMER, pGetOptionSelectionnee()))
        Execute(std::make_unique<CFoncSupprimeOptionMenu>(pGetMenu(), m_nSelection));
}

void CBarreMenu::Colle(int nIndice)
{
    COleDataObject clDonnees;
    // Only the clipboard is attached here. Whether it holds menu options is what bCommandePossible
    // checks beforehand.
    if (clDonnees.AttachClipboard()) Execute(std::make_unique<CMenuColleDataObjet>(*pGetMenu(), clDonnees, nIndice));
}

void CBarreMenu::OuvreCode(const CEOptionMenu& clElement) const
{
    // The editor is a service that the host may not offer, in which case the user is told so.
    auto* pclEditeur = nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_EDITEURCODE);
    if (!pclEditeur) return SignaleIndisponible();
    STInfoExplorateur stFenetre;
    clDoc().pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
    // The same full name and event under which bAcceptePerteCode looks for the code, so both speak
    // of the same one.
    pclEditeur->OuvreCode(stFenetre, clElement.NomComplet(), EVENEMENT_MENU);
}
