#pragma once

#include "autres/commun_editeur/documents/document_host_interface.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"

#include <memory>
#include <vector>

class CListeLangue;
class CManipObjetKX;
class CObjetKX;
class IDialogueEnregistrement;
class IControleSourceHote;
class IEnvironnementHote;
class ILienSourceControle;
class IServiceDictionnaireHote;
class IRegistreElementsHote;
class IServiceNotificationHote;
class IServiceTestsHote;
struct STInfoExplorateur;
struct stABONNEMENTS;
struct stDETENTEUR;
struct stENTREEDICO;
struct stIDENTIFIANTSUIVI;

// What listeners learn of a document with an event about its element.
struct stInfoNotification
{
    const char16_t* pszNom = nullptr; // the new name, of a rename
    ULONGLONG nIdentifiant = 0;
    DWORD dwDrapeaux = 0;
};
constexpr DWORD NOTIFICATION_AVEC_VUE = 0x20;

// What the project is to the document's element.
enum class eMODEPROJET
{
    AUCUN,
    NORMAL,
    SPECIAL
};

// How far the content of a document has come.
enum class eETAPE
{
    RIEN,        // also after a failed opening
    OUVERT,      // created, or read
    RENOMME,     // the project learnt the element's new name while it was opened
    RENOMMAGE,   // the new name is being looked into
    REMPLACE,    // closed, and its file is open in another document
    RATTACHE,    // the template gave the document to the project
    RECHARGEMENT // about to be closed and opened again
};

// A document on one element of a project.
//
// A derived class keeps the element and answers pGetObjet. It opens it in this order: bVerifieAccesOuverture, the
// element's file, bVerifieDroitLectureEtVersion, the element's content, bFinOuverture; any false ends the opening. Its
// OnCloseDocument begins with AnnonceFermeture, its SaveModified is bTraiteFermetureModifiee.
//
// Questions and refusals are shown only when the document has a view; without one, it acts without asking.
class CDocumentObjetKX : public CDocUndoRedo, public IEdDocumentObjet
{
    DECLARE_DYNCREATE(CDocumentObjetKX)
public:
    CDocumentObjetKX();
    ~CDocumentObjetKX() override;

    // ---- What each kind of document answers for itself

    virtual CObjetKX* pGetObjet() { return nullptr; }
    virtual CManipObjetKX* pGetManipObjet() { return nullptr; } // the one that opens elements of this kind
    virtual CListeLangue* pGetListeLangues() { return nullptr; }
    virtual int nGetLangueCourante() { return 0; }
    virtual void FixeLangueCourante(int /*nLangue*/) {}

    virtual void RenommeElement(const CXYString& sNom) { AppliqueNouveauNom(sNom); }
    virtual void AppliqueNouveauNom(const CXYString& sNom);
    virtual bool bModificationsEnAttente(); // beside the document's own, such as those of its code
    virtual bool bEstDansProjet() { return bElementConnuDuProjet(false); }
    // Writes the element's file, and tells the user when that fails. A copy leaves the document as it is. The base only
    // notes that changes were saved: derived classes call it, then bEcritObjet.
    virtual bool bEcritDocument(const char16_t* pszChemin, bool bCopie);
    virtual bool bFinOuverture(const char16_t* pszNom, bool bOption, bool bEcriture);
    virtual bool bEstDocumentActif(); // the user works in it
    virtual bool bAvecInterface();    // has a view

    // Hooks: nothing to do here.
    virtual void NotifieElementOuvert(bool /*bInconnu*/) {} // declare the content to the project
    virtual void ApresRattachementProjet() {}
    virtual void AvantFermetureElement() {}
    virtual void AjouteAuProjet(bool /*bNouveau*/) {}
    virtual void ApresPublication() {}
    virtual void ApresRenommage(const CXYString& /*sAncienNom*/) {}
    virtual void RenommeApresEnregistrerSous(const CXYString& /*sNouveauNom*/, bool /*bAjoute*/) {}
    virtual void AvantDialogueHote(IDialogueEnregistrement&) {}
    virtual void ApresDialogueHote(IDialogueEnregistrement&) {}
    virtual bool bSansDialogueHote() { return false; } // always ask for file names with the plain file dialog
    virtual void GetInfoNotification(stInfoNotification& stInfo);
    // Whether the element announces itself to the host, after an opening or with the flags of a save.
    virtual bool bAccepteAnnonce(DWORD& /*dwIndicateurs*/) { return false; }
    virtual bool bNotifieTests(bool /*bApresEnregistrement*/, DWORD& /*dwIndicateurs*/) { return false; }

    // Elements that follow an entry of a dictionary. False when there are none.
    virtual bool bCollecteAbonnements(stABONNEMENTS&) { return false; }
    virtual void LibereAbonnements(stABONNEMENTS&) {}
    virtual unsigned nGetIdTitreAbonnements() { return 0; }
    virtual bool bStockeDansDico(stENTREEDICO&, stIDENTIFIANTSUIVI&) { return true; }
    virtual bool bFusionneDansDico(stENTREEDICO&, stIDENTIFIANTSUIVI&, const CXYBuffer& /*clOptions*/) { return true; }
    virtual bool bMajDepuisDico(stENTREEDICO&, stIDENTIFIANTSUIVI&, const CXYBuffer& /*clOptions*/) { return true; }
    virtual bool bLieADico(stENTREEDICO&, stIDENTIFIANTSUIVI&) { return true; }
    // Runs one of the four by its number: 0 update, 1 merge, 2 store, 3 link.
    virtual bool bTraiteAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction,
                                   const CXYBuffer& clOptions);

    // ---- Opening

    // Before the element's file is opened. Gives the rights on it, whether the file had been left by a crash, and
    // another path to read when the element was moved there. Opening an older version skips the checks of the file.
    bool bVerifieAccesOuverture(const char16_t* pszChemin, int nVersion, CManipObjetKX* pclManip, bool& bRepare,
                                WORD& wDroits, CXYString& sAutreChemin);
    // Once it is open, before it is read.
    bool bVerifieDroitLectureEtVersion(CObjetKX& clObjet);
    bool bRattacheAuProjet(); // a document that its template has just made
    void MarqueOuvertureProjet();
    eETAPE eGetEtape() const { return m_nEtapeOuverture; }
    void MarqueModifieSiObjetModifie(); // after opening, and before saving

    bool bSynchroniseAbonnements();
    bool bAppliqueMajAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite);

    // ---- May it be changed?

    bool bEstModifiable(); // the user has the right, and the document isn't read-only
    bool bPeutModifier();  // and the host agrees, who may ask the user
    // Also tells who holds the element: a lock on its file, or whoever checked it out.
    bool bOuvertEnLectureSeule(bool* pbBloque = nullptr, bool* pbExtrait = nullptr, CXYString* psDetenteur = nullptr);
    bool bSansVerrouEcriture();
    bool bEditableSansVerrou(); // source control gets the file when it is first changed
    bool bRafraichitVerrous();  // true when it changed whether others hold the element
    void AvertitModeVisualisation();

    void PasseEnLectureSeule();
    // False when somebody holds the file, or it is protected. When it changed meanwhile and may be read again, a new
    // document takes this one's place.
    bool bPasseEnLectureEcriture(bool bRechargement);
    bool bEchecChangementMode() const { return m_bEchecChangementMode; }
    bool bFichierSeRelit();
    void RechargeDocument(bool bRouvre); // changes are lost; this object may be gone afterwards

    bool bExtrait(CXError& clErreur, bool bEnregistreAvant);
    bool bReintegre(CXError& clErreur);
    bool bEnregistrementPermis();
    bool bExtraitOuHorsGestionnaire(IProjetHote* pclProjet, const char16_t* pszChemin);
    bool bEstDansGestionnaireSources();
    void NotifieGestionnaireSources(int nValeur);
    int nOperationGestionnaireSources();

    // ---- Saving

    BOOL DoFileSave() override;
    // Without a path it asks for one; without bReplace it writes a copy, under a name of its own.
    BOOL DoSave(LPCWSTR pszChemin, BOOL bReplace = TRUE) override;
    BOOL OnSaveDocument(LPCWSTR pszChemin) override { return bEcritDocument(pszChemin, false); }
    BOOL bEnregistreAvantAction(); // keeps the changes for a test run, apart from the last save
    bool bEnregistreEtCreeVersion(const CXYString& sCommentaire = {});
    bool bASauvegarder();

    bool bChoisitCheminEnregistrement(CString& sChemin, bool bReplace, bool bInteractif, CXYString& sNomChoisi,
                                      bool& bAjoutPermis);
    bool bDemandeNomFichier(CString& sChemin, bool bReplace, CXYString& sNomChoisi, bool& bAjoutPermis);
    virtual void ConstruitFiltreFichiers(CString& sFiltre, OPENFILENAMEW& stOfn, CString* psExtension);
    static void AjouteFiltreType(CString& sFiltre, OPENFILENAMEW& stOfn, const CString& sNom, const CString& sExtension,
                                 CString* psExtension);
    virtual CString sGetNomFichierDefaut() { return GetTitle(); }
    // A name for the element in that file. True when its present name was taken.
    bool bCalculeNomElementUnique(CObjetKX& clObjet, const char16_t* pszChemin, CXYString& sNom, bool bVerifieProjet);
    // Makes a text a valid element name of at most nTaille characters with its end.
    virtual int nVerifieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur, bool bInterdits);

    // ---- Closing

    // What becomes of the changes when the document goes away: asks, unless the answer (IDYES, IDNO, IDCANCEL) is
    // given. False keeps it open.
    bool bTraiteFermetureModifiee(bool bDejaDemande = false, int nReponse = 0);
    void AnnonceFermeture();

    // ---- Project

    IProjetHote* pGetProjetDeLElement(CObjetKX* pclObjet = nullptr);
    IProjetHote* pGetProjet(CObjetKX* pclObjet = nullptr); // the current one when the element has none
    IEnvironnementHote* pGetEnvironnementDuProjet();
    IEnvironnementHote* pGetEnvironnement();
    bool bProjetActif();
    bool bHorsProjetActif();
    bool bElementConnuDuProjet(bool bStrict);
    // Whether the project keeps another element in that file, the element's own when none is given.
    bool bFichierPrisParAutreElement(CXYString* psAutreNom, const char16_t* pszChemin = nullptr);
    bool bDroitsProjetSuffisants();
    void DiffuseEvenementElement(ULONGLONG ullCode, const CXYString& sNom, DWORD dwSousCode = 0,
                                 const void* pDonnees = nullptr);
    void NotifieElementProjet(bool bApresEnregistrement);
    void FixeModeProjet(eMODEPROJET eMode) { m_nModeProjet = eMode; }
    virtual bool bRefuseAjoutProjet(const char16_t* pszChemin); // tells the user why
    virtual bool bAjouteAuProjet();

    // ---- Host

    // With one more host reference; the count keeps nothing alive.
    virtual IEdDocumentObjet* pGetInterfaceDocument(int* pnErreur = nullptr);
    virtual void AjouteReference() { ++m_nReferences; }

    int nRelease() override { return --m_nReferences; }
    IEdObjet* pGetObjetEdite() override;
    IEdObjet* pGetObjetEditeSansReference() override;
    DWORD nGetTypeElement() override;
    CDocument* pGetDocument() override { return this; }
    IProjetHote* pGetProjetPourChemin(const char16_t*) override { return nullptr; }
    int nVerifieDroits() override;
    int nGetValeurDescripteur() override;
    bool bPeutRejouer() override { return bEstModifiable(); }
    bool bSauveEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection, stDOCUMENTOUVERT& stDocument,
                             int nOption) override;
    void vRestaureEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                stDOCUMENTOUVERT& stDocument, int nOption) override;
    bool bEnregistreSiModifie() override;
    bool bEnregistre() override { return DoFileSave(); }
    bool bEnregistreSous(const char16_t* pszChemin) override { return DoSave(pszChemin, TRUE); }
    void Actualise(DWORD dwOptions) override;
    void Ferme() override { OnCloseDocument(); }
    void ListeFiltresSupplementaires(std::vector<stFILTREFICHIER>&) override {}

    std::span<const stCOMMANDEDOCUMENT> pGetTableCommandesPilote(int nNiveau) override;

    // ---- Framework

    void SetPathName(LPCWSTR pszChemin, BOOL bAddToMRU = TRUE) override;
    void SetModifiedFlag(BOOL bModified = TRUE) override;
    BOOL OnNewDocument() override;
    BOOL CanCloseFrame(CFrameWnd* pFrame) override;
    void PreCloseFrame(CFrameWnd* pFrame) override;
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;

    // ---- Commands

    void OnGestionVersions();
    void OnLectureSeule();
    void OnLectureEcriture();
    void OnMettreAJour();
    void OnRechargeSiFichierModifie();
    void OnRecharger();
    void OnExtraire();
    void OnReintegrer();
    void OnComparer();
    void OnCodeMort();
    void OnLangue(UINT nCommande);
    void OnLangueSuivante();
    void OnLanguePrecedente();
    void OnPartage();
    BOOL OnTest(UINT nCommande);
    void OnActualiseElement();
    void OnUpdateLectureSeule(CCmdUI* pCmdUI);
    void OnUpdateLectureEcriture(CCmdUI* pCmdUI);
    void OnUpdateMettreAJour(CCmdUI* pCmdUI);
    void OnUpdateEnregistrerSous(CCmdUI* pCmdUI);
    void OnUpdateEnregistrer(CCmdUI* pCmdUI);
    void OnUpdateExporter(CCmdUI* pCmdUI);
    void OnUpdateExtraire(CCmdUI* pCmdUI);
    void OnUpdateReintegrer(CCmdUI* pCmdUI);
    void OnUpdateCodeMort(CCmdUI* pCmdUI);
    void OnUpdateLangue(CCmdUI* pCmdUI);
    void OnUpdateStatutLangue(CCmdUI* pCmdUI);
    void OnUpdatePartage(CCmdUI* pCmdUI);
    void OnUpdateTest(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

    bool PiloteEditeVersion(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteModeOuverture(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteExtraire(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteReintegrer(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteReouvrir(IPiloteCommande& clCommande, CView* pclVue);

protected:
    // Host services; null when the host has none.
    IEnvironnementHote* m_pclEnvironnement;
    IRegistreElementsHote* m_pclElements;
    IServiceNotificationHote* m_pclNotifications;
    IServiceDictionnaireHote* m_pclDictionnaires;
    IServiceTestsHote* m_pclTests;

    // Writes the element to its own file, to another one that becomes its own, or to one for a copy.
    bool bEcritObjet(const char16_t* pszChemin, bool bCopie, CXError& clErreur);

private:
    struct stENREGISTREMENT;

    CObjetKX* pGetObjetStocke(); // null also for one that has no file to save to
    bool bAttache();             // has an element with a file of its own
    DWORD dwGetIndicateurs();    // 1: modified; bits of CODE_MODIFIE
    void RemplitInfo(STInfoExplorateur& stInfo, const CXYString& sNom);
    void DiffuseRenommage(const CXYString& sAncien, const CXYString& sNouveau);
    void DiffuseRenommagesNoms(const std::vector<CXYString>& tabAnciens);
    void PublieApresEnregistrement(bool bApresEnregistrement);
    void AnnonceElement(bool bApresEnregistrement, DWORD dwIndicateurs);
    void ReintegreAFermeture();
    void AbandonneModifications(bool bEnAttente);
    void AnnonceModeOuverture(bool bLectureSeule);
    void SignaleModeRefuse();
    void TermineDocument();
    bool bSourceActif();
    DWORD dwGetEtatSource(const CXYString& sChemin);
    IControleSourceHote* pGetSource(); // null while the environment doesn't work with check-outs
    bool bGereSurPlace();              // checked out, the element's own file is the working copy
    bool bExtraitSurPlace();
    bool bExtraitFichier(CXError& clErreur);
    bool bReintegreFichier(CXError& clErreur);

    bool bVerifieFichierOuverture(const char16_t* pszChemin, int nType, bool& bRepare, bool& bLectureSeule,
                                  CXYString* psAutreChemin);
    bool bVerifieRenommageHorsProjet(CObjetKX& clObjet);
    bool bAccepteNouveauNom(CObjetKX& clObjet, const CXYString& sAutreNom);
    bool bProposeCopieAncienneVersion(CObjetKX& clObjet);
    bool bDeclareDansProjet(CObjetKX& clObjet);
    bool bPresenteAuProjet(CObjetKX& clObjet, IProjetHote& clProjet, bool& bDeclare, bool& bAjoute);

    bool bEnregistre(stENREGISTREMENT& st, LPCWSTR pszChemin);
    bool bChoisitCible(stENREGISTREMENT& st, LPCWSTR pszChemin);
    void RenommeFichierEnAttente(stENREGISTREMENT& st);
    void ChoisitNom(stENREGISTREMENT& st);
    bool bAccepteAjoutProjet(const stENREGISTREMENT& st, bool bConflit, CXYString& sNom);
    bool bEcrit(stENREGISTREMENT& st);
    void AnnonceEnregistrement(stENREGISTREMENT& st, DWORD dwIndicateurs);
    void AnnonceNouveauFichier(const stENREGISTREMENT& st);
    void AjouteAuGestionnaireSources(const CXYString& sChemin);
    void ProposeChemin(CString& sChemin);
    void EviteFichierPris(CString& sChemin);
    bool bVerifieCible(CString& sChemin, bool bInteractif);
    void CopieSecoursAvantEnregistrement();
    bool bRattacheAuProjetDuDossier(const char16_t* pszChemin);
    bool bDemandeNomFichierStandard(CString& sChemin, bool bReplace);

    bool bElementDuProjet();
    void DiffuseCommande(UINT nCommande);
    void ChangeLangue(int nPas);

    bool m_bPremiereCopieSecours = false;        // the next backup copy is the first since the document got its file
    std::unique_ptr<stDETENTEUR> m_pstDetenteur; // who keeps others from writing the element
    bool m_bBloqueParAutre = false;
    bool m_bExtraitParAutre = false;
    bool m_bEchecChangementMode = false;
    bool m_bExtraitAOuverture = false;
    CXYString m_sNomElementEnAttente; // the name that the project knew before a rename that isn't saved yet
    eMODEPROJET m_nModeProjet = eMODEPROJET::NORMAL;
    bool m_bFermetureParCadre = false;
    bool m_bSauvegardeDemandee = false; // something was written while there were changes
    eETAPE m_nEtapeOuverture = eETAPE::RIEN;
    int m_nReferences = 0;
    std::unique_ptr<ILienSourceControle> m_pclLienSourceControle; // during a save under another name
};
