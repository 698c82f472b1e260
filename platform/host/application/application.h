#pragma once
// The program around the editor modules.

#include "platform/host/analysis/queries_service.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/modules.h"
#include "platform/host/application/notifications.h"
#include "platform/host/application/settings.h"
#include "platform/host/application/small_services.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/automation/macro_recorder.h"
#include "platform/host/automation/script_runner.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/application/active_editor.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/application/docked_panes.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/project/project_closing.h"
#include "platform/host/interface/tools/paste.h"
#include "platform/host/interface/tools/program_launcher.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/project/compilation.h"
#include "platform/host/project/dictionaries.h"
#include "platform/host/project/window_patterns.h"
#include "platform/host/ribbon/ribbon_service.h"
#include "platform/host/running/run_time_changes.h"
#include "platform/host/tools/audit.h"
#include "platform/host/tools/comparison_pane.h"
#include "platform/host/tools/reports.h"
#include "platform/host/tools/text_search.h"
#include "platform/mfc/core.h"

#include <iosfwd>

class CFenetreHote;
class CView;
class IEdDocumentObjet;

constexpr int EDITIONHOTE_BUREAU = 0, EDITIONHOTE_MOBILE = 6;

class CApplicationHote : public CWinApp,
                         public IApplicationHote,
                         public ICadresHote,
                         public IEditeurActifHote,
                         public IPanneauProprietesHote,
                         public IVoletsAncres,
                         public IResultatsHote,
                         public ILanceurProgrammes,
                         public IFermetureProjetHote,
                         public IApporteElements
{
    DECLARE_DYNAMIC(CApplicationHote)
public:
    struct stCONDITIONS
    {
        bool bAutomate = false;            // a script drives it: nothing is asked, settings aren't kept
        std::u16string sReglages{};        // file of the user's settings; none: they aren't kept
        std::ostream* pclSortie = nullptr; // of scripts; null: the standard output
        int nProduit = EDITIONHOTE_BUREAU; // an edition
    };
    explicit CApplicationHote(const stCONDITIONS& stConditions);
    ~CApplicationHote() override { Termine(); }
    static CApplicationHote& clGet() { return *static_cast<CApplicationHote*>(AfxGetApp()); }  // the one that runs
    static CProjetHote* pGetProjet() { return clGet().m_clEnvironnement.pGetProjetCourant(); } // null without one

    // The main window with the modules in it. A module that can't be loaded is told to the user; the rest works.
    BOOL InitInstance() override;
    int ExitInstance() override;
    BOOL OnIdle(LONG lCount) override;
    void ProcessException(std::exception_ptr pException) override; // an error that nobody took is shown
    BOOL PreTranslateMessage(MSG* pMsg) override; // after windows and menus, the keys that move in a dialog
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    BOOL SaveAllModified() override; // comes before all documents close: which they are is kept
    void SetStatusText(LPCWSTR lpszText) override { AfficheStatut(0, lpszText); }

    bool bOuvreProjet(const std::u16string& sRepertoire); // false too when the user wants to keep what is open
    bool bFermeProjet() override;
    void RouvreProjet() override;
    bool bApporteElement(CXYString& sNom, CXYString& sChemin, bool& bMemeVersion) override; // in element_move.cpp
    std::u16string sGetDernierProjet() const;       // last opened in this edition, also when it is gone since
    bool bOuvreElement(const std::u16string& sNom); // of the project, or a file
    // Keeps what isn't saved yet, apart from the last save, for a run and for the case of a crash. Answers where that
    // can't be.
    std::vector<IEdDocumentObjet*> tabGardeModifications();
    void RouvreDocuments(); // documents that were open when the project was left, else its first window
    void Termine();         // closes everything without a question, and unloads the modules
    // Before the program ends: a macro or scenario that is being recorded is kept, or the user doesn't want it. False:
    // the program goes on.
    bool bTermineEnregistrement();
    // A signal or the end of the desktop's session: the user is asked as when he quits. Where nobody can answer, the
    // program says what isn't saved, and fails. False: it goes on, or ends once the user can be asked.
    bool bFinDemandee();

    CView* pGetVueActive() const; // null without
    CModulesHote& clGetModules() { return m_clModules; }
    CPilotageHote& clGetPilotage() { return m_clPilotage; }
    CEnvironnementHote& clGetEnvironnement() { return m_clEnvironnement; }
    CNotificationsHote& clGetNotifications() { return m_clNotifications; }
    const CObservateurDialogues& clGetDialogues() const { return m_clDialogues; }
    CSelectionHote& clGetSelection() { return m_clSelection; }
    CCompilationHote& clGetCompilation() { return m_clCompilation; }
    CAuditHote& clGetAudit() { return m_clAudit; }
    CRubanHote& clGetRuban() { return m_clRuban; }
    CRechercheHote& clGetRecherche() { return m_clRecherche; }
    CReglagesHote& clGetReglages() { return m_clReglages; }
    CReglesMetierHote& clGetRegles() { return m_clRegles; }

    void OnNouveau();
    void OnOuvre();
    void OnAPropos();
    void OnNouveauProjet();
    void OnRegles() { m_clRegles.EditeRegles(); }
    void OnUpdateRegles(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clEnvironnement.pGetProjetCourant() != nullptr); }
    void OnOuvreProjet();
    void OnExporteTextes();
    void OnImporteTextes();
    void OnDossier();
    void OnReintegre();
    void OnNouveautes();
    void OnReprend();
    void OnUpdateReprend(CCmdUI* pCmdUI);
    void OnDeplace();
    void OnUpdateDeplace(CCmdUI* pCmdUI);
    std::u16string sDemandeProjet(); // the folder of one that exists; empty when the user gives up
    void OnTesteProjet() { m_clEnvironnement.LanceProjet(); }
    void OnRelanceTest() { m_clEnvironnement.Relance(); }
    void OnUpdateRelanceTest(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clEnvironnement.bPeutRelancer()); }
    void OnEditionAExec();
    void OnConvertit();
    void OnDuplique();
    void OnUpdateReintegre(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clEnvironnement.bSourceActif()); }
    void OnUpdateProjetOuvert(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clEnvironnement.pGetProjetCourant() != nullptr); }
    void OnUpdateNouveau(CCmdUI* pCmdUI);
    void OnCompileProjet() { m_clCompilation.CompileProjet(); }
    void OnUpdateCompileProjet(CCmdUI* pCmdUI);
    void OnAuditeProjet() { m_clAudit.AuditeProjet(); }
    void OnAuditeFenetre() { m_clAudit.AuditeFenetre(); }
    void OnUpdateAuditeFenetre(CCmdUI* pCmdUI) { pCmdUI->Enable(pGetVueActive() != nullptr); }
    void OnRapportAudit() { m_clAudit.EnregistreRapport(); }
    void OnUpdateRapportAudit(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clAudit.bFait()); }
    void OnMacro();
    void OnUpdateMacro(CCmdUI* pCmdUI);
    void OnScript();
    void OnUpdateScript(CCmdUI* pCmdUI) { pCmdUI->Enable(!m_clPilotage.bEnCours()); }
    DECLARE_MESSAGE_MAP()

    // ---- IApplicationHote
    IObjetHote* pGetService(int nNumero) override;
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override;
    IServiceCouleurHote* pGetServiceCouleurHote() override { return &m_clCouleurs; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre, int nNbEtapes) override;
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre, int nNbEtapes) override
    {
        return pCreeJauge(hParent, pszModule, pszTitre, nNbEtapes);
    }
    void AfficheErreur(const CXError& clErreur) override;
    IEnregistreurMacro* pGetEnregistreurMacro() override { return &m_clEnregistreur; }
    int nGetCodeProduit() override { return m_stConditions.nProduit; }
    CXYString sGetNomProduit() override;
    CXYString sGetNomUtilisateur() override;
    bool bSousAutomate() override { return m_stConditions.bAutomate; }
    bool bControleModifications() override { return m_clEnvironnement.bSourceActif(); } // checks files out
    ICadresHote* pGetCadres() override { return this; }
    IInterfaceApplication* pGetInterfaceApplication() override { return &m_clEchelle; }
    IObservateurDialogues* pGetObservateurDialogues() override { return &m_clDialogues; }
    IOptionsHote* pGetOptions() override { return &m_clOptions; }
    IPiloteSortie* pGetPiloteSortie() override { return &m_clPilotage; }
    IServiceSelectionHote* pGetServiceSelection() override { return &m_clSelection; }
    int nReponseQuestion(LPCWSTR pszQuestion) override;

    // ---- ICadresHote
    CMDIChildWnd* pGetCadreActif() override;
    void ActiveCadre(CFrameWnd* pclCadre) override;
    HWND hGetZoneDocuments() override;
    bool bCadresMaximises() override;
    void AfficheStatut(int nVolet, LPCWSTR pszTexte) override;
    void PrendMenu(CMenu& clMenu) override;

    // ---- IEditeurActifHote
    void FixeEditeurActif(const stEDITEURACTIF& st) override;

    // ---- IPanneauProprietesHote
    bool bPanneauProprietesOuvert() override;
    void FixeClientProprietes(CTReference<IModifieurClient_Objet> clClient) override;
    void ProprietesChangees() override;
    void MontrePropriete(UINT nIdLibelle) override;

    // ---- IVoletsAncres
    bool bVoletsAncres() override { return m_pMainWnd != nullptr; }
    bool bEnregistreVolet(const stVOLETANCRE& st) override;
    bool bVoletAncreMontre(UINT nIdentifiant) override;

    // ---- IResultatsHote
    void MontreResultats(const std::u16string& sTitre, std::vector<stRESULTAT> tabResultats) override;

    // ---- ILanceurProgrammes: in test_player.cpp
    bool bLanceProgramme(const CXYString& sProgramme, const CXYString& sParametres, const CXYString& sRepertoire,
                         DWORD dwOptions, const std::atomic<bool>* pbAbandon = nullptr) override;

    void SignaleBase();                              // tells that the database can't be used, once for each reason
    std::u16string sGetTexteModules(UINT nId) const; // of the first module that has it

private:
    CFenetreHote* pGetFenetre() const;
    void GardeSession();
    bool bUtilisateurOccupe() const;
    bool bFermeDocuments(); // false: the user keeps what he hasn't saved
    bool bGardeMacro();     // false: it is recorded further
    void NommeProjet();
    const char16_t* pszGetCleDernierProjet() const;

    const stCONDITIONS m_stConditions;
    CReglagesHote m_clReglages;
    CNotificationsHote m_clNotifications;
    CEnvironnementHote m_clEnvironnement;
    CCompilationHote m_clCompilation{*this};
    CAuditHote m_clAudit{*this};
    CServiceCode m_clCode{&m_clCompilation};
    CServiceNommage m_clNommage;
    CServiceDictionnaires m_clGroupes;
    CComposantes m_clObjets;
    CComposantes m_clComposantes;
    CAideHote m_clAide;
    CUtilisationsHote m_clUtilisations;
    CRechercheHote m_clRecherche;
    CComparateurHote m_clComparateur{*this};
    CRubanHote m_clRuban;
    CModelesHote m_clModeles{m_clReglages};
    CServiceRequetes m_clRequetes{m_clEnvironnement};
    CEtatsHote m_clEtats{m_clEnvironnement};
    CTestsElements m_clTests{*this};
    CModificationsExec m_clModifications;
    CReglesMetierHote m_clRegles{m_clEnvironnement};
    CCouleursHote m_clCouleurs;
    CEchelleHote m_clEchelle;
    COptionsHote m_clOptions;
    CObservateurDialogues m_clDialogues;
    CSelectionHote m_clSelection{[this] { return pGetVueActive(); }, [this] { ProprietesChangees(); }};
    CEnregistreurHote m_clEnregistreur;
    CModulesHote m_clModules;
    CPilotageHote m_clPilotage;
    CXYString m_sErreurBase;     // the reason that the user knows of
    bool m_bFinAttendue = false; // asked for while the user was busy
    DWORD m_dwGarde = 0;         // when changes were kept last
};
