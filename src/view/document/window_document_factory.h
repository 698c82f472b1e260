#pragma once
// Documents of the four kinds of windows: how they are made, opened and found again.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/reference_counting.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/host/interface/project/platform.h"
#include "templates/model/template_name.h"

#include <array>
#include <memory>
#include <vector>

class CDocFenetre;
class CEFenetre;
class CKXDialog;
class CManipObjetKX;
class CObjetFenetre;
class CPostItEditeur;
class CXError;
class IKXGroup;
struct stGENREFENETRE;

// What pOuvreDocument is to do.
enum eOUVERTUREFENETRE
{
    OUVERTURE_CHOIX = 0, // a new window that the user chooses
    OUVERTURE_VIERGE = 1,
    OUVERTURE_NOMMEE = 2,  // a new window of that name
    OUVERTURE_GABARIT = 3, // a new window with the looks of a template
    OUVERTURE_ASSISTANT = 4,
    OUVERTURE_NOM = 5,        // the window that the project has under the name
    OUVERTURE_NOMGABARIT = 6, // as OUVERTURE_NOM, and the window takes the looks of a template
    OUVERTURE_NOMGARDE = 7,
    OUVERTURE_EXTERNE = 8, // a new window that begins as the one in a file outside the project
    OUVERTURE_CAPTURE = 9,
    OUVERTURE_POPUP = 10,
    OUVERTURE_SANSBARRES = 11, // a new low window, without title bar and action bar
    OUVERTURE_WIDGET = 12,
    OUVERTURE_POPOVER = 13,
    OUVERTURE_MODELE = 14, // a new window that follows the template in that file
    OUVERTURE_FICHIER = 16,
    OUVERTURE_RAD = 18,
    OUVERTURE_RID = 19,
    OUVERTURE_INTERNE = 20, // a new internal window
    OUVERTURE_INTERNECHOIX = 21,
    OUVERTURE_ZONECONTENU = 22,
    OUVERTURE_IMPORT = 23, // files outside the project become new windows of it
};

// What a new window is made from.
struct stNOUVELLEFENETRE
{
    int nOuverture = OUVERTURE_VIERGE;
    CXYString sNom;
    CTReference<IPlateforme> clPlateforme; // null: the desktop
    CNomEdition clGabarit;                 // may be empty
    std::vector<CXYString> tabFichiers;    // to import before the one named
    int nMiseEnPage = 0;                   // of the template's window, from 1; 0: the one without

    // Of a window that the host generates: a pattern with one of its windows, else a model.
    CTReference<IInfoPattern> clPattern;
    CTReference<IInfoPatternElt> clFenetrePattern;
    const stMODELERAD* pstModele = nullptr;

    // Of one that begins as a window of another program.
    HWND hAspiree = nullptr;
    bool bIgnoreInconnus = false; // what no control stands for; else it becomes a picture
};

class CDocFenTemplate : public CDocKXTemplate
{
    DECLARE_DYNAMIC(CDocFenTemplate)
public:
    explicit CDocFenTemplate(const stGENREFENETRE& stGenre);
    ~CDocFenTemplate() override;

    // Every window document comes from here. The name is a path where the opening says so. Null when it failed or the
    // user gave up, and for internal windows that another kind of window was asked for.
    CDocFenetre* pOuvreDocument(int nOuverture, const char16_t* pszNom = nullptr, int nVersion = 0,
                                bool bVisible = true, bool bEcriture = true);
    CDocFenetre* pOuvreChoix(const stNOUVELLEFENETRE& stChoix, int nVersion = 0, bool bVisible = true,
                             bool bEcriture = true);
    bool bOuvreNouveauCadre(CDocument& clDoc); // another frame on an open document

    // ---- Windows from elsewhere. Each gets a name that is free, and isn't saved yet. Null: it can't be read, or is of
    // another kind.

    CDocumentObjetKX* pCreeDocumentDepuisObjetHote(IKXGroup& clGroupe) override; // the first window of the group
    bool bDonneesCompatibles(const IKXGroup& clGroupe, int nEntree) const;
    CTReference<CObjetFenetre> pCreeObjetDepuisDonnees(IKXGroup& clGroupe, int nEntree, CXError& clErreur);
    CDocFenetre* pOuvreDepuisDonnees(IKXGroup& clGroupe, int nEntree, CXError& clErreur);

    // The new window has the project's languages, and its files are in the project's folder. The file stays as it is.
    CDocFenetre* pImporteFichierFenetre(const char16_t* pszChemin, const CNomEdition& clGabarit = {},
                                        IPlateforme* pclPlateforme = nullptr);
    CTReference<CObjetFenetre> pChargeObjetFichier(const char16_t* pszChemin, CXYString& sNom);
    static constexpr DWORD IMPORT_SILENCIEUX = 0x2, IMPORT_GARDELANGUES = 0x10;
    static bool bIntegreObjetImporte(CObjetFenetre& clObjet, const CXYString& sNom, const char16_t* pszChemin,
                                     DWORD dwOptions);
    static void MajRepertoiresDependances(CObjetFenetre& clObjet);

    // A new window that begins as that of the template; without one, an empty window. The format is the pattern, with
    // its page layout in the high word. Null when it can't be made.
    CTReference<CObjetFenetre> pCreeObjetDepuisGabarit(const CXYString& sNom, const CNomEdition& clGabarit, int nFormat,
                                                       IPlateforme* pclPlateforme);

    // The description of several controls that stays open beside all documents; it closes with the last. Borrowed.
    void FixeOngletSelectionMultiple(CKXDialog* pclOnglet) { m_pclOngletSelectionMultiple = pclOnglet; }

    // What lies behind its elements in the editor, by eCOULEURTYPE: read when first asked for, and when the host's
    // looks have changed.
    void ChargeCouleursType();
    const std::array<COLORREF, NB_COULEURTYPE>& tabGetCouleursType();

    // The notes on its elements; null before the module is ready, and after its end.
    void CreePostIt();
    void DetruitPostIt();
    const CPostItEditeur* pGetPostIt() const { return m_pclPostIt.get(); }

    CManipObjetKX& clGetManip() const;
    static bool bProposeModeles(CDocFenetre& clDoc); // to bring it in line with its templates; false when it is
    // Takes out the commands that this edition doesn't have, and separators that part nothing any more.
    static void FiltreSousMenu(HMENU hMenu);

    void MenuCharge(HMENU hMenu) override { FiltreSousMenu(hMenu); }
    void GetNomNouveauFichier(CString& sNom) override { GetDocString(sNom, regFileTypeId); }
    ILanceGo* pCreeLanceGo(const STInfoExplorateur& stInfo) override;
    void RemoveDocument(CDocument* pclDoc) override;
    CDocumentObjetKX* pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                           bool bEcriture) override;
    bool bGetFiltreFichier(int nGenre, CString& sFiltre, CString& sExtension) override;
    void InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible = TRUE) override;
    CDocument* OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible = TRUE) override;
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert) override;

private:
    struct stDEMANDE;

    CDocFenetre* pOuvreEnPlace(const stDEMANDE& st, bool& bFait);
    // bDisponible tells whether there is somebody who can do it; what the user then decides is no failure.
    CTReference<CObjetFenetre> pCreeNouvelObjet(const stNOUVELLEFENETRE& st, bool& bDisponible);
    bool bSuitAssistant(const stNOUVELLEFENETRE& st, CObjetFenetre& clObjet, bool& bDisponible);
    bool bGenereParHote(const stNOUVELLEFENETRE& st) const;
    bool bOuvreZoneContenu(const stNOUVELLEFENETRE& st); // for the template of internal windows
    CDocFenetre* pCreeEtRemplit(const stDEMANDE& st);
    CFrameWnd* pCreeCadre(CDocument& clDoc);
    bool bRemplit(CDocFenetre& clDoc, const stDEMANDE& st);
    bool bNouvelleFenetre(CDocFenetre& clDoc, const stDEMANDE& st);
    bool bOuvreNouvelObjet(CDocFenetre& clDoc, const stDEMANDE& st);
    void AppliqueGabaritDemande(CDocFenetre& clDoc, const stDEMANDE& st);
    void HabilleCommeDemande(CDocFenetre& clDoc, const stDEMANDE& st);
    bool bOuvreFenetre(CDocFenetre& clDoc, const stDEMANDE& st);
    void NommeCopie(CDocFenetre& clDoc);
    CDocFenetre* pOuvreObjetNouveau(CObjetFenetre& clObjet);
    static CDocFenetre* pImporteFichiers(const stNOUVELLEFENETRE& st);

    CKXDialog* m_pclOngletSelectionMultiple = nullptr;
    std::unique_ptr<CPostItEditeur> m_pclPostIt;
    std::array<COLORREF, NB_COULEURTYPE> m_tabCouleursType;
};

// A window file that no frame shows and no project takes. Whoever opens it closes it. Null when it can't be read.
CDocFenetre* pOuvreFichierCache(const CXYString& sChemin, int nTypeFenetre, bool bEcriture);

// Adds the languages that the project got meanwhile; to a window of the repository only while it is checked out.
void SuitLanguesProjet(CDocFenetre& clDoc);

// What makes a window a popup, a widget or another of the special kinds; nothing for other openings.
void Preselectionne(CObjetFenetre& clObjet, int nOuverture);

// A mobile window fills what the bars of the system leave of the screen. One that opens over others has a size of its
// own, which its template gives.
void AppliqueTailleEcran(CObjetFenetre& clObjet);

// The window takes the looks that the template has for windows. False when there is no such template.
bool bAssocieGabarit(CEFenetre& clFenetre, const CNomEdition& clGabarit);

// Lets the user choose what a new window is made from; false when he gives up. Set by the dialogs; without them a new
// window is blank.
using PFNCHOIXFENETRE = bool (*)(CDocFenTemplate& clModele, stNOUVELLEFENETRE& stNouvelle);
extern PFNCHOIXFENETRE g_pfnChoixFenetre;

// Makes the window that OUVERTURE_CAPTURE asks for; null when the user gives up. Set by the dialogs, too.
using PFNCAPTUREFENETRE = CTReference<CObjetFenetre> (*)(CDocFenTemplate& clModele,
                                                         const stNOUVELLEFENETRE& stNouvelle);
extern PFNCAPTUREFENETRE g_pfnCaptureFenetre;

// Remembers a document, and knows later whether it is still open.
struct stRefDocument
{
    void FixeDocument(const CDocFenetre* pclDoc); // null forgets it
    bool bDocumentOuvert() const;

    ULONGLONG nIdentifiant = 0;
    const CDocKXTemplate* pclModele = nullptr;
    const CDocFenetre* pclDoc = nullptr; // not to be followed once it is closed
};
