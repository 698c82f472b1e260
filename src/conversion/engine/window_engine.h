#pragma once
// The window editor as the engine of conversions knows it.

#include "conversion/engine/conversion_questions.h"
#include "conversion/engine/correspondence_tables.h"
#include "conversion/engine/window_container.h"
#include "styles/objects/style_object_base.h"

class CManipObjetFenetre;
class IEditeurFenetre;

// What only the module knows of the kinds of windows: 2 windows, 8 internal ones, 18 window and 20 control templates.
class IGenresConversion
{
public:
    virtual CManipObjetFenetre* pGetManip(int nGenre) = 0; // null for others
    virtual bool bGetFiltreFichiers(int nGenre, CXYString& sFiltre) = 0;
    virtual IEditeurFenetre& clGetEditeur(int nGenre) = 0;

protected:
    virtual ~IGenresConversion() = default;
};

// Tables, names and plain properties, which are the same in all editors.
class CMutageneEditeurBase : public CImplInterfaceAddRefRelease<IMutageneEditeur>
{
public:
    int nGetVersion() override { return 39; }
    int nGetConstanteEditeur() override { return 15; }
    IMutConversion* pGetConversion() override { return &m_clQuestions; }
    ITTableau<const stMutageneTypeChamp&>* pGetTableTypeChamp() override { return &m_clTypes; }
    ITTableau<const stMutagenePropAtt&>* pGetTablePropAtt() override { return &m_clProprietes; }
    ITTableau<const stMutagenePCode&>* pGetTablePCode() override { return &m_clCodes; }
    ITTableau<const stMutageneStyleCategorie&>* pGetTableStyleCategorie() override { return &m_clParties; }
    ITTableau<const stMutageneStyleAtt&>* pGetTableStyleAtt() override { return &m_clAttributs; }

    CEBase* nGetInfoConteneur(IMutConteneur* pclConteneur) override;
    void RemplitDescripteur(IMutConteneur& clConteneur, STInfoExplorateur& stElement) override;
    ICodeObjet* pGetObjetHote(IMutConteneur& clConteneur) override;
    void RemplitLangues(IMutConteneur& clConteneur, CListeLangue& clLangues) override;
    bool RemplitListeNomsHote(IMutConteneur& clConteneur, std::vector<CXYString>& tabNoms) override;
    void AjouteNomsHote(IMutConteneur& clConteneur, const std::vector<CXYString>& tabNoms) override;
    bool bLitBufferSuivant(IMutConteneur& clConteneur, CXYString& sNom, CTReference<IXStream>& clFlux,
                           int& nIndice) override;
    int nIndiceTypeObjet(int nGenre) override;
    int nTypeObjetIndice(int nIndice) override;

    int nGetTypeMutation(CEBase* pclElement) override;
    int nGetNbFils(CEBase* pclElement) override;
    CEBase* pGetFils(CEBase* pclElement, int nIndice) override;
    CEBase* pGetConteneurElement(CEBase* pclElement) override;
    CEBase* pChercheFilsParNom(CEBase* pclElement, const CXYString& sNom) override;

    CXYString sGetNom(CEBase* pclElement) override;
    CXYString sGetNomComplet(CEBase* pclElement) override;
    CXYString sGetNomSansPrefixe(CEBase* pclElement) override;
    void Renomme(IMutConteneur& clConteneur, CEBase* pclElement, const CXYString& sNom) override;
    void RenommeAvecPrefixe(IMutConteneur& clConteneur, CEBase* pclElement, const CXYString& sNom) override;
    void sGetNomTypeChamp(CXYString& sNom, int nType) override;
    void sGetNomPropriete(CXYString& sNom, int nPropriete) override;

    bool bLitPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete, CAny& clValeur) override;
    bool bEcritPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete,
                         const CAny& clValeur) override;
    bool bProprieteParAgencement(CEBase* pclElement, int nPropriete) override;
    bool bLitValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                std::vector<stANYMULTI>& tabValeurs) override;
    bool bEcritValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                  const std::vector<stANYMULTI>& tabValeurs) override;

    CTReference<IMutInfoOrigine> pCreeInfoOrigine(IMutConteneur& clConteneur, CEBase* pclElement) override;

private:
    TTableauStaticRef<const stMutageneTypeChamp> m_clTypes{tabGetTypesMutation()};
    TTableauStaticRef<const stMutagenePropAtt> m_clProprietes{tabGetProprietesMutation()};
    TTableauStaticRef<const stMutagenePCode> m_clCodes{tabGetCodesMutation()};
    TTableauStaticRef<const stMutageneStyleCategorie> m_clParties{tabGetPartiesMutation()};
    TTableauStaticRef<const stMutageneStyleAtt> m_clAttributs{tabGetAttributsMutation()};
    CMutConversionFen m_clQuestions;
};

class CMutageneFen final : public CMutageneEditeurBase
{
public:
    explicit CMutageneFen(IGenresConversion& clGenres) : m_clGenres(clGenres) {}

    int nGetNatureEditeur() override { return 3; }

    // ---- Windows and elements: engine_windows.cpp
    CTReference<IMutConteneur> pCreeConteneurTemporaire(int nGenre, CObjetFenetre* pclReference) override;
    CTReference<IMutConteneur> pOuvreConteneur(const STInfoExplorateur& stElement) override;
    CTReference<IMutConteneur> pCreeConteneurNouveau(const STInfoExplorateur& stElement,
                                                     const stORIGINECONTENEUR& stOrigine) override;
    bool pCopieConteneur(stCOPIECONTENEUR& stCopie, const STInfoExplorateur& stElement) override;
    CTReference<IMutConteneur> pGetConteneurObjet(CObjetFenetre* pclObjet) override;
    void CopieNomValeurConteneur(IMutConteneur& clConteneur, stORIGINECONTENEUR& stOrigine) override;
    bool bCompareIdentifiant(IMutConteneur& clConteneur, const std::array<BYTE, 16>& tabEntree,
                             std::array<BYTE, 16>& tabSortie) override;
    bool bGetTexteGestionnaire(int nGenre, CXYString& sFiltre) override
    {
        return m_clGenres.bGetFiltreFichiers(nGenre, sFiltre);
    }
    CEBase* pCreeElementSelonType(int nCle, IMutConteneur& clConteneur, CEBase* pclParent) override;
    CEBase* pCreeElementDepuisBuffer(IKXGroup& clDonnees, IMutConteneur& clConteneur, int& nType) override;
    void EcritElementDansBuffer(CEBase& clElement, IKXGroup& clDonnees) override;
    void AppliqueNomsElements(IMutConteneur& clConteneur, const std::vector<stNOMELEMENT>& tabNoms) override;
    int nGetTypeMutation(CEBase* pclElement) override;
    int nGetInfoTypeChamp(int nType) override;
    CEBase* pGetMenuFenetre(IMutConteneur& clConteneur, bool& bSansMenuPropre) override;
    bool bElementListeSuivant(IMutConteneur& clConteneur, CEBase*& pclElement, int& nIndice) override;
    stCODEELEMENT pGetObjetHoteElement(CEBase* pclElement, IMutConteneur* pclConteneur) override;

    // ---- Properties that the engine has in another form: engine_properties.cpp
    bool bLitPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete, CAny& clValeur) override;
    bool bEcritPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete,
                         const CAny& clValeur) override;
    bool bProprieteParAgencement(CEBase* pclElement, int nPropriete) override;
    bool bLitValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                std::vector<stANYMULTI>& tabValeurs) override;
    bool bEcritValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                  const std::vector<stANYMULTI>& tabValeurs) override;
    int nEnumereProprietes(IMutEnumeration& clMoteur) override;

    // ---- Looks: engine_styles.cpp
    bool bLitAttributStyle(CEBase* pclElement, int nPartie, int nAttribut, CAny& clValeur) override;
    bool EcritAttributStyle(CEBase* pclElement, int nPartie, int nAttribut, const CAny& clValeur) override;
    ITTableau<int>* pGetListeCategoriesStyle(CEBase* pclElement) override;
    ITTableau<int>* pGetListeAttributsStyle(CEBase* pclElement, int nPartie) override;
    void sGetNomCategorieStyle(CXYString& sNom, CEBase* pclElement, int nPartie) override;
    void sGetNomAttributStyle(CXYString& sNom, CEBase* pclElement, int nPartie, int nAttribut) override;
    bool bGetTailleElementStyle(CEBase* pclElement, int nPartie, SIZE& taille) override;
    bool bThemeActifPourElement(IMutConteneur* pclConteneur, CEBase* pclElement, int nAttribut) override;
    bool bThemeActifEtDessine(IMutConteneur* pclConteneur, CEBase* pclElement, int nAttribut) override;
    void LibereCacheStyle() override;

    // ---- Code
    void GenereCodeEvenement(CEBase* pclElement, int nEvenement, CXYString& sCode) override;
    bool bCodeAttributGere(int nCode) override;

    // ---- Answers of single controls: control_answers.h, pane_answers.h
    CTReference<IMutBouton> pGetMutBouton(CEBase* pclElement) override;
    CTReference<IMutPlancheAnimee> pGetMutPlancheAnimee(CEBase* pclElement) override;
    CTReference<IMutChampAvecLibelle> pGetMutChampAvecLibelle(IMutConteneur& clConteneur, CEBase* pclElement) override;
    CTReference<IMutAncrage> pGetMutAncrage(IMutConteneur& clConteneur, CEBase* pclElement) override;
    CTReference<IMutOnglet> pGetMutOnglet(CEBase* pclElement) override;
    CTReference<IMutVolet> pGetMutVolet(CEBase* pclElement) override;
    CTReference<IMutZoneRepetee> pGetMutZoneRepetee(CEBase* pclElement) override;
    CTReference<IMutChampDessin> pGetMutChampDessin(CEBase* pclElement) override;

    eCONVERSION Convertit(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan) override; // window_copy.cpp

    bool DupliqueAvecHeritage(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                              std::span<IConfigurationProjet* const> tabConfigurations,
                              const CXYString& sSuffixe) override;
    bool DupliqueAvecHeritageNoms(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                  std::span<IConfigurationProjet* const> tabConfigurations, const CXYString& sSuffixe,
                                  std::vector<CXYString>& tabNoms) override;

private:
    // ---- Copies for other devices: window_copy.cpp. Null when they can't be made.
    CTReference<IMutConteneur> pCopieEntiere(const stDEMANDECONVERSION& stDemande, IMutConteneur& clSource);
    CTReference<IMutConteneur> pRefait(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan);

    // ---- Properties
    static bool bLitTypeSaisie(const CEBase& cl, CAny& clValeur);
    static bool bEcritTypeSaisie(CEBase& cl, const CAny& clValeur);
    static bool bLitOptionCodeBarre(const CEBase& cl, CAny& clValeur);
    static bool bEcritOptionCodeBarre(CEBase& cl, const CAny& clValeur);
    static bool bLitModeAscenseur(const CEBase& cl, CAny& clValeur, bool bHorizontal);
    static bool bEcritModeAscenseur(CEBase& cl, const CAny& clValeur, bool bHorizontal);
    static bool bLitBarreOutilsRTF(const CEBase& cl, CAny& clValeur);
    static bool bEcritBarreOutilsRTF(CEBase& cl, const CAny& clValeur);
    static bool bLitOptionImage(const CEBase& cl, CAny& clValeur);
    static bool bEcritOptionImage(CEBase& cl, const CAny& clValeur);

    // ---- Looks. Many questions about one element come in a row: its style object is kept until another's turn.
    CEStyleObjBase* pGetStyleObjet(const CEBase* pclElement);
    bool bLitStyle(const CEBase& cl, int nPartie, int nAttribut, CAny& clValeur);
    bool bEcritStyle(CEBase& cl, int nPartie, int nAttribut, const CAny& clValeur);
    bool bLitFond(const CEBase& cl, int nPartie, CAny& clValeur);
    void RemplitCadre(const CEBase& cl, int nPartie, stCadreMutation& stCadre);
    bool bLitCadre(CEBase& cl, int nPartie, CAny& clValeur);
    bool bEcritCadre(CEBase& cl, int nPartie, const CAny& clValeur);
    bool bLitPositionLibelle(const CEBase& cl, int nPartie, CAny& clValeur);
    bool bLitAttributImage(const CEBase& cl, int nPartie, int nAttribut, CAny& clValeur);
    bool bLitOptionsDegrade(const CEBase& cl, int nPartie, CAny& clValeur);
    friend class CMutVoletImplFen; // whose control's frame it tells

    IGenresConversion& m_clGenres;
    std::uint64_t m_qwElementStyle = 0;
    CTReference<CEStyleObjBase> m_clStyle;
    std::optional<bool> m_bThemeStyle; // whether that element follows the theme
};
