#pragma once
// How a window opens on a device: which bars stay around it, and how large it is then.

#include "platform/windows/types.h"

class CEFenetre;

// As the window keeps it.
enum eOUVERTUREMOBILE : int
{
    OUVERTURE_SOUSBARRE = 1,  // below the system's bar, which covers it
    OUVERTURE_SOUSBARRE2 = 2, // the same, and the whole screen counts as its size
    OUVERTURE_MAXIMISEE = 3,
    OUVERTURE_POSITION = 4,
    OUVERTURE_CENTREE = 5 // a popup or a widget
};

struct stMODEMOBILE
{
    int nMode = OUVERTURE_MAXIMISEE;
    bool bTitre = false, bActionBar = false;
    int nTransparence = 0; // of the system's bar

    bool operator==(const stMODEMOBILE&) const = default;
};

// The rows of the list of bars, from 1. Rows 2, 3 and 5 stand for a window that the system's bar covers.
enum eBARRESMOBILE : int
{
    BARRES_SYSTEME = 1,
    BARRES_AUCUNE,
    BARRES_ACTIONSOUS,
    BARRES_ACTION,
    BARRES_TITRESOUS,
    BARRES_TITRE
};
constexpr bool bSousBarreSysteme(int nLigne)
{
    return nLigne == BARRES_AUCUNE || nLigne == BARRES_ACTIONSOUS || nLigne == BARRES_TITRESOUS;
}
int nLigneBarres(const stMODEMOBILE& st);
// With the transparency that the window has, and whether its size leaves the system's bar out.
stMODEMOBILE stModeBarres(int nLigne, int nTransparence, bool bSansBarre);

// What the bars leave of the screen of the window's platform.
SIZE GetTailleUtile(const CEFenetre& clFenetre, const stMODEMOBILE& st, bool bPaysage);

// Widgets are measured in cells.
constexpr int CELLULES_MAX = 49;
constexpr int nPixelsCellules(int nCellules) { return 74 * nCellules - 8; }
int nCellulesPixels(int nPixels);
