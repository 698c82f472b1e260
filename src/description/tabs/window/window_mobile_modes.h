#pragma once
// How a window opens on a device: which bars stay around it, and how large it is then.

#include "platform/windows/types.h"

class CEFenetre;

// How the window opens, as it keeps it.
enum eOUVERTUREMOBILE : int
{
    OUVERTURE_AVECMENU = 1,     // between the system's bar and that of the menu
    OUVERTURE_BARRESYSTEME = 2, // below the system's bar
    OUVERTURE_PLEINECRAN = 3,   // over the system's bar, which is hidden, or transparent
    OUVERTURE_POSITION = 4,
    OUVERTURE_CENTREE = 5 // a popup or a widget
};

struct stMODEMOBILE
{
    int nMode = OUVERTURE_PLEINECRAN;
    bool bTitre = false, bActionBar = false;
    int nTransparence = 0; // of the system's bar

    bool operator==(const stMODEMOBILE&) const = default;
    bool bPopup() const { return nMode == OUVERTURE_POSITION || nMode == OUVERTURE_CENTREE; }
};

// The rows of the list of bars, from 1. Rows 2, 3 and 5 show the system's.
enum eBARRESMOBILE : int
{
    BARRES_AUCUNE = 1,
    BARRES_SYSTEME,
    BARRES_SYSTEMEACTION,
    BARRES_ACTION,
    BARRES_SYSTEMETITRE,
    BARRES_TITRE
};
constexpr bool bAvecBarreSysteme(int nLigne)
{
    return nLigne == BARRES_SYSTEME || nLigne == BARRES_SYSTEMEACTION || nLigne == BARRES_SYSTEMETITRE;
}
int nLigneBarres(const stMODEMOBILE& st);
stMODEMOBILE stGetMode(const CEFenetre& clFenetre);
// With the transparency that the window has, for the rows that show the system's bar, and whether it shows its menu.
stMODEMOBILE stModeBarres(int nLigne, int nTransparence, bool bMenu);

// What the bars leave of the screen of the window's platform. Over the controls, the action bar takes no room.
SIZE GetTailleUtile(const CEFenetre& clFenetre, const stMODEMOBILE& st, bool bPaysage, int nSurChamps);

// Widgets are measured in cells.
constexpr int CELLULES_MAX = 49;
constexpr int nPixelsCellules(int nCellules) { return 74 * nCellules - 8; }
int nCellulesPixels(int nPixels);
