#pragma once
// The description tab of a control, from which the tab of each type derives (src/description/README.md tells how).
// Besides the properties it edits the looks of a working copy of the control, which its preview shows.

#include "autres/commun_editeur/undo/command_objects.h"
#include "description/framework/tab_base.h"
#include "elements/looks/style_overrides.h"

class CApercuChamp;
class CChoixCurseurSouris;
class CCopieStyleElement;
class CEChamp;
class CFDCBtnAncrage;
class CFGestionStyleBase;
class CIndicateurImpact;
class CSimpleBuffer;
struct stCOULEURCHOISIE;
struct stEVENEMENTHOTE;

class CFOngletChamp : public CFOngletBase
{
public:
    explicit CFOngletChamp(const stCREATIONONGLET& stCreation); // takes the style parts that the element offers
    ~CFOngletChamp() override;

    void Valide() override;
    void Annule() override;
    void nFinDialogue() override;
    bool bAppliqueModifications() override { return bAppliqueAvec(nullptr); }
    bool bOngletDetail() override { return m_bInfosPartagees; }
    bool bModifie() const { return m_bModifie; } // as the last "OnAsModif" found it

    void MajTri() override { MajBoutonTri(); }
    void AfficheVoletContenu(bool bAffiche) override;
    void AfficheVoletFichier(bool bAffiche) override;
    bool bAvantEditionRequete(const CXYString& sRequete) override;
    void FermePourEditionRequete(const CXYString&) override { Annule(); }
    void SignaleLiaisonCleComposee(const CXYString& sFichier, const CXYString& sRubrique) override;

    void RafraichitApercu() override;
    void ApresChangementStyle(); // another dialog has given the working copy a style

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;

    // ---- Filling
    void nInitDialogue() override;
    void AppliqueDroits() override;
    virtual int nGetProprieteInitiale(); // the property whose control has the focus: the caption
    virtual CEBase* pGetElementDecrit() { return m_pclElement; }
    virtual CEBase& clGetElementStyle() { return *m_pclElement; } // the element whose looks are edited and previewed

    // ---- Panes. With the content pane (5) the later ones count one more.
    virtual void OnVoletChange(int nVolet, bool bAvecContenu);
    virtual void OnVoletLien();
    virtual void OnVolet5() {}
    virtual void OnVoletAutre(int /*nVolet*/, bool /*bAvecContenu*/) {} // also known as OnChangeVolet
    virtual void AfficheVoletStyle();

    // ---- Applying. What a tab changes beside the element's properties is counted at the check, and done after them.
    void LitCurseur();                         // into the property's control
    virtual void RecupereSaisiesSpecifiques(); // first step of the check; also known as PrepareValidation
    virtual int nGetNbModifsSpecifiques() { return 0; }
    virtual bool bAppliqueModifsSpecifiques() { return true; }
    virtual bool bStyleSpecifiqueModifie(bool /*bSimpleQuestion*/) { return false; } // looks that no style part holds
    bool bRecupereSaisie() override { return bLitFenetre(); }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool nApplique() override;
    bool ApresApplication(bool bApplique) override;
    bool bConfirmeAvantEditionCode() override;
    bool bAppliqueAvec(std::unique_ptr<CFoncUtil> pclPremiere); // this change, if there is one, then those of the tab

    // ---- Working copy and preview
    void CreeCopieTravail() override;            // also known as CreeApercu
    virtual void PrepareApercu(IObjetVivant&) {} // shows what isn't applied yet
    void RecreeCopieTravail() override;
    CStaticAcceuil* pGetApercu() override;
    void MontreApercu() override;
    void MajApercu() override;
    void GetRectApercu(RECT& rc) override;
    void DessineApercu(CDC& dc) override;
    virtual UINT nGetOptionsApercu();                            // what is drawn of the control: PRF_CLIENT and its kin
    void EcritLibelleApercu(bool bReel) override;                // the element's caption, or a sample
    void EcritTexteApercu(int nId, bool bReel, UINT nIdExemple); // any text of the element, or a sample
    // Properties that the preview follows beside the margins. Their controls send "OnProp2Style".
    virtual std::span<const int> pGetProprietesTousAgencements() { return {}; }
    virtual void EcritProprieteTousAgencements(int nId); // from the property's control to the working copy
    virtual void ActualiseChampPropriete(int nId);       // from the working copy to the property's control
    void MajProprietesApercu();                          // all properties go to the copy, which is drawn again
    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin) override;

    // ---- Style pane
    void InitialiseSectionsCommunes() override;
    bool bRemplitStyleAuDebut() const override { return m_bModeGabaritChamp; } // a control's when it is seen
    void AppliqueEtRafraichit() override;
    void RemplitInfoStyle(int nIdentifiant, CXYString& sInfo) override;
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override;
    bool bOuvrePopupCadre(int nCadre) override;
    virtual void FixeEtatSurcharge(bool bLectureSeule); // of all style parts

    // ---- Controls that several tabs have
    virtual void OuvreOptionTri();
    virtual void MajBoutonTri();
    virtual void MajEtatUnicode(CKXDialUICmd& clCommande);
    virtual void MajEtatPictoAMI(CKXDialUICmd& clCommande);
    void AfficheLettreAppel(int nRaccourci);
    void EditeOptionsEuro(const CXYString& sNom, int nType); // of the described element, or of one of its parts
    virtual int nGetTypeMiseEnForme(); // the type whose conditional formats "BTN_MiseEnForme" edits
    void MajBoutonMiseEnForme();
    void OnScrollAuDoigt();
    void InitialiseMonetaire(); // the currency options take their defaults
    // Switches amounts in two currencies on, with the options that the tab holds, or off. Not run yet.
    std::unique_ptr<CFoncUtil> pCreeModifEuro(CEBase& clElement, bool bActif);
    void AfficheTypeAnimation(const CXYString& sAnimation);
    bool bAvecChampPropriete(int nId); // the window has its control
    bool bPlateformeMobile() const;

    const bool m_bInfosPartagees;
    CEChamp* m_pclCopieTravail = nullptr;
    IObjetVivant* m_pclChampRuntime = nullptr; // the live object of the working copy
    const std::unique_ptr<CChoixCurseurSouris> m_pclCurseur;
    const std::unique_ptr<CFDCBtnAncrage> m_pclBtnAncrage;
    CTReference<CFGestionStyleBase> m_pclGestionStyle; // made by nInitDialogue, unless a constructor has set one

private:
    friend class CIndicateurImpact;

    // Filling
    void PrepareInfosPartagees();
    void RemplitColonnesAncrage();
    void RemplitChampsEuro();
    void CompleteAvertissementsClic();
    void InitialiseChampsAuxiliaires();
    void InitialiseOptionsAffichage();
    void DonneFocusInitial();
    void DeclareMajUI();

    // Panes and notices
    void OnActionVolet();
    void ActiveVolet(const char16_t* pszVariable, bool bActif);
    void AfficheAnalyseEnCours();
    void OnNotification(const stEVENEMENTHOTE& stEvenement);

    // Applying
    void OnAsModif() { m_bModifie = nVerifieAvantApplication(true) == DIALOGUE_VALIDE; }
    bool bProposeApplication(UINT nIdQuestion);
    bool bStyleMisAJour() const;
    void ApresFermeture(bool bSansChangement);
    bool bDetecteStyleModifie(bool bSimpleQuestion);
    bool bAppliqueStyle(bool bPermis);
    bool bAppliqueGabarit();

    // Working copy
    void DetruitCopieTravail();
    void PrendSurchargesElement();
    void MajSurcharges();
    std::vector<int> tabGetProprietesApercu();
    void SuitAutresVolets(); // the preview takes over what was chosen there

    // Controls of a template
    struct stCHAMPSGABARIT
    {
        bool bDefaut = false;
        int nOptions = 0;
        CXYString sNomAlternatif;
        bool operator==(const stCHAMPSGABARIT&) const = default;
    };
    stCHAMPSGABARIT stGetChampsGabarit() const;
    void RemplitChampsGabarit();
    bool bLitChampsGabarit(); // true when they changed
    bool bEcritChampsGabarit();
    void EcritChampsStyle() const;
    bool bRetireAutresDefauts();
    bool bIdentifiantEditable() const;

    // Pickers
    void OnLettreAppel();
    void OnOptionEuro();
    void OnMiseEnForme();
    void OnCurseur();
    void OnNumeroAide();
    void OnIcone();
    void OnCatalogue();
    void ChoisitImage(bool bIcone);
    void OnPersonaliseAMI();
    void OnScrollPixel();
    void OnAideCorrecteur();
    void OnCalculeAuto(); // what the control shows in a break
    void OnRemplitAncrage(CFDCBtnAncrage* pclBouton);
    void OnChangeAncrage(CFDCBtnAncrage* pclBouton);
    void MajEtatDansRupture(CKXDialUICmd& clCommande);
    void MajEtatColonneAncrage(CKXDialUICmd& clCommande);
    CEBase* pGetRuptureAutour() const;
    template <void (CIndicateurImpact::*pfn)()>
    void VersImpact();

    const std::unique_ptr<CIndicateurImpact> m_pclImpact;
    std::unique_ptr<CApercuChamp> m_pclApercu;       // owns the working copy
    std::unique_ptr<CSimpleBuffer> m_pclBufferStyle; // the looks to apply
    CAny m_clPositionLibelle;                        // chosen in the style pane, or empty
    std::vector<int> m_tabProprietesSuivies;
    CListeSurchargeStyle m_clSurchargesSauvees;
    std::unique_ptr<CCopieStyleElement> m_pclEtatGabarit; // the looks that went with those overrides
    stCHAMPSGABARIT m_stChampsGabarit;
    int m_nNbModifsSpecifiques = 0;
    int m_nIdNotification = -1;
    bool m_bGabaritModifie = false, m_bSurchargesModifiees = false;
    bool m_bGestionStylePrete = false;
    bool m_bMajStyleEnCours = false;
    bool m_bRafraichirVues = false;
    bool m_bModifie = false;
};
