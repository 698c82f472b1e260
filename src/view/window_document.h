#pragma once

#include "autres/commun_editeur/document_base.h"
#include "base/text/language_catalogue_numbers.h"
#include "objects/window_object.h"
#include "view/deletion_guard.h"

class CEActionBar;
class CEChampSaisie;
class IAnalyseGenerique;
class IClientFenetre;

// The document of one edited window: its object, the languages that it is edited in, and the one way to change its
// element tree, which keeps everything that depends on the tree in step.
class CDocFenetre : public CDocumentObjetKX
{
    DECLARE_DYNCREATE(CDocFenetre)
public:
    CDocFenetre();
    ~CDocFenetre() override;

    // ---- What it edits; null before a window is made or opened, and once it is closed ----------------------------

    CObjetFenetre* pGetObjetFenetre() const { return m_clObjetFenetre.pclGet(); }
    virtual CEFenetre* pGetElementRacine() const;
    CObjetKX* pGetObjet() override { return m_clObjetFenetre.pclGet(); }
    CManipObjetKX* pGetManipObjet() override;

    ULONGLONG nGetIdentifiant() const { return m_nIdentifiant; } // no other document ever has the same
    CTReference<CCheckDeleteThis> pGetCheckDeleteThis() const { return m_clCheckDeleteThis; }
    bool bPlateformeMobileDocument() const;

    // ---- Making and opening --------------------------------------------------------------------------------------

    // A new window, named after the document's title. Without a platform it is made for the desktop.
    virtual bool bNouvelleFenetre(IPlateforme* pclPlateforme = nullptr);
    // By logical name or by file; an older version, or a window from outside the project (bImport), becomes a new one.
    // False when it can't be read, or when the user doesn't want it: the user has been told.
    bool bOuvreFenetre(const char16_t* pszNomLogique, const char16_t* pszChemin, int nVersion, bool bLectureEcriture,
                       bool bImport);

    // What an opened window is brought in line with.
    IAnalyseGenerique* pGetDescriptionDonnees(); // of its project; null without
    bool bSynchronisationLanguesNecessaire();
    bool bSynchroniseLangues(); // true when the window got a language, and may be changed
    void VerifieFenetre(int nMasque);
    void CorrigeFichiersParcourus();

    // ---- Saving --------------------------------------------------------------------------------------------------

    bool bEcritDocument(const char16_t* pszChemin, bool bCopie) override;
    BOOL DoSave(LPCWSTR pszChemin, BOOL bReplace = TRUE) override;
    BOOL SaveModified() override { return bSauveSiModifie(false, 0); }
    bool bSauveSiModifie(bool bSansQuestion, int nReponse); // the answer is IDYES, IDNO or IDCANCEL

    // ---- Elements ------------------------------------------------------------------------------------------------
    //
    // What is out of the tree belongs to whoever took it out. Its code goes with it when asked for, and is to be given
    // back with it; else it is lost. Position -1 is the end.

    // A new element, into the parent that it knows, as the last in the order of the keyboard. A name that is to be kept
    // but is taken is asked about; any other is made unique. False: it wasn't inserted, and is still the caller's.
    virtual bool bAjouteNouvelElement(CEBase& clElement, bool bGarderNom, int nPosition = -1);
    virtual bool bInsereElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, int nPosition = -1,
                                bool bSansDeclaration = false);
    virtual bool bRetireElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr,
                                int* pnPosition = nullptr);
    // Null stands for the window. The order of the keyboard closes up in the former parent and makes room in the new
    // one; moving back restores both. False when the element can't go there.
    bool bChangeParentElement(CEBase& clElement, CEBase* pclParent, int nPosition = -1,
                              int* pnAnciennePosition = nullptr, bool bSansRestauration = false);
    // While several elements go: whoever moves them settles the order of the keyboard at the end. Gives the former
    // value.
    bool bFixeOrdreDiffere(bool bDiffere) { return std::exchange(m_bOrdreDiffere, bDiffere); }
    // The host's explorer, which learns of every element; null unless it follows the document.
    ICollecteurDeclaration* pGetExplorateur();
    // Its code follows. Nothing for elements that a template brought.
    void RenommeElement(CEBase& clElement, const CXYString& sNom, bool bOption = false);
    using CDocumentObjetKX::RenommeElement;

    // The host follows elements by their tracking identifiers, through changes of the phases of ISuiviModifications.
    void SignaleModification(CElementSelection& clElement, int nPhase);

    // For parts that their container makes and gives back by itself: right after that, and right before.
    bool bAttacheElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false);
    void DetacheElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr, bool bSansDeclaration = false);

    bool InsereColonne(CEBase& clTable, int nIndice, CEBase& clColonne, ICodeDetache* pclCode = nullptr,
                       bool bSansDeclaration = false);
    bool bRetireColonne(CEBase& clTable, int nIndice, CTReference<ICodeDetache>* pclCode = nullptr,
                        bool bGarderDeclaration = false); // false when there is none
    // Null makes a new one. Nobody is told of these buttons.
    bool InsereBoutonBarreAction(CEActionBar& clBarre, int nPosition, CEBase* pclBouton = nullptr);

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

    // ---- Languages: a number is one of the product's; 0 stands for none ------------------------------------------

    // The current one is 0 only without any.
    CListeLangue* pGetListeLangues() override { return &m_clListeLangue; }
    int nGetLangueCourante() override { return m_nLangueCourante; }
    void FixeLangueCourante(int nLangue) override; // nothing for a language that the document doesn't have

    // ---- Drag and drop -------------------------------------------------------------------------------------------

    // The view says so when a drag begins in it. After the drag: false, nothing, true.
    void FixeEtatGlisser(bool bInterne, const POINT* pptDecalage, bool bDeplacementPermis);
    bool bGlisserInterne() const { return m_bGlisserInterne; }
    bool bDeplacementPermis() const { return m_bDeplacementPermis; }
    POINT ptGetDecalageGlisser() const { return m_ptDecalageGlisser; } // of the point grabbed

    // ---- Options of the module, as they were when the document was made ------------------------------------------

    bool bOptionModifieur() const { return m_bOptionModifieur; }
    bool bOptionVisuCode() const { return m_bOptionVisuCode; }
    void FixeOptionModifieur(bool bActive) { m_bOptionModifieur = bActive; }
    void FixeOptionVisuCode(bool bActive) { m_bOptionVisuCode = bActive; }

    // Set when the live data of the window's controls changed while no view was active; whoever shows them takes it.
    void FixeLiveDataAFaire() { m_bLiveDataAFaire = true; }
    bool bPrendLiveDataAFaire() { return std::exchange(m_bLiveDataAFaire, false); }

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
    void OnUpdateEnregistrerSousFenetre(CCmdUI* pCmdUI);
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    void OnUpdateCreeChampCommande(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    void CreeChampCommande(UINT nCommande);
    struct stOUVERTURE;

    bool bOuvreObjet(stOUVERTURE& st);
    bool bLitFenetre(stOUVERTURE& st);
    bool bConfirmeChargementPartiel(const CXYString& sNom, const CXError& clErreur);
    void SuitRepertoire(const stOUVERTURE& st);
    bool bPrepareEdition(const stOUVERTURE& st);
    bool bEcritParClient(IClientFenetre& clClient, bool bSous);
    IClientFenetre* pGetClient() const;
    void RepareLangueCourante();

    void DeclareAExplorateur(CEBase& clElement);
    void ElementEntre(CEBase& clElement, bool bSansDeclaration = false);
    void ElementSort(CEBase& clElement);
    void NotifieElementAjoute(CEBase& clElement);
    void NotifieElementRetire(CEBase& clElement);
    void AnnonceRenommage(const CXYString& sAncien, const CXYString& sNouveau, ULONGLONG ullIdentifiant, bool bOption);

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

    CTReference<CObjetFenetre> m_clObjetFenetre;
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
    const ULONGLONG m_nIdentifiant;
    const CTReference<CCheckDeleteThis> m_clCheckDeleteThis;
};

// Asks for another name than the one that something else has; empty when the user gives up. Set by the dialogs; without
// them the user is told, and that is the answer.
using PFNCONFLITNOM = CXYString (*)(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom);
extern PFNCONFLITNOM g_pfnConflitNom;
