/*
 * Holds the host application together: it owns the services that editor modules ask for by number,
 * opens and closes projects with their documents, and carries out the commands of the host's
 * menus. The constructor declares components and folders, InitInstance opens the main window and
 * starts the modules, and Termine takes all of it down again. Between them, OnIdle drives what has
 * to go on by itself: scripts, the periodic keeping of changes, and an ending that had to wait for
 * the user. Opening or closing a project goes through bFermeDocuments, where the user can still
 * refuse. Much of the code also runs without a main window or with a script in place of a user,
 * hence the many tests of m_pMainWnd, bureau::bEnCours and bSansPersonne.
 */
#include "platform/host/application/application.h"
#include "platform/host/analysis/database_analysis.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/text_editor.h"
#include "platform/host/shell/text_question.h"
#include "platform/host/tools/embedded_components.h"
#include "platform/host/tools/text_translation.h"

#include "autres/commun_editeur/documents/document_host_interface.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/analysis_service.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/dialog_inputs.h"
#include "platform/host/application/fonts.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/maintenance_menu.h"
#include "platform/host/application/progress_window.h"
#include "platform/host/application/session_store.h"
#include "platform/host/automation/macro_notices.h"
#include "platform/host/automation/remote_editing.h"
#include "platform/host/code/code_links.h"
#include "platform/host/interface/project/analysis_service.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/host/interface/tools/external_check.h"
#include "platform/host/interface/tools/image_catalogue.h"
#include "platform/host/interface/tools/maintenance_menu.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/host/interface/tools/telemetry.h"
#include "platform/host/project/data_file.h"
#include "platform/host/project/element_move.h"
#include "platform/host/project/external_files.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/phones.h"
#include "platform/host/project/project.h"
#include "platform/host/running/running_windows.h"
#include "platform/host/shell/command_button.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/code_editor.h"
#include "platform/host/tools/colour_chooser.h"
#include "platform/host/tools/conversion_dialogs.h"
#include "platform/host/tools/element_conversion.h"
#include "platform/host/tools/image_catalogue.h"
#include "platform/host/tools/image_chooser.h"
#include "platform/host/tools/post_its.h"
#include "platform/host/tools/project_documentation.h"
#include "platform/host/tools/renderer_3d.h"
#include "platform/host/tools/spelling_engine.h"
#include "platform/host/tools/telemetry.h"
#include "platform/host/tools/xml_component.h"
#include "platform/language/dialogs/runtime_objects.h"
#include "platform/language/runtime/data_library.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/objects/chart_series.h"
#include "platform/live/objects/objects_module.h"
#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/session_end.h"
#include "platform/windows/shell.h"

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <unistd.h>

// The range entries in this map take in every command numbered between their two ends, so a new
// command with a number in between would get that update handler too.
IMPLEMENT_DYNAMIC(CApplicationHote, CWinApp)

BEGIN_MESSAGE_MAP(CApplicationHote, CWinApp)
ON_COMMAND(ID_FILE_NEW, &CApplicationHote::OnNouveau)
ON_UPDATE_COMMAND_UI(ID_FILE_NEW, &CApplicationHote::OnUpdateNouveau)
ON_COMMAND(ID_FILE_OPEN, &CApplicationHote::OnOuvre)
ON_COMMAND(ID_APP_ABOUT, &CApplicationHote::OnAPropos)
ON_COMMAND(ID_HOTE_NOUVEAUPROJET, &CApplicationHote::OnNouveauProjet)
ON_COMMAND(ID_HOTE_REGLES, &CApplicationHote::OnRegles)
ON_UPDATE_COMMAND_UI(ID_HOTE_REGLES, &CApplicationHote::OnUpdateRegles)
ON_COMMAND(ID_HOTE_OUVREPROJET, &CApplicationHote::OnOuvreProjet)
ON_COMMAND(ID_HOTE_COMPILEPROJET, &CApplicationHote::OnCompileProjet)
ON_UPDATE_COMMAND_UI(ID_HOTE_COMPILEPROJET, &CApplicationHote::OnUpdateCompileProjet)
ON_COMMAND(ID_HOTE_AUDITEPROJET, &CApplicationHote::OnAuditeProjet)
ON_UPDATE_COMMAND_UI(ID_HOTE_AUDITEPROJET, &CApplicationHote::OnUpdateCompileProjet)
ON_COMMAND(ID_HOTE_AUDITEFENETRE, &CApplicationHote::OnAuditeFenetre)
ON_UPDATE_COMMAND_UI(ID_HOTE_AUDITEFENETRE, &CApplicationHote::OnUpdateAuditeFenetre)
ON_COMMAND(ID_HOTE_RAPPORTAUDIT, &CApplicationHote::OnRapportAudit)
ON_UPDATE_COMMAND_UI(ID_HOTE_RAPPORTAUDIT, &CApplicationHote::OnUpdateRapportAudit)
ON_COMMAND(ID_HOTE_MACRO, &CApplicationHote::OnMacro)
ON_UPDATE_COMMAND_UI(ID_HOTE_MACRO, &CApplicationHote::OnUpdateMacro)
ON_COMMAND(ID_HOTE_SCRIPT, &CApplicationHote::OnScript)
ON_UPDATE_COMMAND_UI(ID_HOTE_SCRIPT, &CApplicationHote::OnUpdateScript)
ON_COMMAND(ID_HOTE_EXPORTETEXTES, &CApplicationHote::OnExporteTextes)
ON_COMMAND(ID_HOTE_IMPORTETEXTES, &CApplicationHote::OnImporteTextes)
ON_COMMAND(ID_HOTE_DOSSIER, &CApplicationHote::OnDossier)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_EXPORTETEXTES, ID_HOTE_DOSSIER, &CApplicationHote::OnUpdateProjetOuvert)
ON_COMMAND(ID_HOTE_DEPLACE, &CApplicationHote::OnDeplace)
ON_UPDATE_COMMAND_UI(ID_HOTE_DEPLACE, &CApplicationHote::OnUpdateDeplace)
ON_COMMAND(ID_HOTE_TESTEPROJET, &CApplicationHote::OnTesteProjet)
ON_UPDATE_COMMAND_UI(ID_HOTE_TESTEPROJET, &CApplicationHote::OnUpdateProjetOuvert)
ON_COMMAND(ID_HOTE_RELANCETEST, &CApplicationHote::OnRelanceTest)
ON_UPDATE_COMMAND_UI(ID_HOTE_RELANCETEST, &CApplicationHote::OnUpdateRelanceTest)
ON_COMMAND(ID_HOTE_EDITIONAEXEC, &CApplicationHote::OnEditionAExec)
ON_UPDATE_COMMAND_UI(ID_HOTE_EDITIONAEXEC, &CApplicationHote::OnUpdateProjetOuvert)
ON_COMMAND(ID_HOTE_CONVERTIT, &CApplicationHote::OnConvertit)
ON_COMMAND(ID_HOTE_DUPLIQUE, &CApplicationHote::OnDuplique)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_CONVERTIT, ID_HOTE_DUPLIQUE, &CApplicationHote::OnUpdateProjetOuvert)
ON_COMMAND(ID_HOTE_REINTEGRE, &CApplicationHote::OnReintegre)
ON_UPDATE_COMMAND_UI(ID_HOTE_REINTEGRE, &CApplicationHote::OnUpdateReintegre)
ON_COMMAND(ID_HOTE_NOUVEAUTES, &CApplicationHote::OnNouveautes)
ON_UPDATE_COMMAND_UI(ID_HOTE_NOUVEAUTES, &CApplicationHote::OnUpdateReintegre)
ON_COMMAND(ID_HOTE_REPREND, &CApplicationHote::OnReprend)
ON_UPDATE_COMMAND_UI(ID_HOTE_REPREND, &CApplicationHote::OnUpdateReprend)
END_MESSAGE_MAP()

namespace {
constexpr const char16_t* s_tabModules[] = {u"kxfen"};
constexpr const char16_t *SECTION_PROJETS = u"Projets", *CLE_DERNIER[] = {u"Dernier", u"DernierMobile"};
constexpr const char16_t *SECTION_DEVANT = u"Devant", *CLE_DEVANT = u"Element"; // the one that the user worked on last
constexpr DWORD DELAI_GARDE = 5 * 60 * 1000; // after which changes that nobody saved are kept
constexpr const char16_t* s_tabRepertoires[] = {u"Help",     u"FrameWork",        u"Templates",
                                                u"Patterns", u"PredefinedWindow", u"DeviceSkin"};

// Users add templates beside those that come with the program. Who mayn't write there gets a folder of his own for all.
std::u16string sDossierGabarits(const std::u16string& sLivres)
{
    namespace fs = std::filesystem;
    // An existing file is replaced only by a newer one: templates that users added under other
    // names stay, and those that came with the program are brought up to date.
    constexpr fs::copy_options OPTIONS = fs::copy_options::recursive | fs::copy_options::update_existing;
    const fs::path clLivres = sCheminReel(sLivres);
    char16_t szLocal[MAX_PATH + 1];
    // The delivered folder serves as it is when it can be written to, and also when there is no
    // local folder to copy it to.
    if (access(clLivres.c_str(), W_OK) == 0 || !SHGetSpecialFolderPathW(nullptr, szLocal, CSIDL_LOCAL_APPDATA, TRUE))
        return sLivres;
    const std::u16string sPropres = std::u16string(szLocal) + u"\\atelier\\Templates";
    std::error_code eErreur;
    fs::create_directories(sCheminReel(sPropres), eErreur);
    fs::copy(clLivres, sCheminReel(sPropres), OPTIONS, eErreur);
    // After a failed copy the delivered folder is used, even though it can't be written to, rather
    // than one that may be half filled.
    return eErreur ? sLivres : sPropres;
}
} // namespace

// Wires the services to each other and declares what can be asked for; windows and modules wait
// for InitInstance. Some members are handed the application itself while it is still being built.
// Members are initialised in the order of their declaration in the class, not of this list, which
// matters for those that take others as arguments.
CApplicationHote::CApplicationHote(const stCONDITIONS& stConditions)
    : CWinApp(sTexteHote(TEXTEHOTE_NOM).c_str()),
      m_stConditions(stConditions),
      m_clReglages(stConditions.sReglages),
      m_clEnvironnement(m_clReglages, m_clNotifications),
      m_clNommage(m_clCode),
      m_clObjets(u"kx250obj.dll"),
      m_clAide(m_clEnvironnement),
      m_clUtilisations(m_clEnvironnement, m_clCode),
      m_clOptions(m_clReglages, stConditions.bAutomate),
      m_clModules(*this),
      m_clPilotage(*this, stConditions.pclSortie ? *stConditions.pclSortie : std::cout)
{
    m_nThreadID = GetCurrentThreadId();
    // OnIdle counts from here, so the first periodic keeping comes five minutes after the start
    // and not at the first idle moment.
    m_dwGarde = GetTickCount();
    m_clComposantes.Declare(u"MainIMG", 2, pGetComposantImageVivant);
    m_clComposantes.Declare(u"GrfGate", 1, pGetComposantGrapheVivant);
    m_clComposantes.Declare(u"MainPnt", 7, pGetServicePeintureVivant);
    m_clComposantes.Declare(COMPOSANT_ORTHOGRAPHE, VERSION_ORTHOGRAPHE,
                            [] { return static_cast<IFabriqueOrtho*>(&CFabriqueOrtho::clGet()); });
    m_clComposantes.Declare(COMPOSANT_XML, VERSION_XML, pGetGestionnaireXML);
    m_clRegles.Declare(m_clComposantes);
    DeclareJSON(m_clObjets);
    // The function holds on to this application, whose member it hands out, so what is declared
    // here mustn't be used after the application is gone.
    m_clObjets.Declare(COMPOSANT_MODIFEXEC, VERSION_MODIFEXEC,
                       [this] { return static_cast<IModificationsExec*>(&m_clModifications); });
    m_clComposantes.Declare(u"ObjGate", 1, pGetPasserelleLangage);
    // The library is opened when the function runs, not by this declaration.
    m_clComposantes.Declare(u"VMData", 1,
                            [] { return clGetBibliotheques().pOuvre(1, 0, 22, 1, u"VMData", 0, nullptr); });
    const std::u16string sDonnees = sCheminSysteme(sDossierDonnees());
    m_clReglages.FixeRepertoire(u"Data", sDonnees);
    // "Help", for instance, becomes the folder Help under the data folder.
    for (const char16_t* pszNom : s_tabRepertoires) m_clReglages.FixeRepertoire(pszNom, sDonnees + u"\\" + pszNom);
    // Must come after the loop, which has just set "Templates" to the delivered folder; this puts
    // the one that users can write to in its place.
    m_clReglages.FixeRepertoire(u"Templates", sDossierGabarits(sDonnees + u"\\Templates"));
}

// ---- Life -----------------------------------------------------------------------------------------------------------

BOOL CApplicationHote::InitInstance()
{
    InstalleObjetsVivants();
    auto* pclFenetre = new CFenetreHote(*this);
    // Set before the window opens, so that pGetFenetre already answers during bOuvre; it is taken
    // back on failure, since the rest of the class reads a null m_pMainWnd as "no window".
    m_pMainWnd = pclFenetre;
    if (!pclFenetre->bOuvre()) {
        m_pMainWnd = nullptr;
        // With FALSE the framework ends the program without entering its message loop.
        return FALSE;
    }
    AddDocTemplate(new CModeleExecution);
    _CXErrorModule355 clErreur;
    // A module that doesn't start is reported, but the program goes on with what there is.
    if (!m_clModules.bDemarre(s_tabModules, clErreur)) AfficheErreur(clErreur);
    pclFenetre->MontreModules();
    return TRUE;
}

int CApplicationHote::ExitInstance()
{
    Termine();
    return CWinApp::ExitInstance();
}

// Goes from the users to what they use. Documents close while their project is still open, and the
// modules are unloaded once documents, window, tests and conversions have let go. The settings
// come last, so that what the steps before wrote into them is still saved.
void CApplicationHote::Termine()
{
    m_clEnvironnement.AbandonneTest();
    m_clEnregistreur.Termine();
    // Asks nothing: questions about unsaved changes belong to SaveAllModified, which has to come
    // before.
    CloseAllDocuments();
    m_clCompilation.Vide();
    m_clAudit.Vide();
    m_clEnvironnement.FermeProjet();
    m_clRuban.Libere();
    if (m_pMainWnd) m_pMainWnd->DestroyWindow();
    m_pMainWnd = nullptr;
    m_clTests.Vide();
    clGetRegistreConversion().Vide();
    m_clModules.Decharge();
    // Retry simply tries again. Any other answer, or nobody there to answer, calls Abandonne and
    // then goes round once more: the loop ends only when bEnregistre returns true, so after
    // Abandonne it has to.
    while (!m_clReglages.bEnregistre())
        if (bSansPersonne() ||
            AfxMessageBox(sTexteHote(TEXTESHELL_REGLAGESPERDUS, m_clReglages.sGetFichier().c_str()).c_str(),
                          MB_RETRYCANCEL | MB_ICONWARNING) != IDRETRY)
            m_clReglages.Abandonne();
}

// Called by the framework when no message waits. A true result asks for another call at once,
// which is how a script that m_clPilotage runs keeps getting its turns without any messages.
BOOL CApplicationHote::OnIdle(LONG lCount)
{
    const BOOL bEncore = CWinApp::OnIdle(lCount);
    RepercuteInfosPartagees(*this);
    if (auto* pclProjet = m_clEnvironnement.pGetProjetCourant()) pclProjet->SuitTable();
    m_clEnvironnement.SuitDepot(*this);
    // An ending that found the user busy is tried again here until it has been carried out or
    // refused.
    if (m_bFinAttendue) bFinDemandee();
    // The unsigned difference stays right when the tick count starts again at 0: from 4294767296
    // to 100000 it gives 300000, just the delay. If the line above has closed the window,
    // bUtilisateurOccupe returns true and nothing is kept any more.
    if (GetTickCount() - m_dwGarde >= DELAI_GARDE && !bUtilisateurOccupe()) tabGardeModifications();
    return m_clPilotage.bTour() || bEncore;
}

BOOL CApplicationHote::PreTranslateMessage(MSG* pMsg)
{
    // The executor sees a message only if the framework hasn't used it up; true from either of
    // them means that it isn't dispatched.
    return CWinApp::PreTranslateMessage(pMsg) || CExecuteur::clGet().bPreTraite(*pMsg);
}

// Documents and windows come first, then the modules, which have commands of their own.
BOOL CApplicationHote::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    return CWinApp::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo) ||
           m_clModules.bCommande(nID, nCode, pExtra, pHandlerInfo);
}

// A scenario belongs to an element of the project.
bool CApplicationHote::bFermeDocuments()
{
    // Only a scenario has to be finished here; the recording of a plain macro goes on when the
    // project changes.
    if (m_clTests.bScenario() && !bTermineEnregistrement()) return false;
    if (!SaveAllModified()) return false;
    // Past this point nothing can refuse any more. The questions were all asked above, so a false
    // result means that the documents are still open.
    CloseAllDocuments();
    m_clCompilation.Vide();
    m_clAudit.Vide();
    if (m_pMainWnd) {
        pGetFenetre()->clGetComparaison().Vide();
        pGetFenetre()->clGetResultats().Commence({});
    }
    return true;
}

// When the documents refuse to close, nothing has changed. When the project itself can't be
// opened, the reason has been shown, but the documents are closed already. Documents of the new
// project aren't opened here: callers follow up with RouvreDocuments.
bool CApplicationHote::bOuvreProjet(const std::u16string& sRepertoire)
{
    if (!bFermeDocuments()) return false;
    _CXErrorModule355 clErreur;
    if (!m_clEnvironnement.bOuvreProjet(CXYString(sRepertoire.c_str()), clErreur)) {
        AfficheErreur(clErreur);
        return false;
    }
    m_clReglages.Ecrit(pszGetCleDernierProjet(), SECTION_PROJETS, sRepertoire);
    m_clReglages.bEnregistre(); // found again even when the program is killed
    NommeProjet();
    // Forgets the error of the former project; otherwise SignaleBase would keep silent if the new
    // one had the same text.
    m_sErreurBase.Vide();
    SignaleBase();
    SignaleComposantsAbsents(*this);
    SignaleDepotAbsent(*this);
    SignaleNouveautes(*this);
    SuitRenommes(*this);
    return true;
}

const char16_t* CApplicationHote::pszGetCleDernierProjet() const
{
    // The comparison serves as index: 1, "DernierMobile", for the mobile edition and 0, "Dernier",
    // for the others, so that each finds its own last project.
    return CLE_DERNIER[m_stConditions.nProduit == EDITIONHOTE_MOBILE];
}

std::u16string CApplicationHote::sGetDernierProjet() const
{
    CReglagesHote::CValeur clValeur;
    const bool bConnu = m_clReglages.bLit(pszGetCleDernierProjet(), SECTION_PROJETS, clValeur);
    // A value of another type than text counts as none, and the result is empty, as when nothing
    // was stored.
    const auto* ps = bConnu ? std::get_if<std::u16string>(&clValeur) : nullptr;
    return ps ? *ps : std::u16string();
}

// In the title of the program, before that of the document.
void CApplicationHote::NommeProjet()
{
    if (!m_pMainWnd) return;
    // Built anew from the program's name each time, so a project that was closed leaves the title:
    // "Name - Project" becomes "Name".
    std::u16string sTitre = AfxGetAppName();
    if (IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant())
        sTitre += std::u16string(u" - ") + pclProjet->sGetNom().sGetChaine();
    pGetFenetre()->FixeTitre(sTitre);
}

// The project opens all the same, and runs: its windows keep what they are bound to.
void CApplicationHote::SignaleBase()
{
    // Needs a current project; bOuvreProjet calls it only after one was opened.
    auto& clProjet = *m_clEnvironnement.pGetProjetCourant();
    CAnalyseSqlite* pclAnalyse = clProjet.pGetAnalyseSqlite();
    CXYString sErreur = pclAnalyse ? pclAnalyse->sGetErreur() : CXYString();
    // Where both have something to say, the text from the project's data replaces that of the
    // analysis; an error of the data alone isn't shown from here.
    if (!sErreur.bEstVide() && !clProjet.clGetDonnees().sGetErreur().empty())
        sErreur = clProjet.clGetDonnees().sGetErreur().c_str();
    // Shows an error once, however often this is called. The new text is stored and compared with
    // the former: from none to "A" it is shown, from "A" to "A" it isn't, and from "A" to none it
    // is silent but remembered, so a later "A" is shown again.
    if (std::exchange(m_sErreurBase, sErreur) == sErreur || sErreur.bEstVide()) return;
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sErreur);
    AfficheErreur(clErreur);
}

bool CApplicationHote::bFermeProjet()
{
    // A refusal leaves the project open, with its documents.
    if (!bFermeDocuments()) return false;
    m_clEnvironnement.FermeProjet();
    // Has to follow the closing, since the title is made from the current project.
    NommeProjet();
    CWinApp::OnIdle(0); // the panes let it go, too: a dialog may follow at once
    return true;
}

// Takes the name of an element or, when the project doesn't know it, the path of a file. False
// means that nothing was opened; an unknown name is reported here, so callers needn't do it.
bool CApplicationHote::bOuvreElement(const std::u16string& sNom)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(CXYString(sNom.c_str())) : CXYString();
    const int nType = pclProjet ? pclProjet->nGetTypeElement(sNom.c_str()) : 0;
    if (nType == TYPEELEMENT_ETAT || nType == TYPEELEMENT_REQUETE) m_clEnvironnement.nOuverture(sChemin);
    // Reports and queries go to their own services, and true from there means that it is done. If
    // the service declines, the element is tried as an ordinary document below.
    if (nType == TYPEELEMENT_ETAT && m_clEtats.bModifie(sNom.c_str())) return true;
    if (nType == TYPEELEMENT_REQUETE && m_clRequetes.bModifie(sNom.c_str())) return true;
    // Not an element of the project, or no project at all: the name itself is taken as a path.
    if (sChemin.bEstVide()) sChemin = sNom.c_str();
    if (bFichierExiste(sChemin)) return OpenDocumentFile(sChemin) != nullptr;
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(TEXTEHOTE_ELEMENTINCONNU, sNom.c_str()).c_str());
    AfficheErreur(clErreur);
    return false;
}

// Called by bFermeDocuments, and by the framework before the main window closes. FALSE from any
// step stops the closing. The order counts: a running test may still change windows, so it ends
// before the documents are asked about their changes.
BOOL CApplicationHote::SaveAllModified()
{
    if (m_pMainWnd && !pGetFenetre()->clGetComparaison().bFerme()) return FALSE;
    m_clEnvironnement.TermineTest(); // what its users changed may go into the windows
    if (!CWinApp::SaveAllModified()) return FALSE;
    // Only when all have agreed, and while the documents are still open, since the session is read
    // from them.
    GardeSession();
    return TRUE;
}

// Notes which documents are open and which one is in front, for RouvreDocuments. The settings are
// changed in memory; writing them to their file is up to the callers or to Termine.
void CApplicationHote::GardeSession()
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return;
    m_clReglages.Ecrit(REGLAGE_CADRESMAXIMISES, nullptr, bCadresMaximises() ? 1 : 0);
    CMagasinEnvironnement clMagasin(m_clReglages, *pclProjet);
    m_clModules.SauveDocuments(clMagasin);
    const CView* pclVue = pGetVueActive();
    // Without a view the path is empty, and so an empty element gets stored as the one in front.
    const CXYString sFichier = pclVue ? CXYString(pclVue->GetDocument()->GetPathName().GetString()) : CXYString();
    const CXYString sElement = pclProjet->sGetElementDuFichier(sFichier);
    // The name of the element is itself a key further down; without this, those of earlier
    // sessions would pile up.
    clMagasin.SupprimeSection(SECTION_DEVANT);
    clMagasin.Ecrit(SECTION_DEVANT, CLE_DEVANT, sElement);
    if (!sElement.bEstVide()) clMagasin.Ecrit(SECTION_DEVANT, sElement, sFichier);
}

// Has each open document keep its changes without a question to the user. The result lists the
// editor documents that didn't handle the command, whose changes therefore aren't kept. OnIdle has
// no use for that list and ignores it.
std::vector<IEdDocumentObjet*> CApplicationHote::tabGardeModifications()
{
    constexpr UINT ENREGISTRE_AVANT_ACTION = 33710;
    GardeSession();
    m_clReglages.bEnregistre(); // the next start opens them again
    std::vector<IEdDocumentObjet*> tab;
    for (CDocument* pclDoc : tabGetDocumentsOuverts())
        if (auto* pcl = dynamic_cast<IEdDocumentObjet*>(pclDoc);
            pcl && !pclDoc->OnCmdMsg(ENREGISTRE_AVANT_ACTION, CN_COMMAND, nullptr, nullptr))
            tab.push_back(pcl);
    // Restarts the delay whoever called, and also when some documents couldn't be kept: OnIdle
    // then tries again after five minutes, not at each idle moment.
    m_dwGarde = GetTickCount();
    return tab;
}

// Counterpart of GardeSession, for a project just opened. First the modules restore their
// documents, then the former front one is opened again, which brings it forward. If no window has
// come of that, the project's first window is opened.
void CApplicationHote::RouvreDocuments()
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return;
    CMagasinEnvironnement clMagasin(m_clReglages, *pclProjet);
    m_clModules.RestaureDocuments(clMagasin);
    const CXYString sDevant = clMagasin.sLit(SECTION_DEVANT, CLE_DEVANT);
    // The file is tested first because bOuvreElement would show an error for an element that has
    // been deleted since.
    if (pGetCadreActif() && bFichierExiste(pclProjet->sGetCheminElement(sDevant))) bOuvreElement(sDevant.sGetChaine());
    const CXYString sPremiere = pclProjet->sGetPremiereFenetre();
    // A colleague may have chosen one that isn't here yet.
    if (!pGetCadreActif() && !pclProjet->sGetCheminElement(sPremiere).bEstVide()) bOuvreElement(sPremiere.sGetChaine());
}

void CApplicationHote::OnNouveau()
{
    if (IEditeurFenetre* pclEditeur = pGetEditeurFenetres()) pclEditeur->CreeFenetre({});
}

void CApplicationHote::OnUpdateNouveau(CCmdUI* pCmdUI) { pCmdUI->Enable(pGetEditeurFenetres() != nullptr); }

// What the project's database was made from is no query: it can only be read.
static bool bMontreScriptBase(IProjetHote& clProjet, const std::u16string& sChemin)
{
    // The cast relies on the current project of this host being a CProjetHote.
    const CAnalyseSqlite* pclAnalyse = static_cast<CProjetHote&>(clProjet).pGetAnalyseSqlite();
    std::string sScript;
    // The script lies beside the database under the same name: for "/p/sales.db" only
    // "/p/sales.sql" matches. Real paths are compared, not those with backslashes.
    if (!pclAnalyse || !bLitFichierEntier(sChemin.c_str(), sScript) ||
        std::filesystem::path(pclAnalyse->sGetChemin()).replace_extension(".sql") != sCheminReel(sChemin))
        return false;
    MontreTexte(pGetNomFichier(sChemin.c_str()), sLarge(sScript));
    return true;
}

// Queries and reports are only edited as elements of the project, which they join, as windows do by themselves.
static bool bRejointProjet(CEnvironnementHote& clEnvironnement, IProjetHote& clProjet, const CXYString& sChemin)
{
    constexpr UINT TEXTE_NOMPRIS = 451;
    const int nType = nTypeElementFichier(sChemin);
    // Other kinds of files have no need to join, so the caller may go on; false is kept for a
    // refusal, which has been shown.
    if (nType != TYPEELEMENT_REQUETE && nType != TYPEELEMENT_ETAT) return true;
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    // The element is named after its file without folder and extension; the project refuses when
    // it can't take that name.
    if (!clProjet.bAjouteElement(clNom.pszGetTexte(), sChemin, nType)) {
        AfxMessageBox(sTexteHote(TEXTE_NOMPRIS, clNom.pszGetTexte()).c_str(), MB_OK | MB_ICONEXCLAMATION);
        return false;
    }
    // Only after the project has accepted it, so that a refused file isn't announced to the
    // environment.
    clEnvironnement.Ajoute(sChemin);
    return true;
}

// All kinds of documents at once, from the project's folder on.
void CApplicationHote::OnOuvre()
{
    // First collects the filters of all document templates, then adds queries and reports, which
    // have no template in that list. The chosen file is then opened as an element where the
    // project knows it, else as a plain document.
    CString clTous, clFiltres, clExtension;
    const auto Ajoute = [&](const CString& clNom, const CString& clExt) {
        // The first extension found is the default one; the dialog wants it without its dot, hence
        // Mid(1) below.
        if (clExtension.IsEmpty()) clExtension = clExt;
        clFiltres += clNom + u"|*" + clExt + u"|";
        // Templates may share an extension, which is listed once. The semicolon at the end of both
        // texts keeps a short extension from being found within a longer one: "*.kx;" isn't in
        // "*.kxe;", so it is added.
        if ((clTous + u";").Find(u"*" + clExt + u";") < 0) clTous += (clTous.IsEmpty() ? u"*" : u";*") + clExt;
    };
    for (POSITION pos = GetFirstDocTemplatePosition(); pos;) {
        const CDocTemplate* pclModele = GetNextDocTemplate(pos);
        CString clNom, clExt;
        // A template without an extension can't be filtered for, and an empty one would give the
        // filter "*".
        if (!pclModele->GetDocString(clExt, CDocTemplate::filterExt) || clExt.IsEmpty()) continue;
        pclModele->GetDocString(clNom, CDocTemplate::filterName);
        Ajoute(clNom, clExt);
    }
    Ajoute(sTexteHote(TEXTESHELL_REQUETES).c_str(), u".sql");
    Ajoute(sTexteHote(TEXTESHELL_ETATS).c_str(), u".kxe");
    CFileDialog clDialogue(TRUE, clExtension.Mid(1), nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                           CString(sTexteHote(TEXTESHELL_DOCUMENTS).c_str()) + u"|" + clTous + u"|" + clFiltres +
                               sTexteHote(TEXTESHELL_FILTRECOPIES).c_str(),
                           m_pMainWnd);
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const CXYString sDossier = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    // The dialog keeps just this pointer, so sDossier has to live until DoModal has returned.
    if (!sDossier.bEstVide()) clDialogue.m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    if (clDialogue.DoModal() != IDOK) return;
    const std::u16string sChemin = sCheminSysteme(sCheminReel(clDialogue.GetPathName().GetString()));
    // A function, because it is asked twice: bRejointProjet may have made the file an element in
    // between.
    const auto sGetElement = [&] { return pclProjet ? pclProjet->sGetElementDuFichier(sChemin.c_str()) : CXYString(); };
    // Applies only to files that the project doesn't know yet. A database script has been shown by
    // then, and a refused query or report has had its message, so both end here.
    if (pclProjet && sGetElement().bEstVide() &&
        (bMontreScriptBase(*pclProjet, sChemin) || !bRejointProjet(m_clEnvironnement, *pclProjet, sChemin.c_str())))
        return;
    const CXYString sElement = sGetElement();
    if (sElement.bEstVide())
        OpenDocumentFile(sChemin.c_str());
    else
        bOuvreElement(sElement.sGetChaine()); // not all of them have a window here
}

void CApplicationHote::OnAPropos()
{
    AfxMessageBox(sTexteHote(TEXTESHELL_APROPOS, sTexteHote(TEXTEHOTE_NOM).c_str()).c_str(),
                  MB_OK | MB_ICONINFORMATION);
}

// A project is its folder; the table in it is what the dialogs show. Scripts may give real paths.
static std::u16string sDossierProjet(const CFileDialog& clDialogue)
{
    const std::u16string sChemin = sCheminSysteme(sCheminReel(clDialogue.GetPathName().GetString()));
    // "C:\Work\Sales\table.tsv" gives "C:\Work\Sales".
    return sChemin.substr(0, sChemin.rfind(u'\\'));
}

// Projects stand side by side: that of the last one.
static std::u16string sDossierProjets(std::u16string sDernier)
{
    while (sDernier.ends_with(u'\\')) sDernier.pop_back();
    // "C:\Work\Sales\" loses its last backslash above and then its last name: "C:\Work\" remains.
    // With no backslash left, rfind gives npos, which plus 1 is 0, so the result is empty and
    // callers leave the dialog's folder alone.
    return sDernier.substr(0, sDernier.rfind(u'\\') + 1);
}

std::u16string CApplicationHote::sDemandeProjet()
{
    const std::u16string sVoisins = sDossierProjets(sGetDernierProjet());
    CFileDialog clDialogue(TRUE, u"tsv", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                           sTexteHote(TEXTESHELL_FILTREPROJET).c_str(), m_pMainWnd);
    if (!sVoisins.empty()) clDialogue.m_ofn.lpstrInitialDir = sVoisins.c_str();
    // Empty means that the user cancelled.
    return clDialogue.DoModal() == IDOK ? sDossierProjet(clDialogue) : std::u16string();
}

void CApplicationHote::RouvreProjet()
{
    if (bOuvreProjet(sGetDernierProjet())) RouvreDocuments();
}

void CApplicationHote::OnOuvreProjet()
{
    // The choice comes before anything is closed, so cancelling it leaves the current project as
    // it is.
    if (const std::u16string sDossier = sDemandeProjet(); !sDossier.empty() && bOuvreProjet(sDossier))
        RouvreDocuments();
}

// Of the project, in the window in front; empty without
static CXYString sGetElementActif(IProjetHote& clProjet, CView* pclVue)
{
    return pclVue ? clProjet.sGetElementDuFichier(pclVue->GetDocument()->GetPathName().GetString()) : CXYString();
}

void CApplicationHote::OnDeplace()
{
    // Counts on a current project, without which OnUpdateDeplace disables the command. The name is
    // empty when the document in front is no element.
    DemandeDeplacement(*this, sGetElementActif(*m_clEnvironnement.pGetProjetCourant(), pGetVueActive()).sGetChaine());
}

void CApplicationHote::OnUpdateDeplace(CCmdUI* pCmdUI)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const CXYString sElement = pclProjet ? sGetElementActif(*pclProjet, pGetVueActive()) : CXYString();
    // With no element in front the command stays available, since the dialog can ask for one; an
    // element in front whose type can't be moved disables it.
    pCmdUI->Enable(pclProjet && (sElement.bEstVide() || bSeDeplace(pclProjet->nGetTypeElement(sElement))));
}

void CApplicationHote::OnUpdateCompileProjet(CCmdUI* pCmdUI)
{
    // Serves the command that audits the project as well, which needs the same.
    pCmdUI->Enable(m_clEnvironnement.pGetProjetCourant() != nullptr);
}

// What is typed names the project and its folder; its table may be named instead, where it shall lie.
void CApplicationHote::OnNouveauProjet()
{
    const std::u16string sTitre = sTexteHote(TEXTESHELL_NOUVEAUPROJET);
    CFileDialog clDialogue(FALSE, nullptr, sTitre.c_str(), OFN_HIDEREADONLY,
                           sTexteHote(TEXTESHELL_FILTREPROJET).c_str(), m_pMainWnd);
    clDialogue.m_ofn.lpstrTitle = sTitre.c_str();
    const std::u16string sVoisins = sDossierProjets(sGetDernierProjet());
    if (!sVoisins.empty()) clDialogue.m_ofn.lpstrInitialDir = sVoisins.c_str();
    if (clDialogue.DoModal() != IDOK) return;
    std::u16string sDossier = sCheminSysteme(sCheminReel(clDialogue.GetPathName().GetString()));
    const auto nNom = sDossier.rfind(u'\\') + 1;
    // Someone who types "C:\Work\Sales" and someone who picks the table within that folder mean
    // the same project. In the second case the table's name goes, in whatever case it was typed,
    // and the backslash before it too.
    if (_wcsicmp(sDossier.c_str() + nNom, NOM_TABLEPROJET) == 0) sDossier.resize(nNom - 1);
    _CXErrorModule355 clErreur;
    if (!CProjetHote::bCree(CXYString(sDossier.c_str()), clErreur)) return AfficheErreur(clErreur);
    // This can still fail after the creation, for instance when the user cancels the closing of a
    // document; the project just made is then taken away again.
    if (bOuvreProjet(sDossier)) return;
    DeleteFileW((sDossier + u'\\' + NOM_TABLEPROJET).c_str()); // the user stays in the former one
    RemoveDirectoryW(sDossier.c_str());                        // unless there was something in it
}

void CApplicationHote::OnExporteTextes() { ExporteTextes(*this); }
void CApplicationHote::OnImporteTextes() { ImporteTextes(*this); }
void CApplicationHote::OnDossier() { EditeDossier(*this); }
// What users may change in running windows, where the window doesn't say.
void CApplicationHote::OnEditionAExec()
{
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    const DWORD dwAvant = pclProjet->dwGetEditionChoisie();
    DWORD dwDroits = dwAvant;
    // The dialog changes dwDroits in place. Its result tells whether the project is to have rights
    // of its own: if not, the common default is stored instead of the value. Unchanged rights
    // store nothing.
    const bool bPropres = pclEditeur && pclEditeur->OuvreOptionsEditionAExec2(dwDroits, true);
    if (dwDroits != dwAvant) pclProjet->FixeEditionDefaut(bPropres ? dwDroits : EDITIONAEXEC_DEFAUT);
}

void CApplicationHote::OnReintegre() { RendFichiersExtraits(*this); }
void CApplicationHote::OnNouveautes() { PrendNouveautesDepot(*this); }
void CApplicationHote::OnReprend() { ReprendDuDepot(*this, *pGetVueActive()->GetDocument()); }

void CApplicationHote::OnUpdateReprend(CCmdUI* pCmdUI)
{
    const CView* pclVue = pGetVueActive();
    const CDepotSources* pclDepot = m_clEnvironnement.pGetDepot();
    const CXYString sChemin = pclVue ? CXYString(pclVue->GetDocument()->GetPathName().GetString()) : CXYString();
    // The state is asked for only when the store holds the file in front; the command is there for
    // a file that is extracted.
    pCmdUI->Enable(pclDepot && pclDepot->bContient(sChemin) && (pclDepot->dwGetEtat(sChemin) & ETATSOURCE_EXTRAIT));
}

void CApplicationHote::OnConvertit() { ConvertitCopie(*this); }
void CApplicationHote::OnDuplique() { DupliqueAvecHeritage(*this); }

// ---- Ending from outside --------------------------------------------------------------------------------------------

// A dialog is open, or the mouse drags something.
bool CApplicationHote::bUtilisateurOccupe() const
{
    // A modal dialog disables its owner, and a drag captures the mouse; the main window and this
    // thread's capture thus tell both. No main window counts as busy, which keeps OnIdle from
    // keeping changes then.
    return !m_pMainWnd || !::IsWindowEnabled(m_pMainWnd->m_hWnd) || ::GetCapture();
}

namespace {
std::u16string sNonEnregistres(bool bMacro)
{
    std::u16string s;
    // Makes one text of the titles, such as "Window1, Window2": the separator goes before every
    // entry but the first.
    for (CDocument* pclDoc : tabGetDocumentsOuverts())
        if (pclDoc->IsModified()) (s += s.empty() ? u"" : u", ") += pclDoc->GetTitle().GetString();
    if (bMacro) (s += s.empty() ? u"" : u", ") += sTexteHote(TEXTESHELL_MACROENCOURS);
    return s;
}
} // namespace

// True when the program is ending or its window is already gone; false when the ending waits or
// the user refused it. OnIdle calls again as long as m_bFinAttendue is set.
bool CApplicationHote::bFinDemandee()
{
    // Nobody can answer a question here, so the program ends at once, and what gets lost is named
    // instead.
    if (bureau::bEnCours() || bSansPersonne()) {
        const std::u16string sPerdus =
            sNonEnregistres(m_clEnregistreur.bEnregistre() && !m_clEnregistreur.tabGetLignes().empty());
        // Cutting a script short is a failure even if nothing is lost, and then shows "-" in place
        // of the names. Without a script, only unsaved work makes it one.
        if (bureau::bEnCours() || !sPerdus.empty())
            m_clPilotage.Echoue(s8Bits(sTexteHote(TEXTESHELL_ARRETE, sPerdus.empty() ? u"-" : sPerdus.c_str())));
        PostQuitMessage(0);
        return true;
    }
    const HWND hFenetre = m_pMainWnd ? m_pMainWnd->m_hWnd : nullptr;
    if (!IsWindow(hFenetre)) return true;
    if (bUtilisateurOccupe()) {
        // Only the first attempt brings the open dialog to the front. The exchange sets the flag
        // and returns its former value, so the repeated calls from OnIdle don't take the focus
        // again and again.
        if (!std::exchange(m_bFinAttendue, true)) ::SetForegroundWindow(::GetLastActivePopup(hFenetre));
        return false;
    }
    // Cleared before the window is asked to close: if the user refuses then, OnIdle mustn't ask
    // the same question again at its next turn.
    m_bFinAttendue = false;
    ::SendMessageW(hFenetre, WM_CLOSE, 0, 0);
    // A window that is still there means that the closing was refused.
    return !IsWindow(hFenetre);
}

// ---- Services -------------------------------------------------------------------------------------------------------

namespace {
// Makes a plain function out of a pointer to a member, one for each service, so that the table
// below can be a constant. The pointer handed out is that of the application's own member.
template <auto pmService>
IObjetHote* pMembre(CApplicationHote& cl)
{
    return &(cl.*pmService);
}
// The same for services that the whole process shares; the application is passed only to fit the
// type of the table.
template <auto pfnService>
IObjetHote* pPartage(CApplicationHote&)
{
    return &pfnService();
}
} // namespace

// Gives services that live on elsewhere, in the application or shared by the process, so callers
// mustn't delete them; pCreeService is there for objects of their own. A number that isn't in the
// table gives null. A new service needs a line in it, with a lambda where it lies inside another
// member.
IObjetHote* CApplicationHote::pGetService(int nNumero)
{
    using PFNSERVICE = IObjetHote* (*)(CApplicationHote&);
    static constexpr std::pair<int, PFNSERVICE> SERVICES[] = {
        {SERVICE_ENVIRONNEMENT, pMembre<&CApplicationHote::m_clEnvironnement>},
        {SERVICE_CODE, pMembre<&CApplicationHote::m_clCode>},
        {SERVICE_ANALYSE, pPartage<clGetServiceAnalyse>},
        {SERVICE_FICHIERSEXTERNES, pPartage<clGetServiceFichiersExternes>},
        {SERVICE_CATALOGUEIMAGES, pPartage<clGetServiceCatalogueImages>},
        {SERVICE_ERREURS, [](CApplicationHote& cl) -> IObjetHote* { return &cl.m_clCompilation.clGetErreurs(); }},
        {SERVICE_OBJETSOUVERTS, [](CApplicationHote& cl) -> IObjetHote* { return &cl.m_clCompilation.clGetObjets(); }},
        {SERVICE_ACTIONSERREUR, [](CApplicationHote& cl) -> IObjetHote* { return &cl.m_clCompilation.clGetActions(); }},
        {SERVICE_DOCUMENTATION,
         [](CApplicationHote& cl) -> IObjetHote* { return &clGetServiceDocumentation(cl.m_clAudit.clGetRapport()); }},
        {SERVICE_MODELES, pMembre<&CApplicationHote::m_clModeles>},
        {SERVICE_OBJETS, pMembre<&CApplicationHote::m_clObjets>},
        {SERVICE_AIDE, pMembre<&CApplicationHote::m_clAide>},
        {SERVICE_NOMMAGE, pMembre<&CApplicationHote::m_clNommage>},
        {SERVICE_NOTIFICATIONS, pMembre<&CApplicationHote::m_clNotifications>},
        {SERVICE_UTILISATIONS, pMembre<&CApplicationHote::m_clUtilisations>},
        {SERVICE_GROUPES, pMembre<&CApplicationHote::m_clGroupes>},
        {SERVICE_COMPOSANTES, pMembre<&CApplicationHote::m_clComposantes>},
        {SERVICE_COMPARATEUR, pMembre<&CApplicationHote::m_clComparateur>},
        {SERVICE_RECHERCHE, pMembre<&CApplicationHote::m_clRecherche>},
        {SERVICE_SAISIEMULTILANGUE, pPartage<clGetServiceSaisieMultilangue>},
        {SERVICE_NORMEPROGRAMMATION, pPartage<clGetServiceNormeProgrammation>},
        {SERVICE_LOCALISATION, pPartage<clGetServiceLocalisation>},
        {SERVICE_SAISIEIMAGE, pPartage<clGetServiceSaisieImage>},
        {SERVICE_REQUETES, pMembre<&CApplicationHote::m_clRequetes>},
        {SERVICE_TESTS, pMembre<&CApplicationHote::m_clTests>},
        {SERVICE_ETATS, pMembre<&CApplicationHote::m_clEtats>},
        {SERVICE_REGLES, pMembre<&CApplicationHote::m_clRegles>},
        {SERVICE_RUBAN, pMembre<&CApplicationHote::m_clRuban>},
        {SERVICE_POSTIT, pPartage<clGetServicePostIt>},
        {SERVICE_TELEMETRIE, pPartage<clGetServiceTelemetrie>},
        {SERVICE_EDITEURCODE, pPartage<clGetServiceEditeurCode>},
        {SERVICE_MENUMAINTENANCE, pPartage<clGetServiceMenuMaintenance>},
        {SERVICE_TRADUCTION, pPartage<clGetServiceTraduction>},
        {SERVICE_CONVERSION, pPartage<clGetRegistreConversion>},
        {SERVICE_LIENSCODE, pPartage<CRegistreLiens::clGet>},
        {SERVICE_VERIFICATIONEXTERNE, pPartage<clGetServiceVerificationMontre>}};
    const auto* pst = std::ranges::find(SERVICES, nNumero, &std::pair<int, PFNSERVICE>::first);
    return pst == std::end(SERVICES) ? nullptr : pst->second(*this);
}

// Scripts answer these as they answer message boxes, by the number of the button.
int CApplicationHote::nReponseQuestion(LPCWSTR pszQuestion)
{
    bureau::stREPONSE stReponse;
    // Without an answer prepared by a script the result is 0, and bDemande isn't called.
    if (!bureau::bReponsePrete(bureau::enQUESTION::Message)) return 0;
    bureau::bDemande({bureau::enQUESTION::Message, u"", pszQuestion}, stReponse);
    return stReponse.nResultat;
}

// Makes a new object at every call, which belongs to the caller, unlike those of pGetService. An
// unknown number gives null.
std::unique_ptr<IObjetHote> CApplicationHote::pCreeService(int nNumero)
{
    if (nNumero == FABRIQUE_ACTIVEX) return std::make_unique<CActiveXHote>();
    if (nNumero == FABRIQUE_DOTNET) return std::make_unique<CAssembliesHote>();
    if (nNumero == FABRIQUE_OLE) return std::make_unique<CObjetOLEHote>();
    if (nNumero == FABRIQUE_EXECUTIONHTML) return std::make_unique<CModeExecutionHote>();
    if (nNumero == FABRIQUE_BOUTONCOMMANDE) return std::make_unique<CBoutonCommandeHote>();
    if (nNumero == FABRIQUE_CATALOGUEIMAGES) return std::make_unique<CCatalogueImagesHote>();
    if (nNumero == FABRIQUE_CONTEXTE) return std::make_unique<CContexteHote>(m_clReglages);
    if (nNumero == FABRIQUE_CONVERTISSEURPOLICE) return std::make_unique<CConvertisseurPoliceHote>();
    if (nNumero == FABRIQUE_COULEUR) return std::make_unique<CSelecteurCouleurHote>();
    if (nNumero == FABRIQUE_FICHIERDONNEES) return std::make_unique<CFichierDonneesHote>();
    if (nNumero == FABRIQUE_EDITEURTEXTE) return std::make_unique<CEditeurTexteHote>();
    if (nNumero == FABRIQUE_IMAGE) return std::make_unique<CSelecteurImageHote>();
    if (nNumero == FABRIQUE_MESSAGE) return std::make_unique<CMessagesHote>();
    if (nNumero == FABRIQUE_NOTIFICATIONDISTANTE) return pCreeNotificationDistante();
    if (nNumero == FABRIQUE_OUTILTRADUCTION) return std::make_unique<COutilTraductionHote>();
    if (nNumero == FABRIQUE_POLICES) return std::make_unique<CListePolicesHote>();
    if (nNumero == FABRIQUE_RENDU3D) return pCreeRendu3D();
    return nullptr;
}

std::unique_ptr<IJaugeHote> CApplicationHote::pCreeJauge(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre,
                                                         int nNbEtapes)
{
    // A gauge without a parent gets the main window; if there is none either, it stays without.
    if (!hParent && m_pMainWnd) hParent = m_pMainWnd->m_hWnd;
    return std::make_unique<CJaugeHote>(hParent, pszModule, pszTitre, nNbEtapes);
}

// A pointer to an exception doesn't tell its type, so it is thrown again and caught by type. The
// program's own errors are shown with their text; the framework deals with the rest.
void CApplicationHote::ProcessException(std::exception_ptr pException)
{
    try {
        std::rethrow_exception(pException);
    } catch (const CXError& clErreur) {
        AfficheErreur(clErreur);
    } catch (...) {
        CWinApp::ProcessException(pException);
    }
}

// A script that foresaw the message answers it; else the error ends the script, with its text.
void CApplicationHote::AfficheErreur(const CXError& clErreur)
{
    // Without this, a message box that the script didn't foresee would come up with nobody to
    // answer it.
    if (bureau::bEnCours() && !bureau::bReponsePrete(bureau::enQUESTION::Message))
        return m_clPilotage.SignaleErreur(clErreur);
    const char16_t* pszMessage = clErreur.sGetMessage();
    // An error without a message for users shows its debug text, rather than an empty box.
    AfxMessageBox(*pszMessage ? pszMessage : clErreur.sGetDebug(), MB_OK | MB_ICONSTOP);
}

CXYString CApplicationHote::sGetNomProduit() { return CXYString(m_strAppName); }

CXYString CApplicationHote::sGetNomUtilisateur()
{
    const char* pszNom = std::getenv("USER");
    // Empty when the environment doesn't name the user.
    return pszNom ? sXYStringDepuisUTF8(pszNom) : CXYString();
}

void CApplicationHote::MontreResultats(const std::u16string& sTitre, std::vector<stRESULTAT> tabResultats)
{
    if (!m_pMainWnd) return;
    CVoletResultats& clVolet = pGetFenetre()->clGetResultats();
    clVolet.Commence(sTitre);
    // The results are taken by value and moved from here on; callers that need theirs afterwards
    // have to pass a copy.
    for (stRESULTAT& st : tabResultats) clVolet.Ajoute(std::move(st));
    clVolet.Termine();
    pGetFenetre()->MontreVolet(ID_HOTE_RESULTATS, true);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

CFenetreHote* CApplicationHote::pGetFenetre() const { return static_cast<CFenetreHote*>(m_pMainWnd); }

CView* CApplicationHote::pGetVueActive() const
{
    // With no document open, the active frame is the main window itself, not null, and its active
    // view is null; so testing m_pMainWnd is enough.
    return m_pMainWnd ? pGetFenetre()->GetActiveFrame()->GetActiveView() : nullptr;
}

CMDIChildWnd* CApplicationHote::pGetCadreActif() { return m_pMainWnd ? pGetFenetre()->MDIGetActive() : nullptr; }

void CApplicationHote::ActiveCadre(CFrameWnd* pclCadre)
{
    if (m_pMainWnd && pclCadre) pGetFenetre()->MDIActivate(pclCadre);
}

HWND CApplicationHote::hGetZoneDocuments() { return m_pMainWnd ? pGetFenetre()->m_hWndMDIClient : nullptr; }

bool CApplicationHote::bCadresMaximises()
{
    BOOL bMaximise = FALSE;
    // An open document frame decides by its actual state; only without one does the user's option
    // count. GardeSession stores the result.
    return m_pMainWnd && pGetFenetre()->MDIGetActive(&bMaximise) ? bMaximise != FALSE
                                                                 : m_clOptions.bCadresOuvertsMaximises();
}

void CApplicationHote::AfficheStatut(int nVolet, LPCWSTR pszTexte)
{
    // A null text is passed on as null, not as an empty one. The converted text is a temporary, so
    // its pointer is good for the length of this call only.
    if (m_pMainWnd)
        pGetFenetre()->clGetStatut().FixeTexte(nVolet, pszTexte ? sAvecCheminsReels(pszTexte).c_str() : nullptr);
}

// The menu "Projet" is the host's: those of all documents get what it has to add.
void CApplicationHote::PrendMenu(CMenu& clMenu)
{
    constexpr std::pair<UINT, UINT> s_tab[] = {{ID_HOTE_TESTEPROJET, TEXTESHELL_MENUTESTEPROJET},
                                               {ID_HOTE_RELANCETEST, TEXTESHELL_MENURELANCE},
                                               {ID_HOTE_EDITIONAEXEC, TEXTESHELL_MENUEDITIONAEXEC}};
    for (UINT i = 0; i < clMenu.GetMenuItemCount(); ++i) {
        CMenu* pclProjet = clMenu.GetSubMenu(static_cast<int>(i));
        // The menu is known by the command it contains, not by its title, which depends on the
        // language. UINT_MAX is the answer for a command that isn't there.
        if (!pclProjet || pclProjet->GetMenuState(ID_HOTE_COMPILEPROJET, MF_BYCOMMAND) == UINT_MAX) continue;
        // Each entry goes right before the compile command, so they end up in the order of the
        // table: test, run again, editing rights, compile. The search ends with the first such
        // menu. A second call on the same menu would add them again.
        for (const auto& [nCommande, nTexte] : s_tab)
            pclProjet->InsertMenu(ID_HOTE_COMPILEPROJET, MF_BYCOMMAND, nCommande, sTexteHote(nTexte).c_str());
        return;
    }
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CApplicationHote::bPanneauProprietesOuvert()
{
    return m_pMainWnd && pGetFenetre()->bVoletMontre(ID_HOTE_PROPRIETES);
}

void CApplicationHote::FixeClientProprietes(CTReference<IModifieurClient_Objet> clClient)
{
    if (m_pMainWnd) pGetFenetre()->clGetProprietes().FixeClient(std::move(clClient));
}

void CApplicationHote::FixeEditeurActif(const stEDITEURACTIF& st)
{
    if (m_pMainWnd) pGetFenetre()->FixeEditeur(st);
}

void CApplicationHote::ProprietesChangees()
{
    if (m_pMainWnd) pGetFenetre()->clGetProprietes().Perime();
}

void CApplicationHote::MontrePropriete(UINT nIdLibelle)
{
    // Does nothing while the panel is closed; it isn't opened for this.
    if (bPanneauProprietesOuvert()) pGetFenetre()->clGetProprietes().MontrePropriete(nIdLibelle);
}

bool CApplicationHote::bEnregistreVolet(const stVOLETANCRE& st)
{
    return m_pMainWnd && pGetFenetre()->bAjouteVoletModule(st);
}

bool CApplicationHote::bVoletAncreMontre(UINT nIdentifiant)
{
    // 0 stands for an unknown pane as well as for no main window, so the test below also keeps
    // pGetFenetre from being used without one.
    const UINT nCommande = m_pMainWnd ? pGetFenetre()->nGetVoletModule(nIdentifiant) : 0;
    return nCommande && pGetFenetre()->bVoletMontre(nCommande);
}

std::u16string CApplicationHote::sGetTexteModules(UINT nId) const
{
    // The first module with a text for this number wins, so the order in which they are held
    // counts.
    for (const auto& pclModule : m_clModules.tabGetModules())
        if (std::u16string sTexte = pclModule->sGetTexte(nId); !sTexte.empty()) return sTexte;
    return {};
}

// ---- Macros ---------------------------------------------------------------------------------------------------------

// Begins to write down what is done; the second time it asks where to keep that.
void CApplicationHote::OnMacro()
{
    // A scenario is recorded by the same recorder, which a macro mustn't take over.
    if (m_clTests.bScenario()) return;
    if (m_clEnregistreur.bEnregistre())
        bGardeMacro();
    else
        m_clEnregistreur.Commence();
}

// True only once the macro is in its file. Cancelling or a failed writing leaves the recorder
// running with all its lines, so the user can try again.
bool CApplicationHote::bGardeMacro()
{
    CFileDialog clDialogue(FALSE, u"script", nullptr, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                           sTexteHote(TEXTEHOTE_FILTREMACRO).c_str(), m_pMainWnd);
    if (clDialogue.DoModal() != IDOK) return false;
    _CXErrorModule355 clErreur;
    if (!m_clEnregistreur.bEcrit(clDialogue.GetPathName(), clErreur)) {
        AfficheErreur(clErreur);
        return false;
    }
    m_clEnregistreur.Termine();
    return true;
}

void CApplicationHote::OnUpdateMacro(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(!m_clTests.bScenario());
    // Checked while a macro is being recorded; the recorder also runs for a scenario, which isn't
    // shown here.
    pCmdUI->SetCheck(m_clEnregistreur.bEnregistre() && !m_clTests.bScenario());
}

// True means that the caller may go on. That is so at once when nothing has been recorded.
bool CApplicationHote::bTermineEnregistrement()
{
    if (!m_clEnregistreur.bEnregistre() || m_clEnregistreur.tabGetLignes().empty()) return true;
    const int nReponse =
        AfxMessageBox(sTexteHote(TEXTESHELL_GARDEENREGISTREMENT).c_str(), MB_YESNOCANCEL | MB_ICONQUESTION);
    // No goes on without keeping the lines, Cancel stops the caller.
    if (nReponse != IDYES) return nReponse == IDNO;
    // After Yes, a file dialog that is cancelled or a writing that fails also stops the caller, so
    // the recording isn't lost.
    return m_clTests.bScenario() ? m_clTests.bTermineScenario() : bGardeMacro();
}

void CApplicationHote::OnScript()
{
    CFileDialog clDialogue(TRUE, u"script", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                           sTexteHote(TEXTEHOTE_FILTREMACRO).c_str(), m_pMainWnd);
    if (clDialogue.DoModal() != IDOK) return;
    // The dialog gives a path with backslashes; the script is handed over by its real one. It is
    // added before Demarre, and OnIdle then gives m_clPilotage its turns.
    m_clPilotage.AjouteScript(sCheminReel(clDialogue.GetPathName().GetString()));
    AnnonceMacro(eMACRO::JOUEE);
    m_clPilotage.Demarre();
}
