#pragma once
// The elements of a project: what all kinds have in common.

#include "base/errors/error_records.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/project.h"

#include <memory>
#include <vector>

class CDependanceRefCount;
class CDeserializerObjetKX;
class CEBase;
class CEcritureObjetKX;
class CEltProjetFile;
class CEltProjetFileEditeur;
class CEltProjetFilePartieMemoire;
class CFichierObjetKX;
class CManipObjetKX;
class CVerrouFichierObjet;
class ICollecteurDeclaration;
class IControleSourceHote;
class IEdObjet;
class IServiceCodeHote;
class IResolveurDependances;
class IServiceNotificationHote;
class IXStream;
struct stENTETEVERSION;
struct stInfoRenommage;

// What an element is to its project, and where it is kept.
enum eETATSTOCKAGE : DWORD
{
    ETAT_PROJET = 1,       // an element of the project, in its own file
    ETAT_SANS_FICHIER = 2, // kept by the client that attached it
    ETAT_EXTRAIT = 3,      // checked out: the file is a working copy
    ETAT_JAMAIS_ECRIT = 4, // made from bytes or from a component: saving it does nothing
};

// What the user may do with an element.
constexpr WORD DROIT_TOUS = 0xFFE, DROIT_LIRE = 0x10, DROIT_MODIFIER = 0x20, DROIT_CODE = 0x100,
               DROIT_PERDUS_EN_LECTURE = 0x220;

class CClasseVideInterface
{
public:
    virtual ~CClasseVideInterface() = default;
};

class CObjetKX_Exec : public CClasseVideInterface
{
};

// An element of a project: its name, its state, its file, its code and its named parts.
//
// It is counted: whoever opens or makes it through a manipulator gets one reference, and the last one destroys it. Use
// CTReference<CObjetKX>. Objects belong to the user-interface thread.
class CObjetKX : public CObjetKX_Exec
{
public:
    explicit CObjetKX(CManipObjetKX* pclManip = nullptr, IProjetHote* pclProjet = nullptr);
    ~CObjetKX() override;
    CObjetKX(const CObjetKX&) = delete;
    CObjetKX& operator=(const CObjetKX&) = delete;

    // ---- What each kind of element answers for itself ------------------------------------------------------------

    virtual int nGetType() { return 0; }
    virtual IEdObjet* pGetIEdObjet() { return nullptr; } // as the host sees it
    // The element's file, closed. Version 0 is the latest.
    virtual std::unique_ptr<CEltProjetFileEditeur> pCreeEltProjetFile(int nVersion);
    virtual void Renomme(const CXYString& sNom, int nOption = 0);
    virtual IProjetHote* pGetProjet() const { return m_clProjet.pclGet(); }
    virtual void Declare(ICollecteurDeclaration*, int /*nOption*/, bool /*bComplet*/) {}
    virtual void DeclareIdentifiants(ICollecteurDeclaration*) {}
    virtual bool bAElementFenetre() { return false; } // whether the content is loaded
    virtual bool bChargeSiNecessaire(CXError&) { return false; }
    virtual bool bRelitContenu(CXError&) { return !bAElementFenetre(); } // what is loaded, once the file changed
    virtual WORD nGetVersionContenu() { return 0; }                      // of the format that its parts are written in
    virtual void FixeChemin(const char16_t* pszChemin);                  // where the element's file is from now on
    // Writes the element's parts into the target, then calls bFinitSauvegarde, bEcritFichier (target) and, with a
    // preview, EcritApercu. False when anything fails.
    virtual bool bSauve(CEcritureObjetKX& /*clCible*/, int /*nOption*/) { return false; }
    virtual bool bEcritDependances(int /*nIndice*/, CKXBuffer&, int& /*nLangue*/, IResolveurDependances*)
    {
        return false;
    }
    virtual int pCreeInfo(CDependanceRefCount*&, int /*nCode*/) { return 0; }
    virtual void LibereInfo(CDependanceRefCount*&) {}
    virtual CEBase* pGetElementPrincipal() { return nullptr; }
    virtual int nGetNbElements() { return 0; }
    virtual CEBase* pGetElementIndice(int) { return nullptr; }
    virtual WORD nGetDroitsAcces(bool bLectureSeule);
    virtual bool bPrepareObjet() { return true; }
    virtual bool bDisponibleProduit(int* /*pnRaison*/) { return true; }

    // ---- Identity ------------------------------------------------------------------------------------------------

    int nAddRef();
    int nRelease();
    int AddRef() { return nAddRef(); }
    int Release() { return nRelease(); }
    // One reference less for the code service: the last one closes the object, unless it is to stay open.
    int nLibere();
    int nGetReferences() const { return m_nReferences; }

    CManipObjetKX* pGetManip() const { return m_pclManip; }
    const CXYString& sGetNom() const { return m_sNom; }
    void InitialiseNouvelObjet(const CXYString& sNom);
    // Makes a new element of one that was read, under a temporary name. What it had loaded stays, and its file can
    // still be read.
    void bDetacheCommeNouveau(CXYString* psAncienNom = nullptr);
    bool bEstNouveau() const { return m_bNouveau; } // never written to a file of its own
    void FixeNouveau(bool bNouveau) { m_bNouveau = bNouveau; }
    DWORD nEtatStockage() const { return m_nEtat; }
    void FixeEtatStockage(DWORD nEtat) { m_nEtat = nEtat ? nEtat : DWORD{ETAT_PROJET}; }
    bool bGetModifie() const { return m_bModifie; }
    void FixeModifie(bool bModifie) { m_bModifie = bModifie; }
    const CXYString& sGetTexte() const { return m_sDescription; } // description
    void FixeTexte(const CXYString& sTexte);
    bool bGetInformation() const { return m_bCodeIntegre; } // the code is integrated
    void FixeInformation(bool bCodeIntegre);
    void FixeProjet(IProjetHote* pclProjet) { m_clProjet = CTReference<IProjetHote>(pclProjet); }
    CXError& clGetErreur() { return m_clErreur; } // why the last operation failed

    void RemplitInfoExplorateur(STInfoExplorateur& stInfo); // stInfo's texts live as long as the object keeps them
    void DiffuseElement(IServiceNotificationHote& clService);
    void s_CompileOptimisee(IServiceCodeHote* pclService);

    // ---- Code ----------------------------------------------------------------------------------------------------

    // Makes the code object, once; the host's own service when none is given.
    void AssureObjetCode(IServiceCodeHote* pclService = nullptr);
    ICodeObjet* pGetObjetCode(); // made when missing; null without the host's service
    bool bAEnregistrementCode() const { return static_cast<bool>(m_clCode); }

    // ---- File ----------------------------------------------------------------------------------------------------

    CXYString sGetNomElement() const;    // the path by which the project knows the element
    CXYString sGetCheminFichier() const; // the file that is open
    CXYString sGetNomLecture() const { return m_sNomLecture; }
    // Null without a file; it may be closed.
    CFichierObjetKX* pGetFichier() const { return m_pclFichier.get(); }
    DWORD nGetFormeLue() const { return m_nFormeLue; } // 0 none, 1 binary, 2 text
    CEltProjetFilePartieMemoire& pGetMagasinParties();
    void nFixeIndicateur(DWORD nMode) { m_nModeStockage = nMode; } // 0 the project decides, 1 binary, 2 text
    DWORD nModeStockage() const { return m_nModeStockage; }
    bool bFormeConforme() const { return m_nModeStockage == 0 || m_nModeStockage == m_nFormeLue; }

    // Saves the element to the path, or to its own file. Until everything is written the old file stays, and a failure
    // leaves the element as it was.
    bool bEcritFichier(const char16_t* pszChemin = nullptr, CManipObjetKX* pclManip = nullptr,
                       CXError* pclErreur = nullptr, int nMode = 0);
    // Saves a copy to the path; the element keeps its own file.
    bool bEcritCopie(const char16_t* pszChemin, CXError* pclErreur = nullptr);
    bool bEcritDansFlux(IXStream& clFlux);
    // The last steps of bSauve.
    bool bFinitSauvegarde(CEcritureObjetKX& clCible);
    bool bEcritFichier(CEcritureObjetKX& clCible, int nOption);
    bool EcritApercu(int nValeur, HGLOBAL hBitmap); // a packed bitmap; stays the caller's
    // Called by the writing of the file for what isn't in parts.
    bool nEcritContenu(CEltProjetFile&) { return true; }

    bool bFermeFichier();
    void FermeSourceFichier(); // closes the file and forgets it
    bool bReouvreFichier();
    void AcquiertElementHote();
    int nLibereElementHote();
    bool bRenommeFichier(const char16_t* pszCible);
    const CXYString& sGetCheminEnAttente() const { return m_sCheminEnAttente; } // the file's name after a rename

    // The write hold: the file is open for writing, and nobody else's.
    bool bDetientEcriture() const { return m_bDetientEcriture; }
    bool nRelitFichier(bool bSansRechargement, bool& bChange); // takes it; tells whether the file changed meanwhile
    bool bLibereFichier();
    bool bFichierDetenu(); // whether the file is still the one that was read

    CTReference<CDeserializerObjetKX> pGetLecteur(); // the reader keeps the element alive
    bool bLitParLecteur() { return bChargeSiNecessaire(m_clErreur); }

    // ---- Versions ------------------------------------------------------------------------------------------------

    DWORD nGetVersionOuverte() const { return m_nVersionOuverte; } // 0 the latest
    BYTE nGetGenreSauvegarde() const { return m_nGenreSauvegarde; }
    bool bLitVersion(int nVersion, stENTETEVERSION& stVersion); // 1 is the oldest; false past the last
    bool bSupprimeVersion(int nVersion);
    int nEnregistreVersion(const CXYString& sCommentaire = {}); // adds a version after a save

    // Provisional version: what isn't saved yet, for a test run, or after a crash. It stands in the file behind the
    // last save until the user saves, or gives it up.
    bool bVersionProvisoire() const { return m_bVersionProvisoire; }
    bool nPrendFichierEcriture(); // makes room for it
    bool bEcritProvisoire(CXError* pclErreur = nullptr);
    void LacheFichierEcriture();
    CXYString sGetDerniereSauvegarde() const; // the file that has what the user saved last
    bool bEstModifie();                       // after reading: true when that was what a crash had left, not a save

    // ---- Tests of the element ------------------------------------------------------------------------------------

    bool bFixeNomFichierTest(const char16_t* pszChemin);
    CXYString GetCheminFichierTest() const;

    // ---- Access and source control -------------------------------------------------------------------------------

    bool bPeutModifierGroupe();
    bool bModifiable() { return true; }
    bool bAccepteModification(int) { return true; }
    int nNiveauAcces(int, int) { return bPeutModifierGroupe() ? 1 : 3; }
    bool bLitInfoExtraction(stInfoRenommage& stInfo, CXError& clErreur, IProjetHote* pclProjet);
    // Checked out, it is a working copy that only this user may write, until it is checked in again.
    bool bExtraitReintegre(bool bExtrait, IControleSourceHote& clSource);
    bool bReintegreFermeture(IControleSourceHote& clSource);
    void RetourOrigineProjet();

    // ---- Named parts ---------------------------------------------------------------------------------------------

    // Names of the element's own parts, then of those that the project adds; false past both.
    bool bGetNomIndice(int nIndice, CXYString& sNom);
    CTReference<IPartieNommee> pGetPartieAvecReference(const CXYString& sNom); // null when absent
    void AjoutePartieNommee(IPartieNommee* pclPartie, const CKXBuffer* pclDescription = nullptr);
    bool RetirePartieNommee(const CXYString& sNom);
    bool bRemplacePartieNommee(const CXYString& sNom, IPartieNommee* pclPartie);
    bool RenommePartie(IPartieNommee* pclPartie, const CXYString& sNom);
    // The next three tell the host, too.
    void AjoutePartie(IPartieNommee* pclPartie, const CKXBuffer* pclDescription = nullptr);
    void SupprimePartie(const CXYString& sNom, bool bPrevient = true);
    bool RemplacePartie(const CXYString& sNom, IPartieNommee* pclPartie);
    CXYString sGetNouveauNomPartie(); // not used yet
    bool bUnePartieModifiee();
    void ExporteTraductionParties(ITraductionHote& clTraduction);
    bool bReintegreTraductionParties(const stInfoTraduction& stInfo, const CXYString& sTexte, bool& bChange);

    // ---- Notes of those who use the element ----------------------------------------------------------------------

    CXYString m_sNomRestaure; // name to go back to when changes are dropped
    CXYString m_sFichierEcrit;
    CXYString m_sNomProjet;
    bool m_bIndicateur = false;
    bool m_bRenommeSeul = false; // the element's name was taken: it got another one at opening

private:
    friend class CManipObjetKX;

    struct stPARTIENOMMEE
    {
        CXYString sNom;
        CTReference<IPartieNommee> clPartie; // null until it is used
        std::vector<BYTE> tabDescription;
    };

    // The file
    bool bOuvreFichier(const char16_t* pszChemin, bool bEcriture, int nVersion);
    bool bOuvreMemoire(IXStream& clFlux);
    bool bLitDescription(CFichierObjetKX& clFichier);
    void AdopteFichier(std::unique_ptr<CFichierObjetKX> pclFichier, bool bEcriture);
    bool bPrendFichier(bool bEcriture);
    void PoseVerrou();
    bool bSourceInterdit() const;

    // Saving
    struct stSAUVEGARDE;
    bool bEcrit(stSAUVEGARDE& st, CXError* pclErreur);
    bool bPrepare(stSAUVEGARDE& st);
    bool bEcritParties(stSAUVEGARDE& st);
    bool bRemplaceFichier(std::unique_ptr<CFichierObjetKX> pclNouveau, bool bCopie);
    void OublieChangements();
    bool bRecopieApercu(stSAUVEGARDE& st);
    std::unique_ptr<CFichierObjetKX> pPrepareVersions();
    bool bAjouteVersion(BYTE nGenre);
    bool bMarqueVersion(BYTE nGenre); // the newest one, where it stands
    void RetireVersionRemplacee(const CXYString& sAvant);
    bool bGardeTexte();
    void ReprendTexte();
    bool bEcritCommentaire(const CXYString& sCommentaire);
    bool bErreur(CXError& clCause);

    bool bLitPartiesNommees(CKXBuffer& clBuffer);
    void EcritPartiesNommees(CKXBuffer& clBuffer);
    stPARTIENOMMEE* pstCherchePartie(const CXYString& sNom);

    int m_nReferences = 0;
    CManipObjetKX* m_pclManip;
    CTReference<IProjetHote> m_clProjet;
    CXYString m_sNom, m_sDescription, m_sNomLecture;
    bool m_bNouveau = true;
    DWORD m_nEtat = ETAT_PROJET;
    CXYString m_sCheminPropre; // of an element that is checked out
    bool m_bModifie = false;
    bool m_bCodeIntegre = false;

    std::unique_ptr<CFichierObjetKX> m_pclFichier;
    std::unique_ptr<CEltProjetFilePartieMemoire> m_pclMagasin; // before there is a file
    bool m_bDetientEcriture = true;
    std::unique_ptr<CVerrouFichierObjet> m_pclVerrou;
    int m_nUtilisations = 0; // of the file
    DWORD m_nEmpreinteLue = 0;
    DWORD m_nFormeLue = 0;
    DWORD m_nModeStockage = 0;
    DWORD m_nVersionOuverte = 0;
    BYTE m_nGenreSauvegarde = 0;
    bool m_bVersionProvisoire = false;
    CXYString m_sCheminEnAttente;
    CXYString m_sNomFichierTest;
    CXYString m_sNomPhysique;                // as lent to the host
    stSAUVEGARDE* m_pstSauvegarde = nullptr; // under way

    CTReference<ICodeObjet> m_clCode;
    bool m_bCodeEnCours = false;
    std::vector<stPARTIENOMMEE> m_tabParties;
    _CXErrorModule355 m_clErreur;
};
