#pragma once

#include "platform/windows/types.h"

// The colours that the host's user interface is drawn with.
class IServiceCouleurHote
{
public:
    virtual ~IServiceCouleurHote() = default;

    virtual COLORREF nGetCouleur(int nRole) = 0;
    // What lies behind the edited elements of a type.
    virtual COLORREF nGetCouleurType(int nCouleur, int nType) = 0;
};

enum eCOULEURTYPE
{
    COULEURTYPE_FOND, // where no gradient can be drawn
    COULEURTYPE_HAUT,
    COULEURTYPE_BAS,
    NB_COULEURTYPE
};
