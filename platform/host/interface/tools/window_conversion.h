#pragma once
// The conversion of windows. The host's engine walks one window and builds another; the editor of each kind of elements
// gives it both, and answers its questions. Things are known to the engine by their rows in five tables.

#include "base/containers/arrays.h"
#include "base/containers/reference_counting.h"
#include "base/drawing/image_styles.h"
#include "base/drawing/nine_image_record.h"
#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

class CEBase;
class CListeLangue;
class CObjetFenetre;
class IFFContextGen;
class IImagePeinture;
class IPlateforme;
class IKXGroup;
class IMutConteneur;
class IMutConversion;
class IMutageneEditeur;
class ICodeObjet;
class IConfigurationProjet;
class IProjetHote;
class IXStream;
struct stANYMULTI;

// ---- Questions ------------------------------------------------------------------------------------------------------

// What a question, and the rule of a row, answer.
enum eMUTATION : int
{
    MUT_VALEUR = 0, // the value to take is in the record
    MUT_OUI = 1,
    MUT_NON = 2,
    MUT_ENREGISTREMENT = 3, // yes, and the value is a record that both sides know
    MUT_VIDE = 4,           // there is nothing to carry over
};

// What a question is about. It may be an element, to learn which row it belongs to, or a value on its way.
struct stMutageneContexte
{
    // ---- Of an element
    bool bQuestionElement = false;
    int nNature = 0; // the element's type code
    CEBase* pElement = nullptr;
    IMutageneEditeur* pMutageneEditeur = nullptr;
    IMutConteneur* pConteneur = nullptr; // in which it lives

    // ---- Of a value
    const CAny* pValeurSource = nullptr;
    CAny valResultat{};
    int nTypeSource = 0, nTypeCible = 0;
    bool bDepuisFenetre = false;       // the editor that is asked gives the value; else it takes it
    CEBase* pElementFenetre = nullptr; // on the side of that editor

    // Set by a question: the engine calls it with the element that it makes.
    void (*pfnApresConversion)(CEBase& clElement) = nullptr;
};

// Every place counts, also those of questions that only other editors have: these are answered no.
class IMutConversion
{
public:
#define QUESTION(nom) virtual int nom(stMutageneContexte& st) = 0
#define QUESTIONAUTRE(place)                                                                                           \
    virtual int nQuestion##place(stMutageneContexte&) { return MUT_NON; }
    QUESTION(nDepuisFenetre);
    QUESTION(nQuestionElement);
    QUESTIONAUTRE(2);
    QUESTIONAUTRE(3);
    QUESTIONAUTRE(4);
    QUESTION(nToujoursOui5);
    QUESTIONAUTRE(6);
    QUESTIONAUTRE(7);
    QUESTION(nEstLieOuSaisieTypee);
    QUESTION(nEstSaisieTypee);
    QUESTION(nEstSaisieRTF);
    QUESTIONAUTRE(11);
    QUESTION(nToujoursOui12);
    QUESTION(nToujoursOui13);
    QUESTIONAUTRE(14);
    QUESTION(nSaufCodeBarreSortant);
    QUESTION(nPrepareSaisieRTF);
    QUESTIONAUTRE(17);
    QUESTION(nConvertitBooleenSeuil);
    QUESTIONAUTRE(19);
    QUESTION(nTesteCliquable);
    QUESTION(nRendCliquable);
    QUESTIONAUTRE(22);
    QUESTIONAUTRE(23);
    QUESTIONAUTRE(24);
    QUESTION(nEstImage);
    QUESTION(nRendNonCliquable);
    QUESTION(nConvertitBooleen);
    QUESTIONAUTRE(28);
    QUESTIONAUTRE(29);
    QUESTIONAUTRE(30);
    QUESTIONAUTRE(31);
    QUESTIONAUTRE(32);
    QUESTIONAUTRE(33);
    QUESTION(nTesteType79);
    QUESTIONAUTRE(35);
    QUESTIONAUTRE(36);
    QUESTIONAUTRE(37);
    QUESTIONAUTRE(38);
    QUESTIONAUTRE(39);
    QUESTIONAUTRE(40);
    QUESTIONAUTRE(41);
    QUESTIONAUTRE(42);
    QUESTIONAUTRE(43);
    QUESTION(nRendRTF);
    QUESTIONAUTRE(45);
    QUESTIONAUTRE(46);
    QUESTIONAUTRE(47);
    QUESTIONAUTRE(48);
    QUESTIONAUTRE(49);
    QUESTIONAUTRE(50);
    QUESTIONAUTRE(51);
    QUESTIONAUTRE(52);
    QUESTIONAUTRE(53);
    QUESTIONAUTRE(54);
    QUESTION(nEstOptionMenuSansDrapeau);
    QUESTION(nEstOptionMenuAvecSousOptions);
    QUESTION(nEstOptionMenuFeuille);
    QUESTIONAUTRE(58);
    QUESTIONAUTRE(59);
    QUESTIONAUTRE(60);
    QUESTIONAUTRE(61);
    QUESTION(nHauteurSansBarreTitre);
    QUESTIONAUTRE(63);
    QUESTIONAUTRE(64);
    QUESTIONAUTRE(65);
    QUESTIONAUTRE(66);
    QUESTIONAUTRE(67);
#undef QUESTION
#undef QUESTIONAUTRE

    virtual ~IMutConversion() = default;
};

// ---- Tables ---------------------------------------------------------------------------------------------------------

using PFNREGLEMUTAGENE = int (*)(IMutConversion& clQuestions, stMutageneContexte& st);

struct stMUTAGENE
{
    int nCle = -1; // what the editor calls it; -1: it has no such thing
    PFNREGLEMUTAGENE pfnRegle = nullptr;
    int nReserve1 = -1, nReserve2 = -1;
};
struct stMutageneTypeChamp : stMUTAGENE
{
}; // kinds of controls
struct stMutagenePropAtt : stMUTAGENE
{
}; // properties
struct stMutagenePCode : stMUTAGENE
{
}; // events that may have code
struct stMutageneStyleCategorie : stMUTAGENE
{
}; // parts of the looks, sub-parts in steps of 512
struct stMutageneStyleAtt : stMUTAGENE
{
}; // looks of a part

// ---- Records --------------------------------------------------------------------------------------------------------

// From which window another was made.
struct stORIGINECONTENEUR
{
    CXYString sNom;
    int nGenre = 0;
    LONGLONG llDate = 0; // seconds since 1970
};

// A template that an element follows.
struct stORIGINEMODELE
{
    CXYString sNom, sChemin;
    int nGenre = 0;
};

// A frame as all editors know it.
struct stCadreMutation
{
    struct stCOTE
    {
        COLORREF cl = 0; // 0xFF000000: none
        int nEpaisseur = 1;
        int nTrait = 0;
        bool operator==(const stCOTE&) const = default;
    };
    struct stNEUFIMAGES // a picture cut into nine zones
    {
        CXYString sImage;
        int nEtats = 1;
        stDECOR9IMAGE stDecor;
    };
    static constexpr COLORREF SANS_COULEUR = 0xFF000000, FOND_NON_FIXE = 0xFBADC0DE;

    std::array<stCOTE, 4> tabCotes{};
    int nArrondiLargeur = 0, nArrondiHauteur = 0;
    std::vector<BYTE> tabPropre{}; // lines and corners that each have their own look; empty without
    std::optional<stNEUFIMAGES> stStyle9{};
    CStyleImageLocal clParametres{}; // how the image is shown
    CXYString sTexte{};              // what the editor that gave it calls it: it takes the same frame back
    std::array<int, 4> tabDebordement{};
    COLORREF clFond = FOND_NON_FIXE;
};

// ---- What only the editor can tell of some controls -----------------------------------------------------------------
// Images that they hand out are new ones; null when there is none, or it can't be drawn.

class IMutBouton : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual void GetRectLibelle(RECT& rc) = 0;
    virtual int nGetAlignementHorizontal() = 0; // 0 left, 1 centred, 2 right
    virtual int nGetAlignementVertical() = 0;
    // The button's five states side by side. Its own looks are others afterwards: ask a working copy.
    virtual CTReference<IImagePeinture> pCreeImageEtats() = 0;
    virtual bool bGetImageFond(CXYString& sImage) = 0; // false: it is the picture in front
    virtual bool bGetNomImage(CXYString& sNom) = 0;
    virtual void GetModeImageFond(int& nMode, std::span<int, 16> tabNeufImages) = 0;
};

class IMutChampAvecLibelle : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual bool bDetacheLibelle() = 0; // the caption becomes a label; both are the result
    virtual int nGetNbElementsResultat() = 0;
    virtual CEBase* pGetElementResultat(int nIndice) = 0;
    virtual bool bLibelleVisible() = 0;
    virtual int nToujoursUn() = 0;
    virtual int nGetPlacementLibelle() = 0; // 0 beside, 1 above, 2 elsewhere, 3 none, 4 in place of the hint
};

class IMutChampDessin : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual CTReference<IImagePeinture> pCreeImage() = 0;
    virtual void GetNomComplet(CXYString& sNom) = 0;
};

class IMutOnglet : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetAlignHVoletActif() = 0;
    virtual int nGetAlignVVoletActif() = 0;
    virtual int nGetAlignHVoletInactif() = 0;
    virtual int nGetAlignVVoletInactif() = 0;
    virtual CTReference<IImagePeinture> pCreeImageVolets() = 0; // two frames: both states of a header
    virtual void GetNomImageVolets(CXYString& sImage) = 0;
    virtual void GetPositionVolets(int& nPosition) = 0;
    virtual void GetImageEtEtapes(CXYString* psImage, int* pnLignes, int* pnColonnes) = 0;
    virtual void GetEtatsImage(int* pnA, int* pnB) = 0; // the columns to keep
};

class IMutVolet : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual CTReference<IImagePeinture> pCreeImageVolet() = 0;
    virtual void GetNomImageVolet(CXYString& sImage) = 0;
    virtual bool bGetCadreInterneParent(stCadreMutation& stCadre) = 0;
};

class IMutZoneRepetee : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetModeAffichage() = 0; // 0 rows downwards, 1 and 2 of the looper's own, 3 rows to the right
    virtual void GetTailleLigne(SIZE& taille) = 0;
    virtual void GetTailleTotale(SIZE& taille) = 0;
};

class IMutPlancheAnimee : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetValeur4() = 0;
    virtual int nGetValeur5() = 0;
    virtual int nGetMode() = 0;
    virtual int nGetValeur3() = 0;
    virtual bool bValeur0Nulle() = 0;
    virtual bool bValeur0NonNulle() = 0;
    virtual void SetValeur4(int n) = 0;
    virtual void SetValeur5(int n) = 0;
    virtual void SetMode(int nMode) = 0;
    virtual void SetValeur3(int n) = 0;
    virtual void SetValeur0Nulle(bool b) = 0;
};

class IMutAncrage : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetAncrageHorizontal() = 0; // 0 left, 1 centred, 2 right
    virtual int nGetAncrageVertical() = 0;
    virtual int nGetEtirementHorizontal() = 0; // 0 none, 1 to its content, 2 with its container
    virtual int nGetEtirementVertical() = 0;
    virtual bool bInfluenceSplitterVertical() = 0;
    virtual bool bInfluenceSplitterHorizontal() = 0;
};

// Where an element comes from.
class IMutInfoOrigine : public IInterfaceAddRefRelease
{
public:
    virtual int nGetNature() = 0;
    virtual int nGetNbAgencements() = 0;
    virtual int nGetPremierAgencement() = 0; // 9999 without
    virtual int nGetNbSurcharges() = 0;      // looks that it keeps against its style
    virtual int nGetAttributSurcharge(int nIndice) = 0;
    virtual int nGetPartieSurcharge(int nIndice) = 0;
    virtual bool bGetModele(stORIGINEMODELE& stModele) = 0;
    virtual void AppliqueModele(const STInfoExplorateur& stModele) = 0;
    // 0 without template. The identifier is that of its original in the template, and the index that of the template
    // among those of the window.
    virtual DWORD nGetInfoModele(ULONGLONG& ullIdentifiant, CXYString& sNom, int& nIndice) = 0;
    virtual void RattacheAuModele(CEBase* pclSource, ULONGLONG ullIdentifiant, const CXYString& sNom, int nIndice) = 0;
    virtual int nListeModeles(std::vector<stORIGINEMODELE>& tabModeles) = 0;
};

// ---- Copies for other devices ---------------------------------------------------------------------------------------

struct stDEMANDECONVERSION
{
    STInfoExplorateur stSource;
    CXYString sNom, sChemin;                 // of the copy, which joins the same project
    IPlateforme* pclPlateforme = nullptr;    // the device that the copy is made for, lent; null: any
    DWORD dwCibles = 0;                      // as IConfigurationProjet::nGetMasque tells them
    bool (*pfnChampPossible)(int) = nullptr; // whether the device has that type of control; null: the filters tell
};

enum class eREMARQUECONVERSION
{
    Remplace,       // by a control of another type
    Image,          // a picture in the copy
    Perdu,          // the copy lacks it
    ReglagesPerdus, // the detail names them
    AspectsPerdus,
};
struct stREMARQUECONVERSION
{
    eREMARQUECONVERSION eGenre;
    std::u16string sElement, sType, sDetail;
};

enum class eCONVERSION
{
    Faite,
    SourceIllisible,
    CopieImpossible,
    EcritureImpossible,
};
struct stBILANCONVERSION
{
    std::vector<stREMARQUECONVERSION> tabRemarques;
    std::vector<std::u16string> tabFichiers; // the copy's own, and pictures beside it; none after a failure
};

// ---- Windows at work ------------------------------------------------------------------------------------------------

class IMutConteneur : public IInterfaceAddRefRelease
{
public:
    virtual CObjetFenetre* pGetObjetFenetre() const = 0; // lent
};

// A copy that may be changed, and what a conversion needs beside it.
struct stCOPIECONTENEUR
{
    CTReference<IMutConteneur> clConteneur;
    CEBase* pclFenetre = nullptr;
    IMutageneEditeur* pclEditeur = nullptr;
};

// An element as the code of its window knows it; false: it doesn't.
struct stCODEELEMENT
{
    ICodeObjet* pclCode = nullptr; // lent
    CXYString sNoeud;
    explicit operator bool() const { return pclCode != nullptr; }
};

struct stNOMELEMENT
{
    CEBase* pclElement = nullptr;
    CXYString sCible, sComparaison;
};

// Of the engine: goes through all properties of all types. Both answers say whether to go on.
class IMutEnumeration
{
public:
    struct stPROPRIETE
    {
        int nPropriete = 0, nType = 0;
        bool bConnue = false; // on the platform of the window
        IFFContextGen* pclContexte = nullptr;
    };
    virtual IMutConteneur* pGetConteneur() = 0;
    virtual void AnnonceType(int nType, IFFContextGen& clContexte) = 0;
    virtual bool bAccepte(int nType, int nPropriete, const stPROPRIETE& st) = 0;

protected:
    virtual ~IMutEnumeration() = default;
};

constexpr int MUT_ENUMERATIONFINIE = 1, MUT_ENUMERATIONARRETEE = 3;
constexpr int MUT_CLICDROIT = 30, MUT_DOUBLECLIC = 0x10203; // events that a button may stand for

// The editor's side. Objects that it hands out carry one reference for the engine. Nothing is told to the user, and
// nothing can be undone: it works on windows that no view shows. Without an element the answers are 0, null or empty.
class IMutageneEditeur : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetNatureEditeur() = 0;
    virtual int nGetConstanteEditeur() = 0;
    virtual IMutConversion* pGetConversion() = 0;

    virtual ITTableau<const stMutageneTypeChamp&>* pGetTableTypeChamp() = 0;
    virtual ITTableau<const stMutagenePropAtt&>* pGetTablePropAtt() = 0;
    virtual ITTableau<const stMutagenePCode&>* pGetTablePCode() = 0;
    virtual ITTableau<const stMutageneStyleCategorie&>* pGetTableStyleCategorie() = 0;
    virtual ITTableau<const stMutageneStyleAtt&>* pGetTableStyleAtt() = 0;

    // ---- Windows. Null when they can't be made or read.
    virtual CTReference<IMutConteneur> pCreeConteneurTemporaire(int nGenre, CObjetFenetre* pclReference) = 0;
    virtual CTReference<IMutConteneur> pOuvreConteneur(const STInfoExplorateur& stElement) = 0;
    virtual CTReference<IMutConteneur> pCreeConteneurNouveau(const STInfoExplorateur& stElement,
                                                             const stORIGINECONTENEUR& stOrigine) = 0;
    virtual bool pCopieConteneur(stCOPIECONTENEUR& stCopie, const STInfoExplorateur& stElement) = 0;
    virtual CTReference<IMutConteneur> pGetConteneurObjet(CObjetFenetre* pclObjet) = 0;
    virtual CEBase* nGetInfoConteneur(IMutConteneur* pclConteneur) = 0; // the container's window element
    virtual void RemplitDescripteur(IMutConteneur& clConteneur, STInfoExplorateur& stElement) = 0;
    virtual void CopieNomValeurConteneur(IMutConteneur& clConteneur, stORIGINECONTENEUR& stOrigine) = 0;
    virtual ICodeObjet* pGetObjetHote(IMutConteneur& clConteneur) = 0; // the container's code, lent; null without
    virtual void RemplitLangues(IMutConteneur& clConteneur, CListeLangue& clLangues) = 0;
    virtual bool RemplitListeNomsHote(IMutConteneur& clConteneur, std::vector<CXYString>& tabNoms) = 0;
    virtual void AjouteNomsHote(IMutConteneur& clConteneur, const std::vector<CXYString>& tabNoms) = 0;
    virtual bool bLitBufferSuivant(IMutConteneur& clConteneur, CXYString& sNom, CTReference<IXStream>& clFlux,
                                   int& nIndice) = 0;
    virtual bool bCompareIdentifiant(IMutConteneur& clConteneur, const std::array<BYTE, 16>& tabEntree,
                                     std::array<BYTE, 16>& tabSortie) = 0;
    virtual int nIndiceTypeObjet(int nGenre) = 0;
    virtual int nTypeObjetIndice(int nIndice) = 0;
    virtual bool bGetTexteGestionnaire(int nGenre, CXYString& sFiltre) = 0; // of the files of that kind

    // ---- Elements
    virtual CEBase* pCreeElementSelonType(int nCle, IMutConteneur& clConteneur, CEBase* pclParent) = 0;
    // Whole, with all that it holds.
    virtual CEBase* pCreeElementDepuisBuffer(IKXGroup& clDonnees, IMutConteneur& clConteneur, int& nType) = 0;
    virtual void EcritElementDansBuffer(CEBase& clElement, IKXGroup& clDonnees) = 0;
    virtual int nGetTypeMutation(CEBase* pclElement) = 0; // the element's key in the table of kinds
    virtual int nGetNbFils(CEBase* pclElement) = 0;
    virtual CEBase* pGetFils(CEBase* pclElement, int nIndice) = 0;
    virtual CEBase* pGetConteneurElement(CEBase* pclElement) = 0;
    virtual CEBase* pChercheFilsParNom(CEBase* pclElement, const CXYString& sNom) = 0;
    virtual CEBase* pGetMenuFenetre(IMutConteneur& clConteneur, bool& bSansMenuPropre) = 0;
    virtual bool bElementListeSuivant(IMutConteneur& clConteneur, CEBase*& pclElement, int& nIndice) = 0;
    virtual stCODEELEMENT pGetObjetHoteElement(CEBase* pclElement, IMutConteneur* pclConteneur) = 0;

    // ---- Names
    virtual CXYString sGetNom(CEBase* pclElement) = 0;
    virtual CXYString sGetNomComplet(CEBase* pclElement) = 0;
    virtual CXYString sGetNomSansPrefixe(CEBase* pclElement) = 0;
    virtual void Renomme(IMutConteneur& clConteneur, CEBase* pclElement, const CXYString& sNom) = 0;
    virtual void RenommeAvecPrefixe(IMutConteneur& clConteneur, CEBase* pclElement, const CXYString& sNom) = 0;
    virtual void AppliqueNomsElements(IMutConteneur& clConteneur, const std::vector<stNOMELEMENT>& tabNoms) = 0;
    virtual void sGetNomTypeChamp(CXYString& sNom, int nType) = 0; // left as it is for what has none
    virtual void sGetNomPropriete(CXYString& sNom, int nPropriete) = 0;
    virtual int nGetInfoTypeChamp(int nType) = 0;

    // ---- Properties
    virtual bool bLitPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete, CAny& clValeur) = 0;
    virtual bool bEcritPropriete(IMutConteneur* pclConteneur, CEBase* pclElement, int nPropriete,
                                 const CAny& clValeur) = 0;
    virtual bool bProprieteParAgencement(CEBase* pclElement, int nPropriete) = 0; // one value for each language
    virtual bool bLitValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                        std::vector<stANYMULTI>& tabValeurs) = 0;
    virtual bool bEcritValeursAgencements(IMutConteneur& clConteneur, CEBase* pclElement, int nPropriete,
                                          const std::vector<stANYMULTI>& tabValeurs) = 0;
    virtual int nEnumereProprietes(IMutEnumeration& clMoteur) = 0;

    // ---- Looks
    virtual bool bLitAttributStyle(CEBase* pclElement, int nPartie, int nAttribut, CAny& clValeur) = 0;
    virtual bool EcritAttributStyle(CEBase* pclElement, int nPartie, int nAttribut, const CAny& clValeur) = 0;
    virtual ITTableau<int>* pGetListeCategoriesStyle(CEBase* pclElement) = 0; // to be released; null without looks
    virtual ITTableau<int>* pGetListeAttributsStyle(CEBase* pclElement, int nPartie) = 0;
    virtual void sGetNomCategorieStyle(CXYString& sNom, CEBase* pclElement, int nPartie) = 0;
    virtual void sGetNomAttributStyle(CXYString& sNom, CEBase* pclElement, int nPartie, int nAttribut) = 0;
    virtual bool bGetTailleElementStyle(CEBase* pclElement, int nPartie, SIZE& taille) = 0;
    virtual bool bThemeActifPourElement(IMutConteneur* pclConteneur, CEBase* pclElement, int nAttribut) = 0;
    virtual bool bThemeActifEtDessine(IMutConteneur* pclConteneur, CEBase* pclElement, int nAttribut) = 0;
    virtual void LibereCacheStyle() = 0; // before elements go that were asked about

    // ---- Code
    virtual void GenereCodeEvenement(CEBase* pclElement, int nEvenement, CXYString& sCode) = 0;
    virtual bool bCodeAttributGere(int nCode) = 0;

    // ---- What only some controls have; null for the others
    virtual CTReference<IMutInfoOrigine> pCreeInfoOrigine(IMutConteneur& clConteneur, CEBase* pclElement) = 0;
    virtual CTReference<IMutBouton> pGetMutBouton(CEBase* pclElement) = 0;
    virtual CTReference<IMutPlancheAnimee> pGetMutPlancheAnimee(CEBase* pclElement) = 0;
    virtual CTReference<IMutChampAvecLibelle> pGetMutChampAvecLibelle(IMutConteneur& clConteneur,
                                                                      CEBase* pclElement) = 0;
    virtual CTReference<IMutAncrage> pGetMutAncrage(IMutConteneur& clConteneur, CEBase* pclElement) = 0;
    virtual CTReference<IMutOnglet> pGetMutOnglet(CEBase* pclElement) = 0;
    virtual CTReference<IMutOnglet> pGetMutOngletBis(CEBase* pclElement) { return pGetMutOnglet(pclElement); }
    virtual CTReference<IMutVolet> pGetMutVolet(CEBase* pclElement) = 0;
    virtual CTReference<IMutZoneRepetee> pGetMutZoneRepetee(CEBase* pclElement) = 0;
    virtual CTReference<IMutChampDessin> pGetMutChampDessin(CEBase* pclElement) = 0;

    // A file of its own for the copy; the project doesn't know it yet.
    virtual eCONVERSION Convertit(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan) = 0;

    // ---- Copies that inherit from each other as the elements do, for some of the project's configurations. Each gets
    // the suffix behind its name; the answer holds the names in their order, empty for what couldn't be copied.
    virtual bool DupliqueAvecHeritage(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                      std::span<IConfigurationProjet* const> tabConfigurations,
                                      const CXYString& sSuffixe) = 0;
    virtual bool DupliqueAvecHeritageNoms(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                          std::span<IConfigurationProjet* const> tabConfigurations,
                                          const CXYString& sSuffixe, std::vector<CXYString>& tabNoms) = 0;
};

// ---- The host's registry --------------------------------------------------------------------------------------------

constexpr int SERVICE_CONVERSION = 101; // IRegistreMutagene

class IRegistreMutagene
{
public:
    virtual void Enregistre(int nGenre, IMutageneEditeur& clEditeur) = 0; // takes a reference

protected:
    virtual ~IRegistreMutagene() = default;
};
