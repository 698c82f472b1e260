#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

enum ePLATEFORME
{
    PLATEFORME_WINDOWSMOBILE = 1,
    PLATEFORME_ANDROID = 2,
    PLATEFORME_IOS = 4,
    PLATEFORME_WINRT = 5,
    PLATEFORME_BUREAU = 6,
    PLATEFORME_MONTRE = 7,
    PLATEFORME_WIDGETIOS = 8,
};

enum eAPPAREIL
{
    APPAREIL_TELEPHONE = 0,
    APPAREIL_TABLETTE = 1,
    APPAREIL_MONTRE = 2,
    APPAREIL_SANSECRAN = 3,
};

// How a screen is held, and the bars that it shows above a window.
enum eBARRESECRAN : DWORD
{
    BARRESECRAN_SYSTEME = 1,
    BARRESECRAN_ACTION = 2, // the window's action bar, which takes the place of its title
    BARRESECRAN_TITRE = 4,
};
struct stBARRESECRAN
{
    bool bPaysage = false;
    DWORD dwBarres = BARRESECRAN_SYSTEME;
};

// A kind of device that a project is made for.
class IPlateforme : public IInterfaceAddRefRelease
{
public:
    virtual int nGetCode() = 0;   // ePLATEFORME
    virtual int nGetModele() = 0; // within its code
    virtual int nGetAppareil() = 0;
    virtual ULONGLONG nGetIdentifiant() = 0;
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetHabillage() = 0; // picture file of the device around its screen, may be empty
    virtual SIZE GetTaille() = 0;          // of the upright screen, in pixels of an edited window; 0 x 0: any
    virtual SIZE GetTailleAffichage() = 0; // of the screen at 160 dots per inch, to compare devices
    virtual int nGetPointsParPouce() = 0;
    virtual bool bDoubleDensite() = 0;

    virtual int nGetHauteurMenu() = 0;
    virtual bool bMenuEnHaut() = 0;
    virtual int nGetHauteurBarre(int nBarre, const stBARRESECRAN& stBarres) = 0; // bars 0 to 2; 0 for one not shown
    virtual int nGetLargeurAscenseur() = 0;
    virtual int nGetHauteurReservee() = 0; // at the bottom of the screen
};
