#pragma once

#include "base/drawing/font_descriptions.h"
#include "platform/host/interface/application/host_object.h"

// The fonts that the program and the open project offer. Made by the factory, number 10.
class IListePolicesHote : public IObjetHote
{
public:
    virtual void Actualise() = 0; // fonts may have come and gone
    // Of two families: a face once, or once for each platform that has it.
    virtual int nGetNbTotal(bool bParPlateforme) = 0;
    virtual int nGetNbPremiers(bool bParPlateforme) = 0;                 // the usual ones come first
    virtual iDescFont* pGetPolice(bool bParPlateforme, int nIndice) = 0; // the list's; null outside
};

// Finds a font of this machine that looks like one of another platform. Made by the factory, number 26.
class IConvertisseurPoliceHote : public IObjetHote
{
public:
    virtual bool bConvertit(const LOGFONTW& stPolice, DWORD dwPlateformes, LOGFONTW& stConvertie) = 0;
};
