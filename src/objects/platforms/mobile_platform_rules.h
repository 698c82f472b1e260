#pragma once
// What only mobile platforms have: bars around a window, its useful size on a screen, templates and wizards of new
// ones.

#include "objects/platforms/platform_rules.h"

#include <memory>

class CDocKXTemplate;
class CObjetFenetre;
class IAssistantFenetre;
struct CNomEdition;

// How a mobile window lies on its screen, as the rules read it.
struct stInfoCadreFenetre
{
    int nModeOuverture = 0;          // 1 to 3 fill the screen, 4 and 5 have no frame
    bool bIndicateurFenetre = false; // the window has a title bar, or an action bar in its place
    bool bActionBar = false;
    bool bMenu = false;               // a main menu with options
    bool bMenuOptionSignalee = false; // an option has no place in the action bar
    bool bActionBarBas = false;       // the views of the action bar have a bar of their own at the bottom
    int nHauteurActionBarBas = 0;
    bool bIndicateurSecurite = false; // the window keeps clear of the sensors of the screen
    int nOrientation = 0;             // 2 upright, 3 turned
    bool bAscenseur = false;
    int nStyleActionBar = 0; // over the controls: 0 no, 1 and 2 yes

    static constexpr int PAYSAGE = 3;
    bool bSansCadre() const { return nModeOuverture == 4 || nModeOuverture == 5; }
    bool bAvecBarreSysteme() const { return nModeOuverture == 1 || nModeOuverture == 2; }
};
stInfoCadreFenetre RemplitInfoCadreFenetre(const CEFenetre& clFenetre);

// Where something is put beside a window: code 0 or 1 counts the offset from its top, 5 stands for the corner.
struct stPlacement
{
    int nCode = 0, nDecalage = 0;
    bool operator==(const stPlacement&) const = default;
};

class CFenPlateformeMobile : public CFenPlateformeBase
{
public:
    using CFenPlateformeBase::CFenPlateformeBase;
    using CFenPlateformeBase::pGetPlateformeMobile;
    CFenPlateformeMobile* pGetPlateformeMobile() override { return this; }

    // ---- New windows
    bool bProposeAssistant() const { return bParmi(REGLES_WINDOWSMOBILE | REGLES_ANDROID | REGLES_IOS); }
    // Of a blank window; null on platforms that have none.
    std::unique_ptr<IAssistantFenetre> pCreeAssistantFenetre(CDocKXTemplate& clModele, CObjetFenetre& clObjet) const;
    bool bAccepteFenetrePopover() const { return bParmi(REGLES_IOS) && bEstTablette(this); }
    bool bProposeAssistantZoneDroite() const { return bAccepteFenetrePopover(); }
    bool bAccepteFenetrePopup() const { return bParmi(REGLES_WINDOWSMOBILE); }
    bool bAccepteWidget() const { return bParmi(REGLES_ANDROID); }
    SIZE GetTailleDemiEcran() const; // of one that doesn't fill the screen
    bool bGabaritImpose() const { return bParmi(REGLES_MONTRE); }
    bool bGabaritAccepte(const CXYString& sGabarit) const;
    const char16_t* sGetGabaritDefaut() const; // may be empty
    ULONGLONG nGetIdentifiantDefaut() const;   // of the look of new controls, 0 without one
    bool bGetTailleDefautSpecifique(SIZE& taille) const;

    // ---- The screen around a window
    int nGetMasqueBarresHaut(const stInfoCadreFenetre& st) const; // eBARRESECRAN
    virtual int nGetHauteurHaut(const stInfoCadreFenetre& st) const;
    virtual int nGetHauteurBas(const stInfoCadreFenetre& st) const;
    int nGetHauteurBasSupplementaire(const stInfoCadreFenetre& st) const;
    virtual int nGetMargeGauche(const stInfoCadreFenetre&) const { return 0; }
    int nGetMargeDroite(const stInfoCadreFenetre& st) const { return nGetMargeGauche(st); }
    RECT GetMargesCadreMobile(const stInfoCadreFenetre& st) const;
    SIZE GetTailleUtile(const stInfoCadreFenetre& st, bool bSansAscenseur) const;
    bool bDeduitHauteurReservee() const { return bParmi(REGLES_ANDROID | REGLES_WINRT); }
    bool bTailleSelonFenetre() const { return bParmi(REGLES_WINRT) && bEditionMobile(); }
    virtual stPlacement CalculePlacementSousFenetre(const CEFenetre& clFenetre, const RECT& rc) const;

    // ---- Menus
    bool bAvecBarreMenuBas() const { return bParmi(REGLES_WINDOWSMOBILE); }
    bool bMenuEnBas() const;
    bool bMenuExigeModeMaximise() const { return !bParmi(REGLES_ANDROID | REGLES_WINRT); }
    int nGetHauteurOption(bool bReduite) const;
    virtual bool bPointSurBarreMenu(const RECT& /*rc*/, const CEFenetre&, POINT) const { return false; }

    // ---- Controls
    int nGetHauteurMinimale() const; // -1 without
    void AppliqueHauteurMinimale(LONG& nHauteur) const override;
    DWORD nCombineOption(DWORD dwActuelles, DWORD dwDemandees) const;

    // ---- Rules by the platforms that they hold for
    bool bReglePocketPC() const { return bParmi(REGLES_POCKETPC); }
    bool bRegleSmartphone() const { return bParmi(REGLES_SMARTPHONE); }
    bool bRegleWinCE() const { return bParmi(REGLES_CE); }
    bool bRegleWinCEPocketPC() const { return bParmi(REGLES_CE | REGLES_POCKETPC); }
    bool bRegleAndroidWinRT() const { return bParmi(REGLES_ANDROID | REGLES_WINRT); }
    bool bRegleAndroidIOSMontreWinRT() const { return bRegleAndroidIOSWinRT() || bParmi(REGLES_MONTRE); }
    bool bRegleAndroidWinRTMobile() const
    {
        return bParmi(REGLES_ANDROID) || (bParmi(REGLES_WINRT) && bEditionMobile());
    }
    bool bRegleAndroidIOSWidget() const { return bParmi(REGLES_ANDROID | REGLES_IOS | REGLES_WIDGETIOS); }
    bool bRegleHorsWindowsMobile() const { return !bParmi(REGLES_WINDOWSMOBILE); }
    int nGetCodeMobile() const { return bParmi(REGLES_WINDOWSMOBILE | REGLES_ANDROID) ? 1 : 2; }
};

class CFenPlateforme_WinBase : public CFenPlateformeMobile
{
public:
    using CFenPlateformeMobile::CFenPlateformeMobile;
    stPlacement CalculePlacementSousFenetre(const CEFenetre& clFenetre, const RECT& rc) const override;
    bool bPointSurBarreMenu(const RECT& rc, const CEFenetre& clFenetre, POINT pt) const override;

protected:
    virtual stPlacement CalculePlacementMenu(const RECT& rc) const = 0; // of a window that fills the screen
    int nGetHauteurBarreSysteme() const;
};

class CFenPlateforme_WinCE final : public CFenPlateforme_WinBase
{
public:
    explicit CFenPlateforme_WinCE(IPlateforme& cl) : CFenPlateforme_WinBase(cl, REGLES_CE) {}
    stPlacement CalculePlacementMenu(const RECT& rc) const override;
    bool bPointSurBarreMenu(const RECT&, const CEFenetre&, POINT) const override { return false; }
};

class CFenPlateforme_WinPocketPC final : public CFenPlateforme_WinBase
{
public:
    explicit CFenPlateforme_WinPocketPC(IPlateforme& cl) : CFenPlateforme_WinBase(cl, REGLES_POCKETPC) {}
    stPlacement CalculePlacementMenu(const RECT& rc) const override;
};

class CFenPlateforme_WinSmartphone final : public CFenPlateforme_WinBase
{
public:
    explicit CFenPlateforme_WinSmartphone(IPlateforme& cl) : CFenPlateforme_WinBase(cl, REGLES_SMARTPHONE) {}
    stPlacement CalculePlacementMenu(const RECT& rc) const override;
};

class CFenPlateforme_Android final : public CFenPlateformeMobile
{
public:
    explicit CFenPlateforme_Android(IPlateforme& cl) : CFenPlateformeMobile(cl, REGLES_ANDROID) {}
    bool bPointSurBarreMenu(const RECT& rc, const CEFenetre& clFenetre, POINT pt) const override;
};

class CFenPlateforme_IOS final : public CFenPlateformeMobile
{
public:
    explicit CFenPlateforme_IOS(IPlateforme& cl) : CFenPlateformeMobile(cl, REGLES_IOS) {}
    int nGetHauteurHaut(const stInfoCadreFenetre& st) const override;
    int nGetHauteurBas(const stInfoCadreFenetre& st) const override;
    int nGetMargeGauche(const stInfoCadreFenetre& st) const override;

private:
    bool bAvecCapteurs() const; // the screen reaches around them
};

class CFenPlateforme_AppleWatch final : public CFenPlateformeMobile
{
public:
    explicit CFenPlateforme_AppleWatch(IPlateforme& cl) : CFenPlateformeMobile(cl, REGLES_MONTRE) {}
};

class CFenPlateforme_WidgetIOS final : public CFenPlateformeMobile
{
public:
    explicit CFenPlateforme_WidgetIOS(IPlateforme& cl) : CFenPlateformeMobile(cl, REGLES_WIDGETIOS) {}
};

class CFenPlateforme_WinRT final : public CFenPlateformeMobile
{
public:
    explicit CFenPlateforme_WinRT(IPlateforme& cl) : CFenPlateformeMobile(cl, REGLES_WINRT) {}
    int nGetHauteurBas(const stInfoCadreFenetre& st) const override;
};

// What the screen takes around a window; nothing on the desktop.
RECT GetMargesCadreFenetre(const CFenPlateformeBase* pclRegles, const CEFenetre& clFenetre);

// ---- Wizards of new windows, which join from their own sources ------------------------------------------------------

class IAssistantFenetre
{
public:
    virtual ~IAssistantFenetre() = default;
    virtual void FixeGabarit(const CNomEdition& /*clGabarit*/, int /*nMiseEnPage*/) {} // before it opens
    virtual bool bOuvre() = 0;                                                         // false when the user gives up
    virtual bool bApplique() = 0;
    virtual CXYString sGetNom() { return {}; } // the name that the user gave to the window; empty: it keeps its own
};

enum eASSISTANTFENETRE
{
    ASSISTANT_WINDOWSMOBILE,
    ASSISTANT_ANDROID,
    ASSISTANT_IOS,
    ASSISTANT_IOSTABLETTE,
    ASSISTANT_BUREAU,
    ASSISTANT_ZONECONTENU, // of an internal window that fills the right half of a tablet
    NB_ASSISTANTS
};
using PFNASSISTANTFENETRE = std::unique_ptr<IAssistantFenetre> (*)(CDocKXTemplate& clModele, CObjetFenetre& clObjet,
                                                                   CEFenetre& clFenetre, HWND hPrincipale);
struct CClasseAssistantFenetre
{
    CClasseAssistantFenetre(eASSISTANTFENETRE eAssistant, PFNASSISTANTFENETRE pfnCree);
};
// Null while nobody has declared it.
std::unique_ptr<IAssistantFenetre> pCreeAssistantFenetre(eASSISTANTFENETRE eAssistant, CDocKXTemplate& clModele,
                                                         CObjetFenetre& clObjet);
