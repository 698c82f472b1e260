#pragma once
// The window editor, as the host and other modules use it on windows that no view needs to show.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

class CAny;
class CContextReactualisationTemplate;
class CDocFenTemplate;
class CEBase;
class IEStyleObj;
class CGabaritFile;
class CIFOngletBaseDoNothing;
class CKXBuffer;
class CKXDialog;
class CListeLangue;
class CListeSurchargeStyle;
class CListeSynModification;
class CObjetFenetre;
class COleDataObject;
class CSeriesGraphe;
class CSimpleBuffer;
class CTStringPL;
class CXAutoCreateSCSupport;
class IAgencementEdManager;
class IAnalyserFenetre;
class IChampFenetre;
class ICodeObjet;
class ICollecteurDeclaration;
class IColonneFenetre;
class IDescriptionChamp;
class IEdEditeurObjet;
class IEditeurFenPageEtatCommun;
class IElementEditableDansProduitCourant;
class IFIComboPopupChainetteExterne;
class IFenetreVivante;
class IFichierGenerique;
class IKXDialChamp;
class IKXGroup;
class IImagePeinture;
class IListeTypeElement;
class IMagasinEnvironnement;
class IObjetVivant;
class IManipSurEnteteColonne;
class IObjetForTraduction;
class IPartieNommee;
class IPlateforme;
class IProjetHote;
class IRubriqueGenerique;
class IStyleElement;
class IZoneContenuGenerationExterne;
struct CGabarit;
struct stDECLARATIONELEMENT;
struct stDECOR9IMAGE;
struct stANIMATIONSPROJET;
struct stDESCDEGRADE;
struct stDescriptionRubrique;
struct stInfoOngletChamp;
struct stPLANFENETRE;

// The kind of control that a template has looks for, and which of its looks.
struct stMOTSGABARIT
{
    int nCode = 0; // 0: the one that goes with the control's type
    int nMot = -1;
};

// Each kind of windows has such an editor. Where a window and an element are told, no element stands for the window
// itself. Changes are made at once and can't be undone. Nothing is shown about a failure: the answer is null or false.
class IEditeurFenetre
{
public:
    virtual int nGetVersion() = 0;
    virtual IEdEditeurObjet* pGetEditeurObjet() = 0;
    virtual IEditeurFenPageEtatCommun* pGetEditeurFenPageEtatCommun() = 0;
    virtual CDocFenTemplate* pGetDocTemplateFenetre() = 0; // null before the module is loaded

    // ---- Windows. Their content is loaded. -----------------------------------------------------------------------

    virtual CTReference<CObjetFenetre> pCreeObjet(const CXYString& sNom) = 0;
    // The format is a pattern's number, with its variant in the high half.
    virtual CTReference<CObjetFenetre> pCreeObjetFormat(const CXYString& sNom, int nFormat) = 0;
    // The window holds an object of the caller's, which pGetInfoObjet gives back.
    virtual CTReference<CObjetFenetre> pCreeObjetCharte(const CXYString& sNom, IInterfaceAddRefRelease* pclCharte) = 0;
    virtual CTReference<IInterfaceAddRefRelease> pGetInfoObjet(CObjetFenetre& clObjet) = 0;
    // Name or path will do. A project other than the current one has its own windows.
    virtual CTReference<CObjetFenetre> pOuvreObjet(const CXYString& sNom, const CXYString& sChemin,
                                                   bool bEcriture = false, IProjetHote* pclProjet = nullptr) = 0;
    virtual CTReference<CObjetFenetre> pChargeObjetDepuisFichier(const CXYString& sChemin,
                                                                 IProjetHote* pclProjet = nullptr) = 0;
    // Shows the window that exists, or else makes one, which nobody shows. What the window uses from other folders goes
    // where the project is.
    virtual CTReference<CObjetFenetre> pOuvreOuCreeObjet(const CXYString& sNom, IProjetHote* pclProjet = nullptr) = 0;
    // The name counts for a file that the project doesn't have.
    virtual CTReference<CObjetFenetre> pOuvreObjetChemin(const CXYString& sChemin, const CXYString& sNom,
                                                         bool bEcriture = true) = 0;
    // Through the document that shows it, if any. Without a path to its own file.
    virtual bool bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin = {}) = 0;
    virtual bool bReenregistreObjetParNom(const CXYString& sNom) = 0;
    // Somebody else renamed an element of the project: the windows that this user has checked out follow.
    virtual void SuitNomElement(const CXYString& sAncien, const CXYString& sNouveau) = 0;
    virtual void LibereObjetNotifie(CTReference<CObjetFenetre> clObjet) = 0; // the code editor learns of changes
    virtual void DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption) = 0;
    virtual bool DeclareObjetHote(ICollecteurDeclaration* pclCollecteur, CObjetFenetre& clObjet) = 0; // itself alone
    virtual void FixeTexteObjet(CObjetFenetre& clObjet, const CXYString& sTexte) = 0; // the window's description
    virtual bool bTesteEtatObjet(CObjetFenetre& clObjet) = 0;                         // whether the user may change it
    virtual ICodeObjet* pGetObjetHoteAttache(CObjetFenetre& clObjet) = 0; // the window's code; lent, null without
    // What the code editor answers to its closing: asked with 0, told with 1.
    virtual int AppelleCodeObjet(CObjetFenetre& clObjet, int nValeur) = 0;
    // Whether the host runs such a command of the module at all, and now.
    virtual bool bInterrogeHote(UINT nCommande) = 0;
    virtual bool bInterrogeHote2(UINT nCommande) = 0;
    virtual CTReference<IPartieNommee> pGetPartieIndice(int nIndice, CObjetFenetre& clObjet, bool& bTrouve) = 0;
    virtual IPlateforme* pGetPlateforme(CObjetFenetre& clObjet) = 0; // lent
    virtual void AppliquePlateforme(CObjetFenetre& clObjet, IPlateforme* pclPlateforme) = 0;
    virtual CTReference<IFenetreVivante> pGetFenetreVive(CObjetFenetre& clObjet) = 0;
    // Settings of the live window: the state in which it is drawn, whether it refreshes, and the platform that it shows
    // itself for. They answer the former value.
    virtual int TransmetFenetreViveA(CObjetFenetre& clObjet, int nEtatDessin) = 0;
    virtual int TransmetFenetreViveB(CObjetFenetre& clObjet, int nEtat) = 0;
    virtual int TransmetFenetreViveC(CObjetFenetre& clObjet, int nPlateforme) = 0;
    virtual int TransmetFenetreViveValeur(CObjetFenetre& clObjet, int nReglage, int nValeur) = 0; // 1
    // The state in which a control is drawn: 0 at rest, 1 hovered, 2 pressed, 3 with the focus. The former one.
    virtual int TransmetObjetVifValeur(CObjetFenetre& clObjet, CEBase& clElement, int nEtatDessin) = 0;
    virtual IAgencementEdManager* pGetInterfaceFenetre(CObjetFenetre& clObjet) = 0; // null: it can't have layouts

    virtual bool AjouteLangueObjet(CObjetFenetre& clObjet, int nLangue) = 0;
    virtual void SelectionneTousAgencements(CObjetFenetre& clObjet, int nLangue) = 0; // the language in use
    virtual bool bGetLanguesFenetre(const CXYString& sNom, std::vector<int>& tabLangues) = 0;

    // ---- Windows as the bytes of their files ---------------------------------------------------------------------

    virtual CTReference<CKXBuffer> pChargeBufferObjet(const CXYString& sChemin) = 0;
    // The window belongs to nobody: the project and its code editor never hear of it.
    virtual CTReference<CObjetFenetre> pCreeObjetProjet(const CXYString& sNom, CKXBuffer& clOctets) = 0;
    // Where versions of windows are kept, each under a key of its own.
    class ISourceObjets
    {
    public:
        virtual bool bLit(const CXYString& sCle, CSimpleBuffer& clOctets) = 0; // as the window's file holds it

    protected:
        virtual ~ISourceObjets() = default;
    };
    virtual CTReference<CObjetFenetre> pCreeObjetProjetDepuisSource(const CXYString& sNom, const CXYString& sCle,
                                                                    ISourceObjets& clSource) = 0;
    // Shown in a document. Mode 0: to be changed; 1: to be read; 2: to be read, and never written.
    virtual bool bCreeFenetreDepuisBuffer(const CXYString& sNom, CKXBuffer& clOctets, int nMode) = 0;
    virtual CTReference<CKXBuffer> pGetImageFenetre(CKXBuffer& clOctets) = 0; // the window's thumbnail, a packed bitmap
    virtual bool bListeDependancesFichier(const CXYString& sChemin, std::vector<CXYString>& tabFichiers) = 0;

    // ---- Copies --------------------------------------------------------------------------------------------------

    // New identifiers for the window and all in it. An empty name leaves its own.
    virtual void PrepareCopieObjet(CObjetFenetre& clObjet, const CXYString& sNom, bool bGardeSurcharges = false) = 0;
    // A file that was copied gets the same, and is declared.
    virtual bool bCopieFichier(const CXYString& sChemin, ICollecteurDeclaration* pclCollecteur,
                               bool bGardeSurcharges = false) = 0;
    // A window of the project that came from another folder fetches its files from there. The edition that it was made
    // with is a product code: pictures that only the other one shows are dropped.
    virtual bool ImporteFenetre(const CXYString& sRepertoireSource, const CXYString& sNom, int nEdition) = 0;
    // Each window of the group becomes a new one, shown. False without any, and from the first failure on.
    virtual bool bImporteFenetres(IKXGroup& clGroupe) = 0;
    virtual CTReference<CObjetFenetre> bDeposeDonneesOLE(COleDataObject& clDonnees) = 0; // the first window dropped

    // ---- Documents -----------------------------------------------------------------------------------------------

    // Shows the window of that name; without a name, a new one.
    virtual bool CreeFenetre(const CXYString& sNom, int nOuverture = 0, bool bEcriture = true) = 0;
    bool CreeFenetreParNom(const CXYString& sNom, int nOuverture = 0) { return CreeFenetre(sNom, nOuverture, true); }
    virtual bool OuvreFenetreObjet(CObjetFenetre& clObjet) = 0;
    virtual bool CreeFenetreDepuisObjet(CObjetFenetre& clObjet, const CXYString& sChemin) = 0; // to be saved there
    virtual bool FermeDocumentObjet(CObjetFenetre& clObjet) = 0; // asks about changes; false when none shows it
    virtual bool bFenetreOuverte(const CXYString& sNom) = 0;
    virtual void RendNomFenetreUnique(CXYString& sNom) = 0; // in the project and among the documents
    virtual void SauveEnvironnementCadre(IMagasinEnvironnement& clMagasin) = 0; // which are open, and where
    virtual void RestaureEnvironnementCadre(IMagasinEnvironnement& clMagasin) = 0;

    // ---- Controls by their names. A qualified one is "window.control". -------------------------------------------

    virtual void SelectionneElementFenetreOuverte(const CXYString& sFenetre, CEBase* pclElement) = 0;
    // In a window that is open, told by name or by file. The control becomes the selection, or joins it.
    virtual bool bMontreChamp(const CXYString& sFenetre, const CXYString& sChemin, const CXYString& sChamp,
                              bool bAjoute = false) = 0;
    virtual bool bMontreChampQualifie(const CXYString& sNomQualifie, bool bAjoute = false) = 0;
    virtual void GlisseChampParNom(const CXYString& sFenetre, const CXYString& sChamp) = 0; // until it is dropped
    virtual void MenuContextuelChamp(const CXYString& sFenetre, const CXYString& sChamp, POINT ptEcran) = 0;
    struct stOPTIONSELECTEUR
    {
        CXYString sLibelle, sValeur;
    };
    // Values come when they are asked for, or when the control uses them.
    virtual std::vector<stOPTIONSELECTEUR> ListeOptionsSelecteur(const CXYString& sNomQualifie, bool bValeurs) = 0;

    // ---- Finding elements ----------------------------------------------------------------------------------------

    virtual int nGetNbElements(CObjetFenetre& clObjet) = 0;
    virtual CEBase* pGetElement(CObjetFenetre& clObjet, int nIndice) = 0;
    virtual CEBase* pGetEnfant(CObjetFenetre& clObjet, int nIndice, CEBase* pclParent) = 0;
    virtual CEBase* pGetParent(CObjetFenetre& clObjet, const CEBase& clElement) = 0; // null for the window
    virtual CEBase* pGetRacineNonFenetre(CObjetFenetre& clObjet) = 0; // of internal windows and control models
    virtual CEBase* pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie = false) = 0;
    virtual CXYString sGetNomCompletElement(const CEBase& clElement) = 0;
    virtual CXYString sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement) = 0;
    virtual ULONGLONG nGetIdentifiantObjet(CObjetFenetre& clObjet, CEBase* pclElement) = 0;
    // -1 without element. The sub-type of an edit control is its input type; that of a column is the type of its
    // control, with that one's sub-type in the high half.
    virtual int nGetTypeChamp(const CEBase* pclElement, int* pnSousType = nullptr) = 0;
    virtual CXYString sGetNomTypeChamp(int nType) = 0;
    // Declares the element with that description, or with its own.
    virtual void DeclareElementSeul(ICollecteurDeclaration& clCollecteur, CEBase& clElement,
                                    const stDECLARATIONELEMENT* pstDescription = nullptr) = 0;
    virtual void ModifieEtatSelection(CEBase& clElement, bool bVerrouille) = 0; // locked against the mouse
    virtual std::unique_ptr<IChampFenetre> pCreeInterfaceChamp(CObjetFenetre& clObjet, CEBase* pclElement) = 0;
    virtual std::unique_ptr<IColonneFenetre> pCreeInterfaceColonne(CEBase& clColonne) = 0;

    // ---- Properties. What is read stays untouched when there is no such property. --------------------------------

    virtual bool LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur) = 0;
    virtual bool LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                        CAny& clValeur) = 0;
    virtual bool LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                                  CTStringPL& clTextes) = 0;
    virtual bool bLitProprieteEntier(const CEBase& clElement, int nId, int& nValeur) = 0;
    virtual bool bLitProprieteTexte(const CEBase& clElement, int nId, CXYString& sTexte) = 0;
    bool nLitPropriete(const CEBase& clElement, int nId, int& nValeur)
    {
        return bLitProprieteEntier(clElement, nId, nValeur);
    }
    bool sLitPropriete(const CEBase& clElement, int nId, CXYString& sTexte)
    {
        return bLitProprieteTexte(clElement, nId, sTexte);
    }
    virtual bool bLitDescriptionBinaire(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                        stDECOR9IMAGE& stDecor) = 0;
    // The next two give the default value when there is no such property.
    virtual bool nLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int& nValeur) = 0;
    virtual bool sLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CXYString& sTexte) = 0;

    // What the element's template locks stays as it is, and that is no failure. Places in the order of the keyboard
    // are exchanged with who has them; a new name takes the code along.
    virtual bool EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur) = 0;
    virtual bool EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CXYString& sTexte) = 0;
    virtual bool EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) = 0;
    virtual bool EcritProprieteTexteTousAgencementsObjet(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                         const CXYString& sTexte) = 0;
    // Whatever is locked. In every language, but for what people read: that is written in the current one.
    virtual bool EcritProprieteValeurTousAgencements(CEBase& clElement, int nId, int nValeur) = 0;
    virtual bool EcritProprieteTexteTousAgencements(CEBase& clElement, int nId, const CXYString& sTexte) = 0;
    // Whatever is locked, in the current language.
    virtual bool bEcritProprieteEntier(CEBase& clElement, int nId, int nValeur) = 0;
    virtual bool bEcritProprieteTexte(CEBase& clElement, int nId, const CXYString& sTexte) = 0;

    // False for a name that is taken, and for what a template brought.
    virtual bool bRenommeElement(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom) = 0;
    virtual bool bRenommeChampUnique(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom) = 0;

    // ---- What elements have from templates -----------------------------------------------------------------------

    virtual CXYString sGetNomCalqueOuModele(const CEBase& clElement) = 0;
    virtual CEBase* pGetSupportCalqueOuModele(CEBase& clElement, CXYString* psNomComplet = nullptr) = 0;
    virtual CTReference<IStyleElement> pGetElementStyle(CEBase& clChamp, int nPartie) = 0; // null past the last part
    virtual CListeSurchargeStyle* pGetSurcharge(CEBase& clElement) = 0;                    // null unless it inherits
    virtual void EcritSurcharge(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) = 0;
    virtual void GetValeursElement(const CEBase& clElement, ULONGLONG* pullStyle, DWORD* pdwGabarit) = 0;
    // As GetValeursElement, and the code editor brings what it shows of the element up to date.
    virtual void GetValeursElementCode(CObjetFenetre& clObjet, const CEBase& clElement, ULONGLONG* pullStyle,
                                       DWORD* pdwGabarit) = 0;

    // ---- Geometry, in pixels of the window -----------------------------------------------------------------------

    virtual SIZE GetTailleFenetre(CObjetFenetre& clObjet) = 0;                    // of the client area
    virtual RECT GetBordsFenetre(CObjetFenetre& clObjet) = 0;                     // widths of what lies around it
    virtual void RedimensionneFenetre(CObjetFenetre& clObjet, SIZE taille) = 0;   // anchored controls follow
    virtual RECT GetRectElement(CObjetFenetre& clObjet, CEBase* pclElement) = 0;  // the whole
    virtual RECT DecaleRectangle(CObjetFenetre& clObjet, CEBase* pclElement) = 0; // the inside
    virtual RECT GetRectColonne(CObjetFenetre& clObjet, CEBase& clColonne) = 0;   // empty for others
    virtual bool bGetRectContenu(const CEBase& clElement, RECT& rc) = 0;          // of those with an outer frame
    virtual bool bFixeRectContenu(CEBase& clElement, const RECT& rc) = 0;
    struct stLIBELLECHAMP
    {
        RECT rcLibelle, rcCorps;
        int nPosition = 0, nTaille = 0, nDecalage = 0;
    };
    virtual bool bGetGeometrieLibelle(CEBase& clChamp, stLIBELLECHAMP& stLibelle) = 0; // false without caption
    virtual bool bGetExtremitesForme(const CEBase& clForme, POINT* pptDebut, POINT* pptFin) = 0; // of lines and arrows
    // The size that the content asks for, with the caption's or without.
    virtual bool bCalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE& taille,
                                       bool bAvecLibelle = true) = 0;
    virtual void RecalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement) = 0; // the element takes that size
    virtual void ModifieTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE taille) = 0;
    // Operations of the alignment engine. Without a reference, the control with the widest caption is one.
    virtual void AligneChamps(CObjetFenetre& clObjet, CEBase* pclReference, std::span<CEBase* const> tabElements,
                              DWORD dwOperations) = 0;
    virtual void AppliqueOrdreNavigationAuto(CObjetFenetre& clObjet) = 0;

    // ---- Drawing -------------------------------------------------------------------------------------------------

    // Draws the window with its frame, whose corner goes to the point.
    virtual void Dessine(CObjetFenetre& clObjet, HWND hwndParent, HDC hdc, POINT pt) = 0;
    virtual bool bDessineChampDansDC(CEBase& clElement, HDC hdc) = 0; // at the origin; the element needs a live window
    virtual void NotifieControle(CEBase& clElement) = 0;              // the control is laid out and drawn again
    // False, or 0, for a control of another type.
    virtual bool NotifieGraphe(CEBase& clGraphe) = 0;
    virtual bool LitSeriesGraphe(CEBase& clGraphe, int nLangue, CSeriesGraphe& clSeries) = 0; // 0: as it is shown now
    virtual double rGetValeurPlanning(CEBase& clPlanning) = 0;                                // the size of its days
    // Live windows for as long as the answer lives; null when the window has them already.
    // Plane -1: the one that it shows.
    virtual std::unique_ptr<CXAutoCreateSCSupport> pCreeSupportAuto(CObjetFenetre& clObjet, int nPlan = -1) = 0;

    // ---- Planes --------------------------------------------------------------------------------------------------

    class IEnumerePlanFenetre : public IInterfaceAddRefRelease
    {
    public:
        virtual int nGetNbPlans() const = 0;
        // False, and both stay as they are, outside the list.
        virtual bool bGetPlan(int nIndice, int* pnNumero, CXYString* psNom) const = 0;
    };
    virtual CTReference<IEnumerePlanFenetre> pGetEnumerePlans(CObjetFenetre& clObjet) = 0; // planes with a name
    virtual std::vector<int> ListePlansUtilises(CObjetFenetre& clObjet) = 0;               // in order, from 0

    // ---- New controls. A name that is taken gets a number; "name[3]" joins an array. -----------------------------

    virtual CEBase* pCreeChampType(CObjetFenetre& clObjet, int nType, const CXYString& sNom) = 0;
    // Most kinds of a template are there once in a window: that one is the answer then.
    virtual CEBase* pCreeOuSelectionneChamp(CObjetFenetre& clObjet, int nType, const CXYString& sNom,
                                            stMOTSGABARIT stMots) = 0;
    virtual CEBase* pCreeChampDepuisFlux(CObjetFenetre& clObjet, IKXGroup& clGroupe, const CXYString& sNom) = 0;
    // Bound to the project's data: a table for a file, what suits its type for an item.
    virtual CEBase* pCreeChampPourFichier(CObjetFenetre& clObjet, IFichierGenerique& clFichier, const CXYString& sNom,
                                          stMOTSGABARIT stMots = {}) = 0;
    virtual CEBase* pCreeChampPourRubrique(CObjetFenetre& clObjet, IRubriqueGenerique& clRubrique,
                                           const CXYString& sNom, stMOTSGABARIT stMots = {}) = 0;
    virtual CEBase* pCreeChampPourLiaison(CObjetFenetre& clObjet, const CXYString& sLiaison, const CXYString& sNom,
                                          stMOTSGABARIT stMots = {}) = 0; // "file" or "file.item"
    // Into the parent that the element knows when that is asked for and lies in this window, else into the window.
    virtual CEBase* bInsereElement(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclElement, bool bGardeParent) = 0;
    virtual std::unique_ptr<CEBase> pConvertitSelecteurEnCombo(CEBase& clSelecteur) = 0; // not inserted
    // Lists with the controls of a row, as the window's platform draws them. What it makes in a window that is open can
    // be undone.
    virtual std::unique_ptr<IZoneContenuGenerationExterne> pCreeZoneContenuGenerationExterne() = 0;
    // Adds a help button that opens the page. A help button that the window has already keeps its code as a comment.
    virtual void AjouteBoutonAide(CObjetFenetre& clObjet, const CXYString& sPage, const CXYString& sLibelle,
                                  int nValeurAction) = 0;

    // ---- Changes of the tree. What is removed is destroyed; the window's document forgets what it could undo. ----

    virtual void RetireElement(CObjetFenetre& clObjet, CEBase& clElement) = 0;
    // The element keeps its place in the window. False for a container that doesn't take it.
    virtual bool bDeplaceElementDansConteneur(CObjetFenetre& clObjet, CEBase& clConteneur, CEBase& clElement) = 0;
    virtual bool bDeplaceElementDansVolet(CObjetFenetre& clObjet, CEBase& clChamp, int nVolet, CEBase& clElement) = 0;
    // Moves the element likewise, to the end of the order of the keyboard.
    virtual bool DeplaceDansConteneur(CObjetFenetre& clObjet, CEBase& clElement, CEBase& clConteneur) = 0;
    virtual CEBase* pAjouteVolet(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLibelle) = 0;

    virtual CEBase* pAjouteOption(CObjetFenetre& clObjet, CEBase& clChamp) = 0; // of check boxes and radio buttons
    virtual bool bSupprimeOption(CObjetFenetre& clObjet, CEBase& clChamp, int nIndice) = 0;
    virtual void FixeOptionsDepuisTexte(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLignes) = 0;

    // Columns come last in their table. Null for a type of control that it can't show.
    virtual CEBase* pCreeColonneType(CObjetFenetre& clObjet, CEBase& clTable, int nType, const CXYString& sNom) = 0;
    virtual CEBase* pCreeColonneDepuisRubrique(CObjetFenetre& clObjet, CEBase& clTable, IRubriqueGenerique& clRubrique,
                                               const CXYString& sNom) = 0;
    virtual CEBase* pCreeColonneDepuisSource(CObjetFenetre& clObjet, CEBase& clTable, IDescriptionChamp& clSource,
                                             const CXYString& sNom) = 0;
    // Adds one column for "file.item", one for each item of "file". A single column takes the name, if there is one.
    virtual bool bAjouteColonnesLiaison(CObjetFenetre& clObjet, CEBase& clTable, const CXYString& sLiaison,
                                        const CXYString& sNom = {}) = 0;
    virtual void SupprimeColonne(CObjetFenetre& clObjet, CEBase& clTable, int nIndice) = 0;
    virtual CEBase* pAjouteAttributZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNom) = 0;
    // The cells of a looper fill its width, or are that many squares side by side. False when nothing changed.
    virtual bool AjusteColonnesZoneRepetee(CEBase& clZone) = 0;
    virtual bool FixeNombreColonnesZoneRepetee(CEBase& clZone, int nColonnes) = 0;
    virtual std::vector<CXYString> pGetListeNomsOLAP(CEBase& clTable) = 0; // what a pivot table computes and calls
    virtual bool CreeRupturesZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNomHaut,
                                  const CXYString& sNomBas, CEBase** ppclHaut = nullptr,
                                  CEBase** ppclBas = nullptr) = 0;

    // ---- Menus and the message bar -------------------------------------------------------------------------------

    virtual CEBase* pGetMenuFenetre(CObjetFenetre& clObjet) = 0;
    virtual CEBase* pGetElementListe(CObjetFenetre& clObjet, int nIndice) = 0;                // a context menu
    virtual CEBase* AjouteOptionMenu(CObjetFenetre& clObjet, const CXYString& sNom) = 0;      // a new one of those
    virtual CEBase* pGetOptionMenu(CObjetFenetre& clObjet, CEBase* pclMenu, int nIndice) = 0; // null: the main menu
    // Index -1 is the end; without a name it gets one.
    virtual CEBase* pAjouteOptionSousMenu(CObjetFenetre& clObjet, CEBase* pclMenu, const CXYString& sNom, int nIndice,
                                          const CXYString& sLibelle) = 0;
    // The message is for the message bar.
    virtual void ModifieOptionMenu(CObjetFenetre& clObjet, CEBase& clOption, const CXYString& sLibelle,
                                   const CXYString& sMessage, const CXYString& sRaccourci) = 0;
    virtual void ActualiseOptionMenu(CEBase& clOption) = 0; // the option is laid out and drawn again
    virtual bool SupprimeOptionMenu(CObjetFenetre& clObjet, CEBase& clOption) = 0;
    // A new bar has one cell. The bar may tell the rounding difference of amounts in euros; -1 leaves that as it is.
    virtual void ModifieBarreMessage(CObjetFenetre& clObjet, bool bPresente, int nEcartEuro = -1) = 0;

    // ---- Controls outside any window, in the caller's groups -----------------------------------------------------

    virtual int DeclareElementDans(CEBase& clElement, IKXGroup& clGroupe, bool bFichiers, bool bCode) = 0; // its entry
    virtual int nGetTypeChampDonnees(const IKXGroup& clGroupe) = 0; // of the first, -1 without
    virtual int nGetTypeChampSource(IDescriptionChamp& clSource) = 0;
    virtual std::unique_ptr<IChampFenetre> pCreeInterfaceChampDepuisBuffer(IKXGroup& clGroupe) = 0;
    // A new control suits the item that is described, whose type 0 stands for none. The content is the captions of the
    // options for those that have some.
    virtual bool bCreeChampDansDonnees(IKXGroup& clGroupe, int nType, const stDescriptionRubrique& stRubrique,
                                       const CXYString& sContenu, const CListeLangue& clLangues) = 0;
    // Caption and content may be those of several languages, packed. The source is given the control's texts.
    virtual bool bCreeChampMultilingueSource(IDescriptionChamp& clSource, int nType,
                                             const stDescriptionRubrique& stRubrique, const CXYString& sContenu,
                                             const CListeLangue& clLangues) = 0;
    // The user describes the control; one of another type than the one asked for, if any, is replaced by a new one.
    // False, and nothing changes, when he gives up what was there. A new one is written all the same.
    struct stEDITIONCHAMP
    {
        int nType = -1; // -1: the control's own
        HWND hParent = nullptr;
        bool bInfosPartagees = false; // describes what all controls of the item share
    };
    virtual bool bEditeChampDansDonnees(IKXGroup& clGroupe, const stEDITIONCHAMP& stEdition,
                                        const stDescriptionRubrique& stRubrique, const CListeLangue& clLangues) = 0;
    virtual bool bEditeChampSource(IDescriptionChamp& clSource, const stEDITIONCHAMP& stEdition,
                                   const stDescriptionRubrique& stRubrique, const CListeLangue& clLangues) = 0;
    // The item that the control was made for has changed: its type and its size follow.
    virtual bool pCreeReactionChamp(IKXGroup& clGroupe, const stDescriptionRubrique& stAncienne,
                                    const stDescriptionRubrique& stNouvelle) = 0;
    virtual bool pCreeReactionChampSource(IDescriptionChamp& clSource, const stDescriptionRubrique& stAncienne,
                                          const stDescriptionRubrique& stNouvelle) = 0;
    virtual bool bCopieTextesChampSource(IDescriptionChamp& clSource, const CListeLangue* pclLangues) = 0;

    // ---- Controls that suit the project's data; the first type is the usual one ----------------------------------

    virtual int nGetTypeChampPourRubrique(IRubriqueGenerique& clRubrique) = 0;
    virtual int nTypeChampDefaut(int nTypeRubrique, int nGenreMemo) = 0;
    virtual int nTypeChampDefautCode(int nCode) = 0; // of the kinds of items that the database editor offers
    virtual std::span<const int> pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo) = 0;
    virtual std::span<const int> pGetTypesChampsCompatiblesCode(int nCode) = 0;

    // ---- Style sheets of templates -------------------------------------------------------------------------------

    virtual CTReference<CGabaritFile> pCreeFichierGabarit(const CXYString& sChemin) = 0; // empty, and not written yet
    virtual bool bChargeStyle(CGabaritFile& clFeuille) = 0;
    // The path of a template's file becomes that of its style sheet, if there is one that can be read.
    virtual bool bChargeFichierStyleGabarit(CXYString& sChemin) = 0;
    // The control goes to the origin in its natural size, and its looks become a style. Its identifier, or 0.
    virtual DWORD nAjouteChampAuGabarit(CGabaritFile& clFeuille, CObjetFenetre& clObjet, CEBase& clElement,
                                        const CXYString& sNom, bool bPrefere) = 0;
    // When the caption isn't asked for, the name is the one to show to the user.
    virtual bool bGetNomGabaritDuStyle(ULONGLONG ullStyle, DWORD dwGabarit, CXYString& sNom,
                                       CXYString* psLibelle = nullptr) = 0;
    // A style of the window's template for controls of that type.
    virtual bool bAppliqueModeleChampParNom(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sModele) = 0;

    // Templates of the window that have that name or, when there is no such name, that file go by the new ones from now
    // on, and so does the code that the window has from them. How many.
    virtual int RemplaceModeles(CObjetFenetre& clObjet, const CXYString& sFichier, const CXYString& sNom,
                                const CXYString& sAncienNom, const CXYString& sAncienFichier) = 0;

    // ---- Bringing windows up to date. Open ones show it, and can undo it; others are saved.

    virtual CContextReactualisationTemplate* pCreeContexteReactualisation() = 0; // with a reference, the caller's
    virtual bool nReactualiseDepuisModeles(CObjetFenetre& clObjet, CContextReactualisationTemplate* pclContexte) = 0;
    virtual bool ReactualiseFenetreDepuisModeles(CObjetFenetre& clObjet) = 0;
    virtual bool ReactualiseModeles() = 0;        // the project's sheet is read again, and open windows take its styles
    virtual bool ReactualiseStylesFenetres() = 0; // of this kind: the styles that changed
    virtual bool ReactualiseStylesObjet(CObjetFenetre& clObjet) = 0;

    // What changed elsewhere in the project, in three steps: which windows it concerns (false: none), what they do
    // about it (how many couldn't be saved), and closing those that were opened unseen.
    virtual bool ReactualiseDocumentsListe(CListeSynModification& clListe, bool bOuvertesSeules = false) = 0;
    virtual int ReactualiseObjetsListe(CListeSynModification& clListe) = 0;
    virtual void RechargeDocumentsListe(CListeSynModification& clListe) = 0;

    // ---- Values of properties

    // The value as the property pane shows it; false for a property that the editor doesn't know.
    virtual bool bGetTexteValeurPropriete(const CAny& clValeur, int nId, const CEBase& clElement,
                                          CXYString& sTexte) = 0;
    // Properties that hold a gradient; false for others.
    virtual bool EcritCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                      stDESCDEGRADE& stDegrade) = 0;
    virtual bool LitCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                    const stDESCDEGRADE& stDegrade) = 0;

    // ---- Editing at run time -------------------------------------------------------------------------------------

    static constexpr DWORD SANS_OPTIONSEDITION = 0x80000000;
    bool bOptionsEditionAExecDefinies(DWORD dwOptions) const { return dwOptions != SANS_OPTIONSEDITION; }
    virtual bool OuvreOptionsEditionAExec(DWORD& dwOptions, HWND hParent = nullptr) = 0; // true when they changed
    // Options that are switched on are chosen, else there are none. Whether there are any afterwards.
    bool OuvreOptionsEditionAExec2(DWORD& dwOptions, bool bActif, HWND hParent = nullptr)
    {
        if (bActif)
            OuvreOptionsEditionAExec(dwOptions, hParent);
        else
            dwOptions = SANS_OPTIONSEDITION;
        return bOptionsEditionAExecDefinies(dwOptions);
    }

    // ---- Windows and their templates. The format is the pattern, with its page layout in the high word.

    // The window takes the looks, and shows them: the picture. All: it serves for nothing else. Null when it can't.
    virtual CTReference<IImagePeinture> AppliqueGabarit(CObjetFenetre& clObjet, const CXYString& sGabarit, int nFormat,
                                                        bool bTout) = 0;
    // Applies the template in the window's document, which is opened and closed for it if need be; there the change can
    // be undone. The options are those of CFenetreAppliqueGabarit. False when it isn't done.
    virtual bool AppliqueGabaritAnnulable(CObjetFenetre& clObjet, const CXYString& sGabarit, int nFormat,
                                          DWORD dwOptions) = 0;
    // A new window that begins as that of the template; without one, an empty window.
    virtual CTReference<CObjetFenetre> pCreeObjetDepuisGabarit(const CXYString& sNom, const CXYString& sGabarit,
                                                               int nFormat, IPlateforme* pclPlateforme) = 0;
    // A new window for files of the database, shown; or only a picture of it, null when it can't be drawn.
    virtual bool bGenereFenetre(const stPLANFENETRE& st) = 0;
    virtual CTReference<IImagePeinture> pGetApercuGeneration(const stPLANFENETRE& st) = 0;
    // The zones of the template's window for that pattern; nothing without one.
    virtual std::optional<CGabarit> pGetGabaritModele(const CXYString& sGabarit, int nFormat) = 0;

    // ---- Texts in one language, to the host's translators and back (text_translation.h). What changes is saved. False
    // without such a service, and for what can't be opened, written or saved.

    virtual bool bExporteTextesFenetre(const CXYString& sNom, int nLangue) = 0;
    virtual int nImporteTextesFenetre(const CXYString& sNom, int nLangue) = 0; // which gets the language
    virtual CTReference<IObjetForTraduction> pCreeObjetTraduction(CObjetFenetre& clObjet) = 0;
    virtual int nExporteTextesGabarit(const CXYString& sChemin, int nLangue) = 0; // of a sheet: the names of its styles
    virtual int nImporteTextesGabarit(const CXYString& sChemin, int nLangue) = 0;

    // ---- What controls show, and how ------------------------------------------------------------------------------

    virtual CTReference<IEStyleObj> pGetStyleObjet(CEBase& clElement) = 0; // null for one without looks
    virtual int nGetLuminositeFond(CObjetFenetre& clObjet) = 0; // of its template's ground: 1 light, 2 dark, 0 unknown
    // 0: what changes from here on isn't drawn, until another state is given. False for what is no control.
    virtual bool bAppliqueAuControle(int nEtat, CObjetFenetre& clObjet, CEBase* pclElement) = 0;
    virtual int nGetValeurObjetAssocie(CObjetFenetre& clObjet, CEBase* pclElement) = 0; // the live value, as a number
    virtual int nGetValeurObjetChamp(const CEBase& clElement) = 0; // 1 when its looks follow the theme
    // 0 for other types: how an image or a chart fits a picture in, how a caption aligns its text; what a click does to
    // a button by itself.
    virtual int nLitValeurControle(const CEBase& clElement) = 0;
    virtual int nGetValeurBouton(const CEBase& clElement) = 0;
    virtual bool bTesteLibelle(const CEBase& clElement) = 0;        // a caption with formats inside its text
    virtual bool bFixeValeurTable(CEBase& clTable, int nLigne) = 0; // the row that it shows as chosen, from 1
    // The headers above the columns; those of the columns themselves when there are no others. Null for what is no
    // table.
    virtual CTReference<IManipSurEnteteColonne> pCreeManipEnteteColonne(CEBase& clTable) = 0;
    virtual CEBase* pGetElementLieSaisie(CEBase& clSaisie) = 0; // drop-down calendar of an edit control; null without
    // Whether a program made the element, or it was another control once; bound: only if it shows data, too.
    virtual bool bAProprietesAffichage(const CEBase& clElement, bool bLie) = 0;
    virtual int nGetValeurMobile(CObjetFenetre& clObjet) = 0; // height of the action bar of a mobile window, 0 without
    // The live message bar, and its height; null without.
    virtual CTReference<IObjetVivant> pGetObjetAnnexeFenetre(CObjetFenetre& clObjet, int* pnHauteur = nullptr) = 0;

    // ---- What the editor knows ------------------------------------------------------------------------------------

    virtual CTReference<IListeTypeElement> pCreeListeTypeElement() = 0; // types, their properties and events
    virtual int nGetIdInfoType(int nType) = 0;                          // by which the host knows the type; -1 without
    virtual int nInfoPropTypeChamp(int nType) = 0;                     // how many of the host's properties the type has
    virtual ULONGLONG nGetValeur64(const CGabaritFile& clFeuille) = 0; // the sheet's identifier
    virtual int nGetValeurModele() = 0; // colour behind the windows of this kind; 0 before the module is loaded
    virtual int nGetValeurPlateformeProjet() = 0; // 0 while the project is built for Android
    virtual WORD nGetValeurRuntimeObjets() = 0;   // version of the runtime of live objects
    // Tells it what became of a project; 0 when it isn't there.
    virtual int nAppelleObjetsRuntime(ULONGLONG ullEvenement, ULONGLONG ullProjet, const CXYString& sRepertoire) = 0;

    // ---- Dialogs. Without a parent they open above the last window in front.

    // Values: type and duration of the opening, then those of the closing; the window's own when that is asked for.
    virtual int nOuvreParamAnimation(CEBase& clFenetre, std::span<int, 4> tabValeurs, HWND hParent = nullptr,
                                     bool bOuverture = true,
                                     bool bDeLaFenetre = false) = 0; // DIALOGUE_VALIDE or ANNULE
    virtual void AppliqueParamAnimation(std::span<const int, 4> tabValeurs, CXYString& sOuverture,
                                        CXYString& sFermeture) = 0; // both animations in words
    virtual IAnalyserFenetre* pCreeAnalyseFenetre() = 0;
    // A control that belongs to no window, as its live object writes itself. 0, and nothing changes, when the user
    // gives up.
    virtual int nDecritChampSerialise(int& nType, CKXBuffer& clOctets, HWND hParent) = 0;
    // Settings of a project, as the host keeps them. True when they changed.
    virtual bool bOuvreAnimationsProjet(CKXBuffer& clReglages, HWND hParent) = 0;
    virtual bool bOuvreFonctionnalitesProjet(CKXBuffer& clReglages, HWND hParent) = 0;
    virtual bool NormaliseAnimationsProjet(CKXBuffer& clReglages, bool bActives) = 0;
    virtual std::unique_ptr<stANIMATIONSPROJET> pCreeObjetAnimationsProjet(const CKXBuffer& clReglages) = 0;
    // For a window of another component, whose internal window of that name holds it. The caller has one reference.
    virtual IFIComboPopupChainetteExterne* pCreeComboPopupChainetteExterne(const CXYString& sFenetreInterne,
                                                                           IKXDialChamp* pclParent) = 0;
    virtual std::unique_ptr<CIFOngletBaseDoNothing> pCreeOngletSansAction() = 0;

    // ---- The description of a control inside a window of the host (embedded_description_tab.h). It stays open there.

    virtual bool TraiteInfoOnglets(stInfoOngletChamp& stInfo) = 0;            // false: there is no such control
    virtual int NotifieModification(CKXDialog* pclOnglet, bool bDemande) = 0; // 1 when it holds changes
    // Applies it; control and texts go to the source. False when it can't take them.
    virtual bool NotifieApplication(IDescriptionChamp& clSource, const CListeLangue* pclLangues, CKXDialog* pclOnglet,
                                    CEBase* pclChamp) = 0;
    virtual bool bExecuteEtDetruit(CKXDialog& clOnglet, std::unique_ptr<CEBase> pclChamp) = 0; // closes it

    // An edit control gives its caption away, and its frame if that is asked for. Both are the caller's.
    virtual bool bSepareLibelleSaisie(CObjetFenetre& clObjet, CEBase& clSaisie, CEBase*& pclLibelle,
                                      CEBase** ppclCadre) = 0;
    virtual IElementEditableDansProduitCourant* pCreeElementEditableDansProduitCourant() = 0;

protected:
    virtual ~IEditeurFenetre() = default;
};
