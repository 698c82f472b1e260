#pragma once

#include "base/text/language_catalogue_numbers.h"
#include "objects/window/edited_document.h"

#include <functional>

class CEActionBar;
class CEChampAvecVolet;
class CEChampSaisie;
class CEOptionMenu;
class CERuptureZone;
class CElementSelectionArrayEx;
class CFTelecommande;
class CTStringPL;
class CVueFenetre;
class CVueMenu;
class IAnalyseGenerique;
class IClientFenetre;
class IFilterFoncEd;
class IListeSynModification;
struct stCREATIONCHAMP;

// The document of one edited window: its object, the languages that it is edited in, and the one way to change its
// element tree, which keeps everything that depends on the tree in step.
class CDocFenetre : public CDocEdite
{
    DECLARE_DYNCREATE(CDocFenetre)
public:
    CDocFenetre();
    ~CDocFenetre() override;

    // ---- What it edits; null before a window is made or opened, and once it is closed ----------------------------

    CEFenetre* pGetElementRacine() const override;
    CObjetKX* pGetObjet() override { return m_clObjetFenetre.pclGet(); }
    CManipObjetKX* pGetManipObjet() override;

    ULONGLONG nGetIdentifiant() const { return m_nIdentifiant; } // no other document ever has the same
    CTReference<CCheckDeleteThis> pGetCheckDeleteThis() const override { return m_clCheckDeleteThis; }
    bool bPlateformeMobileDocument() const override;
    CXYString sGetRepertoireFenetre() const; // where file choosers begin; may be empty
    CVueFenetre* pGetVueFenetre() const;     // the one that has the live window, else the first; null without
    CTReference<IFilterFoncEd> pGetFiltre() const override;
    bool bTypeChampDisponible(int nType) const override;

    // ---- Making and opening --------------------------------------------------------------------------------------

    // A new window, named after the document's title. Without a platform it is made for the desktop.
    virtual bool bNouvelleFenetre(IPlateforme* pclPlateforme = nullptr);
    // By logical name or by file; an older version, or a window from outside the project (bImport), becomes a new one.
    // False when it can't be read, or when the user doesn't want it: the user has been told.
    bool bOuvreFenetre(const char16_t* pszNomLogique, const char16_t* pszChemin, int nVersion, bool bLectureEcriture,
                       bool bImport);

    // What an opened window is brought in line with.
    IAnalyseGenerique* pGetDescriptionDonnees() override;
    bool bSynchronisationLanguesNecessaire();
    bool bSynchroniseLangues(); // true when the window got a language, and may be changed
    void VerifieFenetre(int nMasque);
    void CorrigeFichiersParcourus();
    // The looks follow templates that changed, if the user wants that. pbAucune: none did change.
    eEXECUTION nVerifieReactualisationGabarits(bool bSansQuestion, bool* pbAucune = nullptr);

    // ---- Saving --------------------------------------------------------------------------------------------------

    bool bEcritDocument(const char16_t* pszChemin, bool bCopie) override;
    BOOL DoSave(LPCWSTR pszChemin, BOOL bReplace = TRUE) override;
    BOOL SaveModified() override { return bSauveSiModifie(false, 0); }
    bool bSauveSiModifie(bool bSansQuestion, int nReponse); // the answer is IDYES, IDNO or IDCANCEL
    void CopieReglesDuCadre();
    IClientFenetre* pGetClient() const; // the client that keeps the window by itself; null without

    // ---- Elements ------------------------------------------------------------------------------------------------

    bool bAjouteNouvelElement(CEBase& clElement, bool bGarderNom, int nPosition = -1,
                              bool bInteractif = false) override;
    bool bInsereElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, int nPosition = -1,
                        bool bSansDeclaration = false) override;
    bool bRetireElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr,
                        int* pnPosition = nullptr) override;
    bool bChangeParentElement(CEBase& clElement, CEBase* pclParent, int nPosition = -1,
                              int* pnAnciennePosition = nullptr, bool bSansRestauration = false) override;
    // While several elements go: whoever moves them settles the order of the keyboard at the end. Gives the former
    // value.
    bool bFixeOrdreDiffere(bool bDiffere) { return std::exchange(m_bOrdreDiffere, bDiffere); }
    ICollecteurDeclaration* pGetExplorateur() override;
    void RenommeElement(CEBase& clElement, const CXYString& sNom, bool bOption = false) override;
    void RenommeElement(const CXYString& sNom) override { RenommeObjet(sNom); }
    void RenommeObjet(const CXYString& sNom); // the window
    void AnnonceRenommage(const CXYString& sAncien, const CXYString& sNouveau, ULONGLONG ullIdentifiant, bool bOption);
    // Undoable; a parent of null is the window. Null when it didn't come.
    virtual CEBase* bCreeChamp(CEBase* pclParent, const stCREATIONCHAMP& stCreation, POINT pt);
    void AttribueLettresAppel(CEBase& clElement); // in each language whose caption has none

    // Name lists and panes hear of an element, with all that it holds.
    void NotifieAjoutElement(CEBase& clElement);
    void NotifieAjoutElementComplet(CEBase& clElement); // the panes look at everything again
    void NotifieSuppressionElement(CEBase& clElement);

    void SignaleModification(CElementSelection& clElement, int nPhase) override;
    bool bAttacheElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false) override;
    void DetacheElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr,
                        bool bSansDeclaration = false) override;
    bool InsereColonne(CEBase& clTable, int nIndice, CEBase& clColonne, ICodeDetache* pclCode = nullptr,
                       bool bSansDeclaration = false) override;
    bool bRetireColonne(CEBase& clTable, int nIndice, CTReference<ICodeDetache>* pclCode = nullptr,
                        bool bGarderDeclaration = false) override;
    // Null makes a new one. Nobody is told of these buttons.
    bool InsereBoutonBarreAction(CEActionBar& clBarre, int nPosition, CEBase* pclBouton = nullptr);
    bool SupprimeBoutonActionBar(CEActionBar& clBarre, int nIndice);
    // The window's action bar joins its elements, and leaves them. False without one.
    void DeclareActionBar(ICodeDetache* pclCode = nullptr);
    bool bRetireActionBar(CTReference<ICodeDetache>* pclCode = nullptr);

    bool bInsereElementFils(CEBase& clParent, int nIndice, CEBase& clFils, ICodeDetache* pclCode = nullptr,
                            bool bSansDeclaration = false) override;
    bool SupprimeElementFils(CEBase& clParent, int nIndice, CTReference<ICodeDetache>* pclCode = nullptr,
                             bool bSansDeclaration = false) override;
    // Past the last pane a new one is appended. An empty name leaves it the one of its type.
    bool InsereNouveauVolet(CEChampAvecVolet& clChamp, int nIndice, const CXYString& sNom,
                            bool bSansDeclaration = false);
    bool InsereVolet(CEChampAvecVolet& clChamp, int nIndice, CEBase& clVolet, ICodeDetache* pclCode = nullptr,
                     bool bSansDeclaration = false);
    bool bInsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice, ICodeDetache* pclCodeHaut = nullptr,
                        ICodeDetache* pclCodeBas = nullptr, bool bSansDeclaration = false) override;
    bool bRetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int* pnIndice = nullptr,
                        CTReference<ICodeDetache>* pclCodeHaut = nullptr,
                        CTReference<ICodeDetache>* pclCodeBas = nullptr) override;

    // ---- Menus. What is taken out is null when there is no such thing. -------------------------------------------

    std::unique_ptr<CEOptionMenu> pCreeMenuContextuel(const CXYString& sNom); // empty, and not in the window yet
    void AjouteMenuContextuel(std::unique_ptr<CEOptionMenu> pclMenu, ICodeDetache* pclCode = nullptr, int nIndice = -1);
    std::unique_ptr<CEOptionMenu> SupprimeMenuContextuel(CEOptionMenu& clMenu,
                                                         CTReference<ICodeDetache>* pclCode = nullptr);
    int nIndiceMenuContextuel(const CEOptionMenu& clMenu) const; // -1 for a stranger
    std::vector<int> TrieMenusContextuels() const;               // indices of the context menus, by name
    // Before an option gets its first own option, and after it lost the last: its code is kept meanwhile. False for a
    // whole menu.
    bool nTransformeEnSousMenu(CEOptionMenu& clOption, CXYString& sCode);
    bool nTransformeEnOptionSimple(CEOptionMenu& clOption, const CXYString& sCode);
    // The main menu is one of the window's elements while it has options.
    CEOptionMenu* nInsereNouvelleOptionMenu(CEOptionMenu& clParent, int nIndice, const CXYString& sLibelle);
    void nInsereOptionMenu(CEOptionMenu& clParent, int nIndice, std::unique_ptr<CEOptionMenu> pclOption,
                           ICodeDetache* pclCode = nullptr);
    std::unique_ptr<CEOptionMenu> SupprimeOptionMenu(CEOptionMenu& clParent, int nIndice,
                                                     CTReference<ICodeDetache>* pclCode = nullptr);
    void OuvreVueMenu(int nMenu); // -1: the main one
    void OuvreMenuContextuel(const CXYString& sNom);

    // ---- Descriptions --------------------------------------------------------------------------------------------

    void OuvreDescription(CEBase& clElement);
    void OuvreDescriptionFenetre();
    void OuvreOngletSelectionMultiple(const CElementSelectionArrayEx& tabElements);
    void OnRequeteIntegreeFermee(NMHDR* pstNotification, LRESULT* plResultat); // told by the host's query editor
    // What renames the control when it gets that caption; null when its name doesn't follow its caption.
    std::unique_ptr<CFoncUtil> pRenommeChampDepuisLibelle(CEBase& clElement, const CXYString& sLibelle);
    void AppliqueModificationsPropagees(IListeSynModification& clListe); // what its changes call for in this window

    // ---- Code ----------------------------------------------------------------------------------------------------

    // Procedures that belong to the window.
    bool bDeclareProcedure(const CXYString& sNom, ICodeDetache* pclCode = nullptr); // false when there is none
    bool bRetireProcedure(const CXYString& sNom, CTReference<ICodeDetache>* pclCode = nullptr);
    void RenommeProcedure(const CXYString& sAncien, const CXYString& sNouveau);

    // Edit controls of one name, told apart by their index; -1 takes the first free one. Without another member the
    // control begins an array.
    bool bAjouteAuGroupeIndice(CEChampSaisie& clChamp, int nIndice, CEChampSaisie* pclMembre,
                               CTReference<ICodeDetache>* pclCode = nullptr, bool bSansDeclaration = false);
    // Gives the member behind which it goes back, null when it was the last one, and its index. False: it had none.
    bool bRetireDuGroupeIndice(CEChampSaisie& clChamp, const CXYString& sNom, CEChampSaisie*& pclSuivant, int& nIndice,
                               ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false);

    // The names of buttons and menu options that description windows offer, and the panes around the view, follow the
    // document in which the user works. After a change from elsewhere:
    void MajPanneauxHote();
    void MajDepuisHote(); // the project's platforms changed
    bool bMajInfoExplorateur() override;

    // ---- Layouts, templates and styles ---------------------------------------------------------------------------

    bool bPeutCreerAgencement();
    ULONGLONG CreeAgencementPourFormat(IPlateforme* pclFormat, int nOrientation); // the layout's identifier; 0 without

    void AppliqueGabaritParNom(const CXYString& sNom); // associates the window with it; nothing for an unknown name
    void OnExporteVersGabarit();
    static CXYString ProposeNomGabarit(); // a name that no template has
    // False when the user gives up, or when nothing could be written: the user has been told.
    bool EcraseGabarit(const CXYString& sNom);
    bool EcritFichierGabarit(const CXYString& sNom, bool bVerifieExistant, const CXYString& sDossier = {});
    bool MajChampsGabarit(const CXYString& sNom);
    // False when the editor couldn't be opened.
    bool EditeStyleFenetre();
    bool EditeHeritage();

    // ---- Languages: a number is one of the product's; 0 stands for none ------------------------------------------

    // The current one is 0 only without any.
    CListeLangue* pGetListeLangues() override { return &m_clListeLangue; }
    int nGetLangueCourante() override { return m_nLangueCourante; }
    void FixeLangueCourante(int nLangue) override; // nothing for a language that the document doesn't have
    // The title of a window or a model in all of them; nothing for a list of fewer than two.
    void RemplitTitresAgencements(CTStringPL& clTitres);
    void AppliqueTitresAgencements(const CTStringPL& clTitres);

    // ---- Drag and drop -------------------------------------------------------------------------------------------

    // The view says so when a drag begins in it. After the drag: false, nothing, true.
    void FixeEtatGlisser(bool bInterne, const POINT* pptDecalage, bool bDeplacementPermis);
    bool bGlisserInterne() const { return m_bGlisserInterne; }
    bool bDeplacementPermis() const { return m_bDeplacementPermis; }
    POINT ptGetDecalageGlisser() const { return m_ptDecalageGlisser; }               // of the point grabbed
    DWORD nCalculeEffetDepot(DWORD dwTouches, DWORD dwPermis, DWORD dwDefaut) const; // a single effect, or none

    // ---- Options of the module, as they were when the document was made ------------------------------------------

    bool bOptionModifieur() const { return m_bOptionModifieur; }
    bool bOptionVisuCode() const { return m_bOptionVisuCode; }
    void FixeOptionModifieur(bool bActive) { m_bOptionModifieur = bActive; }
    void FixeOptionVisuCode(bool bActive) { m_bOptionVisuCode = bActive; }
    // Whether the host's panes follow the selection: only while the user works in a view of this window.
    bool bSynchroModifieur();
    bool bSynchroVisuCode();

    // Set when the live data of the window's controls changed while no view was active; whoever shows them takes it.
    void FixeLiveDataAFaire() { m_bLiveDataAFaire = true; }
    bool bPrendLiveDataAFaire() { return std::exchange(m_bLiveDataAFaire, false); }
    void ActiveDonneesLive(bool bActive);

    // What was renamed elsewhere while the window has changes that aren't saved follows with them. Should its file stay
    // without those, as the user gives them up or saves them under another name, this makes the file follow.
    void AjouteSiAbandon(std::function<void()> fSuit) { m_tabSiAbandon.push_back(std::move(fSuit)); }

    // The preview of the window opens, or closes. Its remote control is null while it isn't shown.
    void BasculeApercu();
    CFTelecommande* pGetTelecommande() const;

    // ---- Elements that follow an entry of a dictionary -----------------------------------------------------------

    bool bCollecteAbonnements(stABONNEMENTS& stAbonnements) override;
    unsigned nGetIdTitreAbonnements() override { return 6805; }
    bool bTraiteAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction,
                           const CXYBuffer& clOptions) override;
    bool bStockeDansDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite) override;
    // Options keep something of the element: 0 all, 1 its size, 2 its place, 4 its binding.
    bool bFusionneDansDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, const CXYBuffer& clOptions) override;
    bool bMajDepuisDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, const CXYBuffer& clOptions) override;
    bool bLieADico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite) override;

    // ---- Framework and document base -----------------------------------------------------------------------------

    BOOL OnNewDocument() override { return bNouvelleFenetre(); }
    BOOL OnOpenDocument(LPCWSTR pszChemin) override { return bOuvreFenetre(nullptr, pszChemin, 0, true, false); }
    // Without a window yet it opens the file: so templates of any kind of document open this one.
    bool bFinOuverture(const char16_t* pszNom, bool bOption, bool bEcriture) override;
    void OnCloseDocument() override;
    std::size_t nGetTailleMaxAnnulation() override { return 62'914'560; }
    void GetInfoNotification(stInfoNotification& stInfo) override;
    void NotifieElementOuvert(bool bInconnu) override;
    std::unique_ptr<IPositionProjet> pCreePositionProjet() override;
    std::span<const stCOMMANDEDOCUMENT> pGetTableCommandesPilote(int nNiveau) override;
    eEXECUTION nExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue) override;
    bool bExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue) override;
    void OnChangedViewList() override;
    BOOL CanCloseFrame(CFrameWnd* pFrame) override;

    // ---- Commands ------------------------------------------------------------------------------------------------

    // False for a command that makes no control. That of a bar begins a drag, where it may.
    virtual bool bCreeChampCommande(UINT nCommande, bool bGlisser);
    virtual void OnUpdateCreeChampCommande(CCmdUI* pCmdUI);
    BOOL OnCmdCreeChamp(UINT nCommande) { return bCreeChampCommande(nCommande, true); }
    void OnUpdateCreeChamp(CCmdUI* pCmdUI) { OnUpdateCreeChampCommande(pCmdUI); }
    BOOL OnCommandeFenetre(UINT nCommande); // all other commands
    void OnUpdateCommandeFenetre(CCmdUI* pCmdUI);
    void OnUpdateEnregistrerSousFenetre(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    struct stOUVERTURE;

    bool bOuvreObjet(stOUVERTURE& st);
    bool bLitFenetre(stOUVERTURE& st);
    bool bConfirmeChargementPartiel(const CXYString& sNom, const CXError& clErreur);
    void SuitRepertoire(const stOUVERTURE& st);
    void PrepareEdition(const stOUVERTURE& st);
    bool bEcritParClient(IClientFenetre& clClient, bool bSous);
    void RepareLangueCourante();

    void DeclareAExplorateur(CEBase& clElement);
    void ElementEntre(CEBase& clElement, bool bSansDeclaration = false);
    void OptionEntre(CEOptionMenu& clOption, ICodeDetache* pclCode);
    std::vector<CVueMenu*> tabGetVuesMenu() const; // views of the window's menus
    void VerifieApresModification();
    void NotifieElementAjoute(CEBase& clElement);
    void NotifieElementRetire(CEBase& clElement);

    // The last container that got a new element, and the greatest place in its order; good for the next new one while
    // nothing else changed there.
    struct stDERNIERORDRE
    {
        const CEBase* pclParent = nullptr;
        int nNbEnfants = 0;
        std::uint64_t nGeneration = 0;
        int nMax = 0;
    };
    int nGetOrdreMax(CEBase& clParent) const;

    stDERNIERORDRE m_stOrdre;
    bool m_bGlisserInterne = false;
    bool m_bDeplacementPermis = true;
    POINT m_ptDecalageGlisser{};
    bool m_bOptionModifieur;
    bool m_bOptionVisuCode;
    CListeLangue m_clListeLangue;
    int m_nLangueCourante = 0;
    bool m_bOrdreDiffere = false;
    bool m_bLiveDataAFaire = false;
    std::vector<std::function<void()>> m_tabSiAbandon;
    std::unique_ptr<CFTelecommande> m_pclTelecommande;
    const ULONGLONG m_nIdentifiant;
    const CTReference<CCheckDeleteThis> m_clCheckDeleteThis;
};

DWORD nIdentifiantAleatoire();
