/*
 * Gives null for every view and menu, so callers go without a bar.
 */
#include "view/menu_bar.h"

std::unique_ptr<CBarreMenu> pCreeBarreMenu(CVueMenu&, int) { return nullptr; }
