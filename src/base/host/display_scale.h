#pragma once
// Sizes on the display on which the host shows its windows.

#include "base/host/host_services.h"
#include "platform/host/interface/application/display_scaling.h"

inline int nMetAEchelle(int nPixels)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetAffichageCourant(), nPixels) : nPixels;
}
