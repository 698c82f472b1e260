// The commands of the menus that are about the window as a whole.
#include "view/commands/window_document_commands.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "binding/model/binding_paths.h"
#include "checks/analysis/window_analysis_dialog.h"
#include "description/framework/embedded_queries.h"
#include "description/framework/open_tabs.h"
#include "dialogs/arrange/navigation_order_dialog.h"
#include "dialogs/arrange/order_dialogs.h"
#include "dialogs/controls/button_positions_dialog.h"
#include "dialogs/controls/click_action_dialog.h"
#include "dialogs/controls/click_actions.h"
#include "dialogs/fields/query_editing_context.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/tools/filter_verification.h"
#include "dialogs/tools/internal_test_windows.h"
#include "dialogs/tools/position_tree_dialog.h"
#include "dialogs/window/context_menu_editor.h"
#include "dialogs/window/embedded_queries_dialog.h"
#include "dialogs/window/ios_bar_insertion_dialog.h"
#include "dialogs/window/streams_dialog.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_update_feature.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_to_ribbon.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "module/services/window_kinds.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_streams.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/project/window_client.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/host/interface/tools/telemetry.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/dialogs/used_styles_dialog.h"
#include "templates/dialogs/apply_template_dialog.h"
#include "templates/dialogs/inheritance_override_editor.h"
#include "templates/dialogs/template_corrector_dialog.h"
#include "templates/model/template_manager.h"
#include "view/commands/window_conversion.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_test_launcher.h"
#include "view/editview/commands/shapes.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/panes/telemetry_results_overlay.h"
#include "wizards/data/file_description_wizard.h"
#include "wizards/new_window/predefined_window_catalogue.h"

#include <algorithm>

namespace {
constexpr UINT CMD_TITRE = 35360; // heads a part of a menu
// The ids from 33606 to 33615 are kept for the context menus of the window, one for each place in
// the sorted list. ListeMenus hands them out and OuvreMenu turns them back into a place, so the
// ten must stay in a row.
constexpr UINT CMD_EDITEMENUS = 33605, CMD_PREMIERMENU = 33606, NB_MENUS = 10;
constexpr UINT CMD_BARRENAVIGATION = 35270; // then those of the tab bar and of the toolbar
constexpr UINT CMD_EDITEREQUETE = 34259;    // the next command opens it in the editor of queries
// These three must stay consecutive and in this order, because the command table covers them as
// one range whose length is CMD_SANSBOUTON - CMD_BOUTONOK + 1, that is 3.
constexpr UINT CMD_BOUTONOK = 34223, CMD_BOUTONFERMER = 34224, CMD_SANSBOUTON = 34225;

// Both helpers dereference without a test. The two dispatchers at the end check m_clObjetFenetre
// before they call a command or a state function, so a new caller from elsewhere has to make sure
// of the window itself.
CEFenetre& clFenetre(const CDocFenetre& clDoc) { return *clDoc.pGetElementRacine(); }
int nGenre(const CDocFenetre& clDoc) { return clDoc.pGetObjetFenetre()->nGetType(); }

// The property is written through a modification object that the document executes, not set on the
// element directly. True means that it was really carried out; another result, such as a refusal,
// gives false.
bool bEcritPropFenetre(CDocFenetre& clDoc, int nPropriete, int nValeur)
{
    return clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nPropriete, CAny(nValeur), 0), nullptr) ==
           eEXECUTION::FAIT;
}

// A window without a platform counts as a desktop one, so callers can compare the code without
// testing for null.
int nCodePlateforme(const CDocFenetre& clDoc)
{
    IPlateforme* pclPlateforme = clDoc.pGetObjetFenetre()->pGetPlateforme();
    return pclPlateforme ? pclPlateforme->nGetCode() : PLATEFORME_BUREAU;
}

// ---- Rules that several commands have --------------------------------------------------------------------------

void Toujours(CDocFenetre&, CCmdUI& clEtat) { clEtat.Enable(); }
void SiModifiable(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(clDoc.bEstModifiable()); }
void SiMobile(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(clDoc.bPlateformeMobileDocument()); }
void CommeCreation(CDocFenetre& clDoc, CCmdUI& clEtat) { clDoc.OnUpdateCreeChampCommande(&clEtat); }

void SiInterne(CDocFenetre&, CCmdUI& clEtat)
{
    // Outside internal mode the item is taken out of the menu and not just greyed. The separator
    // before it stays, as false is passed.
    if (g_bModeInterne)
        clEtat.Enable();
    else
        RetireCommande(clEtat, false);
}

void SansSousMenu(CDocFenetre&, CCmdUI& clEtat)
{
    // When a menu is about to open, the framework updates a submenu through the id of its first
    // item, with m_pSubMenu set and m_pMenu being the parent. The position is then that of the
    // submenu in its parent, so the whole submenu goes. An update for the item itself leaves the
    // menu alone.
    if (clEtat.m_pSubMenu && clEtat.m_pMenu) clEtat.m_pMenu->DeleteMenu(clEtat.m_nIndex, MF_BYPOSITION);
}

void Indisponible(CDocFenetre&, UINT) { SignaleIndisponible(); }

// False, and the user is told, when it has no window.
template <class D>
bool bOuvreDialogue()
{
    D clDialogue(hGetDernierePopupActive());
    // Only DIALOGUE_SANSRESULTAT means that nothing was shown. A dialog that the user cancels
    // still counts as opened and gives true.
    if (clDialogue.nOuvreModal() != DIALOGUE_SANSRESULTAT) return true;
    nAppelHoteReprise();
    SignaleIndisponible();
    return false;
}

// Gives bOuvreDialogue the signature that the command table needs. The result can be dropped,
// since the user has already been told of a failure.
template <class D>
void Dialogue(CDocFenetre&, UINT)
{
    bOuvreDialogue<D>();
}

// Dialogs stay open beside the window, until the user closes them; those that he has closed go with the next one.
void MontreDialogue(std::unique_ptr<CKXDialog> pclDialogue)
{
    // The list owns the open dialogs. It is static because they outlive the command that made
    // them.
    static std::vector<std::unique_ptr<CKXDialog>> s_tabOuverts;
    std::erase_if(s_tabOuverts, [](const auto& pcl) { return !::IsWindow(pcl->pHandleFenetre()); });
    // A dialog whose opening returns something other than 0 is not kept, and is destroyed when
    // this function returns.
    if (pclDialogue->nOuvreNonModal() == 0) s_tabOuverts.push_back(std::move(pclDialogue));
}

void MontreArbrePosition(CDocFenetre& clDoc, UINT)
{
    MontreDialogue(std::make_unique<CFArbrePositionnementChamp>(clDoc, AfxGetMainWnd()->GetSafeHwnd()));
}

void MontreTestDivers(CDocFenetre&, UINT)
{
    MontreDialogue(std::make_unique<CFTestDivers>(AfxGetMainWnd()->GetSafeHwnd()));
}

// ---- The host's tools ------------------------------------------------------------------------------------------

STInfoExplorateur stGetInfo(const CDocFenetre& clDoc)
{
    STInfoExplorateur stInfo;
    clDoc.pGetObjetFenetre()->RemplitInfoExplorateur(stInfo);
    return stInfo;
}

// Null, and the user is told, when the host doesn't have it.
template <class T, int nService>
T* pGetOutil()
{
    // The service number and the interface are template arguments that belong together. A caller
    // names both, then needs to test the result only to skip its own work, since the message is
    // already shown here.
    T* pclOutil = nAppelleApplicationHote<T>(nService);
    if (!pclOutil) SignaleIndisponible();
    return pclOutil;
}

void SiFichier(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // A window that has never been written has no file for the tools to work on. EtatTeste uses
    // the same rule once it knows that there is a test environment.
    clEtat.Enable(clDoc.pGetObjetFenetre()->nEtatStockage() != ETAT_JAMAIS_ECRIT);
}

// The project only knows what has a file.
void Compile(CDocFenetre& clDoc, UINT)
{
    auto* pclCompilateur = pGetOutil<ICompilateurHote, SERVICE_CODE>();
    // The compiler is asked for first, so that nobody has to choose a file name for a tool that
    // isn't there. Saving is reached only when the path is empty, and giving it up ends the
    // command; a document that has a path is not saved here.
    if (!pclCompilateur || (clDoc.GetPathName().IsEmpty() && !clDoc.DoFileSave())) return;
    // Saving may have put the file outside the project, so membership is tested after it and not
    // before.
    if (clDoc.bEstDansProjet()) pclCompilateur->Compile(stGetInfo(clDoc));
}

void CodeFenetre(CDocFenetre& clDoc, UINT)
{
    // The editor is given the full name of the main element and asked for the whole set of events,
    // where CodeBouton gives the window's name and a single event.
    if (auto* pclEditeur = pGetOutil<IEditeurCodeHote, SERVICE_EDITEURCODE>())
        pclEditeur->OuvreCode(stGetInfo(clDoc), clDoc.pGetObjetFenetre()->pGetElementPrincipal()->NomComplet(),
                              IEditeurCodeHote::TOUS_EVENEMENTS);
}

void CodeBouton(CDocFenetre& clDoc, UINT)
{
    constexpr int EVENEMENT_BOUTON = 40;
    if (auto* pclEditeur = pGetOutil<IEditeurCodeHote, SERVICE_EDITEURCODE>())
        pclEditeur->OuvreCode(stGetInfo(clDoc), clDoc.pGetObjetFenetre()->sGetNom(), EVENEMENT_BOUTON);
}

// On the stream of the first conference that is selected.
void EditeFlux(CDocFenetre& clDoc, UINT)
{
    CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    const auto it = std::ranges::find(tabSelection, TYPE_CONFERENCE, &CEBase::nGetTypeElement);
    // Without a conference in the selection the search ends at end(), which must not be
    // dereferenced, so the dialog gets null instead.
    CFOptionStream clOptions(clDoc, it == tabSelection.end() ? nullptr : *it, pclVue ? pclVue->m_hWnd : nullptr);
    clOptions.nOuvreModal();
    // The code is opened after the modal dialog has closed, and only if the dialog left the name
    // of some code to show.
    if (pclVue && !clOptions.sGetCode().bEstVide()) pclVue->OuvreCode({clOptions.sGetCode()}, false);
}

void EtatEditeFlux(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // The command needs a stream to work on, so a window that has none gets it greyed even when it
    // can be modified.
    clEtat.Enable(clDoc.bEstModifiable() && !tabGetFlux(*clDoc.pGetObjetFenetre()).empty());
}

// Of the first selected control that names a stream.
void CodeFlux(CDocFenetre& clDoc, UINT)
{
    for (const CEBase* pcl : tabGetSelection(clDoc.pGetVueFenetre())) {
        // The property may name several streams. The first one is used, and a control that names
        // none is passed over in favour of the next in the selection.
        const CListeFlux tabFlux = tabDecoupeFlux(pcl->sLitProp(PROP_ATTFLUX));
        if (tabFlux.empty()) continue;
        if (auto* pclEditeur = pGetOutil<IEditeurCodeHote, SERVICE_EDITEURCODE>())
            pclEditeur->OuvreCode(stGetInfo(clDoc), sNomCompletFlux(*clDoc.pGetObjetFenetre(), tabFlux.front()), 0);
        // The search ends here even if the host has no code editor; going on would show the same
        // message again for further controls.
        return;
    }
}

void Teste(CDocFenetre& clDoc, UINT)
{
    // A test can fail to start for other reasons than a missing tool. The message is kept for a
    // host without a test environment; in the other case this command adds nothing.
    if (!bTesteFenetre(clDoc) && !nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT))
        SignaleIndisponible();
}

void EtatTeste(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    constexpr UINT TEXTE_TESTER = 5087;
    CXYString sTexte;
    // The label is replaced before the state is decided, so it holds for a greyed item too. If the
    // text can't be loaded, the item keeps the one it had.
    if (ChargeChaineDansXYString(TEXTE_TESTER, sTexte)) clEtat.SetText(sTexte);
    // Two conditions are needed: a test environment for the document, and a window that has been
    // written at least once.
    if (clDoc.pGetEnvironnement())
        SiFichier(clDoc, clEtat);
    else
        clEtat.Enable(FALSE);
}

void Imprime(CDocFenetre& clDoc, UINT)
{
    if (auto* pclDocumentation = pGetOutil<IDocumentationHote, SERVICE_DOCUMENTATION>())
        pclDocumentation->Imprime(stGetInfo(clDoc), clDoc.GetTitle().GetString());
}

void Telemetrie(CDocFenetre& clDoc, UINT)
{
    if (auto* pclTelemetrie = pGetOutil<ITelemetrieHote, SERVICE_TELEMETRIE>())
        pclTelemetrie->OuvreEditeur(stGetInfo(clDoc));
}

void BasculeTelemetrie(CDocFenetre& clDoc, UINT)
{
    // Showing telemetry is a matter of the active view and not of the document, so without such a
    // view there is nothing to toggle.
    if (CVueFenetre* pclVue = pGetVueFenetreActive(clDoc)) BasculeAffichageTlm(*pclVue);
}

void EtatTelemetrie(CDocFenetre& clDoc, CCmdUI& clEtat) { EtatAffichageTlm(pGetVueFenetreActive(clDoc), clEtat); }

void ParametreTelemetrie(CDocFenetre& clDoc, UINT)
{
    if (CVueFenetre* pclVue = pGetVueFenetreActive(clDoc)) OuvrePopupTelemetrie(clGetAffichageTlm(*pclVue));
}

void EtatParametreTelemetrie(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    const CVueFenetre* pclVue = pGetVueFenetreActive(clDoc);
    // The settings belong to the telemetry that is displayed in the view. They are offered only
    // while it is shown there, so BasculeTelemetrie has to come first.
    clEtat.Enable(bTelemetrieDisponible() && pclVue && pclVue->bAffiche(INFO_TELEMETRIE));
}

void SiFenetre(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(nGenre(clDoc) == FENETRE_NORMALE); }

// ---- The button of the title bar, and the other bars -----------------------------------------------------------

int nValeurBouton(UINT nCommande) { return nCommande == CMD_BOUTONOK ? 2 : nCommande == CMD_BOUTONFERMER ? 1 : 0; }

// On such a device a window may have both buttons.
bool bBoutonsCumules(const CDocFenetre& clDoc)
{
    constexpr int MODELE_CE = 1002;
    // The first test must stay in front: nCodePlateforme gives PLATEFORME_BUREAU when there is no
    // platform, so once it matches, the platform can be dereferenced for its model.
    return nCodePlateforme(clDoc) == PLATEFORME_WINDOWSMOBILE &&
           clDoc.pGetObjetFenetre()->pGetPlateforme()->nGetModele() == MODELE_CE;
}

void BoutonTitre(CDocFenetre& clDoc, UINT nCommande)
{
    const int nValeur = nValeurBouton(nCommande), nAvant = clFenetre(clDoc).nLitProp(PROP_ATTTYPEBOUTONFEN);
    // Where both buttons may be combined, OK is bit 2 and close is bit 1, and the command flips
    // its own bit: with 3 before, OK gives 3 ^ 2 = 1 and leaves the close button. Elsewhere the
    // value replaces the former one, so OK gives 2. The command for no button has the value 0 and
    // clears both in either case.
    bEcritPropFenetre(clDoc, PROP_ATTTYPEBOUTONFEN, nValeur && bBoutonsCumules(clDoc) ? nAvant ^ nValeur : nValeur);
}

void EtatBoutonTitre(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // Normal and model windows on a mobile platform have this choice. The others leave here,
    // before a check mark is set.
    if ((nGenre(clDoc) != FENETRE_NORMALE && nGenre(clDoc) != FENETRE_MODELE) || !clDoc.bPlateformeMobileDocument())
        return clEtat.Enable(FALSE);
    const int nValeur = nValeurBouton(clEtat.m_nID), nActuel = clFenetre(clDoc).nLitProp(PROP_ATTTYPEBOUTONFEN);
    // The marks follow the way BoutonTitre writes the value. With combined buttons, 3 checks both
    // OK and close, and the entry for no button is checked at 0. Otherwise exactly the entry whose
    // value is equal gets the radio mark.
    if (bBoutonsCumules(clDoc))
        clEtat.SetCheck(nValeur ? (nActuel & nValeur) != 0 : nActuel == 0);
    else
        clEtat.SetRadio(nActuel == nValeur);
    SiModifiable(clDoc, clEtat);
}

bool bAvecBarreMessage(const CDocFenetre& clDoc) { return clFenetre(clDoc).nLitProp(PROP_BARREDEMESSAGE) != 0; }

void BasculeBarreMessage(CDocFenetre& clDoc, UINT)
{
    bEcritPropFenetre(clDoc, PROP_BARREDEMESSAGE, !bAvecBarreMessage(clDoc));
}

void EtatBarreMessage(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // The filter judges a property in the context of a given window, so the context is built from
    // this one before the question is put.
    CFilterFoncGenContextFen clContexte(clDoc.pGetObjetFenetre());
    clEtat.SetCheck(bAvecBarreMessage(clDoc));
    // A bar that is present can be taken away wherever the window can be modified. The platform
    // and the filter are asked only when it would be added; otherwise a window that already has a
    // bar could not get rid of it.
    clEtat.Enable(
        clDoc.bEstModifiable() &&
        (bAvecBarreMessage(clDoc) ||
         (!clDoc.bPlateformeMobileDocument() &&
          clDoc.pGetFiltre()->GetPropAttDispo(PROP_BARREDEMESSAGE, TYPE_FENETRE, &clContexte).dwVerdict == DISPO_OUI)));
}

void EtatEditeBarreMessage(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    const CEBarreMessage* pclBarre = clFenetre(clDoc).pGetBarreMessage();
    // The property alone isn't enough. The bar element must exist too and have at least one child,
    // or there is nothing to edit.
    clEtat.Enable(bAvecBarreMessage(clDoc) && pclBarre && pclBarre->nGetNbEnfants() > 0 &&
                  !clDoc.bPlateformeMobileDocument());
}

void BasculeActionBar(CDocFenetre& clDoc, UINT)
{
    // The direction is read before the modification starts, since the writes below change what
    // bAvecActionBar answers.
    const bool bAjoute = !clFenetre(clDoc).bAvecActionBar();
    // A refused start returns before bFinModification, which belongs only to a start that
    // succeeded. Code added between the two must not return early.
    if (clDoc.clGetContremaitre().DebutModification({}) != eEXECUTION::FAIT) return;
    // An action bar is added together with the title bar, whose property is written first. Taking
    // the action bar away leaves the title bar as it is.
    if (bAjoute) bEcritPropFenetre(clDoc, PROP_ATTBARREDETITRE, 1);
    bEcritPropFenetre(clDoc, PROP_ATTACTIONBAR, bAjoute);
    clDoc.clGetContremaitre().bFinModification();
}

void EtatActionBar(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // On a platform that isn't mobile the item disappears from the menu instead of being greyed.
    if (!clDoc.bPlateformeMobileDocument()) return RetireCommande(clEtat, false);
    const bool bAvec = clFenetre(clDoc).bAvecActionBar();
    const int nMode = clFenetre(clDoc).nLitProp(PROP_ATTMODEOUVREMOBILE);
    clEtat.SetCheck(bAvec);
    // As with the message bar, removing is allowed where adding would not be. Adding needs a
    // normal window, one of the platforms with an action bar, and an opening mode from 1 to 3.
    clEtat.Enable(bAvec || (nGenre(clDoc) == FENETRE_NORMALE && bPlateformeAvecActionBar(*clDoc.pGetObjetFenetre()) &&
                            nMode >= 1 && nMode <= 3));
}

void EtatBarreIOS(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    if (!clDoc.bPlateformeMobileDocument()) return RetireCommande(clEtat, true);
    const int nCode = nCodePlateforme(clDoc);
    const bool bApple = nCode == PLATEFORME_IOS || nCode == PLATEFORME_MONTRE || nCode == PLATEFORME_WIDGETIOS;
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // The navigation bar is checked by itself, while the other two commands share one test: a tab
    // bar already in the window blocks the toolbar as well, and the reverse.
    clEtat.Enable(bApple && clDoc.bEstModifiable() &&
                  !(clEtat.m_nID == CMD_BARRENAVIGATION ? CInsertionBarreIOS::bExisteNavBar(clObjet)
                                                        : CInsertionBarreIOS::bExisteTabToolBar(clObjet)));
}

void InsereBarreIOS(CDocFenetre& clDoc, UINT nCommande)
{
    // The distance from the first command is added to the first enumerator, so 35270 gives
    // BARREIOS_NAVIGATION and 35272 gives BARREIOS_NAVIGATION + 2. The order of the enumeration
    // and that of the commands must therefore stay the same.
    const auto eBarre = static_cast<eBARREIOS>(BARREIOS_NAVIGATION + nCommande - CMD_BARRENAVIGATION);
    // The navigation bar is inserted at once; the two other kinds go through a dialog.
    if (eBarre == BARREIOS_NAVIGATION)
        CInsertionBarreIOS(*clDoc.pGetObjetFenetre(), &clDoc).bInsereNavBar();
    else
        CFInsertTabToolBarIOS(clDoc, eBarre, AfxGetMainWnd()->GetSafeHwnd()).nOuvreModal();
}

void TransformeMenuEnRuban(CDocFenetre& clDoc, UINT)
{
    // This has the last word on the conversion. EtatMenuEnRuban looks at the kind of window and at
    // whether its menu has options, but doesn't ask bPossible.
    if (CFoncTransMenuRuban::bPossible(clFenetre(clDoc)))
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncTransMenuRuban>(), nullptr);
}

void EtatMenuEnRuban(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    const CEOptionMenu* pclMenu = clFenetre(clDoc).pGetElementMenu();
    const CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    // Without a view the window can't be in template mode, so a null view doesn't stand in the way
    // here.
    clEtat.Enable(clDoc.bEstModifiable() && !(pclVue && pclVue->bModeGabarit()) &&
                  (nGenre(clDoc) == FENETRE_NORMALE || nGenre(clDoc) == FENETRE_MODELE) && pclMenu &&
                  pclMenu->nGetNbEnfants() > 0);
}

// ---- Context menus ---------------------------------------------------------------------------------------------

bool bMenusDisponibles(const CDocFenetre& clDoc)
{
    CFilterFoncGenContextFen clContexte(clDoc.pGetObjetFenetre());
    return clDoc.pGetFiltre()->bChampDispo(CEOptionMenu::TYPE, &clContexte);
}

void NouveauMenu(CDocFenetre& clDoc, UINT)
{
    if (clDoc.bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(), nullptr) == eEXECUTION::FAIT)
        clDoc.OuvreVueMenu(clFenetre(clDoc).nGetNbMenusContextuels() - 1);
}

void EtatNouveauMenu(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(clDoc.bEstModifiable() && bMenusDisponibles(clDoc));
}

void EditeMenus(CDocFenetre& clDoc, UINT) // the one that the selected control opens comes first
{
    const CListeElementsBase tabSelection = tabGetSelection(pGetVueFenetreActive(clDoc));
    // With an empty selection the name is empty too, and the dialog opens without a menu to put
    // first.
    const CXYString sMenu = tabSelection.empty() ? CXYString() : tabSelection[0]->sLitProp(PROP_ATTMENUCONTEXTUEL);
    CFMenuContextuel(clDoc, hGetDernierePopupActive(), sMenu).nOuvreModal();
}

void EtatEditeMenus(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // Menus that the window already has can still be edited where the filter no longer allows new
    // ones.
    clEtat.Enable(clFenetre(clDoc).nGetNbMenusContextuels() > 0 || bMenusDisponibles(clDoc));
}

void OuvreMenu(CDocFenetre& clDoc, UINT nCommande)
{
    const std::vector<int> tabIndices = clDoc.TrieMenusContextuels();
    // The command number is a place in the sorted list, not the index of the menu: 33608 is place
    // 2, and tabIndices[2] is the index to open. ListeMenus must fill the menu from the same sort.
    // The bound drops a command whose place no longer exists.
    if (nCommande - CMD_PREMIERMENU < tabIndices.size()) clDoc.OuvreVueMenu(tabIndices[nCommande - CMD_PREMIERMENU]);
}

// What follows the item in its menu becomes the list of the window's context menus.
void ListeMenus(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    constexpr UINT TEXTE_AUTRES = 15686;
    clEtat.Enable();
    // A toolbar button has no menu, and a submenu being updated as a whole is not the place for
    // the list. Enabling is enough for them.
    if (!clEtat.m_pMenu || clEtat.m_pSubMenu) return;
    CMenu& clMenu = *clEtat.m_pMenu;
    const UINT nSuivant = clEtat.m_nIndex + 1;
    // A title right after the item is kept through the clearing below, which starts behind it. If
    // the item is the last, GetMenuItemID finds nothing and returns -1, so there is no title.
    // Clearing first keeps the list from growing each time the menu opens.
    const bool bTitre = clMenu.GetMenuItemID(static_cast<int>(nSuivant)) == CMD_TITRE;
    while (clMenu.GetMenuItemCount() > nSuivant + bTitre) clMenu.DeleteMenu(nSuivant + bTitre, MF_BYPOSITION);

    const std::vector<int> tabIndices = clDoc.TrieMenusContextuels();
    // A title is removed when it would head an empty list, and a separator is added when a list
    // has no title to set it apart.
    if (tabIndices.empty() && bTitre) clMenu.DeleteMenu(nSuivant, MF_BYPOSITION);
    if (!tabIndices.empty() && !bTitre) clMenu.AppendMenu(MF_SEPARATOR);
    // At most NB_MENUS names are added, since only that many ids are reserved. With 12 menus, ten
    // get ids 33606 to 33615 and the entry below stands for the rest.
    for (UINT n = 0; n < tabIndices.size() && n < NB_MENUS; ++n)
        clMenu.AppendMenu(MF_STRING, CMD_PREMIERMENU + n, clFenetre(clDoc).pGetElementListe(tabIndices[n])->sGetNom());
    // The extra entry has the id of the item that opens the editor of menus, where the remaining
    // ones can be reached.
    if (CXYString sAutres; tabIndices.size() > NB_MENUS && ChargeChaineDansXYString(TEXTE_AUTRES, sAutres))
        clMenu.AppendMenu(MF_STRING, CMD_EDITEMENUS, sAutres);
    // Both values are moved to the end so that the framework's pass over this menu stops here. If
    // it went on into the new entries, the one with CMD_EDITEMENUS would call this function again
    // and append the list once more.
    clEtat.m_nIndexMax = clMenu.GetMenuItemCount();
    clEtat.m_nIndex = clEtat.m_nIndexMax - 1;
}

// ---- Templates and models --------------------------------------------------------------------------------------

void CorrigeGabarit(CDocFenetre& clDoc, UINT)
{
    CFCorrecteurGabarit::Ouvre(hGetFenetrePrincipale(), clDoc.pGetObjetFenetre()->sGetNom());
}

void EtatAppliqueGabarit(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(clDoc.bEstModifiable() && nCodePlateforme(clDoc) != PLATEFORME_MONTRE);
}

void AppliqueGabarit(CDocFenetre& clDoc, UINT)
{
    // The window must be open to changes and its descriptions closed before the dialog appears, so
    // the user doesn't choose a template in vain.
    if (clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT || !bFermeDescriptions(clDoc)) return;
    CNomEdition clGabarit = CNomEdition::clDepuisTexte(clFenetre(clDoc).sLitProp(PROP_ATTGABARIT));
    // The dialog starts from the template that the window already has, and from the project's when
    // it has none.
    if (clGabarit.sNom.bEstVide()) clGabarit = clGetGabaritProjet();
    CFAppliqueGabarit clDialogue(&clDoc, clGabarit, hGetFenetrePrincipale());
    // Validating with an empty name applies nothing.
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE && !clDialogue.clGetGabarit().sNom.bEstVide())
        clDoc.bExecuteFoncUtil(
            pCreeFoncGabarit(*clDoc.pGetObjetFenetre(), clDialogue.clGetGabarit(), clDialogue.dwGetOptions()),
            pGetVueFenetreActive(clDoc));
}

void Reactualise(CDocFenetre& clDoc, UINT)
{
    constexpr UINT DEJA_A_JOUR = 24365;
    bool bAucune = false;
    // Open descriptions are closed first; if that fails, the templates are not even compared.
    if (!bFermeDescriptions(clDoc)) return;
    // The message is for the case where the check went through and found nothing to update. After
    // a refusal or a failure it would be untrue.
    if (clDoc.nVerifieReactualisationGabarits(true, &bAucune) == eEXECUTION::FAIT && bAucune)
        nMessageHote(hGetDernierePopupActive(), DEJA_A_JOUR, MB_OK);
}

// Only for developers who hold the Ctrl key.
void SiModele(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(clDoc.pGetObjetFenetre()->bEstModele()); }

void EtatCommeModele(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(bPeutDevenirModele(clDoc)); }

void EtatRetroModelisation(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(bRetroModelisationPossible(clDoc)); }

void EtatHeriteModele(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(clDoc.bEstModifiable() && bAccepteModeleFenetre(*clDoc.pGetObjetFenetre()));
}

CEBase* pGetBoutonSelectionne(CDocFenetre& clDoc)
{
    const CListeElementsBase tabSelection = tabGetSelection(pGetVueFenetreActive(clDoc));
    // The callers work on one button, so a selection of several controls gives null even if they
    // are all buttons.
    return tabSelection.size() == 1 && tabSelection[0]->nGetTypeElement() == TYPE_BOUTON ? tabSelection[0] : nullptr;
}

void PositionneLibelleEtPicto(CDocFenetre& clDoc, UINT)
{
    constexpr int TOUS_ETATS = 4;
    CEBase* pclBouton = pGetBoutonSelectionne(clDoc);
    if (!pclBouton) return;
    CFPositionnementLibreBtn clDialogue(*pclBouton, TOUS_ETATS, &clDoc, false, hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.bAppliquePositionsLibres();
}

void EditeActionPredefinie(CDocFenetre& clDoc, UINT)
{
    // The selection is read again when the command runs, because it may differ from what it was
    // when the state was computed.
    CEBase* pclBouton = pGetBoutonSelectionne(clDoc);
    if (!pclBouton) return;
    CFActionPredefinie clDialogue(*pclBouton, *clDoc.pGetObjetFenetre(), hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    CListeFoncs tabFoncs;
    // The action can differ by language. Each changed value becomes its own modification with its
    // language, and languages left alone get none.
    for (const stANYMULTI& st : clDialogue.tabGetChangements())
        tabFoncs.push_back(pCreeModifPropChamp(*pclBouton, PROP_ATTACTIONCLIC, st.clValeur, st.nLangue));
    // The modifications are executed as one step, so a change in three languages is undone at
    // once. Without a change, no empty step is made.
    if (!tabFoncs.empty()) eExecuteEnUnPas(clDoc, pGetVueFenetreActive(clDoc), std::move(tabFoncs));
}

// Without an override, the next update from its template would drop what was changed.
bool bFigeParModele(const CEBase& cl) { return cl.pGetTemplate() && cl.bTesteEtat(ETAT_FIXE_PAR_MODELE); }

void EtatActionPredefinie(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    const CEBase* pclBouton = pGetBoutonSelectionne(clDoc);
    // The action must be the window's own to change, and there must be an editor of actions to
    // change it with.
    clEtat.Enable(clDoc.bEstModifiable() && pclBouton && !bFigeParModele(*pclBouton) && pGetEditeurActions());
}

// The query that the one selected control browses; empty for a file, and for several controls.
CXYString sGetRequete(const CDocFenetre& clDoc)
{
    const CListeElementsBase tabSelection = tabGetSelection(pGetVueFenetreActive(clDoc));
    const CXYString sSource = tabSelection.size() == 1 ? tabSelection[0]->sLitProp(PROP_FICHIERPARCOURU) : CXYString();
    // The browsed source may be a data file as well as a query. Only the latter passes, so an
    // empty string tells both callers that there is nothing to open.
    return bEstLiaisonRequete(sSource.sGetChaine()) ? sSource : CXYString();
}

void RequeteAssociee(CDocFenetre& clDoc, UINT nCommande)
{
    const CXYString sRequete = sGetRequete(clDoc);
    if (sRequete.bEstVide()) return;
    // The table sends 34259 and 34260 here: the first edits the query, the second opens it.
    if (nCommande == CMD_EDITEREQUETE)
        EditeRequeteIntegree(clDoc, sRequete);
    else
        OuvreRequeteIntegree(clDoc, sRequete);
}

void EtatRequeteAssociee(CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(!sGetRequete(clDoc).bEstVide()); }

void GereRequetesIntegrees(CDocFenetre& clDoc, UINT)
{
    CFRequeteIntegree clDialogue(clDoc, hGetFenetrePrincipale());
    // The dialog only marks queries. They are deleted after it has been validated, so cancelling
    // keeps them.
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.SupprimeRequetesMarquees();
}

// A description that is open may be about to bind its control to one of them.
void EtatRequetesIntegrees(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(clDoc.bEstModifiable() && !bOngletOuvertSurDescendant(clFenetre(clDoc)));
}

void EtatPositionLibelleEtPicto(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    const CEBase* pclBouton = pGetBoutonSelectionne(clDoc);
    clEtat.Enable(pclBouton && !bFigeParModele(*pclBouton));
}

void ForceMaj(CDocFenetre& clDoc, UINT)
{
    constexpr UINT MISE_A_JOUR = 14185;
    if (nMessageHote(hGetDernierePopupActive(), MISE_A_JOUR, MB_OKCANCEL | MB_ICONQUESTION) == IDOK)
        OnMajFenetresAssociees(clDoc, true);
}

void EtatForceMaj(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    // A negative result of GetKeyState means that the key is down. The state is computed when the
    // menu opens, so Ctrl must be held at that moment for the item to remain.
    if (g_bModeInterne && GetKeyState(VK_CONTROL) < 0)
        clEtat.Enable(clDoc.pGetObjetFenetre()->bEstModele());
    else
        RetireCommande(clEtat, true);
}

void ImporteLecteurPDF(CDocFenetre& clDoc, UINT)
{
    constexpr UINT INTROUVABLE = 44109;
    const CFenPlateformeBase* pclRegles = clDoc.pGetElementRacine()->pGetPlateforme();
    // Without platform rules the path stays empty. The lookup of a document template is then
    // skipped, and the command ends with the message below.
    const CXYString sChemin =
        pclRegles ? sCheminFenetrePredefinie(u"PDFREADER", nGetTypeMateriel(pclRegles), pclRegles->nGetMasqueCible())
                  : CXYString();
    // The file type decides which document template is found. The cast keeps only one made for
    // windows, as it alone can import the file.
    auto* pclModele =
        dynamic_cast<CDocFenTemplate*>(sChemin.bEstVide() ? nullptr : pGetDocTemplateParType(nTypeDeFichier(sChemin)));
    // The imported window is given the template of the window the command came from.
    const CNomEdition clGabarit = CNomEdition::clDepuisTexte(clDoc.pGetElementRacine()->sLitProp(PROP_ATTGABARIT));
    if (pclModele && pclModele->pImporteFichierFenetre(sChemin, clGabarit)) return;
    nMessageHote(hGetDernierePopupActive(), INTROUVABLE, MB_OK | MB_ICONERROR);
}

void EtatLecteurPDF(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(clDoc.bPlateformeMobileDocument() && clDoc.bEstModifiable() &&
                  clDoc.bTypeChampDisponible(TYPE_LECTEURPDF));
}

// ---- All of them -----------------------------------------------------------------------------------------------

struct stCOMMANDE
{
    UINT nId;
    // With null, GetThisMessageMap makes no command entry, so the command travels on to whoever
    // handles it, while the state is still decided here.
    void (*pfnCommande)(CDocFenetre& clDoc, UINT nCommande); // null: somebody else's
    // This one must not be null, because OnUpdateCommandeFenetre calls it without a test.
    void (*pfnEtat)(CDocFenetre& clDoc, CCmdUI& clEtat);
    UINT nNombre = 1; // of commands in a row
};

// One line feeds both the message map and the dispatch, so a new command is added here and nowhere
// else. Ranges must not overlap: the search stops at the first line that contains the id. 33605
// with a length of 1 and 33606 with a length of 10 just touch.
constexpr stCOMMANDE s_tabCommandes[] = {
    {33118, Compile, SiFichier},
    {33126, CodeFenetre, Toujours},
    {34222, CodeBouton, Toujours},
    {34180, CodeFlux, Toujours},
    {33935, EditeFlux, EtatEditeFlux},
    {33326, Teste, EtatTeste},
    {57607, Imprime, Toujours},
    {35682, Telemetrie, SiFenetre},
    {35815, BasculeTelemetrie, EtatTelemetrie},
    {41982, ParametreTelemetrie, EtatParametreTelemetrie},
    {32942, [](CDocFenetre& clDoc, UINT) { clDoc.BasculeApercu(); }, Toujours},
    {35675, nullptr, SiMobile},
    {34643, [](CDocFenetre& clDoc, UINT) { OnEnregistrerCommeFenetreInterne(clDoc); },
     OnUpdateEnregistrerCommeFenetreInterne},

    {CMD_BOUTONOK, BoutonTitre, EtatBoutonTitre, CMD_SANSBOUTON - CMD_BOUTONOK + 1},
    {ID_DESCRIPTION_CASE, nullptr, EtatEditeBarreMessage},
    {34165, BasculeBarreMessage, EtatBarreMessage},
    {35320, BasculeActionBar, EtatActionBar},
    {35319, TransformeMenuEnRuban, EtatMenuEnRuban},
    {CMD_BARRENAVIGATION, InsereBarreIOS, EtatBarreIOS, 3},

    {33507, NouveauMenu, EtatNouveauMenu},
    {CMD_EDITEMENUS, EditeMenus, ListeMenus},
    {23621, EditeMenus, EtatEditeMenus},
    {CMD_PREMIERMENU, OuvreMenu, Toujours, NB_MENUS},

    {33217, [](CDocFenetre& clDoc, UINT) { clDoc.OnExporteVersGabarit(); }, SiModifiable},
    {33380, AppliqueGabarit, EtatAppliqueGabarit},
    {24364, Reactualise, SiModifiable},
    {33906,
     [](CDocFenetre& clDoc, UINT) { CFOrdreInitialisation(clDoc, AfxGetMainWnd()->GetSafeHwnd()).nOuvreModal(); },
     Toujours},
    {33242,
     [](CDocFenetre& clDoc, UINT) {
         if (CVueFenetre* pclVue = clDoc.pGetVueFenetre())
             CFOrdreNavigationFen(clDoc, *pclVue, AfxGetMainWnd()->GetSafeHwnd()).nOuvreModal();
     },
     Toujours},
    {34776, InsereModeleChamps, CommeCreation, 2},
    {ID_CREE_LIEN, CreeLienEntreChamps, CommeCreation},
    {34755, EditeActionPredefinie, EtatActionPredefinie},
    {ID_POSITION_LIBELLE_PICTO, PositionneLibelleEtPicto, EtatPositionLibelleEtPicto},
    {ID_INSERE_SEPARATEUR, InsereSeparateurBarreOutil, EtatSeparateurBarreOutil},
    {34671, [](CDocFenetre& clDoc, UINT) { OnInsererModele(clDoc); }, EtatHeriteModele},
    {34672, [](CDocFenetre& clDoc, UINT) { OnListeModeles(clDoc); }, SiModifiable},
    {34673, [](CDocFenetre& clDoc, UINT) { OnMajFenetresAssociees(clDoc, false); }, SiModele},
    {35718, ForceMaj, EtatForceMaj},
    {34868, [](CDocFenetre& clDoc, UINT) { OnImpactModele(clDoc); }, SiModele},
    {34804, [](CDocFenetre& clDoc, UINT) { OnRetroModelisation(clDoc); }, EtatRetroModelisation},
    {34708, [](CDocFenetre& clDoc, UINT) { OnEnregistrerCommeModele(clDoc); }, EtatCommeModele},
    {34334, [](CDocFenetre& clDoc, UINT) { AnalyseFenetre(clDoc); }, Toujours},
    {35570, GereRequetesIntegrees, EtatRequetesIntegrees},
    {CMD_EDITEREQUETE, RequeteAssociee, EtatRequeteAssociee, 2},
    {34535, [](CDocFenetre& clDoc, UINT) { GenereDescriptionFichier(clDoc); },
     [](CDocFenetre& clDoc, CCmdUI& clEtat) { clEtat.Enable(bPeutGenererDescriptionFichier(clDoc)); }},
    {34823, Indisponible, SiModifiable},
    {35999, ImporteLecteurPDF, EtatLecteurPDF},

    // For developers
    {32784, nullptr, SansSousMenu},
    {32787, nullptr, SansSousMenu},
    {32789, MontreArbrePosition, SansSousMenu},
    {32796, nullptr, SansSousMenu},
    {32905, nullptr, SansSousMenu, 2},
    {33628, CorrigeGabarit, SiInterne},
    {34571, MontreTestDivers, SiInterne},
    {35050, [](CDocFenetre& clDoc, UINT) { CFVerifFilterFonc(clDoc, AfxGetMainWnd()->GetSafeHwnd()).nOuvreModal(); },
     SiInterne},
    {35652, Dialogue<CFTestExternePV>, Toujours},
};

const stCOMMANDE& stGetCommande(UINT nId)
{
    // The subtraction is unsigned, so one comparison tests both ends of the range. For the line at
    // 33606, 33608 gives 2, which is below 10, while 33605 wraps round to a huge number and fails.
    // The result is dereferenced at once, so the id must come from the table, as the ids in the
    // message map that lead here do.
    return *std::ranges::find_if(s_tabCommandes, [&](const stCOMMANDE& st) { return nId - st.nId < st.nNombre; });
}
} // namespace

void SignaleIndisponible() { nMessageHote(hGetDernierePopupActive(), TEXTE_INDISPONIBLE, MB_OK | MB_ICONINFORMATION); }

void RetireCommande(CCmdUI& clCommande, bool bAvecSeparateur)
{
    // Disabling comes first, as it is all that can be done for a toolbar button, or when a whole
    // submenu is being updated.
    clCommande.Enable(FALSE);
    CMenu* pclMenu = clCommande.m_pSubMenu ? nullptr : clCommande.m_pMenu;
    if (!pclMenu) return;
    const UINT nIndice = clCommande.m_nIndex;
    pclMenu->DeleteMenu(nIndice, MF_BYPOSITION);
    // The first item of a menu has nothing before it to tidy up. From here on nIndice is the
    // position of what followed the deleted item.
    if (!bAvecSeparateur || !nIndice) return;
    const auto nCommandeA = [&](UINT n) { return pclMenu->GetMenuItemID(static_cast<int>(n)); };
    // The part ends when the menu ends, or when a separator, whose id is 0, or another title comes
    // next. The count is tested first, so the ids are read only for an existing position.
    const bool bFin =
        nIndice >= pclMenu->GetMenuItemCount() || !nCommandeA(nIndice) || nCommandeA(nIndice) == CMD_TITRE;
    // A separator just before goes whatever follows, but a title goes only when nothing is left
    // under it. From A, title, X, removing X leaves A; from A, title, X, B it leaves A, title, B.
    if (!nCommandeA(nIndice - 1) || (bFin && nCommandeA(nIndice - 1) == CMD_TITRE))
        pclMenu->DeleteMenu(nIndice - 1, MF_BYPOSITION);
}

bool bPlateformeAvecActionBar(const CObjetFenetre& clObjet)
{
    // As in nCodePlateforme, no platform means the desktop, which is not among the three with an
    // action bar.
    const int nCode = clObjet.pGetPlateforme() ? clObjet.pGetPlateforme()->nGetCode() : PLATEFORME_BUREAU;
    return nCode == PLATEFORME_ANDROID || nCode == PLATEFORME_IOS || nCode == PLATEFORME_WINRT;
}

bool bTesteFenetre(CDocFenetre& clDoc)
{
    _CXErrorModule355 clErreur;
    // The client of the document gets the first try. If there is none, or it can't start the test,
    // the document template is asked for a launcher instead.
    if (clDoc.pGetClient() && clDoc.pGetClient()->bLanceTest(AfxGetMainWnd()->GetSafeHwnd(), clErreur)) return true;
    auto* pclModele = static_cast<CDocKXTemplate*>(clDoc.GetDocTemplate());
    // A document without a template leads to an empty reference, and the function then returns
    // false. The reference holds the launcher while the test is started.
    const auto clLance = CTReference<ILanceGo>::Adopte(pclModele ? pclModele->pCreeLanceGoParDocument(clDoc) : nullptr);
    return clLance && bLanceTest(*clLance);
}

bool CDocFenetre::EditeStyleFenetre()
{
    // True means that the dialog was shown, not that a style was changed; cancelling gives true as
    // well.
    return CFEditeStyleFenetre(*this, hGetDernierePopupActive()).nOuvreModal() != DIALOGUE_SANSRESULTAT;
}

bool CDocFenetre::EditeHeritage()
{
    return CFEditHeritage(*this, hGetDernierePopupActive(), nullptr, nullptr).nOuvreModal() != DIALOGUE_SANSRESULTAT;
}

BOOL CDocFenetre::OnCommandeFenetre(UINT nCommande)
{
    // The command function is called without a null test, since lines without one get no command
    // entry in the message map. A document whose window object is absent runs nothing.
    if (m_clObjetFenetre) stGetCommande(nCommande).pfnCommande(*this, nCommande);
    return TRUE;
}

void CDocFenetre::OnUpdateCommandeFenetre(CCmdUI* pCmdUI)
{
    // The state functions reach into the window object freely, so without one the item is just
    // greyed.
    if (m_clObjetFenetre)
        stGetCommande(pCmdUI->m_nID).pfnEtat(*this, *pCmdUI);
    else
        pCmdUI->Enable(FALSE);
}

// Made of the table above and of that of the controls; the first line for a command holds.
const AFX_MSGMAP* CDocFenetre::GetThisMessageMap()
{
    using ThisClass = CDocFenetre;
    // The entries are built once, on the first call, and shared by the documents of this class.
    // What they contain therefore can't depend on one document; that belongs in the state
    // functions.
    static const std::vector<AFX_MSGMAP_ENTRY> s_tabEntrees = [] {
        std::vector<AFX_MSGMAP_ENTRY> tab{
            ON_UPDATE_COMMAND_UI(ID_FILE_SAVE_AS, &CDocFenetre::OnUpdateEnregistrerSousFenetre)};
        for (const stCOMMANDE& st : s_tabCommandes) {
            // The range includes its last id, hence the - 1: the ten context menus run from 33606
            // to 33615, and a single command has the same id at both ends.
            const UINT nFin = st.nId + st.nNombre - 1;
            if (st.pfnCommande)
                tab.insert(tab.end(), {ON_COMMAND_RANGE(st.nId, nFin, &CDocFenetre::OnCommandeFenetre)});
            tab.insert(tab.end(), {ON_UPDATE_COMMAND_UI_RANGE(st.nId, nFin, &CDocFenetre::OnUpdateCommandeFenetre)});
        }
        using CContexte = CContexteEditionRequeteIntegre;
        // Two notifications from the editing of an embedded query, modified and finished, arrive
        // at the same handler.
        for (const int nCode : {CContexte::MODIFIEE, CContexte::FIN})
            tab.insert(tab.end(), {ON_NOTIFY(nCode, CContexte::COMMANDE, &CDocFenetre::OnRequeteIntegreeFermee)});
        // Links are made by the view, models are chosen first, and currencies have no command of their own.
        constexpr UINT s_tabAilleurs[] = {33631, 33633, 34776, 34777, 35686, 42428};
        // The creation table ends with a null line. Each line gives two ids, from the menu and
        // from the toolbar, and each is checked against the exclusions by itself, so one can be
        // left out while the other is kept.
        for (int i = 0; const stLIGNECREATION* pstLigne = pGetLigneCreation(i); ++i)
            for (const UINT nId : {pstLigne->nCommandeMenu, pstLigne->nCommandeOutil})
                if (std::ranges::count(s_tabAilleurs, nId) == 0)
                    tab.insert(tab.end(), {ON_COMMAND_EX(nId, &CDocFenetre::OnCmdCreeChamp)
                                               ON_UPDATE_COMMAND_UI(nId, &CDocFenetre::OnUpdateCreeChamp)});
        return tab;
    }();
    static const AFX_MSGMAP s_stCarte{&CDocumentObjetKX::GetThisMessageMap, s_tabEntrees};
    return &s_stCarte;
}
