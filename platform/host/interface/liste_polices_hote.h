#pragma once

#include "base/drawing/font_descriptions.h"
#include "platform/host/interface/objet_hote.h"

// The fonts that the program and the open project offer, once for each face. Made by the factory, number 10.
class IListePolicesHote : public IObjetHote
{
public:
    virtual void Actualise() = 0; // fonts may have come and gone
    virtual int nGetNbTotal() = 0;
    virtual int nGetNbPremiers() = 0;               // the usual ones come first
    virtual iDescFont* pGetPolice(int nIndice) = 0; // the list's; null outside
};
