#pragma once
// Base of every description tab and creation wizard: a dialog on one element, whose properties stand in the controls of
// its window until they are applied as undoable modifications.
//
// A modal tab is applied and deleted by whoever opened it. Any other belongs to itself once its window is open: at its
// end it applies itself if it was validated, and goes.

#include "description/framework/tab_data_manager.h"
#include "description/framework/tab_factory.h"
#include "description/framework/tab_interfaces.h"
#include "description/framework/tab_property_access.h"
#include "description/framework/update_scopes.h"
#include "dialogs/fields/host_inputs.h"
#include "elements/properties/property_modifier.h"

#include <algorithm>
#include <functional>
#include <span>

class CDocFenetre;
class CChampPolice;
class CDC;
class CGabaritFile;
class CFDCParentPopupConteneurSaisieImageEd;
class CSectionMenuContextuel;
class CSectionStyle;
class CStaticAcceuil;
class IEditeurActionsHote;
struct CGabaritChamp;
struct stSECTIONSONGLET;

// Runs what a control does when the user changes it: nExecuteProcedureEx(control, TRAITEMENT_MODIFICATION).
constexpr int TRAITEMENT_MODIFICATION = 17;

class CFOngletBase : public CFOngletDataMgr, public IFOngletBase, public IFOngletEmpile
{
public:
    explicit CFOngletBase(const stCREATIONONGLET& stCreation);
    ~CFOngletBase() override;

    // Modeless; it belongs to itself from then on. False for null, and when its window doesn't open.
    static bool bOuvreAutonome(std::unique_ptr<CFOngletBase> pclOnglet);
    void nFinDialogue() override;
    void OuvreSuite(); // once the tab has closed: the code, the next description or the query that the user asked for

    // ---- What it describes
    // -------------------------------------------------------------------------------------------

    CDocFenetre* pGetDocument() override { return m_pclDocument; }
    CObjetFenetre* pGetObjetFenetre() override;
    CEBase* pGetElement() override { return m_pclElement; }
    CProprieteModifieur* pGetModifieur() override { return &m_clModifieur; }
    CProprieteModifieur* pGetModifieurOnglet() final { return &m_clModifieur; }
    IFilterFoncEd* pGetFiltreFonc() override { return m_clModifieur.pGetFiltre(); }
    HWND pHandleFenetre() override { return CFOngletDataMgr::pHandleFenetre(); }
    bool bModifiable() override;
    virtual CEBase* pChercheElementParNom(const CXYString& sNom); // in the described window; null without
    virtual bool bOngletDetail() { return false; }

    // Before opening: the tab describes a style of that sheet; without a style, a control of a template's document.
    void FixeModeGabaritChamp(CGabaritFile* pclInfoGabarit, CGabaritChamp* pclStyle = nullptr);
    bool bModeGabaritChamp() const { return m_bModeGabaritChamp; }

    // What the user asked for in a tab that has closed; empty and null for nothing.
    CEBase* pGetElementSuivant() const { return m_pclElementSuivant; }
    virtual bool bDemandeListeModeles() const { return false; }

    // ---- Pending values
    // ----------------------------------------------------------------------------------------------

    CXYString sGetProprieteLangue(int nId, int nLangue) override;
    CXYString sGetPropriete(int nId) override;
    int nGetProprieteDefaut(int nId, int nDefaut) override;
    int nGetPropriete(int nId) override;
    int nGetProprieteConvertie(int nId) override;
    bool bGetValeurPropriete(int nId, CAny& clValeur) override;
    void SetPropriete(int nId, const CAny& clValeur) override;
    void SetProprieteEntier(int nId, int nValeur) override;
    void SetProprieteTexte(int nId, const CXYString& sValeur) override;
    // Of several elements: the default, and -1, stand for values that differ.
    int nLitProprieteCommune(int nId, int nDefaut);
    void SetProprieteEntierCommune(int nId, int nValeur);

    // ---- Applying
    // ----------------------------------------------------------------------------------------------------

    virtual bool bAppliqueModifications() = 0; // what the last check collected
    bool bACollecte(int nId) const { return std::ranges::count(m_tabProprietesModifiees, nId) != 0; }
    void Applique() { bAppliqueSaisie(); } // the action "APP": checks and applies, and stays open
    bool bNombresAcceptes();               // false: he is told which one isn't
    bool bAppliqueSaisie();                // false: something is to be mended there first
    void ValideDepuisExterne() override;
    void AppliqueDepuisExterne() override;
    bool bAppliqueEtEditeCode(const CXYString& sCode) override;
    bool bExecuteModification(std::unique_ptr<CFoncUtil> pclModif) override;

    // ---- Controls
    // ----------------------------------------------------------------------------------------------------

    void MetAJourUIChamp(const char16_t* pszChamp = nullptr) override;
    CKXDialUpdateUI* pGetUpdateUI() final { return &m_clUpdateUI; }
    CXYString sGetNomChampPropriete(int nId) final { return pszGetNomChampPropriete(nId); }
    bool bChampExiste(const char16_t* pszChamp) override { return CFOngletDataMgr::bChampExiste(pszChamp); }
    void ActiveChamp(const char16_t* pszChamp) override;
    void ActiveChampInd(const char16_t* pszChamp, int nLigne) override;
    // The control that shows a property, and its group. False without one.
    virtual bool bGetInfoChampPropriete(int nId, CXYString& sChamp, CXYString& sGroupe);

    // ---- Stacked tabs
    // ------------------------------------------------------------------------------------------------

    HWND pGetHandleInitial() final { return m_hFenetreInitiale; }
    int nOuvreNonModal() final { return CFOngletDataMgr::nOuvreNonModal(); }
    bool bEstEmpilable() override;
    void DeplaceFenetreEmpilee(stPlacementOnglet& stPlacement) override;
    void FixeLectureSeule(bool bLectureSeule) override;
    void GetPlacementOnglet(stPlacementOnglet& stPlacement);

    // The next tab opens on the control of a property, or on a pane (1 to 8, counted with the content pane).
    enum class eOUVERTURE
    {
        AUCUNE,
        PROPRIETE,
        VOLET
    };
    static void FixeDemandeOuverture(eOUVERTURE eMode, int nCible = -1);
    static bool bDemandeOuverture();
    static void OublieOngletMemorise(int nType); // the pane that tabs of that type were left on

    // ---- Data manager
    // ------------------------------------------------------------------------------------------------

    IOngletContenu* pGetOngletContenu() final { return m_pclOngletContenu.pclGet(); }
    bool bRemplissageParProgramme() override;
    bool bRemplissageAccesDirect() override;
    bool bRemplissageEnMemoire() override;
    void RemplitFichiersParents(std::vector<CXYString>& tabFichiers) override;
    bool bGetFichiersParents(std::vector<CXYString>& tabFichiers) override;
    void MajInterface(int nSourceRemplissage) override;
    void OnRequeteCreee(const CXYString&) override { m_bRequetesModifiees = true; }
    void OnRequeteSupprimee(const CXYString&) override { m_bRequetesModifiees = true; }
    void OnRequeteModifiee(const CTReference<IPartieNommee>& clAvant) override;

    // ---- Images
    // ------------------------------------------------------------------------------------------------------

    CTReference<CSaisieImageFDCOptionBase> pCreeSaisieImage() override;
    CXYString sGetRepertoireImagesDefaut();
    bool bEditeOptionsImage(UINT nIdTitre, int nId, DWORD dwOptions); // how the image of a property is shown

    // ---- Style sections and preview
    // ----------------------------------------------------------------------------------

    CStyleElement* pGetStyleElementCourant() final { return m_pclStyleElementCourant; }
    stOBJETSAPERCU* pGetObjetsApercu() final { return &m_stApercu; }
    void RafraichitApercu() override;
    virtual CChampPolice* pGetChampPolice();
    CSectionStyle& clGetSectionStyle();
    CSectionMenuContextuel& clGetSectionMenu();

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    int nOuvreFenetre(const CXYString& sNom, HWND hParent) override;
    int nOuvreFenetreSoeur(const CXYString& sNom, HWND hParent) override;
    void nInitDialogue() override;
    bool OnCreationFenetre() override;
    void AideSurTheme(const CXYString& sNom, int nNumero) override;
    const CListeLangue* pGetListeLangues() override { return &m_clModifieur.clGetLangues(); }
    int nGetImagesDrapeaux() override;
    CXYString sGetNomTableMulti() override;

    // ---- Filling: hooks, then steps for nInitDialogue of the derived classes
    virtual void InitialiseOngletSpecifique() {} // within nInitDialogue, before the properties are shown
    virtual void MajBoutonsSpecifiques() {}
    virtual void DesactiveGroupesSpecifiques() {}
    virtual bool bMemorisePaneCourant() { return true; }
    virtual void AppliqueDroits(); // the banner of a document that may not be changed
    virtual void OnChangeLectureSeule(bool /*bLectureSeule*/) {}
    void AfficheProprietes(); // help texts, choice lists and values of the element
    void MajBoutonsGroupeEtLegende();
    void MajLegendeFiltre();
    void CopieBulleChampPropriete(const char16_t* pszChamp, int nId);
    void AdapteBoutonsAuDocument();                    // no Apply without a document, no code button without code
    void MarqueElementDecrit(bool bDecrit);            // in the views, while a modeless tab is open
    ISaisieMultilangue* pGetTexteMulti(int nId) const; // the input of a caption, note, tooltip...; null without
    void TransmetPrefixeNom(const char16_t* pszChampNom, const CXYString& sPrefixe);

    // ---- Update procedures: AjouteMajUI<&CFOngletX::MajEtatY>(u"INT_Y"), for void MajEtatY(CKXDialUICmd&).
    template <auto pfnMajEtat>
    void AjouteMajUI(const CXYString& sChamp)
    {
        m_clUpdateUI.AjouteProc(sChamp, &AppelleMajUI<pfnMajEtat>);
    }
    template <auto pfnMajEtat>
    void AjouteMajUIInd(const CXYString& sChamp, int nLigne)
    {
        m_clUpdateUI.AjouteProcInd(sChamp, nLigne, &AppelleMajUI<pfnMajEtat>);
    }
    template <auto pfnMajEtat>
    void AjouteMajUIPlan(const CXYString& sChamp)
    {
        m_clUpdateUI.AjouteProcPlan(sChamp, &AppelleMajUI<pfnMajEtat>);
    }
    virtual std::unique_ptr<CKXDialUICmd> pCreeUICmd() { return std::make_unique<CKXDialUICmd>(); }
    virtual void OnMajUIChamp(const char16_t* /*pszChamp*/) {}

    // ---- Applying: hooks in the order of their use. Checks answer DIALOGUE_VALIDE when there is something to apply,
    // DIALOGUE_ANNULE when there is nothing, and DIALOGUE_RESTE to stop.
    virtual bool bRecupereSaisie() { return true; }
    virtual int nVerifieAvantApplication(bool bSimpleQuestion) = 0; // collects the changes; a question asks nobody
    virtual int nVerifieNomElement(CEBase& clElement, CXYString* psNom = nullptr);
    virtual bool nApplique() { return bAppliqueModifications(); }
    virtual bool ApresApplication(bool /*bApplique*/) { return true; }
    virtual bool bConfirmeAvantEditionCode();

    // ---- Applying: steps for the derived classes
    bool bLitFenetre();        // the data manager's validation, without closing; false: the tab is to stay open
    int nVerifieApplication(); // nVerifieAvantApplication, and the warning of source control
    int nValideEtVerifie();    // bLitFenetre, nVerifieApplication; closes the tab, unless the answer is DIALOGUE_RESTE
    virtual bool bCollecteProprietes(); // properties whose controls differ from the element; true when there are some
    void GardeEtatsImage();             // where another language needs them
    // What the changes of an element take along, from that place in the list on, unless it was changed as well: of some
    // properties only, if any are named.
    void AjouteSuites(const CEBase& clElement, std::size_t nDebut, std::span<const int> tabSeules = {});
    bool bAppliqueProprietes(); // the collected properties, up to the first that fails
    bool bAppliqueRequetes();   // queries of the window that were edited here: from then on it can be undone
    // Several changes, and those of a template, are undone in one step: what the first answers goes to the second.
    bool bDebutApplication(int nNbModifs);
    void FinApplication(bool bGroupe);

    // ---- Actions that derived tables name
    virtual void EditeTexteMultilangue();
    virtual void EditeGroupes();
    void OnEditeCodeElement() { bAppliqueEtEditeCode({}); }
    void OnMajTout() { MetAJourUIChamp(); }
    virtual void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin*) {}

    // ---- Style sections and preview
    tACTIONS tabGetActionsSections(); // behind those of this class
    virtual void InitialiseSectionsCommunes();
    virtual bool bRemplitStyleAuDebut() const { return true; }
    void RemplitVoletStyle(); // the parts, and the preview as the options want it
    virtual void AppliqueEtRafraichit();
    virtual void SauveOptionsApercu();
    virtual bool bGereActionsClic() { return true; }
    void InitialiseActionsClic(int nEvenement); // the host's editor of click actions, for this tab
    virtual CStaticAcceuil* pGetApercu() { return nullptr; }
    virtual void MontreApercu() {} // the preview's zone is about to be seen
    virtual int nGetZoomApercu() { return 100; }
    virtual void MajApercu() {}
    virtual void GetRectApercu(RECT& /*rc*/) {}
    virtual void DessineApercu(CDC& /*dc*/) {}
    virtual void EcritLibelleApercu(bool /*bLibelle*/) {}
    virtual void CreeCopieTravail() {}
    virtual void RecreeCopieTravail() { CreeCopieTravail(); }
    virtual void RemplitInfoStyle(int /*nIdentifiant*/, CXYString& sInfo) { sInfo = {}; } // the name of a part
    virtual int nGetIndiceElement();
    virtual bool bPartieListee(const CStyleElement& /*clPartie*/) { return true; } // parts that aren't listed come last
    virtual bool bChangeStyleElement(CStyleElement* /*pclAncien*/, CStyleElement* /*pclNouveau*/) { return false; }
    virtual void OnChangeStyleElement(CStyleElement* /*pclAncien*/, CStyleElement* /*pclNouveau*/, int /*nIndice*/) {}
    virtual bool bOuvrePopupCadre(int nCadre);
    virtual bool RemplitCadreImage();
    virtual void LitCadreImage();
    virtual void CreeConteneurSaisieImage();
    virtual void DetruitConteneurSaisieImage();
    virtual void DeclareSaisiesImage(CFDCParentPopupConteneurSaisieImageEd&) {} // inputs of a popup

    CStyleElement* m_pclStyleElementCourant = nullptr;
    std::vector<CTReference<CStyleElement>> m_tabStyleElements; // the visual parts, in the order of their list
    stOBJETSAPERCU m_stApercu;

    // ---- The tab
    CDocFenetre* m_pclDocument;
    CEBase* m_pclElement;
    CListeLangue m_clListeLangues; // without a document
    CProprieteModifieur m_clModifieur;
    CFOngletUpdateUI m_clUpdateUI;
    // The collected changes, in step: the property, and its value with the language.
    std::vector<int> m_tabProprietesModifiees;
    std::vector<stANYMULTI> m_tabValeursModifiees;
    std::vector<CTReference<IPartieNommee>> m_tabRequetesAvant; // queries that were edited here, as they were
    CXYString m_sCodeAEditer;
    CEBase* m_pclElementSuivant = nullptr; // is described once this tab has closed
    CEBase* m_pclElementIndice = nullptr;  // with m_bCreeChampIndice: the control of the same name
    CGabaritFile* m_pclInfoGabarit = nullptr;
    CGabaritChamp* m_pclStyleDecrit = nullptr; // the described style of that sheet
    int m_nPaneInitial = 1;
    bool m_bModeGabaritChamp = false;
    bool m_bVarianteMobile = false;
    bool m_bCreeChampIndice = false;
    bool m_bLectureSeule = false;

private:
    friend class CSectionApercu;
    friend class CSectionStyle;

    stSECTIONSONGLET& stGetSections();
    template <auto pfnAction>
    void VersSection();
    template <void (IEditeurActionsHote::*pfnAction)(const CXYString&)>
    void VersEditeurActions();

    template <class C>
    static void AppelleMembre(void* pOnglet, void (C::*pfn)(CKXDialUICmd&), CKXDialUICmd& clCommande)
    {
        (dynamic_cast<C*>(static_cast<CFOngletBase*>(pOnglet))->*pfn)(clCommande);
    }
    template <auto pfnMajEtat>
    static void AppelleMajUI(void* pOnglet, CKXDialUICmd& clCommande)
    {
        AppelleMembre(pOnglet, pfnMajEtat, clCommande);
    }

    int nOuvreVariante(const CXYString& sNom, const std::function<int(const CXYString&)>& fOuvre);
    void AfficheVoletInitial(eOUVERTURE eMode, int nCible);
    void InitBulleRTF();
    void InitBoutonsReference();
    void InitBoutonReference(const char16_t* pszBouton, int nService);
    int nVerifieChampIndice(CEBase& clElement, CEBase& clHomonyme);
    void TermineApresEvenement();

    void OnValideExterne();
    void OnMajCadenas();
    void OnChangeCadenas();
    void OnElementRetire();
    void OnFinDemandee();
    void OnBulleRTF();
    void OnDemandePlateforme();
    void OnEditeProprietesLiees();
    void OnParamCatalogue(ISaisieImageFDCParamCatalogue* pclParametres);
    void OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pclRetour);
    void OnValidationSaisieImage(IFDCSaisieImage* pclSaisie);

    std::vector<std::pair<int, CPtrSaisieMultilangue>> m_tabTextesMulti; // by property
    std::unique_ptr<stSECTIONSONGLET> m_pstSections;
    HWND m_hFenetreInitiale = nullptr;
    bool* m_pbDetruit = nullptr; // told of the tab's end while it is being opened
    bool m_bEnregistre = false;  // among the open tabs of its document
    bool m_bRequetesModifiees = false;
};
