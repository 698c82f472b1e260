#pragma once
// The calendar that edits and columns for dates open. While these are described its options are a property of theirs,
// which counts once the tab is applied, and is undone with the rest.

class CFOngletBase;

void PrendCalendrierDefaut(CFOngletBase& clOnglet); // as the window's template has it
void DecritCalendrier(CFOngletBase& clOnglet);
