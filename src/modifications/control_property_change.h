#pragma once
// Command that changes one property of an element.

#include <memory>

class CAny;
class CEBase;
class CFoncUtil;

// In one language; 0 is the current one. Null when no such command can be made.
std::unique_ptr<CFoncUtil> pCreeModifPropChamp(CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue);
