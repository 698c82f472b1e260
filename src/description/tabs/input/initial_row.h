#pragma once

class IFOngletBase;

// A list keeps the number of the row that is chosen first; people may also type what the row says. Answers false, and
// tells why, when no row says so.
bool bPrendLigneInitiale(IFOngletBase& clOnglet);
