#pragma once

class CApplicationHote;

// The next two ask for the element, the name and the configuration. What can't go along is told in the pane of results.
void ConvertitCopie(CApplicationHote& clHote);
void DupliqueAvecHeritage(CApplicationHote& clHote); // several, which then go together
