#pragma once
// Where the members of a template's layer lie in the window: what of them is under a point, and what they leave free.

#include "platform/windows/types.h"

#include <vector>

class CDC;
class CEBase;
class CTemplateBase;

constexpr int COTE_MARQUEMODELE = 7; // of the square in the corner of each member

// Yellow, and blue once the control is overridden; nothing on what is the window's own.
void DessineMarqueModele(CDC& clDC, const CEBase& clElement, POINT pt);

enum ePOINTMODELE
{
    POINTMODELE_HORS = -1,
    POINTMODELE_MARQUE = 18,
    POINTMODELE_MEMBRE = 19
};
// The last member that is hit counts; it is given back when somebody asks for it.
ePOINTMODELE nTestePoint(const CTemplateBase& clTemplate, POINT pt, CEBase** ppclMembre = nullptr);

// The largest area beside the members, for the window's own controls. Where they leave next to nothing, it is a line
// at their end. False for a layer without members.
bool bCalculeZoneLibre(const CTemplateBase& clTemplate, RECT& rcLibre);
RECT rcZoneLibre(std::vector<RECT> tabOccupees);
