#pragma once
// The description of a window. Beside the properties of the window element it changes what the window keeps elsewhere:
// its description, its languages, its platform, its main menu. Supports of internal windows and of control templates
// are described by classes of their own, which share its panes of information and of languages.

#include "description/framework/tab_base.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/window/object_location_control.h"
#include "dialogs/window/run_time_edition.h"
#include "platform/host/interface/project/platform.h"
#include "templates/dialogs/template_list_holder.h"

#include <optional>

class CApercuFenetre;
class CChoixCurseurSouris;
class CEFenetre;
class CEOptionMenu;
class CEssaiPlateforme;
class CLanguesFenetre;
class CSectionFenetreMobile;

class CFOngletFen : public CFOngletBase
{
public:
    explicit CFOngletFen(const stCREATIONONGLET& stCreation);
    ~CFOngletFen() override;

    void Valide() override;
    void nFinDialogue() override;
    bool bAppliqueModifications() override;
    bool bDemandeListeModeles() const override { return m_bVoirModeles; }

    // ---- For the section of devices
    void RemplitFondMobile(bool bPleinEcran);
    void MontreLegendeFiltre() { MajLegendeFiltre(); }

protected:
    static constexpr UINT CMD_APPLIQUEGABARIT = 33380; // of the document: the dialog that gives looks to the window
    static constexpr const char16_t* GABARITS = u"CBX_GABARIT"; // the list of templates

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void AideSurDialogue(int nNumero) override;
    bool bRecupereSaisie() override { return bLitFenetre(); }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool ApresApplication(bool bApplique) override;
    bool bConfirmeAvantEditionCode() override;

    CStaticAcceuil* pGetApercu() override;
    void MontreApercu() override;
    void MajApercu() override;

    // ---- What the tabs of supports share
    CEFenetre& clFenetre() const;
    bool bAvec(int nId) { return bChampExiste(pszGetNomChampPropriete(nId)); }
    void CreeApercu();
    void PrepareNom(); // can't be changed while the project may only be read
    void RemplitInformations();
    void LitInformations();
    virtual int nGetNbInformationsModifiees() const;
    virtual bool bAppliqueInformations();
    void RemplitLangues();
    bool bLanguesChangees() const;
    bool bAppliqueAvecLangues(bool bModifications);
    void RemplitGabarits();
    void ProposeGabarit(const CXYString& sGabarit); // asks whether the window is to take its looks
    int nVerifieNomFenetre();                       // as nVerifieNomElement
    bool bBoutonValidationPossible();               // false: there is no button of the chosen name
    void RetireMarqueGabarit();
    bool bDebutApplicationFenetre(int nNbModifs, bool& bGroupe); // false: nothing may be changed
    void FinApplicationFenetre(bool bGroupe);
    static CAny clCouleur(const COptionCouleurEx& clListe);
    static void SelectionneCouleur(COptionCouleurEx& clListe, const CAny& clValeur);
    virtual void RecupereChoix(); // from what stands for a property to its control

    std::unique_ptr<CApercuFenetre> m_pclApercu;
    COptionCouleurEx m_clCouleurFond;
    const std::unique_ptr<CChoixCurseurSouris> m_pclCurseur;
    std::unique_ptr<CLanguesFenetre> m_pclLangues; // null without a document
    CControleListeGabarits m_clGabarits{GABARITS};
    bool m_bAppliqueGabarit = false; // once the changes are made

private:
    // Filling
    void PrepareSaisiesImage();
    void RemplitLook();
    void DeclareMajUI();

    // Frame, caption and buttons
    enum eCOMMANDE : int;
    void AppliqueRegle(int nRegle);
    void AppliqueCommande(int nId, eCOMMANDE eCommande);
    void ImposeValeur(int nId, int nValeur);
    template <int nId, int nRegleOui, int nRegleNon>
    void OnInterrupteur();
    void OnMenuSysteme();
    void OnGrip();
    void OnTypeCadre();
    void OnRedimensionnable();
    void AfficheTypeFenetre();
    void OnTypeFenetre();
    void OnDetoure();
    void OnChoixGrip();
    void RemplitChoixGrip();
    void MajTransparenceSysteme();
    void MajEtatGrip(CKXDialUICmd& clCommande);
    void MajEtatRedimensionnable(CKXDialUICmd& clCommande);

    // Size and place
    void RemplitTailles();
    void OnTaillePredefinie();
    void ChoisitTaillePredefinie();
    void OnTailleMinMax();
    void BorneTailles();
    void MajEtatPosition(CKXDialUICmd& clCommande);

    // Looks
    struct stCOULEUR
    {
        COptionCouleurEx* pclListe;
        int nId;
        COLORREF& clMontree; // at first
    };
    std::array<stCOULEUR, 3> tabGetCouleurs();
    void RemplitFond();
    CAny clDegradeFond() const; // as the window keeps it; without one it is unused
    CAny clOptionsImage();      // of the background, as they are chosen now
    void OnCouleurFond();
    void OnCouleurBarre();
    void OnOptionsImage();
    void OnOptionsImageMDI(IFDCSaisieImage* pclSaisie);
    void OnDecor9Image();
    RECT LitMarges(int nId);
    template <int nId>
    void OnMarges();
    void OnAnimation();
    void AfficheAnimations();
    void OnCurseur();
    void OnModeGabarit();
    void MajEtatModeGabarit(CKXDialUICmd& clCommande);
    void OnChoixStyle();
    void RemplitModeGabarit();
    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin) override;

    // Project
    void RemplitPlateformes();
    CTReference<IPlateforme> pChoisitPlateforme(); // null: none
    void OnPlateforme();
    void OnValideAuto();
    void OnImprime();
    void OnModeles();
    void OnChampIndice();
    void OnNorme();
    void OnCode();
    template <auto pfn>
    void VersLangues();
    template <auto pfn>
    void VersMobile();
    template <auto pfn>
    void MajEtatMobile(CKXDialUICmd& clCommande);
    void DeclareMajUIMobile();
    template <auto pfn>
    void MajEtatLangues(CKXDialUICmd& clCommande);

    // Applying
    void OrdonneModifications();

    COptionCouleurEx m_clCouleurBarre, m_clCouleurTexteAuto;
    std::array<COLORREF, 3> m_tabMontrees{};
    COptionAffImage m_clOptionImage;
    stOPTIONAFFIMAGE m_stOptionsMontrees;               // at first
    std::unique_ptr<CSectionFenetreMobile> m_pclMobile; // null for the desktop
    int m_nModifMenu = 0;                               // as the last check found it
    int m_nModifsBarres = 0;
    bool m_bOuvreGauche = false;
    std::optional<int> m_nGripMemorise; // while the message bar imposes one
    std::vector<CTReference<IPlateforme>> m_tabPlateformes;
    std::unique_ptr<CEssaiPlateforme> m_pclEssai; // null while no other one is chosen
    ULONGLONG m_ullPlateformeInitiale = 0;
    CPtrObjetChampHote m_pclImageFond, m_pclImageMDI, m_pclIcone, m_pclImageGrip;
    bool m_bRemplissage = false; // the controls take what the window has
    CFDCProp_FENEDITIONMODE m_clModeEdition;
    bool m_bVoirModeles = false;
    bool m_bChoisitGabarit = false; // the tab closes for the dialog in which one is chosen

    // What the window keeps beside its properties, as it was typed
    CXYString m_sDescription;
    bool m_bCodeIntegre = false;
    CFDCEmplacementObjet m_clEmplacement;
};
