#pragma once
// The window of a project: its element tree, the table of all its elements, and what the editor keeps beside them.

#include "elements/properties/property_languages.h"
#include "objects/window/element_object_base.h"

#include <functional>
#include <map>
#include <string>
#include <unordered_map>

class CDC;
class CEFenetre;
class CFichierTexte;
class CGabaritInfo;
class CListeLangue;
class CRegle;
class CTemplateBase;
class CKXBuffer;
class CKXBufferMark;
class ICodeDetache;
class IEdDeserializerPartie;
class IEdSerializerObject;
class IFenetreVivante;
class IFilterFoncEd;
class IImagePeinture;
class IKXGroup;
class ILectureElement;
class IModifyRep;
class IPlateforme;
struct stPROCEDUREVIVANTE;

// Kinds of window objects.
enum eTYPEFENETRE : int
{
    FENETRE_NORMALE = 2,
    FENETRE_INTERNE = 8,
    FENETRE_MODELE = 18,
    FENETRE_MODELECHAMPS = 20,
};

// Format of the editing part: the one written, and the one that stands for a window without such a part.
constexpr WORD VERSION_EDITION = 0x22C, VERSION_SANSEDITION = 0xFFFF;
constexpr DWORD NIVEAU_MIGRATION = 16;
constexpr int NB_LANGUES_MAX = 64;

// Beside the options of an element's buffer: what test runs need of it.
constexpr DWORD EDITION_MODETEST = 0x10000;

// Answers of CObjetFenetre::nCharge.
constexpr int CHARGE_OK = 0, CHARGE_ECHEC = 1, CHARGE_PARTIELLE = 2;

// Where an editing part comes from.
constexpr int LECTURE_PAQUET = 0, LECTURE_FICHIER = 1;

// Flags and answer bits of CObjetFenetre::nVerifieElements.
constexpr int VERIFIE_NOMS = 1, VERIFIE_FICHIERS = 4, VERIFIE_MENUS_SEULS = 0x1000;
constexpr int VERIFIE_FICHIER_VIDE = 1, VERIFIE_NOM_CHANGE = 2;

// Whoever stamped a window last.
struct stTAMPONOBJET
{
    CXYString sTexte;
    DWORD dwValeur = 0;
    LONGLONG llDate = 0; // seconds since 1970

    void Reinitialise(); // no text, now
};

class CObjetFenetre : public CObjetKXElt
{
public:
    CObjetFenetre(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre);
    ~CObjetFenetre() override;

    // ---- The window element, root of the tree. It isn't in the table of elements. --------------------------------

    CEFenetre* pGetFenetre() const { return m_pclFenetre.get(); } // null before the window is made or loaded
    bool bAElementFenetre() override { return m_pclFenetre != nullptr; }
    // What the user takes for the window: the support of an internal window or of a control model, else the root.
    CEBase* pGetElementPrincipal() override;
    void CreeElementFenetre();
    void DetruitElementFenetre();
    void Vide(); // no tree, no elements, no templates
    void VideContenu() { Vide(); }
    void VideInstancesModele();

    // ---- A new window --------------------------------------------------------------------------------------------

    // Without a platform the window is made for the desktop.
    bool InitialiseNouvelleFenetre(const CListeLangue& clLangues, IPlateforme* pclPlateforme = nullptr);
    void InitialiseCodeNouvelleFenetre(); // the window's first code and properties
    void FinaliseNouvelleFenetre() { InitialiseCodeNouvelleFenetre(); }
    void InitialiseApresCreation(DWORD nEtat); // of one that was built from elsewhere: its state, and its declaration
    void FixeInfoGabarit(std::unique_ptr<CGabaritInfo> pclInfo); // built from a template
    CGabaritInfo* pGetGabaritInfo() const { return m_pclGabaritInfo.get(); }

    // ---- Finding elements ----------------------------------------------------------------------------------------

    int nGetNbElements() override { return static_cast<int>(m_tabElements.size()); }
    CEBase* pGetElement(int nIndice) const; // null outside
    CEBase* pGetElementIndice(int nIndice) override { return pGetElement(nIndice); }
    bool bContientElement(const CEBase* pclElement) const { return nIndiceElement(pclElement) >= 0; }
    int nIndiceElement(const CEBase* pclElement) const; // -1 when absent
    // Names ignore case and accents. A name with dots must be the whole one; so must any when bQualifie is set.
    CEBase* pChercheElementParNom(const CXYString& sNom, bool bQualifie = false) const;
    CEBase* pChercheElementParTypeEtId(int nType, std::uint64_t qwIdentifiant) const; // by template identifier
    // Tab order among the direct children; without a container, those of the main element.
    int nMaxValeurPropEnfants(CEBase* pclConteneur = nullptr);
    CEBase* pChercheEnfantOrdre(CEBase* pclConteneur, int nOrdre, const CEBase* pclSaute = nullptr);

    // ---- Names ---------------------------------------------------------------------------------------------------

    void NomParDefaut(CEBase& clElement, CXYString& sNom, bool bAdapte);      // what its type's names begin with
    void RendNomElementUnique(CXYString& sNom, CEBase& clElement, int nMode); // tells the name that it got
    void NommeElementUnique(CEBase& clElement, const CXYString& sNom);
    bool bNomAccepte(CElementSelection* pclElement, const CXYString& sNom) override;
    void Renomme(const CXYString& sNom, int nOption = 0) override;
    virtual void RenommeSansFenetre(const CXYString& sNom, int nOption = 0);        // nobody is told
    bool bChercheNomListeExecution(const CXYString& sNom, int* pnIndice = nullptr); // names of planes, from 1

    // ---- The table of elements, kept in step with the tree -------------------------------------------------------

    // With everything inside. Code that was taken out with the element comes back with it.
    void AjouteElementRecursif(CEBase* pclElement, ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false);
    // The former index, -1 for a stranger. The element's code is given to whoever asks, and is lost otherwise.
    int RetireElementRecursif(CEBase* pclElement, CTReference<ICodeDetache>* pclCode = nullptr,
                              bool bSansDeclaration = false);
    void AjouteElement(CEBase* pclElement, ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false);
    // Takes the element out of its parent and puts it into another, the window by default. Answers its former index.
    int ChangeParentElement(CEBase* pclElement, CEBase* pclParent, int nIndice, bool bSansRenommage = false);
    void PrepareElementEdition(CEBase* pclElement, int nMode); // and its descendants; mode 0 also declares them
    void VideTable();                                          // the elements live on in the tree

    // ---- Templates that the window and its controls use, each counted and held once ------------------------------

    int nGetNbTemplates() const { return static_cast<int>(m_tabTemplates.size()); }
    CTemplateBase* pGetTemplate(int nIndice) const; // null outside
    void AjouteTemplate(CTemplateBase* pclTemplate, int nIndice = -1);
    void RetireTemplate(CTemplateBase* pclTemplate);
    int nIndiceTemplate(const CTemplateBase* pclTemplate) const; // -1 when absent
    CTemplateBase* pChercheTemplateParId(std::uint64_t qwIdentifiant) const;
    void FixeFichierGabarit(IInterfaceAddRefRelease* pclFichier); // the project's, held by the window

    // ---- Declarations to the code and to the host's explorer -----------------------------------------------------

    void Declare(ICollecteurDeclaration* pclCollecteur, int nOption, bool bComplet) override;
    ICodeObjet* pGetCodeDeclaration(); // the code that elements declare themselves to; null without
    void DeclareIdentifiants(ICollecteurDeclaration* pclCollecteur) override;
    void DeclareArbreElements(CEBase& clElement, ICollecteurDeclaration* pclCollecteur); // with its descendants
    void DeclareElement(CEBase& clElement, ICodeDetache* pclCode = nullptr);
    void RetireDeclarationElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr);
    void RedeclareTout();
    void RedeclareFenetre() { RedeclareTout(); }
    void DeclareCode(); // the window and its elements, to its code
    void RenommeElementDeclare(CEBase& clElement, const CXYString& sNom, const CEBase& clHomonyme);
    void SignaleElementExplorateur(ICollecteurDeclaration& clCollecteur, const CXYString& sElement);
    // New identifiers for the window and everything in it, as a copy needs them.
    void NouvelleIdentite(ICollecteurDeclaration* pclCollecteur, bool bGardeSurcharges = false);
    void VerifieNoeudsCode(); // only where the module verifies itself
    int nVerifieElements(int nOptions);
    CEBase* pChercheConflitNom(CEBase& clPortee, const CEBase& clElement);

    // ---- Files it depends on -------------------------------------------------------------------------------------

    bool bEcritDependances(int nIndice, CKXBuffer& clBuffer, int& nLangue,
                           IResolveurDependances* pclResolveur) override;
    int pCreeInfo(CDependanceRefCount*& pclInfo, int nCode) override;
    void LibereInfo(CDependanceRefCount*& pclInfo) override;
    const CXYString& sGetRepertoireDependance() const { return m_sRepertoireDependance; }
    // Every path follows; a rewriter of the caller's decides how. False when the folder is the same.
    bool bChangeRepertoireDependances(const CXYString& sRepertoire, bool bFichiers = true,
                                      IModifyRep* pclModif = nullptr);
    void MajCheminFichierExecution(const CXYString& sRepertoire);
    void RechargeDependances();
    bool CopieFichiersDependancesTous(const CXYString& sRepertoire); // see CEBase::CopieDependances

    // ---- Procedures of the window --------------------------------------------------------------------------------

    int nGetNbProcedures() const;
    CXYString sGetNomProcedure(int nIndice) const;
    int pChercheProcedure(const CXYString& sNom) const; // the procedure's index, -1 when absent
    bool RenommeProcedure(const CXYString& sNom, const CXYString& sNouveau);
    void RetireProcedure(int nIndice, CTReference<ICodeDetache>* pclCode = nullptr);
    bool DeclareProcedureExecution(int nIndice, ICodeDetache* pclCode = nullptr);
    void DeclareProcedure(ICollecteurDeclaration& clCollecteur, const stPROCEDUREVIVANTE& stProcedure);
    void DeclareProcedureParNom(ICollecteurDeclaration& clCollecteur, const CXYString& sNom);

    // ---- Platform, rulers, folders -------------------------------------------------------------------------------

    IPlateforme* pGetPlateforme() const { return m_clPlateforme.pclGet(); } // what the window was made for; may be null
    void FixePlateforme(const CTReference<IPlateforme>& clPlateforme);
    void AppliquePlateforme(IPlateforme* pclPlateforme); // the one of the project that is most like it
    CTReference<IPlateforme> pChoisitPlateforme(IPlateforme* pclPlateforme);
    bool bRechoisitPlateforme(); // false when it is the same again
    bool bPlateformeDisponible();
    bool bTypeChampDisponible(int nType); // on all the targets that the window is made for
    bool bDisponibleProduit(int* pnRaison) override;
    virtual void InitialiseRegles();
    void CopieReglesVers(CRegle& clRegles);
    void CopieReglesDepuis(const CRegle& clRegles);
    CRegle& clGetRegles() { return *m_pclRegles; }
    RECT GetRectRegles();
    bool bGetRepertoireProjet(CXYString& sRepertoire); // ends with a separator
    // The caption of the title label becomes the window's title. The titles that it replaces are added to the list.
    CEBase* pReporteLibelleTitre(CEBase* pclLibelle, std::vector<stANYMULTI>* ptabTitres = nullptr);

    // ---- Loading and saving --------------------------------------------------------------------------------------

    int nCharge(int nOption, CXError& clErreur, bool bSansMigration = false);
    bool bChargeSiNecessaire(CXError& clErreur) override;
    bool bRelitContenu(CXError& clErreur) override;
    bool bSauve(CEcritureObjetKX& clCible, int nOption) override;
    virtual int nLitPaquet(IKXGroup& clPaquet, int nEntree, CXError& clErreur); // the entry, -1 when refused
    int nEcritPaquet(IKXGroup& clPaquet, HGLOBAL hSuivi);
    int nEcritPaquetAvecInfo(IKXGroup& clPaquet); // with the window's tracking record
    void RestaureSuiviFenetre(bool bOublie);
    bool bSauveCopie(const char16_t* pszChemin) { return bEcritCopie(pszChemin); }
    // The editing part, in two stages. Errors leave the elements as the live window describes them.
    bool bEcritPartieEdition(CKXBufferMark& clBuffer, DWORD dwOptions);
    // A part that was written without its elements is told where they are.
    bool bLitPartieEdition(int nMode, CKXBufferMark& clBuffer, CXError& clErreur, DWORD dwOptions,
                           ILectureElement* pclElements = nullptr);
    // A live description: of the current language, or one from which the whole window is built again.
    bool bEcritExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur);
    bool bChargeExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur, int nLangue = 0);
    // An element around everything that the live window holds.
    virtual bool bConstruitPartieEdition(int nMode, WORD wVersion);
    virtual void ApresLecture(int /*nMode*/, WORD /*wVersion*/) {}
    DWORD dwGetVersionLue() const { return m_dwVersionLue; } // variant in the high half
    void FixeVersionLue(DWORD dwVersion) { m_dwVersionLue = dwVersion; }
    DWORD dwGetNiveauMigration() const { return m_dwNiveauMigration; }
    void FixeNiveauMigration(DWORD dwNiveau) { m_dwNiveauMigration = dwNiveau; }

    // ---- Languages -----------------------------------------------------------------------------------------------

    // The new one begins with the values of the language that replaces it best, which is told.
    bool bAjouteLangue(int nLangue, int* pnSource = nullptr);
    bool bAjouteLangueEtHeritage(int nLangue); // also what is kept against templates
    void CopieHeritageLangue(int nLangue, int nDepuis);
    bool bSupprimeLangue(int nLangue);
    int SelectionneLangueTous(int nLangue); // the former one
    // Shows the language, if the window has it, with the choices and values there. A view keeps its own language.
    void MontreLangue(int nLangue);
    // A live window that shows the language; null without live window.
    CTReference<IFenetreVivante> pCreeObjetLangue(int nLangue);
    bool bChargeLangueBuffer(CKXBuffer& clBuffer, int nLangue); // from the live description in that language

    // ---- Passes over all elements --------------------------------------------------------------------------------

    void ModifieTailleFenetre(SIZE taille); // anchored elements follow
    void AppliqueContenuInitialTous();
    void RenommeDansLiaisons(const CXYString& sAncien, const CXYString& sNouveau); // of a file, an item, a variable
    void RenommeRequetesIntegrees(); // queries follow the name of the window, and its controls follow them
    void CopiePartiesDepuis(CObjetFenetre& clAutre); // of its file
    void LieChampsTableau();                         // edit controls of one array find each other again
    bool bContientSupportIndice();

    // ---- Images --------------------------------------------------------------------------------------------------

    virtual HGLOBAL hCreeVignette(COLORREF clFond); // a packed bitmap, null without live window
    // Without live window one is made below the parent for the time of it. Options: 1 keeps the background that the
    // DC shows, 2 leaves the frame out, 0x100 white, 0x200 black, 0x300 the host's colour; else it is transparent.
    virtual CTReference<IImagePeinture> pCreeImageFenetre(CDC& clDC, HWND hwndParent, DWORD dwOptions);
    bool EcritVignette(COLORREF clFond, int nValeur); // during a save
    void CreeFenetreApercu(HWND hwndParent);
    void DetruitFenetreApercu();
    const char16_t* pszGetRepertoireImages(); // of the window's own; ends with a separator
    CXYString GetNomImageLibre(const CXYString& sPrefixe);

    // ---- Stamps --------------------------------------------------------------------------------------------------

    void MajTamponModification();
    LONGLONG nGetDateCreation() const { return m_nDateCreation; } // seconds since 1970
    const CXYString& sGetCreateur() const { return m_sCreateur; }
    LONGLONG nGetDateModif() const { return m_nDateModif; }
    const CXYString& sGetModificateur() const { return m_sModificateur; }
    stTAMPONOBJET& stGetTampon() { return m_stTampon; }

    // ---- As its project and the host see it ----------------------------------------------------------------------

    int nGetType() override { return m_nTypeFenetre; }
    IEdEditeurObjet* pGetEditeurType() override;
    IObjetForTraduction* pCreeObjetTraduction() override;
    IGenereHCObjet* pCreeGenerateurHC() override;
    WORD nGetVersionContenu() override { return VERSION_EDITION; }
    virtual bool bEstModele() const { return false; }
    std::unique_ptr<CEltProjetFileEditeur> pCreeEltProjetFile(int nVersion) override;
    bool bEtatFichierAccepte();
    bool bPrepareObjet() override;
    ULONGLONG nGetIdentifiant() override;
    int nGetModeWidget() override;
    CListeErreurDesactiveFenPageCommun* pGetErreursDesactivees() override;
    int nCompileIHM() override;
    bool bCopieDonneesFenetre(CSimpleBuffer& clDonnees) override;

protected:
    bool bNomPris(CElementSelection* pclDepart, const CXYString& sNom, int nMode) override;
    int nSauteNumeros(const CXYString& sSerie, int nDepuis) override;
    void NoteNumeros(const CXYString& sSerie, int nDepuis, int nDernier) override;
    virtual std::unique_ptr<CEFenetre> pCreeElementFenetre();
    virtual void CreeMenusNouvelleFenetre();
    void RenommeElement(CEBase& clElement, const CXYString& sNom); // whose code isn't told
    void ConstruitMenus(int nMode); // an element around each menu and bar that the live window shows
    void FixeMargesRegles(int nMarge);

    std::unique_ptr<CEFenetre> m_pclFenetre;
    std::unique_ptr<CGabaritInfo> m_pclGabaritInfo;
    std::unique_ptr<CRegle> m_pclRegles;
    CXYString m_sRepertoireDependance;
    CXYString m_sRepertoireImages;
    bool m_bSupportIndice = true;
    DWORD m_dwVersionLue = 0;
    bool m_bExecutionSeule = false;
    CXYString m_sNomExecution;
    LONGLONG m_nDateCreation = 0, m_nDateModif = 0;
    CXYString m_sCreateur, m_sModificateur;
    DWORD m_dwNiveauMigration = NIVEAU_MIGRATION;
    BYTE m_abVariante[7] = {};
    CTReference<IPlateforme> m_clPlateforme;
    stTAMPONOBJET m_stTampon;
    bool m_bImageEnCours = false;
    std::unique_ptr<CListeErreurDesactiveFenPageCommun> m_pclErreursDesactivees;

private:
    // Loading and saving
    struct stLECTUREEDITION;
    using FLITVIVANTE = std::function<void(IFenetreVivante& clVivante, int nLangue)>; // throws a CXError
    int nChargeObjetBinaire(CXError& clErreur);
    int nChargeObjetTexte(CFichierTexte& clTexte, CXError& clErreur);
    int nChargeParties(const std::vector<int>& tabLangues, const FLITVIVANTE& fLitVivante,
                       const std::function<bool()>& fLitEdition, CXError& clErreur);
    int nChargePartieExecution(int nLangue, const FLITVIVANTE& fLitVivante, CXError& clErreur);
    bool bChargeLangue(int nLangue, const FLITVIVANTE& fLitVivante);
    bool bLitEditionBinaire(CXError& clErreur);
    bool bLitEditionTexte(IEdDeserializerPartie& clPartie, CXError& clErreur);
    std::vector<int> tabGetLanguesEcrites() const; // 0 alone for a window without any
    CTReference<IFenetreVivante> pGetVivanteLangue(int nLangue);
    bool bPrepareSauvegarde();
    bool bSauveTexte(CEcritureObjetKX& clCible);
    bool bSerialiseTexte(IEdSerializerObject& clNoeud);
    bool bSauvePartiesExecution(CEcritureObjetKX& clCible);
    bool bSauvePartieEdition(CEcritureObjetKX& clCible);
    static void ErreurExecution(CXError& clErreur, const CXError& clLevee); // an error that the live window threw
    void RangeTable();
    void NumeroteElements();
    void ReinitialiseEdition();
    void EcritGroupes(CKXBuffer& clBuffer) const;
    void EcritSuivis(CKXBuffer& clBuffer, DWORD dwOptions);
    bool bEcritModeles(CKXBuffer& clBuffer, bool bAvecElements) const;
    bool bEcritBarreMessage(CKXBufferMark& clBuffer, DWORD dwOptions);
    void EcritPointsStockage(CKXBuffer& clBuffer) const;
    bool bLitEnteteEdition(stLECTUREEDITION& st);
    bool bLitElementsEdition(stLECTUREEDITION& st);
    void CorrigeOptionsLangue(CEBase& clLu, CEBase& clReel, int nLangue);
    void MigreApresLecture();
    void MigreOptionsModeles();
    void MigreMenuVide();

    void MajNomsGabarits();
    void PrendLanguesEnfants();
    bool bLitGroupes(stLECTUREEDITION& st);
    void LitSuivis(stLECTUREEDITION& st);
    void LitBarreMessage(stLECTUREEDITION& st);
    bool bLitFenetreEdition(stLECTUREEDITION& st);
    bool bLitFinPartieEdition(stLECTUREEDITION& st);
    bool bLitModeles(stLECTUREEDITION& st);
    bool bLitModele(CKXBuffer& clBuffer, int nType);
    bool bLitElementsAilleurs(stLECTUREEDITION& st);
    void LitPointsStockage(stLECTUREEDITION& st);

    // Elements join at the end only, so their ranks grow: a place is found by its rank.
    struct stENTREE
    {
        std::uint64_t nRang;
        CEBase* pclElement;
    };

    // Elements by the hashes of their names, as they were when the live window's names were last changed.
    struct stNOMS
    {
        static constexpr std::uint64_t PERIMEE = ~0ull;
        std::uint64_t nGeneration = PERIMEE;
        std::unordered_multimap<DWORD, std::uint64_t> tab; // ranks
        // Numbers that are all taken, from after the first to the second; forgotten when any name goes.
        std::map<std::u16string, std::pair<int, int>> tabSeries;
    };
    int nIndiceRang(std::uint64_t nRang) const;
    std::vector<CEBase*> tabGetElementsNommes(const CXYString& sNom) const; // by their own names, in table order
    bool bNomPartage(const CEBase& clElement) const;
    bool bNomsAJour() const;
    void ReconstruitNoms() const;
    void NommeUnique(CXYString& sNom, CEBase& clElement, int nMode);
    bool bNettoieNomElement(CEBase& clElement);
    bool bResoutConflitNom(CEBase& clElement);
    bool bOublieFichiersAbsents(CEBase& clElement);

    const int m_nTypeFenetre;
    std::vector<stENTREE> m_tabElements;
    std::unordered_map<const CEBase*, std::uint64_t> m_tabRangs;
    std::uint64_t m_nRangSuivant = 0;
    mutable stNOMS m_stNoms;
    std::vector<CTReference<CTemplateBase>> m_tabTemplates;
    CTReference<IInterfaceAddRefRelease> m_clFichierGabarit;
};

CTReference<IFilterFoncEd> pGetFiltreFoncObjet(CObjetKX* pclObjet); // null without object, or without module
void LitTailleDefautProjet(SIZE& taille);                           // of new windows; stays when the project has none
SIZE GetTailleVignette(SIZE tailleFenetre);
CTReference<IImagePeinture> pChargeImageVignette(const char16_t* pszChemin); // from a window's file; may be null
