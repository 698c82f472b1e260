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
    virtual SIZE GetTaille() = 0;          // of the screen in pixels; 0 x 0: any
    virtual SIZE GetTailleAffichage() = 0; // the same in the editor's units
    virtual int nGetPointsParPouce() = 0;
    virtual bool bDoubleDensite() = 0;

    virtual int nGetHauteurMenu() = 0;
    virtual int nGetHauteurBarre(int nBarre) = 0; // bars 0 to 2
    virtual int nGetLargeurAscenseur() = 0;
    virtual int nGetHauteurReservee() = 0; // at the bottom of the screen
};
