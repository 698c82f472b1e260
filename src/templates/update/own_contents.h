#pragma once
// What a window has of its own in the containers of its template, as an update makes these larger or smaller.

#include "platform/windows/types.h"
#include "templates/model/template_places.h"

#include <utility>
#include <vector>

class CEBase;

// It becomes so much larger, but nobody sized it by hand: it goes on following its template.
void Agrandit(CEBase& cl, SIZE plus, bool bAncre);
void FixePlace(CEBase& clElement, const CPlaceRelative& tab);
// What the window has of its own in it, or on its panes, follows the room there, which was that, and stays in sight.
// Its template places the rest. Where there is no room for all, the window becomes larger, if that helps.
void AncrePropres(CEBase& clConteneur, SIZE avant);
SIZE GetTailleContenu(const CEBase& clConteneur); // that room
// The right side of that container came so much nearer. What it would cut becomes narrower, if it is a field that can
// still be read, or too wide to be moved; or else it goes where there is room, or into a new row above a list that
// becomes lower, with what lies on it. The highest do so first, then row by row. False where one found no room.
using CContenuAvant = std::vector<std::pair<CEBase*, RECT>>;
bool bRameneDedans(const CEBase& clConteneur, LONG nPlusEtroit, CContenuAvant tabAvant);
