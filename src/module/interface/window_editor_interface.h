/*
 * Puts the creation, opening, saving, editing and drawing of windows behind IEditeurFenetre and
 * IEdEditeurObjet, served by one object. Callers get a CObjetFenetre from a create, load or open
 * method, then hand it back, often with a CEBase element of it, to read, change, draw or remove
 * something. The private helpers link such a window to the CDocFenetre that shows it, and insert,
 * attach or detach its elements so that the document follows. The CManipObjetFenetre given at
 * construction is the only data member here, so the methods share it. An element passed by
 * reference has to exist; one passed by pointer leaves room for null, which each method settles
 * for itself.
 */
#pragma once

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "module/interface/common_editor_interface.h"
#include "module/interface/window_editor.h"

#include <functional>

// Names are enough for these two, because they appear below only in pointers, references and the
// std::function signature. Code that calls into them needs their full definitions.
class CDocFenetre;
class CManipObjetFenetre;

// The module's window editor of one kind of windows.
class CEditeurFenetreInterf : public IEditeurFenetre, public CEdEditeurObjetBase, public CEditeurFenPageEtatCommun
{
public:
    // Binds the reference and does nothing else. clManip is borrowed, so it has to outlive this
    // editor.
    explicit CEditeurFenetreInterf(CManipObjetFenetre& clManip) : m_clManip(clManip) {}

    // ---- IEditeurFenetre
    int nGetVersion() override { return 24; }
    // The implicit conversion picks the right base subobject. The pointer is another view of this
    // editor, not a new object, so it is valid exactly as long as the editor is and gives the
    // caller nothing to free.
    IEdEditeurObjet* pGetEditeurObjet() override { return this; }
    IEditeurFenPageEtatCommun* pGetEditeurFenPageEtatCommun() override { return this; }
    CDocFenTemplate* pGetDocTemplateFenetre() override;
    IManipPropEd* pGetManipPropriete() override;
    IFIComboPopupChainetteExterne* pCreeComboPopupChainetteExterne(const CXYString& sFenetreInterne,
                                                                   IKXDialChamp* pclParent) override;
    std::unique_ptr<CIFOngletBaseDoNothing> pCreeOngletSansAction() override;
    // Reads the settings through a const buffer and gives the caller sole ownership of the result.
    // The two methods that follow take the same kind of buffer non-const, so they can change the
    // settings in place.
    std::unique_ptr<stANIMATIONSPROJET> pCreeObjetAnimationsProjet(const CKXBuffer& clReglages) override;
    bool bOuvreAnimationsProjet(CKXBuffer& clReglages, HWND hParent) override;
    bool NormaliseAnimationsProjet(CKXBuffer& clReglages, bool bActives) override;
    bool bOuvreFonctionnalitesProjet(CKXBuffer& clReglages, HWND hParent) override;
    int nDecritChampSerialise(int& nType, CKXBuffer& clOctets, HWND hParent) override;

    CTReference<CObjetFenetre> pCreeObjet(const CXYString& sNom) override;
    CTReference<CObjetFenetre> pCreeObjetFormat(const CXYString& sNom, int nFormat) override;
    CTReference<CObjetFenetre> pCreeObjetCharte(const CXYString& sNom, IInterfaceAddRefRelease* pclCharte) override;
    CTReference<IInterfaceAddRefRelease> pGetInfoObjet(CObjetFenetre& clObjet) override;
    // Default arguments follow the static type of the call, not the override that runs, so through
    // an IEditeurFenetre reference the interface's defaults apply; keep both declarations equal.
    // Pass bEcriture whenever a project is given: pOuvreObjet(sNom, sChemin, pclProjet) compiles,
    // but the pointer converts to bool, so a non-null project arrives as bEcriture = true and
    // pclProjet stays null.
    CTReference<CObjetFenetre> pOuvreObjet(const CXYString& sNom, const CXYString& sChemin, bool bEcriture = false,
                                           IProjetHote* pclProjet = nullptr) override;
    CTReference<CObjetFenetre> pChargeObjetDepuisFichier(const CXYString& sChemin,
                                                         IProjetHote* pclProjet = nullptr) override;
    CTReference<CObjetFenetre> pOuvreOuCreeObjet(const CXYString& sNom, IProjetHote* pclProjet = nullptr) override;
    // Differs from pOuvreObjet in two ways that the compiler does not catch: the path comes before
    // the name, and bEcriture defaults to true instead of false. Swapping one call for the other
    // needs both adjusted.
    CTReference<CObjetFenetre> pOuvreObjetChemin(const CXYString& sChemin, const CXYString& sNom,
                                                 bool bEcriture = true) override;
    // Without a second argument, sChemin is a default-constructed string that lives only until the
    // end of the calling expression, so a reference to it must not be kept.
    bool bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin = {}) override;
    bool bReenregistreObjetParNom(const CXYString& sNom) override;
    void SuitNomElement(const CXYString& sAncien, const CXYString& sNouveau) override;
    // Takes the reference by value, unlike its neighbours that take CObjetFenetre&, so the method
    // holds a reference of its own while it runs.
    void LibereObjetNotifie(CTReference<CObjetFenetre> clObjet) override;
    void DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption) override;
    bool DeclareObjetHote(ICollecteurDeclaration* pclCollecteur, CObjetFenetre& clObjet) override;
    void FixeTexteObjet(CObjetFenetre& clObjet, const CXYString& sTexte) override;
    bool bTesteEtatObjet(CObjetFenetre& clObjet) override;
    ICodeObjet* pGetObjetHoteAttache(CObjetFenetre& clObjet) override;
    int AppelleCodeObjet(CObjetFenetre& clObjet, int nValeur) override;
    bool bInterrogeHote(UINT nCommande) override;
    bool bInterrogeHote2(UINT nCommande) override;
    // This method and the next two have the same parameter types, a window and an int, so a state
    // passed to the wrong one still compiles. Check the parameter name, not just the type.
    int TransmetFenetreViveA(CObjetFenetre& clObjet, int nEtatDessin) override;
    int TransmetFenetreViveB(CObjetFenetre& clObjet, int nEtat) override;
    int TransmetFenetreViveC(CObjetFenetre& clObjet, int nPlateforme) override;
    int TransmetFenetreViveValeur(CObjetFenetre& clObjet, int nReglage, int nValeur) override;
    int TransmetObjetVifValeur(CObjetFenetre& clObjet, CEBase& clElement, int nEtatDessin) override;
    // Reports through two channels, the returned reference and bTrouve. The caller must supply a
    // variable for the flag, and should test it rather than rely on the reference alone.
    CTReference<IPartieNommee> pGetPartieIndice(int nIndice, CObjetFenetre& clObjet, bool& bTrouve) override;
    IPlateforme* pGetPlateforme(CObjetFenetre& clObjet) override;
    void AppliquePlateforme(CObjetFenetre& clObjet, IPlateforme* pclPlateforme) override;
    CTReference<IFenetreVivante> pGetFenetreVive(CObjetFenetre& clObjet) override;
    IAgencementEdManager* pGetInterfaceFenetre(CObjetFenetre& clObjet) override;
    bool AjouteLangueObjet(CObjetFenetre& clObjet, int nLangue) override;
    void SelectionneTousAgencements(CObjetFenetre& clObjet, int nLangue) override;
    bool bExporteTextesFenetre(const CXYString& sNom, int nLangue) override;
    int nImporteTextesFenetre(const CXYString& sNom, int nLangue) override;
    CTReference<IObjetForTraduction> pCreeObjetTraduction(CObjetFenetre& clObjet) override;
    int nExporteTextesGabarit(const CXYString& sChemin, int nLangue) override;
    int nImporteTextesGabarit(const CXYString& sChemin, int nLangue) override;
    bool bGetLanguesFenetre(const CXYString& sNom, std::vector<int>& tabLangues) override;

    CTReference<CKXBuffer> pChargeBufferObjet(const CXYString& sChemin) override;
    // The bytes come in through a non-const reference, here and in the other methods that read a
    // CKXBuffer&, so do not count on the buffer being untouched after the call.
    CTReference<CObjetFenetre> pCreeObjetProjet(const CXYString& sNom, CKXBuffer& clOctets) override;
    CTReference<CObjetFenetre> pCreeObjetProjetDepuisSource(const CXYString& sNom, const CXYString& sCle,
                                                            ISourceObjets& clSource) override;
    bool bCreeFenetreDepuisBuffer(const CXYString& sNom, CKXBuffer& clOctets, int nMode) override;
    CTReference<CKXBuffer> pGetImageFenetre(CKXBuffer& clOctets) override;
    bool bListeDependancesFichier(const CXYString& sChemin, std::vector<CXYString>& tabFichiers) override;

    void PrepareCopieObjet(CObjetFenetre& clObjet, const CXYString& sNom, bool bGardeSurcharges = false) override;
    bool bCopieFichier(const CXYString& sChemin, ICollecteurDeclaration* pclCollecteur,
                       bool bGardeSurcharges = false) override;
    bool ImporteFenetre(const CXYString& sRepertoireSource, const CXYString& sNom, int nEdition) override;
    bool bImporteFenetres(IKXGroup& clGroupe) override;
    CTReference<CObjetFenetre> bDeposeDonneesOLE(COleDataObject& clDonnees) override;

    // To set bEcriture, nOuverture must be given first. CreeFenetre(sNom, false) compiles, but
    // false becomes nOuverture = 0 and bEcriture keeps its default of true; the call meant is
    // CreeFenetre(sNom, 0, false).
    bool CreeFenetre(const CXYString& sNom, int nOuverture = 0, bool bEcriture = true) override;
    bool OuvreFenetreObjet(CObjetFenetre& clObjet) override;
    bool CreeFenetreDepuisObjet(CObjetFenetre& clObjet, const CXYString& sChemin) override;
    bool FermeDocumentObjet(CObjetFenetre& clObjet) override;
    bool bFenetreOuverte(const CXYString& sNom) override;
    // The name is both input and output. The caller has to go on with the string as it stands
    // after the call, since the one it passed in may have been replaced.
    void RendNomFenetreUnique(CXYString& sNom) override;
    // This method and the next work on the same store type, so what one writes the other has to be
    // able to read. Change them together.
    void SauveEnvironnementCadre(IMagasinEnvironnement& clMagasin) override;
    void RestaureEnvironnementCadre(IMagasinEnvironnement& clMagasin) override;

    void SelectionneElementFenetreOuverte(const CXYString& sFenetre, CEBase* pclElement) override;
    bool bMontreChamp(const CXYString& sFenetre, const CXYString& sChemin, const CXYString& sChamp,
                      bool bAjoute = false) override;
    bool bMontreChampQualifie(const CXYString& sNomQualifie, bool bAjoute = false) override;
    void GlisseChampParNom(const CXYString& sFenetre, const CXYString& sChamp) override;
    void MenuContextuelChamp(const CXYString& sFenetre, const CXYString& sChamp, POINT ptEcran) override;
    std::vector<stOPTIONSELECTEUR> ListeOptionsSelecteur(const CXYString& sNomQualifie, bool bValeurs) override;

    int nGetNbElements(CObjetFenetre& clObjet) override;
    // Works with nGetNbElements. A count or index taken before an element is inserted or removed
    // may no longer match afterwards, so read both again after such a change.
    CEBase* pGetElement(CObjetFenetre& clObjet, int nIndice) override;
    CEBase* pGetEnfant(CObjetFenetre& clObjet, int nIndice, CEBase* pclParent) override;
    CEBase* pGetParent(CObjetFenetre& clObjet, const CEBase& clElement) override;
    CEBase* pGetRacineNonFenetre(CObjetFenetre& clObjet) override;
    CEBase* pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie = false) override;
    CXYString sGetNomCompletElement(const CEBase& clElement) override;
    CXYString sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement) override;
    ULONGLONG nGetIdentifiantObjet(CObjetFenetre& clObjet, CEBase* pclElement) override;
    // pnSousType is an optional output with a null default, so it has to be tested before it is
    // written. The same holds for the other outputs that default to null, such as psNomComplet,
    // pnHauteur, ppclHaut and ppclBas.
    int nGetTypeChamp(const CEBase* pclElement, int* pnSousType = nullptr) override;
    CXYString sGetNomTypeChamp(int nType) override;
    void DeclareElementSeul(ICollecteurDeclaration& clCollecteur, CEBase& clElement,
                            const stDECLARATIONELEMENT* pstDescription = nullptr) override;
    void ModifieEtatSelection(CEBase& clElement, bool bVerrouille) override;
    // The caller owns the returned interface object but not the element, which is passed as a
    // plain pointer. Do not keep the interface object beyond the life of the element it was made
    // for.
    std::unique_ptr<IChampFenetre> pCreeInterfaceChamp(CObjetFenetre& clObjet, CEBase* pclElement) override;
    std::unique_ptr<IColonneFenetre> pCreeInterfaceColonne(CEBase& clColonne) override;

    // The reads that take a window accept it by pointer, while the writes that take one demand a
    // reference. The bool is the outcome and the value goes into clValeur, so test the result
    // before using the value.
    bool LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur) override;
    bool LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                CAny& clValeur) override;
    bool LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                          CTStringPL& clTextes) override;
    bool bLitProprieteEntier(const CEBase& clElement, int nId, int& nValeur) override;
    bool bLitProprieteTexte(const CEBase& clElement, int nId, CXYString& sTexte) override;
    bool bLitDescriptionBinaire(CObjetFenetre& clObjet, CEBase* pclElement, int nId, stDECOR9IMAGE& stDecor) override;
    // Returns a bool despite its prefix: the number is in nValeur. Using the return value as the
    // property would give 0 or 1. The text version below works the same way with sTexte.
    bool nLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int& nValeur) override;
    bool sLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CXYString& sTexte) override;
    // nId and nValeur are both int and adjacent, so swapped arguments compile. The property comes
    // first, then the value.
    bool EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur) override;
    bool EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CXYString& sTexte) override;
    bool EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) override;
    bool EcritProprieteTexteTousAgencementsObjet(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                 const CXYString& sTexte) override;
    bool EcritProprieteValeurTousAgencements(CEBase& clElement, int nId, int nValeur) override;
    bool EcritProprieteTexteTousAgencements(CEBase& clElement, int nId, const CXYString& sTexte) override;
    // Takes the element alone, unlike EcritProprieteEntier. MontreChangement and SignaleChangement
    // both need a CObjetFenetre, which this signature does not supply, so prefer the version with
    // a window when one is at hand.
    bool bEcritProprieteEntier(CEBase& clElement, int nId, int nValeur) override;
    bool bEcritProprieteTexte(CEBase& clElement, int nId, const CXYString& sTexte) override;
    bool bRenommeElement(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom) override;
    bool bRenommeChampUnique(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom) override;

    CXYString sGetNomCalqueOuModele(const CEBase& clElement) override;
    CEBase* pGetSupportCalqueOuModele(CEBase& clElement, CXYString* psNomComplet = nullptr) override;
    CTReference<IStyleElement> pGetElementStyle(CEBase& clChamp, int nPartie) override;
    CTReference<IEStyleObj> pGetStyleObjet(CEBase& clElement) override;
    int nGetLuminositeFond(CObjetFenetre& clObjet) override;
    bool bAppliqueAuControle(int nEtat, CObjetFenetre& clObjet, CEBase* pclElement) override;
    int nGetValeurObjetAssocie(CObjetFenetre& clObjet, CEBase* pclElement) override;
    int nGetValeurObjetChamp(const CEBase& clElement) override;
    int nLitValeurControle(const CEBase& clElement) override;
    int nGetValeurBouton(const CEBase& clElement) override;
    bool bTesteLibelle(const CEBase& clElement) override;
    bool bFixeValeurTable(CEBase& clTable, int nLigne) override;
    CTReference<IManipSurEnteteColonne> pCreeManipEnteteColonne(CEBase& clTable) override;
    CEBase* pGetElementLieSaisie(CEBase& clSaisie) override;
    bool bAProprietesAffichage(const CEBase& clElement, bool bLie) override;
    int nGetValeurMobile(CObjetFenetre& clObjet) override;
    CTReference<IObjetVivant> pGetObjetAnnexeFenetre(CObjetFenetre& clObjet, int* pnHauteur = nullptr) override;

    CTReference<IListeTypeElement> pCreeListeTypeElement() override;
    int nGetIdInfoType(int nType) override;
    int nInfoPropTypeChamp(int nType) override;
    ULONGLONG nGetValeur64(const CGabaritFile& clFeuille) override;
    int nGetValeurModele() override;
    int nGetValeurPlateformeProjet() override;
    WORD nGetValeurRuntimeObjets() override;
    int nAppelleObjetsRuntime(ULONGLONG ullEvenement, ULONGLONG ullProjet, const CXYString& sRepertoire) override;

    // The fixed extent makes the compiler insist on exactly four ints: an int[4] or
    // std::array<int, 4> converts by itself, a std::vector does not. The span is writable and
    // refers to the caller's own storage, so changes made here are seen there at once.
    int nOuvreParamAnimation(CEBase& clFenetre, std::span<int, 4> tabValeurs, HWND hParent = nullptr,
                             bool bOuverture = true, bool bDeLaFenetre = false) override;
    // Takes the same four values as nOuvreParamAnimation, but read-only, and puts its results into
    // the two strings. Both strings have the same type, so keep the opening one first.
    void AppliqueParamAnimation(std::span<const int, 4> tabValeurs, CXYString& sOuverture,
                                CXYString& sFermeture) override;
    bool TraiteInfoOnglets(stInfoOngletChamp& stInfo) override;
    int NotifieModification(CKXDialog* pclOnglet, bool bDemande) override;
    bool NotifieApplication(IDescriptionChamp& clSource, const CListeLangue* pclLangues, CKXDialog* pclOnglet,
                            CEBase* pclChamp) override;
    // pclChamp is passed by value, so the caller must std::move it in and no longer owns the
    // element, whatever the bool says. Plain pointers to it must not be used after the call. The
    // dialog is only borrowed by reference.
    bool bExecuteEtDetruit(CKXDialog& clOnglet, std::unique_ptr<CEBase> pclChamp) override;
    CListeSurchargeStyle* pGetSurcharge(CEBase& clElement) override;
    void EcritSurcharge(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) override;
    // Gives back two values through pointers, in the types that bGetNomGabaritDuStyle takes as
    // ullStyle and dwGabarit. That allows going from an element to a style name in two calls.
    void GetValeursElement(const CEBase& clElement, ULONGLONG* pullStyle, DWORD* pdwGabarit) override;
    void GetValeursElementCode(CObjetFenetre& clObjet, const CEBase& clElement, ULONGLONG* pullStyle,
                               DWORD* pdwGabarit) override;

    SIZE GetTailleFenetre(CObjetFenetre& clObjet) override;
    RECT GetBordsFenetre(CObjetFenetre& clObjet) override;
    void RedimensionneFenetre(CObjetFenetre& clObjet, SIZE taille) override;
    RECT GetRectElement(CObjetFenetre& clObjet, CEBase* pclElement) override;
    RECT DecaleRectangle(CObjetFenetre& clObjet, CEBase* pclElement) override;
    RECT GetRectColonne(CObjetFenetre& clObjet, CEBase& clColonne) override;
    // Reads into rc, while bFixeRectContenu takes a const RECT. Both use the Win32 form, where
    // right and bottom lie just outside: {10, 20, 110, 50} is 100 wide and 30 high.
    bool bGetRectContenu(const CEBase& clElement, RECT& rc) override;
    bool bFixeRectContenu(CEBase& clElement, const RECT& rc) override;
    bool bGetGeometrieLibelle(CEBase& clChamp, stLIBELLECHAMP& stLibelle) override;
    bool bGetExtremitesForme(const CEBase& clForme, POINT* pptDebut, POINT* pptFin) override;
    IElementEditableDansProduitCourant* pCreeElementEditableDansProduitCourant() override;
    bool bCalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE& taille,
                               bool bAvecLibelle = true) override;
    void RecalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement) override;
    void ModifieTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE taille) override;
    // The span's pointers are const but the elements they point to are not, so the method can move
    // the elements yet cannot reorder or replace the caller's list. A std::vector<CEBase*>
    // converts without a copy.
    void AligneChamps(CObjetFenetre& clObjet, CEBase* pclReference, std::span<CEBase* const> tabElements,
                      DWORD dwOperations) override;
    void AppliqueOrdreNavigationAuto(CObjetFenetre& clObjet) override;

    // The device context belongs to the caller. GDI objects selected into it stay selected after
    // the return unless they are put back, and the caller may go on drawing with the same one.
    void Dessine(CObjetFenetre& clObjet, HWND hwndParent, HDC hdc, POINT pt) override;
    bool bDessineChampDansDC(CEBase& clElement, HDC hdc) override;
    void NotifieControle(CEBase& clElement) override;
    bool NotifieGraphe(CEBase& clGraphe) override;
    bool LitSeriesGraphe(CEBase& clGraphe, int nLangue, CSeriesGraphe& clSeries) override;
    double rGetValeurPlanning(CEBase& clPlanning) override;
    std::unique_ptr<CXAutoCreateSCSupport> pCreeSupportAuto(CObjetFenetre& clObjet, int nPlan = -1) override;

    CTReference<IEnumerePlanFenetre> pGetEnumerePlans(CObjetFenetre& clObjet) override;
    std::vector<int> ListePlansUtilises(CObjetFenetre& clObjet) override;

    CEBase* pCreeChampType(CObjetFenetre& clObjet, int nType, const CXYString& sNom) override;
    // stMots is required here, while the file, item and link versions below default it to an empty
    // value. The returned pointer is a plain one and does not tell whether the field is new or was
    // already there.
    CEBase* pCreeOuSelectionneChamp(CObjetFenetre& clObjet, int nType, const CXYString& sNom,
                                    stMOTSGABARIT stMots) override;
    CEBase* pCreeChampDepuisFlux(CObjetFenetre& clObjet, IKXGroup& clGroupe, const CXYString& sNom) override;
    CEBase* pCreeChampPourFichier(CObjetFenetre& clObjet, IFichierGenerique& clFichier, const CXYString& sNom,
                                  stMOTSGABARIT stMots = {}) override;
    CEBase* pCreeChampPourRubrique(CObjetFenetre& clObjet, IRubriqueGenerique& clRubrique, const CXYString& sNom,
                                   stMOTSGABARIT stMots = {}) override;
    CEBase* pCreeChampPourLiaison(CObjetFenetre& clObjet, const CXYString& sLiaison, const CXYString& sNom,
                                  stMOTSGABARIT stMots = {}) override;
    // Ownership of the element passes in with std::move, even if the insertion fails. Afterwards
    // use the returned pointer, not the old one, and test it; it is a pointer despite the b
    // prefix, and the caller does not own it.
    CEBase* bInsereElement(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclElement, bool bGardeParent) override;
    // Gives back an element that the caller owns, and takes no window. bInsereElement accepts this
    // same unique_ptr type, so the result can be moved straight into it.
    std::unique_ptr<CEBase> pConvertitSelecteurEnCombo(CEBase& clSelecteur) override;
    std::unique_ptr<IZoneContenuGenerationExterne> pCreeZoneContenuGenerationExterne() override;
    IAnalyserFenetre* pCreeAnalyseFenetre() override;
    // pclLibelle is a reference to a pointer, so the caller must provide a variable for it.
    // ppclCadre is a pointer to a pointer with no default, so it must be written out in each call,
    // even when it is null.
    bool bSepareLibelleSaisie(CObjetFenetre& clObjet, CEBase& clSaisie, CEBase*& pclLibelle,
                              CEBase** ppclCadre) override;
    void AjouteBoutonAide(CObjetFenetre& clObjet, const CXYString& sPage, const CXYString& sLibelle,
                          int nValeurAction) override;

    // Nothing is returned that could own the element, so treat each CEBase pointer or reference to
    // it as dead after the call.
    void RetireElement(CObjetFenetre& clObjet, CEBase& clElement) override;
    // The container comes before the element here, whereas DeplaceDansConteneur below takes the
    // element first. Both are CEBase&, so the compiler accepts a swapped call, which would try to
    // put the container into its own element.
    bool bDeplaceElementDansConteneur(CObjetFenetre& clObjet, CEBase& clConteneur, CEBase& clElement) override;
    bool bDeplaceElementDansVolet(CObjetFenetre& clObjet, CEBase& clChamp, int nVolet, CEBase& clElement) override;
    bool DeplaceDansConteneur(CObjetFenetre& clObjet, CEBase& clElement, CEBase& clConteneur) override;
    CEBase* pAjouteVolet(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLibelle) override;
    CEBase* pAjouteOption(CObjetFenetre& clObjet, CEBase& clChamp) override;
    // When several options go, remove them from the highest index down. After index 1 is removed,
    // what was at 3 can be at 2, so a second call with 3 would hit another option or none. The
    // same care applies to SupprimeColonne.
    bool bSupprimeOption(CObjetFenetre& clObjet, CEBase& clChamp, int nIndice) override;
    void FixeOptionsDepuisTexte(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLignes) override;
    CEBase* pCreeColonneType(CObjetFenetre& clObjet, CEBase& clTable, int nType, const CXYString& sNom) override;
    CEBase* pCreeColonneDepuisRubrique(CObjetFenetre& clObjet, CEBase& clTable, IRubriqueGenerique& clRubrique,
                                       const CXYString& sNom) override;
    CEBase* pCreeColonneDepuisSource(CObjetFenetre& clObjet, CEBase& clTable, IDescriptionChamp& clSource,
                                     const CXYString& sNom) override;
    bool bAjouteColonnesLiaison(CObjetFenetre& clObjet, CEBase& clTable, const CXYString& sLiaison,
                                const CXYString& sNom = {}) override;
    void SupprimeColonne(CObjetFenetre& clObjet, CEBase& clTable, int nIndice) override;
    CEBase* pAjouteAttributZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNom) override;
    bool AjusteColonnesZoneRepetee(CEBase& clZone) override;
    bool FixeNombreColonnesZoneRepetee(CEBase& clZone, int nColonnes) override;
    std::vector<CXYString> pGetListeNomsOLAP(CEBase& clTable) override;
    // Both outputs are optional, so a caller that wants only the lower one passes nullptr for
    // ppclHaut and its own pointer for ppclBas.
    bool CreeRupturesZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNomHaut, const CXYString& sNomBas,
                          CEBase** ppclHaut = nullptr, CEBase** ppclBas = nullptr) override;

    CEBase* pGetMenuFenetre(CObjetFenetre& clObjet) override;
    CEBase* pGetElementListe(CObjetFenetre& clObjet, int nIndice) override;
    CEBase* AjouteOptionMenu(CObjetFenetre& clObjet, const CXYString& sNom) override;
    CEBase* pGetOptionMenu(CObjetFenetre& clObjet, CEBase* pclMenu, int nIndice) override;
    CEBase* pAjouteOptionSousMenu(CObjetFenetre& clObjet, CEBase* pclMenu, const CXYString& sNom, int nIndice,
                                  const CXYString& sLibelle) override;
    // The three texts share one type, so only their order tells them apart: label, message,
    // shortcut.
    void ModifieOptionMenu(CObjetFenetre& clObjet, CEBase& clOption, const CXYString& sLibelle,
                           const CXYString& sMessage, const CXYString& sRaccourci) override;
    void ActualiseOptionMenu(CEBase& clOption) override;
    bool SupprimeOptionMenu(CObjetFenetre& clObjet, CEBase& clOption) override;
    void ModifieBarreMessage(CObjetFenetre& clObjet, bool bPresente, int nEcartEuro = -1) override;

    int DeclareElementDans(CEBase& clElement, IKXGroup& clGroupe, bool bFichiers, bool bCode) override;
    int nGetTypeChampDonnees(const IKXGroup& clGroupe) override;
    int nGetTypeChampSource(IDescriptionChamp& clSource) override;
    std::unique_ptr<IChampFenetre> pCreeInterfaceChampDepuisBuffer(IKXGroup& clGroupe) override;
    // Paired with bCreeChampMultilingueSource, which has the same parameters after the first: one
    // works on an IKXGroup, the other on an IDescriptionChamp. The edit and reaction methods below
    // come in the same pairs, so a changed parameter usually has to be changed in both.
    bool bCreeChampDansDonnees(IKXGroup& clGroupe, int nType, const stDescriptionRubrique& stRubrique,
                               const CXYString& sContenu, const CListeLangue& clLangues) override;
    bool bCreeChampMultilingueSource(IDescriptionChamp& clSource, int nType, const stDescriptionRubrique& stRubrique,
                                     const CXYString& sContenu, const CListeLangue& clLangues) override;
    bool bEditeChampDansDonnees(IKXGroup& clGroupe, const stEDITIONCHAMP& stEdition,
                                const stDescriptionRubrique& stRubrique, const CListeLangue& clLangues) override;
    bool bEditeChampSource(IDescriptionChamp& clSource, const stEDITIONCHAMP& stEdition,
                           const stDescriptionRubrique& stRubrique, const CListeLangue& clLangues) override;
    // Returns a bool, not a pointer, despite its prefix. The old description comes before the new
    // one; they have the same type, so a swapped call compiles and reverses the change.
    bool pCreeReactionChamp(IKXGroup& clGroupe, const stDescriptionRubrique& stAncienne,
                            const stDescriptionRubrique& stNouvelle) override;
    bool pCreeReactionChampSource(IDescriptionChamp& clSource, const stDescriptionRubrique& stAncienne,
                                  const stDescriptionRubrique& stNouvelle) override;
    bool bCopieTextesChampSource(IDescriptionChamp& clSource, const CListeLangue* pclLangues) override;

    int nGetTypeChampPourRubrique(IRubriqueGenerique& clRubrique) override;
    int nTypeChampDefaut(int nTypeRubrique, int nGenreMemo) override;
    int nTypeChampDefautCode(int nCode) override;
    // The span is only a view and owns nothing, so it must refer to storage that outlives the
    // call. Building it over a local vector would leave the caller with dangling memory.
    std::span<const int> pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo) override;
    std::span<const int> pGetTypesChampsCompatiblesCode(int nCode) override;

    // The sheet returned here is of the type that bChargeStyle and nAjouteChampAuGabarit take by
    // reference. Hold on to the returned reference for as long as those calls use the sheet.
    CTReference<CGabaritFile> pCreeFichierGabarit(const CXYString& sChemin) override;
    bool bChargeStyle(CGabaritFile& clFeuille) override;
    // The path is a non-const reference and may come back changed. Pass a copy if the original is
    // still needed.
    bool bChargeFichierStyleGabarit(CXYString& sChemin) override;
    DWORD nAjouteChampAuGabarit(CGabaritFile& clFeuille, CObjetFenetre& clObjet, CEBase& clElement,
                                const CXYString& sNom, bool bPrefere) override;
    bool bGetNomGabaritDuStyle(ULONGLONG ullStyle, DWORD dwGabarit, CXYString& sNom,
                               CXYString* psLibelle = nullptr) override;
    CTReference<IImagePeinture> AppliqueGabarit(CObjetFenetre& clObjet, const CXYString& sGabarit, int nFormat,
                                                bool bTout) override;
    // Not a drop-in for AppliqueGabarit: the result is a bool instead of an image, and the last
    // argument is a set of options. A leftover bTout of true would compile here and arrive as
    // dwOptions = 1.
    bool AppliqueGabaritAnnulable(CObjetFenetre& clObjet, const CXYString& sGabarit, int nFormat,
                                  DWORD dwOptions) override;
    CTReference<CObjetFenetre> pCreeObjetDepuisGabarit(const CXYString& sNom, const CXYString& sGabarit, int nFormat,
                                                       IPlateforme* pclPlateforme) override;
    bool bGenereFenetre(const stPLANFENETRE& st) override;
    CTReference<IImagePeinture> pGetApercuGeneration(const stPLANFENETRE& st) override;
    // Returns the template by value in an optional, despite the p prefix. Test it before
    // dereferencing, since reading an empty optional is undefined behaviour.
    std::optional<CGabarit> pGetGabaritModele(const CXYString& sGabarit, int nFormat) override;
    bool bAppliqueModeleChampParNom(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sModele) override;

    // The order turns round halfway: new file, new name, then old name, old file. All four are
    // strings, so a call that repeats file then name for the old pair compiles with the last two
    // swapped.
    int RemplaceModeles(CObjetFenetre& clObjet, const CXYString& sFichier, const CXYString& sNom,
                        const CXYString& sAncienNom, const CXYString& sAncienFichier) override;
    CContextReactualisationTemplate* pCreeContexteReactualisation() override;
    // Takes the context type that pCreeContexteReactualisation makes, so create that first; one
    // context can then be passed for several windows. The result is a bool despite the n prefix.
    // ReactualiseFenetreDepuisModeles is the form that needs no context.
    bool nReactualiseDepuisModeles(CObjetFenetre& clObjet, CContextReactualisationTemplate* pclContexte) override;
    bool ReactualiseFenetreDepuisModeles(CObjetFenetre& clObjet) override;
    bool ReactualiseModeles() override;
    bool ReactualiseStylesFenetres() override;
    bool ReactualiseStylesObjet(CObjetFenetre& clObjet) override;
    // The list is a non-const reference here and in the next two methods, so do not assume that it
    // is unchanged when passing it from one to the next.
    bool ReactualiseDocumentsListe(CListeSynModification& clListe, bool bOuvertesSeules = false) override;
    int ReactualiseObjetsListe(CListeSynModification& clListe) override;
    void RechargeDocumentsListe(CListeSynModification& clListe) override;
    bool bGetTexteValeurPropriete(const CAny& clValeur, int nId, const CEBase& clElement, CXYString& sTexte) override;
    bool EcritCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId, stDESCDEGRADE& stDegrade) override;
    bool LitCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                            const stDESCDEGRADE& stDegrade) override;
    // dwOptions carries the current choice in and the new one out, so set it before the call.
    bool OuvreOptionsEditionAExec(DWORD& dwOptions, HWND hParent = nullptr) override;

    // ---- IEdEditeurObjet
    IEdModuleTarget* pGetModuleTarget() override;
    IEdDocTemplateObjet* pGetDocTemplateObjet() override;
    // Answers without looking at any window or state, so a save that has to be refused must be
    // refused by the save methods themselves.
    bool bEnregistrementAutorise() override { return true; }
    // From here on, objects travel as plain IEdObjet pointers instead of
    // CTReference<CObjetFenetre>. The type no longer keeps the object alive, so its lifetime has
    // to be secured by other means.
    IEdObjet* pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions) override;
    int nGetTypeObjet(int nLequel) override;
    IEdObjet* pCreeObjetDepuisSerialisation(CKXBuffer& clOctets, CXError& clErreur) override;
    IEdObjet* pChargeObjetFichier(const CXYString& sChemin) override;
    // The flag has the opposite sense to bEcriture in pOuvreObjet: bLectureSeule = true
    // corresponds to bEcriture = false. Negate it when passing it on.
    IEdObjet* pOuvreObjetFichier(const CXYString& sChemin, bool bLectureSeule) override;
    IEdObjet* pImporteFichierFenetre(const CXYString& sChemin) override;
    // A bool result despite the n prefix, so it cannot tell how many files were copied or why a
    // copy failed.
    bool nCopieFichierObjet(const CXYString& sChemin, const CXYString& sDestination, bool bPlateformeProjet) override;
    bool nSauveObjet(IEdObjet& clObjet) override;
    bool ReenregistreObjetParNom(const STInfoExplorateur& stInfo) override;
    bool AdapteLanguesObjet(const CXYString& sNom, std::span<const int> tabLangues) override;
    bool bMontreUtilisationsDependance(const CXYString& sNom, const CXYString& sFichier) override;
    bool bGetImageObjet(CKXBuffer& clOctets, CSimpleBuffer& clImage) override;
    void MarqueObjet(IEdObjet& clObjet, IServiceCodeHote* pclService) override;
    int nInfoTypeDefaut(int nType) override;
    CTReference<IContextePourDeplacementObjet> pCreeContexteDeplacement(const CXYString& sSource,
                                                                        const CXYString& sDestination) override;
    CTReference<IContextePourDeplacementObjet> pCreeContexteDeplacementObjet(IEdObjet& clObjet,
                                                                             const CXYString& sDestination) override;
    IDiffObjetManager* pCreeDiff(const CXYString& sNom, const CXYString& sChemin, DWORD dwOptions) override;

private:
    // Windows
    CDocFenetre* pGetDocument(const CXYString& sNom); // the document that shows the window
    CDocFenetre* pGetDocument(const CObjetFenetre& clObjet);
    // Changes the document that shows the window, else one that is opened unseen for it, and saved.
    bool bSurDocument(CObjetFenetre& clObjet, const std::function<bool(CDocFenetre&)>& fn);
    CTReference<CObjetFenetre> pCreeObjetLibre();
    CTReference<CObjetFenetre> pLitFichier(const CXYString& sChemin); // a window of nobody's
    // Fills a window that already exists instead of returning a new one. On false, do not assume
    // that clObjet still has its earlier content or is complete.
    bool bLitOctets(CObjetFenetre& clObjet, CKXBuffer& clOctets);
    CDocFenetre* pOuvreCopie(const CXYString& sChemin);
    CTReference<CObjetFenetre> pImporteEntree(IKXGroup& clGroupe, int nEntree);
    CEBase* pChercheChampCharge(const CXYString& sFenetre, const CXYString& sChamp);
    // Takes the window as const and returns nothing, so it can neither finish a change nor report
    // a failure. Call it once the change is complete.
    void SignaleChangement(const CObjetFenetre& clObjet);

    // Elements; a document that shows the window follows
    bool bRenomme(CObjetFenetre& clObjet, CEBase* pclElement, const CXYString& sNom);
    // Takes over the new element, so the caller keeps only the returned plain pointer. Use that
    // pointer from then on, as the unique_ptr is empty after the move.
    CEBase* InsereNouvelElement(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclElement, const CXYString& sNom);
    // Like InsereNouvelElement, but also carries the stMOTSGABARIT that the creation methods for
    // files, items and links receive.
    CEBase* pInsereLie(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclChamp, const CXYString& sNom,
                       stMOTSGABARIT stMots);
    // Takes a plain pointer because the container already owns the part. Wrapping the part in a
    // unique_ptr for InsereNouvelElement instead would give it two owners and destroy it twice.
    CEBase* pAttache(CObjetFenetre& clObjet, CEBase* pclPartie); // for a part that its container has made
    // The order matters: once the container has given the part back, it may be destroyed, and
    // clPartie would then be a dangling reference. This is the counterpart of pAttache.
    void Detache(CObjetFenetre& clObjet, CEBase& clPartie);      // before the container gives the part back
    void Detruit(CObjetFenetre& clObjet, CEBase& clPartie);
    void MontreChangement(const CObjetFenetre& clObjet);

    // Borrowed, not owned. A reference cannot be null or rebound, so the methods need no test, but
    // it dangles if the manipulator is destroyed first.
    CManipObjetFenetre& m_clManip;
};
