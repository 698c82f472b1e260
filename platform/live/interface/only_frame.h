#pragma once
// Controls whose looks only offer an outer frame. Until one is chosen, it reads as the simple frame on white that the
// theme draws around their body.

#include "platform/live/interface/type_codes.h"

constexpr bool bUnSeulCadre(int nType)
{
    switch (nType) {
    case TYPE_GRAPHE:
    case TYPE_CALENDRIER:
    case TYPE_TREEMAP:
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_ORGANIGRAMME:
    case TYPE_TIMELINE:
    case TYPE_GANTT:
    case TYPE_CARROUSEL:
    case TYPE_CUBE:
    case TYPE_MULTIMEDIA:
    case TYPE_CARTE:
    case TYPE_CODEBARRE:
        return true;
    default:
        return false;
    }
}
