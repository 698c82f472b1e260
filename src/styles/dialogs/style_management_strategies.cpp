#include "styles/dialogs/style_management_strategies.h"

CTReference<CFGestionStyleBase> pCreeGestionStyle(bool, bool, int) { return pCreeGestionStyleNop(); }
