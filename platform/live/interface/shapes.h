#pragma once
// What shapes and links are to both the editor and their live objects.

#include "platform/live/interface/type_codes.h"

// Kinds of shapes. Stored.
enum eGENREFORME : int
{
    FORME_LIGNE, // lines and arrows run between two free ends
    FORME_FLECHE,
    FORME_SEPARATEUR,
    FORME_RECTANGLE,
    FORME_ELLIPSE,
    FORME_LOSANGE
};
constexpr bool bSansInterieur(int nForme) { return nForme >= FORME_LIGNE && nForme <= FORME_SEPARATEUR; }

// Can only be read: the points of a link as bytes, counted from its offset.
constexpr int REGLAGE_POINTSLIEN = 30500;
