// Commands that no document takes, and what the host shows of the views.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/host/host_services.h"
#include "checks/analysis/window_analysis_dialog.h"
#include "dialogs/tools/editor_options_dialog.h"
#include "module/entry/module_object.h"
#include "module/entry/project_template.h"
#include "module/interface/project_elements.h"
#include "module/services/command_pictures.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/window/pending_input.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/module_host.h"
#include "platform/host/interface/project/project_closing.h"
#include "platform/mfc/core.h"
#include "styles/refresh/look_refresher.h"
#include "templates/dialogs/apply_template_dialog.h"
#include "templates/generation/generation_wizard.h"
#include "templates/model/template_manager.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/template_view.h"
#include "view/editview/window_view.h"
#include "view/menus/menu_view.h"
#include "view/panes/device_preview_pane.h"

namespace {
constexpr UINT ID_OUVRE_FENETRE = 33599, ID_NOUVEAU_MODELE = 34780, ID_NOUVEAU_MODELECHAMPS = 34781,
               ID_NOUVELLE_FENETREINTERNE = 34945, ID_APPAREILS = 35675, ID_REACTUALISE_PROJET = 33589,
               ID_ANALYSE_PROJET = 34356, ID_GENERE_GABARIT = 40486;

// Indicators that the host shows for a window view; the first entry, without a command, is the
// place for messages.
constexpr stINDICATEUR s_tabIndicateurs[] = {
    {0, 0, -1},                           // messages
    {ID_STATUT_NOM, 0xE0001000, 100},     // name of what is selected
    {ID_STATUT_POSITION, 0xE0001000, 50}, // position of the selection
    {ID_STATUT_TAILLE, 0xE0001000, 50},   // size of the selection
    {ID_STATUT_PLAN, 0x90001000, 46},     // plane
    {ID_STATUT_ZOOM, 0x90001000, 80},     // zoom
};

// Views of style templates show just messages and the name.
constexpr stINDICATEUR s_tabIndicateursGabarit[] = {
    {0, 0, -1},
    {ID_STATUT_NOM, 0x60000000, 100},
};

// Declares the menu view and ties each set of indicators to a class of view. The document template
// is read once, when this step runs, so a later change to it isn't passed on from here.
const CEtapeModule s_clVues(eETAPEMODULE::Vues, [](CEditFenetre& clModule) {
    constexpr UINT TEXTE_FENETRE = 2224;
    IHoteModule& clHote = *clModule.pGetHote();
    clHote.DeclareVueMenu(RUNTIME_CLASS(CVueMenu), TEXTE_FENETRE, 2, clModule.pGetModeleDocument(GENRE_FENETRE),
                          TEXTE_CHAMPSEDITEUR);
    clHote.DeclareIndicateurs(RUNTIME_CLASS(CVueFenetre), s_tabIndicateurs);
    clHote.DeclareIndicateurs(RUNTIME_CLASS(CVueGabarit), s_tabIndicateursGabarit);
    return true;
});
} // namespace

// Routes the commands that reach the module. The three that create a document share one handler,
// which can tell them apart because ON_COMMAND_EX passes the number on. The project's analysis and
// its template also share one rule for being enabled. A command with a handler but no update
// entry, such as the options, is enabled by the framework itself.
BEGIN_MESSAGE_MAP(CEditFenetre, CKXTarget)
ON_UPDATE_COMMAND_UI(ID_OUVRE_FENETRE, &CEditFenetre::OnUpdateToujours)
ON_UPDATE_COMMAND_UI(ID_CODE, &CEditFenetre::OnUpdateToujours)
ON_COMMAND_EX(ID_NOUVEAU_MODELE, &CEditFenetre::OnNouveauDocument)
ON_COMMAND_EX(ID_NOUVEAU_MODELECHAMPS, &CEditFenetre::OnNouveauDocument)
ON_COMMAND_EX(ID_NOUVELLE_FENETREINTERNE, &CEditFenetre::OnNouveauDocument)
ON_COMMAND(ID_REACTUALISE_PROJET, &CEditFenetre::OnReactualiseProjet)
ON_UPDATE_COMMAND_UI(ID_REACTUALISE_PROJET, &CEditFenetre::OnUpdateProjetOuvert)
ON_COMMAND(COMMANDE_OPTIONS, &CEditFenetre::OnOptionsEditeur)
ON_COMMAND(COMMANDE_GABARITPROJET, &CEditFenetre::OnAppliqueGabaritProjet)
ON_UPDATE_COMMAND_UI(COMMANDE_GABARITPROJET, &CEditFenetre::OnUpdateGabaritProjet)
ON_COMMAND(ID_ANALYSE_PROJET, &CEditFenetre::OnAnalyseProjet)
ON_UPDATE_COMMAND_UI(ID_ANALYSE_PROJET, &CEditFenetre::OnUpdateGabaritProjet)
ON_COMMAND(ID_GENERE_GABARIT, &CEditFenetre::OnGenereGabarit)
ON_UPDATE_COMMAND_UI(ID_GENERE_GABARIT, &CEditFenetre::OnUpdateToujours)
ON_COMMAND(ID_APPAREILS, &CEditFenetre::OnPanelVisu)
END_MESSAGE_MAP()

void CEditFenetre::OnOptionsEditeur() { CFOptionEdition(hGetFenetrePrincipale()).nOuvreModal(); }

void CEditFenetre::OnUpdateGabaritProjet(CCmdUI* pCmdUI) { pCmdUI->Enable(bProjetContientTypes(pGetProjetCourant())); }

// The project remembers the template, unless no window could take it: the next ones are offered it.
void CEditFenetre::OnAppliqueGabaritProjet()
{
    // The dialog starts from the template that the project has now.
    CFAppliqueGabarit clDialogue(nullptr, clGetGabaritProjet(), hGetFenetrePrincipale());
    // Cancelling, or confirming without a template name, leaves windows and project as they are.
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || clDialogue.clGetGabarit().sNom.bEstVide()) return;
    // Descriptions have to be closed before the windows change; if one stays open, nothing has
    // been applied yet.
    if (!bFermeToutesDescriptions()) return;
    const auto tabFenetres = clDialogue.tabGetFenetres();
    const int nFaites = ProjetAppliqueGabarit_JAUGE(clDialogue.clGetGabarit(), clDialogue.dwGetOptions(), tabFenetres);
    // With three windows chosen and none done, the project keeps its old template. With one done,
    // or with no window chosen at all, it takes the new one.
    if (g_pclProjet && (nFaites || tabFenetres.empty()))
        g_pclProjet->FixeGabaritProjet(clDialogue.clGetGabarit().sAjouteSuffixeProduit());
}
void CEditFenetre::OnAnalyseProjet() { AnalyseProjet(); }

void CEditFenetre::OnGenereGabarit()
{
    // Noted before the wizard opens, because afterwards a project that it closed looks the same as
    // none at all.
    const bool bProjet = pGetProjetCourant() != nullptr;
    CFAssGenererGabarit(hGetFenetrePrincipale()).nOuvreModal();
    // A host that doesn't offer this interface gives null, and the project then stays closed.
    auto* pclHote = dynamic_cast<IFermetureProjetHote*>(pGetApplicationHote());
    if (bProjet && !pGetProjetCourant() && pclHote) pclHote->RouvreProjet(); // the wizard had it closed
}

void CEditFenetre::OnPanelVisu() { OuvrePanelVisu(); }

BOOL CEditFenetre::OnNouveauDocument(UINT nCommande)
{
    // Any number other than the first two means an internal window, so a further command routed
    // here needs a case of its own.
    const eGENREFENETRE eGenre = nCommande == ID_NOUVEAU_MODELE         ? GENRE_MODELE
                                 : nCommande == ID_NOUVEAU_MODELECHAMPS ? GENRE_MODELECHAMPS
                                                                        : GENRE_FENETREINTERNE;
    // A null path makes the framework create a new, empty document instead of opening a file. A
    // kind without a template does nothing.
    if (CDocKXTemplate* pclModele = m_tabModeles[eGenre]) pclModele->OpenDocumentFile(nullptr);
    // Tells the framework that the command is dealt with, so that it isn't offered to further
    // targets, even if no document was made.
    return TRUE;
}

// ---- The project ----------------------------------------------------------------------------------------------------

void CEditFenetre::OnUpdateProjetOuvert(CCmdUI* pCmdUI) { pCmdUI->Enable(pGetProjetCourant() != nullptr); }

void CEditFenetre::OnReactualiseProjet()
{
    constexpr UINT QUESTION = 6319;
    // Any answer but yes, closing the message included, ends the command with nothing changed.
    if (nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    // Asked for only after the yes. A description that stays open stops the command before the
    // refresh begins.
    if (!bFermeToutesDescriptions()) return;
    // Options that aren't named here keep the defaults of their structure. The same object does
    // the work and then shows the report, so the order of the two calls below matters.
    CReacAspect clReactualisation({.bJauge = true, .nMode = REAC_GABARITSPRODUIT});
    clReactualisation.Reactualise();
    clReactualisation.MontreRapport(true);
}
