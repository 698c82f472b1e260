#pragma once
// What differs between the platforms that windows are made for: the one place where the editor asks.
//
// A window keeps the rules of its platform (CEBase::pGetPlateformeElement lends them). Without any, whoever asks takes
// sizes as they are, and the edition decides whether the window is a mobile one.

#include "base/containers/reference_counting.h"
#include "base/host/host_services.h"
#include "platform/windows/types.h"

class CEFenetre;
class CFenPlateformeDesktop;
class CFenPlateformeMobile;
class CXYString;
class ICataloguePlateformes;
class IConfigurationProjet;
class IObjetVivant;
class IPlateforme;
struct stDECOR9IMAGE;

// The edition for mobile devices.
inline bool bEditionMobile()
{
    constexpr BYTE PRODUIT_MOBILE = 6;
    return CodeProduitHote == PRODUIT_MOBILE;
}

// Each platform is a bit, so that a rule can name those that it holds for.
enum eREGLES : unsigned
{
    REGLES_BUREAU = 1,
    REGLES_CE = 2,
    REGLES_POCKETPC = 4,
    REGLES_SMARTPHONE = 8,
    REGLES_ANDROID = 0x10,
    REGLES_IOS = 0x20,
    REGLES_MONTRE = 0x40,
    REGLES_WIDGETIOS = 0x80,
    REGLES_WINRT = 0x100,
    REGLES_WINDOWSMOBILE = REGLES_CE | REGLES_POCKETPC | REGLES_SMARTPHONE,
};

class CFenPlateformeBase : public CKXUnknown
{
public:
    CFenPlateformeBase(IPlateforme& clDescription, eREGLES eRegles);
    ~CFenPlateformeBase() override;

    IPlateforme& clGetDescription() const { return *m_clDescription; }
    bool bParmi(unsigned nRegles) const { return (m_eRegles & nRegles) != 0; }
    const char16_t* sGetIdentifiant() const; // as configuration texts name it
    int nGetFamillePlateforme() const;       // 1 Windows, 2 Android, 4 Apple, 5 Windows Runtime
    DWORD nGetMasqueCible() const;           // among the targets of generation
    int nGetCodeBranche() const;             // 1 desktop, 4 mobile, 5 Windows Runtime
    int nGetCodePlateforme() const;          // the host's; 0 is the desktop

    virtual CFenPlateformeMobile* pGetPlateformeMobile() { return nullptr; }
    const CFenPlateformeMobile* pGetPlateformeMobile() const
    {
        return const_cast<CFenPlateformeBase*>(this)->pGetPlateformeMobile();
    }
    virtual CFenPlateformeDesktop* pGetPlateformeDesktop() { return nullptr; }
    bool bEstMobile() const { return !bParmi(REGLES_BUREAU); }
    // Windows Runtime counts as mobile in the mobile edition only.
    bool bEstMobileSelonEdition() const { return bParmi(REGLES_WINRT) ? bEditionMobile() : bEstMobile(); }

    // ---- New windows
    bool bAccepteFenetreInterne() const { return true; }
    bool bAccepteSansGabarit() const { return bParmi(REGLES_BUREAU | REGLES_WINDOWSMOBILE); }
    bool bAccepteRAD() const { return !bParmi(REGLES_MONTRE | REGLES_WIDGETIOS | REGLES_WINRT); }
    const char16_t* sGetImageFenetreVierge() const;
    const char16_t* sGetImageAssistant() const;

    // ---- Sizes
    int nGetPourcentageAffichage() const; // 100 or 200
    int nGetValeurTaille() const;         // of the icons of menu options, before scaling
    // Column of the default sizes of new controls: 0 desktop, 1 mobile, 2 with its own.
    int nGetIndiceTailleDefaut() const;
    void AjusteTailleNouveauChamp(int nType, SIZE& taille) const;
    virtual void AppliqueHauteurMinimale(LONG& /*nHauteur*/) const {} // of an input area
    RECT GetRectClient(const CEFenetre& clFenetre) const;

    // ---- What controls ask
    bool bGetCodeFormat(DWORD& dwCode) const;          // display mode of a new image; false leaves it
    bool bGetCodeFormatHote(DWORD& dwCode) const;      // display mode of an image in a column
    bool bEffaceTriplet(stDECOR9IMAGE& stDecor) const; // true when it had to stop repeating
    bool bRegleSaufWindowsMobile() const { return !bParmi(REGLES_WINDOWSMOBILE); } // people choose a combo's height
    bool bProposeRouleaux() const { return bRegleAndroidIOSWinRT(); }              // dates are picked, not typed
    bool bTypeAccepteDansZoneRepetee(int nType) const;                             // any on the desktop

    // ---- Rules by the platforms that they hold for
    bool bRegleSaufMontre() const { return !bParmi(REGLES_MONTRE); }
    bool bRegleSaufMontreEtWidget() const { return !bParmi(REGLES_MONTRE | REGLES_WIDGETIOS); }
    bool bRegleDesktopMontreWinRT() const { return bParmi(REGLES_BUREAU | REGLES_MONTRE | REGLES_WINRT); }
    bool bRegleListesPlateformes() const { return bParmi(REGLES_BUREAU | REGLES_ANDROID | REGLES_IOS | REGLES_WINRT); }
    bool bRegleSaufAndroid() const { return !bParmi(REGLES_ANDROID); }
    bool bRegleAndroidIOSWinRT() const { return bParmi(REGLES_ANDROID | REGLES_IOS | REGLES_WINRT); }
    bool bRegleDesktop() const { return bParmi(REGLES_BUREAU); }
    bool bRegleMobile() const { return bEstMobileSelonEdition(); }

    // Tells a live object what it is shown for; nothing without one.
    void AppliqueAObjet(IObjetVivant* pclVivant) const;

private:
    CTReference<IPlateforme> m_clDescription;
    const eREGLES m_eRegles;
};

class CFenPlateformeDesktop : public CFenPlateformeBase
{
public:
    using CFenPlateformeBase::CFenPlateformeBase;
    CFenPlateformeDesktop* pGetPlateformeDesktop() override { return this; }
};

class CFenPlateforme_Win32Desktop final : public CFenPlateformeDesktop
{
public:
    explicit CFenPlateforme_Win32Desktop(IPlateforme& cl) : CFenPlateformeDesktop(cl, REGLES_BUREAU) {}
};

// ---- Which rules ----------------------------------------------------------------------------------------------------

CTReference<CFenPlateformeBase> pCreeFenPlateforme(IPlateforme* pclPlateforme); // null without one
CTReference<IPlateforme> pGetPlateformeCourante(); // of the project's current configuration, else the host's
CTReference<CFenPlateformeBase> pCreeFenPlateformeCourante();
CTReference<IPlateforme> pGetPlateformeProche(IPlateforme* pclReference);              // of the project; the most alike
IConfigurationProjet* pGetConfigurationPlateforme(const CFenPlateformeBase& clRegles); // the current one, if it has it
ICataloguePlateformes* pGetCataloguePlateformes();                                     // null without a host
int nGetCodePlateformeProjet();
bool bGereAgencements(int nPlateforme);
bool bPlateformeEditable(IPlateforme* pclPlateforme); // in this edition
// How much two platforms are alike, the higher the more; 0 without one of them.
int nScoreProximitePlateforme(IPlateforme* pclCandidat, IPlateforme* pclReference, bool* pbExact = nullptr);
bool bEcranPlusPetit(IPlateforme& clA, IPlateforme& clB);                              // b has the smaller screen
int nGetTypeMateriel(const CFenPlateformeBase* pclRegles, CXYString* psNom = nullptr); // eAPPAREIL, -1 without
bool bEstTablette(const CFenPlateformeBase* pclRegles);

// ---- Lengths. Without rules they stay.

int nAppliqueEchellePlateforme(const CFenPlateformeBase* pclRegles, int nLongueur);
void AppliqueEchellePlateformeTaille(const CFenPlateformeBase* pclRegles, SIZE& taille);
bool bLimiteLargeurEcran(const CFenPlateformeBase* pclRegles, LONG& nLargeur); // true when it was too wide
void AppliqueHauteurMinimalePlateforme(const CFenPlateformeBase* pclRegles, LONG& nHauteur);
