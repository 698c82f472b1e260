#pragma once

#include "elements/window/window_element.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_window.h"

// What the window remembers of its anchored controls; null outside a window.
inline CAncresVivantes* pGetAncres(const CEBase& clElement)
{
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    IFenetreVivante* pclVivante = pclFenetre ? pclFenetre->pGetFenetreVivante() : nullptr;
    return pclVivante ? &pclVivante->pGetAgencements()->clGetAncres() : nullptr;
}
