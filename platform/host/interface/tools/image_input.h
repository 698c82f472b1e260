#pragma once
// Controls of a dialog in which an image is chosen: its path, a thumbnail, and buttons to browse and for its options.

#include "base/containers/callbacks.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <array>
#include <optional>

class CTStringPL;
class IFDCSaisieImage;
class IFFContextGen;

constexpr int SERVICE_CATALOGUECLIPART = 8; // IFournisseurClipart
constexpr int SERVICE_SAISIEIMAGE = 93;     // IServiceSaisieImage

// ---- Catalogue -----------------------------------------------------------------------------------------------------

class ICatalogueClipartEx : public IInterfaceAddRefRelease
{
public:
    virtual void Ouvre(bool bOuvre) = 0;
    virtual void FixeReference(CKXUnknown* pclReference, IFFContextGen* pclContexte) = 0;
    virtual CXYString sGetChemin(bool bCree) = 0; // where the images taken from it are put
};

class IFournisseurClipart : public IObjetHote
{
public:
    virtual CTReference<ICatalogueClipartEx> pGetCatalogue() = 0;
};

// The controls that hold an image's number of states (0) and of animation steps (1); their names may be empty.
struct stCHAMPSIMAGE
{
    std::array<CXYString, 2> tabChamps;
    std::array<int, 2> tabValeurs = {1, 1};
};

// Before an image is chosen: the dialog gives the values of the controls.
struct ISaisieImageFDCParamCatalogue : stCHAMPSIMAGE
{
};

// After the choice: the values that the controls are to take, and the image's nine-image decor when it has one.
struct ISaisieImageFDCRetourCatalogue : stCHAMPSIMAGE
{
    std::optional<std::array<std::int32_t, 16>> tabDescription;
    int nProprieteMode = -1, nProprieteImage = -1;
};

// ---- Options -------------------------------------------------------------------------------------------------------

// How many states an image has side by side, and what else goes with it.
struct stNBETATSIMAGE
{
    enum eGENRE
    {
        AUCUN,
        FIXE,
        CHAMP,
    };
    eGENRE eGenre = AUCUN;
    int nNombre = 5; // the fixed one, else the greatest
    std::vector<unsigned> tabNombres;
    CXYString sChamp; // the control that holds the number
    bool bOptionChamp = false;
    int nNombreFixe = -1;
    CXYString sChampEtapes; // the control that holds the number of animation steps
    bool bOptionEtapes = false;
    int nProprieteMode9 = -1, nProprieteOptions9 = -1; // properties that take an image's nine-image decor

    void Reinitialise()
    {
        eGenre = AUCUN;
        nNombre = 5;
        sChamp.Vide();
        bOptionChamp = false;
        nNombreFixe = -1;
    }
};

// What an input tells about the image that it holds.
class IFDCReferenceSaisieImage
{
public:
    virtual CXYString sGetChemin() = 0; // in the language that is shown

protected:
    virtual ~IFDCReferenceSaisieImage() = default;
};

class ISaisieImageFDCOption : public IInterfaceAddRefRelease
{
public:
    struct STUserChangeChemin
    {
        IFDCSaisieImage* pclSaisie;
        CXYString sChemin;
        bool bChange; // the path differs from the one before
    };
    struct STTraitementApresParcourir
    {
        IFDCSaisieImage* pclSaisie;
        CXYString sChemin; // the chosen one; the callback may put another
    };
    template <class P>
    using tLISTE = std::vector<CTReference<ISimpleCallBack<P>>>;
    using tCBREFERENCE = CSimpleCallBack_1Param<IFDCReferenceSaisieImage*>;
    using tCBSAISIE = CSimpleCallBack_1Param<IFDCSaisieImage*>;

    // A further command of the input. It is offered once it has an action; without a caption it has the usual one.
    struct stBOUTON
    {
        CXYString sLibelle;
        CSimpleCallBackRet_1Param<IFDCSaisieImage*, bool> cbActif;
        tCBSAISIE cbAction;
    };
    enum eBOUTON
    {
        BOUTON_OPTIONS, // how the image is displayed
        BOUTON_MODE9,
        BOUTON_ANIMATION,
        BOUTON_VALIDATION, // not shown: the catalogue accepts the dialog
        NB_BOUTONS
    };

    virtual int nGetVersion() = 0;
    virtual ISaisieImageFDCOption* pGetObjet() = 0;

    virtual const char16_t* pszGetRepertoire() = 0; // paths below it are kept relative
    virtual CXYString sGetChemin() = 0;
    virtual bool bGetActif() = 0;
    virtual CKXUnknown* pGetReference() = 0;
    virtual IFFContextGen* pGetContexteFiltre() = 0;
    virtual bool bGetOption1() = 0;
    virtual void GetValeurs(std::vector<unsigned>& tabGenres) = 0;         // kinds of images that the catalogue offers
    virtual void GetExtensions(std::vector<CXYString>& tabExtensions) = 0; // accepted besides the usual ones
    virtual int nGetValeur1() = 0;
    virtual int nGetValeur2() = 0;
    virtual void GetTaille(SIZE& taille) = 0; // the size that the image should have; -1 for any
    virtual const char16_t* pszGetNom() = 0;
    virtual stNBETATSIMAGE* pGetNbEtats() = 0;
    virtual bool bGetMobile() = 0;

    virtual CSimpleCallBackRet_1Param<const char16_t*, int>* pGetCbValideChemin() = 0; // 0 refuses a chosen file
    virtual CSimpleCallBack_1Param<STTraitementApresParcourir*>* pGetCbApresParcourir() = 0;
    virtual tLISTE<const STUserChangeChemin*>* pGetLstChangeChemin() = 0;
    virtual tLISTE<const STUserChangeChemin*>* pGetLstChangeChemin2() = 0; // told after the first
    virtual tLISTE<IFDCReferenceSaisieImage*>* pGetLstReference() = 0;
    virtual tCBREFERENCE* pGetCbReference() = 0;
    virtual tCBREFERENCE* pGetCbReference2() = 0;
    virtual tCBSAISIE* pGetCbImage1() = 0;
    virtual tCBSAISIE* pGetCbImage2() = 0;
    virtual stBOUTON& stGetBouton(eBOUTON eBouton) = 0;

    virtual CSimpleCallBack_1Param<ISaisieImageFDCParamCatalogue*>* pGetCbParamCatalogue() = 0;
    virtual tLISTE<ISaisieImageFDCRetourCatalogue*>* pGetLstRetourCatalogue() = 0;
    virtual CSimpleCallBackRet_1Param<ICatalogueClipartEx*, bool>* pGetCbCatalogue() = 0;
};

// ---- The input -----------------------------------------------------------------------------------------------------

// Holds a path for each language; the control's value is the one that is shown.
class IFDCSaisieImage : public IInterfaceAddRefRelease, public IFDCReferenceSaisieImage
{
public:
    virtual void Initialise() = 0; // finds its control from the current context, and gives it the options
    virtual void FixeTextes(const CTStringPL& clChemins) = 0;
    virtual void GetTextes(CTStringPL& clChemins) = 0;
    virtual void FixeLibelle(const char16_t* pszLibelle) = 0;
    virtual ISaisieImageFDCOption* pGetOptions() = 0; // may be null
};

class IServiceSaisieImage : public IObjetHote
{
public:
    // For a control whose window may not be open yet.
    virtual CTReference<IFDCSaisieImage> pCree(const char16_t* pszChamp, ISaisieImageFDCOption* pclOptions) = 0;
    // Of a control that the current context has; null without.
    virtual CTReference<IFDCSaisieImage> pCherche(const char16_t* pszChamp) = 0;
};
