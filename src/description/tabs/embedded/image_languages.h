#pragma once

class CFOngletBase;

// Edits the image that the window's variable gszProp names, in each language.
void EditeImageLangues(CFOngletBase& clOnglet);
