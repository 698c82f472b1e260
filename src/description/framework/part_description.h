#pragma once

class CEBase;
class CFOngletBase;

// Describes what a control drops or is replaced by, in a window of its own. That part shows the source that the tab
// holds, though it isn't applied yet; another one that is chosen there goes to the tab. False: nothing was applied.
bool bDecritPartie(CFOngletBase& clOnglet, CEBase& clPartie);
