#pragma once
// Which planes the zones of the style pane show for a visual part.

#include <initializer_list>

// Each code sets the planes of some zones. Codes without a name here show a plane of the custom zone, for the own
// controls of one kind of part.
enum eZONESTYLE : int
{
    ZONESTYLE_POLICE = 0, // without shadow
    ZONESTYLE_GAUCHEASCENSEUR = 5,
    ZONESTYLE_OMBRE = 6,
    ZONESTYLE_SANSCADRE = 9,
    ZONESTYLE_CADRE = 10,
    ZONESTYLE_COULEURSEULE = 11,
    ZONESTYLE_POSITIONLIBELLE = 13,
    ZONESTYLE_THEME = 14,
    ZONESTYLE_ASCENSEUR = 20,
    ZONESTYLE_ANIMATION = 33,
    ZONESTYLE_POLICEETOMBRE = 34,
};

bool bVoletStyleChampExiste(); // in the running dialog

// With bRaz the zones start from their usual planes. Where codes disagree the greater one holds. False, and nothing
// changes, in a window without the pane.
bool AfficheZonesVoletStyle(bool bRaz, std::initializer_list<int> tabCodes);
