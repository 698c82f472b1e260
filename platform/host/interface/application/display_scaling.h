#pragma once

#include "platform/windows/types.h"

// Display scaling. A display value stands for a resolution; 0 is 96 dots per inch, where nothing changes.
class IInterfaceApplication
{
public:
    virtual int nGetValeurAffichage(HWND hFenetre) = 0;
    virtual int nGetAffichageCourant() = 0;
    virtual int nMetAEchelle(int nAffichage, int nValeur) = 0;
    virtual int nRetireEchelle(int nAffichage, int nValeur) = 0;
    virtual int nConvertitHauteur(int nAffichage, int nHauteur) = 0; // of a LOGFONT
    virtual int nGetPointsParPouce(HWND hFenetre) = 0;

protected:
    virtual ~IInterfaceApplication() = default;
};
