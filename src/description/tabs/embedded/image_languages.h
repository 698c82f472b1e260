#pragma once

class CFOngletBase;

// Edits the image that the window's variable gszProp names, in each language. The options say how it is shown; -1 for
// none.
void EditeImageLangues(CFOngletBase& clOnglet, int nProprieteOptions);
