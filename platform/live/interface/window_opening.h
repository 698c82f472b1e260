#pragma once
// Where a window opens on a desktop: the values of PROP_ATTMODEOUVREDESKTOP.

enum eMODEOUVERTURE
{
    OUVERTURE_ECRAN, // at its own place there
    OUVERTURE_MERE,  // at its own place in the window that opens it
    OUVERTURE_CENTREECRAN,
    OUVERTURE_CENTREMERE,
    OUVERTURE_MAXIMISEE,
    OUVERTURE_PLEINECRAN,
};
