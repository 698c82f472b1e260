#pragma once

#include "platform/windows/types.h"

// The colours that the host's user interface is drawn with.
class IServiceCouleurHote
{
public:
    virtual ~IServiceCouleurHote() = default;

    virtual COLORREF nGetCouleur(int nRole) = 0;
};
