#pragma once
// What the user does with the zones of a window's pattern.

#include "platform/windows/types.h"

class CCmdUI;
class CVueFenetre;

void DeplaceZone(CVueFenetre& clVue, int dx, int dy);
void SiChamps(CVueFenetre& clVue, CCmdUI& clCommande); // possible while the controls are edited, not the zones
