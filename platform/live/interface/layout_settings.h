#pragma once
// Settings of layouts and drawers. Numbers below 30000 are stored.

#include "base/values/variant_value.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

enum eREGLAGEDISPOSITION
{
    REGLAGE_LARGEURCELLULE = 20200, // what a cell of a layout asks for, in a row
    REGLAGE_HAUTEURCELLULE = 20201, // and in a column
    REGLAGE_TIROIRFERME = 20210,
    REGLAGE_AUTREHAUTEUR = 20211,   // drawers: the height of the state that isn't shown
    REGLAGE_TOUTESCELLULES = 30200, // layouts: cells are also seen outside
    REGLAGE_MARGESCORPS = 30201     // around the inside of a control, as a rectangle
};

// The width or height of a cell is what it asks for. 0 for other properties.
constexpr int nGetReglageCellule(int nId)
{
    return nId == PROP_LARGEURINITIALE   ? REGLAGE_LARGEURCELLULE
           : nId == PROP_HAUTEURINITIALE ? REGLAGE_HAUTEURCELLULE
                                         : 0;
}

// Of a drawer, layouts keep the height that it has when it is open; with the caption, all margins around the inside.
inline int nGetReglageAgencement(const IObjetVivant& clObjet, int nId)
{
    if (nId == PROP_LARGEURLIBELLE) return REGLAGE_MARGESCORPS;
    return nId == PROP_HAUTEURINITIALE && clObjet.nReglage(REGLAGE_TIROIRFERME) ? REGLAGE_AUTREHAUTEUR : nId;
}

// Rolls a drawer up or down, and answers the height that it has from then on: the caller gives it that.
inline int nBasculeTiroir(IObjetVivant& clTiroir)
{
    const int nHauteur = clTiroir.nReglage(REGLAGE_AUTREHAUTEUR);
    clTiroir.FixeReglage(REGLAGE_AUTREHAUTEUR, static_cast<int>(clTiroir.GetTaille().cy));
    clTiroir.FixeReglage(REGLAGE_TIROIRFERME, clTiroir.nReglage(REGLAGE_TIROIRFERME) ? CAny() : CAny(1));
    return nHauteur;
}
