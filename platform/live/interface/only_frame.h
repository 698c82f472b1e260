#pragma once
// Controls around whose body the theme draws a line. Until an outer frame is chosen for them, it reads as a simple one.

#include "platform/live/interface/type_codes.h"

// Types whose looks offer no other frame, and this one reads as white.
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

constexpr bool bBordeParTheme(int nType)
{
    switch (nType) {
    case TYPE_OLE:
    case TYPE_ACTIVEX:
    case TYPE_HTML:
    case TYPE_WEBCAM:
    case TYPE_CONFERENCE:
    case TYPE_DOTNET:
    case TYPE_PUBLICITE:
    case TYPE_DOCUMENTTEXTE:
    case TYPE_EDITEURIMAGE:
    case TYPE_LECTEURPDF:
        return true;
    default:
        return bUnSeulCadre(nType);
    }
}
